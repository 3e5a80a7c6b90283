#!/usr/bin/python3
"""Yorvalin's rainbow, Nessarin's sleigh and Istrelle's pond. Called as tones.py is."""
import tones
from tones import *
from tones_reef import stream

MADE.clear()


def sleigh(seconds=.12, seed=4):
    t = clock(seconds)
    return sum(np.sin(2 * np.pi * f * t)
               for f in (5210, 6130, 7340, 8160)) * np.exp(-t / .03) * .25 + band(noise(seconds, seed), 6000, 14000) * np.exp(-t / .02) * .3


# ---- Yorvalin


@sound("Yorvalin/Yorvalin_start_features")
def rainbow():
    """All its colours, from the lowest to the highest."""
    track = run("G4 B4 D5 F#5 G5 B5 D6".split(), .055, lambda f: chime(f, 1), .34, .6, 1.2)
    put(track, 0, sweep(.7, 500, 4600, .4) * np.sin(np.pi * clock(.7) / .7), .3)
    return room(track, .35)


@sound("Yorvalin/Yorvalin_Wild_Star")
def twinkle():
    return room(run(["D6", "G6", "B6"], .04, lambda f: bell(f, .7), .3, .5, .7), .3)


@sound("Yorvalin/Yorvalin_ReSpins_Start")
def once_more():
    track = run(["G5", "B5", "D6+G6"], .09, lambda f: bell(f, .9), .3, .4, .9)
    for i in range(5):
        put(track, i * .09, sleigh(.12, i), .6, .4 * (-1)**i)
    return room(track, .3)


# ---- Nessarin

# ---- Istrelle


@sound("Istrelle/ISE_frame_start", "Istrelle/ISE_frame_expand")
def light(more):
    track = run(("C6 E6 G6 B6" if more else "G5 C6").split(), .05, lambda f: chime(f, .8), .36, .5, 1)
    stream(track, 0, .4, 4 + 5 * more, .25)
    return room(track, .35)


@sound("Istrelle/ISE_wild_short")
def lilies():
    track = run("E5 G5 B5 D6 E6".split(), .08, kalimba, .4, .6, 1.2)
    stream(track, 0, .6, 10, .2)
    return room(track, .3)


@sound("Istrelle/ISE_Frog")
def frog():
    track = silence(1.1)
    for at in (0, .24, .62):
        t = clock(.2)
        croak = throat([150, 190, 170], [(500, 1100), (700, 1300), (520, 1100)], .2, .03, .05,
                       3) * (.55 + .45 * np.sign(np.sin(2 * np.pi * 46 * t))) * np.sin(np.pi * t / .2)
        put(track, at, croak, .9)
    put(track, .85, bubble(300, .12, 2.4), .7)
    return room(track, .25)


@sound("Istrelle/ISE_Float")
def bite():
    track = silence(.9)
    for at, f in ((0, 420), (.16, 360), (.4, 240)):
        put(track, at, bubble(f, .13, 2), .8)
    return room(track, .25)


@sound("Istrelle/ISE_Rain2", quality=1)
def rain():
    """As long as the shower."""
    seconds = 12
    track = silence(seconds + 1)
    t = clock(seconds)
    swell = np.sin(np.pi * t / seconds)**.5
    for pan, seed in ((-.7, 1), (.7, 2)):
        put(track, 0, band(noise(seconds, seed), 1500, 9000) * swell, .3, pan)
    stream(track, .5, seconds - 1.5, 240, .25, 700, 2600, 5)
    return track


if __name__ == "__main__":
    make()
