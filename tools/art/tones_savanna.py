#!/usr/bin/python3
"""Who comes to Farrowin's water. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def call(notes, voice, at=.1, gain=.6):
    """An animal says its own over the tune of a line."""
    track = run(notes.split(), .08, marimba, .34, .5, 1.3)
    put(track, at, voice, gain)
    return room(track, .28)


@sound("Farrowin/lion")
def lion():
    roar = throat([88, 128, 140, 112, 72], [(380, 900), (660, 1150), (700, 1100), (540, 900), (340, 740)], 1.2, .18, .3, 5)
    return call("G3 D4 G4 B4", np.tanh(roar * 2) * np.sin(np.pi * (clock(1.2) / 1.2)**.6)**.8)


@sound("Farrowin/zebra")
def zebra():
    """It barks, three times and higher."""
    track = run("D5 G5 B5 D6".split(), .07, marimba, .34, .5, 1.3)
    for k, f in enumerate((420, 520, 640)):
        bark = throat([f, f * 1.7, f * 1.2], [(600, 1500), (950, 2000), (520, 1300)], .17, .08, .12, 3 + k)
        put(track, .1 + .19 * k, bark * np.sin(np.pi * clock(.17) / .17)**.6, .6, .2 * (k - 1))
    return room(track, .28)


@sound("Farrowin/rhino")
def rhino():
    """It snorts, and then the ground knows that it runs."""
    track = run("G3 B3 D4 G4".split(), .09, marimba, .34, .5, 1.5)
    put(track, .08, band(noise(.4, 8), 180, 1500) * np.sin(np.pi * clock(.4) / .4)**.5, .7)
    for k in range(6):
        put(track, .46 + k * .1, drum(120, 46, .3, .4, k), .5 + k * .06, .3 * (-1)**k)
    return room(track, .25)


@sound("Farrowin/boar")
def boar():
    track = run("B4 D5 B4 G5".split(), .08, marimba, .34, .5, 1.3)
    for k, f in enumerate((130, 110, 165)):
        t = clock(.2)
        grunt = throat([f, f * 1.3, f * .8], [(420, 1000), (620, 1300), (360, 900)], .2, .2, .3,
                       k) * (.6 + .4 * np.sign(np.sin(2 * np.pi * 38 * t))) * np.sin(np.pi * t / .2)**.7
        put(track, .08 + .22 * k, grunt, .85, .25 * (k - 1))
    return room(track, .22)


@sound("Farrowin/elephant")
def elephant():
    """She lifts her trunk."""
    t = clock(1.1)
    cry = throat([330, 560, 640, 600, 420], [(700, 1700), (1000, 2300), (1100, 2400), (900, 2000), (600, 1500)], 1.1, .14, .1, 4)
    track = silence(1.9)
    put(track, 0, np.tanh(cry * 2.2) * np.sin(np.pi * (t / 1.1)**.7)**.6, .7)
    put(track, 0, drum(130, 48, .5, .5), .5)
    return room(track, .3)


@sound("Farrowin/water")
def water():
    """What she sprays flies."""
    track = silence(.9)
    put(track, 0, band(noise(.55, 6), 900, 6500) * np.sin(np.pi * clock(.55) / .55)**1.5, .35)
    for k in range(5):
        put(track, .12 + k * .07, bubble(420 + k * 90, .08, 2.2), .4, .3 * np.sin(k * 2))
    return room(track, .2)


if __name__ == "__main__":
    make()
