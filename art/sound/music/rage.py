"""The music of a boss fight during a frenzy: that of `boss` with much more percussion."""
from copy import deepcopy

from sound.music.boss import boss

rage = deepcopy(boss)
rage.name = 'rage'

for bar in range(1, 64, 8):
    rage.drums(bar, 8, stomp='X...X... X...X.X.', bass_drum='X.xxX.xx X.xxXxXx', tambourine='xoxoxoxo',
               castanets='..xx..xx ..xx.xxx', crate='....X... ....X..X', lid='X....... ........ ........ ........')
    rage.drums(bar, 7, snare='Xoooxooo Xoooxoxx')
    rage.drums(bar + 7, 1, snare='ooooxxxxxxxxXXXX', block='....xxxxxxxxXXXX')
