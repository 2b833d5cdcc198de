"""The music of a frenzy: a wild dance, the stroll at double speed, the chase and the sun theme, all with
galloping drums."""
from sound.music.band import Piece
from sound.music.theme import (CHASE, CHASE_BELOW, CHASE_CHORDS, GUARD, MERRY, RUMPUS, RUMPUS_CHORDS, STROLL, SUN, SUN_BELOW,
                         SUN_CHORDS)

FAST = 0.4          # seconds that a beat lasts in a frenzy: 150 beats a minute
DASH = 'D | Bb A7 | D G | D/A A7 D D |'         # the chords of the stroll theme, at double speed
frenzy = Piece('frenzy', 64, RUMPUS_CHORDS + 4 * DASH + CHASE_CHORDS + RUMPUS_CHORDS + SUN_CHORDS,
               swing=0.52, beat=FAST, level=-14)

GALLOP = dict(bass_drum='X.x.X.xx', snare='.xX..xXx', tambourine='xoxoxoxo')


def dash(bar, who, tune=STROLL):
    frenzy.tune(bar, who, tune, octave=-1, faster=2, touch=0.8)


# Each melody begins with a blow, since a frenzy can begin with any of them.
for bar in range(1, 64, 8):
    frenzy.chords(bar, 1, 'brass', 'x--.....', low=50, high=67, force=1)
    frenzy.bass(bar, 1, 'timpani', '1.1.1111', low=38, force=1)
    frenzy.drums(bar, 1, crash='X.......', lid='X.......')

# Bar 1: the wild dance.
frenzy.tune(1, 'trumpet, accordion, xylophone', RUMPUS, octave=-1, touch=0.8, force=0.95)
frenzy.tune(1, 'piccolo', RUMPUS, touch=0.8)
frenzy.bass(1, 8, 'tuba', '1.5.1.5.', touch=0.6)
frenzy.chords(1, 8, 'banjo', '.x.x.x.x', low=57, high=74)
frenzy.drums(1, 8, stomp='X...X...', can='...x...x', **GALLOP)

# Bar 9: the stroll theme at double speed.
dash(9, 'xylophone+1, trumpet, clarinet')
dash(13, 'xylophone+1, trumpet, piccolo+1', MERRY)
frenzy.bass(9, 8, 'tuba', '1.5.1.5.', touch=0.6)
frenzy.chords(9, 8, 'banjo', '.x.x.x.x', low=57, high=74)
frenzy.drums(9, 8, stomp='X...X...', can='...x...x', **GALLOP)

# Bar 17: the melodies STROLL and GUARD at the same time.
dash(17, 'trombone, bassoon')
dash(21, 'trombone, trumpet')
for bar in 17, 21:
    frenzy.tune(bar, 'piccolo, xylophone', GUARD, faster=2, touch=0.7, force=0.65)
frenzy.bass(17, 8, 'tuba', '1.5.1.5.', touch=0.6)
frenzy.chords(17, 8, 'banjo', '.x.x.x.x', low=57, high=74)
frenzy.drums(17, 8, stomp='X...X...', can='...x...x', **GALLOP)

# Bar 25: the melody CHASE, in minor.
frenzy.key = 'Dm'
frenzy.tune(25, 'trumpet, strings', CHASE, octave=-1, force=0.9)
frenzy.tune(25, 'horn', CHASE_BELOW, force=0.7)
frenzy.key = 'D'
frenzy.bass(25, 16, 'tuba', '1.1.5.1. 1.1.5.30', touch=0.6)
frenzy.chords(25, 16, 'xylophone', '12343432', low=69, high=86, force=0.6)
frenzy.drums(25, 16, stomp='X...X...', **GALLOP)

# Bar 41: the wild dance once more, with an accordion and answers of the brass.
frenzy.tune(41, 'piccolo, accordion, trumpet-1', RUMPUS, touch=0.8)
frenzy.bass(41, 8, 'tuba', '1.5.1.5.', touch=0.6)
frenzy.chords(41, 8, 'banjo', '.x.x.x.x', low=57, high=74)
frenzy.chords(41, 8, 'brass', '........ ..x.x...', low=59, high=76, force=0.8, touch=0.5)
frenzy.drums(41, 8, stomp='X...X...', **GALLOP)

# Bar 49: the sun theme.
frenzy.tune(49, 'brass, whistle+1', SUN, octave=-1, force=0.9)
frenzy.tune(49, 'horn', SUN_BELOW, force=0.75)
frenzy.bass(49, 16, 'tuba', '1.5.1.5. 1.5.1.30', touch=0.6)
frenzy.chords(49, 16, 'banjo', '.x.x.x.x', low=57, high=74)
frenzy.chords(49, 16, 'xylophone', '12343432', low=69, high=86, force=0.6)
frenzy.drums(49, 16, stomp='X...X...', **GALLOP)
for bar in 8, 16, 24, 40, 48, 64:
    frenzy.drums(bar, 1, block='....xxxxxxxxXXXX', crate='......xX')
frenzy.louder.update({'brass': 4, 'strings': 4, 'snare': 2})
