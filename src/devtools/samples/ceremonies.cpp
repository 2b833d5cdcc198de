#include "ui/openings/ceremonies.h"

#include "data/enums/chest_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "devtools/samples/samples.h"
#include "player/items/items.h"
#include "ui/ceremonies/reward_wheel.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/items.h"
#include "view/binder.h"

namespace DebugView {
using namespace PlayerView;

namespace {
using data::ResourceType;

std::vector<GameLogic::Reward> samplePrizes() {
  std::vector<GameLogic::Reward> all(4, GameLogic::Reward(data::ChestType::Boss, data::RewardType::Default));
  all[0].addResourceDrop(ResourceType::Coin, 2400);
  all[1].addResourceDrop(ResourceType::Diamond, 25);
  all[2].addPotionDrop(data::PotionType::Frenzy, 1);
  all[3].addMonsterEvoMaterialDrop("moth", data::EvoMaterialType::Epic, 3);
  return all;
}

// Returns a reward of dragon parts. With them, the player has enough parts to summon the dragon.
std::vector<GameLogic::Reward> dragonParts() {
  GameLogic::Reward reward(data::ChestType::Gacha, data::RewardType::AutoCraftedMaterial);
  reward.addMonsterEvoMaterialDrop("dragon", data::EvoMaterialType::Rare, 4);
  reward.AutocraftedMaterialsTotalEarned = 24;
  return {reward};
}

[[maybe_unused]] const bool registeredAtStart = addSamples(
    {{"prizes",
      [] {
        openMenuWhenFree(menus::Rewards{.rewards = samplePrizes(),
                                        .words = App::ConfigUi::CeremonyEntries::BOSS_VICTORY,
                                        .granted = true});
      }},
     {"parts",
      [] {
        openMenuWhenFree(menus::Rewards{
            .rewards = dragonParts(), .words = App::ConfigUi::CeremonyEntries::GACHA, .granted = true});
      }},
     {"wheel", [] { openMenuWhenFree(menus::RewardWheel{.reward = samplePrizes().front()}); }},
     {"spin",  // lets the wheel run; first open it with "wheel"
      [] {
        const auto top = PlayerView::Binder::System<MenuSystem>->topmostActiveMenu();
        if (const auto wheel = top ? top->object().findWithin<RewardWheelCeremonyMenu>() : nullptr)
          wheel->spin();
      }},
     {"rank", [] { openMenuWhenFree(menus::NewRank{.ranks = 3}); }},
     {"item",
      [] { openMenuWhenFree(menus::NewItem{GameLogic::ItemInstance(GameLogic::getItems().front())}); }},
     {"travel", [] { openMenuWhenFree(menus::Travel{}); }}});
}  // namespace
}  // namespace DebugView
