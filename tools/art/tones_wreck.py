#!/usr/bin/python3
"""What is heard on Norvelline's wrecks. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


@sound("Norvelline/hook")
def hook():
    """A hook is thrown; its rope runs after it."""
    track = silence(1.4)
    put(track, 0, sweep(.5, 500, 2600, .5) * np.sin(np.pi * clock(.5) / .5), .7)
    for k in range(16):
        put(track, .12 + k * .055, band(noise(.05, k), 500, 2600) * np.exp(-clock(.05) * 60), .5 - .02 * k, .3 * np.sin(k))
    return room(track, .25)


@sound("Norvelline/grab")
def grab():
    track = silence(.8)
    for at, f in ((0, 1150), (.07, 1540)):
        put(track, at, hit(f, .5, ((1, 1, .07), (2.76, .6, .05), (5.4, .35, .03), (.5, .5, .05))), .8)
    put(track, 0, drum(240, 90, .2, .8), .7)
    return room(track, .2)


@sound("Norvelline/saw")
def sawing():
    """To and fro through old oak, and the planks give way."""
    track = silence(2.6)
    for k in range(8):
        long = .2
        t = clock(long)
        rasp = band(noise(long, k), 500 + 250 *
                    (k % 2), 4200) * (.55 + .45 * np.sign(np.sin(2 * np.pi * 95 * t))) * np.sin(np.pi * t / long)**.6
        put(track, k * .22, rasp, .8, .25 * (-1)**k)
    for k in range(4):
        put(track, 1.75 + .09 * k, hit(420 - 40 * k, .25, ((1, 1, .03), (2.4, .6, .02), (4.1, .3, .01))), .9 - .15 * k, .3 * np.sin(k * 2))
    return room(track, .2)


@sound("Norvelline/chest")
def chest():
    """It comes up out of the sand, and stands."""
    track = silence(1.2)
    put(track, 0, band(noise(.4, 3), 180, 1800) * np.sin(np.pi * clock(.4) / .4), .6)
    put(track, .34, drum(150, 62, .4, .9), 1)
    put(track, .36, hit(520, .3, ((1, 1, .04), (2.7, .5, .03))), .5)
    return room(track, .25)


@sound("Norvelline/rattle", loop=True, level=-19)
def rattle():
    """Something in there wants out."""
    track, rng = silence(2), np.random.default_rng(5)
    for k in range(22):
        put(track, k * 2 / 22, hit(rng.uniform(420, 620), .07, ((1, 1, .014), (2.5, .6, .008))), .5 + .3 * (k % 2), .3 * (-1)**k)
        if k % 3 == 0:
            put(track, k * 2 / 22 + .03, tones.coin_clink(k), .35, rng.uniform(-.5, .5))
    return track


@sound("Norvelline/opens_1", "Norvelline/opens_2", "Norvelline/opens_3", "Norvelline/opens_4")
def opens(grade):
    """Hinges, then gold; the dearer, the longer it shines."""
    track = silence(1.7 + .4 * grade)
    t = clock(.32)
    put(
        track, 0,
        np.sin(2 * np.pi * np.cumsum(300 + 420 * t / .32 + 30 * np.sin(90 * t)) / RATE) * band(noise(.32, 2), 200, 3000)
        * np.sin(np.pi * t / .32), .9)
    for k, note in enumerate("E5 G5 B5 E6 G6 B6".split()[:3 + grade]):
        put(track, .3 + .07 * k, chime(pitch(note), 1.2), .5, .3 * np.sin(k * 2))
    for k in range(8 + 6 * grade):
        put(track, .3 + .05 * k, tones.coin_clink(k), .4, .6 * np.sin(k * 1.9))
    return room(track, .3)


if __name__ == "__main__":
    make()
