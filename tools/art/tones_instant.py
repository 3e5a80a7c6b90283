#!/usr/bin/python3
"""What the games without reels sound like: balls, coins, paper, cards, cookies, glass. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def knock(f, seconds=.18, body=.5, seed=1):
    """Something small and hard lands on wood."""
    track = silence(seconds)
    put(track, 0, hit(f, seconds, ((1, 1, .035), (2.7, .5, .015), (5.1, .25, .008))), 1)
    put(track, 0, drum(f * .55, f * .22, seconds, .5, seed), body)
    return track


def crackle(seconds, grains, low, high, seed=2):
    """Many short breaks: paper, crust, sand."""
    rng = np.random.default_rng(seed)
    track = silence(seconds)
    for _ in range(grains):
        length = rng.uniform(.004, .02)
        put(track, (seconds - .03) * rng.random(),
            band(noise(length + .01, int(rng.integers(1e6))), low, high) * np.exp(-clock(length + .01) / (length / 3)), rng.uniform(.2, 1),
            rng.uniform(-.4, .4))
    return track


# Zarvel: balls that jump out of a glass drum.


@sound("Zarvel/Ball")
def ball():
    track = silence(.4)
    for i, at in enumerate((0, .1, .17, .21)):
        put(track, at, hit(880 - i * 30, .12, ((1, 1, .03), (2.4, .4, .012))), .9 * .5**i)
    return track


@sound("Zarvel/BallWin")
def ball_win():
    track = run(["E5", "A5", "C#6"], .05, bell, .4, tail=1, seconds=.9)
    put(track, 0, hit(900, .1, ((1, 1, .03), (2.4, .4, .012))), .6)
    return room(track, .25)


# Skivvet: heavy coins.


def ringing(f, seconds, spin):
    """A coin that turns: it rings louder whenever its edge faces us."""
    t = clock(seconds)
    return hit(f, seconds, ((1, 1, .5), (1.483, .7, .4), (2.31, .5, .25), (3.9, .2, .1))) * (.55 + .45 * np.cos(2 * np.pi * spin * t))


@sound("Skivvet/Skivvet_Pick")
def coin_pick():
    track = silence(.45)
    put(track, 0, ringing(2300, .4, 14), .5)
    put(track, .16, knock(900, .15)[:, 0], .4)
    return track


@sound("Skivvet/Skivvet_Flip")
def coin_flip():
    track = silence(1.4)
    put(track, 0, knock(700, .12)[:, 0], .5)
    put(track, .02, ringing(2050, 1.2, 16), .6)
    put(track, .02, sweep(.5, 700, 2600, .4) * np.sin(np.pi * clock(.5) / .5), .2)
    return room(track, .2, 1)


@sound("Skivvet/Skivvet_Match")
def coin_match():
    track = silence(1.3)
    put(track, 0, knock(420, .25, 1)[:, 0], .7)
    for i, note in enumerate(("G5", "B5", "D6", "G6")):
        put(track, .03 + i * .045, bell(pitch(note), 1), .26, .4 * np.sin(i * 2))
    return room(track, .3)


# The tickets: a coin's edge on their silver, and paper.


@sound("Tickets/Scratch", "Bovarel/scratch", loop=True)
def scratch(coarse):
    """Silver under a coin; Bovarel's lies thicker."""
    track, strokes, low = silence(.9), (6, 4)[coarse], (1800, 900)[coarse]
    for i in range(strokes):
        length = .9 / strokes
        put(track, i * length, band(noise(length, i + 3), low, low * 4.2) * np.sin(np.pi * clock(length) / length)**.7, .5, .2 * (-1)**i)
    return track + crackle(.9, 60, low * 1.4, 9000) * .35


@sound("Tickets/ActivateCards", "Bovarel/deal")
def deal(stamped):
    """Tickets are dealt. Bovarel's are stamped."""
    track = silence(1)
    for i in range(6 - 3 * stamped):
        at = i * (.07, .16)[stamped]
        put(track, at, sweep(.14, 900, 3800, .5, i + 1) * np.sin(np.pi * clock(.14) / .14), .5, (i - 2.5) / 4)
        if stamped:
            put(track, at + .08, hit(820 + 60 * i, .12, ((1, 1, .02), (2.7, .5, .008))), .7, (i - 1) / 3)
        else:
            put(track, at + .05, chime(pitch(("C6", "D6", "E6", "G6", "A6", "C7")[i]), .5), .12, (i - 2.5) / 4)
    return room(track, .2, .8)


@sound("Bovarel/lose", "Skivvet/lose", level=-19)
def lose(heavy):
    """Paper is crumpled; a heavy coin rolls away and falls over."""
    if not heavy:
        track = silence(1.2)
        for i in range(14):
            put(track, i * .035 + .01 * (i % 3),
                band(noise(.06, i), 1500, 8000) * np.exp(-clock(.06) / .012), .6 - .03 * i, .5 * np.sin(i * 2))
        put(track, .5, accordion(pitch("A4"), .18), .3)
        put(track, .7, accordion(pitch("F4"), .3), .3)
        return room(track, .2, .8)
    track, at = silence(1.8), 0
    for i in range(16):
        put(track, at, hit(1500 + 30 * i, .12, ((1, 1, .03), (1.62, .6, .02), (2.4, .4, .01))), .5 - .02 * i, .6 * np.sin(i))
        at += .14 * .88**i
    return room(track, .25, 1)


# Morrintal: cards of thick paper on velvet.


@sound("Morrintal/MOL_Card_Move_Front", "Morrintal/MOL_Card_Move_Back")
def card_move(back):
    up = (500, 2600) if not back else (2400, 500)
    track = silence(.5)
    put(track, 0, sweep(.36, *up, .45) * np.sin(np.pi * clock(.36) / .36), .7)
    put(track, .28, drum(160, 80, .14, .3), .3)
    return track


@sound("Morrintal/MOL_Flip")
def card_flip():
    track = silence(1)
    for i, at in enumerate((0, .2, .42)):
        put(track, at, sweep(.2, 1000, 3400, .5, i + 2) * np.sin(np.pi * clock(.2) / .2), .6)
    put(track, .74, band(noise(.08), 700, 4200) * np.exp(-clock(.08) / .012), .9)
    return track


@sound(*(f"Morrintal/MOL_Win_{i}" for i in range(3)))
def card_win(level):
    notes = ("A5", "C#6", "E6", "A6", "C#7", "E7", "A7")[:3 + level * 2]
    track = run(notes, .07, bell, .34, tail=1.3, seconds=1.1)
    for k, note in enumerate(("A3", "E4", "C#5")):
        put(track, .05, pad(pitch(note), 1.2 + .3 * level, 4), .14, k / 2 - .5)
    return room(track, .35, 2)


# Zandorin: crust, glass and ink.


@sound(*(f"Zandorin/ZAN_Cookie_Click_{i}" for i in range(4)))
def cookie(step):
    if step == 0:
        return knock(520, .2)
    track = crackle(.28 + step * .1, 10 + step * 22, 900, 6000, step)
    put(track, 0, drum(240 - step * 20, 90, .2, 1, step), .6)
    return room(track, .1, .5)


# Cookies, the magic ball, the ball with its water and cards answer each in the key of their music.
@sound("Zandorin/ZAN_Win", "ZandorinMagicBall/win", "ZandorinBall/win", "ZandorinCards/win", level=-14.5)
def fortune_win(table):
    notes, voice = (("D5 F#5 A5 D6 F#6 A6", chime), ("B4 D#5 F#5 B5 - D#6", glassharp), ("A5 C#6 E6 A5 C#6 A6", xylophone),
                    ("D5 A4 D5 F#5 - A5", accordion))[table]
    track = run(notes.split(), .065 if table < 1 else .1, voice, .3, tail=1.6, seconds=1.4 if table < 1 else .6)
    for k, note in enumerate(
        (("D3", "A3", "F#4", "D5"), ("B2", "F#3", "D#4", "B4"), ("A2", "E3", "C#4", "A4"), ("D3", "A3", "F#4", "D5"))[table]):
        put(track, .1, pad(pitch(note), 1.7, 4), .13, k / 2 - .7)
    return room(track, .4, 2.2)


@sound("Zandorin/ZAN_Lose", "ZandorinMagicBall/tells", "ZandorinBall/tells", "ZandorinCards/tells", level=-19)
def fortune_tells(table):
    """No defeat: somebody has been told something."""
    notes, voice = (("A5 E5 F5", kalimba), ("F#5 - C5 B4", glassharp), ("E6 C6 B5 G#5", xylophone), ("A4 - G4 - F4", accordion))[table]
    return room(run(notes.split(), .17, voice, .4, tail=1.4, seconds=1.3 if table < 1 else .45), .4, 2)


@sound("ZandorinCards/flips", "ZandorinCards/flies", level=-19)
def thin_card(flies):
    """Old and thin, drawn over a table of wood."""
    track = silence(.6)
    put(track, 0, band(noise(.22, 4 + flies), 1400, 6500) * np.sin(np.pi * clock(.22) / .22)**(1 + flies), .6, -.3)
    if not flies:
        put(track, .2, hit(760, .1, ((1, 1, .016), (2.7, .5, .007))), .5, .2)
    return room(track, .15, .6)


@sound("Zandorin/ZAN_Ball_Move")
def water():
    track = silence(1.4)
    rng = np.random.default_rng(4)
    for _ in range(26):
        f, length = rng.uniform(240, 900), rng.uniform(.05, .12)
        t = clock(length)
        put(track, 1.1 * rng.random(),
            np.sin(2 * np.pi * np.cumsum(f * 2**(t / length)) / RATE) * np.sin(np.pi * t / length), .3, rng.uniform(-.6, .6))
    put(track, 0, band(noise(1.2, 3), 150, 700) * np.sin(np.pi * clock(1.2) / 1.2), .3)
    return room(track, .25)


@sound("Zandorin/ZAN_Magic_Ball_Show")
def mist():
    track = silence(2)
    put(track, 0, sweep(1.6, 300, 2400, .3, bend=.6) * np.sin(np.pi * clock(1.6) / 1.6), .5)
    for i, note in enumerate(("E5", "G#5", "C6", "E6", "G#6", "C7")):
        put(track, .1 + i * .13, chime(pitch(note), 1), .12, .6 * np.sin(i * 2))
    return room(track, .45, 2.4)


# Cazzorin: iron wheels behind glass.


@sound(*(f"Cazzorin/Cazzorin_Spin_{i}" for i in range(1, 4)))
def lever(which):
    track = silence(1.5)
    for i in range(6):
        put(track, i * .045, hit(620 + 40 * i, .05, ((1, 1, .01), (2.3, .5, .006))), .6)
    put(track, .3, drum(170, 60, .3, 1.4), 1)
    for i in range(20):
        put(track, .35 + i * (.05 + .004 * which), hit(1300 + which * 180, .03, ((1, 1, .006), (1.7, .5, .004))), .45 * (1 - i / 24))
    return track


@sound("Cazzorin/Cazzorin_Win")
def bells():
    """The bell of the machine, and coins into its tray."""
    track = silence(2.6)
    for i in range(18):
        put(track, i * .085, bell(pitch("E6" if i % 2 else "C#6"), .4), .3)
    rng = np.random.default_rng(2)
    for i in range(26):
        put(track, .3 + 2 * rng.random(), hit(rng.uniform(2300, 4300), .25, ((1, 1, .07), (1.51, .6, .05))), .2, rng.uniform(-.6, .6))
    return room(track, .25)


@sound("Cazzorin/Cazzorin_Screwup", loop=True)
def ratchet():
    track = silence(.8)
    for i in range(16):
        put(track, i * .05, hit(900 + 25 * i, .04, ((1, 1, .01), (2.1, .6, .006))), .7)
    put(track, 0, band(noise(.8, 2), 200, 900), .08)
    return track


# Quimbly: current, relays and lamps.


@sound(*(f"Quimbly/QUI_Wheel_Symbol_{i}" for i in range(1, 9)))
def lamp(step):
    track = silence(.3)
    put(track, 0, chime(pitch("E5") * 2**(step * 2 / 12), .28), .5)
    put(track, 0, band(noise(.03, step), 2000, 8000) * np.exp(-clock(.03) / .005), .4)
    return track


@sound("Quimbly/QUI_Wheel_Symbol_Win")
def lamp_win():
    return room(run(["E6", "G#6", "B6", "E7"], .05, bell, .35, tail=1, seconds=.9), .3)


@sound("Quimbly/QUI_Wheel_Rotation", loop=True)
def relay():
    track = silence(.64)
    for i in range(8):
        put(track, i * .08, hit(1700 if i % 2 else 1350, .05, ((1, 1, .008), (2.2, .5, .005))), .7, .4 * (-1)**i)
    return track


@sound("Quimbly/QUI_Reel_Effect")
def current():
    track = silence(.9)
    t = clock(.7)
    put(track, 0, np.tanh(3 * np.sin(2 * np.pi * 110 * t)) * band(noise(.7, 4), 1500, 9000) * np.sin(np.pi * t / .7), .8)
    put(track, .1, sweep(.5, 500, 5000, .4), .3)
    return room(track, .2)


# Parvessin: sweets that break.


@sound(*(f"Parvessin/Pop_{i}" for i in range(1, 7)))
def pop(step):
    """Each step of a cascade a little higher."""
    track = silence(.6)
    t = clock(.07)
    put(track, 0, np.sin(2 * np.pi * np.cumsum(420 * 2**(step / 6) * (1 + 1.6 * t / .07)) / RATE) * np.sin(np.pi * t / .07), .7)
    put(track, .02, marimba(pitch("C5") * 2**((0, 2, 4, 7, 9, 12)[step] / 12), .5), .5)
    put(track, .02, crackle(.12, 10, 2500, 9000, step)[:, 0], .3)
    return room(track, .15, .6)


@sound("Parvessin/Blast")
def blast():
    track = silence(1.1)
    put(track, 0, drum(220, 46, .8, 1.6), 1)
    put(track, .02, crackle(.5, 70, 1500, 8000)[:, 0], .5)
    put(track, 0, sweep(.7, 3200, 300, .8) * np.exp(-clock(.7) / .2), .6)
    return room(track, .3)


@sound("Parvessin/Rocket")
def rocket():
    track = silence(.8)
    put(track, 0, sweep(.6, 700, 5200, .35) * np.sin(np.pi * clock(.6) / .6)**.6, .9)
    put(track, 0, drum(260, 100, .2, 1), .5)
    return room(track, .2)


@sound("Parvessin/Swap", "Parvessin/Back")
def swap(back):
    track = silence(.3)
    put(track, 0, sweep(.16, 800, 2400, .5) * np.sin(np.pi * clock(.16) / .16), .5)
    put(track, .05, marimba(pitch("E5" if not back else "B4"), .2), .4)
    if back:
        put(track, .13, marimba(pitch("G4"), .2), .4)
    return track


if __name__ == "__main__":
    make()
