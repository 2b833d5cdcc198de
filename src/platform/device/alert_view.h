#pragma once
#include <string>
#include <vector>

#include "engine/scene/event.h"

namespace platform {
// A dialog of the device, in front of everything else. It closes when this object is destroyed.
class AlertView {
 public:
  AlertView() = default;
  AlertView(const AlertView&) = delete;
  ~AlertView() { Hide(); }

  std::string Title, Message;
  std::vector<std::string> Buttons;  // labels of the buttons, at most three
  // Whether this dialog asks if the player wants to quit. The back key then presses its first button: keep
  // playing.
  bool isQuitQuestion = false;
  Event<int> ButtonPressed;  // raised with the index of the pressed button, from 0

  // Shows the dialog, which may first have to wait until other dialogs are closed.
  void Show(std::string title, std::string message, std::vector<std::string> buttons);
  void Hide();
  bool IsVisible() const;  // true also while the dialog waits for another one to close
  void Press(int button);  // closes the dialog and raises ButtonPressed; ignores a wrong index
};

// Returns the dialog that is shown now; null if there is none. The screen that draws it calls Press().
AlertView* visibleAlert();
Event<>& visibleAlertChanged();
}  // namespace platform
