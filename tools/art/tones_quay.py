#!/usr/bin/python3
"""What is heard in Pennavor's bay: dice on a chart, a boat, a foghorn. Called as tones.py is."""
import tones
from composer import chirp
from tones import *

MADE.clear()
WOOD = ((1, 1, .02), (2.42, .5, .012), (4.3, .25, .006))


def rattle(seconds, every, seed, low=760):
    """Dice against wood."""
    rng, track = np.random.default_rng(seed), silence(seconds)
    at = 0
    while at < seconds - .03:
        put(track, at, hit(low * rng.uniform(.85, 1.35), .09, WOOD), rng.uniform(.35, .9), rng.uniform(-.5, .5))
        at += every * rng.uniform(.6, 1.4)
    return track


@sound("Pennavor/map")
def chart():
    """Paper unfolds, and a gull has seen it."""
    track = silence(1.5)
    for k, at in enumerate((0, .13, .25, .36)):
        put(track, at,
            band(noise(.2, k + 2), 1200, 7000) * np.sin(np.pi * clock(.2) / .2)**2 * np.abs(np.sin(clock(.2) * 190)), .8, .6 *
            (k / 3 * 2 - 1))
    for k in range(3):
        put(track, .5 + k * .2, chirp(1500 - 120 * k, .15, -.35), .3, .4)
    return room(track, .25)


@sound("Pennavor/dice_show")
def dice_show():
    """She opens her beak."""
    track = rattle(.5, .05, 4, 900)
    put(track, .02, throat([300, 420, 340], [(700, 1500), (900, 1800), (700, 1400)], .3, .3, .2, 4), .5)
    return room(track, .2)


@sound("Pennavor/dice_roll", loop=True, level=-19)
def dice_roll():
    return rattle(.9, .07, 9)


@sound("Pennavor/dice_drop")
def dice_drop():
    track = silence(.6)
    for at, f, gain in ((0, 560, 1), (.05, 700, .7), (.17, 620, .5)):
        put(track, at, hit(f, .16, WOOD), gain)
        put(track, at, drum(150, 70, .12, .4), gain * .6)
    return room(track, .2)


@sound("Pennavor/dice_stop")
def dice_stop():
    """They lie, and it counts."""
    track = silence(1.2)
    for k, note in enumerate("A4 E5 A5".split()):
        put(track, k * .09, hit(680 + 90 * k, .1, WOOD), .6, .4 * (k - 1))
        put(track, k * .09 + .02, mandolin(pitch(note), .8), .5, .4 * (k - 1))
    return room(track, .25)


@sound(*(f"Pennavor/step_{k}" for k in range(1, 9)), level=-18.5)
def step(k):
    """Over a wave, and a little higher each time."""
    track = silence(.7)
    put(track, 0, bubble(330 + 40 * k, .1, 1.9), .5)
    put(track, .02, band(noise(.16, k), 900, 5200) * np.exp(-clock(.16) * 26), .35)
    put(track, .02, marimba(pitch("A4 B4 C5 D5 E5 F#5 G5 A5".split()[k]), .5), .7)
    return room(track, .2)


@sound("Pennavor/foghorn")
def foghorn():
    """A lighthouse says where it is."""
    track, t = silence(1.9), clock(1.3)
    horn_ = sum(np.sin(2 * np.pi * f * n * t) / n**1.1 for f in (pitch("A2"), pitch("E3"))
                for n in range(1, 12)) * np.minimum(t / .09, 1) * np.clip((1.3 - t) / .35, 0, 1)
    put(track, 0, np.tanh(horn_ * .7), .8)
    put(track, .12, bell(pitch("A4"), 1.4), .4)
    put(track, .12, chime(pitch("E5"), 1.2), .3)
    return room(track, .35)


@sound("Pennavor/giant")
def giant():
    """Three reels at once."""
    track = silence(1.1)
    put(track, 0, drum(120, 42, .7, .5), 1)
    for k, f in enumerate((470, 620, 540)):
        put(track, .012 * k, hit(f, .25, WOOD), .9, .7 * (k - 1))
    return room(track, .3)


if __name__ == "__main__":
    make()
