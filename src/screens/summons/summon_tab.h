#pragma once
#include "engine/motion/animator.h"
#include "engine/screens/image.h"
#include "engine/screens/mesh_effects.h"
#include "logic/player/hunts.h"
#include "logic/rewards/reward.h"
#include "screens/store/store.h"
#include "screens/summons/jackpot_panel.h"
#include "ui/widgets/super_button.h"

namespace data {
enum class FeatureType : int;
}

namespace PlayerView {
// The machine that brings monsters: once a day for nothing, else for gems, and later ten at once. Who may
// come looks over its shoulder.
class GachaStoreContent : public StoreSection {
 public:
  static constexpr double TimeTillMonsterChange = 5;
  Ref<SuperButton> m_singleGachaButton, m_multiGachaButton;
  Ref<GachaInfoPanel> m_infoPanel;
  Ref<Text> m_freeGachaTimerText;
  Ref<SceneObject> m_titleNormal, m_titleEvent;  // who speaks, or the hunt that is on
  Ref<Text> m_eventTimerText, m_eventCategoryBonusText;
  Ref<Image> m_eventCategoryIcon;
  Ref<Gradient> m_eventLabelBackImage;
  std::vector<Ref<Image>> m_monsterImages;  // each with a Part of it, for when all are at home
  Ref<Animator> Machine;
  float m_fadedAlpha = 0.6f, m_fadeTimeIn = 0.3f, m_fadeTimeOut = 0.3f;
  FIELDS(m_singleGachaButton, m_multiGachaButton, m_infoPanel, m_freeGachaTimerText, m_titleNormal,
         m_titleEvent, m_eventTimerText, m_eventCategoryBonusText, m_eventCategoryIcon, m_eventLabelBackImage,
         m_monsterImages, Machine, m_fadedAlpha, m_fadeTimeIn, m_fadeTimeOut)

  void Initialise() override { RefreshContents(false, true); }
  void ForceRefresh() override { RefreshContents(true, false); }
  void RefreshContents(bool jackpotGoesOff, bool atOnce);
  void _OnPurchaseGatcha(bool multiGacha);

 private:
  void enabled() override;
  void update() override;
  void showHunt();
  void showTimes();
  void BuildMonsterImages();
  void fadeMonsters();

  void onRefused();
  void onFreeAgain();
  void onFeatureUnlocked(data::FeatureType);
  void onRewarded(const std::vector<GameLogic::Reward>&, bool isJackpot);
  Routine<> celebrate(std::vector<GameLogic::Reward>, bool isJackpot);
  void buy(bool multiGacha, bool isFree);

  int m_hunt = 0;                  // that is on
  GameLogic::Hunt m_currentEvent;  // the same, if its family can come out of the machine
  double m_monstersSince = 0;      // seconds that these are shown
  bool m_bringsParts = false;
  bool m_isFree = false;         // the next one, as its button says
  bool m_asksForSingle = false;  // one that must be paid
  RoutineHandle m_ceremony;
  CALLS(_OnPurchaseGatcha)
  COMPONENT(GachaStoreContent)
};

// Parts of those who have not come, then each new monster with its own parts: the best comes last.
void sortForCeremony(std::vector<GameLogic::Reward>&);
}  // namespace PlayerView
