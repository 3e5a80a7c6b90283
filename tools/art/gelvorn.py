"""Gelvorn: the armoury of a castle, by night. Its armour goes for a walk, and a squire who is a mouse keeps watch."""
import random

from brastow import grin, look, ribbon
from creatures import both, person
from games import medal
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
PARTS = (linear("fur", [(0, "#E6D3C8", 1), (.5, "#B08E86", 1),
                        (1, "#6E4E52", 1)]) + linear("silver", [(0, "#FFFFFF", 1), (.45, "#A9B8D6", 1),
                                                                (1, "#4E5C8C", 1)]) + linear("cloth", [(0, "#FF9A86", 1),
                                                                                                       (.5, "#D8402E", 1),
                                                                                                       (1, "#7A1226", 1)])
         + linear("cloth2", [(0, "#9CC4FF", 1), (.5, "#3A6AE0", 1),
                             (1, "#1A2A86", 1)]) + radial("spook", "#7DFFC0", .95) + radial("ember", "#FFB347", .95))
# metal, what it is trimmed with, its plume, its eyes
SUITS = {
    "wild": ("silver", "violet", "violet", "#8DFFC9"),
    "gold": ("gold", "orange", "ruby", "#FFF3A0"),
    "times": ("ruby", "gold", "sky", "#FFE38A")
}


def helm(kind="wild"):
    """Nobody is in it, and yet it looks at you."""
    metal, trim, plume, eyes = SUITS[kind]
    light = {"": .85, "roar": 1, "blink": .25}[shapes.mood]
    slit = both(f'<path d="M-31 -8L-7 -3V8L-29 4Z" fill="{INK}"/>'
                + f'<ellipse cx="-17" cy="1" rx="{5 + light * 2:.1f}" ry="{1 + light * 3.6:.1f}" fill="{eyes}"/>')
    breath = "".join(f'<path d="M{x} 22V44" {line(3.6)}/>' for x in (-14, -5, 5, 14))
    jaw = 6 if shapes.mood == "roar" else 0
    return (path("M-6 -46C-34 -74 8 -84 40 -62C58 -48 58 -24 48 -6C42 -28 26 -42 4 -42Z", plume, 4)
            + shine("M10 -64C28 -62 42 -50 44 -34C34 -48 22 -56 8 -58Z", .35)
            + path(f"M-36 10C-34 {34 + jaw} -20 {52 + jaw} 0 {58 + jaw}C20 {52 + jaw} 34 {34 + jaw} 36 10Z", metal) + breath
            + path("M-42 14C-46 -28 -28 -50 0 -50C28 -50 46 -28 42 14C28 20 -28 20 -42 14Z", metal) + slit
            + path("M-5 -50H5L7 16H-7Z", trim, 3) + shine("M-34 -12C-33 -30 -22 -40 -9 -43C-19 -33 -24 -24 -25 -12Z", .75)
            + both(circle(-36, 12, 4, trim, 2.6)))


def torso(kind):
    metal, trim, _, _ = SUITS[kind]
    arm = path("M-60 -46C-76 -38 -80 -4 -74 30L-56 30C-54 0 -50 -20 -46 -36Z", metal) + circle(-66, 2, 9, trim, 3) + path(
        "M-78 28H-52L-50 48C-52 62 -76 62 -80 48Z", trim, 3.6)
    skirt = "".join(path(f"M{x - 17} 72L{x - 20} 106Q{x} 114 {x + 20} 106L{x + 17} 72Z", metal, 3.6) for x in (-30, 30, 0))
    chest = ribbon("WILD", 0, 46, "violet", 29) if kind == "wild" else ellipse(
        0, -8, 47, 33, "night",
        3.6) + '<ellipse cx="0" cy="-8" rx="41" ry="27" fill="none" stroke="#FFE38A" stroke-width="2.400" opacity=".8"/>'
    return (skirt + both(arm) + path("M-52 -62C-36 -78 36 -78 52 -62C58 -24 50 40 40 78H-40C-50 40 -58 -24 -52 -62Z", metal)
            + shine("M-42 -50C-34 -62 -20 -66 -8 -67C-24 -56 -34 -38 -37 -12C-41 -20 -45 -38 -42 -50Z", .55)
            + f'<path d="M0 34V74" {line(3)} opacity=".5"/>' + rect(-42, 62, 84, 15, 6, trim, 3.6) + both(
                ellipse(-58, -52, 22, 20, metal) + f'<path d="M-74 -52C-68 -42 -50 -40 -40 -46" fill="none" {line(3)} opacity=".5"/>'
                + circle(-58, -60, 5, trim, 2.6)) + chest)


def greaves(kind):
    metal, trim, _, _ = SUITS[kind]
    leg = (path("M-48 -84H-6L-10 -18H-44Z", metal) + path("M-45 -4H-11L-14 62H-42Z", metal) + circle(-28, -10, 17, trim)
           + circle(-28, -10, 7, metal, 3) + path("M-44 58H-10V82H-62C-64 70 -54 62 -44 58Z", metal)
           + f'<path d="M-54 72H-12" {line(3)} opacity=".45"/>' + shine("M-40 2H-32L-33 54H-37Z", .6))
    return both(leg)


PIECES = {"legs": (greaves, 402, 1), "body": (torso, 246, 1.02), "helmet": (helm, 100, 1.3)}  # where, and how large


def wild(kind="wild"):
    return '<circle r="70" fill="url(#spook)" opacity=".7"/>' + group(helm(kind), 0, -12, .92) + ribbon(
        "WILD", 42, 54, "violet" if kind == "wild" else "ruby")


def squire():
    """A mouse in a thimble of a helmet."""
    ear = circle(-40, -26, 21, "fur") + circle(-40, -26, 12, "#FFB0C8", 0)
    cap = path("M-30 -24C-32 -54 -14 -64 0 -64C14 -64 32 -54 30 -24C14 -32 -14 -32 -30 -24Z", "silver") + path(
        "M-34 -25Q0 -38 34 -25V-17Q0 -30 -34 -17Z", "gold", 3.4) + path("M-4 -62C-14 -76 8 -84 22 -72C18 -66 12 -62 4 -61Z", "ruby", 3.4)
    whiskers = f'<path d="M-22 24L-48 18M-22 29L-46 34" {line(2.6)} opacity=".6"/>'
    teeth = "" if shapes.mood == "roar" else f'<path d="M-6 37H6V46H-6ZM0 37V46" fill="#fff" {line(2.4)}/>'
    return group(
        both(ear) + path("M-42 4C-44 -26 -24 -38 0 -38C24 -38 44 -26 42 4C40 30 18 52 0 52C-18 52 -40 30 -42 4Z", "fur") + both(whiskers)
        + ellipse(0, 25, 17, 13, "#FFF3EC", 0) + teeth + ellipse(0, 18, 7.5, 6, "#FF7FA0", 3) + look(16, -3, 9) + grin(29, 7) + cap, 0, 8,
        .93)


def knight():
    mail = path("M-44 4C-50 -54 50 -54 44 4L54 58H-54Z", "steel") + "".join(
        f'<path d="M-48 {y}Q0 {y + 9} 48 {y}" fill="none" {line(2)} opacity=".35"/>' for y in (28, 38, 48))
    crown = path("M-36 -22L-40 -50L-20 -38L0 -60L20 -38L40 -50L36 -22Q0 -36 -36 -22Z", "gold", 3.6) + circle(0, -40, 5.5, "ruby", 2.6)
    beard = path("M-32 14C-22 20 -12 16 0 16C12 16 22 20 32 14C32 36 16 50 0 50C-16 50 -32 36 -32 14Z",
                 "brown") + (shapes.mouth(25, 9) if shapes.mood == "roar" else f'<path d="M-8 27Q0 32 8 27" fill="none" {line(3.4)}/>')
    return mail + person("brown", "short", crown, lashes=False, beard=beard)


def swords():
    return group(things.sword(), 0, 0, 1, -6) + f'<g transform="scale(-1,1)">{group(things.sword(), 0, 0, 1, -6)}</g>' + circle(
        0, 4, 15, "ruby") + circle(0, 4, 6, "gold", 3)


def gauntlet():
    fingers = "".join(
        path(f"M{x} {y}C{x} {y - 34} {x + 17} {y - 34} {x + 17} {y}V{y + 20}H{x}Z", "silver", 3.8)
        + f'<path d="M{x + 3} {y - 2}H{x + 14}" {line(2.6)} opacity=".6"/>' for x, y in ((-36, -26), (-18, -34), (0, -34), (18, -26)))
    return (fingers + path("M-38 -12H38C42 10 34 26 26 32H-26C-34 26 -42 10 -38 -12Z", "silver")
            + path("M34 0C50 -12 62 -4 56 10C50 20 40 24 32 20Z", "silver", 3.8) + path("M-30 28H30L42 62H-42Z", "gold")
            + f'<path d="M-34 44H34" {line(3)} opacity=".5"/>' + circle(0, 8, 12, "ruby", 3.6)
            + shine("M-30 -4H-20C-22 10 -22 18 -18 26C-28 20 -32 8 -30 -4Z", .6))


def goblet():
    return (path("M-8 14H8L10 42H-10Z", "orange") + path("M-34 60C-34 44 34 44 34 60Z", "gold")
            + path("M-44 -50H44C46 -8 28 20 0 20C-28 20 -46 -8 -44 -50Z", "gold") + ellipse(0, -50, 44, 12, "orange")
            + ellipse(0, -50, 34, 7, "#8A1238", 0) + shine("M-34 -38C-34 -14 -24 4 -12 10C-20 -4 -22 -20 -22 -38Z", .6)
            + circle(0, -14, 10, "ruby", 3.4) + both(circle(-23, -20, 6.5, "sky", 3)))


def keg():
    lit = {"": .5, "roar": 1, "blink": .3}[shapes.mood]
    fuse = (f'<path d="M2 -44C4 -60 20 -60 26 -54" fill="none" {line(7)}/>'
            f'<path d="M2 -44C4 -60 20 -60 26 -54" fill="none" stroke="#FFF3D1" stroke-width="3"/>'
            f'<circle cx="30" cy="-52" r="{14 + lit * 12:.0f}" fill="url(#ember)"/>') + poly(
                ring(6, 8 + lit * 6, 4 + lit * 2, cx=30, cy=-52), "gold", 2.6)
    return (path("M-34 -44H34C50 -20 50 26 34 50H-34C-50 26 -50 -20 -34 -44Z", "brown")
            + f'<path d="M-16 -42C-22 -14 -22 20 -16 48M16 -42C22 -14 22 20 16 48" fill="none" {line(3)} opacity=".45"/>'
            + path("M-42 -26Q0 -16 42 -26L45 -14Q0 -4 -45 -14Z", "steel", 3.4) + path("M-45 20Q0 30 45 20L42 32Q0 42 -42 32Z", "steel", 3.4)
            + path("M-13 2L0 -10L13 2L5 2L5 14H-5V2Z", "#FFE38A", 0, 'opacity="0"')
            + shine("M-34 -6C-35 4 -34 12 -33 18L-26 19C-28 8 -28 0 -27 -5Z", .5) + fuse)


def scatter():
    return medal(group(keg(), 0, 2, 1.05), "red")


def burst():
    """The middle stays free for what it held."""
    wide = 1 if not shapes.mood else 1.05
    staves = "".join(f'<path transform="rotate({a})" d="M-8 -50L-11 -72L7 -74L9 -51Z" fill="url(#brown)" {line(3.4)}/>'
                     for a in (18, 74, 128, 196, 250, 312))
    return f'<circle r="74" fill="url(#ember)"/>' + staves + group(
        poly(ring(13, 62, 45), "orange") + poly(ring(13, 51, 38, -76), "gold", 0) + '<circle r="40" fill="#FFF9DC" opacity=".55"/>', 0, 0,
        wide)


def cover(cloth):
    folds = "M-40 -24C-22 -14 -10 -30 2 -22C16 -14 28 -28 42 -22M-36 6C-20 18 -6 4 6 14C18 22 28 8 36 8"
    return (path("M0 -60C18 -50 36 -48 52 -48C58 10 38 44 0 62C-38 44 -58 10 -52 -48C-36 -48 -18 -50 0 -60Z", cloth, 4.4)
            + f'<path d="{folds}" fill="none" {line(3.4)} opacity=".35"/>'
            + shine("M-42 -38C-30 -40 -18 -42 -8 -47C-22 -34 -32 -16 -34 8C-42 -8 -44 -24 -42 -38Z", .3)
            + f'<path d="M-54 -10Q0 8 54 -10" fill="none" {line(11)}/>'
            f'<path d="M-54 -10Q0 8 54 -10" fill="none" stroke="#FFE0A0" stroke-width="5"/>'
            + path("M0 -4C-14 -20 -30 -12 -22 0C-16 6 -6 4 0 0C6 4 16 6 22 0C30 -12 14 -20 0 -4Z", "gold", 3.4)
            + letter("?", "cream", 44, 44, 7))


def turned(cloth, k):
    """It turns to its edge, and what is behind shines."""
    wide = (1, .72, .38, .08, .45, .9)[k]
    if k < 4:
        return f'<circle r="{34 + k * 10}" fill="url(#white)" opacity="{k * .22:.2f}"/><g transform="scale({wide},1)">{cover(cloth)}</g>'
    return f'<circle r="72" fill="url(#white)" opacity=".95"/><g transform="scale({wide},1)">' + poly(ring(9, 60, 34), "#FFF9DC",
                                                                                                      0) + "</g>"


ACTORS = {
    "steel": wild,
    "gilded": lambda: wild("gold"),
    "squire": squire,
    "knight": knight,
    "swords": swords,
    "gauntlet": gauntlet,
    "goblet": goblet,
    "keg": scatter,
    "burst": burst
}

# ---- the hall

HALLS = {
    "": ("#141A3E", "#242C5E", "#3A4480", "#BFD4FF", "#FF9A4A", .35),
    "_free": ("#0C2A2E", "#164A48", "#24706A", "#9DFFD8", "#7DFFC0", .9)
}


def window(x, y, k, moon, frame):
    return group(
        f'<path d="M-46 130V-50C-46 -110 46 -110 46 -50V130Z" fill="{moon}" opacity=".9"/>'
        f'<path d="M0 -96V130M-46 -20H46M-46 50H46" stroke="{frame}" stroke-width="7"/>'
        f'<path d="M-46 130V-50C-46 -110 46 -110 46 -50V130Z" fill="none" stroke="{frame}" stroke-width="12"/>', x, y, k)


def shade(x, y, k, color, eyes, lit):
    """A suit that stands along the wall, and watches."""
    body = (f'<path d="M-16 -150C-16 -176 16 -176 16 -150V-132C34 -130 40 -118 '
            f'42 -100L46 -50H34L30 -84V-40L34 40H8L4 -20H-4L-8 40H-34L-30 '
            f'-40V-84L-34 -50H-46L-42 -100C-40 -118 -34 -130 -16 -132Z" fill="{color}"/>')
    return group(
        body + f'<path d="M50 -170L56 -190L62 -170V40H50Z" fill="{color}"/>'
        f'<ellipse cx="-6" cy="-152" rx="3.600" ry="2.400" fill="{eyes}" opacity="{lit}"/>'
        f'<ellipse cx="6" cy="-152" rx="3.600" ry="2.400" fill="{eyes}" opacity="{lit}"/>', x, y, k)


def hall(kind):
    dark, wall, edge, moon, fire, lit = HALLS[kind]
    extra = linear("sky0", [(0, dark, 1), (.7, wall, 1), (1, dark, 1)]) + radial("beam", moon, .5) + radial("torch", fire, .95) + PARTS
    stones = "".join(f'<path d="M{x} {y}h{w}" stroke="{edge}" stroke-width="3" opacity=".35"/>' for y in range(60, 560, 62)
                     for x, w in ((20 + y % 50, 90), (170 - y % 40, 60), (1040 + y % 60, 80), (1180 - y % 30, 70)))
    panes = window(196, 190, 1, moon, edge) + window(1084, 190, 1, moon, edge) + "".join(
        f'<path d="M{x - 44} 320L{x - 150 * s} 720H{x + 130 - 60 * s}L{x + 44} 320Z" fill="{moon}" opacity=".08"/>'
        for x, s in ((196, -.6), (1084, .9)))
    floor = f'<path d="M0 590H{W}V720H0Z" fill="{dark}"/>' + "".join(
        f'<path d="M{640 + (i - 8) * 84} 590L{640 + (i - 8) * 170} 720h85L{640 + (i - 8) * 84 + 42} 590Z" fill="{edge}" opacity=".3"/>'
        for i in range(17))
    row = "".join(shade(x, 600, k, dark, fire, lit) for x, k in ((60, 1.15), (1224, 1.15), (286, .8), (1000, .8)))
    torches = "".join(f'<circle cx="{x}" cy="330" r="110" fill="url(#torch)" opacity=".55"/>'
                      f'<path d="M{x - 7} 350H{x + 7}L{x + 3} 420H{x - 3}Z" fill="{dark}"/>'
                      + group(things.flame("red" if not kind else "teal", "gold" if not kind else "lime"), x, 322, .42)
                      for x in (104, 1176))
    flags = "".join(f'<path d="M{x} 0H{x + 84}V190L{x + 42} 156L{x} 190Z" fill="url(#{c})" stroke="{dark}" stroke-width="4"/>'
                    f'<path d="M{x + 42} 46L{x + 62} 74L{x + 42} 112L{x + 22} 74Z" fill="#FFE38A" opacity=".8"/>'
                    for x, c in ((10, "cloth"), (1186, "cloth2")))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + stones
        + f'<ellipse cx="640" cy="120" rx="420" ry="330" fill="url(#beam)" opacity=".3"/>' + panes + floor + row + torches + flags
        + scenes.sparkles(3, 60, (0, 0, W, 600), moon, .5), extra)


def popups():
    heap = wins.heap()
    more = PARTS + wins.gold_rim(360)
    save(
        "games/gelvorn/free_spins",
        svg(
            960, 640,
            lifted(helm(), 480, 124, 1.75) + lifted(helm("gold"), 300, 160, 1.1, -8) + lifted(helm("times"), 660, 160, 1.1, 8)
            + lifted(wins.board(640, 360, "red"), 480, 414) + lifted(keg(), 148, 540, 1.1, -8) + lifted(squire(), 812, 540, 1.1, 6), more))
    save(
        "games/gelvorn/summary",
        svg(
            960, 640,
            lifted(goblet(), 480, 126, 1.7) + lifted(wins.board(640, 360, "indigo"), 480, 414) + lifted(heap)
            + lifted(squire(), 146, 440, 1.2, -8) + lifted(helm("gold"), 814, 450, 1.1, 8), more))


def draw():
    for name, make in ACTORS.items():
        save("games/gelvorn/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1), PARTS))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/gelvorn/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1), PARTS))
    for name, cloth in (("cover_red", "cloth"), ("cover_blue", "cloth2")):
        save("games/gelvorn/symbols/" + name, svg(160, 160, lifted(cover(cloth), 80, 80, 1.1), PARTS))
        for k in range(6):
            save(f"games/gelvorn/symbols/{name}_win_{k + 1}", svg(160, 160, lifted(turned(cloth, k), 80, 80, 1.1), PARTS))
    for kind in SUITS:
        for piece, (make, y, size) in PIECES.items():
            save(f"games/gelvorn/{kind}_{piece}", svg(166, 486, lifted(make(kind), 83, y, size), PARTS))
    for kind in HALLS:
        save("games/gelvorn/background" + kind, hall(kind))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = "".join(f'<path d="M{x} {h}V{h - 46}H{x + 22}V{h}Z" fill="#5A1A2E"/>'
                       for x in range(4, w, 40)) + f'<rect y="{h - 30}" width="{w}" height="30" fill="#5A1A2E"/>'
        save("games/gelvorn/tile_" + kind, scenes.tile(kind, "steel", helm(), (squire(), keg()), foot, 4, PARTS))
