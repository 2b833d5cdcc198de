#include "tutorial/tutorial_manager.h"

#include "engine/content/check.h"
#include "engine/loop/trace.h"
#include "fight/events/flow_events.h"
#include "fight/phases/time_system.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/commands/save.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/gameplay_holds.h"
#include "player/profile/feature_locker.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/tables/content.h"
#include "tutorial/tutorial_system.h"
#include "ui/news/announcement_system.h"
#include "view/binder.h"

namespace Tutorial {
using GameLogic::player;
using PlayerView::AnnouncementSystem;
using View = PlayerView::Binder;

namespace {
// Returns for each feature the district in which a lesson unlocks it, counted from 0.
std::map<data::FeatureType, int> CreateFeaturesUnlockedByDistrictLookup(const TutorialDataFile& file) {
  std::map<data::FeatureType, int> districts;
  for (auto& lesson : file.m_allTutorials) {
    const auto district = lesson.district();
    if (!lesson.m_isEnabled || !district) continue;
    for (auto& action : lesson.m_actions) {
      const auto* unlock = action.as<UnlockFeatureAction>();
      if (!unlock) continue;
      const auto [known, isNew] = districts.try_emplace(unlock->what, *district);
      if (!isNew) known->second = std::min(known->second, *district);
    }
  }
  return districts;
}

// Whether the player's progress with the lessons of version `saved` stays valid for the lessons of `version`.
bool keepsProgress(int saved, int version) {
  constexpr std::pair<int, int> steps[] = {{4, 5}, {7, 8}, {8, 9}, {9, 10}, {10, 11}, {11, 12}};
  return saved <= 0 || version <= 1 || saved == version ||
         std::ranges::find(steps, std::pair(saved, version)) != std::end(steps);
}
}  // namespace

Ref<TutorialManager> tutorials() { return View::System<TutorialManager>; }

void TutorialManager::created() {
  m_file = GameLogic::content().load<TutorialDataFile>(TutorialDataFile::resource);
  for (auto& data : m_file.m_allTutorials) {
    m_allTutorials.emplace_back(data);
    for (auto& action : data.m_actions) {
      if (auto* step = std::get_if<AnalyticsAction>(&action.values)) step->index = ++m_lastAnalyticsIndex;
    }
  }
  if (GameLogic::Binder::FeatureLocker)
    GameLogic::Binder::FeatureLocker->UnlockDistricts = CreateFeaturesUnlockedByDistrictLookup(m_file);
}

void TutorialManager::enabled() {
  on(GameLogic::gameplayEvents().PlayerInitialized, &TutorialManager::onPlayerInitialized);
  on(GameLogic::flowEvents().FloorTransitionStarted, &TutorialManager::startLessonAtDistrictEnd);
}

void TutorialManager::disabled() {
  endLesson(m_main);
  endLesson(m_contextual);
}

// ---- Queries about lessons

Ref<TutorialLogic> TutorialManager::find(std::string_view id) {
  const auto found = std::ranges::find(m_allTutorials, id, &TutorialLogic::TutorialId);
  return found == m_allTutorials.end() ? Ref<TutorialLogic>() : *found;
}
bool TutorialManager::IsTutorialFinished(std::string_view id) const {
  return std::ranges::any_of(m_allTutorials,
                             [id](auto& one) { return one.TutorialId() == id && one.IsCompleted(); });
}
bool TutorialManager::IsForcingUserInput() const {
  return m_main.lesson && m_main.lesson->isCurrentAction<ForceInputTargetAction>();
}
bool TutorialManager::IsWaitingForWaitingCondition() const {
  const auto* step = m_main.lesson ? m_main.lesson->CurrentAction() : nullptr;
  return step &&
         std::visit([]<class Action>(const Action&) { return WaitsForTheFight<Action>; }, step->values);
}

bool TutorialManager::isAnotherLessonTalking(Ref<TutorialLogic> lesson) const {
  return std::ranges::any_of(std::array{m_main.lesson, m_contextual.lesson}, [lesson](auto& other) {
    return other && other != lesson && other->holds.bubble;
  });
}

// ---- Loading, saving, skipping and resetting lessons

void TutorialManager::Load() {
  endLesson(m_main);
  endLesson(m_contextual);
  int& saved = player().progress.CumulativeHeroStats->TutorialVersion;
  const bool keeps = keepsProgress(saved, Version());
  saved = Version();
  if (!keeps) return Skip();
  const auto& progress = player().progress;
  for (auto& lesson : m_allTutorials) {
    if (progress.hasCompletedTutorial(lesson.TutorialId()))
      lesson.MarkComplete();
    else
      lesson.CurrentState = TutorialStates::Idle;
  }
}

void TutorialManager::onPlayerInitialized() {
  Load();
  Activate();
}

void TutorialManager::saveIfCompleted(const TutorialLogic& lesson) {
  auto& completed = player().progress.CompletedTutorials;
  if (!lesson.IsCompleted() || std::ranges::count(completed, lesson.TutorialId())) return;
  completed.push_back(lesson.TutorialId());
  GameLogic::playerEvents().TutorialCompleted(lesson.TutorialId());
  GameLogic::execute(GameLogic::CmdSavePlayerDataToOnlineStorage());
}

void TutorialManager::skipLesson(TutorialLogic& lesson) {
  lesson.MarkComplete();
  saveIfCompleted(lesson);
}

void TutorialManager::Skip() {
  endLesson(m_main);
  endLesson(m_contextual);
  auto& completed = player().progress.CompletedTutorials;
  for (auto& lesson : m_allTutorials) {
    lesson.MarkComplete();
    if (!std::ranges::count(completed, lesson.TutorialId())) completed.push_back(lesson.TutorialId());
  }
  GameLogic::execute(GameLogic::CmdSavePlayerDataToOnlineStorage());
}

void TutorialManager::INTERNAL_MarkAndSaveCompleted(std::string_view id) {
  const auto lesson = find(id);
  if (!lesson) return;
  lesson->CurrentState = TutorialStates::Completed;
  saveIfCompleted(*lesson);
}
void TutorialManager::ResetTutorial(std::string_view id) {
  const auto lesson = find(id);
  if (!lesson) return;
  for (Slot* slot : {&m_main, &m_contextual}) {
    if (slot->lesson == lesson) endLesson(*slot);
  }
  lesson->CurrentState = TutorialStates::Idle;
}
void TutorialManager::ResetAll(bool saveProfile) {
  endLesson(m_main);
  endLesson(m_contextual);
  for (auto& lesson : m_allTutorials) lesson.CurrentState = TutorialStates::Idle;
  if (saveProfile) GameLogic::execute(GameLogic::CmdSavePlayerDataToOnlineStorage());
}

// ---- Starting lessons

bool TutorialManager::canStartLesson() const {
  const auto news = View::System<AnnouncementSystem>;
  return m_isActive && news && news->mayOpenNow(PlayerView::Speaker::Lesson);
}

// Whether the main lesson runs and does not just wait for something in the fight, such as a boss.
bool TutorialManager::isLessonRunningNotWaiting() const {
  return IsTutorialActive() && !IsWaitingForWaitingCondition();
}

void TutorialManager::update() {
  if (canStartLesson()) {
    startNextLesson();
    startContextualLesson();
  }
  if (!isLessonRunningNotWaiting()) m_silence.release();
  if (isLessonRunningNotWaiting() && !m_silence) m_silence = View::System<AnnouncementSystem>->silent.hold();
}

// Starts the first lesson that can begin now, and skips lessons that the player no longer needs.
void TutorialManager::startNextLesson() {
  const TutorialLogic* before = nullptr;
  for (auto& lesson : m_allTutorials) {
    const bool isPast = lesson.CheckSkipConditions();
    if (isPast && (before ? before : &lesson)->IsCompleted())
      skipLesson(lesson);
    else if (!m_main.lesson && lesson.CheckStartConditions())
      begin(m_main, lesson);
    before = &lesson;
  }
}

void TutorialManager::startContextualLesson() {
  for (auto& lesson : m_allTutorials) {
    if (!lesson.Data.m_isContextual) continue;
    if (lesson.CheckSkipConditions())
      skipLesson(lesson);
    else if (!m_contextual.lesson && lesson.CheckStartConditions())
      begin(m_contextual, lesson);
  }
}

void TutorialManager::startLessonAtDistrictEnd(bool isBossTransition) {
  if (isBossTransition || m_main.lesson) return;
  const auto next = std::ranges::find_if(m_allTutorials, &TutorialLogic::CheckStartAtEndofDistrictConditions);
  if (next != m_allTutorials.end()) begin(m_main, *next);
}

// ---- Running lessons

void TutorialManager::begin(Slot& slot, TutorialLogic& lesson) {
  slot.lesson = lesson;
  lesson.CurrentState = TutorialStates::Running;
  if (&slot == &m_main) {
    player().progress.RunningTutorial = lesson.TutorialId();
    m_rageWaits = GameLogic::gameplayHolds().rageMustWait.hold();
  }
  trace("TutorialStarted", {{"id", lesson.TutorialId()}});
  start(slot.playing, play(&slot, lesson));
}

Routine<> TutorialManager::play(Slot* slot, Ref<TutorialLogic> lesson) {
  // End the lesson also if a step throws.
  Token end([this, slot] { endLesson(*slot); });
  co_await lesson->play();
  trace("TutorialEnded", {{"id", lesson->TutorialId()}});
  end.release();
  saveIfCompleted(*lesson);
  start(TempBlockInput());
}

// Ends the slot's lesson, even in the middle of a step, and releases all that it holds, such as the player's
// input.
void TutorialManager::endLesson(Slot& slot) {
  if (const auto lesson = std::exchange(slot.lesson, {})) lesson->TidyUp();
  if (&slot == &m_main) {
    if (GameLogic::Binder::GameState.Player) player().progress.RunningTutorial.clear();
    m_rageWaits.release();
  }
  slot.playing.stop();
}

// ---- Blocking the player's input

Token TutorialManager::ForceBlockInput() {
  using PlayerView::InputSystem;
  const auto input =
      std::make_shared<Token>(View::System<InputSystem>->disable(InputSystem::Layer::FtueTutorial));
  const auto block = std::make_shared<Token>(m_block.hold());
  return Token([input, block] {
    input->release();
    block->release();
  });
}
// Ignores taps for a moment: after the last tap that a lesson wanted, a second one would hit something else.
Routine<> TutorialManager::TempBlockInput() {
  const Token blocked = ForceBlockInput();
  co_await unscaledSeconds(0.25);
}
}  // namespace Tutorial
