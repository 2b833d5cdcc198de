"""Sounds of the screens: buttons, rewards, messages, and the voices of three speakers.

Most sounds with a pitch use the notes of D major, the key of the music."""
import numpy as np

from sound.effects.book import sound
from sound.effects.parts import (band, boing, bounce, chime, clock, curve, drum, fade, hiss, late, mix, pitch, pop, ratchet,
                                 shaped, shower, street, strike, thump, tone, tube, whoosh)
from sound.effects.voices import babble


@sound('buttons', 'middle', 6, quieter=2.5)
def tap(r):
    """A button is tapped: one wooden brick on another."""
    return mix(strike(r, 'block', pitch('D6'), 0.8), 0.5 * strike(r, 'board', 420, 0.4))


@sound('buttons', 'middle', 2, quieter=1.5)
def back(r):
    """A screen closes: a lid falls into its box, with a deeper second stroke."""
    return mix(0.8 * strike(r, 'block', pitch('A5'), 0.8), late(0.075, strike(r, 'block', pitch('D5'), 1.2)), late(0.075, 0.6 * strike(r, 'board', 300, 0.5)))


@sound('buttons', 'middle', 3, quieter=2.5)
def tab(r):
    """A tab is chosen: a drawer that slides and stops. It is heard at once, or the button would seem slow."""
    return mix(strike(r, 'block', pitch('B5'), 0.7), 0.35 * whoosh(r, 0.12, 900, 2600, 1500), late(0.08, 0.6 * strike(r, 'block', pitch('D6'), 0.6)))


@sound('buttons', 'middle', 3)
def error(r):
    """Something is not possible: two dull, wrong notes."""
    return mix(*(late(0.12 * n, mix(strike(r, 'board', pitch('Bb3'), 1), 0.6 * strike(r, 'vinyl', pitch('E4'), 1.4)))
                 for n in range(2)))


@sound('buttons', 'middle', 2, quieter=1)
def skill_cools(r):
    """The player taps a skill that cools down, or one of a monster that is knocked out: two dull knocks on a closed lid. They lie
    between the drums and the tunes of a fight, so that they are heard without being loud."""
    def knock(low):
        return band(mix(strike(r, 'block', low, 1.3), 0.7 * strike(r, 'vinyl', low, 1.2)), 350, 1500)
    return mix(knock(r.uniform(800, 860)), late(0.085, 0.9 * knock(r.uniform(620, 670))))


@sound('buttons', 'middle')
def popup(r):
    """A popup opens with the pop of a cork."""
    return mix(pop(0.07, 260, 760), late(0.03, 0.35 * whoosh(r, 0.2, 600, 1800, 1000)),
               late(0.06, 0.4 * chime(r, 'D5 A5', 0.05, size=0.5)))


@sound('buttons', 'soft', 3)
def card(r):
    """A card turns over."""
    return mix(0.7 * whoosh(r, 0.1, 1800, 4200, 2500, 0.5), late(0.07, fade(hiss(r, 0.03, 2000, 10000), 0.0005)),
               late(0.07, 0.4 * strike(r, 'board', r.uniform(650, 750), 0.3)))


@sound('buttons', 'soft', 2)
def page(r):
    """A page turns: the player looks at the next monster or another tab, or a letter appears in the inbox."""
    return mix(shaped(hiss(r, 0.3, 1200, 8000), 0, 0.4, 0.2, 0.9, 0.1, 0), late(0.22, 0.4 * thump(0.08, 300, 160)))


@sound('buttons', 'huge', 3, quieter=1)
def skill_ready(r):
    """A skill is ready: an egg timer."""
    return mix(0.7 * ratchet(r, 0.13, 45, 75, 1500), late(0.14, mix(strike(r, 'bell', pitch('D6'), 0.8), 0.6 * strike(r, 'bell', pitch('A6'), 0.7))))


@sound('buttons', 'huge', notes='board vinyl clay rubber tin', quieter=2)
def skill_pressed(r, body):
    """A skill button, or the button that calls the boss, is pressed: a large switch that clicks and strikes the bottom, each time
    on another `body`. It is short, since the sound of the skill follows at once."""
    note, size, low = {'board': ('D4', 0.8, 480), 'vinyl': ('A3', 2, 390), 'clay': ('F#4', 1.4, 620), 'rubber': ('B3', 2.5, 300), 'tin': ('E4', 0.25, 560)}[body]
    click = late(0.002, mix(5 * fade(hiss(r, 0.02, 1900, 7000), 0.0002, 0.018), 2 * drum(r, 'sticks', 1.1, 0.04)))
    return mix(click, 0.8 * strike(r, 'block', pitch(note), 1.4), strike(r, body, low, size), 0.6 * thump(0.16, 190, 78, 0.025),
               late(0.04, 0.2 * boing(r, 0.12, pitch('A3'), pitch(note), 24)))


@sound('buttons', 'strong', notes='D5 A4 F#5 B4')
def skill_goes(r, note):
    """The finger leaves a skill button: a felt hammer that springs back against wood, clay, rubber or vinyl. It is over at once,
    because the sound of the skill follows, by which the player recognises it."""
    body = {'D5': 'block', 'A4': 'clay', 'F#5': 'rubber', 'B4': 'vinyl'}[note]
    return mix(fade(thump(0.07, 0.5 * pitch(note), 0.3 * pitch(note)), 0.003), 0.7 * strike(r, body, pitch(note), 0.4))


@sound('rewards', 'soft', notes='D6 E6 F#6 A6 B6')
def coin(r, note):
    """Coins that fly to their counter. Each has a higher note than the one before."""
    return mix(strike(r, 'coin', 1.5 * pitch(note), 0.6), late(0.045, 0.7 * strike(r, 'coin', 2 * pitch(note), 0.8)))


@sound('rewards', 'soft', notes='D5 F#5 A5 B5 D6')
def pip(r, note):
    """Stars or levels that are filled one by one."""
    return mix(chime(r, note, size=0.5), 0.4 * strike(r, 'block', 2 * pitch(note), 0.6))


@sound('rewards', 'soft', 4)
def gem(r):
    """A gem: glass notes."""
    return chime(r, r.choice(['D7 A6 F#7', 'F#6 D7 A7', 'A6 B6 D7', 'B6 F#7 D7']), 0.05, 'glass', 1.6)


@sound('rewards', 'middle')
def chest_lands(r):
    """A chest lands on one corner, then on the other, and its coins slide."""
    return mix(0.5 * thump(0.14, 260, 100), 1.2 * strike(r, 'board', 300, 1.2), late(0.12, mix(0.9 * strike(r, 'board', 390, 1), 0.3 * thump(0.08, 260, 130))),
               late(0.06, 1.1 * shower(r, 'coin', 15, 0.3, 1900, 4600, 0.5, 0.9)))


@sound('rewards', 'strong')
def reward_slams(r):
    """A banner or a name lands on the screen: somebody hits a table, and glasses ring."""
    hops = [late(when, loud * strike(r, 'glass', pitch(name), 1.4)) for when, loud, name in ((0.05, 0.7, 'D6'), (0.1, 0.6, 'A5'), (0.17, 0.6, 'F#6'), (0.24, 0.8, 'D6'))]
    return mix(0.6 * thump(0.16, 250, 90), 1.3 * strike(r, 'board', 280, 1), 0.5 * drum(r, 'whip', 1.3, 0.08), *hops)


@sound('rewards', 'soft', notes='A5 B5 D5 F#5 E5')
def reward_flies(r, note):
    """A reward flies to its counter, or a panel flies in."""
    low = pitch(note)
    return mix(0.8 * whoosh(r, 0.4, 500, r.uniform(1300, 1700), 3200),
               *(late(0.05 * n, 0.4 * strike(r, 'bell', low * step, 0.3)) for n, step in enumerate((1, 9 / 8, 4 / 3, 3 / 2, 5 / 3))))


@sound('rewards', 'middle')
def claim(r):
    return mix(strike(r, 'block', pitch('D6')), late(0.05, chime(r, 'A5 D6', 0.07)),
               late(0.09, 0.35 * shower(r, 'coin', 6, 0.2, 2800, 5000, 0.5)))


@sound('rewards', 'soft', notes='D5 E5 F#5 A5 B5 D6 E6 F#6 A6 B6 D7 E7')
def count_tick(r, note):
    """A number or a bar grows. Each tick is higher than the one before."""
    return strike(r, 'block', pitch(note), 0.6)


@sound('rewards', 'middle')
def count_ends(r):
    return mix(strike(r, 'block', pitch('D7'), 0.8), chime(r, 'D6 A6', 0.03, size=0.7), 0.3 * thump(0.1, 300, 150))


@sound('rewards', 'middle', notes='E5 F#5 A5 B5 D6 E6 F#6 A6 B6')
def upgrade(r, note):
    """Something was upgraded: two taps with a small hammer. Each upgrade bought right after another is higher."""
    return mix(strike(r, 'tin', 1500, 0.3), late(0.1, strike(r, 'tin', 1650, 0.35)),
               late(0.1, chime(r, 'D5 ' + note, 0.08)))


@sound('rewards', 'huge', notes='D4 E4 F#4 A4 B4', quieter=1)
def level_gained(r, note):
    """A monster gains a level: a large drum and a low bell at once, and at 0.5 s, when it has swallowed the food, a chord
    that grows. Each level bought right after another is higher."""
    low = pitch(note)
    grows = [late(0.5 + 0.07 * n, (0.7 + 0.1 * n) * mix(strike(r, 'bell', low * step, 1.1), 0.5 * strike(r, 'vinyl', low * step, 1.5)))
             for n, step in enumerate((1, 1.25, 1.5, 2))]
    gulp = shaped(tone(0.14, curve(0.14, 260, 110), 0.3), 0, 1, 0)
    return mix(0.7 * thump(0.35, 210, 62), 0.6 * drum(r, 'taiko', 1.3, 0.4), 0.9 * strike(r, 'bell', low, 0.9), late(0.36, 0.7 * gulp),
               late(0.5, mix(0.8 * thump(0.5, 180, 52), 0.9 * drum(r, 'bass drum', 1.3, 0.6), 0.15 * drum(r, 'cymbal', 1.7, 0.9))), *grows,
               late(0.71, 0.5 * mix(*(strike(r, 'bell', low * step, 1.6) for step in (1, 1.5, 2, 2.5)))))


@sound('rewards', 'strong', notes='D5 E5 F#5 A5 B5', quieter=2)
def unlocks(r, note):
    """Something was unlocked: a key turns. If the player learns several skills one after the other, each is higher."""
    chord = [late(0.06 * n, r.uniform(0.85, 1) * strike(r, 'bell', pitch(note) * step)) for n, step in enumerate((0.75, 1, 1.25, 1.5, 2))]
    return mix(1.6 * ratchet(r, 0.11, 55, 35, 1400), late(0.13, strike(r, 'tin', 700, 0.5)), late(0.16, mix(*chord)), late(0.16, 0.5 * thump(0.2, 220, 90)))


@sound('rewards', 'strong')
def achievement(r):
    """An achievement: a short tune with a tin medal."""
    return mix(chime(r, 'D5 D5 D5 A5', 0.085), late(0.255, 0.4 * chime(r, 'F#5 D6', 0)),
               late(0.255, 0.35 * strike(r, 'tin', 1175, 1.2)))


@sound('rewards', 'middle', 4)
def summon_cranks(r):
    """Parts are exchanged in the workshop: a crank turns, and something rolls out."""
    size = r.uniform(0.9, 1.12)
    return mix(strike(r, 'coin', 3200 / size, 0.6), late(0.15, 0.8 * ratchet(r, 0.9, 14, 34, 900 / size)),
               late(0.15, 0.3 * shaped(tone(0.95, curve(0.95, 147, 294), 0.5, 0.3), 0, 1, 1)),
               late(1.08, strike(r, 'board', 300 / size)), late(1.15, 0.6 * bounce(r, 'vinyl', 480 / size, int(r.integers(4, 7)), 0.12, 1.3)))


@sound('rewards', 'soft', loops=True)
def summon_glows(r):
    """A humming chord. Despite its name, players hear it during a prestige and while they hold an upgrade
    button down."""
    t = clock(2.0)
    voices = [np.sin(2 * np.pi * n * (round(2 * pitch(name)) / 2 * t + 0.35 * np.sin(2 * np.pi * quiver * t))) / n ** 1.3 * (0.55 + 0.45 * np.sin(2 * np.pi * (t + n_th / 3)))
              for n_th, (name, quiver) in enumerate((('D4', 4.5), ('A4', 5), ('F#5', 5.5))) for n in (1, 2, 3)]
    return 0.2 * sum(voices)


@sound('messages', 'middle')
def notice(r):
    """A notification: a bicycle bell."""
    return mix(*(late(0.19 * turn + 0.026 * n, (0.6 + 0.08 * n) * strike(r, 'bell', pitch('F#6' if n % 2 else 'B5'), 0.5 if n == 5 else 0.15)) for turn in range(2) for n in range(6)),
               0.6 * ratchet(r, 0.34, 40, 40, 2300))


@sound('messages', 'huge', 5, quieter=1)
def great_blow(r):
    """One blow has defeated several enemies: a tin drum, three bells that rise, a bass drum and a cymbal."""
    tune = r.choice(['D5 F#5 A5', 'A4 D5 F#5', 'F#5 A5 D6', 'D5 A5 D6', 'A4 F#5 A5'])
    return mix(hit_drum(r), late(0.09, 0.8 * hit_drum(r)), late(0.18, 1.2 * hit_drum(r)), late(0.18, 0.35 * drum(r, 'cymbal', 1.4, 0.7)),
               late(0.18, 0.9 * mix(drum(r, 'bass drum', 1.3, 0.8), 0.5 * thump(0.4, 160, 50))),
               *(late(0.09 * n, 0.9 * chime(r, f'{note} {high}', 0, size=0.8)) for n, (note, high) in enumerate(zip(tune.split(), ('A5', 'D6', 'F#6')))))


@sound('messages', 'middle')
def hint(r):
    """A lesson shows a hint: three notes on a toy piano."""
    return chime(r, 'A4 D5 - F#5', 0.075, size=0.8)


@sound('messages', 'strong')
def banner_floor(r):
    """The banner with the district's name: paper and two drum beats."""
    return mix(0.6 * whoosh(r, 0.35, 700, 2600, 1200), late(0.25, hit_drum(r)), late(0.4, 1.2 * hit_drum(r)),
               late(0.4, 0.4 * chime(r, 'D5 A5', 0.0)))


@sound('messages', 'middle', quieter=2)
def banner_goes(r):
    """The banner with the district's name rolls up like a blind."""
    turns = np.cumsum(curve(0.26, 20, 75)) / 44100
    return mix(0.25 * hiss(r, 0.26, 500, 2500)[:len(turns)] * (1 - turns % 1) ** 2, 0.7 * shaped(tone(0.26, curve(0.26, 294, 880), 0.5, 0.3), 0, 1, 0.6) * (1 - turns % 1),
               late(0.26, mix(strike(r, 'board', 440, 0.4), 0.6 * strike(r, 'block', 880, 0.4))))


@sound('messages', 'huge')
def banner_boss(r):
    """The banner that announces a boss: a drum roll and a dark chord."""
    roll = mix(*(late(0.045 * n, (0.3 + 0.05 * n) * hit_drum(r)) for n in range(11)))
    return street(mix(roll, late(0.5, 1.5 * drum(r, 'timpani', 1.1, 1.5)),
                      late(0.5, 0.8 * drum(r, 'bass drum', 1.3, 1)), late(0.5, 0.6 * strike(r, 'tin', 233, 2)),
                      late(0.5, 0.4 * chime(r, 'D3 Ab3', 0.0, size=2))), 0.4)


def hit_drum(r):
    """A stroke on a tin drum."""
    return mix(drum(r, 'snare', 0.9, 0.35), 0.3 * thump(0.14, 330, 190), 0.15 * strike(r, 'tin', 700, 0.3))


# ---- Voices of the speakers
# They speak in syllables without a meaning.
@sound('speakers', 'middle', 3)
def fan(r):
    """The Fan's voice: an excited child."""
    return babble(r, r.choice(['ia aie eia', 'eiai ioa', 'oi iea aia']), r.uniform(370, 420), 0.72, 0.11, breath=0.15)


@sound('speakers', 'middle', 3)
def colonel(r):
    """General Brass's voice: deep, through a funnel."""
    return band(tube(babble(r, r.choice(['ao oa o', 'oa ao ea', 'aoo eao']), r.uniform(105, 120), 1.12, 0.15,
                            rough=0.35, growl=0.2), 520, 0.4), 250, 4500)


@sound('speakers', 'middle', 3)
def reporter(r):
    """The news anchor's voice: fast, as on the radio."""
    return band(babble(r, r.choice(['eaieoae iae', 'iaeo eaioea', 'aeiae oeaie']), r.uniform(200, 230), 0.95, 0.085),
                400, 3800)
