#!/usr/bin/python3
"""What is heard in Ubrallo's vault. Called as tones.py is."""
import tones
from tones import *

MADE.clear()
STONE = ((1, .8, .03), (1.73, .9, .024), (2.9, .6, .015))


def grind(seconds, seed, low=70, high=900):
    """Stone on stone."""
    rough = band(noise(seconds, seed), low, high) * (.6 + .4 * np.sin(2 * np.pi * 11 * clock(seconds) + seed))
    return rough * np.sin(np.pi * clock(seconds) / seconds) ** .6


def thud(f=95):
    low, knocked = drum(f * 1.5, f * .5, .6, .5), hit(f * 4, .3, STONE)
    low[:len(knocked)] += knocked
    return low


@sound("Ubrallo/door_closes")
def door_closes():
    track = silence(1.9)
    put(track, 0, grind(.6, 2), .9)
    for side in (-1, 1):
        put(track, .5, thud(80 + 9 * side), .8, .6 * side)
    put(track, .95, hit(1250, .3, ((1, 1, .04), (1.47, .8, .03), (2.1, .5, .02))), .5)
    return room(track, .35)


@sound("Ubrallo/door_opens")
def door_opens():
    track = silence(2)
    put(track, .05, grind(1, 5), 1)
    put(track, 1, thud(70), .6)
    for k, note in enumerate("C5 G5 C6".split()):
        put(track, .9 + k * .09, celesta(pitch(note), 1), .3, .4 * np.sin(k * 2))
    return room(track, .35)


@sound("Ubrallo/lock")
def lock():
    track = silence(1)
    for k in range(3):
        put(track, k * .09, hit(900 + 240 * k, .2, ((1, .9, .03), (1.47, .9, .025), (2.83, .4, .012))), .6, .3 * (-1) ** k)
    put(track, .3, hit(520, .4, ((1, 1, .07), (1.5, .7, .05), (2.7, .4, .03))), .8)
    return room(track, .25)


@sound("Ubrallo/tool")
def tool():
    """Something lies on the shelf."""
    track = silence(1.2)
    put(track, 0, hit(1400, .3, ((1, 1, .06), (1.5, .6, .05), (2.3, .4, .03))), .5)
    for k, note in enumerate("C5 D#5 G5 C6".split()):
        put(track, .05 + k * .07, bell(pitch(note), .9), .3, .5 * np.sin(k * 1.9))
    return room(track, .3)


@sound("Ubrallo/times")
def times():
    track = silence(1)
    for k, note in enumerate("G5 C6 D#6".split()):
        put(track, k * .06, celesta(pitch(note), .8), .4, .5 * np.sin(k * 2.1))
    put(track, .02, sweep(.3, 700, 3400, .4) * np.sin(np.pi * clock(.3) / .3), .3)
    return room(track, .25)


@sound("Ubrallo/grows")
def grows():
    """Wheels turn in the wall, and it is taller."""
    track = silence(1.9)
    for k in range(10):
        put(track, k * .1, hit(620 * 2 ** (k / 12), .09, STONE), .5, .4 * (-1) ** k)
    put(track, .1, grind(1.1, 7, 90, 1300), .5)
    for k, note in enumerate("C5 G5 C6".split()):
        put(track, 1.1 + k * .06, bell(pitch(note), .8), .3)
    return room(track, .3)


@sound("Ubrallo/clock")
def clockwork():
    track = silence(1.1)
    for k in range(4):
        put(track, k * .13, hit(1500 if k % 2 else 1120, .08, ((1, 1, .012), (2.3, .4, .006))), .7, .3 * (-1) ** k)
    put(track, .5, bell(pitch("G5"), .6), .5)
    return room(track, .25)


@sound("Ubrallo/seal")
def seal():
    track = silence(1.1)
    put(track, 0, thud(110), .7)
    put(track, .05, glassharp(pitch("C5"), .8), .35)
    put(track, .09, celesta(pitch("G5"), .9), .35)
    return room(track, .3)


@sound("Ubrallo/stones")
def stones():
    """Four of them come up, one after the other."""
    track = silence(2.4)
    for k, note in enumerate("C4 D#4 G4 B4".split()):
        put(track, k * .22, grind(.5, 11 + k), .6, .6 * (k - 1.5) / 1.5)
        put(track, k * .22 + .4, thud(90 + 8 * k), .5, .6 * (k - 1.5) / 1.5)
        put(track, k * .22 + .4, bell(pitch(note), 1.2), .3, .6 * (k - 1.5) / 1.5)
    return room(track, .35)


@sound("Ubrallo/stone")
def stone():
    track = silence(1.2)
    put(track, 0, hit(560, .3, STONE), .9)
    put(track, .08, grind(.8, 19), .6)
    return room(track, .3)


@sound("Ubrallo/rune")
def rune():
    """An old sign lights up."""
    track = silence(2.8)
    for k, note in enumerate("C4 G4 C5 D#5 G5 B5 C6".split()):
        put(track, k * .08, glassharp(pitch(note), 1.1), .22, .5 * np.sin(k * 1.7))
        put(track, k * .08, bell(pitch(note), 1.5), .25, -.5 * np.sin(k * 1.7))
    put(track, 0, drum(120, 45, .7, .4), .8)
    return room(track, .4)


@sound("Ubrallo/sack")
def sack():
    track = silence(1.5)
    for k in range(13):
        put(track, k * .07, hit(1900 + 250 * ((k * 5) % 7), .25, ((1, .8, .05), (1.51, .6, .04))), .4, .6 * np.sin(k * 2.3))
    return room(track, .25)


if __name__ == "__main__":
    make()
