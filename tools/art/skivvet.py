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
    return (circle(0, 0, 68, "gold", 4.6) + dots + circle(0, 0, 51, enamel, 3.4) + '<circle r="46" fill="none" stroke="#fff" stroke-width="2" opacity=".25"/>' + mark
            + shine("M-58 -14C-50 -40 -28 -56 0 -60C-20 -48 -38 -34 -46 -10C-50 0 -62 -2 -58 -14Z", .6))


def crown():
    return coin(group(shapes.crown(), 0, 2, .56), "ruby")


def star():
    return coin(poly([(x, y + 2) for x, y in ring(5, 36, 17)], "steel", 3.6) + shine("M-6 -20L-10 -6L-24 -4Z", .6), "sky")


def garden():
    extra = linear("sky0", [(0, "#0E2A4E", 1), (.55, "#1F5B6E", 1), (1, "#0B2233", 1)]) + radial("moon0", "#CFF6FF", .8) + linear("turf0", [(0, "#123B3A", 1), (1, "#0F3A34", 1)])
    rng = random.Random(8)
    arch = "".join(f'<path d="M{x - 90} 560V250A90 90 0 0 1 {x + 90} 250V560H{x + 64}V252A64 64 0 0 0 {x - 64} 252V560Z" fill="#0A2436" opacity=".75"/>' for x in (110, 330, 950, 1170))
    ivy = "".join(f'<circle cx="{x + rng.uniform(-96, 96):.0f}" cy="{rng.uniform(150, 300):.0f}" r="{rng.uniform(7, 17):.0f}" fill="{rng.choice(("#1E6B52", "#2A8A5E", "#17543F"))}"/>' for x in (110, 330, 950, 1170) for _ in range(34))
    turf = "".join(f'<path d="M{x:.0f} {y:.0f}q-2 -12 -9 -17q10 3 12 13q0 -13 5 -20q1 11 0 20q4 -8 11 -11q-7 6 -8 15z" fill="{rng.choice(("#1E6B52", "#17543F", "#2A8A5E"))}" opacity=".6"/>' for x, y in sorted(((rng.uniform(0, W), rng.uniform(560, 716)) for _ in range(150)), key=lambda p: p[1]))
    return svg(W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + scenes.sparkles(12, 90, (0, 60, W, 420), "#E8FBFF", .9) + '<circle cx="640" cy="210" r="330" fill="url(#moon0)" opacity=".5"/>' + circle(640, 210, 92, "#EAFBFF", 0, 'opacity=".9"')
               + '<circle cx="612" cy="190" r="16" fill="#BFE3EC" opacity=".7"/><circle cx="668" cy="236" r="22" fill="#BFE3EC" opacity=".6"/>' + arch + ivy
               + '<path d="M0 540C300 500 980 500 1280 540V720H0Z" fill="url(#turf0)"/>' + turf, extra)


def friend(animal, seed):
    """Somebody who watches from the grass."""
    rng = random.Random(seed)
    blades = "".join(f'<path d="M{x - 7} 176Q{x - 4:.0f} {150 - h * .3:.0f} {x + lean:.0f} {138 - h:.0f}Q{x + 5:.0f} {150 - h * .2:.0f} {x + 8} 176Z" fill="{rng.choice(("#1E6B52", "#2A8A5E", "#238A58"))}" stroke="#0B2A2A" stroke-width="2.4"/>' for x in range(14, 190, 13) for h, lean in [(rng.uniform(0, 28), rng.uniform(-12, 12))])
    return svg(200, 176, lifted(animal(), 100, 84, 1.16)), svg(200, 176, blades)


def draw():
    save("games/skivvet/crown", svg(160, 160, group(crown(), 80, 80, 1.08)))
    save("games/skivvet/star", svg(160, 160, group(star(), 80, 80, 1.08)))
    save("games/skivvet/edge", svg(160, 160, group(circle(0, 0, 68, "#B8620A", 4.6), 80, 80, 1.08)))
    save("games/skivvet/stone", svg(200, 130, lifted(path("M-90 -22C-90 -46 90 -46 90 -22L78 34C70 56 -70 56 -78 34Z", "steel") + ellipse(0, -24, 90, 21, "steel") + f'<path d="M-70 20L-52 26M58 12L70 8M-20 36L4 38" {line(3)} opacity=".35"/>', 100, 66)))
    save("games/skivvet/bowl", svg(200, 98, '<defs><radialGradient id="b"><stop offset="0" stop-color="#fff"/><stop offset=".62" stop-color="#fff" stop-opacity=".75"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs><ellipse cx="100" cy="49" rx="98" ry="30" fill="url(#b)"/>'))
    save("games/skivvet/background", garden())
    for i, animal in enumerate((creatures.rabbit, creatures.owl, creatures.fox)):
        head, blades = friend(animal, i)
        save("games/skivvet/" + animal.__name__, head)
    save("games/skivvet/grass", blades)
    for kind, (w, h) in scenes.SIZES.items():
        if kind != "horizontal":
            save("games/skivvet/tile_" + kind, scenes.tile(kind, "teal", group(group(crown(), -34, 14, .78, -10) + group(star(), 36, -16, .78, 10)), (), "", 11))
