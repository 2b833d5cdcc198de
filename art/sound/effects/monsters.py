"""Twelve throats. A toy's body is hollow and its throat is big: low resonances, a rough buzz, something of its own."""
from functools import partial

import numpy as np

from sound.audio import RATE
from sound.effects.book import sound
from sound.effects.parts import (band, curve, drum, hiss, late, mix, ratchet, shaped, shower, squash, street, strike, thump,
                           tone, tube, whoosh)
from sound.effects.voices import voice

# The roar. Size 1 is a grown person's mouth; what the other columns do is told in voices.py.
THROATS = '''
monster   seconds  pitch                vowels    size  rough  growl  breath
dino      1.5      90,170,160,140,80    roaaaor   1.45  0.8    0.7    0.4
gorilla   1.4      120,210,130,190,100  uauaao    1.3   0.6    0.4    0.3
moth      1.1      380,520,470,560      ieiei     0.9   0.3    0.85   0.45
tortoise  1.7      66,60,78,54          moeaom    1.5   0.9    0.2    0.25
blob      1.2      120,210,140,230      uouaouou  1.2   0.15   0.3    0.1
dragon    1.6      110,220,200,170,100  reaaaee   1.3   0.75   0.6    0.6
alien     1.3      210,420,260,610      uiuaiu    1.0   0      0.3    0.05
plant     1.2      150,240,280,130      neaane    1.0   1.0    0.5    0.5
robodino  1.5      98,147,147,147,73    roaaaor   1.4   0.15   0.5    0.15
yeti      1.7      140,270,290,270,150  uoaaou    1.3   0.45   0.3    0.6
pig       1.1      85,100,330,520,240   nreii     1.1   0.7    0.6    0.4
rabbit    0.9      330,520,640,420      neaie     0.85  0.5    0.5    0.3
'''


def throats():
    columns, *rows = (row.split() for row in THROATS.strip().splitlines())
    for row in rows:
        how = dict(zip(columns, row))
        yield how.pop('monster'), {'pitch': [float(part) for part in how.pop('pitch').split(',')],
                                   'vowels': how.pop('vowels'), **{key: float(value) for key, value in how.items()}}


MONSTERS = dict(throats())


def own(r, monster, cry):
    """The roar with what no other monster has."""
    t = np.arange(len(cry)) / RATE
    seconds = t[-1]

    def air(low, high):
        return hiss(r, seconds + 0.01, low, high)[:len(cry)]

    if monster == 'dino':           # a foot comes down with it
        return mix(cry, 0.5 * drum(r, 'taiko', 1.5, 0.7))
    if monster == 'gorilla':        # drums on its chest
        beat = 0.5 * mix(thump(0.09, 190, 110), 0.4 * strike(r, 'vinyl', 260))
        return mix(cry, *(late(seconds * 0.55 + 0.085 * n, beat) for n in range(7)))
    if monster == 'moth':           # wings of felt
        return cry + 0.25 * air(1200, 6000) * (0.5 + 0.5 * np.sin(2 * np.pi * 27 * t)) ** 2
    if monster == 'tortoise':       # the roof on its back creaks
        return mix(cry, late(0.2, 0.35 * band(tube(ratchet(r, seconds * 0.7, 14, 44, 380), 300), 200)))
    if monster == 'blob':           # bubbles
        bubbles = [late(r.uniform(0, seconds), 0.35 * shaped(tone(0.06, curve(0.06, low, low * 2.4)), 0, 1, 0))
                   for low in r.uniform(250, 900, 16)]
        return mix(cry * (1 + 0.5 * np.sin(2 * np.pi * 9 * t)), *bubbles)
    if monster == 'dragon':         # the stove is lit
        return mix(cry, late(seconds * 0.4, 0.4 * shaped(hiss(r, seconds * 0.75, 500, 8000), 0, 1, 0.6, 0)),
                   late(seconds * 0.4, 0.2 * shower(r, 'block', 22, seconds * 0.6, 1500, 5000, 0.4, 1)))
    if monster == 'alien':          # it also sings, next to the note
        song = curve(seconds, 430, 830, 540, 1240)
        song = song * (1 + 0.03 * np.sin(2 * np.pi * 7 * t[:len(song)]))
        return mix(0.8 * cry, 0.3 * shaped(tone(seconds, song), 0, 1, 0.8, 0))
    if monster == 'plant':          # it rustles and smacks its lips
        rustle = np.repeat(r.random(len(cry) // 2000 + 1) > 0.6, 2000)[:len(cry)]
        return mix(cry + 0.2 * air(2500, 9000) * rustle,
                   late(seconds * 0.95, 0.5 * shaped(tone(0.07, curve(0.07, 300, 1200), 0.3), 0, 1, 0)))
    if monster == 'robodino':       # a recording of a dino in a bucket
        return mix(band(tube(squash(np.round(cry * 7), 2), 147, 0.75), 120, 5000),
                   0.3 * shaped(ratchet(r, seconds, 20, 60, 1500), 0, 1, 0))
    if monster == 'yeti':           # the wind answers
        return mix(cry, late(0.3, 0.3 * whoosh(r, seconds, 500, 1100, 600, 0.25)))
    if monster == 'pig':            # two snorts first
        snort = hiss(r, 0.13, 250, 2600)
        snort = 0.9 * shaped(snort * (np.sin(2 * np.pi * 42 * np.arange(len(snort)) / RATE) > 0), 0, 1, 0.8, 0)
        return mix(snort, late(0.17, snort), late(0.22, cry))
    if monster == 'rabbit':         # two very large teeth
        return mix(cry, late(seconds * 0.9, 0.5 * ratchet(r, 0.22, 26, 30, 1300)))
    return cry


def roars(r, monster):
    how = MONSTERS[monster]
    cry = squash(voice(r, loud=(0.5, 1, 1, 0.95, 0.8, 0.5, 0), tense=0.9, **how), 2.5)
    chest = {**how, 'pitch': [pitch / 2 for pitch in how['pitch']], 'rough': 0.8, 'breath': 0.1}
    return street(own(r, monster, mix(0.7 * cry, 0.7 * band(cry, 900), 0.3 * voice(r, **chest))), 0.35)


def grunts(r, monster):
    """Short, for a blow given or taken."""
    how = MONSTERS[monster]
    middle, high = np.mean(how['pitch']), max(how['pitch'][:3])
    line = np.array([0.9 * middle, high, 0.7 * middle]) * r.uniform(0.95, 1.1)
    short = {**how, 'seconds': 0.32, 'pitch': line, 'vowels': how['vowels'][1:4]}
    cry = squash(voice(r, loud=(0.7, 1, 0.8, 0.3, 0), tense=0.8, **short), 2)
    return in_bucket(monster, mix(cry, 0.7 * band(cry, 900)))


def faints(r, monster):
    """It sways, sighs, and sits down on a house."""
    how = MONSTERS[monster]
    sigh = {**how, 'seconds': 1.0, 'pitch': 0.9 * max(how['pitch']) * np.array([1, 1.05, 0.7, 0.4]),
            'vowels': how['vowels'][2] + 'aou'}
    cry = squash(voice(r, loud=(0.6, 1, 0.9, 0.6, 0), **sigh), 1.8)
    return mix(in_bucket(monster, cry), late(0.78, drum(r, 'taiko', 1.5, 0.6)), late(0.78, 0.4 * thump(0.5, 150, 42)),
               late(0.8, 0.5 * shower(r, 'board', 8, 0.4, 200, 1100)))


def in_bucket(monster, cry):
    return tube(cry, 147) if monster == 'robodino' else cry


for monster in MONSTERS:
    for recipe, loud, takes in (roars, 'huge', 1), (grunts, 'middle', 2), (faints, 'strong', 1):
        sound('monsters', loud, takes, name=f'{monster}_{recipe.__name__}')(partial(recipe, monster=monster))
