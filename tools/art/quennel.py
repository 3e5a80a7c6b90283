"""Quennel: a bank at two in the morning. Somebody with a striped tail listens at its doors, and knows the numbers."""
import random

from brastow import grin, ribbon
from creatures import GLEAM, both, nose, oval
from kit import *
import creatures
import jackpots
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H


def raccoon(listens=False):
    """He wears his own mask. At work he has a doctor's ears on."""
    ears = both(
        path("M18 -36C24 -60 46 -62 50 -54C54 -40 48 -24 40 -16Z", "steel")
        + f'<path d="M28 -36C32 -50 42 -52 44 -48C46 -40 42 -30 38 -26Z" fill="#3B3358"/>')
    head = path(
        "M-56 8C-58 -30 -30 -46 0 -46C30 -46 58 -30 56 8C66 14 62 22 54 24C40 50 18 56 0 56C-18 56 -40 50 -54 24C-62 22 -66 14 -56 8Z",
        "steel") + GLEAM
    mask = both(path("M4 -14C18 -22 44 -20 54 4C48 20 28 24 16 16C8 10 4 2 4 -14Z", "#3B3358",
                     0)) + '<path d="M-4 -40C-8 -24 -6 -10 0 0C6 -10 8 -24 4 -40Z" fill="#3B3358" opacity=".7"/>'
    brow = both('<path d="M10 -20C22 -30 40 -26 48 -14C38 -20 22 -20 10 -14Z" fill="#fff"/>')
    look = shapes.eyes(
        23, 0, 7) if shapes.mood else both(circle(23, 0, 8.5, "#fff", 0) + circle(22, 1, 5.5, INK, 0) + circle(24, -1.5, 2, "#fff", 0))
    snout = ellipse(0, 26, 19, 15, "#F4F0FF", 0) + nose(18, INK, 8) + grin(33, 9)
    pipes = "" if not listens else both(
        f'<path d="M50 -6C66 10 60 44 30 56" fill="none" {line(10)}/>'
        f'<path d="M50 -6C66 10 60 44 30 56" fill="none" stroke="#F0325F" stroke-width="4.500" stroke-linecap="round"/>') + circle(
            0, 62, 13, "gold", 4) + circle(0, 62, 6, "orange", 2.6)
    return ears + head + mask + brow + look + snout + pipes


def at_work():
    return '<circle r="70" fill="url(#warm)" opacity=".8"/>' + group(raccoon(True), 0, -7, .92, {
        "": 0,
        "roar": -8,
        "blink": 7
    }[shapes.mood])


def dial():
    """The wheel on a safe's door, as a wild."""
    turn = {"": 0, "roar": 40, "blink": -30}[shapes.mood]
    arms = group(
        "".join(group(rect(-5, -60, 10, 34, 5, "gold", 3.6) + circle(0, -58, 8, "gold", 3.6), 0, 0, 1, a) for a in range(0, 360, 60)), 0,
        -6, .94, turn)
    return arms + circle(0, -6, 39, "steel") + circle(0, -6, 28, "indigo", 3.4) + group(
        "".join(f'<path d="M0 -33V-37" stroke="#1B0B36" stroke-width="3" transform="rotate({a})"/>'
                for a in range(0, 360, 30)) + path("M-5 4L0 -24L5 4Z", "gold", 3), 0, -6, 1, turn * 2) + circle(
                    0, -6, 7, "gold", 3) + ribbon("WILD", 42, 54, "ruby")


def ingots():
    return group(things.ingot(), 0, {"": 2, "roar": -3, "blink": 2}[shapes.mood], 1.04)


def pearls():
    """A string of them, and a stone that hangs from it."""
    out = ""
    for i in range(13):
        a = math.radians(200 + i * 220 / 12 * -1 + 0)
        out += circle(50 * math.cos(a), -12 - 44 * math.sin(a) * -1 * .9 - 8, 9.4, "cream", 3)
    drop = path("M0 24C14 36 20 44 20 50C20 62 10 66 0 66C-10 66 -20 62 -20 50C-20 44 -14 36 0 24Z", "sky")
    return group(out, 0, 0, 1) + circle(0, 26, 9, "gold", 3.2) + drop + shine(
        "M-10 48C-10 42 -4 36 -2 34C-4 42 -5 48 -3 56C-8 56 -10 53 -10 48Z", .7)


def notes():
    """Fresh from the press."""
    one = rect(-50, -26, 100, 52, 7, "mint") + rect(-42, -19, 84, 38, 4, "none", 2.4, 'opacity=".5"') + circle(0, 0, 15, "cream", 3) + poly(
        ring(5, 10, 4.6, cy=1), "gold", 0)
    lift = {"": 0, "roar": -7, "blink": -2}[shapes.mood]
    return group(one, 0, 30, .94, -5) + group(one, 0, 14, .94, 4) + group(one, 0, -8 + lift, .96, -7) + rect(
        -13, -36 + lift, 26, 80 - lift, 3, "orange", 3.4, 'transform="rotate(-7)"')


def alarm():
    """A bell on the wall that nobody has heard yet."""
    ring_ = {"": "", "roar": both(f'<path d="M56 -34C64 -24 64 -4 56 8" fill="none" {line(5)}/>'), "blink": ""}[shapes.mood]
    return ring_ + group(shapes.bell("ruby"), 0, 0, 1, {"": 0, "roar": 12, "blink": -8}[shapes.mood])


ACTORS = {
    "raccoon": at_work,
    "dial": dial,
    "ingots": ingots,
    "pearls": pearls,
    "notes": notes,
    "alarm": alarm,
    "crown": lambda: group(shapes.crown("gold", "ruby", "sky"), 0, 0, 1, {
        "": 0,
        "roar": -8,
        "blink": 6
    }[shapes.mood])
}

# ---- the vault

LIGHTS = {"": ("#141A4A", "#27307A", "#0C0F2E", "#FFD98A"), "_free": ("#3A1A08", "#8A4A12", "#1E0C04", "#FFE9A8")}


def vault(kind):
    """Walls of small doors, and the great round one behind the reels."""
    dark, wall, floor, light = LIGHTS[kind]
    extra = linear("wall0", [(0, wall, 1),
                             (1, dark, 1)]) + linear("floor0", [(0, dark, 1),
                                                                (1, floor, 1)]) + radial("lamp0", light, .8) + radial("beam0", light, .55)
    boxes = ""
    rng = random.Random(4)
    for col in range(16):
        for row in range(8):
            x, y = col * 80 + 4, row * 74 + 8
            open_ = kind and rng.random() < .22 and not 3 < col < 12
            face = f'<rect x="{x}" y="{y}" width="72" height="66" rx="6" fill="{"#1A0A02" if open_ else wall}" stroke="{floor}" stroke-width="4"/>'
            if open_:
                boxes += face + "".join(
                    f'<circle cx="{x + 14 + i * 11}" cy="{y + 52 - (i % 2) * 9}" r="9" fill="#FFC93C" stroke="#8A4A0A" stroke-width="2.500"/>'
                    for i in range(5))
            else:
                boxes += face + (f'<rect x="{x + 8}" y="{y + 8}" width="56" height="13" rx="3" fill="#fff" opacity=".1"/>'
                                 f'<circle cx="{x + 36}" cy="{y + 43}" r="8" fill="{light}" opacity=".55"/>'
                                 f'<path d="M{x + 36} {y + 41}v9" stroke="{floor}" stroke-width="4"/>')
    bolts = "".join(f'<circle cx="{640 + 322 * math.cos(a):.0f}" cy="{330 + 322 * math.sin(a):.0f}" r="15" fill="#fff" opacity=".22"/>'
                    for a in ((i + .5) * math.tau / 12 for i in range(12)))
    door = (f'<circle cx="640" cy="330" r="372" fill="{floor}"/>'
            f'<circle cx="640" cy="330" r="352" fill="url(#wall0)" stroke="{light}" '
            f'stroke-opacity=".35" stroke-width="8"/>{bolts}<circle '
            f'cx="640" cy="330" r="280" fill="{dark}" stroke="{light}" stroke-opacity=".25" stroke-width="6"/>')
    # What an upright phone shows of it: the alarm's rays, and once they are in, shelves full of gold.
    rays = (((420, 66, 860, 128), (420, 232, 860, 176), (420, 500, 860, 566), (420, 578, 860, 512)) if not kind else ())
    inside = "".join(f'<path d="M{a} {b}L{c} {d}" stroke="#FF3B6A" stroke-width="{w}" opacity="{o}"/>' for a, b, c, d in rays
                     for w, o in ((13, .14), (6, .22), (2.4, .85)))
    if kind:
        inside = group(
            "".join(
                rect(x - 62, y + 24, 124, 10, 3, "brown", 3.6) + group(things.ingot(), x - 28, y, .52)
                + group(things.ingot(), x + 28, y, .52) for x in (514, 766) for y in (74, 158)), 0, 0, 1, 0, 'opacity=".6"')
    tiles = f'<path d="M0 600H1280V720H0Z" fill="url(#floor0)"/>' + "".join(
        f'<path d="M{640 + (x - 640) * .62:.0f} 600L{x} 720" stroke="{light}" stroke-width="2" opacity=".16"/>'
        for x in range(-560, 1900, 120)) + f'<path d="M0 600H1280" stroke="{light}" stroke-width="4" opacity=".35"/>'
    beams = '<path d="M110 0L-40 640H330Z" fill="url(#beam0)" opacity=".5"/><path d="M1170 0L950 640H1320Z" fill="url(#beam0)" opacity=".5"/>'
    return svg(W, H, f'<rect width="{W}" height="{H}" fill="{dark}"/>' + boxes + door + inside + tiles + beams, extra)


# ---- the doors over the reels


def shut():
    """A door that holds nothing this time."""
    body = rect(5, 5, 154, 82, 14, "steel", 5) + rect(14, 14, 136, 64, 8, "night", 3.4)
    wheel = circle(82, 46, 21, "steel", 3.4) + circle(82, 46, 8, "night", 3) + "".join(
        f'<path d="M82 46L{82 + 29 * math.cos(a):.1f} {46 + 29 * math.sin(a):.1f}" {line(6)}/>'
        for a in (math.tau * i / 6 for i in range(6)))
    return svg(164, 92, f'<g opacity=".62">{body}{wheel}</g>')


def door(lit=False):
    body = rect(5, 5, 154, 82, 14, "gold" if lit else "steel",
                5) + rect(14, 14, 136, 64, 8, "ruby" if lit else "indigo",
                          3.4) + '<rect x="18" y="17" width="128" height="18" rx="6" fill="#fff" opacity=".14"/>'
    hinges = rect(0, 20, 11, 15, 4, "gold", 3) + rect(0, 57, 11, 15, 4, "gold", 3)
    return svg(164, 92, body + hinges + "".join(circle(x, y, 2.6, "#1B0B36", 0, 'opacity=".5"') for x, y in ((153, 12), (153, 80))))


def coin(name="", fill="gold", sign=None):
    face = circle(0, 0, 60, fill, 5) + circle(0, 0, 47, "none", 3, 'opacity=".45"') + shine(
        "M-40 -18C-34 -36 -16 -46 2 -46C-14 -38 -24 -26 -30 -10C-34 -6 -42 -10 -40 -18Z", .5)
    inside = sign or letter("?", "cream", 66, 24, 9)
    name_ = letter(name, "cream", 27, 36, 7) if name else ""
    return svg(140, 140, lifted(face + group(inside, 0, -12 if name else 0, .62 if name else 1) + name_, 70, 70, 1))


def popups():
    heap = wins.heap(wide=True)
    save("games/quennel/thief", svg(160, 160, lifted(raccoon(), 80, 82, 1.15, -4)))
    save(
        "games/quennel/free_spins",
        svg(
            960, 640,
            lifted(raccoon(True), 480, 112, 1.7) + lifted(wins.board(640, 360, "ruby"), 480, 414) + lifted(things.bag(), 146, 530, 1.3, -6)
            + lifted(things.ingot(), 816, 530, 1.3), wins.gold_rim(360)))
    save(
        "games/quennel/summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", raccoon), 480, 118, 1.7) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(things.bag(), 150, 430, 1.2, -8) + lifted(things.ingot(), 816, 440, 1.2), wins.gold_rim(360)))


LOOT = {"mini": things.ingot, "minor": pearls, "major": shapes.crown, "royal": shapes.diamond, "grand": lambda: raccoon()}


def draw():
    for name, make in ACTORS.items():
        save("games/quennel/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1)))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/quennel/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1)))
    for kind in LIGHTS:
        save("games/quennel/background" + kind, vault(kind))
    save("games/quennel/ingots", svg(170, 130, lifted(things.ingot(), 85, 66, 1.35)))
    save("games/quennel/bag", svg(150, 170, lifted(things.bag(), 75, 88, 1.35, 5)))
    save("games/quennel/plate", door())
    save("games/quennel/plate_lit", door(True))
    save("games/quennel/shut", shut())
    save("games/quennel/coin", coin(fill="gold"))
    for name in jackpots.RANKS:
        save("games/quennel/coin_" + name, coin(name.upper(), jackpots.RANKS[name], LOOT[name]()))
    save(
        "games/quennel/coins",
        svg(
            200, 90, "".join(
                lifted(circle(0, 0, 32, fill, 4.4) + letter(sign, "cream", 38, 14, 7), x, y)
                for x, y, fill, sign in ((56, 46, "mint", "?"), (144, 46, "ruby", "?"), (100, 42, "gold", "?")))))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        save("games/quennel/tile_" + kind, scenes.tile(kind, "indigo", raccoon(True), (things.bag(), things.ingot()), "", 5))
