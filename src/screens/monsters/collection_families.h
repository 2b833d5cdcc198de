#pragma once
#include "data/tables/ids.h"
#include "engine/screens/scroll.h"
#include "screens/monsters/collection_card.h"
#include "ui/widgets/family_bonus.h"

namespace PlayerView {
// A page of the collection: a family of monsters, with its bonuses and three cards. A card without a monster
// stands for one that the game does not have yet.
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

  void InitialiseCategoryGroup();  // shows the bonuses, which depend on the city and the hunt
  // Shows the monster on the next card. Does nothing if all three cards have a monster.
  void InitialiseMonster(const std::string& monsterId);
  bool HasCityBonus() const { return m_stats->HasCityBonus; }
  bool HasEventBonus() const { return m_stats->HasEventBonus; }
  bool HasMonsterForSummon() const { return hasCard(&MonsterCardLook::CanSummon); }
  // Nothing calls these two yet.
  bool HasMonsterForLevelUp() const { return hasCard(&MonsterCardLook::CanLevelUp); }
  bool HasMonsterForEnhancement() const { return hasCard(&MonsterCardLook::CanEnhance); }
  const std::vector<Ref<MonsterCollectionCard>>& MonsterCards() const { return m_cardList; }

 private:
  void created() override;
  bool hasCard(bool MonsterCardLook::*) const;
  void _ShowBonus();

  std::vector<Ref<MonsterCollectionCard>> m_cardList;
  size_t m_monsterInitialiseIndex = 0;  // index of the next card without a monster
  CALLS(_ShowBonus)
  COMPONENT(MonsterCollectionCategoryGroup)
};

// Shows all monsters that a player can own, in pages of one family each. Families with a bonus in the current
// hunt come first, then those with a bonus in the current city.
class MonsterCollectionCategoryGroupContainer : public Component {
 public:
  Ref<ScrollPages> m_monsterCollectionScrollSnap;
  Ref<SceneObject> m_contentLayoutGroup;  // its children are the pages
  FIELDS(m_monsterCollectionScrollSnap, m_contentLayoutGroup)

  // Shows or hides the pages. When they appear, turns to the first monster that can be summoned. If there is
  // none, turns to the first page if `scrollToStart`, and otherwise to no other page.
  void SetActiveState(bool state, bool scrollToStart);
  void Refresh();  // shows on all cards what has changed

 private:
  void InitialiseMonsterCards();
  void ArrangeCategoryGroups();
  void ScrollToBadgedGroup(bool defaultScrollToStart);

  std::vector<Ref<MonsterCollectionCategoryGroup>> m_categoryList;  // in the order of the pages
  COMPONENT(MonsterCollectionCategoryGroupContainer)
};
}  // namespace PlayerView
