"""Steps and blows of monsters, and shots that hit them."""
from sound.effects.book import sound
from sound.effects.materials import squeak
from sound.effects.parts import (band, bounce, closing, crisp, crunch, curve, drum, fade, hiss, late, mix, pitch, pop, punch, ratchet, shaped,
                                 shower, squash, street, strike, thump, tone, tube, whoosh)

SWING = 0.31     # seconds from the start of the recording until the swing is loudest


@sound('steps', 'soft', 14)
def step_light(r):
    """A step of rabbit and moth: a soft heel on one board, and its toes on the next one. Some boards creak."""
    board, toes = r.uniform(270, 360), r.uniform(0.045, 0.085)
    creak = 0.25 * shaped(tube(ratchet(r, 0.09, 70, 130, 900), 2.2 * board, 0.85), 0, 1, 0) if r.random() < 0.35 else 0.2 * strike(r, 'block', r.uniform(900, 1500), 0.5)
    return mix(0.6 * thump(0.16, 230, r.uniform(92, 115)), 0.8 * strike(r, 'board', board), 0.4 * strike(r, 'vinyl', r.uniform(470, 580)), 0.3 * crunch(r, 0.05, 400, 3000),
               late(toes, r.uniform(0.3, 0.6) * mix(strike(r, 'board', r.uniform(1.25, 1.7) * board, 0.8), 0.3 * crunch(r, 0.03, 900, 5000))), late(toes + 0.02, creak))


@sound('steps', 'middle', 14, quieter=0.5)
def step_medium(r):
    """A step of dino, pig and dragon: a paving stone that tips under the heel and falls back."""
    stone = r.uniform(330, 390)
    return mix(0.5 * thump(0.2, 230, r.uniform(72, 80)), 0.5 * drum(r, 'taiko', 0.9, 0.2), 1.2 * strike(r, 'board', 0.72 * stone, 1.1), 0.5 * drum(r, 'whip', 1.6, 0.05), 0.6 * crunch(r, 0.06),
               late(r.uniform(0.075, 0.095), 0.9 * mix(strike(r, 'stone', 2.1 * stone, 2.2), 0.7 * strike(r, 'board', 1.3 * stone, 0.6))),
               late(0.13, 0.2 * shower(r, 'block', 4, 0.12, 900, 2200)))


@sound('steps', 'strong', 14, quieter=1)
def step_heavy(r):
    """A step of gorilla, tortoise and yeti: a wardrobe that is put down, and window panes that rattle."""
    panes = [late(0.1 + 0.036 * n, (0.85 ** n) * mix(0.5 * strike(r, 'glass', r.uniform(1500, 2300), 0.5), 0.5 * strike(r, 'block', r.uniform(800, 1000), 0.5))) for n in range(9)]
    return mix(0.35 * thump(0.42, 200, r.uniform(60, 66), 0.05), 0.6 * drum(r, 'taiko', 1.2, 0.5), 1.8 * strike(r, 'board', r.uniform(215, 245), 1.7), 0.7 * crunch(r, 0.1, 300, 1800), 0.8 * mix(*panes))


@sound('steps', 'middle', 10)
def step_soft(r):
    """A step of blob, plant and alien: something wet on the road, which lets go with a smack."""
    start, sticks = r.uniform(130, 250), r.uniform(0.05, 0.1)
    smack = tone(0.16, curve(0.16, start, start * r.uniform(2.2, 3.6)), 0.3)
    drips = [late(r.uniform(0.17, 0.32), r.uniform(0.2, 0.45) * shaped(tone(0.05, curve(0.05, low, 2.2 * low)), 0, 1, 0)) for low in r.uniform(350, 800, r.integers(1, 4))]
    return mix(0.8 * thump(0.25, 130, r.uniform(54, 68)), late(sticks, 0.6 * shaped(smack, 0, 1, 0.5, 0)),
               r.uniform(0.4, 0.7) * shaped(closing(hiss(r, 0.3, 150, 5000), r.uniform(2200, 4200), 300, 0.25), 0, 1, 0.3, 0.1, 0), *drips)


@sound('steps', 'strong', 8)
def step_tin(r):
    """A step of the robodino: a bucket full of gears that is put down. Now and then a spring or a loose screw is heard in it."""
    bucket, turn = r.uniform(270, 390), r.uniform(0.07, 0.12)
    loose = [0.25 * strike(r, 'spring', r.uniform(700, 1100), 0.5), 0.4 * bounce(r, 'tin', r.uniform(1300, 1900), 3, 0.07, 0.3), 0.4 * strike(r, 'pipe', 2.6 * bucket, 0.2)][r.integers(3)]
    return mix(0.7 * thump(0.35, 160, 54), 0.9 * band(strike(r, 'tin', bucket, 1), 250), 0.3 * strike(r, 'board', 0.8 * bucket, 1),
               late(turn, 0.35 * ratchet(r, r.uniform(0.08, 0.16), r.uniform(45, 70), 40, r.uniform(1900, 2600))), late(turn + r.uniform(0, 0.08), loose))


@sound('blows', 'middle', 14, quieter=0.5)
def swing_light(r):
    return whoosh(r, 0.4, 400, r.uniform(1500, 1900), 700, peak=SWING / 0.4)


@sound('blows', 'middle', 14)
def swing_heavy(r):
    """A heavy arm swings through the air, before it hits."""
    return mix(whoosh(r, 0.46, 160, r.uniform(550, 880), 220, 0.7, SWING / 0.46),
               0.9 * whoosh(r, 0.42, 600, r.uniform(1700, 2600), 700, peak=SWING / 0.42))


@sound('blows', 'strong', 14, quieter=0.5)
def hit_soft(r):
    """A soft hit: a pillow on a toy soldier, which squeaks, or whose helmet, buttons or wind-up key are heard."""
    feathers = shaped(closing(hiss(r, 0.15, 250, 3000), r.uniform(1800, 3400), 500, 0.1), 1, 0.6, 0.2, 0.05, 0)
    body = r.uniform(230, 390)
    heard = (0.25 * squeak(r, r.uniform(550, 1100), 0.13), 0.8 * strike(r, 'tin', r.uniform(520, 880), 0.8), 0.9 * shower(r, 'plastic', 6, 0.12, 600, 1400, 1.5), 0.7 * ratchet(r, 0.14, 50, 30, 1300))[r.integers(4)]
    blow = mix(1.0 * punch(r, body), 0.3 * thump(0.13, 300, 120), 0.7 * strike(r, 'vinyl', r.uniform(1.1, 1.6) * body, 2), 0.8 * feathers)
    return squash(crisp(mix(blow, late(r.uniform(0.03, 0.09), heard))), 2)


@sound('blows', 'huge', 24, quieter=-1.5)
def hit_hard(r):
    """A hard hit: a fist that goes through a wooden crate, a tin drum or a brick wall, with bricks, flower pots or tins behind it.
    It begins with a dry crack, which is heard through the music."""
    lid = r.uniform(230, 430)
    front, inside = r.choice(['board', 'board', 'tin', 'clay']), r.choice(['block', 'clay', 'tin', 'stone'])
    second = r.uniform(0.04, 0.11)
    crack = mix(1.6 * fade(hiss(r, 0.02, 1700, 6000), 0.0002, 0.02), 0.6 * drum(r, 'whip', r.uniform(0.9, 1.3), 0.05))
    blow = mix(1.1 * punch(r, 0.8 * lid), 0.4 * thump(0.2, 270, 76), 0.4 * drum(r, 'taiko', 1.1, 0.25), 0.9 * strike(r, front, lid, 0.5 if front == 'tin' else 1), 0.8 * crunch(r, 0.05, 500, 7000),
               late(second, mix(0.5 * strike(r, 'board', r.uniform(0.6, 1.5) * lid, 1.2), 0.3 * crunch(r, 0.05, 700, 6000))),
               late(second + 0.02, 0.45 * shower(r, inside, r.integers(4, 11), 0.16, 900, 2800, 0.3 if inside == 'tin' else 1)))
    return mix(2 * crack, crisp(squash(blow, 2)))


@sound('blows', 'great', 14)
def hit_heavy(r):
    """Every third blow of a monster, or the one that defeats an enemy: the whole shelf breaks. A dry crack comes first, so that the
    blow is heard above any music."""
    low, wood = r.uniform(150, 230), r.choice(['board', 'clay', 'tin'])
    crack = mix(1.5 * fade(hiss(r, 0.03, 1900, 5000), 0.0002, 0.03), 0.8 * drum(r, 'whip', r.uniform(0.8, 1.2), 0.08))
    body = mix(1.2 * punch(r, 1.5 * low, 0.2), 0.8 * thump(0.32, 260, 58), 0.8 * drum(r, 'taiko', r.uniform(1.1, 1.5), 0.4), 0.8 * strike(r, 'board', 1.4 * low, 1.4))
    breaks = mix(strike(r, wood, r.uniform(500, 900), 0.7), crunch(r, 0.09, 900, 7000), late(0.03, 0.7 * shower(r, wood, r.integers(8, 16), 0.25, 700, 3200, 0.6)))
    return crisp(mix(1.3 * crack, squash(body, 2.5), late(r.uniform(0.03, 0.08), 0.7 * breaks)))


@sound('blows', 'great', 20, quieter=1.5)
def hit_critical(r):
    """A critical hit: the hard hit with a cymbal, breaking tin and a bell. Only `great_blow` has a bass drum."""
    return mix(2 * hit_hard(r), 0.3 * drum(r, 'cymbal', 1.6, 0.8), 0.5 * crunch(r, 0.2, 600, 5000),
               late(0.04, 1.3 * strike(r, 'bell', pitch('D5'), 0.8)), late(0.04, 1.4 * strike(r, 'bell', pitch('D6'), 0.8)), late(0.06, 0.7 * strike(r, 'tin', 520, 1.3)))


@sound('bosses', 'huge', 12)
def giant_hits(r):
    """A boss that is a monster hits the player's monster: a fist like a sandbag on a hollow vinyl giant, whose breath
    goes out. It is darker than all blows of the player's monsters."""
    hollow = r.uniform(150, 185)
    breath = shaped(tube(hiss(r, 0.22, 200, 1800), 2.5 * hollow, 0.75), 0, 1, 0.5, 0.2, 0)
    return mix(punch(r, 1.4 * hollow, 0.22), 0.5 * thump(0.3, 240, 56), 0.5 * drum(r, 'taiko', 1.4, 0.3), 1.5 * strike(r, 'vinyl', 2 * hollow, 4),
               0.9 * strike(r, 'rubber', 1.5 * hollow, 3), 0.9 * crunch(r, 0.06, 300, 4500), late(0.07, 0.4 * breath))


@sound('bosses', 'great', 5)
def giant_falls(r):
    """A boss that is a monster is defeated: it drops onto its knees, which is soft enough for its cry to be heard, then
    onto its belly, and the street jumps."""
    def body(size):
        return mix(thump(0.5 * size, 190 / size, 44), drum(r, 'taiko', 1.5 * size, 0.6), 1.2 * strike(r, 'vinyl', 150 / size, 4), 0.8 * crunch(r, 0.2 * size, 200, 4000))
    return street(mix(0.35 * body(0.8), late(0.34, body(1.2)), late(0.42, 0.7 * shower(r, 'stone', 26, 0.8, 380, 1900, 1.6)),
                      late(0.5, 0.35 * shower(r, 'glass', 10, 0.6, 1300, 2600, 0.6)), late(0.95, 0.3 * bounce(r, 'rubber', 260, 4, 0.16, 2))), 0.3)


@sound('blows', 'middle', 4)
def hit_tin(r):
    """A hit on metal: a kick against a toy car."""
    return mix(0.9 * punch(r, r.uniform(330, 400), 0.1), band(strike(r, 'tin', r.uniform(420, 560), 0.9), 300), 0.3 * thump(0.12, 260, 110),
               late(0.05, 0.25 * strike(r, 'spring', r.uniform(500, 700), 0.7)))


@sound('blows', 'middle', 8, quieter=2.5)
def bullet_hit(r):
    """A shot that hits a monster: a cork that bounces off a vinyl toy, and hops away."""
    toy = r.uniform(430, 900)
    return mix(strike(r, 'vinyl', toy, 1.3), 0.5 * strike(r, 'rubber', 0.6 * toy, 1.5), 0.4 * pop(0.05, 1.8 * toy, r.uniform(0.8, 1.1) * toy), 0.2 * crunch(r, 0.03, 1000, 6000),
               late(r.uniform(0.07, 0.12), 0.35 * bounce(r, 'block', r.uniform(1000, 1700), r.integers(1, 4), 0.08, 0.5, 0.6)))
