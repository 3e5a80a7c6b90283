"""Emvarrow: a library at night. Books and candles float, and a phoenix has her nest on the highest shelf."""
import random

from brastow import ribbon
from creatures import both
from games import medal
from kit import *
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
BLAZE = linear("blaze", [(0, "#FFF6B0", 1), (.4, "#FFB52E", 1),
                         (1, "#F0401E", 1)]) + radial("fireglow", "#FF8A2E", .95) + radial("cold", "#9FB8FF", .9)


def flames(scale=1, fill="blaze"):
    """What she was born in."""
    lick = {"": 0, "roar": 8, "blink": 4}[shapes.mood]
    outer = path(
        f"M-44 40C-66 14 -54 -14 -44 -26C-42 -14 -36 -10 -30 -12C-34 -40 "
        f"-14 -{54 + lick} -2 -{68 + lick}C-2 -48 12 -44 16 -30C22 -34 24 -42 22 -{50 + lick}C44 -32 66 8 44 40C30 58 "
        f"-30 58 -44 40Z", fill, 4)
    inner = (f'<path d="M-30 38C-42 20 -34 0 -26 -6C-22 4 -16 2 -14 -6C-14 -24 -4 '
             f'-32 2 -40C4 -26 14 -20 16 -8C22 -10 24 -14 24 -20C38 '
             f'-4 40 24 30 38C20 48 -20 48 -30 38Z" fill="#FFF3A8" opacity=".7"/>')
    return group(outer + inner, 0, 0, scale)


def chick(fire=False):
    look = shapes.shut(
        13, 0, 7) if shapes.mood else both(circle(-13, 0, 8.5, "#fff", 3) + circle(-12, 1, 4.5, INK, 0) + circle(-13, -1, 1.6, "#fff", 0))
    tuft = path("M-10 -30C-16 -46 -6 -52 -2 -60C4 -50 8 -52 12 -58C18 -46 14 -38 10 -30Z", "ruby" if fire else "orange", 3.4)
    beak = path("M-9 9L0 5L9 9L0 22Z", "orange",
                3.2) if shapes.mood != "roar" else path("M-10 8L0 3L10 8L0 14Z", "orange", 3.2) + path("M-8 16H8L0 27Z", "ruby", 3)
    wings = both(path("M-34 8C-52 0 -56 22 -46 34C-36 36 -30 28 -28 20Z", "ruby" if fire else "orange", 3.6))
    return wings + tuft + path("M-36 6C-36 -20 -20 -32 0 -32C20 -32 36 -20 36 6C36 32 20 44 0 44C-20 44 -36 32 -36 6Z", "gold") + shine(
        "M-28 2C-27 -14 -16 -22 -4 -24C-12 -16 -18 -8 -20 4Z", .6) + look + beak + both(
            ellipse(-24, 14, 5, 3.4, "#FF8A5E", 0, 'opacity=".8"'))


def wild():
    return '<circle r="72" fill="url(#warm)" opacity=".8"/>' + group(
        path("M-52 20C-40 46 40 46 52 20C46 58 -46 58 -52 20Z", "brown") + f'<path d="M-46 30L-20 44M-10 34L16 48M46 30L24 44" {line(3)}/>',
        0, 2) + group(chick(), 0, -12, .96) + ribbon("WILD", 42, 54, "violet")


def wild_fire():
    return '<circle r="78" fill="url(#fireglow)"/>' + group(flames(1.12), 0, -4) + group(chick(True), 0, -6, .84) + ribbon(
        "WILD", 44, 56, "ruby")


def librarian():
    glasses = both(circle(-20, -8, 21, "none", 4.4)
                   + f'<path d="M-41 -10L-50 -16" {line(4)}/>') + f'<path d="M-3 -10Q0 -13 3 -10" fill="none" {line(4)}/>'
    cap = path("M-40 -44L0 -62L40 -44L0 -28Z", "indigo", 3.8) + f'<path d="M34 -42V-18" {line(4)}/>' + circle(34, -15, 5, "gold", 2.8)
    lids = both(f'<path d="M-38 -8Q-20 -22 -2 -8Z" fill="#7A3FD0" {line(3)}/>') if shapes.mood == "blink" else ""
    return creatures.owl("violet") + lids + glasses + cap


def grimoire():
    """It reads whoever opens it."""
    eye = f'<path d="M-20 4Q0 -14 20 4" fill="none" {line(5)}/>' if shapes.mood else ellipse(0, 2, 24, 17, "#FFF8E0", 3.6) + circle(
        0, 2, 11, "ruby", 3) + ellipse(0, 2, 3.6, 9, INK, 0) + circle(-4, -3, 2.6, "#fff", 0)
    teeth = "".join(f'<path d="M{x} 44L{x + 6} 54L{x + 12} 44Z" fill="#fff" {line(2.4)}/>'
                    for x in range(-36, 30, 13)) if shapes.mood == "roar" else ""
    return path(
        "M-50 -50H38C46 -50 50 -46 50 -38V46C50 52 46 56 40 56H-50Z", "mint") + rect(-46, 42, 92, 11, 3, "#FFF3D1", 3) + teeth + rect(
            -50, -50, 15, 106, 4, "teal", 3.6) + both(poly([(-34, -50), (-14, -50), (-34, -30)], "gold", 3)) + shine(
                "M-30 -42H34V-35H-30Z",
                .35) + eye + f'<path d="M-24 24H26M-16 32H18" stroke="#0B4A3A" stroke-width="3.4" stroke-linecap="round" opacity=".6"/>'


def wax(height=70, width=30, fill="cream"):
    """A candle without its flame; 0,0 is the foot of the wick."""
    w = width / 2
    return (f'<path d="M0 2V-10" {line(4)}/>'
            + path(f"M{-w} 6C{-w} -2 {w} -2 {w} 6V{height}C{w} {height + 8} {-w} {height + 8} {-w} {height}Z", fill, 3.8) + path(
                f"M{-w} 8C{-w * .9:.0f} 22 {-w * .4:.0f} 14 {-w * .3:.0f} 26C{-w * .1:.0f} "
                f"34 {w * .2:.0f} 30 {w * .2:.0f} 16C{w * .5:.0f} 10 {w * .9:.0f} 16 {w} 8C{w} -2 {-w} -2 {-w} 8Z", "#FFFDF2", 3)
            + shine(f"M{-w + 5} 30H{-w + 10}V{height - 6}H{-w + 5}Z", .7))


def flame(glow=62):
    return f'<circle cy="-22" r="{glow}" fill="url(#warm)" opacity=".85"/>' + path(
        "M0 4C-16 4 -17 -12 -10 -24C-6 -32 -2 -36 0 -48C2 -36 8 -32 12 -22C17 -10 15 4 0 4Z", "blaze",
        3.4) + '<path d="M0 0C-8 0 -8 -10 -4 -16C-2 -20 0 -22 0 -27C4 -18 9 -2 0 0Z" fill="#FFFDE0"/>'


def candle():
    face = shapes.shut(8, 30, 5, 3.4) if shapes.mood else both(circle(-8, 30, 4, INK, 0) + circle(-9, 28, 1.4, "#fff", 0))
    return group(
        wax(72, 46) + group(flame(28), 0, -10, 1 + .12 * bool(shapes.mood)) + face + f'<path d="M-6 42Q0 48 6 42" fill="none" {line(3)}/>'
        + path("M-40 76C-40 66 40 66 40 76C40 90 -40 90 -40 76Z", "gold", 3.6), 0, -26, .92)


def inkpot():
    quill = path("M10 -14C14 -44 34 -66 56 -68C56 -44 44 -18 20 -4Z", "sky", 3.8) + f'<path d="M8 0C20 -24 36 -46 52 -62" {line(3)}/>'
    eyes = shapes.eyes(15, 22, 5.2)
    return quill + path("M-22 -10H22V4C44 10 52 26 48 46C44 58 -44 58 -48 46C-52 26 -44 10 -22 4Z", "indigo") + rect(
        -27, -20, 54, 16, 5, "gold", 3.6) + shine("M-38 30C-36 18 -26 12 -14 10C-22 18 -26 26 -27 36Z",
                                                  .5) + eyes + f'<path d="M-7 33Q0 40 7 33" fill="none" {line(3)}/>'


def orb():
    return medal(group(things.crystal_ball(), 0, -2, .95), "indigo")


ACTORS = {"wild": wild, "wild_fire": wild_fire, "orb": orb, "owl": librarian, "book": grimoire, "candle": candle, "ink": inkpot}


def phoenix(open_=1.0):
    """As she crosses the reels: 0,0 is her heart."""
    tail = "".join(
        path(
            f"M{-6 + k * 6} 40C{-30 + k * 26} 96 {-54 + k * 50} 120 {-70 + k * 68} "
            f"{166 - abs(k - 1) * 26}C{-34 + k * 36} 140 {-8 + k * 14} 96 {8 + k * 2} 44Z", ("ruby", "blaze", "orange")[k], 4)
        for k in range(3))
    wing = path(
        "M-22 -10C-50 -70 -120 -104 -196 -96C-176 -82 -172 -74 -166 -62C-190 "
        "-66 -204 -58 -212 -50C-184 -40 -176 -30 -168 -20C-186 -18 -196 -10 -202 0C-160 6 -120 34 -66 34C-40 34 "
        "-26 20 -22 -10Z", "blaze",
        4.4) + path("M-30 -6C-60 -46 -110 -66 -150 -64C-120 -44 -110 -20 -70 8C-50 18 -34 14 -30 -6Z", "gold",
                    3.4) + f'<path d="M-60 4C-90 -14 -110 -34 -136 -48M-52 18C-90 14 -120 0 -150 -12" fill="none" {line(3)} opacity=".5"/>'
    head = path("M-16 -50C-22 -74 -12 -84 -6 -98C2 -84 8 -86 14 -96C20 -78 18 -66 14 -50Z", "ruby", 3.6) + circle(
        0, -42, 24, "gold",
        4) + both(ellipse(-9, -44, 6, 7.5, "#fff", 2.8) + circle(-8, -43, 3.6, INK, 0) + f'<path d="M-18 -55L-6 -51" {line(3.4)}/>') + path(
            "M-8 -34L0 -38L8 -34L0 -20Z", "orange", 3)
    return '<circle r="126" fill="url(#fireglow)" opacity=".7"/>' + tail + both(f'<g transform="scale(1 {open_})">{wing}</g>') + path(
        "M-30 -14C-30 -34 30 -34 30 -14C36 20 18 58 0 62C-18 58 -36 20 -30 -14Z", "orange", 4.4) + path(
            "M-16 -8C-16 -20 16 -20 16 -8C18 14 10 36 0 40C-10 36 -18 14 -16 -8Z", "#FFF3A8", 0, 'opacity=".75"') + head


def fireball():
    return '<circle r="58" fill="url(#fireglow)"/>' + group(flames(.8), 0, 0, 1, 0) + circle(0, 12, 20, "#FFF9D0", 0)


# ---- the library

NIGHTS = {
    "": ("#160A34", "#3A1C70", "#5A3420", "#2E1712", "#8FA8FF", "#EAF0FF"),
    "_free": ("#2A0A2E", "#7A2448", "#6A2E22", "#340F16", "#FFB04A", "#FFF0C4")
}


def shelf(x, y, w, rows, wood, dark, seed):
    """Full of books; some lean, some are missing."""
    rng, out = random.Random(seed), f'<rect x="{x}" y="{y}" width="{w}" height="{rows * 92 + 14}" fill="{dark}"/>'
    for row in range(rows):
        top, at = y + 14 + row * 92, x + 12
        while at < x + w - 30:
            if rng.random() < .08:
                at += 26
                continue
            b, h = rng.randint(12, 24), rng.randint(52, 74)
            color = rng.choice(("#8A2E4A", "#2E5A8A", "#3A7A5A", "#A8743A", "#5A3A9A", "#7A3A2E", "#2E7A8A"))
            lean = rng.choice((0, 0, 0, 0, 7)) if at > x + 20 else 0
            out += (f'<g transform="rotate({-lean} {at} {top + 78})"><rect x="{at}" y="{top + 78 - h}" width="{b}" height="{h}" '
                    f'rx="2" fill="{color}"/><path d="M{at + 3} {top + 78 - h * .75:.0f}H{at + b - 3}M{at + 3} '
                    f'{top + 78 - h * .25:.0f}H{at + b - 3}" stroke="#FFD98A" stroke-width="2.5" opacity=".7"/></g>')
            at += b + 1
        out += (f'<rect x="{x}" y="{top + 78}" width="{w}" height="14" fill="{wood}"/>'
                f'<rect x="{x}" y="{top + 78}" width="{w}" height="3" fill="#fff" opacity=".16"/>')
    return out + (f'<rect x="{x}" y="{y}" width="12" height="{rows * 92 + 14}" fill="{wood}"/>'
                  f'<rect x="{x + w - 12}" y="{y}" width="12" height="{rows * 92 + 14}" fill="{wood}"/>'
                  f'<rect x="{x - 8}" y="{y - 12}" width="{w + 16}" height="22" rx="4" fill="{wood}"/>')


def library(kind):
    top, low, wood, dark, glow, moon = NIGHTS[kind]
    extra = BLAZE + linear("sky0", [(0, top, 1), (1, low, 1)]) + radial("moon0", glow, .75) + linear(
        "vault", [(0, "#241040" if not kind else "#3A0F22", 1), (1, "#120622", 1)])
    window = (f'<path d="M400 560V270C400 110 880 110 880 270V560Z" fill="url(#sky0)"/>'
              f'<circle cx="640" cy="270" r="330" fill="url(#moon0)"/><circle cx="640" cy="264" r="92" fill="{moon}"/>') + scenes.sparkles(
                  5, 50, (410, 150, 870, 520), "#fff",
                  .9) + (f'<path d="M640 150V560M520 172V560M760 172V560M400 300H880M400 430H880" stroke="{dark}" stroke-width="9"/>'
                         f'<path d="M400 560V270C400 110 880 110 880 270V560" fill="none" stroke="{wood}" stroke-width="22"/>')
    room = f'<rect width="{W}" height="{H}" fill="url(#vault)"/>' + window + shelf(-30, 96, 292, 6, wood, dark, 3) + shelf(
        1018, 96, 292, 6, wood, dark, 8)
    floor = (f'<path d="M0 640H1280V720H0Z" fill="{dark}"/><path d="M0 640H1280V650H0Z" fill="{wood}"/>'
             f'<ellipse cx="640" cy="700" rx="560" ry="44" fill="#8A2348" opacity=".8"/>'
             f'<ellipse cx="640" cy="700" rx="480" ry="32" fill="none" stroke="#FFC93C" stroke-width="4" opacity=".6"/>')
    ladder = f'<path d="M236 640L196 130M288 640L248 130" stroke="{wood}" stroke-width="11"/>' + "".join(
        f'<path d="M{204 + i * 5} {180 + i * 62}H{254 + i * 5}" stroke="{wood}" stroke-width="9"/>' for i in range(8))
    books = "".join(
        lifted(
            path("M0 -6C-14 -22 -38 -22 -50 -14L-46 16C-36 10 -14 10 0 22C14 10 36 10 46 16L50 -14C38 -22 14 -22 0 -6Z", "#FFF6E0", 3.6)
            + f'<path d="M0 -6V22" {line(3)}/>' + path(
                "M-50 -14L-56 -10L-50 24C-36 18 -12 18 0 30C12 18 36 18 50 24L56 -10L50 -14L46 16C36 10 14 10 0 22C-14 10 -36 10 -46 16Z",
                c, 3), x, y, k, t) for x, y, k, t, c in ((120, 60, .9, -12, "ruby"), (1226, 52, .95, 10, "sky"), (330, 84, .6, 14, "mint"),
                                                         (962, 90, .62, -12, "violet")))
    nest = lifted(
        path("M-70 0C-60 34 60 34 70 0C50 12 -50 12 -70 0Z", "brown")
        + f'<path d="M-60 8L-30 22M-20 12L10 26M60 8L34 20" {line(3)}/>', 1092, 86, 1) if kind else lifted(
            group(chick(), -20, -22, .6) + group(chick(), 22, -20, .5) + path("M-70 0C-60 34 60 34 70 0C50 12 -50 12 -70 0Z", "brown")
            + f'<path d="M-60 8L-30 22M-20 12L10 26M60 8L34 20" {line(3)}/>', 1092, 82, 1)
    return svg(W, H, room + floor + ladder + books + nest, extra)


def glowing_frame():
    """Around the reels while others turn above them."""
    return svg(
        880, 540, '<rect x="16" y="16" width="848" height="508" rx="34" fill="none" '
        'stroke="#FF7A1E" stroke-width="26" opacity=".28"/>'
        '<rect x="16" y="16" width="848" height="508" rx="34" fill="none" '
        'stroke="#FFB52E" stroke-width="13" opacity=".7"/>'
        '<rect x="16" y="16" width="848" height="508" rx="34" fill="none" stroke="#FFF6C0" stroke-width="5"/>'
        + "".join(group(flames(.34), x, y) for x, y in ((16, 16), (864, 16), (16, 516), (864, 516), (440, 12))), BLAZE)


def popups():
    board = lambda color: lifted(wins.board(640, 360, color), 480, 414)
    rim = BLAZE + wins.gold_rim(360)
    save(
        "games/emvarrow/free_spins",
        svg(
            960, 640,
            lifted(librarian(), 480, 118, 1.6) + lifted(grimoire(), 292, 160, 1, -12) + lifted(inkpot(), 670, 158, 1, 8) + board("violet")
            + lifted(candle(), 146, 524, 1.15) + lifted(candle(), 816, 524, 1.15), rim))
    save(
        "games/emvarrow/summary",
        svg(
            960, 640,
            lifted(phoenix(), 480, 130, .92) + board("ruby") + lifted(group(chick(), 0, 0), 146, 530, 1.2, -6)
            + lifted(group(chick(), 0, 0), 816, 530, 1.2, 6), rim))


def draw():
    folder = "games/emvarrow/symbols/"
    for name, make in ACTORS.items():
        save(folder + name, svg(160, 160, lifted(make(), 80, 80, 1.06), BLAZE))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"{folder}{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.06), BLAZE))
    save(folder + "blank", svg(16, 16, '<rect width="16" height="16" fill="#fff" opacity="0"/>'))
    for kind in NIGHTS:
        save("games/emvarrow/background" + kind, library(kind))
    save("games/emvarrow/wax", svg(60, 120, lifted(wax(84, 32), 30, 22), BLAZE))
    save("games/emvarrow/flame", svg(130, 130, group(flame(), 65, 88, 1), BLAZE))
    save("games/emvarrow/phoenix", svg(460, 330, lifted(phoenix(), 230, 130), BLAZE))
    save("games/emvarrow/fireball", svg(130, 130, group(fireball(), 65, 65), BLAZE))
    save("games/emvarrow/frame_hot", glowing_frame())
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = "".join(
            lifted(group(wax(70, 26) + group(flame(), 0, -8, .7)), x, h - y, k)
            for x, y, k in ((36, 78, 1), (78, 52, .8), (w - 36, 74, 1), (w - 80, 48, .8)))
        save("games/emvarrow/tile_" + kind,
             scenes.tile(kind, "violet", group(phoenix(), 0, -6, .46), (librarian(), grimoire()), foot, 4, BLAZE))
