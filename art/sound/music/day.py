"""The monster's stroll, the tin guard's march, both at once, and the sun theme. heat.py makes the music of
hunts from this piece. The piece itself is heard during a long stay in a district."""
from sound.music.band import Piece
from sound.music.theme import ANSWER, GUARD, MERRY, STROLL, STROLL_CHORDS, SUN, SUN_BELOW, SUN_CHORDS

HARMONY = 2 * STROLL_CHORDS + SUN_CHORDS        # the chords of 32 bars, which the piece plays twice

day = Piece('day', 64, HARMONY)

# Bar 1: the stroll, with few instruments.
day.tune(1, 'bassoon, marimba+1', STROLL, octave=-2)
day.bass(1, 8, 'tuba', '1-..5-..')
day.chords(1, 8, 'plucked', '..x...x.')
day.drums(1, 8, stomp='X...X... X...X.X.', block='..o...o.')

# Bar 9: the stroll theme in its merry form, with answers by the flute.
day.tune(9, 'clarinet, xylophone+1', MERRY, octave=-1)
day.tune(9, 'flute', ANSWER)
day.bass(9, 8, 'tuba', '1-..5-.. 1-..5-0.')
day.chords(9, 8, 'plucked', '..x...x.')
day.chords(9, 8, 'ukulele', '..x.x.x.', low=59, high=76)
day.drums(9, 8, stomp='X...X... X...X.X.', block='..o...oo', can='....x...', shaker='o.x.o.x.')

# Bar 17: the sun theme.
day.tune(17, 'horn, flute+1', SUN, octave=-1)
day.tune(17, 'cello', SUN_BELOW, octave=-1, force=0.6)
day.bass(17, 16, 'double bass', '1-..5-.. 1-..5-0.')
day.chords(17, 16, 'music box', '1.3.2.3.', low=66, high=83)
day.chords(17, 16, 'ukulele', '..x...xx', low=59, high=76)
day.drums(17, 16, stomp='X...x...', shaker='oox.oox.', tambourine='..x...x.', triangle='o....... ........')

# Bar 33: the march of the tin guard.
day.tune(33, 'piccolo, glockenspiel', GUARD, touch=0.6)
day.bass(33, 8, 'bassoon', '1.5.1.5.', low=38, force=0.45, touch=0.5)
day.chords(33, 8, 'plucked', '..x...x.')
day.drums(33, 8, snare='x.ooX.oo x.ooXoxo', key='x.......', castanets='..x...xx', stomp='........ ....X.X.')

# Bar 41: the melodies STROLL and GUARD at the same time.
day.tune(41, 'trombone+1, bassoon', STROLL, octave=-2)
day.tune(41, 'piccolo, xylophone', GUARD, touch=0.6, force=0.65)
day.bass(41, 8, 'tuba', '1-..5-.. 1-..5-0.')
day.chords(41, 8, 'plucked', '..x...x.')
day.chords(41, 8, 'ukulele', '..x.x.x.', low=59, high=76)
day.drums(41, 8, stomp='X...X... X...X.X.', snare='o.ooxooo', can='....x...', shaker='o.x.o.x.')

# Bar 49: the sun theme once more. Its last bar leads back to the beginning.
day.tune(49, 'clarinet, whistle+1', SUN, octave=-1)
day.tune(49, 'horn', SUN_BELOW, force=0.65)
day.bass(49, 14, 'tuba', '1-5.1-3. 1-5.1-0.')
day.bass(63, 2, 'tuba', '1-..5-.. 1-..5-0.')
day.chords(49, 16, 'accordion', '..x...x.', low=57, high=74, touch=0.6)
day.chords(49, 16, 'music box', '1.3.2.34', low=66, high=83)
day.drums(49, 16, stomp='X...x...', snare='..o...oo', tambourine='..x...x.', shaker='oox.oox.',
          lid='x....... ........ ........ ........')

for bar in 8, 16, 32, 40, 48, 64:       # a drum fill before each new part
    day.drums(bar, 1, block='....xoxoxxxx', crate='......xX')
# `stomp` is quieter, because the game adds the sound of the monster's real feet.
day.louder.update({'music box': -4, 'stomp': -2})
