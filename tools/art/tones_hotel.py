#!/usr/bin/python3
"""What is heard in Lorbiss, a grand hotel. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def steps(count, pause, seed=1):
    """Somebody runs on a carpet."""
    track = silence(count * pause + .2)
    for k in range(count):
        put(track, k * pause, drum(170, 80, .1, .5, seed + k), .7, .6 * (k / count * 2 - 1))
        put(track, k * pause, band(noise(.04, seed + k), 900, 4000) * np.exp(-clock(.04) / .01), .3)
    return track


@sound("Lorbiss/floor_1", "Lorbiss/floor_2", "Lorbiss/floor_3", "Lorbiss/floor_4", "Lorbiss/floor_5")
def floor(i):
    """The lift says on which one it is."""
    f = pitch(("A#4", "D5", "F5", "A5", "A#5")[i])
    track = silence(1.4)
    put(track, 0, drum(150, 70, .2, .5), .5)
    put(track, .03, bell(f, 1.1), .5)
    put(track, .03, celesta(f * 2, .8), .2)
    return room(track, .3)


@sound("Lorbiss/runs")
def runs():
    return room(steps(7, .07), .15)


@sound("Lorbiss/knock")
def knock():
    """He puts it down, and knocks."""
    track = silence(1.1)
    put(track, 0, drum(120, 50, .3, .5), .9)
    for k in (.22, .36, .5):
        put(track, k, hit(430, .1, ((1, 1, .02), (1.9, .6, .014), (3.2, .3, .008))), .7)
    return room(track, .25)


@sound("Lorbiss/doors")
def doors():
    """All along the corridor."""
    track = silence(2.1)
    for k, note in enumerate("A#4 D5 F5 A5 A#5 D6".split()):
        side = .7 * np.sin(k * 1.9)
        put(track, k * .16, hit(700 + 60 * k, .08, ((1, 1, .012), (1.7, .6, .01))), .6, side)
        put(track, k * .16 + .04, harp(pitch(note), 1), .45, side)
    return room(track, .3)


@sound("Lorbiss/desk")
def desk():
    """Somebody rings for service."""
    track = silence(.9)
    put(track, 0, hit(2350, .7, ((1, 1, .16), (2.02, .4, .08), (3.4, .2, .03))), .6)
    return room(track, .2)


@sound("Lorbiss/upgrade")
def upgrade():
    """Up, all the way, and there is the best floor."""
    track = silence(2.3)
    t = clock(1)
    put(track, 0, np.sin(2 * np.pi * np.cumsum(np.interp(t, (0, 1), (90, 240))) / RATE) * np.sin(np.pi * t) ** .5, .35)
    for k, note in enumerate("A#4 C5 D5 F5 G5 A5 A#5".split()):
        put(track, .1 + k * .11, pizzicato(pitch(note), .4), .5, .4 * np.sin(k * 1.7))
    put(track, .95, bell(pitch("A#5"), 1.2), .4)
    put(track, .95, bell(pitch("F5"), 1.2), .25)
    return room(track, .3)


if __name__ == "__main__":
    make()
