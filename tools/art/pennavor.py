"""Pennavor: a bay of islands, a lighthouse as tall as a reel, and a pelican with dice in her beak. Below it all lies her chart."""
import random

from creatures import both
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
MORE = (linear("sea1", [(0, "#4FD0E8", 1), (1, "#0E6FA8", 1)]) + linear("sea2", [(0, "#F08A6A", 1), (1, "#7A2A7A", 1)])
        + linear("sea3", [(0, "#2F5AB8", 1), (1, "#0E1650", 1)]) + linear("sky1", [(0, "#6CC8F4", 1), (1, "#E4F8FF", 1)])
        + linear("sky2", [(0, "#7A3A9A", 1), (.55, "#F0705A", 1),
                          (1, "#FFD48A", 1)]) + linear("sky3", [(0, "#0B1040", 1),
                                                                (1, "#3E4AA8", 1)]) + linear("beam", [(0, "#FFF3B0", .95),
                                                                                                      (1, "#FFF3B0", 0)], 1, 0)
        + radial("lamp", "#FFF0A0", 1) + linear("paper", [(0, "#FBE9C0", 1),
                                                          (1, "#E2BE80", 1)]) + linear("pouch", [(0, "#FFC45A", 1), (1, "#F0802A", 1)]))

# ---- who lives here


def neck():
    return path("M-46 -28C-64 2 -62 38 -50 62H-10C-24 40 -24 12 -12 -12Z", "cream", 4.6) + path(
        "M-50 -30C-66 -34 -70 -26 -66 -18C-60 -20 -54 -20 -48 -18Z", "cream", 3.8)


def pelican(dice="", below=neck):
    """Her beak is her purse: its middle stays free for what she carries."""
    lift = -13 if shapes.mood == "roar" else 0
    purse = path("M-20 -20C-28 34 4 60 28 50C52 40 62 8 68 -18Z", "pouch", 4.8) + shine("M-12 -8C-14 18 -4 34 8 42C0 40 -18 28 -18 -8Z",
                                                                                        .55)
    head = circle(-29, -34, 22, "cream", 4.4)
    bill = group(
        path("M0 -18C26 -22 62 -14 86 2C90 10 82 16 75 10C48 2 20 2 -2 2Z", "orange", 4.4)
        + path("M74 -4C84 0 92 6 88 12C84 16 78 13 74 9Z", "ruby", 3)
        + '<path d="M8 -11C30 -13 50 -9 66 -3" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".55"/>', -18, -22,
        1, lift)
    eye = f'<path d="M-35 -35Q-28 -43 -21 -35" fill="none" {line(4)}/>' if shapes.mood else circle(-28, -37, 8, "#FFD94A", 2.8) + circle(
        -26, -37, 4.2, INK, 0) + circle(-28, -39, 1.6, "#fff", 0)
    sailor = group(
        path("M-24 0C-26 -12 26 -12 24 0Z", "indigo", 3.8) + path("M-20 -8C-26 -24 26 -24 20 -8C8 -4 -8 -4 -20 -8Z", "cream", 3.8)
        + circle(0, -5, 4.4, "gold", 2.2), -32, -52, .86, -10)
    return below() + purse + dice + head + sailor + bill + eye


def whole_pelican():
    """She stands on her post."""
    legs = "".join(f'<path d="M{x} 78V98M{x - 9} 100H{x + 12}" {line(8)}/>'
                   f'<path d="M{x} 78V98M{x - 8} 100H{x + 11}" stroke="#FF9838" stroke-width="4" stroke-linecap="round"/>'
                   for x in (-28, -6))
    body = path("M-58 6C-78 44 -60 84 -18 86C16 86 26 60 12 34C4 20 -10 14 -16 2Z", "cream", 4.6) + path(
        "M-66 26C-78 58 -56 82 -14 78C-20 66 -20 50 -30 38C-38 28 -52 22 -66 26Z", "steel",
        4.4) + f'<path d="M-58 48C-50 60 -40 64 -28 64M-56 62C-48 70 -38 72 -28 70" fill="none" {line(3)} opacity=".5"/>'
    return group(neck(), 2, -30, .86) + legs + body + group(pelican("", str), 2, -30, .86)


def die(x, y, scale, pips, turn=0):
    spots = {1: ((0, 0), ), 2: ((-1, -1), (1, 1)), 3: ((-1, -1), (0, 0), (1, 1)), 5: ((-1, -1), (1, 1), (0, 0), (1, -1), (-1, 1))}[pips]
    return group(
        rect(-22, -22, 44, 44, 11, "cream", 4.6) + "".join(circle(a * 11, b * 11, 4.8, "ruby", 0) for a, b in spots), x, y, scale, turn)


# ---- what turns


def lighthouse_top():
    return (path("M-62 -30L-30 -24V-12L-62 -4Z", "beam", 0) + path("M62 -30L30 -24V-12L62 -4Z", "beam", 0)
            + '<circle cy="-18" r="52" fill="url(#lamp)" opacity=".8"/>' + path("M-26 -34L0 -62L26 -34Z", "ruby", 4.4)
            + circle(0, -62, 5, "gold", 3) + rect(-20, -34, 40, 30, 4, "#FFF6B8", 4.2) + f'<path d="M-7 -34V-4M7 -34V-4" {line(2.8)}/>'
            + rect(-30, -5, 60, 10, 4, "steel", 4) + path("M-22 4H22L28 60H-28Z", "cream", 4.4)
            + path("M-25 24H25L27 42H-27Z", "ruby", 3.4))


def ribbon(text, y, size=31):
    return group(path("M-60 -18H60L51 0L60 18H-60L-51 0Z", "gold", 4.6) + letter(text, "#fff", size, 11, 6), 0, y)


def wild():
    return lighthouse_top() + ribbon("WILD", 40)


def tall_wild(cells):
    """As tall as its reel, whose cells are 97 units high; what is larger than them stays free."""
    w, h, out = 212, 2 * (106 + (cells - 1) * 97), 10
    foot = h - 2 * out
    stripes = "".join(
        path(
            f"M{112 - 48 - (y - 130) * 30 / foot:.0f} "
            f"{y}H{112 + 48 + (y - 130) * 30 / foot:.0f}L{112 + 48 + (y - 74) * 30 / foot:.0f} "
            f"{y + 56}H{112 - 48 - (y - 74) * 30 / foot:.0f}Z", "ruby", 5) for y in range(178, foot - 110, 118))
    tower = path(f"M62 128H162L192 {foot - 34}H32Z", "cream", 7) + stripes + path(f"M74 134H98L84 {foot - 44}H44Z", "#fff", 0,
                                                                                  'opacity=".35"')
    room = path("M74 66L4 44V124L74 102Z", "#FFF3B0", 0, 'opacity=".55"') + path(
        "M150 66L220 44V124L150 102Z", "#FFF3B0",
        0, 'opacity=".55"') + '<circle cx="112" cy="86" r="100" fill="url(#lamp)" opacity=".75"/>' + path(
            "M58 52L112 6L166 52Z", "ruby", 7) + circle(112, 9, 8, "gold", 4) + rect(
                70, 52, 84, 60, 6, "#FFF6B8", 7) + f'<path d="M98 52V112M126 52V112" {line(5)}/>' + rect(44, 110, 136, 20, 8, "steel", 7)
    step = (foot - 270) / 4
    word = "".join(f'<text x="112" y="{176 + step * (i + .62):.0f}" text-anchor="middle" '
                   f'font-family="Open Sans" font-weight="800" font-size="{min(104, step * .98):.0f}" '
                   f'fill="#FFE27A" stroke="{INK}" stroke-width="15" paint-order="stroke" stroke-linejoin="round">{c}</text>'
                   for i, c in enumerate("WILD"))
    rocks = path(
        f"M10 {foot - 6}C8 {foot - 44} 50 {foot - 58} 72 {foot - 42}C98 "
        f"{foot - 64} 132 {foot - 62} 154 {foot - 42}C182 {foot - 56} 218 {foot - 40} 214 {foot - 6}Z", "#5A5A8A", 7
    ) + f'<path d="M14 {foot - 16}q22 -16 44 0t44 0t44 0t44 0t22 0" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round"/>'
    return svg(w, h, group(tower + room + word + rocks, -6, out), MORE)


def spyglass():
    return group(
        rect(-60, -15, 46, 30, 5, "brown", 4.4) + rect(-18, -19, 38, 38, 5, "gold", 4.4) + rect(16, -23, 40, 46, 6, "brown", 4.4)
        + rect(50, -27, 14, 54, 6, "gold", 4.4) + rect(-66, -18, 12, 36, 5, "gold", 4.2)
        + '<path d="M-54 -8H46" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".45"/>', 0, 0, .98, -32)


def bottle():
    """Somebody has written."""
    return group(
        path("M-13 -62H13V-34C34 -26 40 -10 40 8V46C40 56 32 62 22 62H-22C-32 62 -40 56 -40 46V8C-40 -10 -34 -26 -13 -34Z", "teal", 4.8)
        + rect(-15, -72, 30, 16, 5, "sand", 4) + group(
            rect(-20, -26, 40, 56, 6, "paper", 3.6) + f'<path d="M-12 -12H12M-12 0H10M-12 12H4" {line(2.8)} opacity=".6"/>'
            + circle(8, 20, 6, "ruby", 2.4), 0, 20, 1, 8)
        + '<path d="M-28 6V44" stroke="#fff" stroke-width="7" stroke-linecap="round" opacity=".65"/>', 0, 4, .92, 18)


def scatter():
    return '<circle r="76" fill="url(#warm)" opacity=".7"/>' + group(pelican(), -3, 0, .92)


ACTORS = {
    "wild": wild,
    "ship": things.ship,
    "compass": things.compass,
    "spyglass": spyglass,
    "bottle": bottle,
    "anchor": things.anchor,
    "pelican": scatter
}

# ---- gifts of the free games


def gift_expand():
    return '<circle r="74" fill="url(#lamp)" opacity=".8"/>' + group(lighthouse_top(), 0, 2, .96) + both(
        path("M-66 44L-44 28V38H-32V50H-44V60Z", "lime", 3.8))


def gift_mirror():
    return rect(-6, -64, 12, 128, 6, "sky", 4.4) + group(
        things.ship(), -36, 2, .6) + f'<g transform="translate(36,2) scale(-.6,.6)" opacity=".8">{things.ship()}</g>'


def gift_giant():
    return group(things.compass(), 0, 0, 1.2) + both(
        path("M-70 -70H-44L-54 -60L-40 -46L-46 -40L-60 -54L-70 -44Z", "lime", 3.8)
        + path("M-70 70H-44L-54 60L-40 46L-46 40L-60 54L-70 44Z", "lime", 3.8))


GIFTS = (gift_expand, gift_mirror, gift_giant)

# ---- the chart


def islet(body, x=0, y=0, scale=1):
    return group(ellipse(0, 36, 52, 18, "#fff", 0, 'opacity=".55"') + ellipse(0, 34, 46, 15, "sand", 4) + body, x, y, scale)


def palm(x, y, s, t=0):
    fronds = "".join(
        group(path("M0 0C-16 -14 -38 -12 -48 2C-30 -2 -14 4 0 6Z", "lime", 3.4), 0, -40, 1, a) for a in (-16, 24, 70, 130, 170))
    return group(
        f'<path d="M0 30C-4 8 2 -16 0 -38" fill="none" {line(12)}/>'
        f'<path d="M0 30C-4 8 2 -16 0 -38" fill="none" stroke="#B87A4A" stroke-width="6"/>' + fronds, x, y, s, t)


def spot(kind):
    if kind == "sea":
        return ellipse(0, 30, 34, 11, "#fff", 0, 'opacity=".55"') + path("M-20 26L-11 -12H11L20 26C10 34 -10 34 -20 26Z", "ruby",
                                                                         4.2) + path("M-15 6H15L17 16H-17Z", "cream", 3) + circle(
                                                                             0, -20, 8, "gold", 3.4)
    if kind == "chest":
        return islet(group(things.chest(), 0, 4, .72))
    if kind == "money":
        return islet(group(wins.coin(0), -36, -14, .6) + group(wins.coin(0), -4, -16, .6) + group(wins.coin(0), -20, -42, .66))
    return islet(palm(-30, 6, .62, -8) + group(GIFTS[int(kind[-1])](), 10, -12, .6))


def chart():
    rng = random.Random(12)
    w, h = 644, 499
    waves = "".join(f'<path d="M{rng.randrange(30, 590)} {rng.randrange(30, 470)}q8 -7 '
                    f'16 0t16 0" fill="none" stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".35"/>' for _ in range(56))
    at = [(w / 2 + x, h / 2 - y) for x, y in PLACES]
    at.append(at[0])
    way = "M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in at)
    rose = group(
        "".join(group(path("M0 -74L10 0H-10Z", "paper" if k % 2 else "gold", 3.4), 0, 0, .62 if k % 2 else 1, k * 45)
                for k in range(8)) + circle(0, 0, 13, "ruby", 3.4), w / 2, h / 2, 1.1, 0, 'opacity=".5"')
    return svg(
        w, h,
        rect(3, 3, w - 6, h - 6, 22, "sea1", 5) + waves + rose
        + f'<path d="{way}" fill="none" stroke="#0A3A5E" stroke-width="11" stroke-linejoin="round" opacity=".35"/>'
        f'<path d="{way}" fill="none" stroke="#FFF3C4" stroke-width="6" stroke-dasharray="3 '
        f'14" stroke-linecap="round" stroke-linejoin="round"/>', MORE)


PLACES = ((-262, -180), (-272, -86), (-268, 8), (-254, 102), (-194, 180), (-96, 192), (2, 186), (100, 192), (196, 180), (256, 102),
          (270, 8), (266, -86), (212, -178), (112, -192), (10, -186), (-92, -192))


def frame():
    """Planks and a rope, and the sea behind the reels."""
    w, h = 706, 561
    rope = "".join(f'<path d="M{x} 12l10 14" stroke="#8A5A2E" stroke-width="5" stroke-linecap="round"/>'
                   f'<path d="M{x} {h - 26}l10 14" stroke="#8A5A2E" stroke-width="5" stroke-linecap="round"/>'
                   for x in range(46, w - 50, 22))
    bolts = "".join(
        circle(x, y, 11, "gold", 4) + things.oval_shine(x - 3, y - 4, 2.5, 3.5, 30) for x in (21, w - 21) for y in (21, h / 2, h - 21))
    rng = random.Random(4)
    waves = "".join(f'<path d="M{rng.randrange(44, 630)} {rng.choice((rng.randrange(46, 84), rng.randrange(484, 520)))}q10 '
                    f'-9 20 0t20 0" fill="none" stroke="#BFF0FF" stroke-width="4" stroke-linecap="round" opacity=".45"/>'
                    for _ in range(34))
    return svg(
        w, h, f'<g filter="url(#soft)">{rect(6, 6, w - 12, h - 12, 34, "brown", 6)}</g>'
        + f'<rect x="19" y="19" width="{w - 38}" height="{h - 38}" rx="24" fill="none" stroke="#E8C084" stroke-width="15"/>' + rope
        + rect(30, 30, w - 60, h - 60, 18, "#0B3A66", 5) + waves + bolts, MORE)


def plaque(w, h, ribbon_, mark):
    """The window in which prizes run. Two openings are the game's."""
    return svg(
        w, h + 60,
        group(
            f"<defs>{wins.gold_rim(h)}</defs>"
            + f'<g filter="url(#soft)">{rect(-w / 2 + 8, -h / 2 + 8, w - 16, h - 16, 34, "#163A72", 0)}</g>'
            + wins.board(w - 4, h - 6, ribbon_), w / 2, h / 2 + 44) + lifted(mark, 58, 62, .62, -8) + lifted(mark, w - 58, 62, .62, 8),
        MORE)


# ---- the bay, at three times of the day


def bay(time):
    rng = random.Random(23)
    sky, sea, hill, light = (("sky1", "sea1", "#4E9A6A", "#fff"), ("sky2", "sea2", "#5E2A5A", "#FFE0B0"), ("sky3", "sea3", "#16204E",
                                                                                                           "#8FB0FF"))[time]
    sun = circle((980, 900, 1020)[time], (110, 250, 120)[time], (52, 74, 46)[time], ("#FFF4B8", "#FFE08A", "#F4F6FF")[time], 0)
    stars = scenes.sparkles(8, 90, (0, 0, W, 320)) if time == 2 else "".join(
        ellipse(x, y, r, 18, light, 0, 'opacity=".7"')
        for x, y, r in ((190, 90, 84), (256, 74, 54), (640, 60, 70), (700, 76, 46), (1180, 190, 60)))
    far = (f'<path d="M0 380C60 320 150 320 230 372C300 340 380 346 430 384ZM820 '
           f'384C880 330 960 330 1040 372C1120 320 1220 320 1280 372V384Z" fill="{hill}" opacity=".85"/>')
    sheen = "".join(f'<path d="M{rng.randrange(0, 1240)} {rng.randrange(396, 700)}q12 '
                    f'-9 24 0t24 0" fill="none" stroke="{light}" stroke-width="4" stroke-linecap="round" opacity=".4"/>' for _ in range(70))
    tower = lambda x, y, s: group((path("M-30 -18L-420 -70V60L-30 2Z", "#FFF3B0", 0, 'opacity=".28"')
                                   if time else "") + lighthouse_top() + path("M-28 60H28L40 170H-40Z", "cream", 4.4) + path(
                                       "M-31 84H31L35 116H-35Z", "ruby", 3.4), x, y, s)
    shore = path("M-10 730V580C60 550 170 560 214 610C250 650 258 690 262 730Z", "sand", 5) + path(
        "M1290 730V590C1220 560 1060 560 1014 610C984 650 980 700 978 730Z", "sand", 5)
    return svg(
        W, H, f'<rect width="1280" height="400" fill="url(#{sky})"/>' + stars + sun + far
        + f'<path d="M0 376H1280V720H0Z" fill="url(#{sea})"/>' + sheen + group(things.ship(), 470, 372, .8) + shore
        + tower(1054, 424, 1.05) + palm(34, 520, 2.6, -10) + group(things.chest(), 58, 640, .9), MORE)


def face(pips):
    """A side of a die. Its edges meet those of others, so they are square."""
    spots = {
        1: ((0, 0), ),
        2: ((-1, -1), (1, 1)),
        3: ((-1, -1), (0, 0), (1, 1)),
        4: ((-1, -1), (1, 1), (1, -1), (-1, 1)),
        5: ((-1, -1), (1, 1), (0, 0), (1, -1), (-1, 1)),
        6: ((-1, -1), (-1, 0), (-1, 1), (1, -1), (1, 0), (1, 1))
    }[pips]
    return svg(
        64, 64, f'<rect width="64" height="64" fill="{INK}"/>'
        f'<rect x="2.5" y="2.5" width="59" height="59" rx="9" fill="#FFF6E0"/>'
        f'<rect x="6" y="6" width="52" height="52" rx="8" fill="#fff" opacity=".6"/>'
        + "".join(f'<circle cx="{32 + a * 16}" cy="{32 + b * 16}" r="{9 if pips == 1 else 6.6}" fill="#D8204E"/>' for a, b in spots))


def draw():
    for name, make in ACTORS.items():
        shapes.celebrate("games/pennavor/symbols/" + name, lambda: svg(160, 160, lifted(make(), 80, 82, 1.14), MORE))
    for cells in (4, 5):
        shapes.celebrate(f"games/pennavor/symbols/wild_{cells}", lambda: tall_wild(cells))
    for i, make in enumerate(GIFTS):
        save(f"games/pennavor/symbols/gift_{i}", svg(160, 160, lifted(make(), 80, 82, 1), MORE))
    save(
        "games/pennavor/symbols/spins",
        svg(
            160, 160, '<circle cx="80" cy="80" r="74" fill="url(#lamp)" opacity=".5"/>'
            + lifted(circle(0, 0, 60, "indigo", 5) + circle(0, 0, 49, "#1A1A5E", 3.6), 80, 80), MORE))
    save(
        "games/pennavor/symbols/money",
        svg(160, 160,
            lifted(group(wins.coin(0), -62, -30, .8) + group(wins.coin(0), 8, -30, .8) + group(wins.coin(0), -32, -58, 1), 80, 96, .9)))
    for count, dice in ((1, die(60, 30, 1, 5)), (2, die(36, 30, .92, 3, -8) + die(84, 30, .92, 5, 8)),
                        (3, die(24, 32, .78, 2, -10) + die(60, 28, .78, 5) + die(96, 32, .78, 3, 10))):
        save(f"games/pennavor/labels/dice_{count}", svg(120, 60, dice))
    for pips in range(1, 7):
        save(f"games/pennavor/die_{pips}", face(pips))
    save("games/pennavor/pelican", svg(180, 180, lifted(pelican(), 87, 94, 1.12), MORE))
    save(
        "games/pennavor/pelican_stands",
        svg(
            190, 260,
            lifted(
                group(path("M-34 102H34L38 160H-38Z", "brown", 5) + f'<path d="M-34 118H34M-36 138H36" {line(3)} opacity=".5"/>', -16, 0)
                + whole_pelican(), 97, 90, .98), MORE))
    save(
        "games/pennavor/boat",
        svg(
            110, 110,
            lifted(
                path("M-44 14H44C40 34 26 42 0 42C-26 42 -40 34 -44 14Z", "ruby", 4.6)
                + '<path d="M-36 22H36" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".5"/>', 55, 58)
            + lifted(pelican(), 53, 46, .54), MORE))
    for kind in ("sea", "chest", "money", "island_0", "island_1", "island_2"):
        save("games/pennavor/place_" + kind, svg(120, 120, lifted(spot(kind), 60, 62, 1.04), MORE))
    save("games/pennavor/chart", chart())
    save("games/pennavor/frame", frame())
    save(
        "games/pennavor/map",
        svg(
            120, 120,
            lifted(
                group(
                    path("M-52 -34L-18 -44L16 -34L52 -44V34L16 44L-18 34L-52 44Z", "paper", 5)
                    + f'<path d="M-18 -42V34M16 -34V43" {line(3)} opacity=".45"/>'
                    f'<path d="M-38 22C-26 -4 -8 16 2 -4C10 -20 22 '
                    f'-8 32 -18" fill="none" stroke="#D8204E" stroke-width="6" '
                    f'stroke-dasharray="2 11" stroke-linecap="round"/>'
                    + group(path("M-8 -8L8 8M8 -8L-8 8", "none", 0, 'stroke="#D8204E" stroke-width="7" stroke-linecap="round"'), 36, -24)),
                60, 60), MORE))
    for kind, ribbon_, mark in (("chest", "ruby", things.chest()), ("island", "teal", palm(0, 14, 1)), ("money", "orange", things.bag())):
        save("games/pennavor/found_" + kind, plaque(430, 250, ribbon_, mark))
    save(
        "games/pennavor/free_spins",
        svg(
            960, 640,
            lifted(shapes.acting("roar", pelican), 474, 132, 1.5) + lifted(wins.board(640, 360, "ruby"), 480, 414)
            + lifted(things.chest(), 140, 500, 1.4, -6) + lifted(palm(0, 0, 1.7), 826, 500),
            wins.gold_rim(360) + MORE))
    save(
        "games/pennavor/summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", pelican), 474, 132, 1.5) + lifted(wins.board(640, 360, "orange"), 480, 414)
            + lifted(things.bag(), 140, 500, 1.3, -6) + lifted(things.chest(), 822, 500, 1.4, 6),
            wins.gold_rim(360) + MORE))
    for time, name in enumerate(("background", "background_free", "background_islands")):
        save("games/pennavor/" + name, bay(time))
    for kind in scenes.SIZES:
        save(
            "games/pennavor/tile_" + kind,
            scenes.tile(kind, "sea1", pelican(die(10, 12, .6, 5, -10) + die(38, 8, .58, 3, 12)), (things.chest(), palm(0, 20, 1.2)), "", 5,
                        MORE))
