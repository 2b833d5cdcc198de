#pragma once
#include "online/records/account.h"
#include "services/analytics/analytics.h"

namespace backend {
struct Answer;
}
namespace data {
enum class AdCategory : int;
struct SkillTreeNodeData;
}  // namespace data
namespace App {
enum class LoadStep : int;
}

namespace GameLogic {
enum class GachaType : int;
enum class GameplayState : int;
class MissionInstance;
class MonsterInstanceData;
class Reward;
struct ResourceGain;
}  // namespace GameLogic

namespace Service {
// Sends statistics events, for example about purchases and lessons, and adds the player's progress to most
// events.
class Tracking : public Component {
 public:
  // Reports a step of the lessons, unless the same step or a later one was reported before. The steps of all
  // lessons are numbered together.
  void SetNufFunnel(int reachedStep, int lastStep, int version);

  // Reports that the player was offered a video for a reward, or has accepted or watched it: see CountType.
  void IVICTA(data::AdCategory, const std::string& rewardId, online::CountType);

  // Nothing in the game calls this function and the next three yet.
  static void IVIWatched(const std::string& purpose, const std::string& contextualInfo, int chain = -1);
  // Reports a completed mission. Call it before the player claims the reward.
  static void MissionCompleted(const GameLogic::MissionInstance&);
  static void RankUp();
  static void BootLoginComplete() { sendPlayerInfo(); }

 private:
  using Monster = Ref<GameLogic::MonsterInstanceData>;
  void enabled() override;
  void listenToServers();
  void listenToPlayer();

  static void sendPlayerInfo();
  void addPlayerFields(AnalyticEvent*);
  void onBeginHardReset();
  void onSessionStateChanged(AnalyticsSession::State);
  void onLoadStep(App::LoadStep);

  void startConnectTimer(const backend::Answer&) { m_handshakeAt = clock().unscaledTime; }
  void reportFirstConnection(const backend::Answer&);
  void onCurrencySpend(const online::CurrencyExchangeData&);
  void onCurrencyGain(const online::CurrencyExchangeData&);
  void onCTA(const online::CTAExchangeData&);

  void onResourcesGained(const GameLogic::ResourceGain&);
  void onGameplayStateChanged(GameLogic::GameplayState, GameLogic::GameplayState);
  void onPlayerPrestiged(int floor);
  void onPlayerRankUpped();
  void onMissionSetStarted();
  void onMissionEnded(Ref<GameLogic::MissionInstance>);
  void onGacha(const std::vector<GameLogic::Reward>&, GameLogic::GachaType, int sinceJackpot);
  void onMonsterSummoned(Monster);
  void onMonsterLevelUp(Monster);
  void onMonsterEvolved(Monster, const std::vector<GameLogic::Reward>&);
  void onMonsterSkillUpgrade(Monster, const data::SkillTreeNodeData&);
  void onMonsterSkillRespec(Monster);

  int m_bootStep = -1;
  double m_handshakeAt = 0;
  bool m_handshakeAnalyticsLogged = false;
};
}  // namespace Service
