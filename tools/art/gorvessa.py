"""Gorvessa: a witch's kitchen at midnight, and the cat who keeps it."""
from creatures import both
from games import medal, witch_cat
from kelvaro import bubbling, tilting
from kit import *
import creatures
import scenes
import shapes
import things

W, H = scenes.W, scenes.H


def ball(lit):
    """It sleeps, or a green fire burns in it. While one that sleeps pays, a star wakes in it."""
    glow = {"": .75, "roar": 1, "blink": .88}[shapes.mood]
    if not lit and shapes.mood:
        star = poly(ring(5, 30 * glow, 14 * glow, cx=0, cy=-6), "gold", 3.4)
        return f'<circle r="68" fill="url(#spirit0)" opacity="{glow}"/>' + path("M-38 34H38L48 56H-48Z", "brown", 4.4) + circle(
            0, -6, 46, "violet", 4.6) + '<circle cy="-6" r="42" fill="url(#spirit0)"/>' + star + things.oval_shine(-25, -24, 7, 14, 40)
    glass = circle(0, -6, 46, "mint" if lit else "steel", 4.6)
    fire = group(
        things.flame("lime", "cream"), 0, 0, .56 * (.9 + glow * .2)
    ) if lit else '<path d="M-34 4C-20 -8 -6 12 10 0C22 -8 30 -2 40 2C36 24 18 36 0 36C-18 36 -32 24 -34 4Z" fill="#3A4A7A" opacity=".35"/>'
    return (f'<circle r="68" fill="url(#fire0)" opacity="{glow}"/>' if lit else "") + path(
        "M-38 34H38L48 56H-48Z", "brown", 4.4) + glass + fire + things.oval_shine(-25, -24, 7, 14, 40)


def moon_medal():
    return medal(group(things.moon("gold"), 0, 0, 1, {"": 0, "roar": -14, "blink": 10}[shapes.mood]), "violet")


ACTORS = {
    "cat": witch_cat,
    "owl": tilting(lambda: creatures.owl("indigo")),
    "cauldron": lambda: group(bubbling(things.cauldron()), 0, 2),
    "potion": tilting(lambda: things.potion("rose"), 10),
    "mushroom": tilting(lambda: things.mushroom("ruby")),
    "ball": lambda: ball(True),
    "ball_cold": lambda: ball(False),
    "moon": moon_medal,
}
FIRE, SPIRIT = radial("fire0", "#7CFFB2", .9), radial("spirit0", "#FFE9A8", .95)


def sitting():
    """Her body, without what moves."""
    back = path("M-34 30C-62 70 -66 128 -52 150H52C66 128 62 70 34 30Z", "violet", 4.8) + path(
        "M-18 44C-30 80 -28 120 -22 146H22C28 120 30 80 18 44Z", "#F3E4FF", 0, 'opacity=".9"')
    feet = both(path("M-48 154C-52 132 -14 132 -12 154Z", "violet", 4.4) + f'<path d="M-36 154V146M-25 154V146" {line(3)}/>')
    collar = path("M-30 36C-10 50 10 50 30 36L32 48C12 62 -12 62 -32 48Z", "orange", 3.8) + circle(0, 58, 9, "gold", 3.4)
    return back + feet + collar


def tail():
    d = "M0 0C40 6 56 -26 38 -52C28 -68 36 -84 50 -82"
    return (f'<path d="{d}" fill="none" stroke="{INK}" stroke-width="27" stroke-linecap="round"/>'
            f'<path d="{d}" fill="none" stroke="url(#violet)" stroke-width="18" stroke-linecap="round"/>')


def paw():
    return path("M-15 30C-19 0 -24 -20 -20 -34C-14 -48 14 -48 20 -34C24 -20 19 0 15 30Z", "violet", 4.6) + path(
        "M-19 -30C-16 -46 16 -46 19 -30C8 -22 -8 -22 -19 -30Z", "#F3E4FF", 0) + f'<path d="M-7 -44V-33M7 -44V-33" {line(3)}/>'


def pack():
    """A flask with room for a number, and a label for what it pays."""
    flask = path("M-15 -58H15V-34C42 -22 56 0 54 18C50 44 26 52 0 52C-26 52 -50 44 -54 18C-56 0 -42 -22 -15 -34Z", "#DCEBFF", 4.6)
    brew = path("M-49 2C-30 -10 -14 10 4 0C20 -8 34 6 49 0C56 36 28 47 0 47C-28 47 -56 36 -49 2Z", "violet", 0)
    return flask + brew + circle(-30, 12, 5, "#fff", 0, 'opacity=".4"') + circle(34, 20, 4, "#fff", 0, 'opacity=".4"') + rect(
        -20, -68, 40, 14, 5, "brown", 4) + things.oval_shine(-38, -2, 5, 13, 24, .9)


def kitchen(brewing):
    """An attic below the roof; with the kettle on the fire everything glows green."""
    light, wall = ("#7CFFB2", ("#1E5A50", "#0C2438")) if brewing else ("#FFC45E", ("#4A2A7E", "#1C0D3C"))
    extra = linear("wall0", [(0, wall[0], 1), (1, wall[1], 1)]) + radial("lamp0", light, .85) + radial("moon0", "#DCE6FF", .8) + linear(
        "sky0", [(0, "#101A58", 1), (1, "#4A4AA8", 1)])
    beams = "".join(f'<path d="M{x} 0L{x + lean} 720" stroke="#2A1230" stroke-width="26" opacity=".55"/>'
                    for x, lean in ((250, -70),
                                    (1030, 70))) + '<path d="M0 120L640 10L1280 120V70L640 -40L0 70Z" fill="#2A1230" opacity=".8"/>'
    window = ('<circle cx="118" cy="236" r="170" fill="url(#moon0)" opacity=".5"/>'
              '<circle cx="118" cy="236" r="80" fill="url(#sky0)"/><circle cx="136" cy="216" r="30" fill="#FFF6CF"/>'
              + scenes.sparkles(3, 14, (50, 180, 186, 300), "#fff", .9)
              + f'<circle cx="118" cy="236" r="80" fill="none" stroke="#5E2E1B" stroke-width="15"/>'
              f'<path d="M118 158V314M40 236H196" stroke="#5E2E1B" stroke-width="9"/>')

    def shelf(x, y, things_on):
        return "".join(lifted(make(), x + dx, y - 30, .6) for make, dx in things_on
                       ) + f'<rect x="{x - 92}" y="{y}" width="184" height="15" rx="4" fill="#7A4526" stroke="{INK}" stroke-width="4"/>'

    shelves = (shelf(1210, 232,
                     ((lambda: things.potion("rose"), -52), (lambda: things.potion("sky"), 4),
                      (lambda: things.book("mint"), 56))) + shelf(1216, 408,
                                                                  ((lambda: things.mushroom("orange"), -46), (things.crystal_ball, 22)))
               + shelf(96, 470, ((lambda: things.book("ruby"), -44), (lambda: things.potion("lime"), 20))))
    candles = "".join(f'<circle cx="{x}" cy="{y - 46}" r="84" fill="url(#lamp0)" opacity=".75"/>'
                      f'<rect x="{x - 9}" y="{y - 30}" width="18" '
                      f'height="44" rx="5" fill="url(#cream)" stroke="{INK}" stroke-width="3.500"/>'
                      + group(things.flame("lime" if brewing else "red", "cream" if brewing else "gold"), x, y - 48, .28)
                      for x, y in ((1250, 660), (214, 664), (1074, 650)))
    herbs = "".join(f'<path d="M{x} 96V{y - 8}" stroke="#C9A36A" stroke-width="3"/>'
                    + group(things.big_leaf("lime" if i % 2 else "teal"), x, y + 12, .5, 160 + 14 * i)
                    for i, (x, y) in enumerate(((312, 128), (354, 146), (932, 146), (960, 126))))
    floor = f'<path d="M0 632C300 600 980 600 1280 632V720H0Z" fill="{"#0A2030" if brewing else "#1A0A34"}"/>'
    kettle = f'<ellipse cx="90" cy="600" rx="170" ry="120" fill="url(#lamp0)" opacity=".8"/>' + lifted(
        things.cauldron(), 92, 620, 1.5) if brewing else lifted(things.pumpkin(), 84, 640, 1.05)
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#wall0)"/>'
        f'<ellipse cx="640" cy="360" rx="640" ry="380" fill="url(#lamp0)" opacity=".22"/>' + beams + window + herbs + shelves + floor
        + kettle + candles, extra)


def draw():
    for name, make in ACTORS.items():
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/gorvessa/symbols/{name}_win_{i}",
                 svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1), SPIRIT if name == "ball_cold" else FIRE))
        save("games/gorvessa/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1), SPIRIT if name == "ball_cold" else FIRE))
    for i, act in enumerate(("", "roar"), 1):
        save(f"games/gorvessa/cat_{i}", svg(190, 290, lifted(sitting() + group(shapes.acting(act, witch_cat), 0, -8, 1.05), 95, 110, 1.05)))
    save("games/gorvessa/tail", svg(110, 130, lifted(tail(), 24, 110)))
    save("games/gorvessa/paw", svg(70, 100, lifted(paw(), 35, 54)))
    save("games/gorvessa/pack", svg(140, 140, lifted(pack(), 70, 78, 1.05)))
    save("games/gorvessa/background", kitchen(False))
    save("games/gorvessa/background_free", kitchen(True))
    for kind in scenes.SIZES:
        save("games/gorvessa/tile_" + kind, scenes.tile(kind, "violet", witch_cat(), (things.cauldron(), things.potion("rose")), "", 3))
