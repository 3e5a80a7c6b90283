"""Animals and people: heads that look straight at the player."""
from kit import *
import shapes
from shapes import eyes, smile


def both(body):
    return body + f'<g transform="scale(-1,1)">{body}</g>'


def oval(x, y, rx, ry, fill, turn=0, width=0):
    return f'<g transform="translate({x},{y}) rotate({turn})">{ellipse(0, 0, rx, ry, fill, width)}</g>'


GLEAM = shine("M-40 0C-38 -22 -26 -34 -8 -38C-20 -28 -28 -16 -31 0C-33 7 -40 6 -40 0Z", 0.4)


def nose(y=12, fill=INK, w=10):
    return (f'<path d="M{-w} {y}C{-w} {y - 6} {w} {y - 6} {w} {y}C{w} {y + 6} 4 '
            f'{y + 10} 0 {y + 10}C-4 {y + 10} {-w} {y + 6} {-w} {y}Z" fill="{fill}"/>')


def look(dx, y, r=6):
    """Eyes, of small ones who have a mood."""
    return shapes.shut(dx, y, r * 1.3) if shapes.mood else both(circle(-dx, y, r, INK, 0) + circle(-dx - 2, y - 2, r / 3, "#fff", 0))


def mouth(y, w=9):
    """A line, or wide open."""
    return {
        "": f'<path d="M{-w} {y}Q0 {y + w * .7:.0f} {w} {y}" fill="none" {line(3.2)}/>',
        "roar": f'<path d="M{-w} {y - 1}H{w}Q{w - 2} {y + w * 1.3:.0f} 0 {y + w * 1.3:.0f}Q{-w + 2} '
        f'{y + w * 1.3:.0f} {-w} {y - 1}Z" fill="#8A1238" {line(3)}/>',
        "blink": f'<path d="M{-w} {y}Q0 {y + w} {w} {y}" fill="none" {line(3.2)}/>'
    }[shapes.mood]


def panda():
    dark = "#3B3358"
    return (both(circle(-36, -34, 18, dark)) + ellipse(0, 4, 54, 48, "cream") + GLEAM + both(oval(-20, 0, 13, 17, dark, 28))
            + both(circle(-18, -1, 6.5, "#fff", 0) + circle(-17, 0, 4, INK, 0)) + nose(16) + smile(24))


def bear(fur="brown", snout="#F3D3A8"):
    return (both(circle(-36, -34, 18, fur) + circle(-36, -34, 9, snout, 0)) + ellipse(0, 4, 53, 48, fur) + GLEAM
            + ellipse(0, 25, 23, 18, snout, 0) + nose(16) + smile(24) + eyes(20, -4, 6))


def koala():
    return (both(circle(-46, -20, 23, "steel") + circle(-46, -18, 12, "#FFC7DA", 0)) + ellipse(0, 6, 46, 45, "steel") + GLEAM
            + ellipse(0, 14, 11, 15, INK, 0) + ellipse(-3, 8, 3, 5, "#fff", 0, 'opacity=".6"')
            + f'<path d="M-11 36Q0 43 11 36" fill="none" {line(3.4)}/>' + eyes(23, 2, 6))


def fox(fur="orange", cheek="#FFF6E4", inner="#5E2E1B"):
    return (path("M-50 -56L-20 -34C-8 -38 8 -38 20 -34L50 -56L54 -6C50 22 20 46 0 56C-20 46 -50 22 -54 -6Z", fur) + both(
        f'<path d="M-43 -42L-27 -31L-44 -16Z" fill="{inner}"/><path d="M-52 -2C-34 0 -12 12 0 54C-20 45 -48 22 -52 -2Z" fill="{cheek}"/>')
            + shine("M-44 -8C-42 -20 -30 -28 -16 -30C-26 -22 -32 -14 -35 -6Z", .4) + both(oval(-21, 2, 5.5, 7.5, INK, 12)) + both("")
            + circle(-19, -1, 2, "#fff", 0) + circle(23, -1, 2, "#fff", 0) + nose(40, INK, 9))


def wolf():
    return fox("steel", "#F6F9FF", "#48507A")


def rabbit(fur="cream"):
    ear = path("M-8 -22C-18 -40 -34 -66 -26 -68C-10 -68 0 -44 2 -24Z",
               fur) + f'<path d="M-9 -30C-16 -44 -26 -60 -23 -61C-14 -58 -7 -44 -4 -30Z" fill="#FFA9CB"/>'
    return (both(ear) + ellipse(0, 14, 46, 40, fur) + shine("M-34 10C-32 -6 -22 -14 -8 -18C-18 -8 -23 0 -25 10C-27 16 -34 16 -34 10Z", .6)
            + both(ellipse(-13, 28, 14, 11, "#fff", 0)) + nose(17, "#FF6FA0", 7) + smile(25, 3) + eyes(20, 8, 6)
            + f'<path d="M-7 38H7V48H-7ZM0 38V48" fill="#fff" {line(2.4)}/>')


def pig():
    return (both(path("M-46 -18C-56 -44 -46 -56 -14 -40Z", "rose")) + ellipse(0, 4, 52, 47, "rose") + GLEAM
            + ellipse(0, 17, 22, 16, "#FF9CCB", 3.4) + both(ellipse(-8, 17, 4, 6, "#A02468", 0)) + eyes(22, -8, 6)
            + f'<path d="M-10 40Q0 47 10 40" fill="none" {line(3.4)}/>')


def bull(fur="red"):
    return (both(path("M-30 -30C-56 -26 -64 -44 -58 -62C-50 -48 -38 -48 -20 -46Z", "cream") + path("M-40 -16C-66 -18 -64 4 -40 4Z", fur))
            + path("M-42 -24C-38 -50 38 -50 42 -24C46 4 34 26 30 38C24 58 -24 58 -30 38C-34 26 -46 4 -42 -24Z", fur)
            + shine("M-34 -16C-32 -30 -18 -36 -6 -37C-16 -30 -22 -20 -24 -8C-26 -2 -34 -6 -34 -16Z", .4)
            + ellipse(0, 36, 27, 17, "sand", 3.4) + both(ellipse(-10, 34, 4, 5.5, INK, 0)) + eyes(19, -2, 6)
            + both(f'<path d="M-28 -16L-14 -10" {line(4)}/>')
            + f'<path d="M-8 46A9 9 0 1 0 8 46" fill="none" stroke="#E08A0B" stroke-width="5"/>')


def monkey():
    return (both(circle(-45, 2, 16, "brown") + circle(-45, 2, 8, "#F7C99A", 0)) + ellipse(0, 0, 46, 48, "brown") + GLEAM
            + f'<path d="M0 -20C-12 -34 -36 -24 -32 0C-44 16 -30 44 0 44C30 44 44 16 32 0C36 -24 12 -34 0 -20Z" fill="#FBD3A4"/>'
            + eyes(15, -6, 6) + both(circle(-4, 12, 2, INK, 0)) + f'<path d="M-18 24Q0 40 18 24" fill="none" {line(3.4)}/>')


def frog():
    return (both(
        circle(-28, -32, 19, "lime") + circle(-28, -32, 11, "#fff", 3) + circle(-27, -31, 5.5, INK, 0) + circle(-29, -34, 2, "#fff", 0))
            + path("M-56 8C-56 -22 -30 -28 0 -28C30 -28 56 -22 56 8C56 38 30 48 0 48C-30 48 -56 38 -56 8Z", "lime")
            + shine("M-46 2C-44 -12 -30 -19 -14 -20C-26 -14 -33 -8 -36 2C-38 8 -46 8 -46 2Z", .5)
            + f'<path d="M-34 12Q0 38 34 12" fill="none" {line(4)}/>'
            + both(circle(-6, -6, 2, INK, 0) + ellipse(-38, 20, 7, 4.5, "#FF8FA3", 0, 'opacity=".7"')))


def owl(feather="violet"):
    return (both(path("M-44 -20L-50 -58L-16 -40Z", feather))
            + path("M-50 0C-50 -34 -26 -46 0 -46C26 -46 50 -34 50 0C50 36 26 56 0 56C-26 56 -50 36 -50 0Z", feather)
            + f'<path d="M-26 30Q-18 42 -10 30Q0 44 10 30Q18 42 26 30Q16 50 0 50Q-16 50 -26 30Z" fill="#fff" opacity=".35"/>' + both(
                circle(-20, -8, 19, "cream", 3.4) + circle(-19, -7, 10, "#FFB42E", 0) + circle(-19, -7, 6, INK, 0)
                + circle(-22, -11, 2.4, "#fff", 0)) + path("M-8 4H8L0 20Z", "orange", 3.4))


def penguin():
    return (ellipse(0, 2, 50, 54, "indigo") + GLEAM
            + f'<path d="M0 -18C-14 -36 -38 -22 -34 4C-34 32 -18 48 0 48C18 48 34 32 34 4C38 -22 14 -36 0 -18Z" fill="#F6F9FF"/>'
            + eyes(16, -6, 6) + path("M-13 6C-6 -2 6 -2 13 6C6 18 -6 18 -13 6Z", "orange", 3.4)
            + both(ellipse(-23, 12, 6, 4, "#FF8FA3", 0, 'opacity=".7"')))


def dragon(scale="teal", belly="#FFF3C4"):
    return (both(
        path("M-24 -36C-36 -50 -34 -62 -46 -66C-24 -68 -12 -54 -10 -38Z", "gold") + path("M-42 -6L-66 -20L-58 0L-66 16L-42 14Z", "orange")
    ) + path(
        "M-44 -10C-44 -36 -24 -44 0 -44C24 -44 44 -36 44 -10C44 6 32 14 32 28C32 48 18 56 0 56C-18 56 -32 48 -32 28C-32 14 -44 6 -44 -10Z",
        scale) + shine("M-35 -10C-34 -26 -22 -34 -8 -36C-18 -28 -24 -18 -26 -8C-28 -2 -35 -4 -35 -10Z", .45)
            + ellipse(0, 36, 25, 17, belly, 0, 'opacity=".85"') + both(
                circle(-9, 29, 3, INK, 0) + ellipse(-20, -6, 10, 11, "#FFF27A", 3) + ellipse(-19, -5, 3, 8, INK, 0)
                + f'<path d="M-32 -20L-12 -14" {line(4)}/>') + f'<path d="M-16 41Q0 50 16 41" fill="none" {line(3.4)}/>'
            + both(f'<path d="M-13 43L-9 51L-5 46Z" fill="#fff" {line(2)}/>') + path("M-7 -44L0 -58L7 -44L0 -30Z", "gold", 3.4))


def elephant():
    return (both(
        path("M-28 -30C-60 -52 -70 -8 -54 14C-44 22 -34 18 -28 10Z", "steel")
        + f'<path d="M-34 -22C-54 -30 -58 -6 -48 8C-42 10 -36 8 -32 2Z" fill="#FFB9D2"/>') + path(
            "M-36 -14C-36 -38 -20 -46 0 -46C20 -46 36 -38 36 -14C36 6 22 14 "
            "16 20C14 34 16 42 24 42C28 42 28 36 32 38C38 42 30 58 18 58C-4 58 -12 40 -14 20C-24 14 -36 6 -36 -14Z", "steel")
            + shine("M-28 -14C-28 -28 -18 -36 -6 -38C-14 -30 -18 -20 -20 -10Z", .5) + eyes(16, -10, 5.5)
            + f'<path d="M-10 30Q0 32 8 28M-6 42Q2 42 10 36" fill="none" {line(2.6)} opacity=".5"/>')


def dog():
    return (path("M-42 -10C-40 -42 -18 -48 0 -48C18 -48 40 -42 42 -10C46 30 24 52 0 52C-24 52 -46 30 -42 -10Z", "sand")
            + shine("M-30 -16C-28 -32 -14 -38 -2 -39C-12 -32 -18 -22 -20 -10Z", .5)
            + both(path("M-26 -42C-50 -52 -66 -20 -56 16C-44 22 -38 8 -36 -10Z", "brown")) + ellipse(0, 28, 22, 17, "#FFFAEE", 0)
            + nose(16, INK, 11) + smile(25) + f'<path d="M-6 36H6V44A6 6 0 0 1 -6 44Z" fill="#FF6F8F" {line(2.4)}/>' + eyes(18, -4, 6))


def octopus(skin="rose"):
    arms = "M-44 10C-58 24 -62 44 -48 50C-40 52 -40 44 -46 42M-26 26C-32 44 -34 58 -20 58C-14 57 -16 50 -20 50M0 30V56"
    return (
        both(f'<path d="{arms}" fill="none" stroke="{INK}" stroke-width="21" stroke-linecap="round" stroke-linejoin="round"/>')
        + both(f'<path d="{arms}" fill="none" stroke="{RAMPS[skin][1]}" stroke-width="13" stroke-linecap="round" stroke-linejoin="round"/>')
        + path("M-46 -8C-46 -44 -24 -56 0 -56C24 -56 46 -44 46 -8C46 20 28 34 0 34C-28 34 -46 20 -46 -8Z", skin)
        + shine("M-36 -12C-36 -34 -22 -44 -6 -47C-18 -36 -24 -26 -26 -12C-28 -4 -36 -6 -36 -12Z", .5)
        + both(circle(-17, -6, 11, "#fff", 3) + circle(-15, -4, 6, INK, 0) + circle(-17, -7, 2, "#fff", 0))
        + f'<path d="M-9 14Q0 22 9 14" fill="none" {line(3.4)}/>')


def fish(skin="orange", fin="gold"):
    return (path("M26 0C44 -30 62 -34 62 -28C58 -10 58 10 62 28C62 34 44 30 26 0Z", fin) + path("M-10 -34C4 -56 26 -50 24 -30Z", fin)
            + path("M-8 32C0 50 18 48 18 30Z", fin)
            + path("M-62 2C-48 -30 -18 -38 4 -34C26 -30 38 -12 40 0C38 14 24 32 2 36C-20 38 -48 30 -62 2Z", skin)
            + shine("M-48 -4C-38 -22 -18 -29 0 -28C-16 -22 -28 -12 -34 0Z", .45)
            + f'<path d="M-8 -32C4 -14 4 16 -8 34M16 -28C26 -10 26 12 14 31" fill="none" stroke="#fff" stroke-width="7" opacity=".75"/>'
            + circle(-34, -4, 9, "#fff", 3) + circle(-35, -3, 5, INK, 0) + f'<path d="M-54 12Q-46 16 -40 10" fill="none" {line(3)}/>')


def crab():
    return (both(f'<path d="M-36 22L-56 34M-30 32L-46 48M-40 10L-60 16" fill="none" {line(9)}/>'
                 f'<path d="M-36 22L-56 34M-30 32L-46 48M-40 10L-60 16" fill="none" stroke="#F4472E" stroke-width="4" '
                 f'stroke-linecap="round"/>'
                 + path("M-34 -6C-56 -10 -64 -34 -46 -52C-48 -40 -40 -38 -34 -42C-34 -50 -32 -54 -26 -56C-12 -42 -20 -18 -30 -6Z", "red"))
            + ellipse(0, 14, 44, 32, "red") + shine("M-34 10C-32 -4 -18 -11 -4 -12C-16 -6 -22 2 -25 10Z", .5)
            + both(f'<path d="M-13 -16V-28" {line(5)}/>' + circle(-13, -30, 9, "#fff", 3) + circle(-12, -29, 5, INK, 0))
            + f'<path d="M-14 22Q0 34 14 22" fill="none" {line(3.4)}/>')


def butterfly(wing="violet", spot="rose"):
    return (both(
        path("M-4 -10C-16 -50 -60 -58 -60 -26C-60 -2 -30 6 -4 4Z", wing) + path("M-4 6C-30 4 -50 20 -42 38C-34 54 -12 44 -4 16Z", spot)
        + circle(-40, -28, 9, "#fff", 0, 'opacity=".55"') + circle(-28, 28, 6, "#fff", 0, 'opacity=".55"')
        + f'<path d="M-3 -18C-6 -34 -12 -42 -18 -46" fill="none" {line(3.4)}/>' + circle(-18, -47, 3, INK, 0))
            + rect(-6, -22, 12, 62, 6, "gold", 3.4))


def bee():
    return (both(f'<g transform="rotate(-24 -20 -30)">{ellipse(-26, -36, 16, 24, "#E8F7FF", 3.4)}</g>') + ellipse(0, 12, 44, 38, "gold")
            + f'<path d="M-30 -12Q0 2 30 -12L38 -4Q0 12 -38 -4ZM-44 14Q0 30 44 '
            f'14L41 26Q0 42 -41 26ZM-30 38Q0 48 30 38Q0 56 -30 38Z" fill="{INK}" opacity=".88"/>' + eyes(14, 6, 5.5)
            + f'<path d="M-6 15Q0 20 6 15" fill="none" {line(3)}/>'
            + both(f'<path d="M-10 -24C-12 -36 -16 -42 -24 -44" fill="none" {line(3.4)}/>' + circle(-24, -44, 3.5, INK, 0)))


def scarab(shell="sky", trim="gold"):
    return (both(f'<path d="M-30 -8L-50 -22L-52 -36M-34 12L-56 12M-28 30L-46 44L-44 56" fill="none" {line(9)}/>'
                 f'<path d="M-30 -8L-50 -22L-52 -36M-34 12L-56 12M-28 30L-46 44L-44 56" fill="none" '
                 f'stroke="#FFC93C" stroke-width="4" stroke-linecap="round"/>') + path("M-18 -34C-18 -56 18 -56 18 -34Z", trim)
            + path("M-34 -12C-34 -30 -20 -36 0 -36C20 -36 34 -30 34 -12Z", trim)
            + path("M-36 -10H36C42 24 24 54 0 56C-24 54 -42 24 -36 -10Z", shell) + f'<path d="M0 -10V56" {line(4)}/>'
            + shine("M-28 -2H-14C-16 16 -14 28 -8 42C-22 34 -29 16 -28 -2Z", .5) + circle(0, -24, 7, "ruby", 3))


SKIN = {"light": ("#FFE0C2", "#F3B48E"), "dark": ("#C98A5C", "#9A5E38"), "green": ("#C9F2A0", "#8CC860"), "blue": ("#A9DCF7", "#6FB0E0")}


def person(hair="orange", back="long", hat="", skin="light", iris="#2B6FD0", extra="", lips="#D8365E", lashes=True, beard=""):
    """A face in front of its hair, under whatever it wears."""
    tone, blush = SKIN[skin]
    behind = {
        "long": path("M-46 -6C-50 -52 50 -52 46 -6C46 20 58 36 50 56C30 62 -30 62 -50 56C-58 36 -46 20 -46 -6Z", hair),
        "bun": circle(0, -50, 16, hair) + path("M-42 4C-50 -52 50 -52 42 4Z", hair),
        "short": path("M-42 8C-50 -52 50 -52 42 8Z", hair),
        "wide": both(circle(-38, 8, 20, hair) + circle(-40, -16, 20, hair)) + path("M-46 -6C-50 -54 50 -54 46 -6Z", hair),
        "none": ""
    }[back]
    fringe = path("M-38 -6C-40 -42 -18 -46 0 -46C18 -46 40 -42 38 -6C32 -18 20 -26 6 -28C-8 -18 -28 -18 -38 -6Z",
                  hair) if back != "none" else ""
    lash = both(f'<path d="M-24 -1L-29 -5" {line(3)}/>') if lashes else ""
    return (behind + path("M-36 -6C-36 -34 -18 -42 0 -42C18 -42 36 -34 36 -6C36 24 16 42 0 42C-16 42 -36 24 -36 -6Z", tone) + both(
        ellipse(-22, 14, 7, 4.5, blush, 0, 'opacity=".8"') + ellipse(-14, 2, 6.5, 8, "#fff", 2.6) + circle(-13, 3, 5, iris, 0)
        + circle(-13, 3, 2.6, INK, 0) + circle(-15, 0, 1.8, "#fff", 0)) + lash
            + f'<path d="M-2 12Q0 15 3 12" fill="none" stroke="{blush}" stroke-width="3" stroke-linecap="round"/>' +
            (beard or f'<path d="M-9 23Q0 20 9 23Q0 33 -9 23Z" fill="{lips}"/>') + fringe +
            (shine("M-32 -18C-28 -34 -16 -39 -4 -40C-14 -34 -20 -28 -22 -20Z", .4) if fringe else "") + hat + extra)


def tiara(gem="sky", metal="gold"):
    return path("M-32 -28L-36 -48L-18 -40L0 -62L18 -40L36 -48L32 -28Q0 -42 -32 -28Z", metal, 3.6) + circle(0, -45, 5.5, gem, 2.6)


def ice_sister():
    return person("sky", "long", tiara("sky", "steel"), iris="#2BA6E8", lips="#C04A8A")


def nature_sister():
    leaves = both(path("M-4 -36C-10 -54 -30 -56 -38 -44C-30 -32 -16 -30 -4 -36Z", "lime", 3.4))
    return person("mint", "wide", leaves + circle(0, -40, 8, "rose", 3.2), iris="#1E9A5A")


def fire_sister():
    crown = path(
        "M-30 -26C-38 -46 -24 -44 -24 -58C-12 -54 -10 -46 -8 -44C-8 -58 "
        "0 -60 2 -70C14 -58 12 -50 14 -44C18 -48 18 -54 24 -58C28 -46 38 -44 30 -26Q0 -40 -30 -26Z", "gold", 3.6)
    return person("red", "long", crown, iris="#D8571B")


def queen():
    return person("brown", "bun", tiara("ruby"), iris="#6A3FC0")


def pharaoh():
    cloth = path("M-42 -10C-42 -44 42 -44 42 -10L56 50H28L32 0Q0 -26 -32 0L-28 50H-56Z",
                 "gold") + both(f'<path d="M-45 10L-32 6M-48 24L-31 20M-52 38L-30 34" stroke="#1360C9" stroke-width="6"/>')
    return (person("gold", "none", "", "dark", "#1B7A9A",
                   cloth + path("M-6 -30C-12 -44 -6 -58 0 -62C6 -58 12 -44 6 -30Z", "sky", 3.4) + path("M-6 41H6L4 60H-4Z", "sky", 3.4)))


def viking():
    beard = path("M-36 8C-30 18 -14 14 0 14C14 14 30 18 36 8C38 38 18 60 0 60C-18 60 -38 38 -36 8Z",
                 "orange") + f'<path d="M-9 26Q0 32 9 26" fill="none" {line(3.4)}/>'
    helm = both(path("M-34 -20C-58 -18 -62 -42 -54 -58C-50 -42 -40 -40 -28 -38Z", "cream")) + path(
        "M-40 -12C-40 -44 -20 -52 0 -52C20 -52 40 -44 40 -12Q0 -26 -40 -12Z", "steel") + path("M-6 -52H6V-8H-6Z", "gold", 3.4)
    return person("orange", "short", helm, lashes=False, beard=beard)


def pirate():
    hat = path("M-56 -20C-50 -58 -20 -60 0 -60C20 -60 50 -58 56 -20C30 -34 -30 -34 -56 -20Z", "indigo") + circle(
        0, -43, 8, "#fff", 0) + both(f'<path d="M-12 -34L12 -52" stroke="#fff" stroke-width="3"/>')
    patch = f'<path d="M-38 -14L36 -8" {line(3)}/>' + ellipse(14, 2, 10, 10, INK, 0)
    beard = path("M-34 12C-24 20 -12 16 0 16C12 16 24 20 34 12C34 34 16 52 0 52C-16 52 -34 34 -34 12Z",
                 "brown") + f'<path d="M-8 27Q0 32 8 27" fill="none" {line(3.4)}/>'
    return person("brown", "short", hat, lashes=False, beard=beard, extra=patch)


def wizard():
    hat = path("M-52 -16C-30 -30 30 -30 52 -16C30 -6 -30 -6 -52 -16Z", "indigo") + path(
        "M-32 -22C-20 -44 -14 -60 12 -68C8 -56 22 -40 32 -22Q0 -32 -32 -22Z", "indigo") + poly(ring(5, 8, 3.6, cy=-38), "gold", 0)
    beard = path("M-35 8C-26 18 -14 14 0 14C14 14 26 18 35 8C36 34 12 50 0 64C-12 50 -36 34 -35 8Z",
                 "steel") + f'<path d="M-8 26Q0 31 8 26" fill="none" {line(3.4)}/>'
    return person("steel", "short", hat, lashes=False, beard=beard)


def mermaid():
    return person("teal",
                  "long",
                  poly(ring(5, 15, 8, cx=22, cy=-36), "orange", 3.4) + both(circle(-20, -41, 4, "cream", 2.4))
                  + circle(0, -46, 4.5, "cream", 2.4),
                  iris="#0F9A9A",
                  lips="#F0527A")


def witch():
    hat = path("M-56 -18C-30 -34 30 -34 56 -18C30 -6 -30 -6 -56 -18Z", "violet") + path(
        "M-32 -23C-18 -44 -10 -62 20 -66C10 -56 24 -40 32 -23Q0 -33 -32 -23Z", "violet") + path(
            "M-31 -26Q0 -36 31 -26L27 -34Q0 -44 -26 -34Z", "orange", 3)
    return person("lime", "long", hat, iris="#6A2FD0")


def cowboy():
    hat = path("M-62 -22C-40 -14 40 -14 62 -22C56 -2 -56 -2 -62 -22Z", "brown") + path(
        "M-30 -20C-32 -58 -14 -62 0 -54C14 -62 32 -58 30 -20Q0 -12 -30 -20Z", "brown") + path("M-30 -26Q0 -18 30 -26V-18Q0 -10 -30 -18Z",
                                                                                              "red", 3)
    beard = f'<path d="M0 18C-8 12 -22 16 -24 24C-14 26 -6 26 0 22C6 26 14 26 24 24C22 16 8 12 0 18Z" fill="#5E2E1B" {line(3)}/>'
    return person("brown", "short", hat, lashes=False, beard=beard)


def genie():
    turban = path("M-42 -8C-50 -44 -20 -60 0 -60C20 -60 50 -44 42 -8Q0 -34 -42 -8Z",
                  "ruby") + f'<path d="M-36 -22Q0 -52 30 -48M-26 -36Q6 -58 38 -26" fill="none" {line(3)} opacity=".5"/>' + circle(
                      0, -34, 8, "gold", 3)
    beard = path("M-8 32C-4 36 4 36 8 32C10 46 4 56 0 60C-4 56 -10 46 -8 32Z", INK,
                 2) + f'<path d="M-14 22Q0 34 14 22" fill="none" {line(3.4)}/>'
    return person("violet", "none", turban, "blue", "#5A2FB0", lashes=False, beard=beard)


def alien():
    return (both(f'<path d="M-16 -40L-26 -58" {line(4)}/>' + circle(-27, -60, 6, "rose", 3))
            + path("M-48 -10C-48 -40 -24 -48 0 -48C24 -48 48 -40 48 -10C48 20 20 54 0 54C-20 54 -48 20 -48 -10Z", "lime") + GLEAM
            + both(oval(-20, 2, 12, 18, INK, -24) + oval(-23, -6, 4, 6, "#fff", -24))
            + f'<path d="M-8 34Q0 40 8 34" fill="none" {line(3.4)}/>')


def robot():
    return (f'<path d="M0 -44V-56" {line(5)}/>' + circle(0, -58, 7, "ruby", 3.4) + both(rect(-60, -8, 14, 26, 5, "steel"))
            + rect(-48, -44, 96, 88, 22, "steel") + rect(-36, -26, 72, 38, 14, INK, 0)
            + both(circle(-16, -7, 8, "#5BE5FF", 0) + circle(-18, -10, 2.6, "#fff", 0)) + rect(-24, 22, 48, 12, 6, "sky", 3)
            + shine("M-40 -26C-40 -34 -34 -38 -26 -38H0V-33H-24C-32 -33 -34 -28 -35 -20Z", .8))


def skull():
    return (path(
        "M-46 -10C-46 -42 -24 -52 0 -52C24 -52 46 -42 46 -10C46 8 36 16 "
        "30 20V36C30 46 20 48 0 48C-20 48 -30 46 -30 36V20C-36 16 -46 8 -46 -10Z", "cream")
            + shine("M-36 -14C-36 -32 -22 -41 -8 -43C-18 -34 -24 -26 -26 -12Z", .8)
            + both(ellipse(-18, -4, 12, 13, INK, 0) + circle(-16, -3, 4, "#FF5C8A", 0))
            + f'<path d="M0 12L-6 22H6Z" fill="{INK}"/><path d="M-12 34V46M0 34V46M12 34V46" {line(3.4)}/>')


def ghost():
    return (
        path("M-42 50C-48 10 -48 -54 0 -54C48 -54 48 10 42 50C34 42 28 42 21 50C14 42 7 42 0 50C-7 42 -14 42 -21 50C-28 42 -34 42 -42 50Z",
             "steel") + shine("M-32 -6C-32 -30 -20 -42 -6 -45C-16 -34 -21 -22 -22 -6Z", .8)
        + both(ellipse(-15, -10, 7, 10, INK, 0) + circle(-17, -14, 2.4, "#fff", 0) + ellipse(-26, 8, 6, 4, "#FF9CC0", 0))
        + ellipse(0, 12, 7, 9, INK, 0))
