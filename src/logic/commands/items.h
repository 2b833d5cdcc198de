#pragma once
#include <string_view>

#include "logic/characters/character_instance.h"
#include "logic/items/item_instance.h"

// What the player does with his equipment. It is saved at once.
namespace GameLogic {
// A new piece, with perks by its rarity. None if there is no such item.
ItemInstance* CmdGainItemInstance(std::string_view itemId);

// In place of what the squad wears of its type, for all monsters: each stays as hurt as it is. Nothing
// happens with a piece that the player does not have, that is worn already, or that fits nowhere.
void CmdEquipItem(CharacterInstance&, ItemInstance&);
void CmdEvolveItem(CharacterInstance&, ItemInstance&);
void CmdInspectItem(ItemInstance&);

// Another perk than the piece has, in place of this one.
void CmdRerollItemPerk(ItemInstance&, size_t perkIndex);
// All of them, for gems, each time dearer. False if the player has too few.
bool CmdRerollItemPerks(ItemInstance&);
}  // namespace GameLogic
