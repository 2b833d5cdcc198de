"""Drums that join the music of a boss fight while the boss charges a skill, and when it is nearly beaten. They have no pitch and
are as long as one part of `boss`, so that the game can play them with each piece, a little faster or slower."""
from sound.music.band import Piece

climax = Piece('climax', 8, 8 * 'D |', swing=0.53, level=-18)
climax.drums(1, 8, snare='x.xoo.xo x.xooxxx', bass_drum='..X...XX', tambourine='x.x.x.x.', stomp='x.x.x.x.', castanets='xxxxxxxx',
             lid='X....... ........')
climax.drums(8, 1, snare='ooooxxxxxxxxXXXX', crash='......x.')
climax.louder.update({'snare': 3, 'bass drum': 2, 'castanets': 2})
