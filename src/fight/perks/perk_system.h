#pragma once
#include <map>

#include "core/timing/manual_timer.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace data {
enum class PerkType : int;
}

namespace GameLogic {
class Buff;
class ItemInstance;
class PetInstanceData;
struct DealtDamage;
struct Kill;
struct MeleeAttack;
struct SkillExecutionStats;

// Runs the perks that react to a moment of the fight, such as a hit, a kill or the use of a skill.
class PerkSystem : public Component {
 public:
  // Creates the companions that the character's perks bring, and kills those whose perk the character no
  // longer has.
  void refreshPerkBoundCharacters(CharacterInstance& perkHolder);

  // Deals `share` of the blow's damage to `to`. This damage is not deflected again.
  void deflect(CharacterInstance& from, CharacterInstance& to, double share, const DealtDamage&);

 private:
  void enabled() override;
  void fixedStep() override;
  void onBuffStarted(Fighter, Ref<Buff>);
  void onBuffEnded(Fighter, Ref<Buff>);
  void onSkillActivated(const SkillExecutionStats&);
  void onMeleeContact(const MeleeAttack&);
  void onDealtDamage(const DealtDamage&);
  void onHitByHelper(const CharacterInstance& helper, const DealtDamage&);
  void onKilled(const Kill&);
  void onRevived(Fighter);
  void onHpGained(Fighter, double amount, bool silent);
  void onItemEquipped(Fighter, Ref<ItemInstance>, Ref<ItemInstance> replaced);
  void onPetLevelUpped(const std::string& petId);
  void onPetSelected(Ref<PetInstanceData>);

  std::map<data::PerkType, Fighter> m_companions;
  ManualTimer m_pulse;
  Switch m_isDeflecting;
};
}  // namespace GameLogic
