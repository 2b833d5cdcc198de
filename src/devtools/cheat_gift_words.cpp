// Cheats that give something to the player, and cheats for missions and prestige.
#include "devtools/cheat_gift_words.h"

#include <algorithm>
#include <stdexcept>

#include "data/balance/config_meta.h"
#include "data/balance/curves.h"
#include "data/characters/monsters.h"
#include "data/characters/pets.h"
#include "data/config/gameplay.h"
#include "data/config/runestones.h"
#include "data/config/skills.h"
#include "data/config/ui.h"
#include "data/economy/missions.h"
#include "data/economy/squad.h"
#include "data/enums/chest_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "devtools/commands.h"
#include "devtools/values.h"
#include "engine/fields/numbers.h"
#include "engine/system/debug_text.h"
#include "engine/system/log.h"
#include "fight/combat/berserk_system.h"
#include "fight/commands/skills.h"
#include "fight/squad/squad_strength.h"
#include "fight/squad/switch_character.h"
#include "flow/transition_system.h"
#include "player/binder.h"
#include "player/characters/character_skins.h"
#include "player/commands/items.h"
#include "player/commands/missions.h"
#include "player/commands/pets.h"
#include "player/commands/rank_up.h"
#include "player/commands/resources.h"
#include "player/commands/rewards.h"
#include "player/commands/runestones.h"
#include "player/commands/save.h"
#include "player/events/player_events.h"
#include "player/items/items.h"
#include "player/items/owned_runestones.h"
#include "player/missions/missions.h"
#include "player/monsters/monster_utils.h"
#include "player/monsters/summon_commands.h"
#include "player/profile/gates.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"
#include "player/rewards/shop_drops.h"
#include "player/tables/database.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/ceremonies.h"
#include "view/binder.h"

namespace DebugView {
using namespace GameLogic;
using data::ChestType, data::ResourceType, data::RewardType;

Routine<bool> grantMonster(std::string id) {
  if (MonsterUtils::IsMonsterSummoned(player(), id)) co_return false;
  Reward parts;
  parts.addMonsterEvoMaterialDrop(id, data::EvoMaterialType::Common, MonsterUtils::GetSummoningCost());
  CmdConsumeReward(parts);
  co_await CmdSummonMonster(id);
  co_return MonsterUtils::IsMonsterSummoned(player(), id);
}

Routine<> forceBerserk() {
  if (player().wallet.getPotionAmount(data::PotionType::Frenzy) < 1) {
    CmdGainPotions(data::PotionType::Frenzy, 1);
    // Save the new frenzy potion on the server first. Without a potion there, the server refuses to start a
    // new frenzy.
    co_await CmdSavePlayerDataToOnlineStorage();
  }
  GameLogic::Binder::BerserkSystem->StartBerserk();
}

namespace {
// ---- Cheats that give currencies and XP potions, or raise the rank

// Returns how many coins are plenty: a thousand times the price of the best item's next rank. Without an
// item, more than any player ever has.
double plentyOfCoins() {
  const ItemInstance* best = getHighestLevelItemOwned(player());
  return best ? 1000 * getAdjustedItemUpgradeCost(best->Rank + 1) : 9e100;
}
// Gives twenty times as much of a currency as the player has, but at least 99,999. Coins: see
// plentyOfCoins().
void gainPlenty(const ScriptLine& line) {
  const auto type = enumValueAt<ResourceType>(line, 1, "a currency");
  CmdGainResources(type, type == ResourceType::Coin
                             ? plentyOfCoins()
                             : std::max(player().wallet.getResourceAmount(type) * 20, 99'999.));
}
// Sets the player's XP potions to the price of the monster's next level; "nextlevel 2" to two potions fewer,
// so that he cannot pay.
void setPotionsForNextLevel(const ScriptLine& line) {
  const int level = activeMonster()->MonsterInstanceData->Level;
  const int missing = line.words.size() > 1 ? wholeNumberAt(line, 1, "how many too few") : 0;
  player().wallet.setPotionAmount(data::PotionType::Xp,
                                  MonsterUtils::GetXpRequiredForMonsterLevel(level + 1) - missing);
  playerEvents().PotionsGained(data::PotionType::Xp, 0);
  saveSoon();
}
bool topRank(const ScriptLine&) {
  const int most = database<data::PlayerLevelDatabase>().Levels();
  while (player().progress.Rank < most) {
    const int before = player().progress.Rank;
    CmdRankUpPlayer();
    if (player().progress.Rank == before) break;
  }
  return player().progress.Rank == most;
}

// ---- Cheats for monsters, pets and other things that the player owns

Routine<bool> grantEveryMonster(ScriptLine) {
  std::vector<std::string> missing;
  for (auto& monster : database<data::MonsterDatabase>()) {
    if (monster.m_canBeOwned && monster.m_isUsed && !MonsterUtils::IsMonsterSummoned(player(), monster.m_id))
      missing.push_back(monster.m_id);
  }
  bool done = true;
  for (const std::string& id : missing) done &= co_await grantMonster(id);
  co_return done;
}
Routine<bool> grantNamedOrChosenMonster(ScriptLine line) {
  return grantMonster(line.words.size() > 1 ? line.words[1] : chosenMonster());
}
// The command "enlist yeti" lets the yeti fight, even if the player does not own it yet. "enlist" alone does
// the same for the monster that was chosen with "choose".
Routine<bool> letMonsterFight(ScriptLine line) {
  const std::string id = line.words.size() > 1 ? line.words[1] : chosenMonster();
  if (!MonsterUtils::IsMonsterSummoned(player(), id) && !co_await grantMonster(id)) co_return false;
  const auto fights = [&id](const auto& one) { return one && one->MonsterInstanceData->Id() == id; };
  const auto& members = player().squad.CharacterInstances;
  const auto place = std::ranges::find_if(members, fights);
  if (place == members.end())
    CmdSwapWithCollection(activeMonster()->MonsterInstanceData->Id(), id);
  else if (!fights(activeMonster()))
    // The game can refuse the switch. For example, a monster that has just left the fight must rest first.
    co_await CmdSwitchActiveCharacter(size_t(place - members.begin()));
  co_return fights(activeMonster());
}
void grantEveryItem(const ScriptLine& line) {
  const bool onlyLegendary = line.words.size() > 1;
  for (auto& item : getItems()) {
    if (!onlyLegendary || item.isLegendary()) CmdGainItemInstance(item.Data->m_id);
  }
}
void grantEveryPet(const ScriptLine& line) {
  const int level = std::clamp(line.words.size() > 1 ? wholeNumberAt(line, 1, "a level") : 1, 0,
                               App::ConfigGameplay::PET_MAX_LEVEL);
  for (auto& pet : database<data::PetDatabase>()) {
    if (!player().collection.getOwnedPetById(pet.m_id)) CmdGainPet(pet.m_id);
    player().collection.getOwnedPetById(pet.m_id)->SetLevel(level);
    if (level < App::ConfigGameplay::PET_MAX_LEVEL || !GameLogic::Binder::CharacterSkinResources) continue;
    for (auto* skin : GameLogic::Binder::CharacterSkinResources->getResources(pet.m_id))
      CmdGainCharacterSkin(skin->Id);
  }
  saveSoon();
}
void unlockSkillsAndRunestones(const ScriptLine&) {
  for (const auto skill : App::ConfigSkills::ALL_HERO_SKILLS) {
    if (!player().progress.hasUnlockedSkill(skill)) CmdUnlockSkill(skill);
  }
  for (auto& stone : App::ConfigRunestones::RUNESTONES()) CmdGainRunestone(stone.Id);
}
bool runestone(const ScriptLine& line) {
  const auto& id = line.word(1, "a runestone");
  if (!CmdGainRunestone(id)) return false;
  auto* const owned = getRunestoneInstance(player(), id);
  CmdSelectRunestone(owned->kind().LinkedToSkill, RunestoneSelectionSource::Player, owned);
  return true;
}
bool buySquadPerk(const ScriptLine& line) {
  const std::string& id = line.word(1, "a perk");
  const bool isBought = CmdBuySquadPerkUpgrade(id);
  for (auto& owned : player().squad.Perks) {
    if (owned.Id == id) logInfo("Perk: " + debugText(owned));
  }
  logInfo("Remaining perk currency: " + numberText(player().wallet.getResourceAmount(ResourceType::Perk)));
  return isBought;
}

// ---- Cheats for rewards, chests and prestige

// Gives the player goods as if he had bought them in the shop, such as "present FrenzyBundleSmall".
void giveShopGoods(const ScriptLine& line) {
  Reward reward(ChestType::MysterySpecialOffer, RewardType::Default);
  addShopEntryDrop(player(), reward, line.word(1, "an entry of the shop"));
  std::erase_if(reward.Pets, [](const PetReward& pet) { return pet.PetId.empty(); });
  if (reward.isEmpty()) throw std::runtime_error("does nothing: the game does not have these goods now");
  PlayerView::openMenuWhenFree(PlayerView::menus::Rewards{
      .rewards = {reward}, .words = App::ConfigUi::CeremonyEntries::SHOP_PURCHASE});
}

// Makes sure that the player has a `RetirementTrigger` chest with prestige tokens in it. `tokens`: how many a
// new or empty chest gets.
void ensureRetirementChest(double tokens) {
  if (const auto waits = getFirstUnclaimedRetirementTriggerChest(player())) {
    if (waits->total(ResourceType::PrestigeCurrency) <= 0)
      waits->addResourceDrop(ResourceType::PrestigeCurrency, tokens);
    return;
  }
  Reward chest(ChestType::RetirementTrigger, RewardType::Default);
  chest.addResourceDrop(ResourceType::PrestigeCurrency, tokens);
  player().shop.UnclaimedRewards.push_back(chest);
}
void CmdCheatRewardBox(const ScriptLine&) {
  if (getFirstUnclaimedRetirementTriggerChest(player()))
    throw std::runtime_error("the player already has an unclaimed RetirementTrigger chest");
  ensureRetirementChest(App::ConfigMeta::RetirementTokenReward(50));
}
void CmdCheatAscend(const ScriptLine&) {
  const auto transitions = PlayerView::Binder::System<PlayerView::TransitionSystem>;
  if (transitions->InCriticalTransition() ||
      PlayerView::Binder::System<PlayerView::MenuSystem>->InTransition())
    throw std::runtime_error("wait until the current menu or transition is done");
  ensureRetirementChest(100);
  transitions->prestige();
}
void grantBossChests(const ScriptLine& line) {
  Reward chest(ChestType::Boss, RewardType::Default);
  chest.RewardSource = data::RewardSourceType::Boss;
  chest.addPotionDrop(data::PotionType::Xp, 1);
  for (int left = std::min(wholeNumberAt(line, 1, "how many"), 1000); left > 0; --left)
    player().shop.UnclaimedRewards.push_back(chest);
}

// ---- Cheats for missions

// Sets the player's count for this mission to what the mission requires.
void complete(const MissionInstance& mission) {
  SetValue(*player().progress.CumulativeHeroStats, *mission.Mission,
           mission.StartValue + mission.Mission->m_requirement);
}
std::deque<MissionInstance>& missions() {
  auto& set = player().progress.CurrentMissionSet;
  if (!set || set->Instances.empty()) throw std::runtime_error("the player has no missions");
  return set->Instances;
}
bool isUnfinishedSideMission(const MissionInstance& mission) {
  return !mission.IsMainMission() && !mission.RewardClaimed && !IsReadyToClaim(player().progress, mission);
}
// The command "completemission 0" completes the player's first mission, "completemission all" all but the
// main one.
bool CmdCheatCompleteMission(const ScriptLine& line) {
  auto& all = missions();
  const bool every = line.words.size() > 1 && line.words[1] == "all";
  if (line.words.size() > 1 && !every) {
    const double place = line.numberAt(1, "a mission");
    if (place < 0 || place >= double(all.size())) return false;
    complete(all[size_t(place)]);
    return true;
  }
  bool done = false;
  for (auto& mission : all) {
    if (!isUnfinishedSideMission(mission) || (done && !every)) continue;
    complete(mission);
    done = true;
  }
  return done;
}
Routine<bool> startNewMissions(ScriptLine) {
  const auto begun = [] {
    const auto& set = player().progress.CurrentMissionSet;
    return set ? set->StartTime : 0;
  };
  const double before = begun();
  co_await CmdStartMissionSet();
  if (begun() == before)
    throw std::runtime_error("the server has new missions only tomorrow: write clock +1d");
  co_return true;
}

// ---- The list of commands

[[maybe_unused]] const bool registeredAtStart = addRefusableCommands(
    {{"plenty", "CURRENCY", "gives much more than the player has", gainPlenty},
     {"nextlevel", "[MISSING]", "sets the snacks to what the monster's next level costs, or to so many fewer",
      setPotionsForNextLevel},
     {"toprank", "", "raises the player to the highest rank", topRank},
     {"adopt", "[MONSTER]",
      "adds a monster to the collection; without a name, the one that 'choose' has chosen",
      grantNamedOrChosenMonster},
     {"enlist", "[MONSTER]",
      "lets this monster fight, also if the player did not own it; without a name, the chosen one",
      letMonsterFight},
     {"everymonster", "", "summons all monsters that players can own", grantEveryMonster},
     {"everyitem", "[legendary]", "gives one item of each kind, or of each legendary kind", grantEveryItem},
     {"everypet", "[LEVEL]", "gives all pets at this level; at the highest level, also their skins",
      grantEveryPet},
     {"everyskill", "", "unlocks the skills of all runestones, and gives the runestones",
      unlockSkillsAndRunestones},
     {"runestone", "RUNESTONE", "gives a runestone, or its next rank, and selects it", runestone},
     {"perk", "PERK", "buys a squad perk, or its next level", buySquadPerk},
     {"present", "ENTRY", "opens goods of the shop's catalogue: present FrenzyBundleSmall", giveShopGoods},
     {"box", "", "adds a chest of the type RetirementTrigger, with prestige tokens", CmdCheatRewardBox},
     {"ascend", "", "starts a prestige, and adds a chest with prestige tokens", CmdCheatAscend},
     {"bosschests", "COUNT", "adds so many chests of bosses, with a snack in each", grantBossChests},
     {"completemission", "[PLACE|all]",
      "completes a mission, so that it can be claimed; from 0, or the first open one",
      CmdCheatCompleteMission},
     {"newmissions", "", "asks the server for new missions", startNewMissions}});
}  // namespace
}  // namespace DebugView
