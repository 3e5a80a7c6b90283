"""Corrabin: a farm where nothing ever happens, until something hovers over the corn."""
import random

from brastow import grin, ribbon
from creatures import both
from kit import *
from lettering import relief
import creatures
import jackpots
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
PARTS = (linear("hide", [(0, "#FFFFFF", 1), (.5, "#F1E9F5", 1), (1, "#B9A9C9", 1)]) + linear("wool", [(0, "#FFFFFF", 1), (.5, "#F3EDFF", 1),
                                                                                                      (1, "#BDB2DC", 1)])
         + linear("hen", [(0, "#FFFDF2", 1), (.5, "#FFE9C4", 1),
                          (1, "#D9A066", 1)]) + linear("beam", [(0, "#E8FFB0", .95), (1, "#B8FF5A", .12)]) + radial("ray", "#C9FF6A", .9))


def cow():
    ear = path("M-36 -20C-62 -30 -66 -10 -44 -4Z", "hide", 3.8) + '<path d="M-42 -17C-54 -22 -57 -13 -45 -9Z" fill="#FFA9C0"/>'
    horn = path("M-26 -34C-40 -44 -40 -58 -34 -62C-30 -52 -22 -48 -14 -44Z", "sand", 3.6)
    head = path(
        "M-38 -12C-38 -36 -20 -44 0 -44C20 -44 38 -36 38 -12C38 8 30 18 30 32C30 50 16 56 0 56C-16 56 -30 50 -30 32C-30 18 -38 8 -38 -12Z",
        "hide")
    spots = ('<path d="M-37 -16C-36 -32 -24 -42 -8 -43C-6 -26 -14 -8 -28 2C-36 -4 -38 -10 -37 -16Z" fill="#3B3358"/>'
             '<path d="M22 -40C34 -34 38 -24 37 -12C28 -16 20 -28 22 -40Z" fill="#3B3358"/>')
    snout = ellipse(0, 36, 29, 19, "rose", 3.6) + both(ellipse(-10, 33, 4, 6, "#8A2A5A", 0)) + (shapes.mouth(
        41, 11) if shapes.mood == "roar" else f'<path d="M-10 46Q0 51 10 46" fill="none" {line(3)}/>')
    looks = shapes.eyes(17, -4, 6.2) if shapes.mood else both(circle(-17, -4, 8, "#fff", 2.6) + circle(-16, -3, 4.6, INK, 0)) + circle(
        -18, -6, 1.7, "#fff", 0) + circle(14, -6, 1.7, "#fff", 0)
    return both(ear + horn) + head + spots + snout + looks


def pig():
    return creatures.pig() if not shapes.mood == "roar" else creatures.pig() + shapes.mouth(37, 10)


def sheep():
    wool = "".join(
        circle(x, y, r, "wool", 3.8) for x, y, r in ((-34, -22, 18), (34, -22, 18), (-44, 6, 17), (44, 6, 17), (-30, 32, 18), (30, 32, 18),
                                                     (0, -38, 20), (0, 42, 18))) + circle(0, 2, 42, "wool", 0)
    face = path("M-25 -10C-24 -28 24 -28 25 -10C27 12 18 36 0 36C-18 36 -27 12 -25 -10Z", "#4A4068", 3.8)
    ear = path("M-24 -10C-46 -14 -50 4 -34 8C-28 4 -25 -2 -24 -10Z", "#4A4068", 3.6)
    looks = shapes.shut(11, 0, 6, 3.4).replace(INK,
                                               "#fff") if shapes.mood else both(circle(-11, 0, 7, "#fff", 0) + circle(-10, 1, 3.8, INK, 0))
    mouth = '<path d="M-8 20Q0 14 8 20Q0 34 -8 20Z" fill="#FF8FB0"/>' if shapes.mood == "roar" else '<path d="M-6 22Q0 27 6 22M0 14V20" fill="none" stroke="#fff" stroke-width="2.600" stroke-linecap="round"/>'
    return wool + both(ear) + face + "".join(circle(x, y, 10, "wool", 3) for x, y in ((-14, -24), (0, -29), (14, -24))) + looks + mouth


def hen():
    comb = path("M-16 -36C-22 -56 -8 -58 -5 -46C-4 -62 10 -62 9 -46C14 -56 26 -50 18 -36Z", "ruby", 3.6)
    body = path("M-46 14C-46 -22 -24 -40 0 -40C24 -40 46 -22 46 14C46 42 24 54 0 54C-24 54 -46 42 -46 14Z", "hen")
    wing = both(path("M-44 8C-60 12 -62 34 -48 40C-40 34 -36 22 -36 12Z", "hen", 3.6))
    beak = path("M-13 4L0 -4L13 4L0 13Z", "gold", 3.4) + (path("M-9 11L0 28L9 11L0 16Z", "orange", 3) if shapes.mood == "roar" else
                                                          "") + path("M-5 16C-10 28 -4 34 0 28C4 34 10 28 5 16Z", "ruby", 3)
    return wing + comb + body + shine("M-36 6C-34 -14 -24 -26 -10 -30C-20 -20 -26 -8 -27 6Z", .6) + shapes.eyes(17, -10, 6) + beak


def saucer(glow="lime"):
    lit = {"": "#FFD94A", "blink": "#FF5C8A", "roar": "#5BE5FF"}[shapes.mood]
    dome = path("M-28 -14C-28 -54 28 -54 28 -14Z", "sky",
                3.8) + '<path d="M-18 -20C-16 -36 -8 -42 2 -43C-6 -36 -9 -28 -9 -18Z" fill="#fff" opacity=".7"/>'
    pilot = group(creatures.alien(), 0, -24, .3)
    disc = ellipse(
        0, 0, 62, 21, "steel", 4.2
    ) + '<path d="M-50 -6C-30 -17 30 -17 50 -6" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".6"/>' + "".join(
        circle(x, y, 5.4, f, 2.6) for x, y, f in ((-42, 3, lit), (-22, 11, "#5BE58A"), (0, 14, lit), (22, 11, "#5BE58A"), (42, 3, lit)))
    return pilot + dome + disc


def wild():
    """Something is always written in its beam: that place stays free."""
    return '<circle r="74" fill="url(#ray)" opacity=".5"/><path d="M-26 -14L-58 62H58L26 -14Z" fill="url(#beam)"/>' + group(
        saucer(), 0, -26, .98)


def taken():
    """What the beam has caught counts as well."""
    return '<path d="M-40 -74L-62 66H62L40 -74Z" fill="url(#beam)"/><circle r="70" fill="url(#ray)" opacity=".7"/>' + group(
        hen(), 0, 0, .82, {
            "": -9,
            "roar": 9,
            "blink": 0
        }[shapes.mood]) + ribbon("WILD", 46, 52, "mint")


ACTORS = {"wild": wild, "taken": taken, "cow": cow, "pig": pig, "sheep": sheep, "hen": hen}
LIGHT = PARTS

# ---- stickers: what a wild brings


def disc(body, fill, edge="gold"):
    return circle(0, 0, 47, edge, 5) + circle(0, 0, 37, fill, 3.6) + body


def perk(which):
    if which == 0: return disc(group(wins.coin(0), -27, -26, .56), "violet")
    if which == 1: return disc(letter("A", "gold", 58, 21, 9), "teal")
    arrows = "".join(path("M0 -30L12 -14H5V-3H-5V-14H-12Z", "lime", 3, f'transform="rotate({a})"') for a in (0, 90, 180, 270))
    return disc(arrows, "indigo")


def bonus():
    return disc(poly(ring(5, 27, 13, cy=1), "#fff", 3.4), "ruby")


def five():
    return disc(letter("+5", "gold", 40, 15, 8), "orange")


def any_of_them():
    return disc(letter("?", "gold", 62, 22, 9), "violet", "mint")


STICKERS = {
    "any": any_of_them,
    "perk0": lambda: perk(0),
    "perk1": lambda: perk(1),
    "perk2": lambda: perk(2),
    "auto_win": bonus,
    "5fs": five
}
KINDS = ("0", "1", "2", "01", "02", "12", "012")


def corn_letter(sign, lit):
    """Burnt into the field, or still to be."""
    back = rect(-37, -37, 74, 74, 13, "lime" if lit else "#33441C",
                4) + (f'<rect x="-31" y="-31" width="62" height="24" rx="8" fill="#fff" opacity=".35"/>' if lit else "")
    text = (f'<text y="22" text-anchor="middle" font-family="Open Sans" font-weight="800" '
            f'font-size="62" fill="{"#FFFBE0" if lit else "#B4D66A"}" '
            f'stroke="{INK}" stroke-width="{8 if lit else 5}" paint-order="stroke" stroke-linejoin="round">{sign}</text>')
    return svg(80, 80, group(back + text, 40, 40))


# ---- the farm


def barn(x, y, scale, wall, trim, roof, lit):
    body = (f'<path d="M-110 0V-110L-70 -168H70L110 -110V0Z" fill="{wall}"/>'
            f'<path d="M-126 -104L-76 -178H76L126 -104L108 -100L66 -162H-66L-108 -100Z" fill="{roof}"/>') + "".join(
                f'<path d="M{i} -4V-112" stroke="{trim}" stroke-width="3" opacity=".35"/>' for i in range(-90, 100, 20))
    door = (f'<path d="M-46 0V-84H46V0Z" fill="{trim}"/><path d="M-46 0L46 -84M46 0L-46 -84M0 0V-84" stroke="{wall}" '
            f'stroke-width="8"/><rect x="-20" y="-146" width="40" height="34" rx="4" fill="{lit}" '
            f'stroke="{trim}" stroke-width="6"/>')
    return group(body + door, x, y, scale)


def corn(x0, x1, y, color, leaf, seed):
    rng = random.Random(seed)
    out = ""
    x = x0
    while x < x1:
        h = rng.uniform(70, 112)
        out += (f'<path d="M{x:.0f} {y}V{y - h:.0f}" stroke="{leaf}" stroke-width="6"/>'
                f'<path d="M{x:.0f} {y - h * .4:.0f}C{x - 22:.0f} {y - h * .7:.0f} {x - 26:.0f} {y - h * .5:.0f} {x - 28:.0f} '
                f'{y - h * .3:.0f}M{x:.0f} {y - h * .5:.0f}C{x + 20:.0f} {y - h * .85:.0f} {x + 26:.0f} '
                f'{y - h * .6:.0f} {x + 28:.0f} {y - h * .42:.0f}" fill="none" stroke="{leaf}" stroke-width="7" '
                f'stroke-linecap="round"/><ellipse cx="{x + 4:.0f}" cy="{y - h + 4:.0f}" rx="8" ry="19" fill="{color}"/>')
        x += rng.uniform(26, 38)
    return out


def farm(night):
    sky = ("#0A0F33", "#1E3A6E", "#3A7A7E") if night else ("#4FB4F0", "#A8E4FA", "#FFF2C4")
    hills = ("#1E4A4A", "#163A3E", "#0E2830") if night else ("#9CD05A", "#7ABF46", "#4E9A3A")
    extra = linear("sky0", [(0, sky[0], 1), (.6, sky[1], 1),
                            (1, sky[2], 1)]) + radial("sun0", "#C9FF6A" if night else "#FFF9D0", .85) + LIGHT
    above = scenes.sparkles(6, 110, (0, 0, W, 400), "#fff", .9) + (
        '<path d="M560 40L300 660H980L720 40Z" fill="url(#beam)" opacity=".5"/>'
        '<circle cx="640" cy="60" r="300" fill="url(#sun0)" opacity=".5"/>'
    ) if night else '<circle cx="1050" cy="120" r="240" fill="url(#sun0)"/><circle cx="1050" cy="120" r="52" fill="#FFF6C8"/>' + "".join(
        '<g fill="#fff" opacity=".85">' + "".join(f'<ellipse cx="{x + dx}" cy="{y + dy}" rx="{rx}" ry="{ry}"/>'
                                                  for dx, dy, rx, ry in ((0, 0, 80, 20), (-40, -14, 40, 24), (20, -22, 48, 30),
                                                                         (58, -8, 36, 18))) + "</g>"
        for x, y in ((160, 96), (420, 54), (860, 60)))
    land = (f'<path d="M0 430C160 380 340 400 480 430C660 390 900 384 1060 424C1150 '
            f'404 1220 404 1280 416V720H0Z" fill="{hills[0]}"/><path d="M0 500C240 460 460 490 640 500C860 480 1080 460 1280 '
            f'496V720H0Z" fill="{hills[1]}"/>')
    rows = "".join(f'<path d="M{x} 500Q{x + (x - 640) * .3:.0f} 600 {640 + (x - 640) * 2.2:.0f} '
                   f'720" fill="none" stroke="{hills[2]}" stroke-width="9" opacity=".5"/>' for x in range(100, 1200, 60))
    house = barn(1150, 520, .95, "#8A2A3E" if night else "#D8483A", "#3E1424" if night else "#F6E6D0", "#2A1830" if night else "#6A4A6A",
                 "#FFE07A")
    mill = f'<path d="M96 520L116 330H136L156 520Z" fill="{"#46506E" if night else "#C9A27A"}"/>' + "".join(
        f'<path d="M126 330L{126 + 74 * math.cos(a):.0f} {330 + 74 * math.sin(a):.0f}" '
        f'stroke="{"#8A94B8" if night else "#fff"}" stroke-width="15" stroke-linecap="round"/>'
        for a in (.4 + i * math.pi / 2 for i in range(4))) + f'<circle cx="126" cy="330" r="11" fill="{INK}"/>'
    crop = corn(-10, 250, 728, "#B8C24A" if night else "#FFD23C", "#2E6A4A" if night else "#3E9A3A", 3) + corn(
        1050, 1300, 728, "#B8C24A" if night else "#FFD23C", "#2E6A4A" if night else "#3E9A3A", 5)
    return svg(W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + above + land + rows + mill + house + crop, extra)


def tree():
    """It bursts into leaves when somebody shakes it."""
    return svg(
        200, 230,
        lifted(
            path("M-13 96C-8 60 -12 40 -30 20L-20 12C-8 24 -4 28 -3 14H5C6 26 12 22 24 8L33 16C14 36 10 62 15 96Z", "brown", 4.4) + "".join(
                circle(x, y, r, "lime", 4.4)
                for x, y, r in ((-42, -10, 32), (42, -10, 32), (-22, -46, 34), (24, -46, 34), (0, 2, 36))) + circle(0, -24, 42, "lime", 0)
            + "".join(circle(x, y, 8, "ruby", 3) for x, y in ((-38, -14), (30, -4), (-8, -52), (34, -46), (0, 6))), 100, 112))


def popups():
    board = lifted(wins.board(640, 360, "teal"), 480, 414)
    save(
        "games/corrabin/free_spins",
        svg(
            960, 640,
            '<path d="M420 80L200 640H760L540 80Z" fill="url(#beam)" opacity=".7"/>' + lifted(shapes.acting("roar", saucer), 480, 118, 2.1)
            + lifted(shapes.acting("roar", cow), 270, 168, 1.05, -14) + lifted(shapes.acting("roar", sheep), 690, 170, 1.05, 14) + board
            + lifted(shapes.acting("roar", pig), 138, 540, 1.05, -6) + lifted(shapes.acting("roar", hen), 824, 540, 1.05, 6),
            LIGHT + wins.gold_rim(360)))
    heap = wins.heap()
    save(
        "games/corrabin/summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", hen), 480, 124, 1.7) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(shapes.acting("roar", pig), 146, 440, 1.2, -8) + lifted(cow(), 816, 450, 1.15, 8), LIGHT + wins.gold_rim(360)))


# Who stands beside the sign: the one whose whole farm it would buy comes last.
NEIGHBOURS = {"mini": hen, "minor": pig, "major": cow, "grand": saucer}


def signboard(rank):
    """A board at the roadside, nailed to two posts."""
    posts = "".join(rect(x, 34, 12, 26, 3, "brown", 4) for x in (-84, 72))
    plank = path("M-110 0L108 -3L112 26L107 52L-106 55L-112 28Z", jackpots.RANKS[rank],
                 4.8) + f'<path d="M-102 12L-60 10M60 44L102 42M-100 46L-74 46M76 9L102 8" {line(3)} opacity=".35"/>' + "".join(
                     circle(x, 26, 3.4, "#FFF3C8", 2) for x in (-103, 103))
    return ('<circle cy="-20" r="60" fill="url(#ray)"/>' if rank == "grand" else "") + posts + jackpots.sign(
        rank, NEIGHBOURS[rank](), plank)


def draw():
    jackpots.labels("corrabin", signboard, LIGHT, NEIGHBOURS)
    for name, make in ACTORS.items():
        save("games/corrabin/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.08), LIGHT))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/corrabin/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.08), LIGHT))
    for name, make in STICKERS.items():
        save("games/corrabin/labels/" + name, svg(110, 110, lifted(make(), 55, 53)))
    for kind in KINDS:
        save("games/corrabin/kind_" + kind,
             svg(100 * len(kind), 104, "".join(lifted(perk(int(which)), 50 + i * 100, 50, .96) for i, which in enumerate(kind))))
    for sign in "MINORAJGD":
        save(f"games/corrabin/letters/{sign.lower()}_off", corn_letter(sign, False))
        save(f"games/corrabin/letters/{sign.lower()}", corn_letter(sign, True))
    save("games/corrabin/background", farm(False))
    save("games/corrabin/background_free", farm(True))
    save("games/corrabin/tree", tree())
    save("games/corrabin/hen", svg(160, 160, lifted(hen(), 80, 82, 1.1), LIGHT))
    save("games/corrabin/ufo", svg(220, 150, lifted(saucer(), 110, 84, 1.55), LIGHT))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = (f'<path d="M0 {h - 70}Q{w * .5:.0f} {h - 96} {w} {h - 70}V{h}H0Z" fill="#5BAF3E"/>'
                f'<path d="M{w * .42:.0f} {h * .5:.0f}L{w * .16:.0f} '
                f'{h}H{w * .84:.0f}L{w * .58:.0f} {h * .5:.0f}Z" fill="url(#beam)"/>') + lifted(hen(), w / 2, h - 50, .72, -10)
        save("games/corrabin/tile_" + kind, scenes.tile(kind, "indigo", saucer(), (cow(), sheep()), foot, 5, LIGHT))
