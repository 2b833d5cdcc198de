#pragma once
#include "data/enums/menu_type.h"
#include "engine/fields/fields.h"
#include "engine/scene/event.h"
#include "logic/characters/fighter.h"

namespace data {
enum class MenuContentType : int;
}

namespace PlayerView {
// Moments of an animation that others wait for.
ENUM(AnimationEventIdentifier, MonsterDeathFinished, MonsterEnterStarted, MonsterEnterLanded,
     MonsterEnterEnded, MonsterExitStarted, MonsterExitEnded, MonsterFootStep, MonsterDamageShake,
     MonsterSummon, PetDeathFinished, PetEnterStarted, PetEnterLanded, PetEnterEnded, PetExitStarted,
     PetExitEnded)

// A menu that is open: its frame, what stands in it, and which tab.
struct MenuPlace {
  data::MenuType menu{};
  data::MenuContentType content{};
  int tab = -1;
};

// Those that leave the fight in sight and slide in below it.
constexpr bool isSliding(data::MenuType type) {
  using enum data::MenuType;
  return type == Story || type == SlidingInventoryMenu || type == SlidingAdventurePanel ||
         type == BossHuntMenu;
}

// News among the rooms that show the game.
struct ViewEvents {
  Event<AnimationEventIdentifier> AnimationEvent;

  Event<const MenuPlace&> MenuOpens;                               // it begins to come
  Event<const MenuPlace& /*left*/, const MenuPlace&> MenuChanged;  // NONE: the fight itself
  Event<Ref<SceneObject> /*the menu*/> MenuContentChanged;         // something else stands in it
  Event<data::MenuContentType, int /*tab*/, int /*the one before*/> MenuContentTabOpened;
  Event<> BossAnnouncementStarted, BossAnnouncementEnded;
  Event<> DistrictLoadStarted;
  Event<> RewardCollected;                                       // a mission's
  Event<GameLogic::Fighter> CharacterVictory;                    // it begins to cheer
  Event<const std::string& /*monsterId*/> GachaMonsterEntrance;  // a summoned one
  Event<> CutsceneStarted, CutsceneEnded;                        // in between nobody of the fight is seen
};
ViewEvents& viewEvents();
}  // namespace PlayerView
