#include "ui/menus/menu.h"

#include <algorithm>

#include "data/config/ui.h"
#include "data/enums/menu_content_type.h"
#include "engine/device/screen.h"
#include "engine/motion/tween.h"
#include "engine/picture/cameras/camera.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/node.h"
#include "engine/screens/rect.h"
#include "fight/phases/time_system.h"
#include "online/server_error_popup.h"
#include "platform/device/alert_view.h"
#include "player/binder.h"
#include "ui/menus/menu_contents.h"
#include "ui/menus/menu_system.h"
#include "ui/stage/screen_transition_effect.h"
#include "ui/stage/stage_screen.h"
#include "view/binder.h"
#include "view/events.h"

namespace PlayerView {
DEFINE_COMPONENT(Menu)

namespace {
using namespace App::ConfigUi;
// Height of the title ribbon above a sliding panel, in design pixels. The ribbon has to leave the screen with
// the panel.
constexpr float aboveSheet = 250;
// When a menu with MenuEntrance::Stage opens or closes, the screen fades to black and back. In seconds.
constexpr double fades = 0.15, staysBlack = 0.1;

// How a popup or tooltip grows when it opens, and shrinks when it closes. Durations are in seconds.
struct Growth {
  float small, in, out;
  Easing::Function leaving;
};
constexpr Growth popup{POPUP_TRANSITION_SCALE, POPUP_TRANSITION_DURATION_IN, POPUP_TRANSITION_DURATION_OUT,
                       POPUP_EASING_OUT};
constexpr Growth tooltip{TOOLTIP_TRANSITION_SCALE, TOOLTIP_TRANSITION_DURATION_IN,
                         TOOLTIP_TRANSITION_DURATION_OUT, TOOLTIP_EASING_OUT};

// Hides all screens below this one, and the banners of the fight, while the tokens live.
std::vector<Token> hideBelow(const Canvas& screen) {
  const auto stage = Binder::System<StageScreen>;
  std::vector<Token> hidden;
  for (Canvas* canvas : enabledCanvasesFromBack()) {
    const bool isBanner = stage && &stage->object() == &canvas->object();
    if (!canvas->outerCanvas() && (canvas->effectiveOrder() < screen.effectiveOrder() || isBanner))
      hidden.push_back(canvas->covered.hold());
  }
  return hidden;
}
}  // namespace

void MenuContent::_Close() { Binder::System<MenuSystem>->returnToPreviousMenu(true); }
bool MenuContent::isOnTop() const {
  if (!m_contentMenu) return false;
  const auto menus = Binder::System<MenuSystem>;
  const bool isCovered = online::serverErrorPopup().IsOpen() || platform::visibleAlert();
  return !isCovered && !menus->refusesMenuChanges() && menus->topmostActiveMenu() == m_contentMenu;
}

void MenuContent::growOnSlimPhones(float height) {
  constexpr float most = 400, margin = 80;  // in design pixels, as is `safeHeight`
  const float safeHeight = designSize.x * screen().safeArea.height / float(screen().width);
  setSize(object(), {sizeOf(object()).x, height + std::clamp(safeHeight - designSize.y - margin, 0.f, most)});
}

void MenuContent::releaseHolds() {
  while (!m_held.empty()) m_held.pop_back();
}

Routine<> MenuContent::closeWhenOnTop() {
  co_await until([this] { return isOnTop(); });
  _Close();
}

Routine<> MenuContent::closeIfOnTop() {
  const auto menus = Binder::System<MenuSystem>;
  co_await menus->untilNoTransition();
  if (menus->topmostActiveMenu() == m_contentMenu) _Close();
}

// Calls onRefresh() in the next frame, but only while the menu shows this content.
void MenuContent::refreshSoon() {
  // The object can be active before onPreShow() has filled the content.
  if (!m_contentMenu || !m_contentMenu->shows(*this)) return;
  if (isEnabled() && !m_refresh.running()) start(m_refresh, refreshInNextFrame());
}
Routine<> MenuContent::refreshInNextFrame() {
  co_await nextFrame();
  const bool goes = m_contentMenu->object().findHere<Canvas>()->ignoresTouch.on();
  // Do not refresh a menu that is closing: the player would see its content change.
  if (!goes) onRefresh();
}

data::MenuContentType Menu::activeContentType() const {
  return m_contents.empty() ? data::MenuContentType::NONE : m_contents.back().body.type();
}
Ref<MenuContent> Menu::activeContentObject() const {
  return m_contents.empty() ? Ref<MenuContent>() : m_contents.back().content;
}

bool Menu::shows(const MenuContent& content) const {
  return std::ranges::any_of(m_contents, [&](const Shown& one) { return one.content.get() == &content; });
}

void Menu::prepare(const MenuEntry& entry) {
  const bool isShared = !entry.content.isNone() && ContentAreaTm;
  const auto content = isShared ? Binder::System<MenuContentResources>->show(entry.content, *ContentAreaTm)
                                : object().findWithin<MenuContent>();
  if (!content) return;
  m_contents.push_back({entry.content, content});
  content->m_contentMenu = this;
  setCloseButtonVisibility(content->AllowsClosingViaBackButton());
  refreshTitle("");
  content->receiveEntry(entry);
  content->onPreShow();
  showTitleOf(*content);
  viewEvents().MenuContentChanged(object());
}

void Menu::showTitleOf(const MenuContent& content) {
  if (const std::string title = content.title(); !title.empty()) refreshTitle(title);
}

void Menu::removeLastContent() {
  const Ref<MenuContent> gone = m_contents.back().content;
  m_contents.pop_back();
  if (!gone) return;
  const Token goes([&] {
    if (!gone) return;
    gone->releaseHolds();
    if (ContentAreaTm) gone->object().setActive(false);
  });
  gone->onCleanup();
}

Routine<> Menu::preShowRoutine(MenuEntry entry) {
  if (const auto transition = this->transition()) {
    // The screen can be black already, for example because another menu has just closed.
    co_await transition->fadeToBlack(transition->IsBlack() ? 0 : fades);
    m_hidesBelow = hideBelow(*object().findHere<Canvas>());
  }
  prepare(entry);
  co_return;
}

Routine<> Menu::showRoutine() {
  const auto content = activeContentObject();
  if (GameLogic::Binder::TimeSystem && content && content->PauseGame())
    m_pause = GameLogic::Binder::TimeSystem->pause(GameLogic::PauseType::FullScreen);
  const RoutineHandle shows = content ? content->start(content->onShow()) : RoutineHandle();
  co_await animateOpeningOrClosing(true);
  if (shows.running()) co_await shows;
  if (!hidesFight) co_return;
  for (auto& camera : scene().root().findAllWithin<Camera>()) m_covers.push_back(camera->covered.hold());
  if (!transition()) m_hidesBelow = hideBelow(*object().findHere<Canvas>());
}

Routine<> Menu::hideRoutine(bool instant) {
  m_pause.release();
  m_covers.clear();
  if (!transition() || !closesInBlack) m_hidesBelow.clear();
  if (!instant) {
    if (const auto content = activeContentObject()) co_await content->onHide();
    co_await animateOpeningOrClosing(false);
  }
  while (!m_contents.empty()) removeLastContent();
  m_hidesBelow.clear();
  if (const auto transition = this->transition(); transition && transition->IsBlack())
    transition->fadeFromBlack(fades, staysBlack);
}

Ref<ScreenTransitionEffect> Menu::transition() const {
  return entrance == MenuEntrance::Stage ? Binder::System<ScreenTransitionEffect>
                                         : Ref<ScreenTransitionEffect>();
}

// Plays the menu's opening or closing animation, in real time: game time can be slow or stopped meanwhile.
Routine<> Menu::animateOpeningOrClosing(bool isOpening) {
  SceneObject& panel = m_panel ? *m_panel : object();
  const auto transition = this->transition();
  if (transition && isOpening) {
    for (auto& part : object().children()) part->rect->alpha = 1;  // closing has faded them out
    if (m_panel) m_panel->rect->alpha = 0;  // it appears when the screen is no longer black
    co_await transition->fadeFromBlack(fades, staysBlack);
    if (!m_panel) co_return;
  } else if (transition && closesInBlack) {
    co_await transition->fadeToBlack(fades);
    co_return;
  }
  Sequence way;
  if (isOpening) object().rect->alpha = entrance == MenuEntrance::Fade ? 0.f : 1.f;
  if (entrance == MenuEntrance::None) co_return;
  if (entrance == MenuEntrance::Message && isOpening) {
    panel.setLocalScale({1, 1, 1});
    for (auto& part : object().children()) part->rect->alpha = 1;  // they faded when the menu closed
    co_return;
  }
  if (entrance == MenuEntrance::Sheet) {
    const bool moves = std::exchange(LastClosingTriggeredFromSwipe, false);
    const float sheetWay = sizeOf(panel).y + aboveSheet;
    if (isOpening) panel.rect->aside = {0, -sheetWay};
    way.then(slideToOffset(panel, {0, isOpening ? 0 : -sheetWay},
                           isOpening ? SLIDING_PANEL_ENTRY_DURATION : SLIDING_PANEL_EXIT_DURATION,
                           isOpening || moves ? Easing::Function::OUT_CUBIC : Easing::Function::IN_CUBIC));
  } else if (entrance == MenuEntrance::Fade) {
    way.then(fadeTo(object(), isOpening ? 1 : 0, popup.in));
  } else {
    const Growth& growth = entrance == MenuEntrance::Tooltip ? tooltip : popup;
    const float duration = isOpening ? growth.in : growth.out;
    if (isOpening) panel.setLocalScale({growth.small, growth.small, 1});
    way.then(
        scaleTo(panel, isOpening ? 1 : growth.small, duration, isOpening ? MENU_EASING_OUT : growth.leaving));
    for (auto& part : object().children()) {
      // Only the panel appears after the black screen: the rest is there already.
      if (isOpening && transition && part.get() != &panel) continue;
      if (isOpening) part->rect->alpha = 0;
      way.with(fadeTo(*part, isOpening ? 1 : 0, duration));
    }
  }
  co_await way.start(object());
}

void Menu::onRefresh() {
  const auto content = activeContentObject();
  if (!content) return;
  content->onRefresh();
  showTitleOf(*content);  // the language may have changed
}

bool Menu::ConsumeBackButton() {
  const auto content = activeContentObject();
  return content && (content->onBackButtonClicked() || !content->AllowsClosingViaBackButton());
}

void Menu::refreshTitle(const std::string& title) {
  if (m_titleText) m_titleText->text = title;
}

void Menu::setCloseButtonVisibility(bool visible) {
  if (m_closeButton) m_closeButton->setActive(visible);
}

void Menu::onCloseButtonClicked() {
  const auto content = activeContentObject();
  if (!content || !content->onCloseButtonClicked()) Binder::System<MenuSystem>->returnToPreviousMenu(true);
}

void Menu::onBackgroundOverlayClicked() {
  const auto content = activeContentObject();
  if (content && (!content->AllowsClosingViaBackButton() || content->onBackgroundOverlayClicked())) return;
  Binder::System<MenuSystem>->returnToPreviousMenu(true);
}
}  // namespace PlayerView
