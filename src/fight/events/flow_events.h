#pragma once
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "engine/scene/vector.h"
#include "player/characters/fighter.h"

namespace GameLogic {

// Events such as transitions to another district, to another monster or to a boss fight.
struct FlowEvents {
  Event<bool /*to a boss*/> FloorTransitionStarted;
  Event<> DungeonReloadRequested;  // raise it to reload the district with a transition
  Event<> FloorProgression;        // a later district has begun, but the streets have stayed the same
  Event<> FloorTransitionEnded;
  Event<> AnnouncementBannerHidden;

  // Raised at the start and the end of a switch to another monster. A cancelled switch raises only the first.
  Event<bool /*in a boss fight*/> CharacterSwapStarted, CharacterSwapEnded;
  Event<Fighter> MonsterTransitionInStarted;
  Event<> MonsterTransitionInEnded;
  Event<Fighter> MonsterTransitionOutStarted;
  Event<> MonsterTransitionOutEnded;
  Event<> PlayerRevived;

  // Raised before a boss fight, when the boss and the squad stand at their places.
  Event<Vector3 /*where the boss stands*/> ShowBossArena;
  Event<> BossIntroCompleted;
  Event<bool /*the player won*/> BossFightEnded;
};
FlowEvents& flowEvents();
}  // namespace GameLogic
