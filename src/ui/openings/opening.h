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

// The one door to all screens, for whoever would like to see one: HUD, news, lessons and other screens alike.
// What a screen is told is a record in a header of its subject beside this one:
//   openAbove(menus::Store{.tab = menus::Store::Summons});
namespace PlayerView {
// What stands in a frame: one of the contents that others ask about, or the template of that name, so that a
// popup which concerns one screen alone needs no member of the enumeration.
class MenuContentId {
 public:
  constexpr MenuContentId(data::MenuContentType type = {}) : m_type(type) {}
  constexpr MenuContentId(const char* name) : m_name(name) {}
  constexpr data::MenuContentType type() const { return m_type; }
  std::string_view name() const;  // empty: the frame is all there is
  constexpr bool isNone() const { return m_name.empty() && m_type == data::MenuContentType::NONE; }

 private:
  data::MenuContentType m_type{};
  std::string_view m_name;
};

// A menu that is to open. Each record of a subject turns into one by itself.
struct MenuEntry {
  data::MenuType menu{};
  MenuContentId content;
  std::any Parameter;                        // the record; none: the screen takes the one that says nothing
  int tab = -1;                              // that is to be open; -1: the screen decides
  Ref<SceneObject> beside;                   // what a tooltip is about
  std::function<void()> CloseCallback = {};  // in place of closing a MiniPopupMenu; it has to do that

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

// Above all that is open, at once: for what the player has asked for, and for what a screen has to say. While
// menus change it is refused, so that a hasty finger opens nothing twice.
RoutineHandle openAbove(MenuEntry);
RoutineHandle replaceTopMenu(MenuEntry);  // the same in place of the topmost
RoutineHandle openOrClose(MenuEntry);     // the same, for a button that also closes the panel it has opened

// As soon as the player has closed what he reads: for news.
RoutineHandle openMenu(MenuEntry);

// Explains what the player has tapped, at once and above all that is open, until he taps elsewhere.
//   openTooltip(object(), menus::Hint{.text = L("…")});
RoutineHandle openTooltip(SceneObject& target, MenuEntry);

// Whether there is such a screen. A door to one that is not built yet stays shut.
bool isBuilt(const MenuEntry&);
}  // namespace PlayerView
