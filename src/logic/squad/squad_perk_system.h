#pragma once
#include <memory>
#include <string>
#include <vector>

#include "data/enums/characters.h"
#include "engine/scene/component.h"
#include "logic/skills/skill_processor.h"

namespace GameLogic {
struct SquadPerk;

// The squad's perks, and the rules of a running event: each is a skill that works by itself. The profile
// knows which perks there are and how high; here they work.
class SquadPerkSystem : public Component {
 public:
  static constexpr int UNKONWN_COST = -1;  // of a step that does not exist

  // ---- what the squad has
  int GetPerkLevel(std::string_view perkId) const;  // 0: it does not have it
  bool HasUnlockedPerk(std::string_view perkId) const { return GetPerkLevel(perkId) > 0; }
  int getEventRuleEffectLevel(std::string_view effectId) const;

  // ---- what it can have. Costs are energy
  bool HasEnoughLevelToUnlock(std::string_view perkId, data::SquadUpgradeStatType) const;
  bool CanUnlock(std::string_view perkId, data::SquadUpgradeStatType) const;
  bool CanUpgradePerk(std::string_view perkId) const;
  bool IsMaxedOut(std::string_view perkId) const;
  int GetUnlockLevel(std::string_view perkId) const;      // of the squad stat that it belongs to
  int GetCostForPerk(std::string_view perkId) const;      // of its next step
  int GetCost(std::string_view perkId, int level) const;  // of the step to this level

  // ---- changes
  // Gained, or one level higher. False if there is no such perk, or no higher level.
  bool Gain(const std::string& perkId, bool berserkEffect = false);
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
  void startPerk(const SquadPerk&, bool berserkEffect);

  Skills::PerkProcessor m_skillProcessor{*this};
  std::vector<Work> m_perks, m_eventRuleEffects;
};
}  // namespace GameLogic
