"""Jossamir: an attic under the roofs. The moon looks in through coloured glass, and the cats up there take its colours."""
import random

from brastow import wedge
from creatures import both
from kit import *
import letters
import scenes
import shapes
import things
import wheelart
import wins

W, H = scenes.W, scenes.H
GLASS = {"red": "ruby", "purple": "violet", "blue": "sky", "green": "mint"}  # clockwise, as the panes of the window
LIGHT = {"red": "#FF5C7A", "purple": "#B46BFF", "blue": "#4CB8FF", "green": "#4FE6A4", "gold": "#FFD25E"}
MORE = (linear("dusk", [(0, "#3B2A6E", 1), (.6, "#5A3474", 1), (1, "#2A1740", 1)]) + linear("midnight", [(0, "#141A52", 1),
                                                                                                         (.6, "#2C2A7E", 1),
                                                                                                         (1, "#120B33", 1)])
        + linear("dark", [(0, "#1E0F3A", 1), (1, "#0C0620", 1)]) + linear("plank", [(0, "#7A4A52", 1), (1, "#3E2238", 1)])
        + linear("heaven", [(0, "#1A1450", 1), (1, "#3C2A86", 1)], 1) + linear("lead", [(0, "#8E86B8", 1), (1, "#4A4278", 1)]))


def facets(colors=("#fff", "#fff", "#1B0B36", "#fff"), alpha=(.34, .22, .14, .12)):
    """A face that somebody has put together out of glass."""
    panes = ("M0 -37L-14 -12H14Z", "M-45 -10L-14 -12L-32 10Z", "M45 -10L14 -12L32 10Z", "M-32 10L-42 24C-36 36 -24 44 -12 47L-20 24Z")
    return "".join(f'<path d="{d}" fill="{c}" opacity="{a}"/>'
                   for d, c, a in zip(panes, colors, alpha)) + (f'<path d="M0 -37L-14 -12L-45 -10M0 -37L14 -12L45 -10M-14 -12L-32 10L-42 '
                                                                f'24M14 -12L32 10L42 24" fill="none" {line(2.6)} opacity=".7"/>')


def bell():
    return path("M-26 45Q0 58 26 45L23 54Q0 66 -23 54Z", "gold", 3.4) + circle(0, 58, 7, "orange", 3)


def tuft():
    return both(path("M-47 -50L-58 -64L-38 -47Z", INK, 2)) + path("M-8 -38C-14 -52 -2 -52 0 -60C4 -52 12 -50 8 -38Z", "mint", 3.4)


def scarf():
    return path("M-30 43Q0 60 30 43L28 55Q0 70 -28 55Z", "orange", 3.4) + path("M12 56L26 66L18 70L8 61Z", "orange", 3)


def crescent():
    return f'<path d="M-7 -33A10 10 0 1 0 9 -22A12 12 0 0 1 -7 -33Z" fill="url(#gold)" {line(2.6)}/>'


def red():
    return shapes.cat("red", "#FFC9A8", "#FFE27A", "#FFF0E0", "#7A1030", facets(), bell())


def purple():
    return shapes.cat("violet", "#FFB7E1", "#FFF27A", "#F3E4FF", "#FF6FB0", facets(), crescent())


def blue():
    return shapes.cat("sky", "#D5F0FF", "#FFC24A", "#F2FBFF", "#1E3A9A", facets(), scarf())


def green():
    return tuft() + shapes.cat("mint", "#E9FFD0", "#FF9A4A", "#F4FFF2", "#0B5A40", facets())


# In the evening they go out.
def top_hat():
    return path("M-44 -34Q0 -48 44 -34L40 -26Q0 -40 -40 -26Z", "night",
                3.6) + path("M-26 -37L-24 -66Q0 -72 24 -66L26 -37Q0 -46 -26 -37Z", "night", 3.6) + path(
                    "M-26 -44Q0 -53 26 -44L26 -37Q0 -46 -26 -37Z", "ruby", 2.6)


def feather():
    return path("M-42 -34Q0 -50 42 -34L40 -26Q0 -42 -40 -26Z", "gold", 3.2) + path("M8 -40C4 -58 22 -72 34 -68C38 -56 26 -42 8 -40Z",
                                                                                   "rose", 3.2) + circle(8, -38, 6, "sky", 2.6)


def monocle():
    return circle(18, 0, 15, "none", 4) + (f'<circle cx="18" cy="0" r="15" fill="#fff" opacity=".2"/>'
                                           f'<path d="M32 6C40 20 38 34 30 46" fill="none" stroke="#FFC93C" stroke-width="3"/>') + path(
                                               "M-20 48L0 54L20 48V64L0 58L-20 64Z", "night", 3.2) + circle(0, 56, 5, "gold", 2.4)


def flower():
    return "".join(circle(-34 + 9 * math.cos(a), -38 + 9 * math.sin(a), 8, "rose", 3)
                   for a in (i * math.tau / 5 for i in range(5))) + circle(-34, -38, 6, "gold", 3)


CATS = {"red": red, "purple": purple, "blue": blue, "green": green}
DRESSED = {
    "red_dressed": lambda: red() + top_hat(),
    "purple_dressed": lambda: purple() + feather(),
    "blue_dressed": lambda: blue() + monocle(),
    "green_dressed": lambda: green() + flower()
}


def white():
    """It has all their colours."""
    return shapes.cat("cream", "#FFD3EC", "#7FD6FF", "#FFFDF6", "#FF6FB0",
                      facets((LIGHT["red"], LIGHT["purple"], LIGHT["green"], LIGHT["blue"]), (.8, .75, .75, .75)))


def wild():
    return group(white(), 0, -8, .98) + group(
        path("M-62 -18H62L52 0L62 18H-62L-52 0Z", "gold", 4.6) + letter("WILD", "#fff", 32, 11, 6.500), 0, 44)


def firefly(light="gold"):
    """What it holds is written on its light."""
    wings = both(f'<g transform="translate(-36,-24) rotate(-24)">{ellipse(0, 0, 27, 14, "#EAF8FF", 4)}</g>')
    head = both(f'<path d="M-5 -54C-8 -62 -14 -66 -20 -66" fill="none" {line(3.4)}/>') + circle(
        0, -43, 16, "night", 4.4) + both(circle(-6, -45, 4.4, "#fff", 0) + circle(-5.500, -44, 2.4, INK, 0))
    return f'<circle cx="0" cy="8" r="56" fill="{LIGHT[light]}" opacity=".26"/>' + wings + head + ellipse(
        0, 14, 51, 40, "gold" if light == "gold" else GLASS[light],
        5) + f'<ellipse cx="0" cy="16" rx="42" ry="30" fill="#fff" opacity=".2"/>' + shine(
            "M-38 4C-34 -10 -20 -17 -6 -18C-18 -10 -26 -4 -29 8C-32 14 -39 12 -38 4Z", .75)


# ---- the window: a round one that turns, in a frame three cells tall

R = 132


def disc():
    extra = "".join(f'<radialGradient id="g{i}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{R}">'
                    f'<stop offset="0" stop-color="{RAMPS[c][0]}"/><stop offset=".62" stop-color="{RAMPS[c][1]}"/>'
                    f'<stop offset="1" stop-color="{RAMPS[c][2]}"/></radialGradient>' for i, c in enumerate(GLASS.values()))
    panes = "".join(f'<path d="{wedge(i, 4, R)}" fill="url(#g{i})"/>' for i in range(4))
    inside = "".join(
        group(
            f'<path d="M0 {-R + 12}C26 -96 30 -70 0 -40C-30 -70 -26 -96 0 {-R + 12}Z" fill="#fff" opacity=".3"/>'
            f'<path d="M0 {-R + 12}C26 -96 30 -70 0 -40C-30 -70 -26 -96 0 {-R + 12}Z" fill="none" {line(5)}/>', 0, 0, 1, 90 * i)
        for i in range(4))
    lead = "".join(group(f'<path d="M0 -30V{-R}" {line(9)}/>', 0, 0, 1, 45 + 90 * i) for i in range(4))
    return svg(300, 300, group(panes + inside + lead + f'<circle r="{R}" fill="none" stroke="{INK}" stroke-width="8"/>', 150, 150), extra)


def pane_light():
    glow = (f'<radialGradient id="l" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{R}">'
            f'<stop offset=".1" stop-color="#fff" stop-opacity=".3"/><stop offset="1" stop-color="#fff"/></radialGradient>')
    return svg(300, 300, group(f'<path d="{wedge(0, 4, R)}" fill="url(#l)"/>', 150, 150), glow)


def moon():
    return circle(0, 0, 30, "cream", 5) + circle(-11, -12, 4.4, "#E3B878", 0, 'opacity=".6"') + circle(
        14, 12, 5.4, "#E3B878", 0, 'opacity=".6"') + both(
            f'<path d="M-15 0Q-10 5 -5 0" fill="none" {line(3)}/>') + f'<path d="M-6 12Q0 17 6 12" fill="none" {line(3)}/>'


def frame():
    """It also lies on its side: nothing in it has an up or a down."""
    def lattice(y):
        lozenges = "".join(
            poly([(76, y + dy - 26), (76 + 24, y + dy), (76, y + dy + 26), (76 - 24, y + dy)], ("#5B4AA8", "#4A3A92")[k % 2], 3)
            for k, dy in enumerate((-30, 30)))
        return rect(18, y - 66, 116, 132, 22, "#332672", 4) + lozenges + "".join(
            circle(x, y + dy, 5, "gold", 2.4) for x in (36, 116) for dy in (-44, 44))

    return svg(
        152, 474,
        rect(3, 3, 146, 468, 30, "lead", 5) + lattice(82) + lattice(392) + circle(76, 237, 74, "gold", 5)
        + circle(76, 237, 63, "#1E1448", 4)
        + '<path d="M14 40C14 22 22 14 40 13" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".5"/>', MORE)


def socket():
    """Where the window may stop: its four colours, around the moon that will shine through them."""
    arcs = "".join(
        f'<path d="M{x0} {y0}A118 118 0 0 1 {x1} {y1}" fill="none" stroke="{LIGHT[c]}" stroke-width="15" stroke-linecap="round"/>'
        for c, (x0, y0, x1, y1) in zip(GLASS, ((-76, -90, 76, -90), (90, -76, 90, 76), (76, 90, -76, 90), (-90, 76, -90, -76))))
    return svg(
        300, 300,
        group(
            f'<circle r="140" fill="url(#warm)" opacity=".8"/><circle r="118" fill="#1B0B36" opacity=".5"/>'
            f'<circle r="118" fill="none" {line(25)}/>'
            + arcs + '<circle r="88" fill="none" stroke="#FFF3C4" stroke-width="5" stroke-dasharray="4 19.040" stroke-linecap="round"/>'
            + group(moon(), 0, 0, 1.9), 150, 150), MORE)


def paws(fill):
    """They hold on to an edge."""
    return svg(
        110, 34,
        group(
            both(path("M-44 12V-2C-44 -16 -14 -16 -14 -2V12Z", fill, 4) + f'<path d="M-34 2V11M-24 2V11" {line(2.600)}/>'), 55, 18))


def heaven():
    clouds = "".join(ellipse(x, y, w, 13, "#8C7BD8", 0, 'opacity=".22"') for x, y, w in ((110, 130, 90), (330, 240, 110), (160, 380, 80)))
    return svg(474, 474,
               '<rect width="474" height="474" fill="url(#sky)"/>' + scenes.sparkles(8, 80, (0, 0, 474, 474), "#fff", .8) + clouds,
               linear("sky", [(0, "#2438A8", 1), (.5, "#5A3CC8", 1), (1, "#B04AB0", 1)], 1))


# ---- the lantern that fireflies fill


def lantern_back():
    return svg(
        150, 200,
        lifted(
            f'<path d="M-24 -74C-24 -98 24 -98 24 -74" fill="none" {line(9)}/>'
            f'<path d="M-24 -74C-24 -98 24 -98 24 -74" fill="none" stroke="#E08A0B" stroke-width="4"/>'
            + path("M-44 -50L-26 -76H26L44 -50Z", "gold", 5) + rect(-46, -52, 92, 118, 16, "#241452", 5)
            + rect(-54, 62, 108, 22, 9, "gold", 5), 75, 106))


def lantern_light():
    rng = random.Random(4)
    bugs = "".join(circle(rng.uniform(24, 126), rng.uniform(12, 106), rng.uniform(3, 6), "#FFFDE0", 0, 'opacity=".95"') for _ in range(15))
    return svg(
        150, 118, '<rect x="32" y="3" width="86" height="112" rx="13" fill="url(#lit)"/>' + f'<g clip-path="url(#in)">{bugs}</g>',
        linear("lit", [(0, "#FFF6B0", 1), (.5, "#FFD24A", 1),
                       (1, "#FF9A2E", 1)]) + '<clipPath id="in"><rect x="32" y="3" width="86" height="112" rx="13"/></clipPath>')


def lantern_front():
    return svg(
        150, 200,
        group(
            f'<path d="M-16 -50V64M16 -50V64M-46 6H46" fill="none" stroke="{INK}" stroke-width="4" opacity=".55"/>'
            + shine("M-38 -42H-26V40C-32 40 -38 36 -38 28Z", .3), 75, 106))


# ---- the attic


def crate(x, y, s, fill="brown"):
    return group(
        rect(-50, -40, 100, 80, 5, fill, 5) + f'<path d="M-50 -14H50M-50 14H50M-40 -40L40 40" fill="none" {line(4)} opacity=".6"/>', x, y,
        s)


def sitting(x, y, s, color):
    """Somebody who looks out."""
    body = (f'<path d="M-20 0C-30 -34 -18 -58 -14 -66L-20 -92L-6 -80H8L20 -92L16 -62C26 -44 26 -20 20 0Z" fill="{color}"/>'
            f'<path d="M18 -6C44 -4 50 22 36 44" fill="none" stroke="{color}" stroke-width="9" stroke-linecap="round"/>')
    return group(body, x, y, s)


def attic(wall, beams, bugs, seed, holds=True):
    rng = random.Random(seed)
    planks = "".join(f'<path d="M{x} 0V720" stroke="{INK}" stroke-width="4" opacity=".22"/>' for x in range(40, 1280, 92))
    slopes = "".join(f'<path d="{d}" fill="url(#plank)" {line(6)}/>' for d in ("M-10 -10H330L-10 430Z", "M1290 -10H950L1290 430Z"))
    ribs = "".join(f'<path d="M{a} {b}L{c} {d}" {line(26)}/><path d="M{a} {b}L{c} {d}" stroke="#9A6258" stroke-width="16"/>'
                   for a, b, c, d in ((-10, 430, 330, -10), (1290, 430, 950, -10)))
    rays4 = "".join(f'<path d="M{640 + dx * .16:.0f} 150L{640 + dx - 120} 720H{640 + dx + 120}Z" fill="{LIGHT[c]}" opacity="{beams}"/>'
                    for c, dx in zip(("blue", "red", "purple", "green"), (-450, -160, 160, 450)))
    floor = '<path d="M0 610H1280V720H0Z" fill="#3E2238"/>' + f'<path d="M0 610H1280M0 662H1280M210 610V662M640 610V662M1050 610V662M400 662V720M860 662V720" {line(5)} opacity=".5"/>'
    things_there = (crate(74, 576, 1.05) + crate(60, 500, .8, "sand") if holds else "") + crate(1206, 572, 1.1) + group(
        things.book("violet"), 1198, 492, .9, -6)
    friends = sitting(120, 298, .8, "#1A0D33") + sitting(1184, 236, .95, "#1A0D33")
    glows = "".join(f'<circle cx="{num(x)}" cy="{num(y)}" r="{num(r * 4)}" fill="url(#warm)" opacity=".55"/>'
                    f'<circle cx="{num(x)}" cy="{num(y)}" r="{num(r)}" fill="#FFF6B0"/>'
                    for x, y, r in ((rng.uniform(10, 1270), rng.uniform(40, 700), rng.uniform(2.500, 5.500)) for _ in range(bugs)))
    return svg(
        W, H,
        f'<rect width="1280" height="720" fill="url(#{wall})"/>' + planks + floor + rays4 + slopes + ribs + friends + things_there + glows,
        MORE)


def draw():
    game = "games/jossamir/"
    wheelart.actors("jossamir", CATS | DRESSED | {"wild": wild}, MORE)
    for name, hue, light in (("a", "ruby", .66), ("k", "violet", .82), ("q", "sky", .74), ("j", "mint", .9)):  # those of the cats
        body, fill = letters.reel_letter(name, hue, light)
        save(f"{game}symbols/{name}", svg(160, 160, lifted(body, 80, 80), fill))
    for name in LIGHT:
        save(f"{game}symbols/bug_{name}", svg(160, 160, lifted(firefly(name), 80, 78, 1.14), MORE))
    save(
        game + "symbols/dust",
        svg(
            160, 160, "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#fff" opacity=".3"/>'
                              for x, y, r in ((52, 60, 3), (104, 88, 4), (74, 112, 2.4), (100, 44, 2)))))
    save(game + "window", frame())
    save(game + "disc", disc())
    save(game + "socket", socket())
    for name, fill in GLASS.items():
        save(f"{game}paws_{name}", paws(fill))
    save(game + "sill", svg(220, 26, rect(3, 3, 214, 20, 7, "brown", 4) + shine("M12 7H150V11H12Z", .3)))
    save(game + "pane_light", pane_light())
    save(game + "moon", svg(80, 80, group(moon(), 40, 40)))
    save(game + "pointer", svg(44, 48, group(path("M-15 -16H15L0 16Z", "gold", 4.6) + circle(0, -8, 4, "ruby", 2.4), 22, 22)))
    save(game + "heaven", heaven())
    save(game + "lantern_back", lantern_back())
    save(game + "lantern_light", lantern_light())
    save(game + "lantern_front", lantern_front())
    save(
        game + "lantern",
        svg(150, 200, "".join(re.sub(r"^<svg[^>]*>|</svg>$", "", part.strip())
                              for part in (lantern_back(), )) + lifted(firefly(), 75, 112, .7), MORE))
    save(
        game + "paw",
        svg(
            80, 80,
            group(
                ellipse(0, 12, 17, 14, "#FFE9A0", 0) + both(circle(-20, -4, 7.500, "#FFE9A0", 0) + circle(-8, -17, 7.500, "#FFE9A0", 0)),
                40, 40)))
    save(game + "cat", svg(180, 180, lifted(white(), 90, 92, 1.36), MORE))
    save(
        game + "respins",
        svg(
            960, 640,
            lifted(firefly("red"), 310, 168, 1.15, -10) + lifted(firefly("blue"), 650, 168, 1.15, 10)
            + lifted(shapes.acting("roar", purple), 480, 116, 1.7) + lifted(wins.board(640, 360, "violet"), 480, 414),
            MORE + wins.gold_rim(360)))
    crowd = lambda: lifted(shapes.acting("roar", red), 300, 150, 1.15, -8) + lifted(shapes.acting("roar", green), 660, 150, 1.15, 8)
    save(
        game + "free_spins",
        svg(
            960, 640,
            lifted(shapes.acting("roar", purple), 480, 112, 1.7) + crowd() + lifted(wins.board(640, 360, "violet"), 480, 414)
            + lifted(firefly("blue"), 140, 510, 1.1, -8) + lifted(firefly("gold"), 820, 510, 1.1, 8), MORE + wins.gold_rim(360)))
    save(
        game + "summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", blue), 480, 112, 1.7) + crowd() + lifted(wins.board(640, 360, "sky"), 480, 414)
            + lifted(firefly("gold"), 140, 510, 1.1, -8) + lifted(firefly("red"), 820, 510, 1.1, 8), MORE + wins.gold_rim(360)))
    save(game + "background", attic("dusk", ".07", 10, 3))
    save(game + "background_free", attic("midnight", ".24", 16, 5))
    save(game + "background_respins", attic("dark", ".05", 70, 9, False))
    for kind, (w, h) in scenes.SIZES.items():
        halo = group(
            circle(0, 0, 82, "gold", 6) + "".join(f'<path d="{wedge(i, 4, 72)}" fill="url(#{c})" {line(6)}/>'
                                                  for i, c in enumerate(GLASS.values())), w / 2, h * .44, {
                                                      "single": 1.36,
                                                      "vertical": 2,
                                                      "horizontal": 1.36
                                                  }[kind])
        save(game + "tile_" + kind, scenes.tile(kind, "night", purple(), (red(), green()), halo, 5, MORE))
