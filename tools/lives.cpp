// Looks for what a player can lose. Thousands of short lives, each from a seed: one or two phones with one
// account, their server, and a road that is slow, cuts, repeats and answers in the server's place. Each phone
// is a process of its own with the whole game in it, and all clocks go as fast as the machine allows.
//
// A life is a list of lines, and each may be left out:
//   A letter welcome          phone A does it, and the next line waits until it is done
//   A begins switch city      the next line does not wait
//   A starts  A dies          the program; all other words are those of scripts
//   A look                    what it has is compared with what the player has seen come and go
//   road A slow 3             from now on each answer takes so many seconds
//   road A lost user/save     the next one: see `Road::Kind`
//   server away 4             it is started anew, behind a proxy
//   wait 10
//
// The book is what the player has seen: each deed that has ended before his eyes counts as he saw it. What
// was cut off may have happened as a whole or not at all; and what a killed phone had not saved yet may be
// gone.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

#include "app/program.h"
#include "core/root/binder.h"
#include "devtools/commands.h"
#include "engine/content/resources.h"
#include "engine/formats/dates.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/system/files.h"
#include "engine/system/random.h"
#include "logic/binder.h"
#include "logic/commands/execute.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/game_state.h"
#include "logic/player/player.h"
#include "logic/player/remote_profile.h"
#include "logic/player/save_service.h"
#include "online/game/online_service_manager.h"
#include "online/server_error_popup.h"
#include "platform/device/network_state.h"
#include "server/server.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace {
namespace fs = std::filesystem;

// ---- what a phone and the world around it say to each other

struct Message {
  char kind = 0;
  double time = 0;
  uint64_t number = 0;
  std::vector<std::string> parts;
};

class Wire {
 public:
  explicit Wire(int end) : m_end(end) {}
  ~Wire() { ::close(m_end); }
  Wire(const Wire&) = delete;

  void say(const Message& message) {
    std::string bytes;
    const auto add = [&bytes](const auto& value) {
      bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
    };
    add(message.kind), add(message.time), add(message.number), add(message.parts.size());
    for (auto& part : message.parts) add(part.size()), bytes += part;
    for (size_t sent = 0; sent < bytes.size();) {
      const ssize_t more = ::send(m_end, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
      if (more <= 0) return;  // whoever listens next hears that nobody is there
      sent += size_t(more);
    }
  }
  std::optional<Message> hear() {
    Message message;
    size_t parts = 0;
    if (!read(&message.kind, 1) || !read(&message.time, 8) || !read(&message.number, 8) || !read(&parts, 8))
      return {};
    for (; parts > 0; --parts) {
      size_t size = 0;
      if (!read(&size, 8)) return {};
      std::string part(size, '\0');
      if (!read(part.data(), size)) return {};
      message.parts.push_back(std::move(part));
    }
    return message;
  }

 private:
  bool read(void* to, size_t size) {
    for (char* next = static_cast<char*>(to); size > 0;) {
      const ssize_t got = m_from == m_to ? ::read(m_end, m_buffer, sizeof m_buffer) : 0;
      if (m_from == m_to) {
        if (got <= 0) return false;
        m_from = 0, m_to = size_t(got);
      }
      const size_t part = std::min(size, m_to - m_from);
      std::memcpy(next, m_buffer + m_from, part);
      m_from += part, next += part, size -= part;
    }
    return true;
  }

  int m_end;
  size_t m_from = 0, m_to = 0;
  char m_buffer[1 << 16];
};

// What a player has, by name. Coins and energy are left out: the fight changes them all the time.
using Holdings = std::map<std::string, double>;

std::string written(const Holdings& holdings) {
  std::ostringstream out;
  for (auto& [name, amount] : holdings) out << name << ' ' << std::llround(amount) << ' ';
  return out.str();
}
Holdings readHoldings(const std::string& text) {
  Holdings holdings;
  std::istringstream in(text);
  std::string name;
  for (double amount = 0; in >> name >> amount;) holdings[name] = amount;
  return holdings;
}
Holdings difference(const Holdings& before, const Holdings& after) {
  Holdings changed;
  for (auto& [name, amount] : after)
    if (const auto old = before.find(name); old != before.end() && old->second != amount)
      changed[name] = amount - old->second;
  for (auto& [name, amount] : before)  // a letter that has been taken is gone
    if (name.starts_with("letter@") && amount != 0 && !after.contains(name)) changed[name] = -amount;
  return changed;
}

// ---- a phone: this runs in a process of its own

namespace phone {
struct Self {
  Wire* world = nullptr;
  double until = 0;  // it may run so far before it says where it is
  bool hasNews = true;
  uint64_t asked = 0;
  std::map<uint64_t, online::Reply> open;
  std::set<std::string> saves;
  double saved = 0;  // when the last save was made; it may be sent much later, and again
  Ref<Script> hand;
  Switch busy;    // the player does something, and waits for it
  Switch wanted;  // he has this phone in his hand, and not another one
} self;

const auto& services() { return GameLogic::Binder::OnlineServiceManager; }
Holdings owned() {
  const auto& player = GameLogic::player();
  const online::RemotePlayerData profile = GameLogic::LocalDataToRemoteData(player);
  Holdings has{{"gems", profile.Wallet.PremiumCurrency},
               {"tokens", profile.Wallet.PrestigeCurrency},
               {"snacks", profile.Items.XPPotions},
               {"potions", profile.Items.FrenzyPotions + profile.Items.RevivePotions},
               {"presents", double(services()->ClaimedOneTimeOfferIDs.size())}};
  const std::string place = player.IsInBossHunt() ? "hunt" : "city";
  has["boosts@" + place] = double(profile.User.PrestigeBuffs.size());
  auto &parts = has["parts"], &steps = has["steps"], &points = has["points"], &learnt = has["learnt"];
  for (auto& monster : profile.Monsters) {
    for (const auto tier : online::PlayerMonsterWallet::tiers) parts += monster.Wallet.*tier;
    steps += monster.Level.Enhancements;
    if (!monster.SkillData) continue;
    points += monster.SkillData->AvailablePoints;
    for (auto& tree : monster.SkillData->SkillTrees)
      if (tree.TreeId.find('/') != tree.TreeId.npos) learnt += tree.Level, points += tree.Level;
  }
  const auto& missions = profile.MissionCollection;
  std::string set = "missions@" + missions.SetId + std::to_string(std::llround(missions.RefreshTimeStamp));
  std::ranges::replace(set, ' ', '_');
  has[set] = double(std::ranges::count(missions.Missions, true, &online::RemoteMissionData::Claimed));
  for (auto& letter : services()->inbox.UserInbox())
    if (letter.Reward) has["letter@" + letter.GUID] = !letter.IsRead;
  return has;
}

// The world hears it after this frame.
void tell(char kind, uint64_t number, std::vector<std::string> parts) {
  self.hasNews = true;
  self.world->say({kind, self.hand->clock().utc, number, std::move(parts)});
}

bool isPlaying() {
  return GameLogic::Binder::GameState.Player && !App::Binder::HardResetRuns.on() && GameLogic::activeRoom();
}
bool isAsking() { return !services()->server.idle(); }
bool isSettled() {
  return isPlaying() && !isAsking() && !self.busy.on() &&
         !(GameLogic::Binder::SaveService && GameLogic::Binder::SaveService->Waits.on());
}

Routine<> look(uint64_t number) {
  const Clock& clock = self.hand->clock();
  const Token wanted = self.wanted.hold();
  const double end = clock.unscaledTime + 400;
  for (double quiet = 0; quiet < 1; co_await nextFrame()) {
    quiet = isSettled() ? quiet + clock.unscaledDelta : 0;
    if (clock.unscaledTime < end) continue;
    tell('E', number, {"never comes to rest", ""});
    co_return;
  }
  tell('E', number, {"done", written(owned())});
}

Routine<bool> attempt(ScriptLine line) {
  try {
    co_return co_await commandNamed(line.words[0]).deed(line);
  } catch (const std::exception& e) {
    logError(e.what());
    co_return false;
  }
}

// The book could not tell whether that came.
bool buysWhatFightsBring(const ScriptLine& line) {
  if (line.words[0] != "buy") return false;
  return std::ranges::any_of(GameLogic::player().shop.FOMOState.StoreItems, [&](auto& item) {
    const std::string& id = item.RewardId;
    return std::to_string(item.SlotIndex) == line.words[1] &&
           (id.starts_with("fomo_coins") || id.starts_with("fomo_perks"));
  });
}

// One after the other: as long as somebody waits for an answer, he cannot touch the game.
Routine<> act(uint64_t number, std::string text) {
  const Clock& clock = self.hand->clock();
  const Token wanted = self.wanted.hold();
  const ScriptLine line{0, wordsOf(text)};
  const bool isDeed = commandNamed(line.words[0]).deed, rages = text == "rage";
  const bool waits = isDeed || rages || line.words[0] == "switch";
  const bool isPhones = line.words[0] == "network" || line.words[0] == "away";  // whatever the game does
  co_await until([waits, isPhones] { return isPhones || (isPlaying() && !(waits && self.busy.on())); });
  const Token busy = waits ? self.busy.hold() : Token();
  const auto player = GameLogic::Binder::GameState.Player;
  if (!isDeed) {
    const auto outcome = co_await DevTools::carryOut(self.hand, text);
    // The way there has begun, and he can touch nothing; or the potion is being paid.
    if (waits && outcome.done)
      co_await until([rages, end = clock.unscaledTime + 5, &clock] {
        return App::Binder::HardResetRuns.on() || (clock.unscaledTime > end && !(rages && isAsking()));
      });
    tell('E', number, {outcome.done ? "done" : outcome.text, ""});
    co_return;
  }
  const bool hasNoDoor = line.words[0] == (player->IsInBossHunt() ? "boost" : "pack");
  if (hasNoDoor || buysWhatFightsBring(line)) {
    tell('E', number, {"refused", ""});
    co_return;
  }
  const Holdings before = owned();
  const auto result = GameLogic::execute(attempt(line));
  co_await until([result] { return result.IsComplete(); });
  const bool isSame = GameLogic::Binder::GameState.Player == player && isPlaying();
  if (!isSame) {
    tell('E', number, {"cut", ""});
    co_return;
  }
  Holdings effect = difference(before, owned());
  if (line.words[0] != "letter")  // one that the other phone has taken goes meanwhile
    std::erase_if(effect, [](auto& one) { return one.first.starts_with("letter@"); });
  tell('E', number, {result.IsSuccessful() && result.Data() ? "done" : "refused", written(effect)});
}

// Reads what comes by itself, and taps what only a tap can end: but somebody who just watches is slow.
Routine<> finger() {
  constexpr double hurried = 2, slow = 90;
  const Clock& clock = self.hand->clock();
  double opened = 0, menu = 0;
  for (bool wasOpen = false;; co_await nextFrame()) {
    auto& popup = online::serverErrorPopup();
    if (popup.IsOpen() && !wasOpen) {
      opened = clock.unscaledTime;
      tell('P', popup.isRetryable(), {popup.status().Description});
    }
    wasOpen = popup.IsOpen();
    if (wasOpen && clock.unscaledTime - opened > (self.wanted.on() ? hurried : slow)) {
      const bool again = popup.isRetryable();
      popup.Retry();
      if (!again) App::Binder::EventBus.HardReset(App::GameLoadType::InitGame);
      wasOpen = false;
    }
    const auto menus = PlayerView::Binder::System<PlayerView::MenuSystem>;
    if (!menus || !menus->IsInMenu() || menus->InTransition()) menu = clock.unscaledTime;
    if (clock.unscaledTime - menu > 3) menus->instantCloseAllMenus();
  }
}

Routine<> watch() {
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
    tell('S', 0, {popup.IsOpen() ? popup.status().Description : "nobody knows why"});
    last = clock.unscaledTime;
  }
}

void noticeSave() {
  if (!self.hand || !GameLogic::Binder::GameState.Player) return;
  const auto& saves = GameLogic::player().Saves;
  constexpr double frames = 0.25;  // since it was made
  if (!std::ranges::includes(self.saves, saves)) self.saved = self.hand->clock().utc - frames;
  self.saves = saves;
}

void beforeFrame(Scene& scene) {
  if (!self.hand) {
    self.hand = scene.root().addChild("Hand").add<Script>();
    self.hand->start(finger());
    self.hand->start(watch());
  }
  noticeSave();
  if (scene.clock.utc < self.until && !std::exchange(self.hasNews, false)) return;
  self.world->say({'T', scene.clock.utc, 0, {}});
  for (;;) {
    auto message = self.world->hear();
    if (!message) _exit(0);
    if (message->kind == 'G') {
      self.until = message->time;
      return;
    }
    if (message->kind == 'L') {
      const std::string& line = message->parts[0];
      self.hand->start(line == "look" ? look(message->number) : act(message->number, line));
    } else if (const auto asked = self.open.extract(message->number)) {
      HttpResponse response{
          .status = int(message->time), .headers = {}, .body = message->parts[0], .error = message->parts[1]};
      for (size_t i = 2; i < message->parts.size(); i += 2)
        response.headers.emplace_back(message->parts[i], message->parts[i + 1]);
      asked.mapped()(std::move(response));
    }
  }
}

void ask(const HttpRequest& request, online::Reply reply) {
  self.open[++self.asked] = std::move(reply);
  self.hasNews = true;
  noticeSave();
  const double now = self.hand->clock().utc;
  Message message{
      'Q', now, self.asked, {std::to_string(self.saved), request.address, request.method, request.body}};
  for (auto& [name, value] : request.headers) message.parts.push_back(name), message.parts.push_back(value);
  self.world->say(message);
}

[[noreturn]] void live(int end, const fs::path& home, double utc, uint64_t seed,
                       const online::Connection& connection) {
  Wire world(end);
  self.world = &world;
  fs::create_directories(home);
  const int log = ::open((home / "said").c_str(), O_CREAT | O_WRONLY | O_APPEND, 0600);
  ::dup2(log, 1), ::dup2(log, 2);
  Options options;
  options.headless = true;
  options.seed = seed;
  options.utc = utc;
  options.home = home;
  options.width = 540, options.height = 960;
  const Host host{connection, ask, beforeFrame, 0.1};
  int code = 1;
  try {
    code = play(options, &host);
  } catch (const std::exception& e) {
    std::fprintf(stderr, "%s\n", e.what());
  }
  world.say({'X', 0, uint64_t(code), {}});
  _exit(code);
}
}  // namespace phone

// ---- the world around them

struct Fault : std::runtime_error {
  using runtime_error::runtime_error;
};

// Between a phone and the server.
struct Road {
  ENUM_MEMBER(Kind, None,
              gone,    // never arrives, and nobody says so
              unsent,  // the line is closed before the request arrives
              lost,    // the server has done it, and nobody answers
              closed,  // the same, and the line is closed: the phone's system sends the same bytes once more
              late,    // arrives two minutes later, when nobody waits for it any more
              forgot,  // the server no longer knows who asks
              proxy)   // somebody in front of the server says 502

  double slow = 0.1;  // seconds, there and back
  std::vector<std::pair<std::string, Kind>> next;

  Kind kindOf(std::string_view path) {
    const auto found = std::ranges::find_if(next, [&](auto& one) { return path.ends_with(one.first); });
    if (found == next.end()) return Kind::None;
    const Kind kind = found->second;
    next.erase(found);
    return kind;
  }
};

struct Phone {
  char name;
  fs::path home;
  pid_t process = 0;
  std::unique_ptr<Wire> wire;
  double clock = 0;
  int starts = 0;
  std::vector<Message> waiting;  // to be said when it listens
  std::map<uint64_t, std::string> doing;
  Road road;
  bool isOnline = true;
  double heardNothing = 0;  // when the road last left it without an answer
};

// What the player has seen since the last look.
struct Entry {
  char phone;
  double when;
  std::string what;
  Holdings effect;
  std::set<std::string> unknown = {};  // how much of these it brings
  bool isSure = true;                  // else it may have come to nothing
  bool isSaved = false;
};

// Of what cannot be foreseen: whether something was paid and something came.
struct Exchange {
  bool isPaid = false, hasCome = false;
  void add(double amount) {
    isPaid |= amount < 0;
    hasCome |= amount > 0;
  }
};

struct Usual {  // what a deed brings
  Holdings effect;
  std::set<std::string> unknown;
};
using Habits = std::map<std::string, Usual>;

const double start = 1767225600 + 8 * 86400 + 3600;  // 2026-01-09 01:00
const double huntsEnd = 1767225600 + 12 * 86400;     // that of those days

class Life {
 public:
  Life(const fs::path& folder, uint64_t seed, double utc, const Habits& usual, bool tells)
      : m_folder(folder), m_seed(seed), m_now(utc), m_usual(usual), m_tells(tells) {
    m_connection = online::readConnection(folder / "connection.json");
    openServer();
  }
  ~Life() {
    for (auto& [name, phone] : m_phones) kill(phone);
  }

  void play(const std::string& line) {
    if (m_tells) std::printf("%8.1f  %s\n", time(), line.c_str());
    std::istringstream in(line);
    std::string who, word, rest;
    in >> who >> word;
    std::getline(in >> std::ws, rest);
    if (who == "wait") return wait(std::stod(word));
    if (who == "road") return layRoad(phoneNamed(word), rest);
    if (who == "server") return restart(std::stod(rest));
    Phone& phone = phoneNamed(who);
    if (word == "starts") return start(phone);
    if (word == "dies") return die(phone);
    if (!phone.process) start(phone);
    const bool waits = word != "begins";
    tell(phone, waits ? line.substr(2) : rest, waits);
  }
  // The road is good again. Then the player has what he should, on this phone and on a new start.
  void end() {
    for (auto& [name, phone] : m_phones) {
      phone.road = {};
      if (phone.process) tell(phone, "network on", false);
    }
    play("wait 10");
    run([this] { return m_late == 0; }, 130);
    const char last = m_plays ? m_plays : 'A';
    for (const char name : {'A', 'B'})
      if (name != last && m_phones.contains(name)) die(m_phones.at(name));
    play(std::string(1, last) + " look");
    play("wait 25");  // what comes by cheats is saved with the fight
    die(m_phones.at(last));
    play(std::string(1, last) + " look");
  }
  Habits learnt;

 private:
  using Act = std::function<void()>;

  double time() const { return m_now - m_begun; }

  void openServer() {
    m_server = std::make_unique<server::Server>(
        server::Server::Options{.file = m_folder / "server.sqlite",
                                .connection = m_connection,
                                .utc = [this] { return m_now; },
                                .faults = {},
                                .seed = m_seed,
                                .log = [this](auto, auto, auto outcome) { m_outcome = outcome; },
                                .time = [this] { return m_now; }});
  }
  void restart(double seconds) {
    m_server.reset();
    at(m_now + seconds, [this] {
      if (!m_server) openServer();
    });
  }

  Phone& phoneNamed(const std::string& name) {
    auto& phone = m_phones[name[0]];
    if (phone.home.empty()) {
      phone.name = name[0];
      phone.home = m_folder / name;
    }
    return phone;
  }

  // ---- phones

  void start(Phone& phone) {
    if (phone.process) return;
    int ends[2];
    if (::socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0)
      throw std::runtime_error("no sockets");
    std::fflush(nullptr);
    const uint64_t seed = m_seed * 100 + uint64_t(phone.name % 2 * 50 + ++phone.starts);
    const pid_t process = ::fork();
    if (process == 0) {
      ::prctl(PR_SET_PDEATHSIG, SIGKILL);
      ::close(ends[0]);
      for (auto& [name, other] : m_phones)
        if (other.wire) other.wire.reset();
      phone::live(ends[1], phone.home, m_now, seed, m_connection);
    }
    ::close(ends[1]);
    phone.process = process;
    phone.wire = std::make_unique<Wire>(ends[0]);
    phone.clock = m_now;
    listen(phone);
  }
  void kill(Phone& phone) {
    if (!phone.process) return;
    ::kill(phone.process, SIGKILL);
    ::waitpid(phone.process, nullptr, 0);
    phone.process = 0;
    phone.wire.reset();
    phone.waiting.clear();
    phone.doing.clear();
  }
  void die(Phone& phone) {
    for (auto& [number, line] : phone.doing) mayHaveDone(phone.name, line);
    kill(phone);
    losesWhatIsNotSaved(phone.name);
  }

  void tell(Phone& phone, const std::string& line, bool waits) {
    const uint64_t number = ++m_lines;
    if (line == "reset") losesWhatIsNotSaved(phone.name);
    phone.doing[number] = line;
    phone.waiting.push_back({'L', 0, number, {line}});
    if (line.starts_with("network ")) phone.isOnline = line == "network on";
    if (!waits || !phone.isOnline) return;
    const auto isDone = [&] { return !phone.doing.contains(number); };
    for (double end = m_now + 900; !isDone(); run(isDone, 20)) {
      if (phone.clock > m_now + 60) {  // it lies in the pocket, and so does the other one
        end = phone.clock + 900;
        putAway(phone.clock - m_now);
      }
      if (m_now > end) throw Fault("'" + line + "' does not end");
    }
  }

  // Whoever waits for long has no phone in his hand.
  void wait(double seconds) {
    constexpr double patience = 200;
    const auto passes = [this](double part) { run([] { return false; }, part); };
    for (; seconds > patience; seconds -= patience) putAway(seconds), passes(patience);
    passes(seconds);
  }
  void putAway(double seconds) {
    for (auto& [name, phone] : m_phones)
      if (phone.process && phone.clock < m_now + 20)
        tell(phone, "away " + std::to_string(std::lround(seconds)), false);
  }

  // Hears it until it stands still.
  void listen(Phone& phone) {
    for (;;) {
      const auto message = phone.wire->hear();
      if (!message) {
        kill(phone);
        throw Fault("the game has crashed");
      }
      phone.clock = std::max(phone.clock, message->time);  // it may have lain in the pocket
      switch (message->kind) {
        case 'T': return;
        case 'Q': asks(phone, *message); break;
        case 'E': ends(phone, *message); break;
        case 'S':
          if (m_plays != phone.name) break;                   // he knows that he plays on the other one
          if (phone.clock - phone.heardNothing < 100) break;  // it asks again after 40 s
          throw Fault("the fight on " + std::string(1, phone.name) +
                      " has stood still for a minute: " + message->parts[0]);
        case 'P': reads(phone, message->parts[0], message->number); break;
        case 'X': throw Fault("the game has ended by itself");
      }
    }
  }

  // Whoever is behind goes on, until something happens or he is ahead of the others.
  void run(const std::function<bool()>& isOver, double seconds) {
    constexpr double ahead = 0.5, longest = 20;
    const double end = m_now + seconds;
    while (!isOver()) {
      Phone *next = nullptr, *other = nullptr;
      for (auto& [name, phone] : m_phones) {
        if (!phone.process) continue;
        if (!next || phone.clock < next->clock)
          std::swap(next, other), next = &phone;
        else if (!other || phone.clock < other->clock)
          other = &phone;
      }
      const double here = next ? next->clock : end;
      if (!m_events.empty() && m_events.begin()->first <= std::min(here, end)) {
        const auto event = m_events.extract(m_events.begin());
        m_now = std::max(m_now, event.key());
        event.mapped()();
        continue;
      }
      m_now = std::max(m_now, std::min(here, end));
      if (here >= end || !next) return;
      double until = std::min(end, here + longest);
      if (other) until = std::min(until, other->clock + ahead);
      if (!m_events.empty()) until = std::min(until, m_events.begin()->first);
      for (auto& message : std::exchange(next->waiting, {})) next->wire->say(message);
      next->wire->say({'G', until, 0, {}});
      listen(*next);
    }
  }
  void at(double when, Act act) { m_events.emplace(when, std::move(act)); }

  // ---- the road

  void layRoad(Phone& phone, const std::string& how) {
    std::istringstream in(how);
    std::string kind, path;
    in >> kind >> path;
    if (kind == "good") return phone.road = {}, void();
    if (kind == "slow") return phone.road.slow = std::stod(path), void();
    const auto known = enumValue(namesOf(Road::Kind{}), kind);
    if (!known) throw std::runtime_error("no road is " + kind);
    phone.road.next.emplace_back(path, static_cast<Road::Kind>(*known));
  }

  void forget(HttpRequest& request) const {
    for (auto& [name, value] : request.headers)
      if (name == "session-id") value = "forgotten";
    const std::string session(request.header("session-id")), nonce(request.header("nonce"));
    for (auto& [name, value] : request.headers) {
      if (session.empty() || name != "rhash") continue;
      value = request.method == "GET" ? m_connection.get.sign(request.address + session + nonce)
                                      : m_connection.post.sign(request.body + session);
    }
  }
  void asks(Phone& phone, const Message& message) {
    HttpRequest request{
        .address = message.parts[1], .method = message.parts[2], .headers = {}, .body = message.parts[3]};
    for (size_t i = 4; i < message.parts.size(); i += 2)
      request.headers.emplace_back(message.parts[i], message.parts[i + 1]);
    const auto kind = phone.road.kindOf(pathOf(request.address));
    const double saved = std::stod(message.parts[0]);
    const double sent = std::max(m_now, phone.clock), way = phone.road.slow / 2;
    const auto reply = [this, &phone, number = message.number, process = phone.process](double when) {
      return [=, this, &phone](HttpResponse response) {
        at(std::max(m_now, when), [=, &phone] {
          if (phone.process != process) return;
          Message back{'R', double(response.status), number, {response.body, response.error}};
          for (auto& [name, value] : response.headers)
            back.parts.push_back(name), back.parts.push_back(value);
          phone.waiting.push_back(std::move(back));
        });
      };
    };
    using enum Road::Kind;
    const HttpResponse away{
        .status = 502, .headers = {{"Content-Type", "text/html"}}, .body = "Bad Gateway", .error = {}};
    if (kind == gone || kind == lost || kind == late) phone.heardNothing = sent;
    if (kind == gone) return;
    if (kind == unsent)
      return reply(sent + way)({.status = 0, .headers = {}, .body = {}, .error = "the line is closed"});
    if (kind == Road::Kind::proxy) return reply(sent + 2 * way)(away);
    if (kind == forgot) forget(request);
    const double arrives = sent + way + (kind == late ? 120 : 0);
    m_late += kind == late;
    at(arrives, [=, this, &phone] {
      m_late -= kind == late;
      const std::string path(pathOf(request.address));
      if (!m_server) return reply(arrives + way)(away);
      const auto answer = kind == lost || kind == late ? online::Reply([](HttpResponse) {})
                                                       : online::Reply(reply(arrives + way));
      m_outcome.clear();
      m_server->answer(request, kind == closed ? online::Reply([](HttpResponse) {}) : answer);
      hasAnswered(phone, path, saved);
      if (kind == closed) m_server->answer(request, answer);
      m_server->update();
    });
  }

  // ---- the book

  void hasAnswered(Phone& phone, const std::string& path, double saved) {
    if (m_tells) std::printf("%8.1f    %c %s: %s\n", time(), phone.name, path.c_str(), m_outcome.c_str());
    if (m_outcome != "ok") return;
    if (path.ends_with("events/join")) m_hunts = true;
    if (path.ends_with("user/save")) {
      m_isSettled = phone.name == m_plays;
      for (auto& entry : m_book)
        if (entry.phone == phone.name && entry.when < saved) entry.isSaved = true;
    } else if (path == "/zqt/user/login" && std::exchange(m_plays, phone.name) != phone.name) {
      m_isSettled = false;
      for (auto& [name, other] : m_phones)
        if (name != phone.name) losesWhatIsNotSaved(name);
    }
  }
  void losesWhatIsNotSaved(char phone) {
    for (auto& entry : m_book)
      if (entry.phone == phone && !entry.isSaved) entry.isSure = false;
  }

  // Cheats that happen on the phone alone.
  static bool isLocal(const std::string& line) {
    return line.starts_with("gain ") || line.starts_with("parts ") || line.starts_with("potion ");
  }

  void ends(Phone& phone, const Message& message) {
    const auto node = phone.doing.extract(message.number);
    if (!node) return;
    const std::string& line = node.mapped();
    const std::string &how = message.parts[0], &what = message.parts[1];
    if (m_tells)
      std::printf("%8.1f    %c %s: %s %s\n", time(), phone.name, line.c_str(), how.c_str(), what.c_str());
    if (line == "look") {
      if (how != "done") throw Fault("the game " + how);
      if (m_plays == phone.name) compare(readHoldings(what));
      return;
    }
    if (line == "reset") losesWhatIsNotSaved(phone.name);
    learn(line, how, readHoldings(what));
    if (how == "done" && !what.empty())
      m_book.push_back({phone.name,
                        message.time,
                        line,
                        readHoldings(what),
                        {},
                        !isLocal(line) || (phone.name == m_plays && m_isSettled),
                        !isLocal(line)});
    if (how == "cut") mayHaveDone(phone.name, line);
    if (line == "rage" && how == "done") mayHaveDone(phone.name, line);
  }
  void learn(const std::string& line, const std::string& how, const Holdings& effect) {
    if (how != "done" || effect.empty()) return;
    const auto [known, isNew] = learnt.emplace(line, Usual{effect, {}});
    if (isNew) return;
    auto& [usual, unknown] = known->second;
    for (auto& [name, amount] : effect)
      if (usual.try_emplace(name, amount).second) unknown.insert(name);
    for (auto& [name, amount] : usual)
      if (!effect.contains(name) || effect.at(name) != amount) unknown.insert(name);
  }
  void mayHaveDone(char phone, const std::string& line) {
    if (line == "rage") return m_book.push_back({phone, m_now, line, {{"potions", -1}}, {}, false});
    const auto usual = m_usual.find(line);
    if (usual == m_usual.end() || isLocal(line)) return;
    Entry entry{phone, m_now, line, usual->second.effect, usual->second.unknown, false};
    for (auto& [name, amount] : usual->second.effect) {  // of today's set
      if (!name.starts_with("missions@")) continue;
      entry.effect.erase(name);
      for (auto& [own, had] : m_has)
        if (own.starts_with("missions@")) entry.effect[own] = amount;
    }
    m_book.push_back(std::move(entry));
  }

  void reads(Phone&, const std::string& what, bool) {
    if (m_tells) std::printf("%8.1f    reads: %s\n", time(), what.c_str());
  }

  void compare(const Holdings& has) {
    if (m_has.empty()) return m_has = has, m_book.clear(), void();
    std::vector<const Entry*> maybe;
    Holdings should = m_has;
    const auto add = [](Holdings& to, const Entry& entry) {
      for (auto& [name, amount] : entry.effect) to[name] += amount;
    };
    for (auto& entry : m_book) entry.isSure ? add(should, entry) : maybe.push_back(&entry);
    if (maybe.size() > 12) maybe.resize(12);
    const Entry prize{0, 0, "the hunt's prize", {{"gems", 30}, {"parts", 10}, {"snacks", 10}}, {}, false};
    // What lies at the second and the fourth step, if he has won so much there and not opened it
    const Entry second{0, 0, "the second step", {{"parts", 3}}, {}, false};
    const Entry fourth{0, 0, "the fourth step", {{"parts", 4}}, {}, false};
    if (m_hunts && m_now > huntsEnd)
      maybe.insert(maybe.end(), {&second, &fourth, &prize});  // this one for whoever is alone in it
    std::string differs;
    for (size_t chosen = 0; chosen < size_t(1) << maybe.size(); ++chosen) {
      Holdings could = should;
      Exchange usual, real;
      std::set<std::string> unknown;
      for (size_t i = 0; i < maybe.size(); ++i) {
        if (!(chosen >> i & 1)) continue;
        for (auto& [name, amount] : maybe[i]->effect) {
          if (maybe[i]->unknown.contains(name))
            usual.add(amount), unknown.insert(name);
          else
            could[name] += amount;
        }
      }
      std::string found;
      for (auto& [name, amount] : difference(could, has)) {
        if (unknown.contains(name))
          real.add(amount);
        else
          found += (found.empty() ? "" : ", ") + name + " " +
                   std::to_string(std::llround(could[name] + amount)) + " in place of " +
                   std::to_string(std::llround(could[name]));
      }
      if (found.empty() && usual.hasCome && real.isPaid && !real.hasCome) found = "paid for nothing";
      if (found.empty() && usual.isPaid && real.hasCome && !real.isPaid) found = "not paid for what came";
      if (found.empty()) {
        if (!maybe.empty() && maybe.back() == &prize && chosen >> (maybe.size() - 1) & 1) m_hunts = false;
        return m_has = has, m_book.clear(), void();
      }
      if (differs.empty() || found.size() < differs.size()) differs = found;
    }
    throw Fault(differs);
  }

  const fs::path m_folder;
  const uint64_t m_seed;
  double m_now;
  const double m_begun = m_now;
  const Habits& m_usual;
  const bool m_tells;
  online::Connection m_connection;
  std::unique_ptr<server::Server> m_server;
  std::map<char, Phone> m_phones;
  std::multimap<double, Act> m_events;
  uint64_t m_lines = 0;
  int m_late = 0;            // requests that nobody waits for any more
  std::string m_outcome;     // of what the server was asked last
  char m_plays = 0;          // the phone that logged in last
  bool m_isSettled = false;  // and has saved since; before that it may have to begin with the other's profile
  Holdings m_has;            // at the last look
  std::vector<Entry> m_book;
  bool m_hunts = false;  // and has not had its prize
};

// ---- who lives

const std::vector<std::string> rich{
    "A wait 6",
    "A squad",
    "A arrive 7 10 3",
    "wait 12",
    "A rankup 12 times",
    "A gain Diamond 90000",
    "A gain PrestigeCurrency 5000",
    "A potion Frenzy 3",
    "A potion Xp 900",
    "A parts dino Common 600",
    "A parts rabbit Common 60",
    "A draw free",
    "wait 7",
    "A level dino 8 times",
    "A learn dino 0 0",
    "A respec dino",
    "A without wounds",
    "A win 3 times",
    "A completemission all",
    "A save",
    "A look",
};
const std::vector<std::string> once{"letter welcome", "claim",        "endmission 0", "endmission 1",
                                    "endmission 2",   "endmission 3", "endmission 4", "endmission 5",
                                    "buy 0",          "buy 1",        "buy 2"};
const std::vector<std::string> often{"boost",      "draw one",  "draw many", "craft dino Common",
                                     "level moth", "level dino"};
const std::vector<std::string> inPassing{"letter welcome", "claim", "draw one", "craft dino Common", "buy 0"};
const std::vector<std::string> inHunt{"pack 0", "pack 1"};

// "A rankup 12 times"
void play(Life& life, const std::string& line) {
  int times = 1;
  std::string text = line;
  if (line.ends_with(" times")) {
    const size_t place = line.rfind(' ', line.size() - 7);
    times = std::stoi(line.substr(place));
    text.resize(place);
  }
  for (; times > 0; --times) {
    life.play(text);
    if (text == "A win") life.play("wait 13");
  }
}

class Author {
 public:
  explicit Author(uint64_t seed) : m_dice(seed) {}

  // At noon, shortly before midnight, or when a hunt is about to end
  double utc() {
    const int when = m_dice.whole(0, 6);
    return start + 3600 * (when == 0 ? 3 * 24 + 22.93 : when < 3 ? 22.93 : 12);
  }
  std::vector<std::string> write() {
    const bool hasTwoPhones = isOneOf(2);
    for (int left = m_dice.whole(2, 9); left > 0; --left) {
      if (hasTwoPhones && isOneOf(4)) isOneOf(3) ? glance() : changePhone();
      goOn();
    }
    return m_lines;
  }

 private:
  bool isOneOf(int many) { return m_dice.whole(0, many) == 0; }
  const std::string& any(const std::vector<std::string>& from) {
    return from[size_t(m_dice.whole(0, int(from.size())))];
  }
  static std::string number(double value) {
    char text[32];
    std::snprintf(text, sizeof text, "%.1f", value);
    return text;
  }

  void say(const std::string& line) { m_lines.push_back(line); }
  void act(const std::string& what) { say(m_who + (isOneOf(3) ? " " : " begins ") + what); }
  void wait(float most) { say("wait " + number(m_dice.between(0, most))); }
  int sleep() {
    const int seconds = isOneOf(3) ? m_dice.whole(3000, 40000) : m_dice.whole(70, 300);
    say(m_who + " begins away " + std::to_string(seconds));
    return seconds;
  }

  // The first one sleeps, goes on or is gone.
  void changePhone() {
    const int how = m_dice.whole(0, 5);
    if (how < 3) wait(float(sleep()));
    if (how == 3) say(m_who + " dies");
    m_who = m_who == "A" ? "B" : "A";
    if (isOneOf(2)) disturb("/");
  }

  // One deed on the other phone, before that one has come to rest.
  void glance() {
    const std::string first = m_who;
    const int asleep = m_dice.whole(300, 40000), before = m_dice.whole(10, asleep);
    say(first + " begins away " + std::to_string(asleep));
    say("wait " + std::to_string(before));
    m_who = first == "A" ? "B" : "A";
    say("road " + m_who + " slow " + number(m_dice.between(0.1f, 6)));
    say(m_who + " " + any(inPassing));
    say(m_who + (isOneOf(2) ? " dies" : " begins away 100"));
    say("wait " + std::to_string(asleep - before + 30));
    m_who = first;
  }

  // Of what the next deed asks, its own request or a save fails more often than any other.
  void disturb(const std::string& path) {
    const std::string road = "road " + m_who + " ";
    const int how = m_dice.whole(0, 10);
    if (how == 0) return say("server away " + number(m_dice.between(1, 8)));
    if (how < 4) return say(road + "slow " + number(m_dice.between(0.1f, 6)));
    say(road + any({"gone", "unsent", "lost", "closed", "late", "forgot", "proxy"}) + " " +
        any({path, path, "user/save", "user/save", "user/login", "login/login", "/"}));
  }

  struct Deed {
    std::string line, path;
  };
  Deed deed() {
    const int which = m_dice.whole(0, 10);
    if (which < 2) return {"gain Diamond " + std::to_string(m_dice.whole(11, 99)), "user/save"};
    if (which < 3) return {"parts dino Rare " + std::to_string(m_dice.whole(2, 9)), "user/save"};
    if (m_isHunting && which < 5) return {any(inHunt), "vendor/buy"};
    return {which < 7 ? any(once) : any(often), "/"};
  }
  Deed move() {
    const int which = m_dice.whole(0, 12);
    if (which < 4) {
      m_isHunting = !m_isHunting;
      return {m_isHunting ? "switch hunt" : "switch city",
              m_isHunting ? any({"events/join", "switch_to_event"}) : "switch_to_story_mode"};
    }
    if (which == 4) return {"win", "complete_floor"};
    if (which == 5) return {any({"rage", "prestige", "fall", "reset"}), "/"};
    return deed();
  }

  void goOn() {
    Deed next = move();
    if ((next.line.starts_with("switch") || next.line == "prestige") && isOneOf(2)) {
      say(m_who + " gain Diamond 77");  // this is saved on the way, and can be lost there
      next.path = "user/save";
    }
    const bool isOffline = isOneOf(12);
    if (isOffline) say(m_who + " network off");
    if (isOneOf(3)) disturb(next.path);
    act(next.line);
    if (isOffline) wait(30), say(m_who + " network on");
    const int then = m_dice.whole(0, 12);
    if (then < 3) wait(12);
    if (then == 3) wait(130);
    if (then > 3 && then < 8) wait(then < 6 ? 3 : 0), sleep();
    if (then == 8) say(m_who + " dies");
  }

  Random m_dice;
  std::vector<std::string> m_lines;
  std::string m_who = "A";
  bool m_isHunting = false;
};

// Nothing where all is well.
std::string whatIsWrong(const fs::path& folder, uint64_t seed, double utc,
                        const std::vector<std::string>& lines, const Habits& usual, bool tells) {
  const fs::path home = fs::path(folder).concat("-" + std::to_string(::getpid()));
  fs::copy(folder, home, fs::copy_options::recursive);
  fs::copy(home / "A", home / "B", fs::copy_options::recursive);
  std::string wrong;
  try {
    Life life(home, seed, utc, usual, tells);
    life.play("A starts");
    life.play("wait 5");
    life.play("A look");
    for (auto& line : lines) life.play(line);
    life.end();
  } catch (const Fault& e) {
    wrong = e.what();
  }
  fs::remove_all(home);
  return wrong;
}

// The kind of a fault: the same one stays the same in a shorter life.
std::string kindOf(const std::string& fault) {
  const size_t colon = fault.find(": ");
  return colon == fault.npos ? fault.substr(0, fault.find(' ')) : fault.substr(colon);
}

std::vector<std::string> shortened(std::vector<std::string> lines,
                                   const std::function<bool(const std::vector<std::string>&)>& isStillWrong) {
  for (size_t size = std::max<size_t>(lines.size() / 2, 1);; size /= 2) {
    for (size_t at = 0; at < lines.size();) {
      auto fewer = lines;
      fewer.erase(fewer.begin() + long(at), fewer.begin() + long(std::min(at + size, lines.size())));
      if (isStillWrong(fewer))
        lines = fewer;
      else
        at += size;
    }
    if (size <= 1) return lines;
  }
}

// Says what is wrong with this life, in few lines.
bool isWell(const fs::path& folder, uint64_t seed, const Habits& usual) {
  Author author(seed);
  const double utc = author.utc();
  const auto lines = author.write();
  const std::string wrong = whatIsWrong(folder, seed, utc, lines, usual, false);
  if (wrong.empty()) return true;
  std::string last = wrong;
  const auto few = shortened(lines, [&](const auto& fewer) {
    const std::string still = whatIsWrong(folder, seed, utc, fewer, usual, false);
    const bool isSame = kindOf(still) == kindOf(wrong);
    if (isSame) last = still;
    return isSame;
  });
  std::string text = "# " + last + "\nseed " + std::to_string(seed) + "\n";
  for (auto& line : few) text += line + "\n";
  std::fputs(text.c_str(), stdout);
  std::fflush(stdout);
  return false;
}

Habits prepare(const fs::path& folder) {
  fs::create_directories(folder);
  online::writeConnection(online::newConnection("http://127.0.0.1:8610"), folder / "connection.json");
  {
    Life life(folder, 1, start, {}, std::getenv("LIVES_TELL"));
    for (auto& line : rich) play(life, line);
    life.play("A dies");
  }
  const fs::path trial = fs::path(folder).concat("-usual");
  fs::copy(folder, trial, fs::copy_options::recursive);
  Habits usual;
  {
    Life life(trial, 1, start + 7200, {}, std::getenv("LIVES_TELL"));
    for (int i = 0; i < 3; ++i)
      for (auto& deed : often) life.play("A " + deed);
    for (auto& deed : once) life.play("A " + deed);
    life.play("A switch hunt");
    for (int i = 0; i < 2; ++i)
      for (auto& deed : inHunt) life.play("A " + deed);
    usual = life.learnt;
    usual["draw one"].effect["gems"] = 0;  // the first one of the day is free
    usual["draw one"].unknown.insert("gems");
    for (auto& deed : once) {
      if (!deed.starts_with("buy ") && deed != "claim") continue;
      auto& what = usual[deed];  // something else lies there at other hours, and after other bosses
      for (const char* name : {"snacks", "potions", "parts", "gems"}) {
        what.effect.try_emplace(name, 0);
        what.unknown.insert(name);
      }
    }
  }
  fs::remove_all(trial);
  return usual;
}

// A file as it is printed for a fault: "seed 17", then the lines. All that happens in it is told.
std::string replay(const fs::path& folder, const std::string& file, const Habits& usual) {
  std::ifstream in(file);
  std::vector<std::string> lines;
  uint64_t seed = 1;
  for (std::string line; std::getline(in, line);) {
    if (line.starts_with("seed "))
      seed = std::stoul(line.substr(5));
    else if (!line.empty() && line[0] != '#')
      lines.push_back(line);
  }
  return whatIsWrong(folder, seed, Author(seed).utc(), lines, usual, true);
}

// So many lives, one on each processor. Gives how many have a fault.
int search(const fs::path& folder, int lives, uint64_t first, const Habits& usual) {
  int running = 0, wrong = 0;
  const auto waitForOne = [&] {
    int status = 0;
    ::wait(&status);
    wrong += status != 0;
    --running;
  };
  for (uint64_t seed = first; seed < first + uint64_t(lives); ++seed) {
    if (running == int(std::thread::hardware_concurrency())) waitForOne();
    std::fflush(nullptr);
    if (::fork() == 0) _exit(isWell(folder, seed, usual) ? 0 : 1);
    ++running;
  }
  while (running > 0) waitForOne();
  std::printf("%d lives, %d with a fault\n", lives, wrong);
  return wrong;
}
}  // namespace

// lives [COUNT] [SEED], or lives FILE
int main(int count, char** words) {
  ::setenv("TZ", "UTC", 1);
  const std::vector<std::string> said(words + 1, words + count);
  const auto program = fs::read_symlink("/proc/self/exe").parent_path();
  resources().addFolder(program / "content");
  resources().addFolder(program.parent_path().parent_path() / "content");
  std::error_code none;
  const fs::path memory = "/dev/shm";
  const bool isLarge = fs::space(memory, none).available > 1u << 30 && !none;
  const fs::path folder =
      (isLarge ? memory : fs::temp_directory_path()) / ("lives-" + std::to_string(::getpid()));
  const Token tidies([&folder] { fs::remove_all(folder); });
  const Habits usual = prepare(folder);
  if (!said.empty() && fs::exists(said[0])) {
    const std::string wrong = replay(folder, said[0], usual);
    std::puts(wrong.empty() ? "all is well" : wrong.c_str());
    return !wrong.empty();
  }
  return search(folder, said.empty() ? 1000 : std::stoi(said[0]), said.size() < 2 ? 1 : std::stoul(said[1]),
                usual) > 0;
}
