#!/usr/bin/python3
"""What is heard by Tirrowen's river. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


@sound("Tirrowen/bear")
def bear():
    """He growls, content."""
    track = run("D4 F#4 A4".split(), .09, twang, .3, .4, 1.5)
    growl = throat([70, 96, 104, 84, 62], [(320, 800), (520, 980), (560, 1000), (440, 860), (300, 700)], 1.1, .3, .2, 4)
    put(track, .12, np.tanh(growl * 2.2) * np.sin(np.pi * (clock(1.1) / 1.1) ** .7) ** .7, .75)
    return room(track, .25)


@sound("Tirrowen/line_runs", loop=True, level=-22)
def line_runs():
    """The reel of his rod clicks, and the water murmurs."""
    track = silence(1.2)
    for k in range(20):
        put(track, k * .06, band(noise(.02, k), 1800, 6000) * np.exp(-clock(.02) * 240), .5 + .2 * (k % 2), .2 * (-1) ** k)
    for k in range(7):
        put(track, k * .171, bubble(300 + 130 * (k * 5 % 7), .1, 1.8), .25, .4 * np.sin(k * 3))
    return track


@sound("Tirrowen/bite")
def bite():
    """A splash, and then everybody is pleased."""
    track = run("A4 D5 F#5 A5 D6".split(), .085, twang, .3, .5, 1.8)
    put(track, 0, band(noise(.5, 6), 500, 5200) * np.exp(-clock(.5) * 8), .5)
    for k in range(6):
        put(track, .1 + k * .05, bubble(420 + k * 120, .08, 2.2), .4, .4 * np.sin(k * 2))
    return room(track, .25)


if __name__ == "__main__":
    make()
