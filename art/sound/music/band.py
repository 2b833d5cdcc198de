"""Plays a score with recorded and synthetic instruments, and mixes it to a finished piece."""
import re
from typing import NamedTuple

import numpy as np
from scipy import ndimage, signal

from sound.audio import RATE, chance, gain, limit, loudness, trimmed
from sound.effects import toybox
from sound.music.notation import Note, chords, hits, tune, voicing
from sound.music.phrasing import phrased, pick_up
from sound.music.toys import toy_voice
from sound.orchestra import Part, play_all, speaks

BEAT = 0.45         # seconds; about as long as one step of a walking monster
TOY = -3            # decibels by which the toy instrument is softer than the recorded one that plays the same tune
LEAD = 0.2          # seconds of recording before the first beat, for instruments that have to start early


class Player(NamedTuple):
    bank: int
    program: int
    level: float = 0        # decibels, compared with the leading voice
    place: float = 0        # -1 left, 1 right
    room: float = 0.25      # share of reverberation
    lag: float = 0          # how many seconds it plays behind the beat, for heavy instruments
    sings: bool = False     # whether long notes swell


PLAYERS = {
    'bassoon': Player(0, 70, 0, -0.15, 0.2, 0.01, True),
    'clarinet': Player(0, 71, 0, 0.1, 0.25, 0, True),
    'flute': Player(0, 73, -3, 0.3, 0.3, 0, True),
    'piccolo': Player(0, 72, -3, 0.35, 0.3, 0, True),
    'ocarina': Player(0, 79, -1, -0.1, 0.35, 0, True),
    'whistle': Player(0, 78, -3, 0.2, 0.35, 0, True),
    'harmonica': Player(0, 22, -1, 0.25, 0.3, 0, True),
    'accordion': Player(8, 21, -5, -0.35, 0.2, 0, True),
    'horn': Player(0, 60, -2, -0.3, 0.35, 0, True),
    'trumpet': Player(0, 56, -2, 0.25, 0.3, 0, True),
    'muted trumpet': Player(0, 59, -3, 0.3, 0.25, 0, True),
    'trombone': Player(0, 57, -1, 0.2, 0.25, 0.008, True),
    'brass': Player(0, 61, -4, 0, 0.3, 0, True),
    'tuba': Player(0, 58, -6, 0, 0.12, 0.012),
    'double bass': Player(0, 32, -7, 0, 0.1, 0.006),
    'plucked': Player(0, 45, -6, 0.3, 0.3),
    'strings': Player(0, 48, -7, 0, 0.35, 0, True),
    'cello': Player(0, 42, -6, -0.3, 0.3, 0, True),
    'trembling': Player(0, 44, -9, 0, 0.35),
    'choir': Player(0, 52, -8, 0, 0.45, 0, True),
    'xylophone': Player(0, 13, -3, 0.3, 0.25),
    'marimba': Player(0, 12, -5, -0.35, 0.25),
    'glockenspiel': Player(0, 9, -8, 0.4, 0.35),
    'music box': Player(0, 10, -3, -0.2, 0.35),
    'celesta': Player(0, 8, -6, 0.2, 0.35),
    'kalimba': Player(0, 108, -4, -0.3, 0.3),
    'harp': Player(0, 46, -5, -0.35, 0.35),
    'ukulele': Player(8, 24, -7, -0.4, 0.2),
    'guitar': Player(0, 24, -6, -0.35, 0.25),
    'banjo': Player(0, 105, -7, -0.4, 0.15),
    'reed organ': Player(0, 20, -8, 0.1, 0.3),
    'bells': Player(0, 14, -6, 0.1, 0.4),
    'timpani': Player(0, 47, -7, -0.1, 0.3, 0.005),
}

# Percussion: (drum kit of the sound font, key, level in decibels, place from -1 left to 1 right). In place of
# a kit and key, some have a function of sound/effects and None.
DRUMS = { 'snare': (48, 38, -9, 0.1), 'bass drum': (48, 36, -8, 0), 'crash': (48, 59, -11, 0.2),
         'brush': (40, 38, -12, 0.1), 'tambourine': (0, 54, -12, -0.3), 'triangle': (0, 81, -15, 0.35),
         'shaker': (0, 70, -14, 0.3), 'cowbell': (0, 56, -14, -0.2), 'castanets': (48, 39, -13, -0.3),
         'hat': (0, 42, -15, 0.25), 'stomp': (toybox.stomp, None, -6, 0), 'crate': (toybox.crate, None, -9, -0.15),
         'can': (toybox.can, None, -12, 0.3), 'block': (toybox.block, None, -12, -0.35),
         'key': (toybox.key, None, -15, 0.45), 'lid': (toybox.lid, None, -11, 0.15), }
FORCES = {'X': 1.0, 'x': 0.75, 'o': 0.45}


class Piece:
    """A score: what each instrument plays in which bar. The first bar is 1."""

    def __init__(self, name, bars, harmony, key='D', beats=4, swing=0.6, loops=True, level=-17, beat=BEAT):
        self.name, self.bars, self.key, self.beats = name, bars, key, beats
        self.swing, self.loops, self.level, self.beat = swing, loops, level, beat
        self.harmony = chords(harmony, beats)
        length = self.harmony[-1].start + self.harmony[-1].length
        self.harmony = [chord._replace(start=chord.start + turn * length)
                        for turn in range(int(np.ceil(bars * beats / length)))
                        for chord in self.harmony if chord.start + turn * length < bars * beats]
        self.notes = {}         # instrument -> its notes
        self.leads = []         # (instrument, notes) of each melody that tune() has added; art/sound/check.py reads them
        self.louder = {}        # instrument -> additional decibels in this piece
        self.afterwards = None  # a function that changes the finished sound, or None
        self.grows = loops and bars >= 32   # whether it is long enough for softer and fuller parts
        self.joins = False      # whether it is only played together with another piece: then it is mono, and its file small

    def add(self, who, notes):
        self.notes.setdefault(who, []).extend(notes)

    def tune(self, bar, who, text, octave=0, force=0.8, touch=0.93, faster=1):
        """Adds a melody in ABC notation. `who` can name several instruments, some of them octaves higher or
        lower: 'clarinet, flute+1'. Each note sounds for the share `touch` of its length."""
        first = (bar - 1) * self.beats
        for turn, name in enumerate(who.split(', ')):
            name, higher = re.fullmatch(r'([a-z ]+)([+-]\d)?', name).groups()
            written = [note._replace(force=force) for note in tune(text, self.key, octave + int(higher or 0), self.beats)]
            played = phrased(written, touch) if self.grows else [note._replace(length=note.length * touch) for note in written]
            notes = [Note(first + note.start / faster, note.length / faster, note.pitch, note.force) for note in played]
            if turn:        # the other instruments rest where the piece is thin
                notes = [note for note in notes if self.fullness(note.start) >= 0.35]
            elif self.grows and force >= 0.8 and written[0].start == 0:
                notes = self.led_to(first, written[0].pitch) + notes
            self.add(name, notes)
            self.leads.append((name, notes))

    def led_to(self, beat, pitch):
        """Returns three notes that lead to a tune, which begins at this beat with this pitch."""
        beat = beat or self.bars * self.beats
        pitches = pick_up(pitch, self.key, self.sounding(beat - 1))
        return [Note(beat - 1.5 + n / 2, 0.45, step, 0.6 + 0.08 * n) for n, step in enumerate(pitches)]

    def fullness(self, beat):
        """Returns between 0 and 1 how full the accompaniment is. It grows in each quarter and through the piece, but the third
        quarter begins with few instruments."""
        quarter, share = divmod(4 * beat / (self.bars * self.beats), 1)
        return 1 if not self.grows else share if quarter == 2 else min(1, 0.35 + 0.15 * quarter + 0.4 * share)

    def accompanying(self, beat, force):
        """Returns how strongly the accompaniment plays at this beat. Blows, which have the force 1, never get softer."""
        return force if force >= 1 else force * (0.65 + 0.35 * self.fullness(beat))

    def sounding(self, time):
        return next(chord for chord in reversed(self.harmony) if chord.start <= time + 1e-6)

    def spread(self, bar, bars, pattern):
        """Repeats the pattern through `bars` bars. Yields (start, length, sign) of each note: its times in
        beats, and the sign that stands for it in the pattern, such as 'x'."""
        found = hits(pattern, self.beats)
        turn = len(pattern.split()) * self.beats
        for start in np.arange(0, bars * self.beats, turn):
            for when, length, sign in found:
                if start + when < bars * self.beats:
                    yield (bar - 1) * self.beats + start + when, length, sign

    def bass(self, bar, bars, who, pattern, low=36, force=0.8, touch=0.85):
        """Adds a bass line. In `pattern`, 1 stands for the chord's bass note, 3 5 7 for its other tones, 8 for
        the octave, and 0 for the half-tone below the next bass note."""
        for when, length, sign in self.spread(bar, bars, pattern):
            chord = self.sounding(when)
            base = low + (chord.bass - low) % 12
            if sign == '0':
                following = self.sounding((when + length) % (self.bars * self.beats)).bass
                pitch = low + (following - low) % 12 - 1
            elif sign in '18':
                pitch = base + (12 if sign == '8' else 0)
            else:
                tone = chord.tones[min('1357'.index(sign), len(chord.tones) - 1)]
                pitch = base + (tone - base) % 12
                pitch -= 12 if pitch > low + 14 else 0
            self.add(who, [Note(when, length * touch, pitch, self.accompanying(when, force))])

    def chords(self, bar, bars, who, pattern, low=55, high=72, force=0.6, touch=0.85):
        """Adds an accompaniment of chords. In the pattern, x is the whole chord. 1, 2 and 3 are its single
        notes, from the lowest on; 4 is the lowest one an octave higher. If the chord changes during a note, the
        same note of the new chord follows."""
        before = None
        for when, length, sign in self.spread(bar, bars, pattern):
            while length > 1e-6:
                chord = self.sounding(when)
                lasts = min(length, chord.start + chord.length - when)
                before = voicing(chord.tones, before, low, high)
                voices = before if sign == 'x' else [(before + [before[0] + 12])[int(sign) - 1]]
                self.add(who, [Note(when, lasts * touch, pitch, self.accompanying(when, force)) for pitch in voices])
                when, length = when + lasts, length - lasts

    def drums(self, bar, bars, **patterns):
        """Adds percussion. In the patterns X is strong, x medium, o soft."""
        for who, pattern in patterns.items():
            self.add(who.replace('_', ' '), [Note(when, length, 60, self.accompanying(when, FORCES[sign]))
                                             for when, length, sign in self.spread(bar, bars, pattern)
                                             if FORCES[sign] >= 0.9 * (1 - self.fullness(when))])

    # ---- Rendering

    def moment(self, beat):
        """Returns the second at which a beat is played, from the start of the piece. Swing delays the second
        half of each beat."""
        whole, part = divmod(beat, 1)
        part = part / 0.5 * self.swing if part < 0.5 else self.swing + (part - 0.5) / 0.5 * (1 - self.swing)
        return (whole + part) * self.beat

    def perform(self, who, r, lag=0):
        """Yields the notes of an instrument as a person would play them: (start, end, pitch, force), a little early or late, with
        small errors in time, and stronger on the beat."""
        lag += r.normal(0, 0.006)
        for note in sorted(self.notes[who]):
            weight = 1.0 if note.start % self.beats == 0 else 0.94 if note.start % 1 == 0 else 0.86
            start = LEAD + self.moment(note.start) + lag + r.normal(0, 0.006)
            yield (start, max(start + 0.05, LEAD + self.moment(note.start + note.length)), note.pitch,
                   min(1, note.force * weight * r.normal(1, 0.05)))

    def stems(self):
        """Yields each instrument alone: (name, sound, share of reverberation). Two players share each tune, if their notes can be long."""
        length = round(self.bars * self.beats * self.beat * RATE) + (0 if self.loops else 3 * RATE)
        r = {who: chance(self.name + who) for who in sorted(self.notes)}
        players = {who: PLAYERS[who] for who in r if who in PLAYERS}
        leads = {who for who, _ in self.leads}
        early = speaks([(player.bank, player.program, int(np.median([note.pitch for note in self.notes[who]])))
                        for who, player in players.items()])
        parts = {}
        for (who, player), ahead in zip(players.items(), early):
            for cents in (-5, 6) if player.sings and who in leads else (None,):
                notes = list(self.perform(who, r[who], player.lag - ahead))
                parts.setdefault(who, []).append(Part(notes, player.bank, player.program, player.sings, cents))
        for who in r.keys() - players.keys():
            kit, pitch, _, _ = DRUMS[who]
            if pitch:
                parts[who] = [Part([(start, end, pitch, force) for start, end, _, force in self.perform(who, r[who])], 128, kit)]
        sounds = play_all([part for who in r for part in parts.get(who, [])])
        for who in r:
            if who in players:
                _, _, level, place, room, _, sings = players[who]
            else:
                (toy, _, level, place), room, sings = DRUMS[who], 0.2, False
            if who not in parts:
                sound = self.fit(shake(list(self.perform(who, r[who])), toy, r[who]), length)
            else:       # a second player is softer, and sits at the right of the first one
                sound = sum(self.fit(next(sounds), length) * seat for seat, _ in zip(([1, 1], [0.5, 0.8]), parts[who]))
            if who in leads and self.grows:
                second = self.fit(toy_voice(who, list(self.perform(who, r[who])), r[who]), length)
                sound = sound + second * gain(TOY + loudness(sound) - loudness(second))
            if who in leads:
                sound = brighter(sound, [(self.moment(note.start), note.force) for note in sorted(self.notes[who])])
            if who in leads and sings:
                sound = breathing(sound, r[who])
            sound *= gain(-20 + level + self.louder.get(who, 0) - loudness(sound))
            yield who, sound * [min(1, 1 - place), min(1, 1 + place)], room

    def mixed(self):
        """Returns the finished piece with two channels."""
        dry = wet = 0
        for _, sound, room in self.stems():
            dry, wet = dry + sound, wet + sound * room
        total = polish(dry + reverberation(wet))
        sides = np.array([loudness(total[:, [side]]) for side in (0, 1)])
        total *= gain(sides.mean() - sides)     # the instruments at the left and at the right are equally loud together
        if not self.loops:
            total = trimmed((self.afterwards or np.copy)(total[:-RATE // 10]))
        return limit(total * gain(self.level - loudness(total)))

    def fit(self, sound, length):
        """Cuts a recording to the length of the piece. In a loop, what still sounds after the end is added to
        the beginning."""
        if not self.loops:
            sound = sound[int((LEAD - 0.03) * RATE):][:length]
            return np.pad(sound, ((0, length - len(sound)), (0, 0)))
        turns = -(-len(sound) // length)
        sound = np.pad(sound, ((0, turns * length - len(sound)), (0, 0))).reshape(turns, length, 2).sum(axis=0)
        return np.roll(sound, -int(LEAD * RATE), axis=0)


def shake(notes, toy, r):
    """Plays percussion. `toy`, a function of sound/effects, returns the sound of one stroke. Four slightly
    different strokes take turns."""
    strokes = [toy(r) for _ in range(4)]
    total = np.zeros(int((notes[-1][1] + 4) * RATE))
    for n, (start, _, _, force) in enumerate(notes):
        stroke, first = strokes[n % 4], int(start * RATE)
        total[first:first + len(stroke)] += force ** 1.5 * stroke
    return np.stack([total, total], axis=1)


def between(sound, low, high):
    """Returns the part of a sound between two frequencies. The end of a loop is filtered before its beginning, so that there is no seam."""
    before = RATE // 10
    shape = signal.butter(2, [low, high], 'bandpass', fs=RATE, output='sos')
    return signal.sosfilt(shape, np.concatenate([sound[-before:], sound]), axis=0)[before:]


def brighter(sound, notes):
    """Makes the overtones of a tune louder, by which it is heard among noise: the more, the stronger its notes (second, force) are."""
    times, forces = zip(*notes)
    strength = np.interp(np.arange(0, len(sound), 441) / RATE, times, forces)
    strength = np.repeat(ndimage.uniform_filter1d(strength, 50, mode='wrap'), 441)[:len(sound)]
    return sound + between(sound, 1700, 6000) * np.clip(0.6 + 3 * (strength - strength.mean()), 0.1, 1.2)[:, None]


def breathing(sound, r):
    """Adds the noise of breath or of a bow: most of it where a note begins."""
    level = ndimage.uniform_filter1d(np.abs(sound).mean(axis=1), int(0.02 * RATE), mode='wrap')
    begins = np.maximum(0, level - np.roll(level, int(0.03 * RATE)))
    return sound + between(r.standard_normal(len(sound)) * (0.06 * level + 0.3 * begins), 2000, 7000)[:, None]


def polish(sound):
    """Makes the sound brighter, for the small speakers of a phone, and reduces bass that would only boom. The
    highest frequencies are removed, since they would make the files larger without being heard much."""
    frequency = np.fft.rfftfreq(len(sound), 1 / RATE)
    curve = np.interp(np.log(frequency + 1), np.log([30, 60, 150, 400, 1200, 3000, 8000, 13500, 15000]),
                      [-12, -2, -1, -2, 0, 3, 6, 5, -50])
    return np.fft.irfft(np.fft.rfft(sound, axis=0) * gain(curve)[:, None], len(sound), axis=0)


def reverberation(sound, seconds=1.3):
    """Returns the reverberation of a small wooden hall, with little treble. In a loop, the end reverberates
    into the beginning."""
    r, length = chance('hall'), int(seconds * RATE)
    t = np.arange(length) / RATE
    hall = r.standard_normal((length, 2)) * (10 ** (-3 * t / seconds) * np.minimum(1, t / 0.012))[:, None]
    for echo, (left, right) in {0.011: (14, 6), 0.017: (5, 12), 0.024: (9, 4), 0.031: (3, 8)}.items():     # from the nearest walls
        hall[int(echo * RATE)] += left, right
    # Let both sides share a part: in mono, two independent sides would lose half of their strength.
    hall = hall + 0.35 * hall[:, ::-1]
    spectrum = np.fft.rfft(hall, axis=0)
    spectrum *= (1 / (1 + (np.fft.rfftfreq(length, 1 / RATE) / 3500) ** 2))[:, None]
    hall = np.fft.irfft(spectrum, length, axis=0)
    hall *= 1.6 / np.sqrt((hall ** 2).sum(axis=0))
    full = np.zeros_like(sound)
    full[:length] = hall[:len(sound)]
    return np.fft.irfft(np.fft.rfft(sound, axis=0) * np.fft.rfft(full, axis=0), len(sound), axis=0)
