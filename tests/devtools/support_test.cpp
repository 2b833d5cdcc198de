#include "../folder.h"
#include "devtools/support/cs_tool_controller.h"
#include "engine/system/files.h"

namespace DebugView {
namespace {
TEST(SupportToolTest, InvalidPlayerIdsAreRefused) {
  EXPECT_EQ(CSToolGeneralPanel::readIds("17, 42\n5.6-7"), (std::vector<int64_t>{17, 42, 5, 6, 7}));
  EXPECT_TRUE(CSToolGeneralPanel::readIds(" , ").empty());
  for (const char* slip : {"17, 4z", "0", "x", "99999999999999999999"})
    EXPECT_ANY_THROW(CSToolGeneralPanel::readIds(slip)) << slip;
}

TEST(GiftTest, TheSupportFormCreatesOnlyValidGifts) {
  CSToolRewardPanel form;
  form.written[1] = "250";
  form.parts = {"moth Rare 2", "dino Common 0", "dino Epic 1"};
  const auto packet = form.packetFor(7);
  ASSERT_EQ(packet.Rewards.size(), 3u);
  EXPECT_EQ(packet.Rewards[0].Reward.CurrencyPremium, 250);
  EXPECT_EQ(packet.Rewards[1].Reward.MonsterID, "moth");
  EXPECT_EQ(packet.Rewards[2].Reward.MonsterEvoMaterialID, data::EvoMaterialType::Epic);
  EXPECT_EQ(packet.Rewards[2].TrivaneId, 7);
  for (const char* slip : {"2x", "-90", "3000000000", "1.5", "1e3"}) {
    form.written[1] = slip;
    EXPECT_ANY_THROW(form.packetFor(7)) << slip;
  }
  form.written[1] = "2";
  form.parts = {"dino Golden 3"};
  EXPECT_ANY_THROW(form.packetFor(7));
}

TEST(GiftTest, GiftTemplatesAreSavedAndAddedToAForm) {
  const TestHome home;
  EXPECT_TRUE(readTemplates().empty());
  CSToolRewardTemplate sorry, again;
  sorry.CurrencyPremium = 5;
  sorry.TemplateName = sorry.RewardID = "sorry";
  sorry.Parts = {"dino Rare 20"};
  again.TemplateName = "again";
  writeTemplates({sorry, again});
  const auto kept = readTemplates();
  ASSERT_EQ(kept.size(), 2u);
  EXPECT_EQ(kept.front().TemplateName, "again");
  CSToolRewardPanel form = formFromTemplate(kept.back());
  addTemplateToForm(form, kept.back());
  EXPECT_EQ(form.written[1], "10");
  EXPECT_EQ(form.packetFor(7).Rewards.size(), 3u);

  const std::string slip = readFile(home / "templates.txt") + "{";
  writeFile(home / "templates.txt", slip);
  EXPECT_ANY_THROW(readTemplates());
  writeTemplates({again});
  EXPECT_EQ(readTemplates().size(), 1u);
  EXPECT_EQ(readFile(home / "templates.txt.damaged"), slip) << "a damaged file is kept as a copy";
}
}  // namespace
}  // namespace DebugView
