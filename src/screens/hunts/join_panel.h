#pragma once
#include "screens/hunts/guest.h"
#include "ui/menus/menu.h"
#include "ui/widgets/super_button.h"

namespace PlayerView {
class MonsterProfile3DHandler;

// Invites the player to join the current hunt, or to continue it.
class EventsJoinPanel : public MenuContent {
 public:
  Ref<SceneObject> Frame;  // the part of the screen that shows the hunt's monster in 3D
  Ref<SmartText> m_thisEventTimerText, SignName, StoryText, m_thisEventMonsterLogoRes, m_dnaEventLogoImage;
  Ref<SceneObject> Rules, Prize;
  Ref<HuntFamily> Kind;
  Ref<Image> m_dnaEventMaterialImage;
  Ref<SuperButton> m_progressButtonText;

  // Only for players who have joined the hunt before: their rank, and the reward of their next milestone.
  Ref<SceneObject> m_continueContainer, m_buffRewardContainer, m_monsterRewardContainer;
  Ref<SmartText> m_rankingLabelText, m_milestoneRewardLabel, m_milestoneCardRewardText, m_dnaRewardText;
  Ref<Image> m_monsterRewardImage, m_dnaRewardImage, m_dnaGlowImage;
  FIELDS(Frame, m_thisEventTimerText, SignName, StoryText, m_thisEventMonsterLogoRes, Rules, Prize, Kind,
         m_dnaEventMaterialImage, m_dnaEventLogoImage, m_progressButtonText, m_continueContainer,
         m_buffRewardContainer, m_monsterRewardContainer, m_rankingLabelText, m_milestoneRewardLabel,
         m_milestoneCardRewardText, m_dnaRewardText, m_monsterRewardImage, m_dnaRewardImage, m_dnaGlowImage)

  void enabled() override;
  void onPreShow() override;
  void onRefresh() override;
  Routine<> onHide() override;
  void onCleanup() override;
  void _StartEvent();
  void _LeaveEvent();

 private:
  void update() override;
  void showGuest(const std::string& monster);
  static Routine<> cheerAfterDelay(Ref<MonsterProfile3DHandler>);
  void buildCurrentEventDetails(const online::BossHuntEventModel&);
  void buildContinuePanel(const online::BossHuntEventModel&);
  void join();
  GameLogic::Hunt m_hunt;
  RoutineHandle m_roar;
  CALLS(_StartEvent, _LeaveEvent)
  COMPONENT(EventsJoinPanel)
};
}  // namespace PlayerView
