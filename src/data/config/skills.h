#pragma once
#include <array>

#include "data/enums/skill_type.h"

// Values of the skills in SkillType, such as their cooldowns. Times are in seconds.
namespace App::ConfigSkills {
using namespace data;

constexpr std::array ALL_HERO_SKILLS = {SkillType::Whirlwind, SkillType::Leap,      SkillType::Clone,
                                        SkillType::Slam,      SkillType::Omnislash, SkillType::Implosion};
inline constexpr auto& ACTIVE_HERO_SKILLS = ALL_HERO_SKILLS;

struct SharedData {
  static constexpr std::string_view table = "Data/Config/Skills";
  SkillType m_id{};
  float Cooldown = 0, BossCooldown = 0;
  // Only sets how long the animation of a dash lasts. Despite the name, no skill waits for this time.
  float BuildupTime = 0;
  int UnlockRank = 0;  // rank of the player that unlocks the skill
  int Group = 0;       // number of the skill's group, from 0: a skill button holds skills of one group
  // Whether the character takes no damage while the skill runs. Nothing reads this yet.
  bool Invulnerability = false;
  // Whether the skill itself moves the character while it runs. Nothing reads this yet.
  bool ExternalControl = false;
  TextKey Name;
  WORDS(m_id)
  FIELDS(m_id, Cooldown, BossCooldown, BuildupTime, UnlockRank, Group, Invulnerability, ExternalControl, Name)
};
const SharedData& SHARED_DATA(SkillType);

struct Shake {
  float CameraShakeIntensity, CameraShakeDecay;
};
struct Jump {
  float LeapDuration, LeapTargetHeight;
};
struct Spin {
  float Duration = 0.6f, HugeRuneDuration = 1.2f;
} constexpr Whirlwind;
constexpr Shake Slam{0.13f, 0.007f};
constexpr Jump Leap{0.5f, 2.5f}, Decoy{0.25f, 1.4f}, BossSlam{0.25f, 1.4f};
struct Pull : Shake, Jump {
  float DrawDuration, DrawForceMax, Radius;
};
constexpr Pull Implosion{{0.12f, 0.007f}, {0.5f, 1}, 0.4f, 80, 12};

// A boss makes no new clone while this many bosses are alive. Clones count as bosses.
constexpr int BossSplitterMaxNumAliveClones = 3,
              BossSummonerSummonCountLimit = 6;  // a boss calls no defenders while this many live

// When a boss calls defenders: once, at a certain share of its health, or again and again at a fixed
// interval.
enum class SummonTrigger { None, Health, TimeInterval };
struct BossSummonerSkillSharedData {
  SummonTrigger AiTriggerType{};
  float AiTriggerModifier = 0;
  bool EscapeAfterCasting = false;
  int SummonCount = 0;
};
// Returns when a boss calls defenders with this skill, how many, and whether the boss then moves away.
// SummonTrigger::None: it calls none.
const BossSummonerSkillSharedData& BOSS_SUMMONER_SKILL(SkillType);
}  // namespace App::ConfigSkills
