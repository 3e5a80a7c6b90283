#!/usr/bin/python3
"""What is no game: the chests before a withdrawal, the lottery, surprises, prizes, voice control. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def glide(low, high, long, seed=1):
    """Air that rises, or falls where `high` lies below."""
    return sweep(long, low, high, .4, seed) * np.sin(np.pi * clock(long) / long)


# A random game comes into the middle, and is drawn.

@sound("Main/random_start", level=-18)
def random_start():
    track = run("G4 C5 E5 G5".split(), .07, marimba, .45, tail=.8)
    put(track, 0, glide(350, 2600, .5), .5)
    return room(track, .2, 1)


@sound("Main/random_select")
def random_select():
    track = run(["C6", "-", "E6+G6", "C7"], .075, chime, .4, tail=1.3, seconds=1)
    put(track, 0, hit(900, .12, ((1, 1, .02), (2.2, .4, .01))), .5)
    return room(track, .3, 1.2)


# Prizes: one lands in the player's own things, a medal, a battle that is won.

@sound("Main/prize_lands", level=-17.5)
def prize_lands():
    track = run(["E6", "B6"], .06, celesta, .4, tail=.7)
    put(track, 0, drum(260, 120, .18, .3), .4)
    put(track, .03, band(noise(.3, 5), 3000, 9000) * np.exp(-clock(.3) / .05), .2)
    return room(track, .2, .8)


@sound("Main/achievement", level=-14.5)
def achievement():
    """A medal on its ribbon: horns, and it rings."""
    track = run(["F4+A4", "-", "F4+A4", "A4+C5", "-", "C5+F5"], .1, horn, .22, tail=2.2, seconds=.45)
    for i, note in enumerate(("F6", "C7", "A6", "F7")):
        put(track, .52 + i * .13, bell(pitch(note), 1.2), .14, .5 * (-1) ** i)
    return room(track, .35, 2)


@sound("Main/battle_won", level=-14.5)
def battle_won():
    """Drums first, then brass in fifths: nobody takes it for a win on the reels."""
    track = silence(3.2)
    for i, at in enumerate((0, .12, .24, .42, .6)):
        put(track, at, drum(170 + 8 * i, 60, .35, .9, i), .7, .4 * (-1) ** i)
        put(track, at, slap(seed=i), .3)
    for at, chord, long in ((.24, "D4 A4 D5", .16), (.42, "D4 A4 D5", .16), (.6, "G4 D5 G5", .3), (.95, "A4 E5 A5 D6", 1.5)):
        for k, note in enumerate(chord.split()):
            put(track, at, brass(pitch(note), long, 9), .24, .5 * (k - 1))
    return room(track, .35, 2)


# All or nothing: two chests, of which one is full. They are mixed, chosen and opened.

def lid(track, at, seed):
    """It creaks, and falls."""
    long = .4
    creak = throat([90, 130, 105], [(700, 1900)] * 3, long, .4, .02, seed) * np.sin(np.pi * clock(long) / long)
    for after, sound, gain in ((0, creak, .3), (.3, knock("wood", seed), .65), (.3, drum(140, 60, .3, .5), .5)):
        put(track, at + after, sound, gain, .5 * (-1) ** seed)


@sound("Chests/start")
def chests_start():
    """Both lids fall, and a drum asks for silence."""
    track = silence(1.8)
    lid(track, 0, 1)
    lid(track, .18, 2)
    for i in range(9):
        put(track, .7 + i * .07, drum(210, 110, .14, .4, i), .12 + .05 * i, .3 * (-1) ** i)
    return room(track, .25, 1.2)


@sound("Chests/lift", level=-19)
def chests_lift():
    track = run("A4 C5 E5".split(), .06, pizzicato, .4, tail=.5)
    put(track, 0, glide(300, 1500, .3), .4)
    return room(track, .2, .8)


@sound("Chests/swap", level=-20)
def chests_swap():
    track = silence(.5)
    put(track, 0, glide(1800, 400, .28, 3), .7, -.4)
    put(track, .2, knock("wood", 2), .4, .4)
    return track


@sound("Chests/choose", level=-18)
def chests_choose():
    """A question: it doesn't come home."""
    return room(run("A4 E5 - G#5".split(), .11, pizzicato, .45, tail=.9), .3, 1)


@sound("Chests/key", level=-18)
def chests_key():
    track = silence(.6)
    for i, at in enumerate((0, .07, .15, .3)):
        put(track, at, hit(1700 + 250 * i, .08, ((1, 1, .012), (2.6, .5, .006))), .5 if i < 3 else .9, .2 * (-1) ** i)
    return room(track, .12, .5)


@sound("Chests/full", level=-14.5)
def chests_full():
    track = run(["A4+C#5", "C#5+E5", "E5+A5", "-", "A5+C#6+E6"], .1, brass, .2, tail=2.2, seconds=.5)
    for i in range(26):
        put(track, .15 + 1.7 * np.random.default_rng(i).random(), coin_clink(i), .25, .7 * np.sin(i * 2))
    return room(track, .3)


@sound("Chests/empty", level=-18)
def chests_empty():
    """A hollow knock, and a moth."""
    track = run("E5 D#5 A4".split(), .16, pizzicato, .5, tail=1)
    put(track, 0, knock("wood", 0), .4)
    for i in range(8):
        put(track, .5 + i * .05, band(noise(.03, i), 1500, 5000) * np.exp(-clock(.03) / .01), .12, np.sin(i))
    return room(track, .35, 1.2)


# The jackpot lottery, with its balls and codes.

@sound("Lottery/code")
def lottery_code():
    """A code is printed, digit by digit, and torn off."""
    track = silence(1.5)
    for i in range(8):
        put(track, i * .055, hit(1300 + 170 * (i * 5 % 4), .05, ((1, 1, .008), (2.1, .5, .005))), .5, .3 * (i / 4 - 1))
    put(track, .48, band(noise(.16, 2), 1800, 9000) * np.linspace(.2, 1, int(.16 * RATE)), .35)
    for i, note in enumerate(("D6", "A6")):
        put(track, .64 + i * .08, bell(pitch(note), .7), .5, .4 * (-1) ** i)
    return room(track, .2, .8)


@sound("Lottery/popup", level=-14.5)
def lottery_popup():
    track = run("D5 F#5 A5 D6 F#6 A6".split(), .07, celesta, .4, tail=2.4)
    for k, note in enumerate(("D4", "A4", "D5", "F#5")):
        put(track, .42, horn(pitch(note), 1.5), .26, .5 * (k - 1.5) / 1.5)
    put(track, .42, drum(130, 48, .7, .7), .5)
    return room(track, .35, 2)


@sound("Lottery/ball", level=-21)
def lottery_ball():
    track = silence(.6)
    for i in range(6):
        put(track, .06 * i + .01 * (i % 2), hit(620 + 60 * (i * 3 % 5), .07, ((1, 1, .02), (1.9, .3, .01))), .5 - .05 * i, .5 * np.sin(i * 2))
    return room(track, .15, .6)


@sound("Lottery/ball_lands", level=-17.5)
def lottery_ball_lands():
    track = silence(1)
    for i, at in enumerate((0, .13, .21, .26)):
        put(track, at, hit(700, .12, ((1, 1, .03), (1.9, .4, .015))), .8 / (1 + i))
    put(track, .02, vibes(pitch("A5"), .8), .4)
    return room(track, .2, .8)


@sound("Wheels/shutters", level=-18)
def shutters():
    """Blades of steel slide apart, one after the other."""
    track = silence(1)
    for i in range(6):
        put(track, i * .07, band(noise(.16, i), 2200 + 300 * i, 8000) * np.sin(np.pi * clock(.16) / .16), .35, .6 * (i / 2.5 - 1))
        put(track, i * .07 + .1, hit(2100 + 180 * i, .12, ((1, 1, .02), (1.58, .6, .015))), .3, .6 * (i / 2.5 - 1))
    return room(track, .2, .8)


# Surprises: a box of cardboard, a box of gold, and cards.

@sound("Surprises/box", level=-17)
def box():
    track = silence(1.7)
    for i in range(7):
        put(track, i * .08, drum(240 - 10 * i, 110, .12, .8, i), .3, .5 * (-1) ** i)
    put(track, .62, glide(500, 4200, .4), .6)
    for i, note in enumerate("C5 E5 G5 C6".split()):
        put(track, .7 + i * .05, marimba(pitch(note), .7), .45, .3 * (-1) ** i)
    return room(track, .25, 1.2)


@sound("Surprises/super_box", level=-15.5)
def super_box():
    """Heavier: a lock springs open, and light falls out."""
    track = silence(2.6)
    for i in range(5):
        put(track, i * .13, drum(120, 48, .4, 1, i), .4 + .1 * i)
        put(track, i * .13, hit(950, .3, ((1, 1, .09), (2.76, .5, .05), (5.4, .3, .03))), .3, .4 * (-1) ** i)
    put(track, .5, glide(300, 6000, .6), .6)
    for i, note in enumerate("G#4 C5 D#5 G#5 C6 D#6 G#6".split()):
        put(track, .78 + i * .06, harp(pitch(note), 1.4), .4, .6 * np.sin(i * 2))
    for k, note in enumerate(("G#3", "D#4", "C5")):
        put(track, .78, horn(pitch(note), 1.4), .22, .5 * (k - 1))
    return room(track, .4, 2)


@sound("Surprises/card_flies", level=-20)
def card_flies():
    track = silence(.4)
    put(track, 0, band(noise(.2, 7), 1500, 7000) * np.sin(np.pi * (clock(.2) / .2) ** .5) ** 2, .7)
    put(track, .16, hit(1100, .05, ((1, 1, .006),)), .3)
    return track


@sound("Surprises/cards_turn", level=-18)
def cards_turn():
    track = silence(1)
    for i in range(5):
        put(track, i * .05, band(noise(.07, i), 1200, 6000) * np.exp(-clock(.07) / .02), .6, .5 * (i / 2 - 1))
        put(track, i * .05 + .04, pizzicato(pitch("C5 D5 E5 G5 A5".split()[i]), .4), .35, .5 * (i / 2 - 1))
    return room(track, .2, .8)


@sound("Surprises/all_open", level=-15.5)
def all_open():
    track = run("G5 C6 E6 - G6".split(), .09, celesta, .4, tail=1.7)
    for k, note in enumerate(("C4", "G4", "E5")):
        put(track, .36, accordion(pitch(note), .9), .2, .5 * (k - 1))
    return room(track, .3, 1.6)


# Voice control says in a fifth of a second what it does.

def sign(notes, step=.09, gain=.4):
    return room(run(notes.split(), step, vibes, gain, .15, .55, seconds=.5), .12, .5)


@sound("Voice/on", level=-19)
def voice_on():
    return sign("D5 A5")


@sound("Voice/off", level=-19)
def voice_off():
    return sign("A5 D5")


@sound("Voice/listening", level=-22)
def voice_listening():
    return sign("A5")


@sound("Voice/understood", level=-19)
def voice_understood():
    return sign("D5 F#5 A5 D6", .06)


@sound("Voice/time_is_up", level=-20)
def voice_time_is_up():
    return sign("D5 - D5 - D5", .08)


@sound("Voice/error", level=-19)
def voice_error():
    track = silence(.6)
    for at, note in ((0, "E5"), (.13, "D#5")):
        put(track, at, reed(pitch(note), .16), .4)
    return room(track, .1, .5)


if __name__ == "__main__":
    make()
