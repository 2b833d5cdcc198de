#include "engine/scene/ref.h"

#include "engine/system/token.h"
#include "world.h"

namespace {
struct Record : Referable {
  int life = 3;
};
}  // namespace

TEST(Ref, IsEmptyAfterItsRecordHasGoneBackToAPool) {
  static_assert(std::is_trivially_copyable_v<Ref<Record>>);
  Record record;
  const Ref<Record> first = record;
  EXPECT_EQ(first->life, 3);
  record.emptyRefs();
  const Ref<Record> second = record;
  EXPECT_FALSE(first);
  EXPECT_TRUE(second);
  EXPECT_NE(first, second);
  EXPECT_EQ(first, nullptr);
  EXPECT_THROW(++first->life, std::runtime_error);
  record.emptyRefsForGood();
  EXPECT_FALSE(second);
  EXPECT_FALSE(Ref<Record>(record));
}

TEST(Ref, StaysEmptyWhenANewObjectTakesTheOldAddress) {
  auto old = std::make_unique<Record>();
  const Ref<Record> ref = old.get();
  for (int i = 0; i < 10; ++i) {
    old = nullptr;
    // The new record probably has the address of the destroyed one. Old references must not find it.
    old = std::make_unique<Record>();
    EXPECT_FALSE(ref);
  }
}

TEST(Token, CallsItsFunctionOnce) {
  World world;
  Token held([] { say("back"); });
  Token moved = std::move(held);
  held.release();
  EXPECT_EQ(heard(), "");
  moved = Token([] { say("other"); });
  EXPECT_EQ(heard(), "back");
  moved.neverRelease();
  moved.release();
  EXPECT_EQ(heard(), "");
  Token([] { throw std::runtime_error("refused"); }).release();
  EXPECT_EQ(loggedErrors("refused"), 1);
}

// Also checks that a token may be released after its switch was destroyed.
TEST(Switch, IsOnWhileATokenIsHeld) {
  auto paused = std::make_unique<Switch>();
  Token menu = paused->hold(), video = paused->hold();
  menu.release();
  EXPECT_TRUE(paused->on());
  video.release();
  EXPECT_FALSE(paused->on());
  menu = paused->hold();
  paused = nullptr;
}
