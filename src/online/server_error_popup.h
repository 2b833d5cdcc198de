#pragma once
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "online/request_status.h"

namespace online {
// The player has broken the rules: nobody lets him in. The platform has the same number for it.
constexpr auto accountBanned = static_cast<ErrorCode>(5005);

// Tells the player that the server cannot be reached or has refused something. The screen that shows it reads
// what it says; those who wait for the player's answer ask whether it is still open.
class ServerErrorPopup {
 public:
  Event<> Changed;  // it has opened, says something else or has closed
  Event<> Retried;  // whatever is on its way to a server is sent anew, at once

  // Whoever has tried again for long enough is offered to start the game anew.
  void Show(RequestStatus, bool offersRestart = false);
  // The same until this is given back, unless something else is said there by then.
  [[nodiscard]] Token Tell(RequestStatus, bool offersRestart = false);
  void Retry();  // the player's word. So is the back key
  void Close();
  bool IsOpen() const { return m_open; }
  const RequestStatus& status() const { return m_status; }
  bool isRetryable() const;  // or only starting the game anew helps

 private:
  bool m_open = false;
  int m_said = 0;
  RequestStatus m_status;
  bool m_offersRestart = false;
  Token m_backKey;
};
ServerErrorPopup& serverErrorPopup();

inline const RequestStatus timeOut{ErrorCode::TimeOut, "SERVER_TIME_OUT"};  // there was no answer

// In seconds of real time
constexpr double patience = 13;    // whoever looks at the hourglass for longer is told why
constexpr double minBusyTime = 1;  // who has tried again sees for so long that it was tried

// The busy overlay: while anybody holds it, nobody can touch the game. The popup above lies over it.
Switch& busyOverlay();
Event<>& busyOverlayEnded();  // the overlay has gone: what the server changed can be read anew

// Held from when a request has failed in front of the player until it has ended: the game stands still.
Switch& requestPause();

// Something that must come from outside before the game can go on.
struct Needed {
  std::function<bool()> isHere;
  double patience = online::patience;
  RequestStatus otherwise = {};          // what the player is told then
  std::function<bool()> hasFailed = {};  // then the player is told at once, and not after `patience`
  std::function<void()> tryAgain = {};   // once it has failed
};
// Waits for it however long it takes, on the owner's clock. Nobody has to tap: behind the popup it goes on
// trying, and what comes late closes it.
Routine<> waitFor(Ref<Component> owner, Needed);
}  // namespace online
