#pragma once
#include "engine/system/token.h"
#include "tutorial/tutorial_data.h"

namespace Tutorial {
ENUM(TutorialStates, Idle, Running, UnsavedComplete, Completed)

// The state of a lesson: whether it can begin, which step runs, and how it ends.
class TutorialLogic : public Referable {
 public:
  explicit TutorialLogic(const TutorialData& data) : Data(data) {}
  const TutorialData& Data;
  TutorialStates CurrentState{};
  // The district that the running lesson is about, counted from 1; -1: none.
  int District = -1;

  const std::string& TutorialId() const { return Data.m_cachedName; }
  bool IsCompleted() const { return CurrentState == TutorialStates::Completed; }
  const TutorialAction* CurrentAction() const;
  int CurrentActionIndex() const { return CurrentState == TutorialStates::Running ? m_actionIndex : -1; }
  template <class Action>
  bool isCurrentAction() const {
    const auto* action = CurrentAction();
    return action && action->as<Action>();
  }

  // ---- When the lesson begins, by its data and by rules in code
  bool CheckStartConditions() const;
  bool CheckSkipConditions() const;
  // Whether the lesson can begin now, at the end of the district before its own.
  bool CheckStartAtEndofDistrictConditions() const;

  Routine<> play();  // runs the steps, one after the other
  // Unlocks the lesson's features without running its other steps.
  void unlockFeatures();
  // Completes the lesson without playing it, but still unlocks its features.
  void MarkComplete();

  // Whether the lesson points at something right after this step.
  bool pointsInNextStep() const;

  // Changes by the lesson that must be undone later, such as blocked input.
  struct Holds {
    Token slowTime, pausedTime, stillCamera, input, userInput, districtBanner, welcomeBack, tasks;
    // Blocks taps until the lesson points at its next target.
    Token untilShown;
    bool bubble = false, tab = false, veil = false;
  };
  Holds holds;
  // Undoes all changes that are noted in `holds`.
  void TidyUp();

 private:
  bool continueIfStillNeeded(bool wasPast);
  std::string nextInputTarget() const;
  int m_actionIndex = -1;
  // Id of the button that the player must be able to tap before the stopped lesson begins again.
  std::string m_blockedTarget;
};
}  // namespace Tutorial
