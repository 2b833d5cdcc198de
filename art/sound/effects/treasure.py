"""Packs of gems. Larger packs sound longer."""
from sound.effects.book import sound
from sound.effects.parts import chime, drum, late, mix, pop, shower, strike, thump


def pours(r, size, ladder):
    """Gems fall out of a bag. `size` is 1 to 4, and `ladder` names rising notes that are heard meanwhile."""
    return mix(0.4 * thump(0.15 + 0.05 * size, 280 - 30 * size, 110 - 12 * size), late(0.05, 0.45 * shower(r, 'glass', 4 + 6 * size, 0.2 + 0.22 * size, 1800, 5200, 0.6)),
               late(0.1, 0.8 * chime(r, ladder, 0.07, 'glass', 1.4)), late(0.1, 0.4 * chime(r, ladder, 0.07)))


@sound('prizes', 'soft')
def gems_handful(r):
    """The smallest pack: a handful of gems."""
    return pours(r, 1, 'D5 F#5 A5')


@sound('prizes', 'middle')
def gems_sack(r):
    """A sack of gems."""
    return mix(pours(r, 2, 'D5 F#5 A5 D6'), 0.4 * strike(r, 'board', 240, 0.6))


@sound('prizes', 'middle')
def gems_chest(r):
    """A chest of gems: its lid opens first."""
    return mix(0.7 * pop(0.09, 180, 560), 0.5 * strike(r, 'board', 210, 1.2), late(0.08, pours(r, 3, 'D5 F#5 A5 D6 F#6 A6')))


@sound('prizes', 'strong')
def gems_cart(r):
    """The largest pack: a cart full of gems that tips over."""
    return mix(0.8 * thump(0.35, 190, 60), 0.5 * strike(r, 'board', 170, 1.6), late(0.1, pours(r, 4, 'D5 F#5 A5 B5 D6 F#6 A6 D7')), late(0.66, 0.5 * drum(r, 'cymbal', 1.1, 1.2)),
               late(0.66, 0.6 * chime(r, 'D6 A6', 0, size=1.3)))
