"""Galvessin: above the clouds, where a god throws lightning at every orb."""
import random

from brastow import grin
from creatures import both
from games import medal
from kit import *
from lunvarro import faceted, sides
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
TIERS = {"orb_1": "steel", "orb_2": "gold", "orb_3": "rose", "orb_4": "red"}  # by what they multiply: no gem looks like them


def zeus():
    """His head: curls, a beard like a cloud, a wreath."""
    curls = "".join(
        circle(x, y, r, "steel", 3.6)
        for x, y, r in ((-36, -18, 16), (36, -18, 16), (-42, 4, 14), (42, 4, 14), (-24, -40, 17), (24, -40, 17), (0, -46, 18)))
    beard = "".join(circle(x, y, r, "steel", 3.6) for x, y, r in (
        (-32, 24, 15), (32, 24, 15), (-20, 42, 16), (20, 42, 16),
        (0, 52, 17))) + path("M-34 12C-26 22 -14 18 0 18C14 18 26 22 34 12C38 34 18 56 0 56C-18 56 -38 34 -34 12Z", "steel", 0)
    mouth = f'<path d="M-11 28Q0 24 11 28Q0 44 -11 28Z" fill="#8A1238" {line(3)}/>' if shapes.mood == "roar" else f'<path d="M-9 30Q0 36 9 30" fill="none" {line(3.6)}/>'
    face = path("M-34 -8C-34 -34 -18 -42 0 -42C18 -42 34 -34 34 -8C34 18 18 34 0 34C-18 34 -34 18 -34 -8Z", "#FFD9B0") + both(
        ellipse(-22, 10, 7, 4.5, "#FF9C86", 0, 'opacity=".7"'))
    brows = both(path("M-26 -12Q-16 -22 -5 -12Q-15 -15 -26 -12Z", "steel", 3))
    tash = both(path("M0 18C-10 14 -24 18 -28 26C-18 28 -6 28 0 24Z", "#fff", 3))
    wreath = both("".join(
        path("M0 0C-6 -12 -2 -20 4 -24C10 -16 8 -6 0 0Z", "gold", 3, f'transform="translate({x} {y}) rotate({a})"')
        for x, y, a in ((-8, -38, -62), (-22, -33, -40), (-33, -21, -20), (-38, -7, 0)))) + circle(0, -42, 6, "ruby", 3)
    return curls + beard + face + brows + shapes.eyes(14, -2, 6) + mouth + tash + wreath


def torso():
    """From the waist up, out of a cloud."""
    chest = path("M-74 120C-86 40 -66 -4 -34 -14H34C66 -4 86 40 74 120Z", "#FFD9B0", 5)
    toga = path("M-38 -14C-12 30 30 70 78 92C80 104 78 114 76 124H-76C-84 70 -70 10 -38 -14Z", "cream",
                5) + f'<path d="M-46 10C-28 60 6 96 40 116M-60 40C-52 76 -34 102 -14 118" fill="none" {line(3)} opacity=".35"/>' + path(
                    "M-40 -16C-10 28 34 66 80 88L80 102C30 84 -22 40 -50 -10Z", "gold", 4)
    return chest + toga + circle(-40, -8, 13, "gold", 4)


def cloud(x, y, k, alpha=1, color="#fff"):
    return (f'<path transform="translate({x} {y}) scale({k})" d="M-92 34C-126 34 '
            f'-126 -8 -88 -10C-84 -46 -34 -54 -16 -26C4 -52 56 '
            f'-42 58 -8C98 -14 110 34 70 34Z" fill="{color}" opacity="{alpha}"/>')


def arm():
    """Hangs from the shoulder; the bolt is in its fist."""
    return group(things.bolt("gold"), 4, -104, .95, 8) + path(
        "M-20 12C-30 -20 -26 -52 -16 -78C-6 -92 18 -90 22 -76C28 -50 24 -16 16 14C8 28 -12 28 -20 12Z", "#FFD9B0", 5) + rect(
            -22, -66, 46, 14, 6, "gold", 4) + circle(4, -88, 17, "#FFD9B0",
                                                     4.6) + f'<path d="M-8 -92H10M-8 -84H12" {line(3)} opacity=".5"/>'


def lyre():
    return path("M-40 -52C-58 -10 -44 44 0 52C44 44 58 -10 40 -52L26 -46C36 -8 28 26 0 32C-28 26 -36 -8 -26 -46Z", "gold") + rect(
        -46, -44, 92, 12, 6, "orange",
        3.8) + f'<path d="M-15 -32V27M-5 -32V31M5 -32V31M15 -32V27" stroke="#FFF6CF" stroke-width="3.600"/>' + both(
            circle(-42, -54, 8, "gold", 3.6))


def column():
    return path("M-34 -34H34L30 36H-30Z", "cream") + f'<path d="M-18 -30V32M-6 -30V32M6 -30V32M18 -30V32" {line(3)} opacity=".35"/>' + rect(
        -44, -52, 88, 20, 7, "gold") + both(circle(-38, -42, 11, "gold", 3.6) + circle(-38, -42, 4, INK, 0)) + rect(
            -42, 34, 84, 18, 6, "gold")


def cup():
    return path("M-38 -50H38C38 -8 24 12 8 16V34C26 36 30 44 30 54H-30C-30 44 -26 36 -8 34V16C-24 12 -38 -8 -38 -50Z", "ruby") + both(
        path("M-38 -42C-62 -44 -58 -4 -28 -2L-30 -14C-44 -14 -46 -30 -37 -30Z", "gold", 3.6)) + rect(
            -42, -56, 84, 13, 6, "gold", 3.6) + shine("M-28 -38C-27 -16 -20 -2 -12 4C-18 -12 -20 -26 -19 -38Z", .6)


def wreathed():
    return shapes.crown()


def orb(fill):
    flash = {"": .8, "roar": 1.25, "blink": 1}[shapes.mood]
    return f'<circle r="68" fill="url(#white)" opacity="{.4 * flash:.2f}"/>' + circle(
        0, 0, 55, "gold", 4.6) + circle(0, 0, 45, fill, 3.6) + path(
            "M-33 -8C-29 -28 -14 -37 0 -38C14 -37 29 -28 33 -8C16 -20 -16 -20 -33 -8Z", "#fff", 0, 'opacity=".4"') + "".join(
                f'<path d="M0 -8L8 -26L2 -28L12 -44" transform="rotate({a})" fill="none" '
                f'stroke="#fff" stroke-width="{3 * flash:.1f}" stroke-linejoin="round" opacity=".9"/>' for a in (20, 140, 260))


ACTORS = {
    "crown": wreathed,
    "lyre": lyre,
    "cup": cup,
    "column": column,
    "sapphire": lambda: faceted(sides(6, 55, -90), "sky", .6),
    "emerald": lambda: faceted(sides(8, 54, -67.5), "mint", .62),
    "amethyst": lambda: faceted(sides(4, 58, -90), "violet", .56),
    "topaz": lambda: faceted(sides(3, 64, -90), "orange", .5),
    "zeus": lambda: medal(group(zeus(), 0, 0, 1.08), "indigo"),
}


def olympus(free):
    sky = ("#2F6FD8", "#8CC8F8", "#FFE6B8") if not free else ("#140A44", "#3A2A9A", "#B06AE0")
    stone = ("#FFF4DC", "#C9A98A") if not free else ("#C9B8FF", "#5A46B8")
    white = "#fff" if not free else "#7A68D8"
    extra = linear("sky0", [(0, sky[0], 1), (.6, sky[1], 1),
                            (1, sky[2], 1)]) + linear("stone0", [(0, stone[0], 1), (1, stone[1], 1)]) + radial(
                                "sun0", "#FFF2C4" if not free else "#C88CFF", .9)

    def pillar(x, y, h, w=58):
        flutes = "".join(f'<path d="M{x - w * .32 + i * w * .16:.0f} {y - h}V{y}" stroke="#5A3A50" stroke-width="3" opacity=".18"/>'
                         for i in range(5))
        return (f'<rect x="{x - w / 2}" y="{y - h}" width="{w}" height="{h}" fill="url(#stone0)"/>{flutes}<rect '
                f'x="{x - w * .72:.0f}" y="{y - h - 22}" width="{w * 1.44:.0f}" height="26" rx="8" fill="{stone[0]}"/>')

    temple = lambda flip: f'<g transform="{"translate(1280 0) scale(-1 1)" if flip else "translate(0 0)"}">' + pillar(
        44, 700, 430) + pillar(150, 700, 400, 48) + (f'<path d="M-60 250L230 272V248L60 168L-60 190Z" fill="{stone[0]}"/>'
                                                     f'<path d="M-60 236L210 258" stroke="#5A3A50" stroke-width="5" opacity=".2"/></g>')
    rng = random.Random(3)
    clouds = "".join(
        cloud(x, y, k, a, white)
        for x, y, k, a in ((250, 170, .8, .5), (1000, 140, .9, .5), (620, 110, .7, .35), (40, 560, 1.5, .75), (1240, 570, 1.5, .75)))
    floor = "".join(cloud(int(x), int(660 + rng.uniform(-22, 26)), rng.uniform(1.3, 1.9), .92, white)
                    for x in range(-20, 1340, 130)) + f'<rect y="690" width="{W}" height="40" fill="{white}" opacity=".92"/>'
    flashes = "".join(f'<path d="{d}" fill="none" stroke="#E9D9FF" stroke-width="5" stroke-linejoin="round" opacity=".75"/>'
                      for d in ("M300 80L276 170L300 176L262 270", "M1010 70L1030 150L1008 160L1040 250")) if free else ""
    return svg(
        W, H,
        f'<rect width="{W}" height="{H}" fill="url(#sky0)"/><ellipse cx="640" cy="360" rx="600" ry="380" fill="url(#sun0)" opacity=".6"/>'
        + rays(640, 360, 1100, 14, .05, 6) +
        (scenes.sparkles(5, 90,
                         (0, 60, W, 420), "#fff", .9) if free else "") + flashes + clouds + temple(False) + temple(True) + floor, extra)


def draw():
    for name, make in (ACTORS | {name: lambda fill=fill: orb(fill) for name, fill in TIERS.items()}).items():
        for i, act in enumerate(("", "roar", "roar", "blink"), 1) if name[:3] in ("zeu", "orb") else ():
            save(f"games/galvessin/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.1)))
        save("games/galvessin/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.1)))
    for i, act in enumerate(("", "roar"), 1):
        save(f"games/galvessin/zeus_{i}",
             svg(240, 330, lifted(group(torso(), 0, 150, 1.12) + group(shapes.acting(act, zeus), 0, 66, 1.25), 120, 34, 1, 0, "soft")))
    save("games/galvessin/arm", svg(130, 240, lifted(arm(), 62, 200, 1, 0, "soft")))
    save("games/galvessin/cloud", svg(280, 130, lifted(cloud(0, 0, 1.2), 144, 78)))
    save(
        "games/galvessin/bolt",
        svg(
            110, 280, '<g filter="url(#neon)"><path d="M66 6L34 110L62 114L28 188L52 192L40 272" fill="none" '
            'stroke="#A6E6FF" stroke-width="16" stroke-linejoin="round"/></g>'
            '<path d="M66 6L34 110L62 114L28 188L52 192L40 '
            '272" fill="none" stroke="#fff" stroke-width="7" stroke-linejoin="round"/>'))
    save("games/galvessin/background", olympus(False))
    save("games/galvessin/background_free", olympus(True))
    for kind, (w, h) in scenes.SIZES.items():
        foot = "".join(cloud(int(x), h - 18, .9, .9) for x in range(0, w + 100, 84))
        save("games/galvessin/tile_" + kind, scenes.tile(kind, "orange", zeus(), (things.bolt(), orb("violet")), foot, 4))
