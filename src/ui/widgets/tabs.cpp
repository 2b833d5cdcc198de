#include "ui/widgets/tabs.h"

#include "engine/screens/canvas.h"

namespace PlayerView {
DEFINE_COMPONENT(Tabs)

void Tabs::created() {
  if (SmartText::showsSamples) open(sample);
}

void Tabs::enabled() {
  for (int index = 0; index < int(object().children().size()); ++index) {
    const auto button = object().children()[size_t(index)]->findHere<Button>();
    m_clicks.push_back(button->onClick.connect([this, index] {
      if (index == m_open) return;
      open(index);
      chosen(index);
      start(m_turns, keepOldImageWhileLoading(object().findHereOrAbove<Canvas>()));
    }));
  }
}

void Tabs::open(int index) {
  m_open = index;
  for (size_t i = 0; i < object().children().size(); ++i) tab(i)->SetState(int(i) == index);
  for (size_t i = 0; i < pages.size(); ++i) pages[i]->setActive(int(i) == index);
}

Ref<GenericTabButton> Tabs::tab(size_t index) const {
  return object().children()[index]->findHere<GenericTabButton>();
}
}  // namespace PlayerView
