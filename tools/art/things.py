"""Fruit, treasure, weather and whatever else turns on a reel."""
from kit import *
from creatures import both
from lettering import relief


def seven(fill="ruby"):
    return (path("M-42 -50H46V-24C20 4 10 26 8 54H-24C-22 24 -8 -2 10 -20H-42Z", fill, 4.6)
            + '<path d="M-36 -44H40V-35H-36Z" fill="#fff" opacity=".5"/>'
            + '<path d="M33 -24C10 0 0 24 -3 48" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".25"/>')


def bar(fill="indigo"):
    return rect(-60, -26, 120, 52, 14, "gold") + rect(-52, -18, 104, 36, 8, fill, 3) + relief("BAR", 0, 14, 40, "cream", "#5A2A00")


def leaf(x, y, turn, scale=1, fill="lime"):
    return group(path("M0 0C-6 -20 8 -34 30 -34C34 -12 20 4 0 0Z", fill, 3.6), x, y, scale, turn)


def cherry():
    return (f'<path d="M-22 18C-18 -16 0 -40 22 -52M26 20C30 -10 28 -36 22 -52" fill="none" {line(9)}/>'
            f'<path d="M-22 18C-18 -16 0 -40 22 -52M26 20C30 -10 28 -36 22 -52" fill="none" stroke="#3EB45A" '
            f'stroke-width="4.500" stroke-linecap="round"/>' + leaf(22, -48, 20) + circle(-26, 28, 27, "ruby") + circle(28, 30, 25, "ruby")
            + oval_shine(-34, 18) + oval_shine(21, 21))


def oval_shine(x, y, rx=6, ry=9, turn=30, alpha=0.7):
    return f'<ellipse rx="{rx}" ry="{ry}" transform="translate({x},{y}) rotate({turn})" fill="#fff" opacity="{alpha}"/>'


def lemon():
    return group(
        path(
            "M-60 4C-54 -2 -50 -4 -46 -14C-34 -40 30 -42 44 -12C48 -4 54 -4 60 2C56 10 50 10 44 18C28 44 -34 42 -46 16C-50 10 -56 10 -60 4Z",
            "gold") + oval_shine(-22, -12, 7, 17, 60) + leaf(40, -22, -10), 0, 0, 1, -14)


def fruit(fill, top="lime"):
    """A round one: orange, plum, apple."""
    return f'<path d="M2 -34C2 -46 6 -52 12 -56" fill="none" {line(6)}/>' + path(
        "M0 -34C-14 -42 -52 -38 -52 6C-52 36 -28 54 0 54C28 54 52 36 52 6C52 -38 14 -42 0 -34Z", fill) + leaf(
            4, -34, 10, 1, top) + oval_shine(-28, -6, 8, 15, 24)


def grape(fill="violet"):
    spots = [(-30, -18), (0, -22), (30, -18), (-16, 4), (16, 4), (0, 26), (-34, 6), (34, 6), (-17, 27), (17, 27), (0, 46)]
    return f'<path d="M0 -30V-52" {line(7)}/>' + leaf(0, -36, 30) + "".join(
        circle(x, y, 15, fill, 3.6) + oval_shine(x - 5, y - 5, 3, 5) for x, y in spots)


def melon():
    seeds = "".join(f'<ellipse cx="{x}" cy="{y}" rx="3" ry="5" fill="{INK}"/>'
                    for x, y in ((-26, 2), (-9, -4), (9, -4), (26, 2), (-14, 16), (14, 16), (0, 12), (0, 30)))
    return group(
        path("M-60 -20H60C58 24 32 50 0 50C-32 50 -58 24 -60 -20Z", "mint")
        + '<path d="M-52 -17H52C50 18 28 42 0 42C-28 42 -50 18 -52 -17Z" fill="#F4FFE0"/>'
        '<path d="M-46 -17H46C44 14 24 36 0 36C-24 36 -44 14 -46 -17Z" fill="url(#ruby)"/>' + seeds, 0, -10, 1, -8)


def berry():
    seeds = "".join(f'<ellipse cx="{x}" cy="{y}" rx="2.500" ry="4" fill="#FFE9A6"/>'
                    for x, y in ((-26, -4), (0, -2), (26, -4), (-14, 14), (14, 14), (0, 30)))
    return path("M0 56C-30 44 -54 8 -46 -14C-38 -34 -14 -26 0 -26C14 -26 38 -34 46 -14C54 8 30 44 0 56Z", "red") + seeds + oval_shine(
        -32, -4, 5, 10, 20) + path(
            "M0 -18C-10 -8 -18 -12 -24 -6C-28 -18 -40 -20 -44 -28C-28 -34 "
            "-14 -38 -6 -34L-4 -52H6L6 -34C14 -38 28 -34 44 -28C40 -20 28 -18 24 -6C18 -12 10 -8 0 -18Z", "lime")


def clover():
    one = "M0 0C-10 -14 -36 -22 -34 -42C-32 -56 -12 -58 0 -44C12 -58 32 -56 34 -42C36 -22 10 -14 0 0Z"
    return (f'<path d="M4 0C10 24 22 40 34 54" fill="none" {line(11)}/>'
            f'<path d="M4 0C10 24 22 40 34 54" fill="none" stroke="#1E9A5A" stroke-width="5" stroke-linecap="round"/>') + "".join(
                group(
                    path(one, "mint")
                    + f'<path d="M0 -4V-30" stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".5"/>', 0, -4, .98, t)
                for t in (0, 90, 180, 270))


def horseshoe():
    d = "M-34 48C-60 6 -44 -46 0 -46C44 -46 60 6 34 48"
    return (
        f'<path d="{d}" fill="none" stroke="{INK}" stroke-width="33" stroke-linecap="round"/>'
        f'<path d="{d}" fill="none" stroke="url(#gold)" stroke-width="25" stroke-linecap="round"/>'
        + both(circle(-37, 34, 3.6, INK, 0) + circle(-43, 12, 3.6, INK, 0) + circle(-38, -12, 3.6, INK, 0) + circle(-22, -31, 3.6, INK, 0))
        + '<path d="M-51 -4C-48 -32 -26 -50 0 -52" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".6"/>')


def book(cover="ruby", mark="gold"):
    return (path("M-46 -50H34C42 -50 48 -44 48 -36V44C48 52 42 56 34 56H-46Z", "cream")
            + f'<path d="M-40 46H44M-40 51H40" stroke="#C98637" stroke-width="2"/>'
            + path("M-50 -56H36C44 -56 48 -50 48 -44V34C48 40 44 44 36 44H-40C-46 44 -50 48 -50 52Z", cover)
            + f'<path d="M-36 -56V44" {line(4)}/>' + both("") + rect(-24, -44, 60, 76, 8, "none", 0, 'stroke="#FFC93C" stroke-width="4"')
            + circle(6, -6, 20, mark, 3.6) + poly(ring(5, 12, 5.6, cx=6, cy=-5), "#fff", 0)
            + '<path d="M-46 -50H-40V38L-46 42Z" fill="#fff" opacity=".4"/>')


def ankh():
    d = "M0 -6C-30 -22 -24 -54 0 -54C24 -54 30 -22 0 -6ZM0 -6V50M-34 6H34"
    return (f'<path d="{d}" fill="none" stroke="{INK}" stroke-width="24" stroke-linecap="round" stroke-linejoin="round"/>'
            f'<path d="{d}" fill="none" stroke="url(#gold)" stroke-width="16" stroke-linecap="round" stroke-linejoin="round"/>') + circle(
                0, 4, 8, "sky", 3)


def pyramid():
    return (circle(26, -30, 20, "orange") + path("M-6 -44L62 44H-62Z", "sand")
            + f'<path d="M-6 -42L14 42L60 42Z" fill="#8A4A0A" opacity=".35"/>'
            f'<path d="M-22 -22H2M-38 0H8M-50 20H12" stroke="#8A4A0A" stroke-width="3" opacity=".5"/>'
            + path("M-6 -44L-22 -24Q-6 -18 10 -24Z", "gold", 3.6) + path("M-12 44V26A10 10 0 0 1 8 26V44Z", "#5E2E1B", 3))


def eye_of_ra():
    return (path("M-60 -2C-40 -38 34 -42 60 -4C36 26 -34 28 -60 -2Z", "cream") + circle(0, -6, 22, "sky") + circle(0, -6, 10, INK, 0)
            + circle(-6, -13, 5, "#fff", 0) + f'<path d="M-60 -2C-40 -38 34 -42 60 -4M-54 -30C-30 -56 30 -56 56 '
            f'-30M-10 24L-18 56M10 24C14 44 36 56 46 42C46 34 36 34 36 40" fill="none" {line(9)}/>'
            + '<path d="M-54 -30C-30 -56 30 -56 56 -30M-10 24L-18 56M10 24C14 '
            '44 36 56 46 42C46 34 36 34 36 40" fill="none" stroke="#FFC93C" stroke-width="4" stroke-linecap="round"/>')


def potion(fill="lime"):
    return (path("M-14 -50H14V-22C38 -12 50 8 50 22C50 46 28 56 0 56C-28 56 -50 46 -50 22C-50 8 -38 -12 -14 -22Z", "#DCEBFF")
            + path("M-44 12C-28 2 -14 22 2 12C18 4 30 16 44 10C50 40 28 50 0 50C-28 50 -48 40 -44 12Z", fill, 0)
            + circle(-14, 32, 6, "#fff", 0, 'opacity=".6"') + circle(10, 26, 4, "#fff", 0, 'opacity=".6"')
            + circle(18, 38, 5, "#fff", 0, 'opacity=".5"') + rect(-18, -62, 36, 14, 5, "brown") + oval_shine(-32, 8, 5, 13, 24, .9))


def cauldron():
    return (circle(-18, -36, 9, "lime", 3.6) + circle(10, -46, 12, "lime", 3.6) + circle(28, -30, 7, "lime", 3.6)
            + path("M-50 -14C-66 20 -44 52 0 52C44 52 66 20 50 -14Z", "indigo") + both(f'<path d="M-34 46L-40 58" {line(8)}/>')
            + ellipse(0, -15, 54, 13, "indigo") + ellipse(0, -15, 42, 8, "#C9FF6A", 0)
            + shine("M-46 2C-46 22 -36 34 -24 40C-32 28 -36 16 -36 0Z", .3))


def crystal_ball():
    return path("M-38 34H38L48 56H-48Z", "gold") + circle(
        0, -6, 46, "violet"
    ) + '<path d="M-36 4C-20 -16 -6 14 10 -4C22 -16 32 -8 40 -2C38 22 18 36 0 36C-18 36 -34 24 -36 4Z" fill="#FF9CF0" opacity=".5"/>' + poly(
        ring(4, 17, 5, cx=8, cy=-16), "#fff", 0) + poly(ring(4, 9, 3, cx=-16, cy=8), "#fff", 0) + oval_shine(-24, -24, 7, 13, 40)


def moon(fill="gold"):
    return path("M18 -54A54 54 0 1 0 50 30A44 44 0 0 1 18 -54Z", fill) + shine("M-14 -38C-32 -26 -40 -6 -34 14C-28 -8 -24 -24 -14 -38Z",
                                                                               .6) + poly(ring(5, 15, 7, cx=34, cy=-22), "#FFF6CF", 3.4)


def sun():
    return poly(ring(12, 62, 46), "orange") + circle(0, 0, 38, "gold") + oval_shine(-16, -16, 6, 11, 40) + both(circle(
        -12, -3, 4, INK, 0)) + f'<path d="M-12 10Q0 20 12 10" fill="none" {line(3.6)}/>'


def snowflake():
    arm = "M0 0V-54M0 -36L-14 -48M0 -36L14 -48M0 -20L-10 -28M0 -20L10 -28"
    d = "".join(f'<path d="{arm}" transform="rotate({a})"/>' for a in range(0, 360, 60))
    return (f'<g fill="none" stroke="{INK}" stroke-width="16" stroke-linecap="round">{d}</g>'
            f'<g fill="none" stroke="#9BE1FF" stroke-width="8" stroke-linecap="round">{d}</g>'
            f'<g fill="none" stroke="#fff" stroke-width="2.500" stroke-linecap="round">{d}</g>')


def flame(outer="red", inner="gold"):
    return path(
        "M4 -62C16 -38 46 -22 46 14C46 42 26 58 0 58C-26 58 -46 42 -46 14C-46 -4 -34 -14 -28 -30C-20 -22 -18 -14 -16 -8C0 -22 6 -40 4 -62Z",
        outer) + path("M4 -18C10 -2 26 8 26 26C26 42 14 50 0 50C-14 50 -26 42 -26 26C-26 14 -16 10 -14 0C-8 4 -6 8 -5 12C2 4 6 -6 4 -18Z",
                      inner, 0)


def big_leaf(fill="lime"):
    return path(
        "M-40 52C-60 -10 -10 -56 52 -56C58 10 24 56 -28 40Z", fill
    ) + f'<path d="M-44 56C-30 26 0 -8 34 -38M-18 20L-22 -8M-18 20L12 22M4 -6L2 -30M4 -6L30 -4" fill="none" {line(3.6)} opacity=".6"/>' + shine(
        "M-36 16C-38 -12 -14 -36 14 -44C-8 -26 -22 -10 -26 14Z", .4)


def drop(fill="sky"):
    return path("M0 -60C14 -34 44 -10 44 18C44 42 24 58 0 58C-24 58 -44 42 -44 18C-44 -10 -14 -34 0 -60Z", fill) + oval_shine(
        -20, 20, 7, 17, 14)


def bolt(fill="gold"):
    return path("M14 -62L-44 8H-8L-20 62L44 -14H8Z", fill, 4.6) + '<path d="M6 -46L-30 0H-14L10 -36Z" fill="#fff" opacity=".5"/>'


def crystal():
    """The currency, as in the purse."""
    return (path("M0 -54L29 -24V24L0 54L-29 24V-24Z", "mint")
            + '<path d="M0 -50V-18L26 -23ZM0 -18V50L26 22V-23Z" fill="#0A3A50" opacity=".22"/>'
            + '<path d="M0 -50V-18L-26 -23Z" fill="#fff" opacity=".55"/><path d="M-26 -23L0 -18V16L-26 18Z" fill="#fff" opacity=".2"/>')


def spark():
    return (path("M0 -56C5 -21 18 -8 56 0C18 8 5 21 0 56C-5 21 -18 8 -56 0C-18 -8 -5 -21 0 -56Z", "gold")
            + '<path d="M-1 -36C-4 -16 -13 -7 -33 -2C-16 -10 -7 -18 -1 -36Z" fill="#fff" opacity=".8"/>')


def planet(body="orange", ring_fill="sky"):
    return (circle(0, 0, 38, body)
            + '<path d="M-34 -14C-10 -4 14 -4 34 -16M-37 8C-12 18 16 16 36 6" fill="none" stroke="#fff" stroke-width="7" opacity=".3"/>'
            + oval_shine(-14, -18, 6, 11, 50) + group(
                f'<path d="M-34 4C-56 8 -64 14 -62 18C-56 30 56 6 60 -8C60 -14 48 -14 35 -12" fill="none" {line(13)}/>'
                f'<path d="M-34 4C-56 8 -64 14 -62 18C-56 30 56 6 60 -8C60 -14 48 -14 35 '
                f'-12" fill="none" stroke="{RAMPS[ring_fill][1]}" stroke-width="6" stroke-linecap="round"/>', 0, 0, 1, -6))


def rocket():
    return group(
        path("M-12 40L0 66L12 40Z", "gold") + both(path("M-22 8C-40 20 -40 36 -38 46L-14 36Z", "ruby"))
        + path("M0 -62C26 -40 30 0 18 40H-18C-30 0 -26 -40 0 -62Z", "steel")
        + path("M0 -62C12 -52 20 -40 23 -28H-23C-20 -40 -12 -52 0 -62Z", "ruby") + circle(0, -6, 12, "sky") + oval_shine(-4, -10, 3, 5), 4,
        -2, 1, 28)


def comet():
    return path("M-6 -20L60 -58L20 -16L58 -20L16 6Z", "sky") + group(
        poly(ring(5, 42, 21), "gold") + poly(ring(5, 25, 12), "#fff", 0, 'opacity=".35"'), -18, 16, 1, -12)


def ufo():
    return path("M-24 20L-42 58H42L24 20Z", "#C9FF6A", 0, 'opacity=".6"') + path("M-28 -10C-28 -50 28 -50 28 -10Z", "sky") + oval_shine(
        -12, -26, 4, 9, 24) + ellipse(0, 4, 60, 20, "steel") + "".join(
            circle(x, y, 5, f, 2.6) for x, y, f in ((-38, 4, "#FF5C8A"), (-14, 11, "#FFD94A"), (14, 11, "#5BE58A"), (38, 4, "#5BC8FF")))


def shell(fill="rose"):
    return path(
        "M0 48C-14 56 -26 54 -24 40C-60 24 -64 -10 -52 -26C-46 -34 -38 "
        "-34 -34 -38C-28 -50 -14 -48 -10 -52C-4 -56 4 -56 10 -52C14 -48 28 -50 34 -38C38 -34 46 -34 52 -26C64 -10 60 24 "
        "24 40C26 54 14 56 0 48Z", fill
    ) + f'<path d="M0 42V-46M-8 40L-26 -38M8 40L26 -38M-14 36L-46 -20M14 36L46 -20" fill="none" {line(3.4)} opacity=".55"/>' + circle(
        0, 20, 14, "cream") + oval_shine(-4, 15, 3, 5)


def pearl(fill="cream"):
    return path(
        "M-58 14C-52 -44 52 -44 58 14Z", "teal"
    ) + f'<path d="M0 10V-26M-20 10L-28 -22M20 10L28 -22M-38 12L-48 -8M38 12L48 -8" fill="none" {line(3.2)} opacity=".5"/>' + path(
        "M-58 14H58C54 40 30 52 0 52C-30 52 -54 40 -58 14Z", "teal") + circle(0, 8, 25, fill) + oval_shine(-9, -1, 6, 9, 40, 1)


def starfish():
    return path(
        "M0 -60C10 -58 12 -28 20 -20C30 -14 58 -20 60 -10C60 0 34 10 "
        "30 20C28 32 42 54 34 60C24 62 10 40 0 40C-10 40 -24 "
        "62 -34 60C-42 54 -28 32 -30 20C-34 10 -60 0 -60 -10C-58 -20 -30 -14 -20 -20C-12 -28 -10 -58 0 -60Z", "orange") + "".join(
            circle(x, y, 3.6, "#FFF0C8", 0)
            for x, y in ((0, -40), (0, -24), (38, -8), (24, -4), (-38, -8), (-24, -4), (22, 44), (14, 30), (-22, 44),
                         (-14, 30))) + both(circle(-9, 2, 4.6, INK, 0)) + f'<path d="M-8 13Q0 20 8 13" fill="none" {line(3)}/>'


def anchor():
    d = "M0 -34V50M-28 -14H28M-46 14C-44 38 -26 50 0 50C26 50 44 38 46 14"
    return f'<path d="{d}" fill="none" {line(20)}/>' + circle(0, -46, 13, "none", 17) + (
        f'<path d="{d}" fill="none" stroke="url(#sky)" stroke-width="11" stroke-linecap="round" stroke-linejoin="round"/>'
        f'<path d="M0 -30V48" stroke="#7CCBFF" stroke-width="11" stroke-linecap="round"/>'
    ) + '<circle cy="-46" r="13" fill="none" stroke="#A6E6FF" stroke-width="8"/>' + both(path("M-58 22L-48 2L-34 18Z", "sky", 3.4))


def chest():
    return (path("M-50 -4C-54 -46 54 -46 50 -4Z", "brown")
            + path("M-46 -4C-30 -22 -20 -10 -10 -20C0 -28 12 -12 22 -20C34 -24 40 -12 46 -4Z", "gold", 3.6)
            + rect(-54, -4, 108, 54, 8, "brown") + f'<path d="M-50 24H50" {line(3)} opacity=".5"/>'
            + both(rect(-44, -6, 14, 58, 3, "gold", 3.4)) + rect(-13, -10, 26, 30, 7, "gold") + circle(0, 2, 4, INK, 0)
            + f'<path d="M0 2V11" {line(4)}/>')


def ship():
    return (f'<path d="M0 -56V22M-30 -30V20M30 -30V20" {line(5)}/>' + path("M-4 -50C22 -46 26 -20 -4 -10Z", "cream")
            + path("M-34 -28C-14 -26 -12 -2 -34 4Z", "cream", 3.6) + path("M26 -28C46 -26 48 -2 26 4Z", "cream", 3.6)
            + path("M0 -62L22 -56L0 -50Z", "ruby", 3) + path("M-58 12H58C56 36 40 48 24 48H-28C-46 48 -56 34 -58 12Z", "brown")
            + '<path d="M-50 20H50" stroke="#FFC93C" stroke-width="5"/>' + "".join(circle(x, 32, 5, "gold", 2.6) for x in (-24, 0, 24)))


def compass():
    return circle(0, 4, 50, "gold") + circle(0, -52, 8, "none", 6) + circle(0, 4, 38, "cream", 3.4) + group(
        path("M0 -32L9 0H-9Z", "ruby", 3) + path("M0 32L9 0H-9Z", "sky", 3), 0, 4, 1, 32) + circle(0, 4, 4.6, INK, 0) + "".join(
            circle(32 * math.cos(a), 4 + 32 * math.sin(a), 2, "#8A4A0A", 0) for a in (0, math.pi / 2, math.pi, -math.pi / 2))


def sword():
    return group(
        path("M-9 -62L0 -72L9 -62V20H-9Z", "steel") + '<path d="M-5 -58L0 -64V18H-5Z" fill="#fff" opacity=".7"/>'
        + rect(-30, 18, 60, 13, 6, "gold") + rect(-7, 30, 14, 26, 4, "ruby") + circle(0, 60, 9, "gold"), 0, 2, .96, 40)


def shield(fill="sky", mark="gold"):
    return path("M0 -58C16 -48 34 -46 50 -46C54 8 36 42 0 60C-36 42 -54 8 -50 -46C-34 -46 -16 -48 0 -58Z", "gold") + path(
        "M0 -44C14 -36 26 -34 38 -34C40 8 26 32 0 46C-26 32 -40 8 -38 -34C-26 -34 -14 -36 0 -44Z", fill,
        3.4) + f'<path d="M0 -42C-14 -35 -25 -33 -36 -32C-38 8 -25 30 0 44Z" fill="#fff" opacity=".25"/>' + poly(
            ring(5, 21, 10, cy=0), mark, 3.4)


def axe():
    return group(
        rect(-6, -50, 12, 112, 5, "brown") + path("M4 -46C24 -62 50 -50 54 -20C36 -24 26 -18 4 -8Z", "steel")
        + path("M-4 -46C-24 -62 -50 -50 -54 -20C-36 -24 -26 -18 -4 -8Z", "steel") + rect(-9, -48, 18, 42, 4, "gold"), 0, 0, 1, 18)


def castle():
    return (path("M-50 -16V50H50V-16H38V-6H28V-16H12V-6H-12V-16H-28V-6H-38V-16Z", "steel")
            + both(path("M-56 50V-22H-28V50Z", "steel") + path("M-62 -20L-42 -58L-22 -20Z", "ruby"))
            + path("M-14 50V24A14 14 0 0 1 14 24V50Z", "brown") + both(rect(-46, -6, 8, 14, 4, INK, 0))
            + f'<path d="M0 -14V-46" {line(4)}/>' + path("M0 -50L26 -42L0 -32Z", "gold", 3.4))


def diamond_ring(gem="sky"):
    return circle(0, 22, 32, "none", 19) + '<circle cy="22" r="32" fill="none" stroke="url(#gold)" stroke-width="11"/>' + path(
        "M-22 -50H22L36 -32L0 0L-36 -32Z", gem) + ('<path d="M-20 -47L-12 -32H-33ZM-12 -32L0 -47L12 -32Z" fill="#fff" opacity=".55"/>'
                                                   '<path d="M33 -32H12L0 -4Z" fill="#0A1050" opacity=".25"/>')


def rose(fill="ruby"):
    return (f'<path d="M0 16C4 34 0 48 -6 62" fill="none" {line(10)}/>'
            f'<path d="M0 16C4 34 0 48 -6 62" fill="none" stroke="#1E9A5A" stroke-width="4.500" stroke-linecap="round"/>') + leaf(
                0, 44, 20, .9, "mint") + path(
                    "M0 -56C30 -58 48 -38 46 -14C44 12 24 26 0 26C-24 26 -44 12 -46 -14C-48 -38 -30 -58 0 -56Z",
                    fill) + (f'<path d="M-12 -20C-8 -38 18 -36 16 -18C14 -2 -18 0 -24 -20C-28 -44 '
                             f'14 -54 30 -32M-40 -8C-30 12 26 16 40 -14M-18 16C4 18 26 4 30 -14" fill="none" {line(3.6)} opacity=".6"/>')


def heart(fill="ruby"):
    return path("M0 54C-84 2 -50 -66 0 -28C50 -66 84 2 0 54Z", fill) + oval_shine(-34, -18, 8, 14, 30)


def mask(fill="violet"):
    feathers = "".join(
        group(path("M0 0C-12 -20 -8 -44 0 -52C8 -44 12 -20 0 0Z", c, 3.4), x, -18, 1, t)
        for x, t, c in ((-30, -34, "rose"), (-14, -14, "sky"), (14, 14, "sky"), (30, 34, "rose"), (0, 0, "gold")))
    return feathers + path(
        "M0 -16C18 -30 54 -32 62 -18C62 14 44 34 22 30C10 28 6 14 0 14C-6 14 -10 28 -22 30C-44 34 -62 14 -62 -18C-54 -32 -18 -30 0 -16Z",
        fill) + both(path("M-46 0C-38 -14 -20 -12 -12 4C-22 14 -38 14 -46 0Z", INK, 0)) + both(
            '<path d="M-52 -16C-40 -24 -20 -22 -8 -12" fill="none" stroke="#FFC93C" stroke-width="4" stroke-linecap="round"/>') + circle(
                0, -4, 7, "gold", 3)


def lamp():
    return (path("M20 -8C40 -30 50 -26 60 -34C62 -14 46 14 24 22Z", "gold")
            + f'<path d="M-36 -4C-64 -14 -66 26 -32 20" fill="none" {line(13)}/>'
            f'<path d="M-36 -4C-64 -14 -66 26 -32 20" fill="none" stroke="#F0A820" stroke-width="5"/>'
            + path("M-42 2C-42 -16 42 -16 42 2C42 30 20 38 0 38C-20 38 -42 30 -42 2Z", "gold")
            + path("M-22 -10C-18 -30 18 -30 22 -10Z", "orange") + circle(0, -30, 7, "ruby", 3.4) + path("M-22 36H22L28 52H-28Z", "orange")
            + shine("M-32 2C-32 -6 -20 -8 -10 -8C-20 0 -22 10 -16 24C-28 18 -32 12 -32 2Z", .5))


def key(fill="gold"):
    return group(
        circle(0, -34, 24, fill) + circle(0, -34, 9, INK, 0) + path("M-7 -12H7V52H-7Z", fill)
        + path("M7 24H24V34H17V40H26V52H7Z", fill, 3.8) + '<path d="M-3 -8H0V48H-3Z" fill="#fff" opacity=".5"/>'
        '<path d="M-17 -38C-14 -48 -6 -52 2 -52" fill="none" stroke="#fff" '
        'stroke-width="4" stroke-linecap="round" opacity=".6"/>', 0, 0, 1, 28)


def ingot():
    one = path("M-30 -12H30L42 18H-42Z",
               "gold") + path("M-30 -12H30L22 -22H-22Z", "#FFF6CF",
                              3.4) + '<path d="M-28 -6L-34 12" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".6"/>'
    return group(one, -24, 28, .86) + group(one, 26, 28, .86) + group(one, 0, -10, .92)


def bag():
    return path("M-20 -28C-54 0 -62 54 0 54C62 54 54 0 20 -28Z", "brown") + path(
        "M-18 -28C-34 -50 -14 -44 -8 -54C0 -46 4 -52 10 -54C16 -46 34 -50 18 -28Z", "brown") + rect(
            -24, -32, 48, 10, 5, "gold", 3.4) + circle(0, 16, 20, "gold", 3.6) + poly(ring(5, 12, 5.6, cy=17), "#fff", 0) + shine(
                "M-42 24C-42 6 -32 -8 -22 -16C-28 0 -32 12 -32 26Z", .35)


def dice():
    return group(
        rect(-30, -30, 60, 60, 13, "cream")
        + "".join(circle(x, y, 5.6, "ruby", 0) for x, y in ((-14, -14), (14, 14), (0, 0), (14, -14), (-14, 14))), -18, 12, 1, -14) + group(
            rect(-26, -26, 52, 52, 12, "ruby") + "".join(circle(x, y, 5, "#fff", 0)
                                                         for x, y in ((-11, -11), (11, 11), (0, 0))), 26, -20, 1, 16)


def chip(fill="ruby"):
    return circle(0, 0, 54, fill) + "".join(f'<path d="M-9 -51H9L7 -38H-7Z" fill="#fff" transform="rotate({a})"/>'
                                            for a in range(0, 360, 45)) + circle(0, 0, 36, "cream", 3.6) + circle(0, 0, 29, fill, 0) + poly(
                                                ring(5, 20, 9.5, cy=1), "#fff", 0)


def cards():
    one = lambda f, s: rect(-26, -38, 52, 76, 9, "cream") + f'<path d="{s}" fill="{f}"/>'
    hrt, spd = "M0 20C-34 -2 -18 -26 0 -9C18 -26 34 -2 0 20Z", "M-5 24L-2 12C-10 20 -24 14 -21 2C-18 -8 -6 -14 0 -26C6 -14 18 -8 21 2C24 14 10 20 2 12L5 24Z"
    return group(one(INK, spd), -24, 4, 1, -16) + group(one("#F0325F", hrt), 22, 2, 1, 12)


def microphone():
    return group(
        path("M-13 -4H13L7 62H-7Z", "indigo") + circle(0, -28, 28, "steel") +
        f'<path d="M-26 -34C-10 -24 10 -24 26 -34M-26 -20C-10 -10 10 -10 26 -20M-8 -54V-2M8 -54V-2" fill="none" {line(2.6)} opacity=".5"/>'
        + rect(-20, -8, 40, 11, 5, "gold") + oval_shine(-12, -40, 4, 8, 40), 0, 2, .98, 28)


def guitar():
    return group(
        rect(-6, -66, 12, 60, 3, "brown") + rect(-10, -70, 20, 18, 5, "gold", 3.4)
        + path("M-18 -10C-30 -14 -26 4 -34 12C-48 28 -30 54 0 54C30 54 48 28 34 12C26 4 30 -14 18 -10C8 -6 -8 -6 -18 -10Z", "ruby")
        + circle(0, 16, 10, INK, 0) + rect(-12, 34, 24, 6, 3, "gold", 2.6)
        + '<path d="M-2 -50V36M2 -50V36" stroke="#FFF3C4" stroke-width="1.500"/>'
        + shine("M-28 30C-28 18 -20 12 -18 0C-12 8 -18 16 -20 30Z", .5), 0, 4, .96, 30)


def record():
    return circle(0, 0, 54, "#2A2040") + (
        '<circle r="44" fill="none" stroke="#fff" stroke-width="2" opacity=".2"/>'
        '<circle r="34" fill="none" stroke="#fff" stroke-width="2" opacity=".2"/>'
        '<path d="M0 0L-44 -24A50 50 0 0 1 -24 -44ZM0 0L44 24A50 50 0 0 1 24 44Z" fill="#fff" opacity=".18"/>') + circle(
            0, 0, 21, "rose", 3.4) + circle(0, 0, 5, "#fff", 3)


def cupcake(top="rose"):
    return path("M-38 6H38L28 56H-28Z", "orange") + f'<path d="M-18 8L-14 54M0 8V54M18 8L14 54" {line(3)} opacity=".5"/>' + path(
        "M-46 8C-58 -8 -42 -22 -34 -20C-36 -38 -14 -42 -8 -38C-4 -54 16 -50 16 -36C34 -40 42 -24 36 -18C54 -18 56 0 46 8Z", top) + circle(
            4, -50, 10, "ruby", 3.6) + "".join(f'<path d="M{x} {y}l6 5" stroke="{c}" stroke-width="4.500" stroke-linecap="round"/>'
                                               for x, y, c in ((-30, -8, "#fff"), (-8, -22, "#FFE38A"), (14, -14, "#7FE0FF"),
                                                               (30, -6, "#fff"), (0, -4, "#B9F27A")))


def donut(icing="rose"):
    return circle(0, 0, 54, "sand") + path(
        "M0 -48C28 -50 50 -28 48 -2C48 10 38 8 36 18C32 30 22 26 14 36C4 "
        "44 -6 36 -16 38C-28 40 -30 28 -38 22C-48 14 -50 0 -47 -10C-42 -34 -22 -48 0 -48Z", icing, 3.4) + circle(
            0, 0, 15, INK, 0) + "".join(f'<path d="M{x} {y}l{dx} {dy}" stroke="{c}" stroke-width="5" stroke-linecap="round"/>'
                                        for x, y, dx, dy, c in ((-30, -16, 6, 5, "#fff"), (-6, -36, 8, 2, "#FFE38A"),
                                                                (22, -28, 5, 6, "#7FE0FF"), (32, 0, 2, 8, "#fff"),
                                                                (10, 26, 8, -3, "#B9F27A"), (-24, 20, 6, 4, "#FFE38A")))


def candy(fill="rose", ends="violet"):
    return group(
        both(path("M-28 0C-44 -26 -64 -28 -62 -20C-58 -8 -58 8 -62 20C-64 28 -44 26 -28 0Z", ends)) + circle(0, 0, 34, fill)
        + '<path d="M-22 -26C-8 -10 -8 10 -22 26M0 -33C12 -14 12 14 0 33M22 '
        '-26C30 -10 30 10 22 26" fill="none" stroke="#fff" stroke-width="8" opacity=".6"/>' + oval_shine(-12, -16, 5, 9, 40, .9), 0, 0, 1,
        -20)


def lollipop():
    return f'<path d="M0 20V62" {line(13)}/><path d="M0 20V62" stroke="#fff" stroke-width="5" stroke-linecap="round"/>' + circle(
        0, -14, 44,
        "ruby") + ('<path d="M0 -14C8 -24 22 -10 12 2C-4 18 -30 0 -22 -24C-12 -50 26 '
                   '-46 34 -18C38 0 30 16 18 24" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round" opacity=".85"/>')


def ice_cream():
    return path("M-30 4H30L0 64Z", "sand") + f'<path d="M-18 8L8 44M18 8L-8 44" {line(2.6)} opacity=".5"/>' + circle(
        -16, -12, 23, "rose") + circle(18, -12, 23, "mint") + circle(0, -34, 23, "cream") + circle(6, -58, 7, "ruby", 3.4) + oval_shine(
            -24, -18, 4, 7) + oval_shine(-8, -42, 4, 7)


def lantern(fill="red"):
    return f'<path d="M0 -62V-46M0 44V62" {line(4)}/>' + path(
        "M-34 -40C-64 -20 -64 20 -34 38H34C64 20 64 -20 34 -40Z",
        fill) + f'<path d="M-14 -40C-28 -20 -28 20 -14 38M14 -40C28 -20 28 20 14 38" fill="none" {line(3)} opacity=".45"/>' + rect(
            -30, -48, 60, 12, 5, "gold", 3.6) + rect(-30, 34, 60, 12, 5, "gold", 3.6) + circle(
                0, -1, 15, "gold", 3.4) + '<rect x="-5" y="-6" width="10" height="10" fill="#A3121B"/>' + oval_shine(
                    -40, -8, 4, 13, 10, .5)


def fan(fill="rose"):
    ribs = "".join(f'<path d="M0 46L{num(58 * math.cos(math.radians(a)))} {num(46 + 96 * math.sin(math.radians(a)))}" '
                   f'stroke="{INK}" stroke-width="2.600" opacity=".5"/>' for a in range(-150, -29, 20))
    return path(
        "M0 46L-56 -4C-46 -42 -20 -52 0 -52C20 -52 46 -42 56 -4Z", fill
    ) + '<path d="M-46 -8C-36 -34 -18 -42 0 -42C18 -42 36 -34 46 -8" fill="none" stroke="#fff" stroke-width="6" opacity=".6"/>' + ribs + circle(
        0, 44, 9, "gold", 3.6)


def temple():
    return both(path("M-60 -16C-40 -18 -30 -28 -24 -40H0V-8H-60Z", "red") + path("M-62 26C-46 24 -38 14 -34 4H0V34H-62Z", "red")) + rect(
        -24, -10, 48, 16, 2, "cream", 3.4) + rect(
            -34, 32, 68, 24, 2, "cream", 3.4) + path("M-10 56V42A10 10 0 0 1 10 42V56Z", "brown", 3.2) + path(
                "M-8 -40L0 -62L8 -40Z", "gold", 3.6) + f'<path d="M0 -40V-10M0 4V32" stroke="#A3121B" stroke-width="4"/>'


def bamboo():
    stalk = lambda x, f: rect(x - 10, -58, 20, 38, 6, f) + rect(x - 10, -20, 20, 40, 6, f) + rect(
        x - 10, 20, 20, 38, 6, f
    ) + f'<path d="M{x - 4} -50V-28M{x - 4} -12V12M{x - 4} 28V50" stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".6"/>'
    return group(stalk(-22, "lime"), 0, 0, 1, -8) + group(stalk(16, "mint"), 0, 0, 1, 6) + leaf(14, -28, 14, .9, "lime") + leaf(
        -24, 10, -100, .9, "mint") + leaf(22, 22, 40, .8, "mint")


def sombrero():
    return path("M-62 10C-58 34 58 34 62 10C50 0 36 8 28 8H-28C-36 8 -50 0 -62 10Z", "gold") + path(
        "M-30 12C-30 -48 30 -48 30 12Q0 24 -30 12Z", "gold") + path("M-31 2Q0 14 31 2L29 -10Q0 2 -29 -10Z", "red", 3.4) + (
            '<path d="M-52 18C-30 30 30 30 52 18" fill="none" stroke="#0E8F63" '
            'stroke-width="5" stroke-dasharray="8 7" stroke-linecap="round"/>') + oval_shine(-14, -22, 4, 10, 20, .6)


def cactus():
    d = "M0 48V-38M0 16H-30V-10M0 2H30V-24"
    return (f'<path d="{d}" fill="none" stroke="{INK}" stroke-width="33" stroke-linecap="round" stroke-linejoin="round"/>'
            f'<path d="{d}" fill="none" stroke="#2FBF6A" stroke-width="25" stroke-linecap="round" stroke-linejoin="round"/>'
            f'<path d="M-4 44V-40M-34 12V-10M26 -2V-24" fill="none" stroke="#A6F5C4" stroke-width="4" '
            f'stroke-linecap="round" opacity=".8"/>') + circle(0, -54, 9, "rose", 3.4) + path("M-34 40H34L26 62H-26Z", "orange")


def chili():
    return path("M-30 -34C-4 -44 20 -34 28 -10C34 14 26 40 54 52C14 62 -18 40 -26 10C-30 -6 -40 -22 -30 -34Z",
                "red") + shine("M-18 -24C-2 -30 12 -20 16 -4C6 -16 -4 -18 -16 -14Z", .6) + path(
                    "M-42 -26C-44 -44 -22 -50 -12 -38C-18 -30 -30 -32 -42 -26Z",
                    "lime") + f'<path d="M-30 -42C-34 -52 -42 -56 -50 -56" fill="none" {line(8)}/>'


def maracas():
    one = lambda f: rect(-5, 10, 10, 46, 4, "brown") + ellipse(
        0, -14, 24, 29, f
    ) + '<path d="M-21 -8L-7 0L7 -8L21 0" fill="none" stroke="#FFE38A" stroke-width="6" stroke-linejoin="round"/>' + oval_shine(
        -9, -26, 4, 8, 24)
    return group(one("ruby"), -20, -2, 1, -28) + group(one("mint"), 20, -2, 1, 28)


def badge():
    return poly(ring(6, 58, 34), "gold") + "".join(
        circle(58 * math.cos(math.radians(a)), 58 * math.sin(math.radians(a)), 7, "gold", 3.4)
        for a in range(-90, 270, 60)) + circle(0, 0, 26, "orange", 3.4) + poly(ring(5, 18, 8.5, cy=1), "#fff", 0)


def wheel(rim="gold"):
    colors = ("#F0325F", "#FFC93C", "#38AFFF", "#3EDC9A", "#9B4DFF", "#FF9838", "#F0325F", "#38AFFF")
    parts = []
    for i, c in enumerate(colors):
        a, b = math.radians(i * 45 - 90), math.radians(i * 45 - 45)
        parts.append(f'<path d="M0 0L{num(42 * math.cos(a))} {num(42 * math.sin(a))}A42 '
                     f'42 0 0 1 {num(42 * math.cos(b))} {num(42 * math.sin(b))}Z" '
                     f'fill="{c}" stroke="{INK}" stroke-width="2.600"/>')
    pegs = "".join(circle(48 * math.cos(i * math.pi / 4), 48 * math.sin(i * math.pi / 4), 2.6, "#FFFDE8", 0) for i in range(8))
    return circle(0, 2, 54, rim) + group("".join(parts) + pegs, 0,
                                         2) + '<path d="M-42 2A42 42 0 0 1 0 -40A60 60 0 0 0 -42 2Z" fill="#fff" opacity=".3"/>' + circle(
                                             0, 2, 12, "gold", 3.6) + path("M-11 -62H11L0 -38Z", "ruby", 3.6)


def tree():
    return rect(-9, 38, 18, 20, 3, "brown") + path("M0 -22L50 42H-50Z", "mint") + path("M0 -42L40 14H-40Z", "mint") + path(
        "M0 -58L28 -14H-28Z", "mint") + poly(ring(5, 13, 6, cy=-57), "gold", 3.2) + "".join(
            circle(x, y, 5, c, 2.6)
            for x, y, c in ((-12, -22, "ruby"), (10, 2, "gold"), (-20, 8, "sky"), (-2, 28, "ruby"), (26, 32, "gold"), (-30, 34, "violet")))


def snowman():
    return circle(0, 28, 32, "steel") + circle(0, -14, 25, "steel") + both(circle(-8, -18, 3.6, INK, 0)) + path(
        "M0 -14L24 -8L0 -6Z", "orange", 3) + rect(-28, 2, 56, 11, 5, "ruby", 3.4) + path("M10 10L24 34L12 38L2 12Z", "ruby", 3.4) + circle(
            0, 26, 3.6, INK, 0) + circle(0, 40, 3.6, INK, 0) + rect(-30, -40, 60, 9, 4, "indigo", 3.6) + rect(
                -19, -64, 38, 26, 4, "indigo", 3.6)


def pumpkin():
    return (f'<path d="M2 -34C0 -46 6 -54 14 -58" fill="none" {line(11)}/>'
            f'<path d="M2 -34C0 -46 6 -54 14 -58" fill="none" stroke="#3EB45A" stroke-width="5" stroke-linecap="round"/>') + both(
                ellipse(-30, 10, 30, 38, "orange")) + ellipse(
                    0, 10, 28, 42, "orange") + both(f'<path d="M-34 4L-16 -12L-12 6Z" fill="{INK}"/>') + (
                        f'<path d="M-36 20L-24 26L-16 20L-6 28L6 20L16 28L24 20L36 20C28 44 -28 44 -36 20Z" fill="{INK}"/>'
                        f'<path d="M-28 25L-24 28L-16 24L-6 32L6 24L16 32L24 25C18 36 -20 36 -28 25Z" fill="#FFE38A"/>')


def mushroom(cap="ruby"):
    return path("M-22 4C-18 24 -28 52 -20 54C-8 60 8 60 20 54C28 52 18 24 22 4Z", "cream") + path(
        "M-58 6C-58 -36 -30 -54 0 -54C30 -54 58 -36 58 6C40 18 -40 18 -58 6Z", cap) + "".join(
            ellipse(x, y, rx, ry, "#fff", 0)
            for x, y, rx, ry in ((-6, -30, 13, 10), (-36, -10, 9, 9), (30, -12, 11, 10),
                                 (2, 2, 8, 5))) + both(circle(-7, 26, 3.4, INK, 0)) + f'<path d="M-5 34Q0 39 5 34" fill="none" {line(3)}/>'


def acorn():
    return path("M-34 -6C-36 30 -16 46 0 60C16 46 36 30 34 -6Z", "sand") + shine(
        "M-24 4C-24 22 -16 34 -8 42C-14 28 -16 16 -15 4Z", .6) + path(
            "M-44 -4C-46 -32 -20 -40 0 -40C20 -40 46 -32 44 -4C24 4 -24 4 -44 -4Z",
            "brown") + (f'<path d="M0 -40C0 -50 4 -56 10 -58M-32 -22L32 -6M-32 -4L26 -28M-10 '
                        f'-38L36 -20M10 -38L-36 -16" fill="none" {line(3.2)} opacity=".6"/>')


def pickaxe():
    return group(
        rect(-6, -44, 12, 106, 5, "brown") + path("M-58 -20C-40 -56 40 -56 58 -20C36 -36 -36 -36 -58 -20Z", "steel")
        + rect(-11, -52, 22, 20, 4, "gold", 3.6), 0, 0, 1, 32)


def cart():
    return path("M-40 -16C-30 -36 -22 -24 -14 -36C-4 -46 8 -28 18 -36C30 -38 34 -24 40 -16Z", "gold") + path(
        "M-56 -18H56L42 30H-42Z", "steel") + '<path d="M-46 -10H46" stroke="#fff" stroke-width="5" opacity=".5"/>' + both(
            circle(-24, 40, 15, "brown") + circle(-24, 40, 5, "gold", 2.6))


def bomb():
    return f'<path d="M22 -32C30 -48 44 -50 50 -42" fill="none" {line(7)}/>' + poly(ring(6, 14, 7, cx=52, cy=-42), "gold", 3) + circle(
        -4, 12, 44, "indigo") + rect(10, -40, 22, 17, 4, "steel", 3.6, 'transform="rotate(38 21 -32)"') + oval_shine(-22, -6, 7, 14, 40)


def football():
    return circle(0, 0, 54,
                  "cream") + (f'<path d="M0 -20L19 -6L12 16H-12L-19 -6Z" fill="{INK}"/>'
                              f'<path d="M0 -20V-40M19 -6L38 -14M12 16L24 32M-12 16L-24 32M-19 -6L-38 -14" {line(3.6)}/>') + "".join(
                                  f'<path d="M-15 -51Q0 -56 15 -51L0 -38Z" fill="{INK}" transform="rotate({a})"/>'
                                  for a in range(0, 360, 72)) + oval_shine(-26, -26, 5, 10, 45, .9)


def car():
    return path("M-58 28C-62 6 -50 0 -36 -4C-26 -28 -18 -34 4 -34C26 -34 34 -20 42 -4C58 0 62 10 58 28Z", "red") + path(
        "M-24 -6C-18 -22 -14 -25 -2 -25V-6ZM6 -6V-25C20 -25 24 -18 30 -6Z", "#BFEAFF",
        3.4) + both(circle(-30, 30, 16, "#2A2040") + circle(-30, 30, 7, "steel", 0)) + ellipse(
            53, 8, 5, 6, "gold", 2.6) + '<path d="M-48 12H46" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".6"/>'


def gift(fill="ruby", ribbon="gold"):
    return rect(-42, -8, 84, 60, 7, fill) + rect(-50, -26, 100, 24, 7, fill) + rect(-10, -26, 20, 78, 0, ribbon, 3.6) + path(
        "M0 -26C-26 -28 -38 -54 -20 -58C-8 -58 -2 -44 0 -26C2 -44 8 -58 20 -58C38 -54 26 -28 0 -26Z",
        ribbon) + '<path d="M-42 -19H-16" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".6"/>'


def ticket(fill="orange"):
    return group(
        path("M-60 -30H60V-12A12 12 0 0 0 60 12V30H-60V12A12 12 0 0 0 -60 -12Z", fill)
        + f'<path d="M26 -26V26" {line(4)} stroke-dasharray="3 9"/>' + poly(ring(5, 20, 9.5, cx=-16, cy=1), "#fff", 3.2), 0, 0, 1, -12)


def helmet(plume="ruby", metal="gold"):
    return path("M-10 -44C-20 -66 30 -70 52 -40C58 -28 56 -8 50 4C46 -20 30 -34 6 -38Z", plume) + path(
        "M-46 50C-52 -20 -40 -48 0 -48C40 -48 52 -20 46 50H22V18H-22V50Z",
        metal) + (f'<path d="M-36 -2H-8V12H-22V30M36 -2H8V12H22V30" fill="none" {line(4)}/>'
                  f'<path d="M-34 -4H-8V10H-32ZM34 -4H8V10H32Z" fill="{INK}"/>') + shine(
                      "M-36 -14C-34 -30 -22 -38 -8 -40C-18 -32 -24 -24 -26 -12Z", .6)


def harp():
    return (f'<path d="M-18 -40V26M-4 -34V34M10 -30V40M24 -28V38" stroke="#FFF6CF" stroke-width="3"/>'
            + f'<path d="M-34 -50C-40 10 -30 50 10 54C34 54 40 40 42 -20C30 -30 '
            f'10 -22 -4 -38C-14 -52 -26 -58 -34 -50Z" fill="none" {line(15)}/>'
            f'<path d="M-34 -50C-40 10 -30 50 10 54C34 54 40 40 '
            f'42 -20C30 -30 10 -22 -4 -38C-14 -52 -26 -58 -34 -50Z" fill="none" '
            f'stroke="#FFC93C" stroke-width="7" stroke-linejoin="round"/>')


def pot():
    return "".join(circle(x, y, 12, "gold", 3.4) for x, y in (
        (-26, -22), (24, -22), (-8, -32), (12, -34),
        (0, -18))) + path("M-50 -14C-66 22 -44 54 0 54C44 54 66 22 50 -14Z", "#3B3358") + rect(-56, -20, 112, 14, 7, "#4D4474") + poly(
            ring(5, 17, 8, cy=22), "gold", 3) + shine("M-44 4C-44 22 -34 34 -24 40C-32 28 -34 16 -33 4Z", .3)


def hat(fill="mint", band="gold"):
    return rect(-32, -50, 64, 66, 10, fill) + rect(-32, -6, 64, 17, 0, INK, 0) + rect(-11, -10, 22, 24, 4, band, 3.6) + path(
        "M-58 14C-40 24 40 24 58 14C56 36 -56 36 -58 14Z",
        fill) + '<path d="M-22 -42V-14" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".5"/>'


def orb(fill="sky", text="", trim="gold"):
    """A prize that stays where it landed; the client writes the amount on it."""
    return '<circle r="64" fill="url(#warm)"/>' + circle(0, 0, 53, trim) + circle(
        0, 0, 42, fill,
        3.6) + '<path d="M-32 -8C-28 -26 -14 -34 0 -35C14 -34 28 -26 32 -8C16 -18 -16 -18 -32 -8Z" fill="#fff" opacity=".45"/>' + (relief(
            text, 0, 14, 40, "cream", "#5A2A00", 0, 70) if text else "")


def hammer():
    return group(
        rect(-6, -10, 12, 70, 5, "brown") + path("M-46 -48H46L52 -38V-12L46 -2H-46L-52 -12V-38Z", "steel")
        + path("M-14 -48H14V-2H-14Z", "sky", 3.6)
        + f'<path d="M4 -40L-6 -24H4L-4 -9" fill="none" stroke="#fff" stroke-width="4.500" stroke-linejoin="round"/>'
        f'<path d="M-44 -41H-20" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".8"/>'
        + rect(-9, 50, 18, 12, 5, "gold", 3.4), 0, 0, 1, 20)


def trident():
    d = "M0 -50V62M-34 -40V-20C-34 2 -20 8 0 8C20 8 34 2 34 -20V-40"
    return group(
        f'<path d="{d}" fill="none" {line(18)}/><path d="{d}" fill="none" stroke="#FFC93C" stroke-width="10" stroke-linecap="round"/>'
        + "".join(path(f"M{x} {y}L{x - 12} {y + 24}H{x + 12}Z", "gold")
                  for x, y in ((0, -68), (-34, -60), (34, -60))) + circle(0, 8, 9, "sky", 3.6), 0, 0, 1, 14)


def balloon(fill="ruby"):
    return path("M-14 36L-11 50H11L14 36", "none", 2.6) + path(
        "M0 -60C34 -60 50 -36 46 -10C42 12 22 26 12 34H-12C-22 26 -42 12 -46 -10C-50 -36 -34 -60 0 -60Z", fill) + path(
            "M0 -60C16 -56 18 -10 6 34H-6C-18 -10 -16 -56 0 -60Z", "cream", 3) + oval_shine(-30, -30, 5, 13, 20) + path(
                "M-14 46H14L11 62H-11Z", "brown")


def plane():
    return group(
        path("M-8 -4L-30 -44H-16L22 -6ZM-8 8L-30 48H-16L22 10Z", "sky")
        + path("M-60 -22H-48L-34 -6H36C52 -6 62 0 62 3C62 8 52 12 36 12H-34C-46 10 -52 4 -54 -4Z", "cream")
        + "".join(circle(x, 2, 4, "sky", 2.4) for x in (-14, 0, 14)) + path("M36 -6C48 -6 56 -3 59 0H38Z", "sky", 3), 0, 0, 1, -18)


def submarine():
    return f'<path d="M6 -26V-48H22" fill="none" {line(12)}/><path d="M6 -26V-48H22" fill="none" stroke="#FFC93C" stroke-width="5"/>' + path(
        "M-16 -14V-30H20V-14Z", "orange") + path("M-50 0L-62 -18V38L-50 20Z", "ruby") + path(
            "M-52 8C-52 -22 52 -26 56 8C52 44 -52 42 -52 8Z", "gold") + "".join(
                circle(x, 8, 10, "sky", 3.6) + oval_shine(x - 3, 5, 2.4, 4) for x in (-24, 4, 32)
            ) + '<path d="M-38 -8C-20 -16 20 -18 40 -8" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".6"/>'


def rune(fill="sky"):
    return path("M-30 -54L24 -58L46 -20L40 40L10 58L-36 48L-48 4Z", "steel") + (
        f'<path d="M-4 -34V38M-4 -30L20 -10L-4 8L22 32" fill="none" {line(12)}/>'
        f'<path d="M-4 -34V38M-4 -30L20 -10L-4 8L22 32" fill="none" stroke="{RAMPS[fill][1]}" stroke-width="5.500" '
        f'stroke-linecap="round" stroke-linejoin="round"/>') + '<path d="M-28 -48L20 -52L24 -46L-26 -40Z" fill="#fff" opacity=".7"/>'


def bulb():
    return '<circle cy="-10" r="62" fill="url(#warm)"/>' + path(
        "M-16 26C-16 12 -40 4 -40 -20C-40 -42 -22 -56 0 -56C22 -56 40 -42 40 -20C40 4 16 12 16 26Z",
        "gold") + f'<path d="M-8 24V0L-14 -10M8 24V0L14 -10M-8 0H8" fill="none" {line(3)}/>' + oval_shine(-20, -28, 5, 11, 30, .9) + rect(
            -17, 26, 34, 10, 4, "steel", 3.6) + rect(-14, 36, 28, 10, 4, "steel", 3.6) + path("M-8 46H8L4 54H-4Z", "indigo", 3.4)


def ball(fill="ruby", number="7"):
    return circle(0, 0, 54, fill) + circle(
        4, 2, 30, "#fff", 3.4
    ) + f'<text x="4" y="17" text-anchor="middle" font-family="Roboto" font-weight="700" font-size="42" fill="{INK}">{number}</text>' + oval_shine(
        -30, -30, 7, 13, 45)


def balls():
    return group(ball("sky", "9"), -32, 20, .56) + group(ball("mint", "4"), 32, 20, .56) + group(ball("ruby", "7"), 0, -22, .66)


def rainbow():
    arcs = "".join(f'<path d="M{-r} 30A{r} {r} 0 0 1 {r} 30" fill="none" stroke="{c}" stroke-width="10"/>'
                   for r, c in ((50, "#F4472E"), (41, "#FF9838"), (32, "#FFD94A"), (23, "#3EDC9A"), (14, "#38AFFF")))
    cloud = path("M-22 14C-20 -2 2 -4 6 8C18 4 24 22 12 26H-20C-34 26 -34 12 -22 14Z", "#fff")
    return f'<path d="M-32 30A32 32 0 0 1 32 30" fill="none" stroke="{INK}" stroke-width="55"/>' + arcs + group(cloud, -36, 22, 1) + group(
        cloud, 38, 22, 1)


def scratch(fill="gold"):
    return group(
        rect(-40, -54, 80, 108, 12, fill) + rect(-30, -44, 60, 24, 8, "ruby", 3) + rect(-30, -12, 60, 54, 8, "steel", 3.4)
        + '<path d="M-24 28C-8 -10 2 34 10 -2C14 12 20 4 24 -4" fill="none" stroke="#FFF3C4" stroke-width="9" stroke-linecap="round"/>'
        + poly(ring(5, 9, 4.2, cy=-32), "gold", 0), 0, 0, 1, -10)


def gauge():
    return circle(0, 0, 54, "orange") + circle(
        0, 0, 42, "cream", 3.6) + ('<path d="M-30 14A33 33 0 0 1 -16 -28" fill="none" stroke="#3EDC9A" stroke-width="8"/>'
                                   '<path d="M-16 -28A33 33 0 0 1 16 -28" fill="none" stroke="#FFC93C" stroke-width="8"/>'
                                   '<path d="M16 -28A33 33 0 0 1 30 14" fill="none" stroke="#F4472E" stroke-width="8"/>') + path(
                                       "M-5 4L22 -18L5 8Z", "red", 3) + circle(0, 6, 7, INK, 0) + "".join(
                                           circle(48 * math.cos(a), 48 * math.sin(a), 2.6, INK, 0) for a in (0.8, 2.35, 3.9, 5.5))


def saw():
    return poly(ring(18, 58, 46), "steel") + circle(0, 0, 34, "none", 3, 'opacity=".3"') + circle(0, 0, 16, "ruby") + circle(
        0, 0, 5, INK, 0) + '<path d="M-36 -18A40 40 0 0 1 -10 -39" fill="none" stroke="#fff" stroke-width="7" stroke-linecap="round"/>'


def gem(fill="ruby"):
    """Six-sided and flat, for the boards where many stones lie side by side."""
    outer, inner = [(x, y) for x, y in ring(3, 56, 56, -90)], [(x, y) for x, y in ring(3, 32, 32, -90)]
    faces = "".join(
        poly([outer[i], outer[(i + 1) % 6], inner[(i + 1) % 6], inner[i]], c, 0, f'opacity="{o}"')
        for i, (c, o) in enumerate((("#fff", .25), ("#0A1050", .12), ("#0A1050", .28), ("#0A1050", .2), ("#fff", .3), ("#fff", .55))))
    return poly(outer, fill) + faces
