"""The cries of monsters that are hurt."""
from functools import partial

import numpy as np

from sound.effects.book import sound
from sound.effects.monsters import BREATHS, MONSTERS, hat, muffled
from sound.effects.parts import mix, squash
from sound.effects.voices import voice


def yelps(r, monster):
    """A monster that is hurt: "ow!", with the vowels and the rhythm of its roar, and a knock on the thing that it wears. The cry jumps up and slides
    down, without the syllables of its other cries, so that the player knows who has been hit."""
    middle, high = np.mean(MONSTERS[monster]['pitch']), r.uniform(0.94, 1.1)
    slide = [middle * high * step for step in (1.7, 2.5, 2.1, 1.5, 1.0)]
    how = {**MONSTERS[monster], 'seconds': 0.42, 'pitch': slide}
    cry = muffled(monster, squash(voice(r, **how, loud=BREATHS.get(monster, (0.9, 1, 0.9, 0.6, 0)), tense=0.9), 2))
    return mix(cry / np.abs(cry).max(), 0.35 * hat(r, monster))


for monster in MONSTERS:
    sound('monsters', 'strong', 4, name=f'{monster}_yelps')(partial(yelps, monster=monster))
