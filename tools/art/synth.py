"""A small orchestra out of sine waves and noise. A sound is an array of two columns, left and right."""
from functools import cache

import numpy as np

RATE = 44100
NOTES = {name: i for i, name in enumerate(("C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"))}


def pitch(note):
    """"A4" is 440."""
    return 440 * 2**((NOTES[note[:-1]] + 12 * (int(note[-1]) - 4) - 9) / 12)


def clock(seconds):
    return np.arange(int(seconds * RATE)) / RATE


def noise(seconds, seed=1):
    return np.random.default_rng(seed).standard_normal(int(seconds * RATE))


def band(signal, low, high, slope=0.35):
    """Keeps what lies between two pitches; the edges fall off softly."""
    spectrum = np.fft.rfft(signal)
    f = np.maximum(np.fft.rfftfreq(len(signal), 1 / RATE), 1)
    shape = 1 / (1 + (low / f)**(2 / slope)) / (1 + (f / high)**(2 / slope))
    return np.fft.irfft(spectrum * shape, len(signal))


def sweep(seconds, start, end, width=0.5, seed=1, bend=1.0):
    """Noise whose colour moves from one pitch to another."""
    size, hop = 2048, 512
    source = noise(seconds + size / RATE, seed)
    out, window = np.zeros(len(source) + size), np.hanning(size)
    f = np.maximum(np.fft.rfftfreq(size, 1 / RATE), 1)
    steps = range(0, len(source) - size, hop)
    for at in steps:
        middle = start * (end / start)**((at / max(steps.stop, 1))**bend)
        shape = np.exp(-(np.log2(f / middle) / width)**2)
        out[at:at + size] += np.fft.irfft(np.fft.rfft(source[at:at + size] * window) * shape, size) * window
    return out[:int(seconds * RATE)] * 3


def hit(f, seconds, parts, attack=0.002):
    """A struck thing: each part has its own pitch, strength and time to fade. It rings out towards its end."""
    t = clock(seconds)
    body = sum(a * np.sin(2 * np.pi * f * m * t) * np.exp(-t / d) for m, a, d in parts if f * m < 18000)
    return body * np.minimum(t / attack, 1) * np.clip((seconds - t) / (seconds * .4), 0, 1)


def marimba(f, seconds=1.0):
    return hit(f, seconds, ((1, 1, .28), (3.9, .28, .07), (9.2, .08, .03)))


def kalimba(f, seconds=1.6):
    return hit(f, seconds, ((1, 1, .5), (2, .12, .3), (5.4, .16, .06), (8.9, .06, .03)), 0.003)


def bell(f, seconds=1.8):
    return hit(f, seconds, ((1, 1, .6), (2.0, .4, .4), (2.76, .45, .35), (5.4, .25, .15), (8.9, .1, .08)))


def chime(f, seconds=1.4):
    return hit(f, seconds, ((1, 1, .5), (3, .2, .2), (4.1, .12, .1)), 0.004)


def keys(f, seconds=2.0):
    """A soft electric piano."""
    t = clock(seconds)
    sway = 1 + .12 * np.sin(2 * np.pi * 4.6 * t)
    colour = 1.1 * np.exp(-t / .5) + .15
    return np.sin(2 * np.pi * f * t + colour * np.sin(2 * np.pi * f * t) + .2 * np.exp(-t / .05) * np.sin(2 * np.pi * f * 14 * t)) * np.exp(
        -t / (seconds * .45)) * sway * np.minimum(t / .004, 1) * np.minimum((seconds - t) / .05, 1)


def pad(f, seconds, bright=5, seed=0):
    t = clock(seconds)
    rng = np.random.default_rng(seed + int(f))
    out = sum(
        np.sin(2 * np.pi * f * d * n * t + rng.uniform(0, 6.28)) * np.exp(-n / bright) for d in (.996, 1, 1.0045) for n in range(1, 9)
        if f * n < 9000)
    return out * np.clip(t / (seconds * .25), 0, 1) * np.clip((seconds - t) / (seconds * .3), 0, 1) * .4


def bass(f, seconds=.6):
    t = clock(seconds)
    return np.tanh(1.6 * (np.sin(2 * np.pi * f * t) + .35 * np.sin(4 * np.pi * f * t) * np.exp(-t / .12))) * np.exp(
        -t / (seconds * .6)) * np.minimum(t / .006, 1) * np.minimum((seconds - t) / .03, 1)


def brass(f, seconds=.5, power=9):
    t = clock(seconds)
    cut = power * np.minimum(t / .05, 1) * np.exp(-t / (seconds * 1.2)) + 1
    bend = f * (1 + .01 * np.exp(-t / .03) * -1)
    phase = 2 * np.pi * np.cumsum(bend) / RATE
    out = sum(np.sin(n * phase) / n**.6 * np.exp(-n / cut) for n in range(1, 20) if f * n < 12000)
    return out * np.minimum(t / .02, 1) * np.clip((seconds - t) / .09, 0, 1) * .7


@cache
def drum(start=190, end=70, seconds=.4, snap=.25, seed=3):
    t = clock(seconds)
    phase = 2 * np.pi * np.cumsum(end + (start - end) * np.exp(-t / .035)) / RATE
    return (np.sin(phase) * np.exp(-t / (seconds * .3)) + snap * band(noise(seconds, seed), 800, 5000) * np.exp(-t / .012)) * np.minimum(
        t / .0015, 1) * np.minimum((seconds - t) / .02, 1)


@cache
def slap(seconds=.16, seed=4):
    t = clock(seconds)
    return band(noise(seconds, seed), 900, 3600) * np.exp(-t / .022) * 1.1 + .5 * np.sin(2 * np.pi * 340 * t) * np.exp(-t / .03)


@cache
def shaker(seconds=.09, seed=5):
    t = clock(seconds)
    return band(noise(seconds, seed), 5000, 14000) * np.sin(np.pi * np.minimum(t / seconds, 1))**1.5 * .8


@cache
def clap(seconds=.25, seed=6):
    t = clock(seconds)
    bursts = sum(np.where(t >= d, np.exp(-(t - d) / .009), 0)
                 for d in (0, .011, .023)) + np.where(t > .03, np.exp(-(t - .03) / .06), 0) * .5
    return band(noise(seconds, seed), 900, 6000) * bursts * .6


def bubble(f=420, seconds=.09, rise=2.1):
    """Its pitch climbs as it closes."""
    t = clock(seconds)
    return np.sin(2 * np.pi * np.cumsum(f * rise**(t / seconds)) / RATE) * np.sin(np.pi * (t / seconds)**.6)**1.5


# What a reel lands on: pitch, partials as in hit(), and how much of it is noise. A phone's speaker gives nothing below 450 Hz.
MATERIALS = {
    "wood": (940, ((1, 1, .024), (2.42, .5, .012), (4.3, .2, .006)), .35),
    "bamboo": (1250, ((1, 1, .034), (1.98, .45, .014), (3.1, .2, .008)), .2),
    "stone": (820, ((1, .8, .012), (1.73, .9, .010), (2.9, .6, .007)), .9),
    "glass": (1560, ((1, 1, .075), (2.32, .5, .04), (4.25, .2, .02)), .12),
    "crystal": (1980, ((1, 1, .11), (1.51, .5, .08), (2.68, .3, .04)), .08),
    "ice": (1700, ((1, 1, .03), (1.47, .8, .024), (2.09, .6, .014)), .6),
    "iron": (870, ((1, .9, .045), (1.47, .9, .04), (2.09, .7, .03), (2.83, .4, .02)), .4),
    "brass": (1120, ((1, 1, .09), (2.02, .5, .06), (2.98, .4, .04)), .2),
    "tin": (1380, ((1, 1, .02), (1.27, .9, .022), (1.94, .7, .018), (3.3, .4, .01)), .5),
    "leather": (560, ((1, .7, .014), (1.6, .5, .010)), 1.4),
    "bone": (1480, ((1, 1, .013), (2.7, .6, .008), (5.2, .2, .005)), .3),
    "shell": (1080, ((1, 1, .018), (1.62, .7, .02), (3.4, .4, .010)), .55),
    "coin": (1820, ((1, .8, .05), (1.51, .6, .045), (2.23, .4, .03)), .15),
    "skin": (640, ((1, 1, .03), (1.59, .6, .022), (2.14, .4, .016)), .5),
    "cork": (880, ((1, 1, .011), (1.9, .3, .006)), .8),
    "pebble": (1340, ((1, 1, .009), (1.31, .7, .008), (2.2, .5, .005)), .5),
    "chain": (1650, ((1, .8, .02), (1.13, .7, .022), (1.7, .7, .018), (2.6, .5, .012)), .7),
    "velvet": (700, ((1, 1, .03), (2, .3, .02)), .25),
}


def cut(material, rng, wide=1):
    """A piece of it that no other game has; `wide` lets it stray further from the middle."""
    f, parts, rough = MATERIALS[material]
    return f * 2**(wide * rng.uniform(-.35, .35)), tuple(
        (m if m == 1 else m * rng.uniform(.86, 1.16)**wide, a * rng.uniform(.6, 1.4)**wide, d * rng.uniform(.7, 1.5))
        for m, a, d in parts), rough * rng.uniform(.5, 1.7)


def knock(material, step=0):
    """A reel stands: `step` makes the later ones a little higher."""
    f, parts, rough = MATERIALS[material] if isinstance(material, str) else material
    f *= 2**(step * .9 / 12)
    long = max(.12, 5 * max(d for _, _, d in parts))
    sound = hit(f, long, parts, .0015)
    grit = band(noise(long, step + 11), 800, 2700) * np.exp(-clock(long) / .009) * np.minimum(clock(long) / .001, 1)
    return sound / np.abs(sound).max() + rough * grit / np.abs(grit).max()


def throat(tune, vowels, seconds, rough=0.0, breath=0.02, seed=7):
    """A voice: `tune` and the two resonances of `vowels` are given at equal steps along the sound."""
    t = clock(seconds)
    at = lambda values: np.interp(t, np.linspace(0, seconds, len(values)), values)
    f = at(tune) * (1 + .008 * np.sin(2 * np.pi * 5.5 * t))
    if rough:
        f = f * (1 + rough * band(noise(seconds, seed), 20, 90) * 1.5)
    phase, one, two = 2 * np.pi * np.cumsum(f) / RATE, at([v[0] for v in vowels]), at([v[1] for v in vowels])
    out = np.zeros(len(t))
    for n in range(1, 40):
        h = f * n
        gain = np.exp(-((h - one) / (one * .28 + 60))**2) + .5 * np.exp(-((h - two) / (two * .16 + 80))**2) + .06 / n
        out += np.where(h < 9000, gain * np.sin(n * phase), 0)
    return (out + breath * noise(seconds, seed)) * .5


# Strings that are plucked, and other small things that are struck.


def lute(f, seconds=1.1):
    return hit(f, seconds, ((1, 1, .3), (2, .55, .2), (3, .4, .12), (4, .2, .07), (5.02, .14, .05)), .0015)


def oud(f, seconds=1.1):
    return hit(f, seconds, ((1, 1, .34), (2, .7, .22), (3, .45, .14), (4, .2, .09), (5.02, .14, .06), (7.1, .06, .03)), .003)


def guitar(f, seconds=.9):
    return hit(f, seconds, ((1, .9, .3), (2, .6, .26), (3, .5, .16), (4, .34, .1), (6, .18, .06), (8, .1, .03)), .002)


def twang(f, seconds=1.2):
    """A guitar of the far west: low, with a wide sway."""
    return hit(f, seconds, ((1, 1, .5), (2, .7, .4), (3, .6, .25), (4, .2, .2), (5, .3, .12),
                            (7, .16, .06))) * (1 + .25 * np.sin(2 * np.pi * 6.5 * clock(seconds)))


def banjo(f, seconds=.6):
    return hit(f, seconds, ((1, .7, .12), (2, .9, .11), (3, .7, .08), (4, .6, .06), (5, .4, .04), (7, .3, .03)), .001)


def koto(f, seconds=1.2):
    return hit(f * 1.003, seconds, ((1, 1, .24), (2, .8, .2), (3, .3, .14), (4.02, .4, .08), (6.05, .2, .04)), .001)


def sitar(f, seconds=1.5):
    return hit(f, seconds, tuple(
        (n, .9 / n**.5, .5 / n**.3) for n in range(1, 11)), .004) * (1 + .2 * np.sin(2 * np.pi * 3 * clock(seconds)))


def harp(f, seconds=1.6):
    return hit(f, seconds, ((1, 1, .55), (2, .3, .32), (3, .12, .16), (4, .05, .08)), .004)


def lyre(f, seconds=1.5):
    return hit(f, seconds, ((1, 1, .43), (2, .5, .26), (3, .32, .15), (4.01, .16, .09), (5.1, .08, .05)), .003)


def dulcimer(f, seconds=1.2):
    """Two strings under one hammer."""
    return hit(f, seconds, ((.998, .6, .4), (1.003, .6, .38), (2, .5, .2), (3.01, .4, .12), (5.03, .2, .05)), .001)


def mandolin(f, seconds=.8):
    """As long as it sounds, the hand goes to and fro."""
    out = np.zeros(int(seconds * RATE))
    for at in np.arange(0, seconds - .1, .085):
        one = banjo(f, min(.25, seconds - at))
        out[int(at * RATE):int(at * RATE) + len(one)] += one[:len(out) - int(at * RATE)] * (1 - .5 * at / seconds)
    return out


def spinet(f, seconds=1.2):
    return hit(f, seconds, ((1, .7, .36), (2, .8, .3), (3, .5, .22), (4, .45, .16), (5, .25, .1), (7, .16, .06), (9, .08, .04)), .001)


def pizzicato(f, seconds=.5):
    return hit(f, seconds, ((1, 1, .13), (2, .5, .08), (3, .22, .04)), .002)


def celesta(f, seconds=1.6):
    return hit(f, seconds, ((1, 1, .6), (4, .22, .18), (6.3, .07, .06)), .002)


def musicbox(f, seconds=1.3):
    return hit(f, seconds, ((1, 1, .4), (2.01, .3, .2), (5.2, .2, .07), (8.4, .12, .03)), .001)


def xylophone(f, seconds=.5):
    return hit(f, seconds, ((1, 1, .11), (3, .6, .06), (6.1, .3, .03)), .001)


def vibes(f, seconds=1.8):
    return hit(f, seconds, ((1, 1, .7), (4, .2, .3), (10, .04, .05))) * (1 + .35 * np.sin(2 * np.pi * 5.2 * clock(seconds)))


def steelpan(f, seconds=1.1):
    """Its octave comes in a moment after the stroke."""
    t = clock(seconds)
    return hit(f, seconds, ((1, 1, .32), (3, .16, .12),
                            (4.02, .12, .08))) + np.sin(2 * np.pi * 2 * f * t) * np.exp(-t / .24) * np.minimum(t / .03, 1) * .6 * np.clip(
                                (seconds - t) / (seconds * .4), 0, 1)


# What is blown or bowed sounds as long as it is held.


def held(f, seconds, parts, attack=.03, release=.08, sway=.004, rate=5.4):
    t = clock(seconds)
    phase = 2 * np.pi * np.cumsum(f * (1 + sway * np.sin(2 * np.pi * rate * t) * np.minimum(t / .25, 1))) / RATE
    return sum(a * np.sin(n * phase) for n, a in parts if f * n < 11000) * np.minimum(t / attack, 1) * np.clip(
        (seconds - t) / release, 0, 1) * .6


def flute(f, seconds=.5, seed=3):
    t = clock(seconds)
    breath = band(noise(seconds, seed), f * .9, f * 2.4) * .07 * np.minimum(t / .04, 1) * np.clip((seconds - t) / .08, 0, 1)
    return held(f, seconds, ((1, 1), (2, .22), (3, .07)), .04, .08, .005, 5) + breath


def whistle(f, seconds=.5):
    return held(f, seconds, ((1, 1), (2, .05)), .05, .1, .009, 6)


def reed(f, seconds=.4):
    """A clarinet: odd partials."""
    return held(f, seconds, ((1, 1), (3, .42), (5, .2), (7, .08)), .025, .08, .002, 5)


def accordion(f, seconds=.5):
    parts = tuple((n, .8 / n**.9) for n in range(1, 9))
    return held(f * .9975, seconds, parts, .05, .07, 0) + held(f * 1.0025, seconds, parts, .05, .07, 0)


def violin(f, seconds=.6):
    return held(f, seconds, tuple((n, (1, .8, .5, .55, .3, .25, .12, .1)[n - 1]) for n in range(1, 9)), .07, .1, .006, 5.8)


def organ(f, seconds=.4):
    return held(f, seconds, ((1, 1), (2, .5), (4, .3), (6, .1)), .012, .05, .003, 6.2)


def pipe(f, seconds=.4):
    """One of a fairground organ: air first, then the note."""
    t = clock(seconds)
    chiff = band(noise(seconds, int(f)), f * 1.6, f * 5) * np.exp(-t / .03) * .3
    return held(f, seconds, ((1, 1), (2, .34), (3, .2), (4, .07)), .018, .05, .004, 6.2) + chiff * np.minimum(t / .004, 1)


def horn(f, seconds=.9):
    return brass(f, seconds, 4)


def ghost(f, seconds=.9):
    """A saw that somebody bends and plays with a bow."""
    t = clock(seconds)
    phase = 2 * np.pi * np.cumsum(f * (1 - .05 * np.exp(-t / .06) + .012 * np.sin(2 * np.pi * 6 * t))) / RATE
    return (np.sin(phase) + .12 * np.sin(2 * phase)) * np.clip(t / .09, 0, 1) * np.clip((seconds - t) / min(.25, seconds / 2), 0, 1) * .7


def glassharp(f, seconds=.8):
    return held(f, seconds, ((1, 1), (2.01, .14), (3.02, .05)), .12, .2, .003, 4)


def saw(f, seconds=.4):
    """What arcades are made of."""
    t = clock(seconds)
    out = sum(np.sin(2 * np.pi * f * n * t) / n for n in (1, 3, 5, 7, 9) if f * n < 9000)
    return out * np.exp(-t / (seconds * .4)) * np.minimum(t / .004, 1) * np.minimum((seconds - t) / .02, 1)


VOICES = {
    voice.__name__: voice
    for voice in (marimba, kalimba, bell, chime, keys, brass, lute, oud, guitar, twang, banjo, koto, sitar, harp, lyre, dulcimer, mandolin,
                  spinet, pizzicato, celesta, musicbox, xylophone, vibes, steelpan, flute, whistle, reed, accordion, violin, organ, pipe,
                  horn, ghost, glassharp, saw)
}

# Putting sounds together.


def put(track, at, sound, gain=1.0, pan=0.0):
    """Adds a sound to a track; what runs over its end comes in again at the beginning, so that loops have no seam."""
    start, angle = int(at * RATE) % len(track), (pan + 1) * np.pi / 4
    both = sound[:, None] * (gain * 1.414 * np.array([np.cos(angle), np.sin(angle)]))
    while len(both):
        room_left = len(track) - start
        track[start:start + len(both)] += both[:room_left]
        both, start = both[room_left:], 0


def silence(seconds):
    return np.zeros((int(round(seconds * RATE)), 2))


def quick(size):
    """The next length that a transform likes."""
    return min(odd << max(0, int(np.ceil(np.log2(size / odd)))) for odd in (1, 3, 5, 9, 15))


def room(track, amount=0.25, seconds=1.6, loop=False, seed=8):
    """Reverberation. In a loop it runs round in a circle as well."""
    t, piece = clock(seconds), 1 << 17
    wet, size = np.zeros((len(track) + len(t), 2)), quick(min(piece, len(track)) + len(t))
    for side in (0, 1):
        tail = band(noise(seconds, seed + side), 250, 5200) * np.exp(-t / (seconds * .24)) * np.minimum(t / .012, 1)
        tail = np.fft.rfft(tail / np.sqrt((tail**2).sum()), size)
        for at in range(0, len(track), piece):  # one long transform would take many times longer
            part = np.fft.irfft(np.fft.rfft(track[at:at + piece, side], size) * tail, size)[:len(wet) - at]
            wet[at:at + len(part), side] += part
    if loop:
        for at in range(len(track), len(wet), len(track)):
            over = wet[at:at + len(track)]
            wet[:len(over)] += over
    return track + amount * wet[:len(track)]
