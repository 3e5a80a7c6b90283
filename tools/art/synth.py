"""A small orchestra out of sine waves and noise. A sound is an array of two columns, left and right."""
import numpy as np

RATE = 44100
NOTES = {name: i for i, name in enumerate(("C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"))}


def pitch(note):
    """"A4" is 440."""
    return 440 * 2 ** ((NOTES[note[:-1]] + 12 * (int(note[-1]) - 4) - 9) / 12)


def clock(seconds):
    return np.arange(int(seconds * RATE)) / RATE


def noise(seconds, seed=1):
    return np.random.default_rng(seed).standard_normal(int(seconds * RATE))


def band(signal, low, high, slope=0.35):
    """Keeps what lies between two pitches; the edges fall off softly."""
    spectrum = np.fft.rfft(signal)
    f = np.maximum(np.fft.rfftfreq(len(signal), 1 / RATE), 1)
    shape = 1 / (1 + (low / f) ** (2 / slope)) / (1 + (f / high) ** (2 / slope))
    return np.fft.irfft(spectrum * shape, len(signal))


def sweep(seconds, start, end, width=0.5, seed=1, bend=1.0):
    """Noise whose colour moves from one pitch to another."""
    size, hop = 2048, 512
    source = noise(seconds + size / RATE, seed)
    out, window = np.zeros(len(source) + size), np.hanning(size)
    f = np.maximum(np.fft.rfftfreq(size, 1 / RATE), 1)
    steps = range(0, len(source) - size, hop)
    for at in steps:
        middle = start * (end / start) ** ((at / max(steps.stop, 1)) ** bend)
        shape = np.exp(-(np.log2(f / middle) / width) ** 2)
        out[at:at + size] += np.fft.irfft(np.fft.rfft(source[at:at + size] * window) * shape, size) * window
    return out[:int(seconds * RATE)] * 3


def hit(f, seconds, parts, attack=0.002):
    """A struck thing: each part has its own pitch, strength and time to fade."""
    t = clock(seconds)
    body = sum(a * np.sin(2 * np.pi * f * m * t) * np.exp(-t / d) for m, a, d in parts if f * m < 18000)
    return body * np.minimum(t / attack, 1) * np.minimum((seconds - t) / 0.02, 1)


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
    return np.sin(2 * np.pi * f * t + colour * np.sin(2 * np.pi * f * t) + .2 * np.exp(-t / .05) * np.sin(2 * np.pi * f * 14 * t)) * np.exp(-t / (seconds * .45)) * sway * np.minimum(t / .004, 1) * np.minimum((seconds - t) / .05, 1)


def pad(f, seconds, bright=5, seed=0):
    t = clock(seconds)
    rng = np.random.default_rng(seed + int(f))
    out = sum(np.sin(2 * np.pi * f * d * n * t + rng.uniform(0, 6.28)) * np.exp(-n / bright) for d in (.996, 1, 1.0045) for n in range(1, 9) if f * n < 9000)
    return out * np.clip(t / (seconds * .25), 0, 1) * np.clip((seconds - t) / (seconds * .3), 0, 1) * .4


def bass(f, seconds=.6):
    t = clock(seconds)
    return np.tanh(1.6 * (np.sin(2 * np.pi * f * t) + .35 * np.sin(4 * np.pi * f * t) * np.exp(-t / .12))) * np.exp(-t / (seconds * .6)) * np.minimum(t / .006, 1) * np.minimum((seconds - t) / .03, 1)


def brass(f, seconds=.5, power=9):
    t = clock(seconds)
    cut = power * np.minimum(t / .05, 1) * np.exp(-t / (seconds * 1.2)) + 1
    bend = f * (1 + .01 * np.exp(-t / .03) * -1)
    phase = 2 * np.pi * np.cumsum(bend) / RATE
    out = sum(np.sin(n * phase) / n ** .6 * np.exp(-n / cut) for n in range(1, 20) if f * n < 12000)
    return out * np.minimum(t / .02, 1) * np.clip((seconds - t) / .09, 0, 1) * .7


def drum(start=190, end=70, seconds=.4, snap=.25, seed=3):
    t = clock(seconds)
    phase = 2 * np.pi * np.cumsum(end + (start - end) * np.exp(-t / .035)) / RATE
    return (np.sin(phase) * np.exp(-t / (seconds * .3)) + snap * band(noise(seconds, seed), 800, 5000) * np.exp(-t / .012)) * np.minimum((seconds - t) / .02, 1)


def slap(seconds=.16, seed=4):
    t = clock(seconds)
    return band(noise(seconds, seed), 900, 3600) * np.exp(-t / .022) * 1.1 + .5 * np.sin(2 * np.pi * 340 * t) * np.exp(-t / .03)


def shaker(seconds=.09, seed=5):
    t = clock(seconds)
    return band(noise(seconds, seed), 5000, 14000) * np.sin(np.pi * np.minimum(t / seconds, 1)) ** 1.5 * .8


def clap(seconds=.25, seed=6):
    t = clock(seconds)
    bursts = sum(np.where(t >= d, np.exp(-(t - d) / .009), 0) for d in (0, .011, .023)) + np.where(t > .03, np.exp(-(t - .03) / .06), 0) * .5
    return band(noise(seconds, seed), 900, 6000) * bursts * .6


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
        gain = np.exp(-((h - one) / (one * .28 + 60)) ** 2) + .5 * np.exp(-((h - two) / (two * .16 + 80)) ** 2) + .06 / n
        out += np.where(h < 9000, gain * np.sin(n * phase), 0)
    return (out + breath * noise(seconds, seed)) * .5


# Putting sounds together.

def put(track, at, sound, gain=1.0, pan=0.0):
    """Adds a sound to a track; what runs over its end comes in again at the beginning, so that loops have no seam."""
    start = int(at * RATE)
    index = np.arange(start, start + len(sound)) % len(track)
    angle = (pan + 1) * np.pi / 4
    np.add.at(track[:, 0], index, sound * gain * np.cos(angle) * 1.414)
    np.add.at(track[:, 1], index, sound * gain * np.sin(angle) * 1.414)


def silence(seconds):
    return np.zeros((int(round(seconds * RATE)), 2))


def room(track, amount=0.25, seconds=1.6, loop=False, seed=8):
    """Reverberation. In a loop it runs round in a circle as well."""
    t = clock(seconds)
    size = len(track) if loop else 1 << int(np.ceil(np.log2(len(track) + len(t))))
    wet = np.zeros((size, 2))
    for side in (0, 1):
        tail = band(noise(seconds, seed + side), 250, 5200) * np.exp(-t / (seconds * .24)) * np.minimum(t / .012, 1)
        tail /= np.sqrt((tail ** 2).sum())
        spectrum = np.fft.rfft(track[:, side], size) * np.fft.rfft(tail[:size], size)
        wet[:, side] = np.fft.irfft(spectrum, size)
    return track + amount * wet[:len(track)]


def finish(track, peak=0.8, loud=None, loop=False):
    """To its final strength: `loud` is the mean level a piece of music shall have."""
    track = track - track.mean(axis=0)
    if loud:
        track = track * (loud / np.sqrt((track ** 2).mean()))
        track = np.tanh(track / .9) * .9
    else:
        track = track * (peak / np.abs(track).max())
    if not loop:
        edge = min(int(.01 * RATE), len(track) // 4)
        track[-edge:] *= np.linspace(1, 0, edge)[:, None]
    return track
