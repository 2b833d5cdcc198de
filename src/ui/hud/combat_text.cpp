#include "ui/hud/combat_text.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "core/pools/spawn_pool.h"
#include "data/characters/boss_fights.h"
#include "data/characters/enemies.h"
#include "data/config/ui.h"
#include "data/localisation/numbers.h"
#include "data/localisation/texts.h"
#include "data/looks/art_resource_system.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/rect.h"
#include "fight/characters/character_instance.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/skill_break_system.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/queries.h"
#include "fight/events/skill_events.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/game_state.h"
#include "player/tables/database.h"
#include "ui/hud/boss_charge_mark.h"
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
  m_look = look;
  m_times = 1;
  MainText->colour = look.colour;
  write(look.text);
  const auto canvas = object().findHereOrAbove<Canvas>();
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

void CombatTextIngame::write(const std::string& text) {
  MainText->text = text;
  const float outlines = 2 * textStyle(MainText->style).outline;
  m_size = (MainText->sizeWithoutWrapping() + Vector2{outlines, outlines}) * m_look.size *
           object().parent()->world().scale.x;
  const float space = m_look.widest * sizeOf(object().findHereOrAbove<Canvas>()->object()).x;
  const float smaller = std::min(1.f, space / m_size.x);
  MainText->object().setLocalScale({smaller, smaller, 1});
  m_size = m_size * (smaller * poppedUp);
}

bool CombatTextIngame::countsToo(const Look& next) {
  const bool isFading = object().rect->alpha < 1;
  if (isFading || next.text != m_look.text || !(next.colour == m_look.colour)) return false;
  write(m_look.text + " x" + std::to_string(++m_times));
  return true;
}

// Moves the text over its point of the 3D world, but keeps the text whole if that point is near the edge of
// the screen, or behind the squad's portraits or the skill buttons.
void CombatTextIngame::place() {
  const auto canvas = object().findHereOrAbove<Canvas>();
  if (m_look.hangsFrom) {
    const Vector3 top = canvas->fromViewport(*m_look.hangsFrom);
    const float rightmost = canvas->fromViewport({1, 0}).x - m_size.x / 2;
    return object().setPosition({std::min(top.x, rightmost), top.y - m_size.y / 2, top.z});
  }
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

bool CombatTextIngame::covers(const CombatTextIngame& other) const {
  const Vector3 apart = object().position() - other.object().position();
  // Texts one above the other count as overlapping unless there is some space between them. Side by side,
  // they may touch while they pop up.
  constexpr float heightFactor = 1.4f;
  const Vector2 touching = (m_size + other.m_size) * Vector2{1 / poppedUp, heightFactor} / 2;
  return std::abs(apart.x) < touching.x && std::abs(apart.y) < touching.y;
}

// Whether the text `next`, which covers this one, may replace it.
bool CombatTextIngame::canBeReplacedBy(const CombatTextIngame& next) const {
  const bool isNextHitOnBoss = m_look.hangsFrom && m_look.size == next.m_look.size;
  return !next.m_look.yields || object().rect->alpha < 1 || m_look.size < next.m_look.size || isNextHitOnBoss;
}

namespace {
// Whether the number would be rounded to 0, and so is not shown.
bool roundsToZero(double amount) { return amount < 0.5; }

// Returns "440 M", not "440.35 M": longer numbers would hide more of the fight.
std::string shortAmountText(double amount) {
  constexpr double shortened = 1e6;  // numbers from here on have a suffix, such as M
  if (amount < shortened) return data::NumberToString(amount, 0, true, true);
  const double unit = std::pow(10, std::floor(std::log10(amount)) - 2);
  auto text = data::GetNumberComponents(std::round(amount / unit) * unit, 0, true, true);
  const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
  if (std::ranges::count_if(text.Number, isDigit) > 3)
    text.Number.pop_back();  // removes the last 0 from a number such as 44.10
  return text.Full();
}

Colour colourOf(const GameLogic::DealtDamage& blow) {
  using data::DamageType;
  const auto& colours = Binder::ArtResources->TextColours;
  const auto& side = blow.target->IsPlayerCharacter ? colours.Enemy : colours.Player;
  if (blow.wasCharged) return side.DamageColour;
  if (blow.critted) return side.CritColour;
  if (blow.source && blow.source->IsPet) return colours.Player.PetDamageColor;
  switch (blow.damageType) {
    case DamageType::Cleave:
    case DamageType::Footstep: return side.CleaveDamageColour;
    case DamageType::Magic: return side.SkillDamageColour;
    default: return side.DamageColour;
  }
}

// Whether the character is one of the squad's helpers in a boss fight. There the player has to find the
// numbers of his own monster and the boss at once.
bool isHelperAgainstBoss(const GameLogic::CharacterInstance* character) {
  return GameLogic::isBossFight() && character && character->IsPlayerCharacter &&
         !character->IsPrimaryPlayerCharacter();
}

// Whether this hit on a boss is one that the player waits for: that of his own monster, or anybody's last.
bool isMainHitOnBoss(const GameLogic::DealtDamage& blow) {
  const bool isLeaders = blow.source && blow.source->IsPrimaryPlayerCharacter();
  return isLeaders || blow.target->CurrentHp <= 0;
}

// Whether the number is left out of a boss fight, where it would hide the two that the player watches: damage
// to helpers, and theirs to the boss.
bool isSideshowOfBossFight(const GameLogic::DealtDamage& blow) {
  return isHelperAgainstBoss(blow.target.get()) || (blow.target->IsBoss && !isMainHitOnBoss(blow));
}

// Share of the screen's width that the damage to a boss fills at most. The boss's face is beside it.
constexpr float besideBoss = 0.3f;

// Size factor of the smallest damage numbers: their digits are 18 pixels high on a screen that is 450 wide.
constexpr float readable = 1.45f;

// Returns the size factor of a damage number.
float damageNumberScale(const GameLogic::DealtDamage& blow) {
  constexpr float normal = 40, critical = 56, magic = 50, taken = 1.5f, charged = 2.4f;
  constexpr float onBoss = 1.8f, skillOnBoss = 2.2f, lastOnBoss = 3;
  if (blow.wasCharged) return charged;
  if (blow.target->IsBoss && blow.target->CurrentHp <= 0) return lastOnBoss;
  const bool isMagic = blow.damageType == data::DamageType::Magic;
  const double perSecond = blow.amount * (isMagic || !blow.source ? 1 : blow.source->AttacksPerSecond());
  const double share = perSecond / std::max(blow.target->CurrentHp, 1.0);
  float factor = float(std::clamp(share < 0.005 ? share + 0.35 : share + 1, 0.0, 1.75));
  if (blow.damageType == data::DamageType::Cleave) factor *= 0.4f;
  // The player should always notice that his monster is hit, although a hit takes little of its health late
  // in the game.
  const float smallest = blow.target->IsBoss              ? (isMagic ? skillOnBoss : onBoss)
                         : blow.target->IsPlayerCharacter ? taken
                                                          : readable;
  return std::max(factor, smallest) * (blow.critted ? critical : isMagic ? magic : normal) / normal;
}

// Returns the point at this share of the character's height, from 0 at its feet to 1.
Vector3 placeOnBody(GameLogic::Fighter character, float share) {
  const auto view = Binder::RoomView->getCharacterViewForCharacter(character);
  return view ? lerp(view->object().position(), view->top(), share) : character->position();
}

// Returns where texts about a boss appear: at its hips, behind its back. The boss bends forward when it
// attacks, and no text must lie on its face or on the player's monster before it. Above its head, the player
// looks for the mark of BossChargeMark.
Vector3 placeBehindBoss(GameLogic::Fighter boss) {
  constexpr float hips = 0.2f, behind = 0.6f;  // shares of the boss's height and of its radius
  return placeOnBody(boss, hips) - boss->Facing * (behind * boss->Radius());
}

// Returns where the damage to a boss hangs on the screen: below its portrait, beside its health bar. There
// the number covers no face. The time left of a frenzy and a mark beside the boss's head stay visible.
Vector2 placeBelowBossBar() {
  const auto& hud = *Binder::DungeonHud;
  const auto& ribbon = *hud.FloorProgressionRibbon;
  const Rect face = rectInViewport(ribbon.BossFace->object());
  Vector2 place{face.x + face.width / 2, face.y};
  if (ribbon.m_berserkTimerBarToggle->isSwitchedOn())
    place.y = rectInViewport(*ribbon.m_berserkTimerBarToggle).y;
  const Rect mark = rectInViewport(hud.m_worldMarks->findHere<BossChargeMark>()->Mark->object());
  const bool isBeside = mark.x + mark.width > place.x - besideBoss / 2;
  if (GameLogic::Binder::SkillBreakSystem->activeCharge() && isBeside) place.y = std::min(place.y, mark.y);
  return place;
}

// Returns where a damage number appears in the 3D world: at the hit or, if an enemy in the street hits the
// player's monster, beside the monster's feet, where the number covers neither its body nor its face when it
// bends down.
Vector3 numberPlace(const GameLogic::DealtDamage& blow) {
  if (!blow.source || blow.source->IsBoss || !blow.target->IsPlayerCharacter) return blow.worldPos;
  constexpr float feet = 0.05f, beside = 1.9f;  // shares of the monster's height and of its radius
  const float side = blow.source->position().x < blow.target->position().x ? -1.f : 1.f;
  return placeOnBody(blow.target, feet) + Vector3{side * beside * blow.target->Radius(), 0, 0};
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

  // Overlapping numbers cannot be read: replace the numbers that the new one covers. If one of them must
  // stay, drop the new one.
  const auto isCovered = [&](auto& other) { return other && text.covers(*other); };
  const auto covered = std::ranges::partition(m_activeIngameCombatTexts, std::not_fn(isCovered));
  if (std::ranges::any_of(covered, [&](auto& other) { return !other->canBeReplacedBy(text); }))
    return Binder::CombatTextPoolIngame->returnObject(text);
  for (auto& other : covered) Binder::CombatTextPoolIngame->returnObject(*other);
  m_activeIngameCombatTexts.erase(covered.begin(), covered.end());
  m_activeIngameCombatTexts.push_back(text);
}

// Shows the damage of a hit as a number, but not in a super frenzy: its hits follow each other too fast.
void CombatTextSystem::ShowDamageCombatText(const GameLogic::DealtDamage& blow) {
  // The damage that a character does to itself when it blows itself up means nothing to the player.
  const bool blowsItselfUp = blow.source && blow.source == blow.target;
  if (GameLogic::isSuperFrenzyActive() || blowsItselfUp || roundsToZero(blow.amount)) return;
  if (isSideshowOfBossFight(blow)) return;
  CombatTextIngame::Look look{
      .text = shortAmountText(blow.amount), .colour = colourOf(blow), .size = damageNumberScale(blow)};
  // If a blow hits a crowd, count its equal numbers in one text: a cloud of them would hide the targets.
  const auto counts = [&](auto& shown) { return shown && shown->countsToo(look); };
  if (!blow.target->IsBoss && std::ranges::any_of(m_activeIngameCombatTexts, counts)) return;
  // A crowd hits the monster from all sides. One number at a time tells the player enough.
  const auto tellsSame = [&](auto& shown) { return shown && shown->colour() == look.colour; };
  const bool isHurtByCrowd = blow.target->IsPlayerCharacter && !GameLogic::isBossFight();
  if (isHurtByCrowd && std::ranges::any_of(m_activeIngameCombatTexts, tellsSame)) return;
  constexpr size_t many = 2;
  if (look.size <= readable && m_activeIngameCombatTexts.size() >= many) return;
  // The direct damage to a machine is so great that its number is shown even on the monster.
  const auto* defender = blow.target->Character->EnemyData;
  const bool isSplash = blow.damageType == data::DamageType::Cleave;
  if ((isSplash || !defender || !defender->isMachine()) && wouldLieOnMonster(*blow.target, blow.worldPos))
    return;
  if (blow.target->IsBoss) {
    look.widest = besideBoss;
    look.hangsFrom = placeBelowBossBar();
  }
  if (blow.critted || blow.wasCharged) {
    look.fadeOut = 0.5f;
    look.moveSpeed = 1;
  } else if (blow.skill && !blow.target->IsPlayerCharacter) {
    // The player has tapped for this number: give him time to read it.
    look.fadeOut = 0.4f;
    look.moveSpeed = 2;
  }
  show(numberPlace(blow), look);
}

// Returns where a word about the player's monster appears in the street: beside its crown, not on its face.
static Vector3 placeBesideHead(GameLogic::Fighter monster) {
  constexpr float beside = 1.4f;  // as a multiple of the monster's radius
  const Vector3 right = Binder::RoomView->RoomCamera->MainCamera->right();
  return placeOnBody(monster, 1) + right * (beside * monster->Radius());
}

// Shows a word such as "Missed!" at the character's head, or behind a boss. Leaves the word out if another
// one has just appeared: a crowd attacks many times a second. Leaves it out, too, while the headline about
// several defeated defenders is shown: the head of a tall monster is right below. In a boss fight, helpers
// have no words, as they have no numbers.
void CombatTextSystem::showWordCombatText(GameLogic::Fighter character, const std::string& word) {
  const auto& hud = Binder::DungeonHud;
  const bool isHeadlineShown = hud && hud->Floater && hud->Floater->object().rect->alpha > 0;
  if (isHelperAgainstBoss(character.get()) || isHeadlineShown) return;
  const bool isMonsterInStreet = character->IsPlayerCharacter && !GameLogic::isBossFight();
  const Vector3 place = character->IsBoss   ? placeBehindBoss(character)
                        : isMonsterInStreet ? placeBesideHead(character)
                                            : placeOnBody(character, 1);
  if (GameLogic::isSuperFrenzyActive() || m_timeToNextWord > 0 || wouldLieOnMonster(*character, place))
    return;
  m_timeToNextWord = isMonsterInStreet ? TimeBetweenWordsInStreet : TimeBetweenWords;
  show(place, {.text = word,
               .colour = Binder::ArtResources->TextColours.Player.CritColour,
               .size = isMonsterInStreet ? 0.85f : 1,
               .fadeOut = 0.4f,
               .moveSpeed = 1});
}

// Shows a large word over the head of a boss whose skill the player has interrupted, and what this takes from
// the boss as a damage number.
void CombatTextSystem::onSkillBroken(Character boss) {
  const Colour gold = Binder::ArtResources->TextColours.Player.CritColour;
  constexpr float aboveHead = 1.1f;  // as a share of the boss's height: the word must not cover its face
  Vector3 place = placeOnBody(boss, aboveHead);
  if (const auto view = Binder::RoomView->getCharacterViewForCharacter(boss))
    place.y = std::max(place.y, view->topOfMovingHead().y);
  show(place, {.text = data::L("STUNNED"),
               .colour = gold,
               .size = 2.8f,
               .stay = 0.9f,
               .fadeOut = 0.4f,
               .moveSpeed = 2,
               .yields = false});
  const auto& rules = GameLogic::database<data::BossFightConfig>().rules();
  constexpr float largerThanHits = 3.6f;  // so that no hit replaces the number, except the last one
  show(boss->position(), {.text = shortAmountText(boss->MaxLife() * rules.m_interruptionTakes),
                          .colour = gold,
                          .size = largerThanHits,
                          .stay = 0.7f,
                          .fadeOut = 1,
                          .widest = besideBoss,  // so that the number does not remove the word
                          .hangsFrom = placeBelowBossBar(),
                          .yields = false});
}

void CombatTextSystem::ShowInfoCombatText(Vector3 worldPos, const std::string& text) {
  show(worldPos, {.text = text,
                  .colour = data::rgb(96, 209, 255),
                  .size = 1.25f,
                  .stay = 1.5f,
                  .fadeOut = 1,
                  .moveSpeed = 1,
                  .yields = false});
}

// Shows healing with a heart. Without it, players who cannot see the colour green could think that the number
// is damage.
void CombatTextSystem::showHealing(double amount, const GameLogic::CharacterInstance& character) {
  show(character.position(), {.text = data::FormatIcon("stat_health_icon") + shortAmountText(amount),
                              .colour = {0, 1, 0},
                              .size = 1.5f,
                              .yields = false});
}

void CombatTextSystem::QueueHealingCombatText(double healAmount, GameLogic::Fighter character) {
  if (roundsToZero(healAmount) || isHelperAgainstBoss(character.get())) return;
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
  m_timeToNextWord -= seconds;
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
