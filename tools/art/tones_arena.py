#!/usr/bin/python3
"""Who sits around Scarvell's arena: two who blow horns, and those who answer a shout. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


@sound("Scarvell/horn_left_1", "Scarvell/horn_left_2", "Scarvell/horn_right_1", "Scarvell/horn_right_2")
def blast(i):
    """The left one is large and calls, the right one answers a fifth above; each has a short call and a long one."""
    low, isLong = ("C4", "G4")[i // 2], i % 2
    track = silence(1.7)
    calls = ((0, .22, 1), (.26, .22, 1), (.52, .85, 1.5)) if isLong else ((0, .75, 1),)
    for at, long, up in calls:
        for detune, pan in ((1, -.2), (1.006, .25), (2.002, 0)):
            put(track, at, horn(pitch(low) * up * detune, long), .5 if detune < 2 else .35, pan + (-.4, .4)[i // 2])
        put(track, at, band(noise(.12, 5 + i), 300, 2400) * np.exp(-clock(.12) / .03), .2)
    return room(track, .35)


@sound("Scarvell/shout_1", "Scarvell/shout_2", "Scarvell/shout_3")
def shout(i):
    """A few, then a block, then all of them, on their feet."""
    track, voices = silence(1.9), (4, 7, 11)[i]
    tune = (("C4", "D#4"), ("C4", "G4"), ("G3", "C5"))[i]
    open_, bright = (760, 1250), (620, 1500)
    for k in range(voices):
        long, f, to = .5 + .3 * i + .03 * (k % 3), pitch(tune[0]) * (1 + .012 * ((k * 5) % 7 - 3)), pitch(tune[1]) * (1 + .01 * ((k * 3) % 5 - 2))
        cry = throat([f * .92, to, to, f], ((470, 900), open_, bright, open_), long, .05, .08, 11 + k)
        put(track, .025 * k, cry * np.minimum(clock(long) / .05, 1) * np.clip((long - clock(long)) / (long * .4), 0, 1), .3, np.sin(k * 2.1) * .8)
    for k in range(3 * i):
        put(track, .5 + k * .12, clap(.2, 6 + k), .35, np.sin(k * 1.7) * .8)
    return room(track, .4)


if __name__ == "__main__":
    make()
