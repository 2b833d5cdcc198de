#pragma once
#include <map>

#include "engine/scene/component.h"
#include "tutorial/tutorial_logic.h"

namespace Tutorial {
// Teaches new players, one lesson after the other, and beside them what fits the moment.
class TutorialManager : public Component {
 public:
  bool IsTutorialFinished(std::string_view tutorialId) const;
  Ref<TutorialLogic> find(std::string_view tutorialId);
  const std::deque<TutorialLogic>& AllTutorials() const { return m_allTutorials; }
  Ref<TutorialLogic> ActiveTutorial() const { return m_main.lesson; }
  bool IsTutorialActive() const { return bool(m_main.lesson); }
  bool IsForcingUserInput() const;                  // nothing but its target can be tapped
  bool IsWaitingForWaitingCondition() const;        // the fight goes on, so other things can be told
  bool IsBlocking() const { return m_block.on(); }  // no tap counts
  bool isAnotherTalking(Ref<TutorialLogic>) const;  // the bubble is not free for this one
  bool IsActive() const { return m_isActive; }
  int Version() const { return m_file.m_version; }
  int LastAnalyticsIndex() const { return m_lastAnalyticsIndex; }

  void Load();  // what the player knows, and what is open to him
  void Activate() { m_isActive = true; }
  void Deactivate() { m_isActive = false; }  // nothing begins, and nothing is passed over
  void Skip();                               // he knows everything
  void INTERNAL_MarkAndSaveCompleted(std::string_view tutorialId);
  void ResetTutorial(std::string_view tutorialId);
  void ResetAll(bool save);
  [[nodiscard]] Token blockInput();

 private:
  struct Slot {
    Ref<TutorialLogic> lesson;
    RoutineHandle playing;
  };
  void created() override;
  void enabled() override;
  void update() override;
  void disabled() override;
  void onGameStateLoading();
  void onFloorTransitionStarted(bool isBossTransition);

  bool canStartLesson() const;
  bool isLessonRunning() const;
  void unlockDueFeatures();
  void startNextLesson();
  void startContextualLesson();
  void begin(Slot&, TutorialLogic&);
  Routine<> play(Slot*, Ref<TutorialLogic>);
  void cleanUp(Slot&);
  void skipLesson(TutorialLogic&);
  void save(const TutorialLogic&);
  Routine<> blockForAMoment();

  TutorialDataFile m_file;
  std::deque<TutorialLogic> m_allTutorials;  // as in the file
  Slot m_main, m_contextual;
  int m_lastAnalyticsIndex = -1;
  bool m_isActive = false;
  double m_lastForced = -1e9;  // when one thing alone could be tapped
  Switch m_block;
  Token m_silence, m_rageWaits;
};

Ref<TutorialManager> tutorials();
bool isStreetCovered();  // by a curtain, or by what is announced in large letters
}  // namespace Tutorial
