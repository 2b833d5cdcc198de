#include "screens/monsters/collection_families.h"

#include <algorithm>

#include "data/characters/monsters.h"
#include "logic/dungeon/districts.h"
#include "logic/game_state.h"
#include "logic/player/player.h"
#include "logic/tables/database.h"
#include "ui/widgets/monster_visuals.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterCollectionCategoryGroup)
DEFINE_COMPONENT(MonsterCollectionCategoryGroupContainer)

void MonsterCollectionCategoryGroup::Initialise() {
  const auto colours = MonsterVisualUtils::GetCategoryColorsByCategory(m_category);
  Ground->colour = Plate->colour = colours.Primary;
  m_categoryIcon->sprite = MonsterVisualUtils::GetCategoryIconSpriteByCategory(m_category);
  m_cardList = m_monsterIconHolderRoot->findAllBelow<MonsterCollectionCard>(true);
  auto free = m_cardList.begin();
  for (auto& monster : GameLogic::database<data::MonsterDatabase>().Definitions()) {
    const bool belongs = monster.m_canBeOwned && monster.m_isUsed && monster.m_category == m_category;
    if (!belongs || free == m_cardList.end()) continue;
    (*free)->object().name = monster.m_id;  // by which scripts find it
    (*free++)->Initialise(monster.m_id);
  }
  while (free != m_cardList.end()) (*free++)->Initialise({});  // somebody who is still to come
}

void MonsterCollectionCategoryGroup::Refresh() {
  m_stats->Initialise(float(GameLogic::GetCityFactor(GameLogic::player(), m_category)),
                      bonusOfFamily(m_category));
  m_eventBonusToggle->setActive(HasEventBonus());
  m_cityBonusToggle->setActive(HasCityBonus() && !HasEventBonus());
  for (auto& card : m_cardList) card->Refresh();
}

void MonsterCollectionCategoryGroupContainer::Refresh() {
  if (m_categoryList.empty()) {
    m_categoryList = object().findAllBelow<MonsterCollectionCategoryGroup>(true);
    for (auto& family : m_categoryList) family->Initialise();
  }
  for (auto& family : m_categoryList) family->Refresh();
  const auto priority = [](auto& family) {
    return std::tuple(!family->HasEventBonus(), !family->HasCityBonus(),
                      std::string_view(family->m_category));
  };
  std::ranges::sort(m_categoryList, {}, priority);
  for (size_t i = 0; i < m_categoryList.size(); ++i) m_categoryList[i]->object().setSiblingIndex(i);
}
}  // namespace PlayerView
