#pragma once
#include <memory>
#include <vector>

#include "ai/behaviour.h"
#include "engine/scene/component.h"

namespace GameLogic {
class ActiveDungeon;
}

namespace AiView {
// Creates a behaviour for each character of the fight, and updates it several times a second.
class AiBehaviourSystem : public Component {
 public:
  size_t behaviourCount() const { return m_behaviours.size(); }

 private:
  void enabled() override;
  void update() override;

  struct Mind {
    std::shared_ptr<AiBehaviour> behaviour;
    // TickInterval: seconds between two decisions. TickTimeLeft: seconds until the next decision.
    float TickInterval, TickTimeLeft;
  };
  static void tick(AiBehaviour&, float dt);
  void addAiBehaviour(Fighter);
  void removeAiBehaviour(Fighter);
  void onGameplayStarted(Ref<GameLogic::ActiveDungeon>);
  void onGameplayEnded(Ref<GameLogic::ActiveDungeon>);
  void onCharacterSpawned(Fighter);
  void ResetTargets(Fighter);  // removes the targets of all defenders; the argument has no effect

  std::vector<Mind> m_behaviours;  // at most one for each character
};

// Creates the behaviour of this character. Returns null if the character has none.
std::shared_ptr<AiBehaviour> makeBehaviour(CharacterInstance&);
}  // namespace AiView
