#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "ui/widgets/badge.h"
#include "ui/widgets/monster_stars.h"

namespace GameLogic {
class Player;
}

namespace PlayerView {
// What the card of a monster shows: whether the player owns the monster, and what he can do with it.
struct MonsterCardLook {
  bool isOwned = false, isInSquad = false;
  bool CanSummon = false;  // the player has enough of the monster's parts, but not the monster itself
  bool CanLevelUp = false, CanEnhance = false;
  BadgeTypes badge{};  // Tick: the player can improve the monster
};
MonsterCardLook lookOfCard(const GameLogic::Player&, const std::string& monsterId);

// Covers the card of a monster that the player does not own, and shows whether he can summon it.
class MonsterLockedStateController : public Component {
 public:
  Ref<Image> m_monsterImage, Fill;
  Ref<SceneObject> m_monsterNotOwnedToggle, m_comingSoonToggleToggle, m_summonBanner, m_lockedIconToggle;
  Ref<SmartText> m_inProgressTextToggle;
  FIELDS(m_monsterImage, Fill, m_monsterNotOwnedToggle, m_comingSoonToggleToggle, m_summonBanner,
         m_lockedIconToggle, m_inProgressTextToggle)

  // Shows this monster. If the id is empty, shows a question mark instead.
  void Initialise(const std::string& monsterId);
  COMPONENT(MonsterLockedStateController)
};

// The card of a monster in the collection. The collection decides what a tap does.
class MonsterCollectionCard : public Component {
 public:
  Ref<SceneObject> m_selected, m_eventExclusiveBanner;
  Ref<Image> m_monsterImage, m_monsterBacking;
  Ref<MonsterEvoLvlStats> m_evoLvlStats;
  Ref<MonsterLockedStateController> m_lockedStateController;
  Ref<Badge> m_badge;
  FIELDS(m_selected, m_eventExclusiveBanner, m_monsterImage, m_monsterBacking, m_evoLvlStats,
         m_lockedStateController, m_badge)

  void Initialise(const std::string& monsterId);
  void Refresh();
  void _Click();
  const std::string& monster() const { return m_monster; }
  const MonsterCardLook& look() const { return m_look; }

 private:
  std::string m_monster;
  MonsterCardLook m_look;
  CALLS(_Click)
  COMPONENT(MonsterCollectionCard)
};
}  // namespace PlayerView
