#include "ui/openings/summons.h"

#include "data/localisation/localisation_utility.h"
#include "devtools/samples/samples.h"

namespace DebugView {
using namespace PlayerView;

namespace {
using data::L;

[[maybe_unused]] const bool registeredAtStart = addSamples(
    {{"chances",
      [] {
        openAbove(menus::DropTable{
            {{L("REWARD_GACHA_TITLE"),
              L("STORE_MONSTER_CHANCES_TITLE"),
              {{.picture = "coins", .name = L("ITEM_SOFT_CURRENCY"), .stars = 1, .chance = 0.6f},
               {.picture = "gems", .name = L("ITEM_PREMIUM_CURRENCY"), .stars = 3, .chance = 0.378f}}},
             {L("STORE_MONSTER_TITLE"),
              L("STORE_MONSTER_CHANCES_TITLE"),
              {{.picture = "monster-moth",
                .name = L("MONSTER_MOTH_NAME"),
                .stars = 5,
                .chance = 0.022f,
                .isGolden = true}}}}});
      }},
     {"chest", [] { openAbove(menus::GoldenChest{.price = GameLogic::priceInGems(500, {})}); }}});
}  // namespace
}  // namespace DebugView
