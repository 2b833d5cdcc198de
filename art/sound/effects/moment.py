"""What is heard at the greatest moments below their fanfare: only materials, no melody. Each has its own, and greater moments last
longer: a chest 0.9 s, the first monster's landing 2 s, an evolution 2.4 s, a prestige 3 s."""
import numpy as np

from sound.effects.book import sound
from sound.effects.materials import honk, restless
from sound.effects.parts import (band, boing, bounce, clock, crunch, curve, drum, fade, hiss, late, mix, pop, ratchet, shaped, shower, squash,
                                 street, strike, thump, tone, tube, whoosh)


@sound('rewards', 'strong')
def chest_opens(r):
    """A chest opens: a latch, a lid that creaks, and coins that slide."""
    hinge = band(tube(ratchet(r, 0.17, 60, 130, 520), 430, 0.75), 250)
    return mix(strike(r, 'tin', 1300, 0.4), 0.6 * strike(r, 'board', 330, 0.6), late(0.05, 1.2 * shaped(hinge, 0.4, 1, 0.5)),
               late(0.2, mix(strike(r, 'board', 240, 1), 0.5 * thump(0.12, 260, 110))), late(0.2, 0.9 * shower(r, 'coin', 20, 0.6, 2200, 5200, 0.6)))


@sound('rewards', 'huge')
def evolves(r):
    """A monster evolves: three heartbeats at 0.15, 0.58 and 0.96 s, each larger than the one before. Its skin stretches, and tears at
    1.3 s, when the monster bursts out in its new size."""
    def heart(size):
        beat = mix(thump(0.16, 420 / size, 95 / size), 0.8 * strike(r, 'vinyl', 330 / size, 2), 0.6 * drum(r, 'taiko', size, 0.3))
        return mix(beat, late(0.13, 0.6 * beat))

    skin = squash(tone(1.25, curve(1.25, 150, 210, 190, 330, 280, 620) * (1 + 0.03 * np.sin(2 * np.pi * 31 * clock(1.25))), 0.7, 0.5, 0.4), 1.5)
    bursts = mix(thump(0.6, 230, 48), 1.2 * crunch(r, 0.16, 400, 7000), 1.1 * strike(r, 'rubber', 190, 5), drum(r, 'bass drum', 1.3, 0.8), 0.6 * boing(r, 0.7, 900, 150, 9),
                 late(0.03, 1.1 * shower(r, 'clay', 22, 0.7, 600, 2400, 1.5)))
    return mix(*(late(when, 0.6 * size * heart(size)) for when, size in ((0.15, 0.8), (0.58, 1), (0.96, 1.25))), 0.3 * shaped(skin, 0, 0.3, 0.4, 0.7, 1, 0.2),
               late(1.3, street(bursts, 0.3)))


@sound('rewards', 'great', quieter=1)
def takes_off(r):
    """A prestige: the monster takes off like a firework rocket. It is lit, roars, climbs, and bursts far away at 2.2 s."""
    jet = hiss(r, 2.1, 250, 5000) * restless(r, 2.1, 24)
    climb = tone(1.9, curve(1.9, 520, 900, 1700, 2700) * (1 + 0.015 * np.sin(2 * np.pi * 13 * clock(1.9))), 0.3, 0.15)
    far = mix(0.8 * thump(0.5, 170, 60), 0.7 * fade(hiss(r, 0.3, 300, 5000), 0.001), late(0.12, 1.0 * shower(r, 'block', 40, 0.7, 1600, 4800, 0.3, 1)))
    return street(mix(pop(0.09, 180, 700), 0.9 * thump(0.5, 210, 52), 0.8 * drum(r, 'bass drum', 1.4, 0.8), 1.1 * shaped(jet, 1, 0.8, 0.5, 0.25, 0.1, 0), 0.35 * shaped(climb, 0, 1, 0.7, 0.3, 0),
                      0.8 * whoosh(r, 1.1, 400, 1800, 3600, 0.5, 0.4), late(2.2, 0.45 * far)), 0.3)


@sound('rewards', 'great')
def first_landing(r):
    """The player's first monster falls from the sky, and flattens the General's jeep at 0.65 s: the street jumps, tin and glass
    burst, hubcaps roll away, and the horn gets stuck and dies."""
    falls = shaped(tone(0.64, curve(0.64, 2300, 1900, 1100, 480), 0.25, 0.1), 0.1, 0.4, 0.8, 1, 0.3)
    ground = mix(1.1 * thump(0.8, 260, 46, 0.05), 1.2 * drum(r, 'bass drum', 1.4, 1), 0.8 * drum(r, 'taiko', 1.2, 0.6), 1.1 * fade(hiss(r, 0.02, 1500, 9000), 0.0002, 0.02))
    jeep = mix(1.3 * strike(r, 'tin', 290, 1.6), 0.9 * strike(r, 'tin', 610, 1), 1.1 * crunch(r, 0.2, 900, 8000), late(0.03, 1.1 * shower(r, 'tin', 20, 0.35, 500, 2200, 0.5)),
               late(0.04, 0.8 * shower(r, 'glass', 18, 0.6, 2200, 5200, 0.6)), late(0.16, 0.3 * honk(0.85, 415, 415, 410, 380, 250)))
    return mix(0.3 * falls, late(0.65, street(mix(ground, jeep), 0.3)), late(1.15, 0.35 * bounce(r, 'tin', 880, 7, 0.17, 0.7, 0.78)))
