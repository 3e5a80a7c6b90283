"""Buttons, panels and frames. Sliceable ones say the borders that keep their shape."""
import json

from kit import *

SLICES = {}


def plate(name, width, height, body, slices=None, extra=""):
    save("plates/" + name, svg(width, height, body, extra))
    if slices:
        SLICES["plates/" + name] = slices


def pill(name, fill, edge, light=0.3, height=64):
    r = height / 2
    body = (rect(0, 0, 128, height, r, fill, 0) + f'<rect x="1" y="1" width="126" height="{height - 2}" rx="{r - 1:g}" '
            f'fill="none" stroke="{edge}" stroke-width="2" stroke-opacity="{light}"/>')
    plate(name, 128, height, body, [r, r, r - 1, r - 1])


def disc(name, size, fill, body=""):
    c = size / 2
    plate(
        name, size, size,
        circle(c, c, c, fill, 0)
        + f'<circle cx="{c:g}" cy="{c:g}" r="{c - 1:g}" fill="none" stroke="#fff" stroke-width="2" stroke-opacity=".16"/>' + body)


def big_button(name, fill):
    plate(
        name, 152, 152, f'<g filter="url(#soft)">{circle(76, 72, 66, INK, 0)}</g>' + circle(76, 72, 60, fill, 0)
        + '<circle cx="76" cy="72" r="58.500" fill="none" stroke="#fff" stroke-width="3" opacity=".22"/>'
        + '<ellipse cx="76" cy="44" rx="42" ry="23" fill="url(#gloss)" opacity=".5"/>')


def panel(name, fill, edge, alpha, r=22, width=128, height=128, margin=24, lip=None):
    """A lifted surface; the margin holds its shadow. What is tapped has a lip below, in a colour of its own."""
    w, h = width - 2 * margin, height - 2 * margin
    below = rect(margin, margin + 5, w, h, r, lip, 0) if lip else ""
    body = (f'<g filter="url(#soft)">{below}{rect(margin, margin, w, h, r, fill, 0)}</g>'
            + f'<rect x="{margin + 1}" y="{margin + 1}" width="{w - 2}" height="{h - 2}" '
            f'rx="{r - 1}" fill="none" stroke="{edge}" stroke-width="2" stroke-opacity="{alpha}"/>')
    b = margin + r + 2
    plate(name, width, height, body, [b, b, b, b])


def draw():
    disc("round", 64, "plate")
    disc("round_dark", 64, "cell")
    disc("round_green", 64, "green")
    disc("round_shade", 64, "#15083099")
    plate("circle", 64, 64, circle(32, 32, 32, "#fff", 0))
    plate("square", 16, 16, '<rect width="16" height="16" fill="#fff"/>', [4, 4, 4, 4])
    for r in (8, 16, 22):
        side = 4 * r
        plate(f"rounded_{r}", side, side, rect(0, 0, side, side, r, "#fff", 0), [r + 1] * 4)
    plate("outline_16", 64, 64, '<rect x="1.500" y="1.500" width="61" height="61" rx="14.500" fill="none" stroke="#fff" stroke-width="3"/>',
          [17] * 4)
    plate("outline_22", 88, 88, '<rect x="2" y="2" width="84" height="84" rx="20" fill="none" stroke="#fff" stroke-width="4"/>', [23] * 4)
    big_button("spin", "green")
    big_button("spin_won", "sky")
    big_button("spin_won_night", "gold")
    big_button("spin_stop", "orange")
    big_button("spin_off", "#FFFFFF1C")  # on a panel of any colour
    pill("pill_green", "green", "#fff", 0.25)
    pill("pill_purple", "plate", "#fff", 0.12)
    pill("pill_dark", "cell", "#fff", 0.16)
    pill("pill_gold", "gold", "#fff", 0.45)
    pill("pill_red", "ruby", "#fff", 0.25)
    pill("pill_white", "#fff", "#2B0F57", 0.12)
    pill("pill_off", "#9D96B0", "#fff", 0.08)
    pill("badge", "#FFF3C4", "#fff", 0.5, 32)
    panel("panel", "plate", "#fff", 0.10)
    panel("panel_day", "#fff", "#2B0F57", 0.06)
    panel("tap", "#553199", "#C9A2FF", 0.5, lip="#1E0B40")
    panel("tap_day", "#fff", "#7A4BD0", 0.5, lip="#B79AE6")
    panel("popup", "popupnight", "#B98CFF", 0.5, 28, 192, 192)
    panel("popup_day", "#fff", "#9B6BE8", 0.35, 28, 192, 192)
    panel("bet_panel", "plate", "#fff", 0.08, 44, 160, 136)
    plate("tile_shadow", 128, 128, f'<g filter="url(#soft)">{rect(24, 20, 80, 80, 22, NIGHT, 0)}</g>', [48, 48, 44, 50])
    # The halves of a tile that shows two games, which reach over its middle.
    plate("slant_left", 394, 283, '<path d="M0 0H394L335 283H0Z" fill="#fff"/>')
    plate("slant_right", 394, 283, '<path d="M59 0H394V283H0Z" fill="#fff"/>')
    plate("tile_name", 96, 74, f'<path d="M0 0H96V52A22 22 0 0 1 74 74H22A22 22 0 0 1 0 52Z" fill="{NIGHT}" opacity=".76"/>',
          [24, 24, 4, 24])
    plate("top_panel", 64, 80,
          f'<rect width="64" height="80" fill="{NIGHT}" opacity=".78"/><rect y="79" width="64" height="1" fill="#fff" opacity=".1"/>',
          [8, 8, 4, 4])
    plate("top_panel_day", 64, 80,
          '<rect width="64" height="80" fill="#fff" opacity=".88"/><rect y="79" width="64" height="1" fill="#2B0F57" opacity=".08"/>',
          [8, 8, 4, 4])
    plate(
        "field", 64, 64,
        rect(1, 1, 62, 62, 15, NIGHT, 0, 'opacity=".55"')
        + '<rect x="1.500" y="1.500" width="61" height="61" rx="15" fill="none" stroke="#B98CFF" stroke-width="2" opacity=".4"/>', [18] * 4)
    plate(
        "field_day", 64, 64,
        rect(1, 1, 62, 62, 15, "#F6EEFF", 0)
        + '<rect x="1.500" y="1.500" width="61" height="61" rx="15" fill="none" stroke="#7A4BD0" stroke-width="2" opacity=".45"/>',
        [18] * 4)
    frame("reel_frame", "gold")
    frame("reel_frame_ruby", "ruby")
    frame("reel_frame_sky", "sky")
    frame("reel_frame_violet", "violet")
    frame("reel_frame_mint", "mint")
    plate(
        "reel_column", 64, 64,
        rect(0, 0, 64, 64, 14, "cell", 0)
        + '<rect x="1" y="1" width="62" height="62" rx="13" fill="none" stroke="#fff" stroke-width="1.500" opacity=".05"/>', [16] * 4)
    # In greys, for the colour of a game.
    plate(
        "plain_column", 64, 64,
        rect(0, 0, 64, 64, 14, "plain", 0)
        + '<rect x="1" y="1" width="62" height="62" rx="13" fill="none" stroke="#fff" stroke-width="1.500" opacity=".35"/>', [16] * 4)
    disc("plain_round", 64, "plain")
    pill("plain_pill", "plain", "#fff", 0.5)
    panel("plain_panel", "plain", "#fff", 0.5)
    panel("plain_bet_panel", "plain", "#fff", 0.4, 44, 160, 136)
    plate("reel_shade", 64, 128, '<rect width="64" height="128" fill="url(#reelshade)"/>', None,
          linear("reelshade", [(0, NIGHT, 0.75), (0.14, NIGHT, 0), (0.86, NIGHT, 0), (1, NIGHT, 0.75)]))
    # What a text is cut to that goes on below: a mask, so that it fades on any ground.
    plate("fade_foot", 32, 128, '<rect width="32" height="128" fill="url(#foot)"/>', [15, 15, 2, 24],
          linear("foot", [(0, "#fff", 1), (0.82, "#fff", 1), (1, "#fff", 0)]))
    plate("win_plate_white", 80, 80, '<rect x="3" y="3" width="74" height="74" rx="16" fill="#fff" opacity=".3"/>', [22] * 4)
    for name, color, fill in (("win_frame", "#FFD25E", ".2"), ("win_frame_white", "#fff", "0")):
        plate(
            name, 80, 80,
            f'<rect x="3" y="3" width="74" height="74" rx="16" fill="{color}" fill-opacity="{fill}" stroke="{color}" stroke-width="4"/>'
            '<rect x="6.500" y="6.500" width="67" height="67" rx="13" fill="none" stroke="#fff" stroke-width="1.500" opacity=".35"/>',
            [22] * 4)
    plate("win_label", 84, 34, f'<rect width="84" height="34" rx="17" fill="{NIGHT}" opacity=".9"/>', [17, 17, 16, 16])
    plate("line_glow", 32, 24, '<rect width="32" height="24" fill="url(#lineglow)"/>', [2, 2, 0, 0],
          linear("lineglow", [(0, "#fff", 0), (0.5, "#fff", 0.6), (1, "#fff", 0)]))
    for name, fill, x, knob in (("switch_off", "#8576AB", 20, "#fff"), ("switch_on", "green", 52, "#fff")):
        plate(name, 72, 40, rect(0, 0, 72, 40, 20, fill, 0) + f'<g filter="url(#lift)">{circle(x, 20, 15, knob, 0)}</g>')
    box = '<rect x="2" y="2" width="36" height="36" rx="10" fill="{}" stroke="{}" stroke-width="3"/>'
    plate("checkbox_off", 40, 40, box.format("#B98CFF2A", "#A06BF0"))
    plate(
        "checkbox_on", 40, 40,
        box.format("url(#green)", "#17A65A")
        + '<path d="M11 21L18 28L30 13" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>')
    plate("radio_off", 40, 40, '<circle cx="20" cy="20" r="17" fill="#B98CFF2A" stroke="#A06BF0" stroke-width="3"/>')
    plate(
        "radio_on", 40, 40, '<circle cx="20" cy="20" r="17" fill="#B98CFF2A" stroke="#3EDC82" stroke-width="3"/>'
        '<circle cx="20" cy="20" r="9" fill="url(#green)"/>')
    plate("bar", 48, 24, rect(0, 0, 48, 24, 12, NIGHT, 0, 'opacity=".6"'), [12, 12, 11, 11])
    plate("bar_fill", 48, 24,
          rect(0, 0, 48, 24, 12, "gold", 0) + '<rect x="6" y="4" width="36" height="5" rx="2.500" fill="#fff" opacity=".5"/>',
          [14, 14, 11, 11])
    arcs = "".join(f'<circle cx="{num(40 + 28 * math.cos(a))}" cy="{num(40 + 28 * math.sin(a))}" '
                   f'r="{num(2.4 + i * .45)}" fill="#fff" opacity="{num(.2 + i * .1)}"/>'
                   for i, a in ((i, i * math.tau / 8) for i in range(8)))
    plate("loader", 80, 80, arcs)
    write_slices()


def write_slices():
    """Left, right, top, bottom in canvas units. Other sets add theirs to what is there."""
    file_name = os.path.join(PICTURES, "slices.json")
    known = json.load(open(file_name)) if os.path.exists(file_name) else {}
    known |= SLICES
    written = {name: json.dumps(own) if isinstance(own, dict) else f'[{", ".join(f"{b:g}" for b in own)}]' for name, own in known.items()}
    save_json("slices.json", {name: written[name] for name in sorted(known)})


def frame(name, fill):
    body = (f'<g filter="url(#soft)">{rect(20, 16, 152, 152, 26, INK, 0)}</g>' + rect(23, 19, 146, 146, 24, fill, 0)
            + '<rect x="24.500" y="20.500" width="143" height="143" rx="22.500" fill="none" stroke="#fff" stroke-width="2" opacity=".55"/>'
            + f'<rect x="30" y="26" width="132" height="132" rx="18" fill="{INK}"/>')
    plate(name, 192, 192, body, [50, 50, 46, 54])
