#include "ui/menus/menu_system.h"

#include <algorithm>
#include <exception>

#include "core/root/binder.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/menu_type.h"
#include "data/looks/menus.h"
#include "engine/content/resources.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/graphic.h"
#include "engine/screens/sprite_resources.h"
#include "engine/screens/touch_input.h"
#include "engine/system/log.h"
#include "fight/commands/gameplay.h"
#include "platform/device/performance.h"
#include "player/gameplay_holds.h"
#include "player/profile/save_service.h"
#include "player/tables/database.h"
#include "services/binder.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu.h"
#include "ui/menus/menu_contents.h"
#include "view/binder.h"

namespace PlayerView {
using data::MenuType, data::MenuContentType;

namespace {
// Drawing order of the lowest menu's canvas. It is above the HUD.
constexpr int firstOrder = 100;

// When ensureExists() last created a menu or its content, in Clock::unscaledTime.
double lastMade = -1;
}  // namespace

void MenuSystem::enabled() {
  on(Service::Binder::EventBus.OnBossHuntOver, &MenuSystem::closeAllWhenHuntEnds);
  m_backKey = App::Binder::BackKey.addListener(App::BackKeyRank::Menu, [this] {
    if (InTransition() || m_input) return App::BackKeyAnswer::Ignored;
    if (!IsInMenu()) return App::BackKeyAnswer::NotMine;
    if (!topmostActiveMenu()->ConsumeBackButton()) returnToPreviousMenu(true);
    return App::BackKeyAnswer::Done;
  });
}

// While a menu is open, keeps bosses from coming by themselves, and disables input during most purchases.
void MenuSystem::update() {
  const bool covers = IsInMenu() || InTransition();
  if (covers && !m_bossWaits) m_bossWaits = GameLogic::gameplayHolds().bossMustWait.hold();
  if (!covers) m_bossWaits.release();
  const bool stays = IsInMenu() && GameLogic::gameplayHolds().menuMustStay.on();
  if (stays && !m_input) m_input = Binder::System<InputSystem>->disable(InputSystem::Layer::MenuTransition);
  if (!stays) m_input.release();
}

// ---- The state of the menus, and creating menus

MenuType MenuSystem::topmostActiveMenuType() const {
  return IsInMenu() ? topmostActiveMenu()->MenuType : MenuType{};
}

Ref<Menu> MenuSystem::findOpen(MenuType type) const {
  const auto found =
      std::ranges::find_if(m_activeMenuStack, [&](auto& menu) { return menu->MenuType == type; });
  return found == m_activeMenuStack.end() ? Ref<Menu>() : *found;
}

bool MenuSystem::menuTypeInActiveStack(MenuType type) const { return bool(findOpen(type)); }
bool MenuSystem::menuContentTypeInActiveStack(MenuContentType type) const {
  return std::ranges::any_of(m_activeMenuStack,
                             [&](auto& menu) { return menu->activeContentType() == type; });
}
Ref<Menu> MenuSystem::currentSlidingPanel() const {
  const auto found =
      std::ranges::find_if(m_activeMenuStack, [](auto& menu) { return isSlidingPanel(menu->MenuType); });
  return found == m_activeMenuStack.end() ? Ref<Menu>() : *found;
}
// Returns the menu's type, its content and the open tab.
MenuPlace MenuSystem::typeContentAndTabOf(const Ref<Menu>& menu) const {
  if (!menu) return {};
  const auto content = menu->activeContentObject();
  return {menu->MenuType, menu->activeContentType(), content ? content->ActiveTabIndex() : -1};
}

bool MenuSystem::CanReturnToPreviousMenu() const { return IsInMenu() && topmostActiveMenu()->CanClose(); }

Menu* MenuSystem::getOrCreateMenu(MenuType type) {
  Ref<Menu>& menu = m_menus[type];
  if (menu) return menu.get();
  const std::string path = GameLogic::database<data::MenuDatabase>().GetMenuResource(type);
  SceneObject* made = resources().has(path) ? resources().instantiate(path, object(), false) : nullptr;
  menu = made ? made->findWithin<Menu>(true) : nullptr;
  if (!menu) {
    logError("Exception while trying to create menu object " + path);
    return nullptr;
  }
  menu->MenuType = type;
  return menu.get();
}

// Creates the menu and its content if they do not exist yet. Returns false if that is not possible.
bool MenuSystem::ensureExists(const MenuEntry& entry) {
  if (entry.menu == MenuType::NONE) return true;
  const Token notes([this, before = SceneObject::countAll()] {
    if (SceneObject::countAll() > before) lastMade = clock().unscaledTime;
  });
  const Menu* menu = getOrCreateMenu(entry.menu);
  if (!menu) return false;
  if (!menu->ContentAreaTm)
    return typeid(*menu) != typeid(Menu) || menu->object().findWithin<MenuContent>(true);
  return entry.content.isNone() || Binder::System<MenuContentResources>->ensureExists(entry.content);
}

Wait MenuSystem::untilNoTransition() {
  return until([menus = Ref(this)] { return !menus->InTransition(); });
}

// ---- Opening and closing menus

bool MenuSystem::refusesMenuChanges() const {
  return InTransition() && Binder::System<InputSystem>->isDisabledBy(InputSystem::Layer::MenuTransition);
}

RoutineHandle MenuSystem::transitionToMenu(MenuEntry entry, bool closeTopmost, bool closeTooltip) {
  if (refusesMenuChanges()) {
    trace("MenuRefused", {{"menu", nameOf(entry.menu)}, {"content", entry.content.name()}});
    return {};
  }
  return start(transitionRoutine(std::move(entry), closeTopmost, closeTooltip));
}
RoutineHandle MenuSystem::returnToPreviousMenu(bool closeTooltip) {
  return refusesMenuChanges() || !CanReturnToPreviousMenu() ? RoutineHandle()
                                                            : start(returnRoutine(closeTooltip));
}
RoutineHandle MenuSystem::closeMenu(MenuType type, bool instant) {
  return start(closeRoutine(type, instant));
}
RoutineHandle MenuSystem::waitAndCloseAllMenus() { return start(closeAllRoutine()); }
RoutineHandle MenuSystem::instantCloseAllMenus() { return start(closeAllInstantlyRoutine()); }
RoutineHandle MenuSystem::waitForMenuToBeClosed(MenuType type) { return start(untilNotTopmost(type)); }
RoutineHandle MenuSystem::waitAndTransitionToNewMenu(MenuEntry entry) {
  return start(waitAndOpen(std::move(entry), false));
}
RoutineHandle MenuSystem::closeAllMenusAndTransitionToNewMenu(MenuEntry entry) {
  return start(waitAndOpen(std::move(entry), true));
}

Routine<> MenuSystem::transitionRoutine(MenuEntry entry, bool closeTopmost, bool closeTooltip) {
  if (!ensureExists(entry)) {
    logError("there is no screen " + std::string(nameOf(entry.menu)) + " " +
             std::string(entry.content.name()) + " yet");
    co_return;
  }
  const MenuType type = entry.menu;
  const Token input = Binder::System<InputSystem>->disable(InputSystem::Layer::MenuTransition);
  const Token changes = m_transition.hold();
  co_await until([this] { return !m_goes.on(); });
  if (IsInMenu()) PreviousMenu = topmostActiveMenuType();
  if (!IsInMenu() && type != MenuType::NONE) GameLogic::saveAtOnce();
  if (type == MenuType::NONE) {
    const MenuPlace left = typeContentAndTabOf(topmostActiveMenu());
    while (IsInMenu()) co_await popMenu(true);
    viewEvents().MenuChanged(left, {});
    co_return;
  }

  const bool isNew = lastMade == clock().unscaledTime;
  // Fill the new screen in the next frame: creating it was enough work for this one.
  if (isNew) co_await nextFrame();
  co_await makeRoomFor(type, closeTopmost, closeTooltip);

  const Ref<Menu> target = getOrCreateMenu(type);
  const MenuPlace source = typeContentAndTabOf(topmostActiveMenu());
  // Draw the new menu above the topmost one. Steps of 2 leave space for a lesson's overlay.
  target->object().findHere<Canvas>()->order =
      IsInMenu() ? topmostActiveMenu()->object().findHere<Canvas>()->order + 2 : firstOrder;
  // Keep the menu invisible until it is ready.
  target->object().rect->alpha = 0;
  target->object().setActive(true);
  viewEvents().MenuShowStarted({type, entry.content.type(), entry.tab});
  // Close a menu that has failed to open. Otherwise it would lie over the game, and the player could not
  // close it.
  if (!co_await tryShow(target, entry, isNew)) {
    co_await hide(target, true);
    co_return viewEvents().MenuChanged(typeContentAndTabOf(target), source);
  }
  m_activeMenuStack.push_back(target);
  trace("Menu", {{"menu", nameOf(type)},
                 {"content", entry.content.isNone() ? "NONE" : entry.content.name()},
                 {"depth", m_activeMenuStack.size()}});
  viewEvents().MenuChanged(source, typeContentAndTabOf(target));
}

// Closes the menus that must not stay open below a new menu of this type.
Routine<> MenuSystem::makeRoomFor(MenuType type, bool closeTopmost, bool closeTooltip) {
  const bool isTooltip = type == MenuType::TooltipMenu;
  const auto onTop = [this](MenuType which) { return topmostActiveMenuType() == which; };
  if (closeTopmost) {
    co_await goBack(true);
  } else if (!isTooltip && closeTooltip && onTop(MenuType::TooltipMenu)) {
    co_await goBack(false);
  }
  if (type == MenuType::ThinPopupMenu && onTop(MenuType::ThinPopupMenu2) && m_activeMenuStack.size() > 1)
    co_await goBack(true);
  if (onTop(type)) co_await popMenu(isTooltip);
  co_await closeInStack(type, true);
}

// Fills a menu and plays its opening animation. If that fails, logs the error and returns false.
Routine<bool> MenuSystem::tryShow(Ref<Menu> menu, MenuEntry entry, bool isNew) {
  try {
    co_await menu->preShowRoutine(std::move(entry));
    const bool isStage = menu->entrance == MenuEntrance::Stage;
    // Lay out a new screen only in the next frame, because filling the screen has already made this frame
    // long.
    if (isNew && (isStage || !Sheet::neverWaitsForImages)) co_await nextFrame();
    menu->object().rect->alpha = 1;
    if (isStage)
      scene().updateNewComponents(menu->object());
    else
      co_await keepOldImageWhileLoading(menu->object().findHere<Canvas>());
    co_await menu->showRoutine();
    co_return true;
  } catch (...) {
    logFailure(std::current_exception());
  }
  co_return false;
}

Routine<> MenuSystem::returnRoutine(bool closeTooltip) {
  const Token input = Binder::System<InputSystem>->disable(InputSystem::Layer::MenuTransition);
  const Token changes = m_transition.hold();
  co_await until([this] { return !m_goes.on(); });
  co_await goBack(closeTooltip);
}

Routine<> MenuSystem::goBack(bool closeTooltip) {
  if (closeTooltip && topmostActiveMenuType() == MenuType::TooltipMenu) co_await popMenu(false);
  if (!IsInMenu()) co_return;
  const MenuPlace source = typeContentAndTabOf(topmostActiveMenu());
  co_await popMenu(false);
  MenuPlace target;
  if (IsInMenu()) {
    topmostActiveMenu()->onRefresh();
    target = typeContentAndTabOf(topmostActiveMenu());
  }
  viewEvents().MenuChanged(source, target);
}

Routine<> MenuSystem::popMenu(bool instant) {
  if (!IsInMenu()) co_return;
  const Ref<Menu> menu = m_activeMenuStack.back();
  m_activeMenuStack.pop_back();
  co_await hide(menu, instant);
}

namespace {
// Frees the images of a closed menu after 5 seconds. Not at once, because the player may open it again.
Routine<> freeImagesLater(Ref<Menu> closed) {
  co_await unscaledSeconds(5);
  if (!closed || closed->object().isSwitchedOn()) co_return;
  for (const auto& graphic : closed->object().findAllWithin<Graphic>(true)) graphic->freeMesh();
}
}  // namespace

Routine<> MenuSystem::hide(Ref<Menu> menu, bool instant) {
  const Token ignoresTouch = menu->object().findHere<Canvas>()->ignoresTouch.hold();
  try {
    co_await menu->hideRoutine(instant);
  } catch (...) {
    logFailure(std::current_exception());
  }
  menu->object().setActive(false);
  trace("MenuClosed", {{"menu", nameOf(menu->MenuType)}});
  // If the device has little memory, destroy the closed menu unless it is persistent. A destroyed menu is
  // created again when it opens.
  if (platform::performance().LowMemoryMode() &&
      !GameLogic::database<data::MenuDatabase>().IsPersistent(menu->MenuType))
    menu->object().destroyNow();
  else
    start(freeImagesLater(menu));
}

Routine<> MenuSystem::closeRoutine(MenuType type, bool instant) {
  co_await untilNoTransition();
  const Token changes = m_transition.hold(), goes = m_goes.hold();
  const Ref<Menu> open = findOpen(type);
  const MenuPlace source = open ? typeContentAndTabOf(open) : MenuPlace{type};
  co_await closeInStack(type, instant);
  viewEvents().MenuChanged(source, typeContentAndTabOf(topmostActiveMenu()));
}

// Removes a menu from anywhere in the stack. Each menu can be open only once.
Routine<> MenuSystem::closeInStack(MenuType type, bool instant) {
  const Ref<Menu> menu = findOpen(type);
  if (!menu) co_return;
  std::erase(m_activeMenuStack, menu);
  co_await hide(menu, instant);
}

Routine<> MenuSystem::closeAllRoutine() {
  while (IsInMenu() || InTransition()) {
    const RoutineHandle back = returnToPreviousMenu(false);
    if (back.running())
      co_await back;
    else
      co_await nextFrame();
  }
}

Routine<> MenuSystem::closeAllInstantlyRoutine() {
  co_await untilNoTransition();
  // While `goes` lives, new menus wait to open: the loop below would close them, too.
  const Token changes = m_transition.hold(), goes = m_goes.hold();
  const MenuPlace source = typeContentAndTabOf(topmostActiveMenu());
  while (IsInMenu()) co_await popMenu(true);
  viewEvents().MenuChanged(source, {});
}

// Opens the menu once no transition is running and no other menu is open, except a sliding panel.
Routine<> MenuSystem::waitAndOpen(MenuEntry entry, bool closeAllFirst) {
  const Token awaited = m_awaited.hold();
  if (closeAllFirst) co_await closeAllRoutine();
  // Wait until no transition disables input: the menu could pause the transition, and the player could not
  // close the menu.
  co_await until([this] {
    return !InTransition() && (!IsInMenu() || isSlidingPanel(topmostActiveMenuType())) &&
           !Binder::System<InputSystem>->isDisabledBy(InputSystem::Layer::GameplayTransition);
  });
  co_await transitionRoutine(std::move(entry), false, true);
}

Routine<> MenuSystem::untilNotTopmost(MenuType type) {
  co_await until([this, type] { return !InTransition() && topmostActiveMenuType() != type; });
}
}  // namespace PlayerView
