"""Hennovar: a conjurer's theatre, and the one who really does the tricks: a rabbit."""
import random

from brastow import ribbon
from creatures import both
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
OWN = linear("silk", [(0, "#FFFFFF", 1), (.5, "#E6F7F0", 1), (1, "#A8D8C8", 1)]) + radial("limelight", "#FFF6D0", .9) + radial(
    "magic0", "#B46BFF", .9) + radial("gold0", "#FFD25E", .95)

# ---- who plays


def rabbit(hat=False):
    ears = both(
        path("M-26 -30C-40 -70 -34 -92 -22 -92C-8 -92 -6 -60 -8 -36Z", "silk")
        + path("M-23 -38C-31 -66 -28 -82 -21 -82C-14 -82 -12 -62 -14 -42Z", "rose", 0))
    look = shapes.shut(
        16, -4,
        8) if shapes.mood else both(ellipse(-16, -4, 8, 10, INK, 0) + circle(-18, -8, 3.2, "#fff", 0) + circle(-13, -1, 1.6, "#fff", 0))
    snout = ellipse(-9, 18, 13, 10, "#FFFFFF", 0) + ellipse(9, 18, 13, 10, "#FFFFFF", 0) + path("M-7 9H7L0 17Z", "rose", 3) + path(
        "M-7 26H7V37H-7Z", "#fff", 3) + f'<path d="M0 17V36M-14 24Q-7 30 0 24Q7 30 14 24" fill="none" {line(3)}/>'
    bow = path("M0 52L-26 40V66ZM0 52L26 40V66Z", "ruby", 3.6) + circle(0, 53, 7, "ruby", 3.2)
    top = group(things.hat("indigo", "ruby"), 10, -56, .72, 12) if hat else ""
    return (ears + path("M-42 2C-42 -28 -22 -40 0 -40C22 -40 42 -28 42 2C42 30 24 44 0 44C-24 44 -42 30 -42 2Z", "silk")
            + shine("M-33 -2C-32 -20 -20 -30 -5 -32C-16 -22 -22 -14 -24 -2Z", .9) + look
            + both(ellipse(-30, 12, 6, 4, "#FF9CC0", 0, 'opacity=".8"')) + snout
            + f'<path d="M-24 20L-42 16M-24 24L-41 27M24 20L42 16M24 24L41 27" {line(2.2)} opacity=".5"/>' + bow + top)


def dove():
    eye = f'<path d="M-24 -14Q-19 -20 -14 -14" fill="none" {line(3)}/>' if shapes.mood else circle(-19, -15, 4.4, INK, 0) + circle(
        -20.5, -17, 1.6, "#fff", 0)
    lift = {"": 0, "roar": -16, "blink": -8}[shapes.mood]
    return (path("M24 8L62 26L48 32L60 42L30 38Z", "silk")
            + path("M-34 -18C-34 -36 -8 -38 -4 -20C8 -4 34 0 40 16C44 40 10 50 -8 46C-30 42 -34 16 -34 -18Z", "silk")
            + shine("M-26 -14C-24 -26 -14 -28 -10 -22C-16 -14 -18 -4 -18 8Z", .8) + path(
                f"M-8 10C-2 {-30 + lift} 28 {-58 + lift} 50 {-56 + lift}C52 {-46 + lift} "
                f"48 {-40 + lift} 42 {-36 + lift}C50 {-34 + lift * .6:.0f} "
                f"48 {-24 + lift * .6:.0f} 40 {-20 + lift * .5:.0f}C44 {-14 + lift * .3:.0f} 38 -4 30 0C26 12 4 24 -8 10Z", "sky") + eye
            + path("M-34 -14L-50 -8L-34 -4Z", "orange", 3.2) + path("M-8 46L-12 58M6 46L8 58", "none", 4))


def wand():
    stars = "".join(
        group(poly(ring(5, 14, 6), c, 3), x, y, k) for x, y, k, c in ((-34, -44, 1, "gold"), (-56, -14, .7, "sky"), (-8, -60, .8, "rose")))
    return group(
        rect(-58, -9, 116, 18, 9, "night", 4.4) + rect(-60, -10, 30, 20, 8, "#FFFFFF", 4) + rect(34, -10, 26, 20, 8, "#FFFFFF", 4)
        + '<path d="M-24 -5H28" stroke="#fff" stroke-width="4" opacity=".4" stroke-linecap="round"/>', 4, 8, 1, 40) + stars


def cards():
    return things.cards()


def rings():
    hoop = lambda x, y, c: (f'<circle cx="{x}" cy="{y}" r="30" fill="none" {line(19)}/>'
                            f'<circle cx="{x}" cy="{y}" r="30" fill="none" stroke="url(#{c})" stroke-width="11"/>')
    return hoop(-24, -16, "gold") + hoop(24, -16, "steel") + hoop(
        0, 24,
        "rose") + f'<path d="M-49 -30A30 30 0 0 1 -14 -44" stroke="#fff" stroke-width="4" fill="none" stroke-linecap="round" opacity=".8"/>'


def wild():
    return '<circle r="74" fill="url(#gold0)" opacity=".8"/>' + group(things.hat("indigo", "ruby"), 0, 22, 1.15) + group(
        rabbit(), 0, -18, .62) + path("M-60 22C-40 14 40 14 60 22C54 40 -54 40 -60 22Z", "indigo", 4) + ribbon("WILD", 50, 56, "ruby")


def wild_mult():
    """Its number is written on the ribbon's place."""
    return '<circle r="78" fill="url(#magic0)"/>' + group(rabbit(), 0, -14, .66) + path(
        "M-60 16C-40 8 40 8 60 16L50 62H-50Z", "indigo", 4.4) + path("M-62 14C-40 4 40 4 62 14C54 30 -54 30 -62 14Z", "violet", 4) + rect(
            -46, 32, 92, 12, 3, "ruby", 3)


# His own pack has nine suits.
SUITS = {
    "heart": "M0 10C-16 -1 -9 -13 0 -5C9 -13 16 -1 0 10Z",
    "spade": "M0 -12C8 -3 14 0 12 6C9 11 3 10 2 7L4 13H-4L-2 7C-3 10 -9 11 -12 6C-14 0 -8 -3 0 -12Z",
    "diamond": "M0 -13L10 0L0 13L-10 0Z",
    "club": "M-4 13L-2 6C-4 11 -13 10 -13 3C-13 -3 -8 -5 -5 -3C-9 -8 -5 -13 0 -13C5 -13 9 -8 5 -3C8 -5 13 -3 13 3C13 10 4 11 2 6L4 13Z",
    "star": "M0 -14L4 -4L14 -4L6 2L9 12L0 6L-9 12L-6 2L-14 -4L-4 -4Z",
    "moon": "M5 -13A13 13 0 1 0 12 7A11 11 0 0 1 5 -13Z",
    "crown": "M-13 9L-14 -8L-6 -1L0 -12L6 -1L14 -8L13 9Z",
    "bolt": "M4 -14L-9 2H-1L-5 14L9 -3H1Z",
    "drop": "M0 -14C7 -4 11 0 11 5C11 11 5 14 0 14C-5 14 -11 11 -11 5C-11 0 -7 -4 0 -14Z"
}
COLORS = {
    "heart": "ruby",
    "spade": "indigo",
    "diamond": "teal",
    "club": "mint",
    "star": "orange",
    "moon": "violet",
    "crown": "rose",
    "bolt": "sky",
    "drop": "lime"
}


def coin_card(fill="ruby", mark="heart"):
    """A prize: the client writes on it."""
    suit = SUITS[mark]
    return '<circle r="76" fill="url(#gold0)" opacity=".65"/>' + rect(-52, -62, 104, 124, 14, "#FFFDF6", 4.6) + rect(
        -43, -53, 86, 106, 9, fill, 3.4) + "".join(f'<path d="{suit}" transform="translate({x} {y}) scale({k})" fill="#fff" opacity="{o}"/>'
                                                   for x, y, k, o in ((-28, -38, 1, .95), (28, 38, 1, .95), (0, -36, .7, .4),
                                                                      (0, 36, .7, .4))) + shine("M-38 -48H36V-40H-38Z", .4)


def turned_card():
    """It holds nothing, and doesn't say so."""
    return rect(-52, -62, 104, 124, 14, "#BFE8D8", 4.6) + rect(-43, -53, 86, 106, 9, "teal", 3.4) + poly(ring(
        4, 30, 12), "#BFE8D8", 0) + "".join(group(poly(ring(4, 10, 4), "#BFE8D8", 0), x, y) for x in (-28, 28) for y in (-38, 38))


def chest_card():
    """What only the cabinet can hold."""
    return '<circle r="78" fill="url(#gold0)"/>' + poly(ring(16, 74, 62), "gold", 4.4) + circle(0, 0, 54, "ruby", 4) + circle(
        0, 0, 46, "violet", 3.4) + "".join(
            group(poly(ring(5, 7, 3), "#FFF3A8", 0), 38 * math.cos(a), 38 * math.sin(a))
            for a in (i * math.tau / 8 + .4
                      for i in range(8))) + shine("M-36 -16C-30 -34 -14 -41 2 -41C18 -41 30 -32 35 -18C18 -28 -18 -28 -36 -16Z", .35)


def ball():
    """It has seen the amount before anybody."""
    return '<circle r="78" fill="url(#magic0)"/>' + path("M-42 44H42L54 70H-54Z", "gold", 4.4) + circle(0, -6, 60, "indigo", 4.6) + circle(
        0, -6, 50, "violet", 0) + "".join(
            group(poly(ring(4, 8, 2.4), "#fff", 0), x, y)
            for x, y in ((-28, -40), (30, -36), (36, 22),
                         (-34, 26))) + shine("M-44 -22C-38 -42 -20 -54 -2 -54C-18 -46 -30 -34 -36 -18Z", .7)


def mirror():
    """It shows what is to come."""
    return '<circle r="78" fill="url(#gold0)"/>' + "".join(
        circle(60 * math.cos(a), 67 * math.sin(a), 9, "gold", 4)
        for a in (i * math.tau / 14 for i in range(14))) + ellipse(0, 0, 58, 65, "gold", 4.6) + ellipse(
            0, 0, 48, 55, "teal",
            4) + '<path d="M-36 18L14 -44M-20 34L34 -32" stroke="#fff" stroke-width="9" stroke-linecap="round" opacity=".25"/>'


def box():
    """Somebody was sawn in half in it, and has asked for the saw since."""
    return '<circle r="78" fill="url(#gold0)"/>' + group(things.saw(), 0, -50, .62) + rect(-66, -44, 132, 92, 10, "gold", 4.6) + rect(
        -56, -34, 112, 72, 5, "ruby", 4) + "".join(group(poly(ring(5, 8, 3.6), "#FFE38A", 0), x, y) for x in (-44, 44)
                                                   for y in (-22, 26)) + both(rect(-56, 48, 18, 14, 4, "brown", 4))


def cage():
    """The dove is out. What she left behind isn't bad either."""
    bars = "".join(f'<path d="M{x} {-30 - (40 - abs(x)) * .6:.0f}V48" stroke="#FFE9A0" stroke-width="4" opacity=".55"/>'
                   for x in (-44, -22, 0, 22, 44))
    return '<circle r="78" fill="url(#magic0)"/>' + f'<circle cy="-68" r="8" fill="none" {line(9)}/><circle cy="-68" r="8" fill="none" stroke="#FFC93C" stroke-width="4"/>' + path(
        "M-60 48V-8C-60 -80 60 -80 60 -8V48Z", "sky", 4.8) + bars + rect(-66, 44, 132, 18, 7, "gold", 4.4) + rect(
            -52, -20, 104, 48, 10, "indigo", 4)


def multiplier():
    return '<circle r="80" fill="url(#magic0)"/>' + group(things.hat("violet", "gold"), 0, 34, 1.25) + "".join(
        group(poly(ring(5, 15, 7), c, 3), x, y, k) for x, y, k, c in ((-34, -26, 1, "gold"), (0, -50, 1.3, "sky"), (36, -28, .9, "rose")))


ACTORS = {
    "wild": wild,
    "wild_mult": wild_mult,
    "rabbit": lambda: group(rabbit(True), -4, 16, .8),
    "dove": dove,
    "cards": cards,
    "wand": wand,
    "rings": rings,
    "multiplier": multiplier
}
PRIZES = {"card" if suit == "heart" else "card_" + suit: lambda suit=suit: coin_card(COLORS[suit], suit)
          for suit in SUITS} | {
              "star": chest_card,
              "ball": ball,
              "mirror": mirror,
              "box": box,
              "cage": cage
          }

# ---- the theatre

MOODS = {
    "": ("#0E3F3A", "#062420", "#1B7F66", "#0B4A3E", "#FFF6D0"),
    "_respin": ("#2A1460", "#0E0628", "#5A2FB0", "#2A1470", "#E0C8FF"),
    "_mult": ("#5A3A08", "#241402", "#D8921E", "#7E4A08", "#FFF3A8")
}


def theatre(kind):
    wall, deep, drape, fold, light = MOODS[kind]
    extra = OWN + linear("wall", [(0, wall, 1), (1, deep, 1)]) + linear("drape", [(0, drape, 1), (.7, fold, 1),
                                                                                  (1, deep, 1)]) + radial("spot", light, .8)
    folds = lambda x0, x1, flip: "".join(f'<path d="M{x} -10C{x + 18 * flip} 240 {x - 26 * flip} 480 {x + 6 * flip} '
                                         f'700" fill="none" stroke="{deep}" stroke-width="9" opacity=".5"/>'
                                         f'<path d="M{x + 14} -10C{x + 30 * flip} 240 {x - 10 * flip} '
                                         f'480 {x + 20 * flip} 700" fill="none" stroke="#fff" stroke-width="4" opacity=".12"/>'
                                         for x in range(x0, x1, 38))
    twists = "".join(f'<path d="M{x} 404Q{x + 16} 424 {x + 6} 446" fill="none" {line(3)} opacity=".55"/>' for x in range(0, 84, 16))
    tie = path("M-10 400C40 402 80 410 104 422C80 440 40 446 -10 444Z", "gold", 4) + twists + path(
        "M70 444H98L108 520C96 530 72 530 60 520Z", "gold",
        4) + f'<path d="M76 458L72 520M84 458V524M92 458L96 520" {line(2.6)} opacity=".5"/>' + circle(84, 436, 17, "ruby", 4)
    left = (f'<path d="M-10 -10H270C250 160 200 330 96 430C150 520 190 610 196 '
            f'720H-10Z" fill="url(#drape)" stroke="{deep}" stroke-width="5"/>') + folds(20, 150, 1) + tie
    right = f'<g transform="translate(1280 0) scale(-1 1)">{left}</g>'
    swags = "".join(f'<path d="M{x} -10H{x + 214}C{x + 200} 96 {x + 14} 96 {x} -10Z" '
                    f'fill="url(#drape)" stroke="{deep}" stroke-width="5"/><path d="M{x + 22} 44C{x + 70} 84 {x + 144} 84 {x + 192} '
                    f'44" fill="none" stroke="#FFC93C" stroke-width="8"/>' for x in range(0, 1280, 213))
    beams = (f'<path d="M300 -20L520 620H760L980 -20Z" fill="url(#spot)" opacity=".5"/>'
             f'<circle cx="640" cy="330" r="430" fill="url(#spot)" opacity=".55"/>')
    floor = f'<path d="M-20 620H1300V730H-20Z" fill="{fold}"/>' + "".join(
        f'<path d="M{640 + (x - 640) * .9:.0f} 620L{640 + (x - 640) * 1.2:.0f} 730" stroke="{deep}" stroke-width="4" opacity=".6"/>'
        for x in range(-60, 1380, 84)) + '<path d="M0 616H1280V626H0Z" fill="#FFC93C"/>'
    lights = "".join(f'<circle cx="{x}" cy="702" r="60" fill="url(#limelight)" opacity=".5"/>'
                     + path(f"M{x - 26} 722C{x - 26} 690 {x + 26} 690 {x + 26} 722Z", "gold", 4) for x in range(-9, 1300, 118))
    stars = scenes.sparkles(11, 60, (280, 60, 1000, 600), "#fff", .9)
    return svg(W, H, f'<rect width="{W}" height="{H}" fill="url(#wall)"/>' + beams + stars + floor + left + right + swags + lights, extra)


def cabinet():
    """Where the large card appears, in the middle of everything."""
    return svg(
        210, 260,
        rect(4, 4, 202, 252, 22, "gold", 5) + rect(15, 15, 180, 230, 16, "#2A0E4E", 4)
        + '<rect x="22" y="22" width="166" height="216" rx="12" fill="url(#magic0)" opacity=".5"/>' + "".join(
            circle(x, y, 4.6, "#FFF6D0", 2) for x, y in [(9.5, y) for y in range(30, 250, 34)] + [(200.5, y) for y in range(30, 250, 34)]),
        OWN)


def props():
    """What he finds in his hat."""
    carrot = path("M-14 -20C0 -30 18 -22 20 -8C10 20 -6 44 -34 60C-34 30 -28 0 -14 -20Z",
                  "orange") + f'<path d="M-12 0L2 4M-20 20L-8 24" {line(3.4)}/>' + "".join(
                      path(f"M4 -24C{4 + x} -44 {10 + x} -58 {16 + x} -64C{22 + x} -50 {18 + x} -36 10 -22Z", "lime", 3.4)
                      for x in (-14, 2, 16))
    flower = f'<path d="M0 0V60" {line(9)}/><path d="M0 0V60" stroke="#2FB36A" stroke-width="4"/>' + group(
        "".join(group(ellipse(0, -26, 13, 18, "rose"), 0, 0, 1, a) for a in range(0, 360, 60)) + circle(0, 0, 15, "gold"), 0, -14)
    cuff = lambda x: (f'<circle cx="{x}" cy="0" r="24" fill="none" {line(17)}/><circle cx="{x}" cy="0" r="24" fill="none" stroke="#C8D4EC" '
                      f'stroke-width="9"/>')
    cuffs = cuff(-34) + cuff(34) + f'<path d="M-10 0H10" {line(13)}/><path d="M-10 0H10" stroke="#C8D4EC" stroke-width="6"/>' + rect(
        -48, -34, 20, 16, 4, "steel", 3.4) + rect(28, -34, 20, 16, 4, "steel", 3.4)
    for name, body in {"carrot": carrot, "flower": flower, "handcuffs": cuffs}.items():
        save("games/hennovar/" + name, svg(140, 150, lifted(body, 70, 76)))
    save("games/hennovar/rabbit", svg(150, 190, lifted(rabbit(), 75, 106, 1.04), OWN))
    save(
        "games/hennovar/hat_front",
        svg(
            190, 130,
            lifted(
                path("M-66 -34C-40 -24 40 -24 66 -34L54 44C40 54 -40 54 -54 44Z", "night", 5)
                + path("M-61 -8C-40 4 40 4 61 -8L58 14C40 26 -40 26 -58 14Z", "ruby", 4)
                + path("M-86 -40C-60 -22 60 -22 86 -40C80 -16 -80 -16 -86 -40Z", "night", 5) + shine("M-54 -18H-44L-38 38H-46Z", .3), 95,
                60)))
    save("games/hennovar/dove_flies", svg(130, 120, lifted(dove(), 65, 60, .9), OWN))


def popups():
    rim = OWN + wins.gold_rim(360)
    board = lifted(wins.board(640, 360, "ruby"), 480, 414)
    save(
        "games/hennovar/respins",
        svg(
            960, 640,
            lifted(rabbit(True), 480, 130, 1.45) + lifted(coin_card("ruby"), 306, 158, 1, -16)
            + lifted(coin_card("indigo", "spade"), 654, 158, 1, 16) + board + lifted(dove(), 146, 524, 1.2)
            + lifted(group(dove(), 0, 0, 1), 816, 524, 1.2), rim))


def draw():
    folder = "games/hennovar/symbols/"
    for name, make in ACTORS.items():
        save(folder + name, svg(200, 200, lifted(make(), 100, 102, 1.3), OWN))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"{folder}{name}_win_{i}", svg(200, 200, lifted(shapes.acting(act, make), 100, 102, 1.3), OWN))
    for name, make in PRIZES.items():
        save(folder + name, svg(200, 200, lifted(make(), 100, 100, 1.24), OWN))
    save(folder + "blank", svg(160, 160, f'<g opacity=".34">{lifted(turned_card(), 80, 80)}</g>'))
    for kind in MOODS:
        save("games/hennovar/background" + kind, theatre(kind))
    save("games/hennovar/cabinet", cabinet())
    props()
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 26}H{w}V{h}H0Z" fill="#0B4A3E"/>' + "".join(circle(x, h - 24, 7, "gold", 2.6) for x in range(16, w, 32))
        save("games/hennovar/tile_" + kind, scenes.tile(kind, "mint", rabbit(True), (dove(), coin_card()), foot, 4, OWN))
