"""What contests and the marketplace show: the cup, the pictures of contests, things to win and to buy, and a map."""
import random

from kit import *
import icons
import shapes
import things


def cup(metal="gold", mark="violet"):
    handle = lambda s: (f'<path d="M{s * 40} -36C{s * 78} -42 {s * 74} 4 {s * 24} 8" fill="none" {line(15)}/>'
                        f'<path d="M{s * 40} -36C{s * 78} -42 {s * 74} 4 {s * 24} 8" fill="none" stroke="{RAMPS[metal][1]}" '
                        f'stroke-width="7" stroke-linecap="round"/>')
    return (handle(-1) + handle(1) + path("M-44 -52H44C44 0 30 24 0 26C-30 24 -44 0 -44 -52Z", metal) + rect(-50, -60, 100, 13, 6, metal)
            + path("M-8 24H8L13 42H-13Z", "orange") + rect(-32, 40, 64, 18, 6, metal)
            + shine("M-35 -44H-22C-22 -20 -17 -2 -6 10C-26 2 -35 -18 -35 -44Z", .55) + poly(ring(5, 17, 8, cx=4, cy=-20), mark, 3))


def phone():
    return (rect(-30, -58, 60, 116, 14, "night") + rect(-23, -49, 46, 98, 8, "sky", 3)
            + path("M-23 20C-8 4 4 22 23 2V41A8 8 0 0 1 15 49H-15A8 8 0 0 1 -23 41Z", "violet", 0) + circle(8, -20, 10, "gold", 0)
            + rect(-9, -46, 18, 6, 3, INK, 0) + shine("M-18 -44H-8L-18 -10Z", .6))


def headphones():
    return (f'<path d="M-42 14C-46 -62 46 -62 42 14" fill="none" {line(19)}/>'
            f'<path d="M-42 14C-46 -62 46 -62 42 14" fill="none" stroke="#B46BFF" stroke-width="11"/>'
            + "".join(rect(x, 2, 26, 50, 12, "violet") + rect(x + (18 if x < 0 else -4), 8, 12, 38, 6, "night", 3)
                      for x in (-60, 34)) + shine("M-55 12H-48V38H-55Z", .5))


def watch():
    return (path("M-22 -26L-17 -60H17L22 -26ZM-22 26L-17 60H17L22 26Z", "orange") + rect(-34, -34, 68, 68, 18, "night")
            + rect(-25, -25, 50, 50, 12, "teal", 3)
            + f'<path d="M0 -15V2L12 9" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>'
            + rect(34, -7, 7, 14, 3, "steel", 3))


def gamepad():
    return (path("M-36 -30H36C58 -30 64 20 58 36C52 50 36 40 26 20H-26C-36 40 -52 50 -58 36C-64 20 -58 -30 -36 -30Z", "indigo")
            + shine("M-46 -12C-42 -22 -34 -24 -22 -24H8C-14 -18 -36 -12 -48 10Z", .4) + rect(-42, -10, 24, 8, 3, "#fff", 0)
            + rect(-34, -18, 8, 24, 3, "#fff", 0)
            + "".join(circle(x, y, 5.5, f, 2.6) for x, y, f in ((30, -16, "ruby"), (40, -6, "gold"), (20, -6, "mint"),
                                                                (30, 4, "sky"))) + circle(0, -6, 6, "cream", 3))


def scooter():
    return (f'<path d="M-40 40H14L32 -46M18 -50H42" fill="none" {line(17)}/>'
            f'<path d="M-40 40H14L32 -46M18 -50H42" fill="none" stroke="#3EDC9A" stroke-width="9" stroke-linecap="round" '
            f'stroke-linejoin="round"/>' + "".join(circle(x, 46, 14, "night") + circle(x, 46, 5, "steel", 3) for x in (-42, 30)))


def certificate():
    return (rect(-58, -36, 116, 72, 12, "ruby")
            + f'<path d="M-20 -34V34" stroke="#FFC93C" stroke-width="12"/><path d="M-56 0H56" stroke="#FFC93C" stroke-width="12"/>'
            + path("M-20 0C-46 -30 -60 -8 -20 0C-50 12 -40 30 -20 0C6 -30 20 -8 -20 0C10 12 0 30 -20 0Z", "gold")
            + shine("M-50 -26C-48 -30 -44 -31 -40 -31H20C-14 -27 -36 -24 -49 -18Z", .5))


def speaker():
    return (rect(-38, -56, 76, 112, 18, "rose") + circle(0, 18, 26, "night") + circle(0, 18, 11, "steel", 3) + circle(0, -30, 14, "night")
            + circle(0, -30, 5, "steel", 3) + shine("M-31 -40C-30 -48 -26 -50 -18 -50H-8C-22 -44 -28 -30 -31 -16Z", .5))


THINGS = {
    "phone": phone,
    "headphones": headphones,
    "watch": watch,
    "gamepad": gamepad,
    "scooter": scooter,
    "certificate": certificate,
    "speaker": speaker,
    "ticket": lambda: group(icons.COLOURED["ticket"], -60, -60, 2.5)
}


def contest(low, high, body, around, seed):
    """A picture that fills its frame, 360 by 290."""
    rng = random.Random(seed)
    ground = (f'<linearGradient id="ground" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="{high}"/>'
              f'<stop offset="1" stop-color="{low}"/></linearGradient>')
    spread = "".join(
        group(around(), rng.uniform(20, 340), rng.uniform(16, 270), round(rng.uniform(.16, .34), 2), rng.uniform(-30, 30), 'opacity=".75"')
        for _ in range(11))
    return svg(
        360, 290, '<rect width="360" height="290" fill="url(#ground)"/>' + rays(180, 128, 420, 12, .13, 8) + spread
        + f'<ellipse cx="180" cy="128" rx="150" ry="120" fill="url(#white)" opacity=".35"/>' + lifted(body, 180, 124, 1.5), ground)


def street_map(paper, road, park, water):
    """Somewhere in the city, 480 by 270."""
    ways = "M-10 60L490 110M-10 190L490 230M90 -10L60 280M230 -10L250 280M380 -10L400 280M-10 130L250 150L490 20"
    return svg(
        480, 270, f'<rect width="480" height="270" fill="{paper}"/><path d="M250 150L400 116L410 224L254 220Z" fill="{park}"/>'
        f'<path d="M-10 210C60 200 120 250 150 280H-10Z" fill="{water}"/>'
        f'<path d="{ways}" fill="none" stroke="{road}" stroke-width="13"/>' + lifted(
            path("M0 44C-30 8 -34 -4 -34 -14A34 34 0 0 1 34 -14C34 -4 30 8 0 44Z", "ruby") + circle(0, -14, 13, "cream", 3), 240, 112, 1))


def no_map():
    """In the place of a map that didn't come: a folded one, and a pin that points nowhere. 480 by 270."""
    folds = "".join(f'<path d="M{x} {70 + (i % 2) * 16}L{x + 72} {70 + (1 - i % 2) * 16}V{212 + (1 - i % 2) * 16}L{x} '
                    f'{212 + (i % 2) * 16}Z" fill="{"#BFAEE6" if i % 2 else "#D3C6F0"}"/>' for i, x in enumerate(range(96, 384, 72)))
    pin = path("M0 44C-30 8 -34 -4 -34 -14A34 34 0 0 1 34 -14C34 -4 30 8 0 44Z", "steel") + letter("?", "#fff", 44, 2, 5)
    return svg(
        480, 270, '<rect width="480" height="270" fill="#E9E0FA"/>' + folds
        + '<path d="M112 190C170 120 230 210 300 140S350 110 372 120" fill="none" '
        'stroke="#fff" stroke-width="7" stroke-dasharray="14 14" opacity=".8"/>' + lifted(pin, 240, 120, 1.25))


def draw():
    for name, body in THINGS.items():
        save("market/" + name, svg(300, 300, lifted(body(), 150, 154, 2.1)))
    save(
        "icons/crystal_spark",
        svg(
            48, 48,
            group(
                path("M24 3L35 15V33L24 45L13 33V15Z", "mint", 2.6)
                + '<path d="M24 4.5V17L34 15.5ZM24 17V43L34 32.5V15.5Z" fill="#0A3A50" opacity=".22"/>'
                '<path d="M24 4.5V17L14 15.5Z" fill="#fff" opacity=".55"/>', -5, 0) + group(things.spark(), 36, 13, .2)))
    save("features/cup", contest("#3A1C70", "#9A55F0", cup(), lambda: shapes.star("gold", 50), 3))
    save("features/cup_day", contest("#B48CF5", "#FFE9C0", cup(), lambda: shapes.star("gold", 50), 3))
    save("features/no_map", no_map())
    save("contests/winter", contest("#124A9E", "#5CC4FF", cup("sky", "indigo"), things.snowflake, 5))
    save("contests/gold", contest("#A8500A", "#FFC84A", cup("gold", "ruby"), things.ingot, 8))
    save("contests/night", contest("#0F1350", "#5A3FD0", cup("steel", "violet"), things.moon, 13))
    save("contests/race", contest("#8A1038", "#FF7A9A", things.rocket(), lambda: shapes.star("cream", 50), 21))
    save("contests/sprint", contest("#06604A", "#5EE8A8", things.bolt(), lambda: things.clover(), 34))
    save("market/map", street_map("#F1ECDF", "#FFFFFF", "#C9E8B4", "#A9D8F5"))
    save("market/map_dark", street_map("#2A2440", "#4A4068", "#2C4A3C", "#24466A"))
