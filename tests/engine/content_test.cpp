#include <gtest/gtest.h>

#include "engine/content/call.h"
#include "engine/content/resources.h"
#include "engine/scene/colour.h"
#include "engine/scene/rect_transform.h"
#include "engine/scene/scene.h"

namespace {
struct TestPlate : Component {
  Sprite sprite;
  Colour m_tint;
  WORDS(sprite)
  FIELDS(sprite, m_tint)
  COMPONENT(TestPlate)
};
struct TestWords : Component {
  FreeText text;
  StyleName style;
  WORDS(text)
  FIELDS(text, style)
  COMPONENT(TestWords)
};
struct TestButton : Component {
  Call click;
  WORDS(click)
  FIELDS(click)
  COMPONENT(TestButton)
};
struct TestPopup : Component {
  Ref<TestWords> m_title, m_amount;
  Ref<SceneObject> m_close, m_nothing;
  std::vector<Ref<TestPlate>> m_tabs;
  std::string seen;
  int closed = 0;
  void close(int how) { closed = how; }
  void created() override { seen = m_title->text + "," + m_amount->text + "," + m_amount->style; }
  FIELDS(m_title, m_amount, m_close, m_nothing, m_tabs)
  CALLS(close)
  COMPONENT(TestPopup)
};
}  // namespace

TEST(Content, ObjectsAreCompleteBeforeTheyAreCreated) {
  Clock clock;
  Scene scene(clock);
  resources().addFolder("tests/content");
  auto* object = resources().instantiate("Prefabs/Popup", scene.root());
  ASSERT_TRUE(object);
  auto& popup = *object->find<TestPopup>();
  EXPECT_EQ(popup.seen, "TITLE,12.4K,counter");
  EXPECT_EQ(popup.m_tabs.size(), 2);
  popup.m_close->find<TestButton>()->click();
  EXPECT_EQ(popup.closed, 7);
}
