"""Morvessa: a glassblower's workshop at night. A little fire lives in the furnace, and everything else is made of glass."""
import random

from brastow import grin, ribbon
from creatures import both
from kit import *
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
JACKPOTS = {"mini": "mint", "minor": "sky", "major": "violet"}
EMBER = radial("ember", "#FF8A2E", .95)


def spark():
    """It is never still, and always hungry."""
    lean = {"": 0, "roar": 7, "blink": -5}[shapes.mood]
    body = (path(
        f"M0 60C-40 60 -56 34 -48 6C-44 -12 -34 -14 -34 -34C-22 -30 -18 "
        f"-20 -16 -12C-14 -36 {lean - 8} -50 {lean + 4} -70C16 "
        f"-54 16 -40 20 -24C26 -30 28 -38 28 -46C46 -28 56 -6 50 18C46 44 30 60 0 60Z", "red") + path(
            f"M0 56C-26 56 -38 38 -32 18C-28 6 -20 4 -18 -8C-10 -4 -8 2 -6 "
            f"6C-4 -12 {lean * .6 - 2:.0f} -22 {lean * .6 + 4:.0f} "
            f"-34C14 -20 16 -8 18 2C24 -2 24 -8 26 -12C36 0 38 14 34 26C28 46 18 56 0 56Z", "gold", 0))
    return '<circle r="74" fill="url(#ember)" opacity=".8"/>' + body + both(ellipse(
        -24, 34, 6, 4, "#FF6B4A", 0, 'opacity=".8"')) + shapes.eyes(14, 22, 6.5) + grin(34, 9)


def wild():
    return group(spark(), 0, -14, .92) + ribbon("WILD", 50, 50, "ruby", 30)


def glass(body, glow="white"):
    """Light falls through it."""
    return f'<circle r="66" fill="url(#{glow})" opacity=".4"/>' + body


def bottle():
    return glass(
        path("M-12 -58H12V-30C34 -20 44 0 44 22C44 48 26 60 0 60C-26 60 -44 48 -44 22C-44 0 -34 -20 -12 -30Z", "teal")
        + rect(-17, -66, 34, 12, 5, "gold", 3.6)
        + path("M-36 20C-20 10 18 32 37 16C38 42 24 53 0 53C-24 53 -36 42 -36 20Z", "violet", 0, 'opacity=".75"')
        + poly(ring(5, 12, 5, cx=-4, cy=34), "#fff", 0, 'opacity=".8"'))


def ball(fill="teal", rim="orange"):
    """Fresh from the furnace: still glowing at its edge."""
    return ('<circle r="76" fill="url(#ember)" opacity=".75"/>' + circle(0, 0, 60, rim) + circle(0, 0, 50, fill, 3.4)
            + shine("M-40 -12C-34 -34 -14 -42 4 -42C20 -42 32 -34 38 -20C20 -28 -18 -26 -40 -12Z", .42)
            + '<path d="M-34 26C-20 40 14 44 34 24" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".35"/>')


def flame():
    """Two cells tall."""
    w, h = 150, 262
    body = (path(
        "M75 254C24 254 4 214 14 168C20 140 36 136 34 98C50 106 56 122 "
        "58 140C58 96 70 60 84 12C104 52 98 92 104 120C112 112 116 100 116 86C138 118 148 150 138 192C130 232 110 254 "
        "75 254Z", "red", 5) + path(
            "M75 246C40 246 28 218 36 186C42 166 52 164 54 142C64 150 66 160 "
            "68 170C68 138 76 112 84 84C96 112 94 138 98 156C106 150 106 142 108 134C120 156 124 176 116 200C110 230 98 246 "
            "75 246Z", "gold", 0) + ellipse(60, 200, 8, 11, INK, 0) + ellipse(92, 200, 8, 11, INK, 0) + circle(57, 196, 3, "#fff", 0)
            + circle(89, 196, 3, "#fff", 0) + f'<path d="M58 218Q76 214 94 218Q90 240 76 240Q62 240 58 218Z" fill="#8A1238" {line(3.4)}/>')
    return svg(w, h, '<ellipse cx="75" cy="150" rx="75" ry="112" fill="url(#ember)"/>' + body, EMBER)


# ---- the workshop


def shelf(x, y, seed):
    rng, out = random.Random(seed), ""
    colors = ("#2FD3CF", "#9B6BFF", "#FF77BC", "#FFC93C", "#3EDC9A", "#4FB4FF")
    for k in range(5):
        c, h, w, at = rng.choice(colors), rng.randrange(44, 84), rng.randrange(24, 34), x - 84 + k * 42
        out += (f'<path d="M{at - 5} {y - h - 14}h10v14C{at + w / 2:.0f} {y - h + 8} '
                f'{at + w / 2:.0f} {y - h + 16} {at + w / 2:.0f} '
                f'{y - h / 2:.0f}V{y - 6}q0 6 -6 6h{-w + 12}q-6 0 -6 -6V{y - h / 2:.0f}C{at - w / 2:.0f} '
                f'{y - h + 16} {at - w / 2:.0f} {y - h + 8} {at - 5} {y - h}Z" fill="{c}" opacity=".82"/>'
                f'<path d="M{at - w / 4:.0f} {y - h / 2:.0f}V{y - 12}" stroke="#fff" stroke-width="4" '
                f'stroke-linecap="round" opacity=".6"/>')
    return out + (f'<rect x="{x - 108}" y="{y}" width="216" height="12" rx="3" fill="#6A3A2E"/>'
                  f'<rect x="{x - 108}" y="{y + 12}" width="216" height="5" fill="#2A1220" opacity=".6"/>')


def workshop():
    extra = (linear("brick", [(0, "#16283E", 1), (.6, "#244A5A", 1),
                              (1, "#2E2438", 1)]) + radial("heat", "#FF9A3E", .9) + radial("hot", "#FFF0B0", 1) + EMBER)
    rng, bricks = random.Random(3), ""
    for row in range(18):
        for k in range(-1, 14):
            bricks += (f'<rect x="{k * 100 + (50 if row % 2 else 0)}" y="{row * 40}" width="96" '
                       f'height="36" rx="4" fill="#7AC0C8" opacity="{rng.uniform(.02, .1):.2f}"/>')
    kiln = (f'<ellipse cx="640" cy="430" rx="640" ry="430" fill="url(#heat)" opacity=".75"/>'
            f'<path d="M250 720V400C250 150 440 20 640 20C840 20 1030 150 1030 400V720Z" fill="#5A2E34"/>'
            f'<path d="M300 720V410C300 190 470 70 640 70C810 70 980 190 980 410V720Z" fill="#2A1018"/>'
            f'<ellipse cx="640" cy="560" rx="340" ry="300" fill="url(#hot)" opacity=".9"/>'
            + "".join(f'<path d="M{640 + 365 * math.cos(a):.0f} {400 - 355 * math.sin(a):.0f}L{640 + 325 * math.cos(a):.0f} '
                      f'{400 - 312 * math.sin(a):.0f}" stroke="#2A1018" stroke-width="5" opacity=".7"/>'
                      for a in (math.pi * i / 16 for i in range(17))))
    hanging = "".join(f'<path d="M{x} 0V{y - r}" stroke="#0E1828" stroke-width="3"/>'
                      f'<circle cx="{x}" cy="{y}" r="{r * 2.2:.0f}" fill="{c}" opacity=".12"/>'
                      f'<circle cx="{x}" cy="{y}" r="{r}" fill="{c}" opacity=".85"/>'
                      f'<path d="M{x - r * .5:.0f} {y - r * .1:.0f}Q{x - r * .4:.0f} '
                      f'{y - r * .6:.0f} {x + r * .1:.0f} {y - r * .65:.0f}" '
                      f'fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".8"/>'
                      for x, y, r, c in ((46, 96, 24, "#FF77BC"), (116, 150, 30, "#2FD3CF"), (184, 80, 20, "#FFC93C"),
                                         (1096, 84, 22, "#9B6BFF"), (1164, 148, 30, "#3EDC9A"), (1236, 92, 24, "#4FB4FF")))
    floor = '<path d="M0 650H1280V720H0Z" fill="#1A1020"/><path d="M0 650H1280" stroke="#FFB36A" stroke-width="3" opacity=".5"/>'
    pipes = "".join(f'<path d="M{x} 660L{x + d} 470" stroke="#9AA8C4" stroke-width="9" stroke-linecap="round"/>'
                    f'<circle cx="{x + d}" cy="462" r="17" fill="{c}"/>' for x, d, c in ((34, 20, "#FF9838"), (1240, -18, "#FF77BC")))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#brick)"/>' + bricks + kiln + hanging + shelf(104, 300, 4) + shelf(104, 420, 8)
        + shelf(1176, 300, 15) + shelf(1176, 420, 23) + floor + pipes + lifted(spark(), 62, 604, .95, -4)
        + lifted(glass(creatures.fish("sky", "teal")), 1208, 616, .9), extra)


def draw():
    folder = "games/morvessa/symbols/"
    cast = {
        "fire": wild,
        "fish": lambda: glass(creatures.fish("sky", "teal")),
        "butterfly": lambda: glass(creatures.butterfly("violet", "rose")),
        "rose": lambda: glass(things.rose("rose")),
        "heart": lambda: glass(things.heart("ruby")),
        "bottle": bottle
    }
    for name, make in cast.items():
        save(folder + name, svg(160, 160, lifted(make(), 80, 82, 1.08), EMBER))
        if name == "fire":
            for i, act in enumerate(("", "roar", "blink", "roar"), 1):
                save(f"{folder}{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.08), EMBER))
    for name, fill in {"ball": "teal", **{"ball_" + name: fill for name, fill in JACKPOTS.items()}}.items():
        save(folder + name, svg(160, 160, lifted(ball(fill), 80, 80, 1.08), EMBER))
    save("games/morvessa/hero", svg(160, 160, lifted(spark(), 80, 88, 1.12), EMBER))
    save("games/morvessa/flame", flame())
    save("games/morvessa/background", workshop())
    save(
        "games/morvessa/respins",
        svg(
            960, 640,
            lifted(ball(), 480, 126, 1.7) + lifted(ball("violet"), 310, 176, 1.05) + lifted(ball("rose"), 650, 176, 1.05)
            + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(spark(), 150, 520, 1.2, -6),
            wins.gold_rim(360) + EMBER))
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 46}H{w}V{h}H0Z" fill="#3A1820"/>' + "".join(
            lifted(ball(c), x, h - 48, .5) for x, c in ((40, "violet"), (w - 40, "rose")))
        save("games/morvessa/tile_" + kind,
             scenes.tile(kind, "teal", spark(), (glass(creatures.butterfly("violet", "rose")), ball()), foot, 6, EMBER))
