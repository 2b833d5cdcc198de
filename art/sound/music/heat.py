"""A layer over `day` and `evening`: starts with them, silent, and is faded in as the fight grows.

Its 32 bars fit their 64 twice."""
from sound.music.band import Piece
from sound.music.day import HARMONY

heat = Piece('heat', 32, HARMONY, level=-20)

heat.bass(1, 16, 'trombone', '1.11..5. 1.11.530', low=43, force=0.9, touch=0.6)
heat.chords(1, 16, 'muted trumpet', '......x. .x..x.x.', low=62, high=78, force=0.8, touch=0.5)
heat.drums(1, 16, bass_drum='X..xX... X..xX.x.', snare='..X...Xo ..X..oXx', tambourine='x.x.x.x.', can='.....x..',
           lid='X....... ........ ........ ........')

heat.bass(17, 16, 'trombone', '1-.11-5. 1-.15-30', low=43, force=0.9, touch=0.7)
heat.chords(17, 16, 'brass', '...x..x. x-----..', low=59, high=76, force=0.8, touch=0.6)
heat.chords(17, 16, 'xylophone', '12343432', low=69, high=86, force=0.6)
heat.drums(17, 14, bass_drum='X..xX... X..xX.x.', snare='..X...Xo ..X..oXx', tambourine='x.x.x.x.',
           lid='X....... ........ ........ ........')
heat.drums(31, 2, bass_drum='X.X.X.X. X.X.XXXX', snare='xoxoxoxo ooooxxxxxxxxXXXX')
heat.bass(31, 2, 'timpani', '1...5... 1.1.5555', low=40, force=0.9)
