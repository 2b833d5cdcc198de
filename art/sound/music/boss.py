"""The music of a boss fight. Its tunes are in theme.py: the riff, the stroll, the chase and the march of the
tin guard.

A fight can begin with any melody, so each of them begins with a heavy blow. The middle pitches stay thin, because the blows of
the fight lie there. More instruments join when the fight is at its height: see climax.py."""
from sound.music.band import Piece
from sound.music.theme import (CHASE, CHASE_BELOW, CHASE_CHORDS, GUARD_MINOR, RIFF, RIFF_CHORDS, STROLL, STROLL_MINOR)

CHORDS = RIFF_CHORDS + STROLL_MINOR + CHASE_CHORDS + 2 * STROLL_MINOR + CHASE_CHORDS
boss = Piece('boss', 64, CHORDS, key='Dm', swing=0.56)

# The first bar of each melody.
for bar in range(1, 64, 8):
    boss.chords(bar, 1, 'brass', 'x---....', low=38, high=56, force=1)
    boss.bass(bar, 1, 'timpani', '1...1...', low=38, force=1)
    boss.drums(bar, 1, lid='X.......', crash='X.......')

# Heavy steps, and a run of drums before the next melody.
boss.drums(1, 64, stomp='X...X...', bass_drum='X...X... X...X.X.', key='....x...')
for bar in range(8, 65, 8):
    boss.bass(bar, 1, 'timpani', '1...5.55', low=40, force=0.9)
    boss.drums(bar, 1, crate='....x.xX')

# Bar 1: the riff.
boss.tune(1, 'bassoon, tuba, trombone', RIFF, octave=-1, touch=0.7)

# Bar 9: the stroll in minor.
boss.tune(9, 'trombone, horn', STROLL, octave=-1, force=0.95)
boss.bass(9, 8, 'tuba', '1.11.15. 1.11.530', touch=0.7)

# Bar 17: the chase.
boss.tune(17, 'horn, clarinet-1', CHASE, octave=-1, force=0.95)
boss.tune(17, 'cello', CHASE_BELOW, octave=-1, force=0.7)
boss.bass(17, 16, 'tuba', '1.11.15. 1.11.530', touch=0.7)

# Bar 33: the guard's tune on a xylophone.
boss.tune(33, 'xylophone, clarinet-1', GUARD_MINOR, touch=0.5)
boss.bass(33, 8, 'tuba', '1...5... 1...5.0.', touch=0.7)

# Bar 41: the stroll and the guard's tune together.
boss.tune(41, 'trombone, bassoon', STROLL, octave=-1, force=0.95)
boss.tune(41, 'piccolo, xylophone', GUARD_MINOR, touch=0.6, force=0.6)
boss.bass(41, 8, 'tuba', '1.11.15. 1.11.530', touch=0.7)

# Bar 49: the chase once more, with a choir.
boss.tune(49, 'trumpet, horn', CHASE, octave=-1, force=0.95)
boss.tune(49, 'cello, choir', CHASE_BELOW, octave=-1, force=0.75)
boss.bass(49, 16, 'tuba', '1.11.15. 1.11.530', touch=0.7)
boss.louder.update({'stomp': 2, 'bass drum': 2, 'timpani': 3, 'tuba': 2, 'xylophone': -2})
