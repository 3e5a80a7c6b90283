#!/usr/bin/python3
"""Kelvaro's sounds: a music box in an alchemist's tower, a kettle that bubbles, gold. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def boil(track, at, seconds, count, gain=.2, seed=1):
    rng = np.random.default_rng(seed)
    for _ in range(count):
        put(track, at + seconds * rng.random(), bubble(rng.uniform(140, 620), rng.uniform(.06, .14)), gain * rng.uniform(.4, 1), rng.uniform(-.6, .6))


@sound("Kelvaro/KEL_Change_Symbol")
def transmuted():
    track = run("E5 A5 C#6 E6 A6".split(), .06, musicbox, .35, .6, tail=1.1)
    boil(track, 0, .5, 16, .3, 4)
    return room(track, .35)


@sound("Kelvaro/KEL_Increment_Counter")
def coin():
    track = silence(.6)
    put(track, 0, hit(2900, .3, ((1, 1, .07), (1.51, .6, .05))), .4)
    put(track, .02, bubble(300, .12), .6)
    return track


@sound("Kelvaro/KEL_Next_Level")
def level():
    track = run("A4 C#5 E5 A5 C#6 E6 A6".split(), .07, musicbox, .36, .6, tail=1.6)
    put(track, .42, brass(pitch("A4"), .7), .16)
    put(track, .42, brass(pitch("E5"), .7), .12)
    boil(track, 0, 1, 30, .3, 6)
    return room(track, .35)


if __name__ == "__main__":
    make()
