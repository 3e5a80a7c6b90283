#!/usr/bin/python3
"""Somebody calls the titles of big wins, in English and in Russian, before a crowd. Called as tones.py is; needs festival,
festvox-us-slt-hts, festvox-ru and sox besides."""
import subprocess
import tempfile

import tones
from tones import *

MADE.clear()

SPEAKERS = {
    "en": ("voice_cmu_us_slt_arctic_hts", 110),
    "ru": ("voice_msu_ru_nsh_clunits", 190)
}  # and by how many cents they raise their voice
TITLES = {"BIG": ("Big win!", "Большой выигрыш!"), "MEGA": ("Mega win!", "Мега выигрыш!"), "ULTRA": ("Epic win!", "Эпичный выигрыш!")}
CALLS = {"en": ("{}", "Wow! {}", "Yes! {}"), "ru": ("{}", "Ого! {}", "Да! {}")}


def spoken(text, speaker, cents):
    with tempfile.TemporaryDirectory() as folder:
        said, clear = folder + "/said.wav", folder + "/clear.raw"
        subprocess.run(["text2wave", "-eval", f"({speaker})", "-o", said], input=text.encode(), check=True)
        subprocess.run([
            "sox", "-V1", said, "-r",
            str(RATE), "-c", "1", "-b", "16", "-e", "signed", clear, "highpass", "160", "pitch",
            str(cents), "treble", "+4", "compand", ".01,.15", "6:-60,-40,-12", "-3", "norm", "-3"
        ],
                       check=True)
        return np.fromfile(clear, "<i2") / 32768


@sound(*(f"Main/BWP_VOICE_{title}_{i}_{language}" for title in TITLES for i in (1, 2, 3) for language in SPEAKERS))
def caller(which):
    """The crowd answers as he ends."""
    title, rest = divmod(which, 6)
    way, language = divmod(rest, 2)
    name, (speaker, cents) = list(TITLES)[title], list(SPEAKERS.items())[language][1]
    voice = spoken(CALLS[list(SPEAKERS)[language]][way].format(TITLES[name][language]), speaker, cents + 30 * title)
    crowd = choir(3 * title + way)
    track = silence(len(voice) / RATE + 2)
    put(track, .05, voice, .8)
    track = room(track, .18, 1.2)
    start = max(0, len(voice) - int(.2 * RATE))
    long = min(len(crowd), len(track) - start)
    track[start:start + long] += crowd[:long] * .16 * np.abs(voice).max() / np.abs(crowd).max()
    return track


if __name__ == "__main__":
    make()
