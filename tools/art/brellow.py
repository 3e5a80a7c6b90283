"""Brellow: lions and cats of the plain."""
from kit import *
import scenes
import shapes

SYMBOLS = {
    "scatter": shapes.scatter(),
    "wild": shapes.wild(),
    "lion": shapes.lion(),
    "lioness": shapes.lioness(),
    "cub": shapes.cub(),
    "tiger": shapes.tiger(),
    "leopard": shapes.leopard(),
    "panther": shapes.panther(),
    "lynx": shapes.lynx(),
    "cat": shapes.cat(),
    "siamese": shapes.siamese(),
    "crown": shapes.crown(),
    "diamond": shapes.diamond(),
    "bell": shapes.bell(),
    "a": shapes.reel_letter("A", "mint"),
    "k": shapes.reel_letter("K", "sky"),
    "q": shapes.reel_letter("Q", "orange"),
    "j": shapes.reel_letter("J", "violet"),
    "10": shapes.reel_letter("10", "ruby"),
    "9": shapes.reel_letter("9", "teal"),
}


def symbol(body, scale=1.1):
    return svg(160, 160, lifted(body, 80, 79, scale))


def draw():
    for name, body in SYMBOLS.items():
        save("games/brellow/symbols/" + name, symbol(body))
    save("games/brellow/background", scenes.savanna(
        [(0, "#1A0A3E", 1), (0.45, "#3A1670", 1), (0.7, "#7A2E86", 1)], "#FFC98A", "#F0588A",
        (("#4A1D6E", "#33124F"), ("#2E1052", "#220B40"), ("#1D0A38", "#12061F")), .5, 3, True))
    save("games/brellow/background_free", scenes.savanna(
        [(0, "#5A1050", 1), (0.4, "#B5284E", 1), (0.7, "#FF8A3A", 1)], "#FFF0A0", "#FFB03A",
        (("#A8323E", "#7A1F3E"), ("#6A1A40", "#4A1036"), ("#3A0C30", "#22061F")), .85, 4, False))
    for kind in scenes.SIZES:
        save("games/brellow/tile_" + kind, scenes.tile(kind, "orange", shapes.lion(), (shapes.cat(), shapes.tiger())))
