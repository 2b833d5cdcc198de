"""A layer over `boss` and `frenzy` for when it gets tight. Only struck things, so its 8 bars fit anywhere."""
from sound.music.band import Piece

rage = Piece('rage', 8, 8 * 'D |', swing=0.54, level=-21)

rage.drums(1, 8, stomp='X...X... X...X.X.', bass_drum='X.xxX.xx X.xxXxXx', tambourine='xoxoxoxo',
           castanets='..xx..xx ..xx.xxx', crate='....X... ....X..X', lid='X....... ........ ........ ........')
rage.drums(1, 7, snare='Xoooxooo Xoooxoxx')
rage.drums(8, 1, snare='ooooxxxxxxxxXXXX', block='....xxxxxxxxXXXX')
