#!/usr/bin/python3
"""Brastow's and Estravoy's sounds: steel pans, water and bubbles; below, a sonar. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def drop(f=420, seconds=.09, rise=2.1):
    """A bubble: its pitch climbs as it closes."""
    t = clock(seconds)
    phase = 2 * np.pi * np.cumsum(f * rise ** (t / seconds)) / RATE
    return np.sin(phase) * np.sin(np.pi * (t / seconds) ** .6) ** 1.5


def stream(track, at, seconds, count, gain=.2, low=300, high=1100, seed=1):
    rng = np.random.default_rng(seed)
    for _ in range(count):
        put(track, at + seconds * rng.random(), drop(low * (high / low) ** rng.random(), rng.uniform(.05, .12)), gain * rng.uniform(.4, 1), rng.uniform(-.7, .7))


def pan(f, seconds=1.1):
    """A steel drum: its octave comes in a moment after the stroke."""
    t = clock(seconds)
    return (hit(f, seconds, ((1, 1, .32), (3, .16, .12), (4.02, .12, .08))) + np.sin(2 * np.pi * 2 * f * t) * np.exp(-t / .24) * np.minimum(t / .03, 1) * .6 * np.minimum((seconds - t) / .03, 1))


def island(beat, bars, lively):
    track = silence(bars * 4 * beat)
    chords = (("F2", "A3 C4 E4"), ("D2", "A3 C4 F4"), ("A#1", "A#3 D4 F4"), ("C2", "A#3 C4 E4"), ("F2", "A3 C4 E4"), ("A2", "G3 C4 E4"), ("A#1", "A#3 D4 G4"), ("C2", "G3 C4 E4"))
    tune = ("A4 - C5 - F5 - E5 C5", "D5 - - A4 - C5 - -", "D5 - F5 - A5 - G5 F5", "G5 - - E5 - C5 - -", "A5 - G5 - F5 - E5 F5", "E5 - - C5 - E5 G5 -", "F5 - D5 - A#4 - D5 F5", "E5 - G5 - F5 - - -")
    for bar in range(bars):
        root, notes = chords[bar % 8]
        at = bar * 4 * beat
        for push, step in ((0, 1), (1.5, 1), (2, 1.5), (3.5, 1)):
            put(track, at + push * beat, bass(pitch(root) * step, .45), .4 if push == 0 else .26)
        for k, note in enumerate(notes.split()):
            put(track, at, pad(pitch(note), 4.4 * beat, 2.4), .06, k / 2 - .5)
            for push in (1, 3) if not lively else (.5, 1.5, 2.5, 3.5):
                put(track, at + push * beat, marimba(pitch(note) * 2, .35), .1, .4 - k / 3)
        for i, note in enumerate(tune[bar % 8].split()):
            if note != "-" and (lively or bar % 8 < 6):
                put(track, at + i * beat / 2, pan(pitch(note)), .26, .2)
                if lively:
                    put(track, at + i * beat / 2, pan(pitch(note) * 1.25992, .7), .09, -.3)
        for i in range(8):
            put(track, at + (i + (.14 if i % 2 else 0)) * beat / 2, shaker(seed=i % 3 + 5), .16 if i % 2 else .07, .4)
        for push in (0, 2) if not lively else (0, 1, 2, 3):
            put(track, at + push * beat, drum(130, 52, .35, .12), .36 if not lively else .5)
        for push in (1, 2.5, 3) if not lively else (.75, 1.5, 2.5, 3.25, 3.5):
            put(track, at + push * beat, drum(330, 190, .16, .2), .14, -.35)
        if bar % 4 == 3:
            stream(track, at + 2 * beat, 1.6 * beat, 9, .08, 260, 800, bar)
    return room(track, .3, 2, True)


@sound("Brastow/BRA_Background", loud=.1, loop=True, quality=1)
def lagoon():
    return island(60 / 92, 8, False)


@sound("Brastow/BRA_Background_Free_Spins", loud=.13, loop=True, quality=1)
def carnival():
    return island(60 / 122, 8, True)


@sound(*(f"Brastow/BRA_Reel_Stop_{i}" for i in range(1, 6)), peak=.5)
def landing(reel):
    track = silence(.34)
    put(track, 0, drum(200 + reel * 12, 84, .24, .5), .9)
    put(track, .01, drop(260 + reel * 50, .1, 1.7), .4)
    put(track, 0, pan(pitch(("F4", "A4", "C5", "D5", "F5")[reel]), .3), .3)
    return track


@sound("Brastow/BRA_Wild", peak=.6)
def wild():
    track = run(["C5", "F5", "A5"], .05, pan, .4, tail=.9)
    stream(track, 0, .4, 8, .3)
    return room(track, .25)


@sound("Brastow/BRA_Wild_Sweet", peak=.7)
def carried():
    track = run("C5 D5 F5 G5 A5 C6".split(), .05, pan, .36, tail=1.1)
    put(track, 0, sweep(.7, 300, 2400, .5) * np.sin(np.pi * clock(.7) / .7), .35)
    stream(track, 0, .6, 14, .26)
    return room(track, .3)


@sound("Brastow/BRA_Single_Wild", peak=.6)
def spread():
    track = silence(1.3)
    stream(track, 0, .8, 26, .4, 320, 1500, 3)
    for i, note in enumerate("F5 A5 C6".split()):
        put(track, .5 + i * .07, pan(pitch(note)), .3)
    return room(track, .25)


@sound("Brastow/BRA_Expanded_Wild", peak=.75)
def tide():
    track = silence(2.2)
    put(track, 0, sweep(1.5, 160, 2600, .7) * np.sin(np.pi * (clock(1.5) / 1.5) ** .8) ** 1.2, .7)
    stream(track, .2, 1.2, 40, .34, 300, 1700, 4)
    for i, note in enumerate("F4 A4 C5 F5 A5 C6 F6".split()):
        put(track, .7 + i * .06, pan(pitch(note)), .26, .4 * np.sin(i))
    return room(track, .35)


@sound("Brastow/BRA_Bubbles", peak=.28)
def fish():
    track = silence(.7)
    stream(track, 0, .5, 5, .5, 380, 760, 6)
    return room(track, .3)


def deep(beat, bars, lively):
    """The same sea, far down: a sonar keeps time."""
    track = silence(bars * 4 * beat)
    chords = (("D2", "F3 A3 C4 E4"), ("A#1", "D3 F3 A3 C4"), ("F2", "A3 C4 E4 G4"), ("C2", "G3 A#3 D4 E4"))
    tune = ("D5 - - F5 - A5 - -", "- - F5 - D5 - C5 -", "C5 - - E5 - G5 - A5", "- G5 - E5 - - D5 -")
    for bar in range(bars):
        root, notes = chords[bar % 4]
        at = bar * 4 * beat
        for push in (0, 2.5) if not lively else (0, .75, 1.5, 2.5, 3.25):
            put(track, at + push * beat, bass(pitch(root), .7 if not lively else .3), .42 if push == 0 else .28)
        for k, note in enumerate(notes.split()):
            put(track, at, pad(pitch(note), 4.6 * beat, 3), .08, k / 1.5 - 1)
        ping = chime(pitch("A5"), 1.6)
        put(track, at, ping, .16, -.5)
        put(track, at + .75 * beat, ping, .05, .5)
        put(track, at + 1.5 * beat, ping, .02, -.2)
        for i, note in enumerate(tune[bar % 4].split()):
            if note != "-" and (lively or bar % 4 != 3):
                put(track, at + i * beat / 2, kalimba(pitch(note)), .2, .3 * np.sin(i))
                if lively:
                    put(track, at + i * beat / 2, pan(pitch(note), .6), .12, -.3)
        for push in (0, 2) if not lively else (0, 1, 2, 3):
            put(track, at + push * beat, drum(110, 44, .5, .08), .4 if not lively else .55)
        if lively:
            for i in range(8):
                put(track, at + i * beat / 2, shaker(), .14 if i % 2 else .06, .4)
        if bar % 4 == 1:
            stream(track, at + beat, 2 * beat, 12, .07, 160, 520, bar)
    return room(track, .45, 3, True)


@sound("Estravoy/BRA_Background", loud=.1, loop=True, quality=1)
def abyss():
    return deep(60 / 76, 8, False)


@sound("Estravoy/BRA_Background_Free_Spins", loud=.13, loop=True, quality=1)
def dive():
    return deep(60 / 112, 8, True)


@sound("Estravoy/BRA_Submarine", peak=.6)
def submarine():
    """Two pings and the screw."""
    track = silence(4.2)
    for at in (0, .45):
        put(track, at, bell(pitch("D6"), 1.4), .4, -.3)
    t = clock(3.4)
    screw = band(noise(3.4, 9), 90, 700) * (.5 + .5 * np.sin(2 * np.pi * 9 * t)) * np.sin(np.pi * t / 3.4) ** .7
    put(track, .5, screw, 1.2)
    stream(track, .5, 3, 40, .3, 200, 900, 8)
    return room(track, .3)


@sound("starter/tick", peak=.42)
def tick():
    """A peg that goes by the pointer of a wheel."""
    track = silence(.07)
    put(track, 0, hit(1250, .06, ((1, 1, .009), (1.62, .6, .006), (3.1, .3, .003))))
    put(track, 0, drum(300, 190, .05, .5), .5)
    return track


@sound("starter/wheel_runs", peak=.3, loop=True)
def wheel_runs():
    """Air and wood, under the ticking."""
    track = silence(1.2)
    put(track, 0, band(noise(1.2, 3), 180, 900) * (1 + .3 * np.sin(2 * np.pi * 5 / 1.2 * clock(1.2))))
    return track


@sound("starter/wheel_stops", peak=.75)
def wheel_stops():
    track = run(["C5+F5", "F5+A5", "A5+C6", "C6+F6"], .085, brass, .17, tail=1.6, seconds=.32)
    for i, note in enumerate("F5 A5 C6 F6 A6".split()):
        put(track, .26 + i * .06, bell(pitch(note), 1.2), .18, .4 * np.sin(i * 2))
    put(track, .26, drum(150, 52, .6, .7), .7)
    return room(track, .3)


if __name__ == "__main__":
    make()
