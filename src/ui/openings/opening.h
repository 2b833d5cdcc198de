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

// Opens menus and tooltips, for example with openAbove(menus::Store{}).
namespace PlayerView {
// Identifies a menu's content by its MenuContentType or its template's name.
class MenuContentId {
 public:
  constexpr MenuContentId(data::MenuContentType type = {}) : m_type(type) {}
  constexpr MenuContentId(const char* name) : m_name(name) {}
  constexpr data::MenuContentType type() const { return m_type; }
  std::string_view name() const;  // returns the content's name; empty if isNone()
  constexpr bool isNone() const { return m_name.empty() && m_type == data::MenuContentType::NONE; }

 private:
  data::MenuContentType m_type{};
  std::string_view m_name;
};

// The menu to open and its parameters. Records in `menus::` convert to this.
struct MenuEntry {
  data::MenuType menu{};
  MenuContentId content;
  std::any Parameter;       // the record with the screen's parameters; empty: their default values
  int tab = -1;             // the tab to open; -1: the screen decides
  Ref<SceneObject> beside;  // the object that a tooltip explains
  // The close button of a MiniPopupMenu calls this, and does not close the menu.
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

// Opens a menu above all open ones. Does nothing while another menu opens.
RoutineHandle openAbove(MenuEntry);
// Like openAbove(), but closes the topmost menu first.
RoutineHandle replaceTopMenu(MenuEntry);
// Like openAbove(), but closes the sliding panel if it is open already.
RoutineHandle openOrClose(MenuEntry);

// Opens the menu as soon as no other menu but a sliding panel is open.
RoutineHandle openMenuWhenFree(MenuEntry);

// Opens a tooltip beside the target. A tap outside the tooltip closes it.
RoutineHandle openTooltip(SceneObject& target, MenuEntry);

// Whether the menu can be opened. False if one of its templates is missing.
bool canBuild(const MenuEntry&);
}  // namespace PlayerView
