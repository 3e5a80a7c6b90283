"""The place that a feature's pages are: it stands on their floor, by night and by day, behind everything."""
from kit import *

W, H, MID = 1600, 520, 800
THEMES = {
    "night": {
        "far": "#2E1561",
        "mid": "#3C1D7A",
        "near": "#4C2C92",
        "edge": "#7B52D6",
        "gold": "#FFC93C",
        "lit": "#FFE38A",
        "warm": "#F0325F",
        "cool": "#38AFFF",
        "floor": "#1A0A38",
        "soft": 0.5
    },
    "day": {
        "far": "#DCCBF9",
        "mid": "#C9B1F3",
        "near": "#B596EA",
        "edge": "#FFFFFF",
        "gold": "#FFB81F",
        "lit": "#FFFFFF",
        "warm": "#F56C92",
        "cool": "#4FB6F5",
        "floor": "#BFA4EE",
        "soft": 0.75
    },
}

RISE = ('<linearGradient id="up" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="#000"/>'
        '<stop offset=".45" stop-color="#fff"/></linearGradient>'
        f'<mask id="rise"><rect width="{W}" height="{H}" fill="url(#up)"/></mask>')


def shape(d, fill, alpha=1):
    return f'<path d="{d}" fill="{fill}"' + (f' opacity="{alpha}"' if alpha < 1 else "") + "/>"


def box(x, y, w, h, fill, r=0, alpha=1):
    return f'<rect x="{num(x)}" y="{num(y)}" width="{num(w)}" height="{num(h)}" rx="{r}" fill="{fill}"' + (f' opacity="{alpha}"'
                                                                                                           if alpha < 1 else "") + "/>"


def dot(x, y, r, fill, alpha=1):
    return f'<circle cx="{num(x)}" cy="{num(y)}" r="{num(r)}" fill="{fill}"' + (f' opacity="{alpha}"' if alpha < 1 else "") + "/>"


def both(draw):
    """The same on either side of the middle."""
    return draw + f'<g transform="translate({W},0) scale(-1,1)">{draw}</g>'


def lamps(c, x1, y1, x2, y2, sag, count):
    """A string of lights."""
    middle = ((x1 + x2) / 2, max(y1, y2) + sag)
    body = f'<path d="M{x1} {y1}Q{middle[0]} {middle[1]} {x2} {y2}" fill="none" stroke="{c["edge"]}" stroke-width="3" opacity=".45"/>'
    for i in range(1, count):
        t = i / count
        x = (1 - t)**2 * x1 + 2 * t * (1 - t) * middle[0] + t * t * x2
        y = (1 - t)**2 * y1 + 2 * t * (1 - t) * middle[1] + t * t * y2
        body += dot(x, y + 9, 15, c["gold"], 0.18) + dot(x, y + 9, 6, (c["gold"], c["warm"], c["cool"])[i % 3], 0.9)
    return body


def rising(draw):
    """What lies furthest has no upper edge."""
    return f'<g mask="url(#rise)">{draw}</g>'


def star(x, y, r, fill):
    points = []
    for i in range(10):
        a, far = -math.pi / 2 + i * math.pi / 5, r if i % 2 == 0 else r * 0.46
        points.append(f"{num(x + far * math.cos(a))} {num(y + far * math.sin(a))}")
    return shape("M" + "L".join(points) + "Z", fill)


def arena(c):
    rows = "".join(
        shape(f"M0 {150 + i * 74}Q{MID} {250 + i * 74} {W} {150 + i * 74}V{H}H0Z", (c["far"], c["mid"], c["near"])[i]) for i in range(3))
    crowd = ""
    for row in range(3):
        for i in range(44):
            x = i * 38 + (row % 2) * 19
            y = 142 + row * 74 + 50 * (1 - ((x - MID) / MID)**2)
            crowd += dot(x, y, 11, (c["mid"], c["near"], c["edge"])[row], 0.55 if row < 2 else 0.3)
    beams = both(
        shape(f"M260 0L{MID - 170} 470H{MID - 10}L330 0Z", c["lit"], 0.10)
        + shape(f"M520 0L{MID + 30} 470H{MID + 170}L570 0Z", c["lit"], 0.08))
    flags = both("".join(
        shape(f"M{x} 20V120L{x + 26} 100L{x + 52} 120V20Z", c["warm"] if i % 2 else c["gold"], c["soft"])
        for i, x in enumerate((90, 180, 360, 450, 600))))
    flags += box(0, 12, W, 10, c["edge"], 5, 0.45)
    steps = (box(MID - 270, 430, 180, 90, c["edge"], 10, 0.45) + box(MID + 90, 452, 180, 68, c["edge"], 10, 0.35)
             + box(MID - 92, 388, 184, 132, c["edge"], 12, 0.8) + star(MID, 440, 34, c["gold"]) + dot(MID - 180, 474, 15, c["edge"], 0.6)
             + dot(MID + 180, 488, 15, c["edge"], 0.6))
    return rising(rows + crowd) + beams + flags + steps


def shop(c):
    shelves = ""
    for y in (240, 372):
        shelves += box(60, y, W - 120, 14, c["near"], 7)
        for i, x in enumerate(range(110, W - 120, 118)):
            kind = (i * 5 + y) % 4
            tall = 56 + (i * 37 + y) % 34
            color = (c["mid"], c["edge"], c["warm"], c["cool"])[(i * 3 + y) % 4]
            alpha = 0.55 if color != c["mid"] else 1
            if kind == 0:
                shelves += box(x, y - tall, 70, tall, color, 10, alpha) + box(x + 28, y - tall, 14, tall, c["gold"], 0, 0.5)
            elif kind == 1:
                shelves += shape(f"M{x + 6} {y}V{y - 44}Q{x + 36} {y - 84} {x + 66} {y - 44}V{y}Z", color, alpha)
            elif kind == 2:
                shelves += dot(x + 34, y - 32, 32, color, alpha) + dot(x + 34, y - 32, 14, c["lit"], 0.35)
            else:
                shelves += shape(f"M{x + 34} {y - 76}L{x + 66} {y - 44}L{x + 34} {y}L{x + 2} {y - 44}Z", color, alpha)
    awning = "".join(
        shape(f"M{x} 40H{x + 80}V112A40 34 0 0 1 {x} 112Z", c["warm"] if i % 2 else c["edge"], c["soft"])
        for i, x in enumerate(range(0, W, 80)))
    counter = box(0, 452, W, 68, c["near"]) + box(0, 452, W, 10, c["edge"], 0, 0.5)
    return box(0, 110, W, 350, c["far"]) + shelves + awning + counter


def fair(c):
    def tent(x, w, h, color):
        top = H - 60 - h
        body = shape(f"M{x} {top}L{x + w / 2} {top + h * 0.42}V{H}H{x - w / 2}V{top + h * 0.42}Z", c["mid"])
        for i in range(-2, 2):
            body += shape(f"M{x} {top}L{x + i * w / 4} {top + h * 0.42}V{H}H{x + (i + 0.5) * w / 4}V{top + h * 0.42}Z", color, c["soft"])
        return body + shape(f"M{x} {top}V{top - 46}L{x + 40} {top - 32}L{x} {top - 18}Z", c["gold"], 0.8)

    rim, hub = 196, (MID, 226)
    spokes = ""
    for i in range(12):
        a = i * math.tau / 12
        x, y = hub[0] + rim * math.cos(a), hub[1] + rim * math.sin(a)
        spokes += f'<path d="M{hub[0]} {hub[1]}L{num(x)} {num(y)}" stroke="{c["near"]}" stroke-width="7"/>'
        spokes += box(x - 19, y, 38, 32, (c["warm"], c["gold"], c["cool"])[i % 3], 12, 0.75) + dot(x, y, 6, c["lit"], 0.8)
    big = (shape(f"M{MID} 226L{MID - 130} {H}H{MID - 96}L{MID} 270L{MID + 96} {H}H{MID + 130}Z", c["near"])
           + f'<circle cx="{MID}" cy="226" r="{rim}" fill="none" stroke="{c["near"]}" stroke-width="12"/>' + spokes
           + dot(MID, 226, 26, c["gold"], 0.9))
    hills = shape(f"M0 400Q300 330 600 420T1200 400T{W} 380V{H}H0Z", c["far"])
    return hills + both(tent(170, 300, 260, c["warm"]) + tent(430, 220, 190, c["cool"]) + lamps(c, 0, 60, 590, 110, 70, 11)) + big + box(
        0, 490, W, 30, c["near"])


def hall(c):
    def column(x):
        flutes = "".join(box(x + 14 + i * 16, 96, 6, 344, c["far"], 3, 0.5) for i in range(4))
        return box(x, 84, 76, 372, c["near"]) + flutes + box(x - 14, 60, 104, 30, c["edge"], 6, 0.55) + box(
            x - 14, 446, 104, 34, c["edge"], 6, 0.55)

    def arch(x, w):
        return shape(f"M{x} {H}V210A{w / 2} {w / 2} 0 0 1 {x + w} 210V{H}Z", c["mid"]) + shape(
            f"M{x + 22} {H}V214A{w / 2 - 22} {w / 2 - 22} 0 0 1 {x + w - 22} 214V{H}Z", c["far"])

    drapes = shape("M0 0H210Q200 220 70 330Q40 420 60 520H0Z", c["warm"], c["soft"]) + shape("M0 0H120Q110 200 40 320Q20 420 30 520H0Z",
                                                                                             c["warm"], c["soft"])
    carpet = shape(f"M{MID - 84} 440H{MID + 84}L{MID + 190} {H}H{MID - 190}Z", c["warm"], c["soft"]) + box(
        MID - 84, 434, 168, 8, c["gold"], 4, 0.7)
    light = lamps(c, 636, 74, W - 636, 74, 90, 8) + both(lamps(c, 296, 74, 560, 74, 70, 6))
    return (rising(box(0, 0, W, H, c["far"], 0, 0.6)) + arch(MID - 130, 260) + both(arch(310, 210) + column(560) + column(220))
            + box(0, 474, W, 46, c["near"]) + carpet + both(drapes) + box(0, 0, W, 12, c["edge"], 6, 0.45) + light)


def shelf(c):
    """Narrower: it stands behind the pig, not below a page."""
    def jar(x, w, h, color):
        y = 300 - h
        coins = "".join(f'<ellipse cx="{num(x + w / 2 + (i % 3 - 1) * w / 5)}" cy="{num(292 - i // 3 * 15)}" '
                        f'rx="{num(w / 7)}" ry="6" fill="{c["gold"]}" opacity=".85"/>' for i in range(12))
        return box(x, y, w, h, c["edge"], 18, 0.25) + coins + box(x + 10, y - 16, w - 20, 20, color, 6, 0.7)

    books = "".join(
        box(x, 300 - h, 26, h, color, 4, 0.7)
        for x, h, color in ((40, 130, c["warm"]), (68, 112, c["cool"]), (96, 140, c["gold"]), (124, 120, c["edge"])))
    plant = "".join(f'<ellipse cx="640" cy="196" rx="14" ry="52" transform="rotate({a} 640 240)" fill="#3EDC9A" opacity=".55"/>'
                    for a in (-50, -25, 0, 25, 50)) + shape("M610 244H670L662 300H618Z", c["warm"], 0.8)
    board = box(0, 300, 720, 26, c["near"], 8) + box(0, 300, 720, 8, c["edge"], 4, 0.5) + both_of(
        shape("M70 326H110V344Q110 380 70 392Z", c["mid"]), 720)
    return books + jar(166, 84, 118, c["edge"]) + jar(500, 74, 92, c["warm"]) + plant + board


def both_of(draw, width):
    return draw + f'<g transform="translate({width},0) scale(-1,1)">{draw}</g>'


def draw():
    for theme, colors in THEMES.items():
        for place in (arena, shop, fair, hall):
            save(f"faces/{place.__name__}_{theme}", svg(W, H, place(colors), RISE))
        save(f"faces/shelf_{theme}", svg(720, 400, shelf(colors)))
