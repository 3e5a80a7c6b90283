"""What lies on the ground before the reels of an upright phone, in black and white for whatever colour the ground has."""
import random

from kit import *

W, H = 860, 230
VANISH = -520  # where boards and flags meet, above the middle


def across(x, y):
    """A place on the floor, as far from the middle as the line through the foot of the picture is there."""
    return W / 2 + (x - W / 2) * (y - VANISH) / (H - VANISH)


def dark(d, alpha=.3, width=3):
    return f'<path d="{d}" fill="none" stroke="#000" stroke-width="{width}" stroke-linecap="round" opacity="{alpha}"/>'


def light(d, alpha=.16, width=2):
    return f'<path d="{d}" fill="none" stroke="#fff" stroke-width="{width}" stroke-linecap="round" opacity="{alpha}"/>'


def planks():
    rng = random.Random(1)
    out = []
    for i, x in enumerate(range(-140, W + 150, 86)):
        out.append(dark(f"M{across(x, 0):.0f} 0L{x} {H}") + light(f"M{across(x + 4, 0):.0f} 0L{x + 4} {H}"))
        y = (24, 136, 62, 178)[i % 4]
        left, right = across(x, y), across(x + 86, y)
        out.append(dark(f"M{left:.0f} {y}H{right:.0f}") + light(f"M{left + 4:.0f} {y + 4}H{right - 3:.0f}"))
        out += [f'<circle cx="{num(at)}" cy="{num(y + dy)}" r="2.6" opacity=".35"/>' for at in (left + 13, right - 12) for dy in (-10, 12)]
        grain = across(x + rng.uniform(26, 60), 80)
        out.append(dark(f"M{grain:.0f} {rng.uniform(30, 70):.0f}q{rng.uniform(-5, 5):.0f} 20 {rng.uniform(-3, 3):.0f} 44", .13, 2.4))
    return "".join(out)


def flags():
    rows = (0, 34, 76, 128, 190, H + 30)
    out = []
    for r, (top, foot) in enumerate(zip(rows, rows[1:])):
        out.append(dark(f"M0 {top}H{W}", .3) + light(f"M0 {top + 4}H{W}", .12))
        for i, x in enumerate(range(-240 + 62 * (r % 2), W + 250, 124)):
            out.append(
                dark(f"M{across(x, top):.0f} {top}L{across(x, foot):.0f} {foot}", .3)
                + light(f"M{across(x, top) + 4:.0f} {top + 5}L{across(x, foot) + 4:.0f} {foot}", .1))
            if (i * 7 + r * 5) % 4 == 0:  # some are worn
                a, b, c, d = across(x, top), across(x + 124, top), across(x + 124, foot), across(x, foot)
                out.append(f'<path d="M{a:.0f} {top}H{b:.0f}L{c:.0f} {foot}H{d:.0f}Z" fill="#{"fff" if i % 2 else "000"}" opacity=".035"/>')
    return "".join(out)


def tuft(rng, x, y, size, alpha):
    blades = "".join(f"M{x + i * size * .16 - size * .08:.0f} "
                     f"{y:.0f}Q{x + i * size * .2:.0f} {y - size * .5:.0f} {x + i * size * .34:.0f} "
                     f"{y - size * rng.uniform(.6, 1.1):.0f}"
                     f"Q{x + i * size * .26:.0f} {y - size * .4:.0f} {x + i * size * .16 + size * .08:.0f} {y:.0f}Z" for i in range(-2, 3))
    return f'<path d="{blades}" fill="{"#000" if alpha < 0 else "#fff"}" opacity="{abs(alpha)}"/>'


def scattered(seed, count, least=26):
    """Places all over the ground, the nearer the larger what stands there."""
    rng = random.Random(seed)
    places = []
    for i in range(count):
        y = least + (H - least) * (i + rng.random()) / count
        places.append(((i * 0.618 % 1) * (W + 40) - 20 + rng.uniform(-20, 20), y, .6 + .7 * y / H))
    return places


def grass():
    rng = random.Random(2)
    out = [
        f'<path d="M0 {y}Q{W * .25:.0f} {y - 16} {W * .5:.0f} {y}T{W} {y}V{y + 26}Q{W * .75:.0f} '
        f'{y + 34} {W * .5:.0f} {y + 20}T0 {y + 26}Z" fill="#fff" opacity=".06"/>' for y in (40, 104, 172)
    ]
    for i, (x, y, k) in enumerate(scattered(3, 62)):
        out.append(tuft(rng, x, y, 26 * k, (-.26, .2, -.18)[i % 3]))
        if i % 6 == 4:
            out.append("".join(
                circle(x + 24 + 5 * k * math.cos(a), y - 6 + 5 * k * math.sin(a), 3.4 * k, "#fff", 0, 'opacity=".75"')
                for a in (0, 1.26, 2.5, 3.77, 5.03)) + circle(x + 24, y - 6, 2.8 * k, "#FFC93C", 0))
    return "".join(out)


def pebble(x, y, k, seed):
    w, h = 13 * k * (1 + seed % 3 * .25), 8 * k
    return ellipse(x, y + 3, w + 2, h, "#000", 0, 'opacity=".25"') + ellipse(x, y, w, h, "#000", 0, 'opacity=".2"') + ellipse(
        x - w * .2, y - h * .3, w * .6, h * .42, "#fff", 0, 'opacity=".28"')


def ripple(x, y, length, alpha):
    return dark(f"M{x:.0f} {y:.0f}q{length * .25:.0f} -9 {length * .5:.0f} 0t{length * .5:.0f} 0", alpha, 3) + light(
        f"M{x:.0f} {y + 4:.0f}q{length * .25:.0f} -9 {length * .5:.0f} 0t{length * .5:.0f} 0", alpha + .06, 2.4)


def sand():
    return ("".join(ripple(x, y, 120 * k, .13)
                    for x, y, k in scattered(5, 20, 18)) + "".join(pebble(x, y, k * .8, i) for i, (x, y, k) in enumerate(scattered(6, 15))))


def rock():
    rng = random.Random(7)
    cracks = "".join(
        dark(
            f"M{x:.0f} {y:.0f}l{rng.uniform(20, 40):.0f} {rng.uniform(-6, 10):.0f}l{rng.uniform(10, 26):.0f} "
            f"{rng.uniform(6, 16):.0f}l{rng.uniform(16, 34):.0f} {rng.uniform(-8, 4):.0f}", .24, 3) for x, y, k in scattered(8, 16, 20))
    return cracks + "".join(pebble(x, y, k * 1.2, i) for i, (x, y, k) in enumerate(scattered(9, 27)))


def snow():
    drifts = "".join(f'<path d="M{x - 90 * k:.0f} {y:.0f}Q{x:.0f} {y - 26 * k:.0f} {x + 90 * k:.0f} '
                     f'{y:.0f}Q{x:.0f} {y - 8 * k:.0f} {x - 90 * k:.0f} {y:.0f}Z" fill="#3A62B8" opacity=".2"/>'
                     for x, y, k in scattered(11, 15, 24))
    gleams = "".join(poly(ring(4, 7 * k, 1.8 * k, cx=x, cy=y), "#fff", 0, 'opacity=".9"') for x, y, k in scattered(12, 19))
    return drifts + gleams


def water():
    return "".join(
        light(f"M{x:.0f} {y:.0f}q{16 * k:.0f} {-7 * k:.0f} {32 * k:.0f} 0t{32 * k:.0f} 0{f't{32 * k:.0f} 0' if i % 3 else ''}", .3 if i
              % 2 else .18, 3.2 * k) for i, (x, y, k) in enumerate(scattered(13, 36, 16)))


def clouds():
    puffs = "".join(f'<path d="M{x - 70 * k:.0f} {y:.0f}c{-8 * k:.0f} {-26 * k:.0f} {26 * k:.0f} '
                    f'{-40 * k:.0f} {44 * k:.0f} {-24 * k:.0f}c{10 * k:.0f} '
                    f'{-30 * k:.0f} {56 * k:.0f} {-28 * k:.0f} {62 * k:.0f} {2 * k:.0f}c{22 * k:.0f} '
                    f'{-10 * k:.0f} {42 * k:.0f} {4 * k:.0f} {36 * k:.0f} {24 * k:.0f}"'
                    f' fill="#fff" fill-opacity=".5" stroke="#4A5AB0" stroke-opacity=".2" stroke-width="3" stroke-linecap="round"/>'
                    for x, y, k in scattered(14, 17, 34))
    return puffs


# By the place of a game, and for those with a place of their own. Who isn't here shows the foot of his own place instead.
PLACES = {
    "desert": "sand",
    "west": "sand",
    "sea": "sand",
    "forest": "grass",
    "magic": "grass",
    "asia": "grass",
    "candy": "snow",
    "ice": "snow",
    "space": "rock",
    "city": "flags",
    "castle": "flags",
    "stage": "planks"
}
OWN = {
    planks: "emvarrow eskavel gorvessa hennovar istrova keldrovin lumbrin pellirac sorbelle sorbelleold wembric yssavel",
    flags: "hollivar ivrelline kavrenna korvathel morvessa nalbric orlavin quennel quimbly ubrallo vessomar wistrel xandrel",
    grass: "brellow dunmarrow fellorin harvesk ilvarin kelvaro ostravin selvarin travessin yorvalin zelporin",
    sand: "brastow cresvin estravoy jessomir norvelline rosvarin scarvell tavrinet ulmaris zoravel",
    rock: "lunvarro",
    snow: "abrevel mirravel nessarin ossavel",
    water: "ambrevon farrowin istrelle jorvath lessavar pennavor quarvel rovelline",
    clouds: "galvessin",
}


def under(game, place):
    """Its name, or nothing."""
    if os.path.exists(os.path.join(PICTURES, "games", game, "background.svg")):
        return next((ground.__name__ for ground, games in OWN.items() if game in games.split()), "")
    return PLACES[place]


def draw():
    lit = radial("lit", "#fff", .2)
    for ground in OWN:
        save("grounds/" + ground.__name__, svg(W, H, f'<ellipse cx="{W / 2}" cy="100" rx="430" ry="100" fill="url(#lit)"/>' + ground(),
                                               lit))
