#pragma once
#include <any>
#include <concepts>
#include <functional>
#include <string_view>
#include <type_traits>

#include "data/enums/menu_content_type.h"
#include "engine/scene/ref.h"
#include "engine/scene/routine.h"

namespace data {
enum class MenuType : int;
}

class SceneObject;

// Functions that open screens, for example openAbove(menus::Store{.tab =
// menus::Store::CONTENT_TAB_GACHA_INDEX}).
namespace PlayerView {
// Identifies the content of a menu, by a data::MenuContentType or by the name of its template.
class MenuContentId {
 public:
  constexpr MenuContentId(data::MenuContentType type = {}) : m_type(type) {}
  constexpr MenuContentId(const char* name) : m_name(name) {}
  constexpr data::MenuContentType type() const { return m_type; }
  std::string_view name() const;  // the name of the content's template or type; empty if there is no content
  constexpr bool isNone() const { return m_name.empty() && m_type == data::MenuContentType::NONE; }

 private:
  data::MenuContentType m_type{};
  std::string_view m_name;
};

// Says which menu to open, and with which parameters. All records in `menus::` convert to this.
struct MenuEntry {
  data::MenuType menu{};
  MenuContentId content;
  // The record with the screen's parameters. Empty: the screen uses their default values.
  std::any Parameter;
  int tab = -1;             // the tab to open; -1: the screen decides
  Ref<SceneObject> beside;  // the object that a tooltip explains
  // Only for a MiniPopupMenu: called by its close button, in place of closing the menu. The function has to
  // close it.
  std::function<void()> CloseCallback = {};

  MenuEntry() = default;
  MenuEntry(data::MenuType frame, MenuContentId body = {}, int openTab = -1)
      : menu(frame), content(body), tab(openTab) {}
  template <class Record>
    requires(!std::same_as<Record, MenuEntry> &&
             requires(const Record& record) {
               { record.menu } -> std::convertible_to<data::MenuType>;
               MenuContentId(record.content);
             })
  MenuEntry(Record record) : menu(record.menu), content(record.content) {
    if constexpr (requires { record.tab; }) tab = record.tab;
    Parameter = std::move(record);
  }

  template <class Record>
  Record as() const {
    Record record;
    if (const auto* told = std::any_cast<Record>(&Parameter))
      record = *told;
    else if (Parameter.has_value())
      logWrongType(typeid(Record));
    if (Parameter.has_value()) return record;
    if constexpr (requires { record.tab; }) record.tab = tab >= 0 ? tab : record.tab;
    if constexpr (requires { record.content = content.type(); }) record.content = content.type();
    return record;
  }

 private:
  void logWrongType(const std::type_info& expected) const;
};

// Opens a menu above all open ones. Does nothing while another menu opens or closes, so that a double tap
// opens only one. The returned routine ends when the menu is open.
RoutineHandle openAbove(MenuEntry);
// Like openAbove(), but closes the topmost menu first.
RoutineHandle replaceTopMenu(MenuEntry);
// Like openAbove(), but closes the sliding panel if it is open already. For the button of that panel.
RoutineHandle openOrClosePanel(MenuEntry);

// Opens the menu as soon as no other is open, except a sliding panel, and no transition blocks the player's
// input. For menus that open by themselves.
RoutineHandle openMenuWhenFree(MenuEntry);

// Opens a tooltip next to the target, for example openTooltip(object(), menus::Hint{.text = L("…")}).
void openTooltip(SceneObject& target, MenuEntry);

// Creates the menu and its content if they do not exist yet. Returns false if one of their templates is
// missing.
bool ensureMenuExists(const MenuEntry&);
}  // namespace PlayerView
