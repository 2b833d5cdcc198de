#pragma once
#include <string_view>

#include "logic/characters/character_instance.h"
#include "logic/items/item_instance.h"

// Commands for items, which only developers can get yet.
namespace GameLogic {
// Creates an item for the player. Returns null if there is no such item.
ItemInstance* CmdGainItemInstance(std::string_view itemId);

// Equips the item for the whole squad. The event ItemEquipped names this character.
void CmdEquipItem(CharacterInstance&, ItemInstance&);
void CmdEvolveItem(CharacterInstance&, ItemInstance&);
void CmdInspectItem(ItemInstance&);

// Replaces one perk by a random new one. Only tests use this yet.
void CmdRerollItemPerk(ItemInstance&, size_t perkIndex);
// Replaces all perks of the item by random ones, for gems.
bool CmdRerollItemPerks(ItemInstance&);
}  // namespace GameLogic
