"""Battles: crossed swords, the flag of who gives up, and the faces that two players send one another."""
from kit import *
import creatures
import things


def face(fill="gold"):
    return circle(0, 0, 56, fill) + shine("M-44 -12C-42 -34 -22 -48 2 -48C-16 -42 -30 -28 -33 -8C-35 2 -45 0 -44 -12Z", .55)


def stroke(d, width=6):
    return f'<path d="{d}" fill="none" {line(width)}/>'


def laughter():
    tear = "M{x} -2C{a} 10 {a} 22 {x} 22C{b} 22 {b} 10 {x} -2Z"
    tears = "".join(path(tear.format(x=s * 50, a=s * 50 - 12, b=s * 50 + 12), "sky", 3) for s in (-1, 1))
    mouth = path("M-32 6H32C32 34 16 44 0 44C-16 44 -32 34 -32 6Z", "#8A1238") + path("M-26 8H26V14C26 18 -26 18 -26 14Z", "#fff",
                                                                                      0) + ellipse(0, 38, 16, 8, "#FF7A9A", 0)
    return face() + stroke("M-36 -10Q-24 -26 -12 -10M12 -10Q24 -26 36 -10") + mouth + tears


def sleeping():
    letters = "".join(
        group(
            path("M-9 -9H9L-5 7H9", "none", 9)
            + '<path d="M-9 -9H9L-5 7H9" fill="none" stroke="#fff" stroke-width="4" stroke-linejoin="round"/>', x, y, size)
        for x, y, size in ((38, -38, .9), (56, -60, 1.2)))
    return face("sky") + stroke("M-36 -6Q-24 6 -12 -6M12 -6Q24 6 36 -6") + ellipse(0, 26, 9, 11, "#1C3F8C", 3.4) + letters


def cry():
    streams = "".join(path(f"M{s * 24 - 8} 2H{s * 24 + 8}V40C{s * 24 + 8} 52 {s * 24 - 8} 52 {s * 24 - 8} 40Z", "sky", 3) for s in (-1, 1))
    return face() + streams + stroke("M-38 -4Q-24 6 -12 -4M12 -4Q24 6 38 -4M-40 -26L-16 -32M40 -26L16 -32") + path(
        "M-16 36C-14 18 14 18 16 36Z", "#8A1238", 3.4)


def evil():
    horns = path("M-40 -34C-56 -48 -54 -66 -50 -74C-42 -60 -32 -54 -20 -50Z", "ruby") + path(
        "M40 -34C56 -48 54 -66 50 -74C42 -60 32 -54 20 -50Z", "ruby")
    eyes = "".join(
        path(f"M{s * 8} -4L{s * 38} -20C{s * 40} 2 {s * 16} 8 {s * 8} -4Z", "#FFF27A", 3.4) + circle(s * 23, -5, 4.5, INK, 0)
        for s in (-1, 1))
    return horns + face("violet") + eyes + path("M-32 14C-18 26 18 26 32 14C30 40 -30 40 -32 14Z", "#fff", 3.6) + stroke(
        "M-14 21V34M0 23V35M14 21V34", 2.6)


def poop():
    body = path(
        "M-4 -62C18 -58 24 -40 14 -30C36 -28 40 -10 32 0C52 2 62 18 56 "
        "32C50 50 30 52 0 52C-30 52 -50 50 -56 32C-62 18 -52 2 -32 0C-42 -14 -34 -30 -14 -30C2 -34 6 -46 -4 -62Z", "brown")
    folds = ('<path d="M-26 2C-8 8 14 6 28 0M-12 -28C0 -24 8 -26 14 -30" fill="none" '
             'stroke="#5E2E1B" stroke-width="5" stroke-linecap="round"/>')
    eyes = "".join(ellipse(s * 17, 12, 11, 13, "#fff", 3) + circle(s * 15, 14, 5, INK, 0) for s in (-1, 1))
    return body + folds + eyes + path("M-20 32C-8 38 8 38 20 32C16 46 -16 46 -20 32Z", "#fff", 3)


def swords():
    return group(things.sword(), turn=-90) + things.sword()


def flag():
    return ('<path d="M14 42V7" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round"/>'
            '<path d="M14 8C22 4 28 12 38 8V26C28 30 22 22 14 26Z" fill="#fff"/>')


EMOJI = {"fire": things.flame, "laughter": laughter, "sleepingface": sleeping, "cry": cry, "evil": evil, "poop": poop}


def duel():
    """Two players, whose points are compared."""
    def side(face, x, points, fill, turn):
        plate = path(f"M{x - 74} 214H{x + 74}V268H{x - 74}Z", fill, 5) + letter_at(points, x, 241)
        return circle(x, 116, 92, fill, 5) + lifted(face, x, 120, 1.32, turn) + plate

    return svg(
        520, 290,
        side(creatures.viking(), 112, "840", "sky", -4) + side(creatures.pirate(), 408, "620", "ruby", 4)
        + lifted(swords(), 260, 130, 1.05))


def letter_at(text, x, y):
    return group(letter(text, "#fff", 44, 15, 5), x, y)


def draw():
    for name, make in EMOJI.items():
        save(f"battles/emoji_{name}", svg(128, 128, lifted(make(), 64, 68, .86)))
    save("battles/swords", svg(192, 192, lifted(swords(), 96, 96, 1.3)))
    save("battles/duel", duel())
    save("icons/flag", svg(48, 48, flag()))
