"""The twelve monsters, one file each. They stand 5 high, look along +z, and their left is +x."""
from importlib import import_module

NAMES = "dino gorilla moth tortoise blob dragon alien plant robodino yeti pig rabbit".split()

# How they carry out their three skills; the names are those of clips.py.
SKILLS = {**dict.fromkeys("dino robodino pig".split(), ("leap", "stomp", "rage")),
          **dict.fromkeys("gorilla tortoise blob plant yeti".split(), ("slam", "drum", "top")),
          **dict.fromkeys("moth dragon alien rabbit".split(), ("dust", "dart", "storm"))}


def build(name):
    """The monster's Figure, ready to save."""
    figure = import_module("models.monsters." + name).build()
    figure.style.skills = SKILLS[name]
    return figure
