#include "data/economy/missions.h"

#include <algorithm>
#include <stdexcept>

#include "data/economy/mission_names.h"
#include "data/economy/squad.h"
#include "data/tables/find.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/fields/numbers.h"

namespace data {
namespace {
char upperCaseLetter(char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 'a' + 'A') : c; }

// Throws if there are no missions for one of the player ranks: a player of that rank would get no new
// missions.
void checkMissionsForAllRanks(Resources& content) {
  const auto sets = content.table<MissionSetsData>(MissionSetsData::table);
  const PlayerLevelDatabase ranks(content.table<PlayerLevelData>(PlayerLevelData::table));
  for (int rank = 1; rank <= ranks.Levels(); ++rank) {
    const auto fits = [rank](auto& set) {
      return rank >= set.m_playerLevelMin && rank <= set.m_playerLevelMax;
    };
    if (std::ranges::none_of(sets, fits))
      throw std::runtime_error("no missions are for players of rank " + std::to_string(rank));
  }
}
const bool registeredAtStart = registerTableRule(MissionSetsData::table, checkMissionsForAllRanks);
}  // namespace

bool MissionGoal::parse(std::string_view text) {
  std::string member;
  bool begins = true;
  for (const char c : text) {
    if (c != '_') member += begins ? upperCaseLetter(c) : c;
    begins = c == '_';
  }
  const auto value = enumValue(namesOf(MissionKind{}), member);
  if (!value) return false;
  name = text;
  kind = static_cast<MissionKind>(*value);
  return true;
}

TextKey MissionGoal::description() const {
  std::string key = name;
  std::ranges::transform(key, key.begin(), upperCaseLetter);
  return "MISSION_" + key + "_DESC";
}

const MissionSetsData::MissionRewardData* findMission(const MissionSetsData& set, std::string_view name,
                                                      int indexIfUnnamed) {
  // Prefer the name: the index may have changed since the profile was saved. Only old profiles have no name.
  if (!name.empty()) return findBy(set.m_missions, &MissionSetsData::MissionRewardData::m_missionId, name);
  return indexIfUnnamed >= 0 && indexIfUnnamed < std::ssize(set.m_missions)
             ? &set.m_missions[static_cast<size_t>(indexIfUnnamed)]
             : nullptr;
}
}  // namespace data

namespace App::ConfigMeta {
std::vector<std::string> GetActiveMissionsIds() {
  std::vector<std::string> ids;
  for (auto& mission : MISSIONS) {
    if (mission.Enabled) ids.push_back(mission.Id);
  }
  return ids;
}
double GetMissionRequirement(std::string_view missionId, int difficultyIndex) {
  const auto* mission = data::findBy(MISSIONS, &MissionConfig::Id, missionId);
  if (!mission || mission->Difficulty.empty()) return 1;
  return mission->Difficulty[size_t(difficultyIndex) % mission->Difficulty.size()];
}
bool IsMissionIdActive(std::string_view missionId) {
  const auto* mission = data::findBy(MISSIONS, &MissionConfig::Id, missionId);
  return mission && mission->Enabled;
}
}  // namespace App::ConfigMeta

namespace App::ConfigMissions {
std::string GetMissionRewardTitle(const std::optional<std::string>& titleInShop, double diamonds) {
  if (!titleInShop) return diamonds > 0 ? numberText(diamonds) : "";
  std::string title = *titleInShop;
  std::erase(title, '+');
  return titleInShop->empty() ? "1" : title;
}
}  // namespace App::ConfigMissions
