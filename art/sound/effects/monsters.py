"""The voices of the twelve monsters: roar and faint. Each consists of a voice and a sound that only
this monster has."""
from functools import partial

import numpy as np

from sound.audio import RATE
from sound.effects.book import sound
from sound.effects.materials import drop, honk
from sound.effects.parts import (band, curve, drum, hiss, late, mix, pitch, pop, ratchet, shaped, shower, squash, street, strike, thump,
                                 tone, tube, whoosh)
from sound.effects.voices import voice

# The roar of each monster. All its other cries have the same voice. Size 1 is the mouth of an adult
# person; voices.py explains the other columns.
THROATS = '''
monster   seconds  pitch                                    vowels      size  rough  growl  breath
dino      1.5      90,170,160,140,80                        roaaaor     1.45  0.8    0.7    0.4
gorilla   1.4      150,190,150,220,260,190,90               uuuuaao     1.3   0.6    0.4    0.3
moth      1.1      430,640,500,720                          iuiei       0.75  0.1    0.6    0.35
tortoise  1.7      98,98,73,73                              muuoum      1.7   0.6    0.05   0.15
blob      1.2      120,210,140,230                          uouaouou    1.2   0.15   0.3    0.1
dragon    1.6      110,220,200,170,100                      reaaaee     1.3   0.75   0.6    0.6
alien     1.3      210,420,260,610                          uiuaiu      1.0   0      0.3    0.05
plant     1.2      150,240,280,130                          neaane      1.0   1.0    0.5    0.5
robodino  1.5      98,147,147,147,73                        roaaaor     1.4   0.15   0.5    0.15
yeti      1.7      196,196,392,294,294,587,392,392,294,196  uoiaoieoou  1.3   0.25   0.2    0.35
pig       1.1      85,100,330,520,240                       nreii       1.1   0.7    0.6    0.4
rabbit    0.9      230,340,250,360,300,430                  naneaa      1.0   0.6    0.25   0.25
'''


def throats():
    columns, *rows = (row.split() for row in THROATS.strip().splitlines())
    for row in rows:
        how = dict(zip(columns, row))
        yield how.pop('monster'), {'pitch': [float(part) for part in how.pop('pitch').split(',')],
                                   'vowels': how.pop('vowels'), **{key: float(value) for key, value in how.items()}}


MONSTERS = dict(throats())


# Three ways to roar: factors for the pitch and the loudness, from beginning to end, and one for the length.
CALLS = {'calls': ((1,), (0.5, 1, 1, 0.95, 0.8, 0.5, 0), 1),
         'asks': ((0.9, 1.05, 0.95, 1.3), (0.8, 1, 0.3, 0, 0.7, 1, 1, 0.9, 0.6, 0), 0.9),
         'warns': ((1.2, 1.25, 0.9, 0.8), (0.3, 0.5, 0.7, 1, 1, 1, 0.9, 0.5, 0), 1.15)}

# The loudness of roars that have a rhythm of their own: the gorilla, for example, always roars three times.
BREATHS = {'gorilla': (0.5, 1, 0.2, 0, 0, 0.7, 1, 0.2, 0, 0, 0.9, 1, 1, 1, 1, 0.9, 0.6, 0.3, 0), 'yeti': (0.7, 1, 0.7, 1, 0.7, 1, 1, 0.8, 0.5, 0),
           'tortoise': (0.1, 0.3, 0.5, 0.8, 1, 1, 0.7, 0.3, 0),
           'rabbit': (0.8, 1, 0.1, 0, 0.8, 1, 0.1, 0, 1, 1, 1, 0.8, 0.3, 0)}


def own(r, monster, cry):
    """Adds to the roar `cry` a sound that only this monster makes."""
    t = np.arange(len(cry)) / RATE
    seconds = t[-1]

    def air(low, high):
        return hiss(r, seconds + 0.01, low, high)[:len(cry)]

    if monster == 'dino':           # stamps its foot
        return mix(cry, 0.5 * drum(r, 'taiko', 1.5, 0.7))
    if monster == 'gorilla':        # drums on its chest
        beat = 0.5 * mix(thump(0.09, 190, 110), 0.4 * strike(r, 'vinyl', 260))
        return mix(cry, *(late(seconds * 0.55 + 0.085 * n, beat) for n in range(7)))
    if monster == 'moth':           # wings that flutter
        return muffled(monster, cry) + 0.25 * air(1200, 6000) * (0.5 + 0.5 * np.sin(2 * np.pi * 27 * t)) ** 2
    if monster == 'tortoise':       # its shell of roof tiles creaks
        return mix(muffled(monster, cry), late(0.2, 0.35 * band(tube(ratchet(r, seconds * 0.7, 14, 44, 380), 300), 200)))
    if monster == 'blob':           # bubbles
        bubbles = [late(r.uniform(0, seconds), 0.35 * shaped(tone(0.06, curve(0.06, low, low * 2.4)), 0, 1, 0))
                   for low in r.uniform(250, 900, 16)]
        return mix(cry * (1 + 0.5 * np.sin(2 * np.pi * 9 * t)), *bubbles)
    if monster == 'dragon':         # burning fire
        return mix(cry, late(seconds * 0.4, 0.4 * shaped(hiss(r, seconds * 0.75, 500, 8000), 0, 1, 0.6, 0)),
                   late(seconds * 0.4, 0.2 * shower(r, 'block', 22, seconds * 0.6, 1500, 5000, 0.4, 1)))
    if monster == 'alien':          # a second voice that sings at the same time
        song = curve(seconds, 430, 830, 540, 1240)
        song = song * (1 + 0.03 * np.sin(2 * np.pi * 7 * t[:len(song)]))
        return mix(0.8 * cry, 0.3 * shaped(tone(seconds, song), 0, 1, 0.8, 0))
    if monster == 'plant':          # rustling leaves, and a smack of its lips
        rustle = np.repeat(r.random(len(cry) // 2000 + 1) > 0.6, 2000)[:len(cry)]
        return mix(cry + 0.2 * air(2500, 9000) * rustle,
                   late(seconds * 0.95, 0.5 * shaped(tone(0.07, curve(0.07, 300, 1200), 0.3), 0, 1, 0)))
    if monster == 'robodino':       # repeats the start of the roar, like a broken record played in a bucket
        groove = int(0.17 * RATE)
        cry = np.concatenate([cry[groove:2 * groove] * np.linspace(1, 0.1, groove)] * 3 + [cry[groove:]])[:len(cry)] * np.minimum(1, np.arange(len(cry))[::-1] / (0.3 * RATE))
        cry = mix(cry, *(late(0.17 * n, 0.8 * strike(r, 'block', 1400, 0.4)) for n in range(4)))[:len(cry)]
        return mix(band(tube(squash(np.round(cry * 7), 2), 147, 0.75), 120, 5000),
                   0.3 * shaped(ratchet(r, seconds, 20, 60, 1500), 0, 1, 0))
    if monster == 'yeti':           # wind that follows the roar like an echo
        return mix(cry, late(0.3, 0.3 * whoosh(r, seconds, 500, 1100, 600, 0.25)))
    if monster == 'pig':            # two snorts before the roar
        snort = hiss(r, 0.13, 250, 2600)
        snort = 0.9 * shaped(snort * (np.sin(2 * np.pi * 42 * np.arange(len(snort)) / RATE) > 0), 0, 1, 0.8, 0)
        return mix(snort, late(0.17, snort), late(0.22, cry))
    if monster == 'rabbit':         # chattering teeth
        return mix(cry, late(seconds * 0.9, 0.5 * ratchet(r, 0.22, 26, 30, 1300)))
    return cry


def roars(r, way, monster):
    """The roar of a monster. In three ways, so that it does not repeat itself when it cheers or enters."""
    bends, breath, longer = CALLS[way]
    how = {**MONSTERS[monster]}
    line = np.linspace(0, 1, len(how['pitch']))
    how['pitch'] = [high * bend for high, bend in zip(how['pitch'], np.interp(line, np.linspace(0, 1, len(bends)), bends))]
    how['seconds'] *= longer
    breath = BREATHS.get(monster, breath)
    cry = squash(voice(r, loud=breath, tense=0.9, **how), 2.5)
    chest = {**how, 'pitch': [pitch / 2 for pitch in how['pitch']], 'rough': 0.8, 'breath': 0.1}
    return street(own(r, monster, mix(0.7 * cry, 0.7 * band(cry, 900), 0.3 * voice(r, **{**chest, 'loud': breath}))), 0.35)


# The word that each monster says when it faints, or when it is a boss and loses parts. Rhythm and melody distinguish
# the twelve words. A syllable is written as seconds:vowels:pitches, with pitches relative to the roar's mean pitch.
WORDS = '''
dino      0.30:raaar:1.1,1.9,1.7,0.7
gorilla   0.12:uu:0.7,1.0;0.05:m:0.5;0.14:uoo:1.3,2.1
moth      0.08:ie:1,1.2;0.08:ie:1.1,1.3;0.12:ia:1.3,0.9
tortoise  0.26:mao:1.9,1.5,1.1
blob      0.30:ououo:0.7,2.4,0.6,1.9,0.5
dragon    0.14:rae:1.0,1.5,1.2
alien     0.30:uiu:0.6,2.1,0.5
plant     0.07:na:1.0,1.4;0.10:naa:1.5,1.0
robodino  0.09:ra:1,1;0.09:ro:1.5,1.5;0.10:ra:0.75,0.75
yeti      0.30:uouu:0.8,1.0,1.45
pig       0.12:nre:0.8,1.5;0.15:nri:1.3,2.1
rabbit    0.22:nie:1.0,1.6,1.1
'''


def words():
    for row in WORDS.strip().splitlines():
        monster, syllables = row.split()
        parts = (part.split(':') for part in syllables.split(';'))
        yield monster, [(float(seconds), vowels, [float(step) for step in line.split(',')]) for seconds, vowels, line in parts]


SAYS = dict(words())


def hat(r, monster):
    """A knock on the thing that the monster wears or carries."""
    return {'dino': lambda: mix(strike(r, 'plastic', 520, 1.6), 0.5 * pop(0.05, 380, 800)),                   # a knock on the traffic cone that it wears
            'gorilla': lambda: mix(strike(r, 'rubber', 230, 2.5), 0.7 * thump(0.07, 420, 210)),               # a knock on the tyres that it wears
            'moth': lambda: strike(r, 'glass', pitch('D6'), 0.7),                                             # a knock on the street lamp that it carries
            'tortoise': lambda: mix(strike(r, 'clay', 880, 1.5), late(0.04, strike(r, 'clay', 1180, 1))),     # a knock on the roof tiles of its shell
            'blob': lambda: 0.6 * honk(0.07, 440, 440),                                                       # a honk: the blob has a car inside
            'dragon': lambda: strike(r, 'iron', pitch('D5'), 0.12),                                           # a knock on the fire hydrant that it holds
            'alien': lambda: strike(r, 'spring', 1175, 0.25),                                                 # a knock on the satellite dish that it wears
            'plant': lambda: mix(strike(r, 'tin', 640, 0.35), drop(700)),                                     # a knock on the water tank that it grows in
            'robodino': lambda: mix(strike(r, 'block', 1800, 0.5), late(0.03, strike(r, 'tin', 1250, 0.2))),  # a knock on the traffic light in its chest
            'yeti': lambda: 1.5 * drum(r, 'whip', 1.7, 0.1),                                                  # a knock on the shop awning that it wears
            'pig': lambda: strike(r, 'tin', 430, 0.5),                                                        # a knock on the dustbin that it wears as a helmet
            'rabbit': lambda: strike(r, 'pipe', 990, 0.15)}[monster]()                                        # a knock on the traffic bollard that it carries


def says(r, monster, seconds, *tires, **how):
    """Speaks a monster's word from WORDS within these seconds. `tires` are factors for the pitch, from the
    beginning to the end: a tired voice gets lower."""
    middle, parts, when = np.mean(MONSTERS[monster]['pitch']), [], 0
    slower = seconds / sum(length for length, _, _ in SAYS[monster])
    for length, vowels, line in SAYS[monster]:
        long = slower * length
        tired = np.interp(np.linspace(when, when + long, len(line)), np.linspace(0, seconds, len(tires)), tires)
        parts.append(late(when, voice(r, **how, **{**MONSTERS[monster], 'seconds': long, 'vowels': vowels, 'pitch': middle * tired * line})))
        when += long
    return mix(*parts)


# Three ways to faint: factors for the pitch of the monster's word, from its beginning to its end; its seconds; and when the thing that
# the monster wore hits the road.
SWOONS = {'sighs': ((1.5, 1.3, 0.6), 0.92, (1.02, 1.19, 1.29, 1.35)),
          'yelps': ((1.1, 1.9, 1.2), 0.55, (0.95, 1.33)),
          'moans': ((0.8, 1.25, 0.7, 0.9, 0.5), 1.15, (1.0, 1.1, 1.2, 1.3, 1.4, 1.5))}


def faints(r, way, monster):
    """A defeated monster: it sighs, yelps or moans, then it falls on the road at 0.78 s, and the thing that it wore falls too."""
    pitches, seconds, hops = SWOONS[way]
    cry = squash(says(r, monster, seconds, *pitches, loud=(0.7, 1, 0.8, 0.5, 0.1)), 1.8)
    knocks = [late(when, 0.9 * 0.7 ** n * hat(r, monster)) for n, when in enumerate(hops)]
    return mix(muffled(monster, cry), late(0.78, 0.7 * drum(r, 'taiko', 1.5, 0.45)), late(0.78, 0.4 * thump(0.4, 190, 62)),
               late(0.8, 0.5 * shower(r, 'board', 8, 0.3, 300, 1300)), *knocks)


def muffled(monster, cry):
    """Some voices are heard through something: a bucket, an empty house, bubbling water, or wings that flutter."""
    def trembles(speed):
        return cry * (1 - 0.9 * (0.5 + 0.5 * np.sin(2 * np.pi * speed * np.arange(len(cry)) / RATE)) ** 2)

    def echoes():
        return mix(cry, *(late(0.07 * n, 0.7 ** n * band(cry, None, 1400 / n)) for n in (1, 2)))
    return {'robodino': lambda: tube(cry, 147), 'tortoise': echoes, 'blob': lambda: trembles(13), 'moth': lambda: trembles(27)}.get(monster, lambda: cry)()


for monster in MONSTERS:
    for recipe, loud, takes in (roars, 'huge', ' '.join(CALLS)), (faints, 'strong', ' '.join(SWOONS)):
        sound('monsters', loud, notes=takes, name=f'{monster}_{recipe.__name__}')(partial(recipe, monster=monster))
