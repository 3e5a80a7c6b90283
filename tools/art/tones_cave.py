#!/usr/bin/python3
"""What is heard in Obrellin's cave. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


@sound("Obrellin/runs", level=-20)
def runs():
    """Small feet in a hurry."""
    track = silence(.7)
    for k in range(8):
        put(track, k * .055, band(noise(.05, k), 300, 2200) * np.exp(-clock(.05) * 70), .8, .3 * (-1)**k)
    return room(track, .25)


@sound("Obrellin/shake")
def shake():
    t = clock(.8)
    track = silence(1.5)
    put(track, 0, band(noise(.8, 4), 90, 900) * (.5 + .5 * np.sign(np.sin(2 * np.pi * 22 * t))) * np.linspace(.4, 1, len(t)), .9)
    put(track, .8, band(noise(.5, 6), 120, 2600) * np.exp(-clock(.5) * 9), 1)
    put(track, .8, drum(120, 44, .5, .4), .8)
    return room(track, .35)


@sound("Obrellin/train")
def whistle_of_train():
    """It whistles twice, and everybody is paid."""
    track = silence(2.6)
    for at, long in ((0, .22), (.32, .6)):
        for f in ("G5", "B5", "D6"):
            put(track, at, pipe(pitch(f), long), .3)
    for k in range(8):
        put(track, 1 + k * .13, band(noise(.09, k), 400, 3000) * np.exp(-clock(.09) * 34), .5 + .1 * (k % 2 == 0))
    for k, note in enumerate("E5 G5 B5 D6 E6".split()):
        put(track, 1 + k * .13, chime(pitch(note), 1.2), .35)
    return room(track, .3)


@sound("Obrellin/rock_1", "Obrellin/rock_2", "Obrellin/rock_3", level=-22)
def rock(number):
    """Splinters fall, and one of them rings."""
    track = silence(.9)
    for k in range(5):
        put(track, k * .06 + .02 * (k * (number + 1) % 3),
            band(noise(.05, 10 * number + k), 900, 5200) * np.exp(-clock(.05) * 60), .7, .4 * np.sin(k * 2 + number))
    put(track, .05, chime(pitch(("E6", "G6", "B6")[number]), .7), .5)
    return room(track, .3)


if __name__ == "__main__":
    make()
