"""Morrintal: a table of green velvet, a window on a town at night, and six cards."""
import random

from kit import *
import scenes
import shapes
import things

W, H = scenes.W, scenes.H
CARDS = {
    "key": ("steel", lambda: things.key()),
    "rose": ("rose", lambda: things.rose()),
    "moon": ("sky", lambda: things.moon("steel")),
    "crown": ("violet", shapes.crown),
    "sun": ("mint", things.sun),
    "diamond": ("gold", shapes.diamond)
}


def face(color, emblem):
    corner = lambda x, y, turn: group(poly(ring(4, 9, 4), color, 2.4), x, y, 1, turn)
    return (rect(4, 2, 168, 248, 20, "cream", 4.4) + rect(15, 13, 146, 160, 12, color, 3.4) + rays(88, 93, 78, 12, .2, 8)
            + circle(88, 93, 56, "#fff", 0, 'opacity=".22"') + lifted(emblem, 88, 94, .92) + rect(15, 181, 146, 56, 12, "#FFF6CF", 3)
            + corner(26, 25, 0) + corner(150, 25, 0))


def back():
    net = "".join(f'<path d="M{x} 13L{x + 146} 237M{x + 146} 13L{x} 237" stroke="#B98CFF" stroke-width="2" opacity=".45"/>'
                  for x in range(-116, 160, 24))
    return (rect(4, 2, 168, 248, 20, "cream", 4.4) + f'<clipPath id="b"><rect x="15" y="13" width="146" height="226" rx="12"/></clipPath>'
            + rect(15, 13, 146, 226, 12, "indigo", 3.4) + f'<g clip-path="url(#b)">{net}</g>' + circle(88, 126, 40, "night", 3.6)
            + group(things.moon(), 88, 126, .5))


def table():
    """An upright phone shows the window alone, from 474 to 806."""
    rng = random.Random(5)
    extra = (linear("wall", [(0, "#0F2F46", 1), (.6, "#1E5870", 1),
                             (1, "#123A4E", 1)]) + radial("lamp", "#FFC46B", .75) + linear("cloth", [(0, "#2AA072", 1), (.3, "#17694E", 1),
                                                                                                     (1, "#093529", 1)])
             + linear("out", [(0, "#10144A", 1), (.55, "#3B2F8F", 1), (.85, "#B05AA8", 1),
                              (1, "#FF9A8A", 1)]) + radial("halo", "#FFF3C8", .75) + linear("drape", [(0, "#D83A5E", 1), (.5, "#A81E48", 1),
                                                                                                      (1, "#6E1234", 1)]))
    arch = "M478 478V216A162 156 0 0 1 802 216V478Z"
    town = "".join(f'<path d="M{x} 480V{y}L{x + w / 2:.0f} {y - w * .7:.0f}L{x + w} {y}V480Z" fill="{("#1B1450", "#241A62")[i % 2]}"/>'
                   + "".join(f'<rect x="{x + w * .3 + k * w * .28:.0f}" y="{y + 12 + r * 20}" '
                             f'width="5" height="8" fill="#FFD25E" opacity="{rng.choice((0, .95, .95))}"/>' for r in range(3)
                             for k in range(2))
                   for i, (x, y, w) in enumerate(((470, 402, 34), (500, 376, 26), (524, 412, 40), (560, 392, 30), (588, 424, 44),
                                                  (630, 404, 26), (654, 420, 40), (692, 372, 28), (718, 400, 36), (752, 384, 26), (776, 410,
                                                                                                                                   38))))
    clouds = "".join(
        f'<path d="M{x} {y}c4 -14 22 -16 28 -6c8 -12 28 -8 28 6c12 -2 16 12 4 14H{x - 4}c-10 -2 -8 -14 4 -14Z" fill="#fff" opacity="{o}"/>'
        for x, y, o in ((500, 268, .2), (716, 236, .16), (610, 318, .14)))
    window = (f'<path d="{arch}" fill="url(#out)"/><clipPath id="w"><path d="{arch}"/></clipPath>'
              f'<g clip-path="url(#w)">{scenes.sparkles(21, 80, (470, 60, 810, 330), "#fff", 1)}<circle '
              f'cx="700" cy="158" r="120" fill="url(#halo)"/>{group(things.moon("cream"), 700, 158, .82)}{clouds}{town}</g>'
              + f'<path d="{arch}M640 60V478M478 262H802" fill="none" stroke="{INK}" stroke-width="15"/>'
              f'<path d="{arch}M640 60V478M478 262H802" fill="none" stroke="#C98637" stroke-width="8"/>')
    panels = "".join(f'<rect x="{x}" y="96" width="118" height="350" rx="14" fill="none" stroke="#fff" stroke-width="4" opacity=".08"/>'
                     for x in (14, 152, 1010, 1148))
    drapes = "".join(f'<path d="M{640 + s * 158} 40C{640 + s * 150} 220 {640 + s * 172} '
                     f'330 {640 + s * 226} 384C{640 + s * 206} 420 {640 + s * 204} '
                     f'460 {640 + s * 200} 560H{640 + s * 330}V40Z" fill="url(#drape)" stroke="{INK}" stroke-width="5"/>'
                     + "".join(f'<path d="M{640 + s * (186 + i * 38)} 44C{640 + s * (186 + i * 36)} '
                               f'200 {640 + s * (204 + i * 26)} 320 {640 + s * (234 + i * 12)} '
                               f'378" fill="none" stroke="#4E0A26" stroke-width="6" opacity=".5"/>'
                               for i in range(4)) + rect(640 + s * 268 - 62, 372, 124, 20, 9, "gold", 4) for s in (-1, 1))
    rail = rect(250, 30, 780, 18, 9, "gold", 4)
    lit = ((70, 400), (150, 420), (1130, 420), (1210, 400))
    candles = "".join(f'<circle cx="{x}" cy="{y - 26}" r="150" fill="url(#lamp)"/>' for x, y in lit) + "".join(
        rect(x - 12, y, 24, 96, 6, "cream", 4) + rect(x - 26, y + 90, 52, 14, 6, "gold", 4)
        + group(things.flame("orange", "gold"), x, y - 28, .36) for x, y in lit)
    edge = "M0 506C320 470 960 470 1280 506"
    trim = "".join(
        group(poly(ring(4, 10, 4), "#FFE38A", 0), x, 520 - 26 * (1 - ((x - 640) / 640)**2) + 22, 1, 0, 'opacity=".8"')
        for x in range(20, 1280, 56))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#wall)"/>' + panels + window + drapes + rail
        + f'<path d="{edge}V720H0Z" fill="url(#cloth)"/><path d="{edge}" fill="none" stroke="{INK}" stroke-width="13"/>'
        f'<path d="{edge}" fill="none" stroke="#FFC93C" stroke-width="7"/>' + trim + candles, extra)


def draw():
    for name, (color, emblem) in CARDS.items():
        save("games/morrintal/" + name, svg(176, 256, face(color, emblem())))
    save("games/morrintal/back", svg(176, 256, back()))
    save("games/morrintal/background", table())
    pair = group(face("sky", things.moon("steel")), -130, -116, .8, -10) + group(face("gold", shapes.diamond()), -14, -128, .8, 8)
    for kind in ("single", "vertical"):
        save("games/morrintal/tile_" + kind, scenes.tile(kind, "indigo", group(pair, 0, 18, .72), (), "", 13))
