#pragma once
#include "engine/scene/component.h"

namespace data {
enum class ChestType : int;
}

namespace PlayerView {
// The chest out of which the prizes of a ceremony come.
class MenuTreasureChest : public Component {
 public:
  FIELDS()

  // Returns the sprite of the closed chest for prizes of this origin.
  static std::string pictureOf(data::ChestType);
  void initialize(data::ChestType);  // shows the chest for prizes of this origin
  void fall();                       // lets the chest fall into the screen, and open
  bool IsOpen() const;               // whether the chest has opened after fall()
  // Plays the clip `entrance`, with which a prize comes out of the chest.
  void throwOut(std::string_view entrance);
  COMPONENT(MenuTreasureChest)
};
}  // namespace PlayerView
