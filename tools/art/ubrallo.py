"""Ubrallo: a vault deep in a mountain. A giant of stone keeps it, and a bat keeps an eye on him."""
import random

from brastow import ribbon
from creatures import both
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
GLOW = "#7CFFE3"
PARTS = (linear("rock", [(0, "#D9DDEE", 1), (.45, "#8F97B8", 1),
                         (1, "#4C4F78", 1)]) + linear("slate", [(0, "#9AA2C4", 1), (.5, "#5F6690", 1),
                                                                (1, "#34355E", 1)]) + linear("vein", [(0, "#D6FFF6", 1), (1, "#2BD9B8", 1)])
         + linear("hide", [(0, "#B98CFF", 1), (.5, "#6F45C8", 1),
                           (1, "#38206E", 1)]) + radial("spell", GLOW, .95) + radial("ember", "#FFB04A", .95))
SIGNS = {
    "fg0": ("orange", "M-20 -26L0 -6L20 -26M-20 0L0 20L20 0M0 20V38"),
    "fg1": ("lime", "M0 -34L26 0L0 34L-26 0ZM0 -12V12"),
    "fg2": ("sky", "M-24 -30H24L-24 30H24ZM0 -46V-36M0 36V46"),
    "fg3": ("gold", "M0 -38V0M-26 0H26V34H-26ZM0 12V22")
}


def carved(d, color, width=7):
    """A sign in stone, lit from within."""
    return (f'<path d="{d}" fill="none" {line(width + 7)}/><path d="{d}" fill="none" stroke="{color}" stroke-width="{width}" '
            f'stroke-linecap="round" stroke-linejoin="round"/>')


# ---- who lives there


def golem():
    """He has kept this door since there were doors."""
    lit = {"": .55, "roar": 1, "blink": .2}[shapes.mood]
    shoulders = path("M-66 62C-70 30 -54 16 -34 16H34C54 16 70 30 66 62Z", "slate",
                     4.6) + f'<path d="M-46 34L-38 48M44 30L36 46M-10 50L4 58" fill="none" {line(3)} opacity=".45"/>'
    head = path("M-42 -24L-30 -48L-6 -54L26 -50L44 -26L42 10L30 32H-28L-42 12Z", "rock", 4.8) + shine(
        "M-36 -24L-26 -42L-6 -47L-4 -40L-22 -34L-30 -16Z", .6) + f'<path d="M24 -48L18 -36L28 -28" fill="none" {line(3)} opacity=".45"/>'
    moss = path("M-32 -46C-36 -60 -20 -62 -16 -54C-10 -66 6 -64 8 -54C18 -62 32 -56 28 -48C16 -44 8 -38 0 -44C-10 -36 -20 -40 -32 -46Z",
                "lime", 3.8) + group(things.mushroom("ruby"), 30, -56, .3, 16)
    brow = path("M-44 -20L-12 -12L0 -17L12 -12L44 -20L40 -8L12 -2L0 -7L-12 -2L-40 -8Z", "slate", 3.8)
    eyes = both(f'<circle cx="-20" cy="4" r="20" fill="url(#spell)" opacity="{lit}"/>') + (shapes.shut(
        20, 4, 7, 4.4) if shapes.mood == "blink" else both(ellipse(-20, 4, 9, 7, "vein", 3.2) + circle(-18, 2, 2.4, "#fff", 0)))
    mouth = path("M-24 16H24L20 30H-20Z", INK,
                 3.6) + path("M-18 17H-8V23H-18ZM4 17H14V23H4Z", "rock",
                             2) if shapes.mood == "roar" else f'<path d="M-20 20L-8 24L4 20L20 23" fill="none" {line(4.2)}/>'
    return shoulders + group(carved("M0 -8L-10 4H10L0 16", GLOW, 4), 0, 50, .8) + head + brow + eyes + mouth + group(
        carved("M0 -10V10M-8 -2L0 -10L8 -2", GLOW, 3.4), 0, -32, .9) + moss


def bat():
    """Counts the coins at night. All still there."""
    wing = both(
        path("M-24 -6C-40 -34 -64 -34 -70 -20C-62 -16 -62 -6 -66 6C-54 2 -48 8 -48 20C-40 14 -30 18 -24 26Z", "hide", 4)
        + f'<path d="M-28 -2L-64 -18M-28 6L-48 18" fill="none" {line(3)} opacity=".5"/>')
    ear = both(
        path("M-34 -14C-44 -46 -40 -62 -32 -64C-20 -54 -10 -42 -8 -30Z", "hide", 4.2)
        + path("M-30 -24C-35 -42 -33 -50 -30 -52C-24 -46 -18 -38 -16 -32Z", "rose", 0))
    face = ellipse(0, 4, 36, 34, "hide", 4.6) + ellipse(0, 18, 21, 14, "cream", 0, 'opacity=".85"')
    eyes = shapes.shut(
        14, -2,
        8) if shapes.mood else both(circle(-14, -3, 11, "#FFF6C9", 3) + circle(-12, -2, 5.5, INK, 0) + circle(-14, -5, 2, "#fff", 0))
    glass = circle(14, -3, 15, "none", 7) + ('<circle cx="14" cy="-3" r="15" fill="none" stroke="#FFC93C" stroke-width="3.400"/>'
                                             '<path d="M28 4Q34 26 24 44" fill="none" stroke="#FFC93C" stroke-width="2.600"/>')
    return wing + ear + face + eyes + glass + path("M-5 11H5L0 17Z", "rose", 2.6) + (
        shapes.mouth(22, 9) if shapes.mood == "roar" else f'<path d="M-11 22Q0 30 11 22" fill="none" {line(3.2)}/>'
        + path("M-7 24L-4 32L-1 26ZM7 24L4 32L1 26Z", "#fff", 1.8))


def goblet():
    bowl = path("M-40 -46H40C40 -6 26 14 0 16C-26 14 -40 -6 -40 -46Z", "gold", 4.6) + shine(
        "M-32 -38H-18C-18 -16 -14 0 -4 8C-22 2 -31 -14 -32 -38Z", .6)
    return ellipse(0, -47, 40, 10, "orange", 4.4) + bowl + path("M-7 14H7L10 36H-10Z", "gold", 4) + path(
        "M-32 50C-30 36 30 36 32 50L34 58H-34Z", "gold", 4.4) + poly(
            ((0, -30), (14, -16), (0, 0), (-14, -16)), "ruby", 3.4) + both(circle(-26, -20, 5.5, "sky", 2.8))


def crystals():
    return group(
        poly(((-12, 48), (-18, -22), (0, -48), (18, -22),
              (12, 48)), "teal", 4.4) + '<path d="M-12 -20L0 -42L2 44H-8Z" fill="#fff" opacity=".45"/>', 0, -6) + group(
                  poly(((-10, 40), (-14, -10), (0, -32), (14, -10),
                        (10, 40)), "violet", 4.2) + '<path d="M-9 -8L0 -26V36H-6Z" fill="#fff" opacity=".4"/>', -32, 12, 1, -22) + group(
                            poly(((-10, 40), (-14, -10), (0, -32), (14, -10),
                                  (10, 40)), "rose", 4.2) + '<path d="M-9 -8L0 -26V36H-6Z" fill="#fff" opacity=".4"/>', 32, 14, 1,
                            24) + path("M-54 44C-40 32 40 32 54 44L48 60H-48Z", "slate", 4.4)


def ingot():
    """What it is worth stands on its face."""
    return path("M-50 -40H50L60 -18H-60Z", "cream", 4.2) + path("M-62 -18H62L72 40H-72Z", "gold", 5) + rect(
        -52, -10, 104, 40, 8, "orange", 3.4, 'opacity=".9"') + shine(
            "M-56 -13H-44L-54 30H-64Z", .55) + '<path d="M-44 -34H20" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".8"/>'


def stone(sign=""):
    """A rune: its back tells nothing."""
    d = "M-34 -62L26 -66L54 -36L52 38L24 66L-34 62L-54 26L-52 -34Z"
    face = path(d, "rock", 5.2) + shine("M-44 -30L-30 -52L20 -56L24 -49L-26 -44L-38 -22Z",
                                        .6) + f'<path d="M44 -30L34 -14L42 2M-42 34L-30 26" fill="none" {line(3)} opacity=".4"/>'
    if not sign:
        return face + "".join(
            group(carved("M-8 0H8", "#B6C4E0", 3), 32 * math.cos(a), 34 * math.sin(a), .8, math.degrees(a))
            for a in (math.tau * k / 8 for k in range(8))) + circle(0, 0, 13, "slate", 4)
    fill, mark = SIGNS[sign]
    return face + f'<circle r="56" fill="url(#spell)" opacity=".5"/>' + carved(mark, RAMPS[fill][1], 8)


def rune():
    """Three of them wake the old signs."""
    lit = {"": .8, "roar": 1, "blink": .4}[shapes.mood]
    return f'<circle r="76" fill="url(#spell)" opacity="{lit}"/>' + group(stone(), 0, 0, .9) + circle(0, 0, 24, "night", 4) + carved(
        "M0 -13L-11 2H11L0 15", GLOW, 4.6)


def clock():
    """Where it lands there is time for one more row."""
    hand = {"": 20, "roar": 140, "blink": 80}[shapes.mood]
    marks = "".join(f'<path d="M0 -38V-30" transform="rotate({a})" {line(4.2)}/>' for a in range(0, 360, 30))
    return both(circle(-32, -46, 13, "orange", 4.2)) + rect(-7, -66, 14, 14, 5, "gold", 3.6) + circle(0, 4, 54, "gold", 5) + circle(
        0, 4, 43, "cream", 4) + group(marks, 0, 4) + (f'<path d="M0 4V-20" transform="rotate({hand - 70} 0 4)" {line(8)}/>'
                                                      f'<path d="M0 4V-28" transform="rotate({hand * 3} 0 4)" {line(5)}/>') + circle(
                                                          0, 4, 6, "ruby", 3) + shine(
                                                              "M-44 -8C-40 -32 -20 -42 -4 -44C-20 -34 -32 -22 -36 -6Z", .6)


def medal():
    return circle(0, 0, 62, "slate", 5) + circle(0, 0, 49, "night", 4) + shine("M-52 -14C-44 -42 -20 -54 0 -55C-20 -46 -36 -32 -42 -10Z",
                                                                               .4)


def arrows():
    return both(path("M0 -56L26 -26H10V26H26L0 56L-1 56L-1 -56Z", "sky", 0)) + path(
        "M0 -56L26 -26H10V26H26L0 56L-26 26H-10V-26H-26Z", "sky", 4.6) + shine("M-3 -44L-14 -32H-4V30H-7V-28H-18Z", .5)


TOOLS = {
    "unlock": lambda: things.key("gold"),
    "extend": arrows,
    "collect": lambda: things.bag(),
    "multiplier": lambda: poly(ring(10, 58, 46), "ruby", 4.8) + poly(ring(10, 44, 36), "#fff", 0, 'opacity=".16"')
}
ACTORS = {
    "golem": lambda: group(golem(), 0, -10, .9) + ribbon("WILD", 44, 54, "ruby"),
    "bat": bat,
    "crown": lambda: shapes.crown("gold", "violet", "ruby"),
    "goblet": goblet,
    "crystals": crystals,
    "ingot": ingot,
    "rune": rune,
    "clock": clock
}

# ---- the mountain

# light, rock from far to near, what glows
HALLS = {
    "": ("#9FB6FF", ("#5B5F9E", "#3C3B74", "#221C4C"), "#7CFFE3"),
    "_fg0": ("#FFB36A", ("#9A4A52", "#62283E", "#2E1028"), "#FFD25E"),
    "_fg1": ("#B8FFB0", ("#3F8A78", "#235A58", "#0F2E38"), "#C6FF7A"),
    "_fg2": ("#A6E6FF", ("#3F78B8", "#234A88", "#0F2350"), "#BFF3FF"),
    "_fg3": ("#FFE38A", ("#B98A3A", "#7A5224", "#3C2414"), "#FFF0A8")
}


def pillar(x, s, rock, shade, light):
    """Old, and older than the mountain says."""
    runes = "".join(
        group(f'<path d="{SIGNS[k][1]}" fill="none" stroke="{light}" stroke-width="8" stroke-linecap="round" stroke-linejoin="round"/>', 0,
              y, .62) for k, y in (("fg0", -330), ("fg1", -220), ("fg2", -110)))
    return group(
        f'<path d="M-62 0H62L52 -440H-52Z" fill="{rock}"/><path d="M14 0H62L52 -440H10Z" fill="{shade}"/>'
        f'<path d="M-84 0H84V-34H-84ZM-78 -440H78V-484H-78Z" fill="{rock}"/>'
        f'<path d="M20 0H84V-34H20ZM20 -440H78V-484H20Z" fill="{shade}"/>' + runes, x, 700, s)


def hall(kind):
    light, (far, middle, near), spark = HALLS[kind]
    rng = random.Random(41)
    extra = linear("wall", [(0, near, 1), (.45, middle, 1), (1, far, 1)]) + radial("beam", light, .9) + PARTS
    door = group(
        f'<circle r="250" fill="{middle}"/><circle r="226" fill="{far}"/><circle r="190" fill="none" stroke="{middle}" stroke-width="16"/>'
        + "".join(f'<circle cx="{208 * math.cos(a):.0f}" cy="{208 * math.sin(a):.0f}" r="11" fill="{light}" opacity=".7"/>'
                  for a in (math.tau * k / 16 for k in range(16))), 640, 360)
    arch = (f'<path d="M0 0H1280V720H1130V330C1130 110 920 40 640 40C360 40 150 110 150 330V720H0Z" fill="{middle}"/>'
            f'<path d="M0 0H1280V720H1196V300C1196 60 960 0 640 0C320 0 84 60 84 300V720H0Z" fill="{near}"/>')
    teeth = "".join(f'<path d="M{x} 0H{x + w}L{x + w / 2:.0f} {d}Z" fill="{near}"/>'
                    for x, w, d in ((rng.uniform(0, 1240), rng.uniform(26, 70), rng.uniform(40, 130)) for _ in range(22)))
    floor = f'<path d="M0 640C260 600 1020 600 1280 640V720H0Z" fill="{near}"/>'
    gems = "".join(
        group(f'<path d="M-10 0L-14 -40L0 -66L14 -40L10 0Z" fill="{spark}"/><path d="M-10 0L-14 -40L0 -66V0Z" fill="#fff" opacity=".35"/>',
              x, y, s, t) for x, y, s, t in ((34, 668, 1.3, -16), (72, 676, .9, 6), (1250, 664, 1.3, 14), (1210, 674, .9, -8),
                                             (12, 420, .8, 70), (1268, 380, .8, -70), (10, 250, .6, 80), (1270, 210, .6, -80)))
    dust = scenes.sparkles(6, 70, (60, 40, 1220, 640), spark, .8)
    more = ""
    if kind in ("", "_fg3"):
        heap = lambda x, s: group(
            "".join(
                group(wins.coin(rng.randrange(3)), px - 48, py - 46, .7)
                for px, py in ((-90, 14), (-40, 20), (10, 14), (60, 20), (-64, -18), (-14, -14), (36, -20), (-38, -50), (12, -48),
                               (-14, -80))), x, 676, s)
        more = heap(150, .85) + heap(1130, .85) + (heap(300, 1.05) + heap(980, 1.05) + heap(60, 1) + heap(1220, 1) if kind else "")
    if kind == "_fg0":
        more = "".join(f'<circle cx="{x}" cy="{y}" r="110" fill="url(#ember)" opacity=".8"/>' + group(things.flame("red", "gold"), x, y, s)
                       for x, y, s in ((118, 600, 1.5), (1162, 600, 1.5), (44, 640, 1), (1236, 640, 1)))
    if kind == "_fg1":
        more = "".join(f'<path d="M{x} 0C{x + 30} {d * .3:.0f} {x - 34} {d * .6:.0f} {x + 8} '
                       f'{d}" fill="none" stroke="#1C6A48" stroke-width="9" stroke-linecap="round"/>'
                       + "".join(things.leaf(x, d * k / 6, 60 * (-1)**k, 1.1, "lime") for k in range(1, 7))
                       for x, d in ((40, 420), (110, 300), (178, 190), (1240, 440), (1172, 300), (1104, 180)))
    if kind == "_fg2":
        more = "".join(
            group(f'<path d="{cog(12, 92, 74)}" fill="{c}"/><circle r="34" fill="{near}"/>', x, y, s, t)
            for x, y, s, c, t in ((70, 560, 1.3, far, 0), (176, 660, .9, middle, 14), (1214, 560, 1.3, far, 8), (1106, 664, .9, middle, 0),
                                  (60, 180, .8, middle, 5), (1224, 170, .8, middle, 9)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#wall)"/>' + door
        + '<ellipse cx="640" cy="340" rx="560" ry="400" fill="url(#beam)" opacity=".5"/>' + rays(640, 330, 900, 12, .05, 8, .5, light)
        + arch + teeth + pillar(92, 1, far, middle, spark) + pillar(1188, 1, far, middle, spark) + floor + gems + more + dust, extra)


def cog(count, outer, inner):
    points = []
    for i in range(count):
        for k, r in ((-.28, inner), (-.2, outer), (.2, outer), (.28, inner)):
            a = math.tau * (i + k) / count
            points.append(f"{r * math.cos(a):.0f} {r * math.sin(a):.0f}")
    return "M" + "L".join(points) + "Z"


# ---- the vault


def slab(side):
    """One half of a door, 67 by 486: its edge is on the right or on the left."""
    edge, dark = (59, 0) if side < 0 else (0, 59)
    bars = "".join(
        rect(6, y, 55, 26, 6, "steel", 3.4) + circle(18, y + 13, 4.5, "gold", 2.4) + circle(49, y + 13, 4.5, "gold", 2.4)
        for y in (34, 142, 318, 426))
    return svg(
        67, 486,
        rect(2, 2, 63, 482, 5, "slate", 4) + f'<rect x="{edge}" y="4" width="8" height="478" fill="#fff" opacity=".3"/>'
        f'<rect x="{dark}" y="4" width="8" height="478" fill="#000" opacity=".3"/>' + bars, PARTS)


def lock():
    return (f'<path d="M-22 -12V-34C-22 -62 22 -62 22 -34V-12" fill="none" {line(20)}/>'
            f'<path d="M-22 -12V-34C-22 -62 22 -62 22 -34V-12" fill="none" stroke="#C9D3EA" stroke-width="10"/>') + rect(
                -40, -16, 80, 66, 15, "gold", 5) + shine("M-32 -8H-16V42H-32Z", .45) + circle(4, 10, 9, INK,
                                                                                              0) + f'<path d="M4 14V32" {line(8)}/>'


def chamber():
    """Behind the cells: a wall of niches, with a shelf for tools above."""
    return svg(
        864, 510,
        rect(4, 4, 856, 502, 20, "night", 5) + '<rect x="12" y="12" width="840" height="92" rx="14" fill="#6A4AB8" opacity=".4"/>'
        '<path d="M10 108H854" stroke="#FFC93C" stroke-width="4" opacity=".6"/>', PARTS)


def popups():
    board = lifted(wins.board(640, 360, "violet"), 480, 414)
    rim = PARTS + wins.gold_rim(360)
    four = "".join(
        lifted(stone(k), x, y, .9, t)
        for k, x, y, t in (("fg0", 128, 330, -12), ("fg1", 200, 170, -16), ("fg2", 760, 170, 16), ("fg3", 832, 330, 12)))
    heap = wins.heap()
    save("games/ubrallo/free_spins", svg(960, 640, four + lifted(shapes.acting("roar", golem), 480, 150, 1.9) + board, rim))
    save(
        "games/ubrallo/respins",
        svg(
            960, 640,
            lifted(things.key("gold"), 300, 172, 1.2, -20) + lifted(lock(), 664, 168, 1.15, 12) + lifted(golem(), 480, 150, 1.9) + board
            + lifted(ingot(), 150, 536, 1.05, -6) + lifted(ingot(), 812, 536, 1.05, 6), rim))
    save(
        "games/ubrallo/summary",
        svg(
            960, 640,
            lifted(bat(), 280, 172, 1.15, -10) + lifted(shapes.acting("roar", golem), 480, 150, 1.9) + lifted(goblet(), 680, 170, 1.1, 10)
            + board + heap + lifted(ingot(), 150, 540, 1, -6) + lifted(ingot(), 812, 540, 1, 6), rim))


def draw():
    for name, make in ACTORS.items():
        size = .98 if name in ("golem", "rune") else 1.06
        save("games/ubrallo/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, size), PARTS))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            if name in ("golem", "bat", "rune", "clock"):
                save(f"games/ubrallo/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, size), PARTS))
    save(
        "games/ubrallo/symbols/niche",
        svg(
            160, 160, '<path d="M38 124V74C38 26 122 26 122 74V124Z" fill="#000" opacity=".28"/>'
            '<path d="M38 124V74C38 26 122 26 122 74V124" fill="none" stroke="#8C7BD8" stroke-width="5" opacity=".45"/>'))
    save("games/ubrallo/symbols/tool", svg(160, 160, lifted(medal(), 80, 80, 1.1), PARTS))
    for name, make in TOOLS.items():
        save("games/ubrallo/tools/" + name, svg(160, 160, lifted(make(), 80, 80, 1.16), PARTS))
    for sign in ("", *SIGNS):
        save("games/ubrallo/runes/" + (sign or "back"), svg(180, 200, lifted(stone(sign), 90, 98, 1.4, 0, "soft"), PARTS))
    save("games/ubrallo/golem", svg(180, 180, lifted(golem(), 90, 96, 1.2), PARTS))
    save("games/ubrallo/golem_awake", svg(180, 180, lifted(shapes.acting("roar", golem), 90, 96, 1.2), PARTS))
    save(
        "games/ubrallo/seal",
        svg(
            160, 160, f'<rect x="5" y="5" width="150" height="150" rx="16" fill="{GLOW}" opacity=".2"/>'
            f'<rect x="7" y="7" width="146" height="146" rx="15" fill="none" stroke="{INK}" stroke-width="11"/>'
            f'<rect x="7" y="7" width="146" height="146" rx="15" fill="none" stroke="{GLOW}" stroke-width="5"/>'
            + "".join(poly(ring(4, 13, 6, cx=x, cy=y), "vein", 3) for x in (10, 150)
                      for y in (10, 150)) + lifted(ACTORS["golem"](), 80, 82, .84), PARTS))
    save("games/ubrallo/spark",
         svg(80, 80, '<circle cx="40" cy="40" r="40" fill="url(#spell)"/>' + poly(ring(4, 22, 8, cx=40, cy=40), "#fff", 0), PARTS))
    for name, side in (("door_left", -1), ("door_right", 1)):
        save("games/ubrallo/" + name, slab(side))
    save("games/ubrallo/lock", svg(120, 140, lifted(lock(), 60, 76, 1.05), PARTS))
    save("games/ubrallo/vault", chamber())
    for kind in HALLS:
        save("games/ubrallo/background" + kind, hall(kind))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = "".join(lifted(stone(sign), w * x, h - y, .46, t) for sign, x, y, t in (("fg1", .17, 58, -10), ("fg0", .83, 58, 10)))
        save("games/ubrallo/tile_" + kind, scenes.tile(kind, "indigo", golem(), (bat(), goblet()), foot, 5, PARTS))
