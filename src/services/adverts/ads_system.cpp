#include "services/adverts/ads_system.h"

#include <algorithm>

#include "data/enums/feature_type.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/task_panel_item_type.h"
#include "data/localisation/time_formatter.h"
#include "engine/formats/text.h"
#include "online/platform/trivane_manager.h"
#include "player/binder.h"
#include "player/commands/claims.h"
#include "player/commands/execute.h"
#include "player/events/gameplay_events.h"
#include "player/events/shop_events.h"
#include "player/profile/feature_locker.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"
#include "services/adverts/advertising.h"
#include "services/binder.h"
#include "services/shop/fomo_store_system.h"

namespace Service {
using data::AdCategory, data::TaskPanelItemType;
using online::requests::IVIType;

namespace {
struct CategoryNames {
  AdCategory category{};
  AdPlacement placement{};
  TaskPanelItemType item{};
  IVIType type{};
};
// The first row is used for all categories that have no row of their own.
constexpr CategoryNames names[] = {
    {},
    {AdCategory::Store, AdPlacement::Store_IVI, {}, IVIType::Store},
    {AdCategory::CoinBonus, {}, TaskPanelItemType::GameBonusDrop, {}},
    {AdCategory::SingleRewardBonus, AdPlacement::In_Game_IVI, TaskPanelItemType::GameBonusDrop,
     IVIType::Single},
    {AdCategory::BundleRewardBonus, AdPlacement::In_Game_IVI, TaskPanelItemType::BundleGameBonusDrop,
     IVIType::Bundle},
    {AdCategory::DoubleEarnings, AdPlacement::In_Game_IVI, {}, IVIType::DoubleEarnings}};
const CategoryNames& categoryNames(AdCategory category) {
  const auto found = std::ranges::find(names, category, &CategoryNames::category);
  return found == std::end(names) ? names[0] : *found;
}

const online::UserIVIStateData& gifts() { return GameLogic::player().shop.IVIState; }
}  // namespace

AdPlacement AdEnumExtentions::GetPlacement(AdCategory category) { return categoryNames(category).placement; }
TaskPanelItemType AdEnumExtentions::GetTaskPanelItemType(AdCategory category) {
  return categoryNames(category).item;
}
IVIType AdEnumExtentions::GetIVIType(AdCategory category) { return categoryNames(category).type; }
AdCategory AdEnumExtentions::GetAdCategory(IVIType type) {
  if (type == IVIType::DoubleEarnings) return {};
  return std::ranges::find(names, type, &CategoryNames::type)->category;
}

// ---- Gifts at the edge of the screen

void AdsSystem::GameplayBonusState::Repeat() {
  Shown = false;
  isOffered = true;
  NextKills = GameLogic::player().progress.MinionsKilledSinceBoot + Data.RepeatKills();
  NextTimestamp = GameLogic::serverTime() + Data.RepeatDelay();
}

void AdsSystem::enabled() {
  on(GameLogic::gameplayEvents().GameStateInitialized, &AdsSystem::onGameStateInitialized);
  on(GameLogic::gameplayEvents().EnemyGroupKilled, &AdsSystem::refreshShownGifts);
  on(GameLogic::shopEvents().IVIStateUpdated, &AdsSystem::onIVIStateUpdated);
  on(AdWatchStarted, &AdsSystem::onAdWatchStarted);
  on(AdWatched, &AdsSystem::recordVideoResult);
}

void AdsSystem::onGameStateInitialized() {
  m_bonuses.clear();
  for (auto category :
       {AdCategory::CoinBonus, AdCategory::SingleRewardBonus, AdCategory::BundleRewardBonus}) {
    GameplayBonusState& bonus = m_bonuses.emplace_back();
    // Set the category even if GameplayBonusDatabase has no row for this gift: stateOf() finds gifts by their
    // category.
    bonus.Data.m_category = category;
    for (auto& row : GameLogic::database<data::GameplayBonusDatabase>()) {
      if (row.m_category == category) bonus.Data = row;
    }
    bonus.isOffered = hasReward(category);
    bonus.NextKills = GameLogic::player().progress.MinionsKilledSinceBoot + bonus.Data.StartKills();
    bonus.NextTimestamp = GameLogic::serverTime() + bonus.Data.StartDelay();
  }
  m_showingVideo = false;
  m_initialised = true;
}

AdsSystem::GameplayBonusState* AdsSystem::stateOf(AdCategory category) {
  const auto found =
      std::ranges::find(m_bonuses, category, [](auto& bonus) { return bonus.Data.m_category; });
  return found == m_bonuses.end() ? nullptr : &*found;
}

// Whether a gift of this kind can be offered. Free coins always can; the contents of all other gifts come
// from the server.
bool AdsSystem::hasReward(AdCategory category) {
  switch (category) {
    case AdCategory::CoinBonus: return true;
    case AdCategory::SingleRewardBonus: return !gifts().SingleRewardID.empty();
    case AdCategory::BundleRewardBonus: return !gifts().BundleRewardID.empty();
    case AdCategory::Store: return !gifts().StoreRewardID.empty();
    default: return false;
  }
}

bool AdsSystem::CheckBonusAvailable(const GameplayBonusState& bonus) const {
  if (!bonus.Enabled() || bonus.Shown) return bonus.Enabled();
  const AdCategory category = bonus.Data.m_category;
  return (category == AdCategory::CoinBonus || IsVideoAvailable(AdEnumExtentions::GetPlacement(category))) &&
         hasReward(category) && GameLogic::player().progress.MinionsKilledSinceBoot >= bonus.NextKills &&
         GameLogic::serverTime() >= bonus.NextTimestamp;
}

bool AdsSystem::CanDropOffer(AdCategory category) const {
  if (category == AdCategory::Store) return hasReward(category);
  return std::ranges::any_of(m_bonuses, [&](auto& bonus) {
    return bonus.Data.m_category == category && CheckBonusAvailable(bonus);
  });
}

void AdsSystem::refreshShownGifts() {
  if (!GameLogic::Binder::FeatureLocker->IsFeatureUnlocked(data::FeatureType::GameplayIVI)) return;
  for (auto& bonus : m_bonuses) bonus.Shown = CheckBonusAvailable(bonus);
}

int AdsSystem::countWaitingGifts(TaskPanelItemType item) const {
  return int(std::ranges::count_if(m_bonuses, [item](auto& bonus) {
    return bonus.Shown && bonus.Enabled() &&
           AdEnumExtentions::GetTaskPanelItemType(bonus.Data.m_category) == item;
  }));
}

std::string AdsSystem::debugTextOfGiftCountdown(AdCategory category) const {
  const auto bonus = std::ranges::find(m_bonuses, category, [](auto& one) { return one.Data.m_category; });
  if (bonus == m_bonuses.end()) return {};
  return StringUtils::Format(
      "Kills: {2} Seconds: {3} {0} {1}", bonus->Enabled() ? "Enabled" : "", bonus->Shown ? "Showing" : "",
      std::max(0, bonus->NextKills - GameLogic::player().progress.MinionsKilledSinceBoot),
      TimeFormatter::TimeToString(
          double(std::max<int64_t>(0, bonus->NextTimestamp - GameLogic::serverTime()))));
}

// Hides gifts that have no reward now. If such a gift gets a reward later, the gift appears only after a
// delay.
void AdsSystem::onIVIStateUpdated() {
  for (auto& bonus : m_bonuses) {
    const bool wasEnabled = bonus.Enabled();
    bonus.isOffered = hasReward(bonus.Data.m_category);
    if (!bonus.Enabled())
      bonus.Shown = false;
    else if (!wasEnabled)
      bonus.Repeat();
  }
  m_showingVideo = false;
}

void AdsSystem::ResetOffer(AdCategory category) {
  if (auto* bonus = stateOf(category)) bonus->Shown = bonus->isOffered = false;
  onIVIStateUpdated();
}

void AdsSystem::CHEAT_EnableOffer(AdCategory category) {
  auto* bonus = stateOf(category);
  if (bonus && hasReward(category)) bonus->Shown = bonus->isOffered = true;
}

// ---- Videos that the player watches for a gift

bool AdsSystem::Initialized() const {
  return m_initialised && Binder::System<Advertising>->CanRequestVideos();
}

bool AdsSystem::IsVideoAvailable(AdPlacement placement) const {
  const auto& platform = GameLogic::Binder::TrivaneManager;
  const auto adverts = Binder::System<Advertising>;
  return platform && platform->IsReady() && adverts &&
         adverts->IsVideoAvailable(std::string(nameOf(placement)));
}

AdCategory AdsSystem::GetShopPurchaseAdAvailable() const {
  const bool isThere = hasReward(AdCategory::Store) && IsVideoAvailable(AdPlacement::Store_IVI);
  return isThere ? AdCategory::Store : AdCategory::None;
}

void AdsSystem::recordVideoResult(const VideoResult& result) {
  auto* bonus = stateOf(result.Category);
  if (result.Success && bonus) ++bonus->ShowCount;
  if (!result.Success) m_showingVideo = false;
}

// ---- Rewards that the server chooses

int64_t AdsSystem::GetRefreshTimeStamp() const { return GameLogic::player().shop.EarliestRefresh(); }

// Requests new rewards for videos from the server. Returns false if this is not possible now.
bool AdsSystem::Refresh() {
  // Request nothing while the player looks at the shop: the reward that it offers for a video would change
  // before his eyes.
  const auto store = Binder::System<FOMOStoreSystem>;
  if (!m_initialised || m_showingVideo || m_request.running() || (store && store->isWatched.on()))
    return false;
  start(m_request, GameLogic::CmdRefreshIVIState());
  return true;
}
}  // namespace Service
