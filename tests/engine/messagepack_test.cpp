#include "engine/formats/messagepack.h"

#include <gtest/gtest.h>
#include <random>

#include "engine/fields/sanitise.h"
#include "engine/formats/json_records.h"

namespace {
ENUM(Mood, Calm, Angry = 3)

struct Prize {
  int Kind = 5;
  std::optional<std::string> Name = "none yet";
  FIELDS(Kind, Name)
};
struct Mail {
  int Id = 1;
  FreeText Title = "untitled";
  FIELDS(Id, Title)
};
struct PrizeMail : Mail {
  bool Open = true;
  uint8_t Stars = 9;
  int64_t Sent = 8;
  float Share = 7;
  double Coins = 6;
  Mood Sender = Mood::Angry;
  Reserved OldPlace;
  Prize First;
  std::unique_ptr<Prize> Second;
  std::vector<Prize> Others{{}};
  std::optional<std::vector<int>> Levels;
  FIELDS_OF(Mail, Open, Stars, Sent, Share, Coins, Sender, OldPlace, First, Second, Others, Levels)
};

std::string hex(std::string_view bytes) {
  std::string text;
  for (const char byte : bytes) {
    char digits[4];
    std::snprintf(digits, sizeof digits, "%02x ", static_cast<uint8_t>(byte));
    text += digits;
  }
  if (!text.empty()) text.pop_back();
  return text;
}
std::string bytes(std::string_view hex) {
  std::string result;
  for (size_t i = 0; i + 1 < hex.size(); i += 3)
    result += static_cast<char>(std::stoi(std::string(hex.substr(i, 2)), nullptr, 16));
  return result;
}
template <class T>
std::string errorOf(std::string_view hex) {
  try {
    fromMessagePack<T>(bytes(hex));
  } catch (const std::exception& e) {
    return e.what();
  }
  return "no error";
}
}  // namespace

TEST(MessagePack, WholeNumbersTakeTheShortestForm) {
  const std::pair<int64_t, std::string> cases[] = {
      {0, "00"},
      {127, "7f"},
      {128, "cc 80"},
      {255, "cc ff"},
      {256, "cd 01 00"},
      {65535, "cd ff ff"},
      {65536, "ce 00 01 00 00"},
      {4294967295, "ce ff ff ff ff"},
      {4294967296, "cf 00 00 00 01 00 00 00 00"},
      {-1, "ff"},
      {-32, "e0"},
      {-33, "d0 df"},
      {-128, "d0 80"},
      {-129, "d1 ff 7f"},
      {-32768, "d1 80 00"},
      {-32769, "d2 ff ff 7f ff"},
      {-2147483648, "d2 80 00 00 00"},
      {-2147483649, "d3 ff ff ff ff 7f ff ff ff"},
  };
  for (const auto& [number, form] : cases) {
    EXPECT_EQ(hex(toMessagePack(number)), form);
    EXPECT_EQ(fromMessagePack<int64_t>(bytes(form)), number);
    EXPECT_EQ(fromMessagePack<double>(bytes(form)), static_cast<double>(number));
    if (std::in_range<int32_t>(number)) {
      EXPECT_EQ(hex(toMessagePack(static_cast<int32_t>(number))), form);
      EXPECT_EQ(fromMessagePack<int32_t>(bytes(form)), number);
    }
  }
}

TEST(MessagePack, DecimalsTextsAndListsAreWrittenWithFixedBytes) {
  EXPECT_EQ(hex(toMessagePack(3.0)), "cb 40 08 00 00 00 00 00 00");
  EXPECT_EQ(hex(toMessagePack(1.5f)), "ca 3f c0 00 00");
  EXPECT_EQ(hex(toMessagePack(uint8_t{128})), "cc 80");
  EXPECT_EQ(hex(toMessagePack(static_cast<Mood>(-1))), "ff");
  EXPECT_EQ(hex(toMessagePack(std::optional<std::string>())), "c0");
  const std::tuple<size_t, std::string, std::string> sizes[] = {
      {15, "9f", "af"},
      {16, "dc 00 10", "b0"},
      {31, "dc 00 1f", "bf"},
      {32, "dc 00 20", "d9 20"},
      {255, "dc 00 ff", "d9 ff"},
      {256, "dc 01 00", "da 01 00"},
      {65536, "dd 00 01 00 00", "db 00 01 00 00"},
  };
  for (const auto& [size, list, text] : sizes) {
    const std::vector<int> numbers(size, 7);
    const FreeText letters(std::string(size, 'x'));
    EXPECT_TRUE(hex(toMessagePack(numbers)).starts_with(list + " 07"));
    EXPECT_TRUE(hex(toMessagePack(letters)).starts_with(text + " 78"));
    EXPECT_EQ(fromMessagePack<std::vector<int>>(toMessagePack(numbers)), numbers);
    EXPECT_EQ(fromMessagePack<FreeText>(toMessagePack(letters)), letters);
  }
}

TEST(MessagePack, RecordsAreArraysWithTheFieldsOfTheBaseFirst) {
  PrizeMail mail;
  mail.Levels = {1, 2};
  const std::string form =
      "9d 01 a8 75 6e 74 69 74 6c 65 64 c3 09 08 ca 40 e0 00 00 cb 40 18 00 00 00 00 00 00 03 c0 "
      "92 05 a8 6e 6f 6e 65 20 79 65 74 c0 91 92 05 a8 6e 6f 6e 65 20 79 65 74 92 01 02";
  EXPECT_EQ(hex(toMessagePack(mail)), form);
  EXPECT_EQ(hex(toMessagePack(fromMessagePack<PrizeMail>(bytes(form)))), form);
}

// Servers of other versions send more or fewer fields. Missing fields become 0 or empty, not their defaults.
TEST(MessagePack, RecordsMayHaveMoreOrFewerFields) {
  const auto none = fromMessagePack<PrizeMail>(bytes("90"));
  EXPECT_EQ(hex(toMessagePack(none)),
            "9d 00 a0 c2 00 00 ca 00 00 00 00 cb 00 00 00 00 00 00 00 00 00 c0 92 00 c0 c0 90 c0");

  // The first of these two mails has extra values at its end, which the reader must skip.
  const auto mails =
      fromMessagePack<std::vector<Mail>>(bytes("92 97 01 a1 61 82 a1 78 92 01 cb 00 00 00 00 00 00 00 00 02 "
                                               "c0 c7 02 01 ff ff d5 00 00 00 c4 01 00 dc 00 01 c3 "
                                               "92 02 a1 62"));
  ASSERT_EQ(mails.size(), 2u);
  EXPECT_EQ(mails[1].Title, "b");

  EXPECT_EQ(fromMessagePack<std::unique_ptr<Mail>>(bytes("c0")), nullptr);
  EXPECT_EQ(fromMessagePack<std::vector<Mail>>(bytes("92 c0 c0")).at(1).Id, 0);
  EXPECT_EQ(fromMessagePack<Mood>(bytes("63")), static_cast<Mood>(99));
  EXPECT_EQ(fromMessagePack<FreeText>(bytes("a3 61 ff 62")), "a\uFFFDb");
}

TEST(MessagePack, RejectsValuesOfTheWrongType) {
  EXPECT_EQ(errorOf<int>("c0"), "message: a whole number is needed");
  EXPECT_EQ(errorOf<int>("cf 00 00 00 00 00 00 00 01"), "message: a signed number of 32 bits is needed");
  EXPECT_EQ(errorOf<int>("ce ff ff ff ff"), "message: a signed number of 32 bits is needed");
  EXPECT_EQ(errorOf<int>("ca 00 00 00 00"), "message: a whole number is needed");
  EXPECT_EQ(errorOf<int64_t>("cf ff 00 00 00 00 00 00 01"), "message: the number is too large");
  EXPECT_EQ(errorOf<uint8_t>("cd 00 01"), "message: a byte is needed");
  EXPECT_EQ(errorOf<bool>("01"), "message: true or false is needed");
  EXPECT_EQ(errorOf<float>("cb 00 00 00 00 00 00 00 00"), "message: a number of 32 bits is needed");
  EXPECT_EQ(errorOf<FreeText>("c4 01 61"), "message: a text is needed");
  EXPECT_EQ(errorOf<FreeText>("a3 61 61"), "message: the message ends too soon");
  EXPECT_EQ(errorOf<Mail>("81 01 02"), "message: an array is needed");
  EXPECT_EQ(errorOf<Mail>("93 01 a0 c1"), "message: this is no MessagePack");
  EXPECT_EQ(errorOf<Mail>(""), "message: the message ends too soon");
  EXPECT_EQ(errorOf<std::vector<Mail>>("dd ff ff ff ff 90"), "message: the message ends too soon");
  EXPECT_EQ(errorOf<std::vector<Mail>>("92 90 92 01 05"), "message[1].Title: a text is needed");
  EXPECT_EQ(errorOf<PrizeMail>("9d 01 a0 c3 01 01 01 01 01 c0 92 c0 c0 c0 90 c0"),
            "message.First.Kind: a whole number is needed");
}

namespace {
struct Purse {
  int Coins = 0;
  double Gems = 0;
  std::vector<int> Stones;
  FIELDS(Coins, Gems, Stones)
  void sanitise() { clampCounts(Coins, Gems), clampFromZeroTo(2, Stones); }
};
}  // namespace

// One byte of a message can stand for a whole record. So a small message could use up the memory.
TEST(MessagePack, RejectsSmallMessagesThatWouldNeedMuchMemory) {
  const auto read = [](const std::string& item, int count) {
    const std::string bytes = std::string{'\xDD', '\0', char(count >> 16), char(count >> 8), char(count)};
    std::string all = bytes;
    for (int i = 0; i < count; ++i) all += item;
    return fromMessagePack<std::vector<PrizeMail>>(all).size();
  };
  EXPECT_THROW(read("\xC0", 300'000), std::runtime_error);
  EXPECT_THROW(read("\x90", 300'000), std::runtime_error);
  EXPECT_EQ(read("\xC0", 100), 100u) << "a few short records are allowed";
  PrizeMail whole;
  whole.Second = std::make_unique<Prize>();
  EXPECT_EQ(read(toMessagePack(whole), 30'000), 30'000u);
}

TEST(MessagePack, ReadRecordsAreSanitised) {
  const std::pair<Purse, Purse> purses[] = {
      {{INT_MIN, -1, {1, 2, 3}}, {0, 0, {1, 2}}},
      {{INT_MAX, INFINITY, {}}, {1'000'000'000, 1e300, {}}},
      {{5, NAN, {1}}, {5, 0, {1}}},
  };
  for (auto& [sent, kept] : purses) {
    const auto read = fromMessagePack<std::vector<Purse>>(toMessagePack(std::vector{sent, sent}));
    EXPECT_EQ(hex(toMessagePack(read)), hex(toMessagePack(std::vector{kept, kept})));
  }
  EXPECT_EQ(fromJson<Purse>(readJson(R"({"Coins":-7,"Stones":[1,2,3]})")).Coins, 0)
      << "records from JSON must be sanitised too";
  EXPECT_TRUE(std::isfinite(fromMessagePack<double>(toMessagePack(double(INFINITY)))));
  EXPECT_TRUE(std::isfinite(fromMessagePack<float>(toMessagePack(-INFINITY))));
}

// Reading damaged input must succeed or throw a std::runtime_error. The sanitizers report other faults.
TEST(DamagedInput, IsReadOrRejectedWithoutACrash) {
  std::vector<PrizeMail> mails(3);
  mails[1].Second = std::make_unique<Prize>();
  mails[2].Levels.emplace(300, 70000);
  const std::string message = toMessagePack(mails);
  const std::string json =
      R"( {"a":[1,-2.5e3,"x\u00eb\ud83d\ude00\n"],"b":{"c":null,"d":[true,false,{}]},"é":"怪獣"} )";

  std::minstd_rand random(1);
  size_t refused = 0;
  const auto feed = [&](const std::string& bytes, auto&& read) {
    try {
      read(bytes);
    } catch (const std::runtime_error&) {
      ++refused;
    }
  };
  const auto damage = [&](const std::string& whole, auto&& read) {
    for (size_t size = 0; size < whole.size(); ++size) feed(whole.substr(0, size), read);
    for (int i = 0; i < 4000; ++i) {
      std::string bytes = whole;
      for (unsigned flips = 1 + random() % 3; flips--;)
        bytes[random() % bytes.size()] = static_cast<char>(random());
      feed(bytes, read);
    }
  };
  damage(message, [](const std::string& bytes) { fromMessagePack<std::vector<PrizeMail>>(bytes); });
  damage(json, [](const std::string& bytes) { readJson(readJson(bytes).text()); });
  EXPECT_GT(refused, message.size());
}
