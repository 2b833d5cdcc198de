#pragma once
#include <map>

#include "core/timing/manual_timer.h"
#include "engine/scene/component.h"
#include "engine/system/token.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"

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
struct SkillUse;

// Lets perks work that wait for something to happen: reactions.h says which, and what they do. All others are
// numbers that the rules ask for when they need them.
class PerkSystem : public Component {
 public:
  // Some perks come with a companion, who stays as long as the perk does.
  void refreshPerkBoundCharacters(CharacterInstance& master);

  // Sends a share of a blow back. What is given back is never given back again.
  void deflect(CharacterInstance& from, CharacterInstance& to, double share, const DealtDamage&);

 private:
  void enabled() override;
  void fixedStep() override;
  void onBuffStarted(Fighter, Ref<Buff>);
  void onBuffEnded(Fighter, Ref<Buff>);
  void onSkillActivated(const SkillUse&);
  void onMeleeContact(const MeleeAttack&);
  void onDealtDamage(const DealtDamage&);
  void onHelperHit(const CharacterInstance& helper, const DealtDamage&);
  void onKilled(const Kill&);
  void onRevived(Fighter);
  void onHpGained(Fighter, double amount, bool silent, double gained);
  void onItemEquipped(Fighter, Ref<ItemInstance>, Ref<ItemInstance> replaced);
  void onPetLevelUpped(const std::string& petId);
  void onPetSelected(Ref<PetInstanceData>);

  std::map<data::PerkType, Fighter> m_companions;
  ManualTimer m_pulse;
  Switch m_isDeflecting;
};
}  // namespace GameLogic
