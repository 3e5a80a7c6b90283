"""Wistrel: a forge that never goes out. Its smith is a salamander: only he can work that close to the fire."""
import random

from brastow import ribbon
from creatures import both
from kit import *
import jackpots
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H


def smith():
    """Black and yellow, with a leather cap and a scorched smile."""
    nod = {"": 0, "roar": -7, "blink": 5}[shapes.mood]
    head = path("M-56 6C-56 -26 -34 -44 0 -44C34 -44 56 -26 56 6C56 36 32 50 0 50C-32 50 -56 36 -56 6Z", "night")
    spots = both(ellipse(-38, 22, 9, 7, "#FFC93C", 0) + ellipse(-22, 38, 7, 5, "#FFC93C", 0) + ellipse(-47, 2, 5, 8, "#FFC93C", 0))
    cap = path("M-46 -18C-44 -62 44 -62 46 -18C24 -30 -24 -30 -46 -18Z", "brown") + f'<path d="M0 -51V-27" {line(3)} opacity=".5"/>' + rect(
        -50, -27, 100, 13, 6, "orange", 3.6)
    goggles = both(
        circle(-20, -38, 13, "steel", 3.6) + circle(-20, -38, 7.5, "sky", 2.6)
        + '<path d="M-25 -41l5 -3" stroke="#fff" stroke-width="3" stroke-linecap="round"/>')
    eyes = both(circle(-24, 1, 11, "#fff", 3.4)) + ("".join(
        circle(s * 24 + 1, 2, 5.6, INK, 0)
        for s in (-1, 1)) if not shapes.mood else both('<path d="M-33 2Q-24 -8 -15 2" fill="none" stroke="#1B0B36" stroke-width="4"/>'))
    grin = '<path d="M-30 20Q0 42 30 20" fill="none" stroke="#FFC93C" stroke-width="5" stroke-linecap="round"/>' if shapes.mood != "roar" else path(
        "M-28 18Q0 26 28 18C26 44 -26 44 -28 18Z", "ruby", 3.4)
    return group(head + spots + eyes + grin + both(circle(-5, 12, 2, "#FFC93C", 0)) + cap + goggles, 0, 2, 1, nod)


def master():
    """All of him, with his hammer."""
    tail = path("M-34 132C-74 150 -104 132 -104 102C-104 88 -92 84 -90 96C-88 114 -66 116 -40 96Z", "night", 5) + ellipse(
        -82, 122, 8, 5, "#FFC93C", 0) + ellipse(-60, 126, 7, 5, "#FFC93C", 0)
    body = path("M-36 22C-62 60 -62 118 -50 142H50C62 118 62 60 36 22Z", "night", 5) + both(ellipse(-44, 72, 5, 9, "#FFC93C", 0))
    apron = path("M-26 34H26L40 66V128H-40V66Z", "brown", 4.4) + rect(-20, 84, 40, 26, 6, "#8A5230",
                                                                      3.4) + f'<path d="M-26 34L-34 20M26 34L34 20" {line(6)}/>'
    boots = both(path("M-48 150C-50 134 -42 128 -28 128C-12 128 -4 136 -4 150Z", "orange", 4.4))
    hammer = group(
        rect(-7, -70, 14, 104, 6, "brown", 4.4) + rect(-34, -98, 68, 36, 8, "steel", 5)
        + '<path d="M-24 -88H18" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".7"/>', 84, 56, 1, 12)
    arm = path("M36 48C56 44 68 50 80 60L72 82C58 76 48 78 38 80Z", "night", 4.6) + circle(82, 70, 14, "night", 4.4) + ellipse(
        84, 68, 5, 4, "#FFC93C", 0)
    return tail + hammer + body + apron + boots + arm + group(smith(), 0, -16, 1.1)


def glow(r=68):
    return f'<circle r="{r}" fill="url(#warm)"/>'


def anvil():
    lift = {"": 0, "roar": -16, "blink": 4}[shapes.mood]
    block = path("M-58 -12H44C44 2 30 8 16 10V24L34 40H-30L-14 24V10C-36 8 -50 2 -58 -12Z",
                 "steel") + '<path d="M-46 -7H34" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".7"/>'
    hammer = group(rect(-5, -4, 10, 44, 4, "brown", 3.6) + rect(-22, -22, 44, 22, 6, "indigo", 4), 20, -42 + lift, .9, 58)
    sparks = "" if not lift else "".join(f'<path d="M{x} {y}l{dx} {dy}" stroke="#FFD25E" stroke-width="5" stroke-linecap="round"/>'
                                         for x, y, dx, dy in ((-18, -22, -14, -14), (-4, -24, -4, -18), (-26, -16, -18, -4)))
    return glow(66) + group(block + hammer + sparks, 2, -8) + ribbon("WILD", 44, 54, "ruby")


def blade():
    hot = shapes.mood != ""
    return group((glow(58) if hot else "") + path("M-11 -66L0 -76L11 -66V18H-11Z", "orange" if hot else "steel")
                 + '<path d="M-6 -62L0 -67V16H-6Z" fill="#fff" opacity=".65"/>' + path("M-34 16Q0 30 34 16V28Q0 42 -34 28Z", "gold")
                 + rect(-7, 32, 14, 24, 4, "ruby") + circle(0, 62, 9, "gold"), 0, 4, .96, {
                     "": 38,
                     "roar": 30,
                     "blink": 44
                 }[shapes.mood])


def shoe():
    return group((glow(64) if shapes.mood == "roar" else "") + things.horseshoe(), 0, 0, 1, {"": 0, "roar": -12, "blink": 9}[shapes.mood])


def lantern():
    swing = {"": 0, "roar": 10, "blink": -8}[shapes.mood]
    frame = f'<path d="M-20 -44A20 20 0 0 1 20 -44" fill="none" {line(6)}/>' + path("M-30 -40H30L22 -26H-22Z", "brown") + path(
        "M-26 -26H26L32 40H-32Z", "#FFF0B8") + group(things.flame(
            "orange", "gold"), 0, 14, .42) + f'<path d="M-9 -26L-12 40M9 -26L12 40" {line(3.4)}/>' + rect(-38, 40, 76, 13, 5, "brown")
    return glow(70) + group(frame, 0, 0, 1, swing)


def ingot(hot):
    """What is written on it stands on its front."""
    top, front, side = ("#FFE98A", "orange", "red") if hot else ("#8E9BC4", "#55628E", "#3B4670")
    beat = {"": 1, "roar": 1.06, "blink": .97}[shapes.mood]
    body = path("M-52 -26L-34 -52H46L56 -26Z", top) + path("M-62 38L-52 -26H56L64 38Z", front) + path(
        "M56 -26L46 -52L52 -46L70 26L64 38Z", side, 3.4)
    shineline = '<path d="M-44 -18H40" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".55"/>'
    sparks = "" if not hot else "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#FFE98A"/>'
                                        for x, y, r in ((-62, -44, 4), (62, -54, 5), (-70, 6, 3), (26, -66, 3.4)))
    return (glow(68) if hot else "") + group(body + shineline + sparks, 0, 4, beat)


def iron_wheel(hot):
    rim, inside = ("orange", "#FFE98A") if hot else ("#55628E", "#8E9BC4")
    turn = {"": 0, "roar": 22, "blink": -12}[shapes.mood]
    spokes = "".join(f'<path d="M0 0L{44 * math.cos(a):.1f} {44 * math.sin(a):.1f}" stroke="#1B0B36" stroke-width="13"/>'
                     f'<path d="M0 0L{44 * math.cos(a):.1f} {44 * math.sin(a):.1f}" stroke="{inside}" stroke-width="6"/>'
                     for a in (i * math.pi / 4 for i in range(8)))
    ringed = f'<circle r="50" fill="none" stroke="#1B0B36" stroke-width="25"/>' + (
        f'<circle r="50" fill="none" stroke="{"#FF8A2A" if hot else "#55628E"}" stroke-width="17"/>'
        f'<path d="M-46 -20A50 50 0 0 1 -10 -49" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" '
        f'opacity=".7"/>')
    pegs = "".join(circle(50 * math.cos(a), 50 * math.sin(a), 4, inside, 2.4) for a in ((i + .5) * math.pi / 4 for i in range(8)))
    return (glow(68) if hot else "") + group(spokes + ringed + pegs + circle(0, 0, 16, rim), 0, 0, .98, turn)


def plate(fill, rim):
    return rect(-66, -50, 132, 100, 18, rim, 5) + rect(
        -55, -39, 110, 78, 12, fill, 3.6) + '<rect x="-49" y="-34" width="98" height="20" rx="8" fill="#fff" opacity=".18"/>' + "".join(
            circle(x, y, 4, "#FFF3C8", 2.4) for x in (-60, 60) for y in (-44, 44))


ACTORS = {
    "anvil": anvil,
    "smith": smith,
    "blade": blade,
    "shoe": shoe,
    "lantern": lantern,
    "iron_hot": lambda: ingot(True),
    "iron": lambda: ingot(False),
    "wheel_hot": lambda: iron_wheel(True),
    "wheel": lambda: iron_wheel(False),
    "spins": lambda: plate("teal", "gold"),
    "jackpot": lambda: plate("ruby", "gold")
}

# ---- the forge


def smithy(free):
    # An upright phone shows it from 116 to 1164: what hangs there is whole, or not to be seen.
    rng = random.Random(12)
    wall, dark, floor, light = ("#4A2A52", "#241236", "#3A2048", "#FF9A3C") if not free else ("#7A2A2A", "#38101E", "#5A1C22", "#FFC04A")
    extra = radial("fire0", light, .95) + linear("wall0", [(0, dark, 1), (1, wall, 1)])
    bricks = "".join(
        f'<rect x="{x + (y // 44 % 2) * 44 - 44}" y="{y}" width="82" height="38" rx="5" fill="#fff" opacity="{rng.uniform(.02, .08):.3f}"/>'
        for y in range(0, 560, 44) for x in range(0, 1360, 88))
    hearth = (f'<path d="M-20 600V250C-20 190 60 160 130 160C210 160 260 200 260 260V600Z" fill="{dark}"/>'
              f'<path d="M0 600V300C0 240 60 206 122 206C190 206 226 244 226 300V600Z" fill="#12061E"/>'
              f'<ellipse cx="112" cy="560" rx="240" ry="230" fill="url(#fire0)"/>')
    flames = "".join(lifted(things.flame("orange", "gold"), x, y, s) for x, y, s in ((48, 506, 1.4), (172, 516, 1.2)))
    coals = "".join(f'<circle cx="{rng.uniform(6, 220):.0f}" cy="{rng.uniform(556, 600):.0f}" '
                    f'r="{rng.uniform(10, 18):.0f}" fill="{rng.choice(("#FF6A2A", "#C8321E", "#3A1420", "#FFB040"))}"/>' for _ in range(34))
    chimney = f'<path d="M40 0H200L230 190H10Z" fill="{dark}"/><path d="M10 190H230" stroke="{light}" stroke-width="6" opacity=".5"/>'
    rack = "".join(f'<path d="M1176 {y}H1270" stroke="#1B0B36" stroke-width="12" stroke-linecap="round"/>'
                   + lifted(make(), 1223, y + 56, .82, turn)
                   for y, make, turn in ((158, things.hammer, -14), (284, things.horseshoe, 0), (406, lambda: things.shield("ruby"), 0)))
    ground = f'<path d="M0 594H1280V720H0Z" fill="{floor}"/><path d="M0 594H1280" stroke="{light}" stroke-width="4" opacity=".35"/>'
    stump = lifted(
        rect(-44, 0, 88, 70, 10, "brown") + ellipse(0, 2, 46, 13, "sand")
        + group(path("M-58 -12H44C44 2 30 8 16 10V24L34 40H-30L-14 24V10C-36 8 -50 2 -58 -12Z", "steel"), 2, -34, 1), 1224, 590, .9)
    embers = "".join(f'<circle cx="{rng.uniform(10, 1270):.0f}" cy="{rng.uniform(20, 600):.0f}" '
                     f'r="{rng.uniform(1.6, 4.6):.1f}" fill="{light}" opacity="{rng.uniform(.3, .9):.2f}"/>'
                     for _ in range(90 if free else 40))
    all_over = f'<circle cx="640" cy="640" r="700" fill="url(#fire0)" opacity="{.55 if free else .22}"/>'
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#wall0)"/>' + bricks + all_over + chimney + hearth + flames + coals + rack + ground
        + stump + embers, extra)


# ---- the fire around the reels


def tongues(rng, count, low, high, step, leans=(-8, 8)):
    """A row of flames that stand on y = 0 and lean a little. Their feet are only a glow."""
    out, fades = "", ""
    for i, (color, k) in enumerate((("#F0401E", 1), ("#FF8A2A", .72), ("#FFD25E", .46))):
        d = ""
        fades += (f'<linearGradient id="foot{i}" gradientUnits="userSpaceOnUse" x1="0" y1="4" x2="0" y2="{-high * .5 * k:.0f}">'
                  f'<stop offset="0" stop-color="{color}" stop-opacity="0"/>'
                  f'<stop offset=".35" stop-color="{color}" stop-opacity=".45"/><stop offset="1" stop-color="{color}"/>'
                  f'</linearGradient>')
        for one in range(count):
            x, h, lean = one * step, (rng.uniform(low, high) if one % 3 else high) * k, rng.uniform(*leans)
            d += (f"M{x - step * .62 * (k + .25):.0f} 4C{x - step * .5:.0f} {-h * .5:.0f} {x + lean - 4:.0f} "
                  f"{-h * .6:.0f} {x + lean:.0f} {-h:.0f}C{x + lean + 6:.0f} {-h * .55:.0f} {x + step * .5:.0f} "
                  f"{-h * .45:.0f} {x + step * .62 * (k + .25):.0f} 4Z")
        out += f'<path d="{d}" fill="url(#foot{i})"/>'
    return out, fades


def fires():
    rng = random.Random(4)
    row, row_feet = tongues(rng, 32, 34, 80, 29)
    side, side_feet = tongues(rng, 19, 18, 46, 29, (10, 26))  # upwards
    save("games/wistrel/fire_row", svg(900, 90, f'<g transform="translate(0 86)">{row}</g>', row_feet))
    save("games/wistrel/fire_side", svg(60, 540, f'<g transform="translate(56 530) rotate(-90)">{side}</g>', side_feet))


def zones():
    """How wide the fire is, on the buttons that choose it."""
    for count in (1, 3, 5):
        reels = "".join(rect(-78 + i * 32, -40, 27, 80, 5, "orange" if abs(i - 2) <= count // 2 else "#3B4670", 3.4) for i in range(5))
        flames = "".join(group(things.flame("red", "gold"), -64.5 + i * 32, -44, .36) for i in range(5) if abs(i - 2) <= count // 2)
        save(f"games/wistrel/fire_{count}", svg(190, 130, lifted(reels + flames, 95, 76, 1)))


def popups():
    heap = wins.heap(wide=True)
    save(
        "games/wistrel/free_spins",
        svg(
            960, 640,
            lifted(smith(), 480, 118, 1.8) + lifted(wins.board(640, 360, "red"), 480, 414) + lifted(lantern(), 146, 520, 1.3)
            + lifted(blade(), 816, 520, 1.3), wins.gold_rim(360)))
    save(
        "games/wistrel/summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", smith), 480, 122, 1.8) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(ingot(True), 150, 430, 1) + lifted(shoe(), 816, 430, 1.1, 8), wins.gold_rim(360)))


# What the smith makes of it, once it is hot.
WORKS = {
    "mini": things.horseshoe,
    "minor": things.axe,
    "major": lambda: things.shield("violet"),
    "royal": lambda: things.helmet("ruby"),
    "grand": lambda: shapes.crown("gold", "ruby", "sky")
}


def struck(rank, hot):
    """Its work lies on the iron, and its name is struck into the front."""
    fill = jackpots.RANKS[rank]
    body = path("M-52 -14L-36 -34H46L56 -14Z", "#FFE98A" if hot else "#8E9BC4") + path("M-64 46L-52 -14H56L66 46Z", fill) + path(
        "M56 -14L46 -34L52 -30L72 40L66 46Z", "orange" if hot else "#3B4670",
        3.4) + '<path d="M-44 -6H44" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".6"/>'
    sparks = "" if not hot else "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#FFE98A"/>'
                                        for x, y, r in ((-62, -34, 4), (62, -44, 5), (-70, 6, 3), (46, -64, 3.4)))
    return (glow(72) if hot else "") + group(WORKS[rank](), 0, -32, .62) + body + sparks + jackpots.word(rank, 40, 132, 46)


def forged(rank):
    plate_ = rect(-112, 0, 224, 54, 8, "#3B4670", 4.8) + rect(-103, 6, 206, 42, 5, jackpots.RANKS[rank], 3) + "".join(
        circle(x, y, 3, "#D8E2F4", 1.6) for x in (-107.5, 107.5) for y in (10, 44))
    return (glow(60) if rank == "grand" else "") + jackpots.sign(rank, WORKS[rank](), plate_, face="#F7FAFF")


# ---- what stands beside the smith on an upright phone


def furnace():
    """Open in front: its fire is a picture of its own."""
    rng = random.Random(3)
    body = path("M-92 150V-34C-92 -62 -74 -76 -58 -80L-46 -150H46L58 -80C74 -76 92 -62 92 -34V150Z", "#6A3A4E", 5)
    bricks = "".join(
        f'<rect x="{x}" y="{y}" width="33" height="17" rx="4" fill="{rng.choice(("#8A4E5C", "#7A4256", "#5A3044", "#96584E"))}"/>'
        for row, y in enumerate(range(-64, 140, 22)) for x in range(-86 + row % 2 * 19, 56, 38))
    hood = path("M-46 -150H46L58 -80H-58Z", "steel", 5) + path("M-68 -84H68V-62H-68Z", "orange", 5) + "".join(
        circle(x, -73, 4, "#FFF3C8", 2.4) for x in (-52, -18, 18, 52))
    mouth = path("M-60 128V34C-60 -14 -34 -38 0 -38C34 -38 60 -14 60 34V128Z", "#1A0818",
                 6) + '<ellipse cx="0" cy="104" rx="58" ry="84" fill="url(#warm)"/>'
    coals = "".join(
        circle(x, y, r, f, 3) for x, y, r, f in ((-44, 116, 15, "#C8321E"), (-18, 122, 17, "#FF6A2A"), (12, 120, 16, "#8A2018"),
                                                 (42, 116, 15, "#FF8A2A"), (-30, 104, 11, "#FFB040"), (26, 104, 11, "#FF6A2A")))
    return body + bricks + hood + mouth + coals + rect(-104, 134, 208, 26, 8, "steel", 5)


def stump():
    """An anvil with a piece of hot iron on it, high enough to be seen over the counter of free spins."""
    wood = path("M-50 24H50L60 240H-60Z", "brown",
                5) + f'<path d="M-22 40L-28 232M8 38L10 234M34 42L42 228" {line(3.4)} opacity=".45"/>' + path(
                    "M-53 58H53L54 76H-54Z", "steel", 4) + path("M-58 194H58L59 212H-59Z", "steel", 4)
    block = path("M-96 -46H72C72 -24 48 -16 26 -12V8L52 30H-48L-24 8V-12C-60 -16 -86 -26 -96 -46Z", "steel",
                 5) + '<path d="M-80 -39H60" stroke="#fff" stroke-width="6" opacity=".75" stroke-linecap="round"/>'
    return '<circle cx="-6" cy="-56" r="88" fill="url(#warm)"/>' + wood + block + path(
        "M-44 -64H36L44 -48H-52Z", "#FFE98A", 4) + '<path d="M-44 -52H38" stroke="#FF8A2A" stroke-width="5"/>'


def draw():
    jackpots.labels("wistrel", forged)
    for name, hot in (("iron", False), ("iron_hot", True)):
        jackpots.symbols("wistrel", name, lambda rank: struck(rank, hot))
    folder = "games/wistrel/"
    for name, make in ACTORS.items():
        save(folder + "symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1)))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"{folder}symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1)))
    save(folder + "hero", svg(160, 160, lifted(smith(), 80, 84, 1.15)))
    save(folder + "smith", svg(270, 260, lifted(master(), 118, 88)))
    save(folder + "background", smithy(False))
    save(folder + "background_free", smithy(True))
    save(folder + "pointer", svg(60, 60, lifted(path("M-22 -20L22 0L-22 20Z", "gold", 4.4), 30, 30, 1)))
    save(folder + "furnace", svg(220, 330, lifted(furnace(), 110, 162)))
    save(folder + "flame", svg(90, 130, group(things.flame("orange", "gold"), 45, 66, .92)))
    save(folder + "stump", svg(220, 400, lifted(stump(), 112, 146)))
    save(
        folder + "hammer",
        svg(
            200, 110,
            lifted(
                rect(-92, -9, 140, 18, 8, "brown", 5) + rect(34, -40, 44, 80, 9, "indigo", 5)
                + '<path d="M43 -30V28" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".5"/>', 104, 52)))
    fires()
    zones()
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        save(folder + "tile_" + kind, scenes.tile(kind, "red", smith(), (lantern(), shoe()), "", 5))
