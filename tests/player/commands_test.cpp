#include <gtest/gtest.h>

#include "data/economy/costs.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "engine/scene/scene.h"
#include "player/binder.h"
#include "player/commands/deal.h"
#include "player/commands/execute.h"
#include "player/profile/player.h"
#include "profile.h"

namespace GameLogic {
namespace {
struct Processor : Component {};

Routine<> CmdCount(std::shared_ptr<int> steps) {
  for (int i = 0; i < 3; ++i) {
    ++*steps;
    co_await nextFrame();
  }
}

Routine<bool> CmdSucceed() { co_return true; }

// execute() lets a command go on even if its caller is destroyed. Switching off the CommandProcessor's object
// stops the command.
TEST(Commands, ACommandRunsUntilItsProcessorStops) {
  Clock clock;
  Scene scene(clock);
  Binder::CommandProcessor = scene.root().addChild("Logic").add<Processor>();
  const auto steps = std::make_shared<int>();
  const RoutineHandle command = execute(CmdCount(steps));
  EXPECT_EQ(*steps, 1) << "a command begins inside the call";
  scene.frame(0.02);
  EXPECT_EQ(*steps, 2);
  scene.root().child("Logic")->setActive(false);
  EXPECT_FALSE(command.running());
  EXPECT_EQ(steps.use_count(), 1);
  const auto tooLate = execute(CmdSucceed());
  EXPECT_TRUE(tooLate.IsComplete() && !tooLate.IsSuccessful())
      << "without a processor a command fails at once";
}

// A delay is counted in frames, as if each took 0.02 s. So 0.1 s are five frames, however long these really
// are.
TEST(Commands, ADelayedCommandBeginsAfterItsFrames) {
  for (const double frame : {0.001, 0.2}) {
    Clock clock;
    Scene scene(clock);
    Binder::CommandProcessor = scene.root().add<Processor>();
    const auto steps = std::make_shared<int>();
    execute(after(0.1f, CmdCount(steps)));
    for (int i = 0; i < 4; ++i) scene.frame(frame);
    EXPECT_EQ(*steps, 0);
    scene.frame(frame);
    EXPECT_EQ(*steps, 1);
    execute(after(-1, CmdCount(steps)));
    EXPECT_EQ(*steps, 2) << "without a delay the command begins inside the call";
  }
}

// A price can be in any currency: a row of CostDatabase names the currency and the amount.
struct Prices : testing::Test, Profile {};
TEST_F(Prices, ArePaidInTheCurrencyOfTheirTableRow) {
  const Price tokens = priceWithoutMaterials("prestige_buff_3", "test");
  const int amount = tableRow<data::CostDatabase>("prestige_buff_3")->m_currencyPrestige;
  EXPECT_EQ(tokens.resources,
            (std::map<data::ResourceType, double>{{data::ResourceType::PrestigeCurrency, amount}}));
  EXPECT_FALSE(canPay(tokens));
  EXPECT_TRUE(isFree(priceWithoutMaterials("there is none", "")));
  player().wallet.setResourceAmount(data::ResourceType::PrestigeCurrency, amount);
  Deal(tokens).close();
  EXPECT_EQ(player().wallet.getResourceAmount(data::ResourceType::PrestigeCurrency), 0);
}
}  // namespace
}  // namespace GameLogic
