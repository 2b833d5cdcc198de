#include "services/boot/service_plan.h"

#include "core/root/binder.h"
#include "player/binder.h"
#include "player/missions/mission_system.h"
#include "services/accounts/cloud_save_system.h"
#include "services/adverts/ads_system.h"
#include "services/adverts/advertising.h"
#include "services/binder.h"
#include "services/catalogue/product_catalogue.h"
#include "services/hunts/boss_hunt_system.h"
#include "services/inbox/inbox_system.h"
#include "services/notifications/notifications_manager.h"
#include "services/offers/lto_system.h"
#include "services/offers/offer_system.h"
#include "services/shop/fomo_store_system.h"

namespace Service {
namespace {
// Makes an IRefreshService from the functions GetRefreshTimeStamp() and Refresh() of a system. `Slot` holds
// the system.
template <auto* Slot>
IRefreshService refresh() {
  return {.when = [] { return (*Slot)->GetRefreshTimeStamp(); }, .ask = [] { return (*Slot)->Refresh(); }};
}

void makeAdvertising(App::Context& context) {
  Binder::System<Advertising> = context.createPersistentGameObject<Advertising>();
}
}  // namespace

ServicePlan liveServices() {
  return {
      .systems = {App::createSystem<&Binder::System<CloudSaveSystem>>,
                  App::createSystem<&Binder::System<BossHuntSystem>>,
                  App::createSystem<&Binder::System<BossHuntEventRefresher>>,
                  App::createSystem<&Binder::System<InboxSystem>>,
                  App::createSystem<&Binder::System<FOMOStoreSystem>>,
                  App::createSystem<&Binder::System<ProductCatalogue>>,
                  App::createSystem<&Binder::System<StoreMessaging>>,
                  App::createSystem<&App::Binder::OfferSystem>, App::createSystem<&Binder::System<LTOSystem>>,
                  makeAdvertising, App::createSystem<&Binder::System<AdsSystem>>,
                  App::createSystem<&Binder::System<NotificationsManager>>},
      .refreshers = {refresh<&GameLogic::Binder::MissionSystem>(),
                     refresh<&Binder::System<BossHuntEventRefresher>>(),
                     refresh<&Binder::System<InboxSystem>>(), refresh<&Binder::System<FOMOStoreSystem>>(),
                     refresh<&Binder::System<AdsSystem>>()}};
}
}  // namespace Service
