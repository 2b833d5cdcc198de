#pragma once
#include <array>
#include <string_view>

#include "data/enums/characters.h"
#include "data/enums/growing.h"
#include "data/enums/rewards.h"
#include "engine/motion/easing.h"
#include "engine/scene/colour.h"
#include "engine/scene/vector.h"

namespace data {
enum class ChestType : int;
enum class PerkType : int;
}  // namespace data

// Settings for what the player sees, such as screens, texts and effects. Durations are in seconds.
namespace App::ConfigUi {
using namespace data;
using Easing::Function;

// ---- Menus, popups, tooltips and panels
// In how many frames gameplaySlowdown() slows the fight down.
constexpr int MENU_TIME_TIME_SLOWDOWN_FRAME_COUNT = 8;
constexpr float MENU_TRANSITION_DURATION = 0.21f;
constexpr auto MENU_EASING_IN = Function::IN_BACK, MENU_EASING_OUT = Function::OUT_BACK;
constexpr float POPUP_TRANSITION_DURATION_IN = 0.125f, POPUP_TRANSITION_DURATION_OUT = 0.075f;
constexpr float POPUP_TRANSITION_SCALE = 0.8f;
constexpr float MENU_BACKGROUND_ALPHA = 0.85f;
constexpr auto POPUP_EASING_OUT = Function::IN_BACK;
constexpr float TOOLTIP_TRANSITION_DURATION_IN = 0.1f, TOOLTIP_TRANSITION_DURATION_OUT = 0.05f;
constexpr float TOOLTIP_TRANSITION_SCALE = 0.9f, TOOLTIP_MENU_BACKGROUND_ALPHA = 0.25f;
constexpr auto TOOLTIP_EASING_OUT = Function::IN_CUBIC;
constexpr float SLIDING_PANEL_ENTRY_DURATION = 0.15f, SLIDING_PANEL_EXIT_DURATION = 0.15f;

// ---- Over the fight: the HUD, texts and flying coins
constexpr int TASK_PANEL_NUM_VISIBLE_ITEMS_MAX = 3;
constexpr float HP_GAIN_INDICATOR_ANIMATION_SPEED = 1, HP_LOSS_INDICATOR_ANIMATION_SPEED = 0.2f;
constexpr Vector3 COMBAT_TEXT_WORLD_OFFSET{0, 1, 0};
constexpr float FLOATER_ENTRY_DURATION = 0.2f, FLOATER_STAY_DURATION = 2, FLOATER_EXIT_DURATION = 0.2f;
// If a reward has coins and gems, the gems start to fly to their counter this many seconds after the coins.
constexpr float HUD_RESOURCE_GAIN_VISUALIZATION_INTERVAL = 0.15f;
// About how many images, such as coins, fly to their counter for a large amount, and by how much this varies.
constexpr int MAX_RESOURCE_FLY_TO_HUD_COUNT = 4, RESOURCE_FLY_TO_HUD_COUNT_RANDOM_VARIATION = 1;
constexpr std::array HUD_VISIBLE_CHARACTER_CONDITION_STACKS = {
    CharacterCondition::Freeze, CharacterCondition::Poison, CharacterCondition::Stun};

// ---- Colours in descriptions of perks
constexpr Colour LEGENDARY_PERK_COLOR{1, 234 / 255.f, 129 / 255.f};
constexpr std::string_view PERK_DESCRIPTION_VARIABLE_TEXT_COLOR_HEX = "FDEDBA";

// ---- The map
constexpr Colour MAP_DIM_COLOR{137 / 255.f, 137 / 255.f, 137 / 255.f};
constexpr float MAP_EXPLORE_ANIMATION_DURATION = 0.5f;  // seconds
constexpr auto MAP_EXPLORE_CLOUD_EASING = Function::OUT_QUAD;
constexpr int MAP_AREAS_VISIBLE_BEFORE_CLOUDS = 1;

// ---- Images, names and visual effects
// Images for the members of some enumerations. A member that is missing here has no image.
struct Pictures {
  static constexpr std::string_view resource = "Data/Config/Pictures";
  std::map<ResourceType, Sprite> RESOURCE_TYPE_SPRITES;
  std::map<PotionType, Sprite> POTION_TYPE_SPRITES;
  std::map<ItemType, Sprite> ITEM_TYPE_ABSTRACT_SPRITES_IDS;
  std::map<CharacterCondition, Sprite> CHARACTER_CONDITION_ICONS;
  // Images for each rarity, from 0. The game itself does not show any of them yet.
  std::vector<Sprite> RARITY_POPUP_TITLE_SPRITES, RARITY_ITEM_LEVEL_BACKGROUND_SPRITES;
  FIELDS(RESOURCE_TYPE_SPRITES, POTION_TYPE_SPRITES, ITEM_TYPE_ABSTRACT_SPRITES_IDS,
         CHARACTER_CONDITION_ICONS, RARITY_POPUP_TITLE_SPRITES, RARITY_ITEM_LEVEL_BACKGROUND_SPRITES)
};
const Pictures& pictures();

// Returns the text key for the name of this type of defender, such as "Soldiers"; empty if it has none.
TextKey CHARACTER_TYPE_NAME(CharacterType);

// What causes a buff, and what it does. GetEffectTypeForBuff() chooses a visual effect by this, so far only
// in tests.
struct BuffOrigin {
  BoostType boost{};
  PerkType perk{};
  bool isSilenced = false, freezes = false, poisons = false, webs = false;
};
EffectType GetEffectTypeForBuff(const BuffOrigin&);
float GetEffectSizeMultiplierForBoss(EffectType);

// ---- Texts above rewards
// The occasions on which a reward is shown. The texts above the reward depend on the occasion.
ENUM(CeremonyEntries, ENHANCE, EVOLUTION, MONSTER_SUMMONED, ITEM_UNLOCK, PLAYER_LEVEL_UP, BOSS_VICTORY, GACHA,
     FOMO_PURCHASE, AD_REWARD, SHOP_PURCHASE, MISSION_REWARD, PRESTIGE_REWARD, OFFERWALL_REWARD, EVENT_REWARD)
struct RewardCeremonyEntry {
  static constexpr std::string_view table = "Data/Config/Ceremonies";
  CeremonyEntries m_id{};
  TextKey Title, Header, Subheader;
  WORDS(m_id)
  FIELDS(m_id, Title, Header, Subheader)
};
const RewardCeremonyEntry& ceremonyEntry(CeremonyEntries);
CeremonyEntries GetCeremonyEntryForReward(RewardType);
CeremonyEntries GetCeremonyEntryForChest(ChestType);
}  // namespace App::ConfigUi
