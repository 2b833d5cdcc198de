#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/model.h"
#include "fight/events/combat_events.h"
#include "player/characters/fighter.h"
#include "view/characters/character_view.h"

namespace PlayerView {
// Animates a character without an animation graph. So far only content/Gallery/Extras has such characters.
class AbstractCharacterAnimator : public Component {
 public:
  ENUM_MEMBER(State, NONE, IDLE, IDLE_MENU, RUN, LAY_STILL, TUTORIAL_STAY)
  ENUM_MEMBER(Action, NONE, ATTACK_MELEE, ATTACK_RANGED, HIT, DEATH, SKILL_LEAP, SKILL_BLAST, SKILL_CLONE,
              SKILL_SLIDE, SPIKES_IN, CHEER, TUTORIAL_ENTER, IDLE_ACT, HORN, ASCENSION)

  struct StateParameters {
    std::vector<std::string> names;  // alternative clips, of which one is played each time
    float transitionDuration = 0;
  };
  struct ActionParameters : StateParameters {
    // How long the action goes on after its clip has faded in, as a share of the `duration` given to
    // startAction().
    float detransitionPercentage = 1;
    float randomDelay = 0;  // the action begins after a random delay of up to this many seconds
  };
  // The state that the character should have, and the speed of its clip.
  struct StateAndSpeed {
    State state = State::IDLE;
    float speed = 1;
  };

  Event<State> OnAnimationStateChanged;
  Event<Action> OnAnimationActionTriggered;
  bool UseUnscaledTime = false;  // true: slow motion does not slow the animation down

  static constexpr int anyClip = -1;
  static constexpr float moving = -1;
  // Starts a clip of this action; if the action is already playing, only with `overrideSelf`. `stillAt`:
  // shows only the clip's pose at this second.
  void startAction(Action, float duration, bool overrideSelf, int clipIndex = anyClip,
                   float stillAt = moving);
  void stopAction() { m_currentAction = Action::NONE; }
  void freeze();
  void resetTransitionTimer(float duration) {
    m_transitionTime = 0;
    m_transitionDuration = duration;
  }
  bool hasState(State state) const { return m_states.contains(state); }
  bool hasAction(Action action) const { return m_actions.contains(action); }
  float getActionDuration(Action) const;
  Action CurrentAction() const { return m_currentAction; }
  State TargetState() const { return m_targetState; }
  float NormalizedTransitionTime() const;

 protected:
  virtual std::optional<StateAndSpeed> onGetTargetAnimationState() { return StateAndSpeed(); }
  virtual std::map<State, StateParameters> getStateClipLinks() { return {}; }
  virtual std::map<Action, ActionParameters> getActionClipLinks() { return {}; }
  virtual State getMenuViewDefaultState() { return State::IDLE; }
  void created() override;
  void enabled() override;
  void disabled() override;
  Ref<CharacterView> view() const { return object().findHereOrAbove<CharacterView>(); }
  GameLogic::Fighter character() const;

 private:
  struct Clip {
    std::string name;
    float length = 0;
    bool loops = false, plays = false;
    float time = 0, speed = 1;
    // The share of the clip in the blend: now, at the start of the transition, and at its end.
    float weight = 0, from = 0, to = 0;
  };
  struct Delayed {
    float delay;
    Action action;
    float duration;
    int clipIndex;
    float stillAt;
  };
  void animate() override;
  void freezeIfStunned(GameLogic::Fighter, data::CharacterCondition, bool hasItNow);
  std::vector<std::string> addExistingClips(const std::vector<std::string>& names, bool loops);
  std::optional<StateAndSpeed> wantedState();
  Clip* find(std::string_view name);
  void fadeToClip(Clip&, float duration);
  void followWantedState();
  void begin(const Delayed&);
  void advance(float seconds);
  void show();

  Ref<Model> m_model;
  std::vector<Clip> m_clips;
  std::map<State, StateParameters> m_states;
  std::map<Action, ActionParameters> m_actions;
  std::optional<Delayed> m_delayedAction;
  State m_targetState{};
  Action m_currentAction{};
  float m_transitionTime = 0, m_transitionDuration = 0;
  float m_actionTime = 0, m_actionDuration = 0;
};
}  // namespace PlayerView
