#pragma once
#include "engine/fields/fields.h"

namespace data {
ENUM(AiBehaviourType, None, HeroMelee, HeroRanged, CompanionMelee, CompanionRanged, SupportClone,
     SupportDecoy, SupportMeleeAtk, SupportRangedAtk, SupportDasher, SupportWhirler, SupportLeaper,
     SupportCharger, SupportSplashSlammer, MonsterMelee, MonsterRanged, MonsterRangedToMelee,
     MonsterFireblast, MonsterPuffer, BossSummoner, BossCaster, SpiderPet, SupportCritterElf,
     SupportFrostSlider)
}  // namespace data
