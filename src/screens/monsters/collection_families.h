#pragma once
#include "data/tables/ids.h"
#include "screens/monsters/collection_card.h"
#include "ui/widgets/family_bonus.h"

namespace PlayerView {
// Shows a family of monsters: a card for each monster, and the family's bonuses.
class MonsterCollectionCategoryGroup : public Component {
 public:
  data::MonsterCategoryId m_category;
  Ref<Image> Ground, Plate, m_categoryIcon;
  Ref<CategoryVisualFields> m_stats;
  Ref<SceneObject> m_cityBonusToggle, m_eventBonusToggle, m_monsterIconHolderRoot;
  // The family's name, shown while `m_stats` is hidden.
  Ref<SmartText> Name;
  WORDS(m_category)
  FIELDS(m_category, Ground, Plate, m_categoryIcon, m_stats, m_cityBonusToggle, m_eventBonusToggle,
         m_monsterIconHolderRoot, Name)

  void Initialise();  // creates a card for each monster of the family, and empty cards for future monsters
  void Refresh();
  bool HasCityBonus() const { return m_stats->HasCityBonus; }
  bool HasEventBonus() const { return m_stats->HasEventBonus; }
  // Nothing calls this yet.
  const std::vector<Ref<MonsterCollectionCard>>& MonsterCards() const { return m_cardList; }

 private:
  void _ShowBonus();

  std::vector<Ref<MonsterCollectionCard>> m_cardList;
  CALLS(_ShowBonus)
  COMPONENT(MonsterCollectionCategoryGroup)
};

// Shows all families of monsters: first those with a bonus in the current hunt or city.
class MonsterCollectionCategoryGroupContainer : public Component {
 public:
  void Refresh();
  FIELDS()
  COMPONENT(MonsterCollectionCategoryGroupContainer)

 private:
  std::vector<Ref<MonsterCollectionCategoryGroup>> m_categoryList;
};
}  // namespace PlayerView
