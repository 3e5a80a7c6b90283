"""Jarvossin: the first who ever flew were a sheep, a duck and a cock. Below them lie fields, above them clouds."""
import random

from creatures import both
from kit import *
import jackpots
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
OWN = (linear("wool", [(0, "#FFFFFF", 1), (.6, "#F2ECFF", 1),
                       (1, "#C9BEE6", 1)]) + linear("goldwool", [(0, "#FFF8C0", 1), (.5, "#FFD23E", 1),
                                                                 (1, "#DD8A0A", 1)]) + linear("silk", [(0, "#5AA8F2", 1),
                                                                                                       (1, "#1D4FB4", 1)])
       + linear("drake", [(0, "#6BE08A", 1),
                          (1, "#0E7A48", 1)]) + linear("mist", [(0, "#FFFFFF", 1), (.6, "#EAF4FF", 1),
                                                                (1, "#B9D3F2", 1)]) + linear("firelight", [(0, "#F4472E", 1),
                                                                                                           (.5, "#FF9838", 1),
                                                                                                           (1, "#FFF0A8", 1)]))


def sheep(golden=False):
    wool, face = ("goldwool", "#A85A08") if golden else ("wool", "#5B4A78")
    curls = "".join(circle(46 * math.cos(a), -4 + 40 * math.sin(a), 19, wool, 4.6) for a in (math.tau * i / 11 for i in range(11)))
    ears = both(path("M-28 -8C-52 -20 -68 -6 -60 6C-48 12 -36 8 -28 4Z", face, 4.2))
    head = path("M-28 -18C-28 -34 28 -34 28 -18C32 10 24 46 0 46C-24 46 -32 10 -28 -18Z", face, 4.6)
    fringe = "".join(circle(x, y, r, wool, 4) for x, y, r in ((-20, -30, 14), (20, -30, 14), (0, -36, 17)))
    look = shapes.shut(13, 0, 7) if shapes.mood else both(circle(-13, 0, 8, "#fff", 2.6) + circle(-12, 1, 4.4, INK, 0))
    mouth = shapes.mouth(28, 9) if shapes.mood == "roar" else f'<path d="M0 26V31M-9 30Q0 38 9 30" fill="none" {line(3)}/>'
    goggles = (f'<path d="M-40 -20C-20 -28 20 -28 40 -20" fill="none" {line(9)}/>'
               f'<path d="M-40 -20C-20 -28 20 -28 40 -20" fill="none" stroke="#C5763A" stroke-width="5"/>'
               ) + both(circle(-15, -25, 11, "sky", 4) + circle(-18, -28, 3, "#fff", 0))
    return curls + circle(0, -2, 44, wool, 0) + ears + head + both(ellipse(-6, 20, 2.6, 3.6, INK,
                                                                           0)) + look + mouth + fringe + ("" if golden else goggles)


def cock():
    comb = path("M-20 -34C-30 -60 -12 -66 -6 -52C-4 -70 14 -70 12 -52C20 -64 36 -54 22 -34Z", "ruby", 4.6)
    head = path("M-40 46C-44 8 -38 -36 0 -38C38 -36 44 8 40 46C26 58 -26 58 -40 46Z", "cream", 5) + path(
        "M-40 46L-28 28L-18 48L-6 30L6 50L18 30L28 48L40 30L40 46C26 60 -26 60 -40 46Z", "orange", 4)
    beak = path("M-13 -4C-6 -12 6 -12 13 -4L0 14Z", "gold",
                4) + (path("M-9 9C-4 18 4 18 9 9L0 26Z", "gold", 3.4) if shapes.mood == "roar" else "")
    wattle = both(path("M-3 12C-16 12 -16 32 -7 34C0 32 0 20 -3 12Z", "ruby", 3.4))
    look = shapes.shut(19, -10, 7) if shapes.mood else both(circle(-19, -11, 8, "#fff", 3) + circle(-18, -10, 4.4, INK, 0))
    return comb + head + wattle + beak + look + both(f'<path d="M-30 -24L-13 -20" {line(4)}/>')


def duck():
    head = path("M-40 6C-44 -34 -24 -52 0 -52C24 -52 44 -34 40 6C38 24 22 30 0 30C-22 30 -38 24 -40 6Z", "drake", 5) + shine(
        "M-30 -8C-30 -28 -18 -40 -4 -43C-16 -32 -20 -20 -20 -8Z", .5)
    neck = path("M-28 24C-14 34 14 34 28 24L34 56H-34Z", "cream", 4.4) + path("M-36 44C-14 52 14 52 36 44L40 60H-40Z", "brown", 4.2)
    bill = path("M-24 2C-14 -10 14 -10 24 2C30 16 14 22 0 22C-14 22 -30 16 -24 2Z", "gold", 4.4) + both(ellipse(-6, 0, 2, 3, INK, 0))
    if shapes.mood == "roar":
        bill += path("M-16 20C-8 34 8 34 16 20Z", "orange", 3.6)
    look = shapes.shut(17, -20, 7) if shapes.mood else both(circle(-17, -20, 8, "#fff", 3) + circle(-16, -19, 4.4, INK, 0))
    return neck + head + bill + look


def spyglass():
    return group(
        rect(-62, -13, 46, 26, 5, "gold", 5) + rect(-20, -18, 46, 36, 6, "brown", 5) + rect(22, -25, 40, 50, 8, "gold", 5)
        + ellipse(62, 0, 10, 25, "sky", 4.6) + ellipse(60, -7, 3, 8, "#fff", 0)
        + '<path d="M-54 -7H-22M-14 -11H20M28 -17H50" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".6"/>', 0, 0, 1.05,
        -32)


def flames(scale=1):
    return group(
        path(
            "M0 -62C10 -40 38 -28 34 4C32 26 16 36 0 36C-16 36 -32 26 -34 "
            "4C-35 -12 -22 -18 -20 -34C-12 -30 -8 -26 -8 -20C-2 -32 -4 -48 0 -62Z", "firelight", 5)
        + path("M0 -22C6 -8 18 -2 16 12C14 24 8 28 0 28C-8 28 -14 24 -16 12C-17 0 -4 -8 0 -22Z", "#FFF6C8", 0), 0, 0, scale)


def burner():
    """Brass, with a flame on it; what it is worth is written across."""
    return group(flames(.98), 0, -14) + path("M-44 22H44L34 40H-34Z", "gold", 4.8) + rect(
        -24, 38, 48, 18, 6, "orange", 4.4) + '<path d="M-34 27H30" stroke="#fff" stroke-width="4" opacity=".6" stroke-linecap="round"/>'


def balloon(who=True):
    """The silk of the king's balloon, with its passengers."""
    gores = path("M0 -120C62 -120 92 -74 86 -26C80 16 44 46 28 62H-28C-44 46 -80 16 -86 -26C-92 -74 -62 -120 0 -120Z", "silk", 5.4)
    stripes = path("M0 -120C28 -112 36 -30 14 62H-14C-36 -30 -28 -112 0 -120Z", "gold", 4) + both(
        path("M-52 -104C-84 -70 -72 6 -28 62H-24C-54 -4 -66 -70 -36 -116Z", "ruby", 3.6))
    swags = "".join(path(f"M{x} -34C{x + 8} -10 {x + 26} -10 {x + 34} -34Z", "gold", 3.4) for x in (-85, -51, -17, 17, 51))
    ropes = f'<path d="M-26 62L-24 96M26 62L24 96M-10 62L-10 96M10 62L10 96" {line(3.4)}/>'
    heads = group(sheep(), 0, 84, .36) + group(cock(), -22, 90, .27) + group(duck(), 22, 90, .27) if who else ""
    basket = path("M-34 98H34L28 136H-28Z", "brown", 4.8) + "".join(f'<path d="M-31 {y}H31" {line(2.4)} opacity=".45"/>'
                                                                    for y in (110, 122)) + rect(-38, 94, 76, 10, 5, "orange", 4)
    return gores + stripes + swags + shine("M-64 -40C-66 -76 -46 -100 -22 -109C-44 -90 -52 -62 -50 -30Z", .4) + ropes + heads + basket


def scatter():
    return '<circle r="70" fill="url(#warm)"/>' + group(balloon(False), 0, -4, .5)


def wild():
    ring_ = f'<circle cx="0" cy="-2" r="50" fill="#38AFFF" {line(5)}/>' + "".join(
        f'<path d="M0 -2L{52 * math.cos(a):.1f} {-2 + 52 * math.sin(a):.1f}" stroke="#fff" stroke-width="7" opacity=".5"/>'
        for a in (math.tau * i / 10 for i in range(10))) + circle(0, -2, 50, "none", 5)
    return ring_ + group(path("M-66 -21H66L55 0L66 21H-66L-55 0Z", "ruby", 5) + letter("WILD", "#FFF6CF", 36, 13, 7), 0, 8)


def cloud():
    puffs = ((60, 118, 44), (118, 84, 58), (190, 70, 64), (262, 86, 56), (322, 116, 46), (386, 126, 34), (190, 120, 60))
    return "".join(circle(x, y, r + 5, "#7FA6D6", 0) for x, y, r in puffs) + rect(50, 108, 350, 60, 30, "#7FA6D6", 0) + "".join(
        circle(x, y, r, "mist", 0) for x, y, r in puffs) + rect(55, 106, 340, 56, 28, "#E4F0FF", 0) + "".join(
            f'<path d="M{x - r * .6:.0f} {y - r * .3:.0f}A{r * .7:.0f} {r * .7:.0f} '
            f'0 0 1 {x + r * .1:.0f} {y - r * .72:.0f}" stroke="#fff" stroke-width="8" stroke-linecap="round" fill="none"/>'
            for x, y, r in puffs[1:5])


def fields(free):
    rng = random.Random(1783)
    top, low, sun = ("#F2A65E", "#FFE3A8", "#FFF3C8") if free else ("#4FA6F2", "#D9F1FF", "#FFFDF0")
    greens = ("#E8B84A", "#C98A2E", "#D9A03A", "#A87A2A", "#F0CC6A") if free else ("#8CCB4A", "#5FAF3E", "#C6DB5A", "#4A9A4A", "#E8D66A")
    extra = OWN + linear("air", [(0, top, 1), (1, low, 1)])
    body = f'<rect width="{W}" height="{H}" fill="url(#air)"/><circle cx="640" cy="470" r="420" fill="{sun}" opacity=".35"/>'
    far = "".join(
        group(cloud(), x, y, s, 0, f'opacity="{a}"')
        for x, y, s, a in ((-60, 90, .7, .9), (960, 60, .85, .9), (430, 150, .4, .6), (1090, 280, .45, .7), (20, 300, .4, .7)))
    patches = ""
    for row in range(5):  # a quilt that comes nearer
        y0, y1 = 470 + 250 * (row / 5)**1.6, 470 + 250 * ((row + 1) / 5)**1.6
        for k in range(-9, 10):
            spread = lambda y, n: 640 + n * (60 + (y - 470) * .9)
            color = greens[(row * 3 + k * 2 + rng.randrange(2)) % 5]
            patches += (f'<path d="M{spread(y0, k):.0f} {y0:.0f}L{spread(y0, k + 1):.0f} '
                        f'{y0:.0f}L{spread(y1, k + 1):.0f} {y1:.0f}L{spread(y1, k):.0f} '
                        f'{y1:.0f}Z" fill="{color}" stroke="#2F6A34" stroke-width="3" stroke-opacity=".5"/>')
    hills_ = (f'<path d="M0 476C160 430 300 452 440 470C600 438 760 440 900 470C1040 '
              f'436 1180 440 1280 466V500H0Z" fill="{"#B98A4A" if free else "#6FB08A"}"/>')
    trees = "".join(
        group(circle(0, -20, 18, "#3E8A44" if not free else "#B8622A", 3.4) + rect(-3, -6, 6, 16, 2, "brown", 2.4), x, y, s)
        for x, y, s in ((90, 560, 1.3), (150, 600, 1.7), (1150, 570, 1.4), (1210, 640, 2), (50, 680, 2), (1080, 530, .9), (230, 520, .8)))
    others = lifted(group(things.balloon("rose")), 150, 190, .8) + lifted(group(things.balloon("mint")), 1150, 210, .6)
    return svg(W, H, body + far + hills_ + patches + trees + others, extra)


def sky():
    """Behind the high board: nothing but air."""
    extra = OWN + linear("high", [(0, "#173E92", 1), (.55, "#3E8FD8", 1), (1, "#BCE4FF", 1)])
    return svg(
        834, 494, '<rect width="834" height="494" fill="url(#high)"/>' + scenes.sparkles(5, 26, (0, 0, 834, 180), "#fff", .8) + "".join(
            group(cloud(), x, y, s, 0, f'opacity="{a}"')
            for x, y, s, a in ((620, 330, .42, .8), (-60, 400, .5, .8), (640, 60, .3, .4), (10, 40, .26, .4))), extra)


ACTORS = {"sheep": sheep, "cock": cock, "duck": duck, "spyglass": spyglass, "golden_sheep": lambda: sheep(True)}

# How high it burns, and in which colour.
FIRES = {
    "mini": ((0, .8), ),
    "minor": ((-19, .74), (19, .74)),
    "major": ((-30, .62), (30, .62), (0, .9)),
    "royal": ((-38, .5), (38, .5), (-18, .78), (18, .78)),
    "grand": ((-44, .54), (44, .54), (-25, .74), (25, .74), (0, .94))
}


def lit(rank):
    fill = jackpots.RANKS[rank]
    fires = "".join(group(things.flame(fill, "cream"), x, 12 - 44 * k, k) for x, k in FIRES[rank])
    brass = path("M-58 14H58L46 54H-46Z", fill, 4.8) + rect(-62, 6, 124, 13, 6, "gold", 4) + rect(-24, 52, 48, 14, 6, "orange", 4.2)
    wings = both(path("M56 20C74 14 82 -2 80 -18C70 -12 62 -12 54 -8Z", "cream", 4)) if rank == "grand" else ""
    return ('<circle cy="-14" r="78" fill="url(#warm)"/>' if rank == "grand" else "") + wings + fires + brass + jackpots.word(
        rank, 49, 142, 50)


def draw():
    jackpots.symbols("jarvossin", "burner", lit, OWN, size=1.04, y=82)
    folder = "games/jarvossin/symbols/"
    for name, make in ACTORS.items():
        glow = '<circle cx="80" cy="80" r="78" fill="url(#warm)"/>' if name == "golden_sheep" else ""
        save(folder + name, svg(160, 160, glow + lifted(make(), 80, 82, 1.08), OWN))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"{folder}{name}_win_{i}",
                 svg(160, 160, glow + lifted(shapes.acting(act, make), 80, 82 - 3 * (i in (2, 3)), 1.14 if i in (2, 3) else 1.08), OWN))
    for name, make, size in (("burner", burner, 1.14), ("wild", wild, 1.08), ("scatter", scatter, 1.04)):
        save(folder + name, svg(160, 160, lifted(make(), 80, 82, size), OWN))
    save(
        folder + "blank",
        svg(
            160, 160,
            '<path d="M44 92C44 78 60 74 66 82C72 66 98 68 100 84C114 80 122 96 112 102H52C46 102 44 98 44 92Z" fill="#fff" opacity=".35"/>'
        ))
    save("games/jarvossin/background", fields(False))
    save("games/jarvossin/background_free", fields(True))
    save("games/jarvossin/sky", sky())
    save("games/jarvossin/cloud", svg(450, 190, cloud(), OWN))
    save("games/jarvossin/fire", svg(120, 130, lifted(flames(), 60, 76), OWN))
    save("games/jarvossin/balloon", svg(210, 280, lifted(balloon(), 105, 130), OWN))
    board = lifted(wins.board(640, 360, "ruby"), 480, 414)
    save(
        "games/jarvossin/respins",
        svg(960, 640,
            lifted(balloon(), 480, 138, .98) + lifted(burner(), 290, 166, 1.2, -8) + lifted(burner(), 670, 166, 1.2, 8) + board,
            OWN + wins.gold_rim(360)))
    for kind, (w, h) in scenes.SIZES.items():
        foot = "".join(group(cloud(), x, h - 110, .55) for x in range(-120, w, 200)) + f'<path d="M0 {h - 26}H{w}V{h}H0Z" fill="#E4F0FF"/>'
        save(
            "games/jarvossin/tile_" + kind,
            scenes.tile(kind, "sky",
                        group(balloon(), 0, -2, .66) if kind != "vertical" else group(balloon(), 0, 0, .7), (cock(), duck()), foot, 4, OWN))
