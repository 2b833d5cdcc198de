"""The tables of the city: which houses, things, streets and blocks each kind of district has, and how its
streets lie."""
from functools import partial

from districts import beach, downtown, fair, garden, oldtown, works
from districts.plan import KINDS, SQUARES

# Kind of district -> an older type that looks the same. Former hunts took place in districts of the older
# types; no district in content/ has such a type now.
ALIKE = {"Garden": "Residential", "Works": "Industrial", "Downtown": "City"}
# Late districts look like two kinds at once. Type -> the kinds from which it has its roads, the things along them, its houses, and the
# land around it.
MIXED = {
    "Harbour": ("Works", "Beach", ("Works", "Beach"), "Beach"),
    "Nightmarket": ("Downtown", "Oldtown", ("Oldtown",), "Downtown"),
    "Parkside": ("Garden", "Garden", ("Downtown",), "Garden"),
    "Pier": ("Beach", "Fair", ("Fair",), "Beach"),
    "Millside": ("Oldtown", "Works", ("Works", "Oldtown"), "Oldtown"),
    "Palmway": ("Downtown", "Beach", ("Downtown", "Beach"), "Beach"),
    "Toyworks": ("Fair", "Works", ("Works", "Fair"), "Works"),
    "Hillside": ("Oldtown", "Garden", ("Garden", "Oldtown"), "Garden"),
}
HEIGHTS = ("None", "One", "Two", "Three", "Four", "Five")
# The game's names for types of tiles. TwoWayBoss has crossing roads, and a ring on the ground during a boss
# fight.
ROADS = {"straight": "TwoWay", "crossing": "TwoWayBoss"}


def row_of(kind, model):
    return model if "/" in model else f"{kind.name}/{model}"


def names(kind):
    return [kind.name, *([ALIKE[kind.name]] if kind.name in ALIKE else [])]


def buildings():
    rows = ["# The houses of the districts: height class, footprint, colour of the walls, and in which kinds of districts they may stand. Made by art/districts.",
            "columns m_id  m_heightType  m_dimensions  m_wallColour  m_districtAvailability  m_prefab"]
    walls = {name: house().wall_colour[1:7].lower() for module in (garden, oldtown, beach, works, downtown, fair) for name, house in module.HOUSES.items()}
    return rows + [f"  {name}  {HEIGHTS[high]}  {wide},2.6  {walls[name]}  {ALIKE.get(kind.name, 'City')}  Models/{kind.name}/{name}"
                   for kind in KINDS.values() for name, (high, wide) in kind.houses.items()] + PLAIN


# A house for all kinds of districts, with random things on its roof and beside its door. Only content/Gallery
# shows it so far.
PLAIN = """  warehouse  Two  3,2.6  f5b98a  Residential,Industrial,City  Models/City/warehouse
    roof   m_propTypeFilter=Roof m_area=2,1.6 m_position=0,2.9,0
    left   m_propTypeFilter=Street m_area=1,1 m_position=-1.1,0,2.2
    right  m_replicatorTarget=left m_position=1.1,0,2.2""".splitlines()


# What things are made of, which decides how their surface looks. Things that are not listed here are made of
# metal.
MADE_OF = {
    "Wood": "fence stall stall-blue flower-tub barrels hay-cart lifeguard deck-chair crates barrier cable-drum lolly-tree ticket-booth test-your-strength "
            "popcorn-cart carousel-horse carousel-horse-blue",
    "Leaves": "apple-tree poplar hedge linden tree-autumn palm palm-low cube-tree",
    "Plastic": "gnome parasol parasol-lemon beach-ball cooler balloon-seller swan-boat",
    "Glass": "lamp lantern floodlight neon-lamp lamp-string vending vending-blue arrow-sign",
    "Water": "pool well",
    "Car": "estate-car camper estate-car-lilac icecream-van oldtimer oldtimer-green tram buggy surf-bus buggy-lemon mixer forklift mixer-teal lorry "
           "night-taxi limousine police-car bus",
}


def made_of(model):
    return next((material for material, models in MADE_OF.items() if model.split("/")[-1] in models.split()), "Metal")


def props():
    rows = ["# What stands in the streets and on roofs, made by art/districts.", "columns m_id  m_propType  m_districtType  m_prefabReference"]
    of = {}
    for kind in KINDS.values():
        for model in (kind.lamp, *kind.high, *kind.low, *kind.cars):
            of.setdefault(row_of(kind, model), [])
            of[row_of(kind, model)] += [name for name in names(kind) if name not in of[row_of(kind, model)]]
    rows += [f"  {model}  Street  {','.join(kinds)}  Models/{model}" for model, kinds in of.items()]
    return rows + [f"  {name}-thing  Roof  {','.join(names(kind))}  Models/{kind.name}/{name}-thing" for kind in KINDS.values() for name in kind.houses]


def street_props():
    rows = ["# What stands along which road, made by art/districts.", "columns m_id  m_tileType  m_districtType  m_prefab"]
    rows += [f"  {name}-{shape}  {road}  {name}  Districts/{kind.name}/{shape}" for kind in KINDS.values() for name in names(kind) for shape, road in ROADS.items()]
    return rows + [f"  {name}-{shape}  {road}  {name}  Districts/{things}/{shape}" for name, (_, things, _, _) in MIXED.items() for shape, road in ROADS.items()]


def ground_rows(name, roads, land):
    return [f"  {name}-{shape}  {road}  {name}  Models/{roads}/{shape}" for shape, road in ROADS.items()] + [f"  {name}-ground  NoRoads  {name}  Models/{land}/ground"]


def grounds():
    rows = ["# The ground of each type of tile. Made by art/districts.", "columns m_id  m_tileType  m_districtType  m_tileModel"]
    for kind in KINDS.values():
        for name in names(kind):
            rows += ground_rows(name, kind.name, kind.name)
    for name, (roads, _, _, land) in MIXED.items():
        rows += ground_rows(name, roads, land)
    return rows


def blocks():
    rows = ["# The blocks between the roads, by their shape. Made by art/districts.", "columns m_id  m_template  m_districtType  m_isBossArena  m_bossHunt  m_prefab"]
    shapes = [(f"square-{name}", shape) for shape in ("Square2X2", "Berserk2x2") for name in SQUARES]
    shapes += [("gap", "Rectangle1x2"), ("vista", "RectangleCenter2x2"), ("side-street", "Headphones2x5"), ("country", "LShape2x5")]
    for kind in KINDS.values():
        for name in names(kind):
            rows += [f"  {name}-{block}-{shape}  {shape}  {name}  no  yes  Districts/{kind.name}/{block}" for block, shape in shapes]
    for name, (roads, _, houses, land) in MIXED.items():
        for block, shape in shapes:
            of = {"country": (land,), "side-street": (roads,), "vista": houses[:1]}.get(block, houses)
            rows += [f"  {name}-{kind}-{block}-{shape}  {shape}  {name}  no  no  Districts/{kind}/{block}" for kind in of]
    return rows


LAYOUTS = {"promenade": ".x..x", "market": "..x.x", "alley": ".x.x.", "avenue": ".x..x.", "boulevard": "..x..x", "lane": ".x.x", "frenzy": ".x.x."}


def layout(name):
    """Returns the lines of a layout file. One street leads north from where the monster begins. Other roads
    cross it where the text in LAYOUTS has an "x". A boss can appear on every tile but the first."""
    tiles, square = LAYOUTS[name], "Berserk2x2" if name == "frenzy" else "Square2X2"
    rows = ["# The street of a district, made by art/districts: its road tiles from south to north, and the blocks of houses beside them.", f"m_dimensions=1,{len(tiles)}", "m_tiles"]
    for i, tile in enumerate(tiles):
        rows.append("  - " + ("TwoWayBoss m_isBossSpawnpoint=yes" if tile == "x" else "TwoWay" + (" m_isPlayerSpawnpoint=yes" if i == 0 else " m_isBossSpawnpoint=yes")))
    rows.append("m_blockSpawnData")
    block = lambda shape, x, z, turn=0: rows.append(f"  - {shape} m_position={x:g},0,{z:g}" + (f" m_rotation=0,{turn},0 m_randomRotation=no" if turn is not None else ""))
    for i in range(len(tiles) + 1):
        for x in (-12.5, 12.5):
            block(square, x, 25 * i - 12.5, None)
    for i, tile in enumerate(tiles):
        for side in (-1, 1):
            if tile == "x":
                block("Headphones2x5", 25 * side, 25 * i, 90 * side)
            else:
                block("Rectangle1x2", 12.5 * side, 25 * i, -90 * side)
    for i in range(-1, len(tiles)):
        for x in (-50, 50):
            block("LShape2x5", x, 25 * i)
    # The northern landmark stands farther away, because the camera is north of the monster.
    north = 25 * len(tiles)
    for x in (-25, 0, 25):
        block("LShape2x5", x, -50)
        block("LShape2x5", x, north + 37.5)
    block("RectangleCenter2x2", 0, -25)
    block("RectangleCenter2x2", 0, north + 15, 180)
    return rows


DATA = "Data/DatabaseObjects/City/"
TABLES = {DATA + "BuildingDatabase": buildings, DATA + "BuildingPropDatabase": props, DATA + "StreetPropDatabase": street_props,
          DATA + "GroundTileDatabase": grounds, DATA + "CityBlockDatabase": blocks}
TABLES |= {f"Districts/Layouts/{name}": partial(layout, name) for name in LAYOUTS}
