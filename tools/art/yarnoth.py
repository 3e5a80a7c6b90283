"""Yarnoth: a bazaar at the edge of the desert, where every booth is locked and a fennec has the keys."""
import random

from brastow import grin, ribbon
from creatures import GLEAM, both, nose, oval
from kit import *
import creatures
import jackpots
import scenes
import shapes
import things
import wheelart
import wins

W, H = scenes.W, scenes.H
SPICE = radial("spice", "#FFE27A", .95) + linear("fur", [(0, "#FFE9C2", 1), (.5, "#F2BE78", 1),
                                                         (1, "#C47F3E", 1)]) + linear("wood", [(0, "#D89A5E", 1), (.5, "#A5663A", 1),
                                                                                               (1, "#6A3A22", 1)])


def fez(fill="ruby"):
    return path("M-24 -30L-18 -64C-8 -70 8 -70 18 -64L24 -30C10 -24 -10 -24 -24 -30Z", fill, 4) + shine(
        "M-16 -36L-12 -58C-10 -60 -6 -62 -3 -62L-6 -36Z",
        .5) + (f'<path d="M0 -66C16 -74 30 -66 33 -50" fill="none" {line(6)}/>'
               f'<path d="M0 -66C16 -74 30 -66 33 -50" fill="none" stroke="#FFC93C" stroke-width="2.600"/>') + path(
                   "M28 -52H38L40 -36H26Z", "gold", 3)


def fennec(hat=""):
    """All ears."""
    lift = {"": 0, "roar": -7, "blink": 5}[shapes.mood]
    ear = group(
        path("M-10 0C-34 -14 -46 -52 -38 -78C-16 -70 8 -38 10 -6Z", "fur", 4.2)
        + path("M-10 -10C-26 -24 -34 -46 -31 -62C-18 -54 -2 -34 0 -14Z", "#FFB5A0", 0), -22, -12, 1, lift)
    return group(
        both(ear) + path("M-48 6C-52 -26 -26 -40 0 -40C26 -40 52 -26 48 6C44 32 18 54 0 54C-18 54 -44 32 -48 6Z", "fur")
        + both(path("M-46 8C-44 28 -26 46 -4 52C-18 34 -26 20 -46 8Z", "#FFF8EA", 0)) + GLEAM + nose(20, INK, 9) + grin(30, 9)
        + shapes.eyes(19, -2, 7.4) + both(ellipse(-34, 16, 6, 4, "#FF9C8A", 0, 'opacity=".55"')) + hat, 0, 18, .86)


def trader():
    return fennec(group(fez(), 0, -4))


def camel():
    chew = {"": 0, "roar": 7, "blink": -3}[shapes.mood]
    return (both(path("M-30 -30C-46 -42 -56 -32 -50 -20C-44 -12 -34 -16 -28 -20Z", "sand", 4)) + path(
        "M-32 -18C-34 -46 -18 -56 0 -56C18 -56 34 -46 32 -18C32 -4 40 12 "
        "40 28C40 50 22 58 0 58C-22 58 -40 50 -40 28C-40 12 -32 -4 -32 -18Z", "sand")
            + path("M-20 -50C-14 -66 -4 -58 0 -68C4 -58 16 -64 20 -50C10 -42 -10 -42 -20 -50Z", "brown", 3.8) + GLEAM
            + ellipse(0, 34, 44, 25, "#FFF3D8", 4) + both(f'<path d="M-16 28Q-11 20 -6 29" fill="none" {line(4)}/>')
            + f'<path d="M{-20 + chew} 40Q{chew} {50 + abs(chew)} {20 + chew} 40" fill="none" {line(3.8)}/>'
            + both(path("M-28 -14C-24 -26 -8 -26 -5 -14C-12 -18 -20 -18 -28 -14Z", "brown", 2.6)) + shapes.eyes(16, -8, 6)
            + both(path("M-35 -16L-48 8L-40 12L-31 -6Z", "ruby", 3.2)) + both(circle(-45, 14, 6, "gold", 3)))


def cobra():
    sway = {"": 0, "roar": 10, "blink": -8}[shapes.mood]
    snake = (path("M-9 30C-14 6 -34 0 -32 -24C-30 -50 -14 -62 0 -62C14 -62 30 -50 32 -24C34 0 14 6 9 30Z", "mint")
             + path("M-9 24C-12 4 -18 -4 -17 -18H17C18 -4 12 4 9 24Z", "#FFF1B8", 3)
             + f'<path d="M-16 -10H16M-13 0H13M-10 10H10" {line(2.6)} opacity=".5"/>' + both(ellipse(-23, -26, 5, 9, "gold", 2.6))
             + shine("M-22 -38C-18 -50 -8 -55 0 -55C-8 -48 -12 -42 -14 -34Z", .5) + shapes.eyes(9, -42, 5.4)
             + f'<path d="M0 -30V-20M0 -20L-5 -13M0 -20L5 -13" fill="none" stroke="#E5232B" stroke-width="3.400" stroke-linecap="round"/>')
    weave = "".join(f'<path d="M{x} {y}h11" stroke="#8A4E22" stroke-width="3.400" stroke-linecap="round" opacity=".6"/>'
                    for y in (28, 37, 46) for x in range(-36 + y % 2 * 9, 32, 18))
    return group(snake, 0, -2, 1, sway) + path("M-44 20H44L36 56C20 62 -20 62 -36 56Z", "sand", 4.2) + weave + rect(
        -48, 14, 96, 12, 6, "orange", 3.6)


def teapot():
    steam = {"": .5, "roar": .95, "blink": .3}[shapes.mood]
    return (f'<path d="M38 -22C28 -36 48 -40 40 -56" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity="{steam}"/>'
            + f'<path d="M-30 -4C-62 -14 -62 34 -30 28" fill="none" {line(13)}/>'
            f'<path d="M-30 -4C-62 -14 -62 34 -30 28" fill="none" stroke="#FFC93C" stroke-width="6"/>'
            + path("M26 22C44 16 36 -6 50 -18L58 -12C52 2 56 26 30 38Z", "teal", 4)
            + path("M-34 14C-34 -12 -18 -22 -12 -32H12C18 -22 34 -12 34 14C34 38 20 48 0 48C-20 48 -34 38 -34 14Z", "teal")
            + shine("M-24 12C-24 -4 -14 -14 -8 -22C-8 -8 -14 2 -14 18C-14 28 -24 24 -24 12Z", .55)
            + poly(ring(8, 15, 7, cx=4, cy=16), "gold", 2.6) + path("M-16 -32C-12 -44 12 -44 16 -32Z", "gold", 3.8)
            + circle(0, -46, 6, "ruby", 3.2) + rect(-24, 45, 48, 10, 5, "gold", 3.6))


def carpet():
    wave = {"": 0, "roar": 9, "blink": -6}[shapes.mood]
    cloth = (f"M-60 {12 - wave}C-40 {-14 + wave} -20 {22 + wave} 0 2C20 {-18 - wave} "
             f"40 {16 - wave} 60 {-8 + wave}L46 {34 + wave}C28 {54 - wave} 12 {24 - wave} -6 42C-24 {58 + wave} -44 {36 + wave} "
             f"-66 {48 - wave}Z")
    tassels = "".join(f'<path d="M{x} {y}l{dx} {dy}" {line(6)}/><path d="M{x} {y}l{dx} {dy}" stroke="#FFC93C" stroke-width="2.600"/>'
                      for x, y, dx, dy in ((-62, 20 - wave, -10, -2), (-64, 34 - wave, -11, 1), (-66, 46 - wave, -10, 5),
                                           (59, -4 + wave, 11, -5), (54, 12 + wave, 11, -2), (48, 28 + wave, 11, 2)))
    rider = group(things.lamp(), 0, -26, .62)
    return tassels + path(cloth, "violet", 4.4) + (
        f'<path d="M-52 {19 - wave}C-36 {-2 + wave} -18 {28 + wave} 2 10C18 '
        f'{-6 - wave} 36 {20 - wave} 51 {2 + wave}" fill="none" stroke="#FFC93C" stroke-width="4" stroke-linecap="round"/>') + "".join(
            poly([(x, y - 8), (x + 8, y), (x, y + 8), (x - 8, y)], c, 2.4)
            for x, y, c in ((-34, 28, "ruby"), (-4, 26, "teal"), (28, 16, "ruby"))) + rider


def wild():
    sway = {"": 0, "roar": 14, "blink": -9}[shapes.mood]
    bow = '<g fill="none">' + f'<circle cy="-36" r="19" {line(17)}/><circle cy="-36" r="19" stroke="url(#gold)" stroke-width="9"/></g>' + circle(
        0, -36, 7, "ruby", 3)
    body = rect(-6, -16, 12, 62, 4, "gold", 4) + path("M6 20H24V32H18V38H6ZM6 40H20V48H6Z", "gold", 3.6) + shine("M-2 -10V40H0V-10Z", .7)
    return '<circle r="72" fill="url(#spice)"/>' + group(bow + body, 0, -10, 1.02, 24 + sway) + ribbon("WILD", 40, 54, "ruby")


# ---- what booths hold


def bunch():
    one = lambda turn, fill: group(
        '<g fill="none">' + f'<circle cy="14" r="9" {line(10)}/><circle cy="14" r="9" stroke="{RAMPS[fill][1]}" stroke-width="4.600"/></g>'
        + rect(-3, 22, 6, 30, 2, fill, 3) + path("M3 38H13V45H3ZM3 46H10V51H3Z", fill, 2.8), 0, 0, 1, turn)
    return f'<circle cy="-12" r="20" fill="none" {line(10)}/><circle cy="-12" r="20" fill="none" stroke="#D8E2F4" stroke-width="4.600"/>' + one(
        34, "orange") + one(-30, "steel") + one(2, "gold")


def star():
    return shapes.star("gold", 54) + shapes.eyes(13, -4, 5) + grin(12, 9)


def camels(x, y, k=1, fill=INK):
    """They walk by, far away."""
    one = ("M0 0V-16C-6 -18 -10 -12 -14 -14C-20 -22 -16 -34 -18 -38H-28C-30 "
           "-44 -20 -46 -14 -42C-8 -36 -10 -26 -4 -26C2 -40 8 -40 12 -28C18 -40 26 -38 28 -26C32 -22 30 -10 29 0H25L22 -14H8L5 "
           "0Z")
    return group("".join(f'<path transform="translate({i * 64} {i % 2 * 4})" d="{one}" fill="{fill}"/>' for i in range(3)), x, y, k)


def palm(x, y, k, dark="#1E5A4A", trunk="#6A3A22", lean=8):
    leaves = "".join(f'<path transform="rotate({a})" d="M0 0C26 -22 60 -18 84 14C56 2 30 2 0 6Z" fill="{dark}"/>'
                     f'<path transform="rotate({a})" d="M4 0C26 -14 50 -12 70 4" fill="none" stroke="#fff" stroke-width="2.500" '
                     f'opacity=".25"/>' for a in (-150, -112, -66, -24, 18, 196))
    return group(
        f'<path d="M-9 0C-4 -60 {lean - 10} -110 {lean - 4} -160H{lean + 6}C{lean + 4} -110 10 -60 11 0Z" fill="{trunk}"/>'
        + "".join(f'<path d="M{-7 + i * lean / 9:.0f} {-12 - i * 19}h15" stroke="#1B0B1E" stroke-width="3" opacity=".3"/>'
                  for i in range(8)) + group(leaves, lean, -160) + circle(lean - 5, -152, 8, "brown", 2.6)
        + circle(lean + 9, -150, 8, "brown", 2.6), x, y, k)


def small(scene):
    return {"sun": camels(-48, 26, .82, "#FFC88A"), "moon": palm(0, 46, .44, "#0E7A5A"), "star": group(things.chest(), 0, 4, .62)}[scene]


SIGNS = {"sun": things.sun, "moon": things.moon, "star": star}
WARES = SIGNS | {"money": things.bag, "times": things.lamp, "keys": lambda: group(bunch(), 0, -8, 1.2)}


def ware(left, right="", k=.96):
    """As wide as a booth: its sign, and room for what it is worth."""
    return svg(280, 132, lifted(left, 62, 66, k) + (lifted(right, 196, 66, 1.05) if right else ""), SPICE)


def booth():
    wall = f'<rect x="5" y="14" width="318" height="164" rx="16" fill="url(#wood)" {line(7)}/>' + (
        f'<rect x="22" y="44" width="284" height="128" rx="10" fill="#2A1230" {line(6)}/>'
        f'<rect x="22" y="44" width="284" height="26" rx="10" fill="#000" opacity=".3"/>')
    return svg(328, 184, wall, SPICE)


def awning(colors=("ruby", "cream")):
    count = 9
    w = 328 / count
    stripes = "".join(
        path(f"M{i * w:.1f} 6H{(i + 1) * w:.1f}V38A{w / 2:.1f} {w / 2:.1f} 0 0 1 {i * w:.1f} 38Z", colors[i % 2], 4.4)
        for i in range(count))
    return svg(334, 64, group(stripes + f'<path d="M0 12H328" stroke="#fff" stroke-width="5" opacity=".4"/>', 3, 0))


def shutter():
    slats = "".join(f'<rect x="2" y="{y}" width="280" height="23" rx="5" fill="url(#teal)" {line(4)}/>'
                    f'<path d="M12 {y + 6}H270" stroke="#fff" stroke-width="3" opacity=".45" stroke-linecap="round"/>'
                    for y in range(2, 124, 21))
    return svg(284, 128, slats)


def padlock():
    return svg(
        100, 112,
        lifted('<g fill="none">'
               + f'<path d="M28 50V34C28 8 72 8 72 34V50" {line(19)}/><path d="M28 50V34C28 8 72 8 72 34V50" stroke="#D8E2F4" '
               f'stroke-width="10"/></g>' + rect(12, 46, 76, 58, 14, "gold", 6)
               + shine("M20 58C20 52 26 52 34 52H44C32 58 26 66 24 82C20 78 20 66 20 58Z", .6) + circle(50, 70, 9, INK, 0)
               + path("M46 72H54L58 92H42Z", INK, 0)))


# ---- the bazaar, and where its free games lead


def ground(color, y=560):
    return f'<path d="M0 {y}C200 {y - 22} 420 {y + 16} 640 {y}C860 {y - 16} 1080 {y + 20} 1280 {y - 6}V720H0Z" fill="{color}"/>'


def dome(x, y, k, wall, roof, light):
    return group(
        f'<rect x="-50" y="-70" width="100" height="90" fill="{wall}"/>'
        f'<path d="M-46 -70C-58 -112 -22 -126 0 -154C22 -126 58 -112 46 -70Z" fill="{roof}"/>'
        f'<path d="M-34 -76C-42 -106 -16 -116 -4 -132C-14 -112 -20 -96 -18 -76Z" fill="#fff" opacity=".3"/>'
        f'<path d="M0 -154V-178" stroke="{roof}" stroke-width="5"/><circle cy="-182" r="7" fill="#FFD25E"/>'
        + f'<path d="M-14 20V-30C-14 -50 14 -50 14 -30V20Z" fill="{light}"/>'
        f'<path d="M-40 -20V-40C-40 -50 -26 -50 -26 -40V-20ZM26 '
        f'-20V-40C26 -50 40 -50 40 -40V-20Z" fill="{light}" opacity=".8"/>', x, y, k)


def stall(x, y, k, colors, goods):
    w = 30
    roof = "".join(
        path(
            f"M{-90 + i * w} -150L{-102 + i * w * 1.135:.0f} -104A17 14 0 0 0 {-102 + (i + 1) * w * 1.135:.0f} -104L{-90 + (i + 1) * w} -150Z",
            colors[i % 2], 3.4) for i in range(6))
    return group(
        f'<path d="M-90 0V-110M90 0V-110" {line(13)}/><path d="M-90 0V-110M90 0V-110" stroke="#A5663A" stroke-width="6"/>'
        + f'<rect x="-94" y="-110" width="188" height="70" fill="#2A1230" opacity=".45"/>' + goods
        + rect(-100, -46, 200, 54, 8, "wood", 4.4) + f'<path d="M-88 -30H88M-88 -12H88" stroke="#5E2E1B" stroke-width="3" opacity=".5"/>'
        + roof, x, y, k)


def lamps(colors, y=0):
    rng = random.Random(4)
    body = f'<path d="M-10 {y + 20}Q320 {y + 100} 640 {y + 30}T1290 {y + 20}" fill="none" stroke="#2A1230" stroke-width="4"/>'
    for i, x in enumerate(range(50, 1270, 118)):
        if x == 640: continue  # an upright phone has the name there
        x += {522: -18, 758: 22}.get(x, 0)
        t = x / 640 if x < 640 else (x - 640) / 640
        top = y + 2 * t * (1 - t) * (100 if x < 640 else -10) + 26 * (1 - t) + 24 * t
        body += f'<circle cx="{x}" cy="{top + 40:.0f}" r="54" fill="url(#warm)" opacity=".5"/>' + group(
            f'<path d="M0 -22V-12" {line(3.4)}/>' + path("M-13 -12H13L20 6L8 26H-8L-20 6Z", colors[i % len(colors)], 3.6)
            + shine("M-8 -8H-2L-6 16L-13 5Z", .6) + circle(0, 31, 4, "gold", 2.4), x, top + 30, rng.uniform(.9, 1.15))
    return body


def spices(*colors):
    return "".join(
        group(path(f"M-20 0C-14 -28 14 -28 20 0Z", c, 3) + path("M-23 -2H23L17 16H-17Z", "sand", 3.4), -62 + i * 42, -52)
        for i, c in enumerate(colors))


def bazaar():
    extra = linear("sky0", [(0, "#2FA8D8", 1), (.55, "#9FE3E0", 1), (1, "#FFE3B0", 1)]) + radial("sun0", "#FFF6D0", .95) + SPICE
    town = "".join(
        dome(x, 500, k, "#F3C58E", roof, "#8A4A5E")
        for x, k, roof in ((150, .9, "#22B8B0"), (330, .62, "#E8A02E"), (480, .8, "#7E6AE0"), (650, 1.05, "#22B8B0"), (830, .72, "#E8605A"),
                           (960, .62, "#E8A02E"), (1130, .95, "#7E6AE0")))
    hall = "".join(f'<rect x="{x}" y="{y}" width="{w}" height="200" fill="#E3A86E"/>'
                   for x, y, w in ((0, 470, 250), (240, 486, 200), (420, 476, 260), (660, 490, 220), (860, 474, 200), (1040, 484, 240)))
    rugs = "".join(
        group(
            rect(-34, 0, 68, 100, 4, c, 4) + f'<path d="M-24 12H24V88H-24Z" fill="none" stroke="#FFD25E" stroke-width="4"/>'
            + poly([(0, 30), (15, 50), (0, 70), (-15, 50)], d, 3), x, 505, .8)
        for x, c, d in ((330, "violet", "teal"), (960, "ruby", "gold")))
    mat = (f'<path d="M440 720L520 596H760L840 720Z" fill="#C2304A"/>'
           f'<path d="M474 720L540 606H740L806 720Z" fill="none" stroke="#FFD25E" stroke-width="6"/>')
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>'
        f'<circle cx="930" cy="140" r="300" fill="url(#sun0)" opacity=".8"/>'
        f'<circle cx="930" cy="140" r="52" fill="#FFFBE4"/>' + town + hall + rugs + ground("#F0C07E") + ground("#DDA25E", 630) + mat
        + stall(118, 650, 1.25, ("ruby", "cream"), spices("red", "gold", "lime", "violet"))
        + stall(1162, 650, 1.25, ("teal", "cream"),
                group(teapot(), -48, -66, .5) + group(things.pot(), 6, -66, .5) + group(things.lamp(), 56, -60, .5)) + lamps(
                    ("ruby", "teal", "gold", "violet")), extra)


def dunes(colors, seed):
    rng = random.Random(seed)
    return "".join(f'<path d="M0 {y + rng.uniform(-20, 20):.0f}C{rng.uniform(140, 260):.0f} '
                   f'{y - 60 + i * 8} {rng.uniform(340, 460):.0f} {y + 40} 640 {y - 6}C{rng.uniform(760, 880):.0f} {y - 56} '
                   f'{rng.uniform(1000, 1100):.0f} {y + 30} 1280 {y - 30 + rng.uniform(-20, 20):.0f}V720H0Z" fill="{c}"/>'
                   for i, (y, c) in enumerate(zip((440, 500, 570, 640), colors)))


def caravan():
    extra = linear("sky1", [(0, "#B23A6E", 1), (.5, "#FF8A4A", 1), (1, "#FFE08A", 1)]) + radial("sun1", "#FFF3B0", 1) + SPICE
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky1)"/>'
        + f'<circle cx="640" cy="360" r="520" fill="url(#sun1)" opacity=".8"/><circle cx="640" cy="340" r="150" fill="#FFF6C8"/>'
        + "".join(f'<path d="M{x} {y}h{w}" stroke="#FFD9B0" stroke-width="12" stroke-linecap="round" opacity=".45"/>'
                  for x, y, w in ((60, 130, 190), (140, 158, 240), (900, 110, 260), (1010, 140, 170))) + dunes(
                      ("#E8874A", "#D46A3A", "#B04A36", "#7E2E3A"), 3) + camels(60, 520, 1.5, "#5A1E36") + camels(930, 540, 1.6, "#5A1E36")
        + palm(70, 720, 1.3, "#4A1E3A", "#3A1230", 20) + palm(1214, 720, 1.35, "#4A1E3A", "#3A1230", -20), extra)


def oasis():
    rng = random.Random(8)
    extra = linear("sky2", [(0, "#0A1746", 1), (.6, "#2A4E9E", 1),
                            (1, "#7A8AE0", 1)]) + radial("moon2", "#E4F4FF", .9) + linear("pool2", [(0, "#8AD8F0", 1),
                                                                                                    (1, "#174A8E", 1)]) + SPICE
    crescent = '<path d="M690 60A96 96 0 1 0 760 230A78 78 0 1 1 690 60Z" fill="#FFF6D0"/>'
    tent = lambda x, y, k, c: group(
        f'<circle cy="-40" r="130" fill="url(#warm)" opacity=".55"/>' + path("M0 -130L100 0H-100Z", c, 4.4) + path(
            "M0 -130L30 0H-30Z", "#FFE9A0", 3.6) + f'<path d="M0 -130V-150" {line(5)}/>' + path("M0 -150L26 -142L0 -134Z", "gold", 3), x, y,
        k)
    pool = '<ellipse cx="640" cy="640" rx="420" ry="66" fill="url(#pool2)"/>' + "".join(
        f'<path d="M{x} {y}h{w}" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".5"/>'
        for x, y, w in ((520, 620, 90), (640, 650, 120), (440, 660, 60), (800, 630, 70)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky2)"/>' + scenes.sparkles(7, 130, (0, 0, W, 400), "#fff", .95)
        + '<circle cx="690" cy="150" r="330" fill="url(#moon2)" opacity=".5"/>' + crescent + dunes(
            ("#3E5AA6", "#2E4488", "#22336E", "#182452"), 5) + pool + tent(220, 600, 1, "ruby") + tent(1070, 600, 1, "teal")
        + palm(90, 690, 1.6, "#0E5A5A", "#2A1A44", 24) + palm(330, 640, 1, "#0E5A5A", "#2A1A44", -10)
        + palm(960, 640, 1.05, "#0E5A5A", "#2A1A44", 10) + palm(1204, 690, 1.65, "#0E5A5A", "#2A1A44", -24)
        + "".join(f'<circle cx="{rng.uniform(0, W):.0f}" cy="{rng.uniform(470, 700):.0f}" '
                  f'r="3.500" fill="#FFF3A8" opacity="{rng.uniform(.4, 1):.2f}"/>' for _ in range(34)), extra)


def treasury():
    rng = random.Random(6)
    extra = linear("wall3", [(0, "#2A0E4E", 1), (.6, "#5E1E7E", 1), (1, "#A03A86", 1)]) + radial("star3", "#FFE9A0", .95) + SPICE
    arch = lambda x, k: (f'<g transform="translate({x} 560) scale({k})"><path d="M-90 0V-250C-110 -330 -40 -360 0 -410C40 -360 110 '
                         f'-330 90 -250V0Z" fill="#1E0A3E"/><path d="M-90 0V-250C-110 -330 -40 -360 0 -410C40 -360 110 '
                         f'-330 90 -250V0" fill="none" stroke="#FFC93C" stroke-width="9"/></g>')

    def heap(x, y, w, h):
        gold = path(
            f"M{x - w} {y}C{x - w * .6:.0f} {y - h * .5:.0f} {x - w * .3:.0f} "
            f"{y - h} {x} {y - h}C{x + w * .3:.0f} {y - h} {x + w * .6:.0f} {y - h * .5:.0f} {x + w} {y}Z", "gold", 5)
        for _ in range(int(w / 4)):
            t = rng.uniform(-.86, .86)
            top = h * (1 - abs(t))**.8
            cy = y - rng.uniform(.05, .9) * top
            gold += ellipse(x + t * w, cy, 15, 9, rng.choice(("gold", "orange", "gold")), 2.6)
        return gold

    hangs = "".join(
        f'<path d="M{x} 0V{y}" stroke="#FFC93C" stroke-width="4"/><circle cx="{x}" cy="{y + 30}" r="120" fill="url(#star3)" opacity=".5"/>'
        + group(shapes.star("gold", 34), x, y + 30) for x, y in ((130, 110), (1150, 110), (330, 40), (950, 40)))
    gems = "".join(
        group(things.gem(c), x, y, k, turn) for c, x, y, k, turn in (("ruby", 90, 590, .6, -14), ("sky", 300, 640, .5, 20),
                                                                     ("mint", 1180, 590, .6, 14), ("ruby", 980, 640, .5, -16)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#wall3)"/><circle cx="640" cy="330" r="560" fill="url(#star3)" opacity=".55"/>'
        + "".join(arch(x, k) for x, k in ((110, 1), (400, .9), (640, 1.08), (880, .9), (1170, 1))) + hangs + ground("#5A2A6E", 560)
        + heap(150, 720, 330, 190) + heap(1130, 720, 330, 190) + heap(640, 740, 380, 110) + gems + group(things.chest(), 214, 560, 1.1, -6)
        + group(things.chest(), 1070, 560, 1.1, 6) + group(things.lamp(), 60, 540, .9) + group(teapot(), 1226, 534, .9), extra)


HIGHS = {"fennec": fennec, "camel": camel, "cobra": cobra, "teapot": teapot, "carpet": carpet, "key": wild}

# Behind the counter, for those who come with the key.
TREASURES = {
    "mini": lambda: things.diamond_ring("mint"),
    "minor": lambda: things.potion("sky"),
    "major": lambda: things.crystal_ball(),
    "royal": lambda: shapes.crown("gold", "ruby", "sky"),
    "grand": things.chest
}


def rug(rank):
    """Its name is woven into a rug."""
    tassels = "".join(f'<path d="M{s * 104} {y}h{s * 12}" {line(6)}/><path d="M{s * 104} {y}h{s * 11}" stroke="#FFC93C" stroke-width="3"/>'
                      for s in (-1, 1) for y in (8, 21, 34, 47))
    cloth = tassels + rect(-106, 0, 212, 54, 4, jackpots.RANKS[rank],
                           4.8) + f'<path d="M-98 7H98V47H-98Z" fill="none" stroke="#FFE38A" stroke-width="3" opacity=".8"/>'
    return ('<circle cy="-16" r="58" fill="url(#spice)"/>' if rank == "grand" else "") + jackpots.sign(rank, TREASURES[rank](), cloth)


def draw():
    jackpots.labels("yarnoth", rug, SPICE)
    for rank in jackpots.RANKS:
        save("games/yarnoth/symbols/money_" + rank, svg(280, 132, lifted(rug(rank), 140, 68, 1.06), SPICE))
    wheelart.actors("yarnoth", HIGHS, SPICE)
    for name, make in WARES.items():
        save("games/yarnoth/symbols/" + name, ware(make(), small(name) if name in SIGNS else ""))
        save("games/yarnoth/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1)))
    save("games/yarnoth/booth", booth())
    save("games/yarnoth/awning", awning())
    save("games/yarnoth/shutter", shutter())
    save("games/yarnoth/lock", padlock())
    save("games/yarnoth/splinter", svg(36, 36, poly([(6, 24), (18, 4), (30, 18), (20, 32)], "gold", 3)))
    save("games/yarnoth/flying_key", svg(120, 120, lifted(group(things.key(), 0, 0, .8), 60, 60), SPICE))
    signs = "".join(
        group(SIGNS[("star", "moon", "sun")[i % 3]](), 134 * math.sin(i * math.tau / 9), -134 * math.cos(i * math.tau / 9), .42, i * 40)
        for i in range(9))
    disc = wheelart.disc([("violet", "indigo", "orange")[i % 3] for i in range(9)])
    save("games/yarnoth/wheel", disc.replace("</svg>", group(signs, 330, 330) + "</svg>"))
    save("games/yarnoth/wheel_light", wheelart.wheel_light(9))
    save("games/yarnoth/wheel_pointer", wheelart.pointer("ruby"))
    save("games/yarnoth/wheel_hub", wheelart.hub("teal", inside=group(things.key(), 0, 0, .7)))
    wheelart.hero("yarnoth", trader, SPICE)
    for name, make in {"": bazaar, "_caravan": caravan, "_oasis": oasis, "_treasury": treasury}.items():
        save("games/yarnoth/background" + name, make())
    wheelart.boards("yarnoth", trader(), camel(), cobra(), group(things.chest(), 0, 0, 1.1), defs=SPICE)
    wheelart.tiles(
        "yarnoth", "teal", trader(), (camel(), cobra()), lambda w, h: "".join(
            path(f"M{x} -6H{x + 44}V30A22 18 0 0 1 {x} 30Z", ("ruby", "cream")[i % 2], 4) for i, x in enumerate(range(-6, w + 44, 44))),
        SPICE)
