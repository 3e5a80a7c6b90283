"""Players' faces, in layers of 200 by 200 that lie on one another: body, head, mouth, eyes, hair. And whole animals."""
import creatures
import shapes
from kit import *

SKINS = (("#FFE7D1", "#F7C9A2", "#E39F74"), ("#FFD9B0", "#EFB07E", "#C97F4B"), ("#E9B583", "#C98A58", "#9A5F35"),
         ("#B97B50", "#8E5632", "#633718"), ("#FFE9E0", "#FFCFC0", "#EE9C8C"))


def flip(body):
    return f'<g transform="translate(200,0) scale(-1,1)">{body}</g>'


def twice(body):
    return body + flip(body)


def head(number, soft):
    light, mid, deep = SKINS[number]
    skin = linear(f"skin{number}", [(0, light, 1), (0.6, mid, 1), (1, deep, 1)])
    face = ("M100 46C130 46 143 66 142 92C141 120 122 142 100 142C78 142 59 120 58 92C57 66 70 46 100 46Z" if soft else
            "M100 46C130 46 143 64 142 92C141 112 134 124 126 132C116 142 84 142 74 132C66 124 59 112 58 92C57 64 70 46 100 46Z")
    body = (path("M84 126V160C84 172 116 172 116 160V126Z", f"skin{number}")
            + f'<path d="M86 140C94 150 106 150 114 140V146C106 156 94 156 86 146Z" fill="{deep}" opacity=".7"/>'
            + twice(circle(57, 98, 10, f"skin{number}")) + path(face, f"skin{number}")
            + f'<path d="M97 98C95 106 94 110 100 110" fill="none" stroke="{deep}" stroke-width="4" stroke-linecap="round"/>'
            + twice(ellipse(74, 112, 8, 5, "#FF6F8F", 0, 'opacity=".35"')))
    return svg(200, 200, body, skin)


def brow(d, width=4.5):
    return twice(f'<path d="{d}" fill="none" {line(width)}/>')


def look(r=6.5, y=92):
    return twice(circle(82, y, r, INK, 0)) + circle(84, y - 2.5, r / 3, "#fff", 0) + circle(120, y - 2.5, r / 3, "#fff", 0)


def lens(fill, more=""):
    return twice(circle(80, 92, 16, fill, 4.5,
                        more)) + f'<path d="M96 90Q100 86 104 90M64 88L56 86M136 88L144 86" fill="none" {line(4.5)}/>'


EYES = {
    "male": (look() + brow("M72 78Q82 72 92 78"), look(6) + brow("M70 80L92 76"),
             twice(f'<path d="M73 94Q82 84 91 94" fill="none" {line(5)}/>') + brow("M72 78Q82 72 92 78"),
             look(5.5) + lens("#fff", 'fill-opacity=".25"') + brow("M70 70Q80 66 90 70"),
             lens("#241048") + twice('<path d="M70 88L78 82" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".7"/>'),
             circle(82, 92, 6.5, INK, 0) + circle(84, 89.5, 2.2, "#fff", 0) + f'<path d="M109 94Q118 86 127 94" fill="none" {line(5)}/>'
             + brow("M72 76Q82 70 92 78")),
}
LASHES = twice(f'<path d="M74 88L67 83M76 85L71 78" fill="none" {line(3.4)}/>')
EYES["female"] = tuple(one + (LASHES if i in (0, 1, 2, 5) else "") for i, one in enumerate(EYES["male"]))


def lips(fill="#D8365E"):
    return path("M82 118C90 118 95 117 100 120C105 117 110 118 118 118C112 134 88 134 82 118Z", fill,
                3) + f'<path d="M82 118Q100 130 118 118" fill="none" {line(2.6)}/>'


GRIN = path("M82 118H118C118 134 82 134 82 118Z", "#5A0F2E", 3.6) + '<path d="M86 120H114V124H86Z" fill="#fff"/>'
BEARD = "M60 104C62 136 80 152 100 152C120 152 138 136 140 104C134 112 126 114 118 112C108 108 92 108 82 112C74 114 66 112 60 104Z"
MOUTHS = {
    "male": (f'<path d="M84 120Q100 134 116 120" fill="none" {line(4.5)}/>', GRIN,
             f'<path d="M88 124Q104 128 116 118" fill="none" {line(4.5)}/>', path(BEARD, "brown")
             + f'<path d="M88 122Q100 132 112 122" fill="none" stroke="#FFD9C4" stroke-width="5" stroke-linecap="round"/>',
             path("M100 114C92 110 78 114 74 124C84 126 94 124 100 119C106 124 116 126 126 124C122 114 108 110 100 114Z", "night", 3.4)
             + f'<path d="M92 129Q100 133 108 129" fill="none" {line(3.6)}/>',
             GRIN + path("M92 128C92 122 108 122 108 128C108 140 92 140 92 128Z", "#FF6F8F", 3)),
    "female": (lips(), f'<path d="M84 120Q100 134 116 120" fill="none" {line(4.5)}/>', GRIN, lips("#FF77BC"),
               ellipse(100, 123, 7, 8, "#D8365E", 3.4), f'<path d="M88 124Q104 128 116 118" fill="none" {line(4.5)}/>'),
}


def cap(fill, d="M56 94C48 54 68 32 100 32C132 32 152 54 144 94C138 84 138 72 130 64C112 72 84 72 72 62C62 70 62 84 56 94Z"):
    return path(d, fill) + shine("M66 58C72 46 84 41 96 41C86 47 78 54 74 62Z", .4)


LONG = ("M100 28C60 28 46 58 46 96L42 156C52 164 66 162 72 154C62 132 60 112 "
        "61 92C74 84 86 74 92 62C104 76 124 84 139 92C140 112 138 132 128 154C134 162 148 164 158 156L154 96C154 58 140 28 "
        "100 28Z")
BOB = ("M100 30C60 30 46 56 47 92C47 108 48 120 52 132C62 134 70 130 72 124C64 "
       "112 61 102 61 90C80 88 120 86 139 90C139 102 136 112 128 124C130 130 138 134 148 132C152 120 153 108 153 92C154 "
       "56 140 30 100 30Z")
CURLS = ("M100 26C82 16 60 28 60 44C42 48 36 68 46 80C32 92 36 112 48 116C40 "
         "130 50 148 66 144C70 138 66 130 64 122C58 110 60 98 62 86C76 76 92 76 100 66C108 76 124 76 138 86C140 98 142 110 136 "
         "122C134 130 130 138 134 144C150 148 160 130 152 116C164 112 168 92 154 80C164 68 158 48 140 44C140 28 118 16 100 26Z")
HAIRS = {
    "male": (
        cap("brown"),
        cap("gold",
            "M56 92C48 56 60 42 82 42C90 20 130 20 140 40C152 52 150 76 144 94C140 82 136 72 130 64C116 58 90 68 72 62C62 70 60 82 56 92Z"),
        path("M54 94C34 88 32 62 50 54C48 34 74 20 92 30C106 18 132 22 140 40C162 44 166 76 146 94C142 78 134 66 100 66C66 66 58 80 54 94Z",
             "night"), path("M54 76C54 42 74 28 100 28C126 28 146 42 146 76Z", "ruby")
        + path("M50 74C82 60 134 60 172 80C174 90 162 90 150 86C120 78 84 78 54 84Z", "ruby")
        + shine("M64 62C68 46 80 38 94 37C84 44 78 52 76 64Z", .45),
        circle(100, 22, 12, "cream") + path("M54 72C54 40 74 28 100 28C126 28 146 40 146 72Z", "teal") + rect(50, 64, 100, 20, 9, "cream"),
        path("M80 56C74 26 90 8 100 4C110 8 126 26 120 56C112 62 88 62 80 56Z", "rose")
        + twice('<path d="M60 84C60 66 68 56 78 52" fill="none" stroke="#1B0B36" stroke-width="5" stroke-linecap="round" opacity=".35"/>'),
        cap(
            "orange",
            "M54 104C44 60 62 32 98 32C138 30 156 62 146 104C142 94 142 80 134 72C110 74 94 66 86 54C80 70 62 74 60 86C58 92 56 98 54 104Z"
        ), cap("steel")),
    "female": (path(LONG, "brown") + shine("M62 64C68 48 80 40 92 38C82 46 76 56 74 68Z", .4), path(BOB, "night")
               + shine("M62 64C68 48 80 40 92 38C82 46 76 56 74 68Z", .35), circle(100, 22, 20, "orange") + cap("orange"),
               path("M138 40C176 34 184 84 166 130C158 120 152 84 140 66Z", "gold") + cap("gold"), path(CURLS, "brown"),
               twice(path("M52 70C24 62 14 92 24 118C36 122 50 104 56 86Z", "violet") + circle(53, 74, 6, "gold", 3.4)) + cap("violet"),
               path(BOB, "gold") + path("M50 70C60 40 140 40 150 70C148 74 144 76 142 76C130 54 70 54 58 76C56 76 52 74 50 70Z", "rose"),
               path(LONG, "rose")
               + "".join(circle(64 + 8 * math.cos(i * 1.257), 52 + 8 * math.sin(i * 1.257), 6, "#fff", 3)
                         for i in range(5)) + circle(64, 52, 5, "gold", 3)),
}

SHOULDERS = "M14 200C14 172 40 158 78 154C84 166 116 166 122 154C160 158 186 172 186 200Z"


def wear(fill, more=""):
    return path(SHOULDERS, fill) + shine("M28 190C32 176 46 168 62 165C50 174 42 182 40 192Z", .3) + more


STRIPES = '<path d="M20 184H180M34 168H76M124 168H166" stroke="#fff" stroke-width="7" opacity=".8"/>'
SUIT = path("M78 154L100 196L122 154L132 158L112 200H88L68 158Z", "#fff", 3.4) + path("M94 172H106L110 200H90Z", "ruby", 3.4)
HOOD = path("M70 156C72 178 128 178 130 156C142 160 140 186 100 186C60 186 58 160 70 156Z",
            "indigo") + f'<path d="M88 184V196M112 184V196" {line(3.4)}/>'
PEARLS = "".join(circle(100 + 30 * math.cos(t), 158 + 18 * math.sin(t), 5, "#fff", 2.6) for t in (.15, .6, 1.1, 1.57, 2.04, 2.54, 2.99))
NECK = path("M80 150C80 144 120 144 120 150V166C112 172 88 172 80 166Z", "cream")
HEART = path("M100 196C90 190 84 184 88 178C92 174 98 176 100 181C102 176 108 174 112 178C116 184 110 190 100 196Z", "ruby", 3)
BODIES = {
    "male": (wear("sky"), wear("night", SUIT), wear("indigo", HOOD), wear("ruby", STRIPES), wear("mint", NECK), wear("orange")),
    "female": (wear("rose", PEARLS), wear("violet"), wear("teal", NECK), wear("cream", HEART), wear("ruby", PEARLS), wear("sky", STRIPES)),
}
SPECIAL = {
    "male": (shapes.lion, creatures.panda, creatures.wolf, creatures.dragon, creatures.robot, creatures.pirate),
    "female": (shapes.lioness, creatures.fox, creatures.rabbit, creatures.owl, creatures.queen, creatures.mermaid),
}


def nobody():
    """Of whom nothing is known."""
    return circle(100, 78, 38, "#C9B5F2", 0) + path("M30 200C30 146 62 128 100 128C138 128 170 146 170 200Z", "#C9B5F2", 0)


def draw():
    save("avatars/nobody", svg(200, 200, nobody()))
    for sex in ("male", "female"):
        for i in range(len(SKINS)):
            save(f"avatars/{sex}/head_{i}", head(i, sex == "female"))
        for part, pictures in (("eyes", EYES), ("mouth", MOUTHS), ("hair", HAIRS), ("body", BODIES)):
            for i, picture in enumerate(pictures[sex]):
                save(f"avatars/{sex}/{part}_{i}", svg(200, 200, picture))
        for i, animal in enumerate(SPECIAL[sex]):
            save(f"avatars/{sex}/special_{i}", svg(200, 200, group(animal(), 100, 104, 1.4)))
