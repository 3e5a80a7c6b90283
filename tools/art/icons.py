"""Signs of 48 units: white ones take the colour their place gives them, the few coloured ones keep theirs."""
from kit import *
import shapes


def stroke(d, width=4, more=""):
    return (f'<path d="{d}" fill="none" stroke="#fff" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round"'
            f'{" " + more if more else ""}/>')


def solid(d, more=""):
    return f'<path d="{d}" fill="#fff"{" " + more if more else ""}/>'


HEART = "M24 40C4 26 6 10 16 9C20 9 23 12 24 15C25 12 28 9 32 9C42 10 44 26 24 40Z"
SPEAKER = "M8 19H14L23 11V37L14 29H8Z"
GEAR = " ".join(f"{'M' if i == 0 else 'L'}{num(x)} {num(y)}" for i, (x, y) in enumerate(
    (24 + r * math.cos(math.radians(a)), 24 + r * math.sin(math.radians(a))) for k in range(8)
    for a, r in ((k * 45 - 15, 14.5), (k * 45 - 10, 19), (k * 45 + 10, 19), (k * 45 + 15, 14.5)))) + "Z"

WHITE = {
    "menu": stroke("M11 15H37M11 24H37M11 33H37", 4.6),
    "back": stroke("M29 12L17 24L29 36", 5),
    "erase": stroke("M17 11H38C40.200 11 42 12.800 42 15V33C42 35.200 40.200 37 38 37H17L6 24ZM22 19L32 29M32 19L22 29", 4.4),
    "forward": stroke("M19 12L31 24L19 36", 5),
    "up": stroke("M12 30L24 18L36 30", 5),
    "down": stroke("M12 18L24 30L36 18", 5),
    "close": stroke("M14 14L34 34M34 14L14 34", 5),
    "plus": stroke("M24 12V36M12 24H36", 5.4),
    "minus": stroke("M12 24H36", 5.4),
    "check": stroke("M11 25L20 34L37 15", 5.4),
    "auto": stroke("M10 24A14 14 0 0 1 34 14M38 24A14 14 0 0 1 14 34", 4.4) + solid("M38 8L37 20L26 15ZM10 40L11 28L22 33Z")
    + solid("M20.500 18L30 24L20.500 30Z"),
    "play": solid("M17 11.500C17 9.500 19 8.500 20.700 9.600L38 21.600C39.800 22.800 "
                  "39.800 25.200 38 26.400L20.700 38.400C19 39.500 17 38.500 17 36.500Z"),
    "pause": '<rect x="13" y="11" width="8" height="26" rx="3" fill="#fff"/><rect x="27" y="11" width="8" height="26" rx="3" fill="#fff"/>',
    "turbo": solid("M27 5L11 27H22L19 43L37 20H26Z"),
    "heart": stroke(HEART, 3.6),
    "settings": f'<path d="{GEAR}M24 17.500A6.500 6.500 0 1 0 24 30.500A6.500 6.500 '
    f'0 1 0 24 17.500Z" fill="#fff" fill-rule="evenodd" stroke="#fff" stroke-width="2" stroke-linejoin="round"/>',
    "profile": '<circle cx="24" cy="16.500" r="8" fill="#fff"/>'
    + solid("M8 39C8 30 15 27.500 24 27.500C33 27.500 40 30 40 39C40 40.500 39 41 38 41H10C9 41 8 40.500 8 39Z"),
    "support": stroke("M9 27V23A15 15 0 0 1 39 23V27", 4)
    + '<rect x="6" y="24" width="9" height="13" rx="4" fill="#fff"/><rect x="33" y="24" width="9" height="13" rx="4" fill="#fff"/>'
    + stroke("M37 36C37 41 32 42 27 42", 3.4) + '<circle cx="25" cy="42" r="3" fill="#fff"/>',
    "logout": stroke("M26 9H13C11 9 10 10 10 12V36C10 38 11 39 13 39H26M21 24H40M32 15.500L40.500 24L32 32.500", 4.4),
    "withdraw": stroke("M24 6V26M15.500 14.500L24 6L32.500 14.500", 4.6)
    + stroke("M8 26V36C8 39 9.500 41 13 41H35C38.500 41 40 39 40 36V26", 4.4),
    "night": solid("M29 7A18 18 0 1 0 41 31A15 15 0 0 1 29 7Z"),
    "info": stroke("M24 7A17 17 0 1 0 24 41A17 17 0 1 0 24 7Z", 4) + stroke("M24 23V32", 4.6)
    + '<circle cx="24" cy="16" r="2.800" fill="#fff"/>',
    "hint": solid("M24 4A14 14 0 0 0 15.500 29.200C17.500 31 18 32.500 18 34.500H30C30 32.500 30.500 31 32.500 29.200A14 14 0 0 0 24 4Z")
    + stroke("M18.500 39H29.500M21 43.500H27", 3.600),
    "question": stroke("M17 17C17 8 31 8 31 17C31 23 24 22 24 29", 4.6) + '<circle cx="24" cy="37" r="3" fill="#fff"/>',
    "sound_on": solid(SPEAKER) + stroke("M28.500 18A8.500 8.500 0 0 1 28.500 30M33.500 12A16 16 0 0 1 33.500 36", 3.8),
    "sound_off": solid(SPEAKER) + stroke("M29 19L39 29M39 19L29 29", 4),
    "music_on": stroke("M18 35V12L37 8V31", 4)
    + '<ellipse cx="13.500" cy="35" rx="6" ry="5" fill="#fff"/><ellipse cx="32.500" cy="31" rx="6" ry="5" fill="#fff"/>',
    "star": solid("M" + "L".join(f"{num(x)} {num(y)}" for x, y in ring(5, 18, 8.4, cx=24, cy=25)) + "Z",
                  'stroke="#fff" stroke-width="2.500" stroke-linejoin="round"'),
    "lock": stroke("M15 22V16A9 9 0 0 1 33 16V22", 4.4) + '<path d="M13 21H35C37.500 21 39 22.500 39 25V37C39 39.500 37.500 '
    '41 35 41H13C10.500 41 9 39.500 9 37V25C9 22.500 10.500 '
    '21 13 21ZM24 27A3.500 3.500 0 0 0 22.300 33.500V36H25.700V33.500A3.500 3.500 0 0 0 24 27Z" fill="#fff"/>',
    "search": stroke("M21 8A13 13 0 1 0 21 34A13 13 0 1 0 21 8ZM31 31L40 40", 4.6),
    "home": solid("M24 7L42 23H37V38C37 39.500 36 40 35 40H28.500V29H19.500V40H13C12 40 11 39.500 11 38V23H6Z",
                  'stroke="#fff" stroke-width="2" stroke-linejoin="round"'),
    "history": stroke("M10 16A17 17 0 1 1 7 25M9 7V16.500H18.500M24 14V25L31 29", 4),
    "message": solid(
        "M10 10H38C40.500 10 42 11.500 42 14V31C42 33.500 40.500 35 38 35H22L13 42V35H10C7.500 35 6 33.500 6 31V14C6 11.500 7.500 10 10 10Z"
    ),
    "notification": solid("M24 6C32 6 35 12 35 19C35 28 38 30 40 33H8C10 30 13 28 13 19C13 12 16 6 24 6Z")
    + stroke("M20 39C21 42 27 42 28 39", 4),
    "copy": '<rect x="16" y="15" width="23" height="26" rx="4" fill="#fff"/>' + stroke("M10 32V11C10 9 11 8 13 8H30", 4),
    "share": stroke("M15 24L33 14M15 24L33 34", 3.600) + "".join(f'<circle cx="{x}" cy="{y}" r="6" fill="#fff"/>'
                                                                 for x, y in ((13, 24), (35, 13), (35, 35))),
    "card": '<path d="M9 10H39C41.500 10 43 11.500 43 14V34C43 36.500 41.500 38 '
    '39 38H9C6.500 38 5 36.500 5 34V14C5 11.500 6.500 10 9 10ZM5 17V23H43V17Z" fill="#fff" fill-rule="evenodd"/>',
    "camera": '<path d="M17 9H31L34 14H39C41.500 14 43 15.500 43 18V35C43 37.500 '
    '41.500 39 39 39H9C6.500 39 5 37.500 5 35V18C5 15.500 '
    '6.500 14 9 14H14ZM24 18A8 8 0 1 0 24 34A8 8 0 1 0 24 18Z" fill="#fff" fill-rule="evenodd"/>'
    '<circle cx="24" cy="26" r="4.500" fill="#fff"/>',
    "edit": solid("M8 40L10 30L31 9C32.500 7.500 34.500 7.500 36 9L39 12C40.500 13.500 40.500 15.500 39 17L18 38Z"),
    "eye": '<path d="M24 11C35 11 42 20 44 24C42 28 35 37 24 37C13 37 6 28 4 '
    '24C6 20 13 11 24 11ZM24 16A8 8 0 1 0 24 32A8 8 0 1 0 24 16Z" fill="#fff" fill-rule="evenodd"/>'
    '<circle cx="24" cy="24" r="4" fill="#fff"/>',
    "eye_off": '<path d="M24 11C35 11 42 20 44 24C42 28 35 37 24 37C13 37 6 28 4 '
    '24C6 20 13 11 24 11ZM24 16A8 8 0 1 0 24 32A8 8 0 1 0 24 16Z" fill="#fff" fill-rule="evenodd" opacity=".55"/>'
    + stroke("M9 9L39 39", 4.6),
    "language": stroke("M24 7A17 17 0 1 0 24 41A17 17 0 1 0 24 7ZM24 7C14 16 14 32 24 41C34 32 34 16 24 7ZM8 24H40", 3.400),
    "rules": '<path d="M13 6H35C37.500 6 39 7.500 39 10V38C39 40.500 37.500 42 '
    '35 42H13C10.500 42 9 40.500 9 38V10C9 7.500 10.500 '
    '6 13 6ZM15 14V17.500H33V14ZM15 22V25.500H33V22ZM15 30V33.500H26V30Z" fill="#fff" fill-rule="evenodd"/>',
    "fullscreen": stroke("M9 18V9H18M30 9H39V18M39 30V39H30M18 39H9V30", 4.4),
    "filter": stroke("M7 13H41M13 24H35M19 35H29", 4.6),
    "present": '<rect x="6" y="14" width="36" height="8.500" rx="2.500" fill="#fff"/>'
    '<path d="M9 25H22.300V42H12C10 42 9 41 9 39ZM25.700 25H39V39C39 41 38 42 36 42H25.700Z" fill="#fff"/>'
    + stroke("M24 13C14 13 12 5 17.500 5C21 5 23 9 24 13C25 9 27 5 30.500 5C36 5 34 13 24 13Z", 3.4),
    "cup": solid("M14 6H34V18C34 25.500 30 30 24 30C18 30 14 25.500 14 18Z")
    + stroke("M13 10H7.500C7.500 17 10 20.500 15 21.500M35 10H40.500C40.500 17 38 20.500 33 21.500", 3.6)
    + solid("M22 29H26V35H30C32 35 33 36 33 38V41H15V38C15 36 16 35 18 35H22Z"),
    "bin": stroke("M9 13H39M19 12V8H29V12M13 14L15 38C15 40 16 41 18 41H30C32 41 33 40 33 38L35 14M20.500 21V33M27.500 21V33", 4),
    "refresh": stroke("M38 24A14 14 0 1 1 33 13.500", 4.600) + solid("M39 6V19H26Z"),
}


def small(body, scale, y=0):
    return group(body, 24, 24 + y, scale)


def coin(mark="M"):
    return (
        circle(24, 24, 20, "gold", 2.6) + '<circle cx="24" cy="24" r="15" fill="none" stroke="#B8620A" stroke-width="1.800" opacity=".65"/>'
        + f'<text x="24" y="32" text-anchor="middle" font-family="Comfortaa" font-weight="700" font-size="22" fill="{INK}">{mark}</text>'
        + shine("M8.500 19C10 12 15 8 21 7C15 11 12 16 11.500 21C11 23 8 22 8.500 19Z", 0.8))


COLOURED = {
    "coin": coin(),
    "heart_full": f'<path d="{HEART}" fill="#FF5C8A" stroke="#FF5C8A" stroke-width="3.600" stroke-linejoin="round"/>'
    + shine("M13 17C13 13 16 12 18 12C15 15 15 18 15 21C14 22 13 20 13 17Z", 0.7),
    "star_full": small(shapes.star("gold", 56), 0.36),
    "gift": rect(8, 21, 32, 20, 3, "ruby", 2.6) + rect(5, 14, 38, 9, 3, "ruby", 2.6) + rect(20, 14, 8, 27, 0, "gold", 2.2)
    + path("M24 14C14 14 11 4 17 4C21 4 23 9 24 14C25 9 27 4 31 4C37 4 34 14 24 14Z", "gold", 2.6),
    "ticket": group(
        path("M4 13H44V20A5 5 0 0 0 44 29V36H4V29A5 5 0 0 0 4 20Z", "orange", 2.6)
        + f'<path d="M31 15V34" {line(2.2)} stroke-dasharray="2 4.500"/>' + poly(ring(5, 8, 3.7, cx=18, cy=25), "#fff", 0), 0, 0),
    "crown": small(shapes.crown(), 0.33, 1),
    "diamond": small(shapes.diamond(), 0.36),
    "warning": path(
        "M24 6C25.500 6 26.500 7 27.500 8.500L43 36C44.500 39 43 42 40 42H8C5 42 3.500 39 5 36L20.500 8.500C21.500 7 22.500 6 24 6Z",
        "gold", 2.6) + f'<path d="M24 18V28" {line(4.6)}/><circle cx="24" cy="35" r="2.800" fill="{INK}"/>',
    "trophy_small": "",
}
COLOURED.pop("trophy_small")

SPIN = ('<path d="M16 46A25 25 0 1 1 32 64" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round"/>'
        '<path d="M4 40L17 55L28 37Z" fill="#fff" stroke="#fff" stroke-width="2" stroke-linejoin="round"/>')


def draw():
    for name, body in (WHITE | COLOURED).items():
        save("icons/" + name, svg(48, 48, body))
    save("icons/spin", svg(80, 80, SPIN))
    save("icons/stop", svg(80, 80, '<rect x="21" y="21" width="38" height="38" rx="7" fill="#fff"/>'))
