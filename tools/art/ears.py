"""Ears for those who can't listen: what a sound is like, in figures. A sound is an array of two columns at `RATE`."""
import os
import subprocess
from functools import cache

import numpy as np

from synth import RATE, quick

SOUNDS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "..", "assets", "sounds")


def read(name):
    """A sound by its name below assets/sounds, as the client hears it: one channel alone is played 4.5 dB weaker."""
    path = os.path.join(SOUNDS, name + ".ogg")
    with open(path, "rb") as file:
        channels = file.read(64)[39]
    samples = np.frombuffer(subprocess.run(["oggdec", "-Q", "-R", "-o", "-", path], capture_output=True, check=True).stdout, "<i2") / 32768
    return np.repeat(samples[:, None], 2, axis=1) * .595 if channels == 1 else samples.reshape(-1, 2)


def shaped(track, gain):
    """Each pitch as strong as `gain` says, piece by piece: one transform of a long track takes many times longer."""
    edge, size = 1 << 13, 1 << 16
    padded, shape = np.pad(track, ((edge, size), (0, 0))), gain(np.fft.rfftfreq(size, 1 / RATE))[:, None]
    out = np.empty_like(track)
    for at in range(0, len(track), size - 2 * edge):
        part = out[at:at + size - 2 * edge]
        part[:] = np.fft.irfft(np.fft.rfft(padded[at:at + size], axis=0) * shape, size, axis=0)[edge:edge + len(part)]
    return out


def on_a_phone(track):
    """Its speaker gives nothing below 450 Hz."""
    return shaped(track, lambda f: 1 / np.sqrt(1 + (450 / np.maximum(f, 1)) ** 16))


def ear(f):
    """How strongly we hear a pitch: the two filters of ITU-R BS.1770."""
    z = np.exp(-2j * np.pi * f / 48000)
    one = (1.53512485958697 - 2.69169618940638 * z + 1.19839281085285 * z ** 2) / (1 - 1.69065929318241 * z + .73248077421585 * z ** 2)
    two = (1 - 2 * z + z ** 2) / (1 - 1.99004745483398 * z + .99007225036621 * z ** 2)
    return np.abs(one * two)


def db(power):
    return 10 * np.log10(np.maximum(power, 1e-12))


def windows(track, seconds, hop=.01):
    """The mean power of each stretch of so many seconds."""
    size, step = int(seconds * RATE), int(hop * RATE)
    power = np.concatenate(([0], np.cumsum((track ** 2).sum(axis=1))))
    if len(power) <= size:
        return np.array([power[-1] / size])
    return (power[size::step] - power[:-size:step]) / size


def loudness(track):
    """Of a piece as a whole, in LUFS: silent stretches don't count."""
    power = windows(shaped(track, ear), .4, .1)
    heard = power[db(power) - .691 > -70]
    heard = heard[db(heard) > db(heard.mean()) - 10] if len(heard) else power
    return db(heard.mean()) - .691


def loudest(track):
    """Its loudest 0.4 s, in LUFS."""
    return db(windows(shaped(track, ear), .4).max()) - .691


def strike(track):
    """The loudest 20 ms on a phone."""
    return db(windows(on_a_phone(track), .02, .002).max() / 2)


def beats(track):
    """How strong music's beats are on a phone, and its middle."""
    levels = db(windows(on_a_phone(track), .02) / 2)
    return np.percentile(levels, 95), np.percentile(levels, 50)


def tail(track):
    """How far below its loudest a sound is when its file ends."""
    size = min(int(.06 * RATE), len(track) // 8)
    return db((track[-size:] ** 2).sum(axis=1).mean()) - db(windows(track, size / RATE, .002).max())


def jump(track):
    return np.abs(track[:8]).max()


PLAYED = {"music_game": .6, "music_free": .53}  # how loud the games play their music (assets/sounds/starter.json)


def under(game):
    """What lies under a game's sounds: how loud its music is, how strong its hardest beats are, and the four notes it has least."""
    pieces = [read(f"{game}/{piece}") * played for piece, played in PLAYED.items() if os.path.exists(os.path.join(SOUNDS, game, piece + ".ogg"))]
    return (loudness(pieces[0]), max(beats(piece)[0] for piece in pieces), np.argsort(notes(pieces[0]))[:4]) if pieces else None


def share(track, low, high):
    """How much of its energy lies between two pitches."""
    power, f = (np.abs(np.fft.rfft(track, axis=0)) ** 2).sum(axis=1), np.fft.rfftfreq(len(track), 1 / RATE)
    return power[(f >= low) & (f < high)].sum() / max(power.sum(), 1e-12)


def notes(track):
    """How much of it belongs to each of the twelve notes, C first."""
    size = 1 << 14
    padded = np.pad(track.mean(axis=1), (0, max(0, size - len(track)) + size))
    f = np.fft.rfftfreq(size, 1 / RATE)
    power = sum(np.abs(np.fft.rfft(padded[at:at + size] * np.hanning(size))) ** 2 for at in range(0, len(padded) - size, size // 2))
    place = 12 * np.log2(np.maximum(f, 1) / 440) + 69
    peak = np.concatenate(([False], (power[1:-1] > power[:-2]) & (power[1:-1] > power[2:]), [False])) & (f > 120) & (f < 2100)
    kept = np.sqrt(power) * peak * (np.abs(place - np.round(place)) < .35)
    amount = np.bincount((np.round(place[peak]) % 12).astype(int), kept[peak], 12)
    return amount / max(amount.sum(), 1e-12)


def bands(track, parts=1):
    """Loudness by pitch, in thirds of an octave, for each of so many equal parts."""
    edges = 60 * 2 ** (np.arange(25) / 3)
    out = []
    for part in np.array_split(track, parts):
        size = quick(len(part))
        power, f = (np.abs(np.fft.rfft(part, size, axis=0)) ** 2).sum(axis=1), np.fft.rfftfreq(size, 1 / RATE)
        out.append([power[(f >= a) & (f < b)].sum() for a, b in zip(edges, edges[1:])])
    return np.sqrt(np.array(out))


def likeness(one, other, parts=1):
    """1: the same sound. 0: nothing in common."""
    a, b = bands(one, parts).ravel(), bands(other, parts).ravel()
    return float(a @ b / max(np.linalg.norm(a) * np.linalg.norm(b), 1e-12))
