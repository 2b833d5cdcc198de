#pragma once
#include "engine/screens/part.h"
#include "logic/events/gameplay_events.h"
#include "view/characters/character_view.h"

namespace PlayerView {
// An area on which the player turns a character with his finger. Not used yet.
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

  // Pixels that the finger last moved to the right; reduced each frame, so that the turn fades out.
  float m_lastCharacterDragDeltaX = 0;
};
}  // namespace PlayerView
