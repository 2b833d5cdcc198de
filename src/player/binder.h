#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "player/game_state.h"

namespace backend {
class TrivaneManager;
}

namespace online {
class OnlineServiceManager;
}

namespace data {
class DatabaseSystem;
class RemoteBalancingManager;
}  // namespace data

template <class T>
class ObjectPool;

namespace GameLogic {
namespace Skills {
class SkillSystem;
}

// Global access to the systems, tables and state of the game's rules.
struct Binder {
  static inline GameLogic::GameState GameState;
  static inline Ref<Component> CommandProcessor;  // runs the commands that execute() starts

  // ---- The game's data, and the features that the player can use
  static inline std::shared_ptr<data::RemoteBalancingManager> RemoteBalancingManager;
  static inline std::shared_ptr<const data::DatabaseSystem> Databases;
  static inline std::shared_ptr<class CharacterResources> CharacterResources;
  static inline std::shared_ptr<class CharacterSkinResources> CharacterSkinResources;
  static inline std::shared_ptr<class DungeonResources> DungeonResources;
  static inline std::shared_ptr<class PlayerAugmentationResources> PlayerAugmentationResources;
  static inline std::shared_ptr<class LevelUpRules> LevelUpRules;
  static inline std::shared_ptr<class FeatureLocker> FeatureLocker;

  // ---- Systems. A pointer is null while its system does not exist
  // Use System<T> for each new system: a new member of Binder would make much of the game compile again.
  template <class T>
  static inline Ref<T> System;
  static inline Ref<class BerserkSystem> BerserkSystem;
  static inline Ref<class BlinkSystem> BlinkSystem;
  static inline Ref<class BoostSystem> BoostSystem;
  static inline Ref<class BuffSystem> BuffSystem;
  static inline Ref<class CharacterSpawningSystem> CharacterSpawningSystem;
  static inline Ref<class DeathSystem> DeathSystem;
  static inline Ref<class RenewableResourceSystem> RenewableResourceSystem;
  static inline Ref<class FrenzySystem> FrenzySystem;
  static inline Ref<class GameplayStateMachine> GameplayStateMachine;
  static inline Ref<class HealthSystem> HealthSystem;
  static inline Ref<class HeroStatRecordingSystem> HeroStatRecordingSystem;
  static inline Ref<class LootSystem> LootSystem;
  static inline Ref<class MissionSystem> MissionSystem;
  static inline Ref<Skills::SkillSystem> NewSkillSystem;
  static inline Ref<class PassiveTreasureGainSystem> PassiveTreasureGainSystem;
  static inline Ref<class PerkSystem> PerkSystem;
  static inline Ref<class SaveService> SaveService;
  static inline Ref<class ServerAnswers> ServerAnswers;
  static inline Ref<class SkillBreakSystem> SkillBreakSystem;
  static inline Ref<class SquadPerkSystem> SquadPerkSystem;
  static inline Ref<class SuperFrenzySystem> SuperFrenzySystem;
  static inline Ref<class TimeSystem> TimeSystem;
  static inline Ref<class VendorSystem> VendorSystem;

  // ---- Objects that stay when the game restarts within the program
  // OnlineServiceManager and TrivaneManager are empty in tests and tools that run without a server.
  static inline Ref<online::OnlineServiceManager> OnlineServiceManager;
  static inline Ref<backend::TrivaneManager> TrivaneManager;
  static inline ObjectPool<class CharacterInstance>* CharacterPool = nullptr;
  static inline ObjectPool<class Projectile>* ProjectilePool = nullptr;
};
}  // namespace GameLogic
