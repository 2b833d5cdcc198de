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
  // The district, counted from 1, in which the step WaitForEnemyPercentageKilled waits for kills. -1: not
  // set.
  int District = -1;

  const std::string& TutorialId() const { return Data.m_cachedName; }
  bool IsCompleted() const { return CurrentState == TutorialStates::Completed; }
  const ATutorialAction* CurrentAction() const;
  int CurrentActionIndex() const { return CurrentState == TutorialStates::Running ? m_actionIndex : -1; }
  template <class Action>
  bool isCurrentAction() const {
    const auto* action = CurrentAction();
    return action && action->as<Action>();
  }

  // Whether the lesson can begin now. Some lessons have start conditions in code, besides those in their
  // data.
  bool CheckStartConditions() const;
  bool CheckSkipConditions() const;
  // Whether the lesson belongs to the next district, but can begin now, at the end of the current one.
  bool CheckStartAtEndofDistrictConditions() const;

  Routine<> play();  // runs the steps, one after the other
  // Carries out the lesson's `UnlockFeature` steps, unless the lesson is disabled.
  void unlockOwnFeatures();
  // Marks the lesson as completed without playing it. Carries out only the steps that are needed at each
  // start of the game, such as `UnlockFeature`.
  void MarkComplete();

  // Whether the lesson's next step points at something at once, without a speech bubble or a wait before it.
  bool pointsInNextStep() const;

  // What the running lesson has changed, such as blocked input, until a later step or TidyUp() undoes it.
  struct Holds {
    Token slowTime, pausedTime, stillCamera, input, userInput, districtBanner, welcomeBack, tasks;
    // Blocks taps until the lesson points at its next target: a second tap could close the screen that has
    // just opened.
    Token untilShown;
    bool bubble = false, tab = false, veil = false;
  };
  Holds holds;
  // Undoes all changes that are noted in `holds`.
  void TidyUp();

 private:
  bool pointsBeforeDialogCloses() const;
  int m_actionIndex = -1;
};
}  // namespace Tutorial
