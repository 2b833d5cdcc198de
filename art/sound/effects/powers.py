"""What monsters can do and what happens to them."""
import numpy as np

from sound.audio import RATE
from sound.effects.book import sound
from sound.effects.defenders import blast
from sound.effects.parts import (boing, chime, clock, closing, crunch, curve, drum, fade, hiss, late, mix, paint, pitch,
                           pop, ratchet, shaped, shower, squash, street, strike, thump, tone, whoosh)
from sound.effects.voices import voice


@sound('powers', 'middle', loops=True)
def stunned(r):
    """Little birds go round and round the head."""
    birds = 0
    for n, low in enumerate((2100, 2500, 2900)):
        near = np.maximum(0, np.sin(2 * np.pi * (4 * clock(2) + n / 3)))
        turns = np.cumsum(low + 500 * near ** 3) / RATE
        birds = birds + near ** 2 * np.sin(2 * np.pi * turns * round(turns[-1]) / turns[-1])     # whole turns: no seam
    return birds


@sound('powers', 'middle')
def heals(r):
    """Warm milk."""
    return mix(chime(r, 'D5 F#5 A5 B5 D6', 0.075), 0.12 * shaped(hiss(r, 0.7, 1800, 7000), 0, 1, 0.5, 0),
               0.3 * shaped(tone(0.7, curve(0.7, 294, 440), 0.3), 0, 1, 0))


@sound('powers', 'middle')
def shield_up(r):
    """A cake cover comes down."""
    return mix(shaped(tone(0.5, curve(0.5, 180, 440), 0.6, 0.4, 0.3), 0, 0.6, 1, 0),
               0.4 * whoosh(r, 0.5, 400, 2200, 900), late(0.4, 0.6 * strike(r, 'bell', pitch('A4'), 0.8)))


@sound('powers', 'strong')
def revives(r):
    """Wound up again: clicks, a spring, and it stands."""
    return mix(0.6 * ratchet(r, 0.7, 12, 60, 1200),
               0.4 * shaped(tone(0.8, curve(0.8, 110, 147, 294), 0.5, 0.4), 0, 0.4, 1, 0),
               late(0.75, chime(r, 'D5 A5 D6', 0.05)), late(0.75, thump(0.4, 160, 55)))


@sound('powers', 'middle')
def potion(r):
    """Glug, glug, glug. Ah!"""
    gulps = [late(0.15 * n, shaped(tone(0.11, curve(0.11, 210 + 45 * n, 420 + 70 * n), 0.4), 0, 1, 0))
             for n in range(4)]
    return mix(*gulps, late(0.66, 0.7 * voice(r, 0.4, (190, 210, 130), 'aaa', 1.4, breath=0.5)))


@sound('powers', 'huge')
def frenzy_starts(r):
    """Something behind its eyes comes loose."""
    rise = shaped(squash(tone(1.1, curve(1.1, 73, 110, 220, 587), 0.7, 0.5, 0.4), 2), 0.1, 0.4, 1, 1)
    return street(mix(0.5 * rise, 0.6 * shaped(ratchet(r, 1.1, 15, 110, 1200), 0.3, 1),
                      0.4 * shaped(hiss(r, 1.1, 300, 7000), 0, 0.1, 1), late(1.1, blast(r, 2)),
                      late(1.1, 0.5 * strike(r, 'bell', pitch('D4'), 2)), late(1.1, 0.6 * boing(r, 0.8, 587, 147))),
                  0.3)


@sound('powers', 'strong')
def monster_leaves(r):
    """Up it goes, out of the district; the clouds close."""
    return mix(thump(0.3, 200, 60), 0.6 * boing(r, 0.5, 130, 420, 9), late(0.1, whoosh(r, 0.9, 250, 1300, 2600, 0.6)))


@sound('powers', 'huge')
def monster_lands(r):
    """A whistle from above, then all the crockery of the district."""
    fall = shaped(tone(0.55, curve(0.55, 1500, 500), 0.1), 0, 0.5, 1)
    return mix(0.25 * fall, late(0.55, 0.6 * thump(0.8, 170, 42, 0.06)), late(0.55, 1.2 * drum(r, 'bass drum', 1.5, 1)),
               late(0.55, strike(r, 'board', 130, 2.5)), late(0.55, crunch(r, 0.3)),
               late(0.58, shower(r, 'board', 16, 0.6, 200, 1300)),
               late(0.57, 0.2 * shower(r, 'glass', 14, 0.5, 2300, 5500, 0.6)),
               late(0.55, 0.5 * closing(fade(hiss(r, 0.7, 60, 6000), 0.002), 4000, 200, 0.5)))


@sound('powers', 'middle')
def clouds_pass(r):
    return whoosh(r, 1.1, 300, 900, 400, 0.8)


@sound('powers', 'strong')
def skill_leap(r):
    """Knees, and away."""
    return mix(0.5 * boing(r, 0.45, 120, 360, 10), late(0.04, whoosh(r, 0.5, 250, 1100, 700, 0.6)),
               0.6 * thump(0.2, 190, 80))


@sound('powers', 'huge')
def skill_slam(r):
    """Both feet, or the belly."""
    return street(mix(0.6 * thump(0.7, 180, 44, 0.06), drum(r, 'taiko', 1.6, 0.8), strike(r, 'board', 130, 2.5),
                      1.2 * crunch(r, 0.4, 150, 4000), late(0.04, shower(r, 'board', 14, 0.5, 250, 1500))), 0.3)


@sound('powers', 'strong')
def skill_spin(r):
    """A tail, a club, a wing: round and round."""
    return mix(*(late(0.16 * n, (0.6 + 0.13 * n) * whoosh(r, 0.3, 250 + 60 * n, 1000 + 200 * n, 400, 0.6))
                 for n in range(4)))


@sound('powers', 'strong')
def skill_breath(r):
    """Fire, ice, spit or pollen: a long puff."""
    puff = paint(hiss(r, 1.2, 100, 10000), lambda t,
                 f: 1 / (1 + np.abs(f / (500 + 2200 * np.sin(np.pi * np.clip(t / 1.2, 0, 1))) - 1) ** 2))
    return mix(shaped(puff, 0, 1, 0.9, 0.7, 0) * (1 + 0.3 * np.sin(2 * np.pi * 23 * clock(1.2))),
               late(0.2, 0.3 * shower(r, 'block', 16, 0.8, 1300, 4200, 0.4, 1)))


@sound('powers', 'middle')
def skill_call(r):
    """Out of one come many."""
    return mix(*(late(0.09 * n, pop(0.09, 280 * 1.19 ** n, 620 * 1.19 ** n)) for n in range(5)),
               late(0.45, 0.5 * chime(r, 'A5 D6', 0.06, size=0.5)))


@sound('powers', 'strong')
def lightning(r):
    """A tin sheet and a torn shirt."""
    tear = hiss(r, 0.5, 800, 12000) * np.repeat(r.random(RATE // 300 + 1) ** 4, 150)[:RATE // 2]
    return street(mix(2 * fade(tear, 0.0005), fade(hiss(r, 0.05, 500, 14000), 0.0005), 0.4 * strike(r, 'tin', 240, 2),
                      0.4 * thump(0.4, 150, 50)), 0.4)


@sound('powers', 'soft', 2)
def comet_attacks(r):
    """The little one helps with a sparkler."""
    return mix(0.6 * chime(r, 'A6 F#6 D6', 0.035, size=0.4), 0.4 * fade(hiss(r, 0.2, 3000, 12000), 0.002),
               0.4 * shaped(tone(0.15, curve(0.15, 1800, 700)), 0, 1, 0))
