#include "phone.h"

#include <algorithm>
#include <cmath>
#include <csignal>
#include <fcntl.h>
#include <set>
#include <spawn.h>
#include <sys/prctl.h>

#include "app/program.h"
#include "book.h"
#include "core/files/io_util.h"
#include "core/root/binder.h"
#include "data/enums/resource_type.h"
#include "data/enums/reward_source_type.h"
#include "devtools/commands.h"
#include "engine/fields/numbers.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/system/files.h"
#include "engine/system/unread_errors.h"
#include "fight/dungeon/active_dungeon.h"
#include "flow/transition_system.h"
#include "online/connection_config.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "platform/device/network_state.h"
#include "player/binder.h"
#include "player/commands/execute.h"
#include "player/game_state.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/player.h"
#include "player/profile/save_service.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"
#include "wire.h"

namespace {
struct Self {
  Wire* world = nullptr;
  UnreadErrors* errors = nullptr;
  double until = 0;  // how far this phone's clock may go before it must wait for the next message `Go`
  bool hasNews = true;
  uint64_t asked = 0;
  std::map<uint64_t, online::Reply> open;
  std::set<std::string> saves;
  double saved = 0;  // when the last save was made; it may be sent much later, and more than once
  std::filesystem::file_time_type kept;  // when the profile was last written to a file on this phone
  std::weak_ptr<GameLogic::Player> player;
  Holdings progress;  // the player's rank, highest district and coins in the last frame
  Ref<Script> hand;
  // Held while a command such as "claim" runs: the effects of two commands at once could not be told apart.
  Switch busy;
  // On while the simulated player uses this phone. He then closes error messages much sooner.
  Switch wanted;
} self;

const auto& onlineServiceManager() { return GameLogic::Binder::OnlineServiceManager; }
std::string campaignSuffix(const GameLogic::Player& player) {
  return player.IsInBossHunt() ? "@hunt" + std::to_string(player.EventIdForProfileData) : "@city";
}
// Returns the player's rank, district and coins. None of them should fall, because he buys nothing for coins.
Holdings progressOf(const GameLogic::Player& player) {
  const auto& progress = player.progress;
  // Count district and coins separately for each prestige level and each hunt, under names such as
  // "coins+1@city".
  const std::string run = "+" + std::to_string(progress.PrestigeLevel) + campaignSuffix(player);
  return {{"rank+", progress.Rank},
          {"district" + run, progress.NonCumulativeHeroStats->HighestFloor},
          {"coins" + run, std::floor(player.wallet.getResourceAmount(data::ResourceType::Coin))}};
}
Holdings owned() {
  const auto& player = GameLogic::player();
  const online::RemotePlayerData profile = GameLogic::OnlineSaveLoadHelper::LocalDataToRemoteData(player);
  // Leave out energy: the story and each hunt have their own amount, so it changes when the player switches
  // between them.
  Holdings has{{"gems", profile.Wallet.PremiumCurrency},
               {"tokens", profile.Wallet.PrestigeCurrency},
               {"snacks", profile.Items.XPPotions},
               {"potions", profile.Items.FrenzyPotions + profile.Items.RevivePotions},
               {"presents", double(onlineServiceManager()->ClaimedOneTimeOfferIDs.size())}};
  has["boosts" + campaignSuffix(player)] = double(profile.User.PrestigeBuffs.size());
  auto &parts = has["parts"], &steps = has["steps"], &levels = has["levels"], &points = has["points"],
       &learnt = has["learnt"];
  for (auto& monster : profile.Monsters) {
    for (const auto tier : online::PlayerMonsterWallet::tiers) parts += monster.Wallet.*tier;
    steps += monster.Level.Enhancements, levels += monster.Level.Level - 1;
    if (!monster.SkillData) continue;
    points += monster.SkillData->AvailablePoints;
    for (auto& tree : monster.SkillData->SkillTrees)
      if (tree.TreeId.find('/') != tree.TreeId.npos) learnt += tree.Level, points += tree.Level;
  }
  const auto& missions = profile.MissionCollection;
  std::string set = "missions:" + missions.SetId + std::to_string(std::llround(missions.RefreshTimeStamp));
  std::ranges::replace(set, ' ', '_');
  has[set] = double(std::ranges::count(missions.Missions, true, &online::RemoteMissionData::Claimed));
  for (auto& letter : onlineServiceManager()->inbox.UserInbox())
    if (letter.Reward) has["letter:" + letter.GUID] = !letter.IsRead;
  for (auto& chest : player.shop.UnclaimedRewards)
    if (chest.RewardSource == data::RewardSourceType::Boss && !player.IsInBossHunt())
      has["chest:" + chest.Hash + "@city"] = 1;
  for (auto& hunt : onlineServiceManager()->events.Events())
    if (hunt->UserState.State == online::EventParticipationState::Participated)
      has["hunt:" + std::to_string(hunt->Data.EventID)] = 1;
  has.merge(progressOf(player));
  return has;
}

// Sends a message to the main process. The game waits after this frame, so that the server can react.
void tell(Message::Kind kind, uint64_t number, std::vector<std::string> parts) {
  self.hasNews = true;
  self.world->say({kind, self.hand->clock().utc, number, std::move(parts)});
}

bool isPlaying() {
  return GameLogic::Binder::GameState.Player && !App::Binder::HardResetRunning.on() &&
         GameLogic::activeRoom();
}
bool hasOpenRequests() { return !onlineServiceManager()->server.idle(); }
// Whether a hunt is over, but the player is still in it or has not received his prize yet.
bool hasHuntToLeaveOrClaim() {
  const auto& player = GameLogic::player();
  return player.IsInBossHunt() ? GameLogic::BossHuntEventUtils::isHuntOver(player)
                               : !GameLogic::BossHuntEventUtils::huntsWithUnclaimedReward().empty();
}
bool isSettled() {
  return isPlaying() && !hasOpenRequests() && !self.busy.on() && !hasHuntToLeaveOrClaim() &&
         !(GameLogic::Binder::SaveService && GameLogic::Binder::SaveService->Waits.on());
}

Routine<> reportWhenSettled(uint64_t number) {
  const Clock& clock = self.hand->clock();
  const Token wanted = self.wanted.hold();
  const double end = clock.unscaledTime + 400;
  for (double quiet = 0; quiet < 1; co_await nextFrame()) {
    quiet = isSettled() ? quiet + clock.unscaledDelta : 0;
    if (clock.unscaledTime < end) continue;
    tell(Message::Ended, number, {"never comes to rest", ""});
    co_return;
  }
  tell(Message::Ended, number, {"done", written(owned())});
}

// Returns true as soon as the prestige has happened, without waiting for the end of its ceremony; false if it
// was refused.
Routine<bool> performPrestige() {
  const auto player = GameLogic::Binder::GameState.Player;
  const auto transitions = PlayerView::Binder::System<PlayerView::TransitionSystem>;
  const int before = player->progress.PrestigeLevel;
  transitions->prestige();
  co_await until(
      [=] { return player->progress.PrestigeLevel > before || !transitions->InPrestigeTransition(); });
  co_return player->progress.PrestigeLevel > before;
}

Routine<bool> runOrLogError(ScriptLine line) {
  try {
    if (line.words[0] == "prestige") co_return co_await performPrestige();
    co_return co_await commandNamed(line.words[0]).attempt(line);
  } catch (const std::exception& e) {
    logError(e.what());
    co_return false;
  }
}

// Whether this line buys coins or energy. Such a purchase cannot be checked: the fight gives coins and
// energy, too.
bool buysCoinsOrEnergy(const ScriptLine& line) {
  if (line.words[0] != "buy") return false;
  return std::ranges::any_of(GameLogic::player().shop.FOMOState.StoreItems, [&](auto& item) {
    const std::string& id = item.RewardId;
    return std::to_string(item.SlotIndex) == line.words[1] &&
           (id.starts_with("fomo_coins") || id.starts_with("fomo_perks"));
  });
}

// Executes one command, such as "claim", and sends its result to the main process.
Routine<> runCommandAndReport(uint64_t number, std::string text) {
  const Clock& clock = self.hand->clock();
  const Token wanted = self.wanted.hold();
  const ScriptLine line{0, wordsOf(text)};
  const bool isDeed = commandNamed(line.words[0]).attempt || text == "prestige", rages = text == "rage";
  const bool waits = isDeed || rages || line.words[0] == "switch";
  // The commands `network` and `away` change the phone, not the game. So they need not wait until the game
  // has loaded.
  const bool isPhones = line.words[0] == "network" || line.words[0] == "away";
  // Commands with `waits` wait for each other, so that their effects can be told apart.
  co_await until([waits, isPhones] { return isPhones || (isPlaying() && !(waits && self.busy.on())); });
  const Token busy = waits ? self.busy.hold() : Token();
  const auto player = GameLogic::Binder::GameState.Player;
  if (!isDeed) {
    const auto outcome = co_await DebugView::runConsoleLine(self.hand, text);
    // Also wait for what the command has started: "switch" restarts the game, and "rage" sends a request to
    // the server.
    if (waits && outcome.done)
      co_await until([rages, end = clock.unscaledTime + 5, &clock] {
        return App::Binder::HardResetRunning.on() ||
               (clock.unscaledTime > end && !(rages && hasOpenRequests()));
      });
    tell(Message::Ended, number, {outcome.done ? "done" : outcome.text, ""});
    co_return;
  }
  const bool hasNoMenuButton = line.words[0] == (player->IsInBossHunt() ? "boost" : "pack");
  if (hasNoMenuButton || buysCoinsOrEnergy(line)) {
    tell(Message::Ended, number, {"refused", ""});
    co_return;
  }
  const auto isSame = [player] { return GameLogic::Binder::GameState.Player == player && isPlaying(); };
  // Wait until nothing changes any more: for example, the prize of a hunt comes one frame after its end.
  Holdings before;
  for (Holdings last; isSame() && (before = owned()) != last; last = before) co_await nextFrame();
  if (!isSame()) co_return tell(Message::Ended, number, {"cut", ""});
  const auto result = GameLogic::execute(runOrLogError(line));
  co_await until([result] { return result.IsComplete(); });
  if (!isSame()) co_return tell(Message::Ended, number, {"cut", ""});
  Holdings effect = difference(before, owned());
  // Leave inbox letters out of the reported changes unless this command claims one: the player may have
  // claimed them on his other phone.
  if (line.words[0] != "letter")
    std::erase_if(effect, [](auto& one) { return one.first.starts_with("letter:"); });
  tell(Message::Ended, number,
       {result.IsSuccessful() && result.Data() ? "done" : "refused", written(effect)});
}

// Closes error messages and open menus, which otherwise wait for a tap.
Routine<> keepClosingPopups() {
  // Seconds until the player closes an error message: `hurried` on the phone in his hand, `slow` on his other
  // phone.
  constexpr double hurried = 2, slow = 90;
  const Clock& clock = self.hand->clock();
  double opened = 0, menu = 0;
  for (bool wasOpen = false;; co_await nextFrame()) {
    auto& popup = online::serverErrorPopup();
    if (popup.IsOpen() && !wasOpen) {
      opened = clock.unscaledTime;
      tell(Message::ShowsError, popup.isRetryable(), {popup.status().Description});
    }
    wasOpen = popup.IsOpen();
    if (wasOpen && clock.unscaledTime - opened > (self.wanted.on() ? hurried : slow)) {
      if (popup.isRetryable())
        popup.Retry();
      else
        popup.Restart();
      wasOpen = false;
    }
    const auto menus = PlayerView::Binder::System<PlayerView::MenuSystem>;
    if (!menus || !menus->IsInMenu() || menus->InTransition()) menu = clock.unscaledTime;
    if (clock.unscaledTime - menu > 3) menus->instantCloseAllMenus();
  }
}

Routine<> reportWhenStuck() {
  constexpr double longest = 60;
  const Clock& clock = self.hand->clock();
  int before = 0;
  for (double last = 0;; co_await nextFrame()) {
    int strikes = 0;
    for (const auto* event : {"Hit", "Dodged", "Kill", "GroupArrived"}) strikes += timesTraced(event);
    const bool isOnline = platform::networkState().CurrentState() == platform::NetworkState::Status::Online;
    if (strikes != std::exchange(before, strikes) || !isPlaying() || self.busy.on() || !isOnline ||
        clock.holds)
      last = clock.unscaledTime;
    if (clock.unscaledTime - last < longest) continue;
    const auto& popup = online::serverErrorPopup();
    tell(Message::Stuck, 0, {popup.IsOpen() ? popup.status().Description : "nobody knows why"});
    last = clock.unscaledTime;
  }
}

void checkForNewSaves() {
  if (!self.hand || !GameLogic::Binder::GameState.Player) return;
  const auto& saves = GameLogic::player().Saves;
  // About how old a save is, in seconds, when this function notices it.
  constexpr double noticeDelay = 0.25;
  const double made = self.hand->clock().utc - noticeDelay;
  if (!std::ranges::includes(self.saves, saves)) self.saved = made;
  self.saves = saves;
  std::error_code none;
  const auto kept = std::filesystem::last_write_time(perServerPath("Unsaved"), none);
  if (!none && std::exchange(self.kept, kept) != kept) self.world->say({Message::Kept, made, 0, {}});
}
void reportGains() {
  const auto player = GameLogic::Binder::GameState.Player;
  if (!player) return;
  Holdings progress = progressOf(*player), won;
  if (std::exchange(self.player, player).lock() == player)
    for (auto& [name, amount] : progress)
      if (const auto old = self.progress.find(name); old != self.progress.end() && amount > old->second)
        won[name] = amount;
  self.progress = std::move(progress);
  if (!won.empty()) self.world->say({Message::Won, self.hand->clock().utc, 0, {written(won)}});
}

void exchangeMessages(Scene& scene) {
  if (!self.hand) {
    self.hand = scene.root().addChild("Hand").add<Script>();
    self.hand->start(keepClosingPopups());
    self.hand->start(reportWhenStuck());
  }
  for (auto& error : self.errors->readAll()) tell(Message::LogsError, 0, {error});
  checkForNewSaves();
  reportGains();
  if (scene.clock.utc < self.until && !std::exchange(self.hasNews, false)) return;
  self.world->say({Message::Stands, scene.clock.utc, 0, {}});
  for (;;) {
    auto message = self.world->receive();
    if (!message) _exit(0);
    if (message->kind == Message::Go) {
      self.until = message->time;
      return;
    }
    if (message->kind == Message::Line) {
      const std::string& line = message->parts[0];
      self.hand->start(line == "look" ? reportWhenSettled(message->number)
                                      : runCommandAndReport(message->number, line));
    } else if (const auto asked = self.open.extract(message->number)) {
      HttpResponse response{
          .status = int(message->time), .headers = {}, .body = message->parts[0], .error = message->parts[1]};
      for (size_t i = 2; i < message->parts.size(); i += 2)
        response.headers.emplace_back(message->parts[i], message->parts[i + 1]);
      asked.mapped()(std::move(response));
    }
  }
}

void sendToSimulatedServer(const HttpRequest& request, online::Reply reply) {
  self.open[++self.asked] = std::move(reply);
  self.hasNews = true;
  checkForNewSaves();
  const double now = self.hand->clock().utc;
  Message message{Message::Asks,
                  now,
                  self.asked,
                  {std::to_string(self.saved), request.address, request.method, request.body,
                   GameLogic::Binder::GameState.Player ? "yes" : ""}};
  for (auto& [name, value] : request.headers) message.parts.push_back(name), message.parts.push_back(value);
  self.world->say(message);
}

constexpr std::string_view phoneName = "a phone";

[[noreturn]] void runPhone(const std::filesystem::path& home, double utc, uint64_t seed) {
  Wire world(STDIN_FILENO);
  self.world = &world;
  UnreadErrors errors;
  self.errors = &errors;
  // The server refuses saves of a phone after the other one has played. The book notices if the player loses
  // something by that.
  errors.tolerate("The game server has not saved the profile");
  std::filesystem::create_directories(home);
  const int log = ::open((home / "said").c_str(), O_CREAT | O_WRONLY | O_APPEND, 0600);
  ::dup2(log, 1), ::dup2(log, 2);
  Options options;
  options.headless = true;
  options.seed = seed;
  options.utc = utc;
  options.home = home;
  options.width = 540, options.height = 960;
  int code = 1;
  try {
    const Host host{online::readConnection(home.parent_path() / "connection.json"), sendToSimulatedServer,
                    exchangeMessages, 0.1};
    code = play(options, &host);
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
  }
  world.say({Message::Quits, 0, uint64_t(code), {}});
  _exit(code);
}
}  // namespace

pid_t startPhone(int wire, const std::filesystem::path& home, double utc, uint64_t seed) {
  std::string words[] = {std::string(phoneName), home, numberText(utc), numberText(seed)};
  char* const all[] = {words[0].data(), words[1].data(), words[2].data(), words[3].data(), nullptr};
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  posix_spawn_file_actions_adddup2(&files, wire, STDIN_FILENO);
  pid_t process = 0;
  // Do not use fork(): the phone could wait for ever for a lock that a thread of the server held at that
  // moment.
  const int error = posix_spawn(&process, "/proc/self/exe", &files, nullptr, all, environ);
  posix_spawn_file_actions_destroy(&files);
  return error == 0 ? process : 0;
}

void runPhoneIfStartedAsOne(int count, char** words) {
  if (count != 4 || words[0] != phoneName) return;
  ::prctl(PR_SET_PDEATHSIG, SIGKILL);
  double utc = 0;
  uint64_t seed = 0;
  if (parseNumber(words[2], utc) && parseNumber(words[3], seed)) runPhone(words[1], utc, seed);
}
