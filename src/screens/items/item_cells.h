#pragma once
#include "player/items/item_instance.h"
#include "screens/items/thing.h"

namespace PlayerView {
std::string nameOfType(data::ItemType, bool many = false);  // such as "Weapon", or "Weapons" if `many`
std::string nameOfItem(const GameLogic::Item&);             // in capitals
std::string perkDescription(const GameLogic::PerkInstance&, bool colours);

// Returns how an item looks. `owned` is the player's copy of it; without one (null), the item is grey.
ThingLook lookOfItem(const GameLogic::Item&, const GameLogic::ItemInstance* owned);

// A row in the list of items, with the item's name, type and level.
class ItemListCell : public Component {
 public:
  Ref<Thing> Picture;
  Ref<SmartText> Name, TypeName, BarText;
  Ref<Image> BarFill;
  Ref<SceneObject> Stars, New;
  FIELDS(Picture, Name, TypeName, BarText, BarFill, Stars, New)

  std::function<void()> ClickCallback;
  void refresh(const GameLogic::Item&, const GameLogic::ItemInstance* owned);
  void onButtonClicked();
  CALLS(onButtonClicked)
  COMPONENT(ItemListCell)
};

// Shows an item, its rarity and its fixed perk, also if the player does not own the item.
class ItemPreviewCell : public Component {
 public:
  Ref<Thing> Picture;
  Ref<SmartText> Title, PerkText;
  Ref<SceneObject> Stars;
  FIELDS(Picture, Title, PerkText, Stars)
  void initialize(const GameLogic::Item&);
  COMPONENT(ItemPreviewCell)
};

// Despite its name, shows the picture of an item, not of a material. Its object must be made like the
// template UI/Thing.
class MaterialCell : public Component {
 public:
  void initialize(const GameLogic::Item&);  // an item without data leaves the cell empty
  FIELDS()
  COMPONENT(MaterialCell)
};

// Shows the equipped item of one type, and how many new items of this type the player has. Add this component
// to an object with `like=UI/Thing`.
class ItemMenuIcon : public Component {
 public:
  data::ItemType CompatibleItemType{};
  WORDS(CompatibleItemType)
  FIELDS(CompatibleItemType)
  void refresh(bool isSelected, const GameLogic::ItemInstance* worn, int notificationCount);
  COMPONENT(ItemMenuIcon)
};

// Shows a piece of equipment with its level, power and perks.
class PlayerInfoItemCell : public Component {
 public:
  Ref<Thing> Picture;
  Ref<SmartText> Name, LevelText, PowerDescription, PowerText;
  Ref<Image> PowerIcon;
  Ref<SceneObject> Stars, Perks;
  FIELDS(Picture, Name, LevelText, PowerDescription, PowerText, PowerIcon, Stars, Perks)
  void initialize(const GameLogic::ItemInstance&);
  COMPONENT(PlayerInfoItemCell)
};
}  // namespace PlayerView
