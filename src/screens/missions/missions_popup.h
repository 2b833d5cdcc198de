#pragma once
#include "engine/screens/scroll.h"
#include "screens/missions/mission_cells.h"
#include "ui/menus/menu.h"

namespace PlayerView {
// The popup with the day's missions and the main mission above them.
class MissionsPopupContent : public MenuContent {
 public:
  Ref<MainMissionCell> MainMission;
  Ref<SceneObject> MissionRootTm, TopTimerTm, m_refreshTimer, m_noMissions;
  Ref<ScrollRect> MissionScrollRect;
  Ref<SmartText> SubtitleText, MasterCooldownText, AllMissionsCompletedDescriptionText;
  FIELDS(MainMission, MissionRootTm, TopTimerTm, m_refreshTimer, m_noMissions, MissionScrollRect,
         SubtitleText, MasterCooldownText, AllMissionsCompletedDescriptionText)

  void Collect(MissionView&);

  std::string title() const override;
  void onPreShow() override;
  void onCleanup() override { m_fightWaits.release(); }
  bool onBackgroundOverlayClicked() override { return true; }  // a tap outside the popup does not close it

 private:
  void created() override;
  void enabled() override;
  void lateUpdate() override;
  void OnMissionSetStarted() { InitialiseMissions(); }
  void onMissionEnded(Ref<GameLogic::MissionInstance>);

  void InitialiseMissions();
  void showProgress();
  Routine<> claimMission(Ref<MissionView>);
  Routine<> moveToEndAfter(double seconds, Ref<GameLogic::MissionInstance>);
  void moveToEnd(Ref<GameLogic::MissionInstance>);

  // If there are more cells than missions today, the last cells are hidden.
  std::vector<Ref<MissionCell>> m_missionCellList;
  RoutineHandle m_collecting, m_sorting;
  Token m_fightWaits;  // held from the first claim until the popup closes
  COMPONENT(MissionsPopupContent)
};
}  // namespace PlayerView
