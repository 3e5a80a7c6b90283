"""Estravoy: far below the reef, where it is dark and things shine by themselves. The captain came down in his submarine."""
import random

from brastow import R, baby, bubble, captain, current, grin, look, ribbon, wedge, weed, wheel_light, wreck
from creatures import both
from kit import *
from places import mix
import creatures
import plates
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H


def helmet(body):
    """A diver's, of brass, with its wearer looking out."""
    bolts = "".join(circle(45 * math.cos(a), -10 + 45 * math.sin(a), 3, "#B8620A", 0) for a in (i * math.tau / 12 for i in range(12)))
    return (rect(-58, -20, 14, 24, 6, "orange", 3.6) + rect(44, -20, 14, 24, 6, "orange", 3.6) + rect(-11, -66, 22, 14, 5, "orange", 3.6)
            + circle(0, -10, 51, "gold") + bolts + f'<clipPath id="glassy"><circle cy="-10" r="37"/></clipPath>'
            + circle(0, -10, 38, "#0B5470", 3.6) + f'<g clip-path="url(#glassy)">{group(body, 0, 4, .82)}</g>'
            + '<path d="M-29 -20C-26 -34 -14 -42 0 -43" fill="none" stroke="#fff" '
            'stroke-width="6" stroke-linecap="round" opacity=".75"/><circle cy="-10" r="37" fill="#9BF2FF" opacity=".12"/>')


def face(skin):
    return path("M-43 -8C-43 -42 -24 -54 0 -54C24 -54 43 -42 43 -8C43 30 26 44 0 44C-26 44 -43 30 -43 -8Z", skin) + both(
        ellipse(-27, 10, 6, 4, "#FF5C8A", 0, 'opacity=".55"')) + look(16, -9, 12) + grin(13)


def diver(word=True):
    return group(helmet(face("rose")), 0, 2) + (ribbon("WILD", 38, 54) if word else "")


def little(skin):
    return group(helmet(face(skin)), 0, 0, .86) + ribbon("WILD", 38, 48, "gold", 28)


def angler():
    teeth = "".join(f'<path d="M{x} {y}l5 {h}l5 {-h}Z" fill="#fff" {line(2)}/>'
                    for x, y, h in ((-42, 6, 11), (-28, 8, 12), (-14, 8, 12), (-38, 28, -10), (-22, 31, -11)))
    lamp = (f'<path d="M-2 -34C0 -62 -34 -66 -42 -48" fill="none" {line(8)}/>'
            f'<path d="M-2 -34C0 -62 -34 -66 -42 -48" fill="none" stroke="#7A5AE0" stroke-width="3.600" stroke-linecap="round"/>'
            f'<circle cx="-44" cy="-42" r="22" fill="url(#warm)"/>') + circle(-44, -42, 9, "#FFF3A8", 3.4)
    eye = f'<path d="M-22 -12Q-12 -24 -2 -12" fill="none" {line(4)}/>' if shapes.mood else circle(-12, -13, 11.5, "#fff", 3) + circle(
        -14, -12, 6.4, INK, 0) + circle(-16, -15, 2.2, "#fff", 0)
    return lamp + path("M34 4C50 -20 64 -22 62 -12C56 0 56 12 62 26C64 36 48 30 34 4Z", "violet") + path(
        "M-50 4C-40 -32 -10 -40 12 -34C36 -28 46 -10 44 6C42 28 24 46 -4 48C-30 50 -50 40 -54 24C-40 34 -20 32 -4 20C-20 14 -38 10 -50 4Z",
        "indigo") + f'<path d="M-50 4C-38 10 -20 14 -4 20C-20 32 -40 34 -54 24Z" fill="#5A0F3A" {line(3.4)}/>' + teeth + path(
            "M14 8C28 0 36 10 30 22C20 26 12 18 14 8Z", "violet", 3.4) + shine("M-26 -22C-18 -31 -4 -34 6 -32C-6 -28 -14 -24 -18 -17Z",
                                                                               .4) + eye


def jelly():
    arms = "M-26 14C-34 28 -20 34 -28 52M-10 18C-16 32 -4 40 -10 60M8 18C2 32 14 40 8 60M26 14C20 28 34 34 26 52"
    return (
        f'<circle cy="-10" r="64" fill="url(#glowjelly)"/><path d="{arms}" fill="none" {line(13)}/>'
        f'<path d="{arms}" fill="none" stroke="#FF9CE0" stroke-width="6.500" stroke-linecap="round"/>' + path(
            "M-50 12C-56 -34 -28 -56 0 -56C28 -56 56 -34 50 12C44 22 34 8 25 16C17 24 8 10 0 16C-8 24 -17 10 -25 16C-34 22 -44 20 -50 12Z",
            "rose") + "".join(circle(x, y, r, "#fff", 0, 'opacity=".45"') for x, y, r in ((-20, -36, 6), (4, -42, 4.5), (24, -32, 6)))
        + shine("M-41 0C-44 -26 -30 -42 -14 -47C-26 -34 -31 -20 -31 -2C-32 6 -41 8 -41 0Z", .55) + look(15, -10, 10) + grin(4, 8))


def whale():
    spray = (f'<path d="M-4 -44C-4 -56 -16 -62 -22 -56M-4 -44C-4 -56 8 -62 14 -56" fill="none" {line(9)}/>'
             f'<path d="M-4 -44C-4 -56 -16 -62 -22 -56M-4 -44C-4 -56 8 -62 14 -56" fill="none" stroke="#BDF4FF" '
             f'stroke-width="4.500" stroke-linecap="round"/>')
    eye = f'<path d="M-34 -2Q-26 -12 -18 -2" fill="none" {line(4)}/>' if shapes.mood else circle(-26, -3, 8.5, "#fff", 3) + circle(
        -27, -2, 5, INK, 0) + circle(-29, -5, 1.8, "#fff", 0)
    return spray + path("M34 6C40 -14 36 -28 46 -36C50 -30 52 -24 52 -20C58 -24 64 -24 66 -20C62 -2 52 10 44 20Z", "sky") + path(
        "M-60 4C-58 -26 -32 -38 -6 -36C24 -34 36 -14 46 0C50 26 26 46 -8 46C-40 46 -62 30 -60 4Z", "sky") + path(
            "M-59 12C-40 24 -10 22 6 14C10 32 -4 44 -12 45C-40 45 -57 32 -59 12Z", "cream",
            3.4) + f'<path d="M-48 28C-38 34 -28 36 -16 36M-42 37C-34 41 -26 42 -18 42" fill="none" {line(2.6)} opacity=".5"/>' + path(
                "M14 14C30 14 36 28 30 38C18 38 10 26 14 14Z", "sky", 3.4) + shine(
                    "M-50 -4C-46 -20 -32 -28 -16 -29C-28 -22 -36 -14 -39 -3Z", .55) + eye


def crab():
    return creatures.crab()


def valve(r=42):
    """The wheel of a hatch: three of them open the way down."""
    spokes = "".join(group(rect(-5.5, -r, 11, r, 4, "red", 3.6), 0, 0, 1, a) for a in (0, 72, 144, 216, 288))
    knobs = "".join(
        circle((r + 2) * math.cos(a), (r + 2) * math.sin(a), 8, "gold", 3.4) for a in (math.radians(i * 72 - 90) for i in range(5)))
    return f'<circle r="66" fill="url(#warm)"/>' + group(
        f'<circle r="{r}" fill="none" stroke="{INK}" stroke-width="21"/>' + spokes
        + f'<circle r="{r}" fill="none" stroke="url(#red)" stroke-width="13.500"/>'
        f'<path d="M{-r} -7A{r} {r} 0 0 1 -7 {-r}" fill="none" '
        f'stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".7"/>' + knobs + circle(0, 0, 17, "gold")
        + poly(ring(5, 10, 4.8), "#fff", 2.6), 0, 0, 1, {
            "": 0,
            "roar": 36,
            "blink": 0
        }[shapes.mood])


ACTORS = {"diver": diver, "angler": angler, "jelly": jelly, "whale": whale, "crab": crab, "valve": valve}
EXTRA = radial("glowjelly", "#FF9CE0", .6)


def symbol(body):
    return svg(160, 160, lifted(body, 80, 80, 1.1), EXTRA if "glowjelly" in body else "")


def disc(count=16, best=(5, 13)):
    """A gauge of brass and deep blue."""
    colors = ("indigo", "teal", "night", "sky")
    extra = "".join(f'<radialGradient id="w{c}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{R}">'
                    f'<stop offset=".25" stop-color="{RAMPS[c][2]}"/>'
                    f'<stop offset="1" stop-color="{mix(RAMPS[c][1], RAMPS[c][2], .25)}"/></radialGradient>' for c in (*colors, "red"))
    sectors = "".join(f'<path d="{wedge(i, count)}" fill="url(#w{"red" if i in best else colors[i % 4]})" {line(4)}/>'
                      for i in range(count))
    rim = (f'<circle r="{R + 18}" fill="none" stroke="{INK}" stroke-width="54"/>'
           f'<circle r="{R + 18}" fill="none" stroke="url(#gold)" stroke-width="44"/>'
           f'<circle r="{R + 36}" fill="none" stroke="#fff" stroke-width="3" opacity=".5"/>'
           f'<circle r="{R + 2}" fill="none" stroke="#8A4A0A" stroke-width="4" opacity=".5"/>')
    bolts = "".join(
        group(circle(0, 0, 9, "orange", 3.4) + f'<path d="M-5 0H5" {line(3)}/>', (R + 20) * math.cos(a), (R + 20) * math.sin(a), 1, i * 47)
        for i, a in ((i, (i + .5) * math.tau / count - math.pi / 2) for i in range(count)))
    return svg(
        660, 660,
        group(
            f'<g filter="url(#soft)">{circle(0, 0, R + 44, INK, 0)}</g>' + sectors
            + f'<circle r="{R - 10}" fill="none" stroke="{INK}" stroke-width="18" opacity=".22"/>' + rim + bolts, 330, 330), extra)


def wheel():
    save("games/estravoy/wheel", disc())
    save("games/estravoy/wheel_light", wheel_light(16))
    save(
        "games/estravoy/wheel_pointer",
        svg(
            80, 110,
            lifted(
                path("M-24 -38H24V-22L0 40L-24 -22Z", "red", 5) + circle(0, -24, 8, "gold", 3.4)
                + shine("M-16 -32H-6V-18L-4 4L-16 -24Z", .5), 40, 56)))
    save("games/estravoy/wheel_hub",
         svg(180, 180, group(f'<g filter="url(#soft)">{circle(0, 0, 78, INK, 0)}</g>' + group(valve(48), 0, 0, 1.24), 90, 88)))


def submarine():
    return things.submarine()


def abyss(free):
    sky = ("#0A3A6E", "#08204E", "#050E2A") if not free else ("#0A5A6E", "#0E2A6A", "#2A0E4A")
    far, mid, near = ("#0E2E66", "#0A1E4A", "#050F2C") if not free else ("#123A7A", "#2A1A5E", "#160A34")
    glow = "#6FF2FF" if not free else "#FFD25E"
    rng = random.Random(11)
    extra = linear("sky0", [(0, sky[0], 1), (.45, sky[1], 1),
                            (1, sky[2], 1)]) + radial("sun0", "#7FE0FF" if not free else "#FFE9A0", .7) + radial("vent", glow, .9)
    dots = "".join(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{r:.1f}" fill="{c}" opacity="{o:.2f}"/>'
                   for x, y, r, c, o in ((rng.uniform(0, W), rng.uniform(60, 620), rng.uniform(1, 3),
                                          rng.choice((glow, "#FF9CE0", "#FFFFFF")), rng.uniform(.2, .75)) for _ in range(90)))
    spires = lambda xs, color: "".join(f'<path d="M{x - w} 730C{x - w * .8:.0f} {730 - h * .5:.0f} {x - w * .3:.0f} '
                                       f'{730 - h * .7:.0f} {x} {730 - h}C{x + w * .4:.0f} '
                                       f'{730 - h * .7:.0f} {x + w * .8:.0f} {730 - h * .4:.0f} {x + w} 730Z" fill="{color}"/>'
                                       for x, w, h in xs)
    vents = "".join(f'<ellipse cx="{x}" cy="{y}" rx="{r}" ry="{r * 1.5:.0f}" fill="url(#vent)" opacity=".55"/>'
                    for x, y, r in ((96, 520, 64), (1188, 500, 76)))
    tubes = lambda x, s: group(
        "".join(f'<path d="M{a} 4C{a - 6 * k} {-h * .5:.0f} {a + 8 * k} {-h * .7:.0f} '
                f'{a + 4 * k} {-h}" fill="none" stroke="{mix("#FF5C7A", near, .25)}" '
                f'stroke-width="13" stroke-linecap="round"/>'
                f'<circle cx="{a + 4 * k}" cy="{-h}" r="9" fill="{mix("#FFB0C0", near, .1)}"/>'
                for a, h, k in ((-34, 90, 1), (-10, 132, -1), (14, 108, 1), (36, 76, -1))), x, 690, s)
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>'
        f'<ellipse cx="640" cy="-60" rx="700" ry="300" fill="url(#sun0)" '
        f'opacity=".6"/>{spires(((40, 130, 420), (220, 90, 250), (1080, 100, 280), (1240, 140, 460)), far)}{dots}{vents}{spires(((120, 120, 230), (330, 120, 120), (960, 130, 130), (1180, 130, 250)), mid)}{tubes(70, 1)}{tubes(1212, 1.1)}'
        f'<path d="M0 664C160 626 300 660 460 680C700 694 860 684 980 670C1120 640 1220 636 1280 660V720H0Z" fill="{near}"/>', extra)


def popups():
    crew = lifted(submarine(), 480, 140, 2.2)
    save(
        "games/estravoy/free_spins",
        svg(
            960, 640, crew + lifted(wins.board(640, 360, "red"), 480, 414) + lifted(diver(False), 146, 520, 1.2, -6)
            + lifted(whale(), 818, 524, 1.15, 6), wins.gold_rim(360)))
    heap = "".join(
        group(wins.coin(k % 3), x - 48, y - 46, 1) for k, (x, y) in enumerate(((120, 560), (196, 574), (270, 566), (160, 516), (232, 524),
                                                                               (690, 566), (764, 574), (840, 560), (728, 524), (800, 516))))
    save(
        "games/estravoy/summary",
        svg(
            960, 640,
            lifted(things.chest(), 480, 134, 1.75) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(diver(False), 150, 424, 1.2, -8) + lifted(angler(), 812, 436, 1.15, 8), wins.gold_rim(360)))


def draw():
    current("games/estravoy/current")
    for name, make in ACTORS.items():
        save("games/estravoy/symbols/" + name, symbol(make()))
        if name != "crab":
            for i, act in enumerate(("", "roar", "roar", "blink"), 1):
                save(f"games/estravoy/symbols/{name}_win_{i}", symbol(shapes.acting(act, make)))
    for name, skin in (("little_gold", "gold"), ("little", "mint")):
        save("games/estravoy/symbols/" + name, symbol(little(skin)))
    for i, act in enumerate(("", "roar", "roar", "blink"), 1):
        save(f"games/estravoy/wheel_hero_{i}", svg(280, 300, lifted(shapes.acting(act, lambda: diver(False)), 140, 170, 2, 0, "soft")))
    save("games/estravoy/submarine", svg(300, 200, lifted(submarine(), 150, 104, 1.5)))
    wheel()
    popups()
    save("games/estravoy/background", abyss(False))
    save("games/estravoy/background_free", abyss(True))
    for kind, (w, h) in scenes.SIZES.items():
        deep = (f'<g opacity=".6">{weed(40, h - 40, .8, "#050F2C")}{weed(w - 40, h - 40, .9, "#050F2C", -1)}<path '
                f'd="M0 {h - 60}Q{w * .25:.0f} {h - 90} {w * .5:.0f} {h - 56}T{w} {h - 60}V{h}H0Z" fill="#050F2C"/></g>') + "".join(
                    group(bubble(r), x * w, y * h) for x, y, r in ((.13, .3, 12), (.87, .22, 15), (.8, .52, 8)))
        save("games/estravoy/tile_" + kind, scenes.tile(kind, "indigo", submarine(), (diver(False), angler()), deep, 4))
    plates.write_slices()
