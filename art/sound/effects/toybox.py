"""Percussion for the music: a giant's foot, a crate, a can, a saucepan lid, a block and a wind-up key."""
from sound.effects.parts import band, crunch, drum, mix, ratchet, strike, thump


def stomp(r):
    """A giant's foot, as a bass drum."""
    return mix(0.5 * thump(0.4, 130, 52), drum(r, 'taiko', 1.4, 0.6), 0.5 * strike(r, 'board', 170, 1.2),
               0.3 * crunch(r, 0.12))


def crate(r):
    return mix(strike(r, 'board', 240), 0.5 * thump(0.12, 260, 180))


def can(r):
    return band(strike(r, 'tin', 900 * r.uniform(0.98, 1.02), 0.5), 500)


def lid(r):
    """A saucepan lid, as a cymbal."""
    return band(mix(strike(r, 'tin', 620, 3), 0.5 * strike(r, 'tin', 1130, 2.5)), 400)


def block(r):
    return strike(r, 'block', 1150 * r.uniform(0.99, 1.01))


def key(r):
    """Half a turn of a wind-up key."""
    return ratchet(r, 0.13, 45, 30)
