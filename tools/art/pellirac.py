"""Pellirac: a library by moonlight, where books open by themselves."""
import random

from kit import *
import creatures
import places
import scenes
import shapes
import things
import wins


def globe():
    land = path(
        "M-26 -28C-10 -36 2 -26 -4 -16C-14 -14 -12 -4 -22 -2C-34 -6 -36 "
        "-20 -26 -28ZM8 -6C22 -12 34 -4 30 10C22 20 12 14 8 4ZM-12 12C-2 10 2 20 -6 28C-16 26 -18 16 -12 12Z", "mint", 2.8)
    ring_ = (f'<path d="M-34 -44C-62 -8 -44 44 4 46" fill="none" {line(11)}/>'
             f'<path d="M-34 -44C-62 -8 -44 44 4 46" fill="none" stroke="#FFC93C" stroke-width="5" stroke-linecap="round"/>')
    return path("M-6 44H6V54H26L30 66H-30L-26 54H-6Z", "brown") + ring_ + circle(0, -4, 40, "sky") + land + things.oval_shine(
        -14, -22, 9, 14, 40) + circle(-34, -46, 6, "gold", 3)


def quill():
    ink = path("M-46 16H6L14 56C14 64 -54 64 -54 56Z", "indigo") + rect(-40, 4, 40, 14, 5, "gold", 3.6) + shine(
        "M-42 24H-36L-42 54H-48Z", .5)
    feather = path("M-14 8C-6 -30 20 -66 58 -74C62 -40 36 -8 -4 2Z",
                   "rose") + f'<path d="M-22 14C-2 -18 26 -48 54 -70M10 -22L34 -24M2 -8L24 -8M22 -38L44 -42" fill="none" {line(3)}/>'
    return ink + feather


def candle():
    flame = path("M0 -70C16 -52 18 -38 0 -28C-18 -38 -12 -54 0 -70Z", "orange") + path("M0 -54C8 -46 8 -38 0 -34C-8 -38 -6 -46 0 -54Z",
                                                                                       "#FFF0A8", 0)
    wax = path("M-18 -22C-8 -28 8 -28 18 -22V38H-18Z", "cream") + path(
        "M-18 -22C-8 -28 8 -28 18 -22V-4C18 6 8 4 8 -6C6 -12 -2 -10 -2 0C-2 14 -12 12 -12 0C-12 -6 -18 -4 -18 -10Z", "#fff", 3)
    return '<circle cy="-46" r="44" fill="url(#warm)"/>' + wax + path("M-40 36H40C40 56 20 62 0 62C-20 62 -40 56 -40 36Z", "gold") + (
        f'<path d="M40 42C60 38 60 58 38 54" fill="none" {line(7)}/>'
        f'<path d="M40 42C60 38 60 58 38 54" fill="none" stroke="#E08A0B" stroke-width="3"/>') + flame


def magic_book():
    """It opens free spins."""
    moon = path("M18 -26C-6 -26 -14 -2 2 14C-20 14 -30 -8 -20 -24C-12 -38 6 -40 18 -26Z", "gold", 3.4)
    return '<circle r="74" fill="url(#glow)"/>' + things.book("violet", "gold").replace(
        'cx="6" cy="-6" r="20"', 'cx="6" cy="-6" r="22"') + group(moon, 12, 2, .01) + "".join(
            poly(ring(4, r, r * .26, cx=x, cy=y), "#fff", 0) for x, y, r in ((-52, -58, 12), (54, -50, 9), (56, 40, 11)))


def shelf(x, w, seed):
    rng = random.Random(seed)
    colors = ("#8A2A4A", "#2A5A8A", "#3A7A5A", "#A8702A", "#5A3A8A", "#8A4A2A", "#2A6A7A")
    out = f'<rect x="{x}" y="0" width="{w}" height="720" fill="#3A1E2E"/>'
    for row in range(6):
        y = 118 + row * 112
        bx = x + 10
        while bx < x + w - 20:
            bw, bh = rng.randint(13, 27), rng.randint(62, 92)
            c = rng.choice(colors)
            out += (f'<rect x="{bx}" y="{y - bh}" width="{bw}" height="{bh}" rx="2" fill="{c}"/>'
                    f'<rect x="{bx}" y="{y - bh + 10}" width="{bw}" height="5" fill="#FFE38A" opacity=".5"/>'
                    f'<rect x="{bx}" y="{y - bh}" width="4" height="{bh}" fill="#fff" opacity=".12"/>')
            bx += bw + 2
        out += f'<rect x="{x}" y="{y}" width="{w}" height="13" fill="#7A4630"/><rect x="{x}" y="{y}" width="{w}" height="4" fill="#C07A4A"/>'
    return out + f'<rect x="{x if x > 600 else x + w - 12}" y="0" width="12" height="720" fill="#8A5238"/>'


def flying(x, y, s, turn, c):
    return group(
        f'<path d="M0 0C-14 -16 -40 -18 -56 -8L-50 12C-36 4 -14 6 0 18C14 '
        f'6 36 4 50 12L56 -8C40 -18 14 -16 0 0Z" fill="#FFF3DC"/>'
        f'<path d="M0 18C-14 6 -36 4 -50 12L-50 18C-36 10 -14 12 0 25C14 12 36 10 50 18V12C36 4 14 6 0 18Z" fill="{c}"/>', x, y, s, turn)


def library(sky, light, glow):
    extra = linear("sky0", [(0, sky[0], 1), (.6, sky[1], 1),
                            (1, sky[2], 1)]) + radial("moon0", light, .9) + linear("wall", [(0, "#2E1838", 1), (1, "#4A2A3E", 1)])
    window = (f'<path d="M430 720V210C430 60 540 -20 640 -20C740 -20 850 60 850 210V720Z" fill="url(#sky0)"/>'
              + scenes.sparkles(4, 70,
                                (440, 10, 840, 420), "#fff", .9) + '<circle cx="640" cy="150" r="240" fill="url(#moon0)" opacity=".7"/>'
              + f'<circle cx="640" cy="128" r="62" fill="{light}"/><circle cx="622" cy="116" r="10" fill="#000" opacity=".08"/>'
              f'<circle cx="656" cy="142" r="14" fill="#000" opacity=".07"/>'
              + '<path d="M640 -20V720M430 250H850M430 470H850" stroke="#2E1838" stroke-width="10"/>'
              '<path d="M430 720V210C430 60 540 -20 640 -20C740 -20 850 60 850 210V720" fill="none" stroke="#8A5238" '
              'stroke-width="18"/>')
    books = "".join(
        flying(*one) for one in ((330, 90, .8, -12, "#F0325F"), (936, 70, .95, 10, "#38AFFF"), (340, 640, .7, 8, "#3EDC9A"),
                                 (950, 650, .8, -8, "#FFC93C"), (540, 52, .5, 8, "#9B4DFF"), (752, 74, .45, -10, "#FF9838")))
    return svg(
        1280, 720, f'<rect width="1280" height="720" fill="url(#wall)"/>{window}' + shelf(-20, 260, 3) + shelf(1040, 260, 8)
        + '<ellipse cx="640" cy="720" rx="560" ry="150" fill="#1A0824" opacity=".6"/>' + books
        + f'<rect width="1280" height="720" fill="{glow}" opacity=".12"/>', extra)


def draw():
    made = {
        "scatter": magic_book,
        "high1": lambda: creatures.owl("brown") if creatures.owl.__code__.co_argcount else creatures.owl(),
        "high2": globe,
        "high3": quill,
        "high4": candle
    }
    for name, make in made.items():
        shapes.celebrate("games/pellirac/symbols/" + name, lambda: svg(160, 160, lifted(make(), 80, 80, 1.05)))
    save("games/pellirac/background", library(("#101048", "#2A3A9A", "#7A8AE0"), "#F4F0D0", "#3A2A9A"))
    save("games/pellirac/background_free", library(("#2A0A48", "#8A2A8A", "#FF9AB8"), "#FFE38A", "#F0508A"))
    board = lifted(wins.board(640, 360, "violet"), 480, 414)
    save(
        "games/pellirac/free_spins",
        svg(960, 640,
            lifted(magic_book(), 480, 130, 1.75) + lifted(made["high1"](), 300, 172, 1.15, -8) + lifted(globe(), 660, 176, 1.1, 8) + board,
            wins.gold_rim(360)))
    for kind, (w, h) in scenes.SIZES.items():
        save("games/pellirac/tile_" + kind,
             scenes.tile(kind, "indigo", made["high1"](), (magic_book(), globe()), places.strip("castle", w, h)))
