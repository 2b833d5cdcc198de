#pragma once
#include <string_view>

#include "logic/characters/character_instance.h"
#include "logic/items/item_instance.h"

// Changes of the player's items. The profile is saved a few seconds later. So far, only commands for
// developers give the player items, equip them or change their perks.
namespace GameLogic {
// Adds a new item, with as many random perks as its rarity allows. Returns null if there is no such item.
ItemInstance* CmdGainItemInstance(std::string_view itemId);

// Equips the item for the whole squad, in place of the one of the same type. Does nothing if the player does
// not own the item.
void CmdEquipItem(CharacterInstance&, ItemInstance&);
void CmdEvolveItem(CharacterInstance&, ItemInstance&);
void CmdInspectItem(ItemInstance&);

// Replaces one perk by a random one that the item does not have yet. Only tests use this yet.
void CmdRerollItemPerk(ItemInstance&, size_t perkIndex);
// Replaces all perks of the item, for gems. The price rises each time. Returns false if the item has no perks
// or the player cannot pay.
bool CmdRerollItemPerks(ItemInstance&);
}  // namespace GameLogic
