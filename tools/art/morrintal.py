"""Morrintal: a table of dark velvet, a window on the stars, and six cards."""
from kit import *
import scenes
import shapes
import things

W, H = scenes.W, scenes.H
CARDS = {"key": ("steel", lambda: things.key()), "rose": ("rose", lambda: things.rose()), "moon": ("sky", lambda: things.moon("steel")), "crown": ("violet", shapes.crown), "sun": ("mint", things.sun), "diamond": ("gold", shapes.diamond)}


def face(color, emblem):
    corner = lambda x, y, turn: group(poly(ring(4, 9, 4), color, 2.4), x, y, 1, turn)
    return (rect(4, 2, 168, 248, 20, "cream", 4.4) + rect(15, 13, 146, 160, 12, color, 3.4) + rays(88, 93, 78, 12, .2, 8) + circle(88, 93, 56, "#fff", 0, 'opacity=".22"') + lifted(emblem, 88, 94, .92)
            + rect(15, 181, 146, 56, 12, "#FFF6CF", 3) + corner(26, 25, 0) + corner(150, 25, 0))


def back():
    net = "".join(f'<path d="M{x} 13L{x + 146} 237M{x + 146} 13L{x} 237" stroke="#B98CFF" stroke-width="2" opacity=".45"/>' for x in range(-116, 160, 24))
    return (rect(4, 2, 168, 248, 20, "cream", 4.4) + f'<clipPath id="b"><rect x="15" y="13" width="146" height="226" rx="12"/></clipPath>' + rect(15, 13, 146, 226, 12, "indigo", 3.4) + f'<g clip-path="url(#b)">{net}</g>'
            + circle(88, 126, 40, "night", 3.6) + group(things.moon(), 88, 126, .5))


def table():
    extra = linear("wall", [(0, "#1A0B3E", 1), (.6, "#34145E", 1), (1, "#1A0B3E", 1)]) + radial("lamp", "#FFC46B", .6) + linear("cloth", [(0, "#5A1E6E", 1), (1, "#240C38", 1)])
    window = f'<path d="M470 420V210A170 150 0 0 1 810 210V420Z" fill="#0B1238"/><clipPath id="w"><path d="M470 420V210A170 150 0 0 1 810 210V420Z"/></clipPath><g clip-path="url(#w)">{scenes.sparkles(21, 90, (470, 70, 810, 420), "#fff", 1)}{group(things.moon("cream"), 720, 170, .7)}</g><path d="M470 420V210A170 150 0 0 1 810 210V420M640 62V420M470 250H810" fill="none" stroke="#7A4A86" stroke-width="9"/>'
    curtains = "".join(f'<path d="M{x} 60C{x + s * 30} 260 {x + s * 10} 420 {x + s * 60} 560H{x - s * 90}V60Z" fill="#6E1E5A"/><path d="M{x - s * 20} 60C{x + s * 4} 260 {x - s * 14} 420 {x + s * 20} 560" fill="none" stroke="#000" stroke-width="10" opacity=".18"/>' for x, s in ((400, -1), (880, 1)))
    candles = "".join(f'<circle cx="{x}" cy="430" r="150" fill="url(#lamp)" opacity=".8"/>' + rect(x - 11, 456, 22, 86, 5, "cream", 3) + group(things.flame("orange", "gold"), x, 432, .32) for x in (90, 190, 1090, 1190))
    return svg(W, H, f'<rect width="{W}" height="{H}" fill="url(#wall)"/>' + window + curtains + candles + f'<path d="M0 540C320 520 960 520 1280 540V720H0Z" fill="url(#cloth)"/><path d="M0 540C320 520 960 520 1280 540" fill="none" stroke="#FFC93C" stroke-width="5" opacity=".55"/>', extra)


def draw():
    for name, (color, emblem) in CARDS.items():
        save("games/morrintal/" + name, svg(176, 256, face(color, emblem())))
    save("games/morrintal/back", svg(176, 256, back()))
    save("games/morrintal/background", table())
    pair = group(face("sky", things.moon("steel")), -130, -116, .8, -10) + group(face("gold", shapes.diamond()), -14, -128, .8, 8)
    for kind in ("single", "vertical"):
        save("games/morrintal/tile_" + kind, scenes.tile(kind, "indigo", group(pair, 0, 18, .72), (), "", 13))
