#include "ui/news/badge_system.h"

#include <algorithm>

#include "core/numbers/hash.h"
#include "data/localisation/localisation_utility.h"
#include "platform/storage/key_value_storage.h"
#include "ui/widgets/super_button.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(ZQTBadge)

namespace {
IBadge* badgeOf(const SceneObject& object) {
  if (const auto button = object.findHere<SuperButton>()) return button.get();
  return object.findWithin<Badge>(true).get();
}
}  // namespace

void BadgeState::SaveState() const {
  const std::string key = std::to_string(BadgeID);
  platform::storage().SetValue(key, static_cast<int32_t>(BadgeType));
  platform::storage().SetValue(key + "seen", Seen);
  if (!Text.empty()) platform::storage().SetValue(key + "text", Text);
  platform::storage().Flush();
}

BadgeState GetBadgeFromHashCode(int badgeId) {
  const std::string key = std::to_string(badgeId);
  BadgeState state;
  state.BadgeID = badgeId;
  const int type = platform::storage().TryGetValue<int32_t>(key).value_or(0);
  if (type > 0 && type <= static_cast<int>(BadgeTypes::NewUproar)) state.BadgeType = BadgeTypes(type);
  state.Seen = platform::storage().TryGetValue<bool>(key + "seen").value_or(false);
  state.Text = platform::storage().TryGetValue<std::string>(key + "text").value_or("");
  return state;
}

BadgeState& BadgeSystem::GetBadgeState(std::string_view id) {
  const int number = stableHash(id);
  auto& state = m_badgeStates[number];
  if (!state) {
    state = std::make_unique<BadgeState>();
    state->BadgeID = number;
  }
  return *state;
}

void BadgeSystem::SetBadgeState(BadgeState& state, const BadgeChange& to) {
  const bool isSame = to.type == state.BadgeType && to.priority == state.Priority;
  if (to.overridePriority || to.type == BadgeTypes::None || to.priority >= state.Priority) {
    if (!to.text.empty()) state.Text = to.text;
    state.Priority = to.priority;
    state.BadgeType = to.type;
  }
  state.Seen = to.seen;
  if (!isSame) BadgeStateUpdated(state);
}

void BadgeSystem::ClearBadge(BadgeState& state, bool keepsSeen) {
  SetBadgeState(state, {.overridePriority = true, .seen = keepsSeen && state.Seen});
}

void BadgeSystem::EnableBadging(bool enable) {
  if (std::exchange(m_nufDisableBadges, !enable) == enable) BadgingEnabled(enable);
}

void ZQTBadge::enabled() {
  on(translation().changed, &ZQTBadge::show);
  if (const auto& badges = Binder::System<BadgeSystem>) {
    on(badges->BadgeStateUpdated, &ZQTBadge::onUpdated);
    on(badges->BadgingEnabled, &ZQTBadge::onBadgingEnabled);
  }
  show();
}

void ZQTBadge::show() {
  const auto& badges = Binder::System<BadgeSystem>;
  IBadge* mark = badgeOf(object());
  if (!badges || !mark) return;
  mark->ClearBadge();
  for (auto& id : ids) {
    const BadgeState& state = badges->GetBadgeState(id);
    if (state.IsNone() || !badges->isBadgingEnabled()) continue;
    return mark->SetBadge(state.BadgeType, 0, state.Text.empty() ? "" : data::L(state.Text));
  }
}
}  // namespace PlayerView
