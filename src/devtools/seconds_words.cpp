// The command "whose" writes to the trace how the player spends each hour. Write "meanwhile whose" in a
// script: the command never ends, and the script would wait for it.
#include <algorithm>
#include <array>
#include <map>

#include "core/root/binder.h"
#include "data/enums/menu_type.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/squad/switch_character.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DebugView {
namespace {
using namespace GameLogic;
using data::MenuType, PlayerView::InputSystem;

bool isPrizeMenu(MenuType top) {
  using enum MenuType;
  constexpr std::array prizes{RewardCeremonyMenu,        GachaCeremony,           GachaCeremonyIntro,
                              PlayerLevelUpCeremonyMenu, RewardWheelCeremonyMenu, CharacterUnlockCeremonyMenu,
                              ItemUnlockCeremonyMenu,    SkillUnlockCeremonyMenu, LocationEndCeremonyMenu};
  return std::ranges::count(prizes, top) > 0;
}

// Returns why the player can only watch, though no menu is open.
const char* reasonForWaiting(const ActiveDungeon& run, const InputSystem& input) {
  const bool isLesson = input.isDisabledBy(InputSystem::Layer::ContextTutorial) ||
                        input.isDisabledBy(InputSystem::Layer::FtueTutorial);
  const auto state = run.CurrentGameplayState;
  if (state == GameplayState::BOSS_START || state == GameplayState::BOSS_FIGHT) return "bossComes";
  if (run.ActiveRoom && run.ActiveRoom->CompletionTriggered && run.ActiveRoom->MainBossSummoned)
    return "bossFalls";
  if (IsSwapping()) return "monstersChange";
  if (isLesson) return "lessons";
  return player().squad.BerserkActive ? "rages" : "arrivals";
}

// Returns a word for what the player sees in this frame, such as "fight" or "prizes".
const char* currentActivity() {
  const auto menus = PlayerView::Binder::System<PlayerView::MenuSystem>;
  const auto input = PlayerView::Binder::System<InputSystem>;
  const auto run = activeRun();
  if (!run || !menus || !input) return "arrivals";
  const MenuType top = menus->topmostActiveMenuType();
  if (menus->refusesMenuChanges()) return "screensOpen";
  if (isPrizeMenu(top)) return "prizes";
  if (top == MenuType::SpeechBubble && isFighting()) return "talk";
  // The squad's panel covers only the lower half of the fight, which goes on above it.
  if (top == MenuType::SlidingInventoryMenu && isFighting()) return "fightBesidePanel";
  if (menus->IsInMenu()) return "screens";
  return isFighting() && input->InputEnabled() ? "fight" : reasonForWaiting(*run, *input);
}

Routine<> traceHowTimeIsSpent(Ref<Script> script, ScriptLine) {
  constexpr double hour = 3600;
  const Clock& clock = script->clock();
  for (int number = 1;; ++number) {
    std::map<std::string, double> seconds;
    for (const double end = number * hour; clock.unscaledTime < end; co_await frameEnd())
      seconds[currentActivity()] += clock.unscaledDelta;
    for (auto& [what, passed] : seconds)
      trace("Whose", {{"hour", number}, {"what", what}, {"minutes", passed / 60}});
  }
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"whose", "", "writes to the trace how long the player acts and waits in each hour: meanwhile whose",
      traceHowTimeIsSpent}});
}  // namespace
}  // namespace DebugView
