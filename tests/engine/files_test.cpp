#include "engine/system/files.h"

#include <csignal>
#include <gtest/gtest.h>
#include <sys/resource.h>

#include "../error_of.h"
#include "../folder.h"
#include "engine/system/log.h"
#include "engine/system/preferences.h"

namespace {
struct Files : testing::Test {
  const TestFolder folder;
};
}  // namespace

TEST_F(Files, AreWrittenCompletelyAndReadBack) {
  const auto file = folder / "a/b/c.bin";
  EXPECT_EQ(readFileIfAny(file), std::nullopt);
  const std::string bytes(200'000, '\0');
  writeFile(file, "a longer text that is replaced");
  writeFile(file, bytes);
  EXPECT_EQ(readFile(file), bytes);
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(file.parent_path()), {}), 1);

  writeFile(file, "");
  EXPECT_EQ(renameDamaged(file), folder / "a/b/c.bin.damaged");
  writeFile(file, "new");
  EXPECT_EQ(renameDamaged(file), folder / "a/b/c.bin.damaged2");
  EXPECT_FALSE(std::filesystem::exists(file));
}

TEST_F(Files, StayAsTheyWereWhenTheDiskIsFull) {
  writeFile(folder / "file", "old");
  const auto before = std::signal(SIGXFSZ, SIG_IGN);
  rlimit usual{};
  getrlimit(RLIMIT_FSIZE, &usual);
  const rlimit full{100, usual.rlim_max};
  setrlimit(RLIMIT_FSIZE, &full);
  const std::string said = errorOf([&] { writeFile(folder / "file", std::string(1000, 'x')); });
  setrlimit(RLIMIT_FSIZE, &usual);
  std::signal(SIGXFSZ, before);
  EXPECT_TRUE(said.starts_with("cannot write"));
  EXPECT_EQ(readFile(folder / "file"), "old");
}

TEST_F(Files, ErrorsNameThePath) {
  EXPECT_EQ(errorOf([&] { readFile(folder / "none"); }),
            "cannot read " + (folder / "none").string() + ": No such file or directory");
  EXPECT_EQ(errorOf([&] { readFileIfAny(folder); }), "cannot read " + folder.string() + ": Is a directory");
  writeFile(folder / "file", "x");
  EXPECT_EQ(errorOf([&] { writeFile(folder / "file/below", "x"); }),
            "cannot write " + (folder / "file/below").string() + ": Not a directory");
}

TEST_F(Files, PreferencesSaveValuesOfEveryType) {
  const auto file = folder / "preferences.json";
  {
    Preferences preferences(file);
    preferences.set("int", -5);
    preferences.set("long", 9007199254740993);
    preferences.set("float", 0.1f);
    preferences.set("bool", true);
    preferences.set("text", "Zoë");
    preferences.set("gone", 1);
    preferences.remove("gone");
    EXPECT_FALSE(std::filesystem::exists(file));
    preferences.saveAndWait();
  }
  Preferences preferences(file);
  EXPECT_EQ(preferences.get<int>("int"), -5);
  EXPECT_EQ(preferences.get<int64_t>("long"), 9007199254740993);
  EXPECT_EQ(preferences.get<int>("long", 7), 7);
  EXPECT_EQ(preferences.get<float>("float"), 0.1f);
  EXPECT_TRUE(preferences.get<bool>("bool"));
  EXPECT_EQ(preferences.get<std::string>("text"), "Zoë");
  EXPECT_EQ(preferences.get<std::string>("int", "none"), "none");
  EXPECT_FALSE(preferences.has("gone"));
  preferences.remove("text");
  preferences.saveAndWait();
  EXPECT_FALSE(Preferences(file).has("text")) << "a removed value must not come back after a restart";
  preferences.removeAll();
  preferences.saveAndWait();
  EXPECT_EQ(readFile(file), "{}");
}

TEST_F(Files, PreferencesAreSavedAgainAfterAFailedWrite) {
  const auto file = folder / "preferences.json", obstacle = folder / "preferences.json.tmp";
  Preferences preferences(file);
  const auto keep = [&] {
    preferences.saveInBackground();
    waitForWrites();
    return readFileIfAny(file);
  };
  std::filesystem::create_directory(obstacle);
  preferences.set("language", "Thai");
  EXPECT_EQ(keep(), std::nullopt);
  std::filesystem::remove(obstacle);
  EXPECT_EQ(keep(), R"({"language":"Thai"})")
      << "a failed write must be repeated, even without another change";
}

TEST_F(Files, DamagedPreferencesAreLoggedAndRenamed) {
  const auto file = folder / "preferences.json";
  writeFile(file, "{\"language\":");
  Preferences preferences(file);
  EXPECT_EQ(loggedErrors(file.string() + ":1:13: a value is missing"), 1);
  preferences.set("language", "Thai");
  preferences.saveAndWait();
  EXPECT_EQ(readFile(file), R"({"language":"Thai"})");
  EXPECT_EQ(readFile(file.string() + ".damaged"), "{\"language\":");
}
