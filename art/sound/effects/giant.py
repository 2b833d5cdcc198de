"""The voices of the bosses: what each of them is heard to do when it charges a skill, loses parts, and loses its balance.

A boss is recognised by its material and rhythm, also on a phone's speaker: all voices are strong between 300 Hz and 4 kHz."""
from functools import partial

import numpy as np
from scipy import ndimage

from sound.audio import RATE
from sound.effects.book import sound
from sound.effects.materials import chain, drop, engine, honk, restless, water
from sound.effects.monsters import muffled, says
from sound.effects.parts import (band, boing, clock, curve, drum, hiss, late, mix, pitch, ratchet, shaped, shower, squash, street, strike, thump,
                                 tone, tube, whoosh)
from sound.effects.voices import voice

LONG = 1.6      # seconds of a charge


def hurries(count, start=0.0, end=LONG, faster=1.6):
    """Returns `count` moments between `start` and `end`, which follow each other faster and faster."""
    return [start + (end - start) * (1 - (1 - n / count) ** faster) for n in range(count)]


def saw(seconds, line):
    """A buzz, as of a motor or an insect. `line` is its pitch in Hz, a number or a curve."""
    return tone(seconds, line, 0.7, 0.55, 0.45, 0.4, 0.35, 0.3, 0.25, 0.2)


def dino(r):
    """A growl deep in its throat, which opens."""
    growl = voice(r, LONG, (88, 92, 105, 120, 175), 'rrrroa', 1.2, rough=0.8, growl=0.95, breath=0.25, tense=1, loud=(0.5, 0.7, 0.8, 1, 1, 0.6))
    return squash(mix(growl, 0.8 * band(growl, 700)), 3)


def gorilla(r):
    """Fists on its chest, faster and faster, and a hoot with each second one."""
    beats = hurries(15, 0, 1.5, 1.5)
    chest = [late(when, (0.5 + 0.04 * n) * mix(strike(r, 'vinyl', 300 if n % 2 else 240, 3), 0.7 * thump(0.12, 330, 140), 0.5 * drum(r, 'sticks', 2, 0.1))) for n, when in enumerate(beats)]
    hoots = [late(when, (0.3 + 0.05 * n) * voice(r, 0.15, (250 + 18 * n, 350 + 26 * n, 300 + 20 * n), 'uu', 1.3, rough=0.3)) for n, when in enumerate(beats[::2])]
    return mix(*chest, *hoots)


def moth(r):
    """Its wings buzz like a hornet in a lamp."""
    t = clock(LONG)
    line = curve(LONG, 270, 290, 310, 400, 620) * (1 + 0.05 * np.sin(2 * np.pi * 6 * t))
    wings = saw(LONG, line) + saw(LONG, 1.03 * line)
    return shaped(band(wings, 700, 7000) * (0.6 + 0.4 * np.sin(2 * np.pi * np.cumsum(curve(LONG, 22, 45)) / RATE)), 0.3, 0.8, 0.8, 1, 1, 0.4)


def tortoise(r):
    """All who live in its house hum a dark chord together, which swells."""
    choir = [voice(r, LONG, [high * bend for bend in (0.97, 1, 1, 1.005, 1.01)], 'muooaa', size, breath=0.12, tense=0.6, loud=(0.2, 0.6, 0.8, 1, 1, 0.6))
             for high, size in ((147, 1.15), (147.9, 1), (220, 1), (221.5, 0.95), (311, 0.9), (349, 0.85), (351, 0.8))]
    return mix(mix(*choir) / 3, 0.15 * tube(ratchet(r, LONG, 6, 12, 500), 300))


def blob(r):
    """It bubbles like porridge that boils over."""
    return mix(*(late(when, (0.5 + 0.02 * n) * mix(shaped(tone(0.1, curve(0.1, low, 2.3 * low), 0.4, 0.2), 0, 1, 0.6, 0), 0.6 * drop(2 * low)))
                 for n, when in enumerate(hurries(24, 0, 1.55, 1.4)) for low in [r.uniform(0.85, 1.15) * (230 + 17 * n)]))


def dragon(r):
    """A gas valve opens and whistles, and a lighter clicks until it burns."""
    gas = shaped(hiss(r, LONG, 900, 3000), 1, 0.7, 0.6, 0.5, 0.3)
    valve = tone(LONG, curve(LONG, 820, 880, 910, 1010, 1250) * (1 + 0.02 * np.sin(2 * np.pi * 31 * clock(LONG))), 0.5, 0.4, 0.25)
    clicks = [late(when, 1.6 * mix(1.2 * strike(r, 'pipe', 1500, 0.1), 0.8 * shaped(hiss(r, 0.03, 2500, 9000), 1, 0))) for when in (0, 0.25, 0.5, 0.75)]
    flame = hiss(r, 0.6, 250, 3000) * restless(r, 0.6, 18)
    return mix(0.4 * gas, 0.6 * squash(valve, 1.5), *clicks, late(0.95, 1.1 * shaped(flame, 0.3, 1, 1, 0.5)))


def alien(r):
    """It sings like a siren from a bad film: three waves, each higher than the one before."""
    t = clock(LONG)
    line = np.interp(t, [0, 0.25, 0.45, 0.75, 0.95, 1.3, LONG], [420, 900, 520, 1200, 650, 1500, 1900]) * (1 + 0.03 * np.sin(2 * np.pi * 8 * t))
    second = line * (1.008 + 0.01 * np.sin(2 * np.pi * 3 * t))       # not quite in tune, so that it sounds like two throats
    return shaped(tone(LONG, line, 0.25, 0.12) + 0.6 * tone(LONG, second, 0.4, 0.2, 0.1), 0.4, 1, 0.9, 1, 1, 0.3)


def plant(r):
    """Its stem bends and creaks like an old door, and its pods rattle each time, longer and longer."""
    bends = [(0, 0.28), (0.4, 0.34), (0.86, 0.7)]
    stems = [late(when, band(tube(ratchet(r, long, 40, 85 + 20 * n, 460), 390 * 1.2 ** n, 0.88), 250)) for n, (when, long) in enumerate(bends)]
    pods = [late(when + 0.08, 0.7 * shaped(hiss(r, long, 1500, 5000) * (0.5 + 0.5 * np.sin(2 * np.pi * 19 * clock(long))) ** 3, 0.2, 1, 0.6, 0)) for when, long in bends]
    return mix(*(1.4 * stem / np.abs(stem).max() for stem in stems), *pods)


def robodino(r):
    """An electric motor that changes up through six gears."""
    steps = np.repeat([196, 262, 349, 466, 622, 830], int(LONG * RATE / 6) + 1)[:int(LONG * RATE)]
    whine = squash(tone(LONG, steps, 0.6, 0.5, 0.4, 0.3), 2) * np.tile(np.linspace(1, 0.35, int(LONG * RATE / 6) + 1), 6)[:int(LONG * RATE)]
    return mix(0.8 * whine, *(late(LONG / 6 * n, 0.7 * strike(r, 'tin', 900, 0.3)) for n in range(6)))


def yeti(r):
    """A long howl that breaks into a yodel, with wind around it."""
    howl = voice(r, LONG, (210, 260, 300, 310, 480, 500, 620, 620), 'uuoouuo', 1.15, rough=0.1, breath=0.25, tense=0.6, loud=(0.4, 0.9, 1, 1, 1, 1, 0.5))
    return mix(howl, 0.35 * whoosh(r, LONG, 500, 1200, 1900, 0.2, 0.8))


def pig(r):
    """Two snorts, then a squeal that climbs."""
    snorts = [late(0.2 * n, 0.9 * shaped(hiss(r, 0.15, 300, 3000) * (np.sin(2 * np.pi * 46 * clock(0.15)) > 0), 0, 1, 0.8, 0)) for n in range(2)]
    squeal = voice(r, 1.2, (420, 700, 640, 900, 820, 1250), 'rieii', 0.9, rough=0.55, growl=0.3, breath=0.2, tense=1, loud=(0.6, 1, 0.8, 1, 0.9, 1, 0.5))
    return mix(*snorts, late(0.4, squash(squeal, 2)))


def rabbit(r):
    """Its hind foot drums on the road, dry and fast, in groups of four."""
    groups = [(0, 0.3), (0.42, 0.26), (0.78, 0.22), (1.08, 0.18), (1.32, 0.15)]
    return mix(*(late(start + long * n / 4, (0.5 + 0.12 * k) * (1 if n == 0 else 0.7) * mix(strike(r, 'board', 420 + 60 * k, 0.5), 0.9 * strike(r, 'block', 900 + 130 * k, 0.5), 0.4 * thump(0.07, 300, 150)))
                 for k, (start, long) in enumerate(groups) for n in range(4)))


def colonel(r):
    """The wind-up key in its back turns faster and faster."""
    whine = tone(LONG, curve(LONG, 220, 300, 420, 880), 0.6, 0.5, 0.3)
    return mix(1.2 * shaped(ratchet(r, LONG, 10, 75, 1000), 0.5, 1), 0.4 * shaped(squash(whine, 1.5), 0.3, 0.7, 1, 1))


def admiral(r):
    """A ship's horn gives a short and a long blast, and the ship's bell rings."""
    horn = sum(saw(LONG, high * curve(LONG, 0.94, 1, 1, 1, 1.02)) for high in (147, 148, 233))
    bell = [late(when, 0.7 * strike(r, 'iron', pitch('A5'), 0.35)) for when in (0.42, 0.58)]
    return mix(0.35 * shaped(band(horn, 250, 2200), 0.3, 1, 1, 0, 0, 1, 1, 1, 1, 1, 1, 0.6), *bell)


def general(r):
    """A drill that bites: it runs, sticks, and runs faster."""
    line = curve(LONG, 120, 190, 130, 240, 170, 330)
    buzz = squash(saw(LONG, line) * (1 + 0.8 * np.sign(np.sin(2 * np.pi * 29 * clock(LONG)))), 3)
    return mix(0.8 * shaped(band(buzz, 300, 5000), 0.6, 0.8, 0.7, 1, 0.8, 1), 0.3 * shaped(hiss(r, LONG, 1500, 6000), 0, 1))


def carrier(r):
    """A lorry's engine is revved three times, while it beeps as if it would drive backwards."""
    revs = mix(*(late(0.52 * n, shaped(engine(r, 0.55, 90 + 20 * n, 210 + 50 * n, 120), 0.3, 1, 0.9, 0.2)) for n in range(3)))
    beeps = [late(0.26 * n, 0.45 * shaped(tone(0.13, 1175, 0.3, 0.2), 0, 1, 1, 1, 0)) for n in range(6)]
    return mix(0.9 * revs, 0.6 * band(revs, 500), *beeps)


def alarm_clock(r):
    """It ticks faster and faster, and then it rings."""
    ticks = [late(when, (0.7 + 0.02 * n) * strike(r, 'block', 1150 if n % 2 else 860, 0.8)) for n, when in enumerate(hurries(10, 0, 0.6, 1.4))]
    rings = [late(0.6 + 0.034 * n, (0.6 + 0.02 * n) * strike(r, 'bell', pitch('F6' if n % 2 else 'B5'), 0.4)) for n in range(29)]
    return mix(*ticks, *rings)


MACHINES = {'colonel': colonel, 'admiral': admiral, 'general': general, 'carrier': carrier, 'alarm_clock': alarm_clock}
CHARGES = {'dino': dino, 'gorilla': gorilla, 'moth': moth, 'tortoise': tortoise, 'blob': blob, 'dragon': dragon, 'alien': alien, 'plant': plant,
           'robodino': robodino, 'yeti': yeti, 'pig': pig, 'rabbit': rabbit, **MACHINES}


@sound('charges', 'great', notes='D5 A4 G4', quieter=1)
def boss_charges(r, low):
    """A boss begins to charge its skill: the signal that all bosses share. Short, bright stabs in leaps of a tritone, so that the
    player reacts before he has looked. The first take has one stab, the second two, and the third three: each of a boss's skills
    has its own number."""
    def stab(high, seconds):
        return shaped(squash(tone(seconds, high, 0.9, 0.8, 0.6, 0.5, 0.3) + tone(seconds, 1.008 * high, 0.9, 0.8, 0.6), 2), 0.3, 1, 1, 0.8, 0)
    count, material = {'D5': (1, 'bell'), 'A4': (2, 'glass'), 'G4': (3, 'pipe')}[low]
    heights = [pitch(low) * 2 ** (n / 2) for n in range(count)]
    last = 0.1 * (count - 1)
    return mix(1.0 * drum(r, 'whip', 1.1, 0.06), *(late(0.1 * n, 0.8 * stab(high, 0.08)) for n, high in enumerate(heights[:-1])),
               late(last, 0.9 * stab(heights[-1], 0.24)), late(last, 0.7 * strike(r, material, 2 * heights[-1], 0.3)))


def at_once(sound):
    """Makes the soft start of a charge as loud as its end: the player must hear at once which boss charges, to interrupt it in
    time."""
    heard = ndimage.uniform_filter1d(band(sound, 400) ** 2, int(0.2 * RATE), mode='nearest') ** 0.5
    louder = np.clip(heard.max() / np.maximum(heard, 1e-9), 1, 8) ** 0.9
    return sound * ndimage.uniform_filter1d(louder, int(0.05 * RATE), mode='nearest') * np.interp(clock(len(sound) / RATE), [0.4, 0.8], [1.15, 1])


def charges(r, boss):
    return street(at_once(band(CHARGES[boss](r), 120)), 0.2)[:int(LONG * RATE)]


def played(sound, seconds, *speeds):
    """Plays a sound at changing speeds, like a record under a hand. The sound may begin in the middle of a wave, so it is
    faded in."""
    place = np.cumsum(curve(seconds, *speeds))
    return np.interp(place, np.arange(len(sound)), sound, right=0) * np.minimum(1, clock(seconds) / 0.005)


def reels(r, boss):
    """The boss loses its balance in the middle of a charge, which runs down and stops."""
    rest = charges(r, boss)[int(0.75 * RATE):]
    return mix(shaped(played(rest, 1.1, 1.1, 0.9, 0.6, 0.4, 0.25), 1, 1, 1, 0.8, 0), 0.4 * strike(r, 'spring', 520, 0.8))


def flinches(r, boss):
    """The boss has lost a quarter of its health. Half of it is a giant's "ow!", half what it is known for: a bit of its
    charge, which jumps up and sinks."""
    ow = squash(says(r, boss, 0.55, 1.15, 1.0, 0.65, loud=(1, 1, 0.8, 0.4, 0), tense=1), 2)
    known = shaped(played(charges(r, boss)[int(0.95 * RATE):], 0.55, 1.25, 1.0, 0.6, 0.45), 1, 1, 0.7, 0)
    return mix(0.35 * muffled(boss, ow) / np.std(ow), 0.6 * known / np.std(known))


def machine_flinches(r, boss):
    """A boss that is a machine has lost a quarter of its health: something of its own gets loose."""
    return {'colonel': lambda: mix(1.1 * strike(r, 'tin', 460, 0.7), 0.9 * boing(r, 0.5, 640, 300, 13), late(0.12, 0.8 * ratchet(r, 0.35, 70, 18, 1300))),
            'admiral': lambda: mix(1.2 * strike(r, 'iron', 330, 0.5), 0.8 * strike(r, 'iron', 349, 0.5), late(0.1, 0.8 * chain(r, 0.4, 40, 14)), 0.6 * water(r, 0.5, 24, 400, 1600)),
            'general': lambda: mix(*(late(0.11 * n, shaped(band(squash(saw(0.08, 300 - 50 * n), 3), 300, 5000), 1, 1, 0)) for n in range(5)), 0.6 * strike(r, 'pipe', 620, 0.3)),
            'carrier': lambda: mix(*(late(0.17 * n, 0.8 * honk(0.13, 440 - 70 * n, 380 - 70 * n)) for n in range(3)), 0.8 * shower(r, 'glass', 9, 0.4, 1300, 3200, 0.6)),
            'alarm_clock': lambda: mix(*(late(0.05 * n, 0.9 ** n * strike(r, 'bell', pitch('B5') * 0.965 ** n, 0.3)) for n in range(10)), 0.7 * boing(r, 0.45, 900, 420, 17))}[boss]()


def falls(r, boss):
    """A boss that is a machine is beaten: what it used for its charges runs down for good, with a last jerk."""
    parts = charges(r, boss)[int(0.5 * RATE):]
    return mix(played(parts, 1.5, 1, 0.8, 0.55, 0.4, 0.3) * curve(1.5, 1, 1, 0.9, 0.7, 0), late(1.55, 0.7 * machine_flinches(r, boss)))


for boss in CHARGES:
    sound('charges', 'huge', name=f'{boss}_charges', quieter=-1)(partial(charges, boss=boss))
    sound('cries', 'huge', name=f'{boss}_reels', quieter=1)(partial(reels, boss=boss))
    sound('cries', 'huge', 2, name=f'{boss}_flinches', quieter=1)(partial(machine_flinches if boss in MACHINES else flinches, boss=boss))
for boss in MACHINES:
    sound('cries', 'huge', name=f'{boss}_falls')(partial(falls, boss=boss))
