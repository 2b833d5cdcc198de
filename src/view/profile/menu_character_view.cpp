#include "view/profile/menu_character_view.h"

#include <algorithm>
#include <cmath>

namespace PlayerView {
DEFINE_COMPONENT(MenuCharacterView)

void MenuCharacterView::enabled() {
  on(GameLogic::gameplayEvents().GameplayStarted, &MenuCharacterView::turnToFront);
  on(GameLogic::gameplayEvents().GameplayEnded, &MenuCharacterView::turnToFront);
}

bool MenuCharacterView::dragged(const Touch& touch) {
  m_lastCharacterDragDeltaX = touch.moved.x;
  return true;
}

void MenuCharacterView::update() {
  constexpr float least = 0.1f, degreesForPixel = -0.35f, most = 35, kept = 0.94f;
  if (std::abs(m_lastCharacterDragDeltaX) <= least) return;
  const float turned = std::clamp(m_lastCharacterDragDeltaX * degreesForPixel, -most, most);
  m_lastCharacterDragDeltaX *= kept;
  if (!CharacterView) return;
  SceneObject& shown = CharacterView->object();
  shown.setRotation(Quaternion::euler({0, turned, 0}) * shown.rotation());
}

void MenuCharacterView::turnToFront(Ref<GameLogic::ActiveDungeon>) {
  m_lastCharacterDragDeltaX = 0;
  if (CharacterView) CharacterView->object().setLocalRotation({});
}
}  // namespace PlayerView
