"""Quillorn: a bath house where capybaras sit in warm water. Rubber ducks float there, buckets bring more water, and somebody's
mandarin rolls about."""
import random

from creatures import both, frog
from kit import *
import jackpots
import scenes
import shapes
import wins

W, H = scenes.W, scenes.H
OWN = (linear("fur", [(0, "#D9A066", 1), (.5, "#B5763F", 1), (1, "#7C4A22", 1)]) + linear("snout", [(0, "#E9BE8A", 1), (1, "#C48D55", 1)])
       + linear("bath", [(0, "#BFFBF4", 1), (.4, "#4FD8D8", 1),
                         (1, "#128A9E", 1)]) + linear("cedar", [(0, "#F2C58A", 1), (.5, "#D0925A", 1), (1, "#96592E", 1)]))


def mandarin(r=54):
    return (circle(0, 4, r, "orange", 5 * r / 54 + .6) + "".join(
        circle(x * r, y * r + 4, r * .035, "#C2500A", 0)
        for x, y in ((-.4, .3), (.1, .5), (.45, .1), (-.1, .15), (.3, -.35), (-.55, -.1), (.55, .45), (-.15, .75))) + path(
            f"M0 {-r * .86:.1f}C{r * .2:.1f} {-r * 1.3:.1f} {r * .8:.1f} "
            f"{-r * 1.25:.1f} {r * .9:.1f} {-r * .95:.1f}C{r * .6:.1f} "
            f"{-r * .7:.1f} {r * .2:.1f} {-r * .7:.1f} 0 {-r * .86:.1f}Z", "lime", 4 * r / 54 + .4)
            + ellipse(-r * .38, -r * .36, r * .2, r * .13, "#fff", 0, 'opacity=".55" transform="rotate(-35)"'))


def capybara(hat=True, towel=False):
    """Nothing upsets him."""
    ears = both(ellipse(-37, -34, 12, 13, "fur", 4.4) + ellipse(-37, -32, 5, 6, "#5B3216", 0))
    head = path("M-46 -16C-46 -46 46 -46 46 -16L52 24C52 56 -52 56 -52 24Z", "fur", 5) + shine(
        "M-38 -14C-36 -30 -20 -36 -4 -37C-18 -30 -26 -18 -28 -6C-30 0 -38 -4 -38 -14Z", .35)
    snout = path("M-38 16C-38 -8 38 -8 38 16C42 50 -42 50 -38 16Z", "snout", 3.6) + both(ellipse(-13, 10, 5, 7, INK, 0))
    mouth = shapes.mouth(28, 12) if shapes.mood == "roar" else f'<path d="M0 20V31M-14 30Q0 42 14 30" fill="none" {line(3.6)}/>'
    if shapes.mood:
        eyes = shapes.shut(29, -14, 8)
    else:
        eyes = both(
            circle(-29, -13, 7.5, INK, 0) + circle(-27, -16, 2.4, "#fff", 0)
            + path("M-40 -19C-34 -24 -24 -24 -18 -18L-18 -15H-40Z", "#8F5A2C", 0))
    cheeks = both(ellipse(-42, 14, 7, 5, "#FF8F7A", 0, 'opacity=".5"'))
    top = group(mandarin(19), 0, -52) if hat else ""
    if towel:
        top = path("M-40 -32C-34 -62 34 -62 40 -32C18 -42 -18 -42 -40 -32Z", "cream",
                   4.4) + f'<path d="M-26 -47C-10 -53 10 -53 26 -47" stroke="#F0325F" stroke-width="5" fill="none"/>'
    return ears + head + cheeks + snout + mouth + eyes + top


def bathing_frog():
    return frog() + path("M-22 -30C-16 -58 16 -58 22 -30C8 -37 -8 -37 -22 -30Z", "cream",
                         4.2) + '<path d="M-12 -43C-4 -47 4 -47 12 -43" stroke="#38AFFF" stroke-width="4" fill="none"/>'


def milk():
    return (path("M-17 -44H17V-30C32 -20 34 -8 34 4V46C34 58 -34 58 -34 46V4C-34 -8 -32 -20 -17 -30Z", "#EAF7FF", 5)
            + path("M-29 6C-16 0 12 12 29 4V44C29 52 -29 52 -29 44Z", "cream", 0) + rect(-21, -60, 42, 17, 6, "ruby", 4.4)
            + rect(-29, 14, 58, 24, 5, "sky", 3.4) + group(circle(0, 0, 7, "#fff", 0) + both(circle(-8, -7, 4, "#fff", 0)), 0, 27)
            + shine("M-25 -2C-24 -14 -18 -20 -12 -24L-14 40H-24Z", .6))


def duck(fill="gold"):
    """Squeaks, and holds money."""
    return (path(
        "M-60 14C-66 -12 -46 -6 -30 2C-20 -4 -8 -6 2 -4C-14 -30 2 -62 30 -60C58 -58 64 -28 46 -10C62 8 58 40 28 48C-4 58 -52 50 -60 14Z",
        fill, 5) + path("M-34 18C-18 6 10 10 14 22C8 38 -24 38 -34 18Z", fill, 3.6)
            + '<path d="M-34 18C-18 6 10 10 14 22C8 38 -24 38 -34 18Z" fill="#fff" opacity=".25"/>'
            + path("M50 -40C62 -44 78 -38 76 -30C70 -20 56 -20 48 -26Z", "orange", 4) +
            (f'<path d="M24 -38Q32 -47 40 -38" fill="none" {line(4)}/>' if shapes.mood else circle(32, -40, 6, INK, 0)
             + circle(34, -42, 2, "#fff", 0)) + shine("M4 -34C8 -48 18 -54 28 -54C18 -48 14 -40 13 -30Z", .7))


def bucket(wood="cedar", full=True):
    """Full of water: it runs into the trough."""
    water = ellipse(0, -24, 52, 14, "bath", 5) + path("M-30 -26C-26 -44 -12 -36 -8 -50C4 -40 12 -46 20 -32C30 -34 34 -26 30 -24Z", "bath",
                                                      4) + ellipse(-8, -27, 20, 4, "#fff", 0, 'opacity=".7"')
    handle = ('<path d="M-44 -22C-40 -72 40 -72 44 -22" fill="none" stroke="#1B0B36" stroke-width="11"/>'
              '<path d="M-44 -22C-40 -72 40 -72 44 -22" fill="none" stroke="#DCE6FF" stroke-width="5"/>')
    return ((handle if full else "") + path("M-52 -24H52L40 50C26 60 -26 60 -40 50Z", wood, 5)
            + f'<path d="M-22 -10L-18 52M0 -10V56M22 -10L18 52" {line(2.6)} opacity=".4"/>'
            + path("M-51 -14H51L50 -5H-50ZM-42 38H42L41 48H-41Z", "steel", 3.4) + (water if full else ""))


def wild():
    return (circle(0, -4, 58, "#D9FFF9", 5, 'fill-opacity=".55"')
            + f'<circle cx="0" cy="-4" r="49" fill="none" stroke="#fff" stroke-width="5" opacity=".7" stroke-dasharray="90 40"/>'
            + ellipse(-24, -32, 14, 8, "#fff", 0, 'opacity=".9" transform="rotate(-35 -24 -32)"')
            + circle(44, -46, 14, "#D9FFF9", 4, 'fill-opacity=".7"') + circle(-50, 36, 10, "#D9FFF9", 4, 'fill-opacity=".7"')
            + group(path("M-64 -20H64L54 0L64 20H-64L-54 0Z", "ruby", 5) + letter("WILD", "#FFF6CF", 34, 12, 7), 0, 14))


def drop():
    return path("M0 -50C18 -22 36 -6 36 16C36 38 20 50 0 50C-20 50 -36 38 -36 16C-36 -6 -18 -22 0 -50Z", "bath", 5) + shine(
        "M-22 12C-20 -2 -12 -12 -4 -22C-8 -6 -12 4 -12 18C-14 28 -24 24 -22 12Z", .8)


ACTORS = {"capybara": capybara, "frog": bathing_frog, "milk": milk, "mandarin": mandarin}
SIZE = {"capybara": 1.08, "frog": 1.12, "milk": 1.05, "mandarin": 1}


def caustics(x0, y0, x1, y1, seed, step=64, color="#fff", alpha=.4, width=4):
    """The light that dances on the ground of a pool."""
    rng = random.Random(seed)
    cols, rows = int((x1 - x0) / step) + 2, int((y1 - y0) / (step * .55)) + 2
    at = [[(x0 + (i + (j % 2) / 2 - .5) * step + rng.uniform(-.28, .28) * step, y0 + (j - .5) * step * .55 + rng.uniform(-.2, .2) * step)
           for i in range(cols)] for j in range(rows)]
    bits = []
    for j in range(rows - 1):
        for i in range(cols - 1):
            (ax, ay), (bx, by) = at[j][i], at[j + 1][i + (j % 2)] if i + (j % 2) < cols else at[j + 1][i]
            cx, cy = at[j][i + 1]
            bits.append(f"M{ax:.0f} {ay:.0f}Q{(ax + bx) / 2 + rng.uniform(-8, 8):.0f} {(ay + by) / 2 + rng.uniform(-8, 8):.0f} "
                        f"{bx:.0f} {by:.0f}M{bx:.0f} {by:.0f}Q{(cx + bx) / 2 + rng.uniform(-8, 8):.0f} "
                        f"{(cy + by) / 2 + rng.uniform(-8, 8):.0f} {cx:.0f} {cy:.0f}")
    return f'<path d="{"".join(bits)}" fill="none" stroke="{color}" stroke-width="{width}" stroke-linecap="round" opacity="{alpha}"/>'


def house(evening):
    wall, tile, joint, beam, deep, light = ("#173A5E", "#1F4A72", "#12304F", "#5A3420", "#0C5870",
                                            "#FFD98A") if evening else ("#A9E8DC", "#8FDACD", "#6FC4BA", "#B5763F", "#2FB9BF", "#FFFFFF")
    water = linear("pool", [(0, "#1E93A6" if evening else "#8FF0E6", 1), (1, deep, 1)])
    tiles = "".join(f"M{x} 96V440" for x in range(0, W + 1, 64)) + "".join(f"M0 {y}H{W}" for y in range(96, 440, 64))
    accents = "".join(
        rect(x + 8, y + 8, 48, 48, 8, tile, 0) for x in range(0, W, 64) for y in range(96, 420, 64) if (x // 64 + y // 64) % 2)
    beams = rect(-10, -10, W + 20, 70, 0, beam, 5) + rect(-10, 60, W + 20, 18, 0, "cedar", 4) + "".join(
        rect(x, -10, 44, 470, 4, beam, 5) for x in (196, 1040))
    lantern = lambda x: f'<path d="M{x} 60V120" {line(5)}/><circle cx="{x}" cy="160" r="120" fill="url(#warm)" opacity="{.95 if evening else .25}"/>' + rect(
        x - 30, 120, 60, 80, 12, "#FFE9B8"
        if evening else "cream", 4.6) + "".join(f'<path d="M{x - 30} {y}H{x + 30}" {line(3)} opacity=".6"/>' for y in (140, 160, 180)
                                                ) + rect(x - 36, 112, 72, 14, 5, "ruby", 4) + rect(x - 36, 194, 72, 14, 5, "ruby", 4)
    pool = f'<path d="M0 440H{W}V{H}H0Z" fill="url(#pool)"/>' + caustics(0, 452, W, H, 4, 74, light, .34 if evening else .5, 5) + rect(
        -10, 424, W + 20, 26, 8, "cedar", 5)

    def guest(x, y, s, hat, towel):  # up to his chin in the water
        line_ = y + 34 * s
        return (f'<clipPath id="w{x}"><rect x="{x - 99}" y="{y - 140}" width="198" height="{line_ - y + 140:.0f}"/>'
                f'</clipPath><g clip-path="url(#w{x})">{group(capybara(hat, towel), x, y, s)}</g>'
                + f'<path d="M{x - 88 * s:.0f} {line_ + 4:.0f}Q{x - 50 * s:.0f} {line_ - 8:.0f} '
                f'{x - 10 * s:.0f} {line_:.0f}T{x + 88 * s:.0f} '
                f'{line_ + 2:.0f}" fill="none" stroke="#fff" stroke-width="{7 * s:.1f}" '
                f'stroke-linecap="round" opacity=".85"/>')

    guests = guest(1240, 456, .55, True, False) + guest(1144, 494, .95, False, True)
    float_ = lifted(duck(), 1206, 604, .6, -8) + lifted(duck(), 64, 616, .5, 8)
    steam = "".join(f'<path d="M{x} {y}C{x + 30} {y - 40} {x - 26} {y - 70} {x + 8} {y - 120}" '
                    f'fill="none" stroke="#fff" stroke-width="16" stroke-linecap="round" opacity=".16"/>'
                    for x, y in ((90, 430), (250, 420), (420, 410), (640, 430), (880, 420), (1010, 430), (1140, 420)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="{wall}"/>{accents}<path d="{tiles}" stroke="{joint}" stroke-width="4"/>' + pool + beams
        + lantern(98) + lantern(1180) + steam + guests + float_, OWN + water)


def trough():
    """Glass over a cedar board. Its water is drawn apart, as long as the whole."""
    parts = [-408 + 89 * k for k in (2, 4, 6)]
    back = rect(5, 5, 828, 94, 22, "cedar", 5) + rect(15, 13, 808, 78, 14, "#0B3A4A", 4) + "".join(
        f'<path d="M{419 + x} 16V88" stroke="#FFE9B8" stroke-width="5" opacity=".8"/>' for x in parts)
    save("games/quillorn/tank", svg(838, 104, back, OWN))
    save(
        "games/quillorn/tank_rim",
        svg(
            838, 104, '<path d="M30 20H808" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".5"/>'
            + "".join(f'<path d="M{419 + x} 15V89" {line(3)} opacity=".35"/>' for x in parts)))
    clip = '<clipPath id="tank"><rect width="806" height="76" rx="12"/></clipPath>'
    save(
        "games/quillorn/water",
        svg(
            806, 76, '<g clip-path="url(#tank)"><rect width="806" height="76" fill="url(#bath)"/>'
            + caustics(0, 0, 806, 80, 9, 52, "#fff", .6, 4) + '<path d="M0 5H806" stroke="#fff" stroke-width="7" opacity=".8"/></g>',
            OWN + clip))
    save(
        "games/quillorn/cork",
        svg(
            60, 60,
            lifted(
                circle(0, 0, 23, "gold", 5) + circle(0, 0, 13, "#FFE38A", 3)
                + '<path d="M-14 -10A17 17 0 0 1 2 -18" stroke="#fff" stroke-width="4" fill="none" stroke-linecap="round"/>', 30, 29)))
    save("games/quillorn/drop", svg(120, 120, lifted(drop(), 60, 60, 1), OWN))


def tub():
    staves = "".join(f'<path d="M{x} 16L{95 + (x - 95) * .88:.0f} 96" {line(3)} opacity=".4"/>' for x in range(26, 170, 20))
    save(
        "games/quillorn/tub",
        svg(
            190, 104,
            path("M6 10C50 30 140 30 184 10L170 94C140 106 50 106 20 94Z", "cedar", 5) + staves + path(
                "M9 30C50 48 140 48 181 30L179 44C140 62 50 62 11 44ZM16 72C50 88 140 88 174 72L172 84C140 99 50 99 18 84Z", "steel", 3.6),
            OWN))
    save(
        "games/quillorn/tub_back",
        svg(
            190, 70,
            ellipse(95, 34, 89, 29, "cedar", 5) + ellipse(95, 36, 78, 22, "bath", 4)
            + '<path d="M36 32C60 24 80 40 104 31S140 30 156 36" stroke="#fff" stroke-width="4" fill="none" opacity=".7"/>', OWN))
    save("games/quillorn/bather", svg(160, 160, lifted(capybara(False, True), 80, 88, 1.14), OWN))


# ---- jackpots: ducks that dress for the bath

HATS = {
    "mini": path("M-32 -2C-32 -34 32 -34 32 -2C14 -10 -14 -10 -32 -2Z", "cream", 4)
    + '<path d="M-18 -19C-8 -24 8 -24 18 -19" stroke="#0E8F63" stroke-width="5" fill="none"/>',
    "minor": path("M-30 -8C-38 -30 38 -30 30 -8Z", "cream", 4) + rect(-27, -11, 54, 12, 4, "indigo", 3.6) + circle(0, -26, 6, "ruby", 3),
    "major": rect(-19, -42, 38, 38, 4, "indigo", 4) + rect(-19, -16, 38, 9, 0, "rose", 3) + rect(-32, -7, 64, 9, 4, "indigo", 4),
    "royal": group(shapes.crown("gold", "orange", "sky"), 0, -20, .5),
    "grand": group(shapes.crown("gold", "ruby", "sky"), 0, -24, .62)
}


def dressed(rank):
    light = f'<circle cx="4" cy="-8" r="80" fill="url(#warm)"/>' if rank == "grand" else ""
    return light + duck(jackpots.RANKS[rank]) + group(HATS[rank], 30, -52, 1, 8)


def bath(rank):
    """One for the reels: it sits behind its name."""
    return group(dressed(rank), -4, 14, .82) + jackpots.word(rank, 60, 142, 50)


def filled(rank):
    """A bucket whose guest didn't want to get out."""
    return ('<circle r="76" fill="url(#warm)"/>' if rank == "grand" else "") + group(dressed(rank), -4, -14, .62) + group(
        bucket(jackpots.RANKS[rank], False), 0, 16, .94) + jackpots.word(rank, 56, 138, 48)


def towel(rank):
    """Small over the trough, whose water is nearly white: the word stands on a dark stripe with room around each letter."""
    cloth = rect(-112, 0, 224, 56, 12, jackpots.RANKS[rank], 4.8) + rect(-95, 3, 190, 50, 0, jackpots.SIDES[rank], 0)
    return group(dressed(rank), -6, -2, .47) + cloth + jackpots.word(rank, 44, 168, 46)


def draw():
    jackpots.symbols("quillorn", "duck", bath, OWN, size=1.02, y=82)
    jackpots.symbols("quillorn", "bucket", filled, OWN, size=1.04, y=82)
    jackpots.labels("quillorn", towel, OWN)
    folder = "games/quillorn/symbols/"
    for name, make in ACTORS.items():
        save(folder + name, svg(160, 160, lifted(make(), 80, 86 if name == "capybara" else 80, SIZE[name]), OWN))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(
                f"{folder}{name}_win_{i}",
                svg(
                    160, 160,
                    lifted(shapes.acting(act, make), 80, (86 if name == "capybara" else 80) - 3 * (i in (2, 3)), SIZE[name] *
                           (1.05 if i in (2, 3) else 1)), OWN))
    for name, make, size in (("duck", duck, 1.02), ("bucket", bucket, 1.1), ("wild", wild, 1.08)):
        save(folder + name, svg(160, 160, lifted(make(), 76 if name == "duck" else 80, 82, size), OWN))
    save(
        folder + "blank",
        svg(
            160, 160, '<g opacity=".5"><ellipse cx="80" cy="84" rx="46" ry="14" fill="none" stroke="#fff" stroke-width="4"/>'
            '<ellipse cx="80" cy="84" rx="24" ry="7" fill="none" stroke="#fff" stroke-width="4"/></g>'))
    save(
        "games/quillorn/rings",
        svg(
            150, 60, "".join(f'<ellipse cx="75" cy="30" rx="{x}" ry="{y}" fill="none" stroke="#C9FFF8" stroke-width="{w}"/>'
                             for x, y, w in ((70, 26, 4), (48, 17, 3)))))
    save("games/quillorn/background", house(False))
    save("games/quillorn/background_free", house(True))
    lines_ = "".join(f"M{x} 8V478" for x in (163, 330, 496, 663)) + "".join(f"M8 {y}H818" for y in (162, 324))
    save(
        "games/quillorn/separators",
        svg(
            826, 486, f'<rect width="826" height="486" rx="14" fill="#0A3E52" opacity=".72"/>'
            + f'<path d="{lines_}" stroke="#9FF3EA" stroke-width="4" stroke-linecap="round" opacity=".6"/>'))
    trough()
    tub()
    board = lifted(wins.board(640, 360, "teal"), 480, 414)
    save(
        "games/quillorn/respins",
        svg(960, 640,
            lifted(capybara(), 480, 130, 1.5) + lifted(duck(), 286, 168, 1.25, -8) + lifted(bucket(), 676, 164, 1.15, 8) + board,
            OWN + wins.gold_rim(360)))
    for kind, (w, h) in scenes.SIZES.items():
        foot = (f'<path d="M0 {h - 70}C{w * .25:.0f} {h - 84} {w * .4:.0f} {h - 58} '
                f'{w * .6:.0f} {h - 70}S{w * .9:.0f} {h - 84} {w} '
                f'{h - 68}V{h}H0Z" fill="url(#bath)" stroke="#fff" stroke-width="4"/>')
        save("games/quillorn/tile_" + kind, scenes.tile(kind, "teal", capybara(), (duck(), bucket()), foot, 4, OWN))
