"""The low symbols of all games. A letter is as bright as its rank, A the brightest, so that a look tells them apart; its hue
comes from what the game is drawn with, far from its board's and from those of the other letters. pictures/letters/hues.json
says which hue each letter has in which game, and in one that isn't drawn yet ("usual")."""
import collections
import itertools
import json

from kit import *
import shapes

BRIGHT = {"a": .92, "k": .84, "q": .77, "j": .7, "10": .63}
HUES = {"ruby": 15, "orange": 55, "gold": 92, "lime": 125, "mint": 158, "teal": 195, "sky": 240, "indigo": 275, "violet": 305, "rose": 350}
APART = 44  # degrees between any two letters of a game


def color(light, strength, hue):
    """OKLCH as a hex colour, or None if no screen shows it."""
    a, b = strength * math.cos(math.radians(hue)), strength * math.sin(math.radians(hue))
    l, m, s = ((light + x * a + y * b)**3
               for x, y in ((.3963377774, .2158037573), (-.1055613458, -.0638541728), (-.0894841775, -1.291485548)))
    rows = (4.0767416621, -3.3077115913, .2309699292), (-1.2684380046, 2.6097574011, -.3413193965), (-.0041960863, -.7034186147,
                                                                                                     1.707614701)
    parts = [x * l + y * m + z * s for x, y, z in rows]
    if min(parts) < -.0005 or max(parts) > 1.0005:
        return None
    return "#" + "".join(f"{round(255 * (12.92 * p if p < .0031308 else 1.055 * p ** (1 / 2.4) - .055)):02X}"
                         for p in (min(1, max(0, p)) for p in parts))


def strongest(light, hue, most=.2):
    return next(k / 200 for k in range(int(most * 200), -1, -1) if color(light, k / 200, hue))


def seen(text):
    """Hue and strength of a hex colour."""
    r, g, b = ((c / 12.92 if c < .04045 else ((c + .055) / 1.055)**2.4) for c in (int(text[i:i + 2], 16) / 255 for i in (1, 3, 5)))
    l, m, s = (max(0, x * r + y * g + z * b)**(1 / 3)
               for x, y, z in ((.4122214708, .5363325363, .0514459929), (.2119034982, .6806995451, .1073969566), (.0883024619, .2817188376,
                                                                                                                  .6299787005)))
    a, b = 1.9779984951 * l - 2.428592205 * m + .4505937099 * s, .0259040371 * l + .7827717662 * m - .808675766 * s
    return math.degrees(math.atan2(b, a)) % 360, math.hypot(a, b)


def between(a, b):
    return abs((a - b + 180) % 360 - 180)


def palette(game):
    """How much of each hue its symbols show, from 0 to 1."""
    shown = collections.Counter()
    folder = os.path.join(PICTURES, "games", game, "symbols")
    for name in sorted(os.listdir(folder)) if os.path.isdir(folder) else ():
        if "_win_" not in name and name[:-4] not in BRIGHT:
            with open(os.path.join(folder, name)) as file:
                colors = {found: seen(found) for found in re.findall("#[0-9A-F]{6}", file.read())}
            for hue, strength in colors.values():
                shown[min(HUES, key=lambda one: between(HUES[one], hue))] += strength
    most = max(shown.values(), default=1)
    return {hue: shown[hue] / most for hue in HUES}


STRENGTH = {(letter, hue): min(1, strongest(light, HUES[hue]) / .17) for letter, light in BRIGHT.items() for hue in HUES}
SETS = [
    hues for hues in itertools.permutations(HUES, len(BRIGHT)) if all(
        between(HUES[a], HUES[b]) >= APART for a, b in itertools.combinations(hues, 2))
]


def hues(game, board):
    own, (behind, _) = palette(game), seen(board)
    worth = {(letter, hue): STRENGTH[letter, hue] + own[hue]**.5 - max(0, 1 - between(HUES[hue], behind) / 50)
             for letter in BRIGHT for hue in HUES}
    return dict(zip(BRIGHT, max(SETS, key=lambda one: sum(worth[pair] for pair in zip(BRIGHT, one))))) | {"9": "steel"}


def reel_letter(name, hue, light=None):
    """The letter, and the colour that it is filled with."""
    light, at = light or BRIGHT.get(name, .72), HUES.get(hue, 0)
    stops = [(offset, color(tone,
                            min(strongest(tone, at),
                                strongest(light, at) + .03) if hue in HUES else .02, at), 1)
             for offset, tone in ((0, min(.97, light + .07)), (.47, light), (1, light - .1))]
    return shapes.reel_letter(name.upper(), "letter"), linear("letter", stops)


def draw():
    games = os.path.join(PICTURES, "..", "games")
    with open(os.path.join(PICTURES, "games", "looks.json")) as file:
        looks = json.load(file)
    chosen = {"usual": hues("usual", RAMPS["violet"][1])}
    for game in sorted(os.listdir(games)):
        file = os.path.join(games, game, "game.json")
        if os.path.exists(file):
            with open(file) as data:
                text = data.read()
            if re.search(r'"icon": "[akqj]"', text):
                board = re.search(r'"look": \{[^}]*"color": "(#\w{6})"', text)
                chosen[game] = hues(game, board[1] if board else looks.get(game, {}).get("color", RAMPS["violet"][1]))
    for name, hue in sorted({pair for one in chosen.values() for pair in one.items()}):
        body, fill = reel_letter(name, hue)
        save(f"letters/{hue}/{name}", svg(160, 160, lifted(body, 80, 79, 1.1), fill))
    save_json("letters/hues.json", {game: json.dumps(one) for game, one in chosen.items()})
