"""What celebrates a win: coins, light, confetti, the four titles and what surrounds them."""
import random

from kit import *
from lettering import relief, width
import plates
import shapes


def particles():
    for i in range(8):
        save(f"effects/coin_{i}", svg(96, 96, coin(i)))
    blade = "M32 2C34 24 40 30 62 32C40 34 34 40 32 62C30 40 24 34 2 32C24 30 30 24 32 2Z"
    save("effects/sparkle", svg(64, 64, f'<circle cx="32" cy="32" r="22" fill="url(#white)" opacity=".6"/><path d="{blade}" fill="#fff"/>'))
    fade = radial("fade", "#fff", 1)
    mask = f'<mask id="m"><circle cx="320" cy="320" r="318" fill="url(#fade)"/></mask>'
    save("effects/rays", svg(640, 640, f'<g mask="url(#m)">{rays(320, 320, 460, 14, 1, 0, .45)}</g>', fade + mask))
    soft = radial("g", "#fff", 1)
    save("effects/glow", svg(128, 128, '<circle cx="64" cy="64" r="64" fill="url(#g)"/>', soft))
    beam = ('<linearGradient id="b" x1="0" y1="1" x2="0" y2="0"><stop offset="0" stop-color="#fff" stop-opacity=".9"/>'
            '<stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient><filter id="f" x="-20%" width="140%">'
            '<feGaussianBlur stdDeviation="9 2"/></filter>')
    save("effects/beam", svg(160, 340, '<path d="M66 338L24 0H136L94 338Z" fill="url(#b)" filter="url(#f)"/>', beam))
    ring_stops = (
        '<radialGradient id="r"><stop offset=".62" stop-color="#fff" stop-opacity="0"/><stop offset=".8" stop-color="#fff"/>'
        '<stop offset=".86" stop-color="#fff" stop-opacity=".5"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient>')
    save("effects/ring", svg(256, 256, '<circle cx="128" cy="128" r="128" fill="url(#r)"/>', ring_stops))
    trail = ('<linearGradient id="t" x1="0" y1="0" x2="1" y2="0"><stop offset="0" stop-color="#fff" stop-opacity="0"/>'
             '<stop offset="1" stop-color="#fff"/></linearGradient>')
    save("effects/spark",
         svg(96, 16, '<path d="M0 8L86 3A5 5 0 0 1 86 13Z" fill="url(#t)"/><circle cx="87" cy="8" r="5" fill="#fff"/>', trail))
    # What the weather of a place is made of.
    arm = "".join(f'<path d="M24 24V5M24 12L18 6M24 12L30 6" transform="rotate({a} 24 24)"/>' for a in range(0, 360, 60))
    save("effects/snow", svg(48, 48, f'<g fill="none" stroke="#fff" stroke-width="3" stroke-linecap="round">{arm}</g>'))
    save(
        "effects/petal",
        svg(
            32, 32, '<path d="M4 26C2 10 12 2 28 4C30 20 20 30 4 26Z" fill="url(#rose)"/>'
            '<path d="M6 25C12 16 18 11 26 6" fill="none" stroke="#fff" stroke-width="1.600" opacity=".6"/>'))
    for name, color, vein in (("", "lime", "#2F6B08"), ("_gold", "gold", "#A85A0B"), ("_red", "red", "#7A1015")):
        save(
            "effects/leaf" + name,
            svg(
                32, 32, f'<path d="M4 28C2 12 12 2 29 3C30 20 20 30 4 28Z" fill="url(#{color})"/>'
                f'<path d="M3 29C12 18 18 12 26 6" fill="none" stroke="{vein}" stroke-width="1.800" opacity=".7"/>'))
    save(
        "effects/bubble",
        svg(
            48, 48, '<circle cx="24" cy="24" r="20" fill="#fff" opacity=".12"/>'
            '<circle cx="24" cy="24" r="20" fill="none" stroke="#DFF8FF" stroke-width="2.500" opacity=".8"/>'
            '<path d="M12 20C13 14 17 11 22 10" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round"/>'))
    save("effects/dot", svg(16, 16, '<circle cx="8" cy="8" r="7" fill="#fff"/>'))
    save("effects/star", svg(48, 48, group(shapes.star("gold", 56), 24, 23, .38)))
    bits = {
        "ruby": "M3 6L19 2L22 17L6 21Z",
        "sky": "M4 12A8 8 0 1 1 20 12A8 8 0 1 1 4 12Z",
        "mint": "M12 2L22 20H2Z",
        "gold": "M2 9L22 7V15L2 17Z",
        "violet": "M4 20C4 10 12 14 12 8S20 4 20 4V10C20 14 10 14 10 20Z",
        "orange": "M12 2L20 12L12 22L4 12Z"
    }
    for i, (fill, d) in enumerate(bits.items(), 1):
        save(f"effects/confetti_{i}", svg(24, 24, f'<path d="{d}" fill="url(#{fill})"/>'))
    rng = random.Random(9)
    lines = []
    for i in range(26):
        a, r = i * math.tau / 26, rng.uniform(92, 122)
        lines.append(f'<path '
                     f'd="M{num(128 + r * .38 * math.cos(a))} {num(128 + r * .38 * math.sin(a))}L{num(128 + r * math.cos(a))} '
                     f'{num(128 + r * math.sin(a))}" '
                     f'opacity="{num(rng.uniform(.5, 1))}"/>')
    save(
        "effects/firework",
        svg(
            256, 256, f'<g stroke="#fff" stroke-width="4" stroke-linecap="round">{"".join(lines)}</g>'
            f'<circle cx="128" cy="128" r="60" fill="url(#white)" opacity=".7"/>'))


def coin(step):
    """One eighth of half a turn: the far edge shows as the face narrows."""
    a = step * math.pi / 8
    face, depth = abs(math.cos(a)), 9 * math.sin(a)
    rx, shift = max(40 * face, 1.5), depth / 2 * (1 if math.cos(a) >= 0 else -1)
    back = ellipse(48 - shift, 46, rx, 40, "#B8620A")
    joint = rect(48 - abs(shift), 6, 2 * abs(shift), 80, 0, "#D98414", 0) if abs(shift) > .5 else ""
    caps = f'<path d="M{num(48 - abs(shift))} 6H{num(48 + abs(shift))}M{num(48 - abs(shift))} 86H{num(48 + abs(shift))}" {line()}/>' if joint else ""
    front = ellipse(48 + shift, 46, rx, 40, "gold", 4)
    mark = group(poly(ring(5, 21, 10), "#FFF6CF", 0) + f'<circle r="30" fill="none" stroke="#B8620A" stroke-width="3" opacity=".6"/>', 0, 0)
    stamped = f'<g transform="translate({num(48 + shift)},46) scale({face:.3f},1)">{mark}</g>' if face > .15 else ""
    gleam = (
        f'<g '
        f'transform="translate({num(48 + shift)},46) scale({face:.3f},1)">{shine("M-33 -10C-28 -26 -14 -34 0 -35C-12 -28 -22 -18 -26 -4C-28 2 -35 -2 -33 -10Z", .75)}</g>'
    ) if face > .15 else ""
    return back + joint + caps + front + stamped + gleam


TITLES = {
    "big": ("sky", "indigo", "BIG", "БОЛЬШОЙ"),
    "mega": ("violet", "ruby", "MEGA", "МЕГА"),
    "epic": ("ruby", "orange", "EPIC", "ЭПИЧНЫЙ"),
    "ultra_epic": ("mint", "violet", "ULTRA EPIC", "УЛЬТРА"),
}
# Where the bulbs sit along the sign's rim.
RIM = [(-330 + i * 60, -112) for i in range(12)] + [(-330 + i * 60, 72) for i in range(12)] + [(s * 368, y) for s in (-1, 1)
                                                                                               for y in (-60, -20, 20)]

# And on the branches around it.
LEAVES = [(num(500 + side * 445 * math.cos(math.radians(a))), num(290 + 232 * math.sin(math.radians(a)))) for side in (-1, 1)
          for a in range(-64, 34, 14)]


def bulbs(lit):
    look = '<circle cx="{0}" cy="{1}" r="15" fill="url(#white)"/><circle cx="{0}" cy="{1}" r="7" fill="#FFFDE8"/>' if lit else '<circle cx="{0}" cy="{1}" r="6.500" fill="#FFE9A6" stroke="#8A4A0A" stroke-width="2"/>'
    return "".join(look.format(x, y) for x, y in RIM)


def sign(fill, ribbon):
    ends = path("M-240 84L-392 72L-366 116L-392 160L-240 152ZM240 84L392 72L366 116L392 160L240 152Z", ribbon)
    board = rect(-386, -130, 772, 220, 62, "gold", 5) + rect(
        -354, -96, 708, 152, 40, fill, 5) + '<rect x="-346" y="-90" width="692" height="56" rx="28" fill="#fff" opacity=".18"/>'
    return ends + board


def title(fill, ribbon, word, win):
    band = path("M-270 74Q0 54 270 74V152Q0 132 -270 152Z", ribbon,
                5) + '<path d="M-262 80Q0 61 262 80V92Q0 73 -262 92Z" fill="#fff" opacity=".35"/>'
    size = min(208, 208 * 640 / width(word, 208))
    return svg(
        840, 380,
        lifted(sign(fill, ribbon) + bulbs(False) + band, 420, 190, 1, 0, "soft")
        + relief(word, 420, 137 + size * .36, size, "gold", "#9A4A00", 1500) + relief(win, 420, 313, 62, "cream", "#5A2A00", 0, 430))


def titles():
    for name, (fill, ribbon, english, russian) in TITLES.items():
        save(f"wins/{name}_en", title(fill, ribbon, english, "WIN"))
        save(f"wins/{name}_ru", title(fill, ribbon, russian, "ВЫИГРЫШ" if name != "ultra_epic" else "ЭПИЧНЫЙ ВЫИГРЫШ"))
        counter(f"counter_{name}", fill)
        save(f"wins/frame_{name}", laurel(fill))
    save(
        "wins/frame_lights",
        svg(
            1000, 560, "".join(f'<circle cx="{x}" cy="{y}" r="26" fill="url(#white)"/>'
                               f'<circle cx="{x}" cy="{y}" r="9" fill="#FFFDE8" stroke="#8A4A0A" stroke-width="2"/>' for x, y in LEAVES)))
    counter("counter", "plate")
    save("wins/lights", svg(840, 380, group(bulbs(True), 420, 190)))


def counter(name, fill):
    body = (f'<g filter="url(#soft)">{rect(20, 16, 200, 92, 46, INK, 0)}</g>' + rect(24, 20, 192, 84, 42, "gold", 0)
            + rect(31, 27, 178, 70, 35, INK, 0) + rect(33, 29, 174, 66, 33, fill, 0, 'opacity=".55"')
            + '<rect x="44" y="32" width="152" height="16" rx="8" fill="#fff" opacity=".14"/>')
    save("wins/" + name, svg(360, 204, group(body, 0, 0, 1.5)))
    plates.SLICES["wins/" + name] = [120, 120, 93, 105]


def laurel(fill):
    """Two branches around the title."""
    leaves = []
    for i in range(11):
        a = math.radians(150 + i * 11)
        x, y = 400 * math.cos(a), 205 * math.sin(a)
        along = math.degrees(math.atan2(205 * math.cos(a), -400 * math.sin(a)))
        size = 1.25 - i * .05
        for side, color in ((-1, fill), (1, "gold")):
            leaves.append(
                group(
                    path("M0 0C-24 -14 -22 -50 0 -72C22 -50 24 -14 0 0Z", color, 4) + f'<path d="M0 -8V-50" {line(2.4)} opacity=".45"/>', x,
                    y, size, along + 90 + side * 42))
    half = "".join(leaves)
    return svg(1000, 560, lifted(half + f'<g transform="scale(-1,1)">{half}</g>', 500, 290, 1, 0, "lift"))


def around():
    """The coin frame, the gems and the horns of the higher titles."""
    spots = [(a, 1 if k == 0 else .8) for k in (0, 1) for a in range(-60 + k * 6, 61, 12)]
    coins = "".join(
        group(group(coin(i * 3 % 3), -48, -46), 0 + 430 * math.sin(math.radians(a)), (190 if s == 1 else 232)
              * math.cos(math.radians(a))**.6, .74 * s, a * .7) for i, (a, s) in enumerate(sorted(spots, key=lambda p: p[1])))
    save("wins/coins", svg(900, 360, lifted(coins, 450, 60)))
    gems = (lifted(shapes.diamond("mint"), 76, 104, .95, -14) + lifted(shapes.diamond("ruby"), 244, 104, .95, 14)
            + lifted(shapes.diamond("sky"), 160, 84, 1.3))
    save("wins/gems", svg(320, 184, gems))
    horn = (path("M-26 118L-74 -84H74L26 118Z", "gold", 5) + '<path d="M-60 -76L-20 110H-6L-34 -76Z" fill="#fff" opacity=".4"/>'
            + ellipse(0, -86, 78, 24, "orange", 5) + ellipse(0, -86, 58, 15, INK, 0) + rect(-38, 34, 76, 20, 8, "ruby", 4)
            + rect(-34, 110, 68, 22, 9, "ruby", 5))
    puffs = "".join(
        group(f'<path d="M0 0L14 -5L17 8L4 12Z" fill="url(#{c})"/>', x, y, 1.5, t)
        for c, x, y, t in (("sky", -44, -150, 20), ("ruby", 30, -168, 60), ("mint", -4, -132, 10), ("violet", 62, -134, 80),
                           ("gold", -70, -122, 44), ("orange", 6, -190, 30)))
    save("wins/horn", svg(200, 360, lifted(horn + puffs, 100, 210, 1, 0, "soft")))


def cup():
    return (path("M-46 -40C-84 -48 -84 6 -28 8M46 -40C84 -48 84 6 28 8", "none", 15)
            + '<path d="M-46 -40C-84 -48 -84 6 -28 8M46 -40C84 -48 84 6 28 8" '
            'fill="none" stroke="#FFC93C" stroke-width="7" stroke-linecap="round"/>'
            + path("M-50 -56H50C50 -4 34 22 0 24C-34 22 -50 -4 -50 -56Z", "gold")
            + shine("M-40 -48H-26C-26 -22 -20 -4 -8 10C-30 2 -40 -18 -40 -48Z", .55) + path("M-9 22H9L13 42H-13Z", "orange")
            + rect(-34, 41, 68, 17, 6, "gold") + rect(-56, -64, 112, 13, 6.5, "gold") + poly(ring(5, 19, 9, cy=-20), "#fff", 3))


def trophy():
    body = cup()
    save("wins/trophy", svg(320, 320, lifted(body, 160, 166, 1.85)))
    save("icons/trophy", svg(48, 48, group(body, 24, 25, .34)))


def body(w, h):
    """The middle of a board, for the colour of a game."""
    x, y = -w / 2, -h / 2
    return rect(x + 14, y + 14, w - 28, h - 28, 32, "plain", 5) + rect(x + 34, y + 70, w - 68, h - 104, 22, NIGHT, 0, 'opacity=".42"')


def board(w, h, ribbon, wide=1):
    """A frame with a ribbon across its top edge. Its middle is free: what stands behind it has the colour of the game."""
    x, y, r = -w / 2, -h / 2, w * wide
    ends = path(
        f"M{-r * .3:.0f} {y - 22:.0f}H{-r * .46:.0f}L{-r * .42:.0f} {y + 12:.0f}L{-r * .46:.0f} "
        f"{y + 46:.0f}H{-r * .3:.0f}ZM{r * .3:.0f} {y - 22:.0f}H{r * .46:.0f}"
        f"L{r * .42:.0f} {y + 12:.0f}L{r * .46:.0f} {y + 46:.0f}H{r * .3:.0f}Z", ribbon, 5)
    frame = f'<rect x="{x + 7:g}" y="{y + 7:g}" width="{w - 14:g}" height="{h - 14:g}" rx="38"'
    return (frame + f' fill="none" stroke="{INK}" stroke-width="19"/>' + frame + ' fill="none" stroke="url(#goldrim)" stroke-width="11"/>'
            + ends + rect(-r * .36, y - 36, r * .72, 76, 20, ribbon, 5)
            + f'<rect x="{-r * .34:.0f}" y="{y - 30:.0f}" width="{r * .68:.0f}" height="20" rx="10" fill="#fff" opacity=".28"/>')


def gold_rim(height):
    """The colour of a board's frame. It spans the drawing: what is only stroked has no area for a gradient of its own."""
    return (f'<linearGradient id="goldrim" gradientUnits="userSpaceOnUse" x1="0" y1="{-height / 2:g}" x2="0" y2="{height / 2:g}">'
            '<stop offset="0" stop-color="#FFF0A8"/><stop offset=".47" stop-color="#FFC93C"/>'
            '<stop offset="1" stop-color="#E08A0B"/></linearGradient>')


def heap(wide=False):
    """Coins at both corners of a board; more of them where nobody stands there."""
    narrow = (226, 576), (300, 566), (262, 526), (680, 566), (754, 576), (718, 522)
    more = (150, 566), (226, 576), (300, 566), (190, 518), (262, 526), (680, 566), (754, 576), (830, 562), (718, 522), (790, 516)
    return "".join(group(coin(k % 3), x - 48, y - 46, 1) for k, (x, y) in enumerate(more if wide else narrow))


def boards():
    for name, (w, h), (bw, bh), y, scale, ribbon in (("free_spins", (720, 480), (640, 360), 264, 1, "ruby"), ("summary", (720, 480),
                                                                                                              (640, 360), 264, 1, "orange"),
                                                     ("counter", (200, 190), (330, 280), 104, .54, "ruby"), ("more_spins", (560, 360),
                                                                                                             (480, 240), 204, 1, "violet")):
        save("popups/" + name, svg(w, h, lifted(board(bw, bh, ribbon, 1.17 if name == "counter" else 1), w / 2, y, scale), gold_rim(bh)))
        if name != "summary":
            save(f"popups/{name}_body", svg(w, h, lifted(body(bw, bh), w / 2, y, scale, 0, "soft")))


def draw():
    boards()
    particles()
    titles()
    around()
    trophy()
    plates.write_slices()
