#include "screens/monsters/collection_families.h"

#include <algorithm>

#include "data/characters/monsters.h"
#include "data/localisation/localisation_utility.h"
#include "player/game_state.h"
#include "player/profile/district_utils.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/rows.h"
#include "ui/widgets/words.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterCollectionCategoryGroup)
DEFINE_COMPONENT(MonsterCollectionCategoryGroupContainer)

void MonsterCollectionCategoryGroup::Initialise() {
  const auto colours = MonsterVisualUtils::GetCategoryColorsByCategory(m_category);
  Ground->colour = Plate->colour = colours.Primary;
  m_categoryIcon->sprite = MonsterVisualUtils::GetCategoryIconSpriteByCategory(m_category);
  std::vector<std::string> members;
  for (auto& monster : GameLogic::database<data::MonsterDatabase>().Definitions()) {
    if (monster.m_canBeOwned && monster.m_isUsed && monster.m_category == m_category)
      members.push_back(monster.m_id);
  }
  SceneObject& cards = *m_monsterIconHolderRoot;
  const size_t places = cards.children().size();
  showRows(cards, std::max(places, members.size()), [&](SceneObject& card, size_t i) {
    // If false, the card stands for a monster that the game does not have yet.
    const bool isKnown = i < members.size();
    if (isKnown) card.name = members[i];  // test scripts find the card by this name
    m_cardList.push_back(card.findHere<MonsterCollectionCard>());
    m_cardList.back()->Initialise(isKnown ? members[i] : "");
  });
  // Size of the cards, as a share of their normal size. Below 1 if there are more cards than fit.
  const float share = float(places) / float(m_cardList.size());
  cards.setLocalScale({share, share, 1});
}

void MonsterCollectionCategoryGroup::Refresh() {
  m_stats->Initialise(
      float(GameLogic::DistrictUtils::getCityFactorOnFamilyBonus(GameLogic::player(), m_category)),
      baseBonusPerMonster(m_category));
  m_eventBonusToggle->setActive(HasEventBonus());
  m_cityBonusToggle->setActive(HasCityBonus() && !HasEventBonus());
  for (auto& card : m_cardList) card->Refresh();
  say(*Name, MonsterVisualUtils::FormatCategory(m_category));
}

void MonsterCollectionCategoryGroup::_ShowBonus() {
  openSquadBonusTooltip(Plate->object(), data::L(MonsterVisualUtils::FormatCategory(m_category)),
                        *m_stats->Attack, *m_stats->Skill, *m_stats->Health);
}

void MonsterCollectionCategoryGroupContainer::Refresh() {
  if (m_categoryList.empty()) {
    m_categoryList = object().findAllWithin<MonsterCollectionCategoryGroup>(true);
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
