#include "ui/menus/menu.h"

#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/node.h"
#include "logic/binder.h"
#include "logic/time/time_system.h"
#include "ui/menus/menu_contents.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(Menu)

namespace {
constexpr double popupIn = 0.125, popupOut = 0.08, sheetIn = 0.15, sheetOut = 0.12;
constexpr float sheetWay = 1300;
}  // namespace

void MenuContent::_Close() { Binder::System<MenuSystem>->returnToPreviousMenu(true); }

Routine<> Menu::preShowRoutine(data::MenuContentType type, std::any parameter) {
  m_contentType = type;
  m_content = {};
  if (type != data::MenuContentType::NONE && m_contentArea) {
    m_content = Binder::System<MenuContentResources>->show(type, *m_contentArea);
  } else {
    m_content = object().findBelow<MenuContent>();
  }
  if (!m_content) co_return;
  m_content->m_contentMenu = this;
  setCloseButtonVisibility(m_content->AllowsClosingViaBackButton());
  m_content->onPreShow(parameter);
  refreshTitle(m_content->title());
}

Routine<> Menu::showRoutine() {
  if (GameLogic::Binder::TimeSystem) {
    if (m_content && m_content->PauseGame())
      m_pause = GameLogic::Binder::TimeSystem->pause(GameLogic::PauseType::FullScreen);
    else if (entrance == MenuEntrance::Popup)
      m_slow = GameLogic::Binder::TimeSystem->gameplaySlowdown();
  }
  co_await slide(true);
}

Routine<> Menu::hideRoutine(bool instant) {
  m_pause.release();
  m_slow.release();
  if (!instant) co_await slide(false);
  if (m_content) {
    m_content->onCleanup();
    if (m_contentArea) m_content->object().setActive(false);
  }
  m_content = {};
  m_contentType = {};
}

// In real time: behind a menu the game stands still, or nearly so.
Routine<> Menu::slide(bool in) {
  SceneObject& panel = m_panel ? *m_panel : object();
  Sequence way;
  if (entrance == MenuEntrance::Popup) {
    if (in) panel.setLocalScale({0.8f, 0.8f, 1});
    way.then(scaleTo(panel, in ? 1 : 0.8f, in ? popupIn : popupOut,
                     in ? Easing::Function::OUT_BACK : Easing::Function::IN_QUAD))
        .with(fadeTo(object(), in ? 1 : 0, in ? popupIn : popupOut));
  } else if (entrance == MenuEntrance::Sheet) {
    if (in) panel.rect->aside = {0, -sheetWay};
    way.then(slideTo(panel, {0, in ? 0 : -sheetWay}, in ? sheetIn : sheetOut,
                     in ? Easing::Function::OUT_CUBIC : Easing::Function::IN_CUBIC));
  } else if (entrance == MenuEntrance::Fade) {
    way.then(fadeTo(object(), in ? 1 : 0, popupIn));
  } else {
    co_return;
  }
  const Tween moves = way.start(object(), RunsOn::RealTime);
  co_await moves;
}

void Menu::onRefresh() {
  if (m_content) m_content->onRefresh();
}

bool Menu::ConsumeBackButton() {
  if (!m_content) return false;
  return !m_content->AllowsClosingViaBackButton() || m_content->onBackButtonClicked();
}

void Menu::refreshTitle(const std::string& title) {
  if (m_titleText) m_titleText->text = title;
}

void Menu::setCloseButtonVisibility(bool visible) {
  if (m_closeButton) m_closeButton->setActive(visible);
}

void Menu::onCloseButtonClicked() {
  if (!m_content || !m_content->onCloseButtonClicked())
    Binder::System<MenuSystem>->returnToPreviousMenu(true);
}

void Menu::onBackgroundOverlayClicked() {
  if (m_content && (!m_content->AllowsClosingViaBackButton() || m_content->onBackgroundOverlayClicked()))
    return;
  Binder::System<MenuSystem>->returnToPreviousMenu(true);
}
}  // namespace PlayerView
