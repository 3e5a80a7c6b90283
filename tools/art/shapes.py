"""Heroes and symbols, each drawn around 0,0 within about 62 units to every side."""
from kit import *

# What a face does: "" looks, "blink" shuts its eyes, "roar" opens its mouth as well. Set by `acting` alone.
mood = ""


def acting(what, draw):
    """The same drawing while its face does something."""
    global mood
    before, mood = mood, what
    body = draw()
    mood = before
    return body


def celebrate(name, draw, wins=True):
    """A symbol's picture, and four of how it wins: its face acts, light runs over it, stars blink around it."""
    save(name, draw())
    for step, act in enumerate(("", "roar", "roar", "blink") if wins else (), 1):
        whole = acting(act, draw)
        head, w, h, defs, body = re.match(r'(<svg [^>]*width="(\d+)" height="(\d+)"[^>]*>)(<defs>.*?</defs>)?(.*)</svg>', whole,
                                          re.S).groups()
        w, h = int(w), int(h)
        # Bright places take the light; outlines and shadows don't.
        light = f'<mask id="over" maskUnits="userSpaceOnUse" x="0" y="0" width="{w}" height="{h}"><use href="#all"/></mask>'
        body = f'<g id="all">{body}</g>'
        x = w * (.3 * step - .2)
        beam = (f'<g mask="url(#over)" fill="#fff"><path d="M{x:.0f} 0h{w * .2:.0f}L{x - w * .2:.0f} {h}h-{w * .2:.0f}Z" '
                f'opacity=".75"/><path d="M{x + w * .26:.0f} 0h{w * .06:.0f}L{x - w * .08:.0f} '
                f'{h}h-{w * .06:.0f}Z" opacity=".6"/></g>')
        sparks = "".join(
            poly(ring(4, r, r * .24, cx=w * sx, cy=h * sy), "#FFFDE0", 0)
            for k, (sx, sy) in enumerate(((.14, .2), (.86, .26), (.2, .84), (.82, .8))) if (r := (0, 9, 15, 7)[(step + k) % 4]))
        save(f"{name}_win_{step}", f"{head}<defs>{(defs or '<defs></defs>')[6:-7]}{light}</defs>{body}{beam}{sparks}</svg>\n")


def celebrate_too(draw, names):
    """Of the symbols called `names`, those that `draw` saves at rest alone get pictures of their win."""
    moods = {act: acting(act, lambda: drawn(draw)) for act in ("", "roar", "blink")}
    for name in names:
        if name in moods[""] and name + "_win_1" not in moods[""]:
            celebrate(name, lambda: moods[mood][name])


def shut(dx, y, r, width=4):
    """Eyes shut with pleasure."""
    return "".join(
        f'<path d="M{num(x - r)} {num(y + r * .5)}Q{num(x)} {num(y - r)} {num(x + r)} {num(y + r * .5)}" fill="none" {line(width)}/>'
        for x in (-dx, dx))


def mouth(y, w=13):
    return (
        f'<path d="M{-w} {y}Q0 {y - 5} {w} {y}C{w + 2} {y + w * 1.5:.0f} {-w - 2} {y + w * 1.5:.0f} {-w} {y}Z" fill="#8A1238" {line(3)}/>'
        f'<path d="M{-w + 5} {y + w * .75:.0f}Q0 {y + w * .3:.0f} {w - 5} '
        f'{y + w * .75:.0f}Q0 {y + w * 1.3:.0f} {-w + 5} {y + w * .75:.0f}Z" fill="#FF7A9A"/>'
        f'<path d="M{-w + 3} {y}L{-w + 6} {y + 6}L{-w + 9} {y - 1}ZM{w - 3} {y}L{w - 6} {y + 6}L{w - 9} {y - 1}Z" fill="#fff"/>')


def eyes(dx=16, y=-4, r=5.5):
    if mood:
        return shut(dx, y, r * 1.3)
    return "".join(circle(s * dx, y, r, INK, 0) + circle(s * dx + 2, y - 2, r / 3, "#fff", 0) for s in (-1, 1))


def smile(y=20, width=3.4):
    if mood == "roar":
        return mouth(y + 3)
    return (f'<path d="M0 {y}V{y + 7}M0 {y + 7}C-4 {y + 13}-12 {y + 12}-13 {y + 7}M0 {y + 7}C4 {y + 13} 12 {y + 12} 13 {y + 7}" '
            f'fill="none" {line(width)}/>')


def muzzle(fill="#FFF3D1", nose=INK):
    return ellipse(0, 22, 22, 16, fill, 0) + f'<path d="M-9 10H9L0 20Z" fill="{nose}"/>' + smile()


def lion(mane="orange", face="gold"):
    tips = [(x, y + 2) for x, y in ring(16, 64, 51)]
    inner = [(x, y + 4) for x, y in ring(16, 55, 45)]
    return (poly(tips, mane) + poly(inner, "#fff", 0, 'opacity=".16"') + circle(-30, -26, 12, face) + circle(30, -26, 12, face)
            + circle(-30, -26, 5, mane, 0) + circle(30, -26, 5, mane, 0) + ellipse(0, 6, 40, 38, face)
            + shine("M-30 -8C-26 -24 -12 -29 2 -28C-10 -22 -20 -14 -24 -2C-27 2 -31 0 -30 -8Z", 0.5) + muzzle() + eyes())


def lioness():
    flower = "".join(circle(32 + 9 * math.cos(a), -34 + 9 * math.sin(a), 8, "rose", 3) for a in (i * math.tau / 5 for i in range(5)))
    return (circle(-34, -30, 17, "sand") + circle(34, -30, 17, "sand") + circle(-34, -30, 8, "rose", 0)
            + path("M-46 4C-48 -30 -24 -46 0 -46C24 -46 48 -30 46 4C44 36 24 52 0 52C-24 52 -44 36 -46 4Z", "sand")
            + shine("M-38 -4C-36 -26 -18 -38 2 -38C-12 -30 -24 -18 -29 -2C-31 4 -38 4 -38 -4Z", 0.5) + flower
            + circle(32, -34, 6, "gold", 3) + muzzle("#FFFAEA", "#B0305C") + eyes(18, -4, 6.5)
            + f'<path d="M-26 -7L-33 -8M26 -7L33 -8" {line(3.4)}/>')


def cub():
    return (circle(-36, -22, 17, "gold") + circle(36, -22, 17, "gold") + circle(-36, -22, 8, "orange", 0) + circle(36, -22, 8, "orange", 0)
            + ellipse(0, 8, 47, 43, "gold") + path(
                "M-20 -30C-24 -48 -10 -44 -8 -56C2 -52 0 -46 8 -54C14 -46 10 -42 20 -44C18 -36 22 -34 18 -28C8 -20 -10 -20 -20 -30Z", "red")
            + shine("M-39 4C-38 -12 -28 -22 -16 -26C-24 -16 -28 -6 -30 6C-32 12 -39 12 -39 4Z", 0.5) + muzzle() + eyes(20, 0, 7.5)
            + ellipse(-33, 16, 6, 4, "#FF8FA3", 0, 'opacity=".7"') + ellipse(33, 16, 6, 4, "#FF8FA3", 0, 'opacity=".7"'))


CAT = "M-44 -8L-48 -52L-18 -36C-6 -40 6 -40 18 -36L48 -52L44 -8C52 30 26 48 0 48C-26 48 -52 30 -44 -8Z"


def cat(fur="violet", ears="#FFB7E1", iris="#FFF27A", snout="#F3E4FF", nose="#FF6FB0", marks="", over=""):
    whiskers = f'<path d="M-24 22L-42 18M-24 27L-41 30M24 22L42 18M24 27L41 30" {line(2.4)} opacity=".55"/>'
    return (path(CAT, fur) + f'<path d="M-40 -40L-24 -31L-38 -18ZM40 -40L24 -31L38 -18Z" fill="{ears}"/>' + marks
            + shine("M-37 -4C-36 -20 -26 -27 -12 -30C-22 -22 -28 -12 -30 0C-32 6 -37 4 -37 -4Z", 0.35) + ellipse(0, 24, 20, 13, snout, 0)
            + whiskers + (shut(18, 0, 9) if mood else "".join(
                ellipse(s * 18, 0, 10, 11, iris, 2.5) + ellipse(s * 18, 0, 3, 8.5, INK, 0) + circle(s * 18 + 3, -4, 2, "#fff", 0)
                for s in (-1, 1))) + f'<path d="M-6 16H6L0 23Z" fill="{nose}"/>' +
            (mouth(25, 10) if mood == "roar" else f'<path d="M0 23C-3 31 -11 30 -12 26M0 23C3 31 11 30 12 26" fill="none" {line(3)}/>')
            + over)


def tiger():
    stripes = ('<path d="M-6 -38L0 -18L6 -38ZM-19 -35L-11 -20L-10 -37ZM19 -35L11 -20L10 -37ZM-45 4L-30 10L-46 14ZM-44 20L-28 22L-41 30Z'
               f'M45 4L30 10L46 14ZM44 20L28 22L41 30Z" fill="{INK}"/>')
    return cat("orange", "#FFE0B0", "#B9F27A", "#FFF8E8", "#E8486A", stripes)


def leopard():
    spots = "".join(
        circle(x, y, r, "#8A4A0A", 0) + circle(x, y + .6, r * .45, "#FFB42E", 0)
        for x, y, r in ((0, -26, 5.5), (-15, -24, 4.5), (15, -24, 4.5), (-36, 10, 5), (36, 10, 5), (-30, 27, 4.5), (30, 27, 4.5), (0, -11,
                                                                                                                                   3.6)))
    return cat("gold", "#FFE9C9", "#6FE8D8", "#FFFBEA", INK, spots)


def panther():
    return cat("indigo", "#8C7BFF", "#8DFFC9", "#8FA0FF", INK, f'<path d="M0 -30L7 -20L0 -10L-7 -20Z" fill="url(#mint)" {line(2.4)}/>')


def lynx():
    tufts = f'<path d="M-47 -50L-54 -63L-38 -46ZM47 -50L54 -63L38 -46Z" fill="{INK}" {line(3)}/>'
    beard = path("M-40 0L-62 14L-48 20L-60 34L-44 34L-46 48L-20 42ZM40 0L62 14L48 20L60 34L44 34L46 48L20 42Z", "#D9FFFA")
    return tufts + beard + cat("teal", "#E0FFFA", "#FFD94A", "#F2FFFC", "#FF6F8F")


def siamese():
    mask = ('<path d="M-30 -6C-26 -18 -10 -14 0 -14C10 -14 26 -18 30 -6C34 16 '
            '20 42 0 42C-20 42 -34 16 -30 -6Z" fill="#7A4A3A" opacity=".85"/>')
    return cat("cream", "#7A4A3A", "#7FD6FF", "#A9745E", INK, mask)


def diamond(color="sky"):
    return (poly([(-34, -46), (34, -46), (58, -14), (0, 54),
                  (-58, -14)], color) + '<path d="M-32 -44L-20 -14H-55ZM-20 -14L0 -44L20 -14Z" fill="#fff" opacity=".5"/>'
            '<path d="M32 -44L20 -14H55Z" fill="#fff" opacity=".25"/><path d="M-55 -14H-20L0 51Z" fill="#fff" opacity=".2"/>'
            '<path d="M55 -14H20L0 51Z" fill="#0A1050" opacity=".25"/><path d="M-32 -44H-14L-24 -36Z" fill="#fff"/>')


def crown(body="gold", band="orange", jewel="ruby"):
    return (path("M-56 34L-62 -26L-32 2L0 -46L32 2L62 -26L56 34Z", body) + shine("M-50 26L-54 -10L-38 6L-42 26ZM-4 -34L-24 0L-14 8Z", 0.45)
            + rect(-56, 28, 112, 20, 7, band) + '<rect x="-50" y="32" width="100" height="4" rx="2" fill="#fff" opacity=".4"/>'
            + circle(0, -50, 8, jewel) + circle(-62, -28, 7, "sky") + circle(62, -28, 7, "sky") + circle(0, 13, 10, jewel, 3)
            + circle(-29, 16, 6, "mint", 3) + circle(29, 16, 6, "mint", 3) + circle(-3, 10, 3, "#fff", 0, 'opacity=".8"'))


def bell(body="gold"):
    return (circle(0, 44, 12, "orange") + circle(0, -52, 8, "orange")
            + path("M-52 38C-38 22 -40 -8 -34 -22C-26 -44 -12 -50 0 -50C12 -50 26 -44 34 -22C40 -8 38 22 52 38Z", body)
            + shine("M-24 -20C-20 -34 -12 -39 -4 -40C-12 -26 -14 -6 -15 16H-29C-27 4 -28 -8 -24 -20Z", 0.5)
            + f'<path d="M-42 24H42" {line(4)}/><path d="M-47 33H47" stroke="#fff" stroke-width="3" stroke-linecap="round" opacity=".4"/>')


def star(color="gold", r=60):
    return (poly([(x, y + 3)
                  for x, y in ring(5, r, r * .48)], color) + poly([(x, y + 3)
                                                                   for x, y in ring(5, r * .62, r * .3)], "#fff", 0, 'opacity=".35"'))


def scatter():
    dots = "".join(circle(44.5 * math.cos(a), 44.5 * math.sin(a), 2.6, "#B8620A", 0) for a in (i * math.tau / 16 for i in range(16)))
    return ('<circle r="66" fill="url(#warm)"/>' + circle(0, 0, 52, "gold") + dots + circle(0, 0, 37, "ruby", 3)
            + poly([(x, y + 1) for x, y in ring(5, 30, 14)], "#fff", 3)
            + shine("M-40 -20C-33 -36 -18 -45 -2 -46C-16 -38 -28 -28 -33 -14C-36 -8 -43 -12 -40 -20Z", 0.65))


def wild(text="WILD", body="violet", trim="gold"):
    """A ribbon in front of a burst: the word is the symbol."""
    return (poly(ring(14, 62, 50), body) + poly(ring(14, 50, 41), "#fff", 0, 'opacity=".18"')
            + path("M-66 -8L-46 -14V28L-66 34L-58 13ZM66 -8L46 -14V28L66 34L58 13Z", "orange")
            + path("M-54 -18Q0 -30 54 -18V20Q0 8 -54 20Z", trim)
            + '<path d="M-50 -14Q0 -25 50 -14V-8Q0 -19 -50 -8Z" fill="#fff" opacity=".5"/>' + letter(text, "#fff", 36, 8, 8)
            + poly(ring(5, 11, 5, cy=-38), "gold", 3) + poly(ring(5, 8, 3.6, cy=34), "gold", 3))


def reel_letter(text, color):
    size = 112 if len(text) == 1 else 96
    y = 40 if len(text) == 1 else 34
    # The upper half catches the light; the clip follows the letter itself.
    return letter(text, color, size, y, 10) + (
        f'<text y="{y}" text-anchor="middle" font-family="Open Sans" font-weight="800" font-size="{size}" fill="url(#glass)">{text}</text>')
