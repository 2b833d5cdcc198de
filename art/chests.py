"""Makes the pictures of treasure chests: `chest-epic-whole` while it is closed, `chest-epic-ajar`, and `chest-epic-open`.
All pictures of a chest have the same size and show it at the same place, so that one can replace another."""
import subprocess
import tempfile
from pathlib import Path

import numpy as np
from PIL import Image

from city.blocks import Blocks
from city.effects import gem
from city.house import star
from city.palette import KEY
from summons.toy import Toy

ART = Path(__file__).resolve().parent
# The colours of the boards, and of the inside of the lid.
KINDS = {"common": ("#B07A48", "#6B3F2E"), "rare": ("#3A7CCB", "#234A94"), "epic": ("#8A50C4", "#4C2A8A"), "legendary": ("#CE4440", "#8E1F3A")}
OPEN = {"whole": 0, "ajar": .4, "open": .85}     # how far the lid is open
WIDE, HIGH, DEEP = 2.7, 1.2, 1.7
DOME = .95                                      # the height of the lid, as a share of half its depth


def arch(outer, inner, thick, colour, x):
    """Returns a part of the hollow lid: half a ring across the chest, `thick` units wide, with its middle at `x`. If `inner` is 0, it
    is half a disc."""
    angles = np.linspace(0, np.pi, 17)
    curve = lambda radius: np.column_stack([np.cos(angles) * radius, np.sin(angles) * radius * DOME])
    model = Blocks()
    for a, b, c, d in zip(curve(outer), curve(outer)[1:], curve(inner)[1:], curve(inner)):
        outline = [a, b, c, d] if inner else [a, b, c]
        model.slab(np.array(outline), colour, thick=thick, bevel=0)
    return Blocks().add(model, (x, HIGH + .12, 0), turn=90)


def coin():
    """A coin with many sides and without a dark rim: the coins of a heap would look ragged with it."""
    model = Blocks().turned([(0, -.07), (.46, -.07), (.5, -.04), (.5, .04), (.46, .07), (0, .07)], "#F08A1C", sides=20, tilt=90)
    for turn in (0, 180):
        model.add(Blocks().turned([(.37, 0), (.35, .03), (0, .03)], "#FFC62E", (0, 0, .06), sides=20, tilt=90).slab(star(.2), "#F08A1C", (0, 0, .1), thick=.03), turn=turn)
    return model


def chest(kind):
    toy = Toy(lid=("root", (0, HIGH + .06, -DEEP / 2)), treasure=("root", (0, HIGH, 0)))
    boards, dark = KINDS[kind]
    body, lid, treasure = toy["root"], toy["lid"], toy["treasure"]
    body.box((WIDE, HIGH, DEEP), boards + " wood", chamfer=.08)
    for y in (.42, .8):         # the joints between the boards
        body.box((WIDE - .2, .035, DEEP + .01), dark, (0, y, 0), chamfer=0).box((WIDE + .01, .035, DEEP - .2), dark, (0, y, 0), chamfer=0)
    for x in (-.92, .92):
        body.box((.34, HIGH + .02, DEEP + .1), KEY, (x, -.01, 0), chamfer=.05)
        lid.add(arch(DEEP / 2 + .06, DEEP / 2 - .02, .34, KEY, x))
    body.box((WIDE + .14, .2, DEEP + .14), KEY, (0, HIGH - .16, 0), chamfer=.05)
    lid.add(arch(DEEP / 2, DEEP / 2 - .08, WIDE, boards + " wood", 0)).add(arch(DEEP / 2 - .08, DEEP / 2 - .1, WIDE - .2, dark + " plush", 0))
    for x in (-1, 1):
        lid.add(arch(DEEP / 2 + .06, 0, .12, KEY, x * (WIDE / 2 + .01)))
        lid.box((.17, .17, DEEP + .14), KEY, (x * (WIDE / 2 - .015), HIGH + .06, 0), chamfer=.05)
        lid.box((WIDE + .14, .17, .17), KEY, (0, HIGH + .06, x * (DEEP / 2 - .015)), chamfer=.05)
    lid.box((.62, .56, .16), KEY, (0, HIGH - .3, DEEP / 2 + .1), chamfer=.06)
    lid.turned([(.1, 0), (.09, .03)], "#3A1238", (0, HIGH + .04, DEEP / 2 + .18), sides=10, tilt=90)
    lid.box((.08, .2, .03), "#3A1238", (0, HIGH - .18, DEEP / 2 + .19), chamfer=0)
    body.box((WIDE - .3, .04, DEEP - .3), "#FFB52E", (0, HIGH + .02, 0), glow=0, chamfer=0)
    chance = np.random.default_rng(4)
    for i in range(34):         # a heap of coins, which is highest in the middle
        x, z = chance.uniform(-1.05, 1.05), chance.uniform(-.55, .6)
        treasure.add(coin(), (x, HIGH + .1 + .42 * (1 - (x / 1.2) ** 2) * (1 - (z / .9) ** 2), z), scale=.62, tilt=chance.uniform(-85, -35), turn=chance.uniform(-50, 50))
    for x, z, size in ((0, .3, .8), (-.72, .28, .5), (.75, .2, .55)):
        treasure.add(gem(), (x, HIGH + .62, z), scale=size, lean=x * -25, tilt=12)
    if kind in ("epic", "legendary"):
        lid.slab(star(.34), "#FFF3DC", (0, HIGH + .5, DEEP / 2 - .08), thick=.12, tilt=-38)
    toy.clip("opens", 1, lid={"turn": [(0, 0), (1, -104)]}, treasure={"size": [(0, .3, 1), (.4, 1), (1, 1)]})
    return toy


def picture(path):
    """Takes the picture of a chest without background. `path` ends with its name, such as `chest-epic-open`."""
    _, kind, state = path.name.split("-")
    path = path.with_suffix(".png")
    with tempfile.TemporaryDirectory() as folder:
        model = Path(folder, "chest.glb")
        chest(kind).save(model, ground=.8)
        subprocess.run([ART / "viewer/view", model, "--cut", "--size", "800x800", "--clip", "opens", "--at", str(OPEN[state]), "--turn", "-32",
                        "--above", ".32", "--look", "1.25", "--span", "4.3", "-o", path], check=True, capture_output=True)
    subprocess.run(["pngquant", "--force", "--ext", ".png", "--quality", "60-92", "--speed", "1", path], check=True)
    return f"{path.stem:24}{path.stat().st_size / 1024:7.0f} KB"


PICTURES = [f"chest-{kind}-{state}" for kind in KINDS for state in OPEN]
