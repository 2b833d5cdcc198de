#include <gtest/gtest.h>

#include "engine/formats/messagepack.h"
#include "engine/system/files.h"
#include "engine/system/type_name.h"
#include "full_record.h"
#include "online/records/account.h"
#include "online/records/answers.h"
#include "online/records/events.h"
#include "online/records/inbox.h"

namespace {
using namespace online;

// Checks that a record has `members` members, and is the same after writing and reading.
//
// Add new members only at the end, and remove none: other versions recognise members by their position.
template <class T>
void expectSameAfterReading(uint8_t members) {
  SCOPED_TRACE(typeName<T>());
  const std::string bytes = toMessagePack(fullRecord<T>());
  const std::string start = members < 16 ? std::string{static_cast<char>(0x90 | members)}
                                         : std::string{'\xDC', '\0', static_cast<char>(members)};
  EXPECT_EQ(bytes.substr(0, start.size()), start);
  EXPECT_EQ(toMessagePack(fromMessagePack<T>(bytes)), bytes);
  EXPECT_NE(toMessagePack(T{}), bytes);
}

// Adds a line for each record inside `value`: its path, and the names of its members in order.
void listMembers(std::string& lines, const std::string& place, void* value, const Type& type) {
  if (type.kind == Type::List || type.kind == Type::Nullable)
    return listMembers(lines, place, type.at(value, 0), *type.item);
  if (type.kind != Type::Record) return;
  lines += place + ":";
  eachField(type, value, [&](const Field& field) { lines += " " + std::string(field.name); });
  lines += "\n";
  eachField(type, value, [&](const Field& field) {
    listMembers(lines, place + "." + std::string(field.name), field.at, *field.type);
  });
}
}  // namespace

TEST(OnlineRecords, KeepTheOrderOfMembersInStoredProfiles) {
  auto profile = fullRecord<RemotePlayerData>(1);
  std::string members;
  listMembers(members, "Profile", &profile, typeOf<RemotePlayerData>());
  EXPECT_EQ(members, readFile("tests/online/profile.txt"))
      << "stored profiles are read by the order of members: add new ones at the end of both lists";
}

TEST(OnlineRecords, AreTheSameAfterWritingAndReading) {
  expectSameAfterReading<RemotePlayerData>(8);
  expectSameAfterReading<PlayerData>(11);
  expectSameAfterReading<PlayerStats>(7);
  expectSameAfterReading<GameProgressData>(6);
  expectSameAfterReading<GameProgressStats>(5);
  expectSameAfterReading<RemoteMonster>(4);
  expectSameAfterReading<PlayerMonsterWallet>(5);
  expectSameAfterReading<RemoteMissionCollectionData>(5);
  expectSameAfterReading<RemoteMissionData>(5);
  expectSameAfterReading<RemoteRewardData>(23);
  expectSameAfterReading<UserIVIStateData>(10);
  expectSameAfterReading<UserFOMOStateData>(3);
  expectSameAfterReading<UserFOMOItemData>(5);
  expectSameAfterReading<UserLTOStateData>(4);
  expectSameAfterReading<LoginResponseData>(4);
  expectSameAfterReading<PassiveProgress>(10);
  expectSameAfterReading<ClaimGachaResponseData>(3);
  expectSameAfterReading<ClaimMissionRewardResponseData>(4);
  expectSameAfterReading<ClaimFOMORewardResponseData>(3);
  expectSameAfterReading<PrestigeResponseData>(2);
  expectSameAfterReading<ServerSelectResponseData>(4);
  expectSameAfterReading<BossHuntEventData>(18);
  expectSameAfterReading<EventUserStateData>(6);
  expectSameAfterReading<EventPendingMilestoneRewardData>(3);
  expectSameAfterReading<MilestoneRewardData>(4);
  expectSameAfterReading<EventLeaderboardData>(3);
  expectSameAfterReading<EventLeaderboardEntryData>(5);
  expectSameAfterReading<InboxData>(4);
  expectSameAfterReading<UserMessageData>(13);
  expectSameAfterReading<AppMessageData>(4);
  expectSameAfterReading<OfferMessageData>(14);
  expectSameAfterReading<GetCloudProfileResponseData>(3);
  expectSameAfterReading<RemoteUserCloudData>(4);
  expectSameAfterReading<OneOffOfferRewardStateResponseData>(2);
  expectSameAfterReading<CurrencyExchangeValue>(4);
  expectSameAfterReading<CTAEventData>(4);
  expectSameAfterReading<CreateRewardRequestPacket>(4);
  expectSameAfterReading<GetLatestBalancingVersionRequest>(1);
  expectSameAfterReading<GetLatestBalancingVersionResponse>(1);
  expectSameAfterReading<GetBalancingDataBreakdownRequest>(1);
  expectSameAfterReading<BalancingDataBreakdownData>(2);
  expectSameAfterReading<UserPoolData>(2);
  expectSameAfterReading<EventVendorPoolData>(2);
}

TEST(OnlineRecords, ParseWhichServerToUse) {
  using enum ServerSelectResponseData::ServerStrategy;
  for (const auto& [text, strategy] :
       std::vector<std::pair<const char*, ServerSelectResponseData::ServerStrategy>>{
           {"china", China}, {"Fastest", Fastest}, {"", Global}, {"slowest", Global}})
    EXPECT_EQ((ServerSelectResponseData{.Strategy = text}.ParsedStrategy()), strategy) << text;
}

// A profile that somebody has changed can contain any number. Reading must limit the numbers that are used as
// counts.
TEST(OnlineRecords, LimitNumbersThatAreImpossible) {
  const auto fill = [](void* value, const Type& type, double number, auto& self) -> void {
    if (type.kind == Type::Int) *static_cast<int*>(value) = number > 0 ? INT_MAX : INT_MIN;
    if (type.kind == Type::Long) *static_cast<int64_t*>(value) = number > 0 ? INT64_MAX : INT64_MIN;
    if (type.kind == Type::Double) *static_cast<double*>(value) = number;
    if (type.kind == Type::Record)
      eachField(type, value, [&](const Field& field) { self(field.at, *field.type, number, self); });
    for (size_t i = 0; type.at && i < type.count(value); ++i)
      self(type.at(value, i), *type.item, number, self);
  };
  for (const double number : {double(INFINITY), double(-INFINITY), double(NAN)}) {
    auto strange = fullRecord<LoginResponseData>(2);
    fill(&strange, typeOf<LoginResponseData>(), number, fill);
    strange.PlayerData.User.CompletedTutorials.resize(5000);
    const auto read = fromMessagePack<LoginResponseData>(toMessagePack(strange));
    const RemotePlayerData& profile = read.PlayerData;
    const bool isMost = number > 0;
    EXPECT_EQ(profile.Progress.CurrentFloor, isMost ? 5000 : 0);
    EXPECT_EQ(read.OfflineEarnings.NumFloorCompletions, isMost ? 5000 : 0);
    EXPECT_EQ(profile.Level.Level, isMost ? 1'000'000 : 0);
    EXPECT_EQ(profile.Wallet.SoftCurrency, isMost ? 1e300 : 0);
    EXPECT_EQ(profile.Monsters.at(1).Wallet.Material1Upgrades, isMost ? 10'000'000 : 0);
    EXPECT_EQ(profile.User.CompletedTutorials.size(), 1000u);
    EXPECT_EQ(profile.User.CompletedTutorials[0], strange.PlayerData.User.CompletedTutorials[0]);
    EXPECT_EQ(toMessagePack(fromMessagePack<LoginResponseData>(toMessagePack(read))), toMessagePack(read));
  }
}

TEST(OnlineRecords, RejectProfilesThatAreCutOff) {
  const std::string profile = toMessagePack(fullRecord<RemotePlayerData>(3));
  for (size_t size = 0; size < profile.size(); ++size)
    EXPECT_THROW(fromMessagePack<RemotePlayerData>(std::string_view(profile).substr(0, size)),
                 std::runtime_error);
}
