"""Kelvaro: the tower of an alchemist, whose kettle turns one thing after the other into gold."""
from brastow import R, grin, ribbon, wedge, wheel_light
from creatures import both
from games import medal
from kit import *
import creatures
import plates
import scenes
import shapes
import things

SECTORS = "GgcFcgMFcgcF"  # jackpots, gold, credits, free spins
FILLS = {"G": "ruby", "M": "orange", "g": "violet", "c": "indigo", "F": "teal"}


def alchemist():
    """He laughs with his whole body."""
    lean = {"": 0, "roar": -7, "blink": 6}[shapes.mood]
    return group(creatures.wizard() + (grin(19, 8) if shapes.mood else ""), 0, 0, 1, lean)


def nugget():
    gleam = {"": .55, "roar": .95, "blink": .75}[shapes.mood]
    return (f'<circle r="68" fill="url(#warm)" opacity="{gleam + .05:.2f}"/>'
            + path("M-50 18C-58 -4 -40 -22 -22 -26C-12 -44 20 -46 32 -28C52 -24 58 2 48 20C40 42 -38 44 -50 18Z", "gold", 4.6)
            + f'<path d="M-22 -26C-14 -12 -18 0 -28 8M32 -28C20 -16 22 -4 34 4M-6 '
            f'34C-4 20 8 14 18 18" fill="none" stroke="#B8620A" stroke-width="3.400" stroke-linecap="round" opacity=".6"/>'
            + shine("M-40 8C-42 -6 -30 -14 -18 -17C-24 -8 -28 0 -30 10C-34 14 -39 13 -40 8Z", gleam)
            + poly(ring(4, 13, 4, cx=18, cy=-14), "#fff", 0, f'opacity="{gleam}"'))


def bubbling(body):
    lift = {"": 0, "roar": -6, "blink": -2}[shapes.mood]
    return "".join(circle(x, y + lift * k, r, "lime", 3) for x, y, r, k in ((-16, -40, 7, 1), (6, -52, 5, 2), (18, -38, 8, 1))) + body


def tilting(body, turn=6):
    return lambda: group(body(), 0, 0, 1, {"": 0, "roar": -turn, "blink": turn}[shapes.mood])


def elixir():
    """Two cells tall: it boils up to the neck."""
    lift = {"": 0, "roar": -9, "blink": -4}[shapes.mood]
    glass = path("M-20 -140H20V-44C54 -30 66 0 66 40C66 100 44 140 0 140C-44 140 -66 100 -66 40C-66 0 -54 -30 -20 -44Z", "#DFF6FF", 5,
                 'fill-opacity=".55"')
    brew = path(
        f"M-54 {14 + lift}C-30 {2 + lift} -10 {26 + lift} 10 {12 + lift}C30 "
        f"{2 + lift} 44 {16 + lift} 55 {10 + lift}C66 60 50 128 0 128C-50 128 -66 60 -54 {14 + lift}Z", "gold", 3.6)
    foam = "".join(
        circle(x, y + lift * k, r, "#FFF3A8", 3) for x, y, r, k in ((-26, 44, 9, 1), (14, 60, 13, 2), (34, 34, 7, 1), (-8, 88, 8, 1),
                                                                    (-4, -26, 8, 2), (8, -62, 6, 3), (-6, -96, 5, 3)))
    neck = path("M-28 -150H28V-130H-28Z", "violet", 4) + path("M-15 -172H15V-150H-15Z", "brown", 4)
    return '<circle cy="40" r="78" fill="url(#warm)"/>' + glass + brew + foam + neck + shine(
        "M-52 40C-50 10 -40 -14 -24 -26C-36 0 -40 30 -38 60C-40 76 -52 70 -52 40Z", .6) + ribbon("WILD", 74, 58) + group(
            ribbon("WILD", 0, 58), 0, -92, .72)


ACTORS = {
    "alchemist": alchemist,
    "owl": tilting(lambda: creatures.owl("violet")),
    "ball": tilting(things.crystal_ball, 4),
    "book": tilting(lambda: things.book("ruby", "gold")),
    "potion": tilting(lambda: things.potion("mint"), 10),
    "kettle": lambda: medal(bubbling(things.cauldron()), "violet"),
    "nugget": nugget
}


def sign(kind):
    """What a sector gives, painted below its number."""
    if kind == "g":
        return group(nugget(), 0, -150, .42)
    if kind == "F":
        return group(things.cauldron(), 0, -184, .7)
    return group(shapes.crown(), 0, -140, .5) if kind in "GM" else group(things.chip("ruby"), 0, -140, .36)


def wheel():
    count = len(SECTORS)
    extra = "".join(f'<radialGradient id="w{c}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{R}">'
                    f'<stop offset=".25" stop-color="{RAMPS[c][2]}"/><stop offset="1" stop-color="{RAMPS[c][1]}"/></radialGradient>'
                    for c in sorted(set(FILLS.values())))
    sectors = "".join(f'<path d="{wedge(i, count)}" fill="url(#w{FILLS[kind]})" {line(4)}/>'
                      for i, kind in enumerate(SECTORS)) + "".join(f'<g transform="rotate({i * 360 / count:g})">{sign(kind)}</g>'
                                                                   for i, kind in enumerate(SECTORS))
    rim = (f'<circle r="{R + 8}" fill="none" stroke="{INK}" stroke-width="34"/>'
           f'<circle r="{R + 8}" fill="none" stroke="url(#gold)" stroke-width="24"/>'
           f'<circle r="{R + 17}" fill="none" stroke="#fff" stroke-width="2.500" opacity=".5"/>' + "".join(
               circle((R + 8) * math.cos(a), (R + 8) * math.sin(a), 6.5, "#FFFDE8", 3)
               for a in ((i + .5) * math.tau / count - math.pi / 2 for i in range(count))))
    save("games/kelvaro/wheel",
         svg(660, 660, group(f'<g filter="url(#soft)">{circle(0, 0, R + 20, INK, 0)}</g>' + sectors + rim, 330, 330), extra))
    save("games/kelvaro/wheel_light", wheel_light(count))
    pointer = path("M-26 -34C-26 -48 26 -48 26 -34C26 -10 8 14 0 40C-8 14 -26 -10 -26 -34Z", "lime", 5) + shine(
        "M-17 -32C-16 -38 -8 -39 -3 -39C-9 -28 -8 -12 -4 6C-11 -6 -17 -18 -17 -32Z", .6) + circle(0, -28, 8, "gold", 3.4)
    save("games/kelvaro/wheel_pointer", svg(80, 110, lifted(pointer, 40, 56)))
    hub = f'<g filter="url(#soft)">{circle(0, 0, 78, INK, 0)}</g>' + circle(0, 0, 74, "gold", 0) + circle(
        0, 0, 61, "green", 5) + '<ellipse cy="-26" rx="42" ry="22" fill="url(#gloss)" opacity=".6"/>'
    save("games/kelvaro/wheel_hub", svg(180, 180, group(hub, 90, 88)))
    for i, act in enumerate(("", "roar", "roar", "blink"), 1):
        save(f"games/kelvaro/wheel_hero_{i}", svg(280, 300, lifted(shapes.acting(act, alchemist), 140, 154, 1.9, 0, "soft")))


def draw():
    for i, act in enumerate(("", "", "roar", "roar", "blink")):
        save("games/kelvaro/symbols/elixir" + (f"_win_{i}" if i else ""), svg(160, 332, lifted(shapes.acting(act, elixir), 80, 172, .98)))
    for name, make in ACTORS.items():
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/kelvaro/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.08)))
        save("games/kelvaro/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.08)))
    wheel()
    save("games/kelvaro/cauldron", svg(220, 200, lifted(things.cauldron(), 110, 106, 1.45, 0, "soft")))
    for kind, (w, h) in scenes.SIZES.items():
        save("games/kelvaro/tile_" + kind, scenes.tile(kind, "violet", alchemist(), (creatures.owl("violet"), things.cauldron()), "", 9))
    plates.write_slices()
