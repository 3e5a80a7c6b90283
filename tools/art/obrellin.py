"""Obrellin: a cave full of crystals, a train that collects them, and two moles who can't leave well alone."""
import random

from brastow import grin, ribbon
from creatures import GLEAM, both
from games import medal
from kit import *
import creatures
import jackpots
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
GLOW = radial("lode", "#FF8CF0", .95) + linear("fur", [(0, "#9A86C8", 1), (.5, "#5E4A94", 1), (1, "#33265E", 1)]) + linear(
    "rock", [(0, "#8A7FB8", 1), (.5, "#564A86", 1), (1, "#2C2352", 1)]) + linear("earth", [(0, "#A8744A", 1), (.5, "#74482E", 1),
                                                                                           (1, "#45281C", 1)])


def shard(x, y, w, h, turn, fill):
    """One crystal, standing on its foot."""
    body = poly([(-w / 2, 0), (-w / 2, -h * .72), (0, -h), (w / 2, -h * .72), (w / 2, 0)], fill, 3.8)
    return group(
        body + f'<path d="M{-w * .5:.1f} {-h * .72:.1f}L{-w * .08:.1f} {-h * .66:.1f}V0H{-w * .5:.1f}Z" '
        f'fill="#fff" opacity=".38"/><path d="M{w * .5:.1f} {-h * .72:.1f}L{w * .22:.1f} {-h * .66:.1f}V0H{w * .5:.1f}Z" '
        f'fill="#1B0B36" opacity=".22"/><path d="M{-w * .3:.1f} {-h * .5:.1f}V{-h * .2:.1f}" stroke="#fff" '
        f'stroke-width="4" stroke-linecap="round" opacity=".8"/>', x, y, 1, turn)


def cluster(main="rose", side="violet", k=1):
    return group(
        shard(-24, 40, 24, 62, -26, side) + shard(26, 40, 24, 56, 28, side) + shard(-10, 44, 26, 84, -8, main)
        + shard(14, 44, 24, 70, 12, main) + path("M-44 40C-30 30 30 30 46 40C48 54 -46 54 -44 40Z", "rock", 3.8), 0, 0, k)


def small():
    return '<circle r="62" fill="url(#lode)" opacity=".8"/>' + group(cluster(), 0, 6, 1)


def big():
    pulse = {"": 1, "roar": 1.08, "blink": .97}[shapes.mood]
    return '<circle r="74" fill="url(#lode)"/>' + group(cluster("sky", "teal"), 0, -6, 1.16 * pulse) + ribbon("WILD", 40, 54, "gold")


def lantern():
    swing = {"": 0, "roar": 12, "blink": -9}[shapes.mood]
    body = (f'<path d="M-18 -40C-18 -66 18 -66 18 -40" fill="none" {line(9)}/>'
            f'<path d="M-18 -40C-18 -66 18 -66 18 -40" fill="none" stroke="#FFC93C" stroke-width="4"/>'
            + path("M-26 -40H26L32 -28H-32Z", "gold", 3.8) + path("M-30 -28H30L26 28H-26Z", "#FFF3B0", 3.8)
            + group(things.flame(), 0, 6, .46) + f'<path d="M-11 -28L-9 28M11 -28L9 28" {line(3)}/>'
            + path("M-32 28H32L28 42H-28Z", "gold", 3.8))
    return '<circle r="72" fill="url(#warm)" opacity=".9"/>' + group(body, 0, -8, .96, swing) + ribbon("WILD", 42, 54, "violet")


def geode():
    """Open: in its middle lies what was found."""
    teeth = "".join(
        poly([(math.cos(a - .16) * 46, math.sin(a - .16) * 40), (math.cos(a + .16) * 46, math.sin(a + .16)
                                                                 * 40), (math.cos(a) * (29 + i % 2 * 4),
                                                                         math.sin(a) * (24 + i % 2 * 4))], ("rose", "violet",
                                                                                                            "sky")[i % 3], 2.4)
        for i, a in enumerate(k * math.tau / 18 for k in range(18)))
    stone = path(
        "M-66 4C-70 -34 -38 -60 0 -60C40 -60 70 -34 66 4C64 42 36 60 0 60C-36 60 -62 42 -66 4Z", "rock", 4.6) + ellipse(
            0, 0, 50, 44, "#2A0F57", 3.4) + teeth + shine("M-56 -6C-54 -30 -34 -48 -10 -52C-28 -42 -42 -28 -46 -8C-48 2 -58 2 -56 -6Z", .4)
    return '<circle r="74" fill="url(#lode)" opacity=".7"/>' + group(stone, 0, -8, .94) + ribbon("WILD", 50, 46, "violet", 27)


def bat():
    flap = {"": 0, "roar": -16, "blink": 12}[shapes.mood]
    wing = group(path("M0 6C-10 -18 -34 -30 -52 -22C-46 -14 -48 -6 -44 0C-36 -4 -30 2 -28 10C-20 4 -8 10 0 20Z", "ruby", 4), -16, 0, .9,
                 flap)
    return (both(wing) + both(path("M-30 -16L-32 -54L-6 -34Z", "ruby", 4) + path("M-26 -24L-27 -42L-14 -32Z", "#FFA9CB", 0))
            + ellipse(0, 4, 38, 37, "ruby") + shine("M-28 0C-26 -16 -16 -26 -4 -28C-12 -20 -18 -12 -19 0C-20 8 -28 8 -28 0Z", .45)
            + ellipse(0, 16, 22, 15, "#FFE4D8", 0) + path("M-6 6H6L0 13Z", INK, 0) + grin(18, 10)
            + both(path("M-7 20L-4 28L-1 20Z", "#fff", 2)) + shapes.eyes(15, -6, 6.6))


def snail():
    out = {"": 0, "roar": 8, "blink": -5}[shapes.mood]
    shell = circle(14, -6, 38,
                   "teal") + f'<path d="M14 -6C20 -14 28 -4 20 4C8 14 -8 2 -4 -14C2 -32 32 -34 40 -10" fill="none" {line(4)}/>' + "".join(
                       shard(14 + 34 * math.cos(a), -6 + 34 * math.sin(a), 13, 26,
                             math.degrees(a) + 90, "rose") for a in (-2.5, -1.9, -1.25, -.6)) + things.oval_shine(-4, -24, 6, 10, 40)
    body = path("M-52 34C-58 8 -40 -2 -32 6C-24 14 -30 26 -18 30H46C58 32 60 46 52 48H-40C-50 48 -52 42 -52 34Z", "lime")
    eyes_ = "".join(
        f'<path d="M{x} 8L{x - 4} {-16 - out}" {line(8)}/><path d="M{x} 8L{x - 4} {-16 - out}" stroke="#A6E22E" stroke-width="3"/>'
        + circle(x - 4, -20 - out, 8, "#fff", 3)
        + (circle(x - 3, -19 - out, 4, INK, 0) if shapes.mood != "blink" else f'<path d="M{x - 9} {-19 - out}H{x + 1}" {line(3)}/>')
        for x in (-46, -32))
    return shell + body + eyes_ + f'<path d="M-48 28Q-40 34 -34 27" fill="none" {line(3)}/>'


def toadstool():
    return (path("M-20 6C-14 22 -24 40 -22 54C-10 60 10 60 22 54C24 40 14 22 20 6Z", "cream")
            + path("M-60 8C-60 -34 -30 -58 0 -58C30 -58 60 -34 60 8C44 20 -44 20 -60 8Z", "teal")
            + shine("M-48 -2C-46 -26 -28 -44 -8 -48C-22 -36 -32 -22 -35 -4C-37 4 -48 6 -48 -2Z", .5)
            + "".join(f'<ellipse cx="{x}" cy="{y}" rx="{rx}" ry="{ry}" fill="#E6FFF8" stroke="#9BFFF0" stroke-width="3"/>'
                      for x, y, rx, ry in ((0, -38, 10, 7), (-32, -16, 9, 8), (30, -18, 10, 9),
                                           (6, -8, 8, 6))) + shapes.eyes(9, 26, 5) + grin(36, 7))


def beetle():
    spread = {"": 0, "roar": 14, "blink": 4}[shapes.mood]
    legs = both(f'<path d="M-30 -4L-54 -14M-32 14L-58 14M-28 32L-50 44" fill="none" {line(6)}/>')
    wing = group(path("M0 -26C-34 -26 -44 6 -36 30C-28 48 -10 54 0 54Z", "orange"), 0, 0, 1, spread) + group(
        shine("M-28 8C-30 -8 -20 -18 -8 -20C-16 -10 -20 0 -20 14Z", .55) + circle(-18, 24, 6, "#FFF3A8", 2.6), 0, 0, 1, spread)
    return legs + both(wing) + path("M-26 -20C-26 -42 26 -42 26 -20C18 -12 -18 -12 -26 -20Z",
                                    "indigo") + both(f'<path d="M-10 -38C-14 -52 -24 -56 -32 -54" fill="none" {line(3.4)}/>') + shapes.eyes(
                                        11, -26, 5)


def mole(helmet):
    """He has come up, and sniffs."""
    dome = path("M-44 -22C-44 -56 -22 -66 0 -66C22 -66 44 -56 44 -22C20 -30 -20 -30 -44 -22Z", helmet, 4) + path(
        "M-50 -20C-20 -32 20 -32 50 -20C46 -12 -46 -12 -50 -20Z", helmet, 4) + shine(
            "M-34 -32C-32 -48 -20 -56 -8 -58C-18 -50 -24 -42 -25 -32Z", .55) + circle(0, -44, 13, "gold", 3.8) + circle(
                0, -44, 7.5, "#FFFDE0", 0) + '<circle cy="-44" r="26" fill="url(#warm)" opacity=".7"/>'
    paw = path("M-62 40C-70 26 -58 14 -46 20C-36 24 -34 40 -40 50C-50 56 -60 52 -62 40Z", "rose",
               4) + f'<path d="M-60 34L-66 30M-54 26L-57 18M-45 24L-44 16" {line(4.4)}/>'
    whisk = both(f'<path d="M-18 14L-40 8M-18 20L-42 22" fill="none" {line(2.4)} opacity=".7"/>')
    earth = path(
        "M-74 62C-70 44 -54 50 -46 42C-36 34 -26 48 -14 44C-4 40 6 50 16 44C28 36 36 48 48 42C58 40 70 46 74 62C60 74 -60 74 -74 62Z",
        "earth", 4.4) + "".join(circle(x, y, r, "earth", 2.6) for x, y, r in ((-40, 58, 6), (-8, 60, 5), (26, 58, 7), (56, 60, 5)))
    return path("M-50 50C-56 -10 -34 -44 0 -44C34 -44 56 -10 50 50Z", "fur", 4.4) + GLEAM + whisk + ellipse(
        0, 17, 22, 17, "#F6C9DC", 3.4) + ellipse(0, 8, 10, 7, "rose", 3.2) + ellipse(-3, 5, 3, 2, "#fff", 0) + grin(22, 7) + shapes.eyes(
            23, -6, 5) + dome + earth + both(paw)


def train(face=True):
    return (path("M-13 -40L-17 -62H17L13 -40Z", "indigo", 4) + rect(-20, -68, 40, 11, 5, "gold", 3.6) + circle(0, -4, 41, "ruby", 4.4)
            + circle(0, -4, 31, "#FFE9D0", 3.6) + shine("M-30 -12C-28 -28 -16 -36 -4 -38C-14 -30 -20 -22 -22 -12Z", .6)
            + shapes.eyes(12, -10, 5.4) + grin(3, 10) + path("M-46 36H46L34 60H-34Z", "gold", 4)
            + f'<path d="M-20 38L-14 58M0 38V58M20 38L14 58" {line(3.4)}/>' + both(circle(-38, 30, 9, "#FFF6C8", 3.6)))


def ruby(full):
    gem = things.gem("ruby")
    return gem if full else f'<g opacity=".95">{things.gem("#3A1A4E")}</g>'


def station(lit):
    return ('<circle r="66" fill="url(#warm)"/>' if lit else "") + poly(ring(6, 56, 50), "gold" if lit else "rock", 5) + poly(
        ring(6, 38, 33), "rose" if lit else "#241648",
        4) + (shine("M-22 -8C-20 -22 -8 -28 2 -28C-8 -20 -12 -12 -13 -4Z", .7) if lit else "")


def railway(w, h):
    """The track of the train, up a wall of the cave."""
    ties = "".join(f'<rect x="18" y="{y}" width="38" height="8" rx="3" fill="#A9683A" stroke="{INK}" stroke-width="2.400"/>'
                   for y in range(36, 424, 17))
    rails = "".join(f'<path d="M{x} 28V428" stroke="{INK}" stroke-width="8" stroke-linecap="round"/>'
                    f'<path d="M{x} 28V428" stroke="#D8E2F4" stroke-width="3.600" stroke-linecap="round"/>' for x in (26, 48))
    return svg(
        w, h, f'<rect x="5" y="5" width="{w - 10}" height="{h - 10}" rx="26" fill="url(#wall)" {line(5)}/>'
        f'<rect x="11" y="11" width="{w - 22}" height="{h - 22}" rx="21" fill="none" stroke="#C9A5FF" stroke-width="3" '
        f'opacity=".45"/>' + ties + rails + group(cluster("violet", "teal"), 24, h - 34, .42)
        + group(cluster("teal", "violet"), w - 26, h - 32, .4) + circle(w / 2, h / 2 + 206, 45, "#1B0F3E", 4),
        linear("wall", [(0, "#5E4AA0", 1), (1, "#291A5A", 1)]) + GLOW)


def sign():
    return group(cluster("rose", "sky"), -30, -22, .72, -8) + group(cluster("teal", "violet"), 32, -22, .72, 8) + rect(
        -70, 4, 140, 42, 9, "earth",
        4.4) + f'<path d="M-60 14H-20M10 38H58" stroke="#C98E5A" stroke-width="3" stroke-linecap="round" opacity=".6"/>' + letter(
            "OBRELLIN", "#FFE38A", 23, 33, 6)


# ---- the cave

LIGHTS = {
    "": (("#120A38", "#35207E", "#8A4AC8"), "#FFB0F4", ("#4A3690", "#2E2064", "#170F3A"), ("rose", "violet", "sky")),
    "_free": (("#04222E", "#0E5E6E", "#3ED0C0"), "#C8FFF4", ("#1E6A78", "#124654", "#08222C"), ("teal", "mint", "gold"))
}


def cave(kind):
    air, light, rock, gems = LIGHTS[kind]
    rng = random.Random(9)
    extra = linear("air0", [(0, air[0], 1), (.6, air[1], 1), (1, air[2], 1)]) + radial("light0", light, .9) + GLOW
    beam = (f'<circle cx="640" cy="390" r="480" fill="url(#light0)" opacity=".65"/>'
            f'<path d="M560 0H720L860 560H420Z" fill="{light}" opacity=".14"/>'
            f'<path d="M610 0H680L740 560H540Z" fill="{light}" opacity=".16"/>')

    def teeth(y, step, depth, fill, seed):
        r = random.Random(seed)
        d, x = f"M0 0V{y}", 0
        while x < W:
            w = r.uniform(.6, 1.4) * step
            far = abs(x + w / 2 - W / 2) / (W / 2)
            d += f"L{x + w * .5:.0f} {y + depth * r.uniform(.3, 1) * (.35 + far):.0f}L{x + w:.0f} {y + r.uniform(-8, 8):.0f}"
            x += w
        return f'<path d="{d}V0Z" fill="{fill}"/>'

    roof = teeth(70, 90, 190, rock[0], 3) + teeth(36, 120, 210, rock[1], 5) + teeth(10, 150, 170, rock[2], 8)
    back = f'<path d="M0 470C160 420 330 480 480 500H800C950 470 1120 430 1280 470V720H0Z" fill="{rock[0]}"/>'
    lake = (f'<ellipse cx="640" cy="566" rx="340" ry="46" fill="{light}" opacity=".5"/>'
            f'<ellipse cx="640" cy="570" rx="300" ry="34" fill="{air[1]}" opacity=".7"/>') + "".join(
                f'<path d="M{x} {y}h{w}" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".5"/>'
                for x, y, w in ((520, 560, 70), (660, 574, 90), (590, 588, 60)))
    floor = f'<path d="M0 560C160 520 300 580 430 620C560 650 720 650 850 620C980 580 1120 520 1280 560V720H0Z" fill="{rock[1]}"/>'
    rails = (f'<path d="M-20 700C220 640 420 690 640 690C860 690 1060 640 1300 700" '
             f'fill="none" stroke="{rock[2]}" stroke-width="34" stroke-dasharray="10 20"/>'
             f'<path d="M-20 690C220 630 420 680 640 680C860 680 1060 630 1300 690M-20 708C220 648 420 698 640 698C860 698 '
             f'1060 648 1300 708" fill="none" stroke="#D8E2F4" stroke-width="5" opacity=".75"/>')
    stones = "".join(f'<g transform="translate({x} {y})"><circle cy="-30" r="{90 * k:.0f}" fill="url(#lode)" opacity=".5"/></g>'
                     + group(cluster(gems[i % 3], gems[(i + 1) % 3]), x, y, k)
                     for i, (x, y, k) in enumerate(((90, 560, 2.1), (214, 600, 1.2), (1192, 560, 2.2), (1064, 604, 1.2), (24, 650, 1.4),
                                                    (1258, 656, 1.5), (420, 560, .6), (860, 560, .6))))
    dust = "".join(f'<circle cx="{rng.uniform(0, W):.0f}" cy="{rng.uniform(120, 700):.0f}" '
                   f'r="{rng.uniform(1.5, 4):.1f}" fill="{light}" opacity="{rng.uniform(.3, .9):.2f}"/>' for _ in range(70))
    return svg(W, H, f'<rect width="{W}" height="{H}" fill="url(#air0)"/>' + beam + back + lake + roof + floor + rails + stones + dust,
               extra)


def popups():
    heap = wins.heap()
    save(
        "games/obrellin/free_spins",
        svg(
            960, 640,
            lifted(mole("red"), 392, 140, 1.35, -5) + lifted(mole("sky"), 570, 140, 1.35, 5)
            + lifted(wins.board(640, 360, "violet"), 480, 414) + lifted(cluster("rose", "violet"), 146, 530, 1.5)
            + lifted(cluster("teal", "sky"), 814, 530, 1.5),
            wins.gold_rim(360) + GLOW))
    save(
        "games/obrellin/summary",
        svg(
            960, 640,
            lifted(train(), 480, 150, 1.55) + lifted(bat(), 290, 160, 1.1, -8) + lifted(snail(), 672, 172, 1.1)
            + lifted(wins.board(640, 360, "orange"), 480, 414) + heap + lifted(cluster("sky", "rose"), 146, 520, 1.45)
            + lifted(things.gem("ruby"), 816, 510, 1.15),
            wins.gold_rim(360) + GLOW))


ACTORS = {
    "bat": bat,
    "snail": snail,
    "toadstool": toadstool,
    "beetle": beetle,
    "lantern": lantern,
    "big_crystal": big,
    "crystal": small,
    "bell": lambda: medal(group(shapes.bell(), 0, 0, .95), "violet")
}

# More stones grow together with each rank.
GROWN = {
    "mini": ((0, 40, 76, 0), ),
    "minor": ((-18, 34, 62, -14), (18, 34, 74, 10)),
    "major": ((-34, 30, 58, -26), (34, 30, 58, 26), (0, 40, 84, 0)),
    "royal": ((-52, 28, 54, -34), (52, 28, 54, 34), (-22, 34, 76, -10), (22, 34, 76, 10)),
    "grand": ((-62, 28, 56, -42), (62, 28, 56, 42), (-34, 32, 76, -18), (34, 32, 76, 18), (0, 42, 92, 0))
}


def lode(rank):
    """Dug out of the mountain with its name on it."""
    fill = jackpots.RANKS[rank]
    stones = "".join(shard(x, 12, w, h * .78, turn, fill) for x, w, h, turn in GROWN[rank])
    slab = path("M-112 12L-98 -4L-40 2L10 -6L62 2L102 -4L113 20L106 52L50 57L-10 52L-62 58L-106 50Z", fill, 4.8) + shine(
        "M-104 12L-96 2L-42 8L10 0L62 8L98 2L102 12Z",
        .45) + f'<path d="M-98 44L-60 50L-10 45L52 50L98 44" fill="none" {line(3)} opacity=".35"/>'
    return f'<circle cy="-10" r="70" fill="url(#lode)"/>' + stones + slab + jackpots.word(rank, 48, face="#F7FAFF")


def draw():
    jackpots.labels("obrellin", lode, GLOW)
    for name, make in ACTORS.items():
        save("games/obrellin/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1), GLOW))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/obrellin/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1), GLOW))
    save("games/obrellin/symbols/geode", svg(160, 160, lifted(geode(), 80, 80, 1.06), GLOW))
    for i, helmet in enumerate(("red", "sky"), 1):
        save(f"games/obrellin/mole_{i}", svg(160, 160, lifted(mole(helmet), 80, 80, 1), GLOW))
        save(f"games/obrellin/splinter_{i}", svg(48, 48, lifted(shard(0, 20, 18, 40, 0, ("rose", "sky")[i - 1]), 24, 24), GLOW))
    save("games/obrellin/clod", svg(40, 40, path("M8 24C6 12 16 6 24 8C34 10 36 24 28 32C20 36 10 34 8 24Z", "earth", 3), GLOW))
    save("games/obrellin/train", svg(160, 160, lifted(train(), 80, 86, 1), GLOW))
    save("games/obrellin/ruby", svg(160, 160, lifted(ruby(True), 80, 80, 1.16)))
    save("games/obrellin/ruby_empty", svg(160, 160, lifted(ruby(False), 80, 80, 1.16)))
    save("games/obrellin/station", svg(140, 140, lifted(station(False), 70, 70), GLOW))
    save("games/obrellin/station_lit", svg(140, 140, lifted(station(True), 70, 70), GLOW))
    save("games/obrellin/railway", railway(190, 510))
    save("games/obrellin/sign", svg(150, 110, lifted(sign(), 75, 58), GLOW))
    for kind in LIGHTS:
        save("games/obrellin/background" + kind, cave(kind))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = "".join(group(cluster(("rose", "sky", "teal")[i % 3], "violet"), x, h - 16, .8) for i, x in enumerate(range(20, w + 40, 92)))
        save("games/obrellin/tile_" + kind, scenes.tile(kind, "indigo", mole("red"), (train(), bat()), foot, 5, GLOW))
