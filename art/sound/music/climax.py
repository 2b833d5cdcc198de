"""Instruments that join the music of a boss fight while the boss charges a skill, and when it is nearly beaten. The game plays
this piece together with `boss`, at the same second."""
from sound.music.band import Piece
from sound.music.boss import CHORDS

climax = Piece('climax', 64, CHORDS, key='Dm', swing=0.56, level=-19.5)
climax.chords(1, 64, 'trembling', 'x-------', low=66, high=84, force=0.8)
climax.chords(1, 64, 'strings', 'xxxxxxxx', low=60, high=76, force=0.7, touch=0.5)
climax.chords(1, 64, 'choir', 'x---x---', low=57, high=74, force=0.8)
climax.bass(1, 64, 'timpani', '1.1.5.1. 1.1.5555', low=40, force=0.95)
climax.drums(1, 64, snare='x.xoo.xo x.xooxxx', bass_drum='..X...XX', tambourine='x.x.x.x.', lid='X....... ........')
for bar in range(8, 65, 8):
    climax.drums(bar, 1, snare='ooooxxxxxxxxXXXX')
climax.louder.update({'timpani': 4, 'snare': 2, 'choir': 1, 'bass drum': 2})
