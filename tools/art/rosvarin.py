"""Rosvarin: a crab at the beach, and twenty stones around the water."""
import random

from creatures import both
from kit import *
import creatures
import plates
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
MORE = (linear("beach", [(0, "#FFE9B8", 1),
                         (1, "#F2BE78", 1)]) + linear("sky1", [(0, "#5AC8F2", 1),
                                                               (1, "#D8F6FF", 1)]) + linear("sky2", [(0, "#6A2A8A", 1), (.6, "#F2785A", 1),
                                                                                                     (1, "#FFD28A", 1)])
        + linear("surf", [(0, "#2AA8D8", 1), (1, "#8AE8E8", 1)]) + linear("surf2", [(0, "#4A4AA8", 1), (1, "#D86A8A", 1)]))


def gull():
    return (path("M-52 6C-40 -22 -14 -26 0 -8C14 -26 40 -22 52 6C34 -4 20 0 12 10L0 4L-12 10C-20 0 -34 -4 -52 6Z", "steel", 4.4)
            + ellipse(0, 20, 27, 30, "cream", 4.6) + circle(0, -14, 23, "cream", 4.6) + shapes.eyes(9, -18, 5)
            + path("M-9 -8H9L0 6Z", "orange", 3.6) + both(f'<path d="M-9 48V60M-16 61H-2" {line(4)} fill="none"/>'))


def castle():
    tower = lambda x, w, h: rect(x, 46 - h, w, h, 3, "sand", 4.4) + "".join(
        rect(x + k * w / 3 + 1, 38 - h, w / 3 - 4, 11, 2, "sand", 3.4) for k in range(3))
    return tower(-52, 32, 62) + tower(20, 32, 62) + tower(
        -24, 48, 84) + path("M-10 46V20A10 10 0 0 1 10 20V46Z", "brown", 4) + f'<path d="M0 -46V-66" {line(4)}/>' + path(
            "M0 -66L26 -58L0 -50Z", "ruby", 3.6) + rect(-60, 44, 120, 12, 5, "sand", 4.4)


def ball():
    return circle(0, 0, 54, "cream", 5) + "".join(
        path(
            f"M0 0L{54 * math.cos(math.radians(a)):.0f} {54 * math.sin(math.radians(a)):.0f}A54 "
            f"54 0 0 1 {54 * math.cos(math.radians(a + 60)):.0f} {54 * math.sin(math.radians(a + 60)):.0f}Z", f, 4)
        for a, f in ((-90, "ruby"), (30, "sky"), (150, "gold"))) + circle(0, 0, 10, "#fff", 4) + things.oval_shine(-26, -28, 8, 14, 45, .8)


def bucket():
    """Its front stays free: a number stands there."""
    return (f'<path d="M-42 -26C-40 -74 40 -74 42 -26" fill="none" {line(11)}/>'
            f'<path d="M-42 -26C-40 -74 40 -74 42 -26" fill="none" stroke="#F4F8FF" stroke-width="5"/>') + path(
                "M-34 -32C-24 -50 24 -50 34 -32Z", "sand", 4.4) + path("M-50 -32H50L38 52H-38Z", "ruby", 5) + rect(
                    -54, -38, 108, 16, 6, "gold", 4.6) + shine("M-40 -14H-28L-24 40H-32Z", .5)


def wild():
    return group(creatures.starfish() if hasattr(creatures, "starfish") else things.starfish(), 0, -8, 1) + group(
        path("M-60 -18H60L51 0L60 18H-60L-51 0Z", "sky", 4.6) + letter("WILD", "#FFF6CF", 31, 11, 6), 0, 40)


ACTORS = {"wild": wild, "castle": castle, "ball": ball, "ice": things.ice_cream, "shell": things.shell, "bucket": bucket}


def bather():
    """He has come for the day, with a ring, a drink and his glasses."""
    stripes = "".join(
        path(f"M{x} 34C{x - 6} 46 {x - 6} 58 {x} 69L{x + w} 69C{x + w + 6} 58 {x + w + 6} 46 {x + w} 34Z", "ruby", 0)
        for x, w in ((-64, 20), (-10, 20), (44, 20)))
    hoop = path("M-84 50C-84 24 -44 30 0 30C44 30 84 24 84 50C84 78 44 80 0 80C-44 80 -84 78 -84 50Z", "cream", 4.6)
    glasses = both(
        path("M-4 -12H-34C-36 6 -12 12 -6 -6Z", "night", 3.6) + '<path d="M-28 -8L-20 -8" stroke="#fff" stroke-width="4" opacity=".7"/>')
    straw = f'<path d="M92 -4L102 -34" {line(7)}/><path d="M92 -4L102 -34" stroke="#fff" stroke-width="3"/>'
    drink = path("M72 -6H104L98 34H78Z", "orange", 4) + straw + circle(74, -8, 11, "lime", 3.4)
    return (ellipse(0, 30, 46, 26, "sand", 4.4) + group(creatures.dog(), 0, -22, 1.02) + group(glasses, 0, -22, 1.02) + hoop + stripes
            + shine("M-70 44C-60 34 -20 36 20 36C-10 42 -50 44 -70 44Z", .5) + drink)


def stone(fill, mark=""):
    return svg(
        140, 66,
        path("M14 10C40 2 104 2 126 10C138 20 138 46 126 56C104 64 40 64 14 56C2 46 2 20 14 10Z", fill, 4.4)
        + '<path d="M16 18C40 9 100 9 120 16" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".55"/>' + mark)


def board():
    """The beach, and the water in its middle: both are sliced, as upright they are taller."""
    save("games/rosvarin/board", svg(200, 200, rect(5, 5, 190, 190, 46, "brown", 7) + rect(14, 14, 172, 172, 40, "beach", 0), MORE))
    save("games/rosvarin/water", svg(80, 80, rect(3, 3, 74, 74, 18, "#7A4420", 5) + rect(9, 9, 62, 62, 14, "#0E4A6A", 0)))
    plates.SLICES["games/rosvarin/board"] = [60, 60, 60, 60]
    plates.SLICES["games/rosvarin/water"] = [26, 26, 26, 26]


def coast(free):
    rng = random.Random(41)
    umbrella = lambda x, y, a, b, t: group(
        f'<path d="M0 0V150" {line(9)}/>' + "".join(
            path(
                f"M0 -50C{-70 + k * 35} -46 {-80 + k * 40} -14 {-80 + k * 40} 0L{-40 + k * 40} 0C{-40 + k * 36} -20 {-30 + k * 26} -44 0 -50Z",
                a if k % 2 else b, 4) for k in range(4)), x, y, 1.2, t)
    sea = f'<path d="M0 260H1280V470H0Z" fill="url(#{"surf2" if free else "surf"})"/>' + "".join(
        f'<path d="M{rng.randrange(0, 1240)} {rng.randrange(274, 440)}q14 '
        f'-9 28 0t28 0" fill="none" stroke="#fff" stroke-width="4" opacity=".6"/>' for _ in range(40))
    sand = ('<path d="M0 450C220 420 420 470 640 448C860 424 1060 470 1280 440V720H0Z" fill="url(#beach)"/>'
            '<path d="M0 450C220 420 420 470 640 448C860 424 1060 470 1280 440" fill="none" stroke="#fff" '
            'stroke-width="11" opacity=".8"/>') + "".join(
                circle(rng.randrange(0, 1280), rng.randrange(490, 716), rng.choice((2, 3, 4)), "#C98A4A", 0, 'opacity=".5"')
                for _ in range(90))
    return svg(
        W, H, f'<rect width="1280" height="300" fill="url(#{"sky2" if free else "sky1"})"/>'
        + circle(1090, 150 if free else 96, 56, "#FFF0A8", 0) + "".join(
            ellipse(x, y, w, 20, "#fff", 0, 'opacity=".75"') for x, y, w in ((160, 90, 74), (220, 76, 50), (880, 120, 60), (950, 108, 44),
                                                                             (540, 196, 46), (582, 186, 34), (738, 74, 40), (770, 66, 26)))
        + "".join(
            f'<path d="M{x} {y}q{w} -{w} {2 * w} 0q{w} -{w} {2 * w} 0" fill="none" stroke="#fff" stroke-width="3.4" stroke-linecap="round"/>'
            for x, y, w in ((700, 196, 8), (734, 182, 6), (672, 178, 5))) + sea + sand + umbrella(92, 470, "ruby", "cream", -10)
        + umbrella(1196, 478, "sky", "cream", 10) + lifted(castle(), 214, 526, .9) + lifted(ball(), 1010, 552, .7), MORE)


def draw():
    for name, make in ACTORS.items():
        shapes.celebrate("games/rosvarin/symbols/" + name, lambda: svg(160, 160, lifted(make(), 80, 84, 1.14)))
    for name, make in (("crab", creatures.crab), ("octopus", creatures.octopus), ("gull", gull)):
        save("games/rosvarin/" + name, svg(180, 180, lifted(make(), 90, 92, 1.3)))
    shapes.celebrate("games/rosvarin/bather", lambda: svg(250, 190, lifted(bather(), 120, 98, 1.1)))
    wheel = lambda x, y: group(things.wheel(), x, y, .46) + "".join(
        group(letter("?", "#FFF6CF", 32, 10, 6), x + side * 41, y + 1) for side in (-1, 1))
    save("games/rosvarin/mark_chance", svg(104, 66, wheel(52, 33)))
    save("games/rosvarin/rule_chance", stone("violet", wheel(70, 33)))
    coins = "".join(group(wins.coin(0), x - 19, y - 18, .4) for x, y in ((20, 34), (84, 34), (52, 32)))
    save("games/rosvarin/mark_group", svg(104, 66, coins))
    board()
    save("games/rosvarin/chance", svg(606, 300, rect(5, 5, 596, 290, 34, "brown", 6) + rect(16, 16, 574, 268, 26, "#2A1250", 0)))
    save("games/rosvarin/sector", svg(262, 96, rect(4, 4, 254, 88, 18, "#4A2A86", 0)))
    save(
        "games/rosvarin/free_spins",
        svg(
            960, 640,
            lifted(shapes.acting("roar", creatures.crab), 480, 122, 1.8) + lifted(wins.board(640, 360, "sky"), 480, 414)
            + lifted(bucket(), 140, 490, 1.4, -8) + lifted(ball(), 820, 500, 1.3, 8), wins.gold_rim(360)))
    save(
        "games/rosvarin/summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", creatures.crab), 480, 122, 1.8) + lifted(wins.board(640, 360, "orange"), 480, 414)
            + lifted(castle(), 140, 500, 1.3, -4) + lifted(things.bag(), 820, 500, 1.3, 6), wins.gold_rim(360)))
    save("games/rosvarin/background", coast(False))
    save("games/rosvarin/background_free", coast(True))
    for kind in scenes.SIZES:
        save("games/rosvarin/tile_" + kind, scenes.tile(kind, "sky", creatures.crab(), (bucket(), ball()), "", 5))
    plates.write_slices()
