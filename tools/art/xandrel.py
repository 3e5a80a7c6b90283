"""Xandrel: an old fruit machine in a hall of lights, with a padlock on its last reel."""
import random

from kit import *
import scenes
import shapes
import things
import wins


def bars(count, fill):
    return "".join(group(things.bar(fill), 0, y, {1: 1, 2: .84, 3: .68}[count]) for y in {1: (0, ), 2: (-28, 28), 3: (-40, 0, 40)}[count])


def times(fill):
    """Multiplies; the client writes by how much."""
    burst = poly(ring(14, 70, 56), fill) + circle(0, 0, 48, "night",
                                                  3.4) + f'<circle r="48" fill="none" stroke="#fff" stroke-width="3" opacity=".35"/>'
    return '<circle r="78" fill="url(#glow)"/>' + burst


def money():
    bill = rect(
        -58, -34, 116, 68, 12,
        "mint") + f'<rect x="-48" y="-25" width="96" height="50" rx="8" fill="none" stroke="#fff" stroke-width="3" opacity=".6"/>' + circle(
            0, 0, 21, "gold", 3)
    return '<circle r="76" fill="url(#warm)" opacity=".8"/>' + group(bill, 6, -12, 1, 10) + group(bill, -4, 12, 1, -6)


def key(fill, sign):
    return '<circle r="76" fill="url(#warm)" opacity=".7"/>' + group(things.key(fill), -16, 0, 1.05) + circle(
        28, 28, 30, "cream", 3.6) + group(sign, 28, 28, .42)


def padlock():
    shackle = (f'<path d="M-30 -20V-44C-30 -84 30 -84 30 -44V-20" fill="none" {line(24)}/>'
               f'<path d="M-30 -20V-44C-30 -84 30 -84 30 -44V-20" '
               f'fill="none" stroke="url(#steelrim)" stroke-width="15" stroke-linecap="round"/>')
    body = rect(-50, -24, 100, 88, 20, "gold") + rect(-38, -12, 76, 64, 12, "orange", 3) + circle(0, 14, 12, INK, 0) + path(
        "M-6 16H6L10 42H-10Z", INK, 0) + shine("M-40 -8C-38 -16 -30 -18 -20 -18V50C-34 50 -40 44 -40 36Z", .35)
    return shackle + body


STEEL = ('<linearGradient id="steelrim" gradientUnits="userSpaceOnUse" x1="0" y1="-80" x2="0" y2="0">'
         '<stop offset="0" stop-color="#F4F8FF"/><stop offset="1" stop-color="#8A9AC6"/></linearGradient>')


def chains():
    """Over the last reel while it is locked."""
    def chain(x0, y0, x1, y1):
        n, out = 9, ""
        turn = math.degrees(math.atan2(y1 - y0, x1 - x0))
        for k in range(n + 1):
            x, y = x0 + (x1 - x0) * k / n, y0 + (y1 - y0) * k / n
            out += group(
                f'<rect x="-17" y="{-9 if k % 2 else -4}" width="34" height="{18 if k % 2 else 8}" '
                f'rx="{9 if k % 2 else 4}" fill="{"none" if k % 2 else "#8A9AC6"}" {line(13 if k % 2 else 4)}/>' +
                (f'<rect x="-17" y="-9" width="34" height="18" rx="9" fill="none" stroke="#C6D2F0" stroke-width="6"/>' if k % 2 else ""), x,
                y, 1, turn)
        return out

    return svg(160, 486,
               '<rect width="160" height="486" rx="8" fill="#0B0420" opacity=".62"/>' + chain(6, 150, 154, 336) + chain(154, 150, 6, 336))


def row():
    """The one row that pays."""
    lights = "".join(f'<circle cx="{x}" cy="{y}" r="6" fill="#FFE38A"/><circle cx="{x}" cy="{y}" r="12" fill="#FFB03A" opacity=".35"/>'
                     for x in range(14, 668, 32) for y in (10, 168))
    arrows = path("M2 70L26 89L2 108Z", "ruby", 3.4) + path("M666 70L642 89L666 108Z", "ruby", 3.4)
    return svg(
        668, 178, f'<rect x="6" y="6" width="656" height="166" rx="20" fill="none" stroke="{INK}" stroke-width="14"/>'
        f'<rect x="6" y="6" width="656" height="166" rx="20" fill="none" stroke="url(#rim0)" stroke-width="8"/>' + lights + arrows,
        '<linearGradient id="rim0" gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="0" y2="178">'
        '<stop offset="0" stop-color="#FF8FA3"/><stop offset=".5" stop-color="#F0325F"/>'
        '<stop offset="1" stop-color="#A80F3C"/></linearGradient>')


def hall(wall, neon, floor, free):
    extra = linear("wall", [(0, wall[0], 1), (.7, wall[1], 1), (1, wall[2], 1)]) + radial("neon0", neon[0], .8) + radial(
        "neon1", neon[1], .8) + linear("floor0", [(0, floor[0], 1), (1, floor[1], 1)])
    rng = random.Random(8)

    def machine(x, s, color, cards):
        face = "".join(group(card, -44 + k * 44, -196, .3) for k, card in enumerate(cards))
        body = (
            rect(-92, -330, 184, 330, 26, color) + rect(-74, -252, 148, 108, 12, "night")
            + '<path d="M-28 -250V-146M28 -250V-146" stroke="#fff" stroke-width="3" opacity=".25"/>' + face
            + path("M-70 -330C-70 -396 70 -396 70 -330Z", "gold") + circle(0, -352, 16, "ruby", 3.4) + rect(-74, -118, 148, 26, 12, "gold")
            + rect(-40, -62, 80, 38, 10, INK, 0) + group(wins.coin(1), -20, -66, .36) +
            f'<path d="M92 -220H116V-286" fill="none" {line(13)}/><path d="M92 -220H116V-286" fill="none" stroke="#B6C4E0" stroke-width="6"/>'
            + circle(116, -292, 17, "ruby", 3.4))
        return group(body, x, 660, s)

    tubes = "".join(f'<path d="{d}" fill="none" stroke="{neon[k % 2]}" stroke-width="{w}" stroke-linecap="round" opacity="{o}"/>'
                    for w, o in ((18, .2), (6, .95)) for k, d in enumerate(("M40 130H210", "M40 160H170", "M1070 130H1240",
                                                                            "M1110 160H1240", "M500 120C560 80 720 80 780 120")))
    bulbs = "".join(f'<circle cx="{x}" cy="{96 + 14 * math.sin(x / 60):.0f}" r="7" fill="{rng.choice(("#FFE38A", neon[0], neon[1]))}"/>'
                    for x in range(10, 1280, 42))
    rows = machine(70, .86, "violet", (things.cherry(), things.cherry(), things.lemon())) + machine(
        1210, .86, "teal", (things.seven(), things.seven(), things.cherry())) + machine(
            232, .5, "ruby", (things.bar(), things.lemon(), things.bar())) + machine(1046, .5, "indigo",
                                                                                     (things.lemon(), things.seven(), things.seven()))
    tiles = "".join(f'<path d="M{640 + (k - 8) * 60} 640L{640 + (k - 8) * 150} 720" stroke="#fff" stroke-width="2" opacity=".16"/>'
                    for k in range(17)) + '<path d="M0 640H1280M0 664H1280M0 694H1280" stroke="#fff" stroke-width="2" opacity=".16"/>'
    return svg(
        1280, 720, f'<rect width="1280" height="720" fill="url(#wall)"/>'
        f'<circle cx="120" cy="200" r="330" fill="url(#neon0)" opacity=".5"/>'
        f'<circle cx="1160" cy="200" r="330" fill="url(#neon1)" opacity=".5"/>' + rays(640, 640, 1100, 18, .04, 4) + tubes + bulbs
        + '<rect y="640" width="1280" height="80" fill="url(#floor0)"/>' + tiles + lifted(rows), extra)


WINNERS = ("seven_gold", "seven", "bar3", "bar2", "bar1", "bell", "melon", "lemon", "cherry", "wild", "scatter")


def draw():
    folder = "games/xandrel/"
    sevens = {"seven_gold": things.seven("gold"), "seven": things.seven()}
    bodies = sevens | {
        "bar1": bars(1, "indigo"),
        "bar2": bars(2, "teal"),
        "bar3": bars(3, "ruby"),
        "bell": shapes.bell(),
        "melon": things.melon(),
        "lemon": things.lemon(),
        "cherry": things.cherry(),
        "blank": '<path d="M-26 0H26" stroke="#fff" stroke-width="8" stroke-linecap="round" opacity=".4"/>',
        "prize": money(),
        "times": times("sky"),
        "times_purple": times("violet"),
        "times_pink": times("rose"),
        "wild": shapes.wild("WILD", "ruby"),
        "wild_times": times("violet") + group(shapes.wild("WILD", "violet"), 0, -44, .56),
        "fg0": key("violet", group(shapes.wild("WILD", "ruby"), 0, 0, .9)),
        "fg1": key("rose",
                   group(shapes.star("gold", 44), -22, 0) + group(shapes.star("gold", 44), 26, 0)),
        "fg2": key("sky", group(things.gem("sky"), 0, 0, 1)),
        "fg3": key("mint", wins_coin()),
        "scatter": '<circle r="80" fill="url(#warm)"/>' + group(things.key(), 0, 0, 1.24)
    }
    for name, body in bodies.items():
        shapes.celebrate(folder + "symbols/" + name, lambda: svg(160, 160, lifted(body, 80, 80, 1.08)), name in WINNERS)
    save(folder + "padlock", svg(120, 140, lifted(padlock(), 60, 76, .94), STEEL))
    save(folder + "chains", chains())
    save(folder + "row", row())
    save(folder + "background", hall(("#200A3E", "#4A1660", "#2A0E3E"), ("#FF77BC", "#38D8FF"), ("#5A1E5E", "#2A0C30"), False))
    save(folder + "background_free", hall(("#06203E", "#0E4A6A", "#0A2038"), ("#FFD25E", "#3EDC9A"), ("#1A5A6A", "#0A2A3A"), True))
    games = ((("#1C0A5A", "#5A28B4", "#240C5A"), ("#FFD25E", "#B98CFF"),
              ("#4A2A9A", "#1C0A4A")), (("#4A0632", "#B41E6A", "#4A0A32"), ("#FFF0A8", "#FF77BC"), ("#8A1E5A", "#3A0626")),
             (("#06245A", "#1A78C8", "#0A2A5A"), ("#FFFFFF", "#38D8FF"),
              ("#1E5A9A", "#0A1E46")), (("#043A30", "#14905E", "#063A2E"), ("#FFD25E", "#3EDC9A"), ("#1A6A4E", "#062A22")))
    for number, (wall, neon, floor) in enumerate(games):
        save(folder + f"hall_{number}", hall(wall, neon, floor, True))
    for kind, (w, h) in scenes.SIZES.items():
        save(folder + "tile_" + kind,
             scenes.tile(kind, "ruby", things.seven("gold"), (things.cherry(), group(padlock(), 0, 0, .86)), "", 6, STEEL))


def wins_coin():
    return group(wins.coin(0), -48, -46)
