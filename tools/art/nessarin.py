"""Nessarin: New Year's Eve in the village below Yorvalin's clouds. The same star, in a cap, and a string of lamps."""
import random

from brastow import grin, ribbon
from creatures import both
from kit import *
from yorvalin import column, smiling
import creatures
import scenes
import shapes
import things

W, H = scenes.W, scenes.H
BANDS = ("#3EDC9A", "#22CFCB", "#38AFFF", "#6A6AF0", "#9B4DFF", "#FF77BC")
BULBS = ("#FF4A6A", "#FFD94A", "#3EDC9A", "#38AFFF", "#FF9838", "#C27BFF")


def cap(x=0, y=0, k=1, turn=0):
    """Red, with a ball of fur."""
    return group(
        path("M-36 0C-32 -40 4 -58 44 -34C52 -26 54 -10 50 0C44 -10 36 -16 26 -18C32 -10 34 -4 34 0Z", "ruby", 4)
        + rect(-42, -8, 82, 18, 9, "cream", 4) + circle(50, 4, 11, "cream", 4)
        + shine("M-26 -12C-22 -30 -8 -38 6 -38C-8 -30 -14 -22 -16 -12Z", .4), x, y, k, turn)


def star():
    body = poly([(x, y + 2) for x, y in ring(5, 62, 35)], "gold", 5) + poly([(x, y + 2)
                                                                             for x, y in ring(5, 50, 28)], "#fff", 0, 'opacity=".28"')
    face = shapes.eyes(13, -4, 6.4) + grin(8, 10) + both(ellipse(-25, 6, 6, 4, "#FF7A5C", 0, 'opacity=".7"'))
    return '<circle r="70" fill="url(#warm)"/>' + group(body + face + cap(-3, -36, .62, -6), 0, -4, {
        "": 1,
        "roar": 1.06,
        "blink": 1
    }[shapes.mood], {
        "": 0,
        "roar": -7,
        "blink": 7
    }[shapes.mood]) + ribbon("WILD", 40, 52, "ruby")


def snowman():
    arms = {"": 0, "roar": -26, "blink": -12}[shapes.mood]
    arm = group(
        f'<path d="M0 0L26 -8M18 -5L24 -18M18 -5L27 2" fill="none" {line(6)}/>'
        f'<path d="M0 0L26 -8M18 -5L24 -18" fill="none" stroke="#A9683A" stroke-width="2.600"/>', 28, 22, 1, arms)
    return group(
        both(arm) + circle(0, 30, 34, "cream", 4.600) + circle(0, -12, 28, "cream", 4.600) + ellipse(0, 12, 30, 9, "mint", 3.800)
        + path("M10 14L26 42L12 46L2 18Z", "mint", 3.600) + both("") + "".join(circle(-8, y, 3.800, INK, 0) for y in (30, 44))
        + shapes.eyes(10, -16, 4.800) + path("M0 -10L20 -5L0 -1Z", "orange", 3) + grin(2, 7) + cap(-2, -33, .62, -4), 0, 4)


def penguin():
    return group(creatures.penguin() + cap(-4, -38, .82, -5), 0, 8, .9)


def bauble():
    return f'<path d="M0 -50C-10 -66 12 -68 6 -52" fill="none" {line(5)}/>' + rect(-12, -52, 24, 14, 4, "gold") + circle(
        0, 8, 46, "violet",
        4.600) + '<path d="M-43 -6C-20 8 20 8 43 -6L45 10C20 24 -20 24 -45 10Z" fill="#FFD94A" opacity=".55"/>' + things.oval_shine(
            -22, -14, 7, 13, 36)


def gift():
    """Its ribbon leaves room for a face."""
    return things.gift() + '<path d="M-12 4H12V34H-12Z" fill="url(#gold)"/>'


def tree():
    return rect(-9, 38, 18, 20, 3, "brown") + path("M0 -22L52 42H-52Z", "mint") + path("M0 -42L40 14H-40Z", "mint") + path(
        "M0 -58L28 -14H-28Z", "mint") + poly(ring(5, 13, 6, cy=-57), "gold", 3.200) + "".join(
            circle(x, y, 5, c, 2.600) for x, y, c in ((-10, -22, "ruby"), (12, -20, "gold"), (-36, 34, "violet"), (-12, 34, "gold"),
                                                      (14, 34, "ruby"), (36, 34, "sky")))


def flake():
    return things.snowflake() + circle(0, 0, 24, "sky", 4)


ACTORS = {
    "star": star,
    "snowman": snowman,
    "penguin": penguin,
    "gift": smiling(gift, 10, 24),
    "bell": smiling(lambda: shapes.bell(), -4),
    "tree": smiling(tree, 4, 12),
    "bauble": smiling(bauble, 2),
    "flake": smiling(flake, -4, 9)
}


def string(lit):
    """Lamps on a cord, from one corner of the frame to the other."""
    at = lambda x: 12 + 46 * (1 - (((x % 220) - 110) / 110)**2)
    cord = "" if lit else '<path d="M0 12' + "".join(
        f"Q{x + 110} 104 {x + 220} 12"
        for x in range(0, 880, 220)) + f'" fill="none" stroke="{INK}" stroke-width="6"/><path d="M0 12' + "".join(
            f"Q{x + 110} 104 {x + 220} 12" for x in range(0, 880, 220)) + '" fill="none" stroke="#2E9A5A" stroke-width="2.600"/>'
    lamps = ""
    for i, x in enumerate(range(22, 880, 44)):
        c, y = BULBS[i % 6], at(x) + 4
        if lit:
            lamps += (f'<circle cx="{x}" cy="{y + 14:.0f}" r="15" fill="{c}" opacity=".45"/>'
                      f'<ellipse cx="{x}" cy="{y + 14:.0f}" rx="7" ry="10" fill="{c}"/>'
                      f'<ellipse cx="{x - 1}" cy="{y + 12:.0f}" rx="3.400" ry="5.600" fill="#fff" opacity=".9"/>')
        else:
            lamps += (f'<ellipse cx="{x}" cy="{y + 14:.0f}" rx="8" ry="11" fill="{c}" {line(3)}/>'
                      f'<rect x="{x - 5}" y="{y:.0f}" width="10" height="7" rx="2" fill="{INK}"/>')
    return svg(880, 90, cord + lamps)


def house(x, y, k, wall, seed):
    rng = random.Random(seed)
    panes = "".join(f'<rect x="{a}" y="-52" width="24" height="26" rx="3" fill="{rng.choice(("#FFE38A", "#FFD06A"))}" '
                    f'stroke="#3A1A30" stroke-width="4"/>' for a in (-48, 24))
    return group(
        f'<rect x="-66" y="-78" width="132" height="82" fill="{wall}"/><path d="M40 -150h20v50h-20Z" fill="#5A2A40"/>'
        f'<path d="M-84 -72L0 -150L84 -72Z" fill="#7A2A4A"/><path d="M-92 -66C-70 -92 -30 -130 0 -160C30 -130 70 -92 '
        f'92 -66C76 -58 66 -72 54 -66C40 -58 30 -76 14 -70C0 -60 -14 -76 -30 '
        f'-68C-44 -60 -56 -74 -66 -66C-76 -60 -84 -60 -92 -66Z" fill="#F6FBFF"/>'
        f'<rect x="-14" y="-46" width="28" height="50" rx="4" fill="#5A2A40"/>{panes}<ellipse '
        f'cx="0" cy="-20" rx="120" ry="70" fill="url(#lamp0)" opacity=".5"/>', x, y, k)


def village(bright):
    sky = ("#0B1450", "#2A3AA0", "#8FA8F8") if not bright else ("#1A0A4E", "#6A2AA0", "#FF9AC8")
    extra = linear("sky0", [(0, sky[0], 1), (.55, sky[1], 1),
                            (1, sky[2], 1)]) + radial("lamp0", "#FFD06A", .8) + linear("snow0", [(0, "#FFFFFF", 1), (1, "#A9C8F4", 1)])
    rockets = ""
    if bright:
        rng = random.Random(6)
        for x, y in ((110, 150), (1170, 130), (60, 330), (1220, 320), (552, 98), (300, 46), (980, 50)):
            c = rng.choice(BULBS)
            rockets += "".join(f'<path d="M{x + 16 * math.cos(a):.0f} {y + 16 * math.sin(a):.0f}L{x + r * math.cos(a):.0f} '
                               f'{y + r * math.sin(a):.0f}" stroke="{c}" stroke-width="4" stroke-linecap="round"/>'
                               f'<circle cx="{x + (r + 9) * math.cos(a):.0f}" '
                               f'cy="{y + (r + 9) * math.sin(a):.0f}" r="3" fill="#FFF6C9"/>'
                               for a, r in ((i * math.tau / 14, rng.uniform(44, 66)) for i in range(14)))
    moon = "" if bright else '<circle cx="1140" cy="130" r="120" fill="url(#lamp0)" opacity=".5"/><circle cx="1140" cy="130" r="46" fill="#FFF6D8"/>'
    pines = "".join(
        group(
            '<path d="M-6 0V-20H-44L-14 -62H-32L-8 -100H-20L0 -140L20 -100H8L32 -62H14L44 -20H6V0Z" fill="#1E5A6A"/>'
            '<path d="M0 -140L10 -119L0 -114L-10 -119ZM-32 -62L-20 -82L-6 '
            '-72L8 -78L20 -80L32 -62L14 -66L0 -58L-14 -66ZM-44 '
            '-20L-30 -40L-10 -28L12 -34L30 -40L44 -20L20 -24L0 -16L-20 -24Z" fill="#F6FBFF"/>', x, y, k)
        for x, y, k in ((20, 596, 1.200), (196, 588, .9), (1090, 590, .9), (1262, 600, 1.300), (420, 540, .5), (860, 540, .5)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + scenes.sparkles(12, 120, (0, 20, W, 460), "#fff", .95) + moon
        + rockets + '<path d="M0 548C220 480 420 520 640 540C860 500 1080 490 1280 552V720H0Z" fill="#7F9CE8"/>' + pines
        + house(108, 620, 1.050, "#C9764A", 1) + house(1176, 622, 1.100, "#B0506A", 2)
        + '<path d="M0 616C200 580 420 640 640 632C880 640 1080 580 1280 612V720H0Z" fill="url(#snow0)"/>'
        + lifted(tree(), 1172, 560, 2.1) + lifted(things.gift(), 1112, 626, .6) + lifted(things.gift(), 1234, 632, .72), extra)


def draw():
    for name, make in ACTORS.items():
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/nessarin/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.100)))
        save("games/nessarin/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.100)))
    save("games/nessarin/background", village(False))
    save("games/nessarin/background_free", village(True))
    save("games/nessarin/column", column(BANDS))
    save("games/nessarin/lamps", string(False))
    save("games/nessarin/lamps_lit", string(True))
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 66}Q{w * .25:.0f} {h - 100} {w * .5:.0f} {h - 70}T{w} {h - 66}V{h}H0Z" fill="#F6FBFF"/>'
        save("games/nessarin/tile_" + kind, scenes.tile(kind, "indigo", snowman(), (star(), penguin()), foot, 5))
