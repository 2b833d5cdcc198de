#!/usr/bin/python3
"""Measures music and sounds, and draws them as pictures in build/looks/.

art/sound/check.py score day          the notes: ranges and leaps of the tunes, notes that clash, parallels; draws a piano roll
art/sound/check.py balance day        for each eight bars: whether the tune is heard clearly, and which instruments are loud
art/sound/check.py sound content/Sounds/*.ogg   length, loudness, peak, what a phone's speaker cannot play, the loop's seam; draws them
art/sound/check.py fight ALL.wav EFFECTS.wav MUSIC.wav TRACE   a run (./play --sound): loudness over time, sounds per second
art/sound/check.py when TITLE=RUN…    which group of sounds is heard when; RUN.wav and RUN.json are the run's sound and trace
art/sound/check.py names src/data/enums/audio_source_type.h    sound types that play nothing, and recordings that nothing plays"""
import json
import re
import sys
from collections import Counter
from pathlib import Path

import matplotlib
matplotlib.use('Agg')
import matplotlib.pyplot as plt
import numpy as np
from scipy import signal

ROOT = Path(__file__).resolve().parents[2]
sys.path.insert(0, str(ROOT / 'art'))
from sound import render
from sound.audio import RATE, load, loudest, loudness, weighted
from sound.effects.parts import band
from sound.music.band import PLAYERS

LOOKS = ROOT / 'build/looks'
NAMES = 'C C# D Eb E F F# G Ab A Bb B'.split()


def place(piece, beat):
    return f'   bar {int(beat // piece.beats) + 1} beat {beat % piece.beats + 1:g}:'


def score(name):
    piece = render.score(name)
    for who, notes in piece.leads:
        pitches = [note.pitch for note in notes]
        leaps = [b - a for a, b in zip(pitches, pitches[1:]) if abs(b - a) > 12]
        print(f'{who:15} bar {int(notes[0].start // piece.beats) + 1:2}: {min(pitches)} to {max(pitches)}',
              f'leaps {leaps}' if leaps else '')
        clashes(piece, notes)
    quarrels(piece)
    parallels(piece)
    roll(piece)


def clashes(piece, notes):
    """Prints held notes that are a half-tone above a tone of the chord and do not belong to it: they sound
    wrong."""
    for note in notes:
        tones = piece.sounding(note.start).tones
        tone = note.pitch % 12
        if note.length > 0.8 and tone not in tones and any((tone - other) % 12 == 1 for other in tones):
            print(place(piece, note.start), NAMES[tone], 'over', *(NAMES[other] for other in tones))


def quarrels(piece):
    """Prints places where two instruments hold notes a half-tone apart, or an octave and a half-tone."""
    held = sorted((note, who) for who in piece.notes if who in PLAYERS for note in piece.notes[who])
    for n, (a, one) in enumerate(held):
        for b, other in held[n + 1:]:
            if b.start >= a.start + a.length:
                break
            together = min(a.start + a.length, b.start + b.length) - b.start
            if together > 0.8 and abs(a.pitch - b.pitch) in (1, 13) and one != other:
                print(place(piece, b.start), one, NAMES[a.pitch % 12], 'against', other, NAMES[b.pitch % 12])


def parallels(piece):
    """Prints places where two different melodies move together in fifths or octaves: they would sound like
    one."""
    for n, (one, upper) in enumerate(piece.leads):
        for other, lower in piece.leads[n + 1:]:
            above, below = ({note.start: note.pitch for note in notes} for notes in (upper, lower))
            starts = sorted(above.keys() & below.keys())
            if len({(above[start] - below[start]) % 12 for start in starts}) < 2:
                continue        # both instruments play the same melody on purpose, in different octaves
            for last, now in zip(starts, starts[1:]):
                gap = (above[now] - below[now]) % 12
                if above[last] != above[now] and (above[last] - below[last]) % 12 == gap and gap in (0, 7):
                    print(place(piece, now), one, 'and', other, 'in parallel')


def roll(piece):
    figure, axis = plt.subplots(figsize=(26, 12))
    colours = plt.get_cmap('tab20')
    for n, (who, notes) in enumerate(piece.notes.items()):
        heights = [note.pitch if who in PLAYERS else 20 + n % 12 for note in notes]
        axis.barh(heights, [note.length for note in notes], left=[note.start for note in notes], height=0.8,
                  color=colours(n % 20), alpha=0.8, label=who)
    for bar in range(piece.bars + 1):
        axis.axvline(bar * piece.beats, color='grey', lw=1.2 if bar % 8 == 0 else 0.3)
    axis.set(xlim=(0, piece.bars * piece.beats), ylim=(18, 104), title=piece.name)
    axis.legend(loc='upper right', ncol=8)
    show(figure, piece.name)


def balance(name):
    piece = render.score(name)
    leading = {who for who, _ in piece.leads}
    parts = {who: weighted(sound) for who, sound, _ in piece.stems()}
    size = int(8 * piece.beats * piece.beat * RATE)
    clear = clearness(piece)
    for part in range(piece.bars // 8):
        power = {who: (sound[part * size:part * size + size] ** 2).mean() for who, sound in parts.items()}
        tune = sum(power[who] for who in leading) + 1e-12
        rest = sum(power[who] for who in power if who not in leading) + 1e-12
        loud = sorted((who for who in power if power[who] > 0.01 * (tune + rest)), key=power.get, reverse=True)
        shares = ', '.join(f'{who} {10 * np.log10(power[who] / (tune + rest)):.0f}' for who in loud)
        print(f'bar {8 * part + 1:2}: tune {10 * np.log10(tune / rest):5.1f} dB over the rest,',
              f'its notes are the clearest in {clear[part]}; {shares}')


def clearness(piece):
    """Returns a text for every eight bars, such as "5/7": 5 of the tune's 7 long notes are heard more clearly
    than any other note at that moment."""
    mix = load(ROOT / 'content/Sounds' / f'{piece.name}.ogg').mean(axis=1)
    frequency, _, spectrum = signal.stft(mix, RATE, nperseg=8192, noverlap=6144)
    pitches = np.arange(45, 91)
    hertz = 440 * 2 ** ((pitches - 69) / 12)
    strength = sum(0.8 ** (n - 1) * np.sqrt(np.abs(spectrum[np.abs(frequency[:, None] - n * hertz).argmin(axis=0)]))
                   for n in range(1, 7))        # a pitch is heard more clearly if its overtones are strong

    def clearest(note):
        middle = piece.moment(note.start + 0.4 * note.length)
        return pitches[strength[:, int(middle * RATE / 2048) + 1].argmax()]

    found = []
    for part in range(piece.bars // 8):
        first, last = part * 8 * piece.beats, (part + 1) * 8 * piece.beats
        lead = next((notes for _, notes in piece.leads if any(first <= note.start < last for note in notes)), [])
        held = [note for note in lead if first <= note.start < last and note.length > 0.6]
        found.append(f'{sum(clearest(note) % 12 == note.pitch % 12 for note in held)}/{len(held)}')
    return found


def sound(*files):
    columns = min(6, len(files))
    rows = -(-len(files) // columns)
    figure, axes = plt.subplots(2 * rows, columns, figsize=(3.7 * columns, 3.3 * rows), squeeze=False,
                                height_ratios=[1, 3] * rows)
    for axis in axes.flat:
        axis.set_axis_off()
    for n, file in enumerate(files):
        samples = load(file)
        middle = samples.mean(axis=1) if samples.ndim > 1 else samples
        phone = loudest(band(middle, 350, steep=3)) - loudest(middle)
        seam = abs(middle[0] - middle[-1]) / np.abs(np.diff(middle)).max()
        print(f'{Path(file).stem:24} {len(samples) / RATE:7.2f} s {loudness(samples):6.1f} LUFS,',
              f'loudest {loudest(samples):6.1f}, peak {20 * np.log10(np.abs(samples).max()):5.1f} dB,',
              f'phone {phone:5.1f} dB, seam {seam:.2f} of the largest step')
        wave, picture = axes[2 * (n // columns)][n % columns], axes[2 * (n // columns) + 1][n % columns]
        wave.set_axis_on()
        wave.plot(np.arange(len(middle)) / RATE, middle, lw=0.4)
        wave.set(xlim=(0, len(middle) / RATE), ylim=(-1, 1), xticks=[], yticks=[], title=Path(file).stem)
        spectrogram(picture, middle)
    show(figure, 'sound')


def fight(everything, effects, music, trace):
    """Draws the loudness of a run over time, and how many sounds start in each second. The first three files
    are recordings of the same run: with all sounds, with effects only, and with music only."""
    lines = [json.loads(line) for line in open(trace)]
    figure, (loud, many) = plt.subplots(2, 1, figsize=(14, 6.5), sharex=True, height_ratios=[3, 1])
    for name, file, colour in ('all', everything, '0.8'), ('music', music, 'tab:blue'), ('effects', effects, 'tab:red'):
        samples = load(file)
        print(f'{name:8} {loudness(samples):6.1f} LUFS, loudest {loudest(samples):6.1f}, peak {np.abs(samples).max():.2f}')
        power = (weighted(samples) ** 2).reshape(len(samples), -1).sum(axis=1)
        power = power[:len(power) // RATE * RATE].reshape(-1, RATE // 2).mean(axis=1)
        loud.plot(np.arange(len(power)) / 2, 10 * np.log10(power + 1e-7) - 0.7, color=colour, label=name)
    seconds = len(power) // 2
    starts = [line for line in lines if line['event'] == 'Sound' and line['t'] < seconds]
    many.hist([line['t'] for line in starts], bins=seconds, range=(0, seconds), color='tab:red')
    for line in lines:
        if line['event'] in ('Mixer', 'Music') and line['t'] < seconds:
            loud.axvline(line['t'], color='0.6', lw=0.6)
            low = line['event'] == 'Music'
            loud.text(line['t'], -58 if low else -6, line.get('snapshot') or line['clip'] or 'silence', rotation=90, size=8,
                      va='bottom' if low else 'top')
    loud.set(ylim=(-60, -5), xlim=(0, seconds), ylabel='loudness (LUFS)')
    loud.legend(loc='lower right')
    many.set(ylabel='sounds a second', xlabel='seconds')
    counts = Counter(line['clip'].rstrip('0123456789').rstrip('_') for line in starts)
    print(len(starts), 'sounds:', ', '.join(f'{name} {count}' for name, count in counts.most_common()))
    show(figure, 'fight')


def when(*runs):
    """Draws a row for each group of sounds, with a stroke whenever one of them starts, and a bar while a boss is
    dizzy. Above these rows: the loudness of all sounds together."""
    groups = {row.split()[0]: row.split()[1] for row in (ROOT / 'content/Sounds/sounds.txt').read_text().splitlines() if row[:2] == '  '}
    rows = 'buttons messages speakers prizes jingles charges cries bosses orders powers openings skills monsters steps blows defenders people things city wreck places'.split()
    columns = 2 if len(runs) > 1 else 1
    figure, axes = plt.subplots(-(-len(runs) // columns), columns, figsize=(8 * columns, 4.4 * -(-len(runs) // columns)), squeeze=False)
    for axis, run in zip(axes.flat, runs):
        title, file = run.split('=')
        lines = [json.loads(line) for line in open(file + '.json')]
        samples = load(file + '.wav')
        seconds = len(samples) / RATE
        power = (samples[:len(samples) // RATE * RATE] ** 2).reshape(-1, RATE // 2 * (samples.shape[1] if samples.ndim > 1 else 1)).mean(axis=1)
        loud = np.clip((10 * np.log10(power + 1e-7) + 50) / 40, 0, 1) * 2
        axis.fill_between(np.arange(len(loud)) / 2, -1 - loud, -1, color='0.75', lw=0)
        heard, ends = {}, [line for line in lines if line['event'] == 'SoundEnds']
        for line in lines:
            name = line.get('clip', '')
            name = name if name in groups else re.sub(r'_\d+$', '', name)
            if line['event'] != 'Sound' or name not in groups:
                continue
            row = groups[name].replace('rewards', 'prizes')
            heard.setdefault(row, []).append(line['t'])
            if name == 'stunned':
                end = next((other['t'] for other in ends if other['clip'] == line['clip'] and other['t'] > line['t']), seconds)
                axis.barh(rows.index(row), end - line['t'], left=line['t'], color='tab:red', height=0.8)
                print(f'{title}: a boss is dizzy from {line["t"]:.0f} to {end:.0f} s')
        for row, times in heard.items():
            if row in rows:
                axis.eventplot(times, lineoffsets=rows.index(row), linelengths=0.8, linewidths=0.8, colors=f'C{rows.index(row) % 10}')
        kinds = {line['clip'].rstrip('0123456789').rstrip('_') for line in lines if line['event'] == 'Sound'}
        print(f'{title}: {sum(map(len, heard.values()))} sounds, {len(kinds)} different ones:', ' '.join(sorted(kinds)))
        axis.set(title=title + ' (seconds)', xlim=(0, seconds), ylim=(len(rows), -3.2))
        axis.set_yticks([-2, *range(len(rows))], ['loudness', *rows])
    show(figure, 'when')


def spectrogram(axis, samples):
    """Draws the loudness of each pitch from 50 Hz to 16 kHz over time."""
    step = int(np.clip(len(samples) // 200, 32, 4096))
    window = max(1024, 2 * step)
    frequency, time, spectrum = signal.stft(np.pad(samples, 1024), RATE, nperseg=window, noverlap=window - step)
    height = np.geomspace(50, 16000, 120)
    level = 20 * np.log10(np.abs(spectrum) + 1e-7)
    picture = np.stack([np.interp(height, frequency, column) for column in level.T], axis=1)
    axis.set_axis_on()
    axis.imshow(picture, origin='lower', aspect='auto', cmap='magma', vmin=level.max() - 70, vmax=level.max(),
                extent=(time[0] - 1024 / RATE, time[-1] - 1024 / RATE, 0, 120))
    axis.set(xlim=(0, len(samples) / RATE))
    marks = 100, 300, 1000, 3000, 10000
    axis.set_yticks(120 * np.log(np.array(marks) / 50) / np.log(320), marks)
    axis.tick_params(labelsize=7)


def names(file):
    """Prints sound types without a recording, and recordings that nothing plays. `file` is the header with
    the types; content/Sounds/names.txt says which recordings each type plays."""
    folder, used = ROOT / 'content/Sounds', set()
    takes = {row.split()[0]: int(row.split()[2]) for row in (folder / 'sounds.txt').read_text().splitlines() if row[:2] == '  '}
    lines = [row.split()[:2] for row in (folder / 'names.txt').read_text().splitlines() if row and row[0] != '#']
    for kind in sorted(set(re.findall(r'\b(?:Sfx[A-Z]|Music_|Atmos_)\w+', Path(file).read_text()))):
        for pattern, recordings in lines:
            found = re.fullmatch(pattern.replace('*', '([A-Za-z]+)') + r'(?:(?<!\d)\d+)?', kind)
            if found:
                break
        else:
            print(kind, 'fits no line of names.txt')
            continue
        for recording in recordings.split(','):
            recording = recording.replace('*', found[1].lower() if found.groups() else '')
            used.add(recording)
            if recording not in takes:
                print(kind, 'wants', recording, 'which is not in sounds.txt')
            elif not list(folder.glob(f'{recording}.ogg')) and len(list(folder.glob(f'{recording}_[0-9]*.ogg'))) != takes[recording]:
                print(recording, 'has not all its takes')
    # Most types are not in the header: the code and content find them by name. So a recording also counts as
    # played if a line of names.txt has it, or another file in content/.
    named = '|'.join(recordings.replace(',', '|').replace('*', r'\w+') for _, recordings in lines if recordings != '*')
    other = ' '.join(file.read_text() for file in (ROOT / 'content').rglob('*.txt') if file.name not in ('names.txt', 'sounds.txt', 'levels.txt'))
    words = {re.sub(r'_\d+$', '', word) for word in re.findall(r'\w+', other)}
    print('Nothing plays', ', '.join(name for name in sorted(takes.keys() - used - words) if not re.fullmatch(named, name)))


def show(figure, name):
    LOOKS.mkdir(parents=True, exist_ok=True)
    figure.tight_layout(pad=0.3)
    figure.savefig(LOOKS / f'{name}.png', dpi=60)


if __name__ == '__main__':
    {'score': score, 'balance': balance, 'sound': sound, 'fight': fight, 'when': when, 'names': names}[sys.argv[1]](*sys.argv[2:])
