#!/usr/bin/python3
"""What happens to a sack in Zoravel. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


@sound("Zoravel/rattle")
def rattle():
    """Something wants out of the safe."""
    track = silence(1.5)
    for k in range(15):
        put(track, k * .09, hit(620 + 90 * (k % 3), .2, ((1, 1, .03), (2.7, .6, .02), (4.1, .3, .01))), .5 + .02 * k, .3 * (-1) ** k)
        put(track, k * .09, drum(170, 90, .12, .4, k + 2), .5)
    return room(track, .15)


@sound("Zoravel/busted")
def busted():
    """A trombone that knew it all along."""
    track = silence(2.3)
    for k, (note, long) in enumerate((("E4", .34), ("D#4", .34), ("D4", .34), ("C#4", 1.0))):
        put(track, k * .38, brass(pitch(note), long, 7) * (1 + (.25 * np.sin(2 * np.pi * 6 * clock(long)) if k == 3 else 0)), .7)
    return room(track, .25)


@sound("Zoravel/snore")
def snore():
    """He snores once more, and stops."""
    track = silence(1.7)
    put(track, 0, throat([90, 120, 100], [(300, 800), (420, 1000), (320, 850)], .7, .3, .4, 3) * np.sin(np.pi * clock(.7) / .7) ** .7, .8)
    put(track, .95, throat([210, 330], [(500, 1400), (800, 1900)], .3, .1, .15, 5) * np.sin(np.pi * clock(.3) / .3) ** .5, .7)
    return room(track, .2)


@sound("Zoravel/town", level=-22)
def town():
    """Wind, crickets, a sign that creaks, and boots that walk away: nobody else is up."""
    from composer import chirp
    long = 6.2
    track = silence(long)
    put(track, 0, sweep(long, 420, 1100, .4, 3) * np.sin(np.pi * clock(long) / long) ** .6, .5, -.3)
    for call in range(4):
        for k in range(9):
            put(track, .5 + call * 1.35 + k * .055, chirp(4300, .035, 0), .16, .6 * (-1) ** call)
    for k, at in enumerate((.9, 2.9, 4.6)):
        put(track, at, throat([520, 690 + 40 * k, 560], [(900, 2100), (1100, 2600), (900, 2000)], .5, 0, .2, k) * np.sin(np.pi * clock(.5) / .5) ** 2, .22, .7)
    for k in range(9):
        put(track, 1.4 + k * .48, drum(190, 80, .12, .5, k), .42 * .86 ** k, -.2 - .07 * k)
    return room(track, .4)


if __name__ == "__main__":
    make()
