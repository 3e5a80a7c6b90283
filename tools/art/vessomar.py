"""Vessomar: a tomb by torchlight, where golden scarabs carry what they are worth."""
import random

from kit import *
import creatures
import places
import scenes
import shapes
import things
import wins

JACKPOTS = {"mini": "mint", "minor": "sky", "major": "violet", "royal": "ruby"}


def scarab(enamel="night", sun="orange"):
    """Seen from above, with a sun between its horns. The client writes on its back."""
    legs = "".join(
        f'<path d="{d}" fill="none" {line(9)}/><path d="{d}" fill="none" stroke="#E08A0B" stroke-width="4" stroke-linecap="round"/>'
        for d in ("M-44 -18L-64 -34L-60 -48M44 -18L64 -34L60 -48M-54 8L-72 6M54 8L72 6M-46 36L-62 50L-58 62M46 36L62 50L58 62", ))
    horns = path("M-26 -40C-34 -58 -20 -70 -6 -72C-16 -62 -14 -52 -4 -46ZM26 -40C34 -58 20 -70 6 -72C16 -62 14 -52 4 -46Z", "gold", 3.6)
    body = path("M0 -42C40 -42 60 -14 60 12C60 42 34 64 0 64C-34 64 -60 42 -60 12C-60 -14 -40 -42 0 -42Z", "gold")
    back = path("M0 -28C32 -28 48 -8 48 12C48 36 28 52 0 52C-28 52 -48 36 -48 12C-48 -8 -32 -28 0 -28Z", enamel, 3.4)
    rims = "".join(circle(54 * math.cos(a), 11 + 47 * math.sin(a), 2.6, "#B8620A", 0) for a in (i * math.tau / 18 for i in range(18)))
    return ('<circle r="72" fill="url(#warm)" opacity=".7"/>' + legs + horns + body + rims + back
            + f'<path d="M0 -28V-16M0 42V52" {line(3)}/>' + shine("M-40 2C-38 -14 -20 -22 0 -22C20 -22 38 -14 40 2C22 -8 -22 -8 -40 2Z", .4)
            + circle(0, -56, 12, sun, 3.6) + circle(-3, -59, 3.4, "#fff", 0, 'opacity=".8"'))


def open_book(glow="warm"):
    """The book that opens by itself: a scatter."""
    pages = (path("M0 -26C-14 -40 -44 -42 -60 -36V34C-44 28 -14 30 0 44Z", "cream")
             + path("M0 -26C14 -40 44 -42 60 -36V34C44 28 14 30 0 44Z", "cream"))
    cover = path("M-68 -30V44C-46 38 -14 40 0 56C14 40 46 38 68 44V-30L60 -34V34C44 28 14 30 0 44C-14 30 -44 28 -60 34V-34Z", "ruby")
    signs = ('<path d="M-48 -22H-18M-48 -12H-30M-24 -12H-14M-48 -2H-20M-48 8H-36M-28 '
             '8H-14M48 -22H18M48 -12H30M24 -12H14M48 -2H20M48 '
             '8H36M28 8H14" stroke="#C98637" stroke-width="4" stroke-linecap="round"/>')
    sun = f'<circle cy="-34" r="40" fill="url(#{glow})"/>' + poly(ring(12, 27, 19, cy=-40), "orange", 3.4) + circle(
        0, -40, 15, "gold", 3.4) + circle(-4, -44, 4, "#fff", 0, 'opacity=".8"')
    return '<circle r="72" fill="url(#warm)" opacity=".8"/>' + cover + pages + signs + sun


def bastet():
    """The cat of the temple, in gold."""
    ears = path("M-34 -22L-38 -62L-8 -42ZM34 -22L38 -62L8 -42Z", "indigo")
    head = path("M0 -44C30 -44 44 -22 40 4C36 30 18 42 0 42C-18 42 -36 30 -40 4C-44 -22 -30 -44 0 -44Z", "indigo")
    eyes = "".join(
        path(f"M{s * 8} -2C{s * 14} -14 {s * 28} -14 {s * 34} -6C{s * 28} 6 {s * 14} 6 {s * 8} -2Z", "gold", 3)
        + ellipse(s * 20, -4, 3.6, 7, INK, 0) for s in (-1, 1))
    collar = path("M-38 34C-20 48 20 48 38 34L48 58C24 70 -24 70 -48 58Z",
                  "gold") + f'<path d="M-42 46C-20 58 20 58 42 46" fill="none" stroke="#1360C9" stroke-width="5"/>'
    return (collar + ears + head + poly([(-6, 14), (6, 14),
                                         (0, 21)], "gold", 2.6) + f'<path d="M0 21V27M-9 31Q0 25 9 31" fill="none" {line(3)}/>' + eyes
            + circle(0, -30, 7, "orange", 3) + f'<path d="M-38 -8L-58 -12M-38 4L-58 6M38 -8L58 -12M38 4L58 6" {line(2.4)}/>'
            + circle(38, -16, 6, "none", 0, 'stroke="#FFC93C" stroke-width="4"'))


def column(x, y, h, turn=False):
    """Painted, with a lotus for its head."""
    bands = "".join(f'<rect x="-34" y="{y0}" width="68" height="12" fill="{c}"/>'
                    for y0, c in ((-h + 70, "#2E9AA8"), (-h + 84, "#D9772E"), (-h + 98, "#2E9AA8"), (-60, "#2E9AA8"), (-46, "#D9772E")))
    rng = random.Random(x)
    signs = ""
    for k in range(5):
        s = rng.choice(
            ("M-12 0H12M0 -12V12", "M-12 6C-6 -10 6 -10 12 6Z", "M-12 8L0 -10L12 8", "M-10 -8H10V8H-10Z", "M-12 0C-4 -10 4 10 12 0"))
        signs += (f'<path d="{s}" transform="translate(0,{-h + 150 + k * (h - 240) / 4:.0f})" '
                  f'fill="none" stroke="#5E2A28" stroke-width="4" stroke-linecap="round" opacity=".55"/>')
    body = (
        f'<rect x="-34" y="{-h}" width="68" height="{h}" fill="url(#stone)"/>'
        f'<rect x="14" y="{-h}" width="20" height="{h}" fill="#1A0820" opacity=".25"/>' + bands + signs
        + f'<path d="M-34 {-h + 60}C-60 {-h + 40} -62 {-h + 10} -58 {-h - 16}H58C62 '
        f'{-h + 10} 60 {-h + 40} 34 {-h + 60}Z" fill="url(#stone)"/>' + f'<path d="M-34 {-h + 60}C-40 {-h + 30} -30 {-h} -20 {-h - 16}M0 '
        f'{-h + 60}V{-h - 16}M34 {-h + 60}C40 {-h + 30} 30 '
        f'{-h} 20 {-h - 16}" fill="none" stroke="#2E9AA8" stroke-width="6"/>' +
        f'<rect x="-64" y="{-h - 34}" width="128" height="20" fill="#8A4A3A"/><rect x="-46" y="-18" width="92" height="22" fill="#8A4A3A"/>'
    )
    return group(body, x, y)


def torch(x, y):
    return group(
        '<circle r="150" cy="-40" fill="url(#fire)" opacity=".8"/><path d="M-9 60L-14 0H14L9 60Z" fill="#5E2E1B"/>'
        '<path d="M-20 -4H20L16 14H-16Z" fill="#E08A0B"/>'
        '<path d="M0 -78C22 -50 26 -28 18 -4H-18C-28 -30 -12 -44 0 -78Z" fill="#FF9838"/>'
        '<path d="M2 -50C12 -34 14 -18 9 -4H-9C-14 -20 -4 -30 2 -50Z" fill="#FFE38A"/>', x, y)


def tomb(wall, light, door, free):
    extra = (linear("wall", [(0, wall[0], 1), (.55, wall[1], 1),
                             (1, wall[2], 1)]) + linear("stone", [(0, "#D98A54" if not free else "#7A8AD0", 1),
                                                                  (1, "#8A4434" if not free else "#33367A", 1)])
             + radial("fire", light, .75) + radial("door", door, .95))
    rng = random.Random(7)
    blocks = ""
    for row in range(13):
        y = row * 58
        for k in range(-1, 11):
            x = k * 134 + (67 if row % 2 else 0)
            blocks += f'<path d="M{x} {y}h134v58h-134Z" fill="none" stroke="#1A0820" stroke-width="3" opacity="{rng.uniform(.12, .3):.2f}"/>'
    wings = "".join(f'<path d="M{s * 60} 0C{s * 150} -46 {s * 260} -40 {s * 330} -6C{s * 270} '
                    f'8 {s * 230} 10 {s * 206} 20C{s * 170} 12 {s * 150} 24 {s * 120} 30C{s * 100} 22 {s * 74} 22 {s * 56} '
                    f'18Z" fill="url(#gold)" stroke="#1A0820" stroke-width="4"/>'
                    + "".join(f'<path d="M{s * (90 + i * 44)} {-14 - (2 - abs(i - 2)) * 5}L{s * (104 + i * 42)} '
                              f'{16 - i * 2}" stroke="#2E9AA8" stroke-width="7" stroke-linecap="round"/>' for i in range(5))
                    for s in (-1, 1))
    relief = group(
        '<circle r="150" fill="url(#door)" opacity=".5"/>' + wings + poly(ring(16, 62, 50), "orange", 4) + circle(0, 0, 42, "gold")
        + circle(0, 0, 28, "orange", 3.4), 640, 62, .9)
    floor = ('<path d="M0 640H1280V720H0Z" fill="#1A0820" opacity=".55"/>'
             '<path d="M0 640H1280" stroke="#FFC98A" stroke-width="3" opacity=".35"/>')
    sand = "".join(
        path(f"M{x} 724C{x + 60} {y} {x + 180} {y} {x + 260} 724Z", "sand", 0, 'opacity=".5"') for x, y in ((-80, 640), (1060, 634)))
    heap = "".join(
        group(wins.coin(k % 3), x, y, .62)
        for k, (x, y) in enumerate(((16, 650), (60, 664), (104, 654), (1130, 656), (1176, 644), (1222, 660), (40, 626), (1200, 620))))
    return svg(
        1280, 720, f'<rect width="1280" height="720" fill="url(#wall)"/>{blocks}<ellipse '
        f'cx="640" cy="380" rx="560" ry="380" fill="url(#door)" opacity=".35"/>' + relief + floor + column(62, 650, 560)
        + column(1218, 650, 560) + torch(168, 300) + torch(1112, 300) + sand + lifted(heap), extra)


SYMBOLS = {
    "wild": lambda: shapes.wild("WILD", "orange"),
    "scatter": open_book,
    "high1": creatures.pharaoh,
    "high2": bastet,
    "high3": things.eye_of_ra,
    "high4": things.ankh,
    "prize": scarab,
    **{f"prize_{name}": (lambda c=color: scarab(c, c))
       for name, color in JACKPOTS.items()},
}


def board(name, friends, ribbon):
    save(f"games/vessomar/{name}", svg(960, 640, friends + lifted(wins.board(640, 360, ribbon), 480, 414), wins.gold_rim(360)))


def draw():
    for name, make in SYMBOLS.items():
        if name.startswith("prize"):
            save("games/vessomar/symbols/" + name, svg(160, 160, lifted(make(), 80, 80)))
        else:
            shapes.celebrate("games/vessomar/symbols/" + name, lambda: svg(160, 160, lifted(make(), 80, 80, 1.1)))
    save("games/vessomar/background", tomb(("#3A1638", "#6A2E3A", "#3A1830"), "#FFB03A", "#FFC06A", False))
    save("games/vessomar/background_free", tomb(("#0C1440", "#1E3A7A", "#141A4A"), "#6AD0FF", "#A8E8FF", True))
    board("free_spins",
          lifted(open_book(), 480, 124, 1.9) + lifted(bastet(), 300, 168, 1.15, -8) + lifted(creatures.pharaoh(), 660, 166, 1.15, 8),
          "ruby")
    board(
        "respins",
        lifted(scarab(), 480, 130, 1.8) + lifted(scarab("sky", "sky"), 306, 172, 1.1, -14)
        + lifted(scarab("ruby", "ruby"), 654, 172, 1.1, 14), "orange")
    for kind, (w, h) in scenes.SIZES.items():
        save("games/vessomar/tile_" + kind, scenes.tile(kind, "orange", open_book(), (bastet(), scarab()), places.strip("desert", w, h)))
