#!/usr/bin/python3
"""Makes the short sounds of the game. Run it after a change; names make only these: effects.py pop coin

A toy farm in soft light: wood, felt, bubbles and small bells; round and springy, never shrill. Notes are those of
C D E G A, which fit every song. A phone's speaker plays little below 700 Hz: each sound has
something between 1 and 3 kHz. What is lost there is printed; 5 decibels are much for what the player should notice.
"""
import sys

import numpy as np

from instruments import (
    BRASS,
    CELESTA,
    GLOCKENSPIEL,
    HARP,
    KALIMBA,
    MARIMBA,
    MUSIC_BOX,
    PIZZICATO,
    STRINGS,
    VIBRAPHONE,
    XYLOPHONE,
    chime,
)
from synth import (
    LOWER_RATE,
    RATE,
    level,
    loudness,
    mix,
    noise,
    on_phone,
    room,
    soften,
    steady,
    tone,
    trim,
    voice,
    write,
)

USUAL = -14  # decibels, the loudness of most


def make(name, parts, louder=0, echo=0, fading=0.12):
    """Parts as mix takes them; louder: decibels above what is usual; echo: how much of a room is heard."""
    if len(sys.argv) > 1 and name not in sys.argv[1:]:
        return
    sound = mix(*parts())
    if echo:
        sound = room(sound, echo, fading)
    print(f"{name}: {loudness(sound) - loudness(on_phone(sound)):.1f} dB less on a phone")
    twice = 10 * np.log10(np.atleast_2d(sound).shape[0])  # two rows count twice, but one is heard on both sides, too
    sound = trim(level(trim(sound), USUAL + louder + twice))
    write(name, sound, rate=LOWER_RATE if sound.size > RATE else RATE)


def make_bed(name, seconds, parts, louder):
    """What is heard all the time, without a seam: its last two seconds go over into what would lie before its first."""
    if len(sys.argv) > 1 and name not in sys.argv[1:]:
        return
    count, over = round(seconds * RATE), 2 * RATE
    sound = mix(*parts())[: count + over]
    part = np.sin(np.linspace(0, np.pi / 2, over))
    sound[count:] = sound[count:] * part[::-1] + sound[:over] * part
    write(name, level(np.concatenate([sound[count:], sound[over:count]]), USUAL + louder), quality=1)


# --- balls
# One evening has hundreds of pops, so they take turns: the same bubble, each time of another skin. Glide from and to,
# how fast, how long it rings, how warm; the body beneath; the snap of the skin, low and high, and how loud.
for name, start, end, bend, ring, warmth, body, low, high, snap in (
    ("pop", 640, 1500, 0.03, 0.028, 0.15, 260, 900, 3000, 0.2),
    ("pop_2", 590, 1240, 0.045, 0.036, 0.05, 230, 600, 1800, 0.12),  # thick and slow
    ("pop_3", 700, 1680, 0.018, 0.021, 0.25, 310, 1500, 4200, 0.34),  # thin and tight
    ("pop_4", 540, 1300, 0.03, 0.032, 0.6, 200, 600, 2000, 0.2),  # hollow
    ("pop_5", 760, 1400, 0.05, 0.026, 0.1, 285, 1000, 2600, 0.08),  # soft, hardly a snap
    ("pop_6", 450, 1700, 0.035, 0.026, 0.1, 400, 1300, 3800, 0.3),  # rises far
    ("pop_7", 680, 1320, 0.014, 0.033, 0.3, 340, 800, 2200, 0.28),  # dry, a small cork
):
    make(
        name,
        lambda: [
            tone(start, ring, to=end, bend=bend, warmth=warmth),
            (tone(body, 0.03, to=body * 0.58), 0.5),
            (noise(low, high, 0.005), snap),
        ],
        louder=-5,
    )
# Two bubbles, one just behind the other.
make(
    "pop_8",
    lambda: [
        (tone(820, 0.012, to=1500, bend=0.015), 0.45),
        (tone(600, 0.028, to=1450, bend=0.03, warmth=0.2), 1, 0.016),
        (tone(250, 0.03, to=145), 0.5, 0.01),
        (noise(900, 2800, 0.004), 0.15),
    ],
    louder=-5,
)
make(
    "spawn",
    lambda: [tone(330, 0.035, to=620, bend=0.05, attack=0.012), (noise(500, 1500, 0.02, attack=0.01), 0.15)],
    louder=-11,
)
make(
    "special",
    lambda: [
        (tone(262, 0.06, to=523, bend=0.05, attack=0.01, warmth=0.3), 0.8),
        (chime(MARIMBA, "C5 G5", 0.07, 0.25), 0.8),
        (chime(CELESTA, "C6", 0, 0.4), 0.3, 0.14),
    ],
    louder=-4,
    echo=0.15,
)
make(
    "spring",
    lambda: [
        tone(240, 0.11, to=430, bend=0.09, wobble=(17, 0.09), warmth=0.3),
        (tone(960, 0.055, to=1720, bend=0.09, wobble=(17, 0.09), warmth=0.05), 0.9),
        (tone(120, 0.03), 0.4),
        (noise(1000, 3000, 0.006), 0.4),
    ],
    louder=-3,
)
make(
    "merge",
    lambda: [
        chime(HARP, "C5 E5 G5 C6 E6", 0.045, 0.5),
        (noise(300, 900, 0.14, attack=0.2, to=5), 0.35),
        (tone(220, 0.12, to=660, bend=0.15, attack=0.1), 0.4),
    ],
    echo=0.25,
)
make(
    "colour",
    lambda: [
        (tone(392, 0.04, to=784), 1),
        (tone(523, 0.04, to=1046), 1, 0.09),
        (tone(659, 0.05, to=1318), 1, 0.18),
        (noise(600, 1800, 0.1, attack=0.05, to=2), 0.2),
    ],
    louder=-2,
    echo=0.15,
)

# --- specials
make(
    "rocket",
    lambda: [
        (noise(350, 1100, 0.15, attack=0.06, to=4), 1),
        (tone(330, 0.14, to=1050, bend=0.2, attack=0.03, warmth=0.3), 0.45),
        (tone(150, 0.06, to=70), 0.7),
    ],
    louder=-2,
    echo=0.15,
)
make(
    "rocket_big",
    lambda: [
        (noise(250, 900, 0.26, attack=0.1, to=5), 1),
        (tone(220, 0.22, to=880, bend=0.3, attack=0.05, warmth=0.3), 0.45),
        (tone(120, 0.12, to=55), 0.9),
        (chime(HARP, "G4 C5 E5 G5", 0.06, 0.5), 0.3),
    ],
    louder=2,
    echo=0.25,
)
make(
    "bomb",
    lambda: [
        tone(190, 0.12, to=52, bend=0.07, warmth=0.6),
        (soften(noise(220, 1500, 0.08), 1600), 1.1),
        (noise(900, 2600, 0.06), 1.8),
    ],
    echo=0.3,
    fading=0.16,
)
make(
    "bomb_big",
    lambda: [
        tone(170, 0.22, to=42, bend=0.12, warmth=0.6),
        (soften(noise(180, 1400, 0.17), 1500), 1.2),
        (tone(130, 0.15, to=50, warmth=0.5), 0.6, 0.12),
        (noise(900, 2600, 0.11), 1.8),
    ],
    louder=3,
    echo=0.4,
    fading=0.24,
)
make(
    "disco",
    lambda: [
        *[
            (chime(CELESTA, n, 0, 0.4), 1 - 0.035 * i, 0.085 * i, 0.8 * np.sin(0.7 * i))
            for i, n in enumerate("C6 G5 E6 C6 G6 E6 A6 G6 C6 G5 E6 C6 G6 E6 A6 G6 C6 G5 E6 C6 G6 E6 A6 C7".split())
        ],
        (tone(196, 0.12, to=392, bend=0.1, attack=0.02), 0.6),
        (noise(1500, 4000, 0.4, attack=0.05), 0.1),
    ],
    louder=-4,
    echo=0.3,
    fading=0.2,
)
make(
    "disco_big",
    lambda: [
        *[
            (chime(CELESTA, n, 0, 0.7), 0.9, 0.07 * i, 0.7 * (-1) ** i)
            for i, n in enumerate("C5 E5 G5 A5 C6 E6 G6 A6 C7 G6 C7".split())
        ],
        (chime(STRINGS, "C4", 0, 1.1), 0.4),
        (noise(400, 1500, 0.3, attack=0.5, to=3), 0.25),
        (tone(110, 0.3, to=50), 0.9, 0.75),
    ],
    louder=2,
    echo=0.35,
    fading=0.28,
)

# --- what stands in the way
make(
    "ice_break",
    lambda: [
        (noise(1100, 3800, 0.03), 1),
        *[(tone(p, 0.06, warmth=0.4), 0.35, 0.02 * i + 0.01) for i, p in enumerate((1568, 2093, 1318, 1760, 1046))],
        (tone(240, 0.03, to=120), 0.5),
    ],
    echo=0.25,
    fading=0.1,
    louder=-2,
)
make(
    "glass_tap",
    lambda: [(tone(1318, 0.05, warmth=0.05), 1), (tone(1318 * 2.7, 0.015), 0.15), (noise(700, 2000, 0.004), 0.3)],
    louder=-5,
)
make(
    "rock_crack",
    lambda: [(noise(250, 1100, 0.02), 1), (tone(170, 0.03, to=110), 0.8), (noise(400, 1500, 0.01, seed=4), 0.6, 0.05)],
    louder=-1,
)
make(
    "rock_break",
    lambda: [
        (tone(130, 0.07, to=60), 1),
        *[(noise(200 + 60 * i, 1000 + 150 * i, 0.025, seed=i), 0.8 - 0.1 * i, 0.045 * i) for i in range(5)],
    ],
    louder=1,
    echo=0.15,
)
make(
    "wood_break",
    lambda: [
        (chime(MARIMBA, "C4 G3", 0.05, 0.2), 0.9),
        (noise(350, 1700, 0.02), 0.8),
        (noise(500, 2200, 0.012, seed=5), 0.6, 0.06),
        (noise(400, 1800, 0.01, seed=6), 0.4, 0.1),
    ],
    louder=-2,
    echo=0.12,
)
make(
    "balloon",
    lambda: [
        (tone(480, 0.02, to=1100), 0.9),
        (noise(500, 2600, 0.06, attack=0.004, to=0.5), 0.8, 0.01),
        *[(tone(p, 0.018, to=p * 1.9, bend=0.02), 0.35, 0.06 + 0.035 * i) for i, p in enumerate((520, 690, 440, 800))],
    ],
    echo=0.12,
)
make(
    "honey",
    lambda: [
        (tone(210, 0.06, to=420, bend=0.07, attack=0.02, warmth=0.4), 1),
        (tone(260, 0.04, to=610, bend=0.04, attack=0.01, warmth=0.3), 0.7, 0.1),
        (tone(720, 0.025, to=1500, bend=0.05, attack=0.015, warmth=0.05), 0.7, 0.03),
        (tone(980, 0.025, to=2100, bend=0.04, attack=0.01, warmth=0.05), 0.7, 0.12),
        (noise(250, 800, 0.04, attack=0.03), 0.25),
    ],
    louder=-2,
)
make(
    "honey_break",
    lambda: [
        (tone(300, 0.05, to=140, warmth=0.4), 1),
        (noise(300, 1300, 0.05, attack=0.01), 0.6),
        (noise(1000, 2800, 0.03, attack=0.008), 0.9),
        (tone(380, 0.03, to=820), 0.6, 0.08),
        (tone(900, 0.025, to=1900), 0.6, 0.08),
        (tone(460, 0.03, to=940), 0.5, 0.15),
        (tone(1100, 0.025, to=2300), 0.6, 0.15),
    ],
    echo=0.1,
)
make(
    "lock_shake",
    lambda: [
        (mix(tone(p, 0.025, warmth=0.5), (noise(900, 2600, 0.006, seed=i), 0.5)), 0.9, 0.075 * i)
        for i, p in enumerate((587, 523, 587))
    ],
    louder=-4,
)
make(
    "lock_crack",
    lambda: [(noise(900, 3200, 0.01), 0.8), (tone(880, 0.03, to=660, warmth=0.5), 0.8), (tone(220, 0.03), 0.6)],
    louder=-2,
    echo=0.12,
)
make(
    "unlock",
    lambda: [
        (tone(392, 0.02, warmth=0.5), 0.8),
        (noise(900, 2800, 0.006), 0.5),
        (chime(MUSIC_BOX, "G5 C6", 0.09, 0.4), 0.9, 0.07),
    ],
    echo=0.2,
)
make(
    "chain",
    lambda: [
        (mix(tone(p, 0.035, warmth=0.6), (noise(1200, 3200, 0.008, seed=i), 0.6)), 1 - 0.12 * i, t)
        for i, (p, t) in enumerate(((988, 0), (784, 0.05), (1175, 0.085), (880, 0.14), (698, 0.2)))
    ],
    louder=-2,
    echo=0.12,
)
make(
    "iron",
    lambda: [
        (tone(311, 0.11, warmth=0.5), 1),
        (tone(311 * 2.76, 0.06), 0.35),
        (tone(311 * 5.4, 0.05), 0.4),
        (noise(1000, 3000, 0.008), 0.5),
    ],
    louder=-2,
    echo=0.15,
)
make("step", lambda: [(tone(330, 0.02, to=240, warmth=0.3), 1), (chime(XYLOPHONE, "G4", 0, 0.06), 0.4)], louder=-9)
make(
    "wall",
    lambda: [
        (tone(210, 0.025, to=150, warmth=0.4), 1),
        (tone(1320, 0.016, to=1100), 0.7),
        (noise(1000, 2800, 0.008), 0.6),
    ],
    louder=-5,
)
make(
    "bush",
    lambda: [
        (noise(900 + 200 * (i % 3), 3200 + 300 * (i % 2), 0.03, attack=0.012, seed=i), 1 - 0.13 * i, 0.05 * i)
        for i in range(5)
    ],
    louder=-3,
)
make(
    "egg",
    lambda: [
        (noise(900, 3000, 0.008), 1),
        (noise(700, 2600, 0.007, seed=3), 0.7, 0.06),
        (tone(1250, 0.04, to=1700, bend=0.03, attack=0.01), 0.6, 0.16),
        (tone(1350, 0.05, to=1850, bend=0.03, attack=0.01), 0.6, 0.27),
    ],
    louder=-2,
)
make(
    "crunch",
    lambda: [
        *[(noise(500 + 90 * i, 2300, 0.014, seed=i), 1 - 0.1 * i, 0.032 * i) for i in range(5)],
        (tone(230, 0.025, to=140), 0.6),
    ],
    louder=-3,
)
make(
    "splat",
    lambda: [
        (noise(250, 1500, 0.035, attack=0.003, to=0.5), 1),
        (tone(280, 0.035, to=110), 0.9),
        (tone(300, 0.02, to=700), 0.4, 0.07),
    ],
    louder=-3,
)
make(
    "scissors",
    lambda: [
        (noise(1400, 3900, 0.03, attack=0.03, to=1.3), 0.7),
        (noise(1800, 4200, 0.008, seed=4), 1, 0.09),
        (tone(1175, 0.03, warmth=0.4), 0.35, 0.09),
    ],
    louder=-3,
)
make(
    "teleport",
    lambda: [
        (tone(250, 0.1, to=950, bend=0.12, attack=0.03, wobble=(24, 0.05)), 1),
        (noise(500, 1500, 0.08, attack=0.06, to=2.5), 0.3),
        (tone(1046, 0.07, warmth=0.05), 0.4, 0.2),
    ],
    louder=-2,
    echo=0.25,
)
make(
    "water",
    lambda: [
        (noise(250, 900, 0.22, attack=0.25, to=1.8), 1),
        *[
            (tone(p, 0.025, to=p * 1.7, bend=0.03), 0.22, 0.15 + 0.11 * i)
            for i, p in enumerate((360, 480, 320, 540, 420))
        ],
    ],
    louder=-4,
    echo=0.15,
)
make(
    "hammer",
    lambda: [
        (noise(300, 900, 0.06, attack=0.1, to=2), 0.3),
        (chime(MARIMBA, "C4", 0, 0.3, 120), 0.9, 0.17),
        (noise(900, 3000, 0.03), 1.5, 0.17),
        (tone(1400, 0.03, to=1150, warmth=0.3), 1, 0.17),
        (tone(140, 0.06, to=70), 0.9, 0.17),
    ],
    louder=1,
    echo=0.15,
)
make(
    "whirl",
    lambda: [
        *[
            (noise(280 + 130 * (i % 2), 900 + 350 * (i % 2), 0.11, attack=0.14, seed=i), 0.5 + 0.1 * i, 0.2 * i)
            for i in range(6)
        ],
        (tone(260, 0.3, to=780, bend=0.9, attack=0.4, wobble=(5, 0.12)), 0.25),
    ],
    louder=-1,
    echo=0.2,
)

# --- windows and buttons
make(
    "button_press",
    lambda: [
        (tone(420, 0.016, to=330, warmth=0.3), 1),
        (tone(1500, 0.011, to=1250), 0.65),
        (noise(1000, 3000, 0.004), 0.3),
    ],
    louder=-7,
)
make("switch", lambda: [(chime(MARIMBA, "E5", 0, 0.15), 1), (chime(MARIMBA, "A5", 0, 0.15), 0.8, 0.06)], louder=-5)
make(
    "window_open",
    lambda: [
        (noise(300, 1000, 0.06, attack=0.07, to=2.5), 0.5),
        (tone(330, 0.06, to=523, bend=0.06, attack=0.02), 0.8),
        (chime(MARIMBA, "C5", 0, 0.2), 0.35, 0.12),
    ],
    louder=-8,
)
make("swoosh", lambda: [noise(350, 1300, 0.06, attack=0.09, to=2.5)], louder=-5)
make("notice", lambda: [chime(VIBRAPHONE, "G5 E5", 0.12, 0.5)], louder=-2, echo=0.2)
make("tick", lambda: [(chime(XYLOPHONE, "C5", 0, 0.08), 1), (noise(700, 2000, 0.004), 0.3)], louder=-6)
make(
    "hurry",
    lambda: [
        (chime(MARIMBA, "G4 G4 C5", 0.13, 0.3), 1),
        (chime(PIZZICATO, "G3 G3 C4", 0.13, 0.3), 0.6),
        (chime(XYLOPHONE, "G5 G5 C6", 0.13, 0.3), 1.2),
    ],
    echo=0.12,
)

# --- winnings
make(
    "coin",
    lambda: [
        (chime(MUSIC_BOX, "E6", 0, 0.12), 0.6),
        (chime(MUSIC_BOX, "A6", 0, 0.4), 0.8, 0.055),
        (tone(880, 0.03, warmth=0.3), 0.5),
    ],
    louder=-4,
    echo=0.1,
)
make(
    "coins",
    lambda: [
        *[
            (chime(MUSIC_BOX, n, 0, 0.3), 0.9 - 0.04 * (i % 3), 0.05 * i)
            for i, n in enumerate("E6 A6 G6 C7 E6 A6 G6 C7".split())
        ],
        (tone(392, 0.06, to=784), 0.4, 0.36),
    ],
    louder=-2,
    echo=0.2,
)
make(
    "spend",
    lambda: [
        (chime(MUSIC_BOX, "E6", 0, 0.06), 0.7),
        (chime(XYLOPHONE, "A5", 0, 0.06), 0.6, 0.02),
        (noise(900, 2500, 0.006), 0.2),
    ],
    louder=-5,
)
make(
    "goal",
    lambda: [
        (tone(430, 0.045, to=860, bend=0.035, warmth=0.25), 1),
        (chime(KALIMBA, "A5", 0, 0.2), 0.35, 0.02),
        (noise(700, 1800, 0.005), 0.2),
    ],
    louder=-6,
)
make(
    "harvest",
    lambda: [tone(330, 0.035, to=600, bend=0.03), (noise(700, 2400, 0.03, attack=0.006), 0.4)],
    louder=-8,
)
for name, note, above, body in (("star_1", "E6", "E7", 330), ("star_2", "G6", "G7", 392)):
    make(
        name,
        lambda: [
            (chime(CELESTA, note, 0, 0.6), 1),
            (chime(GLOCKENSPIEL, above, 0, 0.6), 0.45, 0.05),
            (noise(3000, 7000, 0.1, attack=0.01), 0.12, 0.04),
            (tone(body, 0.05, to=2 * body), 0.5),
        ],
        echo=0.25,
        fading=0.16,
        louder=-1,
    )
make(
    "star_3",
    lambda: [
        (chime(CELESTA, "C7", 0, 0.7), 1),
        (chime(GLOCKENSPIEL, "E7 G7 C8", 0.06, 0.6), 0.55, 0.06),
        (chime(HARP, "C5 E5 G5 C6", 0.03, 0.8), 0.7),
        (noise(3000, 8000, 0.2, attack=0.02), 0.14, 0.06),
        (tone(523, 0.07, to=1046), 0.5),
    ],
    louder=1,
    echo=0.3,
    fading=0.22,
)
make(
    "crown",
    lambda: [(chime(MUSIC_BOX, "C6 G6", 0.07, 0.6), 0.6), (chime(BRASS, "C4 G4", 0.07, 0.35), 0.8)],
    echo=0.2,
)
make(
    "key",
    lambda: [(chime(MUSIC_BOX, "G6 D6 A6", 0.06, 0.4), 0.8), (noise(1500, 3500, 0.008), 0.25)],
    louder=-3,
    echo=0.2,
)
make(
    "life",
    lambda: [
        (tone(262, 0.06, to=392, warmth=0.3), 0.8),
        (tone(262, 0.08, to=523, warmth=0.3), 1, 0.14),
        (chime(VIBRAPHONE, "G5 C6", 0.05, 0.5), 0.6, 0.16),
    ],
    louder=-1,
    echo=0.15,
)
make(
    "gift",
    lambda: [
        (noise(700, 2400, 0.05, attack=0.03), 0.35),
        (chime(HARP, "G4 C5 D5 E5 G5 C6", 0.04, 0.7), 1, 0.05),
        (chime(CELESTA, "E6 G6", 0.08, 0.5), 0.5, 0.3),
    ],
    echo=0.25,
)
make(
    "chest_fall",
    lambda: [
        (tone(120, 0.08, to=58, warmth=0.4), 1),
        (chime(MARIMBA, "G3", 0, 0.3), 0.7),
        (noise(900, 3000, 0.035), 1.6),
        (tone(1568, 0.05, warmth=0.4), 0.6, 0.01),
        (noise(800, 2600, 0.014, seed=3), 0.8, 0.13),
        (tone(110, 0.03), 0.4, 0.13),
    ],
    louder=1,
    echo=0.15,
)
make(
    "chest_shake",
    lambda: [
        (mix(chime(MARIMBA, n, 0, 0.1), (noise(900, 2800, 0.012, seed=i), 1.2), (tone(p, 0.03), 0.8)), 0.9, 0.08 * i)
        for i, (n, p) in enumerate(zip("E4 D4 E4 C4".split(), (1568, 1318, 1760, 1175)))
    ],
    louder=-3,
)
make(
    "chest_open",
    lambda: [
        (tone(180, 0.1, to=330, bend=0.12, attack=0.04, wobble=(30, 0.04), warmth=0.5), 0.5),
        (noise(900, 2800, 0.015), 0.6, 0.16),
        *[
            (chime(HARP, n, 0, 0.8), 1, 0.18 + 0.04 * i, 0.25 * i - 0.75)
            for i, n in enumerate("C5 D5 E5 G5 A5 C6 E6".split())
        ],
        *[(chime(MUSIC_BOX, n, 0, 0.5), 0.6, 0.42 + 0.05 * i, 0.6 - 0.6 * i) for i, n in enumerate(("C6", "E6", "G6"))],
    ],
    louder=-3,
    echo=0.3,
    fading=0.2,
)
make(
    "chest_close",
    lambda: [
        (noise(400, 1200, 0.05, attack=0.05, to=0.6), 0.3),
        (tone(190, 0.04, to=100, warmth=0.6), 1, 0.11),
        (chime(MARIMBA, "C4", 0, 0.2), 0.6, 0.11),
        (noise(900, 2800, 0.02), 1.3, 0.11),
        (tone(1318, 0.04, warmth=0.4), 0.6, 0.13),
    ],
    louder=-1,
)
make(
    "piggy_break",
    lambda: [
        (noise(800, 3000, 0.03), 1),
        (tone(330, 0.04, to=160), 0.8),
        *[(tone(p, 0.05, warmth=0.3), 0.3, 0.03 * i) for i, p in enumerate((1046, 784, 1318, 880))],
        *[(chime(MUSIC_BOX, n, 0, 0.3), 0.5, 0.16 + 0.06 * i) for i, n in enumerate("A6 E6 G6 C7 A6".split())],
    ],
    louder=1,
    echo=0.2,
)
make(
    "confetti",
    lambda: [
        *[
            part
            for start, seat in ((0, -0.7), (0.07, 0.7))  # from both corners
            for part in ((tone(300, 0.025, to=900), 0.9, start, seat), (noise(500, 2500, 0.02), 0.9, start, seat))
        ],
        *[(noise(1500, 4000, 0.02, attack=0.008, seed=i), 0.3, 0.1 + 0.05 * i, 0.8 * (-1) ** i) for i in range(7)],
    ],
    louder=-1,
    echo=0.15,
)
make(
    "level_open",
    lambda: [
        (chime(MARIMBA, "C5 E5 G5 C6", 0.07, 0.3), 1),
        (tone(262, 0.07, to=523, bend=0.08), 0.5),
        (chime(CELESTA, "G6", 0, 0.5), 0.5, 0.28),
    ],
    echo=0.2,
    louder=-2,
)
make(
    "level_start",  # the curtain falls: the next song cuts in soon
    lambda: [
        (noise(300, 1000, 0.06, attack=0.07, to=2.5), 0.35),
        (chime(PIZZICATO, "C4 E4 G4 C5", 0.06, 0.12), 0.9),
        (chime(MARIMBA, "C5 E5 G5 C6", 0.06, 0.12), 0.7),
    ],
    louder=-2,
)

# --- animals, as toys would do them; most are heard from far away
make(
    "cow",
    lambda: [
        voice(
            [(0, 125), (0.25, 165), (0.7, 150), (1.05, 110)],
            [(0, (240, 620, 1900)), (0.3, (420, 800, 2200)), (0.8, (380, 720, 2200)), (1.05, (260, 620, 1900))],
            1.05,
        )
    ],
    louder=-8,
)
make(
    "sheep",
    lambda: [
        voice(
            [(0, 300), (0.1, 345), (0.6, 320), (0.8, 290)],
            [(0, (350, 1000, 2300)), (0.09, (720, 1350, 2500)), (0.8, (620, 1300, 2400))],
            0.8,
            flutter=(9, 0.6),
            breath=0.01,
        )
    ],
    louder=-9,
)
make(
    "goat",
    lambda: [
        voice(
            [(0, 390), (0.08, 460), (0.45, 430), (0.6, 370)],
            [(0, (450, 1300, 2500)), (0.08, (680, 1650, 2700)), (0.6, (600, 1500, 2600))],
            0.6,
            flutter=(14, 0.7),
            breath=0.01,
        )
    ],
    louder=-9,
)
make(
    "chicken",
    lambda: [
        (
            voice(
                [(0, 340 * up), (0.03, 520 * up), (length, 330 * up)],
                [(0, (500, 1200)), (0.04, (900, 1600)), (length, (600, 1300))],
                length,
            ),
            loud,
            start,
        )
        for up, length, loud, start in ((1, 0.12, 0.7, 0), (1.03, 0.12, 0.7, 0.2), (1.35, 0.3, 1, 0.4))
    ],
    louder=-9,
)
make(
    "rooster",
    lambda: [
        voice(
            [
                (0, 420),
                (0.12, 560),
                (0.2, 500),
                (0.26, 700),
                (0.42, 690),
                (0.5, 620),
                (0.6, 840),
                (1.0, 760),
                (1.25, 480),
            ],
            [(0, (700, 1300, 2500)), (0.55, (850, 1500, 2600)), (1.25, (600, 1200, 2400))],
            1.25,
            flutter=(26, 0.15),
        )
    ],
    louder=-9,
)
make(
    "goose",
    lambda: [
        (
            voice(
                [(0, 330), (0.05, 430), (0.24, 350)],
                [(0, (700, 1300, 2400)), (0.24, (600, 1200, 2300))],
                0.24,
                breath=0.02,
            ),
            0.9,
        ),
        (
            voice(
                [(0, 350), (0.05, 450), (0.3, 350)],
                [(0, (750, 1350, 2400)), (0.3, (600, 1200, 2300))],
                0.3,
                breath=0.02,
            ),
            1,
            0.3,
        ),
    ],
    louder=-9,
)
make(
    "duck",
    lambda: [
        (
            voice(
                [(0, 270), (0.03, 300), (0.16, 215)],
                [(0, (650, 1500, 2500)), (0.16, (800, 1250, 2300))],
                0.16,
                flutter=(55, 0.35),
                breath=0.02,
            ),
            1 - 0.2 * i,
            0.21 * i,
        )
        for i in range(3)
    ],
    louder=-3,
)
make(
    "bird",
    lambda: [
        (tone(p, 0.03, to=p * b, bend=0.03, attack=0.012, warmth=0.02), 0.9, t)
        for p, b, t in (
            (1500, 1.35, 0),
            (1900, 0.8, 0.13),
            (1500, 1.35, 0.26),
            (2000, 0.85, 0.38),
            (2000, 0.85, 0.48),
        )
    ],
    louder=-11,
    echo=0.25,
    fading=0.2,
)
make(
    "chick",
    lambda: [
        *[(tone(1500, 0.03, to=1950, bend=0.03, attack=0.012, warmth=0.05), 1 - 0.15 * i, 0.15 * i) for i in range(3)]
    ],
    louder=-6,
)
make(
    "lamb_happy",
    lambda: [
        (
            voice(
                [(0, 430), (0.12, 560), (0.35, 620)],
                [(0, (400, 1100, 2500)), (0.1, (800, 1500, 2700)), (0.35, (750, 1500, 2700))],
                0.35,
                flutter=(11, 0.45),
            ),
            1,
        ),
        (chime(MUSIC_BOX, "G6", 0, 0.3), 0.15, 0.25),
    ],
    louder=-3,
)
make(
    "lamb_sad",
    lambda: [
        voice(
            [(0, 470), (0.15, 480), (0.7, 330)],
            [(0, (400, 1000, 2400)), (0.15, (650, 1250, 2500)), (0.7, (450, 950, 2300))],
            0.7,
            flutter=(7, 0.5),
        )
    ],
    louder=-4,
)

# --- offers and the mini game
make(
    "acorn",
    lambda: [
        (chime(XYLOPHONE, "A4", 0, 0.08), 1),
        (tone(520, 0.02, to=330, warmth=0.4), 0.7),
        (noise(700, 2200, 0.006), 0.3),
    ],
    louder=-3,
)
make(
    "press",
    lambda: [
        (noise(500, 1500, 0.09, attack=0.12, to=0.6), 0.5),
        (tone(120, 0.09, to=58, warmth=0.5), 1, 0.3),
        (noise(250, 900, 0.04), 0.6, 0.3),
    ],
    echo=0.2,
)
make(
    "alarm",
    lambda: [(tone(p, 0.09, attack=0.02, warmth=0.3), 1, 0.22 * i) for i, p in enumerate((659, 523, 659, 523))],
    louder=-2,
    echo=0.15,
)
make(
    "pig",
    lambda: [
        (
            voice(
                [(0, 130), (0.06, 175), (length, 115)],
                [(0, (450, 900, 2200)), (0.07, (700, 1150, 2300)), (length, (400, 850, 2100))],
                length,
                flutter=(38, 0.6),
                breath=0.05,
            ),
            loud,
            start,
        )
        for length, loud, start in ((0.16, 0.8, 0), (0.26, 1, 0.21))
    ],
    louder=-3,
)


# --- far away, beneath the songs
def breath(low, high, slow, seed):
    """Air or water that swells and falls, `slow` seconds from one swell to the next."""
    raw = steady(low, high, 18, seed)
    return raw * (0.65 + 0.35 * np.sin(2 * np.pi * np.arange(len(raw)) / RATE / slow))


def chirps(pitch, times, seed):
    chance = np.random.default_rng(seed)
    return [
        (
            tone(p := pitch * chance.uniform(0.9, 1.1), 0.03, to=p * 1.25, bend=0.03, attack=0.012, warmth=0.02),
            0.3,
            t + d,
        )
        for t in times
        for d in (0, 0.12, 0.23)[: chance.integers(2, 4)]
    ]


make_bed(
    "meadow",
    16,
    lambda: [(breath(200, 900, 8, 1), 1), *chirps(1700, (3.1, 6.4, 12.7), 2), *chirps(2200, (4.6, 9.8), 3)],
    louder=-16,
)
make_bed("breeze", 16, lambda: [(breath(180, 700, 8, 4), 1), (breath(900, 2200, 5.33, 5), 0.15)], louder=-20)
make_bed(
    "pond",
    16,
    lambda: [
        (breath(250, 700, 4, 6), 1),
        (breath(600, 1800, 2.67, 7), 0.3),
        *[
            (tone(p, 0.05, to=p * 1.8, bend=0.06, attack=0.01), 0.22, t)
            for t, p in ((2.3, 420), (5.1, 520), (9.2, 380), (13.4, 470))
        ],
    ],
    louder=-15,
)
