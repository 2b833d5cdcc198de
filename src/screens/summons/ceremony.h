#pragma once
#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"
#include "ui/menus/menu.h"
#include "ui/openings/summons.h"
#include "view/profile/character_locator_slot.h"
#include "view/profile/character_profile.h"

namespace PlayerView {
// The card for monster parts: monster, rarity and number.
class GachaMaterialView : public Component {
 public:
  Ref<Image> Card, Light;  // their colour shows the rarity of the won evolution material
  Ref<Image> m_monsterPortrait, m_monsterEvoIconHandler, m_materialImage, m_materialGlow;
  Ref<SmartText> m_monsterLogoHandler, m_rewardDescription, m_materialQuantity;
  FIELDS(Card, Light, m_monsterPortrait, m_monsterEvoIconHandler, m_materialImage, m_materialGlow,
         m_monsterLogoHandler, m_rewardDescription, m_materialQuantity)

  void Prepare(const GameLogic::MonsterReward&, const std::string& rewardDescription);
  COMPONENT(GachaMaterialView)
};

// The card for a summoned monster: its name, family and stats. GachaMaterialView is the card for parts of a
// monster.
class GachaMonsterView : public Component {
 public:
  Ref<Image> m_categoryIcon;
  Ref<SmartText> m_monsterLogoHandler, m_attackValue, m_skillDmgValue, m_maxHealthValue, m_attackRateValue;
  FIELDS(m_categoryIcon, m_monsterLogoHandler, m_attackValue, m_skillDmgValue, m_maxHealthValue,
         m_attackRateValue)

  void Prepare(const std::string& monsterId);
  COMPONENT(GachaMonsterView)
};

// Shows the monsters and parts of monsters that the player has just received, one after the other. Each stays
// until he taps.
class GachaCeremonyMenu : public Shows<menus::SummonCeremony> {
 public:
  ResourcePath m_gachaScenePrefab = "Prefabs/Summons/CeremonyScene";
  Ref<Animator> m_uiAnimator;
  Ref<GachaMaterialView> m_materialView;
  Ref<GachaMonsterView> m_monsterView;
  Ref<SceneObject> m_jackpot;
  // Labels with the number of results that are still to come, one on each kind of card.
  std::vector<Ref<SceneObject>> Remaining;
  FIELDS(m_gachaScenePrefab, m_uiAnimator, m_materialView, m_monsterView, m_jackpot, Remaining)

  void onPreShow() override;
  void onCleanup() override;
  bool onBackButtonClicked() override {
    _Tap();
    return true;
  }

  void _Tap();
  // The animations of the cards call this function and the next two.
  void SetupRewardUI();
  void ShowMonster(int withEntrance);
  // Opens the next capsule, or closes the ceremony after the last one.
  void FinishReward();

 private:
  void destroyed() override;
  const GameLogic::MonsterReward& monster(size_t index) const {
    return m_shown.rewards[index].Monsters.front();
  }
  bool isMaterial(size_t index) const { return monster(index).IsEvoMaterial(); }
  void startScene();
  void setPaceOfScene(float);
  void finishCard();
  void skip();
  void StartNextReward();
  void refreshHuntBonusBanner();
  Routine<> playMonsterEntrance(std::string monsterId);
  Routine<> closeOrOpenOffer();

  size_t m_currentRewardIdx = 0;
  Ref<SceneObject> m_stage;
  Subscription m_onNextReward;
  RoutineHandle m_entrance;
  CALLS(_Tap, SetupRewardUI, ShowMonster, FinishReward)
  COMPONENT(GachaCeremonyMenu)
};
}  // namespace PlayerView
