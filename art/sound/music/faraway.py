"""The music of late districts, which lie far from home: a horn call in E minor over a harp, and a wide tune in G major."""
from sound.music.band import Piece

CALL = '''
e4 b2 a g  | g3 a g2 e2   | d4 g2 a b   | a6 f2 |
e4 b2 c' d' | e'3 d' c'2 g2 | a2 c'2 b2 ^d2 | e4 z4 |'''
CALL_CHORDS = 'Em | C | G | D | Em | C | Am B7 | Em |'
CALL_ANSWER = 'z8 | z8 | z8 | z4 a f d2 | z8 | z8 | z8 | z4 g b e\'2 |'
HORIZON = '''
b4 d'4 | c'3 b a4     | g4 b2 e'2 | d'2 c'2 g4    | b4 g2 d2  | f3 g a4    | g4 e2 g2 | a6 z2 |
b4 d'4 | ^d'3 c' b2 a2 | g4 e'4    | e'3 d' c'2 g2 | a4 c'2 e'2 | d'4 c'2 a2 | b4 f2 a2 | b6 z2 |'''
HORIZON_CHORDS = 'G | D | Em | C | G | D | C | D | G | B7 | Em | C | Am | D7 | B7 | B7 |'
HORIZON_BELOW = '''
g4 d4 | f4 d4  | e4 G4 | e4 c4 | d4 B4 | A4 d4 | c8     | f4 d4 |
d4 g4 | f4 ^d4 | e4 g4 | g4 e4 | e4 a4 | f4 d4 | ^d4 f4 | f4 z4 |'''

faraway = Piece('faraway', 32, 2 * CALL_CHORDS + HORIZON_CHORDS, key='G', beat=0.5, swing=0.5)
faraway.tune(1, 'horn, ocarina', CALL)
faraway.chords(1, 8, 'harp', '12341234', low=55, high=74, touch=2)
faraway.bass(1, 8, 'cello', '1-------', low=40, force=0.6, touch=1)
faraway.drums(1, 8, shaker='x.o.x.o.', stomp='x....... x.....x.')
faraway.tune(9, 'whistle, horn-1', CALL)
faraway.tune(9, 'celesta', CALL_ANSWER, force=0.7)
faraway.chords(9, 8, 'kalimba', '12341432', low=62, high=79)
faraway.chords(9, 8, 'strings', 'x-------', low=50, high=67, force=0.5, touch=1)
faraway.bass(9, 8, 'double bass', '1..1..5. 1..1..0.')
faraway.drums(9, 8, shaker='xoxoxoxo', stomp='x..x..x.', block='......o. ..o...o.')
faraway.tune(17, 'strings, horn-1', HORIZON)
faraway.tune(17, 'clarinet', HORIZON_BELOW, octave=-1, force=0.6)
faraway.chords(17, 16, 'harp', '12341234', low=55, high=76, touch=2)
faraway.bass(17, 16, 'double bass', '1..1..5. 1..1..0.')
faraway.drums(17, 16, stomp='x..x..x.', shaker='xoxoxoxo', tambourine='....x...', triangle='x....... ........')
for last in 8, 16, 32:
    faraway.drums(last, 1, crate='..x.x.xx', bass_drum='....x.xx')
faraway.louder.update({'strings': 4, 'horn': 3, 'clarinet': -6, 'stomp': -3, 'harp': -2, 'celesta': 2})
