"""Nalbric: the bank under the mountain. A mole keeps it, and whoever brings three keys may open a chest."""
import random

from brastow import ribbon
from creatures import both
from kit import *
import plates
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
METALS = {
    "copper": ("#FFD0A0", "#D9773A", "#7E3614"),
    "silver": ("#FFFFFF", "#B9C8E6", "#5E6E9E"),
    "diamond": ("#D8FFFA", "#4FD6E8", "#1A6FA8")
}
OWN = "".join(linear(name, [(0, a, 1), (.5, b, 1), (1, c, 1)])
              for name, (a, b, c) in METALS.items()) + linear("fur", [(0, "#7F77A8", 1), (.5, "#4A4274", 1),
                                                                      (1, "#241D46", 1)]) + radial("torch", "#FFB04A", .9)

# ---- who works there


def mole(hat=""):
    look = shapes.shut(15, -10, 6) if shapes.mood else both(circle(-15, -10, 4.6, INK, 0) + circle(-16.4, -11.6, 1.6, "#fff", 0))
    monocle = circle(
        16, -10, 13, "none", 4
    ) + f'<path d="M28 -4C36 10 34 24 30 34" fill="none" stroke="#FFC93C" stroke-width="3"/>' + '<circle cx="16" cy="-10" r="11" fill="#BDF4FF" opacity=".28"/>'
    snout = path("M-24 8C-24 -8 24 -8 24 8C24 26 10 32 0 32C-10 32 -24 26 -24 8Z", "#E9C7D6", 3.6) + ellipse(
        0, 4, 13, 10, "rose", 3.6) + circle(-4, 1, 3, "#fff", 0, 'opacity=".8"')
    teeth = path("M-8 26H8V37H-8Z", "#fff", 3) + f'<path d="M0 26V36" {line(2.4)}/>'
    hands = both(
        path("M-58 34C-66 22 -58 10 -46 14C-36 18 -34 34 -40 42C-48 50 -58 46 -58 34Z", "rose", 3.6)
        + f'<path d="M-54 18L-60 8M-46 15L-48 4M-39 20L-36 10" {line(4)}/>')
    return (both(circle(-40, -26, 10, "fur", 3.6))
            + path("M-48 10C-48 -32 -26 -52 0 -52C26 -52 48 -32 48 10C48 40 28 54 0 54C-28 54 -48 40 -48 10Z", "fur")
            + shine("M-36 -6C-34 -28 -20 -40 -4 -43C-16 -32 -24 -20 -26 -4Z", .35) + teeth + snout + look + monocle + hands + hat)


def banker():
    top = rect(-44, -50, 88, 12, 5, "night", 3.8) + path("M-28 -48L-32 -84H32L28 -48Z", "night", 3.8) + rect(-31, -62, 62, 10, 2, "ruby", 3)
    return group(mole(top), 0, 14, .86)


def bat():
    eyes = shapes.eyes(12, -6, 5.4)
    return (both(path("M-20 -6C-34 -36 -62 -34 -66 -16C-58 -16 -54 -10 -54 -2C-46 -6 -40 0 -38 8C-32 2 -24 4 -20 12Z", "violet"))
            + both(path("M-22 -24L-26 -52L-6 -34Z", "violet") + f'<path d="M-21 -28L-23 -42L-12 -33Z" fill="#FFB7E1"/>')
            + circle(0, -4, 29, "violet") + shine("M-20 -8C-18 -20 -10 -26 0 -27C-8 -20 -12 -14 -13 -6Z", .4) + eyes
            + path("M-5 3H5L0 9Z", INK, 0)
            + f'<path d="M-11 12Q0 20 11 12" fill="none" {line(3)}/><path d="M-7 15L-5 21L-2 17ZM7 15L5 21L2 17Z" fill="#fff"/>'
            + group(things.lantern("gold"), 0, 46, .4))


def ledger():
    return group(
        path("M-54 -36C-36 -46 -14 -44 0 -32C14 -44 36 -46 54 -36V40C36 30 14 32 0 44C-14 32 -36 30 -54 40Z", "cream")
        + f'<path d="M0 -32V44" {line(4)}/>' + "".join(f'<path d="M-44 {y}Q-26 {y - 6} -10 {y + 4}M44 {y}Q26 {y - 6} 10 '
                                                       f'{y + 4}" fill="none" stroke="#A8743A" stroke-width="3.4" stroke-linecap="round"/>'
                                                       for y in (-20, -6, 8, 22)), 0, 2) + group(wins.coin(0), 8, 10, .52, 0) + group(
                                                           wins.coin(1), -38, 18, .5)


def gems():
    return group(things.gem("mint"), -30, 16, .66) + group(things.gem("ruby"), 30, 16, .66) + group(
        things.gem("sky"), 0, -20, .82) + shapes.eyes(11, -22, 4.4) + f'<path d="M-6 -12Q0 -6 6 -12" fill="none" {line(2.8)}/>'


def golden_key():
    glow = '<circle r="72" fill="url(#warm)"/>'
    return glow + group(things.key("gold"), 0, 0, 1.12) + group(shapes.eyes(7, 0, 3.6), 14, -30, .9)


def grand():
    """The mole's own face on a coin as large as a hat."""
    rim = "".join(circle(57 * math.cos(a), 57 * math.sin(a), 3.2, "#8A4A0A", 0) for a in (i * math.tau / 16 for i in range(16)))
    return '<circle r="78" fill="url(#warm)"/>' + circle(0, -4, 62, "gold") + group(rim, 0, -4) + circle(0, -4, 46, "orange", 3.4) + group(
        mole(), 0, -8, .74) + ribbon("WILD", 46, 56, "gold")


# What shines out of it, and flies about.
SHINE = radial("ember", "#FF7A2E", .95) + radial("moonlight", "#E4ECFF", .95) + radial("icelight", "#6FF4FF", .95)
LIGHTS = {"copper": "ember", "silver": "moonlight", "diamond": "icelight"}
AIR = ((-80, -58), (-74, -88), (-26, -60), (30, -66), (74, -84), (80, -50), (4, -44), (-52, -44), (54, -40))
SPARKS = {
    "copper": "".join(circle(x, y, 4 + i % 3, "#FFC48A", 0) for i, (x, y) in enumerate(AIR)),
    "silver": "".join(poly(ring(4, 12 + i % 3 * 3, 3, cx=x, cy=y), "#FFFFFF", 0) for i, (x, y) in enumerate(AIR)),
    "diamond": "".join(poly([(x, y - 10), (x + 8, y), (x, y + 10), (x - 8, y)], "#B8FFF6", 2) for x, y in AIR)
}


def half(metal):
    """A moment before: the lid lifts, and light falls out."""
    lid = group(
        path("M-74 8C-74 -44 -54 -60 -38 -60H38C54 -60 74 -44 74 8Z", metal, 4.6)
        + "".join(rect(x - 8, -58, 16, 62, 2, "gold", 3.4) for x in (-46, 46)), 0, -26, 1, -5)
    return f'<ellipse cy="-14" rx="98" ry="52" fill="url(#warm)"/>' + lid + path("M-66 -14H66L68 8H-68Z", "#FFF6D0", 4) + path(
        "M-70 6H70V58C70 64 66 68 60 68H-60C-66 68 -70 64 -70 58Z", metal, 4.6) + "".join(
            rect(x - 8, 6, 16, 62, 2, "gold", 3.4) for x in (-46, 46)) + rect(-16, 14, 32, 30, 7, "gold", 4)


def chest(metal, open_=False, scale=1, shines=False):
    band = path("M-70 6H70V58C70 64 66 68 60 68H-60C-66 68 -70 64 -70 58Z", metal, 4.6) + "".join(
        rect(x - 8, 6, 16, 62, 2, "gold", 3.4) for x in (-46, 46)) + shine("M-62 14H62V22H-62Z", .35)
    lock = rect(-16, 2, 32, 34, 7, "gold", 4) + circle(0, 15, 5.4, INK, 0) + path("M-3 15H3L5 28H-5Z", INK, 0)
    if open_:
        lid = path("M-72 -14C-78 -78 -58 -94 -42 -94H42C58 -94 78 -78 72 -14Z", metal, 4.6) + path(
            "M-60 -12C-64 -66 -50 -80 -38 -80H38C50 -80 64 -66 60 -12Z", "night", 3.6) + "".join(
                rect(x - 7, -92, 14, 13, 2, "gold", 3) for x in (-40, 40))
        light = f'<ellipse cy="-24" rx="98" ry="78" fill="url(#{LIGHTS[metal]})"/>' + SPARKS[
            metal] if shines else '<ellipse cy="-10" rx="90" ry="60" fill="url(#warm)"/>'
        heap = light + path("M-62 8C-50 -22 -24 -30 0 -32C24 -30 50 -22 62 8Z", "gold", 4) + "".join(
            group(wins.coin(0), x - 16, y - 16, .34) for x, y in ((-36, -8), (-10, -20), (16, -18), (38, -4), (2, -2)))
        return group(lid + heap + band, 0, 0, scale)
    lid = path("M-74 8C-74 -44 -54 -60 -38 -60H38C54 -60 74 -44 74 8Z", metal, 4.6) + "".join(
        path(
            f"M{x - 8} 8C{x - 8} -40 {x * .86 - 8:.0f} -54 {x * .8 - 8:.0f} -59H{x * .8 + 8:.0f}C{x * .86 + 8:.0f} -54 {x + 8} -40 {x + 8} 8Z",
            "gold", 3.4) for x in (-46, 46)) + shine("M-64 -8C-62 -36 -50 -50 -36 -52H10C-20 -48 -44 -36 -50 -8Z", .35)
    return group(lid + band + lock, 0, 0, scale)


def plain_chest():
    return chest("brown")


ACTORS = {"grand": grand, "key": golden_key, "mole": banker, "bat": bat, "ledger": ledger, "gems": gems}

# ---- the vault

HALLS = {
    "": ("#123A42", "#06161E", "#1E5A60", "gold", "#FFC45E"),
    "_copper": ("#5A2A1A", "#1E0C0A", "#8A4A2A", "copper", "#FFB070"),
    "_silver": ("#2A3A6A", "#0C1230", "#4A5E9A", "silver", "#DCE8FF"),
    "_diamond": ("#0E4A6A", "#041A2E", "#1E86A8", "diamond", "#A8FFF6")
}


def heap(x, y, k, seed, fill):
    rng = random.Random(seed)
    coins = "".join(f'<ellipse cx="{rng.gauss(0, 70):.0f}" cy="{-abs(rng.gauss(0, 22)) - 4:.0f}" '
                    f'rx="15" ry="7" fill="url(#{fill})" stroke="{INK}" stroke-width="2.5"/>' for _ in range(44))
    return group(path("M-190 20C-150 -30 -80 -66 0 -70C80 -66 150 -30 190 20Z", fill, 4) + coins, x, y, k)


def vault(kind):
    top, low, stone, metal, light = HALLS[kind]
    rng = random.Random(6)
    extra = OWN + linear("hall", [(0, top, 1), (1, low, 1)]) + linear("foot", [(0, low, 0), (1, low, 1)]) + radial("lamp", light, .8)
    rocks = "".join(f'<path d="M{x} {y}l{w} {rng.randint(-10, 10)}l{rng.randint(-8, 12)} '
                    f'{h}l{-w} {rng.randint(-6, 10)}Z" fill="{stone}" opacity="{rng.uniform(.16, .4):.2f}"/>'
                    for x, y, w, h in ((rng.randint(-40, 1260), rng.randint(0, 640), rng.randint(60, 130), rng.randint(36, 70))
                                       for _ in range(80)))
    spikes = "".join(f'<path d="M{x} 0H{x + w}L{x + w * .5:.0f} {h}Z" fill="{low}"/>'
                     for x, w, h in ((rng.randint(-20, 1260), rng.randint(30, 80), rng.randint(40, 170)) for _ in range(26)))
    # As small as an upright phone shows of this hall: there it hangs behind the name.
    spokes = "".join(group(rect(-12, -226, 24, 226, 8, metal, 6), 0, 0, 1, a) for a in range(30, 390, 60))
    grip = f'<circle r="210" fill="none" {line(44)}/><circle r="210" fill="none" stroke="url(#{metal})" stroke-width="28"/>'
    door = f'<circle cx="640" cy="300" r="330" fill="url(#lamp)" opacity=".6"/>' + group(
        '<g opacity=".5">' + circle(0, 0, 352, metal, 12)
        + "".join(circle(322 * math.cos(a), 322 * math.sin(a), 13, "gold", 5)
                  for a in (i * math.tau / 16
                            for i in range(16))) + circle(0, 0, 290, "night", 10) + f'<g opacity=".6">{spokes + grip}</g></g>', 640, 340, .43)
    pillars = "".join(f'<rect x="{x}" y="-10" width="74" height="700" fill="{low}"/>'
                      f'<rect x="{x + 8}" y="-10" width="16" height="700" fill="{stone}" opacity=".7"/>'
                      f'<rect x="{x - 14}" y="600" width="102" height="50" rx="6" fill="{stone}"/>'
                      f'<rect x="{x - 14}" y="40" width="102" height="36" rx="6" fill="{stone}"/>' for x in (118, 1088))
    torches = "".join(f'<circle cx="{x}" cy="230" r="150" fill="url(#torch)" opacity=".7"/>'
                      + lifted(rect(-7, 0, 14, 74, 4, "brown", 3.6) + group(things.flame(), 0, -26, .62), x, 250) for x in (155, 1125))
    gold = heap(60, 706, 1.2, 3, "gold") + heap(1226, 706, 1.25, 4, "gold") + heap(330, 730, .9, 8, "gold") + heap(
        960, 730, .9, 9, "gold") + lifted(chest(metal if kind else "brown", True), 78, 610, 1.05, -4) + lifted(
            chest(metal if kind else "brown"), 1206, 612, 1, 4) + f'<rect y="660" width="{W}" height="60" fill="url(#foot)"/>'
    return svg(W, H, f'<rect width="{W}" height="{H}" fill="url(#hall)"/>' + rocks + door + pillars + spikes + torches + gold, extra)


def bars():
    """In front of the upper row until somebody has a chest open."""
    w, h = 828, 126
    grid = "".join(rect(x, 0, 13, h, 4, "steel", 3.4)
                   for x in range(18, w, 46)) + rect(0, 12, w, 16, 6, "steel", 3.6) + rect(0, h - 28, w, 16, 6, "steel", 3.6)
    links = "".join(f'<ellipse cx="{x}" cy="{y:.0f}" rx="16" ry="9" transform="rotate({t:.0f} {x} {y:.0f})" fill="none" {line(11)}/>'
                    f'<ellipse cx="{x}" cy="{y:.0f}" rx="16" ry="9" transform="rotate({t:.0f} '
                    f'{x} {y:.0f})" fill="none" stroke="#FFC93C" stroke-width="5"/>'
                    for x, y, t in ((x, 63 + 26 * math.sin((x - 414) / 414 * math.pi),
                                     24 * math.cos((x - 414) / 414 * math.pi) * (1 if i % 2 else -.4))
                                    for i, x in enumerate(range(14, w, 25))))
    return svg(w, h, f'<rect width="{w}" height="{h}" rx="14" fill="#06161E" opacity=".82"/>' + grid + links)


def padlock():
    return svg(
        130, 150,
        lifted(
            f'<path d="M-26 -8V-32C-26 -62 26 -62 26 -32V-8" fill="none" {line(20)}/>'
            f'<path d="M-26 -8V-32C-26 -62 26 -62 26 -32V-8" fill="none" stroke="#C8D4EC" stroke-width="11"/>'
            + rect(-44, -14, 88, 72, 16, "gold", 5) + shine("M-34 -4H34V6H-34Z", .5) + circle(0, 16, 10, INK, 0)
            + path("M-5 16H5L8 40H-8Z", INK, 0), 65, 78))


def parchment():
    """Sliced, as upright it is taller: its stains lie in the corners, which keep their shape."""
    body = svg(
        900, 420,
        path("M10 16H890V404H10Z", "sand", 5) + '<path d="M30 36H870V384H30Z" fill="none" stroke="#A8743A" stroke-width="4" opacity=".6"/>'
        + "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#C98637" opacity=".16"/>'
                  for x, y, r in ((104, 104, 50), (790, 312, 62), (820, 92, 30), (92, 336, 40))))
    roll = svg(
        70, 460,
        rect(14, 18, 42, 424, 20, "sand", 5) + rect(22, 4, 26, 22, 8, "brown", 4) + rect(22, 434, 26, 22, 8, "brown", 4)
        + '<path d="M26 40V420" stroke="#fff" stroke-width="6" opacity=".5" stroke-linecap="round"/>'
        '<path d="M46 40V420" stroke="#A8743A" stroke-width="4" opacity=".5"/>')
    save("games/nalbric/parchment", body)
    save("games/nalbric/roll", roll)
    plates.SLICES["games/nalbric/parchment"] = [170, 180, 160, 180]
    plates.SLICES["games/nalbric/roll"] = [0, 0, 50, 50]
    plates.write_slices()


def popups():
    rim = OWN + wins.gold_rim(360)
    board = lambda color: lifted(wins.board(640, 360, color), 480, 414)
    save(
        "games/nalbric/free_spins",
        svg(
            960, 640,
            lifted(banker(), 480, 116, 1.6) + lifted(golden_key(), 300, 168, .95, -14) + lifted(golden_key(), 660, 168, .95, 14)
            + board("indigo") + lifted(chest("copper"), 146, 530, .8, -4) + lifted(chest("diamond"), 816, 530, .8, 4), rim))
    save(
        "games/nalbric/summary",
        svg(
            960, 640,
            lifted(chest("silver", True), 480, 150, 1.25) + board("teal") + lifted(banker(), 146, 522, 1.1, -6)
            + lifted(gems(), 816, 526, 1.1), rim))


def draw():
    folder = "games/nalbric/symbols/"
    for name, make in ACTORS.items():
        save(folder + name, svg(160, 160, lifted(make(), 80, 80, 1.04), OWN))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"{folder}{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.04), OWN))
    save("games/nalbric/chest", svg(190, 200, lifted(plain_chest(), 95, 104, 1.05), OWN))
    save("games/nalbric/chest_half", svg(190, 200, lifted(half("brown"), 95, 108, 1.05), OWN))
    for metal in METALS:
        save("games/nalbric/chest_" + metal, svg(190, 200, lifted(chest(metal, True, shines=True), 95, 114, 1.05), OWN + SHINE))
    save("games/nalbric/coin", svg(110, 110, lifted(group(wins.coin(0), -48, -46), 55, 55)))
    for kind in HALLS:
        save("games/nalbric/background" + kind, vault(kind))
    save("games/nalbric/bars", bars())
    save("games/nalbric/padlock", padlock())
    parchment()
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        foot = heap(40, h + 4, .6, 3, "gold") + heap(w - 40, h + 4, .62, 4, "gold")
        save("games/nalbric/tile_" + kind, scenes.tile(kind, "teal", banker(), (golden_key(), plain_chest()), foot, 4, OWN))
