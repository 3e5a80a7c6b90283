"""The places where games play: a sky, something bright in it and three layers in front. The middle stays calm for the reels."""
import random

from kit import *
from scenes import H, W, sparkles


def hills(y, rise, seed, step=320):
    rng = random.Random(seed)
    d, x, up = [f"M0 {H}V{y}"], 0, True
    while x < W:
        d.append(f"Q{x + step // 2} {y - (rise if up else -rise / 3) * rng.uniform(.7, 1.3):.0f} {x + step} {y + rng.uniform(-8, 8):.0f}")
        x, up = x + step, not up
    return f'<path d="{"".join(d)}V{H}Z"/>'


def spread(reach, seed, count, make, y, scales=(0.7, 1.3), middle=False):
    """Things along a line, most of them at the sides where the reels leave them to be seen; none beyond `reach`."""
    rng = random.Random(seed)
    out = []
    for i in range(count):
        x = rng.uniform(0, W) if middle else (rng.uniform(-10, 230) if i % 2 else rng.uniform(1050, 1290))
        thing = group(make(rng), x, y + rng.uniform(-6, 10), round(rng.uniform(*scales), 2))
        if x < reach:
            out.append(thing)
    return "".join(out)


def pine(rng):
    return '<path d="M-5 0V-20H-40L-14 -60H-30L-8 -98H-18L0 -134L18 -98H8L30 -60H14L40 -20H5V0Z"/>'


def round_tree(rng):
    return '<path d="M-8 0L-4 -50C-50 -46 -58 -100 -26 -112C-20 -146 28 -146 32 -112C62 -100 52 -44 5 -50L9 0Z"/>'


def dune_pyramid(rng):
    return '<path d="M0 -150L140 10H-140Z"/><path d="M0 -150L34 10H140Z" fill="#000" opacity=".18"/>'


def palm(rng):
    return ('<path d="M-6 0C-2 -50 4 -80 16 -116L24 -114C14 -78 10 -50 8 0Z"/>'
            '<path d="M20 -116C-10 -140 -40 -120 -50 -96C-26 -110 '
            '-4 -112 20 -112C44 -112 62 -104 78 -84C74 -112 50 -136 20 -116C10 '
            '-150 -16 -156 -34 -146C-10 -144 6 -134 20 -114C32 -134 50 -140 70 -136C54 -154 28 -148 20 -116Z"/>')


def tower(rng):
    w, h = rng.uniform(26, 46), rng.uniform(120, 280)
    windows = "".join(f"M{-w + 10 + k * 16:.0f} {-h + 18 + j * 30:.0f}h7v11h-7Z" for k in range(int(w / 8) - 1) for j in range(int(h / 32))
                      if rng.random() < .5)
    return f'<path d="M{num(-w)} 4V{num(-h)}H{num(w)}V4Z"/><path d="{windows}" fill="#FFE38A" opacity=".6"/>'


def turret(rng):
    return ('<path d="M-30 4V-110H-38L0 -170L38 -110H30V4ZM34 4V-60H44V-70H54V-60H64V-70H74V-60H84V4Z"/>'
            '<path d="M-6 -70V-88A6 6 0 0 1 6 -88V-70Z" fill="#FFE38A" opacity=".8"/>')


def pagoda(rng):
    return ('<path d="M-22 4V-26H-62C-48 -30 -38 -42 -34 -50H-16V-66H-50C-38 -70 '
            '-30 -80 -26 -88H-12V-102H-38C-22 -108 -10 -122 0 '
            '-142C10 -122 22 -108 38 -102H12V-88H26C30 -80 38 -70 50 -66H16V-50H34C38 -42 48 -30 62 -26H22V4Z"/>')


def mesa(rng):
    return '<path d="M-120 6L-96 -40L-84 -110H64L78 -44L120 6Z"/><path d="M-84 -110H64L66 -98H-86Z" fill="#fff" opacity=".14"/>'


def saguaro(rng):
    return ('<path d="M0 4V-84M0 -26H-26V-54M0 -40H24V-66" fill="none" stroke="currentColor" '
            'stroke-width="17" stroke-linecap="round" stroke-linejoin="round"/>')


def coral(rng):
    return ('<path d="M0 4V-70M0 -20C-24 -26 -26 -46 -24 -70M0 -34C22 -38 26 -56 '
            '24 -86M-24 -50L-40 -66M24 -60L40 -76" fill="none" stroke="currentColor" stroke-width="12" stroke-linecap="round"/>')


def weed(rng):
    return '<path d="M-6 4C-26 -40 14 -70 -8 -130C24 -80 -6 -50 10 4Z"/>'


def peak(rng):
    return ('<path d="M-190 6L0 -230L190 6Z"/><path d="M0 -230L52 -166L26 -150L8 -170L-14 -146L-30 -166L-52 '
            '-166Z" fill="#fff" opacity=".75"/>')


def sweet(rng):
    c = rng.choice(("#FF77BC", "#FFC93C", "#7FE0FF", "#B78CFF"))
    return (f'<path d="M-4 4V-80H4V4Z" fill="#fff" opacity=".8"/><circle cy="-104" r="34" fill="{c}"/>'
            f'<path d="M0 -104C6 -112 16 -102 8 -94C-4 -82 -24 -96 -18 -114C-10 -132 18 -130 24 -108" fill="none" '
            f'stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".8"/>')


def crater(rng):
    return f'<path d="M-60 4L-40 -{rng.randint(20, 60)}L-16 -{rng.randint(40, 90)}L14 -{rng.randint(30, 80)}L44 -20L70 4Z"/>'


def curtain(reach):
    """Folds of cloth to both sides and a row of lamps: the one place indoors."""
    folds = "".join(f'<path d="M{x} 0C{x + 10} 260 {x - 20} 520 {x + 4} 720H{x + 44}C{x + 20} 520 {x + 52} 260 {x + 42} 0Z" opacity="{o}"/>'
                    for x, o in ((-20, 1), (26, .86), (70, .74), (114, .64)))
    if reach < W:
        return folds
    return f'<g>{folds}</g><g transform="translate(1280,0) scale(-1,1)">{folds}</g>'


# sky for the base game and for free spins (top, middle, horizon), the light in it, three layers from far to near.
PLACES = {
    "magic": (("#140A38", "#34197A", "#7A3AB0"), ("#0A2A3A", "#0F6A6A", "#5AD09A"), "#FFF0B8", ("#3B1D78", "#28105A", "#160738"),
              (lambda reach: hills(470, 40, 1) + spread(reach, 11, 12, round_tree, 476, (.6, 1)),
               lambda reach: hills(560, 30, 2) + spread(reach, 12, 8, pine, 570, (.9, 1.4)), lambda reach: hills(650, 20, 3))),
    "ice": (("#0E1E5A", "#1F55B0", "#8FD8FF"), ("#2A1060", "#7A3AC8", "#FFB0E0"), "#E6FBFF", ("#5C8FE0", "#3A62B8", "#1E3A86"),
            (lambda reach: spread(reach, 21, 6, peak, 500, (.8, 1.3)) + hills(490, 20, 4),
             lambda reach: hills(560, 30, 5) + spread(reach, 22, 10, pine, 566, (.6, 1.1)), lambda reach: hills(640, 24, 6))),
    "stage": (("#2A0A2E", "#6A1244", "#B8284E"), ("#2A1A08", "#8A4A0A", "#FFB83A"), "#FFE38A", ("#8A1238", "#5A0A2E", "#2A0618"),
              (lambda reach: curtain(reach), lambda reach: hills(640, 12, 7, 640), lambda reach: hills(684, 10, 8, 640))),
    "space": (("#070720", "#1C1458", "#4A2A9A"), ("#200828", "#7A1A6A", "#FF6A8A"), "#9FE8FF", ("#4A3A8A", "#32246A", "#1A1240"),
              (lambda reach: hills(520, 24, 9) + spread(reach, 31, 10, crater, 524),
               lambda reach: hills(590, 20, 10) + spread(reach, 32, 6, crater, 594, (.8, 1.4)), lambda reach: hills(660, 16, 11))),
    "desert": (("#2A1458", "#8A3A6A", "#FFB05A"), ("#0A1E4A", "#1A6A9A", "#FFE0A0"), "#FFF0A8", ("#C9763A", "#9A4E30", "#5E2A28"),
               (lambda reach: spread(reach, 41, 5, dune_pyramid, 500, (.7, 1.3)) + hills(496, 24, 12),
                lambda reach: hills(570, 40, 13) + spread(reach, 42, 6, palm, 576, (.7, 1.1)), lambda reach: hills(650, 26, 14))),
    "castle": (("#1E0C3A", "#6A1E4A", "#F0703A"), ("#0C1430", "#2A3A8A", "#B08AFF"), "#FFD08A", ("#6A2440", "#461838", "#220C24"),
               (lambda reach: hills(480, 40, 15) + spread(reach, 51, 6, turret, 470, (.8, 1.3)),
                lambda reach: hills(570, 36, 16) + spread(reach, 52, 8, pine, 576, (.7, 1.2)), lambda reach: hills(650, 20, 17))),
    "sea": (("#0A5A9A", "#0A3E86", "#082660"), ("#0A7A7A", "#0A5470", "#06304A"), "#C8FFFF", ("#0C4A86", "#0A3468", "#061E44"),
            (lambda reach: hills(540, 30, 18) + spread(reach, 61, 12, weed, 546, (.8, 1.5)),
             lambda reach: hills(600, 24, 19) + spread(reach, 62, 10, coral, 606, (.8, 1.4)), lambda reach: hills(664, 18, 20))),
    "asia": (("#0E3A3A", "#1E7A5E", "#D8F0A0"), ("#3A0A1E", "#B0283A", "#FFC07A"), "#FFF3D0", ("#2E8A62", "#1A5E4A", "#0C342E"),
             (lambda reach: hills(480, 90, 21, 213) + spread(reach, 71, 4, pagoda, 474, (1, 1.5)),
              lambda reach: hills(570, 40, 22) + spread(reach, 72, 8, round_tree, 576, (.6, 1)), lambda reach: hills(650, 20, 23))),
    "candy": (("#FF9AD0", "#FFC0E0", "#FFF0C8"), ("#8A6AF0", "#C0A0FF", "#FFD0F0"), "#FFFFFF", ("#FF8CC4", "#E860A8", "#B03A86"),
              (lambda reach: hills(480, 50, 24), lambda reach: hills(560, 40, 25) + spread(reach, 81, 10, sweet, 566,
                                                                                           (.8, 1.5)), lambda reach: hills(650, 24, 26))),
    "city": (("#0A0A2E", "#3A1A6A", "#F0508A"), ("#06202E", "#0A5A7A", "#3AE0C8"), "#FF9AC8", ("#3A1E6A", "#261450", "#120A2E"),
             (lambda reach: hills(560, 6, 27) + spread(reach, 91, 22, tower, 560, (.8, 1.3), True),
              lambda reach: hills(610, 8, 28) + spread(reach, 92, 8, tower, 612, (.9, 1.1)), lambda reach: hills(670, 10, 29))),
    "forest": (("#2A7AC0", "#7AD0E8", "#E8FFC8"), ("#4A1E5A", "#D05A4A", "#FFD07A"), "#FFFFE0", ("#4AA85A", "#2C7A48", "#164A34"),
               (lambda reach: hills(480, 50, 30) + spread(reach, 101, 14, round_tree, 486, (.5, .9)),
                lambda reach: hills(566, 36, 31) + spread(reach, 102, 10, round_tree, 572, (.9, 1.3)), lambda reach: hills(650, 20, 32))),
    "west": (("#5A1E5A", "#E0604A", "#FFD08A"), ("#141450", "#5A3AA0", "#F08AB0"), "#FFF0B0", ("#B04E3A", "#86343A", "#4A1A2C"),
             (lambda reach: spread(reach, 111, 5, mesa, 500, (.9, 1.5)) + hills(494, 14, 33),
              lambda reach: hills(570, 24, 34) + spread(reach, 112, 8, saguaro, 576, (.8, 1.4)), lambda reach: hills(650, 18, 35))),
}


def layers(place, colors, reach=W + 20):
    return "".join(f'<g fill="{c}" color="{c}">{make(reach)}</g>' for c, make in zip(colors, PLACES[place][4]))


def scene(place, free):
    sky, light = PLACES[place][1 if free else 0], PLACES[place][2]
    extra = linear("sky0", [(0, sky[0], 1), (.4, sky[1], 1), (.72, sky[2], 1)]) + radial("sun0", light, .9)
    bright = sum(int(sky[0][i:i + 2], 16) for i in (1, 3, 5)) > 330
    stars = "" if bright or place in ("stage", "sea") else sparkles(len(place), 60, (0, 80, W, 430), "#fff", .8)
    disc = "" if place in ("sea", "stage", "city") else circle(640, 330, 150, light, 0, 'opacity=".75"')
    colors = [mix(c, sky[0], .5) for c in PLACES[place][3]] if free else PLACES[place][3]
    shafts = rays(640, -60 if place in ("sea", "stage") else 330, 1200, 14, .05, 8)
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>{stars}<ellipse '
        f'cx="640" cy="{0 if place == "sea" else 360}" rx="620" ry="420" fill="url(#sun0)" opacity=".4"/>' + shafts + disc
        + layers(place, colors), extra)


def mix(a, b, share):
    return "#" + "".join(f"{round(int(a[i:i + 2], 16) * (1 - share) + int(b[i:i + 2], 16) * share):02X}" for i in (1, 3, 5))


def strip(place, w, h):
    """The same place as a shade along the foot of a tile."""
    scale = 0.62 if h < 400 else 0.9
    reach = w / 2 / scale - 10
    kind = PLACES[place][4]
    shade = "".join(f'<g fill="{INK}" color="{INK}" opacity="{o}">{make(reach)}</g>' for o, make in ((.16, kind[0]), (.2, kind[1])))
    # The left side of the place, and its mirror image: a narrow tile still shows what stands there.
    half = w / 2
    side = (f'<svg width="{num(half)}" height="{h}" viewBox="0 0 {num(half / scale)} {num(h / scale)}">'
            f'<g transform="translate(0,{num(h / scale - 700)})">{shade}</g></svg>')
    return side + f'<g transform="translate({w},0) scale(-1,1)">{side}</g>'


def draw():
    for place in PLACES:
        save(f"backgrounds/{place}", scene(place, False))
        save(f"backgrounds/{place}_free", scene(place, True))
