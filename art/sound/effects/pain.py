"""What is heard of monsters that are hurt: their cries, and the heart of one that has little health left."""
from functools import partial

import numpy as np

from sound.effects.book import sound
from sound.effects.monsters import BREATHS, MONSTERS, hat, muffled
from sound.effects.parts import curve, drum, fade, mix, squash, strike, thump, tone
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


@sound('powers', 'great', quieter=-1)
def heartbeat(r):
    """One beat of a heart. A phone cannot play its deep thump, so a knock on the ribs, between 400 and 900 Hz, is as loud."""
    knock = fade(squash(tone(0.22, curve(0.22, 900, 600, 520, 500), 0.5, 0.3), 2.5), 0.002, 0.4)
    return mix(0.25 * thump(0.28, 150, 52), 0.25 * drum(r, 'taiko', 1.6, 0.3), knock, 0.5 * strike(r, 'vinyl', 450, 1.6))
