#include "ui/openings/opening.h"

#include "data/localisation/localisation_utility.h"
#include "engine/system/log.h"
#include "engine/system/type_name.h"
#include "online/records/reward_parts.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/ceremonies.h"
#include "ui/openings/popups.h"
#include "view/binder.h"

namespace PlayerView {
std::string_view MenuContentId::name() const { return !m_name.empty() || isNone() ? m_name : nameOf(m_type); }

void MenuEntry::logWrongType(const std::type_info& expected) const {
  const std::string body(content.name());
  logError("the menu " + std::string(nameOf(menu)) + (body.empty() ? "" : " " + body) +
           " was opened with parameters of a wrong type: it needs a " + typeName(expected));
}

RoutineHandle openAbove(MenuEntry entry) {
  return Binder::System<MenuSystem>->transitionToMenu(std::move(entry));
}
RoutineHandle replaceTopMenu(MenuEntry entry) {
  return Binder::System<MenuSystem>->transitionToMenu(std::move(entry), true);
}
RoutineHandle openOrClosePanel(MenuEntry entry) {
  const auto menus = Binder::System<MenuSystem>;
  return menus->topmostActiveMenuType() == entry.menu && isSlidingPanel(entry.menu)
             ? menus->closeMenu(entry.menu, false)
             : openAbove(std::move(entry));
}
RoutineHandle openMenuWhenFree(MenuEntry entry) {
  return Binder::System<MenuSystem>->waitAndTransitionToNewMenu(std::move(entry));
}

void openTooltip(SceneObject& target, MenuEntry entry) {
  entry.beside = target;
  openAbove(std::move(entry));
}

bool ensureMenuExists(const MenuEntry& entry) { return Binder::System<MenuSystem>->ensureExists(entry); }

Routine<> showAboveUntilClosed(MenuEntry entry) {
  const auto menus = Binder::System<MenuSystem>;
  const auto frame = entry.menu;
  // Let a menu without `content`, such as a ceremony with prizes, wait until an open menu of the same type is
  // closed. Otherwise the new menu would replace the open one before the player has read it.
  const bool waitsForOpenMenu = entry.content.isNone();
  co_await until([menus, frame, waitsForOpenMenu] {
    return !menus->InTransition() && !(waitsForOpenMenu && menus->menuTypeInActiveStack(frame));
  });
  const RoutineHandle opens = openAbove(std::move(entry));
  if (opens.running()) co_await opens;
  co_await until([menus, frame] { return !menus->InTransition() && !menus->menuTypeInActiveStack(frame); });
}

Routine<> showGrantedRewards(std::vector<GameLogic::Reward> rewards, App::ConfigUi::CeremonyEntries words) {
  if (!rewards.empty())
    co_await showAboveUntilClosed(
        menus::Rewards{.rewards = std::move(rewards), .words = words, .granted = true});
}

void showMissingItem(Selectable& disabledButton, std::string_view itemNameKey) {
  constexpr double longEnoughToRead = 4;
  const std::string missing = data::L("POPUP_NEED_PC_TITLE", data::L(itemNameKey));
  openTooltip(disabledButton.object(),
              menus::Hint{.text = missing + "\n" + data::L(online::howToGetTextKey(itemNameKey)),
                          .autoCloseDuration = longEnoughToRead,
                          .refused = disabledButton});
}

Routine<bool> askPlayer(menus::Question asked) {
  const auto answer = asked.answer;
  co_await showAboveUntilClosed(std::move(asked));
  co_return *answer;
}
}  // namespace PlayerView
