"""Toy instruments that play each tune together with the recorded ones, a little softer. They give the leading voices a character of
their own: a scoop into each note, a vibrato, and the noise of breath, reed, bow or stick."""
import numpy as np

from sound.audio import RATE
from sound.effects.parts import band, clock, fade, hiss, mix, squash, strike, tone


def sung(hertz, seconds, scoop, vibrato):
    """Returns the pitch of a held note in Hz. It begins `scoop` half-tones too low. After 0.2 s, a vibrato of `vibrato` half-tones begins."""
    t = clock(seconds)
    bend = vibrato * np.sin(2 * np.pi * 5.6 * t) * np.clip((t - 0.2) / 0.3, 0, 1) - scoop * np.exp(-t / 0.03)
    return hertz * 2 ** (bend / 12)


def held(sound, attack, release=0.05):
    """Lets a note begin and end softly. Both times are in seconds."""
    t = clock(len(sound) / RATE + 1)[:len(sound)]
    return sound * np.minimum(1, t / attack) * np.minimum(1, t[::-1] / release)


def whistle(r, hertz, seconds):
    """Somebody whistles: nearly a pure tone, with a puff of air at its start."""
    body = tone(seconds, sung(hertz, seconds, 0.7, 0.22), 0.3, 0.12)
    air = hiss(r, seconds, 1.2 * hertz, 5 * hertz)
    return held(body + 0.12 * air, 0.015) + fade(air, 0.003, 0.12)


def kazoo(r, hertz, seconds):
    """A kazoo: a membrane that buzzes, and flutters when the note begins."""
    t = clock(seconds)
    buzz = squash(tone(seconds, sung(hertz, seconds, 0.45, 0.15), 0.8, 0.7, 0.6, 0.5, 0.4, 0.3, 0.2), 2.5)
    return held(band(buzz, 600, 5000) * (1 + 0.5 * np.sin(2 * np.pi * 38 * t) * np.exp(-t / 0.07)), 0.012) + 0.3 * fade(hiss(r, seconds, 1500, 6000), 0.001, 0.06)


def saw(r, hertz, seconds):
    """A musical saw that is bowed: it slides far into the note, and the bow scratches."""
    body = tone(seconds, sung(hertz, seconds, 0.9, 0.3), 0.5, 0.45, 0.3, 0.25, 0.15)
    return held(band(body, 500), 0.03) + 0.35 * fade(hiss(r, seconds, 1800, 7000), 0.004, 0.15)


def sticks(r, hertz, seconds):
    """A toy piano: a small metal bar, and the knock of its wooden hammer."""
    return mix(strike(r, 'bell', hertz, 0.5), 0.7 * strike(r, 'block', 2 * hertz, 0.5))


TOYS = {whistle: 'flute, piccolo, ocarina, whistle, recorder', saw: 'fiddle, cello, strings, choir',
        kazoo: 'clarinet, bassoon, harmonica, accordion, reed organ, horn, trumpet, muted trumpet, trombone, brass, tuba, baritone sax, alto sax'}
TOY_OF = {who: toy for toy, names in TOYS.items() for who in names.split(', ')}


def toy_voice(who, notes, r):
    """Plays notes (start, end, pitch, force) on the toy that fits the instrument `who`."""
    toy = TOY_OF.get(who, sticks)
    total = np.zeros(int((notes[-1][1] + 4) * RATE))
    for start, end, pitch, force in notes:
        sound, first = toy(r, 440 * 2 ** ((pitch - 69) / 12), end - start + 0.04), int(start * RATE)
        total[first:first + len(sound)] += force * sound / np.abs(sound).max()
    return np.stack([total, total], axis=1)
