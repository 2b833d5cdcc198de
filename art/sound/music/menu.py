"""The music of the menus: a waltz."""
from sound.music.band import Piece
from sound.music.theme import SHOP, SHOP_CHORDS, WINDOW, WINDOW_BELOW, WINDOW_CHORDS

menu = Piece('menu', 64, SHOP_CHORDS + WINDOW_CHORDS, beats=3, swing=0.58, level=-18)

# Bar 1: the shop theme on a music box.
menu.tune(1, 'music box', SHOP)
menu.bass(1, 16, 'double bass', '1-.... 5-....')
menu.chords(1, 16, 'plucked', '..x.x.')
menu.drums(1, 16, key='x..... ...... ...... ...... ...... ...... ...... ......')

# Bar 17: the theme WINDOW on a clarinet.
menu.tune(17, 'clarinet', WINDOW, octave=-1)
menu.tune(17, 'cello', WINDOW_BELOW, octave=-1, force=0.5)
menu.bass(17, 16, 'double bass', '1-....')
menu.chords(17, 16, 'guitar', '1.2.3.', touch=2)
menu.chords(17, 16, 'celesta', '......  ..3.4.', low=69, high=86, force=0.5)
menu.drums(17, 16, block='x.o.o.', brush='..o.o.')

# Bar 33: the shop theme with more instruments.
menu.tune(33, 'ocarina', SHOP, touch=0.85)
menu.bass(33, 16, 'bassoon', '1-.... 5-....', low=40)
menu.chords(33, 16, 'accordion', '..x.x.', low=57, high=74, touch=0.6)
menu.chords(33, 16, 'glockenspiel', '...... ..3.4.', low=74, high=91, force=0.5)
menu.drums(33, 16, block='x.o.o.', brush='..o.o.', can='...... ....o.')

# Bar 49: the theme WINDOW on a music box.
menu.tune(49, 'music box', WINDOW)
menu.tune(49, 'horn', WINDOW_BELOW, force=0.5)
menu.bass(49, 16, 'double bass', '1-.... 5-....')
menu.chords(49, 16, 'kalimba', '1.2.3.', touch=2)
menu.chords(49, 16, 'strings', 'x-----', low=59, high=76, force=0.4)
menu.drums(49, 16, brush='..o.o.', triangle='x..... ...... ...... ......')
menu.louder.update({'bassoon': -8, 'horn': -10, 'strings': -3, 'kalimba': -3, 'music box': 2})
