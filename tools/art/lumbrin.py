"""Lumbrin: a pub at the end of a lane. In the corner stands a machine older than the landlord, and it still takes coins."""
import random

from brastow import ribbon
from creatures import GLEAM, both, person
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
PARTS = (radial("lit", "#FFE38A", .95) + radial("luck", "#9CF26A", .95) + linear("oak", [(0, "#D99A5A", 1), (.5, "#9A5E30", 1),
                                                                                         (1, "#54301A", 1)])
         + linear("beer", [(0, "#7A3A1E", 1), (.5, "#3E1A12", 1),
                           (1, "#1E0B0C", 1)]) + linear("felt", [(0, "#5BD67A", 1), (.5, "#1F9A4E", 1), (1, "#0B5A30", 1)])
         + linear("dull", [(0, "#8A90A8", 1), (1, "#3E445E", 1)]) + linear("varnish", [(0, "#FFB06A", 1), (.5, "#C85A22", 1),
                                                                                       (1, "#6E2410", 1)]))

# ---- who and what is in the pub


def landlord():
    hat = path("M-31 -26L-34 -68H34L31 -26Z", "felt") + path("M-32 -44H32L31 -28H-31Z", "#5A2A18", 3) + path(
        "M-62 -32C-40 -26 40 -26 62 -32C60 -6 -60 -6 -62 -32Z", "felt") + rect(-12, -47, 24, 20, 4, "gold", 3.6) + shine(
            "M-50 -25C-36 -20 -10 -19 8 -20C-12 -13 -38 -14 -50 -20Z", .4)
    said = shapes.mouth(30, 9) if shapes.mood == "roar" else f'<path d="M-9 32Q0 39 9 32" fill="none" {line(3.4)}/>'
    beard = path("M-37 2C-33 24 -20 18 0 19C20 18 33 24 37 2C46 28 34 62 0 68C-34 62 -46 28 -37 2Z", "orange") + path(
        "M0 16C-8 10 -22 12 -28 22C-16 28 -6 26 0 22C6 26 16 28 28 22C22 12 8 10 0 16Z", "orange",
        3) + both(f'<path d="M-22 36C-20 48 -12 54 -6 58" fill="none" {line(2.6)} opacity=".4"/>') + said
    return person("orange", "short", hat, iris="#1E8A4A", lashes=False, beard=beard)


def fiddle():
    turn = {"": 0, "roar": 14, "blink": -10}[shapes.mood]
    bow = group(
        path("M-3 -70H3V62H-3Z", "oak", 3) + f'<path d="M8 -62V56" stroke="#FFF6DC" stroke-width="3.500"/>'
        + rect(-6, 48, 16, 14, 3, INK, 0), 30, 4, 1.05, 34 + turn)
    body = rect(-6, -66, 12, 50, 3, "night", 3.6) + path("M-13 -70H13L9 -58H-9Z", "oak", 3.4) + path(
        "M-22 -22C-36 -20 -34 2 -26 8C-46 16 -44 60 0 60C44 60 46 16 26 8C34 2 36 -20 22 -22C12 -26 -12 -26 -22 -22Z", "varnish",
        4.4) + shine("M-26 22C-34 32 -30 46 -18 50C-24 42 -24 32 -18 24Z", .5)
    return group(
        body + both(f'<path d="M-13 14C-20 20 -8 26 -14 34" fill="none" {line(3.4)}/>') + path("M-8 34H8L6 48H-6Z", "night", 0)
        + "".join(f'<path d="M{x} -58V42" stroke="#FFF6DC" stroke-width="1.800"/>' for x in (-3, 0, 3)), -4, 4, 1.04, -18) + bow


def pint():
    """It settles."""
    up = {"": 0, "roar": 8, "blink": 3}[shapes.mood]
    foam = path(
        f"M-36 -34C-46 {-46 - up} -28 {-56 - up} -18 {-50 - up}C-12 {-62 - up} "
        f"10 {-62 - up} 14 {-52 - up}C26 {-58 - up} 44 {-48 - up} 36 -34L35 -22C20 -14 -20 -14 -35 -22Z", "cream", 4)
    drip = path("M-30 -26C-30 -6 -18 -6 -18 -24Z", "cream", 3)
    glass = path("M-36 -30H36L28 58Q0 66 -28 58Z", "beer", 4.4) + shine("M-28 -14L-22 50H-14L-18 -14Z", .3)
    return glass + drip + foam + group(things.clover(), 4, 22, .4) + shine("M-26 -40C-24 -48 -14 -50 -8 -48C-14 -44 -18 -40 -20 -36Z", .8)


def shoe():
    """Somebody has danced."""
    hop = {"": 0, "roar": -16, "blink": -6}[shapes.mood]
    one = path("M-44 -20C-40 -34 -14 -34 -10 -20C-6 0 14 4 40 8C58 12 60 30 56 38H-44C-50 20 -48 0 -44 -20Z", "felt", 4.4) + path(
        "M-46 36H58V46H-20V56H-46Z", "night", 4) + shine("M-36 -18C-34 -24 -26 -27 -20 -26C-26 -16 -26 -2 -28 12C-36 8 -38 -6 -36 -18Z",
                                                         .5) + rect(-22, -8, 28, 26, 5, "gold", 4) + rect(-15, -1, 14, 12, 2, "felt", 3)
    return group(one, -2, 8, 1.06, hop)


def back():
    return rect(-42, -60, 84, 120, 13, "cream", 4.4) + rect(-33, -51, 66, 102, 8, "felt", 3) + "".join(
        poly(((x, y - 7), (x + 7, y), (x, y + 7), (x - 7, y)), "#fff", 0, 'opacity=".18"') for x in (-22, 0, 22)
        for y in (-38, -19, 0, 19, 38))


def card():
    """Nobody knows what is on it."""
    tilt = {"": 0, "roar": 9, "blink": -7}[shapes.mood]
    return '<circle r="75" fill="url(#lit)"/>' + group(
        group(back(), -14, 4, .86, -16) + group(back() + letter("?", "gold", 78, 28, 9), 8, 0, .98, 6), 0, 0, 1, tilt)


def coin(mark, rim="gold", field="#D98414"):
    teeth = "".join(circle(57 * math.cos(a), 57 * math.sin(a), 5.5, rim, 3) for a in (i * math.tau / 18 for i in range(18)))
    return teeth + circle(0, 0, 56, rim, 4.4) + circle(0, 0, 43, field, 3.4) + shine(
        "M-46 -14C-40 -36 -22 -47 -2 -49C-18 -40 -30 -26 -34 -8C-38 0 -48 -4 -46 -14Z", .65) + mark


def token():
    """It goes into the machine, and a lamp goes on."""
    turn = {"": 0, "roar": 12, "blink": -8}[shapes.mood]
    return '<circle r="76" fill="url(#lit)"/>' + group(coin(group(bulb(True), 0, 2, .78)), 0, 0, 1, turn)


def clover():
    return '<circle r="76" fill="url(#luck)"/>' + group(
        coin(group(things.clover(), 0, -8, .78), "lime", "#1F7A3A") + ribbon("WILD", 40, 52, "gold"), 0, 0, 1.02)


def bulb(lit):
    glass = path("M-27 -14C-27 -52 27 -52 27 -14C27 4 15 8 14 22H-14C-15 8 -27 4 -27 -14Z", "#FFF3B0" if lit else "dull", 4)
    wire = (f'<path d="M-9 18L-10 -8L-3 -2L0 -10L3 -2L10 -8L9 18" fill="none" stroke="{"#FF9A2A" if lit else "#2A2E44"}" '
            f'stroke-width="3.600" stroke-linejoin="round"/>')
    return glass + wire + rect(-14, 20, 28, 17, 4, "steel", 3.8) + f'<path d="M-13 28H13" {line(2.6)}/>' + shine(
        "M-19 -16C-18 -30 -10 -36 -2 -38C-8 -30 -12 -22 -12 -12Z", .8)


def horseshoe():
    return things.horseshoe()


# ---- the cards. Each face is one kind of free games.

FACES = {
    "plain": ("steel", lambda: shapes.star("gold")),
    "fs1": ("lime", things.clover),
    "fs2": ("sky", horseshoe),
    "fs3": ("gold", things.pot)
}


def face(kind):
    """What it is, above a band for the words that say so."""
    fill, sign = FACES[kind]
    return rect(-58, -82, 116, 164, 16, "cream",
                4.8) + rect(-48, -72, 96, 144, 10, fill, 3.4) + f'<circle cx="-8" cy="-18" r="40" fill="url(#white)" opacity=".75"/>' + group(
                    sign(), -8, -13, .5) + '<path d="M-46 20H46V62Q46 70 38 70H-38Q-46 70 -46 62Z" fill="#1B0B36" opacity=".82"/>'


def closed():
    return group(back(), 0, 0, 1.37) + letter("?", "gold", 104, 38, 11)


# ---- the pub

LIGHTS = {
    "": (("#5A2A18", "#7E4222", "#3A180E"), "#FFC46A", "#8AD4F0", "#2E140C"),
    "_free": (("#0F4A30", "#1C7248", "#082A1E"), "#D8FF8A", "#FFB0D8", "#06201A")
}


def shelf(rng, x, y, w):
    """Bottles, mugs and a barrel."""
    out, at = "", x + 20
    while at < x + w - 18:
        kind, c = rng.randrange(3), rng.choice(("#3E8A4A", "#C8682A", "#8A2A34", "#D9A23A", "#3A6E8A"))
        if kind == 0:
            out += (f'<path d="M{at - 9:.0f} {y}V{y - 38}C{at - 9:.0f} {y - 46} {at - 4:.0f} '
                    f'{y - 46} {at - 4:.0f} {y - 56}V{y - 68}H{at + 4:.0f}V{y - 56}C{at + 4:.0f} '
                    f'{y - 46} {at + 9:.0f} {y - 46} {at + 9:.0f} {y - 38}V{y}Z" fill="{c}"/>'
                    f'<path d="M{at - 9:.0f} {y - 30}h18v16h-18Z" fill="#F6E6C8" opacity=".8"/>')
        elif kind == 1:
            out += (f'<path d="M{at - 12:.0f} {y}V{y - 30}H{at + 10:.0f}V{y}Z" fill="#D9B06A"/>'
                    f'<path d="M{at + 10:.0f} {y - 25}h9v17h-9" fill="none" stroke="#D9B06A" stroke-width="4"/>'
                    f'<path d="M{at - 12:.0f} {y - 32}q11 -9 22 0Z" fill="#FFF6DC"/>')
        else:
            out += (f'<path d="M{at - 11:.0f} {y}V{y - 44}L{at - 4:.0f} {y - 52}V{y - 62}H{at + 4:.0f}V{y - 52}L{at + 11:.0f} '
                    f'{y - 44}V{y}Z" fill="{c}" opacity=".9"/>')
        at += rng.uniform(28, 38)
    return out + (f'<path d="M{x} {y}H{x + w}V{y + 13}H{x}Z" fill="#C98646"/>'
                  f'<path d="M{x} {y + 9}H{x + w}V{y + 13}H{x}Z" fill="#2A120A" opacity=".5"/>')


def barrel(x, y, s):
    return group(
        path("M-62 -74C-82 -30 -82 30 -62 74H62C82 30 82 -30 62 -74Z", "oak", 5)
        + "".join(f'<path d="M{k} -72C{k * 1.25:.0f} -30 {k * 1.25:.0f} 30 {k} 72" fill="none" {line(3)} opacity=".4"/>'
                  for k in (-36, -12, 12, 36))
        + "".join(path(f"M{-w} {k}Q0 {k + 12} {w} {k}V{k + 12}Q0 {k + 24} {-w} {k + 12}Z", "steel", 3.4)
                  for k, w in ((-56, 69), (34, 72))), x, y, s)


def pub(hour):
    wall, lamp, sky, dark = LIGHTS[hour]
    rng = random.Random(5)
    extra = linear("wall0", [(0, wall[0], 1), (.5, wall[1], 1),
                             (1, wall[2], 1)]) + radial("lamp0", lamp, .9) + linear("day", [(0, sky, 1), (1, "#E8FFD8", 1)]) + PARTS
    planks = "".join(f'<path d="M{x} 0V720" stroke="{dark}" stroke-width="3" opacity=".4"/>' for x in range(40, 1280, 64))
    window = group(
        '<path d="M-92 92V-30A92 92 0 0 1 92 -30V92Z" fill="url(#day)"/>'
        + "".join(f'<path d="M{-r} 96A{r} {r} 0 0 1 {r} 96" fill="none" stroke="{c}" stroke-width="11" opacity=".85"/>'
                  for r, c in ((88, "#F0525F"), (77, "#FFB02E"), (66, "#FFE35A"), (55, "#4ED07A"),
                               (44, "#4AA8F0"))) + '<path d="M-92 92V60C-50 40 -20 58 10 50C40 40 70 48 92 56V92Z" fill="#3FA04A"/>'
        + f'<path d="M0 -122V92M-92 6H92" stroke="#7A4526" stroke-width="9"/>'
        f'<path d="M-92 92V-30A92 92 0 0 1 92 -30V92Z" fill="none" stroke="#A8683A" stroke-width="15"/>'
        f'<path d="M-108 92H108V108H-108Z" fill="#C98646"/>', 112, 190, .92)
    board = shelf(rng, 1040, 170, 240) + shelf(rng, 1040, 290, 240) + shelf(rng, -10, 400, 216)
    beams = f'<path d="M0 0H1280V24H0Z" fill="{dark}"/><path d="M0 22H1280V27H0Z" fill="#C98646" opacity=".6"/>'
    lamps = "".join(
        f'<path d="M{x} 24V{y - 30}" stroke="{dark}" stroke-width="5"/><circle cx="{x}" cy="{y}" r="130" fill="url(#lamp0)" opacity=".75"/>'
        + group(path("M-34 10C-34 -22 34 -22 34 10Z", "felt", 4) + ellipse(0, 12, 20, 9, "#FFF6C8", 3), x, y - 8, .9)
        for x, y in ((262, 110), (1010, 104)))
    floor = (f'<path d="M0 610H1280V720H0Z" fill="{dark}"/><path d="M0 604H1280V624H0Z" fill="#C98646"/>'
             f'<path d="M0 620H1280V626H0Z" fill="#1E0A08" opacity=".5"/>')
    things_ = barrel(92, 560, .92) + barrel(1200, 566, .86) + lifted(pint(), 92, 452, .55) + lifted(fiddle(), 1196, 450, .8, 12)
    luck = "" if not hour else "".join(f'<g opacity="{rng.uniform(.4, .85):.2f}">' + group(things.clover(), x, y, s, rng.uniform(-40, 40))
                                       + "</g>" for x, y, s in ((60, 330, .26), (220, 300, .2), (180, 480, .24), (1060, 380, .24),
                                                                (1240, 360, .22), (1120, 60, .2), (36, 60, .24), (1090, 520, .2)))
    return svg(W, H,
               f'<rect width="{W}" height="{H}" fill="url(#wall0)"/>' + planks + window + board + beams + lamps + floor + things_ + luck,
               extra)


def lever(ball):
    """Pulled so often that its ball shines."""
    return rect(-8, -96, 16, 150, 7, "steel", 4.4) + shine("M-4 -90H0V46H-4Z", .7) + circle(0, -104, 27, ball, 4.6) + shine(
        "M-18 -108C-17 -120 -8 -126 0 -127C-8 -120 -11 -114 -12 -106Z", .8)


def popups():
    board = lifted(wins.board(640, 360, "lime"), 480, 414)
    save(
        "games/lumbrin/free_spins",
        svg(
            960, 640,
            lifted(landlord(), 480, 128, 1.75) + lifted(group(face("fs1"), 0, 0, .8), 292, 168, 1, -14)
            + lifted(group(face("fs3"), 0, 0, .8), 668, 168, 1, 14) + board + lifted(pint(), 146, 530, 1.15, -6)
            + lifted(clover(), 816, 534, 1, 6), PARTS + wins.gold_rim(360)))
    heap = wins.heap()
    save(
        "games/lumbrin/summary",
        svg(
            960, 640,
            lifted(things.pot(), 480, 140, 1.75) + lifted(fiddle(), 290, 166, 1.1, -8) + lifted(shoe(), 672, 172, 1.1, 8) + board + heap
            + lifted(shapes.acting("roar", landlord), 146, 506, 1.15, -6) + lifted(token(), 816, 534, 1, 6), PARTS + wins.gold_rim(360)))


def draw():
    actors = {"landlord": landlord, "fiddle": fiddle, "pint": pint, "shoe": shoe, "card": card, "token": token, "clover": clover}
    for name, make in actors.items():
        size = .98 if name in ("card", "token", "clover") else 1.06
        save("games/lumbrin/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, size), PARTS))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/lumbrin/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, size), PARTS))
    for name, lit in (("lamp", False), ("lamp_lit", True)):
        plate = rect(-36, 30, 72, 27, 8, "oak", 3.6) + rect(-32, 34, 64, 19, 5, "#2A120A", 0)
        save(
            "games/lumbrin/" + name,
            svg(84, 104,
                ('<circle cx="42" cy="42" r="42" fill="url(#lit)"/>' if lit else "") + lifted(plate + group(bulb(lit), 0, -4, .92), 42, 44),
                PARTS))
    save(
        "games/lumbrin/ladder",
        svg(
            760, 96,
            lifted(
                rect(-372, -38, 744, 74, 18, "oak", 5) + rect(-362, -28, 724, 54, 12, "#2A120A", 0, 'opacity=".55"')
                + both("".join(circle(-355 + k, 0, 5, "gold", 2.6) for k in (0, ))), 380, 46), PARTS))
    save("games/lumbrin/pot", svg(220, 220, lifted(things.pot(), 110, 96, 1.7), PARTS))
    save(
        "games/lumbrin/lid",
        svg(
            220, 130,
            lifted(
                path("M-54 18C-50 -34 50 -34 54 18Z", "#4D4474") + circle(0, -25, 8, "gold", 3.6)
                + shine("M-40 10C-36 -6 -20 -10 -8 -10C-20 -4 -28 2 -30 12Z", .35), 110, 82, 1.7), PARTS))
    save("games/lumbrin/closed", svg(150, 200, lifted(closed(), 75, 98, .98, 0, "soft"), PARTS))
    for kind in FACES:
        save("games/lumbrin/" + kind, svg(150, 200, lifted(face(kind), 75, 98, .98, 0, "soft"), PARTS))
    for name, ball in (("lever", "ruby"), ("lever_free", "gold")):
        save("games/lumbrin/" + name, svg(80, 200, lifted(lever(ball), 40, 138), PARTS))
    save("games/lumbrin/socket",
         svg(90, 80, lifted(rect(-32, -26, 64, 52, 14, "oak", 4.6) + rect(-12, -20, 24, 40, 8, "#1E0A08", 3), 45, 38), PARTS))
    save(
        "games/lumbrin/sticks",
        svg(
            160, 160, '<rect x="5" y="5" width="150" height="150" rx="20" fill="#9CF26A" opacity=".16"/>'
            '<rect x="6" y="6" width="148" height="148" rx="19" fill="none" stroke="#9CF26A" stroke-width="6"/>'
            '<rect x="10" y="10" width="140" height="140" rx="15" fill="none" stroke="#fff" '
            'stroke-width="2" opacity=".6"/>'
            + "".join(group(things.clover(), x, y, .2) for x, y in ((16, 16), (144, 16), (16, 144), (144, 144))), PARTS))
    for hour in LIGHTS:
        save("games/lumbrin/background" + hour, pub(hour))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 46}H{w}V{h}H0Z" fill="#9A5E30"/><path d="M0 {h - 46}H{w}V{h - 36}H0Z" fill="#D99A5A"/>' + lifted(
            pint(), w * .2, h - 76, .5, -4) + lifted(token(), w * .82, h - 74, .48, 8)
        save("games/lumbrin/tile_" + kind, scenes.tile(kind, "lime", landlord(), (fiddle(), pint()), foot, 5, PARTS))
