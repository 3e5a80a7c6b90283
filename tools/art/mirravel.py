"""Mirravel: a village under the northern lights, where lanterns of ice hold small treasures."""
from kit import *
import creatures
import places
import scenes
import shapes
import things
import ulvarest

TREASURES = (things.drop, lambda: things.potion("mint"), lambda: things.gem("teal"), things.crystal_ball, lambda: things.gem("violet"),
             shapes.diamond, lambda: shapes.crown("steel", "sky", "sky"), lambda: ulvarest.star("sky"))


def lantern(fill):
    ice = "".join(path(f"M{x} 52L{x + 7} {52 + h}L{x + 14} 52Z", "#E6FBFF", 2.4) for x, h in ((-30, 14), (-14, 22), (2, 16), (16, 20)))
    return '<circle r="72" fill="url(#white)" opacity=".45"/>' + ice + things.lantern(fill)


def scarf(h):
    """As long as the reel is high."""
    stripes = "".join(f'<path d="M50 {y}H106V{y + 14}H50Z" fill="{"#FFFFFF" if k % 2 else "#38AFFF"}"/>'
                      for k, y in enumerate(range(122, h - 40, 14)))
    fringe = (f'<path d="M54 {h - 34}V{h - 16}M66 {h - 34}V{h - 14}M78 {h - 34}V{h - 16}M90 '
              f'{h - 34}V{h - 14}M102 {h - 34}V{h - 16}" {line(4)}/>')
    return path(f"M50 100H106V{h - 32}H50Z",
                "ruby") + stripes + f'<path d="M50 100V{h - 32}H106V100" fill="none" {line(4)}/>' + fringe + path(
                    "M30 96C50 116 106 116 126 96V116C106 136 50 136 30 116Z", "ruby")


def village(sky, lights, free):
    extra = linear("sky0", [(0, sky[0], 1), (.5, sky[1], 1), (1, sky[2], 1)]) + "".join(
        linear(f"aurora{i}", [(0, c, 0), (.5, c, .55), (1, c, 0)]) for i, c in enumerate(lights))
    bands = "".join(f'<path d="M-20 {y}C220 {y - 130} 420 {y + 70} 660 {y - 40}S1080 '
                    f'{y - 120} 1300 {y + 20}V{y + 190}C1080 {y + 60} 880 '
                    f'{y + 170} 640 {y + 110}S220 {y + 60} -20 {y + 170}Z" fill="url(#aurora{i})"/>' for i, y in enumerate((60, 130, 10)))
    hills = ('<path d="M0 540C200 470 380 500 640 520C900 500 1090 460 1280 540V720H0Z" fill="#8FC4F0" opacity=".5"/>'
             '<path d="M0 610C220 560 420 590 640 606C860 590 1060 556 1280 610V720H0Z" fill="#CFE8FF"/>'
             '<path d="M0 670C300 640 900 640 1280 670V720H0Z" fill="#fff"/>')

    def hut(x, y, s, roof):
        windows = ('<path d="M-40 -52H-14V-24H-40ZM14 -52H40V-24H14Z" fill="#FFD25E"/>'
                   '<path d="M-27 -52V-24M-40 -38H-14M27 -52V-24M14 -38H40" stroke="#5E2E1B" stroke-width="4"/>')
        return group(
            f'<path d="M-62 0V-72H62V0Z" fill="#7A4630"/>'
            f'<path d="M-62 -22H62M-62 -46H62" stroke="#5E2E1B" stroke-width="3" '
            f'opacity=".6"/>{windows}<path d="M-84 -66L0 -138L84 -66Z" fill="{roof}"/>'
            '<path d="M-84 -66L0 -138L84 -66C70 -74 58 -62 44 -76C28 -64 14 '
            '-80 0 -70C-16 -62 -30 -80 -46 -70C-58 -62 -70 -74 -84 -66Z" fill="#fff"/>'
            '<path d="M34 -122V-150H52V-106Z" fill="#8A5238"/>', x, y, s)

    pines = "".join(
        group(
            '<path d="M0 -130L34 -74H18L46 -30H26L58 14H-58L-26 -30H-46L-18 -74H-34Z" fill="#1E4A6A"/>'
            '<path d="M0 -130L34 -74L12 -84L0 -74L-12 -84L-34 -74ZM46 -30L20 -42L0 -30L-20 '
            '-42L-46 -30L-26 -30L-18 -50H18L26 -30Z" fill="#fff" opacity=".9"/>', x, y, s)
        for x, y, s in ((28, 600, 1.25), (196, 640, .9), (1100, 632, .95), (1256, 600, 1.3)))
    return svg(
        1280, 720, f'<rect width="1280" height="720" fill="url(#sky0)"/>' + scenes.sparkles(14, 90, (0, 70, 1280, 460), "#fff", .95) + bands
        + hills + hut(110, 590, 1, "#B8324A") + hut(1182, 590, 1, "#2E6AA8") + pines
        + "".join(f'<circle cx="{x}" cy="{y}" r="90" fill="url(#warm)" opacity=".5"/>' for x, y in ((110, 552), (1182, 552))), extra)


def draw():
    folder = "games/mirravel/"
    for i, make in enumerate((creatures.wolf, lambda: things.potion("sky"), things.snowflake, things.crystal_ball), 1):
        shapes.celebrate(folder + f"symbols/high{i}", lambda: svg(160, 160, lifted(make(), 80, 79, 1.1)))
    for i, fill in enumerate(ulvarest.LAMPS, 1):
        save(folder + f"symbols/lamp{i}", svg(160, 160, lifted(lantern(fill), 80, 78, 1)))
    for i, make in enumerate(TREASURES, 1):
        save(folder + f"symbols/treasure{i}", svg(160, 160, lifted(make(), 80, 80, 1 if i == 8 else 1.12)))
    for height in (2, 3, 4):
        save(folder + f"stack_{height}", ulvarest.stack(height, creatures.wolf(), scarf, lambda h: "", ("#3A62B8", "#141C5A")))
    save(folder + "background", village(("#0A1440", "#1F4A9A", "#8FC4F0"), ("#3EDC9A", "#38AFFF", "#B98CFF"), False))
    save(folder + "background_free", village(("#1A0A40", "#5A2A9A", "#FFB0E0"), ("#FF77BC", "#B98CFF", "#3EDC9A"), True))
    for kind, (w, h) in scenes.SIZES.items():
        for opens in (folder, "games/ulvarest/"):  # a tap on Ulvarest opens it, too
            save(opens + "tile_" + kind,
                 scenes.tile(kind, "indigo", creatures.wolf(), (lantern("ruby"), lantern("sky")), places.strip("ice", w, h)))
