#include "services/analytics/tracking.h"

#include <algorithm>
#include <ctime>

#include "core/root/binder.h"
#include "data/economy/missions.h"
#include "data/enums/resource_type.h"
#include "data/skills/skill_tables.h"
#include "online/game/online_service_manager.h"
#include "platform/device/crash_log.h"
#include "platform/device/parameters.h"
#include "platform/storage/key_value_storage.h"
#include "player/binder.h"
#include "player/commands/claims.h"
#include "player/events/collection_events.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/profile/player.h"
#include "services/adverts/ads_system.h"
#include "services/analytics/attribution_manager.h"
#include "services/analytics/call_to_action.h"
#include "services/analytics/money.h"
#include "services/binder.h"

namespace Service {
using data::ResourceType;
using GameLogic::player;

namespace {
// ---- The player, and values that this device stores about him
constexpr auto completedVideos = "ov:IVIsCompleted", storyDistrict = "CampaignDistrict";

int stored(const char* key, int otherwise) {
  return platform::storage().TryGetValue<int32_t>(key).value_or(otherwise);
}
void store(const char* key, int value) {
  auto& storage = platform::storage();
  storage.SetValue(key, value);
  storage.Flush();
}

bool hasPlayer() { return GameLogic::Binder::GameState.Player != nullptr; }

namespace DistrictTrackingHelper {
// Returns the index of the last completed district of the story, from 0, even during a hunt; -1: none.
int GetDistrictReached() {
  const bool isHere = hasPlayer() && !player().IsInBossHunt();
  return isHere ? player().progress.LastCompletedDistrict : stored(storyDistrict, -1);
}
// Stores this district, for the time when the player is in a hunt.
void SetDistrictReached() { store(storyDistrict, GetDistrictReached()); }
}  // namespace DistrictTrackingHelper

// ---- Reports about lessons, the game's start, monsters and missions

// Reports a step of the lessons or of the game's start. Callers report each step only once, and in order.
void reportStep(const char* funnel, int progression, int version) {
  platform::ZQTLogger::CrashReport::SetKeyValue(funnel, std::to_string(version));
  AnalyticEvent event{funnel};
  send(event.add("Progression", progression).add("Version", version));
}

AnalyticEvent levelUp(const GameLogic::MonsterInstanceData& monster, const char* subject,
                      const char* status) {
  AnalyticEvent event{"Level Up"};
  event.add("Subject", monster.Id())
      .add("SubjectType", subject)
      .add("Status", status)
      .add("SubjectEvoTier", monster.EvoEnhancement());
  return event;
}
void reportMonsterStats(const GameLogic::MonsterInstanceData& monster, const char* status) {
  send(levelUp(monster, "MonsterStats", status).add("Level", monster.Level + 1));
}

std::string idOf(const GameLogic::MissionInstance& mission) {
  return player().progress.CurrentMissionSet->Id + "_" + mission.Mission->m_goalID;
}
void reportMission(const char* action, const std::string& id) {
  AnalyticEvent event{"Progress"};
  send(event.add("ProgressionType", action).add("ProgressionSubType", "Regular").add("ProgressAchieved", id));
}
}  // namespace

// ---- Listening to events, data about the player, and steps of the lessons and of the game's start

void Tracking::enabled() {
  const auto analytics = Binder::System<Analytics>;
  on(analytics->Describing, &Tracking::addPlayerFields);
  on(analytics->SessionStateChanged, &Tracking::onSessionStateChanged);
  on(App::Binder::EventBus.LoadStepReached, &Tracking::onLoadStep);
  on(App::Binder::EventBus.OnBeginHardReset, &Tracking::onBeginHardReset);
  listenToServers();
  listenToPlayer();
}

void Tracking::onBeginHardReset() { DistrictTrackingHelper::SetDistrictReached(); }

void Tracking::addPlayerFields(AnalyticEvent* event) {
  if (!hasPlayer()) return;
  if (!event->find("ov:LevelEnds"))
    event->add("ov:LevelEnds", DistrictTrackingHelper::GetDistrictReached() + 1);
  event->add("ov:LevelStarts", 0)
      .add("ov:PlayerProgress", player().progress.Rank)
      .add("ov:WorldProgress", player().progress.PrestigeLevel)
      .add("ov:LevelProgress", "n/a")
      .add("ov:BestOnlineTier", 0)
      .add("ov:IVIsCompleted", stored(completedVideos, 0))
      .add("OnlineTier", 0)
      .add("NUF_Step", stored(EventIDs::FUNNEL_NUF, -1));
}

void Tracking::onSessionStateChanged(AnalyticsSession::State state) {
  const bool hasBegun = state == AnalyticsSession::State::Started;
  if (hasBegun && !Binder::System<Analytics>->Session().HasColdBooted()) sendPlayerInfo();
}

void Tracking::sendPlayerInfo() {
  const auto& device = platform::parameters();
  AnalyticEvent event{"User Info", false};
  event.add("Timezone", tzname[0]).add("Device", device.DeviceName).add("FormFactor", device.DeviceType);
  Binder::System<AttributionManager>->AttachCommonSegmentationParams(&event);
  Analytics::addAccountAndAdvertisingId(event);
  if (hasPlayer()) event.add("ZQTID", std::to_string(player().UserID));
  send(event);
}

void Tracking::SetNufFunnel(int reachedStep, int lastStep, int version) {
  Binder::System<AttributionManager>->lastLesson = lastStep;
  if (stored(EventIDs::FUNNEL_NUF, -1) >= reachedStep) return;
  store(EventIDs::FUNNEL_NUF, reachedStep);
  reportStep(EventIDs::FUNNEL_NUF, reachedStep, version);
}

void Tracking::onLoadStep(App::LoadStep step) {
  using enum App::LoadStep;
  constexpr int version = 1;
  constexpr App::LoadStep steps[] = {
      Boot, WaitForConnection, ConnectingToTrivane, ConnectingToServer, DownloadingData, CreateObjectPools,
      MAX};
  const auto index = int(std::ranges::find(steps, step) - std::begin(steps));
  if (index == std::ssize(steps) || index <= m_bootStep) return;
  m_bootStep = index;
  reportStep(EventIDs::FUNNEL_BOOT, index, version);
}

// ---- Events from the servers, and video adverts

void Tracking::listenToServers() {
  const auto servers = GameLogic::Binder::OnlineServiceManager;
  if (!servers) return;
  on(servers->platform.OnHandshakeComplete, &Tracking::startConnectTimer);
  on(servers->platform.OnPostHandshakeComplete, &Tracking::reportFirstConnection);
  on(servers->server.News.CurrencySpend, &Tracking::onCurrencySpend);
  on(servers->server.News.CurrencyGain, &Tracking::onCurrencyGain);
  on(servers->server.News.CTA, &Tracking::onCTA);
}

void Tracking::reportFirstConnection(const backend::Answer& answer) {
  if (std::exchange(m_handshakeAnalyticsLogged, true)) return;
  const auto& status = answer.Status;
  const bool isHttp = answer.IsSuccessful() || status.TrivaneError == backend::Error::HTTPUnhandled;
  AnalyticEvent event{"Server Connections", false};
  send(event.add("ServerURL", GameLogic::Binder::TrivaneManager->address())
           .add("ConnectTime", (clock().unscaledTime - m_handshakeAt) * 1000)
           .add("Success", int(answer.IsSuccessful()))
           .add("Error", isHttp ? status.HttpStatusCode : int(status.TrivaneError)));
}

void Tracking::onCurrencySpend(const online::CurrencyExchangeData& told) {
  for (auto& one : told.CurrencyExchanges)
    CurrencySpent({one.CurrencyType, one.ExchangedFor, one.Amount, one.CurrentBalance});
}
void Tracking::onCurrencyGain(const online::CurrencyExchangeData& told) {
  for (auto& one : told.CurrencyExchanges)
    CurrencyGained({one.CurrencyType, one.ExchangedFor, one.Amount, one.CurrentBalance});
}
void Tracking::onCTA(const online::CTAExchangeData& told) {
  for (auto& one : told.CTAEvents) {
    CTAAnalytics::GenerateCTAEvent({.name = one.Name,
                                    .category = one.Category,
                                    .subcategory = one.SubCategory,
                                    .placement = FlowPlacement::InGame},
                                   one.CountType);
  }
}

void Tracking::IVICTA(data::AdCategory category, const std::string& rewardId, online::CountType type) {
  const auto placement = AdEnumExtentions::GetPlacement(category);
  const bool isInStore = placement == AdPlacement::Store_IVI,
             isInGame = placement == AdPlacement::In_Game_IVI;
  if (type == online::CountType::Conversion) store(completedVideos, stored(completedVideos, 0) + 1);
  CTAAnalytics::GenerateCTAEvent({.name = rewardId,
                                  .category = "IVI",
                                  .subcategory = isInStore  ? "Store_IVI"
                                                 : isInGame ? "Gameplay_IVI"
                                                            : "",
                                  .placement = FlowPlacement::Menus,
                                  .recentScreen = "Store"},
                                 type);
}

void Tracking::IVIWatched(const std::string& purpose, const std::string& contextualInfo, int chain) {
  AnalyticEvent event{EventIDs::IVI_COMPLETED};
  event.add("IVICount", 0).add("IVIPurpose", purpose).add("ContextualInfo", contextualInfo);
  if (chain >= 0) event.add("IVIChain", chain);
  send(event);
}

// ---- Reports on resources, progress, missions and monsters

void Tracking::listenToPlayer() {
  auto& events = GameLogic::playerEvents();
  on(events.ResourcesGained, &Tracking::onResourcesGained);
  on(events.PlayerPrestiged, &Tracking::onPlayerPrestiged);
  on(GameLogic::gameplayEvents().GameplayStateChanged, &Tracking::onGameplayStateChanged);
  on(events.PlayerRankUpped, &Tracking::onPlayerRankUpped);
  on(events.MissionSetStarted, &Tracking::onMissionSetStarted);
  on(events.MissionEnded, &Tracking::onMissionEnded);
  auto& collection = GameLogic::collectionEvents();
  on(collection.MonsterGachaDrawn, &Tracking::onGacha);
  on(collection.MonsterSummoned, &Tracking::onMonsterSummoned);
  on(collection.MonsterLevelUp, &Tracking::onMonsterLevelUp);
  on(collection.MonsterEvoUp, &Tracking::onMonsterEvolved);
  on(collection.MonsterEvoTierUp, &Tracking::onMonsterEvolved);
  on(collection.MonsterSkillUpgrade, &Tracking::onMonsterSkillUpgrade);
  on(collection.MonsterSkillRespec, &Tracking::onMonsterSkillRespec);
}

// Reports purchases and rewards. Coins that the monsters earn are only added up here, for a later report.
void Tracking::onResourcesGained(const GameLogic::ResourceGain& gain) {
  static const std::map<ResourceType, std::string> currencies{{ResourceType::Coin, "currency_soft"},
                                                              {ResourceType::Diamond, "premium"},
                                                              {ResourceType::Perk, "perk"},
                                                              {ResourceType::PrestigeCurrency, "prestige"}};
  const std::string& reason = gain.analyticsSourceOrSinkId;
  auto& level = player().tracking.level;
  // Do not report each of the hundreds of small gains: SendPlayerProgressEvent() reports their sums.
  const bool isCoins = gain.type == ResourceType::Coin && gain.amount > 0;
  if (isCoins && reason.empty()) level.CoinsEarnedActive += gain.amount;
  if (isCoins && reason == GameLogic::TRACKING_AWAY) level.CoinsEarnedPassive += gain.amount;
  const auto currency = currencies.find(gain.type);
  if (reason.empty() || reason == GameLogic::TRACKING_AWAY || currency == currencies.end() ||
      gain.amount == 0)
    return;
  const double balance = player().wallet.getResourceAmount(gain.type);
  (gain.amount > 0 ? CurrencyGained
                   : CurrencySpent)({currency->second, reason, std::abs(gain.amount), balance});
}

// Before a prestige removes the player's coins, reports all earned and spent coins that are not reported yet.
void Tracking::onGameplayStateChanged(GameLogic::GameplayState, GameLogic::GameplayState to) {
  if (to == GameLogic::GameplayState::RETIREMENT) SendPlayerProgressEvent();
}
void Tracking::onPlayerPrestiged(int) { send({EventIDs::PRESTIGE}); }

void Tracking::onPlayerRankUpped() {
  AnalyticEvent event{EventIDs::PLAYER_LEVEL_UP};
  send(event.add("Level", player().progress.Rank));
}

void Tracking::RankUp() { send({"Level Up"}); }

void Tracking::onMissionSetStarted() {
  if (const auto& set = player().progress.CurrentMissionSet) reportMission("Seen", set->Id);
}
void Tracking::onMissionEnded(Ref<GameLogic::MissionInstance> mission) {
  if (mission && mission->Mission) reportMission("Collected", idOf(*mission));
}
void Tracking::MissionCompleted(const GameLogic::MissionInstance& mission) {
  reportMission("Completed", idOf(mission));
}

// Reports what a summon has brought: one event for each new monster, and one for each kind of part, with
// their number.
void Tracking::onGacha(const std::vector<GameLogic::Reward>& prizes, GameLogic::GachaType type,
                       int sinceJackpot) {
  std::map<std::pair<std::string, std::string>, int> drawn;
  for (auto& prize : prizes) {
    for (auto& monster : prize.Monsters) {
      const bool isParts = monster.IsEvoMaterial();
      drawn[{monster.MonsterId, isParts ? std::string(nameOf(monster.EvoMaterialID)) : "New Monster"}] +=
          isParts ? monster.EvoMaterialCount : 0;
    }
  }
  for (auto& [what, amount] : drawn) {
    AnalyticEvent event{"Gacha"};
    send(event.add("GachaType", nameOf(type))
             .add("Monster", what.first)
             .add("PrizeID", what.second)
             .add("JackpotProgress", sinceJackpot)
             .add("Amount", amount)
             .add("ZQTID", std::to_string(player().UserID)));
  }
}

void Tracking::onMonsterSummoned(Monster monster) { reportMonsterStats(*monster, "Unlocked"); }
void Tracking::onMonsterLevelUp(Monster monster) {
  reportMonsterStats(*monster, "Level Up");
  CurrencyGained({"skill_points", "MonsterLevelUp_" + monster->Id(), 1, double(monster->SkillPoints)});
}
void Tracking::onMonsterEvolved(Monster monster, const std::vector<GameLogic::Reward>&) {
  reportMonsterStats(*monster, "Enhanced");
}

void Tracking::onMonsterSkillRespec(Monster monster) {
  const double points = monster->SkillPoints;
  CurrencyGained({"skill_points", "RespecSkillTree_" + monster->Id(), points, points});
}
void Tracking::onMonsterSkillUpgrade(Monster monster, const data::SkillTreeNodeData& node) {
  int tree = -1, place = -1, level = 0;
  const auto& skills = monster->MonsterSkills.m_skills;
  for (size_t skill = 0; skill < skills.size(); ++skill) {
    const auto& nodes = skills[skill].m_skillTree;
    // Compare addresses, not names: nodes of other skill trees can have the same name.
    const auto found = std::ranges::find_if(nodes, [&](auto& other) { return &other == &node; });
    if (found == nodes.end()) continue;
    const auto index = size_t(found - nodes.begin());
    level = monster->SkillTreeProgress[skill].Nodes[index].UnlockedLevelIndex;
    tree = int(skill) + 1;
    place = int(index) + level;
  }
  const bool isUnlock = level == 1;
  CurrencySpent({"skill_points",
                 (isUnlock ? "UnlockSTNode_" : "UpgradeSTNode_") + monster->Id() + "_" +
                     std::to_string(tree) + "_" + std::to_string(place),
                 1, double(monster->SkillPoints)});
  send(levelUp(*monster, "MonsterSkill", isUnlock ? "Unlocked" : "Level Up")
           .add("Level", monster->Level)
           .add("SkillTreeID", tree)
           .add("SkillNode_ID", place)
           .add("SkillLevel", level));
}
}  // namespace Service
