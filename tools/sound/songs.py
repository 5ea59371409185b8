#!/usr/bin/python3
"""Makes the songs of the game. Run it after a change; names make only these: songs.py map win

A melody is written by bars: notes with their length in eighths, "G4:2 -:2" is a note and a rest. Players accompany it
by the chords, "Am" or "D7". Most songs have a first part, a second one that looks at things from elsewhere, and a few
bars to breathe before it all begins again: an empty line is between them.

A song is played twice and its second round kept, so that all that rings at its end is there at its beginning: it loops
without a seam.
"""
import random
import sys

import numpy as np

from instruments import (
    ACCORDION,
    BASS,
    BRASS,
    CELESTA,
    CLARINET,
    DRUMS,
    FLUTE,
    FRENCH_HORN,
    HARP,
    KALIMBA,
    MARIMBA,
    MUSIC_BOX,
    NYLON_GUITAR,
    OCARINA,
    PAD,
    PIZZICATO,
    STRINGS,
    TIMPANI,
    VIBRAPHONE,
    XYLOPHONE,
    key,
    play_seated,
)
from synth import LOWER_RATE, RATE, level, write

HELD_BACK = {CLARINET: 40, OCARINA: 32, FLUTE: 20}  # they sing louder than others at the same strength
KICK, STICK, SHAKER, TAMBOURINE, TRIANGLE, BLOCK = 36, 37, 82, 54, 81, 76


CHORDS = {"": (0, 4, 7, 12), "m": (0, 3, 7, 12), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10)}


def chord(name, octave):
    """Four notes going up: "Am" from octave 3 is A3 C4 E4 A4, "D7" from octave 3 D3 F#3 A3 C4."""
    root = name[:2] if name[1:2] in ("#", "b") else name[0]
    return [key(root + str(octave)) + step for step in CHORDS[name[len(root) :]]]


def near(name, lowest):
    """Its notes where they lie above the lowest one: from chord to chord each moves only a little."""
    first = key(lowest)
    return sorted({first + (k - first) % 12 for k in chord(name, 3)})


# --- players: what they do in one bar, as (eighth, key, length in eighths, loudness)
def arpeggio(steps, octave, loud, each=1):
    return lambda name: [
        (i * each, chord(name, octave)[n], 1.8 * each, loud - 8 * (i % 2)) for i, n in enumerate(steps)
    ]


def strum(eighths, octave, loud):
    return lambda name: [(i + 0.07 * n, k, 0.9, loud) for i in eighths for n, k in enumerate(chord(name, octave)[:3])]


def hold(octave, loud):
    return lambda name: [(0, k, 7.8, loud) for k in chord(name, octave)[:3]]


def soft(lowest, loud, length=7.8):
    return lambda name: [(0, k, length, loud) for k in near(name, lowest)]


def comp(eighths, lowest, loud, length=0.9):
    return lambda name: [(i + 0.05 * n, k, length, loud) for i in eighths for n, k in enumerate(near(name, lowest))]


def bass(pattern, loud):
    """Pattern: (eighth, note of the chord, length)."""
    return lambda name: [(i, low(chord(name, 2)[n]), length, loud) for i, n, length in pattern]


def walk(loud):
    """A bass that takes a step on each beat."""
    return lambda name: [(2 * i, chord(name, 2)[n], 1.7, loud - 6 * (i % 2)) for i, n in enumerate((0, 1, 2, 1))]


def low(k):
    return k - 12 if k > key("B2") else k


def drum(instrument, eighths, loud):
    return lambda name: [(i, instrument, 0.5, loud - (14 if i % 2 else 0)) for i in eighths]


def melody(bars, eighths=8):
    """One list of (eighth, key, length, loudness) for each bar."""
    result = []
    for bar in filter(str.strip, bars.splitlines()):
        notes, at = [], 0.0
        for word in bar.split():
            name, length = word.split(":")
            if name != "-":
                notes.append((at, key(name), float(length) * 0.95, 112 if at % 4 == 0 else 102))
            at += float(length)
        assert at == eighths, f"a bar of {at} eighths: {bar}"
        result.append(notes)
    return result


def plays_in(bar, first=1, last=999):
    return first <= bar + 1 <= last


def swung(at, swing):
    """The second eighth of each beat comes late, by a part of its length."""
    beat, part = divmod(at, 2)
    return 2 * beat + (part * (1 + swing) if part < 1 else 2 - (2 - part) * (1 - swing))


def arrange(chords, tune, leads, players, tempo, rounds=1, eighths=8, swing=0, once=0):
    """All notes, in seconds. Leads are (instrument, first bar, last bar) and play the tune there, or with a
    fourth number by so much louder. Players are (instrument, what it does) and may have such bars too. A bar has so many
    eighths. The first bars may come only once, before all rounds."""
    chance, eighth, notes = random.Random(1), 30 / tempo, []
    names, bars = chords.split(), melody(tune, eighths)
    assert len(names) == len(bars), f"{len(names)} chords for {len(bars)} bars"
    repeated = len(names) - once
    for number in range(once + rounds * repeated):
        bar = number if number < once else once + (number - once) % repeated
        parts = [(lead, bars[bar], sum(louder)) for lead, first, last, *louder in leads if plays_in(bar, first, last)]
        parts += [
            (instrument, player(names[bar]), 0) for instrument, player, *where in players if plays_in(bar, *where)
        ]
        for instrument, part, louder in parts:
            for at, k, length, loud in part:
                start = (number * eighths + swung(at, swing)) * eighth + chance.uniform(0, 0.008)
                strength = min(127, loud + louder + chance.randint(-5, 5) - HELD_BACK.get(instrument, 0))
                notes.append((instrument, start, k, length * eighth, strength))
    return notes


def is_wanted(name):
    return len(sys.argv) == 1 or name in sys.argv[1:]


def make_loop(name, chords, tune, leads, players, tempo, loud=-21, eighths=8, swing=0, seats={}):
    if not is_wanted(name):
        return
    count = round(len(chords.split()) * eighths * 30 / tempo * RATE)
    notes = arrange(chords, tune, leads, players, tempo, rounds=2, eighths=eighths, swing=swing)
    sound = play_seated(notes, 2 * count / RATE, seats)
    write_loop(name, level(lead_to(sound, count, 2 * count, count), loud, over=count))


def write_loop(name, loop):
    write(f"songs/{name}", loop, quality=1, rate=LOWER_RATE)


def lead_to(sound, start, end, then):
    """A part of it whose end goes over into what stands at another place."""
    part, blend = sound[:, start:end].copy(), RATE // 100
    fade = np.linspace(0, 1, blend)
    part[:, -blend:] = part[:, -blend:] * (1 - fade) + sound[:, then - blend : then] * fade
    return part


def make_jingle(name, chords, tune, leads, players, tempo, once, upbeat, seats, loud=-13):
    """Its first bars end in a loop, "win" in "win_rest". Of the first bar only the last eighths are there."""
    if not is_wanted(name):
        return
    bar = 240 / tempo * RATE
    first, middle, end = (round(n * bar) for n in (1 - upbeat / 8, once, len(chords.split())))
    notes = arrange(chords, tune, leads, players, tempo, rounds=2, once=once)
    sound = level(play_seated(notes, (2 * end - middle) / RATE, seats), loud)
    write(f"songs/{name}", lead_to(sound, first, middle, end), quality=2)
    write_loop(f"{name}_rest", lead_to(sound, end, 2 * end - middle, end))


# A quiet morning on the farm.
make_loop(
    "menu",
    "C G Am F C G F G Am Em F C Dm G C G",
    """
    G4:2 C5:2 E5:3 D5:1
    D5:4 B4:2 -:2
    C5:2 E5:2 A5:3 G5:1
    F5:2 E5:2 C5:4
    G4:2 C5:2 E5:3 G5:1
    G5:2 F5:1 E5:1 D5:4
    F5:2 E5:2 D5:2 C5:2
    D5:6 -:2
    E5:3 A5:1 A5:2 G5:2
    G5:2 E5:2 B4:4
    C5:2 F5:2 A5:3 G5:1
    G5:2 E5:2 C5:4
    D5:3 F5:1 A5:2 F5:2
    E5:2 D5:2 B4:4
    C5:2 D5:2 E5:2 G5:2
    D5:5 -:3
    """,
    leads=[(FLUTE, 1, 16), (CELESTA, 9, 12)],
    players=[
        (NYLON_GUITAR, arpeggio([0, 2, 1, 2, 3, 2, 1, 2], 3, 78)),
        (STRINGS, hold(3, 36)),
        (BASS, bass([(0, 0, 3), (4, 2, 3)], 88)),
        (DRUMS, drum(SHAKER, range(8), 44)),
    ],
    tempo=108,
)

# Strolling from field to field.
make_loop(
    "map",
    """
    F F Bb C F Dm Gm C Bb C Am Dm Gm C F C
    Dm Am Bb F Gm Dm Bb C
    Dm Am Bb F Gm Bb C C
    F Bb F C
    """,
    """
    C5:1 F5:1 A5:2 G5:1 F5:1 C5:2
    -:1 C5:1 F5:1 G5:1 A5:2 C6:2
    D6:2 C6:1 Bb5:1 F5:4
    G5:1 A5:1 G5:1 E5:1 C5:4
    C5:1 F5:1 A5:2 G5:1 F5:1 A5:2
    D5:1 F5:1 A5:2 F5:4
    G5:1 A5:1 Bb5:2 A5:1 G5:1 D5:2
    E5:2 G5:2 C5:4
    F5:2 D5:1 F5:1 Bb5:4
    G5:2 E5:1 G5:1 C6:4
    C6:1 A5:1 E5:2 A5:2 G5:2
    F5:2 E5:1 F5:1 D5:4
    Bb4:1 D5:1 G5:2 F5:1 D5:1 G5:2
    E5:1 F5:1 G5:1 A5:1 Bb5:2 G5:2
    A5:2 F5:1 C5:1 F5:4
    -:2 G5:1 E5:1 C5:4

    D5:3 F5:1 A5:4
    G5:2 E5:2 C5:4
    D5:3 F5:1 Bb5:3 A5:1
    A5:4 F5:2 -:2
    Bb5:2 A5:2 G5:2 D5:2
    F5:3 E5:1 D5:4
    D5:2 F5:2 Bb5:2 D6:2
    C6:4 G5:2 E5:2
    A5:1 A5:1 D6:2 C6:1 A5:1 F5:2
    E5:1 E5:1 C6:2 A5:1 G5:1 E5:2
    F5:1 F5:1 Bb5:2 A5:1 F5:1 D5:2
    C5:2 F5:2 A5:4
    G5:1 A5:1 Bb5:2 D6:2 Bb5:2
    Bb5:3 A5:1 F5:2 D5:2
    E5:1 F5:1 G5:2 C6:2 Bb5:2
    G5:4 -:4

    -:8
    -:4 F5:1 G5:1 Bb5:2
    A5:2 -:6
    -:4 E5:1 G5:1 C5:2
    """,
    leads=[
        (CLARINET, 1, 8),
        (OCARINA, 9, 16),
        (PIZZICATO, 5, 8),
        (PIZZICATO, 13, 16),
        (FLUTE, 17, 24),
        (XYLOPHONE, 25, 32),
        (CLARINET, 25, 32),
        (PIZZICATO, 33, 36),
    ],
    players=[
        (NYLON_GUITAR, strum((2, 3, 6, 7), 3, 70), 1, 16),
        (NYLON_GUITAR, arpeggio([0, 2, 1, 2, 3, 2, 1, 2], 3, 74), 17, 24),
        (NYLON_GUITAR, strum((2, 3, 6, 7), 3, 70), 25, 36),
        (ACCORDION, hold(3, 30), 1, 16),
        (STRINGS, hold(3, 34), 17, 32),
        (BASS, bass([(0, 0, 1.6), (4, 2, 1.6), (7, 2, 0.8)], 94), 1, 16),
        (BASS, bass([(0, 0, 3.6), (4, 2, 3.6)], 90), 17, 24),
        (BASS, bass([(0, 0, 1.6), (4, 2, 1.6), (7, 2, 0.8)], 94), 25, 36),
        (DRUMS, drum(SHAKER, range(8), 48)),
        (DRUMS, drum(KICK, (0, 4), 52), 1, 16),
        (DRUMS, drum(STICK, (2, 6), 40), 1, 16),
        (DRUMS, drum(KICK, (0, 4), 52), 25, 36),
        (DRUMS, drum(STICK, (2, 6), 40), 25, 36),
    ],
    tempo=116,
)

# The same road on another day.
make_loop(
    "map_second",
    """
    G C G D Em C Am D G Bm C G Em Am D G
    Em Bm C G Am Em D D
    Em Bm C G Am C D D
    G C G D
    """,
    """
    B4:2 D5:1 G5:1 B5:2 A5:1 G5:1
    E5:2 G5:2 C6:3 B5:1
    B5:2 G5:1 A5:1 B5:2 D5:2
    A5:2 F#5:2 D5:4
    G5:2 E5:1 G5:1 B5:2 A5:1 G5:1
    E5:2 G5:2 E5:4
    C5:1 E5:1 A5:2 G5:1 F#5:1 E5:2
    F#5:2 A5:2 D5:4
    D5:1 G5:1 B5:2 D6:2 B5:2
    D6:2 B5:1 A5:1 F#5:4
    E5:1 G5:1 C6:2 B5:1 A5:1 G5:2
    B5:2 G5:2 D5:4
    E5:1 G5:1 B5:2 A5:1 G5:1 E5:2
    C5:1 E5:1 A5:2 C6:2 B5:1 A5:1
    F#5:2 D5:1 E5:1 F#5:2 A5:2
    G5:5 -:3

    E5:2 G5:2 B5:4
    A5:2 F#5:2 D5:4
    E5:1 G5:1 C6:3 B5:1 A5:2
    B5:4 G5:2 -:2
    C6:2 B5:1 A5:1 E5:4
    B5:2 A5:1 G5:1 E5:4
    F#5:2 A5:2 D6:3 C6:1
    A5:6 -:2
    G5:1 G5:1 B5:2 E6:2 B5:2
    F#5:1 F#5:1 B5:2 D6:2 B5:2
    E5:1 E5:1 G5:2 C6:2 G5:2
    D5:2 G5:2 B5:4
    A5:1 B5:1 C6:2 E6:2 C6:2
    B5:2 A5:2 G5:2 E5:2
    F#5:2 E5:2 D5:2 A5:2
    D6:4 -:4

    -:8
    -:4 E5:1 G5:1 C6:2
    B5:2 -:6
    -:4 D5:1 E5:1 F#5:2
    """,
    leads=[
        (OCARINA, 1, 8),
        (CLARINET, 9, 16),
        (XYLOPHONE, 13, 16),
        (FLUTE, 17, 24),
        (OCARINA, 25, 32),
        (PIZZICATO, 25, 36),
    ],
    players=[
        (NYLON_GUITAR, strum((2, 3, 6, 7), 3, 68), 1, 16),
        (HARP, arpeggio([0, 1, 2, 3, 2, 1, 2, 1], 3, 72), 17, 24),
        (NYLON_GUITAR, strum((2, 3, 6, 7), 3, 68), 25, 36),
        (ACCORDION, hold(3, 28), 1, 16),
        (STRINGS, hold(3, 34), 17, 32),
        (BASS, bass([(0, 0, 1.6), (4, 2, 1.6)], 92), 1, 16),
        (BASS, bass([(0, 0, 3.6), (4, 2, 3.6)], 88), 17, 24),
        (BASS, bass([(0, 0, 1.6), (4, 2, 1.6)], 92), 25, 36),
        (DRUMS, drum(SHAKER, range(8), 46)),
        (DRUMS, drum(KICK, (0, 4), 50), 1, 16),
        (DRUMS, drum(KICK, (0, 4), 50), 25, 36),
        (DRUMS, drum(TAMBOURINE, (2, 6), 30), 1, 16),
        (DRUMS, drum(TAMBOURINE, (2, 6), 30), 25, 32),
    ],
    tempo=120,
)

# Far from home: wider land, a calmer step.
make_loop(
    "map_far",
    """
    D A Bm G D G Em A Bm F#m G D G Em A D
    G D Em Bm G D A A
    G D Em F#m G Em A A
    D G D A
    """,
    """
    F#5:3 A5:1 D6:4
    C#6:2 A5:2 E5:4
    D5:2 F#5:2 B5:3 A5:1
    G5:2 B5:2 D5:4
    F#5:3 E5:1 D5:2 A5:2
    B5:3 A5:1 G5:4
    E5:2 G5:2 B5:2 G5:2
    A5:6 -:2
    B5:3 C#6:1 D6:2 B5:2
    A5:2 F#5:2 C#5:4
    B4:2 D5:2 G5:3 F#5:1
    F#5:2 A5:2 D5:4
    G5:3 A5:1 B5:2 D6:2
    B5:2 G5:2 E5:4
    C#5:2 E5:2 A5:3 G5:1
    F#5:2 D5:4 -:2

    B5:3 A5:1 G5:4
    F#5:3 G5:1 A5:4
    G5:2 B5:2 E6:3 D6:1
    D6:2 B5:2 F#5:4
    G5:2 A5:2 B5:2 D6:2
    A5:4 F#5:2 D5:2
    E5:3 F#5:1 A5:2 C#6:2
    C#6:2 B5:2 A5:4
    D5:2 G5:2 B5:4
    F#5:2 A5:2 D6:4
    E6:3 D6:1 B5:2 G5:2
    A5:2 C#6:2 F#5:4
    B5:3 D6:1 B5:2 G5:2
    E5:2 G5:2 B5:4
    A5:2 G5:2 E5:2 C#5:2
    E5:5 -:3

    -:8
    -:2 B4:2 D5:2 G5:2
    F#5:6 -:2
    -:4 C#5:2 E5:2
    """,
    leads=[
        (FLUTE, 1, 8),
        (CLARINET, 9, 12),
        (FLUTE, 13, 16),
        (HARP, 5, 8),
        (OCARINA, 17, 24),
        (CLARINET, 25, 32),
        (CELESTA, 29, 36),
    ],
    players=[
        (NYLON_GUITAR, arpeggio([0, 2, 3, 2, 1, 2, 3, 2], 3, 76), 1, 16),
        (HARP, arpeggio([0, 1, 2, 3, 2, 3, 2, 1], 3, 72), 17, 24),
        (NYLON_GUITAR, arpeggio([0, 2, 3, 2, 1, 2, 3, 2], 3, 76), 25, 36),
        (STRINGS, hold(3, 38)),
        (BASS, bass([(0, 0, 3), (4, 2, 3)], 88)),
        (DRUMS, drum(SHAKER, range(8), 42)),
        (DRUMS, drum(KICK, (0, 4), 46), 1, 16),
        (DRUMS, drum(KICK, (0, 4), 46), 25, 36),
    ],
    tempo=108,
)

# The wheel of luck turns.
make_loop(
    "wheel",
    "C C F G C Am Dm G",
    """
    G5:1 E5:1 G5:1 E5:1 C6:2 G5:2
    G5:1 E5:1 G5:1 E5:1 E6:2 C6:2
    A5:1 F5:1 A5:1 F5:1 C6:2 A5:2
    B5:1 G5:1 B5:1 G5:1 D6:2 B5:2
    C6:1 G5:1 C6:1 G5:1 E6:2 C6:2
    C6:1 A5:1 C6:1 A5:1 E6:2 C6:2
    F5:1 A5:1 D6:1 A5:1 F5:1 A5:1 D6:2
    B5:1 C6:1 D6:1 B5:1 G5:2 B5:2
    """,
    leads=[(XYLOPHONE, 1, 8), (OCARINA, 1, 8)],
    players=[
        (ACCORDION, strum((2, 3, 6, 7), 3, 62)),
        (BASS, bass([(0, 0, 1.4), (2, 1, 1), (4, 2, 1.4), (6, 1, 1)], 94)),
        (DRUMS, drum(SHAKER, range(8), 50)),
        (DRUMS, drum(TAMBOURINE, (2, 6), 44)),
        (DRUMS, drum(KICK, (0, 4), 54)),
    ],
    tempo=148,
)

# While the player thinks: a groove that goes on, and a tune that leaves room.
make_loop(
    "level",
    """
    C Am F G C Am Dm G F G Em Am F C Dm G
    Am Em F C Dm Am F G
    Am Em F C Dm F G G
    C F C G
    """,
    """
    E5:3 G5:3 C5:2
    -:8
    A4:3 C5:3 F5:2
    D5:4 -:4
    E5:3 G5:3 A5:2
    G5:2 E5:2 -:4
    F5:3 D5:3 A4:2
    B4:4 -:4
    A5:3 G5:1 F5:4
    G5:3 F5:1 D5:4
    G5:3 E5:3 B4:2
    C5:4 -:4
    C5:2 F5:2 A5:4
    G5:3 E5:3 C5:2
    D5:3 F5:3 E5:2
    D5:4 -:4

    C5:3 E5:3 A5:2
    G5:4 E5:2 -:2
    A4:3 C5:3 F5:2
    E5:4 -:4
    F5:3 E5:3 D5:2
    C5:2 E5:2 -:4
    A5:3 G5:3 F5:2
    D5:4 -:4
    E5:2 A5:2 C6:4
    B5:3 G5:3 E5:2
    F5:2 A5:2 C6:4
    G5:3 E5:1 -:4
    A5:3 F5:3 D5:2
    C5:2 F5:2 A5:2 G5:2
    G5:3 D5:3 B4:2
    D5:4 -:4

    -:8
    -:8
    -:4 G5:1 E5:1 C5:2
    -:8
    """,
    leads=[(VIBRAPHONE, 1, 16), (KALIMBA, 5, 16), (OCARINA, 17, 24), (KALIMBA, 25, 32), (VIBRAPHONE, 25, 36)],
    players=[
        (MARIMBA, arpeggio([0, 2, 3, 1, 2, 3, 1, 2], 3, 56), 1, 16),
        (HARP, arpeggio([0, 1, 2, 3, 2, 1, 2, 1], 3, 66), 17, 24),
        (MARIMBA, arpeggio([0, 2, 3, 1, 2, 3, 1, 2], 3, 56), 25, 36),
        (PAD, hold(3, 30)),
        (BASS, bass([(0, 0, 2.6), (3, 0, 0.8), (4, 2, 2.6)], 72), 1, 16),
        (BASS, bass([(0, 0, 5), (6, 2, 1.6)], 72), 17, 24),
        (BASS, bass([(0, 0, 2.6), (3, 0, 0.8), (4, 2, 2.6)], 72), 25, 36),
        (DRUMS, drum(SHAKER, range(8), 42)),
        (DRUMS, drum(KICK, (0, 3), 48), 1, 16),
        (DRUMS, drum(KICK, (0, 3), 48), 25, 36),
        (DRUMS, drum(BLOCK, (6,), 34)),
    ],
    tempo=104,
)

# The same hours, nearer to the evening.
make_loop(
    "level_second",
    """
    G D Em C G D C D Em Bm C G Am D G D
    C G Am Em C G D D
    C G Bm Em Am C D D
    G C G D
    """,
    """
    D5:2 G5:1 A5:1 B5:4
    A5:2 F#5:2 D5:4
    E5:2 G5:1 B5:1 A5:2 G5:2
    E5:4 -:2 C5:2
    D5:2 G5:1 A5:1 B5:2 D6:2
    A5:4 F#5:4
    G5:2 E5:2 C5:2 E5:2
    D5:6 -:2
    B4:2 E5:2 G5:3 F#5:1
    F#5:2 D5:2 B4:4
    C5:2 E5:2 G5:3 A5:1
    B5:2 G5:2 D5:4
    C5:2 E5:2 A5:3 G5:1
    F#5:2 A5:2 D5:4
    B4:2 D5:2 G5:4
    A5:3 F#5:1 D5:4

    E5:2 G5:2 C6:4
    B5:3 A5:1 G5:4
    C5:2 E5:2 A5:3 G5:1
    G5:2 E5:2 B4:4
    E5:2 G5:1 A5:1 G5:4
    D5:2 G5:2 B5:4
    A5:3 G5:1 F#5:2 E5:2
    D5:6 -:2
    G5:2 E5:2 C5:2 E5:2
    D5:4 G5:4
    F#5:2 A5:2 B5:3 A5:1
    G5:2 E5:2 -:4
    A5:2 C6:2 E5:4
    G5:3 E5:1 C5:2 E5:2
    F#5:2 A5:2 D6:2 C6:2
    A5:4 -:4

    -:8
    -:4 E5:2 G5:2
    D5:4 -:4
    -:8
    """,
    leads=[
        (KALIMBA, 1, 8),
        (VIBRAPHONE, 1, 8),
        (CLARINET, 9, 16),
        (FLUTE, 17, 24),
        (VIBRAPHONE, 25, 36),
        (KALIMBA, 25, 32),
    ],
    players=[
        (HARP, arpeggio([0, 1, 2, 3, 2, 1, 2, 1], 3, 58), 1, 16),
        (NYLON_GUITAR, arpeggio([0, 2, 3, 2, 1, 2, 3, 2], 3, 60), 17, 32),
        (HARP, arpeggio([0, 1, 2, 3, 2, 1, 2, 1], 3, 58), 33, 36),
        (PIZZICATO, strum((2, 6), 3, 48), 1, 16),
        (PIZZICATO, strum((2, 6), 3, 48), 25, 36),
        (STRINGS, hold(3, 32)),
        (BASS, bass([(0, 0, 3), (4, 2, 2), (6, 1, 1.6)], 80)),
        (DRUMS, drum(SHAKER, (0, 2, 3, 4, 6, 7), 42)),
        (DRUMS, drum(TRIANGLE, (4,), 26)),
    ],
    tempo=112,
)

# Under the apple tree, with a rope for a swing.
make_loop(
    "level_waltz",
    """
    F Dm Gm C Am Dm Gm C F Dm Gm C F Bb C F
    Bb C Am Dm Gm C F F Bb Am Gm F Gm Am Bb C
    F Dm Gm C F Bb C F
    Bb F Gm C
    """,
    """
    C5:2 F5:2 A5:2
    A5:4 F5:2
    D5:2 G5:2 Bb5:2
    A5:2 G5:4
    C6:4 A5:2
    F5:4 D5:2
    Bb5:2 A5:2 G5:2
    E5:4 -:2
    C5:2 F5:2 A5:2
    D6:4 A5:2
    Bb5:4 G5:2
    C6:2 Bb5:2 G5:2
    A5:4 F5:2
    D5:2 F5:2 Bb5:2
    A5:2 G5:2 E5:2
    F5:4 -:2

    F5:2 Bb5:2 D6:2
    C6:4 G5:2
    E5:2 A5:2 C6:2
    A5:4 F5:2
    G5:2 Bb5:2 D6:2
    C6:3 Bb5:1 G5:2
    A5:6
    -:6
    D6:4 Bb5:2
    C6:4 A5:2
    Bb5:4 G5:2
    A5:4 F5:2
    G5:2 A5:2 Bb5:2
    C6:4 A5:2
    D6:3 C6:1 Bb5:2
    G5:4 -:2

    C5:2 F5:2 A5:2
    D6:4 A5:2
    Bb5:4 G5:2
    C6:2 Bb5:2 G5:2
    A5:4 F5:2
    D5:2 F5:2 Bb5:2
    A5:2 G5:2 E5:2
    F5:4 -:2

    -:6
    -:2 A5:2 C6:2
    Bb5:4 -:2
    -:6
    """,
    leads=[(CLARINET, 1, 8), (CELESTA, 9, 16), (FLUTE, 17, 32, -14), (CLARINET, 33, 40, -6), (CELESTA, 33, 44, -6)],
    players=[
        (NYLON_GUITAR, comp((2, 4), "A3", 62, 1.6), 1, 16),
        (HARP, arpeggio([0, 1, 2, 3, 2, 1], 3, 60), 17, 32),
        (NYLON_GUITAR, comp((2, 4), "A3", 62, 1.6), 33, 44),
        (STRINGS, soft("F3", 32, 5.8)),
        (BASS, bass([(0, 0, 3.6)], 84)),
        (DRUMS, drum(SHAKER, (2, 4), 40)),
        (DRUMS, drum(TRIANGLE, (0,), 18), 17, 32),
    ],
    tempo=126,
    eighths=6,
    seats={NYLON_GUITAR: -0.4, HARP: -0.4, CELESTA: 0.3},
)

# Hands in the pockets, and nowhere to be.
make_loop(
    "level_stroll",
    """
    G Em7 Am7 D7 G C Am7 D7 G Em7 Am7 D7 G C D7 G
    Em Bm C G Am7 Em Am7 D7 G Em7 Am7 D7 G C D7 G
    """,
    """
    D5:1 G5:1 B5:2 A5:1 G5:1 E5:2
    G5:3 E5:1 D5:2 -:2
    E5:1 A5:1 C6:2 B5:1 A5:1 G5:2
    A5:4 -:4
    D5:1 G5:1 B5:2 D6:3 B5:1
    C6:1 B5:1 A5:1 G5:1 E5:4
    A5:2 C6:1 A5:1 G5:2 E5:2
    D5:4 -:4
    D5:1 G5:1 B5:2 A5:1 G5:1 E5:2
    G5:3 E5:1 D5:2 -:2
    E5:1 A5:1 C6:2 B5:1 A5:1 G5:2
    A5:4 -:4
    D5:1 G5:1 B5:2 D6:3 B5:1
    E6:2 D6:1 C6:1 G5:4
    A5:1 B5:1 C6:2 A5:2 F#5:2
    G5:5 -:3

    B5:3 G5:1 E5:4
    D6:3 B5:1 F#5:4
    E5:1 G5:1 C6:2 B5:1 A5:1 G5:2
    B5:4 D5:2 -:2
    C6:3 A5:1 E5:4
    B5:3 G5:1 E5:4
    A5:1 B5:1 C6:2 E6:2 C6:2
    D6:4 -:4
    D5:1 G5:1 B5:2 A5:1 G5:1 E5:2
    G5:3 E5:1 D5:2 -:2
    E5:1 A5:1 C6:2 B5:1 A5:1 G5:2
    A5:4 -:4
    D5:1 G5:1 B5:2 D6:3 B5:1
    E6:2 D6:1 C6:1 G5:4
    A5:1 B5:1 C6:2 A5:2 F#5:2
    G5:4 -:4
    """,
    leads=[
        (MARIMBA, 1, 8),
        (CLARINET, 9, 16),
        (VIBRAPHONE, 17, 24, 15),
        (KALIMBA, 17, 24, 15),
        (OCARINA, 25, 32, -4),
        (MARIMBA, 25, 32, -12),
    ],
    players=[
        (NYLON_GUITAR, comp((2, 6), "E3", 70)),
        (STRINGS, soft("D3", 36), 9, 32),
        (BASS, walk(80)),
        (DRUMS, drum(SHAKER, (0, 2, 3, 4, 6, 7), 40)),
        (DRUMS, drum(STICK, (2, 6), 30)),
    ],
    tempo=112,
    swing=0.3,
    seats={NYLON_GUITAR: -0.7, MARIMBA: 0.3, VIBRAPHONE: 0.4, OCARINA: 0.3, CLARINET: 0.2},
)

# The sun is low, somebody picks a guitar.
make_loop(
    "level_evening",
    """
    Am F C G Am F G C Am Em F C Dm Am F G
    C G Am F C G F G
    F G
    """,
    """
    A4:2 C5:2 E5:4
    A5:3 G5:1 F5:2 C5:2
    E5:3 D5:1 C5:4
    D5:4 B4:2 -:2
    A4:2 C5:2 E5:2 A5:2
    C6:3 A5:1 F5:4
    G5:2 B5:2 A5:2 G5:2
    E5:6 -:2
    E5:2 A5:2 C6:4
    B5:3 A5:1 G5:4
    A5:2 C6:2 A5:2 F5:2
    G5:4 E5:2 -:2
    F5:2 A5:2 D6:3 C6:1
    C6:2 A5:2 E5:4
    A5:2 G5:2 F5:2 A5:2
    G5:4 -:4

    G5:3 E5:1 C5:4
    D5:2 G5:2 B5:4
    C6:3 B5:1 A5:4
    A5:2 F5:2 C5:4
    E5:2 G5:2 C6:4
    B5:3 A5:1 G5:2 D5:2
    F5:2 A5:2 C6:2 A5:2
    G5:4 -:4

    -:4 A5:2 C6:2
    B5:4 -:4
    """,
    leads=[(OCARINA, 1, 8), (FLUTE, 9, 16, -14), (CELESTA, 17, 26, -6), (KALIMBA, 17, 26)],
    players=[
        (NYLON_GUITAR, arpeggio([0, 2, 3, 2, 1, 2, 3, 2], 3, 66)),
        (STRINGS, soft("G3", 30), 9, 26),
        (BASS, bass([(0, 0, 3.6), (4, 2, 3.2)], 78)),
        (DRUMS, drum(SHAKER, (2, 3, 6, 7), 36), 9, 24),
        (DRUMS, drum(KICK, (0,), 40), 9, 24),
    ],
    tempo=92,
    seats={NYLON_GUITAR: -0.3, CELESTA: 0.3, KALIMBA: 0.3},
)

# Beside the pond, where everything floats.
make_loop(
    "level_water",
    """
    F Am Bb F Dm Bb Gm C F C Dm Am Bb F Gm C
    Dm F Bb F Gm Dm Bb C
    Dm F Bb Am Gm Bb C C
    """,
    """
    A5:4 C6:2 A5:2
    G5:3 E5:5
    F5:4 D5:2 F5:2
    C5:6 -:2
    F5:2 A5:2 D6:4
    D6:3 Bb5:1 F5:4
    G5:2 Bb5:2 A5:2 G5:2
    E5:5 -:3
    A5:2 C6:2 F5:4
    G5:3 E5:1 C5:4
    D5:2 F5:2 A5:4
    E5:4 -:4
    D5:2 F5:2 Bb5:3 A5:1
    A5:2 F5:2 C5:4
    Bb4:2 D5:2 G5:4
    G5:3 E5:1 C5:4

    A5:4 F5:2 D5:2
    C6:5 A5:3
    Bb5:4 F5:2 D5:2
    A5:6 -:2
    G5:2 Bb5:2 D6:4
    A5:3 F5:1 D5:4
    F5:2 D5:2 Bb4:2 D5:2
    E5:5 -:3
    D5:2 F5:2 A5:4
    A5:2 C6:2 A5:4
    D6:3 C6:1 Bb5:4
    C6:2 A5:2 E5:4
    D5:2 G5:2 Bb5:4
    F5:3 G5:1 Bb5:2 D6:2
    C6:4 G5:2 E5:2
    G5:4 -:4
    """,
    leads=[
        (VIBRAPHONE, 1, 16),
        (KALIMBA, 1, 8),
        (OCARINA, 9, 16),
        (FLUTE, 17, 24),
        (CELESTA, 25, 32),
        (KALIMBA, 25, 32),
    ],
    players=[
        (HARP, arpeggio([0, 1, 2, 3, 2, 3, 2, 1], 3, 60), 1, 16),
        (NYLON_GUITAR, arpeggio([0, 2, 3, 2, 1, 2, 3, 2], 3, 66), 17, 24),
        (HARP, arpeggio([0, 1, 2, 3, 2, 3, 2, 1], 3, 60), 25, 32),
        (PAD, hold(3, 38)),
        (BASS, bass([(0, 0, 5), (6, 2, 1.6)], 80)),
        (DRUMS, drum(SHAKER, (0, 3, 4, 7), 36)),
    ],
    tempo=96,
)

# A chick in danger, and a clock that runs.
make_loop(
    "mini_game",
    "Am Am F G Am Dm G C",
    """
    A5:1 -:1 A5:1 B5:1 C6:2 A5:2
    E5:1 -:1 E5:1 G5:1 A5:4
    F5:1 -:1 F5:1 A5:1 C6:2 A5:2
    B5:2 A5:1 G5:1 D5:4
    A5:1 -:1 A5:1 C6:1 E6:2 C6:2
    D6:2 C6:1 A5:1 F5:4
    G5:1 A5:1 B5:1 G5:1 D6:2 B5:2
    C6:4 G5:2 E5:2
    """,
    leads=[(PIZZICATO, 1, 8), (XYLOPHONE, 1, 4), (CLARINET, 5, 8)],
    players=[
        (MARIMBA, arpeggio([0, 2, 1, 2, 0, 2, 1, 2], 3, 72)),
        (BASS, bass([(0, 0, 0.8), (2, 0, 0.8), (4, 2, 0.8), (6, 2, 0.8)], 92)),
        (DRUMS, drum(BLOCK, (0, 2, 4, 6), 40)),
        (DRUMS, drum(SHAKER, range(8), 46)),
        (DRUMS, drum(KICK, (0, 4), 52)),
    ],
    tempo=138,
)

# The stars of a won level land on the second, third and fourth beat. Then all is well, for as long as the player stays.
make_jingle(
    "win",
    """
    C C F G C C C C
    F F C C Dm Dm Am Am F F G G C C C C
    """,
    """
    -:7 G4:1
    C5:2 E5:2 G5:2 C6:2
    A5:3 G5:1 A5:2 C6:2
    B5:3 A5:1 B5:2 D6:2
    C6:8
    -:8
    -:4 G5:4
    E5:8

    A5:4 C6:4
    A5:6 -:2
    G5:4 E5:4
    -:8
    F5:4 A5:4
    D6:6 -:2
    C6:4 A5:4
    E5:6 -:2
    A5:4 F5:4
    C5:4 F5:4
    B5:4 D6:4
    G5:6 -:2
    E5:4 G5:4
    C6:8
    -:8
    -:8
    """,
    leads=[(BRASS, 1, 5), (XYLOPHONE, 1, 4), (CELESTA, 5, 5), (VIBRAPHONE, 6, 24, -14), (KALIMBA, 6, 24, 0)],
    players=[
        (HARP, arpeggio([0, 1, 2, 3, 2, 1, 2, 3], 4, 84), 2, 5),
        (STRINGS, hold(3, 66), 2, 5),
        (FRENCH_HORN, hold(3, 50), 2, 5),
        (TIMPANI, bass([(0, 0, 2), (6, 0, 1), (7, 0, 1)], 78), 2, 5),
        (DRUMS, drum(TAMBOURINE, (0, 2, 4, 6), 52), 2, 4),
        (HARP, arpeggio([0, 2, 3, 2], 3, 74, each=2), 6, 24),
        (STRINGS, soft("G3", 40), 6, 24),
    ],
    tempo=200,
    once=8,
    upbeat=1,
    seats={
        BRASS: -0.35,
        FRENCH_HORN: 0.6,
        HARP: -0.7,
        STRINGS: 0.4,
        XYLOPHONE: 0.6,
        CELESTA: 0.6,
        VIBRAPHONE: 0.5,
        KALIMBA: -0.4,
    },
)

# Nothing is lost; it sways until the player tries again.
make_loop(
    "lose",
    """
    Am F C G
    Am F Dm G
    """,
    """
    E5:3 D5:1 C5:4
    A4:3 C5:1 F5:4
    E5:3 D5:1 C5:2 G4:2
    B4:4 D5:4

    C5:3 B4:1 A4:4
    F5:3 E5:1 C5:4
    D5:3 F5:1 A5:2 F5:2
    G5:4 -:4
    """,
    leads=[(MUSIC_BOX, 1, 4), (CLARINET, 3, 8)],
    players=[
        (HARP, arpeggio([0, 2, 3, 2, 1, 2, 3, 2], 3, 60)),
        (STRINGS, hold(3, 40)),
        (BASS, bass([(0, 0, 6)], 74)),
    ],
    tempo=84,
    loud=-23,
)
