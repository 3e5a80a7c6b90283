"""Ways to pay in and out, banks, cards, and the two chests of the game before a withdrawal."""
from kit import *
import plates
import shapes
import things
import wins


def bank_card(fill="violet", mark=""):
    return (rect(-54, -36, 108, 72, 12, fill) + f'<rect x="-52" y="-20" width="104" height="14" fill="{INK}" opacity=".75"/>'
            + rect(-42, 6, 24, 16, 4, "gold", 3) + mark + shine("M-46 -26C-44 -31 -40 -32 -34 -32H10C-14 -28 -34 -26 -44 -22Z", .5))


def bank():
    columns = "".join(rect(x, -12, 14, 42, 3, "cream", 3.4) for x in (-40, -7, 26))
    return path("M-54 -14L0 -50L54 -14Z", "sky") + columns + rect(-54, 30, 108, 14, 5, "sky") + circle(0, -28, 7, "gold", 3)


def wallet():
    return (rect(-48, -34, 92, 30, 8, "mint", 3.4, 'transform="rotate(-7)"') + rect(-52, -24, 104, 66, 14, "violet")
            + rect(18, -4, 38, 26, 9, "gold") + circle(34, 9, 5, INK, 0)
            + shine("M-44 -8C-42 -16 -36 -18 -28 -18H6C-14 -14 -32 -12 -42 2Z", .45))


def phone():
    return (rect(-32, -54, 64, 108, 13, "night") + rect(-24, -42, 48, 78, 5, "sky", 3) + circle(0, 45, 4, "#fff", 0)
            + group(wins.coin(0), -22, -26, .46)
            + '<path d="M-18 -36H2" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".7"/>')


def cash():
    note = lambda fill, x, y, turn: group(
        rect(-50, -27, 100, 54, 8, fill) + circle(0, 0, 14, "cream", 3) + f'<path d="M-36 -14H-28M28 14H36" {line(4)}/>', x, y, 1, turn)
    return note("teal", 0, -12, -10) + note("mint", 0, 10, 4)


def transfer():
    arrow = "M-50 -12V-30H10V-46L50 -21L10 4V-12Z"
    return path(arrow, "gold") + group(path(arrow, "sky"), 0, 4, 1, 180)


def terminal():
    return (rect(-36, -54, 72, 84, 12, "violet") + rect(-25, -43, 50, 34, 6, "sky", 3) + rect(-18, 4, 36, 9, 4, INK, 0)
            + path("M-18 30H18L30 54H-30Z", "night") + group(rect(-13, 0, 26, 22, 2, "mint", 3), 0, 6))


METHODS = {"card": bank_card, "bank": bank, "wallet": wallet, "phone": phone, "cash": cash, "transfer": transfer, "terminal": terminal}

BANKS = {
    "bank-oak": ("lime", things.acorn),
    "bank-river": ("sky", lambda: things.drop("cream")),
    "bank-star": ("indigo", lambda: shapes.star("gold", 50)),
    "bank-sun": ("orange", things.sun),
    "bank-moon": ("night", things.moon),
    "bank-hill": ("teal", things.pyramid),
    "bank-key": ("rose", things.key)
}


def rings(left, right):
    return circle(24, 16, 12, left, 2.6) + circle(38, 16, 12, right, 2.6)


CARDS = {
    "visa": ("sky", shapes.star("cream", 15)),
    "mastercard": ("night", rings("red", "gold")),
    "belcard": ("mint", rings("cream", "lime")),
    "maestro": ("red", rings("sky", "cream"))
}


def chest(lid):
    """`lid` shut, or thrown back over what is inside."""
    body = rect(-56, -6, 112, 58, 9, "brown") + "".join(rect(x, -6, 15, 58, 2, "gold", 3.4) for x in (-43, 28))
    lock = rect(-13, -14, 26, 30, 7, "gold") + circle(0, -2, 5, INK, 0) + f'<path d="M0 -2V8" {line(5)}/>'
    if lid == "shut":
        top = path("M-58 -6V-20C-58 -46 -40 -56 -20 -56H20C40 -56 58 -46 58 -20V-6Z", "brown")
        bands = "".join(path(f"M{x} -6V-52H{x + 15}V-6Z", "gold", 3.4) for x in (-43, 28))
        return body + top + bands + shine("M-50 -18C-50 -38 -38 -48 -22 -49H-12C-30 -44 -40 -34 -42 -14Z", .4) + lock
    back = path("M-54 -8L-60 -52C-60 -62 60 -62 60 -52L54 -8Z", "night") + path("M-60 -50C-60 -74 60 -74 60 -50C40 -60 -40 -60 -60 -50Z",
                                                                                "brown")
    heap = ""
    if lid == "full":
        heap = "".join(
            group(wins.coin(step), x - 20, y - 20, .42)
            for step, x, y in ((1, -34, -22), (0, 34, -22), (2, -16, -34), (0, 16, -34), (0, -2, -20), (1, 0, -46)))
        heap = poly(ring(4, 20, 5, cx=-44, cy=-58), "#fff", 0) + poly(ring(4, 16, 4, cx=44, cy=-54), "#fff", 0) + heap
    else:
        heap = ('<path d="M-34 -26L-6 -20M-30 -30L-18 -12M20 -30C30 -34 38 -26 34 '
                '-18" fill="none" stroke="#C9B5F2" stroke-width="2.500" opacity=".6"/>')
    return back + heap + body + lock


def draw():
    for name, make in METHODS.items():
        save(f"payments/{name}", svg(128, 128, lifted(make(), 64, 64)))
    for name, (fill, make) in BANKS.items():
        save(f"payments/banks/{name}", svg(96, 96, rect(4, 4, 88, 88, 26, fill) + group(make(), 48, 49, .56)))
    for name, (fill, mark) in CARDS.items():
        save(f"payments/cards/{name}", svg(96, 72, group(bank_card(fill, group(mark, 22, 12) if name == "visa" else mark), 48, 36, .8)))
    save("payments/frame", svg(64, 64, '<rect x="2" y="2" width="60" height="60" rx="20" fill="none" stroke="#3EDC9A" stroke-width="4"/>'))
    plates.SLICES["payments/frame"] = [22, 22, 21, 21]
    save("payments/gift", svg(128, 128, lifted(things.gift(), 64, 66)))
    plates.write_slices()
    for name in ("shut", "full", "empty"):
        save(f"payments/chest_{name}", svg(320, 320, lifted(chest(name), 160, 182, 1.96, how="soft")))
