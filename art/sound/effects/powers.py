"""Special events in a fight, such as healing, frenzies, lightning and the way to the next district."""
import numpy as np

from sound.audio import RATE
from sound.effects.book import sound
from sound.effects.defenders import blast
from sound.effects.parts import (band, boing, chime, clock, closing, crunch, curve, drum, fade, hiss, late, mix, pitch, ratchet, shaped, shower,
                                 squash, street, strike, thump, tone, whoosh)
from sound.effects.voices import voice


@sound('powers', 'middle', loops=True, notes='4 5 3')
def stunned(r, circles):
    """A stunned boss: little birds that circle around its head. `circles` is how often they do so in two seconds."""
    birds = 0
    for n, low in enumerate((950, 1130, 1300)):     # higher birds would hurt: they sing for seconds
        low *= {'4': 1, '5': 1.06, '3': 0.94}[circles]
        near = np.maximum(0, np.sin(2 * np.pi * (int(circles) * clock(2) + n / 3)))
        turns = np.cumsum(low + 260 * near ** 3) / RATE
        # A whole number of oscillations, so that the loop has no seam.
        birds = birds + near ** 2 * np.sin(2 * np.pi * turns * round(turns[-1]) / turns[-1])
    return birds


@sound('powers', 'middle')
def heals(r):
    """Healing: warm, rising notes."""
    return mix(chime(r, 'D5 F#5 A5 B5 D6', 0.075), 0.12 * shaped(hiss(r, 0.7, 1800, 7000), 0, 1, 0.5, 0),
               0.3 * shaped(tone(0.7, curve(0.7, 294, 440), 0.3), 0, 1, 0))


@sound('powers', 'strong')
def revives(r):
    """A monster is revived: it is wound up like a toy."""
    return mix(0.6 * ratchet(r, 0.7, 12, 60, 1200),
               0.4 * shaped(tone(0.8, curve(0.8, 110, 147, 294), 0.5, 0.4), 0, 0.4, 1, 0),
               late(0.75, chime(r, 'D5 A5 D6', 0.05)), late(0.75, thump(0.4, 160, 55)))


@sound('powers', 'strong', quieter=1)
def potion(r):
    """A potion is drunk: four gulps and a sigh."""
    gulps = [late(0.15 * n, shaped(tone(0.11, curve(0.11, 210 + 45 * n, 420 + 70 * n), 0.4), 0, 1, 0))
             for n in range(4)]
    return mix(*gulps, late(0.66, 0.7 * voice(r, 0.4, (190, 210, 130), 'aaa', 1.4, breath=0.5)))


@sound('powers', 'great')
def frenzy_starts(r):
    """A frenzy begins: for 1 s, a drum roll and a trumpet that climbs the major chord. After a breath, an explosion and
    the whole chord follow at 1.1 s. A boss that charges also rises, but without notes: one is joy, the other danger."""
    def trumpet(seconds, note):
        return shaped(squash(tone(seconds, pitch(note), 0.9, 0.8, 0.6, 0.5, 0.3), 1.5), 0, 1, 0.8, 0.7, 0)

    roll = mix(*(late(0.045 * n, (1.1 + 0.02 * n) * drum(r, 'snare', 1, 0.16)) for n in range(21)))
    climbs = mix(*(late(0.16 * n, (1.2 + 0.02 * n) * trumpet(0.17, note)) for n, note in enumerate('D4 F#4 A4 D5 F#5 A5'.split())))
    chord = mix(*(trumpet(0.9, note) for note in 'D4 A4 D5 F#5'.split()))
    return mix(shaped(mix(0.9 * roll, 0.7 * climbs)[:int(1.03 * RATE)], *[1] * 20, 0),
               late(1.1, street(mix(blast(r, 2), 0.45 * chord, 0.8 * chime(r, 'D5 A5 D6', 0)), 0.3)))


@sound('powers', 'great', quieter=0.5)
def frenzy_ends(r):
    """A frenzy ends: the last chord of its music slows down for 1 s, like a record that is stopped, and lands on a
    drum."""
    t = clock(0.95)
    slows = 1 - 0.75 * (t / t[-1]) ** 1.6
    brass = mix(*(squash(tone(0.95, pitch(note) * slows, 0.9, 0.8, 0.6, 0.5, 0.3), 1.5) for note in 'D4 A4 D5 F#5'.split()))
    roll = mix(*(late(when, (1 - 0.7 * when) * drum(r, 'snare', 1 + when, 0.16)) for when in np.cumsum(np.geomspace(0.03, 0.13, 12))))
    return mix(0.8 * thump(0.3, 220, 70), 0.6 * drum(r, 'taiko', 1.2, 0.4), 0.5 * shaped(brass, 1, 0.9, 0.8, 0.7, 0.4, 0), 0.7 * roll,
               late(0.93, mix(thump(0.35, 130, 45), 0.9 * drum(r, 'bass drum', 1.5, 0.5))))


@sound('powers', 'strong')
def jaws_snap(r):
    """The jaws that cover the screen when a frenzy begins or ends: two rows of toy teeth meet, and clatter."""
    bite = mix(1.2 * strike(r, 'block', 420, 2), 0.9 * strike(r, 'plastic', 260, 2), thump(0.25, 210, 60), 0.5 * crunch(r, 0.05, 800, 6000))
    return mix(bite, *(late(0.07 + 0.05 * n, (0.6 - 0.1 * n) * strike(r, 'block', 700 + 90 * n, 0.8)) for n in range(5)))


@sound('powers', 'strong')
def monster_leaves(r):
    """A monster jumps up and leaves the district."""
    return mix(thump(0.3, 200, 60), 0.6 * boing(r, 0.5, 130, 420, 9), late(0.1, whoosh(r, 0.9, 250, 1300, 2600, 0.6)))


def fallen(r, seconds):
    """Something huge falls from the sky, and lands after these seconds."""
    fall = shaped(tone(seconds, curve(seconds, 1500, 500), 0.1), 0, 0.5, 1)
    return mix(0.25 * fall, late(seconds, mix(
        0.6 * thump(0.8, 170, 42, 0.06), 1.2 * drum(r, 'bass drum', 1.5, 1), strike(r, 'board', 130, 2.5), crunch(r, 0.3),
        late(0.03, shower(r, 'board', 16, 0.6, 200, 1300)), late(0.02, 0.2 * shower(r, 'glass', 14, 0.5, 2300, 5500, 0.6)),
        0.5 * closing(fade(hiss(r, 0.7, 60, 6000), 0.002), 4000, 200, 0.5))))


@sound('powers', 'huge')
def monster_lands(r):
    """A monster falls from the sky and lands at 0.55 s."""
    return fallen(r, 0.55)


@sound('powers', 'great', 2)
def monster_joins(r):
    """The next monster of the squad falls into the fight, and lands at 0.38 s."""
    return mix(fallen(r, 0.38), late(0.38, 0.5 * drum(r, 'taiko', 1.4, 0.5)))


@sound('powers', 'middle')
def clouds_pass(r):
    """The entrance of the dragon boss: curtain rings slide along a rail."""
    rings = [late(0.95 * (n / 16) ** 0.7, (0.3 + 0.03 * n) * strike(r, 'bell', pitch(name + str(octave)), 0.16))
             for n, (octave, name) in enumerate([(octave, name) for octave in (4, 5, 6) for name in ('D', 'E', 'F#', 'A', 'B')] + [(7, 'D')])]
    return mix(0.8 * whoosh(r, 1.1, 300, 900, 400, 0.8), 0.9 * mix(*rings))


@sound('powers', 'strong')
def lightning(r):
    """Lightning: short sparks, a discharge, and a thunder sheet."""
    spark = lambda long, high: squash(tone(long, high * curve(long, 1, 1.3) * (1 + 0.3 * np.sign(np.sin(2 * np.pi * 97 * clock(long)))), 0.8, 0.6, 0.5, 0.4), 2)
    sheet = band(strike(r, 'tin', 294, 1.1), 200)
    return mix(0.35 * spark(0.03, 440), late(0.06, 0.45 * spark(0.045, 520)), late(0.13, mix(0.8 * fade(spark(0.2, 880) * np.linspace(1, 0.6, int(0.2 * RATE)), 0.0005), 0.9 * fade(hiss(r, 0.08, 900, 12000), 0.0005), 0.6 * thump(0.22, 260, 80))),
               late(0.14, 1.1 * sheet * (0.6 + 0.4 * np.sin(2 * np.pi * 13 * np.arange(len(sheet)) / RATE))))


@sound('powers', 'soft', 2)
def comet_attacks(r):
    """The pet comet attacks with sparks."""
    return mix(0.6 * chime(r, 'A6 F#6 D6', 0.035, size=0.4), 0.4 * fade(hiss(r, 0.2, 3000, 12000), 0.002),
               0.4 * shaped(tone(0.15, curve(0.15, 1800, 700)), 0, 1, 0))
