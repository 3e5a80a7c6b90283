"""Wellindra: a lagoon at sundown. Flamingos stand in it, and whoever lives there comes out when the day has been hot."""
import random

from brastow import ribbon
from creatures import both, look, mouth, nose
from kit import *
import letters
import scenes
import shapes
import things
import wheelart

W, H = scenes.W, scenes.H
PINK = linear("pink", [(0, "#FFD9E4", 1), (.45, "#FF86A8", 1), (1, "#E0447A", 1)])


def one_eye(x, y, r=6):
    return f'<path d="M{x - r} {y + 2}Q{x} {y - r} {x + r} {y + 2}" fill="none" {line(3.6)}/>' if shapes.mood else circle(
        x, y, r + 3, "#FFF6C8", 2.6) + circle(x + 1, y, r - 1, INK, 0) + circle(x - 1, y - 2, 1.8, "#fff", 0)


def beak():
    low = path("M26 -26C40 -24 54 -10 50 12C46 20 38 18 36 10C32 -2 24 -8 16 -10Z", "cream", 3.6) + path(
        "M48 -8C54 4 50 18 44 18C38 18 36 10 38 4C42 2 46 -2 48 -8Z", INK, 0)
    return low + (path("M20 -8C26 4 30 10 34 20L26 18C20 8 16 0 14 -8Z", "#C83A5E", 3) if shapes.mood == "roar" else "")


def flamingo(word=True):
    """Head and neck, bent as if it asked something."""
    neck = "M-20 58C-48 40 -52 14 -30 0C-12 -12 -18 -34 -4 -40"
    bird = (f'<path d="{neck}" fill="none" stroke="{INK}" stroke-width="37" stroke-linecap="round"/>'
            f'<path d="{neck}" fill="none" stroke="#FF86A8" stroke-width="29" stroke-linecap="round"/>'
            f'<path d="M-32 50C-52 36 -52 18 -36 4" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" '
            f'opacity=".45"/>')
    head = path("M-20 -34C-22 -56 -4 -66 12 -62C30 -58 34 -40 28 -26C20 -12 -4 -8 -14 -18C-18 -22 -20 -28 -20 -34Z", "pink") + one_eye(
        8, -40) + beak()
    return group(bird + head, 2, -2, .95) + (ribbon("WILD", 44, 54) if word else "")


def swimmer():
    """With all that belongs to it, where no lily hides the rest."""
    neck = "M-30 38C-52 22 -48 0 -30 -10C-14 -18 -18 -36 -6 -42"
    long = (f'<path d="{neck}" fill="none" stroke="{INK}" stroke-width="31" stroke-linecap="round"/>'
            f'<path d="{neck}" fill="none" stroke="#FF86A8" stroke-width="23" stroke-linecap="round"/>'
            f'<path d="M-42 26C-48 14 -44 4 -34 -2" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" '
            f'opacity=".45"/>')
    body = path("M-46 36C-40 12 -6 18 10 22C30 10 54 6 68 16C64 26 66 34 58 42C48 62 20 66 0 66C-26 66 -46 58 -46 36Z", "pink", 4.4) + path(
        "M-12 34C4 22 34 20 58 22C50 36 28 50 6 50C-8 50 -16 42 -12 34Z", "#E0447A",
        3.8) + f'<path d="M4 40C18 42 32 38 44 30" fill="none" {line(3)} opacity=".45"/>'
    head = path("M-20 -34C-22 -56 -4 -66 12 -62C30 -58 34 -40 28 -26C20 -12 -4 -8 -14 -18C-18 -22 -20 -28 -20 -34Z", "pink") + one_eye(
        8, -40) + beak()
    rings = "".join(
        f'<path d="M{-w} {y}q{w / 2} 9 {w} 0t{w} 0" fill="none" stroke="#D8FBFF" stroke-width="5" stroke-linecap="round" opacity="{o}"/>'
        for w, y, o in ((66, 64, .95), (44, 73, .6)))
    return group(long + body + group(head, -2, -4, .9) + rings, 0, -2, .96)


def toucan():
    bill = path("M6 -32C40 -44 66 -26 62 0C60 14 50 18 46 8C36 -2 20 0 4 0Z", "orange") + path(
        "M52 -22C62 -12 64 6 56 12C50 16 46 10 46 4C50 -4 52 -12 52 -22Z",
        "red", 0) + f'<path d="M6 -14C24 -18 40 -14 50 -2" fill="none" {line(3)}/>' + shine(
            "M14 -28C32 -36 48 -30 54 -20C42 -26 28 -26 14 -22Z", .5)
    return group(
        path("M-50 6C-52 -34 -34 -54 -8 -52C14 -50 22 -34 20 -16C22 20 16 52 -14 58C-40 56 -50 36 -50 6Z", "#3B3358")
        + path("M-24 -22C-22 -42 4 -46 12 -28C18 -10 12 14 -6 18C-22 14 -26 -4 -24 -22Z", "#FFF6DC", 0)
        + path("M-36 24C-28 44 -16 54 -4 56C-20 62 -42 52 -46 30Z", "ruby", 3) + bill + one_eye(-2, -24, 5.5)
        + group(things.leaf(0, 0, 0, .5, "lime"), -34, -46, 1, -40), -4, 0, 1)


def caiman():
    teeth = "".join(f'<path d="M{x} 26L{x + 4} 35L{x + 8} 26Z" fill="#fff" {line(2)}/>' for x in (-30, -17, -4, 9, 22))
    return (both(
        circle(-27, -30, 18, "lime") + ("" if shapes.mood else ellipse(-27, -31, 10, 11, "#FFF27A", 3) + ellipse(-26, -31, 3.4, 9, INK, 0))
    ) + (shapes.shut(27, -30, 9) if shapes.mood else "") + path(
        "M-46 -14C-44 -28 -20 -26 0 -26C20 -26 44 -28 46 -14C46 2 52 12 52 24C52 38 30 44 0 44C-30 44 -52 38 -52 24C-52 12 -46 2 -46 -14Z",
        "lime") +
            (path("M-46 26C-30 34 30 34 46 26C42 50 20 54 0 54C-20 54 -42 50 -46 26Z", "#8A1238", 3.4) if shapes.mood == "roar" else "")
            + teeth + shine("M-38 -10C-36 -20 -20 -20 -6 -20C-18 -14 -28 -8 -32 2Z", .5)
            + both(circle(-10, 4, 3, INK, 0) + circle(-34, 6, 3.4, "#4E9A0A", 0) + circle(-26, 14, 2.6, "#4E9A0A", 0))
            + f'<path d="M-48 26Q0 34 48 26" fill="none" {line(3.6)}/>')


def otter():
    whiskers = f'<path d="M-26 24L-46 20M-26 29L-45 33M26 24L46 20M26 29L45 33" {line(2.6)} opacity=".6"/>'
    return (both(circle(-38, -26, 12, "brown") + circle(-38, -26, 5, "#F3C79A", 0))
            + path("M-46 0C-48 -34 -24 -46 0 -46C24 -46 48 -34 46 0C46 34 24 52 0 52C-24 52 -46 34 -46 0Z", "brown")
            + shine("M-37 -2C-36 -24 -24 -34 -8 -37C-20 -28 -26 -16 -27 -2Z", .35) + ellipse(0, 26, 30, 22, "#FFE9C8", 0) + whiskers
            + look(18, -6, 6.5) + nose(14, INK, 11) + mouth(32, 10))


def dragonfly():
    spread = {"": 0, "roar": -7, "blink": 6}[shapes.mood]
    wing = "".join(
        group(
            ellipse(-34, 0, 31, 11, "#D8FBFF", 3.4, 'opacity=".92"')
            + f'<path d="M-60 0H-8M-46 -8L-30 8M-30 -9L-16 8" stroke="#5FB3C4" stroke-width="2"/>', 0, y, 1, t + spread)
        for y, t in ((-12, 16), (6, -14)))
    return (both(wing) + path("M-8 -8C-10 20 -7 44 0 62C7 44 10 20 8 -8Z", "teal")
            + f'<path d="M-8 12H8M-7 24H7M-6 36H6M-4 48H4" {line(2.6)} opacity=".6"/>' + circle(0, -14, 15, "violet")
            + circle(0, -36, 15, "teal") + both(circle(-13, -40, 10, "ruby", 3.4) + circle(-15, -43, 3, "#fff", 0))
            + f'<path d="M-5 -28Q0 -24 5 -28" fill="none" {line(2.8)}/>')


def lotus():
    """A flower that turns like a wheel: three of them ask how many."""
    open_ = {"": 1, "roar": 1.12, "blink": 1.05}[shapes.mood]
    petals = lambda n, r, w, fill, turn: "".join(
        group(path(f"M0 6C-{w} -{r * .4:.0f} -{w * .6:.0f} -{r} 0 -{r + 6}C{w * .6:.0f} -{r} {w} -{r * .4:.0f} 0 6Z", fill, 3.4), 0, 0, 1, a
              * 360 / n + turn) for a in range(n))
    return '<circle r="70" fill="url(#warm)"/>' + group(
        petals(8, 52, 20, "rose", 0) + petals(8, 36, 16, "pink", 22.5) + circle(0, 0, 15, "gold", 3.4)
        + "".join(circle(8 * math.cos(a), 8 * math.sin(a), 2, "#B8620A", 0) for a in (i * math.tau / 6 for i in range(6))), 0, 0, open_)


ACTORS = {"flamingo": flamingo, "lotus": lotus, "toucan": toucan, "caiman": caiman, "otter": otter, "dragonfly": dragonfly}


def pad(name, hue):
    """The low symbols lie on leaves of the water lily, each on its own."""
    plate = path("M0 8L54 -22A60 56 0 1 1 40 -40Z", "#0F6B54",
                 4) + f'<path d="M0 6L-40 -32M0 6L-56 12M0 6L-26 50M0 6L24 52M0 6L54 22" stroke="#fff" stroke-width="3" opacity=".22"/>'
    text, fill = letters.reel_letter(name, hue)
    return svg(160, 160, lifted(group(plate, 0, 4, 1) + group(text, 0, 0, .9), 80, 80, 1.1), fill)


def bird():
    """The whole flamingo, on one leg."""
    neck = "M150 236C196 206 196 150 150 124C112 102 116 66 142 56"
    leg = (f'<path d="M112 300V470L92 488M112 470L134 488" fill="none" stroke="{INK}" '
           f'stroke-width="15" stroke-linecap="round" stroke-linejoin="round"/>'
           f'<path d="M112 300V470L92 488M112 470L134 488" fill="none" '
           f'stroke="#FF9AB4" stroke-width="7" stroke-linecap="round" stroke-linejoin="round"/>')
    bent = (f'<path d="M92 296L58 350L104 366" fill="none" stroke="{INK}" stroke-width="14" '
            f'stroke-linecap="round" stroke-linejoin="round"/><path d="M92 296L58 350L104 366" fill="none" stroke="#FF9AB4" '
            f'stroke-width="6" stroke-linecap="round" stroke-linejoin="round"/>')
    body = path("M176 250C170 300 120 318 76 306C40 296 16 270 8 240C40 250 52 226 84 212C124 194 178 200 176 250Z", "pink", 5) + path(
        "M150 238C140 278 100 292 58 280C34 272 20 258 14 246C44 252 60 236 88 226C116 218 146 216 150 238Z", "#E0447A",
        4) + f'<path d="M44 264C70 270 100 262 116 244M66 278C92 280 118 270 132 252" fill="none" {line(3)} opacity=".45"/>'
    long = (f'<path d="{neck}" fill="none" stroke="{INK}" stroke-width="38" stroke-linecap="round"/>'
            f'<path d="{neck}" fill="none" stroke="#FF86A8" stroke-width="28" stroke-linecap="round"/>'
            f'<path d="M176 196C184 160 160 140 140 128" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" '
            f'opacity=".4"/>')
    head = group(
        path("M-20 -34C-22 -56 -4 -66 12 -62C30 -58 34 -40 28 -26C20 -12 -4 -8 -14 -18C-18 -22 -20 -28 -20 -34Z", "pink") + one_eye(8, -40)
        + beak(), 146, 92, 1)
    return svg(220, 510, lifted(leg + bent + body + long + head, 4, 4, 1, 0, "soft"), PINK)


# ---- the lagoon

LIGHTS = {
    "": ("#3A1E6E", "#F0608A", "#FFC98A", "#FFF0C0", "#7A2E6E", "#4A1A54", "#2A0E3A"),
    "_free": ("#06224E", "#1E7A9A", "#8FE8D0", "#F0FFE8", "#0E5A6E", "#0A3A54", "#06203A")
}


def palm(x, y, k, color, lean):
    fronds = "".join(f'<path transform="translate({lean * 90} -250) rotate({a})" d="M0 0C40 -26 90 -20 126 22C86 2 44 4 0 10Z"/>'
                     for a in (-150, -110, -70, -30, 10, 50, 170))
    return group(
        f'<path d="M-12 0C-6 -90 {lean * 30} -170 {lean * 90 - 8} -250H{lean * 90 + 8}C{lean * 40 + 10} -170 12 -90 14 0Z"/>{fronds}', x, y,
        k, 0, f'fill="{color}"')


def reeds(x, y, k, color, rng):
    return "".join(f'<path d="M{x + d} {y}Q{x + d + rng.randint(-14, 14)} {y - h * .6:.0f} '
                   f'{x + d + rng.randint(-24, 24)} {y - h:.0f}" '
                   f'fill="none" stroke="{color}" stroke-width="{6 * k:.0f}" stroke-linecap="round"/>'
                   for d, h in ((i * 15 * k, rng.uniform(70, 150) * k) for i in range(7)))


def lagoon(kind):
    top, mid, low, sun, far, near, front = LIGHTS[kind]
    rng = random.Random(8)
    extra = linear("sky0", [(0, top, 1), (.6, mid, 1), (1, low, 1)]) + linear("water0", [(0, low, 1), (.3, mid, 1),
                                                                                         (1, top, 1)]) + radial("sun0", sun, .9)
    sky = (f'<rect width="{W}" height="430" fill="url(#sky0)"/>'
           f'<circle cx="640" cy="400" r="460" fill="url(#sun0)" opacity=".8"/><circle cx="640" cy="404" r="120" fill="{sun}"/>') + (
               scenes.sparkles(6, 50, (0, 0, W, 260), "#fff", .9) if kind else "")
    clouds = "".join(f'<path d="M{x} {y}h{w}q16 0 16 -12t-18 -12q-6 -20 -28 -16q-14 -18 '
                     f'-40 -10q-22 -8 -34 10q-26 -4 -28 16q-14 2 -14 12t14 12Z" fill="#fff" opacity="{o}"/>'
                     for x, y, w, o in ((150, 170, 130, .18), (930, 130, 160, .2), (1090, 240, 90, .14), (40, 270, 80, .12)))
    shore = f'<path d="M0 430V372C90 350 180 376 290 400L420 430ZM1280 430V366C1180 340 1080 380 990 402L860 430Z" fill="{far}"/>' + palm(
        110, 396, .8, far, 1) + palm(210, 408, .55, far, -1) + palm(1160, 392, .85, far, -1) + palm(1060, 410, .5, far, 1)
    water = f'<rect y="428" width="{W}" height="292" fill="url(#water0)"/>' + "".join(
        f'<path d="M{640 - w} {y}H{640 + w}" stroke="{sun}" stroke-width="{h}" stroke-linecap="round" opacity="{o}"/>'
        for y, w, h, o in ((444, 130, 7, .7), (466, 100, 6, .55), (490, 150, 7, .45), (520, 90, 7, .35), (556, 130, 8, .3)))
    water += "".join(f'<path d="M{x} {y}q20 -7 40 0t40 0" fill="none" stroke="#fff" stroke-width="3" opacity="{o}"/>'
                     for x, y, o in ((80, 500, .3), (260, 560, .25), (900, 510, .3), (1120, 580, .25), (420, 650, .2), (780, 670, .2)))
    pads = "".join(
        group(
            f'<path d="M0 6L58 -10A62 22 0 1 1 46 -14Z" fill="{c}" stroke="{INK}" stroke-width="3"/>'
            + (group(lotus().split("/>", 1)[1], -6, -14, .32) if f else ""), x, y, k)
        for x, y, k, c, f in ((120, 640, 1.1, "#2E9A6A", 1), (260, 690, .9, "#24805A", 0), (1180, 650, 1.2, "#2E9A6A", 1), (1040, 694, .9,
                                                                                                                            "#24805A", 0)))
    return svg(
        W, H, sky + clouds + shore + water + pads + reeds(10, 726, 1.1, front, rng) + reeds(1190, 726, 1.1, front, rng)
        + reeds(330, 730, .7, near, rng) + reeds(900, 730, .7, near, rng), extra + PINK)


def draw():
    wheelart.actors("wellindra", ACTORS, PINK)
    for name, hue in letters.hues("wellindra", "#1E8A9A").items():
        if name.isalpha():
            save(f"games/wellindra/symbols/{name}", pad(name, hue))
    wheelart.wheel("wellindra", ["teal", "rose", "sky", "violet"] * 3,
                   point="rose",
                   middle="teal",
                   inside=group(lotus(), 0, 0, .86),
                   defs=PINK)
    for name, fill in (("low", "mint"), ("medium", "sky"), ("high", "ruby")):
        save(
            f"games/wellindra/badge_{name}",
            svg(
                110, 110,
                lifted(
                    circle(0, 0, 44, fill, 5) + circle(0, 0, 35, "#fff", 0, 'opacity=".16"')
                    + '<ellipse cx="-12" cy="-20" rx="18" ry="9" fill="#fff" opacity=".4"/>', 55, 54)))
    wheelart.hero("wellindra", swimmer, PINK)
    save("games/wellindra/bird", bird())
    for kind in LIGHTS:
        save("games/wellindra/background" + kind, lagoon(kind))
    wheelart.boards("wellindra", flamingo(False), toucan(), otter(), things.pearl("rose"), ("rose", "teal"), (lotus(), dragonfly()), PINK)
    wheelart.tiles(
        "wellindra", "teal", flamingo(False), (toucan(), caiman()),
        lambda w, h: f'<path d="M0 {h - 64}q{w / 8:.0f} -12 {w / 4:.0f} 0t{w / 4:.0f} '
        f'0t{w / 4:.0f} 0t{w / 4:.0f} 0V{h}H0Z" fill="#0A5470" opacity=".85"/>', PINK)
