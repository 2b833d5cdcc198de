// What the fight's screen must be like when nothing happens.
#include <cmath>

#include "data/enums/resource_type.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "logic/commands/gameplay.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/game_state.h"
#include "logic/player/gates.h"
#include "logic/player/player.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu_system.h"
#include "ui/stage/stage_screen.h"
#include "view/binder.h"

namespace DevTools {
using namespace PlayerView;

namespace {
void demand(bool holds, const std::string& what) {
  if (!holds) throw std::runtime_error(what);
}

void checkCounter(const ResourceCounter& counter) {
  const double owned = std::nearbyint(GameLogic::player().wallet.getResourceAmount(counter.Resource)),
               shown = std::nearbyint(counter.Amount->value());
  demand(shown == owned, "the purse shows " + std::to_string(shown) + " and holds " + std::to_string(owned));
}

// What waits for the fight opens as soon as the fight goes on, one thing after another. A rage would end
// later.
Routine<> closeAll(Ref<MenuSystem> menus) {
  constexpr double untilNext = 3;  // seconds of fight
  for (double calm = 0; calm < untilNext;) {
    co_await nextFrame();
    if (menus->IsInMenu() || GameLogic::player().squad.BerserkActive) calm = 0;
    if (menus->IsInMenu())
      co_await menus->waitAndCloseAllMenus();
    else if (GameLogic::isFighting())
      calm += menus->clock().unscaledDelta;
  }
}

// "rest": lets the fight wait until all that moves has come to its end. Then the purse is right, what was
// borrowed is back, and nothing covers the fight. Traces what the player has.
Routine<> rest(Ref<Script>, ScriptLine) {
  constexpr double longest = 30;
  const auto& menus = PlayerView::Binder::System<MenuSystem>;
  co_await closeAll(menus);
  const Token fightWaits = GameLogic::holdFight();
  co_await unscaledSeconds(longest / 2);
  DungeonHud& hud = *PlayerView::Binder::DungeonHud;
  const double end = PlayerView::Binder::DungeonHud->clock().unscaledTime + longest / 2;
  const auto isOver = [&hud, end] {  // a house that falls late still pays
    return hud.clock().unscaledTime > end || !(hud.m_gameplayResourceGainVisualizer->HasActiveAnimations() ||
                                               hud.m_menuResourceGainVisualizer->HasActiveAnimations());
  };
  co_await until(isOver);
  co_await unscaledSeconds(0.3);
  for (auto& counter : {hud.CoinRoot, hud.DiamondRoot}) checkCounter(*counter);
  demand(!hud.m_gameplayResourceGainVisualizer->HasActiveAnimations() &&
             !hud.m_menuResourceGainVisualizer->HasActiveAnimations(),
         "something still flies to the purse");
  demand(PlayerView::Binder::CombatTextPoolIngame->taken() == 0, "a number still stands over the city");
  const auto& room = GameLogic::activeRoom();
  demand(PlayerView::Binder::HpIndicatorPool->taken() <= int(room->ActiveCharacters.size()),
         "health of somebody who is gone");
  demand(!hud.AnnouncementBanner->IsVisible() && !hud.RankBanner->IsVisible() &&
             !PlayerView::Binder::System<StageScreen>->isAnnouncing(),
         "a banner does not go");
  demand(!hud.TaskPanel->IsRewardIntroAnimationActive(), "a chest does not land");
  demand(hud.VFXHolder->children().empty(), "a button still bursts");
  demand(!menus->IsInMenu() && PlayerView::Binder::System<InputSystem>->InputEnabled(),
         "the player cannot touch the fight");

  const auto& player = GameLogic::player();
  trace("Rest", {{"coins", player.wallet.getResourceAmount(data::ResourceType::Coin)},
                 {"gems", player.wallet.getResourceAmount(data::ResourceType::Diamond)},
                 {"rank", player.progress.Rank},
                 {"experience", player.wallet.getResourceAmount(data::ResourceType::Xp)},
                 {"chests", GameLogic::GetUnclaimedBossRewardCount(player)}});
}
[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"rest", "",
      "lets the fight wait until nothing moves any more; fails if the screen is not as it must be then",
      rest}});
}  // namespace
}  // namespace DevTools
