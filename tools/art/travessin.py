"""Travessin: a fair by night. Prizes wait behind four lit boards, and golden keys on the reels open them."""
import random

from brastow import grin
from creatures import both
from kit import *
import creatures
import places
import scenes
import shapes
import things
import wins

FOLDER = "games/travessin/"
BULB = "#FFF3B8"


def horse():
    """From the carousel, with a plume and a studded bridle."""
    mane = "".join(
        path(f"M{x} {y}C{x - 22} {y - 22} {x - 34} {y + 12} {x - 20} {y + 30}C{x - 10} {y + 42} {x + 8} {y + 28} {x + 4} {y + 10}Z", c, 3.6)
        for x, y, c in ((-30, 10, "orange"), (-34, -10, "gold"), (-26, -30, "orange")))
    ears = both(path("M18 -36C16 -54 28 -62 36 -60C40 -48 36 -36 30 -30Z", "cream"))
    plume = "".join(
        path("M0 -44C-16 -58 -10 -76 0 -80C10 -76 16 -58 0 -44Z", c, 3.4, f'transform="rotate({t} 0 -44)"')
        for c, t in (("sky", -32), ("sky", 32), ("ruby", 0)))
    face = path(
        "M-34 -16C-34 -38 -18 -46 0 -46C18 -46 34 -38 34 -16C34 2 32 14 33 26C34 46 18 56 0 56C-18 56 -34 46 -33 26C-32 14 -34 2 -34 -16Z",
        "cream")
    nose = path("M-31 28C-18 16 18 16 31 28C32 46 17 54 0 54C-17 54 -32 46 -31 28Z", "rose", 3.4) + both(
        ellipse(11, 30, 3.4, 4.6, "#A8205E", 0))
    straps = path("M-33 12Q0 24 33 12V21Q0 33 -33 21Z", "ruby", 3) + path(
        "M-30 -30Q0 -40 30 -30L28 -22Q0 -31 -28 -22Z", "ruby", 3) + "".join(
            circle(x, 19 - abs(x) * .16, 2.6, "#FFE38A", 0) for x in (-22, -8, 8, 22)) + circle(0, -34, 8, "gold", 3)
    return plume + mane + f'<g transform="scale(-1,1)">{mane}</g>' + ears + face + shine(
        "M-26 -10C-24 -26 -18 -32 -10 -34C-18 -24 -20 -10 -20 4C-22 10 -27 4 -26 -10Z", .6) + straps + shapes.eyes(18, -6, 7) + nose + grin(
            39, 9)


def ferris():
    turn = {"": 0, "roar": 15, "blink": 30}[shapes.mood]
    spots = [(46 * math.cos(math.radians(a + turn)), -8 + 46 * math.sin(math.radians(a + turn))) for a in range(0, 360, 60)]
    legs = path("M-8 -8L-38 58H-24L0 4L24 58H38L8 -8Z", "indigo", 3.8)
    spokes = "".join(f'<path d="M0 -8L{num(x)} {num(y)}" {line(7)}/><path d="M0 -8L{num(x)} {num(y)}" stroke="#FFD94A" stroke-width="3.5"/>'
                     for x, y in spots)
    rim = f'<circle cy="-8" r="46" fill="none" {line(11)}/><circle cy="-8" r="46" fill="none" stroke="url(#gold)" stroke-width="5"/>'
    cabins = "".join(
        group(path("M-12 -4H12L9 12H-9Z", c, 3.2) + path("M-14 -4Q0 -17 14 -4Z", "cream", 3.2), x, y + 3)
        for (x, y), c in zip(spots, ("ruby", "sky", "mint", "violet", "orange", "rose")))
    return legs + spokes + rim + circle(0, -8, 11, "orange", 3.6) + cabins


def popcorn():
    jump = {"": 0, "roar": -8, "blink": -3}[shapes.mood]
    corn = "".join(
        group(
            circle(-6, 0, 9, "cream", 3) + circle(6, 1, 9, "cream", 3) + circle(0, -7, 9, "cream", 3) + circle(0, 0, 6, "#FFD94A", 0), x, y
            + jump * (1 + i % 2), .95, 40 * i)
        for i, (x, y) in enumerate(((-28, -16), (28, -16), (-12, -22), (14, -24), (-22, -34), (22, -36), (0, -40))))
    box = path("M-42 -10H42L32 56H-32Z", "cream") + "".join(f'<path d="M{a} -8H{b}L{c} 54H{d}Z" fill="url(#ruby)"/>'
                                                            for a, b, c, d in ((-40, -25, -20, -31), (-9, 9, 7, -7),
                                                                               (25, 40, 31, 20))) + path("M-42 -10H42L32 56H-32Z")
    return corn + box + circle(0, 22, 16, "gold", 3.4) + poly(ring(5, 10, 5, cy=23), "#fff", 0)


def teddy():
    """The prize of the shooting gallery."""
    bow = path("M0 48L-28 36V62ZM0 48L28 36V62Z", "ruby", 3.6) + circle(0, 49, 7, "gold", 3)
    return creatures.bear("orange", "#FFE9C9") + bow


def key():
    """Upright, so that the client may turn it."""
    bow = circle(0, -30, 25, "gold") + "".join(circle(x, y, 4.4, INK, 0)
                                               for x, y in ((-9, -30), (9, -30), (0, -39), (0, -21))) + circle(0, -30, 4, "ruby", 0)
    shaft = path("M-7 -7H7V52H-7Z", "gold") + path("M7 22H25V33H18V39H27V52H7Z", "gold", 3.8) + rect(-12, -8, 24, 9, 4, "orange", 3.4)
    return bow + shaft + ('<path d="M-3 4V48" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".6"/>'
                          '<path d="M-17 -36C-13 -46 -6 -49 2 -49" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" '
                          'opacity=".7"/>')


def activator():
    """Opens the prize of its reel, and is wild from then on."""
    burst = poly(ring(14, 64, 52), "violet") + poly(ring(14, 52, 43), "#fff", 0, 'opacity=".18"') + circle(
        0, 0, 40, "indigo", 3.4) + '<circle r="44" fill="url(#warm)" opacity=".8"/>'
    return '<circle r="74" fill="url(#warm)"/>' + burst + group(key(), 2, -2, .92, 28)


def blank():
    return circle(0, 0, 34, "night", 3.4) + poly(ring(5, 20, 9.6), "#8F78D8", 0)


SYMBOLS = {
    "horse": lambda: group(horse(), 0, 8, .9),
    "ferris": ferris,
    "popcorn": popcorn,
    "teddy": teddy,
    "wild": lambda: shapes.wild("WILD", "ruby"),
    "key": activator,
    "blank": blank
}


def framed(body):
    """On a lit sign, which sets it off from the letters A to J."""
    sign = '<rect x="-73" y="-73" width="146" height="146" rx="26" '
    rim = f'{sign}fill="#1E0F4A" fill-opacity=".55" {line(8)}/>{sign}fill="none" stroke="url(#gold)" stroke-width="4.500"/>'
    return svg(160, 160, group(rim, 80, 80) + lifted(body, 80, 81))


def tall(body, color):
    """As high as a reel: a banner on a carousel's pole."""
    pole = rect(-9, -240, 18, 480, 8, "gold", 3.6) + "".join(f'<path d="M-9 {y}L9 {y + 14}" {line(3)} opacity=".5"/>'
                                                             for y in range(-232, 230, 28))
    cloth = path("M-66 -206H66V196L0 226L-66 196Z", color,
                 5) + '<path d="M-54 -194V188L0 212L54 188V-194" fill="none" stroke="#FFE38A" stroke-width="5"/>' + rect(
                     -74, -222, 148, 24, 11, "gold", 4.4)
    stars = "".join(poly(ring(5, 17, 8, cy=y), "gold", 3.4) for y in (-150, 150))
    return svg(160, 486,
               group(pole + lifted(cloth + stars) + '<circle r="86" fill="url(#warm)" opacity=".8"/>' + lifted(body, 0, 0, 1.12), 80, 243))


# ---- what stands beside the reels


def board(lit):
    """Behind it waits a prize: a rim of bulbs, and the keyhole that a key on the reel fits."""
    spots = [(x, y) for x in range(-60, 61, 20) for y in (-57, 57)] + [(s * 68, y) for s in (-1, 1) for y in (-38, -19, 0, 19, 38)]
    bulbs = "".join((f'<circle cx="{x}" cy="{y}" r="12" fill="url(#white)" opacity=".9"/>' if lit else "")
                    + f'<circle cx="{x}" cy="{y}" r="4.600" fill="{BULB if lit else "#C98A3A"}" stroke="#7A3A0A" stroke-width="1.600"/>'
                    for x, y in spots)
    face = '<circle r="60" fill="url(#warm)" opacity=".75"/>' if lit else ""
    inner = rect(-57, -47, 114, 94, 15, "night" if not lit else "ruby", 3.4)
    return svg(170, 150, group(f'<g filter="url(#lift)">{rect(-77, -66, 154, 132, 26, "gold", 4.4)}{inner}{face}</g>' + bulbs, 85, 74))


def keyhole():
    return svg(
        48, 48,
        lifted(
            circle(0, 0, 18, "gold", 3.4) + f'<path d="M0 -9A6 6 0 0 1 3.500 2L6 11H-6L-3.500 2A6 6 0 0 1 0 -9Z" fill="{INK}"/>', 24, 23))


def badge():
    return svg(
        56, 56,
        lifted(
            circle(0, 0, 23, "ruby", 3.6)
            + '<path d="M-16 -6C-14 -14 -6 -18 2 -18" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".5"/>', 28,
            27))


def spins():
    """Free spins: a ticket for another round."""
    arrow = '<path d="M15 -9A18 18 0 1 0 18 6" fill="none" stroke="{}" stroke-width="{}" stroke-linecap="round"/>'
    turn = arrow.format(INK, 14) + poly([(6, -14), (26, -16), (20, 4)], "#fff", 7) + arrow.format("#fff", 7) + poly([(6, -14), (26, -16),
                                                                                                                     (20, 4)], "#fff", 0)
    return path("M-60 -34H60V-12A12 12 0 0 0 60 12V34H-60V12A12 12 0 0 0 -60 -12Z",
                "mint") + f'<path d="M-38 -26V26M38 -26V26" {line(3)} stroke-dasharray="2 8"/>' + group(turn, 0, 1, .82)


def mystery():
    return letter("?", "gold", 120, 42, 12)


def balloon(fill):
    return (path("M-5 36L0 30L5 36Z", fill, 3)
            + path("M0 -40C26 -40 34 -20 32 -4C29 16 12 30 0 32C-12 30 -29 16 -32 -4C-34 -20 -26 -40 0 -40Z", fill, 3.6)
            + things.oval_shine(-14, -18, 5, 10, 24)
            + '<path d="M0 36C6 48 -6 56 0 70" fill="none" stroke="#fff" stroke-width="2" opacity=".8"/>')


def bunch(colors, seed):
    """At home they hang on a little cart."""
    rng = random.Random(seed)
    spots = [(-46, 40), (44, 44), (0, 30), (-30, -6), (32, -2), (-4, -36), (2, 72)]
    strings = "".join(f'<path d="M{x} {y + 32}Q{x * .4:.0f} 150 0 190" fill="none" stroke="#fff" stroke-width="2" opacity=".75"/>'
                      for x, y in spots)
    body = "".join(
        group(balloon(c).split('<path d="M0 36C6')[0], x, y, rng.uniform(.88, 1.02), rng.uniform(-9, 9))
        for (x, y), c in zip(spots, colors))
    return svg(170, 270, group(strings + lifted(body), 85, 78))


def cart():
    """What the bunch is tied to."""
    wheels = both(circle(27, 20, 12, "brown", 3.4) + circle(27, 20, 4, "gold", 2))
    return svg(
        110, 70,
        lifted(
            wheels + rect(-42, -20, 84, 34, 8, "ruby", 3.8) + "".join(f'<rect x="{x}" y="-18" width="10" height="30" fill="#FFFDF2"/>'
                                                                      for x in (-32, -8, 16)) + rect(-46, -26, 92, 12, 5, "gold", 3.4), 55,
            34))


def door():
    """Locked. It stands in a striped tent."""
    roof = path("M-56 -46C-40 -66 -20 -84 0 -94C20 -84 40 -66 56 -46Z",
                "cream") + '<path d="M-38 -48C-28 -66 -14 -82 -2 -91L-12 -48ZM12 -48L2 -91C14 -82 28 -66 38 -48Z" fill="url(#ruby)"/>'
    flag = path("M0 -94V-116L24 -108L0 -100Z", "gold", 3.2)
    wall = rect(-50, -46, 100, 136, 6, "ruby") + '<path d="M-34 -44V88M-18 -44V88M34 -44V88M18 -44V88" stroke="#FFF3D0" stroke-width="8"/>'
    edge = "".join(
        path(f"M{x} -50H{x + 19}V-38A9.500 9.500 0 0 1 {x} -38Z", c, 3)
        for x, c in zip(range(-57, 57, 19), ("gold", "cream", "gold", "cream", "gold", "cream")))
    leaf = path("M-28 90V-4A28 28 0 0 1 28 -4V90Z", "brown", 4.4) + f'<path d="M0 -30V88" {line(3)} opacity=".6"/>' + circle(
        0, 34, 15, "gold", 3.6) + f'<path d="M0 26A5 5 0 0 1 3 35L5 43H-5L-3 35A5 5 0 0 1 0 26Z" fill="{INK}"/>'
    return svg(130, 220, lifted(flag + roof + wall + leaf + edge, 65, 122))


def lamp(lit):
    """Where one letter of the sign stands."""
    dots = "".join((f'<circle cx="{num(31 * math.cos(a))}" cy="{num(31 * math.sin(a))}" r="7" fill="url(#white)"/>' if lit else "")
                   + f'<circle cx="{num(31 * math.cos(a))}" cy="{num(31 * math.sin(a))}" r="2.800" fill="{BULB if lit else "#B0702A"}"/>'
                   for a in (i * math.tau / 12 for i in range(12)))
    return svg(
        84, 84,
        group(f'<g filter="url(#lift)">{circle(0, 0, 37, "gold", 3.6)}{circle(0, 0, 25, "orange" if lit else "night", 3)}</g>' + dots, 42,
              41))


# ---- the place


def fair(sky, glow, tents, free):
    extra = linear("sky0", [(0, sky[0], 1), (.5, sky[1], 1),
                            (1, sky[2], 1)]) + radial("low", glow, .8) + linear("dusk", [(0, tents[2], 0), (.5, tents[2], .4),
                                                                                         (1, tents[2], .5)])
    rng = random.Random(4)
    hub, reach = (640, 330), 250
    cabins = [(hub[0] + reach * math.cos(a), hub[1] + reach * math.sin(a)) for a in (i * math.tau / 14 + .1 for i in range(14))]
    wheel = (f'<g fill="none" stroke="{tents[2]}"><circle cx="{hub[0]}" cy="{hub[1]}" r="{reach}" stroke-width="10"/>'
             f'<circle cx="{hub[0]}" cy="{hub[1]}" r="{reach - 26}" stroke-width="5"/>'
             + "".join(f'<path d="M{hub[0]} {hub[1]}L{num(x)} {num(y)}" stroke-width="5"/>'
                       for x, y in cabins) + f'<path d="M{hub[0]} {hub[1]}L500 700M{hub[0]} {hub[1]}L780 700" stroke-width="16"/></g>'
             + "".join(f'<circle cx="{num(x)}" cy="{num(y)}" r="22" fill="url(#white)" opacity=".35"/>'
                       f'<path d="M{num(x - 13)} {num(y + 3)}H{num(x + 13)}L{num(x + 10)} '
                       f'{num(y + 21)}H{num(x - 10)}Z" fill="{c}"/><path d="M{num(x - 11)} {num(y - 6)}V{num(y + 4)}M{num(x + 11)} '
                       f'{num(y - 6)}V{num(y + 4)}" stroke="{c}" stroke-width="3"/>'
                       f'<path d="M{num(x - 17)} {num(y - 5)}Q{num(x)} {num(y - 21)} {num(x + 17)} {num(y - 5)}Z" fill="#FFF3D0"/>'
                       for (x, y), c in zip(cabins, ("#F0325F", "#FFC93C", "#38AFFF", "#3EDC9A", "#FF77BC", "#9B4DFF", "#FF9838") * 2)))

    def tent(x, y, w, h, a, b):
        stripes = "".join(f'<path d="M{x + w * k / 8:.0f} {y}L{x + w / 2:.0f} {y - h}L{x + w * (k + 1) / 8:.0f} '
                          f'{y}Z" fill="{a if k % 2 else b}"/><rect x="{x + w * k / 8:.0f}" y="{y}" width="{w / 8 + 1:.0f}" '
                          f'height="200" fill="{a if k % 2 else b}" opacity=".82"/>' for k in range(8))
        return stripes + (f'<path d="M{x + w / 2:.0f} {y - h}V{y - h - 34}L{x + w / 2 + 34:.0f} '
                          f'{y - h - 24}L{x + w / 2:.0f} {y - h - 14}" fill="#FFC93C" stroke="{tents[2]}" stroke-width="4"/>')

    def garland(x0, x1, y, sag):
        lamps = ""
        for i in range(1, 12):
            t = i / 12
            x, yy = x0 + (x1 - x0) * t, y + sag * 4 * t * (1 - t)
            c = ("#FFE38A", "#FF9AC8", "#9FE8FF", "#B8FFD8")[i % 4]
            lamps += (f'<circle cx="{x:.0f}" cy="{yy + 8:.0f}" r="17" fill="url(#white)" opacity=".32"/>'
                      f'<circle cx="{x:.0f}" cy="{yy + 8:.0f}" r="6" fill="{c}"/>')
        return f'<path d="M{x0} {y}Q{(x0 + x1) / 2:.0f} {y + sag * 2} {x1} {y}" fill="none" stroke="#1A0820" stroke-width="4"/>' + lamps

    dusk = '<rect y="250" width="1280" height="470" fill="url(#dusk)"/>'
    ground = f'<path d="M0 620C300 600 900 604 1280 622V720H0Z" fill="{tents[2]}"/>'
    grains = "".join(f'<circle cx="{rng.uniform(0, 1280):.0f}" cy="{rng.uniform(630, 716):.0f}" '
                     f'r="{rng.choice((2, 3))}" fill="{rng.choice(("#FFC93C", "#FF77BC", "#38AFFF"))}" opacity=".5"/>' for _ in range(60))
    return svg(
        1280, 720, '<rect width="1280" height="720" fill="url(#sky0)"/>' + scenes.sparkles(21, 90, (0, 20, 1280, 430), "#fff", .8)
        + '<ellipse cx="640" cy="640" rx="900" ry="360" fill="url(#low)"/>' + wheel + tent(-70, 500, 330, 150, tents[0], tents[1])
        + tent(1020, 500, 330, 150, tents[0], tents[1]) + tent(214, 560, 190, 96, tents[1], tents[0])
        + tent(876, 560, 190, 96, tents[1], tents[0]) + dusk + garland(-20, 330, 92, 46) + garland(950, 1300, 92, 46)
        + garland(330, 950, 92, 60) + ground + grains, extra)


def draw():
    for name, make in SYMBOLS.items():
        if name in ("horse", "ferris", "popcorn", "teddy"):
            for i, act in enumerate(("", "roar", "roar", "blink"), 1):
                save(f"{FOLDER}symbols/{name}_win_{i}", framed(shapes.acting(act, make)))
        save(f"{FOLDER}symbols/{name}", svg(160, 160, lifted(make(), 80, 82, 1.1)) if name == "blank" else framed(make()))
    save(FOLDER + "horse", svg(160, 160, lifted(group(horse(), 0, 8, .9), 80, 82, 1.1)))
    for (name, body), color in zip((("horse", group(horse(), 0, 8, .9)), ("ferris", ferris()), ("popcorn", popcorn()), ("teddy", teddy()),
                                    ("wild", shapes.wild("WILD", "ruby"))), ("indigo", "teal", "violet", "ruby", "orange")):
        save(f"{FOLDER}symbols/{name}_tall", tall(body, color))
    save(FOLDER + "background", fair(("#120C3A", "#4A1A6A", "#E0568A"), "#FF9AC8", ("#D42A55", "#FFE9C9", "#2A0E3A"), False))
    save(FOLDER + "background_free", fair(("#04203A", "#0A5A7A", "#3AD0B0"), "#B8FFE8", ("#0E8F8F", "#FFF3C8", "#06283A"), True))
    for name, picture in {
            "board": board(False),
            "board_lit": board(True),
            "keyhole": keyhole(),
            "badge": badge(),
            "cart": cart(),
            "door": door(),
            "lamp": lamp(False),
            "lamp_lit": lamp(True),
            "bunch_0": bunch(("ruby", "sky", "gold", "violet", "mint", "orange", "rose"), 1),
            "bunch_1": bunch(("sky", "gold", "ruby", "mint", "rose", "violet", "orange"), 2),
            "key": svg(100, 120, lifted(key(), 50, 58)),
            "spins": svg(160, 110, lifted(spins(), 80, 54, 1.2)),
            "mystery": svg(120, 130, lifted(mystery(), 60, 64))
    }.items():
        save(FOLDER + name, picture)
    for i, color in enumerate(("ruby", "sky", "violet", "mint", "orange", "rose"), 1):
        save(f"{FOLDER}balloon_{i}", svg(76, 120, group(balloon(color), 38, 44)))
    save(
        FOLDER + "balloon_gold",
        svg(
            90, 130, f'<circle cx="45" cy="46" r="45" fill="url(#warm)"/>'
            + group(balloon("gold") + poly(ring(5, 15, 7, cy=-4), "#FFF6CF", 3), 45, 48, 1.08)))
    friends = lifted(horse(), 480, 124, 1.6) + lifted(balloon("sky"), 300, 150, 1.5, -10) + lifted(balloon("gold"), 660, 150, 1.5, 10)
    save(FOLDER + "free_spins", svg(960, 640, friends + lifted(wins.board(640, 360, "ruby"), 480, 414), wins.gold_rim(360)))
    cluster = group(balloon("sky"), -34, 4, .9, -12) + group(balloon("gold"), 34, 4, .9, 12) + group(balloon("ruby"), 0, -14, 1.1) + group(
        key(), 0, 34, .52, 20)
    for kind, (w, h) in scenes.SIZES.items():
        save(FOLDER + "tile_" + kind, scenes.tile(kind, "ruby", cluster, (horse(), ferris()), places.strip("stage", w, h)))
