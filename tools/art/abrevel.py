"""Abrevel: a junction in the mountains at dusk. Trains bring what the player wins, and a dog keeps the station."""
import random

from brastow import ribbon
from creatures import both, dog, person
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
JACKPOTS = {"mini": "mint", "minor": "sky", "major": "violet", "royal": "ruby"}

# ---- who and what


def engine(coat="ruby", trim="gold", beam="red", door="ruby"):
    """Seen from the front, with its lamp lit. While it wins it lets off steam."""
    lit = {"": .75, "roar": 1, "blink": .9}[shapes.mood]
    puff = "" if not shapes.mood else both("".join(
        circle(x, y, r, "#FFFFFF", 0, f'opacity="{o}"')
        for x, y, r, o in ((-50, 40, 13, .9), (-62, 28, 10, .8), (-60, 48, 9, .7), (-66, 14, 7, .55))))
    smoke = "" if shapes.mood != "roar" else "".join(
        circle(x, y, r, "#EAF2FF", 0, 'opacity=".85"') for x, y, r in ((-4, -68, 9), (10, -72, 7), (-14, -73, 6)))
    chimney = path("M-11 -38L-15 -64H15L11 -38Z", "night") + rect(-18, -69, 36, 10, 4, trim, 3.4)
    boiler = circle(0, -6, 43, coat) + circle(0, -6, 32, door, 3.4) + "".join(
        circle(38 * math.cos(a), -6 + 38 * math.sin(a), 2.3, trim, 0) for a in (i * math.tau / 14 for i in range(14)))
    lamp = f'<circle cy="-6" r="{36 * lit:.0f}" fill="url(#white)" opacity="{lit}"/>' + circle(0, -6, 17, trim, 3.4) + circle(
        0, -6, 11, "#FFFBE0", 2.6)
    front = rect(-52, 26, 104, 19, 5, beam, 3.8) + both(circle(-36, 35, 10, "steel", 3.4) + circle(-36, 35, 4, INK, 0)) + path(
        "M-40 46H40L26 66H-26Z", trim, 3.6) + f'<path d="M-22 47L-15 65M0 47V65M22 47L15 65" {line(3)}/>'
    return '<circle r="72" fill="url(#warm)" opacity=".55"/>' + smoke + chimney + boiler + shine(
        "M-34 -14C-32 -32 -18 -43 -2 -44C-14 -36 -24 -26 -27 -12Z", .55) + lamp + front + puff


def disc(rim="gold", field="indigo"):
    """A wheel's worth: the client writes its amount in the middle."""
    bolts = "".join(circle(55 * math.cos(a), 55 * math.sin(a), 3.4, "#8A4A0A", 0) for a in (i * math.tau / 12 for i in range(12)))
    return '<circle r="74" fill="url(#warm)" opacity=".7"/>' + circle(0, 0, 64, rim) + bolts + circle(0, 0, 46, field, 3.6) + shine(
        "M-40 -10C-34 -34 -14 -42 4 -42C22 -42 36 -30 40 -12C20 -24 -20 -24 -40 -10Z", .32)


def red_cap():
    return path("M-34 -34C-44 -54 -32 -64 0 -64C32 -64 44 -54 34 -34Z", "ruby") + rect(-33, -41, 66, 11, 4, "gold", 3.4) + path(
        "M-31 -30C-14 -22 14 -22 31 -30C20 -18 -20 -18 -31 -30Z", INK, 3) + circle(
            0, -48, 8, "gold", 3) + f'<path d="M-4 -48H4M0 -52V-44" {line(2.4)}/>' + shine(
                "M-32 -48C-30 -58 -16 -60 -4 -60C-14 -56 -22 -52 -24 -46Z", .6)


def master():
    return dog() + red_cap()


def wild():
    return '<circle r="72" fill="url(#warm)" opacity=".8"/>' + group(master(), 0, -8, .96) + ribbon("WILD", 42, 54, "ruby")


def lady():
    """She travels first class."""
    brim = path("M-54 -22C-40 -36 40 -40 54 -26C34 -16 -34 -12 -54 -22Z", "teal", 3.6) + path(
        "M-30 -26C-30 -56 30 -60 30 -30Q0 -22 -30 -26Z", "teal",
        3.6) + f'<path d="M-30 -30Q0 -26 30 -34" fill="none" stroke="#FFC93C" stroke-width="7"/>'
    plume = path("M24 -34C34 -58 56 -66 62 -54C60 -40 42 -30 26 -30Z", "rose", 3.4)
    return person("brown", "bun", plume + brim, iris="#1E7F8C") + "".join(
        circle(x, y, 4.5, "#FFFDF2", 2.2) for x, y in ((-20, 46), (-10, 51), (0, 53), (10, 51), (20, 46)))


def guard():
    """He checks the tickets."""
    cap = (path("M-38 -22C-44 -54 -24 -64 0 -64C24 -64 44 -54 38 -22Z", "indigo")
           + path("M-38 -30Q0 -42 38 -30V-18Q0 -30 -38 -18Z", "gold", 3.4)
           + path("M-33 -20Q0 -30 33 -20C26 -8 -26 -8 -33 -20Z", INK, 3) + circle(0, -46, 7, "gold", 3)
           + shine("M-32 -44C-30 -56 -16 -60 -4 -60C-14 -54 -22 -50 -24 -42Z", .5))
    hair = "M0 17C-8 11 -24 14 -30 24C-18 28 -6 27 0 22C6 27 18 28 30 24C24 14 8 11 0 17Z"
    moustache = f'<path d="{hair}" fill="#F4F0E6" {line(3)}/>'
    coat = (path("M-50 62C-48 44 -26 38 -14 40L0 50L14 40C26 38 48 44 50 62Z", "indigo", 3.6)
            + path("M-16 40L0 50L-12 58ZM16 40L0 50L12 58Z", "ruby", 3))
    return coat + person("steel", "short", cap, iris="#3A4A9A", lashes=False, beard=moustache)


def clock():
    """It is always nearly time."""
    hand = {"": 0, "roar": 60, "blink": 30}[shapes.mood]
    marks = "".join(f'<path d="M0 -37V-30" transform="rotate({a})" {line(4)}/>' for a in range(0, 360, 30))
    return rect(-8, -70, 16, 16, 4, "gold", 3.4) + circle(0, 2, 56, "mint") + circle(0, 2, 44, "cream", 3.6) + group(
        marks, 0, 2) + (f'<path d="M0 4V-22" transform="rotate({hand - 40} 0 2)" {line(8)}/>'
                        f'<path d="M0 4V-30" transform="rotate({hand * 6 + 20} 0 2)" {line(5)}/>') + circle(0, 2, 6, "ruby", 3) + shine(
                            "M-46 -10C-42 -34 -22 -46 -4 -48C-20 -38 -32 -24 -36 -8Z", .55)


def case():
    stickers = group(poly(ring(5, 13, 6), "gold", 2.6), -26, 24) + circle(24, 10, 12, "sky",
                                                                          2.8) + f'<path d="M17 13L24 3L31 13Z" fill="#fff"/>' + rect(
                                                                              4, 28, 30, 14, 3, "mint", 2.6, 'transform="rotate(-8 18 34)"')
    return (f'<path d="M-18 -26V-42Q-18 -50 -10 -50H10Q18 -50 18 -42V-26" fill="none" {line(13)}/>'
            f'<path d="M-18 -26V-42Q-18 -50 -10 -50H10Q18 -50 18 -42V-26" fill="none" stroke="#E08A0B" stroke-width="6"/>') + rect(
                -58, -28, 116, 82, 12,
                "orange") + both(path("M-44 -28H-32V54H-44Z", "brown", 3.2) + rect(-45, -12, 14, 11, 3, "gold", 2.8)) + stickers + shine(
                    "M-50 -20H48V-12H-50Z", .45)


def pass_card():
    return group(
        path("M-58 -32H58V-12A12 12 0 0 0 58 12V32H-58V12A12 12 0 0 0 -58 -12Z", "violet")
        + f'<path d="M28 -28V28" stroke="#fff" stroke-width="3.5" stroke-dasharray="5 6" opacity=".8"/>' + group(engine(), -16, 2, .4)
        + rect(35, -10, 14, 6, 2, "#fff", 0) + rect(35, 2, 14, 6, 2, "#fff", 0) + shine("M-50 -26H20V-20H-50Z", .5), 0, 0, 1, -14)


def signal(glass="", glow=""):
    """A lamp of the junction: dark, red or green."""
    lens = circle(0, -16, 34, glass or "#3A3560", 4.4)
    light = f'<circle cy="-16" r="92" fill="url(#{glow})"/>' if glow else ""
    return (rect(-9, 44, 18, 48, 4, "steel", 4) + rect(-30, 84, 60, 12, 5, "night", 4) + rect(-46, -66, 92, 114, 26, "night", 4.6)
            + rect(-37, -57, 74, 96, 20, "#2A2350", 0) + lens + light
            + path("M-42 -22C-42 -70 42 -70 42 -22C30 -46 -30 -46 -42 -22Z", "steel", 4) +
            (circle(0, -16, 15, "#FFFFFF", 0, 'opacity=".75"')
             if glow else shine("M-24 -20C-22 -34 -10 -40 0 -41C-8 -34 -14 -28 -16 -18Z", .35)))


# ---- the place


def mountain(points, fill, snow):
    x, y, w, h = points
    peak = (f"M{x - w} {y}L{x - w * .42:.0f} {y - h * .62:.0f}L{x - w * .28:.0f} {y - h * .58:.0f}L{x} "
            f"{y - h}L{x + w * .2:.0f} {y - h * .74:.0f}L{x + w * .36:.0f} {y - h * .7:.0f}L{x + w} {y}Z")
    cap = (f"M{x - w * .2:.0f} {y - h * .71:.0f}L{x} {y - h}L{x + w * .2:.0f} {y - h * .74:.0f}L{x + w * .1:.0f} "
           f"{y - h * .64:.0f}L{x + w * .02:.0f} {y - h * .72:.0f}L{x - w * .09:.0f} {y - h * .6:.0f}Z")
    return (f'<path d="{peak}" fill="{fill}"/><path d="{cap}" fill="{snow}"/>'
            f'<path d="M{x} {y - h}L{x + w * .2:.0f} {y - h * .74:.0f}L{x + w * .36:.0f} '
            f'{y - h * .7:.0f}L{x + w} {y}H{x + w * .2:.0f}Z" fill="#120A30" opacity=".22"/>')


def viaduct(y, stone, edge):
    """From one mountain to the other, behind everything."""
    arches = "".join(f"M{x} {y + 190}V{y + 62}A44 44 0 0 1 {x + 88} {y + 62}V{y + 190}Z" for x in range(-30, 1290, 120))
    return f'<path fill-rule="evenodd" d="M0 {y}H1280V{y + 190}H0Z{arches}" fill="{stone}"/><path d="M0 {y}H1280V{y + 9}H0Z" fill="{edge}"/>' + "".join(
        f'<path d="M{x + 100} {y + 9}V{y + 190}" stroke="{edge}" stroke-width="3" opacity=".4"/>' for x in range(-30, 1290, 120))


def coaches(y):
    """The night train, far away."""
    body = ""
    for k, x in enumerate((20, 128, 1010, 1118)):
        body += (f'<rect x="{x}" y="{y - 40}" width="102" height="34" rx="7" fill="#7A1E4A"/>'
                 f'<rect x="{x}" y="{y - 40}" width="102" height="8" rx="4" fill="#C0406A"/>') + "".join(
                     f'<rect x="{x + 10 + i * 22}" y="{y - 29}" width="14" height="13" rx="2" fill="#FFE38A"/>'
                     for i in range(4)) + "".join(f'<circle cx="{x + d}" cy="{y - 4}" r="6" fill="#1A0F3A"/>' for d in (18, 34, 68, 84))
    return body


def post(x, y, light, glow):
    return (f'<rect x="{x - 6}" y="{y}" width="12" height="{700 - y}" fill="#1A1440"/>'
            f'<circle cx="{x}" cy="{y + 6}" r="110" fill="url(#{glow})" opacity=".8"/>') + lifted(
                group(
                    rect(-22, -34, 44, 78, 14, "night", 3.6) + circle(0, -10, 13, light if glow == "redglow" else "#3A3560", 3)
                    + circle(0, 22, 13, light if glow == "greenglow" else "#3A3560", 3)), x, y)


def house(x, y):
    """The station, with somebody at home."""
    windows = "".join(f'<rect x="{wx}" y="-86" width="26" height="36" rx="4" fill="#FFE38A" stroke="#3A1838" stroke-width="4"/>'
                      f'<path d="M{wx + 13} -86V-50M{wx} -68H{wx + 26}" stroke="#3A1838" stroke-width="3"/>' for wx in (-74, -34, 44))
    return group(
        f'<rect x="-96" y="-112" width="192" height="112" fill="#8A3A4A"/>'
        f'<path d="M-112 -108L-78 -168H78L112 -108Z" fill="#3A2A6A"/>'
        f'<path d="M-112 -108L-104 -122H104L112 -108Z" fill="#EAF4FF"/>'
        f'<path d="M-84 -158L-78 -168H78L84 -158Z" fill="#EAF4FF"/>'
        f'<rect x="4" y="-70" width="30" height="70" rx="4" fill="#3A1838"/>' + windows
        + '<circle cy="-138" r="15" fill="#FFF6DC" stroke="#3A1838" stroke-width="4"/>'
        '<path d="M0 -138V-147M0 -138L6 -134" stroke="#3A1838" stroke-width="3"/>'
        '<rect x="48" y="-196" width="18" height="36" fill="#6A2A3A"/>', x, y)


def junction():
    extra = (linear("dusk", [(0, "#151347", 1), (.42, "#4A2F86", 1), (.68, "#C75C86", 1), (.84, "#FFB070", 1), (1, "#FFD79A", 1)])
             + radial("redglow", "#FF4A4A", .75) + radial("greenglow", "#4AFFA0", .75) + radial("lampglow", "#FFD27A", .8))
    stars = scenes.sparkles(9, 80, (0, 0, W, 300), "#fff", .8)
    hills = "".join(
        mountain(*one) for one in (((240, 520, 330, 380), "#5B4A9A", "#E8E4FF"), ((1060, 520, 350, 410), "#54459A",
                                                                                  "#E8E4FF"), ((640, 520, 420, 330), "#6E58A8", "#F4EEFF"),
                                   ((20, 540, 260, 290), "#3E3480", "#CFCBF4"), ((1270, 540, 270, 300), "#3A3078", "#CFCBF4")))
    firs = "".join(f'<path d="M{x} {y - 62 * k:.0f}L{x + 17 * k:.0f} {y - 30 * k:.0f}H{x + 9 * k:.0f}L{x + 24 * k:.0f} '
                   f'{y}H{x - 24 * k:.0f}L{x - 9 * k:.0f} {y - 30 * k:.0f}H{x - 17 * k:.0f}Z" fill="{c}"/>'
                   for x, y, k, c in sorted(((random.Random(i).randrange(0, 1280), 616 + random.Random(i + 50).randrange(0, 16),
                                              .8 + random.Random(i + 90).random() * .7, ("#1E2A5E", "#243470")[i % 2]) for i in range(46)),
                                            key=lambda one: one[1]))
    snow = ('<path d="M0 616C300 596 700 628 1280 606V720H0Z" fill="#C9CFF6"/>'
            '<path d="M0 640C400 624 900 650 1280 634V720H0Z" fill="#EDF0FF"/>')
    rails = "".join(f'<path d="M{x} 676L{x - 8} 706H{x + 22}L{x + 26} 676Z" fill="#5E3A4A"/>'
                    for x in range(-10, 1290, 46)) + ('<path d="M0 680H1280M0 700H1280" stroke="#3A3A6A" stroke-width="8"/>'
                                                      '<path d="M0 678H1280M0 698H1280" stroke="#B6C4E0" stroke-width="3"/>')
    lamps = "".join(f'<circle cx="{x}" cy="610" r="90" fill="url(#lampglow)" opacity=".6"/>' for x in (96, 1190))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#dusk)"/>' + stars + hills + viaduct(400, "#4A3A7E", "#8A76C0") + coaches(400)
        + firs + snow + house(104, 640) + lamps + post(24, 430, "#FF5A5A", "redglow") + post(1256, 430, "#5AFFA8", "greenglow") + rails
        + lifted(engine(), 1226, 606, 1.05), extra)


def draw():
    folder = "games/abrevel/symbols/"
    trains = {
        "train": engine,
        "train_silver": lambda: engine("steel", "sky", "indigo", "steel"),
        "train_gold": lambda: engine("gold", "orange", "violet", "gold")
    }
    discs = {"disc": disc, **{f"disc_{name}": (lambda c=color: disc("gold", c)) for name, color in JACKPOTS.items()}}
    for name, make in {"wild": wild, "guard": guard, "lady": lady, "clock": clock, "case": case, "ticket": pass_card, **trains}.items():
        save(folder + name, svg(160, 160, lifted(make(), 80, 82, 1.06)))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"{folder}{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.06)))
    for name, make in discs.items():
        save(folder + name, svg(160, 160, lifted(make(), 80, 80, 1.06)))
    lights = radial("redlight", "#FF5A5A", .95) + radial("greenlight", "#4AFFA0", .95)
    for name, (glass, glow) in {"lamp": ("", ""), "lamp_red": ("#FF4444", "redlight"), "lamp_green": ("#22E07A", "greenlight")}.items():
        save("games/abrevel/" + name, svg(190, 200, lifted(signal(glass, glow), 95, 88, .92), lights if glow else ""))
    save("games/abrevel/hero", svg(160, 160, lifted(master(), 80, 84, 1.2)))
    save("games/abrevel/background", junction())
    save(
        "games/abrevel/respins",
        svg(
            960, 640,
            lifted(engine("steel", "sky", "indigo", "steel"), 300, 168, 1.1, -6)
            + lifted(engine("gold", "orange", "violet", "gold"), 660, 168, 1.1, 6) + lifted(wins.board(640, 360, "ruby"), 480, 414), wins.gold_rim(360)))
    for kind, (w, h) in scenes.SIZES.items():
        foot = (f'<path d="M0 {h - 70}Q{w * .5:.0f} {h - 92} {w} {h - 66}V{h}H0Z" fill="#EDF0FF"/>'
                f'<path d="M0 {h - 34}H{w}M0 {h - 18}H{w}" stroke="#5A5A8A" stroke-width="5"/>')
        save("games/abrevel/tile_" + kind, scenes.tile(kind, "indigo", engine(), (master(), disc()), foot, 4))
