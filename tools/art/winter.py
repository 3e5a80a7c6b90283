"""What the client wears in winter: lights below the top panel, snow on a button, a hat on its mark."""
from kit import *

WIDTH, HIGH = 360, 56
COLORS = ("ruby", "gold", "mint")
GLOWS = ("#FF5C7E", "#FFD25E", "#6BFFC0")


def cord(x):
    """How far the cord hangs there: two bows a tile."""
    return 4 + 22 * (1 - (abs(x % 180 - 90) / 90)**2)


def bulbs(kind=None):
    for i in range(6):
        if kind in (None, i % 3):
            yield i % 3, 30 + i * 60, cord(30 + i * 60)


def draw():
    wire = "M" + "L".join(f"{x} {num(cord(x))}" for x in range(0, WIDTH + 1, 10))
    lamps = "".join(
        rect(x - 5, y - 3, 10, 9, 2, "night", 2) + path(
            f"M{num(x - 6)} {num(y + 6)}C{num(x - 12)} {num(y + 16)} {num(x - 5)} {num(y + 26)} "
            f"{num(x)} {num(y + 27)}C{num(x + 5)} {num(y + 26)} {num(x + 12)} {num(y + 16)} {num(x + 6)} {num(y + 6)}Z", COLORS[c], 2)
        for c, x, y in bulbs())
    save("skins/winter/garland", svg(WIDTH, HIGH, f'<path d="{wire}" fill="none" {line(3)}/>' + lamps))
    for kind, glow in enumerate(GLOWS):
        shine_ = "".join(f'<circle cx="{num(x)}" cy="{num(y + 15)}" r="24" fill="url(#g)"/>'
                         f'<circle cx="{num(x)}" cy="{num(y + 15)}" r="5" fill="#fff" opacity=".85"/>' for _, x, y in bulbs(kind))
        save(f"skins/winter/lights_{kind + 1}", svg(WIDTH, HIGH, shine_, radial("g", glow, .8)))
    snow = ('<path d="M7 24C9 9 20 1 32 1S55 9 57 24C54 29 50 25 48 20C45 15 42 '
            '16 40 20C37 26 33 24 31 18C28 13 25 15 22 20C19 27 15 24 14 21C12 24 9 28 7 24Z" fill="#fff" stroke="#8FA9E0" '
            'stroke-width="1.600"/><path d="M14 21C12 24 9 28 7 24L9 18C10 21 12 21 14 21Z" fill="#BFD9FF" opacity=".8"/>')
    save(
        "skins/winter/round",
        svg(
            64, 64,
            circle(32, 32, 32, "plate", 0)
            + '<circle cx="32" cy="32" r="31" fill="none" stroke="#fff" stroke-width="2" stroke-opacity=".16"/>'
            + f'<g transform="scale(1,.62)">{snow}</g>'))
    hat = (path("M-36 -34C-30 -62 -8 -80 22 -76C40 -73 52 -62 56 -46C44 -56 36 -54 34 -34Z", "ruby") + rect(-44, -44, 86, 20, 10, "#fff")
           + circle(56, -42, 11, "#fff"))
    save("skins/winter/hat", svg(420, 112, group(hat, 56, 60, .74, -6)))
