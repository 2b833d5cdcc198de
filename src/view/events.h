#pragma once
#include "data/enums/menu_type.h"
#include "engine/fields/fields.h"
#include "engine/scene/event.h"
#include "player/characters/fighter.h"

namespace data {
enum class MenuContentType : int;
}

namespace PlayerView {
// Moments in the animations of monsters and pets. EventBus::AnimationEvent reports them.
ENUM(AnimationEventIdentifier, MonsterDeathFinished, MonsterEnterStarted, MonsterEnterLanded,
     MonsterEnterEnded, MonsterExitStarted, MonsterExitEnded, MonsterFootStep, MonsterDamageShake,
     MonsterSummon, PetDeathFinished, PetEnterStarted, PetEnterLanded, PetEnterEnded, PetExitStarted,
     PetExitEnded)

// An open menu, the content that it shows, and the index of its open tab; -1 if no tab is open.
struct MenuPlace {
  data::MenuType menu{};
  data::MenuContentType content{};
  int tab = -1;
};

// Whether the menu is a panel that slides in below the fight and leaves the fight visible.
constexpr bool isSlidingPanel(data::MenuType type) {
  using enum data::MenuType;
  return type == Story || type == SlidingInventoryMenu || type == SlidingAdventurePanel ||
         type == BossHuntMenu;
}

// Events about what the player sees, such as menus, cutscenes and loading.
struct EventBus {
  Event<AnimationEventIdentifier> AnimationEvent;

  Event<const MenuPlace&> MenuShowStarted;  // a menu starts to open
  // The second argument is the menu that is on top now. Its type is NONE if no menu is open.
  Event<const MenuPlace& /*left*/, const MenuPlace&> MenuChanged;
  Event<Ref<SceneObject> /*the menu*/> MenuContentChanged;  // a menu is about to show new content
  Event<data::MenuContentType, int /*tab*/, int /*the one before*/> MenuContentTabOpened;
  Event<> BossAnnouncementStarted, BossAnnouncementEnded;
  Event<> BossCameraMove;  // the camera of a boss fight should turn to the fighters
  Event<> DistrictLoadStarted;
  Event<> MoodChangeStarted;  // after a boss fight, the light of the district is about to come back
  // The curtain that covers the screen between two districts starts to close or to open.
  Event<> DistrictTransitionOutroEffectStarted;
  Event<> RewardCollected;  // the player claims the reward of a mission; not raised for the main mission
  Event<GameLogic::Fighter> CharacterVictory;  // the character starts to cheer; nothing raises this event yet
  Event<const std::string& /*monsterId*/> GachaMonsterEntrance;  // a newly summoned monster starts to cheer
  // Between these two events, only those characters of the fight are shown that play in the cutscene.
  Event<> CutsceneStarted, CutsceneEnded;
};
EventBus& viewEvents();
}  // namespace PlayerView
