#pragma once
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "online/request_status.h"

namespace online {
// The error code for a banned player, who cannot log in.
constexpr auto accountBanned = static_cast<ErrorCode>(5005);

// The popup that shows why a request has failed; ServerErrorScreen draws it.
class ServerErrorPopup {
 public:
  Event<> Changed;  // raised when the popup opens, closes or shows another error
  Event<> Retried;  // raised by Retry(), so that all open requests are sent again

  // Shows an error. With `offersRestart`, the popup's button restarts the game instead of trying again.
  void Show(RequestStatus, bool offersRestart = false);
  // Shows an error until the token is released or the player closes the popup.
  [[nodiscard]] Token showWhileHeld(RequestStatus, bool offersRestart = false);
  void Retry();  // closes the popup and sends all open requests again
  void Close();
  bool IsOpen() const { return m_open; }
  const RequestStatus& status() const { return m_status; }
  bool isRetryable() const;  // whether the error may disappear if the requests are sent again

 private:
  bool m_open = false;
  int m_said = 0;
  RequestStatus m_status;
  bool m_offersRestart = false;
  Token m_backKey;
};
ServerErrorPopup& serverErrorPopup();

// The status of a request that has failed because the server is down or too slow.
inline const RequestStatus timeOut{ErrorCode::TimeOut, "SERVER_TIME_OUT"};

// Seconds of real time after which a popup explains the wait to the player.
constexpr double patience = 13;
// Seconds of real time after "Try again" before the error can appear again.
constexpr double minBusyTime = 1;

// Returns the switch that covers the screen with an hourglass.
Switch& busyOverlay();
// Raised when the busy overlay has closed. Only tests listen to it.
Event<>& busyOverlayEnded();

// Returns the switch that pauses the game, for example while a request has failed.
Switch& failedRequestPause();

// Something without which the game cannot go on, such as a server's answer.
struct Awaited {
  std::function<bool()> isHere;
  double patience = online::patience;
  // The error that the player sees if `isHere` stays false for too long, or `hasFailed` is true.
  RequestStatus otherwise = {};
  // Whether the last attempt has failed, so that waiting longer is useless.
  std::function<bool()> hasFailed = {};
  std::function<void()> tryAgain = {};  // starts another attempt after a failure
};
// Waits for something, and shows an error popup if that takes too long.
Routine<> waitWithErrorPopup(Ref<Component> owner, Awaited);
}  // namespace online
