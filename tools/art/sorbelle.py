"""Sorbelle: the workshop of a hamster who has built a machine that copies things."""
from creatures import both
from kit import *
import creatures
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
MORE = (linear("pelt", [(0, "#FFE0B0", 1), (.5, "#EFA95E", 1),
                        (1, "#B96A28", 1)]) + linear("copper", [(0, "#FFC9A0", 1), (.5, "#D9793E", 1),
                                                                (1, "#8A3A16", 1)]) + linear("glassy", [(0, "#E8FAFF", .9),
                                                                                                        (.5, "#9ADCF2", .55),
                                                                                                        (1, "#5AA8D8", .8)], 1, 0)
        + linear("bench", [(0, "#B9774A", 1),
                           (1, "#6E3A1E", 1)]) + linear("room", [(0, "#1C4A52", 1),
                                                                 (1, "#2F7A74", 1)]) + linear("roomf", [(0, "#3A2468", 1),
                                                                                                        (1, "#7A3A8A", 1)]))


def hamster():
    ear = circle(-34, -38, 15, "pelt", 4.4) + circle(-34, -38, 7, "rose", 0)
    cheeks = both(circle(-34, 20, 23, "pelt", 4.4) + circle(-33, 22, 15, "cream", 0))
    head = path("M-46 2C-46 -32 -24 -44 0 -44C24 -44 46 -32 46 2C46 36 26 50 0 50C-26 50 -46 36 -46 2Z", "pelt", 4.6)
    goggles = rect(-50, -34, 100, 12, 5, "brown",
                   3.6) + both(circle(-18, -29, 15, "copper", 4) + circle(-18, -29, 9, "sky", 3) + circle(-21, -32, 3, "#fff", 0))
    face = ellipse(0, 26, 22, 16, "cream", 0) + shapes.eyes(18, 2, 7) + path("M-6 12H6L0 19Z", "rose", 3) + (shapes.mouth(
        23, 9) if shapes.mood == "roar" else f'<path d="M-9 25Q0 30 9 25" fill="none" {line(3)}/>' + rect(-6, 28, 12, 10, 2, "#fff", 2.6))
    return both(ear) + cheeks + head + goggles + face


def gear():
    teeth = "".join(group(rect(-10, -60, 20, 22, 4, "copper", 4.4), 0, 0, 1, a) for a in range(0, 360, 45))
    return teeth + circle(0, 0, 44, "copper", 5) + circle(0, 0, 20, "#2F1B16", 4.4) + circle(0, 0, 11, "gold", 3.6) + shine(
        "M-34 -8C-32 -26 -18 -35 -2 -36C-14 -28 -22 -18 -25 -6Z", .6)


def flask():
    return path("M-14 -56H14V-20L44 38C48 50 40 56 30 56H-30C-40 56 -48 50 -44 38L-14 -20Z", "glassy", 5) + path(
        "M-28 12H28L42 38C45 48 38 52 30 52H-30C-38 52 -45 48 -42 38Z", "lime", 0) + "".join(
            circle(x, y, r, "#fff", 0, 'opacity=".75"')
            for x, y, r in ((-14, 34, 6), (8, 24, 4), (18, 42, 5), (-2, 4, 4))) + rect(-20, -62, 40, 10, 4, "copper", 4)


def coil():
    spark = path("M4 -64L-12 -40H2L-8 -18L22 -46H6L16 -64Z", "sky", 4)
    rings = "".join(ellipse(0, y, 26 + k * 3, 8, "copper", 3.8) for k, y in enumerate((2, 14, 26, 38)))
    return '<circle r="64" cy="-14" fill="url(#white)" opacity=".5"/>' + rings + ellipse(0, -14, 30, 14, "steel", 4.6) + spark + rect(
        -34, 44, 68, 14, 5, "indigo", 4.4) + group(letter("WILD", "#FFF6CF", 28, 10, 6), 0, 28)


def jar():
    coins = "".join(
        ellipse(x, y, 15, 8, "gold", 3) for x, y in ((-18, 38), (14, 40), (-2, 28), (-22, 22), (20, 24), (2, 14), (-14, 6), (16, 8)))
    return coins + path("M-40 -30C-48 -20 -46 40 -40 50C-30 58 30 58 40 50C46 40 48 -20 40 -30Z", "glassy", 5, 'fill-opacity=".55"') + rect(
        -40, -48, 80, 20, 7, "copper", 4.6) + shine("M-34 -16C-38 6 -36 26 -32 40C-28 24 -28 0 -24 -18Z", .6)


def clock():
    return both(circle(-30, -46, 15, "copper", 4.4) + path("M-34 44L-46 60", "none", 9)) + circle(0, 2, 48, "mint", 5) + circle(
        0, 2, 36, "cream", 4) + f'<path d="M0 2V-22M0 2L18 12" {line(6)} fill="none"/>' + "".join(
            circle(30 * math.cos(a), 2 + 30 * math.sin(a), 2.6, INK, 0)
            for a in (math.tau * i / 12 for i in range(12))) + rect(-5, -62, 10, 14, 4, "gold", 3.4)


ACTORS = {
    "hamster": hamster,
    "rocket": things.rocket,
    "flask": flask,
    "gear": gear,
    "coil": coil,
    "jar": jar,
    "clock": clock,
    "crown": lambda: shapes.crown("gold", "ruby", "sky")
}


def tall(name, fill):
    """As high as a reel: a glass tube in which the thing hangs, large."""
    make = ACTORS[name]
    tube = rect(5, 5, 150, 476, 30, fill, 6) + f'<rect x="14" y="14" width="132" height="458" rx="24" fill="#fff" opacity=".16"/>'
    caps = rect(2, 2, 156, 34, 12, "copper", 5) + rect(2, 450, 156, 34, 12, "copper", 5) + "".join(
        circle(x, y, 4, "gold", 2.4) for x in (22, 80, 138) for y in (19, 467))
    small = lifted(make(), 80, 92, .72, -8) + lifted(make(), 80, 366, .72, 8) if name in ("coil",
                                                                                          "crown") else lifted(make(), 80, 92, .8, -6)
    return svg(
        160, 486, tube + small + lifted(make(), 80, 226, 1.18) + caps
        + '<path d="M26 50V430" stroke="#fff" stroke-width="9" opacity=".5" stroke-linecap="round"/>', MORE)


def bolts():
    way = lambda pts: "M" + "L".join(f"{x} {y}" for x, y in pts)
    lines = (((150, 0), (110, 90), (170, 150), (90, 260), (190, 330), (120, 430), (170, 520), (130, 620)),
             ((60, 30), (90, 140), (30, 230), (80, 330), (20, 450), (70, 590)), ((270, 20), (230, 120), (300, 220), (240, 340), (310, 460),
                                                                                 (250, 600)))
    return svg(
        330, 620, "".join(f'<path d="{way(p)}" fill="none" stroke="#fff" stroke-width="{w}" stroke-linejoin="round" opacity="{o}"/>'
                          for p in lines for w, o in ((26, .18), (13, .4), (5, 1))))


def gauge():
    ticks = "".join(f'<path d="M0 -62V-50" stroke="{INK}" stroke-width="5" transform="rotate({a})"/>' for a in range(-120, 121, 30))
    zone = '<path d="M36 -44A57 57 0 0 1 50 28" fill="none" stroke="#F0325F" stroke-width="11"/>'
    return svg(
        180, 180,
        lifted(
            circle(0, 0, 84, "copper", 6) + circle(0, 0, 69, "cream", 4.6) + zone + ticks
            + "".join(circle(76.500 * math.cos(a), 76.500 * math.sin(a), 3.600, "gold", 2)
                      for a in (math.tau * i / 8 for i in range(8))) + shine("M-56 -16C-50 -42 -28 -56 -4 -58C-26 -46 -40 -30 -44 -8Z", .7),
            90, 90), MORE)


def shop(free, paint="room", more=""):
    wall = f'<rect width="1280" height="720" fill="url(#{"roomf" if free else paint})"/>' + "".join(
        f'<path d="M0 {y}H1280" stroke="#0C2A30" stroke-width="3" opacity=".35"/>'
        + "".join(f'<path d="M{x + (y // 60 % 2) * 50} {y}V{y + 60}" stroke="#0C2A30" stroke-width="3" opacity=".35"/>'
                  for x in range(0, 1300, 100)) for y in range(0, 600, 60))
    pipes = "".join(
        f'<path d="{d}" fill="none" stroke="{INK}" stroke-width="30"/><path d="{d}" fill="none" stroke="url(#copper)" stroke-width="21"/>'
        for d in ("M-20 60H180V620", "M1300 90H1100V620", "M300 -20V70H980V-20"))
    shelf = lambda x, w, y, what: rect(x, y, w, 14, 4, "brown", 4) + "".join(
        lifted(make(), x + w * (k + 1) / (len(what) + 1), y - 32, .62) for k, make in enumerate(what))
    # In the middle of either wall hangs a gauge.
    goods = shelf(-20, 180, 350, (flask, gear, things.bulb)) + shelf(1172, 130, 350, (clock, flask)) + shelf(
        -20, 130, 520, (jar, things.rocket)) + shelf(1172, 130, 520, (gear, things.book))
    bench = ('<path d="M0 604H1280V720H0Z" fill="url(#bench)"/><path d="M0 604H1280" stroke="#3E1C0C" stroke-width="8"/>'
             '<path d="M0 644H1280M0 688H1280" stroke="#3E1C0C" stroke-width="3" opacity=".5"/>')
    sparks = bolts().split(">", 1)[1].rsplit("</svg>", 1)[0] if free else ""
    return svg(
        W, H, wall + (f'<g opacity=".55" transform="translate(60,0)">{sparks}</g><g opacity=".55" transform="translate(900,0)">{sparks}</g>'
                      if free else "") + pipes + goods + bench, MORE + more)


def draw():
    for name, make in ACTORS.items():
        shapes.celebrate("games/sorbelle/symbols/" + name, lambda: svg(160, 160, lifted(make(), 80, 82, 1.16), MORE), name != "jar")
    for name, fill in (("coil", "indigo"), ("jar", "violet"), ("crown", "ruby"), ("clock", "teal")):
        save("games/sorbelle/tall_" + name, tall(name, fill))
    save("games/sorbelle/hamster", svg(180, 180, lifted(hamster(), 90, 94, 1.4), MORE))
    save("games/sorbelle/gauge", gauge())
    save("games/sorbelle/needle", svg(20, 130, path("M10 4L17 68H3Z", "ruby", 3.4) + circle(10, 65, 8.5, "gold", 3.4)))
    save(
        "games/sorbelle/frame",
        svg(
            160, 486,
            rect(4, 4, 152, 478, 14, "#1F4F58", 6)
            + '<rect x="11" y="11" width="138" height="464" rx="9" fill="none" stroke="#FFC93C" stroke-width="5"/>'
            '<path d="M14 164H146M14 322H146" stroke="#FFC93C" stroke-width="3" opacity=".6"/>'))
    claw = lambda y, turn: group(
        rect(-70, -10, 140, 20, 8, "copper", 5) + both(path("M-70 -8L-92 12L-86 44L-70 38L-74 18L-58 6Z", "steel", 5)) + circle(
            0, 0, 15, "gold", 4.4), 98, y, 1, turn)
    save("games/sorbelle/claws", svg(196, 540, claw(18, 0) + claw(522, 180), MORE))
    save("games/sorbelle/lightning", bolts())
    save(
        "games/sorbelle/free_spins",
        svg(
            960, 640,
            lifted(shapes.acting("roar", hamster), 480, 116, 1.8) + lifted(wins.board(640, 360, "teal"), 480, 414)
            + lifted(clock(), 186, 516, 1.15, -8) + lifted(clock(), 774, 516, 1.15, 8), MORE + wins.gold_rim(360)))
    save(
        "games/sorbelle/summary",
        svg(
            960, 640,
            lifted(shapes.acting("blink", hamster), 480, 116, 1.8) + lifted(wins.board(640, 360, "orange"), 480, 414)
            + lifted(jar(), 186, 516, 1.2, -8) + lifted(ACTORS["crown"](), 774, 520, 1.1, 8), MORE + wins.gold_rim(360)))
    save("games/sorbelle/background", shop(False))
    save("games/sorbelle/background_free", shop(True))
    save("games/sorbelleold/background", shop(False, "lamplight", linear("lamplight", [(0, "#4A2418", 1), (1, "#B0703A", 1)])))
    for kind in scenes.SIZES:
        save("games/sorbelle/tile_" + kind, scenes.tile(kind, "teal", hamster(), (flask(), gear()), "", 5, MORE))
