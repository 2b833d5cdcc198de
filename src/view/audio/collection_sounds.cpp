#include "view/audio/collection_sounds.h"

#include "data/enums/audio_source_type.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "player/events/shop_events.h"
#include "view/audio/audio_system.h"

namespace PlayerView {
void CollectionSounds::enabled() {
  using enum data::AudioSourceType;
  const auto hear = [this](auto& event, data::AudioSourceType heard) {
    m_heard.push_back(event.connect([heard](const auto&...) { playSound(heard); }));
  };
  hear(GameLogic::collectionEvents().MonsterLevelUp, SfxUi_MonsterLevelUp);
  hear(GameLogic::collectionEvents().MonsterSkillUpgrade, SfxUi_SkillTreeSkillUpgraded);
  hear(GameLogic::collectionEvents().PerkUpgraded, SfxUi_SquadPerkBought);
  hear(GameLogic::shopEvents().PrestigeBuffPurchased, SfxUi_PrestigeBoostBought);
  hear(GameLogic::playerEvents().AchievementClaimed, SfxUi_AchievementClaim);
}
}  // namespace PlayerView
