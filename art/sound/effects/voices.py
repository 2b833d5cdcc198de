"""Synthetic voices: a buzz as from vocal folds, filtered by the resonances of a mouth."""
import numpy as np

from sound.audio import RATE
from sound.effects.parts import band, clock, curve, hiss, mix, paint

# The resonances of an adult person's mouth for each vowel, in Hz. Those of larger animals are lower.
VOWELS = {
    'a': (730, 1090, 2440, 3400), 'o': (500, 840, 2410, 3300), 'u': (310, 800, 2240, 3200),
    'e': (530, 1840, 2480, 3500), 'i': (280, 2290, 3010, 3700), 'r': (420, 1250, 1600, 3100),
    'n': (270, 1100, 2100, 3300), 'm': (230, 800, 2000, 3000),
}


def mouth(sound, vowels, size=1.0, open=1.0):
    """Filters a buzz or noise so that it speaks these vowels one after the other."""
    seconds = len(sound) / RATE

    def picture(time, frequency):
        total = 0
        for n, strength in enumerate((1, 0.7, 0.45, 0.3)):
            centre = np.interp(time * (len(vowels) - 1) / seconds, range(len(vowels)),
                               [VOWELS[vowel][n] / size for vowel in vowels])
            width = (70 + 0.06 * centre) * open
            total = total + strength / (1 + ((frequency - centre) / width) ** 2)
        return total + 0.02
    return paint(sound, picture)


def folds(r, seconds, pitch, rough=0.0, growl=0.0, tense=0.5):
    """The buzz of vocal folds. `rough` makes pulses differ, as in a hoarse or very large throat. `growl` adds
    a flutter of about thirty times per second. `tense` makes the buzz brighter, as in a loud voice."""
    starts, forces, now = [], [], 0.0
    while now < seconds:
        starts.append(now)
        forces.append(1 + rough * r.uniform(-0.5, 0.5) - 0.45 * rough * (len(starts) % 2))
        now += (1 + (0.008 + 0.09 * rough) * r.standard_normal()) / pitch[min(int(now * RATE), len(pitch) - 1)]
    starts, t = np.array(starts + [now]), clock(seconds)
    pulse = np.searchsorted(starts, t, 'right') - 1
    place = (t - starts[pulse]) / np.maximum(1e-4, starts[pulse + 1] - starts[pulse])
    shut = 0.2 - 0.17 * tense
    flow = np.where(place < 0.45, 0.5 - 0.5 * np.cos(np.pi * place / 0.45),
                    np.where(place < 0.45 + shut, 0.5 + 0.5 * np.cos(np.pi * (place - 0.45) / shut),
                             0)) * np.array(forces)[pulse]
    buzz = np.diff(flow, prepend=0)
    buzz /= np.sqrt(np.mean(buzz ** 2))
    flutter = np.cumsum(30 + 6 * np.interp(t, np.arange(0, seconds + 0.1, 0.05),
                                           r.standard_normal(len(np.arange(0, seconds + 0.1, 0.05))))) / RATE
    return 0.3 * buzz * (1 - growl * (0.5 + 0.5 * np.sin(2 * np.pi * flutter)) ** 2)


def voice(r, seconds, pitch, vowels, size=1.0, rough=0.0, growl=0.0, breath=0.1, tense=0.5, loud=(0.6, 1, 0.8, 0)):
    """One cry. `pitch` (in Hz) and `loud` are lists of values for evenly spaced moments of the cry. `vowels`
    are spoken one after the other, and `breath` is the share of noise."""
    line = curve(seconds, *pitch)
    buzz = folds(r, seconds, line, rough, growl, tense)
    # Breath is heard in the same pulses as the buzz.
    puffs = np.minimum(1, np.abs(buzz) / np.percentile(np.abs(buzz), 90))
    air = hiss(r, seconds, 300, 9000) * (0.35 + 0.65 * band(puffs, None, 60 + 300 * rough, 1))
    cry = mouth(mix((1 - breath) * buzz, breath * air), vowels, size)
    return band(cry, 50) * curve(seconds, *loud) * np.minimum(1, clock(seconds) / 0.03) / (np.abs(cry).max() + 1e-9)


def babble(r, words, pitch, size=1.0, pace=0.13, **how):
    """Speech in no real language. Each letter of `words` is a syllable, a blank is a pause, and the pitch
    falls towards the end."""
    parts, when = [], 0.0
    for n, letter in enumerate(words):
        length = pace * r.uniform(0.8, 1.25)
        if letter != ' ':
            high = pitch * r.uniform(0.88, 1.2) * (1.12 - 0.25 * n / len(words))
            start = r.choice(list('nmur'))
            cry = voice(r, length * 1.25, (high * 0.92, high, high * 0.95), start + letter + letter, size,
                        loud=(0.4, 1, 0.9, 0.6, 0), **how)
            parts.append(np.concatenate([np.zeros(int(when * RATE)), cry]))
        when += length
    return mix(*parts)
