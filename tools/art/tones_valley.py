#!/usr/bin/python3
"""What is heard in Selvarin's valley. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


@sound("Selvarin/SEL_Stamp")
def stamp():
    """She calls, lifts a foot as heavy as a house, and puts it down."""
    track = silence(1.9)
    call = throat([150, 196, 208, 176, 140], [(380, 760), (520, 900), (560, 940), (460, 840), (340, 700)], .8, .12, .1, 9)
    put(track, 0, call * np.sin(np.pi * (clock(.8) / .8) ** .7) ** .8, .7)
    t = clock(.9)
    put(track, .3, np.sin(2 * np.pi * (58 * t + 5 * (1 - np.exp(-t / .03)))) * np.exp(-t / .2), 1.1)
    put(track, .3, band(noise(.5, 3), 90, 1500) * np.exp(-clock(.5) / .08), .9)
    for k in range(9):
        put(track, .42 + k * .07, knock("pebble", k % 4), .22 * .9 ** k, .6 * np.sin(k * 2))
    return room(track, .25)


@sound("Selvarin/SEL_Prize_Open")
def hatch():
    """The shell gives way, and somebody peeps."""
    track = silence(1.7)
    for k, at in enumerate((0, .13, .3, .36, .62, .82, .86)):
        put(track, at, knock("bone", k), .5 + .08 * k, .3 * np.sin(k * 3))
    for at, f in ((.98, 1150), (1.16, 1420)):
        t = clock(.13)
        put(track, at, np.sin(2 * np.pi * np.cumsum(f * (1 + .3 * np.sin(np.pi * t / .13))) / RATE) * np.sin(np.pi * t / .13), .5)
    return room(track, .2)


if __name__ == "__main__":
    make()
