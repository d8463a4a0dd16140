#!/usr/bin/env python3
"""Writes the figures under assets/animations: Lottie files, whose markers name the animations in them."""
import json
import pathlib
import re

FOLDER = pathlib.Path(__file__).parent.parent / "assets" / "animations"


def colour(text):
    """'#ff9d4d' or with alpha '#ff9d4d80', as numbers from 0 to 1."""
    return [int(text[i:i + 2], 16) / 255 for i in range(1, len(text), 2)]


def keys(value, scale=1):
    """A constant, or {frame: value}; a frame given as text, '60', jumps to its value."""
    as_list = lambda v: [x * scale for x in (v if isinstance(v, (tuple, list)) else (v,))]
    if not isinstance(value, dict):
        v = as_list(value)
        return {"a": 0, "k": v if len(v) > 1 else v[0]}
    frames = [(int(t), as_list(v), isinstance(t, str)) for t, v in value.items()]
    out = []
    for i, (t, v, _) in enumerate(frames):
        key = {"t": t, "s": v}
        if i + 1 < len(frames):
            if frames[i + 1][2]:
                key["h"] = 1
            else:
                key |= {"e": frames[i + 1][1], "o": {"x": [0.4], "y": [0]}, "i": {"x": [0.6], "y": [1]}}
        out.append(key)
    return {"a": 1, "k": out}


def pose(at=(0, 0), anchor=(0, 0), size=1, turn=0, alpha=1):
    both = lambda v: v if isinstance(v, (tuple, list)) else (v, v)
    sizes = {t: both(v) for t, v in size.items()} if isinstance(size, dict) else both(size)
    return {"p": keys(at), "a": keys(anchor), "s": keys(sizes, 100), "r": keys(turn), "o": keys(alpha, 100)}


def path(text):
    """An SVG path of the commands M, C and Z."""
    numbers = [float(n) for n in re.findall(r"-?[\d.]+", text)]
    points = list(zip(numbers[::2], numbers[1::2]))
    v, i, o = [points[0]], [(0, 0)], []
    for k in range(1, len(points), 3):
        a, b, to = points[k:k + 3]
        o.append((a[0] - v[-1][0], a[1] - v[-1][1]))
        v.append(to)
        i.append((b[0] - to[0], b[1] - to[1]))
    closed = "Z" in text
    if closed:
        i[0] = i.pop()
        v.pop()
    else:
        o.append((0, 0))
    return {"ty": "sh", "ks": {"a": 0, "k": {"c": closed, "v": v, "i": i, "o": o}}}


def oval(x, y, width, height):
    return {"ty": "el", "p": keys((x, y)), "s": keys((width, height))}


def fill(text):
    c = colour(text)
    return {"ty": "fl", "c": keys(c[:3]), "o": keys(100 * (c[3] if len(c) > 3 else 1)), "r": 1}


def blend(first, last, start, end, round=False):
    """A fill that goes from one colour to the other, or from the middle outwards."""
    a, b = colour(first), colour(last)
    stops = [0, *a[:3], 1, *b[:3]]
    if len(a) > 3:
        stops += [0, a[3], 1, b[3]]
    return {"ty": "gf", "o": keys(100), "r": 1, "t": 2 if round else 1, "s": keys(start), "e": keys(end),
            "g": {"p": 2, "k": {"a": 0, "k": stops}}}


def line(text, width):
    return {"ty": "st", "c": keys(colour(text)), "o": keys(100), "w": keys(width), "lc": 2, "lj": 2}


def group(*items):
    return {"ty": "gr", "it": [*items, {"ty": "tr", **pose()}]}


def figure(name, size, markers, layers):
    """`layers` from the front to the back: (name, parent or None, pose, shapes)."""
    places = {layer[0]: i + 1 for i, layer in enumerate(layers)}
    end = max(at + length for at, length in markers.values())
    out = []
    for label, parent, where, shapes in layers:
        # Without "ddd" before "ks" the player takes the layer for a spatial one and doesn't turn it.
        layer = {"ddd": 0, "ind": places[label], "nm": label, "ty": 4 if shapes else 3, "ip": 0, "op": end,
                 "st": 0, "sr": 1, "ks": where}
        if parent:
            layer["parent"] = places[parent]
        if shapes:
            layer["shapes"] = shapes
        out.append(layer)
    text = {"v": "5.5.2", "fr": 30, "ip": 0, "op": end, "w": size, "h": size, "nm": name, "ddd": 0, "assets": [],
            "layers": out, "markers": [{"tm": at, "cm": label, "dr": length} for label, (at, length) in markers.items()]}
    compact = json.loads(json.dumps(text), parse_float=lambda n: round(float(n), 3))
    (FOLDER / f"{name}.json").write_text(json.dumps(compact, separators=(",", ":")) + "\n")


def spirit():
    """A flame with wings that keeps the player company."""
    flap = {0: 0, 6: 24, 12: 0, 18: 24, 24: 0, 30: 24, 36: 0, 42: 24, 48: 0, 54: 24, 60: 0, "80": 0, 84: 34, 88: 0,
            92: 34, 96: 0, 100: 34, 104: 0, 110: 0, "125": -28}
    wing = lambda side: [group(path(f"M0 0 C{18 * side} -46 {70 * side} -58 {84 * side} -30 C{92 * side} -10 {56 * side} 14 0 0 Z"),
                               line("#ffffffcc", 2.5), blend("#fffffff0", "#8fd8ffb0", (0, 0), (80 * side, -30))),
                         group(path(f"M{4 * side} 4 C{30 * side} 2 {60 * side} 12 {52 * side} 30 C{42 * side} 44 {14 * side} 30 0 6 Z"),
                               line("#ffffffcc", 2.5), blend("#fffffff0", "#b9a5ffb0", (0, 0), (50 * side, 30)))]
    turned = lambda sign: {t: sign * v for t, v in flap.items()}
    blink = {0: (1, 1), 38: (1, 1), 41: (1, 0.1), 44: (1, 1), 60: (1, 1), "80": (1, 1), "125": (1, 0.12)}
    eye = lambda x: [group(oval(x - 3, -5, 7, 9), fill("#ffffff")), group(oval(x, 0, 18, 25), fill("#4a2140"))]
    spark = lambda x, y: [group(path(f"M{x} {y - 11} C{x + 1} {y - 2} {x + 2} {y - 1} {x + 11} {y} C{x + 2} {y + 1} {x + 1} {y + 2} {x} {y + 11} "
                                     f"C{x - 1} {y + 2} {x - 2} {y + 1} {x - 11} {y} C{x - 2} {y - 1} {x - 1} {y - 2} {x} {y - 11} Z"), fill("#fff7c9"))]
    body = "M6 -78 C2 -52 52 -40 54 12 C55 46 30 64 0 64 C-30 64 -55 46 -54 12 C-53 -18 -30 -30 -24 -52 C-14 -44 -4 -56 6 -78 Z"
    figure("spirit", 300, {"idle": (0, 60), "start": (60, 20), "on": (80, 30), "end": (110, 15), "non_active": (125, 30)}, [
        ("all", None, pose(at={0: (150, 158), 30: (150, 146), 60: (150, 158), "80": (150, 158), 86: (150, 168), 95: (150, 126),
                               104: (150, 160), 110: (150, 158), "125": (150, 168), 140: (150, 171), 155: (150, 168)},
                           size={0: 1, 15: (1.02, 0.98), 45: (0.98, 1.02), "60": 0.05, 72: 1.15, 79: 1, "80": 1, 86: (1.14, 0.84),
                                 95: (0.9, 1.12), 104: (1.06, 0.94), 110: 1, 114: 1.15, 124: 0.02, "125": 0.94},
                           turn={0: -2, 30: 2, 60: -2, "80": 0, 88: -10, 100: 10, 110: 0, "125": 5}), []),
        ("sparks", "all", pose(turn={0: 0, 60: 120, "80": 0, 110: 120, "125": 0},
                               alpha={0: 0.4, 15: 1, 30: 0.5, 45: 1, 60: 0.4, "80": 1, 110: 1, 124: 0, "125": 0}),
         spark(84, -44) + spark(-88, -20) + spark(8, 92)),
        ("eyes", "all", pose(at=(0, 14), size=blink), eye(-19) + eye(19)),
        ("face", "all", pose(), [
            group(path("M-8 32 C-5 39 5 39 8 32"), line("#4a2140", 4)),
            group(oval(-34, 30, 16, 9), oval(34, 30, 16, 9), fill("#ff5f7a80"))]),
        ("flame", "all", pose(), [
            group(path("M-36 4 C-34 -14 -18 -22 -14 -34"), line("#ffffffb0", 6)),
            group(path("M2 -34 C2 -18 34 -8 35 20 C35 42 18 52 0 52 C-18 52 -35 42 -35 20 C-34 0 -4 -12 2 -34 Z"),
                  blend("#fff9d2", "#ffd25e", (0, -34), (0, 52))),
            group(path(body), line("#a63a2e", 5), blend("#ffd24d", "#ff6a3d", (0, -70), (0, 64)))]),
        ("left", "all", pose(at=(-40, 2), turn=turned(1)), wing(-1)),
        ("right", "all", pose(at=(40, 2), turn=turned(-1)), wing(1)),
        ("glow", "all", pose(size={0: 1, 30: 1.12, 60: 1, "80": 1, 95: 1.05, 110: 1, "125": 0.7}), [
            group(oval(0, 0, 220, 220), blend("#fff0b8a0", "#fff0b800", (0, 0), (110, 0), round=True))]),
    ])


if __name__ == "__main__":
    FOLDER.mkdir(parents=True, exist_ok=True)
    spirit()
