"""Cindrel: inside a volcano, where embers fall and pile up."""
import random

from kit import *
import creatures
import dropart
import ossavel
import scenes
import things


def ember(core="red"):
    """A glowing stone; the client writes on it."""
    rock = path("M-50 -22L-30 -50L10 -56L46 -36L58 2L42 42L4 56L-36 48L-58 14Z", "brown")
    cracks = ('<path d="M-50 -22L-34 -14M46 -36L32 -26M42 42L30 30M-36 48L-26 32M10 '
              '-56L8 -42" stroke="#FFB03A" stroke-width="5" stroke-linecap="round"/>')
    return '<circle r="76" fill="url(#hot)"/>' + rock + cracks + path("M-36 -14L-20 -34L8 -38L32 -24L40 2L28 28L2 38L-26 32L-40 8Z",
                                                                      core, 3.6) + shine(
                                                                          "M-28 -14L-16 -28L6 -31L24 -21C6 -24 -14 -22 -28 -14Z", .45)


def sitting():
    """The dragon whole: it minds the reels while the phone lies."""
    wing = path(
        "M34 30C70 -30 112 -44 132 -36C118 -18 122 -4 130 10C112 6 102 16 104 34C88 28 74 38 72 54C58 48 44 52 36 62Z", "orange", 5
    ) + f'<path d="M40 46C66 8 96 -16 126 -32M42 54C66 30 92 16 124 10M42 58C60 44 80 36 100 32" fill="none" {line(3.4)} opacity=".5"/>'
    tail = path("M40 150C92 168 128 138 118 98C112 78 94 82 98 98C104 124 78 132 44 116Z", "orange", 5) + path(
        "M106 92L92 66L128 62L132 98Z", "gold", 4.6)
    body = path("M-52 44C-66 84 -70 128 -58 162H58C70 128 66 84 52 44C34 26 -34 26 -52 44Z", "orange", 5.4) + path(
        "M-30 52C-38 90 -36 130 -26 160H26C36 130 38 90 30 52Q0 38 -30 52Z", "cream", 4) + "".join(
            f'<path d="M{-w} {y}Q0 {y + 10} {w} {y}" fill="none" {line(3.4)} opacity=".45"/>'
            for y, w in ((72, 33), (94, 35), (116, 35), (138, 31)))
    feet = creatures.both(
        path("M18 150C22 136 58 136 62 152C64 168 16 168 18 150Z", "orange", 4.8)
        + f'<path d="M32 156V164M46 156V164" {line(3.4)}/>') + creatures.both(
            path("M40 70C58 76 62 104 48 116C36 118 30 106 34 96Z", "orange", 4.6))
    return creatures.both(wing) + tail + body + feet + group(creatures.dragon("orange", "#FFF3C4"), 0, -28, 1.04)


def volcano(free):
    rng = random.Random(6)
    sky = ("#2A0818", "#7A1A1A", "#F0602A") if not free else ("#3A0A2A", "#B0283A", "#FFC04A")
    extra = linear("sky0", [(0, sky[0], 1), (.55, sky[1], 1),
                            (1, sky[2], 1)]) + radial("lava", "#FFD25E", .95) + linear("flow", [(0, "#FFF0A8", 1), (.4, "#FF9838", 1),
                                                                                                (1, "#F4472E", 1)])
    rocks = "".join(f'<path d="M{x - w} 720L{x - w * .55:.0f} {h}L{x - w * .2:.0f} {h + 50}L{x + w * .1:.0f} '
                    f'{h - 40}L{x + w * .5:.0f} {h + 30}L{x + w} 720Z" fill="{c}"/>'
                    for x, w, h, c in ((60, 200, 240, "#3A1020"), (1220, 210, 220, "#3A1020"), (210, 130, 420, "#260A18"), (1080, 140, 430,
                                                                                                                            "#260A18")))
    cone = ('<path d="M200 660L560 60Q640 92 720 60L1080 660Z" fill="#4A1424"/>'
            '<path d="M560 60Q640 92 720 60L706 86Q640 112 574 86Z" fill="url(#flow)"/>'
            '<path d="M600 92C590 160 620 200 606 280C600 360 640 420 600 660H700C650 480 690 320 676 250C668 190 700 '
            '150 684 90Z" fill="url(#flow)"/>')
    sparks = "".join(f'<circle cx="{rng.uniform(0, 1280):.0f}" cy="{rng.uniform(0, 620):.0f}" '
                     f'r="{rng.choice((2, 3, 3, 5))}" fill="{rng.choice(("#FFD25E", "#FF9838", "#FFF0A8"))}" '
                     f'opacity="{rng.uniform(.4, 1):.2f}"/>' for _ in range(90))
    lake = ('<path d="M0 640Q160 620 320 642T640 640T960 642T1280 636V720H0Z" fill="url(#flow)"/>'
            '<path d="M0 664Q200 650 400 668T800 664T1280 660V720H0Z" fill="#8A1A1A" opacity=".5"/>')
    return svg(
        1280, 720, f'<rect width="1280" height="720" fill="url(#sky0)"/>'
        f'<ellipse cx="640" cy="60" rx="420" ry="240" fill="url(#lava)" opacity=".7"/>{cone}{rocks}{lake}{sparks}', extra)


def draw():
    DEFS["hot"] = radial("hot", "#FF8A2A", .85)
    dropart.draw("cindrel", lambda: creatures.dragon("red", "#FFE0A0"),
                 (lambda: creatures.dragon("orange", "#FFF3C4"), things.flame, lambda: things.gem("ruby"), lambda: things.gem("orange"),
                  lambda: things.lantern("red"), lambda: things.rune("violet")), "red", "gold", "red", ember, volcano, "red", "#2A0A18",
                 (things.flame, ember))
    DEFS["cold"] = radial("cold", "#A6E6FF", .8)
    for kind in scenes.SIZES:  # they open Ossavel
        save(f"games/cindrel/tile_{kind}", scenes.tile(kind, "sky", creatures.penguin(), (ossavel.ice(), things.snowflake()), ""))
    save("games/cindrel/dragon", svg(300, 330, lifted(sitting(), 150, 134, 1.06)))
