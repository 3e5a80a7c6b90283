"""Dunmarrow: three sisters rule a valley, one with ice, one with leaves, one with fire."""
from brastow import grin
from creatures import both, fire_sister, ice_sister, nature_sister
from games import sisters
from kit import *
import scenes
import shapes
import things

W, H = scenes.W, scenes.H
COLORS = ("sky", "mint", "red")


def leaf():
    return path("M0 -50C40 -34 42 16 0 48C-42 16 -40 -34 0 -50Z", "lime",
                4.4) + f'<path d="M0 -34V58M0 -10L16 -22M0 -10L-16 -22M0 14L18 0M0 14L-18 0" fill="none" {line(4)}/>'


SIGNS = (lambda: group(things.snowflake(), 0, 0, .94), lambda: group(leaf(), 0, -2, .92), lambda: group(things.flame(), 0, 0, .86))


def laughing(sister):
    """She leans to and fro, and laughs."""
    def make():
        lean = {"": 0, "roar": -7, "blink": 6}[shapes.mood]
        return group(sister() + (grin(21, 9) if shapes.mood else ""), 0, 2, 1, lean)

    return make


def wedges(fills):
    count = len(fills)
    if count == 1:
        return circle(0, 0, 42, fills[0], 3.4)
    points = [(42 * math.cos(a), 42 * math.sin(a)) for a in (i * math.tau / count - math.pi / 2 for i in range(count))]
    large = 0
    return "".join(
        path(f"M0 0L{num(x)} {num(y)}A42 42 0 {large} 1 {num(points[(i + 1) % count][0])} {num(points[(i + 1) % count][1])}Z", fill, 3.4)
        for i, ((x, y), fill) in enumerate(zip(points, fills)))


def seal(kinds):
    """The symbol of free spins: closed, or with the signs of those who will be there."""
    turn = {"": 0, "roar": -12, "blink": 10}[shapes.mood]
    rim = "".join(circle(49 * math.cos(a), 49 * math.sin(a), 2.6, "#B8620A", 0) for a in (i * math.tau / 16 for i in range(16)))
    inside = wedges([COLORS[k] for k in (kinds or (0, 1, 2))])
    if not kinds:
        signs = poly(ring(6, 27, 13), "gold", 4) + circle(0, 0, 6, "#fff", 2.6)
    elif len(kinds) == 1:
        signs = group(SIGNS[kinds[0]](), 0, 0, .62)
    else:
        r, k, start = (22, .4, 0) if len(kinds) == 2 else (24, .32, -math.pi / 6)
        signs = "".join(
            group(SIGNS[kind](), r * math.cos(start + i * math.tau / len(kinds)), r * math.sin(start + i * math.tau / len(kinds)), k)
            for i, kind in enumerate(kinds))
    return '<circle r="70" fill="url(#warm)"/>' + circle(0, 0, 56, "gold", 4.6) + rim + group(inside + signs, 0, 0, 1, turn)


def sparkling(body):
    return lambda: group(body(), 0, 0, {"": 1, "roar": 1.05, "blink": .97}[shapes.mood], {"": 0, "roar": 8, "blink": -6}[shapes.mood])


ACTORS = {
    "ice": laughing(ice_sister),
    "nature": laughing(nature_sister),
    "fire": laughing(fire_sister),
    "gem": sparkling(lambda: shapes.diamond("violet")),
    "wild": sparkling(lambda: shapes.wild("WILD", "sky")),
    "seal": lambda: seal(())
} | {
    "seal_" + "".join(map(str, kinds)): (lambda kinds=kinds: seal(kinds))
    for kinds in ((0, ), (1, ), (2, ), (0, 1), (0, 2), (1, 2), (0, 1, 2))
}


def valley(night):
    """Ice on the left, a forest behind the reels, a mountain of fire on the right."""
    sky = ("#0E1248", "#4A2A8A") if night else ("#4FA8F0", "#D8F2FF")
    extra = (linear("sky0", [(0, sky[0], 1),
                             (1, sky[1], 1)]) + linear("ice0", [(0, "#FFFFFF", 1), (.4, "#A6DCF8", 1),
                                                                (1, "#3A7AC8", 1)]) + linear("rock0", [(0, "#7A2A3A", 1),
                                                                                                       (1, "#2E0E2A", 1)])
             + linear("wood0", [(0, "#3FBF6A" if not night else "#1E7A6A", 1),
                                (1, "#12603A" if not night else "#0C2E4A", 1)]) + radial("hot0", "#FF7A2E", .9)
             + radial("sun0", "#FFF6CF" if not night else "#C9B8FF", .8) + linear("lava0", [(0, "#FFE36A", 1), (1, "#F4472E", 1)]))
    peaks = ('<path d="M-30 560L70 150L130 270L190 190L330 560Z" fill="url(#ice0)"/>'
             '<path d="M70 150L92 240L66 290L100 360L60 560H-30Z" fill="#fff" opacity=".35"/>'
             '<path d="M190 190L176 300L214 380L190 560H330Z" fill="#1C4A9A" opacity=".3"/>')
    fire = ('<ellipse cx="1160" cy="190" rx="230" ry="190" fill="url(#hot0)"/>'
            '<path d="M950 560L1096 214Q1160 236 1222 210L1330 560Z" fill="url(#rock0)"/>'
            '<path d="M1096 214Q1160 236 1222 210L1230 240C1214 262 1206 236 1192 262C1186 330 1174 318 1168 268C1152 '
            '250 1146 300 1134 380C1120 366 1126 300 1112 270Z" fill="url(#lava0)"/>')
    smoke = "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="#3A1830" opacity=".35"/>'
                    for x, y, r in ((1150, 160, 34), (1186, 118, 42), (1230, 76, 50)))
    stars = scenes.sparkles(8, 80, (0, 90, W, 400), "#fff", .8) if night else ""
    aurora = ('<path d="M0 180C200 90 420 240 640 150C860 60 1060 200 1280 110V190C1060 '
              '280 860 150 640 240C420 330 200 180 0 270Z" fill="#5BFFC0" opacity=".2"/>') if night else (
                  '<path d="M380 170C400 140 440 140 456 160C480 130 530 140 536 170ZM760 '
                  '130C780 104 812 106 824 122C846 98 892 108 896 132Z" fill="#fff" opacity=".8"/>')

    def tree(x, y, k):
        return (f'<g transform="translate({x} {y}) scale({k})">'
                f'<path d="M0 -120L44 -40H24L60 20H-60L-24 -40H-44Z" fill="url(#wood0)"/>'
                f'<rect x="-8" y="18" width="16" height="30" fill="#4A2A1A"/></g>')

    wood = "".join(
        tree(x, y, k) for x, y, k in ((300, 520, .9), (372, 500, 1.1), (450, 512, .8), (520, 490, 1), (600, 500, .85), (680, 492, 1.05),
                                      (760, 508, .8), (836, 494, 1.1), (910, 516, .9), (980, 530, .8)))
    ground = '<path d="M0 470C320 430 960 430 1280 470V560H0Z" fill="url(#wood0)" opacity=".9"/>' + (
        f'<path d="M0 540C320 480 960 480 1280 540V720H0Z" fill="url(#wood0)"/>'
        f'<path d="M0 540C110 520 240 506 340 504C280 590 160 640 0 660Z" fill="#E8F8FF" opacity=".85"/>'
        f'<path d="M1280 540C1180 520 1060 508 960 506C1020 590 1140 640 1280 660Z" fill="#3A1420" opacity=".85"/>')
    return svg(
        W, H,
        f'<rect width="{W}" height="{H}" fill="url(#sky0)"/><ellipse cx="640" cy="300" rx="560" ry="320" fill="url(#sun0)" opacity=".7"/>'
        + stars + aurora + peaks + smoke + fire + ground + wood, extra)


def vortex():
    arms = "".join(f'<path d="M0 0C60 -20 130 10 150 -70C160 20 110 90 0 0Z" fill="{("#FF7A2E", "#FFC93C")[i % 2]}" '
                   f'opacity=".85" transform="rotate({i * 45})"/>' for i in range(8))
    return f'<circle r="170" fill="url(#hot0)"/>{arms}<circle r="44" fill="#FFF6CF"/><circle r="30" fill="#FFE36A"/>'


def flowers(open_):
    """A bush that keeps its blossoms to itself."""
    bush = "".join(
        group(things.big_leaf("lime" if i % 2 else "mint"), x, y, .62, a)
        for i, (x, y, a) in enumerate(((-44, 24, -60), (44, 24, 60), (-24, 4, -28), (24, 4, 28), (0, 18, 0))))

    def blossom(fill):
        return "".join(group(ellipse(0, -20, 10, 15, fill, 3), 0, 0, 1, a) for a in range(0, 360, 60)) + circle(0, 0, 10, "gold", 3)

    buds = "".join(
        group(blossom(f), x, y, k) if open_ else group(path("M0 -18C12 -10 12 8 0 14C-12 8 -12 -10 0 -18Z", f, 3.4), x, y, k * .8)
        for f, x, y, k in (("rose", -34, -12, .95), ("gold", 4, -34, 1.1), ("violet", 38, -8, .9)))
    return bush + buds


def draw():
    for name, make in ACTORS.items():
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/dunmarrow/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.08)))
        save("games/dunmarrow/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.08)))
    shard = poly([(0, -46), (15, -8), (9, 34), (-9, 34), (-15, -8)], "sky", 4) + '<path d="M0 -42L-12 -8L0 30Z" fill="#fff" opacity=".55"/>'
    save("games/dunmarrow/shard", svg(60, 110, lifted(shard, 30, 56)))
    smoke = "".join(
        circle(x, y, r, "steel", 0, 'opacity=".85"') for x, y, r in ((-44, 12, 34), (40, 16, 36), (-8, -28, 40), (6, 30, 38), (-2, 2, 40)))
    save("games/dunmarrow/smoke", svg(190, 190, group(smoke, 95, 95)))
    save("games/dunmarrow/fireball", svg(120, 120, lifted(things.flame(), 60, 62, .85)))
    save("games/dunmarrow/vortex", svg(360, 360, group(vortex(), 180, 180), radial("hot0", "#FF5A1E", .95)))
    for i, is_open in enumerate((False, True), 1):
        save(f"games/dunmarrow/flowers_{i}", svg(160, 120, lifted(flowers(is_open), 80, 66)))
    save("games/dunmarrow/background", valley(False))
    save("games/dunmarrow/background_free", valley(True))
    for kind in scenes.SIZES:
        save("games/dunmarrow/tile_" + kind, scenes.tile(kind, "sky", sisters(), (SIGNS[0](), SIGNS[2]()), "", 4))
