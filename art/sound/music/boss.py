"""The music of boss fights: one piece for monsters, one for machines, one for bosses that hold a city, and one for hunts. Their
tunes are in theme.py.

Each has a key, a beat and instruments of its own, and four parts of eight bars. A fight can begin with any part, so each begins
with a heavy blow. The blows of the fight are loud below 500 Hz: there, only the drums and the bass play. The tune lies above, and
two instruments play it: one that holds its notes, and one with a clear start, which is also heard among blows.

Each piece has a second recording of the same length, such as `boss_climax`. The game adds it while the fight is at its height: the
boss charges a skill, or is nearly beaten. In it, brass and a piccolo play the tune an octave higher, with fast strings and drums."""
from sound.music.band import Piece
from sound.music.theme import (CHASE, CHASE_BELOW, CHASE_CHORDS, CLOCKWORK, CLOCKWORK_CHORDS, CROWN, CROWN_BELOW, CROWN_CHORDS, FIELD,
                               FIELD_BELOW, FIELD_CHORDS, GUARD_MINOR, HEAT_UP, HEAT_UP_BELOW, HEAT_UP_CHORDS, HORNS, HORNS_CHORDS,
                               RIFF, RIFF_CHORDS, STROLL, STROLL_MINOR, THRONE, THRONE_BELOW, THRONE_CHORDS)


def climax(piece, harmony, *tunes):
    """Returns what joins `piece` at the height of the fight. `tunes` are its tunes: (bar, notes, octave)."""
    added = Piece(f'{piece.name}_climax', piece.bars, harmony, level=-13, beat=piece.beat, swing=piece.swing, key=piece.key)
    added.joins, added.grows = True, False
    for bar, notes, octave in tunes:
        added.tune(bar, 'brass, piccolo+1', notes, octave=octave, force=1, touch=0.8)
    added.chords(1, 32, 'strings', 'xxxxxxxx', low=72, high=88, force=0.8, touch=0.5)
    added.drums(1, 32, snare='x.xoo.xo x.xooxxx', bass_drum='..X...XX', castanets='xxxxxxxx', lid='X....... ........')
    for bar in range(8, 33, 8):
        added.drums(bar, 1, snare='ooooxxxxxxxxXXXX', crash='......x.')
    added.louder.update({'brass': 5, 'piccolo': 3, 'snare': 3, 'castanets': 2, 'strings': 1})
    return added


def fight(name, first, second, last, drums, level=-15, **how):
    """Returns a piece with chords, the blows that begin each part, and the drums that lead to the next one. The patterns in
    `drums` go through the whole piece, with breaks at the middle and the end."""
    piece = Piece(name, 32, first + second + last, level=level, **how)
    for bar in range(1, 32, 8):
        piece.chords(bar, 1, 'brass', 'x--.....', low=50, high=68, force=1)
        piece.bass(bar, 1, 'timpani', '1...1...', low=38, force=1)
        piece.drums(bar, 1, lid='X.......', crash='X.......')
        piece.bass(bar + 7, 1, 'timpani', '1...5.55', low=40, force=0.9)
        piece.drums(bar + 7, 1, snare='....ooxxxxxxXXXX', crate='....x.xX')
    for bar in 1, 17:
        piece.drums(bar, 15, **drums)
    return piece


# ---- Monsters: heavy steps in D minor
STEPS = dict(stomp='X...X...', bass_drum='X...X... X...X.X.', tambourine='..x...x.', snare='....X... ....X..o')
boss = fight('boss', RIFF_CHORDS, CHASE_CHORDS, STROLL_MINOR, STEPS, key='Dm', swing=0.56)
boss.tune(1, 'trumpet, xylophone', RIFF, octave=1, force=0.95, touch=0.7)
boss.tune(1, 'trombone', RIFF, force=0.9, touch=0.7)
boss.tune(1, 'horn, xylophone', 'z8 | z4 A d f2 | z8 | z6 a2 | z8 | z6 d2 | z8 | z8 |', force=0.95)      # answers in the rests of the riff
boss.bass(1, 8, 'tuba', '1...1... 1.1.530.', touch=0.6)
boss.tune(9, 'trumpet, xylophone', CHASE, force=0.95)
boss.tune(9, 'horn', CHASE_BELOW, octave=-1, force=0.7)
boss.bass(9, 16, 'tuba', '1.11.15. 1.11.530', touch=0.7)
boss.chords(17, 8, 'strings', '.x.x.x.x', low=69, high=84, force=0.6, touch=0.5)
boss.tune(25, 'trumpet, clarinet', STROLL, force=0.95)
boss.tune(25, 'xylophone, piccolo', GUARD_MINOR, touch=0.6, force=0.55)
boss.bass(25, 8, 'tuba', '1.11.15. 1.11.530', touch=0.7)
boss.louder.update({'stomp': 1, 'trumpet': 4, 'xylophone': 3, 'timpani': 1, 'snare': 2, 'bass drum': 2})

# ---- Machines: a clockwork in B minor that winds itself up
TICKS = dict(bass_drum='X..xX... X..xX.x.', key='xxxxxxxx', can='..X...X. ..X..xX.')
machine = fight('boss_machine', CLOCKWORK_CHORDS, HEAT_UP_CHORDS, CLOCKWORK_CHORDS, TICKS, beat=0.42, swing=0.5)
machine.drums(9, 23, crate='....x... ....x..x', castanets='x.xx..x.')
machine.tune(1, 'xylophone, muted trumpet', CLOCKWORK, force=0.95, touch=0.6)
machine.bass(1, 8, 'bassoon', '1.8.1.8.', low=38, force=0.9, touch=0.5)
machine.tune(9, 'trumpet, glockenspiel', HEAT_UP, force=0.95)
machine.tune(9, 'trombone', HEAT_UP_BELOW, octave=-1, force=0.7)
machine.bass(9, 16, 'tuba', '1.8.1.5. 1.8.1.30', touch=0.5)
machine.chords(9, 16, 'marimba', '12343432', low=59, high=76, force=0.6)
machine.tune(25, 'trumpet, xylophone', CLOCKWORK, force=0.95, touch=0.7)
machine.tune(25, 'piccolo', CLOCKWORK, octave=0, force=0.7, touch=0.5)
machine.chords(25, 8, 'banjo', '.x.x.x.x', low=62, high=79, force=0.7, touch=0.5)
machine.bass(25, 8, 'tuba', '1.8.1.5. 1.8.1.30', touch=0.5)
machine.louder.update({'bass drum': 2, 'crate': 2, 'xylophone': 4, 'trumpet': 3, 'muted trumpet': 3, 'key': 3, 'can': 2, 'glockenspiel': 2})

# ---- Bosses that hold a city: a procession in E minor, with a choir and bells
PROCESSION = dict(bass_drum='X.....x. X...X.X.', stomp='X.......', snare='....X.oo ....X.xx')
king = fight('boss_city', THRONE_CHORDS, CROWN_CHORDS, THRONE_CHORDS, PROCESSION, key='G', beat=0.52, swing=0.5)
king.tune(1, 'brass, trumpet, bells', THRONE, force=0.95)
king.tune(1, 'trombone', THRONE_BELOW, octave=-1, force=0.8)
king.bass(1, 8, 'tuba', '1--15-1. 1--15-30', touch=0.8)
king.tune(9, 'trumpet, choir', CROWN, force=0.95, touch=1)
king.tune(9, 'horn', CROWN_BELOW, octave=-1, force=0.7)
king.chords(9, 16, 'harp', '12341234', low=55, high=74, touch=2, force=0.7)
king.bass(9, 16, 'tuba', '1--15-3. 1--15-30', touch=0.8)
king.tune(25, 'trumpet, choir, bells', THRONE, force=1)
king.tune(25, 'horn', THRONE_BELOW, octave=0, force=0.8)
king.chords(25, 8, 'strings', 'xxx.xxx.', low=67, high=84, force=0.7, touch=0.5)
king.bass(25, 8, 'tuba', '1.11.15. 1.11.530', touch=0.7)
king.louder.update({'snare': 3, 'bass drum': 3, 'stomp': 3, 'trumpet': 4, 'choir': 6, 'bells': 3, 'brass': 4})

# ---- Hunts: horn calls over a gallop in F sharp minor. It is as fast as the music of a frenzy
GALLOP = dict(bass_drum='X..xX..x', tambourine='x.xxx.xx', snare='..X...X. ..X..xXx', block='x..xx..x')
hunted = fight('boss_hunt', HORNS_CHORDS, FIELD_CHORDS, HORNS_CHORDS, GALLOP, level=-14.5, key='A', beat=0.4, swing=0.62)
hunted.tune(1, 'horn, trumpet', HORNS, force=1, touch=0.75)
hunted.bass(1, 8, 'tuba', '1..11..5', touch=0.6)
hunted.tune(9, 'fiddle, whistle', FIELD, force=0.95)
hunted.tune(9, 'horn', FIELD_BELOW, force=0.7)
hunted.chords(9, 16, 'banjo', '.x.x.x.x', low=62, high=79, touch=0.5)
hunted.bass(9, 16, 'tuba', '1..15..3 1..15.30', touch=0.6)
hunted.tune(25, 'trumpet, piccolo, xylophone', HORNS, force=1, touch=0.75)
hunted.chords(25, 8, 'strings', '12343432', low=69, high=86, force=0.8, touch=0.7)
hunted.bass(25, 8, 'tuba', '1..11..5 1..11.30', touch=0.6)
hunted.louder.update({'snare': 3, 'bass drum': 2, 'horn': 4, 'trumpet': 4, 'fiddle': 4, 'whistle': 4, 'xylophone': 2})

PIECES = [boss, machine, king, hunted,
          climax(boss, RIFF_CHORDS + CHASE_CHORDS + STROLL_MINOR, (1, RIFF, 1), (9, CHASE, 0), (25, STROLL, 0)),
          climax(machine, CLOCKWORK_CHORDS + HEAT_UP_CHORDS + CLOCKWORK_CHORDS, (1, CLOCKWORK, 0), (9, HEAT_UP, 0), (25, CLOCKWORK, 0)),
          climax(king, THRONE_CHORDS + CROWN_CHORDS + THRONE_CHORDS, (1, THRONE, 0), (9, CROWN, 0), (25, THRONE, 0)),
          climax(hunted, HORNS_CHORDS + FIELD_CHORDS + HORNS_CHORDS, (1, HORNS, 0), (9, FIELD, 0), (25, HORNS, 0))]
