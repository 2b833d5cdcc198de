#pragma once
#include "engine/screens/part.h"
#include "logic/events/gameplay_events.h"
#include "view/characters/character_view.h"

namespace PlayerView {
// An area of the screen in front of a character. A finger that moves across it turns the character, which
// then goes on turning for a moment. No screen has one yet.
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
  void turnToFront(Ref<GameLogic::ActiveDungeon>);

  // How far the finger has just dragged to the right, in pixels. The character turns by this in each frame,
  // while the value falls towards 0.
  float m_lastCharacterDragDeltaX = 0;
};
}  // namespace PlayerView
