"""Ambrevon: a bay at sunset, where lovebirds send each other presents by plane."""
import random

from brastow import ribbon
from creatures import GLEAM, both
from kit import *
from yorvalin import cloud
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
HEART = "M0 54C-84 2 -50 -66 0 -28C50 -66 84 2 0 54Z"


def lovebird(feather="sky", face="rose", hat=""):
    """Their faces are hearts."""
    loud = shapes.mood == "roar"
    wing = path("M-42 2C-66 2 -70 34 -50 48C-40 44 -36 30 -34 16Z" if not loud else "M-42 12C-66 2 -78 -20 -66 -34C-52 -32 -40 -16 -34 -2Z",
                feather)
    crest = path("M-7 -46C-14 -60 -4 -70 2 -66C0 -61 4 -57 11 -60C13 -52 8 -46 4 -44Z", face, 3.4) if not hat else ""
    beak = path("M-10 -3C-6 -10 6 -10 10 -3C10 8 4 14 0 17C-4 14 -10 8 -10 -3Z", "orange", 3.4) if not loud else path(
        "M-10 6C-6 22 6 22 10 6Z", "#8A1238", 3) + path("M-12 -5C-6 -13 6 -13 12 -5C9 6 4 9 0 11C-4 9 -9 6 -12 -5Z", "orange", 3.4)
    return (both(wing) + crest + path("M-50 4C-50 -32 -26 -50 0 -50C26 -50 50 -32 50 4C50 40 26 58 0 58C-26 58 -50 40 -50 4Z", feather)
            + GLEAM + path("M0 32C-48 14 -46 -34 -20 -37C-9 -38 -3 -31 0 -25C3 -31 9 -38 20 -37C46 -34 48 14 0 32Z", face, 0)
            + both(ellipse(-28, 6, 6.5, 4.4, "#FF5C8A", 0, 'opacity=".65"'))
            + f'<path d="M-14 44Q-7 50 0 44Q7 50 14 44" fill="none" stroke="#fff" stroke-width="3.4" stroke-linecap="round" opacity=".6"/>'
            + shapes.eyes(18, -11, 6.6) + beak + hat)


def pilot():
    cap = path("M-46 -14C-48 -46 -24 -60 0 -60C24 -60 48 -46 46 -14C38 -31 20 -37 0 -37C-20 -37 -38 -31 -46 -14Z", "brown", 4) + shine(
        "M-34 -32C-28 -46 -14 -53 -2 -53C-12 -47 -20 -42 -25 -34Z", .35)
    goggles = f'<path d="M-42 -36Q0 -52 42 -36" fill="none" {line(9)}/>' + both(
        circle(-15, -43, 12.5, "gold", 3.6) + circle(-15, -43, 8, "sky", 2.6) + shine("M-20 -45C-19 -49 -15 -50 -12 -49L-18 -41Z", .8))
    return lovebird("sky", "cream", cap + goggles)


def beloved():
    bow = group(
        path("M0 0C-10 -18 -28 -16 -28 -2C-28 14 -10 14 0 0C10 -18 28 -16 28 -2C28 14 10 14 0 0Z", "ruby", 3.6)
        + circle(0, 0, 6.5, "gold", 3), 18, -46, .92, 14)
    return lovebird("rose", "cream", bow)


def biplane(who="", turn=0):
    """It flies to the right."""
    blade = {"": (4.5, 27), "roar": (9, 20), "blink": (4.5, 12)}[shapes.mood]
    back = path("M-54 -2L-72 -27L-50 -27L-36 -8Z", "gold", 3.8) + path("M-60 4L-76 10L-72 18L-44 12Z", "gold", 3.6)
    wheels = "".join(f'<path d="M{x} 18L{x + 3} 34" {line(4)}/>' + circle(x + 3, 38, 9, INK, 0) + circle(x + 3, 38, 4, "steel", 0)
                     for x in (2, 30))
    top = -66 if who else -52
    struts = f'<path d="M-16 {top + 10}L-12 -12M34 {top + 10}L32 -12" {line(4)}/>'
    hull = path("M-60 -4C-40 -18 16 -24 42 -14C56 -9 58 12 46 19C22 29 -26 22 -60 6Z", "ruby") + shine(
        "M-40 -6C-20 -14 14 -17 36 -10C14 -8 -16 -4 -40 -1Z", .5) + group(path(HEART, "cream", 7), -20, 5, .2)
    wings = rect(-26, top, 72, 13, 6.5, "gold") + rect(
        -22, 10, 66, 13, 6.5,
        "gold") + f'<path d="M-18 {top + 5}H34M-14 15H32" stroke="#fff" stroke-width="3.4" stroke-linecap="round" opacity=".6"/>'
    nose = ellipse(59, 2, *blade, "#FFF6D8", 3) + circle(56, 2, 7, "gold", 3.4)
    return group(back + wheels + (group(who, 9, -26, .46) if who else "") + struts + hull + wings + nose, 0, 4, .9, turn)


def courier():
    """The pilot looks out between the wings."""
    return biplane(pilot(), -6)


def balloon():
    basket = rect(-13, 38, 26, 21, 5, "brown", 3.6) + f'<path d="M-12 45H12M-12 52H12" stroke="#E8B27C" stroke-width="2.4"/>'
    return f'<path d="M-20 20L-12 40M20 20L12 40" {line(3)}/>' + group(
        path("M0 54C-90 2 -54 -70 0 -28C54 -70 90 2 0 54Z", "violet", 4.6)
        + path("M0 54C-30 8 -22 -26 0 -28C22 -26 30 8 0 54Z", "gold", 3.6) + things.oval_shine(-38, -18, 7, 14, 28), 0, -9, .86) + basket


def letter_with_wings():
    flap = {"": 0, "roar": -16, "blink": 12}[shapes.mood]
    wing = group(path("M0 8C-12 -16 -34 -22 -38 -10C-46 -8 -44 4 -36 8C-38 18 -24 22 -16 18C-8 20 0 16 0 8Z", "cream", 3.8), -34, -12, .9,
                 flap)
    return both(wing) + group(
        rect(-40, -26, 80, 56, 8, "cream")
        + f'<path d="M-37 -22L0 8L37 -22M-37 27L-10 2M37 27L10 2" fill="none" {line(3.2)} opacity=".75"/>'
        + group(path(HEART, "ruby", 9), 0, 6, .34), 0, 8, 1, -5)


def wings(lift=0):
    wing = path("M4 16C-8 -12 -34 -32 -48 -24C-60 -22 -60 -8 -52 -2C-60 6 -52 18 -42 18C-42 30 -26 32 -18 26C-8 30 2 26 4 16Z", "cream",
                3.8) + f'<path d="M-46 -4Q-34 -4 -24 6M-38 16Q-28 12 -20 14" fill="none" {line(2.4)} opacity=".4"/>'
    return both(group(wing, -22, -14, .78, lift))


def wild():
    lift = {"": 0, "roar": 22, "blink": -12}[shapes.mood]
    return '<circle r="72" fill="url(#love)"/>' + wings(lift) + group(
        path(HEART, "ruby", 5) + things.oval_shine(-34, -18, 8, 14, 30), 0, -10, .78) + ribbon("WILD", 38, 54, "gold")


def present(fill="rose", rim="gold"):
    """An open one: its middle stays free for what it holds."""
    return wings() + group(path(HEART, rim, 4.4), 0, 4, 1.16) + group(path(HEART, fill, 3.4), 0, 4, 1) + group(
        shine("M-44 -16C-44 -34 -30 -40 -16 -36C-28 -30 -34 -20 -34 -6C-36 2 -44 -6 -44 -16Z", .6), 0, 4, 1)


PRESENTS = {
    "present": ("rose", "gold"),
    "present_mini": ("mint", "gold"),
    "present_minor": ("sky", "gold"),
    "present_major": ("violet", "gold"),
    "present_royal": ("ruby", "cream"),
    "present_grand": ("gold", "ruby")
}
ACTORS = {
    "pilot": pilot,
    "beloved": beloved,
    "plane": lambda: biplane(turn=-8),
    "balloon": balloon,
    "letter": letter_with_wings,
    "wild": wild
}
LOVE = radial("love", "#FF9CC4", .95)

# ---- the bay: at sunset, and by night for free spins

LIGHTS = {
    "": (("#5B3FB8", "#E86A9A", "#FFC48A", "#FFE9B8"), "#FFF3C8", ("#B8568E", "#7A3A86", "#4A2468"), ("#FF9E8A", "#8A3F92"), "#FFD9E8",
         "#FFE38A"),
    "_free": (("#0E1244", "#3A2A8A", "#8A4AB8", "#E87AB8"), "#FFE9F4", ("#4A3A9A", "#33247A", "#1C1450"), ("#7A5AD0", "#1E1A5E"), "#8F7AE0",
              "#FFF0A8")
}


def town(rng, x, w, base, wall, roof, lit):
    """White houses that climb a hill, with a dome here and there."""
    out = ""
    for row in range(4):
        at = x + rng.uniform(-10, 20)
        while at < x + w - row * 26:
            width, high = rng.uniform(38, 62), rng.uniform(34, 58)
            y = base - row * 34 - (w - abs(at - x - w / 2)) * .05
            top = f'<path d="M{at + 4:.0f} {y - high:.0f}a{width / 2 - 4:.0f} {width / 2 - 6:.0f} 0 0 1 {width - 8:.0f} 0Z" fill="{roof}"/>' if rng.random(
            ) < .3 else f'<rect x="{at - 3:.0f}" y="{y - high - 6:.0f}" width="{width + 6:.0f}" height="8" rx="3" fill="{roof}"/>'
            windows = "".join(
                f'<rect x="{at + wx:.0f}" y="{y - high + 14:.0f}" width="8" height="12" rx="4" fill="{lit if rng.random() < .6 else roof}"/>'
                for wx in (8, width - 17))
            out = f'<rect x="{at:.0f}" y="{y - high:.0f}" width="{width:.0f}" height="{high + 60:.0f}" fill="{wall}"/>{top}{windows}' + out
            at += width + rng.uniform(-4, 8)
    return out


def bay(kind):
    sky, sun, hills, sea, puff, lit = LIGHTS[kind]
    rng = random.Random(5)
    night = bool(kind)
    extra = linear("sky0", [(0, sky[0], 1), (.45, sky[1], 1), (.8, sky[2], 1),
                            (1, sky[3], 1)]) + radial("sun0", sun, .95) + linear("sea0", [(0, sea[0], 1), (1, sea[1], 1)]) + LOVE
    disc = f'<circle cx="640" cy="452" r="520" fill="url(#sun0)" opacity=".75"/>' + (group(
        f'<path d="{HEART}" fill="{sun}"/>', 640, 214, 2.1) if night else f'<circle cx="640" cy="452" r="120" fill="{sun}"/>')
    above = scenes.sparkles(4, 120, (0, 0, W, 420), "#fff", .95) if night else ""
    puffs = "".join(
        cloud(x, y, k, puff, a)
        for x, y, k, a in ((130, 110, 1.5, .8), (1150, 90, 1.7, .8), (330, 60, .9, .6), (930, 50, 1, .6), (40, 260, 1, .55),
                           (1240, 270, 1.1, .55), (640, 40, .8, .5), (520, 150, .7, .5), (790, 130, .8, .5)))
    far = "".join(
        group(group(f'<path d="{HEART}" fill="{c}"/><path d="M-12 52L-8 74H8L12 52" fill="{hills[2]}"/>', 0, 0, 1), x, y, k)
        for x, y, k, c in ((236, 208, .46, "#FF77BC"), (1064, 196, .5, "#F0325F"), (74, 360, .3, "#FFC93C"), (1196, 372, .3, "#B46BFF")))
    water = f'<rect y="466" width="{W}" height="254" fill="url(#sea0)"/>' + "".join(
        f'<path d="M{640 - w / 2 + rng.uniform(-30, 30):.0f} {y}h{w:.0f}" '
        f'stroke="{sun}" stroke-width="5" stroke-linecap="round" opacity=".5"/>'
        for y, w in ((480, 260), (496, 200), (514, 240), (536, 170), (560, 210), (590, 150), (622, 180), (660, 120)))
    coast = f'<path d="M0 430C90 416 190 440 300 466H0ZM1280 420C1190 410 1090 440 980 466H1280Z" fill="{hills[0]}"/>'
    left = f'<path d="M0 470C110 470 230 520 320 620C360 666 380 700 384 720H0Z" fill="{hills[1]}"/>' + town(
        rng, 10, 190, 590, puff, hills[0], lit)
    mast = (f'<path d="M1126 600L1138 380H1178L1190 600Z" fill="{puff}"/>'
            f'<path d="M1130 540L1133 480H1183L1186 540ZM1136 430L1138 384H1178L1180 430Z" fill="#E8467C"/>'
            f'<rect x="1130" y="352" width="56" height="32" rx="6" fill="{lit}"/>'
            f'<path d="M1124 354L1158 318L1192 354Z" fill="{hills[2]}"/>'
            f'<path d="M1130 368L820 300V400ZM1186 368L1290 336V396Z" fill="{lit}" opacity=".22"/>')
    right = f'<path d="M1280 470C1180 476 1060 520 980 620C940 666 914 700 910 720H1280Z" fill="{hills[1]}"/>' + mast + town(
        rng, 1196, 90, 640, puff, hills[0], lit)
    front = f'<path d="M0 640C60 630 170 670 250 720H0ZM1280 640C1220 630 1110 670 1030 720H1280Z" fill="{hills[2]}"/>'
    boat = group(
        f'<path d="M-40 0H44L30 20H-28Z" fill="{hills[2]}"/><path d="M2 -4V-92" stroke="{hills[2]}" stroke-width="5"/>'
        + group(f'<path d="{HEART}" fill="#FFF3F8"/>', 6, -50, .62), 716, 586, 1) + group(
            f'<path d="M-40 0H44L30 20H-28Z" fill="{hills[2]}"/><path d="M2 -4V-92" stroke="{hills[2]}" stroke-width="5"/>'
            + group(f'<path d="{HEART}" fill="#FF9CC4"/>', 6, -50, .62), 536, 520, .6)
    roses = "".join(
        circle(x, y, 9, "#FF5C8A", 0) + circle(x, y, 4, "#FFB0C8", 0)
        for x, y in ((rng.choice((rng.uniform(0, 170), rng.uniform(1110, 1280))), rng.uniform(676, 716)) for _ in range(34)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + above + disc + puffs + far + water + coast + left + right + boat
        + front + roses, extra)


def perch():
    """Covers the cell that a short reel lacks."""
    puffs = "".join(
        circle(x, y, r, "#FFE6F0", 0)
        for x, y, r in ((14, 142, 30), (48, 128, 32), (84, 136, 36), (120, 126, 32), (152, 142, 30), (83, 160, 50)))
    shade = "".join(
        circle(x, y, r, "#F7B4D0", 0) for x, y, r in ((14, 150, 30), (48, 138, 32), (84, 146, 36), (120, 136, 32), (152, 150, 30)))
    return svg(
        166, 166, f'<clipPath id="c"><rect width="166" height="166" rx="14"/></clipPath><g clip-path="url(#c)">'
        f'<rect width="166" height="166" fill="url(#dusk)"/>' + scenes.sparkles(3, 9, (8, 8, 158, 70), "#fff", .9) + puffs
        + shade.replace("#F7B4D0", "#FFD3E4") + "</g>",
        linear("dusk", [(0, "#4A2A8E", 1), (1, "#E0609A", 1)]) + LOVE)


def popups():
    heap = wins.heap()
    save(
        "games/ambrevon/free_spins",
        svg(
            960, 640,
            lifted(shapes.acting("roar", courier), 480, 118, 2) + lifted(letter_with_wings(), 276, 168, .95, -10)
            + lifted(letter_with_wings(), 690, 168, .95, 10) + lifted(wins.board(640, 360, "ruby"), 480, 414)
            + lifted(wild(), 148, 530, 1.15, -8) + lifted(balloon(), 816, 500, 1.4, 6),
            wins.gold_rim(360) + LOVE))
    save(
        "games/ambrevon/summary",
        svg(
            960, 640,
            lifted(pilot(), 410, 136, 1.45, -6) + lifted(beloved(), 556, 136, 1.45, 6) + lifted(wins.board(640, 360, "orange"), 480, 414)
            + heap + lifted(present("gold", "ruby"), 146, 500, 1.1, -8) + lifted(present("rose"), 816, 510, 1.05, 8),
            wins.gold_rim(360) + LOVE))


def draw():
    for name, make in ACTORS.items():
        save("games/ambrevon/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1), LOVE))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/ambrevon/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1), LOVE))
    for name, colors in PRESENTS.items():
        save("games/ambrevon/symbols/" + name, svg(160, 160, lifted(present(*colors), 80, 80, 1), LOVE))
    save("games/ambrevon/heart", svg(64, 64, lifted(group(path(HEART, "rose", 8), 0, 0, .42), 32, 33), LOVE))
    save(
        "games/ambrevon/winged",
        svg(160, 160, lifted(wings() + group(path(HEART, "ruby", 5) + things.oval_shine(-34, -18, 8, 14, 30), 0, -6, .8), 80, 88, 1.15),
            LOVE))
    save("games/ambrevon/courier", svg(200, 160, lifted(courier(), 100, 88, 1.25), LOVE))
    save("games/ambrevon/cloud", perch())
    for kind in LIGHTS:
        save("games/ambrevon/background" + kind, bay(kind))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = "".join(cloud(x, h - 26, 1.1, "#FFE6F0", .9) for x in range(0, w + 60, 110))
        save("games/ambrevon/tile_" + kind, scenes.tile(kind, "rose", courier(), (beloved(), wild()), foot, 5, LOVE))
