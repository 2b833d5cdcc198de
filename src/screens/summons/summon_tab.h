#pragma once
#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/mesh_effects.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/rewards/reward.h"
#include "screens/store/store.h"
#include "screens/summons/jackpot_panel.h"
#include "ui/widgets/super_button.h"

namespace data {
enum class FeatureType : int;
}

namespace PlayerView {
// The store's tab with the machine that summons monsters: for free about once a day, otherwise for gems.
class GachaStoreContent : public StoreSection {
 public:
  static constexpr double TimeTillMonsterChange = 5;
  Ref<SuperButton> m_singleGachaButton, m_multiGachaButton;
  Ref<GachaInfoPanel> m_infoPanel;
  Ref<SmartText> m_freeGachaTimerText;
  // The normal title, and the one during a hunt.
  Ref<SceneObject> m_titleNormal, m_titleEvent;
  Ref<SmartText> m_eventTimerText, m_eventCategoryBonusText;
  Ref<Image> m_eventCategoryIcon;
  Ref<GradientColor> m_eventLabelBackImage;
  // Pictures of random monsters. Their child "Part" is shown while a single summon can bring only monster
  // parts.
  std::vector<Ref<Image>> m_monsterImages;
  Ref<Animator> Machine;
  float m_fadedAlpha = 0.6f, m_fadeTimeIn = 0.3f, m_fadeTimeOut = 0.3f;
  FIELDS(m_singleGachaButton, m_multiGachaButton, m_infoPanel, m_freeGachaTimerText, m_titleNormal,
         m_titleEvent, m_eventTimerText, m_eventCategoryBonusText, m_eventCategoryIcon, m_eventLabelBackImage,
         m_monsterImages, Machine, m_fadedAlpha, m_fadeTimeIn, m_fadeTimeOut)

  void Initialise() override { RefreshContents(false, true); }
  void requestNewGoods() override { RefreshContents(true, false); }
  void RefreshContents(bool fillsAndBurstsLamps, bool atOnce);
  void _OnPurchaseGatcha(bool multiGacha);

 private:
  void enabled() override;
  void update() override;
  void refreshHuntBanner();
  void refreshTimers();
  void BuildMonsterImages();
  void updateMonsterFade();

  void onFreeSummonAvailable();
  void onFeatureUnlocked(data::FeatureType);
  void onRewarded(const std::vector<GameLogic::Reward>&, bool isJackpot);
  Routine<> playSummonCeremony(std::vector<GameLogic::Reward>, bool isJackpot);
  void buySummons(bool multiGacha, bool isFree);

  int m_hunt = 0;  // id of the current hunt; 0: none
  // The current hunt, if summons bring monsters of its family more often; otherwise null.
  GameLogic::Hunt m_currentEvent;
  double m_monstersSince = 0;  // seconds for which the current pictures of monsters have been shown
  bool m_allMonstersUnlocked = false;
  bool m_isFree = false;         // whether the button offers the next single summon for free
  bool m_asksForSingle = false;  // whether the player was last asked to pay for a single summon
  RoutineHandle m_ceremony;
  CALLS(_OnPurchaseGatcha)
  COMPONENT(GachaStoreContent)
};

// Sorts a summon's results so that each new monster is followed by its materials. All other results come
// first.
void TrySortGachaRewards(std::vector<GameLogic::Reward>&);
}  // namespace PlayerView
