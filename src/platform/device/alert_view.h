#pragma once
#include <string>
#include <vector>

#include "engine/scene/event.h"

namespace platform {
// A question of the device's own, in front of everything else. It goes with whoever asks it.
class AlertView {
 public:
  AlertView() = default;
  AlertView(const AlertView&) = delete;
  ~AlertView() { Hide(); }

  std::string Title, Message;
  std::vector<std::string> Buttons;  // up to three
  // By the player himself: it lies above all others, and the back key answers it with the first button.
  bool IsAskedFor = false;
  Event<int> ButtonPressed;  // which, from 0

  // Those that come by themselves wait for each other.
  void Show(std::string title, std::string message, std::vector<std::string> buttons);
  void Hide();
  bool IsVisible() const;  // or waits for its turn
  void Press(int button);  // it goes, and whoever asked hears it. Other numbers do nothing
};

// Whoever draws it reads what it asks and answers with Press(). None: nothing is asked.
AlertView* visibleAlert();
Event<>& visibleAlertChanged();
}  // namespace platform
