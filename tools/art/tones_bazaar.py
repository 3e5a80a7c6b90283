#!/usr/bin/python3
"""What is heard in Yarnoth's bazaar. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


@sound("Yarnoth/lock")
def lock():
    """A key turns, and the lock gives up."""
    track = silence(1.3)
    for k in range(4):
        put(track, k * .045, knock("iron", k), .5 + .1 * k, .2 * (-1) ** k)
    put(track, .22, band(noise(.3, 6), 900, 7000) * np.exp(-clock(.3) * 16), .9)
    put(track, .22, drum(200, 80, .3, .4), .7)
    for k, f in enumerate((2100, 2750, 1700)):
        put(track, .3 + .1 * k, hit(f, .4, ((.43, .6, .07), (1, .8, .05), (1.51, .4, .03))), .3, .4 * (k - 1))
    return room(track, .25)


@sound("Yarnoth/wares", loop=True, level=-21)
def wares():
    """Things run by on a chain."""
    track = silence(1.2)
    for k in range(16):
        put(track, k * .075, knock("chain" if k % 2 else "wood", k), .5, .35 * (-1) ** k)
    for k, note in enumerate("A4 A#4 C#5 D5 E5 D5 C#5 A#4".split()):
        put(track, k * .15, oud(pitch(note), .3), .28)
    return track


@sound("Yarnoth/sold")
def sold():
    """The strings say: sold."""
    track = run("A4 C#5 E5 A5".split(), .075, sitar, .3, .4, 1.9)
    for k in range(6):
        put(track, .3 + k * .06, hit(2000 + 240 * (k * 5 % 7), .3, ((.43, .6, .07), (1, .8, .05), (1.51, .4, .03))), .25, .5 * np.sin(k * 2))
    return room(track, .25)


if __name__ == "__main__":
    make()
