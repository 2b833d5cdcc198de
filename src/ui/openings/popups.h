#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "engine/screens/controls.h"
#include "ui/openings/opening.h"

namespace data {
enum class ResourceType : int;
}

// Popups that every subject uses.
namespace PlayerView {
namespace menus {
using data::MenuType, data::MenuContentType;

// Something worth knowing, with one way on.
struct Info {
  MenuType menu = MenuType::ThinPopupMenu2;
  MenuContentId content = MenuContentType::PopupContent;
  std::string title, text, button;               // without a button: "OK"
  std::string picture;                           // a sprite; or none
  std::function<void()> OnClick = {};            // when the player takes the way on, before it closes
  std::optional<double> autoCloseDuration = {};  // seconds of real time
  bool hideCloseButton = false;                  // then only the button leads on
};
// Two answers. `yes` is what most players want.
struct Question {
  MenuType menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::ConfirmationPopupContent;
  std::string title, text, yes, no;
  std::shared_ptr<bool> answer = std::make_shared<bool>(false);
};
// News with a picture and up to two pages that tell more.
struct Links {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::CommunityInfoPopupContent;
  struct Page {
    std::string label, address;
  };
  std::string title, text, picture;
  std::vector<Page> pages;
};
// Several contents, one behind each tab.
struct Tabs {
  static constexpr auto menu = MenuType::TabbedPopupMenu;
  static constexpr auto content = MenuContentType::NONE;
  std::vector<MenuEntry> contents;
  int tab = -1;  // the one that was open last
};
// A technical message. In its own frame it can be answered whatever else keeps the player's hands off.
struct Message {
  MenuType menu = MenuType::TechPopupMenu;
  static constexpr auto content = MenuContentType::TechPopupContent;
  std::string Title, Text, ButtonText;  // without a title "Info", without a button's text "OK"
};
// The game is too old to go on.
struct ForcedUpdate {
  static constexpr auto menu = MenuType::InfoPopupMenu;
  static constexpr auto content = MenuContentType::RequiredClientUpdateContent;
  std::string DownloadUrl;
};
// What the latest version has brought.
struct VersionNews {
  MenuType menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::VersionUpgradeInfoMiniPopup;
  std::string text;
};
struct Rating {
  static constexpr auto menu = MenuType::RatePopupMenu;
  static constexpr auto content = MenuContentType::RatePopupContent;
};
struct MayNotify {
  static constexpr auto menu = MenuType::EnableNotificationsIOS;
  static constexpr auto content = MenuContentType::NONE;
};
struct Pause {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::PauseMiniPopupContent;
};
struct NoEnergy {
  static constexpr auto menu = MenuType::MiniPopupMenu;
  static constexpr auto content = MenuContentType::OutOfEnergyMiniPopup;
};
// What is missing for something that the player would like to do.
struct MissingMaterials {
  static constexpr auto menu = MenuType::MiniPopupMenu;
  static constexpr auto content = MenuContentType::OutOfMaterialsMiniPopup;
  std::map<data::ResourceType, double> MissingResources;
  std::map<std::string, int> MissingItems;
};

// ---- what a tooltip says: see openTooltip()

struct Hint {
  static constexpr auto menu = MenuType::TooltipMenu;
  static constexpr auto content = MenuContentType::InfoTooltip;
  std::string text;
  std::optional<double> autoCloseDuration = {};  // seconds of real time
  Ref<Selectable> refused = {};                  // once that one works, it is not true any more
};
struct ResourceHint {
  static constexpr auto menu = MenuType::TooltipMenu;
  static constexpr auto content = MenuContentType::ResourceTooltip;
  data::ResourceType resource{};
};
}  // namespace menus

// Beside a grey button, until it works: "Missing: Snacks", and where they come from. What is missing is named
// by the key of its text.
void showMissingItem(Selectable& refused, std::string_view item);

// What the player answers, above all that is open: no, too, if he closes it.
//   if (!co_await question({.title = …, .text = …, .yes = …, .no = …})) co_return;
Routine<bool> question(menus::Question);

// Above all that is open, until it is closed.
Routine<> showAbove(MenuEntry);
}  // namespace PlayerView
