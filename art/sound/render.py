"""Renders music and effects into content/Sounds/ and keeps sounds.txt, the table of what there is."""
from importlib import import_module
from pathlib import Path

from sound.audio import RATE, chance, gain, limit, loudest, loudness, save, trimmed
from sound.effects.book import SOUNDS
from sound.music.hours import PIECES as HOURS
from sound.music.jingles import JINGLES
from sound.music.moments import PIECES as MOMENTS

CHAPTERS = 'blows city defenders monsters orders places powers prizes screens skills things wreck'.split()
for chapter in CHAPTERS:
    import_module('sound.effects.' + chapter)       # enters its sounds into the book

TABLE_FILE = Path(__file__).resolve().parents[2] / 'content/Sounds/sounds.txt'
PIECES = 'day evening heat boss frenzy rage menu'.split()
WRITTEN = {piece.name: piece for piece in HOURS + MOMENTS + JINGLES}
TUNES = PIECES + list(WRITTEN)
# Noise hides the losses of strong compression. Bells don't, and a loop would tick at its seam.
NOISY = 'steps', 'blows', 'city', 'defenders', 'bosses', 'monsters', 'wreck', 'things', 'people'
TABLE = '''# Written by art/make. Several takes of a sound are name_1, name_2 and so on.
# Loudness: LUFS, of effects and jingles the loudest 0.4 s, of music the whole. Volume 1 is right for all.
columns {:24} {:10} {:>5} {:>7} {:>8}  loops
'''.format('name', 'group', 'takes', 'seconds', 'loudness')


def music(path):
    """One piece or jingle; gives its line of the table."""
    name = path.name
    piece = WRITTEN.get(name) or getattr(import_module('sound.music.' + name), name)
    sound = piece.mixed()
    save(sound, path.with_suffix('.ogg'), 0.8)
    return line(name, 'music' if piece.loops else 'jingles', 1, sound, (loudness if piece.loops else loudest)(sound),
                piece.loops)


def effect(path):
    """All takes of one effect; gives its line of the table."""
    name, what = path.name, SOUNDS[path.name]
    for old in path.parent.glob(f'{name}_[0-9].ogg'):      # there may have been more takes
        old.unlink()
    for take in range(what.takes):
        sound = what.recipe(chance(f'{name} {take}'), *what.notes[take:take + 1])
        if not what.loops:
            sound = trimmed(sound)
        sound = limit(sound * gain(what.loud - loudest(sound)), -2.5)
        file = f'{name}_{take + 1}.ogg' if what.takes > 1 else f'{name}.ogg'
        save(sound, path.parent / file, 3 if what.loops else -1 if what.group in NOISY else 0)
    return line(name, what.group, what.takes, sound, loudest(sound), what.loops)


def line(name, group, takes, sound, loud, loops):
    return f'  {name:30} {group:10} {takes:5} {len(sound) / RATE:7.2f} {loud:8.1f}  {"yes" if loops else "no"}'


def write_table(new):
    """Puts new lines into the table and keeps the rest of it."""
    old = TABLE_FILE.read_text().splitlines() if TABLE_FILE.exists() else []
    lines = {row.split()[0]: row for row in old + new if row.startswith('  ')}
    TABLE_FILE.write_text(TABLE + '\n'.join(lines[name] for name in [*TUNES, *SOUNDS] if name in lines) + '\n')
