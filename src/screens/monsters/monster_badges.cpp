// Shows a badge on the collection's button while the player can summon a new monster or pay for a step of
// evolution. At the start of a new run, steps of evolution get no badge.
#include "data/enums/feature_type.h"
#include "player/binder.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/game_state.h"
#include "player/monsters/monsters.h"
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
    refreshAfter(GameLogic::gameplayEvents().GameplayStarted, GameLogic::gameplayEvents().RoomCompleted);
    refreshAfter(collection.MonsterSummoned, collection.EvoMaterialsGained, collection.MonsterLevelUp,
                 collection.MonsterEvoUp, collection.MonsterEvoTierUp,
                 GameLogic::playerEvents().PotionsGained, GameLogic::playerEvents().FeatureUnlocked);
  }
  void refresh() override { RefreshHUDMonsterBadge(); }
  void onAllMenusClosed() override { RefreshHUDMonsterBadge(); }
  void RefreshHUDMonsterBadge();
};
[[maybe_unused]] const bool registeredAtStart = registerBadgeRules<MonsterBadges>();

// Whether a new run has just begun. The squad then passes one known district after the other, and the player
// should watch that before he evolves monsters.
bool hasRunJustBegun() {
  constexpr int firstDistricts = 10;
  const auto& progress = player().progress;
  return progress.hasRetired() && !player().IsInBossHunt() && progress.getCurrentFloor() < firstDistricts;
}

void MonsterBadges::RefreshHUDMonsterBadge() {
  if (!GameLogic::Binder::GameState.Player) return;
  if (!isUnlocked(FeatureType::Monster_Collection)) return clear(HUD_MONSTERS_BADGE_ID);
  BadgeTypes type = None;
  for (auto& monster : player().collection.MonsterCollection) {
    if (GameLogic::CanSummonMonster(player(), monster.Id())) {
      type = Exclaimation;
      break;
    }
    if (!hasRunJustBegun() && GameLogic::CanEnhance(player(), monster)) type = Tick;
  }
  set(HUD_MONSTERS_BADGE_ID, {type});
}
}  // namespace
}  // namespace PlayerView
