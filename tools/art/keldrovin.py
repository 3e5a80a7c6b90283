"""Keldrovin: a hall of logs in the north. Fire keeps it warm; when the frost comes in, wolves freeze where they stand."""
import random

from brastow import grin, ribbon
from creatures import both
from games import horn, medal
from kelvaro import tilting
from kit import *
import creatures
import plates
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H


def horned(y=0, metal="steel"):
    """A helmet from above the brow."""
    return group(
        both(
            path("M-38 -38C-64 -34 -74 -58 -62 -78C-58 -60 -46 -58 -32 -56Z", "cream")
            + f'<path d="M-52 -44L-46 -55" {line(2.600)} opacity=".5"/>')
        + path("M-45 -22C-46 -56 -24 -70 0 -70C24 -70 46 -56 45 -22Z", metal)
        + shine("M-37 -28C-36 -48 -24 -58 -10 -61C-20 -52 -26 -42 -27 -28Z", .7) + rect(-48, -32, 96, 14, 6, "gold")
        + rect(-6, -70, 12, 40, 4, "gold", 3.4) + both(circle(-30, -25, 3, INK, 0)), 0, y)


def bear():
    return group(creatures.bear() + horned(), 0, 9, .86)


def visor():
    """Somebody looks out of it."""
    eye = f'<path d="M-24 6Q-16 -4 -8 6" fill="none" stroke="#FFE38A" stroke-width="5" stroke-linecap="round"/>' if shapes.mood else ellipse(
        -16, 4, 7, 8.5, "#FFE38A", 0) + circle(-15, 5, 3.6, INK, 0)
    laugh = {"": "M-14 36Q0 42 14 36", "roar": "M-16 32Q0 30 16 32C16 48 -16 48 -16 32Z", "blink": "M-14 34Q0 46 14 34"}[shapes.mood]
    beard = path(
        "M-38 10C-42 40 -26 66 0 66C26 66 42 40 38 10L28 20H-28Z",
        "orange") + f'<path d="M-20 44L-16 58M0 48V62M20 44L16 58" {line(3)} opacity=".5"/><path d="{laugh}" fill="#8A1238" {line(3)}/>'
    face = path("M-36 -24H36V16C20 26 -20 26 -36 16Z", "#3A1424", 3) + both(eye) + path("M-7 -22H7V24L0 32L-7 24Z", "gold", 3.4)
    return group(beard + face + horned(), 0, 4, .88)


def round_shield(fill="red"):
    """Planks, a rim, and a boss that smiles."""
    wedges = "".join(f'<path d="M0 0L{50 * math.cos(a):.1f} {50 * math.sin(a):.1f}A50 '
                     f'50 0 0 1 {50 * math.cos(a + math.pi / 4):.1f} {50 * math.sin(a + math.pi / 4):.1f}Z" fill="url(#cream)"/>'
                     for a in (i * math.pi / 2 for i in range(4)))
    rivets = "".join(circle(54 * math.cos(a), 54 * math.sin(a), 3, INK, 0) for a in (i * math.tau / 12 for i in range(12)))
    return (circle(0, 0, 60, "steel", 4.6) + circle(0, 0, 49, fill, 3.4) + wedges
            + f'<path d="M-16 -46V46M16 -46V46" {line(2.600)} opacity=".28"/>' + rivets
            + shine("M-42 -12C-40 -28 -28 -40 -12 -44C-24 -32 -30 -22 -32 -10Z", .45) + circle(0, 0, 25, "gold") + shapes.eyes(9, -5, 4.6)
            + grin(6, 8))


def axe():
    return group(
        rect(-6, -40, 12, 104, 5, "brown") + path("M6 -48C20 -66 46 -66 58 -44C62 -20 54 2 40 12C36 -6 24 -12 6 -12Z", "steel")
        + shine("M48 -40C54 -24 50 -8 42 2C42 -14 44 -28 40 -42Z", .8)
        + path("M-6 -46C-18 -50 -30 -44 -34 -30C-24 -30 -16 -22 -6 -14Z", "steel", 3.6) + rect(-10, -52, 20, 44, 5, "gold")
        + f'<path d="M-5 20L5 26M-5 32L5 38M-5 44L5 50" stroke="#FFE38A" stroke-width="3.400" stroke-linecap="round"/>', -5, 0, 1, 14)


def mead():
    """A horn to drink from, and what runs over its rim."""
    up = {"": 0, "roar": -8, "blink": -3}[shapes.mood]
    foam = "".join(circle(x, y + up * k, r, "#FFFDF2", 3.4) for x, y, r, k in ((28, -40, 11, .4), (44, -34, 12, .7), (56, -22, 9, .3)))
    return group(foam + horn(), -2, 4)


def wolf():
    """White as the frost, and as quiet."""
    fur = path("M-50 -58L-22 -38C-8 -42 8 -42 22 -38L50 -58L54 -8C50 20 22 44 0 54C-22 44 -50 20 -54 -8Z", "steel", 4.600)
    mask = both(
        '<path d="M-44 -44L-28 -34L-44 -20Z" fill="#5A6CB0"/><path d="M-52 -6C-34 -6 -14 6 0 50C-22 42 -48 20 -52 -6Z" fill="#FFFFFF"/>'
    ) + '<path d="M0 -40L9 -18L0 -4L-9 -18Z" fill="#7FC8FF"/>'
    eye = f'<path d="M-30 -4Q-21 -14 -12 -4" fill="none" {line(4)}/>' if shapes.mood else group(
        ellipse(0, 0, 9.500, 9, "#8DE8FF", 3) + ellipse(1, 0, 3.600, 7, INK, 0) + circle(-2, -3, 2.200, "#fff", 0), -20, -5, 1, 10)
    jaw = (f'<path d="M-11 27Q0 24 11 27C10 42 -10 42 -11 27Z" fill="#8A1238" {line(3)}/>'
           f'<path d="M-9 27L-6 34L-3 27M9 27L6 34L3 27" fill="#fff" {line(1.600)}/>') if shapes.mood == "roar" else ""
    return group(
        fur + mask + shine("M-44 -10C-42 -22 -30 -30 -16 -32C-26 -24 -32 -16 -35 -8Z", .6) + both(eye) + creatures.nose(16, INK, 9) + jaw,
        0, -8, .98)


def wild():
    return '<circle r="70" fill="url(#cold)"/>' + wolf() + ribbon("WILD", 42, 52, "sky")


def fire():
    """What brings free spins burns."""
    grow = {"": 1, "roar": 1.14, "blink": 1.05}[shapes.mood]
    return medal(
        group(things.flame(), 0, 2, grow, {
            "": 0,
            "roar": -5,
            "blink": 4
        }[shapes.mood]) + group(shapes.eyes(11, 24, 5.500) + grin(34, 8), 0, -2), "ruby")


ACTORS = {"wolf": wild, "fire": fire, "bear": bear, "visor": visor, "shield": round_shield, "axe": tilting(axe), "mead": tilting(mead, 8)}
COLD = radial("cold", "#8DE8FF", .95)

# ---- ice


def rim(w, h, deep, seed, alpha):
    """Ice that grows inward from the edges of a cell."""
    rng = random.Random(seed)
    inner = []
    for x0, y0, x1, y1 in ((0, 0, w, 0), (w, 0, w, h), (w, h, 0, h), (0, h, 0, 0)):
        length = max(abs(x1 - x0), abs(y1 - y0))
        steps = int(length / 15)
        nx, ny = (0, 1) if y0 == y1 == 0 else (-1, 0) if x0 == x1 == w else (0, -1) if y0 == y1 else (1, 0)
        for i in range(steps):
            k = i / steps
            corner = abs(k - .5) * 2
            d = deep * (.32 + .9 * corner**3) * (1.35 if i % 2 else .7) * rng.uniform(.8, 1.2)
            inner.append((min(max(x0 + (x1 - x0) * k + nx * d, 4), w - 4), min(max(y0 + (y1 - y0) * k + ny * d, 4), h - 4)))
    points = " ".join(f"{num(x)} {num(y)}" for x, y in inner)
    return (f'<path fill-rule="evenodd" d="M12 2H{w - 12}Q{w - 2} 2 {w - 2} 12V{h - 12}Q{w - 2} '
            f'{h - 2} {w - 12} {h - 2}H12Q2 {h - 2} 2 {h - 12}V12Q2 2 12 2ZM{points}Z" fill="url(#ice0)" stroke="#FFFFFF" '
            f'stroke-width="2" stroke-linejoin="round" opacity="{alpha}"/>')


def block(w, h, deep, seed, fill=.2, alpha=.95, cracks=""):
    extra = linear("ice0", [(0, "#FFFFFF", 1), (.35, "#BDEBFF", .96), (1, "#58B6F4", .95)], .4)
    glass = (f'<rect x="3" y="3" width="{w - 6}" height="{h - 6}" rx="12" fill="#A6E6FF" opacity="{fill}"/>'
             f'<path d="M{w * .2:.0f} 8L{w * .42:.0f} 8L{w * .2:.0f} {h * .42:.0f}L8 {h * .5:.0f}V{h * .3:.0f}Z" '
             f'fill="#fff" opacity=".22"/>')
    return svg(w, h, glass + cracks + rim(w, h, deep, seed, alpha), extra)


def glacier():
    """All of the first reel: one sees it turn behind."""
    return block(166, 486, 40, 8, .16, .97)


def icicles(w, most, seed, step=21):
    """They hang from whatever is above them."""
    rng = random.Random(seed)
    out = ""
    for i in range(int(w / step)):
        x = i * step + rng.uniform(-4, 4)
        d = most * (.25 + .75 * abs(i * step / w * 2 - 1)**1.400) * rng.uniform(.45, 1)
        out += (f'<path d="M{x:.0f} 0H{x + step * 1.250:.0f}L{x + step * .62:.0f} '
                f'{d + 8:.0f}Z" fill="url(#ice1)" stroke="#5AB0EC" stroke-width="1.600" stroke-linejoin="round"/>')
    return out


ICE1 = linear("ice1", [(0, "#FFFFFF", 1), (1, "#8FD8FF", .85)])


def frozen_frame():
    """Snow on the frame, and icicles below its upper edge."""
    snow = ('M6 26C30 2 70 12 104 10C190 -4 260 14 330 8C420 -2 500 16 560 '
            '8C650 -2 720 12 790 8C826 6 850 8 858 26C848 40 838 34 820 36C700 44 520 34 420 40C300 46 160 34 40 38C20 40 10 40 '
            '6 26Z')
    return svg(864, 170,
               group(icicles(800, 36, 5), 32, 32) + f'<path d="{snow}" fill="url(#snow0)" stroke="#BFE6FF" stroke-width="2"/>',
               ICE1 + linear("snow0", [(0, "#FFFFFF", 1), (1, "#CFEAFF", 1)]))


def shard():
    return svg(
        48, 48,
        poly([(24, 3), (42, 20), (30, 45), (9, 32)], "#BDEBFF", 0) + poly([(24, 3), (42, 20),
                                                                           (24, 24)], "#FFFFFF", 0) + poly([(9, 32), (24, 24),
                                                                                                            (30, 45)], "#6EC4F6", 0))


# ---- the hall

LIGHTS = {  # logs, their shade, the fire, what stands in the windows
    "": (("#9A5A34", "#6E3A24", "#4A2418"), "#FF9A3C", ("#0B1E4E", "#1F6A7A", "#6AF0B0")),
    "_free": (("#7FA4D8", "#4E72B4", "#2E4684"), "#7FE0FF", ("#1A0E4E", "#6A2AA8", "#FF8AE0")),
    "_storm": (("#5C8E9E", "#35607A", "#1C3A56"), "#B6FFF0", ("#06283A", "#0E7A7A", "#A8FFE0")),
}


def torch(x, y, light):
    cold = light != "#FF9A3C"
    return group(
        f'<circle r="170" cy="-30" fill="url(#fire0)" opacity=".85"/><path d="M-9 66L-14 4H14L9 66Z" fill="#3A1A14" {line(3.400)}/>'
        + path("M-22 -4H22L16 16H-16Z", "steel", 3.800) + group(things.flame("sky", "cream") if cold else things.flame(), 0, -40, .72), x,
        y)


def window(x, y, sky):
    lights = "".join(f'<path d="M-58 {a}C-30 {a - 26} 0 {a + 18} 58 {a - 14}V{a + 10}C10 '
                     f'{a + 40} -24 {a + 4} -58 {a + 28}Z" fill="{sky[2]}" opacity="{o}"/>' for a, o in ((-46, .75), (-22, .45), (4, .25)))
    peaks = ('<path d="M-58 60V26L-34 0L-14 24L10 -8L36 24L58 8V60Z" fill="#0A1236"/>'
             '<path d="M10 -8L22 8L12 6L4 10L0 5ZM-34 0L-25 10L-34 9L-42 12L-43 10Z" fill="#fff"/>')
    return group(
        f'<clipPath id="w{x}"><path d="M-58 60V-20A58 58 0 0 1 58 -20V60Z"/></clipPath><g clip-path="url(#w{x})">'
        f'<rect x="-60" '
        f'y="-90" width="120" height="160" fill="url(#out0)"/>{scenes.sparkles(x, 16, (-56, -76, 56, 10), "#fff", 1)}{lights}{peaks}</g>'
        f'<path d="M-58 60V-20A58 58 0 0 1 58 -20V60ZM0 -78V60M-58 -6H58" '
        f'fill="none" stroke="#2E1410" stroke-width="11" stroke-linejoin="round"/>' + rect(-74, 58, 148, 17, 5, "brown", 4), x, y)


def post(x, tint):
    knot = (f'<path d="M-15 0C-15 -30 15 -30 15 0C15 30 -15 30 -15 0ZM-15 60C-15 '
            f'30 15 30 15 60" fill="none" stroke="{tint}" stroke-width="6" opacity=".8"/>')
    return group(
        f'<rect x="-31" y="-10" width="62" height="690" fill="url(#post0)" {line(4)}/>'
        + "".join(group(knot, 0, y) for y in range(70, 640, 120)), x, 0)


def hall(kind):
    logs, light, sky = LIGHTS[kind]
    cold = bool(kind)
    extra = (linear("log0", [(0, logs[1], 1), (.3, logs[0], 1), (1, logs[2], 1)]) + linear("post0", [(0, logs[2], 1), (.4, logs[0], 1),
                                                                                                     (1, logs[2], 1)], 1, 0)
             + radial("fire0", light, .9) + linear("out0", [(0, sky[0], 1), (1, sky[1], 1)]) + ICE1)
    rng = random.Random(11)
    wall = ""
    for row in range(12):
        y = row * 56 - 20
        wall += f'<rect x="-10" y="{y}" width="1300" height="57" rx="14" fill="url(#log0)" stroke="{logs[2]}" stroke-width="3"/>'
        for _ in range(7):
            x, w = rng.uniform(0, 1240), rng.uniform(30, 110)
            wall += (f'<path d="M{x:.0f} {y + rng.uniform(16, 44):.0f}h{w:.0f}" stroke="{logs[2]}" '
                     f'stroke-width="3" stroke-linecap="round" opacity=".5"/>')
    roof = (f'<path d="M0 0H1280V66L640 18L0 66Z" fill="{logs[2]}"/>'
            f'<path d="M0 66L640 18L1280 66" fill="none" stroke="{INK}" stroke-width="5" opacity=".6"/>')
    floor = f'<path d="M0 626H1280V720H0Z" fill="{logs[2]}"/>' + "".join(
        f'<path d="M{640 + (x - 640) * .72:.0f} 626L{x} 720" stroke="{INK}" stroke-width="3" opacity=".4"/>'
        for x in range(-200, 1500, 96)) + f'<path d="M0 626H1280" stroke="{INK}" stroke-width="5" opacity=".5"/>'
    shields = lifted(round_shield(), 94, 372, .92) + lifted(round_shield("sky" if cold else "indigo"), 1186, 372, .92)
    drifts = ""
    if cold:
        drifts = group(icicles(1280, 74, 4, 26), 0, 0) + "".join(f'<path d="{d}" fill="#F2FBFF" opacity="{o}"/>' for d, o in (
            ("M0 720V640C60 596 150 620 210 668C300 690 380 700 420 720Z", .95),
            ("M1280 720V632C1200 596 1120 622 1070 672C980 694 900 700 860 720Z", .95), ("M300 720C480 684 800 684 980 720Z", .7)))
        drifts += "".join(f'<path d="M{x} {y}C{x + 24} {y - 15} {x + 96} {y - 15} {x + 120} {y}Z" fill="#F2FBFF"/>'
                          for x, y in ((34, 258), (1126, 258)))
    barrels = "" if cold else lifted(
        rect(-38, -52, 76, 104, 20, "brown") + f'<path d="M-38 -24H38M-38 22H38" stroke="url(#steel)" stroke-width="10"/>'
        f'<path d="M-14 -52V52M14 -52V52" {line(2.600)} opacity=".4"/>', 26, 668, .9) + lifted(mead(), 1248, 676, .8)
    dark = ('<radialGradient id="dark0" cx=".5" cy=".5" r=".75"><stop offset=".45" stop-color="#0A0418" stop-opacity="0"/>'
            '<stop offset="1" stop-color="#0A0418" stop-opacity=".62"/></radialGradient>')
    glow = '<ellipse cx="640" cy="420" rx="560" ry="330" fill="url(#fire0)" opacity=".34"/>'
    return svg(
        W, H, wall + glow + window(94, 200, sky) + window(1186, 200, sky) + shields + roof + floor + post(200, light) + post(1080, light)
        + torch(94, 548, light) + torch(1186, 548, light) + f'<rect width="{W}" height="{H}" fill="url(#dark0)"/>' + barrels + drifts,
        extra + dark)


def arrow():
    """Some guest has hit the left shield of the hall."""
    shaft = f'<path d="M0 0L-86 -46" stroke="#2E1410" stroke-width="11" stroke-linecap="round"/>' \
            '<path d="M0 0L-86 -46" stroke="#C98A4A" stroke-width="5" stroke-linecap="round"/>'
    feathers = path("M-66 -35L-78 -58L-108 -74L-98 -52ZM-66 -35L-90 -32L-118 -47L-98 -52Z", "red", 3.4)
    crack = f'<path d="M-4 -4L14 -12M2 2L13 11" {line(3.400)}/>'
    return svg(W, H, lifted(crack + shaft + feathers, 120, 341, .9))


def torchlight(light):
    """What flickers over both torches of the hall."""
    spots = "".join(f'<circle cx="{x}" cy="512" r="150" fill="url(#flare0)"/>' for x in (94, 1186))
    return svg(W, H, spots, radial("flare0", light, .85))


def popups():
    heap = "".join(
        group(wins.coin(k % 3), x - 48, y - 46, 1) for k, (x, y) in enumerate(((120, 560), (196, 574), (270, 566), (160, 516), (232, 524),
                                                                               (690, 566), (764, 574), (840, 560), (728, 524), (800, 516))))
    crew = lifted(fire(), 480, 108, 1.700) + lifted(bear(), 300, 138, 1.150, -8) + lifted(visor(), 660, 136, 1.150, 8)
    save(
        "games/keldrovin/free_spins",
        svg(
            960, 640, crew + lifted(wins.board(640, 360, "red"), 480, 414) + lifted(wolf(), 150, 524, 1.150, -8)
            + lifted(round_shield(), 812, 524, 1.100, 8), COLD + wins.gold_rim(360)))
    save(
        "games/keldrovin/summary",
        svg(
            960, 640,
            lifted(things.chest(), 480, 134, 1.750) + lifted(wins.board(640, 360, "sky"), 480, 414) + lifted(heap)
            + lifted(bear(), 150, 424, 1.250, -8) + lifted(wolf(), 812, 440, 1.150, 8), wins.gold_rim(360)))


def draw():
    save("games/keldrovin/arrow", arrow())
    save("games/keldrovin/torchlight", torchlight("#FF9A3C"))
    save("games/keldrovin/torchlight_free", torchlight("#7FC8FF"))
    for name, make in ACTORS.items():
        save("games/keldrovin/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.100), COLD))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/keldrovin/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.100), COLD))
    save("games/keldrovin/ice", block(162, 162, 25, 2))
    save("games/keldrovin/glacier", glacier())
    save("games/keldrovin/icicles", frozen_frame())
    save("games/keldrovin/shard", shard())
    for kind in LIGHTS:
        save("games/keldrovin/background" + kind, hall(kind))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        snow = f'<path d="M0 {h - 74}Q{w * .25:.0f} {h - 104} {w * .5:.0f} {h - 78}T{w} {h - 74}V{h}H0Z" fill="#F2FBFF" opacity=".9"/>' + group(
            icicles(w, 60, 7), 0, 0)
        save("games/keldrovin/tile_" + kind, scenes.tile(kind, "red", bear(), (wolf(), visor()), snow, 4, ICE1))
