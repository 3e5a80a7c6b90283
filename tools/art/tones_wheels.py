#!/usr/bin/python3
"""Who lives around the wheels: Fellorin's oak, Wellindra's flamingo. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


@sound("Fellorin/leaves_1", "Fellorin/leaves_2", "Fellorin/leaves_3", level=-20)
def leaves(k):
    """Somebody shakes a branch."""
    track = silence(1.1)
    for i in range(9 + 2 * k):
        at, long = .04 + i * (.075 - .01 * k), .16 + .05 * ((i + k) % 3)
        put(track, at, band(noise(long, 20 * k + i), 2200 + 300 * k, 9500) * np.sin(np.pi * clock(long) / long) ** 1.5, .34 - .02 * i, .5 * np.sin(i * 2.1 + k))
    put(track, 0, drum(150 - 12 * k, 60, .25, .2, k), .25)
    return room(track, .2)


@sound("Fellorin/spin_1", "Fellorin/spin_2", level=-24)
def spin(k):
    """Wind goes through the wood as the reels set off."""
    track = silence(.9)
    put(track, 0, band(noise(.7, 30 + k), 500 + 120 * k, 4200) * np.sin(np.pi * (clock(.7) / .7) ** .7) ** 2, .5)
    return room(track, .25)


def chatter(notes, seed):
    track = silence(.2 + .11 * len(notes))
    for i, f in enumerate(notes):
        voice = throat([f, f * 1.5, f * 1.1], [(1300, 2900), (1700, 3400), (1200, 2700)], .09, .05, .12, seed + i)
        put(track, .02 + i * .1, voice * np.sin(np.pi * clock(.09) / .09) ** .6, .6, .2 * (-1) ** i)
    return room(track, .18)


@sound("Fellorin/squirrel", level=-18)
def squirrel():
    return chatter([620, 700, 640, 760, 700, 860], 3)


@sound("Fellorin/squirrel_hides", level=-18)
def squirrel_hides():
    return chatter([820, 680, 540], 9)


@sound("Wellindra/flamingo", level=-18)
def flamingo():
    """It honks, and once more to be sure."""
    track = silence(1.2)
    for i, f in enumerate((300, 340)):
        honk = throat([f, f * 1.25, f * .9], [(700, 1500), (900, 1800), (650, 1300)], .3, .12, .14, 5 + i)
        put(track, .05 + i * .36, np.tanh(honk * 2) * np.sin(np.pi * clock(.3) / .3) ** .6, .6, .25 * (-1) ** i)
    return room(track, .26)


@sound("Wellindra/wreath")
def wreath():
    """Reels are tied together: a run up on the water."""
    track = run("F4 A4 C5 E5 A5 C6".split(), .085, marimba, .42, .5, 1.6)
    for k in range(5):
        put(track, .06 + k * .09, bubble(380 + k * 110, .09, 2.4), .4, .4 * np.sin(k * 2))
    return room(track, .3)


if __name__ == "__main__":
    make()
