"""What the casino's messages show, and what decorates them on holidays."""
from kit import *
import shapes
import things
import wins

SIDE = 560


def scene(low, high, beams, body):
    """A square picture: it stands beside the text of a message, or above it."""
    extra = linear("wall", [(0, high, 1), (1, low, 1)])
    return svg(
        SIDE, SIDE, f'<rect width="{SIDE}" height="{SIDE}" fill="url(#wall)"/>' + rays(280, 300, 460, 12, beams, 8)
        + '<circle cx="280" cy="290" r="230" fill="url(#white)" opacity=".35"/>' + body, extra)


def coins(*places):
    return "".join(group(wins.coin(step), x - 48 * size, y - 48 * size, size) for step, x, y, size in places)


def sparkles(*places):
    return "".join(poly(ring(4, r, r * .24, cx=x, cy=y), "#fff", 0) for x, y, r in places)


def balloon(fill):
    """For a party, on its string."""
    return (f'<path d="M0 48C-10 66 10 82 0 104" fill="none" {line(3)}/>' + path("M-7 52H7L0 40Z", fill, 3.4)
            + path("M0 -50C30 -50 42 -28 38 -4C34 22 14 44 0 44C-14 44 -34 22 -38 -4C-42 -28 -30 -50 0 -50Z", fill)
            + things.oval_shine(-16, -24, 6, 12, 24))


def bell():
    return (circle(0, 36, 13, "orange")
            + path("M0 -50C28 -50 34 -28 36 -4C37 14 44 20 54 32H-54C-44 20 -37 14 -36 -4C-34 -28 -28 -50 0 -50Z", "gold")
            + circle(0, -52, 8, "gold") + things.oval_shine(-18, -20, 6, 16, 14)
            + '<path d="M-38 22H38" stroke="#B8620A" stroke-width="4" stroke-linecap="round" opacity=".7"/>')


def envelope(fill="cream"):
    return rect(-54, -36, 108, 74, 9, fill) + f'<path d="M-52 -32L0 12L52 -32M-52 36L-14 0M52 36L14 0" fill="none" {line(4)}/>'


def contract():
    """A sheet to sign, with its seal."""
    lines = "".join(f'<path d="M-28 {y}H{x}" {line(4)} opacity=".45"/>' for y, x in ((-30, 28), (-16, 22), (-2, 28), (12, 6)))
    return (
        path("M-44 -60H26L44 -42V60H-44Z", "cream") + path("M26 -60V-42H44Z", "sky", 3) + lines
        + f'<path d="M-28 38C-20 22 -16 48 -8 34C-4 26 0 44 8 36" fill="none" stroke="#1360C9" stroke-width="4" stroke-linecap="round"/>'
        + circle(28, 34, 15, "ruby") + poly(ring(5, 8, 3.6, cx=28, cy=34), "#FFE9A8", 0))


def draw():
    save(
        "messages/gift",
        scene(
            "#5A17C4", "#B46BFF", .12,
            coins((1, 96, 150, .9), (0, 470, 190, 1.1), (2, 84, 372, .8)) + lifted(things.gift(), 280, 300, 3.1) + coins(
                (0, 150, 462, 1.15), (1, 420, 470, 1), (0, 488, 400, .8)) + sparkles((190, 96, 26), (392, 92, 18), (500, 300, 16))))
    save(
        "messages/party",
        scene(
            "#A80F3C", "#FF8FA3", .12,
            lifted(balloon("gold"), 126, 176, 1.7, -10) + lifted(balloon("sky"), 440, 170, 1.8, 10)
            + lifted(balloon("violet"), 286, 124, 1.7) + lifted(things.cards(), 280, 360, 2.5) + sparkles((84, 420, 22), (480, 400, 26),
                                                                                                          (370, 70, 16))))
    save(
        "messages/spins",
        scene("#1360C9", "#A6E6FF", .14,
              lifted(things.wheel(), 280, 290, 3.2) + coins((0, 88, 468, 1.1), (1, 476, 462, 1)) + sparkles((90, 110, 24), (480, 120, 20))))
    save(
        "messages/bell",
        scene("#1360C9", "#A6E6FF", .14, lifted(bell(), 280, 300, 2.7) + sparkles((166, 160, 24), (400, 130, 20), (404, 470, 16))))
    bunch = lifted(balloon("ruby"), 56, 84, 1, -14) + lifted(balloon("sky"), 154, 88, .94, 14) + lifted(balloon("gold"), 106, 64, 1.08)
    save("messages/balloons", svg(212, 212, bunch))
    lamps = "".join(
        circle(24 + i * 62, 20 + 20 * math.sin((i + .5) * math.pi / 8), 9, fill, 3)
        for i, fill in enumerate(("ruby", "gold", "sky", "mint", "violet", "orange", "rose", "lime")))
    save("messages/garland", svg(480, 64, f'<path d="M4 10C120 54 360 54 476 10" fill="none" {line(4)}/>' + lamps))
    for name, what in (("news", bell()), ("quiz", things.bulb())):
        save(f"messages/{name}", svg(160, 160, '<circle cx="80" cy="80" r="78" fill="url(#glow)"/>' + lifted(what, 80, 80, 1.1)))
    save("popups/contract", svg(240, 180, lifted(contract(), 120, 90, 1.25, -5) + sparkles((40, 40, 14), (204, 56, 18), (48, 140, 10))))
    letters = lifted(envelope("sky"), 92, 62, .9, -12) + lifted(envelope("gold"), 156, 74, .95, 10) + lifted(envelope(), 120, 116, 1.1, -2)
    save("popups/letters", svg(240, 180, letters + sparkles((32, 120, 14), (212, 128, 16), (120, 22, 12))))
