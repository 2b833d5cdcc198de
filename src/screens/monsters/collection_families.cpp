#include "screens/monsters/collection_families.h"

#include <algorithm>

#include "data/characters/monsters.h"
#include "data/localisation/localisation_utility.h"
#include "player/game_state.h"
#include "player/profile/district_utils.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/words.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterCollectionCategoryGroup)
DEFINE_COMPONENT(MonsterCollectionCategoryGroupContainer)

void MonsterCollectionCategoryGroup::created() {
  m_cardList = object().findAllWithin<MonsterCollectionCard>(true);
}

void MonsterCollectionCategoryGroup::InitialiseCategoryGroup() {
  const auto colours = MonsterVisualUtils::GetCategoryColorsByCategory(m_category);
  Ground->colour = Plate->colour = colours.Primary;
  m_categoryIcon->sprite = MonsterVisualUtils::GetCategoryIconSpriteByCategory(m_category);
  say(*Name, MonsterVisualUtils::FormatCategory(m_category));
  m_stats->Initialise(
      float(GameLogic::DistrictUtils::getCityFactorOnFamilyBonus(GameLogic::player(), m_category)),
      baseBonusPerMonster(m_category));
  m_eventBonusToggle->setActive(HasEventBonus());
  m_cityBonusToggle->setActive(HasCityBonus());
}

void MonsterCollectionCategoryGroup::InitialiseMonster(const std::string& monsterId) {
  if (m_monsterInitialiseIndex == m_cardList.size()) return;
  MonsterCollectionCard& card = *m_cardList[m_monsterInitialiseIndex++];
  card.object().name = monsterId;  // test scripts find the card by this name
  card.Initialise(monsterId);
}

bool MonsterCollectionCategoryGroup::hasCard(bool MonsterCardLook::*what) const {
  return std::ranges::any_of(m_cardList, [what](auto& card) { return card->look().*what; });
}

void MonsterCollectionCategoryGroup::_ShowBonus() {
  openSquadBonusTooltip(Plate->object(), data::L(MonsterVisualUtils::FormatCategory(m_category)),
                        *m_stats->Attack, *m_stats->Skill, *m_stats->Health);
}

void MonsterCollectionCategoryGroupContainer::SetActiveState(bool state, bool scrollToStart) {
  object().setActive(state);
  if (!state) return;
  if (m_categoryList.empty()) InitialiseMonsterCards();
  for (auto& family : m_categoryList) family->InitialiseCategoryGroup();
  Refresh();
  ArrangeCategoryGroups();
  ScrollToBadgedGroup(scrollToStart);
}

void MonsterCollectionCategoryGroupContainer::Refresh() {
  for (auto& family : m_categoryList)
    for (auto& card : family->MonsterCards()) card->Refresh();
}

void MonsterCollectionCategoryGroupContainer::InitialiseMonsterCards() {
  m_categoryList = m_contentLayoutGroup->findAllWithin<MonsterCollectionCategoryGroup>(true);
  for (auto& monster : GameLogic::database<data::MonsterDatabase>().Definitions()) {
    if (!monster.m_canBeOwned || !monster.m_isUsed) continue;
    const auto family = std::ranges::find_if(
        m_categoryList, [&](auto& one) { return monster.m_category == one->m_category; });
    if (family != m_categoryList.end()) (*family)->InitialiseMonster(monster.m_id);
  }
}

void MonsterCollectionCategoryGroupContainer::ArrangeCategoryGroups() {
  const auto priority = [](auto& family) {
    return std::tuple(!family->HasEventBonus(), !family->HasCityBonus(),
                      std::string_view(family->m_category));
  };
  std::ranges::sort(m_categoryList, {}, priority);
  for (size_t i = 0; i < m_categoryList.size(); ++i) m_categoryList[i]->object().setSiblingIndex(i);
}

void MonsterCollectionCategoryGroupContainer::ScrollToBadgedGroup(bool defaultScrollToStart) {
  const auto family =
      std::ranges::find_if(m_categoryList, [](auto& one) { return one->HasMonsterForSummon(); });
  if (family != m_categoryList.end())
    m_monsterCollectionScrollSnap->turnTo(int(family - m_categoryList.begin()));
  else if (defaultScrollToStart)
    m_monsterCollectionScrollSnap->turnTo(0);
}
}  // namespace PlayerView
