#pragma once
#include <optional>
#include <vector>

#include "data/enums/characters.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/rewards.h"
#include "data/tables/ids.h"
#include "engine/fields/fields.h"
#include "tutorial/kinds.h"

// Conditions in content/Data/NUF.txt, which decide when a lesson begins, is left out, or goes on after a
// wait.
//
// A line has the name of a condition and usually a value, such as `DistrictStarted 20`. The member `what`
// stores the value. Districts and ranks count from 1.
namespace Tutorial {
struct NoValues {
  FIELDS()
};
// Base of conditions that are met as soon as a number, such as that of defeated bosses, has reached `what`.
struct Count {
  int what = 0;
  FIELDS(what)
};
template <class T, T usual = T{}>
struct Amount {
  T what = usual;
  int requiredAmount = 0;
  // If true, the player must have at least `requiredAmount`; if false, less.
  bool checkForHigherValue = true;
  FIELDS(what, requiredAmount, checkForHigherValue)

 protected:
  bool fits(double has) const { return (has >= requiredAmount) == checkForHigherValue; }
};

using TutorialId = Name<"Data/NUF">;

// ---- Conditions for the player's progress
struct DistrictStartedCondition : Count {
  int District() const { return what - 1; }  // counted from 0; `what` counts from 1
  // Whether the player is in this district or a later one, counted from 0. False during a prestige and
  // without a run.
  static bool IsMet(int district);
  bool IsCompletedOnNextDistrict() const;
  bool IsConditionMet() const { return IsMet(District()); }
};
struct BossesKilledCondition : Count {
  bool IsConditionMet() const;
};
struct MonsterBossesKilledCondition : Count {  // counts only the boss at the end of each city
  bool IsConditionMet() const;
};
struct PlayerLevelCondition : Count {
  bool IsConditionMet() const;
};
struct PrestigeLevelCondition : Count {
  bool IsConditionMet() const;
};
struct PrestigeAvailableCondition : NoValues {
  bool IsConditionMet() const;
};
// Met once a check has found the squad defeated. Then stays met until the lessons are loaded again.
struct KnockedOutCondition : NoValues {
  bool IsConditionMet() const;

 private:
  mutable bool m_isConditionMet = false;
};
struct TutorialCompletedCondition {
  TutorialId what;
  FIELDS(what)
  bool IsConditionMet() const;
};

// ---- Conditions for the player's possessions, actions and settings
struct CurrencyAmountCondition : Amount<data::ResourceType, data::ResourceType::Coin> {
  bool IsConditionMet() const;
};
struct PotionAmountCondition : Amount<data::PotionType, data::PotionType::Boss> {
  bool IsConditionMet() const;
};
struct CraftingMaterialAmountCondition : Amount<data::EvoMaterialType> {
  data::MonsterId monster = "dino";
  FIELDS_OF(Amount<data::EvoMaterialType>, monster)
  bool IsConditionMet() const;
};
struct CraftingCondition {
  bool what = false;  // yes: met if the player has crafted materials; no: if he never has
  FIELDS(what)
  bool IsConditionMet() const;
};
struct GachaCountCondition : Count {
  // True: the number of the player's summons must be at least the number `what`. False: it must be lower.
  bool checkForHigherValue = true;
  FIELDS_OF(Count, checkForHigherValue)
  static bool IsMetHigherAndEqual(int gachaCount);
  static bool IsMetLower(int gachaCount) { return !IsMetHigherAndEqual(gachaCount); }
  bool IsConditionMet() const { return checkForHigherValue ? IsMetHigherAndEqual(what) : IsMetLower(what); }
};
struct MonsterCount : Count {
  bool IsConditionMet() const;
};
struct MonsterEvoTierCondition {
  data::MonsterId what = "dino";
  int value = 0;
  // If true, `value` is a step of evolution. Otherwise it is a tier plus 1: 2 stands for the first tier.
  bool checkEnhancement = false;
  bool checkForHigherValue = true;
  FIELDS(what, value, checkEnhancement, checkForHigherValue)
  bool IsConditionMet() const;
};
struct MonstersEnhancedCondition : NoValues {
  static bool IsMet();
  bool IsConditionMet() const { return IsMet(); }
};
struct NoMonstersEnhancedCondition : NoValues {
  bool IsConditionMet() const { return !MonstersEnhancedCondition::IsMet(); }
};
struct MonstersLeveledCondition : NoValues {
  static bool IsMet();
  bool IsConditionMet() const { return IsMet(); }
};
struct NoMonstersLeveledCondition : NoValues {
  bool IsConditionMet() const { return !MonstersLeveledCondition::IsMet(); }
};
struct NoPendingBossRewardsCondition : NoValues {
  bool IsConditionMet() const;
};
struct SkillNodesPurchasedCondition : Count {
  data::MonsterId monster = "dino";
  FIELDS_OF(Count, monster)
  bool IsConditionMet() const;
};
struct SquadPerksPurchasedCondition : Count {
  bool IsConditionMet() const;
};

// ---- Conditions for open screens
ENUM(TutorialMenuType, Missions, Crafting)
struct MenuOpenedCondition {
  TutorialMenuType what{};
  FIELDS(what)
  bool IsConditionMet() const;
};
// Met if no menu is open. Sliding panels do not count as menus, except the one for hunts.
struct NoMenuOpenCondition : NoValues {
  bool IsConditionMet() const;
};
struct MonsterOnScreenCondition {
  data::MonsterId what = "dino";
  // If true, the last profile that the player opened must belong to a monster other than `what`.
  bool excludeMonster = false;
  FIELDS(what, excludeMonster)
  bool IsConditionMet() const;
};

// ---- Comments, and lists of conditions of all kinds
struct CommentCondition {  // a comment in the content file, never checked
  FreeText what;
  FIELDS(what)
  bool IsConditionMet() const { return true; }
};

struct ATutorialCondition {
  using Values =
      std::variant<CommentCondition, NoMenuOpenCondition, DistrictStartedCondition, BossesKilledCondition,
                   MonsterBossesKilledCondition, PlayerLevelCondition, PrestigeLevelCondition,
                   PrestigeAvailableCondition, KnockedOutCondition, TutorialCompletedCondition,
                   CurrencyAmountCondition, PotionAmountCondition, CraftingMaterialAmountCondition,
                   CraftingCondition, GachaCountCondition, MonsterCount, MonsterEvoTierCondition,
                   MonstersEnhancedCondition, NoMonstersEnhancedCondition, MonstersLeveledCondition,
                   NoMonstersLeveledCondition, NoPendingBossRewardsCondition, SkillNodesPurchasedCondition,
                   SquadPerksPurchasedCondition, MenuOpenedCondition, MonsterOnScreenCondition>;
  Kind<Values> kind;
  Values values;

  bool IsConditionMet() const {
    return std::visit([](auto& condition) { return condition.IsConditionMet(); }, values);
  }
  template <class Condition>
  const Condition* as() const {
    return std::get_if<Condition>(&values);
  }

  static constexpr std::string_view words = "kind, what";
  template <class Walk>
  void fields(const Walk& see) {
    see("kind", kind);
    kind.selectAlternative(values);
    std::visit([&](auto& condition) { condition.fields(see); }, values);
  }
};
using TutorialConditions = std::vector<ATutorialCondition>;

// Whether all conditions must be met (`And`), or one of them (`Or`).
ENUM(ComparisionMethod, And, Or)
namespace TutorialListUtils {
bool AllConditionsMet(const TutorialConditions&, ComparisionMethod);
}
}  // namespace Tutorial
