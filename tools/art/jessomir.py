"""Jessomir: a temple that went down with all its gold, and the god who lives there since."""
import random

from brastow import ribbon
from creatures import both, person
from kit import *
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
PARTS = radial("deep", "#7FE0FF", .95) + radial("holy", "#FFE38A", .95) + linear(
    "marble", [(0, "#FFFFFF", 1), (.5, "#D5E4F2", 1),
               (1, "#8AA6C8", 1)]) + radial("nacre", "#FFFFFF", .9) + linear("shine", [(0, "#FFFFFF", 1), (.5, "#F3E4FF", 1),
                                                                                       (1, "#B9A6E8", 1)])


def crown():
    return path("M-38 -26L-44 -58L-22 -44L0 -68L22 -44L44 -58L38 -26Q0 -40 -38 -26Z", "gold", 4) + circle(0, -45, 6.5, "sky", 3) + both(
        circle(-24, -37, 4.6, "teal", 2.6))


def god():
    lip = path("M0 19C-8 12 -22 14 -29 24C-17 30 -6 28 0 24C6 28 17 30 29 24C22 14 8 12 0 19Z", "mint", 3.2)
    said = f'<path d="M-11 29Q0 24 11 29Q8 44 0 45Q-8 44 -11 29Z" fill="#8A1238" {line(3)}/>' if shapes.mood == "roar" else f'<path d="M-9 33Q0 39 9 33" fill="none" {line(3.4)}/>'
    beard = path(
        "M-38 2C-34 20 -18 18 0 22C18 18 34 20 38 2C46 26 36 40 40 54C30 "
        "52 28 60 20 64C14 58 6 62 0 68C-6 62 -14 58 -20 64C-28 60 -30 52 -40 54C-36 40 -46 26 -38 6Z", "teal") + both(
            f'<path d="M-28 24C-32 36 -24 44 -28 54M-14 38C-17 46 -11 52 -14 58" fill="none" {line(2.6)} opacity=".45"/>') + said + lip
    return person("teal", "short", crown(), iris="#0F6AC0", lashes=False, beard=beard)


def rising():
    """The god down to his belt, out of the waves: he minds the reels while the phone lies."""
    chest = path("M-30 36C-66 44 -84 70 -84 112L-78 150H78L84 112C84 70 66 44 30 36Z", "cream", 5)
    toga = path(
        "M-34 38C-68 46 -84 72 -84 112L-78 150H52C44 110 8 66 -34 38Z", "sky",
        5) + f'<path d="M-58 66C-30 86 6 116 20 148M-74 92C-50 104 -24 124 -12 148" fill="none" {line(3.6)} opacity=".4"/>' + circle(
            -40, 52, 11, "gold", 4)
    arm = path("M58 62C88 66 104 92 98 116C90 128 74 122 72 108L56 92Z", "cream", 5)
    staff = f'<path d="M92 -40V152" {line(15)}/><path d="M92 -40V152" stroke="#FFC93C" stroke-width="7"/>' + path(
        "M64 -92L72 -106L80 -92V-64H86V-100L93 -116L100 -100V-64H106V-92L114 -106L122 -92V-60C122 -46 108 -40 93 -40C78 -40 64 -46 64 -60Z",
        "gold", 4.6)
    hand = circle(92, 104, 15, "cream", 4.6)
    foam = path(
        "M-110 150C-104 128 -84 130 -76 142C-66 124 -44 126 -38 142C-26 "
        "124 -4 126 2 142C12 124 36 126 42 142C52 126 74 126 80 142C90 128 108 132 114 150C116 172 -112 172 -110 150Z", "sky",
        5) + (f'<path d="M-92 150Q-80 140 -66 150M-20 152Q-6 142 8 152M56 152Q70 '
              f'142 84 152" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".8"/>')
    return staff + chest + toga + arm + hand + group(god(), 0, -18, 1.05) + foam


def horse():
    """Of the sea."""
    body = path(
        "M-6 -54C18 -62 36 -46 34 -24C32 -8 40 4 34 22C28 42 8 44 8 54C8 "
        "62 22 60 20 50C28 54 24 68 8 68C-10 68 -14 52 -4 42C6 32 4 22 -6 14C-18 4 -16 -10 -6 -20C-16 -14 -32 -12 -46 "
        "-18C-52 -22 -48 -32 -40 -32C-28 -34 -26 -50 -6 -54Z", "orange")
    fin = path("M33 -14C50 -20 58 -6 56 8C48 4 42 8 36 10Z", "gold", 3.4)
    crest = path("M-2 -53L2 -68L10 -58L20 -68L22 -54L34 -56L28 -42Z", "gold", 3.4)
    eye = f'<path d="M-16 -36Q-10 -44 -4 -36" fill="none" {line(4)}/>' if shapes.mood else circle(-10, -37, 7, "#fff", 3) + circle(
        -11, -37, 3.6, INK, 0)
    return fin + crest + body + "".join(f'<path d="M{x} {y}Q{x + 10} {y + 5} {x + 20} {y - 1}" fill="none" '
                                        f'stroke="#FFF0C0" stroke-width="3.600" stroke-linecap="round" opacity=".8"/>'
                                        for x, y in ((-6, -4), (0, 8), (8, 20),
                                                     (6, 32))) + eye + shine("M0 -46C14 -50 26 -42 26 -28C20 -36 12 -40 0 -40Z", .5)


def turtle():
    legs = both(
        path("M-34 14C-58 8 -66 24 -60 38C-48 42 -36 36 -28 28Z", "lime", 3.8)
        + path("M-26 42C-36 50 -34 62 -24 62C-16 60 -14 52 -12 46Z", "lime", 3.6))
    shell = path("M-46 20C-46 -12 -26 -26 0 -26C26 -26 46 -12 46 20C46 40 24 52 0 52C-24 52 -46 40 -46 20Z", "teal") + poly(
        ring(3, 22, 22, cy=14), "gold", 3.4) + both(f'<path d="M-19 4L-36 -8M-19 25L-38 34M0 -8V-25M0 36V51" {line(3)} opacity=".6"/>')
    head = ellipse(0, -36, 25, 23, "lime") + shine("M-18 -38C-17 -50 -8 -55 0 -55C-8 -48 -11 -42 -12 -36Z", .6) + shapes.eyes(
        10, -40, 5.5) + (shapes.mouth(-30, 8) if shapes.mood == "roar" else f'<path d="M-7 -27Q0 -21 7 -27" fill="none" {line(3.2)}/>')
    return legs + shell + head


def vase():
    return (
        both(f'<path d="M-18 -34C-50 -40 -54 -6 -30 2" fill="none" {line(13)}/>'
             f'<path d="M-18 -34C-50 -40 -54 -6 -30 2" fill="none" stroke="#FF9838" stroke-width="6"/>')
        + path("M-17 -58H17L12 -42C14 -28 38 -18 38 10C38 36 18 44 14 56H-14C-18 44 -38 36 -38 10C-38 -18 -14 -28 -12 -42Z", "orange", 4.4)
        + path("M-23 -64H23V-54H-23ZM-20 54H20V64H-20Z", "brown", 3.6) + f'<path d="M-36 2H36M-36 22H36" {line(3.4)}/>'
        + "".join(f'<path d="M{x} 17V8H{x + 8}V14H{x + 4}" fill="none" {line(2.8)}/>'
                  for x in (-30, -17, -4, 9, 22)) + shine("M-28 2C-28 -10 -18 -18 -10 -24C-16 -12 -18 -4 -19 2Z", .5))


def trident():
    return '<circle r="72" fill="url(#holy)"/>' + group(things.trident(), 0, 2, {
        "": .94,
        "roar": 1.06,
        "blink": 1
    }[shapes.mood], 0 if not shapes.mood else -14)


def pearl(fill="shine", edge="gold"):
    """What it holds is written across."""
    return (f'<circle r="70" fill="url(#deep)" opacity=".6"/>'
            + "".join(circle(56 * math.cos(a), 56 * math.sin(a), 8, edge, 3) for a in (i * math.tau / 12 for i in range(12)))
            + circle(0, 0, 52, fill, 4.4) + ellipse(-18, -28, 16, 9, "#fff", 0, 'opacity=".9" transform="rotate(-24 -18 -28)"')
            + f'<path d="M-38 22C-24 42 18 46 36 24C26 36 -16 36 -38 22Z" fill="#fff" opacity=".4"/>')


def wild():
    return '<circle r="72" fill="url(#holy)"/>' + group(crown(), 0, 42, 1.34) + ribbon("WILD", 42, 54, "sky")


PEARLS = {
    "prize": ("shine", "gold"),
    "prize_mini": ("mint", "gold"),
    "prize_minor": ("sky", "gold"),
    "prize_major": ("violet", "gold"),
    "prize_grand": ("gold", "ruby")
}
ACTORS = {
    "god": god,
    "horse": horse,
    "turtle": turtle,
    "vase": vase,
    "wild": wild,
    "trident": trident,
    **{name: (lambda fill=fill, edge=edge: pearl(fill, edge))
       for name, (fill, edge) in PEARLS.items()}
}

# ---- the temple

LIGHTS = {
    "": (("#2E9AE0", "#135AB0", "#07245E"), "#DFF6FF", ("#BFD9F0", "#6A90C4"), "#0B2F6E", "#061A44"),
    "_free": (("#E0A040", "#6A3A9A", "#1A0E4E"), "#FFF0B8", ("#FFE3A0", "#C98637"), "#2A1660", "#140A38")
}


def column(x, y, h, w, broken=False):
    top = f'<path d="M{x - w * .62:.0f} {y - h}l{w * .3:.0f} -22l{w * .3:.0f} 14l{w * .34:.0f} -30l{w * .3:.0f} 38Z" fill="url(#stone)"/>' if broken else (
        f'<path d="M{x - w * .78:.0f} {y - h - 30}H{x + w * .78:.0f}V{y - h - 14}L{x + w * .55:.0f} '
        f'{y - h}H{x - w * .55:.0f}L{x - w * .78:.0f} {y - h - 14}Z" fill="url(#stone)"/>')
    flutes = "".join(f'<path d="M{x + k * w * .2:.0f} {y - h + 4}V{y}" stroke="#0A2050" stroke-width="5" opacity=".22"/>'
                     for k in (-1.6, -.6, .6, 1.6))
    return f'<path d="M{x - w * .5:.0f} {y - h}H{x + w * .5:.0f}L{x + w * .56:.0f} {y}H{x - w * .56:.0f}Z" fill="url(#stone)"/>' + flutes + top + f'<path d="M{x - w * .8:.0f} {y}H{x + w * .8:.0f}V{y + 20}H{x - w * .8:.0f}Z" fill="url(#stone)"/>'


def temple(kind):
    sea, glow, stone, floor, near = LIGHTS[kind]
    rng = random.Random(12)
    extra = linear("sea0", [(0, sea[0], 1), (.5, sea[1], 1),
                            (1, sea[2], 1)]) + radial("glow0", glow, .8) + linear("stone", [(0, stone[0], 1), (1, stone[1], 1)]) + PARTS
    beams = "".join(f'<path d="M{x} -10L{x + 90} -10L{x + lean + 190} 720H{x + lean - 30}Z" fill="{glow}" opacity="{o}"/>'
                    for x, lean, o in ((120, -190, .1), (380, -70, .08), (640, 10, .1), (860, 110, .08), (1090, 200, .1)))
    far = f'<g opacity=".4"><path d="M390 250L640 140L890 250Z" fill="url(#stone)"/><path d="M400 250H880V276H400Z" fill="url(#stone)"/>' + "".join(
        column(x, 560, 256, 40) for x in (430, 535, 640, 745, 850)) + "</g>"
    ground = (f'<path d="M0 590C200 560 420 580 640 586C880 580 1080 560 1280 588V720H0Z" fill="{floor}"/>'
              f'<path d="M0 660C260 630 460 660 680 668C900 660 1100 636 1280 656V720H0Z" fill="{near}"/>')
    halls = column(70, 610, 480, 92) + column(206, 596, 300, 64, True) + column(1210, 610, 480, 92) + column(1076, 596, 340, 64, True)
    weeds = "".join(f'<path d="M{x} 724C{x - 16} {700 - h * .4:.0f} {x + 18} {690 - h * .6:.0f} '
                    f'{x + lean} {690 - h:.0f}" fill="none" stroke="{c}" stroke-width="9" stroke-linecap="round"/>'
                    for x, h, lean, c in ((rng.choice((rng.uniform(0, 220), rng.uniform(1060, 1280))), rng.uniform(20, 110),
                                           rng.uniform(-20, 20), rng.choice(("#1E8A7A", "#2EB89A", "#156A6E"))) for _ in range(30)))
    gold = "".join(
        group(wins.coin(k % 3), x - 48 * s, y - 46 * s, s)
        for k, (x, y, s) in enumerate(((150, 674, .5), (196, 690, .55), (118, 694, .5), (1100, 684, .5), (1146, 696, .55), (1180, 676,
                                                                                                                            .5))))
    bubbles = "".join(f'<circle cx="{rng.choice((rng.uniform(10, 240), rng.uniform(1040, 1270))):.0f}" '
                      f'cy="{rng.uniform(60, 600):.0f}" r="{rng.uniform(3, 12):.0f}" '
                      f'fill="none" stroke="#fff" stroke-width="2.400" opacity=".45"/>' for _ in range(34))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sea0)"/><circle cx="640" cy="60" r="560" fill="url(#glow0)" opacity=".7"/>' + far
        + beams + ground + halls + weeds + gold + bubbles, extra)


def popups():
    board = lifted(wins.board(640, 360, "sky"), 480, 414)
    save(
        "games/jessomir/free_spins",
        svg(
            960, 640,
            lifted(god(), 480, 128, 1.75) + lifted(things.trident(), 300, 150, 1.2, -20) + lifted(things.trident(), 660, 150, 1.2, 8)
            + board + lifted(pearl(), 148, 540, 1.05) + lifted(pearl("gold", "ruby"), 812, 540, 1.05), PARTS + wins.gold_rim(360)))
    heap = wins.heap()
    save(
        "games/jessomir/summary",
        svg(
            960, 640,
            lifted(things.chest(), 480, 136, 1.6) + lifted(horse(), 300, 160, 1.15, -8) + lifted(turtle(), 662, 166, 1.15, 8) + board + heap
            + lifted(god(), 146, 500, 1.15, -6) + lifted(vase(), 818, 524, 1.05, 6), PARTS + wins.gold_rim(360)))


def draw():
    for name, make in ACTORS.items():
        save("games/jessomir/symbols/" + name, svg(160, 160, lifted(make(), 80, 82 if name == "god" else 80, 1.05), PARTS))
        for i, act in enumerate(("", "roar", "roar", "blink") if "prize" not in name else (), 1):
            save(f"games/jessomir/symbols/{name}_win_{i}",
                 svg(160, 160, lifted(shapes.acting(act, make), 80, 82 if name == "god" else 80, 1.05), PARTS))
    for kind in LIGHTS:
        save("games/jessomir/background" + kind, temple(kind))
    popups()
    for act, name in (("", "rising"), ("roar", "rising_win_2")):
        save("games/jessomir/" + name, svg(280, 320, lifted(shapes.acting(act, rising), 134, 138, 1.04), PARTS))
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 50}Q{w * .3:.0f} {h - 80} {w * .6:.0f} {h - 54}T{w} {h - 60}V{h}H0Z" fill="#0B2F6E"/>'
        save("games/jessomir/tile_" + kind, scenes.tile(kind, "sky", god(), (things.trident(), horse()), foot, 5, PARTS))
