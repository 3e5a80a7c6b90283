"""Cindrel and Ossavel: one game, once in embers and once in ice. What falls and stays, the tall wild, the board behind the columns."""
from kit import *
import scenes
import shapes
import wins

JACKPOTS = {"mini": "mint", "minor": "sky", "major": "violet", "royal": "ruby"}


def totem(hero, fill, trim):
    """A wild of two cells: its hero above the word."""
    plate = rect(-62, -132, 124, 264, 26, trim, 5) + rect(-51, -121, 102, 242, 18, fill, 4) + shine(
        "M-45 -110H45V-70C10 -84 -20 -84 -45 -66Z", .25)
    return plate + group(hero, 0, -52, 1.02) + group(letter("WILD", "#FFF6C8", 42, 14, 8), 0, 78) + "".join(
        poly(ring(5, 9, 4, cx=x, cy=106), "gold", 2.6) for x in (-28, 0, 28))


def stack(hero, cells, fill, trim):
    """Several of the best symbol above each other, grown together."""
    h = round(cells * 121.5)
    y = -h / 2
    gems = "".join(
        poly([(x, s * g - 9), (x + 8, s * g), (x, s * g + 9), (x - 8, s * g)], "gold", 2.6) for s in (-1, 1)
        for g in range(86, h // 2 - 14, 30) for x in (-22, 0, 22))
    return svg(
        160, h,
        lifted(
            rect(-72, y + 5, 144, h - 12, 26, trim, 5) + rect(-60, y + 17, 120, h - 36, 18, fill, 4)
            + '<circle r="86" fill="url(#warm)" opacity=".8"/>' + gems + group(hero, 0, 0, 1.12), 80, h / 2))


def draw(game, hero, highs, fill, trim, stone, prize, places_, tile, board, friends):
    tall = lifted(totem(hero(), fill, trim), 80, 150, .98)
    save(f"games/{game}/symbols/wild", svg(160, 300, tall))
    save(f"games/{game}/symbols/wild_upper", svg(160, 150, tall))
    save(f"games/{game}/symbols/wild_lower", svg(160, 150, group(tall, 0, -150)))
    for i, make in enumerate(highs, 1):
        shapes.celebrate(f"games/{game}/symbols/high{i}", lambda: svg(160, 160, lifted(make(), 80, 80, 1.08)))
    for cells in (2, 3, 4):
        save(f"games/{game}/symbols/stack_{cells}", stack(highs[0](), cells, fill, trim))
    save(f"games/{game}/symbols/prize", svg(160, 160, lifted(prize(stone), 80, 80, 1.05)))
    for name, color in JACKPOTS.items():
        save(f"games/{game}/symbols/prize_{name}", svg(160, 160, lifted(prize(color), 80, 80, 1.05)))
    save(f"games/{game}/background", places_(False))
    save(f"games/{game}/background_free", places_(True))
    save(f"games/{game}/backdrop", svg(946, 560, rect(4, 4, 938, 552, 26, board, 0)))
    save(
        f"games/{game}/respins",
        svg(
            960, 640,
            lifted(hero(), 480, 128, 1.7) + lifted(prize("mint"), 312, 178, 1, -10) + lifted(prize("ruby"), 648, 178, 1, 10)
            + lifted(wins.board(640, 360, trim), 480, 414), wins.gold_rim(360)))
    save(f"games/{game}/arrow", svg(36, 36, lifted(path("M-13 -7H-1V-15L15 0L-1 15V7H-13Z", "gold", 3.4), 18, 18)))
    for kind, (w, h) in scenes.SIZES.items():
        save(f"games/{game}/tile_{kind}", scenes.tile(kind, tile, hero(), (friends[0](), friends[1]()), ""))
