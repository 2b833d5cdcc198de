#pragma once
#include <optional>
#include <vector>

#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/enums/rewards.h"
#include "data/tables/ids.h"
#include "engine/fields/fields.h"
#include "tutorial/kinds.h"

// What lessons ask before they begin, before they are passed over, and while they wait. Each answers
// IsConditionMet(); `what` is the value that follows the kind. Districts and levels count from 1.
namespace Tutorial {
struct NoValues {
  FIELDS()
};
struct Count {  // at least so many
  int what = 0;
  FIELDS(what)
};
template <class T, T usual = T{}>
struct Amount {
  T what = usual;
  int requiredAmount = 0;
  bool checkForHigherValue = true;  // no: fewer than that
  FIELDS(what, requiredAmount, checkForHigherValue)

 protected:
  bool fits(double has) const { return (has >= requiredAmount) == checkForHigherValue; }
};

using TutorialId = Name<"Data/NUF">;

// ---- how far the player has come
struct DistrictStartedCondition : Count {
  int District() const { return what - 1; }  // from 0
  static bool IsMet(int district);           // from 0; never while the player begins anew
  bool IsCompletedOnNextDistrict() const;
  bool IsConditionMet() const { return IsMet(District()); }
};
struct BossesKilledCondition : Count {
  bool IsConditionMet() const;
};
struct MonsterBossesKilledCondition : Count {  // who held cities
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
// Once is enough, so many seconds ago. Whoever has got past that district has overcome it.
struct KnockedOutCondition {
  int what = 0;
  FIELDS(what)
  bool IsConditionMet() const;

 private:
  struct Fall {
    int floor;
    double time;
  };
  mutable std::optional<Fall> m_fell;
};
struct TutorialCompletedCondition {
  TutorialId what;
  FIELDS(what)
  bool IsConditionMet() const;
};

// ---- what he owns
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
  bool what = false;  // whether he has swapped materials yet
  FIELDS(what)
  bool IsConditionMet() const;
};
struct GachaCountCondition : Count {
  bool checkForHigherValue = true;  // no: fewer than that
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
  bool checkEnhancement = false;  // its steps; else its tier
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
struct SkillPointsCondition : Count {  // that the first monster of the squad can spend
  bool IsConditionMet() const;
};
struct SummonableCondition {  // a monster that is still missing, and whose parts are enough for a whole one
  data::MonsterId what = "moth";
  FIELDS(what)
  bool IsConditionMet() const;
};
struct FrenziesCondition : Count {  // that he has begun
  bool IsConditionMet() const;
};
struct SquadPerksPurchasedCondition : Count {
  bool IsConditionMet() const;
};
struct MissionsSeenCondition : NoValues {  // those of today
  bool IsConditionMet() const;
};
struct AutoSummonCondition {  // whether bosses come by themselves
  bool what = true;
  FIELDS(what)
  bool IsConditionMet() const;
};
struct PresentsCollectedCondition : Count {  // along the road
  bool IsConditionMet() const;
};

// ---- what is open
ENUM(TutorialMenuType, Missions, Crafting)
struct MenuOpenedCondition {
  TutorialMenuType what{};
  FIELDS(what)
  bool IsConditionMet() const;
};
struct NoMenuOpenCondition : NoValues {  // but a panel at the side may be
  bool IsConditionMet() const;
};
struct MonsterOnScreenCondition {
  data::MonsterId what = "dino";
  bool excludeMonster = false;  // any other one
  FIELDS(what, excludeMonster)
  bool IsConditionMet() const;
};

struct CommentCondition {  // says nothing, and is not asked
  FreeText what;
  FIELDS(what)
  bool IsConditionMet() const { return true; }
};

struct TutorialCondition {
  using Values =
      std::variant<CommentCondition, NoMenuOpenCondition, DistrictStartedCondition, BossesKilledCondition,
                   MonsterBossesKilledCondition, PlayerLevelCondition, PrestigeLevelCondition,
                   PrestigeAvailableCondition, KnockedOutCondition, TutorialCompletedCondition,
                   CurrencyAmountCondition, PotionAmountCondition, CraftingMaterialAmountCondition,
                   CraftingCondition, GachaCountCondition, MonsterCount, MonsterEvoTierCondition,
                   MonstersEnhancedCondition, NoMonstersEnhancedCondition, MonstersLeveledCondition,
                   NoMonstersLeveledCondition, NoPendingBossRewardsCondition, SkillNodesPurchasedCondition,
                   SquadPerksPurchasedCondition, SkillPointsCondition, SummonableCondition, FrenziesCondition,
                   AutoSummonCondition, PresentsCollectedCondition, MenuOpenedCondition,
                   MonsterOnScreenCondition, MissionsSeenCondition>;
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
    kind.shape(values);
    std::visit([&](auto& condition) { condition.fields(see); }, values);
  }
};
using TutorialConditions = std::vector<TutorialCondition>;

// In their order, and none after the one that decides. All of none hold, and none of none does.
ENUM(ComparisionMethod, And, Or)
bool AllConditionsMet(const TutorialConditions&, ComparisionMethod);
}  // namespace Tutorial
