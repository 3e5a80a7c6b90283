"""Rastivel: a clearing in autumn, where the animals keep their honey."""
import random

from kit import *
import creatures
import places
import scenes
import shapes
import things
import wins

JACKPOTS = {"mini": "mint", "minor": "sky", "major": "violet", "royal": "ruby"}


def jar(glass="gold", cloth="ruby", mark=""):
    """Honey in a jar. The client writes on it, or a sign says what it holds."""
    body = path("M-50 -22C-62 -6 -62 44 -46 58C-30 68 30 68 46 58C62 44 62 -6 50 -22Z", glass)
    honey = (f'<path d="M-50 -8C-34 2 -20 -14 0 -6C18 2 34 -12 51 -6C58 12 56 44 '
             f'44 54C28 62 -28 62 -44 54C-56 44 -58 12 -50 -8Z" fill="#B8620A" opacity=".28"/>')
    lid = path(
        "M-52 -24C-60 -40 -44 -56 -30 -56H30C44 -56 60 -40 52 -24C40 -14 26 -26 14 -16C4 -10 -4 -10 -14 -16C-26 -26 -40 -14 -52 -24Z",
        cloth) + f'<path d="M-44 -38H44" stroke="#FFE38A" stroke-width="6" stroke-linecap="round"/>'
    return '<circle r="76" fill="url(#warm)" opacity=".8"/>' + body + honey + shine(
        "M-46 0C-44 -12 -36 -14 -32 -12C-38 6 -38 28 -34 44C-48 36 -48 14 -46 0Z", .55) + lid + mark


def sign(body, fill="cream"):
    return circle(0, 18, 32, fill, 3.6) + group(body, 0, 18, .44)


def wild_flower():
    return shapes.wild("WILD", "orange")


def doubling_wild():
    return wild_flower() + group(circle(0, 0, 25, "ruby", 3.6) + letter("x2", "#fff", 30, 11, 6), 46, 44)


def tall_wild(more=""):
    """A wild that covers a whole reel."""
    leaves = "".join(
        group(things.big_leaf(fill), x, y, .62, turn)
        for x, y, fill, turn in ((44, 62, "orange", 10), (120, 66, "gold", 84), (40, 424, "gold", -90), (122, 420, "orange", 180)))
    board = rect(7, 7, 148, 472, 26, "brown",
                 5) + rect(19, 19, 124, 448, 18, "orange",
                           3.4) + '<path d="M81 30V456" stroke="#FFE38A" stroke-width="60" stroke-linecap="round" opacity=".28"/>'
    letters = "".join(group(letter(one, "gold", 92, 34, 12), 81, 118 + 84 * k) for k, one in enumerate("WILD"))
    return svg(
        162, 486, board + leaves + (group(letters, 0, -34) if more else letters) +
        (group(circle(0, 0, 42, "ruby", 5) + letter(more, "#fff", 48, 17, 9), 81, 420) if more else ""))


SIGNS = (lambda: jar("orange", "mint", sign(group(things.big_leaf(), 0, 0, 1.15) + letter("x2", "gold", 70, 26, 12))),
         lambda: jar("rose", "mint", sign(things.berry())), lambda: jar("lime", "ruby", sign(things.big_leaf("mint"))),
         lambda: jar("violet", "gold", sign(letter("x", "gold", 130, 40, 12))), lambda: jar("gold", "indigo", sign(creatures.bee())))


def stump():
    """Nothing to win, only moss."""
    return ('<g opacity=".55">' + path("M-40 -10C-40 -22 40 -22 40 -10L46 34C30 44 -30 44 -46 34Z", "brown", 3)
            + ellipse(0, -11, 40, 12, "sand", 3) + f'<ellipse cy="-11" rx="24" ry="6" fill="none" stroke="#A9683A" stroke-width="3"/>'
            + "</g>")


def clearing(sky, sun, leaves, ground, free):
    extra = linear("sky0", [(0, sky[0], 1), (.5, sky[1], 1), (1, sky[2], 1)]) + radial("sun0", sun, .95)
    rng = random.Random(4)

    def tree(x, s, c, bark):
        crown = "".join(f'<circle cx="{dx}" cy="{dy}" r="{r}" fill="{c[k % len(c)]}"/>'
                        for k, (dx, dy, r) in enumerate(((-70, -330, 90), (60, -350, 100), (0, -430, 100), (-110, -400, 70),
                                                         (116, -420, 74), (0, -330, 80))))
        return group(
            f'<path d="M-30 10C-20 -80 -24 -200 -34 -320H30C22 -200 24 -80 40 10Z" fill="{bark}"/>'
            f'<path d="M-6 0C0 -90 -8 -200 -10 -300" fill="none" stroke="#000" stroke-width="8" opacity=".14"/>' + crown, x, 640, s)

    far = "".join(tree(x, s, (leaves[2], leaves[3]), "#6A3A3A") for x, s in ((250, .5), (390, .42), (880, .46), (1030, .54), (640, .36)))
    near = tree(62, 1.12, leaves, "#5A2E26") + tree(1218, 1.16, leaves[::-1], "#5A2E26")
    hills = (f'<path d="M0 560C260 500 420 540 640 552C880 540 1060 500 1280 560V720H0Z" fill="{ground[0]}"/>'
             f'<path d="M0 632C300 588 520 616 660 628C880 612 1060 588 1280 632V720H0Z" fill="{ground[1]}"/>')
    lying = "".join(
        group('<path d="M0 -8C8 -8 12 0 0 12C-12 0 -8 -8 0 -8Z"/>', rng.uniform(0, 1280), rng.uniform(640, 712), rng.uniform(.7, 1.5),
              rng.uniform(0, 360), f'fill="{rng.choice(leaves)}"') for _ in range(60))
    hive = lifted(
        path("M-40 0C-40 -50 40 -50 40 0C40 34 20 50 0 50C-20 50 -40 34 -40 0Z", "gold")
        + f'<path d="M-38 -14H38M-40 6H40M-32 26H32" {line(3.4)} opacity=".5"/>' + circle(0, 10, 9, INK, 0), 238, 334,
        .8) + f'<path d="M238 290V120" stroke="{INK}" stroke-width="5"/>'
    bees = "".join(group(creatures.bee(), x, y, .3, t) for x, y, t in ((176, 402, -14), (292, 376, 10), (1110, 330, 16)))
    mushrooms = lifted(things.mushroom(), 200, 640, .62) + lifted(things.mushroom("orange"), 1076, 646, .54, 8)
    return svg(
        1280, 720, f'<rect width="1280" height="720" fill="url(#sky0)"/>' +
        (scenes.sparkles(3, 80, (0, 70, 1280, 460), "#FFF0A8", .9) if free else "")
        + f'<circle cx="640" cy="330" r="460" fill="url(#sun0)" opacity=".7"/>' + rays(640, 330, 1100, 14, .06, 4) + far + hills + hive + near
        + bees + lying + mushrooms, extra)


def board(name, friends, ribbon):
    save(f"games/rastivel/{name}", svg(960, 640, friends + lifted(wins.board(640, 360, ribbon), 480, 414), wins.gold_rim(360)))


def draw():
    folder = "games/rastivel/"
    bodies = {"berry": things.berry(), "blank": stump(), "extra": creatures.bee(), "prize": jar()}
    bodies |= {f"prize_{name}": jar(color, "gold" if color != "gold" else "ruby") for name, color in JACKPOTS.items()}
    bodies |= {f"prize_fg{i}": make() for i, make in enumerate(SIGNS)}
    for name, make in {
            "high1": creatures.fox,
            "owl": lambda: creatures.owl("orange"),
            "high2": things.acorn,
            "high3": lambda: things.mushroom("orange"),
            "high4": things.big_leaf,
            "wild": wild_flower,
            "wild_x2": doubling_wild
    }.items():
        shapes.celebrate(folder + "symbols/" + name,
                         lambda: svg(160, 160, lifted(make(), *((80, 79, 1.1) if name.startswith("high") else (80, 78, 1.04)))))
    for name, body in bodies.items():
        save(folder + "symbols/" + name, svg(160, 160, lifted(body, 80, 78, 1.04)))
    save(
        folder + "background",
        clearing(("#F08A4A", "#FFC07A", "#FFF0C0"), "#FFF6D0", ("#E8602E", "#F59A2E", "#C8422E", "#F5C04A"), ("#B8762E", "#8A4E26"), False))
    save(folder + "background_free",
         clearing(("#2A1A50", "#7A3A6A", "#F0904A"), "#FFD07A", ("#8A2E4A", "#B8502E", "#5E2450", "#D88A3A"), ("#5A3048", "#3A1E38"), True))
    save(folder + "wild_tall", tall_wild())
    save(folder + "wild_tall_x2", tall_wild("x2"))
    board("respins",
          lifted(jar(), 480, 126, 1.7) + lifted(creatures.fox(), 300, 170, 1.2, -8) + lifted(creatures.owl("orange"), 660, 170, 1.15, 8),
          "orange")
    for kind, (w, h) in scenes.SIZES.items():
        save(folder + "tile_" + kind,
             scenes.tile(kind, "orange", creatures.fox(), (jar(), creatures.owl("orange")), places.strip("forest", w, h)))
