#include "screens/store/gift.h"

#include "data/economy/rewards.h"
#include "data/localisation/localisation_utility.h"
#include "engine/scene/scene.h"
#include "player/commands/claims.h"
#include "player/commands/execute.h"
#include "player/events/shop_events.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"
#include "screens/store/selling.h"
#include "ui/ceremonies/game_bonus.h"
#include "ui/ceremonies/video.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/menu_texts.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(IviStoreContent)

using GameLogic::player;

void IviStoreContent::enabled() { on(GameLogic::shopEvents().IVIStateUpdated, &IviStoreContent::Initialise); }

void IviStoreContent::Initialise() {
  const online::UserIVIStateData& gift = player().shop.IVIState;
  const StoreItem what = lookOfGoods(GameLogic::GenerateReward(gift.StoreRewardID, gift.StoreMonsterID));
  m_hasVideo = isVideoAvailable();
  const bool isThere = what.kinds > 0 && m_hasVideo, isParcel = what.kinds > 1;
  m_availableContainer->setActive(isThere);
  m_disabledContainer->setActive(!isThere);
  if (!isThere) return;
  Box->setActive(!isParcel);
  m_bundleRewardToggle->setActive(isParcel);
  m_iconImage->sprite = what.picture;
  m_quantityText->text = isParcel ? std::to_string(what.kinds) : what.count();
  m_nameText->text = isParcel ? data::L("STORE_IVI_BUNDLE_REWARDS") : what.name;
}

void IviStoreContent::_OpenGift() {
  const auto menus = Binder::System<MenuSystem>;
  if (menus->refusesMenuChanges()) return;
  if (!isVideoAvailable()) return Initialise();
  menus->StoreIsVeiled = false;
  const online::UserIVIStateData& gift = player().shop.IVIState;
  openGameBonusPopup(data::AdCategory::Store, gift.StoreRewardID, gift.StoreMonsterID);
}

void IviStoreContent::update() {
  if (SmartText::showsSamples) return;
  if (isVideoAvailable() != m_hasVideo) Initialise();
  const online::UserIVIStateData& gift = player().shop.IVIState;
  const int64_t left = gift.StoreNextRefreshTimeStamp - GameLogic::serverTime();
  m_timerText->text = MenuHelpers::waitingTimeToString(double(left));
  if (takeDueRefresh(left)) GameLogic::execute(GameLogic::CmdRefreshIVIState());
}
}  // namespace PlayerView
