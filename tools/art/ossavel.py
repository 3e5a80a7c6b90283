"""Ossavel: Cindrel in ice. Frozen prizes drop down the shafts of a glacier, and penguins wait below."""
import random

from kit import *
import creatures
from creatures import both
import dropart
import scenes
import things


def ice(core="sky"):
    """A block with something frozen in it; the client writes on it."""
    cube = path("M-52 -38L-34 -56H40L56 -40V38L38 56H-38L-56 36Z", "cream") + path("M-52 -38L-34 -56H40L56 -40Z", "#F4FBFF", 3.4)
    return '<circle r="76" fill="url(#cold)"/>' + cube + rect(-44, -32, 88, 74, 12, core, 3.6) + shine(
        "M-38 -26H20L-38 18Z", .4) + '<path d="M34 -50L44 -42M-48 30L-38 42" stroke="#fff" stroke-width="4" stroke-linecap="round"/>'


def vixen():
    """The fox of the ice, sitting: she watches the reels while the phone lies."""
    tail = path("M34 134C104 140 124 78 100 30C92 14 76 18 76 34C82 76 62 100 26 108Z", "steel", 5) + path(
        "M100 30C92 14 76 18 76 34C78 46 77 56 74 65C86 68 98 64 107 58C107 48 105 39 100 30Z", "#F6F9FF", 4)
    body = path("M-34 24C-64 66 -66 122 -54 144H54C66 122 64 66 34 24Z", "steel", 5) + path(
        "M-24 26C-38 70 -26 112 0 126C26 112 38 70 24 26Z", "#F6F9FF", 0) + f'<path d="M-14 140V108M14 140V108" {line(4)} opacity=".5"/>'
    paws = both(ellipse(-22, 142, 22, 12, "#F6F9FF", 4.4))
    scarf = path("M-38 36C-14 52 14 52 38 36L36 56C14 70 -14 70 -36 56Z", "ruby",
                 4.4) + path("M14 58L34 54L42 94L24 98Z", "ruby",
                             4.4) + f'<path d="M-30 49C-12 60 12 60 30 49" fill="none" stroke="#fff" stroke-width="4" opacity=".5"/>'
    return tail + body + paws + scarf + group(creatures.wolf(), 0, -18, 1.16)


def bird(scarf):
    """A penguin from head to feet."""
    return (both(ellipse(-20, 60, 18, 8, "orange", 4) + path("M-44 -2C-64 12 -66 34 -58 44C-48 38 -42 24 -40 10Z", "indigo", 4.4))
            + group(creatures.penguin(), 0, 0, 1.06) + path("M-42 24C-16 40 16 40 42 24L40 38C16 54 -16 54 -40 38Z", scarf, 4)
            + path("M-30 42L-14 46L-18 72L-34 68Z", scarf, 4))


def glacier(free):
    rng = random.Random(3)
    sky = ("#0A1448", "#1E4AA0", "#8FD8FF") if not free else ("#1A0A48", "#4A2AA8", "#8AF0D0")
    extra = linear("sky0", [(0, sky[0], 1), (.6, sky[1], 1), (1, sky[2], 1)]) + linear("berg", [
        (0, "#F4FBFF", 1), (.4, "#A6DCFF", 1), (1, "#3A8AD8", 1)
    ]) + linear("aurora", [(0, "#5AF0C0", 0), (.5, "#5AF0C0", .7),
                           (1, "#8A6AFF", 0)]) + '<filter id="veil" y="-20%" height="140%"><feGaussianBlur stdDeviation="0 10"/></filter>'
    lights = "".join(f'<path d="M-90 {y}Q160 {y + 90} 320 {y + 20}T640 {y + 30}T960 {y}T1370 '
                     f'{y + 40}V{y + 190}Q1120 {y + 110} 960 {y + 200}T640 '
                     f'{y + 230}T320 {y + 170}T-90 {y + 220}Z" fill="url(#aurora)" opacity=".85" filter="url(#veil)"/>' for y in (20, 130))
    bergs = "".join(f'<path d="M{x - w} 640L{x - w * .6:.0f} {h + 90}L{x - w * .2:.0f} '
                    f'{h}L{x + w * .15:.0f} {h + 70}L{x + w * .5:.0f} {h + 30}L{x + w} 640Z" fill="url(#berg)"/>'
                    f'<path d="M{x - w * .2:.0f} {h}L{x + w * .15:.0f} {h + 70}L{x + w * .05:.0f} 640H{x - w * .3:.0f}Z" '
                    f'fill="#fff" opacity=".35"/>'
                    for x, w, h in ((90, 180, 250), (1190, 190, 230), (250, 110, 420), (1040, 120, 410), (640, 230, 96)))
    snow = scenes.sparkles(8, 120, (0, 0, 1280, 640), "#fff", .9)
    floor = ('<path d="M0 590Q320 564 640 588T1280 582V720H0Z" fill="#E8F8FF"/>'
             '<path d="M0 664Q320 646 640 660T1280 656V720H0Z" fill="#A6DCFF"/>')
    return svg(1280, 720, f'<rect width="1280" height="720" fill="url(#sky0)"/>{lights}{snow}{bergs}{floor}', extra)


def draw():
    DEFS["cold"] = radial("cold", "#A6E6FF", .8)
    dropart.draw("ossavel", creatures.penguin, (creatures.wolf, lambda: creatures.fish("orange", "gold"), things.snowman, things.snowflake,
                                                lambda: things.gem("rose"), lambda: things.lantern("red")), "sky", "steel", "indigo", ice,
                 glacier, "sky", "#0C1C50", (ice, things.snowflake))
    save("games/ossavel/fox", svg(260, 330, lifted(vixen(), 116, 142, 1.08)))
    save("games/ossavel/birds", svg(240, 200, lifted(bird("mint"), 52, 132, .72) + lifted(bird("ruby"), 154, 106, 1.16)))
