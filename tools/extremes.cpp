// Tests what harmful values in a profile cost the server. It sets one field after the other to extreme
// values, saves the profile, and sends every kind of request.
//
// The program prints every answer that takes more than 50 ms of processor time. Its exit code is 1 if there
// is such an answer, or if the profile of another player has changed.
//
// build/release/extremes [SEED]
#include <cstdio>
#include <ctime>
#include <limits>
#include <map>
#include <set>

#include "../tests/server/client.h"
#include "engine/formats/messagepack.h"
#include "engine/system/random.h"
#include "online/untyped_request.h"
#include "server/game/visit.h"
#include "server/server.h"
#include "words.h"

namespace {
namespace requests = online::requests;
using online::RemotePlayerData;
constexpr double longest = 0.05;

double processorTime() {
  timespec time{};
  clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
  return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

// ---- Extreme values for a field

struct Extreme {
  std::string name;
  std::function<void(void*, const Type&)> write;
};

template <class Number>
void put(void* value, double number) {
  const auto least = double(std::numeric_limits<Number>::lowest()),
             most = double(std::numeric_limits<Number>::max());
  *static_cast<Number*>(value) =
      number >= most ? std::numeric_limits<Number>::max() : static_cast<Number>(std::max(number, least));
}
void putNumber(void* value, const Type& type, double number) {
  switch (type.kind) {
    case Type::Int:
    case Type::Enum: return put<int32_t>(value, number == number ? number : 0);
    case Type::Long: return put<int64_t>(value, number == number ? number : 0);
    case Type::Double: *static_cast<double*>(value) = number; break;
    default: break;
  }
}
// The most bytes that one text or list in a profile may have, so that the profile's other fields still fit.
constexpr size_t longestField = server::maxProfileCost - 10'000;
void fillToMaxSize(void* list, const Type& type) {
  type.clear(list);
  type.add(list);
  const size_t item = toMessagePack(list, type).size() - 1;
  for (size_t size = item; size + item < longestField; size += item) type.add(list);
}

const std::vector<Extreme> extremes = [] {
  std::vector<Extreme> all;
  for (const auto& [name, number] : std::initializer_list<std::pair<const char*, double>>{
           {"most", 1e308}, {"least", -1e308}, {"-1", -1}, {"5000", 5000}, {"no number", std::nan("")}}) {
    all.push_back({name, [number](void* value, const Type& type) { putNumber(value, type, number); }});
  }
  all.push_back({"as many as fit", [](void* value, const Type& type) {
                   if (type.kind == Type::List) fillToMaxSize(value, type);
                 }});
  all.push_back({"a long text", [](void* value, const Type& type) {
                   if (type.kind != Type::Text) return;
                   std::string& text = *static_cast<std::string*>(value) = "{";
                   for (int i = 0; server::memoryCostOfProfile(text) < longestField; ++i)
                     text += "\"" + std::to_string(i) + "\":0,";
                   text.back() = '}';
                 }});
  return all;
}();

// Calls `see` with the path and value of each field inside a record. Of the items in a list, only the first
// is visited.
void eachLeaf(const std::string& place, void* value, const Type& type,
              const std::function<void(const std::string&, void*, const Type&)>& see) {
  if (type.kind == Type::Record) {
    eachField(type, value, [&](const Field& field) {
      eachLeaf(place + "." + std::string(field.name), field.at, *field.type, see);
    });
    return;
  }
  see(place, value, type);
  const bool isFull = (type.kind == Type::List || type.kind == Type::Nullable) && type.count(value) > 0;
  if (isFull) eachLeaf(place + "[]", type.at(value, 0), *type.item, see);
}

// ---- Requests with extreme values

class Trial {
 public:
  explicit Trial(uint64_t seed) : m_dice(seed) {
    m_server = std::make_unique<server::Server>(server::Server::Options{.file = m_home / "server.sqlite",
                                                                        .connection = m_connection,
                                                                        .utc = [this] { return m_utc; },
                                                                        .faults = {}});
    for (auto* client : {&m_stranger, &m_other}) client->logIn();
    m_usual = login(m_stranger);
    m_usual.Items = {100, 100, 100, 100};
    for (auto* id : {"dino", "gorilla", "moth"}) {
      auto& monster = m_usual.Monsters.emplace_back();
      monster.ID = id;
      monster.SkillData.emplace().SkillTrees.emplace_back();
    }
    m_usual.User.PrestigeBuffs.push_back({"buff_max_health", 1});
    m_usual.User.CompletedTutorials.emplace_back("Unlock Everything");
    m_usual.Progress.Perks.emplace_back();
    m_others = toJson(login(m_other)).text();
  }
  ~Trial() {
    m_server.reset();  // the server still uses the files that the next line deletes
    std::filesystem::remove_all(m_home);
  }

  void tryExtremesInStory() { tryAllExtremes("story", {}); }
  void tryExtremesInHunt() {
    for (int day = 0; day < 14; ++day, m_utc += 86400) {
      m_stranger.logIn(), m_other.logIn();
      login(m_stranger);
      for (int id = 1; id < 500; ++id) {
        if (isRefused(send(m_stranger, requests::JoinBossHunt{id}))) continue;
        return tryAllExtremes("hunt", id);
      }
    }
    throw std::runtime_error("the server let nobody join a hunt within 14 days");
  }

  bool hasPassed() const { return !m_isSlow && !m_isNoticed; }
  void printResults() const {
    std::set<std::string_view> unasked;
    for (auto& endpoint : online::allEndpoints()) {
      if (!m_costs.contains(std::string(endpoint.path))) unasked.insert(endpoint.path);
    }
    for (auto& path : unasked) std::printf("never requested: %s\n", std::string(path).c_str());
    for (auto& [path, cost] : m_costs) std::printf("%-34s at most %5.1f ms\n", path.c_str(), cost * 1000);
    std::printf("%d answers; the other player waited %.1f ms at most%s\n", m_answers, m_wait * 1000,
                m_isNoticed ? ", and THEIR PROFILE HAS CHANGED" : "");
  }

 private:
  template <class R>
  HttpResponse send(Client& client, const R& asked) {
    const HttpRequest request = client.request(asked);
    const double before = processorTime();
    HttpResponse answer = m_send(request);
    const double cost = processorTime() - before;
    ++m_answers;
    double& most = m_costs[std::string(R::endpoint.path)];
    most = std::max(most, cost);
    if (&client == &m_other) m_wait = std::max(m_wait, cost);
    if (cost > longest) {
      m_isSlow = true;
      std::printf("SLOW: %s, %s: %.0f ms\n", m_case.c_str(), R::endpoint.path.data(), cost * 1000);
      std::fflush(stdout);
    }
    return answer;
  }
  static bool isRefused(const HttpResponse& answer) {
    return answer.body.starts_with(char(online::packets::ErrorMessage.header));
  }
  RemotePlayerData login(Client& client) {
    for (auto& packet : online::readPackets(send(client, requests::Login{}).body)) {
      if (packet.header == online::packets::LoginRequest.header)
        return fromMessagePack<online::LoginResponseData>(packet.record).PlayerData;
    }
    throw std::runtime_error(m_case + ": the server refuses logins");
  }

  // Tries each extreme value in each field of the profile, then 150 random mixtures of extreme values.
  void tryAllExtremes(const std::string& where, std::optional<int> hunt) {
    std::vector<std::string> places;
    eachLeaf("", &m_usual, typeOf<RemotePlayerData>(),
             [&](auto& place, void*, const Type&) { places.push_back(place); });
    for (auto& extreme : extremes) {
      for (auto& place : places) {
        RemotePlayerData strange = m_usual;
        const std::string before = toMessagePack(strange);
        eachLeaf("", &strange, typeOf<RemotePlayerData>(), [&](auto& here, void* value, const Type& type) {
          if (here == place) extreme.write(value, type);
        });
        if (toMessagePack(strange) != before)
          playInOneTransaction(where + place + ": " + extreme.name, strange, hunt);
      }
    }
    for (int i = 0; i < 150; ++i) {
      RemotePlayerData strange = m_usual;
      eachLeaf("", &strange, typeOf<RemotePlayerData>(), [&](auto&, void* value, const Type& type) {
        if (type.kind != Type::List && type.kind != Type::Text && m_dice.fraction() < 0.7)
          extremes[size_t(m_dice.whole(0, 4))].write(value, type);
      });
      playInOneTransaction(where + ", mixed " + std::to_string(i), strange, hunt);
    }
  }

  // Calls play() in a single database transaction. Otherwise each request would wait for the disk.
  void playInOneTransaction(const std::string& what, const RemotePlayerData& strange,
                            std::optional<int> hunt) {
    m_server->answerInOneTransaction([&] { play(what, strange, hunt); }).get();
  }
  void play(const std::string& what, const RemotePlayerData& strange, std::optional<int> hunt) {
    m_case = what;
    const auto after = [&](const auto&... asked) { (send(m_stranger, asked), ...); };
    send(m_stranger, requests::Save{.Profile = {strange}, .EventId = hunt});
    const int number = std::array{1, 0, -1, INT_MAX, INT_MIN}[size_t(m_dice.whole(0, 5))];
    const std::string moth = "moth", buff = "buff_max_health";
    after(requests::GetTime{}, requests::CompleteFloor{}, requests::GetGachaReward{},
          requests::GetMultiGachaReward{}, requests::BuyPrestigeBuff{buff, number},
          requests::GetCloudProfiles{m_stranger.account}, requests::ClaimOneOffReward{number},
          requests::GetUnclaimedRewards{}, requests::ClaimPotion{3, number},
          requests::EvolveMonster{"dino", number}, requests::EnhanceMonster{"dino", number},
          requests::CraftMaterial{"dino", "Common", true}, requests::SummonMonster{moth},
          requests::LevelMonster{"dino"}, requests::RespecMonster{"dino"}, requests::StartBerserk{},
          requests::FinishBerserk{.NewFloor = number,
                                  .Perks = {strange.Progress.Perks},
                                  .Upgrades = {strange.Progress.SquadUpgradeStats},
                                  .Wallet = {strange.Wallet}},
          requests::RefreshMissions{}, requests::ClaimMission{strange.MissionCollection.SetId, number},
          requests::RefreshFOMOState{}, requests::ClaimFOMO{number, strange.User.UserFOMOState.SetID},
          requests::BuyOffer{"starter"}, requests::RefreshIVIState{},
          requests::ClaimIVI{false, requests::IVIType::Single}, requests::RefreshInbox{},
          requests::CollectMessageReward{"welcome"}, requests::MarkMessageRead{"welcome"},
          requests::FetchEventData{}, requests::CollectEventReward{number},
          requests::BuyVendorBuff{number == 1 ? 0 : number}, requests::Prestige{});
    claimRewardsInDistantDistrict(strange, hunt);
    if (hunt) {
      send(m_stranger, requests::SwitchToStoryMode{}), login(m_stranger);
      send(m_stranger, requests::SwitchToBossHunt{*hunt}), login(m_stranger);
    }
    m_isNoticed |= toJson(login(m_other)).text() != m_others;
    m_utc += 1;
  }

  // Moves the player to a distant district, and claims up to 60 of his unclaimed rewards.
  void claimRewardsInDistantDistrict(const RemotePlayerData& strange, std::optional<int> hunt) {
    RemotePlayerData farther = strange;
    farther.Progress.CurrentFloor = m_farthest = m_farthest % 4000 + 300;
    send(m_stranger, requests::Save{.Profile = {farther}, .EventId = hunt});
    requests::ClaimRewards claim;
    for (auto& reward : login(m_stranger).UnclaimedRewards) {
      if (claim.Hashes.size() < 60) claim.Hashes.push_back(reward.Hash);
    }
    if (!claim.Hashes.empty()) send(m_stranger, requests::ClaimReward{claim.Hashes.back()});
    send(m_stranger, claim);
  }

  static std::filesystem::path newFolder() {
    std::string name = std::filesystem::temp_directory_path() / "extremes-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("no folder");
    return name;
  }

  const std::filesystem::path m_home = newFolder();
  const online::ConnectionConfig m_connection = online::connectionWithNewKeys("http://127.0.0.1:8610");
  double m_utc = 1'800'000'000;
  std::unique_ptr<server::Server> m_server;
  const Client::SendFunction m_send = [this](const HttpRequest& request) {
    HttpResponse answer;
    m_server->answer(request, [&](HttpResponse response) { answer = std::move(response); });
    return answer;
  };
  Client m_stranger{m_send, m_connection}, m_other{m_send, m_connection};
  RemotePlayerData m_usual;
  // The profile of `m_other` at the start, as JSON. Requests of `m_stranger` must not change that profile.
  std::string m_others;
  std::string m_case;
  std::map<std::string, double> m_costs;
  double m_wait = 0;
  int m_answers = 0, m_farthest = 0;
  bool m_isSlow = false, m_isNoticed = false;
  Random m_dice;
};
}  // namespace

int main(int count, char** words) try {
  Words said(
      count, words,
      "extremes [SEED]   tests whether extreme values in a profile slow the server down or harm others\n");
  const auto seed = said.number<uint64_t>(1);
  said.end();
  Trial trial(seed);
  trial.tryExtremesInStory();
  trial.tryExtremesInHunt();
  trial.printResults();
  return trial.hasPassed() ? 0 : 1;
} catch (const std::exception& e) {
  std::fprintf(stderr, "%s\n", e.what());
  return 2;
}
