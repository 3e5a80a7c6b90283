"""Harvesk: bees on a meadow, jars of honey, and a sunflower that turns."""
import random

from brastow import wedge, wheel_light
from creatures import both
from kit import *
import creatures
import scenes
import shapes
import things
import wins

W, H, R = scenes.W, scenes.H, 262
MORE = (linear("honey", [(0, "#FFE27A", 1), (.5, "#F7B02A", 1), (1, "#C4700B", 1)]) + linear("pot", [(0, "#FFFDF2", .95),
                                                                                                     (1, "#FFD98A", .85)], 1, 0)
        + linear("day1", [(0, "#7AD2F7", 1),
                          (1, "#F2FCFF", 1)]) + linear("dusk1", [(0, "#F79A4A", 1),
                                                                 (1, "#FFE9A0", 1)]) + linear("field", [(0, "#B8E24A", 1),
                                                                                                        (1, "#4E9A1E", 1)]))


def hexagon(r, x=0, y=0):
    return [(x + r * math.cos(math.radians(a)), y + r * math.sin(math.radians(a))) for a in range(-90, 270, 60)]


def queen():
    return group(creatures.bee(), 0, -4, .98) + group(shapes.crown("gold", "ruby", "sky"), 0, -58, .34) + group(
        path("M-56 -17H56L48 0L56 17H-56L-48 0Z", "ruby", 4.6) + letter("WILD", "#FFF6CF", 28, 10, 6), 0, 44)


def sunflower():
    return "".join(group(ellipse(0, -44, 12, 21, "gold", 4), 0, 0, 1, a) for a in range(0, 360, 30)) + circle(
        0, 0, 31, "brown", 5) + both(circle(-10, -4, 4, INK, 0) + ellipse(-17, 6, 5, 3, "#FF8FA3", 0)) + (shapes.mouth(
            6, 8) if shapes.mood == "roar" else f'<path d="M-9 8Q0 16 9 8" fill="none" {line(3.4)}/>')


def hive():
    rings = "".join(rect(-w, y, 2 * w, 21, 10, "honey", 4.4) for w, y in ((24, -52), (38, -33), (48, -14), (50, 5), (44, 24), (32, 42)))
    return f'<path d="M0 -62V-50" {line(7)}/>' + rings + ellipse(0, 22, 14, 17, "#3A1A0A", 4) + shine(
        "M-34 -6C-36 -20 -28 -30 -18 -34C-24 -22 -26 -12 -26 -2Z", .6)


def jar():
    """Its label stays free for what it holds."""
    return rect(-36, -58, 72, 22, 8, "brown", 4.6) + path(
        "M-44 -36H44C56 -28 58 -14 58 6C58 40 50 54 38 56H-38C-50 54 -58 40 -58 6C-58 -14 -56 -28 -44 -36Z", "honey", 5) + path(
            "M-50 -14H50V30H-50Z", "cream", 4) + shine("M-46 -28H-30L-34 -18H-48Z", .8)


ACTORS = {"queen": queen, "sunflower": sunflower, "hive": hive, "berry": things.berry, "clover": things.clover, "jar": jar}


def disc(petal="gold", colors=(("#FFE27A", "#E8961A"), ("#FFC24A", "#C46A0B"))):
    extra = "".join(f'<radialGradient id="h{i}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{R}">'
                    f'<stop offset=".2" stop-color="{b}"/><stop offset="1" stop-color="{a}"/></radialGradient>'
                    for i, (a, b) in enumerate(colors))
    petals = "".join(
        group(path("M-34 0C-30 -40 -12 -58 0 -62C12 -58 30 -40 34 0Z", petal, 5), (R + 2) * math.cos(a), (R + 2) * math.sin(a), 1,
              math.degrees(a) + 90) for a in (math.tau * (k + .5) / 24 - math.pi / 2 for k in range(24)))
    return svg(
        660, 660,
        group(
            petals + circle(0, 0, R + 9, "brown", 6) + "".join(f'<path d="{wedge(i, 12)}" fill="url(#h{i % 2})" {line(4)}/>'
                                                               for i in range(12)), 330, 330), extra)


def turning():
    """Free spins: a round arrow with a flower in it."""
    arrow = "M-36 -26A45 45 0 1 0 20 -40"
    return (f'<path d="{arrow}" fill="none" stroke="{INK}" stroke-width="22" stroke-linecap="round"/>'
            f'<path d="{arrow}" fill="none" stroke="#A6E22E" stroke-width="13" stroke-linecap="round"/>') + path(
                "M8 -60L46 -40L12 -18Z", "lime", 4) + group(sunflower(), 0, 4, .46)


def more(count):
    """So many respins besides: an arrow that comes round again."""
    return svg(
        130, 130,
        lifted(
            f'<path d="M34 -26A44 44 0 1 0 44 8" fill="none" stroke="{INK}" stroke-width="21" stroke-linecap="round"/>'
            f'<path d="M34 -26A44 44 0 1 0 44 8" fill="none" stroke="#9BE24A" stroke-width="12" stroke-linecap="round"/>'
            + path("M20 -50L54 -42L40 -10Z", "lime", 4) + letter(f"+{count}", "#FFF6CF", 50, 18, 9), 65, 66))


def night():
    """The same meadow, asleep."""
    rng = random.Random(7)
    day = meadow(False).split(">", 1)[1].rsplit("</svg>", 1)[0]
    stars = "".join(
        circle(rng.uniform(0, 1280), rng.uniform(0, 330), rng.uniform(1.2, 3), "#FFF6CF", 0, f'opacity="{rng.uniform(.4, 1):.2f}"')
        for _ in range(70))
    flies = "".join(
        circle(x, y, 13, "#D8FF6A", 0, 'opacity=".22"') + circle(x, y, 4.5, "#F4FFB0", 0)
        for x, y in ((rng.uniform(20, 1260), rng.uniform(330, 700)) for _ in range(26)))
    return svg(
        W, H, day + '<rect width="1280" height="720" fill="#0E0A3C" opacity=".72"/>' + circle(1080, 120, 58, "#FFF3C8", 0)
        + circle(1058, 108, 50, "#2A2158", 0, 'opacity=".92"') + stars + flies)


def meadow(free):
    rng = random.Random(30)
    hills = ('<path d="M0 400C240 320 460 380 660 350C900 310 1080 380 1280 340V720H0Z" fill="#8ACB3A"/>'
             '<path d="M0 480C300 420 520 470 760 450C980 430 1120 460 1280 440V720H0Z" fill="url(#field)"/>')
    house = lambda x, s: group(
        rect(-60, 0, 120, 70, 6, "sky", 5) + rect(-60, 74, 120, 70, 6, "rose", 5) + path("M-74 2L0 -46L74 2Z", "brown", 5) + "".join(
            rect(-26, y, 52, 11, 5, "#3A1A0A", 3)
            for y in (46, 120)) + rect(-50, 144, 14, 26, 2, "brown", 4) + rect(36, 144, 14, 26, 2, "brown", 4), x, 420, s)
    stems = "".join(
        group(
            f'<path d="M0 20V150" stroke="#3E8A1E" stroke-width="10"/>' + things.leaf(14, 80, 60, 1, "lime")
            + things.leaf(-14, 110, -60, 1, "lime") + sunflower(), x, y, s)
        for x, y, s in ((66, 520, .9), (170, 590, .8), (1170, 566, .85), (1244, 610, .8), (250, 640, .6), (1030, 650, .6)))
    bees = "".join(
        group(creatures.bee(), rng.uniform(30, 1250), rng.uniform(110, 330), rng.uniform(.2, .34), rng.uniform(-20, 20))
        for _ in range(14 if free else 6))
    return svg(
        W, H,
        f'<rect width="1280" height="720" fill="url(#{"dusk1" if free else "day1"})"/>' + circle(1080, 120, 60, "#FFF3B0", 0) + "".join(
            ellipse(x, y, w, 22, "#fff", 0, 'opacity=".8"')
            for x, y, w in ((200, 110, 80), (262, 94, 56), (820, 80, 66),
                            (880, 70, 44))) + hills + house(150, .8) + stems + bees, MORE)


def draw():
    for name, make in ACTORS.items():
        save("games/harvesk/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.16), MORE))
    save("games/harvesk/bee", svg(180, 180, lifted(creatures.bee(), 90, 92, 1.36), MORE))
    save(
        "games/harvesk/comb",
        svg(
            180, 120,
            group(
                poly([(x * 1.36, y) for x, y in hexagon(54)], "honey", 6) + poly([(x * 1.36, y) for x, y in hexagon(42)], "#8A4A0B", 0), 90,
                60), MORE))
    edge = "M10 60L42 8H114L146 60L114 113H42Z"
    save(
        "games/harvesk/glow",
        svg(
            156, 121, f'<path d="{edge}" fill="#FFD84A" fill-opacity=".12"/>'
            + "".join(f'<path d="{edge}" fill="none" stroke="#FFE27A" stroke-width="{w}" stroke-linejoin="round" opacity="{o}"/>'
                      for w, o in ((19, .22), (11, .45), (5, 1)))))
    save("games/harvesk/wheel", disc())
    save("games/harvesk/wheel_red", disc("ruby", (("#FF8A6A", "#C4243A"), ("#E8485A", "#8A1230"))))
    save("games/harvesk/spins", svg(120, 120, lifted(turning(), 60, 62, .86)))
    for respins in range(1, 10):
        save(f"games/harvesk/more_{respins}", more(respins))
    save("games/harvesk/background_respins", night())
    save("games/harvesk/wheel_light", wheel_light(12))
    save(
        "games/harvesk/wheel_pointer",
        svg(
            80, 110,
            lifted(
                path("M-28 -30C-28 -50 28 -50 28 -30C28 -8 8 18 0 46C-8 18 -28 -8 -28 -30Z", "ruby", 5) + circle(0, -26, 9, "gold", 3.4),
                40, 56)))
    save(
        "games/harvesk/wheel_hub",
        svg(
            180, 180,
            group(
                f'<g filter="url(#soft)">{circle(0, 0, 78, INK, 0)}</g>' + circle(0, 0, 74, "gold", 0) + circle(0, 0, 61, "green", 5)
                + '<ellipse cy="-26" rx="42" ry="22" fill="url(#gloss)" opacity=".5"/>', 90, 88)))
    for i, act in enumerate(("", "blink", "roar", "roar"), 1):
        save(f"games/harvesk/wheel_hero_{i}",
             svg(280, 300, lifted(shapes.acting(act, creatures.bee), 140, 160, 1.9, (0, 0, -4, 4)[i - 1], "soft"), MORE))
    save(
        "games/harvesk/respins",
        svg(
            960, 640,
            lifted(jar(), 300, 172, 1.15, -8) + lifted(jar(), 660, 172, 1.15, 8) + lifted(creatures.bee(), 480, 124, 1.8)
            + lifted(wins.board(640, 360, "orange"), 480, 414), MORE + wins.gold_rim(360)))
    save(
        "games/harvesk/free_spins",
        svg(
            960, 640,
            lifted(shapes.acting("roar", creatures.bee), 480, 118, 1.8) + lifted(wins.board(640, 360, "mint"), 480, 414)
            + lifted(sunflower(), 140, 500, 1.4, -8) + lifted(sunflower(), 820, 500, 1.4, 8), MORE + wins.gold_rim(360)))
    save(
        "games/harvesk/summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", creatures.bee), 480, 118, 1.8) + lifted(wins.board(640, 360, "orange"), 480, 414)
            + lifted(jar(), 140, 500, 1.3, -8) + lifted(hive(), 820, 500, 1.3, 6), MORE + wins.gold_rim(360)))
    save("games/harvesk/background", meadow(False))
    save("games/harvesk/background_free", meadow(True))
    for kind in scenes.SIZES:
        save("games/harvesk/tile_" + kind, scenes.tile(kind, "gold", creatures.bee(), (jar(), sunflower()), "", 5, MORE))
