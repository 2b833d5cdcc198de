"""The music of a boss fight. Its tunes are in theme.py: the riff, the stroll, the chase and the march of the
tin guard."""
from sound.music.band import Piece
from sound.music.theme import (CHASE, CHASE_BELOW, CHASE_CHORDS, GUARD_MINOR, RIFF, RIFF_CHORDS, STROLL, STROLL_MINOR)

boss = Piece('boss', 64, RIFF_CHORDS + STROLL_MINOR + CHASE_CHORDS + 2 * STROLL_MINOR + CHASE_CHORDS, key='Dm',
             swing=0.56)

# Bar 1: the riff.
boss.tune(1, 'bassoon, tuba, marimba+1', RIFF, octave=-1, touch=0.7)
boss.chords(1, 8, 'trembling', 'x-------', low=62, high=77, force=0.5)
boss.drums(1, 8, stomp='X...X...', key='....x...', block='x.o.x.o.', bass_drum='X....... X...X.X.')

# Bar 9: the stroll in minor, loud.
boss.tune(9, 'trombone, horn', STROLL, octave=-1, force=0.95)
boss.bass(9, 8, 'tuba', '1.11.15. 1.11.530', touch=0.7)
boss.chords(9, 8, 'trembling', 'x-------', low=62, high=77, force=0.5)
boss.drums(9, 8, stomp='X...X...', snare='..x...xo ..x.oxxx', bass_drum='X..xX...', can='....x...',
           lid='X....... ........ ........ ........')

# Bar 17: the chase.
boss.tune(17, 'trumpet, clarinet', CHASE, octave=-1, force=0.95)
boss.tune(17, 'cello', CHASE_BELOW, octave=-1, force=0.7)
boss.bass(17, 16, 'tuba', '1.11.15. 1.11.530', touch=0.7)
boss.chords(17, 16, 'strings', 'xxxxxxxx', low=60, high=76, force=0.6, touch=0.5)
boss.drums(17, 16, stomp='X...X...', snare='..x.o.xo ..x.oxxx', bass_drum='X..xX..x', tambourine='x.x.x.x.',
           lid='X....... ........ ........ ........')

# Bar 33: the guard's tune on a xylophone, over a restless beat: some boss fights begin here.
boss.tune(33, 'xylophone, clarinet-1', GUARD_MINOR, touch=0.5)
boss.chords(33, 8, 'trembling', 'x-------', low=62, high=77, force=0.7)
boss.bass(33, 8, 'plucked', '1...5...', low=40)
boss.bass(33, 8, 'reed organ', '1-------', low=48, force=0.4, touch=1)
boss.drums(33, 8, block='x.o.x.o.', key='......x.', stomp='X...X... X...X.X.', bass_drum='X..x.... X..xX...', snare='oooooooo ooooxoxx')

# Bar 41: the stroll and the guard's tune together.
boss.tune(41, 'trombone, bassoon', STROLL, octave=-1, force=0.95)
boss.tune(41, 'piccolo, xylophone', GUARD_MINOR, touch=0.6, force=0.7)
boss.bass(41, 8, 'tuba', '1.11.15. 1.11.530', touch=0.7)
boss.chords(41, 8, 'brass', '..x...x. ..x.x...', low=59, high=75, force=0.8, touch=0.5)
boss.drums(41, 8, stomp='X...X...', snare='ooxooooxoooxooxx', bass_drum='X..xX...', can='....x...',
           lid='X....... ........ ........ ........')

# Bar 49: the chase once more, now with a choir.
boss.tune(49, 'trumpet, strings+1', CHASE, octave=-1, force=0.95)
boss.tune(49, 'cello, choir', CHASE_BELOW, octave=-1, force=0.75)
boss.bass(49, 14, 'tuba', '1.11.15. 1.11.530', touch=0.7)
boss.bass(63, 2, 'tuba', '1.1.1.1. 1.5.1...', touch=0.7)
boss.chords(49, 16, 'xylophone', '12343432', low=69, high=86, force=0.6)
boss.bass(49, 16, 'timpani', '1...5... 1...5.55', low=40)
boss.drums(49, 16, stomp='X...X...', snare='x.xoo.xo x.xooxxx', bass_drum='X..xX..x', tambourine='x.x.x.x.',
           lid='X....... ........ ........ ........')
for bar in 8, 16, 32, 40, 48:
    boss.drums(bar, 1, snare='....ooxxxxXX', crate='....x.xX')
boss.louder.update({'trumpet': 3, 'strings': 2, 'xylophone': -2})
