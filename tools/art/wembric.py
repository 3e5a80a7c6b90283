"""Wembric: the kitchen of a frog who cooks potions. Copper kettles multiply, flasks carry prizes, a mirror turns luck round."""
import random

from brastow import ribbon
from creatures import both
from kit import *
import creatures
import places
import scenes
import shapes
import things
import wins

COPPER = ("#FFD2A0", "#D9773A", "#8A3A14")
EXTRA = linear("copper", [(0, COPPER[0], 1), (.42, COPPER[1], 1), (1, COPPER[2], 1)]) + linear("glassy", [(0, "#F2FFFA", .95),
                                                                                                          (1, "#A8D8D0", .85)])


def whole(body, w=160, h=160, more=""):
    return svg(w, h, body, (EXTRA if "copper" in body or "glassy" in body else "") + more)


def picture(name, body, w=160, h=160, more=""):
    save("games/wembric/" + name, whole(body, w, h, more))


def cook():
    """The frog in his tall hat."""
    toque = (path("M-30 -40C-52 -50 -46 -80 -22 -74C-16 -92 16 -92 22 -74C46 -80 52 -50 30 -40Z", "cream")
             + path("M-30 -44H30V-28Q0 -20 -30 -28Z", "cream", 3.6) + f'<path d="M-12 -46V-62M12 -46V-62" {line(2.6)} opacity=".35"/>')
    scarf = path("M-34 44C-16 56 16 56 34 44L30 58C12 68 -12 68 -30 58Z", "ruby", 3.6) + path("M-8 56L-18 74L0 68L18 74L8 56Z", "ruby", 3.4)
    return scarf + group(toque, 0, -16, .82) + group(creatures.frog(), 0, 8)


def kettle(fill="copper", soup="lime", lid=False, bubbles=True):
    rising = "" if lid or not bubbles else "".join(circle(x, y, r, soup, 3.4) for x, y, r in ((-20, -40, 8), (6, -50, 11), (27, -36, 7)))
    top = (path("M-46 -20C-40 -48 40 -48 46 -20Z", fill) + ellipse(0, -19, 54, 10, fill) + circle(0, -46, 9, "gold", 3.6)
           + shine("M-32 -26C-28 -38 -14 -41 0 -41C-14 -36 -22 -32 -24 -25Z", .5) if lid else ellipse(0, -16, 54, 13, fill)
           + ellipse(0, -16, 42, 8, soup, 0))
    ears = both(f'<path d="M-50 4C-68 2 -68 24 -52 24" fill="none" {line(11)}/>'
                f'<path d="M-50 4C-68 2 -68 24 -52 24" fill="none" stroke="#FFC93C" '
                f'stroke-width="4.500" stroke-linecap="round"/>')
    return (rising + ears + path("M-52 -14C-66 22 -42 54 0 54C42 54 66 22 52 -14Z", fill) + both(f'<path d="M-30 50L-36 62" {line(9)}/>')
            + path("M-55 2Q0 20 55 2L55 14Q0 32 -55 14Z", "gold", 3) + shine("M-44 -4C-46 20 -36 36 -22 44C-32 28 -34 12 -32 -2Z", .42)
            + top)


def flask(fill="lime", stopper="brown", glow="warm"):
    """Round, so that its worth can be read in the middle."""
    d = "M-13 -52H13V-36C40 -29 58 -8 58 14C58 42 34 62 0 62C-34 62 -58 42 -58 14C-58 -8 -40 -29 -13 -36Z"
    return (f'<circle cy="8" r="72" fill="url(#{glow})" opacity=".6"/>' + path(d, "glassy", 4.4)
            + path("M-51 4C-34 -6 -16 12 2 2C20 -8 36 8 51 2C54 36 32 55 0 55C-32 55 -54 36 -51 4Z", fill, 0)
            + ellipse(0, 26, 42, 20, NIGHT, 0, 'opacity=".34"') + rect(-18, -66, 36, 16, 5, stopper, 3.6)
            + rect(-17, -46, 34, 8, 4, "gold", 3) + circle(-30, -4, 4, "#fff", 0, 'opacity=".7"')
            + circle(26, -8, 5, "#fff", 0, 'opacity=".55"') + shine("M-47 10C-46 -8 -34 -20 -20 -26C-30 -14 -36 -2 -38 14Z", .85))


def mirror(glass="sky", inside=""):
    rim = ellipse(0, -14, 46, 52, "gold", 4.4) + "".join(
        circle(40 * math.cos(a), -14 + 46 * math.sin(a), 3, "ruby", 2) for a in (i * math.tau / 12 for i in range(12)))
    face = ellipse(0, -14, 34, 40, glass, 3.6) + inside + shine("M-24 -6C-26 -30 -12 -46 4 -48C-8 -36 -12 -20 -10 2Z", .7) + shine(
        "M10 -46L18 -42L-2 10L-8 6Z", .4)
    handle = path("M-9 36H9L12 66C12 76 -12 76 -12 66Z", "gold") + path("M-18 34Q0 46 18 34L14 26H-14Z", "orange", 3.4)
    return handle + rim + face + poly(ring(4, 15, 4.5, cx=30, cy=-52), "#fff", 0)


def mortar():
    pestle = group(path("M-6 -40H6L10 22C10 32 -10 32 -10 22Z", "copper") + circle(0, -42, 11, "copper", 3.8), 16, -22, 1, 26)
    herbs = things.leaf(-24, -18, -30, 1.1) + things.leaf(-2, -24, 12, 1.1, "mint")
    bowl = path("M-52 -14H52C52 22 34 42 16 46L24 60H-24L-16 46C-34 42 -52 22 -52 -14Z", "teal") + path(
        "M-56 -20H56V-6H-56Z", "gold", 3.6) + shine("M-42 -2C-40 18 -30 30 -18 36C-26 22 -28 12 -28 -2Z", .45)
    return pestle + herbs + bowl


def honey():
    jar = path("M-34 -32H34C46 -24 50 -8 50 12C50 40 42 58 30 58H-30C-42 58 -50 40 -50 12C-50 -8 -46 -24 -34 -32Z", "gold") + path(
        "M-40 -46H40V-28H-40Z", "ruby", 3.8)
    drip = path("M-44 -2C-30 8 -26 -6 -12 4C-4 24 8 24 12 4C24 -6 32 8 44 -2V-14C30 -24 -30 -24 -44 -14Z", "orange", 0)
    label = rect(-28, 18, 56, 28, 8, "cream", 3.2) + group(creatures.bee(), 0, 32, .26)
    return jar + drip + label + shine("M-42 4C-42 -8 -38 -16 -32 -20C-34 -8 -34 12 -32 28C-38 24 -42 14 -42 4Z", .6)


ACTORS = {
    "wild": lambda: group(kettle(), 0, -8, .98) + ribbon("WILD", 42, 54),
    "scatter": lambda: '<circle r="74" fill="url(#warm)"/>' + group(mirror(), 0, 2, 1.14, 14),
    "high1": cook,
    "high2": mortar,
    "high3": lambda: things.mushroom("ruby"),
    "high4": honey,
    "high5": things.pumpkin,
    "prize": flask,
    "prize_mini": lambda: flask("mint", "mint"),
    "prize_minor": lambda: flask("sky", "sky"),
    "prize_major": lambda: flask("violet", "violet"),
    "prize_royal": lambda: flask("ruby", "ruby"),
}

# What the three kinds of free spins look like in the mirror.


def twins():
    return group(things.mushroom("ruby"), -15, -14,
                 .3) + group(things.mushroom("ruby"), 15, -14,
                             .3) + '<path d="M0 -46V18" stroke="#fff" stroke-width="2.500" stroke-dasharray="5 4" opacity=".9"/>'


def lines():
    return "".join(f'<path d="{d}" fill="none" {line(7)}/>'
                   f'<path d="{d}" fill="none" stroke="{c}" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"/>'
                   for d, c in (("M-26 -34L0 -22L26 -34", "#FFD25E"), ("M-28 -14H28", "#FF77BC"), ("M-26 8L0 -4L26 8", "#3EDC9A")))


def flasks():
    return group(flask("lime"), -13, -8, .3) + group(flask("ruby", "ruby"), 14, -20, .28)


def covered():
    """A mirror below its cloth: nobody knows yet."""
    cloth = path(
        "M-50 -20C-46 -62 -20 -74 0 -74C20 -74 46 -62 50 -20C56 0 46 20 "
        "52 38C38 30 28 44 14 36C4 46 -10 44 -18 36C-30 44 -40 32 -52 38C-46 18 -56 0 -50 -20Z", "violet")
    folds = (f'<path d="M-26 -58C-34 -30 -26 0 -32 32M-2 -70C-6 -40 4 -10 -2 34M24 '
             f'-58C34 -30 24 4 32 32" fill="none" {line(3)} opacity=".35"/>')
    return mirror() + cloth + folds + letter("?", "gold", 62, 4, 8)


JAR = "M-34 -62H34V-52C48 -46 54 -36 54 -22V54C54 68 46 76 32 76H-32C-46 76 -54 68 -54 54V-22C-54 -36 -48 -46 -34 -52Z"


def jar():
    """Fills with soup as the board fills with flasks."""
    marks = "".join(f'<path d="M{22 if y % 40 else 12} {y}H44" stroke="#0A3A38" stroke-width="3" stroke-linecap="round" opacity=".55"/>'
                    for y in range(-20, 61, 20))
    return path(JAR, "glassy", 4.4) + rect(-42, -76, 84, 15, 6, "gold", 3.8) + marks


def soup():
    return path("M-48 -20C-30 -30 -14 -10 4 -20C22 -30 34 -14 48 -20V54C48 64 42 70 32 70H-32C-42 70 -48 64 -48 54Z", "lime", 0) + "".join(
        circle(x, y, r, "#fff", 0, 'opacity=".5"')
        for x, y, r in ((-28, 34, 6), (-14, 8, 4), (26, 46, 5), (-34, 58, 4))) + shine("M-44 -10H-36V60C-42 58 -44 54 -44 50Z", .45)


# The kitchen.


def bottle(fill, tall=False):
    d = "M-7 -52H7V-36C18 -30 20 -24 20 -14V0H-20V-14C-20 -24 -18 -30 -7 -36Z" if tall else "M-6 -40H6V-28C20 -24 24 -14 24 -8C24 -2 18 0 14 0H-14C-18 0 -24 -2 -24 -8C-24 -14 -20 -24 -6 -28Z"
    return (f'<path d="{d}" fill="{fill}" opacity=".9"/><path d="{d}" fill="none" stroke="#0A1A20" stroke-width="3" '
            f'opacity=".5"/><path d="M-8 {-58 if tall else -46}H8V{-50 if tall else -38}H-8Z" fill="#7A4A2A"/>'
            f'<path d="M-13 -18C-12 -24 -8 -26 -4 -28V-6H-13Z" fill="#fff" opacity=".35"/>')


def shelf(x, y, w, seed):
    rng, out, at = random.Random(seed), "", x + 26
    while at < x + w - 20:
        out += group(bottle(rng.choice(("#3EDC9A", "#FF77BC", "#38AFFF", "#FFC93C", "#B46BFF", "#FF7A4A", "#A6E22E")),
                            rng.random() < .5), at, y, rng.uniform(.85, 1.15))
        at += rng.uniform(44, 62)
    return out + (f'<path d="M{x} {y}H{x + w}V{y + 14}H{x}Z" fill="#7A4526"/><path d="M{x} {y}H{x + w}V{y + 4}H{x}Z" fill="#C98646"/>'
                  f'<path d="M{x + 18} {y + 14}V{y + 40}L{x + 44} {y + 14}ZM{x + w - 18} '
                  f'{y + 14}V{y + 40}L{x + w - 44} {y + 14}Z" fill="#5A2E18"/>')


def hanging(x, what, length, scale, turn=0):
    return f'<path d="M{x} 22V{length}" stroke="#2A1420" stroke-width="4"/>' + group(what, x, length + 46 * scale, scale, turn)


def herbs(color):
    return "".join(
        f'<path d="M0 -44C{x} -20 {x * 1.5:g} 10 {x * 1.2:g} 40" fill="none" stroke="{color}" stroke-width="9" stroke-linecap="round"/>'
        for x in (-22, -11, 0, 11, 22)) + '<path d="M-12 -34H12V-22H-12Z" fill="#E3B878"/>'


def kitchen(wall, fire, window, soup):
    extra = linear("wall", [(0, wall[0], 1), (.6, wall[1], 1),
                            (1, wall[2], 1)]) + radial("fire", fire, .9) + radial("night", window, .9) + EXTRA
    tiles = "".join(
        f'<path d="M{x} {y}h92v46h-92Z" fill="none" stroke="#0A1418" stroke-width="3" opacity="{.14 + (x * 7 + y) % 5 * .03:.2f}"/>'
        for y in range(24, 700, 50) for x in range(-46 if y // 50 % 2 else 0, 1280, 96))
    pane = group(
        f'<circle r="190" fill="url(#night)" opacity=".55"/>'
        f'<path d="M-62 70V-20A62 62 0 0 1 62 -20V70Z" fill="#14224A"/><circle cx="18" cy="-26" r="20" fill="{window}"/>'
        f'<path d="M0 -82V70M-62 4H62" stroke="#7A4526" stroke-width="9"/>'
        f'<path d="M-62 70V-20A62 62 0 0 1 62 -20V70Z" fill="none" stroke="#9A5A30" stroke-width="13"/>', 1168, 118, .9)
    beam = '<path d="M0 0H1280V26H0Z" fill="#5A2E18"/><path d="M0 22H1280V27H0Z" fill="#2A1420" opacity=".6"/>'
    above = hanging(60, herbs("#5AA84A"), 50, 1) + hanging(
        140, group(ellipse(0, 0, 38, 34, "copper") + circle(0, 0, 22, "#5E2410", 0, 'opacity=".5"')), 40, .9) + hanging(
            1030, herbs("#B06AB8"), 44, .9) + hanging(250, herbs("#C9A03A"), 30, .72)
    hearth = (f'<ellipse cx="640" cy="720" rx="760" ry="330" fill="url(#fire)" opacity=".5"/>'
              + '<path d="M0 636H1280V720H0Z" fill="#3A1E1A"/><path d="M0 636H1280V644H0Z" fill="#C98646" opacity=".7"/>')
    cooking = "".join(group(f'<circle r="130" cy="30" fill="url(#fire)"/>' + kettle("copper", soup), x, 590, 1.35) for x in (104, 1180))
    return svg(
        1280, 720, f'<rect width="1280" height="720" fill="url(#wall)"/>{tiles}' + pane + shelf(-20, 260, 236, 4) + shelf(-20, 400, 236, 9)
        + shelf(1064, 300, 240, 12) + shelf(1064, 430, 240, 21) + beam + above + hearth + cooking, extra)


def draw():
    for name, make in ACTORS.items():
        place = (80, 88, .9) if name == "high1" else (80, 80, 1 if name.startswith("prize") else 1.08)
        shapes.celebrate("games/wembric/symbols/" + name, lambda: whole(lifted(make(), *place)), not name.startswith("prize"))
    for name, make in {
            "kettle": lambda: kettle("copper", "lime", True),
            "kettle_open": lambda: kettle("copper", "lime", False, False),
            "covered": covered,
            "mirror": lambda: mirror("sky", twins()),
            "lines": lambda: mirror("indigo", lines()),
            "respin": lambda: mirror("violet", flasks()),
            "bottle": lambda: flask("night", "gold", "white"),
            "bottle_full": lambda: flask("lime", "brown"),
            "bottle_empty": lambda: flask("steel", "steel", "white")
    }.items():
        picture(name, lifted(make(), 110, 114 if name != "covered" else 112, 1.4, 0, "soft"), 220, 230)
    picture("jar", lifted(jar(), 75, 92, 1.1), 150, 190)
    picture("soup", group(soup(), 75, 92, 1.1), 150, 190)
    save("games/wembric/background", kitchen(("#12484A", "#1C5C52", "#123A38"), "#FF9A3A", "#FFE9A8", "lime"))
    save("games/wembric/background_mirror", kitchen(("#18306E", "#2A4E9A", "#16265A"), "#6AC8FF", "#D8F2FF", "sky"))
    save("games/wembric/background_lines", kitchen(("#6A3410", "#A05A1E", "#5A2A10"), "#FFC24A", "#FFE38A", "gold"))
    save("games/wembric/background_respin", kitchen(("#4A1A5E", "#7A3290", "#3A1450"), "#FF7AC8", "#FFD3EC", "rose"))
    board = lifted(wins.board(640, 360, "mint"), 480, 414)
    for name, friends in {
            "respins": lifted(kettle(), 480, 134, 1.8) + lifted(flask("sky", "sky"), 300, 180, 1.1, -12)
            + lifted(flask("ruby", "ruby"), 660, 180, 1.1, 12),
            "free_spins": lifted(mirror(), 480, 128, 1.75) + lifted(cook(), 298, 150, 1.15, -7)
            + lifted(things.mushroom("ruby"), 662, 168, 1.15, 8)
    }.items():
        picture(name, friends + board, 960, 640, wins.gold_rim(360))
    for kind, (w, h) in scenes.SIZES.items():
        save("games/wembric/tile_" + kind,
             scenes.tile(kind, "mint", cook(), (flask("ruby", "ruby"), kettle()), places.strip("forest", w, h), 4, EXTRA))
