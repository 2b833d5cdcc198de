#pragma once
#include "../engine/world.h"
#include "engine/content/resources.h"
#include "player/profile/player.h"
#include "player/profile/player_factory.h"
#include "player/tables/database.h"

// The game's tables, and a player who owns a dinosaur. His collection also lists a gorilla, but he must still
// summon it.
struct Profile : World {
  struct Processor : Component {};
  using Binder = GameLogic::Binder;

  Profile() {
    static const auto built = std::make_shared<const data::DatabaseSystem>(builtIn());
    Binder::Databases = built;
    Binder::CommandProcessor = scene.root().add<Processor>();
    clock.utc = 1'000'000;
    GameLogic::PlayerFactory::CreatePlayer(newPlayer());
  }
  ~Profile() {
    Binder::GameState = {};
    Binder::Databases = {};
  }

  GameLogic::Player& player() { return GameLogic::player(); }
  GameLogic::MonsterInstanceData& dino() { return player().collection.MonsterCollection[0]; }

  // Replaces tables, given by name and text. Also replaces the player, because the old one points into the
  // old tables.
  void replaceTables(const std::map<std::string, std::string>& tables) {
    std::map<std::string, std::string> texts;
    for (auto& [name, text] : tables) texts["Data/DatabaseObjects/" + name] = text;
    Resources content(builtIn(), texts);
    Binder::GameState = {};
    Binder::Databases = std::make_shared<const data::DatabaseSystem>(content);
    GameLogic::PlayerFactory::CreatePlayer(newPlayer());
  }

  static online::RemotePlayerData newPlayer() {
    online::RemotePlayerData profile;
    profile.User.UserID = 77;
    profile.Level.Level = 1;
    profile.Progress.CurrentFloor = 1;
    profile.Progress.MonsterSquadData.SquadIDs = {"dino"};
    profile.Monsters = {{.ID = "dino", .Level = {1, 1}}, {.ID = "gorilla", .Level = {1, 0}}};
    return profile;
  }

 private:
  static Resources& builtIn() {
    static Resources content({"content"});
    return content;
  }
};
