// "ceremony wheel": opens a screen that celebrates or asks, with something to show.
#include "data/localisation/texts.h"
#include "engine/device/input.h"
#include "engine/loop/script.h"
#include "engine/scene/scene.h"
#include "engine/screens/touch_input.h"
#include "logic/commands/claims.h"
#include "logic/commands/execute.h"
#include "logic/game_state.h"
#include "logic/player/player.h"
#include "ui/ceremonies/game_bonus.h"
#include "ui/ceremonies/reward_ceremony.h"
#include "ui/ceremonies/reward_wheel.h"
#include "ui/ceremonies/unlocks.h"
#include "ui/menus/menu_system.h"
#include "ui/news/info_popups.h"
#include "ui/news/profile_popups.h"
#include "view/binder.h"

namespace DevTools {
using namespace PlayerView;
using data::L, data::ResourceType;

namespace {
std::vector<GameLogic::Reward> prizes() {
  std::vector<GameLogic::Reward> all(4, GameLogic::Reward(data::ChestType::Boss, data::RewardType::Default));
  all[0].addResourceDrop(ResourceType::Coin, 2400);
  all[1].addResourceDrop(ResourceType::Diamond, 25);
  all[2].addPotionDrop(data::PotionType::Frenzy, 1);
  all[3].addMonsterEvoMaterialDrop("moth", data::EvoMaterialType::Epic, 3);
  return all;
}

// Parts that are enough for the monster they belong to.
std::vector<GameLogic::Reward> parts() {
  GameLogic::Reward reward(data::ChestType::Gacha, data::RewardType::AutoCraftedMaterial);
  reward.addMonsterEvoMaterialDrop("dragon", data::EvoMaterialType::Rare, 4);
  reward.AutocraftedMaterialsTotalEarned = 24;
  return {reward};
}

const std::map<std::string, void (*)()> ceremonies{
    {"prizes",
     [] {
       openMenu(menus::Rewards{
           .rewards = prizes(), .words = App::ConfigUi::CeremonyEntries::BOSS_VICTORY, .granted = true});
     }},
    {"parts",
     [] {
       openMenu(menus::Rewards{
           .rewards = parts(), .words = App::ConfigUi::CeremonyEntries::GACHA, .granted = true});
     }},
    {"wheel", [] { openMenu(menus::RewardWheel{.rewards = prizes()}); }},
    {"rank", [] { openMenu(menus::NewRank{}); }},
    {"item", [] { openMenu(menus::NewItem{GameLogic::ItemInstance(GameLogic::getItems().front())}); }},
    {"travel", [] { openMenu(menus::Travel{}); }},
    {"gift",
     [] {
       GameLogic::execute(GameLogic::CmdRefreshIVIState());  // so that the next two have something to give
       openGameBonus(data::AdCategory::CoinBonus, "", "");
     }},
    {"bonus",
     [] {
       const auto& videos = GameLogic::player().shop.IVIState;
       openGameBonus(data::AdCategory::SingleRewardBonus, videos.SingleRewardID, videos.SingleMonsterID);
     }},
    {"parcel",
     [] {
       const auto& videos = GameLogic::player().shop.IVIState;
       openGameBonus(data::AdCategory::BundleRewardBonus, videos.BundleRewardID, videos.BundleMonsterID);
     }},
    {"name", [] { openMenu(menus::EnterName{}); }},
    {"ended", tellThatHuntIsOver},
    {"conflict",
     [] {
       openMenu(menus::CloudConflict{
           .server = {.PlayerLevel = 18, .PlayerFloor = 31, .LastSaveTimestamp = 1798000000},
           .local = {.PlayerLevel = 2, .PlayerFloor = 3, .LastSaveTimestamp = 1798060000}});
     }},
    {"news",
     [] {
       openMenu(menus::Links{.title = L("NOTIFICATION_MISSIONS_TITLE"),
                             .text = L("NOTIFICATION_MISSIONS_DESC"),
                             .picture = "city",
                             .pages = {{L("UI_PROMPT_CHECK_OUT"), "https://localhost/"}}});
     }},
    {"purchase",
     [] {
       openMenu(menus::Purchase{.text = L("STORE_FOMO_CONFIRM_DESC_1"),
                                .name = L("DNA_RARITY_EPIC_DNA"),
                                .picture = "part-epic",
                                .overlay = {},
                                .amount = 12,
                                .gems = 30});
     }},
    {"pet", offerFirstPet},
    {"connecting", [] { openMenu(menus::Connecting{.hasNoConnection = true}); }},
    {"none", [] { Binder::System<MenuSystem>->instantCloseAllMenus(); }}};

Routine<> ceremony(Ref<Script>, ScriptLine line) {
  const auto wanted = ceremonies.find(std::string(line.word(1, "a ceremony")));
  if (wanted == ceremonies.end()) throw std::runtime_error("there is no such ceremony");
  wanted->second();
  co_return;
}
// "through": taps until the chest is empty and the ceremony over. "through rank": until experience is
// counted.
Routine<> through(Ref<Script>, ScriptLine line) {
  const auto& menus = Binder::System<MenuSystem>;
  const bool toRank = line.words.size() > 1;
  if (!menus->menuTypeInActiveStack(data::MenuType::RewardCeremonyMenu))
    throw std::runtime_error("there is no ceremony");
  while (menus->menuTypeInActiveStack(data::MenuType::RewardCeremonyMenu)) {
    const auto& shown = menus->topmostActiveMenu()->object().findBelow<RewardCeremony>();
    if (toRank && shown && shown->m_renownReward->object().isActive()) co_return;
    if (const auto place = findOnCanvases("TapAnywhereButton")) {
      input().pressed(*place);
      co_await nextFrame();
      input().released(*place);
    }
    co_await unscaledSeconds(0.6);
  }
}
[[maybe_unused]] const bool known =
    registerScriptWord("ceremony", ceremony) && registerScriptWord("through", through);
}  // namespace
}  // namespace DevTools
