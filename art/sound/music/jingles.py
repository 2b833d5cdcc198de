"""Short pieces for single moments, in D major or D minor."""
from sound.music.band import Piece


def jingle(name, harmony, level=-15, **how):
    return Piece(name, harmony.count('|'), harmony, loops=False, level=level, **how)


# ---- A boss arrives: the street shakes softly, and after 0.7 s the boss lands with a heavy blow. The first bar of the stroll follows, and
# ---- a wrong chord. The music of the fight begins after two bars
boss_arrives = jingle('boss_arrives', 'Dm | G#dim7 |', key='Dm', swing=0.5)
boss_arrives.bass(1, 1, 'timpani', '111111..........', low=38, force=0.12)
boss_arrives.chords(1, 1, 'trembling', 'x--.....', low=50, high=62, force=0.1)
boss_arrives.tune(1, 'trombone, bassoon, tuba', 'z3 A ^G A d f | ^g6 z2 |', octave=-2, force=1)
boss_arrives.chords(1, 1, 'brass', '...x---.', low=38, high=62, force=1)
boss_arrives.chords(2, 1, 'brass', 'x-----..', low=59, high=76, force=0.6)
boss_arrives.chords(2, 1, 'trembling', 'x-----..', low=71, high=88, force=0.6)
boss_arrives.bass(1, 1, 'timpani', '......1.1.......', low=38, force=1)
boss_arrives.bass(2, 1, 'timpani', '1111111111111111', low=38, force=0.5)
boss_arrives.drums(1, 2, stomp='...X.... x.......', lid='...X.... ........', crash='...X.... ........', bass_drum='...X.x.x x.......')
boss_arrives.louder.update({'timpani': 3, 'bass drum': 4, 'stomp': 3, 'crash': 2})

# ---- The next boss of a hunt arrives: the same moment of quiet, and one heavy blow after 0.7 s. The music of the fight begins after it
next_boss = jingle('next_boss', 'F#m |', key='A', beat=0.4, swing=0.5)
next_boss.bass(1, 1, 'timpani', '1111111.........', low=38, force=0.12)
next_boss.chords(1, 1, 'brass', '.......x------..', low=38, high=62, force=1)
next_boss.tune(1, 'trombone, horn', 'z3 ^e/ f4 z/ |', octave=-1, force=1)
next_boss.bass(1, 1, 'timpani', '.......1.1......', low=38, force=1)
next_boss.drums(1, 1, stomp='.......X........', lid='.......X........', crash='.......X........', bass_drum='.......X.x......')

# ---- A monster levels up: a quick scale upwards
level_up = jingle('level_up', 'D | D |')
level_up.tune(1, 'xylophone, clarinet-1, trumpet-1', 'A/^G/A/c/ d/f/a/c\'/ d\'4 | z8 |', force=0.9)
level_up.chords(1, 1, 'glockenspiel', '....12341234....', low=74, high=91, force=0.8)
level_up.chords(1, 1, 'brass', '....x---', low=57, high=74, force=0.8)
level_up.bass(1, 1, 'tuba', '1...1---')
level_up.drums(1, 1, lid='....X...', block='xxxxxxxx........', stomp='....X...')

# ---- A rare monster is summoned: unexpected chords, then the stroll on bells
rare_summon = jingle('rare_summon', 'D E/D | D |')
rare_summon.chords(1, 1, 'harp', '1234123412341234', low=55, high=79, touch=4, force=0.9)
rare_summon.chords(1, 1, 'celesta', '1234123412341234', low=74, high=96, touch=2)
rare_summon.chords(1, 2, 'choir', 'x---x--- x-------', low=59, high=76, force=0.8)
rare_summon.tune(2, 'music box, bells-1, glockenspiel', 'A/^G/A d f a4 |', force=0.9)
rare_summon.bass(1, 2, 'double bass', '1------- 1-------')
rare_summon.drums(1, 2, triangle='x....... x.......', lid='........ x.......', stomp='........ X.......')

# ---- Prestige, the greatest moment: the stroll, slow and grand, for the whole orchestra. The flutes and the celesta rise above it
prestige = jingle('prestige', 'D | Bb | G A7 | D |', level=-12.5)
prestige.tune(1, 'trumpet, horn-1', 'A2 ^G2 A4 | d4 =f4 | g4 e2 c2 | d8 |', force=0.95)
prestige.tune(1, 'piccolo, flute, celesta', "z4 d f a d' | z4 _b d' =f' d' | g' d' b g c' e' g' e' | f'8 |", force=0.9)
prestige.tune(1, 'strings, choir-1', 'f8 | _b4 =f4 | b4 a4 | a8 |', force=0.8)
prestige.bass(1, 4, 'tuba', '1---5--- 1---5--- 1---1--- 1-------', force=0.9)
prestige.chords(1, 4, 'brass', 'x---x--- x---x--- x---x--- x-------', low=55, high=72, force=0.7)
prestige.chords(1, 4, 'harp', '12341234 12341234 12341234 1234123412341234', low=62, high=86, touch=3)
prestige.bass(1, 4, 'bells', '1------- 1------- 1---1--- 1-------', low=60, force=0.7)
prestige.louder.update({'piccolo': 3, 'flute': 3, 'celesta': 5, 'choir': 5, 'bells': 4, 'trumpet': -1})
prestige.drums(1, 4, stomp='X...X... X...X... X...X... X.......', bass_drum='X...X... X...X... X...X.XX X.......',
               snare='........ ........ ooooxxxxxxxxXXXX X.......', lid='X....... ........ ........ X.......')

# ---- Defeat: the guard's tune on a music box that slows down. It ends on the chord before that of `knocked_out`, which plays below it
defeat = jingle('defeat', 'Dm | A7 |', key='Dm', beat=0.5)
defeat.tune(1, 'music box, clarinet-1', 'd A A f2 e d2 | ^c3 A5 |', force=0.8)
defeat.bass(1, 2, 'bassoon', '1...5... 1-------', low=38, force=0.7)
defeat.drums(1, 1, key='x.x.x...')
JINGLES = [boss_arrives, next_boss, level_up, rare_summon, prestige, defeat]
