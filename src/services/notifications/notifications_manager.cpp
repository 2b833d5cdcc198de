#include "services/notifications/notifications_manager.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "data/balance/config_meta.h"
#include "data/balance/curves.h"
#include "data/localisation/localisation_utility.h"
#include "engine/device/application.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/binder.h"
#include "player/missions/missions.h"
#include "player/profile/gates.h"
#include "player/tables/database.h"
#include "player/time/server_time.h"

namespace Service {
using data::NotificationType;
using GameLogic::player;
using Pending = std::vector<NotificationsManager::PendingNotification>;

namespace {
// Adds a notification of this kind for the time `utc`, unless the kind is disabled.
void addNotification(Pending& pending, NotificationType kind, double utc) {
  const auto* data = data::GetNotificationDefintion(kind);
  if (!data || !data->m_enabled) return;
  pending.push_back({data->m_priority,
                     data->m_stack,
                     {.Identifier = data->m_id,
                      .Icon = "icon_r",
                      .Title = data::L(data->Title()),
                      .Message = data::L(data->Description()),
                      .ScheduledTime = utc,
                      .DeepLink = data->m_deepLink,
                      .AndroidNotificationIdentifier = data->m_stack,
                      .AndroidChannel = data->m_channel}});
}

Pending pendingNotifications(double now) {
  constexpr double least = NotificationsManager::MINIMUM_SECONDS_FOR_NOTIFICATION;
  constexpr double week = 7 * 24 * 60 * 60;
  const auto until = [](double moment) { return std::trunc(moment) - double(GameLogic::serverTime()); };
  const auto& shop = player().shop;
  const double shelf = until(double(shop.FOMOState.NextRefreshTimeStamp));
  const double summon = until(shop.NextGachaTimeStamp);
  Pending pending;
  if (shelf >= least) addNotification(pending, NotificationType::FOMORefresh, now + shelf);
  if (summon >= least) addNotification(pending, NotificationType::FreeGacha, now + summon);
  const auto& missions = player().progress.CurrentMissionSet;
  if (missions) {
    const double left = until(missions->EndTime);
    if (left > least && left <= week) addNotification(pending, NotificationType::NewMissions, now + left);
  }
  if (const auto earnings = secondsUntilEarningsAreWorthIt())
    addNotification(pending, NotificationType::OfflineEarnings, now + *earnings);
  return pending;
}
}  // namespace

std::optional<double> secondsUntilEarningsAreWorthIt() {
  constexpr double shortest = 8 * 60 * 60;
  // Offline earnings are worth a notification when they pay for the lowest squad stat up to this many levels
  // higher.
  constexpr int levels = 9;
  const auto run = GameLogic::activeRun();
  if (!passiveProgressUnlocked(player()) || !run) return {};
  const auto& stats = player().squad.Stats;
  const auto stat = stats.GetLowestSquadStat();
  double cost = 0;
  for (int more = 1; more <= levels; ++more)
    cost += stats.CostToLevelUp(stat, stats.GetStatLevel(stat) + more);
  if (std::isinf(cost)) return shortest;
  const auto& coins = GameLogic::database<data::DistrictSoftCurrencyDatabase>();
  const auto* tier = coins.GetTierForLevel(run->Floor);
  const double ofOne = App::ConfigMeta::MinionCoinDropCurve(coins, run->Floor);
  if (!tier || ofOne <= 0) return {};
  const double kills = std::min(cost / ofOne, double(tier->m_offlineMaxEnemyKills));
  return std::max(shortest, kills * double(tier->m_offlineSecondsPerKill) +
                                double(App::ConfigMeta::PASSIVE_COIN_GAIN_CEREMONY_COOLDOWN_SECONDS));
}

void NotificationsManager::enabled() {
  on(application().paused, &NotificationsManager::onPaused);
  on(application().quitting, &NotificationsManager::RefreshNotifications);
  platform::pushNotifications().RegisterDevice();
}

std::vector<platform::LocalNotification> NotificationsManager::chooseToSchedule(Pending pending) {
  std::ranges::stable_sort(pending, {}, [](auto& one) { return one.Notification.ScheduledTime; });
  std::vector<platform::LocalNotification> chosen;
  // For each group of notifications (`Stack`), the highest priority so far. A group has no entry if all its
  // priorities were below 0.
  std::map<int, int> highestPriority;
  for (auto& [priority, stack, notification] : pending) {
    const auto before = highestPriority.find(stack);
    if (priority >= 0 && before != highestPriority.end() && before->second > priority) continue;
    if (priority >= 0) highestPriority[stack] = priority;
    chosen.push_back(std::move(notification));
  }
  return chosen;
}

void NotificationsManager::RefreshNotifications() {
  if (!GameLogic::Binder::GameState.Player) return;
  auto& phone = platform::localNotifications();
  if (!phone.Scheduled.empty()) ClearNotifications();
  for (auto& chosen : chooseToSchedule(pendingNotifications(clock().utc))) phone.ScheduleNotification(chosen);
}

void NotificationsManager::ClearNotifications() {
  using enum NotificationType;
  platform::localNotifications().CancelAllNotifications();
  for (const auto kind : {FOMORefresh, FreeGacha, OfflineEarnings, NewMissions}) CancelNotification(kind);
  platform::localNotifications().BadgeNumber = 0;
}

void NotificationsManager::CancelNotification(NotificationType kind) {
  if (const auto* data = data::GetNotificationDefintion(kind))
    platform::localNotifications().CancelNotification(data->m_id);
}
}  // namespace Service
