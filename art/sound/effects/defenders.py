"""Soldiers, their machines and bosses. All of them sound like toys: caps, corks, springs and wind-up keys."""
import numpy as np

from sound.effects.book import sound
from sound.effects.parts import (band, boing, bounce, clock, closing, crunch, curve, drum, fade, hiss, late, mix, pitch, pop, punch,
                                 ratchet, shaped, shower, squash, street, strike, thump, tone, tube, whoosh)
from sound.effects.voices import babble, voice


@sound('defenders', 'middle', 6)
def rifle(r):
    """Three shots of toy rifles: small bangs, and each time a cork pops out."""
    def shot(cork):
        return mix(1.3 * fade(hiss(r, 0.06, 900, 9000), 0.0004), 0.7 * pop(0.05, cork, cork * 1.9),
                   0.5 * strike(r, 'block', cork * 1.6), late(0.03, 0.1 * strike(r, 'spring', r.uniform(1300, 1700), 0.3)))

    return mix(*(late(when, loud * shot(r.uniform(620, 820))) for when, loud in ((0, 1), (r.uniform(0.1, 0.14), 0.8), (r.uniform(0.22, 0.28), 0.9))))


@sound('defenders', 'middle', 2)
def sniper(r):
    """A shot of the marksman: louder than the rifle, with an echo."""
    return street(mix(1.6 * fade(hiss(r, 0.14, 500, 10000), 0.0004), 0.7 * pop(0.06, 500, 1300),
                      0.4 * thump(0.15, 300, 110)), 0.6)


@sound('defenders', 'middle', 3, quieter=1)
def jeep_gun(r):
    """A machine gun that sounds like a stick pulled along a fence."""
    gap = r.uniform(0.062, 0.07)
    return mix(*(late(n * gap,
                      r.uniform(0.8, 1) * mix(fade(hiss(r, 0.03, 1000, 8000), 0.0004),
                                              strike(r, 'block', 900 + 40 * (n % 2), 0.7))) for n in range(4)))


@sound('defenders', 'strong', 7)
def cannon(r):
    """A shot of a cannon: a cardboard tube with a lid that swings back, once or twice."""
    low = r.uniform(122, 186)
    swings = [late(when, loud * strike(r, r.choice(['board', 'tin', 'block']), r.uniform(3.4, 4.6) * low, 0.5)) for when, loud in ((r.uniform(0.14, 0.2), 0.6), (r.uniform(0.27, 0.33), 0.3 * (r.random() < 0.6)))]
    return street(mix(0.5 * thump(0.25, 360, 92, 0.03), 0.4 * drum(r, 'bass drum', 0.9, 0.3), 1.5 * tube(fade(hiss(r, 0.2, 150, 4000), 0.001), 2 * low, 0.86), 0.8 * tube(fade(hiss(r, 0.16, 100, 2500), 0.001), low, 0.85),
                      0.7 * pop(0.09, 1.7 * low, 4.3 * low), 0.4 * fade(hiss(r, 0.03, 1000, 9000), 0.0005), *swings), 0.2)


@sound('defenders', 'middle', 3)
def grenade_launch(r):
    """A grenade is fired: a cork leaves a bottle."""
    neck = r.uniform(500, 560)
    return mix(pop(0.045, 260, 900), 0.5 * fade(hiss(r, 0.05, 900, 7000), 0.0005), late(0.03, 1.1 * fade(tone(0.1, curve(0.1, 1.12 * neck, neck), 0.35, 0.5), 0.003, 0.13)),
               0.25 * thump(0.08, 260, 130))


@sound('defenders', 'middle', 2)
def rocket(r):
    """A rocket flies. It sounds like fireworks."""
    fizz = mix(hiss(r, 0.9, 1500, 10000), 0.6 * hiss(r, 0.9, 200, 1200))
    fizz = shaped(fizz * (1 + 0.4 * np.sin(2 * np.pi * 34 * clock(0.9))), 0.3, 1, 0.7, 0.4, 0)
    return mix(0.7 * fizz, 0.25 * shaped(tone(0.9, curve(0.9, 900, 2100, 1700, 1300)), 0, 1, 0.6, 0),
               0.7 * thump(0.2, 250, 90))


@sound('defenders', 'soft', 3)
def ray(r):
    """A drone's ray: a toy ray gun."""
    t = clock(0.22)
    return fade(tone(0.22,
                     r.uniform(0.95, 1.05) * (350 + 1900 * np.exp(-t / 0.05)) * (1 + 0.12 * np.sin(2 * np.pi * 70 * t)),
                     0.3, 0.2), 0.002, 0.22)


def blast(r, size):
    """Returns an explosion. `size` 1 is small, 2 large."""
    return street(mix(0.7 * thump(0.35 + 0.2 * size, 190, 40, 0.06),
                      drum(r, 'bass drum', 1 + 0.3 * size, 0.6 + 0.3 * size),
                      0.35 * drum(r, 'cymbal', 2.2, 0.5 + 0.4 * size),
                      squash(fade(closing(hiss(r, 0.5 + 0.35 * size, 40, 9000), 7000, 200, 0.5), 0.001), 2.5) * 0.9,
                      late(0.06, 0.4 * shower(r, 'block', 12 * size, 0.4 + 0.3 * size, 600, 2600)),
                      late(0.1, 0.15 * shower(r, 'tin', 3 * size, 0.5, 700, 1900, 0.5))), 0.35)


@sound('defenders', 'strong', 9, quieter=0.5)
def explosion_small(r):
    """A small explosion: a paper bag that bursts, after which wooden bricks fall. It has little bass, so that it does not sound like
    the blow of a boss."""
    bag = mix(1.3 * fade(hiss(r, 0.07, 700, 7000), 0.0004), 0.8 * tube(fade(hiss(r, 0.25, 200, 3000), 0.001), r.uniform(260, 380), 0.8), 1.0 * pop(0.1, r.uniform(170, 230), r.uniform(480, 700)))
    bricks = [late(0.09 + 0.6 * r.random() ** 0.8, r.uniform(0.3, 1) * strike(r, 'block', pitch(name), 1.1)) for name in r.permutation('D5 E5 F#5 A5 B5 D6 E6 F#6 A4 B4 D5 F#5'.split())]
    return mix(bag, 0.25 * blast(r, 1), 0.9 * mix(*bricks))


@sound('defenders', 'huge', 2)
def explosion_large(r):
    """A large explosion, after which a saucepan lid falls and rattles until it lies still."""
    lid = r.uniform(640, 720)
    return mix(0.9 * blast(r, 2), *(late(when, loud * band(strike(r, 'tin', lid, 0.8), 400)) for when, loud in ((0.62, 1.1), (0.8, 0.8), (0.93, 0.65), (1.02, 0.5), (1.08, 0.4), (1.12, 0.3))))


@sound('defenders', 'middle', 5, quieter=2)
def soldier_shout(r):
    """A soldier shouts orders through a tin tube."""
    words = r.choice(['ao', 'ia', 'eo', 'aa', 'oia', 'ea'])
    return band(tube(babble(r, words, r.uniform(230, 320), 0.85, 0.11, rough=0.1), 1100, 0.35), 350)


@sound('defenders', 'middle', 5)
def soldier_falls(r):
    """A soldier falls: a cry, and a wind-up spring that runs down."""
    high = r.uniform(330, 480)
    cry = band(tube(voice(r, 0.38, (high, high * 1.15, high * 0.55), r.choice(['aao', 'eao', 'iaa']), 0.8, breath=0.15),
                    1000, 0.3), 350)
    return mix(cry, late(0.2, 0.5 * ratchet(r, 0.3, 40, 9, 1700)),
               late(0.42, 0.6 * strike(r, 'tin', r.uniform(900, 1300), 0.5)))


@sound('defenders', 'middle', 2, quieter=2)
def key_wound(r):
    """A wind-up key is turned three times."""
    return mix(*(late(0.28 * n, (0.7 + 0.1 * n) * ratchet(r, 0.2, 38 + 6 * n, 60 + 8 * n, 1500 + 130 * n))
                 for n in range(3)), late(0.8, 0.4 * strike(r, 'spring', 900, 0.5)))


def lost_parts(r, machine):
    """What falls off a broken machine: wheels, iron plates, rotor blades, or the strings of a piano."""
    spring = r.uniform(400, 540)
    return {'jeep': lambda: mix(boing(r, 0.34, spring, 1.9 * spring, 21), late(0.2, 0.9 * bounce(r, 'rubber', 300, 4, 0.17, 3)), late(0.08, 0.7 * shower(r, 'tin', 8, 0.4, 450, 1800, 0.7))),
            'tank': lambda: mix(1.1 * strike(r, 'iron', 0.6 * spring, 0.35), late(0.1, 0.9 * shower(r, 'pipe', 7, 0.45, 500, 1500, 0.25)), late(0.42, 0.8 * bounce(r, 'tin', 540, 5, 0.12, 0.7))),
            'helicopter': lambda: mix(*(late(0.065 * n * (1 + 0.07 * n), 0.9 ** n * strike(r, 'board', (1.9 - 0.09 * n) * spring, 0.6)) for n in range(9)), late(0.15, 0.7 * boing(r, 0.5, 1.7 * spring, 0.6 * spring, 17))),
            'piano': lambda: mix(*(late(0.05 * n, 0.7 * strike(r, 'spring', pitch(name), 0.6)) for n, name in enumerate(r.permutation('D4 A4 D5 F#5 B4'.split()))), late(0.3, 0.8 * shower(r, 'block', 8, 0.4, 700, 2200)))}[machine]()


@sound('defenders', 'strong', notes='jeep tank helicopter piano jeep tank helicopter piano')
def machine_breaks(r, machine):
    """A machine of the defenders breaks: it bursts like a tin drum, loses parts, and its wind-up key stops turning. The game plays
    the takes in turn, whichever machine it is."""
    drumhead = r.uniform(300, 430)
    burst = mix(0.7 * punch(r, drumhead, 0.16), 0.8 * strike(r, 'tin', 1.3 * drumhead, 0.6), 0.5 * thump(0.2, 260, 80), 0.8 * fade(hiss(r, 0.05, 900, 8000), 0.0004), 0.3 * blast(r, 1))
    return mix(burst, late(0.05, 1.0 * lost_parts(r, machine)), late(r.uniform(0.45, 0.6), 0.5 * ratchet(r, 0.35, 44, 6, r.uniform(1500, 2100))))


@sound('bosses', 'strong', 6)
def mech_swing(r):
    """A mechanical boss or the robodino swings its arm for a blow: a crane that turns fast."""
    return mix(whoosh(r, 0.45, 180, 700, 250, 0.6, 0.7), 0.35 * ratchet(r, 0.4, 30, 90, 900),
               0.25 * shaped(tone(0.45, curve(0.45, 120, 260, 150), 0.6, 0.5, 0.4), 0, 1, 0))


@sound('bosses', 'huge', 6)
def mech_hit(r):
    """The blow of a mechanical boss: an anvil that falls on cutlery."""
    low = r.uniform(215, 245)
    return mix(1.2 * punch(r, 1.3 * low, 0.2), 0.4 * thump(0.35, 200, 58), 0.4 * drum(r, 'taiko', 1.3, 0.4), 1.4 * strike(r, 'tin', low, 1.4), 0.5 * strike(r, 'iron', 2.4 * low, 0.35), 0.8 * crunch(r, 0.08, 500, 7000),
               late(0.09, 0.8 * shower(r, 'tin', 16, 0.42, 1300, 3600, 0.4, 1.3)))


@sound('bosses', 'huge', 3)
def boss_cracks(r):
    """A boss has lost another quarter of its health: its shell cracks, and springs and gears fly out."""
    shell = r.uniform(240, 290)
    return mix(0.6 * thump(0.25, 240, 70), 1.2 * drum(r, 'whip', 1.1, 0.1), 1.5 * strike(r, 'board', shell, 1.6), late(0.05, 1.1 * strike(r, 'tin', 1.9 * shell, 1)),
               *(late(0.1 + 0.13 * n, 0.6 * boing(r, 0.4, r.uniform(500, 800), r.uniform(250, 380), 16)) for n in range(3)),
               late(0.12, 0.9 * shower(r, 'tin', 14, 0.6, 1200, 3400, 0.4, 1.2)))


def first_crack(r):
    """The dry crack with which the greatest blows begin, so that they are heard above any music."""
    return mix(2.4 * fade(hiss(r, 0.03, 1900, 8000), 0.0002, 0.03), 1.3 * drum(r, 'whip', r.uniform(0.9, 1.1), 0.08))


@sound('bosses', 'great', 2)
def boss_breaks_off(r):
    """The player has interrupted a boss's skill: an anvil that rings in the music's key, a bass drum and broken glass. Then the
    boss's wind-up key flies out."""
    blow = mix(1.2 * punch(r, 300, 0.2), 1.3 * thump(0.7, 230, 48, 0.05), drum(r, 'bass drum', 1.3, 0.9), 0.7 * drum(r, 'taiko', 1.2, 0.5), crunch(r, 0.1, 900, 7000))
    anvil = mix(*(loud * strike(r, 'iron', pitch(note), 0.7) for note, loud in (('D5', 0.9), ('A5', 0.8), ('D6', 0.6), ('A6', 0.35))))
    key = mix(boing(r, 1.2, 720, 180, 11), 0.6 * ratchet(r, 0.6, 80, 5, 1300), late(0.55, 0.5 * bounce(r, 'tin', 900, 5, 0.14, 0.6)))
    return street(mix(first_crack(r), squash(blow, 2.2), 0.9 * anvil, late(0.03, 0.7 * shower(r, 'glass', 16, 0.5, 2000, 5200, 0.5)), late(0.22, 0.45 * key)), 0.3)


@sound('bosses', 'great', 6)
def last_blow(r):
    """The blow that defeats a boss: a crack, and a bass drum as large as a house, whose boom goes on while time stands still."""
    blow = mix(1.3 * punch(r, 260, 0.25), 1.4 * thump(1.3, 190, 38, 0.09), 1.2 * drum(r, 'bass drum', 1.6, 1.2), 0.8 * drum(r, 'taiko', 1.5, 0.8), 1.2 * strike(r, 'board', 230, 1.8),
               1.1 * crunch(r, 0.14, 700, 7000))
    return street(mix(1.2 * first_crack(r), squash(blow, 2.4), 0.4 * drum(r, 'cymbal', 1.7, 1.2), late(0.04, 0.7 * shower(r, 'stone', 18, 0.6, 500, 2600, 0.9))), 0.35)


@sound('bosses', 'faint')
def boss_lunges(r):
    """A boss is about to strike: for a moment, it draws in its breath. Then only a trace of air is left, and the table of
    levels keeps everything else quiet until the blow."""
    return shaped(hiss(r, 0.36, 700, 3000), 0.3, 1, 0.04, 0.02, 0.01)


@sound('bosses', 'great', 4)
def boss_strikes(r):
    """The player has not interrupted a boss's skill: a wrecking ball cracks the road and hits the monster, whose breath
    goes out. The street echoes. Even on a phone, the crack is louder than the charge before it."""
    crack = mix(1.6 * drum(r, 'whip', 1.1, 0.12), 1.4 * crunch(r, 0.05, 1500, 9000), 0.9 * strike(r, 'board', r.uniform(300, 350), 0.8),
                2.2 * crunch(r, 0.16, 1000, 3000), 1.2 * strike(r, 'stone', r.uniform(1100, 1300), 2))
    blow = mix(1.2 * thump(0.6, 170, 46), drum(r, 'taiko', 1.4, 0.4), 0.7 * strike(r, 'iron', 190, 0.9), 1.2 * crack)
    return mix(street(blow, 0.45), late(0.14, 0.35 * boing(r, 0.8, 330, 75, 7)),
               late(0.1, 0.5 * shower(r, 'stone', 14, 0.6, 500, 2400)))


@sound('bosses', 'great')
def boss_falls(r):
    """A boss that is no monster is defeated: a tin wardrobe that falls down the stairs."""
    return mix(blast(r, 2), late(0.35, mech_hit(r)), late(0.75, 0.8 * mech_hit(r)),
               late(0.3, 0.6 * shower(r, 'tin', 24, 1.4, 280, 1600)), late(0.5, 0.4 * boing(r, 1.0, 380, 90)),
               late(1.5, 0.4 * bounce(r, 'tin', 700, 6, 0.17, 0.7)))
