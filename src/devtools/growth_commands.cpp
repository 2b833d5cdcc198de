// Script commands that give things such as currencies, monsters and pets, or let monsters and pets grow.
#include "data/enums/growing.h"
#include "data/enums/resource_type.h"
#include "devtools/commands.h"
#include "fight/squad/switch_character.h"
#include "player/commands/execute.h"
#include "player/commands/pets.h"
#include "player/commands/resources.h"
#include "player/commands/rewards.h"
#include "player/commands/save.h"
#include "player/game_state.h"
#include "player/monsters/crafting.h"
#include "player/monsters/growth.h"
#include "player/monsters/skill_trees.h"
#include "player/monsters/summon_commands.h"
#include "player/profile/player.h"

namespace DebugView {
using namespace GameLogic;

namespace {
std::string monsterIdIn(const ScriptLine& line) { return line.word(1, "a monster"); }

// ---- Commands that give currencies, potions and parts of monsters
void gain(const ScriptLine& line) {
  CmdGainResources(enumValueAt<data::ResourceType>(line, 1, "a currency"), line.numberAt(2, "an amount"));
}
void grantPotions(const ScriptLine& line) {
  const int amount = line.words.size() > 2 ? wholeNumberAt(line, 2, "an amount") : 1;
  CmdGainPotions(enumValueAt<data::PotionType>(line, 1, "a potion"), amount);
  // Save now: the server refuses to begin a frenzy if the saved profile has no frenzy potion.
  execute(CmdSavePlayerDataToOnlineStorage());
}
bool grantMonsterParts(const ScriptLine& line) {
  const auto tier = enumValueAt<data::EvoMaterialType>(line, 2, "a tier");
  const int amount = wholeNumberAt(line, 3, "an amount");
  if (player().collection.GetOwnedMonsterById(monsterIdIn(line))) {
    CmdGainEvoMaterials(monsterIdIn(line), tier, amount);
    return true;
  }
  // The player does not have this monster yet. Give him the materials as a reward: that also adds the
  // monster.
  Reward first;
  first.addMonsterEvoMaterialDrop(monsterIdIn(line), tier, amount);
  CmdConsumeReward(first);
  return player().collection.GetOwnedMonsterById(monsterIdIn(line));
}

// ---- Commands for monsters
Routine<bool> buyMonsterLevel(ScriptLine line) { return CmdBuyMonsterLevel(monsterIdIn(line)); }
Routine<bool> evolve(ScriptLine line) {
  return CmdBuyMonsterEvo(monsterIdIn(line), wholeNumberAt(line, 2, "steps"));
}
Routine<bool> craft(ScriptLine line) {
  return CmdCraftMonsterMaterial(monsterIdIn(line), enumValueAt<data::EvoMaterialType>(line, 2, "a tier"),
                                 true);
}
Routine<bool> breakDown(ScriptLine line) {
  return CmdCraftMonsterMaterial(monsterIdIn(line), enumValueAt<data::EvoMaterialType>(line, 2, "a tier"),
                                 false);
}
Routine<bool> summon(ScriptLine line) { co_return !(co_await CmdSummonMonster(monsterIdIn(line))).empty(); }
Routine<bool> summonWithMachine(ScriptLine line) {
  const auto& kind = line.word(1, "free, one or many");
  return CmdBuyGacha(kind == "many", kind == "free");
}
bool buySkillNode(const ScriptLine& line) {
  return CmdUpgradeSkillNode(monsterIdIn(line), size_t(wholeNumberAt(line, 2, "a skill")),
                             size_t(wholeNumberAt(line, 3, "a node")));
}
Routine<bool> respec(ScriptLine line) { return CmdRespecMonsterSkillTrees(monsterIdIn(line)); }

// ---- Registering the commands
template <void (*command)(const std::string&)>
void callWithId(const ScriptLine& line) {
  command(line.word(1, "an id"));
}

[[maybe_unused]] const bool registeredAtStart = addRefusableCommands(
    {{"gain", "CURRENCY AMOUNT", "gives a currency; a negative amount takes it: gain Diamond 500", gain},
     {"potion", "POTION [AMOUNT]", "gives one potion, or so many: potion Xp 50", grantPotions},
     {"parts", "MONSTER TIER AMOUNT", "gives parts of a monster: parts dino Rare 20", grantMonsterParts},
     {"level", "MONSTER", "buys the monster's next level", buyMonsterLevel},
     {"evolve", "MONSTER STEPS", "buys so many steps of the monster's evolution", evolve},
     {"craft", "MONSTER TIER", "turns parts of this tier into rarer ones", craft},
     {"break", "MONSTER TIER", "turns parts of this tier into more common ones", breakDown},
     {"summon", "MONSTER", "summons a monster for its parts", summon},
     {"draw", "free|one|many", "summons with the machine: for free, once or ten times", summonWithMachine},
     {"learn", "MONSTER SKILL NODE", "buys a node of a skill tree; skills and nodes count from 0",
      buySkillNode},
     {"respec", "MONSTER", "takes back what the monster has learnt", respec},
     {"pet", "PET", "gives a pet", callWithId<CmdGainPet>},
     {"petup", "PET", "gives a pet its next level", callWithId<CmdLevelUpPet>},
     {"petinspect", "PET", "marks a pet as seen", callWithId<CmdInspectPet>},
     {"petselect", "PET", "lets a pet accompany the monsters, in place of the present one",
      callWithId<CmdSelectPet>},
     {"skin", "SKIN", "gives a skin", callWithId<CmdGainCharacterSkin>}});
}  // namespace
}  // namespace DebugView
