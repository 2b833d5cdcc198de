"""How each of the 36 skills begins: the first quarter of a second, before the monster strikes.

The player recognises a skill by it. So each has a material, a melody and a rhythm of its own, and the voice of its monster."""
from functools import partial

import numpy as np

from sound.effects.book import sound
from sound.effects.materials import honk, squeak
from sound.effects.monsters import MONSTERS, muffled
from sound.effects.parts import (band, boing, clock, crunch, curve, hiss, late, mix, pitch, pop, ratchet, shaped, squash, strike, thump,
                                 tone, tube, whoosh)
from sound.effects.voices import voice

# The voice of each monster in its three skills: vowels, and pitches as multiples of its roar's mean pitch.
SHOUTS = '''
dino      ua:0.9,2.4      ra:2.0,0.8          ie:1.2,1.2,2.0
gorilla   uu:1.0,0.8      uo:0.8,1.8          ua:1.4,2.0,1.2
moth      ie:1.0,1.3      ie:0.8,1.7          iu:1.6,1.0
tortoise  mo:1.4,1.0      oa:2.2,2.0          mu:1.2,2.4
blob      ou:2.2,0.8      um:0.9,1.6          uo:1.2,2.6
dragon    aa:1.0,1.6      re:1.9,1.9,1.1      ea:1.4,0.9
alien     iu:1.3,1.6,1.3  ui:2.2,0.6          ou:0.8,0.8
plant     na:1.0,1.0      uu:1.4,1.9          ne:2.2,1.6
robodino  ra:1.0,1.0      ro:1.5,1.5          re:2.2,2.2
yeti      uo:0.7,1.1      uu:1.5,1.4,1.5      oi:1.0,1.9
pig       nr:0.8,1.0      oa:1.6,0.8          ri:1.6,2.6
rabbit    na:1.4,0.9      ie:1.0,1.9          ni:1.3,1.3
'''


def every(gap, *sounds):
    """Plays sounds one after the other, `gap` seconds apart."""
    return mix(*(late(gap * n, sound) for n, sound in enumerate(sounds)))


def matter(r, skill):
    """What is heard of the skill's material, such as the sticks that count in the gorilla's drum solo."""
    return {
        'dino 1': lambda: shaped(tone(0.26, curve(0.26, 420, 700, 1700), 0.1), 0.6, 1, 0.8, 0),                              # a slide whistle
        'dino 2': lambda: every(0.11, *(mix(strike(r, 'plastic', high, 2), 0.7 * thump(0.1, 300, 130)) for high in (620, 330))),  # two traffic cones
        'dino 3': lambda: every(0.042, *(strike(r, 'tin', high, 0.35) for high in (1050, 940, 1120, 960, 1180, 1010))),      # the lid of a kettle
        'gorilla 1': lambda: every(0.055, *(mix(strike(r, 'stone', high, 3), 0.8 * strike(r, 'board', high, 0.5)) for high in (620, 690, 770, 860, 960))),  # all its knuckles crack
        'gorilla 2': lambda: every(0.085, *(strike(r, 'block', high, 1.6) for high in (1250, 1250, 1670))),                  # sticks that count in
        'gorilla 3': lambda: mix(ratchet(r, 0.26, 22, 90, 2100), 0.5 * shaped(tone(0.26, curve(0.26, 290, 590), 0.4, 0.2), 0, 1)),  # a top is wound up
        'moth 1': lambda: shaped(hiss(r, 0.26, 1500, 7000) * (np.sin(2 * np.pi * 25 * clock(0.26)) > 0), 1, 1, 0.5),         # its wings flutter
        'moth 2': lambda: mix(strike(r, 'pipe', 1480, 0.5), 0.8 * strike(r, 'pipe', 1492, 0.5)),                             # its lamp post rings
        'moth 3': lambda: squash(tone(0.28, 587, 0.8, 0.3, 0.7, 0.2, 0.5), 3) * np.repeat([1, 0.05, 1, 0.05, 0.05, 1, 1], 1764)[:int(0.28 * 44100)],  # the lamp flickers
        'tortoise 1': lambda: every(0.05, *(strike(r, 'clay', high, 1.6) for high in (1500, 1250, 1050, 880, 740))),          # roof tiles slide down
        'tortoise 2': lambda: every(0.12, *(strike(r, 'bell', pitch(note), 0.35) for note in ('E6', 'C6'))),                     # a doorbell
        'tortoise 3': lambda: 1.5 * band(tube(ratchet(r, 0.28, 60, 150, 620), 520, 0.85), 300),                              # a beam creaks
        'blob 1': lambda: shaped(tone(0.24, curve(0.24, 900, 260, 200), 0.5, 0.2), 0.5, 1, 0.6, 0),                          # something large sinks
        'blob 2': lambda: squeak(r, 760, 0.26),                                                                              # rubber is stretched
        'blob 3': lambda: every(0.12, honk(0.09, 494, 494), honk(0.13, 415, 415)),                                            # a horn from inside
        'dragon 1': lambda: whoosh(r, 0.28, 900, 2600, 5200, 0.3, 0.7),                                                      # it draws in its breath
        'dragon 2': lambda: shaped(squash(tone(0.24, curve(0.24, 1900, 1500, 2300) * (1 + 0.04 * np.sin(2 * np.pi * 60 * clock(0.24))), 0.4), 2), 0.5, 1, 1, 0),  # a valve
        'dragon 3': lambda: every(0.032, *(strike(r, 'bell', high, 0.15) for high in [1760, 2090] * 4)),                     # the bell of a fire alarm
        'alien 1': lambda: shaped(tone(0.27, 1100 + 420 * np.sign(np.sin(2 * np.pi * 18 * clock(0.27))), 0.3), 0.7, 1, 1, 0.3),  # an electronic trill
        'alien 2': lambda: shaped(tone(0.2, curve(0.2, 3600, 900, 420), 0.3, 0.1), 1, 0.8, 0),                               # it is gone
        'alien 3': lambda: every(0.13, *(shaped(tone(0.1, low) + tone(0.1, high), 0.6, 1, 1, 0) for low, high in ((697, 1336), (852, 1477)))),  # telephone keys
        'plant 1': lambda: every(0.08, *(mix(strike(r, 'board', high, 0.9), crunch(r, 0.05, 700, 4000)) for high in (760, 610, 480))),  # roots snap
        'plant 2': lambda: shaped(tone(0.28, curve(0.28, 260, 420, 1250), 0.4) * (0.55 + 0.45 * np.sin(2 * np.pi * 27 * clock(0.28))), 0.5, 1, 1, 0),  # it drinks through a straw
        'plant 3': lambda: every(0.055, *(pop(0.045, 700 + 130 * n, 1700 + 160 * n) for n in range(5))),                     # pods open
        'robodino 1': lambda: mix(every(0.06, *(strike(r, 'block', 2350, 0.4) for _ in range(3))), late(0.16, shaped(hiss(r, 0.12, 900, 6000), 0.4, 1, 1))),  # an igniter
        'robodino 2': lambda: every(0.15, *(mix(strike(r, 'iron', high, 0.25), 0.8 * strike(r, 'tin', 1.5 * high, 0.5)) for high in (233, 311))),  # a heavy chain hoist
        'robodino 3': lambda: every(0.1, *(shaped(tone(0.06, pitch(note), 0.4, 0.3), 0.7, 1, 1, 0) for note in ('D6', 'D6', 'A6'))),  # a traffic light
        'yeti 1': lambda: shaped(squash(tube(hiss(r, 0.27, 250, 1100), 330, 0.8), 1.5), 0.3, 0.7, 1, 0),                     # snow is pressed into a ball
        'yeti 2': lambda: every(0.045, *(strike(r, 'block', high, 0.6) for high in (1400, 1650, 1380, 1700, 1420, 1640))),   # chattering teeth
        'yeti 3': lambda: mix(strike(r, 'glass', 1175, 3), strike(r, 'glass', 1184, 3)),                                     # a glass dome
        'pig 1': lambda: every(0.13, *(shaped(hiss(r, 0.12, 350, 2800) * (np.sin(2 * np.pi * low * clock(0.12)) > 0), 0.5, 1, 0.6, 0) for low in (44, 52))),  # it snorts
        'pig 2': lambda: every(0.12, *(shaped(tone(0.11, curve(0.11, high, 0.45 * high, 1.5 * high), 0.5, 0.3), 0.8, 1, 0.7, 0) for high in (420, 340))),  # mud that bubbles
        'pig 3': lambda: mix(1.2 * strike(r, 'tin', 520, 1), 0.8 * strike(r, 'tin', 790, 0.8)),                              # the lid of a dustbin
        'rabbit 1': lambda: whoosh(r, 0.26, 500, 1500, 700, 0.3, 0.4),                                                       # a bat is swung
        'rabbit 2': lambda: boing(r, 0.26, 330, 1150, 22),                                                                   # a spring
        'rabbit 3': lambda: every(0.065, *(mix(strike(r, 'board', 520, 0.5), 0.6 * thump(0.05, 420, 240)) for _ in range(4))),  # a fast foot
    }[skill]()


def shouts():
    for row in SHOUTS.strip().splitlines():
        monster, *skills = row.split()
        yield monster, [skill.split(':') for skill in skills]


def opens(r, number, monster, skills, higher=1.0):
    """The start of a skill: `number` is 1 to 3. `higher` is a factor for all pitches."""
    vowels, line = skills[int(number) - 1]
    middle = higher * np.mean(MONSTERS[monster]['pitch'])
    cry = voice(r, **{**MONSTERS[monster], 'seconds': 0.27, 'vowels': vowels,
                      'pitch': [middle * float(step) for step in line.split(',')]}, loud=(0.5, 1, 0.9, 0.5, 0), tense=0.9)
    what = matter(r, f'{monster} {number}')
    what = np.interp(np.arange(0, len(what) - 1, higher), np.arange(len(what)), what)
    return mix(what / np.abs(what).max(), 0.25 * muffled(monster, squash(band(cry, 250), 2)))


# The game plays both recordings of a skill in turn.
for monster, skills in shouts():
    for name, higher in ('opens', 1), ('opens_again', 1.12):
        sound('openings', 'huge', notes='1 2 3', name=f'{monster}_{name}', quieter=1)(partial(opens, monster=monster, skills=skills, higher=higher))
