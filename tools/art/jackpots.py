"""Jackpots. Each game draws a set of its own; all share how their ranks are told apart before anybody reads the word."""
from kit import *
from lettering import relief

RANKS = {"mini": "mint", "minor": "sky", "major": "violet", "royal": "ruby", "grand": "gold"}
SIDES = {"mini": "#08593E", "minor": "#0C3F86", "major": "#3C0E90", "royal": "#72082A", "grand": "#8A3B00"}


def word(rank, y=0, fit=194, size=60, face="cream"):
    """Nearly as wide as its place: it must be read on a phone."""
    return relief(rank.upper(), 0, y, size, face, SIDES[rank], fit=fit)


def sign(rank, thing, board, size=.7, face="cream"):
    """Twice as wide as high: a thing of the game looks over the board with the word."""
    return group(thing, 0, -15, size) + board + word(rank, 48, face=face)


def labels(game, make, extra="", ranks=RANKS):
    for rank in ranks:
        save(f"games/{game}/jackpots/{rank}", svg(240, 120, lifted(make(rank), 120, 58), extra))


def symbols(game, name, make, extra="", ranks=RANKS, size=1.1, y=80):
    for rank in ranks:
        save(f"games/{game}/symbols/{name}_{rank}", svg(160, 160, lifted(make(rank), 80, y, size), extra))
