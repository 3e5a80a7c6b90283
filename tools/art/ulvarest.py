"""Ulvarest: a cave full of lamps. Each holds a wish, and a genie who may grow."""
import random

from kit import *
import creatures
import scenes
import shapes
import things
import wins

LAMPS = ("mint", "sky", "violet", "orange", "ruby")  # from the cheapest wish to the dearest


def lamp(fill):
    body = things.lamp().replace("url(#gold)",
                                 "url(#BODY)").replace("url(#orange)",
                                                       "url(#gold)").replace("url(#BODY)",
                                                                             f"url(#{fill})").replace("#F0A820", RAMPS[fill][1])
    smoke = (f'<path d="M58 -38C66 -54 44 -58 54 -72" fill="none" stroke="{RAMPS[fill][0]}" '
             f'stroke-width="7" stroke-linecap="round" opacity=".85"/>')
    return f'<circle r="70" fill="url(#warm)" opacity=".55"/>' + smoke + body


def star(fill="gold"):
    """Stands for every treasure; the client writes on it by how much it multiplies."""
    return '<circle r="76" fill="url(#warm)"/>' + shapes.star(fill, 72)


TREASURES = (things.bag, things.ingot, things.chest, lambda: things.gem("sky"), lambda: things.gem("ruby"), shapes.diamond, shapes.crown,
             star)


def stack(height, head, tail, foot, light):
    """A symbol that covers several cells of its reel."""
    h = int(121.5 * height)
    extra = linear("plate0", [(0, light[0], 1), (1, light[1], 1)])
    plate = f'<rect x="3" y="3" width="150" height="{h - 6}" rx="20"'
    clip = f'<clipPath id="plate1">{plate}/></clipPath>'
    return svg(
        156, h, f'{plate} fill="url(#plate0)"/><g clip-path="url(#plate1)">{rays(78, 70, 400, 11, .08)}</g>{plate} '
        f'fill="none" stroke="#FFD25E" stroke-width="5"/>' + tail(h) + foot(h) + lifted(head, 78, 70, 1.06), extra + clip)


def genie_tail(h):
    d = (f"M42 100C30 {h * .55:.0f} 120 {h * .6:.0f} 92 {h - 70}C88 {h - 58} "
         f"72 {h - 56} 72 {h - 66}C74 {h * .72:.0f} 128 {h * .62:.0f} 114 100Z")
    return path(d, "violet") + (f'<path d="M60 110C52 {h * .55:.0f} 122 {h * .62:.0f} 86 {h - 76}" '
                                f'fill="none" stroke="#fff" stroke-width="5" opacity=".3" stroke-linecap="round"/>')


def cave(rock, light, gold, free):
    extra = linear("rock", [(0, rock[0], 1), (.6, rock[1], 1), (1, rock[2], 1)]) + radial("light0", light, .9)
    rng = random.Random(12)
    drops = "".join(f'<path d="M{x - w} -6C{x - w * .4:.0f} {h * .4:.0f} {x - 6} {h * .8:.0f} '
                    f'{x} {h}C{x + 6} {h * .8:.0f} {x + w * .4:.0f} {h * .4:.0f} {x + w} -6Z" fill="{rock[2]}" opacity="{o}"/>'
                    for x, w, h, o in ((rng.uniform(0, 1280), rng.uniform(26, 70), rng.uniform(110, 330), rng.choice((.5, .8)))
                                       for _ in range(30)))
    lights = "".join(
        f'<path d="M{x} 0V{y}" stroke="#140A24" stroke-width="4"/>'
        + f'<circle cx="{x}" cy="{y + 24}" r="110" fill="url(#light0)" opacity=".45"/>' + group(things.lantern(c), x, y + 40, .62)
        for x, y, c in ((30, 150, "orange"), (196, 190, "violet"), (1110, 250, "violet"), (1194, 160, "orange"), (1236, 320, "ruby")))
    dunes = "".join(f'<path d="M{x} 724C{x + 90} {y} {x + 240} {y - 20} {x + 380} 724Z" fill="url(#gold)" opacity="{o}"/>'
                    for x, y, o in ((-120, 560, .9), (-30, 620, .75), (1010, 560, .9), (930, 630, .75), (340, 660, .5), (620, 668, .5)))
    coins = "".join(
        group(wins.coin(k % 4), rng.choice((rng.uniform(-20, 230), rng.uniform(1000, 1250))), rng.uniform(610, 690), .42)
        for k in range(26))
    gems = group(things.gem("ruby"), 180, 640, .4, -14) + group(things.gem("mint"), 1092, 646, .4, 16) + group(
        shapes.crown(), 78, 606, .6, -10) + group(things.chest(), 1200, 606, .8, 4)
    return svg(
        1280, 720, f'<rect width="1280" height="720" fill="url(#rock)"/>'
        f'<ellipse cx="640" cy="380" rx="600" ry="360" fill="url(#light0)" opacity=".4"/>' +
        (scenes.sparkles(6, 80, (0, 60, 1280, 600), gold, .9) if free else "") + drops + lights + dunes + coins + lifted(gems), extra)


def draw():
    folder = "games/ulvarest/"
    for i, make in enumerate((creatures.genie, creatures.elephant, things.diamond_ring, things.mask), 1):
        shapes.celebrate(folder + f"symbols/high{i}", lambda: svg(160, 160, lifted(make(), 80, 79, 1.1)))
    for i, fill in enumerate(LAMPS, 1):
        save(folder + f"symbols/lamp{i}", svg(160, 160, lifted(lamp(fill), 76, 86, 1.04)))
    for i, make in enumerate(TREASURES, 1):
        save(folder + f"symbols/treasure{i}", svg(160, 160, lifted(make(), 80, 80, 1 if i == 8 else 1.12)))
    for height in (2, 3, 4):
        save(folder + f"stack_{height}",
             stack(height, creatures.genie(), genie_tail, lambda h: group(things.lamp(), 74, h - 46, .7), ("#5A2AA0", "#24104A")))
    save(folder + "background", cave(("#1A1040", "#43246E", "#150B30"), "#FFB45A", "#FFE38A", False))
    save(folder + "background_free", cave(("#0A2038", "#1A5A74", "#081828"), "#7AF0D0", "#FFE38A", True))
