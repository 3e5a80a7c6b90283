"""Tirrowen: a river in the mountains in autumn, and a bear who has all day."""
import random

from brastow import grin, ribbon
from creatures import GLEAM, both, nose, oval
from games import medal
from kit import *
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
FIRE = radial("bite", "#9BFFF0", .95)


def hat():
    """A straw hat with a fly on it."""
    return (path("M-58 -28C-40 -38 40 -38 58 -28C54 -18 -54 -18 -58 -28Z", "sand", 4)
            + path("M-34 -30C-36 -58 -18 -64 0 -64C18 -64 36 -58 34 -30C20 -25 -20 -25 -34 -30Z", "sand", 4)
            + path("M-35 -38C-20 -31 20 -31 35 -38L34 -29C20 -23 -20 -23 -34 -29Z", "ruby", 2.8)
            + shine("M-26 -44C-24 -54 -14 -58 -4 -58C-12 -52 -16 -48 -17 -42Z", .6) + group(
                path("M0 0C-4 -12 -14 -12 -12 -4C-12 2 -4 4 0 0C6 -14 16 -10 12 -2C10 4 4 2 0 0Z", "mint", 2.6)
                + circle(0, 2, 3.4, "gold", 2), 22, -38, 1.1))


def bank():
    """The stones that he sits among beside the reels."""
    return "".join(f'<ellipse cx="{x}" cy="{y}" rx="{r}" ry="{r * .58:.0f}" fill="{fill}" {line(4)}/>'
                   f'<ellipse cx="{x - r * .24:.0f}" cy="{y - r * .2:.0f}" rx="{r * .5:.0f}" ry="{r * .16:.0f}" '
                   f'fill="#fff" opacity=".35"/>'
                   for x, y, r, fill in ((52, 92, 34, "#7F92B8"), (-50, 94, 38, "#8FA3C8"), (4, 104, 40, "#A3B5D6")))


def head():
    return creatures.bear() + group(hat(), 0, -2)


def bear():
    """Two cells tall: he stands in the water and holds his rod."""
    water = path(
        "M-78 96C-60 84 -48 104 -28 94C-10 84 2 104 22 94C42 84 54 104 78 94V150C60 160 -60 160 -78 150Z", "teal",
        4) + f'<path d="M-62 112H-30M-8 106H26M40 118H64" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".6"/>' + circle(
            72, 62, 8, "ruby", 3) + f'<path d="M64 62A8 8 0 0 0 80 62Z" fill="#fff"/>'
    return angler() + water + group(ribbon("WILD", 0, 58, "gold", 36), 0, 130)


def angler():
    pull = {"": 0, "roar": 10, "blink": -6}[shapes.mood]
    rod = (f'<path d="M30 40L{58 + pull} -100Q{64 + pull} -138 {70 - pull * .6:.0f} -146" fill="none" {line(9)}/>'
           f'<path d="M30 40L{58 + pull} -100Q{64 + pull} -138 {70 - pull * .6:.0f} -146" fill="none" '
           f'stroke="#E8B27C" stroke-width="4.4" stroke-linecap="round"/>'
           f'<path d="M{70 - pull * .6:.0f} -146L72 56" stroke="#fff" stroke-width="2" opacity=".8"/>')
    body = path("M-56 84C-66 20 -50 -36 0 -38C50 -36 66 20 56 84C40 100 -40 100 -56 84Z", "brown", 4.4) + ellipse(
        0, 34, 34, 46, "#F3D3A8", 0)
    vest = both(
        path("M-54 70C-60 20 -50 -22 -22 -34C-26 4 -28 40 -24 90C-38 92 -50 88 -54 70Z", "lime", 4)
        + rect(-50, 34, 20, 18, 4, "mint", 3)) + shine("M-46 20C-46 0 -40 -14 -32 -20C-36 -4 -37 10 -37 24Z", .4)
    arms = path("M-46 -4C-66 10 -64 44 -34 48C-24 46 -24 34 -32 32C-42 28 -42 14 -36 4Z", "brown", 4) + path(
        "M46 -4C62 8 62 40 36 50C22 50 20 36 30 33C40 28 40 14 36 4Z", "brown", 4)
    return rod + body + vest + arms + group(head(), -4, -72, 1.04)


def otter():
    whiskers = both(f'<path d="M-22 20L-46 14M-22 25L-46 28" fill="none" {line(2.4)} opacity=".6"/>')
    return (both(circle(-38, -28, 11, "brown") + circle(-38, -28, 5, "#F3C9A0", 0))
            + path("M-50 4C-52 -28 -28 -46 0 -46C28 -46 52 -28 50 4C48 38 26 54 0 54C-26 54 -48 38 -50 4Z", "brown") + GLEAM
            + ellipse(0, 26, 31, 23, "cream", 0) + whiskers + nose(8, INK, 11) + shapes.smile(18) + shapes.eyes(20, -10, 6.6)
            + both(ellipse(-34, 12, 6, 4, "#FF8FA3", 0, 'opacity=".6"')))


def duck():
    loud = shapes.mood == "roar"
    beak = path("M-25 2C-14 -7 14 -7 25 2C27 12 12 15 0 15C-12 15 -27 12 -25 2Z", "gold", 3.8)
    under = path("M-18 12C-14 32 14 32 18 12Z", "#8A1238", 3.4) + path("M-18 26C-8 36 8 36 18 26C12 42 -12 42 -18 26Z", "orange",
                                                                       3.4) if loud else ""
    return (path("M-52 62C-54 34 -30 26 0 26C30 26 54 34 52 62Z", "brown")
            + path("M-26 30C-10 38 10 38 26 30L28 42C10 50 -10 50 -28 42Z", "#fff", 3.4)
            + path("M-6 -46C-10 -60 2 -66 8 -60C16 -64 20 -54 12 -46Z", "mint", 3.4) + ellipse(0, -8, 43, 42, "mint")
            + shine("M-34 -10C-34 -30 -20 -42 -4 -44C-16 -36 -24 -26 -26 -10C-28 -2 -34 -4 -34 -10Z", .5) + under + beak
            + both(circle(-6, 0, 1.8, INK, 0)) + shapes.eyes(19, -16, 6.4))


def salmon():
    turn = {"": -22, "roar": -38, "blink": -10}[shapes.mood]
    drops = "".join(group(things.drop("sky"), x, y, k) for x, y, k in ((-50, 40, .2), (-30, 54, .16), (46, 46, .2), (20, 56, .15)))
    return drops + group(
        creatures.fish("rose", "ruby")
        + "".join(circle(x, y, 3, "#A80F3C", 0, 'opacity=".6"') for x, y in ((-14, -18), (0, -22), (12, -18), (22, -12))), 0, -2, 1, turn)


def crayfish():
    snap = {"": 0, "roar": 16, "blink": -8}[shapes.mood]
    claw = group(
        path("M0 8C-16 2 -24 -16 -16 -34C-10 -28 -6 -26 -4 -18C0 -28 4 -34 12 -36C18 -18 12 0 6 8Z", "red", 4), -38, -18, .95, -14 - snap
    ) + f'<path d="M-20 8L-36 -8" {line(12)}/><path d="M-20 8L-36 -8" stroke="#F4472E" stroke-width="5.5" stroke-linecap="round"/>' + f'<path d="M-24 20L-44 26M-22 30L-40 42" fill="none" {line(6)}/>'
    tail = "".join(
        path(
            f"M{-w} {y}C{-w * .5:.0f} {y + 11} {w * .5:.0f} {y + 11} {w} {y}L{w - 3} "
            f"{y + 12}C{w * .4:.0f} {y + 20} {-w * .4:.0f} {y + 20} {-w + 3} {y + 12}Z", "red", 3.4)
        for y, w in ((46, 14), (36, 18), (26, 21)))
    fan = both(path("M0 54C-12 52 -26 56 -22 66C-14 70 -4 66 0 60Z", "orange", 3.4))
    return both(claw) + fan + tail + ellipse(0, 8, 26, 28, "red") + shine(
        "M-18 4C-18 -8 -10 -15 0 -16C-7 -9 -10 -2 -11 8Z",
        .5) + both(f'<path d="M-9 -16V-27" {line(4.6)}/>'
                   + f'<path d="M-6 -18C-14 -40 -26 -50 -40 -54" fill="none" {line(2.6)}/>') + shapes.eyes(9, -30, 5.4) + grin(8, 9)


def honey():
    drip = {"": 0, "roar": 9, "blink": 3}[shapes.mood]
    return (path("M-46 -18C-62 16 -50 54 0 56C50 54 62 16 46 -18Z", "orange", 4.4) + path(
        f"M-50 -22C-50 -36 50 -36 50 -22C54 -8 44 -6 40 2C38 14 26 14 24 "
        f"2C20 -8 10 -6 8 {10 + drip}C6 {26 + drip} -10 {26 + drip} "
        f"-11 {10 + drip}C-13 -4 -22 -2 -24 8C-28 18 -38 14 -38 2C-40 -6 -54 -8 -50 -22Z", "gold", 4)
            + ellipse(0, -26, 44, 11, "#FFF0A8", 3.4) + path("M10 -30L30 -66L40 -60L22 -26Z", "brown", 3.6)
            + ellipse(36, -62, 9, 11, "gold", 3.6) + shine("M-40 8C-40 24 -34 36 -24 44C-30 30 -32 20 -31 8Z", .55)
            + group(creatures.bee(), 26, 34, .32))


def bobber():
    return (f'<path d="M0 -62V-40" {line(7)}/><path d="M0 -62V-40" stroke="#FFC93C" stroke-width="3"/>' + circle(0, -10, 38, "cream")
            + path("M-38 -10C-38 -34 -22 -48 0 -48C22 -48 38 -34 38 -10Z", "ruby", 4)
            + shine("M-28 -16C-28 -30 -18 -40 -6 -42C-14 -34 -18 -26 -19 -15Z", .65) + f'<path d="M-38 -10H38" {line(4)}/>')


def wild():
    sway = {"": 0, "roar": 13, "blink": -9}[shapes.mood]
    return '<circle r="72" fill="url(#bite)" opacity=".85"/>' + group(bobber(), 0, 0, 1, sway) + ribbon("WILD", 38, 54, "gold")


def fire():
    lick = {"": 1, "roar": 1.16, "blink": .94}[shapes.mood]
    return group(things.flame(), 0, -12 * lick, lick * .92) + group(rect(-40, -7, 80, 15, 7, "brown", 3.8), 0, 40, 1, 14) + group(
        rect(-40, -7, 80, 15, 7, "brown", 3.8) + circle(36, 0, 6, "#F3D3A8", 2.4), 0, 40, 1, -14)


def fish(skin, fin, cargo):
    return '<circle r="66" fill="url(#bite)" opacity=".6"/>' + group(creatures.fish(skin, fin), 2, 4, 1.02, -6) + group(cargo, 10, 8, 1)


FISH = {
    "fish_money": ("gold", "orange",
                   group(circle(0, 0, 25, "gold", 3.6) + circle(0, 0, 18, "orange", 2.4) + poly(ring(5, 13, 6), "#fff", 0), 0, 0)),
    "fish_wild": ("ruby", "orange", group(bobber(), 0, 6, .56)),
    "fish_better": ("violet", "rose", path("M0 -28L26 0H12V24H-12V0H-26Z", "lime", 4) + shine("M-4 -20L-18 -4H-12L-4 -12Z", .7)),
    "fish_times": ("sky", "mint", letter("x", "#FFF3A8", 58, 17, 11))
}


def boot():
    """Everybody catches one."""
    return (path("M-26 -52H16C18 -30 14 -8 20 6C36 12 56 14 56 32C56 42 54 46 50 48H-28C-34 20 -22 -16 -26 -52Z", "brown", 4.4)
            + path("M-30 46H54V57H-30Z", INK, 3.4) + path("M-30 -58H20V-46H-30Z", "sand", 3.8)
            + shine("M-16 -40C-14 -16 -18 4 -18 26C-24 4 -20 -18 -22 -40Z", .35)
            + rect(-6, -20, 18, 18, 3, "mint", 3, 'transform="rotate(12)"') + f'<path d="M-8 14L8 20M-6 24L10 28" {line(3)}/>'
            + path("M40 14C44 -6 30 -14 38 -30C50 -18 56 -4 48 16Z", "lime", 3.4))


def bubbles():
    return "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#D8FFF8" opacity=".28" stroke="#fff" stroke-width="3"/>'
                   f'<circle cx="{x - r * .35:.1f}" cy="{y - r * .35:.1f}" r="{r * .22:.1f}" fill="#fff" opacity=".9"/>'
                   for x, y, r in ((-16, 14, 20), (20, -10, 13), (4, 38, 8), (-10, -30, 7)))


def water(w, h):
    ripples = "".join(
        f'<path d="M{x} {y}q14 -9 28 0t28 0" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity="{a}"/>'
        for x, y, a in ((40, 34, .35), (200, 22, .25), (90, 118, .3), (230, 130, .35)))
    return svg(w, h, f'<rect x="6" y="6" width="{w - 12}" height="{h - 12}" rx="30" fill="url(#deep)"/>' + ripples,
               linear("deep", [(0, "#2FC4B8", 1), (.5, "#14879A", 1), (1, "#0B4A6E", 1)]))


def rim(w, h):
    frame = f'<rect x="9" y="9" width="{w - 18}" height="{h - 18}" rx="28" fill="none"'
    mark = lambda y, turn: group(path("M-14 -10H14L0 12Z", "gold", 3.6), w / 2, y, 1, turn)
    return svg(
        w, h, frame + f' stroke="{INK}" stroke-width="17"/>' + frame + ' stroke="#A9683A" stroke-width="10"/>' + frame
        + ' stroke="#E8B27C" stroke-width="3" stroke-dasharray="18 10"/>' + mark(14, 0) + mark(h - 14, 180))


def basket():
    weave = "".join(f'<path d="M{x} {y}h15" stroke="#8A4E22" stroke-width="4" stroke-linecap="round" opacity=".55"/>'
                    for y in range(58, 178, 13) for x in range(20 + (y % 2) * 12, 172, 26))
    return svg(
        200, 190,
        lifted(f'<path d="M44 62C44 -4 156 -4 156 62" fill="none" {line(17)}/>'
               f'<path d="M44 62C44 -4 156 -4 156 62" fill="none" stroke="#C98637" stroke-width="9"/>'
               + path("M12 50H188L176 180C140 188 60 188 24 180Z", "sand", 5) + weave + rect(6, 42, 188, 20, 10, "orange", 4.4)
               + rect(26, 70, 148, 102, 16, "#20303C", 4, 'opacity=".9"') + group(creatures.fish("rose", "ruby"), 60, 34, .42, -28)
               + group(creatures.fish("sky", "mint"), 138, 36, .36, 210)))


# ---- the river

LIGHTS = {
    "": (("#3E8FD6", "#A8E2F2", "#FFE9C0"), "#FFF6DC", ("#7FA6C8", "#F6F9FF"), ("#E8A02E", "#C96A1E", "#7E3A18"), ("#5FE0D0", "#117A8C"),
         "#8A5A34"),
    "_free": (("#0B1440", "#2A3F8E", "#7A5AB0"), "#E9F0FF", ("#2C3A78", "#8FA2E0"), ("#6A4A8E", "#4A2E6E", "#221544"),
              ("#4A8AD0", "#0E2A5E"), "#2A1A44")
}


def larch(x, y, k, fill, trunk):
    boughs = "".join(f'<path d="M0 {-190 + i * 34}L{-26 - i * 9} {-140 + i * 36}H{26 + i * 9}Z" fill="{fill}"/>' for i in range(5))
    return group(f'<path d="M-6 0V-40H6V0Z" fill="{trunk}"/>' + boughs + f'<path d="M0 -190L-26 -140H-6Z" fill="#fff" opacity=".16"/>', x,
                 y, k)


def river(kind):
    sky, sun, rock, leaves, pool, bank = LIGHTS[kind]
    rng = random.Random(12)
    night = bool(kind)
    extra = linear("sky0", [(0, sky[0], 1), (.6, sky[1], 1), (1, sky[2], 1)]) + radial("sun0", sun, .9) + linear(
        "pool0", [(0, pool[0], 1), (1, pool[1], 1)]) + linear("fall0", [(0, "#FFFFFF", .95), (1, pool[0], 1)]) + FIRE
    disc = (f'<circle cx="860" cy="150" r="360" fill="url(#sun0)" opacity=".7"/>'
            f'<circle cx="860" cy="150" r="{44 if night else 56}" fill="{sun}"/>') + (scenes.sparkles(9, 110,
                                                                                                      (0, 0, W,
                                                                                                       330), "#fff", .95) if night else "")
    peaks = "".join(f'<path d="M{x - w} 430L{x} {y}L{x + w} 430Z" fill="{rock[0]}"/>'
                    f'<path d="M{x - w * .34:.0f} {y + (430 - y) * .34:.0f}L{x} '
                    f'{y}L{x + w * .34:.0f} {y + (430 - y) * .34:.0f}L{x + w * .16:.0f} '
                    f'{y + (430 - y) * .28:.0f}L{x} {y + (430 - y) * .38:.0f}L{x - w * .16:.0f} '
                    f'{y + (430 - y) * .28:.0f}Z" fill="{rock[1]}"/>'
                    for x, y, w in ((140, 150, 260), (420, 210, 210), (1120, 130, 280), (900, 230, 200), (640, 190, 230)))
    cliff = (f'<path d="M0 400C160 370 330 392 470 372C540 362 570 380 590 384H690C720 '
             f'376 760 360 830 374C980 392 1130 366 1280 396V720H0Z" fill="{leaves[1]}"/>')
    far = "".join(
        larch(x, 410 + rng.uniform(-6, 10), rng.uniform(.32, .5), rng.choice(leaves[:2]), bank)
        for x in list(range(10, 560, 34)) + list(range(730, 1290, 34)))
    fall = f'<path d="M588 382H692L716 548H566Z" fill="url(#fall0)"/>' + "".join(
        f'<path d="M{x} 392L{640 + (x - 640) * 1.36:.0f} 540" stroke="#fff" stroke-width="6" opacity=".65" stroke-linecap="round"/>'
        for x in (604, 626, 646, 668)) + f'<ellipse cx="641" cy="552" rx="112" ry="22" fill="#fff" opacity=".8"/>'
    stream = '<path d="M540 548C660 536 720 540 742 548C860 590 1040 640 1100 720H180C240 640 420 590 540 548Z" fill="url(#pool0)"/>' + "".join(
        f'<path d="M{x} {y}q22 -10 44 0t44 0" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".45"/>'
        for x, y in ((470, 610), (640, 590), (760, 640), (350, 670), (560, 690), (880, 690)))
    near = (f'<path d="M0 520C130 500 330 530 500 556C400 600 250 650 190 720H0ZM1280 '
            f'520C1150 500 950 530 780 556C880 600 1030 650 1090 720H1280Z" fill="{leaves[2]}"/>')
    trees = "".join(
        larch(x, y, k, leaves[i % 2], bank) for i, (x, y, k) in enumerate(((40, 610, 1.5), (150, 570, 1.1), (236, 556, .8),
                                                                           (1244, 610, 1.55), (1136, 572, 1.15), (1050, 556, .8))))
    stones = "".join(f'<ellipse cx="{x}" cy="{y}" rx="{r}" ry="{r * .55:.0f}" fill="{rock[0]}"/>'
                     f'<ellipse cx="{x - r * .2:.0f}" cy="{y - r * .16:.0f}" '
                     f'rx="{r * .6:.0f}" ry="{r * .24:.0f}" fill="#fff" opacity=".3"/>'
                     for x, y, r in ((300, 640, 34), (236, 690, 46), (980, 640, 36), (1050, 694, 48), (520, 566, 20), (770, 566, 20)))
    camp = f'<circle cx="118" cy="566" r="150" fill="url(#warm)" opacity=".7"/>' + group(fire(), 118, 574, .9) + path(
        "M1130 604L1190 504L1252 604Z", "orange", 4) + path("M1176 604L1190 534L1204 604Z", "#3A1A2E", 3) if night else group(
            rect(-5, -50, 10, 60, 3, "brown", 3.4) + rect(-40, -52, 80, 34, 6, "sand", 3.8)
            + group(creatures.fish("rose", "ruby"), 0, -35, .38), 84, 580, 1.1)
    flies = "".join(
        f'<circle cx="{rng.uniform(0, W):.0f}" cy="{rng.uniform(430, 700):.0f}" r="4" fill="#FFF3A8" opacity="{rng.uniform(.4, 1):.2f}"/>'
        for _ in range(36)) if night else "".join(
            f'<path transform="translate({rng.uniform(0, W):.0f} {rng.uniform(420, 700):.0f}) '
            f'rotate({rng.uniform(0, 360):.0f})" '
            f'd="M0 -7C6 -3 6 4 0 8C-6 4 -6 -3 0 -7Z" fill="{rng.choice(("#FFC93C", "#F4772E", "#FFE38A"))}"/>' for _ in range(40))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + disc + peaks + cliff + far + fall + stream + near + stones + trees
        + camp + flies, extra)


def popups():
    heap = wins.heap()
    save(
        "games/tirrowen/free_spins",
        svg(
            960, 640,
            lifted(shapes.acting("roar", head), 480, 138, 1.6) + lifted(otter(), 300, 168, 1.05, -8) + lifted(duck(), 660, 168, 1.05, 8)
            + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(fire(), 146, 540, 1.3) + lifted(fire(), 814, 540, 1.3),
            wins.gold_rim(360) + FIRE))
    save(
        "games/tirrowen/summary",
        svg(
            960, 640,
            lifted(head(), 480, 138, 1.6) + lifted(salmon(), 292, 168, 1.05) + lifted(honey(), 668, 160, 1.05, 8)
            + lifted(wins.board(640, 360, "mint"), 480, 414) + heap + lifted(fish(*FISH["fish_money"]), 146, 500, 1.2)
            + lifted(crayfish(), 816, 510, 1.15, 8),
            wins.gold_rim(360) + FIRE))


ACTORS = {
    "float": wild,
    "otter": otter,
    "duck": duck,
    "salmon": salmon,
    "crayfish": crayfish,
    "honey": honey,
    "campfire": lambda: medal(group(fire(), 0, 0, 1.12), "indigo")
}


def draw():
    def frames(name, make, w=160, h=160, k=1.1):
        save("games/tirrowen/symbols/" + name, svg(w, h, lifted(make(), w / 2, h / 2, k), FIRE))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/tirrowen/symbols/{name}_win_{i}", svg(w, h, lifted(shapes.acting(act, make), w / 2, h / 2, k), FIRE))

    for name, make in ACTORS.items():
        frames(name, make)
    frames("bear", bear, 160, 320, 1)
    save("games/tirrowen/symbols/bear_upper", svg(160, 160, group(bear(), 80, 160)))
    save("games/tirrowen/symbols/bear_lower", svg(160, 160, group(bear(), 80, 0)))
    for name, what in {**{name: fish(*parts) for name, parts in FISH.items()}, "boot": boot(), "bubbles": bubbles()}.items():
        save("games/tirrowen/symbols/" + name, svg(160, 160, lifted(what, 80, 80, 1.1), FIRE))
    save("games/tirrowen/water", water(330, 158))
    save("games/tirrowen/water_rim", rim(330, 158))
    save("games/tirrowen/basket", basket())
    save("games/tirrowen/cast", svg(80, 80, lifted(bobber(), 40, 46, .6)))
    save("games/tirrowen/angler", svg(190, 290, group(angler() + bank(), 95, 160)))
    save("games/tirrowen/fisher", svg(160, 160, lifted(head(), 80, 88, 1.1)))
    for kind in LIGHTS:
        save("games/tirrowen/background" + kind, river(kind))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = (f'<path d="M0 {h - 54}Q{w * .25:.0f} {h - 74} {w * .5:.0f} {h - 54}T{w} {h - 54}V{h}H0Z" fill="#22B8A8"/>'
                f'<path d="M0 {h - 30}Q{w * .25:.0f} {h - 46} {w * .5:.0f} {h - 30}T{w} {h - 30}V{h}H0Z" fill="#12808E"/>')
        save("games/tirrowen/tile_" + kind, scenes.tile(kind, "orange", head(), (otter(), salmon()), foot, 5, FIRE))
