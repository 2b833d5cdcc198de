// Each test starts the game as a separate program, in which a simulated player taps.
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

#include "../folder.h"
#include "engine/formats/json.h"

namespace {
namespace fs = std::filesystem;

struct NewcomerTest : testing::Test {
  TestFolder folder;  // holds the saved game, the script and the trace
  struct Played {
    // `lessons` has the IDs of the lessons that have begun, `ended` of those that have ended.
    std::vector<std::string> lessons, ended;
    Json lastMinute;
    double reached(const char* what) const {
      const Json* value = lastMinute.find(what);
      return value ? value->number().value_or(0) : 0;
    }
  };
  Played play(const std::string& lines, int seed = 1, const std::string& options = "") {
    const fs::path script = folder / "script.txt", trace = folder / "trace";
    std::ofstream(script) << "lessons on\n" << lines;
    const fs::path game = fs::read_symlink("/proc/self/exe").parent_path() / "ironpace";
    const std::string command = game.string() + " --headless --home " + (folder / "home").string() +
                                " --seed " + std::to_string(seed) + " " + options + " --script " +
                                script.string() + " --trace " + trace.string();
    const int end = std::system((command + " > " + (folder / "log").string() + " 2>&1").c_str());
    EXPECT_EQ(end == 0, lines.find("dies") == std::string::npos) << std::ifstream(folder / "log").rdbuf();
    Played played;
    std::ifstream in(trace);
    for (std::string line; std::getline(in, line);) {
      // Skip an incomplete line: the program was killed while writing it.
      if (!line.ends_with('}')) continue;
      Json event = readJson(line);
      if (event["event"] == "TutorialEnded") played.ended.push_back(*event["id"].as<std::string>());
      if (event["event"] == "TutorialStarted") played.lessons.push_back(*event["id"].as<std::string>());
      if (event["event"] == "Minute") played.lastMinute = event;
    }
    return played;
  }
};
}  // namespace

TEST_F(NewcomerTest, LessonsComeInOrderAndOnlyOnce) {
  const auto first = play("plays newcomer 3");
  ASSERT_GE(first.lessons.size(), 3u);
  EXPECT_EQ(first.lessons[0], "District 1 Introduction");
  EXPECT_EQ(first.lessons[1], "Squad Stats");
  EXPECT_GE(first.reached("attack"), 2) << "the player has bought levels, as the lesson teaches";

  const auto second = play("plays newcomer 3", 2);  // the same player starts the game again
  // A lesson that the player has seen must not come again. The last one may, because it may have been
  // interrupted.
  for (size_t i = 0; i + 1 < first.lessons.size(); ++i)
    EXPECT_EQ(std::ranges::count(second.lessons, first.lessons[i]), 0) << first.lessons[i];
  EXPECT_GT(second.reached("district"), first.reached("district"));
}

TEST_F(NewcomerTest, NewPlayersSurviveTheirFirstMinute) {
  for (const auto& [who, seed] :
       {std::pair("newcomer", 11), std::pair("newcomer", 12), std::pair("newcomer", 14),
        std::pair("child", 12), std::pair("child", 15)}) {
    fs::remove_all(folder / "home");
    EXPECT_EQ(play("plays " + std::string(who) + " 1", seed).reached("knockedOut"), 0) << who << ' ' << seed;
  }
}

// Kills the game after and during lessons. tests/shows/measured/interrupted-lessons does so at every step.
TEST_F(NewcomerTest, ACrashNeitherLosesNorRepeatsALesson) {
  std::vector<std::string> known;
  for (const char* death : {"dies after TutorialEnded 2", "during \"Squad Stats\" 6 0.3 dies",
                            "dies after TutorialEnded 2", "during \"Swap Monsters\" 5 0.1 dies"}) {
    const auto played = play(std::string(death) + "\nplays newcomer 5\n");
    ASSERT_FALSE(played.lessons.empty());
    for (auto& lesson : played.lessons) EXPECT_EQ(std::ranges::count(known, lesson), 0) << lesson;
    known.insert(known.end(), played.ended.begin(), played.ended.end());
  }
  ASSERT_GE(known.size(), 2u);
  EXPECT_EQ(known[0], "District 1 Introduction");
  EXPECT_EQ(known[1], "Squad Stats");
  EXPECT_GT(play("plays newcomer 1").reached("district"), 1);
}

TEST_F(NewcomerTest, LessonsSurviveResetsDefeatsAndPauses) {
  const auto played = play(R"(
    during "District 1 Introduction" 17 0.1 reset
    during "District 1 Introduction" 23 1 key back
    during "Squad Stats" 5 0.1 size 540 720
    during "Squad Stats" 6 1 away 600
    during "Squad Stats" 13 0 kill all
    during "Swap Monsters" 5 0.1 win
    plays newcomer 4)");
  for (auto* lesson : {"District 1 Introduction", "Squad Stats", "Swap Monsters"})
    EXPECT_EQ(std::ranges::count(played.ended, lesson), 1) << lesson;
}

// This player buys nothing that a lesson asks him to buy. The script fails if something is spent
// nevertheless.
TEST_F(NewcomerTest, LessonsSpendNothingThatThePlayerRefusesToSpend) {
  const auto played = play("plays stubborn 3");
  for (const char* lesson : {"Squad Stats", "Gacha 1"})
    EXPECT_EQ(std::ranges::count(played.ended, lesson), 1) << lesson;
}

// Players who often tap at random. tests/shows/measured/random-taps.txt plays such a player for an hour.
TEST_F(NewcomerTest, RandomTapsNeverBlockTheLessons) {
  for (const auto& [who, seed] : {std::pair("hasty", 3), std::pair("child", 4), std::pair("child", 5)}) {
    fs::remove_all(folder / "home");
    const auto played = play("plays " + std::string(who) + " 2", seed);
    EXPECT_GT(played.reached("opened"), 0) << "further features have been unlocked";
  }
}

// If the server refuses a prestige, the player must be able to close the error although input is disabled.
TEST_F(NewcomerTest, TheGameGoesOnWhenTheServerRefusesAPrestige) {
  const auto played =
      play("wait for GroupArrived\nprestige\nwait 5\nplays newcomer 1\n", 1, "--fault prestige=refuse:1");
  EXPECT_GT(played.reached("district"), 1);
}
