"""Bovarel: Orvenna's tickets in green, on a meadow of clover, with a charm for each amount."""
import random

from kit import *
from orvenna import cover, paper, silver
import scenes
import shapes
import things

W, H = scenes.W, scenes.H
CHARMS = {
    "clover": things.clover,
    "horseshoe": things.horseshoe,
    "ring": things.diamond_ring,
    "pot": things.pot,
    "crown": shapes.crown,
    "chest": things.chest,
    "diamond": shapes.diamond
}


def meadow():
    extra = linear("m", [(0, "#0F5E4A", 1), (.5, "#1F8A5E", 1), (1, "#0A3B33", 1)]) + radial("sun", "#E9FFB0", .7)
    rng = random.Random(6)
    leaves = "".join(
        f'<g opacity="{rng.uniform(.12, .4):.2f}">{group(things.clover(), x, y, round(rng.uniform(.4, 1.5), 2), rng.randint(0, 90))}</g>'
        for x, y in ((rng.uniform(-10, 230) if i % 2 else rng.uniform(1050, 1290), rng.uniform(100, 720)) for i in range(26)))
    # An upright phone shows only the middle.
    leaves += "".join(
        f'<g opacity="{rng.uniform(.16, .34):.2f}">{group(things.clover(), x, y, round(rng.uniform(.3, .62), 2), rng.randint(0, 90))}</g>'
        for x, y in ((486, 70), (560, 38), (724, 44), (800, 84), (478, 205), (806, 228), (482, 392), (802, 430), (492, 600), (566, 668),
                     (716, 676), (794, 610)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#m)"/><ellipse cx="640" cy="300" rx="760" ry="380" fill="url(#sun)" opacity=".5"/>'
        + rays(640, 320, 1100, 16, .04, 4) + leaves, extra)


def luck():
    """A pot of gold at the end of its rainbow, for the grass below the tickets."""
    bow = "".join(f'<path d="M-270 120A270 190 0 0 1 270 120" fill="none" stroke="{c}" '
                  f'stroke-width="13" opacity=".5" transform="scale({1 - i * .05:.2f})"/>'
                  for i, c in enumerate(("#FF5A6E", "#FF9838", "#FFE14D", "#4DDC7A", "#38AFFF", "#9B4DFF")))
    grass = "".join(
        lifted(things.clover(), x, y, s, t)
        for x, y, s, t in ((92, 214, .62, -14), (168, 226, .5, 20), (496, 226, .52, -24), (572, 212, .64, 12)))
    return svg(
        660, 260,
        group(bow, 330, 130) + grass + lifted(things.pot(), 330, 158, 1.5) + lifted(things.horseshoe(), 226, 206, .62, -18)
        + lifted(things.diamond_ring(), 434, 206, .6, 10))


def charm():
    """It hangs over the name."""
    return svg(
        640, 200,
        lifted(things.clover(), 320, 112, 1.35) + lifted(things.horseshoe(), 180, 124, .85, -14)
        + lifted(things.horseshoe(), 460, 124, .85, 14))


def won(make):
    """The same charm on a medal, for a ticket that has won."""
    medal = poly(ring(16, 76, 68), "gold", 4) + circle(0, 0, 60, "cream", 3.4) + rays(0, 0, 58, 12, .35, fill="#FFC93C")
    return svg(160, 160, lifted(medal, 80, 80) + lifted(make(), 80, 80, .8))


def draw():
    save("games/bovarel/luck", luck())
    save("games/bovarel/charm", charm())
    for name, make in CHARMS.items():
        save(f"games/bovarel/{name}", svg(160, 160, lifted(make(), 80, 80, 1.1)))
        save(f"games/bovarel/{name}_won", won(make))
    save("games/bovarel/paper", paper("#DDF3DD", "#3E9A5A"))
    save("games/bovarel/paper_win", paper("#FFE07A", "#3E9A5A", True))
    save("games/bovarel/silver", silver(things.clover(), 5))
    save("games/bovarel/cover", cover("mint", "gold", things.clover(), 3))
    save("games/bovarel/background", meadow())
    ticket = group(
        rect(-62, -42, 124, 84, 10, "cream") + rect(-52, -32, 104, 64, 6, "steel", 3)
        + path("M-40 18C-20 -26 6 22 36 -20", "none", 0, 'stroke="#FFF6CF" stroke-width="26" stroke-linecap="round"')
        + group(things.clover(), 6, 2, .5), 0, 0, 1, -8)
    for kind in ("single", "vertical"):
        save("games/bovarel/tile_" + kind, scenes.tile(kind, "mint", ticket, (), "", 9))
