"""Quimbly: a wall of lamps and neon, with current running round the reels."""
import random

from kit import *
import places
import scenes
import shapes
import things


def seven():
    return things.seven("gold")  # the 10 is red


def laughing():
    """A bulb who laughs when he wins."""
    grin = path("M-11 -22H11C11 -5 -11 -5 -11 -22Z", "#8A1238",
                3) if shapes.mood == "roar" else f'<path d="M-10 -21Q0 -11 10 -21" fill="none" {line(3.6)}/>'
    return things.bulb() + shapes.eyes(15, -33, 5) + grin


def star():
    return poly(ring(5, 60, 28, cy=4), "rose") + poly(ring(5, 36, 17, cy=4), "#fff", 0, 'opacity=".35"')


SYMBOLS = {"high1": laughing, "high2": lambda: things.bolt("sky"), "high3": star, "high4": seven}


def neon(d, color, x, y, scale=1, turn=0, width=7):
    """A tube that glows on the wall."""
    return group(
        f'<path d="{d}" fill="none" stroke="{color}" stroke-width="{width * 4}" '
        f'opacity=".16" stroke-linejoin="round" stroke-linecap="round"/>'
        f'<path d="{d}" fill="none" stroke="{color}" stroke-width="{width * 2}" '
        f'opacity=".3" stroke-linejoin="round" stroke-linecap="round"/>'
        f'<path d="{d}" fill="none" stroke="{color}" stroke-width="{width}" '
        f'stroke-linejoin="round" stroke-linecap="round"/>'
        f'<path d="{d}" fill="none" stroke="#fff" stroke-width="{width * .35:.1f}" '
        f'opacity=".85" stroke-linejoin="round" stroke-linecap="round"/>', x, y, scale, turn)


def wall():
    rng = random.Random(7)
    bricks = "".join(f'<rect x="{x + (row % 2) * 44 - 44}" y="{row * 36}" width="82" height="30" '
                     f'rx="3" fill="{rng.choice(("#fff", "#000", "#8FA0FF"))}" opacity="{rng.uniform(.012, .05):.3f}"/>'
                     for row in range(20) for x in range(0, 1400, 88))
    tubes = (neon("M14 -70L-34 10H0L-14 70L36 -14H2Z", "#FFC93C", 96, 210, 1.25, -10)
             + neon("M14 -70L-34 10H0L-14 70L36 -14H2Z", "#38D5FF", 1186, 250, 1.25, 12)
             + neon("M-40 0A40 40 0 1 1 40 0C40 22 18 30 18 54H-18C-18 30 -40 22 -40 0ZM-14 70H14", "#FF77BC", 1180, 520, 1, 8)
             + neon("M-40 0A40 40 0 1 1 40 0C40 22 18 30 18 54H-18C-18 30 -40 22 -40 0ZM-14 70H14", "#9B8CFF", 104, 500, 1, -8))
    cable = "".join(
        f'<path d="M{x} 40Q{x + 80} 96 {x + 160} 40" fill="none" stroke="#0A0626" stroke-width="5"/>'
        + "".join(f'<circle cx="{x + 160 * t:.0f}" cy="{40 + 112 * t * (1 - t) + 14:.0f}" r="26" fill="url(#warm)" opacity=".6"/>'
                  f'<circle cx="{x + 160 * t:.0f}" cy="{40 + 112 * t * (1 - t) + 14:.0f}" r="8" fill="#FFF3C4"/>' for t in (.2, .5, .8))
        for x in range(-40, 1280, 160))
    extra = linear("brick", [(0, "#1A1250", 1), (.5, "#2C2180", 1), (1, "#120A3A", 1)])
    return svg(
        scenes.W, scenes.H, f'<rect width="1280" height="720" fill="url(#brick)"/>{bricks}<ellipse '
        f'cx="640" cy="350" rx="700" ry="400" fill="url(#glow)" opacity=".45"/>{tubes}{cable}', extra)


def draw():
    for name, make in SYMBOLS.items():
        shapes.celebrate("games/quimbly/symbols/" + name, lambda: svg(160, 160, lifted(make(), 80, 80, 1.08)))
    lamp = lambda fill: rect(-9, 12, 18, 12, 4, "steel", 3) + circle(0, 0, 16, fill, 3.4)
    save("games/quimbly/bulb", svg(48, 56, group(lamp("#5A3A14"), 24, 24)))
    save("games/quimbly/bulb_lit", svg(120, 120, '<circle cx="60" cy="60" r="58" fill="url(#warm)"/>' + circle(60, 60, 14, "#FFF6CF", 0)))
    save(
        "games/quimbly/cursor",
        svg(
            80, 70, '<rect x="12" y="12" width="56" height="46" rx="13" fill="none" '
            'stroke="#FFE38A" stroke-width="14" opacity=".3"/>'
            '<rect x="12" y="12" width="56" height="46" rx="13" fill="none" '
            'stroke="#FFC93C" stroke-width="8" opacity=".7"/>'
            '<rect x="12" y="12" width="56" height="46" rx="13" fill="none" stroke="#FFFDF2" stroke-width="4"/>'))
    save(
        "games/quimbly/holder",
        svg(
            76, 76, '<circle cx="38" cy="38" r="34" fill="#BFD4FF" opacity=".14"/>'
            '<circle cx="38" cy="38" r="34" fill="none" stroke="#DCE6FF" stroke-width="3" opacity=".7"/>'
            '<path d="M14 30C18 18 28 12 38 12C28 18 22 24 20 34Z" fill="#fff" opacity=".6"/>'))
    save("games/quimbly/background", wall())
    for kind in ("single", "vertical"):
        save("games/quimbly/tile_" + kind, scenes.tile(kind, "indigo", laughing(), (), places.strip("city", *scenes.SIZES[kind])))
