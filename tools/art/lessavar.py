"""Lessavar: a water buffalo, and a river full of lanterns at night."""
import random

from brastow import wedge, wheel_light
from kit import *
import creatures
import jackpots
import scenes
import shapes
import things
import wins

W, H, R = scenes.W, scenes.H, 262
MORE = (linear("glow1", [(0, "#FFF3B0", 1), (.6, "#FFB03A", 1), (1, "#E2601A", 1)]) + linear("eve1", [(0, "#0E3B34", 1), (1, "#3E9A5A", 1)])
        + linear("eve2", [(0, "#241048", 1),
                          (1, "#8A3FA8", 1)]) + linear("river1", [(0, "#2F8A6A", 1),
                                                                  (1, "#0A3A3A", 1)]) + linear("river2", [(0, "#6A3AA0", 1),
                                                                                                          (1, "#1E0E48", 1)]))
LIGHTS = (("#B8F07A", "#4E9A2E"), ("#7AE8E0", "#1E8A9A"), ("#D2A8FF", "#6A2FC0"), ("#FFE27A", "#D9861A"))


def petals(fill="rose"):
    return "".join(group(path("M0 0C-22 -20 -18 -50 0 -62C18 -50 22 -20 0 0Z", fill, 4.4), 0, 26, 1, a) for a in (-72, 72, -38, 38, 0))


def lotus():
    return ellipse(0, 38, 58, 16, "lime", 4.6) + petals() + circle(0, 22, 10, "gold", 3.6)


def buffalo():
    return group(creatures.bull("indigo"), 0, 4, .96) + group(petals(), 30, -42, .36, 20)


def lantern():
    """Its window stays free for what it holds."""
    return path("M-16 -58H16L22 -46H-22Z", "brown", 4.4) + path(
        "M-40 -46H40C58 -34 62 -14 62 2C62 24 54 40 40 48H-40C-54 40 -62 24 -62 2C-62 -14 -58 -34 -40 -46Z", "glow1", 5) + path(
            "M-54 -18H54V24H-54Z", "#FFF8DC", 4) + rect(-34, 46, 68, 12, 5, "brown", 4.2) + shine("M-42 -38H-14L-22 -26H-50Z", .8)


def wild():
    return group(buffalo(), 0, -10, .92) + group(
        path("M-60 -18H60L51 0L60 18H-60L-51 0Z", "ruby", 4.6) + letter("WILD", "#FFF6CF", 31, 11, 6), 0, 42)


ACTORS = {
    "wild": wild,
    "pagoda": things.temple,
    "koi": lambda: creatures.fish("orange", "cream"),
    "lotus": lotus,
    "bamboo": things.bamboo,
    "lantern": lantern
}


def disc(light):
    a, b = LIGHTS[light]
    extra = "".join(f'<radialGradient id="l{i}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{R}">'
                    f'<stop offset=".2" stop-color="{q}"/><stop offset="1" stop-color="{p}"/></radialGradient>'
                    for i, (p, q) in enumerate(((a, b), (b, "#1A1030"))))
    around = "".join(
        group(things.lantern(("lime", "teal", "violet", "gold")[light]), (R + 30) * math.cos(t), (R + 30) * math.sin(t), .42,
              math.degrees(t) + 90) for t in (math.tau * (k + .5) / 12 - math.pi / 2 for k in range(12)))
    return svg(
        660, 660,
        group(
            f'<g filter="url(#soft)">{circle(0, 0, R + 16, INK, 0)}</g>' + circle(0, 0, R + 12, "gold", 6)
            + "".join(f'<path d="{wedge(i, 12)}" fill="url(#l{i % 2})" {line(4)}/>' for i in range(12)) + around, 330, 330), extra + MORE)


def river(night):
    rng = random.Random(17)
    sky, water, hill = ("eve2", "river2", "#3A1E6A") if night else ("eve1", "river1", "#14584A")
    stalk = lambda x, s: group(
        "".join(rect(-9, y, 18, 76, 7, "lime", 4) for y in range(-300, 240, 78)) + things.leaf(10, -150, 40, 1.5, "mint") + things.leaf(
            -10, -20, -50, 1.5, "mint"), x, 330, s, (x - 640) / 120)
    adrift = [(rng.choice(("red", "orange", "gold")), rng.uniform(20, 1260), rng.uniform(470, 690), rng.uniform(.35, .75))
              for _ in range(16)]
    floats = "".join(group(things.lantern(c), x, y, s) for c, x, y, s in adrift
                     if abs(x - 640) > 230)  # the panel of an upright phone would cut them
    flying = "".join(
        group(things.lantern("orange"), rng.uniform(20, 1260), rng.uniform(30, 260), rng.uniform(.18, .34), rng.uniform(-10, 10))
        for _ in range(12))
    return svg(
        W, H,
        f'<rect width="1280" height="720" fill="url(#{sky})"/>' + scenes.sparkles(5, 60,
                                                                                  (0, 0, W, 300)) + circle(1060, 110, 52, "#FFF6D8", 0)
        + f'<path d="M0 400C180 300 300 320 460 380C640 290 840 300 960 370C1080 320 1200 330 1280 380V720H0Z" fill="{hill}"/>'
        + group(things.temple(), 180, 350, 1.5) + group(things.temple(), 1110, 350, 1.2)
        + f'<path d="M0 430C320 410 960 410 1280 430V720H0Z" fill="url(#{water})"/>'
        + "".join(f'<path d="M{x} {y}H{x + w}" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".18"/>'
                  for x, y, w in ((rng.uniform(0, 1200), rng.uniform(450, 700), rng.uniform(30, 120))
                                  for _ in range(30))) + "".join(stalk(x, s) for x, s in ((30, 1.1), (84, .9), (1250, 1.1),
                                                                                          (1196, .9))) + flying + floats, MORE)


def blow(strength, fill):
    """A fan, and an arrow for each step that it lifts the other lanterns."""
    arrow = path("M0 -30L22 -4H9V24H-9V-4H-22Z", "lime", 4.4)
    step = 34 if strength > 2 else 44
    return group(things.fan(fill), -56, 2, .92) + "".join(
        group(arrow, 44 + (i - (strength - 1) / 2) * step * (1 if strength < 4 else .8), 4
              - (i % 2) * 10 * (strength > 1), 1.25 if strength < 3 else 1) for i in range(strength))


# What drifts by on a night when somebody wins it.
WISHES = {
    "mini": lambda: lotus_of("mint"),
    "minor": lambda: creatures.fish("sky", "cream"),
    "major": lambda: things.fan("violet"),
    "royal": things.temple,
    "grand": lambda: group(buffalo(), 0, 0, 1.1)
}


def lotus_of(fill):
    return ellipse(0, 38, 58, 16, "lime", 4.6) + petals(fill) + circle(0, 22, 10, "gold", 3.6)


def wish(rank):
    """Written on silk between two rods, as on a lantern."""
    silk = rect(-100, 0, 200, 54, 4, jackpots.RANKS[rank],
                4.6) + f'<path d="M-94 7H94M-94 47H94" stroke="#FFF3C8" stroke-width="3" opacity=".75"/>' + "".join(
                    rect(x, -5, 13, 64, 6, "brown", 4.2) for x in (-112, 99))
    return ('<circle cy="-14" r="56" fill="url(#warm)"/>' if rank == "grand" else "") + jackpots.sign(rank, WISHES[rank](), silk)


def draw():
    jackpots.labels("lessavar", wish, MORE)
    for name, make in ACTORS.items():
        shapes.celebrate("games/lessavar/symbols/" + name, lambda: svg(160, 160, lifted(make(), 80, 82, 1.16), MORE), name != "lantern")
    save(
        "games/lessavar/symbols/water",
        svg(
            160, 160, "".join(
                f'<path d="M{x} {y}q14 -10 28 0t28 0" fill="none" stroke="#BFF6FF" stroke-width="5" stroke-linecap="round" opacity=".35"/>'
                for x, y in ((34, 62), (62, 88), (40, 112)))))
    save("games/lessavar/buffalo", svg(180, 180, lifted(buffalo(), 90, 94, 1.3), MORE))
    for strength, fill in enumerate(("rose", "orange", "violet", "ruby", "gold", "sky", "teal", "indigo", "steel"), 1):
        save(f"games/lessavar/fan_{strength}", svg(240, 120, lifted(blow(strength, fill), 120, 60)))
    save(
        "games/lessavar/light",
        svg(
            90, 90,
            circle(45, 45, 40, "#FFE27A", 0, 'opacity=".22"') + circle(45, 45, 26, "#FFE9A0", 0, 'opacity=".6"')
            + circle(45, 45, 13, "#fff", 0)))
    for light in range(4):
        save(f"games/lessavar/wheel_{light + 1}", disc(light))
    save("games/lessavar/wheel_glow",
         svg(660, 660, f'<circle cx="330" cy="330" r="{R + 4}" fill="none" stroke="#FFE9A0" stroke-width="34" opacity=".8"/>'))
    save("games/lessavar/wheel_light", wheel_light(12))
    shades = (f'<radialGradient id="s" gradientUnits="userSpaceOnUse" cx="280" cy="280" r="280">'
              f'<stop offset=".2" stop-color="#8A8A8A"/><stop offset="1" stop-color="#fff"/></radialGradient>')
    save("games/lessavar/wheel_wedge", svg(560, 560, f'<circle cx="280" cy="280" r="279" fill="url(#s)"/>', shades))
    save(
        "games/lessavar/wheel_pointer",
        svg(
            80, 110,
            lifted(
                path("M-28 -30C-28 -50 28 -50 28 -30C28 -8 8 18 0 46C-8 18 -28 -8 -28 -30Z", "ruby", 5) + circle(0, -26, 9, "gold", 3.4),
                40, 56)))
    save(
        "games/lessavar/wheel_hub",
        svg(
            190, 190,
            group(
                f'<g filter="url(#soft)">{circle(0, 0, 82, INK, 0)}</g>' + circle(0, 0, 78, "gold", 5) + circle(0, 0, 64, "teal", 5)
                + group(buffalo(), 0, 2, .84), 95, 93), MORE))
    save(
        "games/lessavar/respins",
        svg(
            960, 640,
            lifted(lantern(), 300, 172, 1.15, -8) + lifted(lantern(), 660, 172, 1.15, 8)
            + lifted(shapes.acting("roar", buffalo), 480, 126, 1.7) + lifted(wins.board(640, 360, "teal"), 480, 414),
            MORE + wins.gold_rim(360)))
    save("games/lessavar/floating", svg(130, 140, lifted(things.lantern("orange"), 65, 70, .84), MORE))
    save("games/lessavar/background", river(False))
    save("games/lessavar/background_free", river(True))
    for kind in scenes.SIZES:
        save("games/lessavar/tile_" + kind, scenes.tile(kind, "teal", buffalo(), (lantern(), lotus()), "", 5, MORE))
