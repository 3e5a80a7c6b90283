"""Farrowin: the only water for miles. All drink there, and an elephant sees to it that everybody gets some."""
import random

from brastow import ribbon
from creatures import GLEAM, both, oval
from kit import *
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
GOURD = linear("gourd", [(0, "#FFE3A0", 1), (.5, "#F2A24A", 1), (1, "#B4581C", 1)])
PARTS = GOURD + linear("hide", [(0, "#D9D3E0", 1), (.5, "#9A93AC", 1),
                                (1, "#5C5670", 1)]) + linear("bristle", [(0, "#C98E6A", 1), (.5, "#8A5238", 1), (1, "#4E2A1C", 1)])


def lion():
    return shapes.lion("brown", "gold")


def zebra():
    ear = path("M-14 -40C-34 -66 -40 -66 -40 -48C-40 -36 -32 -28 -22 -26Z", "cream",
               3.8) + f'<path d="M-32 -54C-36 -46 -33 -38 -27 -34Z" fill="{INK}"/>'
    stripes = "".join(f'<path d="{d}" fill="{INK}"/>'
                      for d in ("M-33 -22C-24 -22 -14 -18 -9 -10C-17 -14 -26 -15 -35 -13Z",
                                "M-34 -4C-26 -6 -18 -3 -14 3C-20 1 -27 2 -33 5Z", "M-30 13C-24 11 -18 13 -15 17C-20 17 -25 18 -28 21Z",
                                "M-16 -42C-12 -34 -8 -28 -5 -18C-10 -24 -17 -30 -23 -35Z"))
    mane = path("M-10 -40L-12 -58L-4 -52L0 -66L4 -52L12 -58L10 -40C4 -36 -4 -36 -10 -40Z", INK, 3)
    head = path(
        "M-34 -14C-34 -36 -18 -46 0 -46C18 -46 34 -36 34 -14C34 6 26 18 26 34C26 52 14 60 0 60C-14 60 -26 52 -26 34C-26 18 -34 6 -34 -14Z",
        "cream")
    snout = f'<path d="M-25 34C-22 26 22 26 25 34C27 52 14 58 0 58C-14 58 -27 52 -25 34Z" fill="#4A4260"/>' + both(
        ellipse(-9, 38, 3.4, 4.6, INK,
                0)) + (shapes.mouth(45, 11) if shapes.mood == "roar" else
                       f'<path d="M-9 49Q0 54 9 49" fill="none" stroke="#C9C2DA" stroke-width="3" stroke-linecap="round"/>')
    return both(ear) + head + both(stripes) + mane + snout + shapes.eyes(20, -8, 6.5)


def rhino():
    ear = path("M-24 -34C-44 -60 -52 -50 -48 -36C-45 -26 -38 -22 -30 -22Z", "hide", 3.8)
    head = path(
        "M-42 -8C-42 -34 -22 -44 0 -44C22 -44 42 -34 42 -8C42 10 34 18 34 32C34 50 18 58 0 58C-18 58 -34 50 -34 32C-34 18 -42 10 -42 -8Z",
        "hide")
    folds = f'<path d="M-30 16C-20 12 -12 14 -8 20M-27 28C-20 25 -14 26 -11 30" fill="none" {line(2.6)} opacity=".4"/>'
    horn = path("M-15 24C-12 -10 -8 -40 4 -62C8 -34 14 -8 15 24C6 30 -6 30 -15 24Z", "cream", 4) + shine(
        "M-8 18C-6 -8 -2 -30 3 -46C3 -24 0 0 0 20Z", .6) + path("M-8 -22C-7 -34 -3 -42 1 -48C5 -40 8 -34 8 -22C3 -19 -3 -19 -8 -22Z",
                                                                "cream", 3.4)
    return both(ear) + head + shine("M-34 -8C-33 -24 -24 -32 -14 -35C-22 -26 -26 -16 -27 -6Z", .5) + both(folds) + both(
        ellipse(-19, 38, 4, 5, INK, 0)) + (shapes.mouth(42, 12) if shapes.mood == "roar" else
                                           f'<path d="M-12 48Q0 54 12 48" fill="none" {line(3.2)}/>') + horn + shapes.eyes(25, -8, 6)


def boar():
    ear = path("M-26 -28C-50 -60 -60 -46 -54 -30C-50 -18 -42 -14 -34 -14Z", "bristle", 3.8)
    mane = path("M-24 -34L-26 -54L-14 -48L-10 -64L0 -52L10 -64L14 -48L26 -54L24 -34C10 -28 -10 -28 -24 -34Z", "#3A1E18", 3.6)
    tusk = path("M-20 34C-34 34 -42 22 -38 8C-32 18 -24 22 -14 24Z", "cream", 3.4)
    return (both(ear) + mane + ellipse(0, 4, 47, 45, "bristle") + GLEAM + ellipse(0, 24, 24, 18, "#E8A58A", 3.6)
            + both(ellipse(-8, 23, 4, 6.5, "#5A1E1E", 0)) + (shapes.mouth(40, 9) if shapes.mood == "roar" else "") + both(tusk)
            + shapes.eyes(21, -8, 6) + both(f'<path d="M-31 -20L-13 -15" {line(4.2)}/>'))


def elephant(hat=True):
    """She has filled her trunk."""
    wet = {"": 0, "roar": 1, "blink": .5}[shapes.mood]
    drops = "".join(
        circle(x * (.84 + wet * .16), y - wet * 6, r, "sky", 2.6)
        for x, y, r in ((-56, -34, 6), (-40, -46, 7), (-23, -53, 5), (23, -53, 5), (40, -46, 7), (56, -34, 6))) if wet else ""
    flower = "".join(circle(9 * math.cos(a), -44 + 9 * math.sin(a), 6.5, "rose", 2.6)
                     for a in (i * math.tau / 5 for i in range(5))) + circle(0, -44, 5, "gold", 2.4) if hat else ""
    return creatures.elephant() + flower + drops


def bather():
    """All of her, sitting at the water."""
    body = path("M-14 4C-88 14 -96 114 -76 152H76C96 114 88 14 14 4Z", "steel", 5) + ellipse(0, 98, 44, 46, "#E9EEFB", 0)
    legs = both(
        path("M-50 72C-62 96 -62 124 -58 150H-16C-14 126 -16 100 -22 84", "steel", 4.6) + ellipse(-38, 150, 27, 14, "steel", 4.6)
        + "".join(ellipse(x, 155, 5, 4, "#FFF6E4", 2.2) for x in (-52, -38, -24)))
    tail = (f'<path d="M78 126C98 126 104 108 100 92" fill="none" {line(11)}/>'
            f'<path d="M78 126C98 126 104 108 100 92" fill="none" stroke="#B6C4E0" stroke-width="4.500"/>') + ellipse(
                100, 88, 6, 10, "brown", 3.4)
    return tail + body + legs + group(elephant(), 0, -18, 1.3)


def guide():
    return '<circle r="72" fill="url(#wet)"/>' + group(elephant(), 0, 2, 1.06)


def gourd(fill="gourd", band="ruby"):
    """Holds what it is worth: the middle stays free for that."""
    return (path("M-7 -66C-12 -74 -2 -78 8 -74L6 -58H-6Z", "brown", 3.4) + path(
        "M-22 -46C-22 -58 -12 -62 0 -62C12 -62 22 -58 22 -46C22 -36 30 "
        "-34 42 -26C62 -12 66 10 60 26C54 48 28 60 0 60C-28 60 -54 48 -60 26C-66 10 -62 -12 -42 -26C-30 -34 -22 -36 -22 "
        "-46Z", fill, 4.4) + shine("M-50 2C-50 -12 -40 -20 -26 -26C-34 -14 -38 -4 -38 8C-40 16 -50 14 -50 2Z", .55)
            + path("M-22 -36C-8 -30 8 -30 22 -36L26 -31C10 -23 -10 -23 -26 -31Z", band, 2.8)
            + "".join(poly(((x - 7, 37), (x, 46), (x + 7, 37), (x, 30)), "#fff", 0, 'opacity=".75"') for x in (-34, -17, 0, 17, 34)))


def rain():
    return "".join(group(things.drop("sky"), x, y, k) for x, y, k in ((-20, 2, .3), (20, 2, .3), (0, -6, .38)))


SIGNS = {
    "fg0": ("orange", lambda: group(things.sun(), 0, -2, .52)),
    "fg1": ("teal", rain),
    "fg2": ("indigo", lambda: group(things.moon(), 0, 0, .46)),
    "fg3": ("ruby", lambda: group(things.bolt(), 0, 0, .46))
}


def drum(kind):
    """It calls everybody together; the skin stays free for how often."""
    fill, sign = SIGNS[kind]
    body = path("M-58 -6V34C-56 64 56 64 58 34V-6Z", fill, 4.4)
    cords = '<path d="M-54 6L-42 48L-26 18L-12 58L0 22L12 58L26 18L42 48L54 6" fill="none" stroke="#FFF3C4" stroke-width="4" ' + \
        'stroke-linejoin="round"/>'
    hoop = path("M-61 30C-58 62 58 62 61 30V42C58 76 -58 76 -61 42Z", "gold", 4)
    return body + cords + hoop + ellipse(
        0, -6, 60, 30, "cream",
        4.4) + f'<ellipse cx="0" cy="-6" rx="50" ry="22" fill="none" stroke="#C98637" stroke-width="2.600" opacity=".7"/>' + group(
            sign(), 0, -48, 1)


def wild():
    tree = path("M-12 40C-8 14 -10 0 -28 -14L-20 -20C-10 -12 -6 -10 -4 -22H4C6 -10 12 -12 22 -22L29 -15C10 0 8 14 13 40Z", "brown", 3.8)
    crown = path("M-58 -16C-62 -34 -44 -42 -34 -42C-28 -60 -4 -64 6 -56C22 -66 40 -54 42 -42C58 -40 64 -24 56 -16C38 -8 -42 -8 -58 -16Z",
                 "lime", 4.2) + shine(
                     "M-48 -24C-46 -34 -34 -36 -26 -36C-20 -50 -6 -54 2 -50C-10 -44 -16 -36 -18 -28C-28 -24 -44 -18 -48 -24Z", .45)
    return '<circle r="70" fill="url(#warm)" opacity=".8"/>' + tree + crown + ribbon("WILD", 40, 54, "orange")


def sleeper(name):
    """By night all sleep, and one barely sees them."""
    return f'<g opacity=".3">{group(shapes.acting("blink", ACTORS[name]), 80, 84, .86)}</g>'


JACKPOTS = {
    "prize": ("gourd", "ruby"),
    "prize_mini": ("mint", "gold"),
    "prize_minor": ("sky", "gold"),
    "prize_major": ("violet", "gold"),
    "prize_royal": ("ruby", "gold"),
    "prize_grand": ("gold", "ruby")
}
ACTORS = {
    "lion": lion,
    "zebra": zebra,
    "rhino": rhino,
    "boar": boar,
    "wild": wild,
    "elephant": guide,
    **{name: (lambda fill=fill, band=band: gourd(fill, band))
       for name, (fill, band) in JACKPOTS.items()},
    **{kind: (lambda kind=kind: drum(kind))
       for kind in SIGNS}
}
WET = PARTS + radial("wet", "#8FF2FF", .95)

# ---- the water. Each kind of free games has an hour of its own.

# sky from top to horizon, sun, hills from far to near, water
HOURS = {
    "": (("#2FA8E0", "#9BE4F4", "#FFF3C8"), "#FFF9DC", ("#E0B25A", "#C98E3A", "#8A5A22"), ("#7FE6E8", "#159AA8")),
    "_fg0": (("#7A4AB8", "#FF8A6A", "#FFD98A"), "#FFE9A8", ("#D9764A", "#A84A34", "#5E2430"), ("#FFC08A", "#C85A6A")),
    "_fg1": (("#2A5A6E", "#5A98A0", "#BFE0D0"), "#DFF6EE", ("#7AA862", "#4E8248", "#234E30"), ("#A8E0DC", "#2A7A80")),
    "_fg2": (("#0A1238", "#1E2E6E", "#4A5AA8"), "#E6EEFF", ("#2A3468", "#1C2450", "#0E1230"), ("#6A8AE0", "#1A2A6A")),
    "_fg3": (("#2A1038", "#6A2448", "#D8603A"), "#FFB05A", ("#6A2A3A", "#48182E", "#240A1C"), ("#E0704A", "#5A1E3E"))
}


def baobab(x, y, scale, color, crown):
    trunk = (f'<path d="M-44 0C-34 -40 -38 -110 -30 -150C-50 -176 -82 -182 -104 '
             f'-196M-8 -150C-14 -184 -34 -204 -46 -226M14 -150C16 '
             f'-186 34 -206 44 -232M30 -150C52 -172 78 -180 106 -190" fill="none" '
             f'stroke="{color}" stroke-width="15" stroke-linecap="round"/>'
             f'<path d="M-56 0C-38 -44 -42 -110 -36 -160H36C42 -110 38 -44 58 0Z" fill="{color}"/>')
    leaves = "".join(f'<ellipse cx="{cx}" cy="{cy}" rx="{rx}" ry="{ry}" fill="{crown}"/>'
                     for cx, cy, rx, ry in ((-104, -206, 46, 20), (-46, -238, 48, 22), (46, -244, 50, 22), (108, -202, 48, 20), (0, -214,
                                                                                                                                 40, 16)))
    return group(trunk + leaves, x, y, scale)


def herd(color, x, y, scale):
    """Far away, and on its way here."""
    one = '<path d="M-16 0V-14C-18 -24 -8 -26 4 -25L12 -36L20 -34L16 -28C18 -24 15 -20 14 -14V0H10V-11H-11V0Z"/>'
    return f'<g fill="{color}" opacity=".75">' + "".join(
        group(one, x + i * 34 * scale, y - (i % 2) * 5, scale * (1 - i % 3 * .12)) for i in range(4)) + "</g>"


def water(hour):
    sky, sun, hills, pool = HOURS[hour]
    rng = random.Random(7)
    extra = linear("sky0", [(0, sky[0], 1), (.6, sky[1], 1),
                            (1, sky[2], 1)]) + radial("sun0", sun, .9) + linear("pool", [(0, pool[0], 1), (1, pool[1], 1)]) + WET
    night = hour == "_fg2"
    disc = (f'<circle cx="640" cy="250" r="430" fill="url(#sun0)" opacity=".8"/>'
            f'<circle cx="640" cy="236" r="{96 if night else 118}" fill="{sun}"/>')
    above = scenes.sparkles(8, 90, (0, 0, W, 380), "#fff", .9) if night else ""
    if hour == "_fg1":
        above += "".join(
            f'<path d="M{x} {y}l-9 34" stroke="#E6FFFF" stroke-width="3" stroke-linecap="round" opacity="{rng.uniform(.25, .6):.2f}"/>'
            for x, y in ((rng.uniform(0, W), rng.uniform(60, 640)) for _ in range(130)))
    if hour == "_fg3":
        above += "".join(f'<path d="{d}" fill="none" stroke="#FFF3C4" stroke-width="6" stroke-linejoin="round"/>'
                         for d in ("M170 0L140 90L178 104L130 210L160 222L120 320", "M1120 0L1150 80L1108 100L1160 190L1130 204L1176 300"))
    if hour in ("_fg1", "_fg3", ""):
        cloud = {"_fg1": "#DDEBEA", "_fg3": "#3A1438", "": "#FFFFFF"}[hour]
        above += "".join(f'<g fill="{cloud}" opacity=".8">' + "".join(f'<ellipse cx="{x + dx}" cy="{y + dy}" rx="{rx}" ry="{ry}"/>'
                                                                      for dx, dy, rx, ry in ((0, 0, 90, 24), (-46, -14, 44, 26),
                                                                                             (18, -24, 54, 34), (64, -8, 40, 20))) + "</g>"
                         for x, y in ((150, 92), (1130, 76), (420, 50), (880, 46)))
    land = (f'<path d="M0 410C140 376 260 398 380 410C560 384 760 392 900 410C1040 380 1180 386 1280 404V720H0Z" fill="{hills[0]}"/>'
            + herd(hills[2], 60, 424, 1) + herd(hills[2], 1100, 420, .9)
            + f'<path d="M0 470C200 440 400 470 640 476C880 470 1080 440 1280 466V720H0Z" fill="{hills[1]}"/>')
    lake = '<path d="M-20 580C120 520 400 536 640 540C900 536 1160 520 1300 580V720H-20Z" fill="url(#pool)"/>' + "".join(
        f'<path d="M{x} {y}h{w}" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".4"/>'
        for x, y, w in ((60, 600, 90), (230, 640, 70), (40, 680, 120), (1050, 600, 100), (1130, 650, 90), (960, 690, 110), (560, 700, 160)))
    shore = (f'<path d="M0 600C30 590 60 640 130 660C180 676 210 700 220 720H0ZM1280 '
             f'600C1250 590 1220 640 1150 660C1100 676 1070 700 1060 720H1280Z" fill="{hills[2]}"/>')
    reeds = "".join(f'<path d="M{x} 724Q{x + lean * .3:.0f} {690 - h * .4:.0f} {x + lean:.0f} '
                    f'{690 - h:.0f}" fill="none" stroke="{hills[2]}" stroke-width="7" stroke-linecap="round"/>'
                    for x, lean, h in ((rng.choice((rng.uniform(0, 110), rng.uniform(1170, 1280))), rng.uniform(-26, 26),
                                        rng.uniform(20, 90)) for _ in range(34)))
    crown = {"": "#6FAE3A", "_fg0": "#7A3A4A", "_fg1": "#3E8A4A", "_fg2": "#16204A", "_fg3": "#3A1230"}[hour]
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + disc + above + land + baobab(104, 560, 1.35, hills[2], crown)
        + baobab(1182, 556, 1.45, hills[2], crown) + lake + shore + reeds, extra)


def drop():
    return '<circle r="40" fill="url(#wet)"/>' + circle(0, 0, 17, "sky", 3) + ellipse(-6, -6, 5, 4, "#fff", 0)


def popups():
    board = lifted(wins.board(640, 360, "teal"), 480, 414)
    save(
        "games/farrowin/free_spins",
        svg(
            960, 640,
            lifted(shapes.acting("roar", elephant), 480, 130, 1.85) + lifted(lion(), 292, 160, 1.1, -8) + lifted(zebra(), 668, 162, 1.1, 8)
            + board + lifted(drum("fg0"), 148, 540, 1.1, -6) + lifted(drum("fg2"), 812, 540, 1.1, 6), WET + wins.gold_rim(360)))
    heap = wins.heap()
    save(
        "games/farrowin/summary",
        svg(
            960, 640,
            lifted(gourd("gold", "ruby"), 480, 136, 1.5) + lifted(rhino(), 300, 164, 1.1, -8) + lifted(boar(), 660, 166, 1.1, 8) + board
            + heap + lifted(elephant(), 146, 500, 1.25, -6) + lifted(gourd(), 816, 530, 1.05, 6), WET + wins.gold_rim(360)))


def draw():
    for name, make in ACTORS.items():
        save(
            "games/farrowin/symbols/" + name,
            svg(160, 160, lifted(make(), 80, 86 if "prize" in name or "fg" in name else 82, 1 if "prize" in name or "fg" in name else 1.08),
                WET))
    for name in ("lion", "zebra", "rhino", "boar", "wild", "elephant"):
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/farrowin/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, ACTORS[name]), 80, 82, 1.08), WET))
    for name in ("lion", "zebra", "rhino", "boar"):
        save(f"games/farrowin/symbols/{name}_asleep", svg(160, 160, sleeper(name), WET))
    save("games/farrowin/elephant", svg(240, 300, lifted(bather(), 114, 112), WET))
    save("games/farrowin/drop", svg(80, 80, group(drop(), 40, 40), WET))
    for hour in HOURS:
        save("games/farrowin/background" + hour, water(hour))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = (f'<path d="M0 {h - 64}Q{w * .3:.0f} {h - 92} {w * .6:.0f} {h - 66}T{w} {h - 72}V{h}H0Z" fill="#C98E3A"/>'
                f'<path d="M0 {h - 34}Q{w * .5:.0f} {h - 56} {w} {h - 34}V{h}H0Z" fill="#22B8C4"/>')
        save("games/farrowin/tile_" + kind, scenes.tile(kind, "sky", elephant(), (lion(), zebra()), foot, 5, WET))
