"""Zandorin: a tent full of stars, with cookies, two balls and eleven cards of fortune."""
import random

from kit import *
import scenes
import shapes
import things

W, H = scenes.W, scenes.H
FORTUNES = {
    "sun": things.sun,
    "moon": things.moon,
    "star": lambda: shapes.star("gold", 56),
    "key": things.key,
    "rose": things.rose,
    "ship": things.ship,
    "crown": shapes.crown,
    "owl": None,
    "clover": things.clover,
    "lantern": things.lantern,
    "compass": things.compass
}


def cookie(cracks=0):
    """Folded once, and bent over the edge of a cup. The end of its slip looks out."""
    slip = group(
        rect(-14, -6, 28, 78, 3, "#FFFCEF", 4)
        + "".join(f'<path d="M-6 {y}V{y + 9}" stroke="#F0325F" stroke-width="5" stroke-linecap="round" opacity=".5"/>' for y in (36, 52)),
        54, 14, 1, -34)
    body = path(
        "M-100 44C-112 -34 -52 -80 6 -80C64 -80 108 -38 100 28C96 50 70 52 58 34C40 6 16 2 0 6C-24 12 -36 30 -52 52C-66 70 -96 66 -100 44Z",
        "sand", 5)
    rim = f'<path d="M-58 56C-42 20 -20 -4 8 -10C34 -14 54 0 70 26" fill="none" {line(4)} opacity=".5"/>'
    bright = shine("M-88 24C-88 -28 -50 -60 -10 -66C-44 -46 -66 -18 -70 26C-72 38 -88 38 -88 24Z", .55) + "".join(
        circle(x, y, 3, "#C98637", 0, 'opacity=".6"') for x, y in ((-46, 10), (-26, -28), (34, -44), (70, -8), (14, -52), (-66, 40)))
    lines = ("M-24 -74L-14 -50L-30 -34L-16 -14", "M46 -68L34 -46L50 -30L36 -8M-30 -34L-50 -26M34 -46L16 -40")
    return slip + body + rim + bright + "".join(f'<path d="{d}" fill="none" {line(5)}/>' for d in lines[:cracks])


def half(side):
    d = "M6 62C-26 66 -62 50 -62 8C-62 -44 -24 -76 10 -82L0 -52L14 -30L-2 -6L12 20L0 40Z"
    body = path(d, "sand", 5) + path("M10 -82L0 -52L14 -30L-2 -6L12 20L0 40L6 62L20 50L26 18L16 -6L30 -32L18 -56Z", "cream", 4) + shine(
        "M-50 0C-48 -36 -26 -58 -8 -64C-24 -46 -32 -26 -32 0Z", .5)
    return f'<g transform="scale({side},1)">{body}</g>'


def sphere(stand=True):
    base = path("M-92 128H92L118 178H-118Z", "gold", 5) + path("M-104 160H104L118 178H-118Z", "orange", 4) + circle(
        0, 150, 12, "ruby", 3.4) if stand else ""
    return base + '<circle r="150" cy="-14" fill="url(#orb)" stroke="#1B0B36" stroke-width="5"/>'


def tent():
    extra = linear("t", [(0, "#2A0E52", 1), (.6, "#5A1E7A", 1), (1, "#240A40", 1)]) + radial("lamp", "#FFB86B", .55)
    folds = "".join(f'<path d="M640 -60Q{x * .6 + 256:.0f} 260 {x} 720H{x + 66}Q{x * .6 + 290:.0f} '
                    f'260 640 -60Z" fill="{"#7A2A9A" if i % 2 else "#3A125E"}" opacity=".38"/>'
                    for i, x in enumerate(range(-130, 1410, 66)))
    flags = "".join(
        path(f"M{x} {78 + abs(x - 640) * .03:.0f}L{x + 22} {120 + abs(x - 640) * .03:.0f}L{x + 44} {78 + abs(x - 640) * .03:.0f}Z", (
            "gold", "ruby", "sky", "mint")[i % 4], 2.6) for i, x in enumerate(range(8, 1270, 58)))
    lamps = "".join(f'<circle cx="{x}" cy="292" r="150" fill="url(#lamp)"/>' + group(things.lantern(), x, 292, .7) for x in (50, 1230))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#t)"/>' + folds + scenes.sparkles(14, 90, (0, 80, W, 560), "#FFE9B0", .9) + flags
        + lamps + '<path d="M0 600C320 560 960 560 1280 600V720H0Z" fill="#4A1030"/>'
        '<path d="M0 600C320 560 960 560 1280 600" fill="none" '
        'stroke="#FFC93C" stroke-width="5" stroke-dasharray="2 16" stroke-linecap="round" opacity=".8"/>', extra)


def hand(x, y, side, turn):
    """Its palm is turned to whoever looks."""
    fingers = "M-13 -4L-21 -34M-4 -8L-8 -43M6 -8L7 -42M15 -4L21 -32M18 12L36 2"
    return group(
        f'<g transform="scale({side},1)"><path d="{fingers}" fill="none" stroke="{INK}" stroke-width="20" stroke-linecap="round"/>'
        + ellipse(1, 10, 22, 24, "#FFD3AE", 5)
        + f'<path d="{fingers}" fill="none" stroke="#FFD3AE" stroke-width="11" stroke-linecap="round"/>'
        f'<path d="M-9 18Q4 4 18 12" fill="none" stroke="#E89A78" stroke-width="3.4" stroke-linecap="round"/>'
        + rect(-20, 31, 40, 13, 6, "gold", 4) + "</g>", x, y, 1.1, turn)


def teller(mood):
    """She looks, asks the spirits, is glad with the player, or sorry."""
    closed, glad, sorry = mood == "asks", mood == "glad", mood == "sorry"
    hair = path(
        "M-84 -66C-116 -160 116 -160 84 -66C100 -10 146 20 124 84C104 126 "
        "66 104 56 76H-56C-66 104 -104 126 -124 84C-146 20 -100 -10 -84 -66Z", "#3B1430", 5) + "".join(
            f'<path d="M{s * 92} -20C{s * 108} 14 {s * 112} 44 {s * 98} 80" fill="none" '
            f'stroke="#7A3058" stroke-width="7" stroke-linecap="round"/>' for s in (-1, 1))
    shawl = path("M-196 236C-196 146 -130 104 -46 92Q0 128 46 92C130 104 196 146 196 236Z", "teal", 5) + path(
        "M-46 92Q0 128 46 92L36 78Q0 104 -36 78Z", "gold", 4) + "".join(
            poly(ring(5, 11, 5, cx=x, cy=y), "#FFE38A", 0)
            for x, y in ((-96, 150), (92, 148), (-40, 176), (44, 182), (0, 214), (-132, 200), (136, 206)))
    neck = rect(-24, 26, 48, 66, 16, "#F3B48E", 5)
    beads = "".join(
        circle(x, y, 8, ("gold", "ruby")[i % 2], 3.4) for i, (x, y) in enumerate(((-38, 98), (-21, 111), (0, 117), (21, 111), (38, 98))))
    face = path("M-68 -50C-68 -104 -36 -122 0 -122C36 -122 68 -104 68 -50C68 12 32 48 0 48C-32 48 -68 12 -68 -50Z", "#FFDDBF", 5) + "".join(
        ellipse(s * 43, -10, 14, 9, "#FF9C8F", 0, 'opacity=".65"') for s in (-1, 1))
    brows = "".join(f'<path d="M{s * 14} {-66 if not sorry else -72}Q{s * 28} {-78 - 6 * glad} '
                    f'{s * 44} {-68 if not sorry else -60}" fill="none" {line(6)}/>' for s in (-1, 1))
    if closed or glad:
        bend = -34 if closed else -58
        eyes = "".join(f'<path d="M{s * 14} -42Q{s * 28} {bend + (16 if closed else 0)} {s * 42} -42" fill="none" {line(6)}/>'
                       + f'<path d="M{s * 40} -42L{s * 49} {-36 if closed else -38}" {line(4)}/>' for s in (-1, 1))
    else:
        eyes = "".join(
            ellipse(s * 28, -40, 14.5, 16, "#fff", 4) + circle(s * 28 + 2, -38, 10, "#1E9A5A", 0) + circle(s * 28 + 2, -38, 5.4, INK, 0)
            + circle(s * 28 - 2, -43, 3.6, "#fff", 0) + f'<path d="M{s * 40} -48L{s * 50} -56M{s * 42} -42L{s * 52} -45" {line(4)}/>'
            for s in (-1, 1))
    nose = '<path d="M-4 -16Q1 -10 7 -16" fill="none" stroke="#D98A68" stroke-width="4.4" stroke-linecap="round"/>'
    lips = (path("M-26 6Q0 0 26 6C26 36 -26 36 -26 6Z", "#8A1238", 4.4)
            + '<path d="M-19 7Q0 3 19 7L16 14H-16Z" fill="#fff"/>' if glad else f'<path d="M-15 20Q2 8 17 15" fill="none" {line(5)}/>'
            if sorry else ellipse(0, 15, 8, 7, "#B02A50", 4) if closed else path("M-20 8Q0 15 20 8Q12 25 0 25Q-12 25 -20 8Z", "#D8365E", 4))
    scarf = path("M-78 -58C-90 -152 90 -152 78 -58C54 -92 -54 -92 -78 -58Z", "ruby", 5) + shine(
        "M-60 -84C-56 -116 -26 -128 4 -129C-20 -118 -38 -104 -46 -88Z", .35) + path(
            "M70 -78C92 -92 114 -86 120 -66C104 -64 92 -60 84 -50ZM76 -66C98 -58 112 -40 108 -18C94 -26 80 -38 72 -52Z", "ruby",
            5) + circle(78, -68, 10, "gold", 4)
    coins = "".join(circle(x, y, 7.5, "gold", 3) for x, y in ((-64, -70), (-46, -80), (-24, -87), (24, -87), (46, -80),
                                                              (64, -70))) + path("M0 -104L13 -88L0 -70L-13 -88Z", "sky", 4)
    hoops = "".join(f'<circle cx="{s * 72}" cy="8" r="15" fill="none" stroke="{INK}" stroke-width="11"/>'
                    f'<circle cx="{s * 72}" cy="8" r="15" fill="none" stroke="#FFC93C" stroke-width="5.5"/>' for s in (-1, 1))
    x, y, turn = {"asks": (140, 92, -8), "glad": (158, 20, 10), "sorry": (166, 128, 38)}.get(mood, (150, 122, 14))
    sleeves = "".join(f'<path d="M{s * 128} 214Q{s * (x + 14)} {y + 92} {s * x} {y + 46}" '
                      f'fill="none" stroke="{INK}" stroke-width="54" stroke-linecap="round"/>'
                      f'<path d="M{s * 128} 214Q{s * (x + 14)} {y + 92} '
                      f'{s * x} {y + 46}" fill="none" stroke="#12A3A8" stroke-width="44" stroke-linecap="round"/>' for s in (-1, 1))
    light = "".join(f'<circle cx="{s * x}" cy="{y - 14}" r="62" fill="url(#warm)" opacity=".8"/>'
                    for s in (-1, 1)) if closed or glad else ""
    return hair + shawl + neck + beads + face + brows + eyes + nose + lips + scarf + coins + hoops + sleeves + light + hand(
        x, y, 1, turn) + hand(-x, y, -1, -turn)


def cloth():
    """Her table. Its far edge bends like that of a round one."""
    extra = linear("cl", [(0, "#1F7F8C", 1), (.25, "#125A74", 1), (1, "#0A2A4E", 1)])
    edge = "M0 96C260 8 1140 8 1400 96"
    far = lambda x, dy: 96 - 66 * (1 - ((x - 700) / 700)**2) + dy
    marks = "".join(
        group(
            things.moon("cream") if i % 3 == 1 else poly(ring(8, 22, 8), "#FFE38A", 0) if i
            % 3 == 0 else poly(ring(5, 17, 8), "#9BE8E0", 0), x, far(x, 62), .34 if i % 3 == 1 else .8, 0, 'opacity=".75"')
        for i, x in enumerate(range(70, 1400, 105)))
    second = "".join(
        group(poly(ring((4, 6)[i % 2], 13, 4), "#FFE38A", 0), x, far(x, 132), 1, 0, 'opacity=".4"')
        for i, x in enumerate(range(30, 1400, 84)))
    return svg(
        1400, 460, f'<path d="{edge}V460H0Z" fill="url(#cl)"/><path d="{edge}" fill="none" stroke="{INK}" stroke-width="17"/>'
        f'<path d="{edge}" fill="none" stroke="#FFC93C" stroke-width="10"/>'
        f'<path d="M0 126C260 38 1140 38 1400 126" fill="none" '
        f'stroke="#FFC93C" stroke-width="3.4" stroke-dasharray="2 13" stroke-linecap="round"/>' + marks + second, extra)


def candle():
    return svg(
        120, 190, '<circle cx="60" cy="52" r="52" fill="url(#warm)" opacity=".75"/>' + lifted(
            path("M-20 -44C-20 -54 20 -54 20 -44V34H-20Z", "cream", 4.4)
            + path("M-20 -40C-20 -20 -10 -22 -9 -32C-6 -14 4 -16 5 -34C8 -24 20 -24 20 -40C20 -54 -20 -54 -20 -40Z", "#fff", 3.4)
            + path("M-36 34H36L26 56H-26Z", "gold", 4.4) + f'<path d="M0 -52V-62" {line(4)}/>', 60, 122))


def draw():
    import creatures
    FORTUNES["owl"] = creatures.owl
    for i in range(3):
        save(f"games/zandorin/cookie_{i}", svg(230, 190, lifted(cookie(i), 115, 100)))
    save("games/zandorin/cookie_left", svg(150, 180, lifted(half(1), 84, 96)))
    save("games/zandorin/cookie_right", svg(150, 180, lifted(half(-1), 66, 96)))
    save(
        "games/zandorin/slip",
        svg(
            330, 150,
            lifted(
                path("M4 14L40 8L80 15L130 9L190 15L250 9L326 14L322 136L270 142L210 136L150 142L90 136L40 142L8 136Z", "#FFFCEF", 3.4)
                + '<path d="M22 24H308M22 126H308" stroke="#F0325F" stroke-width="3" opacity=".35"/>')))
    for i, d in enumerate(("M2 9L12 2L22 8L20 20L8 22Z", "M3 4L18 3L21 15L10 21L2 14Z"), 1):
        save(f"games/zandorin/crumb_{i}", svg(24, 24, path(d, "sand", 2)))
    orb = ('<radialGradient id="orb" cx=".4" cy=".32" r=".8"><stop offset="0" stop-color="#C79BFF"/>'
           '<stop offset=".5" stop-color="#6A2BC8"/><stop offset="1" stop-color="#240A5E"/></radialGradient>')
    save("games/zandorin/sphere", svg(440, 440, lifted(sphere(), 220, 214, 1.14, 0, "soft"), orb))
    save(
        "games/zandorin/sphere_shine",
        svg(
            440, 440,
            group(
                shine("M-118 -34C-112 -98 -62 -134 -6 -140C-56 -118 -88 -82 -92 -30C-94 -12 -120 -14 -118 -34Z", .6)
                + things.oval_shine(86, 70, 12, 34, 42, .25), 220, 198, 1.14)))
    swirl = "".join(f'<path d="M0 0C{60 + i * 6} {-40} {110} {20} {60} {90 - i * 8}C40 '
                    f'60 20 40 0 0Z" transform="rotate({i * 60})" fill="{("#FF9CF0", "#9BE1FF")[i % 2]}" opacity=".28"/>' for i in range(6))
    save(
        "games/zandorin/mist",
        svg(
            330, 330, '<filter id="f" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="12"/></filter>'
            + f'<g filter="url(#f)">{group(swirl, 165, 165, 1.25)}</g>'))
    save("games/zandorin/crystal", svg(160, 160, lifted(things.crystal_ball(), 80, 80, 1.2)))
    black = ('<radialGradient id="eb" cx=".38" cy=".3" r=".85"><stop offset="0" stop-color="#5B5F8A"/>'
             '<stop offset=".4" stop-color="#22243F"/><stop offset="1" stop-color="#0A0A18"/></radialGradient>')
    save(
        "games/zandorin/eight_ball",
        svg(
            440, 440,
            lifted(
                '<circle r="190" fill="url(#eb)" stroke="#05010F" stroke-width="5"/><circle r="128" fill="#0A0A18"/>'
                '<circle r="128" fill="none" stroke="#8C93C9" stroke-width="5" opacity=".7"/>', 220, 216, 1, 0, "soft"), black))
    save(
        "games/zandorin/eight",
        svg(
            160, 160,
            lifted(
                '<circle r="62" fill="url(#eb)" stroke="#1B0B36" stroke-width="4"/>' + circle(0, -4, 32, "cream", 3)
                + letter("?", "violet", 50, 14, 5) + things.oval_shine(-34, -34, 7, 15, 42, .6), 80, 80, 1.1), black))
    save(
        "games/zandorin/die",
        svg(
            230, 210,
            path("M115 200L14 26H216Z", "indigo", 5)
            + '<path d="M115 186L30 38H200Z" fill="none" stroke="#9FB0FF" stroke-width="3" opacity=".7"/>'))
    corner = lambda x, y: poly(ring(4, 12, 5, cx=x, cy=y), "gold", 2.6)
    save(
        "games/zandorin/card_back",
        svg(
            216, 352,
            rect(4, 3, 208, 344, 22, "gold", 4.4) + rect(15, 14, 186, 322, 14, "violet", 3.4)
            + '<clipPath id="c"><rect x="17" y="16" width="182" height="318" rx="12"/></clipPath><g clip-path="url(#c)">'
            + rays(108, 175, 170, 16, .14, 6) + "</g>" + lifted(things.moon(), 108, 175, 1.1)
            + "".join(corner(x, y) for x in (36, 180) for y in (36, 314))))
    save(
        "games/zandorin/card_front",
        svg(
            216, 352,
            rect(4, 3, 208, 344, 22, "gold", 4.4) + rect(15, 14, 186, 322, 14, "cream", 3.4) + rect(30, 48, 156, 88, 12, "indigo", 3)
            + '<clipPath id="c"><rect x="32" y="50" width="152" height="84" rx="11"/></clipPath><g clip-path="url(#c)">'
            + rays(108, 92, 62, 12, .16, 6) + "</g>"))
    save(
        "games/zandorin/card_icon",
        svg(
            160, 160,
            lifted(
                rect(-40, -60, 80, 118, 12, "gold", 4) + rect(-32, -52, 64, 102, 8, "violet", 3) + group(things.moon(), 0, 0, .5), 66, 82,
                1, -10) + lifted(
                    rect(-40, -60, 80, 118, 12, "gold", 4) + rect(-32, -52, 64, 102, 8, "cream", 3) + group(things.sun(), 0, 0, .46), 98,
                    80, 1, 10)))
    for name, make in FORTUNES.items():
        save("games/zandorin/fortune_" + name, svg(160, 160, lifted(make(), 80, 80, 1.1)))
    save(
        "games/zandorin/choice",
        svg(
            148, 176,
            rect(2, 2, 144, 172, 20, "cell", 0)
            + '<rect x="3" y="3" width="142" height="170" rx="19" fill="none" stroke="#fff" stroke-width="2" opacity=".16"/>'))
    save(
        "games/zandorin/choice_on",
        svg(
            148, 176,
            rect(2, 2, 144, 172, 20, "violet", 0)
            + '<rect x="4" y="4" width="140" height="168" rx="18" fill="none" stroke="#FFE38A" stroke-width="4"/>'))
    save("games/zandorin/background", tent())
    for mood in ("looks", "asks", "glad", "sorry"):
        save("games/zandorin/teller_" + mood, svg(440, 440, lifted(teller(mood), 220, 196)))
    save("games/zandorin/cloth", cloth())
    save("games/zandorin/candle", candle())
    save("games/zandorin/flame", svg(60, 90, group(things.flame("orange", "gold"), 30, 46, .62)))
    save("games/zandorin/tail", svg(60, 44, '<path d="M6 0H50C34 10 18 26 2 42C8 26 8 12 6 0Z" fill="#fff"/>'))
    for kind in ("single", "vertical"):
        save(
            "games/zandorin/tile_" + kind,
            scenes.tile(
                kind, "violet",
                group(things.crystal_ball(), -8, -12, .96) + group(half(1), 30, 40, .42, 20) + group(half(-1), 74, 32, .42, -20) + group(
                    rect(-40, -60, 80, 118, 12, "gold", 4) + rect(-32, -52, 64, 102, 8, "cream", 3) + group(things.sun(), 0, 0, .46), -66,
                    20, .55, -14), (), "", 5))
