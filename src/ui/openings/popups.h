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
namespace GameLogic {
struct Price;
}

// Popups and tooltips that many parts of the game use. Pass a struct such as menus::Info to openAbove(), or
// menus::Hint to openTooltip().
namespace PlayerView {
namespace menus {
using data::MenuType, data::MenuContentType;

// Shows a text and one button.
struct Info {
  MenuType menu = MenuType::ThinPopupMenu2;
  MenuContentId content = MenuContentType::PopupContent;
  std::string title, text;
  std::optional<std::string> button;   // none: "OK"; empty: there is no button
  std::string picture;                 // the name of a sprite; empty: no picture
  std::function<void()> OnClick = {};  // called when the player taps the button, before the popup closes
  std::optional<double> autoCloseDuration = {};  // seconds of real time; none: stays open
  bool hideCloseButton = false;                  // true: the player has to tap `button` to close the popup
};
// Asks a question with two answers. `yes` is the label of the answer that most players want.
struct Question {
  MenuType menu = MenuType::ThinPopupMenu2;
  static constexpr auto content = MenuContentType::ConfirmationPopupContent;
  std::string title, text, yes, no;
  std::shared_ptr<bool> answer = std::make_shared<bool>(false);
};
// Asks whether to leave the game. ExitPopupContent calls the callback of the button after the popup has begun
// to close.
struct Exit {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::ExitPopupContent;
  std::string ExitMessage, ResumeMessage;  // text keys of the buttons
  std::function<void()> ExitCallback = {}, ResumeCallback = {};
};
// A popup with a picture, a text, and up to two buttons that open web pages.
struct Links {
  static constexpr auto menu = MenuType::ThinPopupMenu;
  static constexpr auto content = MenuContentType::CommunityInfoPopupContent;
  struct Page {
    std::string label, address;
  };
  std::string title, text, picture;
  std::vector<Page> pages;
};
// A popup with tabs. Each tab shows one of the `contents`.
struct Tabs {
  static constexpr auto menu = MenuType::TabbedPopupMenu;
  static constexpr auto content = MenuContentType::NONE;
  std::vector<MenuEntry> contents;
  int tab = -1;  // -1: the tab that was open last
};
// Shows a technical message, which the player can close even while input is disabled.
struct Message {
  MenuType menu = MenuType::TechPopupMenu;
  static constexpr auto content = MenuContentType::TechPopupContent;
  std::string Title, Text, ButtonText;  // an empty title becomes "Info", an empty button text "OK"
};
// Says that this version of the game is too old, and has to be updated.
struct ForcedUpdate {
  static constexpr auto menu = MenuType::InfoPopupMenu;
  static constexpr auto content = MenuContentType::RequiredClientUpdateContent;
  std::string DownloadUrl;
};
// Shows what is new in this version of the game. Nothing in the game opens it yet.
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
// Shows which currencies and items the player lacks for something, and how many gems the missing items cost.
struct MissingMaterials {
  static constexpr auto menu = MenuType::MiniPopupMenu;
  static constexpr auto content = MenuContentType::OutOfMaterialsMiniPopup;
  std::map<data::ResourceType, double> MissingResources;
  std::map<std::string, int> MissingItems;
};

// A tooltip with this text.
struct Hint {
  static constexpr auto menu = MenuType::TooltipMenu;
  static constexpr auto content = MenuContentType::InfoTooltip;
  std::string text;
  std::optional<double> autoCloseDuration = {};  // seconds of real time; none: no time limit
  // The disabled button that the text explains. With `autoCloseDuration`, the tooltip also closes when the
  // button is enabled.
  Ref<Selectable> refused = {};
};
// A tooltip that explains a currency.
struct ResourceHint {
  static constexpr auto menu = MenuType::TooltipMenu;
  static constexpr auto content = MenuContentType::ResourceTooltip;
  data::ResourceType resource{};
};
}  // namespace menus

// Returns a popup that says that the player has too few gems for this price. `OnClick`: where the button "Get
// more" leads.
menus::Info gemsNeeded(const GameLogic::Price&, std::function<void()> OnClick = {});

// Shows beside a disabled button what the player lacks, such as "Coins needed", and how to get it.
// `itemNameKey`: text key of what he lacks.
void showMissingItem(Selectable& disabledButton, std::string_view itemNameKey);

// Asks the player a question above all open menus, and returns whether he has answered yes. Closing the popup
// means no.
//   if (!co_await askPlayer({.title = …, .text = …, .yes = …, .no = …})) co_return;
Routine<bool> askPlayer(menus::Question);

// Opens a menu above all open ones, and waits until it is closed.
Routine<> showAboveUntilClosed(MenuEntry);
}  // namespace PlayerView
