#include "ui/hud/mode_toggle.h"

#include "logic/binder.h"
#include "logic/player/player.h"
#include "online/game/online_service_manager.h"
#include "view/events.h"

namespace PlayerView {
DEFINE_COMPONENT(ModeToggleUI)

using data::MenuContentType, data::MenuType;

void ModeToggleUI::_OpenStory() {
  if (!GameLogic::Binder::GameState.Player) return;
  const bool hunts = GameLogic::player().IsInBossHunt();
  viewEvents().MenuWanted({MenuType::Story,
                           hunts ? MenuContentType::BossHuntContent : MenuContentType::CampaignContent,
                           hunts ? -1 : 0});
}

// Who has not joined the running hunt is asked first. While none runs, the story tells of the next one.
void ModeToggleUI::_OpenBossHunt() {
  if (!GameLogic::Binder::GameState.Player) return;
  if (GameLogic::player().IsInBossHunt())
    viewEvents().MenuWanted({MenuType::BossHuntMenu, MenuContentType::NONE, 0});
  else if (const auto& servers = GameLogic::Binder::OnlineServiceManager;
           servers && servers->events.GetActiveEvent())
    viewEvents().MenuWanted({MenuType::JoinBossHuntMenu, MenuContentType::NONE});
  else
    viewEvents().MenuWanted({MenuType::Story, MenuContentType::BossHuntContent});
}
}  // namespace PlayerView
