#!/usr/bin/python3
"""Writes the starter sounds to assets/sounds. Needs python3-numpy and vorbis-tools, for its author alone:
the sounds are committed.

    tools/art/tones.py              all
    tools/art/tones.py reel lobby   those whose name holds one of the words
"""
import os
import subprocess
import sys

sys.dont_write_bytecode = True
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))

import ears
from synth import *

SOUNDS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "assets", "sounds")
MADE = {}

# How loud a sound is by what it tells, in LUFS over its loudest 0.4 s: the first row with a part of its name counts. Under them lies a game's music at -22.
LEVELS = (
    (-23, "bubbles frog rain2 float_ wheel_runs scratch_ zarvel/ball_"),
    (-21, "money_progress"),
    (-22, "/count_ /refill_"),
    (-19, "/light_ /screen_ /fall_ /lose_ _lose_ miss_ missed fake anticipation coins /coin_"),
    (-17.5, "/grow_ /choose_ /change_ /clatter_"),
    (-17, "line_ winline winlline glow_loop prize_1 prize_2 prize_3 prize_4 "
     "prize_5 prize_6 starter/prize pic_fly ring_ signnote activator /pop_ symbol_1 symbol_2 symbol_3 symbol_4 symbol_5 "
     "symbol_6 symbol_7 symbol_8 increment insert match cherry wild_star"),
    (-10, "bwp_sfx"),
    (-15, "bwp_voice"),
    (-14.5, "fanfare total_ summary welcome extra_free freespinss freespinsr freespinse "
     "wheel_stops _win_ mol_win next_level sixbonus /quarvel_bonus"),
    (-15.5, "explo burst bomb strike hammer_hit crash fireworks blast thunder unblock"),
    (-21, "popup_ fly_ trail whoosh move spinstart rotation screwup hud_prize release balloonkey starter/wheel_"),
    (-16, ""),
)
# What is only a knock is set by its hardest 20 ms above 450 Hz, in dB; a reel's stop rises with its game's music (tools/art/compose).
STRIKES = ((-15.5, "reel_stop reelstop symbol_stop cazzorin_stop"),
           (-18, "_click spin_button _pick /swap /back multipliercount_ card_move flip cazzorin_spin balloonpop"), (-21, "/tick_ _tick"))


def row_of(rows, name):
    return next((level for level, words in rows if any(word in f"/{name.lower()}_" for word in words.split() or [""])), None)


def sound(*names, level=None, loud=None, loop=False, quality=2):
    """Marks what makes a sound and says its file names; a maker with several names gets the number of each."""
    def keep(make):
        for i, name in enumerate(names):
            MADE[name] = (make, (i, ) if len(names) > 1 else (), level, loud, loop, quality)
        return make

    return keep


def finish(name, track, level, loud, loop):
    """To its final strength. It starts without a click, and its end fades."""
    track = track - track.mean(axis=0)
    if loud:  # music
        return np.tanh(track * 10**((loud - ears.loudness(track)) / 20) / .9) * .9
    if not loop:
        end = min(int(.25 * RATE), len(track) * 2 // 5)
        track[-end:] *= np.cos(np.linspace(0, np.pi / 2, end))[:, None]**2
        track[:88] *= np.sin(np.linspace(0, np.pi / 2, 88))[:, None]**2
    strike = row_of(STRIKES, name)
    if strike:
        track = track * 10**(((level or strike) - ears.strike(track)) / 20)
    else:
        track = track * 10**(((level or row_of(LEVELS, name)) - ears.loudest(track)) / 20)
    top = .5 if "bwp_sfx" in name.lower() else .9  # it falls on music, coins and a choir
    if np.abs(track).max() > top:
        track = np.tanh(track / top) * top
    return track


def write(name, track, quality):
    path = os.path.join(SOUNDS, name + ".ogg")
    os.makedirs(os.path.dirname(path), exist_ok=True)
    data = np.clip(track, -1, 1) * 32767  # two channels always: the client's library plays one alone 4.5 dB weaker
    subprocess.run(["oggenc", "-Q", "-r", "-B", "16", "-C", "2", "-R",
                    str(RATE), "-q",
                    str(quality), "--serial", "1", "-o", path, "-"],
                   input=data.astype("<i2").tobytes(),
                   check=True)


def run(notes, step, voice, gain=0.5, spread=0.3, tail=1.2, **more):
    """Notes one after another, slightly across the room."""
    track = silence(len(notes) * step + tail)
    for i, note in enumerate(notes):
        for single in note.split("+") if note != "-" else ():
            put(track, i * step, voice(pitch(single), **more), gain, spread * np.sin(i * 1.7))
    return track


# Buttons, popups and the bet panel.


@sound("Main/Quorvel_sfx_Click")
def click():
    track = silence(.14)
    put(track, 0, hit(1150, .09, ((1, 1, .014), (2.4, .4, .006))))
    put(track, .002, band(noise(.03), 2500, 9000) * np.exp(-clock(.03) / .004), .3)
    return track


@sound("Main/Spin_Button")
def spin_button():
    track = silence(.5)
    put(track, 0, drum(320, 150, .16, .5), .7)
    put(track, .02, sweep(.42, 500, 3600, .5) * np.sin(np.pi * clock(.42) / .42)**2, .5)
    put(track, .03, marimba(pitch("G5"), .3), .35)
    put(track, .09, marimba(pitch("C6"), .35), .35)
    return track


@sound("Main/Popup_Open")
def popup_open():
    track = run(["G5", "C6", "E6"], .055, chime, .5, tail=.6, seconds=.6)
    put(track, 0, sweep(.22, 700, 3200) * np.sin(np.pi * clock(.22) / .22), .25)
    return room(track, .2, .8)


@sound("Main/Popup_Close")
def popup_close():
    track = run(["E6", "G5"], .06, chime, .5, tail=.45, seconds=.4)
    put(track, 0, sweep(.2, 2800, 600) * np.sin(np.pi * clock(.2) / .2), .25)
    return room(track, .15, .6)


@sound("Main/Hud_Prize_Changing", loop=True)
def prize_ticks():
    """For as long as an amount counts: ten a second."""
    track = silence(.4)
    for i, note in enumerate(("E6", "A6", "E6", "B6")):
        put(track, i * .1, chime(pitch(note), .28), .5, .2 * (-1)**i)
    return track


@sound("Main/Quorvel_Win_Scene")
def win_scene():
    track = run(["C5+E5", "E5+G5", "G5+C6", "-", "C6+E6+G6"], .1, brass, .22, tail=1.3, seconds=.5)
    put(track, .4, bell(pitch("C6"), 1.3), .2)
    return room(track, .3)


@sound("Main/Quorvel_Lose_Scene")
def lose_scene():
    return room(run(["E5", "D#5", "D5+A4"], .2, marimba, .5, tail=.9), .25)


# Coins and the celebration of big wins.


def coin_clink(seed):
    rng = np.random.default_rng(seed)
    f = rng.uniform(2100, 3300)
    return hit(f, .34, ((.43, .6, .07), (1, .8, .06), (1.51, .4, .035), (2.23, .12, .02)))


@sound("Main/BWP_Money_Progress", loop=True)
def money():
    """Coins running through the counter, for as long as it counts: never two seconds alike."""
    track, rng, at = silence(5), np.random.default_rng(8), 0
    while at < 4.95:
        put(track, at, coin_clink(rng.integers(40)), rng.uniform(.35, 1), rng.uniform(-.6, .6))
        if rng.random() < .3:
            put(track, at, chime(pitch(("C6", "D6", "E6", "G6", "A6")[rng.integers(5)]), .4), .3, rng.uniform(-.4, .4))
        at += rng.uniform(.06, .14)
    return track


@sound("Main/PU_coins")
def coins():
    track = silence(2.4)
    rng = np.random.default_rng(5)
    for i in range(46):
        at = 1.9 * rng.random()**1.6
        put(track, at, coin_clink(i), (.9 - .35 * at), rng.uniform(-.8, .8))
    return room(track, .2, 1)


@sound("Main/marquell_pig_crash")
def pig_crash():
    """China breaks, shards settle, and the coins roll out."""
    track = silence(2)
    rng = np.random.default_rng(11)
    put(track, 0, drum(300, 110, .22, 1.6), .8)
    put(track, 0, band(noise(.25, 4), 1800, 9000) * np.exp(-clock(.25) / .05), .9)
    for i in range(16):
        put(track, .02 + .5 * rng.random()**2, hit(rng.uniform(2600, 6200), .12, ((1, 1, .02), (1.7, .6, .012))), .4, rng.uniform(-.6, .6))
    for i in range(18):
        put(track, .3 + 1.2 * rng.random(), coin_clink(i), .45, rng.uniform(-.7, .7))
    return room(track, .2, 1)


@sound("Main/PU_fireworks")
def fireworks():
    track = silence(3.2)
    for at, pan, seed in ((0, -.5, 1), (.55, .5, 2), (1.15, 0, 3)):
        put(track, at, sweep(.42, 700, 3800, .25, seed) * clock(.42) / .42, .35, pan)
        put(track, at + .42, drum(150, 45, .7, 1.2, seed), 1, pan)
        crackle = band(noise(1.2, seed + 20), 2500, 12000) * (np.random.default_rng(seed).random(int(1.2 * RATE)) > .9965) * np.exp(
            -clock(1.2) / .4)
        put(track, at + .5, np.tanh(band(crackle, 1800, 14000) * 9) * .4, .9, -pan)
    return room(track, .35)


@sound("starter/total")
def general_win():
    """The end of a celebration: up, and a chord that stays."""
    track = run(["G4+C5", "C5+E5", "E5+G5", "G5+C6"], .085, brass, .2, tail=2.2, seconds=.4)
    for note, pan in (("C4", 0), ("G4", -.4), ("E5", .4), ("C6", 0)):
        put(track, .36, brass(pitch(note), 1.5, 7), .2, pan)
    put(track, .36, drum(130, 50, .8, .8), .8)
    for i, note in enumerate(("C6", "E6", "G6", "C7", "G6", "E7")):
        put(track, .45 + i * .09, bell(pitch(note), 1.1), .1, .5 * np.sin(i * 2))
    return room(track, .35, 2)


# Everything in a big win stays in C: whatever comes over its music fits.


@sound("Main/BWP_SFX_BIG", "Main/BWP_SFX_MEGA", "Main/BWP_SFX_ULTRA")
def title_falls(level):
    """A title falls into place: a rush, a blow, a chord. The higher the title, the higher the chord climbs."""
    track = silence(2.9 + .3 * level)
    land = .3  # when the letters stand ("durationTextShowScale")
    put(track, 0, sweep(.32, 300, 4200, .45) * (clock(.32) / .32)**2, .6)
    put(track, land, drum(150, 42, 1.1, 1.5), 1.1)
    put(track, land, band(noise(.9, 9), 3000, 12000) * np.exp(-clock(.9) / .22), .14)
    for i, chord in enumerate(("C4 G4 E5 C6", "E4 C5 G5 E6", "G4 E5 C6 G6")[:level + 1]):
        for k, note in enumerate(chord.split()):
            put(track, land + i * .24, brass(pitch(note), 1.5 if i == level else .26, 9), .2, .5 * (k - 1.5) / 1.5)
    shine = "G5 C6 E6 G6 C7 E7".split()[level:level + 4]
    for i in range(8 + 4 * level):
        put(track, land + .22 + i * .07, bell(pitch(shine[i % 4]), .8), .07, np.sin(i * 2.1) * .7)
    return room(track, .35, 2)


@sound(*(f"Main/BWP_VOICE_{title}_{i}" for title in ("BIG", "MEGA", "ULTRA") for i in (1, 2, 3)))
def choir(which):
    """No words: the crowd itself, so that it suits every language. It cheers once, twice, or from below to the top."""
    level, way = divmod(which, 3)
    track = silence(2.9)
    chord = "G3 C4 E4 G4 C5 E5 G5".split()[level:level + 5]
    open_, round_, bright = (760, 1250), (470, 880), (560, 1750)
    calls = ((0, 1.5, ((420, 900), open_, open_, (700, 1200))), ), ((0, .34, (round_, open_, open_)),
                                                                    (.42, 1.3, (round_, open_, bright,
                                                                                bright))), ((0, 1.7, (round_, round_, open_, bright)), )
    for at, long, vowels in calls[way]:
        for i, note in enumerate(chord):
            f, t = pitch(note), clock(long)
            voice = throat([f * .94, f, f, f], vowels, long, .004, .015, i)
            put(track, at + (.02, .02, .11)[way] * i,
                voice * np.minimum(t / .08, 1) * np.clip((long - t) / (long * .4), 0, 1), .25, (i - 2) / 2.4)
    return room(track, .45, 2)


BEAT = 60 / 128


def big_win(level):
    """Four layers of one piece, equally long: the popup fades from one to the next while all of them run."""
    track = silence(32 * BEAT)
    chords = [chord.split() for chord in ("C4 E4 G4", "B3 D4 G4", "C4 E4 A4", "C4 F4 A4", "C4 E4 A4", "C4 F4 A4", "C4 E4 G4", "B3 D4 G4")]
    tune = ("G5 - E5 G5 C6 - B5 G5", "D6 - B5 G5 B5 - A5 G5", "E6 - C6 A5 C6 - E6 C6", "F6 - E6 C6 A5 - C6 -", "E6 - - D6 C6 - A5 -",
            "C6 - A5 F5 A5 C6 F6 -", "E6 - G5 C6 E6 - D6 C6", "D6 - E6 D6 B5 - G5 -")
    beat_of = (.5, .75, 1, 1)[level]  # the first one is heard above all by its tune: phones have no bass
    for bar in range(8):
        chord, root, at = chords[bar], "CGAFAFCG"[bar], bar * 4 * BEAT
        for beat in range(4):
            put(track, at + beat * BEAT, drum(160, 48, .3, .3), .8 * beat_of)
            put(track, at + (beat + .5) * BEAT, bass(pitch(root + "2"), .2), .5 * beat_of)
            if beat % 2:
                put(track, at + beat * BEAT, clap(), .45 * beat_of)
            for half in (.25, .5, .75) if level else (.5, ):
                put(track, at + (beat + half) * BEAT, shaker(), .3, .4)
        put(track, at, bass(pitch(root + "2"), .4), .6 * beat_of)
        for i, push in enumerate((0, .75, 1.5, 2.5, 3.25)):
            for note in chord:
                put(track, at + push * BEAT, brass(pitch(note) * (2 if level > 2 else 1), .2, 5 + level), .09, .3 * (-1)**i)
        for i, note in enumerate(tune[bar].split()):
            if note == "-":
                continue
            now, f = at + i * BEAT / 2, pitch(note)
            put(track, now, (marimba, chime, bell, bell)[level](f, .5), .3 if level == 0 else .2, .3 * np.sin(i))
            if level == 0:
                put(track, now, chime(f * 2, .4), .09, -.3)
            if level >= 2:
                put(track, now, brass(f / 2, .26, 8), .13, -.2)
        if level >= 3:
            for i in range(16):
                put(track, at + i * BEAT / 4, marimba(pitch(chord[i % 3]) * (4 if i % 4 == 3 else 2), .25), .16, np.sin(i * 2) * .7)
    return room(track, .18, 1.2, True)


for level, title in enumerate(("BIG", "MEGA", "ULTRA", "SUPER_ULTRA")):
    sound(f"Main/BWP_MUSIC_{title}", loud=-15.5 + .5 * level, loop=True, quality=1)(lambda level=level: big_win(level))

# Brellow: marimba, kalimba and hand drums.


@sound(*(f"Brellow/BRE_Scatter_{i}" for i in range(1, 6)))
def scatter(count):
    """Each one lands higher and shines longer than the last."""
    notes = ("A4", "C5", "D5", "E5", "A5")
    track = silence(1.5 + count * .15)
    put(track, 0, drum(240, 80, .35, .8), .8)
    for k in range(3 + count):
        put(track, k * .05, bell(pitch(notes[count]) * (1, 1.5, 2, 3, 4, 6, 8)[k], 1.1), .34 / (1 + k * .3), .5 * np.sin(k * 2))
    return room(track, .3)


@sound("Brellow/BRE_Anticipation", loop=True)
def anticipation():
    """A roll of hand drums under a rising shimmer: it turns round until the last reel stands."""
    track = silence(2.4)
    for i in range(32):
        put(track, i * .075, drum(200, 96, .2, .25, i), .3 + .35 * (i % 8) / 8, .4 * (-1)**i)
    for i in range(16):
        put(track, i * .15, marimba(pitch(("A4", "C5", "E5", "G#5")[i % 4]) * (1 if i < 8 else 1.12246), .4), .34, .3 * np.sin(i))
    shimmer = sweep(2.4, 900, 5200, .35)
    put(track, 0, shimmer * np.sin(np.pi * clock(2.4) / 2.4)**.8, .2)
    return room(track, .2, 1, True)


def phrase(notes, voice=marimba, step=.075):
    track = run(notes, step, voice, .45, tail=1.1)
    put(track, 0, drum(180, 80, .3, .3), .5)
    return track


@sound("Brellow/BRE_Winline")
def winline():
    return room(phrase(["A4", "C5", "E5", "A5+E5"]), .25)


@sound("Brellow/BRE_Winline_Cats")
def cats():
    track = phrase(["A4", "D5", "E5", "A5+E5"])
    meow = throat([520, 760, 800, 620, 470], [(330, 2300), (620, 1900), (880, 1400), (620, 1000), (380, 800)], .55, 0, .03)
    put(track, .12, meow * np.sin(np.pi * clock(.55) / .55)**.7, .5, .2)
    return room(track, .25)


@sound("Brellow/BRE_Winline_Lion")
def lion():
    track = phrase(["A4+E4", "C5+E5", "E5+A5", "A5+C6+E6"], brass)
    roar = throat([95, 135, 128, 104, 76], [(380, 900), (640, 1150), (680, 1100), (520, 900), (340, 760)], 1.1, .16, .3)
    put(track, .05, np.tanh(roar * 2) * np.sin(np.pi * (clock(1.1) / 1.1)**.6)**.8, .55)
    return room(track, .3)


@sound("Brellow/BRE_Feature")
def feature():
    track = run("A4 C5 D5 E5 G5 A5 C6 D6 E6".split(), .07, kalimba, .36, .6, 1.5)
    put(track, 0, sweep(.7, 400, 4200) * clock(.7) / .7, .3)
    put(track, .63, drum(150, 50, .7, .9), .9)
    for note in ("A4", "E5", "A5"):
        put(track, .63, brass(pitch(note), .9, 7), .16)
    return room(track, .35)


def welcome_phrase(chords, tail):
    track = silence(len(chords) * .3 + tail)
    for i, chord in enumerate(chords):
        for k, note in enumerate(chord.split("+")):
            put(track, i * .3, brass(pitch(note), .9 if i == len(chords) - 1 else .26, 8), .2, (k - 1) / 3)
        for k in range(4):
            put(track, i * .3 + k * .075, drum(190 + 20 * k, 84, .25, .3), .4, .3 * (-1)**k)
        put(track, i * .3, drum(130, 48, .5, .4), .7)
    return track


@sound("Brellow/BRE_PU_Welcome")
def welcome():
    track = welcome_phrase(["A3+E4+A4", "C4+G4+C5", "D4+A4+D5", "E4+B4+E5+A5"], 1.8)
    for i, note in enumerate("A5 C6 E6 A6 E6 C6 A6 E7".split()):
        put(track, .95 + i * .08, bell(pitch(note), 1), .12, .6 * np.sin(i * 2))
    return room(track, .35, 2)


@sound("Brellow/BRE_PU_Extra_Free_Spins")
def extra():
    track = welcome_phrase(["D4+A4+D5", "E4+B4+E5+A5"], 1.3)
    for i, note in enumerate("E6 A6 E7".split()):
        put(track, .35 + i * .08, bell(pitch(note), 1), .13, .5 * np.sin(i * 2))
    return room(track, .35)


@sound("Brellow/BRE_PU_Summary_Win")
def summary():
    track = welcome_phrase(["F3+C4+A4", "G3+D4+B4", "A3+E4+C5", "A3+E4+C#5+A5"], 2.4)
    rng = np.random.default_rng(4)
    for i in range(22):
        put(track, 1 + 1.4 * rng.random(), coin_clink(i), .25, rng.uniform(-.8, .8))
    for i, note in enumerate("A5 C#6 E6 A6 C#7 E7".split()):
        put(track, .95 + i * .09, bell(pitch(note), 1.2), .12, .6 * np.sin(i * 2))
    return room(track, .35, 2)


# What a game plays until it has sounds of its own.


@sound("starter/anticipation")
def any_anticipation():
    """Played once, as long as two reels take."""
    track = silence(4.4)
    for i in range(32):
        put(track, i * .125, drum(180, 90, .2, .3, i), .3 + .3 * (i % 4 == 0), .3 * (-1)**i)
        put(track, i * .125, marimba(pitch(("D5", "F5", "G#5", "B5")[i % 4]) * 2**(i // 8 / 12), .3), .3, .4 * np.sin(i))
    put(track, 0, sweep(4, 700, 5200, .35) * np.sin(np.pi * clock(4) / 4)**.8, .25)
    return room(track, .2, 1)


@sound("starter/reel_stop")
def any_reel_stop():
    track = silence(.28)
    put(track, 0, drum(230, 95, .25, .8), .6)
    put(track, 0, knock("wood", 2), .6)
    return track


# They come over the music of any game, in any key: D and A fit nearly all.


@sound("starter/line")
def any_line():
    return room(run(["D5", "A5", "D6", "A5+D6"], .07, chime, .4, tail=1.2), .25)


@sound("starter/line_dear")
def any_dear_line():
    track = run(["D5", "A5", "D6", "A6", "D7"], .065, chime, .4, tail=1.3)
    for i, note in enumerate(("D5", "A5", "D6")):
        put(track, i * .065, brass(pitch(note), .5), .15)
    return room(track, .3)


@sound("starter/coin")
def any_coin():
    track = silence(.7)
    put(track, 0, coin_clink(3), .6)
    put(track, .06, coin_clink(8), .5, .2)
    return room(track, .12, .8)


@sound("starter/scatter")
def any_scatter():
    track = silence(1.5)
    put(track, 0, drum(240, 80, .3, .8), .7)
    for k, note in enumerate(("D5", "A5", "D6", "A6")):
        put(track, k * .05, bell(pitch(note), 1.2), .3, .4 * np.sin(k * 2))
    return room(track, .3)


@sound("starter/feature")
def any_feature():
    track = run("D5 A5 D6 A5 D6 A6 D7".split(), .06, kalimba, .36, .6, 1.3)
    put(track, 0, sweep(.5, 500, 4200) * clock(.5) / .5, .3)
    put(track, .42, bell(pitch("D6"), 1.3), .3)
    return room(track, .3)


@sound("starter/fanfare")
def any_fanfare():
    track = run(["D4+A4", "A4+D5", "D5+A5", "A5+D6"], .09, brass, .2, tail=1.8, seconds=.4)
    for note in ("D4", "A4", "A5", "D6"):
        put(track, .38, brass(pitch(note), 1.2, 7), .18)
    put(track, .38, drum(140, 50, .7, .7), .7)
    return room(track, .35)


@sound("starter/prize")
def any_prize():
    track = run(["A5", "D6"], .07, chime, .5, tail=.9, seconds=.8)
    for i in range(3):
        put(track, .05 * i, coin_clink(i), .4, .3 * (i - 1))
    return room(track, .2)


@sound("starter/wheel", loop=True)
def any_wheel():
    track = silence(.96)
    for i in range(12):
        put(track, i * .08, hit(1500 if i % 3 else 1900, .06, ((1, 1, .008), (1.6, .5, .005))), .8, .3 * np.sin(i))
    put(track, 0, band(noise(.96, 3), 300, 1400) * .05)
    return track


@sound("starter/burst")
def any_burst():
    track = silence(1.3)
    put(track, 0, drum(200, 44, .9, 1.6))
    put(track, 0, sweep(1, 3600, 200, .8) * np.exp(-clock(1) / .22), .8)
    return room(track, .3)


@sound("starter/whoosh")
def any_whoosh():
    return sweep(.55, 500, 2900, .45)[:, None] * (np.sin(np.pi * (clock(.55) / .55)**.8)**1.5)[:, None] * np.ones((1, 2))


def make():
    """Those whose name holds one of the words of the command, or all."""
    words, made = sys.argv[1:], []
    for name, (maker, number, level, loud, loop, quality) in MADE.items():
        if not words or any(word.lower() in name.lower() for word in words):
            write(name, finish(name, maker(*number), level, loud, loop), quality)
            made.append(name)
    os.execv(os.path.join(os.path.dirname(os.path.abspath(__file__)), "listen"), ["listen", *made])


if __name__ == "__main__":
    make()
