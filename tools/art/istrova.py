"""Istrova: a clockmaker's room in the mountains. A mouse keeps the clocks, and cuckoos keep the time."""
import random

from brastow import ribbon
from creatures import both
from kit import *
import jackpots
import scenes
import shapes
import things
import wheelart

W, H = scenes.W, scenes.H

# ---- who lives there


def cuckoo():
    beak = path("M-22 -8L-66 -20L-26 6Z", "orange", 3.6) + path("M-26 6L-56 20L-18 16Z", "orange", 3.6) if shapes.mood == "roar" else path(
        "M-24 -6L-62 4L-22 14Z", "orange", 3.6) + f'<path d="M-56 4L-26 5" {line(2.6)}/>'
    eye = f'<path d="M-18 -14Q-10 -22 -2 -14" fill="none" {line(4)}/>' if shapes.mood else circle(-10, -14, 10, "#FFF27A", 3.2) + circle(
        -12, -13, 5, INK, 0) + circle(-14, -16, 2, "#fff", 0)
    bars = "".join(f'<path d="M{-16 + i * 3} {24 + i * 10}Q4 {34 + i * 9} {26 - i * 2} '
                   f'{22 + i * 9}" fill="none" stroke="#3A4A8A" stroke-width="4" stroke-linecap="round" opacity=".7"/>' for i in range(3))
    return (path("M28 20L66 44L52 52L58 62L22 46Z", "indigo")
            + path("M6 -46C0 -64 14 -70 22 -66C18 -60 26 -58 28 -50C22 -48 18 -44 14 -40Z", "sky", 3.6)
            + path("M-34 -8C-34 -36 -8 -46 10 -42C34 -38 44 -14 42 10C40 40 18 56 -2 54C-24 52 -36 26 -34 -8Z", "sky")
            + path("M-28 14C-16 22 10 24 30 14C32 40 14 50 -2 49C-16 48 -26 34 -28 14Z", "cream", 0) + bars
            + shine("M-26 -12C-24 -28 -10 -36 4 -36C-8 -28 -14 -18 -16 -6Z", .5)
            + path("M6 -2C22 -12 42 -4 48 18C34 30 14 22 6 -2Z", "indigo", 3.6)
            + f'<path d="M18 4Q30 6 38 16M16 10Q24 14 30 20" fill="none" stroke="#A9B4FF" stroke-width="3" stroke-linecap="round"/>' + eye
            + beak)


def mouse():
    """With a loupe, as clockmakers have."""
    look = shapes.shut(15, -2, 7) if shapes.mood else circle(-15, -2, 7, INK, 0) + circle(-17, -5, 2.6, "#fff", 0)
    loupe = circle(17, -2, 15, "gold", 4) + circle(17, -2, 9.5, "#BFF0FF", 3) + circle(17, -1, 4.6, INK, 0) + circle(
        14, -5, 2.6, "#fff", 0) + f'<path d="M32 -4L46 -14" {line(6)}/>'
    teeth = path("M-6 31H6V41H-6Z", "#fff", 2.8) + f'<path d="M0 31V40" {line(2)}/>'
    return (both(circle(-38, -34, 25, "steel") + circle(-37, -33, 15, "#FFB9D2", 0))
            + path("M-42 -2C-42 -32 -22 -40 0 -40C22 -40 42 -32 42 -2C42 22 22 46 0 46C-22 46 -42 22 -42 -2Z", "steel")
            + shine("M-33 -6C-32 -22 -20 -31 -6 -33C-16 -24 -22 -16 -24 -4Z", .7) + look + loupe
            + both(ellipse(-25, 15, 6, 4, "#FF9CC0", 0, 'opacity=".8"')) + ellipse(0, 18, 9, 7, "rose", 3.2)
            + f'<path d="M-14 26Q0 36 14 26" fill="none" {line(3)}/>' + teeth
            + f'<path d="M-20 20L-48 14M-20 25L-46 30M20 20L48 14M20 25L46 30" {line(2.2)} opacity=".55"/>'
            + both(path("M0 50L-22 40V62Z", "ruby", 3.4)) + circle(0, 51, 6, "ruby", 3))


def face(r, hands=(300, 60), rim="gold", marks=12):
    ticks = "".join(f'<path d="M0 {-r * .82:.1f}V{-r * .68:.1f}" transform="rotate({i * 360 / marks:.0f})" {line(r * .07)}/>'
                    for i in range(marks))
    hand = lambda turn, far, w: f'<path d="M0 {r * .1:.1f}V{-r * far:.1f}" transform="rotate({turn})" {line(w)}/>'
    return circle(0, 0, r, rim, 4.4) + circle(0, 0, r * .82, "#FFFDF0", 3) + ticks + hand(hands[0], .42, r * .13) + hand(
        hands[1], .6, r * .09) + circle(0, 0, r * .1, "ruby", 2)


def watch():
    return ('<path d="M0 -52C-6 -74 30 -80 44 -62" fill="none" stroke="#1B0B36" stroke-width="11" stroke-linecap="round"/>'
            '<path d="M0 -52C-6 -74 30 -80 44 -62" fill="none" stroke="#FFC93C" stroke-width="5" '
            'stroke-linecap="round" stroke-dasharray="1 8"/>') + rect(-9, -56, 18, 16, 5, "gold") + group(face(48), 0, 8) + shine(
                "M-32 -6C-30 -22 -16 -32 -2 -32C-14 -24 -20 -14 -22 0Z", .6)


def hourglass():
    return (path("M-30 -48H30C30 -20 8 -10 8 0C8 10 30 20 30 48H-30C-30 20 -8 10 -8 0C-8 -10 -30 -20 -30 -48Z", "#D8F4FF", 4.4)
            + path("M-22 -26H22C18 -12 5 -8 4 0H-4C-5 -8 -18 -12 -22 -26Z", "orange", 0)
            + path("M-25 44C-24 26 -8 24 0 18C8 24 24 26 25 44Z", "orange", 0) + '<path d="M0 0V24" stroke="#FF9838" stroke-width="4"/>'
            + shine("M-20 -42H-10C-12 -24 -6 -16 -6 -10C-16 -18 -20 -28 -20 -42Z", .8) + rect(-42, -62, 84, 17, 7, "violet")
            + rect(-42, 45, 84, 17, 7, "violet") + both(rect(-40, -46, 9, 92, 4, "gold", 3.4)))


def cone():
    """The weight of a cuckoo clock."""
    scales = "".join(
        path(f"M{x - 13} {y - 6}C{x - 13} {y + 8} {x - 5} {y + 13} {x} {y + 16}C{x + 5} {y + 13} {x + 13} {y + 8} {x + 13} {y - 6}Z",
             "brown", 3.2)
        for y, xs in ((40, (0, )), (27, (-11, 11)), (13, (-21, 0, 21)), (-1, (-11, 11, -31, 31)), (-15, (-21, 0, 21)), (-27, (-11, 11)))
        for x in xs)
    return f'<path d="M0 -34V-66" {line(9)}/><path d="M0 -34V-66" stroke="#FFC93C" stroke-width="4" stroke-dasharray="6 4"/>' + ellipse(
        0, 4, 34, 40, "brown", 4) + scales + path("M-16 -30C-14 -42 14 -42 16 -30C10 -22 -10 -22 -16 -30Z", "gold", 3.6) + group(
            things.leaf(0, 0, -50, .7) + things.leaf(0, 0, 50, .7), 0, -36)


def cog(fill="gold", inner="teal"):
    teeth = "".join(f'<g transform="rotate({i * 45})">{rect(-10, -62, 20, 26, 5, fill)}</g>' for i in range(8))
    return teeth + circle(0, 0, 46, fill) + circle(0, 0, 40, fill, 0) + circle(0, 0, 25, inner, 4) + circle(
        0, 0, 9, "#FFF6CF", 3.4) + shine("M-33 -10C-30 -26 -14 -34 2 -34C-12 -26 -18 -18 -20 -6Z", .55)


def cabin(open_=True, fill="ruby"):
    """A little door high up in a clock."""
    body = path("M-50 -18L0 -62L50 -18V50H-50Z", "brown", 4.6) + path("M-62 -12L0 -68L62 -12L52 0L0 -46L-52 0Z", fill, 4.4) + rect(
        -46, 44, 92, 14, 6, "gold", 4)
    return body + ('<path d="M-26 44V4C-26 -22 26 -22 26 4V44Z" fill="#2A0E2E"/>'
                   if open_ else path("M-28 44V4C-28 -24 28 -24 28 4V44Z", "orange", 4) + f'<path d="M0 -16V44" {line(3.4)}/>'
                   + both(circle(-7, 16, 3.4, "#FFF6CF", 2)) + group(things.heart("gold"), 0, -34, .16))


def caller():
    return '<circle r="74" fill="url(#call)" opacity=".9"/>' + cabin() + group(cuckoo(), 4, 12, .74)


def wild():
    return '<circle r="74" fill="url(#call)" opacity=".8"/>' + group(face(54, (310, 50)), 0, -12) + group(cuckoo(), 0, -14, .84) + ribbon(
        "WILD", 40, 54, "ruby")


ACTORS = {"wild": wild, "cuckoo": caller, "mouse": mouse, "watch": watch, "hourglass": hourglass, "cone": cone, "cog": cog}
OWN = radial("call", "#FFE27A", .95)

# ---- the room

LIGHTS = {
    "": ("#2A1E5E", "#E8744A", "#FFD08A", "#6A3A5E", "#4A2A1E", "#6E4026", "#FFC070"),
    "_day": ("#3A9AF0", "#C8F0FF", "#FFFBE0", "#4E9A5A", "#7A4E26", "#A66E38", "#FFF3C0"),
    "_night": ("#060B34", "#22409A", "#E6F0FF", "#16286A", "#1C1440", "#2E2260", "#8FB4FF")
}


def pendulum_clock(x, y, k, fill, hour, rng):
    weight = "".join(f'<path d="M{dx} 52V{52 + far}" stroke="#FFC93C" stroke-width="3"/>' + group(cone(), dx, 52 + far + 22, .3)
                     for dx, far in ((-20, rng.randint(40, 110)), (20, rng.randint(40, 110))))
    return lifted(weight + cabin(False, fill) + group(face(19, hour), 0, 20), x, y, k)


def room(kind):
    top, low, sun, hill, wall, plank, lamp = LIGHTS[kind]
    rng = random.Random(31)
    extra = linear("sky1", [(0, top, 1),
                            (1, low, 1)]) + linear("wall1", [(0, plank, 1),
                                                             (1, wall, 1)]) + radial("sun1", sun, .85) + radial("lamp1", lamp, .6) + OWN
    boards = "".join(f'<rect x="{x}" y="-10" width="78" height="740" fill="#000" opacity="{.05 + .05 * (i % 3):.2f}"/>'
                     f'<path d="M{x} -10V730" stroke="#000" stroke-width="4" opacity=".25"/>' for i, x in enumerate(range(0, 1300, 80)))
    knots = "".join(f'<ellipse cx="{rng.randint(0, W)}" cy="{rng.randint(0, 640)}" rx="5" ry="12" fill="#000" opacity=".18"/>'
                    for _ in range(26))
    view = (f'<rect x="330" y="40" width="620" height="520" fill="url(#sky1)"/>' +
            (scenes.sparkles(5, 60, (340, 50, 940, 330), "#fff", .9) if kind != "_day" else "".join(
                f'<path transform="translate({x} {y}) scale({k})" d="M-60 12C-70 '
                f'-8 -40 -18 -28 -10C-18 -34 22 -32 28 -10C46 -20 68 -6 60 12Z" fill="#fff" opacity=".85"/>'
                for x, y, k in ((450, 150, 1), (820, 120, .8), (640, 220, .6))))
            + f'<circle cx="760" cy="190" r="190" fill="url(#sun1)"/><circle cx="760" cy="190" r="52" fill="{sun}"/>'
            + f'<path d="M330 430L450 250L540 360L660 210L790 380L870 300L950 400V560H330Z" fill="{hill}"/>'
            f'<path d="M450 250L424 290L450 282L472 296L486 294ZM660 210L626 254L654 246L684 '
            f'262L698 260ZM870 300L846 324L868 320L892 324Z" fill="#fff" opacity=".85"/>'
            + f'<path d="M330 470Q480 400 640 462T950 440V560H330Z" fill="{hill}" style="filter:brightness(.8)" opacity=".95"/>')
    frame = "".join(f'<path d="{d}" fill="none" stroke="{c}" stroke-width="{w}"/>' for c, w in ((INK, 34), (plank, 24))
                    for d in ("M330 40H950V560H330Z", "M640 40V560", "M330 250H950"))
    clocks = "".join(
        pendulum_clock(x, y, k, c, h, rng)
        for x, y, k, c, h in ((110, 140, 1.2, "ruby", (300, 60)), (250, 250, .86, "teal", (90, 180)),
                              (1160, 150, 1.25, "indigo", (30, 240)), (1030, 270, .84, "orange", (200, 20)),
                              (90, 420, .8, "violet", (10, 130)), (1200, 430, .84, "mint", (120, 330))))
    glow = (f'<circle cx="170" cy="90" r="330" fill="url(#lamp1)" opacity=".6"/>'
            f'<circle cx="1110" cy="90" r="330" fill="url(#lamp1)" opacity=".6"/>')
    bench = (f'<path d="M-10 630H1290V730H-10Z" fill="{wall}"/><path d="M-10 622H1290V642H-10Z" fill="{plank}"/>'
             f'<path d="M-10 624H1290" stroke="#fff" stroke-width="3" opacity=".3"/>') + "".join(
                 lifted(b, x, 612, k)
                 for x, k, b in ((60, .5, cog("steel", "ruby")), (200, .42, watch()), (1090, .46, hourglass()), (1220, .5, cog())))
    return svg(W, H, f'<rect width="{W}" height="{H}" fill="url(#wall1)"/>' + boards + knots + view + frame + glow + clocks + bench, extra)


def sector(name, body):
    save(f"games/istrova/sectors/{name}", svg(120, 120, lifted(body, 60, 60, .86)))


def sky(kind):
    """A kind of free spins on its card: what the window shows."""
    top, low, sun, hill = LIGHTS["_" + kind][:4]
    extra = linear("sky1", [(0, top, 1),
                            (1, low, 1)]) + '<clipPath id="pane"><rect x="22" y="22" width="316" height="256" rx="30"/></clipPath>' + OWN
    light = group(things.sun() if kind == "day" else things.moon(), 250, 96, 1.1)
    scene = (
        f'<g clip-path="url(#pane)">'
        f'<rect width="360" height="300" fill="url(#sky1)"/>{scenes.sparkles(3, 26, (24, 24, 336, 170), "#fff", .9) if kind == "night" else ""}<path '
        f'd="M0 240L90 140L150 200L230 130L360 240V300H0Z" fill="{hill}"/>{light}</g>')
    return svg(
        360, 300,
        rect(8, 8, 344, 284, 40, "gold", 5) + scene + f'<rect x="22" y="22" width="316" height="256" rx="30" fill="none" {line(5)}/>'
        + lifted(cuckoo() if kind == "day" else cabin(False, "indigo"), 112, 190, 1.35), extra)


def won(name, color):
    """The board of a jackpot: its door stands open, and the amount has room below."""
    front = path("M-300 -60L0 -190L300 -60V150C300 172 286 180 270 180H-270C-286 180 -300 172 -300 150Z", "brown", 7) + path(
        "M-336 -42L0 -196L336 -42L314 -4L0 -142L-314 -4Z", color,
        6) + '<path d="M-318 -38L0 -182L318 -38" fill="none" stroke="#fff" stroke-width="6" opacity=".45" stroke-linejoin="round"/>'
    field_ = rect(-262, 22, 524, 132, 26, "#2A0F2E", 5) + rect(
        -254, 30, 508, 116, 20, "none",
        0) + f'<rect x="-252" y="32" width="504" height="112" rx="18" fill="none" stroke="url(#{color})" stroke-width="6"/>'
    stones = {"mini": 1, "minor": 2, "major": 3, "grand": 5}[name]
    row = "".join(
        group(shapes.diamond(color), (i - (stones - 1) / 2) * 66, -212 + abs(i - (stones - 1) / 2) * 28, .56) for i in range(stones))
    birds = "".join(
        group(group(cuckoo(), 0, 0, 1.1), x, 60, 1)
        for x in (-352, )) + f'<g transform="translate(352 60) scale(-1 1)">{group(cuckoo(), 0, 0, 1.1)}</g>' if name == "grand" else ""
    return svg(860, 480, lifted(birds + front + row + field_ + jackpots.word(name, -20, 300, 84), 430, 266, 1, 0, "soft"), OWN)


COLORS = {"mini": "mint", "minor": "sky", "major": "violet", "grand": "ruby"}


def draw():
    folder = "games/istrova/"
    wheelart.actors("istrova", ACTORS, OWN)
    wheelart.wheel("istrova", ["ruby", "teal", "violet", "orange", "indigo"], "gold", "", "gold", "brown", group(cuckoo(), 2, 2, .78))
    eaves = path("M-250 40L0 -120L250 40L220 92L0 -40L-220 92Z", "brown", 6) + "".join(
        group(things.leaf(0, 0, t, 1.5), x, y)
        for x, y, t in ((-150, 10, -50), (150, 10, 50), (-84, -32, -30), (84, -32, 30))) + group(cabin(False), 0, -34, 1.1)
    save(folder + "roof", svg(560, 280, lifted(eaves, 280, 150)))
    save(
        folder + "weight",
        svg(
            90, 240, f'<path d="M45 0V150" {line(9)}/><path d="M45 0V150" stroke="#FFC93C" stroke-width="4" stroke-dasharray="6 4"/>'
            + lifted(cone(), 45, 178, .76)))
    sector("times", group(cog("gold", "indigo") + group(letter("x", "cream", 60, 18, 9), 0, 2), 0, 0, .96))
    sector("spins", group(things.sun(), -22, -14, .72) + group(things.moon(), 24, 18, .72))
    sector("money", group(circle(0, 0, 46, "gold", 5) + circle(0, 0, 33, "orange", 0) + poly(ring(5, 26, 12), "#FFF6CF", 0)))
    sector("wilds", group(cuckoo(), 6, 0, .95))
    sector("jackpot", shapes.crown())
    save(folder + "cuckoo", svg(150, 140, lifted(cuckoo(), 78, 72)))
    save(folder + "door", svg(160, 160, lifted(cabin(False), 80, 86, 1.1)))
    for name, color in COLORS.items():
        save(f"{folder}door_{name}", svg(160, 160, lifted(cabin(True, color) + group(shapes.diamond(color), 0, 18, .42), 80, 86, 1.1)))
    for name, color in COLORS.items():
        save(f"{folder}jackpot_{name}", won(name, color))
    plate = path("M-190 -70C-190 -96 190 -96 190 -70V70C190 96 -190 96 -190 70Z", "brown", 6) + path(
        "M-172 -58C-172 -78 172 -78 172 -58V58C172 78 -172 78 -172 58Z", "#3A1A2E", 4)
    save(
        folder + "plate",
        svg(
            460, 330,
            lifted(plate, 230, 214) + lifted(cabin(), 230, 78, 1.15) + lifted(cuckoo(), 232, 92, .82)
            + lifted(group(things.leaf(0, 0, -80, 1.5), -74, 6) + group(things.leaf(0, 0, 80, 1.5), 74, 6), 230, 132), OWN))
    for kind in ("day", "night"):
        save(folder + kind, sky(kind))
        save(f"{folder}badge_{kind}", svg(160, 160, lifted(things.sun() if kind == "day" else things.moon(), 80, 80, 1.1)))
    for kind in LIGHTS:
        save(folder + "background" + kind, room(kind))
    wheelart.start_board("istrova", "free_spins_day", cuckoo(), things.sun(), things.sun(), "ruby", (cone(), cog()), OWN)
    wheelart.start_board("istrova", "free_spins_night", cuckoo(), things.moon(), things.moon(), "indigo", (cone(), cog()), OWN)
    wheelart.boards("istrova", cuckoo(), mouse(), watch(), cabin(), ("ruby", "indigo"), (cone(), cog()), OWN)
    wheelart.tiles(
        "istrova", "teal", cuckoo(), (mouse(), watch()), lambda w, h: f'<path d="M0 {h - 30}H{w}V{h}H0Z" fill="#5E2E1B"/>' + "".join(
            circle(x, h - 28, 8, "gold", 2.6) for x in range(18, w, 34)), OWN)
