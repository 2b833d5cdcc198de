#include "fight/characters/character_instance.h"

#include <algorithm>
#include <cmath>

#include "data/characters/bodies.h"
#include "data/characters/prefabs.h"
#include "data/config/gameplay.h"
#include "data/enums/perk_type.h"
#include "data/enums/skill_type.h"
#include "engine/space/navigation.h"
#include "fight/buffs/buff_system.h"
#include "fight/characters/enemy_instance_data.h"
#include "fight/characters/perks.h"
#include "fight/characters/physics_body.h"
#include "fight/characters/timed_effects.h"
#include "fight/combat/super_frenzy_system.h"
#include "fight/commands/character_control.h"
#include "fight/perks/skills.h"
#include "fight/phases/time_system.h"
#include "fight/skills/skill.h"
#include "fight/skills/status_effects.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "player/characters/character_skins.h"
#include "player/profile/player.h"

namespace GameLogic {
using data::BaseStat, data::CharacterCondition, data::CharacterPrefab, data::PerkType;

namespace {
constexpr std::array EVO_SCALES = {0.5f, 0.8f, 1.05f, 1.3f, 1.65f};
constexpr std::array PET_HEIGHTS = {2.0f, 3.6f, 5.0f, 6.8f, 9.0f};
constexpr float never = std::numeric_limits<float>::max();

size_t tierIndex(int tier) { return size_t(std::clamp(tier - 1, 0, 4)); }
}  // namespace

CharacterInstance::CharacterInstance()
    : RunAccelerationTimer(App::ConfigGameplay::CHARACTER_FULLSPEED_ACCELERATION_TIMER) {}
CharacterInstance::~CharacterInstance() = default;
CharacterInstance& CharacterInstance::operator=(CharacterInstance&&) noexcept = default;

// ---- Which character this is, and on whose side

CharacterInstanceData* CharacterInstance::Data() const {
  if (MonsterInstanceData) return MonsterInstanceData.get();
  if (PetInstanceData) return PetInstanceData.get();
  return EnemyInstanceData.get();
}

CharacterPrefab CharacterInstance::Prefab() const {
  if (CharacterSkin) return CharacterSkin->Prefab;
  return Character ? Character->Prefab : CharacterPrefab::UNSPECIFIED;
}

bool CharacterInstance::IsPrimaryPlayerCharacter() const {
  const auto player = Binder::GameState.Player;
  return IsPlayerCharacter && player && player->squad.ActiveCharacter().get() == this;
}

bool CharacterInstance::isPlayerClone() const {
  return IsSupport && Prefab() == CharacterPrefab::ChampionClone;
}
bool CharacterInstance::isDecoyClone() const {
  return isPlayerClone() && getPerkInstanceCount(*this, PerkType::SkillUpgradeClone3) > 0;
}

bool CharacterInstance::isFriendlyTowards(const CharacterInstance& other) const {
  const bool sameSide = IsPlayerCharacter == other.IsPlayerCharacter;
  if (Buffs.empty() && other.Buffs.empty()) return sameSide;
  if (has(CharacterCondition::Confuse)) return false;
  if (has(CharacterCondition::Charm)) return !sameSide;
  return sameSide != other.has(CharacterCondition::Charm);
}

// ---- Health, timers and conditions

float CharacterInstance::CurrentHpNormalized() const {
  const double all = MaxLife();
  return all > 0 ? float(std::clamp(CurrentHp / all, 0., 1.)) : 0;
}

float CharacterInstance::SwitchTimer() const {
  return float(std::max(0., SwitchableAt - PhysicsBody->clock().time));
}

double CharacterInstance::getLifetime() const {
  return Binder::TimeSystem ? Binder::TimeSystem->getGameTime() - SpawnGameTime : 0;
}

bool CharacterInstance::has(CharacterCondition condition) const {
  return (condition == CharacterCondition::Stun && GetStunExistsOnTarget(*this)) ||
         std::ranges::any_of(Buffs, [&](auto& buff) { return buff->imposesNow(condition); });
}
bool CharacterInstance::Silenced() const { return GetSilenceExistsOnTarget(*this); }
bool CharacterInstance::HasMovementRestriction() const {
  return GetHasCapabilityRestriction(*this, data::ActiveStatusEffectType::DisableMovement);
}

bool CharacterInstance::isInvulnerable() const {
  if (isSuperFrenzyActive() && IsPrimaryPlayerCharacter()) return true;
  if (IsSupport && !isPlayerClone()) return true;
  if (IsExecutingSkill && isProtectedBySkill(*this)) return true;
  return std::ranges::any_of(Buffs, [](auto& buff) { return buff->FromPerk == PerkType::MultikillShield; });
}

bool CharacterInstance::isImmuneToCondition(CharacterCondition condition) const {
  return (isSuperFrenzyActive() && IsPrimaryPlayerCharacter()) || hasConditionImmunity(*this, condition);
}

// ---- Attacks by this character and on it

bool CharacterInstance::UsesRangedAttack() const { return Data() && !Data()->GetProjectileId().empty(); }

// Starts the wait for the next attack. Call it only after the previous wait has ended, or the character stops
// attacking.
void CharacterInstance::resetAttackTimer() {
  const double perSecond = AttacksPerSecond();
  if (AttackCooldownTimer > 0 || perSecond <= 0) {
    AttackCooldownTimer = never;
    return;
  }
  const float period = float(1 / perSecond);
  // Count from the time when this attack was due, not from now. Otherwise a late attack would delay all later
  // ones.
  AttackCooldownTimer += period * (std::floor(-AttackCooldownTimer / period) + 1);
}

void CharacterInstance::Encounters::add(Fighter other, data::SkillType fromSkill) {
  (fromSkill == data::SkillType::NONE ? lastByAttack : lastBySkill) = last = other;
}

void putLastAndRemoveDead(std::vector<Fighter>& met, Fighter other) {
  std::erase_if(met, [&](auto& one) { return !one || one == other || one->IsDead; });
  if (other && !other->IsDead) met.push_back(other);
}

// ---- Stats and size

double CharacterInstance::GetStat(BaseStat stat) const {
  const auto* data = Data();
  return data ? data->GetFinalStat(stat, GetSummedBuffs(*this, stat), true) : 0;
}

int CharacterInstance::EvoLevel() const {
  if (MonsterInstanceData) return MonsterInstanceData->EvoTier();
  if (PetInstanceData) return PetInstanceData->EvoTier();
  return EnemyInstanceData ? EnemyInstanceData->EvoTier : 0;
}

float CharacterInstance::EvoScale() const {
  if (IsPet) {
    const auto leader = activeMonster();
    return PET_HEIGHTS[tierIndex(leader ? leader->EvoLevel() : 0)];
  }
  const float scale = EVO_SCALES[tierIndex(EvoLevel())];
  return kindOf(Prefab()) == data::CharacterKind::Monster ? scale : scale + 0.5f;
}

float CharacterInstance::Size() const { return App::ConfigGameplay::GetCharacterScale(IsBoss) * EvoScale(); }

// ---- Position, radius and collision layer

Vector3 CharacterInstance::position() const { return PhysicsBody->object().position(); }
float CharacterInstance::Radius() const { return PhysicsBody ? PhysicsBody->walker->radius : 0; }

Vector3 CharacterInstance::getHeadLevelWorldPos() const {
  return position() + Vector3{0, IsBoss ? 3 : IsPet ? EvoScale() + 0.25f : 1.5f, 0};
}

Vector3 CharacterInstance::projectileOrigin() const {
  const auto point = IsPet ? std::nullopt : data::projectileOriginOf(Prefab());
  if (!point) return getHeadLevelWorldPos();
  const float scale = IsMonster || IsBoss ? Size() : 1;
  return position() + PhysicsBody->object().rotation() * (*point * scale);
}

void CharacterInstance::assignToDefaultLayer() {
  PhysicsBody->object().layer = IsSupport           ? Layer::SupportCharacters
                                : IsPlayerCharacter ? Layer::IgnoreCharacters
                                                    : Layer::Characters;
}

// ---- Resetting a character

void CharacterInstance::resetDynamicRuntimeData() {
  CmdSetCharacterTarget(*this, {});
  Binder::BuffSystem->endNegativeBuffsForCharacter(*this);
  StunnedCount = 0;
  Velocity = {};
  Facing = {0, 0, 1};
  RunAccelerationTimer.reset();
  IsDead = false;
  assignToDefaultLayer();
  PhysicsBody->setSolidAndMobile(true);
}

void CharacterInstance::cleanUpForReuse() {
  CharacterInstance fresh;
  // Keep the body: the assignment below ends the character's skills, and the end of a dash still uses the
  // body.
  fresh.PhysicsBody = PhysicsBody;
  *this = std::move(fresh);
}
}  // namespace GameLogic
