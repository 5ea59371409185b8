"""What the effects are made of: tones, noise, voices, rooms; and how a finished sound is levelled and written."""
import subprocess
import tempfile
import wave
from pathlib import Path

import numpy as np
from scipy import signal

RATE = 48000
LOWER_RATE = 32000  # for what is long; next to nothing of it lies above 12 kHz
CONTENT = Path(__file__).resolve().parents[2] / "content" / "sound"


def _times(length):
    return np.arange(round(length * RATE)) / RATE


def _shape(t, attack, decay):
    rise = 0.5 - 0.5 * np.cos(np.pi * np.clip(t / attack, 0, 1))
    return rise * np.exp(-np.maximum(t - attack, 0) / decay)


def tone(pitch, decay, to=None, bend=0.03, attack=0.002, warmth=0.15, wobble=(0, 0)):
    """A round tone. It glides towards the pitch `to`, most of the way within `bend` seconds."""
    t = _times(attack + 7 * decay)
    end = pitch if to is None else to
    hertz = end + (pitch - end) * np.exp(-t / bend)
    hertz *= 1 + wobble[1] * np.sin(2 * np.pi * wobble[0] * t)
    phase = 2 * np.pi * np.cumsum(hertz) / RATE
    return (np.sin(phase) + warmth * np.sin(2 * phase)) * _shape(t, attack, decay)


def noise(low, high, decay, attack=0.002, to=None, seed=1):
    """Breath between two frequencies; `to`, by how much they have been multiplied at its end."""
    t = _times(attack + 7 * decay)
    raw = np.random.default_rng(seed).standard_normal(len(t))
    if to is None:
        made = signal.sosfilt(signal.butter(2, [low, high], "band", fs=RATE, output="sos"), raw)
    else:
        made, state, block = np.zeros(len(t)), np.zeros((2, 2)), 240
        for i in range(0, len(t), block):
            part = min(t[i] / (attack + 3 * decay), 1)
            band = np.clip(np.array([low, high]) * to**part, 20, 16000)
            band_pass = signal.butter(2, band, "band", fs=RATE, output="sos")
            made[i : i + block], state = signal.sosfilt(band_pass, raw[i : i + block], zi=state)
    return made / (np.std(made) * 3 + 1e-9) * _shape(t, attack, decay)


def steady(low, high, length, seed=1):
    """Breath that goes on as it began."""
    raw = np.random.default_rng(seed).standard_normal(round(length * RATE))
    return signal.sosfilt(signal.butter(2, [low, high], "band", fs=RATE, output="sos"), raw)


def voice(pitches, vowels, length, flutter=(0, 0), breath=0.0):
    """An animal's: its pitch at times [(0, 200), (0.5, 150)], and vowels, the frequencies that its mouth lets through,
    at times [(0, (300, 800)), ...]. Flutter is how fast and how much it bleats."""
    t = _times(length)
    hertz = np.interp(t, *zip(*pitches))
    phase = 2 * np.pi * np.cumsum(hertz) / RATE
    times = [v[0] for v in vowels]
    mouth = [np.interp(t, times, [v[1][i] for v in vowels]) for i in range(len(vowels[0][1]))]
    made = np.zeros(len(t))
    for overtone in range(1, 24):
        at = overtone * hertz
        loud = sum(0.6**i / (1 + ((at - m) / (90 + 0.08 * m)) ** 2) for i, m in enumerate(mouth))
        made += np.where(at < 5000, loud, 0) / overtone**0.4 * np.sin(overtone * phase)
    made += breath * np.random.default_rng(1).standard_normal(len(t))
    made *= 1 - flutter[1] * (0.5 + 0.5 * np.sin(2 * np.pi * flutter[0] * t))
    ends = np.minimum(np.clip(t / 0.03, 0, 1), np.clip((length - t) / 0.08, 0, 1))
    return soften(made * np.sin(ends * np.pi / 2), 4500)


def mix(*parts):
    """Parts are sounds, (sound, loudness), (sound, loudness, start) or (sound, loudness, start, seat). A seat is a place
    from -1 for left to 1 for right; where one has it, the result has two rows."""
    parts = [p if isinstance(p, tuple) else (p,) for p in parts]
    parts = [p + (1, 0, 0)[len(p) - 1 :] for p in parts]
    parts = [(p, loudness, round(RATE * start), seat) for p, loudness, start, seat in parts]
    all_of_it = np.zeros((2, max(len(p) + start for p, _, start, _ in parts)))
    for part, loudness, start, seat in parts:
        all_of_it[:, start : start + len(part)] += seated(loudness * part / np.max(np.abs(part)), seat)
    return all_of_it if any(seat for *_, seat in parts) else all_of_it[0]


def seated(sound, seat):
    return sound * np.array([[min(1, 1 - seat)], [min(1, 1 + seat)]])


def soften(sound, above):
    return signal.sosfilt(signal.butter(1, above, "low", fs=RATE, output="sos"), sound)


def room(sound, amount=0.2, decay=0.12, seed=2):
    rows = np.atleast_2d(sound)
    wet = np.array([signal.fftconvolve(rows.mean(axis=0), _echo(decay, seed + side)) for side in range(len(rows))])
    dry = np.pad(rows, ((0, 0), (0, wet.shape[1] - rows.shape[1])))
    heard = dry + amount * wet * np.max(np.abs(sound)) / np.max(np.abs(wet))
    return heard if len(rows) > 1 else heard[0]


def _echo(decay, seed):
    t = _times(6 * decay)
    echo = np.random.default_rng(seed).standard_normal(len(t)) * np.exp(-t / decay) * np.clip(t / 0.01, 0, 1)
    return signal.sosfilt(signal.butter(1, [250, 3500], "band", fs=RATE, output="sos"), echo)


# How loud the ear finds a frequency, as broadcasters measure it.
EAR = np.array(
    [
        [1.53512485958697, -2.69169618940638, 1.19839281085285, 1, -1.69065929318241, 0.73248077421585],
        [1, -2, 1, 1, -1.99004745483398, 0.99007225036621],
    ]
)


def on_phone(sound):
    return signal.sosfilt(signal.butter(3, 700, "high", fs=RATE, output="sos"), sound)


def loudness(sound, over=RATE // 10):
    """Of the loudest tenth of a second, or of another number of samples, in decibels."""
    heard = np.atleast_2d(signal.sosfilt(EAR, sound))
    sums = np.cumsum(np.pad(np.sum(heard**2, axis=0), (over, over)))
    return 10 * np.log10(np.max(sums[over:] - sums[:-over]) / over + 1e-12)


def level(sound, decibels, over=RATE // 10, most=0.89):
    """Brings a sound to a loudness; peaks that stand out are rounded."""
    for _ in range(3):
        sound = sound * 10 ** ((decibels - loudness(sound, over)) / 20)
        sound = most * np.tanh(sound / most)
    return sound


def trim(sound):
    """Without silence around it, and with ends that don't click."""
    flat = np.max(np.abs(np.atleast_2d(sound)), axis=0)
    heard = np.nonzero(flat > np.max(flat) * 0.002)[0]
    sound = np.array(sound[..., max(heard[0] - 24, 0) : heard[-1] + 1])
    rise, fall = 24, min(960, sound.shape[-1] // 4)
    sound[..., :rise] *= np.linspace(0, 1, rise)
    sound[..., -fall:] *= np.linspace(1, 0, fall) ** 2
    return sound


def write(name, sound, quality=3, rate=RATE):
    rows = np.atleast_2d(sound)
    if rate != RATE:
        rows = signal.resample(rows, round(rows.shape[1] * rate / RATE), axis=1)  # as a ring, for loops
    target = CONTENT / f"{name}.ogg"
    target.parent.mkdir(parents=True, exist_ok=True)
    with tempfile.TemporaryDirectory() as folder:
        plain = Path(folder, "sound.wav")
        with wave.open(str(plain), "wb") as file:
            file.setnchannels(len(rows))
            file.setsampwidth(2)
            file.setframerate(rate)
            file.writeframes(np.round(rows.T * 32767).astype("<i2").tobytes())
        subprocess.run(["oggenc", "-Q", "-s", "1", "-q", str(quality), "-o", target, plain], check=True)
