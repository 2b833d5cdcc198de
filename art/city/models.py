"""Everything built, by name: MODELS says how each .glb is made and in which folder it belongs.

Every house comes four times: whole, -damaged, -destroyed, and -far for the rows behind the first;
every gate twice: closed and -destroyed.
"""
from functools import partial

from city.army import ARMY
from city.effects import EFFECTS
from city.houses import HOUSES
from city.landmarks import GATES, LANDMARKS, town_hall
from city.pets import comet
from city.skill_shapes import SKILL_SHAPES
from city.street import PROPS, ROADS
from city.vehicles import VEHICLES
from city.wreck import DAMAGED, DESTROYED, breach, wreck

MODELS = {}     # name: (folder, function that saves it to a path)


def enter(folder, name, build, **shading):
    MODELS[name] = folder, lambda path: build().save(path, **shading)


for name, house in {**HOUSES, "town-hall": town_hall}.items():
    enter("City", name, house, grid=1.1)
    enter("City", name + "-far", partial(house, far=True), grid=0)
    for state in (DAMAGED, DESTROYED):
        enter("City", f"{name}-{state}", lambda house=house, state=state: wreck(house(), state), grid=1.1)
for name, road in ROADS.items():
    enter("City", name, road, ground=0, grid=4)
for name, thing in {**PROPS, **VEHICLES}.items():
    enter("City", name, thing, ground=1.2)
for name, landmark in {**LANDMARKS, **GATES}.items():
    enter("City", name, landmark)
for name, gate in GATES.items():
    enter("City", f"{name}-{DESTROYED}", lambda gate=gate: breach(gate()))
for name, effect in {**EFFECTS, **SKILL_SHAPES}.items():
    enter("Effects", name, effect, ground=0)
for name, defender in ARMY.items():
    enter("Defenders", name, defender)
enter("Pets", "comet", comet)
