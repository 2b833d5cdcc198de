"""What houses do when they are hit, and the street when nobody shouts."""
from functools import partial

import numpy as np

from sound.effects.book import sound
from sound.effects.parts import (band, bounce, circle, clock, closing, crunch, curve, drum, fade, hiss, late, loop, mix,
                           paint, ratchet, shaped, shower, street, strike, thump, tone)
from sound.effects.voices import babble


@sound('city', 'middle', 4)
def wood_crack(r):
    """A lath bends, bends, and snaps."""
    snaps = [late(when, force * mix(strike(r, 'board', r.uniform(600, 1100), 0.5), 0.5 * drum(r, 'sticks', 1.3, 0.12)))
             for when, force in ((0, 0.3), (r.uniform(0.02, 0.05), 0.5), (0.09, 1.2))]
    return mix(*snaps, late(0.09, 0.6 * drum(r, 'whip', 1.2, 0.15)),
               late(0.12, 0.3 * shower(r, 'block', 6, 0.2, 1200, 3600, 0.7)))


@sound('city', 'middle', 3)
def glass_break(r):
    """A window of a dolls' house: more clink than danger."""
    return mix(0.8 * fade(hiss(r, 0.06, 2500, 14000), 0.0005), 0.5 * strike(r, 'glass', 1700),
               shower(r, 'glass', 26, 0.55, 2300, 6800, 0.7), late(0.3, 0.3 * bounce(r, 'glass', 3900, 4, 0.09, 0.5)))


def house_hit(r, size):
    """A knock on a hollow wooden box with small things in it."""
    low = {1: 260, 2: 190, 3: 135}[size] * r.uniform(0.93, 1.07)
    return mix(1.2 * strike(r, 'board', low, 1 + 0.4 * size), 0.4 * thump(0.12 + 0.08 * size, low * 1.4, low * 0.5),
               0.6 * crunch(r, 0.06 + 0.03 * size, 400, 6000),
               late(0.03, 0.45 * shower(r, 'block', 2 + 2 * size, 0.2, 900, 2600)),
               late(0.02, 0.1 * shower(r, 'glass', 2 * size, 0.15, 2500, 4500, 0.5)))


def house_cracks(r, size):
    """The wall splits, plaster trickles."""
    return mix(house_hit(r, size), 0.8 * wood_crack(r),
               late(0.1, 0.7 * shower(r, 'board', 6 * size, 0.3 + 0.15 * size, 250, 1300, 0.7)),
               late(0.08, 0.15 * shaped(hiss(r, 0.35 + 0.2 * size, 1500, 9000), 0, 1, 0.4, 0.15, 0)),
               late(0.05, 0.25 * shower(r, 'glass', 5 * size, 0.3, 2500, 6000, 0.6)))


def house_falls(r, size):
    """A crack, a breath, then floor upon floor comes down; one last thing rolls out of the dust."""
    long = (0.7, 1.2, 1.9)[size - 1]
    boards = shower(r, 'board', 22 * size, long, 110 + 60 / size, 1100, 1.3, 1.3)
    floors = mix(*(late(0.1 + long * 0.75 * floor / size,
                        mix(0.5 * thump(0.45, 140, 42 + 6 / size, 0.05), drum(r, 'taiko', 1.2 + 0.2 * size, 0.7),
                            0.5 * crunch(r, 0.25, 200, 4000))) for floor in range(size)))
    rumble = 0.5 * shaped(closing(hiss(r, long + 0.5, 50, 4000), 2500, 180, long), 0, 1, 0.8, 0.4, 0.1, 0)
    last, pitch = [('tin', 900), ('block', 1500), ('bell', 1175), ('spring', 700)][r.integers(4)]
    return mix(0.7 * wood_crack(r), late(0.08, 1.3 * boards), floors, late(0.06, rumble),
               late(0.1, 0.3 * shower(r, 'glass', 9 * size, long * 0.6, 2400, 6500, 0.7)),
               late(long + 0.12, 0.25 * bounce(r, last, pitch, 4, 0.16, 0.5)))


for verb, recipe, louds in (('hit', house_hit, ('middle', 'middle', 'middle')),
                            ('cracks', house_cracks, ('middle', 'middle', 'middle')),
                            ('falls', house_falls, ('strong', 'strong', 'huge'))):
    for size, (name, loud) in enumerate(zip(('small', 'medium', 'large'), louds), 1):
        sound('city', loud, 2 if verb == 'cracks' else 3, name=f'house_{verb}_{name}')(partial(recipe, size=size))


@sound('city', 'middle', 2)
def tree_falls(r):
    """A wooden ball on a stick, and leaves that are only painted."""
    return mix(0.8 * wood_crack(r), late(0.12, shaped(hiss(r, 0.35, 2500, 9000), 0, 0.35, 0.1, 0.05, 0)),
               late(0.33, strike(r, 'board', 420)), late(0.33, 0.5 * bounce(r, 'block', 700, 4, 0.12)))


@sound('city', 'middle', 2)
def lamp_falls(r):
    """Lamps, hydrants, cars: tin that rolls."""
    return mix(strike(r, 'tin', r.uniform(380, 460), 1.2), 0.4 * thump(0.15, 200, 90),
               late(0.16, 0.7 * bounce(r, 'tin', r.uniform(560, 640), 5, 0.13, 0.6)))


@sound('ambience', 'faint', loops=True)
def street_noise(r):
    """Toy cars three corners away, a horn, somebody hammers."""
    def car():
        rattle = band(mix(ratchet(r, 2.2, 38, 30, 1100), 0.6 * hiss(r, 2.2, 300, 1200)), 200, 1800)
        return 0.5 * shaped(rattle, 0, 0.3, 1, 0.3, 0)

    cars = [late(when, car()) for when in (0.5, 3.6, 5.9)]
    horn = shaped(band(tone(0.22, 415, 0.7, 0.6, 0.4, 0.3), 300, 1600), 0, 1, 1, 0)
    hammer = [late(4.9 + 0.42 * n, 0.5 * band(strike(r, 'block', 700), 200, 2200)) for n in range(4)]
    return circle(mix(street(mix(*cars, late(2.6, 0.3 * horn), late(2.9, 0.3 * horn), *hammer), 0.8),
                      0.25 * loop(hiss(r, 9, 90, 350), 1)), 8)


@sound('ambience', 'faint', loops=True)
def wind(r):
    """It whistles round the high houses."""
    def whistle(t, f):
        height = 420 + 180 * np.sin(np.pi * t / 4) + 90 * np.sin(np.pi * t * 3 / 4)
        return np.exp(-(np.log((f + 1) / height) / 0.22) ** 2) + 0.12 / (1 + (f / 300) ** 2)

    air = paint(hiss(r, 9, 100, 3000), whistle)
    return loop(air * (0.65 + 0.35 * np.sin(np.pi * clock(9) / 4)), 1)


@sound('ambience', 'faint', 3)
def bird(r):
    """A clockwork sparrow on a wire."""
    calls, when = [], 0.0
    for _ in range(r.integers(3, 6)):
        length, low = r.uniform(0.05, 0.12), r.uniform(2300, 3100)
        calls.append(late(when, shaped(tone(length, curve(length, low, low * r.uniform(1.1, 1.5), low)), 0, 1, 0.7, 0)))
        when += length + r.uniform(0.03, 0.1)
    return street(mix(*calls), 0.4)


@sound('ambience', 'faint', loops=True)
def crowd(r):
    """All the windows talk about the monster."""
    def person():
        words = ''.join(r.choice(list('aeiou  '), 12))
        return r.uniform(0.3, 1) * babble(r, words, r.uniform(120, 330), r.uniform(0.8, 1.1), r.uniform(0.1, 0.15))

    people = [late(r.uniform(0, 6.5), person()) for _ in range(34)]
    return circle(band(street(mix(*people), 0.6), 200, 2600), 7)
