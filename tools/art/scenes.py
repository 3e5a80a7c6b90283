"""Backgrounds of the whole screen and the pictures on the lobby's tiles."""
import random

from kit import *
import shapes

W, H = 1280, 720


def sparkles(seed, count, area, color="#fff", top=0.5):
    """Small stars, denser above; always the same ones for one seed."""
    rng = random.Random(seed)
    x0, y0, x1, y1 = area
    dots = []
    for _ in range(count):
        x, y = rng.uniform(x0, x1), y0 + (y1 - y0) * rng.random()**1.5
        dots.append(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{rng.choice((1, 1, 1.4, 2)):g}" opacity="{num(rng.uniform(.2, top))}"/>')
    return f'<g fill="{color}">{"".join(dots)}</g>'


def lobby():
    suits = {
        "diamond": "M0 -60L44 0L0 60L-44 0Z",
        "heart": "M0 54C-80 0 -44 -62 0 -22C44 -62 80 0 0 54Z",
        "club": "M-9 56L-4 22C-24 44 -58 26 -48 -2C-42 -18 -26 -20 -18 -14C-38 "
        "-42 -18 -62 0 -62C18 -62 38 -42 18 -14C26 -20 42 -18 48 -2C58 26 24 44 4 22L9 56Z",
        "spade": "M-10 58L-4 30C-24 50 -58 34 -50 6C-44 -16 -12 -32 0 -62C12 -32 44 -16 50 6C58 34 24 50 4 30L10 58Z",
    }
    places = (("diamond", 1130, 150, 1.9, 12), ("heart", 120, 200, 1.5, -16), ("club", 640, 640, 1.8, 10), ("spade", 1010, 560, 1.2, -14),
              ("heart", 470, 130, .8, 20), ("diamond", 330, 560, 1, -20))
    marks = "".join(group(f'<path d="{suits[s]}"/>', x, y, k, t) for s, x, y, k, t in places)
    save(
        "backgrounds/lobby_night",
        svg(
            W, H, f'<rect width="{W}" height="{H}" fill="url(#nightsky)"/>'
            f'<ellipse cx="960" cy="260" rx="620" ry="380" fill="url(#glow)" opacity=".45"/>'
            f'<ellipse cx="180" cy="640" rx="460" ry="260" fill="url(#glow)" opacity=".35"/><g fill="#C9A5FF" opacity=".045">{marks}</g>'
            + sparkles(5, 46, (0, 80, W, H), "#E4CCFF", .45)))
    save(
        "backgrounds/lobby_day",
        svg(
            W, H, f'<rect width="{W}" height="{H}" fill="url(#daysky)"/><path d="M0 0H520L330 320L0 400Z" fill="#fff" opacity=".4"/>'
            f'<path d="M{W} 260L760 430L610 {H}H{W}Z" fill="#B995F2" opacity=".22"/>'
            f'<ellipse cx="960" cy="200" rx="560" ry="320" fill="url(#white)" opacity=".8"/>'
            f'<g fill="#8F5BE0" opacity=".05">{marks}</g>'))


def acacia(x, y, scale, color):
    return group(
        f'<path d="M-4 0C-2 -30 -10 -44 -26 -58M0 -6C2 -34 14 -44 30 -56M-1 '
        f'-30C0 -44 2 -50 4 -62" fill="none" stroke="{color}" stroke-width="7" stroke-linecap="round"/>'
        f'<path d="M-74 -56C-66 -72 -40 -70 -30 -74C-18 -90 20 -88 34 -76C50 -78 72 -70 78 -58C60 -50 -54 -48 -74 -56Z" fill="{color}"/>'
        f'<path d="M-12 0C-4 -6 4 -6 12 0Z" fill="{color}"/>', x, y, scale)


def savanna(sky, sun, low, hills, glow, seed, stars):
    """The plain at nightfall: quiet in the middle, where the reels stand."""
    extra = linear("sky0", sky) + radial("sun0", sun, 0.95) + linear("disc0", [(0, sun, 1), (1, low, 1)]) + "".join(
        linear(f"hill{i}", [(0, a, 1), (1, b, 1)]) for i, (a, b) in enumerate(hills))
    body = (f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + (sparkles(seed, 70, (0, 80, W, 470), "#fff", .8) if stars else "")
            + f'<circle cx="640" cy="400" r="520" fill="url(#sun0)" opacity="{glow}"/>' + rays(640, 420, 1100, 14, .035, 6)
            + circle(640, 420, 250, "disc0", 0) + '<path d="M0 470C120 430 220 450 330 476C470 440 600 450 720 470C860 '
            '436 1010 440 1110 466C1180 450 1240 452 1280 462V720H0Z" fill="url(#hill0)"/>' + acacia(120, 470, 1.25, hills[1][0])
            + acacia(1176, 474, 1.5, hills[1][0]) + acacia(1050, 468, .7, hills[0][1])
            + '<path d="M0 540C160 500 300 516 430 546C620 580 800 540 960 528C1100 510 1200 520 1280 540V720H0Z" fill="url(#hill1)"/>'
            + '<path d="M0 640C200 600 380 616 640 640C900 616 1100 600 1280 632V720H0Z" fill="url(#hill2)"/>' + grass(seed, hills[2][1]))
    return svg(W, H, body, extra)


def grass(seed, color):
    rng = random.Random(seed)
    blades = []
    for side in (0, 1):
        for i in range(26):
            x = rng.uniform(0, 200) if side == 0 else rng.uniform(1080, 1280)
            h, lean = rng.uniform(26, 84), rng.uniform(-22, 22)
            blades.append(
                f"M{x - 5:.0f} 724Q{x:.0f} {724 - h * .6:.0f} {x + lean:.0f} {724 - h:.0f}Q{x + 4:.0f} {724 - h * .5:.0f} {x + 6:.0f} 724Z")
    return f'<path d="{"".join(blades)}" fill="{color}"/>'


SIZES = {"single": (353, 283), "vertical": (353, 589), "horizontal": (729, 283)}


def tile(kind, color, hero, friends=(), scene="", turn=0, extra=""):
    """One tile without its name: rays from behind the hero, friends beside it where there is room."""
    w, h = SIZES[kind]
    cx, cy = w / 2, h * (0.44 if kind == "vertical" else 0.44)
    scale = {"single": 1.35, "vertical": 2.1, "horizontal": 1.4}[kind]
    back = (f'<rect width="{w}" height="{h}" fill="{paint(color)}"/>' + rays(cx, cy, 900 if kind == "vertical" else 560, 9, .09, turn)
            + f'<circle cx="{num(cx)}" cy="{num(cy)}" r="{num(scale * 100)}" fill="url(#white)" opacity=".35"/>' + scene)
    heroes = ""
    if kind == "horizontal" and friends:
        for side, friend in zip((-1, 1), friends):
            heroes += lifted(friend, cx + side * 172, cy + 18, 1.05, side * 6)
    heroes += lifted(hero, cx, cy, scale)
    clip = f'<clipPath id="tile"><rect width="{w}" height="{h}" rx="22"/></clipPath>'
    edge = f'<rect x="1" y="1" width="{w - 2}" height="{h - 2}" rx="21" fill="none" stroke="#fff" stroke-width="2" opacity=".22"/>'
    return svg(w, h, f'<g clip-path="url(#tile)">{back}{heroes}</g>{edge}', clip + extra)


def draw():
    lobby()
