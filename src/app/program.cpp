#include "app/program.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <future>
#include <unistd.h>

#include "app/home_lock.h"
#include "core/files/io_util.h"
#include "core/root/binder.h"
#include "data/config/app.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "devtools/log_manager.h"
#include "devtools/support/cs_tool_controller.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/device/application.h"
#include "engine/device/screen.h"
#include "engine/formats/cryptography.h"
#include "engine/loop/loop.h"
#include "engine/loop/script.h"
#include "engine/loop/show_in_world.h"
#include "engine/loop/touch_trace.h"
#include "engine/loop/trace.h"
#include "engine/picture/picture.h"
#include "engine/picture/window.h"
#include "engine/screens/show.h"
#include "engine/screens/sprite_resources.h"
#include "engine/screens/style.h"
#include "engine/screens/touch_input.h"
#include "engine/sound/sound_player.h"
#include "engine/sound/sound_recorder.h"
#include "engine/sound/speakers.h"
#include "engine/system/files.h"
#include "engine/system/fresh_memory.h"
#include "engine/system/http.h"
#include "engine/system/other_threads.h"
#include "engine/system/preferences.h"
#include "engine/system/random.h"
#include "online/game/online_service_manager.h"
#include "platform/device/alert_view.h"
#include "platform/device/browser.h"
#include "platform/device/crash_log.h"
#include "platform/device/performance.h"
#include "platform/device/project_config.h"
#include "player/binder.h"
#include "server/sent_files.h"
#include "services/analytics/analytics.h"
#include "services/promotion/cross_promotion.h"
#include "view/binder.h"

namespace {
namespace fs = std::filesystem;

// Simulates a phone that is ten years old ("weak") or five years old ("average").
void simulateDevice(const std::string& device) {
  using platform::performance;
  if (device.empty()) return;
  const bool isWeak = device == "weak";
  if (!isWeak && device != "average") throw OptionError("--device must be weak or average, not " + device);
  performance().device =
      isWeak ? platform::DeviceHardware{2, 1200, 1024, ""} : platform::DeviceHardware{4, 1700, 2048, ""};
  if (isWeak) App::ConfigApp::CHEAT_SIMULATE_DEVICE_QUALITY = App::DeviceQualityType::Low;
}

bool isPlayedByHand(const Options& options) {
  return !options.headless && !options.isRunRepeatable() && options.show.empty();
}
// Chooses the home folder. Without --home, automatic runs use a temporary one, but keep its screenshots.
class RunHomeFolder {
 public:
  explicit RunHomeFolder(const Options& options) {
    if (!options.home.empty()) {
      setHomeFolder(options.home);
    } else if (!isPlayedByHand(options) && !options.support) {
      m_temporaryFolder = fs::temp_directory_path() / ("ironpace-" + newGuid());
      setHomeFolder(m_temporaryFolder);
    }
  }
  ~RunHomeFolder() {
    if (m_temporaryFolder.empty()) return;
    waitForWrites();
    std::error_code ignored;
    for (auto& entry : fs::directory_iterator(m_temporaryFolder, ignored)) {
      if (entry.path().filename() != "screenshots") fs::remove_all(entry.path(), ignored);
    }
    fs::remove(m_temporaryFolder, ignored);  // does nothing if screenshots are left in the folder
  }
  RunHomeFolder(const RunHomeFolder&) = delete;

 private:
  fs::path m_temporaryFolder;
};

void setUpProcess(const Options& options) {
  if (options.width > 0) screen().resize(options.width, options.height);
  Sheet::neverWaitsForImages = options.headless || options.isRunRepeatable();
  simulateDevice(options.device);
  platform::startCrashLog(homeFolder() / "crashes.log");
  if (!options.headless && !options.isRunRepeatable()) platform::browser = platform::openInDesktopBrowser;
  if (options.isRunRepeatable()) {
    setenv("TZ", "UTC", 1);
    setenv("LC_ALL", "C", 1);
    gameRandom() = Random(options.seed.value_or(0));
  }
}

// Switches on the developer tools that the options ask for. A player's game has none.
void setUpDeveloperTools(const Options& options) {
  using namespace App::ConfigApp;
  CHEAT_CONSOLE_ENABLED = CHEAT_POPUP_ENABLED = options.cheats;
  App::Binder::LoadTestScene = options.testScene;
  if (options.cheats) DebugView::logManager().startWritingLinesTo(homeFolder() / "vorn.log");
}

// Allows cheats only on the developer's own server. On somebody else's, all players have the same lessons and
// the same streets.
void setUpCheats(const Options& options, const Servers& servers) {
  using namespace App::ConfigApp;
  onlyHarmlessCommands = !servers.areLocal() && !isOnThisDevice(servers.connection.address);
  if (onlyHarmlessCommands && options.testScene)
    throw OptionError("--test-scene works only on your own server: see docs/tools.md");
  CHEAT_SPEED_BUTTON_VISIBLE = options.cheats && !onlyHarmlessCommands;
  // Automatic runs and the test scene for developers start without lessons. The script command `lessons on`
  // changes that.
  CHEAT_SKIP_TUTORIALS =
      !onlyHarmlessCommands && (options.headless || !options.script.empty() || options.testScene);
}

// Sets the language of the texts: `asked` or, if that is empty, the player's own language.
void chooseLanguage(const std::string& asked) {
  if (!asked.empty() && !data::GetLanguageInfo(asked)) {
    std::string known;
    for (auto& language : data::Languages()) known += " " + language.Identifier;
    throw OptionError("--language: there is no '" + asked + "'; there are:" + known);
  }
  data::localisation().Initialise(asked);
}

// Lets the servers answer between two frames.
void connect(Loop& loop, Servers& servers) {
  loop.beforeFrame.push_back([&servers] { servers.update(); });
  // In a fast automatic run, each frame waits until no request is open. Otherwise, answers would arrive in
  // different frames each time the run is repeated.
  loop.settled.push_back([&servers] { return servers.transport.hasNoOpenHttp(); });
}

void createOnlineServices(Scene& scene, Servers& servers) {
  using GameLogic::Binder;
  auto& services = online::OnlineServiceManager::create(scene.root(), servers.transport, servers.connection);
  if (servers.areLocal()) services.ServerOrigin.clear();
  Binder::OnlineServiceManager = &services;
  Binder::TrivaneManager = &services.platform;
  Service::startAnalytics(scene.root());
  scene.root()
      .addChild("CrossPromotion")
      .add<Service::CrossPromo>(servers.transport, platform::projectConfig().PromotionSite)
      .Pause();  // shows no adverts for other games until the game has started
}

// Keeps other games from using this home folder: they would overwrite each other's settings. Throws if one
// already runs with it.
void lockAgainstOtherGames() {
  if (!takeHomeLock("window"))
    throw OptionError(
        "the game is already running. To play a second one, give it another folder with --home");
}

// Saves the settings: at once if `mustWait` is true, otherwise in the background.
void savePreferences(bool mustWait) {
  for (Preferences* settings : {&preferences(), &perServerPreferences()})
    if (mustWait)
      settings->saveAndWait();
    else
      settings->saveInBackground();
}

// Saves the settings at each pause, and every few seconds. Keep the returned subscription while the loop
// runs.
Subscription saveSettingsRegularly(Loop& loop, const Clock& clock) {
  // Do not wait for the next pause: the phone can switch off suddenly.
  loop.beforeFrame.push_back([&clock, next = 0.0]() mutable {
    constexpr double between = 5;  // seconds from one save of the settings to the next
    if (clock.unscaledTime < next) return;
    next = clock.unscaledTime + between;
    savePreferences(false);
  });
  // At a pause, wait until the settings are saved: the app may never come back.
  return application().paused.connect([](bool isPaused) { savePreferences(isPaused); });
}

// Saves a screenshot after one second, when animations have come to rest, and quits.
Routine<> savePictureAndQuit(std::string file) {
  co_await unscaledSeconds(1);
  co_await frameEnd();
  // Exit with code 1 if takePicture() throws. Otherwise, the quit() below it sets the code to 0.
  application().quit(1);
  takePicture(file);
  application().quit();
}

// Opens the window and the sound. Without them the same game runs invisibly and silently.
void openWindowAndSound(Scene& scene, Loop& loop) {
  auto& picture = scene.root().add<Picture>(screen().width, screen().height, "Ironpace");
  picture.setWindowIcon("Portraits/dino");
  loop.beforeFrame.push_back([&picture] { picture.pollWindowEvents(); });
  takePicture = [&picture](const std::string& file) { picture.save(file); };
  soundPlayerOf(scene).speakers = std::make_unique<Speakers>();
  loop.beforeFrame.push_back([&scene] { soundPlayerOf(scene).speakers->pauseIfSilent(); });
}

void startScript(Scene& scene, const Options& options) {
  if (!options.script.empty()) scene.root().addChild("Script").add<Script>(options.script);
  findOnScreen = [](Scene&, const std::string& name) { return positionOfVisibleObject(name); };
}

// Shows only a message: the game cannot start, because it could not save anything.
int showCannotSaveMessage(Clock& clock, const Options& options) {
  using data::L;
  Scene scene(clock);
  Loop loop(scene, options);
  openWindowAndSound(scene, loop);
  scene.root().addChild("Touch").add<TouchInput>();
  resources().instantiate("Prefabs/UI/Alert", scene.root());
  startScript(scene, options);
  platform::AlertView news;
  const auto read = news.ButtonPressed.connect([](int) { application().quit(1); });
  news.Show(L("UI_PROMPT_SAVES_NOTHING"), L("UI_PROMPT_SAVES_NOTHING_DETAILS"), {L("UI_PROMPT_QUIT")});
  return loop.run();
}

// Opens the tool of the support staff instead of the game.
void openSupportTool(Scene& scene, Servers& servers) {
  scene.root().addChild("Touch").add<TouchInput>();
  SceneObject* made = resources().instantiate("Prefabs/UI/Developer/Support", scene.root());
  if (!made) throw std::runtime_error("there is no template Prefabs/UI/Developer/Support");
  made->findHere<DebugView::CSToolController>()->requests =
      std::make_unique<DebugView::CSToolRequest>(servers.transport, servers.connection.address);
}

// Answers the calls of buttons and animations in a preview that only the game itself could carry out.
class PreviewCalls : public Component {
  bool call(std::string_view name, std::string_view argument, bool onlyAsk) override {
    if (!onlyAsk) trace("Call", {{"name", std::string(name)}, {"argument", std::string(argument)}});
    return true;
  }
};

void showSingleResource(Scene& scene, const Options& options) {
  if (!resources().lines(options.show)) throw OptionError("there is no resource " + options.show);
  if (!options.picture.empty() && !takePicture) throw OptionError("--picture needs a window");
  // The previewed resource can contain icons of currencies, which need ArtResources.
  PlayerView::Binder::ArtResources = std::make_shared<data::ArtResourceSystem>(resources());
  if (!previewInWorld(scene, options.show)) previewResource(scene, options.show, options.language);
  scene.root().add<PreviewCalls>();
  scene.root().addChild("Trace").add<TouchTrace>();
  if (!options.picture.empty()) scene.routines.start(savePictureAndQuit(options.picture));
}

void startGame(Scene& scene, Servers& servers) {
  createOnlineServices(scene, servers);
  if (!resources().instantiate("Scenes/Start", scene.root()))
    throw std::runtime_error("there is no template Scenes/Start");
}
}  // namespace

int checkContentOrArchives(const std::string& archiveFolder) {
  const bool isOwnContent = archiveFolder.empty();
  const auto problems =
      isOwnContent ? checkContent(resources()) : server::problemsWithDownloads(archiveFolder);
  for (auto& problem : problems) std::puts(problem.c_str());
  if (isOwnContent) {
    for (auto& language : data::describeMissingTextsByLanguage()) std::puts(language.c_str());
  }
  return problems.empty() ? 0 : 1;
}

int runServer(const Options& options) {
  if (!options.home.empty()) setHomeFolder(options.home);
  platform::startCrashLog(homeFolder() / "crashes.log");
  return serveUntilStopped(options);
}

int play(const Options& options, const Host* host) {
  // Request memory from the system now, as much as the first minutes of the game need.
  if (!options.headless) prewarmHeap(20 << 20);
  // Find the graphics chip on another thread, because that takes long. Automatic runs do not look for it:
  // their image quality must not depend on the computer. They can also set environment variables, which is
  // unsafe while the other thread reads them.
  std::future<std::string> chip;
  if (isPlayedByHand(options) && options.device.empty()) chip = onAnotherThread(graphicsChip);
  const RunHomeFolder home(options);
  setUpProcess(options);
  setUpDeveloperTools(options);
  Clock clock;
  if (!options.trace.empty()) openTrace(options.trace, clock);
  loadStyle();
  chooseLanguage(options.language);
  if (isPlayedByHand(options)) lockAgainstOtherGames();
  if (!isHomeWritable()) {
    std::fprintf(stderr, "cannot write to the home folder %s: its disk is full, or it is protected\n",
                 homeFolder().c_str());
    if (options.headless) return 1;
    // Wait for the thread that finds the graphics chip: it reads environment variables, and could crash while
    // openWindowAndSound() sets them.
    if (chip.valid()) chip.wait();
    return showCannotSaveMessage(clock, options);
  }
  Servers servers = host ? Servers(host->connection, host->server, clock) : Servers(options, clock);
  setUpCheats(options, servers);
  // Free the texts of the tables: they have been parsed into records.
  resources().clearCache();
  Scene scene(clock);
  Loop loop(scene, options);
  // In a fast automatic run, let frames wait for files, too. Otherwise, much game time could pass while a
  // file is written.
  if (options.framesWaitForServer()) loop.beforeFrame.push_back(waitForWrites);
  if (host) {
    loop.frameLength = host->frameLength;
    loop.beforeFrame.push_back([&] { host->beforeFrame(scene); });
  }
  connect(loop, servers);
  const Subscription saves = saveSettingsRegularly(loop, clock);
  // Wait for the thread that finds the graphics chip: it reads environment variables, and could crash while
  // openWindowAndSound() sets them.
  if (chip.valid()) platform::performance().device.graphics = chip.get();
  if (!options.headless) openWindowAndSound(scene, loop);
  if (!options.sound.empty()) scene.root().add<SoundRecorder>(options.sound);
  startScript(scene, options);
  if (!options.show.empty())
    showSingleResource(scene, options);
  else if (options.support)
    openSupportTool(scene, servers);
  else
    startGame(scene, servers);
  return loop.run();
}
