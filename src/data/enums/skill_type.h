#pragma once
#include "data/enums/growing.h"

namespace data {
// Skills that have names in the code. The members are saved as numbers: add new ones at the end.
GROWING_ENUM(SkillType, NONE, Leap, Whirlwind, Frenzy, Heal, Fireball, Blast, Dash, Decoy, Vanish, Omnislash,
             Slam, Cluster, Implosion, Clone, Midas, Shield, BossSummoner, BossDefender, BossLeader,
             BossSplitter, BossSlam, PoisonPuff, BossBreeder, BossEscaper, BossBreederEscaper, Charge,
             Explosion, Escape, Taunt, Slide)
}  // namespace data
