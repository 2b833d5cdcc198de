#pragma once
#include "engine/scene/component.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/fighter.h"
#include "logic/combat/buff.h"

namespace data {
enum class PerkType : int;
}  // namespace data

namespace GameLogic {
class ActiveDungeon;
class DungeonBoost;
class ItemInstance;
class Skill;
struct Kill;

// Runs all buffs. What a buff does while it runs, the character knows: its conditions and its stats.
class BuffSystem : public Component {
 public:
  // Nothing happens to the dead.
  void startBuff(CharacterInstance&, BuffEffect);
  void StartBuffWithDelay(CharacterInstance&, const BuffEffect&, float delaySeconds = 0);  // a frame at least
  // The buff from the same source goes on with this modifier and duration; without one it starts.
  void startOrRefreshBuff(CharacterInstance&, const BuffEffect&);
  void refreshBuff(Buff&, float duration);  // and its next tick comes a full interval later
  void endBuff(Buff&);                      // one that has ended stays ended
  void endBuffsForCharacter(CharacterInstance&);
  void endHarmfulBuffs(CharacterInstance&);  // whatever stuns, poisons, webs …
  void endBuffsFromCharacter(const CharacterInstance&);

  // The buff that a perk's configuration asks for. Its modifier can count several times.
  void startBuffFromPerk(CharacterInstance&, const PerkInstance&, Fighter from = {},
                         std::optional<float> duration = {});
  void startOrRefreshBuffFromPerk(CharacterInstance&, const PerkInstance&, Fighter from = {},
                                  std::optional<float> duration = {}, float times = 1);

  // For a moment faster: for each kill, up to a limit.
  void grantSpurtBuff(CharacterInstance&);

  size_t running() const { return m_allBuffs.size(); }

 private:
  void enabled() override;
  void fixedStep() override;
  void tick(Buff&, float time);
  Routine<> startLater(Fighter, BuffEffect, float delaySeconds);

  void onSpawned(Fighter);
  void onKilled(const Kill&);
  void onPreDestroyed(Fighter);
  void onGameplayEnded(Ref<ActiveDungeon>);
  void onPrestiged(int floor);
  void onMultikill(int killCount, double coins);
  void onItemEquipped(Fighter, Ref<ItemInstance>, Ref<ItemInstance> replaced);
  void onBoxBroken(Ref<DungeonBoost>, Ref<Skill>);

  std::vector<std::shared_ptr<Buff>> m_allBuffs;  // in the order in which they began
};

BuffEffect buffOf(const PerkInstance&, Fighter from, std::optional<float> duration = {}, float times = 1);

// ---- what runs on a character
std::shared_ptr<Buff> getBuffFromBoost(const CharacterInstance&, data::BoostType);  // none, or the first
std::shared_ptr<Buff> getBuffFromPerk(const CharacterInstance&, data::PerkType);
std::shared_ptr<Buff> getBuffFromSource(const CharacterInstance&, const void* source);
int getNumberOfBuffsFromSource(const CharacterInstance&, const void* source);
float getTotalBuffModifierFromSource(const CharacterInstance&, const void* source);
int getNumberOfBuffsWithCondition(const CharacterInstance&, data::CharacterCondition);
int getNumberOfBuffsWithId(const CharacterInstance&, std::string_view id);
float getSpurtBuffStrength(const CharacterInstance&);            // 0 to 1
float getTargetViewScaleForCharacter(const CharacterInstance&);  // the size at which it is drawn; 1: its own
}  // namespace GameLogic
