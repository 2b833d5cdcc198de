// The command "rest", which pauses the fight and checks what the screen shows.
#include <cmath>

#include "data/enums/resource_type.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/game_state.h"
#include "player/profile/gates.h"
#include "player/profile/player.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu_system.h"
#include "ui/stage/stage_screen.h"
#include "view/binder.h"

namespace DebugView {
using namespace PlayerView;

namespace {
void demand(bool holds, const std::string& what) {
  if (!holds) throw std::runtime_error(what);
}

void checkCounter(const ResourceCounter& counter) {
  const double owned = std::nearbyint(GameLogic::player().wallet.getResourceAmount(counter.Resource)),
               shown = std::nearbyint(counter.Amount->value());
  demand(shown == owned,
         "the screen shows " + std::to_string(shown) + ", but the player has " + std::to_string(owned));
}

// Closes menus until the fight has run for 3 s without a menu or frenzy: a running fight can open more menus.
Routine<> closeMenusUntilFightRuns(Ref<MenuSystem> menus) {
  // Seconds without a menu after which no further menu is expected to open.
  constexpr double untilNext = 3;
  for (double calm = 0; calm < untilNext;) {
    co_await nextFrame();
    if (menus->IsInMenu() || GameLogic::player().squad.BerserkActive) calm = 0;
    if (menus->IsInMenu())
      co_await menus->waitAndCloseAllMenus();
    else if (GameLogic::isFighting())
      calm += menus->clock().unscaledDelta;
  }
}

// The command "rest" pauses the fight, and checks that nothing covers it and that coins and gems are shown
// correctly.
Routine<> pauseFightAndCheckHud(Ref<Script>, ScriptLine) {
  constexpr double longest = 30;
  const auto& menus = PlayerView::Binder::System<MenuSystem>;
  co_await closeMenusUntilFightRuns(menus);
  const Token fightWaits = GameLogic::holdFight();
  co_await unscaledSeconds(longest / 2);
  DungeonHud& hud = *PlayerView::Binder::DungeonHud;
  const double end = PlayerView::Binder::DungeonHud->clock().unscaledTime + longest / 2;
  // Wait for coins and gems that still fly to their counters, for example from a house that has just
  // collapsed. Stop waiting at `end`.
  const auto isOver = [&hud, end] {
    return hud.clock().unscaledTime > end || !(hud.m_gameplayResourceGainVisualizer->HasActiveAnimations() ||
                                               hud.m_menuResourceGainVisualizer->HasActiveAnimations());
  };
  co_await until(isOver);
  co_await unscaledSeconds(0.3);
  for (auto& counter : {hud.CoinRoot, hud.DiamondRoot}) checkCounter(*counter);
  demand(!hud.m_gameplayResourceGainVisualizer->HasActiveAnimations() &&
             !hud.m_menuResourceGainVisualizer->HasActiveAnimations(),
         "coins or gems still fly to their counter");
  demand(PlayerView::Binder::CombatTextPoolIngame->takenCount() == 0, "a damage number is still shown");
  const auto& room = GameLogic::activeRoom();
  demand(PlayerView::Binder::HpIndicatorPool->takenCount() <= int(room->ActiveCharacters.size()),
         "there are more health bars than characters");
  demand(!hud.AnnouncementBanner->IsVisible() &&
             !PlayerView::Binder::System<StageScreen>->isAnnouncingDistrict(),
         "a banner does not disappear");
  demand(!hud.TaskPanel->IsRewardIntroAnimationActive(), "the animation of a chest does not end");
  demand(hud.VFXHolder->children().empty(), "the effect of a button does not end");
  demand(!menus->IsInMenu() && PlayerView::Binder::System<InputSystem>->InputEnabled(),
         "a menu is open, or input is disabled");

  const auto& player = GameLogic::player();
  trace("Rest", {{"coins", player.wallet.getResourceAmount(data::ResourceType::Coin)},
                 {"gems", player.wallet.getResourceAmount(data::ResourceType::Diamond)},
                 {"rank", player.progress.Rank},
                 {"experience", player.wallet.getResourceAmount(data::ResourceType::Xp)},
                 {"chests", GameLogic::GetUnclaimedBossRewardCount(player)}});
}
[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"rest", "", "pauses the fight until nothing moves; fails if the screen of the fight is wrong then",
      pauseFightAndCheckHud}});
}  // namespace
}  // namespace DebugView
