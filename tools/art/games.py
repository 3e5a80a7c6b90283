"""A row for each game: its colours, its hero and its company, and the place where it plays. It gives a game its tiles, its
symbols and its look; what a game draws in a file of its own lies over that."""
import json
import zlib

from kit import *
import creatures
import grounds
import places
import scenes
import shapes
import things
import wins

# game: colour of the tile, second colour, place, hero and high symbols, scatter. A hero with ! stands on the tile only;
# games without reels have no scatter, and nothing but a tile.
TABLE = """
gorvessa    violet orange  magic   witch_cat cauldron potion owl:indigo | moon
dunmarrow   sky    ruby    ice     sisters! ice_sister nature_sister fire_sister diamond | snowflake
travessin   ruby   gold    stage   crown seven bell diamond | key
istrelle    mint   gold    forest  frog!
vessomar    orange sky     desert  book pharaoh scarab eye_of_ra | ankh
korvathel   red    indigo  castle  dragon shield sword helmet | wheel
ivrelline   teal   rose    sea     mermaid fish shell starfish | pearl
ostravin    lime   red     asia    panda bamboo fan lantern | temple

pellirac    sand   teal    desert  pharaoh scarab:ruby pyramid eye_of_ra | book:sky
hadrelle    brown  gold    castle  viking axe shield:ruby horn | rune
istrova     steel  ruby    ice     wolf snowflake tree moon | wheel
jorvath     red    gold    asia    tiger lantern fan:gold ingot | dragon
kelvaro     violet gold    magic   wizard!
lumbrin     lime   gold    forest  hat clover pot harp | rainbow
morvessa    rose   violet  magic   butterfly rose:rose mushroom flower | moon
nalbric     indigo gold    magic   wizard crystal_ball potion:sky book:violet | owl
quennel     indigo gold    stage   ingot bar seven:gold bell | chip
pirrowen    ruby   sky     sea     pirate ship chest compass | skull
rastivel    orange mint    forest  fox acorn mushroom:orange big_leaf | owl:orange
tavrinet    brown  orange  west    cowboy badge cactus horseshoe | bag
ulvarest    violet gold    stage   genie lamp diamond_ring mask | key
mirravel    indigo steel   ice     potion:sky wolf snowflake crystal_ball | rune:violet
yorvalin    sky    gold    forest  pot!
nessarin    ruby   mint    ice     snowman tree gift bell | star
sorbelle    teal   orange  city    gauge bolt bulb potion:rose | bomb
abrevel     violet sky     desert  lamp genie diamond_ring chest | moon
wembric     mint   orange  forest  cauldron!
brastow     sky    gold    sea     octopus!
xandrel     steel  gold    city    robot bolt gauge gem:sky | key:sky
cindrel     red    gold    west    flame bull chili gem:ruby | sun
ossavel     sky    steel   ice     penguin snowflake fish:sky gem:sky | snowman
dovrenne    violet gold    stage   mask rose harp diamond_ring | wheel
eskavel     lime   brown   forest  frog big_leaf mushroom bee | drop
farrowin    sand   mint    forest  rabbit berry clover acorn | gift
zelporin    orange violet  magic   pumpkin ghost witch potion | skull
gelvorn     steel  orange  castle  helmet sword axe shield:violet | crown
harvesk     gold   red     forest  bee sun fruit:red grape | wheel
quarvel     sky    gold    ice     hammer viking rune shield | bolt
ilvarin     mint   ruby    stage   bell seven:ruby cherry bar | wheel
orlavin     violet lime    stage   grape melon lemon cherry | star
lorbiss     indigo rose    space   alien ufo planet:violet rocket | comet
jessomir    sky    gold    sea     trident octopus shell:gold pearl | anchor
pennavor    lime   ruby    castle  dice crown castle sword | chest
tirrowen    brown  lime    forest  bear bee mushroom acorn | flame
rovelline   rose   gold    stage   rose heart diamond_ring queen | fan
selvarin    teal   gold    asia    temple fan:teal bamboo lantern:gold | dragon:red
ubrallo     steel  violet  castle  rune:mint wizard book:mint potion:violet | owl
alvessin    ruby   steel   city    gem:ruby gem:sky gem:mint gem:violet | bomb
fornavel    orange sky     west    cart pickaxe ingot bomb | gem:ruby
yarnoth     sand   ruby    desert  elephant lamp drum lantern | sun
delvorra    red    gold    west    bull:brown horseshoe guitar sombrero | badge
wistrel     mint   orange  stage   football ball:orange star heart | trophy
emvarrow    violet sky     magic   owl crystal_ball moon butterfly | rune
cresvin     gold   indigo  desert  scarab:violet ankh pyramid pharaoh | eye_of_ra
zoravel     indigo gold    space   planet comet star gem:violet | rocket
hollivar    red    lime    west    chili sombrero maracas cactus | sun
norvelline  steel  red     sea     skull pirate anchor saw | ship
quillorn    gold   brown   magic   owl:brown book acorn key | moon
jarvossin   sky    rose    candy   balloon! balloon:rose balloon:mint balloon:gold candy | gift:sky
lessavar    lime   red     asia    lantern ingot bamboo fan:lime | wheel
ulmaris     indigo teal    sea     octopus:violet drop pearl fish | trident
yssavel     sky    lime    forest  koala big_leaf berry butterfly | sun
obrellin    orange rose    candy   monkey lollipop cupcake:mint donut | gift
rosvarin    sand   red     sea     compass ship chest parrot | anchor
keldrovin   brown  red     castle  axe bear helmet:sky shield:mint | flame
scarvell    ruby   gold    city    microphone guitar record star | heart
tovarrin    red    teal    stage   seven:gold cherry lemon melon | bar
wellindra   rose   mint    forest  flower rabbit butterfly:sky berry | clover
ambrevon    sky    orange  forest  plane balloon compass ticket | gem:sky
corrabin    gold   sky     city    car diamond ingot diamond_ring | bag
hennovar    mint   gold    stage   pig! pig bag ingot clover | chip
kavrenna    violet gold    castle  key chest lamp diamond_ring | heart
varnoss     red    indigo  magic   dragon:violet flame potion:red crystal_ball | skull
fellorin    teal   ruby    sea     crab starfish shell fish:teal | wheel
jossamir    violet rose    candy   ice_cream donut:sky cupcake:mint candy | rainbow
estravoy    gold   teal    sea     submarine octopus fish anchor | wheel
galvessin   orange ruby    magic   fire_gem! gem:orange gem:ruby gem:gold gem:mint | flame
lunvarro    indigo steel   space   moon gem:indigo gem:rose gem:teal | comet
mavrello    red    gold    stage   chip dice cards crown | seven

zarvel      sky    ruby    stage   balls
quimbly     indigo gold    city    bulb bolt star seven | bulb
orvenna     gold   ruby    stage   scratch
skivvet     ruby   gold    stage   coin_toss
cazzorin    rose   lime    stage   cherry
velkaris    sky    gold    stage   scratch:sky
bovarel     mint   gold    forest  scratch:mint
parvessin   violet ruby    candy   gems
morrintal   indigo gold    magic   cards
zandorin    violet gold    magic   crystal_ball
wheel_of_fortune ruby gold stage   wheel
super_wheel violet gold   stage   wheel:ruby
"""


def witch_cat():
    hat = path("M-40 -30C-20 -44 24 -44 42 -28C24 -18 -20 -20 -40 -30Z", "indigo") + path(
        "M-22 -34C-14 -50 -4 -62 18 -68C12 -56 20 -44 24 -34Q0 -42 -22 -34Z", "indigo") + path(
            "M-22 -35Q0 -44 24 -35L21 -42Q0 -50 -18 -42Z", "orange", 3)
    return group(shapes.cat() + group(hat, 2, -4), 0, 6, .98)


def sisters():
    return group(creatures.nature_sister(), -46, 12, .74, -8) + group(creatures.fire_sister(), 46, 12, .74, 8) + group(
        creatures.ice_sister(), 0, -2, .86)


def gems():
    return group(things.gem("mint"), -34, 20, .66) + group(things.gem("sky"), 34, 20, .66) + group(things.gem("ruby"), 0, -28, .7)


def fire_gem():
    return things.flame() + group(things.gem("gold"), 0, 22, .5)


def coin_toss():
    return group(wins.coin(0), -56, 2, 1, -8) + group(wins.coin(2), -26, -62, 1, 14)


def horn():
    return (path("M-56 -38C-40 0 0 10 34 -34L56 -16C26 48 -44 44 -66 -30Z", "cream") + path("M30 -40L60 -14L50 -4L22 -30Z", "gold")
            + path("M-22 12L-10 -6L4 -2L-4 18Z", "gold", 3.4)
            + '<path d="M-54 -28C-40 6 -6 18 22 2" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" opacity=".8"/>')


def flower():
    petals = "".join(group(ellipse(0, -32, 15, 22, "rose"), 0, 0, 1, a) for a in range(0, 360, 60))
    return petals + circle(0, 0, 20, "gold") + things.oval_shine(-7, -7, 4, 7, 40)


def parrot():
    """A parrot in profile."""
    return (path("M10 20L34 62L14 56L4 62L-4 24Z", "sky")
            + path("M-14 -52C24 -62 42 -28 34 6C28 36 -2 44 -18 24C-28 8 -24 -8 -26 -20C-30 -34 -28 -48 -14 -52Z", "red")
            + path("M8 -16C30 -8 34 18 14 34C-4 28 -8 0 8 -16Z", "lime", 3.6)
            + path("M-26 -42C-46 -44 -52 -26 -44 -12C-38 -20 -30 -20 -24 -22Z", "gold") + circle(-12, -34, 9, "#fff", 3)
            + circle(-13, -33, 4, INK, 0))


def drum():
    return path(
        "M-46 -26L-38 40H38L46 -26Z", "ruby"
    ) + f'<path d="M-44 -18L-26 36L-8 -18L10 36L28 -18L40 20" fill="none" stroke="#FFE38A" stroke-width="5" stroke-linejoin="round"/>' + ellipse(
        0, -26, 48, 16, "cream") + rect(-42, 34, 84, 12, 6, "gold", 3.6) + group(
            rect(-3, -30, 6, 40, 3, "brown", 3) + circle(0, -32, 7, "gold", 3), 20, -38, 1, 50)


def trophy():
    return wins.cup()


def shape(word):
    """`potion:lime` is things.potion("lime")."""
    name, *args = word.split(":")
    for room in (globals(), vars(things), vars(creatures), vars(shapes)):
        if callable(room.get(name)):
            return room[name](*args)
    raise KeyError(word)


def medal(body, fill):
    """A scatter: the gold rim says so in every game, the middle says which game."""
    dots = "".join(circle(47 * math.cos(a), 47 * math.sin(a), 2.6, "#B8620A", 0) for a in (i * math.tau / 16 for i in range(16)))
    return '<circle r="68" fill="url(#warm)"/>' + circle(0, 0, 54, "gold") + dots + circle(0, 0, 40, fill, 3.4) + group(body, 0, 0, .6)


def symbols(color, second, highs, scatter):
    yield from ((f"high{i}", shape(word)) for i, word in enumerate(highs, 1))
    yield "scatter", medal(shape(scatter), second)
    yield "wild", shapes.wild("WILD", color)
    yield "bonus", things.orb(second)


def wanted(game):
    """The symbols that a game shows: all, until it says so itself."""
    file = os.path.join(PICTURES, "..", "games", game, "game.json")
    if not os.path.exists(file):
        return None
    with open(file) as data:
        return set(re.findall(r'"icon": "(\w+)"', data.read()))


def winners():
    """The symbols of all games that win by more than swelling: all but low ones and what is only there for show."""
    data = os.path.join(PICTURES, "..", "games")
    for game in sorted(os.listdir(data)):
        if os.path.exists(file := os.path.join(data, game, "game.json")):
            with open(file) as text:
                kinds = re.findall(r'"icon": "(\w+)", "type": "(?:High|Wild|WildPrize|Scatter|Prize|Activator)"', text.read())
            yield from (f"games/{game}/symbols/{name}" for name in dict.fromkeys(kinds))


FRAMES = {"gold", "ruby", "sky", "violet", "mint"}


def draw():
    looks = {}
    for row in filter(None, TABLE.splitlines()):
        cast, _, scatter = row.partition("|")
        game, color, second, place, *heroes = cast.split()
        folder = f"games/{game}/"
        hero = shape(heroes[0].rstrip("!"))
        if heroes[0][-1] == "!" and scatter:  # it has no symbol of its own
            save(folder + "hero", svg(160, 160, lifted(hero, 80, 79, 1.1)))
        heroes = [word for word in heroes if word[-1] != "!"]
        for kind in scenes.SIZES if len(looks) < 8 else ("single", "vertical"):
            friends = [shape(word) for word in heroes[1:3]] if kind == "horizontal" else ()
            save(folder + "tile_" + kind,
                 scenes.tile(kind, color, hero, friends, places.strip(place, *scenes.SIZES[kind]),
                             zlib.crc32(game.encode()) % 40))
        if scatter:
            shown = wanted(game)
            for name, body in symbols(color, second, heroes, scatter.strip()):
                if shown is None or name in shown:
                    save(folder + "symbols/" + name, svg(160, 160, lifted(body, 80, 79, 1.1)))
        looks[game] = {
            "background": f"backgrounds/{place}",
            "freeBackground": f"backgrounds/{place}_free",
            "frame": "plates/reel_frame" + (f"_{second}" if second in FRAMES - {"gold"} else ""),
            "color": RAMPS[color][1]
        }
        if ground := grounds.under(game, place):
            looks[game]["ground"] = ground
    save_json("games/looks.json", {game: json.dumps(look) for game, look in looks.items()})
