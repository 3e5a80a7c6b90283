#!/usr/bin/python3
"""Keldrovin's sounds: a deep drum, a lyre, wolves, and ice that creaks. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def ice(seconds=.5, low=1800, seed=1):
    """Something brittle gives way."""
    rng = np.random.default_rng(seed)
    track = silence(seconds + .4)
    for _ in range(int(26 * seconds) + 4):
        at = seconds * rng.random()**1.5
        put(track, at, hit(low * 2**rng.uniform(0, 1.6), .14, ((1, 1, .03), (1.47, .7, .022), (2.09, .5, .014))), rng.uniform(.15, .6),
            rng.uniform(-.7, .7))
    put(track, 0, band(noise(seconds, seed), 2600, 11000) * np.exp(-clock(seconds) / (seconds * .25)), .5)
    return track


def howl(f, seconds=1.8, seed=2):
    voice = throat([f * .55, f * .96, f, f * .99, f * .9, f * .62], [(330, 800), (420, 900), (460, 980), (430, 900), (360, 800),
                                                                     (320, 760)], seconds, .002, .01, seed)
    t = clock(seconds)
    return voice * np.minimum(t / .15, 1) * np.clip((seconds - t) / .6, 0, 1)


@sound("Keldrovin/KEN_wild_short")
def wolf():
    track = silence(1.3)
    put(track, 0, howl(560, 1), .8)
    put(track, 0, ice(.2)[:, 0], .3)
    return room(track, .35)


@sound("Keldrovin/KEN_wild_fs", "Keldrovin/KEN_wild_rs")
def freezes(field):
    track = silence(1.4)
    put(track, 0, ice(.45, 1700 + 500 * field, 5 + field)[:, 0], .8)
    for i, note in enumerate(("D6", "A6", "D7") if field else ("A5", "D6", "F6")):
        put(track, .06 + i * .06, chime(pitch(note), 1), .3, .4 * (i - 1))
    return room(track, .35)


@sound("Keldrovin/KEN_wild_full")
def pack():
    """One begins, the others join in."""
    track = silence(3)
    for at, f, pan in ((0, 520, 0), (.28, 620, -.6), (.5, 462, .6), (.75, 700, .2)):
        put(track, at, howl(f, 1.9, int(f)), .5, pan)
    return room(track, .5, 2.4)


@sound("Keldrovin/KEN_multiplayer")
def multiplier():
    track = run("D5 A5 D6 F6 A6".split(), .06, lyre, .4, tail=1.1)
    put(track, .3, bell(pitch("D6"), 1), .3)
    return room(track, .3)


@sound("Keldrovin/KEN_block_first_reel")
def closes():
    track = silence(1.7)
    t = clock(.6)
    put(track, 0, sweep(.6, 3800, 500, .5) * (t / .6)**1.5, .7)
    put(track, .26, drum(120, 40, .9, 1.4), 1.1)
    put(track, .26, ice(.6, 1200, 9)[:, 0], .7)
    return room(track, .4)


@sound("Keldrovin/KEN_unblock_first_reel")
def breaks():
    track = silence(2.2)
    for at in (0, .16, .3):
        put(track, at, ice(.1, 900, int(at * 100) + 3)[:, 0], .5)
    put(track, .46, drum(210, 38, 1, 2), 1.2)
    put(track, .46, ice(1.1, 1300, 12)[:, 0], 1)
    return room(track, .4)


@sound(*(f"Keldrovin/KEN_scatter_short_{i}" for i in (1, 2, 3)))
def fire(count):
    """Each burns higher than the one before."""
    track = silence(1.5)
    put(track, 0, sweep(.8, 240, 1500 + 500 * count, .8, count + 2) * np.sin(np.pi * (clock(.8) / .8)**.5)**1.3, .9)
    for i, note in enumerate((("D4", "A4"), ("F4", "C5"), ("A4", "D5", "F5", "A5"))[count]):
        put(track, i * .05, brass(pitch(note), .5 + .25 * count, 7), .3, .3 * (-1)**i)
    put(track, 0, drum(200, 60, .5, .8), .6)
    return room(track, .3)


if __name__ == "__main__":
    make()
