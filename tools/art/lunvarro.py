"""Lunvarro: an arcade on the moon. Jewels burst, a bomb with them, and a coin opens the machines."""
import random

from brastow import grin, look
from creatures import both
from kit import *
import scenes
import shapes
import things

W, H = scenes.W, scenes.H


def faceted(points, fill, k=.6):
    """A cut stone of any outline: its facets catch the light from above."""
    cx, cy = sum(x for x, _ in points) / len(points), sum(y for _, y in points) / len(points)
    inner = [(cx + (x - cx) * k, cy + (y - cy) * k) for x, y in points]
    facets = ""
    for i, a in enumerate(points):
        j = (i + 1) % len(points)
        light = -((a[1] + points[j][1]) / 2 - cy) / 56 + ((a[0] + points[j][0]) / 2 - cx) / -110
        facets += poly([a, points[j], inner[j], inner[i]], "#fff" if light > 0 else "#0A1050", 0,
                       f'opacity="{min(.5, abs(light) * .5 + .06):.2f}"')
    return poly(points, fill, 4.6) + facets


def face(y=0, dx=14):
    return shapes.eyes(dx, y, 5.6) + grin(y + 10, 8)


def sides(count, r, turn=-90, squash=1.0):
    return [(r * math.cos(a), r * squash * math.sin(a)) for a in (math.radians(turn + i * 360 / count) for i in range(count))]


JEWELS = {
    "ruby": lambda: faceted([(-30, -46), (30, -46), (56, -14), (0, 54), (-56, -14)], "ruby") + face(-16),
    "moonstone": lambda: circle(0, 0, 52, "sky", 4.6) + circle(0, 0, 36, "#fff", 0, 'opacity=".2"') + things.oval_shine(
        -24, -28, 8, 14, 45) + face(-2),
    "emerald": lambda: faceted([(-30, -52), (30, -52), (48, -34), (48, 34), (30, 52), (-30, 52), (-48, 34),
                                (-48, -34)], "mint", .66) + face(-4),
    "amethyst": lambda: faceted(sides(6, 57), "violet", .62) + face(-2),
    "topaz": lambda: faceted(sides(3, 68, -90), "orange", .5) + face(2, 11),
    "star": lambda: poly(ring(5, 62, 33), "gold", 4.6) + poly(ring(5, 46, 25), "#fff", 0, 'opacity=".25"') + face(-6, 11),
    "rose": lambda: faceted(sides(4, 60, -90), "rose", .58) + face(-4, 12),
}


def bomb():
    spark = {"": 1, "roar": 1.5, "blink": 1.2}[shapes.mood]
    fuse = f'<path d="M22 -32C30 -48 44 -50 50 -42" fill="none" {line(7)}/>' + group(
        poly(ring(6, 15, 7), "gold", 3) + poly(ring(6, 8, 4), "#fff", 0), 52, -42, spark, 20 * spark)
    return fuse + circle(-4, 12, 46, "indigo") + rect(10, -40, 22, 17, 4, "steel", 3.6,
                                                      'transform="rotate(38 21 -32)"') + things.oval_shine(-26, -10, 7, 14, 40) + group(
                                                          look(15, 6, 11), -4) + group(grin(22, 11), -4)


def coin():
    return '<circle r="66" fill="url(#warm)"/>' + circle(0, 0, 53, "gold", 4.6) + circle(0, 0, 41, "#FFE08A", 3) + group(
        things.moon("orange"), -4, 2, .52)


def machine(full=6):
    """It takes a coin: a dome full of jewels over a slot."""
    lamps = "".join(circle(x, 47, 5, c, 2.8) for x, c in ((-26, "ruby"), (26, "mint")))
    body = path("M-46 14H46L52 58H-52Z", "indigo") + rect(-18, 24, 36, 26, 6, "steel", 3.4) + rect(-3, 28, 6, 18, 3, INK, 0) + lamps
    stones = "".join(
        poly(sides(6, 10, -90 + i * 17), f, 2.6, f'transform="translate({x} {y})"')
        for i, (x, y, f) in enumerate(((-24, -2, "ruby"), (-4, 2, "gold"), (18, -2, "sky"), (-14, -18, "mint"), (8, -17, "violet"),
                                       (28, -14, "rose"))[:full]))
    dome = path("M-46 14C-52 -34 -32 -60 0 -60C32 -60 52 -34 46 14Z", "#BFEFFF", 4.4,
                'fill-opacity=".45"') + (stones + shine("M-36 -2C-38 -28 -26 -44 -12 -48C-20 -34 -26 -18 -24 0Z", .7))
    return dome + body + rect(-50, 8, 100, 14, 7, "gold")


def scatter():
    return '<circle r="68" fill="url(#warm)"/>' + group(
        machine(3) + group(look(14, 0, 10) + grin(13, 9), 0, -30), 0, 2, .98, {
            "": 0,
            "roar": -6,
            "blink": 6
        }[shapes.mood])


ACTORS = JEWELS | {"bomb": bomb, "machine": scatter}


def moon_ground(free):
    sky = ("#0B0930", "#2A1E78", "#6B4BD0") if not free else ("#12042E", "#5A1470", "#E0508A")
    ground = ("#B9B4E8", "#5C54A8") if not free else ("#F0B0D8", "#8A3A90")
    far = ("#8A84C8", "#4A4290") if not free else ("#C07AB8", "#64287A")
    extra = linear("sky0", [(0, sky[0], 1), (.6, sky[1], 1),
                            (1, sky[2], 1)]) + linear("ground0", [(0, ground[0], 1), (1, ground[1], 1)]) + linear(
                                "far0", [(0, far[0], 1), (1, far[1], 1)]) + radial("earth0", "#8FD8FF", .7)
    earth = f'<circle cx="1090" cy="200" r="190" fill="url(#earth0)" opacity=".7"/>' + circle(1090, 200, 84, "sky", 0) + (
        '<path d="M1040 150C1066 132 1100 140 1104 160C1096 184 1062 176 1050 '
        '196C1034 186 1028 164 1040 150ZM1092 214C1120 200 1150 212 1148 234C1132 262 1104 270 1094 252C1086 238 1082 '
        '222 1092 214Z" fill="#3EDC9A"/>') + '<path d="M1026 238A84 84 0 0 0 1172 222A96 96 0 0 1 1026 238Z" fill="#0A1050" opacity=".3"/>'
    rng = random.Random(4)
    craters = "".join(f'<ellipse cx="{x:.0f}" cy="{y:.0f}" rx="{r:.0f}" ry="{r * .3:.0f}" fill="#2A2068" opacity=".3"/>'
                      f'<ellipse cx="{x:.0f}" cy="{y + r * .07:.0f}" rx="{r * .86:.0f}" ry="{r * .2:.0f}" fill="#fff" opacity=".14"/>'
                      for x, y, r in ((rng.choice((rng.uniform(0, 230), rng.uniform(1050, 1280))), rng.uniform(606, 706),
                                       rng.uniform(20, 56)) for _ in range(12)))
    arcade = "".join(
        lifted(machine(), x, y, k, t, "soft")
        for x, y, k, t in ((66, 548, 1.1, -6), (164, 498, .72, 5), (1212, 556, 1.14, 6), (1110, 500, .7, -5)))
    neon = "".join(f'<path d="{d}" fill="none" stroke="{c}" stroke-width="22" stroke-linecap="round" '
                   f'filter="url(#neon)" opacity=".55"/>'
                   f'<path d="{d}" fill="none" stroke="{c}" stroke-width="7" stroke-linecap="round"/>'
                   for d, c in (("M24 500V290C24 200 180 200 180 290V330", "#FF77BC"), ("M1256 500V300C1256 214 1110 214 1110 300V340",
                                                                                        "#22CFCB")))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>' + scenes.sparkles(3 if free else 8, 130, (0, 60, W, 520), "#fff", .9)
        + earth + neon + '<path d="M0 500C90 440 190 470 280 512C420 470 560 516 700 500C860 '
        '470 960 520 1060 498C1150 456 1220 470 1280 500V720H0Z" fill="url(#far0)"/>'
        + '<path d="M0 592C200 552 420 592 640 584C860 576 1080 552 1280 588V720H0Z" fill="url(#ground0)"/>' + craters + arcade, extra)


def arcade():
    """The hall below the dome, where the machines stand."""
    tube = lambda d, c, w=7: (f'<path d="{d}" fill="none" stroke="{c}" stroke-width="{w * 3}" stroke-linecap="round" '
                              f'stroke-linejoin="round" filter="url(#neon)" opacity=".6"/>'
                              f'<path d="{d}" fill="none" stroke="{c}" stroke-width="{w}" stroke-linecap="round" stroke-linejoin="round"/>')
    window = circle(640, 196, 168, "#0B0930", 10) + scenes.sparkles(
        5, 60, (500, 60, 780, 330), "#fff", .95) + '<circle cx="672" cy="214" r="130" fill="url(#earth0)" opacity=".8"/>' + circle(
            672, 214, 66, "sky",
            0) + ('<path d="M632 176C652 160 680 166 684 184C678 204 650 198 640 214C628 '
                  '206 622 188 632 176ZM676 226C698 214 722 224 720 242C708 264 686 270 678 256Z" fill="#3EDC9A"/>') + tube(
                      "M640 28A168 168 0 1 1 639 28", "#FF77BC", 8)
    grid = "".join(
        f'<path d="M{640 + (x - 640) * .5:.0f} 452L{640 + (x - 640) * 2.6:.0f} 720" stroke="#FF77BC" stroke-width="3" opacity=".55"/>'
        for x in range(0, 1281, 80)) + "".join(f'<path d="M0 {y}H{W}" stroke="#FF77BC" stroke-width="3" opacity=".55"/>'
                                               for y in (452, 470, 496, 532, 582, 650))
    panels = "".join(f'<path d="M{x} 0V452" stroke="#0B0420" stroke-width="8" opacity=".5"/>' for x in range(60, 1280, 145))
    signs = tube("M300 96L322 150L380 152L334 188L350 244L300 212L250 244L266 188L220 152L278 150Z", "#FFD25E") + tube(
        "M980 96L1040 168L980 240L920 168ZM920 168H1040", "#22CFCB") + tube("M60 300V120C60 60 140 60 140 120V300", "#22CFCB") + tube(
            "M1140 300V120C1140 60 1220 60 1220 120V300", "#FF77BC")
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#hall0)"/>' + panels + window + signs
        + f'<rect y="452" width="{W}" height="268" fill="url(#floor0)"/>' + grid
        + '<ellipse cx="640" cy="500" rx="560" ry="70" fill="#FF9CF0" opacity=".18"/>',
        linear("hall0", [(0, "#1C1050", 1), (.7, "#4A2690", 1),
                         (1, "#6E38B0", 1)]) + linear("floor0", [(0, "#5A1C80", 1), (1, "#220A48", 1)]) + radial("earth0", "#8FD8FF", .7))


def draw():
    for name, make in ACTORS.items():
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/lunvarro/symbols/{name}_win_{i}", svg(160, 160, lifted(shapes.acting(act, make), 80, 82, 1.1)))
        save("games/lunvarro/symbols/" + name, svg(160, 160, lifted(make(), 80, 82, 1.1)))
    save("games/lunvarro/machine", svg(240, 260, lifted(machine(), 120, 132, 1.95, 0, "soft")))
    save("games/lunvarro/machine_open", svg(240, 260, lifted(machine(0), 120, 132, 1.95, 0, "soft")))
    save("games/lunvarro/coin", svg(150, 150, lifted(coin(), 75, 74, 1)))
    save("games/lunvarro/background", moon_ground(False))
    save("games/lunvarro/background_free", moon_ground(True))
    save("games/lunvarro/arcade", arcade())
    for kind, (w, h) in scenes.SIZES.items():
        foot = f'<path d="M0 {h - 64}C{w * .3:.0f} {h - 92} {w * .66:.0f} {h - 50} {w} {h - 76}V{h}H0Z" fill="#B9B4E8" opacity=".75"/>' + scenes.sparkles(
            6, 40, (0, 0, w, h * .7), "#fff", .9)
        save("games/lunvarro/tile_" + kind, scenes.tile(kind, "indigo", scatter(), (bomb(), JEWELS["ruby"]()), foot, 6))
