#include "fight/characters/character_sheet.h"

#include "data/enums/perk_type.h"
#include "data/localisation/big_number_formatter.h"
#include "fight/characters/perks.h"
#include "player/characters/character_instance_data.h"

namespace GameLogic {
using data::PerkType;

namespace {
std::string share(float modifier, bool withSign) {
  return (withSign && modifier > 0 ? "+" : "") +
         BigNumberFormatter::withPercentSign(BigNumberFormatter::NumberToString(modifier * 100, 0, true));
}
}  // namespace

std::array<std::string, 4> defenseAttributesToRichTextFormattedStringList(
    const CharacterInstance& character) {
  const auto sum = [&](PerkType perk) { return getGenericModifierForPerkType(character, perk); };
  const auto* data = character.Data();
  const double life = data ? data->GetFinalStat(data::BaseStat::MaxHealth, {}, false) : 0;
  return {BigNumberFormatter::NumberToString(life, 0, true), share(sum(PerkType::CoreBonusLife), true),
          share(sum(PerkType::LifeBonus), true),
          share(sum(PerkType::ArmorBlockAll) + sum(PerkType::SummonCritterElfArmor), false)};
}
}  // namespace GameLogic
