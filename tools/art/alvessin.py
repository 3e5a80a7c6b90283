"""Alvessin: a jeweller's street by night, and a moth that loves whatever glitters."""
import random

from creatures import both
from kit import *
import jackpots
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
FUR = linear("fur", [(0, "#FFF6E0", 1), (.5, "#EBD0A8", 1), (1, "#B98A5E", 1)]) + linear("lamplight", [
    (0, "#E8A24A", 1), (1, "#8A4A2A", 1)
]) + linear("lit", [(0, "#FFE9A0", 1),
                    (1, "#F2A83A", 1)]) + linear("slat", [(0, "#5B4FB4", 1),
                                                          (1, "#32267A", 1)]) + linear("evening", [(0, "#141238", 1), (.6, "#2E2A66", 1),
                                                                                                   (1, "#5A3A78", 1)])


def moth():
    wing = (path("M-10 -6C-30 -46 -74 -46 -70 -12C-68 10 -40 16 -12 10Z", "violet", 4.6)
            + path("M-10 8C-40 12 -56 28 -44 46C-28 58 -12 36 -6 16Z", "rose", 4.4) + circle(-46, -16, 12, "gold", 3.4)
            + circle(-46, -16, 5, INK, 0) + circle(-32, 30, 7, "gold", 3)
            + '<path d="M-62 -24C-54 -36 -38 -36 -26 -26" fill="none" stroke="#fff" stroke-width="5" opacity=".7" stroke-linecap="round"/>')
    feeler = (f'<path d="M-8 -34C-14 -50 -26 -58 -40 -58" {line(8)} fill="none"/>'
              f'<path d="M-8 -30C-14 -50 -26 -58 -40 -58M-18 -46L-26 '
              f'-40M-24 -53L-32 -46M-14 -44L-12 -54M-22 -54L-22 -63" stroke="#F2C98A" '
              f'stroke-width="4" fill="none" stroke-linecap="round"/>')
    body = path("M-16 4C-20 34 -8 58 0 60C8 58 20 34 16 4Z", "fur",
                4.4) + f'<path d="M-15 24Q0 32 15 24M-12 38Q0 46 12 38" fill="none" {line(3)} opacity=".5"/>'
    ruff = "".join(circle(x, 4, 10, "cream", 3.4) for x in (-16, 16, 0))
    face = circle(0, -16, 28, "fur", 4.6) + shapes.eyes(
        12, -19, 8) + (shapes.mouth(-8, 7) if shapes.mood == "roar" else f'<path d="M-6 -4Q0 1 6 -4" fill="none" {line(3)}/>') + both(
            ellipse(-17, -9, 4.5, 3, "#FF8FA3", 0))
    return both(wing + feeler) + body + ruff + face


def folded():
    """Asleep on the lamp, its wings shut like a tent."""
    return (
        path("M0 -34C-34 -20 -50 22 -54 50C-30 58 -10 52 0 44C10 52 30 58 54 50C50 22 34 -20 0 -34Z", "violet", 5)
        + f'<path d="M0 -30V44" {line(3.6)} opacity=".6"/>' + both(
            circle(-26, 24, 9, "gold", 3.2) +
            '<path d="M-44 38C-36 10 -26 -8 -12 -18" fill="none" stroke="#fff" stroke-width="4.500" opacity=".6" stroke-linecap="round"/>')
        + circle(0, -30, 22, "fur", 4.6) + shapes.shut(9, -32, 5, 3.4)
        + both(f'<path d="M-7 -50C-12 -62 -22 -66 -30 -64" {line(4)} fill="none"/>'))


def lamp():
    return ('<circle r="66" cy="-4" fill="url(#warm)"/>' + path("M-12 -52H12L18 -42H-18Z", "indigo", 4)
            + path("M-34 -36L0 -60L34 -36Z", "indigo", 4.6) + path("M-28 -34H28L20 34H-20Z", "lit", 5)
            + f'<path d="M0 -34V34M-25 -8H25" {line(3.4)}/>' + shine("M-21 -28H-6V-13H-19Z", .8) + rect(-26, 32, 52, 12, 5, "indigo", 4.4)
            + path("M-8 44H8L4 62H-4Z", "indigo", 4))


def necklace():
    beads = "".join(
        circle(52 * math.cos(a), -18 + 46 * math.sin(a), 9, "cream", 3.4) for a in (math.radians(d) for d in range(-20, 201, 22)))
    return beads + path("M0 18L24 36L0 64L-24 36Z", "sky",
                        4.6) + '<path d="M0 20L21 36H-21Z" fill="#fff" opacity=".6"/>' + f'<path d="M-22 36H22" {line(2.6)}/>'


def brooch():
    return "".join(group(ellipse(0, -36, 15, 22, "violet", 4), 0, 0, 1, a) for a in range(0, 360, 60)) + circle(
        0, 0, 24, "gold", 4.6) + circle(0, 0, 14, "rose", 3.6) + things.oval_shine(-5, -5, 3.4, 6, 40, .9)


def earring():
    one = (f'<path d="M0 -50C-14 -50 -14 -30 0 -30" fill="none" {line(9)}/>'
           f'<path d="M0 -50C-14 -50 -14 -30 0 -30" fill="none" stroke="url(#gold)" stroke-width="4.500"/>') + circle(
               0, -22, 10, "gold", 3.8) + path("M0 -12C-24 16 -22 46 0 50C22 46 24 16 0 -12Z", "mint", 4.4) + shine(
                   "M-12 24C-12 12 -6 4 -1 0C-4 12 -6 22 -5 34C-10 34 -12 30 -12 24Z", .7)
    return group(one, -26, 6, 1, 8) + group(one, 28, -2, 1, -8)


# On the reels rows are low and cells wide: there jewels are shown as they lie in a window, side by side or on velvet.
def squeezed(body, x, y, wide, high):
    return f'<g transform="translate({x},{y}) scale({wide},{high})">{body}</g>'


def on_velvet():
    pad = path("M-62 14C-74 2 -74 52 -62 44C-30 50 30 50 62 44C74 52 74 2 62 14C30 8 -30 8 -62 14Z", "violet", 4) + both(
        circle(-67, 9, 5, "gold", 3) + circle(-67, 48, 5, "gold", 3)
    ) + '<path d="M-52 20C-24 15 20 15 46 19" stroke="#fff" stroke-width="4" fill="none" opacity=".45" stroke-linecap="round"/>'
    return group(things.diamond_ring("ruby"), 0, 1, .92) + group(pad, 0, 4, 1)


def collar():
    beads = "".join(
        circle(63 * math.cos(a), -26 + 38 * math.sin(a), 8.6, "cream", 3.2) for a in (math.radians(d) for d in range(-12, 193, 17)))
    return beads + both(path("M-34 8L-24 18L-34 32L-44 18Z", "sky", 3.4)) + path(
        "M0 4L26 20L0 47L-26 20Z", "sky",
        4.4) + '<path d="M0 6L23 20H-23Z" fill="#fff" opacity=".6"/>' + f'<path d="M-24 20H24" {line(2.6)}/>'


def stones():
    """Earrings of which one sees the stones above all."""
    one = (f'<path d="M0 -58C-12 -58 -12 -44 0 -44" fill="none" {line(9)}/>'
           f'<path d="M0 -58C-12 -58 -12 -44 0 -44" fill="none" stroke="url(#gold)" stroke-width="4.500"/>'
           + path("M0 -30C-42 2 -44 46 0 52C44 46 42 2 0 -30Z", "mint", 4.4)
           + path("M0 -8L17 16L0 38L-17 16Z", "#FFFFFF", 0, 'opacity=".28"')
           + shine("M-20 26C-20 10 -10 0 -2 -6C-8 8 -12 20 -10 36C-16 36 -20 32 -20 26Z", .7) + circle(0, -34, 12, "gold", 3.8))
    return group(one, -36, 2, 1, 5) + group(one, 36, 2, 1, -5)


def pinned():
    leaf = path(
        "M-30 4C-42 -26 -66 -30 -76 -20C-76 6 -56 24 -30 14Z", "mint", 4
    ) + '<path d="M-36 8C-48 -4 -58 -10 -68 -14" stroke="#fff" stroke-width="3" fill="none" opacity=".6" stroke-linecap="round"/>' + circle(
        -58, 20, 7, "cream", 3)
    return both(leaf) + group(brooch(), 0, 0, .79)


def candelabra():
    arms = (f'<path d="M-46 16C-46 40 -20 38 0 34C20 38 46 40 46 16" fill="none" {line(10)}/>'
            f'<path d="M-46 16C-46 40 -20 38 0 34C20 38 46 40 46 16" fill="none" stroke="#4C5BE8" stroke-width="4.500"/>')
    return arms + both(group(lamp(), -50, -2, .46)) + group(lamp(), 0, 0, .74)


def banner():
    return group(moth(), 0, -9, .68) + group(
        path("M-72 -16H72L62 0L72 16H-72L-62 0Z", "ruby", 4.4) + letter("WILD", "#FFF6CF", 29, 10.5, 6), 0, 31)


def shutter():
    """Light falls through the slats and a heart of glass: somebody is still at work behind it."""
    slats = "".join(f'<path d="M7 {y}H159V{y + 9}H7Z" fill="url(#slat)"/>'
                    f'<path d="M7 {y + 1.2}H159" stroke="#8F84E0" stroke-width="1.400" opacity=".7"/>' for y in range(8, 88, 12))
    gem = path("M64 30H102L116 46L83 78L50 46Z", "gold", 3.4) + path(
        "M67 34H99L110 46L83 72L56 46Z", "rose", 0) + ('<path d="M67 34L73 46H56ZM73 46L83 34L93 46Z" fill="#fff" opacity=".65"/>'
                                                       '<path d="M110 46H93L83 70Z" fill="#5A0A3A" opacity=".25"/>')
    return svg(
        166, 97,
        rect(2, 2, 162, 93, 9, "#3A2A86", 3.4) + rect(6, 6, 154, 85, 6, "lamplight", 0) + slats
        + '<ellipse cx="83" cy="52" rx="52" ry="36" fill="url(#warm)" opacity=".4"/>' + gem
        + '<rect x="4" y="4" width="158" height="89" rx="7" fill="none" stroke="#E3A62E" stroke-width="2.400"/>', FUR)


def post():
    return svg(
        120, 400,
        group(lamp(), 60, 74, 1.1) + f'<path d="M60 140V370" {line(17)}/><path d="M60 140V370" stroke="#4C5BE8" stroke-width="9"/>'
        f'<path d="M58 146V366" stroke="#A9B4FF" stroke-width="2.500"/>' + rect(44, 176, 32, 10, 4, "indigo", 4)
        + rect(36, 354, 48, 16, 5, "indigo", 4.4) + rect(26, 368, 68, 20, 6, "indigo", 4.4), FUR)


def house(x, w, top, wall, seed, awake):
    rng = random.Random(seed)
    body = (f'<path d="M{x} {top}H{x + w}V610H{x}Z" fill="{wall}"/><path d="M{x - 8} {top - 14}H{x + w + 8}V{top + 4}H{x - 8}Z" '
            f'fill="#17133A"/>')
    for row in range(int((430 - top) / 84)):
        for k in range(int(w / 66)):
            on = awake or rng.random() < .16
            wx, wy = x + 14 + k * (w - 28) / int(w / 66) + 6, top + 26 + row * 84
            on = on and not (360 < wx < 890 and 100 < wy < 240)  # where an upright phone shows the game's name
            body += (f'<rect x="{wx:.0f}" y="{wy}" width="36" height="52" rx="4" fill="{"url(#lit)" if on else "#1B1846"}" '
                     f'stroke="#17133A" stroke-width="4"/>'
                     f'<path d="M{wx + 18:.0f} {wy}V{wy + 52}M{wx:.0f} {wy + 22}H{wx + 36:.0f}" '
                     f'stroke="#17133A" stroke-width="3"/>')
    return body


def shop(x, w, awning, what):
    stripes = "".join(f'<path d="M{x + i * w / 8:.0f} 444H{x + (i + 1) * w / 8:.0f}V474A{w / 16:.1f} '
                      f'12 0 0 1 {x + i * w / 8:.0f} 474Z" fill="{awning if i % 2 else "#FFF6E4"}" stroke="#17133A" stroke-width="3"/>'
                      for i in range(8))
    goods = "".join(lifted(make(), x + w * (k + 1) / (len(what) + 1), 542, .5) for k, make in enumerate(what))
    return (
        f'<rect x="{x + 6}" y="470" width="{w - 12}" height="124" rx="6" fill="url(#lit)" '
        f'stroke="#17133A" stroke-width="6"/><path d="M{x + 12} 576H{x + w - 12}" stroke="#7A4420" stroke-width="8"/>') + goods + stripes


def street(awake):
    stars = scenes.sparkles(29, 50, (0, 20, W, 260), "#fff", .8)
    houses = house(0, 210, 120, "#3A3478", 1, awake) + house(210, 190, 190, "#4A3A80", 2, awake) + house(
        400, 240, 90, "#332E6C", 3, awake) + house(640, 230, 160, "#433684", 4, awake) + house(870, 200, 110, "#3A3074", 5, awake) + house(
            1070, 210, 180, "#4A3A80", 6, awake)
    shops = shop(14, 190, "#F0325F", (necklace, things.diamond_ring)) + shop(240, 330, "#4C5BE8", (brooch, earring, shapes.crown)) + shop(
        700, 330, "#22A06B", (things.diamond_ring, necklace, brooch)) + shop(1076, 190, "#F0325F", (earring, shapes.crown))
    road = ('<path d="M0 604H1280V720H0Z" fill="#2A2450"/><path d="M0 604H1280V622H0Z" fill="#6A5F9E"/>'
            '<path d="M0 664H1280" stroke="#FFD25E" stroke-width="5" stroke-dasharray="46 40" opacity=".5"/>')
    strings = "".join(f'<path d="M{x} 92Q{x + 160} 190 {x + 320} 92" fill="none" stroke="#17133A" stroke-width="4"/>' + "".join(
        circle(x + 320 * t, 92 + 196 * t * (1 - t) + 10, 9, c, 3)
        for t, c in ((.1, "gold"), (.26, "rose"), (.42, "sky"), (.58, "mint"), (.74, "gold"), (.9, "rose")))
                      for x in range(0, 1280, 320)) if awake else ""
    return svg(
        W, H, '<rect width="1280" height="720" fill="url(#evening)"/>' + stars + group(things.moon("cream"), 1010, 66, .7) + houses + shops
        + road + strings, FUR)


def crown():
    return shapes.crown("gold", "orange", "ruby")


CUTS = {
    "mini": ("mint", [(-86, -40), (86, -40), (108, 0), (86, 40), (-86, 40), (-108, 0)]),
    "major": ("violet", [(-92, -44), (92, -44), (110, -26), (110, 26), (92, 44), (-92, 44), (-110, 26), (-110, -26)]),
    "grand": ("ruby", [(-74, -24), (74, -24), (112, 8), (50, 50), (-50, 50), (-112, 8)])
}


def stone(rank):
    """A stone of the size that a jeweller shows to few. Each has its own cut."""
    fill, edge = CUTS[rank]
    table = [(x * .74, y * .56) for x, y in edge]
    facets = "".join(f'<path d="M{x} {y}L{x * .74:.0f} {y * .56:.0f}" stroke="#fff" stroke-width="3" opacity=".5"/>' for x, y in edge)
    light = (f'<path d="M{edge[0][0]} {edge[0][1]}H{edge[1][0]}L{table[1][0]:.0f} '
             f'{table[1][1]:.0f}H{table[0][0]:.0f}Z" fill="#fff" opacity=".5"/>')
    top = group(shapes.crown("gold", "orange", "sky"), 0, -32, .56) if rank == "grand" else ""
    return top + poly([(x * 1.04, y * 1.1) for x, y in edge], "gold", 5) + poly(
        [(x * .96, y * .94) for x, y in edge], fill, 3.6) + facets + light + jackpots.word(rank, 22 if rank != "grand" else 28, 190, 58)


SHOWN = {
    "crown": lambda: squeezed(crown(), 0, 4, 1.02, .86),
    "ring": on_velvet,
    "necklace": collar,
    "brooch": pinned,
    "earring": lambda: squeezed(stones(), 0, 2, 1, .93),
    "lamp": candelabra,
    "wild": banner
}


def draw():
    jackpots.labels("alvessin", stone, ranks=CUTS)
    for name, make in SHOWN.items():
        save("games/alvessin/symbols/" + name, svg(300, 224, lifted(make(), 150, 111, 1.78), FUR))
    save("games/alvessin/moth", svg(180, 180, lifted(moth(), 90, 92, 1.16), FUR))
    save("games/alvessin/moth_asleep", svg(150, 150, lifted(folded(), 75, 80, 1.08), FUR))
    save("games/alvessin/shutter", shutter())
    save("games/alvessin/post", post())
    save("games/alvessin/tag", svg(94, 46,
                                   path("M3 23L15 3H87Q91 3 91 7V39Q91 43 87 43H15Z", "#2B1B5A", 3) + circle(12, 23, 3.4, "gold", 0)))
    board = rect(6, 6, 848, 318, 40, INK, 0) + rect(14, 14, 832, 302, 34, "#3A2A86", 0) + rect(24, 24, 812, 282, 28, "#241A5E", 0)
    bulbs = "".join(circle(x, y, 7, "gold", 2.6) for x in range(50, 830, 46) for y in (19, 311))
    save(
        "games/alvessin/five",
        svg(
            860, 330, board + bulbs + lifted(crown(), 86, 70, .9, -14) + lifted(things.diamond_ring("ruby"), 774, 70, .9, 14)
            + lifted(brooch(), 92, 262, .8) + lifted(earring(), 770, 262, .8), FUR))
    save(
        "games/alvessin/free_spins",
        svg(
            960, 640,
            lifted(moth(), 480, 130, 1.6) + lifted(wins.board(640, 360, "indigo"), 480, 414) + lifted(lamp(), 140, 470, 1.7, -6)
            + lifted(lamp(), 820, 470, 1.7, 6), FUR + wins.gold_rim(360)))
    save(
        "games/alvessin/summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", moth), 480, 130, 1.6) + lifted(wins.board(640, 360, "ruby"), 480, 414)
            + lifted(crown(), 146, 500, 1.4, -8) + lifted(things.bag(), 816, 500, 1.3, 6), FUR + wins.gold_rim(360)))
    save("games/alvessin/background", street(False))
    save("games/alvessin/background_free", street(True))
    for kind in scenes.SIZES:
        save("games/alvessin/tile_" + kind, scenes.tile(kind, "indigo", moth(), (lamp(), crown()), "", 5, FUR))
