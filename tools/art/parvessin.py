"""Parvessin: a sweet shop by the sea of cream. Jelly sweets on the board, and a wheel of them."""
import random

from kit import *
import creatures
import places
import scenes
import shapes
import things

R = 262
WEDGES = ("rose", "sky", "gold", "mint", "violet")


def star():
    return poly([(x, y + 4) for x, y in ring(5, 56, 34)], "gold", 4.5) + poly([(x, y + 4)
                                                                               for x, y in ring(5, 34, 20)], "#fff", 0, 'opacity=".4"')


def drop():
    return path("M0 -56C26 -20 46 0 46 22C46 46 24 58 0 58C-24 58 -46 46 -46 22C-46 0 -26 -20 0 -56Z", "sky", 4.5) + things.oval_shine(
        -20, 18, 8, 17, 14, .75)


def leaf():
    one = "M0 0C-12 -16 -38 -20 -36 -42C-34 -54 -12 -58 0 -44C12 -58 34 -54 36 -42C38 -20 12 -16 0 0Z"
    return "".join(group(path(one, "mint", 4), 0, 0, .98, t) for t in (0, 90, 180, 270)) + circle(0, 0, 10, "lime", 3.4)


CHIPS = {"a": lambda: things.heart("ruby"), "b": star, "c": leaf, "d": drop, "e": lambda: things.gem("violet")}


def arrows(turn):
    """A sweet that is shot along its row or its column."""
    head = "M-20 -22L0 -56L20 -22H9V22H20L0 56L-20 22H-9V-22Z"
    return group(
        circle(0, 0, 52, "orange", 4.5) + circle(0, 0, 41, "#FFF3DC", 0, 'opacity=".35"') + path(head, "cream", 4)
        + things.oval_shine(-30, -28, 5, 11, 42), 0, 0, 1, turn)


def magic_ball():
    colors = ("#F4472E", "#FF9838", "#FFD94A", "#3EDC9A", "#38AFFF", "#9B4DFF")
    slices = "".join(f'<path d="M0 0L{50 * math.cos(a):.1f} {50 * math.sin(a):.1f}A50 '
                     f'50 0 0 1 {50 * math.cos(a + math.tau / 6):.1f} {50 * math.sin(a + math.tau / 6):.1f}Z" fill="{c}"/>'
                     for c, a in zip(colors, (i * math.tau / 6 for i in range(6))))
    return '<circle r="70" fill="url(#white)"/>' + circle(0, 0, 53, "#fff", 4.5) + slices + circle(0, 0, 50, "glass", 0) + poly(
        ring(5, 24, 11), "#fff", 3.4) + things.oval_shine(-28, -28, 6, 12, 42, .9)


def wedge(i, count, r=R):
    a, b = math.radians(-90 + (i - .5) * 360 / count), math.radians(-90 + (i + .5) * 360 / count)
    return f"M0 0L{r * math.cos(a):.1f} {r * math.sin(a):.1f}A{r} {r} 0 0 1 {r * math.cos(b):.1f} {r * math.sin(b):.1f}Z"


def disc():
    parts = "".join(path(wedge(i, 10), WEDGES[i % 5], 4) + f'<path d="{wedge(i, 10, R - 8)}" fill="#fff" opacity=".1"/>' for i in range(10))
    return svg(560, 560, group(circle(0, 0, R + 4, INK, 0) + parts, 280, 280))


def shop():
    rng = random.Random(3)
    extra = linear("air", [(0, "#7A3AC8", 1), (.5, "#E86AB8", 1), (1, "#FFB8A0", 1)]) + linear("cream", [(0, "#FFE9F4", 1),
                                                                                                         (1, "#E89AC8", 1)])
    clouds = "".join(
        group(
            '<path d="M-90 20C-100 -16 -52 -34 -34 -16C-22 -52 44 -50 46 -12C84 -22 100 16 70 24H-70C-80 26 -88 24 -90 20Z" fill="#fff"/>',
            x, y, s, 0, f'opacity="{o}"')
        for x, y, s, o in ((150, 130, 1.1, .35), (520, 90, .8, .25), (930, 110, 1.2, .3), (1190, 210, .9, .3)))
    canes = ""
    for x, h, s in ((30, 250, .9), (1252, 240, .9), (104, 170, .7), (1186, 160, .7)):
        d = f"M{x} 740V{740 - h}"
        canes += (f'<path d="{d}" stroke="{INK}" stroke-width="{38 * s}" stroke-linecap="round"/>'
                  f'<path d="{d}" stroke="#FFF6FB" stroke-width="{30 * s}" stroke-linecap="round"/>'
                  f'<path d="{d}" stroke="#F0508A" stroke-width="{30 * s}" stroke-linecap="round" stroke-dasharray="24 26"/>') + group(
                      circle(0, 0, 58, "rose") + circle(0, 0, 40, "#fff", 0, 'opacity=".4"') + circle(0, 0, 24, "violet", 3)
                      + things.oval_shine(-24, -26, 6, 12, 42), x, 740 - h - 30, s)
    hills = ('<path d="M0 560C180 490 330 560 500 540C700 510 860 570 1040 530C1140 '
             '510 1220 520 1280 540V720H0Z" fill="url(#cream)"/><path d="M0 640C220 590 420 660 640 640C880 610 1080 660 1280 '
             '620V720H0Z" fill="#D878B4"/>')
    sugar = "".join(f'<circle cx="{rng.uniform(0, 1280):.0f}" cy="{rng.uniform(550, 716):.0f}" '
                    f'r="{rng.uniform(2, 5):.1f}" fill="{rng.choice(("#fff", "#FFD94A", "#9FE8FF", "#C6FFE4"))}" opacity=".8"/>'
                    for _ in range(90))
    return svg(scenes.W, scenes.H,
               '<rect width="1280" height="720" fill="url(#air)"/>' + rays(640, 380, 1200, 14, .05, 8) + clouds + hills + sugar + canes,
               extra)


def hand():
    return group(
        path(
            "M-12 -58C-12 -72 12 -72 12 -58V-14C26 -18 34 -14 36 -6C46 -8 "
            "52 -2 52 8V26C52 50 38 62 12 62C-14 62 -24 48 -36 24C-44 10 -32 0 -20 10L-12 18Z", "cream", 5), 0, 0, 1, -14)


def draw():
    for name, make in {
            **CHIPS, "bomb": things.bomb,
            "vline": lambda: arrows(0),
            "hline": lambda: arrows(90),
            "magic_ball": magic_ball,
            "wild": lambda: shapes.wild("WILD", "violet")
    }.items():
        save("games/parvessin/chips/" + name, svg(140, 140, lifted(make(), 70, 69, 1)))
    save("games/parvessin/wheel", disc())
    save(
        "games/parvessin/rim",
        svg(
            600, 600, f'<circle cx="300" cy="300" r="276" fill="none" stroke="{INK}" stroke-width="36"/>'
            f'<circle cx="300" cy="300" r="276" fill="none" stroke="url(#plain)" stroke-width="27"/>' + "".join(
                circle(300 + 276 * math.cos(a), 300 + 276 * math.sin(a), 6, "#fff", 2.4)
                for a in (math.radians(18 + i * 36) for i in range(10)))))
    light = radial("l", "#fff", .9, ' cx="0" cy="0" r="262" gradientUnits="userSpaceOnUse"')
    save(
        "games/parvessin/wheel_light",
        svg(
            560, 560,
            group(
                f'<path d="{wedge(0, 10)}" fill="#FFD25E" opacity=".2"/>'
                f'<path d="{wedge(0, 10, R - 5)}" fill="none" stroke="#fff" stroke-width="10" stroke-linejoin="round"/>', 280, 280)))
    save("games/parvessin/pointer",
         svg(80, 100, lifted(path("M0 38L-26 -14C-30 -40 30 -40 26 -14Z", "gold") + circle(0, -14, 9, "ruby", 3), 40, 48)))
    save("games/parvessin/hub",
         svg(150, 150, lifted(circle(0, 0, 62, "gold") + circle(0, 0, 48, "rose", 3.6) + group(things.heart("ruby"), 0, 0, .55), 75, 73)))
    save("games/parvessin/ring", svg(680, 680, '<circle cx="340" cy="340" r="322" fill="none" stroke="#fff" stroke-width="18"/>'))
    save("games/parvessin/butterfly", svg(140, 120, lifted(creatures.butterfly(), 70, 60, .8)))
    save("games/parvessin/hand", svg(140, 160, lifted(hand(), 70, 80)))
    save("games/parvessin/background", shop())
    for kind in ("single", "vertical"):
        save(
            "games/parvessin/tile_" + kind,
            scenes.tile(kind, "violet",
                        group(things.heart("ruby"), -34, 22, .66) + group(star(), 36, 22, .66) + group(magic_ball(), 0, -30, .72), (),
                        places.strip("candy", *scenes.SIZES[kind])))
