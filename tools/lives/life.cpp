#include "life.h"

#include <algorithm>
#include <cerrno>
#include <cmath>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <sys/wait.h>

#include "engine/loop/script.h"
#include "online/requests.h"
#include "phone.h"

Road::Kind Road::takeFaultFor(std::string_view path) {
  const auto found = std::ranges::find_if(next, [&](auto& one) { return path.ends_with(one.first); });
  if (found == next.end()) return Kind::None;
  const Kind kind = found->second;
  next.erase(found);
  return kind;
}

Life::Life(const std::filesystem::path& folder, uint64_t seed, double utc, Habits usual, bool tells)
    : m_folder(folder),
      m_seed(seed),
      m_now(utc),
      m_tells(tells),
      m_connection(online::readConnection(folder / "connection.json")),
      m_book(std::move(usual)) {
  startServer();
}
Life::~Life() {
  for (auto& [name, phone] : m_phones) kill(phone);
}

void Life::runCommand(const std::string& text) {
  if (m_tells) std::printf("%8.1f  %s\n", time(), text.c_str());
  const ScriptLine line{0, wordsOf(text)};
  const auto& words = line.words;
  if (words.size() < 2)
    throw std::runtime_error("'" + text + "' is incomplete: write, for example, wait 5 or A starts");
  if (words[0] == "wait") return wait(line.numberAt(1, "seconds"));
  if (words[0] == "server") return stopServerFor(line.numberAt(2, "seconds"));
  if (words[0] == "road") {
    Road& road = phoneNamed(words[1]).road;
    const std::string& how = line.word(2, "how it is");
    if (how == "slow") return void(road.slow = line.numberAt(3, "seconds"));
    const auto kind = enumValue(namesOf(Road::Kind{}), how);
    if (!kind) {
      std::string known;
      for (auto& [name, value] : namesOf(Road::Kind{})) known += " " + std::string(name);
      throw std::runtime_error("a request cannot be '" + how + "'; write slow or one of:" + known);
    }
    return road.next.emplace_back(line.word(3, "a request"), static_cast<Road::Kind>(*kind)), void();
  }
  Phone& phone = phoneNamed(words[0]);
  if (words[1] == "starts") return start(phone);
  if (words[1] == "dies") return crashGame(phone);
  if (!phone.process) start(phone);
  const bool waits = words[1] != "begins";
  const std::string& deed = line.word(waits ? 1 : 2, "a deed");
  if (deed != "look") commandNamed(deed);
  sendLine(phone, text.substr(text.find(deed, waits ? 1 : text.find("begins") + 6)), waits);
}

void Life::end() {
  for (auto& [name, phone] : m_phones) {
    phone.road = {};
    if (phone.process) sendLine(phone, "network on", false);
  }
  runCommand("wait 10");
  run([this] { return m_late == 0; }, 130);
  const char last = m_plays ? m_plays : 'A';
  for (auto& [name, phone] : m_phones)
    if (name != last) crashGame(phone);
  runCommand(std::string(1, last) + " look");
  // The cheat `gain` requests no save: the game saves its change up to 25 seconds later.
  runCommand("wait 25");
  crashGame(m_phones.at(last));
  runCommand(std::string(1, last) + " look");
}

void Life::startServer() {
  m_server = std::make_unique<server::Server>(
      server::Server::Options{.file = m_folder / "server.sqlite",
                              .connection = m_connection,
                              .utc = [this] { return m_now; },
                              .faults = {},
                              .seed = m_seed,
                              .log = [this](auto, auto, auto outcome) { m_outcome = outcome; },
                              .time = [this] { return m_now; }});
}
void Life::stopServerFor(double seconds) {
  m_server.reset();
  at(m_now + seconds, [this] {
    if (!m_server) startServer();
  });
}

// ---- The player's two phones

Life::Phone& Life::phoneNamed(const std::string& name) {
  if (name != "A" && name != "B") throw std::runtime_error("there is no phone '" + name + "'; write A or B");
  auto& phone = m_phones[name[0]];
  phone.name = name[0];
  phone.home = m_folder / name;
  return phone;
}

void Life::start(Phone& phone) {
  if (phone.process) return;
  int ends[2];
  if (::socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0)
    throw std::runtime_error(std::string("cannot create a socket pair for a phone: ") + std::strerror(errno));
  const uint64_t seed = m_seed * 100 + uint64_t(phone.name % 2 * 50 + ++phone.starts);
  const pid_t process = startPhone(ends[1], phone.home, m_now, seed);
  ::close(ends[1]);
  if (!process) {
    ::close(ends[0]);
    throw std::runtime_error("cannot start a process for a phone");
  }
  phone.process = process;
  phone.wire = std::make_unique<Wire>(ends[0]);
  phone.clock = m_now;
  handleMessagesUntilPaused(phone);
}
void Life::kill(Phone& phone) {
  if (!phone.process) return;
  ::kill(phone.process, SIGKILL);
  ::waitpid(phone.process, nullptr, 0);
  phone.process = 0;
  phone.hasJustStarted = true;
  phone.wire.reset();
  phone.waiting.clear();
  phone.doing.clear();
}
void Life::crashGame(Phone& phone) {
  for (auto& [number, deed] : phone.doing) m_book.mayHaveDone(phone.name, m_now, deed.line);
  kill(phone);
  m_book.markUnsavedAsUnsure(phone.name, true);
}

void Life::sendLine(Phone& phone, const std::string& line, bool waits) {
  const uint64_t number = ++m_lines;
  if (line == "reset") phone.hasJustStarted = true;
  phone.doing[number] = {line, m_now};
  phone.waiting.push_back({Message::Line, 0, number, {line}});
  if (line.starts_with("network ")) phone.isOnline = line == "network on";
  if (!waits || !phone.isOnline) return;
  const auto isDone = [&] { return !phone.doing.contains(number); };
  for (double end = m_now + 900; !isDone(); run(isDone, 20)) {
    if (phone.clock > m_now + 60) {
      end = phone.clock + 900;
      // This phone has skipped time in the background. Let the other phone skip as much, so that their clocks
      // agree.
      putPhonesAway(phone.clock - m_now);
    }
    if (m_now > end) throw Fault("'" + line + "' does not end");
  }
}

// Lets `seconds` pass. If that is more than 200, the game is in the background meanwhile.
void Life::wait(double seconds) {
  constexpr double patience = 200;
  const auto passes = [this](double part) { run([] { return false; }, part); };
  for (; seconds > patience; seconds -= patience) putPhonesAway(seconds), passes(patience);
  passes(seconds);
}
void Life::putPhonesAway(double seconds) {
  for (auto& [name, phone] : m_phones)
    if (phone.process && phone.clock < m_now + 20)
      sendLine(phone, "away " + std::to_string(std::lround(seconds)), false);
}

void Life::handleMessagesUntilPaused(Phone& phone) {
  for (;;) {
    const auto message = phone.wire->receive();
    if (!message) {
      kill(phone);
      throw Fault("the game on phone " + std::string(1, phone.name) + " has crashed");
    }
    // The phone's clock can have jumped far ahead: the game may have spent hours in the background.
    phone.clock = std::max(phone.clock, message->time);
    switch (message->kind) {
      case Message::Stands: return;
      case Message::Asks: handleRequest(phone, *message); break;
      case Message::Ended: onCommandEnded(phone, *message); break;
      case Message::Won:
        m_book.recordLocalChange(phone.name, message->time, parseHoldings(message->parts[0]),
                                 phone.name == m_plays && m_isSettled);
        break;
      case Message::Kept: m_book.recordLocalSave(phone.name, message->time); break;
      case Message::ShowsError:
        if (m_tells) std::printf("%8.1f    reads: %s\n", time(), message->parts[0].c_str());
        // `number` is 0 if the player cannot try again. He then restarts the game, so its next login is the
        // first one after a start.
        if (!message->number) phone.hasJustStarted = true;
        break;
      case Message::LogsError:
        throw Fault("the game on phone " + std::string(1, phone.name) +
                    " has logged an error: " + message->parts[0]);
      case Message::Stuck:
        // A fight may stand still on a phone that the player is not using: that is no fault.
        if (m_plays != phone.name) break;
        // A request was lost less than 100 s ago. The fight may stand still because of that.
        if (phone.clock - phone.lastLostRequest < 100) break;
        throw Fault("the fight on " + std::string(1, phone.name) +
                    " has stood still for a minute: " + message->parts[0]);
      default: throw Fault("the game on phone " + std::string(1, phone.name) + " has ended by itself");
    }
  }
}

// Runs the phones and the server until `isOver` returns true, at most for this many seconds.
void Life::run(const std::function<bool()>& isOver, double seconds) {
  constexpr double ahead = 0.5, longest = 20;
  const double end = m_now + seconds;
  while (!isOver()) {
    // The phone whose clock is farthest behind runs next.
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
    next->wire->say({Message::Go, until, 0, {}});
    handleMessagesUntilPaused(*next);
  }
}

// ---- The simulated network between phones and server

void Life::invalidateSession(HttpRequest& request) const {
  for (auto& [name, value] : request.headers)
    if (name == "session-id") value = "forgotten";
  const std::string session(request.header("session-id")), nonce(request.header("nonce"));
  for (auto& [name, value] : request.headers) {
    if (session.empty() || name != "rhash") continue;
    value = request.method == "GET" ? m_connection.get.sign(request.address + session + nonce)
                                    : m_connection.post.sign(request.body + session);
  }
}

void Life::handleRequest(Phone& phone, const Message& message) {
  HttpRequest request{
      .address = message.parts[1], .method = message.parts[2], .headers = {}, .body = message.parts[3]};
  const bool hasPlayer = !message.parts[4].empty();
  for (size_t i = 5; i < message.parts.size(); i += 2)
    request.headers.emplace_back(message.parts[i], message.parts[i + 1]);
  const auto kind = phone.road.takeFaultFor(pathOf(request.address));
  const double saved = std::stod(message.parts[0]);
  const double sent = std::max(m_now, phone.clock), way = phone.road.slow / 2;
  const auto reply = [this, &phone, number = message.number, process = phone.process](double when) {
    return [=, this, &phone](HttpResponse response) {
      at(std::max(m_now, when), [=, &phone] {
        if (phone.process != process) return;
        Message back{Message::Answer, double(response.status), number, {response.body, response.error}};
        for (auto& [name, value] : response.headers) back.parts.push_back(name), back.parts.push_back(value);
        phone.waiting.push_back(std::move(back));
      });
    };
  };
  using enum Road::Kind;
  const HttpResponse away{
      .status = 502, .headers = {{"Content-Type", "text/html"}}, .body = "Bad Gateway", .error = {}};
  if (kind == gone || kind == lost || kind == late) phone.lastLostRequest = sent;
  if (kind == gone) return;
  if (kind == unsent)
    return reply(sent + way)({.status = 0, .headers = {}, .body = {}, .error = "the line is closed"});
  if (kind == proxy) return reply(sent + 2 * way)(away);
  if (kind == forgot) invalidateSession(request);
  const double arrives = sent + way + (kind == late ? 120 : 0);
  m_late += kind == late;
  at(arrives, [=, this, &phone] {
    m_late -= kind == late;
    if (!m_server) return reply(arrives + way)(away);
    const online::Reply nobody = [](HttpResponse) {};
    const auto answer = kind == lost || kind == late ? nobody : online::Reply(reply(arrives + way));
    m_outcome.clear();
    m_server->answer(request, kind == closed ? nobody : answer);
    recordAnswer(phone, request, saved, hasPlayer);
    if (kind == closed) m_server->answer(request, answer);
    m_server->update();
    for (auto& error : m_serverErrors.readAll()) throw Fault("the server has logged an error: " + error);
  });
}

// ---- Results of requests and commands

void Life::recordAnswer(Phone& phone, const HttpRequest& request, double saved, bool hasPlayer) {
  const std::string path(pathOf(request.address));
  if (m_tells) std::printf("%8.1f    %c %s: %s\n", time(), phone.name, path.c_str(), m_outcome.c_str());
  if (m_outcome != "ok") return;
  const auto isSavedToo = [&path](const online::Endpoint& one) { return path == one.path; };
  if (!request.header("transaction-id").empty() && !isSavedToo(online::requests::CompleteFloor::endpoint) &&
      !isSavedToo(online::requests::ClaimPotion::endpoint)) {
    m_book.invalidateLocalSave(phone.name);
    if (phone.hasJustStarted) m_book.markUnsavedAsUnsure(phone.name);
  }
  if (path.ends_with("events/join")) m_book.recordJoinedHunt();
  if (path.ends_with("user/save")) {
    m_isSettled = phone.name == m_plays;
    m_book.markSaved(phone.name, saved);
  }
  if (path != "/zqt/user/login") return;
  if (!hasPlayer) {
    phone.hasJustStarted = false;
    m_book.markUnsavedAsUnsure(phone.name, true);
    if (phone.name == m_plays) m_book.markLocalSaveAccepted(phone.name);
  }
  if (std::exchange(m_plays, phone.name) == phone.name) return;
  m_isSettled = false;
  for (auto& [name, other] : m_phones)
    if (name != phone.name) m_book.markUnsavedAsUnsure(name);
}

void Life::onCommandEnded(Phone& phone, const Message& message) {
  const auto node = phone.doing.extract(message.number);
  if (!node) return;
  const auto& [line, since] = node.mapped();
  const std::string &how = message.parts[0], &what = message.parts[1];
  if (m_tells)
    std::printf("%8.1f    %c %s: %s %s\n", time(), phone.name, line.c_str(), how.c_str(), what.c_str());
  if (line == "look") {
    if (how != "done") throw Fault("the game " + how);
    if (m_plays == phone.name) m_book.checkHoldings(parseHoldings(what));
    return;
  }
  // Whether the line is a cheat that changes only this phone's copy of the profile. The server gets the
  // change with the next save.
  const bool isLocal = line.starts_with("gain ") || line.starts_with("parts ") || line.starts_with("potion ");
  Holdings effect = parseHoldings(what);
  m_book.removeHuntEntries(effect);
  if (how == "done" && !effect.empty()) {
    isLocal ? m_book.recordLocalChange(phone.name, message.time, effect, phone.name == m_plays && m_isSettled)
            : m_book.recordAction(phone.name, message.time, line, effect);
  }
  // An action can count as refused although the server has carried it out, because the server's answer was
  // lost.
  if (how == "cut" || line == "rage" || (how == "refused" && phone.lastLostRequest >= since))
    m_book.mayHaveDone(phone.name, m_now, line);
}
