#pragma once
#include "engine/screens/part.h"
#include "logic/events/gameplay_events.h"
#include "view/characters/character_view.h"

namespace PlayerView {
// Lies on a screen before a character: a finger that passes over it spins him round, and he spins on a
// little.
class MenuCharacterView : public ScreenPart {
 public:
  Ref<PlayerView::CharacterView> CharacterView;
  void setTarget(Ref<PlayerView::CharacterView> view) { CharacterView = view; }
  FIELDS()
  COMPONENT(MenuCharacterView)

 private:
  void enabled() override;
  void update() override;
  bool dragBegan(const Touch&) override { return true; }
  bool dragged(const Touch&) override;
  void stand(Ref<GameLogic::ActiveDungeon>);

  float m_lastCharacterDragDeltaX = 0;  // pixels
};
}  // namespace PlayerView
