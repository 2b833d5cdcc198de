// Tests of the key-value store and its journal: the bytes of the format, restarts, and damaged files.
#include <csignal>
#include <gtest/gtest.h>
#include <sys/wait.h>

#include "../folder.h"
#include "engine/device/application.h"
#include "engine/formats/bytes.h"
#include "engine/formats/cryptography.h"
#include "platform/storage/debug_journal.h"
#include "platform/storage/key_value_storage.h"

namespace {
using namespace platform;
const std::string key = "elevenbytes";

struct Storage : testing::Test {
  const TestFolder folder;
  const std::filesystem::path file = folder / "Shared.storage";
  std::unique_ptr<KeyValueStorage> store;

  Storage() { restart(); }
  void restart() {
    store.reset();
    store = std::make_unique<KeyValueStorage>(file, key);
  }
  std::vector<std::string> commands() {
    store->Flush();
    std::vector<std::string> names;
    const auto reading = readJournal(
        readFile(file), key, [&](auto& command) { names.push_back(command.Name + " " + command.Key); });
    EXPECT_EQ(reading.damagedBytes, 0u);
    names.erase(names.begin(), std::ranges::find(names, "SSET JournalWasCompactedKey"));
    return names;
  }
};

std::string itemOf(const Value& value) {
  const std::string record = journalRecord({"", "", {value}}, 0, key);
  return toHex(record.substr(6, record.size() - 6 - 31));
}
}  // namespace

TEST(StoredValue, ConvertsBetweenTypesOrThrows) {
  EXPECT_EQ(Value(int64_t{5}).to<int>(), 5);
  EXPECT_THROW(Value(int64_t{1} << 40).to<int>(), std::runtime_error);
  EXPECT_EQ(Value(2.5).to<int>(), 2);
  EXPECT_EQ(Value(3.5f).to<int>(), 4);
  EXPECT_THROW(Value(3e9).to<int>(), std::runtime_error);
  EXPECT_THROW(Value(NAN).to<int>(), std::runtime_error);
  EXPECT_EQ(Value("1.5").to<double>(), 1.5);
  EXPECT_EQ(Value(12).to<std::string>(), "12");
  EXPECT_EQ(Value(true).to<std::string>(), "True");
  EXPECT_EQ(Value(true).to<int>(), 1);
  EXPECT_TRUE(Value("TRUE").to<bool>());
  EXPECT_THROW(Value("yes").to<bool>(), std::runtime_error);
  EXPECT_EQ(Value().to<int>(), 0);
  EXPECT_EQ(Value().to<std::string>(), "");
  EXPECT_EQ(Value(5), Value(5));
  EXPECT_NE(Value(5), Value(int64_t{5}));

  EXPECT_EQ(Value(u'A').to<uint8_t>(), 65);
  EXPECT_EQ(Value(0x20AC).to<char16_t>(), u'€');
  EXPECT_EQ(Value("€").to<char16_t>(), u'€');
  for (const Value& noLetter : {Value(""), Value("ab"), Value(1.0), Value(-1), Value(true)})
    EXPECT_THROW(noLetter.to<char16_t>(), std::runtime_error);
  EXPECT_THROW(Value(u'A').to<double>(), std::runtime_error);
  EXPECT_THROW(Value(-1).to<uint64_t>(), std::runtime_error);
}

TEST(StoredValue, ConvertsDecimalsAndDates) {
  const auto decimal = [](const char* text) { return Value(text).to<Decimal>(); };
  EXPECT_EQ(decimal("12.50"), (Decimal{1250, 0, 0, 2 << 16}));
  for (const char* text : {"0", "0.05", "-12.50", "79228162514264337593543950335"})
    EXPECT_EQ(Value(decimal(text)).to<std::string>(), text);
  EXPECT_EQ(decimal("1.5e3").text(), "1500");
  EXPECT_EQ(decimal("25e-3").text(), "0.025");
  EXPECT_EQ(decimal("1e-99").text(), "0.0000000000000000000000000000");
  for (const char* wrong : {"", "-", ".", "1.2.3", "1x", "1e", "79228162514264337593543950336", "1e29"})
    EXPECT_THROW(decimal(wrong), std::runtime_error) << wrong;
  EXPECT_EQ(Value(0.1).to<Decimal>().text(), "0.1");
  EXPECT_EQ(Value(int64_t{1} << 62).to<Decimal>().text(), "4611686018427387904");
  EXPECT_THROW(Value(1e30).to<Decimal>(), std::runtime_error);
  EXPECT_THROW(Value(NAN).to<Decimal>(), std::runtime_error);
  EXPECT_EQ(Value(decimal("2.5")).to<int>(), 2);
  EXPECT_EQ(Value(decimal("-3.5")).to<int>(), -4);
  EXPECT_EQ(Value(decimal("18446744073709551615")).to<uint64_t>(), UINT64_MAX);
  EXPECT_THROW(Value(decimal("3e9")).to<int>(), std::runtime_error);
  EXPECT_EQ(Value(decimal("0.3")).to<double>(), 0.3);
  EXPECT_TRUE(Value(decimal("0.1")).to<bool>());

  const DateTime date = Value("2026-12-23 18:30").to<DateTime>();
  EXPECT_EQ(date.ticksAndKind, 0x4000000000000000 + 639'336'474'000'000'000);
  EXPECT_EQ(Value(date).to<std::string>(), "2026-12-23 18:30:00");
  EXPECT_EQ(Value().to<DateTime>(), DateTime());
  EXPECT_EQ(Value(DateTime()).to<std::string>(), "0001-01-01 00:00:00");
  EXPECT_THROW(Value(date).to<int64_t>(), std::runtime_error);
  EXPECT_THROW(Value("tomorrow").to<DateTime>(), std::runtime_error);
}

TEST(StorageJournal, WritesTheKnownBytesOfEachType) {
  const std::string record = journalRecord({"SSET", "a", {5}}, 7, key);
  EXPECT_EQ(toHex(record.substr(0, 19)),
            "260324045353455424016125050905000000"
            "40");
  const std::string signedPart = record.substr(0, 27);
  EXPECT_EQ(record.substr(27), "#" + rawHmacSha1(key, signedPart + std::string("\7\0\0\0", 4)) + "\n");
  EXPECT_EQ(toHex(journalHeader()), "4b560100");

  const std::pair<Value, const char*> kinds[] = {
      {{}, "250100"},
      {true, "25020301"},
      {u'A', "25020441"},
      {u'é', "250304c3a9"},
      {int8_t{-1}, "250205ff"},
      {uint8_t{7}, "25020607"},
      {int16_t{-2}, "250307feff"},
      {uint16_t{513}, "2503080102"},
      {uint32_t{1}, "25050a01000000"},
      {int64_t{-1}, "25090bffffffffffffffff"},
      {uint64_t{1}, "25090c0100000000000000"},
      {1.0f, "25050d0000803f"},
      {1.0, "25090e000000000000f03f"},
      {Decimal{1, 2, 3, 0x80010000}, "25110f01000000020000000300000000000180"},
      {DateTime{0x4000000000000001}, "2509100100000000000040"},
      {"é", "2402c3a9"}};
  for (auto& [value, bytes] : kinds) {
    EXPECT_EQ(itemOf(value), bytes);
    Value back;
    readJournal(journalHeader() + journalRecord({"", "", {value}}, 0, key), key,
                [&](auto& command) { back = command.Arguments[0]; });
    EXPECT_EQ(back, value) << bytes;
  }
  EXPECT_EQ(itemOf(std::string(200, 'x')).substr(0, 6), "24c801");
  EXPECT_THROW(itemOf(char16_t{0xD800}), std::runtime_error);
}

TEST_F(Storage, EveryChangeSurvivesARestart) {
  const auto list = store->SetList("list", {1, 2, 3});
  const auto dictionary = store->SetDictionary("dictionary", {{"type", "guid"}, {"id", int64_t{7}}});
  store->SetValue("single", 1)->Set(2.5f);
  list->Add("four");
  list->Insert(0, 0);
  list->RemoveAt(1);
  EXPECT_TRUE(list->Remove(3));
  EXPECT_FALSE(list->Remove(99));
  EXPECT_THROW(list->Insert(9, 1), std::out_of_range);
  EXPECT_THROW(list->RemoveAt(-1), std::out_of_range);
  dictionary->Set("token", "t");
  dictionary->Set("token", "t");  // the value is the same, so nothing is written
  dictionary->Add("token", "t");
  EXPECT_THROW(dictionary->Add("token", "other"), std::invalid_argument);
  EXPECT_TRUE(dictionary->Remove("type"));
  store->SetList("empty", {1})->Clear();
  store->SetValue("gone", 1);
  EXPECT_TRUE(store->Remove("gone"));
  EXPECT_FALSE(store->Remove("gone"));
  EXPECT_EQ(commands().size(), 17u);

  for (int start = 0; start < 2; ++start) {
    restart();
    EXPECT_EQ(store->TryGetKeyValue<ListValue>("list")->Items(), (std::vector<Value>{0, 2, "four"}));
    EXPECT_EQ(store->TryGetKeyValue<DictionaryValue>("dictionary")->All(),
              (DictionaryValue::Items{{"id", int64_t{7}}, {"token", "t"}}));
    EXPECT_EQ(store->GetValue("single"), Value(2.5f));
    EXPECT_EQ(store->TryGetValue<int>("single"), std::nullopt);
    EXPECT_EQ(store->GetValue("list", 5), Value(5));
    EXPECT_TRUE(store->TryGetKeyValue<ListValue>("empty")->Items().empty());
    EXPECT_FALSE(store->Contains("gone"));
    EXPECT_FALSE(store->Contains("JournalWasCompactedKey"));
  }
  store->Clear();
  restart();
  EXPECT_FALSE(store->Contains("list"));
}

TEST_F(Storage, ReplacedAndRemovedValuesAreNoLongerSaved) {
  const auto replaced = store->SetValue("key", 1), removed = store->SetValue("other", 1);
  const auto cleared = store->SetList("list", {});
  store->SetValue("key", 2);
  removed->Remove();
  store->Remove("list");
  replaced->Set(9);
  removed->Set(9);
  cleared->Add(9);
  EXPECT_EQ(replaced->Get(), Value(9));
  restart();
  EXPECT_EQ(store->GetValue("key"), Value(2));
  EXPECT_FALSE(store->Contains("other"));
  EXPECT_FALSE(store->Contains("list"));
}

TEST_F(Storage, JournalIsCompactedWhenTheGamePauses) {
  for (int i = 0; i < 100; ++i) store->SetValue("count", i);
  Subscription last = store->OnBeforeFlushed.connect([this] { store->SetValue("count", 99); });
  store->SetValue("count", 0);
  application().paused(true);
  application().paused(false);
  EXPECT_EQ(store->GetValue("count"), Value(99)) << "OnBeforeFlushed must be able to change what is saved";
  last.drop();
  EXPECT_EQ(commands(), (std::vector<std::string>{"SSET JournalWasCompactedKey", "SSET count",
                                                  "SSET JournalWasCompactedKey"}));
  store->SetValue("count", 100);
  store->Flush();
  // Go on from a copy of the file, as if the process had been killed here.
  const std::string copy = readFile(file);
  store.reset();
  writeFile(file, copy);
  restart();
  EXPECT_EQ(store->GetValue("count"), Value(100));
}

// Opens the storage with journals that are damaged, or that a process left when it was killed while writing.
TEST_F(Storage, KeepsValuesWhenARewriteWasInterrupted) {
  store->SetValue("account", 7);
  store->Compact();
  const std::string whole = readFile(file);
  const auto previous = file.string() + "previous", backup = file.string() + "backup";
  const std::pair<const char*, std::function<void()>> states[] = {
      {"half a backup", [&] { writeFile(backup, whole.substr(0, 50)); }},
      {"a backup with a damaged record",
       [&] {
         std::string damaged = whole;
         damaged[whole.find("account")] = '?';
         writeFile(backup, damaged);
       }},
      {"the old journal stepped aside",
       [&] {
         std::filesystem::rename(file, previous);
         writeFile(backup, whole);
       }},
      {"an empty journal", [&] { writeFile(file, ""); }},
      {"half a header", [&] { writeFile(file, "KV"); }},
      {"another version", [&] { writeFile(file, std::string("KV\2\0", 4)); }},
      {"half a journal", [&] { writeFile(file, whole.substr(0, whole.size() / 2)); }},
      {"a header alone", [&] { writeFile(file, journalHeader()); }},
      {"the first record alone", [&] { writeFile(file, whole.substr(0, whole.find("\n&", 30) + 1)); }},
      {"another key's journal",
       [&] {
         writeFile(file, journalHeader() + journalRecord({"SSET", "account", {1}}, 0, "another"));
       }},
      {"an old journal and the newest backup",
       [&] {
         KeyValueStorage(file, key).SetValue("account", 6);
         writeFile(backup, whole);
       }},
      {"the damaged journal stepped aside", [&] {
         std::filesystem::remove(file);
         writeFile(previous, "KV");
         writeFile(backup, whole);
       }}};
  for (auto& [name, damage] : states) {
    store.reset();
    damage();
    restart();
    EXPECT_EQ(store->GetValue("account"), Value(7)) << name;
    restart();
    EXPECT_EQ(store->GetValue("account"), Value(7)) << name;
  }
  // Damaged files are renamed and not deleted, so that developers can examine them.
  EXPECT_EQ(readFile(previous + ".damaged2"), "KV");
}

TEST_F(Storage, TriesAgainAfterAFailedWrite) {
  std::vector<CustomExceptionType> told;
  DebugJournal::SetCustomExceptionLogging([&](auto kind, auto&, auto&) { told.push_back(kind); });
  store->SetValue("key", 1);
  store.reset();
  // A folder with the name of the backup file makes every write fail.
  std::filesystem::create_directory(file.string() + "backup");
  restart();
  store->SetValue("key", 2);
  store->Flush();
  std::filesystem::remove(file.string() + "backup");
  store->Flush();
  restart();
  EXPECT_EQ(store->GetValue("key"), Value(2));

  store.reset();
  std::filesystem::rename(file, file.string() + "previous");
  restart();
  DebugJournal::SetCustomExceptionLogging({});
  using enum CustomExceptionType;
  EXPECT_EQ(told, (std::vector{CompactionFailed, CompactionFailed, RestoredFromPrevious}));
  EXPECT_EQ(loggedErrors("Writing to backup failed, compaction did not occur"), 2);
}

// Kills a process while it saves values, and often damages its file. Only the damaged values may be lost.
TEST_F(Storage, OnlyDamagedValuesAreLostWhenTheProcessIsKilled) {
  store->SetDictionary("TrivaneUser", {{"id", "secret"}});
  store->Compact();
  store.reset();
  std::mt19937 random(5);
  const auto below = [&](size_t end) { return random() % end; };
  int saved = 0;
  for (int round = 0; round < 60; ++round) {
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    const pid_t child = fork();
    if (child == 0) {
      KeyValueStorage mine(file, key);
      for (int i = 0;; ++i) {
        mine.SetValue("round " + std::to_string(round) + " " + std::to_string(i), i);
        mine.Flush();
        if (i % 7 == 6) mine.Compact();
        if (::write(pipe[1], "", 1) != 1) _exit(1);
      }
    }
    ::close(pipe[1]);
    char byte;
    int confirmed = 0;
    for (const int wanted = 1 + below(20); confirmed < wanted; ++confirmed)
      ASSERT_EQ(::read(pipe[0], &byte, 1), 1);
    usleep(below(300));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    while (::read(pipe[0], &byte, 1) == 1) ++confirmed;
    ::close(pipe[0]);

    int mayBeLost = 0;
    if (auto bytes = readFileIfAny(file)) {
      const size_t cut = below(200), at = below(bytes->size());
      if (round % 3 == 1) {
        (*bytes)[at] ^= 1 << below(8);
        mayBeLost = 1;
      } else if (round % 3 == 2) {
        bytes->resize(bytes->size() - std::min(cut, bytes->size()));
        // The part that was cut off had at most this many records, because each record has at least 55 bytes.
        mayBeLost = (cut + 54) / 55;
      }
      writeFile(file, *bytes);
    }
    restart();
    int found = 0;
    for (int i = 0; i < confirmed; ++i)
      found += store->GetValue("round " + std::to_string(round) + " " + std::to_string(i)) == Value(i);
    EXPECT_GE(found, confirmed - mayBeLost) << "round " << round;
    // The account must not be lost, even if the process is killed and the stored file is damaged.
    ASSERT_TRUE(store->TryGetKeyValue<DictionaryValue>("TrivaneUser")) << "round " << round;
    EXPECT_EQ(store->TryGetKeyValue<DictionaryValue>("TrivaneUser")->Get("id"), Value("secret"));
    saved += found;
    if (round % 20 == 19) {
      store->Clear();
      store->SetDictionary("TrivaneUser", {{"id", "secret"}});
      store->Compact();
    }
    store.reset();
  }
  EXPECT_GT(saved, 300);
}

TEST(StorageJournal, SkipsOnlyDamagedRecords) {
  std::string whole = journalHeader();
  std::vector<size_t> starts;
  for (int i = 0; i < 50; ++i) {
    starts.push_back(whole.size());
    whole += journalRecord({"SSET", std::to_string(i), {i}}, i, key);
  }
  const auto read = [&](const std::string& bytes) {
    std::set<int> seen;
    readJournal(bytes, key, [&](auto& command) { seen.insert(command.Arguments.at(0).template to<int>()); });
    return seen;
  };
  EXPECT_EQ(read(whole).size(), 50u);
  std::mt19937 random(1);
  for (int round = 0; round < 300; ++round) {
    const size_t from = random() % whole.size(), size = 1 + random() % 400;
    std::string damaged = whole;
    if (round % 2) {
      damaged.erase(from, size);
    } else {
      for (size_t i = from; i < std::min(from + size, damaged.size()); ++i)
        damaged[i] = static_cast<char>(random());
    }
    const auto seen = read(damaged);
    for (int i = 0; i < 50; ++i) {
      const bool hit = starts[i] < from + size && from < (i < 49 ? starts[i + 1] : whole.size());
      if (!hit)
        EXPECT_TRUE(seen.contains(i))
            << "round " << round << ", record " << i << ", damage at " << from << " of " << size;
    }
  }

  // Insert a copy of record 30 in front of record 5. All 50 records must still be read.
  const std::string moved = whole.substr(0, starts[5]) + whole.substr(starts[30], starts[31] - starts[30]) +
                            whole.substr(starts[5]);
  EXPECT_EQ(read(moved).size(), 50u);
  std::string garbage(5000, '&');
  EXPECT_TRUE(read(garbage).empty());
}
