#include "engine/device/application.h"
#include "engine/device/input.h"
#include "engine/screens/controls.h"
#include "engine/screens/layout.h"
#include "engine/screens/smart_text.h"
#include "engine/screens/touch_input.h"
#include "touch_fixture.h"

namespace {
std::string heard;

// Adds each event that it receives to `heard`, and accepts the events that `yes` names.
struct Ear : ScreenPart {
  std::string yes;
  bool say(const std::string& what) {
    heard += object().name + " " + what + "\n";
    return yes.find(what) != yes.npos;
  }
  bool pressed(const Touch&) override { return say("pressed"); }
  bool released(const Touch&) override { return say("released"); }
  bool clicked(const Touch&) override { return say("clicked"); }
  bool handleClick() override { return say("submitted"); }
  bool dragBegan(const Touch&) override { return say("dragBegan"); }
  bool dragged(const Touch&) override { return say("dragged"); }
  bool dragEnded(const Touch&) override { return say("dragEnded"); }
  bool dropped(const Touch&) override { return say("dropped"); }
  void entered(const Touch&) override { say("entered"); }
  void left(const Touch&) override { say("left"); }
};

class Touches : public TouchTest {
 protected:
  Touches() { heard.clear(); }

  Ear& ear(SceneObject& object, const std::string& yes) {
    auto& ear = object.add<Ear>();
    ear.yes = yes;
    return ear;
  }
  std::string all() { return std::exchange(heard, ""); }
};
}  // namespace

TEST_F(Touches, GoToTheFirstObjectThatAcceptsThem) {
  SceneObject& panel = plate("Panel", {0, 0, 400, 400});
  SceneObject& button = plate("Button", {100, 100, 100, 100}, &panel);
  ear(panel, "pressed clicked");
  ear(button, "");
  frame();
  press(150, 150);
  EXPECT_EQ(all(), "Button entered\nPanel entered\nButton pressed\nPanel pressed\n");
  EXPECT_EQ(touch.objectUnderFinger(), &button);
  EXPECT_TRUE(touch.wentDown());
  EXPECT_TRUE(touch.isLastTouchIn(panel));
  release(160, 150);
  EXPECT_EQ(all(), "Panel released\nPanel clicked\nButton left\nPanel left\n");
  EXPECT_TRUE(touch.wentUp());
  EXPECT_FALSE(touch.isDown());

  press(150, 150);
  // The finger leaves the button. The press goes on, because no object has accepted the drag.
  move(600, 150);
  EXPECT_EQ(touch.objectUnderFinger(), nullptr);
  all();
  move(150, 150);
  EXPECT_EQ(all(), "Button entered\nPanel entered\n");
  release(600, 150);
  EXPECT_EQ(all(), "Button left\nPanel left\nPanel released\n");
}

TEST_F(Touches, PassThroughInvisibleObjects) {
  ear(plate("Button", {0, 0, 100, 100}), "clicked");
  SceneObject& banner = plate("Banner", {0, 0, 100, 100});
  ear(banner, "clicked");
  for (const auto& [alpha, name] : {std::pair{0.1f, "Banner"}, {0.f, "Button"}}) {
    banner.rect->alpha = alpha;
    frame();
    all();
    tap(50, 50);
    EXPECT_NE(all().find(name + std::string(" clicked")), std::string::npos) << alpha;
  }
}

TEST_F(Touches, ADragEndsThePressWithoutAClick) {
  SceneObject& list = plate("List", {0, 0, 400, 400});
  SceneObject& cell = plate("Cell", {100, 100, 100, 100}, &list);
  SceneObject& target = plate("Target", {600, 0, 100, 100});
  ear(list, "dragBegan dragged dragEnded");
  ear(cell, "pressed released clicked");
  ear(target, "dropped");
  frame();
  press(150, 150);
  // 10 pixels are no drag yet: it begins after a tenth of an inch, which is 25 pixels here.
  move(160, 150);
  EXPECT_EQ(all(), "Cell entered\nList entered\nCell pressed\n");
  move(180, 150);
  EXPECT_EQ(all(), "Cell dragBegan\nList dragBegan\nCell released\nList dragged\n");
  release(650, 50);
  EXPECT_EQ(
      all(),
      "Cell left\nList left\nTarget entered\nList dragged\nTarget dropped\nList dragEnded\nTarget left\n");
}

// Some devices report two fingers with the same number.
TEST_F(Touches, TwoFingersWithTheSameNumberClickNothing) {
  for (const char* name : {"Buy", "Close"})
    ear(plate(name, {name[0] == 'B' ? 0.f : 300.f, 0, 100, 100}), "pressed clicked");
  frame();
  press(50, 50), press(350, 50), release(350, 50), release(50, 50);
  EXPECT_EQ(all().find("clicked"), std::string::npos);
  tap(350, 50);
  EXPECT_NE(all().find("Close clicked"), std::string::npos) << "the next tap must count again";
}

// Two thumbs can tap at the same time. While a finger drags a list, a palm that rests on the list clicks
// nothing.
TEST_F(Touches, FingersTapIndependently) {
  SceneObject& list = plate("List", {0, 200, 900, 400});
  ear(list, "dragBegan dragged dragEnded");
  ear(plate("Cell", {0, 0, 100, 100}, &list), "pressed clicked");
  for (const char* name : {"First", "Second"})
    ear(plate(name, {name[0] == 'F' ? 0.f : 300.f, 0, 100, 100}), "pressed clicked");
  const auto finger = [&](const Event<FingerAt>& does, int number, float x, float y) {
    all();
    does({at(x, y), number});
    frame();
    return all();
  };
  const auto& [down, moves, up] = std::tie(input().pressed, input().moved, input().released);
  frame();
  finger(down, 1, 50, 50);
  finger(down, 2, 350, 50);
  EXPECT_NE(finger(up, 1, 50, 50).find("First clicked"), std::string::npos);
  EXPECT_TRUE(touch.isDown());
  EXPECT_NE(finger(up, 2, 350, 50).find("Second clicked"), std::string::npos);

  finger(down, 1, 50, 250);
  finger(down, 2, 500, 250);
  EXPECT_NE(finger(moves, 2, 600, 250).find("Cell released"), std::string::npos)
      << "the list moves, so the press of the other finger must end";
  EXPECT_EQ(finger(up, 1, 50, 250), "");
  finger(down, 3, 50, 250);
  EXPECT_EQ(finger(up, 3, 50, 250), "") << "a tap on a list that moves must click nothing";
  finger(up, 2, 600, 250);
  EXPECT_FALSE(touch.isDown());
}

TEST_F(Touches, AButtonCountsOneFingerAtATime) {
  int clicks = 0;
  const Subscription hold = plate("Buy", {0, 0, 100, 100}).add<Button>().onClick.connect([&] { ++clicks; });
  frame();
  for (const int number : {1, 2}) input().pressed({at(50, 50), number});
  for (const int number : {1, 2}) input().released({at(50, 50), number});
  for (int i = 0; i < 3; ++i) frame();
  EXPECT_EQ(clicks, 1);
}

// Base of tests with a player who goes on tapping while buttons appear and vanish under his thumb.
class FastTaps : public Touches {
 protected:
  Button& button(const std::string& name, Rect r, int& clicks, bool spends = true) {
    SceneObject& object = plate(name, r);
    // Give the object two Buttons: accidental taps must be ignored even if only the second Button costs
    // something.
    object.add<Button>();
    Button& button = object.add<Button>();
    button.spends = spends;
    m_hold.push_back(button.onClick.connect([&clicks] { ++clicks; }));
    return button;
  }
  void wait(double seconds) {
    for (const double end = clock.unscaledTime + seconds; clock.unscaledTime < end - 1e-6;) frame();
  }
  void tapOn(int times, double pause, float x = 50, float y = 50) {
    for (int i = 0; i < times; ++i) wait(pause), tap(x, y);
  }

 private:
  std::vector<Subscription> m_hold;
};

TEST_F(FastTaps, SpendNothingOnAButtonThatHasJustAppeared) {
  int bought = 0, opened = 0;
  button("Buy", {0, 0, 100, 100}, bought);
  SceneObject& prize = button("Prize", {0, 0, 100, 100}, opened, false).object();
  for (const double pause : {0.15, 0.2, 0.3, 0.45, 0.6, 0.8}) {
    prize.setActive(true);
    wait(2);
    tap(50, 50);
    prize.setActive(false);
    for (const double stops = clock.unscaledTime + 0.8; clock.unscaledTime + pause < stops;) tapOn(1, pause);
    EXPECT_EQ(std::exchange(bought, 0), 0) << pause;
    wait(0.3);
    tapOn(5, pause);
    EXPECT_EQ(std::exchange(bought, 0), 5)
        << "once the player has seen the button, taps must count: " << pause;
  }
  EXPECT_EQ(opened, 6);
}

TEST_F(FastTaps, OfTwoThumbsSpendNothingOnAButtonThatHasJustAppeared) {
  int bought = 0, closed = 0;
  button("Buy", {0, 0, 100, 100}, bought);
  SceneObject& prize = button("Prize", {0, 0, 900, 900}, closed, false).object();
  for (const double pause : {0.1, 0.2, 0.3}) {
    prize.setActive(true);
    wait(3);
    for (int i = 0; i < 3; ++i) tapOn(1, pause), tapOn(1, pause, 700, 700);
    prize.setActive(false);
    for (const double stops = clock.unscaledTime + 0.8; clock.unscaledTime + 2 * pause < stops;)
      tapOn(1, pause), tapOn(1, pause, 700, 700);
    EXPECT_EQ(std::exchange(bought, 0), 0) << pause;
    tapOn(1, 0.5);
    EXPECT_EQ(std::exchange(bought, 0), 1) << pause;
  }
}

// A button appears under one of two thumbs that tap in turn, so slowly that one finger could do it.
TEST_F(FastTaps, OfTwoSlowThumbsSpendNothingOnAButtonThatHasJustAppeared) {
  int bought = 0;
  SceneObject& buy = button("Buy", {0, 0, 900, 100}, bought).object();
  for (const double pause : {0.4, 0.5, 0.7}) {
    buy.setActive(false);
    wait(3);
    tap(50, 50);
    wait(pause - 0.1);
    buy.setActive(true);
    tapOn(1, 0.1, 700, 50);
    tapOn(1, pause);
    EXPECT_EQ(bought, 0) << pause;
    tapOn(1, 0.9);
    EXPECT_EQ(std::exchange(bought, 0), 1) << pause;
  }
}

TEST_F(FastTaps, SpendNothingOnAGreyButtonIfTwoThumbsAlternate) {
  int bought = 0, closed = 0;
  const ScreenNode& buy = nodeOf(button("Buy", {0, 0, 100, 100}, bought).object());
  SceneObject& prize = button("Prize", {0, 0, 100, 100}, closed, false).object();
  for (const double pause : {0.5, 0.6, 0.8}) {
    prize.setActive(true);
    wait(3);
    tap(50, 50);
    tapOn(1, pause, 700, 700);
    wait(pause - 0.1);
    prize.setActive(false);
    wait(0.02);
    EXPECT_FALSE(buy.isGrey) << "a new button must not look as if the player could not pay";
    tapOn(1, 0.1);
    EXPECT_EQ(bought, 0) << pause;
    EXPECT_TRUE(buy.isGrey) << pause;
    tapOn(1, pause, 700, 700);
    wait(std::max(0.0, 0.9 - pause));
    EXPECT_FALSE(buy.isGrey) << pause;
    tap(50, 50);
    EXPECT_EQ(std::exchange(bought, 0), 1)
        << "the button must refuse the player once at most, and for 0.9 seconds at most: " << pause;
  }
}

// A thumb taps a prize too early, so the tap is ignored. Then the other thumb closes the prize. The next tap
// of the first thumb must not buy what lies behind the prize.
TEST_F(FastTaps, SpendNothingOnANewButtonWhereTheLastTapWasIgnored) {
  int bought = 0, opened = 0, closed = 0;
  button("Buy", {650, 650, 100, 100}, bought);
  SceneObject& prize = button("Prize", {0, 0, 900, 900}, closed, false).object();
  prize.setActive(false);
  SceneObject& chest = button("Chest", {0, 0, 100, 100}, opened, false).object();
  wait(2);
  tap(50, 50);
  chest.setActive(false), prize.setActive(true);
  tapOn(1, 0.1, 700, 700);
  EXPECT_EQ(closed, 0);
  tapOn(1, 0.7);
  EXPECT_EQ(closed, 1);
  prize.setActive(false);
  tapOn(1, 0.3, 700, 700);
  EXPECT_EQ(bought, 0);
}

// The player taps a button, chooses what it offers, and taps it again: he has seen its new price.
TEST_F(FastTaps, PressANewButtonToWhichTheFingerHasMoved) {
  int bought = 0, chosen = 0;
  Button& buy = button("Buy", {0, 0, 300, 100}, bought);
  Button& choice = button("Choice", {0, 120, 100, 100}, chosen, false);
  const Subscription changes = choice.onClick.connect([&] { buy.markActionChanged(); });
  wait(2);
  tap(150, 50);
  tapOn(1, 0.4, 50, 130);
  tapOn(1, 0.4, 150, 50);
  EXPECT_EQ(std::exchange(bought, 0), 2);

  wait(2);
  tap(50, 130);
  tapOn(2, 0.4, 50, 90);
  EXPECT_EQ(bought, 0) << "the finger has stayed where it was";
}

// A popup opens while the buttons below still ignore taps. Its own button is new, and must ignore taps for
// the full time.
TEST_F(FastTaps, SpendNothingOnAPopupThatOpensDuringAWait) {
  int bought = 0, closed = 0;
  SceneObject& behind = button("Behind", {0, 0, 100, 100}, bought).object();
  SceneObject& prize = button("Prize", {0, 0, 100, 100}, closed, false).object();
  SceneObject& popup = scene.root().addChild("Popup");
  popup.add<Canvas>().order = 1;
  Button& buy = plate("Buy", {0, 0, 100, 100}, &plate("Veil", {0, 0, 1242, 2208}, &popup)).add<Button>();
  buy.spends = true;
  const Subscription buys = buy.onClick.connect([&] { ++bought; });
  popup.setActive(false);
  wait(2);
  tap(50, 50);
  prize.setActive(false);
  wait(0.7);
  popup.setActive(true);
  tapOn(1, 0.5);
  EXPECT_EQ(bought, 0);
  tapOn(1, 0.5);
  EXPECT_EQ(std::exchange(bought, 0), 1);

  popup.setActive(false);
  behind.setActive(false);
  wait(2);
  behind.setActive(true);
  tapOn(1, 0.1);
  wait(0.8);
  popup.setActive(true);
  tapOn(1, 0.3);
  EXPECT_EQ(bought, 0) << "the only tap near the popup's button was one that the button behind ignored";
}

// A buy button that appears under a tapping finger ignores taps for about a second. If a popup covers the
// button meanwhile, that second must begin again when the popup closes.
TEST_F(FastTaps, SpendNothingBehindAPopupThatClosesDuringAWait) {
  int bought = 0, closed = 0;
  button("Behind", {0, 0, 100, 100}, bought);
  SceneObject& cover = button("Cover", {0, 0, 100, 100}, closed, false).object();
  SceneObject& popup = scene.root().addChild("Popup");
  popup.add<Canvas>().order = 1;
  plate("Close", {0, 0, 100, 100}, &plate("Veil", {0, 0, 1242, 2208}, &popup)).add<Button>();
  popup.setActive(false);
  wait(2);
  tap(50, 50);
  cover.setActive(false);
  wait(0.1);
  popup.setActive(true);
  tapOn(2, 0.25);
  popup.setActive(false);
  tapOn(2, 0.35);
  EXPECT_EQ(bought, 0);
  tapOn(1, 0.35);
  EXPECT_EQ(bought, 1);
}

// A button that has just paid gems ignores taps, and is hidden by an animation. If a tap skips the animation,
// the button appears again under the finger, and must ignore taps for the full time.
TEST_F(FastTaps, SpendNothingOnAButtonThatAppearsAgainDuringItsWait) {
  int bought = 0, skipped = 0;
  Button& buy = button("Buy", {0, 0, 100, 100}, bought);
  SceneObject& animation = button("Animation", {0, 0, 100, 100}, skipped, false).object();
  const auto show = [&](bool isAnimated) {
    buy.object().setActive(!isAnimated);
    animation.setActive(isAnimated);
  };
  for (const double pause : {0.2, 0.5, 0.6, 0.7}) {
    show(false);
    wait(2);
    tap(50, 50);
    EXPECT_EQ(std::exchange(bought, 0), 1) << pause;
    buy.markActionChanged();
    wait(0.1);
    show(true);
    tapOn(1, pause);
    show(false);
    for (const double stops = clock.unscaledTime + 0.8; clock.unscaledTime + pause < stops;) tapOn(1, pause);
    EXPECT_EQ(bought, 0) << pause;
    tapOn(1, 0.9);
    EXPECT_EQ(std::exchange(bought, 0), 1) << pause;
  }
}

// If another finger turns the page while a button is held, releasing the button could buy something else.
TEST_F(FastTaps, SpendNothingIfAnotherFingerHasClickedMeanwhile) {
  int bought = 0, turned = 0;
  button("Buy", {0, 0, 100, 100}, bought);
  button("Tab", {300, 0, 100, 100}, turned, false);
  frame();
  input().pressed({at(50, 50), 1});
  tap(350, 50);
  input().released({at(50, 50), 1});
  frame();
  EXPECT_EQ(turned, 1);
  EXPECT_EQ(bought, 0);
}

// A buy button that appears under a tapping finger ignores taps for about a second. That time also passes
// while input is off.
TEST_F(FastTaps, AreNotIgnoredForLongerIfInputWasOff) {
  int bought = 0, opened = 0;
  button("Buy", {0, 0, 100, 100}, bought);
  SceneObject& prize = button("Prize", {0, 0, 100, 100}, opened, false).object();
  for (const double before : {0.0, 3.0}) {
    prize.setActive(true);
    wait(1);
    tap(50, 50);
    touch.reacts = false;
    wait(before);
    prize.setActive(false);
    tapOn(2, 0.25);
    touch.reacts = true;
    tapOn(1, 0.2);
    EXPECT_EQ(bought, 0) << before;
    tapOn(1, 0.2);
    EXPECT_EQ(std::exchange(bought, 0), 1) << "0.9 seconds after the button has appeared: " << before;
  }
}

// A button can get another meaning while the player goes on tapping, for example when a price appears on it.
TEST_F(FastTaps, DoNotPressAButtonThatHasJustChangedItsMeaning) {
  int bought = 0;
  Button& buy = button("Buy", {0, 0, 100, 100}, bought);
  const Subscription turns = buy.onClick.connect([&] {
    if (bought == 3) buy.markActionChanged();
  });
  wait(1);
  tapOn(5, 0.3);
  EXPECT_EQ(bought, 3);
  tapOn(2, 0.3);
  EXPECT_EQ(bought, 5);
}

// One thumb has tapped near a button that has changed since then. This must not shorten the time in which the
// other thumb cannot buy twice.
TEST_F(FastTaps, OfTwoThumbsOnOneWideButtonBuyOnce) {
  int bought = 0, others = 0;
  Button& buy = button("Buy", {0, 0, 900, 100}, bought);
  Button& near = button("Near", {0, 140, 100, 20}, others);
  const Subscription pays = buy.onClick.connect([&] { buy.markActionChanged(); });
  wait(2);
  tap(50, 50);
  EXPECT_EQ(std::exchange(bought, 0), 1);
  wait(1);
  press(50, 50), move(50, 300), release(50, 300);
  near.markActionChanged();
  wait(0.5);
  tapOn(3, 0.25, 700, 50);
  EXPECT_EQ(bought, 1);
  tapOn(1, 0.5, 700, 50);
  EXPECT_EQ(bought, 2);
}

// Nobody can see a new button and tap it within 0.2 seconds. A tap in that time was meant for what was there
// before.
TEST_F(FastTaps, SpendNothingOnAButtonThatNobodyCanHaveSeen) {
  int bought = 0;
  Button& buy = button("Buy", {0, 0, 100, 100}, bought);
  const auto comes = [&] { buy.object().setActive(true); };
  const auto goes = [&] { buy.object().setActive(false); };
  SceneObject& popup = scene.root().addChild("Popup");
  popup.add<Canvas>().order = 1;
  plate("Veil", {0, 0, 1242, 2208}, &popup);
  popup.setActive(false);
  for (const auto& [name, change] : std::initializer_list<std::pair<const char*, std::function<void()>>>{
           {"appears", [&] { goes(), wait(2), comes(); }},
           {"changes its meaning", [&] { buy.markActionChanged(); }},
           {"was below another screen",
            [&] {
              const Token covers = canvas.covered.hold();
              wait(2);
            }},
           {"was covered by a popup", [&] {
              popup.setActive(true);
              wait(2);
              popup.setActive(false);
            }}}) {
    change();
    tapOn(1, 0.1);
    EXPECT_EQ(bought, 0) << name;
    tapOn(1, 0.8);
    EXPECT_EQ(std::exchange(bought, 0), 1) << name;
    wait(2);
  }
}

// On each new page, the button "Buy" ignores taps for a moment. After several pages, it must still react
// within a second.
TEST_F(FastTaps, AreIgnoredForAtMostASecondWhilePagesChange) {
  constexpr double pace = 0.3, longest = 1;
  int bought = 0, closed = 0;
  Button& buy = button("Buy", {0, 0, 100, 100}, bought);
  SceneObject& prize = button("Prize", {0, 0, 100, 100}, closed, false).object();
  for (const int pages : {1, 2, 3, 4, 6}) {
    prize.setActive(true);
    wait(3);
    const double from = clock.unscaledTime;
    tap(50, 50);
    prize.setActive(false);
    for (int i = 0; i < pages; ++i) tapOn(1, pace, 700, 700), buy.markActionChanged();
    tapOn(1, std::max(pace, from + longest - clock.unscaledTime));
    EXPECT_EQ(std::exchange(bought, 0), 1) << pages;
  }
}

// A button that appears under a tapping finger ignores taps for a moment, because they may be accidental. A
// button that appears elsewhere reacts at once: the player has to aim at it first.
TEST_F(FastTaps, PressANewButtonAtOnceIfItLiesElsewhere) {
  int bought = 0, closed = 0, told = 0;
  button("Upper", {0, 0, 100, 40}, bought);
  button("Lower", {0, 40, 100, 40}, bought);
  Button& far = button("Far", {600, 0, 100, 100}, bought);
  far.object().setActive(false);
  const Subscription hears = touch.clicked.connect([&](Ref<SceneObject>) { ++told; });
  wait(1);
  for (int i = 0; i < 3; ++i) tap(50, 35), tap(50, 45);
  EXPECT_EQ(bought, 6);
  SceneObject& cover = button("Cover", {0, 0, 100, 100}, closed, false).object();
  frame();
  tapOn(1, 1);
  cover.setActive(false);
  far.object().setActive(true);
  tapOn(1, 0.25);
  EXPECT_EQ(bought, 6);
  EXPECT_EQ(told, 7) << "a tap that does nothing must not raise `clicked`";
  tap(650, 50);
  EXPECT_EQ(bought, 7);

  ear(plate("List", {0, 300, 400, 400}), "dragBegan dragged dragEnded");
  frame();
  press(50, 600), move(50, 320), release(50, 320);
  button("Scrolled", {0, 300, 100, 100}, bought);
  wait(0.25);
  tap(50, 320);
  EXPECT_EQ(bought, 8);
}

TEST_F(FastTaps, CountAtOnceBesideTheLastTapIfTheButtonCostsNothing) {
  int opened = 0, chosen = 0;
  button("More", {0, 100, 100, 100}, opened, false);
  SceneObject& row = button("Options", {0, 0, 100, 100}, chosen, false).object();
  row.setActive(false);
  wait(1);
  tap(50, 130);
  row.setActive(true);
  tapOn(1, 0.1, 50, 70);
  EXPECT_EQ(chosen, 1);
}

// The player sees the new button only when he returns to the app. Taps right after that must not spend
// anything.
TEST_F(FastTaps, SpendNothingRightAfterTheAppWasInTheBackground) {
  int bought = 0, opened = 0;
  button("Buy", {0, 0, 100, 100}, bought);
  SceneObject& prize = button("Prize", {0, 0, 100, 100}, opened, false).object();
  wait(1);
  tap(50, 50);
  prize.setActive(false);
  wait(0.1);
  for (const bool away : {true, false}) application().paused(away);
  tapOn(3, 0.7);
  EXPECT_EQ(bought, 2);
}

TEST_F(FastTaps, DoNotPressWhatLiesBelowAWindowThatCloses) {
  int below = 0, closed = 0;
  button("Below", {0, 0, 100, 100}, below, false);
  SceneObject& out = button("Close", {0, 0, 100, 100}, closed, false).object();
  for (const auto& [pause, taps, expected] :
       {std::tuple{0.15, 1, 0}, {0.2, 1, 0}, {0.35, 1, 0}, {0.5, 1, 1}}) {
    out.setActive(true);
    wait(1);
    tap(50, 50);
    out.setActive(false);
    tapOn(taps, pause);
    EXPECT_EQ(std::exchange(below, 0), expected) << pause;
  }
}

TEST_F(Touches, AreIgnoredWhileReactsIsFalse) {
  SceneObject& button = plate("Button", {0, 0, 100, 100});
  ear(button, "pressed released clicked");
  int backs = 0;
  const auto hold = touch.backPressed.connect([&] { ++backs; });
  const auto key = [&](Key which) { input().keyDown(which), frame(), input().keyUp(which), frame(); };
  frame();
  key(Key::Back);
  EXPECT_EQ(backs, 1);

  press(50, 50);
  all();
  touch.reacts = false;
  frame();
  EXPECT_EQ(all(), "Button released\nButton left\n");  // released without a click
  release(50, 50);
  tap(50, 50);
  key(Key::Back);
  EXPECT_EQ(all(), "");
  EXPECT_EQ(backs, 1);
  press(50, 50);
  EXPECT_TRUE(touch.isDown());  // the finger's state is known even while input is off
  EXPECT_EQ(touch.objectUnderFinger(), &button);
  touch.reacts = true;
  release(50, 50);
  EXPECT_EQ(all(), "");  // the touch began while input was off, so it clicks nothing

  // dispatch() and dispatchSubmit() send events even while input is off.
  touch.reacts = false;
  EXPECT_EQ(dispatch(button, &ScreenPart::pressed, {}), &button);
  EXPECT_EQ(dispatchSubmit(button), nullptr);
  EXPECT_EQ(all(), "Button pressed\nButton submitted\n");
}

TEST_F(Touches, EndWithoutAClickWhenTheAppGoesToTheBackground) {
  SceneObject& list = plate("List", {0, 0, 400, 400});
  ear(list, "pressed dragBegan dropped clicked");
  frame();
  press(150, 150);
  move(180, 150);
  all();
  application().paused(true);
  EXPECT_EQ(all(), "List released\nList dragEnded\nList left\n");
  application().paused(false);
  move(200, 150);
  release(200, 150);
  EXPECT_EQ(all(), "");
}

TEST_F(Touches, TheBackKeyCountsOnReleaseWhileInputIsOn) {
  int heard = 0;
  const auto hold = touch.backPressed.connect([&] { ++heard; });
  const auto key = [&] { input().keyDown(Key::Back), input().keyUp(Key::Back); };
  key(), key();
  input().keyUp(Key::Back);  // the key is released without having been pressed: this must not count
  touch.reacts = false;
  key();
  EXPECT_EQ(heard, 2);
}

TEST_F(Touches, BecomeTapsSwipesOrPans) {
  std::string seen;
  const auto tapped = touch.tapped.connect([&](const Gesture&) { seen += "tap "; });
  const auto swiped = touch.swiped.connect([&](const Gesture& g) {
    seen += g.direction == Vector2{-1, 0} ? "left " : "swipe ";
  });
  const auto ended = touch.panEnded.connect(
      [&](const Gesture& g) { seen += "pan" + std::to_string(int(g.at.x - g.start.x)) + " "; });
  frame();
  tap(500, 500);
  EXPECT_EQ(std::exchange(seen, ""), "tap ");
  press(500, 500);
  for (int i = 0; i < 13; ++i) frame();
  release(500, 500);
  EXPECT_EQ(std::exchange(seen, ""), "");  // no tap, because the finger stayed down too long
  press(500, 500);
  release(504, 500);
  EXPECT_EQ(std::exchange(seen, ""), "tap ");
  press(500, 500);
  move(470, 505);
  release(440, 505);
  EXPECT_EQ(std::exchange(seen, ""), "left pan-60 ");
}

TEST_F(Touches, ClickAButtonNearItsEdgeAlthoughItShrinks) {
  auto& button = plate("Button", {100, 100, 100, 100}).add<Button>();
  int clicks = 0;
  const auto hold = button.onClick.connect([&] { ++clicks; });
  frame();
  press(101, 150);
  for (int i = 0; i < 6; ++i) frame();
  move(102, 150);
  EXPECT_EQ(button.state(), Selectable::State::Pressed);
  release(102, 150);
  EXPECT_EQ(clicks, 1);
}

TEST_F(Touches, ChangeButtonsTogglesAndSliders) {
  auto& button = plate("Button", {0, 0, 100, 100}).add<Button>();
  int clicks = 0;
  const auto hold = button.onClick.connect([&] { ++clicks; });
  frame();
  press(50, 50);
  EXPECT_EQ(button.state(), Selectable::State::Pressed);
  for (int i = 0; i < 3; ++i) frame();
  EXPECT_NEAR(nodeOf(button.object()).matrix.a, 0.92f, 0.001f);
  move(60, 50);
  release(60, 50);
  EXPECT_EQ(button.state(), Selectable::State::Normal);
  for (int i = 0; i < 6; ++i) frame();
  EXPECT_EQ(nodeOf(button.object()).matrix.a, 1);
  button.object().rect->reacts = false;
  frame();
  tap(50, 50);
  EXPECT_EQ(button.state(), Selectable::State::Disabled);
  EXPECT_EQ(clicks, 1);

  SceneObject& tabs = plate("Tabs", {0, 200, 300, 100});
  auto& first = plate("First", {0, 0, 100, 100}, &tabs).add<Toggle>();
  auto& second = plate("Second", {100, 0, 100, 100}, &tabs).add<Toggle>();
  first.group = second.group = "tabs";
  first.set(true);
  frame();
  tap(150, 250);
  EXPECT_TRUE(second.isOn && !first.isOn);
  tap(150, 250);
  EXPECT_TRUE(second.isOn);  // a second tap does not switch it off: one toggle of a group is always on

  auto& slider = plate("Slider", {0, 400, 200, 50}).add<Slider>();
  slider.most = 10;
  slider.whole = true;
  frame();
  press(100, 420);
  EXPECT_EQ(slider.value, 5);
  move(171, 900);
  EXPECT_EQ(slider.value, 9);
  release(500, 900);
  EXPECT_EQ(slider.value, 10);

  slider.Handle = plate("Handle", {0, 0, 20, 50}, &slider.object());
  frame();
  const float shownAt = positionOfVisibleObject("Handle")->x;
  frame();
  EXPECT_EQ(shownAt, positionOfVisibleObject("Handle")->x)
      << "the handle must be in its place from the first frame on";
}

TEST_F(Touches, ChooseAnOptionOfADropdown) {
  SceneObject& object = plate("Language", {0, 0, 300, 100});
  SceneObject& list = plate("List", {0, 100, 300, 400}, &object);
  plate("Line", {0, 0, 300, 100}, &list).add<Button>();
  list.add<Column>();
  auto& dropdown = object.add<Dropdown>();
  dropdown.List = list;
  dropdown.options = {"English", "Deutsch", "ไทย"};
  list.setActive(false);
  frame();
  tap(150, 50);
  EXPECT_TRUE(dropdown.isOpen());
  tap(150, 350);
  EXPECT_EQ(dropdown.value, 2);
  EXPECT_FALSE(dropdown.isOpen());
  tap(150, 50);
  tap(150, 50);
  EXPECT_FALSE(dropdown.isOpen());
  tap(150, 50);
  tap(500, 900);
  EXPECT_FALSE(dropdown.isOpen()) << "a touch elsewhere must close the list";
}

TEST_F(Touches, FocusATextFieldForTyping) {
  SceneObject& object = plate("Name", {0, 0, 300, 100});
  auto& field = object.add<TextField>();
  field.longest = 4;
  std::string done;
  const auto hold = field.onDone.connect([&](const std::string& text) { done += text + ";"; });
  frame();
  input().typed("x");
  tap(50, 50);
  input().typed("Möb");
  input().keyDown(Key::Left);
  input().keyDown(Key::Backspace);
  input().typed("uu");
  EXPECT_EQ(field.text, "Muub");
  input().keyDown(Key::Enter);
  EXPECT_EQ(done, "Muub;");
  tap(50, 50);
  tap(600, 600);
  EXPECT_FALSE(field.hasFocus());
  EXPECT_EQ(done, "Muub;Muub;");
}

// If several objects have the same name, the foremost is found. "Boots/Price" means the object Price below
// Boots.
TEST_F(Touches, PositionOfVisibleObjectFindsObjectsByName) {
  SceneObject &boots = plate("Boots", {0, 0, 400, 400}), &hat = plate("Hat", {400, 0, 400, 400});
  plate("Price", {0, 0, 100, 100}, &plate("Button", {0, 0, 200, 200}, &boots));
  plate("Price", {0, 0, 100, 100}, &hat);
  frame();
  EXPECT_EQ(positionOfVisibleObject("Price").value().x, 450);
  EXPECT_EQ(positionOfVisibleObject("Boots/Price").value().x, 50);
  EXPECT_FALSE(positionOfVisibleObject("Hat/Button"));
}
