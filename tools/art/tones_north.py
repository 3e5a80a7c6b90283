#!/usr/bin/python3
"""Quarvel's sounds: war drums, a lyre, a horn across the fjord. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def lyre(f, seconds=1.4):
    return hit(f, seconds, ((1, 1, .45), (2, .5, .3), (3, .3, .16), (4.02, .16, .09), (5.1, .1, .05)), .002)


def horn(f, seconds=1.6):
    """Blown far away."""
    t = clock(seconds)
    swell = np.minimum(t / .18, 1) * np.minimum((seconds - t) / .3, 1)
    glide = f * (1 - .03 * np.exp(-t / .06))
    phase = 2 * np.pi * np.cumsum(glide) / RATE
    return sum(np.sin(n * phase) * np.exp(-n / 2.6) for n in range(1, 8)) * swell * .6


def anvil(f=620, seconds=1.6):
    return hit(f, seconds, ((1, 1, .5), (1.47, .8, .42), (2.09, .6, .3), (2.83, .5, .22), (4.31, .4, .12), (6.1, .3, .06)))


def thunder(seconds=2.2, seed=2):
    t = clock(seconds)
    roll = .4 + .6 * np.abs(np.sin(2 * np.pi * 1.7 * t + 1)) ** 2
    return band(noise(seconds, seed), 30, 420) * np.exp(-t / .7) * roll + band(noise(seconds, seed + 1), 900, 7000) * np.exp(-t / .03) * .8


def war(beat, bars, lively):
    track = silence(bars * 4 * beat)
    chords = (("D2", "D3 A3 D4 F4"), ("C2", "C3 G3 C4 E4"), ("A#1", "A#2 F3 A#3 D4"), ("A1", "A2 E3 A3 C4"))
    tune = ("D5 - F5 - E5 D5 C5 -", "E5 - - C5 D5 - G4 -", "D5 - F5 G5 A5 - G5 F5", "E5 - C5 - A4 - - -")
    for bar in range(bars):
        root, notes = chords[bar % 4]
        at = bar * 4 * beat
        put(track, at, pad(pitch(root) * 2, 4.5 * beat, 3), .16)
        for k, note in enumerate(notes.split()):
            for push in (0, 2) if not lively else (0, 1, 2, 3):
                put(track, at + (push + k * .25) * beat, lyre(pitch(note) * 2, .9), .13, k / 3 - .5)
        for i, note in enumerate(tune[bar % 4].split()):
            if note != "-" and (lively or bar % 8 > 1):
                put(track, at + i * beat / 2, lyre(pitch(note)), .24, .25)
        for push, strong in ((0, 1), (1.5, .5), (2, .8), (3, .5), (3.5, .5)) if not lively else ((0, 1), (.5, .4), (1, .7), (1.5, .5), (2, 1), (2.75, .5), (3, .8), (3.5, .6)):
            put(track, at + push * beat, drum(120, 46, .6, .3, int(push * 4) + 1), .5 * strong, -.1 + .2 * (push % 2))
        if bar % 4 == 0:
            put(track, at, horn(pitch("D3"), 3.6 * beat), .12, -.5)
            put(track, at, horn(pitch("A3"), 3.6 * beat), .07, .5)
        if lively:
            for i in range(8):
                put(track, at + i * beat / 2, shaker(seed=i % 3 + 5), .12 if i % 2 else .06, .4)
    return room(track, .4, 2.6, True)


@sound("Quarvel/Quarvel_Background", loud=.1, loop=True, quality=1)
def fjord():
    return war(60 / 84, 8, False)


@sound("Quarvel/Quarvel_Background_Free_Spins", loud=.13, loop=True, quality=1)
def raid():
    return war(60 / 124, 8, True)


@sound(*(f"Quarvel/Quarvel_Reel_Stop_{i}" for i in range(6)), peak=.5)
def stone(reel):
    track = silence(.36)
    put(track, 0, drum(150 + reel * 9, 62, .3, .9, reel + 1), .9)
    put(track, 0, lyre(pitch(("D4", "F4", "G4", "A4", "C5", "D5")[reel]), .3), .25)
    return track


@sound(*(f"Quarvel/Quarvel_Bonus{i}_Start" for i in range(5)), peak=.75)
def god(who):
    """Thunder, and the call of each."""
    calls = ("D5 F5 A5 D6", "D5 G#5 D5 G#5", "D4 A4 D5 F5", "D4 D4 A4 D5", "D5 E5 F#5 A5 B5 D6")[who].split()
    track = silence(2.4)
    put(track, 0, thunder(2.2, who + 2), .7)
    for i, note in enumerate(calls):
        put(track, .12 + i * .09, lyre(pitch(note)), .4, .4 * np.sin(i))
        put(track, .12 + i * .09, horn(pitch(note) / 2, .9), .16)
    return room(track, .35)


@sound("Quarvel/Quarvel_BonusAmbient", loud=.07, loop=True, quality=1)
def trance():
    """Under whatever a god does."""
    track = silence(4)
    for i in range(16):
        put(track, i * .25, drum(95, 52, .4, .1, i % 4 + 1), .6 if i % 4 == 0 else .3, .3 * (-1) ** i)
    for note in ("D3", "A3", "D4"):
        put(track, 0, pad(pitch(note), 4.6, 3), .2)
    return room(track, .4, 2, True)


@sound(*(f"Quarvel/Quarvel_pic_fly_hit{i}" for i in range(1, 11)), peak=.55)
def added(n):
    note = pitch("D4 F4 G4 A4 C5 D5 F5 G5 A5 C6".split()[n])
    track = silence(1.2)
    put(track, 0, sweep(.4, 500, 3200, .4) * np.sin(np.pi * clock(.4) / .4), .35)
    put(track, .42, lyre(note), .6)
    put(track, .42, drum(180, 80, .3, .5), .5)
    return room(track, .25)


@sound("Quarvel/Quarvel_hammer_fly", peak=.5)
def flight():
    t = clock(.5)
    return (sweep(.5, 300, 1900, .5) * np.sin(np.pi * t / .5) * (.6 + .4 * np.sin(2 * np.pi * 17 * t)))[:, None] * np.ones((1, 2))


@sound("Quarvel/Quarvel_hammer_hit", peak=.8)
def strike():
    track = silence(2)
    put(track, 0, anvil(), .5)
    put(track, 0, thunder(1.6, 5), .7)
    for i in range(14):
        put(track, .05 + i * .03, hit(2600 + 370 * (i * 7 % 9), .2, ((1, 1, .04), (1.6, .5, .02))), .12, .7 * np.sin(i * 2))
    return room(track, .3)


@sound("Quarvel/Quarvel_HammerStop", peak=.6)
def caught():
    track = silence(1)
    put(track, 0, sweep(.3, 1900, 300, .4) * np.sin(np.pi * clock(.3) / .3), .5)
    put(track, .28, drum(160, 70, .4, .8), .9)
    put(track, .28, anvil(410, .7), .2)
    return room(track, .2)


@sound("Quarvel/Quarvel_Ladder", peak=.6)
def ice():
    """It comes down and settles."""
    track = silence(1.8)
    for at, gain in ((.22, 1), (.43, .5), (.54, .25)):
        put(track, at, drum(140, 60, .4, 1.4), gain)
        for i in range(9):
            put(track, at + i * .022, hit(1900 + 410 * (i * 5 % 7), .3, ((1, 1, .07), (2.7, .4, .03))), .14 * gain, .8 * np.sin(i * 3))
    return room(track, .35)


@sound("Quarvel/Quarvel_ring_hit", peak=.5)
def ring():
    return room(run(["A5", "D6"], .03, bell, .4, tail=.9, seconds=.9), .25)


@sound(*(f"Quarvel/Quarvel_ring_anim{i}" for i in range(1, 11)), peak=.6)
def counted(n):
    note = "D5 E5 F5 G5 A5 B5 C6 D6 E6 F6".split()[n]
    track = silence(1)
    put(track, 0, bell(pitch(note), .9), .5)
    put(track, .05, lyre(pitch(note) * 2, .5), .3)
    return room(track, .25)


@sound("Quarvel/Quarvel_ring_multiplier", peak=.7)
def times():
    return room(run("D5 A5 D6 F6".split(), .07, bell, .35, tail=1.2), .3)


@sound("Quarvel/Quarvel_ring_upgrade", peak=.55)
def dearer():
    return room(run("A5 D6 A6".split(), .04, chime, .45, tail=.6, seconds=.5), .25)


@sound("Quarvel/Quarvel_RainbowFly", peak=.55)
def rainbow():
    return room(run("D5 E5 F#5 G5 A5 B5 C#6 D6 F#6 A6".split(), .035, lyre, .3, .8, tail=1, seconds=.9), .4)


@sound("Quarvel/Quarvel_SixBonus", peak=.85)
def six():
    track = silence(3.4)
    for i, note in enumerate("D4 A4 D5 F5 A5 D6".split()):
        put(track, i * .13, horn(pitch(note), 2.4 - i * .1), .22, .4 * np.sin(i * 2))
        put(track, i * .13, drum(150, 50, .6, .7, i + 1), .7)
        put(track, i * .13, lyre(pitch(note) * 2), .25)
    put(track, .8, thunder(2.2, 9), .5)
    return room(track, .35)


if __name__ == "__main__":
    make()
