"""The client's own mark, and the stickers on the lobby's tiles."""
from kit import *
import plates
import shapes
import things
import wins


def mark():
    """A crown whose middle tip is a star."""
    return (path("M-52 34L-60 -24L-30 0L0 -34L30 0L60 -24L52 34Z", "gold") + shine("M-46 26L-51 -8L-36 6L-40 26Z", .5)
            + rect(-54, 28, 108, 20, 8, "violet") + poly(ring(5, 22, 10.5, cy=-42), "gold") + circle(-60, -27, 7, "ruby")
            + circle(60, -27, 7, "ruby") + circle(0, 12, 9, "violet", 3))


def logos():
    for name, color in (("logo", "#fff"), ("logo_day", "#2B0F57")):
        word = f'<text x="112" y="76" font-family="Comfortaa" font-weight="700" font-size="62" fill="{color}">marquell</text>'
        save(name, svg(420, 112, lifted(mark(), 56, 60, .74) + word))
    board = '<rect width="192" height="192" rx="42" fill="url(#nightsky)"/><circle cx="96" cy="90" r="90" fill="url(#glow)"/>' + rays(
        96, 100, 140, 9, .07)
    save(
        "app",
        svg(
            192, 192, f'<clipPath id="c"><rect width="192" height="192" rx="42"/></clipPath><g clip-path="url(#c)">{board}</g>'
            + lifted(mark(), 96, 106, 1.12)))


def alarm():
    return (f'<path d="M-26 34L-36 50M26 34L36 50" {line(9)}/>'
            + "".join(f'<path d="M{s * 20} -46C{s * 30} -62 {s * 58} -46 {s * 50} -24Z" fill="url(#orange)" {line()}/>' for s in (-1, 1))
            + circle(0, 2, 44, "ruby") + circle(0, 2, 32, "cream", 3.4) + f'<path d="M0 -16V2L13 11" fill="none" {line(6)}/>')


def stars(left=1, middle=1, right=1):
    return group(shapes.star("gold", 40), -30, 14, .8 * left, -14) + group(shapes.star("gold", 40), 32, 16, .7 * right, 14) + group(
        shapes.star("gold", 46), 2, -12, middle)


def lock():
    return (f'<path d="M-20 -4V-24A20 20 0 0 1 20 -24V-4" fill="none" {line(19)}/>'
            f'<path d="M-20 -4V-24A20 20 0 0 1 20 -24V-4" fill="none" stroke="#B6C4E0" stroke-width="10"/>'
            + rect(-38, -8, 76, 58, 12, "gold") + circle(0, 14, 8, INK, 0) + f'<path d="M0 14V30" {line(7)}/>'
            + '<rect x="-30" y="-2" width="60" height="7" rx="3.500" fill="#fff" opacity=".5"/>')


def sparks(bolt=1, lights=(1, 1, 1)):
    return group(things.bolt("gold"), 0, 4, .84 * bolt) + "".join(
        poly(ring(4, r * s, r * s * .26, cx=x, cy=y), "#fff", 2.6)
        for s, (x, y, r) in zip(lights, ((-42, -32, 17), (44, 30, 15), (42, -40, 11))))


def start(step):
    """The rocket crouches, flies up on a longer flame and settles."""
    way, flame = (0, -5, -9, 4, 12, 10, 5, 0)[step], (0, 0, 4, 16, 22, 16, 6, 0)[step]
    fire = group(path(f"M-13 40L0 {66 + flame}L13 40Z", "orange"), 4, -2, 1, 28) if flame else ""
    return group(fire + things.rocket(), way * .47, way * -.88)


def wave(step, first, most=.3):
    """1, and for a moment more: one after the other."""
    return 1 + most * max(0, 1 - abs(step - first) / 2)


EMBLEMS = {
    "Alarm": alarm,
    "Rocket": things.rocket,
    "Stars": stars,
    "Lock": lock,
    "Heart": things.heart,
    "Coin": lambda: group(wins.coin(0), -58, -56, 1.22),
    "Cup": wins.cup,
    "Sparks": sparks
}
# What each does when it comes into view, in eight pictures.
PLAYS = {
    "Alarm": lambda i: group(alarm(), 0, (0, -5, -8, -6, -8, -5, -2, 0)[i], 1, (0, -14, 14, -14, 14, -10, 6, 0)[i]),
    "Rocket": start,
    "Stars": lambda i: stars(wave(i, 1.5), wave(i, 3.5), wave(i, 5.5)),
    "Lock": lambda i: group(lock(), 0, (0, -4, -9, -4, 0, -4, -2, 0)[i], 1, (0, -12, 0, 12, 0, -8, 4, 0)[i]),
    "Heart": lambda i: group(things.heart(), 0, 0, (1, 1.14, 1.2, 1.02, .92, 1.14, 1.06, 1)[i]),
    "Coin": lambda i: group(wins.coin(i), -58, -56, 1.22),
    "Cup": lambda i: group(wins.cup(), 0, (0, -3, -6, -6, -6, -3, 0, 0)[i], 1, (0, -9, -12, 0, 12, 9, 3, 0)[i]),
    "Sparks": lambda i: sparks((1, 1.12, .94, 1.16, .96, 1.1, 1, 1)[i], (wave(i, 1, .8), wave(i, 3, .8), wave(i, 5, 1))),
}
STRIPS = {"Purple": "violet", "Blue": "indigo", "Orange": "orange", "LightBlue": "sky", "Red": "ruby", "Green": "mint", "Lilac": "rose"}


def stickers():
    for name, make in EMBLEMS.items():
        save(f"stickers/{name}", svg(64, 64, group(make(), 32, 32, .37 if name == "Cup" else .44)))
    for name, play in PLAYS.items():
        scale = .23 if name == "Cup" else .27
        save(f"stickers/{name}Plays", svg(320, 40, "".join(group(play(i), 20 + 40 * i, 20, scale) for i in range(8))))
        plates.SLICES[f"stickers/{name}Plays"] = {"frames": [8, 1]}
    for name, fill in STRIPS.items():
        save(
            f"stickers/strip{name}",
            svg(
                96, 40,
                rect(0, 0, 96, 40, 20, fill, 0)
                + '<rect x="1" y="1" width="94" height="38" rx="19" fill="none" stroke="#fff" stroke-width="2" opacity=".35"/>'))
        plates.SLICES[f"stickers/strip{name}"] = [20, 20, 19, 19]


def waiting():
    """Light around the reel that everybody watches, and along the edges of the screen."""
    frame = "".join(f'<rect x="{20 + i}" y="{20 + i}" width="{160 - 2 * i}" height="{160 - 2 * i}" '
                    f'rx="{24 - i * .5:g}" fill="none" stroke="{c}" stroke-width="{w}" opacity="{o}"/>'
                    for i, c, w, o in ((0, "#FFB42E", 16, .16), (0, "#FFC93C", 9, .35), (0, "#FFE9A6", 4, 1)))
    save("effects/reel_light", svg(200, 200, '<rect x="20" y="20" width="160" height="160" rx="24" fill="#FFD25E" opacity=".12"/>' + frame))
    plates.SLICES["effects/reel_light"] = [50, 50, 50, 50]
    edge = ('<radialGradient id="e" cx=".5" cy=".5" r=".72"><stop offset=".62" stop-color="#fff" stop-opacity="0"/>'
            '<stop offset="1" stop-color="#fff" stop-opacity=".85"/></radialGradient>')
    save("effects/edges", svg(320, 180, '<rect width="320" height="180" fill="url(#e)"/>', edge))


def draw():
    logos()
    stickers()
    waiting()
    plates.write_slices()
