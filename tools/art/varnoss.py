"""Varnoss: the steppe, a yurt, and somebody who plays the dombra. Felt rolls out as far as the grass."""
import random

from brastow import grin, ribbon
from creatures import both
from kit import *
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H


def horns(x, y, k=1, fill="#FFE9A8", turn=0):
    """The ram's horn that every carpet here has."""
    return (f'<path transform="translate({x} {y}) rotate({turn}) scale({k})" d="M0 '
            f'30V6C0 -14 -28 -16 -28 2C-28 14 -12 14 -13 4M0 6C0 -14 28 -16 28 2C28 14 12 14 13 4" fill="none" stroke="{fill}" '
            f'stroke-width="7" stroke-linecap="round" stroke-linejoin="round"/>')


def eagle():
    """She hunts with him, and he lets her."""
    flap = {"": 0, "roar": -12, "blink": 6}[shapes.mood]
    wing = group(
        path("M20 -2C44 -34 62 -36 68 -30C66 -8 58 20 40 38C32 34 24 24 20 14Z", "brown")
        + f'<path d="M36 10L60 -14M34 22L56 6" {line(3)} opacity=".5"/>', 0, 0, 1, flap)
    head = path("M-30 -8C-32 -42 -16 -56 0 -56C16 -56 32 -42 30 -8C30 20 18 44 0 56C-18 44 -30 20 -30 -8Z", "brown") + path(
        "M-26 -20C-20 -48 20 -48 26 -20C14 -10 -14 -10 -26 -20Z", "sand", 3.4)
    beak = path("M-10 -18C-4 -24 4 -24 10 -18C10 -4 4 8 0 14C-4 8 -10 -4 -10 -18Z", "gold", 3.6)
    return both(wing) + head + shapes.eyes(16, -26,
                                           5.6) + both("" if shapes.mood else f'<path d="M-25 -37L-9 -31" {line(4)}/>'
                                                       ) + beak + f'<path d="M-12 26L-6 34M12 26L6 34M0 30V40" {line(3)} opacity=".5"/>'


def horse():
    nod = {"": 0, "roar": -9, "blink": 7}[shapes.mood]
    mane = path("M6 -56C30 -50 44 -16 42 34L22 40C26 6 20 -20 0 -36Z", "night")
    head = path("M8 -50C20 -38 28 -10 28 44H-6C-8 30 -14 24 -26 30C-42 38 -56 30 -54 18C-50 2 -30 -10 -20 -34C-14 -44 -4 -52 8 -50Z",
                "orange") + path("M-4 -46L2 -68L16 -46Z", "orange", 3.8)
    bridle = (f'<path d="M-46 2L-24 18M-20 -32L14 -4L-24 18M14 -4L27 20" fill="none" {line(8)}/>'
              f'<path d="M-46 2L-24 18M-20 -32L14 -4L-24 18M14 -4L27 20" fill="none" stroke="#F0325F" stroke-width="4"/>') + circle(
                  14, -4, 6, "gold", 3) + circle(-24, 18, 6, "gold", 3)
    eye = circle(-8, -20, 5.6, INK, 0) + circle(-6, -22, 1.8, "#fff",
                                                0) if not shapes.mood else f'<path d="M-15 -18Q-8 -26 -1 -18" fill="none" {line(4)}/>'
    return group(mane + head + bridle + eye + circle(-46, 20, 3, INK, 0), 6, 2, 1, nod)


def dombra():
    """Two strings are enough."""
    swing = {"": 0, "roar": 10, "blink": -8}[shapes.mood]
    neck = rect(-6, -66, 12, 74, 4, "brown", 4) + "".join(f'<path d="M-6 {y}H6" {line(2.6)}/>' for y in range(-48, 2, 11)) + path(
        "M-9 -68H9L7 -52H-7Z", "orange", 3.6) + both(circle(12, -61, 4.4, "gold", 2.8))
    body = path("M0 0C26 0 32 24 26 40C20 58 10 64 0 66C-10 64 -20 58 -26 40C-32 24 -26 0 0 0Z", "orange") + circle(
        0, 30, 7, INK, 0) + rect(-13, 46, 26, 5, 2, "brown", 2.6) + horns(0, 8, .32, "#8A3A12") + shine(
            "M-20 30C-20 16 -12 9 -5 7C-12 18 -14 28 -12 42C-18 42 -20 38 -20 30Z", .5)
    strings = f'<path d="M-2.500 -60V48M2.500 -60V48" stroke="#FFF6D8" stroke-width="1.800"/>'
    return group(neck + body + strings, 0, 0, 1, 26 + swing)


def yurt():
    smoke = {
        "": "",
        "roar": '<path d="M0 -50C-10 -60 10 -66 0 -76" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".8"/>',
        "blink": ""
    }[shapes.mood]
    return smoke + path("M-58 2C-40 -34 -14 -46 0 -46C14 -46 40 -34 58 2Z", "cream") + path(
        "M-12 -44C-8 -54 8 -54 12 -44L8 -38H-8Z", "ruby", 3.4) + path("M-58 2H58L54 50H-54Z", "cream") + rect(
            -59, 0, 118, 13, 4, "ruby",
            3.6) + "".join(f'<path d="M{x} 2l6 9l6 -9" fill="none" stroke="#FFE9A8" stroke-width="3"/>' for x in range(-54, 50, 14)) + rect(
                -15, 15, 30, 36, 4, "teal", 3.8) + horns(0, 34, .34) + both(f'<path d="M24 -34L36 0M44 -18L50 0" {line(3)} opacity=".4"/>')


def bowl():
    """Tea with milk. One doesn't refuse it."""
    steam = "".join(f'<path d="M{x} -22C{x - 8} -32 {x + 8} -40 {x} -52" fill="none" '
                    f'stroke="#fff" stroke-width="5.500" stroke-linecap="round" opacity=".75"/>'
                    for x in ((-16, 0, 16) if shapes.mood != "blink" else (0, )))
    return steam + path("M-48 -10H48C46 30 26 50 0 50C-26 50 -46 30 -48 -10Z", "sky") + ellipse(0, -10, 48, 13, "cream", 4) + ellipse(
        0, -10, 37, 8, "sand", 0) + horns(-20, 14, .42) + horns(20, 14, .42) + rect(-20, 46, 40, 12, 4, "sky", 3.6) + shine(
            "M-38 4C-34 20 -28 30 -20 36C-32 32 -40 20 -41 4Z", .5)


def carpet():
    """Rolled up. Where it opens, its whole reel is wild."""
    lift = {"": 0, "roar": -5, "blink": 3}[shapes.mood]
    roll = rect(-52, -34 + lift, 104, 52, 26, "ruby", 4.4) + "".join(
        f'<path d="M{x} {-32 + lift}C{x + 12} {-16 + lift} {x + 12} {0 + lift} '
        f'{x} {16 + lift}" fill="none" stroke="#FFC93C" stroke-width="6"/>' for x in (-26, 12)) + ellipse(
            45, -8 + lift, 12, 26, "cream", 4) + (f'<path d="M45 {-20 + lift}C54 {-14 + lift} 52 {4 + lift} 45 {4 + lift}C40 '
                                                  f'{4 + lift} 40 {-10 + lift} 46 {-9 + lift}" fill="none" {line(3.4)}/>')
    return '<circle r="68" fill="url(#warm)" opacity=".8"/>' + roll + horns(-8, -14 + lift, .62, "#FFF3C8") + ribbon("WILD", 42, 54, "teal")


def tall_carpet():
    """All of it, 160 by 486 around its middle, and no wider than its reel."""
    tassels = "".join(f'<path d="M{x} {s * 222}V{s * 238}" stroke="#FFC93C" stroke-width="5" stroke-linecap="round"/>'
                      for x in range(-55, 60, 11) for s in (-1, 1))
    edge = "".join(f'<path d="M{s * 58} {y}l{s * -9} 9l{s * 9} 9" fill="none" stroke="#FFE9A8" stroke-width="4"/>'
                   for y in range(-208, 200, 20) for s in (-1, 1))
    stars = "".join(poly(ring(8, 30, 15, cy=y), "gold", 3.6) + circle(0, y, 9, "teal", 3) for y in (-146, 146))
    return tassels + rect(-64, -224, 128, 448, 10, "ruby", 5) + rect(-46, -206, 92, 412, 6, "teal", 4) + edge + stars + "".join(
        horns(0, y, 1, "#FFF3C8", t) for y, t in ((-86, 0), (96, 180))) + "".join(
            horns(x, y, .62, "#FFC93C", t)
            for x, y, t in ((-30, -44, -90), (30, -44, 90), (-30, 50, -90), (30, 50, 90))) + letter("WILD", "cream", 40, 16, 9)


ACTORS = {
    "carpet": carpet,
    "eagle": eagle,
    "horse": horse,
    "dombra": dombra,
    "yurt": yurt,
    "bowl": bowl,
    "sun": lambda: "".join((__import__("games").medal(poly(ring(12, 52, 34), "gold") + circle(0, 0, 24, "orange", 3.4), "sky"), ))
}

# ---- the steppe

LIGHTS = {
    "": ("#3A8AE0", "#BDEBFF", "#8FCB5A", "#5EA03E", "#35702E", "#FFF6C8"),
    "_fg0": ("#F08A5A", "#FFE0A8", "#D8B04A", "#A07E2E", "#5E4A20", "#FFF3B8"),
    "_fg1": ("#2A9AA8", "#D8FFE0", "#5AC08A", "#2E8A62", "#165A48", "#FFF8D0"),
    "_fg2": ("#0E1240", "#4A3AA0", "#3A4A8A", "#242E66", "#12163E", "#DDE6FF")
}


def steppe(kind):
    top, low, far, mid, near, light = LIGHTS[kind]
    rng = random.Random(8)
    night = kind == "_fg2"
    extra = linear("sky0", [(0, top, 1), (1, low, 1)]) + radial("sun0", light, .9) + linear("grass0", [(0, mid, 1), (1, near, 1)])
    stars = scenes.sparkles(6, 110, (0, 0, W, 420), "#fff", .9) if night else ""
    peaks = (f'<path d="M0 470L120 350L210 420L330 290L450 420L560 360L700 450L840 '
             f'330L960 430L1080 300L1200 410L1280 360V620H0Z" fill="{top}" opacity=".45"/>'
             f'<path d="M330 290L370 340L340 334L318 352L296 336ZM1080 300L1120 350L1086 342L1062 356L1046 336ZM840 330L872 '
             f'366L846 362L820 372Z" fill="#fff" opacity=".75"/>')
    land = (f'<path d="M0 500C200 462 420 470 640 496C860 466 1080 462 1280 494V720H0Z" fill="{far}"/>'
            f'<path d="M0 570C260 520 460 546 700 566C920 536 1120 540 1280 560V720H0Z" fill="url(#grass0)"/>'
            f'<path d="M0 660C300 626 700 650 1280 640V720H0Z" fill="{near}"/>')
    blades = "".join(f'<path d="M{x:.0f} {y:.0f}q{rng.uniform(-5, 9):.0f} {-h:.0f} {rng.uniform(4, 22):.0f} '
                     f'{-h * 1.5:.0f}" stroke="{rng.choice((far, mid, near))}" stroke-width="5" fill="none" stroke-linecap="round"/>'
                     for x, y, h in ((rng.uniform(0, W), rng.uniform(600, 720), rng.uniform(16, 40)) for _ in range(170)))
    flowers = "" if night else "".join(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="6" fill="{c}"/>'
                                       for x, y, c in ((rng.choice((rng.uniform(0, 260), rng.uniform(1020, 1280))), rng.uniform(590, 700),
                                                        rng.choice(("#F0325F", "#FFC93C", "#fff", "#FF77BC"))) for _ in range(44)))
    herd = "".join(f'<path transform="translate({x} {y}) scale({k})" d="M-22 0V-16H-26L-30 '
                   f'-28L-24 -32L-18 -22H14C20 -22 22 -12 22 0H17V-9H12V0H7V-10H-10V0H-15V-9H-17V0Z" fill="{near}" opacity=".75"/>'
                   for x, y, k in ((300, 500, .8), (350, 506, .6), (930, 498, .8), (985, 504, .65), (1030, 498, .5)))
    fire = "" if not night else '<circle cx="1150" cy="640" r="200" fill="url(#warm)" opacity=".6"/>' + lifted(
        things.flame(), 1150, 640, .9)
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/><circle cx="640" cy="300" r="460" fill="url(#sun0)" opacity=".55"/>'
        + stars + peaks + land + herd + lifted(yurt(), 108, 556, 2.3) + lifted(yurt(), 1170, 508, .9) + blades + flowers + fire, extra)


# ---- the windows over the reels


def shutter(fill):
    planks = "".join(f'<path d="M{x} 14V78" {line(3)} opacity=".45"/>' for x in range(34, 150, 20))
    return svg(
        164, 92,
        rect(12, 11, 140, 70, 8, fill, 4) + planks + horns(82, 38, .8)
        + '<rect x="16" y="14" width="132" height="14" rx="5" fill="#fff" opacity=".2"/>')


def window_frame(lit=False):
    body = f'<path d="M5 4H159V88H5ZM14 13V79H150V13Z" fill-rule="evenodd" fill="url(#{"gold" if lit else "brown"})" {line(4)}/>' + "".join(
        poly([(x, 4.500), (x + 5, 8.500), (x, 12.500), (x - 5, 8.500)], "#FFE9A8", 0)
        + poly([(x, 79.500), (x + 5, 83.500), (x, 87.500), (x - 5, 83.500)], "#FFE9A8", 0) for x in range(20, 150, 18))
    return svg(164, 92, body)


def popups():
    heap = wins.heap(wide=True)
    save(
        "games/varnoss/free_spins",
        svg(
            960, 640,
            lifted(eagle(), 480, 118, 1.8) + lifted(wins.board(640, 360, "ruby"), 480, 414) + lifted(yurt(), 146, 526, 1.3)
            + lifted(dombra(), 816, 520, 1.35), wins.gold_rim(360)))
    save(
        "games/varnoss/summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", eagle), 480, 122, 1.8) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(horse(), 150, 430, 1.1) + lifted(bowl(), 816, 440, 1.1), wins.gold_rim(360)))


def draw():
    folder = "games/varnoss/"
    for name, make in ACTORS.items():
        save(folder + "symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1)))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"{folder}symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1)))
    save(folder + "carpet", svg(160, 486, lifted(tall_carpet(), 80, 243, 1)))
    fringe = "".join(f'<path d="M{side * 50} {y}h{side * 10}" stroke="#FFC93C" stroke-width="4" stroke-linecap="round"/>'
                     for y in range(-19, 24, 8) for side in (-1, 1))
    down = path("M-8 -14H8V2H17L0 19L-17 2H-8Z", "gold", 3.6)
    save(
        folder + "grows",
        svg(
            150, 72,
            lifted(
                group(
                    fringe + rect(-50, -26, 100, 52, 6, "ruby", 4) + rect(-42, -19, 84, 38, 4, "teal", 3)
                    + letter("WILD", "cream", 29, 10, 7), -14, 0) + group(down, 57, 0), 75, 36, 1)))
    for i, thing in enumerate((carpet, lambda: wins.coin(0).join(
        ("<g transform='translate(-48,-46)'>", "</g>")), lambda: letter("×", "gold", 92, 32, 10))):
        save(f"{folder}fg{i}",
             svg(160, 160, lifted(circle(0, 0, 56, ("ruby", "teal", "indigo")[i], 5) + group(thing(), 0, 0, .74), 80, 80, 1.1)))
    for kind, fill in {"": "teal", "_fg0": "ruby", "_fg1": "lime", "_fg2": "indigo"}.items():
        save(folder + "shutter" + kind, shutter(fill))
    save(folder + "plate", window_frame())
    save(folder + "plate_lit", window_frame(True))
    # In the camp both stand on something: a lute on its felt, and tea on a low table.
    felt = rect(-50, 52, 100, 22, 11, "ruby", 4.4) + both(rect(32, 50, 18, 26, 8, "gold", 4)) + shine("M-26 58H26V62H-26Z", .5)
    save(folder + "player", svg(150, 170, lifted(dombra() + felt, 75, 84, 1.1)))
    table = both(rect(38, 66, 13, 34, 5, "brown", 4.4)) + rect(-64, 56, 128, 16, 7, "orange", 4.4)
    save(folder + "kettle", svg(150, 170, lifted(table + bowl(), 75, 62, 1)))
    save(folder + "bird", svg(150, 150, lifted(eagle(), 75, 78, 1)))
    notes = "".join(f'<g transform="translate({x} {y}) rotate({t})">' + ellipse(-8, 20, 11, 8, c, 3.6)
                    + f'<path d="M2 18V-24C8 -16 22 -14 20 2" fill="none" {line(5)}/></g>'
                    for x, y, t, c in ((-28, 8, -12, "teal"), (26, -8, 10, "ruby")))
    save(folder + "notes", svg(120, 120, lifted(notes, 60, 62, 1.1)))
    steam = "".join(f'<path d="M{x} 42C{x - 18} 20 {x + 18} 4 {x} {top}" fill="none" '
                    f'stroke="#fff" stroke-width="10" stroke-linecap="round" opacity=".85"/>'
                    for x, top in ((-28, -20), (0, -42), (28, -20)))
    save(folder + "steam", svg(120, 120, f'<g transform="translate(60 62)">{steam}</g>'))
    save(
        folder + "feather",
        svg(
            120, 120,
            lifted(
                group(
                    path("M0 50C-22 26 -22 -20 0 -50C22 -20 22 26 0 50Z", "brown")
                    + path("M0 -50C-16 -28 -17 -16 -15 -8L15 -8C17 -16 16 -28 0 -50Z", "cream", 3.4)
                    + f'<path d="M0 -30V58M0 10L-12 0M0 26L12 16" fill="none" {line(3.4)}/>', 0, 0, 1, 24), 60, 58, 1)))
    for kind in LIGHTS:
        save(folder + "background" + kind, steppe(kind))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        save(folder + "tile_" + kind, scenes.tile(kind, "sky", eagle(), (horse(), yurt()), "", 5))
