"""Zarvel: a lottery hall, with a glass drum full of balls and a ball for each row of numbers."""
import random

from kit import *
import creatures
import scenes
import things

W, H = scenes.W, scenes.H
COLORS = ("ruby", "orange", "gold", "lime", "mint", "sky", "indigo", "violet")


def ball(fill, r=54, face=True):
    """The middle stays white: there the number stands."""
    return circle(0, 0, r, fill, 4) + (circle(0, 0, r * .62, "#FFFDF6", 0) if face else "") + things.oval_shine(
        -r * .5, -r * .52, r * .12, r * .24, 42, .8)


def hall(night):
    sky = ("#221463", "#3B1F8F", "#12093A") if night else ("#CFE6FF", "#F4EEFF", "#D6C4FA")
    extra = linear("hall", [(0, sky[0], 1), (.5, sky[1], 1), (1, sky[2], 1)]) + radial("spot", "#8F7BFF" if night else "#FFFFFF", .8)
    lamps = "".join(f'<path d="M{x} 60L{x - 150} 720H{x + 150}Z" fill="#fff" opacity="{.035 if night else .22}"/>'
                    for x in (180, 460, 820, 1100))
    dots = scenes.sparkles(3, 60, (0, 70, W, 520), "#fff", .7) if night else ""
    floor = f'<ellipse cx="640" cy="760" rx="900" ry="150" fill="{"#0C0530" if night else "#BFA6F0"}" opacity=".55"/>'
    return svg(
        W, H,
        f'<rect width="{W}" height="{H}" fill="url(#hall)"/><ellipse cx="640" cy="330" rx="700" ry="360" fill="url(#spot)" opacity=".5"/>'
        + lamps + dots + floor, extra)


def globe():
    """The glass that the balls come out of; what tumbles in it turns by itself."""
    feet = path("M-58 96L-84 134H84L58 96Z", "indigo", 5) + rect(-94, 126, 188, 18, 8, "gold", 4.4)
    return feet + '<circle r="112" fill="#fff" opacity=".16"/>' + f'<circle r="112" fill="none" stroke="{INK}" stroke-width="13"/><circle r="112" fill="none" stroke="#FFC93C" stroke-width="6"/>'


def tumbling():
    """Balls all over a disc, as tight as they lie."""
    rng = random.Random(6)
    spots = [(0, 0)] + [(36 * math.cos(a), 36 * math.sin(a))
                        for a in (i * math.tau / 6 + .3 for i in range(6))] + [(74 * math.cos(a), 74 * math.sin(a))
                                                                               for a in (i * math.tau / 12 for i in range(12))]
    return "".join(
        group(ball(COLORS[(i * 3) % 8], 19), x + rng.uniform(-3, 3), y + rng.uniform(-3, 3), 1, rng.uniform(0, 360))
        for i, (x, y) in enumerate(spots) if i % 5 != 3)


def host():
    """Who turns the globe, with his flippers on a bar above it."""
    bow = path("M0 50L-23 39V63L0 53L23 63V39Z", "ruby", 3.6) + circle(0, 51, 6, "ruby", 3.4)
    return creatures.penguin() + group(things.hat("ruby", "gold"), 0, -58, .62, -5) + bow + rect(
        -66, 56, 132, 15, 7, "gold", 4) + creatures.both(creatures.oval(-46, 52, 20, 10, "indigo", 24, 4))


def draw():
    for i, color in enumerate(COLORS, 1):
        save(f"games/zarvel/ball_{i}", svg(120, 120, lifted(ball(color), 60, 58)))
    save(
        "games/zarvel/cell",
        svg(
            76, 55, '<defs><linearGradient id="c" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#fff"/>'
            '<stop offset="1" stop-color="#CFCFCF"/></linearGradient></defs>'
            '<rect x="1" y="2" width="74" height="52" rx="14" fill="#000" opacity=".28"/>'
            '<rect x="1" y="1" width="74" height="50" rx="14" fill="url(#c)"/>'
            '<path d="M14 5H62" stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".55"/>'))
    pips = lambda spots: "".join(circle(x, y, 5, INK, 0) for x, y in spots)
    save(
        "games/zarvel/dice",
        svg(
            100, 100,
            group(rect(-24, -24, 48, 48, 11, "cream", 4) + pips(
                ((-11, -11), (11, 11), (0, 0), (-11, 11),
                 (11, -11))), 36, 58, 1, -12) + group(rect(-20, -20, 40, 40, 9, "rose", 4) + pips(((-8, -8), (8, 8))), 68, 36, 1, 14)))
    save("games/zarvel/globe", svg(270, 290, lifted(globe(), 135, 128)))
    save("games/zarvel/host", svg(140, 176, lifted(host(), 70, 98)))
    save("games/zarvel/tumbling", svg(200, 200, group(tumbling(), 100, 100)))
    save(
        "games/zarvel/globe_shine",
        svg(
            270, 270,
            group(
                shine("M-90 -24C-84 -70 -46 -96 -4 -98C-44 -78 -64 -54 -68 -18C-70 -4 -92 -8 -90 -24Z", .6)
                + things.oval_shine(62, 56, 9, 26, 42, .3), 135, 128)))
    save("games/zarvel/background_night", hall(True))
    save("games/zarvel/background_day", hall(False))
