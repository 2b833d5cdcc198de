#include "../engine/screens/touch_fixture.h"
#include "core/numbers/hash.h"
#include "core/pools/spawn_pool.h"
#include "data/localisation/localisation.h"
#include "ui/widgets/badge_ids.h"
#include "ui/widgets/super_button.h"

namespace {
using namespace PlayerView;
using State = SuperButton::ButtonState;

struct WidgetsTest : TouchTest {
  WidgetsTest() { data::localisation().Initialise("English"); }

  template <class T>
  T& make(const std::string& resource) {
    SceneObject* made = resources().instantiate(resource, top);
    return *made->find<T>();
  }
  // The middle of the phone, where a widget without a place lies.
  void touchIt() { tap(621, 1104); }
  void wait(double seconds) {
    for (; seconds > 0; seconds -= 1.0 / 30) frame();
  }
  std::string plates(SuperButton& button) {
    std::string names;
    for (auto& state : button.object().findAllBelow<SuperButtonState>()) {
      const auto image = state->m_normal->find<Image>();
      names += (names.empty() ? "" : " ") + image->sprite;
    }
    return names;
  }
  std::string words(SuperButton& button) {
    std::string all;
    for (auto& text : button.object().findAllBelow<Text>()) all += "[" + text->text + "]";
    return all;
  }
};
}  // namespace

TEST_F(WidgetsTest, AButtonLooksLikeItsStateAndGreyWhenItCannotBeUsed) {
  auto& button = make<SuperButton>("UI/SuperButton");
  std::vector<State> told;
  const auto hear = button.ButtonStateChangedEvent.connect([&](State s) { told.push_back(s); });
  EXPECT_EQ(plates(button), "button-blue") << "at once";
  button.SetState(State::CTA);
  button.SetState(State::CTA);
  EXPECT_EQ(plates(button), "button-gold") << "nobody has seen the blue one";
  EXPECT_EQ(told.size(), 1u);
  frame();

  button.SetState(State::CTS);
  EXPECT_EQ(plates(button), "button-gold button-green") << "the new one fades in above the old one";
  EXPECT_EQ(button.object().findAllBelow<SuperButtonState>()[1]->object().rect->alpha, 0);
  wait(0.4);
  EXPECT_EQ(plates(button), "button-green");
  EXPECT_EQ(button.object().findAllBelow<SuperButtonState>()[0]->object().rect->alpha, 1);

  button.interactable = false;
  wait(0.4);
  EXPECT_EQ(plates(button), "button-grey");
  button.object().setActive(false);
  button.interactable = true;
  button.object().setActive(true);
  EXPECT_EQ(plates(button), "button-green") << "what nobody sees needs no fade";
}

TEST_F(WidgetsTest, AButtonSaysItsWordsItsPriceAndWhatIsNew) {
  auto& button = make<SuperButton>("UI/SuperButton");
  button.SetBadge(BadgeTypes::Count, 10);
  button.SetLabel("Evolve");
  EXPECT_EQ(words(button), "[Evolve][9+]");
  button.SetCost({.PremiumCurrency = 20, .SoftCurrency = -5, .Items = {{"energy", 3}, {"part-rare", 0}}});
  EXPECT_EQ(words(button), "[Evolve][9+][<img=pc_icon/>20][<img=energy/>3]");
  frame();
  const auto label = button.TextComponent()->m_textElement,
             price = button.object().findBelow<SuperButtonCost>()->m_premiumCurrencyText;
  EXPECT_GE(cornersOf(label->object())[0].y, cornersOf(price->object())[1].y - 1) << "the price lies below";

  button.SetCost(SuperButtonCostData::Free());
  EXPECT_EQ(words(button), "[Evolve][9+][Free]");
  button.HideCost();
  button.ClearBadge();
  EXPECT_EQ(words(button), "[Evolve]");

  button.SetState(State::Loading);
  wait(0.4);
  EXPECT_EQ(words(button), "") << "the hourglass says it all";
}

TEST_F(WidgetsTest, AButtonFollowsTheLanguageUntilSomebodyElseWritesOnIt) {
  auto& button = make<SuperButton>("UI/SuperButton");
  button.follow([] { return translation().find("UI_PROMPT_COLLECT"); });
  const std::string english = button.Label();
  data::localisation().Initialise("German");
  EXPECT_NE(button.Label(), english);
  button.SetLabel("20");
  data::localisation().Initialise("English");
  EXPECT_EQ(button.Label(), "20");
}

TEST_F(WidgetsTest, AGreyButtonAnswersWithAShakeAndSaysWhyNot) {
  auto& button = make<SuperButton>("UI/SuperButton");
  int clicks = 0, refusals = 0;
  const auto one = button.onClick.connect([&] { ++clicks; });
  const auto two = button.onRefused.connect([&] { ++refusals; });
  frame();
  touchIt();
  EXPECT_EQ(clicks, 1);
  wait(0.3);

  button.interactable = false;
  wait(0.4);
  const Vector3 rest = cornersOf(button.object())[0];
  touchIt();
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(refusals, 1);
  frame();
  EXPECT_NE(nodeOf(button.object()).sway, 0);
  wait(0.4);
  EXPECT_EQ(nodeOf(button.object()).sway, 0);
  EXPECT_EQ(cornersOf(button.object())[0], rest);

  button.object().rect->reacts = false;  // a whole screen that waits tells nobody why
  frame();
  touchIt();
  EXPECT_EQ(refusals, 1);
}

TEST_F(WidgetsTest, WhatAButtonWasMadeOfServesTheNextOne) {
  auto& first = make<SuperButton>("UI/SuperButton");
  const Ref<SuperButtonTextContainer> words = first.TextComponent();
  first.object().destroyNow();
  auto& second = make<SuperButton>("UI/SuperButton");
  EXPECT_EQ(second.TextComponent(), words);
}

TEST_F(WidgetsTest, BadgesLieInAnyCornerAndComeBack) {
  auto& badge = make<Badge>("Prefabs/UI/Badge");
  badge.SetBadge(BadgeTypes::Exclaimation);
  const auto place = [&](BadgeAlignment alignment) {
    badge.SetBadgeAlignment(alignment);
    frame();
    return seen(*badge.m_exclamationBadge).centre();
  };
  const Vector2 topRight = place(BadgeAlignment::TopRight);
  EXPECT_GT(topRight.x, 1100);
  EXPECT_LT(topRight.y, 100);
  EXPECT_EQ(place(BadgeAlignment::BottomLeft), (Vector2{1242 - topRight.x, 2208 - topRight.y}));
  EXPECT_EQ(place(BadgeAlignment::Centered), (Vector2{621, 1104}));
  EXPECT_EQ(place(BadgeAlignment::TopLeft), (Vector2{1242 - topRight.x, topRight.y}));
  EXPECT_EQ(place(BadgeAlignment::TopRight), topRight);
  EXPECT_EQ(stableHash(BadgeIDs::HUD_STORE_BADGE_ID), 1256326098) << "saves know it by this number";
}
