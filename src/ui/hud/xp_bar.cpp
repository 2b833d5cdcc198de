#include "ui/hud/xp_bar.h"

#include "data/enums/feature_type.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/room.h"
#include "online/platform/trivane_manager.h"
#include "player/binder.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "player/profile/ranks.h"
#include "ui/openings/options.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/words.h"

namespace PlayerView {
DEFINE_COMPONENT(PlayerXpBar)

void PlayerXpBar::Set(int rank, float progress) {
  m_rank = rank;
  m_progress = progress;
  Level->text = std::to_string(rank);
  Bar->setNormalizedValue(progress);
}

void PlayerXpBar::initialize() {
  Set(GameLogic::player().progress.Rank,
      GameLogic::getNormalizedProgressTowardsNextLevel(GameLogic::player()));
}

void PlayerXpBar::_OptionsAtPlayerInfo() {
  if (!GameLogic::activeRoom() || GameLogic::isBossFight()) return;
  if (isUnlocked(data::FeatureType::Settings))
    openAbove(menus::Options{.tab = menus::Options::Player});
  else
    openTooltip(object(), {data::MenuType::TooltipMenu, data::MenuContentType::LevelTooltip});
}

// Shows the number of the player's account, which changes when he logs in.
void PlayerXpBar::showAccount() {
  const auto platform = GameLogic::Binder::TrivaneManager;
  const int64_t account = platform ? platform->identity.TrivaneID() : 0;
  if (std::exchange(m_account, account) != account) say(*TrivaneId, "SETTINGS_QX_ID", account);
}

void PlayerXpBar::update() {
  showAccount();
  if (!GameLogic::activeRun() || keepsStill.on()) return;
  const float progress = GameLogic::getNormalizedProgressTowardsNextLevel(GameLogic::player());
  if (GameLogic::player().progress.Rank != m_rank) return initialize();
  if (progress == m_progress) return;
  m_progress = progress;
  Bar->animateToNormalizedValue(progress, {.duration = 0.3});
}
}  // namespace PlayerView
