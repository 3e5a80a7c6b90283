"""Fellorin: an old oak on an autumn night. Two wheels hang from it, and whoever lives in the wood has come to look."""
import random

from brastow import ribbon
from creatures import both, look, mouth, nose
from kit import *
import scenes
import shapes
import things
import wheelart

W, H = scenes.W, scenes.H


def hedgehog():
    spikes = poly([(x, y + 2)
                   for x, y in ring(15, 64, 48)], "brown") + poly([(x, y + 4)
                                                                   for x, y in ring(15, 52, 40, -78)], "#fff", 0, 'opacity=".14"')
    return (spikes + both(circle(-31, -18, 11, "sand"))
            + path("M-38 6C-40 -20 -20 -28 0 -20C20 -28 40 -20 38 6C36 30 20 46 0 46C-20 46 -36 30 -38 6Z", "sand")
            + shine("M-30 4C-30 -10 -20 -16 -10 -15C-18 -8 -22 0 -22 8Z", .6) + both(ellipse(-24, 20, 6, 4, "#FF9C8A", 0, 'opacity=".8"'))
            + look(15, 4) + nose(18, INK, 9) + mouth(32, 8))


def badger():
    stripe = both(f'<path d="M-30 -34C-34 -10 -30 18 -14 36C-8 26 -12 -14 -16 -40Z" fill="{INK}" opacity=".9"/>')
    return (both(circle(-38, -34, 13, "steel") + circle(-38, -33, 6, "#FFFFFF", 0))
            + path("M-48 -8C-50 -40 -20 -48 0 -48C20 -48 50 -40 48 -8C46 24 22 54 0 54C-22 54 -46 24 -48 -8Z", "cream") + stripe
            + shine("M-42 -6C-42 -24 -36 -32 -32 -35C-36 -22 -36 -8 -34 4Z", .8) +
            (both(f'<path d="M-29 0Q-21 -10 -13 0" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round"/>') if shapes.mood else
             both(circle(-21, -2, 6.5, "#fff", 0) + circle(-20, -1, 4, "#4A2A10", 0))) + nose(28, INK, 11) + mouth(44, 8))


def deer():
    horn = "M-20 -34C-30 -46 -46 -46 -50 -64M-32 -44C-30 -56 -32 -62 -28 -68M-43 -50L-60 -50"
    return group(
        both(f'<path d="{horn}" fill="none" stroke="{INK}" stroke-width="13" '
             f'stroke-linecap="round" stroke-linejoin="round"/>'
             f'<path d="{horn}" fill="none" stroke="#FFEBC4" stroke-width="6" '
             f'stroke-linecap="round" stroke-linejoin="round"/>' + path("M-26 -24C-50 -40 -60 -24 -56 -8C-44 -4 -34 -8 -28 -12Z", "orange"))
        + path(
            "M-32 -16C-32 -38 -16 -42 0 -42C16 -42 32 -38 32 -16C32 6 24 16 22 32C20 50 10 56 0 56C-10 56 -20 50 -22 32C-24 16 -32 6 -32 -16Z",
            "orange") + ellipse(0, 38, 17, 15, "#FFF3DC", 0) + shine("M-24 -16C-24 -30 -14 -35 -4 -35C-12 -28 -16 -20 -17 -10Z", .5)
        + both(circle(-7, -24, 2.6, "#FFF3DC", 0)) + look(17, -4, 6.5) + nose(30, INK, 9) + mouth(44, 7), 0, 8, .9)


def jay():
    return (path("M-8 -44C-18 -62 0 -74 12 -66C10 -60 18 -58 22 -50C16 -48 12 -44 12 -40Z", "sky")
            + path("M-46 -2C-46 -34 -24 -48 0 -48C24 -48 46 -34 46 -2C46 34 26 56 0 56C-26 56 -46 34 -46 -2Z", "sky")
            + ellipse(0, 34, 26, 20, "#FFF3DC", 0) + shine("M-36 -4C-36 -24 -24 -36 -8 -39C-20 -28 -25 -18 -26 -4Z", .5) + both(
                path("M-46 2C-60 14 -58 36 -40 44C-36 30 -38 16 -46 2Z", "indigo", 3.6)
                + f'<path d="M-53 18L-42 20M-52 28L-41 30" stroke="#fff" stroke-width="3.500" stroke-linecap="round"/>'
                + ("" if shapes.mood else circle(-18, -10, 12, "#fff", 3) + circle(-16, -9, 6, INK, 0) + circle(-18, -12, 2, "#fff", 0))) +
            (shapes.shut(18, -8, 9) if shapes.mood else "") + path("M-11 2C-6 -6 6 -6 11 2L0 22Z", "orange", 3.6) +
            (path("M-7 14L0 32L7 14Z", "red", 3) if shapes.mood == "roar" else ""))


def crown_of_leaves(fill="orange", other="gold"):
    blobs = ((-38, -22, 24), (38, -22, 24), (-20, -44, 24), (20, -44, 24), (0, -30, 30))
    return "".join(circle(x, y, r, fill) for x, y, r in blobs) + "".join(circle(x, y, r - 3, fill, 0) for x, y, r in blobs) + "".join(
        group(things.leaf(0, 0, 0, .42, other), x, y, 1, t) for x, y, t in ((-44, -14, -20), (36, -12, 30), (-16, -44, 10), (14, -58, -30)))


def oak_face():
    trunk = path("M-30 -16C-28 10 -36 34 -52 52C-34 50 -30 56 -20 52C-8 58 8 58 20 52C30 56 34 50 52 52C36 34 28 10 30 -16Z", "brown")
    return trunk + f'<path d="M-22 36Q-20 44 -26 48M22 36Q20 44 26 48" fill="none" {line(3)} opacity=".5"/>' + crown_of_leaves() + both(
        ellipse(-13, 6, 9, 10, "#fff", 3) + circle(-12, 8, 5, "#2C7A48", 0) + circle(-12, 8, 2.6, INK, 0) if not shapes.mood else "") + (
            shapes.shut(13, 8, 8) if shapes.mood else "") + path("M-6 16C-8 22 8 22 6 16Z", "#7A4426", 2.6) + mouth(28, 11)


def oak(word=True):
    return group(oak_face(), 0, -4, .96) + (ribbon("WILD", 48, 54) if word else "")


def grown(times, ends):
    """The oak of a wild that others have joined: it says by how much it multiplies."""
    return lambda: group(oak_face(), 0, -8, .92) + circle(0, 40, 27, ends, 4) + letter(f"x{times}", "#FFFFFF", 34, 51, 7)


def golden_acorn():
    glow = {"": .5, "roar": 1, "blink": .75}[shapes.mood]
    return f'<circle r="70" fill="url(#warm)" opacity="{glow}"/>' + group(things.acorn(), 0, 2, 1.08) + poly(
        ring(4, 15, 4, cx=26, cy=-26), "#fff", 0) + poly(ring(4, 10, 3, cx=-30, cy=16), "#fff", 0)


def bare_acorn():
    return '<circle r="66" fill="url(#warm)" opacity=".5"/>' + group(things.acorn(), 0, -10, .94)


ACTORS = {
    "oak": oak,
    "deer": deer,
    "badger": badger,
    "hedgehog": hedgehog,
    "jay": jay,
    "acorn": golden_acorn,
    "oak_x2": grown(2, "mint"),
    "oak_x3": grown(3, "sky"),
    "oak_x4": grown(4, "violet"),
    "oak_x5": grown(5, "ruby"),
    "acorn_money": bare_acorn,
    "acorn_times": bare_acorn
}
GEMS = {"fg0": "mint", "fg1": "sky", "fg2": "ruby"}


def squirrel():
    tail = path("M40 40C78 30 84 -30 56 -50C30 -66 8 -44 24 -26C36 -14 30 10 18 26Z", "red", 5) + shine(
        "M60 -34C70 -14 66 8 52 24C56 4 54 -14 44 -28Z", .3)
    head = both(path("M-28 -26L-34 -54L-12 -38Z", "red", 4)) + ellipse(0, -12, 35, 30, "red") + ellipse(
        0, 0, 20, 14, "#FFF3DC", 0) + both(circle(-14, -16, 6, INK, 0) + circle(-16, -18, 2, "#fff", 0)) + nose(
            -6, INK, 7) + f'<path d="M-6 6Q0 11 6 6" fill="none" {line(3)}/>'
    return svg(
        170, 170,
        lifted(
            tail + path("M-26 20C-34 50 -20 64 0 64C20 64 34 50 26 20Z", "red") + ellipse(0, 42, 15, 18, "#FFF3DC", 0)
            + group(things.acorn(), 0, 42, .42) + head, 72, 88, 1.05))


def tree():
    """The oak itself, beside the reels; the wheels hang before its crown."""
    rng = random.Random(3)
    trunk = (path(
        "M170 620C196 520 176 430 150 350L120 300C150 320 170 320 186 306L196 "
        "240H250L262 310C282 322 310 320 340 296L300 356C276 430 262 520 290 620Z", "brown", 6)
             + "".join(f'<path d="M{x} {y}C{x + 8} {y + 40} {x - 8} {y + 80} {x + 4} {y + 120}" fill="none" {line(5)} opacity=".3"/>'
                       for x, y in ((196, 360), (262, 350), (212, 480), (250, 480))))
    blobs = [(rng.uniform(54, 386), rng.uniform(60, 270), rng.uniform(54, 82)) for _ in range(24)]
    crown = "".join(circle(x, y, r, "#C4661A", 6)
                    for x, y, r in blobs) + "".join(circle(x, y, r - 2, "#D9761E", 0) for x, y, r in blobs) + "".join(
                        circle(x - 10, y - 14, r * .6, "#F09A2E", 0, 'opacity=".5"') for x, y, r in blobs)
    leaves = "".join(
        things.leaf(rng.uniform(20, 400), rng.uniform(30, 320), rng.uniform(0, 360), rng.uniform(.5, .9),
                    rng.choice(("gold", "red", "orange"))) for _ in range(26))
    face = group(
        both(
            ellipse(-26, 0, 17, 19, "#fff", 4) + circle(-23, 4, 9, "#2C7A48", 0) + circle(-23, 4, 5, INK, 0)
            + circle(-27, -2, 3, "#fff", 0) + f'<path d="M-46 -24Q-28 -34 -12 -20" fill="none" {line(8)}/>')
        + path("M-12 18C-16 34 16 34 12 18Z", "#7A4426", 4) + f'<path d="M-26 50Q0 68 26 50" fill="none" {line(5)}/>', 226, 440, 1)
    return svg(450, 640, lifted(trunk + face + crown + leaves, 0, 6, 1, 0, "soft"))


# ---- the wood

LIGHTS = {
    "": ("#122046", "#3A4A8A", "#FFD9A0", "#1E3A4A", "#16283A", "#0C1826"),
    "_fg0": ("#062A2A", "#0E6A52", "#C8FFD8", "#0E4A3E", "#0A342E", "#061E1C"),
    "_fg1": ("#08204E", "#1E5AA8", "#D8F0FF", "#163E72", "#0E2A54", "#081A36"),
    "_fg2": ("#2E0A22", "#8A2440", "#FFD0B0", "#5E1836", "#3E1028", "#220816")
}


def stem(x, y, w, h, color, rng):
    boughs = "".join(f'<path d="M{x} {y - h * a:.0f}Q{x + s * 40} {y - h * a - 30:.0f} '
                     f'{x + s * rng.randint(60, 110)} {y - h * a - rng.randint(50, 90):.0f}" '
                     f'fill="none" stroke="{color}" stroke-width="{w * .3:.0f}" stroke-linecap="round"/>'
                     for a, s in ((.5, 1), (.66, -1), (.8, 1)))
    return (f'<path d="M{x - w / 2:.0f} {y}C{x - w * .3:.0f} {y - h * .5:.0f} {x - w * .3:.0f} '
            f'{y - h} {x - w * .2:.0f} 0H{x + w * .2:.0f}C{x + w * .3:.0f} '
            f'{y - h} {x + w * .3:.0f} {y - h * .5:.0f} {x + w * .6:.0f} {y}Z" fill="{color}"/>') + boughs


def wood(kind):
    top, low, moon, far, mid, near = LIGHTS[kind]
    rng = random.Random(12)
    extra = linear("sky0", [(0, top, 1), (1, low, 1)]) + radial("moon0", moon, .6)
    disc = (f'<circle cx="960" cy="170" r="330" fill="url(#moon0)"/><circle cx="960" cy="170" r="82" fill="{moon}"/>'
            f'<circle cx="940" cy="150" r="16" fill="{low}" opacity=".18"/>'
            f'<circle cx="986" cy="196" r="22" fill="{low}" opacity=".15"/>')
    row = lambda xs, y, w, h, color: "".join(stem(x, y, w, h, color, rng) for x in xs)
    ground = lambda y, color: f'<path d="M0 {y}C200 {y - 34} 420 {y + 16} 640 {y - 6}C880 {y - 30} 1080 {y + 14} 1280 {y - 12}V720H0Z" fill="{color}"/>'
    mist = "".join(f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="{moon}" opacity="{o}"/>'
                   for x, y, rx, ry, o in ((300, 560, 420, 26, .1), (980, 580, 420, 30, .1)))
    ferns = "".join(f'<path transform="translate({x} {y}) scale({k})" d="M0 0C-30 -20 '
                    f'-60 -22 -84 -8C-58 -12 -30 -4 0 0C-20 -40 -44 -58 -66 -60C-40 -50 -18 -30 0 0C-2 -46 4 -72 18 -84C10 -60 8 '
                    f'-30 0 0C22 -34 48 -46 70 -44C44 -36 22 -20 0 0C30 -14 60 -12 80 2C56 -4 28 -2 0 0Z" fill="{near}"/>'
                    for x, y, k in ((80, 700, 1.2), (330, 712, .8), (1210, 704, 1.2), (1000, 716, .8), (640, 718, .7)))
    caps = "".join(
        lifted(things.mushroom(c), x, y, k)
        for x, y, k, c in ((150, 662, .34, "ruby"), (196, 676, .24, "ruby"), (1130, 668, .34, "orange"), (1090, 680, .22, "orange")))
    flies = scenes.sparkles(21, 30, (40, 260, W - 40, 640), "#F6FFA8", .9)
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + scenes.sparkles(9, 60, (0, 0, W, 330), "#fff", .8) + disc + row(
            (130, 300, 520, 700, 900, 1090, 1230), 520, 34, 420, far) + ground(510, far) + row(
                (40, 420, 820, 1180), 590, 60, 460, mid) + ground(580, mid) + mist + ground(668, near) + ferns + caps + flies, extra)


def board(name, body):
    save(f"games/fellorin/sectors/{name}", svg(120, 120, lifted(body, 60, 60, .86)))


def draw():
    wheelart.actors("fellorin", ACTORS)
    save("games/fellorin/wheel", wheelart.disc(["orange", "brown", "red", "brown"] * 3))
    save("games/fellorin/wheel_light", wheelart.wheel_light(12))
    save("games/fellorin/small", wheelart.disc(["gold", "mint", "brown", "violet", "sky", "gold", "brown", "ruby"], "steel"))
    save("games/fellorin/small_light", wheelart.wheel_light(8))
    save("games/fellorin/wheel_pointer", wheelart.pointer("lime"))
    save("games/fellorin/wheel_hub", wheelart.hub("brown", "gold", group(things.acorn(), 0, 0, .72)))
    save("games/fellorin/small_hub",
         wheelart.hub("brown", "steel", "".join(things.leaf(0, 26, t, 1.1, c) for t, c in ((-60, "orange"), (-8, "gold"), (44, "red")))))
    board("money", group(circle(0, 0, 46, "gold", 5) + circle(0, 0, 33, "orange", 0) + poly(ring(5, 26, 12), "#FFF6CF", 0)))
    board("mult", letter("x", "gold", 118, 38, 12))
    board("wilds", group(oak_face(), 0, 0, .98))
    for name, color in GEMS.items():
        board(name, shapes.diamond(color))
        save(f"games/fellorin/{name}", svg(160, 160, lifted(shapes.diamond(color), 80, 82, 1.1)))
    save("games/fellorin/squirrel", squirrel())
    save("games/fellorin/tree", tree())
    for kind in LIGHTS:
        save("games/fellorin/background" + kind, wood(kind))
    wheelart.boards("fellorin", oak(False), badger(), deer(), things.chest(), ("orange", "red"), (things.acorn(), things.mushroom("ruby")))
    wheelart.tiles(
        "fellorin", "orange", oak(False), (deer(), badger()),
        lambda w, h: f'<path d="M0 {h - 56}Q{w * .3:.0f} {h - 90} {w * .6:.0f} {h - 60}T{w} {h - 66}V{h}H0Z" fill="#3E1A10"/>' + "".join(
            things.leaf(x * w, y * h, t, .9, c)
            for x, y, t, c in ((.1, .3, 20, "red"), (.86, .22, 200, "gold"), (.9, .6, 100, "red"), (.08, .7, 300, "gold"))))
