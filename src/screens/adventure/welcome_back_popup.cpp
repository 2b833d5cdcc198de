#include "screens/adventure/welcome_back_popup.h"

#include <cmath>

#include "data/enums/resource_type.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/motion/animator.h"
#include "engine/scene/scene.h"
#include "engine/screens/rect.h"
#include "engine/system/random.h"
#include "fight/characters/character_instance.h"
#include "player/characters/monster_instance_data.h"
#include "player/commands/claims.h"
#include "player/commands/execute.h"
#include "player/commands/save.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "services/adverts/ads_system.h"
#include "services/analytics/tracking.h"
#include "services/binder.h"
#include "ui/ceremonies/video.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/menus/menu_texts.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(WelcomeBackPopup)

using data::L;

namespace {
void TrackingCTA(online::CountType type) {
  if (const auto tracking = Service::Binder::System<Service::Tracking>)
    tracking->IVICTA(data::AdCategory::DoubleEarnings, "DoubleEarnings", type);
}
}  // namespace

void WelcomeBackPopup::enabled() { refreshAfter(GameLogic::playerEvents().PassiveProgress); }

void WelcomeBackPopup::onPreShow() {
  m_doubled = 0;
  onRefresh();
  m_youEarnedText->text = L("REWARD_YOU_EARNED_2");
  offer(isVideoAvailable() && m_coins > 0);
  if (!m_tapAnywhereButton->isSwitchedOn()) TrackingCTA(online::CountType::Impression);
  std::string news;
  for (const char* part : {"1", "2", "3"})
    news += L(std::string("REWARD_WELCOME_BACK_TICKER_") + part) + " • ";
  m_ticker->text = news + news + news;
  // Begin at a random place, so that the player does not read the same headline each time.
  m_ticker->object().rect->aside.x = -cosmeticRandom().between(0, m_ticker->sizeWithoutWrapping().x / 3);
  const auto fighter = GameLogic::activeMonster();
  const auto* look =
      fighter ? Binder::ArtResources->MonsterPortraits.GetResource(fighter->MonsterInstanceData->Id())
              : nullptr;
  if (look) Monster->sprite = look->Portrait;
}

// Updates the amounts. Offline earnings grow while the popup is open if the player leaves the app and comes
// back.
void WelcomeBackPopup::onRefresh() {
  const auto& earned = GameLogic::player().shop.UnshownEarnings;
  m_coins = earned.PassiveCoinReward + m_doubled;
  m_detail->text = L(
      "REWARD_WELCOME_BACK_ENEMIES",
      MenuHelpers::HighlightText(BigNumberFormatter::NumberToString(earned.NumMinionKills, 2, false, true)));
  m_rewardQuantity->text =
      L("REWARD_WELCOME_BACK_ENERGY", "+" + BigNumberFormatter::NumberToString(m_coins, 2, false, true));
}

// Shows or hides the buttons for the video. While they are hidden, a tap anywhere closes the popup.
void WelcomeBackPopup::offer(bool canDoubleForVideo) {
  m_tapAnywhereButton->setActive(!canDoubleForVideo);
  m_doubleEarningsButton->setActive(canDoubleForVideo);
  m_cancelDoubleEarningsButton->setActive(canDoubleForVideo);
}

void WelcomeBackPopup::OnGetDoubleEarnings() {
  if (!m_doubling.running()) start(m_doubling, doubleEarningsForVideo());
}

Routine<> WelcomeBackPopup::doubleEarningsForVideo() {
  TrackingCTA(online::CountType::Conversion);
  if (!co_await watchVideo(data::AdCategory::DoubleEarnings)) co_return co_await closeWhenOnTop();
  Service::Binder::System<Service::AdsSystem>->ResetOffer(data::AdCategory::DoubleEarnings);
  m_youEarnedText->text = L("REWARD_WELCOME_BACK_DOUBLED");
  m_doubled = GameLogic::player().shop.UnshownEarnings.PassiveCoinReward;
  onRefresh();
  offer(false);
  object().findHere<Animator>()->play("ShowDoubleEarnings");
  GameLogic::CmdClaimPassiveRewardsAgain();
  GameLogic::execute(GameLogic::CmdSavePlayerDataToOnlineStorage());
}

// Moves the line of news to the left.
void WelcomeBackPopup::update() {
  constexpr float speed = 170;
  // m_ticker contains its text three times, so that it can jump back by one text without a visible gap.
  const float once = m_ticker->sizeWithoutWrapping().x / 3;
  float& x = m_ticker->object().rect->aside.x;
  x = std::fmod(x - speed * float(clock().unscaledDelta), once);
}

// Shows how the coins fly to the HUD. The player owns them already.
void WelcomeBackPopup::onCleanup() {
  m_doubling.stop();
  if (Binder::DungeonHud)
    Binder::DungeonHud->flyToHud(data::ResourceType::Coin, m_coins,
                                 rectInViewport(m_rewardQuantity->object()).centre(), true);
  GameLogic::player().shop.UnshownEarnings = {};
}
}  // namespace PlayerView
