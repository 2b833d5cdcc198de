#include "screens/items/item_cells.h"

#include <map>

#include "data/balance/progression.h"
#include "data/config/perks.h"
#include "data/config/ui.h"
#include "data/localisation/localisation_utility.h"
#include "engine/formats/utf8.h"
#include "player/game_state.h"
#include "player/items/owned_items.h"
#include "player/profile/player.h"
#include "ui/menus/menu_texts.h"
#include "ui/openings/items.h"
#include "ui/widgets/rows.h"

namespace PlayerView {
DEFINE_COMPONENT(ItemListCell)
DEFINE_COMPONENT(ItemPreviewCell)
DEFINE_COMPONENT(MaterialCell)
DEFINE_COMPONENT(ItemMenuIcon)
DEFINE_COMPONENT(PlayerInfoItemCell)

using data::ItemType, data::L;
using GameLogic::Item, GameLogic::ItemInstance, GameLogic::player;

std::string nameOfType(ItemType type, bool many) {
  std::string key = "ITEMS_" + upperCase(nameOf(type));
  if (many) key += 'S';
  return L(key);
}
std::string nameOfItem(const Item& item) { return upperCase(L(item.Data->m_name)); }

std::string perkDescription(const GameLogic::PerkInstance& perk, bool colours) {
  const auto& kind = App::ConfigPerks::SHARED_DATA(perk.Type);
  const MenuHelpers::PerkNumbers numbers{
      .modifier = perk.Modifier, .duration = kind.DurationSeconds, .threshold = kind.Threshold};
  const std::string text = MenuHelpers::GetFormattedPerkDescription(perk.Type, numbers, colours);
  // GetFormattedPerkDescription() has filled in only one number. Some perks have a second one: fill it in
  // here.
  return MenuHelpers::GetFormattedPerkString(text, numbers, false, true, colours);
}

ThingLook lookOfItem(const Item& item, const ItemInstance* owned) {
  return {.picture = item.Data->m_spriteId,
          .name = nameOfItem(item),
          .colour = colourOfRarity(item.Rarity()),
          .stars = item.Rarity() + 1,
          .level = owned ? std::to_string(owned->LevelPlusRank()) : "",
          .isGrey = !owned,
          .isWorn = owned && isItemInstanceEquipped(player(), *owned),
          .isNew = owned && !owned->InspectedByPlayer};
}

namespace {
// Returns `look` without its name, level, stars and the mark "new".
ThingLook withoutTexts(ThingLook look) {
  look.name.clear();
  look.level.clear();
  look.stars = 0;
  look.isNew = false;
  return look;
}
}  // namespace

// Shows an item. If `owned` is null, the bar shows the player's shards of the item in place of its level.
void ItemListCell::refresh(const Item& item, const ItemInstance* owned) {
  const int shards = getShardCountForItem(player(), item.Data->m_id);
  const ThingLook look = lookOfItem(item, owned);
  Picture->show(withoutTexts(look));
  Picture->ClickCallback = [this] { onButtonClicked(); };
  Name->text = look.name;
  TypeName->text = nameOfType(item.Type);
  fillStars(*Stars, look.stars);
  New->setActive(look.isNew);
  // If the player does not own the item, the text says that it needs 1 shard. Shards do not become items yet.
  BarText->text = owned ? L("MONSTER_LVL", owned->LevelPlusRank()) : std::to_string(shards) + "/1";
  BarFill->fill = owned ? owned->getNormalizedProgressToNextEvolve() : float(shards > 0);
  BarFill->colour = Colour::named(owned ? "gold" : "blue");
}

void ItemListCell::onButtonClicked() {
  if (ClickCallback) ClickCallback();
}

void ItemPreviewCell::initialize(const Item& item) {
  const auto perks = item.FixedPerks();
  Picture->show(withoutTexts(lookOfItem(item, nullptr)));
  fillStars(*Stars, item.Rarity() + 1);
  Title->text = nameOfItem(item);
  PerkText->text = perks.empty() ? "" : perkDescription(perks.front(), false);
  PerkText->colour = App::ConfigUi::LEGENDARY_PERK_COLOR;
}

void MaterialCell::initialize(const Item& item) {
  const auto thing = object().findHere<Thing>();
  thing->show(item.Data ? withoutTexts(lookOfItem(
                              item, getFirstOwnedItemInstanceWithItemId(player(), item.Data->m_id)))
                        : ThingLook());
  thing->ClickCallback = [this, item] {
    openTooltip(object(),
                menus::ItemHint{.content = data::MenuContentType::NonWeaponItemTooltip, .item = item});
  };
}

void ItemMenuIcon::refresh(bool isSelected, const ItemInstance* worn, int notificationCount) {
  ThingLook look = worn ? withoutTexts(lookOfItem(worn->Item, worn)) : ThingLook();
  look.isWorn = isSelected;
  if (notificationCount > 0) look.level = std::to_string(notificationCount);
  object().findHere<Thing>()->show(look);
  object().findHere<Button>()->interactable = !isSelected;
}

void PlayerInfoItemCell::initialize(const ItemInstance& piece) {
  const Item& item = piece.Item;
  Picture->show(withoutTexts(lookOfItem(item, &piece)));
  Name->text = nameOfItem(item);
  fillStars(*Stars, item.Rarity() + 1);
  LevelText->text = std::to_string(piece.LevelPlusRank());
  struct Power {
    const char *icon, *name;
  };
  static const std::map<ItemType, Power> powers{
      {ItemType::Weapon, {"attack", "HEROVIEW_POWER_ATTACK"}},
      {ItemType::Armor, {"armour", "HEROVIEW_POWER_DEFENSE"}},
      {ItemType::Cloak, {"skill-damage", "HEROVIEW_POWER_SKILLDMG"}}};
  if (const auto power = powers.find(item.Type); power != powers.end()) {
    PowerIcon->sprite = power->second.icon;
    PowerDescription->text = upperCase(L(power->second.name));
  }
  const double strength = App::ConfigMeta::ItemPowerCurve(item.Type, piece.Level, piece.Rank);
  PowerText->text = MenuHelpers::BigValueToString(strength, 0, true, false);

  // A perk in the list. The fixed perk, which every copy of the item has, comes first and in gold.
  struct Line {
    GameLogic::PerkInstance perk;
    bool isFixed;
  };
  std::vector<Line> lines;
  if (!piece.FixedPerks.empty()) lines.push_back({piece.FixedPerks.front(), true});
  for (auto& perk : piece.Perks) lines.push_back({perk, false});
  showRows(*Perks, lines.size(), [&](SceneObject& row, size_t i) {
    const auto& [perk, isFixed] = lines[i];
    const auto& kind = App::ConfigPerks::SHARED_DATA(perk.Type);
    row.child("Icon")->findHere<Image>()->sprite =
        isFixed || kind.SmallSprite.empty() ? "perks" : kind.SmallSprite;
    const auto text = row.child("Text")->findHere<SmartText>();
    text->text = perkDescription(perk, !isFixed);
    text->colour = isFixed ? App::ConfigUi::LEGENDARY_PERK_COLOR : Colour();
  });
}
}  // namespace PlayerView
