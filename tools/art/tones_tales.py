#!/usr/bin/python3
"""What lives in the slots: dragons, cats, ice, jars. Called as tones.py is."""
import tones
from tones import *

MADE.clear()


def crackle(track, at, seconds, gain=.12, seed=1):
    rng = np.random.default_rng(seed)
    for _ in range(int(seconds * 9)):
        put(track, at + seconds * rng.random(),
            band(noise(.03, rng.integers(99)), 900, 7000) * np.exp(-clock(.03) / .005), gain * rng.uniform(.3, 1), rng.uniform(-.8, .8))


def blips(track, at, seconds, gain=.05, seed=1):
    for k in range(6):
        put(track, at + k * .11, saw(pitch(("E6", "B6", "G6", "D7", "A6", "E7")[(k + seed) % 6]), .12), gain, .8 * np.sin(k * 2))


def bubbling(track, at, seconds, gain=.09, seed=1):
    rng = np.random.default_rng(seed)
    for _ in range(12):
        long = rng.uniform(.05, .1)
        t = clock(long)
        put(track, at + seconds * rng.random(),
            np.sin(2 * np.pi * np.cumsum(rng.uniform(180, 420) * 2**(t / long)) / RATE) * np.sin(np.pi * t / long), gain,
            rng.uniform(-.6, .6))


def meow(tune, seconds=.55):
    return throat(tune, [(330, 2300), (620, 1900), (880, 1400), (620, 1000),
                         (380, 800)], seconds, 0, .03) * np.sin(np.pi * clock(seconds) / seconds)**.7


def explosion(seconds=1.3, low=44, bright=3600, seed=1):
    track = silence(seconds)
    put(track, 0, drum(190, low, .9, 1.4, seed))
    put(track, 0, sweep(seconds - .2, bright, 180, .8, seed) * np.exp(-clock(seconds - .2) / .25), .8)
    return track


@sound("Korvathel/KOR_Dragon_Fire", "Korvathel/KOR_Winline_Scatter")
def dragon(short):
    """It breathes in, and then not."""
    long = 1.0 if short else 1.9
    track = silence(long + .8)
    roar = throat([70, 120, 112, 84, 60], [(360, 850), (620, 1100), (660, 1050), (480, 850), (320, 700)], long, .2, .35)
    put(track, 0, np.tanh(roar * 2.4) * np.sin(np.pi * (clock(long) / long)**.6)**.8, .6)
    put(track, .15, sweep(long, 500, 2600, .8) * np.sin(np.pi * clock(long) / long), .5)
    crackle(track, .3, long, .4, 3)
    return room(track, .3)


@sound("Korvathel/KOR_Symbol_Transform")
def cloth():
    track = silence(.9)
    put(track, 0, sweep(.4, 2600, 700, .6) * np.exp(-clock(.4) / .12), .8)
    put(track, .34, drum(140, 52, .4, .7), .8)
    return room(track, .25)


@sound("Korvathel/KOR_Egg_Fire")
def flames():
    track = silence(1.2)
    put(track, 0, sweep(.9, 300, 1900, .8) * np.sin(np.pi * clock(.9) / .9)**.7, .7)
    crackle(track, 0, .9, .5, 5)
    return track


@sound("Korvathel/KOR_Tower_Win", "Korvathel/KOR_Tower_Missed")
def judged(missed):
    track = run(["A4", "F4", "D4"] if missed else ["D4+A4", "F4+C5", "A4+E5", "D5+A5"], .13, horn, .35, tail=1.3, seconds=.5)
    put(track, .26 if missed else .39, drum(140, 48, .6, .5), .7)
    return room(track, .3)


@sound("Ulvarest/ULV_Feature")
def lamp():
    """Somebody rubs it, and smoke comes out."""
    track = silence(2.4)
    for k in range(3):
        put(track, k * .17, band(noise(.13, k + 2), 1800, 6000) * np.sin(np.pi * clock(.13) / .13), .3, .3 * (-1)**k)
    put(track, .5, sweep(1.2, 250, 2600, .6) * np.sin(np.pi * clock(1.2) / 1.2), .5)
    for i, note in enumerate("D4 D#4 F#4 G4 A4 A#4 C5 D5 F#5 A5".split()):
        put(track, .55 + i * .06, lute(pitch(note), .8), .32, .5 * np.sin(i))
    return room(track, .35)


@sound("Mirravel/ULV_Feature")
def frost():
    track = silence(2.4)
    for i, note in enumerate("A4 C5 E5 B5 C6 E6 A6 B6".split()):
        put(track, i * .075, celesta(pitch(note)), .35, .6 * np.sin(i * 2))
    put(track, 0, sweep(1.4, 2600, 7000, .4) * np.sin(np.pi * clock(1.4) / 1.4), .25)
    return room(track, .45, 2.2)


@sound("Xandrel/XAN_Unlock_4th_Reel")
def padlock():
    """A key, a chain, and three notes."""
    track = silence(1.6)
    put(track, 0, hit(1900, .1, ((1, 1, .012), (1.5, .6, .01))), .7)
    put(track, .1, hit(900, .14, ((1, 1, .02), (1.7, .5, .02))), .9)
    rng = np.random.default_rng(4)
    for i in range(16):
        put(track, .2 + i * .03, hit(rng.uniform(2200, 4200), .09, ((1, 1, .02), (1.6, .5, .01))), .3, rng.uniform(-.5, .5))
    for i, note in enumerate("C5 F5 A5".split()):
        put(track, .5 + i * .08, brass(pitch(note), .5), .22)
    return room(track, .2)


@sound("Xandrel/XAN_Win_Line_Cherry")
def cherries():
    return room(run(["A5+C6", "F5+A5"], .1, keys, .5, tail=.9, seconds=.7), .2)


@sound("Gorvessa/GOR_new_counter_fly")
def flask():
    """She is pleased; glass and bubbles."""
    track = silence(2)
    put(track, 0, meow([560, 820, 860, 640, 500]), .6, .4)
    for i, note in enumerate("A5 C6 E6 G#6 A6".split()):
        put(track, .35 + i * .07, celesta(pitch(note), 1), .3, .4 * np.sin(i))
    bubbling(track, .5, .9, .4, 3)
    return room(track, .3)


@sound("Gorvessa/GOR_activator_animation")
def balls():
    track = silence(1.8)
    for i, note in enumerate("E4 A4 C5 E5 A5".split()):
        put(track, i * .09, ghost(pitch(note), .8), .28, .5 * np.sin(i * 2))
        put(track, i * .09, bell(pitch(note) * 2, .9), .16)
    return room(track, .4)


@sound("Dunmarrow/DUN_Ice")
def ice():
    track = run("D5 A5 E6 F6 A6".split(), .08, celesta, .4, .6, 1.3)
    put(track, 0, sweep(1, 2200, 7500, .4) * np.sin(np.pi * clock(1) / 1), .35)
    return room(track, .4)


@sound("Dunmarrow/DUN_Ice_particles_landing")
def frozen():
    track = silence(1)
    rng = np.random.default_rng(6)
    for i in range(22):
        put(track, .35 * rng.random()**2, hit(rng.uniform(2400, 6800), .12, ((1, 1, .025), (1.7, .4, .012))), .5, rng.uniform(-.8, .8))
    put(track, 0, drum(230, 90, .25, .9), .6)
    return room(track, .25)


@sound("Dunmarrow/DUN_Nature")
def growth():
    track = run("D4 F4 G4 A4 C5 D5 F5 A5".split(), .07, kalimba, .4, .6, 1.4)
    put(track, 0, sweep(.9, 300, 1600, .6) * np.sin(np.pi * clock(.9) / .9), .35)
    return room(track, .35)


@sound("Dunmarrow/counts", loop=True, level=-20)
def leaf_by_leaf():
    """For as long as her multiplier grows."""
    track = silence(.4)
    for i, note in enumerate("D5 F5 A5 D6".split()):
        put(track, i * .1, kalimba(pitch(note), .3), .5, .3 * (-1)**i)
    return track


@sound("Dunmarrow/breathes", loop=True, level=-25)
def breathes():
    """And while it hangs there."""
    long = 3.2
    track, swell = silence(long), .35 + .65 * np.sin(np.pi * clock(long) / long)**2
    for i, note in enumerate(("D5", "A5", "D6")):
        f = round(pitch(note) * long) / long  # whole turns: no seam
        put(track, 0, (np.sin(2 * np.pi * f * clock(long)) + .3 * np.sin(4 * np.pi * f * clock(long))) * swell / (1 + i), .3, .5 * (i - 1))
    return track


@sound("Dunmarrow/DUN_Fire", "Dunmarrow/DUN_Fire_after_explosions")
def fire(explodes):
    track = explosion(1.5, 48, 3000, 4) if explodes else silence(1.5)
    put(track, 0, sweep(1.2, 260, 2400, .8, 7) * np.sin(np.pi * clock(1.2) / 1.2), .6)
    crackle(track, 0, 1.2, .5, 8)
    return room(track, .25)


@sound("Dunmarrow/DUN_Fire_before_vortex")
def vortex():
    """It turns faster and faster, and swallows."""
    track, t = silence(2.2), clock(2)
    put(track, 0, sweep(2, 240, 2200, .6, 5) * np.sin(np.pi * t / 2)**.7 * (.62 + .38 * np.sin(2 * np.pi * (2 + 2.4 * t) * t)))
    crackle(track, 0, 1.7, .3, 9)
    return room(track, .3)


@sound("Dunmarrow/DUN_Fake")
def nothing():
    return room(run(["A4", "G4", "E4"], .12, kalimba, .5, tail=.8), .25)


@sound("Lunvarro/LUN_Symbols_Explosion", "Galvessin/GAL_Symbols_Explosion", "Orlavin/ORL_Symbols_Explosion")
def vanish(where):
    """Jewels burst, clouds part, fruit pops."""
    track = silence(1.1)
    rng = np.random.default_rng(where)
    voice = (saw, kalimba, pizzicato)[where]
    for i in range(9):
        put(track, i * .035, voice(pitch(("E5", "G5", "B5", "D6", "E6")[i % 5]) * (1, 1.06, .94)[where], .4), .3, rng.uniform(-.6, .6))
    put(track, 0, sweep(.5, 3200, 500, .7) * np.exp(-clock(.5) / .12), .6)
    return room(track, .22)


@sound("Lunvarro/LUN_Bomb_Explode")
def bomb():
    return room(explosion(1.6, 36, 4200, 5), .3)


@sound("Lunvarro/LUN_Mini_Coin_Insert")
def slot():
    track = silence(.9)
    for i, f in enumerate((3100, 2500, 2900)):
        put(track, i * .07, hit(f, .2, ((.43, .7, .06), (1, .8, .05), (1.51, .3, .03))), .6)
    blips(track, .25, .5, .3, 2)
    return room(track, .15)


@sound("Galvessin/GAL_Multiplier_Strike")
def thunder():
    track = silence(2.2)
    put(track, 0, band(noise(.12, 4), 1500, 11000) * np.exp(-clock(.12) / .02), 1.2)
    put(track, .03, drum(150, 34, 1.4, 1.2), 1)
    put(track, .05, sweep(1.9, 900, 70, .9, 6) * np.exp(-clock(1.9) / .5), 1)
    return room(track, .4, 2)


@sound("Galvessin/GAL_Multiplier_Appear")
def storm():
    track = silence(1.6)
    put(track, 0, sweep(1.3, 70, 420, .8, 5) * np.sin(np.pi * clock(1.3) / 1.3), 1)
    for note in ("C4", "G4", "D5"):
        put(track, .3, horn(pitch(note), .9), .2)
    return room(track, .35)


@sound("Orlavin/ORL_Cat_Paw")
def cat():
    track = silence(1)
    put(track, 0, meow([480, 700, 760, 600, 440], .42), .7)
    put(track, .05, sweep(.2, 1800, 900, .4) * np.exp(-clock(.2) / .06), .3)
    return room(track, .15)


@sound("Wembric/WEM_Boil")
def boil():
    """The kettle runs over."""
    track = silence(1.8)
    rng = np.random.default_rng(3)
    for _ in range(60):
        at = 1.3 * rng.random()**.7
        put(track, at, bubble(220 + 500 * at * rng.random(), rng.uniform(.05, .13)), .25 * rng.uniform(.4, 1), rng.uniform(-.7, .7))
    put(track, .2, sweep(1.4, 300, 3200, .6) * np.sin(np.pi * clock(1.4) / 1.4), .3)
    return room(track, .2)


@sound("Xandrel/XAN_FG_Icon_Open")
def hatch():
    track = silence(.7)
    put(track, 0, knock("tin", 0), .8)
    put(track, .12, knock("iron", 3), .6)
    return room(track, .15, .6)


def steam(seconds, seed=1):
    return band(noise(seconds, seed), 1400, 9000) * np.exp(-clock(seconds) / (seconds * .35))


def train_whistle(seconds, gain=.3):
    t = clock(seconds)
    return sum(np.sin(2 * np.pi * pitch(note) * (1 - .03 * np.exp(-t / .06)) * t) for note in ("E5", "G#5", "B5", "D6")) * np.minimum(
        1, t / .05) * np.minimum(1, (seconds - t) / .12) * gain + band(noise(seconds, 5), 1800, 5000) * .08


@sound("Abrevel/ABR_First_Train")
def arrival():
    track = silence(1.1)
    put(track, 0, train_whistle(.16), .6)
    put(track, .22, train_whistle(.42), .6)
    put(track, .1, steam(.8), .25, -.3)
    return room(track, .3)


@sound("Abrevel/ABR_Departure")
def departure():
    """The whistle, and the engine gathers speed."""
    track = silence(3)
    put(track, 0, train_whistle(.7), .7)
    at, step = .7, .34
    while at < 2.6:
        put(track, at, steam(.3, int(at * 50)), .5, .6 * np.sin(at * 3))
        put(track, at, knock("iron", int(at * 10) % 4), .3)
        at, step = at + step, step * .87
    return room(track, .3)


@sound("Abrevel/ABR_Lamp_Blink")
def relays():
    """Red, green, red: a signal takes its time."""
    track = silence(5.2)
    at, step = 0, .12
    while at < 4.8:
        put(track, at, knock("tin", int(at * 20) % 3), .6, .3 * np.sin(at * 9))
        at, step = at + step, step * 1.065
    put(track, 4.8, knock("iron", 2), 1)
    return room(track, .15)


if __name__ == "__main__":
    make()
