#include "engine/motion/model.h"

#include "../world.h"
#include "engine/content/resources.h"

struct ModelTest : testing::Test, World {};

TEST_F(ModelTest, IsSharedWhileUsedAndFreedAfterwards) {
  const std::string ball = "Models/Effects/ball";
  std::weak_ptr<const ModelFile> before;
  {
    auto& model = make<Model>();
    model.file = ball;
    ASSERT_TRUE(model.data());
    EXPECT_EQ(model.data(), sharedModel(ball).get());
    before = sharedModel(ball);
    model.file = "Models/Monsters/unicorn";
    EXPECT_FALSE(model.data());
    EXPECT_TRUE(sharedModel("Models/Monsters/unicorn")->clips.empty())
        << "code that uses a missing model must go on";
    EXPECT_EQ(loggedErrors("there is no model Models/Monsters/unicorn"), 1)
        << "a missing model must be logged once";
  }
  EXPECT_TRUE(before.expired());
}

TEST_F(ModelTest, SharesItsMaterialWithOtherModels) {
  const auto dressed = [&](const char* material) {
    SceneObject& object = this->object(false);
    auto& model = object.add<Model>();
    model.wears = material;
    object.setActive(true);
    return model.material;
  };
  const auto cloud = dressed("Materials/cloud");
  ASSERT_TRUE(cloud);
  EXPECT_EQ(cloud->shader, Shader::Cloud);
  EXPECT_EQ(dressed("Materials/cloud"), cloud);
  EXPECT_FALSE(dressed(""));
}
