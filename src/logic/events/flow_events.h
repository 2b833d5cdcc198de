#pragma once
#include "engine/scene/event.h"
#include "engine/scene/ref.h"
#include "engine/scene/vector.h"
#include "logic/characters/fighter.h"

namespace GameLogic {

// What the storyboard of a run tells: who enters and leaves, and what is announced.
struct FlowEvents {
  Event<bool /*to a boss*/> FloorTransitionStarted;
  Event<> DungeonReloadRequested;  // the district begins anew, for whoever shows the way there
  Event<> FloorProgression;        // the next district has begun
  Event<> FloorTransitionEnded;
  Event<> AnnouncementBannerHidden;

  // Another monster takes over. During a boss fight that takes no time.
  Event<bool /*in a boss fight*/> CharacterSwapStarted, CharacterSwapEnded;
  Event<Fighter> MonsterTransitionInStarted;
  Event<> MonsterTransitionInEnded;
  Event<Fighter> MonsterTransitionOutStarted;
  Event<> MonsterTransitionOutEnded;
  Event<> PlayerRevived;

  Event<Vector3 /*where he stands*/> ShowBossArena;  // everybody has taken his place
  Event<> BossIntroCompleted;
  Event<bool /*the player won*/> BossFightEnded;
};
FlowEvents& flowEvents();
}  // namespace GameLogic
