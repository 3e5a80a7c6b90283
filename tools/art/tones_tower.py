#!/usr/bin/python3
"""Kelvaro's sounds: a music box in an alchemist's tower, a kettle that bubbles, gold. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def box(f, seconds=1.3):
    """One tooth of a music box."""
    return hit(f, seconds, ((1, 1, .4), (2.01, .3, .2), (5.2, .2, .07), (8.4, .12, .03)), .001)


def bubble(f, seconds=.1):
    t = clock(seconds)
    return np.sin(2 * np.pi * np.cumsum(f * 2 ** (t / seconds)) / RATE) * np.sin(np.pi * t / seconds)


def boil(track, at, seconds, count, gain=.2, seed=1):
    rng = np.random.default_rng(seed)
    for _ in range(count):
        put(track, at + seconds * rng.random(), bubble(rng.uniform(140, 620), rng.uniform(.06, .14)), gain * rng.uniform(.4, 1), rng.uniform(-.6, .6))


def waltz(beat, bars, lively):
    track = silence(bars * 3 * beat)
    chords = (("A2", "A3 C4 E4"), ("F2", "A3 C4 F4"), ("D2", "A3 D4 F4"), ("E2", "G#3 B3 E4"), ("A2", "A3 C4 E4"), ("C3", "G3 C4 E4"), ("D2", "F3 A#3 D4"), ("E2", "G#3 B3 D4"))
    tune = ("A5 - E5 - C5 -", "F5 - E5 - C5 -", "D5 - F5 - A5 -", "G#5 - - - E5 -", "A5 B5 C6 - A5 -", "G5 - E5 - C5 -", "A#5 - A5 - F5 -", "E5 F5 G#5 - B5 -")
    for bar in range(bars):
        root, notes = chords[bar % 8]
        at = bar * 3 * beat
        put(track, at, bass(pitch(root), .7), .4)
        for k, note in enumerate(notes.split()):
            put(track, at, pad(pitch(note), 3.4 * beat, 2.2), .06, k / 2 - .5)
            for push in (1, 2):
                put(track, at + push * beat, kalimba(pitch(note), .6), .12, .4 - k / 3)
        for i, note in enumerate(tune[bar % 8].split()):
            if note != "-":
                put(track, at + i * beat / 2, box(pitch(note)), .26, .2)
                if lively:
                    put(track, at + i * beat / 2, box(pitch(note) * 2, .6), .1, -.4)
        if lively:
            put(track, at, drum(120, 50, .4, .2), .5)
            for push in (1, 2, 2.5):
                put(track, at + push * beat, shaker(seed=int(push * 2) + 3), .16, .4)
        if bar % 2:
            boil(track, at, 2 * beat, 8, .07, bar)
    return room(track, .4, 2.4, True)


@sound("Kelvaro/KEL_Background", loud=.1, loop=True, quality=1)
def tower():
    return waltz(60 / 104, 16, False)


@sound("Kelvaro/KEL_Background_Free_Spins", loud=.13, loop=True, quality=1)
def brewing():
    return waltz(60 / 152, 16, True)


@sound(*(f"Kelvaro/KEL_Reel_Stop_{i}" for i in range(1, 6)), peak=.5)
def book(reel):
    track = silence(.34)
    put(track, 0, drum(210, 95, .22, .7, reel + 1), .9)
    put(track, 0, box(pitch(("A4", "C5", "E5", "G5", "A5")[reel]), .3), .25)
    return track


@sound("Kelvaro/KEL_Change_Symbol", peak=.6)
def transmuted():
    track = run("E5 A5 C#6 E6 A6".split(), .06, box, .35, .6, tail=1.1)
    boil(track, 0, .5, 16, .3, 4)
    return room(track, .35)


@sound("Kelvaro/KEL_Increment_Counter", peak=.5)
def coin():
    track = silence(.6)
    put(track, 0, hit(2900, .3, ((1, 1, .07), (1.51, .6, .05))), .4)
    put(track, .02, bubble(300, .12), .6)
    return track


@sound("Kelvaro/KEL_Next_Level", peak=.75)
def level():
    track = run("A4 C#5 E5 A5 C#6 E6 A6".split(), .07, box, .36, .6, tail=1.6)
    put(track, .42, brass(pitch("A4"), .7), .16)
    put(track, .42, brass(pitch("E5"), .7), .12)
    boil(track, 0, 1, 30, .3, 6)
    return room(track, .35)


if __name__ == "__main__":
    make()
