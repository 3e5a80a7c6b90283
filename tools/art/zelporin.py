"""Zelporin: an orchard on the night of ghosts. Pumpkins light it, and one ghost is as tall as a reel."""
import random

from brastow import grin, ribbon
from creatures import both
from games import medal, witch_cat
from kit import *
from yorvalin import smiling
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
PALE = linear("pale", [(0, "#FFFFFF", 1), (.6, "#D6F4F0", 1), (1, "#7FC9D6", 1)])


def ghost(low=52):
    """Somebody below a sheet; `low` is how far it hangs down."""
    hem = "".join(f"C{x - 5} {low - 9} {x - 11} {low - 9} {x - 16} {low}" for x in (44, 28, 12, -4, -20))
    eye = f'<path d="M-24 -12Q-16 -22 -8 -12" fill="none" {line(4)}/>' if shapes.mood else ellipse(-16, -12, 7.5, 11, INK, 0) + circle(
        -18, -16, 2.8, "#fff", 0)
    mouth = {
        "": ellipse(0, 12, 7, 9, INK, 0),
        "roar": ellipse(0, 14, 12, 15, INK, 0) + ellipse(0, 22, 7, 5, "#FF6F9C", 0),
        "blink": f'<path d="M-9 9Q0 19 9 9" fill="none" {line(4)}/>'
    }[shapes.mood]
    arms = both(path("M-42 2C-58 -4 -66 -18 -58 -26C-50 -30 -44 -16 -38 -14", "pale"))
    return (arms + path(f"M-44 8C-48 -34 -30 -58 0 -58C30 -58 48 -34 44 8V{low}{hem}C-38 {low - 7} -42 {low - 4} -44 {low}Z", "pale")
            + shine("M-34 -6C-34 -32 -22 -44 -8 -48C-18 -36 -22 -22 -23 -4Z", .85)
            + both(eye + ellipse(-27, 4, 6, 4, "#FF9CC0", 0, 'opacity=".8"')) + mouth)


def wild():
    return '<circle r="70" fill="url(#cold)"/>' + group(ghost(), 0, -8, .94) + ribbon("WILD", 42, 54, "violet")


def lantern(scale=1.35):
    glow = {"": 0, "roar": 1, "blink": .5}[shapes.mood]
    return group(things.pumpkin() + f'<circle r="44" cy="10" fill="url(#warm)" opacity="{.25 + glow * .5}"/>', 0, -3,
                 scale * (1 + glow * .06))


def feast():
    return medal(lantern(), "violet")


def caught():
    """A ghost that took a pumpkin with it."""
    return '<circle r="70" fill="url(#cold)"/>' + group(ghost(), 0, -10, .94) + group(things.pumpkin(), 0, 34, .56)


def owl():
    return group(creatures.owl("brown"), 0, 2)


def potion():
    return things.potion("lime") + shapes.eyes(11, 18, 5.2) + grin(28, 8)


def sheet(fill="url(#pale)"):
    """It falls over a symbol, and then that is a ghost too."""
    return '<circle r="72" fill="url(#cold)"/>' + "".join(f'<path transform="rotate({a}) scale({k})" d="M0 -62C34 -58 58 -34 '
                                                          f'60 -4C40 -20 18 -22 0 -8C10 -28 8 -46 0 -62Z" fill="{fill}" {line(3.4)}/>'
                                                          for a, k in ((0, 1), (90, 1), (180, 1),
                                                                       (270, 1))) + circle(0, 0, 13, "#FFFFFF", 3.4)


ACTORS = {
    "ghost": wild,
    "pumpkin": feast,
    "caught": caught,
    "witch": creatures.witch,
    "cat": witch_cat,
    "owl": owl,
    "potion": potion,
    "candy": smiling(lambda: things.candy("orange", "violet"), -2)
}
COLD = radial("cold", "#A8FFF2", .95) + PALE


def tall_ghost():
    """As tall as a reel."""
    w, h = 150, 500
    hem = "".join(f"C{x - 6} 470 {x - 16} 470 {x - 22} 486" for x in (138, 116, 94, 72, 50, 28))
    body = (f'<ellipse cx="75" cy="250" rx="75" ry="250" fill="url(#cold)" opacity=".6"/>'
            + path(f"M12 90C12 30 40 10 75 10C110 10 138 30 138 90V486{hem}L12 478Z", "pale")
            + f'<path d="M30 150C24 250 34 350 26 450M58 200C54 290 62 360 54 462M96 '
            f'196C104 280 92 370 100 462M122 150C128 250 116 350 124 450" fill="none" stroke="#5FB3C4" stroke-width="5" '
            f'stroke-linecap="round" opacity=".5"/>' + shine("M28 96C28 54 42 32 62 26C48 46 44 74 44 104Z", .85)
            + "".join(ellipse(x, 92, 12, 18, INK, 0) + circle(x - 3, 85, 4.5, "#fff", 0)
                      for x in (51, 99)) + "".join(ellipse(x, 120, 10, 6, "#FF9CC0", 0, 'opacity=".8"')
                                                   for x in (30, 120)) + ellipse(75, 136, 13, 18, INK, 0)
            + ellipse(75, 145, 8, 6, "#FF6F9C", 0) + "".join(letter_at(c, 75, y) for c, y in zip("WILD", (226, 286, 346, 406))))
    return svg(w, h, body, COLD)


def letter_at(text, x, y):
    return group(letter(text, "#9B4DFF", 62, 20, 9), x, y)


# ---- the orchard

LIGHTS = {
    "": ("#1A0B3E", "#5A2A7A", "#FF9A4A", "#FFE7A8", "#160A30", "#2A1450"),
    "_free": ("#04222E", "#0E5A5E", "#5AE0B8", "#E6FFF2", "#04161E", "#0A3440")
}


def tree(x, y, scale, color, seed):
    """Bare, and it reaches for whoever passes."""
    rng, twigs = random.Random(seed), []

    def grow(px, py, angle, length, width):
        qx, qy = px + length * math.cos(angle), py + length * math.sin(angle)
        bend = rng.uniform(-.35, .35)
        twigs.append(f'<path d="M{px:.0f} {py:.0f}Q{(px + qx) / 2 + length * bend * .5:.0f} '
                     f'{(py + qy) / 2:.0f} {qx:.0f} {qy:.0f}" stroke-width="{width:.1f}"/>')
        if width > 3:
            for turn in (-.55 + rng.uniform(-.2, .2), .5 + rng.uniform(-.2, .2)):
                grow(qx, qy, angle + turn, length * rng.uniform(.62, .78), width * .62)

    grow(0, 0, -math.pi / 2, 120, 34)
    return f'<g transform="translate({x} {y}) scale({scale})" fill="none" stroke="{color}" stroke-linecap="round">{"".join(twigs)}</g>'


def orchard(kind):
    top, low, glow, moon, near, far = LIGHTS[kind]
    extra = linear("sky0", [(0, top, 1), (1, low, 1)]) + radial("moon0", moon, .55) + radial("fire0", "#FFB347", .9) + PALE
    stars = scenes.sparkles(5, 70, (0, 0, W, 380), "#fff", .7)
    disc = f'<circle cx="640" cy="316" r="420" fill="url(#moon0)"/><circle cx="640" cy="316" r="160" fill="{moon}"/>' + "".join(
        f'<circle cx="{x}" cy="{y}" r="{r}" fill="{glow}" opacity=".22"/>'
        for x, y, r in ((580, 266, 34), (700, 366, 26), (670, 246, 16), (590, 386, 20)))
    bats = "".join(f'<path transform="translate({x} {y}) scale({k})" d="M0 0C-8 -14 '
                   f'-30 -18 -48 -4C-38 -6 -34 2 -32 8C-24 0 -14 4 -10 12L0 6L10 12C14 4 24 0 32 8C34 2 38 -6 48 -4C30 -18 8 -14 '
                   f'0 0Z" fill="{near}"/>'
                   for x, y, k in ((180, 130, .9), (1120, 110, 1), (320, 70, .55), (960, 60, .5), (90, 250, .5), (1210, 260, .6)))
    ground = (f'<path d="M0 560C200 520 420 540 640 556C880 536 1080 520 1280 566V720H0Z" fill="{far}"/>'
              f'<path d="M0 640C240 600 480 630 700 646C920 620 1120 610 1280 636V720H0Z" fill="{near}"/>')
    fence = "".join(f'<path d="M{x} 604V520L{x + 8} 508L{x + 16} 520V604Z" fill="{near}"/>'
                    for x in [*range(8, 250, 34), *range(1036, 1276, 34)
                              ]) + f'<path d="M0 540H254M0 576H254M1030 540H1280M1030 576H1280" stroke="{near}" stroke-width="9"/>'
    lamps = "".join(f'<circle cx="{x}" cy="{y}" r="{k * 96:.0f}" fill="url(#fire0)" opacity=".5"/>' + lifted(things.pumpkin(), x, y, k)
                    for x, y, k in ((64, 650, 1), (178, 676, .7), (1216, 650, 1.05), (1104, 680, .66), (20, 590, .5), (1262, 586, .5)))
    mist = "".join(f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="#DFFBFF" opacity="{o}"/>'
                   for x, y, rx, ry, o in ((200, 640, 320, 26, .12), (1040, 650, 360, 30, .12), (640, 690, 620, 24, .1)))
    spooks = "" if not kind else lifted(ghost(), 206, 372, .8, -8) + lifted(ghost(), 1066, 262, .8, 8)
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + stars + disc + bats + ground + tree(150, 600, 1.5, near, 4)
        + tree(1130, 604, 1.55, near, 9) + fence + spooks + lamps + mist, extra)


def popups():
    heap = wins.heap(wide=True)
    save(
        "games/zelporin/free_spins",
        svg(
            960, 640,
            lifted(ghost(), 480, 112, 1.7) + lifted(creatures.witch(), 296, 140, 1.1, -8) + lifted(witch_cat(), 664, 142, 1.1, 8)
            + lifted(wins.board(640, 360, "violet"), 480, 414) + lifted(things.pumpkin(), 150, 540, 1.2, -6)
            + lifted(things.pumpkin(), 812, 540, 1.2, 6), COLD + wins.gold_rim(360)))
    save(
        "games/zelporin/summary",
        svg(
            960, 640,
            lifted(things.cauldron(), 480, 130, 1.7) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(ghost(), 146, 410, 1.2, -8) + lifted(creatures.witch(), 814, 420, 1.1, 8), COLD + wins.gold_rim(360)))


def draw():
    for name, make in ACTORS.items():
        save("games/zelporin/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1), COLD))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/zelporin/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1), COLD))
    save("games/zelporin/symbols/turning", svg(160, 160, lifted(sheet(), 80, 80), COLD))
    save("games/zelporin/symbols/turning_scatter", svg(160, 160, lifted(sheet("url(#orange)"), 80, 80), COLD))
    save("games/zelporin/ghost", tall_ghost())
    for kind in LIGHTS:
        save("games/zelporin/background" + kind, orchard(kind))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 60}Q{w * .3:.0f} {h - 96} {w * .6:.0f} {h - 64}T{w} {h - 70}V{h}H0Z" fill="#2A1450"/>' + lifted(
            things.pumpkin(), 46, h - 56, .6, -6) + lifted(things.pumpkin(), w - 46, h - 54, .55, 6)
        save("games/zelporin/tile_" + kind, scenes.tile(kind, "orange", ghost(), (creatures.witch(), witch_cat()), foot, 5, COLD))
