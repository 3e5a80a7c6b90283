"""Lorbiss: a grand hotel by the lake, with one lift and a monkey who runs it. All depends on whose trunk is in it."""
import random

from brastow import ribbon
from creatures import GLEAM, both, monkey
from kit import *
import jackpots
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
PARTS = (radial("rose0", "#FFB0C8", .95) + radial("hall", "#FFE9B0", .95) + linear("hide", [(0, "#FFCB94", 1), (.5, "#DE8A48", 1),
                                                                                            (1, "#8E4A22", 1)])
         + linear("poodle", [(0, "#FFFFFF", 1), (.5, "#F6D3E4", 1), (1, "#C98AAE", 1)]) + linear("seal", [(0, "#B9A08E", 1),
                                                                                                          (.5, "#7E6456", 1),
                                                                                                          (1, "#46343A", 1)])
         + linear("river", [(0, "#D9B8E8", 1), (.5, "#A07AC0", 1), (1, "#5E3E86", 1)]) + linear("carpet", [(0, "#E0486A", 1),
                                                                                                           (1, "#8E1A3E", 1)]))

# ---- who works here, and who stays


def cap():
    return path("M-26 -36L-24 -62H24L26 -36Q0 -28 -26 -36Z", "carpet", 4) + path("M-27 -44Q0 -35 27 -44L26 -36Q0 -27 -26 -36Z", "gold", 2.8)


def porter(head_only=True):
    return group(monkey(), 0, 6, .98) + group(cap(), 0, 2)


def poodle():
    """The Countess. She always has the room with the balcony."""
    curls = "".join(
        circle(x, y, r, "poodle", 3.6)
        for x, y, r in ((-44, 4, 18), (44, 4, 18), (-40, 28, 16), (40, 28, 16), (-24, -46, 17), (24, -46, 17), (0, -54, 18)))
    face = path("M-28 -24C-28 -42 28 -42 28 -24C30 -2 22 12 20 28C18 46 10 54 0 54C-10 54 -18 46 -20 28C-22 12 -30 -2 -28 -24Z", "poodle",
                4.2)
    lids = both(
        ellipse(-13, -8, 8, 9, "#fff", 2.8) + circle(-12, -6, 4.6, "#3A6EC8", 0) + circle(-12, -6, 2.2, INK, 0)
        + f'<path d="M-22 -14C-18 -20 -8 -20 -4 -13M-22 -14L-27 -18" fill="none" {line(3.4)}/>') if not shapes.mood else shapes.shut(
            13, -8, 8)
    pearls = "".join(circle(x, 58 + abs(x) * -.16, 6, "cream", 2.6) for x in (-30, -18, -6, 6, 18, 30))
    return curls + face + lids + f'<path d="M-9 26H9L0 36Z" fill="{INK}"/>' + (shapes.mouth(
        39, 7) if shapes.mood == "roar" else f'<path d="M-8 42Q0 48 8 42" fill="none" {line(3)}/>') + pearls + group(
            things.heart("ruby"), 24, -50, .26, 14)


def walrus():
    """The Admiral. He complains about the soup."""
    head = path("M-44 -10C-44 -42 -20 -52 0 -52C20 -52 44 -42 44 -10C50 20 36 42 0 44C-36 42 -50 20 -44 -10Z", "seal", 4.4) + GLEAM
    tusks = both(path("M-18 26C-20 44 -16 58 -10 66C-4 56 -4 40 -5 28Z", "cream", 3.6))
    cheeks = both(
        ellipse(-15, 20, 19, 15, "sand", 3.8) + "".join(circle(x, y, 1.8, INK, 0) for x, y in ((-22, 16), (-14, 14), (-20, 24),
                                                                                               (-11, 22)))) + ellipse(0, 6, 9, 6, INK, 0)
    eye = shapes.shut(19, -12, 7) if shapes.mood else both(circle(-19, -12, 5.4, INK, 0) + circle(-20, -14, 1.8, "#fff", 0))
    glass = circle(19, -12, 13, "none", 3.6) + (f'<circle cx="19" cy="-12" r="13" fill="none" stroke="#FFC93C" stroke-width="2"/>'
                                                f'<path d="M31 -6C40 6 42 20 38 34" fill="none" stroke="#FFC93C" stroke-width="2.600"/>')
    hat = path("M-40 -40C-30 -62 30 -62 40 -40C30 -32 -30 -32 -40 -40Z", "indigo", 4) + path(
        "M-30 -54C-26 -70 26 -70 30 -54C16 -50 -16 -50 -30 -54Z", "cream", 3.8) + circle(0, -46, 6, "gold", 2.8)
    return tusks + head + cheeks + eye + glass + hat + (f'<path d="M-8 34Q0 46 8 34" fill="#8A1238" {line(3)}/>'
                                                        if shapes.mood == "roar" else "")


def hippo():
    """She sings at night. Nobody has dared to say anything."""
    ear = both(circle(-30, -46, 11, "river", 3.8) + circle(-30, -45, 5, "#FF9CC0", 0))
    head = path("M-34 -26C-32 -48 32 -48 34 -26C36 -8 50 8 48 26C46 50 24 58 0 58C-24 58 -46 50 -48 26C-50 8 -36 -8 -34 -26Z", "river",
                4.4) + shine("M-26 -28C-24 -38 -14 -41 -4 -41C-12 -34 -16 -26 -18 -14C-23 -12 -27 -20 -26 -28Z", .45)
    snout = both(ellipse(-18, 18, 5, 6.5, "#4A2A6E", 0))
    eyes = shapes.shut(17, -20, 7) if shapes.mood else both(
        circle(-17, -20, 7.5, "#fff", 2.8) + circle(-16, -19, 4, INK, 0)
        + f'<path d="M-26 -27C-22 -32 -12 -32 -8 -27" fill="none" {line(3.4)}/>')
    sings = f'<path d="M-20 34C-16 28 16 28 20 34C18 54 -18 54 -20 34Z" fill="#8A1238" {line(3.2)}/>' + both(
        rect(-14, 33, 8, 9, 2, "#fff", 2)) if shapes.mood == "roar" else f'<path d="M-24 36Q0 48 24 36" fill="none" {line(3.6)}/>' + both(
            rect(-19, 38, 7, 8, 2, "#fff", 2.2))
    boa = "".join(circle(x, 58 + (k % 2) * 5, 10, "rose", 3) for k, x in enumerate(range(-44, 45, 11)))
    return ear + head + snout + eyes + sings + boa + group(things.rose("ruby"), 32, -44, .42, 20)


def cloche():
    """Room service."""
    up = {"": 0, "roar": -20, "blink": -9}[shapes.mood]
    steam = "" if not shapes.mood else "".join(f'<path d="M{x} -2C{x - 8} -14 {x + 8} -22 {x} -34" fill="none" stroke="#fff" '
                                               f'stroke-width="6" stroke-linecap="round" opacity=".85"/>' for x in (-20, 0, 20))
    cake = "" if not shapes.mood else path("M-30 24C-34 6 34 6 30 24Z", "rose", 3.6) + circle(0, 8, 7, "ruby", 3)
    lid = group(
        path("M-52 22C-54 -40 54 -40 52 22Z", "steel", 4.4) + shine("M-42 16C-42 -8 -28 -22 -10 -26C-24 -12 -30 2 -30 18Z", .7)
        + circle(0, -32, 9, "gold", 3.8), 0, up, 1, up * .5)
    return steam + cake + lid + ellipse(0, 28, 66, 11, "gold", 4.2) + ellipse(0, 25, 50, 6, "#FFF3C4", 0)


# ---- the luggage

SIGN = {
    "door": lambda: rect(-34, -50, 68, 100, 6, "gold", 5) + rect(-24, -40, 48, 90, 3, "#FFF6D0", 3.6) + poly(
        ((-24, -40), (2, -30), (2, 42), (-24, 50)), "carpet", 4) + circle(-4, 6, 4.5, "gold", 2),
    "arrow": lambda: path("M0 -50L44 -4H20V22H-20V-4H-44Z", "lime", 5) + path("M-20 32H20V48H-20Z", "lime", 5)
}


def trunk(inside, hide="hide"):
    """What it holds looks out, and stands on its tag: that place stays free."""
    lid = path("M-56 -10C-58 -30 -40 -34 0 -34C40 -34 58 -30 56 -10Z", hide, 4.2) + path(
        "M-50 -12C-50 -24 -34 -27 0 -27C34 -27 50 -24 50 -12Z", "#3A1420", 0)
    case = path("M-64 -12H64V44C64 54 56 58 48 58H-48C-56 58 -64 54 -64 44Z", hide, 4.4) + both(rect(
        -50, -14, 10, 72, 3, "gold", 3)) + both(path("M-66 44V58H-50C-60 58 -66 54 -66 44Z", "gold", 3))
    tag = path("M-56 -2H56L53 43H-53Z", "gold", 4) + path("M-50 4H50L47 38H-47Z", "#3E1026", 2.6)
    return '<circle r="76" fill="url(#rose0)" opacity=".75"/>' + lid + group(inside, 0, -32, 1) + case + tag


def night(sign):
    return group(things.moon(), 0, 0, .42) + group(sign, 12, 8, .32)


INSIDE = {
    "wild": lambda: group(porter(), 0, -2, .56),
    "credits": lambda: "".join(group(wins.coin(0), x - 19, y - 19, .4) for x, y in ((-24, 4), (24, 4), (0, -6))),
    "expand": lambda: group(SIGN["door"](), 0, -8, .5),
    "upgrade": lambda: group(SIGN["arrow"](), 0, -8, .5),
    "fg0": lambda: night(group(wins.coin(0), -48, -46)),
    "fg1": lambda: night(SIGN["door"]()),
    "fg2": lambda: night(SIGN["arrow"]())
}


def door():
    """Open to whoever comes."""
    room = rect(-44, -68, 88, 118, 8, "gold", 4.6) + rect(-35, -59, 70, 109, 4, "#FFF3C0",
                                                          3.4) + f'<circle cy="-18" r="34" fill="#fff" opacity=".8"/>' + group(
                                                              shapes.star("gold"), 12, -22, .38)
    leaf = poly(((-35, -59), (-6, -47), (-6, 44), (-35, 50)), "carpet", 4) + poly(
        ((-30, -49), (-12, -41), (-12, -10), (-30, -12)), "#fff", 0, 'opacity=".2"') + circle(-12, 2, 4.6, "gold", 2.4)
    return '<circle r="76" fill="url(#hall)"/>' + room + leaf + ribbon("WILD", 42, 54, "violet")


ACTORS = {"poodle": poodle, "walrus": walrus, "hippo": hippo, "cloche": cloche}

# ---- the hotel

# wall from top to bottom, light, panels, carpet, what is seen through the windows
HOURS = {
    "": (("#F7C6CC", "#E89AAE", "#C86A8A"), "#FFF3D0", "#FFE3DC", ("#D8385E", "#8E1A3E"), ("#8AD0F0", "#E8F8FF")),
    "_fg0": (("#FFE0A0", "#F2B45C", "#C87A34"), "#FFF9D8", "#FFF0C8", ("#B8442A", "#6E1E1A"), ("#FFB06A", "#FFE9B0")),
    "_fg1": (("#A8E8D0", "#5CC0A4", "#2A8676"), "#F4FFE8", "#D8FFEE", ("#3A6EC8", "#1E3A86"), ("#7AC8F0", "#F0FFFF")),
    "_fg2": (("#5A3E9A", "#3E2878", "#24124E"), "#FFD8F4", "#7A5AC0", ("#C83A8A", "#6A1654"), ("#141C5A", "#5A4AB0"))
}


def column(x, panel, deep):
    return f'<path d="M{x - 26} 60H{x + 26}V560H{x - 26}Z" fill="{panel}"/>' + "".join(
        f'<path d="M{x + k} 66V556" stroke="{deep}" stroke-width="4" opacity=".28"/>'
        for k in (-14, 0,
                  14)) + f'<path d="M{x - 38} 40H{x + 38}L{x + 28} 66H{x - 28}ZM{x - 36} 556H{x + 36}V580H{x - 36}Z" fill="url(#gold)"/>'


def palm(x, y, s):
    leaf = "M0 -60C{0} -120 {1} -120 {2} -84C{1} -100 {0} -90 0 -60Z"
    return group(
        "".join(f'<path d="{d}" fill="{c}"/>' for d, c in ((leaf.format(-30, -70, -96), "#2E9A6A"), (leaf.format(30, 70, 96), "#2E9A6A"),
                                                           ("M0 -60C-20 -130 -50 -150 -70 -146C-40 -136 -20 -110 0 -60Z", "#4EC08A"),
                                                           ("M0 -60C20 -130 50 -150 70 -146C40 -136 20 -110 0 -60Z", "#4EC08A"),
                                                           ("M-6 -60C-8 -120 0 -160 4 -166C14 -130 10 -90 6 -60Z", "#3AAE7A")))
        + path("M-34 -58H34L26 0H-26Z", "gold", 4) + f'<path d="M-31 -40H31" {line(3)} opacity=".5"/>', x, y, s)


def chandelier(x, y, s):
    return group(
        '<circle cy="10" r="150" fill="url(#light0)" opacity=".8"/>' + f'<path d="M0 -90V-20" stroke="#B8620A" stroke-width="5"/>'
        + path("M-70 -14C-60 24 60 24 70 -14C50 6 -50 6 -70 -14Z", "gold", 4) + "".join(
            path(f"M{k - 6} -16H{k + 6}V-36H{k - 6}Z", "cream", 3)
            + f'<path d="M{k} -38C{k + 7} -46 {k + 3} -54 {k} -60C{k - 3} -54 {k - 7} -46 {k} -38Z" fill="#FFB02E"/>'
            for k in (-64, -32, 0, 32, 64)) + "".join(f'<path d="M{k} 8l5 13l-5 8l-5 -8Z" fill="#fff" opacity=".85"/>'
                                                      for k in (-48, -24, 0, 24, 48)), x, y, s)


def hotel(hour):
    wall, light, panel, carpet, view = HOURS[hour]
    extra = linear("wall0", [(0, wall[0], 1), (.6, wall[1], 1), (1, wall[2], 1)]) + radial("light0", light, .95) + linear(
        "view", [(0, view[0], 1), (1, view[1], 1)]) + linear("run", [(0, carpet[0], 1), (1, carpet[1], 1)]) + PARTS
    paper = "".join(
        f'<path d="M{x} {y}c8 -16 24 -16 16 4c16 -8 16 12 0 12c-4 10 -16 6 -16 -2c-14 4 -18 -12 0 -14Z" fill="#fff" opacity=".13"/>'
        for y in range(30, 560, 66) for x in range(10 + (y // 66 % 2) * 34, 1280, 68))
    windows = "".join(f'<path d="M{x - 62} 470V210A62 62 0 0 1 {x + 62} 210V470Z" fill="url(#view)"/>'
                      f'<path d="M{x - 62} 470V430C{x - 20} 400 {x + 10} 424 {x + 62} 396V470Z" fill="#fff" opacity=".35"/>'
                      f'<path d="M{x} 148V470M{x - 62} 300H{x + 62}" stroke="#fff" stroke-width="6" opacity=".9"/>'
                      f'<path d="M{x - 62} 470V210A62 62 0 0 1 {x + 62} 210V470Z" fill="none" stroke="url(#gold)" stroke-width="10"/>'
                      for x in (98, 1182))
    drapes = "".join(f'<path d="M{x} 130C{x + k * 10} 260 {x + k * 46} 380 {x + k * 6} 480H{x - k * 26}V130Z" fill="url(#run)"/>'
                     for x, k in ((22, 1), (174, -1), (1106, 1), (1258, -1)))
    pillars = column(214, panel, wall[2]) + column(1066, panel, wall[2])
    floor = '<path d="M0 580H1280V720H0Z" fill="#FFF6EC"/>' + "".join(
        f'<path d="M{640 + k * 46} 580L{640 + (k + 1) * 46} 580L{640 + (k + 1) * 96} '
        f'720L{640 + k * 96} 720Z" fill="{wall[2]}" opacity=".5"/>' for k in range(-18, 18, 2)) + (
            '<path d="M0 574H1280V588H0Z" fill="url(#gold)"/><path d="M330 588H950L1120 720H160Z" fill="url(#run)"/>'
            '<path d="M346 588H362L196 720H176ZM918 588H934L1104 720H1084Z" fill="#FFC93C" opacity=".8"/>')
    more = ""
    if hour == "_fg0":
        more = "".join(
            group(wins.coin(k % 4), x, y, s, k * 20) for k, (x, y, s) in enumerate(((60, 120, .5), (150, 330, .42), (30, 420, .5),
                                                                                    (1160, 120, .5), (1230, 340, .42), (1110, 440, .46))))
    if hour == "_fg1":
        more = "".join(lifted(SIGN["door"](), x, y, s) for x, y, s in ((98, 520, 1.1), (1182, 520, 1.1)))
    if hour == "_fg2":
        more = scenes.sparkles(4, 60, (0, 40, W, 560), "#FFE9FF", .9)
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#wall0)"/>' + paper + windows + drapes + pillars
        + '<path d="M0 0H1280V34H0Z" fill="url(#gold)"/><path d="M0 30H1280V38H0Z" fill="#8A4A0A" opacity=".4"/>' + floor
        + chandelier(340, 110, .62) + chandelier(940, 110, .62) + palm(64, 632, 1) + palm(1216, 632, 1) + more, extra)


def frame():
    """The lift goes higher than the corridors."""
    edge = "M-402 -201H-90V-263H90V-201H402V201H90V263H-90V201H-402Z"
    body = (f'<path d="{edge}" fill="{INK}" stroke="{INK}" stroke-width="26" stroke-linejoin="round"/>'
            f'<path d="{edge}" fill="{INK}" stroke="url(#rim)" stroke-width="18" stroke-linejoin="round"/>'
            f'<path d="{edge}" fill="none" stroke="#fff" stroke-width="2" stroke-linejoin="round" opacity=".5"/>')
    lamps = "".join(
        circle(x, y, 5, "#FFFBE0", 2.4) for x, y in [(k, s * 201) for k in range(-372, -100, 54)
                                                     for s in (-1, 1)] + [(-k, s * 201) for k in range(-372, -100, 54) for s in (-1, 1)])
    save(
        "games/lorbiss/frame",
        svg(
            850, 572, group(f'<g filter="url(#lift)">{body}</g>{lamps}', 425, 286),
            '<linearGradient id="rim" gradientUnits="userSpaceOnUse" x1="0" y1="-263" x2="0" y2="263">'
            '<stop offset="0" stop-color="#FFF3C0"/><stop offset=".5" stop-color="#F2B83A"/>'
            '<stop offset="1" stop-color="#A85E12"/></linearGradient>'))
    save("games/lorbiss/shade", svg(774, 496, '<path d="M0 62H312V0H462V62H774V434H462V496H312V434H0Z" fill="#fff"/>'))


def dial():
    """Says where the lift is."""
    marks = "".join(
        f'<path d="M{num(58 * math.cos(a))} {num(58 * math.sin(a))}L{num(70 * math.cos(a))} {num(70 * math.sin(a))}" {line(5)}/>'
        for a in (math.radians(d) for d in range(-165, -14, 30)))
    return path("M-92 8A92 92 0 0 1 92 8Z", "gold", 5) + path("M-76 4A76 76 0 0 1 76 4Z", "cream", 3.6) + marks + path(
        "M-98 6H98V20H-98Z", "gold", 4.4)


def needle():
    return path("M-6 0L0 -66L6 0Z", "ruby", 3.6) + circle(0, 0, 11, "gold", 4)


def carrier():
    """He has carried heavier ones."""
    coat = path("M-34 18C-40 50 -40 74 -36 92H36C40 74 40 50 34 18C14 26 -14 26 -34 18Z",
                "carpet", 4.4) + f'<path d="M0 24V90" {line(3)} opacity=".5"/>' + both("".join(
                    circle(-11, y, 4, "gold", 2.4) for y in (38, 54, 70))) + both(
                        path("M-36 24C-56 40 -56 62 -44 76L-32 66C-36 56 -32 44 -28 36Z", "carpet", 4) + circle(-39, 74, 9, "brown", 3.6))
    legs = both(path("M-32 90H-4V118H-32Z", "indigo", 4) + path("M-38 116H-4V128H-38Z", "#2A1630", 3.6))
    case = group(
        path("M-30 -18H30V22H-30Z", "hide", 4) + both(rect(-20, -18, 7, 40, 2, "gold", 2.6))
        + f'<path d="M-10 -18C-10 -30 10 -30 10 -18" fill="none" {line(7)}/>', -66, 104)
    return legs + coat + case + group(porter(), 0, -22, .96)


def popups():
    board = lifted(wins.board(640, 360, "ruby"), 480, 414)
    save(
        "games/lorbiss/free_spins",
        svg(
            960, 640,
            lifted(porter(), 480, 126, 1.75) + lifted(poodle(), 284, 168, 1.1, -8) + lifted(walrus(), 678, 166, 1.1, 8) + board
            + lifted(cloche(), 146, 540, 1.1, -4) + lifted(trunk(INSIDE["credits"]()), 816, 540, .98, 4), PARTS + wins.gold_rim(360)))
    heap = wins.heap()
    save(
        "games/lorbiss/summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", hippo), 480, 128, 1.75) + lifted(poodle(), 288, 168, 1.05, -8)
            + lifted(walrus(), 674, 168, 1.05, 8) + board + heap + lifted(porter(), 146, 512, 1.2, -6) + lifted(door(), 818, 530, 1),
            PARTS + wins.gold_rim(360)))


# Who travels with such a trunk, and what looks out of it.
GUESTS = {
    "mini": lambda: group(things.key("gold"), 0, -8, .5, 40),
    "minor": lambda: group(shapes.bell(), 0, -10, .46),
    "major": lambda: group(shapes.crown("gold", "orange", "sky"), 0, -12, .46),
    "grand": lambda: group(shapes.diamond("sky"), 0, -12, .5) + "".join(group(shapes.star("gold"), x, -2, .24) for x in (-36, 36))
}


def draw():
    for rank, guest in GUESTS.items():
        save(f"games/lorbiss/symbols/trunk_{rank}", svg(160, 160, lifted(trunk(guest(), jackpots.RANKS[rank]), 80, 88, 1.06), PARTS))
    for name, make in ACTORS.items():
        save("games/lorbiss/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.04), PARTS))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/lorbiss/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.04), PARTS))
    for name, inside in INSIDE.items():
        save("games/lorbiss/symbols/trunk_" + name, svg(160, 160, lifted(trunk(inside()), 80, 88, 1.06), PARTS))
    save("games/lorbiss/symbols/trunk", svg(160, 160, lifted(trunk(INSIDE["wild"]()), 80, 88, 1.06), PARTS))
    save("games/lorbiss/symbols/door", svg(160, 160, lifted(door(), 80, 82, 1.04), PARTS))
    for name, sign in (("expand", "door"), ("upgrade", "arrow")):
        save("games/lorbiss/labels/" + name,
             svg(150, 60, "".join(group(SIGN[sign](), x, 31, k) for x, k in ((28, .38), (122, .38), (75, .54))), PARTS))
    save("games/lorbiss/dial", svg(220, 130, lifted(dial(), 110, 100), PARTS))
    save("games/lorbiss/needle", svg(40, 90, lifted(needle(), 20, 72), PARTS))
    save("games/lorbiss/porter", svg(200, 250, lifted(carrier(), 116, 100, 1.02), PARTS))
    frame()
    for hour in HOURS:
        save("games/lorbiss/background" + hour, hotel(hour))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 44}H{w}V{h}H0Z" fill="#8E1A3E"/><path d="M0 {h - 46}H{w}V{h - 38}H0Z" fill="#FFC93C"/>' + lifted(
            trunk(INSIDE["credits"]()), w * .2, h - 64, .56, -4) + lifted(cloche(), w * .82, h - 60, .54, 6)
        save("games/lorbiss/tile_" + kind, scenes.tile(kind, "rose", porter(), (poodle(), walrus()), foot, 5, PARTS))
