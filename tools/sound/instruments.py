"""Notes on real instruments: General MIDI through fluidsynth."""
import struct
import subprocess
import tempfile
from pathlib import Path

import numpy as np
from scipy import signal

from synth import RATE, seated

FONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"
TICKS = 960  # a second

# Programs of General MIDI that the game uses.
CELESTA, GLOCKENSPIEL, MUSIC_BOX, VIBRAPHONE, MARIMBA, XYLOPHONE = 8, 9, 10, 11, 12, 13
ACCORDION, NYLON_GUITAR, BASS, PIZZICATO, HARP, TIMPANI, STRINGS = 21, 24, 32, 45, 46, 47, 48
CLARINET, FLUTE, OCARINA, PAD, KALIMBA = 71, 73, 79, 89, 108
BRASS, FRENCH_HORN = 61, 60
DRUMS = -1

STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def key(name):
    """The number of a note: "C4" is 60, "F#5", "Bb4"."""
    step = STEPS[name[0]] + name.count("#") - name[1:].count("b")
    return step + 12 * (int(name[-1]) + 1)


def _length(n):
    parts = [n & 127]
    while n := n >> 7:
        parts.insert(0, n & 127 | 128)
    return bytes(parts)


def _midi(notes, bends):
    channels, events = {}, []
    for program, start, pitch, length, loudness in notes:
        free = [c for c in range(16) if c != 9]
        channel = 9 if program == DRUMS else channels.setdefault(program, free[len(channels)])
        begin = round(start * TICKS)
        events.append((begin, 2, bytes([0x90 | channel, pitch, loudness])))
        events.append((begin + max(round(length * TICKS), 1), 0, bytes([0x80 | channel, pitch, 0])))
    for program, channel in channels.items():
        events.append((0, 1, bytes([0xC0 | channel, program])))
        for time, bend in bends:
            value = round(8192 + bend * 4095)
            events.append((round(time * TICKS), 1, bytes([0xE0 | channel, value & 127, value >> 7])))
    data, last = b"\0\xff\x51\x03" + struct.pack(">I", 500000)[1:], 0
    for time, _, event in sorted(events, key=lambda e: (e[0], e[1])):
        data += _length(time - last) + event
        last = time
    data += b"\0\xff\x2f\0"
    return b"MThd" + struct.pack(">IHHH", 6, 0, 1, TICKS // 2) + b"MTrk" + struct.pack(">I", len(data)) + data


def play(notes, seconds, room=False, bends=()):
    """Notes are (program, start, key, length, loudness to 127), times in seconds. Returns two rows: left and right."""
    with tempfile.TemporaryDirectory() as folder:
        midi, wave = Path(folder, "notes.mid"), Path(folder, "notes.raw")
        midi.write_bytes(_midi(notes, bends))
        reverb = f"-R {int(room)} -o synth.reverb.room-size=0.5 -o synth.reverb.level=0.5"
        options = f"-niq -r {RATE} -g 0.6 -C 0 {reverb} -O float -T raw"
        quiet = {"stdout": subprocess.DEVNULL, "stderr": subprocess.DEVNULL}
        subprocess.run(["fluidsynth", *options.split(), "-F", wave, FONT, midi], check=True, **quiet)
        sound = np.fromfile(wave, "<f4").reshape(-1, 2).T
    sound = signal.sosfilt(signal.butter(2, 30, "high", fs=RATE, output="sos"), sound)  # some push to one side
    count = round(seconds * RATE)
    return np.pad(sound, ((0, 0), (0, max(count - sound.shape[1], 0))))[:, :count]


def play_seated(notes, seconds, seats):
    """In a room, each program where it sits, from -1 for left to 1 for right."""
    if not seats:
        return play(notes, seconds, room=True)
    sound = np.zeros((2, round(seconds * RATE)))
    for program in {n[0] for n in notes}:
        sound += seated(play([n for n in notes if n[0] == program], seconds, room=True), seats.get(program, 0))
    return sound


def chime(program, names, step=0.0, length=1.0, loudness=100):
    """Notes after another, "C5 E5 G5", as one sound in the middle."""
    notes = [(program, i * step, key(n), length, loudness) for i, n in enumerate(names.split())]
    return play(notes, len(notes) * step + length + 0.4).mean(axis=0)
