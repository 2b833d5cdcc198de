#pragma once
#include "engine/motion/timeline.h"
#include "view/profile/character_locator_slot.h"

namespace GameLogic {
class MonsterInstanceData;
}

namespace PlayerView {
// Plays the evolution of a monster in a street, with the timeline in Scenes/MonsterEvoTest.
class MonsterEvoTimelineController : public Component {
 public:
  struct EvoTimelineVariables {
    int Tier = 2;
    float Scale = 1;  // factor for the size of the street: in a smaller one, the monster looks larger
    ResourcePath MaterialObject;  // object that is added to the street when a monster reaches `Tier`
    WORDS(Tier, Scale, MaterialObject)
    FIELDS(Tier, Scale, MaterialObject)
  };
  std::vector<EvoTimelineVariables> m_timelineVariableList;
  Ref<CharacterLocatorSlot> m_slot;
  Ref<SceneObject> Street, Tier, Parts;
  float Silhouette = 0;  // see CharacterView::Silhouette; the timeline animates it
  LINES(m_timelineVariableList)
  FIELDS(m_timelineVariableList, m_slot, Street, Tier, Parts, Silhouette)

  bool Playing = false;
  // Whether the timeline has reached its last part, in which the monster has its new size and only cheers.
  bool isGrowthOver() const;
  // Prepares the scene. Call it when the monster's data already have the new tier.
  void InitialiseEvoTimeline(const GameLogic::MonsterInstanceData&);
  void PlayTimeline();
  // Jumps to the last part of the timeline, in which the monster has its new size and only cheers.
  void SkipTimeline();
  void _TapToContinue() { Playing = false; }
  COMPONENT(MonsterEvoTimelineController)

 private:
  void enabled() override;
  void update() override;
  void TimelineEventReceived(const std::string& name, const std::string&);
  Timeline& evoSequence() const { return *object().findHere<Timeline>(); }
  int m_tier = 0;
  Token m_silence;  // stops the music from the start of the fanfare on
};
}  // namespace PlayerView
