#include "services/boot/service_plan.h"

#include "logic/binder.h"
#include "logic/commands/claims.h"
#include "logic/commands/execute.h"
#include "logic/game_state.h"
#include "logic/missions/mission_system.h"
#include "logic/player/player.h"
#include "services/accounts/cloud_save_system.h"
#include "services/binder.h"
#include "services/catalogue/product_catalogue.h"
#include "services/hunts/boss_hunt_system.h"
#include "services/inbox/inbox_system.h"
#include "services/shop/fomo_store_system.h"

namespace Service {
namespace {
// A line of `refreshers`, for a system that has GetRefreshTimeStamp() and Refresh().
template <auto* Slot>
Refresher refresh() {
  return {.when = [] { return (*Slot)->GetRefreshTimeStamp(); }, .ask = [] { return (*Slot)->Refresh(); }};
}

// What videos are watched for.
Refresher refreshVideos() {
  return {.when = [] { return GameLogic::player().shop.earliestVideoRefresh(); },
          .ask = [] { return GameLogic::execute(GameLogic::CmdRefreshIVIState()), true; }};
}
}  // namespace

ServicePlan liveServices() {
  return {
      .systems = {App::make<&Binder::System<CloudSaveSystem>>, App::make<&Binder::System<BossHuntSystem>>,
                  App::make<&Binder::System<BossHuntEventRefresher>>, App::make<&Binder::System<InboxSystem>>,
                  App::make<&Binder::System<FOMOStoreSystem>>, App::make<&Binder::System<ProductCatalogue>>,
                  App::make<&Binder::System<StoreMessaging>>},
      .refreshers = {refresh<&GameLogic::Binder::MissionSystem>(),
                     refresh<&Binder::System<BossHuntEventRefresher>>(),
                     refresh<&Binder::System<InboxSystem>>(), refresh<&Binder::System<FOMOStoreSystem>>(),
                     refreshVideos()}};
}
}  // namespace Service
