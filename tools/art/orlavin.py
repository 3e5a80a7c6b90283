"""Orlavin: a cat in a fruit chest, who comes out further with every win."""
from brastow import grin, look
from creatures import both
from games import medal
from kit import *
import scenes
import shapes
import things

W, H = scenes.W, scenes.H


def cat_face():
    """A ginger one with a white muzzle."""
    ears = both(path("M14 -40L44 -68L50 -22Z", "orange", 4.6) + path("M24 -40L41 -55L44 -30Z", "rose", 0))
    head = path("M-52 4C-54 -34 -28 -50 0 -50C28 -50 54 -34 52 4C50 36 28 50 0 50C-28 50 -50 36 -52 4Z", "orange", 4.6)
    stripes = (f'<path d="M0 -48V-30M-13 -46L-10 -31M13 -46L10 -31M-50 4H-36M-49 15L-35 '
               f'13M50 4H36M49 15L35 13" {line(4)} opacity=".55" fill="none"/>')
    white = path("M0 2C20 2 34 16 30 30C24 46 -24 46 -30 30C-34 16 -20 2 0 2Z", "cream", 0)
    nose = f'<path d="M-8 8H8L0 17Z" fill="#E0508A" {line(2.6)}/>'
    mouth = shapes.mouth(
        22, 12) if shapes.mood == "roar" else f'<path d="M0 17V23M0 23C-4 30 -13 29 -14 23M0 23C4 30 13 29 14 23" fill="none" {line(3.6)}/>'
    whiskers = f'<path d="M-26 20L-60 14M-26 26L-60 29M26 20L60 14M26 26L60 29" {line(2.6)} opacity=".8" fill="none"/>'
    return ears + head + stripes + white + shine("M-42 -6C-40 -26 -26 -38 -10 -40C-22 -30 -30 -18 -32 -4Z", .45) + look(
        21, -10, 13, "#2E9A4E") + nose + mouth + whiskers


def paw():
    return path("M-20 -30C-24 -4 -30 20 -26 34C-20 50 20 50 26 34C30 20 24 -4 20 -30Z", "orange", 4.6) + path(
        "M-26 26C-24 48 24 48 26 26C14 18 -14 18 -26 26Z", "cream", 3.4) + f'<path d="M-9 30V43M9 30V43" {line(3.4)}/>'


def body():
    return path("M-44 0C-52 40 -52 90 -50 130H50C52 90 52 40 44 0Z", "orange", 4.6) + path(
        "M-24 10C-30 50 -28 90 -26 130H26C28 90 30 50 24 10Z", "cream", 0)


def chest_front():
    return (path("M-84 -22H84L76 62H-76Z", "brown", 5) + f'<path d="M-80 8H80M-78 36H78" {line(3)} opacity=".4"/>'
            + both(rect(-72, -26, 20, 92, 4, "gold", 4)) + rect(-90, -34, 180, 20, 8, "gold", 4.4)
            + rect(-19, -26, 38, 42, 10, "gold", 4.4) + circle(0, -8, 6, INK, 0) + f'<path d="M0 -8V6" {line(6)}/>')


def chest_lid():
    """Hinged at its lower edge."""
    return path("M-84 0C-90 -66 90 -66 84 0Z", "brown", 5) + both(path("M-72 0C-76 -44 -64 -50 -52 -52V0Z", "gold", 4)) + rect(
        -90, -12, 180, 18, 8, "gold", 4.4) + shine("M-44 -40C-20 -48 20 -48 44 -40C20 -38 -20 -38 -44 -40Z", .35)


def fruit(body, y=8, dx=13):
    return lambda: body() + shapes.eyes(dx, y, 5.6) + grin(y + 10, 8)


ACTORS = {
    "cat": lambda: group(cat_face(), 0, 6, .98),
    "melon": things.melon,
    "grape": things.grape,
    "cherry": things.cherry,
    "lemon": fruit(things.lemon, 0),
    "berry": fruit(things.berry, 6),
    "chest": lambda: medal(group(things.chest(), 0, 2, .95), "violet"),
}


def market(free):
    """A stall at noon, and the same by lanterns."""
    sky = ("#4FC0F0", "#BDEBFF") if not free else ("#1A1050", "#6A3AA8")
    wall = ("#FFE2B0", "#E8A860") if not free else ("#8A5AB8", "#4A2A80")
    extra = linear("sky0", [(0, sky[0], 1),
                            (1, sky[1], 1)]) + linear("wall0", [(0, wall[0], 1),
                                                                (1, wall[1], 1)]) + radial("sun0", "#FFF6C9" if not free else "#FFC45E", .8)

    def house(x, w, top, color):
        windows = "".join(f'<rect x="{x + 24 + i * 62}" y="{top + 46 + j * 110}" width="36" '
                          f'height="56" rx="18" fill="{"#7FD4F4" if not free else "#FFD97A"}" stroke="#7A3E20" stroke-width="4"/>'
                          for i in range(max(1, w // 66)) for j in range(3))
        return (f'<rect x="{x}" y="{top}" width="{w}" height="720" fill="{color}"/>'
                f'<path d="M{x - 14} {top + 8}L{x + w / 2} {top - 56}L{x + w + 14} '
                f'{top + 8}Z" fill="{"#D9593A" if not free else "#7A2A6A"}"/>') + windows

    houses = house(-20, 150, 250, "url(#wall0)") + house(130, 110, 320, wall[1]) + house(1150, 150, 240, "url(#wall0)") + house(
        1040, 110, 310, wall[1])
    awning = "".join(
        f'<path '
        f'd="M{x} 84H{x + 64}V132A32 26 0 0 1 {x} 132Z" fill="{("#F4472E", "#FFF6E0")[i % 2] if not free else ("#9B2A6A", "#C9A8E8")[i % 2]}"/>'
        for i, x in enumerate(range(0, 1280, 64)))
    crate = lambda x, y, fruits: "".join(lifted(make(), x + dx, y - 52 + dy, .62) for make, dx, dy in fruits) + (
        f'<rect x="{x - 84}" y="{y - 34}" width="168" height="92" rx="8" fill="url(#brown)" '
        f'stroke="{INK}" stroke-width="5"/><path d="M{x - 80} {y - 4}H{x + 80}M{x - 80} {y + 26}H{x + 80}" '
        f'stroke="{INK}" stroke-width="4" opacity=".4"/>')
    crates = crate(84, 664, ((things.melon, -40, 6), (things.lemon, 4, -2),
                             (things.lemon, 42, 8))) + crate(1198, 664,
                                                             ((things.grape, -38, 4), (things.berry, 8, 0), (things.grape, 44, 8)))
    lamps = "".join(f'<circle cx="{x}" cy="{y}" r="54" fill="url(#sun0)" opacity=".8"/>' + circle(x, y, 13, "gold", 3.4)
                    for x, y in ((90, 190), (210, 214), (1070, 214), (1190, 190))) if free else ""
    return svg(
        W, H,
        f'<rect width="{W}" height="{H}" fill="url(#sky0)"/><ellipse cx="640" cy="330" rx="620" ry="360" fill="url(#sun0)" opacity=".7"/>' +
        (scenes.sparkles(4, 60, (0, 90, W, 400), "#fff", .8) if free else "") + houses
        + f'<path d="M0 640C300 600 980 600 1280 640V720H0Z" fill="{"#E9C48A" if not free else "#5A3A90"}"/>' + crates + lamps + awning
        + f'<rect y="72" width="{W}" height="16" fill="#7A3E20"/>', extra)


def draw():
    for name, make in ACTORS.items():
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/orlavin/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.1)))
        save("games/orlavin/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.1)))
    for i, act in enumerate(("", "roar"), 1):
        save(f"games/orlavin/cat_{i}", svg(160, 290, lifted(group(body(), 0, 46) + shapes.acting(act, cat_face), 80, 78, 1.08)))
    save("games/orlavin/paw", svg(80, 100, lifted(paw(), 40, 46)))
    save("games/orlavin/chest_front", svg(210, 120, lifted(chest_front(), 105, 48, 1.05)))
    save("games/orlavin/chest_lid", svg(210, 90, lifted(chest_lid(), 105, 72, 1.05)))
    save("games/orlavin/background", market(False))
    save("games/orlavin/background_free", market(True))
    for kind, (w, h) in scenes.SIZES.items():
        save("games/orlavin/tile_" + kind, scenes.tile(kind, "violet", cat_face(), (things.melon(), things.grape()), "", 8))
