"""Istrelle: a pond at dusk, with a frog, a float and lilies that open."""
import random

from brastow import grin, look, ribbon
from creatures import both
from games import medal
from kit import *
from places import mix
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H


def frog(crown=True):
    eyes = both(circle(-27, -31, 18, "lime")) + (
        shapes.shut(27, -31, 10, 4.4) if shapes.mood else both(circle(-27, -31, 11.5, "#fff", 3))
        + "".join(circle(s * 27 + 1, -30, 6, INK, 0) + circle(s * 27 - 1.5, -33, 2.2, "#fff", 0) for s in (-1, 1)))
    mouth = (f'<path d="M-32 13Q0 8 32 13C30 40 -30 40 -32 13Z" fill="#8A1238" {line(3.6)}/>'
             f'<path d="M-16 29Q0 18 16 29Q0 37 -16 29Z" fill="#FF7A9A"/>'
             if shapes.mood == "roar" else f'<path d="M-34 12Q0 36 34 12" fill="none" {line(4)}/>')
    top = group(
        path("M-20 12L-24 -12L-9 -2L0 -18L9 -2L24 -12L20 12Z", "gold", 3.8) + circle(0, -18, 4.6, "ruby", 3)
        + both(circle(-24, -13, 3.8, "sky", 2.6)), 0, -44) if crown else ""
    return top + eyes + path("M-57 10C-57 -20 -30 -27 0 -27C30 -27 57 -20 57 10C57 40 30 50 0 50C-30 50 -57 40 -57 10Z", "lime") + shine(
        "M-47 4C-45 -10 -31 -17 -15 -18C-27 -12 -34 -6 -37 4C-39 10 -47 10 -47 4Z",
        .5) + both(circle(-6, -7, 2.2, INK, 0) + ellipse(-40, 18, 8, 5, "#FF8FA3", 0, 'opacity=".75"')) + mouth


def koi():
    eye = f'<path d="M-40 -4Q-32 -15 -24 -4" fill="none" {line(4)}/>' if shapes.mood else circle(-32, -6, 9.5, "#fff", 3) + circle(
        -33, -5, 5.4, INK, 0) + circle(-35, -8, 2, "#fff", 0)
    return group(
        path("M34 -2C46 -34 66 -40 62 -22C56 -8 56 2 64 16C64 32 44 28 34 -2Z", "cream") + path("M-14 -34C2 -58 30 -50 28 -26Z", "cream")
        + path("M-14 30C-8 52 14 52 16 26Z", "cream")
        + path("M-62 0C-48 -34 -16 -40 8 -35C32 -29 42 -12 42 0C40 16 26 32 2 35C-22 38 -50 28 -62 0Z", "cream") + path(
            "M-30 -34C-10 -42 14 -38 20 -30C12 -14 -16 -12 -30 -34ZM14 8C26 "
            "-2 40 0 41 4C38 18 26 28 16 31C6 26 6 14 14 8ZM-58 -8C-50 -20 -46 -24 -42 -26C-36 -18 -44 -8 -58 -8Z", "red", 2.6)
        + shine("M-50 -2C-42 -22 -26 -29 -12 -30C-24 -22 -32 -12 -35 -1Z", .55) + eye +
        (f'<path d="M-58 12Q-46 8 -42 15Q-46 25 -55 20Z" fill="#8A1238" {line(3)}/>'
         if shapes.mood == "roar" else f'<path d="M-54 13Q-46 18 -40 12M-56 10Q-66 14 -66 22" fill="none" {line(3.2)}/>'), 0, 2, 1, -8)


def duck():
    eye = f'<path d="M-14 -30Q-6 -41 2 -30" fill="none" {line(4)}/>' if shapes.mood else circle(-6, -30, 8.5, "#fff", 3) + circle(
        -8, -29, 5, INK, 0) + circle(-10, -32, 1.8, "#fff", 0)
    beak = path("M-24 -28C-46 -34 -60 -26 -60 -20C-50 -16 -38 -16 -24 -18Z",
                "orange") + (path("M-24 -16C-38 -12 -50 -10 -54 -4C-42 0 -30 -4 -22 -10Z", "orange", 3.6)
                             if shapes.mood == "roar" else f'<path d="M-52 -21Q-38 -20 -28 -22" fill="none" {line(2.6)}/>')
    return (path("M-22 -2C-4 4 30 -14 58 -20C64 8 50 48 4 50C-34 50 -44 26 -38 8C-34 -2 -30 -4 -22 -2Z", "cream")
            + path("M0 8C18 -2 40 0 52 -8C52 18 34 34 12 32C-2 28 -6 16 0 8Z", "brown")
            + f'<path d="M12 22C24 20 36 14 46 4M10 14C22 12 32 8 42 2" fill="none" {line(2.6)} opacity=".5"/>'
            + path("M-30 4C-18 12 4 10 12 2L10 -8C0 0 -18 0 -27 -6Z", "#fff", 3.4)
            + path("M-30 -22C-32 -48 -14 -58 2 -54C20 -50 22 -28 12 -10C2 -2 -18 -2 -26 -8C-29 -12 -30 -16 -30 -22Z", "mint")
            + shine("M-22 -32C-20 -44 -10 -49 0 -48C-8 -42 -12 -34 -13 -26Z", .5) + beak + eye)


def dragonfly():
    wing = path("M-6 -8C-20 -40 -56 -52 -64 -38C-68 -22 -34 -6 -6 -2Z", "#C9F6FF", 3.6, 'fill-opacity=".85"') + path(
        "M-6 -2C-30 -2 -58 12 -54 24C-46 34 -16 18 -5 4Z", "#9BE8FF", 3.6,
        'fill-opacity=".85"') + f'<path d="M-10 -8C-28 -22 -44 -32 -58 -36M-10 2C-24 6 -38 12 -48 20" fill="none" {line(2)} opacity=".4"/>'
    eyes = shapes.shut(12, -30, 8, 4) if shapes.mood else both(circle(-12, -32, 11, "#fff", 3.4) + circle(-11, -31, 5.6, INK, 0)) + circle(
        -13, -34, 2, "#fff", 0) + circle(9, -34, 2, "#fff", 0)
    body = path("M-9 0C-9 24 -6 44 0 62C6 44 9 24 9 0Z", "violet") + f'<path d="M-8 14H8M-7 26H7M-5 38H5M-3 48H3" {line(3)} opacity=".7"/>'
    return both(wing) + body + circle(0, -6, 15, "violet") + circle(0, -26, 17, "violet") + eyes + grin(-21, 6) + oval_shine(-6, -10)


def oval_shine(x, y):
    return things.oval_shine(x, y, 3, 6, 20, .6)


def lotus(petals=("rose", "rose"), scale=1.0):
    """A lily, wide open."""
    back = "".join(
        group(
            path("M0 0C-17 -18 -14 -46 0 -60C14 -46 17 -18 0 0Z", petals[0])
            + f'<path d="M0 -8V-36" stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".4"/>', 0, 16, 1, a)
        for a in (-78, 78, -52, 52, -26, 26, 0))
    front = "".join(
        group(
            path("M0 0C-15 -12 -13 -34 0 -44C13 -34 15 -12 0 0Z", petals[1])
            + '<path d="M0 -6V-26" stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".5"/>', 0, 20, 1, a)
        for a in (-62, 62, -32, 32, 0))
    return group(
        ellipse(0, 20, 58, 17, "mint") + back + front + "".join(circle(x, y, 4, "gold", 2.6) for x, y in ((-9, -2), (0, -6), (9, -2))), 0,
        0, scale)


def wild():
    open_ = {"": 1, "roar": 1.08, "blink": 1.04}[shapes.mood]
    return group(lotus(), 0, -6, open_) + ribbon("WILD", 36, 52)


def goldfish():
    return path("M20 0C36 -34 66 -34 62 -14C58 -4 58 4 62 14C66 34 36 34 20 0Z", "orange") + path(
        "M-14 -26C0 -50 24 -42 20 -18Z", "orange") + path(
            "M-56 2C-44 -26 -16 -34 4 -29C22 -24 30 -10 30 0C30 14 20 28 2 31C-20 34 -44 26 -56 2Z", "gold") + shine(
                "M-44 -4C-36 -18 -22 -24 -10 -25C-20 -18 -26 -10 -28 0Z", .7) + circle(-28, -4, 8, "#fff", 3) + circle(
                    -29, -3, 4.6, INK, 0) + f'<path d="M-48 11Q-40 16 -34 10M-6 -22C4 -8 4 10 -6 24" fill="none" {line(3)}/>'


ACTORS = {
    "lily": wild,
    "frog": frog,
    "koi": koi,
    "duck": duck,
    "dragonfly": dragonfly,
    "goldfish": lambda: group(medal(goldfish(), "teal"), 0, 0, 1, {
        "": 0,
        "roar": -8,
        "blink": 8
    }[shapes.mood])
}


def reed(x, y, h, lean, color, head=True):
    tip = (f'<path d="M{num(x + lean)} {num(y - h)}L{num(x + lean * 1.2)} {num(y - h - 54)}" '
           f'stroke="{color}" stroke-width="15" stroke-linecap="round"/>') if head else ""
    return (f'<path d="M{x} {y}Q{num(x + lean * .2)} {num(y - h * .6)} {num(x + lean * 1.25)} '
            f'{num(y - h - 76)}" fill="none" stroke="{color}" stroke-width="5" stroke-linecap="round"/>{tip}')


def blade(x, y, h, lean, color):
    return (f'<path d="M{x - 7} {y}Q{num(x - 4 + lean * .3)} {num(y - h * .6)} '
            f'{num(x + lean)} {num(y - h)}Q{num(x + 8 + lean * .3)} {num(y - h * .5)} {x + 7} {y}Z" fill="{color}"/>')


def pad(x, y, rx, color, flower=False):
    leaf = (f'<path d="M{x - rx} {y}A{rx} {num(rx * .3)} 0 1 1 {num(x + rx * .92)} '
            f'{num(y + rx * .12)}L{x} {y}Z" fill="{color}"/><path d="M{x} {y}L{num(x - rx * .7)} {num(y - rx * .1)}M{x} '
            f'{y}L{num(x - rx * .1)} {num(y - rx * .27)}M{x} {y}L{num(x + rx * .5)} {num(y - rx * .2)}" '
            f'stroke="#fff" stroke-width="2" opacity=".2"/>')
    return leaf + (group(lotus(), x - rx * .2, y - 14, rx / 130) if flower else "")


def pond(free):
    sky = ("#123A5E", "#1F7A7A", "#F2C879") if not free else ("#150F3E", "#3A2A86", "#B66AD0")
    water = ("#2C9A8E", "#0E4A5A") if not free else ("#4A3AA0", "#17104A")
    light = "#FFE9B0" if not free else "#E9F4FF"
    far, reeds = ("#1B5E5E", "#0A3434") if not free else ("#2A1F66", "#100A36")
    rng = random.Random(5)
    extra = linear("sky0", [(0, sky[0], 1), (.36, sky[1], 1),
                            (.62, sky[2], 1)]) + linear("water0", [(0, water[0], 1), (1, water[1], 1)]) + radial("sun0", light, .9)
    gleams = "".join(f'<ellipse cx="{640 + rng.uniform(-1, 1) * (60 + (y - 430) * .5):.0f}" '
                     f'cy="{y}" rx="{rng.uniform(30, 110):.0f}" ry="2.600" fill="{light}" opacity="{rng.uniform(.25, .6):.2f}"/>'
                     for y in range(440, 700, 13))
    ripples = "".join(f'<ellipse cx="{x}" cy="{y}" rx="{r}" ry="{r * .24:.0f}" fill="none" stroke="#fff" stroke-width="2" opacity="{o}"/>'
                      for x, y, r, o in ((150, 560, 60, .22), (150, 560, 92, .12), (1120, 610, 54, .22), (1120, 610, 84, .12)))
    trees = "".join(f'<path d="M{x - 70} 424C{x - 80} {384 - h} {x - 30} {370 - h} {x} '
                    f'{368 - h}C{x + 36} {370 - h} {x + 84} {390 - h} {x + 72} 424Z" fill="{far}"/>'
                    for x, h in ((20, 50), (140, 24), (260, 6), (1010, 8), (1130, 30), (1256, 56)))
    pads = pad(92, 640, 84, "#3E9A5A" if not free else "#3A6A9A", True) + pad(236, 676, 52, "#2C7A4A" if not free else "#2C4A86") + pad(
        1190, 660, 90, "#3E9A5A" if not free else "#3A6A9A", True) + pad(1040, 690, 56, "#2C7A4A" if not free else "#2C4A86")
    left = "".join(blade(x, 730, h, l, reeds)
                   for x, h, l in ((8, 300, 30), (34, 250, -20), (62, 340, 46),
                                   (96, 200, 30))) + reed(24, 730, 330, 26, reeds) + reed(80, 730, 270, 40, reeds)
    right = f'<g transform="translate(1280,0) scale(-1,1)">{left}</g>'
    flies = "".join(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{r:.1f}" fill="#FFF6A8" opacity="{o:.2f}"/>'
                    for x, y, r, o in ((rng.choice((rng.uniform(10, 220), rng.uniform(1060, 1270))), rng.uniform(140, 540),
                                        rng.uniform(2, 4.4), rng.uniform(.4, .9)) for _ in range(26))) if free else ""
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + (scenes.sparkles(6, 60, (0, 60, W, 330), "#fff", .8) if free else "")
        + f'<ellipse cx="640" cy="392" rx="560" ry="330" fill="url(#sun0)" opacity=".6"/>'
        + circle(640, 372, 118, light, 0, 'opacity=".95"') + trees + f'<rect y="424" width="{W}" height="300" fill="url(#water0)"/>'
        + gleams + ripples + pads + left + right + flies, extra)


def popups():
    crew = lifted(frog(), 480, 148, 1.75) + lifted(lotus(), 300, 196, 1.15, -8) + lifted(lotus(), 660, 196, 1.15, 8)
    save(
        "games/istrelle/free_spins",
        svg(960, 640,
            crew + lifted(wins.board(640, 360, "violet"), 480, 414) + lifted(duck(), 146, 520, 1.2, -6) + lifted(koi(), 818, 530, 1.1, 6),
            wins.gold_rim(360)))
    heap = "".join(
        group(wins.coin(k % 3), x - 48, y - 46, 1) for k, (x, y) in enumerate(((120, 560), (196, 574), (270, 566), (160, 516), (232, 524),
                                                                               (690, 566), (764, 574), (840, 560), (728, 524), (800, 516))))
    save(
        "games/istrelle/summary",
        svg(
            960, 640,
            lifted(goldfish(), 486, 136, 1.9) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(frog(), 150, 430, 1.15, -6) + lifted(dragonfly(), 816, 426, 1.15, 8), wins.gold_rim(360)))


def draw():
    for name, make in ACTORS.items():
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/istrelle/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.1)))
        save("games/istrelle/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.1)))
    for i, act in enumerate(("", "roar"), 1):
        save(f"games/istrelle/frog_{i}", svg(150, 140, lifted(shapes.acting(act, lambda: frog(False)), 75, 74, 1)))
    save(
        "games/istrelle/float",
        svg(
            60, 130,
            lifted(
                path("M-4 -58H4V-20H-4Z", "cream", 3) + path("M-18 0C-18 -26 18 -26 18 0Z", "ruby")
                + path("M-18 0C-18 30 -6 40 0 44C6 40 18 30 18 0Z", "cream") + f'<path d="M0 44V56" {line(4)}/>'
                + shine("M-11 -4C-10 -14 -4 -17 0 -17C-4 -10 -5 -6 -5 0Z", .7), 30, 64)))
    popups()
    save("games/istrelle/background", pond(False))
    save("games/istrelle/background_free", pond(True))
    for kind, (w, h) in scenes.SIZES.items():
        foot = (
            f'<g opacity=".55">'
            f'<rect y="{h - 84}" width="{w}" height="90" fill="#0E4A5A"/>{pad(54, h - 60, 46, "#2C9A5E")}{pad(w - 56, h - 52, 50, "#2C9A5E")}{reed(24, h, 120, 12, "#0A3434")}{reed(w - 24, h, 132, -14, "#0A3434")}{blade(44, h, 130, 14, "#0A3434")}{blade(w - 48, h, 120, -16, "#0A3434")}</g>'
        )
        save("games/istrelle/tile_" + kind, scenes.tile(kind, "mint", frog(), (koi(), duck()), foot, 6))
