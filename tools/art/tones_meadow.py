#!/usr/bin/python3
"""Yorvalin's rainbow, Nessarin's sleigh and Istrelle's pond. Called as tones.py is."""
import tones
from tones import *
from tones_reef import drop, stream

MADE.clear()


def flute(f, seconds=.5, seed=3):
    t = clock(seconds)
    sway = 1 + .005 * np.sin(2 * np.pi * 5 * t) * np.minimum(t / .2, 1)
    phase = 2 * np.pi * np.cumsum(f * sway) / RATE
    breath = band(noise(seconds, seed), f * .9, f * 2.4) * .12
    return (np.sin(phase) + .22 * np.sin(2 * phase) + .07 * np.sin(3 * phase) + breath) * np.minimum(t / .04, 1) * np.clip((seconds - t) / .08, 0, 1) * .6


def sleigh(seconds=.12, seed=4):
    t = clock(seconds)
    return sum(np.sin(2 * np.pi * f * t) for f in (5210, 6130, 7340, 8160)) * np.exp(-t / .03) * .25 + band(noise(seconds, seed), 6000, 14000) * np.exp(-t / .02) * .3


def dance(beat, chords, tune, lead, harmony, step, extra=None, bars=8):
    """A tune over a swinging bass: what the three games share."""
    track = silence(bars * 4 * beat)
    for bar in range(bars):
        root, notes = chords[bar % len(chords)]
        at = bar * 4 * beat
        for push, up in ((0, 1), (2, 1.5)):
            put(track, at + push * beat, bass(pitch(root) * up, .5), .4)
        for k, note in enumerate(notes.split()):
            put(track, at, pad(pitch(note), 4.4 * beat, 2.5), .05, k / 1.5 - .7)
            for push in step:
                put(track, at + push * beat, harmony(pitch(note)), .1, .4 - k / 2.5)
        for i, note in enumerate(tune[bar % len(tune)].split()):
            if note != "-":
                put(track, at + i * beat / 2, lead(pitch(note)), .24, .15)
        if extra:
            extra(track, at, bar)
    return room(track, .3, 2, True)


# ---- Yorvalin

SKY = (("G2", "B3 D4 G4"), ("E2", "B3 E4 G4"), ("C2", "C4 E4 G4"), ("D2", "A3 D4 F#4"), ("G2", "B3 D4 G4"), ("B2", "B3 D4 F#4"), ("C2", "C4 E4 A4"), ("D2", "A3 C4 F#4"))
JIG = ("D5 - G5 A5 B5 - A5 G5", "E5 - G5 - B5 - - -", "C6 - B5 A5 G5 - E5 -", "F#5 - A5 - D5 - - -", "D5 - G5 A5 B5 - D6 B5", "A5 - F#5 - D5 - F#5 A5", "G5 - E5 - C5 - E5 G5", "A5 - F#5 - D5 - - -")


@sound("Yorvalin/Yorvalin_Background", loud=.1, loop=True, quality=1)
def meadow():
    return dance(60 / 104, SKY, JIG, lambda f: flute(f, .42), lambda f: kalimba(f, .7), (.5, 1.5, 2.5, 3.5), lambda track, at, bar: [put(track, at + k * .577, shaker(), .1 if k % 2 else .05, .4) for k in range(4)])


@sound("Yorvalin/Yorvalin_ReSpins", loud=.13, loop=True, quality=1)
def rainbow_dance():
    beat = 60 / 138
    return dance(beat, SKY, JIG, lambda f: flute(f, .3) + .5 * np.pad(chime(f * 2, .3), (0, 0)), lambda f: kalimba(f, .5), (.5, 1, 1.5, 2.5, 3, 3.5),
                 lambda track, at, bar: [put(track, at + k * beat, drum(150, 56, .3, .3) if k % 2 == 0 else clap(), .5 if k % 2 == 0 else .22) for k in range(4)])


@sound("Yorvalin/Yorvalin_reelstop", peak=.5)
def soft():
    track = silence(.34)
    put(track, 0, drum(230, 100, .25, .5))
    put(track, .01, kalimba(pitch("G5"), .3), .4)
    return track


@sound("Yorvalin/Yorvalin_start_features", peak=.65)
def rainbow():
    """All its colours, from the lowest to the highest."""
    track = run("G4 B4 D5 F#5 G5 B5 D6".split(), .055, lambda f: chime(f, 1), .34, .6, 1.2)
    put(track, 0, sweep(.7, 500, 4600, .4) * np.sin(np.pi * clock(.7) / .7), .3)
    return room(track, .35)


@sound("Yorvalin/Yorvalin_Wild_Star", peak=.45)
def twinkle():
    return room(run(["D6", "G6", "B6"], .04, lambda f: bell(f, .7), .3, .5, .7), .3)


@sound("Yorvalin/Yorvalin_ReSpins_Start", peak=.6)
def once_more():
    track = run(["G5", "B5", "D6+G6"], .09, lambda f: bell(f, .9), .3, .4, .9)
    for i in range(5):
        put(track, i * .09, sleigh(.12, i), .6, .4 * (-1) ** i)
    return room(track, .3)


# ---- Nessarin

EVE = (("F2", "A3 C4 F4"), ("F2", "A3 C4 F4"), ("A#2", "A#3 D4 F4"), ("C2", "G3 C4 E4"), ("F2", "A3 C4 F4"), ("D2", "A3 D4 F4"), ("G2", "A#3 D4 G4"), ("C2", "G3 A#3 E4"))
RIDE = ("C5 - F5 - G5 A5 - F5", "C6 - A5 - F5 - - -", "D6 - C6 A#5 A5 - F5 -", "G5 - A5 - C5 - - -", "C5 - F5 - G5 A5 - C6", "D6 - C6 - A5 - F5 -", "A#5 - A5 G5 D5 - G5 -", "E5 - G5 - C5 - - -")


def bells(beat, quick):
    return lambda track, at, bar: [put(track, at + k * beat / 2, sleigh(.12, k), (.5 if k % 2 == 0 else .26) * (1.2 if quick else 1), .35) for k in range(8)] + ([put(track, at + k * beat, drum(150, 56, .3, .2), .45) for k in (0, 2)] if quick else [])


@sound("Yorvalin/YorvalinNY_Background", loud=.1, loop=True, quality=1)
def eve():
    return dance(60 / 96, EVE, RIDE, lambda f: bell(f, .9), lambda f: chime(f, .6), (1, 3), bells(60 / 96, False))


@sound("Yorvalin/YorvalinNY_ReSpins", loud=.13, loop=True, quality=1)
def midnight():
    return dance(60 / 134, EVE, RIDE, lambda f: bell(f, .6), lambda f: brass(f, .14, 5) * .6, (.5, 1.5, 2.5, 3.5), bells(60 / 134, True))


@sound(*(f"Yorvalin/YorvalinNY_reelstop_{i}" for i in range(1, 6)), peak=.5)
def jingle(reel):
    track = silence(.6)
    put(track, 0, drum(220, 95, .25, .5), .9)
    put(track, 0, sleigh(.14, reel), .7)
    put(track, .01, bell(pitch(("F5", "G5", "A5", "C6", "F6")[reel]), .5), .35)
    return track


# ---- Istrelle

POND = (("C2", "E4 G4 B4"), ("A2", "E4 G4 C5"), ("F2", "E4 A4 C5"), ("G2", "D4 G4 B4"), ("E2", "G4 B4 D5"), ("A2", "E4 G4 C5"), ("D2", "F4 A4 C5"), ("G2", "F4 A4 D5"))
REEDS = ("G5 - - E5 - - D5 -", "C5 - - E5 - - - -", "A5 - - G5 - E5 - -", "D5 - - - G5 - - -", "B5 - - G5 - - D5 -", "C6 - - A5 - G5 - -", "F5 - A5 - D5 - - -", "G5 - - - - - - -")


def water(many):
    return lambda track, at, bar: stream(track, at + .3, 1.8, many, .09, 340, 1150, bar + 1) if bar % 2 else None


@sound("Istrelle/ISE_background", loud=.09, loop=True, quality=1)
def pond():
    return dance(60 / 76, POND, REEDS, lambda f: kalimba(f, 1.6), lambda f: keys(f, 1), (0, 1.5, 3), water(7))


@sound("Istrelle/ISE_free_spins_background", loud=.12, loop=True, quality=1)
def shoal():
    beat = 60 / 112
    more = lambda track, at, bar: [put(track, at + k * beat, drum(150, 60, .3, .15) if k % 2 == 0 else slap(), .45 if k % 2 == 0 else .14, .1) for k in range(4)] + [water(12)(track, at, bar)]
    return dance(beat, POND, REEDS, lambda f: kalimba(f, 1) + np.pad(flute(f, .4), (0, RATE - int(.4 * RATE))) * .6, lambda f: marimba(f, .4), (0, .75, 1.5, 2.5, 3.25), more)


@sound(*(f"Istrelle/ISE_reel_stop_{i}" for i in range(5)), peak=.5)
def splash(reel):
    track = silence(.4)
    put(track, 0, drop(210 + 46 * reel, .13, 2.2), .9)
    put(track, 0, drum(190, 80, .22, .3), .5)
    put(track, .02, kalimba(pitch(("C5", "D5", "E5", "G5", "C6")[reel]), .35), .35)
    return track


@sound("Istrelle/ISE_frame_start", "Istrelle/ISE_frame_expand", peak=.55)
def light(more):
    track = run(("C6 E6 G6 B6" if more else "G5 C6").split(), .05, lambda f: chime(f, .8), .36, .5, 1)
    stream(track, 0, .4, 4 + 5 * more, .25)
    return room(track, .35)


@sound("Istrelle/ISE_wild_short", peak=.6)
def lilies():
    track = run("E5 G5 B5 D6 E6".split(), .08, kalimba, .4, .6, 1.2)
    stream(track, 0, .6, 10, .2)
    return room(track, .3)


@sound("Istrelle/ISE_Frog", peak=.6)
def frog():
    track = silence(1.1)
    for at in (0, .24, .62):
        t = clock(.2)
        croak = throat([150, 190, 170], [(500, 1100), (700, 1300), (520, 1100)], .2, .03, .05, 3) * (.55 + .45 * np.sign(np.sin(2 * np.pi * 46 * t))) * np.sin(np.pi * t / .2)
        put(track, at, croak, .9)
    put(track, .85, drop(300, .12, 2.4), .7)
    return room(track, .25)


@sound("Istrelle/ISE_Float", peak=.5)
def bite():
    track = silence(.9)
    for at, f in ((0, 420), (.16, 360), (.4, 240)):
        put(track, at, drop(f, .13, 2), .8)
    return room(track, .25)


@sound("Istrelle/ISE_Rain2", peak=.3, quality=1)
def rain():
    """As long as the shower."""
    seconds = 12
    track = silence(seconds + 1)
    t = clock(seconds)
    swell = np.sin(np.pi * t / seconds) ** .5
    for pan, seed in ((-.7, 1), (.7, 2)):
        put(track, 0, band(noise(seconds, seed), 1500, 9000) * swell, .3, pan)
    stream(track, .5, seconds - 1.5, 240, .25, 700, 2600, 5)
    return track


if __name__ == "__main__":
    make()
