"""Skivvet: a night garden with five stones, and a coin that has two faces."""
import random

from kit import *
import creatures
import places
import scenes
import shapes
import things

W, H = scenes.W, scenes.H


def coin(mark, enamel):
    dots = "".join(circle(59 * math.cos(a), 59 * math.sin(a), 3, "#B8620A", 0) for a in (i * math.tau / 24 for i in range(24)))
    return (circle(0, 0, 68, "gold", 4.6) + dots + circle(0, 0, 51, enamel, 3.4)
            + '<circle r="46" fill="none" stroke="#fff" stroke-width="2" opacity=".25"/>' + mark
            + shine("M-58 -14C-50 -40 -28 -56 0 -60C-20 -48 -38 -34 -46 -10C-50 0 -62 -2 -58 -14Z", .6))


def crown():
    return coin(group(shapes.crown(), 0, 2, .56), "ruby")


def star():
    return coin(poly([(x, y + 2) for x, y in ring(5, 36, 17)], "steel", 3.6) + shine("M-6 -20L-10 -6L-24 -4Z", .6), "sky")


def bush(rng, x, y, size, leaves):
    """Leaves in three depths, the lit ones on top."""
    puffs = ""
    for depth, (fill, reach) in enumerate(zip(leaves, (1, .82, .6))):
        for _ in range(15):
            a, d = rng.uniform(0, math.tau), rng.uniform(.2, 1) * reach
            puffs += circle(x + size * 1.25 * d * math.cos(a), y + size * .8 * d * math.sin(a) - depth * size * .16,
                            rng.uniform(.2, .36) * size, fill, 0)
    return puffs


def garden():
    extra = (linear("sky0", [(0, "#1A2C78", 1), (.5, "#2E6FA6", 1),
                             (1, "#57C2B4", 1)]) + radial("moon0", "#E3FBFF", .95) + radial("warm", "#FFC861", .9)
             + linear("turf0", [(0, "#1F8A63", 1), (1, "#0E4A3E", 1)]) + linear("bark0", [(0, "#3A2A5E", 1), (1, "#23183F", 1)]))
    rng = random.Random(8)
    hills = '<path d="M0 470C160 400 300 430 430 470C560 420 720 410 860 466C980 420 1130 400 1280 460V600H0Z" fill="#2C7F95" opacity=".7"/>'
    far = "".join(
        bush(rng, x, 476 + rng.uniform(-8, 8), rng.uniform(34, 54), ("#1F5E7A", "#27708A", "#2F8398")) for x in range(-10, 1300, 74))
    trunks = "".join(f'<path d="M{x - 26} 580C{x - 14} 470 {x - 18} 360 {x - 22} 250H{x + 20}C{x + 16} '
                     f'360 {x + 16} 470 {x + 30} 580Z" fill="url(#bark0)" stroke="#12093A" stroke-width="4"/>'
                     f'<path d="M{x - 8} 300V380M{x + 6} 410V500" stroke="#8A6BD0" stroke-width="4" stroke-linecap="round" '
                     f'opacity=".35"/>' for x in (64, 1216))
    crowns = "".join(
        bush(rng, x, y, k, ("#12563F", "#1F8A5E", "#46C47A"))
        for x, y, k in ((30, 190, 150), (170, 150, 104), (1250, 190, 150), (1108, 150, 104)))
    lanterns = "".join(f'<path d="M{x} {y - 90}V{y - 40}" stroke="#12093A" stroke-width="4"/>'
                       f'<circle cx="{x}" cy="{y}" r="90" fill="url(#warm)" opacity=".75"/>' + group(things.lantern(c), x, y, .62)
                       for x, y, c in ((300, 268, "orange"), (980, 268, "rose")))
    moon = '<circle cx="640" cy="215" r="330" fill="url(#moon0)" opacity=".6"/>' + circle(640, 215, 96, "#F2FDFF", 0) + "".join(
        f'<circle cx="{x}" cy="{y}" r="{r}" fill="#C4E8F2" opacity=".8"/>'
        for x, y, r in ((606, 190, 17), (672, 244, 24), (668, 170, 10), (618, 256, 12)))
    turf = "".join(f'<path d="M{x:.0f} {y:.0f}q-2 -12 -9 -17q10 3 12 13q0 -13 5 -20q1 '
                   f'11 0 20q4 -8 11 -11q-7 6 -8 15z" fill="{rng.choice(("#2FB077", "#1F8A5E", "#5FD68C"))}" opacity=".7"/>'
                   for x, y in sorted(((rng.uniform(0, W), rng.uniform(556, 716)) for _ in range(170)), key=lambda p: p[1]))
    caps = "".join(
        group(things.mushroom(c), x, y, k)
        for x, y, k, c in ((44, 566, .62, "ruby"), (96, 590, .44, "violet"), (1236, 566, .62, "violet"), (1180, 592, .44, "ruby")))
    flies = "".join(
        f'<circle cx="{x:.0f}" cy="{y:.0f}" r="9" fill="#FFF3A8" opacity=".25"/><circle cx="{x:.0f}" cy="{y:.0f}" r="3.6" fill="#FFF8C8"/>'
        for x, y in ((rng.uniform(0, W), rng.uniform(300, 660)) for _ in range(34)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + scenes.sparkles(12, 90,
                                                                                      (0, 60, W, 380), "#E8FBFF", .95) + moon + hills + far
        + '<path d="M0 540C300 500 980 500 1280 540V720H0Z" fill="url(#turf0)"/>' + trunks + crowns + lanterns + turf + caps + flies, extra)


def friend(animal, fur, belly, extra=""):
    """Somebody who sits in the grass and watches."""
    body = (extra + path("M-30 30C-50 62 -54 112 -34 130H34C54 112 50 62 30 30Z", fur) + ellipse(0, 94, 23, 32, belly, 0)
            + creatures.both(path("M-36 58C-50 76 -46 106 -32 108C-22 104 -24 76 -26 62Z", fur, 3.4))
            + creatures.both(ellipse(-20, 130, 19, 10, fur, 3.4)))
    return svg(200, 250, lifted(body + animal(), 100, 84, 1.12))


def grass():
    rng = random.Random(2)
    return svg(
        200, 176, "".join(f'<path d="M{x - 7} 176Q{x - 4:.0f} {150 - h * .3:.0f} {x + lean:.0f} '
                          f'{138 - h:.0f}Q{x + 5:.0f} {150 - h * .2:.0f} '
                          f'{x + 8} 176Z" fill="{rng.choice(("#1E6B52", "#2A8A5E", "#238A58"))}" stroke="#0B2A2A" stroke-width="2.4"/>'
                          for x in range(14, 190, 13) for h, lean in [(rng.uniform(0, 28), rng.uniform(-12, 12))]))


def hill(seed):
    """What the stones stand on where an upright phone shows the sky behind them."""
    rng = random.Random(seed)
    top = lambda x: 46 - 34 * math.sin(math.pi * x / 780)
    blades = "".join(f'<path d="M{x - 6:.0f} {top(x) + 9:.0f}Q{x - 3:.0f} {top(x) - h * .5:.0f} '
                     f'{x + lean:.0f} {top(x) - h:.0f}Q{x + 4:.0f} '
                     f'{top(x) - h * .4:.0f} {x + 7:.0f} {top(x) + 9:.0f}Z" fill="{rng.choice(("#2FB077", "#238A58", "#46C47A"))}"/>'
                     for x in range(20, 770, 15) for h, lean in [(rng.uniform(6, 24), rng.uniform(-10, 10))])
    return svg(
        780, 240, blades + f'<path d="M0 60Q390 -30 780 60V110Q390 260 0 110Z" fill="url(#turf1)"/>'
        + "".join(group(things.mushroom(c), x, y, k) for x, y, k, c in ((70, 56, .4, "ruby"), (706, 58, .46, "violet"))),
        linear("turf1", [(0, "#2A9A6A", 1), (.55, "#17694F", 1), (1, "#0E4A3E", 0)]))


def draw():
    save("games/skivvet/hill", hill(3))
    save("games/skivvet/crown", svg(160, 160, group(crown(), 80, 80, 1.08)))
    save("games/skivvet/star", svg(160, 160, group(star(), 80, 80, 1.08)))
    save("games/skivvet/edge", svg(160, 160, group(circle(0, 0, 68, "#B8620A", 4.6), 80, 80, 1.08)))
    save(
        "games/skivvet/stone",
        svg(
            200, 130,
            lifted(
                path("M-90 -22C-90 -46 90 -46 90 -22L78 34C70 56 -70 56 -78 34Z", "steel") + ellipse(0, -24, 90, 21, "steel")
                + f'<path d="M-70 20L-52 26M58 12L70 8M-20 36L4 38" {line(3)} opacity=".35"/>', 100, 66)))
    save(
        "games/skivvet/bowl",
        svg(
            200, 98, '<defs><radialGradient id="b"><stop offset="0" stop-color="#fff"/>'
            '<stop offset=".62" stop-color="#fff" stop-opacity=".75"/>'
            '<stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>'
            '<ellipse cx="100" cy="49" rx="98" ry="30" fill="url(#b)"/>'))
    save("games/skivvet/background", garden())
    tail = path("M30 120C70 128 92 92 78 54C66 74 52 84 34 92Z",
                "orange") + f'<path d="M78 54C86 72 82 88 72 98C66 88 68 72 78 54Z" fill="#FFF6E4"/>'
    save("games/skivvet/rabbit", friend(creatures.rabbit, "cream", "#FFFFFF"))
    save("games/skivvet/owl", friend(creatures.owl, "violet", "#C9A6FF"))
    save("games/skivvet/fox", friend(creatures.fox, "orange", "#FFF6E4", tail))
    save("games/skivvet/grass", grass())
    for kind, (w, h) in scenes.SIZES.items():
        if kind != "horizontal":
            save("games/skivvet/tile_" + kind,
                 scenes.tile(kind, "teal", group(group(crown(), -34, 14, .78, -10) + group(star(), 36, -16, .78, 10)), (), "", 11))
