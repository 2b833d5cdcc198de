"""Building blocks of the effects: things that are struck, blown, wound up and shaken.

Sounds are arrays of samples, with one channel. `r` is the random generator of the take."""
from functools import cache

import numpy as np
from scipy import signal

from sound.audio import RATE, gain, loudest
from sound.orchestra import play

# How materials sound when they are struck. Each has: its overtones as multiples of the lowest tone; how many
# seconds the lowest tone lasts; how much sooner the higher ones end; how loud the noise of the strike is; how
# far overtones deviate by chance.
MATERIALS = {
    'board': ((1, 1.58, 2.24, 2.92, 3.56, 4.65, 6.1), 0.16, 0.9, 0.5, 0.05),   # planks, walls, crates
    'block': ((1, 2.76, 5.4, 8.93), 0.09, 0.6, 0.25, 0.01),                    # a small piece of hard wood
    'tin': ((1, 1.31, 1.72, 2.07, 2.66, 3.18, 3.83, 4.61, 5.37, 6.5, 7.9, 9.3, 11.7), 0.32, 0.35, 0.3, 0.04),
    'bell': ((1, 2.0, 3.0, 4.17, 5.43, 6.79), 0.9, 0.7, 0.05, 0.002),          # toy piano, glockenspiel
    'coin': ((1, 1.51, 2.33, 2.81, 3.6), 0.3, 0.4, 0.1, 0.02),
    'glass': ((1, 1.43, 2.32, 3.19, 4.25, 5.3), 0.22, 0.5, 0.2, 0.03),
    'spring': ((1, 1.09, 1.93, 2.11, 3.02, 3.3, 4.4, 5.2), 0.6, 0.3, 0.1, 0.02),
    'vinyl': ((1, 1.5, 2.3), 0.07, 0.8, 0.3, 0.04),                            # the hollow body of a vinyl toy
}


def clock(seconds):
    return np.arange(int(seconds * RATE)) / RATE


def curve(seconds, *points):
    """Returns one value for each sample, on a line through `points`, which are evenly spaced in time. For
    pitches and loudness that change."""
    return np.interp(clock(seconds), np.linspace(0, seconds, len(points)), points)


def fade(sound, attack=0.002, end=None):
    """Fades a sound in within `attack` seconds, then lets it die away: it is 60 dB softer after `end`
    seconds, by default its whole length."""
    t = np.arange(len(sound)) / RATE
    end = end or len(sound) / RATE
    return sound * np.minimum(1, t / max(attack, 1e-4)) * 10 ** (-3 * np.maximum(0, t - attack) / end)


def shaped(sound, *points):
    """Changes the loudness of a sound while it lasts. `points` are the loudness at evenly spaced moments,
    from its beginning to its end."""
    return sound * np.interp(np.linspace(0, 1, len(sound)), np.linspace(0, 1, len(points)), points)


def mix(*parts):
    """Adds sounds, which all begin at once."""
    total = np.zeros(max(map(len, parts)))
    for part in parts:
        total[:len(part)] += part
    return total


def late(seconds, sound):
    return np.concatenate([np.zeros(int(seconds * RATE)), sound])


def band(sound, low=None, high=None, steep=2):
    """Keeps the frequencies between `low` and `high` Hz."""
    if low:
        sound = signal.sosfilt(signal.butter(steep, low, 'high', fs=RATE, output='sos'), sound)
    if high:
        sound = signal.sosfilt(signal.butter(steep, high, 'low', fs=RATE, output='sos'), sound)
    return sound


def hiss(r, seconds, low=None, high=None):
    """Returns noise between the frequencies `low` and `high` in Hz. Its loudness does not depend on them."""
    sound = band(r.standard_normal(int(seconds * RATE) + 2000), low, high)[2000:]
    return 0.3 * sound / (np.sqrt(np.mean(sound ** 2)) + 1e-9)


def tone(seconds, pitch, *overtones):
    """A tone. `pitch` in Hz is a number or a curve; `overtones` are the strengths of 2, 3, 4 … times the
    pitch."""
    turn = 2 * np.pi * np.cumsum(np.broadcast_to(pitch, int(seconds * RATE))) / RATE
    return np.sin(turn) + sum(strength * np.sin(n * turn) for n, strength in enumerate(overtones, 2) if strength)


def thump(seconds, start, end, drop=0.04):
    """A dull blow, as on a large drum or floor. Its pitch falls from `start` to `end` within about `drop`
    seconds. Overtones are added, since a phone's speaker cannot play the lowest tone."""
    t = clock(seconds)
    turn = 2 * np.pi * np.cumsum(end + (start - end) * np.exp(-t / drop)) / RATE
    return sum(strength * fade(np.sin(n * turn), 0.002, seconds / n ** 0.9)
               for n, strength in enumerate((1, 0.6, 0.5, 0.4, 0.3, 0.2), 1))


def punch(r, low, long=0.15):
    """What makes a blow strong on a phone: a click at once, then a body whose pitch drops to `low`, between 200 and 900
    Hz."""
    body = squash(tone(long, low * (1 + 1.5 * np.exp(-clock(long) / 0.014)), 0.5, 0.35, 0.2), 2)
    return mix(0.8 * fade(hiss(r, 0.012, 1200, 9000), 0.0002, 0.012), fade(body, 0.0008, 1.2 * long))


def pop(seconds, start, end):
    """A cork or bubble: loud at once, with a pitch that changes from `start` to `end`."""
    cork = fade(tone(seconds, curve(seconds, start, end), 0.25, 0.1), 0.001, seconds * 1.3)
    return cork * np.minimum(1, clock(seconds)[::-1] / 0.004)


def crunch(r, seconds, low=250, high=3500):
    """The short noise of material that is crushed."""
    return fade(hiss(r, seconds, low, high), 0.001, seconds)


def strike(r, material, pitch, size=1.0):
    """One strike on a piece of material. A larger `size` sounds longer."""
    overtones, length, damping, click, stray = MATERIALS[material]
    seconds = min(3, length * size * 1.1 + 0.02)
    t = clock(seconds)
    sound = np.zeros(len(t))
    for n, overtone in enumerate(overtones):
        frequency = pitch * overtone * (r.uniform(1 - stray, 1 + stray) if n else 1)
        if frequency < 0.45 * RATE:
            lasts = length * size / overtone ** damping
            sound += r.uniform(0.5, 1) / (1 + 0.35 * n) * np.sin(2 * np.pi * frequency * t) * 10 ** (-3 * t / lasts)
    knock = fade(hiss(r, 0.02, pitch, min(16000, pitch * 12)), 0.0005, 0.012)
    sound = mix(sound / 2, 2 * click * knock)
    return sound * np.minimum(1, t[::-1] / 0.005)


# Recorded drums: (bank of the sound font, instrument, key).
DRUMS = {'bass drum': (128, 48, 36), 'taiko': (0, 116, 45), 'timpani': (0, 47, 40), 'snare': (128, 48, 38),
         'cymbal': (128, 48, 59), 'whip': (128, 0, 28), 'castanets': (128, 0, 85), 'sticks': (128, 0, 31),
         'guiro': (128, 0, 74)}


@cache
def recorded(bank, program, key):
    sound = play([(0, 1.2, key, 0.95)], bank, program).mean(axis=1)
    sound = sound[np.flatnonzero(np.abs(sound) > 0.02 * np.abs(sound).max())[0]:]
    return sound / np.abs(sound).max()


def drum(r, name, slower=1.0, seconds=1.5):
    """A recorded drum. `slower` 2 plays it half as fast, so that it sounds twice as large."""
    sound = recorded(*DRUMS[name])
    place = np.arange(0, min(len(sound), seconds * RATE / slower) - 1, 1 / (slower * r.uniform(0.96, 1.04)))
    return fade(np.interp(place, np.arange(len(sound)), sound), 0.0002, 2 * seconds)


def shower(r, material, count, seconds, low, high, size=1.0, fall=2.0):
    """Many small pieces that fall one after the other. With `fall` above 1, most of them fall early."""
    parts = []
    for when in np.sort(r.random(count) ** fall) * seconds:
        pitch = low * (high / low) ** r.random()
        parts.append(late(when, r.uniform(0.2, 1) * (1 - 0.7 * when / seconds) * strike(r, material, pitch, size)))
    return mix(*parts) / count ** 0.3


def bounce(r, material, pitch, count, gap, size=1.0, keep=0.7):
    """An object that bounces until it lies still: each bounce is shorter and quieter by the factor `keep`."""
    parts, when, force = [], 0, 1
    for _ in range(count):
        parts.append(late(when, force * strike(r, material, pitch * r.uniform(0.98, 1.02), size)))
        when, gap, force = when + gap, gap * keep, force * keep
    return mix(*parts)


def ratchet(r, seconds, start, end, pitch=1900):
    """The clicks of a wind-up key, from `start` to `end` clicks per second."""
    turns = np.cumsum(curve(seconds, start, end)) / RATE
    clicks = np.flatnonzero(np.diff(np.floor(turns))) / RATE
    return mix(np.zeros(int(seconds * RATE)),
               *(late(when, r.uniform(0.7, 1) * strike(r, 'block', pitch * (1.12 if n % 2 else 1), 0.35)) for n,
                 when in enumerate(clicks)))


def pitch(name):
    """Converts the name of a note to Hz: 'A4' is 440."""
    return 440 * 2 ** (('C C# D Eb E F F# G Ab A Bb B'.split().index(name[:-1]) - 9) / 12 + int(name[-1]) - 4)


def chime(r, notes, gap=0.07, material='bell', size=1.0):
    """Strikes several notes one after the other, such as 'D5 F#5 - A5', where '-' is a pause. The music is in
    D major, so use its notes."""
    return mix(*(late(n * gap, r.uniform(0.85, 1) * strike(r, material, pitch(name), size))
                 for n, name in enumerate(notes.split()) if name != '-'))


def whoosh(r, seconds, start, middle, end, wide=0.5, peak=0.5):
    """Air that something pushes aside: noise whose pitch goes from `start` through `middle` to `end` Hz. It
    reaches `middle`, and is loudest, at `peak`, a share of its length."""
    def pushed(t, f):
        return np.exp(-(np.log((f + 1) / np.interp(t / seconds, [0, peak, 1], [start, middle, end])) / wide) ** 2)

    air = paint(hiss(r, seconds, 80), pushed)
    place = np.arange(len(air)) / len(air)
    return air * np.interp(place, [0, peak / 2, peak, (1 + peak) / 2, 1], [0, 0.3, 1, 0.3, 0])


def boing(r, seconds, start, end, wobble=14):
    """A spring that is let go."""
    t = clock(seconds)
    line = end + (start - end) * np.exp(-5 * t / seconds)
    return fade(tone(seconds, line * (1 + 0.09 * np.sin(2 * np.pi * wobble * t) * np.exp(-2 * t / seconds)), 0.5, 0.35,
                     0.2, 0.12), 0.002, seconds)


def tube(sound, pitch, ring=0.7):
    """Plays a sound through a tube or tin, which emphasises one pitch."""
    delay = int(RATE / pitch)
    return signal.lfilter([1 - ring], np.concatenate([[1], np.zeros(delay - 1), [-ring]]), sound)


def paint(sound, picture):
    """Filters a sound: `picture(time, frequency)` returns how much of it passes, from 0 to 1."""
    pad = np.concatenate([sound, np.zeros(1024)])
    frequency, time, spectrum = signal.stft(pad, RATE, nperseg=1024, noverlap=768)
    return signal.istft(spectrum * picture(time[None], frequency[:, None]), RATE, nperseg=1024,
                        noverlap=768)[1][:len(sound)]


def closing(sound, start, end, seconds):
    """Filters a sound: the highest frequency that passes moves from `start` to `end` Hz within `seconds`. If
    `end` is lower, the sound becomes duller."""
    return paint(sound, lambda t, f: 1 / (1 + (f / (end + (start - end) * np.exp(-t / seconds * 3))) ** 4))


def squash(sound, drive):
    """Overdrives a sound: it becomes louder and rougher, but never exceeds 1."""
    return np.tanh(drive * sound / (np.abs(sound).max() + 1e-9))


def crisp(sound, decibels=4):
    """Makes blows and wreckage less boxy: softer between 300 and 600 Hz, where all of them are loud, and louder between 2
    and 4 kHz, where the ear tells a blow from music."""
    for middle, change in ((424, -decibels), (2830, decibels)):
        turn, strength = 2 * np.pi * middle / RATE, 10 ** (change / 40)
        wide, cosine = np.sin(turn) / 2.8, -2 * np.cos(turn)
        sound = signal.lfilter([1 + wide * strength, cosine, 1 - wide * strength], [1 + wide / strength, cosine, 1 - wide / strength], sound)
    return sound


def for_phones(sound, most=3):
    """Adds overtones to a deep sound, from which the ear guesses the deep tones that a phone's speaker cannot play.
    Without what lies below 400 Hz, the sound is then at most some `most` decibels softer."""
    def lost(sound):
        return loudest(sound) - loudest(band(sound, 400, steep=3))

    overtones = band(squash(band(sound, 60, 350), 4), 400, 1800, 3)
    overtones *= gain(loudest(sound) - loudest(overtones))
    for strength in np.arange(0, 0.85, 0.05):
        heard = sound + strength * overtones
        if lost(heard) <= most:
            break
    return heard


def street(sound, strength=0.3):
    """Adds the echo of a street: a few blurred repetitions, each softer than the one before."""
    r, echo = np.random.default_rng(7), np.zeros(int(0.55 * RATE))
    for delay, level, blur in ((0.05, 1, 0.03), (0.11, 0.8, 0.05), (0.19, 0.5, 0.08), (0.3, 0.3, 0.12)):
        first, length = int(delay * RATE), int(blur * RATE)
        echo[first:first + length] += level * r.standard_normal(length) * np.hanning(length) / np.sqrt(length * 0.375)
    return mix(sound, strength * band(signal.fftconvolve(sound, echo), 150, 2800, 1))


def circle(sound, seconds):
    """Makes a loop: adds what sounds after the end to the beginning. For sounds whose rhythm fits the
    length."""
    length = int(seconds * RATE)
    return np.pad(sound, (0, -len(sound) % length)).reshape(-1, length).sum(axis=0)


def loop(sound, overlap=0.5):
    """Makes a loop: fades the end into the beginning. For noise and crowds."""
    n = int(overlap * RATE)
    rise = np.sqrt(np.linspace(0, 1, n))
    joined = sound[:-n].copy()
    joined[:n] = joined[:n] * rise + sound[-n:] * rise[::-1]
    return joined
