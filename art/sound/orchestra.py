"""Plays recorded instruments: a sound font, rendered by fluidsynth."""
import struct
import subprocess
import tempfile
from functools import cache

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


def play(notes, bank, program, sings=False):
    """Plays notes (start, end, pitch, force) on one instrument of the sound font and returns the sound. With
    `sings`, long notes swell."""
    channel = 9 if bank == 128 else 0
    events = [(0, bytes([0xB0 | channel, 0, bank % 128])), (0, bytes([0xC0 | channel, program])),
              (max(end for _, end, _, _ in notes) + 3, bytes([0xB0 | channel, 64, 0]))]
    for start, end, pitch, force in notes:
        events.append((start, bytes([0x90 | channel, int(pitch), int(20 + 100 * force)])))
        events.append((end, bytes([0x80 | channel, int(pitch), 0])))
        if sings:       # a long note gets louder until its middle, then softer
            for part, strength in ((0, 104), (0.25, 112), (0.5, 122), (0.75, 116),
                                   (0.9, 104)) if end - start > 0.6 else ((0, 116),):
                events.append((start + part * (end - start) - 0.001, bytes([0xB0 | channel, 11, strength])))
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
        return np.fromfile(sound.name, '<f4').reshape(-1, 2).astype(float)


@cache
def speaks(bank, program, pitch):
    """Returns how many seconds a note of this instrument takes until it is heard. Flutes and strings are
    slow, so their players start earlier."""
    note = np.abs(play([(0, 0.8, pitch, 0.8)], bank, program)).max(axis=1)
    return min(0.15, np.argmax(note > 0.3 * note.max()) / RATE)
