#!/usr/bin/python3
"""Travessin's sounds: an organ of pipes, glasses and locks. Called as tones.py is."""
import tones
from tones import *

MADE.clear()
FOLDER = "Travessin/TRA_"


@sound(*(f"{FOLDER}Tick_{i}" for i in range(1, 4)))
def tick(i):
    track = silence(.06)
    put(track, 0, hit(1500 + 170 * i, .05, ((1, 1, .008), (2.7, .5, .004))), .8)
    put(track, 0, slap(.05, i + 2), .4)
    return track


@sound(FOLDER + "SpinStart")
def start():
    track = silence(.7)
    put(track, 0, sweep(.5, 300, 2200), .4)
    for i, note in enumerate(("C5", "E5", "G5")):
        put(track, .05 * i, pipe(pitch(note), .14), .4)
    return room(track, .2)


@sound(FOLDER + "Anticipation")
def wait():
    track, step = silence(2.4), 0
    at = 0
    while at < 1.92:  # faster and higher, then a breath
        put(track, at, pipe(pitch("G4") * 2 ** (step / 12), .12), .2 + .3 * at, .3 * (-1) ** step)
        put(track, at, slap(.08, step % 5 + 3), .12 + .2 * at)
        at += .17 - .05 * at
        step += 1
    put(track, 0, sweep(2, 400, 3200, bend=1.6), .25)
    return room(track, .25)


@sound(*(f"{FOLDER}ActivatorLand_{i}" for i in range(1, 5)))
def land(i):
    up = 2 ** (i * 2 / 12)
    track = run(["C5", "G5", "C6"], .06, lambda f: bell(f * up, 1.1), .4, tail=1)
    put(track, 0, drum(260, 110, .25, .3), .5)
    return room(track, .25)


def rattle(count, step, seed):
    """Small metal things."""
    track = silence(count * step + .5)
    rng = np.random.default_rng(seed)
    for i in range(count):
        put(track, i * step, coin_clink(int(rng.integers(40))), rng.uniform(.2, .5), rng.uniform(-.4, .4))
    return track


@sound(FOLDER + "KeyTrail")
def trail():
    track = silence(1.1)
    put(track, 0, sweep(.7, 700, 4200), .3)
    for i, note in enumerate(("G5", "B5", "D6", "G6", "B6")):
        put(track, .1 * i, chime(pitch(note), .7), .22, i / 5 - .4)
    return room(track, .3)


@sound(FOLDER + "KeyFly")
def turn():
    track = silence(.5)
    for i in range(4):
        put(track, .05 * i, hit(1100 + 160 * i, .08, ((1, 1, .012), (2.3, .5, .008))), .6)
    put(track, .22, drum(300, 150, .2, .6), .7)
    return room(track, .15)


@sound(FOLDER + "PrizeOpen")
def opens():
    return room(run(["E5", "A5", "C#6", "E6"], .045, lambda f: kalimba(f, 1), .4, tail=.9), .25)


@sound(FOLDER + "MysteryReveal")
def reveal():
    track = run(["B4", "F5", "B5", "D#6", "F#6"], .07, lambda f: chime(f, 1.2), .35, tail=1.1)
    put(track, 0, sweep(.4, 500, 3000), .3)
    return room(track, .4)


@sound(FOLDER + "KeyUpdate")
def board():
    track = run(["C5", "E5", "G5", "C6", "E6"], .05, lambda f: bell(f, 1.2), .3, tail=1.1)
    put(track, 0, clap(), .5)
    return room(track, .3)


@sound(FOLDER + "Coins")
def coins():
    return room(rattle(16, .055, 3), .2)


@sound(FOLDER + "MultiplierFly")
def factor():
    track = silence(.9)
    put(track, 0, sweep(.55, 400, 3600), .5)
    put(track, .5, brass(pitch("C5"), .3), .3)
    put(track, .5, brass(pitch("G5"), .3), .25)
    return room(track, .25)


@sound(FOLDER + "MultiplierCount")
def count():
    return run(["A5"], .1, lambda f: marimba(f, .3), .5, tail=.3)


@sound(FOLDER + "MultiplierCountStart")
def lifts():
    return room(run(["G4", "C5", "E5", "G5"], .07, pipe, .35, tail=.7), .3)


@sound(FOLDER + "MultiplierApply")
def applies():
    track = silence(1.8)
    for note in ("C4", "G4", "C5", "E5", "G5"):
        put(track, 0, brass(pitch(note), .9), .22)
    for i, note in enumerate(("C6", "E6", "G6", "C7")):
        put(track, .06 * i, bell(pitch(note), 1.3), .15, i / 4 - .4)
    return room(track, .3)


@sound(FOLDER + "MultiplierLand")
def lands():
    track = silence(.9)
    put(track, 0, drum(220, 60, .5, .5), .9)
    put(track, .02, bell(pitch("C6"), .8), .3)
    return room(track, .2)


@sound(FOLDER + "WildFly")
def flies():
    track = silence(.5)
    put(track, 0, sweep(.4, 600, 2600), .6)
    return track


@sound(FOLDER + "WildLand")
def sits():
    track = run(["G5", "C6"], .04, lambda f: kalimba(f, .7), .45, tail=.6)
    put(track, 0, drum(240, 100, .2, .4), .5)
    return room(track, .2)


@sound(FOLDER + "WinLine")
def line():
    return room(run(["C5", "E5", "G5", "E5", "G5", "C6"], .085, pipe, .32, tail=.6), .3)


def fanfare(notes, beat):
    track = silence(len(notes) * beat + 1.8)
    for i, note in enumerate(notes):
        last = i == len(notes) - 1
        for k, up in enumerate((1, 1.25992, 1.49831)):
            put(track, i * beat, brass(pitch(note) * up, .9 if last else beat * .9), .26 - k * .05, k * .3 - .3)
        put(track, i * beat, bell(pitch(note) * 2, 1), .08)
    put(track, 0, drum(150, 60, .4, .3), .5)
    put(track, (len(notes) - 1) * beat, drum(150, 50, .6, .4), .7)
    return room(track, .3)


@sound(FOLDER + "FreespinsStartPopup")
def begins():
    return fanfare(("G4", "G4", "C5", "E5", "G5"), .14)


@sound(FOLDER + "FreespinsRetriggerPopup")
def more():
    return fanfare(("C5", "G5"), .16)


@sound(FOLDER + "FreespinsEndPopup")
def ends():
    return fanfare(("C5", "B4", "C5", "E5", "D5", "C5"), .15)


@sound(FOLDER + "BalloonRelease")
def release():
    t = clock(.35)
    track = silence(.5)
    put(track, 0, np.sin(2 * np.pi * np.cumsum(420 + 900 * t + 40 * np.sin(60 * t)) / RATE) * np.sin(np.pi * t / .35) ** .7, .5)
    return track


@sound(FOLDER + "BalloonPop")
def pop():
    track = silence(.25)
    put(track, 0, slap(.16, 8), 1)
    put(track, 0, drum(420, 120, .14, .9), .8)
    return track


@sound(FOLDER + "BalloonGolden")
def golden():
    track = run(["C6", "E6", "G6", "C7"], .05, lambda f: bell(f, 1.2), .3, tail=1.1)
    put(track, 0, slap(.16, 8), .8)
    return room(track, .3)


@sound(FOLDER + "BalloonKeyUpdate")
def squeak():
    return rattle(3, .04, 6)


@sound(FOLDER + "KeysInsert")
def insert():
    track = rattle(3, .05, 9)
    put(track, .2, drum(260, 120, .2, .7), .8)
    return track


@sound(*(f"{FOLDER}SignNote_{i}" for i in range(1, 6)))
def key(i):
    f = pitch(("C5", "E5", "G5", "A5", "C6")[i])
    track = silence(1.2)
    put(track, 0, pipe(f, .35), .5)
    put(track, 0, chime(f * 2, 1.1), .3)
    return room(track, .25)


@sound(FOLDER + "SignJingle")
def jingle():
    return room(run(["C5", "E5", "G5", "A5", "C6", "A5", "C6", "E6", "C6", "G5", "C6"], .14, lambda f: pipe(f, .2) + chime(f * 2, .2) * .5, .35, tail=1), .3)


if __name__ == "__main__":
    make()
