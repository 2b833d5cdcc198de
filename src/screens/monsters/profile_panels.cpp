#include "screens/monsters/profile_panels.h"

#include <algorithm>
#include <cmath>

#include "data/enums/audio_source_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/potion_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation.h"
#include "player/game_state.h"
#include "player/monsters/monster_utils.h"
#include "screens/monsters/profile.h"
#include "screens/skills/skill_button.h"
#include "ui/menus/menu_texts.h"
#include "ui/openings/items.h"
#include "ui/openings/skills.h"
#include "ui/widgets/family_bonus.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/words.h"
#include "view/audio/audio_system.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterProfileOverview)
DEFINE_COMPONENT(StatField)
DEFINE_COMPONENT(MonsterProfileStats)
DEFINE_COMPONENT(MonsterProfileSkillsInformation)

using data::BaseStat;
using GameLogic::player;

// ---- Overview of the monster

OwnedMonsters ownedMonstersSortedByFamily() {
  OwnedMonsters all;
  for (auto& monster : player().collection.MonsterCollection) {
    if (monster.IsSummoned()) all.insert(all.begin(), monster);
  }
  std::ranges::stable_sort(all, {}, [](auto& monster) { return std::string_view(monster->Category()); });
  return all;
}

Ref<GameLogic::MonsterInstanceData> monsterBeside(const GameLogic::MonsterInstanceData& monster,
                                                  int direction, const OwnedMonsters& all) {
  const int count = int(all.size());
  const auto found = std::ranges::find(all, &monster, &Ref<GameLogic::MonsterInstanceData>::get);
  const int place = found == all.end() ? (direction > 0 ? -1 : 0) : int(found - all.begin());
  return all[size_t((place + direction + count) % count)];
}

void MonsterProfileOverview::Initialise(Ref<GameLogic::MonsterInstanceData> monster,
                                        bool forceResetSortedMonsters) {
  using namespace MonsterVisualUtils;
  if (forceResetSortedMonsters || m_sortedMonsters.empty()) m_sortedMonsters = ownedMonstersSortedByFamily();
  m_data = monster;
  const std::string family = monster->Category();
  m_xpPotionsText->text = IconLocaliser::FormatAmountWithIconCommaSeperated(
      "xp_potion_icon", player().wallet.getPotionAmount(data::PotionType::Xp));
  ShowMonsterName(*m_logoImageHandler, monster->Id());
  say(*m_categoryText, FormatCategory(family));
  m_categoryIcon->sprite = GetCategoryIconSpriteByCategory(family);
  const auto colours = GetCategoryColorsByCategory(family);
  m_categoryGradient->first = colours.Primary;
  m_categoryGradient->second = colours.Secondary;
  m_squadBonusToggle->setActive(player().squad.Loadout.contains(monster->Id()));
  m_cityBonusToggle->setActive(GameLogic::MonsterUtils::HasCityBonus(player(), family));
  m_eventsBonusToggle->setActive(baseBonusPerMonster(family).HasEventBonus);
}

void MonsterProfileOverview::_GetNextMonster(int direction) {
  playSound(data::AudioSourceType::SfxUi_BookTurn);
  m_data->IsNewSummon = false;
  MonsterProfilePanel& profile = *object().findHereOrAbove<MonsterProfilePanel>();
  if (profile.OngoingAnimation()) profile.m_monsterProfileAnimator->SetDefault();
  profile.InitialisePanels(monsterBeside(*m_data, direction, m_sortedMonsters), {.playExtendedSFX = true});
}

// ---- Stats of the monster

// Returns the stat as text. Stats with decimals get two, and are never rounded up.
std::string formatStat(BaseStat stat, double value) {
  // Cuts the value to two decimals. The factor 1 + 1e-6 keeps 1.15, stored as slightly less, from becoming
  // 1.14.
  const auto cut = [&](const char* picture, double factor) {
    return StringUtils::Format(data::localisation().culture(), picture,
                               std::trunc(value * 100 * factor * (1 + 1e-6)) / 100);
  };
  switch (stat) {
    case BaseStat::AttackSpeed: return cut("{0:0.00}/s", 1);
    case BaseStat::MovementSpeed: return cut("{0:0.00}", 1);
    case BaseStat::CritDamage: return cut("x{0:0.00}", 1);
    case BaseStat::SplashDamage:
    case BaseStat::CritChance:
    case BaseStat::FootstepDamage: return BigNumberFormatter::withPercentSign(cut("{0:0.00}", 100));
    default: return MenuHelpers::BigValueToString(value, 0, true, false);
  }
}

void StatField::SetValue(const GameLogic::MonsterInstanceData& monster, bool marksRise) {
  const double value = monster.GetMonsterPermanentStat(Stat);
  m_prevValue = std::exchange(m_value, value);
  Value->text = formatStat(Stat, value);
  StatUpToggle->setActive(marksRise && value != m_prevValue && value != monster.GetBaseStat(Stat));
}

void MonsterProfileStats::Initialise(const GameLogic::MonsterInstanceData& monster, bool marksRise) {
  for (auto& row : object().findAllWithin<StatField>(true)) row->SetValue(monster, marksRise);
}

void MonsterProfileStats::expand(bool shows) {
  m_moreStatsPanel->setActive(shows);
  m_moreStatsButton->setLocalScale({1, shows ? -1.f : 1.f, 1});
}

// ---- Skills of the monster

void MonsterProfileSkillsInformation::Initialise(Ref<GameLogic::MonsterInstanceData> monster) {
  m_data = monster;
  m_skillPointsText->text = IconLocaliser::FormatAmountWithIcon("skill_point_icon", monster->SkillPoints);
  int skill = 0;
  for (auto& button : Skills->findAllWithin<SkillHudButton>()) button->Initialise(*monster, skill++);
}

void MonsterProfileSkillsInformation::_OnSkillInspect(int index) {
  object().findHereOrAbove<MonsterProfilePanel>()->m_monsterProfileAnimator->SetDefault();
  openAbove(menus::SkillTree{.data = m_data, .skillIndex = index});
}
}  // namespace PlayerView
