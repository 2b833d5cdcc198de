#pragma once
#include "engine/system/token.h"
#include "tutorial/tutorial_data.h"

namespace Tutorial {
ENUM(TutorialStates, Idle, Running, UnsavedComplete, Completed)

// A lesson as it goes: whether it may begin, the step that runs, and how it ends.
class TutorialLogic : public Referable {
 public:
  explicit TutorialLogic(const TutorialData& data) : Data(data) {}
  const TutorialData& Data;
  TutorialStates CurrentState{};
  int District = -1;  // counted from 0: where the lesson belongs, known once it has begun

  const std::string& TutorialId() const { return Data.m_cachedName; }
  bool IsCompleted() const { return CurrentState == TutorialStates::Completed; }
  const TutorialAction* CurrentAction() const;
  int CurrentActionIndex() const { return CurrentState == TutorialStates::Running ? m_actionIndex : -1; }
  template <class Action>
  bool does() const {
    const auto* action = CurrentAction();
    return action && action->as<Action>();
  }

  // ---- when. Some lessons have rules of their own besides those of their data
  bool CheckStartConditions() const;
  bool CheckSkipConditions() const;
  bool CheckStartAtEndofDistrictConditions() const;  // on the way out of a district

  Routine<> play();       // its steps, one after the other
  void unlockFeatures();  // all that it unlocks
  void MarkComplete();    // as if it had been played

  // Whether it points at the next thing as soon as it has given back time and bubble.
  bool pointsNext() const;

  // What it has taken from the game, until it takes it back or ends.
  struct Holds {
    Token slowTime, pausedTime, stillCamera, input, userInput, districtBanner, welcomeBack, tasks;
    Token untilShown;  // from its words, or the last tap, until it points at the next thing
    bool bubble = false, tab = false, veil = false;
  };
  Holds holds;
  void TidyUp();  // gives it back

 private:
  bool isStillDue(bool wasPast);
  std::string pointsAt() const;
  int m_actionIndex = -1;
  std::string m_blockedTarget;  // to which it could not lead: it comes again once that answers
};
}  // namespace Tutorial
