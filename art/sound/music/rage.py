"""The music of a boss fight during a frenzy: as fast as that of `frenzy`, but in D minor and with tunes of its own.

Like `boss`, it consists of eight melodies of eight bars. A fight can begin with any of them, so each begins with a heavy blow."""
from sound.music.band import Piece
from sound.music.frenzy import FAST
from sound.music.theme import FURY, FURY_CHORDS, STORM, STORM_CHORDS

rage = Piece('rage', 64, FURY_CHORDS + STORM_CHORDS, key='Dm', swing=0.52, beat=FAST, level=-13.5)

for bar in range(1, 64, 8):
    rage.chords(bar, 1, 'brass', 'x---....', low=38, high=56, force=1)
    rage.drums(bar, 8, lid='X....... ........ ........ ........', stomp='X...X...', bass_drum='X..xX.x. X..xX.xx',
               snare='..X...Xo ..X..oXo', tambourine='xoxoxoxo')
    rage.bass(bar, 7, 'timpani', '1...5... 1.1.5.55', low=40, force=0.95)
    rage.bass(bar + 7, 1, 'timpani', '1.1.5555', low=40, force=1)
    rage.drums(bar + 7, 1, snare='ooooxxxxxxxxXXXX', crate='....X.XX')

# Bar 1: the fury. The second half answers the first one.
rage.tune(1, 'trumpet, trombone-1', FURY, force=0.95, touch=0.8)
rage.bass(1, 16, 'tuba', '1.11.151 1.11.530', touch=0.6)
rage.chords(1, 16, 'strings', 'x.xxx.xx', low=59, high=76, force=0.7, touch=0.5)

# Bar 17: the storm, in long notes over galloping strings.
rage.tune(17, 'horn, brass, clarinet', STORM, octave=-1, force=0.95)
rage.bass(17, 16, 'tuba', '11.111.1 11.11530', touch=0.6)
rage.chords(17, 16, 'strings', '12343432', low=62, high=79, force=0.8, touch=0.7)

# Bar 33: the fury, with a xylophone that runs above it.
rage.tune(33, 'trombone, horn', FURY, octave=-1, force=0.95, touch=0.8)
rage.tune(33, 'piccolo', FURY, force=0.8, touch=0.7)
rage.chords(33, 16, 'xylophone', '12343432', low=69, high=86, force=0.6)
rage.bass(33, 16, 'tuba', '1.11.151 1.11.530', touch=0.6)

# Bar 49: the storm once more, with a choir.
rage.tune(49, 'trumpet, horn-1', STORM, force=0.95)
rage.chords(49, 16, 'choir', 'x-------', low=57, high=74, force=0.8, touch=1)
rage.chords(49, 16, 'strings', '12343432', low=62, high=79, force=0.8, touch=0.7)
rage.bass(49, 16, 'tuba', '11.111.1 11.11530', touch=0.6)
rage.louder.update({'strings': 2, 'brass': 2, 'timpani': 1, 'xylophone': -2})
