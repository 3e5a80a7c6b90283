"""Bovarel: Orvenna's tickets in green, on a meadow of clover, with a charm for each amount."""
import random

from kit import *
from orvenna import cover, paper, silver
import scenes
import shapes
import things

W, H = scenes.W, scenes.H
CHARMS = {"clover": things.clover, "horseshoe": things.horseshoe, "ring": things.diamond_ring, "pot": things.pot, "crown": shapes.crown, "chest": things.chest, "diamond": shapes.diamond}


def meadow():
    extra = linear("m", [(0, "#0F5E4A", 1), (.5, "#1F8A5E", 1), (1, "#0A3B33", 1)]) + radial("sun", "#E9FFB0", .7)
    rng = random.Random(6)
    leaves = "".join(f'<g opacity="{rng.uniform(.12, .4):.2f}">{group(things.clover(), x, y, round(rng.uniform(.4, 1.5), 2), rng.randint(0, 90))}</g>' for x, y in
                     ((rng.uniform(-10, 230) if i % 2 else rng.uniform(1050, 1290), rng.uniform(100, 720)) for i in range(26)))
    return svg(W, H, f'<rect width="{W}" height="{H}" fill="url(#m)"/><ellipse cx="640" cy="300" rx="760" ry="380" fill="url(#sun)" opacity=".5"/>' + rays(640, 320, 1100, 16, .04, 4) + leaves, extra)


def draw():
    for name, make in CHARMS.items():
        save(f"games/bovarel/{name}", svg(160, 160, lifted(make(), 80, 80, 1.1)))
    save("games/bovarel/paper", paper("#DDF3DD", "#3E9A5A"))
    save("games/bovarel/paper_win", paper("#FFE07A", "#3E9A5A", True))
    save("games/bovarel/silver", silver(things.clover(), 5))
    save("games/bovarel/cover", cover("mint", "gold", things.clover(), 3))
    save("games/bovarel/background", meadow())
    ticket = group(rect(-62, -42, 124, 84, 10, "cream") + rect(-52, -32, 104, 64, 6, "steel", 3) + path("M-40 18C-20 -26 6 22 36 -20", "none", 0, 'stroke="#FFF6CF" stroke-width="26" stroke-linecap="round"') + group(things.clover(), 6, 2, .5), 0, 0, 1, -8)
    for kind in ("single", "vertical"):
        save("games/bovarel/tile_" + kind, scenes.tile(kind, "mint", ticket, (), "", 9))
