#include "screens/store/shelf.h"

#include "data/economy/rewards.h"
#include "data/enums/reward_source_type.h"
#include "data/localisation/time_formatter.h"
#include "engine/scene/scene.h"
#include "player/commands/store.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"
#include "screens/store/selling.h"
#include "services/binder.h"
#include "services/shop/fomo_store_system.h"
#include "ui/widgets/prizes.h"
#include "ui/widgets/rows.h"

namespace PlayerView {
DEFINE_COMPONENT(FomoStoreItem)
DEFINE_COMPONENT(FomoStoreContent)

using GameLogic::player;

namespace {
Service::FOMOStoreSystem* storeSystem() { return Service::Binder::System<Service::FOMOStoreSystem>.get(); }

GameLogic::Reward contentsOf(const online::UserFOMOItemData& item) {
  return GameLogic::GenerateReward(item.RewardId, item.MonsterId, data::RewardSourceType::Fomo);
}
}  // namespace

// ---- FomoStoreItem: one place on the shelf

// Shows the item again: closing the shop during dropIn() leaves it hidden.
void FomoStoreItem::enabled() {
  if (!m_fomoItem.RewardId.empty()) Populate(m_fomoItem);
}

void FomoStoreItem::show(bool isForSale) {
  for (auto& part : {Ref<SceneObject>(m_iconImage->object()), Ref<SceneObject>(m_quantityText->object()),
                     Ref<SceneObject>(m_nameText->object()), Price, Light})
    part->setActive(isForSale);
  m_overlayIconImage->object().setActive(isForSale && m_hasOverlay);
}

void FomoStoreItem::Populate(const online::UserFOMOItemData& item) {
  const bool wasSold = m_fomoItem.SlotIndex == item.SlotIndex && !m_fomoItem.IsClaimed && item.IsClaimed &&
                       !m_fomoItem.RewardId.empty();
  m_fomoItem = item;
  const StoreItem what = lookOfGoods(contentsOf(item));
  const GameLogic::Price price = GameLogic::priceOnShelf(item);
  m_isForSale = !item.IsClaimed && what.kinds > 0 && !GameLogic::isFree(price);
  m_hasOverlay = !what.overlay.empty();
  m_iconImage->sprite = what.picture;
  m_overlayIconImage->sprite = what.overlay;
  m_quantityText->text = what.count();
  m_nameText->text = what.name;
  // A pet has no amount beside its picture: show the picture in the middle.
  const float toMiddle = what.count().empty() ? 97 : 0;
  for (auto& part : {Ref<SceneObject>(m_iconImage->object()), Light}) part->rect->aside.x = toMiddle;
  m_priceText->text = amountsAsText(price);
  m_purchasedContainer->setActive(!m_isForSale);
  show(m_isForSale);
  if (wasSold) object().findHere<Animator>()->setTrigger("Sold");
}

void FomoStoreItem::dropIn(double delay) { start(m_fall, dropInRoutine(delay)); }

Routine<> FomoStoreItem::dropInRoutine(double delay) {
  if (!m_isForSale) co_return;
  show(false);
  co_await unscaledSeconds(delay);
  show(m_isForSale);
  object().findHere<Animator>()->setTrigger("Lands");
}

void FomoStoreItem::_Buy() {
  if (!m_sale.running()) start(m_sale, askAndSell());
}

Routine<> FomoStoreItem::askAndSell() {
  const StoreItem what = lookOfGoods(contentsOf(m_fomoItem));
  const int slot = m_fomoItem.SlotIndex;
  const std::string window = player().shop.FOMOState.SetID;
  menus::Purchase purchase{.text = what.text,
                           .name = what.name,
                           .picture = what.picture,
                           .overlay = what.overlay,
                           .amount = what.amount,
                           .price = GameLogic::priceOnShelf(m_fomoItem),
                           .isOnSale = [window] { return GameLogic::isOnShelf(window); }};
  co_await confirmAndSell(object().findHereOrAbove<VendorPopupContent>(), std::move(purchase), true,
                          [=] { return GameLogic::CmdBuyFromShelf(window, slot); });
}

// ---- FomoStoreContent: the whole shelf

void FomoStoreContent::Initialise() {
  const online::UserFOMOStateData& stock = player().shop.FOMOState;
  if (m_slots.empty()) m_slots.push_back(m_template);
  makeRows(m_slots, stock.StoreItems.size(), *m_template->object().parent(), "UI/Store/Good");
  const bool isNew = std::exchange(m_shownSet, stock.SetID) != std::string(stock.SetID);
  for (size_t i = 0; i < stock.StoreItems.size(); ++i) {
    m_slots[i]->Populate(stock.StoreItems[i]);
    if (isNew) m_slots[i]->dropIn(0.12 * double(i));
  }
  if (storeSystem() && !m_watches) m_watches = storeSystem()->isWatched.hold();
}

void FomoStoreContent::requestNewGoods() {
  if (storeSystem()) storeSystem()->ForceRefresh();
}
bool FomoStoreContent::ServerRequestActive() const {
  return storeSystem() && storeSystem()->ServerRequestActive();
}

// Shows the time until the store gets new goods, and requests them when it is over.
void FomoStoreContent::update() {
  if (SmartText::showsSamples) return;
  const int64_t left = player().shop.FOMOState.NextRefreshTimeStamp - GameLogic::serverTime();
  m_timerText->text = TimeFormatter::TimeToString(double(left));
  if (takeDueRefresh(left)) requestNewGoods();
}
}  // namespace PlayerView
