"""The tunes of `day`, softer and in calmer forms. It is heard during a long stay in a district."""
from sound.music.band import Piece
from sound.music.day import HARMONY
from sound.music.theme import ANSWER, GUARD, LAZY, MERRY, SUN, SUN_BELOW

evening = Piece('evening', 64, HARMONY, swing=0.64)

# Bar 1: the stroll theme in its lazy form, on a music box.
evening.tune(1, 'music box', LAZY)
evening.bass(1, 8, 'double bass', '1---5---')
evening.chords(1, 8, 'guitar', '..2.3.2.', touch=2)
evening.drums(1, 8, key='x....... ........ ........ ........', brush='..o...o.')

# Bar 9: a clarinet takes over the theme, and a kalimba answers.
evening.tune(9, 'clarinet', LAZY, octave=-1)
evening.tune(9, 'kalimba', ANSWER)
evening.bass(9, 8, 'double bass', '1--.5-3. 1--.5-0.')
evening.chords(9, 8, 'guitar', '1.2.3.2.', touch=2)
evening.chords(9, 8, 'accordion', 'x-------', low=57, high=74, force=0.4)
evening.drums(9, 8, stomp='x...o...', brush='..x...xo', shaker='o.o.o.o.')

# Bar 17: the sun theme.
evening.tune(17, 'ocarina', SUN)
evening.tune(17, 'cello', SUN_BELOW, octave=-1, force=0.6)
evening.bass(17, 16, 'double bass', '1--.5-3. 1--.5-0.')
evening.chords(17, 16, 'guitar', '1.2.3.2.', touch=2)
evening.chords(17, 16, 'strings', 'x-------', low=59, high=76, force=0.4)
evening.drums(17, 16, stomp='x...o...', brush='..x...xo', shaker='o.o.o.o.', triangle='....o... ........')

# Bar 33: the guard's march on a harmonica.
evening.tune(33, 'harmonica', GUARD, octave=-1, touch=0.8)
evening.bass(33, 8, 'double bass', '1.5.1.5.')
evening.chords(33, 8, 'ukulele', '..x.x.xx', low=59, high=76)
evening.drums(33, 8, block='x.o.x.oo', brush='..x...x.', stomp='........ ....x.x.')

# Bar 41: the stroll and the guard's march at the same time.
evening.tune(41, 'clarinet', MERRY, octave=-1)
evening.tune(41, 'music box', GUARD, force=0.6)
evening.bass(41, 8, 'double bass', '1--.5-3. 1--.5-0.')
evening.chords(41, 8, 'accordion', '..x...x.', low=57, high=74, touch=0.6)
evening.drums(41, 8, stomp='x...x...', brush='..x...xo', shaker='o.o.o.o.', can='........ ....o...')

# Bar 49: the sun theme once more.
evening.tune(49, 'accordion, whistle', SUN)
evening.tune(49, 'horn', SUN_BELOW, force=0.6)
evening.bass(49, 16, 'double bass', '1--.5-3. 1--.5-0.')
evening.chords(49, 16, 'kalimba', '1.3.2.3.', low=62, high=79, touch=2)
evening.chords(49, 16, 'strings', 'x-------', low=59, high=76, force=0.4)
evening.drums(49, 16, stomp='x...o...', brush='..x...xo', shaker='o.o.o.o.', triangle='....o... ........')
for bar in 16, 32, 48, 64:
    evening.drums(bar, 1, block='......oxxooo')
evening.louder.update({'accordion': 4, 'ocarina': 3, 'horn': -8, 'cello': -2, 'strings': -3, 'double bass': -3,
                       'guitar': -2, 'stomp': -2})
