#!/usr/bin/python3
"""Brastow's and Estravoy's sounds: steel pans, water and bubbles; below, a sonar. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def stream(track, at, seconds, count, gain=.2, low=300, high=1100, seed=1):
    rng = np.random.default_rng(seed)
    for _ in range(count):
        put(track, at + seconds * rng.random(), bubble(low * (high / low)**rng.random(), rng.uniform(.05, .12)), gain * rng.uniform(.4, 1),
            rng.uniform(-.7, .7))


@sound("Brastow/BRA_Wild")
def wild():
    track = run(["C5", "F5", "A5"], .05, steelpan, .4, tail=.9)
    stream(track, 0, .4, 8, .3)
    return room(track, .25)


@sound("Brastow/BRA_Wild_Sweet")
def carried():
    track = run("C5 D5 F5 G5 A5 C6".split(), .05, steelpan, .36, tail=1.1)
    put(track, 0, sweep(.7, 300, 2400, .5) * np.sin(np.pi * clock(.7) / .7), .35)
    stream(track, 0, .6, 14, .26)
    return room(track, .3)


@sound("Brastow/BRA_Single_Wild")
def spread():
    track = silence(1.3)
    stream(track, 0, .8, 26, .4, 320, 1500, 3)
    for i, note in enumerate("F5 A5 C6".split()):
        put(track, .5 + i * .07, steelpan(pitch(note)), .3)
    return room(track, .25)


@sound("Brastow/BRA_Expanded_Wild")
def tide():
    track = silence(2.2)
    put(track, 0, sweep(1.5, 160, 2600, .7) * np.sin(np.pi * (clock(1.5) / 1.5)**.8)**1.2, .7)
    stream(track, .2, 1.2, 40, .34, 300, 1700, 4)
    for i, note in enumerate("F4 A4 C5 F5 A5 C6 F6".split()):
        put(track, .7 + i * .06, steelpan(pitch(note)), .26, .4 * np.sin(i))
    return room(track, .35)


@sound("Brastow/BRA_Bubbles")
def fish():
    track = silence(.7)
    stream(track, 0, .5, 5, .5, 380, 760, 6)
    return room(track, .3)


@sound("Estravoy/BRA_Submarine")
def submarine():
    """Two pings and the screw."""
    track = silence(4.2)
    for at in (0, .45):
        put(track, at, bell(pitch("D6"), 1.4), .4, -.3)
    t = clock(3.4)
    screw = band(noise(3.4, 9), 90, 700) * (.5 + .5 * np.sin(2 * np.pi * 9 * t)) * np.sin(np.pi * t / 3.4)**.7
    put(track, .5, screw, 1.2)
    stream(track, .5, 3, 40, .3, 200, 900, 8)
    return room(track, .3)


@sound("starter/tick")
def tick():
    """A peg that goes by the pointer of a wheel."""
    track = silence(.07)
    put(track, 0, hit(1250, .06, ((1, 1, .009), (1.62, .6, .006), (3.1, .3, .003))))
    put(track, 0, drum(300, 190, .05, .5), .5)
    return track


@sound("starter/wheel_runs", loop=True)
def wheel_runs():
    """Air and wood, under the ticking."""
    track = silence(1.2)
    put(track, 0, band(noise(1.2, 3), 180, 900) * (1 + .3 * np.sin(2 * np.pi * 5 / 1.2 * clock(1.2))))
    return track


@sound("starter/wheel_stops")
def wheel_stops():
    track = run(["C5+F5", "F5+A5", "A5+C6", "C6+F6"], .085, brass, .17, tail=1.6, seconds=.32)
    for i, note in enumerate("F5 A5 C6 F6 A6".split()):
        put(track, .26 + i * .06, bell(pitch(note), 1.2), .18, .4 * np.sin(i * 2))
    put(track, .26, drum(150, 52, .6, .7), .7)
    return room(track, .3)


if __name__ == "__main__":
    make()
