#pragma once
#include <memory>
#include <string>
#include <vector>

#include "data/enums/characters.h"
#include "engine/scene/component.h"
#include "fight/skills/skill_processor.h"

namespace GameLogic {
struct SquadPerk;

// Runs the squad's perks, and the rules of a live event. Each of them is a skill that works by itself.
class SquadPerkSystem : public Component {
 public:
  static constexpr int UNKONWN_COST = -1;  // returned as the cost of a level that does not exist

  // ---- Perks and event rules that are active
  int GetPerkLevel(std::string_view perkId) const;  // 0 if the squad does not have this perk
  bool HasUnlockedPerk(std::string_view perkId) const { return GetPerkLevel(perkId) > 0; }
  int getEventRuleEffectLevel(std::string_view effectId) const;

  // ---- Perks that the squad can get or improve
  bool HasEnoughLevelToUnlock(std::string_view perkId, data::SquadUpgradeStatType requiredStat) const;
  bool CanUnlock(std::string_view perkId, data::SquadUpgradeStatType requiredStat) const;
  bool CanUpgradePerk(std::string_view perkId) const;
  bool IsMaxedOut(std::string_view perkId) const;
  // Returns the level of the squad stat that the perk needs, counted from 1; GetStatLevel() counts from 0.
  int GetUnlockLevel(std::string_view perkId) const;
  int GetCostForPerk(std::string_view perkId) const;  // the cost of the perk's next level, in perk energy
  // Returns the perk energy for the step up to `level`; UNKONWN_COST if there is no such perk or level.
  int GetCost(std::string_view perkId, int level) const;

  // ---- Adding and removing perks and hunt rules
  // Gives the squad this perk, or its next level. Returns false if that does not exist. `isFromBerserk`: a
  // frenzy gives it.
  bool Gain(const std::string& perkId, bool isFromBerserk = false);
  bool GainEventRuleEffect(const std::string& effectId);
  void RemoveAndLock(std::string_view perkId);
  void RemoveAndLockEventRuleEffect(std::string_view effectId);
  void Clear();

 private:
  struct Work {
    std::string id;
    int level = 1;
    std::shared_ptr<GameLogic::Skill> skill;
  };
  void enabled() override;
  void update() override;
  void onGameStateInitialized();
  SquadPerk* find(std::string_view perkId) const;
  void startPerk(const SquadPerk&, bool isFromBerserk);

  Skills::PerkProcessor m_skillProcessor{*this};
  std::vector<Work> m_perks, m_eventRuleEffects;
};
}  // namespace GameLogic
