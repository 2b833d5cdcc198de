#include "screens/missions/missions_popup.h"

#include <algorithm>

#include "data/enums/audio_group_type.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "fight/commands/gameplay.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/commands/missions.h"
#include "player/events/player_events.h"
#include "player/missions/mission_system.h"
#include "player/missions/missions.h"
#include "player/profile/player.h"
#include "services/binder.h"
#include "services/task_manager.h"
#include "ui/menus/menu_texts.h"
#include "ui/news/announcement_system.h"
#include "ui/openings/ceremonies.h"
#include "ui/openings/popups.h"
#include "ui/widgets/rows.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"
#include "view/events.h"

namespace PlayerView {
DEFINE_COMPONENT(MissionsPopupContent)

using GameLogic::MissionInstance, GameLogic::MissionSet;

namespace {
MissionSet* currentMissionSet() {
  auto& set = GameLogic::player().progress.CurrentMissionSet;
  return set ? &*set : nullptr;
}

// Claims a mission's reward and shows it, even if the popup closes meanwhile.
Routine<> claim(Ref<MissionInstance> mission) {
  const auto claimed = co_await GameLogic::execute(GameLogic::CmdEndMission(mission));
  co_await showGrantedRewards(claimed.Data());
}
}  // namespace

std::string MissionsPopupContent::title() const { return data::L("MISSIONS_TITLE"); }

void MissionsPopupContent::created() {
  if (SmartText::showsSamples) setEnabled(false);
}
void MissionsPopupContent::enabled() {
  on(GameLogic::playerEvents().MissionSetStarted, &MissionsPopupContent::OnMissionSetStarted);
  on(GameLogic::playerEvents().MissionEnded, &MissionsPopupContent::onMissionEnded);
  if (const auto news = Binder::System<AnnouncementSystem>) news->keepMissionsClosedToday();
}

void MissionsPopupContent::onPreShow() {
  growOnSlimPhones(1600);
  holdWhileShown(GameLogic::Binder::MissionSystem->MissionsAreShown.hold());
  InitialiseMissions();
}

// Fills the list: missions with the most progress first, claimed ones last.
void MissionsPopupContent::InitialiseMissions() {
  MissionSet* set = currentMissionSet();
  MainMission->object().setActive(set);
  TopTimerTm->setActive(set);
  MissionScrollRect->object().setActive(set);
  m_noMissions->setActive(!set);
  if (!set) return;  // the server has not sent any missions yet
  std::vector<MissionInstance*> missions;
  for (auto& mission : set->Instances) {
    if (mission.IsMainMission())
      MainMission->Initialise(&mission);
    else
      missions.push_back(&mission);
  }
  std::ranges::stable_sort(
      missions, [](auto* a, auto* b) { return CompareByCompletion(GameLogic::player().progress, *a, *b); });
  makeRows(m_missionCellList, missions.size(), *MissionRootTm, "UI/Missions/Mission");
  for (size_t i = 0; i < missions.size(); ++i) m_missionCellList[i]->Initialise(missions[i]);
  MissionScrollRect->scrollToShare({0, 1});
  showProgress();
}

// ---- Progress of the missions

void MissionsPopupContent::lateUpdate() {
  if (!m_collecting.running()) showProgress();
}

void MissionsPopupContent::showProgress() {
  const MissionSet* set = currentMissionSet();
  if (!set || !MainMission->Instance()) return;
  for (auto& cell : m_missionCellList) cell->Refresh();
  MainMission->Refresh();
  const int64_t seconds = GameLogic::TimeLeft(*set);
  const std::string timeLeft = MenuHelpers::waitingTimeToString(double(seconds));
  const bool isFirst = GameLogic::IsFirstMissionSet(GameLogic::player().progress);
  const bool isPrinted = MainMission->Instance()->RewardClaimed;
  const int remaining =
      int(set->Instances.size()) - GameLogic::GetNumCompletedMissions(GameLogic::player().progress);
  m_refreshTimer->setActive(!isPrinted && !isFirst);
  MasterCooldownText->text = IconLocaliser::FormatIcon("timer_icon") + " " + timeLeft;
  AllMissionsCompletedDescriptionText->text = seconds > 0 ? data::L("PAPER_NEXT", timeLeft) : "";
  SubtitleText->text =
      isPrinted ? data::L("MISSIONS_ALL_COMPLETED") : data::L("MISSIONS_ALL_PROGRESS", remaining);
}

// ---- Claiming the rewards of missions

void MissionsPopupContent::Collect(MissionView& mission) {
  if (m_collecting.running()) return;
  // Sort the list only after this claim, so that nothing moves under the player's finger.
  m_sorting.stop();
  // Let the fight wait until the popup closes. Otherwise it would go on for a moment between two rewards.
  if (!m_fightWaits) m_fightWaits = GameLogic::holdFight();
  if (&mission != MainMission.get()) viewEvents().RewardCollected();
  start(m_collecting, claimMission(&mission));
}

// Claims a mission's reward and shows its prizes. Then moves the mission to the end of the list.
Routine<> MissionsPopupContent::claimMission(Ref<MissionView> view) {
  const Ref<MissionInstance> mission = view->Instance();
  view->SetUnclaimable();
  co_await Service::Binder::TaskManager->StartTask(claim(mission));
  for (auto& cell : m_missionCellList) cell->Initialise(cell->Instance());
  MainMission->Initialise(MainMission->Instance());
  const bool isTickedOff = mission && mission->RewardClaimed;
  if (isTickedOff) {
    constexpr float lands = 0.16f;  // seconds until the check mark of Animations/UI/Stamped hits the paper
    playSound(data::AudioGroupType::SfxGrpUi_Pips, {.DelayMin = lands, .DelayMax = lands});
  }
  if (isTickedOff) start(m_sorting, moveToEndAfter(0.7, mission));
}

Routine<> MissionsPopupContent::moveToEndAfter(double seconds, Ref<MissionInstance> mission) {
  co_await unscaledSeconds(seconds);
  moveToEnd(mission);
}

// Moves a mission to the end of the list. If it was the last one, sorts the list again.
void MissionsPopupContent::moveToEnd(Ref<MissionInstance> mission) {
  const MissionSet* set = currentMissionSet();
  if (!set || GameLogic::AllMissionsClaimed(*set)) return InitialiseMissions();
  std::vector<Ref<MissionInstance>> missions;
  for (auto& cell : m_missionCellList)
    if (cell->object().active()) missions.push_back(cell->Instance());
  // Also move missions that were claimed shortly before this one.
  std::ranges::stable_partition(missions, [](auto& one) { return !one->RewardClaimed; });
  const auto moved = std::ranges::find(missions, mission);
  if (moved != missions.end()) std::rotate(moved, moved + 1, missions.end());
  for (size_t i = 0; i < missions.size(); ++i) m_missionCellList[i]->Initialise(missions[i]);
  MainMission->Initialise(MainMission->Instance());
}

void MissionsPopupContent::onMissionEnded(Ref<MissionInstance> mission) {
  if (!m_collecting.running()) moveToEnd(mission);
}
}  // namespace PlayerView
