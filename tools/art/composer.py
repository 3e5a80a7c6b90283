"""A game's own set of sounds out of a few lines in scores/NAME.json, all in one key. `Score` reads them and composes what they
leave open, `piece` plays its music, and below that stands what else a game needs. Called by tools/art/compose."""
import json
import os
import re
import zlib
from copy import copy
from functools import cache

import ears
from synth import *

FOLDER = os.path.join(os.path.dirname(os.path.abspath(__file__)), "scores")

MODES = {
    "major": (0, 2, 4, 5, 7, 9, 11),
    "minor": (0, 2, 3, 5, 7, 8, 10),
    "dorian": (0, 2, 3, 5, 7, 9, 10),
    "mixolydian": (0, 2, 4, 5, 7, 9, 10),
    "lydian": (0, 2, 4, 6, 7, 9, 11),
    "harmonic": (0, 2, 3, 5, 7, 8, 11),
    "spanish": (0, 1, 4, 5, 7, 8, 10),
    "gypsy": (0, 2, 3, 6, 7, 8, 11)
}
# What a part stands on when a file names no chords: steps of the scale, two rows for each kind of mode.
ROWS = {
    "major": (("1 6 4 5 1 3 4 5", "6 4 1 5 6 2 4 5"), ("1 5 6 4 1 5 4 5", "4 5 3 6 4 5 6 5"), ("1 4 1 5 6 4 5 1", "2 5 1 6 2 4 5 5"),
              ("1 3 6 4 2 5 1 5", "6 3 4 1 4 2 5 5")),
    "minor": (("1 6 3 7 1 4 5 1", "3 7 6 4 3 7 4 5"), ("1 7 6 7 1 7 6 5", "6 3 4 1 6 7 5 5"), ("1 4 7 3 6 4 5 1", "4 1 7 3 4 6 5 5"),
              ("1 1 6 7 1 3 4 5", "6 7 3 4 6 7 1 5")),
    "spanish": (("1 2 1 7 4 2 7 1", "4 7 6 2 4 2 2 1"), ("1 1 2 1 4 4 2 1", "6 2 7 4 6 7 2 1"))
}
QUALITIES = {
    "": (0, 4, 7),
    "m": (0, 3, 7),
    "5": (0, 7, 12),
    "7": (0, 4, 7, 10),
    "maj7": (0, 4, 7, 11),
    "m7": (0, 3, 7, 10),
    "6": (0, 4, 7, 9),
    "m6": (0, 3, 7, 9),
    "sus4": (0, 5, 7),
    "sus2": (0, 2, 7),
    "dim": (0, 3, 6),
    "m7b5": (0, 3, 6, 10),
    "add9": (0, 4, 7, 14),
    "m9": (0, 3, 7, 14)
}

# What keeps time, in eighths: "x" strikes, "1", "5" and "8" are notes of the bass. Every rhythm has a wilder brother for free spins.
GROOVES = {
    "walk": dict(bass="1---5---", chords="--x---x-", low="x-------", snap="----x---", shake="x-x-x-x-"),
    "march": dict(bass="1-5-1-5-", chords="--x---x-", low="x---x---", snap="--x---xx", shake="--------"),
    "pulse": dict(bass="1-1-1-1-", chords="-x-x-x-x", low="x---x---", snap="--x---x-", shake="-x-x-x-x"),
    "latin": dict(bass="1--5--1-", chords="x-xx-xx-", low="x--x----", high="--x--xx-", snap="--------", shake="xxxxxxxx"),
    "tribal": dict(bass="1-----1-", chords="x---x---", low="x--x--x-", high="--x-x--x", shake="----x---"),
    "lounge": dict(bass="1-5-8-5-", chords="---x--x-", low="x-------", snap="----x---", shake="x-xxx-xx", swing=.14),
    "gallop": dict(bass="1-111-11", chords="--x---x-", low="x---x---", high="--xx--xx", shake="--------"),
    "drift": dict(bass="1-------", chords="x--x--x-", low="x-------", shake="----x---"),
    "clock": dict(bass="1---1---", chords="x-x-x-x-", high="x-x-x-x-", snap="----x---", shake="--------"),
    "clap": dict(bass="1--11---", chords="x--x--x-", low="x---x---", clap="--x--x-x"),
    "waltz": dict(bass="1-----", chords="--x-x-", low="x-----", shake="--x-x-"),
    "jig": dict(bass="1--5--", chords="--x--x", low="x--x--", shake="x-xx-x", snap="---x--"),
}
WILD = {8: dict(low="x---x---", clap="--x---x-", shake="xxxxxxxx"), 6: dict(low="x-----", clap="--x-x-", shake="x-x-x-")}

PUSHING = {
    8: dict(bass="1---1--5", chords="x--x--x-", low="x-----x-", high="---x--xx", clap="--------", snap="--------", shake="--x---x-"),
    6: dict(bass="1---15", chords="x-x-x-", low="x----x", high="---x-x", clap="------", snap="------", shake="--x---")
}

# A tune is made of these bars: two that come back, and one to breathe.
CELLS = {
    8: ("x---x-x-", "x-x-x---", "x--x--x-", "x-xxx---", "x-x-xxx-", "x--xx-x-", "xx-xx-x-", "x-x--xx-", "x-xxx-x-"),
    6: ("x---x-", "x-x-x-", "x--xx-", "x-xxx-", "xx--x-", "x--x-x")
}
RESTS = {8: ("x-------", "x---x---", "x-x-----", "--x-x---"), 6: ("x-----", "x-x---", "x---x-")}

# Notes that are held as long as they are written; all others are struck and ring.
HELD = {flute, whistle, reed, accordion, violin, organ, pipe, brass, horn, ghost, glassharp, saw}

# What is heard from afar now and then.


def sprinkle(make, count):
    def air(track, at, seconds, gain, seed):
        rng = np.random.default_rng(seed)
        for _ in range(count):
            put(track, at + seconds * rng.random(), make(rng), gain * rng.uniform(.3, 1), rng.uniform(-.8, .8))

    return air


def gust(track, at, seconds, gain, seed):
    put(track, at, sweep(seconds, 500, 1500, .4, seed) * np.sin(np.pi * clock(seconds) / seconds)**2, gain * .8, .5 * (-1)**seed)


def surf(track, at, seconds, gain, seed):
    put(track, at, sweep(seconds, 900, 350, .9, seed) * np.sin(np.pi * (clock(seconds) / seconds)**.6)**2, gain, .4 * (-1)**seed)


def called(long, make):
    def air(track, at, seconds, gain, seed):
        for k, (offset, sound) in enumerate(make(np.random.default_rng(seed))):
            put(track, at + offset, sound, gain, .7 * (-1)**seed)

    return air


def chirp(f, seconds, bend):
    t = clock(seconds)
    return np.sin(2 * np.pi * np.cumsum(f * (1 + bend * np.sin(np.pi * t / seconds))) / RATE) * np.sin(np.pi * t / seconds)


def hoot(seconds):
    return throat([330, 365, 340], [(340, 700)] * 3, seconds, 0, .01) * np.sin(np.pi * clock(seconds) / seconds)


AIRS = {
    "wind": gust,
    "sea": surf,
    "fire": sprinkle(lambda rng: band(noise(.03, rng.integers(99)), 900, 7000) * np.exp(-clock(.03) / .005), 24),
    "water": sprinkle(lambda rng: bubble(rng.uniform(300, 1000), rng.uniform(.05, .12)), 14),
    "kettle": sprinkle(lambda rng: bubble(rng.uniform(140, 480), rng.uniform(.06, .14)), 16),
    "crickets": called(1, lambda rng: [(k * .055 + (k // 5) * .3, chirp(4300, .035, 0) * .5) for k in range(15)]),
    "birds": called(1, lambda rng: [(.13 * k + .5 * (k > 3), chirp(rng.uniform(2300, 3600), .09, .16) * .6) for k in range(8)]),
    "owl": called(1, lambda rng: [(0, hoot(.16)), (.3, hoot(.16)), (.6, hoot(.42))]),
    "stars": sprinkle(lambda rng: chime(pitch("E6") * 2**(rng.integers(0, 3) * 5 / 12), .8) * .4, 6),
    "arcade": called(1, lambda rng: [(k * .11, saw(pitch(("E6", "B6", "G6", "D7", "A6", "E7")[rng.integers(6)]), .12) * .5)
                                     for k in range(6)]),
    "coins": sprinkle(lambda rng: hit(rng.uniform(2100, 3300), .3, ((.43, .6, .07), (1, .8, .05), (1.51, .4, .03))) * .5, 7),
    "thunder": called(
        1, lambda rng: [(0, band(noise(2.2, rng.integers(99)), 60, 700) * np.exp(-clock(2.2) / .7) * np.minimum(clock(2.2) / .1, 1) * 2)]),
}


def midi(note):
    """"D4" or "Bb4" as a number of half steps."""
    name, octave = note[:-1], int(note[-1])
    return NOTES[name[0]] + name.count("#") - name[1:].count("b") + 12 * (octave + 1)


def hertz(number):
    return 440 * 2**((number - 69) / 12)


def nearest(number, notes):
    """The closest to it of these notes, in any octave."""
    return min((n + 12 * o for n in notes for o in range(-1, 10)), key=lambda n: (abs(n - number), n))


@cache
def weight(voice):
    """What makes this voice as loud as any other."""
    return 10**((-20 - ears.loudest(np.repeat(voice(440, .5)[:, None], 2, axis=1))) / 20)


@cache
def note_of(voice, number, seconds):
    return voice(hertz(number), seconds) * weight(voice)


class Score:
    def __init__(self, name, other_cut=None):
        self.name = name
        with open(os.path.join(FOLDER, name + ".json")) as file:
            say = json.loads(re.sub(r"^\s*//.*$", "", file.read(), flags=re.M))
        self.rng = np.random.default_rng([zlib.crc32(name.encode()), say.get("seed", 0)])
        key, mode = say["key"].split()
        self.tonic = midi(key + "4") % 12
        self.scale = [(self.tonic + step) % 12 for step in MODES[mode]]
        self.tempo, self.only = say["tempo"], say.get("only")  # all that ROLES lists, or some
        self.scatters, self.has_bonus = say.get("scatters", 3), say.get("bonus", False)
        self.wild_tempo = say.get("freeTempo", max(self.tempo * 1.25, 108))
        self.groove = GROOVES[say.get("groove", "walk")]
        self.eighths = len(self.groove["bass"])
        voice = lambda key, other: VOICES[say.get(key, other)]
        self.lead, self.second, self.plucks = voice("lead", "marimba"), voice("second", "flute"), voice("chords", "keys")
        self.air = AIRS[say["air"]] if "air" in say else None
        ground, own = say.get("ground", "wood"), np.random.default_rng(zlib.crc32(name.encode()) + 1)
        self.ground, self.body = cut(ground, own), own.uniform(.6, 1.5)
        self.landing = self.ground  # no two games land alike
        if taken := other_cut or say.get("cut"):
            own = np.random.default_rng([zlib.crc32(name.encode()), taken])
            self.landing, self.body = cut(ground, own, 2), own.uniform(.6, 1.5)
        rows = self.own_rows("spanish" if mode == "spanish" else "major" if self.scale[2] == (self.tonic + 4) % 12 else "minor")
        rows[:len(say.get("rows", []))] = say.get("rows", [])
        self.rows = [[self.chord(one) for one in row.split()] for row in rows]
        written = say.get("tune")
        self.tunes = [self.read(written) if written else self.compose(self.rows[0], 74), self.compose(self.rows[1], 77)]

    # ---- chords

    def own_rows(self, kind):
        """Steps of the scale as chords; before the first step the fifth has its leading note."""
        def named(step, after):
            at = int(step) - 1
            root, third, fifth = (self.scale[(at + k) % 7] for k in (0, 2, 4))
            if step == "5" and kind == "minor" and after in "15":
                third = (root + 4) % 12
            quality = {(4, 7): "", (3, 7): "m", (3, 6): "dim", (4, 6): "", (4, 8): ""}.get(((third - root) % 12, (fifth - root) % 12), "5")
            return list(NOTES)[root] + quality

        rows = ROWS[kind][self.rng.integers(len(ROWS[kind]))]
        return [" ".join(named(step, after) for step, after in zip(row.split(), [*row.split()[1:], "1"])) for row in rows]

    def chord(self, name):
        """"Bbm7" or "C/E": the pitch of its bass and its notes, C being 0."""
        name, _, low = name.partition("/")
        root = re.match("[A-G][#b]?", name)[0]
        at = midi(root + "4") % 12
        return midi((low or root) + "4") % 12, [(at + step) % 12 for step in QUALITIES[name[len(root):]]]

    def around(self, chord):
        """The scale while this chord sounds."""
        foreign = [note for note in chord[1] if note not in self.scale]
        return [note for note in self.scale if not any((note - other) % 12 in (1, 11) for other in foreign)] + foreign

    # ---- tunes: a list of bars, a bar a list of notes in eighths, None where nothing new begins

    def read(self, text):
        return [[None if note == "-" else midi(note) for note in bar.split()] for bar in text.split("|")]

    def compose(self, chords, middle):
        rng, size, bars = self.rng, self.eighths, len(chords)
        bold = list(rng.permutation(len(CELLS[size])))[:3]
        shapes = [(CELLS[size][i], rng.choice((-2, -1, -1, 1, 1, 2), 8))
                  for i in bold] + [(RESTS[size][rng.integers(len(RESTS[size]))], rng.choice((-1, 1, 2), 8))]
        tune, last = [], middle
        for bar, chord in enumerate(chords):
            cell, steps = shapes[(0, 1, 0, 3, 0, 1, 2, 3)[bar % 8]]
            tones, scale = chord[1], sorted(self.around(chord))
            goal = middle + 6 * np.sin(np.pi * ((bar % 8) + .5) / 8)**2  # up to the sixth bar, then home
            notes, now = [], None
            for i, mark in enumerate(cell):
                if mark == "-":
                    notes.append(None)
                    continue
                if now is None:
                    now = nearest((last + goal) / 2, tones)
                else:
                    ladder = [n + 12 * o for o in range(3, 9) for n in scale]
                    at = ladder.index(min(ladder, key=lambda n: abs(n - now))) + int(steps[i])
                    now = ladder[at]
                    if i % 4 == 0:
                        now = nearest(now, tones)
                if abs(now - goal) > 9:
                    now = nearest(goal, tones)
                notes.append(now)
            if bar == bars - 1:
                notes = [nearest(last, [self.tonic] if self.tonic in tones else tones)] + [None] * (size - 1)
            tune.append(notes)
            last = next(n for n in reversed(notes) if n is not None)
        return tune


def piece(score, wild=False, beat=WILD):
    """A A B A for the game. For its free spins half a minute, faster and with everybody."""
    size, groove = score.eighths, dict(score.groove, **(beat[score.eighths] if wild else {}))
    step = 30 / (score.wild_tempo if wild else score.tempo)
    long = lambda parts: sum(len(score.rows[part]) for part in parts) * size * step
    parts = min(((0, 1), (0, 1, 0), (0, 0, 1, 0)), key=lambda parts: abs(long(parts) - 31)) if wild else (0, 0, 1, 0)
    if wild:  # not shorter than that, and still faster than the game
        step *= max(1, min(30 / long(parts), score.wild_tempo / score.tempo / 1.05))
    track, at = silence(long(parts)), 0
    swing, held = groove.get("swing", 0), [62, 65, 69]

    def play(time, voice, number, seconds, gain, pan=0.0):  # as strong as this part is
        put(track, time, note_of(voice, int(number), round(seconds, 2)), gain * power, pan)

    for turn, part in enumerate(parts):
        other = part == 1
        bars = len(score.rows[part])
        for bar, (chord, tune) in enumerate(zip(score.rows[part], score.tunes[part])):
            breath = other and not wild and bar < bars // 2  # the drums are out
            full = wild or turn > 0 and not breath
            power = 1 if wild else (.8, 1, .62 if breath else .9, 1.15)[turn]
            root = 36 + (chord[0] - 36) % 12
            root = root - 12 if root > 43 else root
            held = sorted(
                nearest(middle, [tone]) for tone, middle in zip((chord[1] * 2)[:4 if len(chord[1]) > 3 else 3],
                                                                sorted(held) + [72]))
            held = [note + 12 if note < 57 else note - 12 if note > 76 else note for note in held]
            for k, note in enumerate(held):
                play(at, pad, note, step * size * 1.12, .16 if breath else .1, k - 1)
            for i in range(size):
                now = at + (i + (swing if i % 2 else 0)) * step
                on = lambda row: groove.get(row, "-" * size)[i]
                if on("bass") in "158":
                    up = {"1": 0, "5": 7 if (chord[0] + 7) % 12 in chord[1] else 0, "8": 12}[on("bass")]
                    if not breath or i == 0:
                        put(track, now, bass(hertz(root + up), step * (4 if breath else 2.2)), .18 if i == 0 else .13)
                if on("chords") == "x":
                    for k, note in enumerate(held):
                        play(now + k * .012, score.plucks, note, step * (.9 if score.plucks in HELD else 2.6), .2 if i else .16, .5 *
                             (k - 1))
                if breath:
                    continue
                if on("low") == "x":
                    put(track, now, drum(140, 52, .36, .15), .25 if wild else .19 * power)
                if on("high") == "x":
                    put(track, now, drum(390, 230, .14, .25, i + 2), .13, -.4)
                if on("snap") == "x":
                    put(track, now, slap(seed=i + 4), .13, .2)
                if on("clap") == "x":
                    put(track, now, clap(), .2, .2)
                if on("shake") == "x" and full:
                    put(track, now, shaker(seed=i % 3 + 5), .12 if i % 2 else .08, .45)
            if other and not breath and not wild and bar == bars - 1:  # and back home
                for k in range(size):
                    put(track, at + k * step, drum(200 + 12 * k, 90, .2, .4, k), .08 + .2 * k / size, .3 * (-1)**k)
            voice = score.second if other and not wild else score.lead
            for i, note in enumerate(tune):
                if note is None:
                    continue
                now = at + (i + (swing if i % 2 else 0)) * step
                rest = next((k for k, later in enumerate(tune[i + 1:]) if later is not None), size - i - 1) + 1
                seconds = min(rest, 6) * step * .95 if voice in HELD else max(.5, min(1.5, rest * step * 1.6))
                loud = (1, .82, .9, .82)[i % 4] * .62
                play(now, voice, note, seconds, loud, .12)
                if wild:
                    play(now, chime, note + 12, .5, loud * .3, -.4)
                elif turn == len(parts) - 1 and score.second not in HELD:
                    play(now, score.second, note + (12 if note < 76 else 0), .6, loud * .35, -.35)
                elif full and not other and i % 4 == 0:  # the second time somebody answers from below
                    play(now, score.second, nearest(note - 6, chord[1]), seconds if score.second in HELD else .7, loud * .45, -.35)
            if score.air and (breath and bar % 4 == 0 or not wild and turn == 0 and bar % 4 == 2):
                far = silence(size * step + 1.5)
                score.air(far, .1, size * step * .9, 1, bar + turn * 8)
                far *= 10**((-31 - ears.loudest(far)) / 20)
                track[(int(at * RATE) + np.arange(len(far))) % len(track)] += far
            at += size * step
    return room(track, .24, 1.8, True)


def interlude(score):
    """What interrupts a game: its second part comes first, the second voice leads, and drums push on below."""
    other = copy(score)
    other.rows, other.tempo, other.wild_tempo = score.rows[::-1], score.tempo * .9, max(score.tempo * 1.02, 96)
    other.lead, other.second = score.second, score.lead
    other.tunes = [score.compose(row, 76) for row in other.rows]
    return piece(other, True, PUSHING)


# ---- what else a game needs. Each maker gets the score and, where there are several, the number.


def degrees(score, count, start=72):
    """Notes of the home chord, from the first one above `start` upwards."""
    tones = sorted(set(score.rows[0][0][1]))
    return [n for n in range(start, start + 48) if n % 12 in tones][:count]


def struck(score, track, at, number, seconds, gain, pan=0.0, voice=None):
    put(track, at, note_of(voice or score.lead, int(number), seconds), gain, pan)


def reel_stop(score, reel):
    strike = knock(score.landing, reel)
    track = silence(max(.34, len(strike) / RATE + .08))
    put(track, 0, drum((200 + reel * 12) * score.body, 84 * score.body, .24, .3), .4)
    put(track, 0, strike, .6)
    struck(score, track, 0, degrees(score, 5, 60)[reel], .3, .14)
    return track


def line(score):
    """The head of a run through the home chord; each game has its own turn."""
    turn = ((0, 1, 2, 3), (0, 2, 1, 3), (1, 0, 2, 3), (0, 1, 3, 2, 4), (2, 1, 2, 4), (0, 2, 4))[score.rng.integers(6)]
    notes, step, track = degrees(score, 6, 69), score.rng.choice((.07, .08, .09)), silence(1.9)
    for i, k in enumerate(turn):
        struck(score, track, i * step, notes[k], .9 if i == len(turn) - 1 else .4, .5, .4 * np.sin(i * 2))
    struck(score, track, (len(turn) - 1) * step, notes[turn[-1]] - 12, .8, .3, -.3, score.second)
    return room(track, .25)


def line_dear(score):
    """The same hand, higher and with bells."""
    notes, track = degrees(score, 8, 69), silence(2.3)
    for i, note in enumerate(notes[:7]):
        struck(score, track, i * .065, note, .5 if i < 6 else 1.1, .45, .4 * np.sin(i * 2))
        struck(score, track, i * .065, note + 12, .8, .12, -.4 * np.sin(i * 2), bell)
    return room(track, .3)


def scatter(score, count):
    """Each one lands higher and shines longer than the last."""
    notes, track = degrees(score, 9, 67)[count:], silence(1.7 + count * .2)
    if count > 2:  # further ones climb on through the scale
        notes = [n for n in range(79, 120) if n % 12 in score.scale][count - 3::2]
    put(track, 0, knock(score.ground, count * 2), .3)
    put(track, 0, drum(240, 80, .35, .6), .22)
    for k in range(min(3 + count, 5)):
        struck(score, track, .03 + k * .055, notes[k], 1.1, .4 / (1 + k * .15), .5 * np.sin(k * 2), bell if k % 2 else score.lead)
    return room(track, .32)


def anticipation(score):
    """As long as two reels take: it climbs through the scale and runs faster."""
    track, at, k = silence(4.5), 0, 0
    ladder = [n for n in range(60, 100) if n % 12 in score.scale]
    while at < 4:
        struck(score, track, at, ladder[k // 3 + (0, 2, 4)[k % 3]], .3, .2 + .05 * at, .4 * (-1)**k)
        put(track, at, drum(180 + 20 * at, 90, .2, .3, k % 9), .1 + .06 * at, -.3 * (-1)**k)
        at += .19 - .022 * at
        k += 1
    put(track, 0, sweep(4, 600, 4800, .35) * (clock(4) / 4)**1.3, .2)
    return room(track, .2)


def feature(score):
    """Something opens: up the scale, and a chord that stays."""
    ladder, track = [n for n in range(67, 110) if n % 12 in score.scale], silence(2.6)
    for i in range(8):
        struck(score, track, i * .062, ladder[i], .5, .36, .4 * np.sin(i))
    put(track, 0, sweep(.7, 450, 3800) * clock(.7) / .7, .2)
    put(track, .5, drum(150, 50, .6, .6), .25)
    for k, note in enumerate(degrees(score, 4, 64)):
        struck(score, track, .5 + k * .015, note, 1.2, .3, .5 * (k - 1.5) / 1.5, brass if k < 3 else bell)
    return room(track, .33)


def fanfare(score):
    """Free spins are won: the game's own tune, blown."""
    head = [(i + bar * score.eighths, note) for bar in (0, 1) for i, note in enumerate(score.tunes[0][bar]) if note is not None][:7]
    step, track = .11, silence(4.4)
    for k, (i, note) in enumerate(head):
        chord = score.rows[0][i // score.eighths][1]
        struck(score, track, i * step, note, .35, .5, 0, brass)
        struck(score, track, i * step, nearest(note - 5, chord), .35, .28, -.4, brass)
        struck(score, track, i * step, note, .7, .3, .4)
        put(track, i * step, drum(180, 80, .25, .3, k), .1)
    end = (head[-1][0] + 2) * step
    for k, note in enumerate(degrees(score, 5, 62)):
        struck(score, track, end, note, 1.4, .32, .6 * (k - 2) / 2, brass)
    for k, note in enumerate(degrees(score, 6, 79)):
        struck(score, track, end + k * .07, note, 1.1, .14, .6 * np.sin(k * 2), bell)
    put(track, end, drum(140, 48, .8, .7), .28)
    return room(track[:int((end + 2.2) * RATE)], .35, 2)


def total(score):
    """The sum is told: two steps home, and coins."""
    track, rng = silence(4), np.random.default_rng(7)
    for i, chord in enumerate((score.rows[0][-2], score.rows[0][-1], score.rows[0][0])):
        last = i == 2
        for k, tone in enumerate(chord[1][:3]):
            struck(score, track, i * .3, nearest(62 + 5 * k + 2 * i, [tone]), 1.5 if last else .3, .34, .5 * (k - 1), brass)
        struck(score, track, i * .3, nearest(76 + 2 * i, chord[1]), 1.2 if last else .5, .4)
        put(track, i * .3, drum(150, 50, .6 if last else .3, .5), .2)
    for i in range(20):
        put(track, .8 + 1.5 * rng.random(), hit(rng.uniform(2100, 3300), .34, ((.43, .6, .07), (1, .8, .06), (1.51, .4, .035))), .1,
            rng.uniform(-.8, .8))
    for k, note in enumerate(degrees(score, 6, 79)):
        struck(score, track, .66 + k * .08, note, 1.1, .13, .6 * np.sin(k * 2), bell)
    return room(track, .35, 2)


def prize(score, number):
    """Each is higher than the one before: the ear counts along."""
    ladder, track = [n for n in range(72, 110) if n % 12 in score.scale], silence(1.3)
    for k, up in enumerate((0, 2, 4)):
        struck(score, track, k * .055, ladder[number + up], .9, .4, .3 * (k - 1), score.lead if score.lead not in HELD else chime)
    put(track, 0, knock(score.ground, number), .12)
    return room(track, .2)


def coin(score):
    """One more in the purse."""
    track = silence(.8)
    put(track, 0, hit(2450, .4, ((.43, .6, .09), (1, .8, .07), (1.51, .4, .04))), .3)
    put(track, .06, hit(2900, .4, ((.43, .6, .09), (1, .8, .07), (1.51, .4, .04))), .25, .2)
    struck(score, track, .03, degrees(score, 3, 79)[1], .5, .3, 0, chime)
    return room(track, .12, .8)


def wheel_stops(score):
    notes, track = degrees(score, 7, 67), silence(2.6)
    for i in range(4):
        for k in (0, 1):
            struck(score, track, i * .09, notes[i + k], 1.2 if i == 3 else .25, .3, k - .5, brass)
    for i, note in enumerate(notes):
        struck(score, track, .27 + i * .06, note + 12, 1.1, .2, .4 * np.sin(i * 2), bell)
    put(track, .27, drum(150, 52, .6, .7), .22)
    return room(track, .3)


def tick(score):
    track = silence(.12)
    knocked = knock(score.ground, 4)[:int(.1 * RATE)]
    put(track, 0, knocked * np.minimum(1, np.linspace(4, 0, len(knocked))), .5)
    return track


def whoosh(score):
    """Something flies: air, and a trace of the lead."""
    long = .6
    low, high = sorted(score.rng.uniform(350, 3600, 2))
    track = silence(.9)
    put(track, 0, sweep(long, low, max(high, low * 3), .45, int(low)) * np.sin(np.pi * (clock(long) / long)**.8)**1.5, .7)
    for k, note in enumerate(degrees(score, 3, 79)):
        struck(score, track, .08 + k * .1, note, .5, .05, .5 * (k - 1))
    return track


def burst(score):
    track = silence(1.5)
    put(track, 0, drum(200, 44, .9, 1.4))
    put(track, 0, sweep(1, 3600, 200, .8, score.tonic + 1) * np.exp(-clock(1) / .2), .8)
    for k in range(5):
        put(track, .02 + k * .05, knock(score.ground, 3 + 2 * k), .3 / (1 + k * .5), .6 * np.sin(k * 3))
    return room(track, .3)


def fanfare_more(score):
    """Further free spins: three notes of the second part, with bells, and a chord that soon lets go."""
    head, track = [note for bar in score.tunes[1][:3] for note in bar if note is not None][:3], silence(2.2)
    for i, note in enumerate(head):
        struck(score, track, i * .13, note + 12, .5, .34, .5 * (i - 1), bell)
        struck(score, track, i * .13, note, .3, .4, 0, score.second)
    for k, note in enumerate(degrees(score, 4, 67)):
        struck(score, track, .42, note, .7, .22, .6 * (k - 1.5) / 1.5, brass)
        struck(score, track, .42 + k * .04, note + 12, 1, .26, .6 * (1.5 - k) / 1.5, bell)
    put(track, .42, drum(160, 60, .5, .6), .2)
    return room(track[:int(1.9 * RATE)], .3, 1.2)


def line_great(score):
    """A line worth many bets: twice round the home chord, and all of it blown at the end."""
    notes, track = degrees(score, 6, 67), silence(2.7)
    for i in range(9):
        struck(score, track, i * .06, notes[i % 3 + i // 3], .45, .42, .4 * np.sin(i * 2))
    for k, note in enumerate(degrees(score, 4, 62)):
        struck(score, track, .56, note, 1, .34, .6 * (k - 1.5) / 1.5, brass)
        struck(score, track, .56 + k * .05, note + 24, 1, .14, .6 * (1.5 - k) / 1.5, bell)
    put(track, .56, drum(150, 55, .5, .5), .25)
    return room(track, .3)


def count(score):
    """One more, or one less: the plucked voice, low and short, on wood."""
    track = silence(.42)
    struck(score, track, 0, degrees(score, 1, 60)[0], .3, .5, -.2, score.plucks if score.plucks not in HELD else marimba)
    put(track, 0, knock("wood", 5)[:int(.12 * RATE)], .35, .2)
    return track


def refill(score):
    """All of them are there again: three steps up, close together."""
    notes, track = degrees(score, 4, 60), silence(.85)
    for i in range(3):
        struck(score, track, i * .07, notes[i], .35, .45, .4 * (i - 1), score.plucks if score.plucks not in HELD else marimba)
        put(track, i * .07, knock("wood", 5 + 2 * i)[:int(.1 * RATE)], .22, .4 * (i - 1))
    put(track, 0, sweep(.3, 500, 2600, .4) * np.sin(np.pi * clock(.3) / .3), .25)
    return room(track, .15, .6)


def light(score):
    """It lights up: a glimmer high above the music."""
    notes, track = degrees(score, 8, 86), silence(1.3)
    for i, k in enumerate((0, 2, 1, 3, 2, 4)):
        struck(score, track, i * .045, notes[k], .7, .3, .7 * np.sin(i * 2.3), chime if i % 2 else celesta)
    put(track, 0, sweep(.5, 4200, 8200, .3) * np.sin(np.pi * clock(.5) / .5)**2, .14)
    return room(track, .35, 1.2)


def grow(score):
    """It swells: one note that bends up to the next octave and stays there."""
    long = .75
    t, low = clock(long), hertz(degrees(score, 1, 52)[0])
    bend = np.cumsum(low * 2**np.clip(t / .55, 0, 1)**1.6) / RATE
    tone = sum(np.sin(2 * np.pi * n * bend) / n**1.2 for n in (1, 2, 3, 4, 5)) * np.minimum(t / .08, 1) * np.clip((long - t) / .2, 0, 1)
    track = silence(1.3)
    put(track, 0, tone * (.3 + .7 * t / long), .4)
    put(track, 0, sweep(.6, 260, 2000, .5) * (clock(.6) / .6)**1.5, .3)
    for k, note in enumerate(degrees(score, 2, 64)):
        struck(score, track, .55, note, .6, .28, k - .5)
    return room(track, .25, 1)


def choose(score):
    """This one: a click, a short note and a long one, far apart, from the second voice."""
    notes, track = degrees(score, 6, 64), silence(1.2)
    for at, k, long in ((.03, 0, .15), (.16, 4, .8)):
        struck(score, track, at, notes[k], long, .5, -.2, score.second)
        struck(score, track, at, notes[k], long, .3, .3, pizzicato)
    put(track, 0, hit(1500, .08, ((1, 1, .012), (2.3, .4, .006))), .5)
    return room(track, .22, 1)


def wild(score):
    """Something heavy lands that is worth much: the ground, and a fifth of horns that bends up out of it."""
    track, root = silence(1.3), degrees(score, 1, 57)[0]
    put(track, 0, drum(170, 46, .6, 1), .5)
    put(track, 0, knock(score.ground, 0), .4)
    for k, note in enumerate((root, root + 7, root + 12)):
        struck(score, track, .03, note - 1, .08, .4, .6 * (k - 1), brass)
        struck(score, track, .1, note, .8, .42, .6 * (k - 1), brass)
    return room(track, .25, 1)


def screen(score):
    """One picture leaves and another comes: a long breath down and up, and two soft notes."""
    long = 1.0
    t = clock(long)
    track = silence(1.5)
    put(track, 0, sweep(.5, 2600, 320, .5, 2) * np.sin(np.pi * clock(.5) / .5), .6, -.5)
    put(track, .38, sweep(.6, 320, 2200, .5, 3) * np.sin(np.pi * clock(.6) / .6), .6, .5)
    for k, note in enumerate(degrees(score, 3, 55)):
        put(track, .1, note_of(pad, note, long), .2, k - 1)
    return room(track, .25, 1)


def change(score):
    """One thing becomes another: a shake between two notes that ends on a higher one."""
    notes, track = degrees(score, 5, 74), silence(1.2)
    for i in range(7):
        struck(score, track, i * .04, notes[i % 2], .18, .4, .5 * (-1)**i, xylophone if score.lead in HELD else score.lead)
    struck(score, track, .3, notes[3], .7, .5)
    struck(score, track, .3, notes[3] + 12, .7, .2, 0, bell)
    put(track, 0, sweep(.34, 900, 5200, .3) * clock(.34) / .34, .22)
    return room(track, .25, 1)


def fall(score):
    """It goes down: steps of the scale, and what it drops into."""
    ladder, track = [n for n in range(57, 90) if n % 12 in score.scale], silence(1.2)
    for i in range(7):
        struck(score, track, i * .055, ladder[9 - i], .3, .42, .6 - i * .2)
    put(track, 0, sweep(.45, 3200, 300, .4) * np.sin(np.pi * clock(.45) / .45), .3)
    put(track, .4, drum(150, 50, .4, .3), .35)
    return room(track, .2, .9)


def clatter(score):
    """It clatters: the ground, struck again and again."""
    track = silence(1)
    for i in range(9):
        put(track, i * .062 + .008 * (i % 2), knock(score.ground, 1 + (i * 5) % 4), .55 * np.sin(np.pi * (i + 1.5) / 11), .6 * (-1)**i)
    put(track, 0, band(noise(.65, 3), 90, 420) * np.sin(np.pi * clock(.65) / .65), .5)
    return room(track, .12, .6)


def reel_stop_hand(score):
    """The player stops all reels himself: two strikes at once, and a bolt."""
    track = silence(.5)
    for at, step, gain in ((0, 0, .6), (.045, 3, .45)):
        put(track, at, knock(score.landing, step), gain)
    put(track, 0, drum(150 * score.body, 60 * score.body, .3, .5), .55)
    put(track, .045, hit(1900, .1, ((1, 1, .018), (2.7, .5, .008))), .2)
    return track


# By the names that assets/sounds/starter.json knows; the number says how many of each there are.
ROLES = {
    "reel_stop": (reel_stop, 5),
    "line": (line, 0),
    "line_dear": (line_dear, 0),
    "scatter": (scatter, 3),
    "anticipation": (anticipation, 0),
    "feature": (feature, 0),
    "fanfare": (fanfare, 0),
    "total": (total, 0),
    "prize": (prize, 6),
    "coin": (coin, 0),
    "tick": (tick, 0),
    "wheel_stops": (wheel_stops, 0),
    "whoosh": (whoosh, 0),
    "burst": (burst, 0),
    "line_great": (line_great, 0),
    "fanfare_more": (fanfare_more, 0),
    "count": (count, 0),
    "refill": (refill, 0),
    "light": (light, 0),
    "grow": (grow, 0),
    "choose": (choose, 0),
    "wild": (wild, 0),
    "screen": (screen, 0),
    "change": (change, 0),
    "fall": (fall, 0),
    "clatter": (clatter, 0),
    "reel_stop_hand": (reel_stop_hand, 0)
}
