// Tests of the names and pictures of monsters, and of the stars that show their evolution.
#include "../view/menu_fight.h"
#include "data/enums/rewards.h"
#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "ui/widgets/monster_stars.h"
#include "ui/widgets/monster_visuals.h"

namespace PlayerView {
namespace {
using namespace MonsterVisualUtils;
using data::EvoMaterialType;

struct MonsterLooks : testing::Test, MenuFight {
  MonsterLooks() { data::localisation().Initialise("English"); }
  MonsterEvoTierContainer& row() {
    return *resources().instantiate("UI/Growth/Stars", scene.root())->findHere<MonsterEvoTierContainer>();
  }
  // Returns one digit for each star: the number of its arms that are filled.
  static std::string arms(MonsterEvoTierContainer& row) {
    std::string all;
    for (auto& star : row.object().findAllWithin<EVOTier>()) {
      int filled = 0;
      for (auto& pip : star->Pips->children()) filled += pip->local().scale.x == 1;
      all += std::to_string(filled);
    }
    return all;
  }
};

TEST_F(MonsterLooks, NamesAndPicturesAreFoundById) {
  EXPECT_EQ(GetMonsterNameFromID("dino_01", false), "MONSTER_dino_01_NAME");
  EXPECT_EQ(GetMonsterNameFromID("dino"), data::L("MONSTER_DINO_NAME"));
  EXPECT_EQ(GetPetNameFromID("cat", false), "PET_CAT_NAME");
  EXPECT_EQ(GetRarityFromTier(3, false), "DNA_RARITY_Epic");
  EXPECT_EQ(GetRarityWithDNAFromTier(5), data::L("DNA_RARITY_MYTHIC_DNA"));
  EXPECT_EQ(GetRarityIconFromTier(0), "mat_None_icon");
  EXPECT_EQ(GetMaterialImageId(EvoMaterialType::None), "");
  EXPECT_EQ(GetMaterialImageId(EvoMaterialType::Max), "mat_mythic_icon");
  EXPECT_THROW(GetMaterialImageId(EvoMaterialType(9)), std::out_of_range);
  EXPECT_EQ(FormatSquadBonusAsString(2), "x2");
  EXPECT_EQ(FormatSquadBonusAsString(1.25), "x1.25");
  EXPECT_EQ(GetMonsterProfilePortraitSprite("dino"), "dino");
  EXPECT_EQ(GetMonsterProfilePortraitSprite("nobody"), "");
  EXPECT_EQ(GetBossSpriteResourcesFromBossId("boss_mech_v1_strong")->BossPortrait, "colonel");
  EXPECT_EQ(GetCategoryIconSpriteByCategory("nobody"), GetCategoryIconSpriteByCategory("monster_category_1"));
  EXPECT_FALSE(GetCategoryColorsByMonsterId("nobody"));
}

TEST_F(MonsterLooks, EachFifthStepCompletesAStar) {
  auto& stars = row();
  for (auto& [step, shown] :
       {std::pair{0, "40000"}, {1, "50000"}, {2, "51000"}, {7, "55100"}, {21, "55555"}}) {
    stars.SetLevel(step);
    EXPECT_EQ(arms(stars), shown) << step;
  }
}

TEST_F(MonsterLooks, StarArmsAppearOneByOne) {
  auto& stars = row();
  stars.SetLevel(3);
  const auto way = stars.AnimateToLevel(6, false);
  frames(17);
  EXPECT_EQ(arms(stars), "53000");
  frames(32);
  EXPECT_EQ(arms(stars), "54000");
  stars.SetLevel(5);
  EXPECT_FALSE(way.running());
  frames(60);
  EXPECT_EQ(arms(stars), "54000");
  stars.AnimateToLevel(99, true);
  frames(60 * 10);
  EXPECT_EQ(arms(stars), "55555");
}
}  // namespace
}  // namespace PlayerView
