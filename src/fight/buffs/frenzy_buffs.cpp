#include "fight/buffs/frenzy_buffs.h"

#include "fight/buffs/buff_system.h"
#include "player/binder.h"
#include "player/profile/player.h"

namespace GameLogic {
void grantBuffsForOneSecond(std::span<const FrenzyBuff> buffs, float strength) {
  const Squad& squad = player().squad;
  for (auto& buff : buffs) {
    const BuffEffect effect{
        .Source = &buff, .BaseStat1 = buff.stat, .Modifier = buff.modifier * strength, .DurationSeconds = 1};
    if (const auto monster = squad.ActiveCharacter())
      Binder::BuffSystem->startOrRefreshBuff(*monster, effect);
    if (buff.forPet && squad.ActivePet) Binder::BuffSystem->startOrRefreshBuff(*squad.ActivePet, effect);
  }
}

void endBuffs(std::span<const FrenzyBuff> buffs) {
  const Squad& squad = player().squad;
  for (auto& buff : buffs) {
    for (auto& character : {squad.ActiveCharacter(), squad.ActivePet}) {
      const auto running = character ? getBuffFromSource(*character, &buff) : nullptr;
      if (running) Binder::BuffSystem->endBuff(*running);
    }
  }
}
}  // namespace GameLogic
