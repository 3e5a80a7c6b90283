"""Cresvin: a dig in the desert. Somebody buried chests here, and a beetle knows where; for the rest there is dynamite."""
import random

from brastow import ribbon
from creatures import both, person, scarab
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
PARTS = (radial("sun", "#FFD25E", .95) + radial("fuse", "#FF9A3A", .95) + radial("jade", "#5CF0D0", .9)
         + linear("hump", [(0, "#F6D9A0", 1), (.5, "#D9A45C", 1),
                           (1, "#9A6230", 1)]) + linear("dust", [(0, "#FFF0CC", 1), (.5, "#EFC27A", 1), (1, "#B98040", 1)])
         + linear("stick", [(0, "#FF8A6A", 1), (.5, "#E0382E", 1), (1, "#8E1420", 1)]) + linear("slab", [(0, "#F2B066", 1),
                                                                                                         (.5, "#C0702E", 1),
                                                                                                         (1, "#74381A", 1)]))

# ---- who digs


def digger():
    """She reads what others only carry."""
    hat = path("M-62 -24C-40 -36 40 -36 62 -24C50 -10 -50 -10 -62 -24Z", "cream") + path(
        "M-36 -26C-36 -62 36 -62 36 -26Q0 -16 -36 -26Z", "cream") + path("M-37 -34Q0 -24 37 -34V-25Q0 -14 -37 -25Z", "teal", 3) + ellipse(
            0, -58, 7, 5, "gold", 3)
    glasses = both(circle(-14, 2, 11, "none", 3.2)) + f'<path d="M-3 1Q0 -2 3 1" fill="none" {line(3.2)}/>'
    scarf = path("M-32 36C-14 50 14 50 32 36L30 54C14 64 -14 64 -30 54Z", "ruby", 3.6)
    smile = (f'<path d="M-12 22Q0 18 12 22Q10 38 0 38Q-10 38 -12 22Z" fill="#8A1238" {line(2.8)}/>'
             f'<path d="M-8 24H8" stroke="#fff" stroke-width="4"/>'
             ) if shapes.mood == "roar" else f'<path d="M-10 24Q0 34 10 24Q0 28 -10 24Z" fill="#D8365E" {line(2.6)}/>'
    return scarf + person("brown", "bun", hat, iris="#1E8A6A", extra=glasses, beard=smile)


def explorer():
    """The same down to her belt: she stands behind the reels."""
    coat = path("M-30 50C-58 54 -74 74 -78 126H78C74 74 58 54 30 50Q0 66 -30 50Z", "sand", 4.4) + path(
        "M-13 60L0 126L13 60Q0 66 -13 60Z", "cream", 3.6)
    strap = path("M-46 60L34 126H52L-32 54Z", "brown", 3.4)
    return coat + strap + both(path("M26 92H58V116H26Z", "sand", 3.4) + f'<path d="M26 100H58" {line(3)}/>') + digger()


def camel():
    """Carries it all away, when it likes to."""
    chews = {"": 0, "roar": 5, "blink": -4}[shapes.mood]
    ear = path("M-22 -40C-40 -54 -44 -40 -38 -32C-32 -26 -26 -28 -22 -30Z", "hump", 3.6)
    tuft = path("M-16 -48C-20 -62 -6 -58 -4 -66C2 -58 8 -64 12 -56C18 -58 20 -50 16 -46C8 -40 -8 -40 -16 -48Z", "brown", 3.4)
    head = path("M-30 -24C-30 -46 -16 -52 0 -52C16 -52 30 -46 30 -24C30 -8 26 2 26 14C26 20 -26 20 -26 14C-26 2 -30 -8 -30 -24Z", "hump",
                4.2)
    snout = group(
        path("M-33 18C-36 0 -18 -4 0 -4C18 -4 36 0 33 18C34 44 18 60 0 60C-18 60 -34 44 -33 18Z", "dust", 4.2)
        + both(ellipse(-11, 10, 4.5, 6, INK, 0))
        + f'<path d="M0 18V28M0 28C-8 38 -22 36 -25 28M0 28C8 38 22 36 25 28" fill="none" {line(3.4)}/>' +
        (path("M-9 34H9V44H-9Z", "#fff", 2.6) + f'<path d="M0 34V44" {line(2.4)}/>'), chews, 0)
    rein = (f'<path d="M-30 -10Q0 0 30 -10" fill="none" {line(9)}/><path d="M-30 -10Q0 0 30 -10" fill="none" stroke="#22CFCB" '
            f'stroke-width="4.500"/>') + both(circle(-28, -8, 6, "ruby", 3))
    lid = both(
        path("M-25 -24C-22 -34 -8 -34 -6 -24Z", "hump", 3) + ellipse(-15, -22, 9, 6.5, "#fff", 2.8) + circle(-14, -21, 4, INK, 0)
        + f'<path d="M-25 -25C-20 -31 -10 -31 -6 -25" fill="none" {line(4)}/>') if not shapes.mood else shapes.shut(15, -24, 8)
    return both(ear) + head + tuft + lid + snout + rein


def idol():
    """A cat of gold. It has waited long enough."""
    glow = {"": .5, "roar": 1, "blink": .75}[shapes.mood]
    ear = path("M-34 -20L-40 -62L-12 -42Z", "gold", 4) + path("M-32 -30L-35 -50L-20 -40Z", "teal", 2.6)
    head = path("M-40 -14C-38 -38 -18 -44 0 -44C18 -44 38 -38 40 -14C42 8 22 26 0 28C-22 26 -42 8 -40 -14Z", "gold", 4.2) + shine(
        "M-32 -14C-30 -28 -18 -35 -6 -36C-16 -28 -22 -18 -24 -6C-28 -2 -33 -6 -32 -14Z", .6)
    eyes = both(
        f'<path d="M-30 -10C-24 -22 -10 -20 -6 -8C-14 -2 -24 -2 -30 -10Z" fill="#5CF0D0" {line(3)}/><path d="M-19 -17V-4" {line(3.4)}/>'
        + f'<circle cx="-18" cy="-10" r="20" fill="url(#jade)" opacity="{glow}"/>')
    collar = path("M-44 30C-30 16 30 16 44 30L52 62H-52Z", "teal",
                  4.2) + f'<path d="M-44 38Q0 22 44 38M-47 50Q0 34 47 50" fill="none" stroke="#FFE38A" stroke-width="5"/>' + circle(
                      0, 44, 9, "ruby", 3.2)
    return both(ear) + collar + head + eyes + poly(
        ((-6, 6), (6, 6), (0, 13)), "orange", 2.8) + f'<path d="M0 13C-3 20 -10 19 -11 15M0 13C3 20 10 19 11 15" fill="none" {line(2.8)}/>'


def lamp():
    """It burns all night."""
    size = {"": 1, "roar": 1.18, "blink": .9}[shapes.mood]
    handle = (f'<path d="M-24 -34C-24 -72 24 -72 24 -34" fill="none" {line(9)}/>'
              f'<path d="M-24 -34C-24 -72 24 -72 24 -34" fill="none" stroke="#B6C4E0" stroke-width="4"/>')
    body = path("M-22 -42H22L28 -30H-28Z", "teal", 4) + path(
        "M-30 -30H30C40 -10 40 16 30 34H-30C-40 16 -40 -10 -30 -30Z", "#FFF6D8", 4) + group(things.flame(
            "orange", "gold"), 0, 8, .42 * size) + shine("M-26 -20C-32 -4 -32 12 -26 26H-18C-24 10 -24 -6 -18 -20Z", .8) + path(
                "M-36 34H36L40 58H-40Z", "teal", 4.2) + rect(-14, 40, 28, 10, 4, "gold", 3)
    return f'<circle r="{66 * size:.0f}" fill="url(#sun)" opacity=".9"/>' + handle + body


def beetle(word=True):
    """Wild: it walks up and down its reel, and there are more behind it."""
    wings = both(f'<g transform="rotate({-26 if shapes.mood == "roar" else -10} -8 -20)">'
                 + path("M-10 -16C-40 -40 -66 -24 -62 4C-44 8 -20 2 -8 -8Z", "teal", 3.6) + "</g>") if shapes.mood else ""
    return '<circle r="74" fill="url(#jade)" opacity=".75"/>' + group(wings + scarab("teal", "gold"), 0, -10 if word else 0,
                                                                      1.02) + (ribbon("WILD", 42, 52, "ruby") if word else "")


def mark():
    """Here somebody should dig."""
    mound = path("M-66 46C-54 20 -28 14 0 14C28 14 54 20 66 46C46 58 -46 58 -66 46Z", "dust",
                 4.2) + f'<path d="M-40 38Q-20 30 -6 36M14 44Q32 36 48 42" fill="none" {line(3)} opacity=".35"/>'
    cross = (f'<path d="M-20 22L20 46M20 22L-20 46" {line(15)}/>'
             f'<path d="M-20 22L20 46M20 22L-20 46" stroke="#F0325F" stroke-width="8" stroke-linecap="round"/>')
    spade = group(
        rect(-5, -58, 10, 62, 4, "brown", 3.8) + path("M-14 -64H14V-54H-14Z", "brown", 3.6)
        + path("M-16 0H16V18C16 32 6 40 0 46C-6 40 -16 32 -16 18Z", "steel", 4), 8, -18, 1, 18)
    return '<circle r="74" fill="url(#sun)"/>' + spade + mound + cross


def dynamite():
    """How many times it pays stands on the band."""
    sticks = "".join(
        rect(x - 15, -40, 30, 92, 9, "stick", 4)
        + f'<path d="M{x - 9} -32V44" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".35"/>' for x in (-32, 32, 0))
    spark = {"": 1, "roar": 1.6, "blink": 1.2}[shapes.mood]
    fuse = (f'<path d="M0 -40C0 -60 20 -52 26 -66" fill="none" {line(7)}/>'
            f'<path d="M0 -40C0 -60 20 -52 26 -66" fill="none" stroke="#F6E6D0" stroke-width="3"/>'
            ) + f'<circle cx="27" cy="-66" r="{22 * spark:.0f}" fill="url(#fuse)"/>' + poly(ring(5, 9 * spark, 4 * spark, cx=27, cy=-66),
                                                                                            "gold", 2)
    return fuse + sticks + path(
        "M-54 -16C-30 -8 30 -8 54 -16V28C30 36 -30 36 -54 28Z", "night",
        4.2) + f'<path d="M-50 -10C-30 -3 30 -3 50 -10M-50 24C-30 31 30 31 50 24" fill="none" stroke="#FFC93C" stroke-width="3.500"/>'


def crater():
    """What is left of dynamite."""
    scorch = poly(ring(11, 62, 44, cy=22), "#1A0B1E", 0, 'opacity=".75"') + ellipse(0, 24, 42, 20, "brown", 4.4) + ellipse(
        0, 28, 30, 11, "#2A0F1E", 0)
    scraps = "".join(f'<path transform="translate({x} {y}) rotate({a})" d="M-7 -5H8L4 6H-6Z" fill="#E0382E" {line(3)}/>'
                     for x, y, a in ((-48, 4, 20), (46, 0, -30), (-30, 52, 70), (36, 50, 10)))
    up = {"": 0, "roar": 2, "blink": 1}[shapes.mood]  # it still rises, and thins out
    smoke = "".join(
        circle(x + way * up, y - 7 * up, r - thins * up, "#B9A8C8", 3.4)
        for x, y, r, way, thins in ((-12, -2, 15, -3, 1), (12, -8, 17, 3, 2), (-4, -28, 15, 4, 3), (12, -46, 11, -5, 3)))
    return scorch + scraps + smoke


def plunger():
    """And now everybody behind the dune."""
    down = {"": 0, "roar": 22, "blink": 11}[shapes.mood]
    rod = group(rect(-5, -60, 10, 60, 3, "steel", 3.6) + path("M-42 -68H42V-54H-42Z", "gold", 4), 0, down)
    box = path("M-50 -6H50L56 52H-56Z", "brown", 4.4) + f'<path d="M-52 14H52M-54 34H54" {line(3)} opacity=".45"/>' + rect(
        -20, -14, 40, 14, 4, "steel", 3.8) + rect(-30, 12, 60, 26, 6, "stick", 3.6) + group(things.bolt("gold"), 0, 25, .2)
    wires = both(f'<path d="M-50 10C-72 10 -74 36 -62 56" fill="none" {line(6)}/>'
                 f'<path d="M-50 10C-72 10 -74 36 -62 56" fill="none" stroke="#FF6A5A" stroke-width="2.600"/>')
    return '<circle r="74" fill="url(#fuse)" opacity=".8"/>' + wires + rod + box


# ---- the chests. Each kind of free games has a sign.


def sign(kind):
    if kind == "fg0":
        return scarab("teal", "gold")
    if kind == "fg1":
        return group(dynamite(), 0, 4, .9)
    rings = ((-42, 60, 15), (-18, 46, 13), (4, 33, 11), (24, 21, 9), (42, 11, 7))
    return "".join(
        ellipse(k % 2 * 6 - 3, y, rx, ry, "dust", 4) + f'<path d="M{-rx * .6:.0f} {y + ry * .2:.0f}Q0 {y + ry * .9:.0f} '
        f'{rx * .6:.0f} {y + ry * .1:.0f}" fill="none" stroke="#fff" '
        f'stroke-width="3.500" stroke-linecap="round" opacity=".8"/>' for k, (y, rx, ry) in reversed(list(enumerate(rings))))


LIGHTS = radial("fire0", "#FF5A2A", .95) + radial("wind0", "#E8D0FF", .95)
LIGHT, SPARKS = {"fg0": "jade", "fg1": "fire0", "fg2": "wind0"}, {"fg0": "#B2FFF6", "fg1": "#FFD59A", "fg2": "#FFF6E0"}


def chest(kind="", open_=False):
    body = path("M-64 0H64L58 52H-58Z", "slab", 4.6) + f'<path d="M-60 18H60M-30 0L-27 52M30 0L27 52" {line(3)} opacity=".5"/>' + path(
        "M-66 -4H66V8H-66Z", "gold", 4)
    if not open_:
        lid = path("M-62 -6C-64 -40 -34 -46 0 -46C34 -46 64 -40 62 -6Z", "slab", 4.6) + path("M-62 -12H62V-2H-62Z", "gold", 4) + shine(
            "M-52 -16C-50 -32 -34 -38 -18 -39C-32 -32 -38 -24 -40 -14Z", .5)
        return lid + body + circle(0, 4, 20, "gold", 4) + group(scarab("teal", "gold"), 0, 2, .26)
    lid = path("M-58 -44C-60 -72 60 -72 58 -44L62 -26H-62Z", "slab", 4.4) + path("M-50 -42C-50 -58 50 -58 50 -42L53 -30H-53Z", "#3A2A2E", 3)
    gold = "".join(circle(x, y, 11, "gold", 3) for x, y in ((-44, -6), (-22, -12), (22, -12), (44, -6), (0, -8)))
    light = LIGHT.get(kind, "sun")
    sparks = "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="{SPARKS[kind]}"/>'
                     for x, y, r in ((-62, -70, 4), (-40, -88, 3), (50, -84, 4), (66, -56, 3), (-72, -36, 3), (20, -92, 2.6),
                                     (74, -28, 2.6), (-14, -90, 3.4))) if kind else ""
    return lid + f'<circle cy="-30" r="70" fill="url(#{light})"/>' + sparks + gold + (group(sign(kind), 0, -34, .7) if kind else
                                                                                      "") + body + circle(0, 28, 13, "gold", 3.6)


ACTORS = {
    "digger": digger,
    "camel": camel,
    "idol": idol,
    "lamp": lamp,
    "beetle": beetle,
    "mark": mark,
    "dynamite": dynamite,
    "plunger": plunger,
    "crater": crater
}

# ---- the dig

# sky from top to horizon, light, dunes from far to near, what is still buried
HOURS = {
    "": (("#2E6AA8", "#F2A86A", "#FFE3A8"), "#FFF6D8", ("#E8B45C", "#C98A40", "#7E4E2A"), "#D9A060"),
    "_fg0": (("#08123A", "#1E4A6E", "#4AB0A0"), "#DFFFF4", ("#4E6A7A", "#304A5E", "#16243A"), "#5A7A80"),
    "_fg1": (("#2A0F1E", "#A8382E", "#FFB04A"), "#FFE3A0", ("#B0582E", "#7E3424", "#3A1418"), "#A04A30"),
    "_fg2": (("#6A3E20", "#B97A3E", "#F0C88A"), "#FFF0CC", ("#D09A58", "#A06A34", "#5E3618"), "#B07840")
}


def giant(x, y, s, stone, shade):
    """His head is out; nobody knows how deep the rest goes."""
    return group(
        f'<path d="M-110 70C-124 -10 -96 -120 0 -130C96 -120 124 -10 110 70Z" fill="{stone}"/>'
        f'<path d="M-110 70C-118 10 -110 -40 -86 -78L-60 70ZM110 70C118 10 110 -40 86 -78L60 70Z" fill="{shade}"/>'
        f'<path d="M-104 20L-64 10M-108 44L-62 36M104 20L64 10M108 44L62 '
        f'36M-96 -6L-68 -14M96 -6L68 -14" stroke="{stone}" stroke-width="7"/>'
        f'<path d="M-44 -20C-34 -34 -18 -34 -10 -20C-20 -14 -34 -14 -44 -20ZM44 '
        f'-20C34 -34 18 -34 10 -20C20 -14 34 -14 44 -20Z" fill="{shade}"/>'
        f'<path d="M-8 -16L-14 20H14L8 -16Z" fill="{shade}" opacity=".7"/>'
        f'<path d="M-24 40Q0 50 24 40" fill="none" stroke="{shade}" stroke-width="8" stroke-linecap="round"/>', x, y, s)


def tent(x, y, s, cloth, dark, lit):
    return group(
        f'<path d="M0 -96L96 0H-96Z" fill="{cloth}"/><path d="M0 -96L96 0H40Z" fill="{dark}"/>'
        f'<path d="M-6 -84L-26 0H20Z" fill="{lit}"/><path d="M0 -96V-116" stroke="{dark}" stroke-width="6"/>'
        f'<path d="M0 -116L34 -107L0 -98Z" fill="#E0382E"/>', x, y, s)


def dig(hour):
    sky, light, dunes, stone = HOURS[hour]
    rng = random.Random(33)
    extra = linear("sky0", [(0, sky[0], 1), (.55, sky[1], 1), (1, sky[2], 1)]) + radial("light0", light, .85) + PARTS
    above = scenes.sparkles(9, 90, (0, 0, W, 330), "#fff", .9) if hour == "_fg0" else ""
    disc = (f'<circle cx="230" cy="190" r="280" fill="url(#light0)" opacity=".8"/>'
            f'<circle cx="230" cy="190" r="{46 if hour == "_fg0" else 62}" fill="{light}"/>')
    far = (f'<path d="M0 430C150 380 300 400 470 424C640 380 860 376 1020 416C1120 '
           f'390 1220 392 1280 408V720H0Z" fill="{dunes[0]}"/><path d="M470 424C560 400 700 384 860 392C740 404 620 420 540 '
           f'460Z" fill="#fff" opacity=".12"/>')
    middle = f'<path d="M0 520C180 476 360 490 560 520C780 560 1000 500 1280 486V720H0Z" fill="{dunes[1]}"/>'
    scaffold = "".join(f'<path d="M{x} 560V{top}" stroke="{dunes[2]}" stroke-width="9"/>' for x, top in ((1020, 250), (1262, 236))) + (
        f'<path d="M1006 300H1280M1006 392H1280M1020 484L1262 392M1020 392L1262 300" stroke="{dunes[2]}" stroke-width="7"/>'
        f'<path d="M1262 236L1180 214M1180 214V262" stroke="{dunes[2]}" stroke-width="6"/>') + group(
            circle(0, 12, 12, "gold", 3), 1180, 262)
    tents = tent(106, 520, 1.05, "#F6E6C8", "#C9A878", "#FFD98A") + tent(248, 536, .7, "#E8D2A8", "#B08E60", "#FFD98A")
    near = f'<path d="M0 640C220 590 460 630 640 640C860 624 1080 590 1280 630V720H0Z" fill="{dunes[2]}"/>'
    crates = "".join(
        group(rect(-34, -60, 68, 60, 5, "brown", 4) + f'<path d="M-34 -42H34M-34 -18H34" {line(3)} opacity=".5"/>', x, y, s)
        for x, y, s in ((70, 640, .9), (140, 650, .7), (1200, 640, .95), (1124, 650, .66)))
    more = ""
    if hour == "_fg0":
        more = "".join(
            f'<circle cx="{x:.0f}" cy="{y:.0f}" r="30" fill="url(#jade)" opacity=".7"/>' + group(scarab("teal", "gold"), x, y, s, t)
            for x, y, s, t in ((80, 410, .34, 40), (190, 330, .26, -30), (60, 250, .24, 10), (1120, 420, .32, -40), (1220, 330, .28, 24),
                               (1090, 200, .24, 60), (150, 590, .3, 80)))
    if hour == "_fg1":
        more = "".join(f'<g opacity="{o}">' + "".join(f'<circle cx="{x + dx * s:.0f}" cy="{y + dy * s:.0f}" r="{r * s:.0f}" fill="{c}"/>'
                                                      for dx, dy, r, c in ((0, 0, 60, "#5A2420"), (-46, -50, 50, "#7A3426"),
                                                                           (40, -60, 56, "#6A2C24"), (-6, -112, 48, "#96442C"),
                                                                           (0, 10, 34, "#FFB04A"), (0, 12, 20, "#FFF0B0"))) + "</g>"
                       for x, y, s, o in ((118, 420, 1, .95), (1150, 200, .8, .9)))
    if hour == "_fg2":
        more = "".join(f'<path d="M{x} {y}C{x + 120} {y - 50} {x + 240} {y + 46} {x + w} '
                       f'{y - 8}" fill="none" stroke="{c}" stroke-width="{t}" stroke-linecap="round" opacity="{o}"/>'
                       for x, y, w, c, t, o in ((rng.uniform(-200, 1150), rng.uniform(40, 620), rng.uniform(240, 420),
                                                 rng.choice(("#FFF0CC", "#E8C080", "#C98A4A")), rng.uniform(4, 22), rng.uniform(.15, .45))
                                                for _ in range(46)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + above + disc + far + giant(1140, 470, 1.15, stone, dunes[1])
        + scaffold + middle + tents + near + crates + more, extra)


def chamber():
    """What lay below the sand: here the chests stand."""
    stones = "".join(f'<path d="M{x} {y}H{x + 118}" stroke="#1C0E2E" stroke-width="5" opacity=".35"/>'
                     f'<path d="M{x} {y}V{y + 62}" stroke="#1C0E2E" stroke-width="5" opacity=".35"/>'
                     for row, y in enumerate(range(0, 440, 62)) for x in range(-60 * (row % 2), W, 118))
    pillar = rect(-46, -10, 92, 470, 6, "#8A5A4A", 5) + "".join(f'<path d="M{x} 20V430" stroke="#5A3440" stroke-width="7"/>'
                                                                for x in (-24, 0, 24)) + path("M-66 -34H66L50 6H-50Z", "teal", 5) + rect(
                                                                    -60, 430, 120, 34, 6, "gold", 5)
    torch = '<circle cy="-30" r="190" fill="url(#fuse)" opacity=".75"/>' + path("M-12 6H12L6 84H-6Z", "brown", 4.4) + path(
        "M-24 -8H24L16 16H-16Z", "gold", 4.4) + group(things.flame("orange", "gold"), 0, -34, .62)
    heap = path("M-190 40C-150 -20 -90 -62 -10 -66C80 -64 150 -22 190 40Z", "gold", 5) + "".join(
        group(wins.coin(k % 3), x - 48, y - 46, 1, 0) for k, (x, y) in enumerate((
            (-120, 6), (-56, -34), (24, -44), (96, -10), (-10, 6),
            (150, 22)))) + group(poly(ring(6, 22, 22), "ruby", 4), -86, -30) + group(poly(ring(6, 20, 20), "teal", 4), 66, -44)
    floor = f'<path d="M0 452H{W}V{H}H0Z" fill="#5E3534"/><path d="M0 452H{W}V476H0Z" fill="#3A1E2C"/>' + "".join(
        f'<path d="M{x} {y}q60 -12 130 0" stroke="#8A5448" stroke-width="6" stroke-linecap="round" fill="none" opacity=".6"/>'
        for x, y in ((80, 540), (330, 610), (560, 530), (760, 650), (980, 560), (520, 690), (1120, 680), (180, 680)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#wall0)"/>' + stones + "".join(group(pillar, x, 0) for x in (60, 1220))
        + "".join(group(torch, x, 262, .8) for x in (130, 410, 870, 1150)) + floor + group(heap, 96, 548, .8) + group(heap, 1184, 548, .8)
        + group(heap, 640, 700, .86),
        linear("wall0", [(0, "#3A2148", 1), (.6, "#6A3F4E", 1), (1, "#8A5648", 1)]) + PARTS)


def resting():
    """The camel beside the reels, without its head."""
    return (path("M-84 50C-92 10 -70 -4 -50 -6C-40 -44 -6 -46 6 -12C30 -14 62 -10 74 18C86 40 80 56 70 58H-70Z", "hump", 4.4)
            + path("M-62 0C-50 -30 -2 -34 12 -8L18 22C-6 34 -44 30 -66 18Z", "ruby", 4)
            + f'<path d="M-62 6Q-22 20 14 4M-64 14Q-22 30 17 14" fill="none" stroke="#FFE38A" stroke-width="4"/>'
            + path("M-90 52H-20C-16 66 -84 68 -90 52ZM10 52H80C84 66 16 68 10 52Z", "dust", 4)
            + f'<path d="M80 20C96 24 98 42 92 52" fill="none" {line(6)}/>')


def popups():
    board = lifted(wins.board(640, 360, "teal"), 480, 414)
    save(
        "games/cresvin/free_spins",
        svg(
            960, 640,
            lifted(chest("", True), 480, 158, 1.75) + lifted(digger(), 278, 160, 1.15, -8) + lifted(camel(), 688, 164, 1.1, 8) + board
            + lifted(lamp(), 146, 530, 1.1, -6) + lifted(idol(), 816, 528, 1.1, 6), PARTS + wins.gold_rim(360)))
    heap = wins.heap()
    save(
        "games/cresvin/summary",
        svg(
            960, 640,
            lifted(idol(), 480, 142, 1.75) + lifted(beetle(False), 290, 168, 1, -12) + lifted(beetle(False), 670, 168, 1, 12) + board + heap
            + lifted(shapes.acting("roar", digger), 146, 512, 1.15, -6) + lifted(chest(), 818, 540, 1, 6), PARTS + wins.gold_rim(360)))


def draw():
    for name, make in ACTORS.items():
        size = .98 if name in ("beetle", "mark", "plunger") else 1.06
        save("games/cresvin/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, size), PARTS))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/cresvin/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, size), PARTS))
    save("games/cresvin/chest", svg(220, 230, lifted(chest(), 110, 124, 1.4, 0, "soft"), PARTS))
    save("games/cresvin/explorer", svg(220, 240, lifted(explorer(), 110, 84, 1.2, 0, "soft"), PARTS))
    save("games/cresvin/chest_open", svg(220, 230, lifted(chest("", True), 110, 134, 1.4, 0, "soft"), PARTS))
    for kind in ("fg0", "fg1", "fg2"):
        save("games/cresvin/chest_" + kind, svg(220, 230, lifted(chest(kind, True), 110, 134, 1.4, 0, "soft"), PARTS + LIGHTS))
        save("games/cresvin/" + kind,
             svg(160, 160, lifted('<circle r="74" fill="url(#sun)"/>' + group(sign(kind), 0, 0, .92), 80, 80), PARTS))
    save("games/cresvin/camel_body", svg(220, 130, lifted(resting(), 110, 62), PARTS))
    save(
        "games/cresvin/camel_head",
        svg(160, 170,
            lifted(path("M-16 40C-14 60 -20 78 -34 92H22C30 70 26 54 18 40Z", "hump", 4.2) + group(camel(), 0, 0, .9), 80, 66, .96), PARTS))
    save("games/cresvin/spark",
         svg(80, 80, '<circle cx="40" cy="40" r="40" fill="url(#fuse)"/>' + poly(ring(6, 20, 8, cx=40, cy=40), "gold", 3), PARTS))
    for hour in HOURS:
        save("games/cresvin/background" + hour, dig(hour))
    save("games/cresvin/chamber", chamber())
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 50}Q{w * .3:.0f} {h - 84} {w * .6:.0f} {h - 54}T{w} {h - 62}V{h}H0Z" fill="#C98A40"/>' + lifted(
            chest(), w * .2, h - 56, .55, -6) + lifted(dynamite(), w * .83, h - 58, .5, 8)
        save("games/cresvin/tile_" + kind, scenes.tile(kind, "gold", digger(), (camel(), idol()), foot, 5, PARTS))
