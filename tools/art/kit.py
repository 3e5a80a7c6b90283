"""What every picture shares: the colours, the shadow, the outline and a few shapes."""
import math
import os
import re
import sys
import types
from importlib.machinery import SourceFileLoader

HERE = os.path.dirname(os.path.abspath(__file__))
PICTURES = os.path.join(HERE, "..", "..", "assets", "pictures")
INK = "#1B0B36"
NIGHT = "#150830"

# Families of colour, light to deep. A game takes its palette out of them.
RAMPS = {
    "gold": ("#FFF0A8", "#FFC93C", "#E08A0B"),
    "ruby": ("#FF8FA3", "#F0325F", "#A80F3C"),
    "sky": ("#A6E6FF", "#38AFFF", "#1360C9"),
    "violet": ("#DDB2FF", "#9B4DFF", "#5A17C4"),
    "mint": ("#C6FFE4", "#3EDC9A", "#0E8F63"),
    "orange": ("#FFD59A", "#FF9838", "#D2560B"),
    "rose": ("#FFD3EC", "#FF77BC", "#C02A86"),
    "lime": ("#EDFFA8", "#A6E22E", "#4E9A0A"),
    "teal": ("#B2FFF6", "#22CFCB", "#07768C"),
    "indigo": ("#A9B4FF", "#4C5BE8", "#231A8C"),
    "steel": ("#F4F8FF", "#B6C4E0", "#6A7AA6"),
    "cream": ("#FFFDF2", "#FFEBC4", "#E3B878"),
    "brown": ("#E8B27C", "#A9683A", "#5E2E1B"),
    "night": ("#6A4AB8", "#3A1C70", "#1F0A45"),
    "sand": ("#FFEFC7", "#F5C878", "#C98637"),
    "red": ("#FFB08A", "#F4472E", "#A3121B"),
}


def save_json(name, members):
    """What the client reads about pictures; `members` by their names, each written as JSON."""
    tool = types.ModuleType("layout_json")
    SourceFileLoader(tool.__name__, os.path.join(HERE, "..", "layout-json")).exec_module(tool)
    with open(os.path.join(PICTURES, name), "w") as file:
        file.write(tool.layout("{" + ",".join(f'"{key}": {value}' for key, value in members.items()) + "}"))


def linear(name, stops, x2=0, y2=1):
    marks = "".join(f'<stop offset="{o}" stop-color="{c}"' + (f' stop-opacity="{a}"' if a != 1 else "") + "/>" for o, c, a in stops)
    return f'<linearGradient id="{name}" x1="0" y1="0" x2="{x2}" y2="{y2}">{marks}</linearGradient>'


def radial(name, color, alpha, where=""):
    return (f'<radialGradient id="{name}"{where}><stop offset="0" stop-color="{color}" stop-opacity="{alpha}"/>'
            f'<stop offset="1" stop-color="{color}" stop-opacity="0"/></radialGradient>')


def shadow(name, dy, blur, alpha):
    """Written out: rsvg draws nothing at all for feDropShadow."""
    return (f'<filter id="{name}" x="-30%" y="-30%" width="160%" height="170%"><feGaussianBlur in="SourceAlpha" '
            f'stdDeviation="{blur}"/><feOffset dy="{dy}" result="s"/><feFlood flood-color="#05010F" flood-opacity="{alpha}"/>'
            '<feComposite in2="s" operator="in"/><feMerge><feMergeNode/><feMergeNode in="SourceGraphic"/></feMerge></filter>')


DEFS = {name: linear(name, [(0, a, 1), (0.47, b, 1), (1, c, 1)]) for name, (a, b, c) in RAMPS.items()}
DEFS |= {
    "green": linear("green", [(0, "#5BE58A", 1), (1, "#17A65A", 1)]),
    "plate": linear("plate", [(0, "#4A2A86", 1), (1, "#2C1458", 1)]),
    "popupnight": linear("popupnight", [(0, "#55309A", 1), (1, "#2A1157", 1)]),
    "plain": linear("plain", [(0, "#fff", 1), (1, "#ACACAC", 1)]),
    "cell": linear("cell", [(0, "#3A1C70", 1), (1, "#27104F", 1)]),
    "nightsky": linear("nightsky", [(0, "#2B0F57", 1), (0.55, "#1B0B3A", 1), (1, "#120726", 1)], 0.3),
    "daysky": linear("daysky", [(0, "#F6EEFF", 1), (1, "#D9C8F7", 1)], 0.3),
    "glass": linear("glass", [(0, "#fff", 0.34), (0.5, "#fff", 0.06), (1, "#fff", 0)]),
    "gloss": linear("gloss", [(0, "#fff", 0.6), (1, "#fff", 0.05)]),
    "glow": radial("glow", "#B46BFF", 0.75),
    "warm": radial("warm", "#FFD25E", 0.9),
    "white": radial("white", "#fff", 0.9),
    "soft": shadow("soft", 6, 7, 0.55),
    "lift": shadow("lift", 3, 2.4, 0.6),
    "neon": '<filter id="neon" x="-50%" y="-50%" width="200%" height="200%"><feGaussianBlur stdDeviation="6"/></filter>',
}


def num(value):
    text = f"{value:.1f}".rstrip("0").rstrip(".")
    return "0" if text == "-0" else text


def svg(width, height, body, extra=""):
    """The whole file, carrying only the definitions it uses."""
    known = DEFS | {m: "" for m in re.findall(r'id="([\w-]+)"', extra)}
    used = sorted(set(re.findall(r"url\(#([\w-]+)\)", body + extra)))
    missing = [name for name in used if name not in known and f'id="{name}"' not in body]
    assert not missing, missing
    defs = extra + "".join(known.get(name, "") for name in used)
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" '
            f'viewBox="0 0 {width} {height}">' + (f"<defs>{defs}</defs>" if defs else "") + body + "</svg>\n")


# Drawings that reach over their edges: what of the plane their pictures show instead, so that nothing is cut off.
WIDER = {
    "brellow/symbols/panther": "-1.5 -7 163 163",
    "brellow/symbols/tiger": "-9 -9 178 178",
    "cresvin/symbols/crater": "0 10 160 160",
    "dovrenne/symbols/tolvane": "-2.5 3 165 165",
    "emvarrow/symbols/wild_fire": "-8.5 -19 177 177",
    "fellorin/sectors/wilds": "0 -6 120 120",
    "fellorin/symbols/oak": "-7 -9 174 174",
    "fellorin/symbols/oak_x2": "-7 -9 174 174",
    "fellorin/symbols/oak_x3": "-7 -9 174 174",
    "fellorin/symbols/oak_x4": "-7 -9 174 174",
    "fellorin/symbols/oak_x5": "-7 -9 174 174",
    "fornavel/lock": "0 -3 60 70",
    "fornavel/symbols/chef": "0 -12 160 160",
    "gelvorn/symbols/gilded": "-5.5 -12 171 171",
    "gelvorn/symbols/steel": "-5.5 -12 171 171",
    "hennovar/symbols/box": "0 -10 200 200",
    "hennovar/symbols/wild": "-2 1 204 204",
    "hollivar/symbols/x10": "0 -16 160 160",
    "hollivar/symbols/x4": "0 -16 160 160",
    "hollivar/symbols/x5": "0 -16 160 160",
    "hollivar/symbols/x7": "0 -16 160 160",
    "istrova/symbols/watch": "0 -8 160 160",
    "jarvossin/symbols/burner": "0 -8 160 160",
    "jarvossin/symbols/burner_grand": "-8 -13 176 176",
    "jorvath/symbols/drum": "0 -8 160 160",
    "jorvath/symbols/tiger": "-5 0 170 170",
    "kavrenna/lock_gold": "-2.2 -8.8 104.3 121",
    "kavrenna/lock_gold_open": "-2.2 -8.8 104.3 121",
    "kavrenna/lock_silver": "-2.2 -8.8 104.3 121",
    "kavrenna/lock_silver_open": "-2.2 -8.8 104.3 121",
    "kavrenna/symbols/mirror": "0 6 160 160",
    "morvessa/symbols/fire": "-7 -6 174 174",
    "norvelline/symbols/wild": "-0.5 -3.5 161 161",
    "pirrowen/symbols/cook": "-5.5 -3 171 171",
    "quarvel/symbols/wild": "-0.5 -8 161 161",
    "tovarrin/symbols/hedgehog": "-1.5 -9 163 163",
    "tovarrin/symbols/moth": "-7.5 -7 175 175",
    "tovarrinreskin2/symbols/hedgehog": "-3 4 166 166",
    "tovarrinreskin2/symbols/moth": "-7.5 -7 175 175",
    "wembric/symbols/scatter": "-9 -3 178 178",
    "wistrel/symbols/anvil": "-9 -18 178 178",
    "xandrel/padlock": "-2.1 -6 124.3 145",
    "xandrel/symbols/wild_times": "-4 -8 168 168",
    "yarnoth/symbols/money_major": "-1.1 10.4 282.1 133",
    "yssavel/symbols/sweet_major": "-3 -5 170 170",
    "yssavel/symbols/sweet_minor": "-3 -5 170 170",
    "yssavel/symbols/sweet_royal": "-3 -4 168 168",
    "zoravel/symbols/badger": "0 6 160 160",
    "zoravel/symbols/vixen": "0 8 160 160",
}

DRAWN = "<!-- Drawn by tools/art, which draws it anew: without this line it leaves the file alone. -->\n"
aside = None  # what is being drawn by `drawn`, which leaves the files alone


def drawn(draw):
    """What `draw` would save, by name."""
    global aside
    aside = {}
    draw()
    found, aside = aside, None
    return found


def save(name, text):
    if aside is not None:
        aside[name] = text
        return
    if seen := WIDER.get(re.sub(r"^games/|_win_\d$", "", name)):
        text = re.sub('viewBox="[^"]*"', f'viewBox="{seen}"', text, count=1)
    path = os.path.join(PICTURES, name + ".svg")
    os.makedirs(os.path.dirname(path), exist_ok=True)
    if os.path.exists(path):
        with open(path) as file:
            if file.readline() != DRAWN:
                print(f"left alone, since somebody has drawn it by hand: {name}.svg", file=sys.stderr)
                return
    with open(path, "w") as file:
        file.write(DRAWN + text)


def line(width=4):
    return f'stroke="{INK}" stroke-width="{width}" stroke-linejoin="round" stroke-linecap="round"'


def paint(fill):
    return fill if fill[0] == "#" or fill == "none" else f"url(#{fill})"


def path(d, fill="none", width=4, more=""):
    edge = " " + line(width) if width else ""
    return f'<path d="{d}" fill="{paint(fill)}"{edge}{" " + more if more else ""}/>'


def circle(x, y, r, fill, width=4, more=""):
    edge = " " + line(width) if width else ""
    return f'<circle cx="{num(x)}" cy="{num(y)}" r="{num(r)}" fill="{paint(fill)}"{edge}{" " + more if more else ""}/>'


def ellipse(x, y, rx, ry, fill, width=4, more=""):
    edge = " " + line(width) if width else ""
    return (f'<ellipse cx="{num(x)}" cy="{num(y)}" rx="{num(rx)}" ry="{num(ry)}" fill="{paint(fill)}"{edge}'
            f'{" " + more if more else ""}/>')


def rect(x, y, w, h, r, fill, width=4, more=""):
    edge = " " + line(width) if width else ""
    return (f'<rect x="{num(x)}" y="{num(y)}" width="{num(w)}" height="{num(h)}" rx="{num(r)}" fill="{paint(fill)}"{edge}'
            f'{" " + more if more else ""}/>')


def poly(points, fill, width=4, more=""):
    edge = " " + line(width) if width else ""
    spots = " ".join(f"{num(x)},{num(y)}" for x, y in points)
    return f'<polygon points="{spots}" fill="{paint(fill)}"{edge}{" " + more if more else ""}/>'


def shine(shape_d, alpha=0.45):
    """The one highlight of a shape."""
    return f'<path d="{shape_d}" fill="#fff" opacity="{alpha}"/>'


def group(body, x=0, y=0, scale=1, turn=0, more=""):
    moves = []
    if x or y:
        moves.append(f"translate({num(x)},{num(y)})")
    if turn:
        moves.append(f"rotate({num(turn)})")
    if scale != 1:
        moves.append(f"scale({scale:g})")
    at = f' transform="{" ".join(moves)}"' if moves else ""
    return f'<g{at}{" " + more if more else ""}>{body}</g>'


def lifted(body, x=0, y=0, scale=1, turn=0, how="lift"):
    """Placed, with its shadow below."""
    return group(f'<g filter="url(#{how})">{body}</g>', x, y, scale, turn)


def ring(count, outer, inner, turn=-90, cx=0, cy=0):
    """Points of a star with `count` tips."""
    points = []
    for i in range(count * 2):
        r = inner if i % 2 else outer
        a = math.radians(turn + i * 180 / count)
        points.append((cx + r * math.cos(a), cy + r * math.sin(a)))
    return points


def rays(cx, cy, reach, count=9, alpha=0.09, turn=0.0, share=0.5, fill="#fff"):
    out = []
    for i in range(count):
        a = math.radians(turn + i * 360 / count)
        b = a + math.radians(360 / count * share)
        out.append(f"M{num(cx)} {num(cy)}L{cx + reach * math.cos(a):.0f} {cy + reach * math.sin(a):.0f} "
                   f"{cx + reach * math.cos(b):.0f} {cy + reach * math.sin(b):.0f}Z")
    return f'<path d="{"".join(out)}" fill="{fill}" opacity="{alpha}"/>'


def letter(text, fill, size=100, y=36, width=9):
    return (f'<text y="{y}" text-anchor="middle" font-family="Open Sans" font-weight="800" font-size="{size}" '
            f'fill="{paint(fill)}" stroke="{INK}" stroke-width="{width}" paint-order="stroke" '
            f'stroke-linejoin="round">{text}</text>')
