#include "ui/menus/menu.h"

#include "data/config/ui.h"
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
using namespace App::ConfigUi;
constexpr double sheetIn = 0.15, sheetOut = 0.12;
constexpr float sheetWay = 1300;

// What pops up is a little smaller at first, and again when it goes.
struct Growth {
  float small, in, out;
  Easing::Function leaving;
};
constexpr Growth popup{POPUP_TRANSITION_SCALE, POPUP_TRANSITION_DURATION_IN, POPUP_TRANSITION_DURATION_OUT,
                       POPUP_EASING_OUT};
constexpr Growth tooltip{TOOLTIP_TRANSITION_SCALE, TOOLTIP_TRANSITION_DURATION_IN,
                         TOOLTIP_TRANSITION_DURATION_OUT, TOOLTIP_EASING_OUT};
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
  if (in) object().rect->alpha = entrance == MenuEntrance::Sheet ? 1.f : 0.f;
  if (entrance == MenuEntrance::Popup || entrance == MenuEntrance::Tooltip) {
    const Growth& growth = entrance == MenuEntrance::Popup ? popup : tooltip;
    if (in) panel.setLocalScale({growth.small, growth.small, 1});
    way.then(scaleTo(panel, in ? 1 : growth.small, in ? growth.in : growth.out,
                     in ? MENU_EASING_OUT : growth.leaving))
        .with(fadeTo(object(), in ? 1 : 0, in ? growth.in : growth.out));
  } else if (entrance == MenuEntrance::Sheet) {
    if (in) panel.rect->aside = {0, -sheetWay};
    way.then(slideTo(panel, {0, in ? 0 : -sheetWay}, in ? sheetIn : sheetOut,
                     in ? Easing::Function::OUT_CUBIC : Easing::Function::IN_CUBIC));
  } else if (entrance == MenuEntrance::Fade) {
    way.then(fadeTo(object(), in ? 1 : 0, popup.in));
  } else {
    object().rect->alpha = 1;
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
  return m_content->onBackButtonClicked() || !m_content->AllowsClosingViaBackButton();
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
