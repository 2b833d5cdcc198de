#include "devtools/duel_taps.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include "fight/characters/character_instance.h"
#include "fight/combat/skill_break_system.h"
#include "fight/commands/skills.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/skill_events.h"
#include "fight/skills/skill.h"
#include "fight/squad/switch_character.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/profile/player.h"

namespace DebugView {
using namespace GameLogic;

namespace {
constexpr double betweenTaps = 0.3;  // seconds
constexpr double reacts = 0.6;       // seconds until the player has noticed that the boss charges a skill
constexpr double openingLasts = 6;   // seconds
constexpr double nextCharge = 9;     // seconds until the boss usually charges again
}  // namespace

DuelTaps::DuelTaps(std::string timing) : m_timing(std::move(timing)), m_opening(-openingLasts) {
  constexpr std::array known = {"none", "early", "late", "exact", "changes"};
  if (!std::ranges::count(known, m_timing))
    throw std::runtime_error("'" + m_timing + "' is not none, early, late, exact or changes");
  m_interruptions = skillEvents().SkillBreakActivated.connect([this](Fighter) { m_opening = m_now; });
}

void DuelTaps::update(double now) {
  m_now = now;
  const auto* charge = GameLogic::Binder::SkillBreakSystem->activeCharge();
  if (m_timing == "late" && m_wasCharging && !charge) m_opening = now;
  m_wasCharging = charge;
  if (m_timing == "none" || now < m_nextTap) return;
  const bool watches = m_timing == "exact" || m_timing == "changes";
  const bool interrupts =
      watches && charge && charge->BreakableTime - charge->BreakableTimeRemaining > reacts;
  const bool isOpening = !charge && now < m_opening + openingLasts;
  if (m_timing != "early" && !interrupts && !isOpening) return;
  m_nextTap = now + betweenTaps;
  const bool savesOne = m_timing == "late" || (m_timing == "exact" && !interrupts);
  if (tap(savesOne) || !interrupts || m_timing != "changes") return;
  const auto canInterrupt = [](auto& one) {
    return canEnter(one) &&
           std::ranges::any_of(one->Skills, [](auto& skill) { return !skill->IsOnCooldown(); });
  };
  const auto& squad = player().squad.CharacterInstances;
  const auto other = std::ranges::find_if(squad, canInterrupt);
  if (other != squad.end()) CmdSwitchActiveCharacter((*other)->Character->Id);
}

// Taps the first skill that is ready. If the player saves one, he does not tap the last one. Returns whether
// the monster uses a skill.
bool DuelTaps::tap(bool savesOne) const {
  const auto monster = isFighting() ? activeMonster() : nullptr;
  if (!monster) return false;
  for (size_t slot = 0; slot < monster->Skills.size(); ++slot) {
    const auto isSaved = [&](const auto& other) {
      return other != monster->Skills[slot] && other->CooldownTimeRemaining < nextCharge;
    };
    if (savesOne && std::ranges::none_of(monster->Skills, isSaved)) continue;
    if (CmdActivateSkill(*monster, slot)) return true;
  }
  return false;
}
}  // namespace DebugView
