#include "ui/news/badge_rules.h"

#include "core/numbers/hash.h"
#include "data/enums/menu_type.h"
#include "platform/storage/key_value_storage.h"
#include "player/binder.h"
#include "player/events/gameplay_events.h"
#include "player/game_state.h"

namespace PlayerView {
std::vector<MakeBadges>& allBadgeRules() {
  static std::vector<MakeBadges> all;
  return all;
}
void makeBadgeRules(SceneObject& where) {
  for (const MakeBadges make : allBadgeRules()) make(where);
}

void BadgeRules::enabled() {
  on(GameLogic::gameplayEvents().GameStateInitialized, &BadgeRules::onGameStateInitialized);
  on(viewEvents().MenuChanged, &BadgeRules::onMenuChanged);
  on(viewEvents().MenuContentTabOpened, &BadgeRules::OnMenuContentTabChanged);
}

void BadgeRules::onMenuChanged(const MenuPlace& left, const MenuPlace& entered) {
  if (!GameLogic::Binder::GameState.Player) return;
  if (left.menu != data::MenuType::NONE) onLeft(left);
  entered.menu == data::MenuType::NONE ? onAllMenusClosed() : onEntered(entered);
}

BadgeState& BadgeRules::badge(std::string_view id) { return Binder::System<BadgeSystem>->GetBadgeState(id); }
void BadgeRules::set(std::string_view id, const BadgeChange& change) {
  Binder::System<BadgeSystem>->SetBadgeState(badge(id), change);
}
void BadgeRules::clear(std::string_view id, bool keepsSeen) {
  Binder::System<BadgeSystem>->ClearBadge(badge(id), keepsSeen);
}
void BadgeRules::restoreBadge(std::string_view id, bool keepsSeen) {
  const BadgeState saved = GetBadgeFromHashCode(stableHash(id));
  set(id, {saved.BadgeType, saved.Text, 0, true, keepsSeen && saved.Seen});
}

void BadgeRules::saveNumber(const std::string& key, int64_t number) {
  platform::storage().SetValue(key, number);
  platform::storage().Flush();
}
int64_t BadgeRules::loadNumber(const std::string& key, int64_t fallback) {
  return platform::storage().TryGetValue<int64_t>(key).value_or(fallback);
}
}  // namespace PlayerView
