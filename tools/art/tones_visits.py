#!/usr/bin/python3
"""Who visits Lorbiss at night. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def hover(low, high, seconds, sway=.05, rate=9.0):
    """It hangs in the air and wobbles."""
    t = clock(seconds)
    f = np.interp(t, (0, seconds * .6, seconds), (low, high, high * 1.02)) * (1 + sway * np.sin(2 * np.pi * rate * t))
    phase = 2 * np.pi * np.cumsum(f) / RATE
    return (np.sin(phase) + .35 * np.sin(2 * phase) + .12 * np.sin(3 * phase)) * np.sin(np.pi * t / seconds) ** .6


@sound("Lorbiss/saucer_1", "Lorbiss/saucer_2", "Lorbiss/saucer_3", "Lorbiss/saucer_4", "Lorbiss/saucer_5")
def saucer(i):
    """One more than before."""
    f = pitch(("A4", "C5", "E5", "G5", "A5")[i])
    track = silence(1.1)
    put(track, 0, hover(f / 2, f, .5), .4)
    put(track, .3, celesta(f * 2, .7), .4)
    put(track, 0, drum(140, 60, .25, .4), .5)
    return room(track, .3)


@sound("Lorbiss/beam")
def beam():
    track = silence(.8)
    put(track, 0, hover(420, 1250, .5, .03, 16), .3, -.3)
    put(track, .05, hover(630, 1870, .45, .03, 17), .16, .3)
    return room(track, .3)


@sound("Lorbiss/lands")
def lands():
    track = silence(1.3)
    put(track, 0, hover(880, 220, .5, .06, 12), .35)
    put(track, .36, drum(170, 52, .4, .5), .8)
    for k, note in enumerate(("A4", "E5", "A5")):
        put(track, .4 + k * .05, celesta(pitch(note), .7), .3, .3 * (k - 1))
    return room(track, .3)


@sound("Lorbiss/circles")
def circles():
    """Corn lies down, round and round."""
    track = silence(1.9)
    for k in range(5):
        put(track, k * .2, band(noise(.34, k), 900 + 260 * k, 5200) * np.sin(np.pi * clock(.34) / .34) ** 1.4, .3, .7 * np.sin(k * 1.7))
        put(track, k * .2 + .05, celesta(pitch(("A4", "C5", "E5", "G5", "A5")[k]), .8), .34, .5 * np.sin(k * 1.7))
    return room(track, .3)


@sound("Lorbiss/picked")
def picked():
    return room(run("E5 A5".split(), .07, celesta, .5, .3, .7, seconds=.5), .25)


@sound("Lorbiss/rise")
def rise():
    """Everything goes up at once."""
    track = silence(2)
    put(track, 0, hover(180, 1100, 1, .03, 10), .35)
    for k, note in enumerate("A4 C5 E5 G5 A5 C6 E6".split()):
        put(track, .1 + k * .09, celesta(pitch(note), .9), .34, .5 * np.sin(k * 1.9))
    put(track, .85, bell(pitch("A5"), 1), .3)
    return room(track, .35)


if __name__ == "__main__":
    make()
