#include "ui/menus/openings.h"

#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace PlayerView {
RoutineHandle openMenu(data::MenuType menu, data::MenuContentType content, std::any record) {
  return Binder::System<MenuSystem>->waitAndTransitionToNewMenu(menu, content, std::move(record));
}

Routine<bool> question(menus::Question asked) {
  const auto answer = asked.answer;
  co_await openMenu(std::move(asked));
  co_await Binder::System<MenuSystem>->waitForMenuToBeClosed(menus::Question::menu);
  co_return *answer;
}
}  // namespace PlayerView
