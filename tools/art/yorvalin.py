"""Yorvalin: a meadow above the clouds. Where a star falls, a rainbow stands, and it stays until no other comes."""
import random

from brastow import grin, ribbon
from creatures import both
from kit import *
import creatures
import scenes
import shapes
import things

W, H = scenes.W, scenes.H
BANDS = ("#F4472E", "#FF9838", "#FFD94A", "#3EDC9A", "#38AFFF", "#9B4DFF")


def unicorn():
    mane = "".join(
        path(f"M{x} {y}C{x - 22} {y - 22} {x - 34} {y + 12} {x - 20} {y + 30}C{x - 10} {y + 42} {x + 8} {y + 28} {x + 4} {y + 10}Z", c, 3.6)
        for x, y, c in ((-30, 8, "violet"), (-34, -12, "sky"), (-26, -32, "rose")))
    ears = both(path("M18 -38C16 -56 28 -64 36 -62C40 -50 36 -38 30 -32Z", "cream"))
    horn = path("M-11 -42L0 -76L11 -42Z", "gold", 3.8) + f'<path d="M-8 -50L6 -55M-5 -60L4 -63" {line(3)}/>'
    face = path(
        "M-34 -18C-34 -40 -18 -48 0 -48C18 -48 34 -40 34 -18C34 0 32 12 33 24C34 44 18 54 0 54C-18 54 -34 44 -33 24C-32 12 -34 0 -34 -18Z",
        "cream")
    nose = path("M-31 26C-18 14 18 14 31 26C32 44 17 52 0 52C-17 52 -32 44 -31 26Z", "rose", 3.4) + both(
        ellipse(11, 27, 3.4, 4.6, "#A8205E", 0))
    fringe = path("M-4 -50C-24 -50 -30 -34 -20 -22C-14 -26 -10 -28 -8 -34C-4 -26 4 -24 10 -28C18 -34 10 -50 -4 -50Z", "rose", 3.6) + path(
        "M6 -50C-6 -46 -8 -36 0 -30C8 -28 20 -34 18 -44Z", "sky", 3.4)
    return mane + f'<g transform="scale(-1,1)">{mane}</g>' + ears + horn + face + shine(
        "M-26 -12C-24 -28 -18 -36 -10 -38C-18 -26 -20 -12 -20 2C-22 8 -27 2 -26 -12Z", .6) + fringe + shapes.eyes(18, -4, 7) + both(
            ellipse(-25, 12, 6, 4, "#FF8FA3", 0, 'opacity=".7"')) + nose + grin(36, 9)


def mare():
    """All of her, sitting in the meadow."""
    tail = "".join(
        group(path("M0 14C46 22 82 -8 66 -58C56 -32 30 -24 0 -16Z", c, 4), 36, 124, 1, turn)
        for c, turn in (("violet", 24), ("sky", 4), ("rose", -16)))
    body = path("M-32 24C-62 66 -64 120 -52 144H52C64 120 62 66 32 24Z", "cream",
                5) + f'<path d="M-15 138V104M15 138V104" {line(4)} opacity=".35"/>'
    hooves = both(path("M-46 146C-46 130 -38 126 -27 126C-14 126 -6 130 -6 146Z", "rose", 4.4))
    flower = "".join(
        circle(x + 6 * math.cos(a), y + 6 * math.sin(a), 4.6, c, 2.2)
        for x, y, c in ((-30, 46, "sky"), (-12, 55, "rose"), (12, 55, "violet"), (30, 46, "sky"))
        for a in (i * math.tau / 5
                  for i in range(5))) + "".join(circle(x, y, 3.6, "gold", 1.8) for x, y in ((-30, 46), (-12, 55), (12, 55), (30, 46)))
    return tail + body + hooves + flower + group(unicorn(), 0, -18, 1.16)


def star():
    """It smiles, and every colour is in it."""
    body = poly([(x, y + 2) for x, y in ring(5, 62, 35)], "gold", 5) + poly([(x, y + 2)
                                                                             for x, y in ring(5, 50, 28)], "#fff", 0, 'opacity=".28"')
    return '<circle r="70" fill="url(#warm)"/>' + group(body, 0, -4, {
        "": 1,
        "roar": 1.06,
        "blink": 1
    }[shapes.mood], {
        "": 0,
        "roar": -7,
        "blink": 7
    }[shapes.mood]) + shapes.eyes(13, -10, 6.4) + grin(3, 10) + both(ellipse(-25, 0, 6, 4, "#FF7A5C", 0, 'opacity=".7"')) + ribbon(
        "WILD", 40, 52)


def pot():
    jump = {"": 0, "roar": -9, "blink": -3}[shapes.mood]
    coins = "".join(
        circle(x, y + jump * (1 + i % 2), 13, "gold", 3.4) + poly(ring(5, 6, 3, x, y + jump * (1 + i % 2)), "#FFF3A8", 0)
        for i, (x, y) in enumerate(((-28, -24), (26, -24), (-10, -36), (14, -37), (1, -22))))
    return coins + path("M-50 -14C-66 22 -44 54 0 54C44 54 66 22 50 -14Z", "indigo") + rect(-56, -20, 112, 14, 7, "gold") + shapes.eyes(
        17, 12, 6) + grin(22, 10) + shine("M-44 4C-44 22 -34 34 -24 40C-32 28 -34 16 -33 4Z", .35)


def smiling(body, y=0, dx=14):
    """The little ones have a face too."""
    return lambda: body() + shapes.eyes(dx, y, 5.4) + grin(y + 11, 8)


ACTORS = {
    "star": star,
    "unicorn": lambda: group(unicorn(), 0, 6, .88),
    "pot": pot,
    "heart": smiling(lambda: things.heart("ruby"), -8),
    "sun": smiling(lambda: poly(ring(12, 62, 47), "orange") + circle(0, 0, 39, "gold"), -4),
    "clover": smiling(lambda: things.clover() + circle(0, -3, 21, "lime", 3.4), -8, 9),
    "drop": smiling(lambda: things.drop("sky"), 10),
    "butterfly": lambda: creatures.butterfly("violet", "rose")
}


def cloud(x, y, k, color="#fff", alpha=1):
    return (f'<path transform="translate({x} {y}) scale({k})" d="M-80 30C-112 30 '
            f'-112 -8 -78 -8C-76 -40 -30 -48 -14 -24C4 -46 50 -38 50 -8C84 -14 96 30 62 30Z" fill="{color}" opacity="{alpha}"/>')


def sky():
    near = "#2F9E54"
    rng = random.Random(9)
    extra = linear("sky0", [(0, "#1C64D8", 1), (.5, "#58B4F4", 1),
                            (.85, "#D6F3FF", 1)]) + linear("far0", [(0, "#7FD68A", 1), (1, near, 1)]) + radial("sun0", "#FFF6C9", .8)
    flowers = "".join(
        f'<g transform="translate({x:.0f} {y:.0f}) scale({(y - 560) / 130:.2f})"><path d="M0 0V34" stroke="{near}" stroke-width="5"/>'
        + "".join(f'<circle cx="{9 * math.cos(a):.1f}" cy="{9 * math.sin(a):.1f}" r="7" fill="{c}"/>'
                  for a in (i * math.tau / 5 for i in range(5))) + '<circle r="6" fill="#FFF3A8"/></g>'
        for x, y, c in ((rng.choice((rng.uniform(10, 250), rng.uniform(1030, 1270))), rng.uniform(610, 700), rng.choice(BANDS))
                        for _ in range(34)))
    clouds = "".join(
        cloud(x, y, k, "#fff", a) for x, y, k, a in ((120, 170, 1, .9), (1150, 130, 1.2, .9), (330, 110, .6, .5), (930, 90, .7, .5),
                                                     (60, 400, .8, .6), (1230, 380, .9, .6)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>'
        + f'<ellipse cx="640" cy="430" rx="620" ry="360" fill="url(#sun0)" opacity=".6"/>' + clouds
        + '<path d="M0 560C180 500 340 520 520 556C760 500 1000 506 1280 566V720H0Z" fill="url(#far0)"/>'
        + f'<path d="M0 650C260 590 460 610 700 652C940 606 1120 610 1280 640V720H0Z" fill="{near}"/>' + flowers, extra)


def column(bands=BANDS):
    """The foot of a rainbow, on a reel."""
    width = 166 / len(bands)
    body = "".join(f'<rect x="{num(i * width)}" width="{num(width + 1)}" height="486" fill="{c}"/>' for i, c in enumerate(bands))
    fade = ('<linearGradient id="fade" x1="0" y1="0" x2="1" y2="0"><stop offset="0" stop-color="#fff" stop-opacity="0"/>'
            '<stop offset=".2" stop-color="#fff"/><stop offset=".8" stop-color="#fff"/>'
            '<stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient>')
    return svg(166, 486, f'<mask id="soft0"><rect width="166" height="486" fill="url(#fade)"/></mask><g mask="url(#soft0)">{body}</g>',
               fade)


def draw():
    for name, make in ACTORS.items():
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/yorvalin/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.1)))
        save("games/yorvalin/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.1)))
    save("games/yorvalin/unicorn", svg(240, 320, lifted(mare(), 108, 146, 1.08)))
    save("games/yorvalin/background", sky())
    save("games/yorvalin/column", column())
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 60}C{w * .3:.0f} {h - 100} {w * .6:.0f} {h - 40} {w} {h - 84}V{h}H0Z" fill="#2F9E54"/>' + cloud(
            40, h - 40, .5) + cloud(w - 36, h - 34, .5)
        save("games/yorvalin/tile_" + kind, scenes.tile(kind, "sky", unicorn(), (star(), pot()), foot, 5))
