"""Ostravin: a bamboo wood where baskets of dumplings drop onto one another, and pandas stand on each other's shoulders."""
import random

from kit import *
import creatures
import dropart
import scenes
import things


def basket(core="lime"):
    """A steamer with its lid; the client writes on its front."""
    steam = "".join(f'<path d="M{x} -46C{x - 10} -56 {x + 10} -62 {x} -74" fill="none" '
                    f'stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".55"/>' for x in (-22, 4, 28))
    lid = path("M-58 -26C-54 -50 54 -50 58 -26Z", "sand") + (
        '<path d="M-44 -31C-36 -42 36 -42 44 -31M-30 -27V-40M0 -27V-45M30 '
        '-27V-40" fill="none" stroke="#A9683A" stroke-width="3.400" stroke-linecap="round"/>') + rect(-8, -54, 16, 11, 5, "brown", 3.4)
    body = rect(-62, -28, 124, 84, 14, "brown") + rect(-62, -28, 124, 13, 6, "sand", 3.4) + rect(-62, 43, 124, 13, 6, "sand", 3.4)
    return steam + lid + body + rect(-54, -14, 108, 56, 10, core, 3.6) + shine("M-48 -8H48V2C16 -2 -20 0 -48 10Z", .35)


def cane(w, h, fill="lime", joints=3):
    """A piece of bamboo that stands upright around its middle."""
    part = h / joints
    body = "".join(
        rect(-w / 2, -h / 2 + i * part, w, part - 3, w * .2, fill, 4) + rect(-w / 2 - 4, -h / 2 + i * part - 5, w + 8, 10, 5, "mint", 3.4)
        for i in range(joints))
    return body + (f'<path d="M{-w * .28:.0f} {-h / 2 + 16:.0f}V{h / 2 - 16:.0f}" stroke="#fff" '
                   f'stroke-width="{w * .09:.1f}" stroke-linecap="round" opacity=".4"/>')


def wild():
    """Two cells of bamboo: a panda peeps out of it above the word."""
    leaves = things.leaf(44, -112, 60, .8, "lime") + things.leaf(-44, 8, 140, .8, "mint") + things.leaf(46, 30, 70, .75, "lime")
    return cane(104, 268, "lime", 3) + leaves + circle(0, -58, 47, "night", 4) + group(creatures.panda(), 0, -56, .82) + group(
        letter("WILD", "#FFF6C8", 35, 12, 8), 0, 88)


def tower(cells):
    """So many pandas on each other's shoulders."""
    h = round(cells * 121.5)
    back = rect(-72, 5 - h / 2, 144, h - 12, 26, "red", 5) + rect(-60, 17 - h / 2, 120, h - 36, 18, "gold",
                                                                  4) + '<circle r="96" fill="url(#warm)" opacity=".8"/>'
    paws = lambda y: "".join(ellipse(s * 36, y, 13, 10, "#3B3358", 3.6) for s in (-1, 1))
    pile = "".join(
        group(creatures.panda(), 0, y, 1.04) + (paws(y - 44) if i < cells - 1 else "")
        for i, y in ((i, h / 2 - 62 - i * (h - 124) / (cells - 1)) for i in range(cells)))
    return svg(160, h, lifted(back + pile, 80, h / 2))


def cook():
    """The panda beside the reels, in two parts: he sits, and his head moves."""
    dark = "#3B3358"
    legs = "".join(ellipse(s * 46, 92, 34, 24, dark, 4) + ellipse(s * 50, 92, 14, 12, "#F3C6D8", 0) for s in (-1, 1))
    body = ellipse(0, 52, 66, 58, "cream") + ellipse(0, 66, 40, 36, "red", 4) + circle(0, 66, 12, "gold", 3.4)
    arms = path("M-62 22C-84 44 -74 74 -44 72C-30 70 -34 54 -46 52C-52 44 -50 32 -44 26Z", dark) + path(
        "M62 22C84 44 74 74 44 72C30 70 34 54 46 52C52 44 50 32 44 26Z", dark)
    hat = path("M-44 -34C-30 -62 30 -62 44 -34C20 -28 -20 -28 -44 -34Z", "red") + circle(0, -56, 7, "gold", 3.4)
    return legs + body + arms, creatures.panda() + hat


def wood(free):
    rng = random.Random(11)
    sky = ("#0C3A2A", "#2E8A4A", "#D6F08A") if not free else ("#2A0A2E", "#8A2A4A", "#FFC06A")
    extra = linear("sky0", [(0, sky[0], 1), (.6, sky[1], 1),
                            (1, sky[2], 1)]) + linear("far", [(0, "#1E6A3A" if not free else "#5A1E4A", 1),
                                                              (1, "#7AC45A" if not free else "#C05A5A", 1)], 1, 0) + linear(
                                                                  "near", [(0, "#0E4A2A" if not free else "#3A1038", 1),
                                                                           (.4, "#4AA04A" if not free else "#8A3A5A", 1),
                                                                           (1, "#0E4A2A" if not free else "#3A1038", 1)], 1, 0)

    def stems(fill, count, width, ink):
        out = ""
        for _ in range(count):
            x, w, lean = rng.uniform(-20, 1300), width * rng.uniform(.8, 1.2), rng.uniform(-4, 4)
            joints = "".join(f'<path d="M{x - w / 2 - 2:.0f} {y}H{x + w / 2 + 2:.0f}" stroke="{ink}" stroke-width="{w * .14:.1f}"/>'
                             for y in range(rng.randint(0, 90), 720, int(w * 4)))
            out += (f'<g transform="rotate({lean:.1f} {x:.0f} 720)">'
                    f'<rect x="{x - w / 2:.0f}" y="-60" width="{w:.0f}" height="800" fill="url(#{fill})"/>{joints}</g>')
        return out

    leaves = "".join(f'<path transform="translate({rng.uniform(0, 1280):.0f},{rng.uniform(-10, 210):.0f}) '
                     f'rotate({rng.uniform(20, 160):.0f}) scale({rng.uniform(.7, 1.6):.2f})" d="M0 0C20 -14 50 -12 '
                     f'70 0C50 10 20 12 0 0Z" '
                     f'fill="{rng.choice(("#A6E22E", "#4E9A0A", "#3EDC9A") if not free else ("#F0A05A", "#C0405A", "#8A2A5A"))}" '
                     f'opacity=".8"/>' for _ in range(70))
    lamps = "".join(group(things.lantern("red"), x, y, .9) for x, y in ((120, 190), (1170, 170), (60, 420), (1226, 430))) if free else ""
    mist = (f'<ellipse cx="640" cy="560" rx="760" ry="130" fill="#fff" opacity=".16"/>'
            f'<ellipse cx="300" cy="640" rx="520" ry="90" fill="#fff" opacity=".2"/>'
            f'<ellipse cx="1040" cy="650" rx="500" ry="90" fill="#fff" opacity=".2"/>')
    floor = f'<path d="M0 640Q320 606 640 632T1280 624V720H0Z" fill="{"#2E7A2A" if not free else "#5A1A3A"}"/>'
    return svg(
        1280, 720, f'<rect '
        f'width="1280" height="720" fill="url(#sky0)"/>{stems("far", 16, 22, sky[1])}{mist}{stems("near", 9, 44, sky[0])}{leaves}{floor}'
        + lifted(lamps), extra)


def draw():
    dropart.draw("ostravin", creatures.panda, (creatures.panda, lambda: things.fan("rose"), things.temple, lambda: things.lantern("red"),
                                               things.bamboo, lambda: creatures.fish("orange", "gold")), "lime", "gold", "sand", basket,
                 wood, "lime", "#0C2A1A", (things.bamboo, basket))
    tall = lifted(wild(), 80, 150, .98)
    save("games/ostravin/symbols/wild", svg(160, 300, tall))
    save("games/ostravin/symbols/wild_upper", svg(160, 150, tall))
    save("games/ostravin/symbols/wild_lower", svg(160, 150, group(tall, 0, -150)))
    body, head = cook()
    save("games/ostravin/cook_body", svg(200, 200, lifted(body, 100, 70)))
    save("games/ostravin/cook_head", svg(160, 160, lifted(head, 80, 88, 1.12)))
    for cells in (2, 3, 4):
        save(f"games/ostravin/symbols/stack_{cells}", tower(cells))
