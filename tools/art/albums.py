"""Albums: the covers that lie on a picture of six or nine pieces, cut like a jigsaw, and their sign."""
from kit import *
import brastow
import creatures
import scenes
import things

CELL, EDGE, COLUMNS = 210, 46, 3


def knobs(column, row, rows):
    """Above, right, below, left: 1 reaches out, -1 in, 0 at the rim."""
    down = lambda c, r: 0 if not 0 < r < rows else 1 if (c + r) % 2 else -1
    right = lambda c, r: 0 if not 0 < c < COLUMNS else 1 if (c + r) % 2 else -1
    return -down(column, row), right(column + 1, row), down(column, row + 1), -right(column, row)


def outline(size, at, sides, neck=.075, head=.105, height=None):
    low, round_ = at + (height or size), min(size, height or size)
    corners = [(at, at), (at + size, at), (at + size, low), (at, low), (at, at)]
    d = f"M{at} {at}"
    for (x, y), (x2, y2), side in zip(corners, corners[1:], sides):
        if side:
            gap = neck * round_ / (abs(x2 - x) + abs(y2 - y))
            place = lambda part: f"{num(x + (x2 - x) * part)} {num(y + (y2 - y) * part)}"
            d += f"L{place(.5 - gap)}A{num(round_ * head)} {num(round_ * head)} 0 1 {1 if side > 0 else 0} {place(.5 + gap)}"
        d += f"L{x2} {y2}"
    return d + "Z"


def cover(column, row, rows):
    height = 2 * CELL // rows
    d = outline(CELL, EDGE, knobs(column, row, rows), height=height)
    return svg(
        CELL + 2 * EDGE, height + 2 * EDGE,
        path(d, "night" if
             (column + row) % 2 else "indigo", 4) + f'<path d="{d}" fill="none" stroke="#fff" stroke-width="1.6" opacity=".22"/>'
        + group(letter("?", "#fff", 96, 34, 0), EDGE + CELL / 2, EDGE + height / 2, height / CELL, 0, 'opacity=".28"'))


def picture(colors, light, things_, ground, extra=""):
    """What the pieces lie on: "things_" stand on "ground", the large ones in the middle, each (drawing, x, y, scale, turn)."""
    sky = linear("sky0", [(0, colors[0], 1), (1, colors[1], 1)])
    body = '<path d="M0 0H945V630H0Z" fill="url(#sky0)"/>' + rays(472, 250, 900, 12,
                                                                  .12) + f'<circle cx="472" cy="230" r="170" fill="{light}" opacity=".55"/>'
    return svg(945, 630, body + extra + ground + "".join(lifted(*one) for one in things_), sky)


def land(d, color):
    return f'<path d="{d}" fill="{color}"/>'


PICTURES = {
    "castle": lambda: picture(("#FF8A4A", "#7A1F5E"), "#FFE9A8", (
        (things.castle(), 170, 330, 2.4), (things.castle(), 800, 350, 1.9), (creatures.dragon(), 472, 270, 2.9),
        (creatures.queen(), 245, 490, 1.45, -6), (creatures.wizard(), 706, 490, 1.45, 6), (things.chest(), 472, 530, 1.4),
        (things.shield(), 82, 540, 1.05, -12), (things.sword(), 866, 540, 1.05, 12)),
                              land("M0 420C180 350 330 400 472 390C640 380 800 350 945 410V630H0Z", "#5E1A50") + land(
                                  "M0 530C220 470 420 520 560 510C740 500 860 480 945 510V630H0Z", "#3E1038")),
    "sea": lambda: picture(("#3FC6F0", "#123C9C"), "#BFF4FF",
                           ((things.submarine(), 190, 150, 1.6, -6), (creatures.octopus(), 472, 270, 2.9),
                            (creatures.fish(), 770, 160, 1.5, 6), (brastow.turtle(), 190, 400, 1.6, -8),
                            (brastow.puffer(), 765, 390, 1.6, 8), (things.chest(), 472, 530, 1.4), (things.shell(), 300, 560, 1),
                            (things.starfish(), 642, 560, 1), (creatures.crab(), 110, 560, 1.1), (brastow.seahorse(), 866, 530, 1.2)),
                           land("M0 500C200 450 330 510 472 490C640 470 780 460 945 500V630H0Z", "#1C5FB0") + land(
                               "M0 560C220 530 420 570 560 550C740 530 860 540 945 560V630H0Z", "#F0C878"), "".join(
                                   f'<circle cx="{x}" cy="{y}" r="{r}" fill="#fff" opacity=".3"/>'
                                   for x, y, r in ((90, 260, 14), (130, 210, 9), (330, 90, 12), (620, 80, 16), (655, 40, 9), (880, 270, 13),
                                                   (850, 60, 10)))),
    "stars": lambda: picture(("#2A1470", "#B03AA8"), "#FFB8F0",
                             ((things.planet(), 170, 160, 1.7, -10), (things.moon(), 800, 140, 1.5), (creatures.alien(), 472, 290, 2.8),
                              (things.rocket(), 740, 330, 1.9, 14), (things.ufo(), 215, 360, 1.7, -8), (creatures.robot(), 300, 530, 1.3),
                              (things.comet(), 472, 70, 1.1), (creatures.owl(), 650, 530, 1.3), (things.crystal(), 90, 540, 1.1),
                              (things.crystal(), 870, 540, 1.2)),
                             land("M0 500C200 430 330 490 472 470C640 450 780 440 945 490V630H0Z", "#5A2A9C") + land(
                                 "M0 570C220 530 420 580 560 560C740 540 860 550 945 570V630H0Z", "#3A1A70"),
                             scenes.sparkles(5, 70, (0, 0, 945, 430), "#fff", .9)),
}


def draw():
    for name, drawn in PICTURES.items():
        save(f"albums/{name}", drawn())
    for name, rows in ("cover", 2), ("cover_nine", 3):
        for row in range(rows):
            for column in range(COLUMNS):
                save(f"albums/{name}_{row * COLUMNS + column}", cover(column, row, rows))
    save(
        "icons/puzzle",
        svg(48, 48,
            f'<path d="{outline(27, 7, (-1, 1, 1, -1), .1, .14)}" fill="#fff" stroke="#fff" stroke-width="2" stroke-linejoin="round"/>'))
    piece = outline(104, 34, (1, -1, -1, 1), .09, .125)
    save(
        "albums/piece",
        svg(
            160, 160, f'<g filter="url(#lift)">{path(piece, "gold", 5)}</g>' + shine("M41 41H80C60 45 48 56 44 82C38 74 38 50 41 41Z", .55)
            + group(poly(ring(5, 30, 14), "#fff", 4), 80, 82)))
