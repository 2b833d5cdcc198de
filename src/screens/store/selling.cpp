#include "screens/store/selling.h"

#include "data/enums/audio_source_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "player/commands/execute.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "screens/store/purchase_popup.h"
#include "screens/store/store.h"
#include "ui/openings/ceremonies.h"
#include "ui/openings/popups.h"
#include "ui/widgets/monster_visuals.h"
#include "ui/widgets/prizes.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"

namespace PlayerView {
using data::AudioSourceType, data::L;

std::string StoreItem::count() const { return amount > 0 ? CostLocaliser::FormatCurrency(amount) : ""; }

StoreItem lookOfGoods(const GameLogic::Reward& reward) {
  const auto prizes = CreateVisualInformationList(reward);
  if (prizes.empty()) return {};
  const data::RewardItemResource& art = *prizes.front().art;
  StoreItem goods{.picture = art.LargeSprite,
                  .overlay = {},
                  .name = L(art.Name),
                  .text = L(prizes.front().isPaidOutsideCurrentHunt ? "REWARD_WAITS_IN_CITY"
                                                                    : "STORE_FOMO_CONFIRM_DESC_1"),
                  .amount = prizes.front().quantity,
                  .kinds = prizes.size()};
  if (!reward.Pets.empty()) goods.text = L("FTO_PET_FUNCTION");
  if (reward.Monsters.empty()) return goods;
  const GameLogic::MonsterReward& monster = reward.Monsters.front();
  const auto* look = Binder::ArtResources->MonsterPortraits.GetResource(monster.MonsterId);
  if (look && monster.IsEvoMaterial()) goods.overlay = look->EvoIconSprite;
  goods.text =
      L("STORE_FOMO_CONFIRM_DESC_2", MonsterVisualUtils::GetRarityFromTier(int(monster.EvoMaterialID)),
        MonsterVisualUtils::GetMonsterNameFromID(monster.MonsterId));
  return goods;
}

Routine<bool> confirmAndSell(Ref<VendorPopupContent> store, menus::Purchase offer, bool buyGrantsGoods,
                             BuyFunction buy) {
  const GameLogic::Price price = offer.price;
  if (!co_await confirmPurchase(std::move(offer))) co_return false;
  if (!canPay(price)) {
    playSound(AudioSourceType::SfxUi_NotEnoughCrystals);
    if (store) store->playVendorGesture("Sad");
    openAbove(gemsNeeded(price, [store] {
      if (store) store->ScrollToTop(true);
    }));
    co_return false;
  }
  playSound(AudioSourceType::SfxUi_CollectButton);
  const auto bought = co_await GameLogic::execute(buy());
  if (bought.Data().empty()) co_return false;
  co_await showAboveUntilClosed(menus::Rewards{.rewards = bought.Data(),
                                               .words = App::ConfigUi::CeremonyEntries::FOMO_PURCHASE,
                                               .granted = buyGrantsGoods});
  if (store) store->playVendorGesture("Happy");
  co_return true;
}
}  // namespace PlayerView
