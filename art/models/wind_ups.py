"""How bosses wind up for the skills that they charge. Poses are written as clips.py explains.

The body strains towards the pose of the skill. Its outline tells what follows, also when the boss is as small as a thumb. The
blow itself is in skills.py. The third skill, which bosses seldom use, has the wind-up of the first."""
from models.clips import CROUCH, pose

REACHES = pose(hips=(-4,), spine=(-5,), chest=(-11,), head=(-15,), jaw=(40,), lids=(4,), stepL=(.22, 0, 0), footL=(22,), shift=(0, .05, -.05),
    size=(1.05,))
PUNCHES = pose(REACHES, fistL=(.6, .95, .2), bigL=(2.4, 2.3), fistR=(.7, -.65, -.4), bigR=(1, 1))

WIND_UPS = {
    # ---- Dino
    "dino_surfs": pose(REACHES, fistL=(.85, .75, .15), bigL=(1.9, 3.4), tail=(34,)),      # like a singer before he dives into the crowd
    "dino_stomps": pose(REACHES, hips=(-4, 8), chest=(-8, 8), head=(-10, -8), fistL=(.95, .5, 0), bigL=(1.6, 3), stepR=(.4, 1.05, .8), footR=(-20,),
        bootR=(1.4,), stepL=(0, 0, 0), footL=(0,), shift=(.38, .02, -.1)),
    # ---- Gorilla
    "gorilla_cracks": pose(REACHES, head=(-10,), fistL=(.42, .95, -.35), bigL=(1.9, 1.25)),
    "gorilla_drums": pose(REACHES, fistL=(1, .12, -.25), bigL=(1.8, 1.2), size=(1.1,), girth=(1.12,)),
    # ---- Moth
    "moth_powders": pose(REACHES, fistR=(.8, .85, 0), bigR=(1, 1.4), thingR=(1.1,), swingR=(0,), fistL=(.7, .9, 0), bigL=(1.8, 2), wing=(0, 16, 20),
        flap=(.3,)),
    "moth_darts": pose(hips=(-6, 0, -20), chest=(-14, 0, -26), head=(-4, -10, 6), lids=(26,), jaw=(30,), fistR=(.6, .5, -.5), bigR=(1, 1.4), thingR=(1.4,), swingR=(100,),
        fistL=(.5, .2, .95), bigL=(1.3, 1.6), wing=(0, 10, -30), stepL=(.1, 0, .5), stepR=(.1, 0, -.4), shift=(0, -.15, -.4), size=(1.04,)),
    # ---- Tortoise
    "tortoise_shakes": pose(REACHES, fistL=(.9, .5, .1), bigL=(2, 2.6), crane=(0, -.6, -.4), jaw=(0,), lids=(40,)),
    "tortoise_shuts": pose(REACHES, fistL=(.9, .6, .1), bigL=(1.6, 2.2), stepL=(.4, 0, 0), crane=(0, .3, .1)),
    # ---- Blob
    "blob_flops": pose(head=(-16,), jaw=(36,), fistL=(.3, 1, 0), bigL=(1.6, 1.8), stepL=(-.1, 0, 0), shift=(0, 0, 0), size=(1.1,), girth=(.92,)),
    "blob_hugs": pose(REACHES, head=(-4, 14), fistL=(1, .3, -.2), bigL=(2, 2.3), footL=(0,), size=(1.08,)),
    # ---- Dragon
    "dragon_breathes": pose(REACHES, chest=(-17,), neck=(-14,), head=(-40,), jaw=(4,), lids=(30,), fistL=(.95, -.1, -.5), bigL=(1.5, 1.6), wing=(0, 22, 26)),
    "dragon_washes": pose(CROUCH, hips=(20,), chest=(16,), head=(-10,), jaw=(20,), fistL=(.8, .1, -.8), bigL=(1.5, 1.6), wing=(0, -10, -36), tail=(30,), shift=(0, -.35, -.2)),
    # ---- Alien
    "alien_tickles": pose(REACHES, chest=(-16,), head=(-34,), fistL=(.9, .7, -.3), bigL=(2.2, 2.6)),
    "alien_blips": pose(head=(-10,), jaw=(16,), fistL=(.45, 1, 0), bigL=(2.2, 3.2), stepL=(-.25, 0, 0), footL=(30,), size=(1.25,), girth=(.86,)),
    # ---- Plant
    "plant_roots": pose(REACHES, hips=(-4, 4), chest=(-8, 6), head=(-4, 8), fistR=(.75, .95, 0), bigR=(2.4, 2.8), fistL=(.8, -.3, .2)),
    "plant_drinks": pose(hips=(24,), spine=(16,), chest=(28,), head=(66,), jaw=(30,), lids=(40,), fistL=(.9, .1, -.8), bigL=(1.4, 1.5), shift=(0, -.2, 0)),
    # ---- Robodino
    "robo_jumps": pose(REACHES, head=(-12,), fistL=(.55, .95, .1), bigL=(2, 3.4), stepL=(-.1, 0, 0), footL=(40,), tail=(30,)),
    "robo_rams": pose(hips=(-8, 10), chest=(-6, 10), head=(-6, -6), jaw=(20,), fistL=(.95, .3, 0), bigL=(1.4, 2), stepR=(.5, 1.5, 1.1), footR=(-24,), bootR=(2.2,),
        stepL=(0, 0, 0), shift=(.34, 0, -.2), size=(1.06,)),
    # ---- Yeti
    "yeti_bowls": pose(REACHES, hips=(-8, 6, -14), chest=(-14, 10, -26), head=(-4, -6, 6), fistR=(.6, .85, -.5), bigR=(1.9, 1.3), fistL=(.4, .4, .95),
        bigL=(1.2, 1.2), stepL=(.1, .8, .7), footL=(-24,), stepR=(.1, 0, -.1), footR=(0,), shift=(-.34, 0, -.2)),
    "yeti_fluffs": pose(REACHES, chest=(-10,), head=(-10,), jaw=(0,), lids=(50,), fistL=(.85, -.35, .3), bigL=(1.6, 1.2), size=(1.1,), girth=(1.35,)),
    # ---- Pig
    "pig_runs": pose(REACHES, fistL=(.85, .9, .1), bigL=(2.2, 3), thingL=(1.3,), stepR=(.15, .9, .7), footR=(-10,), stepL=(0, 0, 0),
        shift=(.3, 0, -.2)),     # rears up like a horse
    "pig_bathes": pose(REACHES, head=(-14,), lids=(62,), jaw=(0,), fistR=(-.3, .6, .62), fistL=(.7, 1, 0), bigL=(1.6, 2.6), stepL=(.3, .6, .5),
        stepR=(0, 0, 0), shift=(-.3, 0, -.1)),
    # ---- Rabbit
    "rabbit_bats": pose(hips=(-6, 5, -40), chest=(-10, 8, -50), head=(-4, 4, 10), jaw=(20,), lids=(14,), fistR=(.4, .9, -.35), bigR=(1, 1.5), thingR=(2,),
        swingR=(-66, 0, 0), fistL=(-.3, .55, .7), bigL=(1, 1.3), stepL=(.1, .8, .2), stepR=(.1, 0, 0), shift=(-.34, 0, -.2), size=(1.1,)),
    "rabbit_hops": pose(REACHES, fistL=(.8, .8, -.3), bigL=(1.4, 1.6), stepL=(.1, .7, .6), stepR=(0, 0, 0), shift=(-.3, 0, -.2)),
    # ---- Officers
    "officer_punches": PUNCHES,
    "colonel_salutes": pose(REACHES, fistL=(-.2, .95, .5), fistR=(.5, .95, .2), bigR=(1.6, 2), size=(1.1,)),
    "admiral_throws": pose(REACHES, fistL=(.4, 1, .1), bigL=(2, 2.2), fistR=(.7, -.65, -.3), bigR=(1, 1)),
    "admiral_floods": pose(CROUCH, hips=(24,), chest=(22,), head=(-10,), jaw=(20,), fistL=(.8, .1, -.8), bigL=(1.6, 1.8), shift=(0, -.4, -.1)),
    "general_digs": pose(REACHES, fistR=(.25, 1, .1), bigR=(1.6, 2), fistL=(1, .2, 0), bigL=(1.2, 1.4)),
    # ---- The Double Alarm
    "clock_springs": REACHES,
    "clock_rings": pose(REACHES, fistL=(.8, .9, 0), bigL=(1.8, 2)),
}
# Where a wind-up begins, before the body rises.
DIP = pose(CROUCH, fistL=(.6, -.3, .3))
REST = {"size": (1,), "girth": (1,), "boot": (1,), "thing": (1,), "big": (1, 1), "flap": (1,), "fist": (.65, -.5, .3)}
STEADY = "jaw", "lids", "foot", "step"


def _share(one, share):
    """Returns the pose with this share of its bends and of its size. The feet stand as in the pose."""
    def part(bone, value):
        rest = REST.get(bone.rstrip("LR"), (0, 0, 0))
        return value if bone.startswith(STEADY) else tuple(r + (x - r) * share for x, r in zip(value, rest))
    return {bone: part(bone, value) for bone, value in one.items()}


def winds_up(skill):
    """Returns the clip of a wind-up: the body dips, and then pulls back farther and farther in ever shorter heaves."""
    heaves = {.36: .66, .56: .44, .82: .88, 1.02: .66, 1.28: 1.04, 1.44: .86, 1.64: 1.14, 1.76: .98, 1.9: 1.2, 2.0: 1.2}
    return 2.0, None, {.13: DIP, **{second: _share(WIND_UPS[skill], share) for second, share in heaves.items()}}
