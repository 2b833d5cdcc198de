"""The heavy blows of the monsters: the clips `attack3` and `attack4`. Each third blow of a monster is heavy, and these two
clips take turns. Poses are written as clips.py explains; the comment above each blow says what the monster does.

The pose of the hit matters most. The game almost stops the clip there for 0.2 s, and the next blow often begins from this
pose. So the body must look right while it stands still, and the target must be in reach."""
from models.clips import CROUCH, HAMMER_HIT, HAMMER_UP, STAR, blow, pose

# ---- With the whole body
# Crouches, then hits with the belly.
BUMP_UP = pose(hips=(20, 0, 16), spine=(10,), chest=(14, 0, 12), head=(-4, 0, -6), jaw=(4,), lids=(24,), fistL=(.8, -.2, .7), bigL=(1.1, 1.3),
    stepL=(.2, 0, .1), stepR=(.2, 0, -.3), footL=(0,), footR=(0,), shift=(0, -.34, -.5), size=(.9,))
BUMP_HIT = pose(hips=(-26,), spine=(-16,), chest=(-16,), head=(-12,), jaw=(40,), lids=(-6,), fistL=(.85, .25, -.6), bigL=(1.3, 1.5),
    stepL=(.3, 0, .75), stepR=(.3, 0, -.1), footR=(34,), shift=(0, -.1, 1.0), size=(1.04,), girth=(1.1,))
BUMP = blow(BUMP_UP, pose(BUMP_UP, hips=(24, 0, 22), chest=(18, 0, 16), shift=(0, -.5, -.66), size=(.84,)), BUMP_HIT,
    pose(BUMP_HIT, hips=(-20,), shift=(0, -.1, 1.1), size=(.98,)), pose(BUMP_HIT, hips=(-10,), chest=(-8,), shift=(0, -.1, .8), size=(1,), girth=(1,)))

# Leaps up and comes down flat and wide. If it leaped higher, a boss would leave the picture.
FLOP_UP = pose(move=(0, .8), hips=(-4,), chest=(-8,), head=(-6,), jaw=(30,), lids=(-4,), fistL=(.35, .98, 0), bigL=(1.2, 1.4), stepL=(-.1, 0, 0),
    footL=(40,), shift=(0, 0, 0), size=(1.12,))
FLOP_HIT = pose(move=(0, 0, .5), hips=(8,), chest=(8,), head=(-6,), jaw=(36,), lids=(0,), fistL=(1, -.15, .3), bigL=(1.5, 1.5), stepL=(.35, 0, 0),
    footL=(0,), shift=(0, -.3, .1), size=(.6,))
FLOP = {.2: pose(CROUCH, move=(0, 0), size=(.74,)), **blow(FLOP_UP, pose(FLOP_UP, move=(0, 1.2, .4), fistL=(.8, .7, 0), size=(1.06,)), FLOP_HIT,
    pose(FLOP_HIT, size=(.72,)), pose(FLOP_HIT, size=(1.1,), move=(0, 0, .2), shift=(0, 0, 0), fistL=(.8, .1, .2)))}

# ---- With the head
# Leans back, then hits with the top of its head.
RAM_UP = pose(hips=(-14,), spine=(-10,), chest=(-18,), head=(-26,), crane=(0, .05, -.3), jaw=(20,), lids=(16,), fistL=(.9, .3, -.3), bigL=(1.2, 1.4),
    stepL=(.16, 0, .3), stepR=(.16, 0, -.4), footL=(-24,), footR=(0,), shift=(0, -.05, -.6), size=(1.08,))
RAM_HIT = pose(hips=(20,), spine=(12,), chest=(14,), head=(38,), crane=(0, .05, .6), jaw=(0,), lids=(40,), fistL=(.8, .2, -.8), bigL=(1.1, 1.2),
    stepL=(.2, 0, .8), stepR=(.2, 0, -.5), footL=(0,), footR=(36,), shift=(0, -.1, .8), size=(1,))
RAM = blow(RAM_UP, pose(RAM_UP, hips=(-18,), chest=(-26,), head=(-38,), crane=(0, .05, -.45), fistL=(.9, .5, -.4), shift=(0, -.1, -.9), size=(1.14,)),
    RAM_HIT, pose(RAM_HIT, shift=(0, -.14, .95), size=(.94,)), pose(RAM_HIT, head=(10,), crane=(0,), jaw=(16,), size=(1,)))

# Opens its mouth wide, then bites.
BITE_UP = pose(hips=(-10, 0, -8), spine=(-8,), chest=(-14, 6, -14), head=(-24, 10), crane=(0, .1, -.25), jaw=(30,), lids=(10,), fistL=(.9, .5, .1),
    bigL=(1.2, 1.4), stepL=(.16, 0, .2), stepR=(.16, 0, -.2), footL=(0,), footR=(0,), shift=(0, 0, -.45), size=(1.06,))
BITE_HIT = pose(hips=(18, 0, 8), spine=(10,), chest=(10, -6, 10), head=(-6, -16), crane=(0, 0, 1.05), jaw=(10,), lids=(20,), fistL=(.85, .2, -.7),
    bigL=(1, 1), stepL=(.2, 0, .7), stepR=(.2, 0, -.4), footR=(36,), shift=(0, -.1, .7), size=(.98,))
BITE = blow(BITE_UP, pose(BITE_UP, chest=(-22, 8, -18), head=(-34, 12), jaw=(56,), lids=(-8,), shift=(0, 0, -.7), size=(1.14,)), BITE_HIT,
    pose(BITE_HIT, head=(-8, 18), chest=(8, 8, 0), size=(1,)), pose(BITE_HIT, head=(-14, -16), chest=(4, -8, 0), crane=(0, 0, .5), size=(1,))) | {
        .74: pose(head=(-16, 0), jaw=(54,))}

# Hides its head in its shell, then bites.
SNAP_UP = pose(hips=(26,), spine=(8,), chest=(8,), head=(40,), crane=(0, -.8, -.7), jaw=(0,), lids=(60,), fistL=(.5, -.5, .5), bigL=(.8, .6),
    stepL=(.1, 0, .1), stepR=(.1, 0, -.1), footL=(0,), footR=(0,), shift=(0, -.4, -.2), size=(.94,))
SNAP = blow(SNAP_UP, pose(SNAP_UP, crane=(0, -1, -.9), shift=(0, -.6, -.4), size=(.84,)), pose(BITE_HIT, crane=(0, .1, 1.3), hips=(8,), chest=(4,), head=(-10,)),
    pose(BITE_HIT, crane=(0, .1, 1.1), hips=(8,), chest=(4,), head=(-8, 18)), pose(BITE_HIT, head=(-14, -16), chest=(4, -8, 0), crane=(0, 0, .5), size=(1,))) | {
        .74: pose(head=(-10,), jaw=(54,), lids=(-8,))}

# ---- With the hands
# Leaps up, then hits the road with both fists.
SLAM_UP = pose(HAMMER_UP, move=(0, .7), stepL=(.2, .1, -.1), footL=(40,))
SLAM_HIT = pose(HAMMER_HIT, move=(0, 0, .3), hips=(14,), spine=(6,), chest=(8,), fistL=(.2, -.75, .7), palmL=(.6, 0, 2.0), size=(.76,), bigL=(1.7, 1.6))
SLAM = {.2: pose(CROUCH, move=(0, 0), size=(.8,)), **blow(SLAM_UP, pose(SLAM_UP, move=(0, 1.1, .2), chest=(-22,), size=(1.1,)), SLAM_HIT,
    pose(SLAM_HIT, size=(.9,)), pose(SLAM_HIT, size=(1,))),
    .72: pose(fistL=(1, .25, .35))}     # the fists come down beside the face, not before it

# Spreads its arms, then claps its hands in front of it. The fists stay below the face: a fist before it would hide all but a brow.
CLAP_UP = pose(STAR, hips=(-8,), spine=(-6,), chest=(-14,), head=(-6,), jaw=(20,), lids=(10,), fistL=(1, 0, -.1), bigL=(1.6, 2.0), shift=(0, 0, -.2),
    size=(1.06,))
CLAP_HIT = pose(hips=(8,), spine=(4,), chest=(4,), head=(-6,), jaw=(40,), lids=(-6,), fistL=(-.04, -.1, 1), bigL=(1.9, 2.2), stepL=(.25, 0, .6),
    stepR=(.25, 0, -.3), footR=(30,), shift=(0, -.12, .5), size=(.96,))
CLAP = blow(CLAP_UP, pose(CLAP_UP, hips=(-10,), chest=(-22,), fistL=(.95, -.05, -.45), shift=(0, 0, -.4), size=(1.1,)), CLAP_HIT, pose(CLAP_HIT, size=(1,)),
    pose(CLAP_HIT, fistL=(.35, -.1, .95), size=(1,)))

# Swings what its right hand holds like a bat.
BAT_UP = pose(root=(0, 0, -40), hips=(4, 4, -14), spine=(0, 0, -8), chest=(0, 6, -22), head=(-4, 6, 40), jaw=(6,), lids=(20,), fistR=(.9, .7, -.3),
    bigR=(1.3, 2.2), swingR=(-30, -30), fistL=(-.1, .1, .95), bigL=(1, 1), stepL=(.2, 0, .3), stepR=(.2, 0, -.2), footL=(0,), footR=(0,),
    shift=(-.3, -.16, -.1), size=(.98,))
BAT_HIT = pose(root=(0, 0, 40), hips=(4, -4, 10), spine=(0, 0, 4), chest=(0, -8, 20), head=(-4, -8, -36), jaw=(38,), lids=(-6,), fistR=(.5, .25, .9),
    bigR=(1.5, 2.4), swingR=(74, 0, 0), fistL=(.9, .1, -.4), bigL=(1, 1), stepL=(.2, 0, .1), stepR=(.2, 0, .2), footL=(0,), footR=(36,),
    shift=(.2, -.1, .4), size=(1,), thingR=(1.3,))
BAT = blow(BAT_UP, pose(BAT_UP, root=(0, 0, -62), chest=(0, 8, -30), head=(-4, 6, 62), shift=(-.36, -.3, -.16), size=(.92,), thingR=(1.3,)), BAT_HIT,
    pose(BAT_HIT, root=(0, 0, 84), head=(-4, -8, -70)), pose(BAT_HIT, root=(0, 0, 70), head=(-4, -8, -60), thingR=(1,)))

# ---- With feet and tail
# Raises one foot, then stamps on the target.
STOMP_UP = pose(hips=(-4, 10), chest=(-8, 10), head=(-4, -6), jaw=(20,), lids=(10,), fistL=(.85, .75, 0), bigL=(1.3, 1.8), stepR=(.2, 1.1, .6), footR=(-14,),
    stepL=(0, 0, 0), footL=(0,), shift=(.38, .02, -.1), size=(1.06,))
STOMP_HIT = pose(hips=(18, -8), spine=(6,), chest=(14, -8), head=(-8, 6), jaw=(40,), lids=(-6,), fistL=(.95, .1, -.4), bigL=(1.2, 1.6), stepR=(.3, 0, 1.1),
    footR=(0,), stepL=(.1, 0, -.2), footL=(30,), shift=(-.16, -.36, .6), size=(.78,))
STOMP = blow(STOMP_UP, pose(STOMP_UP, hips=(-10, 14), chest=(-14, 8), stepR=(.2, 1.5, .8), shift=(.42, .04, -.2), size=(1.12,)), STOMP_HIT,
    pose(STOMP_HIT, size=(.94,)), pose(STOMP_HIT, size=(1,)))

# Leaps up, then kicks with both feet.
LEAP_UP = pose(move=(0, 1.0, -.3), hips=(10,), spine=(6,), chest=(12,), head=(-8,), jaw=(8,), lids=(14,), fistL=(.8, .2, -.4), stepL=(0, .75, .3), footL=(10,),
    shift=(0, -.1, 0), size=(.94,), flap=(2.5,))
LEAP_HIT = pose(move=(0, .7, .5), hips=(-40,), spine=(-6,), chest=(-6,), head=(-4,), jaw=(40,), lids=(-6,), fistL=(.85, .5, -.5), bigL=(1.2, 1.4),
    stepL=(-.1, .8, 2.0), footL=(-56,), bootL=(1.5,), shift=(0, 0, 0), size=(1.06,), flap=(2.5,))
LEAP = {.18: pose(CROUCH, move=(0, 0), size=(.78,)), **blow(LEAP_UP, pose(LEAP_UP, move=(0, 1.2, -.3), hips=(16,), stepL=(0, .9, .2), size=(.9,)), LEAP_HIT,
    pose(LEAP_HIT, move=(0, .6, .6)), pose(CROUCH, move=(0, 0, .2), bootL=(1,), footL=(0,), size=(.84,)))}

# Turns away a little, then whirls round and hits with the tail. If it turned away farther, the road sign on its back would hide
# its face.
TAIL_UP = pose(root=(0, 0, -36), hips=(14, 0, -6), spine=(4,), chest=(10, 0, -6), head=(-4, 0, 36), jaw=(6,), lids=(20,), fistL=(.9, .3, .3),
    fistR=(.9, .2, -.3), bigL=(1.2, 1.4), tail=(16, 0, 20), stepL=(.2, 0, .1), stepR=(.2, 0, -.1), footL=(0,), shift=(0, -.3, 0), size=(.92,))
TAIL_HIT = pose(root=(0, 0, 196), hips=(16, 0, 10), spine=(4, 0, 6), chest=(0, 0, 16), head=(-8, 0, 100), jaw=(38,), lids=(-6,), fistL=(.95, .3, .1),
    bigL=(1.2, 1.4), tail=(-4, 0, 14), stepL=(.25, 0, .1), stepR=(.25, 0, -.1), move=(0, 0, .6), shift=(0, -.2, 0), size=(1,))
TAIL = {**blow(TAIL_UP, pose(TAIL_UP, root=(0, 0, -46), head=(-4, 0, 46), tail=(30, 0, 34), shift=(0, -.6, 0), size=(.82,)), TAIL_HIT,
    pose(TAIL_HIT, root=(0, 0, 250), head=(-8, 0, 70)), pose(TAIL_HIT, root=(0, 0, 320), head=(-4, 0, 30), move=(0, 0), tail=(0,))),
    .71: pose(root=(0, 0, 60), move=(0, .35, .3), head=(-4, 0, 0), stepL=(.1, .1, 0), size=(1.05,)), 1.2: pose(root=(0, 0, 360))}


def heavy_blows(name):
    """Returns a monster's clips `attack3` and `attack4`. They last as long as `attack`, and hit at the same moment."""
    return {clip: (1.2, .78, poses) for clip, poses in zip(("attack3", "attack4"), BLOWS[name])}


BLOWS = {       # monster: (the poses of `attack3`, those of `attack4`)
    "dino": (TAIL, BITE), "gorilla": (SLAM, CLAP), "moth": (BAT, LEAP), "tortoise": (SNAP, STOMP), "blob": (FLOP, BUMP), "dragon": (TAIL, LEAP),
    "alien": (RAM, FLOP), "plant": (BITE, CLAP), "robodino": (STOMP, TAIL), "yeti": (BUMP, CLAP), "pig": (BUMP, RAM), "rabbit": (LEAP, BAT)}
