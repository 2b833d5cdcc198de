#include "screens/store/hunt_packs.h"

#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/screens/controls.h"
#include "player/commands/store.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "screens/store/selling.h"
#include "services/binder.h"
#include "services/hunts/boss_hunt_system.h"
#include "ui/widgets/prizes.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(UproarStoreItem)

using data::L;

void UproarStoreItem::Initialise() {
  if (const auto* look = Binder::ArtResources->RewardItems.GetResourceForMilestonePack(m_rewardId)) {
    m_iconImage->sprite = look->art.LargeSprite;
    m_nameText->text = L(look->art.Name);
  }
  if (SmartText::showsSamples) return;
  m_priceText->text = amountsAsText(GameLogic::huntPack(m_slotIndex).price);
}

void UproarStoreItem::_Buy() {
  if (!m_sale.running()) start(m_sale, askAndSell());
}

Routine<> UproarStoreItem::askAndSell() {
  const GameLogic::HuntPack pack = GameLogic::huntPack(m_slotIndex);
  const GameLogic::Hunt hunt = GameLogic::BossHuntEventUtils::GetActiveBossHuntEvent();
  if (!hunt) co_return;
  menus::Purchase purchase{.content = data::MenuContentType::UproarStorePopupContent,
                           .title = L("EVENTS_VENDOR_TITLE"),
                           .text = L("STORE_FOMO_CONFIRM_DESC_1"),
                           .name = m_nameText->text,
                           .picture = m_iconImage->sprite,
                           .price = pack.price,
                           .commonBuffs = pack.common,
                           .epicBuffs = pack.epic,
                           .isOnSale = [hunt] { return !hunt->hasEnded(); }};
  const bool isSold =
      co_await confirmAndSell(object().findHereOrAbove<VendorPopupContent>(), std::move(purchase), false,
                              [pack = m_slotIndex] { return GameLogic::CmdBuyHuntPack(pack); });
  const auto hunts = Service::Binder::System<Service::BossHuntSystem>;
  if (isSold && hunts) hunts->RebuildMilestoneBuffs();
}
}  // namespace PlayerView
