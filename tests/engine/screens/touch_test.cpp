#include "engine/device/application.h"
#include "engine/device/input.h"
#include "engine/screens/controls.h"
#include "engine/screens/layout.h"
#include "engine/screens/text.h"
#include "engine/screens/touch_input.h"
#include "touch_fixture.h"

namespace {
std::string heard;

// Says what it hears, and yes to what it is told to.
struct Ear : ScreenPart {
  std::string yes;
  bool say(const std::string& what) {
    heard += object().name + " " + what + "\n";
    return yes.find(what) != yes.npos;
  }
  bool pressed(const Touch&) override { return say("pressed"); }
  bool released(const Touch&) override { return say("released"); }
  bool clicked(const Touch&) override { return say("clicked"); }
  bool submitted() override { return say("submitted"); }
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

TEST_F(Touches, GoToTheFirstWhoSaysYes) {
  SceneObject& panel = plate("Panel", {0, 0, 400, 400});
  SceneObject& button = plate("Button", {100, 100, 100, 100}, &panel);
  ear(panel, "pressed clicked");
  ear(button, "");
  frame();
  press(150, 150);
  EXPECT_EQ(all(), "Button entered\nPanel entered\nButton pressed\nPanel pressed\n");
  EXPECT_EQ(touch.under(), &button);
  EXPECT_TRUE(touch.wentDown());
  EXPECT_TRUE(touch.isIn(panel));
  release(160, 150);
  EXPECT_EQ(all(), "Panel released\nPanel clicked\nButton left\nPanel left\n");
  EXPECT_TRUE(touch.wentUp());
  EXPECT_FALSE(touch.isDown());

  press(150, 150);
  move(600, 150);  // too far off: no click, but nobody took the drag, so it stays pressed
  EXPECT_EQ(touch.under(), nullptr);
  all();
  move(150, 150);
  EXPECT_EQ(all(), "Button entered\nPanel entered\n");
  release(600, 150);
  EXPECT_EQ(all(), "Button left\nPanel left\nPanel released\n");
}

TEST_F(Touches, PassWhatHasFadedAway) {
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

TEST_F(Touches, ADragTakesTheTouchFromWhatWasPressed) {
  SceneObject& list = plate("List", {0, 0, 400, 400});
  SceneObject& cell = plate("Cell", {100, 100, 100, 100}, &list);
  SceneObject& target = plate("Target", {600, 0, 100, 100});
  ear(list, "dragBegan dragged dragEnded");
  ear(cell, "pressed released clicked");
  ear(target, "dropped");
  frame();
  press(150, 150);
  move(160, 150);  // a tenth of an inch has 25 pixels here
  EXPECT_EQ(all(), "Cell entered\nList entered\nCell pressed\n");
  move(180, 150);
  EXPECT_EQ(all(), "Cell dragBegan\nList dragBegan\nCell released\nList dragged\n");
  release(650, 50);
  EXPECT_EQ(
      all(),
      "Cell left\nList left\nTarget entered\nList dragged\nTarget dropped\nList dragEnded\nTarget left\n");
}

// A mouse beside a finger, or a hand that rests on the phone
TEST_F(Touches, OfTwoAtATimeNeitherTapsWhatTheOtherHolds) {
  for (const char* name : {"Buy", "Close"})
    ear(plate(name, {name[0] == 'B' ? 0.f : 300.f, 0, 100, 100}), "pressed clicked");
  frame();
  press(50, 50), press(350, 50), release(350, 50), release(50, 50);
  EXPECT_EQ(all().find("clicked"), std::string::npos);
  tap(350, 50);
  EXPECT_NE(all().find("Close clicked"), std::string::npos) << "the next one counts again";
}

// His thumb still taps for what was there.
TEST_F(Touches, WhoeverTapsOnSpendsNothingOnWhatHasJustCome) {
  Button& buy = plate("Buy", {0, 0, 100, 100}).add<Button>();
  SceneObject& prize = plate("Prize", {0, 0, 100, 100});
  prize.add<Button>();
  buy.spends = true;
  int bought = 0;
  const auto hold = buy.onClick.connect([&] { ++bought; });
  const auto looks = [&] {
    for (int i = 0; i < 20; ++i) frame();
  };
  frame();
  tap(50, 50);
  prize.setActive(false);
  frame();
  for (int more = 0; more < 20; ++more) tap(50, 50);
  EXPECT_EQ(bought, 0);
  looks();
  for (int more = 0; more < 3; ++more) tap(50, 50);
  EXPECT_EQ(bought, 3) << "whoever has looked need not wait again";

  prize.setActive(true);
  frame();
  tap(50, 50);
  prize.setActive(false);
  frame();
  touch.reacts = false;  // a thumb that taps for nothing is no thumb that rests
  for (int more = 0; more < 20; ++more) tap(50, 50);
  touch.reacts = true;
  tap(50, 50);
  EXPECT_EQ(bought, 3);
}

TEST_F(Touches, WhoeverGoesOnToANeighbourMeansIt) {
  int bought = 0, told = 0;
  std::vector<Subscription> hold;
  for (const char* name : {"Upper", "Lower"}) {
    Button& button = plate(name, {0, name[0] == 'U' ? 40.f : 0.f, 100, 40}).add<Button>();
    button.spends = true;
    hold.push_back(button.onClick.connect([&] { ++bought; }));
  }
  hold.push_back(touch.clicked.connect([&](Ref<SceneObject>) { ++told; }));
  frame();
  for (int i = 0; i < 3; ++i) tap(50, 45), tap(50, 35);
  EXPECT_EQ(bought, 6);
  SceneObject& cover = plate("Cover", {0, 0, 100, 100});
  cover.add<Button>();
  frame();
  tap(50, 35);
  cover.setActive(false);
  frame();
  tap(50, 35);
  EXPECT_EQ(bought, 6);
  EXPECT_EQ(told, 7) << "nobody hears of a tap that does nothing";
}

TEST_F(Touches, OneSwitchTurnsAllOff) {
  SceneObject& button = plate("Button", {0, 0, 100, 100});
  ear(button, "pressed released clicked");
  int backs = 0;
  const auto hold = touch.wentBack.connect([&] { ++backs; });
  const auto key = [&](Key which) { input().keyDown(which), frame(), input().keyUp(which), frame(); };
  frame();
  key(Key::Back);
  EXPECT_EQ(backs, 1);

  press(50, 50);
  all();
  touch.reacts = false;
  frame();
  EXPECT_EQ(all(), "Button released\nButton left\n");  // let go, not clicked
  release(50, 50);
  tap(50, 50);
  key(Key::Back);
  EXPECT_EQ(all(), "");
  EXPECT_EQ(backs, 1);
  press(50, 50);
  EXPECT_TRUE(touch.isDown());  // questions are still answered
  EXPECT_EQ(touch.under(), &button);
  touch.reacts = true;
  release(50, 50);
  EXPECT_EQ(all(), "");  // it began while input was off

  // By hand they pass the switch.
  touch.reacts = false;
  EXPECT_EQ(tell(button, &ScreenPart::pressed, {}), &button);
  EXPECT_EQ(tellSubmit(button), nullptr);
  EXPECT_EQ(all(), "Button pressed\nButton submitted\n");
}

TEST_F(Touches, EndWhenThePhoneIsPutAway) {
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

TEST_F(Touches, TheBackKeyIsHeardWhenItIsReleasedAndInputIsOn) {
  int heard = 0;
  const auto hold = touch.wentBack.connect([&] { ++heard; });
  const auto key = [&] { input().keyDown(Key::Back), input().keyUp(Key::Back); };
  key(), key();
  input().keyUp(Key::Back);  // was never pressed
  touch.reacts = false;
  key();
  EXPECT_EQ(heard, 2);
}

TEST_F(Touches, GesturesAreMeasuredOnThePhone) {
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
  EXPECT_EQ(std::exchange(seen, ""), "");  // too long for a tap
  press(500, 500);
  release(504, 500);
  EXPECT_EQ(std::exchange(seen, ""), "tap ");
  press(500, 500);
  move(470, 505);
  release(440, 505);
  EXPECT_EQ(std::exchange(seen, ""), "left pan-60 ");
}

TEST_F(Touches, ControlsKeepTheirState) {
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
  EXPECT_TRUE(second.isOn);  // one of them always is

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
  const float shownAt = findOnCanvases("Handle")->x;
  frame();
  EXPECT_EQ(shownAt, findOnCanvases("Handle")->x) << "a page that opens would show it elsewhere first";
}

TEST_F(Touches, OneOfSeveralIsChosen) {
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
  EXPECT_FALSE(dropdown.isOpen()) << "it would lie over whatever comes next";
}

TEST_F(Touches, APlayerWritesALine) {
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

// Of several with one name the foremost, unless it is said below what.
TEST_F(Touches, FindPlacesByName) {
  SceneObject &boots = plate("Boots", {0, 0, 400, 400}), &hat = plate("Hat", {400, 0, 400, 400});
  plate("Price", {0, 0, 100, 100}, &plate("Button", {0, 0, 200, 200}, &boots));
  plate("Price", {0, 0, 100, 100}, &hat);
  frame();
  EXPECT_EQ(findOnCanvases("Price").value().x, 450);
  EXPECT_EQ(findOnCanvases("Boots/Price").value().x, 50);
  EXPECT_FALSE(findOnCanvases("Hat/Button"));
}
