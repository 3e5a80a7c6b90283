"""Tavrinet: a town that gold built, and a mine below it. The sheriff is a prairie dog: she knows every tunnel."""
import random

from brastow import grin, ribbon
from creatures import GLEAM, both, nose
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H


def sheriff():
    """Two teeth, one hat, and no nonsense."""
    head = both(ellipse(-42, -2, 12, 13, "brown")) + path(
        "M-46 2C-48 -30 -24 -44 0 -44C24 -44 48 -30 46 2C54 26 32 56 0 56C-32 56 -54 26 -46 2Z", "sand") + GLEAM
    cheeks = both(ellipse(-24, 30, 20, 16, "#FFF3D8", 0)) + both(ellipse(-32, 14, 7, 4.6, "#FF8F6E", 0, 'opacity=".7"'))
    teeth = f'<path d="M-8 35H8V49H-8ZM0 35V49" fill="#fff" {line(2.8)}/>'
    hat = path("M-64 -20C-42 -12 42 -12 64 -20C58 0 -58 0 -64 -20Z", "red") + path(
        "M-31 -18C-33 -58 -15 -64 0 -56C15 -64 33 -58 31 -18Q0 -10 -31 -18Z", "red") + path(
            "M-31 -25Q0 -16 31 -25V-16Q0 -8 -31 -16Z", "gold", 3) + poly(ring(5, 10, 4.8, cy=-34), "gold", 2.6)
    return head + cheeks + shapes.eyes(18, 6, 7) + nose(
        20, INK, 7) + (grin(32, 9) if shapes.mood == "roar" else f'<path d="M-13 32Q0 40 13 32" fill="none" {line(3)}/>' + teeth) + hat


def standing():
    """She stands up straight, as all of her kind do, and has just been below."""
    pick = group(
        f'<path d="M0 -70V84" {line(17)}/><path d="M0 -70V84" stroke="#B5713A" stroke-width="8"/>'
        + path("M-60 -44C-44 -76 -20 -84 0 -84C20 -84 44 -76 60 -44C40 -62 20 -68 0 -68C-20 -68 -40 -62 -60 -44Z", "steel", 5), 72, 74, .86,
        14)
    tail = path("M-44 140C-80 150 -96 124 -84 108C-74 100 -58 112 -42 118Z", "brown", 5)
    body = path("M-36 40C-62 74 -66 124 -52 164H52C66 124 62 74 36 40Z", "sand", 5.2) + ellipse(0, 116, 31, 44, "#FFF3D8", 0)
    vest = both(path("M14 46L38 42C60 76 64 108 58 140L28 136C30 100 26 72 14 46Z", "red", 4.8)) + group(things.badge(), -40, 92, .3)
    feet = both(ellipse(-26, 164, 25, 12, "brown", 5))
    hands = both(path("M-58 78C-78 92 -80 116 -66 122C-54 122 -50 108 -48 96Z", "sand", 4.8))
    return tail + pick + body + vest + feet + hands + group(sheriff(), 0, -10, 1.08)


def poster():
    """Wanted, and found."""
    tilt = {"": -3, "roar": 5, "blink": -7}[shapes.mood]
    sheet = path(
        "M-44 -60L-38 -56L-30 -61L-20 -57L-8 -61L4 -57L16 -61L28 -57L38 -61L46 -56V48L38 52L28 47L14 52L0 47L-14 52L-28 47L-38 52L-46 48Z",
        "cream")
    face = f'<rect x="-31" y="-36" width="62" height="54" rx="4" fill="#E8C48A" {line(3)}/>' + group(sheriff(), 0, -2, .42)
    return group(
        sheet + f'<text y="-41" text-anchor="middle" font-family="Open Sans" font-weight="800" font-size="17" fill="#7A2A12">WANTED</text>'
        + face, 0, -4, 1, tilt) + ribbon("WILD", 44, 54, "red")


def closed(fill="cream", inside=""):
    """A coin as it comes out of the mine: one sees only that there is something."""
    rim = circle(0, 0, 56, "gold", 5) + circle(0, 0, 43, fill, 3.4)
    marks = "".join(f'<path transform="rotate({a})" d="M0 -52V-47" stroke="#8A4A0A" stroke-width="3.4" stroke-linecap="round"/>'
                    for a in range(0, 360, 20))
    return '<circle r="68" fill="url(#warm)" opacity=".7"/>' + rim + marks + (inside or group(things.pickaxe(), 0, 0, .56)) + shine(
        "M-34 -16C-30 -30 -16 -38 0 -38C-12 -32 -20 -24 -25 -11C-28 -6 -36 -9 -34 -16Z", .45)


def plain(fill="orange"):
    return lambda: closed(fill, " ")


def boost(times):
    """Dynamite: what is written on jackpots grows."""
    sticks = "".join(
        group(rect(-9, -30, 18, 58, 5, "red", 3.6) + rect(-9, -18, 18, 7, 0, "cream", 0), x, 0, 1, t)
        for x, t in ((-17, -8), (17, 8), (0, 0)))
    fuse = f'<path d="M0 -30C2 -46 16 -44 20 -54" fill="none" {line(5)}/>' + poly(ring(7, 13, 6, cx=21, cy=-55), "gold", 2.8)
    return lambda: '<circle r="70" fill="url(#warm)"/>' + group(sticks + rect(-30, -6, 60, 12, 4, "brown", 3.4) + fuse, 0, -4, {
        "": 1.05,
        "roar": 1.16,
        "blink": 1
    }[shapes.mood]) + letter(f"+{times}", "#FFF3A8", 46, 58, 10)


def cart():
    return group(things.cart(), {"": 0, "roar": 6, "blink": -6}[shapes.mood], 0, 1.02)


def free():
    return closed("mint", group(things.cart(), 0, 2, .62))


def safe():
    """Behind this coin the game of coins waits."""
    return closed("violet", shapes.crown().join(('<g transform="translate(0 2) scale(.62)">', "</g>")))


def upgrade():
    return closed("sky", path("M0 -32L30 0H13V28H-13V0H-30Z", "lime", 4))


def lantern():
    glow = '<circle cy="6" r="52" fill="url(#warm)"/>'
    return glow + f'<path d="M-22 -34C-22 -62 22 -62 22 -34" fill="none" {line(6)}/>' + rect(-26, -36, 52, 14, 5, "steel") + path(
        "M-24 -22H24L32 36H-32Z", "gold") + path("M0 -10C14 6 16 14 12 24C8 32 -8 32 -12 24C-16 14 -6 8 0 -10Z", "orange", 3) + rect(
            -34, 36, 68, 15, 6, "steel") + shine("M-18 -16H-8L-14 30H-24Z", .5)


def acting_tool(make, turn=9):
    return lambda: group(make(), 0, 0, 1, {"": 0, "roar": turn, "blink": -turn * .7}[shapes.mood])


ACTORS = {
    "sheriff": sheriff,
    "poster": poster,
    "coin": closed,
    "money": plain(),
    "money_mini": plain("mint"),
    "money_minor": plain("sky"),
    "money_major": plain("violet"),
    "money_royal": plain("ruby"),
    "free": free,
    "safe": safe,
    "upgrade": upgrade,
    "boost1": boost(1),
    "boost2": boost(2),
    "boost3": boost(3),
    "cart": cart,
    "lantern": lantern,
    "horseshoe": acting_tool(things.horseshoe),
    "badge": acting_tool(things.badge, 14)
}

# ---- the town

LIGHTS = {
    "": ("#3A1C6A", "#D8563A", "#FFC46A", "#8A4A2E", "#5E2E20", "#FFE38A"),
    "_free": ("#3A1F3A", "#6A3A3E", "#8A5238", "#8A5240", "#4A2632", "#FFC93C")
}


def front(x, w, h, sign, wall, dark, light):
    """A house that is mostly its front."""
    y = 600 - h
    boards = "".join(f'<path d="M{x} {y + i}H{x + w}" stroke="{dark}" stroke-width="3" opacity=".6"/>' for i in range(22, int(h), 22))
    windows = "".join(f'<rect x="{x + wx}" y="{y + h * .42:.0f}" width="{w * .22:.0f}" '
                      f'height="{h * .2:.0f}" fill="{light}" stroke="{dark}" stroke-width="6"/>' for wx in (w * .12, w * .66))
    board = (f'<rect x="{x + w * .08:.0f}" y="{y + 16}" width="{w * .84:.0f}" height="46" rx="6" fill="{dark}"/>'
             f'<text x="{x + w / 2:.0f}" y="{y + 49}" text-anchor="middle" font-family="Open Sans" font-weight="800" '
             f'font-size="29" letter-spacing="3" fill="{light}">{sign}</text>')
    door = f'<rect x="{x + w * .4:.0f}" y="{600 - h * .34:.0f}" width="{w * .2:.0f}" height="{h * .34:.0f}" fill="{dark}"/>'
    return f'<path d="M{x} 600V{y + 14}L{x + w * .2:.0f} {y}H{x + w * .8:.0f}L{x + w} {y + 14}V600Z" fill="{wall}"/>' + boards + board + windows + door + f'<path d="M{x - 14} {600 - h * .38:.0f}H{x + w + 14}L{x + w + 4} {600 - h * .33:.0f}H{x - 4}Z" fill="{dark}"/>'


def town(kind):
    top, low, sun, wall, dark, light = LIGHTS[kind]
    extra = linear("sky0", [(0, top, 1), (.7, low, 1),
                            (1, sun, 1)]) + radial("sun0", light, .9) + linear("dust0", [(0, wall, 1), (1, dark, 1)])
    if kind:  # below it
        rng = random.Random(7)
        rocks = "".join(f'<path d="M{x:.0f} {y:.0f}l{s:.0f} {-s * .7:.0f}l{s * .9:.0f} '
                        f'{s * .4:.0f}l{-s * .2:.0f} {s:.0f}l{-s * 1.2:.0f} '
                        f'{s * .2:.0f}Z" fill="{rng.choice((wall, dark))}" opacity=".5"/>'
                        f'<path d="M{x:.0f} {y:.0f}l{s:.0f} {-s * .7:.0f}l{s * .9:.0f} '
                        f'{s * .4:.0f}l{-s * .9:.0f} {s * .1:.0f}Z" fill="{light}" opacity=".09"/>'
                        for x, y, s in ((rng.uniform(-20, 1280), rng.uniform(20, 600), rng.uniform(40, 120)) for _ in range(70)))
        tunnel = (f'<path d="M330 690V400C330 130 950 130 950 400V690Z" fill="{top}" stroke="{dark}" stroke-width="14"/>'
                  f'<path d="M470 690V470C470 270 810 270 810 470V690Z" fill="{INK}" opacity=".45"/>'
                  f'<circle cx="640" cy="520" r="230" fill="url(#sun0)" opacity=".35"/>')
        gold = "".join(f'<path d="M{x:.0f} {y:.0f}l12 -8l10 6l-4 13l-14 2Z" fill="#FFC93C" stroke="#8A4A0A" stroke-width="2.500"/>'
                       for x, y in ((rng.choice((rng.uniform(10, 250), rng.uniform(1030, 1270))), rng.uniform(60, 560)) for _ in range(30)))
        beams = "".join(
            f'<path d="M{x} 720V90H{x + 34}V720Z" fill="#7A4A28" stroke="{INK}" stroke-width="5"/>'
            for x in (236, 1010)) + f'<rect x="150" y="60" width="980" height="40" fill="#7A4A28" stroke="{INK}" stroke-width="5"/>'
        rails = "".join(f'<rect x="{x}" y="664" width="22" height="52" fill="#8A5A34"/>'
                        for x in range(0, 1280, 60)) + f'<path d="M-10 676H1290M-10 704H1290" stroke="#9AA6C8" stroke-width="8"/>'
        lamps = "".join(f'<circle cx="{x}" cy="180" r="180" fill="url(#sun0)" opacity=".45"/>' + lifted(lantern(), x, 168, .9)
                        for x in (110, 1170))
        return svg(
            W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + rocks + tunnel + gold
            + f'<rect y="640" width="{W}" height="80" fill="{dark}"/>' + beams + rails + lamps + lifted(things.cart(), 58, 604, 1), extra)
    mesas = (f'<path d="M0 520L60 470H200L230 400H330L370 500H520L560 540H760L800 '
             f'470H860L900 380H1040L1090 480H1280V620H0Z" fill="{low}" opacity=".65"/>')
    tower = (f'<path d="M1010 600L1030 380M1110 600L1090 380M1020 500L1100 440M1100 '
             f'500L1020 440" stroke="{dark}" stroke-width="9"/><path d="M1006 384V300H1114V384Z" fill="{wall}" stroke="{dark}" '
             f'stroke-width="6"/><path d="M994 302L1060 252L1126 302Z" fill="{dark}"/>')
    street = (f'<path d="M0 596H1280V720H0Z" fill="url(#dust0)"/><path d="M-20 690C300 640 900 640 1300 690M-20 650C300 620 '
              f'980 620 1300 650" fill="none" stroke="{dark}" stroke-width="5" opacity=".5"/>')
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>'
        f'<circle cx="640" cy="430" r="190" fill="{light}" opacity=".85"/>'
        f'<circle cx="640" cy="430" r="420" fill="url(#sun0)" opacity=".5"/>' + mesas + tower
        + front(-30, 236, 380, "BANK", wall, dark, light) + front(1130, 190, 340, "GOLD", wall, dark, light) + street
        + lifted(things.horseshoe(), 236, 618, .5, -20) + lifted(things.cart(), 58, 604, .95), extra)


def open_coin(name, fill, sign, grey=False):
    face = circle(0, 0, 60, fill, 5) + circle(0, 0, 47, "none", 3, 'opacity=".45"') + shine(
        "M-40 -18C-34 -36 -16 -46 2 -46C-14 -38 -24 -26 -30 -10C-34 -6 -42 -10 -40 -18Z", .5)
    cross = (f'<path d="M-30 -30L30 30M30 -30L-30 30" {line(16)}/>'
             f'<path d="M-30 -30L30 30M30 -30L-30 30" stroke="#F0325F" stroke-width="8" stroke-linecap="round"/>') if grey else ""
    return svg(140, 140, lifted(face + group(sign, 0, -12, .62) + letter(name, "cream", 27, 36, 7) + cross, 70, 70, 1))


def popups():
    heap = wins.heap(wide=True)
    save(
        "games/tavrinet/free_spins",
        svg(
            960, 640,
            lifted(sheriff(), 480, 118, 1.7) + lifted(wins.board(640, 360, "red"), 480, 414) + lifted(things.cart(), 146, 530, 1.3, -4)
            + lifted(lantern(), 816, 520, 1.3), wins.gold_rim(360)))
    save(
        "games/tavrinet/summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", sheriff), 480, 122, 1.7) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(things.pickaxe(), 150, 430, 1.2, -8) + lifted(things.badge(), 816, 440, 1.1, 8), wins.gold_rim(360)))


def draw():
    for name, make in ACTORS.items():
        save("games/tavrinet/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1)))
        for i, act in enumerate(("", "roar", "roar", "blink") if not name.startswith("money") else (), 1):
            save(f"games/tavrinet/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1)))
    for kind in LIGHTS:
        save("games/tavrinet/background" + kind, town(kind))
    for act, name in (("", "miner"), ("roar", "miner_win_2")):
        save("games/tavrinet/" + name, svg(310, 330, lifted(shapes.acting(act, standing), 138, 120, 1.12)))
    save("games/tavrinet/coin", svg(140, 140, lifted(closed(), 70, 70, 1.04)))
    signs = {
        "mini": ("mint", things.horseshoe()),
        "minor": ("sky", things.pickaxe()),
        "major": ("violet", things.badge()),
        "royal": ("ruby", sheriff())
    }
    for name, (fill, sign) in signs.items():
        save("games/tavrinet/coin_" + name, open_coin(name.upper(), fill, sign))
    save("games/tavrinet/coin_mini_closed", open_coin("MINI", "steel", things.horseshoe(), True))
    for times in (1, 2, 3):
        save(f"games/tavrinet/coin_boost{times}",
             svg(140, 140, lifted(circle(0, 0, 60, "gold", 5) + group(boost(times)(), 0, 0, .8), 70, 70, 1)))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        save("games/tavrinet/tile_" + kind, scenes.tile(kind, "red", sheriff(), (things.cart(), things.badge()), "", 5))
