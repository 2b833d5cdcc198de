#pragma once
#include <string_view>

#include "player/characters/fighter.h"
#include "player/items/item_instance.h"

// Commands for items. Players have three items from the start. So far, only developer commands can give them
// more.
namespace GameLogic {
// Adds a new item, with as many random perks as its rarity allows. Returns null if there is no such item.
ItemInstance* CmdGainItemInstance(std::string_view itemId);

// Equips the item for the whole squad, in place of the old one of its type.
void CmdEquipItem(Fighter onlyForEvent, ItemInstance&);
void CmdEvolveItem(Fighter onlyForEvent, ItemInstance&);
void CmdInspectItem(ItemInstance&);

// Replaces one perk by a random one that the item does not have yet. Only tests use this yet.
void CmdRerollItemPerk(ItemInstance&, size_t perkIndex);
// Takes gems to replace all perks of the item by random ones. Returns false if that is not possible.
bool CmdRerollItemPerks(ItemInstance&);
}  // namespace GameLogic
