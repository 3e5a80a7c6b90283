"""Delvorra: a palace garden in the morning. An elephant brings towers, a peacock brings money; and what blooms says who came."""
import random

from brastow import grin, ribbon
from creatures import GLEAM, both, oval
from istrelle import lotus
from kit import *
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
PARTS = (linear("eleph", [(0, "#D6E2F2", 1), (.5, "#93A8CC", 1),
                          (1, "#51658F", 1)]) + linear("plume", [(0, "#7CF0D8", 1), (.5, "#14B8A6", 1), (1, "#0A5E70", 1)])
         + linear("royal", [(0, "#6FB4FF", 1), (.5, "#2D6BE0", 1), (1, "#14327E", 1)]) + linear("marble", [(0, "#FFFFFF", 1),
                                                                                                           (.5, "#F7E6D4", 1),
                                                                                                           (1, "#D9AE8C", 1)])
         + linear("skin", [(0, "#F2C498", 1), (.5, "#D39A68", 1),
                           (1, "#A06A42", 1)]) + radial("saffron", "#FFB84A", .9) + radial("azure", "#5BD8FF", .85))


def elephant():
    """Dressed for a feast."""
    ear = path("M-28 -26C-62 -50 -74 -8 -56 18C-46 26 -34 20 -28 12Z", "eleph",
               3.8) + '<path d="M-34 -18C-56 -28 -60 -4 -50 10C-43 13 -37 10 -33 4Z" fill="#FF9CB8"/>'
    head = path(
        "M-36 -14C-36 -38 -20 -46 0 -46C20 -46 36 -38 36 -14C36 6 22 14 "
        "16 22C14 36 16 44 24 44C28 44 28 38 32 40C38 44 30 60 18 60C-4 60 -12 42 -14 22C-24 14 -36 6 -36 -14Z", "eleph")
    cloth = path(
        "M-30 -24C-24 -44 24 -44 30 -24C20 -14 10 -10 0 4C-10 -10 -20 -14 -30 -24Z", "ruby", 3.4
    ) + '<path d="M-24 -24C-14 -17 -7 -12 0 -3C7 -12 14 -17 24 -24" fill="none" stroke="#FFC93C" stroke-width="4" stroke-linecap="round"/>'
    crown = path("M-20 -40L-24 -58L-10 -50L0 -70L10 -50L24 -58L20 -40C8 -34 -8 -34 -20 -40Z", "gold", 3.6) + circle(0, -52, 5, "mint", 2.4)
    tusk = both(path("M-17 18C-28 20 -32 30 -28 36C-22 34 -16 30 -12 26Z", "cream", 3))
    trunk = ('<path d="M-8 32Q0 36 10 32M-5 43Q2 46 12 42" fill="none" stroke="#FFC93C" '
             'stroke-width="3.400" stroke-linecap="round" opacity=".9"/>')
    return both(ear) + tusk + head + cloth + circle(0, -18, 6, "gold", 2.6) + trunk + shapes.eyes(19, -2, 5.6) + crown


def peacock():
    """He opens his tail when there is something to see."""
    wide = {"": 1, "roar": 1.12, "blink": 1.05}[shapes.mood]
    tail = "".join(
        group(
            path("M0 6C-12 -24 -13 -44 0 -62C13 -44 12 -24 0 6Z", "plume", 3.2) + circle(0, -43, 8.5, "gold", 2.4)
            + circle(0, -43, 4.6, "royal", 0), 0, 14, wide, a) for a in (-84, 84, -58, 58, -30, 30, 0))
    neck = path("M-20 60C-22 40 -16 26 -17 8C-19 -14 -10 -24 0 -24C10 -24 19 -14 17 8C16 26 22 40 20 60C8 66 -8 66 -20 60Z", "royal")
    crest = "".join(f'<path d="M0 -22L{x} -40" {line(3)}/>' + circle(x, -42, 4, "plume", 2.2) for x in (-9, 0, 9))
    beak = path("M-7 4L0 -2L7 4L0 15Z", "gold", 3) + (path("M-5 10L0 21L5 10Z", "orange", 2.6) if shapes.mood == "roar" else "")
    return tail + crest + neck + shine("M-12 -4C-12 -14 -6 -19 0 -19C-5 -12 -7 -4 -7 6C-9 10 -12 6 -12 -4Z", .4) + both(
        ellipse(-8, -5, 5, 6, "#fff", 0)) + (shapes.shut(8, -5, 4, 2.6) if shapes.mood else both(circle(-8, -4, 3, INK, 0))) + beak


def medal(body, fill, glow):
    """What the garden collects has a rim of gold."""
    return f'<circle r="74" fill="url(#{glow})"/>' + circle(0, 0, 58, "gold", 4.4) + "".join(
        circle(52 * math.cos(a), 52 * math.sin(a), 2.8, "#B8620A", 0)
        for a in (i * math.tau / 20 for i in range(20))) + circle(0, 0, 46, fill, 3.4) + body


def grand_elephant():
    return medal(group(elephant(), 0, 4, .92), "ruby", "saffron")


def grand_peacock():
    return medal(group(peacock(), 0, -4, .9), "indigo", "azure")


def tower(money=False):
    """Marble, from the top of the window to its foot. One that brings money has a plate for it."""
    bells = {"": 0, "roar": 4, "blink": 2}[shapes.mood]
    body = rect(-50, -62, 100, 124, 8, "marble", 4.2) + "".join(f'<path d="M{x} -54V54" stroke="#C98A5E" stroke-width="3" opacity=".5"/>'
                                                                for x in (-36, 36)) + rect(-56, -66, 112, 14, 5, "gold", 3.6) + rect(
                                                                    -56, 52, 112, 14, 5, "gold", 3.6)
    arch = path("M-28 40V-8C-28 -28 -10 -30 0 -46C10 -30 28 -28 28 -8V40Z", "rose", 3.6)
    if money:
        return '<circle r="78" fill="url(#azure)"/>' + body + rect(
            -54, -26, 108, 54, 14, "indigo",
            4) + f'<rect x="-47" y="-21" width="94" height="14" rx="7" fill="#fff" opacity=".25"/>' + group(
                lotus(), 0, -44 - bells * .5, .34)
    return '<circle r="78" fill="url(#saffron)"/>' + body + arch + group(lotus(), 0, -4 - bells, .42) + ribbon("WILD", 34, 50, "ruby")


def princess():
    veil = path("M-44 50C-58 10 -50 -54 0 -56C50 -54 58 10 44 50C28 58 -28 58 -44 50Z", "ruby")
    rim = '<path d="M-40 46C-52 8 -44 -46 0 -48C44 -46 52 8 40 46" fill="none" stroke="#FFC93C" stroke-width="5"/>'
    face = path("M-31 -4C-31 -32 -16 -38 0 -38C16 -38 31 -32 31 -4C31 24 14 40 0 40C-14 40 -31 24 -31 -4Z", "skin") + path(
        "M-31 -6C-30 -32 -14 -38 0 -38C14 -38 30 -32 31 -6C24 -20 10 -28 0 -32C-10 -28 -24 -20 -31 -6Z", "#2A1430", 3)
    jewel = f'<path d="M0 -40V-20" {line(5)}/><path d="M0 -40V-20" stroke="#FFC93C" stroke-width="2.600"/>' + circle(
        0, -16, 5.4, "mint", 2.6) + both(circle(-31, 14, 5, "gold", 2.4)) + circle(0, 0, 0, "gold", 0)
    looks = shapes.shut(13, 0, 6, 3.4) if shapes.mood else both(
        ellipse(-13, 1, 6.5, 7.5, "#fff", 2.4) + circle(-12, 2, 4, INK, 0) + f'<path d="M-20 -2L-26 -6" {line(3)}/>')
    lips = shapes.mouth(20, 8) if shapes.mood == "roar" else '<path d="M-8 22Q0 18 8 22Q0 31 -8 22Z" fill="#D8365E"/>'
    return veil + rim + face + jewel + looks + both(
        '<path d="M-20 -11Q-13 -16 -6 -11" fill="none" stroke="#2A1430" stroke-width="3" stroke-linecap="round"/>') + lips


def monkey():
    fez = path("M-24 -38C-30 -60 30 -60 24 -38C10 -32 -10 -32 -24 -38Z", "orange", 3.6) + circle(
        0, -56, 5, "gold", 2.6) + '<path d="M-23 -42Q0 -34 23 -42" fill="none" stroke="#FFF3C4" stroke-width="4"/>'
    return creatures.monkey() + (shapes.mouth(24, 12) if shapes.mood == "roar" else "") + fez


def cobra():
    """He only dances."""
    sway = {"": 0, "roar": 8, "blink": -6}[shapes.mood]
    basket = path("M-42 26H42L34 60H-34Z", "sand",
                  4) + '<path d="M-38 34H38M-36 44H36M-34 53H34" stroke="#8A4A0A" stroke-width="3" opacity=".5"/>' + rect(
                      -48, 20, 96, 12, 5, "brown", 3.6)
    hood = path("M-12 24C-16 10 -46 8 -44 -20C-42 -48 -18 -58 0 -58C18 -58 42 -48 44 -20C46 8 16 10 12 24Z", "mint") + path(
        "M-9 24C-11 0 -24 -12 -20 -32C-14 -48 14 -48 20 -32C24 -12 11 0 9 24Z", "cream", 3) + "".join(
            f'<path d="M{-11 + i} {y}H{11 - i}" stroke="#0E8F63" stroke-width="3" opacity=".5"/>' for i, y in ((0, -8), (1, 2), (2, 12)))
    mark = both(circle(-28, -16, 6, "gold", 2.4))
    tongue = f'<path d="M0 -20V-8L-4 -2M0 -8L4 -2" fill="none" stroke="#F0325F" stroke-width="3" stroke-linecap="round"/>' if shapes.mood == "roar" else ""
    return group(hood + mark + shapes.eyes(10, -31, 5) + tongue + f'<path d="M-8 -23Q0 -18 8 -23" fill="none" {line(2.8)}/>', 0, 0, 1,
                 sway) + basket


def lamp():
    """A light for each guest."""
    big = {"": 1, "roar": 1.2, "blink": 1.1}[shapes.mood]
    bowl = path("M-54 10C-30 20 30 20 54 10C52 40 28 54 0 54C-28 54 -52 40 -54 10Z", "orange") + "".join(
        circle(x, y, 4.4, "gold", 2.2)
        for x, y in ((-30, 34), (-15, 41), (0, 43), (15, 41), (30, 34))) + ellipse(0, 11, 54, 11, "gold", 3.6)
    return '<circle cy="-20" r="60" fill="url(#saffron)"/>' + group(things.flame("orange", "gold"), 0, -22, .62 * big) + bowl


ACTORS = {
    "wild": tower,
    "money": lambda: tower(True),
    "elephant": grand_elephant,
    "peacock": grand_peacock,
    "princess": princess,
    "monkey": monkey,
    "cobra": cobra,
    "lamp": lamp,
    "lotus": lambda: '<circle r="72" fill="url(#azure)"/>' + group(lotus(), 0, 4, {
        "": 1.06,
        "roar": 1.2,
        "blink": 1.12
    }[shapes.mood])
}

# ---- the garden. Who has come decides what blooms.

# sky, domes and their shade, water, petals
MODES = {
    "": (("#FFD9A0", "#FFB0A0", "#F58AA8"), ("#FFF1E0", "#E8B89A"), "#7FC8D8", ("#FF9838", "#FFC93C")),
    "_fg0": (("#FF9A5A", "#F0525F", "#A82A6E"), ("#FFE0B8", "#D8886A"), "#E88A7A", ("#F0325F", "#FF77BC")),
    "_fg1": (("#0F2A6E", "#1E62B8", "#4FC0D8"), ("#CFE6FF", "#7A9AD0"), "#2A7AC0", ("#5BE5FF", "#A6E6FF")),
    "_fg2": (("#2A1060", "#7A2A9E", "#F08A5A"), ("#F6D8FF", "#B07AC8"), "#7A4AB8", ("#FFC93C", "#FF77BC", "#5BE5FF", "#F0325F"))
}


def dome(x, y, k, light, shade, gold="#FFC93C"):
    return group(
        f'<path d="M-60 0V-60H60V0Z" fill="{light}"/><path d="M-64 -60C-84 -110 -30 -130 0 -176C30 -130 84 -110 '
        f'64 -60Z" fill="{light}"/><path d="M10 -168C34 -130 84 -110 64 -60H30C50 -100 26 -130 '
        f'10 -168Z" fill="{shade}" opacity=".6"/>'
        f'<path d="M0 -172V-208" stroke="{gold}" stroke-width="7"/><circle cy="-190" r="8" fill="{gold}"/>'
        f'<rect x="-68" y="-68" width="136" height="12" fill="{gold}"/>'
        f'<path d="M-26 0V-30C-26 -44 -8 -46 0 -56C8 -46 26 -44 26 -30V0Z" fill="{shade}"/>', x, y, k)


def minaret(x, y, k, light, shade):
    return group(
        f'<path d="M-15 0V-250H15V0Z" fill="{light}"/><path d="M4 0V-250H15V0Z" fill="{shade}" opacity=".6"/>'
        f'<path d="M-20 -250C-22 -276 -6 -284 0 -302C6 -284 22 -276 20 -250Z" fill="{light}"/>'
        f'<path d="M-24 -254H24V-244H-24ZM-22 -150H22V-141H-22Z" fill="#FFC93C"/>'
        f'<path d="M0 -300V-322" stroke="#FFC93C" stroke-width="5"/>', x, y, k)


def flower(x, y, r, fill, turn):
    return group(
        "".join(f'<ellipse cy="-{r * .62:.0f}" rx="{r * .36:.0f}" ry="{r * .6:.0f}" '
                f'fill="{fill}" stroke="#1B0B36" stroke-opacity=".35" stroke-width="2" transform="rotate({a})"/>'
                for a in range(0, 360, 45)) + f'<circle r="{r * .3:.0f}" fill="#FFF3C4"/>', x, y, 1, turn)


def garden(mode):
    sky, (light, shade), water, petals = MODES[mode]
    rng = random.Random(11)
    extra = linear("sky0", [(0, sky[0], 1), (.5, sky[1], 1), (1, sky[2], 1)]) + linear("pool", [(0, water, 1), (1, "#1B2A5A", 1)]) + PARTS
    night = mode in ("_fg1", "_fg2")
    above = (scenes.sparkles(4, 80, (0, 0, W, 360), "#fff", .9)
             if night else "") + f'<circle cx="640" cy="210" r="330" fill="url(#{"azure" if mode == "_fg1" else "saffron"})" opacity=".6"/>'
    palace = minaret(330, 470, 1.1, light, shade) + minaret(950, 470, 1.1, light, shade) + dome(640, 470, 2.0, light, shade) + dome(
        470, 474, .95, light, shade) + dome(810, 474, .95, light, shade) + minaret(96, 520, 1.15, light, shade) + minaret(
            1184, 520, 1.15, light, shade)
    wall = f'<path d="M0 470H1280V540H0Z" fill="{shade}"/>' + "".join(f'<path d="M{x} 540V500C{x} 488 {x + 12} 486 {x + 18} 476C{x + 24} '
                                                                      f'486 {x + 36} 488 {x + 36} 500V540Z" fill="{light}" opacity=".5"/>'
                                                                      for x in range(8, 1270, 56))
    lawn = (f'<path d="M0 530H1280V720H0Z" fill="{"#1E5A5A" if night else "#5BAF4E"}"/>'
            f'<path d="M560 530H720L900 720H380Z" fill="url(#pool)"/><path d="M560 530L380 720M720 530L900 720" stroke="{light}" '
            f'stroke-width="9"/>')
    bushes = "".join(f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="{"#123F46" if night else "#2F8A3E"}"/>'
                     for x, y, rx, ry in ((30, 620, 130, 90), (190, 690, 120, 60), (1250, 620, 130, 90), (1090, 690, 120, 60),
                                          (-10, 500, 80, 80), (1290, 500, 80, 80)))
    blooms = "".join(
        flower(x, y, rng.uniform(17, 30), petals[i % len(petals)], rng.uniform(0, 45))
        for i, (x, y) in enumerate([(rng.uniform(0, 170), rng.uniform(440, 700))
                                    for _ in range(20)] + [(rng.uniform(1110, 1280), rng.uniform(440, 700)) for _ in range(20)]
                                   + [(rng.uniform(180, 400), rng.uniform(660, 712))
                                      for _ in range(7)] + [(rng.uniform(880, 1110), rng.uniform(660, 712)) for _ in range(7)]))
    garland = "".join(f'<path d="M{x} -10Q{x + 80} {94 if x % 320 == 0 else 70} {x + 160} '
                      f'-10" fill="none" stroke="{petals[0]}" stroke-width="5" opacity=".7"/>' + "".join(
                          flower(x + 160 * t, -10 + (188 if x % 320 == 0 else 150) * t * (1 - t), 11, petals[k % len(petals)], k * 9)
                          for k, t in enumerate((.1, .23, .36, .5, .64, .77, .9))) for x in range(0, 1280, 160))
    return svg(W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + above + palace + wall + lawn + bushes + blooms + garland,
               extra)


def token(make, lit):
    """A place in a counter: dark until somebody has come."""
    return svg(100, 100, group(face(make, lit), 50, 50), PARTS)


def face(make, lit=True):
    body = circle(0, 0, 44, "gold" if lit else "#6A4A5E", 4) + circle(
        0, 0, 35, "ruby" if make is elephant else "indigo", 3) if lit else circle(0, 0, 44, "#3A2440", 4) + circle(0, 0, 34, "#241430", 0)
    return body + (group(make(), 0, 3, .66) if lit else group(make(), 0, 3, .66, 0, 'opacity=".38"'))


def popups():
    board = lifted(wins.board(640, 360, "ruby"), 480, 414)
    save(
        "games/delvorra/free_spins",
        svg(
            960, 640,
            lifted(shapes.acting("roar", elephant), 372, 122, 1.66, -5) + lifted(shapes.acting("roar", peacock), 590, 128, 1.6, 5) + board
            + lifted(lotus(), 138, 566, 1.15, -6) + lifted(lotus(("gold", "orange")), 824, 566, 1.15, 6), PARTS + wins.gold_rim(360)))
    heap = wins.heap()
    save(
        "games/delvorra/summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", princess), 480, 122, 1.7) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(shapes.acting("roar", monkey), 146, 440, 1.15, -8) + lifted(peacock(), 816, 450, 1.2, 8), PARTS + wins.gold_rim(360)))


def draw():
    for name, make in ACTORS.items():
        save("games/delvorra/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.1), PARTS))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/delvorra/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.1), PARTS))
    for name, make in (("elephant", elephant), ("peacock", peacock)):
        save(f"games/delvorra/{name}", token(make, True))
        save(f"games/delvorra/{name}_off", token(make, False))
    save("games/delvorra/both", svg(196, 100, group(face(elephant), 50, 50) + group(face(peacock), 146, 50), PARTS))
    for mode in MODES:
        save("games/delvorra/background" + mode, garden(mode))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 50}H{w}V{h}H0Z" fill="#5BAF4E"/>' + "".join(
            flower(x, h - 30 - (i % 3) * 13, 20, ("#F0325F", "#FFC93C", "#FF77BC")[i % 3], i * 11) for i, x in enumerate(range(10, w, 34)))
        save("games/delvorra/tile_" + kind, scenes.tile(kind, "orange", elephant(), (peacock(), princess()), foot, 5, PARTS))
