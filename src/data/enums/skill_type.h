#pragma once
#include "data/enums/growing.h"

namespace data {
// The types of skills. Add new ones at the end: they are saved as numbers.
GROWING_ENUM(SkillType, NONE, Leap, Whirlwind, Frenzy, Heal, Fireball, Blast, Dash, Decoy, Vanish, Omnislash,
             Slam, Cluster, Implosion, Clone, Midas, Shield, BossSummoner, BossDefender, BossLeader,
             BossSplitter, BossSlam, PoisonPuff, BossBreeder, BossEscaper, BossBreederEscaper, Charge,
             Explosion, Escape, Taunt, Slide)
}  // namespace data
