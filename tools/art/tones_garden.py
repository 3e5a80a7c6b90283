#!/usr/bin/python3
"""Who comes to Delvorra's garden. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


# Each guest is greeted higher than the one before; two greetings take turns.
def greeting(which, other):
    notes = ("D5", "F#5", "A5")
    track = silence(1.5)
    put(track, 0, bell(pitch(notes[which]), 1.3), .5, -.2 if other else .2)
    put(track, .09, chime(pitch(notes[which]) * (1.5 if other else 1.25), 1.0), .35, .3 if other else -.3)
    for k in range(4):
        put(track, .16 + k * .05, hit(3200 + 300 * k, .12, ((1, 1, .03), (1.5, .4, .02))), .2, .5 * (-1) ** k)
    return room(track, .35)


for number in range(3):
    sound(f"Delvorra/guest_{number + 1}")(lambda number=number: greeting(number, False))
    sound(f"Delvorra/guest_{number + 1}a")(lambda number=number: greeting(number, True))


@sound("Delvorra/tower")
def tower():
    """Marble on marble."""
    track = silence(2.0)
    t = clock(1.5)
    put(track, 0, band(noise(1.5, 7), 120, 900) * np.sin(np.pi * t / 1.5) ** .5 * (1 + .4 * np.sin(2 * np.pi * 11 * t)), .5)
    put(track, 1.4, drum(130, 50, .5, .5), 1)
    put(track, 1.42, bell(pitch("D4"), .6), .3)
    return room(track, .3)


if __name__ == "__main__":
    make()
