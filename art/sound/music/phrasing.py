"""Turns the notes of a written tune into those that a musician plays: accents, swells, short and connected notes, breaths, and a
pick-up to the next tune."""
from sound.music.notation import KEYS, STEPS

BREATH = 0.2        # beats of silence before the next phrase


def phrases(notes):
    """Splits a tune into phrases. A phrase ends with a rest, or with a long note after about two bars."""
    found = [[]]
    for note, following in zip(notes, [*notes[1:], None]):
        found[-1].append(note)
        end = note.start + note.length
        if following and (following.start - end > 0.4 or (note.length > 1.4 and end - found[-1][0].start >= 6)):
            found.append([])
    return found


def phrased(notes, touch):
    """Returns the notes with the lengths and forces that they have in their phrases. Each phrase gets louder until its highest note,
    and every second one is softer, like an answer. `touch` is the usual share of its length for which a note sounds."""
    played = []
    for turn, phrase in enumerate(phrases(notes)):
        first, last = phrase[0].start, phrase[-1].start
        top = max(phrase, key=lambda note: note.pitch).start
        for note, following in zip(phrase, [*phrase[1:], None]):
            climb = (note.start - first) / max(1, top - first) if note.start < top else 1 - 0.6 * (note.start - top) / max(1, last - top)
            force = note.force * (0.74 + 0.26 * climb) * (0.92 if turn % 2 else 1)
            if note.start % 1 and note.length >= 1:         # an accent against the beat
                force *= 1.12
            if not following:
                length = max(note.length * 0.6, min(note.length * touch, note.length - BREATH))
            else:
                leap = abs(following.pitch - note.pitch)
                length = note.length * min(1.02, touch * (0.7 if leap == 0 else 1.15 if leap <= 2 else 0.9))
            played.append(note._replace(length=length, force=min(1, force)))
    return played


def pick_up(pitch, key, chord):
    """Returns three pitches that lead to `pitch` by steps of the scale, from below or from above. The second one falls on a beat, so it
    belongs to the chord if possible."""
    scale = {(step + KEYS[key].get(letter, 0)) % 12 for letter, step in STEPS.items()}
    for tone in set(chord.tones) - scale:       # such as the leading note in minor
        scale = scale - {(tone - 1) % 12, (tone + 1) % 12} | set(chord.tones)
    ways = [[step for step in range(pitch + way, pitch + 12 * way, way) if step % 12 in scale][2::-1] for way in (-1, 1)]
    return next((way for way in ways if way[1] % 12 in chord.tones), ways[0])
