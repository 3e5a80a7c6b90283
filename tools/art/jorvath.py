"""Jorvath: a tiger cub on the river, on the night of lanterns."""
import random

from creatures import both
from kit import *
import jackpots
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
MORE = (linear("coat", [(0, "#FFC878", 1), (.5, "#F78F2E", 1), (1, "#C4540F", 1)]) + linear("river", [(0, "#1C2A6E", 1), (1, "#0E1440", 1)])
        + linear("dusk", [(0, "#120C3A", 1), (.55, "#4A1E5E", 1), (1, "#B4483A", 1)]) + linear("flare", [(0, "#FFF0A8", 1),
                                                                                                         (1, "#FF9A2E", 1)]))


def tiger():
    ear = circle(-36, -36, 16, "coat", 4.4) + circle(-36, -36, 7, "cream", 0)
    head = path("M-50 4C-50 -30 -26 -44 0 -44C26 -44 50 -30 50 4C50 36 28 52 0 52C-28 52 -50 36 -50 4Z", "coat", 4.6)
    stripes = ('<path d="M-5 -44L0 -24L5 -44ZM-22 -41L-15 -24L-13 -42ZM22 -41L15 '
               '-24L13 -42ZM-50 -4L-34 2L-50 9ZM50 -4L34 2L50 9ZM-46 20L-32 20L-42 30ZM46 20L32 20L42 30Z" fill="#3A1A2E"/>')
    muzzle = both(ellipse(-11, 26, 15, 12, "cream", 0)) + ellipse(0, 34, 12, 9, "cream", 0)
    return both(ear) + head + stripes + muzzle + shapes.eyes(18, 2, 7) + path("M-7 14H7L0 22Z", "rose", 3) + (
        shapes.mouth(27, 10) if shapes.mood == "roar" else f'<path d="M-11 28Q-5 34 0 27Q5 34 11 28" fill="none" {line(3.2)}/>'
    ) + both(f'<path d="M-26 24H-46M-26 29L-44 34" {line(2.4)} opacity=".6"/>')


def lantern():
    """Wide, with room for what is written on it."""
    return ('<circle r="74" fill="url(#warm)" opacity=".85"/>' + f'<path d="M0 -64V-50M0 50V68M-8 60H8" {line(4.4)}/>'
            + path("M-40 -38C-68 -18 -68 18 -40 38H40C68 18 68 -18 40 -38Z", "red", 5)
            + '<path d="M-52 0C-52 -16 -44 -28 -34 -34H34C44 -28 52 -16 52 0C52 '
            '16 44 28 34 34H-34C-44 28 -52 16 -52 0Z" fill="url(#flare)" opacity=".85"/>' + rect(-36, -50, 72, 13, 5, "gold", 4)
            + rect(-36, 37, 72, 13, 5, "gold", 4))


def wild():
    return group(tiger(), 0, -26, .78) + group(lantern(), 0, 34, .62) + group(letter("WILD", "#FFF6CF", 24, 9, 7), 0, -47)


def drum():
    return path("M-46 -18V22C-46 46 46 46 46 22V-18Z", "ruby",
                5) + (f'<path d="M-46 10L-24 40L0 16L24 40L46 10" fill="none" {line(4)}/>'
                      f'<path d="M-46 10L-24 40L0 16L24 40L46 10" fill="none" stroke="#FFC93C" stroke-width="3"/>') + ellipse(
                          0, -18, 46, 17, "cream", 5) + group(
                              rect(-5, -40, 10, 60, 5, "brown", 3.6) + circle(0, -42, 9, "gold", 3.6), 26, -36, 1, 46) + group(
                                  rect(-5, -40, 10, 60, 5, "brown", 3.6) + circle(0, -42, 9, "gold", 3.6), -26, -36, 1, -46)


def cake():
    return poly(ring(8, 56, 50), "copper" if False else "orange", 5) + circle(
        0, 0, 39, "gold", 3.6) + f'<path d="M0 -28V28M-28 0H28M-20 -20L20 20M20 -20L-20 20" {line(4)} opacity=".45"/>' + circle(
            0, 0, 14, "ruby", 3.6)


def koi():
    return (path("M30 10C50 -10 66 -10 62 -30C72 -8 70 26 56 40C56 26 46 22 30 22Z", "orange", 4.4)
            + path("M-60 12C-46 -24 6 -34 36 6C40 14 36 20 30 24C0 48 -46 42 -60 12Z", "cream", 5)
            + '<path d="M-20 -20C-4 -26 12 -20 20 -10C10 2 -10 2 -20 -20ZM6 34C16 32 28 24 30 16C20 8 6 16 6 34Z" fill="#F4472E"/>'
            + circle(-42, 6, 6, INK, 0) + circle(-44, 4, 2, "#fff", 0) + path("M-10 30C-14 44 2 52 12 48C6 42 2 36 2 30Z", "orange", 4))


ACTORS = {"tiger": wild, "lantern": lantern, "drum": drum, "fan": lambda: things.fan("rose"), "cake": cake, "koi": koi}


def boat():
    return group(
        path("M-44 8H44C40 30 26 34 0 34C-26 34 -40 30 -44 8Z", "brown", 4.4) + path("M40 8C52 2 52 -14 42 -20C44 -8 38 0 30 8Z", "gold", 4)
        + f'<path d="M-44 16H43" stroke="#FFC93C" stroke-width="4"/>' + group(tiger(), -6, -10, .48) + group(lantern(), 26, -8, .26), 46,
        36)


def gate():
    return group(
        path("M-48 -30C-30 -34 30 -34 48 -30L42 -14H-42Z", "red", 4.6) + rect(-36, -4, 72, 10, 3, "red", 4)
        + rect(-31, -14, 13, 58, 3, "red", 4.4) + rect(18, -14, 13, 58, 3, "red", 4.4) + circle(0, 20, 15, "gold", 4)
        + poly(ring(5, 10, 4.400, cy=20), "#fff", 0), 46, 46)


def banks(free):
    rng = random.Random(39)
    hills = ('<path d="M0 470C160 360 300 410 420 450C560 370 700 380 820 446C960 360 1120 370 1280 460V620H0Z" fill="#2A1250"/>'
             '<path d="M0 520C200 450 360 500 560 512C760 460 1000 480 1280 510V640H0Z" fill="#1C0C3E"/>')
    water = '<path d="M0 560H1280V720H0Z" fill="url(#river)"/>' + "".join(
        f'<path d="M{rng.randrange(0, 1200)} {y}h{rng.randrange(40, 130)}" '
        f'stroke="#FFB45E" stroke-width="4" stroke-linecap="round" opacity="{rng.uniform(.2, .6):.2f}"/>' for y in range(574, 716, 9))
    pagoda = lambda x, s: group(
        "".join(
            path(
                f"M{-60 + k * 9} {-k * 56}C{-30 + k * 5} {-k * 56 - 12} {30 - k * 5} {-k * 56 - 12} "
                f"{60 - k * 9} {-k * 56}L{46 - k * 8} {-k * 56 - 20}H{-46 + k * 8}Z", "red", 4) + rect(
                    -36 + k * 6, -k * 56, 72 - 12 * k, 38, 2, "#5A1A3A", 4) + rect(-9, -k * 56 + 8, 18, 22, 3, "flare", 3)
            for k in range(4)), x, 530, s)
    rising = [(rng.uniform(20, 1260), rng.uniform(40, 430), rng.uniform(.16, .52)) for _ in range(34 if free else 18)]
    # Upright phones show the middle alone: nothing is cut there by an edge or the top panel.
    sky = "".join(group(lantern(), x, y, s) for x, y, s in rising if abs(x - 640) > 240 or (abs(x - 640) < 130 and y > 80))
    return svg(
        W, H, '<rect width="1280" height="720" fill="url(#dusk)"/>' + scenes.sparkles(9, 40, (0, 10, W, 300), "#fff", .8)
        + group(things.moon("cream"), 1120, 90, .8) + hills + pagoda(110, 1.25) + pagoda(1180, 1.1) + sky + water, MORE)


# Each rank has its own lantern: a drop, a barrel, a star.
PAPERS = {
    "mini": ("mint", "M0 -58C34 -34 52 -16 52 8C52 38 30 52 0 52C-30 52 -52 38 -52 8C-52 -16 -34 -34 0 -58Z"),
    "minor": ("sky", "M-34 -50H34C48 -20 48 20 34 50H-34C-48 20 -48 -20 -34 -50Z"),
    "major": ("violet", "M0 -62L17 -27L58 -30L37 3L58 36L17 33L0 62L-17 33L-58 36L-37 3L-58 -30L-17 -27Z")
}


def festive(rank):
    fill, d = PAPERS[rank]
    glow = '<circle r="76" fill="url(#warm)" opacity=".85"/>'
    return glow + f'<path d="M0 -72V-56M0 52V72" {line(4.4)}/>' + path(d, fill, 5) + group(
        f'<path d="{d}" fill="url(#flare)" opacity=".55"/>', 0, 0, .68) + jackpots.word(rank, 18, 118, 46)


def carried(rank):
    """The tiger with a lantern that is a jackpot."""
    return group(tiger(), 0, -30, .74) + group(festive(rank), 0, 34, .74)


def draw():
    jackpots.symbols("jorvath", "lantern", festive, MORE, PAPERS, 1.06)
    jackpots.symbols("jorvath", "tiger", carried, MORE, PAPERS, 1.14)
    for name, make in ACTORS.items():
        save("games/jorvath/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.14), MORE))
    save("games/jorvath/tiger", svg(180, 180, lifted(tiger(), 90, 92, 1.4), MORE))
    save("games/jorvath/boat", svg(210, 150, group(boat(), 4, 4, 2), MORE))
    save(
        "games/jorvath/gate",
        svg(
            200, 190,
            lifted(group(gate(), 26, 46, 1.6))
            + lifted(path("M-94 -28H94L84 0L94 28H-94L-84 0Z", "gold", 5) + jackpots.word("grand", 17, 160, 50), 100, 38), MORE))
    waves = "".join(f'<path d="M{x} {y}q10 -8 20 0t20 0" fill="none" stroke="#7AA8FF" stroke-width="3" opacity=".7"/>'
                    for x, y in ((50, 48), (130, 58), (220, 46), (310, 58), (400, 46), (490, 58), (570, 48)))
    marks = "".join(circle(58 + 622 * k / 15, 62, 3.600, "gold", 0) for k in range(1, 15))
    save("games/jorvath/river",
         svg(760, 76,
             rect(4, 14, 752, 58, 29, "river", 6) + rect(10, 20, 740, 46, 23, "none", 0) + waves + marks, MORE))
    save(
        "games/jorvath/respins",
        svg(
            960, 640,
            lifted(lantern(), 306, 166, 1.1, -6) + lifted(lantern(), 654, 166, 1.1, 6) + lifted(tiger(), 480, 128, 1.75)
            + lifted(wins.board(640, 360, "ruby"), 480, 414), MORE + wins.gold_rim(360)))
    save("games/jorvath/background", banks(False))
    save("games/jorvath/background_free", banks(True))
    for kind in scenes.SIZES:
        save("games/jorvath/tile_" + kind, scenes.tile(kind, "red", tiger(), (lantern(), koi()), "", 5, MORE))
