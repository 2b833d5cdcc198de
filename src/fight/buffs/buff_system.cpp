#include "fight/buffs/buff_system.h"

#include <algorithm>
#include <cmath>

#include "core/timing/rhythm.h"
#include "data/config/gameplay.h"
#include "data/config/perks.h"
#include "data/config/runestones.h"
#include "data/enums/perk_type.h"
#include "engine/system/random.h"
#include "fight/buffs/auras.h"
#include "fight/characters/perks.h"
#include "fight/characters/physics_body.h"
#include "fight/combat/damage.h"
#include "fight/commands/character_control.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/events/combat_events.h"
#include "fight/perks/runestones.h"
#include "player/binder.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/items/owned_runestones.h"
#include "player/profile/player.h"

namespace GameLogic {
using namespace App::ConfigGameplay;
using data::BaseStatProperty, data::CharacterCondition, data::DungeonModifierType, data::PerkType;

namespace {
constexpr float minDuration = 0.1f;
constexpr std::array conditions = {CharacterCondition::Stun,    CharacterCondition::Charm,
                                   CharacterCondition::Confuse, CharacterCondition::Poison,
                                   CharacterCondition::Freeze,  CharacterCondition::Webbed};

bool imposesAnyCondition(const BuffEffect& buff) {
  return std::ranges::any_of(conditions, [&](CharacterCondition one) { return buff.imposes(one); });
}

// For a buff on an immune character: removes all conditions, such as stun and poison, and stops the buff from
// growing stronger. Its duration, damage and icon stay.
void removeConditionsFrom(BuffEffect& buff) {
  buff.Stuns = buff.Charms = buff.Confuses = buff.Poisons = buff.Freezes = buff.Webs = false;
  buff.ModifierBuildupTick = 0;
}

// Returns the factor for the length of a stun. Earlier stuns of the same character shorten it, and the
// dungeon modifier HeroLongerStuns lengthens it.
float stunDurationFactor(const CharacterInstance& character) {
  constexpr int maxCounted = 3;
  const auto* rule = activeModifier(DungeonModifierType::HeroLongerStuns);
  return std::exp2(1.f - float(std::min(character.StunnedCount, maxCounted))) * (rule ? rule->Modifier : 1);
}

template <class Is>
std::shared_ptr<Buff> firstOf(const CharacterInstance& character, Is&& is) {
  const auto found = std::ranges::find_if(character.Buffs, [&](auto& buff) { return is(*buff); });
  return found == character.Buffs.end() ? nullptr : *found;
}
template <class Is>
int countOf(const CharacterInstance& character, Is&& is) {
  return int(std::ranges::count_if(character.Buffs, [&](auto& buff) { return is(*buff); }));
}
}  // namespace

// ---- Creating, refreshing and ending buffs

void BuffSystem::startBuff(CharacterInstance& character, BuffEffect effect) {
  if (character.IsDead) return;
  if (effect.DurationSeconds <= 0) effect.DurationSeconds = minDuration;
  const auto isStopped = [&](CharacterCondition one) {
    return effect.imposes(one) && character.isImmuneToCondition(one);
  };
  const bool isImmune = std::ranges::any_of(conditions, isStopped);
  if (isImmune) removeConditionsFrom(effect);

  const auto buff = std::make_shared<Buff>(std::move(effect));
  // The buff must not change an immune character's stats, even after a refresh gives it a new Modifier.
  if (isImmune) buff->ModifierFactor = 0;
  buff->Character = character;
  character.Buffs.push_back(buff);
  m_allBuffs.push_back(buff);
  for (const auto condition : conditions) {
    if (buff->imposesNow(condition)) CmdSetCharacterCondition(character, condition, true);
  }
  // CmdSetCharacterCondition() has counted this stun. Undo that, because each counted stun makes later stuns
  // shorter.
  if (buff->Stuns && buff->HasFixedStunDuration) --character.StunnedCount;
  if (buff->Webs && character.IsBoss) {
    buff->DurationSeconds *= App::ConfigPerks::GlobalWebEffect.BossDurationModifier;
  } else if (buff->Stuns && !buff->HasFixedStunDuration && !character.IsPlayerCharacter) {
    buff->DurationSeconds *= stunDurationFactor(character);
  }
  if (buff->TimeRemaining <= 0) buff->TimeRemaining = buff->DurationSeconds;
  if (buff->DamagePerSecond > 0 || buff->HealingPerSecond > 0) {
    buff->TickTimer.set(BUFFS_TICK_INTERVAL);
  } else if (buff->ModifierBuildupTick > 0) {
    buff->TickTimer.set(buff->ModifierBuildupTick);
  }
  combatEvents().BuffStarted(character, *buff);
}

void BuffSystem::StartBuffWithDelay(CharacterInstance& character, const BuffEffect& effect, float seconds) {
  start(startLater(character, effect, seconds));
}
Routine<> BuffSystem::startLater(Fighter character, BuffEffect effect, float delaySeconds) {
  co_await nextFrame();
  if (delaySeconds > 0) co_await seconds(delaySeconds);
  if (character) startBuff(*character, effect);
}

void BuffSystem::refreshBuff(Buff& buff, float duration) {
  if (buff.Ended) return;
  buff.TimeRemaining = duration;
  if (!buff.TickTimer.Idle()) buff.TickTimer.reset();
  combatEvents().BuffRefreshed(buff.Character, buff);
}

void BuffSystem::endBuff(Buff& ending) {
  if (ending.Ended) return;
  const auto buff = *std::ranges::find(m_allBuffs, &ending, [](auto& one) { return one.get(); });
  CharacterInstance& character = *buff->Character;
  combatEvents().BuffPreEnd(character, *buff);
  if (buff->Ended) return;  // a listener of BuffPreEnd has ended the buff
  buff->Ended = true;
  std::erase(character.Buffs, buff);
  if (buff->Stuns || buff->Webs) {
    for (auto& other : character.Buffs) other->WebStuns = false;
  }
  for (const auto condition : conditions) {
    if (buff->imposesNow(condition) && !character.has(condition))
      CmdSetCharacterCondition(character, condition, false);
  }
  combatEvents().BuffEnded(character, *buff);
}

void BuffSystem::endBuffsForCharacter(CharacterInstance& character) {
  while (!character.Buffs.empty()) endBuff(*character.Buffs.back());
}

void BuffSystem::endNegativeBuffsForCharacter(CharacterInstance& character) {
  for (size_t i = character.Buffs.size(); i-- > 0;) {
    if (i < character.Buffs.size() && imposesAnyCondition(*character.Buffs[i])) endBuff(*character.Buffs[i]);
  }
}

void BuffSystem::endBuffsFromCharacter(const CharacterInstance& source) {
  for (size_t i = m_allBuffs.size(); i-- > 0;) {
    const auto buff = m_allBuffs[i];
    if (buff->SourceCharacter.get() == &source) endBuff(*buff);
  }
}

void BuffSystem::startOrRefreshBuff(CharacterInstance& character, const BuffEffect& effect) {
  const auto buff = effect.Source ? getBuffFromSource(character, effect.Source) : nullptr;
  if (!buff) return startBuff(character, effect);
  buff->TimeRemaining = effect.DurationSeconds;
  buff->Modifier = effect.Modifier;
  combatEvents().BuffRefreshed(character, *buff);
}

namespace {
// Returns the icon of the item or runestone that has this perk. Buffs of other perks have no icon.
Sprite iconOf(const PerkInstance& perk) {
  const auto isIn = [&](const PerkContainer& perks) {
    return std::ranges::any_of(perks, [&](auto& one) { return &one == &perk; });
  };
  for (auto& item : player().squad.Items) {
    if (item && (isIn(item->Perks) || isIn(item->FixedPerks))) return item->Item.Data->m_spriteId;
  }
  const auto* stone = runestoneOf(perk);
  return stone ? stone->Sprite : Sprite();
}
}  // namespace

BuffEffect buffOf(const PerkInstance& perk, Fighter from, std::optional<float> duration,
                  float modifierFactor) {
  const auto& does = App::ConfigPerks::SHARED_DATA(perk.Type);
  return {.Source = &perk,
          .SourceCharacter = from,
          .FromPerk = perk.Type,
          .BaseStat1 = does.BuffBaseStat1,
          .BaseStat2 = does.BuffBaseStat2,
          .Modifier = perk.Modifier * modifierFactor,
          .ModifierBuildupTick = does.ModifierBuildupTick,
          .Stuns = does.Stuns,
          .Poisons = does.Poisons,
          .Freezes = does.Freezes,
          .Webs = does.Webs,
          .AllSkillsCooldownBonus = does.AllSkillsCooldownBonus ? perk.Modifier : 0,
          .DamagePerSecond = does.DamagePerSecond ? perk.Modifier : 0,
          .DurationSeconds = duration.value_or(does.DurationSeconds),
          .HudSprite = iconOf(perk),
          .HudShowStacked = does.ShowStackedInHud,
          .HudShowModifier = does.ShowModifierInHud,
          .HudHideTimer = does.HideTimerInHud};
}
BuffEffect buffOf(const App::ConfigDungeonModifiers::DungeonModifier& rule, BaseStatProperty stat,
                  BaseStatProperty second) {
  return {.Source = &rule,
          .BaseStat1 = stat,
          .BaseStat2 = second,
          .Modifier = rule.Modifier,
          .DurationSeconds = rule.BuffDurationSeconds,
          .HudSprite = rule.BuffSprite,
          .HudShowStacked = true,
          .HudHideTimer = true};
}

void BuffSystem::startBuffFromPerk(CharacterInstance& character, const PerkInstance& perk, Fighter from,
                                   std::optional<float> duration) {
  startBuff(character, buffOf(perk, from, duration));
}
void BuffSystem::startOrRefreshBuffFromPerk(CharacterInstance& character, const PerkInstance& perk,
                                            Fighter from, std::optional<float> duration,
                                            float modifierFactor) {
  startOrRefreshBuff(character, buffOf(perk, from, duration, modifierFactor));
}

// ---- Updates of running buffs

// Updates all buffs while the squad fights, and ends those whose time is over.
void BuffSystem::fixedStep() {
  // Remove the buffs that have ended since the last call. Removing them as soon as they end would disturb the
  // loop below.
  std::erase_if(m_allBuffs, [](auto& buff) { return buff->Ended; });
  if (!isFighting()) return;
  refreshConditionalPerkBuffs(*this);
  const float time = float(clock().delta);
  for (size_t i = 0, count = m_allBuffs.size(); i < count; ++i) {
    const auto buff = m_allBuffs[i];
    if (!buff->Ended) tick(*buff, time);
    if (buff->Ended) continue;
    buff->TimeRemaining = std::max(0.f, buff->TimeRemaining - time);
    if (buff->TimeRemaining == 0) endBuff(*buff);
  }
  refreshMaxSpeedPerkBuffs(*this);
}

void BuffSystem::tick(Buff& buff, float time) {
  if (!tickRepeating(buff.TickTimer, time)) return;
  if (buff.HealingPerSecond > 0) {
    CmdHeal(*buff.Character, buff.HealingPerSecond * BUFFS_TICK_INTERVAL, false);
  }
  if (buff.DamagePerSecond > 0) {
    CmdDealDamageToCharacter(
        buff.SourceCharacter, *buff.Character,
        {.amount = buff.DamagePerSecond * BUFFS_TICK_INTERVAL, .damageType = data::DamageType::Magic});
  } else if (buff.HealingPerSecond <= 0) {
    ++buff.ModifierFactor;
  }
}

// ---- Events that start or end buffs

void BuffSystem::enabled() {
  on(combatEvents().CharacterSpawned, &BuffSystem::webSpawnedDefenderByChance);
  on(combatEvents().CharacterKilled, &BuffSystem::endBuffsAndSpeedUpKiller);
  on(combatEvents().CharacterPreDestroyed, &BuffSystem::onPreDestroyed);
  on(gameplayEvents().GameplayEnded, &BuffSystem::onGameplayEnded);
  on(playerEvents().PlayerPrestiged, &BuffSystem::onPrestiged);
  on(playerEvents().MultikillBonusGranted, &BuffSystem::onMultikill);
  on(collectionEvents().ItemEquipped, &BuffSystem::onItemEquipped);
  on(combatEvents().DungeonBoostActivated, &BuffSystem::onBoxBroken);
}

// With the rule EnemiesCanSpawnWebbed, some defenders appear in a web.
void BuffSystem::webSpawnedDefenderByChance(Fighter character) {
  if (character->IsPlayerCharacter || character->IsBoss) return;
  const auto* rule = activeModifier(DungeonModifierType::EnemiesCanSpawnWebbed);
  if (!rule || gameRandom().fraction() >= rule->MinionChance) return;
  StartBuffWithDelay(*character, {.Source = rule,
                                  .BaseStat1 = BaseStatProperty::MovementSpeed,
                                  .Modifier = rule->Modifier,
                                  .Webs = true,
                                  .DurationSeconds = rule->MinionBuffDurationSeconds});
}

void BuffSystem::endBuffsAndSpeedUpKiller(const Kill& kill) {
  endBuffsForCharacter(*kill.target);
  if (kill.target->IsBoss || kill.target->isPlayerClone()) endBuffsFromCharacter(*kill.target);
  if (kill.killer && kill.killer->IsPrimaryPlayerCharacter()) grantSpurtBuff(*kill.killer);
}

void BuffSystem::onPreDestroyed(Fighter character) { endBuffsForCharacter(*character); }

void BuffSystem::onGameplayEnded(Ref<ActiveDungeon>) {
  if (const auto monster = activeMonster()) endNegativeBuffsForCharacter(*monster);
}

void BuffSystem::onPrestiged(int) {
  if (const auto monster = activeMonster()) endBuffsForCharacter(*monster);
}

void BuffSystem::onMultikill(int, double) {
  const auto monster = activeMonster();
  if (!monster) return;
  for (auto* perk : CharacterStatModifierUtil::GetPerkInstancesOfType(*monster, PerkType::MultikillShield)) {
    startOrRefreshBuffFromPerk(*monster, *perk);
  }
  const auto* rule = activeModifier(DungeonModifierType::HeroGreatlyIncreasedAttackDamageAfterMultikill);
  if (rule) startBuff(*monster, buffOf(*rule, BaseStatProperty::DamagePerHit));
}

// Ends the buffs that came from perks of the replaced item.
void BuffSystem::onItemEquipped(Fighter character, Ref<ItemInstance>, Ref<ItemInstance> replaced) {
  if (!replaced) return;
  for (auto* perks : {&replaced->Perks, &replaced->FixedPerks}) {
    for (auto& perk : *perks) {
      while (const auto buff = getBuffFromSource(*character, &perk)) endBuff(*buff);
    }
  }
}

// With some DungeonModifierTypes, each broken box gives the active monster a buff. These buffs add up.
void BuffSystem::onBoxBroken(Ref<DungeonBoost>, Ref<Skill>) {
  using enum BaseStatProperty;
  using enum DungeonModifierType;
  struct Reward {
    DungeonModifierType rule;
    BaseStatProperty stat1, stat2;
  };
  constexpr Reward rewards[] = {{DungeonBoostBoxBonusSkillDamage, SkillDamage, UNSPECIFIED},
                                {DungeonBoostBoxBonusWeaponDamage, DamagePerHit, UNSPECIFIED},
                                {DungeonBoostBoxBonusUniversalDamage, DamagePerHit, SkillDamage},
                                {SmashablesIncreaseSkillDamage, SkillDamage, UNSPECIFIED}};
  const auto monster = activeMonster();
  for (auto& [type, stat1, stat2] : rewards) {
    const auto* rule = activeModifier(type);
    if (monster && rule) startBuff(*monster, buffOf(*rule, stat1, stat2));
  }
}

void BuffSystem::grantSpurtBuff(CharacterInstance& character) {
  if (!SPURTING_ENABLED || activeRun()->isTutorialDungeon()) return;
  if (getNumberOfBuffsWithId(character, SPURT_BUFF_ID) >= SPURTING_MAX_NUM_BUFFS) return;
  const auto* rule = activeModifier(DungeonModifierType::HeroSpurtBuffLastsLonger);
  const float longer = rule ? rule->Modifier : 1;
  for (auto* perk :
       CharacterStatModifierUtil::GetPerkInstancesOfType(character, PerkType::SpeedDamageBonus)) {
    startBuffFromPerk(character, *perk, {},
                      longer * App::ConfigPerks::SHARED_DATA(perk->Type).DurationSeconds);
  }
  BuffEffect spurt{.Id = SPURT_BUFF_ID,
                   .BaseStat1 = BaseStatProperty::MovementSpeed,
                   .Modifier = SPURTING_BUFF_MOVEMENT_BONUS,
                   .DurationSeconds = longer * SPURTING_BUFF_DURATION_SECONDS};
  startBuff(character, spurt);
  const auto pet = player().squad.ActivePet;
  if (!pet || !character.IsPrimaryPlayerCharacter()) return;
  spurt.Id = {};
  startBuff(*pet, spurt);
}

// ---- Buffs of one character

std::shared_ptr<Buff> getBuffFromBoost(const CharacterInstance& character, data::BoostType boost) {
  return firstOf(character, [&](const Buff& buff) { return buff.FromBoost == boost; });
}
std::shared_ptr<Buff> getBuffFromPerk(const CharacterInstance& character, PerkType perk) {
  return firstOf(character, [&](const Buff& buff) { return buff.FromPerk == perk; });
}
std::shared_ptr<Buff> getBuffFromSource(const CharacterInstance& character, const void* source) {
  return firstOf(character, [&](const Buff& buff) { return buff.Source == source; });
}
int getNumberOfBuffsFromSource(const CharacterInstance& character, const void* source) {
  return source ? countOf(character, [&](const Buff& buff) { return buff.Source == source; }) : 0;
}
float getTotalBuffModifierFromSource(const CharacterInstance& character, const void* source) {
  float sum = 0;
  for (auto& buff : character.Buffs) sum += source && buff->Source == source ? buff->TotalModifier() : 0;
  return sum;
}
int getNumberOfBuffsWithCondition(const CharacterInstance& character, CharacterCondition condition) {
  return countOf(character, [&](const Buff& buff) { return buff.imposes(condition); });
}
int getNumberOfBuffsWithId(const CharacterInstance& character, std::string_view id) {
  return countOf(character, [&](const Buff& buff) { return buff.Id == id; });
}
float getSpurtBuffStrength(const CharacterInstance& character) {
  return float(getNumberOfBuffsWithId(character, SPURT_BUFF_ID)) / SPURTING_MAX_NUM_BUFFS;
}

// Returns by what factor buffs change the size at which the character is drawn.
float getTargetViewScaleForCharacter(const CharacterInstance& character) {
  float sum = 0, count = 0;
  for (auto& buff : character.Buffs) {
    sum += buff->ViewScaleModifier;
    count += buff->ViewScaleModifier != 0;
  }
  return count == 0 ? 1 : 1 + sum / count;
}
}  // namespace GameLogic
