"""Brellow: lions and cats of the plain."""
from kit import *
import scenes
import shapes
import things
import wins


# Cats of one kind are told apart by what is around them.
def tiger():
    """Out of the leaves."""
    leaves = group(things.big_leaf(), -38, -18, .56, -62) + group(things.big_leaf(), -40, 26, .52, -118)
    return leaves + f'<g transform="scale(-1 1)">{leaves}</g>' + group(shapes.tiger(), 0, 2, .94)


def panther():
    """Before the full moon."""
    return circle(0, -4, 70, "cream") + circle(-36, -44, 8, "#E8D3A0", 0) + circle(44, -34, 6, "#E8D3A0", 0) + circle(
        52, 10, 9, "#E8D3A0", 0) + group(shapes.panther(), 0, 8, .9)


def cat():
    """Somebody's own: with a bow."""
    bow = path("M0 0C-14 -20 -40 -22 -42 -4V14C-40 30 -14 24 0 8C14 24 40 30 42 14V-4C40 -22 14 -20 0 0Z", "ruby") + circle(
        0, 4, 10, "gold")
    return group(shapes.cat(), 0, -10, .96) + group(bow, 0, 46, .86)


def siamese():
    """On a blue cushion."""
    cushion = path("M-58 30C-64 20 -50 16 -40 22H40C50 16 64 20 58 30V48C64 58 50 62 40 56H-40C-50 62 -64 58 -58 48Z", "sky")
    return cushion + group(shapes.siamese(), 0, -10, .96)


# These move when they win.
ACTORS = {
    make.__name__: make
    for make in (shapes.scatter, shapes.lion, shapes.lioness, shapes.cub, tiger, shapes.leopard, panther, shapes.lynx, cat, siamese,
                 shapes.crown, shapes.diamond, shapes.bell)
}
SYMBOLS = {name: make()
           for name, make in ACTORS.items()} | {
               "wild": shapes.wild(),
           }


def symbol(body, scale=1.1):
    return svg(160, 160, lifted(body, 80, 79, scale))


def popups():
    """The pride looks over the board that announces free spins, and over the one that counts them up."""
    pride = lifted(shapes.lion(), 480, 106, 1.75) + lifted(shapes.lioness(), 318, 148, 1.15, -10) + lifted(shapes.cub(), 642, 150, 1.1, 10)
    paws = "".join(
        path(
            f"M{x - 30} 236C{x - 34} 208 {x - 18} 196 {x} 196C{x + 18} 196 {x + 34} 208 {x + 30} 236C{x + 20} 246 {x - 20} 246 {x - 30} 236Z",
            "gold") + f'<path d="M{x - 10} 240V228M{x + 10} 240V228" {line(3.4)}/>' for x in (398, 562))
    save(
        "games/brellow/free_spins",
        svg(
            960, 640, pride + lifted(wins.board(640, 360, "ruby"), 480, 414) + lifted(paws, 0, -14)
            + lifted(shapes.tiger(), 150, 520, 1.15, -8) + lifted(shapes.panther(), 812, 520, 1.15, 8), wins.gold_rim(360)))
    heap = "".join(
        group(wins.coin(k % 3), x - 48, y - 46, 1) for k, (x, y) in enumerate(((120, 560), (196, 574), (270, 566), (160, 516), (232, 524),
                                                                               (690, 566), (764, 574), (840, 560), (728, 524), (800, 516))))
    save(
        "games/brellow/summary",
        svg(
            960, 640,
            lifted(shapes.crown(), 480, 130, 1.7) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(shapes.lion(), 150, 430, 1.2, -8) + lifted(shapes.cat(), 812, 430, 1.25, 8), wins.gold_rim(360)))


def win_frames():
    """Four frames a symbol: at rest, a roar in two lights, a contented smile. The template moves and turns them."""
    gleams = {2: ((-40, -34, 13), (34, 24, 8)), 3: ((38, -30, 13), (-32, 28, 8)), 4: ((0, -50, 9), )}
    for name, make in ACTORS.items():
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            body = shapes.acting(act, make)
            if name in ("scatter", "crown", "diamond", "bell"):
                body += "".join(poly(ring(4, r, r * .26, cx=x, cy=y), "#fff", 0) for x, y, r in gleams.get(i, ()))
            save(f"games/brellow/symbols/{name}_win_{i}", symbol(body))


def draw():
    popups()
    win_frames()
    for name, body in SYMBOLS.items():
        save("games/brellow/symbols/" + name, symbol(body))
    save(
        "games/brellow/background",
        scenes.savanna([(0, "#1A0A3E", 1), (0.45, "#3A1670", 1), (0.7, "#7A2E86", 1)], "#FFC98A", "#F0588A",
                       (("#4A1D6E", "#33124F"), ("#2E1052", "#220B40"), ("#1D0A38", "#12061F")), .5, 3, True))
    save(
        "games/brellow/background_free",
        scenes.savanna([(0, "#5A1050", 1), (0.4, "#B5284E", 1), (0.7, "#FF8A3A", 1)], "#FFF0A0", "#FFB03A",
                       (("#A8323E", "#7A1F3E"), ("#6A1A40", "#4A1036"), ("#3A0C30", "#22061F")), .85, 4, False))
    for kind, (w, h) in scenes.SIZES.items():
        foot = h - 96
        plain = (scenes.acacia(46, foot + 6, .9, INK) + scenes.acacia(w - 40, foot + 2, 1.1, INK)
                 + f'<path d="M0 {foot}Q{w * .25:.0f} {foot - 22} {w * .5:.0f} {foot + 6}T{w} {foot}V{h}H0Z" fill="{INK}"/>')
        save("games/brellow/tile_" + kind,
             scenes.tile(kind, "orange", shapes.lion(), (shapes.cat(), shapes.tiger()), f'<g opacity=".22">{plain}</g>'))
        # What the casino may have there instead.
        save(f"games/brellow/tile_{kind}_variant1",
             scenes.tile(kind, "violet", shapes.tiger(), (shapes.cat(), shapes.lion()), f'<g opacity=".22">{plain}</g>'))
