#pragma once
#include <any>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "data/enums/menus.h"
#include "engine/scene/routine.h"

class SceneObject;

namespace PlayerView {
// What can be opened, and what it is told. The record knows its menu:
//   openMenu(menus::Info{.title = L("…"), .text = L("…")});
namespace menus {
using data::MenuType, data::MenuContentType;

// Something worth knowing, with one way on.
struct Info {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::PopupContent;
  std::string title, text, button;               // without a button: "OK"
  std::string picture;                           // a sprite; or none
  std::function<void()> OnClick = {};            // when the player takes the way on, before it closes
  std::optional<double> autoCloseDuration = {};  // seconds of real time
  bool hideCloseButton = false;                  // then only the button leads on
};
// Two answers. `yes` is what most players want.
struct Question {
  static constexpr auto menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::ConfirmationPopupContent;
  std::string title, text, yes, no;
  std::shared_ptr<bool> answer = std::make_shared<bool>(false);
};
}  // namespace menus

// As soon as the player has closed what he reads.
RoutineHandle openMenu(data::MenuType, data::MenuContentType, std::any record);
template <class Opening>
RoutineHandle openMenu(Opening opening) {
  return openMenu(Opening::menu, Opening::content, std::any(std::move(opening)));
}

// Explains what the player has tapped, at once and above all that is open, until he taps elsewhere.
//   openTooltip(object(), data::MenuContentType::InfoTooltip, L("…"));
RoutineHandle openTooltip(SceneObject& target, data::MenuContentType, std::any parameter = {});

// What the player answers: no, too, if he closes it.
//   if (!co_await question({.title = …, .text = …, .yes = …, .no = …})) co_return;
Routine<bool> question(menus::Question);
}  // namespace PlayerView
