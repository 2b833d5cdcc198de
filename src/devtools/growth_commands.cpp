// What the player does with his monsters and pets, for scripts.
#include "data/enums/growing.h"
#include "data/enums/resource_type.h"
#include "devtools/commands.h"
#include "logic/commands/crafting.h"
#include "logic/commands/execute.h"
#include "logic/commands/growth.h"
#include "logic/commands/pets.h"
#include "logic/commands/resources.h"
#include "logic/commands/rewards.h"
#include "logic/commands/save.h"
#include "logic/commands/skill_trees.h"
#include "logic/commands/summons.h"
#include "logic/commands/switch_character.h"
#include "logic/game_state.h"
#include "logic/player/player.h"

namespace DevTools {
using namespace GameLogic;

namespace {
std::string monster(const ScriptLine& line) { return line.word(1, "a monster"); }

// ---- gifts, also negative ones
Routine<bool> gain(ScriptLine line) {
  CmdGainResources(memberAt<data::ResourceType>(line, 1, "a currency"), line.numberAt(2, "an amount"));
  co_return true;
}
Routine<bool> potion(ScriptLine line) {
  const int amount = line.words.size() > 2 ? wholeAt(line, 2, "an amount") : 1;
  CmdGainPotions(memberAt<data::PotionType>(line, 1, "a potion"), amount);
  execute(CmdSavePlayerDataToOnlineStorage());  // the server lets nobody drink what it does not know of
  co_return true;
}
Routine<bool> parts(ScriptLine line) {
  const auto tier = memberAt<data::EvoMaterialType>(line, 2, "a tier");
  const int amount = wholeAt(line, 3, "an amount");
  if (player().collection.GetOwnedMonsterById(monster(line))) {
    CmdGainEvoMaterials(monster(line), tier, amount);
    co_return true;
  }
  Reward first;  // a monster that still has to be summoned
  first.addMonsterEvoMaterialDrop(monster(line), tier, amount);
  CmdConsumeReward(first);
  co_return player().collection.GetOwnedMonsterById(monster(line));
}

// ---- monsters
Routine<bool> level(ScriptLine line) { return CmdBuyMonsterLevel(monster(line)); }
Routine<bool> evolve(ScriptLine line) { return CmdBuyMonsterEvo(monster(line), wholeAt(line, 2, "steps")); }
Routine<bool> craft(ScriptLine line) {
  return CmdCraftMonsterMaterial(monster(line), memberAt<data::EvoMaterialType>(line, 2, "a tier"), true);
}
Routine<bool> breakDown(ScriptLine line) {
  return CmdCraftMonsterMaterial(monster(line), memberAt<data::EvoMaterialType>(line, 2, "a tier"), false);
}
Routine<bool> summon(ScriptLine line) { co_return !(co_await CmdSummonMonster(monster(line))).empty(); }
Routine<bool> draw(ScriptLine line) {
  const auto& kind = line.word(1, "free, one or many");
  return CmdBuyGacha(kind == "many", kind == "free");
}
Routine<bool> recruit(ScriptLine line) { co_return bool(CmdUnlockCharacter(monster(line))); }
Routine<bool> learn(ScriptLine line) {
  co_return CmdUpgradeSkillNode(monster(line), size_t(wholeAt(line, 2, "a skill")),
                                size_t(wholeAt(line, 3, "a node")));
}
Routine<bool> respec(ScriptLine line) { return CmdRespecMonsterSkillTrees(monster(line)); }

// ---- pets
template <void (*command)(const std::string&)>
Routine<bool> withId(ScriptLine line) {
  command(line.word(1, "an id"));
  co_return true;
}
Routine<bool> dress(ScriptLine line) {
  CmdSelectPetCharacterSkin(line.word(1, "a pet"), line.word(2, "a skin"));
  co_return true;
}

[[maybe_unused]] const bool registeredAtStart =
    addDeeds({{"gain", "CURRENCY AMOUNT", "or loses: gain Diamond 500", gain},
              {"potion", "POTION [AMOUNT]", "gains one, or so many: potion Xp 50", potion},
              {"parts", "MONSTER TIER AMOUNT", "gains them: parts dino Rare 20", parts},
              {"level", "MONSTER", "buys its next level", level},
              {"evolve", "MONSTER STEPS", "buys steps of its evolution", evolve},
              {"craft", "MONSTER TIER", "makes rarer parts of these", craft},
              {"break", "MONSTER TIER", "makes plainer parts of these", breakDown},
              {"summon", "MONSTER", "puts its parts together", summon},
              {"draw", "free|one|many", "turns the machine that makes monsters", draw},
              {"recruit", "CHARACTER", "may be chosen from now on", recruit},
              {"learn", "MONSTER SKILL NODE", "buys a node of a skill tree; both count from 0", learn},
              {"respec", "MONSTER", "forgets what it has learnt", respec},
              {"pet", "PET", "gains it", withId<CmdGainPet>},
              {"petselect", "PET", "comes along", withId<CmdSelectPet>},
              {"petup", "PET", "gains a level", withId<CmdLevelUpPet>},
              {"petinspect", "PET", "is not new any more", withId<CmdInspectPet>},
              {"skin", "SKIN", "gains it", withId<CmdGainCharacterSkin>},
              {"dress", "PET SKIN", "wears it", dress}});
}  // namespace
}  // namespace DevTools
