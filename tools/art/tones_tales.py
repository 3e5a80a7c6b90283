#!/usr/bin/python3
"""The music of ten slots, each with a band of its own, and the sounds of what lives there. Called as tones.py is."""
from functools import cache
from typing import Callable, NamedTuple

import tones
from tones import *

MADE.clear()


# Voices that only these bands have.

def lute(f, seconds=1.1):
    return hit(f, seconds, ((1, 1, .3), (2, .55, .2), (3, .4, .12), (4, .2, .07), (5.02, .14, .05)), .0015)


def pizzicato(f, seconds=.5):
    return hit(f, seconds, ((1, 1, .13), (2, .5, .08), (3, .22, .04)), .002)


def celesta(f, seconds=1.6):
    return hit(f, seconds, ((1, 1, .6), (4, .22, .18), (6.3, .07, .06)), .002)


def saw(f, seconds=.4):
    """What arcades are made of."""
    t = clock(seconds)
    out = sum(np.sin(2 * np.pi * f * n * t) / n for n in (1, 3, 5, 7, 9) if f * n < 9000)
    return out * np.exp(-t / (seconds * .4)) * np.minimum(t / .004, 1) * np.minimum((seconds - t) / .02, 1)


def ghost(f, seconds=.9):
    """A saw that somebody bends and plays with a bow."""
    t = clock(seconds)
    phase = 2 * np.pi * np.cumsum(f * (1 - .05 * np.exp(-t / .06) + .012 * np.sin(2 * np.pi * 6 * t))) / RATE
    return (np.sin(phase) + .12 * np.sin(2 * phase)) * np.clip(t / .09, 0, 1) * np.clip((seconds - t) / .25, 0, 1) * .7


def horn(f, seconds=.9):
    return brass(f, seconds, 4)


# What is heard from afar.

def crackle(track, at, seconds, gain=.12, seed=1):
    rng = np.random.default_rng(seed)
    for _ in range(int(seconds * 9)):
        put(track, at + seconds * rng.random(), band(noise(.03, rng.integers(99)), 900, 7000) * np.exp(-clock(.03) / .005), gain * rng.uniform(.3, 1), rng.uniform(-.8, .8))


def wind(track, at, seconds, gain=.1, seed=1):
    put(track, at, sweep(seconds, 500, 1500, .4, seed) * np.sin(np.pi * clock(seconds) / seconds) ** 2, gain, .5 * (-1) ** seed)


def owl(track, at, seconds, gain=.1, seed=1):
    for k, long in enumerate((.16, .16, .42)):
        put(track, at + k * .3, throat([330, 365, 340], [(340, 700)] * 3, long, 0, .01) * np.sin(np.pi * clock(long) / long), gain, .7 * (-1) ** seed)


def blips(track, at, seconds, gain=.05, seed=1):
    for k in range(6):
        put(track, at + k * .11, saw(pitch(("E6", "B6", "G6", "D7", "A6", "E7")[(k + seed) % 6]), .12), gain, .8 * np.sin(k * 2))


def bubbling(track, at, seconds, gain=.09, seed=1):
    rng = np.random.default_rng(seed)
    for _ in range(12):
        long = rng.uniform(.05, .1)
        t = clock(long)
        put(track, at + seconds * rng.random(), np.sin(2 * np.pi * np.cumsum(rng.uniform(180, 420) * 2 ** (t / long)) / RATE) * np.sin(np.pi * t / long), gain, rng.uniform(-.6, .6))


# Eight bars for each. A bar has a bass, the notes above it, and a tune in eighths; the drums are written the same way.

class Band(NamedTuple):
    folder: str
    calm: str
    wild: str  # while more is won
    tempo: tuple
    chords: str
    tune: str
    lead: Callable
    below: Callable
    low: str
    high: str
    air: Callable


BANDS = (
    Band("Korvathel", "KOR_Background", "KOR_Background_Free_Spins", (76, 108), "D2 D4 F4 A4|D2 D4 F4 A4|A#1 D4 F4 A#4|C2 C4 E4 G4|D2 D4 F4 A4|G1 D4 G4 A#4|A#1 D4 F4 A#4|A1 C#4 E4 A4",
         "D4 - - A4 - - F4 -|E4 - D4 - - - - -|D4 - - F4 - - A#4 -|G4 - - E4 - - - -|A4 - - D5 - - C5 A4|A#4 - G4 - - - D4 -|F4 - - D4 - F4 - A#4|A4 - - - C#5 - E5 -", horn, lute, "x..x..x.", "....x..x", crackle),
    Band("Rastivel", "RAS_Background", "RAS_Background_Respins", (96, 126), "G2 B3 D4 G4|E2 B3 E4 G4|C2 C4 E4 G4|D2 A3 D4 F#4|G2 B3 D4 G4|B1 B3 D4 F#4|C2 C4 E4 A4|D2 A3 C4 F#4",
         "D5 - B4 D5 G5 -|E5 - - B4 - -|C5 - E5 G5 E5 -|D5 - - A4 - -|B5 - A5 G5 D5 -|F#5 - - D5 - -|E5 - G5 A5 G5 E5|F#5 - A5 - D5 -", kalimba, marimba, "x.....", "..x.x.", owl),
    Band("Ulvarest", "ULV_Background", "ULV_Background_Free_Spins", (88, 120), "D2 D4 F#4 A4|D2 D4 F#4 A4|D#2 D#4 G4 A#4|D2 D4 F#4 A4|G2 D4 G4 A#4|D#2 D#4 G4 A#4|C2 C4 D#4 G4|D2 D4 F#4 A4",
         "D5 - D#5 F#5 - D#5 D5 -|F#5 G5 F#5 D#5 D5 - - -|G5 - A5 A#5 A5 G5 F#5 D#5|D5 - - - A4 - - -|A#5 - A5 G5 - F#5 G5 A5|G5 F#5 D#5 - G5 - - -|C6 A#5 A5 G5 A5 - G5 F#5|D#5 F#5 D5 - - - - -", lute, pizzicato, "x..x..x.", ".xx.x.xx", wind),
    Band("Mirravel", "ULV_Background", "ULV_Background_Free_Spins", (72, 108), "A1 C4 E4 B4|F1 C4 F4 A4|C2 C4 E4 G4|G1 B3 D4 G4|A1 C4 E4 B4|D2 D4 F4 A4|F1 C4 F4 A4|E2 B3 E4 G#4",
         "E6 - B5 - C6 - - -|A5 - - C6 - - - -|G5 - E6 - D6 - C6 -|B5 - - - D6 - - -|E6 - - G6 - E6 - B5|A5 - D6 - F6 - - -|E6 - C6 - A5 - - -|G#5 - B5 - E6 - - -", celesta, chime, "x.......", "......x.", wind),
    Band("Xandrel", "XAN_Background", "XAN_Background_Free_Spins", (112, 144), "F2 A3 D#4 G4|F2 A3 D#4 G4|A#1 A#3 D4 G#4|F2 A3 D#4 G4|C2 A#3 E4 G4|A#1 A#3 D4 G#4|F2 A3 D#4 G4|C2 A#3 E4 G4",
         "C5 - D#5 E5 F5 - C5 -|- - A5 G5 F5 D#5 C5 -|D5 - F5 - G#5 - F5 D5|C5 - - F5 - - - -|E5 - G5 - A#5 - G5 E5|D5 F5 G#5 F5 D5 - - -|F5 - F5 D#5 F5 - A5 -|G5 E5 C5 - E5 - G5 -", keys, brass, "x...x...", "..x...x.", blips),
    Band("Gorvessa", "GOR_Background", "GOR_Background_Free_Spins", (116, 150), "A2 C4 E4|E2 B3 E4|F2 C4 F4|E2 B3 G#4|A2 C4 E4|D2 D4 F4|E2 B3 G#4|A2 C4 E4",
         "A4 - C5 - E5 -|G#5 - - E5 - -|F5 - D#5 E5 C5 -|B4 - - - E5 -|A5 - G#5 A5 E5 -|F5 - D5 - A4 -|G#4 - B4 - D5 -|C5 - A4 - - -", ghost, pizzicato, "x.....", "..x.x.", bubbling),
    Band("Dunmarrow", "DUN_Background", "DUN_Freespins", (84, 116), "D2 D4 F4 A4|C2 C4 E4 G4|D2 D4 F4 A4|A1 C4 E4 A4|A#1 D4 F4 A4|C2 C4 E4 G4|G1 B3 D4 G4|A1 C4 E4 A4",
         "A4 - D5 E5 F5 - E5 D5|C5 - - G4 - - C5 -|D5 - F5 - A5 - G5 F5|E5 - - - C5 - A4 -|F5 - D5 - A#4 - D5 F5|G5 - E5 - C5 - E5 -|D5 - B4 - G4 - B4 D5|E5 - C5 - A4 - - -", kalimba, lute, "x..x....", "....x.x.", wind),
    Band("Lunvarro", "LUN_Background", "LUN_Background_FS", (104, 132), "E2 B3 E4 G4|C2 C4 E4 G4|G2 B3 D4 G4|D2 A3 D4 F#4|E2 B3 E4 G4|C2 C4 E4 A4|A1 C4 E4 A4|B1 B3 D#4 F#4",
         "E5 - B5 - G5 - B5 -|E5 - C6 - G5 - - -|D5 - B5 - G5 - D6 -|F#5 - A5 - D5 - - -|E5 G5 B5 E6 - B5 - G5|C6 - A5 - E5 - - -|A5 - C6 - E6 - C6 A5|B5 - - F#5 D#5 - - -", saw, saw, "x...x...", "..x...x.", blips),
    Band("Galvessin", "GAL_Background", "GAL_Background_FS", (80, 112), "C2 C4 E4 G4|D2 D4 F#4 A4|G1 B3 D4 G4|C2 C4 E4 G4|A1 C4 E4 A4|D2 D4 F#4 A4|F1 C4 F4 A4|G1 B3 D4 G4",
         "G4 - C5 - E5 - G5 -|F#5 - - A5 - - - -|G5 - D5 - B4 - D5 -|E5 - - - C5 - - -|C5 - E5 - A5 - G5 E5|F#5 - A5 - D6 - - -|C6 - A5 - F5 - A5 -|B5 - - - G5 - - -", horn, kalimba, "x.....x.", "....x...", wind),
    Band("Orlavin", "ORL_Background", "ORL_Background_Free_Spins", (108, 138), "F2 A3 C4 F4|D2 A3 D4 F4|A#1 A#3 D4 F4|C2 G3 C4 E4|F2 A3 C4 F4|A1 C4 E4 A4|A#1 A#3 D4 G4|C2 G3 A#3 E4",
         "C5 - F5 - A5 - F5 -|- A5 - F5 D5 - - -|D5 - F5 - A#5 - A5 G5|G5 - E5 - C5 - - -|A5 - C6 - A5 - F5 -|E5 - - C5 E5 - - -|F5 G5 A#5 - G5 - F5 -|E5 - G5 - C5 - - -", marimba, pizzicato, "x...x...", "..x...xx", bubbling),
)


@cache
def note_of(voice, f, *how):
    return voice(f, *how)


def perform(band_of, lively):
    beat = 60 / band_of.tempo[lively]
    tune, half = [bar.split() for bar in band_of.tune.split("|")], beat / 2
    bar_long = len(tune[0]) * half
    track = silence(len(tune) * bar_long)
    for bar, chord in enumerate(band_of.chords.split("|")):
        root, *notes = chord.split()
        at = bar * bar_long
        for k, note in enumerate(notes):
            put(track, at, note_of(pad, pitch(note), bar_long * 1.1, 2.4), .055, k - .8)
        for i, note in enumerate(tune[bar]):
            time = at + i * half
            if band_of.low[i] == "x":
                put(track, time, bass(pitch(root) * (1 if i == 0 else 2 if pitch(root) < 50 else 1.5), .5), .4 if i == 0 else .24)
                put(track, time, drum(130, 50, .4, .12), .3 + .25 * lively)
            if band_of.high[i] == "x":
                put(track, time, slap(seed=i + 4), .1 + .08 * lively, .3)
            if lively:
                put(track, time, shaker(seed=i % 3 + 5), .07 + .07 * (i % 2), -.4)
            if i or lively:
                put(track, time, note_of(band_of.below, pitch(notes[i % len(notes)]) * (2 if i % 2 else 1), .4), .08 + .04 * lively, .4 * np.sin(i * 2))
            if note != "-":
                put(track, time, note_of(band_of.lead, pitch(note), .8), .17, .15)
                if lively:
                    put(track, time, note_of(bell, pitch(note), .7), .05, -.3)
        if bar % 4 == 2 and not lively:
            band_of.air(track, at, bar_long, seed=bar)
    return room(track, .32, 2.2, True)


for one in BANDS:
    sound(f"{one.folder}/{one.calm}", loud=.1, loop=True, quality=0)(lambda one=one: perform(one, False))
    sound(f"{one.folder}/{one.wild}", loud=.125, loop=True, quality=0)(lambda one=one: perform(one, True))


# Reels that stand, and lines that have won, in the voice of each band.

LANDINGS = {"Korvathel": (drum(170, 46, .35, .9), .1), "Rastivel": (marimba(pitch("G3"), .25), .05), "Ulvarest": (lute(pitch("D3"), .25), .1), "Mirravel": (celesta(pitch("A5"), .3), .15),
            "Xandrel": (hit(760, .12, ((1, 1, .012), (1.7, .6, .01), (2.9, .4, .006))), .1), "Gorvessa": (pizzicato(pitch("A3"), .25), .1), "Dunmarrow": (lute(pitch("D4"), .25), .1)}


def landing(folder):
    voice, amount = LANDINGS[folder]
    track = silence(.4)
    put(track, 0, drum(200, 80, .24, .5), .8)
    put(track, 0, voice, .6)
    return room(track, amount, .6)


def line(band_of, high):
    notes = [note for note in (band_of.chords.split("|")[0].split()[1:] * 2)]
    track = silence(1.7)
    for i, note in enumerate(notes[:5 + high]):
        put(track, i * .07, band_of.lead(pitch(note) * (2 if i >= len(notes) // 2 else 1) * (1 + high), .7), .4, .4 * np.sin(i * 2))
        if high:
            put(track, i * .07, bell(pitch(note) * 4, .8), .12, -.4 * np.sin(i * 2))
    put(track, 0, drum(180, 70, .3, .3), .4)
    return room(track, .3)


LINES = {"Korvathel": "KOR_Winline", "Rastivel": "RAS_Winline", "Ulvarest": "ULV_Winline", "Mirravel": "ULV_Winline", "Xandrel": "XAN_Winline", "Gorvessa": "GOR_Winline", "Dunmarrow": "DUN_Winline",
         "Lunvarro": "LUN_Winline", "Galvessin": "GAL_Symbols_Glow_Loop", "Orlavin": "ORL_WinLine"}
DEAR = {"Rastivel": "RAS_Winline_Multi", "Ulvarest": "ULV_Winline_Multi", "Mirravel": "ULV_Winline_Multi", "Xandrel": "XAN_WinlLine_With_Multiplier"}
for one in BANDS:
    if one.folder in LANDINGS:
        sound(f"{one.folder}/{one.calm[:4]}Reel_Stop", peak=.5)(lambda one=one: landing(one.folder))
    sound(f"{one.folder}/{LINES[one.folder]}", peak=.62)(lambda one=one: line(one, 0))
    if one.folder in DEAR:
        sound(f"{one.folder}/{DEAR[one.folder]}", peak=.7)(lambda one=one: line(one, 1))


# Who lives there.

def meow(tune, seconds=.55):
    return throat(tune, [(330, 2300), (620, 1900), (880, 1400), (620, 1000), (380, 800)], seconds, 0, .03) * np.sin(np.pi * clock(seconds) / seconds) ** .7


def explosion(seconds=1.3, low=44, bright=3600, seed=1):
    track = silence(seconds)
    put(track, 0, drum(190, low, .9, 1.4, seed))
    put(track, 0, sweep(seconds - .2, bright, 180, .8, seed) * np.exp(-clock(seconds - .2) / .25), .8)
    return track


@sound("Korvathel/KOR_Dragon_Fire", "Korvathel/KOR_Winline_Scatter", peak=.75)
def dragon(short):
    """It breathes in, and then not."""
    long = 1.0 if short else 1.9
    track = silence(long + .8)
    roar = throat([70, 120, 112, 84, 60], [(360, 850), (620, 1100), (660, 1050), (480, 850), (320, 700)], long, .2, .35)
    put(track, 0, np.tanh(roar * 2.4) * np.sin(np.pi * (clock(long) / long) ** .6) ** .8, .6)
    put(track, .15, sweep(long, 500, 2600, .8) * np.sin(np.pi * clock(long) / long), .5)
    crackle(track, .3, long, .4, 3)
    return room(track, .3)


@sound("Korvathel/KOR_Symbol_Transform", peak=.55)
def cloth():
    track = silence(.9)
    put(track, 0, sweep(.4, 2600, 700, .6) * np.exp(-clock(.4) / .12), .8)
    put(track, .34, drum(140, 52, .4, .7), .8)
    return room(track, .25)


@sound("Korvathel/KOR_Egg_Fire", peak=.6)
def flames():
    track = silence(1.2)
    put(track, 0, sweep(.9, 300, 1900, .8) * np.sin(np.pi * clock(.9) / .9) ** .7, .7)
    crackle(track, 0, .9, .5, 5)
    return track


@sound("Korvathel/KOR_Tower_Win", "Korvathel/KOR_Tower_Missed", peak=.7)
def judged(missed):
    track = run(["A4", "F4", "D4"] if missed else ["D4+A4", "F4+C5", "A4+E5", "D5+A5"], .13, horn, .35, tail=1.3, seconds=.5)
    put(track, .26 if missed else .39, drum(140, 48, .6, .5), .7)
    return room(track, .3)


@sound(*(f"Rastivel/RAS_Prize_{i}" for i in range(1, 7)), peak=.6)
def jar(number):
    """A lid that pops, each higher than the one before."""
    t = clock(.1)
    track = silence(1.1)
    put(track, 0, np.sin(2 * np.pi * np.cumsum(300 * 2.6 ** (t / .1)) / RATE) * np.exp(-t / .04), .9)
    for k in range(2 + number // 2):
        put(track, .06 + k * .06, kalimba(pitch(("G4", "A4", "B4", "D5", "E5", "G5")[number]) * (1, 1.5, 2, 3, 4)[k], .8), .35, .3 * np.sin(k * 2))
    return room(track, .2)


@sound("Ulvarest/ULV_Feature", peak=.7)
def lamp():
    """Somebody rubs it, and smoke comes out."""
    track = silence(2.4)
    for k in range(3):
        put(track, k * .17, band(noise(.13, k + 2), 1800, 6000) * np.sin(np.pi * clock(.13) / .13), .3, .3 * (-1) ** k)
    put(track, .5, sweep(1.2, 250, 2600, .6) * np.sin(np.pi * clock(1.2) / 1.2), .5)
    for i, note in enumerate("D4 D#4 F#4 G4 A4 A#4 C5 D5 F#5 A5".split()):
        put(track, .55 + i * .06, lute(pitch(note), .8), .32, .5 * np.sin(i))
    return room(track, .35)


@sound("Mirravel/ULV_Feature", peak=.65)
def frost():
    track = silence(2.4)
    for i, note in enumerate("A4 C5 E5 B5 C6 E6 A6 B6".split()):
        put(track, i * .075, celesta(pitch(note)), .35, .6 * np.sin(i * 2))
    put(track, 0, sweep(1.4, 2600, 7000, .4) * np.sin(np.pi * clock(1.4) / 1.4), .25)
    return room(track, .45, 2.2)


@sound("Xandrel/XAN_Unlock_4th_Reel", peak=.7)
def padlock():
    """A key, a chain, and three notes."""
    track = silence(1.6)
    put(track, 0, hit(1900, .1, ((1, 1, .012), (1.5, .6, .01))), .7)
    put(track, .1, hit(900, .14, ((1, 1, .02), (1.7, .5, .02))), .9)
    rng = np.random.default_rng(4)
    for i in range(16):
        put(track, .2 + i * .03, hit(rng.uniform(2200, 4200), .09, ((1, 1, .02), (1.6, .5, .01))), .3, rng.uniform(-.5, .5))
    for i, note in enumerate("C5 F5 A5".split()):
        put(track, .5 + i * .08, brass(pitch(note), .5), .22)
    return room(track, .2)


@sound("Xandrel/XAN_Win_Line_Cherry", peak=.55)
def cherries():
    return room(run(["A5+C6", "F5+A5"], .1, keys, .5, tail=.9, seconds=.7), .2)


@sound("Gorvessa/GOR_new_counter_fly", peak=.65)
def flask():
    """She is pleased; glass and bubbles."""
    track = silence(2)
    put(track, 0, meow([560, 820, 860, 640, 500]), .6, .4)
    for i, note in enumerate("A5 C6 E6 G#6 A6".split()):
        put(track, .35 + i * .07, celesta(pitch(note), 1), .3, .4 * np.sin(i))
    bubbling(track, .5, .9, .4, 3)
    return room(track, .3)


@sound("Gorvessa/GOR_activator_animation", peak=.65)
def balls():
    track = silence(1.8)
    for i, note in enumerate("E4 A4 C5 E5 A5".split()):
        put(track, i * .09, ghost(pitch(note), .8), .28, .5 * np.sin(i * 2))
        put(track, i * .09, bell(pitch(note) * 2, .9), .16)
    return room(track, .4)


@sound("Dunmarrow/DUN_Ice", peak=.6)
def ice():
    track = run("D5 A5 E6 F6 A6".split(), .08, celesta, .4, .6, 1.3)
    put(track, 0, sweep(1, 2200, 7500, .4) * np.sin(np.pi * clock(1) / 1), .35)
    return room(track, .4)


@sound("Dunmarrow/DUN_Ice_particles_landing", peak=.65)
def frozen():
    track = silence(1)
    rng = np.random.default_rng(6)
    for i in range(22):
        put(track, .35 * rng.random() ** 2, hit(rng.uniform(2400, 6800), .12, ((1, 1, .025), (1.7, .4, .012))), .5, rng.uniform(-.8, .8))
    put(track, 0, drum(230, 90, .25, .9), .6)
    return room(track, .25)


@sound("Dunmarrow/DUN_Nature", peak=.6)
def growth():
    track = run("D4 F4 G4 A4 C5 D5 F5 A5".split(), .07, kalimba, .4, .6, 1.4)
    put(track, 0, sweep(.9, 300, 1600, .6) * np.sin(np.pi * clock(.9) / .9), .35)
    return room(track, .35)


@sound("Dunmarrow/DUN_Fire", "Dunmarrow/DUN_Fire_after_explosions", peak=.7)
def fire(explodes):
    track = explosion(1.5, 48, 3000, 4) if explodes else silence(1.5)
    put(track, 0, sweep(1.2, 260, 2400, .8, 7) * np.sin(np.pi * clock(1.2) / 1.2), .6)
    crackle(track, 0, 1.2, .5, 8)
    return room(track, .25)


@sound("Dunmarrow/DUN_Fake", peak=.45)
def nothing():
    return room(run(["A4", "G4", "E4"], .12, kalimba, .5, tail=.8), .25)


@sound("Lunvarro/LUN_Symbols_Explosion", "Galvessin/GAL_Symbols_Explosion", "Orlavin/ORL_Symbols_Explosion", peak=.6)
def vanish(where):
    """Jewels burst, clouds part, fruit pops."""
    track = silence(1.1)
    rng = np.random.default_rng(where)
    voice = (saw, kalimba, pizzicato)[where]
    for i in range(9):
        put(track, i * .035, voice(pitch(("E5", "G5", "B5", "D6", "E6")[i % 5]) * (1, 1.06, .94)[where], .4), .3, rng.uniform(-.6, .6))
    put(track, 0, sweep(.5, 3200, 500, .7) * np.exp(-clock(.5) / .12), .6)
    return room(track, .22)


@sound("Lunvarro/LUN_Bomb_Explode", peak=.8)
def bomb():
    return room(explosion(1.6, 36, 4200, 5), .3)


@sound("Lunvarro/LUN_Mini_Coin_Insert", peak=.6)
def slot():
    track = silence(.9)
    for i, f in enumerate((3100, 2500, 2900)):
        put(track, i * .07, hit(f, .2, ((1, 1, .05), (1.51, .5, .03))), .6)
    blips(track, .25, .5, .3, 2)
    return room(track, .15)


@sound("Galvessin/GAL_Multiplier_Strike", peak=.8)
def thunder():
    track = silence(2.2)
    put(track, 0, band(noise(.12, 4), 1500, 11000) * np.exp(-clock(.12) / .02), 1.2)
    put(track, .03, drum(150, 34, 1.4, 1.2), 1)
    put(track, .05, sweep(1.9, 900, 70, .9, 6) * np.exp(-clock(1.9) / .5), 1)
    return room(track, .4, 2)


@sound("Galvessin/GAL_Multiplier_Appear", peak=.55)
def storm():
    track = silence(1.6)
    put(track, 0, sweep(1.3, 70, 420, .8, 5) * np.sin(np.pi * clock(1.3) / 1.3), 1)
    for note in ("C4", "G4", "D5"):
        put(track, .3, horn(pitch(note), .9), .2)
    return room(track, .35)


@sound("Orlavin/ORL_Cat_Paw", peak=.6)
def cat():
    track = silence(1)
    put(track, 0, meow([480, 700, 760, 600, 440], .42), .7)
    put(track, .05, sweep(.2, 1800, 900, .4) * np.exp(-clock(.2) / .06), .3)
    return room(track, .15)


@sound(*(f"Orlavin/ORL_Symbol_Stop_{i}" for i in range(5)), peak=.45)
def fruit(reel):
    track = silence(.3)
    put(track, 0, drum(260 + 20 * reel, 110, .18, .4), .7)
    put(track, 0, marimba(pitch(("F4", "G4", "A4", "C5", "D5")[reel]), .28), .5)
    return track


if __name__ == "__main__":
    make()
