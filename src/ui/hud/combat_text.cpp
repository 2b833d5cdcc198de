#include "ui/hud/combat_text.h"

#include <algorithm>
#include <cmath>

#include "core/pools/spawn_pool.h"
#include "data/config/ui.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/formats/utf8.h"
#include "engine/scene/scene.h"
#include "engine/screens/rect.h"
#include "fight/characters/character_instance.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "player/game_state.h"
#include "ui/hud/over_world.h"
#include "ui/menus/menu_texts.h"
#include "view/binder.h"

namespace PlayerView {
DEFINE_COMPONENT(CombatTextIngame)
DEFINE_COMPONENT(CombatTextSystem)

using App::ConfigUi::COMBAT_TEXT_WORLD_OFFSET;

// Factor for the text's size when it pops up; then it shrinks to its final size.
static constexpr float poppedUp = 0.23f / 0.13f;

void CombatTextIngame::show(Vector3 worldPos, const Look& look) {
  m_worldPos = worldPos;
  MainText->colour = look.colour;
  MainText->text = look.text;
  object().rect->alpha = 1;
  lateUpdate();
  object().setLocalScale({0, 0, 1});
  // The font sizes differ by a factor of 17. Their cube roots keep large numbers on the screen.
  constexpr float leastReadable = 0.6f;
  const float size = std::max(std::cbrt(look.fontSize / normalFontSize), leastReadable);
  m_running = Sequence()
                  .then(scaleTo(object(), size * poppedUp, 0.1, Easing::Function::OUT_BACK))
                  .then(scaleTo(object(), size, 0.05, Easing::Function::SMOOTHSTEP))
                  .wait(look.stay)
                  .then(progress(look.fadeOut,
                                 [this, from = worldPos, rise = look.moveSpeed * look.fadeOut](float share) {
                                   m_worldPos = from + Vector3{0, rise * share, 0};
                                   object().rect->alpha = 1 - share;
                                 }))
                  .start(object());
}

void CombatTextIngame::lateUpdate() { moveToWorldPoint(object(), m_worldPos); }

namespace {
std::string amountText(double amount) { return MenuHelpers::BigValueToString(amount, 0, true, false); }

Colour colourOf(const GameLogic::DealtDamage& blow) {
  using data::DamageType;
  const auto& colours = Binder::ArtResources->TextColours;
  const auto& side = blow.target->IsPlayerCharacter ? colours.Enemy : colours.Player;
  if (blow.critted) return side.CritColour;
  if (blow.damageDeflected || blow.damageReduced) return colours.Player.CritColour;
  if (blow.source && (blow.source->IsPet || blow.source->IsCritter)) return colours.Player.PetDamageColor;
  switch (blow.damageType) {
    case DamageType::Cleave:
    case DamageType::Footstep: return side.CleaveDamageColour;
    case DamageType::Magic: return side.SkillDamageColour;
    default: return side.DamageColour;
  }
}

// Returns the font size of a damage number: the more of the target's health the hit takes, the larger.
float damageFontSize(const GameLogic::DealtDamage& blow) {
  const bool isMagic = blow.damageType == data::DamageType::Magic;
  const double perSecond = blow.amount * (isMagic || !blow.source ? 1 : blow.source->AttacksPerSecond());
  const double share = perSecond / std::max(blow.target->CurrentHp, 1.0);
  float factor = float(std::clamp(share < 0.005 ? share + 0.35 : share + 1, 0.0, 1.75));
  if (blow.damageType == data::DamageType::Cleave) factor *= 0.4f;
  const int base = blow.critted ? 56 : blow.damageDeflected || blow.damageReduced ? 30 : isMagic ? 50 : 40;
  return std::trunc(factor * float(base));
}

std::string damageText(const GameLogic::DealtDamage& blow) {
  if (blow.amount == 0 && blow.damageDeflected) return upperCase(data::L("DEFLECTED"));
  if (blow.amount == 0 && blow.damageReduced) return upperCase(data::L("DODGED"));
  return amountText(blow.amount);
}

// Returns where a damage number appears: at the hit or, if a large target could hide the number, nearer to
// the attacker.
Vector3 numberPlace(const GameLogic::DealtDamage& blow) {
  const bool isLarge =
      blow.target->IsPlayerCharacter ? blow.source && !blow.source->IsBoss : blow.target->IsBoss;
  if (!blow.source || !isLarge) return blow.worldPos;
  const Vector3 way = blow.source->position() - blow.worldPos;
  return blow.worldPos + way * std::min(1.f, 1 / std::max(length(way), 1e-3f));
}
}  // namespace

void CombatTextSystem::enabled() {
  auto& combat = GameLogic::combatEvents();
  on(combat.CharacterDealtDamage, &CombatTextSystem::onDealtDamage);
  on(combat.CharacterHpGained, &CombatTextSystem::onHpGained);
  on(GameLogic::gameplayEvents().GameplayEnded, &CombatTextSystem::onRunEnded);
}

void CombatTextSystem::onDealtDamage(const GameLogic::DealtDamage& blow) {
  if (blow.target) ShowDamageCombatText(blow);
}

// Shows healing only of visible characters: monsters that wait outside the fight are healed too.
void CombatTextSystem::onHpGained(Character character, double amount, bool silent) {
  const bool isSeen = character->PhysicsBody->object().isSwitchedOn();
  if (!silent && isSeen) QueueHealingCombatText(amount, character);
}

void CombatTextSystem::show(Vector3 worldPos, const CombatTextIngame::Look& look) {
  auto& text = Binder::CombatTextPoolIngame->getObject();
  text.object().setParent(object(), SceneObject::Keep::Local);
  text.object().setActive(true);
  text.show(worldPos + COMBAT_TEXT_WORLD_OFFSET, look);
  m_activeIngameCombatTexts.push_back(text);
}

// Shows the damage of a hit as a number, but not in a super frenzy: its hits follow each other too fast.
void CombatTextSystem::ShowDamageCombatText(const GameLogic::DealtDamage& blow) {
  if (GameLogic::isSuperFrenzyActive()) return;
  CombatTextIngame::Look look{
      .text = damageText(blow), .colour = colourOf(blow), .fontSize = damageFontSize(blow)};
  if (blow.critted) {
    look.stay = 0.35f;
    look.fadeOut = 1;
    look.moveSpeed = 1;
  }
  show(numberPlace(blow), look);
}

void CombatTextSystem::ShowInfoCombatText(Vector3 worldPos, const std::string& text) {
  show(worldPos, {.text = text,
                  .colour = data::rgb(96, 209, 255),
                  .fontSize = 50,
                  .stay = 0.35f,
                  .fadeOut = 1,
                  .moveSpeed = 1});
}

void CombatTextSystem::showHealing(double amount, const GameLogic::CharacterInstance& character) {
  show(character.position(), {.text = amountText(amount), .colour = {0, 1, 0}, .fontSize = 70});
}

void CombatTextSystem::QueueHealingCombatText(double healAmount, GameLogic::Fighter character) {
  if (m_queued.empty() && m_timeSinceLastHealText <= 0) {
    m_timeSinceLastHealText = TimeBetweenHealTexts;
    return showHealing(healAmount, *character);
  }
  const float before = m_queued.empty() ? 0 : m_queued.back().untilShown;
  m_queued.push_back({healAmount, character, before + TimeBetweenHealTexts});
}

void CombatTextSystem::update() {
  if (!GameLogic::activeRoom()) return;
  const auto seconds = float(clock().delta);
  m_timeSinceLastHealText -= seconds;
  for (auto& healing : m_queued) healing.untilShown -= seconds;
  if (!m_queued.empty() && m_queued.front().untilShown <= 0) {
    const Queued next = m_queued.front();
    m_queued.erase(m_queued.begin());
    if (next.character && !next.character->IsDead) showHealing(next.amount, *next.character);
  }
  std::erase_if(m_activeIngameCombatTexts, [](auto& text) {
    if (text && text->Running()) return false;
    if (text) Binder::CombatTextPoolIngame->returnObject(*text);
    return true;
  });
}

void CombatTextSystem::OnGameplayEnded() {
  for (auto& text : m_activeIngameCombatTexts) {
    if (text) Binder::CombatTextPoolIngame->returnObject(*text);
  }
  m_activeIngameCombatTexts.clear();
  m_queued.clear();
}
}  // namespace PlayerView
