"""Feet, fists and what they land on."""
from sound.effects.book import sound
from sound.effects.parts import (band, closing, crunch, curve, drum, hiss, late, mix, pitch, pop, ratchet, shaped, shower,
                           strike, thump, tone, whoosh)

SWING = 0.31        # seconds from the start of a blow until the arm is fastest; it lands 0.06 later


@sound('steps', 'soft', 4)
def step_light(r):
    """Rabbit, moth: a soft sole on boards."""
    return mix(0.6 * thump(0.16, 230, r.uniform(95, 110)), 0.8 * strike(r, 'board', r.uniform(290, 340)),
               0.4 * strike(r, 'vinyl', 520), 0.3 * crunch(r, 0.05, 400, 3000))


@sound('steps', 'middle', 4)
def step_medium(r):
    """Pig, plant, alien: the pavement gives a little."""
    return mix(0.5 * thump(0.28, 190, r.uniform(66, 74)), 0.6 * drum(r, 'taiko', 1, 0.3),
               0.9 * strike(r, 'board', r.uniform(200, 240), 1.3), 0.7 * crunch(r, 0.12),
               late(0.05, 0.12 * shower(r, 'block', 4, 0.15, 900, 2200)))


@sound('steps', 'strong', 4)
def step_heavy(r):
    """Dino, gorilla, dragon: the street jumps, windows rattle, pebbles hop."""
    return mix(0.4 * thump(0.5, 170, r.uniform(50, 56), 0.05), 0.9 * drum(r, 'taiko', 1.3, 0.6),
               1.8 * strike(r, 'board', r.uniform(190, 220), 2), 1.5 * crunch(r, 0.22, 300, 2500),
               late(0.06, 0.6 * shower(r, 'block', 9, 0.3, 700, 2400)),
               late(0.03, 0.06 * shower(r, 'glass', 6, 0.2, 2200, 4200, 0.5)))


@sound('steps', 'middle', 4)
def step_soft(r):
    """Blob: a wet kiss on the road."""
    start = r.uniform(160, 220)
    smack = tone(0.16, curve(0.16, start, start * 3.2), 0.3)
    return mix(0.8 * thump(0.25, 130, 60), late(0.07, 0.6 * shaped(smack, 0, 1, 0.5, 0)),
               0.6 * shaped(closing(hiss(r, 0.3, 150, 5000), 3000, 300, 0.25), 0, 1, 0.3, 0.1, 0),
               late(0.2, 0.4 * shaped(tone(0.05, curve(0.05, 500, 1100)), 0, 1, 0)))


@sound('steps', 'strong', 4)
def step_tin(r):
    """Robodino: a bucket full of gears is put down."""
    return mix(0.7 * thump(0.35, 160, 54), 0.9 * band(strike(r, 'tin', r.uniform(310, 350), 1), 250),
               late(0.09, 0.35 * ratchet(r, 0.12, 60, 40, 2300)), late(0.02, 0.12 * strike(r, 'spring', 900, 0.5)))


@sound('blows', 'soft', 3)
def swing_light(r):
    return whoosh(r, 0.4, 400, r.uniform(1500, 1900), 700, peak=SWING / 0.4)


@sound('blows', 'middle', 3)
def swing_heavy(r):
    """An arm as big as a tram."""
    return mix(whoosh(r, 0.46, 160, r.uniform(600, 800), 220, 0.7, SWING / 0.46),
               0.4 * whoosh(r, 0.42, 400, 1600, 500, peak=SWING / 0.42))


@sound('blows', 'middle', 4)
def hit_soft(r):
    """A paw lands on a toy soldier: more cushion than pain."""
    return mix(0.5 * thump(0.2, 260, 90), 0.4 * drum(r, 'taiko', 0.8, 0.2),
               strike(r, 'vinyl', r.uniform(330, 420), 1.3), 0.7 * crunch(r, 0.09, 400, 4500),
               late(0.03, 0.2 * strike(r, 'tin', r.uniform(900, 1200), 0.4)))


@sound('blows', 'strong', 4)
def hit_hard(r):
    """A fist goes through a crate."""
    return mix(0.6 * thump(0.28, 230, 64), 0.8 * drum(r, 'taiko', 1.2, 0.35), 0.4 * drum(r, 'whip', 1.5, 0.2),
               1.3 * strike(r, 'board', r.uniform(210, 270), 1.4), crunch(r, 0.16, 300, 6000),
               late(0.03, 0.6 * shower(r, 'block', 9, 0.2, 800, 2600)))


@sound('blows', 'huge', 2)
def hit_critical(r):
    """The whole shelf falls over and the clock strikes one."""
    return mix(hit_hard(r), 0.4 * thump(0.5, 140, 44), 0.9 * drum(r, 'bass drum', 1.3, 0.8),
               0.3 * drum(r, 'cymbal', 1.6, 0.8), 0.6 * crunch(r, 0.35, 150, 5000),
               late(0.02, 0.5 * strike(r, 'bell', pitch('D5'), 0.8)), late(0.02, 0.5 * strike(r, 'tin', 520, 1.5)))


@sound('blows', 'middle', 4)
def hit_tin(r):
    """A kick against a wind-up jeep."""
    return mix(band(strike(r, 'tin', r.uniform(420, 560), 0.9), 300), 0.5 * thump(0.12, 260, 110),
               late(0.05, 0.25 * strike(r, 'spring', r.uniform(500, 700), 0.7)))


@sound('blows', 'soft', 4)
def bullet_hit(r):
    """A cork bounces off a vinyl belly."""
    return mix(strike(r, 'vinyl', r.uniform(600, 900)), 0.4 * pop(0.05, 1500, r.uniform(700, 900)),
               0.2 * crunch(r, 0.03, 1000, 6000))
