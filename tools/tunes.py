"""Plays the tunes of a sounds.txt (docs/resources.md): notes in, samples out."""
import re

import numpy as np

RATE = 44100  # the one the game plays at: another would have to be converted
SEMITONES = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}

# Partials (multiple of the pitch, strength, seconds until it is nearly gone), and seconds to come in.
STRUCK = {
    "bell": ([(1, 1, 1.6), (2, 0.5, 1.0), (3.01, 0.2, 0.6), (4.2, 0.1, 0.35), (5.4, 0.04, 0.2)], 0.004),
    "wood": ([(1, 1, 0.45), (3.93, 0.22, 0.12), (9.2, 0.05, 0.04)], 0.002),
    "harp": ([(n, n ** -1.5, 1.7 / n ** 0.7) for n in range(1, 8)], 0.003),
    "bass": ([(1, 1, 1.3), (2, 0.4, 0.6), (3, 0.15, 0.3)], 0.012),
}
# Partials that last as long as the note, seconds to come in and to go, and how far two more voices are out of tune.
HELD = {
    "pad": ([(1, 1), (2, 0.35), (3, 0.12), (4, 0.05)], 0.5, 0.9, 0.004),
    "flute": ([(1, 1), (2, 0.18), (3, 0.06)], 0.06, 0.16, 0.001),
    "horn": ([(1, 1), (2, 0.6), (3, 0.4), (4, 0.2), (5, 0.1)], 0.04, 0.2, 0.003),
}
# Noise in a band around the pitch: how wide it is in octaves, seconds to come in, and whether it dies away by itself.
NOISE = {"brush": (1.6, 0.002, True), "air": (1.2, 0.25, False)}
PLACES = {"harp": -0.35, "bell": 0.3, "wood": -0.15, "flute": 0.2, "brush": 0.4, "horn": -0.25}


def pitch(name):
    match = re.fullmatch(r"([a-g])(#?)(\d)", name)
    if not match:
        raise ValueError(f"{name} is no note")
    return 440 * 2 ** ((SEMITONES[match[1]] + bool(match[2]) - 9) / 12 + int(match[3]) - 4)


def play(voice, begin, end, seconds, random):
    """One note, sliding from one pitch to the other."""
    def cycles(length):
        t = np.arange(int(length * RATE)) / RATE
        way = np.minimum(t / seconds, 1)
        return t, np.cumsum(begin * (end / begin) ** way) / RATE

    if voice in STRUCK:
        partials, attack = STRUCK[voice]
        low = min(1.6, (330 / begin) ** 0.35)  # low notes ring longer
        t, phase = cycles(max(partials[0][2] * low, seconds if end != begin else 0))
        sound = sum(strength * np.exp(-4.6 * t / (time * low)) * np.sin(2 * np.pi * phase * multiple)
                    for multiple, strength, time in partials if multiple * max(begin, end) < RATE * 0.45)
        release = 0.03
    elif voice in HELD:
        partials, attack, release, detune = HELD[voice]
        t, phase = cycles(seconds + release)
        sound = sum(strength * np.sin(2 * np.pi * (phase * multiple * tuning + shift))
                    for multiple, strength in partials if multiple * max(begin, end) < RATE * 0.45
                    for tuning, shift in ((1 - detune, 0.3), (1, 0), (1 + detune, 0.7))) / 3
    elif voice in NOISE:
        width, attack, dies = NOISE[voice]
        release = 0.15 if dies else 0.35
        t, _ = cycles(seconds + release)
        bands = []
        for center in (begin, end):
            spectrum = np.fft.rfft(random.standard_normal(len(t)))
            octaves = np.log2(np.maximum(np.fft.rfftfreq(len(t), 1 / RATE), 1) / center)
            bands.append(np.fft.irfft(spectrum * np.exp(-(2 * octaves / width) ** 2), len(t)))
        way = np.minimum(t / seconds, 1)
        sound = bands[0] * np.cos(way * np.pi / 2) + bands[1] * np.sin(way * np.pi / 2)
        sound *= (np.exp(-9 * t / seconds) if dies else 1) / (np.sqrt(np.mean(sound ** 2)) * 2 + 1e-9)
    else:
        raise ValueError(f"{voice} is no instrument")
    return sound * np.minimum(t / attack, 1) * np.clip((t[-1] - t) / release, 0, 1)


def read_voice(words):
    """[(beats, [(begin, end)], strength)]; a rest has no pitches."""
    notes, beats, strength = [], 1.0, 1.0
    for word in words:
        match = re.fullmatch(r"([^:*]+)(?::([\d.]+))?(?:\*([\d.]+))?", word)
        if not match:
            raise ValueError(f"{word} is no note")
        beats = float(match[2] or beats)
        strength = float(match[3] or strength)
        pitches = []
        for name in match[1].split("+") if match[1] != "-" else []:
            begin, _, end = name.partition(">")
            pitches.append((pitch(begin), pitch(end or begin)))
        notes.append((beats, pitches, strength))
    return notes


def make_tune(options, voices):
    """Samples from −1 to 1, left and right. A tune that loops ends where it began, echo and all."""
    random = np.random.default_rng(7)
    beat = 60 / float(options.get("tempo", 120))
    loop = "loop" in options
    voices = [(words[0], read_voice(words[1:])) for words in voices]
    length = max(sum(note[0] for note in notes) for _, notes in voices) * beat
    size = int(length * RATE) if loop else int((length + 3.5) * RATE)
    out = np.zeros((2, size))
    for voice, notes in voices:
        at, known = 0.0, {}
        left, right = np.sqrt((1 - PLACES.get(voice, 0)) / 2), np.sqrt((1 + PLACES.get(voice, 0)) / 2)
        while at < length - 0.001:  # a short voice begins again until the longest has ended
            for beats, pitches, strength in notes:
                if at >= length - 0.001:
                    break
                for key in ((begin, end, beats) for begin, end in pitches):
                    if key not in known:
                        known[key] = play(voice, key[0], key[1], beats * beat, random)
                    where = (int(at * RATE) + np.arange(len(known[key]))) % size
                    np.add.at(out[0], where, known[key] * strength * left)
                    np.add.at(out[1], where, known[key] * strength * right)
                at += beats * beat
            if not loop:
                break

    room = float(options.get("room", 0.25))
    t = np.arange(int(1.6 * RATE)) / RATE
    total = size if loop else size + len(t)
    for side in range(2):
        echo = random.standard_normal(len(t)) * np.exp(-5 * t / 1.2) * np.minimum(t / 0.02, 1)
        echo = np.convolve(echo, np.ones(5) / 5, "same")
        echo /= np.sqrt(np.sum(echo ** 2))
        folded = np.zeros(total)
        np.add.at(folded, np.arange(len(echo)) % total, echo)
        wet = np.fft.irfft(np.fft.rfft(out[side], total) * np.fft.rfft(folded), total)[:size]
        out[side] += room * wet
    if not loop:
        loud = np.nonzero(np.max(np.abs(out), axis=0) > np.max(np.abs(out)) * 0.004)[0]
        out = out[:, :loud[-1] + 1]
        out *= np.minimum(np.arange(out.shape[1])[::-1] / (0.05 * RATE), 1)

    # As loud as asked for where it is loudest, for the ear: what counts is a third of a second, not a peak.
    power = np.cumsum(np.concatenate([[0], np.mean(out ** 2, axis=0)]))
    window = min(int(0.3 * RATE), len(power) - 1)
    loudest = np.sqrt(np.max(power[window:] - power[:-window]) / (0.3 * RATE))
    out *= min(10 ** (float(options.get("level", -20)) / 20) / loudest, 0.8 / np.max(np.abs(out)))
    return out


def wave(samples):
    """A 16-bit wave file."""
    data = (samples.T * 32767).astype("<i2").tobytes()
    header = b"RIFF" + (36 + len(data)).to_bytes(4, "little") + b"WAVEfmt " + (16).to_bytes(4, "little")
    header += b"".join(value.to_bytes(size, "little") for value, size in
                       [(1, 2), (2, 2), (RATE, 4), (RATE * 4, 4), (4, 2), (16, 2)])
    return header + b"data" + len(data).to_bytes(4, "little") + data
