#include "services/boot/service_plan.h"

#include "core/root/binder.h"
#include "logic/binder.h"
#include "logic/missions/mission_system.h"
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
// Returns a Refresher that calls GetRefreshTimeStamp() and Refresh() of the system to which `Slot` refers.
template <auto* Slot>
Refresher refresh() {
  return {.when = [] { return (*Slot)->GetRefreshTimeStamp(); }, .ask = [] { return (*Slot)->Refresh(); }};
}

void makeAdvertising(App::Context& context) {
  Binder::System<Advertising> = context.createPersistentGameObject<Advertising>();
}
}  // namespace

ServicePlan liveServices() {
  return {
      .systems = {App::make<&Binder::System<CloudSaveSystem>>, App::make<&Binder::System<BossHuntSystem>>,
                  App::make<&Binder::System<BossHuntEventRefresher>>, App::make<&Binder::System<InboxSystem>>,
                  App::make<&Binder::System<FOMOStoreSystem>>, App::make<&Binder::System<ProductCatalogue>>,
                  App::make<&Binder::System<StoreMessaging>>, App::make<&App::Binder::OfferSystem>,
                  App::make<&Binder::System<LTOSystem>>, makeAdvertising,
                  App::make<&Binder::System<AdsSystem>>, App::make<&Binder::System<NotificationsManager>>},
      .refreshers = {refresh<&GameLogic::Binder::MissionSystem>(),
                     refresh<&Binder::System<BossHuntEventRefresher>>(),
                     refresh<&Binder::System<InboxSystem>>(), refresh<&Binder::System<FOMOStoreSystem>>(),
                     refresh<&Binder::System<AdsSystem>>()}};
}
}  // namespace Service
