#include "engine/motion/model.h"

#include "engine/content/resources.h"
#include "../world.h"

struct ModelTest : testing::Test, World {};

TEST_F(ModelTest, IsSharedAndReadAnewOnceNobodyUsesIt) {
  resources().addFolder("content");
  const std::string dino = "Models/Monsters/dino";
  std::weak_ptr<const ModelFile> before;
  {
    auto& model = make<Model>();
    model.file = dino;
    ASSERT_TRUE(model.data());
    EXPECT_EQ(model.data(), modelFile(dino).get());
    before = modelFile(dino);
    model.file = "Models/Monsters/unicorn";
    EXPECT_FALSE(model.data());
    EXPECT_EQ(errors.size(), 1u);
    EXPECT_FALSE(model.data());
    EXPECT_EQ(errors.size(), 1u) << "said once";
  }
  EXPECT_TRUE(before.expired());
}
