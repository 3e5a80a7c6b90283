"""Zoravel: a town with one bank, one sheriff, and a gang with masks and tails. The safe decides how the night ends."""
import random

from brastow import grin, ribbon
from creatures import both
from kit import *
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
PARTS = (linear("hair", [(0, "#FFFFFF", 1), (.5, "#EEF0FA", 1), (1, "#A9AFCB", 1)]) + linear("feather", [(0, "#6E7AB0", 1),
                                                                                                         (.5, "#3B4272", 1),
                                                                                                         (1, "#1C1F44", 1)])
         + linear("coat", [(0, "#D9B48A", 1), (.5, "#A67C52", 1),
                           (1, "#5E3F26", 1)]) + linear("felt", [(0, "#8A5A3A", 1), (.5, "#5E3A24", 1), (1, "#33190E", 1)]))


def hat(fill="felt", band="ruby", y=0):
    return group(
        path("M-58 -24C-40 -16 40 -16 58 -24C54 -4 -54 -4 -58 -24Z", fill, 3.8)
        + path("M-29 -20C-32 -58 -14 -64 0 -55C14 -64 32 -58 29 -20Q0 -12 -29 -20Z", fill, 3.8)
        + path("M-30 -27Q0 -18 30 -27V-19Q0 -10 -30 -19Z", band, 2.8)
        + shine("M-22 -30C-24 -48 -16 -54 -8 -54C-14 -46 -15 -38 -14 -28Z", .35), 0, y)


def scarf(fill, y=34):
    return path(f"M-34 {y - 6}C-18 {y + 4} 18 {y + 4} 34 {y - 6}C30 {y + 12} 14 {y + 26} 0 {y + 30}C-14 {y + 26} -30 {y + 12} -34 {y - 6}Z",
                fill, 3.8) + "".join(f'<circle cx="{x}" cy="{y + dy}" r="2.600" fill="#fff" opacity=".85"/>'
                                     for x, dy in ((-16, 6), (0, 10), (16, 6), (-7, 18), (7, 18)))


def badger(cover=True):
    """The head of the gang. Stripes like his are seldom seen twice."""
    ears = both(path("M-38 -14C-56 -30 -48 -46 -26 -38Z", "night", 3.8) + '<path d="M-38 -20C-46 -30 -42 -37 -31 -33Z" fill="#fff"/>')
    head = path("M-46 2C-46 -26 -24 -38 0 -38C24 -38 46 -26 46 2C42 22 26 34 20 42C14 54 -14 54 -20 42C-26 34 -42 22 -46 2Z", "hair")
    stripes = both(
        '<path d="M-13 -36C-32 -32 -42 -16 -41 4C-36 18 -22 28 -16 38C-10 20 -8 0 -9 -16C-9 -26 -10 -32 -13 -36Z" fill="#221A40"/>')
    looks = shapes.shut(22, 0, 7, 4).replace(
        INK, "#FFE9A6") if shapes.mood else both(circle(-22, -1, 7, "#FFF6DC", 0) + circle(-21, 0, 3.8, INK, 0)) + circle(
            -23, -3, 1.4, "#fff", 0) + circle(19, -3, 1.4, "#fff", 0)
    snout = f'<path d="M-9 22C-9 15 9 15 9 22C9 29 4 32 0 32C-4 32 -9 29 -9 22Z" fill="{INK}"/>' + ellipse(
        -3, 20, 3, 2, "#fff", 0, 'opacity=".6"') + (shapes.mouth(36, 8) if shapes.mood == "roar" else
                                                    f'<path d="M0 32C-3 39 -10 39 -12 35M0 32C3 39 10 39 12 35" fill="none" {line(3)}/>')
    return ears + head + stripes + looks + snout + (scarf("ruby", 42) if cover else "") + hat("felt", "ruby", -10)


def bandit():
    """The same from hat to boots, and what he came for."""
    boots = both(path("M12 138H42V166C58 166 66 172 66 182H12Z", "brown", 5) + f'<path d="M12 174H66" {line(3.6)}/>')
    sack = path("M52 74C92 64 126 92 124 132C122 164 58 168 52 134Z", "sand",
                5) + path("M56 78C50 62 58 52 70 56L84 60C80 66 78 70 80 76Z", "sand",
                          4.6) + f'<path d="M54 76Q68 84 82 74" fill="none" {line(7)}/>' + circle(90, 116, 19, "gold", 4) + poly(
                              ring(5, 11, 5, cx=90, cy=116), "#FFF3C0", 0)
    poncho = path("M-30 46C-62 62 -82 96 -90 134C-56 140 -26 150 0 166C26 150 56 140 90 134C82 96 62 62 30 46Z", "teal", 5.2)
    bands = "".join(f'<path d="M{-x} {y}C{-x * .6:.0f} {y + 8} {-x * .28:.0f} {y + 16} '
                    f'0 {y + 28}C{x * .28:.0f} {y + 16} {x * .6:.0f} {y + 8} {x} {y}" fill="none" stroke="{c}" stroke-width="{w}"/>'
                    for x, y, c, w in ((80, 116, "#FFD25E", 9), (70, 96, "#F0325F", 8), (57, 76, "#FFF3D8", 5)))
    return boots + sack + poncho + bands + group(badger(), 0, -10, 1.06)


def vixen():
    fox = creatures.fox("orange", "#FFF6E4", "#5E2E1B")
    return group(fox, 0, 10, .9) + group(hat("rose", "gold"), 0, -8, .92, -6) + scarf("teal", 44)


def crow():
    """The lookout."""
    body = path("M-46 8C-46 -26 -24 -38 0 -38C24 -38 46 -26 46 8C46 36 24 52 0 52C-24 52 -46 36 -46 8Z", "feather")
    tufts = both(f'<path d="M-44 22L-58 30L-44 32L-54 42L-38 40" fill="#2A2F5A" {line(3)}/>')
    open_ = shapes.mood == "roar"
    beak = path("M-15 8C-8 0 8 0 15 8L0 24Z", "gold", 3.4) + (path("M-10 20L0 38L10 20L0 26Z", "orange", 3) if open_ else "")
    looks = both(circle(-17, -6, 12, "#FFF3C4",
                        3)) + (shapes.shut(17, -6, 7) if shapes.mood == "blink" else both(circle(-14, -5, 5, INK, 0))
                               + circle(-16, -8, 1.8, "#fff", 0) + circle(12, -8, 1.8, "#fff", 0))
    return tufts + body + shine("M-36 0C-34 -18 -24 -27 -10 -30C-20 -22 -26 -14 -27 0Z", .3) + looks + beak + hat("indigo", "sky", -10)


def mule():
    """She carries what they find."""
    ear = path("M-20 -34C-40 -66 -44 -74 -34 -76C-18 -72 -10 -52 -6 -36Z", "coat",
               3.8) + '<path d="M-18 -40C-30 -60 -34 -68 -31 -69C-22 -66 -14 -52 -11 -42Z" fill="#FFB9C9"/>'
    head = path(
        "M-30 -14C-30 -34 -16 -42 0 -42C16 -42 30 -34 30 -14C30 6 24 18 26 36C26 52 14 60 0 60C-14 60 -26 52 -26 36C-24 18 -30 6 -30 -14Z",
        "coat")
    snout = '<path d="M-25 36C-22 24 22 24 25 36C27 52 14 58 0 58C-14 58 -27 52 -25 36Z" fill="#F1DCC0"/>' + both(
        ellipse(-9, 38, 3.6, 5, INK,
                0)) + (shapes.mouth(45, 11) if shapes.mood == "roar" else f'<path d="M-11 49Q0 55 11 49" fill="none" {line(3.2)}/>')
    bridle = (f'<path d="M-27 18Q0 26 27 18" fill="none" {line(7)}/>'
              f'<path d="M-27 18Q0 26 27 18" fill="none" stroke="#F0325F" stroke-width="3.500"/>')
    tuft = path("M-12 -40C-16 -54 -4 -50 -2 -60C4 -52 12 -54 12 -40C4 -32 -4 -32 -12 -40Z", "#4A2C1A", 3)
    return both(ear) + head + snout + bridle + tuft + shapes.eyes(17, -12, 6)


def poster():
    """The whole town knows his face."""
    sheet = path("M-46 -58L44 -62L48 50L-42 56Z", "cream",
                 4.2) + f'<path d="M-36 -48H34" stroke="#8A5A2A" stroke-width="7" stroke-dasharray="9 4" opacity=".8"/>' + both(
                     circle(-38, -52, 3.4, "steel", 2.2))
    return '<circle r="72" fill="url(#warm)" opacity=".8"/>' + sheet + group(badger(False), 0, 0, .74) + ribbon("WILD", 42, 54, "ruby")


def money(fill="steel", edge="gold"):
    """Its middle stays free for what it is worth."""
    notch = "".join(f'<path d="M-3 -61H3V-52H-3Z" fill="#8A4A0A" opacity=".5" transform="rotate({a})"/>' for a in range(0, 360, 15))
    return circle(0, 0, 63, edge, 4.4) + notch + circle(
        0, 0, 49, fill,
        3.4) + '<path d="M-40 -14C-34 -32 -18 -42 0 -43C18 -42 34 -32 40 -14C20 -24 -20 -24 -40 -14Z" fill="#fff" opacity=".35"/>' + poly(
            ring(5, 9, 4, cy=-32), "gold", 2.4) + poly(ring(5, 9, 4, cy=33), "gold", 2.4)


def safe(ajar=0.0):
    """Whatever is in there comes out on its own."""
    box = rect(-60, -58, 120, 114, 14, "gold", 4.6) + both(rect(-52, 54, 20, 10, 3, "orange", 3.6))
    inside = rect(-46, -46, 92, 90, 8, "#2A0E2E", 3.6)
    shift = -18 * ajar
    door = group(
        rect(-46, -46, 92, 90, 8, "gold", 4) + rect(-37, -37, 74, 72, 6, "orange", 0, 'opacity=".4"') + circle(0, -1, 25, "steel", 3.8)
        + "".join(f'<path d="M0 -1L{25 * math.cos(a):.1f} {25 * math.sin(a) - 1:.1f}" {line(6)}/>'
                  for a in (i * math.pi / 3 + ajar * 1.6
                            for i in range(6))) + circle(0, -1, 10, "ruby", 3.2) + shine("M-40 -40H-10L-34 20H-40Z", .4), shift, 0, 1)
    light = '<path d="M30 -46V44L62 56V-58Z" fill="#FFF3A8" opacity=".75"/>' if ajar else ""
    return '<circle r="76" fill="url(#warm)"/>' + box + inside + door + light


def opened():
    return safe({"": 0.0, "blink": .5, "roar": 1.0}[shapes.mood])


def revolver():
    """It never hits anybody, only sacks."""
    flash = poly(ring(9, 24, 11, cx=-58, cy=-22), "gold", 3) + poly(ring(9, 13, 6, cx=-58, cy=-22), "#fff",
                                                                    0) if shapes.mood == "roar" else ""
    gun = (path("M-46 -30H30V-12H-46Z", "steel", 4) + rect(-50, -34, 8, 12, 2, "steel", 3) + circle(14, -14, 17, "steel", 4)
           + "".join(circle(14 + 9 * math.cos(a), -14 + 9 * math.sin(a), 2.8, INK, 0)
                     for a in (i * math.tau / 6
                               for i in range(6))) + path("M28 -32L46 -40L48 -28L38 -14L56 30C58 42 38 50 30 40L18 4Z", "brown", 4)
           + f'<path d="M4 2C-2 20 16 22 20 6" fill="none" {line(4.6)}/>' + shine("M-40 -26H4V-21H-40Z", .7))
    return '<circle r="72" fill="url(#cold)"/>' + group(flash + gun, 4, 4, 1, {"roar": 9}.get(shapes.mood, 0))


def dynamite():
    burn = {"": 0, "blink": 1, "roar": 2}[shapes.mood]
    sticks = "".join(
        rect(x - 12, -32 + dy, 24, 80, 6, "red", 4)
        + f'<path d="M{x - 6} {-24 + dy}V{38 + dy}" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".4"/>'
        for x, dy in ((-25, 4), (25, 4), (0, 0)))
    bands = rect(-40, -14, 80, 12, 3, "sand", 3.4) + rect(-40, 22, 80, 12, 3, "sand", 3.4)
    fuse = (f'<path d="M0 -32C0 -50 18 -46 {30 - burn * 8} {-58 + burn * 6}" fill="none" {line(7)}/>'
            f'<path d="M0 -32C0 -50 18 -46 {30 - burn * 8} {-58 + burn * 6}" fill="none" stroke="#E8D2A8" stroke-width="3"/>')
    spark = group(poly(ring(8, 17 + burn * 3, 7), "gold", 2.8) + poly(ring(8, 9, 4), "#fff", 0), 32 - burn * 8, -60 + burn * 6)
    return '<circle r="74" fill="url(#warm)"/>' + fuse + sticks + bands + spark


def sheriff():
    """Asleep most of the time."""
    ears = both(path("M-40 -22C-64 -16 -60 20 -44 26C-36 16 -34 0 -32 -16Z", "coat", 3.8))
    head = path("M-42 -8C-40 -36 -18 -40 0 -40C18 -40 40 -36 42 -8C48 24 26 50 0 50C-26 50 -48 24 -42 -8Z", "coat")
    jowls = both('<path d="M0 12C-14 8 -32 16 -32 32C-30 46 -10 44 0 34Z" fill="#F6E6D0"/>') + creatures.nose(12, INK, 11)
    mouth = shapes.mouth(
        34, 12) if shapes.mood == "roar" else f'<path d="M0 20V30M0 30C-6 40 -22 40 -26 32M0 30C6 40 22 40 26 32" fill="none" {line(3.4)}/>'
    return ears + head + jowls + mouth + shapes.eyes(18, -8, 6.4) + both(f'<path d="M-30 -22L-12 -17" {line(4.4)}/>') + group(
        hat("sand", "brown"), 0, -6, 1) + poly(ring(6, 13, 6.5, cy=-36), "gold", 3)


def star():
    return '<circle r="74" fill="url(#alarm)"/>' + group(things.badge(), 0, 0, 1.04) + group(sheriff(), 0, 3, .62)


ACTORS = {
    "badger": badger,
    "vixen": vixen,
    "crow": crow,
    "mule": mule,
    "wild": poster,
    "safe": opened,
    "revolver": revolver,
    "dynamite": dynamite,
    "star": star
}
LIGHT = PARTS + radial("cold", "#A6D8FF", .8) + radial("alarm", "#FF5C5C", .75)

# ---- the town by night, and what lies below the bank


def house(x, w, h, wall, trim, sign="", lit=(), base=600):
    top = base - h
    boards = "".join(f'<path d="M{x} {y}h{w}" stroke="{trim}" stroke-width="2" opacity=".45"/>' for y in range(int(top) + 22, base, 20))
    panes = "".join(f'<rect x="{x + wx}" y="{top + wy}" width="34" height="46" fill="#FFD27A" stroke="{trim}" stroke-width="5"/>'
                    f'<path d="M{x + wx + 17} {top + wy}v46M{x + wx} {top + wy + 23}h34" stroke="{trim}" stroke-width="3"/>'
                    for wx, wy in lit)
    letters = min(28, w * .8 / len(sign) * 1.1) if sign else 0
    board = (f'<rect x="{x + w * .1:.0f}" y="{top + 14}" width="{w * .8:.0f}" height="38" rx="5" fill="{trim}"/>'
             f'<text x="{x + w / 2:.0f}" y="{top + 33 + letters * .36:.0f}" text-anchor="middle" font-family="Open Sans" '
             f'font-weight="800" font-size="{letters:.0f}" fill="#FFE3A0" letter-spacing="{letters * .12:.1f}">{sign}</text>') if sign else ""
    return f'<rect x="{x}" y="{top}" width="{w}" height="{h}" fill="{wall}"/>' + boards + f'<rect x="{x - 9}" y="{top - 12}" width="{w + 18}" height="15" fill="{trim}"/>' + panes + board


def town():
    rng = random.Random(4)
    extra = linear("sky0", [(0, "#071433", 1), (.5, "#1D4A78", 1), (.82, "#4FA7A8", 1),
                            (1, "#F3B56A", 1)]) + radial("moon0", "#E9F6FF", .8) + linear("street", [(0, "#5A3A2C", 1),
                                                                                                     (1, "#2A160F", 1)]) + LIGHT
    mesas = ('<path d="M0 470L60 470L84 380H210L238 470H330L350 420H440L462 470H820L842 '
             '404H960L984 470H1060L1086 350H1216L1236 470H1280V620H0Z" fill="#173B5C"/>'
             '<path d="M0 520C200 500 420 510 640 506C860 510 1080 500 1280 522V620H0Z" fill="#0F2A44"/>')
    left = house(-30, 150, 350, "#5E3A34", "#2E1A1C", "",
                 ((34, 90), (88, 90), (34, 190), (88, 190))) + house(120, 120, 250, "#74483A", "#3A211E", "SALOON", ((20, 86), (68, 86)))
    right = house(1020, 130, 322, "#74483A", "#3A211E", "JAIL", ((22, 88), (74, 88))) + house(1146, 134, 386, "#6A5A70", "#2C2138", "BANK",
                                                                                              ((22, 92), (76, 92), (22, 190), (76, 190)))
    posts = "".join(
        f'<path d="M{x} 600V524" stroke="#2E1A1C" stroke-width="9"/>'
        for x in (20, 110, 150, 230, 1050, 1160, 1180, 1270)) + '<path d="M0 524H240M1040 524H1280" stroke="#2E1A1C" stroke-width="12"/>'
    street = '<path d="M0 600H1280V720H0Z" fill="url(#street)"/>' + "".join(
        f'<ellipse cx="{rng.uniform(0, W):.0f}" cy="{rng.uniform(612, 712):.0f}" '
        f'rx="{rng.uniform(14, 60):.0f}" ry="4" fill="#000" opacity=".14"/>' for _ in range(40))
    bits = lifted(things.cactus(), 262, 574, .8) + lifted(things.cactus(), 1012, 578, .7) + group(things.horseshoe(), 1200, 630, .4, 30)
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + scenes.sparkles(3, 90, (0, 0, W, 330), "#fff", .9)
        + '<circle cx="640" cy="170" r="260" fill="url(#moon0)" opacity=".6"/>'
        '<circle cx="640" cy="150" r="66" fill="#F4FBFF"/><circle cx="620" cy="136" r="11" fill="#C9DDEB"/>'
        '<circle cx="660" cy="168" r="16" fill="#C9DDEB"/>' + mesas + left + right + posts + street + bits, extra)


def vault():
    rng = random.Random(9)
    extra = linear("rock0", [(0, "#231433", 1), (.6, "#4A2340", 1), (1, "#1A0B22", 1)]) + radial("lamp0", "#FFC46A", .85) + LIGHT
    boxes = ""
    for side in (0, 1):
        for row in range(7):
            for col in range(3):
                x, y = (8 + col * 78) if side == 0 else (1280 - 82 - col * 78), 26 + row * 78
                gone = rng.random() < .2
                boxes += (f'<rect x="{x}" y="{y}" width="72" height="72" rx="6" fill="{"#150818" if gone else "#8A5A3E"}" '
                          f'stroke="#2A1224" stroke-width="5"/>') + (
                              "" if gone else f'<rect x="{x + 8}" y="{y + 8}" width="56" height="56" rx="4" '
                              f'fill="none" stroke="#C98A56" stroke-width="3" opacity=".6"/>'
                              f'<circle cx="{x + 36}" cy="{y + 36}" r="7" fill="#FFC93C" stroke="#2A1224" stroke-width="3"/>')
                if gone and rng.random() < .6: boxes += group(wins.coin(rng.randrange(3)), x + 12, y + 26, .46)
    arch = ('<path d="M250 720V260C250 60 1030 60 1030 260V720Z" fill="#2E1630"/>'
            '<path d="M250 720V260C250 60 1030 60 1030 260V720" fill="none" stroke="#6E3E4A" stroke-width="18"/>')
    gate = circle(640, 196, 118, "steel", 9) + circle(640, 196, 92, "night", 6) + "".join(
        circle(640 + 105 * math.cos(a), 196 + 105 * math.sin(a), 7, "gold", 3)
        for a in (i * math.tau / 12
                  for i in range(12))) + "".join(f'<path d="M640 196L{640 + 66 * math.cos(a):.0f} {196 + 66 * math.sin(a):.0f}" '
                                                 f'stroke="#FFC93C" stroke-width="13" stroke-linecap="round"/>'
                                                 for a in (.3 + i * math.tau / 5 for i in range(5))) + circle(640, 196, 20, "gold", 5)
    gate = group(gate, 640 * .3, 130 * .3 - 20, .7, 0, 'opacity=".5"')
    # On a table: an upright phone shows little between its reels and the bets.
    bars = "".join(rect(x, 520, 14, 92, 3, "#5A3A2C", 4) for x in (524, 742)) + rect(500, 512, 280, 13, 4, "#8A5A3E", 4.4)
    bars += "".join(
        group(things.ingot(), 640 + (i - (count - 1) / 2) * 46, y, .42) for count, y in ((5, 494), (4, 472)) for i in range(count))
    floor = '<path d="M0 600H1280V720H0Z" fill="#160A1C"/><path d="M0 600H1280" stroke="#6E3E4A" stroke-width="6"/>'
    heap = "".join(
        group(wins.coin(k % 3), x, y, .6)
        for k, (x, y) in enumerate((rng.uniform(*span), rng.uniform(610, 668)) for span in ((0, 210), (1040, 1240)) for _ in range(16)))
    lamps = "".join(f'<circle cx="{x}" cy="92" r="230" fill="url(#lamp0)" opacity=".55"/>' + lifted(things.lantern("gold"), x, 74, .62)
                    for x in (252, 1028))
    return svg(W, H, f'<rect width="{W}" height="{H}" fill="url(#rock0)"/>' + boxes + arch + gate + floor + bars + heap + lamps, extra)


# ---- the sack that fills


def tube():
    """Glass, as tall as what fits in: the client piles the coins."""
    return svg(
        120, 360, f'<rect x="14" y="14" width="92" height="332" rx="30" fill="#0C1030" opacity=".55"/>'
        f'<rect x="14" y="14" width="92" height="332" rx="30" fill="none" stroke="{INK}" stroke-width="13"/>'
        f'<rect x="14" y="14" width="92" height="332" rx="30" fill="none" stroke="#FFC93C" stroke-width="6"/>'
        '<path d="M27 46V300" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".35"/>')


def flat_coin(fill, rim):
    return svg(
        96, 44,
        group(
            path("M-42 -3V7C-42 20 42 20 42 7V-3Z", rim, 3.6) + ellipse(0, -3, 42, 13, fill, 3.6)
            + '<ellipse cx="-8" cy="-6" rx="20" ry="4" fill="#fff" opacity=".55"/>'
            + "".join(f'<path d="M{x} 11V16" stroke="{INK}" stroke-width="2" opacity=".5"/>' for x in (-30, -18, -6, 6, 18, 30)), 48, 20))


def boom():
    return svg(
        320, 320,
        group(
            poly(ring(13, 150, 92), "red", 6) + poly(ring(13, 118, 72, -80), "orange", 0) + poly(ring(13, 88, 52, -70), "gold", 0)
            + poly(ring(9, 54, 30), "#fff", 0), 160, 160))


def bullets():
    hole = lambda x, y, r: group(poly(ring(8, r * 2.1, r), "#fff", 0, 'opacity=".55"') + circle(0, 0, r, INK, 0), x, y)
    return svg(220, 120, "".join(hole(x, y, r) for x, y, r in ((34, 40, 10), (82, 82, 9), (112, 30, 11), (160, 70, 10), (192, 34, 9))))


def asleep():
    zs = "".join(f'<text x="{x}" y="{y}" font-family="Open Sans" font-weight="800" '
                 f'font-size="{s}" fill="#BFE4FF" stroke="{INK}" stroke-width="6" paint-order="stroke">z</text>'
                 for x, y, s in ((50, -30, 26), (66, -50, 34)))
    return svg(200, 180, lifted(shapes.acting("blink", sheriff), 92, 104, 1.24, -7) + group(zs, 92, 100), LIGHT)


def popups():
    board = lifted(wins.board(640, 360, "ruby"), 480, 414)
    save(
        "games/zoravel/free_spins",
        svg(
            960, 640,
            lifted(shapes.acting("roar", badger), 480, 130, 1.5) + lifted(vixen(), 292, 156, 1.12, -8) + lifted(crow(), 668, 158, 1.12, 8)
            + board + lifted(safe(1.0), 140, 524, 1.05, -5) + lifted(dynamite(), 820, 526, 1.05, 6), LIGHT + wins.gold_rim(360)))
    heap = wins.heap()
    save(
        "games/zoravel/summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", mule), 480, 128, 1.6) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(badger(), 146, 440, 1.2, -8) + lifted(things.bag(), 816, 500, 1.15, 6), LIGHT + wins.gold_rim(360)))


def draw():
    for name, make in ACTORS.items():
        save("games/zoravel/symbols/" + name, svg(160, 160, lifted(make(), 80, 84, 1.08), LIGHT))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/zoravel/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 84, 1.08), LIGHT))
    save("games/zoravel/symbols/coin", svg(160, 160, lifted(money("night", "gold"), 80, 80, 1.1), LIGHT))
    for act, name in (("", "bandit"), ("roar", "bandit_win_2")):
        save("games/zoravel/" + name, svg(290, 330, lifted(shapes.acting(act, bandit), 132, 110, 1.12), LIGHT))
    save("games/zoravel/background", town())
    save("games/zoravel/background_free", vault())
    save("games/zoravel/tube", tube())
    save("games/zoravel/coin_base", flat_coin("steel", "#6A7AA6"))
    save("games/zoravel/coin_more", flat_coin("gold", "#C9780B"))
    save("games/zoravel/boom", boom())
    save("games/zoravel/bullets", bullets())
    save("games/zoravel/sheriff", svg(200, 180, lifted(shapes.acting("roar", sheriff), 100, 100, 1.3), LIGHT))
    save("games/zoravel/sheriff_asleep", asleep())
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 58}H{w}V{h}H0Z" fill="#5A3A2C"/><path d="M0 {h - 58}H{w}" stroke="#2A160F" stroke-width="6"/>' + lifted(
            safe(), w * .16, h - 74, .62, -4) + lifted(things.bag(), w * .85, h - 66, .6, 6)
        save("games/zoravel/tile_" + kind, scenes.tile(kind, "teal", badger(), (vixen(), crow()), foot, 5, LIGHT))
