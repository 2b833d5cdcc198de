#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/text.h"

namespace GameLogic {
enum class GameplayState : int;
}

namespace PlayerView {
// The item that the HUD reminds the player to use.
ENUM(Reminder, NONE, REMIND_FRENZY, REMIND_BOSSTICKET)
Reminder reminderFor(int frenzyPotions, int bossTickets);

// Reminds the player after a prestige to use his frenzy potions or boss tickets.
class ItemPromptController : public Component {
 public:
  Ref<SceneObject> REMINDER;
  Ref<Image> RESOURCE;
  Ref<Text> QUANTITY, ACTION;
  FIELDS(REMINDER, RESOURCE, QUANTITY, ACTION)

  ENUM_MEMBER(State, NONE = -1, WAIT_ASCENSION_START, WAIT_GAME_READY, SHOULD_ACTIVATE, ACTIVE)
  State CurrentState() const { return m_currentState; }
  void press();
  CALLS(press)

 private:
  void enabled() override;
  void update() override;
  void onGameStateInitialized();
  void onPrestiged(int) { goToState(State::WAIT_GAME_READY); }
  void onStateChangeStarted(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onUsed() { goToState(State::WAIT_ASCENSION_START); }
  void onBossTrain(int) { onUsed(); }
  void goToState(State);
  void show(Reminder);
  void hide();

  State m_currentState = State::NONE;
  int64_t m_endTimestamp = 0;  // when the state SHOULD_ACTIVATE or ACTIVE ends, in seconds of server time
  Reminder m_shown{};
  Tween m_moving;
  COMPONENT(ItemPromptController)
};
}  // namespace PlayerView
