"""Ulmaris: a trench where no light reaches but that of those who live there. Jellyfish sleep in it, and some wake."""
import random

from brastow import grin, look, ribbon
from creatures import both
from games import medal
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
PARTS = (linear("bell", [(0, "#F2FFFB", 1), (.45, "#6CF7DC", 1),
                         (1, "#0FA7B8", 1)]) + linear("sleep", [(0, "#FFDCFA", 1), (.5, "#F08AE6", 1),
                                                                (1, "#A83CC4", 1)]) + linear("deep", [(0, "#5B6BD8", 1), (.5, "#2C3596", 1),
                                                                                                      (1, "#131A56", 1)])
         + linear("glowing", [(0, "#FFB8F2", 1), (.5, "#E34BD0", 1),
                              (1, "#7A1590", 1)]) + radial("lit", "#5DFFE0", .95) + radial("pinkish", "#FF7AE0", .9))


def jelly(light=1.0, awake=True):
    """Its arms hang; it shines as much as it is awake."""
    fill, arm = ("bell", "#2FD8CC") if light > .5 else ("sleep", "#E27ADF")
    arms = "M-30 4C-40 22 -24 32 -34 52M-12 8C-18 28 -4 36 -12 58"
    tails = both(f'<path d="{arms}" fill="none" {line(9)}/>') + both(
        f'<path d="{arms}" fill="none" stroke="{arm}" stroke-width="4.500" stroke-linecap="round"/>')
    spots = "".join(
        circle(x, y, r, "#fff", 0, f'opacity="{.25 + light * .55:.2f}"')
        for x, y, r in ((-20, -34, 5), (0, -41, 4), (20, -34, 5), (-33, -20, 3.4), (33, -20, 3.4)))
    face = (shapes.shut(14, -12, 7, 3.6)
            + f'<path d="M-5 0Q0 3 5 0" fill="none" {line(3)}/>') if not awake else look(14, -14, 9.5) + grin(-2, 7)
    return (f'<circle cy="-8" r="64" fill="url(#lit)" opacity="{light * .8:.2f}"/>' + tails + path(
        "M-46 6C-50 -36 -28 -54 0 -54C28 -54 50 -36 46 6C40 16 30 14 24 6C18 16 8 16 0 7C-8 16 -18 16 -24 6C-30 14 -40 16 -46 6Z", fill)
            + shine("M-38 -8C-38 -30 -26 -42 -10 -46C-20 -36 -26 -24 -27 -8C-28 -2 -37 -2 -38 -8Z", .3 + light * .35) + spots + face)


def sleeper():
    """It looks out of its porthole, fast asleep: whoever sees it hopes that it wakes."""
    snores = "".join(f'<path d="{z}" fill="none" {line(w + 5)}/><path d="{z}" fill="none" stroke="#fff" stroke-width="{w}" '
                     f'stroke-linecap="round" stroke-linejoin="round"/>'
                     for z, w in (("M34 -34H46L34 -20H46", 4), ("M50 -62H68L50 -42H68", 5)))
    return rim() + group(jelly(.45, False), -4, -2, .94) + snores


def rim(size=1.0, alpha=1.0):
    dots = "".join(circle(47 * math.cos(a), 47 * math.sin(a), 2.6, "#B8620A", 0) for a in (i * math.tau / 16 for i in range(16)))
    return group('<circle r="68" fill="url(#warm)"/>' + circle(0, 0, 54, "gold") + dots + circle(0, 0, 40, "teal", 3.4), 0, 0, size, 0,
                 f'opacity="{alpha:.2f}"')


def shining():
    return jelly(1) if not shapes.mood else group(jelly(1), 0, -3, 1.05)


def awake():
    return rim() + group(shining(), 0, -12, .84) + ribbon("WILD", 42, 54, "violet")


def lamp():
    return group(shining(), 0, -9, .98) + ribbon("WILD", 42, 54, "teal")


def waking(k):
    """Light runs into it, it opens its eyes, and steps out of its frame."""
    t = k / 5
    flash = f'<circle r="66" fill="url(#white)" opacity="{1 - abs(t - .6) * 2.4:.2f}"/>' if abs(t - .6) < .4 else ""
    return rim() + group(jelly(t, t > .55), 0, 2 - 14 * t,
                         .62 + .22 * t) + (group(ribbon("WILD", 42, 54, "violet"), 0,
                                                 (1 - t) * 40, 1, 0, f'opacity="{max(0, t * 2 - 1):.2f}"') if t > .5 else "") + flash


def settling(k):
    """Its frame opens and is gone: from now on it stays."""
    t = k / 5
    return rim(1 + t * .3, 1 - t) + group(jelly(1), 0, -12 + 3 * t, .84 + .14 * t) + ribbon(
        "WILD", 42, 54, "violet" if t < .5 else
        "teal") + (f'<circle r="{40 + t * 26:.0f}" fill="none" stroke="#fff" stroke-width="{6 - t * 5:.1f}" opacity="{1 - t:.2f}"/>')


def angler(lit=None):
    """Carries its own lamp. Better not look at the teeth."""
    lit = {"": .6, "roar": 1, "blink": .3}[shapes.mood] if lit is None else lit
    stalk = "M2 -40C-2 -62 26 -72 38 -54"
    lure = (f'<path d="{stalk}" fill="none" {line(9)}/><path d="{stalk}" fill="none" stroke="#5B6BD8" stroke-width="4" '
            f'stroke-linecap="round"/><circle cx="40" cy="-46" r="{18 + lit * 16:.0f}" fill="url(#lit)"/>') + circle(
                40, -46, 8.5, "#F4FFD8", 3.4)
    wide = 1.25 if shapes.mood == "roar" else 1
    teeth = "".join(
        f'<path d="M{x - 5} {17 - abs(x) * .12:.0f}L{x} {17 + 13 * wide:.0f}L{x + 5} {17 - abs(x) * .12:.0f}Z" fill="#F4FFF0" {line(2.4)}/>'
        for x in (-27, -13, 0, 13, 27))
    low = "".join(f'<path d="M{x - 5} {44 * wide ** .3:.0f}L{x} {34}L{x + 5} {44 * wide ** .3:.0f}Z" fill="#F4FFF0" {line(2.4)}/>'
                  for x in (-19, -6, 7, 20))
    return (both(path("M-48 -2C-68 -18 -70 -2 -66 12C-62 24 -52 22 -46 16Z", "glowing")) + lure
            + path("M-54 6C-54 -28 -30 -42 0 -42C30 -42 54 -28 54 6C54 38 30 56 0 56C-30 56 -54 38 -54 6Z", "deep")
            + shine("M-44 -2C-42 -22 -28 -32 -10 -34C-22 -26 -31 -14 -34 0Z", .4)
            + path("M-42 18C-20 8 20 8 42 18C40 42 20 52 0 52C-20 52 -40 42 -42 18Z", "#14062E") + teeth + low
            + "".join(circle(x, y, 3, "#6CF7DC", 0) for x, y in ((-46, 22), (46, 22), (-41, 34), (41, 34), (0, -34))) + look(17, -9, 10.5))


def squid():
    arms = "M-24 14C-36 30 -30 44 -40 56M-8 18C-14 36 -6 46 -14 60"
    return (both(path("M-22 -34C-44 -48 -54 -34 -44 -20C-38 -14 -30 -14 -24 -18Z", "glowing"))
            + both(f'<path d="{arms}" fill="none" {line(13)}/>')
            + both(f'<path d="{arms}" fill="none" stroke="#D63FC4" stroke-width="7" stroke-linecap="round"/>')
            + path("M0 -66C20 -54 36 -28 36 -4C36 16 22 26 0 26C-22 26 -36 16 -36 -4C-36 -28 -20 -54 0 -66Z", "glowing")
            + shine("M-26 -8C-24 -30 -14 -44 -4 -52C-10 -38 -16 -22 -17 -6C-18 2 -27 0 -26 -8Z", .45)
            + "".join(circle(x, y, 3.2, "#FFE0FA", 0)
                      for x, y in ((0, -42), (-10, -28), (10, -28))) + look(13, -2, 10, "#3A0A5A") + grin(14, 7))


def diver():
    """He came to see who lives here."""
    bolts = "".join(circle(44 * math.cos(a), -2 + 44 * math.sin(a), 3, "#8A4A0A", 0) for a in (i * math.tau / 10 for i in range(10)))
    eyes = shapes.eyes(10, -4, 4.6)
    return (path("M-52 60C-52 40 -36 34 0 34C36 34 52 40 52 60Z", "brown") + circle(0, -4, 50, "gold") + bolts
            + both(circle(-50, -2, 10, "orange", 3.6)) + circle(0, -2, 33, "#0B2A4A", 4) + ellipse(0, 2, 22, 21, "#FFD9B8", 0) + eyes
            + grin(9, 7) + '<path d="M-24 -10C-20 -24 -6 -30 6 -30C-6 -22 -14 -14 -16 -2C-18 4 -26 0 -24 -10Z" fill="#fff" opacity=".5"/>'
            + path("M-10 -54H10V-62H-10Z", "orange", 3.6))


def nautilus():
    turns = f'<path d="M34 8C30 -20 -2 -28 -12 -8C-18 8 2 18 8 6" fill="none" {line(4)}/>'
    stripes = "".join(f'<path d="{d}" fill="none" stroke="#E0662A" stroke-width="7" stroke-linecap="round"/>'
                      for d in ("M-4 -50C-10 -42 -12 -36 -12 -28", "M24 -46C16 -38 12 -32 10 -24", "M-30 -36C-28 -30 -24 -24 -20 -20",
                                "M44 -28C36 -24 30 -20 26 -14"))
    feet = "M-30 30C-44 34 -52 44 -62 38M-26 38C-38 46 -40 56 -50 56M-16 42C-22 52 -20 60 -28 64"
    return (
        f'<path d="{feet}" fill="none" {line(10)}/><path d="{feet}" fill="none" stroke="#FF9CB8" stroke-width="5" stroke-linecap="round"/>'
        + path("M-34 30C-58 4 -42 -52 8 -54C48 -54 64 -20 56 10C48 40 10 54 -18 44C-26 42 -32 36 -34 30Z", "cream") + stripes + turns
        + path("M-44 30C-46 14 -26 8 -14 18C-6 28 -12 44 -26 44C-38 44 -44 38 -44 30Z", "rose", 3.6) +
        (shapes.shut(0, 27, 6, 3.4) if shapes.mood else circle(-26, 27, 7.5, "#fff", 3) + circle(-27, 28, 3.8, INK, 0)))


def shrimp():
    feelers = "M-26 -30C-44 -52 -60 -46 -62 -60M-20 -34C-30 -58 -42 -62 -40 -70"
    legs = "".join(
        f'<path d="M{x} {y}l-8 15" {line(7)}/><path d="M{x} {y}l-8 15" stroke="#FF9838" stroke-width="2.600" stroke-linecap="round"/>'
        for x, y in ((-12, 16), (2, 26), (16, 30)))
    return (f'<circle cx="8" cy="4" r="56" fill="url(#pinkish)" opacity=".5"/><path d="{feelers}" fill="none" {line(7)}/>'
            f'<path d="{feelers}" fill="none" stroke="#FFB45E" stroke-width="3" stroke-linecap="round"/>' + legs
            + path("M40 34C62 30 66 46 58 58C50 56 46 62 38 60C32 52 32 40 40 34Z", "ruby", 3.6)
            + path("M-48 -20C-40 -44 -4 -50 22 -34C52 -16 60 20 44 44C36 52 26 48 26 40C28 18 12 8 -8 10C-28 12 -48 0 -48 -20Z", "orange")
            + f'<path d="M10 -40C2 -24 4 -6 12 8M32 -26C22 -14 22 4 28 20M48 -2C38 4 32 14 32 30" fill="none" {line(3)} opacity=".5"/>'
            + shine("M-38 -20C-32 -34 -12 -40 4 -36C-10 -32 -22 -24 -26 -14Z", .5) +
            (shapes.shut(0, -14, 6, 3.4) if shapes.mood else circle(-24, -15, 8, "#fff", 3) + circle(-25, -14, 4, INK, 0)))


ACTORS = {
    "lamp": lamp,
    "awake": awake,
    "sleeper": sleeper,
    "angler": angler,
    "squid": squid,
    "diver": diver,
    "nautilus": nautilus,
    "shrimp": shrimp
}

# ---- the trench

DEPTHS = {"": ("#0A2A58", "#04112E", "#01040E", "#0E3E66", "#3DF5D0"), "_free": ("#063A4E", "#052036", "#020A18", "#0F5E6E", "#FF7AE0")}


def rocks(side, seed, color, reach):
    rng, x = random.Random(seed), 0 if side < 0 else W
    points = [(x, 0)]
    for i in range(12):
        points.append((x - side * rng.uniform(.45, 1) * reach * (1 + abs(i - 5) * .06), 30 + i * 62 + rng.uniform(-14, 14)))
    return f'<path d="M{" L".join(f"{a:.0f} {b:.0f}" for a, b in [*points, (x, H)])}Z" fill="{color}"/>'


def weeds(seed, color, glow):
    rng, out = random.Random(seed), []
    for i in range(26):
        x, h, lean = (rng.uniform(0, 210) if i % 2 else rng.uniform(1070, 1280)), rng.uniform(50, 170), rng.uniform(-30, 30)
        out.append(f'<path d="M{x:.0f} 724C{x + lean:.0f} {720 - h * .4:.0f} {x - lean:.0f} '
                   f'{720 - h * .7:.0f} {x + lean * .6:.0f} '
                   f'{720 - h:.0f}" fill="none" stroke="{color}" stroke-width="{rng.uniform(5, 10):.0f}" '
                   f'stroke-linecap="round"/><circle cx="{x + lean * .6:.0f}" cy="{720 - h:.0f}" r="{rng.uniform(3, 6):.1f}" '
                   f'fill="{glow}" opacity="{rng.uniform(.5, 1):.2f}"/>')
    return "".join(out)


def trench(kind):
    top, mid, low, rock, glow = DEPTHS[kind]
    extra = linear("sky0", [(0, top, 1), (.5, mid, 1), (1, low, 1)]) + radial("gleam", glow, .5) + PARTS
    motes = scenes.sparkles(11, 150, (0, 0, W, H), glow, .9)
    far = "".join(f'<circle cx="{x}" cy="{y}" r="{k * 130:.0f}" fill="url(#gleam)" opacity=".7"/>' + group(jelly(1), x, y, k, t)
                  for x, y, k, t in (((100, 130, .85, -10), (1190, 140, 1, 8), (110, 520, .8, 6),
                                      (1196, 560, .6, -6)) if kind else ((110, 150, .5, -8), (1180, 120, .42, 8))))
    vents = "".join(f'<path d="M{x - 30} 724L{x - 12} {y}H{x + 12}L{x + 34} 724Z" fill="{rock}"/>'
                    f'<ellipse cx="{x}" cy="{y}" rx="13" ry="4" fill="#FF8A3A"/>'
                    f'<circle cx="{x}" cy="{y - 18}" r="46" fill="url(#warm)" opacity=".35"/>' for x, y in ((250, 640), (1024, 652)))
    return svg(
        W, H,
        f'<rect width="{W}" height="{H}" fill="url(#sky0)"/><ellipse cx="640" cy="-40" rx="420" ry="300" fill="url(#gleam)" opacity=".35"/>'
        + rocks(-1, 3, rock, 190) + rocks(1, 8, rock, 180) + rocks(-1, 5, low, 110) + rocks(1, 6, low, 105) + far + vents
        + weeds(4, "#0A5A5E" if not kind else "#5A1A6E", glow) + motes, extra)


def swimmer():
    """The whole fish, from the side: it looks after the player's light."""
    stalk = "M-26 -44C-38 -84 -84 -78 -78 -46"
    teeth = "".join(f'<path d="M{x} {y}l5 15l6 -13Z" fill="#F4FFF0" {line(2.6)}/>'
                    for x, y in ((-76, 4), (-62, 7), (-48, 9),
                                 (-34, 9))) + "".join(f'<path d="M{x} {y}l5 -13l6 12Z" fill="#F4FFF0" {line(2.6)}/>'
                                                      for x, y in ((-70, 42), (-56, 47), (-42, 48)))
    return (path("M62 0C92 -36 104 -30 98 -2C104 26 92 34 62 14Z", "glowing") + path("M-6 -50C14 -78 44 -70 40 -40Z", "glowing")
            + f'<path d="{stalk}" fill="none" {line(10)}/><path d="{stalk}" fill="none" stroke="#5B6BD8" stroke-width="4.500" '
            f'stroke-linecap="round"/><circle cx="-78" cy="-36" r="32" fill="url(#lit)"/>' + circle(-78, -36, 10, "#F4FFD8", 3.6)
            + path("M-84 6C-70 -38 -36 -56 2 -54C46 -52 70 -24 72 6C70 40 36 60 -6 58C-40 58 -68 52 -80 38Z", "deep")
            + path("M-84 6C-60 14 -36 14 -18 10C-14 26 -20 44 -30 50C-50 54 -70 48 -80 38Z", "#14062E") + teeth
            + shine("M-52 -22C-38 -40 -14 -46 6 -44C-12 -38 -28 -28 -34 -14Z", .4)
            + path("M14 10C34 2 44 14 38 30C30 38 16 32 14 10Z", "glowing", 3.6)
            + "".join(circle(x, y, 3.4, "#6CF7DC", 0) for x, y in ((8, 44), (24, 46), (40, 42), (54, 32), (0, -42), (20, -38), (40, -28)))
            + circle(-38, -16, 14, "#fff", 3.6) + circle(-42, -14, 7, INK, 0) + circle(-45, -18, 2.4, "#fff", 0))


def popups():
    heap = wins.heap()
    more = PARTS + wins.gold_rim(360)
    save(
        "games/ulmaris/free_spins",
        svg(
            960, 640,
            lifted(jelly(1), 480, 128, 1.85) + lifted(jelly(1), 300, 170, 1.05, -12) + lifted(jelly(1), 660, 172, 1.05, 12)
            + lifted(wins.board(640, 360, "indigo"), 480, 414) + lifted(squid(), 148, 540, 1.1, -8) + lifted(shrimp(), 812, 540, 1.1, 6),
            more))
    save(
        "games/ulmaris/summary",
        svg(
            960, 640,
            lifted(things.chest(), 480, 130, 1.7) + lifted(wins.board(640, 360, "teal"), 480, 414) + lifted(heap)
            + lifted(angler(1), 146, 440, 1.2, -8) + lifted(diver(), 814, 450, 1.1, 8), more))


def draw():
    for name, make in ACTORS.items():
        save("games/ulmaris/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1), PARTS))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/ulmaris/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1), PARTS))
    for name, make in {"waking": waking, "settling": settling, "stirring": lambda k: settling(5 - k)}.items():
        save("games/ulmaris/symbols/" + name, svg(160, 160, lifted(make(3), 80, 80, 1.1), PARTS))
        for k in range(6):
            save(f"games/ulmaris/symbols/{name}_win_{k + 1}", svg(160, 160, lifted(make(k), 80, 80, 1.1), PARTS))
    save("games/ulmaris/angler_swims", svg(220, 220, lifted(swimmer(), 108, 112), PARTS))
    for kind in DEPTHS:
        save("games/ulmaris/background" + kind, trench(kind))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = "".join(f'<path d="M{x} {h}C{x - 10} {h - 30} {x + 14} {h - 50} {x + 4} '
                       f'{h - 74}" fill="none" stroke="#0A5A6E" stroke-width="9" stroke-linecap="round"/>' for x in range(14, w, 46))
        save("games/ulmaris/tile_" + kind, scenes.tile(kind, "indigo", angler(1), (jelly(1), squid()), foot, 9, PARTS))
