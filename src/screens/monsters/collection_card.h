#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "ui/widgets/badge.h"
#include "ui/widgets/monster_stars.h"

namespace GameLogic {
class Player;
}

namespace PlayerView {
// What can be done with a monster, as its card shows it.
struct MonsterCardLook {
  bool isOwned = false, isInSquad = false;
  bool CanSummon = false;  // its parts are there
  bool CanLevelUp = false, CanEnhance = false;
  BadgeTypes badge{};
};
MonsterCardLook lookOfCard(const GameLogic::Player&, const std::string& monsterId);

// What lies over a monster that is not there yet: how many of its parts are, or that it can be put together.
class MonsterLockedStateController : public Component {
 public:
  Ref<Image> m_monsterImage, Fill;
  Ref<SceneObject> m_monsterNotOwnedToggle, m_comingSoonToggleToggle, m_summonBanner, m_lockedIconToggle;
  Ref<Text> m_inProgressTextToggle;
  FIELDS(m_monsterImage, Fill, m_monsterNotOwnedToggle, m_comingSoonToggleToggle, m_summonBanner,
         m_lockedIconToggle, m_inProgressTextToggle)

  void Initialise(const std::string& monsterId);  // none: somebody who is still to come
  COMPONENT(MonsterLockedStateController)
};

// A monster of the collection. What a tap does is up to its screen.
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
