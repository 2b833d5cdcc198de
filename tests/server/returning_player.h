#pragma once
#include "../player/profile.h"
#include "home.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "player/commands/execute.h"
#include "player/commands/rank_up.h"
#include "player/commands/save.h"
#include "player/profile/feature_locker.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/player_factory.h"
#include "player/profile/save_service.h"
#include "player/profile/server_news.h"
#include "player/profile/vendor_system.h"

// Base of tests in which the game itself plays on a server in this process, over several sessions.
struct ReturningPlayer : ServerTest, Profile {
  using Binder = GameLogic::Binder;

  // A function that sends a request to the server and passes on the answer.
  using SendFunction = std::function<void(const HttpRequest&, const online::Reply&)>;
  SendFunction sendWithoutLosses() {
    return [this](const HttpRequest& request, const online::Reply& reply) {
      testServer->answer(request, reply);
    };
  }
  // To simulate a bad network, tests set this to a function that loses requests or answers.
  SendFunction sendToServer = sendWithoutLosses();
  online::Transport transport{
      [this](const HttpRequest& request, const online::Reply& reply) { sendToServer(request, reply); }};
  online::OnlineServiceManager* game = nullptr;
  Ref<SceneObject> systems;

  ReturningPlayer() {
    clock.utc = utc;
    Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
    Binder::FeatureLocker->UnlockAll();
    Binder::CharacterResources = {};  // so that the game creates no characters: these tests have no 3D world
    begin();
  }
  ~ReturningPlayer() override {
    end();
    Binder::FeatureLocker = {};
  }

  GameLogic::Player& me() { return Profile::player(); }
  std::string profile() {
    return toJson(GameLogic::OnlineSaveLoadHelper::LocalDataToRemoteData(me())).text();
  }

  // Ends the game at once and without a save, as if it had been killed.
  void end() {
    if (!game) return;
    systems->destroyNow();
    Binder::CommandProcessor->object().destroyNow();
    std::exchange(game, nullptr)->object().destroyNow();
  }
  void begin() {
    end();
    Binder::CommandProcessor = object().add<Processor>();
    game = &online::OnlineServiceManager::create(scene.root(), transport, connection);
    Binder::OnlineServiceManager = *game;
    game->start(game->Connect());
    waitFor([&] { return game->platform.IsReady(); });
    const auto account = game->TrivaneLogin();
    waitFor([&] { return account.IsSuccessful(); });
    logIn();
  }
  void logIn() {
    if (systems) systems->destroyNow();
    const auto login = game->LogIntoServer({.Unsaved = GameLogic::loadProfileCopy()});
    waitFor([&] { return login.IsSuccessful(); });
    GameLogic::PlayerFactory::CreatePlayer(game->LoginAnswer().PlayerData);
    systems = object();
    systems->add<GameLogic::ServerAnswers>();
    systems->add<GameLogic::RankSystem>();
    systems->add<GameLogic::VendorSystem>();
    Binder::SaveService = systems->add<GameLogic::SaveService>();
  }

  // Runs a frame of the game. Error popups are answered with "retry" at once.
  void pass(double seconds = 0.1) {
    transport.update();
    if (online::serverErrorPopup().IsOpen()) online::serverErrorPopup().Retry();
    frames(1, seconds);
  }
  template <class Until>
  void waitFor(Until happened) {
    for (int i = 0; i < 1000 && !happened(); ++i) pass();
    EXPECT_TRUE(happened());
  }
  void run(RoutineBody command) {
    const auto running = GameLogic::execute(std::move(command));
    waitFor([&] { return !running.running(); });
  }
  void save() { run(GameLogic::CmdSavePlayerDataToOnlineStorage()); }
};
