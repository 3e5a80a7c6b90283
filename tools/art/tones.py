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

from synth import *

SOUNDS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "assets", "sounds")
MADE = {}


def sound(*names, peak=0.8, loud=None, loop=False, quality=2):
    """Marks what makes a sound and says its file names; a maker with several names gets the number of each."""
    def keep(make):
        for i, name in enumerate(names):
            MADE[name] = (make, (i,) if len(names) > 1 else (), peak, loud, loop, quality)
        return make
    return keep


def write(name, track, quality):
    path = os.path.join(SOUNDS, name + ".ogg")
    os.makedirs(os.path.dirname(path), exist_ok=True)
    mono = np.allclose(track[:, 0], track[:, 1], atol=1e-4)
    data = (track[:, :1] if mono else track) * 32767
    subprocess.run(["oggenc", "-Q", "-r", "-B", "16", "-C", "1" if mono else "2", "-R", str(RATE), "-q", str(quality), "--serial", "1", "-o", path, "-"],
                   input=data.astype("<i2").tobytes(), check=True)


def run(notes, step, voice, gain=0.5, spread=0.3, tail=1.2, **more):
    """Notes one after another, slightly across the room."""
    track = silence(len(notes) * step + tail)
    for i, note in enumerate(notes):
        for single in note.split("+") if note != "-" else ():
            put(track, i * step, voice(pitch(single), **more), gain, spread * np.sin(i * 1.7))
    return track


# Buttons, popups and the bet panel.

@sound("Main/Quorvel_sfx_Click", peak=.5)
def click():
    track = silence(.14)
    put(track, 0, hit(1150, .09, ((1, 1, .014), (2.4, .4, .006))))
    put(track, .002, band(noise(.03), 2500, 9000) * np.exp(-clock(.03) / .004), .3)
    return track


@sound("Main/Spin_Button", peak=.6)
def spin_button():
    track = silence(.5)
    put(track, 0, drum(320, 150, .16, .5), .7)
    put(track, .02, sweep(.42, 500, 3600, .5) * np.sin(np.pi * clock(.42) / .42) ** 2, .5)
    put(track, .03, marimba(pitch("G5"), .3), .35)
    put(track, .09, marimba(pitch("C6"), .35), .35)
    return track


@sound("Main/Popup_Open", peak=.5)
def popup_open():
    track = run(["G5", "C6", "E6"], .055, chime, .5, tail=.6, seconds=.6)
    put(track, 0, sweep(.22, 700, 3200) * np.sin(np.pi * clock(.22) / .22), .25)
    return room(track, .2, .8)


@sound("Main/Popup_Close", peak=.45)
def popup_close():
    track = run(["E6", "G5"], .06, chime, .5, tail=.45, seconds=.4)
    put(track, 0, sweep(.2, 2800, 600) * np.sin(np.pi * clock(.2) / .2), .25)
    return room(track, .15, .6)


@sound("Main/Hud_Prize_Changing", peak=.45)
def prize_tick():
    return run(["E6", "A6"], .035, chime, .5, tail=.3, seconds=.28)


@sound("Main/Quorvel_Win_Scene", peak=.75)
def win_scene():
    track = run(["C5+E5", "E5+G5", "G5+C6", "-", "C6+E6+G6"], .1, brass, .22, tail=1.3, seconds=.5)
    put(track, .4, bell(pitch("C6"), 1.3), .2)
    return room(track, .3)


@sound("Main/Quorvel_Lose_Scene", peak=.5)
def lose_scene():
    return room(run(["E5", "D#5", "D5+A4"], .2, marimba, .5, tail=.9), .25)


# Coins and the celebration of big wins.

def coin_clink(seed):
    rng = np.random.default_rng(seed)
    f = rng.uniform(2300, 4300)
    return hit(f, .3, ((1, 1, .07), (1.51, .6, .05), (2.23, .35, .03)))


@sound("Main/BWP_Money_Progress", peak=.45, loop=True)
def money():
    """Coins running through the counter, for as long as it counts."""
    track = silence(1.2)
    for i in range(24):
        put(track, i * .05, coin_clink(i % 9), .5 if i % 4 else .8, .5 * np.sin(i))
        put(track, i * .05, chime(pitch(("C6", "E6", "G6", "A6")[i % 4]), .12), .16)
    return track


@sound("Main/PU_coins", peak=.6)
def coins():
    track = silence(2.4)
    rng = np.random.default_rng(5)
    for i in range(46):
        at = 1.9 * rng.random() ** 1.6
        put(track, at, coin_clink(i), (.9 - .35 * at), rng.uniform(-.8, .8))
    return room(track, .2, 1)


@sound("Main/marquell_pig_crash", peak=.75)
def pig_crash():
    """China breaks, shards settle, and the coins roll out."""
    track = silence(2)
    rng = np.random.default_rng(11)
    put(track, 0, drum(300, 110, .22, 1.6), .8)
    put(track, 0, band(noise(.25, 4), 1800, 9000) * np.exp(-clock(.25) / .05), .9)
    for i in range(16):
        put(track, .02 + .5 * rng.random() ** 2, hit(rng.uniform(2600, 6200), .12, ((1, 1, .02), (1.7, .6, .012))), .4, rng.uniform(-.6, .6))
    for i in range(18):
        put(track, .3 + 1.2 * rng.random(), coin_clink(i), .45, rng.uniform(-.7, .7))
    return room(track, .2, 1)


@sound("Main/PU_fireworks", peak=.7)
def fireworks():
    track = silence(3.2)
    for at, pan, seed in ((0, -.5, 1), (.55, .5, 2), (1.15, 0, 3)):
        put(track, at, sweep(.42, 700, 3800, .25, seed) * clock(.42) / .42, .35, pan)
        put(track, at + .42, drum(150, 45, .7, 1.2, seed), 1, pan)
        crackle = band(noise(1.2, seed + 20), 2500, 12000) * (np.random.default_rng(seed).random(int(1.2 * RATE)) > .9965) * np.exp(-clock(1.2) / .4)
        put(track, at + .5, np.tanh(band(crackle, 1800, 14000) * 9) * .4, .9, -pan)
    return room(track, .35)


@sound("starter/total", peak=.75)
def general_win():
    """The end of a celebration: up, and a chord that stays."""
    track = run(["G4+C5", "C5+E5", "E5+G5", "G5+C6"], .085, brass, .2, tail=2.2, seconds=.4)
    for note, pan in (("C4", 0), ("G4", -.4), ("E5", .4), ("C6", 0)):
        put(track, .36, brass(pitch(note), 1.5, 7), .2, pan)
    put(track, .36, drum(130, 50, .8, .8), .8)
    for i, note in enumerate(("C6", "E6", "G6", "C7", "G6", "E7")):
        put(track, .45 + i * .09, bell(pitch(note), 1.1), .1, .5 * np.sin(i * 2))
    return room(track, .35, 2)


@sound("Main/BWP_SFX_BIG", "Main/BWP_SFX_MEGA", "Main/BWP_SFX_ULTRA", peak=.8)
def title(level):
    """A title falls into place: a rush, a blow, a chord. The higher the title, the longer the chord climbs."""
    track = silence(2.6 + .3 * level)
    land = .3  # when the letters stand ("durationTextShowScale")
    put(track, 0, sweep(.32, 300, 4200, .45) * (clock(.32) / .32) ** 2, .6)
    put(track, land, drum(150, 42, 1.1, 1.5), 1.1)
    put(track, land, band(noise(.9, 9), 3000, 12000) * np.exp(-clock(.9) / .22), .14)
    chords = (("C4", "G4", "E5", "C6"), ("D4", "A4", "F#5", "D6"), ("E4", "B4", "G#5", "E6"))[:level + 1]
    for i, chord in enumerate(chords):
        for k, note in enumerate(chord):
            put(track, land + i * .24, brass(pitch(note), 1.5 if i == level else .26, 9), .2, .5 * (k - 1.5) / 1.5)
    for i in range(8 + 4 * level):
        put(track, land + .22 + i * .07, bell(pitch(("C6", "E6", "G6", "B6")[i % 4]) * 2 ** (level / 6), .8), .07, np.sin(i * 2.1) * .7)
    return room(track, .35, 2)


@sound("Main/BWP_VOICE_BIG", "Main/BWP_VOICE_MEGA", "Main/BWP_VOICE_ULTRA", peak=.6)
def choir(level):
    """No words: the crowd itself, so that it suits every language."""
    track = silence(2.2)
    shift = 2 ** (level * 2 / 12)
    for i, note in enumerate(("G3", "C4", "E4", "G4", "C5")):
        f = pitch(note) * shift
        voice = throat([f * .94, f, f, f * 1.01], [(420, 900), (760, 1250), (780, 1250), (700, 1200)], 1.5, .004, .015, i)
        put(track, .02 * i, voice * np.minimum(clock(1.5) / .08, 1) * np.clip((1.5 - clock(1.5)) / .5, 0, 1), .25, (i - 2) / 2.4)
    return room(track, .45, 2)


BEAT = 60 / 128


def big_win(level):
    """Four layers of one piece, equally long: the popup fades from one to the next while all of them run."""
    track = silence(32 * BEAT)
    roots = ("C", "G", "A", "F")
    chords = (("C4", "E4", "G4"), ("B3", "D4", "G4"), ("C4", "E4", "A4"), ("C4", "F4", "A4"))
    tune = "G5 - E5 G5 C6 - B5 G5 D6 - B5 G5 B5 - A5 G5 E6 - C6 A5 C6 - E6 C6 F6 - E6 C6 A5 - C6 -".split()
    for bar in range(8):
        chord, root, at = chords[bar % 4], roots[bar % 4], bar * 4 * BEAT
        for beat in range(4):
            put(track, at + beat * BEAT, drum(160, 48, .3, .3), .8)
            put(track, at + (beat + .5) * BEAT, bass(pitch(root + "2"), .2), .5)
            if beat % 2:
                put(track, at + beat * BEAT, clap(), .45)
            for half in (.25, .5, .75) if level else (.5,):
                put(track, at + (beat + half) * BEAT, shaker(), .3, .4)
        put(track, at, bass(pitch(root + "2"), .4), .6)
        for i, push in enumerate((0, .75, 1.5, 2.5, 3.25)):
            for note in chord:
                put(track, at + push * BEAT, brass(pitch(note) * (2 if level > 2 else 1), .2, 5 + level), .09, .3 * (-1) ** i)
        for i in range(8):
            note = tune[(bar % 4) * 8 + i]
            if note != "-" and level >= 1:
                put(track, at + i * BEAT / 2, (chime if level < 2 else bell)(pitch(note), .5), .2, .3 * np.sin(i))
            if note != "-" and level >= 2:
                put(track, at + i * BEAT / 2, brass(pitch(note) / 2, .26, 8), .13, -.2)
        if level >= 3:
            for i in range(16):
                put(track, at + i * BEAT / 4, marimba(pitch(chord[i % 3]) * (4 if i % 4 == 3 else 2), .25), .16, np.sin(i * 2) * .7)
    return room(track, .18, 1.2, True)


sound("Main/BWP_MUSIC_BIG", "Main/BWP_MUSIC_MEGA", "Main/BWP_MUSIC_ULTRA", "Main/BWP_MUSIC_SUPER_ULTRA", loud=.15, loop=True, quality=1)(big_win)


# The lobby: slow chords, a few notes above them, nothing that asks to be listened to.

@sound("Main/Quorvel_lobby", loud=.1, loop=True, quality=1)
def lobby():
    beat = 60 / 84
    track = silence(64 * beat)
    chords = (("F2", "A3 C4 E4 G4"), ("E2", "G3 B3 D4 G4"), ("D2", "F3 A3 C4 E4"), ("G2", "F3 B3 D4 E4"),
              ("F2", "A3 C4 E4 A4"), ("A2", "G3 C4 E4 B4"), ("D2", "F3 A3 C4 G4"), ("G2", "F3 A3 C4 D4"))
    tune = {2: "E5", 3.5: "G5", 10: "D5", 11.5: "B4", 18: "C5", 19: "E5", 20.5: "A5", 27: "D5", 34: "E5", 35: "G5", 36.5: "C6", 43: "B5", 44.5: "G5", 50: "A5", 51.5: "E5", 58: "D5", 59.5: "C5"}
    for bar in range(16):
        root, notes = chords[bar % 8]
        at = bar * 4 * beat
        put(track, at, bass(pitch(root), 1.5), .34)
        put(track, at + 2.5 * beat, bass(pitch(root) * 1.5, .6), .2)
        for i, note in enumerate(notes.split()):
            put(track, at + i * .018, keys(pitch(note), 2.6), .16, (i - 1.5) / 4)
            put(track, at + 2.5 * beat + i * .012, keys(pitch(note), 1.4), .09, (1.5 - i) / 4)
            put(track, at, pad(pitch(note), 4.4 * beat, 3), .05, (i - 1.5) / 2)
        for eighth in range(8):
            put(track, at + (eighth + (.12 if eighth % 2 else 0)) * beat / 2, shaker(), .1 if eighth % 2 else .05, .35)
        put(track, at + beat, slap(), .07, -.2)
        put(track, at + 3 * beat, slap(), .07, -.2)
        put(track, at, drum(110, 50, .35, .1), .3)
    for at, note in tune.items():
        put(track, at * beat, kalimba(pitch(note)), .2, .25)
    return room(track, .3, 2.2, True)


# Brellow: marimba, kalimba and hand drums; the plain at night, and the same plain at a run.

PENTA = ("C", "D", "E", "G", "A")


def plain(beat, bars, lively):
    track = silence(bars * 4 * beat)
    roots = ("A2", "A2", "C3", "G2", "A2", "F2", "C3", "E2")
    figure = ("A4 - E5 - D5 E5 - C5", "A4 - E5 G5 - E5 D5 -", "G4 - E5 - C5 D5 - G4", "G4 - D5 - B4 D5 - E5",
              "A4 - E5 - D5 E5 - A5", "A4 - C5 F5 - C5 D5 -", "G4 - E5 - C5 G5 - E5", "E4 - B4 - D5 B4 - -")
    song = {0: "A5", 3: "G5", 4: "E5", 16: "C6", 18: "A5", 19.5: "G5", 24: "D5", 32: "E6", 35: "D6", 36: "C6", 38: "A5", 48: "G5", 50: "A5", 51.5: "C6", 56: "B5", 58: "G5"}
    for bar in range(bars):
        at, root = bar * 4 * beat, roots[bar % 8]
        put(track, at, bass(pitch(root), .7), .42)
        put(track, at + 1.5 * beat, bass(pitch(root), .3), .3)
        put(track, at + 2.5 * beat, bass(pitch(root) * 1.5, .4), .26)
        for i, note in enumerate(figure[bar % 8].split()):
            if note != "-":
                put(track, at + i * beat / 2, marimba(pitch(note)), .26 if i % 4 else .34, -.3)
                if lively:
                    put(track, at + (i + .5) * beat / 2, marimba(pitch(note) * 2, .4), .12, .4)
        for push, power in ((0, 1), (1.5, .5), (2, .35), (2.75, .45), (3.5, .6)):
            put(track, at + push * beat, drum(170, 78, .4, .15), .42 * power * (1.3 if lively else 1), .1)
        for push in ((1, 3) if not lively else (1, 1.75, 3, 3.25)):
            put(track, at + push * beat, slap(), .15 if lively else .09, .25)
        for i in range(16 if lively else 8):
            put(track, at + i * 4 * beat / (16 if lively else 8), shaker(seed=i % 4 + 5), (.15 if i % 2 else .08), .45)
        if lively:
            put(track, at, drum(120, 48, .5, .3), .6)
            put(track, at + 2 * beat, drum(120, 48, .4, .3), .5)
            put(track, at + beat, clap(), .2)
            put(track, at + 3 * beat, clap(), .2)
            for note in ("A3 E4", "A3 E4", "G3 E4", "G3 D4", "A3 E4", "A3 F4", "G3 E4", "G#3 E4")[bar % 8].split():
                put(track, at, brass(pitch(note), .22, 5), .1)
                put(track, at + 1.5 * beat, brass(pitch(note), .16, 4), .07)
        else:
            for i, note in enumerate(("A3 E4 C4", "A3 E4 C4", "G3 E4 C4", "G3 D4 B3", "A3 E4 C4", "A3 F4 C4", "G3 E4 C4", "G#3 E4 B3")[bar % 8].split()):
                put(track, at, pad(pitch(note), 4.5 * beat, 2.5), .07, i / 2 - .5)
    for at, note in song.items():
        if at < bars * 4:
            put(track, at * beat, kalimba(pitch(note)), .3, .2)
            if lively:
                put(track, at * beat, bell(pitch(note), .8), .07, -.2)
    if not lively:  # crickets, now and then
        for at in (5, 21, 37, 45, 61):
            for k in range(5):
                put(track, (at + k * .09) * beat, np.sin(2 * np.pi * 4300 * clock(.035)) * np.hanning(int(.035 * RATE)), .035, .8 if at % 2 else -.8)
    return room(track, .28, 1.8, True)


@sound("Brellow/BRE_Background", loud=.1, loop=True, quality=1)
def savanna():
    return plain(60 / 96, 16, False)


@sound("Brellow/BRE_Background_Free_Spins", loud=.13, loop=True, quality=1)
def savanna_run():
    return plain(60 / 124, 16, True)


@sound(*(f"Brellow/BRE_Reel_Stop_{i}" for i in range(1, 6)), peak=.55)
def reel_stop(reel):
    track = silence(.3)
    put(track, 0, drum(210 + reel * 14, 88 + reel * 7, .26, .7), 1)
    put(track, 0, marimba(pitch(("A3", "C4", "D4", "E4", "G4")[reel]), .28), .45)
    return track


@sound(*(f"Brellow/BRE_Scatter_{i}" for i in range(1, 6)), peak=.7)
def scatter(count):
    """Each one lands higher and shines longer than the last."""
    notes = ("A4", "C5", "D5", "E5", "A5")
    track = silence(1.5 + count * .15)
    put(track, 0, drum(240, 80, .35, .8), .8)
    for k in range(3 + count):
        put(track, k * .05, bell(pitch(notes[count]) * (1, 1.5, 2, 3, 4, 6, 8)[k], 1.1), .34 / (1 + k * .3), .5 * np.sin(k * 2))
    return room(track, .3)


@sound("Brellow/BRE_Anticipation", peak=.6, loop=True)
def anticipation():
    """A roll of hand drums under a rising shimmer: it turns round until the last reel stands."""
    track = silence(2.4)
    for i in range(32):
        put(track, i * .075, drum(200, 96, .2, .25, i), .3 + .35 * (i % 8) / 8, .4 * (-1) ** i)
    for i in range(16):
        put(track, i * .15, marimba(pitch(("A4", "C5", "E5", "G#5")[i % 4]) * (1 if i < 8 else 1.12246), .4), .34, .3 * np.sin(i))
    shimmer = sweep(2.4, 900, 5200, .35)
    put(track, 0, shimmer * np.sin(np.pi * clock(2.4) / 2.4) ** .8, .2)
    return room(track, .2, 1, True)


def phrase(notes, voice=marimba, step=.075):
    track = run(notes, step, voice, .45, tail=1.1)
    put(track, 0, drum(180, 80, .3, .3), .5)
    return track


@sound("Brellow/BRE_Winline", peak=.65)
def winline():
    return room(phrase(["A4", "C5", "E5", "A5+E5"]), .25)


@sound("Brellow/BRE_Winline_Cats", peak=.65)
def cats():
    track = phrase(["A4", "D5", "E5", "A5+E5"])
    meow = throat([520, 760, 800, 620, 470], [(330, 2300), (620, 1900), (880, 1400), (620, 1000), (380, 800)], .55, 0, .03)
    put(track, .12, meow * np.sin(np.pi * clock(.55) / .55) ** .7, .5, .2)
    return room(track, .25)


@sound("Brellow/BRE_Winline_Lion", peak=.75)
def lion():
    track = phrase(["A4+E4", "C5+E5", "E5+A5", "A5+C6+E6"], brass)
    roar = throat([95, 135, 128, 104, 76], [(380, 900), (640, 1150), (680, 1100), (520, 900), (340, 760)], 1.1, .16, .3)
    put(track, .05, np.tanh(roar * 2) * np.sin(np.pi * (clock(1.1) / 1.1) ** .6) ** .8, .55)
    return room(track, .3)


@sound("Brellow/BRE_Feature", peak=.75)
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
            put(track, i * .3 + k * .075, drum(190 + 20 * k, 84, .25, .3), .4, .3 * (-1) ** k)
        put(track, i * .3, drum(130, 48, .5, .4), .7)
    return track


@sound("Brellow/BRE_PU_Welcome", peak=.8)
def welcome():
    track = welcome_phrase(["A3+E4+A4", "C4+G4+C5", "D4+A4+D5", "E4+B4+E5+A5"], 1.8)
    for i, note in enumerate("A5 C6 E6 A6 E6 C6 A6 E7".split()):
        put(track, .95 + i * .08, bell(pitch(note), 1), .12, .6 * np.sin(i * 2))
    return room(track, .35, 2)


@sound("Brellow/BRE_PU_Extra_Free_Spins", peak=.75)
def extra():
    track = welcome_phrase(["D4+A4+D5", "E4+B4+E5+A5"], 1.3)
    for i, note in enumerate("E6 A6 E7".split()):
        put(track, .35 + i * .08, bell(pitch(note), 1), .13, .5 * np.sin(i * 2))
    return room(track, .35)


@sound("Brellow/BRE_PU_Summary_Win", peak=.8)
def summary():
    track = welcome_phrase(["F3+C4+A4", "G3+D4+B4", "A3+E4+C5", "A3+E4+C#5+A5"], 2.4)
    rng = np.random.default_rng(4)
    for i in range(22):
        put(track, 1 + 1.4 * rng.random(), coin_clink(i), .25, rng.uniform(-.8, .8))
    for i, note in enumerate("A5 C#6 E6 A6 C#7 E7".split()):
        put(track, .95 + i * .09, bell(pitch(note), 1.2), .12, .6 * np.sin(i * 2))
    return room(track, .35, 2)


# What a game plays until it has sounds of its own.

def evening(beat, bars, lively):
    """Keys over a walking bass: any game may sound like this."""
    track = silence(bars * 4 * beat)
    chords = (("D2", "F4 A4 C5"), ("G2", "F4 B4 D5"), ("C2", "E4 G4 B4"), ("A2", "E4 G4 C5"), ("D2", "F4 A4 C5"), ("E2", "G4 B4 D5"), ("F2", "A4 C5 E5"), ("G2", "F4 A4 D5"))
    tune = "A5 - - C6 - A5 G5 - F5 - - G5 - - D5 - E5 - - G5 - E5 D5 - C5 - - E5 - - - -".split()
    for bar in range(bars):
        root, notes = chords[bar % 8]
        at, low = bar * 4 * beat, pitch(root)
        for i, (push, step) in enumerate(((0, 1), (1, 1.5), (2, 2), (3, 1.5), (3.5, 1.12246))):
            put(track, at + push * beat, bass(low * step, .34), .42 if i == 0 else .3)
        for k, note in enumerate(notes.split()):
            for push, power in ((0, 1), (1.5, .7), (2.5, .5)) if not lively else ((0, 1), (.75, .7), (1.5, .9), (2.5, .8), (3.25, .7)):
                put(track, at + push * beat, keys(pitch(note), .7), .13 * power, (k - 1) / 2.5)
                if lively:
                    put(track, at + push * beat, brass(pitch(note), .15, 5), .045, (1 - k) / 2)
        for i in range(8):
            put(track, at + (i + (.1 if i % 2 else 0)) * beat / 2, shaker(), .16 if i % 2 else .08, .35)
            note = tune[(bar % 4) * 8 + i]
            if note != "-" and (lively or bar % 8 < 4):
                put(track, at + i * beat / 2, (bell if lively else kalimba)(pitch(note), .9), .16, .25 * np.sin(i))
        for beat_at in (0, 2):
            put(track, at + beat_at * beat, drum(130, 50, .35, .15), .6 if lively else .34)
        for beat_at in (1, 3):
            put(track, at + beat_at * beat, clap() if lively else slap(), .24 if lively else .1, -.1)
    return room(track, .25, 1.6, True)


@sound("starter/music_game", loud=.1, loop=True, quality=1)
def any_game():
    return evening(60 / 98, 8, False)


@sound("starter/music_free", loud=.13, loop=True, quality=1)
def any_free_spins():
    return evening(60 / 122, 8, True)


@sound("starter/anticipation", peak=.6)
def any_anticipation():
    """Played once, as long as two reels take."""
    track = silence(4.4)
    for i in range(32):
        put(track, i * .125, drum(180, 90, .2, .3, i), .3 + .3 * (i % 4 == 0), .3 * (-1) ** i)
        put(track, i * .125, marimba(pitch(("D5", "F5", "G#5", "B5")[i % 4]) * 2 ** (i // 8 / 12), .3), .3, .4 * np.sin(i))
    put(track, 0, sweep(4, 700, 5200, .35) * np.sin(np.pi * clock(4) / 4) ** .8, .25)
    return room(track, .2, 1)


@sound("starter/reel_stop", peak=.55)
def any_reel_stop():
    track = silence(.28)
    put(track, 0, drum(230, 95, .25, .8))
    put(track, 0, hit(620, .12, ((1, 1, .02), (2.7, .5, .01))), .35)
    return track


@sound("starter/line", peak=.6)
def any_line():
    return room(run(["D5", "F#5", "A5", "D6+F#6"], .07, chime, .4, tail=1), .25)


@sound("starter/scatter", peak=.7)
def any_scatter():
    track = silence(1.5)
    put(track, 0, drum(240, 80, .3, .8), .7)
    for k, note in enumerate(("D5", "A5", "D6", "F#6")):
        put(track, k * .05, bell(pitch(note), 1.2), .3, .4 * np.sin(k * 2))
    return room(track, .3)


@sound("starter/feature", peak=.7)
def any_feature():
    track = run("D5 E5 F#5 A5 B5 D6 F#6".split(), .06, kalimba, .36, .6, 1.3)
    put(track, 0, sweep(.5, 500, 4200) * clock(.5) / .5, .3)
    put(track, .42, bell(pitch("D6"), 1.3), .3)
    return room(track, .3)


@sound("starter/fanfare", peak=.75)
def any_fanfare():
    track = run(["A4+D5", "D5+F#5", "F#5+A5", "A5+D6"], .09, brass, .2, tail=1.8, seconds=.4)
    for note in ("D4", "A4", "F#5", "D6"):
        put(track, .38, brass(pitch(note), 1.2, 7), .18)
    put(track, .38, drum(140, 50, .7, .7), .7)
    return room(track, .35)


@sound("starter/prize", peak=.6)
def any_prize():
    track = run(["B5", "E6"], .07, chime, .5, tail=.9, seconds=.8)
    for i in range(3):
        put(track, .05 * i, coin_clink(i), .4, .3 * (i - 1))
    return room(track, .2)


@sound("starter/wheel", peak=.5, loop=True)
def any_wheel():
    track = silence(.96)
    for i in range(12):
        put(track, i * .08, hit(1500 if i % 3 else 1900, .06, ((1, 1, .008), (1.6, .5, .005))), .8, .3 * np.sin(i))
    put(track, 0, band(noise(.96, 3), 300, 1400) * .05)
    return track


@sound("starter/burst", peak=.75)
def any_burst():
    track = silence(1.3)
    put(track, 0, drum(200, 44, .9, 1.6))
    put(track, 0, sweep(1, 3600, 200, .8) * np.exp(-clock(1) / .22), .8)
    return room(track, .3)


@sound("starter/whoosh", peak=.5)
def any_whoosh():
    return sweep(.55, 500, 2900, .45)[:, None] * (np.sin(np.pi * (clock(.55) / .55) ** .8) ** 1.5)[:, None] * np.ones((1, 2))


def make():
    """Those whose name holds one of the words of the command, or all."""
    words = sys.argv[1:]
    for name, (maker, number, peak, loud, loop, quality) in MADE.items():
        if not words or any(word.lower() in name.lower() for word in words):
            write(name, finish(maker(*number), peak, loud, loop), quality)


if __name__ == "__main__":
    make()
