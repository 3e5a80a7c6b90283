"""Kavrenna: a magpie in her tower, two strings of beads, and a wheel behind two locks."""
from brastow import wedge, wheel_light
from creatures import both
from kit import *
import scenes
import shapes
import things

W, H = scenes.W, scenes.H
BLACK, BLUE = "#2A2550", "sky"


def magpie():
    """In profile, looking right, with a ring in her beak when she calls."""
    calls = shapes.mood == "roar"
    tail = group(path("M-6 -8L-74 18L-70 30L-2 14Z", BLUE, 4.4) + path("M-6 -2L-66 26L-62 36L-2 16Z", BLACK, 4), -18, 26)
    legs = f'<path d="M-4 46V62M14 44V62M-12 63H4M6 63H24" {line(4.4)} fill="none"/>'
    body = path("M-34 22C-36 -8 -8 -30 22 -24C40 -18 40 18 20 36C4 52 -30 50 -34 22Z", "cream", 4.6)
    back = path("M-34 20C-34 -10 -8 -32 20 -26C14 -10 0 2 -6 18C-12 30 -28 34 -34 20Z", BLACK, 4)
    wing = group(
        path("M-26 0C-14 -16 10 -16 22 -4C10 18 -14 30 -38 26C-30 18 -28 8 -26 0Z", BLUE, 4.4)
        + '<path d="M-20 16C-4 14 8 6 14 -4M-14 6C-4 4 4 0 8 -6" stroke="#fff" stroke-width="3" fill="none" opacity=".6"/>', -4, 14, 1,
        -20 if calls else 0)
    beak = path("M46 -36L76 -34L46 -26Z", "gold", 4) + path("M46 -28L70 -20L44 -20Z", "gold", 4) if calls else path(
        "M46 -36L78 -28L45 -20Z", "gold", 4)
    bead = "" if calls else circle(74, -16, 10, "ruby", 3.6) + circle(71, -19, 3, "#fff", 0)
    head = circle(26, -32, 25, BLACK, 4.6) + circle(33, -37, 9, "#fff", 3) + circle(36 if not calls else 34, -37, 4.6, INK, 0) + circle(
        37.5, -39, 1.6, "#fff", 0)
    return tail + legs + body + back + wing + beak + head + bead


def bead(color, cut):
    """A ball with a hole for the thread, and a cut of its own, so that nobody needs its colour."""
    ball = circle(0, 0, 50, color, 5)
    marks = {
        "round": "".join(f'<path d="M{-46 + 4 * abs(y) / 20} {y}C-20 {y + 14} 20 {y + 14} '
                         f'{46 - 4 * abs(y) / 20} {y}" stroke="#fff" stroke-width="5" fill="none" opacity=".45"/>' for y in (-16, 8)),
        "square": path("M0 -40L40 0L0 40L-40 0Z", "#FFFFFF40", 3.4) + path("M0 -20L20 0L0 20L-20 0Z", "#FFFFFF60", 3),
        "star": poly(ring(6, 38, 18), "#FFFFFF55", 3.4)
    }[cut]
    return ball + marks + circle(0, 0, 8, INK, 0) + shine("M-36 -14C-32 -32 -16 -42 2 -42C-14 -34 -24 -24 -27 -8C-29 0 -38 -2 -36 -14Z",
                                                          .75)


def mirror():
    return (path("M-9 24H9L12 62C12 72 -12 72 -12 62Z", "violet", 4.6) + ellipse(0, -12, 44, 48, "gold", 5)
            + ellipse(0, -12, 32, 36, "sky", 4) + shine("M-22 -18C-20 -36 -8 -44 4 -44C-6 -34 -14 -18 -14 -2Z", .75)
            + "".join(circle(38 * math.cos(a), -12 + 42 * math.sin(a), 5, "ruby", 2.6) for a in (math.tau * i / 8 for i in range(8))))


def feather():
    return (path("M-40 56C-52 10 -20 -44 42 -58C48 -8 16 44 -26 46Z", BLUE, 5)
            + path("M-26 46C-2 42 38 10 42 -58C20 -40 -14 6 -40 56Z", BLACK, 4)
            + f'<path d="M-52 66C-30 20 0 -24 38 -54" {line(5)} fill="none"/>'
            f'<path d="M-22 16L-34 0M-6 -6L-20 -22M10 -26L-2 -40" '
            f'stroke="#fff" stroke-width="4" opacity=".6" stroke-linecap="round"/>')


def wild():
    return feather() + group(f'<g>{path("M-58 -17H58L50 0L58 17H-58L-50 0Z", "ruby", 4.6)}</g>' + letter("WILD", "#FFF6CF", 28, 10, 6), 0,
                             38)


def padlock(fill, is_open):
    shackle = (f'<path d="M-22 0V-26A22 22 0 0 1 22 -26V0" fill="none" {line(17)}/>'
               f'<path d="M-22 0V-26A22 22 0 0 1 22 -26V0" fill="none" stroke="url(#steel)" stroke-width="9"/>')
    shackle = group(shackle, 0, -12, 1, 0) if not is_open else group(shackle, 20, -22, 1, 24)
    return shackle + rect(-38, -10, 76, 58, 14, fill, 5) + shine("M-30 14V-2H14L-18 14Z", .45) + (
        circle(0, 14, 9, INK, 0) + f'<path d="M0 16V32" {line(8)}/>' if not is_open else poly(ring(5, 17, 8, cy=20), "#fff", 3))


R = 262


def disc(count=8):
    colors = ("indigo", "violet")
    extra = "".join(f'<radialGradient id="k{c}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{R}">'
                    f'<stop offset=".2" stop-color="{RAMPS[c][2]}"/><stop offset="1" stop-color="{RAMPS[c][1]}"/></radialGradient>'
                    for c in (*colors, "orange"))
    sectors = "".join(f'<path d="{wedge(i, count)}" fill="url(#k{"orange" if i == 7 else colors[i % 2]})" {line(4)}/>'
                      for i in range(count))
    pearls = "".join(
        circle((R + 16) * math.cos(a), (R + 16) * math.sin(a), 15, ("cream", "ruby", "cream", "teal")[i % 4], 4)
        for i, a in enumerate(math.tau * k / 32 for k in range(32)))
    return svg(
        660, 660,
        group(
            f'<g filter="url(#soft)">{circle(0, 0, R + 20, INK, 0)}</g>' + sectors
            + f'<circle r="{R + 16}" fill="none" stroke="url(#gold)" stroke-width="10"/>' + pearls, 330, 330), extra)


def strings():
    """The threads behind the beads: each cell is 154 wide and 121 high."""
    at = lambda cell: (395 + (cell % 5 - 2) * 154, 248 + (cell // 5 - 1.5) * 121)
    ways = ((12, 13, 8, 3, 2, 1, 0, 5, 10, 15), (7, 6, 11, 16, 17, 18, 19, 14, 9, 4))
    body = f'<rect width="790" height="496" rx="22" fill="#1B0B3A" opacity=".82"/>'
    for way, color, beyond in zip(ways, ("#FFC93C", "#C9D6F2"), (90, -90)):
        points = [at(cell) for cell in way]
        points.append((points[-1][0], points[-1][1] + beyond))
        d = "M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in points)
        body += (f'<path d="{d}" fill="none" stroke="{color}" stroke-width="100" stroke-linejoin="round" '
                 f'stroke-linecap="round" opacity=".1"/><path d="{d}" fill="none" stroke="{INK}" stroke-width="13" '
                 f'stroke-linejoin="round"/><path d="{d}" fill="none" stroke="{color}" stroke-width="6" '
                 f'stroke-linejoin="round" stroke-dasharray="14 9"/>')
        for (x, y), (before_x, before_y) in zip(points, points[1:]):  # the way that beads move
            turn = math.degrees(math.atan2(y - before_y, x - before_x))
            mark = f'<path d="M-11 -15L7 0L-11 15" fill="none" stroke="{color}" stroke-width="8" stroke-linecap="round" stroke-linejoin="round"/>'
            body += group(mark, (x + before_x) / 2, (y + before_y) / 2, 1, turn)
        x, y = points[0]
        body += circle(x, y, 52, color + "30", 0)
    return svg(790, 496, f'<clipPath id="c"><rect width="790" height="496" rx="22"/></clipPath><g clip-path="url(#c)">{body}</g>')


def tower(free):
    """A round window under the roof, with all that she has carried there; at night the town glitters below."""
    sky = ("#FFD9A0", "#F59A7A", "#8A4AA8") if not free else ("#0E1848", "#3A2A8A", "#A04AA8")
    extra = linear("k0", [(0, sky[0], 1), (.5, sky[1], 1),
                          (1, sky[2], 1)]) + linear("k1", [(0, "#5A3A6E", 1), (1, "#2A1644", 1)]) + radial("k2", "#FFF3C0", .9)
    town = "".join(
        f'<path d="M{x} 640V{y}L{x + w / 2} {y - 50}L{x + w} {y}V640Z" fill="{"#7A3A86" if not free else "#2A1A6A"}" opacity=".7"/>'
        + "".join(
            f'<rect x="{x + 14 + i * 22}" y="{y + 16 + j * 30}" width="9" height="14" rx="4" fill="#FFD97A" opacity="{.9 if free else .35}"/>'
            for i in range(w // 26) for j in range(8))
        for x, y, w in ((150, 330, 90), (250, 290, 70), (330, 350, 100), (880, 300, 80), (970, 340, 90), (1060, 280, 70)))
    window = (f'<path d="M80 0H1200V620H80Z" fill="url(#k0)"/>'
              f'<circle cx="{940 if not free else 330}" cy="130" r="180" fill="url(#k2)" opacity=".7"/>') + circle(
                  940 if not free else 330, 130, 46, "gold" if not free else "cream",
                  0) + (scenes.sparkles(6, 70, (0, 0, W, 360), "#fff", .8) if free else "") + town
    stone = "".join(f'<path d="{d}" fill="url(#k1)"/>'
                    for d in ("M0 0H150C90 180 90 420 140 640H0Z", "M1280 0H1130C1190 180 1190 420 1140 640H1280Z"))
    joints = "".join(f'<path d="M{x} {y}H{x + 100}M{x + 40 * (i % 2) + 20} {y}V{y + 52}" stroke="#1B0B36" stroke-width="4" opacity=".4"/>'
                     for x in (0, 1180) for i, y in enumerate(range(30, 620, 52)))
    beams = f'<path d="M0 0H1280V46H0Z" fill="#4A2A3E"/><path d="M0 46H1280" stroke="{INK}" stroke-width="6"/>'
    nest = "".join(f'<path d="M{x - 60} {y}C{x - 20} {y - 20 + i * 9} {x + 20} {y + 16 - i * 7} '
                   f'{x + 66} {y - 4}" stroke="{("#A9683A", "#7A4A26", "#C98A4A")[i % 3]}" '
                   f'stroke-width="9" fill="none" stroke-linecap="round"/>' for x, y in ((70, 640), (1214, 640)) for i in range(7))
    hoard = "".join(
        lifted(make(), x, y, s)
        for make, x, y, s in ((things.bag, 60, 590, .7), (lambda: bead("ruby", "round"), 118, 612,
                                                          .3), (lambda: bead("mint", "star"), 20, 616, .32), (shapes.crown, 1216, 592, .62),
                              (lambda: bead("sky", "square"), 1164, 614, .32), (things.lamp, 1262, 600, .5)))
    floor = ('<path d="M0 620C300 590 980 590 1280 620V720H0Z" fill="#3A1E3E"/>'
             '<path d="M0 650H1280M0 690H1280" stroke="#1B0B36" stroke-width="5" opacity=".5"/>')
    return svg(W, H, window + stone + joints + beams + floor + hoard + nest, extra)


ACTORS = {
    "crown": shapes.crown,
    "mirror": mirror,
    "ring": things.diamond_ring,
    "ruby": lambda: bead("ruby", "star"),
    "emerald": lambda: bead("mint", "square"),
    "sapphire": lambda: bead("sky", "round"),
    "wild": wild,
    "key_gold": lambda: circle(0, 0, 58, "violet", 4) + circle(0, 0, 48, "#FFFFFF30", 0) + group(things.key(), 0, 0, .94),
    "key_silver": lambda: circle(0, 0, 58, "indigo", 4) + circle(0, 0, 48, "#FFFFFF30", 0) + group(things.key("steel"), 0, 0, .94)
}


def draw():
    for name, make in ACTORS.items():
        save("games/kavrenna/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.16)))
    for i, act in enumerate(("", "roar"), 1):
        save(f"games/kavrenna/magpie_{i}", svg(220, 180, lifted(shapes.acting(act, magpie), 108, 92, 1.2)))
    for name, fill in (("gold", "gold"), ("silver", "steel")):
        save(f"games/kavrenna/lock_{name}", svg(100, 116, lifted(padlock(fill, False), 50, 62, .96)))
        save(f"games/kavrenna/lock_{name}_open", svg(100, 116, lifted(padlock(fill, True), 44, 62, .92)))
    save("games/kavrenna/wheel", disc())
    save("games/kavrenna/wheel_light", wheel_light(8))
    save(
        "games/kavrenna/wheel_pointer",
        svg(
            80, 110,
            lifted(
                path("M-26 -34C-26 -48 26 -48 26 -34C26 -10 8 14 0 40C-8 14 -26 -10 -26 -34Z", "ruby", 5) + circle(0, -28, 8, "gold", 3.4),
                40, 56)))
    save(
        "games/kavrenna/wheel_hub",
        svg(180, 180,
            circle(90, 90, 78, INK, 0) + circle(90, 90, 72, "gold", 0) + circle(90, 90, 58, "night", 5) + group(feather(), 92, 90, .62)))
    save("games/kavrenna/strings", strings())
    save("games/kavrenna/background", tower(False))
    save("games/kavrenna/background_free", tower(True))
    for kind, (w, h) in scenes.SIZES.items():
        save("games/kavrenna/tile_" + kind, scenes.tile(kind, "violet", magpie(), (things.key(), bead("ruby", "star")), "", 4))
