"""Selvarin: a valley where dinosaurs hatch. Their mother is three cells tall."""
import random

from brastow import ribbon
from creatures import both
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
MORE = (linear("shell1", [(0, "#FFF3B8", 1), (.5, "#FFC24A", 1),
                          (1, "#E07A1A", 1)]) + linear("hide1", [(0, "#D6FFB8", 1), (.5, "#5FD08A", 1), (1, "#138A6E", 1)])
        + linear("rock1", [(0, "#C79A86", 1), (1, "#5A2E3A", 1)]) + linear("lava1", [(0, "#FFF3A0", 1), (.5, "#FF8A2E", 1),
                                                                                     (1, "#D9261A", 1)]))
DARK = "#0E6E5C"
FULL = "M0 -64C32 -64 54 -18 54 14C54 44 30 62 0 62C-30 62 -54 44 -54 14C-54 -18 -32 -64 0 -64Z"
EDGE = "L38 -8L20 9L0 -9L-20 9L-38 -8L-54 8"
CUP = "M54 8" + EDGE + "C-56 44 -30 62 0 62C30 62 56 44 54 8Z"
LID = "M54 4" + EDGE.replace("-54 8", "-54 4") + "C-52 -24 -32 -64 0 -64C32 -64 52 -24 54 4Z"

# ---- who lives there


def face(skin="hide1", spots=DARK):
    """A long-neck from the front."""
    crest = "".join(
        path(f"M{x - 10} {y + 16}C{x - 9} {y} {x + 9} {y} {x + 10} {y + 16}Z", "teal", 3.6) for x, y in ((-18, -60), (18, -60), (0, -66)))
    smile = shapes.mouth(27, 14) if shapes.mood == "roar" else f'<path d="M-22 27Q0 41 22 27" fill="none" {line(4)}/>'
    return (crest
            + path("M-36 -20C-38 -56 38 -56 36 -20C38 -6 54 2 54 20C54 42 28 50 0 50C-28 50 -54 42 -54 20C-54 2 -38 -6 -36 -20Z", skin, 5)
            + '<ellipse cy="26" rx="40" ry="18" fill="#F4FFD8" opacity=".6"/>'
            + shine("M-29 -18C-30 -38 -14 -43 0 -43C-14 -36 -20 -26 -21 -12C-23 -6 -29 -8 -29 -18Z", .6)
            + both(ellipse(-11, 12, 4, 3, INK, 0) + ellipse(-40, 18, 7, 4.4, "#FF8FA3", 0, 'opacity=".75"')) + shapes.eyes(21, -17, 7.4)
            + smile)


def tall():
    """All of her, as high as a reel. Whatever part of her shows says what she is."""
    lift = {"": 0, "roar": -8, "blink": 4}[shapes.mood]
    tail = path("M44 206C74 204 80 168 70 138C66 126 58 130 60 142C64 164 54 176 34 176Z", "hide1", 5)
    legs = both(path("M14 186H54C56 206 54 222 52 236H14Z", "hide1", 5) + "".join(circle(x, 232, 5, "cream", 2.6) for x in (23, 33, 43)))
    neck = path(f"M-24 {-150 + lift}C-28 -60 -34 20 -58 104C-80 130 -76 214 -30 222H30C76 214 80 130 58 104C34 20 28 -60 24 {-150 + lift}Z",
                "hide1", 5)
    belly = (f'<path d="M-11 {-140 + lift}C-13 -50 -16 20 -32 112C-46 140 -42 204 '
             f'-18 212H18C42 204 46 140 32 112C16 20 13 -50 11 {-140 + lift}Z" fill="#F4FFD8" opacity=".62"/>') + "".join(
                 f'<path d="M{-w} {y}Q0 {y + 7} {w} {y}" fill="none" stroke="{DARK}" stroke-width="3" opacity=".4"/>'
                 for y, w in ((-88, 11), (-62, 12), (-36, 14), (38, 17), (64, 21), (92, 26), (118, 32)))
    spots = "".join(
        ellipse(x, y, r, r * .8, DARK, 0, 'opacity=".55"')
        for x, y, r in ((-22, -70, 4), (24, -44, 5), (-29, 30, 6), (32, 56, 6), (-44, 92, 7), (48, 112, 8), (-58, 140, 8)))
    words = ribbon("WILD", -106, 52, "ruby", 31) + ribbon("WILD", 2, 54, "ruby", 31) + ribbon("WILD", 172, 56, "ruby", 32)
    return tail + legs + neck + belly + spots + group(face(), 0, -178 + lift, .98) + words


def rex():
    teeth = "".join(f"M{x} {28 - abs(x) * .12:.0f}l5 11l5 -11Z" for x in range(-36, 32, 12))
    grin = path(
        "M-40 22Q0 34 40 22C36 58 -36 58 -40 22Z", "#8A1238", 4
    ) + f'<path d="{teeth}" fill="#fff"/>' if shapes.mood == "roar" else f'<path d="M-42 22Q0 36 42 22" fill="none" {line(4)}/><path d="{teeth}" fill="#fff" {line(2)}/>'
    return (both(path("M-30 -46L-24 -64L-12 -50Z", "orange", 3.6)) + path("M-8 -50L0 -68L8 -50Z", "orange", 3.6)
            + path("M-46 -22C-44 -58 44 -58 46 -22C58 -4 56 16 48 30C38 56 -38 56 -48 30C-56 16 -58 -4 -46 -22Z", "red", 5)
            + shine("M-38 -20C-36 -42 -18 -46 -4 -47C-18 -38 -26 -28 -28 -14C-30 -6 -39 -10 -38 -20Z", .45)
            + both(ellipse(-10, 8, 4, 3.4, INK, 0) + ("" if shapes.mood else f'<path d="M-32 -32L-12 -24" {line(5)}/>'))
            + shapes.eyes(21, -13, 6.4) + grin)


def trike():
    frill = poly([(x, y - 8) for x, y in ring(11, 62, 52)], "violet", 5) + poly([(x, y - 8)
                                                                                 for x, y in ring(11, 48, 42)], "#fff", 0, 'opacity=".18"')
    horns = both(path("M-30 -16C-44 -30 -50 -48 -46 -64C-32 -56 -20 -42 -14 -26Z", "cream", 4))
    return (frill + path("M-34 -16C-34 -40 34 -40 34 -16C38 8 24 26 14 46C8 58 -8 58 -14 46C-24 26 -38 8 -34 -16Z", "indigo", 5)
            + shine("M-26 -14C-25 -28 -12 -32 -2 -32C-12 -26 -17 -16 -18 -4C-20 2 -27 -4 -26 -14Z", .4) + horns
            + path("M-16 38C-8 28 8 28 16 38C12 52 4 62 0 62C-4 62 -12 52 -16 38Z", "gold", 4) + path("M-9 18L0 -8L9 18Z", "cream", 3.6)
            + shapes.eyes(18, -8, 6))


def stego():
    plates = "".join(
        group(path("M0 4L-13 -16L0 -34L13 -16Z", "orange", 4), x, y, s, t)
        for x, y, s, t in ((-26, -12, .8, -26), (-4, -22, 1.05, -8), (20, -20, 1.05, 10), (40, -6, .8, 28)))
    eye = f'<path d="M-44 14q6 -8 12 0" fill="none" {line(4)}/>' if shapes.mood else circle(-38, 12, 5.6, INK, 0) + circle(
        -36, 10, 1.9, "#fff", 0)
    say = f'<path d="M-58 26Q-46 42 -34 28Z" fill="#8A1238" {line(3)}/>' if shapes.mood == "roar" else f'<path d="M-57 26Q-46 34 -36 28" fill="none" {line(3.6)}/>'
    legs = "".join(rect(x, 30, 18, 28, 7, "sky", 4.4) for x in (-22, 22))
    return plates + legs + path(
        "M-62 20C-62 0 -46 -4 -34 0C-18 -20 26 -22 42 2C50 10 58 6 66 -4C66 20 54 32 42 36C20 46 -16 44 -28 36C-44 42 -62 36 -62 20Z",
        "sky", 5) + shine("M-16 -4C-4 -12 16 -12 28 -2C14 -4 0 -2 -12 6Z", .5) + "".join(
            ellipse(x, y, 6, 5, "#1360C9", 0, 'opacity=".5"') for x, y in ((-8, 22), (12, 14), (28, 24))) + eye + say


def ptera():
    flap = {"": 0, "roar": -12, "blink": 10}[shapes.mood]
    wing = group(path("M-8 0C-26 -36 -52 -40 -66 -22C-54 -20 -50 -10 -50 2C-42 -6 -34 0 -32 12C-24 4 -14 8 -8 20Z", "rose", 4.6), 0, 0, 1,
                 flap)
    return (both(wing) + ellipse(0, 24, 16, 26, "rose", 4.6) + ellipse(0, 28, 8, 16, "#FFF0F8", 0, 'opacity=".6"')
            + path("M2 -34C14 -40 24 -54 44 -62C42 -42 30 -26 16 -20Z", "orange", 4) + ellipse(0, -18, 23, 20, "rose", 4.6)
            + shine("M-16 -20C-14 -30 -6 -33 2 -33C-6 -28 -10 -22 -10 -14Z", .55) + shapes.eyes(9, -22, 4.8)
            + path("M-10 -10C-4 -16 4 -16 10 -10L0 24Z", "gold", 4))


# ---- what she guards


def marks(alpha=".8"):
    return "".join(
        ellipse(x, y, a, b, "#2FA37E", 0, f'opacity="{alpha}"')
        for x, y, a, b in ((-24, -28, 8, 7), (12, -44, 7, 5), (30, -16, 9, 8), (-4, -14, 5, 4)))


def egg():
    """Its lower half stays free for what it holds."""
    return path(FULL, "shell1", 5) + marks() + shine("M-40 2C-38 -22 -26 -42 -10 -50C-22 -32 -28 -14 -29 6C-30 16 -41 14 -40 2Z", .65)


def opening(step):
    """Two eyes look out of the crack."""
    up = 9 + 9 * step
    eyes = both(circle(-15, -4 - up / 3, 7, "#fff", 0) + circle(-14, -4 - up / 3, 4, INK, 0))
    return '<circle r="70" fill="url(#warm)"/>' + path(FULL, "#2A1020", 5) + eyes + group(
        path(LID, "shell1", 5) + marks(), 0, -up, 1, -5 * step) + path(CUP, "shell1", 5)


def baby():
    """It sits in its shell, and what it brings stands on that."""
    return group(face(), 0, -20, .8) + group(path("M-26 2L-13 -7L0 3L13 -7L26 2C24 -20 12 -28 0 -28C-12 -28 -24 -20 -26 2Z", "shell1", 5),
                                             0, -52, 1, 8) + path(CUP, "shell1", 5) + both(ellipse(-30, 6, 9, 7, "hide1", 4)) + shine(
                                                 "M-44 20L-36 14C-36 34 -30 44 -22 50C-36 46 -44 34 -44 20Z", .55)


def volcano(fire=0):
    smoke = "" if fire else circle(-8, -50, 9, "steel", 3.4) + circle(6, -58, 7, "steel", 3.2)
    jet = "" if not fire else path(
        f"M-17 -24C-30 {-34 - 9 * fire} -18 {-36 - 10 * fire} -22 {-46 - 6 * fire}C-8 "
        f"{-40 - 6 * fire} -6 {-50 - 6 * fire} 0 {-56 - 4 * fire}C6 {-50 - 6 * fire} 10 {-42 - 6 * fire} "
        f"24 {-44 - 6 * fire}C16 {-34 - 10 * fire} 30 {-32 - 9 * fire} 17 -24Z", "lava1", 4)
    stones = "".join(
        circle(x * (1 + .12 * fire), y - 5 * fire, 4.4, "lava1", 2.6)
        for x, y in ((-40, -40), (38, -46), (-52, -20), (52, -24))) if fire > 1 else ""
    return (smoke + jet + stones + path("M-64 54C-44 40 -34 4 -22 -26H22C34 4 44 40 64 54Z", "rock1", 5) + path(
        "M-23 -27C-14 -34 14 -34 23 -27L28 -10C22 -14 20 4 14 8C10 -2 6 -2 4 16C2 24 -6 24 -7 14C-8 2 -14 2 -18 10C-24 8 -24 -12 -28 -10Z",
        "lava1", 4) + shine("M-34 20L-28 4L-20 8C-24 22 -30 34 -42 44Z", .22))


def leaf(fill="lime"):
    half = path("M0 -58C14 -64 34 -54 44 -38L24 -30L50 -24C56 -8 54 6 48 18L26 6L42 28C32 46 16 56 0 62Z", fill, 5)
    veins = "M0 -44L30 -42M0 -20L38 -16M0 4L30 10M0 28L22 34"
    return both(half + f'<path d="{veins}" fill="none" stroke="#0E5A2E" stroke-width="3.4" stroke-linecap="round" opacity=".5"/>'
                ) + f'<path d="M0 -54V70" {line(6)}/>' + shine("M-36 -24C-30 -40 -18 -50 -6 -52C-18 -42 -24 -30 -26 -18Z", .5)


def amber(name, fill):
    return '<circle r="72" fill="url(#warm)"/>' + group(things.gem(fill), 0, -6, 1.08) + letter(name, "#FFF6CF",
                                                                                                33 if len(name) < 5 else 28, 10, 9)


JACKPOTS = {"mini": ("mint", 2), "minor": ("sky", 3), "major": ("violet", 4), "grand": ("red", 0)}


def plate(name, lit=None):
    """The name of a jackpot, and its stars."""
    fill, stars = JACKPOTS[name]
    row = "" if lit is None else "".join(
        poly(ring(5, 10.5, 5, cx=70 + (i - (stars - 1) / 2) * 23, cy=59), "gold" if i < lit else "#2A1458", 3) for i in range(stars))
    text = group(
        f'<text text-anchor="middle" font-family="Open Sans" font-weight="800" '
        f'font-size="33" fill="url(#{fill})" stroke="{INK}" '
        f'stroke-width="9" paint-order="stroke" stroke-linejoin="round">{name.upper()}</text>', 70, 38 if row else 50)
    return svg(140, 74, text + row)


# ---- the valley

SKIES = {
    "": (("#4FB8D8", "#FFF3C8"), ("#6FBF9A", "#2E7E6A"), ("#5FAE4A", "#1E5A32"), "#FFFBE0"),
    "_free": (("#5A2350", "#FF9A4A"), ("#8A3E4A", "#4A1E3A"), ("#5A4A2E", "#26160E"), "#FFD27A"),
    "_super": (("#120A3A", "#4A3FA8"), ("#2A2A70", "#16123E"), ("#1E4A5A", "#0A1A2E"), "#E8F0FF"),
    "_respins": (("#14304A", "#3E8A8A"), ("#1E4E50", "#0E2A36"), ("#6A4426", "#2A160A"), "#FFF3C8")
}


def long_neck(x, y, s, color, flip=1):
    return (f'<path transform="translate({x},{y}) scale({s * flip:g},{s:g})" d="M-70 '
            f'6C-50 -18 -24 -34 6 -34C24 -34 34 -60 44 -96C48 -112 74 -112 78 -98C80 -90 70 -88 62 -90C56 -64 54 -30 40 -8L42 '
            f'40H26L24 12H-16L-18 40H-34L-36 4C-46 2 -60 8 -92 26C-84 16 -78 12 -70 6Z" fill="{color}"/>')


def fern(x, y, s, color, seed):
    rng = random.Random(seed)
    fronds = ""
    for a in range(-78, 79, 26):
        a += rng.uniform(-6, 6)
        leaves = "".join(f'<path d="M0 {-14 - i * 15}q{d * 14} -4 {d * 20} -16q{-d * 16} 0 {-d * 20} 10Z"/>' for i in range(7)
                         for d in (-1, 1))
        fronds += f'<g transform="rotate({a:.0f})"><path d="M0 0Q6 -60 0 -124" stroke="{color}" stroke-width="4" fill="none"/>{leaves}</g>'
    return f'<g transform="translate({x},{y}) scale({s:g})" fill="{color}">{fronds}</g>'


def valley(kind):
    (top, low), (far, farther), (near, nearer), sun = SKIES[kind]
    rng = random.Random(77)
    extra = linear("sky2", [(0, top, 1), (1, low, 1)]) + linear("far2", [(0, far, 1), (1, farther, 1)]) + linear(
        "near2", [(0, near, 1), (1, nearer, 1)]) + radial("sun2", sun, .9) + MORE
    stars = scenes.sparkles(8, 90, (0, 0, W, 340), "#fff", .9) if kind in ("_super", "_respins") else ""
    comets = "".join(f'<path d="M{x} {y}l{l} {-l * .62:.0f}" stroke="#fff" stroke-width="{w}" stroke-linecap="round" opacity=".5"/>'
                     f'<circle cx="{x}" cy="{y}" r="{w * 1.6:.1f}" fill="#FFF3C8"/>'
                     for x, y, l, w in ((120, 210, 130, 5), (300, 90, 90, 4), (1010, 180, 150, 6), (1180, 300, 100, 4),
                                        (860, 60, 70, 3))) if kind == "_super" else ""
    hot = kind == "_free"
    mountain = (f'<circle cx="1086" cy="150" r="{300 if hot else 150}" fill="url(#sun2)" opacity="{.9 if hot else .35}"/>'
                + f'<path d="M860 440C960 380 1010 240 1046 164H1128C1168 250 1220 380 1330 440Z" fill="url(#far2)"/>' +
                (path("M1040 170C1016 120 1050 120 1046 74C1072 100 1080 60 1088 30C1100 66 1118 92 1134 74C1128 124 1156 124 1132 170Z",
                      "lava1", 0) if hot else "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#fff" opacity="{o}"/>'
                                                      for x, y, r, o in ((1084, 140, 26, .5), (1108, 106, 34, .4), (1142, 66, 42, .3))))
                + f'<path d="M1046 164H1128L1146 214C1130 202 1126 262 1112 254C1104 '
                f'226 1096 230 1090 276C1080 292 1072 268 1068 236C1058 '
                f'218 1044 250 1028 212Z" fill="url(#lava1)" opacity="{1 if hot else .75}"/>')
    herd = long_neck(170, 400, 1.15, farther) + long_neck(330, 418, .62, farther) + long_neck(392, 424, .4, farther) + long_neck(
        930, 420, .5, farther, -1)
    hills = f'<path d="M0 400C180 340 330 420 520 396C760 360 960 430 1280 380V720H0Z" fill="url(#far2)"/>' + herd + '<path d="M0 470C220 430 420 480 660 462C920 440 1100 480 1280 450V720H0Z" fill="url(#near2)"/>'
    green = {"": "#2E8A3E", "_free": "#3A2A1A", "_super": "#12404E", "_respins": "#1E5A3E"}[kind]
    ferns = "".join(
        fern(x, y, s, green, i) for i, (x, y, s) in enumerate(((30, 640, 1.7), (170, 700, 1.2), (1250, 640, 1.7), (1110, 704, 1.2),
                                                               (300, 730, .9), (980, 730, .9))))
    nest = ""
    if kind == "_respins":  # one looks over its edge
        twigs = "".join(f'<path d="M{x:.0f} {y:.0f}l{rng.uniform(60, 170):.0f} {rng.uniform(-26, 26):.0f}" '
                        f'stroke="{rng.choice(("#8A5A30", "#6A3E1E", "#A9743E", "#4E2A14"))}" '
                        f'stroke-width="{rng.uniform(6, 13):.0f}" stroke-linecap="round"/>'
                        for x, y in ((rng.uniform(-60, 1240), rng.uniform(560, 730)) for _ in range(170)))
        nest = (f'<circle cx="640" cy="560" r="560" fill="url(#sun2)" opacity=".45"/>'
                f'<path d="M-20 590C300 540 980 540 1300 590V720H-20Z" fill="#4E2A14"/>') + twigs + "".join(
                    lifted(egg(), x, y, s, t)
                    for x, y, s, t in ((88, 540, 1.15, -10), (1196, 544, 1.2, 12), (186, 590, .8, 8), (1106, 596, .8, -6)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky2)"/>' + stars + comets
        + f'<circle cx="240" cy="130" r="210" fill="url(#sun2)" opacity=".8"/>'
        f'<circle cx="240" cy="130" r="{46 if kind else 58}" fill="{sun}"/>' + mountain + hills + (nest or ferns), extra)


def popup(name, trim, left, right, roar=True):
    hero = shapes.acting("roar" if roar else "", face)
    save(
        "games/selvarin/" + name,
        svg(
            960, 640,
            lifted(hero, 480, 122, 1.75) + lifted(wins.board(640, 360, trim), 480, 414) + lifted(left, 162, 516, 1.22, -8)
            + lifted(right, 798, 516, 1.22, 8), MORE + wins.gold_rim(360)))


ACTORS = {"rex": rex, "trike": trike, "stego": stego, "ptera": ptera}


def draw():
    folder = "games/selvarin/"
    for name, make in ACTORS.items():
        for file, act in (("", ""), ("_win_1", ""), ("_win_2", "roar"), ("_win_3", "roar"), ("_win_4", "blink")):
            save(f"{folder}symbols/{name}{file}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.1), MORE))
    for file, act in (("", ""), ("_win_1", ""), ("_win_2", "roar"), ("_win_3", "roar"), ("_win_4", "blink")):
        save(f"{folder}symbols/mother{file}", svg(160, 486, lifted(shapes.acting(act, tall), 80, 244, .99), MORE))
    save(folder + "symbols/egg", svg(160, 160, lifted(egg(), 80, 82, 1.14), MORE))
    for step in range(3):
        save(folder + "symbols/opening" + (f"_win_{step}" if step else ""), svg(160, 160, lifted(opening(step), 80, 96, .94), MORE))
    save(folder + "symbols/baby", svg(160, 160, lifted(baby(), 80, 88, 1.06), MORE))
    for file, fire in (("", 0), ("_win_1", 1), ("_win_2", 2), ("_win_3", 3)):
        save(f"{folder}symbols/volcano{file}", svg(160, 160, lifted(volcano(fire), 80, 86, 1.06), MORE))
    save(
        folder + "symbols/moss",
        svg(
            160, 160, "".join(f'<path d="M{x} 96q-10 -26 -22 -30M{x} 96q-2 -32 0 -40M{x} 96q10 '
                              f'-26 22 -30" fill="none" stroke="#9BE88A" stroke-width="7" stroke-linecap="round"/>' for x in (58, 102))))
    for name, (fill, stars) in JACKPOTS.items():
        save(f"{folder}jackpots/{name}", plate(name))
        for lit in range(stars + 1):
            save(f"{folder}jackpots/{name}_{lit}", plate(name, lit))
        for kind in ("leaf", "gold_leaf"):
            save(f"{folder}{kind}_{name}", svg(190, 200, lifted(amber(name.upper(), fill), 95, 102, 1.34)))
    save(folder + "leaf", svg(190, 200, lifted(leaf(), 95, 96, 1.34)))
    save(folder + "gold_leaf", svg(190, 200, lifted(leaf("gold"), 95, 96, 1.34)))
    save(folder + "hero", svg(180, 180, lifted(face(), 90, 98, 1.3), MORE))
    save(
        folder + "neck",
        svg(
            120, 300,
            path("M34 10C26 110 20 210 8 296H112C100 210 94 110 86 10Z", "hide1", 5)
            + '<path d="M47 10C44 110 40 210 34 294H86C80 210 76 110 73 10Z" fill="#F4FFD8" opacity=".62"/>'
            + "".join(f'<path d="M{46 - i * 2} {50 + i * 40}Q60 {58 + i * 40} {74 + i * 2} '
                      f'{50 + i * 40}" fill="none" stroke="{DARK}" stroke-width="4" opacity=".4"/>' for i in range(6)), MORE))
    popup("free_spins", "mint", volcano(2), rex())
    popup("summary", "orange", baby(), egg())
    popup("respins", "ruby", egg(), baby(), False)
    popup("jackpot", "violet", leaf(), leaf("gold"))
    for kind in SKIES:
        save(folder + "background" + kind, valley(kind))
    for kind in scenes.SIZES:
        save(folder + "tile_" + kind, scenes.tile(kind, "teal", face(), (egg(), baby()), "", 5, MORE))
