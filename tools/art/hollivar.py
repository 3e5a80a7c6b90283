"""Hollivar: a square in Mexico at fiesta. Its peppers get hotter, and one sees how hot."""
import random

from brastow import grin, ribbon
from creatures import both
from games import medal
from kit import *
from yorvalin import smiling
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
HEAT = {2: ("lime", 0), 3: ("gold", 0), 4: ("orange", 1), 5: ("red", 1), 7: ("ruby", 2), 10: ("violet", 3)}


def pepper(fill="red", sweat=0, flames=0):
    """He bites his lip as long as he can."""
    fire = "".join(group(things.flame(), x, y, k) for x, y, k in ((0, -44, .62), (-34, -22, .5), (34, -22, .5))[:flames])
    drops = "".join(f'<path d="M{x} {y}C{x - 7} {y + 11} {x - 6} {y + 17} {x} {y + 17}C{x + 6} '
                    f'{y + 17} {x + 7} {y + 11} {x} {y}Z" fill="url(#sky)" {line(2.4)}/>' for x, y in ((-42, -6), (44, -12))[:sweat])
    mouth = {
        "": grin(15, 11),
        "roar": f'<path d="M-12 12Q0 6 12 12C14 32 -14 32 -12 12Z" fill="#8A1238" {line(3)}/>'
        f'<path d="M-5 24Q0 40 7 24Z" fill="#FF7FA0" {line(2.4)}/>',
        "blink": f'<path d="M-10 16L-5 12L0 16L5 12L10 16" fill="none" {line(3.4)}/>'
    }[shapes.mood]
    body = path("M-34 -24C-40 -4 -34 26 -18 44C-6 56 10 62 26 60C16 54 22 44 30 30C42 10 42 -12 34 -24C20 -36 -20 -36 -34 -24Z",
                fill) + shine("M-28 -16C-32 2 -27 20 -18 31C-18 14 -18 -2 -16 -20Z", .5)
    cap = path("M-36 -22C-30 -40 -10 -36 -4 -44L-8 -60L6 -64L9 -44C18 -36 32 -40 36 -22C22 -14 12 -24 0 -16C-12 -24 -22 -14 -36 -22Z",
               "mint", 3.8)
    return fire + body + cap + shapes.eyes(13, 0, 6) + both(ellipse(-24, 12, 5.5, 3.6, "#FFB0A0", 0, 'opacity=".7"')) + mouth + drops


def mild():
    return group(pepper("lime"), 0, -8, .95) + ribbon("WILD", 46, 54, "orange")


def hot(times):
    fill, flames = HEAT[times]
    return lambda: f'<circle r="70" fill="url(#warm)" opacity="{.4 + .12 * flames}"/>' + group(pepper(
        fill, 2, flames), 0, -14, .86) + letter(f"x{times}", "#FFF3A8", 50, 50, 11)


def sun(fill="gold", mark="red"):
    face = poly(ring(14, 58, 44), fill) + circle(0, 0, 36, "orange" if fill == "gold" else "gold", 3.6) + shapes.eyes(13, -5, 5.6) + grin(
        8, 10) + both(ellipse(-23, 7, 5, 3.4, "#FF7F6E", 0))
    return lambda: medal(group(face, 0, 0, 1.25), mark)


def sombrero():
    return group(things.sombrero(), 0, 0, 1, {"": 0, "roar": -10, "blink": 6}[shapes.mood])


def guitar():
    return group(things.guitar(), 0, 0, 1, {"": 0, "roar": 9, "blink": -6}[shapes.mood])


def pinata():
    """A donkey of paper, full of sweets."""
    bands = "".join(f'<path '
                    f'd="M-44 {y}H34V{y + 12}L{" ".join(f"{x} {y + (12 if i % 2 else 6)}" for i, x in enumerate(range(34, -45, -6)))}Z" '
                    f'fill="{c}"/>' for y, c in ((-8, "#FF77BC"), (4, "#FFC93C"), (16, "#3EDC9A"), (28, "#38AFFF")))
    legs = "".join(rect(x, 34, 14, 26, 4, "rose", 3.6) for x in (-40, -20, 4, 22))
    head = path("M22 -12L28 -52L36 -36C50 -38 62 -28 64 -14C62 -2 48 2 38 -2L34 8Z", "gold") + path(
        "M26 -44L22 -64L36 -50Z", "rose", 3.4) + circle(46, -22, 4.4, INK, 0) + f'<path d="M54 -10Q58 -6 62 -10" fill="none" {line(3)}/>'
    return group(
        legs + '<clipPath id="b0"><rect x="-46" y="-14" width="86" height="54" rx="16"/></clipPath>'
        + f'<g clip-path="url(#b0)">{rect(-46, -14, 86, 54, 16, "violet", 0)}{bands}</g>'
        f'<rect x="-46" y="-14" width="86" height="54" rx="16" fill="none" {line(4)}/>' + head
        + path("M-46 0C-62 -2 -64 14 -56 22", "none", 5), -4, 2, 1, {
            "": 0,
            "roar": -8,
            "blink": 5
        }[shapes.mood])


ACTORS = {
    "pepper": mild,
    **{f"x{n}": hot(n)
       for n in HEAT}, "sun": sun(),
    "moon": sun("violet", "gold"),
    "pinata": pinata,
    "sombrero": sombrero,
    "guitar": guitar,
    "maracas": lambda: group(things.maracas(), 0, 0, 1, {
        "": 0,
        "roar": 10,
        "blink": -10
    }[shapes.mood]),
    "cactus": smiling(things.cactus, -6, 9)
}

# ---- the square

LIGHTS = {
    "": ("#1E66C8", "#FFB45C", "#FFE9A8", "#E8763A", "#B8482E", "#7A2A2E"),
    "_free": ("#2A0E5E", "#C8327A", "#FFC46A", "#B83A5E", "#7A1E5A", "#431048"),
    "_super": ("#08123E", "#3A1A8E", "#A8C8FF", "#5A2AA0", "#351472", "#1C0A46")
}


def house(x, w, h, wall, shade, seed, lit):
    rng = random.Random(seed)
    top = 600 - h
    windows = "".join(f'<path d="M{x + wx} {top + wy + 54}V{top + wy + 18}A18 18 0 0 1 '
                      f'{x + wx + 36} {top + wy + 18}V{top + wy + 54}Z" fill="{lit}" stroke="{shade}" stroke-width="5"/>'
                      f'<path d="M{x + wx - 6} {top + wy + 58}H{x + wx + 42}" stroke="{shade}" stroke-width="7"/>'
                      for wy in range(36,
                                      int(h) - 120, 96) for wx in range(26,
                                                                        int(w) - 50, 74))
    tiles = "".join(f'<path d="M{x - 8 + i * 22} {top}a11 12 0 0 0 22 0" fill="{shade}"/>' for i in range(int((w + 16) / 22) + 1))
    return (f'<rect x="{x}" y="{top}" width="{w}" height="{h}" fill="{wall}"/>'
            f'<rect x="{x}" y="{top}" width="{w * .16:.0f}" height="{h}" fill="#fff" opacity=".08"/>'
            ) + windows + f'<rect x="{x - 8}" y="{top - 12}" width="{w + 16}" height="14" fill="{shade}"/>' + tiles


def flags(y, sag, seed, bare=()):
    """Cut paper on a string, but for its part from `bare` on."""
    colors, out = ("#FF5C8A", "#FFC93C", "#3EDC9A", "#38AFFF", "#B46BFF", "#FF9838"), ""
    for i in range(22):
        x = i * 60 - 10
        if bare and bare[0] < x + 25 < bare[1]:
            continue
        at = y + sag * (1 - ((x + 25 - 640) / 640)**2)
        c = colors[(i + seed) % 6]
        out += (f'<path d="M{x} {at:.0f}h50v40l-8 9l-8 -9l-9 9l-9 -9l-8 9l-8 -9Z" fill="{c}"/>'
                f'<path d="M{x + 25} {at + 10:.0f}l8 10l-8 '
                f'10l-8 -10ZM{x + 9} {at + 14:.0f}h5v12h-5ZM{x + 36} {at + 14:.0f}h5v12h-5Z" fill="#1B0B36" opacity=".3"/>')
    return f'<path d="M-10 {y}Q640 {y + 2 * sag} 1290 {y}" fill="none" stroke="#1B0B36" stroke-width="3" opacity=".6"/>' + out


def square(kind):
    top, low, light, a, b, c = LIGHTS[kind]
    night = bool(kind)
    lit = light if night else "#3A1A3E"
    extra = linear("sky0", [(0, top, 1), (1, low, 1)]) + radial("sun0", light, .9) + linear("stone0", [(0, b, 1), (1, c, 1)])
    walls = [(-20, 170, 380, a, b, 1), (140, 120, 270, b, c, 2), (1020, 130, 290, b, c, 3), (1140, 170, 400, a, b, 4)]
    church = (f'<path d="M520 600V330H560V270L600 230V180L640 140L680 180V230L720 270V330H760V600Z" fill="{b}" opacity=".75"/>'
              f'<path d="M640 96V140M624 112H656" stroke="{light}" stroke-width="7"/>'
              f'<circle cx="640" cy="300" r="26" fill="{lit}"/>')
    ground = f'<path d="M0 600H1280V720H0Z" fill="url(#stone0)"/>' + "".join(
        f'<path d="M{640 + (x - 640) * .6:.0f} 600L{x} 720" stroke="{c}" stroke-width="3" opacity=".7"/>'
        for x in range(-500, 1800, 110)) + f'<path d="M0 636H1280M0 682H1280" stroke="{c}" stroke-width="3" opacity=".6"/>'
    rockets = "" if kind != "_super" else "".join(
        f'<g transform="translate({x} {y}) scale({k})">'
        + "".join(f'<path transform="rotate({d * 30})" d="M0 -22V-60" stroke="{col}" stroke-width="6" stroke-linecap="round"/>'
                  for d in range(12)) + '</g>'
        for x, y, k, col in ((220, 110, 1, "#FFC93C"), (1060, 90, 1.1, "#FF77BC"), (80, 200, .7, "#3EDC9A"), (1210, 190, .7, "#38AFFF"),
                             (390, 70, .6, "#FF9838"), (900, 60, .6, "#B46BFF")))
    stars = scenes.sparkles(8, 60, (0, 0, W, 300), "#fff", .8) if night else ""
    crowd = lifted(things.cactus(), 56, 590, 1.3) + lifted(
        pinata(), 1232, 290, .74, 6) + f'<path d="M1230 0V256" stroke="{INK}" stroke-width="4"/>' + lifted(
            things.cactus(), 1230, 600, 1.2) + lifted(things.maracas(), 150, 664, .8) + lifted(things.sombrero(), 1120, 668, .8)
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/><circle cx="640" cy="330" r="520" fill="url(#sun0)"/>' + stars + rockets
        + church + "".join(house(*w, lit) for w in walls) + ground + flags(24, 46, 0) + flags(100, 60, 3, (370, 950)) + crowd, extra)


def popups():
    heap = wins.heap(wide=True)
    save(
        "games/hollivar/free_spins",
        svg(
            960, 640,
            lifted(sun()(), 480, 104, 1.6) + lifted(pepper("lime"), 290, 138, 1.1, -8) + lifted(pepper("red", 2, 1), 668, 140, 1.1, 8)
            + lifted(wins.board(640, 360, "red"), 480, 414) + lifted(things.maracas(), 146, 530, 1.1, -6)
            + lifted(things.cactus(), 816, 520, 1.2), wins.gold_rim(360)))
    save(
        "games/hollivar/summary",
        svg(
            960, 640,
            lifted(pinata(), 480, 124, 1.7) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(pepper("red", 2, 2), 146, 420, 1.15, -8) + lifted(things.sombrero(), 816, 440, 1.1, 8), wins.gold_rim(360)))


def draw():
    for name, make in ACTORS.items():
        save("games/hollivar/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1)))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/hollivar/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1)))
    for kind in LIGHTS:
        save("games/hollivar/background" + kind, square(kind))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        strip = f'<g transform="translate({w / 2 - 640} -6)">{flags(14, 20, 1)}</g>'
        save("games/hollivar/tile_" + kind, scenes.tile(kind, "red", pepper("lime", 2, 1), (pinata(), sombrero()), strip, 5))
