#include "view/characters/worn_looks.h"

#include <algorithm>

#include "data/tables/typed_database.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/picture/quality.h"
#include "engine/scene/scene.h"
#include "fight/buffs/buff.h"
#include "player/characters/character.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "view/binder.h"
#include "view/effects/effect_system.h"

namespace PlayerView {
DEFINE_COMPONENT(Trophy)

namespace {
const bool registeredAtStart = registerTableToCheck<WornLook>(WornLook::table);

const std::vector<WornLook>& wornLooks() {
  static const auto all = resources().table<WornLook>(WornLook::table);
  return all;
}

constexpr float betweenLooks = 0.1f;   // seconds between two checks of a character's states
constexpr float colourChangeRate = 5;  // how quickly colours change; a higher value is quicker
constexpr float heightOfEffects = 3.4f;
constexpr int mighty = 5;  // tier of evolution from which a monster counts as Mighty
// A boss looks `Battered` when it has no more than half of its maximum health left, and `Beaten` in the last
// quarter.
constexpr double lastHalf = 0.5, lastQuarter = 0.25;

bool hasAtMost(const GameLogic::CharacterInstance& one, double shareOfHealth) {
  return one.CurrentHp <= one.MaxLife() * shareOfHealth;
}

bool hasDamageBuff(const GameLogic::CharacterInstance& one) {
  return std::ranges::any_of(one.Buffs, [](auto& buff) {
    return buff->Modifier > 0 && buff->DurationSeconds > 0 &&
           buff->changes(data::BaseStatProperty::DamagePerHit);
  });
}

bool isIn(const GameLogic::CharacterInstance& one, VisibleState state) {
  using data::CharacterCondition;
  switch (state) {
    case VisibleState::Foe: return one.IsBoss && one.Character->MonsterData;
    case VisibleState::Mighty: return one.IsMonster && one.EvoLevel() >= mighty;
    case VisibleState::Elite: return one.IsEliteBoss;
    case VisibleState::Stronger: return hasDamageBuff(one);
    // Do not show helpers as shielded: nearly all of them are always invulnerable, so the glow would mean
    // nothing.
    case VisibleState::Shielded: return one.isInvulnerable() && !one.IsSupport;
    case VisibleState::Poisoned: return one.has(CharacterCondition::Poison);
    case VisibleState::Webbed: return one.has(CharacterCondition::Webbed);
    case VisibleState::Charmed: return one.has(CharacterCondition::Charm);
    case VisibleState::Confused: return one.has(CharacterCondition::Confuse);
    case VisibleState::Stunned: return one.has(CharacterCondition::Stun) && !one.IsBoss;
    case VisibleState::Reeling: return one.has(CharacterCondition::Stun) && one.IsBoss;
    case VisibleState::Frozen: return one.has(CharacterCondition::Freeze);
    case VisibleState::Frenzied:
      return one.IsMonster && one.IsPlayerCharacter && GameLogic::player().squad.BerserkActive;
    case VisibleState::Battered:
      return one.IsBoss && hasAtMost(one, lastHalf) && !hasAtMost(one, lastQuarter);
    case VisibleState::Beaten: return one.IsBoss && hasAtMost(one, lastQuarter);
    case VisibleState::COUNT: break;
  }
  return false;
}
}  // namespace

void WornLooks::firstFrame() {
  m_view = object().findHere<CharacterView>();
  m_model = object().findWithin<Model>(true);
}

void WornLooks::removeAllLooks() {
  for (auto& effect : m_effects) {
    if (effect) effect->stopAndFadeOutParticles();
    effect = {};
  }
  m_hasState = {};
  if (m_model) m_model->looks = {};
}

void WornLooks::setState(VisibleState state, bool hasIt) {
  m_hasState[size_t(state)] = hasIt;
  auto& effect = m_effects[size_t(state)];
  if (effect) effect->stopAndFadeOutParticles();
  effect = {};
  const auto row = std::ranges::find(wornLooks(), state, &WornLook::m_id);
  if (!hasIt || row == wornLooks().end() || row->m_effect.empty()) return;
  const Vector3 place = object().position();
  const float size = (m_view->top().y - place.y) / heightOfEffects;
  effect = Binder::EffectSystem->playNamed(row->m_effect, {place, {}, Vector3{1, 1, 1} * size});
  effect->FollowTm = object();
  effect->ManualDurationTimer = -1;
}

void WornLooks::showTrophiesOf(int tier) {
  if (std::exchange(m_tier, tier) == tier) return;
  for (auto& trophy : object().findAllWithin<Trophy>(true)) {
    trophy->object().setActive(tier >= trophy->tier && tier <= trophy->last);
    for (auto& model : trophy->object().findAllWithin<Model>(true)) model->shadow = quality().shade >= 1;
  }
}

void WornLooks::lateUpdate() {
  const auto character = m_view->Character;
  showTrophiesOf(!m_view->IsVisible ? 0 : character ? character->EvoLevel() : m_view->TierInMenu);
  if (!character) return;  // in a menu there is no `Character`, and so no effects to show
  if (!m_view->IsVisible || character->IsDead) return removeAllLooks();
  m_untilLook -= float(clock().delta);
  for (int i = 0; m_untilLook <= 0 && i < int(VisibleState::COUNT); ++i) {
    const bool now = isIn(*character, VisibleState(i));
    if (now != m_hasState[size_t(i)]) setState(VisibleState(i), now);
  }
  if (m_untilLook <= 0) m_untilLook = betweenLooks;

  Colour edge{0, 0, 0, 0}, light{0, 0, 0, 0};
  for (auto& look : wornLooks()) {
    if (!m_hasState[size_t(look.m_id)]) continue;
    if (look.m_edge.a > 0) edge = look.m_edge;
    if (look.m_light.a > 0) light = look.m_light;
  }
  const float share = std::min(1.f, colourChangeRate * float(clock().delta));
  m_model->looks.fresnelTint = lerp(m_model->looks.fresnelTint, edge, share);
  m_model->looks.emission = lerp(m_model->looks.emission, light, share);
}
}  // namespace PlayerView
