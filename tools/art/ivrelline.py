"""Ivrelline: a funfair at night. What lands and stays are tickets, and a small radio hides behind the stalls."""
import random

from kit import *
import places
import scenes
import shapes
import things
import wins

BULBS = ("#FFE38A", "#FF8FC8", "#7FE0FF", "#B8FF8A")


def ticket(paper="orange", edge="ruby", mark=True):
    """The client writes its worth in the middle."""
    d = "M-66 -44H66V-14A14 14 0 0 0 66 14V44H-66V14A14 14 0 0 0 -66 -14Z"
    inner = "M-54 -32H54V-20A22 22 0 0 0 54 20V32H-54V20A22 22 0 0 0 -54 -20Z"
    holes = "".join(circle(x, y, 2.6, INK, 0, 'opacity=".45"') for x in range(-50, 51, 12) for y in (-38, 38))
    stars = poly(ring(5, 13, 5.4, cy=1), "cream", 3) if mark else ""
    return ('<ellipse rx="78" ry="62" fill="url(#warm)" opacity=".6"/>' + path(d, paper) + holes + path(inner, edge, 3.4)
            + shine("M-52 -30H52V-21A24 24 0 0 0 46 -8H-46A24 24 0 0 0 -52 -21Z", .3) + stars)


def horse():
    """Of the carousel, on its pole."""
    pole = path("M-5 -72H5V72H-5Z", "gold", 3.4) + "".join(f'<path d="M-5 {y}L5 {y - 9}" stroke="#E08A0B" stroke-width="3"/>'
                                                           for y in range(-58, 72, 14)) + circle(0, -72, 7, "gold", 3.4)
    tail = path("M-44 0C-66 -6 -70 20 -58 36C-54 24 -48 20 -40 18Z", "rose")
    legs = path("M-34 18L-46 44L-36 52L-22 24ZM-12 22L-18 50L-6 54L0 24ZM22 16L42 34L34 46L12 26ZM30 8L56 12L56 24L24 20Z", "cream", 3.8)
    body = path(
        "M-46 0C-44 -20 -12 -20 8 -16C16 -34 24 -46 36 -54L44 -62L48 -50C58 "
        "-44 66 -30 64 -22C58 -16 50 -18 44 -24C40 -6 36 14 14 24C-12 30 -40 26 -46 0Z", "cream")
    mane = path("M8 -16C8 -40 24 -56 36 -58C34 -46 30 -34 24 -28C22 -18 14 -10 8 -16Z", "rose", 3.6)
    saddle = path("M-20 -20C-8 -26 6 -22 8 -14L4 8C-8 14 -20 10 -24 4Z", "sky") + circle(-8, -6, 5, "gold", 2.6)
    return pole + tail + legs + body + mane + saddle + circle(
        48, -38, 3.6, INK, 0) + f'<path d="M38 -30C46 -28 52 -34 56 -42" fill="none" stroke="#E08A0B" stroke-width="4"/>'


def wheel(r=56):
    """The big wheel with its gondolas."""
    spokes = "".join(f'<path d="M0 0L{r * math.cos(a):.1f} {r * math.sin(a):.1f}" {line(7)}/>'
                     f'<path d="M0 0L{r * math.cos(a):.1f} {r * math.sin(a):.1f}" stroke="#DDB2FF" stroke-width="3"/>'
                     for a in (i * math.tau / 8 for i in range(8)))
    rim = (f'<circle r="{r}" fill="none" stroke="{INK}" stroke-width="13"/>'
           f'<circle r="{r}" fill="none" stroke="url(#violet)" stroke-width="6"/>')
    cabins = "".join(
        group(path("M-11 -7H11L8 10H-8Z", c, 3.2) + path("M-13 -7Q0 -18 13 -7Z", "cream", 3), r * math.cos(a),
              r * math.sin(a) + 3) for a, c in ((i * math.tau / 8, ("ruby", "gold", "mint", "sky")[i % 4]) for i in range(8)))
    legs = path("M-5 0L-30 74H-18L0 18L18 74H30L5 0Z", "indigo", 3.8)
    return group(legs + rim + spokes + cabins + circle(0, 0, 11, "gold", 3.6), 0, -8, .92)


def popcorn():
    corns = "".join(
        circle(x, y, r, "cream", 3.4) for x, y, r in ((-26, -24, 13), (26, -24, 13), (-14, -42, 14), (14, -42, 14), (0, -28, 16),
                                                      (-34, -10, 9), (34, -10, 9), (0, -56, 10)))
    box = path("M-38 -12H38L28 62H-28Z", "cream") + path("M-38 -12H-20L-15 62H-28ZM-4 -12H14L11 62H-3ZM26 -12H38L28 62H22Z", "ruby",
                                                         0) + path("M-38 -12H38L28 62H-28Z", "none")
    return corns + box + shine("M-32 -8H-26L-20 52H-24Z", .5)


def clown():
    hair = circle(-40, -8, 22, "orange") + circle(40, -8, 22, "orange") + circle(-34, -30, 15, "orange") + circle(34, -30, 15, "orange")
    face = ellipse(0, 4, 38, 42, "cream")
    hat = path("M-20 -34L4 -74L26 -32C10 -40 -6 -40 -20 -34Z", "violet") + circle(4, -74, 8, "gold", 3.4) + circle(
        2, -46, 4, "#FFE38A", 0) + circle(12, -38, 3, "#7FE0FF", 0)
    eyes = "".join(f'<path d="M{s * 15} -24V4" stroke="#38AFFF" stroke-width="7" stroke-linecap="round"/>'
                   + ellipse(s * 15, -8, 5, 8, INK, 0) + circle(s * 15 - 1.5, -11, 2, "#fff", 0) for s in (-1, 1))
    smile = path("M-24 18C-14 40 14 40 24 18C12 26 -12 26 -24 18Z", "ruby", 3.4)
    collar = path("M-34 44L-44 60L-22 56L-10 68L0 56L10 68L22 56L44 60L34 44Q0 58 -34 44Z", "mint", 3.8)
    return hair + collar + face + hat + eyes + smile + circle(0, 8, 11, "ruby") + circle(-3, 4, 3, "#fff", 0)


def apple():
    return (rect(-4, 30, 8, 42, 4, "sand", 3.4)
            + path("M0 -34C20 -50 52 -38 50 -4C48 28 24 42 0 36C-24 42 -48 28 -50 -4C-52 -38 -20 -50 0 -34Z", "ruby")
            + shine("M-38 -12C-38 -26 -28 -34 -16 -34C-28 -26 -32 -14 -30 0Z", .6)
            + path("M-46 14C-34 22 -28 10 -14 20C0 28 10 12 24 20C34 24 42 16 47 10C40 32 20 40 0 36C-22 40 -40 30 -46 14Z", "gold", 3)
            + path("M2 -36C6 -50 18 -54 26 -50C22 -40 12 -34 2 -36Z", "lime", 3.2))


def garland(y0, y1, seed):
    rng = random.Random(seed)
    out = ""
    for k in range(6):
        x0, x1 = k * 214 - 2, (k + 1) * 214 - 2
        out += f'<path d="M{x0} {y0}Q{(x0 + x1) / 2} {y1} {x1} {y0}" fill="none" stroke="#120726" stroke-width="3"/>'
        for i in range(1, 9):
            t = i / 9
            x, y = x0 + (x1 - x0) * t, y0 + (y1 - y0) * 2 * t * (1 - t)
            c = rng.choice(BULBS)
            out += (f'<circle cx="{x:.0f}" cy="{y + 7:.0f}" r="15" fill="{c}" opacity=".22"/>'
                    f'<circle cx="{x:.0f}" cy="{y + 7:.0f}" r="5.5" fill="{c}"/>')
    return out


def tent(x, y, scale, a, b):
    stripes = "".join(f'<path d="M0 -150L{x0} -60H{x0 + 24}Z" fill="{a if i % 2 else b}"/>'
                      f'<path d="M{x0} -60H{x0 + 24}V0H{x0}Z" fill="{b if i % 2 else a}" opacity=".92"/>'
                      for i, x0 in enumerate(range(-96, 96, 24)))
    edge = "".join(f'<path d="M{x0} -60a12 12 0 0 0 24 0Z" fill="#FFE38A"/>' for x0 in range(-96, 96, 24))
    return group(
        stripes + edge + '<path d="M0 -186V-150" stroke="#120726" stroke-width="4"/><path d="M2 -186L34 -176L2 -164Z" fill="#FF77BC"/>'
        '<path d="M-14 0V-36Q0 -52 14 -36V0Z" fill="#120726" opacity=".7"/>', x, y, scale)


def big_wheel(x, y, r, color, seed):
    rng = random.Random(seed)
    out = (f'<circle cx="{x}" cy="{y}" r="{r}" fill="none" stroke="{color}" stroke-width="8"/>'
           f'<circle cx="{x}" cy="{y}" r="{r * .82:.0f}" fill="none" stroke="{color}" stroke-width="4"/>')
    for i in range(16):
        a = i * math.tau / 16
        cx, cy = x + r * math.cos(a), y + r * math.sin(a)
        out += f'<path d="M{x} {y}L{cx:.0f} {cy:.0f}" stroke="{color}" stroke-width="4"/>'
        c = rng.choice(BULBS)
        out += f'<circle cx="{cx:.0f}" cy="{cy:.0f}" r="22" fill="{c}" opacity=".2"/><circle cx="{cx:.0f}" cy="{cy:.0f}" r="8" fill="{c}"/>'
        out += group(
            f'<path d="M-18 4H18L13 26H-13Z" fill="{("#F0325F", "#22CFCB", "#FFC93C", "#9B4DFF")[i % 4]}"/>'
            f'<path d="M-20 4Q0 -14 20 4Z" fill="#FFFDF2"/>', cx, cy + 6, r / 230)
    return out + (f'<path d="M{x} {y}L{x - r * .62:.0f} {y + r * 1.5:.0f}M{x} {y}L{x + r * .62:.0f} '
                  f'{y + r * 1.5:.0f}" stroke="{color}" stroke-width="12"/>') + f'<circle cx="{x}" cy="{y}" r="18" fill="#FFC93C"/>'


def fair(sky, steel, feature):
    extra = linear("sky0", [(0, sky[0], 1), (.5, sky[1], 1), (1, sky[2], 1)]) + radial("lamp", "#FFD98A", .8)
    body = (f'<rect width="1280" height="720" fill="url(#sky0)"/>' + scenes.sparkles(9, 80, (0, 40, 1280, 420), "#fff", .8)
            + '<ellipse cx="640" cy="700" rx="820" ry="260" fill="url(#lamp)" opacity=".55"/>' + big_wheel(640, 196, 190, steel, 3)
            + garland(16, 74, 5) + '<path d="M0 590Q320 560 640 588T1280 586V720H0Z" fill="#2A0E48"/>'
            + tent(90, 640, 1.25, "#F0325F", "#FFFDF2") + tent(1190, 640, 1.3, "#22A0CF", "#FFFDF2")
            + tent(236, 668, .72, "#9B4DFF", "#FFE38A") + tent(1040, 668, .7, "#3EDC9A", "#FFFDF2")
            + '<path d="M0 660Q320 640 640 656T1280 654V720H0Z" fill="#1A0834"/>' + garland(560, 612, 8))
    if feature:
        rng = random.Random(2)
        for _ in range(26):
            x, y, c = rng.uniform(0, 1280), rng.uniform(40, 560), rng.choice(BULBS)
            body += "".join(f'<path d="M{x:.0f} {y:.0f}l{28 * math.cos(a):.0f} {28 * math.sin(a):.0f}" '
                            f'stroke="{c}" stroke-width="3" stroke-linecap="round" opacity=".55"/>'
                            for a in (i * math.tau / 9 for i in range(9)))
    return svg(1280, 720, body, extra)


SYMBOLS = {
    "wild": lambda: shapes.wild("WILD", "teal"),
    "high1": clown,
    "high2": horse,
    "high3": wheel,
    "high4": popcorn,
    "high5": apple,
    "bronze": lambda: ticket("orange", "brown"),
    "silver": lambda: ticket("steel", "sky"),
    "gold": lambda: ticket("gold", "ruby"),
    "prize": lambda: ticket("gold", "night", False),
    "prize_mini": lambda: ticket("gold", "mint", False),
    "prize_minor": lambda: ticket("gold", "sky", False),
    "prize_major": lambda: ticket("gold", "violet", False),
    "prize_royal": lambda: ticket("gold", "ruby", False),
}


def radio():
    """Hidden on the fairground; whoever taps it gets its own music."""
    return (f'<path d="M-26 -20L18 -38" {line(5)}/>' + circle(18, -38, 4, "ruby", 3) + rect(-46, -20, 92, 54, 14, "teal")
            + circle(-20, 8, 17, "night", 3.4) + circle(-20, 8, 8, "gold", 3) + rect(6, -8, 32, 14, 5, "cream", 3)
            + '<path d="M18 -6V4" stroke="#F0325F" stroke-width="3"/>' + circle(14, 20, 5, "gold", 2.6) + circle(30, 20, 5, "gold", 2.6)
            + shine("M-40 -14H40V-9H-40Z", .4))


def draw():
    save("games/ivrelline/radio", svg(104, 84, lifted(radio(), 52, 44)))
    for name, make in SYMBOLS.items():
        save("games/ivrelline/symbols/" + name,
             svg(160, 160, lifted(make(), 80, 82 if name == "high1" else 80, .96 if name in ("high1", "high2") else 1.08)))
    save("games/ivrelline/background", fair(("#0C0A38", "#3A1468", "#B03A78"), "#4A2A8A", False))
    save("games/ivrelline/background_free", fair(("#2A0838", "#8A1A5A", "#FF8A4A"), "#6A1A5A", True))
    board = lifted(wins.board(640, 360, "teal"), 480, 414)
    save(
        "games/ivrelline/respins",
        svg(
            960, 640,
            lifted(wheel(), 480, 120, 1.9) + lifted(ticket("gold", "ruby"), 296, 186, 1, -14)
            + lifted(ticket("steel", "sky"), 664, 186, 1, 14) + board, wins.gold_rim(360)))
    for kind, (w, h) in scenes.SIZES.items():
        save("games/ivrelline/tile_" + kind,
             scenes.tile(kind, "teal", clown(), (horse(), ticket("gold", "ruby")), places.strip("city", w, h)))
