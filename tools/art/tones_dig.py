#!/usr/bin/python3
"""What is heard at Cresvin's dig. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def fizz(seconds, seed=2):
    """A fuse burns."""
    crackle = noise(seconds, seed) * (noise(seconds, seed + 1) > 1.6)
    return band(noise(seconds, seed + 2), 3200, 11000) * .35 + band(crackle, 1500, 9000) * 1.2


@sound("Cresvin/charge_1", "Cresvin/charge_2", "Cresvin/charge_3", "Cresvin/charge_4")
def charge(i):
    """One more bundle lies there."""
    track = silence(.9)
    put(track, 0, hit(420, .2, ((1, 1, .03), (1.7, .6, .02))), .7)
    put(track, .04, drum(170, 70, .25, .5, i), .6)
    put(track, .1, sitar(pitch(("E4", "G#4", "B4", "E5")[i]), .7), .45)
    return room(track, .25)


@sound("Cresvin/ticking", level=-25, loop=True)
def ticking():
    """Something might go off."""
    track = silence(2)
    for k in range(8):
        put(track, .02 + k * .25, hit(1500 if k % 2 else 1150, .08, ((1, 1, .012), (2.3, .4, .006))), .6, .2 * (-1) ** k)
    put(track, 0, fizz(2) * .5, .12)
    return track


@sound("Cresvin/plunger")
def plunger():
    track = silence(1.2)
    put(track, 0, sweep(.22, 300, 1400, .4) * np.sin(np.pi * clock(.22) / .22), .4)
    put(track, .22, hit(240, .3, ((1, 1, .05), (1.5, .7, .04), (2.7, .4, .02))), .9)
    put(track, .24, drum(120, 55, .35, .5), .8)
    put(track, .3, fizz(.7) * np.linspace(1, .2, len(clock(.7))), .3)
    return room(track, .25)


@sound("Cresvin/fuse")
def fuse():
    t = clock(.75)
    return room(np.stack([fizz(.75) * np.sin(np.pi * t / .75) ** .5] * 2, 1) * .5, .12)


@sound("Cresvin/blast")
def blast():
    track = silence(2.6)
    t = clock(1.8)
    put(track, 0, band(noise(1.8, 4), 40, 900) * np.exp(-t / .42) * np.minimum(t / .006, 1), 1.6)
    put(track, 0, drum(130, 34, .9, .6), 1.2)
    put(track, 0, band(noise(.5, 6), 900, 9000) * np.exp(-clock(.5) / .07), .7)
    for k in range(9):
        put(track, .35 + k * .11, hit(1900 + 260 * ((k * 5) % 7), .3, ((1, .8, .05), (1.51, .6, .04))), .22, .7 * np.sin(k * 2.3))
    return room(track, .35)


@sound("Cresvin/beetle")
def beetle():
    """Six legs on stone."""
    track = silence(.7)
    for k in range(7):
        put(track, k * .045, hit(1700 + 300 * (k % 3), .05, ((1, 1, .008), (2.4, .5, .004))), .5, .5 * np.sin(k * 1.3))
    put(track, .2, sitar(pitch("B4"), .45), .35)
    return room(track, .22)


def creak(seed):
    t = clock(.7)
    f = 90 + 60 * np.sin(2 * np.pi * 1.1 * t) + 25 * t / .7
    return np.tanh(3 * np.sin(2 * np.pi * np.cumsum(f) / RATE)) * band(noise(.7, seed), 300, 2600) * np.sin(np.pi * t / .7) ** .7


@sound("Cresvin/chest")
def chest():
    """What was looked for is in it."""
    track = silence(3)
    put(track, 0, creak(3), .8)
    put(track, .6, drum(110, 50, .4, .5), .7)
    for k, note in enumerate("E4 G#4 B4 E5 G#5 B5".split()):
        put(track, .65 + k * .08, sitar(pitch(note), 1.2), .4, .4 * np.sin(k * 1.7))
        put(track, .65 + k * .08, celesta(pitch(note) * 2, 1), .2, -.4 * np.sin(k * 1.7))
    return room(track, .35)


@sound("Cresvin/others")
def others():
    """And what was in the rest."""
    track = silence(1.3)
    for k in range(2):
        put(track, k * .12, creak(5 + k), .7, .6 * (-1) ** k)
        put(track, .5 + k * .12, drum(100 + 20 * k, 50, .3, .5), .6, .6 * (-1) ** k)
    return room(track, .25)


if __name__ == "__main__":
    make()
