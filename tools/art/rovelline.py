"""Rovelline: fireworks over a river. A salamander makes them, who can't be burnt, and the night animals have come to watch."""
import random

from brastow import ribbon
from creatures import both, look, mouth, nose
from kit import *
import scenes
import shapes
import things
import wheelart

W, H = scenes.W, scenes.H


def salamander():
    """Goggles up, a smile from ear to ear where it has none."""
    spots = "".join(
        ellipse(x, y, rx, ry, INK, 0, 'opacity=".85"')
        for x, y, rx, ry in ((-34, 2, 8, 11), (34, 4, 8, 10), (0, -34, 12, 7), (-20, 38, 8, 5), (22, 36, 7, 5)))
    goggles = path("M-48 -26Q0 -44 48 -26L46 -14Q0 -32 -46 -14Z", "brown", 3.4) + both(
        circle(-19, -32, 14, "gold", 3.6) + circle(-19, -32, 9, "sky", 2.6)
        + f'<path d="M-24 -35L-18 -39" stroke="#fff" stroke-width="3" stroke-linecap="round"/>')
    return (path("M-50 10C-54 -24 -30 -44 0 -44C30 -44 54 -24 50 10C48 38 26 52 0 52C-26 52 -48 38 -50 10Z", "orange") + spots
            + shine("M-41 6C-42 -16 -28 -28 -12 -32C-24 -20 -31 -8 -32 8Z", .4) +
            (shapes.shut(20, 2, 10)
             if shapes.mood else both(circle(-20, 2, 11, "#FFF6C8", 3) + ellipse(-19, 3, 5, 8, INK, 0) + circle(-21, -1, 2.2, "#fff", 0)))
            + both(circle(-5, 16, 2, INK, 0)) + {
                "": f'<path d="M-30 22Q0 42 30 22" fill="none" {line(3.8)}/>',
                "roar": f'<path d="M-30 22H30Q22 48 0 48Q-22 48 -30 22Z" fill="#8A1238" {line(3.6)}/>'
                f'<path d="M-12 40Q0 32 12 40Q0 48 -12 40Z" fill="#FF7A9A"/>',
                "blink": f'<path d="M-30 20Q0 46 30 20" fill="none" {line(3.8)}/>'
            }[shapes.mood] + goggles)


def burst(colors, reach=62, count=14, turn=0):
    """A firework that has opened."""
    out = ""
    for i in range(count):
        a, r = math.radians(i * 360 / count + turn), reach if i % 2 else reach * .8
        x, y = r * math.cos(a), r * math.sin(a)
        c = colors[i % len(colors)]
        out += (f'<path d="M{x * .28:.0f} {y * .28:.0f}L{x * .84:.0f} {y * .84:.0f}" '
                f'stroke="{INK}" stroke-width="10" stroke-linecap="round"/>'
                f'<path d="M{x * .28:.0f} {y * .28:.0f}L{x * .84:.0f} {y * .84:.0f}" '
                f'stroke="{RAMPS[c][1]}" stroke-width="5" stroke-linecap="round"/>') + circle(x * .95, y * .95, 6 if i % 2 else 5, c, 2.6)
    return out


def rocket():
    body = path("M-17 28L-34 50L-14 44ZM17 28L34 50L14 44Z", "gold", 3.6) + rect(-18, -24, 36, 62, 8, "ruby") + path(
        "M-24 -22L0 -60L24 -22Z", "gold") + f'<path d="M-16 -6H16M-16 24H16" stroke="#FFF0A8" stroke-width="6"/>' + (
            f'<path d="M0 38V64" stroke="{INK}" stroke-width="8" stroke-linecap="round"/>'
            f'<path d="M0 38V64" stroke="#E8B27C" stroke-width="3.500" stroke-linecap="round"/>')
    return body + look(8, 6, 4.5) + mouth(14, 6) + shine("M-12 -18H-6V32H-12Z", .4)


def wild():
    glow = {"": 0, "roar": 8, "blink": -6}[shapes.mood]
    return '<circle r="70" fill="url(#warm)" opacity=".7"/>' + burst(
        ("gold", "orange"), 58, 12, glow) + group(rocket(), 0, -6, .84) + ribbon("WILD", 42, 54, "ruby")


def grown(times, colors, reach, size, fill):
    def make():
        turn = {"": 0, "roar": 9, "blink": -6}[shapes.mood]
        return '<circle r="72" fill="url(#warm)" opacity=".9"/>' + burst(colors, reach, 16, turn) + circle(
            0, 0, reach * .5, fill, 4) + circle(0, 0, reach * .4, "#fff", 0, 'opacity=".2"') + letter(
                f"x{times}", "#FFFFFF", size, size * .35, 9)

    return make


def catherine(r=50):
    """A wheel of fire on a stick."""
    turn = {"": 0, "roar": 26, "blink": 12}[shapes.mood]
    arms = "".join(
        group(
            path(
                f"M8 -{r * .3:.0f}C30 -{r * .8:.0f} 48 -{r * .7:.0f} 58 -{r * .2:.0f}C44 -{r * .42:.0f} 30 -{r * .4:.0f} 16 -{r * .06:.0f}Z",
                c, 3.4), 0, 0, 1, a + turn) for a, c in ((i * 60, ("gold", "ruby", "violet")[i % 3]) for i in range(6)))
    return '<circle r="72" fill="url(#warm)"/>' + arms + circle(0, 0, 25, "gold") + circle(0, 0, 17, "ruby", 3.2) + poly(
        ring(5, 13, 6), "#fff", 0)


def bat():
    return (both(path("M-26 -6C-44 -34 -62 -30 -68 -8C-58 -8 -56 4 -58 12C-48 6 -40 12 -38 22C-32 14 -26 14 -22 18Z", "indigo"))
            + both(path("M-30 -18L-36 -54L-10 -38Z", "violet") + f'<path d="M-28 -26L-31 -43L-18 -35Z" fill="#FF9CD0"/>')
            + path("M-38 2C-38 -28 -20 -40 0 -40C20 -40 38 -28 38 2C38 32 20 46 0 46C-20 46 -38 32 -38 2Z", "violet")
            + shine("M-30 0C-29 -18 -20 -28 -8 -30C-16 -22 -21 -12 -22 2Z", .4) +
            (shapes.shut(15, 0, 8) if shapes.mood else both(circle(-15, 0, 10, "#fff", 3) + circle(-13, 1, 5, INK, 0)))
            + path("M-5 12H5L0 19Z", "rose", 2.4) + mouth(25, 9) + both(f'<path d="M-7 27L-5 34L-2 28Z" fill="#fff" {line(1.8)}/>'))


def mouse():
    return (both(circle(-34, -28, 22, "steel") + circle(-34, -27, 13, "#FFB7D0", 0))
            + path("M-40 4C-40 -26 -20 -36 0 -36C20 -36 40 -26 40 4C38 34 18 52 0 52C-18 52 -38 34 -40 4Z", "steel")
            + shine("M-32 2C-31 -16 -20 -24 -8 -26C-18 -18 -22 -8 -23 4Z", .6)
            + f'<path d="M-20 26L-46 20M-20 31L-45 36M20 26L46 20M20 31L45 36" {line(2.6)} opacity=".55"/>' + look(16, 2, 7)
            + nose(22, "#FF6FA0", 8) + mouth(37, 8))


def moth():
    flap = {"": 0, "roar": -9, "blink": 7}[shapes.mood]
    wing = group(
        path("M-6 -8C-20 -46 -58 -54 -62 -26C-64 -4 -34 6 -6 4Z", "cream") + path("M-6 6C-30 4 -50 18 -44 38C-36 54 -12 42 -4 16Z", "sand")
        + circle(-42, -26, 10, "orange", 3) + circle(-42, -26, 4, INK, 0) + circle(-28, 28, 7, "ruby", 3), 0, 0, 1, flap)
    feeler = f'<path d="M-5 -30C-8 -44 -16 -54 -26 -56M-10 -42L-18 -40M-15 -49L-23 -46" fill="none" {line(3.4)}/>'
    return both(wing + feeler) + ellipse(0, 10, 12, 34, "brown") + circle(
        0, -20, 14,
        "cream") + both(circle(-6, -21, 4.5, INK, 0)
                        + circle(-7, -23, 1.5, "#fff", 0)) + f'<path d="M-8 8H8M-9 20H9M-7 32H7" stroke="#FFE9C8" stroke-width="4"/>'


ACTORS = {
    "wild": wild,
    "wild_x2": grown(2, ("sky", "mint"), 60, 46, "sky"),
    "wild_x3": grown(3, ("rose", "gold", "violet"), 68, 56, "ruby"),
    "catherine": catherine,
    "bat": bat,
    "mouse": mouse,
    "moth": moth
}


def master():
    """The whole salamander, with a match that burns and a tail that curls."""
    tail = "M96 400C30 430 6 372 40 348C66 330 84 360 62 372"
    body = (f'<path d="{tail}" fill="none" stroke="{INK}" stroke-width="38" stroke-linecap="round"/>'
            f'<path d="{tail}" fill="none" stroke="#FF9838" stroke-width="28" stroke-linecap="round"/>'
            + path("M70 210C52 270 54 350 74 404H156C176 350 178 270 160 210Z", "orange", 5)
            + path("M92 236C82 290 84 350 96 396H134C146 350 148 290 138 236Z", "#FFF0B8", 0)
            + ellipse(66, 290, 8, 16, INK, 0, 'opacity=".8"') + ellipse(166, 330, 8, 18, INK, 0, 'opacity=".8"')
            + path("M78 400H106V424H66C64 410 70 402 78 400ZM124 400H152C160 402 166 410 164 424H124Z", "orange", 5) + path(
                "M68 226C40 244 30 270 40 292C52 296 58 288 62 276C66 264 72 "
                "258 78 254ZM162 226C188 226 204 206 206 184C196 174 184 180 180 192C174 206 166 212 158 214Z", "orange", 5))
    match = (f'<path d="M196 196L212 96" stroke="{INK}" stroke-width="12" stroke-linecap="round"/>'
             f'<path d="M196 196L212 96" stroke="#E8B27C" stroke-width="6" stroke-linecap="round"/>'
             f'<circle cx="214" cy="70" r="46" fill="url(#warm)"/>') + group(things.flame(), 214, 66, .46)
    return svg(270, 450, lifted(body + match + group(salamander(), 114, 138, 1.42), 4, 6, 1, 0, "soft"))


def box(fill="ruby"):
    """What rockets are kept in until the last night."""
    ends = "".join(group(rocket(), x, y, .42, t) for x, y, t in ((-34, -44, -14), (34, -44, 14), (0, -54, 0)))
    return svg(
        200, 210,
        lifted(
            ends + path("M-66 -24H66L58 62H-58Z", fill, 5) + rect(-72, -34, 144, 24, 8, "gold", 5) + shine("M-56 -6H-42L-36 52H-50Z", .3),
            100, 128))


# ---- the river

LIGHTS = {
    "": ("#0E0A34", "#2E1E6E", "#F0784A", "#FFD98A", "#1A1240"),
    "_sticky": ("#0A1E3E", "#1E5A8A", "#5AE0C8", "#D8FFF0", "#0C1E38"),
    "_collection": ("#2A0A34", "#7A1E6A", "#FF6F9C", "#FFE0C0", "#260A2E")
}


def spark(x, y, k, colors, rng):
    rays_ = ""
    for i in range(22):
        a, r = i * math.tau / 22, rng.uniform(70, 104)
        c = colors[i % len(colors)]
        rays_ += (f'<path d="M{18 * math.cos(a):.0f} {18 * math.sin(a):.0f}Q{r * .6 * math.cos(a):.0f} '
                  f'{r * .6 * math.sin(a):.0f} {r * math.cos(a):.0f} '
                  f'{r * math.sin(a) + 10:.0f}" fill="none" stroke="{c}" stroke-width="3.500" '
                  f'stroke-linecap="round" opacity=".85"/><circle cx="{r * math.cos(a):.0f}" cy="{r * math.sin(a) + 10:.0f}" '
                  f'r="4" fill="#fff"/>')
    return group(f'<circle r="110" fill="{colors[0]}" opacity=".12"/>' + rays_, x, y, k)


def river(kind):
    top, mid, glow, moon, near = LIGHTS[kind]
    rng = random.Random(17)
    extra = linear("sky0", [(0, top, 1), (.75, mid, 1), (1, glow, 1)]) + linear("water0", [(0, mid, 1),
                                                                                           (1, top, 1)]) + radial("sun0", glow, .7)
    shows = "".join(
        spark(x, y, k, c, rng) for x, y, k, c in ((120, 170, 1, ("#FFD25E", "#FF9838")), (1150, 150, 1.15, ("#FF77BC", "#FFD25E")),
                                                  (300, 90, .6, ("#7FE0FF", "#C6FFE4")), (970, 80, .65, ("#B98CFF", "#FFB0E0")),
                                                  (60, 350, .5, ("#FF77BC", "#fff")), (1240, 340, .5, ("#7FE0FF", "#fff"))))
    houses = "".join(
        f'<path d="M{x} 440V{440 - h}L{x + w / 2} {440 - h - w * .42:.0f}L{x + w} {440 - h}V440Z" fill="{near}"/>'
        + "".join(f'<rect x="{x + w * a:.0f}" y="{440 - h * b:.0f}" width="11" height="14" rx="3" fill="{moon}" opacity=".85"/>'
                  for a, b in ((.2, .8), (.6, .8), (.2, .45), (.6, .45)) if rng.random() < .7)
        for x, w, h in ((0, 70, 90), (66, 56, 120), (120, 80, 76), (204, 60, 104), (270, 74, 66), (930, 70, 70), (1000, 60, 110),
                        (1062, 84, 80), (1146, 60, 126), (1206, 80, 92)))
    bridge = f'<path d="M340 440C480 366 800 366 940 440L930 452C800 396 480 396 350 452Z" fill="{near}"/>' + "".join(
        f'<path d="M{x} {y}V{y - 34}" stroke="{near}" stroke-width="6"/>'
        f'<circle cx="{x}" cy="{y - 42}" r="30" fill="url(#warm)"/><circle cx="{x}" cy="{y - 42}" r="8" fill="{moon}"/>'
        for x, y in ((440, 410), (560, 392), (720, 392), (840, 410)))
    water = f'<rect y="438" width="{W}" height="282" fill="url(#water0)"/><ellipse cx="640" cy="470" rx="520" ry="60" fill="url(#sun0)"/>' + "".join(
        f'<path d="M{rng.randint(0, 1240)} {rng.randint(456, 700)}h{rng.randint(20, 70)}" '
        f'stroke="{rng.choice((moon, glow, "#FF77BC", "#7FE0FF"))}" '
        f'stroke-width="4" stroke-linecap="round" opacity="{rng.uniform(.15, .4):.2f}"/>' for _ in range(60))
    boats = "".join(
        lifted(
            path("M-54 0H54C48 24 30 30 0 30C-30 30 -48 24 -54 0Z", "brown", 4)
            + f'<path d="M0 0V-44" {line(5)}/><circle cy="-46" r="40" fill="url(#warm)"/>' + group(things.lantern(c), 0, -50, .42), x, y, k)
        for x, y, k, c in ((96, 610, 1.1, "red"), (1180, 622, 1.15, "rose"), (250, 676, .8, "orange"), (1030, 684, .8, "teal")))
    return svg(
        W, H, f'<rect width="{W}" height="442" fill="url(#sky0)"/>' + scenes.sparkles(31, 80, (0, 0, W, 380), "#fff", .8) + shows + houses
        + bridge + water + boats, extra)


def badge(name, body):
    save(f"games/rovelline/{name}", svg(80, 80, lifted(body, 40, 40, 1)))


def draw():
    wheelart.actors("rovelline", ACTORS)
    wheelart.wheel("rovelline", ["ruby", "violet", "orange", "indigo"] * 4, point="gold", middle="green")
    wheelart.hero("rovelline", salamander)
    badge("coin", circle(0, 0, 27, "gold", 4) + circle(0, 0, 18, "orange", 0) + poly(ring(5, 14, 6.5), "#FFF6CF", 0))
    badge("stays", group(things.lantern("red"), 0, 0, .58))
    badge(
        "gathers",
        group(
            path("M-60 -20H60L52 56H-52Z", "ruby", 7) + rect(-66, -32, 132, 24, 8, "gold", 7)
            + "".join(group(rocket(), x, -40, .5, t) for x, t in ((-26, -10), (26, 10))), 0, 6, .44))
    save("games/rovelline/box", box())
    save("games/rovelline/master", master())
    save("games/rovelline/rocket", svg(90, 150, lifted(rocket(), 45, 68, 1)))
    for kind in LIGHTS:
        save("games/rovelline/background" + ("_free" if kind == "_sticky" else kind), river(kind))
    wheelart.boards("rovelline", salamander(), mouse(), bat(), things.chest(), ("ruby", "orange"), (rocket(), catherine()))
    wheelart.tiles(
        "rovelline", "indigo", salamander(), (mouse(), bat()), lambda w, h: "".join(
            group(burst(c, 40, 12), x * w, y * h, k)
            for x, y, k, c in ((.14, .22, .8, ("gold", "orange")), (.86, .2, .9, ("rose", "violet")), (.88, .7, .6, ("sky", "mint")),
                               (.12, .74, .6, ("mint", "gold")))))
