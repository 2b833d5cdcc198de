#pragma once
#include "../view/menu_fight.h"
#include "data/tables/remote_balancing.h"
#include "engine/content/resources.h"
#include "player/events/gameplay_events.h"
#include "player/profile/feature_locker.h"
#include "tutorial/finger.h"
#include "tutorial/tutorial_manager.h"
#include "tutorial/tutorial_system.h"
#include "ui/news/announcement_system.h"
#include "ui/stage/stage_screen.h"

// Returns the game's content with these lessons in place of its own.
inline std::unique_ptr<Resources> contentWith(const std::string& lessons) {
  return std::make_unique<Resources>(resources(), std::map<std::string, std::string>{{"Data/NUF", lessons}});
}

// A fight with lessons that the test writes. A step such as `DebugLog late` adds the word `late` to the
// result of heard().
struct TaughtFight : MenuFight {
  GameLogic::CharacterInstance& dino = monster("dino");
  std::unique_ptr<Resources> content;
  Ref<Tutorial::TutorialManager> lessons;

  TaughtFight() {
    GameLogic::Binder::FeatureLocker = std::make_shared<GameLogic::FeatureLocker>();
    View::System<PlayerView::AnnouncementSystem> = make<PlayerView::AnnouncementSystem>();
    View::System<PlayerView::TutorialSystem> = make<PlayerView::TutorialSystem>();
    View::System<PlayerView::StageScreen> = screen<PlayerView::StageScreen>("Prefabs/UI/Hud/StageScreen");
    View::System<PlayerView::TutorialFingerCanvas> =
        screen<PlayerView::TutorialFingerCanvas>("Prefabs/UI/TutorialFingerCanvas");
    GameLogic::gameplayEvents().GameplayStarted(&dungeon);
    bystander();
  }
  ~TaughtFight() {
    GameLogic::Binder::RemoteBalancingManager = {};
    GameLogic::Binder::FeatureLocker = {};
  }
  template <class T>
  Ref<T> screen(const char* resource) {
    return resources().instantiate(resource, scene.root())->template findHere<T>();
  }

  // Starts the lesson system with these lessons, as at a start of the game.
  void teach(const std::string& written) {
    if (lessons) lessons->object().destroyNow();
    content = contentWith(written);
    GameLogic::Binder::RemoteBalancingManager = std::make_shared<data::RemoteBalancingManager>(*content);
    View::System<Tutorial::TutorialManager> = lessons = make<Tutorial::TutorialManager>();
    GameLogic::gameplayEvents().PlayerInitialized();
  }
  bool knows(std::string_view id) const { return lessons->IsTutorialFinished(id); }

 private:
  Token m_said = listenToLog([](const LogLine& line) {
    if (line.severity == Severity::Info && line.text.find(' ') == std::string::npos) say(line.text);
  });
};
