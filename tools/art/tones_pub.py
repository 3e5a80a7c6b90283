#!/usr/bin/python3
"""What the old machine at Lumbrin says. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def relay(gain=.8):
    """A switch that has been there for ever."""
    return hit(900, .12, ((1, 1, .014), (1.8, .8, .01), (3.1, .5, .006))) * gain


@sound("Lumbrin/lamp_1", "Lumbrin/lamp_2", "Lumbrin/lamp_3", "Lumbrin/lamp_4", "Lumbrin/lamp_5", "Lumbrin/lamp_6", "Lumbrin/lamp_7",
       "Lumbrin/lamp_8", "Lumbrin/lamp_9")
def lamp(i):
    """Higher with each; from the third on it rings."""
    f = pitch(("D4", "A4", "D5", "E5", "F#5", "A5", "B5", "D6", "F#6")[i])
    track = silence(1.1)
    put(track, 0, relay(), .7)
    put(track, .01, hit(60, .4, ((1, .5, .2), (2, .5, .2), (4, .3, .15))) * .5, .4)
    put(track, .02, marimba(f, .3) if i < 2 else bell(f, .9), .5)
    return room(track, .22)


@sound("Lumbrin/flip")
def flip():
    track = silence(.45)
    put(track, 0, sweep(.12, 900, 3800, .5) * np.sin(np.pi * clock(.12) / .12), .5)
    put(track, .12, band(noise(.05, 4), 1200, 7000) * np.exp(-clock(.05) / .01), .8)
    put(track, .12, hit(520, .08, ((1, 1, .012), (2.1, .4, .006))), .5)
    return room(track, .12)


@sound("Lumbrin/more")
def more():
    return room(run("D5 F#5 A5 D6".split(), .06, celesta, .45, .3, .9, seconds=.7), .3)


@sound("Lumbrin/pot")
def pot():
    """There is gold in it."""
    track = run("D5 A5 D6".split(), .08, bell, .3, .3, 1.2, seconds=.8)
    for k in range(6):
        put(track, .1 + k * .07, hit(2100 + 240 * ((k * 3) % 5), .3, ((1, .8, .05), (1.51, .6, .04), (2.2, .4, .03))), .3,
            .6 * np.sin(k * 2.1))
    return room(track, .25)


if __name__ == "__main__":
    make()
