"""Fornavel: mice in a dolls' house, with a cat's eye at the window."""
from brastow import wedge, wheel_light
from creatures import both
from kit import *
import jackpots
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
FUR = "#F2943A"
CHEESE = "#FFD04A"


def mouse(fur, hat="", glasses=False, bow=""):
    ears = both(circle(-36, -30, 24, fur, 4.6) + circle(-36, -29, 14, "rose", 0))
    head = path("M-44 0C-44 -34 -22 -44 0 -44C22 -44 44 -34 44 0C44 26 20 50 0 50C-20 50 -44 26 -44 0Z", fur, 4.6) + shine(
        "M-36 -6C-34 -24 -20 -34 -6 -36C-18 -28 -26 -16 -27 -4Z", .4)
    muzzle = ellipse(0, 24, 22, 17, "#FFF3E0", 3.4) + ellipse(0, 12, 9, 7, "rose", 3.2)
    mouth = shapes.mouth(
        30, 9
    ) if shapes.mood == "roar" else f'<path d="M0 19V25M0 25C-3 31 -10 31 -12 27M0 25C3 31 10 31 12 27" fill="none" {line(3.2)}/>' + rect(
        -5, 28, 10, 8, 2, "#fff", 2.4)
    whiskers = f'<path d="M-20 22L-52 16M-20 27L-50 32M20 22L52 16M20 27L50 32" {line(2.4)} opacity=".7" fill="none"/>'
    specs = both(f'<circle cx="-17" cy="-6" r="14" fill="#CFEFFF" fill-opacity=".45" {line(4)}/>'
                 ) + f'<path d="M-4 -8H4" {line(4)}/>' if glasses else ""
    return ears + head + whiskers + muzzle + mouth + shapes.eyes(17, -6, 6.4) + specs + bow + hat


CHEF = path("M-30 -34C-54 -46 -44 -74 -22 -68C-14 -86 14 -86 22 -68C44 -74 54 -46 30 -34Z", "cream", 4.4) + rect(
    -30, -42, 60, 16, 5, "cream", 4)
BONNET = path("M-50 -12C-56 -62 56 -62 50 -12C34 -34 -34 -34 -50 -12Z", "violet", 4.4) + "".join(
    circle(x, -22 - (30 - abs(x)) / 4, 7, "rose", 2.8) for x in (-40, -20, 0, 20, 40))


def teapot():
    return (path("M-64 -8C-84 -12 -86 24 -50 26", "none", 11)
            + '<path d="M-64 -8C-84 -12 -86 24 -50 26" fill="none" stroke="#FF77BC" stroke-width="5"/>'
            + path("M40 18C62 14 60 -18 78 -24L84 -12C74 2 70 34 42 38Z", "rose", 4.4)
            + path("M-48 4C-48 -30 48 -30 48 4C52 40 30 50 0 50C-30 50 -52 40 -48 4Z", "rose", 5)
            + path("M-30 -20C-24 -40 24 -40 30 -20Z", "cream", 4.2) + circle(0, -40, 8, "gold", 3.6)
            + "".join(circle(x, 18, 9, "cream", 0) + circle(x, 18, 4, "gold", 0)
                      for x in (-24, 0, 24)) + shine("M-38 6C-38 -10 -24 -16 -14 -18C-24 -8 -28 4 -28 18Z", .55))


def spool():
    return rect(-40, -52, 80, 18, 7, "brown", 4.6) + rect(-30, -36, 60, 74, 8, "teal", 4.6) + "".join(
        f'<path d="M-28 {y}C-10 {y + 8} 10 {y + 8} 28 {y}" stroke="#fff" stroke-width="3.6" fill="none" opacity=".5"/>'
        for y in (-26, -14, -2, 10, 22)) + rect(-40, 36, 80, 18, 7, "brown", 4.6) + (
            f'<path d="M28 18C52 22 40 44 62 50" fill="none" {line(8)}/>'
            f'<path d="M28 18C52 22 40 44 62 50" fill="none" stroke="#22CFCB" stroke-width="4"/>') + group(
                f'<path d="M0 -50V40" {line(7)}/><path d="M0 -50V40" stroke="#E6EEFF" stroke-width="3"/>', 46, -14, .9, 28)


def cheese():
    return (path("M-56 6L40 -40C58 -34 60 -10 56 6V44H-56Z", CHEESE, 5) + path("M-56 6L40 -40C58 -34 60 -10 56 6Z", "#FFE890", 4)
            + "".join(circle(x, y, r, "#E39A1A", 3) for x, y, r in ((-32, 28, 9), (2, 22, 12), (34, 32, 8), (18, -14, 7)))
            + '<path d="M-46 4L38 -36" stroke="#fff" stroke-width="4" opacity=".6" stroke-linecap="round"/>')


def wild():
    wool = circle(0, -10, 44, "ruby", 5) + "".join(f'<path d="{d}" stroke="#fff" stroke-width="4" fill="none" opacity=".5"/>'
                                                   for d in ("M-36 -24C-10 -44 20 -30 36 0", "M-42 -6C-16 -28 16 -14 28 20",
                                                             "M-30 18C-20 -4 4 -2 14 28", "M-10 -52C10 -40 30 -26 40 -4"))
    return wool + group(path("M-58 -18H58L50 0L58 18H-58L-50 0Z", "violet", 4.6) + letter("WILD", "#FFF6CF", 30, 11, 6), 0, 36)


def shelf():
    return f'<rect x="-76" y="-76" width="152" height="152" rx="10" fill="#5A2E4E" opacity=".9"/>' + path(
        "M-76 48H76V62H-76Z", "brown", 4) + f'<path d="M-60 -60H60" stroke="#fff" stroke-width="4" opacity=".12"/>'


def shut():
    return f'<rect x="-76" y="-76" width="152" height="152" rx="10" fill="#2A1440"/>' + both(
        path("M-76 -76H-4C-16 -30 -18 30 -6 76H-76Z", "violet",
             4)) + both(f'<path d="M-56 -70C-62 -20 -62 20 -56 70M-32 -70C-40 -20 -40 20 '
                        f'-32 70" stroke="{INK}" stroke-width="4" fill="none" opacity=".45"/>'
                        ) + f'<path d="M-78 -70H78" stroke="url(#gold)" stroke-width="9"/>'


R = 262


def ring_of(count, colors, inner=0, light=False):
    extra = "".join(f'<radialGradient id="f{i}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{R}">'
                    f'<stop offset=".2" stop-color="{b}"/><stop offset="1" stop-color="{a}"/></radialGradient>'
                    for i, (a, b) in enumerate(colors))
    sectors = "".join(f'<path d="{wedge(i, count)}" fill="url(#f{i % len(colors)})" {line(4)}/>' for i in range(count))
    rind = (f'<circle r="{R + 10}" fill="none" stroke="{INK}" stroke-width="36"/>'
            f'<circle r="{R + 10}" fill="none" stroke="#D9382E" stroke-width="26"/>'
            f'<circle r="{R + 19}" fill="none" stroke="#fff" stroke-width="3" opacity=".4"/>')
    holes = "".join(
        circle(math.cos(a) * r,
               math.sin(a) * r, s, "#E39A1A", 2.6)
        for a, r, s in ((.2, 150, 12), (1.4, 200, 8), (2.3, 130, 10), (3.5, 210, 11), (4.6, 150, 8), (5.5, 205, 9)))
    return svg(660, 660, group(f'<g filter="url(#soft)">{circle(0, 0, R + 24, INK, 0)}</g>' + sectors + holes + rind, 330, 330), extra)


def room(kind):
    """The wallpaper of a room, with what stands in it."""
    wall, dado, paper = {
        "": ("#FFD9B8", "#B9683E", "#F2B48A"),
        "fg0": ("#CFE8A8", "#7A8A3A", "#B4D286"),
        "fg1": ("#5A4A9A", "#3A2A6A", "#6E5CB4"),
        "fg2": ("#F6A8C8", "#9A3A6A", "#E88AB2")
    }[kind]
    pattern = "".join(
        path(f"M{x} {y}l14 18l-14 18l-14 -18Z", paper, 0) for i, x in enumerate(range(20, 1280, 60))
        for y in range(40 + 30 * (i % 2), 520, 74))
    panels = "".join(f'<rect x="{x}" y="560" width="120" height="120" rx="8" fill="none" stroke="{INK}" stroke-width="4" opacity=".25"/>'
                     for x in range(10, 1280, 142))
    frame = lambda x, y, w, h, what: rect(x - w / 2, y - h / 2, w, h, 10, "gold", 5) + rect(x - w / 2 + 12, y - h / 2 + 12, w - 24, h - 24,
                                                                                            5, "cream", 3) + group(what, x, y, w / 190)
    stuff = {
        "": frame(1186, 250, 120, 150, mouse("steel", BONNET)) + lifted(things.lamp(), 1180, 520, .9) + lifted(spool(), 90, 520, .9),
        "fg0": lifted(cheese(), 100, 516, 1) + lifted(cheese(), 1190, 512, 1.15) + frame(1186, 240, 120, 120, cheese()),
        "fg1": lifted(things.chest(), 96, 512, 1) + lifted(things.book(), 1186, 516, .9) + frame(1186, 240, 120, 150, things.moon()),
        "fg2": lifted(teapot(), 100, 514, .9) + lifted(things.rose(), 1188, 506, .95) + frame(1186, 240, 120, 150, mouse("#B9A08A", CHEF))
    }[kind]
    curtains = both(
        group(
            path("M0 0H150C110 120 120 330 60 470C40 500 10 500 0 480Z", "ruby", 5)
            + f'<path d="M40 0C30 160 30 330 20 470M90 0C70 150 70 300 46 440" stroke="{INK}" stroke-width="5" fill="none" opacity=".3"/>',
            -640, 0))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="{wall}"/>{pattern}<rect y="540" width="{W}" height="180" fill="{dado}"/>'
        f'<path d="M0 540H{W}" stroke="{INK}" stroke-width="8"/>'
        f'<path d="M0 532H{W}" stroke="#fff" stroke-width="5" opacity=".4"/>{panels}{stuff}' + group(curtains, 640, 0)
        + f'<path d="M0 10H{W}" stroke="url(#gold)" stroke-width="18"/>')


def tall(body, w, h):
    return svg(w, h, group(body, w / 2, h / 2))


ACTORS = {"chef": lambda: mouse("#D9B08C", CHEF), "granny": lambda: mouse("steel", BONNET, True), "teapot": teapot, "spool": spool}

# ---- what mice dream of


def veined():
    """Blue, and proud of it."""
    return path("M-58 6L38 -40C56 -34 58 -10 54 6V42H-58Z", "cream", 5) + path("M-58 6L38 -40C56 -34 58 -10 54 6Z", "sky", 4) + "".join(
        f'<path d="{d}" stroke="#1360C9" stroke-width="6" stroke-linecap="round" fill="none"/>'
        for d in ("M-42 20l14 6l8 -8", "M-6 34l12 -10l10 6", "M26 16l12 8", "M4 -12l14 -8"))


def ball():
    """In violet wax, on its string."""
    return f'<path d="M0 -42C-10 -60 10 -60 0 -42" fill="none" {line(5)}/>' + circle(0, 2, 46, "violet", 5) + path(
        "M0 2L38 -24A46 46 0 0 1 38 28Z", CHEESE, 4) + "".join(circle(x, y, r, "#E39A1A", 2.6)
                                                               for x, y, r in ((26, -4, 5),
                                                                               (34, 10, 4))) + things.oval_shine(-20, -20, 8, 14, 40, .7)


def tower():
    """Three floors, and a ruby rind."""
    return "".join(
        path(f"M{-w} {y}V{y - 22}C{-w} {y - 34} {w} {y - 34} {w} {y - 22}V{y}C{w} {y + 12} {-w} {y + 12} {-w} {y}Z", "ruby", 4.6)
        + ellipse(0, y - 24, w - 5, 7, CHEESE, 3)
        for w, y in ((56, 34), (41, 8), (26, -18))) + group(shapes.crown("gold", "orange", "sky"), 0, -54, .34)


def whole():
    """A whole wheel of it: enough for every mouse in the house."""
    return '<circle r="78" fill="url(#warm)"/>' + circle(0, 0, 54, "orange", 5) + circle(0, 0, 44, CHEESE, 3.4) + "".join(
        circle(x, y, r, "#E39A1A", 3) for x, y, r in ((-22, -20, 9), (18, -24, 6), (-6, 4, 8), (26, 6, 10), (-28, 12, 5))) + group(
            shapes.crown("gold", "ruby", "sky"), 0, -52, .44) + shine("M-46 -10C-42 -30 -28 -42 -10 -46C-24 -36 -34 -24 -36 -6Z", .6)


DREAMS = {
    "mini": lambda: circle(0, 0, 46, "mint", 5) + path("M0 0L46 -8A46 46 0 0 0 22 -41Z", CHEESE, 4) + rect(-50, -6, 40, 12, 4, "ruby", 3.4)
    + things.oval_shine(-20, -24, 8, 13, 40, .7),
    "minor": veined,
    "major": ball,
    "royal": tower,
    "grand": whole
}


def dream(rank):
    return group(DREAMS[rank](), 0, -8, .98) + jackpots.word(rank, 56, 144, 52)


def crumb(rank):
    """On a board of a cupboard, as a card for guests."""
    card = path(
        "M-112 2H112L104 29L112 56H-112L-104 29Z", jackpots.RANKS[rank],
        4.8) + f'<path d="M-98 9H98M-98 49H98" stroke="#fff" stroke-width="3" opacity=".6" stroke-dasharray="2 8" stroke-linecap="round"/>'
    return jackpots.sign(rank, DREAMS[rank](), card)


def best_room():
    """What stands behind a jackpot: lined with silk."""
    return svg(
        164, 96,
        rect(4, 4, 156, 88, 10, "gold", 5) + rect(13, 12, 138, 72, 6, "carpet0", 4)
        + "".join(f'<path d="M{x} 14V82" stroke="#fff" stroke-width="3" opacity=".12"/>'
                  for x in range(28, 150, 18)) + "".join(circle(x, y, 3.4, "#FFF3C8", 2) for x in (9, 155) for y in (10, 86)),
        linear("carpet0", [(0, "#8E1F5E", 1), (1, "#4A0E3C", 1)]))


def curtain():
    """Half of a pair, white: each kind of game gives it a colour."""
    folds = "".join(
        f'<path d="M{x} 0C{x + 16} 200 {x - 14} 420 {x + 4} 700" fill="none" stroke="#1B0B36" stroke-width="{w}" opacity="{o}"/>'
        for x, w, o in ((26, 9, .22), (58, 14, .16), (92, 9, .24), (122, 12, .14)))
    hem = "".join(f'<circle cx="{x}" cy="704" r="11" fill="#FFE38A" {line(3.4)}/>' for x in range(12, 150, 25))
    return svg(
        160, 720, f'<path d="M0 0H150C128 180 158 420 140 704H0Z" fill="url(#cloth)" {line(5)}/>' + folds
        + f'<path d="M0 690H142V706H0Z" fill="#FFD04A" {line(3.4)}/>' + hem, linear("cloth", [(0, "#FFFFFF", 1), (1, "#C4B8DC", 1)]))


def draw():
    save("games/fornavel/curtain", curtain())
    jackpots.symbols("fornavel", "cheese", dream, size=1.06)
    jackpots.labels("fornavel", crumb)
    save("games/fornavel/cupboard_jackpot", best_room())
    for name, make in ACTORS.items():
        save("games/fornavel/symbols/" + name, svg(160, 160, lifted(make(), 80, 84, 1.12 if name != "teapot" else .9)))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/fornavel/symbols/{name}_win_{i}",
                 svg(160, 160, lifted(shapes.acting(act, make), 80, 84, 1.12 if name != "teapot" else .9)))
    for name, make in (("cheese", cheese), ("wild", wild)):
        save("games/fornavel/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.2)))
    save("games/fornavel/symbols/shelf", svg(160, 160, group(shelf(), 80, 80)))
    save("games/fornavel/symbols/shut", svg(160, 160, group(shut(), 80, 80)))
    save(
        "games/fornavel/eye_ball",
        svg(
            180, 180,
            circle(90, 90, 88, "#FFF6D8", 0)
            + f'<circle cx="90" cy="90" r="84" fill="none" stroke="#C9A060" stroke-width="8" opacity=".5"/>'))
    save(
        "games/fornavel/eye_iris",
        svg(
            112, 112,
            circle(56, 56, 52, "lime", 5) + "".join(
                f'<path d="M56 56L{56 + 48 * math.cos(a):.1f} {56 + 48 * math.sin(a):.1f}" stroke="#2E7A1A" stroke-width="3" opacity=".4"/>'
                for a in (math.tau * i / 18 for i in range(18))) + circle(38, 34, 10, "#fff", 0)))
    save("games/fornavel/eye_slit", svg(26, 96, ellipse(13, 48, 11, 46, INK, 0)))
    stripes = '<path d="M60 10L66 60M90 4V58M120 10L114 60" stroke="#A84E10" stroke-width="10" stroke-linecap="round" opacity=".6"/>'
    save("games/fornavel/lid_top",
         svg(180, 90, f'<path d="M1 90A89 89 0 0 1 179 90Z" fill="{FUR}"/>{stripes}<path d="M1 88H179" stroke="{INK}" stroke-width="6"/>'))
    save("games/fornavel/lid_bottom",
         svg(180, 90, f'<path d="M1 0A89 89 0 0 0 179 0Z" fill="{FUR}"/><path d="M1 2H179" stroke="{INK}" stroke-width="6"/>'))
    save(
        "games/fornavel/window",
        svg(
            220, 220, f'<circle cx="110" cy="110" r="96" fill="none" stroke="{INK}" stroke-width="26"/>'
            f'<circle cx="110" cy="110" r="96" fill="none" stroke="url(#brown)" stroke-width="17"/>'
            f'<circle cx="110" cy="110" r="103" fill="none" stroke="#fff" stroke-width="3" opacity=".4"/>'
            + "".join(circle(110 + 96 * math.cos(a), 110 + 96 * math.sin(a), 6, "gold", 2.6)
                      for a in (math.tau * i / 8 for i in range(8)))))
    save(
        "games/fornavel/cupboard",
        svg(
            164, 96,
            rect(4, 4, 156, 88, 10, "brown", 5) + rect(14, 13, 64, 70, 6, "none", 3.4) + rect(86, 13, 64, 70, 6, "none", 3.4)
            + f'<path d="M82 6V90" {line(4)}/>'))
    save(
        "games/fornavel/cupboard_open",
        svg(
            164, 96,
            rect(4, 4, 156, 88, 10, "brown", 5) + rect(13, 12, 138, 72, 6, "night", 4)
            + '<path d="M20 76H144" stroke="#FFC93C" stroke-width="4" opacity=".7"/>'))
    save(
        "games/fornavel/lock",
        svg(
            60, 70,
            group(
                f'<path d="M-14 -4V-16A14 14 0 0 1 14 -16V-4" fill="none" {line(12)}/>'
                f'<path d="M-14 -4V-16A14 14 0 0 1 14 -16V-4" fill="none" stroke="#DCE6FF" stroke-width="6"/>'
                + rect(-23, -6, 46, 36, 9, "gold", 4) + circle(0, 10, 5, INK, 0) + f'<path d="M0 10V20" {line(5)}/>', 30, 34)))
    save("games/fornavel/wheel", ring_of(8, (("#FFE07A", "#F2B22E"), ("#FFD04A", "#E39A1A"))))
    save("games/fornavel/wheel_light", wheel_light(8))
    save("games/fornavel/wheel_inner", ring_of(6, (("#C6E86A", "#7AA82A"), ("#A98CFF", "#5A3AC4"), ("#FF9AC8", "#D0407A"))))
    save("games/fornavel/wheel_inner_light", wheel_light(6))
    save(
        "games/fornavel/wheel_pointer",
        svg(
            80, 110,
            lifted(
                path("M-26 -34C-26 -48 26 -48 26 -34C26 -10 8 14 0 40C-8 14 -26 -10 -26 -34Z", "ruby", 5) + circle(0, -28, 8, "gold", 3.4),
                40, 56)))
    save(
        "games/fornavel/wheel_hub",
        svg(
            180, 180,
            circle(90, 90, 78, INK, 0) + circle(90, 90, 72, "gold", 0) + circle(90, 90, 60, "cream", 5)
            + group(mouse("#D9B08C"), 90, 94, .78)))
    icon = circle(0, 0, 58, "#D9382E", 5) + "".join(f'<path d="{wedge(i, 6, 48)}" fill="{("#FFE07A", "#F2B22E")[i % 2]}" {line(3)}/>'
                                                    for i in range(6)) + circle(0, 0, 10, "ruby", 3)
    save("games/fornavel/wheel_icon", svg(128, 128, lifted(icon, 64, 62)))
    for name, fill, make in (("fg0", "lime", cheese), ("fg1", "violet", wild), ("fg2", "rose", lambda: mouse("#D9B08C", CHEF))):
        save("games/fornavel/" + name, svg(128, 128, lifted(circle(0, 0, 56, fill, 5) + group(make(), 0, 2, .68), 64, 62)))
    for kind in ("", "fg0", "fg1", "fg2"):
        save("games/fornavel/background" + ("_" + kind if kind else ""), room(kind))
    save("games/fornavel/background_free", room("fg0"))
    save(
        "games/fornavel/respins",
        svg(
            960, 640,
            lifted(cheese(), 300, 176, 1.2, -14) + lifted(cheese(), 660, 176, 1.2, 14) + lifted(mouse("#D9B08C", CHEF), 480, 146, 1.6)
            + lifted(wins.board(640, 360, "orange"), 480, 414), wins.gold_rim(360)))
    for kind, (w, h) in scenes.SIZES.items():
        save("games/fornavel/tile_" + kind, scenes.tile(kind, "orange", mouse("#D9B08C", CHEF), (cheese(), cheese()), "", 6))
