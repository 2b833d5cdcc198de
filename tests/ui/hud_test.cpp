#include "../view/seen_fight.h"
#include "logic/combat/death_system.h"
#include "logic/commands/damage.h"
#include "logic/events/gameplay_events.h"

namespace {
using namespace GameLogic;
struct HudTest : testing::Test, SeenFight {
  CharacterInstance &dino = monster("dino"), &gorilla = monster("gorilla");
  PlayerView::DungeonHud& hud = *View::DungeonHud;

  HudTest() {
    gameplayEvents().GameplayStarted(&dungeon);
    frames(1);
  }
  Button& portrait(std::string_view name) { return *hud.m_monsterHolder->child(name)->findBelow<Button>(); }
};
}  // namespace

TEST_F(HudTest, ShowsWhatIsLeftOfWhoeverWasHurt) {
  auto& soldier = defender({0, 0, 5});
  bystander();
  EXPECT_EQ(View::HpIndicatorPool->taken(), 1) << "only the monster's";
  CmdDealDamageToCharacter(dino, soldier, {.amount = soldier.CurrentHp / 2});
  EXPECT_EQ(View::HpIndicatorPool->taken(), 2);
  EXPECT_EQ(View::CombatTextPoolIngame->taken(), 1);
  CmdDealDamageToCharacter(dino, soldier, {.amount = soldier.CurrentHp});
  EXPECT_EQ(View::HpIndicatorPool->taken(), 1);
  frames(120);
  EXPECT_EQ(View::CombatTextPoolIngame->taken(), 0);

  CmdDealDamageToCharacter({}, dino, {.amount = 1});
  gameplayEvents().GameplayEnded(&dungeon);
  EXPECT_EQ(View::HpIndicatorPool->taken() + View::CombatTextPoolIngame->taken(), 0);
  EXPECT_FALSE(hud.m_content->active());
}

TEST_F(HudTest, ATapOnAPortraitCallsThatMonster) {
  portrait("MonsterSwapTarget1").submitted();
  frames(5);
  EXPECT_EQ(player.squad.ActiveCharacter(), &dino) << "it fights already";

  portrait("MonsterSwapTarget2").submitted();
  frames(10);
  EXPECT_EQ(stateOf(dino), "ASCENT_START");
  frames(200);
  EXPECT_EQ(player.squad.ActiveCharacter(), &gorilla);
  EXPECT_TRUE(viewOf(gorilla)->IsVisible);
  EXPECT_FALSE(viewOf(dino)->IsVisible);
  EXPECT_EQ(hud.m_monsterHolder->children().back()->name, "MonsterSwapTarget2") << "nearest to the thumb";
  EXPECT_TRUE(errors.empty()) << errors[0];
}
