#include "content_world.h"

namespace {
const char* const counter = R"(# A picture and an amount.
size=350,80                            :TestPlate trough
Icon       at=left,-12,0 size=100,100  :TestPlate coin
Amount                                 :TestWords "0" style=counter
)";
const char* const popup = R"(shown=yes
:TestPopup m_amount=CoinRoot/Amount m_tabs=Tab0,Tab1 m_nothing=none

m_title    size=*,90                   :TestWords GIFT_TITLE
m_close    at=top-right,-24,10 size=130,*-20 free=yes shown=no
  :TestKnob close,7
CoinRoot   like=Prefabs/Counter at=bottom,0,40
  Amount                               :TestWords "12.4K"
  -Icon
  +Badge   at=bottom                   :TestPlate badge
Tab0       size=300,110 alpha=0.5      :TestPlate tab
Tab1       like=Tab0
  :TestPlate tint=ff0000
)";

struct TemplateTest : testing::Test, ContentWorld {
  TemplateTest() {
    write("Prefabs/Counter", counter);
    write("Prefabs/Popup", popup);
    write("Prefabs/Circle", "A like=Prefabs/Circle");
  }
};
}  // namespace

TEST_F(TemplateTest, IsCompleteBeforeTheFirstCallback) {
  SceneObject& object = make("Prefabs/Popup");
  EXPECT_EQ(heard(), "title GIFT_TITLE amount 12.4K in counter");
  EXPECT_EQ(object.name, "Popup");
  auto& parts = *object.findHere<TestPopup>();
  ASSERT_EQ(parts.m_tabs.size(), 2u);
  EXPECT_EQ(parts.m_tabs[1]->sprite, "tab");
  EXPECT_EQ(parts.m_tabs[1]->tint, (Colour{1, 0, 0, 1}));
  EXPECT_EQ(parts.m_tabs[0]->tint, Colour());
  EXPECT_FALSE(parts.m_nothing);
  EXPECT_TRUE(parts.m_title->text.isKey);
  EXPECT_FALSE(parts.m_amount->text.isKey);
  EXPECT_FALSE(parts.m_close->isSwitchedOn());

  std::string names;
  for (auto& child : object.child("CoinRoot")->children()) names += child->name + " ";
  EXPECT_EQ(names, "Amount Badge ");

  parts.m_close->findHere<TestKnob>()->click();
  EXPECT_EQ(parts.closedBy, 7);
  EXPECT_FALSE(callNearest(*parts.m_close, "vanish"));
  EXPECT_EQ(loggedErrors("no component here or above has a call 'vanish'"), 1);
}

TEST_F(TemplateTest, NewObjectsCanStartInactive) {
  write("Prefabs/Hidden", "shown=no :TestPopup m_title=none m_close=none m_amount=none m_nothing=none\n");
  SceneObject* off = resources.instantiate("Prefabs/Popup", scene.root(), false);
  EXPECT_FALSE(make("Prefabs/Hidden").isSwitchedOn());
  EXPECT_EQ(heard(), "");
  off->setActive(true);
  EXPECT_NE(heard(), "");
  EXPECT_EQ(resources.instantiate("Prefabs/Missing", scene.root()), nullptr);
}

TEST_F(TemplateTest, RemovesObjectsMarkedDestroyOnAwake) {
  write("Prefabs/Marked", "Ruler :DestroyOnAwake\nHouse shown=no\n");
  SceneObject& object = make("Prefabs/Marked");
  frames(1);
  ASSERT_EQ(object.children().size(), 1u);
  EXPECT_EQ(object.children()[0]->name, "House");
}

TEST_F(TemplateTest, PlacesObjectsAsTheirLinesSay) {
  write("Screen", R"(size=1000,2000
fills                             :TestPlate white
corner   at=top-right,10,20 size=100,50
middle   at=centre,5,5 size=100,50
wide     at=bottom,0,40 size=*-80,50
rest     at=left,30,0             :TestWords "grows"
)");
  SceneObject& screen = make("Screen");
  const Vector2 size{1000, 2000};
  const auto rect = [&](const char* name) { return screen.child(name)->rect->in(size); };
  EXPECT_EQ(rect("fills"), (Rect{0, 0, 1000, 2000}));
  EXPECT_EQ(rect("corner"), (Rect{890, 1930, 100, 50}));
  EXPECT_EQ(rect("middle"), (Rect{455, 980, 100, 50}));
  EXPECT_EQ(rect("wide"), (Rect{40, 40, 920, 50}));
  EXPECT_EQ(rect("rest"), (Rect{30, 1000, 0, 0}));
  EXPECT_EQ(screen.child("rest")->rect->pivot, (Vector2{0, 0.5f}));

  write("World", "Shadow at=0,1.5,-2 rotation=0,90,0 scale=2 layer=Ground tag=Spot  :TestPlate shadow\n");
  const SceneObject& shadow = *make("World").child("Shadow");
  EXPECT_FALSE(shadow.rect);
  EXPECT_EQ(shadow.local().position, (Vector3{0, 1.5f, -2}));
  EXPECT_EQ(shadow.local().scale, (Vector3{2, 2, 2}));
  EXPECT_NEAR(shadow.forward().x, 1, 1e-5);
  EXPECT_EQ(shadow.layer, Layer::Ground);
  EXPECT_EQ(shadow.tag, "Spot");
}

TEST_F(TemplateTest, ReportsSlipsWithTheirLine) {
  const struct {
    std::string text, problem;
  } slips[] = {
      {":TestPlat", "bad.txt:1: bad: there is no component 'TestPlat'; did you mean 'TestPlate'?"},
      {"Coins size=1,1\n  :TestPlate coin tnt=red",
       "bad.txt:2: Coins :TestPlate: there is no field 'tnt'; did you mean 'tint'?"},
      {"Coins\n  :TestPlate coin big", "bad.txt:2: Coins :TestPlate: 'big': no value expected here"},
      {"Coins :TestPlate tint=pnk",
       "bad.txt:1: Coins :TestPlate: tint=pnk: a colour's name or six digits expected"},
      {"Coins", "bad.txt:1: bad: an empty object 'Coins'; a field is written name=value, a component :Name"},
      {"A :TestPlate a\nA :TestPlate b", "bad.txt:2: bad: a second 'A'"},
      {"A at=top-lft", "bad.txt:1: A: at=top-lft: there is no such place; did you mean 'top-left'?"},
      {"A size=5", "bad.txt:1: A: size=5: width,height expected; * is the parent's size, *-40 is 40 less"},
      {"A size=5,5 alpa=1",
       "bad.txt:1: A: an object has no 'alpa'; what belongs to a component stands behind its :Name; did you "
       "mean 'alpha'?"},
      {"A at=1,2,3 alpha=1", "bad.txt:1: A: 'alpha' is only for objects on a screen"},
      {":TestPopup\nm_titel :TestWords A",
       "bad.txt:1: bad :TestPopup: no object 'm_title' stands below; write m_title=Path, or =none; did you "
       "mean 'm_titel'?"},
      {":TestPopup m_title=A\nA :TestPlate a",
       "bad.txt:1: bad :TestPopup: m_title=A: that object has no component of this kind"},
      {":TestPopup m_title=A/B\nA :TestPlate a",
       "bad.txt:1: bad :TestPopup: m_title=A/B: there is no such object below"},
      {"like=Nowhere/Else", "bad.txt:1: there is no Nowhere/Else below content/"},
      {"like=Prefabs/Circle", "Prefabs/Circle.txt:1: `like=` leads back to this file"},
      {"A like=B\nB :TestPlate a", "bad.txt:1: no 'B' stands above in this block"},
      {"A like=Prefabs/Counter\n  Icn :TestPlate a",
       "bad.txt:2: 'Icn' is not in the copied lines (to add it, write +Icn); did you mean 'Icon'?"},
      {"A like=Prefabs/Counter\n  -Icn", "bad.txt:2: 'Icn' is not in the copied lines; did you mean 'Icon'?"},
      {"-A :TestPlate a", "bad.txt:1: '-A': nothing is inherited here"},
  };
  for (auto& slip : slips) {
    write("bad", slip.text);
    EXPECT_EQ(failure([&] { make("bad"); }), slip.problem) << slip.text;
    resources.clearCacheIfFilesChanged();
  }
  EXPECT_TRUE(scene.root().children().empty());
}

// Downloaded content can hold any text. Loading it must succeed or throw, but never crash.
TEST_F(TemplateTest, SurvivesDamagedText) {
  const int refused = readDamagedTexts(popup, [&](const std::string& text) {
    Resources(resources, {{"Any", text}}).instantiate("Any", scene.root(), false)->destroyNow();
  });
  EXPECT_GT(refused, 500);
  scene.clear();
}
