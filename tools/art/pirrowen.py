"""Pirrowen: a hall where monsters dine by candlelight. Everything is food, or hungry."""
import random

from brastow import ribbon
from creatures import both
from kit import *
import scenes
import shapes
import wins

W, H = scenes.W, scenes.H
LIGHT = radial("candle", "#FFB84A", .95)


def fur(fill, r=50, tips=16):
    return poly(ring(tips, r + 8, r - 3), fill) + shine(
        f"M{-r + 9} 0C{-r + 11} {-r * .5:.0f} {-r * .5:.0f} {-r + 10} -6 {-r + 7}C{-r * .4:.0f} "
        f"{-r * .6:.0f} {-r * .55:.0f} -16 {-r * .58:.0f} 0Z", .4)


def horns(y=-38, fill="cream", w=1.0):
    return both(
        path(
            f"M{-18 * w:.0f} {y}C{-34 * w:.0f} {y - 4} {-42 * w:.0f} {y - 14} {-38 * w:.0f} "
            f"{y - 28}C{-26 * w:.0f} {y - 22} {-14 * w:.0f} {y - 16} {-8 * w:.0f} {y - 6}Z", fill, 3.8))


def teeth(y, w, count=5):
    step = 2 * w / count
    return "".join(
        f'<path d="M{-w + i * step:.1f} {y}L{-w + (i + .5) * step:.1f} {y + 12}L{-w + (i + 1) * step:.1f} {y}Z" fill="#fff" {line(2.2)}/>'
        for i in range(count))


def jaw(y=16, w=26):
    """It grins, or opens wide."""
    deep = 30 if shapes.mood == "roar" else 15
    return path(f"M{-w} {y}Q0 {y + 6} {w} {y}Q{w - 4} {y + deep} 0 {y + deep + 2}Q{-w + 4} {y + deep} {-w} {y}Z", "#6A0E2E", 3.6) + teeth(
        y + 1, w - 5, 4)


def bib():
    return path("M-26 36Q0 46 26 36L20 62Q0 70 -20 62Z", "cream",
                3.6) + '<path d="M-8 50H8M0 43V58" stroke="#F0325F" stroke-width="5" stroke-linecap="round"/>'


def cyclops():
    eye = shapes.shut(0, -8, 17) if shapes.mood else circle(0, -8, 21, "#fff", 3.8) + circle(2, -6, 11, "teal", 0) + circle(
        2, -6, 6, INK, 0) + circle(-3, -12, 4, "#fff", 0)
    return horns(-42) + fur("sky") + eye + jaw(20, 24)


def imp():
    return horns(-36, "red", 1.25) + path("M-46 -8L-66 -22L-58 6ZM46 -8L66 -22L58 6Z", "gold") + path(
        "M-48 -2C-48 -36 -26 -48 0 -48C26 -48 48 -36 48 -2C48 32 26 54 0 54C-26 54 -48 32 -48 -2Z", "gold") + shine(
            "M-38 -4C-38 -26 -24 -38 -8 -40C-18 -30 -26 -18 -28 -2Z", .5) + shapes.eyes(17, -8, 8.5) + jaw(14, 28)


def drumstick():
    bone = path("M18 22L44 44C40 56 52 64 58 54C68 52 66 38 54 38L32 10Z", "cream")
    return bone + path("M26 20C6 44 -40 34 -52 4C-64 -30 -38 -62 -6 -56C28 -50 46 -6 26 20Z", "brown") + path(
        "M14 12C-2 28 -34 18 -42 -4C-44 -14 -40 -26 -34 -32C-30 -10 -8 10 14 12Z", "#5E2E1B", 0, 'opacity=".35"') + shine(
            "M-34 -24C-28 -42 -14 -48 0 -46C-12 -40 -20 -32 -24 -18Z", .6)


def hat(y=-44):
    return path(
        f"M-26 {y + 8}C-50 {y + 2} -44 {y - 28} -22 {y - 22}C-16 {y - 40} 16 {y - 40} 22 {y - 22}C44 {y - 28} 50 {y + 2} 26 {y + 8}Z",
        "cream") + rect(-27, y + 2, 54, 14, 5, "steel", 3.6)


def cook():
    return group(fur("orange", 44) + shapes.eyes(15, -8, 8) + jaw(8, 22) + hat(-42), 0, -4, .92) + ribbon("WILD", 50, 50, "ruby", 30)


def waiter():
    """Two cells tall: most of him is neck."""
    neck = path("M-17 -78C-18 -20 -24 20 -28 58H30C24 20 20 -20 19 -78Z", "violet") + "".join(
        path(f"M{-20 + i} {y}Q0 {y + 8} {22 - i} {y}L{22 - i} {y + 9}Q0 {y + 17} {-20 + i} {y + 9}Z", "#fff", 0, 'opacity=".25"')
        for i, y in ((3, -52), (2, -26), (0, 0), (-3, 26)))
    coat = path("M-56 150C-62 92 -44 58 -26 54L0 74L28 54C46 58 62 92 56 150Z", "night") + path(
        "M-18 58L0 112L18 58L0 72Z", "#fff", 3.4) + path("M-18 66L0 74L18 66V86L0 78L-18 86Z", "ruby", 3.4) + circle(
            0, 116, 3.4, "gold", 2) + circle(0, 132, 3.4, "gold", 2)
    head = group(
        horns(-30, "cream", .8) + ellipse(0, 0, 37, 33, "violet") + shine("M-28 -2C-26 -18 -16 -25 -4 -26C-12 -18 -17 -10 -19 -1Z", .45)
        + shapes.eyes(13, -5, 7.5) + jaw(9, 18), 0, -104, 1.3)
    tray = path("M34 96C52 82 58 60 54 40L64 38C72 66 62 96 46 112Z", "violet") + ellipse(56, 36, 25, 7, "steel", 3.6) + path(
        "M38 33C38 12 74 12 74 33Z", "steel", 3.6) + circle(56, 15, 4, "gold", 2.6)
    return neck + coat + head + tray


def pancakes():
    """Two cells tall, too; it looks back."""
    layers = "".join(
        path(f"M{-56 + s} {y}C{-62 + s} {y + 24} {62 + s} {y + 24} {56 + s} {y}C{60 + s} {y - 12} {-60 + s} {y - 12} {-56 + s} {y}Z",
             "sand" if i % 2 else "orange", 4) for i, (y, s) in enumerate(zip(range(126, -104, -22), (0, 4, -3, 3, 0, -5, 4, -2, 2, 5, 0))))
    syrup = path(
        "M-50 -92C-54 -112 54 -112 50 -92C52 -66 44 -52 38 -62C32 -74 24 "
        "-70 22 -48C18 -26 8 -30 6 -54C2 -74 -8 -70 -12 -58C-18 -38 -28 -44 -30 -62C-36 -76 -50 -70 -50 -92Z", "brown"
    ) + '<path d="M-38 -94C-30 -102 0 -104 22 -101" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".6" fill="none"/>'
    butter = group(
        rect(-20, -13, 40, 25, 6, "gold") + '<rect x="-14" y="-8" width="24" height="6" rx="3" fill="#fff" opacity=".7"/>', 2, -112, 1, -7)
    face = group(shapes.eyes(19, 0, 10) + jaw(18, 24), 0, 16)
    return ellipse(0, 140, 66, 13, "steel") + layers + syrup + butter + face


def pie(core="ruby"):
    """The client writes on its filling."""
    crust = "".join(circle(54 * math.cos(a), 54 * math.sin(a), 11, "sand", 3.6) for a in (i * math.tau / 16 for i in range(16)))
    return '<circle r="74" fill="url(#candle)" opacity=".6"/>' + circle(0, 0, 64, "gold") + crust + circle(0, 0, 49, core, 3.6) + shine(
        "M-38 -14C-32 -32 -16 -41 2 -41C18 -41 30 -34 36 -24C18 -32 -20 -28 -38 -14Z", .4)


def jelly():
    return (ellipse(0, 50, 64, 14, "steel")
            + path("M-58 48C-56 26 -50 18 -48 -2C-46 -34 -26 -48 0 -48C26 -48 46 -34 48 -2C50 18 56 26 58 48Q0 62 -58 48Z", "violet")
            + shine("M-38 -4C-36 -26 -22 -37 -6 -39C-18 -30 -26 -18 -28 0C-30 10 -38 6 -38 -4Z", .55) + circle(0, -50, 10, "ruby", 3.6)
            + f'<path d="M2 -58C4 -66 10 -68 16 -68" fill="none" {line(3.4)}/>')


def eater(skin, big):
    """A head that is mostly mouth: what it has eaten is written there."""
    ears = both(path("M-48 -18L-68 -30L-60 4Z", skin)) if not big else horns(-40, "gold", 1.35)
    brows = both(f'<path d="M-34 -44L-14 -36" {line(5)}/>') if big else ""
    return (ears + path("M-60 6C-60 -34 -34 -52 0 -52C34 -52 60 -34 60 6C60 44 34 60 0 60C-34 60 -60 44 -60 6Z", skin)
            + shine("M-50 -4C-48 -26 -34 -38 -18 -42C-30 -32 -38 -20 -40 -6Z", .45)
            + both(circle(-20, -29, 13, "#fff", 3.4) + circle(-18, -27, 6.5, INK, 0) + circle(-21, -31, 2.4, "#fff", 0)) + brows
            + path("M-52 -4Q0 -14 52 -4C54 34 30 50 0 50C-30 50 -54 34 -52 -4Z", "#4A0A2A", 4) + teeth(-7, 42, 7)
            + "".join(f'<path d="M{x} 48L{x + 7} 37L{x + 14} 48Z" fill="#fff" {line(2.2)}/>' for x in (-28, 14)))


def bell():
    rings = both(f'<path d="M-50 -38C-60 -28 -64 -14 -64 0M-38 -50C-44 -46 -48 -42 '
                 f'-50 -38" fill="none" stroke="#FFE38A" stroke-width="6" stroke-linecap="round"/>')
    return '<circle r="70" fill="url(#candle)" opacity=".7"/>' + rings + path(
        "M-48 28C-48 -20 -28 -34 0 -34C28 -34 48 -20 48 28Z", "gold") + shine("M-36 20C-36 -8 -24 -22 -8 -25C-20 -14 -25 0 -25 20Z",
                                                                              .6) + rect(-9, -48, 18, 16, 6, "ruby", 3.8) + rect(
                                                                                  -58, 26, 116, 20, 9, "ruby")


def plate():
    return ellipse(98, 122, 90, 18, "steel",
                   4) + '<path d="M24 117Q98 130 172 117" stroke="#fff" stroke-width="4" opacity=".6" fill="none" stroke-linecap="round"/>'


def cover():
    return path("M26 112C26 52 60 28 98 28C136 28 170 52 170 112Q98 124 26 112Z", "steel", 4.4) + shine(
        "M40 98C42 62 62 44 86 40C68 56 58 74 57 100Z", .75) + circle(98, 22, 10, "gold", 4)


def roast():
    return group(
        path("M-58 20C-66 -18 -34 -46 4 -44C44 -42 66 -12 56 20Q0 36 -58 20Z", "brown")
        + shine("M-40 -4C-34 -24 -16 -33 2 -33C-14 -24 -22 -14 -25 0Z", .55)
        + path("M40 -22L62 -44C58 -54 70 -62 74 -52C84 -52 82 -40 72 -38L52 -14Z", "cream", 3.8), 94, 88) + "".join(
            group(ellipse(0, 0, 16, 8, "lime", 3.4), x, 112, 1, a) for x, a in ((36, -12), (158, 12)))


def bones():
    one = path("M-44 -7C-58 -22 -72 -8 -62 0C-72 8 -58 22 -44 7H44C58 22 72 8 62 0C72 -8 58 -22 44 -7Z", "cream", 3.8)
    return group(one, 92, 98, .95, 14) + group(one, 104, 88, .95, -20) + group(one, 98, 108, .8)


# ---- the hall


def candles(x, y, k=1.0):
    arms = ('<path d="M0 0V70M-46 8C-46 30 -20 34 0 34C20 34 46 30 46 8" fill="none" '
            'stroke="#8A5A1A" stroke-width="8" stroke-linecap="round"/>'
            '<path d="M-24 74H24" stroke="#8A5A1A" stroke-width="10" stroke-linecap="round"/>')
    flames = "".join(f'<circle cx="{dx}" cy="{dy - 44}" r="54" fill="url(#candle)" opacity=".7"/>'
                     f'<rect x="{dx - 7}" y="{dy - 32}" width="14" height="34" rx="4" fill="#FFF3D1"/>'
                     f'<path d="M{dx} {dy - 58}C{dx - 10} {dy - 44} {dx - 6} {dy - 34} {dx} {dy - 34}C{dx + 6} {dy - 34} '
                     f'{dx + 10} {dy - 44} {dx} {dy - 58}Z" fill="#FFC93C"/>' for dx, dy in ((-46, 6), (0, -2), (46, 6)))
    return group(arms + flames, x, y, k)


def hall():
    rng = random.Random(21)
    extra = linear("wall", [(0, "#220A2E", 1), (.6, "#4E1440", 1), (1, "#7A2444", 1)]) + LIGHT + linear(
        "glasspane", [(0, "#1B2A6A", 1), (1, "#5A6AC0", 1)]) + linear("cloth", [(0, "#FFF3E0", 1), (1, "#D8B8C4", 1)])
    stones = "".join(f'<rect x="{k * 128 + (64 if row % 2 else 0)}" y="{row * 56}" width="122" '
                     f'height="50" rx="6" fill="#FF9AB0" opacity="{rng.uniform(.02, .08):.2f}"/>' for row in range(10)
                     for k in range(-1, 11))
    windows = "".join(f'<path d="M{x - 62} 470V190A62 74 0 0 1 {x + 62} 190V470Z" fill="#1A0820"/>'
                      f'<path d="M{x - 50} 458V192A50 62 0 0 1 {x + 50} 192V458Z" fill="url(#glasspane)"/>'
                      f'<path d="M{x} 130V458M{x - 50} 250H{x + 50}M{x - 50} 350H{x + 50}" stroke="#1A0820" stroke-width="7"/>'
                      f'<circle cx="{x + 14}" cy="196" r="17" fill="#FFF6D8" opacity=".9"/>' for x in (128, 1152))
    drapes = "".join(f'<path d="M{x} 0C{x + s * 30} 120 {x + s * 70} 240 {x + s * 34} '
                     f'420C{x + s * 60} 470 {x + s * 20} 520 {x} 540L{x - s * 60} 560V0Z" fill="#A31238" opacity=".9"/>'
                     f'<path d="M{x + s * 24} 20C{x + s * 40} 180 {x + s * 50} 300 {x + s * 20} 420" stroke="#5E0A24" '
                     f'stroke-width="8" opacity=".5" fill="none"/>' for x, s in ((0, 1), (1280, -1)))
    lustre = '<path d="M640 0V60" stroke="#8A5A1A" stroke-width="8"/>' + candles(640, 96, 1.5)
    eyes = "".join(f'<g opacity="{o}"><circle cx="{x}" cy="{y}" r="8" fill="#FFE38A"/>'
                   f'<circle cx="{x + 26}" cy="{y}" r="8" fill="#FFE38A"/><circle cx="{x + 1}" cy="{y}" r="3.4" fill="#220A2E"/>'
                   f'<circle cx="{x + 27}" cy="{y}" r="3.4" fill="#220A2E"/></g>'
                   for x, y, o in ((250, 330, .8), (300, 420, .6), (990, 352, .8), (944, 440, .6), (226, 460, .5), (1030, 262, .5)))
    table = '<path d="M0 590H1280V720H0Z" fill="url(#cloth)"/><path d="M0 590H1280" stroke="#fff" stroke-width="5" opacity=".7"/>' + "".join(
        f'<path d="M{x} 600Q{x + 50} 650 {x + 100} 600" fill="none" stroke="#A31238" stroke-width="7" opacity=".65"/>'
        for x in range(-20, 1300, 100))
    food = lifted(cyclops(), 104, 400, 1.3, -4) + lifted(eater("mint", False), 1210, 556, 1.1, 4) + candles(214, 560, .8) + candles(
        1066, 560, .8)
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#wall)"/>' + stones + windows + drapes + eyes + lustre + food + table
        + lifted(pie(), 46, 642, .62) + lifted(jelly(), 1238, 640, .62), extra)


def draw():
    folder = "games/pirrowen/symbols/"
    for name, make in {"cook": cook, "cyclops": cyclops, "imp": imp, "drumstick": drumstick}.items():
        save(folder + name, svg(160, 160, lifted(make(), 80, 82, 1.08), LIGHT))
        for i, act in enumerate(("", "roar", "blink", "roar") if name != "drumstick" else (), 1):
            save(f"{folder}{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.08), LIGHT))
    for name, make, y, size in (("waiter", waiter, 176, .94), ("pancakes", pancakes, 160, 1.02)):
        save(folder + name, svg(160, 326, lifted(make(), 80, y, size), LIGHT))
        for i, act in enumerate(("", "roar", "blink", "roar"), 1):
            save(f"{folder}{name}_win_{i}", svg(160, 326, lifted(shapes.acting(act, make), 80, y, size), LIGHT))
    for name, body in {"pie": pie(), "jelly": jelly(), "green": eater("mint", False), "red": eater("red", True), "bell": bell()}.items():
        save(folder + name, svg(160, 160, lifted(body, 80, 80, 1.08), LIGHT))
    save(
        "games/pirrowen/bite",
        svg(
            80, 80,
            lifted(
                path("M-26 14L22 -22C32 -8 32 14 20 26Z", "ruby", 4)
                + path("M22 -22C32 -8 32 14 20 26L28 30C42 14 42 -12 30 -28Z", "sand", 4), 38, 38)))
    for name, what in {"cover": cover(), "meat": roast(), "bones": bones()}.items():
        save("games/pirrowen/dish_" + name, svg(196, 150, lifted(plate() + what, 0, 0)))
    save("games/pirrowen/hero", svg(160, 160, lifted(cyclops() + bib(), 80, 80, 1.08), LIGHT))
    save("games/pirrowen/background", hall())
    save(
        "games/pirrowen/respins",
        svg(
            960, 640,
            lifted(eater("mint", False), 310, 166, 1.25, -6) + lifted(eater("red", True), 650, 166, 1.25, 6)
            + lifted(pie(), 480, 130, 1.35) + lifted(wins.board(640, 360, "ruby"), 480, 414) + lifted(bell(), 150, 530, 1, -6),
            wins.gold_rim(360) + LIGHT))
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 46}H{w}V{h}H0Z" fill="#FFF3E0"/>' + "".join(
            lifted(body, x, h - 44, .52) for x, body in ((44, pie()), (w - 44, jelly())))
        save("games/pirrowen/tile_" + kind, scenes.tile(kind, "ruby", eater("mint", False), (cyclops(), eater("red", True)), foot, 5,
                                                        LIGHT))
