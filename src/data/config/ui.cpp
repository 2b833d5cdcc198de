#include "data/config/ui.h"

#include "data/balance/boosts.h"
#include "data/config/perks.h"
#include "data/enums/chest_type.h"
#include "data/enums/effect_type.h"
#include "data/tables/find.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/formats/utf8.h"

namespace App::ConfigUi {
namespace {
const bool registeredAtStart = registerRecordToCheck<Pictures>(Pictures::resource) &&
                               registerTableToCheck<RewardCeremonyEntry>(RewardCeremonyEntry::table);
}

const Pictures& pictures() {
  static const auto pictures = resources().load<Pictures>(Pictures::resource);
  return pictures;
}

TextKey CHARACTER_TYPE_NAME(CharacterType type) {
  switch (type) {
    case CharacterType::UNSPECIFIED:
    case CharacterType::Player:
    case CharacterType::IceGoblin:
    case CharacterType::Pet:
    case CharacterType::Scarab:
    case CharacterType::Horus: return {};
    default: return "CHARACTER_TYPE_" + upperCase(nameOf(type));
  }
}

float GetEffectSizeMultiplierForBoss(EffectType type) { return type == EffectType::Webbed ? 1.4f : 2.25f; }

EffectType GetEffectTypeForBuff(const BuffOrigin& buff) {
  if (buff.isSilenced) return EffectType::NONE;
  if (buff.boost != BoostType::UNSPECIFIED) return ConfigBoosts::SHARED_DATA(buff.boost).EffectType;
  if (const EffectType effect = ConfigPerks::SHARED_DATA(buff.perk).Effect; effect != EffectType::NONE)
    return effect;
  if (buff.freezes) return EffectType::Debuff_Ice;
  if (buff.poisons) return EffectType::Poisoned;
  return buff.webs ? EffectType::Webbed : EffectType::NONE;
}

const RewardCeremonyEntry& ceremonyEntry(CeremonyEntries id) {
  static const auto entries = resources().table<RewardCeremonyEntry>(RewardCeremonyEntry::table);
  return *findBy(entries, &RewardCeremonyEntry::m_id, id);
}

CeremonyEntries GetCeremonyEntryForReward(RewardType type) {
  switch (type) {
    case RewardType::Enhancement: return CeremonyEntries::ENHANCE;
    case RewardType::Evolution: return CeremonyEntries::EVOLUTION;
    case RewardType::ItemUnlock:
    case RewardType::Experience: return CeremonyEntries::ITEM_UNLOCK;
    case RewardType::CompleteFloor: return CeremonyEntries::BOSS_VICTORY;
    case RewardType::GameBonus: return CeremonyEntries::AD_REWARD;
    default: return CeremonyEntries::SHOP_PURCHASE;
  }
}
CeremonyEntries GetCeremonyEntryForChest(ChestType type) {
  switch (type) {
    case ChestType::Boss: return CeremonyEntries::BOSS_VICTORY;
    case ChestType::Mission: return CeremonyEntries::MISSION_REWARD;
    default: return CeremonyEntries::ITEM_UNLOCK;
  }
}
}  // namespace App::ConfigUi
