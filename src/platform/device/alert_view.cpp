#include "platform/device/alert_view.h"

#include <algorithm>

#include "engine/loop/trace.h"

namespace platform {
namespace {
std::vector<AlertView*>& openAlerts() {  // all open dialogs; the last one is shown
  static std::vector<AlertView*> all;
  return all;
}
}  // namespace

AlertView* visibleAlert() { return openAlerts().empty() ? nullptr : openAlerts().back(); }
Event<>& visibleAlertChanged() {
  static Event<> changed;
  return changed;
}

void AlertView::Show(std::string title, std::string message, std::vector<std::string> buttons) {
  std::erase(openAlerts(), this);
  Title = std::move(title);
  Message = std::move(message);
  Buttons = std::move(buttons);
  auto& all = openAlerts();
  all.insert(isQuitQuestion ? all.end() : all.begin(), this);
  trace("Alert", {{"title", Title}, {"message", Message}});
  visibleAlertChanged()();
}

void AlertView::Hide() {
  if (std::erase(openAlerts(), this)) visibleAlertChanged()();
}

bool AlertView::IsVisible() const { return std::ranges::count(openAlerts(), this); }

void AlertView::Press(int button) {
  if (!IsVisible() || button < 0 || button >= static_cast<int>(Buttons.size())) return;
  Hide();
  ButtonPressed(button);
}
}  // namespace platform
