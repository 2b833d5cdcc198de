// Script commands about offers, gifts and video ads.
#include "core/root/binder.h"
#include "data/enums/feature_type.h"
#include "devtools/commands.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "platform/phone/ad_mediation.h"
#include "player/binder.h"
#include "player/profile/feature_locker.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "services/adverts/ads_system.h"
#include "services/binder.h"
#include "services/offers/lto_system.h"
#include "services/offers/offer_system.h"
#include "ui/openings/offers.h"

namespace DebugView {
namespace {
using data::AdCategory, platform::ClipPlayer;

Routine<> setVideoAvailability(Ref<Script>, ScriptLine line) {
  platform::clipPlayer().setClipAvailability(
      enumValueAt<ClipPlayer::Supply>(line, 1, "Some, None or Broken"));
  co_return;
}

Routine<> CmdCheatGameBonus(Ref<Script>, ScriptLine line) {
  const auto category =
      line.words.size() < 2
          ? AdCategory::SingleRewardBonus
          : enumValueAt<AdCategory>(line, 1, "CoinBonus, SingleRewardBonus or BundleRewardBonus");
  Service::Binder::System<Service::AdsSystem>->CHEAT_EnableOffer(category);
  co_return;
}

Routine<> scheduleFirstOffer(Ref<Script>, ScriptLine line) {
  const auto offers = Service::Binder::System<Service::LTOSystem>;
  const auto seconds = int64_t(line.numberAt(2, "seconds"));
  if (line.word(1, "ends or comes") == "ends")
    offers->EndFTO(seconds);
  else
    offers->BeginFTO(seconds);
  co_return;
}

Routine<> CmdCheatOffer(Ref<Script>, ScriptLine line) {
  const auto ofOld = Service::Binder::System<Service::LTOSystem>;
  if (line.words.size() < 2 || line.words[1] == Service::LTOSystem::FIRST_TIME_OFFER_ID) {
    GameLogic::Binder::FeatureLocker->UnlockFeature(data::FeatureType::LimitedTimeOffer);
    ofOld->EnableFirstTimeOffer();
    co_return;
  }
  if (GameLogic::tableRow<data::LimitedTimeOfferDatabase>(line.words[1])) {
    ofOld->EnableOffer(line.words[1]);
    co_return;
  }
  const auto all = App::OfferLocator::LocateOffers();
  const auto offer = std::ranges::find(all, line.word(1, "an offer"), &App::Offer::Id);
  if (offer == all.end())
    throw std::runtime_error("there is no offer '" + line.words[1] + "' for this player now");
  App::Binder::OfferSystem->dequeue(*offer);
  co_await PlayerView::openAbove(PlayerView::menus::LimitedTimeOffer{*offer, "icon"});
}

Routine<> traceOffers(Ref<Script>, ScriptLine) {
  const auto first = Service::Binder::System<Service::LTOSystem>->firstTimeOffer();
  const auto& others = *App::Binder::OfferSystem;
  trace("Offers", {{"first", bool(first)},
                   {"others", others.CurrentOfferCount()},
                   {"newest", others.FirstOffer() ? others.FirstOffer()->Id : ""}});
  co_return;
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"clips", "Some|None|Broken", "whether there are videos to watch; Broken: they cannot be played",
      setVideoAvailability},
     {"gamebonus", "[CATEGORY]", "shows this gift at the edge of the fight: gamebonus CoinBonus",
      CmdCheatGameBonus},
     {"firstoffer", "ends|comes SECONDS", "ends the first offer, or starts it again, after so many seconds",
      scheduleFirstOffer},
     {"offer", "[ID]",
      "opens this offer, even if it does not suit the player; without an id, starts the first one",
      CmdCheatOffer},
     {"offers", "", "writes to the trace which offers are open", traceOffers}});
}  // namespace
}  // namespace DebugView
