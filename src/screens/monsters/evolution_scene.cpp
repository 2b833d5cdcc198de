#include "screens/monsters/evolution_scene.h"

#include <algorithm>

#include "engine/content/resources.h"
#include "engine/motion/model.h"
#include "player/characters/monster_instance_data.h"
#include "view/audio/monster_voices.h"
#include "view/audio/soundtrack.h"

namespace PlayerView {
DEFINE_COMPONENT(MonsterEvoTimelineController)

namespace {
constexpr double grown = 10;  // when the larger monster begins its last cheer, in seconds of the timeline
}

void MonsterEvoTimelineController::enabled() {
  on(evoSequence().timedLineEvents, &MonsterEvoTimelineController::TimelineEventReceived);
}

void MonsterEvoTimelineController::InitialiseEvoTimeline(const GameLogic::MonsterInstanceData& monster) {
  object().setActive(true);
  m_tier = monster.EvoTier();
  m_slot->SetMonster(data::prefabOf(monster.Id()), m_tier - 1);
  for (auto& part : Parts->findAllWithin<Model>(true)) part->file = "Models/Bites/" + monster.Id();
  const auto adds = std::ranges::find(m_timelineVariableList, m_tier, &EvoTimelineVariables::Tier);
  if (adds == m_timelineVariableList.end()) return;
  Street->setLocalScale(Vector3{1, 1, 1} * adds->Scale);
  resources().instantiate(adds->MaterialObject, *Tier);
}

void MonsterEvoTimelineController::PlayTimeline() {
  for (auto& timeline : object().findAllWithin<Timeline>()) timeline->play();
  Playing = true;
}

void MonsterEvoTimelineController::SkipTimeline() {
  if (!Playing) PlayTimeline();
  for (auto& timeline : object().findAllWithin<Timeline>()) timeline->setTime(grown);
}

bool MonsterEvoTimelineController::isGrowthOver() const { return evoSequence().time() >= grown; }

void MonsterEvoTimelineController::TimelineEventReceived(const std::string& name, const std::string&) {
  // The gallery plays the timeline with a monster of its own, and leaves the slot empty.
  if (const auto view = m_slot->CharacterView()) {
    // After an early tap, the fanfare is skipped, and the music goes on.
    if (name == "Fanfare" && !isGrowthOver()) m_silence = playScreenMusic();
    if (name == "PutOnTrophy") view->TierInMenu = m_tier;
    if (name == "Roar") PlayMonsterVictoryUi(m_slot->CharacterType());
  }
  if (name == "Admired" && !isGrowthOver()) SkipTimeline();
  if (name == "TimelineEnd") _TapToContinue();
}

void MonsterEvoTimelineController::update() {
  if (const auto view = m_slot->CharacterView()) view->Silhouette = Silhouette;
}
}  // namespace PlayerView
