"""Yssavel: a koala with a sweet tooth, who does her exercises."""
from brastow import wedge, wheel_light
from creatures import both
from kit import *
import creatures
import jackpots
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H


def koala():
    band = path("M-44 -30C-20 -44 20 -44 44 -30L42 -17C20 -30 -20 -30 -42 -17Z", "ruby", 4.2) + path(
        "M-40 -27C-18 -39 18 -39 40 -27", "none", 0)
    return group(creatures.koala(), 0, 4, 1) + band


def lolly():
    return f'<path d="M0 4V60" {line(11)}/><path d="M0 4V60" stroke="#FFF6E4" stroke-width="5" stroke-linecap="round"/>' + circle(
        0, -14, 36, "rose", 5) + ('<path d="M0 -14C8 -24 22 -12 12 -2C-2 10 -26 -4 -18 -24C-8 -44 24 '
                                  '-40 28 -18" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".85"/>')


def lunch():
    return (path("M-20 -34V-44C-20 -58 20 -58 20 -44V-34", "none", 10) + rect(-56, -34, 112, 80, 16, "mint", 5)
            + f'<path d="M-54 -6H54" {line(4)}/>' + rect(-14, -14, 28, 18, 5, "gold", 3.6)
            + shine("M-46 -12V-20C-46 -26 -40 -28 -34 -28H10L-20 -12Z", .5) + group(creatures.koala(), 0, 24, .3))


def wild():
    return group(koala(), 0, -10, .92) + group(
        path("M-60 -18H60L51 0L60 18H-60L-51 0Z", "ruby", 4.6) + letter("WILD", "#FFF6CF", 31, 11, 6), 0, 42)


def sweet():
    return group(things.candy("rose", "violet"), 0, 0, 1)


PERKS = {
    "perk0": ("sky", "".join(rect(x, y, 26, 20, 4, "cream", 3) for x in (-29, 3) for y in (-24, 4))),
    "perk1": ("orange", "".join(rect(-30, y, 60, 13, 5, f, 3)
                                for y, f in ((-26, "cream"), (-6, "gold"), (14, "cream"))) + path("M0 -40L10 -28H-10Z", "#fff", 3)),
    "perk2": ("lime", poly(ring(5, 30, 13), "gold", 3.6))
}


def sticker(perk):
    fill, body = PERKS[perk]
    return circle(0, 0, 48, "#fff", 0) + circle(0, 0, 43, fill, 4) + group(body, 0, 0, .95)


def jar(front):
    d = "M-50 -44C-70 -30 -72 0 -72 30C-72 72 -60 84 -40 84H40C60 84 72 72 72 30C72 0 70 -30 50 -44Z"
    if not front:  # the outline of a lolly says what belongs in there
        mark = group(lolly(), 0, 6, 1.1, 14, 'opacity=".32"')
        return f'<path d="{d}" fill="#8CD8F0" opacity=".6"/>' + mark
    return f'<path d="{d}" fill="#fff" fill-opacity=".12" {line(5)}/>' + '<path d="M-58 -14C-62 20 -60 50 -50 66" stroke="#fff" stroke-width="9" stroke-linecap="round" fill="none" opacity=".65"/>' + rect(
        -56, -66, 112, 26, 10, "ruby", 5) + shine("M-46 -60H20L10 -52H-46Z", .5)


R = 262


def wheel():
    colors = (("#FF9AC8", "#D0407A"), ("#8CE8FF", "#2A8AC8"), ("#FFE07A", "#E39A1A"), ("#B8F07A", "#5AA82A"), ("#C9A8FF", "#6A3AC8"))
    extra = "".join(f'<radialGradient id="y{i}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{R}">'
                    f'<stop offset=".2" stop-color="{b}"/><stop offset="1" stop-color="{a}"/></radialGradient>'
                    for i, (a, b) in enumerate(colors))
    sweets = "".join(
        group(lolly() if i % 2 else things.candy("rose", "gold"), (R + 22) * math.cos(a), (R + 22) * math.sin(a), .42,
              math.degrees(a) + 90) for i, a in enumerate(math.tau * (k + .5) / 10 - math.pi / 2 for k in range(10)))
    return svg(
        660, 660,
        group(
            f'<g filter="url(#soft)">{circle(0, 0, R + 20, INK, 0)}</g>' + "".join(f'<path d="{wedge(i, 5)}" fill="url(#y{i})" {line(4)}/>'
                                                                                   for i in range(5))
            + f'<circle r="{R + 9}" fill="none" stroke="{INK}" stroke-width="32"/>'
            f'<circle r="{R + 9}" fill="none" stroke="#FFF6E4" stroke-width="22"/>' + sweets, 330, 330), extra)


def box(times, wide=1):
    """A box of sweets with its paper cups, whose places are so many times as high or as wide."""
    step, h, across = 76 * times, 238 * times, 78 * wide
    cups = ""
    for r in range(3):
        for c in range(5):
            x, y = 82 + c * across, h / 2 + (r - 1) * step - step / 2 + 2
            middle = y + step / 2 - 2 - 24 * (times - 1)
            cup = f'<rect x="{x + 7:g}" y="{middle - 29:.1f}" width="{across - 20:g}" height="58" rx="29" '
            cups += rect(
                x, y, across - 7, step - 4, 12, "#2A1250", 0
            ) + f'<path d="M{x + 10:g} {y + 3:.1f}H{x + across - 17:g}" stroke="#000" stroke-width="4" stroke-linecap="round" opacity=".3"/>' + cup + 'fill="#4A2A86"/>' + cup + 'fill="none" stroke="#F7A8D8" stroke-width="5" stroke-dasharray="5 4.100" opacity=".4"/>'
    w = 82 + 5 * across
    return svg(
        round(w), round(h),
        rect(2, 2, w - 4, h - 4, 20, "gold", 4) + rect(8, 8, w - 16, h - 16, 15, "#7A3A9A", 3) + cups
        + rect(10, h / 2 - 76, 66, 100, 11, "#2A1250", 3.4))


def album():
    """The page that stickers are collected on: a heading, and a row for each kind."""
    band = path("M8 26C8 14 14 8 26 8H174C186 8 192 14 192 26V64H8Z", "ruby", 0)
    return svg(
        200, 332,
        rect(3, 3, 194, 326, 22, "gold", 4) + rect(9, 9, 182, 314, 17, "#2C2166", 3) + band
        + f'<path d="M9 64H191" {line(4)}/><path d="M24 16H120" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".35"/>')


def pocket(perk):
    """The place of two stickers."""
    return svg(132, 60, rect(3, 3, 126, 54, 27, PERKS[perk][0], 4) + rect(8, 8, 116, 44, 22, "#1A1240", 0, 'opacity=".45"'))


def rack():
    """Dumbbells, and what somebody has put between them."""
    weight = lambda x, y, fill, s=1: group(rect(-26, -6, 52, 12, 5, "steel", 4) + both(rect(-36, -19, 16, 38, 6, fill, 4)), x, y, s)
    return (rect(-150, -74, 14, 150, 4, "brown", 4) + rect(136, -74, 14, 150, 4, "brown", 4) + "".join(
        rect(-162, y, 324, 13, 5, "sand", 4) for y in (-22, 48)) + weight(-98, -42, "mint") + weight(-12, -42, "sky") + group(
            things.donut(), 94, -50, .58) + weight(-88, 28, "violet", 1.1) + group(things.cupcake(), -4, 16, .62)
            + weight(86, 28, "ruby", 1.1))


def gym(evening):
    """Wall bars, a window on gum trees, a rack, a mat; and shelves with far too many sweets."""
    sky, wall, ground = (("#3A2A7A", "#FF9A6A"), ("#9A7AC8", "#5A4490"), "#5A3A70") if evening else (("#BFF0FF", "#EAFFE0"),
                                                                                                     ("#FFE2B8", "#F2B47A"), "#C9824A")
    panel, seam, hills = ("#6A4AA8", "#3A2470", ("#5A3A8A", "#3E2A70")) if evening else ("#5CC8B8", "#2A8A8A", ("#A8E8A0", "#7AD08A"))
    extra = linear("y0", [(0, sky[0], 1), (1, sky[1], 1)]) + linear("y1", [(0, wall[0], 1), (1, wall[1], 1)])
    bars = lambda x: rect(x, 90, 12, 420, 4, "brown", 4) + rect(x + 138, 90, 12, 420, 4, "brown", 4) + "".join(
        rect(x + 4, y, 142, 12, 6, "sand", 3.4) for y in range(110, 500, 44))
    clouds = "".join(
        f'<path d="M{x} {y}a20 20 0 0 1 22 -26a30 30 0 0 1 54 -4a24 24 0 0 1 34 30Z" fill="#fff" opacity="{.3 if evening else .9}"/>'
        for x, y in ((390, 250), (640, 214), (700, 290)))
    view = (f'<circle cx="{600 if evening else 650}" cy="{300 if evening else 270}" r="34" fill="#FFE27A"/>' + clouds
            + f'<path d="M222 330Q400 250 600 320T1058 300V368H222Z" fill="{hills[0]}"/>'
            f'<path d="M222 350Q460 300 700 344T1058 336V368H222Z" fill="{hills[1]}"/>')
    pane = '<rect x="222" y="82" width="836" height="286" rx="8" fill="url(#y0)"/>' + view
    window = rect(200, 60, 880, 330, 18, "brown", 7) + pane + "".join(
        group(
            f'<path d="M0 0C8 -70 -8 -130 4 -190" stroke="#A98A6A" stroke-width="16" fill="none"/>' + "".join(
                ellipse(dx, dy, 46, 30, "#2A5A6A" if evening else "mint", 0)
                for dx, dy in ((-30, -190), (26, -210), (-6, -236), (40, -170))), x, 368, s)
        for x, s in ((300, 1), (470, .8), (820, .9), (990, 1.1))) + rect(188, 376, 904, 20, 8, "sand", 5)
    seams = "".join(f'<path d="M{x} 474V590" stroke="{seam}" stroke-width="4" opacity=".5"/>' for x in range(28, 1280, 56))
    low = f'<path d="M0 470H1280V590H0Z" fill="{panel}"/>' + seams + rect(-10, 458, 1300, 16, 4, "cream", 4)
    shelf = lambda x, what: rect(x - 64, 560, 128, 12, 4, "brown", 4) + "".join(lifted(make(), x + dx, 532, .42) for make, dx in what)
    floor = (f'<path d="M0 590H1280V720H0Z" fill="{ground}"/><path d="M0 590H1280M0 640H1280M0 690H1280" stroke="#7A4420" '
             f'stroke-width="4" opacity=".5"/>')
    balls = lifted(
        circle(0, 0, 50, "ruby", 5) + '<path d="M-46 -14C-16 4 16 4 46 -14" stroke="#fff" stroke-width="6" fill="none" opacity=".6"/>', 66,
        646) + lifted(rect(-52, -8, 104, 16, 6, "steel", 4) + both(rect(-64, -28, 22, 56, 7, "night", 4)), 1210, 654)
    return svg(
        W, H, '<rect width="1280" height="720" fill="url(#y1)"/>' + low + window + bars(16) + bars(1114)
        + shelf(92, ((things.cupcake, -34), (things.donut, 6), (lolly, 42))) + shelf(1188, ((things.ice_cream, -34), (things.candy, 8),
                                                                                            (things.cupcake, 46))) + floor
        + ("" if evening else lifted(rack(), 640, 520)) + balls, extra)


ACTORS = {
    "cake": things.cupcake,
    "ice": things.ice_cream,
    "donut": things.donut,
    "candy": lambda: things.candy("sky", "gold"),
    "berry": things.berry
}


def swirl(fill):
    """A lollipop without its stick."""
    return circle(0, 0, 44, fill, 5) + ('<path d="M0 0C10 -12 28 2 14 14C-4 30 -34 8 -24 -16C-12 -40 28 -36 '
                                        '34 -6" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round" opacity=".85"/>')


def peppermint():
    """One for after dinner."""
    stripes = "".join(f'<path d="M0 0C{44 * math.cos(a + .1):.1f} {44 * math.sin(a + .1):.1f} '
                      f'{40 * math.cos(a + .5):.1f} {40 * math.sin(a + .5):.1f} '
                      f'{42 * math.cos(a + .9):.1f} {42 * math.sin(a + .9):.1f}L{42 * math.cos(a + .4):.1f} '
                      f'{42 * math.sin(a + .4):.1f}Z" fill="#fff" opacity=".85"/>' for a in (i * math.tau / 6 for i in range(6)))
    return circle(0, 0, 44, "mint", 5) + stripes + circle(0, 0, 42, "none", 3, 'opacity=".3"')


# From the one on the pillow to the one that everybody saves for.
SWEETS = {
    "mini": peppermint,
    "minor": lambda: things.candy("sky", "indigo"),
    "major": lambda: swirl("violet"),
    "royal": lambda: things.heart("ruby") + things.oval_shine(-22, -14, 7, 12, 40, .8),
    "grand": lambda: shapes.star("gold", 62)
}


def treat(rank):
    return ('<circle r="76" fill="url(#warm)"/>' if rank == "grand" else "") + group(SWEETS[rank](), 0, -10, .98) + jackpots.word(
        rank, 54, 146, 54)


def wrapper(rank):
    """A sweet as long as its name."""
    fill = jackpots.RANKS[rank]
    paper = path("M-86 10L-114 0L-108 27L-114 55L-86 44ZM86 10L114 0L108 27L114 55L86 44Z", fill, 4.4) + rect(
        -94, 0, 188, 54, 22, fill, 4.8) + "".join(f'<path d="M{x} 4L{x - 14} 50" stroke="#fff" stroke-width="7" opacity=".3"/>'
                                                  for x in range(-70, 90, 28))
    return jackpots.sign(rank, SWEETS[rank](), paper)


def draw():
    jackpots.symbols("yssavel", "sweet", treat)
    jackpots.labels("yssavel", wrapper)
    for name, make in ACTORS.items():
        shapes.celebrate("games/yssavel/symbols/" + name, lambda: svg(160, 160, lifted(make(), 80, 82, 1.18)))
    for name, make in (("wild", wild), ("lunch", lunch), ("sweet", sweet)):
        shapes.celebrate("games/yssavel/symbols/" + name, lambda: svg(160, 160, lifted(make(), 80, 80, 1.14)))
    save("games/yssavel/symbols/blank", svg(160, 160, circle(80, 80, 16, "#FFFFFF40", 0)))
    save("games/yssavel/koala", svg(220, 180, lifted(koala(), 110, 92, 1.4)))
    save("games/yssavel/lolly", svg(100, 130, lifted(lolly(), 50, 56)))
    for count, name in ((1, "single"), (2, "double")):
        save("games/yssavel/stickers/" + name,
             svg(60 * count + 10, 80, "".join(lifted(lolly(), 34 + 58 * i, 34, .62, 14 * (-1)**i) for i in range(count))))
    for first in PERKS:
        save("games/yssavel/stickers/" + first, svg(104, 104, lifted(sticker(first), 52, 50)))
        for second in PERKS:
            save(f"games/yssavel/stickers/{first}_{second}", svg(208, 104,
                                                                 lifted(sticker(first), 52, 50) + lifted(sticker(second), 156, 50)))
    veil = '<circle cx="26" cy="26" r="22" fill="#1A1240" opacity=".62"/>'
    dashes = '<circle cx="26" cy="26" r="21" fill="none" stroke="#fff" stroke-width="3" stroke-dasharray="7 6.200" opacity=".8"/>'
    save("games/yssavel/slot", svg(52, 52, veil + dashes))
    save(
        "games/yssavel/slot_on",
        svg(
            52, 52, f'<circle cx="26" cy="26" r="22" fill="none" {line(7)}/>'
            '<circle cx="26" cy="26" r="22" fill="none" stroke="#FFE27A" stroke-width="4"/>'))
    save("games/yssavel/album", album())
    for perk in PERKS:
        save("games/yssavel/pocket_" + perk, pocket(perk))
    save("games/yssavel/pip", svg(24, 24, circle(12, 12, 9, "#0E2432", 3)))
    save("games/yssavel/pip_on", svg(24, 24, circle(12, 12, 10, "lime", 3)))
    save("games/yssavel/jar_back", svg(160, 180, group(jar(False), 80, 82)))
    save("games/yssavel/jar", svg(160, 180, group(jar(True), 80, 82)))
    save("games/yssavel/board", box(1))
    save("games/yssavel/board_tall", box(1.6))
    save("games/yssavel/board_wide", box(1, 1.9))
    save("games/yssavel/wheel", wheel())
    save("games/yssavel/wheel_light", wheel_light(5))
    save(
        "games/yssavel/wheel_hub",
        svg(200, 200,
            circle(100, 100, 88, INK, 0) + circle(100, 100, 82, "gold", 0) + circle(100, 100, 68, "cream", 5)
            + group(koala(), 100, 102, 1)))
    save(
        "games/yssavel/wheel_pointer",
        svg(
            80, 110,
            lifted(
                path("M-26 -34C-26 -48 26 -48 26 -34C26 -10 8 14 0 40C-8 14 -26 -10 -26 -34Z", "ruby", 5) + circle(0, -28, 8, "gold", 3.4),
                40, 56)))
    save(
        "games/yssavel/respins",
        svg(
            960, 640,
            lifted(koala(), 480, 150, 1.8) + lifted(wins.board(640, 360, "ruby"), 480, 414)
            + "".join(lifted(lunch(), x, 530, 1.1, t) for x, t in ((150, -10), (812, 10))), wins.gold_rim(360)))
    save("games/yssavel/background", gym(False))
    save("games/yssavel/background_free", gym(True))
    for kind, (w, h) in scenes.SIZES.items():
        save("games/yssavel/tile_" + kind, scenes.tile(kind, "sky", koala(), (lolly(), things.donut()), "", 5))
