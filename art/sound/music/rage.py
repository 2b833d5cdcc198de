"""The music of a boss fight during a frenzy: that of `frenzy` with kettledrums, trembling strings and heavier steps. The game
changes between both every few seconds, in the middle of a melody."""
from copy import deepcopy

from sound.music.frenzy import frenzy

rage = deepcopy(frenzy)
rage.name = 'rage'

for bar in range(1, 64, 8):
    rage.bass(bar, 8, 'timpani', '1.1.5.1. 1.1.5555', low=40, force=0.95)
    rage.chords(bar, 8, 'trembling', 'x-------', low=62, high=77, force=0.6)
    rage.drums(bar, 8, stomp='..X...X.', crate='....X... ....X..X', lid='X....... ........', castanets='..xx..xx ..xx.xxx')
    rage.drums(bar + 7, 1, snare='ooooxxxxxxxxXXXX')
rage.louder.update({'timpani': -1, 'stomp': -1})
