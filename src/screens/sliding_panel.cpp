#include "screens/sliding_panel.h"

#include "core/root/binder.h"
#include "engine/scene/scene.h"
#include "engine/screens/touch_input.h"
#include "ui/menus/menu_system.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"
#include "view/events.h"

namespace PlayerView {
using data::AudioGroupType;

void SlidingPanel::enabled() {
  if (App::Binder::Touch) on(App::Binder::Touch->tapped, &SlidingPanel::onTapped);
}
void SlidingPanel::onPreShow(const std::any&) { sound(AudioGroupType::SfxGrpUi_BookOpen); }
void SlidingPanel::onCleanup() { sound(AudioGroupType::SfxGrpUi_BookClose); }

void SlidingPanel::onTabButtonClicked(int index) {
  if (index == m_activeTabIdx) return;
  sound(AudioGroupType::SfxGrpUi_BookTurn);
  setActiveTabIndex(index);
}

void SlidingPanel::openTab(int index, data::MenuContentType type) {
  const int before = std::exchange(m_activeTabIdx, index);
  for (size_t tab = 0; tab < TabRow->children().size(); ++tab)
    TabRow->children()[tab]->child("Paper")->setActive(int(tab) == index);
  viewEvents().MenuContentTabOpened(type, index, before);
}

void SlidingPanel::onTapped(const Gesture& tap) {
  const auto menus = Binder::System<MenuSystem>;
  const auto open = menus->topmostActiveMenu();
  if (!menus->InTransition() && open && open->activeContentObject().get() == this && !objectAt(tap.at))
    _Close();
}
}  // namespace PlayerView
