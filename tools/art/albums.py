"""Albums: the six covers that lie on a picture, cut like a jigsaw, and their sign."""
from kit import *

CELL, EDGE, COLUMNS, ROWS = 210, 46, 3, 2


def knobs(column, row):
    """Above, right, below, left: 1 reaches out, -1 in, 0 at the rim."""
    down = lambda c, r: 0 if not 0 < r < ROWS else 1 if (c + r) % 2 else -1
    right = lambda c, r: 0 if not 0 < c < COLUMNS else 1 if (c + r) % 2 else -1
    return -down(column, row), right(column + 1, row), down(column, row + 1), -right(column, row)


def outline(size, at, sides, neck=.075, head=.105):
    corners = [(at, at), (at + size, at), (at + size, at + size), (at, at + size), (at, at)]
    d = f"M{at} {at}"
    for (x, y), (x2, y2), side in zip(corners, corners[1:], sides):
        if side:
            place = lambda part: f"{num(x + (x2 - x) * part)} {num(y + (y2 - y) * part)}"
            d += f"L{place(.5 - neck)}A{num(size * head)} {num(size * head)} 0 1 {1 if side > 0 else 0} {place(.5 + neck)}"
        d += f"L{x2} {y2}"
    return d + "Z"


def cover(column, row):
    d = outline(CELL, EDGE, knobs(column, row))
    middle = EDGE + CELL / 2
    return svg(CELL + 2 * EDGE, CELL + 2 * EDGE, path(d, "night" if (column + row) % 2 else "indigo", 4) + f'<path d="{d}" fill="none" stroke="#fff" stroke-width="1.6" opacity=".22"/>'
               + group(letter("?", "#fff", 96, 34, 0), middle, middle, 1, 0, 'opacity=".28"'))


def draw():
    for row in range(ROWS):
        for column in range(COLUMNS):
            save(f"albums/cover_{row * COLUMNS + column}", cover(column, row))
    save("icons/puzzle", svg(48, 48, f'<path d="{outline(27, 7, (-1, 1, 1, -1), .1, .14)}" fill="#fff" stroke="#fff" stroke-width="2" stroke-linejoin="round"/>'))
    piece = outline(104, 34, (1, -1, -1, 1), .09, .125)
    save("albums/piece", svg(160, 160, f'<g filter="url(#lift)">{path(piece, "gold", 5)}</g>' + shine("M41 41H80C60 45 48 56 44 82C38 74 38 50 41 41Z", .55) + group(poly(ring(5, 30, 14), "#fff", 4), 80, 82)))
