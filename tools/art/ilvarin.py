"""Ilvarin: a walled garden. Somebody clipped giraffes out of its hedges, and by now they go where they like."""
import random

from brastow import grin, look, ribbon, wheel_light
from creatures import both
from kit import *
import plates
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
PARTS = (linear("box", [(0, "#C6F56E", 1), (.5, "#4FB63A", 1),
                        (1, "#1E6B2E", 1)]) + linear("clay", [(0, "#FFC08A", 1), (.5, "#D9764A", 1),
                                                              (1, "#8A3A24", 1)]) + linear("shellish", [(0, "#FFE0B0", 1),
                                                                                                        (.5, "#E89A52", 1),
                                                                                                        (1, "#9A4A1E", 1)])
         + linear("tin", [(0, "#BFF3FF", 1), (.5, "#3FB0D8", 1),
                          (1, "#1A5A8E", 1)]) + linear("iron", [(0, "#8FA0C8", 1), (.5, "#4A5680", 1),
                                                                (1, "#20284A", 1)]) + radial("dew", "#D8FF9A", .95))


def leafy(seed, count, area, color="#1E6B2E"):
    """Clipped, and still leaves."""
    rng, (x0, y0, x1, y1) = random.Random(seed), area
    return "".join(
        f'<path d="M{x:.0f} {y:.0f}q{s} -9 {2 * s} 0" fill="none" stroke="{c}" stroke-width="3.400" stroke-linecap="round" opacity=".55"/>'
        for x, y, s, c in ((rng.uniform(x0, x1), rng.uniform(y0, y1), rng.choice((5, 6)), rng.choice((color, color, "#E4FF9A")))
                           for _ in range(count)))


def blossom(x, y, k, fill, turn=0):
    petals = "".join(group(ellipse(0, -10, 6.5, 9, fill, 2.4), 0, 0, 1, a) for a in range(0, 360, 72))
    return group(petals + circle(0, 0, 5.5, "gold" if fill != "gold" else "orange", 2.4), x, y, k, turn)


def giraffe(bloom=""):
    """Three cells tall, from its planter to its ears."""
    sway = {"": 0, "roar": 5, "blink": -4}[shapes.mood]
    planter = path("M22 548H138L126 614H34Z", "clay", 5) + rect(
        14, 536, 132, 24, 8, "clay",
        5) + '<path d="M40 572V602M62 572V604M98 572V604M120 572V602" stroke="#fff" stroke-width="4" opacity=".3" stroke-linecap="round"/>'
    legs = path("M40 470H62V540H42ZM98 470H120V540H100Z", "box", 5)
    body = path("M24 452C18 400 48 372 92 378C138 384 146 424 138 460C132 496 104 500 80 500C48 500 30 490 24 452Z", "box", 5) + leafy(
        3, 34, (36, 396, 118, 486)) + path("M136 430C152 436 154 452 148 470C140 462 136 452 134 444Z", "box", 4)
    neck = path(f"M46 430C44 330 {44 + sway} 220 {52 + sway} 128H{100 + sway}C{102 + sway} 220 110 330 118 420C100 450 66 452 46 430Z",
                "box", 5) + leafy(8, 44, (58, 150, 98, 410)) + shine("M56 400C54 310 54 230 60 150H68C64 230 64 310 68 396Z", .22)
    ears = both(
        path("M-26 -22C-50 -36 -62 -22 -56 -8C-46 2 -34 -4 -26 -10Z", "box", 4.4) + path("M-14 -44V-64", "none", 9)
        + '<path d="M-14 -44V-64" stroke="#4FB63A" stroke-width="4"/>' + circle(-14, -68, 8.5, "box", 4))
    head = ears + path(
        "M-36 -16C-36 -42 -18 -50 0 -50C18 -50 36 -42 36 -16C36 2 28 14 28 30C28 50 14 58 0 58C-14 58 -28 50 -28 30C-28 14 -36 2 -36 -16Z",
        "box", 5) + leafy(5, 9, (-24, -38, 14, -24)) + ellipse(0, 36, 23, 17, "#E6FFB0", 3) + both(ellipse(-8, 30, 3, 4.4, INK, 0)) + look(
            17, -10, 11) + grin(41, 8)
    flowers = "" if not bloom else "".join(
        blossom(x, y, k, "cream" if bloom == "violet" else "orange", t)
        for x, y, k, t in ((52, 196, 1, 0), (104, 226, .9, 20), (58, 286, 1.1, 40), (108, 330, 1, 10), (60, 372, .9, 60), (44, 440, 1.3, 0),
                           (118, 432, 1.2, 30), (80, 478, 1.1, 15), (48, 150, .9, 20), (104, 176, .8, 30)))
    words = "".join(group(letter(c, "#fff", 40, 14, 8), 80 + sway * (300 - y) / 300, y) for c, y in zip("WILD", (206, 252, 298, 344)))
    hedge = legs + body + neck + group(head, 76 + sway, 86, 1.12, sway)
    if bloom:  # its leaves too
        hedge = hedge.replace("url(#box)",
                              f"url(#{bloom})").replace("#1E6B2E", RAMPS[bloom][2]).replace("#4FB63A",
                                                                                            RAMPS[bloom][1]).replace("#E6FFB0", "#FFF6E0")
    return planter + hedge + flowers + words


def gnome():
    hat = path("M-42 -14C-34 -52 -12 -74 10 -72C6 -58 36 -42 42 -14C20 -24 -20 -24 -42 -14Z", "ruby") + shine(
        "M-30 -20C-24 -44 -8 -60 2 -64C-4 -48 -12 -36 -14 -24Z", .4)
    beard = path("M-38 10C-28 20 -14 16 0 16C14 16 28 20 38 10C42 40 18 62 0 66C-18 62 -42 40 -38 10Z", "cream")
    face = path("M-34 4C-36 -20 -18 -24 0 -24C18 -24 36 -20 34 4C34 20 -34 20 -34 4Z", "#FFD9B8")
    return face + both(ellipse(-23, 8, 6, 4, "#FF8FA3", 0)) + look(13, -6, 8.5) + beard + (shapes.mouth(
        26, 9) if shapes.mood == "roar" else f'<path d="M-9 27Q0 33 9 27" fill="none" {line(3.4)}/>') + ellipse(
            0, 10, 11, 9, "#FFB48A", 3.4) + hat


def hedgehog():
    spikes = poly([(x, y - 2) for x, y in ring(15, 62, 46, -84)], "brown")
    return spikes + path("M-34 8C-34 -20 -16 -30 0 -30C16 -30 34 -20 34 8C34 32 16 46 0 46C-16 46 -34 32 -34 8Z",
                         "sand") + both(circle(-26, -22, 9, "sand", 3.6) + ellipse(-22, 20, 6, 4, "#FF8FA3", 0)) + look(
                             13, 0, 8.5) + ellipse(0, 17, 8, 6.5, INK, 0) + grin(27, 7) + group(leaf(), 26, -40, .8)


def leaf():
    return path("M0 0C-4 -18 10 -30 28 -28C30 -10 18 4 0 0Z", "lime", 3.4)


def snail():
    stalks = "M-38 -4C-42 -24 -46 -34 -52 -40M-26 -6C-26 -28 -28 -38 -30 -46"
    eyes = shapes.shut(0, 0, 0) if False else "".join(
        (f'<path d="M{x - 6} {y}Q{x} {y - 7} {x + 6} {y}" fill="none" {line(3.4)}/>' if shapes.mood else circle(x, y, 7.5, "#fff", 3)
         + circle(x - 1, y + 1, 3.8, INK, 0)) for x, y in ((-53, -44), (-31, -50)))
    return (f'<path d="{stalks}" fill="none" {line(9)}/><path d="{stalks}" fill="none" stroke="#A6E22E" stroke-width="4" '
            f'stroke-linecap="round"/>'
            + path("M-52 12C-56 -12 -34 -16 -22 -4C-12 10 0 34 30 36C48 38 58 44 62 52H-34C-46 46 -52 30 -52 12Z", "lime")
            + path("M52 12C52 40 28 50 8 46C-16 42 -28 20 -24 -6C-18 -36 16 -46 38 -28C48 -20 52 -4 52 12Z", "shellish")
            + f'<path d="M34 14C34 28 16 32 6 24C-4 14 0 -6 16 -8C28 -8 30 6 22 10" fill="none" {line(4.4)}/>'
            + shine("M-14 -8C-8 -26 10 -32 24 -28C8 -24 -2 -12 -4 4C-8 8 -16 2 -14 -8Z", .5) + eyes
            + f'<path d="M-46 16Q-40 22 -34 16" fill="none" {line(3)}/>')


def can():
    drops = "".join(circle(x, y, r, "sky", 2.4) for x, y, r in ((-58, -10, 4), (-64, 4, 5), (-54, 12, 4))) if shapes.mood == "roar" else ""
    return (path("M26 -26C66 -40 70 24 32 26", "none", 15)
            + '<path d="M26 -26C66 -40 70 24 32 26" fill="none" stroke="#3FB0D8" stroke-width="7"/>'
            + path("M-24 24L-50 -22L-40 -28L-16 6Z", "tin") + ellipse(-48, -27, 15, 7, "steel", 3.6, 'transform="rotate(-32 -48 -27)"')
            + drops + path("M-26 -26H34L38 48C38 58 -30 58 -30 48Z", "tin") + ellipse(4, -26, 30, 9, "#0E3A5E", 4)
            + path("M-12 -30C-12 -58 22 -58 22 -30", "none", 13)
            + '<path d="M-12 -30C-12 -58 22 -58 22 -30" fill="none" stroke="#3FB0D8" stroke-width="6"/>'
            + '<path d="M-18 -8L-20 40" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".5"/>' + blossom(8, 18, 1.5, "rose"))


def shears():
    one = path("M-4 6C-20 -20 -24 -44 -14 -66C-2 -50 4 -24 6 2Z", "steel") + path(
        "M0 0C14 10 22 22 24 40L36 46C40 56 32 64 22 62C10 58 0 40 -6 12Z", "ruby")
    return group(one + f'<g transform="scale(-1,1)">{one}</g>' + circle(0, 4, 7.5, "gold", 3.4), 0, 0, 1,
                 -8 if shapes.mood == "roar" else 14)


def flower(fill, heart):
    wide = 1.06 if shapes.mood == "roar" else 1
    petals = "".join(group(path("M0 -14C-20 -26 -20 -58 0 -62C20 -58 20 -26 0 -14Z", fill, 4), 0, 0, 1, a) for a in range(0, 360, 45))
    return '<circle r="72" fill="url(#dew)" opacity=".7"/>' + both(path("M6 34C26 30 46 40 50 56C30 60 12 52 6 34Z", "lime", 3.6)) + group(
        petals, 0, -4, wide) + circle(0, -4, 21, heart) + look(8, -8, 6) + grin(1, 6)


def leaves():
    return "".join(
        group(leaf(), x, y, k, t, 'opacity=".8"')
        for x, y, k, t in ((-30, 30, 1.5, -20), (10, 40, 1.6, 20), (-20, -6, 1.3, 70), (16, -4, 1.2, -50)))


ACTORS = {
    "gnome": gnome,
    "hedgehog": hedgehog,
    "snail": snail,
    "can": can,
    "shears": shears,
    "yellow": lambda: flower("gold", "orange"),
    "purple": lambda: flower("violet", "gold"),
    "leaves": leaves
}

# ---- the gate in the wall


def gate():
    """Brick on both sides, iron above; the middle stays open."""
    bricks = "".join(
        rect(x, y, w, 20, 3, "clay", 3) for i, y in enumerate(range(60, 320, 22))
        for x, w in (((4, 25), (151, 25)) if i % 2 else ((2, 13), (17, 12), (151, 13), (166, 12))))
    arch = path("M2 92C4 20 50 4 90 4C130 4 176 20 178 92H150C148 52 118 40 90 40C62 40 32 52 30 92Z", "iron", 5) + "".join(
        f'<path d="M{x} 42V96" {line(8)}/><path d="M{x} 42V96" stroke="#8FA0C8" stroke-width="3"/>'
        for x in (56, 79, 101, 124)) + path("M28 92H152V102H28Z", "iron", 4)
    foot = path("M26 248H154V262H26Z", "iron", 4) + "".join(
        f'<path d="M{x} 262V318" {line(9)}/><path d="M{x} 262V318" stroke="#8FA0C8" stroke-width="3.600"/>'
        for x in range(44, 150, 23)) + path("M26 314H154V326H26Z", "iron", 4)
    vines = "".join(
        group(leaf(), x, y, k, t) for x, y, k, t in (
            (10, 96, .9, -30), (0, 150, .8, 10), (14, 214, 1, -40), (160, 120, .9, 80), (168, 190, 1, 60), (158, 262, .8, 100),
            (60, 16, .8, -10),
            (112, 14, .8, 50))) + blossom(14, 124, 1.1, "rose") + blossom(168, 160, 1.2, "rose", 20) + blossom(92, 14, 1.3, "rose")
    return svg(180, 330, f'<g filter="url(#lift)">{bricks}{arch}{foot}</g>' + vines, PARTS)


def chain(side):
    links = "".join(
        group(
            ellipse(0, 0, 13, 8, "none", 9) + '<ellipse rx="13" ry="8" fill="none" stroke="#B6C4E0" stroke-width="4.500"/>', 90
            + side * (14 + i * 17), 171 + (i * 15 if d else -i * 15), 1, (42 if d else -42) * side) for i in range(4) for d in (0, 1))
    return svg(180, 330, f'<g filter="url(#lift)">{links}</g>')


def lock():
    return path("M-22 -8V-28C-22 -56 22 -56 22 -28V-8", "none",
                18) + '<path d="M-22 -8V-28C-22 -56 22 -56 22 -28V-8" fill="none" stroke="#B6C4E0" stroke-width="9"/>' + rect(
                    -38, -12, 76, 62, 14, "gold", 5) + circle(0, 12, 9, INK, 0) + path("M-5 14H5L8 34H-8Z", INK, 0) + shine(
                        "M-30 -4H-20V36H-30Z", .5)


# ---- the garden

HOURS = {
    "": ("#8FE0F2", "#D8F7E8", "#FFF6C8", "#7BC95A", "#3E9A48", "#1E6B3A"),
    "_free": ("#FFB08A", "#FFD9A0", "#FFF0C0", "#A8B84A", "#5E8A3A", "#2E5A34"),
    "_super": ("#2A1E6E", "#6A4AB8", "#E8C8FF", "#3E7A6A", "#24564E", "#12343A")
}


def maze(kind):
    top, low, light, far, mid, near = HOURS[kind]
    rng = random.Random(17)
    extra = linear("sky0", [(0, top, 1), (.7, low, 1), (1, light, 1)]) + radial("sun0", light, .95) + PARTS
    stars = scenes.sparkles(4, 90, (0, 0, W, 380), "#fff", .9) if kind == "_super" else "".join(
        f'<g fill="#fff" opacity=".75"><ellipse cx="{x}" cy="{y}" rx="{r}" ry="{r * .26:.0f}"/>'
        f'<ellipse cx="{x - r * .3:.0f}" cy="{y - r * .2:.0f}" rx="{r * .5:.0f}" ry="{r * .3:.0f}"/></g>'
        for x, y, r in ((200, 90, 90), (1060, 70, 100), (560, 44, 70)))
    hedge = lambda x, y, w, h, c: (
        f'<rect x="{x}" y="{y}" width="{w}" height="{h}" rx="10" fill="{c}"/>'
        f'<path d="M{x + 8} {y + 7}H{x + w - 8}" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".22"/>')
    back = "".join(
        hedge(x, 430 - h, w, h + 200, far) for x, w, h in ((0, 130, 40), (150, 90, 20), (1040, 100, 24), (1160, 130, 44), (260, 760, 0)))
    balls = "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="{mid}"/>'
                    f'<circle cx="{x - r * .3:.0f}" cy="{y - r * .35:.0f}" r="{r * .4:.0f}" fill="#fff" opacity=".14"/>'
                    for x, y, r in ((60, 380, 44), (60, 316, 30), (60, 270, 19), (1222, 384, 46), (1222, 318, 31), (1222, 270, 20)))
    front = "".join(
        hedge(x, y, w, 300, c) for x, y, w, c in ((-20, 520, 210, mid), (1090, 520, 220, mid), (-20, 610, 300, near),
                                                  (1000, 610, 300, near), (260, 650, 760, near)))
    roses = "".join(
        blossom(x, y, rng.uniform(.9, 1.7), rng.choice(("rose", "ruby", "gold", "violet")), rng.uniform(0, 70))
        for x, y in ((rng.choice((rng.uniform(0, 190), rng.uniform(1100, 1280))), rng.uniform(540, 700)) for _ in range(38)))
    bank = "M0 530C320 510 960 510 1280 530V720H0Z"
    lawn = f'<path d="{bank}" fill="{far}"/><path d="{bank}" fill="{near}" opacity=".35"/>'
    path_ = f'<path d="M520 720C560 640 600 600 610 560H670C680 600 720 640 760 720Z" fill="{light}" opacity=".6"/>'
    bugs = "" if kind == "" else "".join(f'<circle cx="{rng.uniform(0, W):.0f}" cy="{rng.uniform(120, 640):.0f}" '
                                         f'r="{rng.uniform(2, 4.5):.1f}" fill="#FFF6A0" opacity="{rng.uniform(.4, 1):.2f}"/>'
                                         for _ in range(70))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/><circle cx="640" cy="230" r="420" fill="url(#sun0)" opacity=".8"/>'
        + stars + back + lawn + balls + path_ + front + roses + bugs, extra)


# ---- the wheel

R = 268


def wedge(i, count, r=R):
    a, b = math.radians((i - .5) * 360 / count - 90), math.radians((i + .5) * 360 / count - 90)
    return f"M0 0L{r * math.cos(a):.1f} {r * math.sin(a):.1f}A{r} {r} 0 0 1 {r * math.cos(b):.1f} {r * math.sin(b):.1f}Z"


def disc(colors, petals, count=12):
    extra = PARTS + "".join(f'<radialGradient id="w{c}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{R}">'
                            f'<stop offset=".2" stop-color="{RAMPS[c][2]}"/><stop offset="1" stop-color="{RAMPS[c][1]}"/></radialGradient>'
                            for c in colors)
    around = "".join(
        group(path("M0 0C-40 -14 -44 -52 0 -62C44 -52 40 -14 0 0Z", petals, 5), (R - 6) * math.cos(a), (R - 6) * math.sin(a), 1,
              math.degrees(a) + 90) for a in (i * math.tau / 20 for i in range(20)))
    sectors = "".join(f'<path d="{wedge(i, count)}" fill="url(#w{colors[i % len(colors)]})" {line(4)}/>' for i in range(count))
    rim = (f'<circle r="{R + 4}" fill="none" stroke="{INK}" stroke-width="26"/>'
           f'<circle r="{R + 4}" fill="none" stroke="url(#box)" stroke-width="17"/>') + "".join(
               circle((R + 4) * math.cos(a), (R + 4) * math.sin(a), 6, "#FFFDE8", 3)
               for a in ((i + .5) * math.tau / count - math.pi / 2 for i in range(count)))
    return svg(660, 660, group(f'<g filter="url(#soft)">{around}</g>' + sectors + rim, 330, 330), extra)


def wheel():  # free spins and money take turns
    save("games/ilvarin/wheel", disc(("mint", "orange"), "gold"))
    save("games/ilvarin/wheel_purple", disc(("violet", "orange"), "violet"))
    save("games/ilvarin/wheel_light", wheel_light(12, R))
    save(
        "games/ilvarin/wheel_pointer",
        svg(
            80, 110,
            lifted(
                group(
                    path("M0 46C-26 10 -34 -8 -30 -30C-14 -44 14 -44 30 -30C34 -8 26 10 0 46Z", "box", 5)
                    + f'<path d="M0 34V-34" {line(3.4)} opacity=".5"/>' + shine("M-20 -24C-22 -8 -14 8 -8 18C-10 2 -10 -14 -8 -30Z", .5), 0,
                    0), 40, 56), PARTS))
    save(
        "games/ilvarin/wheel_hub",
        svg(
            180, 180,
            group(
                f'<g filter="url(#soft)">{circle(0, 0, 78, INK, 0)}</g>' + circle(0, 0, 74, "gold", 0) + circle(0, 0, 61, "green", 5)
                + '<ellipse cy="-26" rx="42" ry="22" fill="url(#gloss)" opacity=".6"/>', 90, 88)))
    for i, act in enumerate(("", "roar", "roar", "blink"), 1):
        save(f"games/ilvarin/wheel_hero_{i}", svg(280, 300, lifted(shapes.acting(act, gnome), 140, 160, 1.9, 0, "soft"), PARTS))


def popups():
    heap = wins.heap()
    more = PARTS + wins.gold_rim(360)
    save(
        "games/ilvarin/free_spins",
        svg(
            960, 640,
            lifted(flower("gold", "orange"), 480, 124, 1.7) + lifted(flower("violet", "gold"), 306, 164, 1.05, -10)
            + lifted(flower("rose", "gold"), 654, 164, 1.05, 10) + lifted(wins.board(640, 360, "mint"), 480, 414)
            + lifted(snail(), 148, 540, 1.1, -6) + lifted(hedgehog(), 812, 540, 1.1, 6), more))
    save(
        "games/ilvarin/summary",
        svg(
            960, 640,
            lifted(things.pot(), 480, 126, 1.7) + lifted(wins.board(640, 360, "rose"), 480, 414) + lifted(heap)
            + lifted(gnome(), 146, 440, 1.2, -8) + lifted(can(), 814, 450, 1.1, 6), more))


def draw():
    for name, make in ACTORS.items():
        save("games/ilvarin/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1), PARTS))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            if name != "leaves":
                save(f"games/ilvarin/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1), PARTS))
    for name, bloom in (("giraffe", ""), ("giraffe_purple", "violet"), ("giraffe_yellow", "gold")):
        save("games/ilvarin/symbols/" + name, svg(160, 630, lifted(giraffe(bloom), 0, 6), PARTS))
        for i, act in enumerate(("", "roar", "", "blink"), 1):
            save(f"games/ilvarin/symbols/{name}_win_{i}", svg(160, 630, lifted(shapes.acting(act, lambda: giraffe(bloom)), 0, 6), PARTS))
    save("games/ilvarin/gate", gate())
    save("games/ilvarin/chain_left", chain(-1))
    save("games/ilvarin/chain_right", chain(1))
    save("games/ilvarin/lock", svg(120, 120, lifted(lock(), 60, 62, 1), PARTS))
    for kind in HOURS:
        save("games/ilvarin/background" + kind, maze(kind))
    wheel()
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 46}Q{w * .25:.0f} {h - 70} {w * .5:.0f} {h - 48}T{w} {h - 50}V{h}H0Z" fill="#1E6B3A"/>' + blossom(
            40, h - 34, 1.6, "rose") + blossom(w - 44, h - 32, 1.7, "gold", 20)
        save("games/ilvarin/tile_" + kind, scenes.tile(kind, "mint", flower("gold", "orange"), (gnome(), snail()), foot, 6, PARTS))
