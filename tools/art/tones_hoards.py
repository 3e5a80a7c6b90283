#!/usr/bin/python3
"""The sounds of the games that hoard prizes: a kitchen, a tomb, a bullring, the ice, a library and a funfair. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def drop(f=420, seconds=.09, rise=2.1):
    """A bubble: its pitch climbs as it closes."""
    t = clock(seconds)
    return np.sin(2 * np.pi * np.cumsum(f * rise ** (t / seconds)) / RATE) * np.sin(np.pi * (t / seconds) ** .6) ** 1.5


def reed(f, seconds=.4):
    """A clarinet far down in its throat: odd partials."""
    t = clock(seconds)
    body = sum(np.sin(2 * np.pi * f * n * t + .1 * np.sin(2 * np.pi * 5 * t)) * a for n, a in ((1, 1), (3, .42), (5, .2), (7, .08)) if f * n < 9000)
    return body * np.minimum(t / .025, 1) * np.clip((seconds - t) / .08, 0, 1) * .6


def oud(f, seconds=1.1):
    return hit(f, seconds, ((1, 1, .34), (2, .7, .22), (3, .45, .14), (4, .2, .09), (5.02, .14, .06), (7.1, .06, .03)), .003)


def guitar(f, seconds=.9):
    return hit(f, seconds, ((1, .9, .3), (2, .6, .26), (3, .5, .16), (4, .34, .1), (6, .18, .06), (8, .1, .03)), .002)


def spinet(f, seconds=1.2):
    return hit(f, seconds, ((1, .7, .36), (2, .8, .3), (3, .5, .22), (4, .45, .16), (5, .25, .1), (7, .16, .06), (9, .08, .04)), .001)


def organ(f, seconds=.4):
    t = clock(seconds)
    wind = 1 + .04 * np.sin(2 * np.pi * 6.2 * t)
    return sum(np.sin(2 * np.pi * f * n * t) * a for n, a in ((1, 1), (2, .5), (4, .3), (6, .1)) if f * n < 9000) * wind * np.minimum(t / .012, 1) * np.clip((seconds - t) / .05, 0, 1) * .5


# How each place sounds: how fast, which chords (root and notes), the tune in halves of a beat, who plays it, and what keeps time.
# "b" a bass, "d" a drum, "t" a high drum, "c" a clap, "s" a shaker, "k" a chord; one row of eighths each.
PLACES = {
    "Wembric": dict(prefix="WEM", bpm=(96, 126), lead=reed, second=marimba, chord=marimba,
                    chords=(("D2", "F4 A4"), ("D2", "F4 A4"), ("G2", "G4 A#4"), ("A2", "G4 C#5"), ("D2", "F4 A4"), ("A#1", "F4 D5"), ("E2", "G4 A#4"), ("A2", "E4 C#5")),
                    tune=("D4 - F4 A4 - G#4 A4 -", "- - F4 - D4 - - -", "G4 - A#4 D5 - C#5 D5 -", "C#5 - A4 - G4 - E4 -", "D4 - F4 A4 - D5 F5 -", "D5 - A#4 - F4 - - -", "G4 A#4 G4 E4 C#4 - E4 -", "A4 - - G4 F4 E4 - -"),
                    beats=dict(b="x---x---", k="--x---x-", s="-x-x-x-x", t="----x---"), busy=dict(b="x-x-x-x-", k="-x-x-x-x", s="xxxxxxxx", d="x---x---", c="--x---x-")),
    "Vessomar": dict(prefix="VES", bpm=(80, 112), lead=oud, second=kalimba, chord=oud,
                     chords=(("D2", "A3 D4"), ("D2", "A3 D4"), ("D#2", "A#3 D#4"), ("D2", "A3 F#4"), ("G2", "A#3 D4"), ("D2", "A3 D4"), ("C2", "G3 D#4"), ("D2", "A3 F#4")),
                     tune=("D5 - D#5 F#5 - D#5 D5 -", "- - A4 - A#4 - A4 -", "G4 A#4 - D#5 - D5 C5 -", "D5 - - - F#4 G4 A4 -", "A#4 - D5 G5 - F#5 D#5 -", "D5 - C5 A#4 A4 - - -", "G4 - A4 A#4 - C5 D#5 -", "D5 - - D5 - - - -"),
                     beats=dict(b="x-------", d="x--x----", t="--x--xx-", s="----x---"), busy=dict(b="x--x--x-", d="x--xx---", t="-xx--xxx", s="x-x-x-x-", k="x---x---")),
    "Cindrel": dict(prefix="CIN", bpm=(104, 138), lead=guitar, second=brass, chord=guitar,
                    chords=(("E2", "B3 E4 G#4"), ("F2", "C4 F4 A4"), ("G2", "B3 D4 G4"), ("F2", "C4 F4 A4"), ("E2", "B3 E4 G#4"), ("A2", "C4 E4 A4"), ("G2", "B3 D4 G4"), ("E2", "B3 E4 G#4")),
                    tune=("E5 - F5 E5 D5 - E5 -", "F5 - G5 F5 E5 - C5 -", "D5 E5 F5 D5 B4 - - -", "C5 - A4 C5 F5 - E5 -", "G#4 B4 E5 - F5 E5 D5 -", "C5 - A4 - E5 - C5 -", "B4 D5 G5 - F5 E5 D5 -", "E5 - - - E4 - - -"),
                    beats=dict(b="x---x---", k="x-xx--x-", c="--x--x--", d="x-------"), busy=dict(b="x-x-x-x-", k="x-xxx-xx", c="-xx-xx-x", d="x--xx---")),
    "Ossavel": dict(prefix="CIN", bpm=(100, 132), lead=bell, second=marimba, chord=marimba,
                    chords=(("F2", "A4 C5"), ("D2", "A4 D5"), ("A#1", "A#4 D5"), ("C2", "G4 C5"), ("F2", "A4 C5"), ("A2", "A4 E5"), ("A#1", "A#4 F5"), ("C2", "G4 E5")),
                    tune=("C5 - F5 G5 A5 - F5 -", "A5 - G5 F5 D5 - - -", "D5 - F5 A#5 A5 - G5 -", "G5 - E5 - C5 - - -", "C5 - F5 G5 A5 - C6 -", "A5 - E5 - C5 - E5 -", "D5 F5 A#5 - A5 - F5 -", "G5 - E5 C5 F5 - - -"),
                    beats=dict(b="x---x---", k="--x---x-", s="x-x-x-x-"), busy=dict(b="x-x-x-x-", k="-x-x-x-x", s="xxxxxxxx", d="x---x---", c="--x---x-")),
    "Pellirac": dict(prefix="PEL", bpm=(84, 116), lead=spinet, second=chime, chord=spinet,
                     chords=(("A2", "C4 E4"), ("E2", "B3 E4"), ("F2", "C4 F4"), ("C2", "C4 E4"), ("D2", "D4 F4"), ("A2", "C4 E4"), ("E2", "B3 G#4"), ("A2", "C4 E4")),
                     tune=("E5 - A5 G5 F5 E5 D5 C5", "B4 - G5 F5 E5 D5 C5 B4", "A4 - F5 E5 D5 C5 B4 A4", "G4 - C5 D5 E5 - G5 -", "F5 - D5 E5 F5 G5 A5 -", "E5 - C5 - A4 - C5 E5", "D5 - B4 C5 D5 E5 F5 D5", "C5 B4 A4 - - - - -"),
                     beats=dict(b="x---x---", k="--x---x-", t="x-x-x-x-"), busy=dict(b="x-x-x-x-", k="-x-x-x-x", t="xxxxxxxx", d="x---x---")),
    "Ivrelline": dict(prefix="IVR", bpm=(132, 168), lead=organ, second=bell, chord=organ, eighths=6,
                      chords=(("G2", "B3 D4"), ("G2", "B3 D4"), ("D2", "C4 F#4"), ("D2", "C4 F#4"), ("D2", "C4 F#4"), ("D2", "C4 A4"), ("G2", "B3 D4"), ("G2", "B3 G4"), ("C2", "C4 E4"), ("C2", "C4 E4"), ("G2", "B3 D4"), ("E2", "B3 E4"), ("A2", "C4 E4"), ("D2", "C4 F#4"), ("G2", "B3 D4"), ("G2", "B3 D4")),
                      tune=("D5 - G5 - B5 -", "D6 - B5 - G5 -", "F#5 - A5 - C6 -", "A5 - - - F#5 -", "D5 - F#5 - A5 -", "C6 - A5 - F#5 -", "G5 - B5 - D6 -", "B5 - - - - -", "E5 - G5 - C6 -", "E6 - C6 - G5 -", "D5 - G5 - B5 -", "B5 - A5 - G5 -", "C6 - B5 - A5 -", "F#5 - A5 - D5 -", "G5 - - - B5 -", "G5 - - - - -"),
                      beats=dict(b="x-----", k="--x-x-", s="--x-x-"), busy=dict(b="x-----", k="--x-x-", s="x-x-x-", d="x-----", c="--x-x-")),
}


def piece(place, lively):
    eighths = place.get("eighths", 8)
    step = 30 / place["bpm"][lively]
    bars = len(place["chords"])
    track = silence(bars * eighths * step)
    rows = place["busy" if lively else "beats"]
    for bar, (root, notes) in enumerate(place["chords"]):
        at = bar * eighths * step
        for i in range(eighths):
            now, on = at + i * step, lambda row: rows.get(row, "-" * 8)[i] == "x"
            if on("b"):
                put(track, now, bass(pitch(root) * (1.5 if i % 4 else 1), step * 1.8), .4 if i == 0 else .28)
            if on("k"):
                for k, note in enumerate(notes.split()):
                    put(track, now + k * .012, place["chord"](pitch(note), min(.8, step * 2.4)), .1, .35 * (-1) ** k)
            if on("d"):
                put(track, now, drum(130, 50, .34, .12), .45)
            if on("t"):
                put(track, now, drum(420, 260, .1, .3), .1, -.4)
            if on("c"):
                put(track, now, clap(), .2, .3)
            if on("s"):
                put(track, now, shaker(seed=i % 3 + 5), .13 if i % 2 else .08, .45)
        for i, note in enumerate(place["tune"][bar].split()):
            if note != "-":
                put(track, at + i * step, place["lead"](pitch(note), min(1.1, step * 2.6)), .2, .2)
                if lively:
                    put(track, at + i * step, place["second"](pitch(note) * (1 if place["second"] is brass else 2), step * 1.8), .07, -.35)
    return track


def stop(name, place, reel):
    track = silence(.34)
    put(track, 0, drum(190 + reel * 12, 80, .24, .5), .9)
    put(track, .005, place["chord"](pitch(place["tune"][0].split()[0]) * (1, 9 / 8, 5 / 4, 4 / 3, 3 / 2)[reel] / 2, .3), .35)
    return track


def prize(name, place, which):
    """Each is higher than the one before: the ear counts along."""
    track = silence(1)
    root = pitch(place["chords"][0][0]) * 8
    for i, by in enumerate((1, 5 / 4 if name != "Wembric" else 6 / 5, 3 / 2)):
        put(track, i * .055, place["second"](root * by * 2 ** (which * 2 / 12), .8) if place["second"] is not brass else bell(root * by * 2 ** (which * 2 / 12), .8), .3, .3 * (i - 1))
    if name == "Wembric":
        for i in range(4):
            put(track, .03 + i * .05, drop(380 + 90 * i + 60 * which), .35, .4 * np.sin(i * 2))
    return room(track, .2)


def feature(name, place):
    track = silence(2.6)
    notes = [note for bar in place["tune"][:2] for note in bar.split() if note != "-"][:8]
    for i, note in enumerate(notes):
        put(track, i * .075, place["lead"](pitch(note), .9), .3, .4 * np.sin(i))
    at = len(notes) * .075
    for k, note in enumerate(place["chords"][0][1].split()):
        put(track, at, place["chord"](pitch(note) * 2, 1.3), .3, k - .5)
        put(track, at, brass(pitch(note), .7), .16, .5 - k)
    put(track, at, drum(150, 50, .6, .5), .7)
    return room(track, .3)


for name, place in PLACES.items():
    folder = f"{name}/{place['prefix']}_"
    sound(folder + "Background", loud=.1, loop=True, quality=0)(lambda p=place: room(piece(p, False), .3, 2, True))
    sound(folder + "Background_Free_Spins", loud=.13, loop=True, quality=0)(lambda p=place: room(piece(p, True), .25, 1.6, True))
    for reel in range(5):
        sound(f"{folder}Reel_Stop_{reel + 1}", peak=.5)(lambda n=name, p=place, r=reel: stop(n, p, r))
    for which in range(6 if name != "Pellirac" else 0):
        sound(f"{folder}Prize_{which + 1}", peak=.55)(lambda n=name, p=place, w=which: prize(n, p, w))
    sound(folder + "Feature", peak=.75)(lambda n=name, p=place: feature(n, p))


@sound("Wembric/WEM_Boil", peak=.6)
def boil():
    """The kettle runs over."""
    track = silence(1.8)
    rng = np.random.default_rng(3)
    for _ in range(60):
        at = 1.3 * rng.random() ** .7
        put(track, at, drop(220 + 500 * at * rng.random(), rng.uniform(.05, .13)), .25 * rng.uniform(.4, 1), rng.uniform(-.7, .7))
    put(track, .2, sweep(1.4, 300, 3200, .6) * np.sin(np.pi * clock(1.4) / 1.4), .3)
    return room(track, .2)


if __name__ == "__main__":
    make()
