#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "ui/news/badge_system.h"
#include "view/binder.h"
#include "view/events.h"

namespace PlayerView {
// Base class of the rules that decide which buttons have a badge, such as "new".
class BadgeRules : public Component {
 protected:
  // ---- Refreshing the badges
  // Updates this class's badges. Called when the player is loaded, and after the events of refreshAfter().
  virtual void refresh() {}
  template <class... Events>
  void refreshAfter(Events&... events) {
    (m_heard.push_back(events.connect([this](const auto&...) { refresh(); })), ...);
  }
  void enabled() override;
  void disabled() override { m_heard.clear(); }

  // ---- Callbacks for menus and their tabs
  virtual void onLeft(const MenuPlace&) {}  // called when the menu has closed, or when another one covers it
  virtual void onEntered(const MenuPlace&) {}
  virtual void onAllMenusClosed() {}  // called when all menus are closed
  virtual void OnMenuContentTabChanged(data::MenuContentType, int /*current*/, int /*previous*/) {}

  // ---- Single badges, and saved numbers on which they depend
  static BadgeState& badge(std::string_view id);
  static void set(std::string_view id, const BadgeChange&);
  static void clear(std::string_view id, bool keepsSeen = false);
  static void markBadgeUnseen(std::string_view id) { badge(id).Seen = false; }
  // Restores the saved state of the badge, but marks the badge as unseen if `keepsSeen` is false.
  static void restoreBadge(std::string_view id, bool keepsSeen);
  static void saveNumber(const std::string& key, int64_t number);
  static int64_t loadNumber(const std::string& key, int64_t fallback);

 private:
  void onGameStateInitialized() { refresh(); }
  void onMenuChanged(const MenuPlace& left, const MenuPlace& entered);
  std::vector<Subscription> m_heard;
};

using MakeBadges = void (*)(SceneObject&);
std::vector<MakeBadges>& allBadgeRules();
void makeBadgeRules(SceneObject& where);

// Registers a subclass of BadgeRules. Call this once in the source file of that subclass.
template <class Rules>
bool registerBadgeRules() {
  allBadgeRules().push_back([](SceneObject& where) { Binder::System<Rules> = where.add<Rules>(); });
  return true;
}
}  // namespace PlayerView
