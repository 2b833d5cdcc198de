// Steps in which a lesson waits for something.
#include <cmath>

#include "data/enums/menu_type.h"
#include "data/enums/task_panel_item_type.h"
#include "data/world/maps.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/queries.h"
#include "fight/events/combat_events.h"
#include "fight/events/flow_events.h"
#include "fight/phases/time_system.h"
#include "flow/transition_system.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/profile/district_utils.h"
#include "tutorial/tutorial_logic.h"
#include "tutorial/tutorial_manager.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/menus/menu_system.h"
#include "ui/stage/stage_screen.h"
#include "view/binder.h"
#include "view/events.h"

namespace Tutorial {
using data::MenuType;
using GameLogic::activeMonster, GameLogic::activeRun, GameLogic::combatEvents, GameLogic::flowEvents,
    GameLogic::gameplayEvents, GameLogic::GameplayState, GameLogic::player;
using PlayerView::MenuSystem, PlayerView::viewEvents;
using View = PlayerView::Binder;

namespace {
bool isIn(std::initializer_list<GameplayState> states) {
  const auto run = activeRun();
  return run && std::ranges::find(states, run->CurrentGameplayState) != states.end();
}

// Listens to two events, and remembers whether one of them has been raised.
class EitherEvent {
 public:
  EitherEvent(auto& one, auto& other) {
    const auto remember = [raised = m_raised](auto&&...) { *raised = true; };
    m_one = one.connect(remember);
    m_other = other.connect(remember);
  }
  bool raised() const { return *m_raised; }

 private:
  std::shared_ptr<bool> m_raised = std::make_shared<bool>(false);
  Subscription m_one, m_other;
};
}  // namespace

// ---- Waiting for menus

namespace {
Routine<> untilMenusStandStill() { co_await View::System<MenuSystem>->untilNoTransition(); }
Routine<> untilNoBannerIsShown() {
  co_await until([] { return !PlayerView::isCurtainOrBannerShown(); });
}
}  // namespace

Routine<> perform(WaitForAllMenusClosedAction step, Lesson lesson) {
  const auto menus = View::System<MenuSystem>;
  const auto isClosed = [menus, step] {
    return !menus->InTransition() && (menus->topmostActiveMenuType() == MenuType::NONE ||
                                      (!step.what && NoMenuOpenCondition().IsConditionMet()));
  };
  while (!isClosed()) {
    // The animations of menus and banners need the normal speed.
    if (menus->InTransition()) co_await atNormalSpeed(untilMenusStandStill(), lesson);
    if (PlayerView::isCurtainOrBannerShown()) co_await atNormalSpeed(untilNoBannerIsShown(), lesson);
    co_await nextFrame();
  }
}
Routine<> perform(WaitForCertainTopmostMenu step, Lesson) {
  co_await until([step] { return View::System<MenuSystem>->topmostActiveMenuType() == step.what; });
}
Routine<> perform(WaitForRewardsCeremonyAction, Lesson) {
  co_await next(viewEvents().MenuChanged,
                [](auto&, const PlayerView::MenuPlace& now) { return now.menu == MenuType::MonsterProfile; });
}

// ---- Waiting for conditions and seconds

Routine<> perform(WaitForConditionAction step, Lesson) {
  co_await until(
      [step] { return TutorialListUtils::AllConditionsMet(step.condition, ComparisionMethod::And); });
}
Routine<> perform(WaitForSecondsAction step, Lesson) {
  co_await (step.realtime ? unscaledSeconds(step.what) : seconds(step.what));
}

// ---- Waiting for districts and fights

Routine<> perform(WaitForCanUseSkillAction, Lesson) {
  co_await until([] {
    const auto monster = activeMonster();
    return activeRun() && monster && !monster->IsExecutingSkill && !monster->IsExecutingAnimation;
  });
}
Routine<> perform(WaitForDistrictStartedAction, Lesson) {
  if (!activeRun()) {
    co_await until([] { return bool(activeRun()); });
    co_await nextFrame();
  }
  co_await until([] { return isIn({GameplayState::ACTION, GameplayState::START_CEREMONY_STEP2}); });
}
Routine<> perform(WaitForDistrictTransitionStartedAction, Lesson) {
  co_await next(flowEvents().FloorTransitionStarted);
}
Routine<> perform(WaitForEnemyGroupKilledAction, Lesson) { co_await next(gameplayEvents().EnemyGroupKilled); }

Routine<> perform(WaitForEnemiesInRangeAction, Lesson) {
  constexpr float near = 2;
  co_await until([] {
    const auto monster = activeMonster();
    const auto enemy = GameLogic::activeRoom() && monster ? GameLogic::getClosestEnemyCharacter(*monster)
                                                          : GameLogic::Fighter();
    return enemy && distance(monster->position(), enemy->position()) <= near;
  });
}

Routine<> perform(WaitForPlayerDeathAction, Lesson) {
  co_await next(gameplayEvents().GameplayStateChanged,
                [](GameplayState, GameplayState now) { return now == GameplayState::REVIVAL; });
}
Routine<> perform(WaitForPlayerReviveAction, Lesson) {
  const EitherEvent revived(flowEvents().PlayerRevived, flowEvents().FloorTransitionEnded);
  co_await until([&revived] { return revived.raised() && !PlayerView::isCurtainOrBannerShown(); });
}

// Waits until the player has made `step.what` (for example 50 %) of the kills that are needed to call the
// boss, or has reached the next district.
Routine<> perform(WaitForEnemyPercentageKilledAction step, Lesson lesson) {
  static constexpr float shares[] = {0.0f, 0.1f, 0.2f,  0.25f, 0.3f, 0.4f, 0.5f,
                                     0.6f, 0.7f, 0.75f, 0.8f,  0.9f, 1.0f};
  const int district = lesson->District;
  const auto* defended = GameLogic::DistrictUtils::GetMapDataForDistrict(player(), district - 1);
  const int wanted =
      defended ? int(shares[size_t(step.what)] * float(defended->m_groupsRequiredToProgress)) : 0;
  co_await until([district, wanted] {
    const auto& progress = player().progress;
    return district < progress.getCurrentFloor() + 1 ||
           progress.MinionsKilledSinceLastRoomCompletion >= wanted;
  });
}

// ---- Waiting for bosses and their chests

Routine<> perform(WaitForBossAvailableAction, Lesson) {
  co_await until([] { return activeRun() && activeRun()->canManuallySummonFloorBoss(); });
}
Routine<> perform(WaitForBossIntroAction, Lesson) { co_await next(viewEvents().BossAnnouncementEnded); }

Routine<> perform(WaitForBossHealthAction step, Lesson) {
  static constexpr double shares[] = {0.75, 0.5, 0.25, 0};
  const auto isHurt = std::make_shared<bool>(false);
  const Subscription heard = combatEvents().CharacterDealtDamage.connect(
      [isHurt, share = shares[size_t(step.what)]](const GameLogic::DealtDamage& blow) {
        *isHurt |= blow.target && blow.target->IsBoss && blow.target->CurrentHpNormalized() <= share;
      });
  co_await until(
      [isHurt, step] { return *isHurt || player().progress.getCurrentFloor() + 1 > step.district; });
}

Routine<> perform(WaitForBossChestAnimationCompleteAction, Lesson) {
  const auto tasks = View::DungeonHud->TaskPanel;
  const Token shown = tasks->ForceOn();
  co_await until([tasks] {
    return !tasks->IsRewardIntroAnimationActive() && tasks->holds(data::TaskPanelItemType::BossChestDrop);
  });
}
Routine<> perform(WaitForTaskPanelBossChests, Lesson) {
  const auto tasks = View::DungeonHud->TaskPanel;
  const Token shown = tasks->ForceOn();
  co_await until([tasks] { return tasks->holds(data::TaskPanelItemType::BossChestDrop); });
}

// ---- Waiting for transitions

Routine<> perform(WaitForTransitionStepAction step, Lesson) {
  using enum TransitionStep;
  switch (step.what) {
    case BossFightIntroStarted: co_await next(viewEvents().BossAnnouncementStarted); break;
    case BossFightStarted: co_await next(viewEvents().BossAnnouncementEnded); break;
    case VictoryAnimationStarted: {
      const EitherEvent started(viewEvents().CharacterVictory, flowEvents().MonsterTransitionOutStarted);
      co_await until([&started] { return started.raised(); });
      break;
    }
    case DistrictOutroStarted: co_await next(viewEvents().MoodChangeStarted); break;
    case DistrictLoadingStarted: co_await next(viewEvents().DistrictLoadStarted); break;
    case DistrictIntroStarted: co_await next(viewEvents().DistrictTransitionOutroEffectStarted); break;
    case GameplayStarted:
      co_await next(gameplayEvents().GameplayStateChanged, [](GameplayState, GameplayState now) {
        return now == GameplayState::START_CEREMONY_STEP1 || now == GameplayState::START_CEREMONY_STEP2 ||
               now == GameplayState::ACTION;
      });
  }
}
}  // namespace Tutorial
