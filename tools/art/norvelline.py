"""Norvelline: ships that lie on the sand at low tide, and a parrot who has hooks, saws and time."""
import random

from brastow import wedge, wheel_light
from creatures import both
from kit import *
from places import mix
import creatures
import scenes
import shapes
import things
import wins

W, H, R = scenes.W, scenes.H, 262
MORE = (linear("plank", [(0, "#B98350", 1),
                         (1, "#7A4A28", 1)]) + linear("oak", [(0, "#D9A468", 1), (.5, "#A9683A", 1),
                                                              (1, "#6A3A20", 1)]) + linear("paper", [(0, "#FFF6DA", 1), (1, "#E8C88A", 1)]))
# Rope, iron, gold, diamonds: a frame, its gleam, the wood of its chest and what holds that together.
GRADES = (("brown", "#F3D3A8", "oak", "sand"), ("steel", "#FFFFFF", "indigo", "steel"), ("gold", "#FFF6CF", "ruby", "gold"),
          ("sky", "#FFFFFF", "violet", "sky"))
JACKPOTS = (("mini", "mint"), ("minor", "sky"), ("major", "violet"), ("royal", "ruby"), ("grand", "gold"))

# ---- who is at work


def parrot(hat=True):
    """One eye is enough for him."""
    beak = path("M-17 0C-17 -18 17 -18 17 0C20 20 9 38 0 48C-9 38 -20 20 -17 0Z", "night", 4) + shine(
        "M-11 -2C-10 -11 -2 -12 2 -11C-4 -6 -6 4 -6 14C-10 10 -12 4 -11 -2Z", .55)
    if shapes.mood == "roar":
        beak = path("M-12 30C-14 46 -7 56 0 56C7 56 14 46 12 30Z", "#8A1238", 3.4) + group(beak, 0, -7)
    cheek = both(
        path("M-10 -20C-24 -28 -42 -18 -43 2C-43 22 -28 32 -16 26C-20 10 -18 -6 -10 -20Z", "cream", 3.4)
        + f'<path d="M-38 8L-24 10M-35 17L-23 17" {line(2.2)}/>')
    patch = f'<path d="M-45 -22L46 -14" {line(4)}/>' + ellipse(27, -5, 13, 13, INK, 0) + shine(
        "M19 -8C20 -14 26 -16 30 -15C25 -12 22 -9 21 -5Z", .3)
    top = path("M-60 -24C-52 -62 -22 -64 0 -64C22 -64 52 -62 60 -24C32 -38 -32 -38 -60 -24Z", "indigo") + path(
        "M-57 -27C-32 -42 32 -42 57 -27L60 -22C32 -36 -32 -36 -60 -22Z", "gold", 2.6) + group(creatures.skull(), 0, -50, .23) if hat else ""
    crest = "" if hat else "".join(
        group(path("M0 0C-11 -16 -8 -34 4 -42C11 -28 10 -12 0 0Z", fill, 4), x, -44, 1, turn)
        for x, turn, fill in ((-14, -34, "gold"), (14, 34, "gold"), (0, 0, "red")))
    return crest + path("M-49 4C-51 -36 -26 -52 0 -52C26 -52 51 -36 49 4C49 38 26 56 0 56C-26 56 -49 38 -49 4Z", "red") + shine(
        "M-40 -14C-36 -34 -20 -43 -6 -45C-18 -36 -27 -26 -31 -12Z", .4) + cheek + shapes.eyes(27, -4, 6) + patch + beak + top


def parrot_body():
    """On the end of a yard, without his head and wings."""
    tail = "".join(
        group(path("M-9 0H9L6 74C4 86 -4 86 -6 74Z", fill, 4), x, 196, 1, turn)
        for x, turn, fill in ((-14, 8, "sky"), (14, -8, "sky"), (0, 0, "gold")))
    feet = both(f'<path d="M-16 198V214M-26 214H-8" {line(7)}/>')
    return group(tail, 95, 0) + rect(
        6, 206, 178, 20, 9, "oak",
        5) + f'<path d="M24 212H80M110 220H160" stroke="#5E2E1B" stroke-width="3" stroke-linecap="round" opacity=".6"/>' + group(
            path("M-44 96C-52 130 -46 178 -22 200H22C46 178 52 130 44 96Z", "red", 5)
            + path("M-24 120C-28 146 -20 176 0 188C20 176 28 146 24 120C12 112 -12 112 -24 120Z", "gold", 3.6) + feet, 95, 0)


def wing():
    """The left one, from its shoulder."""
    return group(
        path("M16 -50C-10 -44 -26 -14 -24 18C-22 40 -8 54 2 56C14 40 26 -10 16 -50Z", "sky", 4.6)
        + path("M15 -46C0 -38 -12 -20 -13 0C2 2 16 -18 15 -46Z", "gold", 3.4)
        + f'<path d="M-14 20C-4 24 6 14 10 2M-8 38C0 38 8 28 12 16" fill="none" '
        f'stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".6"/>', 32, 58)


def wild():
    return group(parrot(), 0, -8, .98) + group(
        path("M-60 -18H60L51 0L60 18H-60L-51 0Z", "teal", 4.6) + letter("WILD", "#FFF6CF", 31, 11, 6), 0, 44)


def skull():
    if shapes.mood == "roar":
        shapes.mood, laugh = "", path("M-29 40H29V58C29 66 -29 66 -29 58Z", "#3A1420", 4) + path(
            "M-27 54H27V62C27 74 -27 74 -27 62Z", "cream", 4) + f'<path d="M-11 56V66M0 56V67M11 56V66" {line(3)}/>'
        body = laugh + group(skull(), 0, -7)
        shapes.mood = "roar"
        return body
    return group(creatures.skull(), 0, 6) + path("M-50 -12C-50 -46 -26 -58 0 -58C26 -58 50 -46 50 -12C26 -26 -26 -26 -50 -12Z", "ruby",
                                                 4.4) + path("M46 -18C62 -26 66 -8 56 2C54 -6 50 -10 44 -12Z", "ruby", 4) + "".join(
                                                     circle(x, y, 3.6, "#fff", 0) for x, y in ((-26, -34), (-4, -42), (18, -36), (34, -24)))


def barrel():
    hoop = lambda y, w: path(f"M{-w} {y}Q0 {y + 9} {w} {y}V{y + 11}Q0 {y + 20} {-w} {y + 11}Z", "steel", 3.4)
    return path("M-36 -50C-54 -20 -54 22 -36 50Q0 60 36 50C54 22 54 -20 36 -50Z", "oak", 5) + ellipse(
        0, -50, 36, 9, "brown", 4
    ) + f'<path d="M-14 -38C-22 -14 -22 20 -14 48M14 -38C22 -14 22 20 14 48" fill="none" stroke="#5E2E1B" stroke-width="3" opacity=".6"/>' + hoop(
        -28, 47) + hoop(20, 47) + group(path("M-20 -14H20V14H-20Z", "paper", 3) + letter("XXX", "#5E2E1B", 17, 6, 0), 0, 5)


def cross():
    """Where to dig."""
    sheet = path(
        "M-56 -46C-40 -54 -20 -44 0 -48C20 -52 40 -44 56 -50C52 -30 60 "
        "-10 54 10C50 26 60 36 54 50C36 46 18 54 0 50C-20 46 "
        "-38 54 -56 48C-50 30 -60 14 -54 -4C-50 -18 -60 -30 -56 -46Z", "paper", 4.6)
    way = ('<path d="M-46 38C-34 20 -44 2 -28 -8C-18 -14 -14 -6 -8 -2" fill="none" '
           'stroke="#A9683A" stroke-width="5" stroke-dasharray="8 7" stroke-linecap="round"/>')
    d = "M-8 -28L38 24M38 -28L-8 24"
    return sheet + way + (f'<path d="{d}" fill="none" {line(22)}/><path d="{d}" fill="none" stroke="#E0283C" stroke-width="13" '
                          f'stroke-linecap="round"/><path d="M-6 -28L6 -14M36 -28L26 -17" stroke="#FF9AA8" stroke-width="4" '
                          f'stroke-linecap="round"/>')


ACTORS = {
    "wild": wild,
    "captain": creatures.pirate,
    "skull": skull,
    "barrel": barrel,
    "anchor": things.anchor,
    "saw": things.saw,
    "cross": cross
}


def winning(name):
    """What each does when it has won: four pictures, round and round."""
    make = ACTORS[name]
    if name in ("wild", "skull"):
        return [shapes.acting(act, make) for act in ("", "roar", "roar", "blink" if name == "wild" else "")]
    if name == "saw":
        return [group(make(), 0, 0, 1, turn) for turn in (0, 5, 10, 15)]
    return [group(make(), 0, -2 * abs(turn) / 9, 1, turn) for turn in (-9, 0, 9, 0)]


# ---- treasure


def frame(grade):
    fill, gleam, _, _ = GRADES[grade]
    box = lambda inset, more: f'<rect x="{inset}" y="{inset}" width="{160 - 2 * inset}" height="{162 - 2 * inset}" rx="{24 - inset}" fill="none" {more}/>'
    out = f'<rect x="9" y="9" width="142" height="144" rx="16" fill="{gleam}" opacity=".13"/>' + box(
        10, f'stroke="{INK}" stroke-width="19"') + box(10, f'stroke="url(#{fill})" stroke-width="12"')
    if grade == 0:
        return out + box(10, 'stroke="#5E2E1B" stroke-width="12" stroke-dasharray="3 11" opacity=".7"') + box(
            7, 'stroke="#FFE9C8" stroke-width="2.500" stroke-dasharray="7 7" opacity=".7"')
    out += box(7, f'stroke="{gleam}" stroke-width="2.500" opacity=".8"')
    corner = (circle(0, 0, 9, "steel", 4) + circle(-2, -3, 2.6, "#fff", 0), poly(ring(4, 17, 8), "gold", 4) + circle(0, 0, 5, "ruby", 3),
              group(shapes.diamond("sky"), 0, 0, .36))[grade - 1]
    spots = [(14, 14), (146, 14), (14, 148), (146, 148)] + ([(80, 11), (80, 151), (11, 81), (149, 81)] if grade == 3 else [])
    return out + "".join(group(corner, x, y) for x, y in spots)


def gap():
    """A hole in the planks: nothing of the reel is seen through it."""
    rng = random.Random(8)
    edge = "".join(
        path(
            f"M{x} {6 if up else 156}H{x + 20}L{x + rng.randint(4, 16)} {(6 + rng.randint(10, 22)) if up else (156 - rng.randint(10, 22))}Z",
            "plank", 3) for x in range(8, 150, 21) for up in (True, False))
    return rect(3, 3, 154, 156, 14, "#22101E", 5) + edge


def chest(grade, is_open):
    _, _, wood, band = GRADES[grade]
    low = rect(-52, 0, 104, 46, 7, wood, 4.6) + both(rect(-42, -1, 13, 48, 3, band, 3.4))
    lock = rect(-12, -8, 24, 25, 6, band, 3.6) + circle(0, 3, 3.6, INK, 0)
    if not is_open:
        return path("M-52 2C-56 -46 56 -46 52 2Z", wood, 4.6) + both(
            path("M-42 0C-43 -22 -38 -30 -30 -34L-20 -36C-28 -28 -30 -16 -29 0Z", band, 3.2)) + low + lock
    heap = "".join(
        circle(x, y, 9, "gold" if grade < 3 else ("sky", "gold", "rose")[k % 3], 2.8)
        for k, (x, y) in enumerate(((-36, -6), (-20, -12), (-4, -8), (12, -14), (28, -8), (39, -3), (-12, -19), (5, -22), (20, -20))))
    return '<ellipse cy="-14" rx="66" ry="46" fill="url(#warm)"/>' + path("M-52 -18C-58 -64 58 -64 52 -18L46 -10H-46Z", wood, 4.6) + path(
        "M-44 -20C-46 -50 46 -50 44 -20Z", "#3A1420", 3) + heap + low + lock


def plaque(name, fill):
    """A jackpot, on a sector as well as over a chest."""
    return path("M-78 -32H78L68 0L78 32H-78L-68 0Z", fill, 6) + shine("M-66 -26H62L59 -14H-62Z", .35) + letter(
        name.upper(), "#FFFDF2", 42 if len(name) < 5 else 37, 14, 9)


# ---- the wheels


def disc(number):
    light, deep, metal = (("#D9A468", "#8A5228", "brown"), ("#C9D5EE", "#5E6E9E", "steel"), ("#FFD95E", "#C4700B", "gold"),
                          ("#9AF0FF", "#3A3FC0", "sky"))[number]
    dark = ("#5E2E1B", "#2A3460", "#8E1430", "#4A1A8E")[number]
    extra = "".join(f'<radialGradient id="s{i}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{R}">'
                    f'<stop offset=".2" stop-color="{b}"/><stop offset="1" stop-color="{a}"/></radialGradient>'
                    for i, (a, b) in enumerate(((light, deep), (deep, dark))))
    teeth = poly([(r * math.cos(t), r * math.sin(t)) for k in range(36)
                  for r, t in ((R + 9, math.tau * k / 36), (R + 27, math.tau * (k + .22) / 36), (R + 9, math.tau * (k + .6) / 36))],
                 "steel", 5)
    return svg(
        660, 660,
        group(
            f'<g filter="url(#soft)">{circle(0, 0, R + 12, INK, 0)}</g>' + teeth + circle(0, 0, R + 9, metal, 5)
            + "".join(f'<path d="{wedge(i, 12)}" fill="url(#s{i % 2})" {line(4)}/>' for i in range(12)), 330, 330), extra)


def advance():
    arrow = path("M-20 -40H20V-2H38L0 42L-38 -2H-20Z", "lime", 6)
    return arrow + shine("M-13 -33H-3V4H-13Z", .7)


def claw(is_shut):
    """It opens to the left; its rope is tied to the ring."""
    jaw = path("M96 44C70 12 30 10 4 34C0 40 4 44 10 43C34 32 60 40 74 58Z", "steel", 5) + shine(
        "M26 28C46 20 68 26 84 42L78 46C64 32 46 26 26 28Z", .6)
    turn = 3 if is_shut else 17
    both_jaws = (f'<g transform="rotate({turn} 96 50)">{jaw}</g><g transform="translate(0,100) scale(1,-1)">'
                 f'<g transform="rotate({turn} 96 50)">{jaw}</g></g>')
    return both_jaws + circle(94, 50, 17, "gold", 5) + circle(94, 50, 7, "#3A1420", 3.4)


def beams():
    """Around the reels, as hollow as a hatch: the wheels come up through it."""
    beam = lambda x, y, w, h: rect(x, y, w, h, 9, "oak", 5)
    grain = "".join(f'<path d="M{x} {y}h{w}" stroke="#5E2E1B" stroke-width="3" stroke-linecap="round" opacity=".5"/>'
                    for x, y, w in ((120, 15, 130), (340, 24, 90), (600, 14, 170), (150, 540, 190), (470, 549, 110), (680, 538, 120)))
    lashing = "".join(
        group(
            rect(-15, -27, 30, 54, 6, "sand", 4) + "".join(f'<path d="M-13 {y}L13 {y + 7}" stroke="#8A5228" stroke-width="3"/>'
                                                           for y in range(-20, 20, 10)), x, y) for x in (232, 450, 668) for y in (20, 542))
    corner = rect(-25, -25, 50, 50, 11, "steel", 5) + "".join(circle(x, y, 4.6, "#fff", 2.6) for x in (-13, 13) for y in (-13, 13))
    return beam(6, 12, 30, 538) + beam(864, 12, 30, 538) + beam(10, 5, 880, 30) + beam(10, 527, 880, 30) + grain + lashing + "".join(
        group(corner, x, y) for x in (27, 873) for y in (27, 535))


# ---- the shore

SKIES = {
    "": ("#2E6E9E", "#F7B98A", "#D9A468", "#FFF0C8"),
    "_fg0": ("#7A2C6A", "#FF9A5A", "#B5683A", "#FFE08A"),
    "_fg1": ("#2AA6C8", "#E6F7E0", "#E0BE86", "#FFFDF2"),
    "_fg2": ("#1E3A44", "#7FA89A", "#6E6A54", "#D6F2E4"),
    "_fg3": ("#C4600B", "#FFE27A", "#C98637", "#FFFBE0"),
    "_fg4": ("#0E0B3A", "#4A46A8", "#3A3878", "#DCE6FF")
}


def hulk(color, rib):
    """A ship that has waited for a long time."""
    ribs = "".join(f'<path d="M{x} {-4 - abs(x) * .1:.0f}C{x - 12} 34 {x - 4} 78 {x * .82:.0f} '
                   f'100" fill="none" stroke="{rib}" stroke-width="9" stroke-linecap="round"/>' for x in range(-150, 190, 42))
    masts = (f'<path d="M-60 6L-92 -230M70 0L62 -170" stroke="{color}" stroke-width="13" stroke-linecap="round"/>'
             f'<path d="M-150 -158L-26 -176M8 -112L118 -124" stroke="{color}" stroke-width="8" stroke-linecap="round"/>')
    ropes = (f'<path d="M-90 -222L-214 -40M-90 -222L62 -166M62 -166L196 -30M-146 '
             f'-158Q-120 -90 -70 -70" fill="none" stroke="{color}" stroke-width="3"/>')
    sail = (f'<path d="M-142 -156C-118 -110 -130 -84 -146 -66L-112 -84L-96 -58L-76 '
            f'-96L-52 -72C-44 -110 -40 -140 -34 -172Z" fill="{rib}" opacity=".8"/>')
    return masts + ropes + sail + (
        f'<path d="M-226 -50C-204 -20 -200 -8 -196 0L-110 6L-96 20L-70 4L160 '
        f'-6C184 -16 204 -40 224 -70C226 0 190 78 130 104H-110C-170 84 -214 24 -226 -50Z" fill="{color}"/>') + ribs


def shore(kind):
    high, low, sand, light = SKIES[kind]
    rng = random.Random(12)
    far, mid, near = mix(low, high, .55), mix(sand, high, .62), mix(sand, "#1A0A20", .45)
    stars = scenes.sparkles(3, 90, (0, 0, W, 330), "#fff", .9) if kind == "_fg4" else ""
    rain = "".join(f'<path d="M{x:.0f} {y:.0f}l-9 34" stroke="#fff" stroke-width="2" opacity=".22"/>'
                   for x, y in ((rng.uniform(0, W), rng.uniform(0, 620)) for _ in range(110))) if kind == "_fg2" else ""
    clouds = "".join(
        f'<g '
        f'opacity=".32">{ellipse(x, y, w, w * .16, light, 0) + ellipse(x - w * .36, y - w * .12, w * .34, w * .2, light, 0) + ellipse(x + w * .14, y - w * .18, w * .42, w * .3, light, 0)}</g>'
        for x, y, w in ((180, 110, 120), (270, 92, 80), (960, 150, 140), (1060, 128, 90), (606, 92, 84)))
    sea = f'<path d="M0 356H1280V440H0Z" fill="{mix(high, light, .18)}"/>' + "".join(
        f'<path d="M{x:.0f} {y:.0f}h{w:.0f}" stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".35"/>'
        for x, y, w in ((rng.uniform(0, 1200), rng.uniform(364, 414), rng.uniform(30, 110)) for _ in range(24)))
    pools = "".join(
        ellipse(x, y, w, w * .16, mix(high, light, .4), 0, 'opacity=".7"')
        for x, y, w in ((330, 560, 110), (900, 600, 150), (640, 676, 190), (130, 660, 90), (1130, 674, 100)))
    gold = "".join(
        group(circle(0, 0, 8, "gold", 2.6), rng.uniform(20, 1260), rng.uniform(560, 705), rng.uniform(.6, 1.2))
        for _ in range(34 if kind in ("_fg3", "_fg4") else 10))
    gems = "".join(
        group(shapes.diamond(("sky",
                              "rose")[k % 2]), rng.uniform(20, 1260), rng.uniform(570, 700), rng.uniform(.2, .34), rng.uniform(-20, 20))
        for k in range(16)) if kind == "_fg4" else ""
    things_there = group(barrel(), 1204, 628, .9, 8) + group(barrel(), 62, 610, .8, -70)  # clear of the panel
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#air)"/>' + stars
        + f'<circle cx="980" cy="250" r="300" fill="url(#sunny)"/><circle cx="980" cy="250" r="54" fill="{light}"/>' + clouds + sea
        + group(hulk(far, mix(far, light, .25)), 720, 372, .5, 5) + group(hulk(far, mix(far, light, .25)), 470, 366, .34, -6)
        + f'<path d="M0 430C240 400 480 424 700 414C940 402 1100 420 1280 404V720H0Z" fill="{sand}"/>' + pools
        + group(hulk(mid, mix(mid, light, .22)), 150, 430, 1.05, 7) + group(hulk(near, mix(near, light, .2)), 1130, 440, 1.2, -8)
        + f'<path d="M0 590C200 560 330 600 520 610C760 620 960 586 1280 600V720H0Z" fill="{mix(sand, "#1A0A20", .14)}" opacity=".75"/>'
        + things_there + gold + gems + rain, MORE + linear("air", [(0, high, 1), (.55, low, 1)]) + radial("sunny", light, .8))


def popup(name, who, ribbon, left, right):
    save(
        "games/norvelline/" + name,
        svg(
            960, 640,
            lifted(who, 480, 122, 1.8) + lifted(wins.board(640, 360, ribbon), 480, 414) + lifted(left, 140, 500, 1.4, -8)
            + lifted(right, 820, 500, 1.4, 8), MORE + wins.gold_rim(360)))


def draw():
    at = "games/norvelline/"
    for name, make in ACTORS.items():
        save(at + "symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.16), MORE))
    for name in ("wild", "captain", "skull", "barrel", "anchor", "saw"):
        for i, body in enumerate(winning(name), 1):
            save(f"{at}symbols/{name}_win_{i}", svg(160, 160, lifted(body, 80, 82, 1.16), MORE))
    save(at + "symbols/hole",
         svg(160, 160,
             ellipse(80, 84, 58, 50, "#120814", 0, 'opacity=".55"') + ellipse(80, 78, 44, 34, "#05010A", 0, 'opacity=".6"')))
    save(at + "parrot", svg(180, 180, lifted(parrot(), 90, 98, 1.3), MORE))
    save(at + "parrot_body", svg(190, 290, f'<g filter="url(#lift)">{parrot_body()}</g>', MORE))
    save(at + "parrot_wing", svg(64, 118, wing()))
    save(at + "parrot_wing_right", svg(64, 118, f'<g transform="translate(64,0) scale(-1,1)">{wing()}</g>'))
    for grade in range(4):
        save(f"{at}frame_{grade}", svg(160, 162, frame(grade)))
        save(f"{at}chest_{grade}", svg(160, 162, gap() + lifted(chest(grade, False), 80, 84, 1.1), MORE))
        save(f"{at}open_{grade}", svg(160, 162, gap() + lifted(chest(grade, True), 80, 80, 1.1), MORE))
        save(f"{at}wheel_{grade + 1}", disc(grade))
    save(at + "wheel_light", wheel_light(12))
    save(
        at + "wheel_hub",
        svg(
            190, 190,
            group(
                f'<g filter="url(#soft)">{circle(0, 0, 82, INK, 0)}</g>' + circle(0, 0, 78, "gold", 5) + circle(0, 0, 64, "teal", 5)
                + group(parrot(), 0, 6, .82), 95, 93), MORE))
    save(
        at + "wheel_pointer",
        svg(
            80, 110,
            lifted(
                f'<path d="M0 -50V-22" {line(15)}/><path d="M0 -50V-22" stroke="#F5C878" stroke-width="8"/>'
                + path("M-27 -26C-27 -40 27 -40 27 -26C27 -6 9 18 0 46C-9 18 -27 -6 -27 -26Z", "steel", 5) + circle(0, -22, 8, "ruby", 3.4),
                40, 56)))
    save(at + "frame", svg(900, 562, f'<g filter="url(#lift)">{beams()}</g>', MORE))
    save(at + "advance", svg(90, 90, group(advance(), 45, 45)))
    for name, fill in JACKPOTS:
        save(f"{at}jackpot_{name}", svg(168, 84, group(plaque(name, fill), 84, 42)))
    save(at + "diamond", svg(70, 70, group(shapes.diamond("sky"), 35, 35, .5)))
    save(at + "splinter", svg(40, 16, path("M2 9L14 3L38 6L24 13Z", "oak", 2.4), MORE))
    save(
        at + "rope",
        svg(
            900, 18,
            rect(-4, 2, 908, 14, 0, "sand", 4) + "".join(f'<path d="M{x} 15L{x + 10} 3" stroke="#8A5228" stroke-width="3"/>'
                                                         for x in range(0, 900, 14))))
    for is_shut in (False, True):
        save(at + ("hook_shut" if is_shut else "hook_open"), svg(130, 100, f'<g filter="url(#lift)">{claw(is_shut)}</g>'))
    happy = shapes.acting("roar", parrot)
    popup("free_spins", happy, "teal", cross(), things.saw())
    popup("summary", happy, "orange", chest(2, True), chest(3, True))
    for kind in SKIES:
        save(at + "background" + kind, shore(kind))
    save(at + "background_free", shore("_fg0"))
    for kind in scenes.SIZES:
        save(at + "tile_" + kind, scenes.tile(kind, "sky", parrot(), (chest(2, True), things.saw()), "", 5, MORE))
