#pragma once
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <sys/types.h>

#include "book.h"
#include "engine/system/http.h"
#include "engine/system/unread_errors.h"
#include "online/connection_config.h"
#include "server/server.h"
#include "wire.h"

// The network between a phone and the server.
struct Road {
  ENUM_MEMBER(Kind, None,
              gone,    // the request is lost without an error
              unsent,  // the connection breaks before the request arrives
              lost,    // the server executes the request, but its answer is lost
              closed,  // the connection breaks after the server has executed the request, and the phone's
                       // system sends the same bytes again
              late,    // the request arrives two minutes later, when nobody waits for it any more
              forgot,  // the server no longer knows the session
              proxy)   // a proxy in front of the server answers 502

  double slow = 0.1;  // seconds that a request and its answer spend on the network together
  std::vector<std::pair<std::string, Kind>> next;

  Kind takeFaultFor(std::string_view path);
};

// Simulates a player with one or two phones, A and B, the server, and the network between them. All clocks
// run as fast as the computer allows. runCommand() runs commands such as these:
//   A starts  A dies          starts the game on phone A, or kills it
//   A letter welcome          claims the letter "welcome" on phone A, and waits until that is done
//   A begins letter welcome   the same, but does not wait
//   A look                    checks that the player owns what he should own
//   road A slow 3             from now on, phone A gets each answer of the server after 3 seconds
//   road A lost user/save     loses the answer to the next save of phone A; see `Road::Kind`
//   server away 4             stops the server for 4 seconds
//   wait 10                   lets 10 seconds pass
// After a phone's name, all commands of the game's scripts are allowed. A list of commands must still work
// when some are left out: in this way, the program finds those that cause a fault.
class Life {
 public:
  Life(const std::filesystem::path& folder, uint64_t seed, double utc, Habits usual, bool tells);
  ~Life();

  // Runs one command, such as "A rankup" for phone A. Throws a Fault if the game does something wrong.
  void runCommand(const std::string& line);
  // Ends all simulated faults of the network. Then checks what the player owns, before and after a restart of
  // the game.
  void end();
  const Habits& learntHabits() const { return m_book.learnt; }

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
    bool hasJustStarted = true;    // whether the game's next login is the first one after a start
    std::vector<Message> waiting;  // messages that the simulated phone gets before its game goes on
    std::map<uint64_t, Doing> doing;
    Road road;
    bool isOnline = true;
    double lastLostRequest = 0;  // value of `clock` when a request or answer was last lost or very late
  };
  using Act = std::function<void()>;

  double time() const { return m_now - m_begun; }
  void at(double when, Act act) { m_events.emplace(when, std::move(act)); }
  void startServer();
  void stopServerFor(double seconds);

  Phone& phoneNamed(const std::string&);
  void start(Phone&);
  void kill(Phone&);
  void crashGame(Phone&);
  void sendLine(Phone&, const std::string& line, bool waits);
  void wait(double seconds);
  void putPhonesAway(double seconds);
  void run(const std::function<bool()>& isOver, double seconds);
  void handleMessagesUntilPaused(Phone&);
  void handleRequest(Phone&, const Message&);
  void recordAnswer(Phone&, const HttpRequest&, double saved, bool hasPlayer);
  void onCommandEnded(Phone&, const Message&);
  void invalidateSession(HttpRequest&) const;

  const std::filesystem::path m_folder;
  const uint64_t m_seed;
  double m_now;
  const double m_begun = m_now;
  const bool m_tells;
  const online::ConnectionConfig m_connection;
  UnreadErrors m_serverErrors;
  std::unique_ptr<server::Server> m_server;
  std::map<char, Phone> m_phones;
  std::multimap<double, Act> m_events;
  Book m_book;
  uint64_t m_lines = 0;
  int m_late = 0;         // number of late requests that have not arrived yet
  std::string m_outcome;  // the result of the last request, from the server's log
  char m_plays = 0;       // the phone that logged in last; 0: none yet
  // Whether the phone `m_plays` has saved the profile since the player changed to this phone. Before that,
  // its changes can be lost.
  bool m_isSettled = false;
};
