"""Eskavel: a picture gallery, where a llama sits for her portrait. The taller the better, and never in a cheap frame."""
from creatures import both
from games import medal
from kit import *
import scenes
import shapes
import things
import wins

W, H = scenes.W, scenes.H
FRAMES = (("brown", "mint", "#0E8F63"), ("orange", "sky", "#1360C9"), ("steel", "violet", "#5A17C4"), ("gold", "ruby", "#A80F3C"))
WOOL = "#FFF3DC"


def head(frame=0):
    """She looks down on everybody."""
    ears = both(
        path("M12 -34C6 -56 16 -72 27 -66C36 -60 34 -42 27 -28Z", "cream", 4.4)
        + path("M17 -42C14 -54 20 -62 25 -58C29 -54 27 -46 24 -39Z", "#F09AB4", 0))
    curls = "".join(circle(x, y, r, WOOL, 4)
                    for x, y, r in ((-19, -32, 11), (19, -32, 11), (0, -39, 14))) + ellipse(0, -28, 22, 11, WOOL, 0)
    face = path("M-27 -24C-34 0 -26 12 -21 26C-16 44 16 44 21 26C26 12 34 0 27 -24C16 -34 -16 -34 -27 -24Z", "cream", 4.4) + ellipse(
        0, 25, 18, 15, "#FFFDF6", 0)
    lids = "" if shapes.mood else both(
        f'<path d="M8 -11Q17 -17 27 -8" fill="none" {line(5)}/><path d="M26 -9L33 -13" fill="none" {line(3.4)}/>')
    blush = both('<ellipse cx="21" cy="9" rx="7" ry="5" fill="#FF8FA3" opacity=".55"/>')
    nose = path("M-8 14H8L0 22Z", INK, 0) + shapes.smile(22, 3)
    crown = group(shapes.crown(), 0, -56, .36) if frame == 3 else group(
        path("M-30 0C-14 -12 -8 -8 0 0C8 -8 14 -12 30 0C14 14 8 8 0 0C-8 8 -14 14 -30 0Z", "ruby", 5), 0, -50, .6) if frame == 2 else ""
    return ears + face + blush + shapes.eyes(16, -4, 5.6) + lids + nose + curls + crown


def neck(length):
    """Down to where the frame ends, in as many scarves as it takes."""
    wool = path(f"M-22 10C-30 40 -27 70 -29 {length}H29C27 70 30 40 22 10Z", "cream", 4.4)
    curls = "".join(f'<path d="M{x} {y}q7 9 14 0" fill="none" stroke="#D9B27C" stroke-width="3.4" stroke-linecap="round"/>'
                    for i, y in enumerate(range(60, int(length), 26)) for x in ((-19, 3) if i % 2 else (-8, )))
    scarves = "".join(
        path(f"M-30 {y}Q0 {y + 13} 30 {y}V{y + 20}Q0 {y + 33} -30 {y + 20}Z", ("ruby", "gold", "sky", "violet")[i % 4], 4)
        + "".join(circle(x, y + 28 + (0 if x else 4), 5.4, ("gold", "ruby", "gold", "lime")[i % 4], 3) for x in (-20, 0, 20))
        for i, y in enumerate(range(50, int(length), 100)))
    return wool + curls + scarves


def portrait(frame, w, h, size):
    """A whole picture with its frame, and what it has to be cut by."""
    metal, back, deep = FRAMES[frame]
    edge = 13
    inside = f'x="{edge}" y="{edge}" width="{w - 2 * edge}" height="{h - 2 * edge}" rx="5"'
    room = (f'<rect {inside} fill="url(#{back})"/><circle cx="{w / 2}" cy="{edge + 62 * size}" r="{52 * size:.0f}" '
            f'fill="#fff" opacity=".28"/><path d="M{edge} {h - edge - 24}H{w - edge}V{h - edge}H{edge}Z" '
            f'fill="{deep}" opacity=".7"/>')
    top = edge + (78 if frame < 2 else 84) * size
    llama = group(neck((h - top) / size + 10) + head(frame), w / 2, top, size)
    gilt = (f'<rect x="7" y="7" width="{w - 14}" height="{h - 14}" rx="9" fill="none" stroke="{INK}" stroke-width="14"/>'
            f'<rect x="7" y="7" width="{w - 14}" height="{h - 14}" rx="9" fill="none" stroke="url(#metal)" stroke-width="8"/>')
    light, mid, low = RAMPS[metal]
    extra = (f'<clipPath id="in"><rect {inside}/></clipPath><linearGradient id="metal" gradientUnits="userSpaceOnUse" '
             f'x1="0" y1="0" x2="{w}" y2="{h}"><stop offset="0" stop-color="{light}"/><stop offset=".5" stop-color="{mid}"/>'
             f'<stop offset="1" stop-color="{low}"/></linearGradient>')
    knobs = "" if frame == 0 else "".join(
        circle(x, y, 8 if frame < 3 else 9, metal, 3.4) + circle(x - 2, y - 2, 2.4, "#fff", 0) for x in (10, w - 10) for y in (10, h - 10))
    return f'<g clip-path="url(#in)">{room}{llama}</g>' + gilt + knobs, extra


def bust():
    """A nobleman in marble, who has lost his nose."""
    return (path("M-36 58H36L30 42H-30Z", "steel", 4.6) + path("M-44 42C-44 20 -20 18 -14 10H14C20 18 44 20 44 42Z", "steel", 4.6)
            + path("M-13 -2V16Q0 26 13 16V-2Z", "steel", 4) + ellipse(0, -18, 24, 29, "steel", 4.6) + "".join(
                circle(x, y, r, "#DCE6FA", 4)
                for x, y, r in ((-22, -32, 11), (22, -32, 11), (-10, -44, 12), (10, -44, 12), (-26, -14, 8), (26, -14, 8)))
            + f'<path d="M-14 -20H-5M5 -20H14M-8 0Q0 4 8 0" fill="none" {line(3.6)}/><path d="M0 -16L-5 -6H4" fill="none" {line(3)}/>'
            + shine("M-30 36C-28 28 -16 26 -10 22L-14 36Z", .5))


def vase():
    return (both(f'<path d="M18 -34C46 -40 50 -6 34 2" fill="none" {line(13)}/>'
                 f'<path d="M18 -34C46 -40 50 -6 34 2" fill="none" stroke="#38AFFF" stroke-width="6"/>')
            + path("M-18 -54H18L14 -34C46 -20 46 24 18 46V56H-18V46C-46 24 -46 -20 -14 -34Z", "cream", 4.8)
            + path("M-37 -4Q0 10 37 -4V12Q0 26 -37 12Z", "sky", 4) + path("M-20 -56H20V-46H-20Z", "sky", 4)
            + "".join(poly(ring(5, 7, 3, cx=x, cy=y), "gold", 0)
                      for x, y in ((-22, 8), (0, 13),
                                   (22, 8))) + path("M-14 36H14", "none", 4) + shine("M-26 -14C-24 -22 -18 -26 -12 -28L-16 -8Z", .7))


def palette():
    spots = "".join(
        circle(x, y, 9.5, fill, 3)
        for x, y, fill in ((-34, -8, "ruby"), (-16, -30, "gold"), (12, -34, "lime"), (34, -18, "sky"), (-26, 18, "violet")))
    board = path("M-54 6C-58 -32 -14 -56 26 -48C62 -40 62 0 34 6C16 10 18 20 24 30C30 46 -2 54 -24 44C-44 36 -52 24 -54 6Z", "sand", 4.8)
    return board + ellipse(2, 24, 9, 8, INK, 0) + spots + group(
        rect(-5, -62, 10, 76, 4, "brown", 4) + rect(-7, 10, 14, 14, 2, "steel", 3.6)
        + path("M-8 24H8C10 40 4 46 0 56C-4 46 -10 40 -8 24Z", "ruby", 4), 24, 8, .9, 38)


def tube():
    return group(path("M-26 -42H26L22 34H-22Z", "steel", 4.8) + rect(-30, -54, 60, 14, 3, "steel", 4.4) + path("M-25 -22H25L23 16H-23Z", "orange", 4) + rect(-11, 34, 22, 14, 3, "night", 4) + poly(ring(5, 13, 6, cx=0, cy=-3), "#fff", 0) + shine("M-20 -36H-8L-10 28H-17Z", .55), -6, -8, .95, 28) \
        + path("M-40 40C-44 26 -24 26 -22 36C-10 30 4 40 -2 50C-10 60 -40 60 -46 52C-50 46 -46 42 -40 40Z", "orange", 4.4)


def splash(fill, reach=58, tips=9, seed=3):
    """Paint where it fell."""
    points = ring(tips, reach, reach * .62, turn=-90 + seed * 7)
    d = "M" + " ".join(f"{(a[0] + b[0]) / 2:.1f} {(a[1] + b[1]) / 2:.1f}Q{b[0]:.1f} {b[1]:.1f}"
                       for a, b in zip(points, points[1:] + points[:1]))
    first = f"{(points[0][0] + points[1][0]) / 2:.1f} {(points[0][1] + points[1][1]) / 2:.1f}"
    return path(d + " " + first + "Z", fill, 5) + "".join(
        circle(reach * 1.06 * math.cos(a), reach * 1.06 * math.sin(a), r, fill, 3.6) for a, r in ((.5, 6), (2.2, 5), (3.9, 7), (5.3, 5)))


def wild():
    return splash("violet", 62) + group(path("M-60 -20H60L52 0L60 20H-60L-52 0Z", "gold", 4.6) + letter("WILD", "#fff", 32, 12, 7), 0, 6)


def covered():
    """A cloth over a frame."""
    return (
        rect(-50, -58, 100, 112, 8, "gold", 5) + path(
            "M-56 -62C-30 -72 30 -72 56 -62C62 -20 54 20 60 52C48 62 40 48 "
            "28 58C16 66 8 50 -4 60C-16 66 -26 50 -36 58C-48 62 -58 56 -60 48C-54 16 -62 -20 -56 -62Z", "ruby", 5)
        + f'<path d="M-36 -56C-40 -20 -34 10 -40 42M38 -56C34 -18 42 10 38 44" fill="none" stroke="{INK}" stroke-width="4" opacity=".35"/>'
        + letter("?", "gold", 84, 24, 10))


def hourglass():
    return (path("M-32 -46H32C32 -20 8 -10 8 0C8 10 32 20 32 46H-32C-32 20 -8 10 -8 0C-8 -10 -32 -20 -32 -46Z", "#D6F4FF", 4.6)
            + path("M-22 -28H22C16 -14 5 -10 0 0C-5 -10 -16 -14 -22 -28Z", "gold", 0)
            + path("M-26 44C-22 26 -8 24 0 14C8 24 22 26 26 44Z", "gold", 0) + rect(-42, -60, 84, 15, 6, "brown", 4.6)
            + rect(-42, 45, 84, 15, 6, "brown", 4.6))


def price():
    return path("M-58 -18L-34 -40H50C56 -40 60 -36 60 -30V30C60 36 56 40 50 40H-34L-58 18Z", "gold", 5) + circle(
        -40, 0, 8, "#FFF6E4", 4) + f'<path d="M-40 0C-60 -20 -66 -40 -52 -56" fill="none" {line(4)}/>' + shine("M-30 -32H46V-24H-36Z", .6)


def paint():
    drops = "".join(
        group(path("M0 -15C9 -4 11 2 11 6C11 13 6 16 0 16C-6 16 -11 13 -11 6C-11 2 -9 -4 0 -15Z", f, 3.8), 50 * math.cos(a), 50
              * math.sin(a), .82,
              math.degrees(a) + 90) for a, f in ((math.tau * i / 8, ("lime", "sky", "rose", "gold")[i % 4]) for i in range(8)))
    return drops + splash("lime", 32, 7)


def better():
    return (rect(-52, -56, 104, 112, 8, "gold", 5) + rect(-36, -40, 72, 80, 5, "ruby", 4.4)
            + path("M0 -34L28 -4H12V32H-12V-4H-28Z", "lime", 4.6)
            + "".join(circle(x, y, 9, "gold", 3.6) for x in (-50, 50) for y in (-54, 54)))


def lens():
    return group(rect(-9, 38, 18, 36, 7, "brown", 4.8), 0, 0, 1, -42) + circle(0, -6, 44, "gold", 5) + circle(
        0, -6, 33, "#CFF2FF", 4.4) + shine("M-24 -14C-20 -30 -6 -36 4 -34C-8 -28 -16 -20 -18 -8Z", .9)


def puff():
    return "".join(
        circle(x, y, r, fill, 0) for x, y, r, fill in ((-30, 10, 30, "#FFD3EC"), (28, 14, 30, "#D6F4FF"), (0, -20, 36, "#FFF6CF"),
                                                       (-12, 26, 26, "#E6FFC8"), (20, -14, 22, "#E8D6FF"), (0, 4, 30, "#FFFFFF")))


def curtain():
    w, h = 690, 484
    folds = "".join(
        f'<path d="M{x} 0C{x - 12} 160 {x + 12} 300 {x} {h}H{x + 34}C{x + 46} 300 {x + 22} 160 {x + 34} 0Z" fill="#7A0C28" opacity=".55"/>'
        for x in range(12, w, 68))
    fringe = f'<rect y="{h - 34}" width="{w}" height="14" fill="url(#gold)"/>' + "".join(
        f'<path d="M{x} {h - 20}V{h - 2}" stroke="#FFC93C" stroke-width="6" stroke-linecap="round"/>' for x in range(5, w, 10))
    return svg(w, h, f'<rect width="{w}" height="{h}" fill="#C21C44"/>{folds}{fringe}')


def hung(x, y, w, h, what, scale, back="cream", metal="gold"):
    return lifted(
        rect(x - w / 2, y - h / 2, w, h, 8, metal, 5) + rect(x - w / 2 + 12, y - h / 2 + 12, w - 24, h - 24, 4, back, 3.4)
        + group(what, x, y, scale), 0, 0, 1, 0, "soft")


def gallery(kind):
    """A wall full of pictures, a rope that keeps visitors away; by night the moon looks in. For a sitting all light is on the model."""
    wall, pattern, low, floor, shade = {
        "": ("#2E6E5A", "#3A8069", "#5A2E1C", "#B87442", 0),
        "free": ("#1C2358", "#283072", "#1A1238", "#3E3470", .25),
        "sitting": ("#5E1F38", "#702A46", "#2E0F1E", "#7E4430", .3)
    }[kind]
    damask = "".join(
        path(f"M{x} {y}C{x + 14} {y + 14} {x + 14} {y + 26} {x} {y + 40}C{x - 14} {y + 26} {x - 14} {y + 14} {x} {y}Z", pattern, 0)
        for i, x in enumerate(range(20, W, 52)) for y in range(6 + 36 * (i % 2), 540, 72))
    dado = (f'<rect y="540" width="{W}" height="70" fill="{low}"/>'
            f'<path d="M0 540H{W}M0 608H{W}" stroke="{INK}" stroke-width="6"/>'
            f'<path d="M0 547H{W}" stroke="#FFC93C" stroke-width="5" opacity=".7"/>')
    ground = f'<rect y="610" width="{W}" height="110" fill="{floor}"/>' + "".join(
        f'<path d="M{640 + (x - 640) * .8:.0f} 611L{x} 720" stroke="{INK}" stroke-width="3" opacity=".3"/>' for x in range(-200, 1500, 90))
    # The plaque that counts a sitting hangs over whole pictures: upright over the inner one at the left, where the outer ones
    # aren't seen, and lying over the inner ones at the right.
    sky = hung(200, 292, 92, 118, things.moon(), .5, "indigo") if kind == "free" else hung(200, 292, 92, 118, things.sun(), .5, "sky")
    art = sky + hung(54, 346, 86, 92, things.ship(), .46, "teal", "brown") + hung(
        54, 198, 86, 100, things.rose(), .5, "mint", "orange") + hung(1080, 284, 92, 104, things.castle(), .48, "rose") + hung(
            1082, 424, 88, 106, things.rose(), .54, "mint", "orange") + hung(1226, 158, 86, 92, things.ship(), .44, "cream", "gold")
    lamps = "".join(f'<path d="M{x - 20} 0L{x - 150} 537H{x + 150}L{x + 20} 0Z" fill="#FFF3C0" '
                    f'opacity="{.13 if not kind else .05 if kind == "free" else 0}"/>' for x in (104, 400, 640, 880, 1180))
    posts = "".join(
        lifted(rect(x - 6, 560, 12, 110, 4, "gold", 4) + circle(x, 554, 13, "gold", 4) + rect(x - 22, 664, 44, 13, 6, "gold", 4))
        for x in (30, 230, 1050, 1250))
    ropes = "".join(f'<path d="M{a} 574Q{(a + b) / 2} 660 {b} 574" fill="none" {line(15)}/>'
                    f'<path d="M{a} 574Q{(a + b) / 2} 660 {b} 574" fill="none" stroke="#F0325F" stroke-width="8"/>'
                    for a, b in ((30, 230), (1050, 1250)))
    night = '<path d="M470 0H810L960 720H320Z" fill="#A9B4FF" opacity=".12"/>' if kind == "free" else ""
    spots = "".join(f'<path d="M{x - 26} -10L{a} 720H{b}L{x + 26} -10Z" fill="#FFE9A8" opacity=".2"/>'
                    + lifted(rect(x - 34, -24, 68, 46, 12, "steel", 5) + ellipse(x, 22, 30, 9, "gold", 4))
                    for x, a, b in ((640, 300, 980), (200, -60, 420), (1080, 860, 1340))) if kind == "sitting" else ""
    return svg(
        W, H, f'<rect width="{W}" height="{H}" fill="{wall}"/>{damask}{dado}{ground}{lamps}{art}{ropes}{posts}{night}' +
        (f'<rect width="{W}" height="{H}" fill="#0A0830" opacity="{shade}"/>' if shade else "") + spots)


def plaque():
    w, h = 204, 316
    return svg(
        w, h,
        rect(4, 4, w - 8, h - 8, 18, "gold", 5) + rect(14, 14, w - 28, h - 28, 11, "#4A1626", 4)
        + "".join(f'<path d="M26 {y}H{w - 26}" stroke="#FFC93C" stroke-width="3" opacity=".5"/>'
                  for y in (109, 207)) + "".join(circle(x, y, 4, "#8A5A10", 2) for x in (12, w - 12) for y in (12, h - 12)))


def popups():
    heap = wins.heap(wide=True)
    board = lambda ribbon: lifted(wins.board(640, 360, ribbon), 480, 414)
    save(
        "games/eskavel/free_spins",
        svg(
            960, 640,
            lifted(head(2), 480, 130, 1.9) + lifted(things.moon(), 290, 140, 1, -8) + lifted(palette(), 672, 142, 1.1, 8) + board("violet")
            + lifted(bust(), 150, 520, 1.2, -4) + lifted(vase(), 812, 520, 1.2, 4), wins.gold_rim(360)))
    save(
        "games/eskavel/summary",
        svg(
            960, 640,
            lifted(head(3), 480, 136, 1.9) + board("ruby") + lifted(heap) + lifted(vase(), 146, 410, 1.1, -6)
            + lifted(bust(), 814, 410, 1.1, 6), wins.gold_rim(360)))


ACTORS = {
    "bust": bust,
    "vase": vase,
    "palette": palette,
    "tube": tube,
    "wild": wild,
    "covered": covered,
    "hourglass": hourglass,
    "price": price,
    "paint": paint,
    "frame": better,
    "lens": lens,
    "puff": puff
}


def draw():
    for name, make in ACTORS.items():
        save("games/eskavel/symbols/" + name, svg(160, 160, lifted(make(), 80, 80, 1.14)))
    save("games/eskavel/symbols/night", svg(160, 160, lifted(medal(things.moon(), "indigo"), 80, 80, 1.16)))
    for frame in range(4):
        body, extra = portrait(frame, 156, 156, .98)
        save("games/eskavel/symbols/llama" + (f"_{frame}" if frame else ""), svg(160, 160, group(body, 2, 2), extra))
        for cells in (2, 3, 4):
            body, extra = portrait(frame, 134, 121 * cells - 2, 1.08)
            save(f"games/eskavel/tall_{cells}_{frame}", svg(134, 121 * cells, group(body, 0, 1), extra))
    for i, act in enumerate(("", "roar", "roar", "blink"), 1):
        body, extra = shapes.acting(act, lambda: portrait(0, 156, 156, .98))
        save(f"games/eskavel/symbols/llama_win_{i}", svg(160, 160, group(body, 2, 2), extra))
    save(
        "games/eskavel/llama",
        svg(200, 200,
            f'<g clip-path="url(#cut)">{lifted(neck(90) + head(2), 100, 88, 1.16)}</g>' + lifted(rect(42, 168, 116, 26, 7, "gold", 5)),
            '<clipPath id="cut"><rect width="200" height="176"/></clipPath>'))
    save("games/eskavel/curtain", curtain())
    save("games/eskavel/plaque", plaque())
    save("games/eskavel/background", gallery(""))
    save("games/eskavel/background_free", gallery("free"))
    save("games/eskavel/studio", gallery("sitting"))
    popups()
    for kind, (w, h) in scenes.SIZES.items():
        save(
            "games/eskavel/tile_" + kind,
            scenes.tile(kind, "red",
                        group(neck(74) + head(3), 0, -14, .96) + rect(-46, 54, 92, 20, 6, "gold", 4.6), (palette(), vase()), "", 5))
