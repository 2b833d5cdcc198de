#include "data/tables/remote_balancing.h"

#include <algorithm>
#include <set>
#include <stdexcept>

#include "data/economy/mission_names.h"
#include "data/economy/missions.h"
#include "data/economy/rewards.h"
#include "data/localisation/string_tables.h"
#include "data/looks/menus.h"
#include "data/tables/archive.h"
#include "data/tables/database_system.h"
#include "data/tables/ids.h"
#include "engine/content/check.h"
#include "engine/content/did_you_mean.h"
#include "engine/system/log.h"

namespace data {
namespace {
Version loadedVersion;

constexpr std::string_view dataFolder = "Data/";
// Tables from which a download must not remove rows. Otherwise players could lose, for example, monsters that
// they own.
constexpr std::string_view owned[] = {MonsterId::referencedKind(),
                                      PetId::referencedKind(),
                                      PerkId::referencedKind(),
                                      "Data/DatabaseObjects/ItemsWeaponDatabase",
                                      "Data/DatabaseObjects/ItemsArmorDatabase",
                                      "Data/DatabaseObjects/ItemsCloakDatabase",
                                      "Data/DatabaseObjects/PrestigeBuffOrderDatabase",
                                      "Data/DatabaseObjects/SquadStatUpgradeDatabase",
                                      "Data/DatabaseObjects/MissionSetsDatabase",
                                      "Data/DatabaseObjects/MissionsDatabase",
                                      "Data/DatabaseObjects/OneOffRewardDatabase",
                                      "Data/DatabaseObjects/LetterDatabase",
                                      "Data/DatabaseObjects/BossHuntCalendarDatabase",
                                      "Data/DatabaseObjects/LocalOfferDatabase",
                                      "Data/DatabaseObjects/LimitedTimeOfferDatabase",
                                      "Data/DatabaseObjects/ProductDatabase",
                                      "Data/DatabaseObjects/CostDatabase",
                                      "Data/DatabaseObjects/RewardsDatabase"};

// Tables that must not be empty: the game or its server would fail without a row.
constexpr std::string_view neverEmpty[] = {"Data/DatabaseObjects/City/DistrictDatabase",
                                           "Data/DatabaseObjects/BossHuntCitiesDatabase",
                                           "Data/DatabaseObjects/BossHuntBuffGachaPoolDatabase",
                                           "Data/DatabaseObjects/PrestigeDistrictMilestoneDatabase",
                                           "Data/DatabaseObjects/PrestigeMissionMilestoneDatabase",
                                           "Data/DatabaseObjects/GachaBracketDatabase",
                                           "Data/DatabaseObjects/GachaContentsMaterialsDatabase"};

void expectAllRows(const Resources& before, const Resources& after, std::string_view table) {
  const auto now = sortedRowNamesIn(after, table);
  for (auto& name : sortedRowNamesIn(before, table)) {
    if (!now.contains(name))
      throw std::runtime_error(std::string(table) + " lacks " + name + ", which players may have");
  }
}

// Throws if a mission set lacks a mission that is built into the game: players may be doing that mission
// today.
void expectNoMissionRemoved(Resources& before, Resources& after) {
  const MissionSetsDatabase now(after.table<MissionSetsData>(MissionSetsData::table));
  for (auto& set : before.table<MissionSetsData>(MissionSetsData::table)) {
    for (auto& mission : set.m_missions) {
      if (!findMission(*now.GetDefinitionByStringId(set.m_id), mission.m_missionId, 0))
        throw std::runtime_error(std::string(MissionSetsData::table) + "/" + set.m_id + " lacks " +
                                 mission.m_missionId + ", which players may have done today");
    }
  }
}

std::vector<std::string_view> replaceableTables() {
  auto tables = replaceableResources();
  std::erase(tables, MenuDatabase::table);
  return tables;
}

Archive readTables(std::string_view archive, const std::function<void(std::string)>& warn) {
  Archive tables = archive.empty() ? Archive() : readArchive(archive);
  const auto known = replaceableTables();
  std::erase_if(tables, [&](auto& table) {
    if (std::ranges::count(known, table.first)) return false;
    warn("nothing reads " + table.first + didYouMean(table.first, known));
    return true;
  });
  return tables;
}
}  // namespace

std::unique_ptr<Resources> mergeContent(Resources& builtIn, const SentContent& sent,
                                        const std::function<void(std::string)>& warn) {
  Archive given = readTables(sent.tables, warn);
  const bool hasTables = !given.empty();
  if (!sent.texts.empty()) given.merge(mergeTexts(builtIn, readArchive(sent.texts), warn));
  auto merged = std::make_unique<Resources>(builtIn, given);
  if (!hasTables) return merged;
  for (const auto table : neverEmpty) {
    if (rowNamesIn(*merged, table).empty()) throw std::runtime_error(std::string(table) + " has no rows");
  }
  for (const auto table : owned) expectAllRows(builtIn, *merged, table);
  expectNoMissionRemoved(builtIn, *merged);
  if (const auto problems = checkContent(*merged, dataFolder, warn); !problems.empty())
    throw std::runtime_error(problems.front());
  return merged;
}

std::vector<std::string> warningsAboutUnusedTexts(Resources& builtIn, Resources& merged) {
  const auto& english = Languages().front();
  Dictionary before(builtIn), now(merged);
  std::vector<std::string_view> known;
  for (auto& [key, text] : before.of(english)) known.push_back(key);
  std::set<std::string> added;
  for (auto& [key, text] : now.of(english)) {
    if (!before.find(english, key)) added.insert(key);
  }
  std::vector<std::string> all;
  if (added.empty()) return all;
  const auto asked = namesUsedIn(merged, "text", dataFolder);
  for (auto& key : added) {
    if (!asked.contains(key)) all.push_back("no table asks for the text " + key + didYouMean(key, known));
  }
  return all;
}

Version RemoteBalancingManager::version() { return loadedVersion; }

void RemoteBalancingManager::LoadRemoteBalancingData(const SentContent& sent, std::string_view version) {
  m_downloaded.reset();
  const auto newVersion = Version::read(version);
  try {
    if (!version.empty() && !newVersion) throw std::runtime_error(std::string(version) + " is no version");
    m_downloaded = mergeContent(m_builtIn, sent, logWarning);
  } catch (const std::exception& error) {
    return logError("The downloaded tables and texts are not used: " + std::string(error.what()));
  }
  if (newVersion) loadedVersion = *newVersion;
  OnBalancingDataUpdated();
}
}  // namespace data
