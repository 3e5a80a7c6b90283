"""Cazzorin: an old hall of fruit machines, with a lever to pull."""
from kit import *
from creatures import both
import lettering
import places
import scenes
import shapes
import things


def times(text, fill):
    """It multiplies the prize: a burst with its number."""
    return '<circle r="70" fill="url(#warm)"/>' + poly(ring(12, 64, 50), fill) + poly(ring(
        12, 52, 42), "#fff", 0, 'opacity=".2"') + lettering.relief(text, 0, 20, 58, "cream", "#5A2A00", 0, 104)


def bars():
    return "".join(group(things.bar(fill), 0, y, .84) for y, fill in ((-40, "ruby"), (0, "indigo"), (40, "violet")))


SYMBOLS = {
    "seven": things.seven,
    "bar": bars,
    "melon": things.melon,
    "grape": things.grape,
    "plum": lambda: things.fruit("indigo"),
    "lemon": lambda: group(things.lemon(), 0, 8),
    "cherry": things.cherry,
    "times2": lambda: times("x2", "sky"),
    "times5": lambda: times("x5", "violet"),
    "times25": lambda: times("x25", "ruby")
}


def lever():
    return rect(-34, 0, 40, 60, 12, "steel") + rect(-6, -40, 13, 70, 6, "steel") + circle(0, -44, 21, "ruby") + things.oval_shine(
        -7, -51, 4, 7)


def cherries():
    """The two who live here, and cheer for whoever plays."""
    face = lambda: both(circle(-8, -2, 4.4, INK, 0) + circle(-7, -3.600, 1.500, "#fff", 0) + ellipse(-15, 6, 4, 2.600, "#FFB0C4", 0)
                        ) + f'<path d="M-8 6Q0 19 8 6Z" fill="#7A0A2C" {line(2.6)}/>'
    return things.cherry() + group(face(), -25, 30) + group(face(), 29, 32, .94)


def machine(fill, what):
    """One of those that stand along the wall."""
    reels = "".join(rect(x - 20, -50, 40, 64, 6, "cream", 3) + group(make(), x, -18, .27) for x, make in zip((-44, 0, 44), what))
    bulbs = "".join(circle(x, y, 4.6, "#FFF3C4", 2) for x in range(-66, 70, 22) for y in (-128, -82))
    return ('<circle cy="-30" r="190" fill="url(#warm)" opacity=".3"/>' + rect(74, -40, 16, 60, 6, "steel", 4)
            + circle(82, -48, 13, "ruby", 4) + path("M-82 150V-104C-82 -160 82 -160 82 -104V150Z", fill, 5)
            + rect(-72, -134, 144, 58, 14, "night", 4) + bulbs + lettering.relief("777", 0, -92, 38, "gold", "#8A3B00", 0, 120)
            + rect(-74, -60, 148, 84, 10, "gold", 4) + rect(-68, -54, 136, 72, 6, INK, 0) + reels + rect(-62, 40, 124, 22, 9, "gold", 4)
            + "".join(circle(x, 51, 7, c, 3)
                      for x, c in ((-40, "ruby"), (-14, "mint"), (12, "sky"), (38, "violet"))) + rect(-48, 84, 96, 36, 10, INK, 0)
            + "".join(ellipse(x, y, 13, 6, "gold", 2.6)
                      for x, y in ((-24, 112), (0, 114), (24, 112), (-10, 105),
                                   (14, 105))) + shine("M-74 -100C-74 -130 -50 -142 -30 -144L-62 140H-74Z", .2))


def drum():
    """What makes flat reels round: they grow dark towards both edges. Arrows point at the row that counts."""
    extra = linear("round", [(0, "#14020E", 1), (.03, "#14020E", 1), (.07, "#14020E", .7), (.24, "#14020E", 0), (.42, "#fff", 0),
                             (.5, "#fff", .08), (.58, "#fff", 0), (.76, "#14020E", 0), (.93, "#14020E", .7), (.97, "#14020E", 1),
                             (1, "#14020E", 1)])
    arrow = lifted(path("M0 -17L22 0L0 17Z", "gold", 3.4), 3, 240)
    return svg(
        762, 480, "".join(f'<rect x="{x}" width="250" height="480" fill="url(#round)"/>'
                          for x in (0, 256, 512)) + arrow + f'<g transform="translate(762,0) scale(-1,1)">{arrow}</g>', extra)


def hall():
    """Rows of lamps over a curtain, and checkered tiles below."""
    extra = (linear("wall", [(0, "#3A0A2A", 1), (.55, "#8A1238", 1),
                             (1, "#4A0A28", 1)]) + radial("spot", "#FFD98A", .75) + linear("floor", [(0, "#2A1030", 1), (1, "#120618", 1)]))
    folds = "".join(f'<path d="M{x} 0C{x + 14} 240 {x - 10} 420 {x + 8} 600H{x + 52}C{x + 34} '
                    f'400 {x + 58} 220 {x + 44} 0Z" fill="#000" opacity=".16"/>'
                    f'<path d="M{x + 52} 0C{x + 66} 240 {x + 42} 420 {x + 60} '
                    f'600H{x + 68}C{x + 52} 400 {x + 74} 220 {x + 60} 0Z" fill="#FF8FA3" opacity=".1"/>' for x in range(-20, 1300, 92))
    tiles = ""
    for row in range(5):
        y0, y1 = 590 + row * row * 7 + row * 4, 590 + (row + 1)**2 * 7 + (row + 1) * 4
        for i in range(-14, 14):
            if (i + row) % 2:
                spread = lambda y, k: 640 + k * (74 + (y - 590) * .75)
                tiles += f"M{spread(y0, i):.0f} {y0}L{spread(y0, i + 1):.0f} {y0}L{spread(y1, i + 1):.0f} {y1}L{spread(y1, i):.0f} {y1}Z"
    rows = "".join(
        lifted(machine(fill, what), x, 442, size, 0, "soft")
        for x, size, fill, what in ((196, .92, "indigo", (things.lemon, things.cherry,
                                                          things.lemon)), (1086, .92, "violet", (things.grape, things.lemon, things.seven)),
                                    (60, 1.16, "teal", (things.seven, things.seven,
                                                        things.melon)), (1222, 1.16, "ruby", (things.cherry, things.melon, things.cherry))))
    lamps = "".join(f'<circle cx="{x}" cy="{30 + 26 * math.sin((x - 20) / 124 * math.pi) ** 2:.0f}" '
                    f'r="22" fill="url(#warm)" opacity=".55"/>'
                    f'<circle cx="{x}" cy="{30 + 26 * math.sin((x - 20) / 124 * math.pi) ** 2:.0f}" r="7" fill="#FFF3C4"/>'
                    for x in range(20, 1280, 31))
    return svg(
        scenes.W, scenes.H, f'<rect width="1280" height="720" fill="url(#wall)"/>{folds}<ellipse '
        f'cx="640" cy="330" rx="640" ry="380" fill="url(#spot)" opacity=".6"/>'
        f'<rect y="590" width="1280" height="130" fill="url(#floor)"/><path d="{tiles}" fill="#FFE9C4" opacity=".2"/>'
        f'<rect y="584" width="1280" height="8" fill="#FFC93C" opacity=".7"/>{lamps}{rows}', extra)


def draw():
    for name, make in SYMBOLS.items():
        shapes.celebrate("games/cazzorin/symbols/" + name, lambda: svg(160, 160, lifted(make(), 80, 82, 1.04)))
    save("games/cazzorin/symbols/gap", svg(160, 160, ""))
    save("games/cazzorin/arm",
         svg(22, 150,
             rect(3, 2, 16, 146, 7, "steel", 3) + '<rect x="7" y="8" width="4" height="132" rx="2" fill="#fff" opacity=".7"/>'))
    save(
        "games/cazzorin/socket",
        svg(84, 120,
            lifted(rect(-30, -48, 44, 96, 16, "gold") + rect(-18, -34, 50, 68, 20, "ruby") + rect(4, -24, 18, 48, 9, INK, 0), 40, 58)))
    save("games/cazzorin/ball", svg(74, 74, lifted(circle(0, 0, 29, "ruby") + things.oval_shine(-10, -11, 6, 10), 37, 35)))
    save("games/cazzorin/lever", svg(160, 160, lifted(lever(), 88, 84, 1.2)))
    save("games/cazzorin/background", hall())
    save("games/cazzorin/drum", drum())
    save("games/cazzorin/cherries", svg(320, 320, lifted(cherries(), 160, 164, 2.2)))
    for kind in ("single", "vertical"):
        save("games/cazzorin/tile_" + kind, scenes.tile(kind, "rose", things.cherry(), (), places.strip("stage", *scenes.SIZES[kind])))
