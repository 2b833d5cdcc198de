#pragma once
#include "engine/motion/timeline.h"
#include "view/profile/character_locator_slot.h"

namespace GameLogic {
class MonsterInstanceData;
}

namespace PlayerView {
// The street in which a monster outgrows itself: Scenes/MonsterEvoTest tells how. The higher the tier, the
// smaller is the street around it, and the more of it breaks.
class MonsterEvoTimelineController : public Component {
 public:
  struct EvoTimelineVariables {
    int Tier = 2;
    float Scale = 1;              // of the street
    ResourcePath MaterialObject;  // what the tier adds
    WORDS(Tier, Scale, MaterialObject)
    FIELDS(Tier, Scale, MaterialObject)
  };
  std::vector<EvoTimelineVariables> m_timelineVariableList;
  Ref<CharacterLocatorSlot> m_slot;
  Ref<SceneObject> Street, Tier, Parts;
  float Glare = 0;  // of the monster; the timeline moves it
  LINES(m_timelineVariableList)
  FIELDS(m_timelineVariableList, m_slot, Street, Tier, Parts, Glare)

  bool Playing = false;
  bool IsGrown() const;                                               // what is left is cheers
  void InitialiseEvoTimeline(const GameLogic::MonsterInstanceData&);  // which is in its new tier already
  void PlayTimeline();
  void SkipTimeline();
  void _TapToContinue() { Playing = false; }
  COMPONENT(MonsterEvoTimelineController)

 private:
  void enabled() override;
  void update() override;
  void TimelineEventReceived(const std::string& name, const std::string&);
  Timeline& evoSequence() const { return *object().find<Timeline>(); }
  int m_tier = 0;
};
}  // namespace PlayerView
