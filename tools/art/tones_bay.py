#!/usr/bin/python3
"""What flies over Ambrevon's bay. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


@sound("Ambrevon/plane", level=-18)
def plane():
    """A small engine coughs, climbs, and comes home; somebody whistles in it."""
    t = clock(4.4)
    speed = np.interp(t, [0, .3, 1.1, 2.2, 3.4, 4.4], [34, 62, 88, 74, 84, 40])
    turns = 2 * np.pi * np.cumsum(speed) / RATE
    engine = np.tanh(3 * np.sin(turns) + 2 * np.sin(2 * turns + .4) + np.sin(3 * turns)) * (.75 + .25 * np.sign(np.sin(turns / 2)))
    engine = band(engine + .25 * noise(4.4, 3), 90, 1700) * np.interp(t, [0, .15, 3.6, 4.4], [0, 1, .9, 0])
    track = silence(5)
    pan = np.sin(2 * np.pi * t / 4.4)
    track[:len(t)] += engine[:, None] * .5 * np.stack([1 - .5 * pan, 1 + .5 * pan], axis=1)
    for k, note in enumerate("F5 A5 C6 A5 D6 C6 - F6".split()):
        if note != "-":
            put(track, .7 + k * .3, whistle(pitch(note), .26), .22, .4 * np.sin(k))
    return room(track, .2)


if __name__ == "__main__":
    make()
