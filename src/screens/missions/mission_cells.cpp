#include "screens/missions/mission_cells.h"

#include <algorithm>

#include "data/economy/missions.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "engine/formats/utf8.h"
#include "player/game_state.h"
#include "player/missions/missions.h"
#include "player/profile/player.h"
#include "screens/missions/mission_prizes.h"
#include "screens/missions/missions_popup.h"

namespace PlayerView {
DEFINE_COMPONENT(MissionCell)
DEFINE_COMPONENT(MainMissionCell)
DEFINE_COMPONENT(EventMissionCell)

using GameLogic::GoalProgress, GameLogic::MissionInstance;

namespace {
const GameLogic::Progress& playersProgress() { return GameLogic::player().progress; }
}  // namespace

// ---- MissionView, the base of the cells that show a mission

void MissionView::Initialise(Ref<MissionInstance> mission) {
  m_mission = mission;
  if (!mission) return;
  const bool isReady = GameLogic::IsReadyToClaim(playersProgress(), *mission);
  setState(mission->RewardClaimed ? State::RewardClaimed : isReady ? State::ReadyToClaim : State::InProgress);
  showProgress(GameLogic::GetMissionProgress(playersProgress(), *mission));
}

void MissionView::setState(State state) {
  m_canRefresh = state == State::InProgress;
  show(state);
}

void MissionView::Refresh() {
  if (!m_mission || !m_canRefresh) return;
  const GoalProgress advance = GameLogic::GetMissionProgress(playersProgress(), *m_mission);
  showProgress(advance);
  if (advance.isComplete()) setState(State::ReadyToClaim);
}

std::string MissionView::remainingText(const GoalProgress& advance) const {
  const double left = std::max(advance.required - advance.done, 0.0);
  return data::L("MISSIONS_PROGRESS_LEFT", static_cast<int64_t>(left));
}

void MissionView::_OnCollectReward() {
  if (const auto popup = object().findHereOrAbove<MissionsPopupContent>())
    popup->Collect(*this);
  else
    openAbove(menus::Missions{});
}

// ---- Cells for the missions of the day

void MissionCell::show(State state) {
  const MissionInstance& mission = *Instance();
  const bool isReady = state == State::ReadyToClaim || state == State::BeingClaimed;
  const bool isClaimed = state == State::RewardClaimed;
  Backing->setActive(!isClaimed);
  BackingCompleted->setActive(isClaimed);
  m_icon->sprite = mission.Mission->m_icon;
  m_icon->grey = isClaimed ? 0.7f : 0;
  m_icon->alpha = isClaimed ? 0.7f : 1;
  Description->text =
      GameLogic::GetFormattedMissionDescription(*mission.Mission, mission.Mission->m_requirement);
  ProgressBar->object().setActive(!isReady);
  ProgressBarText->object().setActive(!isClaimed);
  CollectCTAButton->object().setActive(isReady);
  CollectCTAButton->interactable = state == State::ReadyToClaim;
  CompletedCheckmark->setActive(isClaimed);
  RewardsRoot->setActive(!isClaimed);
  showSmallPrizes(*RewardsRoot, MissionUtils::MakeMissionVisualInformationList(mission.RewardId));
}

void MissionCell::showProgress(const GoalProgress& advance) {
  ProgressBar->setNormalizedValue(advance.share);
  ProgressBarText->text = remainingText(advance);
}

void MissionCell::_OnInspectReward() {
  if (Instance()) openAbove(menus::MissionPrize{.rewardId = Instance()->RewardId});
}

// ---- The cell of the main mission

void MainMissionCell::show(State state) {
  const bool isReady = state == State::ReadyToClaim || state == State::BeingClaimed;
  const bool isClaimed = state == State::RewardClaimed;
  m_allMissionsCompletePanel->setActive(isClaimed);
  m_missionCompletedCheck->setActive(isClaimed);
  m_missionSubheading->setActive(!isClaimed);
  m_rewardsPanel->setActive(!isClaimed && !isReady);
  m_rewardsToGoText->object().setActive(state == State::InProgress);
  m_collectButton->object().setActive(isReady);
  m_collectButton->interactable = state == State::ReadyToClaim;
  showSmallPrizes(*m_rewardsPanel, MissionUtils::MakeMissionVisualInformationList(Instance()->RewardId));
}

// Shows more of the photo in colour for each claimed mission. Animates the change, unless the cell has just
// appeared.
void MainMissionCell::showProgress(const GoalProgress& advance) {
  m_rewardsToGoText->text = remainingText(advance);
  const float before = std::exchange(m_shownShare, advance.share);
  if (before == -1)
    m_progressBar->setNormalizedValue(advance.share);
  else if (before != advance.share)
    m_progressBar->animateToNormalizedValue(advance.share, {.duration = 0.5});
}

// ---- Missions of events

void EventMissionCell::refresh(const MissionInstance& mission, const std::string& title) {
  const double required = mission.Mission->m_requirement;
  const GoalProgress advance = GameLogic::GetMissionProgress(playersProgress(), mission);
  const bool isDone = advance.isComplete();
  Title->text = upperCase(title);
  Description->text = isDone ? data::L("MISSION_COMPLETED")
                             : GameLogic::GetFormattedMissionDescription(*mission.Mission, required);
  ProgressBarText->text = BigNumberFormatter::NumberToString(std::min(advance.done, required), 0, true) +
                          " / " + BigNumberFormatter::NumberToString(required, 0, true);
  ProgressBar->setNormalizedValue(advance.share);
  ProgressBar->Fill->colour = Colour::named(isDone ? "gold" : "green");
  const auto prizes = MissionUtils::MakeMissionVisualInformationList(mission.RewardId);
  RewardsRoot->setActive(!isDone && !prizes.empty());
  if (!prizes.empty())
    RewardCell->show(prizes.front().art->SmallSprite,
                     "x" + App::ConfigMissions::GetMissionRewardTitle({}, prizes.front().quantity));
}
}  // namespace PlayerView
