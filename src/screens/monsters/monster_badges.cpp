// Shows a badge on the collection's button while the player can summon a new monster or pay for a step of
// evolution.
#include "data/enums/feature_type.h"
#include "player/binder.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/monsters/monster_utils.h"
#include "player/profile/player.h"
#include "ui/news/badge_rules.h"
#include "ui/widgets/feature_lock.h"

namespace PlayerView {
using namespace BadgeIDs;
using enum BadgeTypes;
using data::FeatureType;
using GameLogic::player;

namespace {
class MonsterBadges : public BadgeRules {
  void enabled() override {
    BadgeRules::enabled();
    auto& collection = GameLogic::collectionEvents();
    refreshAfter(collection.MonsterSummoned, collection.EvoMaterialsGained, collection.MonsterLevelUp,
                 collection.MonsterEvoUp, collection.MonsterEvoTierUp,
                 GameLogic::playerEvents().PotionsGained, GameLogic::playerEvents().FeatureUnlocked);
  }
  void refresh() override { RefreshHUDMonsterBadge(); }
  void onAllMenusClosed() override { RefreshHUDMonsterBadge(); }
  void RefreshHUDMonsterBadge();
};
[[maybe_unused]] const bool registeredAtStart = registerBadgeRules<MonsterBadges>();

void MonsterBadges::RefreshHUDMonsterBadge() {
  if (!GameLogic::Binder::GameState.Player) return;
  if (!isUnlocked(FeatureType::Monster_Collection)) return clear(HUD_MONSTERS_BADGE_ID);
  BadgeTypes type = None;
  for (auto& monster : player().collection.MonsterCollection) {
    if (GameLogic::MonsterUtils::CanSummonMonster(player(), monster.Id())) {
      type = Exclaimation;
      break;
    }
    if (GameLogic::MonsterUtils::CanAffordNextEnhancement(player(), monster)) type = Tick;
  }
  set(HUD_MONSTERS_BADGE_ID, {type});
}
}  // namespace
}  // namespace PlayerView
