#include "data/enums/feature_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "devtools/samples/samples.h"
#include "engine/loop/trace.h"
#include "player/binder.h"
#include "player/commands/claims.h"
#include "player/commands/execute.h"
#include "player/game_state.h"
#include "player/items/items.h"
#include "player/profile/feature_locker.h"
#include "player/profile/player.h"
#include "screens/pets/first_time_pet_offer_content.h"
#include "services/binder.h"
#include "services/offers/lto_system.h"
#include "ui/ceremonies/game_bonus.h"
#include "ui/menus/menu_system.h"
#include "ui/menus/mini_popup.h"
#include "ui/openings/popups.h"
#include "ui/openings/store.h"
#include "view/binder.h"

namespace DebugView {
using namespace PlayerView;

namespace {
using data::L;

[[maybe_unused]] const bool registeredAtStart = addSamples(
    {{"energy", [] { openMenuWhenFree(menus::NoEnergy{}); }},
     {"dear",
      [] {
        openMenuWhenFree(menus::TooDear{{.resources = {{data::ResourceType::PrestigeCurrency, 900}}}});
      }},
     {"materials",
      [] {
        openMenuWhenFree(menus::MissingMaterials{{{data::ResourceType::Coin, 12500}},
                                                 {{GameLogic::getItems()[0].Data->m_id, 2}}});
      }},
     // Fills the open MiniPopupMenu with a sample offer.
     {"offer",
      [] {
        const auto top = PlayerView::Binder::System<MenuSystem>->topmostActiveMenu();
        auto* mini = dynamic_cast<MiniPopupMenu*>(top.get());
        if (!mini) throw std::runtime_error("this sample fills the open MiniPopupMenu, but none is open");
        const auto& looks = PlayerView::Binder::ArtResources->RewardItems;
        mini->populateLayout(
            {.TitleText = L("BOOSTS_TITLE"),
             .DescriptionText = L("CM_BODY_UPDATE"),
             .ButtonText = "UI_PROMPT_GET",
             .ShowAdditionalShopButton = true},
            true,
            {{looks.GetResourceForCurrency(data::ResourceType::Coin), 2400},
             {looks.GetResourceForCurrency(data::ResourceType::Diamond), 30}},
            {.OverrideButtonSprite = "gem", .OldPriceText = "300", .PriceStickerText = "-40%"});
      }},
     {"gift",
      [] {
        // Load the rewards that the samples "bonus" and "parcel" show.
        GameLogic::execute(GameLogic::CmdRefreshIVIState());
        openGameBonusPopup(data::AdCategory::CoinBonus, "", "");
      }},
     {"bonus",
      [] {
        const auto& videos = GameLogic::player().shop.IVIState;
        openGameBonusPopup(data::AdCategory::SingleRewardBonus, videos.SingleRewardID,
                           videos.SingleMonsterID);
      }},
     {"parcel",
      [] {
        const auto& videos = GameLogic::player().shop.IVIState;
        openGameBonusPopup(data::AdCategory::BundleRewardBonus, videos.BundleRewardID,
                           videos.BundleMonsterID);
      }},
     {"purchase",
      [] {
        openMenuWhenFree(menus::Purchase{.text = L("STORE_FOMO_CONFIRM_DESC_1"),
                                         .name = L("DNA_RARITY_EPIC_DNA"),
                                         .picture = "part-epic",
                                         .overlay = {},
                                         .amount = 12,
                                         .price = GameLogic::priceInGems(30, {})});
      }},
     {"revive",
      [] {
        openMenuWhenFree(menus::Revive{.UsageCallback = [](bool didUse, bool) {
          trace("Revive", {{"used", didUse}});
        }});
      }},
     {"pet", [] {
        GameLogic::Binder::FeatureLocker->UnlockFeature(data::FeatureType::LimitedTimeOffer);
        Service::Binder::System<Service::LTOSystem>->EnableFirstTimeOffer();
        FirstTimePetOfferContent::ShowFirstTimeOffer();
      }}});
}  // namespace
}  // namespace DebugView
