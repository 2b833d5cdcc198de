#include "ui/ceremonies/menu_treasure_chest.h"

#include "data/enums/chest_type.h"
#include "engine/motion/animator.h"
#include "engine/screens/image.h"

namespace PlayerView {
DEFINE_COMPONENT(MenuTreasureChest)

namespace {
// Returns the kind of chest for prizes of this origin, as in the names of the pictures. A boss's chest looks
// as it does in the HUD.
std::string kindOfChest(data::ChestType origin) {
  using enum data::ChestType;
  switch (origin) {
    case Boss:
    case ServerGift:
    case EventBuff: return "epic";
    case PlayerLevel:
    case Prestige:
    case Evolution:
    case MysterySpecialOffer: return "legendary";
    case Mission:
    case MilestoneBuff:
    case RoadReward:
    case FomoStore: return "rare";
    default: return "common";
  }
}
}  // namespace

std::string MenuTreasureChest::pictureOf(data::ChestType origin) {
  return "chest-" + kindOfChest(origin) + "-whole";
}

void MenuTreasureChest::initialize(data::ChestType origin) {
  const std::string pictures = "chest-" + kindOfChest(origin) + "-";
  for (const auto& [part, state] : {std::pair("Chest", "whole"), {"Ajar", "ajar"}, {"Open", "open"}})
    object().child(part)->findHere<Image>()->sprite = pictures + state;
  object().setActive(true);
  object().setLocalScale({1, 1, 1});
}

void MenuTreasureChest::fall() { object().findHere<Animator>()->play("Fall"); }

bool MenuTreasureChest::IsOpen() const {
  const Animator::State now = object().findHere<Animator>()->state();
  return now.name == "Open" && now.progress >= 1;
}

void MenuTreasureChest::throwOut(std::string_view entrance) { object().findHere<Animator>()->play(entrance); }
}  // namespace PlayerView
