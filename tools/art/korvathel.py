"""Korvathel: a hall of torches, where a dragon keeps its eggs."""
import random

from kit import *
import creatures
import letters
from brastow import ribbon
from creatures import both
import places
import scenes
import shapes
import things
import wins


def egg(shell="red", crack=True):
    """It glows from within: a scatter that stands for every symbol."""
    d = "M0 -60C30 -60 46 -16 46 12C46 42 26 58 0 58C-26 58 -46 42 -46 12C-46 -16 -30 -60 0 -60Z"
    scales = "".join(f'<path d="M{x - 11} {y}A11 11 0 0 0 {x + 11} {y}" fill="none" stroke="#FFD59A" stroke-width="3.4" opacity=".75"/>'
                     for x, y in ((0, -34), (-14, -18), (14, -18), (-27, -2), (0, -2), (27, -2), (-16, 14), (16, 14), (-28, 28), (0, 30),
                                  (28, 28)))
    light = path("M-46 4L-28 -8L-12 8L4 -10L18 6L32 -8L46 2L44 14L30 6L18 20L4 4L-12 22L-28 6L-45 16Z", "gold", 3) if crack else ""
    nest = path("M-56 44C-40 34 40 34 56 44C52 68 -52 68 -56 44Z",
                "brown") + (f'<path d="M-46 50L-20 44L8 52L34 44L48 50M-34 58L-6 52L24 58" fill="none" '
                            f'stroke="#E8B27C" stroke-width="4" stroke-linecap="round"/>')
    return '<circle r="76" fill="url(#warm)"/>' + path(d, shell) + scales + light + shine(
        "M-32 -8C-32 -30 -20 -48 -8 -52C-14 -36 -20 -22 -22 -4C-24 4 -32 2 -32 -8Z", .5) + nest


def torch():
    return (path("M30 96L36 170H54L60 96Z", "brown") + path("M20 78H70L62 104H28Z", "gold") + path("M16 66H74V82H16Z", "steel")
            + path("M45 4C66 26 70 48 62 66H28C16 50 34 40 33 24C40 28 42 34 43 38C48 28 48 16 45 4Z", "orange")
            + path("M46 34C56 46 58 56 52 66H37C32 56 42 48 46 34Z", "#FFF0A8", 0))


def banner():
    """Hangs behind a reel that one symbol covers."""
    cloth = linear("cloth", [(0, "#FF7A4A", 1), (.5, "#D42A2A", 1), (1, "#8A0F2A", 1)])
    folds = "".join(f'<path d="M{x} 6V452" stroke="#fff" stroke-width="{w}" opacity=".07"/>' for x, w in ((38, 16), (84, 22), (126, 12)))
    marks = "".join(poly(ring(4, 13, 5, cx=80, cy=y), "#FFD25E", 0, 'opacity=".55"') for y in (162, 324))
    trim = '<path d="M17 4V440L80 474L143 440V4" fill="none" stroke="url(#gold)" stroke-width="7" stroke-linejoin="round"/>'
    return svg(
        160, 486, f'<path d="M8 0H152V446L80 484L8 446Z" fill="url(#cloth)" stroke="{INK}" stroke-width="4"/>' + folds + marks + trim
        + rect(2, -8, 156, 18, 8, "gold", 4), cloth)


def tall_dragon():
    wing = path("M-26 -96C-56 -112 -74 -92 -76 -52C-64 -58 -60 -40 -62 -6C-54 -14 -48 0 -50 34C-42 24 -34 32 -32 58Z",
                "orange") + f'<path d="M-70 -84C-52 -70 -40 -40 -34 20M-70 -84C-58 -60 -54 -34 -54 8" fill="none" {line(3)} opacity=".5"/>'
    tail = "M8 146C40 182 -44 186 -38 214C-34 236 14 222 34 206"
    tail = (f'<path d="{tail}" fill="none" stroke="{INK}" stroke-width="31" stroke-linecap="round"/>'
            f'<path d="{tail}" fill="none" stroke="#1FA79B" stroke-width="22" stroke-linecap="round"/>') + path(
                "M26 222C22 204 30 188 60 180C58 206 50 222 26 222Z", "orange")
    body = path("M-22 -130C-22 -96 -44 -60 -46 0C-48 70 -38 132 0 156C38 132 48 70 46 0C44 -60 22 -96 22 -130Z", "teal")
    plates = path("M-13 -124C-12 -92 -26 -52 -27 4C-28 66 -20 112 0 130C20 112 28 66 27 4C26 -52 12 -92 13 -124Z", "#FFF3C4",
                  3.4) + "".join(f'<path d="M{-w} {y}Q0 {y + 12} {w} {y}" fill="none" {line(3)} opacity=".35"/>'
                                 for y, w in ((-92, 15), (-60, 20), (-28, 25), (4, 27), (36, 27), (68, 24), (98, 16)))
    claws = both(
        path("M-44 96C-62 92 -70 108 -62 122C-54 134 -34 132 -28 118Z", "teal")
        + f'<path d="M-60 120l-6 12M-50 126l-2 13M-40 125l3 12" {line(6)}/>'
        f'<path d="M-60 120l-6 12M-50 126l-2 13M-40 125l3 12" stroke="#FFC93C" stroke-width="3" stroke-linecap="round"/>')
    return both(wing) + tail + body + plates + claws + group(creatures.dragon(), 0, -154, 1.02)


def tall_shield():
    rim, field = "M0 -196C24 -178 46 -174 68 -176C76 -40 52 120 0 196C-52 120 -76 -40 -68 -176C-46 -174 -24 -178 0 -196Z", "M0 -174C20 -160 36 -157 53 -158C58 -40 40 96 0 164C-40 96 -58 -40 -53 -158C-36 -157 -20 -160 0 -174Z"
    light = f'<path d="M0 -172C-20 -159 -35 -156 -51 -156C-56 -40 -40 94 0 162Z" fill="#fff" opacity=".22"/>'
    return path(rim, "gold", 5) + path(field, "sky", 4) + light + path("M-57 -40L57 -72V-38L-57 -6Z", "gold", 3.6) + poly(
        ring(5, 34, 16, cy=-108), "gold", 4) + group(things.sword(), 0, 54, .84, -40)


def tall_sword():
    blade = path("M-22 60V-156L0 -206L22 -156V60Z", "steel",
                 5) + '<path d="M-15 58V-152L0 -186V58Z" fill="#fff" opacity=".6"/>' + f'<path d="M0 -140V50" {line(4)} opacity=".25"/>'
    hilt = path(
        "M-72 62C-60 50 -40 56 0 56C40 56 60 50 72 62C74 78 62 86 50 82C34 76 -34 76 -50 82C-62 86 -74 78 -72 62Z", "gold", 5) + rect(
            -13, 78, 26, 82, 8, "ruby", 5) + f'<path d="M-11 96L11 106M-11 114L11 124M-11 132L11 142" {line(4)} opacity=".4"/>'
    return blade + hilt + circle(0, 176, 22, "gold", 5) + circle(0, 176, 9, "ruby", 3.4) + circle(0, 68, 12, "sky", 3.6)


def tall_knight():
    legs = both(path("M-40 78H-4V190H-46C-54 190 -52 178 -40 174Z", "steel", 4.6) + f'<path d="M-38 122H-6" {line(4)}/>')
    arms = both(path("M-46 -92C-76 -92 -78 -40 -66 8L-42 4C-46 -20 -40 -44 -34 -56Z", "steel", 4.6) + circle(-52, -74, 25, "gold", 4.6))
    chest = path("M-44 -100C-20 -112 20 -112 44 -100C52 -40 42 40 46 98H-46C-42 40 -52 -40 -44 -100Z", "ruby",
                 4.6) + f'<path d="M-46 98C-42 40 -52 -40 -44 -98L-22 -106V98Z" fill="#fff" opacity=".16"/>' + rect(
                     -46, 14, 92, 16, 5, "gold", 4)
    return legs + chest + arms + poly(ring(5, 27, 13, cy=-42), "gold", 4) + both(circle(-52, 14, 15, "gold", 4.4)) + group(
        things.helmet(), 0, -142, 1.08)


def tall_letter(text):
    """Three of them, as many as its reel shows, between two golden lilies."""
    size = {"10": 112, "Q": 112, "J": 104}.get(text, 134)
    lily = path("M0 -30C12 -14 12 4 0 16C-12 4 -12 -14 0 -30Z", "gold", 3.6) + both(
        path("M-4 12C-8 -8 -24 -16 -32 -4C-34 8 -22 10 -18 4C-16 12 -12 16 -4 16Z", "gold", 3.6)) + rect(-16, 12, 32, 9, 4, "gold", 3.4)
    letters = "".join(letter(text, "letter", size, y + size * .36, 7) for y in (-108, 0, 108))
    return group(lily, 0, -194, .8) + letters + f'<g transform="translate(0 194) scale(.8 -.8)">{lily}</g>'


LOW = ("A", "K", "Q", "J", "10")
# What covers a whole reel, by its number.
TALL = {
    1: tall_dragon,
    2: tall_shield,
    3: tall_sword,
    4: tall_knight,
    **{5 + k: (lambda sign=sign: tall_letter(sign))
       for k, sign in enumerate(LOW)}
}


def tower():
    """The rim that the symbols of the tower run on."""
    notches = "".join(f'<path d="M150 10V24" stroke="#FFC93C" stroke-width="5" stroke-linecap="round" transform="rotate({a} 150 150)"/>'
                      for a in range(0, 360, 20))
    return svg(
        300, 300, f'<g filter="url(#soft)">{circle(150, 150, 118, "none", 0, f"""stroke="{INK}" stroke-width="50" """)}</g>'
        + '<circle cx="150" cy="150" r="118" fill="none" stroke="#5A2030" stroke-width="42"/>'
        '<circle cx="150" cy="150" r="138" fill="none" stroke="#FFC93C" stroke-width="4"/>'
        + '<circle cx="150" cy="150" r="98" fill="none" stroke="#FFC93C" stroke-width="4"/>' + notches)


def tall_tower():
    """The same rim where there is little room beside the reels: two straight sides."""
    way = "M32 84A52 52 0 0 1 136 84V334A52 52 0 0 1 32 334Z"
    strokes = ((f'stroke="{INK}" stroke-width="58"', 'filter="url(#soft)"'), ('stroke="#FFC93C" stroke-width="50"', ""),
               ('stroke="#5A2030" stroke-width="42"', ""))
    return svg(168, 418, "".join(f'<g {more}><path d="{way}" fill="none" {stroke}/></g>' for stroke, more in strokes))


def slot(light):
    body = rect(4, 4, 132, 132, 30, "none" if light else "#3A1026", 0)
    edge = (f'<rect x="7" y="7" width="126" height="126" rx="27" fill="none" stroke="{"#FFE38A" if light else "#B0502E"}" '
            f'stroke-width="{10 if light else 5}"/>')
    return svg(140, 140, (f'<rect x="8" y="8" width="124" height="124" rx="28" fill="#FFB03A" opacity=".35"/>' if light else body) + edge)


def bowl():
    """The fire that eggs feed."""
    return things.flame() + path("M-50 22C-30 34 30 34 50 22C46 52 24 62 0 62C-24 62 -46 52 -50 22Z", "steel") + path(
        "M-56 14C-30 28 30 28 56 14V26C30 40 -30 40 -56 26Z", "gold", 3.6)


def hall(wall, light, sky, free):
    extra = (linear("wall", [(0, wall[0], 1), (.6, wall[1], 1),
                             (1, wall[2], 1)]) + radial("fire", light, .8) + linear("sky0", [(0, sky[0], 1), (1, sky[1], 1)]))
    rng = random.Random(3)
    blocks = "".join(f'<path d="M{k * 150 + (75 if row % 2 else 0) - 60} {row * 62}h150v62h-150Z" '
                     f'fill="#fff" opacity="{rng.uniform(0, .05):.2f}" stroke="#140616" stroke-width="4"/>' for row in range(12)
                     for k in range(10))
    window = '<path d="M400 560V210C400 60 520 -10 640 -10C760 -10 880 60 880 210V560Z"'
    view = (f'{window} fill="url(#sky0)"/>' + scenes.sparkles(8, 50, (420, 20, 860, 360), "#fff", .8)
            + f'<circle cx="640" cy="180" r="90" fill="{light}" opacity=".8"/>'
            + f'{window} fill="none" stroke="#2A0E1E" stroke-width="26"/>')
    pillars = "".join(f'<rect x="{x}" y="0" width="86" height="720" fill="url(#wall)"/>'
                      f'<rect x="{x}" y="0" width="14" height="720" fill="#fff" opacity=".08"/>'
                      f'<rect x="{x + 62}" y="0" width="24" height="720" fill="#0C0410" opacity=".3"/>'
                      f'<path d="M{x - 16} 96H{x + 102}V122H{x - 16}ZM{x - 16} 600H{x + 102}V632H{x - 16}Z" fill="#3A1628"/>'
                      for x in (150, 1044))
    flags = "".join(
        group(
            '<path d="M-44 0H44V170L0 204L-44 170Z" fill="#B8202E"/>'
            '<path d="M-36 0V164L0 192L36 164V0" fill="none" stroke="#FFC93C" stroke-width="5"/>'
            + group(creatures.dragon("gold"), 0, 84, .52), x, 84) for x in (44, 1236))  # upright the screen ends beside them
    glow = "".join(f'<circle cx="{x}" cy="300" r="330" fill="url(#fire)" opacity=".5"/>' for x in (90, 1190))
    hoard = "".join(
        group(wins.coin(k % 3), x, y, .56) for k, (x, y) in enumerate(((-26, 668), (10, 684), (46, 672), (32, 652), (1232, 654),
                                                                       (1202, 668), (1238, 682), (1268, 664), (2, 646), (1228, 644))))
    return svg(
        1280, 720, f'<rect width="1280" height="720" fill="url(#wall)"/>{blocks}{view}{glow}{pillars}{flags}<path '
        f'd="M0 652H1280V720H0Z" fill="#140616" opacity=".7"/>' + lifted(hoard), extra)


def draw():
    folder = "games/korvathel/"
    save(folder + "symbols/scatter", svg(160, 160, lifted(egg() + ribbon("WILD", 42, 50, "ruby"), 80, 78, 1.02)))
    save(folder + "background", hall(("#3A1430", "#6A2438", "#2A0C20"), "#FFA64A", ("#2A0C3A", "#E0603A"), False))
    save(folder + "background_free", hall(("#1C1440", "#3A2468", "#140C2E"), "#FF7A3A", ("#0C0A2E", "#8A2A6A"), True))
    save(folder + "banner", banner())
    hues = letters.hues("korvathel", "#F4472E")  # those of the letters on the reels
    for number, figure in TALL.items():
        low = LOW[number - 5].lower() if number > 4 else ""
        save(folder + f"symbols/tall{number}",
             svg(160, 486, lifted(figure(), 80, 236),
                 letters.reel_letter(low, hues[low])[1] if low else ""))
    save(
        folder + "banner_rule",
        svg(
            160, 160,
            group(
                '<path d="M8 0H152V446L80 484L8 446Z" fill="#D42A2A"/>'
                '<path d="M17 4V440L80 474L143 440V4" fill="none" stroke="#FFC93C" stroke-width="10"/>', 44, 4, .45, 0,
                'clip-path="none"').replace("446", "300").replace("484", "336").replace("440", "296").replace("474", "326")
            + lifted(creatures.dragon(), 80, 72, .62)))
    save(folder + "tower", tower())
    save(folder + "tower_tall", tall_tower())
    save(folder + "slot", slot(False))
    save(folder + "slot_light", slot(True))
    save(folder + "fire", svg(160, 160, lifted(bowl(), 80, 80, 1.1)))
    save(folder + "torch", svg(90, 170, f'<g filter="url(#lift)">{torch()}</g>'))
    friends = lifted(creatures.dragon(), 480, 124, 1.75) + lifted(egg("indigo"), 306, 172, 1.05, -10) + lifted(
        egg("mint"), 654, 172, 1.05, 10)
    save(folder + "free_spins", svg(960, 640, friends + lifted(wins.board(640, 360, "red"), 480, 414), wins.gold_rim(360)))
    for kind, (w, h) in scenes.SIZES.items():
        save(folder + "tile_" + kind, scenes.tile(kind, "red", creatures.dragon(), (egg(), things.shield()), places.strip("castle", w, h)))
