#include <unistd.h>

#include "bench.h"
#include "core/files/io_util.h"
#include "data/characters/monsters.h"
#include "engine/content/resources.h"
#include "engine/formats/json_records.h"
#include "engine/formats/messagepack.h"
#include "engine/scene/scene.h"
#include "engine/system/files.h"
#include "online/requests.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/player_factory.h"
#include "player/tables/database.h"

BENCH(Player) {
  using namespace GameLogic;
  struct Processor : Component {};
  Clock clock;
  Scene scene(clock);
  Binder::CommandProcessor = scene.root().add<Processor>();
  Binder::Databases = std::make_shared<const data::DatabaseSystem>(resources());
  online::RemotePlayerData profile;
  for (auto& monster : database<data::MonsterDatabase>()) {
    profile.Monsters.push_back({.ID = monster.m_id, .Level = {30, 12}});
  }
  profile.Progress.MonsterSquadData.SquadIDs = {"dino", "gorilla", "moth"};
  profile.Progress.CurrentFloor = 200;
  profile.User.LifetimeStats.TotalPrestiges = 1;
  PlayerFactory::CreatePlayer(profile);
  const auto* dino = player().collection.GetOwnedMonsterById("dino");
  measure("a monster's final damage, a thousand times", 600us, [&] {
    double sum = 0;
    for (int i = 0; i < 1000; ++i) sum += dino->GetFinalStat(data::BaseStat::AttackDamage, {}, true);
    if (sum == 0) throw std::runtime_error("no damage");
  });
  measure("make a player of a profile", 30us, [&] { PlayerFactory::CreatePlayer(profile); });
  measure("write him down for a save", 60us,
          [&] { toMessagePack(OnlineSaveLoadHelper::LocalDataToRemoteData(player())); });
  setHomeFolder(std::filesystem::temp_directory_path() / ("ironpace-bench-" + std::to_string(getpid())));
  measure("keep him at home", 300us, [&] {
    const online::requests::Unsaved unsaved{
        .Profile = {OnlineSaveLoadHelper::LocalDataToRemoteData(player())}, .Saves = {}, .Deeds = {}};
    IOUtil::saveEncryptedInBackground(toJson(unsaved).text(), "Unsaved");
  });
  waitForWrites();
  std::filesystem::remove_all(homeFolder());
  Binder::GameState = {};
  Binder::Databases = {};
}
