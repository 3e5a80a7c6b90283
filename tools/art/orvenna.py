"""Orvenna: a kiosk in the evening, and tickets with silver on them. Bovarel prints the same tickets in green, with charms."""
import random

from kit import *
import creatures
from creatures import both
import scenes
import shapes
import things

W, H = scenes.W, scenes.H
SHAPE = ("M16 2H284A14 14 0 0 1 298 16V78A12 12 0 0 0 298 102V184A14 14 0 0 "
         "1 284 198H16A14 14 0 0 1 2 184V102A12 12 0 0 0 2 78V16A14 14 0 0 1 16 2Z")


def clipped(body):
    return f'<clipPath id="t"><path d="{SHAPE}"/></clipPath><g clip-path="url(#t)">{body}</g>'


def edge(color, alpha=.5):
    return f'<path d="{SHAPE}" fill="none" stroke="{color}" stroke-width="4" opacity="{alpha}"/>'


def waves(color, alpha):
    """The fine lines of a banknote."""
    lines = "".join(f"M0 {y}" + "".join(f"Q{x + 12.5:g} {y + (9 if i % 2 else -9)} {x + 25} {y}" for i, x in enumerate(range(0, 300, 25)))
                    for y in range(-6, 214, 11))
    return f'<path d="{lines}" fill="none" stroke="{color}" stroke-width="1.600" opacity="{alpha}"/>'


def paper(tint, lines, win=False):
    extra = linear("p", [(0, "#FFFDF2" if not win else "#FFF6C8", 1), (1, tint, 1)])
    glow = rays(150, 100, 260, 14, .3, 0, .5, "#FFB81F") if win else ""
    return svg(
        300, 200,
        clipped(f'<rect width="300" height="200" fill="url(#p)"/>' + glow + waves(lines, .22)
                + f'<rect x="14" y="14" width="272" height="172" rx="10" fill="none" stroke="{lines}" stroke-width="2.500" opacity=".55"/>')
        + edge(INK, .9), extra)


def silver(mark, seed):
    rng = random.Random(seed)
    extra = linear("s", [(0, "#F3F6FC", 1), (.3, "#C3CCDE", 1), (.52, "#EEF2FA", 1), (.78, "#AEB9D0", 1), (1, "#D7DEEC", 1)], 1, .7)
    marks = "".join(group(mark, 25 + (i % 6) * 50 + (25 if i // 6 % 2 else 0), 20 + i // 6 * 40, .22, -14) for i in range(30))
    specks = "".join(
        f'<circle cx="{rng.uniform(4, 296):.0f}" cy="{rng.uniform(4, 196):.0f}" r="{rng.uniform(.6, 1.6):.1f}" fill="#fff" opacity=".7"/>'
        for _ in range(90))
    return svg(300, 200,
               clipped(f'<rect width="300" height="200" fill="url(#s)"/><g opacity=".3">{marks}</g>{specks}') + edge("#6A7AA6", .9), extra)


def cover(color, second, hero, turn):
    return svg(
        300, 200,
        clipped(f'<rect width="300" height="200" fill="url(#{color})"/>' + rays(150, 100, 260, 12, .16, turn)
                + f'<circle cx="150" cy="100" r="74" fill="url(#white)" opacity=".45"/>'
                + "".join(circle(x, y, 5, "#fff", 0, 'opacity=".55"') for x in range(22, 290, 32)
                          for y in (16, 184)) + lifted(hero, 150, 100, 1.1)) + edge(INK, .9))


def crumbs():
    for i, d in enumerate(("M2 6L12 2L18 9L10 16L3 13Z", "M3 3L15 5L13 13L5 15Z", "M2 9Q9 -2 17 8Q10 18 2 9Z"), 1):
        save(f"games/orvenna/crumb_{i}", svg(20, 18, f'<path d="{d}" fill="url(#steel)" stroke="#7F8DB0" stroke-width="1"/>'))


def house(x, w, top, wall, roof, night, seed):
    """A gable to the square, its windows, and a shop below."""
    rng = random.Random(seed)
    body = rect(x, top, w, 640 - top, 0, wall, 3.4) + path(f"M{x - 12} {top}L{x + w / 2:g} {top - w * .52:.0f}L{x + w + 12} {top}Z", roof,
                                                           3.4) + circle(x + w / 2, top - w * .17, 11, "#FFE38A" if night else "#8CC4EE", 3)
    columns = max(2, w // 52)
    for y in range(top + 20, 520, 62):
        for k in range(columns):
            lit = rng.random() < .62
            wx = x + (k + .5) * w / columns
            fill = ("#FFDF86" if lit else "#241040") if night else "#8CC4EE"
            body += (f'<circle cx="{wx:.0f}" cy="{y + 18}" r="30" fill="url(#warm)" opacity=".35"/>' if night and lit else "") + rect(
                wx - 12, y, 24, 36, 4, fill,
                3) + f'<path d="M{wx:.0f} {y}V{y + 36}M{wx - 12:.0f} {y + 16}H{wx + 12:.0f}" {line(2)}/>' + rect(
                    wx - 16, y + 36, 32, 6, 2, roof, 2.4)
    stripes = "".join(f'<path d="M{x + i * w / 6:.1f} 566H{x + (i + 1) * w / 6:.1f}V584A{w / 12:.1f} '
                      f'9 0 0 1 {x + i * w / 6:.1f} 584Z" fill="{roof if i % 2 else "#FFF3E0"}" {line(2.4)}/>' for i in range(6))
    return body + rect(x + 10, 578, w - 20, 62, 4, "#FFC86A" if night else "#FFF3D0", 3) + stripes


def tent(x, night):
    """The big top behind the kiosk."""
    sides = "".join(f'<path d="M{x} 250L{x - 150 + i * 50} 400H{x - 100 + i * 50}Z" fill="{"#F0325F" if i % 2 else "#FFF3E0"}"/>'
                    f'<path d="M{x - 150 + i * 50} 400H{x - 100 + i * 50}V640H{x - 150 + i * 50}Z" '
                    f'fill="{"#C4214C" if i % 2 else "#F2D9BE"}"/>' for i in range(6))
    edge = "".join(f'<path d="M{x - 150 + i * 50} 398H{x - 100 + i * 50}V414A25 16 0 '
                   f'0 1 {x - 150 + i * 50} 414Z" fill="{"#FFC93C" if i % 2 else "#FFE9A6"}" {line(2.6)}/>' for i in range(6))
    flag = f'<path d="M{x} 252V196" {line(5)}/>' + path(f"M{x} 198L{x + 46} 210L{x} 224Z", "gold", 3.4)
    return flag + (f'<ellipse cx="{x}" cy="430" rx="230" ry="190" fill="url(#warm)" opacity=".4"/>' if night else
                   "") + sides + f'<path d="M{x} 250L{x - 150} 400V640M{x} 250L{x + 150} 400V640" fill="none" {line(4)}/>' + edge


def wheel():
    """It turns above the roofs, a lamp in each cabin."""
    spokes = "".join(f'<path d="M0 0L{134 * math.cos(a):.1f} {134 * math.sin(a):.1f}" {line(9)}/>'
                     f'<path d="M0 0L{134 * math.cos(a):.1f} {134 * math.sin(a):.1f}" stroke="#FFC93C" stroke-width="4"/>'
                     for a in (math.tau * i / 10 for i in range(10)))
    rims = "".join(f'<circle r="{r}" fill="none" {line(13)}/><circle r="{r}" fill="none" stroke="url(#gold)" stroke-width="6.500"/>'
                   for r in (134, 82))
    bulbs = "".join(circle(134 * math.cos(a), 134 * math.sin(a), 4.4, "#FFF8D8", 0) for a in (math.tau * (i + .5) / 30 for i in range(30)))
    cabins = "".join(f'<circle cx="{134 * math.cos(a):.1f}" cy="{134 * math.sin(a):.1f}" r="34" fill="url(#warm)" opacity=".7"/>'
                     + circle(134 * math.cos(a), 134 * math.sin(a), 18, fill, 4)
                     + circle(134 * math.cos(a), 134 * math.sin(a), 7, "#FFF3C4", 2.4)
                     for a, fill in ((math.tau * i / 10, ("ruby", "sky", "mint", "violet", "orange")[i % 5]) for i in range(10)))
    return rims + spokes + bulbs + cabins + circle(0, 0, 24, "ruby", 5) + poly(ring(5, 15, 7), "gold", 3)


def kiosk(night):
    """A square on the evening of the fair. Upright only its middle shows; no lamps hang there, where a sentence stands."""
    sky = ("#2A1145", "#7A2A5A", "#F08A5A") if night else ("#8CCBFF", "#CBE8FF", "#FFE9D0")
    extra = linear("k", [(0, sky[0], 1), (.6, sky[1], 1), (1, sky[2], 1)])
    far = "".join(f'<path d="M{x} 640V{y}L{x + w // 2} {y - 34}L{x + w} {y}V640Z" fill="{"#643078" if night else "#BFD0F0"}"/>'
                  + "".join(f'<rect x="{x + w * k / 4 - 7:g}" y="{y + 16 + row * 44}" width="14" '
                            f'height="22" rx="3" fill="{"#FFCF7A" if night else "#F4F9FF"}" '
                            f'opacity="{(.8, .5, .25)[(x // 10 + k + row) % 3]}"/>' for k in (1, 2, 3) for row in range(3))
                  for x, y, w in ((250, 470, 100), (350, 500, 120), (470, 450, 100), (570, 500, 130), (700, 460, 100), (800, 490, 120),
                                  (920, 450, 100)))
    walls, roofs = (("#6C4298", "#8C4688", "#583890"), ("#C4214C", "#2A5AA8", "#1E8A6A")) if night else (("#FFDDB4", "#F9C0D0", "#D9E8FF"),
                                                                                                         ("#D8405E", "#3A7AD0", "#2EA880"))
    near = house(226, 116, 452, walls[1], roofs[1], night, 2) + house(900, 104, 470, walls[0], roofs[2], night, 3) + house(
        1004, 124, 404, walls[1], roofs[0], night, 5) + house(1128, 160, 440, walls[2], roofs[1], night, 7)
    stripes = "".join(f'<path d="M{i * 80} 0H{i * 80 + 80}V128A40 32 0 0 1 {i * 80} 128Z" fill="{"#F0325F" if i % 2 else "#FFF3E0"}"/>'
                      for i in range(16))
    lamps = "".join(f'<circle cx="{x}" cy="{176 + 10 * math.sin(x / 90):.0f}" r="8" fill="#FFE38A"/>'
                    f'<circle cx="{x}" cy="{176 + 10 * math.sin(x / 90):.0f}" r="22" fill="url(#warm)" opacity=".6"/>'
                    for x in range(40, 1280, 80) if not 400 < x < 880) if night else ""
    stones = "".join(
        f'<path d="M{640 + (x - 640) * .9:.0f} 652L{640 + (x - 640) * 1.3:.0f} 720" stroke="#1B0B36" stroke-width="3" opacity=".25"/>'
        for x in range(-100, 1400, 60))
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#k)"/>' +
        (scenes.sparkles(4, 50, (0, 130, W, 420), "#fff", .8) if night else "") + far + tent(110, night) + near
        + f'<g opacity="{.92 if night else 1}">{stripes}</g>' + lamps
        + f'<path d="M0 640H1280V720H0Z" fill="{"#5E2E1B" if night else "#C98A5E"}"/>{stones}<path d="M0 640H1280V652H0Z" fill="#A9683A"/>',
        extra)


def keeper():
    """Behind his counter, with tickets in both paws."""
    cap = path("M-44 -34C-44 -78 44 -78 44 -34Z", "ruby") + path("M-26 -61Q0 -40 -14 -34H14Q0 -40 26 -61Q0 -78 -26 -61Z", "cream",
                                                                 0) + rect(-50, -42, 100, 14, 7, "gold", 3.6)
    coat = path("M-88 150C-96 70 -56 40 0 40C56 40 96 70 88 150Z", "ruby") + path("M-34 150V62Q0 82 34 62V150Z", "cream") + both(
        path("M-2 76L-24 62V90Z", "gold", 3.4))
    fan = "".join(
        group(rect(-24, -40, 48, 70, 7, fill, 3.4) + circle(0, -8, 11, "gold", 3), turn * .7, 0, 1, turn)
        for turn, fill in ((-24, "sky"), (0, "mint"), (24, "rose")))
    hands = "".join(group(fan, x, 74, .9, x / 12) + circle(x, 100, 19, "brown") for x in (-116, 116))
    counter = rect(-176, 122, 352, 26, 9, "gold") + path("M-166 148H166V220H-166Z", "brown") + "".join(
        rect(x, 148, 47, 72, 0, "ruby" if i % 2 else "cream", 0)
        for i, x in enumerate(range(-165, 160, 47))) + path("M-166 148H166V220H-166Z", "none")
    save("games/orvenna/keeper", svg(380, 320, group(lifted(coat + creatures.bear() + cap + hands + counter), 190, 94)))


def draw():
    keeper()
    crumbs()
    star = poly(ring(5, 48, 23), "gold")
    save("games/orvenna/paper", paper("#F3E4C8", "#C98637"))
    save("games/orvenna/paper_win", paper("#FFD25E", "#C98637", True))
    save("games/orvenna/silver", silver(star, 3))
    save("games/orvenna/cover", cover("ruby", "gold", shapes.crown(), 8))
    save("games/orvenna/cover_night", cover("indigo", "gold", shapes.crown(), 8))
    save("games/orvenna/wheel", svg(340, 340, group(wheel(), 170, 170)))
    save(
        "games/orvenna/wheel_stand",
        svg(
            220, 320,
            lifted(
                path("M104 20L36 306H58L110 80L162 306H184L116 20Z", "indigo", 5)
                + f'<path d="M74 210H146" {line(12)}/><path d="M74 210H146" stroke="#8C97FF" stroke-width="5"/>')))
    save("games/orvenna/background_night", kiosk(True))
    save("games/orvenna/background_day", kiosk(False))
