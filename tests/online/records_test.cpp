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

// Checks that a record with all fields set is the same after it was written and read, and that it begins with
// its number of members. If a member is lost, no other version can read the record. New members come last,
// where older versions skip them.
template <class T>
void expectTravels(uint8_t members) {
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
  expectTravels<RemotePlayerData>(8);
  expectTravels<PlayerData>(11);
  expectTravels<PlayerStats>(7);
  expectTravels<GameProgressData>(6);
  expectTravels<GameProgressStats>(5);
  expectTravels<RemoteMonster>(4);
  expectTravels<PlayerMonsterWallet>(5);
  expectTravels<RemoteMissionCollectionData>(5);
  expectTravels<RemoteMissionData>(6);
  expectTravels<RemoteRewardData>(23);
  expectTravels<UserIVIStateData>(10);
  expectTravels<UserFOMOStateData>(3);
  expectTravels<UserFOMOItemData>(5);
  expectTravels<UserLTOStateData>(4);
  expectTravels<LoginResponseData>(4);
  expectTravels<PassiveProgress>(10);
  expectTravels<ClaimGachaResponseData>(3);
  expectTravels<ClaimMissionRewardResponseData>(4);
  expectTravels<ClaimFOMORewardResponseData>(3);
  expectTravels<PrestigeResponseData>(2);
  expectTravels<ServerSelectResponseData>(4);
  expectTravels<BossHuntEventData>(18);
  expectTravels<EventUserStateData>(6);
  expectTravels<EventPendingMilestoneRewardData>(3);
  expectTravels<MilestoneRewardData>(4);
  expectTravels<EventLeaderboardData>(3);
  expectTravels<EventLeaderboardEntryData>(5);
  expectTravels<InboxData>(4);
  expectTravels<UserMessageData>(13);
  expectTravels<AppMessageData>(4);
  expectTravels<OfferMessageData>(14);
  expectTravels<GetCloudProfileResponseData>(3);
  expectTravels<RemoteUserCloudData>(4);
  expectTravels<OneOffOfferRewardStateResponseData>(2);
  expectTravels<CurrencyExchangeValue>(4);
  expectTravels<CTAEventData>(4);
  expectTravels<CreateRewardRequestPacket>(4);
  expectTravels<GetLatestBalancingVersionRequest>(1);
  expectTravels<GetLatestBalancingVersionResponse>(1);
  expectTravels<GetBalancingDataBreakdownRequest>(1);
  expectTravels<BalancingDataBreakdownData>(2);
  expectTravels<UserPoolData>(2);
  expectTravels<EventVendorPoolData>(2);
}

TEST(OnlineRecords, ParseTheServerStrategy) {
  using enum ServerSelectResponseData::ServerStrategy;
  for (const auto& [text, strategy] :
       std::vector<std::pair<const char*, ServerSelectResponseData::ServerStrategy>>{
           {"china", China}, {"Fastest", Fastest}, {"", Global}, {"slowest", Global}})
    EXPECT_EQ((ServerSelectResponseData{.Strategy = text}.ParsedStrategy()), strategy) << text;
}

// A profile can hold any number that somebody has written into it. Numbers with which the code counts or
// loops are limited to possible ones. The rest of the profile must stay.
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
