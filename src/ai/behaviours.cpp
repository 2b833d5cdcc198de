#include "ai/behaviour_system.h"
#include "ai/companions.h"
#include "ai/defenders.h"
#include "ai/monsters.h"
#include "ai/pets.h"
#include "data/enums/ai_behaviour_type.h"
#include "data/enums/perk_type.h"
#include "player/characters/character.h"

namespace AiView {
std::shared_ptr<AiBehaviour> makeBehaviour(CharacterInstance& character) {
  using enum data::AiBehaviourType;
  const Fighter who = character;
  switch (character.Character->CoreAiBehaviour) {
    case None: return nullptr;
    case HeroMelee: return std::make_shared<HeroMeleeAiBehaviour>(who);
    case HeroRanged: return std::make_shared<HeroRangedAiBehaviour>(who);
    case CompanionMelee: return std::make_shared<CompanionMeleeAiBehaviour>(who);
    case CompanionRanged: return std::make_shared<CompanionRangedAiBehaviour>(who);
    case SupportClone: return std::make_shared<SupportCloneAiBehaviour>(who);
    case SupportDecoy: return std::make_shared<SupportDecoyAiBehaviour>(who);
    case SupportMeleeAtk: return std::make_shared<SupportMeleeAttackAiBehaviour>(who);
    case SupportRangedAtk: return std::make_shared<SupportRangedAttackAiBehaviour>(who);
    case SupportDasher:
    case SupportWhirler:
    case SupportLeaper: return std::make_shared<SupportSkillUseAiBehaviour>(who, false);
    case SupportCharger: return std::make_shared<SupportSkillUseAiBehaviour>(who, true);
    case SupportSplashSlammer:
      return std::make_shared<SupportSkillUseAiBehaviour>(who, false,
                                                          std::vector{data::PerkType::SkillUpgradeSlam4});
    case SupportFrostSlider:
      return std::make_shared<SupportSkillUseAiBehaviour>(
          who, true, std::vector{data::PerkType::SkillUpgradeSlideFreeze});
    case MonsterMelee: return std::make_shared<MonsterMeleeAiBehaviour>(who);
    case MonsterRanged: return std::make_shared<MonsterRangedAiBehaviour>(who);
    case SpiderPet: return std::make_shared<SpiderPetBehaviour>(who);
    case SupportCritterElf: return std::make_shared<SupportCritterElfBehaviour>(who);
    default: return std::make_shared<IdleUntilWithinAggroDistanceAiBeheaviour>(who);
  }
}
}  // namespace AiView
