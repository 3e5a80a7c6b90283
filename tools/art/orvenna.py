"""Orvenna: a kiosk in the evening, and tickets with silver on them. Bovarel prints the same tickets in green, with charms."""
import random

from kit import *
import creatures
from creatures import both
import scenes
import shapes
import things

W, H = scenes.W, scenes.H
SHAPE = "M16 2H284A14 14 0 0 1 298 16V78A12 12 0 0 0 298 102V184A14 14 0 0 1 284 198H16A14 14 0 0 1 2 184V102A12 12 0 0 0 2 78V16A14 14 0 0 1 16 2Z"


def clipped(body):
    return f'<clipPath id="t"><path d="{SHAPE}"/></clipPath><g clip-path="url(#t)">{body}</g>'


def edge(color, alpha=.5):
    return f'<path d="{SHAPE}" fill="none" stroke="{color}" stroke-width="4" opacity="{alpha}"/>'


def waves(color, alpha):
    """The fine lines of a banknote."""
    lines = "".join(f"M0 {y}" + "".join(f"Q{x + 12.5:g} {y + (9 if i % 2 else -9)} {x + 25} {y}" for i, x in enumerate(range(0, 300, 25))) for y in range(-6, 214, 11))
    return f'<path d="{lines}" fill="none" stroke="{color}" stroke-width="1.600" opacity="{alpha}"/>'


def paper(tint, lines, win=False):
    extra = linear("p", [(0, "#FFFDF2" if not win else "#FFF6C8", 1), (1, tint, 1)])
    glow = rays(150, 100, 260, 14, .3, 0, .5, "#FFB81F") if win else ""
    return svg(300, 200, clipped(f'<rect width="300" height="200" fill="url(#p)"/>' + glow + waves(lines, .22) + f'<rect x="14" y="14" width="272" height="172" rx="10" fill="none" stroke="{lines}" stroke-width="2.500" opacity=".55"/>') + edge(INK, .9), extra)


def silver(mark, seed):
    rng = random.Random(seed)
    extra = linear("s", [(0, "#F3F6FC", 1), (.3, "#C3CCDE", 1), (.52, "#EEF2FA", 1), (.78, "#AEB9D0", 1), (1, "#D7DEEC", 1)], 1, .7)
    marks = "".join(group(mark, 25 + (i % 6) * 50 + (25 if i // 6 % 2 else 0), 20 + i // 6 * 40, .22, -14) for i in range(30))
    specks = "".join(f'<circle cx="{rng.uniform(4, 296):.0f}" cy="{rng.uniform(4, 196):.0f}" r="{rng.uniform(.6, 1.6):.1f}" fill="#fff" opacity=".7"/>' for _ in range(90))
    return svg(300, 200, clipped(f'<rect width="300" height="200" fill="url(#s)"/><g opacity=".3">{marks}</g>{specks}') + edge("#6A7AA6", .9), extra)


def cover(color, second, hero, turn):
    return svg(300, 200, clipped(f'<rect width="300" height="200" fill="url(#{color})"/>' + rays(150, 100, 260, 12, .16, turn) + f'<circle cx="150" cy="100" r="74" fill="url(#white)" opacity=".45"/>'
               + "".join(circle(x, y, 5, "#fff", 0, 'opacity=".55"') for x in range(22, 290, 32) for y in (16, 184)) + lifted(hero, 150, 100, 1.1)) + edge(INK, .9))


def crumbs():
    for i, d in enumerate(("M2 6L12 2L18 9L10 16L3 13Z", "M3 3L15 5L13 13L5 15Z", "M2 9Q9 -2 17 8Q10 18 2 9Z"), 1):
        save(f"games/orvenna/crumb_{i}", svg(20, 18, f'<path d="{d}" fill="url(#steel)" stroke="#7F8DB0" stroke-width="1"/>'))


def kiosk(night):
    sky = ("#2A1145", "#7A2A5A", "#F08A5A") if night else ("#BFE4FF", "#E6F2FF", "#FFE9D0")
    extra = linear("k", [(0, sky[0], 1), (.6, sky[1], 1), (1, sky[2], 1)])
    roofs = "".join(f'<path d="M{x} 720V{y}H{x + w}V720Z" fill="{"#1E0C38" if night else "#B9C9EA"}" opacity=".8"/>' for x, y, w in ((0, 420, 120), (120, 500, 90), (210, 450, 110), (960, 470, 110), (1070, 410, 100), (1170, 490, 110)))
    windows = "".join(f'<rect x="{x}" y="{y}" width="12" height="18" rx="2" fill="#FFE38A" opacity="{.8 if night else .4}"/>' for x, y in ((24, 450), (60, 450), (24, 500), (240, 480), (280, 530), (990, 500), (1030, 540), (1100, 440), (1130, 490), (1200, 520)))
    stripes = "".join(f'<path d="M{i * 80} 80H{i * 80 + 80}V128A40 32 0 0 1 {i * 80} 128Z" fill="{"#F0325F" if i % 2 else "#FFF3E0"}"/>' for i in range(16))
    lamps = "".join(f'<circle cx="{x}" cy="{176 + 10 * math.sin(x / 90):.0f}" r="8" fill="#FFE38A"/><circle cx="{x}" cy="{176 + 10 * math.sin(x / 90):.0f}" r="22" fill="url(#warm)" opacity=".6"/>' for x in range(40, 1280, 80)) if night else ""
    return svg(W, H, f'<rect width="{W}" height="{H}" fill="url(#k)"/>' + (scenes.sparkles(4, 50, (0, 130, W, 420), "#fff", .8) if night else "") + roofs + windows
               + f'<g opacity="{.92 if night else 1}">{stripes}</g><path d="M0 80H1280" stroke="{INK}" stroke-width="3" opacity=".5"/>' + lamps + f'<path d="M0 640H1280V720H0Z" fill="#5E2E1B"/><path d="M0 640H1280V652H0Z" fill="#A9683A"/>', extra)


def keeper():
    """Behind his counter, with tickets in both paws."""
    cap = path("M-44 -34C-44 -78 44 -78 44 -34Z", "ruby") + path("M-26 -61Q0 -40 -14 -34H14Q0 -40 26 -61Q0 -78 -26 -61Z", "cream", 0) + rect(-50, -42, 100, 14, 7, "gold", 3.6)
    coat = path("M-88 150C-96 70 -56 40 0 40C56 40 96 70 88 150Z", "ruby") + path("M-34 150V62Q0 82 34 62V150Z", "cream") + both(path("M-2 76L-24 62V90Z", "gold", 3.4))
    fan = "".join(group(rect(-24, -40, 48, 70, 7, fill, 3.4) + circle(0, -8, 11, "gold", 3), turn * .7, 0, 1, turn) for turn, fill in ((-24, "sky"), (0, "mint"), (24, "rose")))
    hands = "".join(group(fan, x, 74, .9, x / 12) + circle(x, 100, 19, "brown") for x in (-116, 116))
    counter = rect(-176, 122, 352, 26, 9, "gold") + path("M-166 148H166V220H-166Z", "brown") + "".join(rect(x, 148, 47, 72, 0, "ruby" if i % 2 else "cream", 0) for i, x in enumerate(range(-165, 160, 47))) + path("M-166 148H166V220H-166Z", "none")
    save("games/orvenna/keeper", svg(380, 320, group(lifted(coat + creatures.bear() + cap + hands + counter), 190, 94)))


def draw():
    keeper()
    crumbs()
    star = poly(ring(5, 48, 23), "gold")
    save("games/orvenna/paper", paper("#F3E4C8", "#C98637"))
    save("games/orvenna/paper_win", paper("#FFD25E", "#C98637", True))
    save("games/orvenna/silver", silver(star, 3))
    save("games/orvenna/cover", cover("ruby", "gold", shapes.crown(), 8))
    save("games/orvenna/background_night", kiosk(True))
    save("games/orvenna/background_day", kiosk(False))
