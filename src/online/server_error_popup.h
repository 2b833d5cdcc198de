#pragma once
#include <limits>

#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "online/request_status.h"

namespace online {
// The error code for a banned player, who cannot log in. The backend platform uses the same number.
constexpr auto accountBanned = static_cast<ErrorCode>(5005);

// Says that the server cannot be reached or has refused something. ServerErrorScreen draws the popup.
class ServerErrorPopup {
 public:
  Event<> Changed;  // raised when the popup opens, closes or shows another error
  Event<> Retried;  // raised by Retry()

  void Show(RequestStatus);  // shows an error to the player
  // Like Show(), but closes the popup when the token is released, unless it shows another error by then.
  [[nodiscard]] Token showWhileHeld(RequestStatus);
  void Retry();    // closes the popup, so that failed requests are sent again
  void Restart();  // closes the popup and restarts the game
  void Close();
  bool IsOpen() const { return m_open; }
  const RequestStatus& status() const { return m_status; }
  bool isRetryable() const;  // whether the error may disappear if the requests are sent again

 private:
  bool m_open = false;
  int m_said = 0;
  RequestStatus m_status;
  Token m_backKey;
};
ServerErrorPopup& serverErrorPopup();

// The status of a request whose answer is missing, for example because the server is down.
inline const RequestStatus timeOut{ErrorCode::TimeOut, "SERVER_TIME_OUT"};

// Returns the switch for the hourglass, which covers the game and blocks its buttons.
Switch& busyOverlay();
// Raised when the busy overlay has closed. Only tests listen to it.
Event<>& DarkenatorEnded();

// Returns the switch that pauses the game, for example while a request has failed.
Switch& serverErrorPause();

// Something that the game waits for and cannot go on without, such as an answer of the server.
struct Awaited {
  std::function<bool()> isHere;
  // After how many seconds of real time the player sees an error; infinity: he can wait for ever.
  double patience = std::numeric_limits<double>::infinity();
  // The error that the player sees if the game has to wait too long, or if a request fails.
  RequestStatus otherwise = {};
  // Whether the last attempt has failed. The player then sees the error without waiting for `patience`.
  std::function<bool()> hasFailed = {};
  std::function<void()> tryAgain = {};  // starts another attempt after a failure
};
// Waits until Awaited::isHere() returns true. If that takes too long or fails, the player sees an error popup
// with "Try again".
Routine<> waitWithErrorPopup(Ref<Component> owner, Awaited);
}  // namespace online
