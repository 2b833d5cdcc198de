#pragma once
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "data/looks/screen_art.h"
#include "engine/scene/routine.h"
#include "player/events/gameplay_state.h"
#include "tutorial/conditions.h"
#include "tutorial/finger.h"
#include "ui/menus/dialogue.h"

// The steps of a lesson. Each kind of step is a struct, and a function perform() carries it out. A member
// `what` contains the value that follows the step's name in content/Data/NUF.txt.
namespace Tutorial {
class TutorialLogic;

template <class T>
struct One {
  T what{};
  FIELDS(what)
};
// A step that switches something on or off, such as the slowdown of game time.
struct YesOrNo {
  bool what = true;
  bool mustBeUndoneLater() const { return what; }
  FIELDS(what)
};

// ---- Steps that take no time
struct AddCurrencyAction : One<int> {};  // `what`: the number of coins
struct AnalyticsAction : One<FreeText> {
  // Number of this step for the statistics. The numbers go on from lesson to lesson, beginning at 0.
  int index = -1;
};
struct BlockInputAction : YesOrNo {};
struct CommentAction : One<FreeText> {};
struct CompleteTutorialAction : One<TutorialId> {};
struct DebugLogAction : One<FreeText> {};
struct EnableDistrictBannerAction : One<bool> {
  bool mustBeUndoneLater() const { return !what; }
};
struct EnableWelcomeBackAction : One<bool> {
  bool mustBeUndoneLater() const { return !what; }
};
struct PauseTimeAction : YesOrNo {};
struct SetTabOverrideAction : One<int> {  // `what`: tab on which the store opens next; -1: the store decides
  bool mustBeUndoneLater() const { return what != -1; }
};
struct SetGameStateAction {
  GameLogic::GameplayState what = GameLogic::GameplayState::WAITING;
  FIELDS(what)
};
struct SetUserInputAction : YesOrNo {
  bool mustBeUndoneLater() const { return !what; }
};
struct ToggleSuppliesDarkenatorVisibilityAction : YesOrNo {};
struct UnlockFeatureAction : One<data::FeatureType> {};
struct LockFeatureAction : One<data::FeatureType> {};

// ---- Steps that take time, in steps.cpp
struct SlowTimeAction : YesOrNo {};
struct CloseAllMenusAction : NoValues {};
struct ForceRefreshMonsterButtonsAction : NoValues {};
struct ShowTaskPanelAction : NoValues {};
ENUM(CoroutineTypes, None, WaitForEndOfFrame, WaitForNextFrame)
struct SimpleCoroutineAction : One<CoroutineTypes> {};

// ---- Steps for speech and popups
ENUM(DialogCharacterPositionType, Left, Right)
ENUM(ShowOnPlatformType, Any, Android, iOS)
struct ShowDialogAction {
  TextKey what;
  data::DialogCharacterType character{};
  data::DialogCharacterExpressionType expression{};
  DialogCharacterPositionType side{};
  PlayerView::BubblePositionType bubble{};
  PlayerView::ProgressType progress = PlayerView::ProgressType::TapAnywhere;
  bool leaveOpen = false;
  ShowOnPlatformType onPlatform{};
  FIELDS(what, character, expression, side, bubble, progress, leaveOpen, onPlatform)
};
struct CloseDialogAction : NoValues {};
ENUM(PopupType, RateGame, Notifications, FTO)
struct ShowPopupAction : One<PopupType> {};

// ---- Steps that point at something on the screen, show it or hide it, in point.cpp
// Lets the player tap only this target.
struct ForceInputTargetAction {
  FreeText what;  // the id of the object that the player must tap
  FingerDirection finger{};
  ShapeType shape{};
  bool waitTillActive = false;
  bool resetInputAfterSetToActive = false;
  FIELDS(what, finger, shape, waitTillActive, resetInputAfterSetToActive)
};
ENUM(StatUpgradeType, Attack, Skill, Health)  // in the order of data::squadStats
// Lets the player tap or hold only the button that raises a squad stat, until the stat has reached `level`.
struct ForceUpgradeStatAction {
  FreeText what;
  StatUpgradeType stat{};
  int level = 0;
  FingerDirection finger{};
  ShapeType shape{};
  FIELDS(what, stat, level, finger, shape)
};
struct ShowTutorialTargetAction {
  FreeText what;
  bool showTarget = false;
  FIELDS(what, showTarget)
};

// ---- Steps that wait, in waits.cpp
struct WaitForAllMenusClosedAction : One<bool> {};  // yes: also waits for sliding panels to close
struct WaitForCertainTopmostMenu : One<data::MenuType> {};
// Despite its name, waits until a monster's profile opens. No lesson uses it yet.
struct WaitForRewardsCeremonyAction : NoValues {};
struct WaitForConditionAction {
  TutorialConditions condition;  // must contain exactly one condition
  LINES(condition)
  FIELDS(condition)
};
struct WaitForSecondsAction {
  float what = 0;
  bool realtime = true;
  FIELDS(what, realtime)
};
struct WaitForCanUseSkillAction : NoValues {};
struct WaitForDistrictStartedAction : NoValues {};
struct WaitForDistrictTransitionStartedAction : NoValues {};
struct WaitForEnemiesInRangeAction : NoValues {};
struct WaitForEnemyGroupKilledAction : NoValues {};
struct WaitForPlayerDeathAction : NoValues {};
struct WaitForPlayerReviveAction : NoValues {};
ENUM(PercentageRequirement, Percent_0, Percent_10, Percent_20, Percent_25, Percent_30, Percent_40, Percent_50,
     Percent_60, Percent_70, Percent_75, Percent_80, Percent_90, Percent_100)
struct WaitForEnemyPercentageKilledAction : One<PercentageRequirement> {};
struct WaitForBossAvailableAction : NoValues {};
struct WaitForBossIntroAction : NoValues {};
ENUM(HealthPercentage, Percent_75, Percent_50, Percent_25, Percent_0)
struct WaitForBossHealthAction {
  HealthPercentage what{};
  // The last district, counted from 1, in which the lesson waits until the boss has lost enough health. With
  // -1, the lesson never waits.
  int district = -1;
  FIELDS(what, district)
};
struct WaitForBossChestAnimationCompleteAction : NoValues {};
struct WaitForTaskPanelBossChests : NoValues {};
ENUM(TransitionStep, BossFightIntroStarted, BossFightStarted, VictoryAnimationStarted, DistrictOutroStarted,
     DistrictLoadingStarted, DistrictIntroStarted, GameplayStarted)
struct WaitForTransitionStepAction {
  TransitionStep what = TransitionStep::BossFightStarted;
  FIELDS(what)
};

// Steps that wait for something in the fight, and during which announcements can be shown.
template <class Action>
concept WaitsForTheFight =
    std::is_same_v<Action, WaitForEnemyPercentageKilledAction> ||
    std::is_same_v<Action, WaitForBossIntroAction> || std::is_same_v<Action, WaitForEnemiesInRangeAction> ||
    std::is_same_v<Action, WaitForBossHealthAction> || std::is_same_v<Action, WaitForTransitionStepAction>;

// ---- All kinds of steps, and the functions that carry them out
struct ATutorialAction {
  using Values =
      std::variant<CommentAction, AddCurrencyAction, AnalyticsAction, BlockInputAction,
                   CompleteTutorialAction, DebugLogAction, EnableDistrictBannerAction,
                   EnableWelcomeBackAction, PauseTimeAction, SetTabOverrideAction, SetGameStateAction,
                   SetUserInputAction, ToggleSuppliesDarkenatorVisibilityAction, UnlockFeatureAction,
                   LockFeatureAction, SlowTimeAction, CloseAllMenusAction, ForceRefreshMonsterButtonsAction,
                   ShowTaskPanelAction, SimpleCoroutineAction, ShowDialogAction, CloseDialogAction,
                   ShowPopupAction, ForceInputTargetAction, ForceUpgradeStatAction, ShowTutorialTargetAction,
                   WaitForAllMenusClosedAction, WaitForCertainTopmostMenu, WaitForRewardsCeremonyAction,
                   WaitForConditionAction, WaitForSecondsAction, WaitForCanUseSkillAction,
                   WaitForDistrictStartedAction, WaitForDistrictTransitionStartedAction,
                   WaitForEnemiesInRangeAction, WaitForEnemyGroupKilledAction, WaitForPlayerDeathAction,
                   WaitForPlayerReviveAction, WaitForEnemyPercentageKilledAction, WaitForBossAvailableAction,
                   WaitForBossIntroAction, WaitForBossHealthAction, WaitForBossChestAnimationCompleteAction,
                   WaitForTaskPanelBossChests, WaitForTransitionStepAction>;
  Kind<Values> kind;
  Values values;

  template <class Action>
  const Action* as() const {
    return std::get_if<Action>(&values);
  }

  static constexpr std::string_view words = "kind, what", lines = "condition";
  template <class Walk>
  void fields(const Walk& see) {
    see("kind", kind);
    kind.selectAlternative(values);
    std::visit([&](auto& action) { action.fields(see); }, values);
  }
};

using Lesson = Ref<TutorialLogic>;
// Each perform() carries out one kind of step.
inline void perform(const CommentAction&, Lesson) {}  // does nothing: the step is only a comment
void perform(const AddCurrencyAction&, Lesson);
void perform(const AnalyticsAction&, Lesson = {});
void perform(const BlockInputAction&, Lesson);
void perform(const CompleteTutorialAction&, Lesson);
void perform(const DebugLogAction&, Lesson);
void perform(const EnableDistrictBannerAction&, Lesson);
void perform(const EnableWelcomeBackAction&, Lesson);
void perform(const PauseTimeAction&, Lesson);
void perform(const SetTabOverrideAction&, Lesson);
void perform(const SetGameStateAction&, Lesson);
void perform(const SetUserInputAction&, Lesson);
void perform(const ToggleSuppliesDarkenatorVisibilityAction&, Lesson);
void perform(const UnlockFeatureAction&, Lesson = {});
void perform(const LockFeatureAction&, Lesson);
Routine<> perform(SlowTimeAction, Lesson);
Routine<> perform(CloseAllMenusAction, Lesson);
Routine<> perform(ForceRefreshMonsterButtonsAction, Lesson);
Routine<> perform(ShowTaskPanelAction, Lesson);
Routine<> perform(SimpleCoroutineAction, Lesson);

Routine<> perform(ShowDialogAction, Lesson);
Routine<> perform(CloseDialogAction, Lesson);
Routine<> perform(ShowPopupAction, Lesson);
void ShowPopup(PopupType);

Routine<> perform(ForceInputTargetAction, Lesson);
Routine<> perform(ForceUpgradeStatAction, Lesson);
Routine<> perform(ShowTutorialTargetAction, Lesson);

// Waits while the game runs at its normal speed, even if the lesson has slowed it down.
Routine<> atNormalSpeed(Routine<> wait, Lesson);
Routine<> perform(WaitForAllMenusClosedAction, Lesson);
Routine<> perform(WaitForCertainTopmostMenu, Lesson);
Routine<> perform(WaitForRewardsCeremonyAction, Lesson);
Routine<> perform(WaitForConditionAction, Lesson);
Routine<> perform(WaitForSecondsAction, Lesson);
Routine<> perform(WaitForCanUseSkillAction, Lesson);
Routine<> perform(WaitForDistrictStartedAction, Lesson);
Routine<> perform(WaitForDistrictTransitionStartedAction, Lesson);
Routine<> perform(WaitForEnemiesInRangeAction, Lesson);
Routine<> perform(WaitForEnemyGroupKilledAction, Lesson);
Routine<> perform(WaitForPlayerDeathAction, Lesson);
Routine<> perform(WaitForPlayerReviveAction, Lesson);
Routine<> perform(WaitForEnemyPercentageKilledAction, Lesson);
Routine<> perform(WaitForBossAvailableAction, Lesson);
Routine<> perform(WaitForBossIntroAction, Lesson);
Routine<> perform(WaitForBossHealthAction, Lesson);
Routine<> perform(WaitForBossChestAnimationCompleteAction, Lesson);
Routine<> perform(WaitForTaskPanelBossChests, Lesson);
Routine<> perform(WaitForTransitionStepAction, Lesson);

// A step that takes no time.
template <class Action>
concept AInstantAction = std::is_void_v<decltype(perform(std::declval<const Action&>(), Lesson()))>;
}  // namespace Tutorial
