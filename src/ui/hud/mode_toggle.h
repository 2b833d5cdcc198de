#pragma once
#include "engine/scene/component.h"

namespace GameLogic {
class MissionInstance;
enum class GameplayState : int;
}  // namespace GameLogic

namespace PlayerView {
// The two buttons that open the menus of the two game modes: the story and boss hunts.
class ModeToggleUI : public Component {
 public:
  Ref<SceneObject> m_prestigeButton, m_bossHuntButton;
  FIELDS(m_prestigeButton, m_bossHuntButton)
  void _OpenStory();
  void _OpenBossHunt();
  CALLS(_OpenStory, _OpenBossHunt)

 private:
  void enabled() override;
  void onStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onMissionEnded(Ref<GameLogic::MissionInstance>) { refreshHighlights(); }
  // Highlights the prestige button if a prestige is possible, and the hunt button if there is a new hunt.
  void refreshHighlights();
  void onBerserkStart() { showOtherMode(false); }
  void onBerserkEnd() { showOtherMode(true); }
  // Shows or hides the button that changes to the other mode: a frenzy cannot be left.
  void showOtherMode(bool);
  COMPONENT(ModeToggleUI)
};
}  // namespace PlayerView
