"""Scarvell: ten thousand people on stone benches, and a bull who is their hero. When he fills a gate, its prize is his."""
import random

from brastow import grin, ribbon
from creatures import both
from kit import *
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H


def champion():
    """A bull in a helmet with a comb."""
    comb = path("M-46 -34C-40 -84 40 -84 46 -34C26 -52 -26 -52 -46 -34Z", "ruby") + "".join(
        f'<path d="M{x} {y}L{x * 1.22:.0f} {y - 20}" {line(3)} opacity=".5"/>' for x, y in ((-26, -50), (-9, -54), (9, -54), (26, -50)))
    horns = both(path("M-36 -18C-60 -20 -72 -40 -64 -62C-56 -48 -44 -42 -30 -40Z", "cream"))
    face = path("M-38 -18C-36 -40 36 -40 38 -18C42 6 32 26 28 38C22 58 -22 58 -28 38C-32 26 -42 6 -38 -18Z", "brown")
    helm = path("M-44 -12C-46 -46 -22 -54 0 -54C22 -54 46 -46 44 -12L30 -6V-20H-30V-6Z", "gold") + path(
        "M-6 -22H6L3 14H-3Z", "gold", 3.4) + shine("M-34 -22C-32 -36 -20 -44 -8 -46C-18 -38 -22 -30 -23 -22Z", .6)
    snout = ellipse(0, 36, 25, 16, "sand", 3.4) + both(ellipse(
        -10, 33, 4, 5.4, INK, 0)) + f'<path d="M-8 44A9 9 0 1 0 8 44" fill="none" stroke="#FFC93C" stroke-width="5"/>'
    return comb + horns + face + helm + shapes.eyes(18, -4,
                                                    6) + both("" if shapes.mood else f'<path d="M-28 -17L-11 -11" {line(4)}/>') + snout


def tall():
    """All of him, as high as a gate. Drawn in 160 by 486 around its middle."""
    lift = {"": 0, "roar": -10, "blink": 4}[shapes.mood]
    cloak = path(
        "M-48 -78C-72 20 -76 130 -66 206C-30 222 30 222 66 206C76 130 72 20 48 -78Z", "ruby"
    ) + '<path d="M-50 -20C-56 60 -58 130 -52 196M50 -20C56 60 58 130 52 196" stroke="#1B0B36" stroke-width="4" opacity=".35" fill="none"/>'
    legs = both(
        path("M6 120L10 206H40L42 112Z", "brown") + "".join(f'<path d="M10 {y}H41" stroke="#FFC93C" stroke-width="6"/>'
                                                            for y in (146, 164, 182)) + path("M6 204H46L50 224H4Z", "gold", 4))
    skirt = "".join(
        path(f"M{x} 78H{x + 17}L{x + 15} 134H{x + 2}Z", "gold" if i % 2 else "orange", 3.4) for i, x in enumerate(range(-51, 50, 17)))
    chest = path(
        "M-52 -64C-30 -78 30 -78 52 -64C58 -20 52 40 46 82H-46C-52 40 -58 -20 -52 -64Z", "gold"
    ) + f'<path d="M0 -60V76M-44 -12C-24 6 -8 0 0 -12C8 0 24 6 44 -12M-40 34H40M-40 56H40" fill="none" {line(4)} opacity=".45"/>' + shine(
        "M-42 -52C-30 -60 -18 -62 -8 -62C-20 -48 -26 -30 -28 -6C-40 -8 -44 -30 -42 -52Z", .5)
    spear = group(rect(56, -200, 9, 400, 4, "brown", 3.6) + path("M60.500 -232L78 -190L60.500 -172L43 -190Z", "steel", 4), 0, lift)
    shield = group(things.shield("sky", "gold"), -40, 44, .84, -6)
    arm = circle(58, 6 + lift, 15, "brown", 4)
    return spear + cloak + legs + skirt + chest + arm + shield + group(champion(), 0, -124 + lift * .4, 1.06)


def wreath():
    leaves = ""
    for i in range(8):
        a = math.radians(112 + i * 21)
        x, y = 46 * math.cos(a), -4 - 46 * math.sin(a)
        leaves += group(path("M0 0C-12 -8 -10 -24 0 -32C10 -24 12 -8 0 0Z", "lime" if i % 2 else "gold", 3.2), x, y, .94,
                        -math.degrees(a) + 60)
    swing = {"": 0, "roar": 8, "blink": -8}[shapes.mood]
    return group(both(leaves) + poly(ring(5, 22, 10, cy=-6), "gold", 3.6), 0, 0, 1, swing) + ribbon("WILD", 42, 54, "ruby")


def blades():
    a = {"": 0, "roar": 9, "blink": -5}[shapes.mood]
    one = path("M-8 -66L0 -76L8 -66V22H-8Z", "steel") + '<path d="M-4 -62L0 -67V20H-4Z" fill="#fff" opacity=".7"/>' + rect(
        -24, 20, 48, 11, 5, "gold") + rect(-6, 30, 12, 22, 4, "ruby") + circle(0, 56, 8, "gold", 3.6)
    return group(one, 0, 4, .92, -38 - a) + group(one, 0, 4, .92, 38 + a)


def amphora():
    tip = {"": 0, "roar": 12, "blink": -6}[shapes.mood]
    return group(
        both(f'<path d="M14 -42C50 -46 50 -8 30 -2" fill="none" {line(12)}/>'
             f'<path d="M14 -42C50 -46 50 -8 30 -2" fill="none" stroke="#D2560B" stroke-width="5"/>')
        + path("M-14 -52H14V-32C44 -18 42 30 12 52H-12C-42 30 -44 -18 -14 -32Z", "orange") + rect(-20, -62, 40, 12, 5, "gold")
        + f'<path d="M-36 -4H36M-35 14H35" {line(4)}/>' + "".join(f'<path d="M{x} 5l6 -6l6 6l-6 6Z" fill="#1B0B36"/>'
                                                                  for x in (-30, -14, 2, 18)) + rect(-18, 50, 36, 11, 5, "gold")
        + shine("M-26 -10C-24 -20 -18 -24 -12 -26C-20 -8 -20 12 -12 34C-24 24 -30 6 -26 -10Z", .45), 0, 0, 1, tip)


def drum():
    from games import drum as old
    return group(old(), 0, {"": 0, "roar": -4, "blink": 2}[shapes.mood], 1)


ACTORS = {
    "wreath": wreath,
    "helmet": lambda: group(things.helmet(), 0, 0, 1, {
        "": 0,
        "roar": -8,
        "blink": 6
    }[shapes.mood]),
    "shield": lambda: group(things.shield("ruby"), 0, 0, 1, {
        "": 0,
        "roar": 8,
        "blink": -6
    }[shapes.mood]),
    "blades": blades,
    "amphora": amphora,
    "drum": drum
}

# ---- the arena

LIGHTS = {
    "": ("#2E7AD0", "#BFE8FF", "#E8B878", "#B8824E", "#7A5030", "#FFF3C8"),
    "_free": ("#1A0A3E", "#8A2A5E", "#A86A4A", "#6E3E34", "#3A1C20", "#FFC46A")
}


def crowd(rng, y, x0, x1, size, wall):
    out = ""
    x = x0
    while x < x1:
        c = rng.choice(("#F0325F", "#FFC93C", "#38AFFF", "#3EDC9A", "#9B4DFF", "#FF9838", "#fff"))
        skin = rng.choice(("#FFD9B0", "#E8B088", "#B87A52", "#7E4E34"))
        up = rng.random() < .3
        arms = (f'<path d="M{x - size * .7:.0f} {y + size:.0f}L{x - size:.0f} {y - size * .9:.0f}M{x + size * .7:.0f} '
                f'{y + size:.0f}L{x + size:.0f} {y - size * .9:.0f}" stroke="{skin}" stroke-width="{size * .4:.1f}" '
                f'stroke-linecap="round"/>') if up else ""
        out += arms + (f'<path d="M{x - size:.0f} {y + size * 2.4:.0f}V{y + size * 1.2:.0f}A{size:.0f} '
                       f'{size:.0f} 0 0 1 {x + size:.0f} {y + size * 1.2:.0f}V{y + size * 2.4:.0f}Z" fill="{c}"/>'
                       f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{size * .62:.1f}" fill="{skin}"/>')
        x += size * rng.uniform(2.1, 2.9)
    return out


def arena(kind):
    top, low, stone, shade, dark, light = LIGHTS[kind]
    rng = random.Random(5)
    extra = linear("sky0", [(0, top, 1), (1, low, 1)]) + linear("sand0", [(0, stone, 1), (1, shade, 1)]) + radial("sun0", light, .8)
    arches = "".join(f'<path d="M{x} 168V112A22 22 0 0 1 {x + 44} 112V168Z" fill="{dark}"/>' for x in range(-20, 1290, 76))
    rim = f'<path d="M-10 84C300 56 980 56 1290 84V180H-10Z" fill="{stone}"/>' + arches + f'<path d="M-10 80C300 52 980 52 1290 80" fill="none" stroke="{light}" stroke-width="7" opacity=".6"/>'
    rows = ""
    for i in range(6):
        y = 180 + i * 58
        rows += (f'<rect x="-10" y="{y}" width="1300" height="60" fill="{stone if i % 2 else shade}"/>'
                 f'<rect x="-10" y="{y + 50}" width="1300" height="10" fill="{dark}" opacity=".45"/>') + crowd(
                     rng, y + 18, -6, 1290, 11 + i * 1.2, shade)
    wall = (f'<rect x="-10" y="524" width="1300" height="84" fill="{shade}"/>'
            f'<rect x="-10" y="520" width="1300" height="12" fill="{light}" opacity=".55"/>') + "".join(
                f'<path d="M{x} 540h60l-30 50Z" fill="{c}"/>' for x, c in zip(range(20, 1260, 120), ("#F0325F", "#FFC93C") * 6))
    ground = f'<path d="M-10 606H1290V720H-10Z" fill="url(#sand0)"/><ellipse cx="640" cy="690" rx="560" ry="40" fill="{dark}" opacity=".18"/>'
    # The crowd stands in a haze, so that nothing there is as loud as the reels.
    haze = f'<rect x="-10" y="170" width="1300" height="440" fill="{"#1A0A3E" if kind else "#6A3458"}" opacity=".62"/>'
    fire = "".join(f'<circle cx="{x}" cy="520" r="190" fill="url(#sun0)" opacity=".6"/>'
                   + lifted(things.flame(), x, 520, 1.3 if kind else 1.05) for x in (50, 1230))
    bowls = "".join(
        lifted(
            path("M-46 -10H46C42 22 20 34 0 34C-20 34 -42 22 -46 -10Z", "gold") + rect(-7, 32, 14, 80, 4, "gold")
            + rect(-30, 108, 60, 12, 5, "gold"), x, 572, 1) for x in (50, 1230))
    beams = "" if not kind else "".join(f'<path d="M{x} 0L{x2 - 90} 620H{x2 + 90}Z" fill="{light}" opacity=".10"/>'
                                        for x, x2 in ((100, 420), (340, 120), (940, 1160), (1180, 860)))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/><circle cx="640" cy="40" r="420" fill="url(#sun0)" opacity=".6"/>' + rim
        + rows + wall + haze + ground + beams + fire + bowls, extra)


def horn():
    """Whoever blows it is heard to the last row."""
    return group(
        path("M-58 16C-20 20 10 6 34 -30L60 -12C40 26 4 46 -56 34Z", "gold")
        + ellipse(48, -22, 24, 13, "orange", 4, 'transform="rotate(36 48 -22)"') + rect(-66, 14, 14, 22, 5, "ruby", 3.6)
        + shine("M-40 22C-12 22 10 12 26 -8C14 18 -10 28 -40 28Z", .5), 0, 0, 1)


def banner_plate(fill, lit=False):
    body = rect(4, 6, 156, 80, 12, "gold" if lit else "sand", 5) + rect(
        13, 15, 138, 62, 8, fill, 3.4) + '<rect x="17" y="18" width="130" height="16" rx="6" fill="#fff" opacity=".2"/>'
    return svg(164, 92, body + both_ends())


def both_ends():
    return "".join(circle(x, 46, 5, "gold", 2.8) for x in (9, 155))


def popups():
    heap = wins.heap(wide=True)
    save(
        "games/scarvell/free_spins",
        svg(
            960, 640,
            lifted(champion(), 480, 118, 1.7) + lifted(wins.board(640, 360, "ruby"), 480, 414)
            + lifted(things.shield("sky"), 146, 520, 1.3, -8) + lifted(blades(), 816, 520, 1.2), wins.gold_rim(360)))
    save(
        "games/scarvell/summary",
        svg(
            960, 640,
            lifted(shapes.acting("roar", champion), 480, 122, 1.7) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(horn(), 150, 430, 1.1, -8) + lifted(amphora(), 816, 430, 1.1, 8), wins.gold_rim(360)))


def draw():
    folder = "games/scarvell/"
    for name, make in ACTORS.items():
        save(folder + "symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.1)))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"{folder}symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 80, 1.1)))
    save(folder + "symbols/champion", svg(160, 486, lifted(tall(), 80, 245, .99)))
    for i, act in enumerate(("", "roar", "roar", "blink"), 1):
        save(f"{folder}symbols/champion_win_{i}", svg(160, 486, lifted(shapes.acting(act, tall), 80, 245, .99)))
    save(folder + "hero", svg(160, 160, lifted(champion(), 80, 84, 1.05)))
    save(
        folder + "ground",
        svg(
            150, 150,
            path("M12 6H138L145 14V136L137 144H13L5 135V13Z", "#C98A5A", 0, 'opacity=".34"')
            + '<path d="M12 6H138L145 14V136L137 144H13L5 135V13Z" fill="none" '
            'stroke="#FFE2B0" stroke-width="2.500" opacity=".4"/>'
            '<path d="M5 92L30 86L42 98M145 40L122 48L112 40" fill="none" '
            'stroke="#1B0B36" stroke-width="2.500" opacity=".3"/>'))
    save(folder + "horn", svg(150, 110, lifted(horn(), 78, 52, 1)))
    save(folder + "flame", svg(160, 160, '<circle cx="80" cy="90" r="78" fill="url(#warm)"/>' + lifted(things.flame(), 80, 84, 1.15)))
    save(folder + "plate", banner_plate("ruby"))
    save(folder + "plate_lit", banner_plate("orange", True))
    for name, fill in (("free", "mint"), ("mini", "teal"), ("minor", "sky"), ("major", "violet"), ("royal", "indigo"), ("grand", "red")):
        save(folder + "plate_" + name, banner_plate(fill))
    for kind in LIGHTS:
        save(folder + "background" + kind, arena(kind))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        for place in (folder, "games/skavorn/"):  # as the casino calls it
            save(place + "tile_" + kind, scenes.tile(kind, "ruby", champion(), (things.shield("sky"), blades()), "", 5))
