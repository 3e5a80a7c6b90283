"""The bonus wheels: white discs that take the colours of their sectors, rims, pointer and button; and the jackpot's drum with its balls."""
from kit import *
import payments
import shapes
import things

RIMS = {"fortune": ("gold", "orange"), "super": ("ruby", "gold"), "mega": ("violet", "gold"), "secret": ("indigo", "teal")}
BALLS = ("steel", "gold", "ruby", "sky", "violet", "mint", "orange", "rose", "lime", "teal")


def rim(metal, deep):
    """600 wide; the sectors show through."""
    def band(r, width, fill):
        return f'<circle cx="300" cy="300" r="{r}" fill="none" stroke="{paint(fill)}" stroke-width="{width}"/>'

    bulbs = "".join(
        circle(300 + 279 * math.cos(a), 300 + 279 * math.sin(a), 8, "cream" if i % 2 else "gold", 2.5)
        for i, a in enumerate(math.tau * k / 24 for k in range(24)))
    return (band(279, 42, INK) + band(279, 34, metal) + band(264, 5, deep) + band(294, 3, "#FFFFFF80") + bulbs + band(259, 5, INK))


def hub(metal):
    return circle(0, 0, 74, metal, 6) + circle(0, 0, 60, "green", 5) + shine(
        "M-48 -12C-44 -38 -22 -52 2 -52C-18 -44 -34 -28 -38 -8C-40 2 -49 2 -48 -12Z", .45)


def pointer():
    return (path("M0 66C-8 34 -36 14 -36 -20C-36 -44 -20 -58 0 -58C20 -58 36 -44 36 -20C36 14 8 34 0 66Z", "gold", 6)
            + circle(0, -20, 15, "ruby", 4) + shine("M-26 -22C-26 -38 -14 -48 0 -48C-12 -40 -18 -28 -18 -14C-20 -8 -26 -12 -26 -22Z", .55))


def ball(ramp, digit):
    return (circle(0, 0, 56, ramp, 5) + circle(0, 0, 33, "#FFFFFF", 3)
            + shine("M-44 -14C-40 -36 -20 -48 2 -48C-18 -40 -30 -26 -34 -8C-36 0 -45 0 -44 -14Z", .6)
            + f'<text y="17" text-anchor="middle" font-family="Open Sans" font-weight="800" font-size="48" fill="{INK}">{digit}</text>')


def glass():
    extra = ('<radialGradient id="ball" cx=".38" cy=".3" r=".8"><stop offset="0" stop-color="#fff" stop-opacity=".3"/>'
             '<stop offset=".55" stop-color="#B9A4FF" stop-opacity=".14"/>'
             '<stop offset="1" stop-color="#6A3BE0" stop-opacity=".5"/></radialGradient>')
    return svg(
        480, 480,
        circle(240, 240, 226, "ball", 0) + '<circle cx="240" cy="240" r="226" fill="none" stroke="#E3D6FF" stroke-width="5" opacity=".8"/>',
        extra)


def front():
    """The gloss and the golden hoops before the balls."""
    hoop = lambda r, w, fill: f'<circle cx="240" cy="240" r="{r}" fill="none" stroke="{paint(fill)}" stroke-width="{w}"/>'
    body = hoop(229, 18, INK) + hoop(229, 11, "gold")
    body += ('<path d="M58 190C74 110 136 58 214 48C160 78 116 124 96 200C88 224 52 222 58 190Z" fill="#fff" opacity=".34"/>'
             '<path d="M392 344C372 378 344 402 312 416C340 392 360 366 372 334Z" fill="#fff" opacity=".22"/>')
    return svg(480, 480, body)


def stand():
    return (path("M-150 60L-96 -50H96L150 60Z", "night", 6) + rect(-166, 52, 332, 30, 12, "gold", 6)
            + rect(-104, -60, 208, 20, 9, "gold", 5) + "".join(circle(x, 8, 9, "gold", 3) for x in (-72, -36, 0, 36, 72)))


def cup():
    return ('<path d="M8 14C8 62 22 84 48 84C74 84 88 62 88 14" fill="#FFFFFF" opacity=".16"/>'
            '<path d="M8 14C8 62 22 84 48 84C74 84 88 62 88 14" fill="none" stroke="#E3D6FF" stroke-width="4"/>'
            '<ellipse cx="48" cy="14" rx="40" ry="7" fill="none" stroke="#E3D6FF" stroke-width="4"/>'
            + rect(30, 84, 36, 9, 4, "gold", 3)
            + '<path d="M18 24C19 50 26 66 38 74" fill="none" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".6"/>')


def television():
    return (rect(-56, -40, 112, 70, 9, "night") + rect(-48, -32, 96, 54, 5, "sky", 3) + shine("M-44 -28H-8L-32 18H-44Z", .3)
            + rect(-10, 30, 20, 12, 2, "steel", 3) + rect(-30, 40, 60, 9, 4, "steel", 3.4))


def watch():
    return rect(-20, -56, 40, 112, 10, "rose") + rect(-32, -34, 64, 68, 17, "night") + rect(
        -23, -25, 46, 50, 10, "teal", 3) + '<path d="M0 -14V2L11 9" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round"/>'


def tablet():
    return rect(-42, -54, 84, 108, 11, "steel") + rect(-34, -44, 68, 84, 5, "violet", 3) + shine("M-30 -40H4L-20 36H-30Z", .3) + circle(
        0, 47, 3.5, INK, 0)


def robot():
    return ellipse(0, 16, 56, 30, "night") + ellipse(0, 4, 56, 30, "steel") + ellipse(0, 2, 26, 13, "sky", 3) + shine(
        "M-42 -2C-38 -14 -22 -21 -6 -22C-22 -14 -32 -8 -34 2Z", .6)


def generator():
    return (rect(-54, -26, 108, 62, 11, "red") + rect(-36, -44, 72, 18, 7, "steel") + circle(-22, 5, 17, "night", 4)
            + group(things.bolt(), -22, 5, .26) + rect(8, -10, 34, 9, 3, INK, 0) + rect(8, 6, 34, 9, 3, INK, 0)
            + circle(-36, 42, 10, "night") + circle(36, 42, 10, "night"))


THINGS = {
    "phone": payments.phone,
    "television": television,
    "watch": watch,
    "tablet": tablet,
    "robot": robot,
    "generator": generator,
    "car": things.car
}


def around(radius, angle):
    """A place on the disc, clear of the hub."""
    turn = math.radians(angle)
    return 260 + radius * math.sin(turn), 260 - radius * math.cos(turn)


def draw():
    for name, make in THINGS.items():
        save("wheels/things/" + name, svg(128, 128, lifted(make(), 64, 63)))
    extra = ('<radialGradient id="slice"><stop offset="0" stop-color="#fff"/><stop offset=".7" stop-color="#F2F2F2"/>'
             '<stop offset="1" stop-color="#BDBDBD"/></radialGradient>')
    save("wheels/disc", svg(520, 520, '<circle cx="260" cy="260" r="258" fill="url(#slice)"/>', extra))
    for name, (metal, deep) in RIMS.items():
        save("wheels/rim_" + name, svg(600, 600, rim(metal, deep)))
        save("wheels/hub_" + name, svg(168, 168, lifted(hub(metal), 84, 82)))
    save("wheels/pointer", svg(96, 140, lifted(pointer(), 48, 66)))
    save(
        "wheels/cover",
        svg(
            520, 520,
            circle(260, 260, 256, "night", 0) + rays(260, 260, 256, 10, .1)
            + "".join(group(letter("?", "teal", 104, 37, 9), *around(174, i * 72)) for i in range(5))))
    save("wheels/upgrade",
         svg(128, 128, lifted(path("M0 -52L46 -4H22V44H-22V-4H-46Z", "mint", 5) + shine("M0 -42L-32 -8H-14V34H-18V-8H-36Z", .4), 64, 66)))
    for digit, ramp in enumerate(BALLS):
        save(f"jackpots/ball_{digit}", svg(128, 128, lifted(ball(ramp, digit), 64, 63)))
    save("jackpots/glass", glass())
    save("jackpots/front", front())
    save("jackpots/stand", svg(360, 170, lifted(stand(), 180, 76)))
    save("jackpots/cup", svg(96, 96, cup()))
    save(
        "jackpots/lottery",
        svg(
            256, 256,
            lifted(
                group(shapes.crown("gold", "orange", "ruby"), 0, -38, .9) + group(ball("ruby", 7), -46, 34, .72)
                + group(ball("sky", 3), 46, 34, .72) + group(ball("gold", 1), 0, 46, .82), 128, 128, 1.16)))
    save("jackpots/chance", svg(96, 96, lifted(things.ticket("gold"), 48, 48, .66)))
