#pragma once
#include "logic/items/item_instance.h"
#include "screens/items/thing.h"

namespace PlayerView {
std::string nameOfType(data::ItemType, bool many = false);  // "Weapons"
std::string nameOfItem(const GameLogic::Item&);
std::string describe(const GameLogic::PerkInstance&, bool colours);

// A piece that the player has, or one that he could have: what he misses is grey.
ThingLook lookOfItem(const GameLogic::Item&, const GameLogic::ItemInstance* owned);

// A line of the list: what it is, and how far the player has got with it.
class ItemListCell : public Component {
 public:
  Ref<Thing> Picture;
  Ref<Text> Name, TypeName, BarText;
  Ref<Image> BarFill;
  Ref<SceneObject> Stars, New;
  FIELDS(Picture, Name, TypeName, BarText, BarFill, Stars, New)

  std::function<void()> ClickCallback;
  void refresh(const GameLogic::Item&, const GameLogic::ItemInstance* owned);
  void onButtonClicked();
  CALLS(onButtonClicked)
  COMPONENT(ItemListCell)
};

// What a kind of equipment can do before one has it.
class ItemPreviewCell : public Component {
 public:
  Ref<Thing> Picture;
  Ref<Text> Title, PerkText;
  FIELDS(Picture, Title, PerkText)
  void initialize(const GameLogic::Item&);
  COMPONENT(ItemPreviewCell)
};

// A piece of which one asks only what it is. Stands beside a Thing.
class MaterialCell : public Component {
 public:
  void initialize(const GameLogic::Item&);  // none: an empty place
  FIELDS()
  COMPONENT(MaterialCell)
};

// A place of a champion for pieces of one type, with how many new ones there are. Stands beside a Thing.
class ItemMenuIcon : public Component {
 public:
  data::ItemType CompatibleItemType{};
  WORDS(CompatibleItemType)
  FIELDS(CompatibleItemType)
  void refresh(bool active, const GameLogic::ItemInstance*, int notificationCount);
  COMPONENT(ItemMenuIcon)
};

// All about one piece: how good it is, and what its perks do.
class PlayerInfoItemCell : public Component {
 public:
  Ref<Thing> Picture;
  Ref<Text> Name, LevelText, PowerDescription, PowerText;
  Ref<Image> PowerIcon;
  Ref<SceneObject> Stars, Perks;
  FIELDS(Picture, Name, LevelText, PowerDescription, PowerText, PowerIcon, Stars, Perks)
  void initialize(const GameLogic::ItemInstance&);
  COMPONENT(PlayerInfoItemCell)
};
}  // namespace PlayerView
