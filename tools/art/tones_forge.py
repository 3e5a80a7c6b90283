#!/usr/bin/python3
"""Armour in Gelvorn's castle, fire in Wistrel's forge, the gate of Ilvarin's garden, and a wheel that laughs at Dovrenne's ball. Called
as tones.py is."""
import tones
from tones import *

MADE.clear()


def clanks(track, times, gain=.7, step=0):
    """Iron on iron, from one side to the other."""
    for k, at in enumerate(times):
        put(track, at, knock("iron", step + k), gain * (.75 + .05 * k), .5 * np.sin(k * 2.2))


@sound("Gelvorn/shield_turns")
def shield_turns():
    track = silence(.9)
    put(track, 0, sweep(.3, 900, 3200, .6, 3) * np.sin(np.pi * clock(.3) / .3), .5)
    clanks(track, (.02, .26), .6, 2)
    put(track, .27, hit(pitch("B5"), .6, ((1, .6, .16), (2.76, .4, .1), (5.4, .2, .05))), .35)
    return room(track, .25)


@sound("Gelvorn/armour_forms")
def armour_forms():
    """Plate after plate, and he stands."""
    track = silence(1.9)
    clanks(track, (0, .16, .3, .42, .52, .6, .67), .6)
    put(track, .76, drum(170, 60, .5, .5), .8)
    for k, note in enumerate("E4 B4 E5 G5".split()):
        put(track, .76 + k * .015, horn(pitch(note), .8), .32, .2 * (k - 1.5))
    return room(track, .3)


@sound("Gelvorn/armour_lands")
def armour_lands():
    track = silence(1.1)
    put(track, 0, drum(150, 48, .6, .9), 1)
    clanks(track, (0, .07, .19, .26), 1.1, -1)
    return room(track, .3)


def fire(start, end, seed):
    """It roars, and sparks fly."""
    track = silence(1.2)
    put(track, 0, sweep(1, start, end, .9, seed) * np.sin(np.pi * (clock(1) / 1) ** .6), 1)
    rng = np.random.default_rng(seed)
    for _ in range(16):
        put(track, rng.uniform(.05, .9), band(noise(.03, rng.integers(99)), 1200, 8000) * np.exp(-clock(.03) / .005), rng.uniform(.2, .6), rng.uniform(-.8, .8))
    return track


@sound("Wistrel/fire_widens")
def fire_widens():
    track = fire(220, 1800, 3)
    for k, note in enumerate("A3 E4 A4 C5 E5".split()):
        put(track, .1 + k * .09, dulcimer(pitch(note), .8), .4, .3 * (k - 2) / 2)
    return room(track, .25)


@sound("Wistrel/fire_shrinks")
def fire_shrinks():
    """It sinks, and somebody has poured water on it."""
    track = fire(1500, 180, 4)
    put(track, .35, band(noise(.7, 9), 3000, 9000) * np.exp(-clock(.7) / .2), .5)
    for k, note in enumerate("E4 C4 A3".split()):
        put(track, .1 + k * .13, dulcimer(pitch(note), .7), .35)
    return room(track, .25)


@sound("Ilvarin/lock_opens")
def lock_opens():
    """A chain runs off, and the lock springs open."""
    track = silence(1.2)
    rng = np.random.default_rng(4)
    for k in range(11):
        put(track, .03 + k * .045, knock("chain", k % 4), rng.uniform(.25, .5), rng.uniform(-.5, .5))
    put(track, .6, knock("brass", 3), .9)
    put(track, .66, knock("iron", 5), .6)
    return room(track, .2)


@sound("Ilvarin/flowers_pass")
def flowers_pass():
    """Leaves rustle, and the flowers go by."""
    track = run("E4 G#4 A#4 B4 E5 G#5 A#5 B5".split(), .1, harp, .3, .6, 1)
    for k in range(9):
        put(track, k * .1, band(noise(.09, k), 2500, 8000) * np.sin(np.pi * clock(.09) / .09), .16, .6 * np.sin(k * 2))
    return room(track, .25)


@sound("Ilvarin/flower_opens")
def flower_opens():
    track = run("B4 E5 G#5 B5 D#6 E6".split(), .07, celesta, .45, .4, 1.2)
    put(track, .1, flute(pitch("E5"), .7), .3)
    return room(track, .35)


@sound("Ilvarin/bloom_yellow", "Ilvarin/bloom_purple")
def bloom(purple):
    """One is the sun, the other the evening."""
    notes, voice = (("D#6 B5 G#5 E5 C#5 E5", glassharp) if purple else ("E4 G#4 B4 E5 G#5 B5", kalimba))
    track = run(notes.split(), .09, voice, .4, .5, 1.4)
    for k, note in enumerate(("C#4 G#4 B4" if purple else "E4 B4 G#5").split()):
        put(track, .5, (ghost if purple else flute)(pitch(note), .8), .2, .3 * (k - 1))
    return room(track, .35)


@sound("Ilvarin/giraffe_rises")
def giraffe_rises():
    """Higher, and higher still."""
    track = run("E3 B3 E4 G#4 B4 E5 G#5".split(), .075, pizzicato, .5, .2, .9)
    put(track, .5, whistle(pitch("B5"), .45), .22)
    return room(track, .25)


@sound("Ilvarin/giraffe_lands")
def giraffe_lands():
    track = silence(1)
    put(track, 0, drum(180, 60, .45, .4), .9)
    put(track, .09, drum(200, 70, .35, .3, 5), .6)
    for note in "E4 B4 G#5".split():
        put(track, .1, pizzicato(pitch(note), .6), .35)
    return room(track, .25)


@sound("Dovrenne/wild_wheel_1", "Dovrenne/wild_wheel_2", "Dovrenne/wild_wheel_3", "Dovrenne/wild_wheel_4")
def wild_wheel(count):
    """Spokes run past, and a violin turns up its nose: each time a little higher."""
    up = 2 ** ((0, 3, 7, 12)[count] / 12)
    track = silence(1.2)
    for k in range(7):
        put(track, k * .035, knock("wood", k), .35, .6 * np.sin(k))
    for k, note in enumerate("D5 F5 A5 D6".split()):
        put(track, .2 + k * .06, violin(pitch(note) * up, .3 if k < 3 else .6), .35, .2 * (k - 1.5))
        put(track, .2 + k * .06, spinet(pitch(note) * up, .7), .3)
    return room(track, .3)


if __name__ == "__main__":
    make()
