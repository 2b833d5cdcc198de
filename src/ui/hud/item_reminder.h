#pragma once
#include "engine/motion/tween.h"
#include "engine/screens/image.h"
#include "engine/screens/smart_text.h"

namespace GameLogic {
enum class GameplayState : int;
}

namespace PlayerView {
// Which item the player should be reminded of. `NONE`: he owns neither a frenzy potion nor a boss ticket.
ENUM(Reminder, NONE, REMIND_FRENZY, REMIND_BOSSTICKET)
Reminder reminderFor(int frenzyPotions, int bossTickets);

// After each prestige except the first, reminds the player of unused frenzy potions or boss tickets.
class ItemPromptController : public Component {
 public:
  Ref<SceneObject> REMINDER;
  Ref<Image> RESOURCE;
  Ref<SmartText> QUANTITY, ACTION;
  FIELDS(REMINDER, RESOURCE, QUANTITY, ACTION)

  ENUM_MEMBER(State, NONE = -1, WAIT_ASCENSION_START, WAIT_GAME_READY, SHOULD_ACTIVATE, ACTIVE)
  State CurrentState() const { return m_currentState; }
  void press();
  CALLS(press)

 private:
  void enabled() override;
  void update() override;
  void onGameStateInitialized();
  void onPrestiged(int /*district*/) { goToState(State::WAIT_GAME_READY); }
  void onStateChangeStarted(GameLogic::GameplayState from, GameLogic::GameplayState to);
  void onUsed() { goToState(State::WAIT_ASCENSION_START); }
  void onBossTrainStarted(int /*charges*/) { onUsed(); }
  void goToState(State);
  void show(Reminder);
  void hide();

  State m_currentState = State::NONE;
  // When `m_currentState` ends, in seconds of server time. Only SHOULD_ACTIVATE and ACTIVE end by themselves.
  int64_t m_endTimestamp = 0;
  Reminder m_shown{};
  Tween m_moving;
  COMPONENT(ItemPromptController)
};
}  // namespace PlayerView
