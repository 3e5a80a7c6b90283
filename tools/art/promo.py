"""What stands on the cards of campaigns. The middle shows on every screen: wide cards cut above and below, high ones at the sides."""
from kit import *
import messages
import shapes
import things
import wins

W, H = 640, 360


def scene(ramp, what, *places):
    """One thing in its light, right of the title; coins or stars around it."""
    light, mid, deep = RAMPS[ramp]
    wall = linear("wall", [(0, mid, 1), (1, deep, 1)], 1, 1)
    around = "".join(group(wins.coin(i % 3), x - 48 * s, y - 48 * s, s) for i, (x, y, s) in enumerate(places))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#wall)"/>' + rays(420, 184, 640, 14, .12, 6)
        + f'<circle cx="420" cy="180" r="190" fill="{light}" opacity=".16"/>'
        f'<circle cx="420" cy="180" r="120" fill="url(#white)" opacity=".5"/>' + around + lifted(what, 420, 184, 1.32) + messages.sparkles(
            (318, 112, 13), (520, 132, 17), (330, 250, 9), (560, 236, 11)), wall)


def stairs():
    """Levels: each step higher than the one before."""
    steps = "".join(rect(-58 + i * 39, 26 - i * 26, 38, 28 + i * 26, 5, fill) for i, fill in enumerate(("sky", "violet", "ruby")))
    return steps + group(shapes.star("gold", 40), 39, -48, .62)


def draw():
    coins = ((300, 214, .62), (548, 210, .66), (356, 272, .5), (500, 92, .46))
    for name, ramp, what in (("fixed", "violet", things.gift("ruby", "gold")), ("range", "teal", things.bag()),
                             ("levels", "indigo", stairs()), ("ordered", "rose", things.chest()), ("bet", "orange", things.chip()),
                             ("bets", "ruby", things.dice()), ("sum", "sky", things.wheel()), ("ladder", "mint", things.rocket()),
                             ("default_day", "violet", shapes.star("gold", 52)), ("default_night", "night", shapes.star("gold", 52))):
        save(f"promo/{name}", scene(ramp, what, *coins))
    save("promo/chest", svg(64, 64, group(things.chest(), 32, 33, .5)))
