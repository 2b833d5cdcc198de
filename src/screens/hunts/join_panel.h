#pragma once
#include "screens/hunts/guest.h"
#include "ui/menus/menu.h"
#include "ui/widgets/super_button.h"

namespace PlayerView {
class MonsterProfile3DHandler;

// The screen on which the player joins or continues a hunt. Behind its EventsJoinPanel stands the hunt's
// monster.
class SlidingJoinBossHuntPanel : public MenuContent {
 public:
  Ref<SceneObject> Frame;  // the part of the screen that shows the hunt's monster in 3D
  FIELDS(Frame)

  void enabled() override;
  void onPreShow() override;
  void onRefresh() override;
  Routine<> onHide() override;
  void onCleanup() override { m_roar.stop(); }

 private:
  void showGuest(const std::string& monster);
  static Routine<> cheerAfterDelay(Ref<MonsterProfile3DHandler>);
  RoutineHandle m_roar;
  COMPONENT(SlidingJoinBossHuntPanel)
};

// Invites the player to join the current hunt, or to continue it.
class EventsJoinPanel : public Component {
 public:
  Ref<SmartText> m_thisEventTimerText, SignName, StoryText, m_thisEventMonsterLogoRes, m_dnaEventLogoImage;
  Ref<SceneObject> Rules, Prize;
  Ref<HuntFamily> Kind;
  Ref<Image> m_dnaEventMaterialImage;
  Ref<SuperButton> m_progressButtonText;

  // Only for players who have joined the hunt before: their rank, and the reward of their next milestone.
  Ref<SceneObject> m_continueContainer, m_buffRewardContainer, m_monsterRewardContainer;
  Ref<SmartText> m_rankingLabelText, m_milestoneRewardLabel, m_milestoneCardRewardText, m_dnaRewardText;
  Ref<Image> m_monsterRewardImage, m_dnaRewardImage, m_dnaGlowImage;
  FIELDS(m_thisEventTimerText, SignName, StoryText, m_thisEventMonsterLogoRes, Rules, Prize, Kind,
         m_dnaEventMaterialImage, m_dnaEventLogoImage, m_progressButtonText, m_continueContainer,
         m_buffRewardContainer, m_monsterRewardContainer, m_rankingLabelText, m_milestoneRewardLabel,
         m_milestoneCardRewardText, m_dnaRewardText, m_monsterRewardImage, m_dnaRewardImage, m_dnaGlowImage)

  void BuildCurrentEventDetails(const GameLogic::Hunt&);
  void BuildContinuePanel(const online::BossHuntEventModel&);
  void _StartEvent();
  void _LeaveEvent();

 private:
  void update() override;
  MenuContent& panel() const { return *object().findHere<SlidingJoinBossHuntPanel>(); }
  void join();
  GameLogic::Hunt m_hunt;
  CALLS(_StartEvent, _LeaveEvent)
  COMPONENT(EventsJoinPanel)
};
}  // namespace PlayerView
