#pragma once
#include "engine/scene/component.h"
#include "fight/buffs/buff.h"
#include "fight/characters/character_instance.h"
#include "player/characters/fighter.h"

namespace App::ConfigDungeonModifiers {
struct DungeonModifier;
}
namespace data {
enum class PerkType : int;
}  // namespace data

namespace GameLogic {
class ActiveDungeon;
class DungeonBoost;
class ItemInstance;
class Skill;
struct Kill;

// Starts, updates and ends the buffs of all characters.
class BuffSystem : public Component {
 public:
  // Starts a buff. A dead character gets none.
  void startBuff(CharacterInstance&, BuffEffect);
  // Starts a buff after a delay, in the next frame at the earliest.
  void StartBuffWithDelay(CharacterInstance&, const BuffEffect&, float delaySeconds = 0);
  // If the character has a buff with the same Source, replaces its modifier and duration. If not, starts the
  // buff.
  void startOrRefreshBuff(CharacterInstance&, const BuffEffect&);
  // Makes the buff end `duration` seconds from now. Only tests use this yet.
  void refreshBuff(Buff&, float duration);
  void endBuff(Buff&);  // does nothing if the buff has ended already
  void endBuffsForCharacter(CharacterInstance&);
  // Ends all buffs that stun, charm, confuse, poison, freeze or web the character.
  void endNegativeBuffsForCharacter(CharacterInstance&);
  void endBuffsFromCharacter(const CharacterInstance&);

  // Starts the buff that App::ConfigPerks describes for this perk.
  void startBuffFromPerk(CharacterInstance&, const PerkInstance&, Fighter from = {},
                         std::optional<float> duration = {});
  // Starts the buff of this perk, or renews the buff if it is running. `modifierFactor` multiplies its
  // modifier.
  void startOrRefreshBuffFromPerk(CharacterInstance&, const PerkInstance&, Fighter from = {},
                                  std::optional<float> duration = {}, float modifierFactor = 1);

  // Makes the character faster for a moment, up to SPURTING_MAX_NUM_BUFFS times at once. If the character
  // leads the squad, the pet gets faster, too. Also starts the buffs of the character's SpeedDamageBonus
  // perks.
  void grantSpurtBuff(CharacterInstance&);

  size_t running() const { return m_allBuffs.size(); }

 private:
  void enabled() override;
  void fixedStep() override;
  void tick(Buff&, float time);
  Routine<> startLater(Fighter, BuffEffect, float delaySeconds);

  void webSpawnedDefenderByChance(Fighter);
  void endBuffsAndSpeedUpKiller(const Kill&);
  void onPreDestroyed(Fighter);
  void onGameplayEnded(Ref<ActiveDungeon>);
  void onPrestiged(int floor);
  void onMultikill(int killCount, double coins);
  void onItemEquipped(Fighter, Ref<ItemInstance>, Ref<ItemInstance> replaced);
  void onBoxBroken(Ref<DungeonBoost>, Ref<Skill>);

  std::vector<std::shared_ptr<Buff>> m_allBuffs;  // the oldest first
};

BuffEffect buffOf(const PerkInstance&, Fighter from, std::optional<float> duration = {},
                  float modifierFactor = 1);
// Returns the buff with which this rule raises one or two stats of a monster.
BuffEffect buffOf(const App::ConfigDungeonModifiers::DungeonModifier& rule, data::BaseStatProperty,
                  data::BaseStatProperty second = {});

// Returns null if the character has no buff from this boost.
std::shared_ptr<Buff> getBuffFromBoost(const CharacterInstance&, data::BoostType);
std::shared_ptr<Buff> getBuffFromPerk(const CharacterInstance&, data::PerkType);
std::shared_ptr<Buff> getBuffFromSource(const CharacterInstance&, const void* source);
int getNumberOfBuffsFromSource(const CharacterInstance&, const void* source);
float getTotalBuffModifierFromSource(const CharacterInstance&, const void* source);
int getNumberOfBuffsWithCondition(const CharacterInstance&, data::CharacterCondition);
int getNumberOfBuffsWithId(const CharacterInstance&, std::string_view id);
// Returns how strong the buffs of grantSpurtBuff() are at the moment, from 0 to 1. Only tests use this yet.
float getSpurtBuffStrength(const CharacterInstance&);
// Returns by what factor buffs change the size at which the character is drawn.
float getTargetViewScaleForCharacter(const CharacterInstance&);
}  // namespace GameLogic
