"""Lorbiss: a farm far from everywhere. Somebody comes at night, means well, and takes an interest in cows."""
import random

from brastow import ribbon
from creatures import GLEAM, alien, both, oval, person
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
PARTS = (radial("ray", "#B6FF7A", .95) + linear("dome", [(0, "#F2FFFB", .95), (.5, "#A8F0E0", .85), (1, "#3AA8A8", .9)]) + linear("straw", [(0, "#FFE9A0", 1), (.5, "#F0B848", 1), (1, "#A8701C", 1)])
         + linear("sack", [(0, "#F6E2BC", 1), (.5, "#D9B37C", 1), (1, "#96683A", 1)]) + radial("corn", "#FFE38A", .9))


# ---- who lives there

def cow():
    """She has seen it all."""
    horn = path("M-22 -36C-36 -46 -36 -60 -30 -64C-26 -54 -18 -50 -10 -44Z", "cream", 3.6)
    ear = path("M-30 -24C-58 -36 -68 -22 -64 -10C-52 -4 -40 -8 -32 -12Z", "cream", 3.8) + f'<path d="M-36 -19C-50 -25 -58 -20 -57 -13C-49 -10 -42 -12 -36 -15Z" fill="#FF9CB8"/>'
    head = path("M-34 -18C-34 -40 -18 -46 0 -46C18 -46 34 -40 34 -18C34 2 28 14 28 28C28 50 16 60 0 60C-16 60 -28 50 -28 28C-28 14 -34 2 -34 -18Z", "cream", 4.2)
    patch = f'<path d="M-33 -20C-32 -40 -18 -44 -6 -45C-4 -30 -4 -14 -10 0C-18 8 -28 4 -31 -2C-33 -8 -34 -14 -33 -20Z" fill="#3B3358"/><path d="M14 -44C24 -42 32 -34 33 -22C26 -26 16 -34 14 -44Z" fill="#3B3358"/>'
    tuft = path("M-8 -44C-10 -56 -2 -58 0 -62C4 -58 12 -56 8 -44C4 -40 -4 -40 -8 -44Z", "#3B3358", 3)
    snout = ellipse(0, 38, 31, 21, "rose", 4) + both(ellipse(-11, 32, 4, 5.5, "#8A1E5A", 0)) + (shapes.mouth(42, 10) if shapes.mood == "roar" else f'<path d="M-10 46Q0 52 10 46" fill="none" {line(3.2)}/>')
    look = both(circle(-15, -8, 8, "#fff", 2.8) + circle(-14, -6, 4.4, INK, 0) + circle(-16, -9, 1.8, "#fff", 0)) if not shapes.mood else shapes.shut(15, -8, 8)
    return both(horn + ear) + head + patch + tuft + look + snout


def hen():
    comb = path("M-16 -36C-26 -52 -14 -60 -8 -52C-6 -66 8 -66 8 -52C14 -60 26 -52 16 -36Z", "ruby", 3.8)
    body = path("M-46 22C-50 -18 -30 -42 0 -42C30 -42 50 -18 46 22C42 50 24 60 0 60C-24 60 -42 50 -46 22Z", "cream", 4.2) + GLEAM
    wing = path("M-46 14C-62 22 -62 42 -50 48C-44 42 -38 36 -36 26Z", "sand", 3.6)
    open_ = shapes.mood == "roar"
    beak = path("M-13 2C-6 -8 6 -8 13 2L0 12Z", "orange", 3.6) + (path("M-10 8L0 24L10 8L0 14Z", "orange", 3.2) if open_ else "")
    lobe = both(path("M-4 14C-14 16 -14 32 -6 32C-1 30 0 22 -1 14Z", "ruby", 3)) if not open_ else both(path("M-8 22C-16 26 -15 38 -8 38C-3 36 -3 28 -4 22Z", "ruby", 3))
    return both(wing) + comb + body + shapes.eyes(19, -10, 6.5) + beak + lobe


def scarecrow():
    hat = path("M-64 -16C-40 -28 40 -28 64 -16C54 2 -54 2 -64 -16Z", "straw") + path("M-32 -18C-34 -50 -18 -64 2 -66C22 -62 34 -48 32 -18Q0 -8 -32 -18Z", "straw") + path("M-33 -26Q0 -16 33 -26V-17Q0 -6 -33 -17Z", "ruby", 3)
    hair = both(f'<path d="M-34 2L-54 20M-34 10L-50 32M-30 18L-42 42" {line(7)}/><path d="M-34 2L-54 20M-34 10L-50 32M-30 18L-42 42" stroke="#F0B848" stroke-width="3.500" stroke-linecap="round"/>')
    face = path("M-38 -10C-38 -28 38 -28 38 -10C42 20 26 46 0 46C-26 46 -42 20 -38 -10Z", "sack", 4.2)
    eyes = both(circle(-15, 6, 8.5, "sky", 3) + f'<path d="M-19 2L-11 10M-11 2L-19 10" {line(2.4)}/>') if not shapes.mood else shapes.shut(15, 6, 8)
    grin = f'<path d="M-19 26Q0 40 19 26" fill="none" {line(3.4)}/>' + "".join(f'<path d="M{x} {y - 5}V{y + 5}" {line(2.6)}/>' for x, y in ((-12, 30), (-4, 33), (4, 33), (12, 30))) if shapes.mood != "roar" else shapes.mouth(25, 13)
    return hair + face + poly(((0, 10), (7, 20), (-7, 20)), "orange", 3) + eyes + grin + hat + path("M-22 46L0 58L22 46L24 62L0 66L-24 62Z", "ruby", 3.4)


def churn():
    """Fresh, and there is plenty."""
    shake = {"": 0, "roar": 7, "blink": -5}[shapes.mood]
    spill = "" if not shapes.mood else "".join(circle(x, y, r, "#fff", 2.6) for x, y, r in ((-18, -62, 6), (4, -68, 8), (22, -60, 5)))
    body = (both(f'<path d="M-26 -20C-52 -20 -52 12 -40 16" fill="none" {line(12)}/><path d="M-26 -20C-52 -20 -52 12 -40 16" fill="none" stroke="#B6C4E0" stroke-width="5.500" stroke-linecap="round"/>')
            + path("M-24 -38H24L22 -24C26 -14 42 -6 42 10V48C42 58 -42 58 -42 48V10C-42 -6 -26 -14 -22 -24Z", "steel", 4.4) + ellipse(0, -38, 29, 9, "steel", 4) + ellipse(0, -40, 20, 5, "#fff", 0)
            + shine("M-34 12C-33 2 -26 -4 -20 -8C-24 4 -25 28 -24 46C-30 46 -34 44 -34 42Z", .6) + rect(-26, 10, 52, 28, 9, "sky", 3.4) + group(cow(), 0, 25, .22))
    return spill + group(body, 0, 2, 1, shake)


# ---- who comes

SIGN = {"rings": lambda: "".join(f'<ellipse rx="{r}" ry="{r * .82:.0f}" fill="none" stroke="{c}" stroke-width="{w}"/>' for r, c, w in ((46, INK, 17), (46, "#FFE38A", 10), (23, INK, 17), (23, "#FFE38A", 10))) + circle(0, 0, 7, "#FFE38A", 3),
        "arrow": lambda: path("M0 -50L44 -4H20V22H-20V-4H-44Z", "lime", 5) + path("M-20 32H20V48H-20Z", "lime", 5)}


def saucer(inside, more=0):
    """It says below what it brings: that place stays free."""
    dome = path("M-35 -20C-38 -74 38 -74 35 -20Z", "dome", 4) + group(inside, 0, -41, .94) + shine("M-28 -26C-29 -50 -17 -59 -6 -62C-15 -53 -19 -40 -19 -24Z", .6)
    lamps = "".join(circle(x, y, 4.6, c, 2.6) for x, y, c in ((-50, -16, "#FF5C8A"), (-27, -10, "#FFD94A"), (0, -8, "#5BE58A"), (27, -10, "#FFD94A"), (50, -16, "#FF5C8A")))
    plate = path("M-63 -4C-30 4 30 4 63 -4L60 46C40 60 -40 60 -60 46Z", "gold", 4) + path("M-56 5C-26 12 26 12 56 5L53 41C36 52 -36 52 -53 41Z", "#16304E", 2.6)
    badge = circle(50, -50, 21, "ruby", 4) + group(letter(f"+{more}", "#fff", 27, 9, 6), 49, -50) if more else ""
    return '<circle r="76" fill="url(#ray)" opacity=".7"/>' + plate + dome + ellipse(0, -14, 68, 17, "steel", 4) + shine("M-58 -17C-40 -27 10 -29 30 -27C0 -25 -34 -20 -50 -11Z", .55) + lamps + badge


def night(sign):
    return group(things.moon(), 0, 0, .42) + group(sign, 12, 8, .34)


INSIDE = {"wild": lambda: group(alien(), 0, 4, .5), "credits": lambda: group(wins.coin(0), -22, -19, .46), "jackpot": lambda: group(shapes.star("gold"), 0, 2, .42),
          "expand": lambda: group(SIGN["rings"](), 0, 4, .46), "upgrade": lambda: group(SIGN["arrow"](), 0, 4, .4),
          "fg0": lambda: night(group(wins.coin(0), -48, -46)), "fg1": lambda: night(SIGN["rings"]()), "fg2": lambda: night(SIGN["arrow"]())}


def rings():
    """What is left in the corn."""
    field = path("M-66 -48C-40 -66 40 -66 66 -48C74 -16 74 20 64 48C40 64 -40 64 -64 48C-74 20 -74 -16 -66 -48Z", "lime", 4.2)
    laid = "".join(f'<ellipse cy="-10" rx="{r}" ry="{r * .78:.0f}" fill="none" stroke="#FFE38A" stroke-width="{w}" opacity=".95"/>' for r, w in ((50, 9), (30, 8))) + circle(0, -10, 11, "#FFE38A", 0)
    out = "".join(circle(x, y, 7, "#FFE38A", 0) for x, y in ((-54, -44), (54, -44)))
    return '<circle r="76" fill="url(#ray)" opacity=".8"/>' + field + laid + out + ribbon("WILD", 42, 54, "violet")


ACTORS = {"cow": cow, "hen": hen, "scarecrow": scarecrow, "churn": churn}


# ---- the farm

# sky from top to horizon, moon, field from far to near, barn
HOURS = {"": (("#0B1E4A", "#1F5A7A", "#7AD0A8"), "#F4FFE0", ("#2E7A52", "#1C5A44", "#0C342E"), ("#B8324A", "#6A1A34")),
         "_fg0": (("#3A1E5E", "#B05A4A", "#FFD07A"), "#FFF0B0", ("#C9923A", "#96662A", "#4E3014"), ("#D8503A", "#7A2420")),
         "_fg1": (("#1A0B4A", "#5A2A9A", "#D88AE8"), "#FFE6FF", ("#4E5AA8", "#2E3A82", "#161A4E"), ("#8A3A9A", "#4A1A5E")),
         "_fg2": (("#04282E", "#0E6A5A", "#B6F27A"), "#F2FFC8", ("#3E9A3A", "#1E6A34", "#0A3A24"), ("#C8404A", "#6A1E34"))}


def barn(x, y, s, walls):
    red, deep = walls
    boards = "".join(f'<path d="M{k} -96V0" stroke="{deep}" stroke-width="3" opacity=".7"/>' for k in range(-72, 80, 18))
    return group(f'<path d="M-92 0V-96L-66 -150L0 -182L66 -150L92 -96V0Z" fill="{red}"/>{boards}<path d="M-104 -92L-72 -156L0 -194L72 -156L104 -92" fill="none" stroke="{deep}" stroke-width="15" stroke-linejoin="round"/>'
                 f'<path d="M-34 0V-64H34V0Z" fill="{deep}"/><path d="M-34 0V-64H34V0ZM-34 -64L34 0M34 -64L-34 0" fill="none" stroke="#F6E6D0" stroke-width="6"/><circle cy="-122" r="17" fill="#FFE38A"/><path d="M0 -139V-105M-17 -122H17" stroke="{deep}" stroke-width="4"/>', x, y, s)


def pump(x, y, s, color):
    """The wind brings up the water."""
    blades = "".join(f'<path d="M0 -8L-9 -54H9Z" transform="rotate({a})"/>' for a in range(0, 360, 45))
    return group(f'<path d="M-34 0L-8 -190M34 0L8 -190M-28 -42H28M-22 -92H22M-16 -142H16M-28 -42L22 -92M-22 -92L16 -142" fill="none" stroke="{color}" stroke-width="7"/><g transform="translate(0 -200)" fill="{color}">{blades}<circle r="9"/></g><path d="M4 -204L74 -222V-184Z" fill="{color}"/>', x, y, s)


def stalks(rng, y, count, color, light):
    out = ""
    for i in range(count):
        x = rng.uniform(-10, 250) if i % 2 else rng.uniform(1030, 1290)
        h, lean = rng.uniform(110, 190), rng.uniform(-14, 14)
        out += (f'<path d="M{x:.0f} {y}Q{x + lean * .3:.0f} {y - h * .5:.0f} {x + lean:.0f} {y - h:.0f}" fill="none" stroke="{color}" stroke-width="8" stroke-linecap="round"/>'
                + "".join(f'<path d="M{x + lean * k:.0f} {y - h * k:.0f}q{side * 28} {-26} {side * 50} {4}q{-side * 26} {-6} {-side * 50} {6}Z" fill="{color}"/>' for k, side in ((.35, -1), (.5, 1), (.7, -1), (.82, 1)))
                + f'<ellipse cx="{x + lean * .6 + 9:.0f}" cy="{y - h * .6:.0f}" rx="8" ry="19" fill="{light}" transform="rotate(14 {x + lean * .6 + 9:.0f} {y - h * .6:.0f})"/>')
    return out


def farm(hour):
    sky, moon, field, walls = HOURS[hour]
    rng = random.Random(21)
    extra = linear("sky0", [(0, sky[0], 1), (.55, sky[1], 1), (1, sky[2], 1)]) + radial("moon0", moon, .75) + PARTS
    stars = scenes.sparkles(14, 90, (0, 0, W, 360), "#fff", .9)
    disc = f'<circle cx="1010" cy="120" r="210" fill="url(#moon0)" opacity=".7"/><circle cx="1010" cy="120" r="56" fill="{moon}"/>'
    far = f'<path d="M0 470C180 430 360 452 560 462C800 440 1040 432 1280 462V720H0Z" fill="{field[0]}"/>'
    rows = "".join(f'<path d="M{640 + k * 34} 470L{640 + k * 150} 720" stroke="{field[1]}" stroke-width="{5 + abs(k) * .6:.1f}" opacity=".6"/>' for k in range(-14, 15))
    drawn = ""
    if hour == "_fg1":
        drawn = "".join(f'<ellipse cx="{x}" cy="{y}" rx="{r}" ry="{r * .3:.0f}" fill="none" stroke="#FFE9FF" stroke-width="{w}" opacity=".75"/>' for x, y, r, w in ((130, 620, 130, 9), (130, 620, 76, 7), (1150, 630, 140, 9), (1150, 630, 84, 7), (330, 520, 50, 5), (960, 520, 56, 5)))
    ships = ""
    if hour:
        for x, y, s in ((140, 120, .8), (1150, 250, .66), (330, 60, .42)):
            ships += group(f'<path d="M-34 10L-90 {250 / s:.0f}H90L34 10Z" fill="{moon}" opacity=".2"/><path d="M-30 0C-30 -42 30 -42 30 0Z" fill="#BFFFF0" opacity=".9"/><ellipse rx="76" ry="17" fill="#3A4A7A"/><ellipse cy="-4" rx="70" ry="11" fill="#8A9AC8"/>' + "".join(f'<circle cx="{k}" cy="4" r="4" fill="#FFE38A"/>' for k in (-48, -16, 16, 48)), x, y, s)
    if hour == "_fg2":
        ships += lifted(cow(), 140, 320, .62, -16) + lifted(hen(), 1150, 400, .5, 14)
    if hour == "_fg0":
        ships += "".join(group(wins.coin(k % 4), x, y, s, k * 20) for k, (x, y, s) in enumerate(((96, 250, .5), (160, 330, .42), (60, 400, .5), (1110, 350, .46), (1180, 420, .42), (1090, 470, .4))))
    near = f'<path d="M0 650C200 610 420 640 640 656C880 636 1080 612 1280 646V720H0Z" fill="{field[2]}"/>'
    fence = "".join(f'<path d="M{x} 690V606L{x + 9} 594L{x + 18} 606V690Z" fill="{walls[1]}"/>' for x in (300, 390, 480, 780, 870, 960)) + f'<path d="M290 628H520M290 662H520M760 628H990M760 662H990" stroke="{walls[1]}" stroke-width="10"/>'
    return svg(W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + stars + disc + far + rows + drawn + barn(118, 520, .95, walls) + pump(1190, 520, .95, field[2]) + ships + fence + near + stalks(rng, 724, 26, field[2], "#F0C84A"), extra)


def frame():
    """The middle reel is higher than the others."""
    edge = "M-402 -201H-90V-263H90V-201H402V201H90V263H-90V201H-402Z"
    body = f'<path d="{edge}" fill="{INK}" stroke="{INK}" stroke-width="26" stroke-linejoin="round"/><path d="{edge}" fill="{INK}" stroke="url(#rim)" stroke-width="18" stroke-linejoin="round"/><path d="{edge}" fill="none" stroke="#fff" stroke-width="2" stroke-linejoin="round" opacity=".4"/>'
    save("games/lorbiss/frame", svg(850, 572, group(f'<g filter="url(#lift)">{body}</g>', 425, 286), '<linearGradient id="rim" gradientUnits="userSpaceOnUse" x1="0" y1="-263" x2="0" y2="263"><stop offset="0" stop-color="#E8FFC8"/><stop offset=".5" stop-color="#8CD84A"/><stop offset="1" stop-color="#2E8A3A"/></linearGradient>'))
    save("games/lorbiss/shade", svg(774, 496, '<path d="M0 62H312V0H462V62H774V434H462V496H312V434H0Z" fill="#fff"/>'))


def ship():
    """Hovers over the middle reel."""
    return (path("M-60 4C-66 -88 66 -88 60 4Z", "dome", 4) + group(alien(), 0, -26, .66) + shine("M-48 -8C-48 -38 -32 -54 -16 -59C-28 -44 -34 -26 -35 -6Z", .6) + ellipse(0, 14, 118, 22, "steel", 4.4) + shine("M-102 9C-64 -5 28 -7 56 -5C0 -1 -56 4 -88 17Z", .5)
            + "".join(circle(x, y, 7, c, 3) for x, y, c in ((-90, 14, "#FF5C8A"), (-55, 22, "#FFD94A"), (-18, 26, "#5BE58A"), (18, 26, "#5BE58A"), (55, 22, "#FFD94A"), (90, 14, "#FF5C8A"))))


def grazing():
    """The cow beside the reels."""
    leg = lambda x: rect(x - 8, 26, 16, 46, 5, "cream", 3.8) + rect(x - 9, 62, 18, 12, 4, "#3B3358", 3.4)
    tail = f'<path d="M70 -20C92 -22 96 6 88 26" fill="none" {line(8)}/><path d="M70 -20C92 -22 96 6 88 26" fill="none" stroke="#FFEBC4" stroke-width="3.500"/>' + ellipse(88, 32, 8, 12, "#3B3358", 3)
    body = path("M-56 -20C-50 -46 60 -48 74 -22C84 2 78 34 60 38H-46C-62 32 -62 0 -56 -20Z", "cream", 4.4) + f'<path d="M-10 -42C14 -46 30 -42 34 -30C32 -14 8 -10 -4 -20C-12 -28 -14 -38 -10 -42ZM44 12C54 4 70 8 76 16C76 28 70 34 60 36C48 34 40 22 44 12ZM-34 10C-26 6 -16 12 -18 20C-24 28 -36 24 -38 18Z" fill="#3B3358"/>' + path("M10 38C10 50 36 50 36 38Z", "rose", 3)
    return tail + leg(-34) + leg(52) + body + leg(-14) + leg(30) + group(cow(), -62, -22, .72, -4)


def popups():
    board = lifted(wins.board(640, 360, "mint"), 480, 414)
    save("games/lorbiss/free_spins", svg(960, 640, lifted(ship(), 480, 150, 1.7) + lifted(cow(), 262, 168, 1.1, -10) + lifted(hen(), 700, 172, 1.05, 10) + board + lifted(scarecrow(), 146, 520, 1.2, -6) + lifted(churn(), 818, 530, 1.1, 6), PARTS + wins.gold_rim(360)))
    heap = "".join(group(wins.coin(k % 3), x - 48, y - 46, 1) for k, (x, y) in enumerate(((226, 576), (300, 566), (262, 526), (680, 566), (754, 576), (718, 522))))
    save("games/lorbiss/summary", svg(960, 640, lifted(shapes.acting("roar", cow), 480, 130, 1.8) + lifted(alien(), 290, 164, 1.1, -8) + lifted(alien(), 670, 164, 1.1, 8) + board + heap + lifted(churn(), 146, 520, 1.15, -6) + lifted(rings(), 818, 530, 1), PARTS + wins.gold_rim(360)))


def draw():
    for name, make in ACTORS.items():
        save("games/lorbiss/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.08), PARTS))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/lorbiss/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.08), PARTS))
    for name, inside in INSIDE.items():
        for more in range(4 if name in ("credits", "jackpot", "expand", "upgrade") else 1):
            save("games/lorbiss/symbols/saucer_" + name + (f"_{more}" if more else ""), svg(160, 160, lifted(saucer(inside(), more), 80, 88, 1.06), PARTS))
    save("games/lorbiss/symbols/saucer", svg(160, 160, lifted(saucer(INSIDE["wild"]()), 80, 88, 1.06), PARTS))
    save("games/lorbiss/symbols/rings", svg(160, 160, lifted(rings(), 80, 80, 1.04), PARTS))
    save("games/lorbiss/ship", svg(290, 150, lifted(ship(), 145, 92, 1.05), PARTS))
    save("games/lorbiss/cow", svg(210, 170, lifted(grazing(), 106, 84, .98), PARTS))
    save("games/lorbiss/beam", svg(240, 420, '<path d="M86 0H154L236 420H4Z" fill="url(#down)"/>', linear("down", [(0, "#F2FFC8", .9), (.6, "#B6FF7A", .45), (1, "#B6FF7A", 0)])))
    save("games/lorbiss/labels/expand", svg(150, 60, "".join(group(SIGN["rings"](), x, 30, k) for x, k in ((26, .38), (124, .38), (75, .58)))))
    save("games/lorbiss/labels/upgrade", svg(150, 60, "".join(group(SIGN["arrow"](), x, 31, k) for x, k in ((30, .36), (120, .36), (75, .52)))))
    frame()
    for hour in HOURS:
        save("games/lorbiss/background" + hour, farm(hour))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 54}Q{w * .3:.0f} {h - 80} {w * .6:.0f} {h - 56}T{w} {h - 60}V{h}H0Z" fill="#1C5A44"/>' + lifted(cow(), w * .2, h - 62, .62, -8) + lifted(hen(), w * .82, h - 58, .55, 8)
        save("games/lorbiss/tile_" + kind, scenes.tile(kind, "indigo", ship(), (scarecrow(), cow()), foot, 5, PARTS))
