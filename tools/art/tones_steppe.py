#!/usr/bin/python3
"""Who answers a tap in Varnoss' camp. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


@sound("Varnoss/dombra", level=-17)
def dombra():
    """Two strings, struck to and fro."""
    track = silence(1.5)
    for i, note in enumerate("D4 A4 D4 A4 C5 A4 D5 A4".split()):
        put(track, i * .1, lute(pitch(note), .7), .45 if i % 2 else .6, .15 * (-1) ** i)
        put(track, i * .1 + .012, lute(pitch("D4"), .5), .25)
    return room(track, .15, .8)


@sound("Varnoss/kettle", level=-18)
def kettle():
    """It boils, and the lid dances."""
    track, rng = silence(1.3), np.random.default_rng(3)
    for _ in range(22):
        put(track, .9 * rng.random(), bubble(rng.uniform(180, 600), rng.uniform(.06, .13)), .4, rng.uniform(-.5, .5))
    for i in range(7):
        put(track, .15 + i * .11, hit(1250 + 90 * (i % 3), .1, ((1, 1, .02), (2.7, .5, .01))), .35, .2 * (-1) ** i)
    put(track, .3, band(noise(.8, 5), 3500, 9000) * np.sin(np.pi * clock(.8) / .8), .2)
    return track


@sound("Varnoss/eagle", level=-18)
def eagle():
    """Two cries, far above."""
    track = silence(1.9)
    for at, high, long in ((0, 2900, .5), (.62, 2700, .7)):
        t = clock(long)
        f = high * (1 - .35 * t / long + .02 * np.sin(2 * np.pi * 17 * t))
        cry = np.sin(2 * np.pi * np.cumsum(f) / RATE) + .4 * np.sin(4 * np.pi * np.cumsum(f) / RATE) + .25 * band(noise(long, 2), 2000, 6000)
        put(track, at, cry * np.sin(np.pi * (t / long) ** .5) ** 1.3, .4, .3)
    return room(track, .5, 2)


if __name__ == "__main__":
    make()
