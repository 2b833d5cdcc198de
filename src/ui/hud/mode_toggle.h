#pragma once
#include <map>

#include "engine/scene/component.h"

namespace GameLogic {
class MissionInstance;
enum class GameplayState : int;
}  // namespace GameLogic

namespace PlayerView {
// The two buttons that open the menus of the two game modes: the story and boss hunts. Also highlights one of
// the menu buttons.
class ModeToggleUI : public Component {
 public:
  Ref<SceneObject> m_prestigeButton, m_bossHuntButton, m_storeButton;
  FIELDS(m_prestigeButton, m_bossHuntButton, m_storeButton)
  // Says whether something waits behind this menu button. Of all buttons that invite, only one is
  // highlighted.
  void setInviting(const Ref<SceneObject>& button, bool invites);
  void _OpenStory();
  void _OpenBossHunt();
  CALLS(_OpenStory, _OpenBossHunt)

 private:
  void enabled() override;
  void onStateChanged(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onMissionEnded(Ref<GameLogic::MissionInstance>) { refreshHighlights(); }
  // The prestige button invites if a prestige is possible, and the hunt button if there is a new hunt.
  void refreshHighlights();
  void onBerserkStart() { showOtherMode(false); }
  void onBerserkEnd() { showOtherMode(true); }
  // Shows or hides the button that changes to the other mode: a frenzy cannot be left.
  void showOtherMode(bool);
  std::map<SceneObject*, bool> m_inviting;
  COMPONENT(ModeToggleUI)
};
}  // namespace PlayerView
