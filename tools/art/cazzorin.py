"""Cazzorin: an old hall of fruit machines, with a lever to pull."""
from kit import *
import lettering
import places
import scenes
import things


def times(text, fill):
    """It multiplies the prize: a burst with its number."""
    return '<circle r="70" fill="url(#warm)"/>' + poly(ring(12, 64, 50), fill) + poly(ring(12, 52, 42), "#fff", 0, 'opacity=".2"') + lettering.relief(text, 0, 20, 58, "cream", "#5A2A00", 0, 104)


def bars():
    return "".join(group(things.bar(fill), 0, y, .84) for y, fill in ((-40, "ruby"), (0, "indigo"), (40, "violet")))


SYMBOLS = {"seven": things.seven, "bar": bars, "melon": things.melon, "grape": things.grape, "plum": lambda: things.fruit("indigo"), "lemon": lambda: group(things.lemon(), 0, 8), "cherry": things.cherry,
           "times2": lambda: times("2", "sky"), "times5": lambda: times("5", "violet"), "times25": lambda: times("25", "ruby")}


def lever():
    return rect(-34, 0, 40, 60, 12, "steel") + rect(-6, -40, 13, 70, 6, "steel") + circle(0, -44, 21, "ruby") + things.oval_shine(-7, -51, 4, 7)


def hall():
    """Rows of lamps over a curtain, and checkered tiles below."""
    extra = (linear("wall", [(0, "#3A0A2A", 1), (.55, "#8A1238", 1), (1, "#4A0A28", 1)]) + radial("spot", "#FFD98A", .75) + linear("floor", [(0, "#2A1030", 1), (1, "#120618", 1)]))
    folds = "".join(f'<path d="M{x} 0C{x + 14} 240 {x - 10} 420 {x + 8} 600H{x + 52}C{x + 34} 400 {x + 58} 220 {x + 44} 0Z" fill="#000" opacity=".16"/><path d="M{x + 52} 0C{x + 66} 240 {x + 42} 420 {x + 60} 600H{x + 68}C{x + 52} 400 {x + 74} 220 {x + 60} 0Z" fill="#FF8FA3" opacity=".1"/>'
                    for x in range(-20, 1300, 92))
    tiles = ""
    for row in range(5):
        y0, y1 = 590 + row * row * 7 + row * 4, 590 + (row + 1) ** 2 * 7 + (row + 1) * 4
        for i in range(-14, 14):
            if (i + row) % 2:
                spread = lambda y, k: 640 + k * (74 + (y - 590) * .75)
                tiles += f"M{spread(y0, i):.0f} {y0}L{spread(y0, i + 1):.0f} {y0}L{spread(y1, i + 1):.0f} {y1}L{spread(y1, i):.0f} {y1}Z"
    lamps = "".join(f'<circle cx="{x}" cy="{30 + 26 * math.sin((x - 20) / 124 * math.pi) ** 2:.0f}" r="22" fill="url(#warm)" opacity=".55"/><circle cx="{x}" cy="{30 + 26 * math.sin((x - 20) / 124 * math.pi) ** 2:.0f}" r="7" fill="#FFF3C4"/>' for x in range(20, 1280, 31))
    return svg(scenes.W, scenes.H, f'<rect width="1280" height="720" fill="url(#wall)"/>{folds}<ellipse cx="640" cy="330" rx="640" ry="380" fill="url(#spot)" opacity=".6"/>'
               f'<rect y="590" width="1280" height="130" fill="url(#floor)"/><path d="{tiles}" fill="#FFE9C4" opacity=".2"/><rect y="584" width="1280" height="8" fill="#FFC93C" opacity=".7"/>{lamps}', extra)


def draw():
    for name, make in SYMBOLS.items():
        save("games/cazzorin/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.04)))
    save("games/cazzorin/symbols/gap", svg(160, 160, ""))
    save("games/cazzorin/arm", svg(22, 150, rect(3, 2, 16, 146, 7, "steel", 3) + '<rect x="7" y="8" width="4" height="132" rx="2" fill="#fff" opacity=".7"/>'))
    save("games/cazzorin/socket", svg(84, 120, lifted(rect(-30, -48, 44, 96, 16, "gold") + rect(-18, -34, 50, 68, 20, "ruby") + rect(4, -24, 18, 48, 9, INK, 0), 40, 58)))
    save("games/cazzorin/ball", svg(74, 74, lifted(circle(0, 0, 29, "ruby") + things.oval_shine(-10, -11, 6, 10), 37, 35)))
    save("games/cazzorin/lever", svg(160, 160, lifted(lever(), 88, 84, 1.2)))
    save("games/cazzorin/background", hall())
    for kind in ("single", "vertical"):
        save("games/cazzorin/tile_" + kind, scenes.tile(kind, "rose", things.cherry(), (), places.strip("stage", *scenes.SIZES[kind])))
