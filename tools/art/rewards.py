"""What a player earns: the prizes, the steps of the VIP club, and the piggy bank."""
from kit import *
import icons
import shapes
import things
import wins

METALS = {"bronze": ("orange", "brown"), "silver": ("steel", "indigo"), "gold": ("gold", "violet"), "diamond": ("sky", "indigo")}


def emblem(step):
    """A crowned shield in the metal of the step."""
    metal, deep = METALS[step]
    gem = shapes.diamond("sky") if step == "diamond" else poly([(x, y + 2) for x, y in ring(5, 46, 21)], "cream")
    return (path("M-44 -34L0 -46L44 -34V4C44 32 22 48 0 58C-22 48 -44 32 -44 4Z", metal)
            + path("M-31 -24L0 -33L31 -24V4C31 24 16 36 0 43C-16 36 -31 24 -31 4Z", deep, 3)
            + shine("M-38 -28L-8 -37C-20 -22 -28 -4 -30 14C-36 8 -38 0 -38 -28Z", .5) + group(gem, 0, 4, .42)
            + group(shapes.crown(metal, deep, "ruby"), 0, -56, .42))


def flat(step):
    """The same without light and depth, for markets that like it plain."""
    light, mid, dark = RAMPS[METALS[step][0]]
    return (f'<path d="M-44 -34L0 -46L44 -34V4C44 32 22 48 0 58C-22 48 -44 32 -44 4Z" fill="{mid}"/>'
            f'<path d="M0 -46L44 -34V4C44 32 22 48 0 58Z" fill="{dark}" opacity=".45"/>'
            f'<path d="M-24 6L-14 -16L0 -2L14 -16L24 6V22H-24Z" fill="{light}"/>')


def card(step):
    """The card of a member, 480 by 288: his name stands on it later."""
    metal, deep = METALS[step]
    light, mid, dark = RAMPS[metal]
    extra = (f'<linearGradient id="face" x1="0" y1="0" x2="1" y2="1"><stop offset="0" stop-color="{light}"/>'
             f'<stop offset=".42" stop-color="{mid}"/>'
             f'<stop offset="1" stop-color="{dark}"/></linearGradient><clipPath id="edge">'
             f'<rect x="6" y="6" width="468" height="276" rx="28"/></clipPath>')
    body = ('<rect x="6" y="6" width="468" height="276" rx="28" fill="url(#face)"/><g clip-path="url(#edge)">'
            + rays(430, 40, 640, 10, .16, 100) + '<path d="M-20 300L250 -20H330L60 300Z" fill="#fff" opacity=".16"/>'
            '<path d="M90 300L360 -20H376L106 300Z" fill="#fff" opacity=".22"/></g>'
            + f'<rect x="6" y="6" width="468" height="276" rx="28" fill="none" {line(5)}/>'
            f'<rect x="14" y="14" width="452" height="260" '
            f'rx="21" fill="none" stroke="#fff" stroke-width="2.5" opacity=".5"/>' + lifted(emblem(step), 404, 92, .98))
    return svg(480, 288, body, extra)


def pig(smiles=True):
    leg = lambda x: rect(x, 34, 18, 24, 6, "rose")
    return (path("M50 -6C66 -14 66 4 56 4C50 4 54 -6 60 -2", "none", 4) + leg(-34) + leg(18)
            + path("M-52 4C-52 -26 -26 -40 2 -40C34 -40 54 -22 54 4C54 30 32 44 2 44C-28 44 -52 30 -52 4Z", "rose")
            + path("M-34 -30L-40 -52L-16 -40ZM8 -40L20 -56L26 -34Z", "rose")
            + shine("M-30 -14C-22 -28 -6 -32 8 -32C-6 -26 -18 -18 -22 -6C-26 0 -34 -6 -30 -14Z", .6) + f'<path d="M-8 -38H16" {line(7)}/>'
            + ellipse(-40, 10, 15, 13, "rose") + ellipse(-45, 10, 3, 4.4, INK, 0) + ellipse(-36, 10, 3, 4.4, INK, 0)
            + circle(-24, -6, 5, INK, 0) + circle(-22, -8, 1.8, "#fff", 0) +
            (f'<path d="M-26 26C-20 32 -12 32 -8 26" fill="none" {line(3)}/>' if smiles else ""))


CRACKS = ("M2 -38L-6 -22L8 -12L-2 2M-6 -22L-18 -16",
          "M8 -12L24 -4L18 10L32 18M-2 2L6 16L-6 28L0 42M-18 -16L-32 -24M24 -4L40 -12M6 16L18 28")


def cracks(deep):
    """Over the pig: the first blow leaves the first ones, the second all of them."""
    lines = "".join(CRACKS[:deep])
    return (f'<path d="{lines}" transform="translate(1.6 1.4)" fill="none" stroke="#fff" '
            f'stroke-width="3" opacity=".6" stroke-linecap="round" stroke-linejoin="round"/>'
            f'<path d="{lines}" fill="none" {line(3.2)}/>')


def broken_pig():
    """What is left of it, full of coins."""
    back = "M-51 -5L-40 -15L-24 -8L-8 -18L8 -9L26 -17L40 -8L53 -6"
    edge = "-51 -5L-40 -11L-27 3L-14 -5L0 8L13 -4L25 6L37 -7L46 2L53 -6"
    coins = "".join(
        group(wins.coin(step), x - 48 * .44, y - 48 * .44, .44)
        for step, x, y in ((1, -28, -18), (0, 28, -18), (2, 0, -32), (0, -14, -24), (3, 16, -28), (0, 2, -14), (1, -30, -4), (2, 32, -4),
                           (0, -12, -6), (0, 16, -6)))
    leg = lambda x: rect(x, 34, 18, 24, 6, "rose")
    return (path("M50 -2C66 -10 66 8 56 8C50 8 54 -2 60 2", "none", 4) + leg(-34) + leg(18) + path(back + "V14H-51Z", "#8A1B62") + coins
            + path(f"M{edge}C56 30 32 44 2 44C-28 44 -54 30 -51 -5Z", "rose") + ellipse(-40, 12, 15, 13, "rose")
            + ellipse(-45, 12, 3, 4.4, INK, 0) + ellipse(-36, 12, 3, 4.4, INK, 0)
            + f'<path d="M-26 28C-20 34 -12 34 -8 28" fill="none" {line(3)}/>')


def hammer():
    """Its head at the left, the hand would hold it at the right."""
    return (rect(-30, -8, 120, 16, 7, "brown", 5) + rect(-74, -42, 50, 84, 10, "indigo", 5) + rect(-78, -46, 58, 14, 5, "gold", 4)
            + rect(-78, 32, 58, 14, 5, "gold", 4)
            + '<path d="M-60 -24V22" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".5"/>')


def box(size, body):
    return svg(size, size, lifted(body, size / 2, size / 2 + size * .02, size / 138))


def draw():
    prizes = {
        "mystery_box": things.gift("violet", "gold"),
        "super_mystery_box": things.chest(),
        "money": things.ingot(),
        "crystal": things.crystal(),
        "ruby": things.gem("ruby"),
        "wheel_of_fortune": things.wheel(),
        "super_wheel": things.wheel("ruby") + group(shapes.star(), 0, 0, .42),
        "secret_wheel": things.wheel("violet") + group(circle(0, 0, 50, "violet") + letter("?", "#fff", 84, 30, 8), 0, 0, .5),
        "spark": things.spark(),
        "free_spins": circle(0, 0, 52, "violet") + group(icons.SPIN, -34, -34, .85),
    }
    for name, body in prizes.items():
        save("prizes/" + name, box(128, body))
    # The same within a text, by the casino's words.
    signs = {
        "SURPRISE": "mystery_box",
        "BIG_SURPRISE": "super_mystery_box",
        "CRYSTAL": "crystal",
        "RUBY": "ruby",
        "WHEEL_OF_FORTUNE": "wheel_of_fortune",
        "SUPER_WHEEL_PERSPECTIVE": "super_wheel",
        "SECRET_WHEEL": "secret_wheel",
        "SPARK": "spark"
    }
    for word, name in signs.items():
        save("prizes/signs/" + word, box(64, prizes[name]))
    for step in METALS:
        save("prizes/signs/" + step.upper(), svg(64, 64, group(flat(step), 32, 32, .4)))
    for step in METALS:
        save("vip/" + step, svg(160, 160, lifted(emblem(step), 80, 92, .98)))
        save("vip/flat_" + step, svg(160, 160, f'<g transform="translate(80,76)">{flat(step)}</g>'))
        save("vip/card_" + step, card(step))
    save(
        "vip/check",
        svg(
            96, 96,
            circle(48, 48, 40, "#17A65A", 0)
            + '<path d="M28 50L42 64L68 34" fill="none" stroke="#fff" stroke-width="10" stroke-linecap="round" stroke-linejoin="round"/>'))
    save("vip/minus", svg(96, 96, '<path d="M34 48H62" fill="none" stroke="#9C8FC0" stroke-width="9" stroke-linecap="round"/>'))
    save("piggy/pig", svg(480, 480, lifted(pig(), 240, 250, 3.6)))
    for deep in (1, 2):
        save(f"piggy/cracks_{deep}", svg(480, 480, group(cracks(deep), 240, 250, 3.6)))
    save("piggy/broken", svg(480, 480, lifted(broken_pig(), 240, 250, 3.6)))
    save("piggy/hammer", svg(200, 110, lifted(hammer(), 92, 52)))
    save("piggy/icon", svg(64, 64, group(pig(), 32, 34, .5)))
    pieces = ([(-40, -20), (-6, -38), (6, 4), (-24, 18)], [(-30, -26), (30, -20), (14, 22)], [(-34, 10), (0, -30), (34, 18),
                                                                                              (-6, 26)], [(-26, -22), (26, -8), (4, 28)])
    for i, points in enumerate(pieces):
        save(f"piggy/shard_{i}", svg(96, 96, group(poly(points, "rose"), 48, 48)))
