#!/usr/bin/python3
"""The yard of Corrabin, and who looks in. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


@sound("Corrabin/hen")
def hen():
    """She protests."""
    track = silence(1.3)
    for k, (at, f, long) in enumerate(((0, 520, .09), (.14, 560, .09), (.28, 540, .09), (.44, 780, .38))):
        cry = throat([f, f * 1.5, f * 1.1], [(900, 2000), (1300, 2600), (900, 2100)], long, .06, .1, 3 + k)
        put(track, at, cry * np.sin(np.pi * clock(long) / long)**.5, .8)
    return room(track, .15)


@sound("Corrabin/ufo")
def ufo():
    """It hovers, thinks, and is gone."""
    t = clock(2.6)
    f = 330 + 90 * np.sin(2 * np.pi * 5.5 * t) + 500 * np.clip((t - 1.9) / .7, 0, 1)**2
    track = silence(2.9)
    put(track, 0, np.sin(2 * np.pi * np.cumsum(f) / RATE) * np.minimum(t / .3, 1) * np.clip((2.6 - t) / .3, 0, 1), .5)
    put(track, .8, sweep(1.0, 700, 2600, .3, 4) * np.sin(np.pi * clock(1.0))**1, .3)
    return room(track, .35)


@sound("Corrabin/beam")
def beam():
    t = clock(1.0)
    track = silence(1.5)
    put(track, 0, np.sin(2 * np.pi * np.cumsum(260 * 4**t) / RATE) * np.sin(np.pi * t)**.7 * (1 + .4 * np.sin(2 * np.pi * 21 * t)), .45)
    for k in range(5):
        put(track, .15 + k * .13, chime(pitch("D6") * 2**(k * 2 / 12), .6), .3, .4 * (-1)**k)
    return room(track, .35)


@sound("Corrabin/hum")
def hum():
    """Something shakes in its beam."""
    t = clock(.8)
    track = silence(1.0)
    put(
        track, 0,
        np.tanh(np.sin(2 * np.pi * 147 * t) *
                (1.5 + np.sin(2 * np.pi * 18 * t))) * np.sin(np.pi * t / .8)**.6 + .4 * np.sin(2 * np.pi * 588 * t) *
        (np.sin(2 * np.pi * 18 * t) > 0) * np.sin(np.pi * t / .8), .5)
    return room(track, .2)


def leaves(seed):
    track = silence(1.1)
    for k in range(7):
        put(track, k * .07, band(noise(.25, seed * 9 + k), 1800, 8000) * np.sin(np.pi * clock(.25) / .25)**2, .35, .5 * np.sin(k + seed))
    for k in range(2 + seed):
        put(track, .35 + k * .13, hit(500 + 60 * seed + 40 * k, .15, ((1, 1, .03), (2.4, .4, .02))), .5)
    return room(track, .15)


for which in (1, 2, 3):
    sound(f"Corrabin/leaves_{which}")(lambda which=which: leaves(which))

if __name__ == "__main__":
    make()
