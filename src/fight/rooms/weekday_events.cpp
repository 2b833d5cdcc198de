#include "fight/rooms/weekday_events.h"

#include <cmath>

#include "engine/formats/dates.h"
#include "engine/formats/utf8.h"
#include "player/binder.h"
#include "player/tables/csv_row.h"
#include "player/time/server_time.h"

namespace GameLogic {
namespace {
constexpr int daysOfWeek = 7;

// Whether the event takes place on the day of this column. An empty cell means False.
bool takesPlaceOnDay(const CsvRow& row, size_t column) {
  const auto same = [&](std::string_view word) { return equalIgnoringCase(row.text(column), word); };
  if (!same("true") && !same("false") && !same("")) row.fail(column, "True or False");
  return same("true");
}

DungeonEvent readEvent(const CsvRow& row) {
  DungeonEvent event{.DungeonId = std::string(row.text(0)),
                     .CoinMultiplier = row.parseFloat(8),
                     .XpMultiplier = row.parseFloat(9),
                     .DropChanceMultiplier = row.parseFloat(10)};
  for (int day = 1; day <= daysOfWeek; ++day)
    event.Days[day % daysOfWeek] = takesPlaceOnDay(row, size_t(day));
  return event;
}
}  // namespace

int DungeonEvent::applyDropChanceMultiplier(int amount) const {
  return int(std::nearbyint(double(DropChanceMultiplier) * amount));
}

double DungeonEvent::getTimeRemaining() {
  const Date now = localDate(Binder::CommandProcessor->clock().utc);
  return 24. * 3600 - now.hour * 3600 - now.minute * 60 - now.second;
}

DungeonEventRules::DungeonEventRules() : DungeonEventRules(readCsvResource(source)) {}

DungeonEventRules::DungeonEventRules(const std::string& csv) {
  forEachCsvRow(csv, std::string(source) + ".csv",
                [this](const CsvRow& row) { m_events[std::string(row.text(0))].push_back(readEvent(row)); });
}

const DungeonEvent* DungeonEventRules::getEvent(std::string_view dungeonId, int weekday) const {
  const auto events = m_events.find(dungeonId);
  if (events == m_events.end()) return nullptr;
  const auto last = std::find_if(events->second.rbegin(), events->second.rend(),
                                 [weekday](auto& event) { return event.activeOnWeekday(weekday); });
  return last == events->second.rend() ? nullptr : &*last;
}

const DungeonEvent* DungeonEventRules::getActiveEventForDungeon(std::string_view dungeonId) const {
  return getEvent(dungeonId, TimeUtil::ToDateTime(double(serverTime())).weekday);
}
}  // namespace GameLogic
