#!/usr/bin/python3
"""Quarvel's sounds: war drums, a lyre, a horn across the fjord. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def anvil(f=620, seconds=1.6):
    return hit(f, seconds, ((1, 1, .5), (1.47, .8, .42), (2.09, .6, .3), (2.83, .5, .22), (4.31, .4, .12), (6.1, .3, .06)))


def thunder(seconds=2.2, seed=2):
    t = clock(seconds)
    roll = .4 + .6 * np.abs(np.sin(2 * np.pi * 1.7 * t + 1)) ** 2
    return band(noise(seconds, seed), 30, 420) * np.exp(-t / .7) * roll + band(noise(seconds, seed + 1), 900, 7000) * np.exp(-t / .03) * .8


@sound(*(f"Quarvel/Quarvel_Bonus{i}_Start" for i in range(5)))
def god(who):
    """Thunder, and the call of each."""
    calls = ("D5 F5 A5 D6", "D5 G#5 D5 G#5", "D4 A4 D5 F5", "D4 D4 A4 D5", "D5 E5 F#5 A5 B5 D6")[who].split()
    track = silence(2.4)
    put(track, 0, thunder(2.2, who + 2), .7)
    for i, note in enumerate(calls):
        put(track, .12 + i * .09, lyre(pitch(note)), .4, .4 * np.sin(i))
        put(track, .12 + i * .09, horn(pitch(note) / 2, .9), .16)
    return room(track, .35)


@sound("Quarvel/Quarvel_BonusAmbient", loud=-20, loop=True, quality=1)
def trance():
    """Under whatever a god does."""
    track = silence(4)
    for i in range(16):
        put(track, i * .25, drum(95, 52, .4, .1, i % 4 + 1), .6 if i % 4 == 0 else .3, .3 * (-1) ** i)
    for note in ("D3", "A3", "D4"):
        put(track, 0, pad(pitch(note), 4.6, 3), .2)
    return room(track, .4, 2, True)


@sound(*(f"Quarvel/Quarvel_pic_fly_hit{i}" for i in range(1, 11)))
def added(n):
    note = pitch("D4 F4 G4 A4 C5 D5 F5 G5 A5 C6".split()[n])
    track = silence(1.2)
    put(track, 0, sweep(.4, 500, 3200, .4) * np.sin(np.pi * clock(.4) / .4), .35)
    put(track, .42, lyre(note), .6)
    put(track, .42, drum(180, 80, .3, .5), .5)
    return room(track, .25)


@sound("Quarvel/Quarvel_hammer_fly")
def flight():
    t = clock(.5)
    return (sweep(.5, 300, 1900, .5) * np.sin(np.pi * t / .5) * (.6 + .4 * np.sin(2 * np.pi * 17 * t)))[:, None] * np.ones((1, 2))


@sound("Quarvel/Quarvel_hammer_hit")
def strike():
    track = silence(2)
    put(track, 0, anvil(), .5)
    put(track, 0, thunder(1.6, 5), .7)
    for i in range(14):
        put(track, .05 + i * .03, hit(2600 + 370 * (i * 7 % 9), .2, ((1, 1, .04), (1.6, .5, .02))), .12, .7 * np.sin(i * 2))
    return room(track, .3)


@sound("Quarvel/Quarvel_HammerStop")
def caught():
    track = silence(1)
    put(track, 0, sweep(.3, 1900, 300, .4) * np.sin(np.pi * clock(.3) / .3), .5)
    put(track, .28, drum(160, 70, .4, .8), .9)
    put(track, .28, anvil(410, .7), .2)
    return room(track, .2)


@sound("Quarvel/Quarvel_Ladder")
def ice():
    """It comes down and settles."""
    track = silence(1.8)
    for at, gain in ((.22, 1), (.43, .5), (.54, .25)):
        put(track, at, drum(140, 60, .4, 1.4), gain)
        for i in range(9):
            put(track, at + i * .022, hit(1900 + 410 * (i * 5 % 7), .3, ((1, 1, .07), (2.7, .4, .03))), .14 * gain, .8 * np.sin(i * 3))
    return room(track, .35)


@sound("Quarvel/Quarvel_ring_hit")
def ring():
    return room(run(["A5", "D6"], .03, bell, .4, tail=.9, seconds=.9), .25)


@sound(*(f"Quarvel/Quarvel_ring_anim{i}" for i in range(1, 11)))
def counted(n):
    note = "D5 E5 F5 G5 A5 B5 C6 D6 E6 F6".split()[n]
    track = silence(1)
    put(track, 0, bell(pitch(note), .9), .5)
    put(track, .05, lyre(pitch(note) * 2, .5), .3)
    return room(track, .25)


@sound("Quarvel/Quarvel_ring_multiplier")
def times():
    return room(run("D5 A5 D6 F6".split(), .07, bell, .35, tail=1.2), .3)


@sound("Quarvel/Quarvel_ring_upgrade")
def dearer():
    return room(run("A5 D6 A6".split(), .04, chime, .45, tail=.6, seconds=.5), .25)


@sound("Quarvel/Quarvel_RainbowFly")
def rainbow():
    return room(run("D5 E5 F#5 G5 A5 B5 C#6 D6 F#6 A6".split(), .035, lyre, .3, .8, tail=1, seconds=.9), .4)


@sound("Quarvel/Quarvel_SixBonus")
def six():
    track = silence(3.4)
    for i, note in enumerate("D4 A4 D5 F5 A5 D6".split()):
        put(track, i * .13, horn(pitch(note), 2.4 - i * .1), .22, .4 * np.sin(i * 2))
        put(track, i * .13, drum(150, 50, .6, .7, i + 1), .7)
        put(track, i * .13, lyre(pitch(note) * 2), .25)
    put(track, .8, thunder(2.2, 9), .5)
    return room(track, .35)


@sound(*(f"Quarvel/Quarvel_prize_fly{i}" for i in range(1, 11)), level=-19)
def sent(n):
    """A ring is on its way to being worth more: each is heard above the last."""
    track = silence(.9)
    put(track, 0, sweep(.36, 700, 3600, .4) * np.sin(np.pi * clock(.36) / .36), .4)
    put(track, .05, lyre(pitch("D5 E5 F5 G5 A5 B5 C6 D6 E6 F6".split()[n]), .7), .4, .3 * (-1) ** n)
    return room(track, .25)


@sound("Quarvel/Quarvel_Anticipation_mini")
def maybe():
    """Small drums and a string that come nearer."""
    track = silence(1.5)
    for i in range(13):
        put(track, i * .085, drum(130 + 9 * i, 70 + 3 * i, .25, .9, i + 1), .3 + .05 * i, .4 * (-1) ** i)
        put(track, i * .085, lyre(pitch("D5 A4".split()[i % 2]), .4), .1 + .02 * i, .4 * (-1) ** i)
    return room(track, .25)


@sound("Quarvel/Quarvel_Six_Stop", level=-15.5)
def sixth():
    """The last reel lands on what all others show."""
    track = silence(1.6)
    put(track, 0, drum(150, 48, .6, .9), .9)
    put(track, 0, anvil(410, 1.1), .3)
    put(track, .02, thunder(1.4, 7), .5)
    return room(track, .3)


@sound("Quarvel/Quarvel_StartAmbient", level=-20)
def arrival():
    """A horn across the fjord, and another that answers."""
    track = silence(3.6)
    put(track, 0, thunder(2.4, 11), .2)
    put(track, .15, horn(pitch("D4"), 1.3), .4, -.5)
    put(track, .15, horn(pitch("A4"), 1.3), .25, -.5)
    put(track, 1.25, horn(pitch("A4"), 1.5), .3, .5)
    put(track, 1.25, horn(pitch("D5"), 1.5), .25, .5)
    return room(track, .5, 2)


if __name__ == "__main__":
    make()
