"""Ossavel: Cindrel in ice. Frozen prizes drop down the shafts of a glacier, and penguins wait below."""
import random

from kit import *
import creatures
import dropart
import scenes
import things


def ice(core="sky"):
    """A block with something frozen in it; the client writes on it."""
    cube = path("M-52 -38L-34 -56H40L56 -40V38L38 56H-38L-56 36Z", "cream") + path("M-52 -38L-34 -56H40L56 -40Z", "#F4FBFF", 3.4)
    return '<circle r="76" fill="url(#cold)"/>' + cube + rect(-44, -32, 88, 74, 12, core, 3.6) + shine("M-38 -26H20L-38 18Z", .4) + '<path d="M34 -50L44 -42M-48 30L-38 42" stroke="#fff" stroke-width="4" stroke-linecap="round"/>'


def glacier(free):
    rng = random.Random(3)
    sky = ("#0A1448", "#1E4AA0", "#8FD8FF") if not free else ("#1A0A48", "#4A2AA8", "#8AF0D0")
    extra = linear("sky0", [(0, sky[0], 1), (.6, sky[1], 1), (1, sky[2], 1)]) + linear("berg", [(0, "#F4FBFF", 1), (.4, "#A6DCFF", 1), (1, "#3A8AD8", 1)]) + linear("aurora", [(0, "#5AF0C0", 0), (.5, "#5AF0C0", .7), (1, "#8A6AFF", 0)]) + '<filter id="veil" y="-20%" height="140%"><feGaussianBlur stdDeviation="0 10"/></filter>'
    lights = "".join(f'<path d="M-90 {y}Q160 {y + 90} 320 {y + 20}T640 {y + 30}T960 {y}T1370 {y + 40}V{y + 190}Q1120 {y + 110} 960 {y + 200}T640 {y + 230}T320 {y + 170}T-90 {y + 220}Z" fill="url(#aurora)" opacity=".6" filter="url(#veil)"/>' for y in (-30, 70))
    bergs = "".join(f'<path d="M{x - w} 640L{x - w * .6:.0f} {h + 90}L{x - w * .2:.0f} {h}L{x + w * .15:.0f} {h + 70}L{x + w * .5:.0f} {h + 30}L{x + w} 640Z" fill="url(#berg)"/><path d="M{x - w * .2:.0f} {h}L{x + w * .15:.0f} {h + 70}L{x + w * .05:.0f} 640H{x - w * .3:.0f}Z" fill="#fff" opacity=".35"/>' for x, w, h in ((90, 180, 250), (1190, 190, 230), (250, 110, 420), (1040, 120, 410), (640, 230, 96)))
    snow = scenes.sparkles(8, 120, (0, 0, 1280, 640), "#fff", .9)
    floor = '<path d="M0 590Q320 564 640 588T1280 582V720H0Z" fill="#E8F8FF"/><path d="M0 664Q320 646 640 660T1280 656V720H0Z" fill="#A6DCFF"/>'
    birds = group(creatures.penguin(), 50, 544, .85) + group(creatures.penguin(), 1230, 540, .85)  # clear of the panel; upright nobody sees them
    return svg(1280, 720, f'<rect width="1280" height="720" fill="url(#sky0)"/>{lights}{snow}{bergs}{floor}' + lifted(birds), extra)


def draw():
    DEFS["cold"] = radial("cold", "#A6E6FF", .8)
    dropart.draw("ossavel", creatures.penguin, (creatures.wolf, lambda: creatures.fish("sky", "violet"), things.snowman, things.snowflake, lambda: things.gem("sky"), lambda: things.lantern("sky")),
                 "sky", "steel", "indigo", ice, glacier, "sky", "#0C1C50", (ice, things.snowflake))
