#pragma once
#include <string>
#include <vector>

#include "engine/scene/event.h"

namespace platform {
// The device's own question, in front of everything else. Who draws it reads what it asks and answers with
// Press().
struct AlertView {
  std::string Title, Message;
  std::vector<std::string> Buttons;  // up to three

  Event<> Changed;           // it has come or gone
  Event<int> ButtonPressed;  // which, from 0

  void Show(std::string title, std::string message, std::vector<std::string> buttons);
  void Hide();
  bool IsVisible() const { return m_visible; }
  void Press(int button);  // it goes, and whoever asked hears it. Other numbers do nothing

 private:
  bool m_visible = false;
};

AlertView& alertView();
}  // namespace platform
