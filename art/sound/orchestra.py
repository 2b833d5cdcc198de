"""Plays recorded instruments: a sound font, rendered by fluidsynth."""
import struct
import subprocess
import tempfile
from functools import cache
from typing import NamedTuple

import numpy as np

from sound.audio import RATE

# The sound font has the MIT licence, and parts of it are CC0 or public domain. So recordings made with it may
# be published.
PACKAGE = 'musescore-general-soundfont-lossless'


@cache
def sound_font():
    files = subprocess.run(['dpkg', '-L', PACKAGE], capture_output=True, text=True).stdout.split()
    if not files:
        raise SystemExit(f'Please install the Debian package {PACKAGE}.')
    return next(file for file in files if file.endswith('.sf2'))


PAUSE = 16          # the parts begin at multiples of so many seconds, which fluidsynth renders without rounding


class Part(NamedTuple):
    notes: list                 # (start, end, pitch, force) of each note
    bank: int
    program: int
    sings: bool = False         # whether long notes swell
    cents: float = None         # by how much the player is out of tune; None: perfectly in tune, and without vibrato


def play(notes, bank, program, sings=False):
    """Plays one part on an instrument of the sound font and returns the sound."""
    return next(play_all([Part(notes, bank, program, sings)]))


def play_all(parts):
    """Plays several parts and yields the sound of each. They are
    rendered one after another in one go, because loading the sound font takes longer than most parts."""
    events, begins, now = [], [], 0
    for part in parts:
        length = max(end for _, end, _, _ in part.notes) + 3
        events += [(now + time, message) for time, message in messages(part, length)]
        begins.append((now, length))
        now += PAUSE * int(length / PAUSE + 1)
    if not events:
        return
    track, now = b'', 0
    for time, message in sorted(events, key=lambda event: (event[0], event[1][0] & 0xF0 != 0x80)):
        ticks = max(0, round(time * 10000) - now)
        now += ticks
        while_more = [ticks & 127]
        while ticks := ticks >> 7:
            while_more.insert(0, ticks & 127 | 128)
        track += bytes(while_more) + message
    track = b'\0\xFF\x51\3' + (1000000).to_bytes(3, 'big') + track + b'\0\xFF\x2F\0'
    with tempfile.NamedTemporaryFile(suffix='.mid') as score, tempfile.NamedTemporaryFile(suffix='.raw') as sound:
        score.write(b'MThd' + struct.pack('>IHHH', 6, 0, 1, 10000) + b'MTrk' + struct.pack('>I', len(track)) + track)
        score.flush()
        subprocess.run(['fluidsynth', '-niq', '-R0', '-C0', '-g0.5', f'-r{RATE}', '-T', 'raw', '-O', 'float',
                        '-o', 'synth.dynamic-sample-loading=1', '-F', sound.name, sound_font(), score.name],
                       check=True, stdout=subprocess.DEVNULL)
        for begin, length in begins:
            yield np.fromfile(sound.name, '<f4', 2 * int(length * RATE), offset=8 * begin * RATE).reshape(-1, 2).astype(float)


def messages(part, length):
    """Returns the MIDI messages of a part with their seconds: (second, message)."""
    notes, bank, program, sings, cents = part
    channel = 9 if bank == 128 else 0
    events = [(0, bytes([0xB0 | channel, 0, bank % 128])), (0, bytes([0xC0 | channel, program])),
              (0, bytes([0xB0 | channel, 11, 127])), (length, bytes([0xB0 | channel, 64, 0]))]
    for start, end, pitch, force in notes:
        events.append((start, bytes([0x90 | channel, int(pitch), int(20 + 100 * force)])))
        events.append((end, bytes([0x80 | channel, int(pitch), 0])))
        if sings:       # a long note gets louder until its middle, then softer
            for share, strength in ((0, 104), (0.25, 112), (0.5, 122), (0.75, 116),
                                   (0.9, 104)) if end - start > 0.6 else ((0, 116),):
                events.append((max(0, start + share * (end - start) - 0.001), bytes([0xB0 | channel, 11, strength])))
    return events + [(time, bytes([0xE0 | channel, bend & 127, bend >> 7])) for time, bend in bends(notes, cents)]


def bends(notes, cents):
    """Returns the pitch bends (second, bend) of a player who is out of tune by so many cents. Long notes that sound alone get a vibrato
    after a quarter of a second."""
    def bend(deviation):
        return round(8192 * (1 + deviation / 200))
    found = [(0, bend(cents or 0))]
    if cents is None:
        return found
    waits, grows, depth, speed = 0.25, 0.5, 13, 5.4 + cents / 20       # seconds, seconds, cents, hertz
    ends = 0
    for (start, end, _, _), following in zip(notes, [*(start for start, *_ in notes[1:]), float('inf')]):
        if start > ends - 0.1 and following > end - 0.1 and end - start > 0.5:
            for time in np.arange(waits, end - start, 0.02):
                strength = depth * min(1, (time - waits) / grows)
                found.append((start + time, bend(cents + strength * np.sin(2 * np.pi * speed * (time - waits)))))
            found.append((end, bend(cents)))
        ends = max(ends, end)
    return found


def speaks(instruments):
    """Returns for each instrument (bank, program, pitch) how many seconds a note takes until it is heard. Flutes
    and strings are slow, so their players start earlier."""
    notes = play_all([Part([(0, 0.8, pitch, 0.8)], bank, program) for bank, program, pitch in instruments])
    heard = [np.abs(note).max(axis=1) for note in notes]
    return [min(0.15, np.argmax(note > 0.3 * note.max()) / RATE) for note in heard]
