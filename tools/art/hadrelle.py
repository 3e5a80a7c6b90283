"""Hadrelle: a picnic as ants see it. Sugar is theirs to carry, and in free spins everything is as large as it really is."""
import random

from brastow import ribbon
from creatures import both
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H

# ---- who comes


def gaze(dx=17, y=-6, r=12):
    if shapes.mood:
        return shapes.shut(dx, y, r * .9)
    return both(circle(-dx, y, r, "#fff", 3) + circle(-dx + 2.5, y + 2, r * .52, INK, 0) + circle(-dx, y - 2, r * .2, "#fff", 0))


def grin(y):
    return shapes.mouth(y, 11) if shapes.mood == "roar" else f'<path d="M-12 {y}Q0 {y + 13} 12 {y}" fill="none" {line(3.6)}/>'


def ant(coat="red", hat=""):
    sway = {"": 0, "roar": 10, "blink": 5}[shapes.mood]
    feelers = both(f'<path d="M-13 -36C-15 -{54 + sway} -26 -{64 + sway} -38 -{58 + sway}" fill="none" {line(5)}/>'
                   + circle(-39, -58 - sway, 6.5, coat, 3.2))
    return (feelers
            + path("M-44 -4C-44 -34 -24 -44 0 -44C24 -44 44 -34 44 -4C44 18 30 28 26 36C20 50 -20 50 -26 36C-30 28 -44 18 -44 -4Z", coat)
            + shine("M-35 -8C-34 -26 -22 -34 -6 -37C-18 -28 -24 -18 -26 -6Z", .5) + gaze() + grin(20)
            + both(ellipse(-31, 12, 6, 4, "#FFC2A6", 0, 'opacity=".8"')) + hat)


def queen():
    crown = path("M-30 -32L-38 -60L-18 -48L0 -68L18 -48L38 -60L30 -32Q0 -44 -30 -32Z", "gold", 3.6) + circle(0, -52, 6, "ruby", 2.6) + both(
        circle(-38, -61, 4.5, "sky", 2.4))
    lashes = both(f'<path d="M-27 -13L-34 -19M-22 -17L-26 -25" {line(3)}/>')
    return ant("violet", lashes + crown)


def ladybird():
    dots = both(circle(-22, 4, 8, INK, 0) + circle(-16, 30, 7, INK, 0) + circle(-37, 20, 6, INK, 0))
    return (both(f'<path d="M-10 -44C-12 -56 -20 -62 -28 -60" fill="none" {line(4)}/>' + circle(-29, -60, 4.5, INK, 0))
            + path("M-30 -18C-30 -44 -16 -50 0 -50C16 -50 30 -44 30 -18Z", "night")
            + path("M-52 10C-50 -18 -28 -26 0 -26C28 -26 50 -18 52 10C50 42 26 56 0 56C-26 56 -50 42 -52 10Z", "ruby")
            + f'<path d="M0 -26V56" {line(4)}/>' + dots + shine("M-42 2C-40 -14 -26 -19 -12 -20C-24 -12 -31 -6 -33 6Z", .6)
            + gaze(11, -32, 8))


def snail():
    shell = circle(14, -4, 40,
                   "teal") + f'<path d="M14 -4C14 -14 28 -14 28 -2C28 14 2 14 0 -4C-2 -28 36 -30 40 -4" fill="none" {line(5)}/>' + shine(
                       "M-18 -12C-14 -28 0 -36 14 -37C2 -30 -6 -22 -9 -10Z", .6)
    foot = path("M-62 20C-62 4 -40 2 -36 16C-32 34 -16 30 10 30C44 30 56 34 62 46C40 54 -20 54 -44 50C-58 46 -62 34 -62 20Z", "sand")
    horns = f'<path d="M-54 12L-60 -14M-42 10L-38 -16" {line(5)}/>'
    eyes = "".join(
        circle(x, y, 9, "#fff", 3)
        + (f'<path d="M{x - 5} {y}Q{x} {y - 5} {x + 5} {y}" fill="none" {line(3)}/>' if shapes.mood else circle(x - 1, y + 1, 4.5, INK, 0))
        for x, y in ((-60, -20), (-37, -22)))
    return foot + shell + horns + eyes + (shapes.acting("", lambda: "") or f'<path d="M-56 28Q-50 34 -43 29" fill="none" {line(3)}/>')


def berry():
    return things.berry() + gaze(13, 12, 8) + f'<path d="M-7 30Q0 36 7 30" fill="none" {line(3)}/>'


def basket():
    """It stands there since noon, and it smells."""
    cloth = path("M-56 -6C-50 -26 -30 -30 0 -30C30 -30 50 -26 56 -6L40 12L20 0L0 14L-20 0L-40 12Z", "#FFF8EC", 3.8) + "".join(
        f'<path d="M{x} -26L{x + 3} 2" stroke="#F0325F" stroke-width="7" opacity=".85"/>'
        for x in (-38, -18, 2, 22, 40)) + f'<path d="M-50 -12Q0 -24 50 -12" fill="none" stroke="#F0325F" stroke-width="6" opacity=".5"/>'
    weave = "".join(f'<path d="M{x} 6V52" stroke="#5E2E1B" stroke-width="3" opacity=".55"/>'
                    for x in range(-40, 44, 16)) + '<path d="M-50 20H50M-46 36H46" stroke="#5E2E1B" stroke-width="3" opacity=".55"/>'
    goods = group(things.melon(), -24, -34, .44, -14) + group(things.cupcake(), 22, -38, .46, 8) + path(
        "M-6 -34C-10 -58 -2 -66 4 -66C12 -66 16 -58 12 -34Z", "mint", 3.4)
    return '<circle r="72" fill="url(#warm)"/>' + (f'<path d="M-44 0C-44 -74 44 -74 44 0" fill="none" {line(13)}/>'
                                                   f'<path d="M-44 0C-44 -74 44 -74 44 0" fill="none" stroke="#C98637" stroke-width="6"/>'
                                                   ) + goods + path("M-54 0H54L44 54H-44Z", "sand") + weave + cloth


def wild():
    return '<circle r="72" fill="url(#warm)" opacity=".8"/>' + group(ant(), 0, -8, .98) + ribbon("WILD", 42, 54, "ruby")


# ---- what they carry


def sugar():
    """A lump of sugar: the client writes on its front what it is worth."""
    return ('<circle r="74" fill="url(#white)" opacity=".35"/>' + path("M-56 -30L-34 -56H58L42 -30Z", "#FFFFFF")
            + path("M42 -30L58 -56V28L42 52Z", "#C9BCEB") + rect(-58, -32, 102, 86, 8, "sugarface") + "".join(
                circle(x, y, 2.4, "#B9A6E8", 0)
                for x, y in ((-46, -20), (-20, -24), (8, -21), (32, -24), (-48, 42), (-18, 45), (12, 43), (34, 44), (-50, 8),
                             (36, 10))) + '<path d="M-50 -24H34" stroke="#fff" stroke-width="5" stroke-linecap="round"/>')


def jam():
    return '<circle r="74" fill="url(#warm)" opacity=".7"/>' + path(
        "M-50 -30C-56 -10 -56 30 -50 48C-40 58 40 58 50 48C56 30 56 -10 50 -30Z", "ruby") + shine(
            "M-44 -22H-30V40H-42C-46 20 -46 -4 -44 -22Z", .5) + path("M-46 -52H46L52 -30H-52Z", "#FFF8EC") + "".join(
                f'<path d="M{x} -50L{x + 2} -32" stroke="#F0325F" stroke-width="8"/>'
                for x in (-32, -10, 12, 32)) + rect(-44, -12, 88, 42, 8, "#FFF3D1", 3.4)


def bun():
    return '<circle r="74" fill="url(#warm)" opacity=".8"/>' + circle(0, 4, 58, "brown") + path(
        "M-52 -4C-52 -38 -26 -52 0 -52C26 -52 52 -38 52 -4C44 8 36 -2 28 8C20 18 12 4 0 10C-12 16 -20 2 -30 10C-38 16 -46 2 -52 -4Z",
        "rose") + "".join(f'<path d="M{x} {y}l7 4" stroke="{c}" stroke-width="4.5" stroke-linecap="round"/>'
                          for x, y, c in ((-32, -24, "#FFE38A"), (-10, -38, "#7FE3FF"), (16, -30, "#FFE38A"), (30, -14, "#C6FFE4"),
                                          (-4, -18, "#C6FFE4"))) + rect(-46, 12, 92, 34, 10, "#FFF3D1", 3.4)


def cake():
    tiers = rect(-56, 8, 112, 46, 8, "cream") + path(
        "M-56 16C-56 6 -50 4 -40 4H40C50 4 56 6 56 16C50 30 42 14 34 24C26 "
        "34 20 16 10 24C0 32 -6 16 -16 24C-26 32 -32 14 -40 24C-48 30 -56 26 -56 16Z",
        "violet", 3.6) + rect(-36, -32, 72, 38, 8, "rose") + path(
            "M-36 -24C-30 -12 -24 -24 -16 -16C-8 -8 0 -22 8 -14C16 -8 24 -22 36 -22V-32H-36Z", "#FFF8EC", 3.4)
    return '<circle r="76" fill="url(#warm)"/>' + tiers + group(things.berry(), 0, -50, .38) + rect(-44, 26, 88, 26, 8, "#FFF3D1", 3.2)


FACE = linear("sugarface", [(0, "#FFFFFF", 1), (.6, "#F3ECFF", 1), (1, "#D5C6F5", 1)])

# ---- wilds that stand on one another


def acrobat(top):
    """From its feet on the one below to its hands under the one above: as tall as a cell."""
    arms = both(f'<path d="M-20 96C-58 92 -62 44 -52 8" fill="none" {line(13)}/>'
                f'<path d="M-20 96C-58 92 -62 44 -52 8" fill="none" stroke="#C8321E" stroke-width="6" stroke-linecap="round"/>')
    legs = both(f'<path d="M-12 128C-28 136 -30 150 -32 160" fill="none" {line(13)}/>'
                f'<path d="M-12 128C-28 136 -30 150 -32 160" fill="none" '
                f'stroke="#C8321E" stroke-width="6" stroke-linecap="round"/>')
    return arms + legs + ellipse(0, 116, 27, 25,
                                 "red") + f'<path d="M-24 110H24M-26 122H26" stroke="#fff" stroke-width="6" opacity=".75"/>' + group(
                                     ant(), 0, 54, .98)


def tower(count):
    """Two or three of them; the highest has the flag."""
    height = 162 * count
    bodies = "".join(group(acrobat(i == 0), 80, 4 + 162 * i, .94) for i in reversed(range(count)))
    glow = f'<ellipse cx="80" cy="{height / 2:.0f}" rx="78" ry="{height / 2:.0f}" fill="url(#warm)" opacity=".55"/>'
    flag = group(ribbon("WILD", 0, 58, "ruby"), 80, height - 44)
    return svg(160, height, glow + f'<g filter="url(#lift)">{bodies}</g>' + flag)


# ---- the meadow

SKIES = {
    "": (("#5FC7F2", "#BDEBFF", "#FFF6D8"), "#3C9B2E", "#1F6B2A", "#FFF2A8"),
    "_free": (("#3A2A86", "#B4508E", "#FFB36B"), "#2A6B4A", "#123F3A", "#FFD58A")
}


def meadow(kind):
    sky, grass, deep, sun = SKIES[kind]
    rng = random.Random(12)
    extra = linear("sky0", [(0, sky[0], 1), (.6, sky[1], 1), (1, sky[2], 1)]) + radial("sun0", sun, .9) + linear(
        "blade", [(0, grass, 1), (1, deep, 1)]) + linear("far", [(0, "#8FD46A" if not kind else "#4E8A6A", 1), (1, grass, 1)]) + FACE
    clouds = "" if kind else "".join(f'<g fill="#fff" opacity=".85"><ellipse cx="{x}" cy="{y}" rx="{90 * k:.0f}" ry="{24 * k:.0f}"/>'
                                     f'<ellipse cx="{x - 26 * k:.0f}" cy="{y - 16 * k:.0f}" rx="{38 * k:.0f}" ry="{28 * k:.0f}"/>'
                                     f'<ellipse cx="{x + 24 * k:.0f}" cy="{y - 12 * k:.0f}" rx="{30 * k:.0f}" ry="{22 * k:.0f}"/></g>'
                                     for x, y, k in ((160, 90, 1), (1120, 130, 1.1), (840, 54, .7)))
    hills = '<path d="M0 470C220 410 420 440 640 470C880 430 1080 420 1280 460V720H0Z" fill="url(#far)"/>'
    # The cloth lies in front of them like a country of its own.
    cloth = '<path d="M-20 720L170 520H1110L1300 720Z" fill="#FFF8EC"/>' + "".join(
        f'<path d="M{640 + (x - 640) * 1.42:.0f} 720L{x} 520H{x + 44}L{640 + (x + 44 - 640) * 1.42:.0f} '
        f'720Z" fill="#F0325F" opacity=".55"/>'
        for x in range(182, 1100, 88)) + "".join(f'<path d="M{170 - d:.0f} {520 + d * 1.05:.0f}H{1110 + d:.0f}L{1110 + d + h:.0f} '
                                                 f'{520 + (d + h) * 1.05:.0f}H{170 - d - h:.0f}Z" fill="#F0325F" opacity=".4"/>'
                                                 for d, h in ((14, 14), (50, 20), (96, 28), (152, 36)))
    feast = lifted(basket(), 112, 500, 2.5, -4, "soft") + lifted(things.melon(), 1180, 560, 1.9, 10, "soft") + lifted(
        things.cupcake(), 1096, 470, 1.5, 0, "soft")
    if kind:
        feast = lifted(things.lantern("orange"), 92, 330, 1.5, -4, "soft") + lifted(
            things.lantern("gold"), 1192, 330, 1.5, 4, "soft") + feast + scenes.sparkles(7, 60, (0, 60, W, 640), "#FFF3A0", 1)
    blades = ""
    for side in (0, 1):
        for _ in range(17):
            x = rng.uniform(-20, 170) if side == 0 else rng.uniform(1110, 1300)
            h, lean, w = rng.uniform(150, 470), rng.uniform(-70, 70), rng.uniform(12, 24)
            blades += (f'<path d="M{x - w:.0f} 730C{x - w * .6:.0f} {730 - h * .5:.0f} '
                       f'{x + lean * .4:.0f} {730 - h * .8:.0f} {x + lean:.0f} '
                       f'{730 - h:.0f}C{x + lean * .6 + w:.0f} {730 - h * .7:.0f} '
                       f'{x + w * 1.1:.0f} {730 - h * .4:.0f} {x + w:.0f} 730Z" '
                       f'fill="url(#blade)" stroke="{deep}" stroke-width="2.5"/>')
    walkers = "".join(
        lifted(ant(), x, y, k, t) + lifted(sugar(), x, y - 60 * k, k * .62, t)
        for x, y, k, t in ((320, 520, .46, -4), (366, 523, .42, 4), (946, 521, .46, 5)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/><circle cx="980" cy="150" r="330" fill="url(#sun0)"/>' + clouds + hills
        + cloth + feast + blades + walkers, extra)


def popups():
    board = lifted(wins.board(640, 360, "ruby"), 480, 414)
    rim = FACE + wins.gold_rim(360)
    save(
        "games/hadrelle/respins",
        svg(
            960, 640,
            lifted(sugar(), 480, 116, 1.5) + lifted(jam(), 320, 156, .95, -8) + lifted(cake(), 642, 152, 1, 8) + board
            + lifted(ant(), 146, 520, 1.2, -6) + lifted(ant(), 816, 520, 1.2, 6), rim))
    save(
        "games/hadrelle/free_spins",
        svg(
            960, 640,
            lifted(basket(), 480, 124, 1.75) + lifted(things.melon(), 280, 168, 1.1, -10) + lifted(things.ice_cream(), 684, 160, 1.2, 10)
            + board + lifted(queen(), 146, 520, 1.2, -6) + lifted(ladybird(), 816, 524, 1.1, 6), rim))
    save(
        "games/hadrelle/summary",
        svg(960, 640,
            lifted(queen(), 480, 124, 1.6) + board + lifted(berry(), 146, 524, 1.2, -6) + lifted(cake(), 816, 520, 1.15, 4), rim))


ACTORS = {"wild": wild, "queen": queen, "ladybird": ladybird, "snail": snail, "berry": berry, "basket": basket}
LOADS = {"sugar": sugar, "sugar_mini": jam, "sugar_minor": bun, "sugar_major": cake}


def draw():
    folder = "games/hadrelle/symbols/"
    # Twice as large as others: in free spins one of them covers three reels.
    for name, make in {**ACTORS, **LOADS}.items():
        save(folder + name, svg(240, 240, lifted(make(), 120, 122, 1.58), FACE))
    for name, make in ACTORS.items():
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"{folder}{name}_win_{i}", svg(240, 240, lifted(shapes.acting(act, make), 120, 122, 1.58), FACE))
    for count in (2, 3):
        save(f"games/hadrelle/tower_{count}", tower(count))
    for kind in SKIES:
        save("games/hadrelle/background" + kind, meadow(kind))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 58}H{w}V{h}H0Z" fill="#FFF8EC"/>' + "".join(
            f'<path d="M{x} {h - 58}H{x + 22}V{h}H{x}Z" fill="#F0325F" opacity=".55"/>'
            for x in range(6, w, 44)) + f'<path d="M0 {h - 42}H{w}V{h - 24}H0Z" fill="#F0325F" opacity=".4"/>'
        save("games/hadrelle/tile_" + kind,
             scenes.tile(kind, "lime",
                         group(sugar(), 0, -52, .62) + group(ant(), 0, 22, .9), (ladybird(), berry()), foot, 5, FACE))
