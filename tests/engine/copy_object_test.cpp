#include "engine/scene/copy_object.h"

#include "engine/content/call.h"
#include "engine/scene/rect_transform.h"
#include "world.h"

namespace {
struct CopyObjectTest : testing::Test, World {};

struct Price {
  int amount = 0;
  std::optional<float> factor;
  FIELDS(amount, factor)
};

struct Cell : Component {
  FreeText title;
  std::vector<Price> prices;
  std::map<int, FreeText> notes;
  std::unique_ptr<Price> special;
  Call pressed;
  Ref<SceneObject> icon, owner;
  std::vector<Ref<Cell>> others;
  int shown = 0;  // not in FIELDS, so it is not copied

  void created() override { say(title + (icon ? ":" + icon->name : "")); }
  void press(int) { say("pressed on " + object().name); }
  FIELDS(title, prices, notes, special, pressed, icon, owner, others)
  CALLS(press)
  COMPONENT(Cell)
};
DEFINE_COMPONENT(Cell)
struct Helper : Component {};
}  // namespace

TEST_F(CopyObjectTest, CopiesFieldsBeforeItCallsCreatedAndPointsRefsIntoTheCopy) {
  auto& list = object();
  auto& cell = list.addChild("cell", false);
  auto& icon = cell.addChild("icon", false);
  cell.tag = "Cell";
  cell.setLocalPosition({1, 2, 3});
  cell.rect = std::make_unique<RectTransform>();
  cell.rect->alpha = 0.5f;
  auto& part = cell.add<Cell>();
  cell.add<Helper>();
  auto& inner = icon.add<Cell>();
  inner.setEnabled(false);
  part.title = "sword";
  part.prices = {{3, 0.5f}, {4, {}}};
  part.notes[7] = "seven";
  part.special = std::make_unique<Price>(Price{9, {}});
  part.pressed = {"press", "1", &cell};
  part.icon = icon;
  part.owner = list;
  part.others = {inner, part};
  part.shown = 5;

  auto& copy = copyObject(cell, list);
  EXPECT_FALSE(copy.isSwitchedOn());  // inactive, like the original
  EXPECT_EQ(heard(), "");
  copy.setActive(true);
  EXPECT_EQ(heard(), "sword:icon");
  copy.name = "copy";

  EXPECT_EQ(copy.siblingIndex(), 1u);
  EXPECT_EQ(copy.tag, "Cell");
  EXPECT_EQ(copy.local(), cell.local());
  EXPECT_EQ(copy.rect->alpha, 0.5f);
  EXPECT_EQ(copy.components().size(), 1u);  // only `Cell`: a component without DEFINE_COMPONENT is not copied
  const auto same = copy.findHere<Cell>();
  ASSERT_EQ(same->prices.size(), 2u);
  EXPECT_EQ(same->prices[0].factor, 0.5f);
  EXPECT_EQ(same->prices[1].factor, std::nullopt);
  EXPECT_EQ(same->notes[7], "seven");
  EXPECT_EQ(same->special->amount, 9);
  EXPECT_EQ(same->shown, 0);
  EXPECT_EQ(same->icon.get(), copy.child("icon"));
  EXPECT_EQ(same->owner.get(), &list);
  ASSERT_EQ(same->others.size(), 2u);
  EXPECT_EQ(same->others[0], copy.child("icon")->findHere<Cell>());
  EXPECT_EQ(same->others[1], same);
  EXPECT_FALSE(same->others[0]->isSwitchedOn());
  same->pressed();
  EXPECT_EQ(heard(), "pressed on copy");
}
