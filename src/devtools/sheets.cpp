#include "devtools/sheets.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <stdexcept>

#include "core/root/binder.h"
#include "data/config/app.h"
#include "data/economy/materials.h"
#include "data/economy/missions.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation_utility.h"
#include "data/tables/remote_balancing.h"
#include "devtools/commands.h"
#include "devtools/log_manager.h"
#include "engine/formats/dates.h"
#include "engine/formats/text.h"
#include "fight/characters/character_instance.h"
#include "fight/characters/character_sheet.h"
#include "fight/characters/timed_effects.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/game_state.h"
#include "player/missions/missions.h"
#include "player/monsters/monster_utils.h"
#include "player/prestige/prestige_utils.h"
#include "player/profile/district_utils.h"
#include "player/profile/hero_stats.h"
#include "player/profile/player.h"
#include "player/time/server_time.h"
#include "services/accounts/cloud_save_system.h"
#include "services/adverts/ads_system.h"
#include "services/analytics/attribution_manager.h"
#include "services/binder.h"

namespace DebugView {
using namespace GameLogic;
using data::BaseStat;

namespace {
const Sheet* s_open = nullptr;

template <class... Values>
std::string row(std::string_view format, const Values&... values) {
  return StringUtils::Format(format, values...) + "\n";
}

// ---- Debug text about the monster that fights

constexpr BaseStat stats[] = {BaseStat::AttackDamage,
                              BaseStat::AttackSpeed,
                              BaseStat::CritChance,
                              BaseStat::CritDamage,
                              BaseStat::MaxHealth,
                              BaseStat::MovementSpeed,
                              BaseStat::SoftCurrencyForDestroying,
                              BaseStat::Experience,
                              BaseStat::SkillArmour,
                              BaseStat::SkillDamage,
                              BaseStat::SplashDamage,
                              BaseStat::SplashDamageRadius,
                              BaseStat::FootstepDamage,
                              BaseStat::DodgeChance};
constexpr BaseStat boostedStats[] = {BaseStat::AttackDamage, BaseStat::CritDamage, BaseStat::MaxHealth,
                                     BaseStat::SkillDamage};
constexpr BaseStat familyStats[] = {BaseStat::AttackDamage, BaseStat::MaxHealth, BaseStat::SkillDamage};

// Returns a row with the stat's name. The spaces between the columns keep numbers apart that are too wide.
template <class... Values>
std::string statRow(BaseStat stat, const Values&... values) {
  std::string text = StringUtils::Format("{0,-20}", std::string(nameOf(stat).substr(0, 18)));
  ((text += StringUtils::Format("{0,9:N2} ", values)), ...);
  return text + "\n";
}
std::string headRow(std::string_view second, std::string_view third = "", std::string_view fourth = "") {
  return "\n" + row("{0,-20}{1,9} {2,9} {3,9}", "Name:", second, third, fourth);
}

// Returns how much squad stats, skills, perks and a frenzy change a stat: a factor, or an amount for chances.
double variableBonus(const CharacterInstance& monster, BaseStat stat) {
  const double squad = player().squad.Stats.GetBuffForStat(stat);
  const StatFactors factors = GetSummedBuffs(monster, stat);
  return isChance(stat) ? squad - 1 + factors.sumOfChanges() : squad * factors.factor();
}

std::string DebugMonsterStatsText() {
  const auto fights = activeMonster();
  if (!fights || !fights->MonsterInstanceData) return "no monster fights now";
  const MonsterInstanceData& monster = *fights->MonsterInstanceData;
  std::string text = row("Monster Stats for {0} (Current Active Monster)\n", monster.Id());
  constexpr auto growth = "{0,-5}{1,-5}{2,-5}{3,-20}";
  text += row(growth, "Lv", "Enh", "Evo", "Category") +
          row(growth, monster.Level, monster.EvoEnhancement(), monster.EvoTier(), monster.Category());

  text += "\nFinal stats (includes buffs/bonuses)" + headRow("Permanent:", "Variable:", "Final:");
  for (const auto stat : stats)
    text +=
        statRow(stat, monster.GetPermanentStat(stat), variableBonus(*fights, stat), fights->GetStat(stat));

  text += "\nBuffs (Prestige/Boss Hunt)" + headRow("Buffs:");
  for (const auto stat : boostedStats)
    text += statRow(stat, PrestigeUtils::GetPrestigeBuffBonus(player(), stat));

  text += "\n" + row("Monster Category: {0}", monster.Category()) +
          row("City Bonus: {0}", std::string(DistrictUtils::GetCurrentCityCategory(player())));
  text += headRow("Category:", "CityBonus:", "Squad:").substr(1);
  for (const auto stat : familyStats)
    text += statRow(stat, monster.GetCategoryBonus(stat), monster.GetCityBonus(stat),
                    MonsterUtils::GetSquadMultipler(player(), stat));

  text += "\nBase/Core" + headRow("Base Stat:", "Permanent:");
  for (const auto stat : stats)
    text += statRow(stat, monster.GetBaseStat(stat), monster.GetPermanentStat(stat));
  return text;
}

// ---- Debug texts about the player

std::string DebugPlayerStatsText() {
  constexpr auto two = "{0,-26}{1,9}", three = "{0,-26}{1,9}{2,9}";
  const Player& player = GameLogic::player();
  const auto left = splitDuration(std::max(0., player.shop.NextGachaTimeStamp - double(serverTime())));
  std::string text =
      row(two, "Level:", player.progress.Rank) + row(two, "Prestige Level:", player.progress.PrestigeLevel) +
      row(two, "LastCompletedDistrict:", player.progress.LastCompletedDistrict) +
      row(two, "Current Floor:", player.progress.getCurrentFloor()) +
      row(two, "Missions Complete:", player.progress.CompletedZQTMissions) +
      row(two, "Next Gacha:",
          StringUtils::Format("({0}m {1}s) {2}", left.days * 1440 + left.hours * 60 + left.minutes,
                              left.seconds,
                              formatDate(localDate(double(player.shop.NextGachaTimeStamp)), "HH:mm")));
  text += "\nResources\n\n";
  for (const auto& [name, type] : namesOf(data::ResourceType{}))
    text +=
        row("{0,-26}{1,9:N0}", std::string(name), player.wallet.getResourceAmount(data::ResourceType(type)));
  text += "\nEvo Material\n\n";
  for (auto& [monster, parts] : player.wallet.MonsterEvoMaterials) {
    text += monster + ": ";
    for (int slot = 0; const auto tier : data::EvoMaterials::tiers)
      text += StringUtils::Format("[{0}/{1}] ", slot++, parts[tier]);
    text += "\n";
  }
  text += "\nPrestige Buff Levels (name, level, buff value)\n\n";
  for (auto& [buff, levels] : player.collection.PrestigeBuffs) {
    double sum = 0;
    for (auto& level : levels) sum += double(level.Value);
    text += row(three, buff, int(levels.size()), sum);
  }
  return text;
}

// Returns the player's statistics as text, such as the coins that he has earned.
std::string statisticsSheet() {
  const Progress& progress = GameLogic::player().progress;
  const HeroStats& ever = *progress.CumulativeHeroStats;
  const auto now = statisticsRows(*progress.NonCumulativeHeroStats);
  std::string text = row("{0,-26}{1,14}{2,14}", "", "Now", "Ever");
  for (size_t i = 0; auto& [label, value] : statisticsRows(ever, progress.PrestigeLevel))
    text += row("{0,-26}{1,14}{2,14}", label, now[i++].value, value);
  if (const auto monster = GameLogic::activeMonster()) {
    const auto values = GameLogic::defenseAttributesToRichTextFormattedStringList(*monster);
    for (size_t i = 0; i < values.size(); ++i)
      text += row("{0,-26}{1,14}", data::L(GameLogic::DEFENSE_STAT_HEADERS[i]), values[i]);
  }

  text += "\n" + row("{0,-26}{1,8}{2,12}{3,8}{4,8}", "Skill", "Used", "Damage", "Beaten", "Boxes");
  const auto of = [](auto& counts, auto& key) { return counts.contains(key) ? counts.at(key) : 0; };
  for (auto& [skill, damage] : ever.SkillDamageCounts)
    text += row("{0,-26}{1,8}{2,12:N0}{3,8}{4,8}", skill, of(ever.SkillActivationCounts, skill), damage,
                of(ever.SkillMinionKills, skill), of(ever.SkillDungeonBoostBoxDestructionCounts, skill));
  text += "\n";
  for (auto& [type, count] : ever.CharacterTypeKillCounts)
    text += row("{0,-26}{1,8}", "Beaten " + std::string(nameOf(type)), count);
  for (auto& [type, count] : ever.ChestsByType)
    text += row("{0,-26}{1,8}", "Opened " + std::string(nameOf(type)), count);
  for (auto& [item, count] : ever.InspectionsByItem) text += row("{0,-26}{1,8}", "Looked at " + item, count);
  return text;
}

std::string DebugMissionStats() {
  const auto& progress = GameLogic::player().progress;
  if (!progress.CurrentMissionSet) return "the player has no missions";
  const MissionSet& set = *progress.CurrentMissionSet;
  const auto left = splitDuration(double(std::max<int64_t>(0, TimeLeft(set))));
  std::string text = row("Current Set: {0} - Expires in {1}:{2:00}:{3:00}", set.Id,
                         left.days * 24 + left.hours, left.minutes, left.seconds);
  for (auto& mission : set.Instances) {
    const int share = int(std::floor(GetMissionProgress(progress, mission).share * 100));
    std::string bar(10, '_');
    std::fill_n(bar.begin(), std::min(10, share / 10 + 1), '#');
    text += "\n" + row("Mission: {0}", std::string(mission.Mission->m_goalID)) +
            row("Progress: {0}%", share) + bar + "\n" +
            row("Reward Claimed: {0}", mission.RewardClaimed ? "Yes" : "No");
  }
  return text;
}

// ---- Other debug texts, and showing or hiding a text

// Counts this frame, and returns the frames per second. The count begins anew each half second. After a long
// frame, it goes on until the next half second is full, so that the frame lowers only one value.
std::string FPSCounter() {
  constexpr double period = 0.5;
  using Real = std::chrono::steady_clock;
  const double now = std::chrono::duration<double>(Real::now().time_since_epoch()).count();
  static double last = now, next = now + period, rate = 0;
  static int frames = 0;
  ++frames;
  if (now >= next) {
    rate = std::exchange(frames, 0) / (now - last);
    next += std::ceil((now - next) / period) * period;
    last = now;
  }
  return row("{0:F2} fps", rate);
}

std::string logSheet(bool onlyTrouble) {
  std::string text;
  for (auto& message : onlyTrouble ? logManager().GetMessages() : logManager().latestMessages()) {
    constexpr const char* colours[] = {"8FD6FF", "FFC62E", "FF7334"};
    if (onlyTrouble && message.line.severity == Severity::Info) continue;
    text += "<color=#" + std::string(colours[int(message.line.severity)]) + ">" +
            StripColourTags(message.line.text) + "</color>\n";
  }
  return text.empty() ? "nothing yet" : text;
}

std::string versionSheet() {
  std::string text = row("AppVersion: {0}", std::string(App::ConfigApp::BundleVersion())) +
                     row("BalancingDataVersion: {0}", data::RemoteBalancingManager::BalancingDataVersion) +
                     row("PatchDataVersion: {0}", data::RemoteBalancingManager::version().text());
  if (!GameLogic::Binder::GameState.Player) return text;
  const auto& platform = *GameLogic::Binder::TrivaneManager;
  const std::string& server = GameLogic::Binder::OnlineServiceManager->ServerOrigin;
  return text +
         row("TrivaneNetwork: {0}",
             std::string(nameOf(online::serverEnvironmentInAddress(platform.address())))) +
         row("AppServerNetwork: {0}", std::string(nameOf(online::serverEnvironmentInAddress(server)))) +
         row("QuillfenPlus: {0}", platform.identity.TrivaneID()) +
         row("ZQT Id: {0}", GameLogic::player().UserID) +
         row("ZQT Server URL: {0}", server.empty() ? "in this program" : server);
}

constexpr Sheet sheets[] = {{"frames", "frames per second", FPSCounter},
                            {"monster", "all numbers of the monster that fights", DebugMonsterStatsText},
                            {"player", "what the player has, and how far he is", DebugPlayerStatsText},
                            {"statistics", "what the player has done", statisticsSheet},
                            {"missions", "the progress of each mission", DebugMissionStats},
                            {"services", "gifts for videos, and accounts", servicesSheetText},
                            {"trouble", "the log's warnings and errors", [] { return logSheet(true); }},
                            {"log", "the last 30 lines of the log", [] { return logSheet(false); }},
                            {"build", "versions of the program and of the tables", versionSheet}};

void toggleNamedDebugSheet(const ScriptLine& line) { toggleDebugSheet(line.word(1, "a sheet")); }
[[maybe_unused]] const bool registeredAtStart =
    addRefusableCommands({{"sheet", "frames|monster|player|statistics|missions|services|trouble|log|build",
                           "shows a text with figures over the fight, or hides it", toggleNamedDebugSheet}});
}  // namespace

std::string servicesSheetText() {
  const Player& player = GameLogic::player();
  const auto& videos = player.shop.IVIState;
  // Returns the seconds until this server time; below 0 if it has passed.
  const auto until = [](int64_t time) { return time - serverTime(); };
  const auto adverts = Service::Binder::System<Service::AdsSystem>;
  std::string text = row("KillsSinceBoot: {0}", player.progress.MinionsKilledSinceBoot);
  for (auto& [name, category] : {std::pair("Coin", data::AdCategory::CoinBonus),
                                 std::pair("Single", data::AdCategory::SingleRewardBonus),
                                 std::pair("Bundle", data::AdCategory::BundleRewardBonus)})
    text += row("{0}: {1}", name, adverts->debugTextOfGiftCountdown(category));
  text += row("Bundle next refresh: {0}", until(videos.BundleNextRefreshTimeStamp)) +
          row("Store next refresh: {0}", until(videos.StoreNextRefreshTimeStamp)) +
          row("Counter next refresh: {0}", until(videos.CounterRefreshTimeStamp)) +
          row("TotalClaimedCount: {0}", videos.TotalClaimedCount);
  if (adverts->ServerRequestActive()) text += "<color=red>REFRESHING</color>\n";
  if (const auto from = Service::Binder::System<Service::AttributionManager>) {
    if (!from->ConversionError.empty())
      text += row("The source of the player is unknown: {0}", from->ConversionError);
    if (!from->AttributionLink.empty()) text += row("Opened by {0}", from->AttributionLink);
    if (!from->AttributionError.empty())
      text += row("No advert has opened the game: {0}", from->AttributionError);
  }
  if (const auto saves = Service::Binder::System<Service::CloudSaveSystem>) {
    text += "Cloud Profiles\n";
    if (saves->LocalProfile()) text += row("Local: {0}", debugTextOfCloudProfile(*saves->LocalProfile()));
    if (saves->ServerProfile()) text += row("Server: {0}", debugTextOfCloudProfile(*saves->ServerProfile()));
  }
  return text;
}

const Sheet* shownDebugSheet() { return s_open; }
void toggleDebugSheet(const std::string& name) {
  if (!App::ConfigApp::CHEAT_CONSOLE_ENABLED && !App::ConfigApp::CHEAT_POPUP_ENABLED)
    throw std::runtime_error("sheets are only shown with --cheats");
  const auto found = std::ranges::find(sheets, name, &Sheet::name);
  if (found == std::end(sheets)) {
    std::string known;
    for (auto& sheet : sheets) known += std::string(" ") + sheet.name;
    throw std::runtime_error("there is no sheet '" + name + "'; there are:" + known);
  }
  s_open = s_open == found ? nullptr : found;
}
}  // namespace DebugView
