#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "ui/news/badge_system.h"
#include "view/binder.h"
#include "view/events.h"

namespace PlayerView {
// Decides which buttons say that something is new, free or within reach behind them. Each subject has rules
// of its own beside its screens, which register themselves:
//   [[maybe_unused]] const bool known = registerBadges<StoreBadges>();
// Others find them as Binder::System<StoreBadges>.
class BadgeRules : public Component {
 protected:
  // ---- when they are looked at again
  virtual void refresh() {}  // the player is there; and after each of the events named below
  template <class... Events>
  void refreshAfter(Events&... events) {
    (m_heard.push_back(events.connect([this](const auto&...) { refresh(); })), ...);
  }
  void enabled() override;
  void disabled() override { m_heard.clear(); }

  // ---- what the player looks at
  virtual void onLeft(const MenuPlace&) {}  // or something else lies above it now
  virtual void onEntered(const MenuPlace&) {}
  virtual void onFight() {}  // nothing covers it any more
  virtual void onTab(data::MenuContentType, int /*current*/, int /*previous*/) {}

  // ---- the badges
  static BadgeState& badge(std::string_view id);
  static void set(std::string_view id, const BadgeChange&);
  static void clear(std::string_view id, bool keepsSeen = false);
  static void markUnseen(std::string_view id) { badge(id).Seen = false; }
  static void load(std::string_view id, bool keepsSeen);  // as it was saved
  static void remember(const std::string& key, int64_t number);
  static int64_t loadNumber(const std::string& key, int64_t fallback);

 private:
  void onGameStateInitialized() { refresh(); }
  void onMenuChanged(const MenuPlace& left, const MenuPlace& entered);
  std::vector<Subscription> m_heard;
};

using MakeBadges = void (*)(SceneObject&);
std::vector<MakeBadges>& allBadgeRules();
void makeBadgeRules(SceneObject& where);

template <class Rules>
bool registerBadges() {
  allBadgeRules().push_back([](SceneObject& where) { Binder::System<Rules> = where.add<Rules>(); });
  return true;
}
}  // namespace PlayerView
