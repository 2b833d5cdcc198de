#!/usr/bin/python3
"""Prints how much damage MONSTER deals with one normal attack, calculated from the tables alone:

  blow.py LEVEL STEP SQUAD_LEVEL PRESTIGE_LEVELS MONSTER [OTHER_OF_THE_SQUAD]...

LEVEL and STEP (of evolution) are those of MONSTER. SQUAD_LEVEL is the level of the squad's attack, and
PRESTIGE_LEVELS that of the boost for attack.
"""
import pathlib, shlex, sys

tables = pathlib.Path(__file__).parents[2] / "content/Data/DatabaseObjects"


def rows(name):
    """Returns the rows of a table as dictionaries, in which the table's defaults are filled in."""
    defaults, columns, found = {}, [], []
    for line in (tables / f"{name}.txt").read_text().splitlines():
        words = shlex.split(line, comments=True)
        if not words:
            continue
        pairs = dict(word.split("=", 1) for word in words if "=" in word)
        bare = [word for word in words if "=" not in word]
        if bare[:1] == ["defaults"]:
            defaults = pairs
        elif bare[:1] == ["columns"]:
            columns = bare[1:]
        else:
            found.append({**defaults, **dict(zip(columns, bare)), **pairs})
    return found


def number(row, field, otherwise=0):
    return float(row.get(field, otherwise))


level, step, squad_level, prestige_levels = map(int, sys.argv[1:5])
members = [next(row for row in rows("MonsterDatabase") if row["m_id"] == id) for id in sys.argv[5:]]
monster = members[0]
growth = rows("MonsterLevelDatabase")[level]
evolution = rows("MonsterEvoDatabase")[step - 1]
squad = rows("SquadStatLevelDatabase")
assert len(squad) == 1, f"SquadStatLevelDatabase has {len(squad)} rows, but this script expects one"

grown = number(growth, "m_attackDamage" + monster["m_levelingStatsType"])
prestige = sum(number(row, "m_buffAttackDamage") for row in rows("PrestigeBuffValuesDatabase")[:prestige_levels])
own = number(monster, "m_attackDamage") * (1 + number(evolution, "m_attackDamageIncrease") + grown) * (1 + prestige)

helper = number(squad[0], "m_progressHelper")
bought = ((1 + number(squad[0], "m_attackDamageIncrease")) ** squad_level * helper - (helper - 1))

# Each monster in the squad raises the damage of all by the bonus of its family. The first city increases the
# bonus of one family.
city = rows("Tutorial_CitiesDatabase")[0]
families = 1
for member in members:
    family = next(row for row in rows("MonsterCategoryDatabase") if row["m_id"] == member["m_category"])
    favour = number(city, "m_monsterCategoryBonusValue") if city["m_monsterCategoryBonus"] == family["m_id"] else 1
    families += number(family, "m_attackBonus") * favour
print(own * bought * families)
