#include "ui/hud/combat_text.h"

#include <algorithm>
#include <cmath>

#include "core/pools/spawn_pool.h"
#include "data/config/ui.h"
#include "data/localisation/big_number_formatter.h"
#include "data/localisation/icon_localiser.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/art_resource_system.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "fight/characters/character_instance.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/skill_events.h"
#include "player/binder.h"
#include "player/game_state.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/hud/over_world.h"
#include "view/binder.h"
#include "view/characters/character_view.h"
#include "view/events.h"
#include "view/room/room_view.h"

namespace PlayerView {
DEFINE_COMPONENT(CombatTextIngame)
DEFINE_COMPONENT(CombatTextSystem)

using App::ConfigUi::COMBAT_TEXT_WORLD_OFFSET;

// Factor for the text's size when it pops up; then it shrinks to its final size.
static constexpr float poppedUp = 1.3f;

// Returns where the space for a text at this point of the 3D world begins, as a share of the screen's width:
// at the right of the squad's portraits, which would cover the text, or at the edge of the screen. `height`
// is the text's height, as a share of the screen's.
static float leftEdgeOfSpaceAt(Vector3 worldPos, float height) {
  if (!Binder::DungeonHud || !Binder::RoomView) return 0;
  const auto& portraits = Binder::DungeonHud->m_monsterHolder->children();
  if (portraits.empty()) return 0;
  const Rect highest = rectInViewport(*portraits.front());
  const float lowerEdge = Binder::RoomView->RoomCamera->MainCamera->toViewport(worldPos).y - height / 2;
  return lowerEdge < highest.y + highest.height ? highest.x + highest.width : 0;
}

void CombatTextIngame::show(Vector3 worldPos, const Look& look) {
  m_worldPos = worldPos;
  MainText->colour = look.colour;
  MainText->text = look.text;
  const auto canvas = object().findHereOrAbove<Canvas>();
  const float outlines = 2 * textStyle(MainText->style).outline;
  m_size = (MainText->sizeWithoutWrapping() + Vector2{outlines, outlines}) *
           (look.size * poppedUp * object().parent()->world().scale.x);
  m_leftEdge = leftEdgeOfSpaceAt(worldPos, m_size.y / sizeOf(canvas->object()).y);
  object().rect->alpha = 1;
  place();
  object().setLocalScale({0, 0, 1});
  m_running = Sequence()
                  .then(scaleTo(object(), look.size * poppedUp, 0.1, Easing::Function::OUT_CUBIC))
                  .then(scaleTo(object(), look.size, 0.05, Easing::Function::SMOOTHSTEP))
                  .wait(look.stay)
                  .then(progress(look.fadeOut,
                                 [this, from = worldPos, rise = look.moveSpeed * look.fadeOut](float share) {
                                   m_worldPos = from + Vector3{0, rise * share, 0};
                                   object().rect->alpha = 1 - share;
                                 }))
                  .start(object());
}

// Moves the text over its point of the 3D world, but keeps the text whole if that point is near the edge of
// the screen, or behind the squad's portraits or the skill buttons.
void CombatTextIngame::place() {
  const auto canvas = object().findHereOrAbove<Canvas>();
  if (!moveToWorldPoint(object(), m_worldPos)) return;
  const float left = canvas->fromViewport({0, 0}).x, right = canvas->fromViewport({1, 0}).x;
  const float half = std::min(m_size.x, right - left) / 2;
  Vector3 at = object().position();
  if (at.x < left - half || at.x > right + half) return;  // nothing of the text would be seen
  const float leftmost = std::lerp(left, right, m_leftEdge) + half;
  at.x = std::min(std::max(at.x, leftmost), right - half);
  if (Binder::DungeonHud && Binder::DungeonHud->Skills) {
    const Rect skills = rectInViewport(*Binder::DungeonHud->Skills);
    const float above = canvas->fromViewport({0, skills.y + skills.height}).y + m_size.y / 2;
    if (at.x + half > canvas->fromViewport({skills.x, 0}).x) at.y = std::max(at.y, above);
  }
  object().setPosition(at);
}

void CombatTextIngame::lateUpdate() { place(); }

namespace {
// Whether the number would be rounded to 0, and so is not shown.
bool roundsToZero(double amount) { return amount < 0.5; }

// Returns "440 M", not "440.35 M": longer numbers would hide more of the fight.
std::string shortAmountText(double amount) {
  constexpr double shortened = 1e6;  // numbers from here on have a suffix, such as M
  if (amount < shortened) return BigNumberFormatter::NumberToString(amount, 0, true, true);
  const double unit = std::pow(10, std::floor(std::log10(amount)) - 2);
  auto text = BigNumberFormatter::GetNumberComponents(std::round(amount / unit) * unit, 0, true, true);
  const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
  if (std::ranges::count_if(text.Number, isDigit) > 3)
    text.Number.pop_back();  // removes the last 0 from a number such as 44.10
  return text.Full();
}

Colour colourOf(const GameLogic::DealtDamage& blow) {
  using data::DamageType;
  const auto& colours = Binder::ArtResources->TextColours;
  const auto& side = blow.target->IsPlayerCharacter ? colours.Enemy : colours.Player;
  if (blow.critted) return side.CritColour;
  if (blow.source && blow.source->IsPet) return colours.Player.PetDamageColor;
  switch (blow.damageType) {
    case DamageType::Cleave:
    case DamageType::Footstep: return side.CleaveDamageColour;
    case DamageType::Magic: return side.SkillDamageColour;
    default: return side.DamageColour;
  }
}

// Returns the size factor of a damage number: the more of the target's health the hit takes, the larger. A
// skill can hit twenty defenders at once, so numbers must not be so large that they cover each other.
float damageNumberScale(const GameLogic::DealtDamage& blow) {
  constexpr float normal = 40, critical = 56, magic = 50, readable = 0.75f, body = 56;
  const bool isMagic = blow.damageType == data::DamageType::Magic;
  const double perSecond = blow.amount * (isMagic || !blow.source ? 1 : blow.source->AttacksPerSecond());
  const double share = perSecond / std::max(blow.target->CurrentHp, 1.0);
  float factor = float(std::clamp(share < 0.005 ? share + 0.35 : share + 1, 0.0, 1.75));
  if (blow.damageType == data::DamageType::Cleave) factor *= 0.4f;
  return std::max(factor * (blow.critted ? critical : isMagic ? magic : normal) / body, readable);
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
  on(combat.CharacterDodged, &CombatTextSystem::onDodged);
  on(combat.CharacterDeflected, &CombatTextSystem::onDeflected);
  on(combat.CharacterHpGained, &CombatTextSystem::onHpGained);
  on(GameLogic::skillEvents().SkillBreakActivated, &CombatTextSystem::onSkillBroken);
  on(GameLogic::gameplayEvents().GameplayEnded, &CombatTextSystem::onRunEnded);
  on(viewEvents().CutsceneStarted, &CombatTextSystem::OnGameplayEnded);
}

void CombatTextSystem::onDealtDamage(const GameLogic::DealtDamage& blow) {
  if (blow.target) ShowDamageCombatText(blow);
}
void CombatTextSystem::onDodged(Character who) { showWordCombatText(who, data::L("DODGED")); }
void CombatTextSystem::onDeflected(Character who) { showWordCombatText(who, data::L("DEFLECTED")); }

// Shows healing only of visible characters: monsters that wait outside the fight are healed too.
void CombatTextSystem::onHpGained(Character character, double, bool silent, double gained) {
  const bool isSeen = character->PhysicsBody->object().isSwitchedOn();
  if (!silent && isSeen) QueueHealingCombatText(gained, character);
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
  // The damage that a character does to itself when it blows itself up means nothing to the player.
  const bool blowsItselfUp = blow.source && blow.source == blow.target;
  if (GameLogic::isSuperFrenzyActive() || blowsItselfUp || roundsToZero(blow.amount)) return;
  CombatTextIngame::Look look{
      .text = shortAmountText(blow.amount), .colour = colourOf(blow), .size = damageNumberScale(blow)};
  if (blow.critted) {
    look.stay = 0.35f;
    look.fadeOut = 1;
    look.moveSpeed = 1;
  }
  show(numberPlace(blow), look);
}

// Shows a word in place of a damage number.
void CombatTextSystem::showWordCombatText(GameLogic::Fighter character, const std::string& word) {
  if (GameLogic::isSuperFrenzyActive()) return;
  show(character->position(),
       {.text = word, .colour = Binder::ArtResources->TextColours.Player.CritColour, .size = 0.75f});
}

// Shows over a boss that the player has interrupted its skill.
void CombatTextSystem::onSkillBroken(Character boss) {
  const auto view = Binder::RoomView->getCharacterViewForCharacter(boss);
  show(view ? view->top() : boss->position(), {.text = data::L("STUNNED"),
                                               .colour = Binder::ArtResources->TextColours.Player.CritColour,
                                               .size = 2,
                                               .stay = 0.9f,
                                               .fadeOut = 0.4f});
}

void CombatTextSystem::ShowInfoCombatText(Vector3 worldPos, const std::string& text) {
  show(worldPos, {.text = text,
                  .colour = data::rgb(96, 209, 255),
                  .size = 1.25f,
                  .stay = 0.35f,
                  .fadeOut = 1,
                  .moveSpeed = 1});
}

// Shows healing with a heart. Without it, players who cannot see the colour green could think that the number
// is damage.
void CombatTextSystem::showHealing(double amount, const GameLogic::CharacterInstance& character) {
  show(character.position(), {.text = IconLocaliser::FormatIcon("stat_health_icon") + shortAmountText(amount),
                              .colour = {0, 1, 0},
                              .size = 1.75f});
}

void CombatTextSystem::QueueHealingCombatText(double healAmount, GameLogic::Fighter character) {
  if (roundsToZero(healAmount)) return;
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
