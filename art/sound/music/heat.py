"""The music of the street during a hunt, a competition of several days: the piece `day` with trombones and
drums under its tunes."""
from copy import deepcopy

from sound.music.day import day

heat = deepcopy(day)
heat.name = 'heat'

for bar in (1, 33):
    heat.bass(bar, 16, 'trombone', '1.11..5. 1.11.530', low=43, force=0.9, touch=0.6)
    heat.chords(bar, 16, 'muted trumpet', '......x. .x..x.x.', low=62, high=78, force=0.8, touch=0.5)
    heat.drums(bar, 16, bass_drum='X..xX... X..xX.x.', snare='..X...Xo ..X..oXx', tambourine='x.x.x.x.', can='.....x..',
               lid='X....... ........ ........ ........')

    heat.bass(bar + 16, 16, 'trombone', '1-.11-5. 1-.15-30', low=43, force=0.9, touch=0.7)
    heat.chords(bar + 16, 16, 'brass', '...x..x. x-----..', low=59, high=76, force=0.8, touch=0.6)
    heat.chords(bar + 16, 16, 'xylophone', '12343432', low=69, high=86, force=0.6)
    heat.drums(bar + 16, 14, bass_drum='X..xX... X..xX.x.', snare='..X...Xo ..X..oXx', tambourine='x.x.x.x.',
               lid='X....... ........ ........ ........')
    heat.drums(bar + 30, 2, bass_drum='X.X.X.X. X.X.XXXX', snare='xoxoxoxo ooooxxxxxxxxXXXX')
    heat.bass(bar + 30, 2, 'timpani', '1...5... 1.1.5555', low=40, force=0.9)
