"""The twelve monsters, one file each. They stand 5 high, look along +z, and their left is +x."""
from importlib import import_module

NAMES = "dino gorilla moth tortoise blob dragon alien plant robodino yeti pig rabbit".split()


def build(name):
    """The monster's Figure, ready to save."""
    return import_module("models.monsters." + name).build()
