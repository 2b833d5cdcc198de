#include "screens/sliding_panel.h"

#include "core/root/binder.h"
#include "data/config/ui.h"
#include "data/enums/audio_group_type.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "engine/screens/touch_input.h"
#include "ui/menus/menu_system.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"
#include "view/events.h"

namespace PlayerView {
using data::AudioGroupType;

void ISlidingPanel::enabled() {
  if (TabRow) on(TabRow->chosen, &ISlidingPanel::onTabChosen);
  if (!App::Binder::Touch) return;
  on(App::Binder::Touch->tapped, &ISlidingPanel::closeIfTappedOutside);
  on(App::Binder::Touch->panned, &ISlidingPanel::onPanned);
}
void ISlidingPanel::update() {
  if (m_isPulled && !(App::Binder::Touch->isPanning() && isOnTop())) finishPull();
}

void ISlidingPanel::onPreShow() { playSound(AudioGroupType::SfxGrpUi_BookOpen); }
Routine<> ISlidingPanel::onHide() {
  m_way.kill();
  playSound(AudioGroupType::SfxGrpUi_BookClose);
  co_return;
}

// ---- Tabs of the panel

void ISlidingPanel::onTabChosen(int index) {
  playSound(AudioGroupType::SfxGrpUi_BookTurn);
  setActiveTabIndex(index);
}

void ISlidingPanel::markTabOpen(int index, data::MenuContentType panel) {
  const int before = std::exchange(m_activeTabIdx, index);
  TabRow->open(index);
  viewEvents().MenuContentTabOpened(panel, index, before);
}

// ---- Closing the panel by a tap or pull

bool isTapOnFightBehind(const MenuContent& menu, const Gesture& tap) {
  return menu.isOnTop() && !objectAt(tap.at);
}

void ISlidingPanel::closeIfTappedOutside(const Gesture& tap) {
  if (isTapOnFightBehind(*this, tap)) _Close();
}

bool ISlidingPanel::isHandle(const SceneObject* held) const {
  return held && (held == Awning.get() || held == Title.get() || held->parent() == Title.get());
}

void ISlidingPanel::onPanned(const Gesture& pan) {
  if (!m_isPulled && !(isOnTop() && isHandle(objectAt(pan.start)))) return;
  if (!std::exchange(m_isPulled, true)) m_way.kill();
  if (pan.moved.y != 0) m_pull = pan.moved.y;
  SceneObject& panel = *m_contentMenu->m_panel;
  float& height = panel.rect->aside.y;
  height = std::clamp(height + pan.moved.y / panel.findHereOrAbove<Canvas>()->scale(), -sizeOf(panel).y, 0.f);
}

// Ends the player's pull at the panel, which then closes or slides back up.
void ISlidingPanel::finishPull() {
  m_isPulled = false;
  const bool closesAlready = !Binder::System<MenuSystem>->menuTypeInActiveStack(m_contentMenu->MenuType);
  if (closesAlready) return;
  if (m_pull < 0 && isOnTop()) {
    m_contentMenu->LastClosingTriggeredFromSwipe = true;
    return _Close();
  }
  m_way = Sequence()
              .then(slideToOffset(*m_contentMenu->m_panel, {}, App::ConfigUi::SLIDING_PANEL_ENTRY_DURATION,
                                  Easing::Function::OUT_CUBIC))
              .start(object());
}
}  // namespace PlayerView
