#pragma once
#include <map>

#include "engine/scene/component.h"
#include "tutorial/tutorial_logic.h"

namespace Tutorial {
// Runs the lessons for new players, one after the other. A lesson with m_isContextual can also begin while
// another one runs.
class TutorialManager : public Component {
 public:
  bool IsTutorialFinished(std::string_view tutorialId) const;
  Ref<TutorialLogic> find(std::string_view tutorialId);
  const std::deque<TutorialLogic>& AllTutorials() const { return m_allTutorials; }
  Ref<TutorialLogic> ActiveTutorial() const { return m_main.lesson; }
  bool IsTutorialActive() const { return bool(m_main.lesson); }
  // Whether the current step of a lesson is a ForceInputTargetAction, which lets the player tap only one
  // object.
  bool IsForcingUserInput() const;
  // Whether the current lesson only waits for something in the fight, such as a boss. Announcements can be
  // shown then.
  bool IsWaitingForWaitingCondition() const;
  bool IsBlocking() const { return m_block.on(); }  // whether a token from ForceBlockInput() is still held
  // Whether a lesson other than this one shows a speech bubble.
  bool isAnotherLessonTalking(Ref<TutorialLogic>) const;
  bool IsActive() const { return m_isActive; }
  int Version() const { return m_file.m_version; }
  int LastAnalyticsIndex() const { return m_lastAnalyticsIndex; }

  // Loads which lessons the player has completed. If his progress is from an incompatible version of the
  // lessons, completes them all.
  void Load();
  void Activate() { m_isActive = true; }
  void Deactivate() { m_isActive = false; }  // no lesson starts until Activate() is called
  void Skip();                               // completes all lessons
  void INTERNAL_MarkAndSaveCompleted(std::string_view tutorialId);
  void ResetTutorial(std::string_view tutorialId);
  void ResetAll(bool saveProfile);
  [[nodiscard]] Token ForceBlockInput();

 private:
  struct Slot {
    Ref<TutorialLogic> lesson;
    RoutineHandle playing;
  };
  void created() override;
  void enabled() override;
  void update() override;
  void disabled() override;
  void onPlayerInitialized();
  void startLessonAtDistrictEnd(bool isBossTransition);

  bool canStartLesson() const;
  bool isLessonRunningNotWaiting() const;
  void startNextLesson();
  void startContextualLesson();
  void begin(Slot&, TutorialLogic&);
  Routine<> play(Slot*, Ref<TutorialLogic>);
  void endLesson(Slot&);
  void skipLesson(TutorialLogic&);
  void saveIfCompleted(const TutorialLogic&);
  Routine<> TempBlockInput();

  TutorialDataFile m_file;
  std::deque<TutorialLogic> m_allTutorials;  // all lessons, in the order of the file
  Slot m_main, m_contextual;
  int m_lastAnalyticsIndex = -1;
  bool m_isActive = false;
  Switch m_block;
  Token m_silence, m_rageWaits;
};

Ref<TutorialManager> tutorials();
}  // namespace Tutorial
