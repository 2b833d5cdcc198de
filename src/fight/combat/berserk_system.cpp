#include "fight/combat/berserk_system.h"

#include <algorithm>
#include <array>

#include "data/enums/potion_type.h"
#include "data/skills/skill_tables.h"
#include "engine/content/check.h"
#include "fight/characters/character_instance.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/events/flow_events.h"
#include "fight/squad/squad_perk_system.h"
#include "player/binder.h"
#include "player/commands/ask.h"
#include "player/commands/resources.h"
#include "player/commands/save.h"
#include "player/events/gameplay_events.h"
#include "player/gameplay_holds.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/boss_hunt_event_utils.h"
#include "player/profile/online_save_load_helper.h"
#include "player/profile/player.h"

namespace GameLogic {
namespace {
const std::array perks = {Needed<RowOf<data::PerkSkillData>>("berserk_attack_speed"),
                          Needed<RowOf<data::PerkSkillData>>("berserk_movement_speed"),
                          Needed<RowOf<data::PerkSkillData>>("berserk_debuff_enemies")};
constexpr double healPerKill = 0.025;  // share of the maximum health

bool isKillGoalReached() {
  return activeRun() && activeRun()->getRemainingMinionKillsUntilFloorCompletion() == 0;
}

// Waits until the transition into the reloaded district is over.
Wait untilTransitionEnds() {
  return until([] { return !gameplayHolds().transition.on(); });
}
}  // namespace

void BerserkSystem::enabled() {
  on(gameplayEvents().GameStateInitialized, &BerserkSystem::onGameStateInitialized);
  on(flowEvents().FloorProgression, &BerserkSystem::allowFrenzyToEnd);
  on(combatEvents().CharacterKilled, &BerserkSystem::healKiller);
}

// Resumes the frenzy that the loaded profile contains, if any.
void BerserkSystem::onGameStateInitialized() {
  m_isEffective = false;
  // Remove the frenzy's saved perks: start() gives them again.
  for (auto& perk : perks) KillPerk(perk);
  if (m_berserkTimer > 0 && !player().squad.BerserkActive) Component::start(m_change, resumeBerserk());
}

Routine<> BerserkSystem::resumeBerserk() {
  m_berserkWillBecomeActive = true;
  co_await until(isFighting);
  co_await start(false);
  if (!player().squad.BerserkActive) m_berserkTimer = 0;  // the server has refused the frenzy
}

void BerserkSystem::setSavedSeconds(double seconds) {
  constexpr double longest = 3600;  // seconds of a saved frenzy; a damaged profile could hold any number
  m_berserkTimer = static_cast<float>(std::clamp<double>(seconds, 0, longest));
}

void BerserkSystem::KillPerk(std::string_view id) { Binder::SquadPerkSystem->RemoveAndLock(id); }

// ---- Start and length of a frenzy

float BerserkSystem::durationWithBoosts() {
  return BerserkDuration * (1 + PrestigeUtils::GetBuffValue(player(), "buff_frenzy_duration"));
}
float BerserkSystem::shareLeft() const { return std::min(1.f, m_berserkTimer / m_wholeTime); }

bool BerserkSystem::isHuntAlmostOver() {
  // A frenzy stops this many seconds before the hunt ends, so that the save with the beaten bosses reaches
  // the server in time.
  constexpr double noFrenzyInLastSeconds = 10;
  const Hunt hunt = BossHuntEventUtils::huntOf(player());
  return hunt && hunt->EndTime && hunt->EndTime->SecondsRemaining() <= noFrenzyInLastSeconds;
}

void BerserkSystem::StartBerserk() {
  const bool hasPotion = player().wallet.getPotionAmount(data::PotionType::Frenzy) > 0;
  if (!hasPotion || player().squad.BerserkActive || m_berserkWillBecomeActive) return;
  m_berserkWillBecomeActive = true;
  m_isInBossOrTransition = m_paused = false;
  Component::start(m_change, start(true));
}

Routine<> BerserkSystem::start(bool usesPotion) {
  const auto started = co_await WaitForRequest(online::requests::StartBerserk{});
  m_berserkWillBecomeActive = false;
  if (!started) co_return;
  Player& player = GameLogic::player();
  player.squad.BerserkActive = true;
  m_wasAutoBrawlTrueBeforeBerserk = player.settings.AutoSummonBosses;
  m_isJustStartedByPotion = usesPotion;
  if (usesPotion) {
    CmdGainPotions(data::PotionType::Frenzy, -1);
    m_berserkTimer = durationWithBoosts();
  }
  m_wholeTime = std::max(m_berserkTimer, durationWithBoosts());
  gameplayEvents().BerserkStart();
  flowEvents().DungeonReloadRequested();
  co_await nextFrame();
  co_await untilTransitionEnds();
  m_isJustStartedByPotion = false;
  for (auto& perk : perks) Binder::SquadPerkSystem->Gain(std::string(perk), true);
  m_isEffective = true;
}

// ---- End of a frenzy

void BerserkSystem::StopBerserk() {
  if (!player().squad.BerserkActive) return;
  m_berserkTimer = 0;
  player().squad.BerserkActive = false;
  m_paused = false;
  Component::start(m_change, finish());
}

namespace {
Routine<bool> reportFrenzyEnd() {
  const Token waits = holdFightWithOverlay();
  co_await WaitForRequestPipeline();
  Player& player = GameLogic::player();
  const auto finished = co_await WaitForRequest(online::requests::FinishBerserk{
      .NewFloor = player.progress.LastCompletedDistrict + 2,
      .Perks = {OnlineSaveLoadHelper::LocalPerksToRemotePerks(player.squad.Perks)},
      .Upgrades = {OnlineSaveLoadHelper::LocalSquadUpgradeToRemoteSquadUpgrades(player.squad.Stats)},
      .Wallet = {OnlineSaveLoadHelper::LocalWalletToRemoteWallet(player.wallet)}});
  co_return finished.has_value();
}
}  // namespace

// Runs when a frenzy stops: removes its perks, reloads the district, and raises BerserkEnd() when the squad
// fights again.
Routine<> BerserkSystem::finish() {
  if (co_await reportFrenzyEnd()) {
    m_isEffective = false;
    player().settings.AutoSummonBosses = m_wasAutoBrawlTrueBeforeBerserk;  // a defeat has turned it off
    for (auto& perk : perks) KillPerk(perk);
  }
  // Reload the district even if the server has not confirmed the end of the frenzy: otherwise a defeated
  // squad would stay dead.
  flowEvents().DungeonReloadRequested();
  co_await nextFrame();
  co_await untilTransitionEnds();
  co_await until(isFighting);
  // If the player has started a prestige, TransitionSystem waits for this event.
  gameplayEvents().BerserkEnd();
}

// ---- While a frenzy lasts

void BerserkSystem::healKiller(const Kill& kill) {
  if (!m_isEffective || !kill.killer || !kill.killer->IsPlayerCharacter) return;
  CharacterInstance& killer = *kill.killer;
  killer.CurrentHp = std::min(killer.CurrentHp + killer.MaxLife() * healPerKill, killer.MaxLife());
}

void BerserkSystem::setPaused(bool paused) {
  if (std::exchange(m_paused, paused) == paused) return;
  (paused ? gameplayEvents().PauseBerserk : gameplayEvents().ResumeBerserk)();
}

void BerserkSystem::update() {
  if (!Binder::GameState.Player || !player().squad.BerserkActive) return;
  if (isHuntAlmostOver()) return StopBerserk();
  setPaused(gameplayHolds().rageMustWait.on());
  if (m_paused || (isKillGoalReached() && gameplayHolds().bossMustWait.on())) return;
  m_berserkTimer = std::max(0.f, m_berserkTimer - float(clock().delta));
  m_isInBossOrTransition |= isKillGoalReached();
  if (!m_isInBossOrTransition && m_berserkTimer <= 0) StopBerserk();
}
}  // namespace GameLogic
