#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "../fight/fight.h"
#include "../folder.h"
#include "data/config/app.h"
#include "devtools/cheats.h"
#include "devtools/commands.h"
#include "devtools/log_manager.h"
#include "devtools/sheets.h"
#include "engine/loop/script.h"

namespace DebugView {
namespace {
ENUM(Toy, Duck = 3, Ball)

int toy(const char* line) { return enumValueAt(ScriptLine{1, wordsOf(line)}, 1, "a toy", namesOf(Toy{})); }

TEST(ConsoleTest, CommandsAcceptNamesAndNumbersOfAnEnumeration) {
  EXPECT_EQ(toy("gain duck"), 3);
  EXPECT_EQ(toy("gain Ball"), 4);
  EXPECT_EQ(toy("gain 4"), 4);
  for (const char* wrong : {"gain DUCK", "gain 5", "gain", "gain \"\""})
    EXPECT_ANY_THROW(toy(wrong)) << wrong;
}

TEST(ScriptTest, ATypedMistakeDoesNotEndTheScript) {
  const TestFolder folder;
  const std::string game = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "ironpace";
  const std::string log = folder / "log";
  const std::string played = "printf 'nonsense\ntap Nothing\nwait 0.1\nexpect SceneLoaded' | " + game +
                             " --headless --script - --home " + (folder / "home").string() + " 2>" + log;
  EXPECT_EQ(std::system(played.c_str()), 0);
  std::ostringstream said;
  said << std::ifstream(log).rdbuf();
  EXPECT_NE(said.str().find("'nonsense'"), std::string::npos) << said.str();
  EXPECT_NE(said.str().find("'Nothing' on the screen"), std::string::npos) << said.str();
  EXPECT_NE(said.str().find("'SceneLoaded' was traced only 0 times"), std::string::npos) << said.str();
}

TEST(CaptureTest, AResetShowsTheHudAgain) {
  const TestFolder folder;
  const std::string script = folder / "script";
  std::ofstream(script) << "wait for GroupArrived\nbare\nreset\nbare 0.1\nbare\nwait 0.2\ntap m_menuButton\n";
  const std::string game = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "ironpace";
  EXPECT_EQ(std::system((game + " --headless --seed 1 --script " + script).c_str()), 0);
}

TEST(CheatsTest, EachCheatCallsAnExistingCommand) {
  for (const Cheat& cheat : allCheats()) {
    if (*cheat.line) EXPECT_NO_THROW(commandNamed(wordsOf(cheat.line)[0])) << cheat.label;
  }
}

TEST(CheatsTest, WorkOnlyOnTheDevelopersOwnServer) {
  const Token restores([] { onlyHarmlessCommands = false; });
  onlyHarmlessCommands = true;
  for (const char* cheat : {"gain Diamond 500", "do gain Diamond 500", "arrive 10 5 1", "skiplessons"})
    EXPECT_ANY_THROW((void)playCommand({}, {1, wordsOf(cheat)})) << cheat;
  EXPECT_NO_THROW((void)playCommand({}, {1, wordsOf("tap PlayButton")}));
}

// A monster gets a skill point for each level after its first one.
TEST(MonsterCheatsTest, AFinishedMonsterHasTheSkillPointsOfTheHighestLevel) {
  Fight fight;
  fight.monster("dino");
  auto& script = fight.make<Script>();
  script.start(script.playLineOrQuit({0, {"finish", "all"}}));
  const auto& dino = fight.player.collection.MonsterCollection.front();
  fight.until([&] { return dino.SkillPoints > 0; });
  int spent = 0;
  for (auto& tree : dino.SkillTreeProgress) {
    for (auto& node : tree.Nodes) spent += node.UnlockedLevelIndex;
  }
  EXPECT_EQ(spent + dino.SkillPoints, GameLogic::database<data::MonsterLevelDatabase>().Levels() - 1);
}

// In late districts, some numbers are wider than the columns of the debug sheet.
TEST(SheetTest, LargeNumbersOfTheMonsterStayApart) {
  Fight fight;
  fight.monster("dino").MonsterInstanceData->Level = 1;
  fight.player.squad.Stats.SetStatLevel(data::BaseStat::MaxHealth, 340);
  App::ConfigApp::CHEAT_CONSOLE_ENABLED = true;
  toggleDebugSheet("monster");
  const std::string text = shownDebugSheet()->text();
  toggleDebugSheet("monster");
  App::ConfigApp::CHEAT_CONSOLE_ENABLED = false;
  EXPECT_TRUE(text.starts_with("Monster Stats for dino (Current Active Monster)\n")) << text;
  const std::string health = text.substr(text.find("MaxHealth"));
  EXPECT_EQ(wordsOf(health.substr(0, health.find('\n'))).size(), 4u) << health;
}

TEST(LogKeeperTest, TheLogKeepsErrorsWhenThereAreManyWarnings) {
  LogManager keeper;
  logError("the one error");
  for (size_t i = 0; i <= LogManager::limit; ++i) logWarning("warning " + std::to_string(i));
  logInfo("news");
  const auto kept = keeper.GetMessages();
  ASSERT_EQ(kept.size(), LogManager::limit + 2);
  EXPECT_EQ(kept.front().line.text, "the one error");
  EXPECT_EQ(loggedErrors("the one error"), 1);
  EXPECT_FALSE(kept.front().line.stack.empty());
  EXPECT_EQ(kept[1].line.text, "warning 1");
  EXPECT_EQ(kept.back().line.text, "news");
  keeper.ClearLog();
  EXPECT_TRUE(keeper.GetMessages().empty());
}

TEST(LogKeeperTest, ColourTagsAreRemovedFromTexts) {
  EXPECT_EQ(StripColourTags("<color=#05F>red</color> <b>bold</b>"), "red <b>bold</b>");
}
}  // namespace
}  // namespace DebugView
