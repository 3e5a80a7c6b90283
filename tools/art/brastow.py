"""Brastow: a reef, the octopus who is its captain, and the helm of a ship that went down there."""
import random

from kit import *
from creatures import both, oval
from lettering import relief
from places import mix
import creatures
import plates
import scenes
import shapes
import things
import wins

WOOD = "brown"


def look(dx, y, r, iris=INK):
    """Round eyes that shut with pleasure."""
    if shapes.mood:
        return shapes.shut(dx, y, r * .9, 4)
    return both(circle(-dx, y, r, "#fff", 3)) + "".join(
        circle(s * dx + 1.5, y + 1.5, r * .56, iris, 0) + circle(s * dx - 1, y - 2, r * .2, "#fff", 0) for s in (-1, 1))


def grin(y, w=11):
    if shapes.mood == "roar":
        return (f'<path d="M{-w} {y}Q0 {y - 4} {w} {y}C{w + 1} {y + w * 1.4:.0f} '
                f'{-w - 1} {y + w * 1.4:.0f} {-w} {y}Z" fill="#8A1238" {line(3)}/>'
                f'<path d="M{-w * .6:.0f} {y + w * .7:.0f}Q0 {y + w * .3:.0f} '
                f'{w * .6:.0f} {y + w * .7:.0f}Q0 {y + w * 1.2:.0f} {-w * .6:.0f} {y + w * .7:.0f}Z" fill="#FF9CB8"/>')
    return f'<path d="M{-w} {y}Q0 {y + w} {w} {y}" fill="none" {line(3.4)}/>'


def ribbon(text, y=34, width=56, fill="gold", size=33):
    """The word below a wild."""
    w = width
    return (path(
        f"M{-w - 7} {y - 8}L{-w + 12} {y - 14}V{y + 20}L{-w - 7} {y + 26}L{-w + 1} "
        f"{y + 9}ZM{w + 7} {y - 8}L{w - 12} {y - 14}V{y + 20}L{w + 7} {y + 26}L{w - 1} {y + 9}Z", "orange", 3.6)
            + path(f"M{-w} {y - 15}Q0 {y - 24} {w} {y - 15}V{y + 16}Q0 {y + 7} {-w} {y + 16}Z", fill)
            + f'<path d="M{-w + 4} {y - 11}Q0 {y - 19} {w - 4} {y - 11}V{y - 6}Q0 {y - 14} {-w + 4} {y - 6}Z" fill="#fff" opacity=".55"/>'
            + letter(text, "#fff", size, y + 8, 8))


def cap():
    """A captain's."""
    return (path("M-34 -40C-46 -58 -32 -68 0 -68C32 -68 46 -58 34 -40Z", "cream") + rect(-32, -45, 64, 12, 4, "indigo", 3.6)
            + path("M-30 -33C-14 -25 14 -25 30 -33C20 -22 -20 -22 -30 -33Z", INK, 3) + circle(0, -48, 9, "gold", 3)
            + poly(ring(5, 6, 2.8, cy=-47.5), "#fff", 0) + shine("M-32 -52C-30 -62 -16 -64 -4 -64C-14 -60 -22 -56 -24 -50Z", .8))


def captain(skin="rose", arms=True):
    long = "M-34 18C-56 22 -66 38 -58 50C-50 58 -42 48 -48 42M-18 26C-28 42 -34 58 -20 60C-12 60 -14 50 -19 51"
    legs = (both(f'<path d="{long}" fill="none" stroke="{INK}" stroke-width="20" stroke-linecap="round" stroke-linejoin="round"/>') + both(
        f'<path d="{long}" fill="none" stroke="{RAMPS[skin][1]}" stroke-width="12.500" stroke-linecap="round" stroke-linejoin="round"/>')
            + both("".join(circle(x, y, 1.8, RAMPS[skin][0], 0)
                           for x, y in ((-50, 26), (-59, 35), (-59, 46), (-26, 40), (-29, 51))))) if arms else ""
    return (legs + path("M-43 -8C-43 -42 -24 -54 0 -54C24 -54 43 -42 43 -8C43 20 26 34 0 34C-26 34 -43 20 -43 -8Z", skin)
            + shine("M-35 -4C-36 -16 -32 -24 -24 -28C-28 -18 -29 -8 -27 2C-27 8 -34 4 -35 -4Z", .55)
            + both(ellipse(-29, 12, 6, 4, "#FF5C8A", 0, 'opacity=".55"')) + look(16, -9, 12) + grin(14) + cap())


def baby(skin, word=True):
    """What the captain sends out: a little one in a bubble."""
    head = group(
        both(f'<path d="M-20 16C-34 20 -36 32 -28 36M-7 20C-12 30 -12 38 -4 '
             f'38" fill="none" stroke="{INK}" stroke-width="15" stroke-linecap="round"/>')
        + both(f'<path d="M-20 16C-34 20 -36 32 -28 36M-7 20C-12 30 -12 38 -4 '
               f'38" fill="none" stroke="{RAMPS[skin][1]}" stroke-width="8" stroke-linecap="round"/>')
        + path("M-32 -6C-32 -32 -18 -40 0 -40C18 -40 32 -32 32 -6C32 16 18 24 0 24C-18 24 -32 16 -32 -6Z", skin)
        + shine("M-26 -6C-26 -20 -18 -28 -8 -31C-16 -22 -18 -14 -19 -5C-20 1 -26 0 -26 -6Z", .55) + look(12, -5, 9.5) + grin(11, 8), 0,
        -10 if word else -1, 1)
    return bubble(58) + head + (ribbon("WILD", 36, 47, "gold", 27) if word else "")


def bubble(r, width=3.2):
    return (f'<circle r="{r}" fill="#BDF4FF" fill-opacity=".26" stroke="#E9FFFF" stroke-width="{width}"/>'
            f'<circle r="{r - 4}" fill="none" stroke="#38AFFF" stroke-width="2" opacity=".4"/>'
            f'<path d="M{-r * .72:.0f} {-r * .2:.0f}C{-r * .66:.0f} {-r * .55:.0f} '
            f'{-r * .4:.0f} {-r * .74:.0f} {-r * .1:.0f} '
            f'{-r * .78:.0f}" fill="none" stroke="#fff" stroke-width="{r * .1:.1f}" stroke-linecap="round" opacity=".9"/>'
            f'<circle cx="{r * .5:.0f}" cy="{r * .56:.0f}" r="{r * .08:.1f}" fill="#fff" opacity=".8"/>')


def turtle():
    plates_ = "".join(
        path(d, "#2C9A5E", 2.6)
        for d in ("M-13 -58L13 -58L20 -40L0 -32L-20 -40Z", "M-42 -40L-23 -52L-25 -38L-38 -24ZM42 -40L23 -52L25 -38L38 -24Z"))
    return (both(path("M-40 8C-64 6 -68 26 -56 40C-44 36 -34 28 -30 20Z", "lime"))
            + path("M-54 2C-58 -40 -32 -62 0 -62C32 -62 58 -40 54 2C36 18 -36 18 -54 2Z", "mint") + plates_
            + shine("M-46 -8C-44 -28 -32 -44 -18 -52C-28 -38 -34 -24 -36 -8Z", .45) + ellipse(0, 17, 38, 37, "lime")
            + shine("M-30 14C-30 0 -20 -12 -6 -14C-16 -6 -20 4 -21 14Z", .5) + both(ellipse(-24, 32, 6, 4, "#FF8FA3", 0, 'opacity=".7"'))
            + look(15, 11, 10.5) + both(circle(-4, 25, 1.8, INK, 0)) + grin(34))


def puffer():
    spikes = poly(ring(13, 62, 49, -78), "orange", 4)
    return (both(path("M-46 6C-68 -6 -70 16 -62 26C-56 26 -48 24 -44 18Z", "orange")) + spikes + circle(0, 0, 50, "gold")
            + path("M-42 20C-30 32 30 32 42 20C36 44 14 50 0 50C-14 50 -36 44 -42 20Z", "cream", 0)
            + shine("M-40 -4C-38 -26 -22 -38 -6 -41C-18 -32 -28 -20 -30 -4C-31 4 -40 4 -40 -4Z", .6)
            + "".join(circle(x, y, r, "#E08A0B", 0, 'opacity=".7"')
                      for x, y, r in ((0, -38, 5), (-16, -33, 3.6),
                                      (16, -33, 3.6))) + look(21, -9, 13) + both(ellipse(-34, 12, 6, 4, "#FF6F8F", 0, 'opacity=".7"')) +
            (grin(14) if shapes.mood else ellipse(0, 17, 9, 7, "ruby", 3.4) + ellipse(0, 17, 4, 3, INK, 0)))


def seahorse():
    return group(
        path("M20 -2C48 -12 58 12 42 32C36 24 28 22 20 24Z", "gold")
        + path("M22 32C26 58 2 76 -22 70C-40 64 -42 44 -26 42C-18 42 -16 50 -22 54C-12 58 -6 50 -8 34Z", "violet") + path("M-12 -8C14 -14 32 0 30 20C28 38 18 44 2 42C-14 36 -18 16 -12 -8Z", "violet")
        + '<path d="M-12 10C2 14 14 12 26 4M-13 22C2 27 16 25 29 17M-6 33C4 '
        '37 16 35 25 29" fill="none" stroke="#FFE38A" stroke-width="4.500" stroke-linecap="round"/>'
        + path("M0 -62L10 -50L22 -60L24 -44L40 -46L34 -32L46 -24L32 -14Z", "gold") + path(
            "M-24 -16C-34 -10 -48 -8 -56 -14C-62 -22 -56 -32 -46 -32L-30 -36C-26 -54 -6 -60 10 -54C32 -46 36 -18 16 -4C2 4 -16 0 -24 -16Z",
            "violet") + shine("M-20 -38C-14 -50 2 -52 12 -46C2 -45 -8 -40 -12 -33Z", .6)
        + ellipse(12, -14, 6, 4, "#FF5C8A", 0, 'opacity=".55"') + circle(-54, -24, 1.8, INK, 0) +
        (f'<path d="M-13 -24Q0 -40 13 -24" fill="none" {line(4.4)}/>' if shapes.mood else circle(0, -28, 13, "#fff", 3)
         + circle(-2, -27, 7.4, INK, 0) + circle(-5, -31, 2.6, "#fff", 0)) +
        (f'<path d="M-46 -13Q-38 -6 -34 -12" fill="#8A1238" {line(3)}/>' if shapes.mood == "roar" else ""), 3, -5, .92)


def clownfish():
    eye = f'<path d="M-42 -2Q-33 -14 -24 -2" fill="none" {line(4)}/>' if shapes.mood else circle(-33, -5, 10.5, "#fff", 3) + circle(
        -35, -4, 6, INK, 0) + circle(-37, -7, 2.2, "#fff", 0)
    mouth = f'<path d="M-58 8Q-46 6 -42 12Q-46 24 -56 18Z" fill="#8A1238" {line(3)}/>' if shapes.mood == "roar" else f'<path d="M-56 11Q-47 17 -41 10" fill="none" {line(3.4)}/>'
    return (path("M28 0C44 -32 64 -36 64 -28C59 -10 59 10 64 28C64 36 44 32 28 0Z", "red") + path("M-16 -32C0 -58 30 -52 28 -26Z", "red")
            + path("M-10 32C-2 54 20 52 20 28Z", "red")
            + path("M-62 2C-50 -32 -18 -42 6 -37C30 -32 42 -14 44 0C42 16 28 34 4 38C-20 42 -50 32 -62 2Z", "orange")
            + '<path d="M-16 -38C-4 -20 -4 20 -16 39L-2 39C10 20 10 -20 -2 -38Z" fill="#fff"/>'
            '<path d="M18 -32C28 -14 28 14 17 33L26 27C37 12 37 -12 27 -27Z" fill="#fff"/>'
            + f'<path d="M-16 -38C-4 -20 -4 20 -16 39M-2 39C10 20 10 -20 -2 -38M18 '
            f'-32C28 -14 28 14 17 33M26 27C37 12 37 -12 27 -27" fill="none" {line(2.6)}/>'
            + shine("M-48 -8C-40 -24 -28 -31 -14 -33C-24 -24 -30 -16 -33 -8Z", .5)
            + path("M-4 6C10 -2 18 6 14 18C4 22 -4 16 -4 6Z", "red", 3.4) + eye + mouth)


def helm(r=44, handles=8, hub=True):
    """The wheel of a ship."""
    spokes = "".join(
        group(
            rect(-4.5, -r - 20, 9, r + 20, 4, WOOD, 3.4) + ellipse(0, -r - 13, 6.4, 9.5, WOOD, 3.4)
            + '<path d="M-2 -%d V-%d" stroke="#fff" stroke-width="2.400" stroke-linecap="round" opacity=".5"/>'
            % (r + 18, r + 9), 0, 0, 1, i * 360 / handles) for i in range(handles))
    rim = (f'<circle r="{r - 4}" fill="none" stroke="{INK}" stroke-width="20"/>'
           f'<circle r="{r - 4}" fill="none" stroke="url(#gold)" stroke-width="13"/>'
           f'<path d="M{-r + 2} -6A{r - 3} {r - 3} 0 0 1 -6 {-r + 2}" fill="none" '
           f'stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".75"/>')
    return spokes + rim + (circle(0, 0, 17, "ruby") + circle(0, 0, 17, "none", 0)
                           + poly(ring(5, 12, 5.6, cy=.6), "#FFF3C4", 2.6) if hub else "")


def scatter():
    gleam = '<circle r="66" fill="url(#warm)"/>'
    return gleam + group(helm(), 0, 0, .98, {"": 0, "roar": 22.5, "blink": 0}.get(shapes.mood, 0))


def wild():
    """He holds the word with two of his arms."""
    arms = "M-52 12C-66 18 -66 40 -54 46C-46 48 -42 42 -46 38"
    return (group(captain(arms=False), 0, 4, 1) + ribbon("WILD", 37, 54)
            + both(f'<path d="{arms}" fill="none" stroke="{INK}" stroke-width="16" stroke-linecap="round"/>'
                   f'<path d="{arms}" fill="none" stroke="#FF77BC" stroke-width="9" stroke-linecap="round"/>'))


ACTORS = {"captain": wild, "turtle": turtle, "puffer": puffer, "seahorse": seahorse, "clownfish": clownfish, "helm": scatter}


def symbol(body, scale=1.1):
    return svg(160, 160, lifted(body, 80, 79, scale))


# ---- the wheel that draws free spins: turning parts, and what stands still in front of them

COLORS = ("teal", "indigo", "sky", "violet")
R = 262


def wedge(i, count, r=R, inner=0):
    a, b = (math.radians((i + s) * 360 / count - 90) for s in (-.5, .5))
    return (f"M{num(inner * math.cos(a))} {num(inner * math.sin(a))}L{num(r * math.cos(a))} {num(r * math.sin(a))}A{r} "
            f"{r} 0 0 1 {num(r * math.cos(b))} {num(r * math.sin(b))}L{num(inner * math.cos(b))} {num(inner * math.sin(b))}Z")


def wheel_light(count, r=R):
    """Over the sector that has won: what is written there must stay legible."""
    light = (f'<radialGradient id="l" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{r}">'
             f'<stop offset=".2" stop-color="#FFD25E" stop-opacity="0"/>'
             f'<stop offset="1" stop-color="#FFD25E" stop-opacity=".26"/></radialGradient>')
    return svg(
        660, 660,
        group(
            f'<path d="{wedge(0, count, r)}" fill="url(#l)"/>'
            f'<path d="{wedge(0, count, r - 5)}" fill="none" stroke="#fff" stroke-width="10" stroke-linejoin="round"/>', 330, 330), light)


def disc(count=16, best=(5, 13)):
    extra = "".join(f'<radialGradient id="w{c}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="{R}">'
                    f'<stop offset=".2" stop-color="{RAMPS[c][2]}"/><stop offset="1" stop-color="{RAMPS[c][1]}"/></radialGradient>'
                    for c in (*COLORS, "orange"))
    handles = "".join(
        group(
            rect(-10, -R - 50, 20, 60, 8, WOOD, 5) + ellipse(0, -R - 36, 15, 22, WOOD, 5)
            + f'<path d="M-5 {-R - 48}V{-R - 26}" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".45"/>', 0, 0, 1, (i + .5)
            * 45) for i in range(8))
    sectors = "".join(f'<path d="{wedge(i, count)}" fill="url(#w{"orange" if i in best else COLORS[i % 4]})" {line(4)}/>'
                      for i in range(count))
    ringed = (f'<circle r="{R + 8}" fill="none" stroke="{INK}" stroke-width="34"/>'
              f'<circle r="{R + 8}" fill="none" stroke="url(#gold)" stroke-width="24"/>'
              f'<circle r="{R + 17}" fill="none" stroke="#fff" stroke-width="2.500" opacity=".5"/>' + "".join(
                  circle((R + 8) * math.cos(a), (R + 8) * math.sin(a), 6.5, "#FFFDE8", 3)
                  for a in ((i + .5) * math.tau / count - math.pi / 2 for i in range(count))))
    return svg(
        660, 660,
        group(
            f'<g filter="url(#soft)">{handles}{circle(0, 0, R + 20, INK, 0)}</g>' + sectors
            + f'<circle r="{R - 8}" fill="none" stroke="{INK}" stroke-width="14" opacity=".16"/>' + ringed, 330, 330), extra)


def wheel():
    save("games/brastow/wheel", disc())
    save("games/brastow/wheel_light", wheel_light(16))
    pointer = path("M-26 -34C-26 -48 26 -48 26 -34C26 -10 8 14 0 40C-8 14 -26 -10 -26 -34Z", "ruby", 5) + shine(
        "M-17 -32C-16 -38 -8 -39 -3 -39C-9 -28 -8 -12 -4 6C-11 -6 -17 -18 -17 -32Z", .6) + circle(0, -28, 8, "gold", 3.4)
    save("games/brastow/wheel_pointer", svg(80, 110, lifted(pointer, 40, 56)))
    hub = f'<g filter="url(#soft)">{circle(0, 0, 78, INK, 0)}</g>' + circle(0, 0, 74, "gold", 0) + circle(
        0, 0, 61, "green", 5) + '<ellipse cy="-26" rx="42" ry="22" fill="url(#gloss)" opacity=".6"/>'
    save("games/brastow/wheel_hub", svg(180, 180, group(hub, 90, 88)))


# ---- the place


def fan_coral(x, y, s, color, turn=0):
    arms = ("M0 0V-40M0 -16C-26 -24 -34 -50 -34 -78M0 -24C24 -32 34 -52 32 "
            "-86M0 -40C-8 -60 -14 -78 -10 -112M0 -40C10 -60 14 -80 12 -108M-32 -52C-46 -60 -54 -74 -54 -90M31 -56C46 -62 52 -74 "
            "54 -92")
    return group(
        f'<path d="{arms}" fill="none" stroke="{color}" stroke-width="13" '
        f'stroke-linecap="round" stroke-linejoin="round"/><path d="{arms}" fill="none" stroke="#fff" stroke-width="3" '
        f'stroke-linecap="round" opacity=".22" transform="translate(-2,-1)"/>', x, y, s, turn)


def tube_coral(x, y, s, color):
    return group(
        "".join(f'<path d="M{a - 13} 6C{a - 16} {-h * .5:.0f} {a - 12} {-h} {a - 15} '
                f'{-h}H{a + 15}C{a + 12} {-h} {a + 16} {-h * .5:.0f} {a + 13} 6Z" fill="{color}"/>'
                f'<ellipse cx="{a}" cy="{-h}" rx="15" ry="6" fill="#fff" opacity=".4"/>'
                f'<ellipse cx="{a}" cy="{-h}" rx="10" ry="3.600" fill="{INK}" opacity=".35"/>'
                for a, h in ((-27, 66), (27, 54), (0, 92))), x, y, s)


def weed(x, y, s, color, lean=1):
    return group(
        f'<path d="M-8 4C{-26 * lean} -40 {16 * lean} -80 {-8 * lean} -150C{28 * lean} -96 {-4 * lean} -52 12 4Z" fill="{color}"/>', x, y,
        s)


def wreck(x, y, s, color, light):
    """What is left of the ship whose helm still turns."""
    return group(
        f'<path d="M-190 20C-176 -40 -150 -66 -120 -84L-102 -58L140 -30L200 -66C206 -20 190 10 176 24Z" fill="{color}"/>'
        f'<path d="M-40 -50L-20 -226L-10 -226L-24 -48ZM60 -40L92 -178L101 -176L76 -38Z" fill="{color}"/>'
        f'<path d="M-66 -196L44 -176L43 -168L-67 -188ZM34 -146L132 -128L131 -121L33 -139Z" fill="{color}"/>'
        f'<path d="M-58 -184C-34 -150 -46 -124 -60 -108C-20 -112 10 -116 34 -166Z" fill="{color}" opacity=".75"/>'
        + "".join(f'<circle cx="{a}" cy="{b}" r="9" fill="{light}" opacity=".55"/>'
                  for a, b in ((-90, -26), (-44, -18), (2, -12), (48, -8), (94, -4))), x, y, s, -7)


def reef(free):
    sky = ("#0FA6C8", "#0B5FA8", "#0A2F74") if not free else ("#FFC35A", "#E8607A", "#5A1E6E")
    far, mid, near = ("#1274B4", "#0D4E92", "#0A2C66") if not free else ("#C2487C", "#8A2C74", "#4A165A")
    light = "#E8FFFF" if not free else "#FFF6C8"
    corals = ("#FF6F8F", "#FF9838", "#C27BFF", "#FFD25E") if not free else ("#FFB03A", "#FF6F8F", "#FFE38A", "#FF8AC8")
    tint = lambda c, k: mix(c, near, k)
    shafts = "".join(f'<path d="M{a} -20L{b} 720H{b + w}L{a + w * .34:.0f} -20Z" fill="#fff" opacity="{o}"/>'
                     for a, b, w, o in ((180, -60, 190, .07), (400, 260, 150, .05), (620, 560, 200, .06), (820, 900, 170, .05), (1010, 1200,
                                                                                                                                 210, .07)))
    rng = random.Random(4)
    dots = "".join(f'<circle cx="{x:.0f}" cy="{y:.0f}" r="{r:.1f}" fill="none" stroke="#fff" stroke-width="1.600" opacity="{o:.2f}"/>'
                   for x, y, r, o in ((rng.choice((rng.uniform(20, 200), rng.uniform(1080, 1260))), rng.uniform(90, 560),
                                       rng.uniform(3, 10), rng.uniform(.2, .5)) for _ in range(34)))
    floor = lambda y, d, c: f'<path d="M0 {y}{d}V720H0Z" fill="{c}"/>'
    back = wreck(1060, 500, .92, far, light) + floor(500, "C120 470 220 486 330 516C470 500 700 506 860 520C980 486 1140 470 1280 506", far)
    middle = (weed(70, 590, 1.5, mid) + weed(128, 596, 1.1, mid, -1) + weed(1214, 590, 1.6, mid, -1) + weed(1150, 600, 1.1, mid)
              + floor(580, "C150 536 270 566 400 588C640 600 800 592 920 584C1040 552 1180 544 1280 580", mid))
    front = (fan_coral(64, 668, 1.5, tint(corals[0], .12), -6) + tube_coral(176, 672, 1, tint(corals[3], .2))
             + fan_coral(262, 690, .8, tint(corals[2], .25), 8) + fan_coral(1216, 672, 1.55, tint(corals[1], .12), 6)
             + tube_coral(1098, 676, 1.05, tint(corals[2], .2)) + fan_coral(1010, 694, .8, tint(corals[0], .25), -8)
             + floor(668, "C160 630 300 656 460 676C700 690 860 680 980 668C1120 644 1220 640 1280 662", near))
    extra = linear("sky0", [(0, sky[0], 1), (.42, sky[1], 1), (1, sky[2], 1)]) + radial("sun0", light, .95)
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="url(#sky0)"/>'
        f'<ellipse cx="600" cy="-30" rx="640" ry="300" fill="url(#sun0)" '
        f'opacity=".75"/>{shafts}{back}{middle}{dots}{front}', extra)


W, H = scenes.W, scenes.H


def current(name="games/brastow/current"):
    """The warm current: a wild that lands in it is carried to the next reels. Its two banks keep their shape."""
    bank = "M0 {0}" + "".join(f"q26 {{1}} 52 0t52 0" for _ in range(8))
    lines = "".join(f'<path d="{bank.format(y, d)}" fill="none" stroke="{c}" stroke-width="{w}" stroke-linecap="round" opacity="{o}"/>'
                    for y, d, c, w, o in ((12, 9, "#FFB52E", 9, .95), (11, 9, "#FFF3B8", 3, .95), (22, -7, "#FFD25E", 3, .5),
                                          (148, 9, "#FFB52E", 9, .95), (147, 9, "#FFF3B8", 3, .95), (138, -7, "#FFD25E", 3, .5)))
    fill = linear("c", [(0, "#FFA81E", .6), (.16, "#FF7A00", .26), (.84, "#FF7A00", .26), (1, "#FFA81E", .6)])
    save(name, svg(832, 160, f'<rect y="12" width="832" height="136" fill="url(#c)"/>{lines}', fill))
    plates.SLICES[name] = [0, 0, 30, 30]


def popups():
    crew = lifted(captain(), 480, 144, 1.95) + lifted(baby("gold", False), 296, 176, 1, -10) + lifted(
        baby("violet", False), 664, 176, 1, 10)
    save(
        "games/brastow/free_spins",
        svg(
            960, 640, crew + lifted(wins.board(640, 360, "ruby"), 480, 414) + lifted(turtle(), 148, 524, 1.2, -8)
            + lifted(puffer(), 816, 524, 1.15, 8), wins.gold_rim(360)))
    heap = "".join(
        group(wins.coin(k % 3), x - 48, y - 46, 1) for k, (x, y) in enumerate(((120, 560), (196, 574), (270, 566), (160, 516), (232, 524),
                                                                               (690, 566), (764, 574), (840, 560), (728, 524), (800, 516))))
    save(
        "games/brastow/summary",
        svg(
            960, 640,
            lifted(things.chest(), 480, 134, 1.75) + lifted(wins.board(640, 360, "orange"), 480, 414) + lifted(heap)
            + lifted(captain(), 150, 424, 1.2, -8) + lifted(clownfish(), 812, 440, 1.15, 8), wins.gold_rim(360)))


def draw():
    for name, make in ACTORS.items():
        save("games/brastow/symbols/" + name, symbol(make()))
        for i, act in enumerate(("", "roar", "roar", "blink"), 1):
            save(f"games/brastow/symbols/{name}_win_{i}", symbol(shapes.acting(act, make)))
    for name, skin in (("baby_gold", "gold"), ("baby", "violet")):
        save("games/brastow/symbols/" + name, symbol(baby(skin)))
    for i, act in enumerate(("", "roar", "roar", "blink"), 1):
        save(f"games/brastow/wheel_hero_{i}", svg(280, 300, lifted(shapes.acting(act, captain), 140, 150, 1.84, 0, "soft")))
    save("games/brastow/bubble", svg(64, 64, group(bubble(28, 2.4), 32, 32)))
    for name, body in (("fish_1", clownfish()), ("fish_2", creatures.fish("sky", "rose")), ("fish_3", seahorse())):
        save("games/brastow/" + name, svg(120, 110, lifted(body, 60, 55, .8)))
    wheel()
    current()
    popups()
    save("games/brastow/background", reef(False))
    save("games/brastow/background_free", reef(True))
    for kind, (w, h) in scenes.SIZES.items():
        foot = (
            f'<g '
            f'opacity=".5">{fan_coral(34, h - 60, .9, "#0A2C66", -8)}{fan_coral(w - 34, h - 60, .9, "#0A2C66", 8)}{weed(86, h - 58, .7, "#0A2C66")}{weed(w - 86, h - 58, .7, "#0A2C66", -1)}<path '
            f'd="M0 {h - 76}Q{w * .25:.0f} {h - 96} {w * .5:.0f} {h - 70}T{w} {h - 76}V{h}H0Z" fill="#0A2C66"/></g>')
        air = "".join(
            group(bubble(r), x * w, y * h) for x, y, r in ((.14, .3, 13), (.2, .16, 8), (.86, .24, 15), (.8, .5, 8), (.1, .56, 9)))
        save("games/brastow/tile_" + kind, scenes.tile(kind, "sky", captain(), (turtle(), puffer()), foot + air))
    plates.write_slices()
