"""Dovrenne: a masked ball on the last night of carnival. Tolvane, who gives it, turns the wheel and calls the dances."""
from brastow import ribbon
from creatures import both, person
from kit import *
import scenes
import shapes
import things
import wheelart

W, H = scenes.W, scenes.H


def half_mask(fill, trim="gold", y=2):
    """Before the eyes, which look through it."""
    eye = (f'<path d="M-25 {y + 3}Q-15 {y - 7} -6 {y + 3}" fill="none" {line(3.6)}/>'
           if shapes.mood else ellipse(-15, y, 8.5, 7, "#fff", 2.6) + circle(-14, y + 1, 4.2, INK, 0) + circle(-16, y - 1, 1.6, "#fff", 0))
    shape = f"M0 {y - 10}C-12 {y - 20} -32 {y - 22} -44 {y - 14}C-42 {y + 4} -34 {y + 16} -20 {y + 16}C-8 {y + 16} -6 {y + 6} 0 {y + 6}"
    return path(shape + f"C6 {y + 6} 8 {y + 16} 20 {y + 16}C34 {y + 16} 42 {y + 4} 44 {y - 14}C32 {y - 22} 12 {y - 20} 0 {y - 10}Z", fill,
                3.8) + both(eye + circle(-37, y - 11, 2.6, trim, 0)) + circle(0, y - 5, 3.6, trim, 2)


def plume(x, y, fill, turn=0, scale=1):
    return group(
        path("M0 0C-16 -14 -18 -44 4 -58C24 -50 22 -16 0 0Z", fill, 3.6)
        + f'<path d="M0 0C2 -20 4 -34 4 -50M1 -16L-8 -24M2 -28L-7 -36M2 -14L10 -22M3 -28L12 -36" fill="none" {line(2.4)} opacity=".45"/>',
        x, y, scale, turn)


def smile_below(lips="#D8365E"):
    return {
        "": f'<path d="M-9 26Q0 32 9 26" fill="none" {line(3.4)}/>',
        "roar": f'<path d="M-11 24H11Q8 38 0 38Q-8 38 -11 24Z" fill="#8A1238" {line(3)}/>',
        "blink": f'<path d="M-11 25Q0 35 11 25" fill="none" {line(3.4)}/>'
    }[shapes.mood]


def lady():
    return group(
        plume(26, -34, "rose", 28) + plume(12, -40, "ruby", 8) + person("brown", "bun", iris="#6A3FC0", extra=half_mask("ruby")), 0, 16,
        .86)


def jester():
    cap = (path("M-36 -16C-60 -20 -66 4 -62 18C-52 4 -40 2 -34 -2Z", "mint") + circle(-62, 20, 6.5, "gold", 3)
           + path("M36 -16C60 -20 66 4 62 18C52 4 40 2 34 -2Z", "violet") + circle(62, 20, 6.5, "gold", 3)
           + path("M-40 -12C-36 -44 -14 -50 0 -66C14 -50 36 -44 40 -12Q0 -30 -40 -12Z", "orange")
           + path("M0 -66C14 -50 36 -44 40 -12Q20 -21 0 -21Z", "violet", 3.4) + circle(0, -66, 7, "gold", 3))
    return group(person("orange", "none", "", lashes=False, beard=smile_below(), extra=half_mask("violet") + cap), 0, 12, .92)


def cat():
    """Somebody in a cat's mask, or a cat at a ball."""
    return shapes.cat("indigo",
                      "#FFB7E1",
                      "#FFF27A",
                      "#C9C4FF",
                      "#FF6FB0",
                      over=path("M-30 34Q0 50 30 34L26 46Q0 60 -26 46Z", "ruby", 3.4) + circle(0, 50, 6, "gold", 3))


def rose():
    return things.rose() + (shapes.shut(13, 6, 7) if shapes.mood else "")


def tolvane(word=True):
    """White mask, three-cornered hat, and nobody knows who is below."""
    look = both(f'<path d="M-27 -2Q-16 -13 -6 -2" fill="none" {line(4)}/>' if shapes.
                mood else path("M-28 -4C-22 -14 -10 -12 -6 -2C-12 4 -24 4 -28 -4Z", INK, 0) + circle(-15, -4, 3.4, "#FFE38A", 0))
    lips = {
        "": f'<path d="M-10 28Q0 33 10 28" fill="none" {line(3.4)}/>',
        "roar": ellipse(0, 30, 10, 8, INK, 0),
        "blink": f'<path d="M-13 26Q0 38 13 26" fill="none" {line(3.4)}/>'
    }[shapes.mood]
    hat = (plume(34, -30, "ruby", 34, 1.05)
           + path("M-64 -14C-50 -50 -28 -40 0 -62C28 -40 50 -50 64 -14C40 -30 20 -22 0 -16C-20 -22 -40 -30 -64 -14Z", "violet")
           + f'<path d="M-56 -20C-38 -32 -18 -26 0 -21C18 -26 38 -32 56 -20" fill="none" '
           f'stroke="#FFC93C" stroke-width="5" stroke-linecap="round"/>' + circle(0, -40, 7, "gold", 3))
    face = path("M-36 -16C-38 10 -30 30 -16 44C-8 52 8 52 16 44C30 30 38 10 36 -16Q0 -30 -36 -16Z", "cream") + shine(
        "M-29 -6C-30 10 -24 24 -16 32C-20 20 -22 8 -20 -8Z", .7)
    gold = both(f'<path d="M-31 10C-24 20 -18 12 -24 8M-6 14C-10 20 -4 22 0 18" fill="none" '
                f'stroke="#E08A0B" stroke-width="3" stroke-linecap="round"/>')
    whole = path("M-40 6C-52 34 -46 56 -30 60H30C46 56 52 34 40 6Z", "violet") + face + gold + look + lips + hat
    return group(whole, 0, 4, .9) + ribbon("WILD", 50, 54) if word else whole


def wheel_medal(worn=False):
    """What turns the wheel. During the dances Tolvane holds it, and is wild."""
    glow = {"": 0, "roar": 16, "blink": 8}[shapes.mood]
    wheel = group(things.wheel(), 0, 0, 1.02, glow)
    return '<circle r="70" fill="url(#warm)"/>' + wheel + (
        group(tolvane(False), 0, -2, .62) + ribbon("WILD", 46, 54, "ruby") if worn else group(
            path("M-17 -8C-12 -15 -4 -13 0 -7C4 -13 12 -15 17 -8C16 6 6 8 0 2C-6 8 -16 6 -17 -8Z", "violet", 3), 0, 4, 1.2))


ACTORS = {
    "tolvane": tolvane,
    "wheel": wheel_medal,
    "wheel_wild": lambda: wheel_medal(True),
    "lady": lady,
    "jester": jester,
    "cat": cat,
    "rose": rose
}


def host():
    """The whole of him, beside the reels."""
    robe = (path("M60 250C20 300 10 420 6 520H194C190 420 180 300 140 250Z", "violet", 5)
            + path("M84 262C70 340 70 440 76 520H124C130 440 130 340 116 262Z", "ruby", 4)
            + "".join(circle(100, y, 7, "gold", 3) for y in (310, 356, 402, 448))
            + f'<path d="M28 400C40 360 46 330 54 296M172 400C160 360 154 330 146 296" fill="none" {line(4)} opacity=".4"/>')
    collar = path("M46 250C60 226 80 240 100 234C120 240 140 226 154 250C140 276 120 268 100 276C80 268 60 276 46 250Z", "cream", 4)
    cane = (f'<path d="M186 250V520" stroke="{INK}" stroke-width="14" stroke-linecap="round"/>'
            f'<path d="M186 250V520" stroke="#FFC93C" stroke-width="6" stroke-linecap="round"/>') + circle(186, 240, 15, "ruby", 4) + path(
                "M150 300C170 296 190 300 198 316C190 334 170 332 152 326Z", "cream", 4)
    return svg(230, 540, lifted(robe + cane + collar + group(tolvane(False), 100, 158, 1.62), 8, 4, 1, 0, "soft"))


# ---- the ballroom

LIGHTS = {
    "": ("#1E0A3C", "#5A1E7A", "#FFC96A", "#3A1462", "#C8963C"),
    "_free": ("#3A0A2A", "#A01E5A", "#FFE08A", "#5E1040", "#E8B04A"),
    "_tolvane": ("#06142E", "#144A7A", "#A8E8FF", "#0C2A56", "#8FB8D8")
}


def window(x, sky, moon, trim):
    """The canal outside."""
    arch = f"M{x - 74} 470V210C{x - 74} 130 {x + 74} 130 {x + 74} 210V470Z"
    return (f'<path d="{arch}" fill="{sky}"/><circle cx="{x + 18}" cy="230" r="34" fill="{moon}" opacity=".9"/>'
            + scenes.sparkles(int(x), 16, (x - 64, 170, x + 64, 330), "#fff", .9)
            + f'<path d="M{x - 74} 400H{x + 74}V470H{x - 74}Z" fill="{moon}" opacity=".16"/>'
            f'<path d="M{x - 50} 400V350L{x - 38} 336L{x - 26} 350V400ZM{x + 6} 400V330H{x + 30}V400Z" fill="{INK}" '
            f'opacity=".55"/>' + f'<path d="{arch}M{x} 150V470M{x - 74} 300H{x + 74}" fill="none" stroke="{trim}" stroke-width="9"/>'
            f'<path d="{arch}" fill="none" stroke="{INK}" stroke-width="3" opacity=".5"/>')


def chandelier(x, y, k, trim):
    arms = "".join(f'<path d="M0 0C{dx * .3:.0f} 40 {dx:.0f} 40 {dx} 6" fill="none" stroke="{trim}" stroke-width="7"/>'
                   f'<path d="M{dx - 5} 6V-18H{dx + 5}V6Z" fill="#FFF6DC"/><circle cx="{dx}" cy="-28" r="24" fill="url(#warm)"/>'
                   f'<path d="M{dx} -42C{dx + 7} -30 {dx + 5} -20 {dx} -20C{dx - 5} -20 {dx - 7} -30 {dx} -42Z" fill="#FFE38A"/>'
                   for dx in (-96, -52, 0, 52, 96))
    drops = "".join(f'<path d="M{dx} {dy}l6 12l-6 10l-6 -10Z" fill="#DDF3FF" opacity=".85"/>'
                    for dx, dy in ((-74, 36), (-28, 44), (28, 44), (74, 36), (0, 56)))
    return group(f'<path d="M0 -200V0" stroke="{trim}" stroke-width="6"/>' + arms + drops, x, y, k)


def hall(kind):
    top, low, glow, cloth, trim = LIGHTS[kind]
    extra = linear("sky0", [(0, top, 1), (1, low, 1)]) + radial("sun0", glow, .8)
    columns = "".join(f'<path d="M{x - 26} 130H{x + 26}V560H{x - 26}Z" fill="{trim}" opacity=".55"/>'
                      f'<path d="M{x - 14} 130H{x - 4}V560H{x - 14}Z" fill="#fff" opacity=".18"/>'
                      f'<path d="M{x - 38} 110H{x + 38}V136H{x - 38}ZM{x - 38} 552H{x + 38}V580H{x - 38}Z" fill="{trim}"/>'
                      for x in (24, 232, 1048, 1256))
    curtains = "".join(f'<g transform="translate({x} 0) scale({s} 1)"><path d="M0 0H150C140 120 110 200 40 250C30 330 34 420 20 '
                       f'560H0Z" fill="{cloth}"/><path d="M40 0C44 110 36 180 18 250M90 0C92 90 74 160 40 '
                       f'226" fill="none" stroke="#fff" stroke-width="5" opacity=".1"/>'
                       f'<path d="M34 236C50 250 50 262 34 268" fill="none" stroke="{trim}" stroke-width="9"/></g>'
                       for x, s in ((0, 1), (1280, -1)))
    floor = f'<path d="M0 560H1280V720H0Z" fill="{top}"/>' + "".join(
        f'<path d="M{640 + (i - 8) * 90} 560L{640 + (i - 8) * 230} 720H{640 + (i - 7.5) * 230}L{640 + (i - 7.5) * 90} '
        f'560Z" fill="{trim}" opacity=".16"/>'
        for i in range(17)) + f'<path d="M0 606H1280M0 660H1280" stroke="{INK}" stroke-width="3" opacity=".3"/>'
    dancers = "".join(f'<path transform="translate({x} 566) scale({k * s} {k})" d="M0 -96C9 '
                      f'-96 12 -84 6 -76C18 -72 20 -58 18 -46L44 0H-40L-14 -46C-18 -60 -16 -72 -5 -76C-12 -84 -9 -96 0 -96ZM18 -60L46 '
                      f'-72L48 -64L20 -50Z" fill="{INK}" opacity=".42"/>'
                      for x, k, s in ((140, 1.1, 1), (330, .8, -1), (960, .8, 1), (1140, 1.15, -1), (560, .6, 1), (720, .6, -1)))
    garland = f'<path d="M0 84Q160 126 320 90T640 90T960 90T1280 84" fill="none" stroke="{trim}" stroke-width="8"/>' + "".join(
        f'<path d="M{x} {y}l16 26l-26 -4Z" fill="{c}"/>'
        for x, y, c in ((80, 98, "#FF77BC"), (180, 100, "#FFC93C"), (470, 72, "#7FE0FF"), (800, 98, "#FF77BC"), (1110, 72, "#FFC93C"),
                        (1210, 80, "#7FE0FF")))
    return svg(
        W, H,
        f'<rect width="{W}" height="{H}" fill="url(#sky0)"/><ellipse cx="640" cy="330" rx="620" ry="360" fill="url(#sun0)" opacity=".45"/>'
        + window(128, top, glow, trim) + window(1152, top, glow, trim) + columns + chandelier(128, 120, .0, trim) + garland + floor
        + dancers + curtains + f'<g opacity=".6">{chandelier(640, 74, .8, trim)}</g>', extra)


def strip():
    """Where the multiplier runs by."""
    lamps = "".join(circle(x, 14, 4.5, "#FFFDE8", 2) + circle(x, 84, 4.5, "#FFFDE8", 2) for x in range(36, 470, 36))
    return svg(500, 98, rect(5, 5, 490, 88, 26, "gold", 5) + rect(18, 21, 464, 56, 14, "#1E0A3C", 4) + lamps)


def draw():
    wheelart.actors("dovrenne", ACTORS)
    wheelart.wheel("dovrenne", ["violet", "ruby", "indigo", "rose"] * 3,
                   point="ruby",
                   middle="violet",
                   inside=group(tolvane(False), 0, 0, .86))
    save("games/dovrenne/wheel_free", wheelart.disc(["indigo", "sky", "teal", "violet"] * 3, "steel"))
    wheelart.hero("dovrenne", lambda: tolvane(False))
    save("games/dovrenne/host", host())
    save("games/dovrenne/step", svg(90, 90, '<circle cx="45" cy="45" r="44" fill="url(#warm)"/>' + group(things.mask("ruby"), 45, 47, .5)))
    save("games/dovrenne/coin",
         svg(60, 60, group(circle(0, 0, 24, "gold", 4) + circle(0, 0, 16, "orange", 0) + poly(ring(5, 12, 5.6), "#FFF6CF", 0), 30, 30)))
    save("games/dovrenne/shoe", svg(60, 60, group(things.mask("gold"), 30, 31, .44)))
    for kind in LIGHTS:
        save("games/dovrenne/background" + kind, hall(kind))
    save("games/dovrenne/strip", strip())
    save("games/dovrenne/times", svg(160, 98, lifted(rect(-72, -41, 144, 82, 24, "violet", 5) + letter("x5", "gold", 62, 21, 9), 80, 49)))
    save(
        "games/dovrenne/symbols/plate",
        svg(160, 98,
            rect(6, 6, 148, 86, 24, "violet", 5) + '<rect x="18" y="13" width="124" height="22" rx="11" fill="#fff" opacity=".25"/>'))
    wheelart.boards("dovrenne", tolvane(False), lady(), jester(), things.chest(), ("ruby", "violet"),
                    (things.rose(), things.mask("violet")))
    wheelart.tiles(
        "dovrenne", "violet", tolvane(False), (lady(), jester()),
        lambda w, h: f'<path d="M0 0H{w * .3:.0f}C{w * .26:.0f} {h * .3:.0f} {w * .12:.0f} '
        f'{h * .5:.0f} 0 {h * .56:.0f}ZM{w} 0H{w * .7:.0f}C{w * .74:.0f} '
        f'{h * .3:.0f} {w * .88:.0f} {h * .5:.0f} {w} {h * .56:.0f}Z" fill="#5E1040" opacity=".7"/>')
