// What happens when the whole squad has fallen: it is revived, or the district starts again.
#include "data/config/dungeon_modifiers.h"
#include "data/enums/audio_group_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/perk_type.h"
#include "data/enums/potion_type.h"
#include "data/localisation/localisation_utility.h"
#include "data/looks/sounds.h"
#include "engine/formats/utf8.h"
#include "fight/buffs/buff_system.h"
#include "fight/characters/perks.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/berserk_system.h"
#include "fight/combat/death.h"
#include "fight/commands/character_control.h"
#include "fight/commands/potions.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/events/skill_events.h"
#include "fight/squad/switch_character.h"
#include "flow/staging.h"
#include "flow/transition_system.h"
#include "player/commands/deal.h"
#include "player/commands/execute.h"
#include "player/commands/resources.h"
#include "player/commands/store.h"
#include "ui/openings/popups.h"
#include "ui/openings/store.h"
#include "ui/widgets/feature_lock.h"
#include "view/audio/soundtrack.h"
#include "view/characters/character_view.h"

namespace PlayerView {
using namespace GameLogic;
using data::PerkType;

namespace {
constexpr float pushRadius = 5, pushSpeed = 25, stunRadius = 15;

// Returns the share of its health with which the monster revives for free; 0 if it does not.
float freeRevivalHealthShare(const ActiveDungeon& run, const CharacterInstance& fallen) {
  if (!isBossFight() || run.SecondChanceUsed) return 0;
  const auto* gift = activeModifier(data::DungeonModifierType::FreeSecondChance);
  return std::max(gift ? gift->Modifier : 0, getGenericModifierForPerkType(fallen, PerkType::SecondChance));
}

// Whether the player can revive his squad with a potion. In fights without a boss he cannot: they are quickly
// repeated.
bool canUseRevivePotion() {
  return isUnlocked(data::FeatureType::RevivePotions) && isBossFight() &&
         player().wallet.getPotionAmount(data::PotionType::Revive) > 0;
}

// Opens the popup in which the player uses a potion that revives his squad. Returns false if the popup was
// closed before he did.
Routine<bool> playerUsesRevivePotion() {
  const auto isUsed = std::make_shared<bool>();
  co_await showAboveUntilClosed(
      menus::Revive{.UsageCallback = [isUsed](bool didUse, bool) { *isUsed = didUse; }});
  co_return *isUsed;
}

void payForRevival(ActiveDungeon& run) {
  if (player().wallet.getPotionAmount(data::PotionType::Revive) > 0) {
    CmdGainPotions(data::PotionType::Revive, -1);
    ++player().tracking.level.FreeRevivesUsed;
  } else {
    GameLogic::pay(GameLogic::priceOfPotion(data::PotionType::Revive));
  }
  ++run.NumberOfPaidRevivesUsed;
}

void pushEnemiesAwayFrom(const CharacterInstance& risen) {
  for (auto& enemy : getEnemiesWithinRadius(risen, risen.position(), pushRadius)) {
    const Vector3 way = enemy->position() - risen.position();
    execute(CmdPushCharacter(enemy, normalised(Vector3{way.x, 0, way.z}) * pushSpeed));
  }
}

void stunBosses(const CharacterInstance& risen, const App::ConfigDungeonModifiers::DungeonModifier& rule) {
  for (auto& enemy : getEnemiesWithinRadius(risen, risen.position(), stunRadius)) {
    if (enemy->IsBoss) {
      GameLogic::Binder::BuffSystem->startBuff(*enemy,
                                               {.Stuns = true, .DurationSeconds = rule.BuffDurationSeconds});
    }
  }
}
}  // namespace

Routine<> TransitionSystem::heroDeathRoutine() {
  const auto run = activeRun();
  const bool isRaging = player().squad.BerserkActive;
  constexpr float criesFor = 0.4f;  // seconds of real time until the monster is heard falling
  constexpr float fallsFor = 0.7f;  // the jingle of the defeat begins then
  data::AudioSourceType jingle{};
  playSound(data::soundNamed("SfxGameplay_SquadFalls"), {.DelayMin = criesFor, .DelayMax = criesFor});
  if (run && freeRevivalHealthShare(*run, *activeMonster()) <= 0) {
    // In a street, the squad is up again before the whole jingle would be over.
    jingle = isBossFight() ? Binder::System<Soundtrack>->chooseJingleOfDefeat(run->Floor)
                           : data::soundNamed("Music_JingleDefeatAgain");
    playSound(jingle, {.DelayMin = fallsFor, .DelayMax = fallsFor});
  }
  constexpr double falls = 1;       // seconds of real time in which the last monster falls
  constexpr double readsPanel = 2;  // seconds before the countdown, in which the player reads the panel
  CmdChangeGameplayState(GameplayState::REVIVAL);
  co_await unscaledSeconds(falls);
  if (!run) co_return;
  const auto fallen = activeMonster();
  if (const float life = freeRevivalHealthShare(*run, *fallen); life > 0) {
    run->SecondChanceUsed = true;
    hud().ShowInfoCombatText(fallen->position(), upperCase(data::L("COMBAT_TEXT_SECOND_CHANCE")));
    enqueueRevivePrimaryPlayerCharacter(life, true);
    co_return;
  }

  Token panel = stageScreen().showKnockedOut(canUseRevivePotion());
  const auto secondsOrRevival = [this](double wait) {
    return until(
        [this, ends = clock().time + wait] { return clock().time >= ends || stageScreen().wantsRevival(); });
  };
  co_await secondsOrRevival(readsPanel);
  for (int left = 3; left > 0 && !stageScreen().wantsRevival(); --left) {
    PlayerView::Binder::AudioSystem->playSfxGrp(data::AudioGroupType::SfxGrpUi_ClockTick);
    stageScreen().showKnockOutTimeLeft(left);
    co_await secondsOrRevival(1);
  }
  if (stageScreen().wantsRevival()) {
    panel.release();
    if (co_await playerUsesRevivePotion()) {
      PlayerView::Binder::AudioSystem->fadeOutAudioSources(jingle, 0.3f);
      enqueueRevivePrimaryPlayerCharacter(1, false);
      co_return;
    }
  }
  PlayerView::Binder::AudioSystem->fadeOutAudioSources(jingle, 1);
  // A defeat ends a frenzy, but not one that the player has begun since: that one begins with the restart.
  // During a frenzy, call only StopBerserk(): it restarts the district, too.
  if (isRaging && player().squad.BerserkActive) {
    GameLogic::Binder::BerserkSystem->StopBerserk();
  } else {
    enqueueDungeonReload();
  }
}

Routine<> TransitionSystem::reviveRoutine(float normalizedHpGain, bool free) {
  const auto run = activeRun();
  // While the player was asked, the end of a frenzy can have asked for a restart of the district. It comes
  // first, and nobody is left to revive.
  if (!run || !run->IsDead()) co_return;
  if (!free) payForRevival(*run);
  ++run->NumberOfRevivesUsed;
  skillEvents().SkillCooldownsReset();
  for (auto& member : player().squad.CharacterInstances) {
    if (!member->IsDead) continue;
    // Show the monster again: it may have been hidden after its death.
    member->PhysicsBody->object().setActive(true);
    CmdReviveCharacter(*member, normalizedHpGain);
  }
  const auto risen = activeMonster();
  pushEnemiesAwayFrom(*risen);
  if (const auto* rule = activeModifier(data::DungeonModifierType::ReviveStunsBosses))
    stunBosses(*risen, *rule);
  run->ActiveRoom->CompletionTriggered = false;
  co_await unscaledSeconds(0.333);
  CmdResetMonsterCooldowns();
  CmdChangeGameplayState(GameplayState::ACTION);
}
}  // namespace PlayerView
