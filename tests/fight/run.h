#pragma once
#include "../engine/world.h"
#include "data/world/maps.h"
#include "fight/characters/character_instance.h"
#include "fight/commands/gameplay.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "player/profile/player.h"

// A run through a district with a squad of one monster. It has no scene with characters, only their data.
struct Run : World {
  struct Processor : Component {};

  data::MapData district;
  GameLogic::CharacterInstance monster;
  GameLogic::Player& player;
  GameLogic::ActiveDungeon& dungeon;
  GameLogic::Room& room;

  Run()
      : player(*(GameLogic::Binder::GameState.Player = std::make_shared<GameLogic::Player>())),
        dungeon(*(GameLogic::Binder::GameState.ActiveDungeon = std::make_shared<GameLogic::ActiveDungeon>())),
        room(*(dungeon.ActiveRoom = std::make_shared<GameLogic::Room>())) {
    GameLogic::Binder::CommandProcessor = scene.root().add<Processor>();
    dungeon.DistrictData = &district;
    player.squad.CharacterInstances = {&monster};
  }
  ~Run() { GameLogic::Binder::GameState = {}; }
};
