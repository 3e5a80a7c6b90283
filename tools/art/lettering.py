"""Words in relief, set along an arc: the titles of wins and popups."""
from kit import *

# Advance widths of Open Sans ExtraBold in hundredths of the letter size.
WIDTHS = {
    part[0]: int(part[1:])
    for part in """
А73 Б65 В67 Г58 Д81 Е55 Ж103 З67 И85 Й85 К70 Л76 М97 Н77 О80 П74 Р63 С65 Т59 У68 Ф89 Х72 Ц83 Ч76 Ш109 Щ118 Ъ76 Ы92 Ь62 Э67 Ю108 Я68
A73 B67 C65 D73 E55 F54 G74 H77 I35 J35 K69 L58 M97 N83 O80 P63 Q80 R68 S58 T59 U76 V69 W104 X72 Y66 Z61
059 159 259 359 459 559 659 759 859 959 !29 &80 x62""".split()
} | {
    " ": 26
}


def width(text, size):
    return sum(WIDTHS[c] for c in text) * size / 100


def places(text, size, radius):
    """Where each letter stands and how far it leans; a radius of 0 is a straight line."""
    total = width(text, size)
    x = -total / 2
    for c in text:
        middle = x + WIDTHS[c] * size / 200
        x += WIDTHS[c] * size / 100
        if c == " ":
            continue
        if radius:
            a = middle / radius
            yield c, radius * math.sin(a), radius * (1 - math.cos(a)), math.degrees(a)
        else:
            yield c, middle, 0, 0


def relief(text, x, y, size, face="gold", side="#8A3B00", radius=0, fit=0):
    """Face, side and outline of one line whose middle stands on x, y; `fit` is the width it may take."""
    if fit and width(text, size) > fit:
        size = size * fit / width(text, size)
    spots = list(places(text, size, radius))

    def layer(more, dy=0.0, drop=1.0):
        letters = "".join(f'<text transform="translate({num(lx)},{num(ly + dy)}) rotate({num(turn)})">{c}</text>'
                          for c, lx, ly, turn in spots)
        return f"<g {more}>{letters}</g>"

    depth = size * 0.07
    edge = size * 0.15
    body = (layer(f'fill="{INK}" stroke="{INK}" stroke-width="{num(edge * 1.25)}" stroke-linejoin="round"', depth)
            + layer(f'fill="{side}" stroke="{side}" stroke-width="{num(edge * .45)}" stroke-linejoin="round"', depth)
            + layer(f'fill="#fff" stroke="#fff" stroke-width="{num(edge * .45)}" stroke-linejoin="round"') + layer(f'fill="{paint(face)}"')
            + layer('fill="url(#glass)"'))
    return (f'<g transform="translate({num(x)},{num(y)})" font-family="Open Sans" font-weight="800" font-size="{num(size)}" '
            f'text-anchor="middle">{body}</g>')
