"""Tovarrin: a night of lanterns by a brook, and whoever comes to the light. Once in summer, once in snow."""
import random

from brastow import grin, ribbon
from creatures import both
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
JACKPOTS = {"mini": "mint", "minor": "sky", "major": "violet"}
GLOW = radial("lamplight", "#FFD27A", .95) + radial("moonlight", "#DCEBFF", .9)


def cap(x=0, y=-38, k=1.0, turn=0):
    """Whoever goes out in winter wears one."""
    return group(
        path("M-26 6C-28 -26 28 -26 26 6Z", "red") + rect(-30, 0, 60, 13, 6, "cream", 3.6) + circle(0, -22, 9, "cream", 3.6), x, y, k, turn)


def scarf(y=34, w=30):
    return path(f"M{-w} {y - 8}Q0 {y + 8} {w} {y - 8}L{w + 2} {y + 6}Q0 {y + 24} {-w - 2} {y + 6}Z", "red", 3.6) + path(
        f"M{w - 16} {y + 8}L{w - 2} {y + 4}L{w + 4} {y + 28}L{w - 12} {y + 30}Z", "red", 3.6)


def moth(cold=False):
    wing, under = ("steel", "sky") if cold else ("sand", "orange")
    comb = "M-7 -36C-12 -54 -24 -62 -38 -60M-13 -50L-22 -46M-20 -56L-30 -50M-12 -52L-12 -62M-22 -59L-24 -68"
    feather = (f'<path d="{comb}" fill="none" {line(8)}/><path d="{comb}" fill="none" stroke="#FFB42E" stroke-width="3.4" '
               f'stroke-linecap="round"/>')
    return (both(
        path("M-8 -8C-22 -44 -68 -48 -68 -16C-68 10 -36 20 -8 14Z", wing) + path("M-8 10C-34 12 -56 28 -46 48C-36 62 -14 48 -6 28Z", under)
        + circle(-44, -16, 10, "#FFF6D8", 3) + circle(-44, -16, 4.5, INK, 0) + circle(-30, 32, 6, "#FFF6D8", 0, 'opacity=".7"') + feather)
            + ellipse(0, 28, 17, 30, "cream") + f'<path d="M-15 26Q0 33 15 26M-13 40Q0 47 13 40" fill="none" {line(3)} opacity=".45"/>'
            + poly(ring(12, 31, 24, cy=2), "#fff", 3.6) + circle(0, -20, 25, "cream") + shapes.eyes(11, -20, 7.5) + grin(-9, 6) +
            (cap(0, -38, .8) + scarf(8, 24) if cold else ""))


def wild(cold=False):
    return group(moth(cold), 0, -12, .95) + ribbon("WILD", 50, 50, "mint" if not cold else "sky", 30)


def hedgehog(cold=False):
    return (poly(ring(19, 64, 49), "brown") + poly(ring(15, 52, 42), "#fff", 0, 'opacity=".14"')
            + path("M0 -16C-12 -34 -42 -26 -40 6C-38 34 -18 48 0 48C18 48 38 34 40 6C42 -26 12 -34 0 -16Z", "cream")
            + both(circle(-30, -28, 9, "sand", 3.4)) + shapes.eyes(16, 4, 6.5) + ellipse(0, 20, 10, 8, INK, 0)
            + circle(-3, 17, 2.4, "#fff", 0) + grin(30, 8) + both(ellipse(-27, 19, 6, 4, "#FF8FA3", 0, 'opacity=".7"')) +
            (cap(0, -36, 1.05) + scarf(48, 34) if cold else things.leaf(34, -46, -30, .8, "lime")))


def bat(cold=False):
    return (both(
        path("M-18 0C-36 -36 -62 -36 -70 -12C-58 -12 -54 0 -50 10C-44 2 -36 6 -32 18C-28 10 -22 12 -16 20Z", "violet")
        + path("M-24 -20L-30 -56L-4 -34Z", "violet") + f'<path d="M-22 -28L-26 -44L-14 -34Z" fill="#FFB7E1"/>')
            + ellipse(0, 4, 33, 37, "violet") + shine("M-25 0C-25 -18 -16 -27 -4 -29C-12 -22 -16 -12 -17 0Z", .4) + shapes.eyes(13, -3, 8)
            + grin(14, 11) + both(f'<path d="M-7 15L-4 24L-1 15Z" fill="#fff" {line(2)}/>') +
            (cap(0, -30, .9) + scarf(38, 26) if cold else ""))


def snail(cold=False):
    shell = circle(14, -4, 41, "rose") + (
        '<path d="M14 -4C14 -14 28 -14 28 -2C28 14 2 16 0 -4C-2 -26 38 -30 '
        '42 -4C44 18 26 32 8 28" fill="none" stroke="#8A1A5E" stroke-width="6" stroke-linecap="round" opacity=".65"/>') + shine(
            "M-18 -12C-14 -30 0 -38 16 -38C4 -32 -6 -24 -10 -10Z", .5)
    body = path("M-62 20C-64 2 -42 -2 -36 14C-28 30 -10 34 12 36C36 38 56 40 64 54H-36C-54 54 -60 38 -62 20Z", "lime")
    eyes = "".join(f'<path d="M{x} 4L{x - 4} -18" {line(6)}/><path d="M{x} 4L{x - 4} -18" stroke="#A6E22E" stroke-width="3"/>'
                   + circle(x - 4, -24, 9, "#fff", 3) + circle(x - 5, -24, 4.6, INK, 0) for x in (-54, -38))
    return body + shell + eyes + f'<path d="M-56 28Q-48 36 -42 27" fill="none" {line(3.2)}/>' + (path(
        "M-22 -22C-18 -48 46 -50 52 -20C44 -12 36 -20 28 -14C18 -8 12 -18 2 -14C-8 -10 -16 -12 -22 -22Z", "#F4FAFF", 3.6) if cold else "")


def flower(cold=False):
    """It opens at night."""
    outer, inner, heart = ("steel", "#F4FAFF", "sky") if cold else ("indigo", "#E4E0FF", "gold")
    petals = "".join(
        group(
            path("M0 -6C-22 -22 -18 -54 0 -64C18 -54 22 -22 0 -6Z", outer)
            + path("M0 -16C-10 -26 -9 -44 0 -52C9 -44 10 -26 0 -16Z", inner, 0, 'opacity=".75"'), 0, 0, 1, a) for a in range(0, 360, 60))
    return '<circle r="70" fill="url(#moonlight)" opacity=".5"/>' + petals + circle(0, 0, 20, heart) + shapes.eyes(7, -2, 4) + grin(6, 5)


def mushroom(cold=False):
    top = path("M-58 4C-60 -40 -28 -56 0 -56C28 -56 60 -40 58 4C36 14 -36 14 -58 4Z", "red") + circle(-26, -26, 10, "cream", 0) + circle(
        14, -34, 12, "cream", 0) + circle(38, -10, 8, "cream", 0) + circle(-6, -8, 7, "cream", 0)
    snow = path(
        "M-50 -18C-44 -48 -20 -58 0 -58C24 -58 46 -48 52 -18C42 -12 36 "
        "-26 24 -20C14 -14 8 -26 -4 -20C-16 -14 -22 -24 -32 -18C-38 -14 -44 -12 -50 -18Z", "#F4FAFF", 3.6)
    return path("M-26 4C-24 26 -34 40 -30 52C-14 60 14 60 30 52C34 40 24 26 26 4Z", "cream") + top + (snow if cold else "") + shapes.eyes(
        11, 24, 5.5) + grin(34, 7)


def lantern(fill="teal", cold=False):
    """Paper on ribs; the client writes on it."""
    snow = path("M-42 -46C-30 -60 30 -60 42 -46C30 -38 20 -46 10 -42C0 -38 -12 -46 -20 -42C-30 -38 -36 -40 -42 -46Z", "#F4FAFF",
                3.4) if cold else ""
    ribs = '<path d="M-56 -24Q0 -14 56 -24M-62 4Q0 14 62 4M-56 32Q0 42 56 32" fill="none" stroke="#fff" stroke-width="3" opacity=".3"/>'
    return ('<circle r="76" fill="url(#lamplight)" opacity=".9"/>' + f'<path d="M-10 -56C-10 -74 10 -74 10 -56" fill="none" {line(5)}/>'
            + path("M-40 -44C-66 -26 -66 30 -40 48H40C66 30 66 -26 40 -44Z", fill)
            + shine("M-52 -6C-52 -24 -44 -34 -34 -39H-10C-32 -30 -40 -12 -40 4Z", .45) + ribs + rect(-42, -54, 84, 15, 7, "gold", 3.8)
            + rect(-42, 42, 84, 14, 7, "gold", 3.8) + snow)


def lamp(inside=""):
    """Closed shutters, or what stood behind them."""
    hook = f'<path d="M0 -92C-16 -92 -16 -72 0 -72" fill="none" {line(6)}/>'
    roof = path("M-58 -44L-22 -72H22L58 -44Z", "brown") + rect(-62, -48, 124, 14, 6, "gold", 4) + rect(-62, 62, 124, 18, 7, "gold", 4)
    if not inside:
        slats = "".join(f'<path d="M{x} {y}H{x + 40}" stroke="#5E2E1B" stroke-width="5" stroke-linecap="round"/>' for x in (-47, 7)
                        for y in range(-18, 56, 15))
        middle = rect(-54, -34, 108, 96, 8, "orange") + rect(-50, -30, 49, 88, 6, "brown", 3.6) + rect(
            1, -30, 49, 88, 6, "brown", 3.6) + slats + circle(-7, 14, 4, "gold", 2.6) + circle(7, 14, 4, "gold", 2.6)
    elif inside == "won":
        middle = rect(-54, -34, 108, 96, 8, "gold") + '<circle cy="14" r="88" fill="url(#lamplight)"/>' + group(moth(), 0, 14, .74)
    else:
        web = (f'<path d="M-50 -30L0 16M-50 0L0 16M-16 -30L0 16M-50 -12Q-30 -14 '
               f'-26 -30M-50 6Q-20 2 -8 -30" fill="none" stroke="#B6C4E0" stroke-width="2.6" opacity=".8"/>')
        middle = rect(-54, -34, 108, 96, 8, "night") + web + f'<path d="M18 -30V8" stroke="#B6C4E0" stroke-width="2.4"/>' + circle(
            18, 20, 14, "indigo", 3.4) + f'<path d="M6 14L-4 8M6 22L-5 24M30 14L40 8M30 22L41 24" {line(3.4)}/>' + circle(
                13, 18, 4, "#fff", 0) + circle(23, 18, 4, "#fff", 0) + circle(14, 19, 2, INK, 0) + circle(24, 19, 2, INK, 0)
    return hook + middle + roof


# ---- the place


def brook(cold):
    rng = random.Random(7 + cold)
    sky = ("#0B1030", "#20407A", "#8FB6E8") if cold else ("#07122E", "#123E55", "#2F8A6A")
    land = (("#5F7FB8", "#A9C2E6"), ("#8FA9D6", "#E6F0FF"),
            ("#C9DAF4", "#FFFFFF")) if cold else (("#123A44", "#1C5A50"), ("#0E2F34", "#1A5A3E"), ("#08201F", "#0F3B2A"))
    extra = linear("sky0", [(0, sky[0], 1), (.6, sky[1], 1), (1, sky[2], 1)]) + "".join(
        linear(f"land{i}", [(0, b, 1), (1, a, 1)])
        for i, (a, b) in enumerate(land)) + GLOW + linear("water", [(0, "#BFE0FF" if cold else "#2E7C8C", 1),
                                                                    (1, "#7FA8DC" if cold else "#0C3248", 1)])
    hills = '<path d="M0 470C160 400 330 430 480 462C700 404 900 420 1040 452C1140 420 1220 430 1280 446V720H0Z" fill="url(#land0)"/>'
    trees = ""
    for x, y, k in ((60, 560, 1.7), (1214, 556, 1.8), (196, 528, 1.1), (1090, 524, 1.15)):
        if cold:
            trees += group(
                "".join(f'<path d="M{-40 + i * 5} {-14 - i * 30}L0 {-66 - i * 32}L{40 - i * 5} '
                        f'{-14 - i * 30}Z" fill="#2E4A86"/>'
                        f'<path d="M{-30 + i * 5} {-26 - i * 30}L0 {-66 - i * 32}L{24 - i * 4} '
                        f'{-32 - i * 30}Q6 {-42 - i * 30} -6 {-32 - i * 30}Q-16 {-24 - i * 30} {-30 + i * 5} '
                        f'{-26 - i * 30}Z" fill="#F4FAFF"/>'
                        for i in range(4)) + '<rect x="-6" y="-14" width="12" height="20" fill="#3A2A4E"/>', x, y, k)
        else:
            trees += group(
                '<path d="M-8 6C-2 -40 -10 -70 -4 -110H6C4 -70 8 -40 12 6Z" fill="#10241F"/>'
                + "".join(f'<circle cx="{rng.randrange(-50, 50)}" cy="{rng.randrange(-170, -96)}" '
                          f'r="{rng.randrange(24, 42)}" fill="{rng.choice(("#0F3A30", "#14493A", "#0C2E2A"))}"/>'
                          for _ in range(14)), x, y, k)
    water = ('<path d="M470 720C430 660 560 640 540 600C524 570 620 556 640 540C652 '
             '556 760 572 744 604C730 640 850 660 812 720Z" fill="url(#water)"/>') + "".join(
                 f'<path d="M{640 + rng.randrange(-90, 60)} {y}h{rng.randrange(20, 60)}" stroke="#fff" stroke-width="3" opacity=".35"/>'
                 for y in range(570, 716, 16))
    ground = '<path d="M0 560C200 520 420 540 640 548C860 540 1080 520 1280 552V720H0Z" fill="url(#land1)"/>' + water
    front = ('<path d="M0 652C160 620 300 632 470 720H0Z" fill="url(#land2)"/>'
             '<path d="M1280 648C1120 616 970 632 812 720H1280Z" fill="url(#land2)"/>')
    string, lamps = "", ""
    for side in (0, 1):
        points = [(x if not side else W - x, 96 + 70 * (1 - ((x - 160) / 190)**2)) for x in range(-10, 351, 72)]
        string += f'<path d="M{" L".join(f"{x:.0f} {y:.0f}" for x, y in points)}" fill="none" stroke="#1A1430" stroke-width="3"/>'
        lamps += "".join(
            group(lantern(fill, cold), x, y + 34, .42) for (x, y), fill in zip(points[1:-1], ("orange", "teal", "rose", "gold")))
    flies = "".join(f'<circle cx="{rng.choice((rng.randrange(0, 300), rng.randrange(980, 1280)))}" '
                    f'cy="{rng.randrange(240, 690)}" r="{rng.choice((2.4, 3, 4))}" '
                    f'fill="{"#FFFFFF" if cold else "#EAFF8A"}" opacity="{rng.uniform(.5, 1):.2f}"/>' for _ in range(60))
    moon = ('<circle cx="640" cy="250" r="300" fill="url(#moonlight)" opacity=".6"/>'
            '<circle cx="640" cy="250" r="104" fill="#F4F2DC"/><circle cx="600" cy="230" r="18" fill="#D8D6C0" opacity=".6"/>'
            '<circle cx="676" cy="280" r="26" fill="#D8D6C0" opacity=".6"/>')
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + scenes.sparkles(11, 90, (0, 0, W, 380), "#fff", .9) + moon + hills
        + trees + ground + front + ("" if cold else scenes.grass(5, "#0A2A1C")) + flies + string + lifted(lamps)
        + lifted(hedgehog(cold), 152, 506, .9, -4) + lifted(snail(cold), 1130, 498, .86), extra)


def draw():
    cast = {"moth": wild, "hedgehog": hedgehog, "bat": bat, "snail": snail, "flower": flower, "mushroom": mushroom}
    for game, cold in (("tovarrin", False), ("tovarrinreskin2", True)):
        folder = f"games/{game}/symbols/"
        for name, make in cast.items():
            save(folder + name, svg(160, 160, lifted(make(cold), 80, 82, 1.08), GLOW))
            for i, act in enumerate(("", "roar", "blink", "roar") if name != "snail" else (), 1):
                save(f"{folder}{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, lambda: make(cold)), 80, 82, 1.08), GLOW))
        for name, fill in {"lantern": "indigo" if cold else "teal", **{"lantern_" + name: fill for name, fill in JACKPOTS.items()}}.items():
            save(folder + name, svg(160, 160, lifted(lantern(fill, cold), 80, 82, 1.06), GLOW))
        save(f"games/{game}/hero", svg(160, 160, lifted(moth(cold), 80, 86, 1.12), GLOW))
        save(f"games/{game}/background", brook(cold))
        ribbon_ = "sky" if cold else "teal"
        save(
            f"games/{game}/respins",
            svg(
                960, 640,
                lifted(moth(cold), 480, 136, 1.55) + lifted(lantern("orange", cold), 306, 168, 1.15, -8)
                + lifted(lantern("rose", cold), 654, 168, 1.15, 8) + lifted(wins.board(640, 360, ribbon_), 480, 414)
                + lifted(hedgehog(cold), 150, 520, 1.1, -6),
                wins.gold_rim(360) + GLOW))
    for name, inside in {"lamp": "", "lamp_won": "won", "lamp_lost": "lost"}.items():
        save("games/tovarrin/" + name, svg(190, 200, lifted(lamp(inside), 95, 104, .96), GLOW))
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 50}Q{w / 2:.0f} {h - 82} {w} {h - 46}V{h}H0Z" fill="#0C3A32"/>' + "".join(
            lifted(lantern(c), x, 40, .46) for x, c in ((44, "orange"), (w - 44, "rose")))
        save("games/tovarrin/tile_" + kind, scenes.tile(kind, "teal", moth(), (hedgehog(), lantern("orange")), foot, 3, GLOW))
