// Script commands that give, equip or change the player's items.
#include <algorithm>

#include "devtools/commands.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/queries.h"
#include "player/commands/items.h"
#include "player/game_state.h"
#include "player/items/owned_items.h"
#include "player/profile/player.h"

namespace DebugView {
using namespace GameLogic;

namespace {
// Returns the player's newest item of the kind that the line names, or null.
ItemInstance* owned(const ScriptLine& line) {
  auto& items = player().collection.Items;
  const auto& id = line.word(1, "an item");
  const auto found =
      std::find_if(items.rbegin(), items.rend(), [&](auto& item) { return item.Item.Data->m_id == id; });
  return found == items.rend() ? nullptr : &*found;
}

bool giveItem(const ScriptLine& line) { return CmdGainItemInstance(line.word(1, "an item")) != nullptr; }
bool equip(const ScriptLine& line) {
  ItemInstance* const piece = owned(line);
  const auto monster = player().squad.ActiveCharacter();
  if (!piece || !monster || isItemInstanceEquipped(player(), *piece)) return false;
  CmdEquipItem(*monster, *piece);
  return true;
}
bool rerollItemPerks(const ScriptLine& line) {
  ItemInstance* const piece = owned(line);
  return piece && CmdRerollItemPerks(*piece);
}

[[maybe_unused]] const bool registeredAtStart = addRefusableCommands(
    {{"item", "ITEM", "gives an item", giveItem},
     {"equip", "ITEM", "the monster that fights wears the newest item of this kind", equip},
     {"reroll", "ITEM", "buys other perks for an item", rerollItemPerks}});
}  // namespace
}  // namespace DebugView
