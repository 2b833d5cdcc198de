#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <sys/types.h>

#include "book.h"
#include "engine/system/http.h"
#include "online/connection.h"
#include "server/server.h"
#include "wire.h"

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

  Kind kindOf(std::string_view path);
};

// A world with a server, a phone or two, the roads between them, and the book of what their player has seen.
// Everybody's clock goes as fast as the machine allows. A life is a list of lines, and each may be left out:
//   A letter welcome          phone A does it, and the next line waits until it is done
//   A begins switch city      the next line does not wait
//   A starts  A dies          the program; all other words are those of scripts
//   A look                    what it has is compared with the book
//   road A slow 3             from now on each answer takes so many seconds
//   road A lost user/save     the next one: see `Road::Kind`
//   server away 4             it is started anew, behind a proxy
//   wait 10
class Life {
 public:
  Life(const std::filesystem::path& folder, uint64_t seed, double utc, Habits usual, bool tells);
  ~Life();

  void play(const std::string& line);  // throws a Fault if something is wrong with the game
  // The road is good again. Then the player has what he should, on this phone and on a new start.
  void end();
  const Habits& learnt() const { return m_book.learnt; }

 private:
  struct Doing {
    std::string line;
    double since = 0;
  };
  struct Phone {
    char name;
    std::filesystem::path home;
    pid_t process = 0;
    std::unique_ptr<Wire> wire;
    double clock = 0;
    int starts = 0;
    bool begins = true;            // with what the server has, and with what it has kept
    std::vector<Message> waiting;  // to be said when it listens
    std::map<uint64_t, Doing> doing;
    Road road;
    bool isOnline = true;
    double heardNothing = 0;  // when the road last left it without an answer
  };
  using Act = std::function<void()>;

  double time() const { return m_now - m_begun; }
  void at(double when, Act act) { m_events.emplace(when, std::move(act)); }
  void openServer();
  void restart(double seconds);

  Phone& phoneNamed(const std::string&);
  void start(Phone&);
  void kill(Phone&);
  void die(Phone&);
  void tell(Phone&, const std::string& line, bool waits);
  void wait(double seconds);
  void putAway(double seconds);
  void run(const std::function<bool()>& isOver, double seconds);
  void listen(Phone&);
  void asks(Phone&, const Message&);
  void hasAnswered(Phone&, const HttpRequest&, double saved, bool hasPlayer);
  void ends(Phone&, const Message&);
  void forget(HttpRequest&) const;

  const std::filesystem::path m_folder;
  const uint64_t m_seed;
  double m_now;
  const double m_begun = m_now;
  const bool m_tells;
  const online::Connection m_connection;
  std::unique_ptr<server::Server> m_server;
  std::map<char, Phone> m_phones;
  std::multimap<double, Act> m_events;
  Book m_book;
  uint64_t m_lines = 0;
  int m_late = 0;            // requests that nobody waits for any more
  std::string m_outcome;     // of what the server was asked last
  char m_plays = 0;          // the phone that logged in last
  bool m_isSettled = false;  // and has saved since; before that it may have to begin with the other's profile
};
