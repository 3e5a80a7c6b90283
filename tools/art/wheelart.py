"""What games with a wheel share: the disc and what stands before it, and the usual pictures of a game in their sizes."""
from brastow import R, wedge, wheel_light
from kit import *
import scenes
import shapes
import wins


def disc(colors, rim="gold", trim="", lamps=True):
    """A colour for each sector, clockwise from the top. `trim` lies below the rim."""
    count = len(colors)
    extra = "".join(f'<radialGradient id="w{c}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{R}">'
                    f'<stop offset=".2" stop-color="{RAMPS[c][2]}"/><stop offset="1" stop-color="{RAMPS[c][1]}"/></radialGradient>'
                    for c in sorted(set(colors)))
    sectors = "".join(f'<path d="{wedge(i, count)}" fill="url(#w{c})" {line(4)}/>' for i, c in enumerate(colors))
    pegs = "".join(
        circle((R + 8) * math.cos(a), (R + 8) * math.sin(a), 6.5, "#FFFDE8", 3)
        for a in ((i + .5) * math.tau / count - math.pi / 2 for i in range(count))) if lamps else ""
    edge = (f'<circle r="{R + 8}" fill="none" stroke="{INK}" stroke-width="34"/>'
            f'<circle r="{R + 8}" fill="none" stroke="url(#{rim})" stroke-width="24"/>'
            f'<circle r="{R + 17}" fill="none" stroke="#fff" stroke-width="2.500" opacity=".5"/>' + pegs)
    return svg(
        660, 660,
        group(
            f'<g filter="url(#soft)">{trim}{circle(0, 0, R + 20, INK, 0)}</g>' + sectors
            + f'<circle r="{R - 8}" fill="none" stroke="{INK}" stroke-width="14" opacity=".16"/>' + edge, 330, 330), extra)


def pointer(fill="ruby", gem="gold"):
    body = path("M-26 -34C-26 -48 26 -48 26 -34C26 -10 8 14 0 40C-8 14 -26 -10 -26 -34Z", fill, 5) + shine(
        "M-17 -32C-16 -38 -8 -39 -3 -39C-9 -28 -8 -12 -4 6C-11 -6 -17 -18 -17 -32Z", .6) + circle(0, -28, 8, gem, 3.4)
    return svg(80, 110, lifted(body, 40, 56))


def hub(fill="green", rim="gold", inside="", defs=""):
    return svg(
        180, 180,
        group(
            f'<g filter="url(#soft)">{circle(0, 0, 78, INK, 0)}</g>' + circle(0, 0, 74, rim, 0) + circle(0, 0, 61, fill, 5) +
            (inside or '<ellipse cy="-26" rx="42" ry="22" fill="url(#gloss)" opacity=".6"/>'), 90, 88), defs)


def wheel(game, colors, rim="gold", trim="", point="ruby", middle="green", inside="", defs=""):
    folder = f"games/{game}/"
    save(folder + "wheel", disc(colors, rim, trim))
    save(folder + "wheel_light", wheel_light(len(colors)))
    save(folder + "wheel_pointer", pointer(point))
    save(folder + "wheel_hub", hub(middle, rim, inside, defs))


def actors(game, cast, defs=""):
    """Symbols with the four pictures of their win."""
    for name, make in cast.items():
        save(f"games/{game}/symbols/{name}", svg(160, 160, lifted(make(), 80, 80, 1.1), defs))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/{game}/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1), defs))


def hero(game, make, defs=""):
    """Who watches the wheel."""
    for i, act in enumerate(("", "roar", "roar", "blink"), 1):
        save(f"games/{game}/wheel_hero_{i}", svg(280, 300, lifted(shapes.acting(act, make), 140, 150, 1.84, 0, "soft"), defs))


def start_board(game, name, chief, left, right, ribbon, feet=("", ""), defs=""):
    corners = lifted(feet[0], 150, 540, 1.2, -6) + lifted(feet[1], 812, 540, 1.2, 6) if feet[0] else ""
    save(
        f"games/{game}/{name}",
        svg(
            960, 640,
            lifted(chief, 480, 118, 1.7) + lifted(left, 296, 146, 1.1, -8) + lifted(right, 664, 146, 1.1, 8)
            + lifted(wins.board(640, 360, ribbon), 480, 414) + corners, defs + wins.gold_rim(360)))


def boards(game, chief, left, right, prize, ribbons=("ruby", "orange"), feet=("", ""), defs=""):
    """What opens when free spins begin, and when they are over."""
    heap = wins.heap(wide=True)
    extra = defs + wins.gold_rim(360)
    start_board(game, "free_spins", chief, left, right, ribbons[0], feet, defs)
    save(
        f"games/{game}/summary",
        svg(
            960, 640,
            lifted(prize, 480, 130, 1.7) + lifted(wins.board(640, 360, ribbons[1]), 480, 414) + lifted(heap)
            + lifted(chief, 146, 410, 1.15, -8) + lifted(left, 814, 420, 1.1, 8), extra))


def tiles(game, color, chief, friends, foot=lambda w, h: "", defs=""):
    for kind, (w, h) in scenes.SIZES.items():
        save(f"games/{game}/tile_{kind}", scenes.tile(kind, color, chief, friends, foot(w, h), 5, defs))
