"""Loot boxes: the two boxes in full size, and the cards that come out of them."""
from kit import *
import shapes
import things

W, H = 196, 280


def card(body, fill, edge):
    return svg(W, H,
               f'<g filter="url(#lift)">{rect(5, 4, W - 10, H - 12, 22, edge)}</g>' + rect(15, 14, W - 30, H - 32, 14, fill, 3) + body)


def draw():
    boxes = {"mystery_box": things.gift("violet", "gold"), "super_mystery_box": things.chest()}
    for name, body in boxes.items():
        save("lootboxes/" + name, svg(360, 360, lifted(body, 180, 184, 2.6)))
    net = "".join(f'<path d="M{x} 14L{x + 166} 262M{x + 166} 14L{x} 262" stroke="#fff" stroke-width="2" opacity=".12"/>'
                  for x in range(-124, 190, 26))
    save(
        "lootboxes/card_back",
        card(
            f'<clipPath id="c"><rect x="17" y="16" width="{W - 34}" height="{H - 36}" rx="12"/></clipPath><g clip-path="url(#c)">{net}</g>'
            + lifted(circle(0, 0, 44, "gold") + circle(0, 0, 33, "violet", 3) + letter("?", "#fff", 50, 18, 5), W / 2, H / 2 - 4), "violet",
            "gold"))
    save("lootboxes/card_face", card(rays(W / 2, 110, 84, 12, .16, 8, .5, "#9B4DFF"), "cream", "gold"))
