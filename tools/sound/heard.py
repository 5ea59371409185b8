#!/usr/bin/python3
"""What a journey sounds like, second by second: heard.py build/release/shots/level.wav

Such a file comes from the step "record level.wav" in a journey. Prints how loud each second is to the ear, its highest
sample, and what began in it. Songs lie around -25 decibels, a tap's pops around -18; a sample of 1 is the limit.
"""
import sys
import wave
from collections import Counter
from pathlib import Path

import numpy as np

from synth import RATE, loudness

path = Path(sys.argv[1])
with wave.open(str(path)) as file:
    samples = np.frombuffer(file.readframes(file.getnframes()), "<i2").reshape(-1, 2).T / 32768
begins = [line.split("\t") for line in path.with_suffix(".txt").read_text().splitlines()]

for second in range(samples.shape[1] // RATE):
    part = samples[:, second * RATE : (second + 1) * RATE]
    began = Counter(name for begin, _, name in begins if int(float(begin)) == second)
    names = ", ".join(f"{name} x{count}" if count > 1 else name for name, count in began.items())
    print(f"{second:4} {loudness(part, over=RATE):6.1f} {np.max(np.abs(part)):5.2f}  {names}")
