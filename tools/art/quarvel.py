"""Quarvel: a fjord under the northern lights, where gods stand in stone until they are needed."""
import random

from brastow import ribbon
from creatures import both, person, tiara
from kit import *
from yorvalin import BANDS
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
ICE = linear("ice", [(0, "#FFFFFF", 1), (.35, "#C9F0FF", 1), (1, "#4FA8E8", 1)])
STONE = linear("stone", [(0, "#C3D2EE", 1), (.5, "#7F90B8", 1), (1, "#46557F", 1)])
RUNES = ("M0 -14V14M0 -12L10 -4L0 4", "M-7 -14V14M7 -14V14M-7 -4L7 4", "M0 -14V14M-9 -6L0 -14L9 -6", "M0 -14V14M-9 6L9 -6",
         "M-8 -14L8 0L-8 14", "M0 -14V14M0 -14L10 -6M0 -4L10 4")


def marks(spots, color, width=4, scale=1):
    return "".join(f'<path d="{RUNES[i % len(RUNES)]}" transform="translate({x} {y}) '
                   f'scale({scale})" fill="none" stroke="{color}" stroke-width="{width}" '
                   f'stroke-linecap="round" stroke-linejoin="round"/>' for i, (x, y) in enumerate(spots))


def knot(d, color="gold", width=9):
    return (f'<path d="{d}" fill="none" stroke="{INK}" stroke-width="{width + 6}" stroke-linejoin="round"/>'
            f'<path d="{d}" fill="none" stroke="{RAMPS[color][1]}" stroke-width="{width}" stroke-linejoin="round"/>'
            f'<path d="{d}" fill="none" stroke="{RAMPS[color][0]}" stroke-width="{width / 3:g}" stroke-dasharray="9 9"/>')


# ---- gods: three cells tall


def beard(color, long=64):
    return path(f"M-36 8C-30 18 -14 14 0 14C14 14 30 18 36 8C38 36 16 {long - 4} 0 {long}C-16 {long - 4} -38 36 -36 8Z",
                color) + (f'<path d="M-9 26Q0 32 9 26" fill="none" {line(3.4)}/>'
                          f'<path d="M-12 38L-5 {long - 12}M12 38L5 {long - 12}" stroke="{INK}" stroke-width="2.6" opacity=".4"/>')


def helm(metal="steel", crest=""):
    return path("M-40 -12C-40 -44 -20 -54 0 -54C20 -54 40 -44 40 -12Q0 -26 -40 -12Z", metal) + path(
        "M-41 -16Q0 -32 41 -16V-6Q0 -20 -41 -6Z", "gold", 3.4) + crest


def thor():
    wings = both(
        path("M-34 -26C-62 -30 -66 -56 -58 -70C-54 -54 -44 -50 -26 -44Z", "cream")
        + f'<path d="M-56 -58Q-48 -44 -32 -38" fill="none" {line(2.6)} opacity=".5"/>')
    return person("red", "short", wings + helm(), lashes=False, beard=beard("red"), iris="#38AFFF")


def odin():
    patch = f'<path d="M-38 -12L30 10" {line(4)}/>' + ellipse(14, 2, 10, 10, INK, 0)
    return person("steel",
                  "short",
                  path("M-56 -20C-30 -36 30 -36 56 -20C30 -6 -30 -6 -56 -20Z", "indigo")
                  + path("M-30 -26C-26 -56 20 -64 28 -26Q0 -36 -30 -26Z", "indigo")
                  + path("M-30 -28Q0 -38 29 -28V-36Q0 -46 -28 -36Z", "gold", 3),
                  lashes=False,
                  beard=beard("steel", 74),
                  extra=patch,
                  iris="#FFC93C")


def freya():
    braids = both(
        path("M-34 10C-52 22 -50 46 -42 66C-34 70 -28 64 -30 54C-36 40 -30 28 -26 22Z", "gold")
        + f'<path d="M-46 30L-32 34M-46 44L-32 46" {line(2.6)} opacity=".5"/>' + circle(-37, 64, 5, "rose", 3))
    return person("gold", "long", tiara("rose"), iris="#1E9A5A", extra=braids)


def loki():
    horns = both(path("M-26 -38C-52 -44 -60 -66 -44 -82C-46 -64 -36 -56 -16 -52Z", "gold"))
    return person("night",
                  "short",
                  horns + path("M-38 -10C-38 -46 -18 -52 0 -52C18 -52 38 -46 38 -10L26 -24Q0 -34 -26 -24Z", "mint")
                  + path("M-8 -52H8L0 -18Z", "gold", 3.4),
                  lashes=False,
                  iris="#2FCB4A",
                  lips="#8A1238")


def heimdall():
    return person("brown",
                  "none",
                  helm("gold", path("M-6 -54C-10 -72 10 -80 30 -70C16 -68 10 -60 8 -52Z", "sky", 3.6))
                  + both(path("M-40 -12C-46 10 -38 28 -28 30L-30 -4Z", "gold", 3.6)),
                  "dark",
                  lashes=False,
                  beard=beard("brown", 54),
                  iris="#FF9838")


def horn():
    return path("M-52 -18C-40 26 10 40 44 4L56 -26L30 -34C26 -6 -14 4 -36 -28Z", "cream") + path(
        "M28 -36L58 -24L62 -36L32 -48Z", "gold", 3.6) + path("M-56 -14L-34 -32L-40 -40L-60 -24Z", "gold",
                                                             3.6) + f'<path d="M-20 -4L-28 14M4 2L2 22" {line(3)} opacity=".5"/>'


GODS = {  # face, cloak, what he holds, its light
    "freya": (freya, "mint", lambda: group(things.shield("rose"), -22, -8, .66, -12) + group(things.rune("mint"), 24, 6, .66, 10), "#7DFFC0"),
    "loki": (loki, "lime", lambda: things.flame("lime", "gold"), "#C6FF6A"),
    "odin": (odin, "indigo", lambda: group(wins.coin(0), -64, -62, 1.28), "#FFD25E"),
    "thor": (thor, "ruby", lambda: group(things.hammer(), 0, 0, 1.1, -20), "#8FD8FF"),
    "thor_calling": (thor, "ruby", lambda: group(things.bolt("sky"), 0, 0, .95), "#DDF6FF"),
    "heimdall": (heimdall, "sky", horn, "#FF9CD2"),
}


def god(name, awake=False):
    """He stands in a stone, and his runes light up when he wakes."""
    face, cloak, held, light = GODS[name]
    d = "M10 480V96C10 34 44 8 80 8C116 8 150 34 150 96V480Z"
    inner = "M26 466V100C26 52 52 26 80 26C108 26 134 52 134 100V466Z"
    spots = [(18, y) for y in range(150, 470, 44)] + [(142, y) for y in range(150, 470, 44)]
    night = linear("niche", [(0, light, .95 if awake else .5), (.4, RAMPS[cloak][2], 1), (1, "#140830", 1)])
    body = (path("M80 196C112 196 132 214 136 250L140 466H20L24 250C28 214 48 196 80 196Z", cloak)
            + path("M52 200C62 226 98 226 108 200L116 214C106 244 54 244 44 214Z", "cream", 3.6) + path("M20 392H140V414H20Z", "gold", 3.6)
            + circle(80, 403, 15, "sky", 3.6)
            + f'<path d="M46 250L38 386M114 250L122 386M58 418L52 464M102 418L108 464" stroke="{INK}" stroke-width="3.4" opacity=".3"/>')
    glow = f'<circle cx="80" cy="310" r="78" fill="url(#halo)"/>' + ('<circle cx="80" cy="310" r="96" fill="url(#halo)"/>' if awake else "")
    return svg(
        160, 488, f'<path d="{d}" fill="url(#stone)" stroke="{INK}" stroke-width="5"/>'
        f'<path d="{inner}" fill="url(#niche)" stroke="{INK}" stroke-width="4"/>' + marks(spots, light if awake else "#33406A", 3, .62)
        + group(body, 0, 0) + lifted(face(), 80, 140, 1.12) + glow + lifted(held(), 80, 312, .98)
        + '<path d="M14 100C14 40 44 14 76 12" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".6"/>',
        STONE + night + radial("halo", light, .85))


# ---- pictures: one cell, and two


def stone(w, h, glyphs, color="sky"):
    x, y = w / 2, h / 2
    return (path(
        f"M{-x + 12:g} {-y + 14:g}L{x - 18:g} {-y:g}L{x:g} {-y + 34:g}L{x - 6:g} "
        f"{y - 14:g}L{x - 30:g} {y:g}L{-x + 10:g} {y - 6:g}L{-x:g} {-y * .2:g}Z", "steel")
            + f'<path d="M{-x + 16:g} {-y + 18:g}L{x - 20:g} {-y + 6:g}L{x - 14:g} '
            f'{-y + 14:g}L{-x + 18:g} {-y + 27:g}Z" fill="#fff" opacity=".7"/>' + marks(glyphs, INK, 10, 1.25)
            + marks(glyphs, RAMPS[color][1], 5, 1.25))


def tall_viking():
    body = (path("M-52 150L-58 10C-56 -22 -28 -34 0 -34C28 -34 56 -22 58 10L52 150Z", "ruby")
            + path("M-58 6C-52 -32 52 -32 58 6C40 26 20 22 0 28C-20 22 -40 26 -58 6Z", "brown")
            + f'<path d="M-44 2L-36 14M-22 8L-18 20M0 10V22M22 8L18 20M44 2L36 14" {line(3)} opacity=".5"/>'
            + path("M-56 92H56V112H-56Z", "gold", 3.6) + rect(-14, 86, 28, 32, 7, "steel", 3.6))
    axe = rect(34, -66, 10, 216, 5, "brown") + path("M42 -60C66 -74 84 -50 82 -22C68 -28 56 -24 42 -16Z", "steel")
    return group(body, 0, 10) + group(axe, -6, 8, 1, 6) + group(circle(0, 0, 13, "sand"), 40, 62) + lifted(creatures.viking(), 0, -82, 1.12)


def tall_hammer():
    return (f'<path d="M0 -50V142" stroke="{INK}" stroke-width="32" stroke-linecap="round"/>'
            f'<path d="M0 -50V142" stroke="url(#haft)" stroke-width="22" stroke-linecap="round"/>'
            + "".join(f'<path d="M-11 {y}L11 {y + 12}M11 {y}L-11 {y + 12}" stroke="#FFC93C" stroke-width="4"/>'
                      for y in range(20, 120, 24)) + circle(0, 146, 13, "none", 0, f'stroke="{INK}" stroke-width="12"')
            + circle(0, 146, 13, "none", 0, 'stroke="#FFC93C" stroke-width="5"')
            + path("M-60 -134H60L70 -118V-58L60 -42H-60L-70 -58V-118Z", "steel") + path("M-22 -134H22V-42H-22Z", "sky", 3.8)
            + path("M-70 -104H-54V-72H-70ZM70 -104H54V-72H70Z", "gold", 3.4)
            + '<path d="M6 -124L-12 -92H6L-8 -54" fill="none" stroke="#fff" stroke-width="7" stroke-linejoin="round"/>'
            '<path d="M-58 -124H-30" stroke="#fff" stroke-width="7" stroke-linecap="round" opacity=".8"/>')


def tall_shield():
    return (path("M0 -150C34 -150 62 -132 62 -96C62 -20 38 90 0 150C-38 90 -62 -20 -62 -96C-62 -132 -34 -150 0 -150Z", "gold")
            + path("M0 -136C26 -136 48 -122 48 -94C48 -24 28 70 0 122C-28 70 -48 -24 -48 -94C-48 -122 -26 -136 0 -136Z", "ruby", 3.6)
            + path("M0 -136V122C-28 70 -48 -24 -48 -94C-48 -122 -26 -136 0 -136Z", "cream", 3.6)
            + knot("M-30 -96C0 -60 0 -60 30 -96M-30 -40C0 -76 0 -76 30 -40M-18 20C0 -4 0 -4 18 20M-18 52C0 28 0 28 18 52", "sky", 6)
            + circle(0, -68, 19, "steel") + circle(-5, -74, 5, "#fff", 0))


def round_shield():
    wedge = "".join(f'<path d="M0 0L{54 * math.cos(a):.1f} {54 * math.sin(a):.1f}A54 '
                    f'54 0 0 1 {54 * math.cos(a + math.pi / 4):.1f} {54 * math.sin(a + math.pi / 4):.1f}Z" '
                    f'fill="url(#{"ruby" if i % 2 else "cream"})" {line(3)}/>' for i, a in enumerate(k * math.pi / 4 for k in range(8)))
    return circle(0, 0, 63, "gold") + wedge + circle(0, 0, 22, "steel") + circle(-6, -7, 6, "#fff", 0) + "".join(
        circle(58 * math.cos(a), 58 * math.sin(a), 3.2, INK, 0) for a in (k * math.pi / 4 + .4 for k in range(8)))


SINGLE = {
    "viking": lambda: group(creatures.viking(), 0, 2, 1.06),
    "hammer": lambda: group(things.hammer(), 0, -4, 1.16),
    "rune": lambda: stone(94, 118, ((-14, -8), (16, 8))),
    "shield": round_shield
}
TALL = {
    "viking": tall_viking,
    "hammer": tall_hammer,
    "rune": lambda: stone(112, 290, ((-20, -88), (18, -62), (-18, -14), (20, 14), (-16, 62), (18, 90))),
    "shield": tall_shield
}


def wild():
    return '<circle r="74" fill="url(#white)" opacity=".7"/>' + group(things.bolt("sky"), 0, -10, 1.06) + ribbon("WILD", 40, 54)


def arm_ring(gem="night", rim="gold", extra=""):
    """An arm ring with room for a word."""
    ends = "".join(group(path("M-10 0C-12 -12 -4 -18 0 -18C4 -18 12 -12 10 0Z", rim, 3.6), x, 62, 1, t) for x, t in ((-15, 60), (15, -60)))
    return circle(0, 0, 55, gem, 5) + knot("M0 -60A60 60 0 1 0 .1 -60Z", rim, 13) + extra + ends + shine(
        "M-38 -16C-34 -34 -18 -42 -4 -43C-18 -36 -28 -26 -31 -12Z", .35)


def colours():
    arcs = "".join(f'<path d="M0 -{r}A{r} {r} 0 1 0 .1 -{r}Z" fill="none" stroke="{c}" stroke-width="3.400"/>'
                   for r, c in zip(range(68, 50, -3), BANDS))
    return f'<circle r="60" fill="none" stroke="{INK}" stroke-width="26"/>' + arcs


# ---- places


def peaks(seed, y, height, color, snow, step=150):
    rng = random.Random(seed)
    out = ""
    for x in range(-60, W + 120, step):
        calm = 1 - .62 * math.exp(-((x - 640) / 330)**2)
        h, w = height * rng.uniform(.75, 1.15) * calm, step * rng.uniform(.8, 1.1)
        out += (f'<path d="M{x - w:.0f} {y}L{x:.0f} {y - h:.0f}L{x + w:.0f} {y}Z" fill="{color}"/>'
                f'<path d="M{x:.0f} {y - h:.0f}L{x + w * .34:.0f} '
                f'{y - h * .66:.0f}L{x + w * .1:.0f} {y - h * .72:.0f}L{x - w * .06:.0f} '
                f'{y - h * .6:.0f}L{x - w * .34:.0f} {y - h * .66:.0f}Z" fill="{snow}"/>')
    return out


def longship(x, y, s, turn=0):
    hull = path("M-110 0C-70 40 70 40 110 0L130 -46C116 -50 112 -40 100 -14H-100C-112 -40 -116 -50 -130 -46Z", "brown") + "".join(
        group(round_shield(), -72 + i * 36, 4, .27) for i in range(5))
    return group(
        rect(-4, -150, 8, 140, 3, "brown")
        + path("M-62 -140C-20 -126 20 -126 62 -140C72 -100 72 -70 62 -40C20 -52 -20 -52 -62 -40C-72 -70 -72 -100 -62 -140Z", "cream")
        + "".join(f'<path d="M{x0} -134C{x0 - 3} -104 {x0 - 3} -76 {x0} -46" stroke="#F0325F" stroke-width="16" opacity=".85"/>'
                  for x0 in (-44, 0, 44)) + hull, x, y, s, turn)


def fjord(sky, lights, water, free):
    extra = (linear("sky0", [(0, sky[0], 1), (.6, sky[1], 1), (1, sky[2], 1)]) + linear("sea0", [(0, water[0], 1), (1, water[1], 1)])
             + "".join(linear(f"aurora{i}", [(0, c, 0), (.55, c, .6), (1, c, 0)]) for i, c in enumerate(lights)))
    bands = "".join(f'<path d="M-20 {y}C220 {y - 120} 420 {y + 60} 660 {y - 50}S1080 '
                    f'{y - 110} 1300 {y + 20}V{y + 200}C1080 {y + 50} 880 '
                    f'{y + 170} 640 {y + 100}S220 {y + 60} -20 {y + 180}Z" fill="url(#aurora{i})"/>' for i, y in enumerate((70, 150, 20)))
    bridge = "".join(f'<path d="M{640 - r * 1.5:.0f} 560A{r * 1.5:.0f} {r} 0 0 1 {640 + r * 1.5:.0f} '
                     f'560" fill="none" stroke="{c}" stroke-width="15" opacity=".75"/>'
                     for r, c in zip(range(520, 400, -14), BANDS)) if free else ""
    stones = "".join(
        group(stone(92, 220, ((-14, -60), (14, -34), (-12, 0), (14, 28)), "sky"), x, y, s, t)
        for x, y, s, t in ((66, 590, .9, -5), (1216, 590, .9, 5), (178, 632, .56, 4), (1108, 634, .56, -4)))
    ice = "".join(f'<path d="M{x} {y}l{w * .3:.0f} -{w * .16:.0f}l{w * .5:.0f} {w * .03:.0f}l{w * .2:.0f} '
                  f'{w * .13:.0f}l-{w * .3:.0f} {w * .08:.0f}h-{w * .5:.0f}Z" fill="#E4F7FF" opacity=".85"/>'
                  for x, y, w in ((250, 560, 110), (930, 574, 130), (420, 610, 90), (760, 640, 150), (560, 560, 60)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + scenes.sparkles(4, 120, (0, 0, W, 380), "#fff", .9) + bands + bridge
        + peaks(5, 540, 330, "#3A5A9E", "#DDEEFF") + peaks(8, 540, 210, "#24407E", "#A9CCF6", 120)
        + f'<rect y="530" width="{W}" height="190" fill="url(#sea0)"/>'
        + "".join(f'<path d="M{x} {y}h{w}" stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".25"/>'
                  for x, y, w in ((340, 548, 90), (600, 590, 130), (860, 552, 70), (480, 640, 80), (950, 630, 100))) + ice
        + longship(1010, 548, .5) + '<path d="M0 620C120 590 220 616 330 650C300 690 200 720 160 720H0ZM1280 '
        '620C1160 590 1060 616 950 650C980 690 1080 720 1120 720H1280Z" fill="#EAF6FF"/>'
        '<path d="M0 660C90 640 190 660 260 700L240 720H0ZM1280 660C1190 640 1090 660 1020 700L1040 720H1280Z" '
        'fill="#B8DAF6"/>' + lifted(stones), extra)


def hall():
    """Where the gold is: behind rings that turn."""
    extra = linear("wall", [(0, "#6A2E10", 1), (.5, "#C46A1C", 1), (1, "#4A1C0C", 1)]) + radial("lamp", "#FFE38A", .95)
    beams = "".join(
        rect(x, -10, 74, 740, 0, "brown", 4) + "".join(group(round_shield(), x + 37, y, .62) for y in (130, 330, 530))
        for x in (60, 190, 1016, 1146))
    hoard = "".join(group(wins.coin(k % 3), x, y, .6) for k, (x, y) in enumerate((x, 650 + 22 * math.sin(x)) for x in range(-20, 1290, 42)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#wall)"/><circle cx="640" cy="330" r="620" fill="url(#lamp)" opacity=".8"/>'
        + rays(640, 330, 1200, 20, .08) + beams + hoard, extra)


# ---- the ladder


def ladder():
    rail = "".join(
        path(f"M{x} 0H{x + 20}V540H{x}Z", "ice", 4) + f'<path d="M{x + 5} 4V536" stroke="#fff" stroke-width="4" opacity=".8"/>'
        for x in (6, 134))
    return svg(160, 540, '<rect x="10" width="140" height="540" fill="#0E2048" opacity=".9"/>' + rail, ICE)


def rung(lit):
    body = path("M8 10L40 4L84 9L126 4L152 12L154 50L140 62L98 58L62 63L18 60L6 48Z",
                "orange" if lit else "ice") + (path("M16 16L60 12L110 16L144 17L143 27L16 28Z", "gold", 0, 'opacity=".9"') if lit else "")
    cracks = '<path d="M26 16L38 30L32 44M120 14L112 30L124 46" fill="none" stroke="#fff" stroke-width="3" opacity=".8"/>'
    return svg(160, 68, body + cracks, ICE)


def brazier():
    return svg(
        90, 70, f'<g filter="url(#lift)">' + path("M8 14H82C80 44 62 54 45 54C28 54 10 44 8 14Z", "steel") + rect(4, 6, 82, 14, 7, "gold")
        + path("M34 52H56L62 66H28Z", "steel", 3.6) + "</g>")


def band():
    stripes = "".join(f'<rect y="{4 + i * 9}" width="400" height="10" fill="{c}"/>' for i, c in enumerate(BANDS))
    fade = ('<linearGradient id="ends"><stop offset="0" stop-color="#000"/><stop offset=".14" stop-color="#fff"/>'
            '<stop offset=".9" stop-color="#fff"/><stop offset="1" stop-color="#000"/></linearGradient><mask id="soft1">'
            '<rect width="400" height="62" fill="url(#ends)"/></mask>')
    return svg(400, 62, f'<g mask="url(#soft1)">{stripes}<rect y="8" width="400" height="6" fill="#fff" opacity=".5"/></g>', fade)


def draw():
    folder = "games/quarvel/"
    for name in GODS:
        save(folder + "symbols/" + name, god(name))
        if name != "thor_calling":
            for i in (1, 2):
                save(f"{folder}symbols/{name}_win_{i}", god(name, i == 2))
    haft = linear("haft",
                  [(0, "#A9683A", 1),
                   (1, "#5E2E1B", 1)]).replace('id="haft"',
                                               'id="haft" gradientUnits="userSpaceOnUse"').replace('x2="0" y2="1"', 'x2="0" y2="150"')
    for name in SINGLE:
        save(folder + "symbols/" + name, svg(160, 160, lifted(SINGLE[name](), 80, 80, 1.08)))
        save(folder + f"symbols/{name}_tall", svg(160, 324, lifted(TALL[name](), 80, 162, 1), haft))
    save(folder + "symbols/wild", svg(160, 160, lifted(wild(), 80, 78, 1.08)))
    save(folder + "symbols/ring", svg(160, 160, lifted(arm_ring(), 80, 78, 1.06)))
    save(folder + "symbols/ring_multiplier", svg(160, 160, lifted(arm_ring("ruby", "steel"), 80, 78, 1.06)))
    save(folder + "symbols/ring_fg", svg(160, 160, lifted(circle(0, 0, 55, "indigo", 0) + colours(), 80, 80, 1.02)))
    save(
        folder + "symbols/blank",
        svg(
            160, 160, '<path d="M24 40L80 14L136 40V120L80 146L24 120Z" fill="#fff" opacity=".07"/>'
            '<path d="M56 80H104M80 56V104M63 '
            '63L97 97M97 63L63 97" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".16"/>'))
    save(folder + "background", fjord(("#0A1238", "#1C3E86", "#6FB4E8"), ("#4AF0B0", "#4AC8FF", "#8A6AFF"), ("#2A6AB4", "#123A74"), False))
    save(folder + "background_free",
         fjord(("#1A0A40", "#4A2A96", "#E88AC8"), ("#FF77BC", "#FFD25E", "#6AE0FF"), ("#5A3AB4", "#241A6A"), True))
    save(folder + "hall", hall())
    save(folder + "ladder", ladder())
    save(folder + "rung", rung(False))
    save(folder + "rung_lit", rung(True))
    save(folder + "hammer", svg(160, 160, lifted(group(things.hammer(), 0, -4, 1.16, -20), 80, 80)))
    save(folder + "brazier", brazier())
    save(folder + "rainbow", band())
    for kind, (w, h) in scenes.SIZES.items():
        foot = (f'<path d="M0 {h - 50}L{w * .2:.0f} {h - 110}L{w * .4:.0f} {h - 54}L{w * .62:.0f} '
                f'{h - 120}L{w * .84:.0f} {h - 60}L{w} {h - 96}V{h}H0Z" fill="#2A5AA8"/>'
                f'<path d="M0 {h - 34}C{w * .3:.0f} {h - 66} {w * .6:.0f} {h - 14} {w} {h - 44}V{h}H0Z" fill="#EAF6FF"/>')
        save(
            folder + "tile_" + kind,
            scenes.tile(kind, "sky",
                        group(things.hammer(), 44, 26, .62, 10) + thor(), (round_shield(), stone(94, 118, ((-14, -8), (16, 8)))), foot, 5))
