#!/usr/bin/env python3
"""Writes the sounds under assets/sounds. They are synthesised here, so a change is a change of this file.

Needs libsndfile for the Ogg format.
"""
import ctypes
import math
import pathlib
import random

RATE = 22050
FOLDER = pathlib.Path(__file__).parent.parent / "assets" / "sounds"
SEMITONE = 2 ** (1 / 12)


def hertz(note):
    """'A4' is 440, 'C#5' a semitone above C5."""
    place = {"C": -9, "D": -7, "E": -5, "F": -4, "G": -2, "A": 0, "B": 2}[note[0]] + note.count("#")
    return 440 * SEMITONE ** (place + 12 * (int(note[-1]) - 4))


def pluck(note, seconds, soft=0.5):
    """A plucked string: noise that runs round a loop and loses its sharpness."""
    loop = [random.uniform(-1, 1) for _ in range(round(RATE / hertz(note)))]
    out = []
    for i in range(round(seconds * RATE)):
        at = i % len(loop)
        out.append(loop[at])
        loop[at] = 0.996 * ((1 - soft) * loop[at] + soft * loop[(at + 1) % len(loop)])
    return fade(out, 0.002, 0.1)


def bell(note, seconds, partials=((1, 1), (2.76, 0.5), (5.4, 0.25))):
    pitch = hertz(note)
    return fade([sum(share * math.sin(2 * math.pi * pitch * times * i / RATE) * math.exp(-times * 3 * i / RATE / seconds)
                     for times, share in partials) for i in range(round(seconds * RATE))], 0.001, 0.02)


def pad(notes, seconds):
    return fade([sum(math.sin(2 * math.pi * hertz(n) * i / RATE + 0.6 * math.sin(5 * i / RATE)) for n in notes) / len(notes)
                 for i in range(round(seconds * RATE))], 0.5, 0.8)


def wind(seconds, start, end):
    """Noise through a filter that glides from one pitch to the other."""
    out, low, band = [], 0.0, 0.0
    count = round(seconds * RATE)
    for i in range(count):
        cut = 2 * math.sin(math.pi * (start + (end - start) * i / count) / RATE)
        low += cut * band
        band += cut * (random.uniform(-1, 1) - low - 0.4 * band)
        out.append(band * math.sin(math.pi * i / count))
    return out


def fade(samples, attack, release):
    rise, fall = max(1, round(attack * RATE)), max(1, round(release * RATE))
    return [s * min(1, i / rise, (len(samples) - i) / fall) for i, s in enumerate(samples)]


def mix(*parts):
    """Each part is (start in seconds, volume, samples)."""
    out = [0.0] * max(round(at * RATE) + len(samples) for at, _, samples in parts)
    for at, volume, samples in parts:
        begin = round(at * RATE)
        for i, sample in enumerate(samples):
            out[begin + i] += volume * sample
    return out


def run(notes, step, seconds, voice=bell):
    return mix(*((i * step, 0.8, voice(note, seconds)) for i, note in enumerate(notes)))


def theme():
    """A slow harp over four chords, twice; its end leads back to its beginning."""
    chords = (("D3", "A3", "F#4", "A4", "D5", "E5"), ("B2", "F#3", "D4", "F#4", "B4", "D5"),
              ("G2", "D3", "B3", "D4", "G4", "B4"), ("A2", "E3", "C#4", "E4", "A4", "C#5"))
    tune = ("F#5", "E5", "D5", "A5", "B5", "A5", "F#5", "E5")
    parts = []
    for bar in range(8):
        chord = chords[bar % 4]
        parts.append((bar * 2.4, 0.12, pad(chord[1:4], 2.9)))
        order = (0, 1, 2, 3, 4, 3, 5, 3) if bar % 2 else (0, 2, 1, 3, 5, 4, 3, 2)
        parts += [(bar * 2.4 + i * 0.3, 0.35, pluck(chord[k], 1.8)) for i, k in enumerate(order)]
        parts.append((bar * 2.4, 0.13, bell(tune[bar], 2.2, ((1, 1), (2, 0.3), (3, 0.1)))))
    return mix(*parts)


SOUNDS = {
    "button-click": lambda: mix((0, 0.7, bell("G5", 0.09)), (0, 0.3, fade(wind(0.04, 3000, 900), 0.001, 0.02))),
    "swap": lambda: mix((0, 0.8, wind(0.22, 500, 2600)), (0.1, 0.25, bell("E6", 0.15))),
    "collapse": lambda: mix((0, 0.5, run(("B5", "E6", "G#6", "B6"), 0.035, 0.45)), (0, 0.5, wind(0.3, 4000, 600))),
    "mana": lambda: run(("D5", "A5", "D6"), 0.06, 0.5),
    "hit": lambda: mix((0, 1.0, fade(wind(0.25, 900, 90), 0.001, 0.1)), (0, 0.6, bell("A2", 0.3))),
    "win": lambda: mix((0, 0.8, run(("D5", "F#5", "A5", "D6", "F#6"), 0.11, 1.2)), (0.44, 0.3, pad(("D4", "F#4", "A4"), 1.5))),
    "lose": lambda: run(("A4", "F4", "D4", "A3"), 0.2, 1.0, pluck),
    "theme": theme,
}


class SoundFile(ctypes.Structure):
    _fields_ = [("frames", ctypes.c_int64), ("rate", ctypes.c_int), ("channels", ctypes.c_int),
                ("format", ctypes.c_int), ("sections", ctypes.c_int), ("seekable", ctypes.c_int)]


def write(name, samples):
    library = ctypes.CDLL("libsndfile.so.1")
    library.sf_open.restype = ctypes.c_void_p
    info = SoundFile(rate=RATE, channels=1, format=0x200060)  # Ogg, Vorbis
    file = library.sf_open(str(FOLDER / f"{name}.ogg").encode(), 0x20, ctypes.byref(info))
    loudest = max(abs(s) for s in samples)
    data = (ctypes.c_float * len(samples))(*(0.8 * s / loudest for s in samples))
    library.sf_writef_float(ctypes.c_void_p(file), data, ctypes.c_int64(len(samples)))
    library.sf_close(ctypes.c_void_p(file))


if __name__ == "__main__":
    FOLDER.mkdir(parents=True, exist_ok=True)
    for name, compose in SOUNDS.items():
        random.seed(name)
        write(name, compose())
