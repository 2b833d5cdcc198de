#pragma once
#include "engine/screens/part.h"
#include "player/events/gameplay_events.h"
#include "view/characters/character_view.h"

namespace PlayerView {
// An area of the screen on which the player turns a character with his finger. No screen has one yet.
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

  // The finger's last movement to the right, in pixels. Each frame reduces it, to slow the character's turn.
  float m_lastCharacterDragDeltaX = 0;
};
}  // namespace PlayerView
