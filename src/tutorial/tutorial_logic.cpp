#include "tutorial/tutorial_logic.h"

#include "data/config/app.h"
#include "engine/loop/trace.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/game_state.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "tutorial/tutorial_manager.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace Tutorial {
namespace {
bool isOneOf(const std::string& id, std::initializer_list<std::string_view> ids) {
  return std::ranges::find(ids, id) != ids.end();
}
bool teachesToEnhance(const std::string& id) {
  return isOneOf(id, {"Enhance Monster 1", "Enhance Monster 2"});
}
bool teachesToLevel(const std::string& id) { return isOneOf(id, {"LVL Up Monster 1", "LVL Up Monster 2"}); }

// Whether the lesson teaches to evolve monsters or to raise their levels, and the player has already done
// that.
bool hasDoneWhatLessonTeaches(const std::string& id) {
  return (teachesToEnhance(id) && MonstersEnhancedCondition::IsMet()) ||
         (teachesToLevel(id) && MonstersLeveledCondition::IsMet());
}

bool hasDinoMaterial(data::EvoMaterialType type) {
  return GameLogic::player().wallet.GetMonsterEvoMaterials("dino", type) >= 1;
}
bool isCraftingLessonUseless() {
  return GameLogic::player().progress.CumulativeHeroStats->MaterialsCrafted > 0 ||
         hasDinoMaterial(data::EvoMaterialType::Rare) || !hasDinoMaterial(data::EvoMaterialType::Epic);
}
}  // namespace

const ATutorialAction* TutorialLogic::CurrentAction() const {
  const auto index = size_t(m_actionIndex);
  return index < Data.m_actions.size() ? &Data.m_actions[index] : nullptr;
}

// ---- When the lesson begins, or is skipped

bool TutorialLogic::CheckStartConditions() const {
  if (!Data.m_isEnabled || CurrentState != TutorialStates::Idle || hasDoneWhatLessonTeaches(TutorialId()))
    return false;
  if (TutorialId() == "District 31 Start" && GameLogic::player().squad.BerserkActive) return false;
  return TutorialListUtils::AllConditionsMet(Data.m_conditions, ComparisionMethod::And);
}

bool TutorialLogic::CheckSkipConditions() const {
  if (!Data.m_isEnabled || CurrentState != TutorialStates::Idle) return false;
  const std::string& id = TutorialId();
  const auto hasReached = DistrictStartedCondition::IsMet;  // takes districts counted from 0
  if (id == "Gacha 3") return hasReached(6) && GachaCountCondition::IsMetHigherAndEqual(3);
  if (id == "Crafting") return hasReached(6) && isCraftingLessonUseless();
  if (id == "Gacha 4" || teachesToLevel(id)) return hasReached(9) && MonstersLeveledCondition::IsMet();
  const bool hasGrown = hasReached(3) && MonstersEnhancedCondition::IsMet();
  if (teachesToEnhance(id) && hasGrown) return true;
  if (id == "Gacha 2" && (hasGrown || GachaCountCondition::IsMetHigherAndEqual(2))) return true;
  const auto comparison = Data.m_oneSkipCondition ? ComparisionMethod::Or : ComparisionMethod::And;
  return !Data.m_skipConditions.empty() &&
         TutorialListUtils::AllConditionsMet(Data.m_skipConditions, comparison);
}

bool TutorialLogic::CheckStartAtEndofDistrictConditions() const {
  const auto run = GameLogic::activeRun();
  if (!Data.m_isEnabled || !Data.m_canTriggerAtEndOfDistrict || CurrentState != TutorialStates::Idle ||
      !run || hasDoneWhatLessonTeaches(TutorialId()))
    return false;
  // If the lesson requires several other lessons, only the last one in `m_conditions` counts here.
  // CheckStartConditions() checks them all later.
  bool isPreviousDone = false, isDistrictNext = false;
  for (auto& condition : Data.m_conditions) {
    if (const auto* before = condition.as<TutorialCompletedCondition>())
      isPreviousDone = before->IsConditionMet();
    if (const auto* where = condition.as<DistrictStartedCondition>())
      isDistrictNext = run->Floor + 1 == where->District();
  }
  return isPreviousDone && isDistrictNext;
}

// ---- Running and ending the lesson

// Whether a ForceInputTarget step follows before the speech bubble closes. Then the player must read the
// words and tap only what the lesson points at.
bool TutorialLogic::pointsBeforeDialogCloses() const {
  for (auto step = size_t(m_actionIndex); step < Data.m_actions.size(); ++step) {
    if (const auto* target = Data.m_actions[step].as<ForceInputTargetAction>())
      return !target->waitTillActive;
    if (Data.m_actions[step].as<CloseDialogAction>()) break;
  }
  return false;
}

bool TutorialLogic::pointsInNextStep() const {
  const auto isOver = [](const ATutorialAction& step) {
    const auto* slow = step.as<SlowTimeAction>();
    return step.as<CloseDialogAction>() || step.as<SetTabOverrideAction>() || (slow && !slow->what);
  };
  const auto next =
      std::find_if_not(Data.m_actions.begin() + m_actionIndex + 1, Data.m_actions.end(), isOver);
  return next != Data.m_actions.end() &&
         (next->as<ForceInputTargetAction>() || next->as<ForceUpgradeStatAction>());
}

Routine<> TutorialLogic::play() {
  CurrentState = TutorialStates::Running;
  // Set `District`, which the step WaitForEnemyPercentageKilled needs, from the lesson's skip conditions.
  for (auto& condition : Data.m_skipConditions) {
    // A lesson for district 1 has the skip condition `DistrictStarted 2`. District() returns one less: 1.
    if (const auto* next = condition.as<DistrictStartedCondition>()) District = next->District();
  }
  const Ref<TutorialLogic> self = this;
  for (m_actionIndex = 0; m_actionIndex < int(Data.m_actions.size()); ++m_actionIndex) {
    if (const auto* words = Data.m_actions[size_t(m_actionIndex)].as<ShowDialogAction>()) {
      // Wait for the end of another lesson's speech: there is only one speech bubble.
      co_await until([self] { return !tutorials()->isAnotherLessonTalking(self); });
      if (words->progress == PlayerView::ProgressType::ForcedAction && pointsBeforeDialogCloses())
        holds.untilShown = tutorials()->ForceBlockInput();
    }
    trace("TutorialStep", {{"id", TutorialId()}, {"step", m_actionIndex + 1}});
    std::optional<Routine<>> takesTime;
    std::visit(
        [&]<class Action>(const Action& action) {
          if constexpr (AInstantAction<Action>)
            perform(action, self);
          else
            takesTime = perform(action, self);
        },
        Data.m_actions[size_t(m_actionIndex)].values);
    if (takesTime) co_await std::move(*takesTime);
  }
  if (!IsCompleted())
    CurrentState = Data.m_saveOnComplete ? TutorialStates::Completed : TutorialStates::UnsavedComplete;
}

void TutorialLogic::unlockOwnFeatures() {
  // Keep the features of a disabled lesson locked: their screens may not exist yet.
  if (!Data.m_isEnabled) return;
  for (auto& action : Data.m_actions) {
    if (const auto* unlock = action.as<UnlockFeatureAction>()) perform(*unlock);
  }
}

namespace {
// Whether the player needs this step at each start of the game, even if the lesson was skipped.
bool isNeededAtEachStart(PopupType popup) {
  // The step `FTO` unlocks the offers. Keep them locked if a cheat skips all lessons: an offer would cover
  // what a script taps.
  if (popup == PopupType::FTO) return !App::ConfigApp::CHEAT_SKIP_TUTORIALS;
  // The step `Notifications` does nothing yet. It will register the phone for push notifications when the
  // game has a service for them.
  return popup == PopupType::Notifications;
}
}  // namespace

void TutorialLogic::MarkComplete() {
  CurrentState = TutorialStates::Completed;
  unlockOwnFeatures();
  if (!Data.m_isEnabled) return;
  for (auto& action : Data.m_actions) {
    if (const auto* reached = action.as<AnalyticsAction>()) perform(*reached);
    const auto* popup = action.as<ShowPopupAction>();
    if (popup && isNeededAtEachStart(popup->what)) ShowPopup(popup->what);
  }
}

void TutorialLogic::TidyUp() {
  const auto menus = PlayerView::Binder::System<PlayerView::MenuSystem>;
  if (holds.tab && menus) menus->TutorialTabOverride = -1;
  if (holds.veil && menus) menus->StoreIsVeiled = false;
  const bool bubble = holds.bubble;
  holds = {};
  if (bubble && tutorials()) tutorials()->start(perform(CloseDialogAction{}, Lesson()));
}
}  // namespace Tutorial
