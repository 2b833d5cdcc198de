#pragma once
#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"
#include "ui/menus/menu.h"
#include "ui/openings/summons.h"
#include "view/profile/character_locator_slot.h"
#include "view/profile/character_profile.h"

namespace PlayerView {
// Parts of a monster: whose, how rare, how many.
class GachaMaterialView : public Component {
 public:
  Ref<Image> Card, Light;  // in the colour of their rarity
  Ref<Image> m_monsterPortrait, m_monsterEvoIconHandler, m_materialImage, m_materialGlow;
  Ref<Text> m_monsterLogoHandler, m_rewardDescription, m_materialQuantity;
  FIELDS(Card, Light, m_monsterPortrait, m_monsterEvoIconHandler, m_materialImage, m_materialGlow,
         m_monsterLogoHandler, m_rewardDescription, m_materialQuantity)

  void Prepare(const GameLogic::MonsterReward&);
  COMPONENT(GachaMaterialView)
};

// A whole monster: its name, and what it can do.
class GachaMonsterView : public Component {
 public:
  Ref<Image> m_categoryIcon;
  Ref<Text> m_monsterLogoHandler, m_attackValue, m_skillDmgValue, m_maxHealthValue, m_attackRateValue;
  FIELDS(m_categoryIcon, m_monsterLogoHandler, m_attackValue, m_skillDmgValue, m_maxHealthValue,
         m_attackRateValue)

  void Prepare(const std::string& monsterId);
  COMPONENT(GachaMonsterView)
};

// What the machine gives, one after the other. Two graphs play it: that of the square, which opens a capsule
// and asks for its card, and that of the cards, which says when one is over. A tap goes on, or hurries to the
// next moment at which something opens. All of it is the player's before it begins.
class GachaCeremonyMenu : public Shows<menus::SummonCeremony> {
 public:
  ResourcePath m_gachaScenePrefab = "Prefabs/Summons/CeremonyScene";
  Ref<Animator> m_uiAnimator;
  Ref<GachaMaterialView> m_materialView;
  Ref<GachaMonsterView> m_monsterView;
  Ref<SceneObject> m_jackpot;
  std::vector<Ref<SceneObject>> Remaining;  // how many more there are, on either card
  FIELDS(m_gachaScenePrefab, m_uiAnimator, m_materialView, m_monsterView, m_jackpot, Remaining)

  void onPreShow() override;
  void onCleanup() override;
  bool onBackButtonClicked() override {
    _Tap();
    return true;
  }

  void _Tap();
  // ---- called by the cards' graph
  void SetupRewardUI();
  void ShowMonster(int animated);
  void FinishReward();

 private:
  void destroyed() override;
  const GameLogic::MonsterReward& monster(size_t index) const {
    return m_shown.rewards[index].Monsters.front();
  }
  bool isMaterial(size_t index) const { return monster(index).IsEvoMaterial(); }
  void setStage();
  void StartNextReward();
  void showBonus();
  Routine<> enter(std::string monsterId);
  Routine<> leave();

  size_t m_currentRewardIdx = 0;
  double m_stays = 0;  // until then a hasty finger does not wipe away what it has not seen
  Ref<SceneObject> m_stage;
  Subscription m_onNextReward;
  RoutineHandle m_entrance;
  CALLS(_Tap, SetupRewardUI, ShowMonster, FinishReward)
  COMPONENT(GachaCeremonyMenu)
};
}  // namespace PlayerView
