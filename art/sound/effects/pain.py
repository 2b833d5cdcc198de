"""The cries of monsters that are hurt."""
from functools import partial

import numpy as np

from sound.effects.book import sound
from sound.effects.monsters import MONSTERS, in_bucket
from sound.effects.parts import squash
from sound.effects.voices import voice


def yelps(r, monster):
    """A monster that is hurt: "ow!". The cry jumps up and slides down, without the syllables of its
    other cries, so that the player knows who has been hit."""
    middle, high = np.mean(MONSTERS[monster]['pitch']), r.uniform(0.94, 1.1)
    slide = [middle * high * step for step in (1.7, 2.5, 2.1, 1.5, 1.0)]
    how = {**MONSTERS[monster], 'seconds': 0.42, 'vowels': 'aaaou', 'pitch': slide}
    return in_bucket(monster, squash(voice(r, **how, loud=(0.9, 1, 0.9, 0.6, 0), tense=0.9), 2))


for monster in MONSTERS:
    sound('monsters', 'strong', 4, name=f'{monster}_yelps')(partial(yelps, monster=monster))
