#include <thread>

#include "../engine/screens/touch_fixture.h"
#include "core/numbers/hash.h"
#include "core/pools/spawn_pool.h"
#include "core/root/binder.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "data/localisation/localisation.h"
#include "data/looks/art_resource_system.h"
#include "engine/device/screen.h"
#include "engine/screens/controls.h"
#include "engine/screens/mesh_effects.h"
#include "engine/screens/refusals.h"
#include "player/gameplay_holds.h"
#include "ui/menus/menu_texts.h"
#include "ui/widgets/animated_layout.h"
#include "ui/widgets/auto_scroll.h"
#include "ui/widgets/badge_ids.h"
#include "ui/widgets/drag_drop.h"
#include "ui/widgets/fades.h"
#include "ui/widgets/hud_scaler.h"
#include "ui/widgets/progress_bar.h"
#include "ui/widgets/resource_image.h"
#include "ui/widgets/scroll_to.h"
#include "ui/widgets/super_button.h"
#include "ui/widgets/turbo_click.h"
#include "view/binder.h"

namespace {
using namespace PlayerView;
using State = SuperButton::ButtonState;

struct WidgetsTest : TouchTest {
  WidgetsTest() {
    data::localisation().Initialise("English");
    Binder::ArtResources = std::make_shared<data::ArtResourceSystem>(resources());
  }
  ~WidgetsTest() override { Binder::ArtResources = {}; }

  template <class T>
  T& make(const std::string& resource) {
    SceneObject* made = resources().instantiate(resource, top);
    return *made->findHere<T>();
  }
  // Taps the middle of the screen, where widgets without a position are.
  void touchIt() { tap(621, 1104); }
  void wait(double seconds) {
    for (; seconds > 0; seconds -= 1.0 / 30) frame();
  }
  std::string plates(SuperButton& button) {
    std::string names;
    for (auto& state : button.object().findAllWithin<SuperButtonState>()) {
      const auto image = state->m_normal->findHere<Image>();
      names += (names.empty() ? "" : " ") + image->sprite;
    }
    return names;
  }
  std::string words(SuperButton& button) {
    std::string all;
    for (auto& text : button.object().findAllWithin<SmartText>()) all += "[" + text->text + "]";
    return all;
  }
};
}  // namespace

TEST_F(WidgetsTest, AButtonHasTheColourOfItsState) {
  auto& button = make<SuperButton>("UI/SuperButton");
  std::vector<State> told;
  const auto hear = button.ButtonStateChangedEvent.connect([&](State s) { told.push_back(s); });
  EXPECT_EQ(plates(button), "button-blue") << "a new button has its colour from the first frame";
  button.SetState(State::CTA);
  button.SetState(State::CTA);
  EXPECT_EQ(plates(button), "button-gold") << "a change before the first frame is not animated";
  EXPECT_EQ(told.size(), 1u);
  frame();

  button.SetState(State::CTS);
  EXPECT_EQ(plates(button), "button-gold button-green") << "the new one fades in above the old one";
  EXPECT_EQ(button.object().findAllWithin<SuperButtonState>()[1]->object().rect->alpha, 0);
  wait(0.4);
  EXPECT_EQ(plates(button), "button-green");
  EXPECT_EQ(button.object().findAllWithin<SuperButtonState>()[0]->object().rect->alpha, 1);

  button.interactable = false;
  wait(0.4);
  EXPECT_EQ(plates(button), "button-grey");
  button.object().setActive(false);
  button.interactable = true;
  button.object().setActive(true);
  EXPECT_EQ(plates(button), "button-green") << "an invisible button changes at once";
  // While a screen is being filled, it is invisible. Its buttons then change at once, without an animation.
  button.object().rect->alpha = 0;
  frame();
  button.SetState(State::CTA);
  EXPECT_EQ(plates(button), "button-gold");
}

TEST_F(WidgetsTest, AButtonShowsItsLabelPriceAndBadge) {
  auto& button = make<SuperButton>("UI/SuperButton");
  button.SetBadge(BadgeTypes::Count, 10);
  button.setLabel("Evolve");
  EXPECT_EQ(words(button), "[Evolve][9+]");
  button.SetCost({.resources = {{data::ResourceType::Diamond, 20}, {data::ResourceType::Coin, -5}},
                  .potions = {{data::PotionType::Xp, 3}, {data::PotionType::Revive, 0}}});
  EXPECT_EQ(words(button), "[Evolve][9+][<img=pc_icon/>20 <img=xp_potion_icon/>3]");
  frame();
  const auto label = button.TextComponent()->m_textElement,
             price = button.object().findWithin<SuperButtonCost>()->m_text;
  EXPECT_GE(cornersOf(label->object())[0].y, cornersOf(price->object())[1].y - 1) << "the price lies below";

  button.SetCost({});
  EXPECT_EQ(words(button), "[Evolve][9+][Free]");
  button.hideCost();
  button.ClearBadge();
  EXPECT_EQ(words(button), "[Evolve]");

  button.SetState(State::Loading);
  wait(0.4);
  EXPECT_EQ(words(button), "") << "a loading button has no texts";
}

TEST_F(WidgetsTest, AButtonFollowsTheLanguageUntilItGetsAFixedLabel) {
  auto& button = make<SuperButton>("UI/SuperButton");
  button.setTranslatedText([] { return translation().find("UI_PROMPT_COLLECT"); });
  const std::string english = button.Label();
  data::localisation().Initialise("German");
  EXPECT_NE(button.Label(), english);
  button.setLabel("20");
  data::localisation().Initialise("English");
  EXPECT_EQ(button.Label(), "20");
}

TEST_F(WidgetsTest, ADisabledButtonShakesAndReportsTheTap) {
  auto& button = make<SuperButton>("UI/SuperButton");
  int clicks = 0, refusals = 0;
  const auto one = button.onClick.connect([&] { ++clicks; });
  const auto two = button.onClickRefused.connect([&] { ++refusals; });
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

  // If `reacts` is false, a disabled button ignores taps, and does not even report that it has refused them.
  button.object().rect->reacts = false;
  frame();
  touchIt();
  EXPECT_EQ(refusals, 1);
}

TEST_F(WidgetsTest, APartOfADestroyedButtonIsReusedInItsNormalState) {
  auto& first = make<SuperButton>("UI/SuperButton");
  const Ref<SuperButtonTextContainer> words = first.TextComponent();
  const auto colour = [&] { return words->m_textElement->colour; };
  const auto normal = colour();
  words->UpdateState(Press::Pressed);
  wait(0.2);
  EXPECT_NE(colour(), normal);
  first.object().destroyNow();
  auto& second = make<SuperButton>("UI/SuperButton");
  EXPECT_EQ(second.TextComponent(), words);
  wait(0.2);
  EXPECT_EQ(
      colour(),
      second.TextComponent()->m_textElement->object().findHere<SuperButtonGraphicElement>()->m_normalColour);
}

TEST_F(WidgetsTest, ABadgeCanBePlacedInEachCorner) {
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
  EXPECT_EQ(stableHash(BadgeIDs::HUD_STORE_BADGE_ID), 1256326098) << "saved badges use this number";
}

TEST_F(WidgetsTest, AFadeRunsInRealTimeAndATransparentVeilLetsTouchesThrough) {
  SceneObject& veil = box(top, "Veil", {0, 0, 1242, 2208});
  const auto& image = veil.add<Image>();
  auto& fading = veil.add<CanvasGroupAlphaFading>();
  fading.animateToTransparent(0);
  EXPECT_TRUE(fading.IsTransparent());
  EXPECT_FALSE(image.isEnabled());

  clock.scale = 0.001;  // a menu has nearly stopped the game's time
  fading.animateToOpaque(0.5f, 0.5f);
  wait(0.45);
  EXPECT_EQ(veil.rect->alpha, 0);
  wait(0.3);
  EXPECT_NEAR(veil.rect->alpha, 0.5, 0.2);
  EXPECT_TRUE(image.isEnabled());
  wait(0.4);
  EXPECT_EQ(veil.rect->alpha, 1);
  EXPECT_FALSE(fading.IsAnimating());

  veil.setActive(false);
  EXPECT_FALSE(fading.animateToTransparent(1).running());
  EXPECT_EQ(veil.rect->alpha, 1);
}

TEST_F(WidgetsTest, AProgressBarReportsTheEndOfItsAnimation) {
  SceneObject& object = box(top, "Bar", {0, 0, 400, 60});
  auto& bar = object.add<AnimatedProgressBar>();
  bar.Fill = box(object, "Fill").add<Image>();
  int told = 0;
  const auto done = [&told] { ++told; };
  bar.animateToNormalizedValue(
      0.8f, {.duration = 0.5, .from = 0.2f, .easing = Easing::Function::LINEAR, .whenDone = done});
  EXPECT_EQ(bar.getNormalizedValue(), 0.2f);
  wait(0.25);
  EXPECT_NEAR(bar.getNormalizedValue(), 0.5, 0.05);
  EXPECT_EQ(told, 0);
  wait(0.4);
  EXPECT_EQ(bar.getNormalizedValue(), 0.8f);
  EXPECT_EQ(told, 1);

  bar.animateToNormalizedValue(0, {.duration = 0.5, .whenDone = done});
  object.setActive(false);
  bar.animateToNormalizedValue(0.3f, {.duration = 0.5, .whenDone = done});
  EXPECT_EQ(bar.getNormalizedValue(), 0.3f) << "an invisible bar changes at once";
  wait(1);
  EXPECT_EQ(told, 1);
}

TEST_F(WidgetsTest, AMaskedProgressBarDoesNotStretchItsPicture) {
  SceneObject& object = box(top, "Bar", {0, 0, 400, 60});
  SceneObject& mask = box(object, "Mask");
  auto& bar = object.add<MaskedProgressBar>();
  bar.ForegroundMask = mask;
  bar.Foreground = box(mask, "Picture");
  bar.ForegroundMargin = 5;
  bar.refresh();
  object.findHere<Slider>()->setShare(0.25f);
  wait(0.1);
  EXPECT_EQ(sizeOf(mask).x, 100);
  EXPECT_EQ(sizeOf(*bar.Foreground), (Vector2{390, 50}));
}

TEST_F(WidgetsTest, TheHudIsSmallerOnTallScreens) {
  SceneObject& part = box(top, "Part", {0, 0, 400, 60});
  auto& scaler = part.add<HudScaler>();
  scaler.MinimalRatioPositionOffset = {0, 40};
  const int width = screen().width, height = screen().height;
  const Vector2 place = anchoredPosition(part);
  screen().resize(1080, 1920);
  scaler.CheckRatio();
  EXPECT_EQ(part.local().scale.x, 1);
  EXPECT_EQ(anchoredPosition(part), place);
  screen().resize(1000, 3000);
  scaler.CheckRatio();
  EXPECT_FLOAT_EQ(part.local().scale.x, 0.85f);
  EXPECT_EQ(anchoredPosition(part).y, place.y + 40);
  screen().resize(width, height);
}

TEST_F(WidgetsTest, ARowOfStarsIsCentred) {
  std::vector<Ref<Image>> stars;
  for (int i = 0; i < 5; ++i) stars.push_back(box(top, "Star", {float(i) * 100, 0, 80, 80}).add<Image>());
  const auto middleOf = [&](int i) {
    return anchoredPosition(stars[size_t(i)]->object()).x + stars[size_t(i)]->object().rect->aside.x;
  };
  MenuHelpers::RefreshStarContainer(stars, 2, false);
  EXPECT_EQ(std::ranges::count_if(stars, [](auto& star) { return star->isEnabled(); }), 2);
  EXPECT_EQ(middleOf(0) + middleOf(1), 2 * anchoredPosition(stars[2]->object()).x);
  MenuHelpers::RefreshStarContainer(stars, 6, true);
  EXPECT_TRUE(std::ranges::none_of(stars, [](auto& star) { return star->isEnabled(); }));
}

TEST(ScrollTo, FindsThePositionThatPutsARowAtTheTop) {
  EXPECT_EQ(ScrollToNormalisedAtTop(10, 10, 1000, 200), 1);
  EXPECT_EQ(ScrollToNormalisedAtTop(6, 10, 1000, 200), 0.5f);
  EXPECT_EQ(ScrollToNormalisedAtTop(0, 10, 1000, 200), 0);
  EXPECT_EQ(ScrollToNormalisedAtTop(3, 10, 100, 200), 1) << "a list that fits on the screen does not scroll";
}

TEST_F(WidgetsTest, APictureThatIsStillLoadingFadesIn) {
  Sheet::neverWaitsForImages = false;
  const Token atOnce([] { Sheet::neverWaitsForImages = true; });
  SceneObject& object = box(top, "Picture", {0, 0, 400, 400});
  auto& image = object.add<Image>();
  auto& handler = object.add<ResourceImageHandler>();
  EXPECT_FALSE(image.isEnabled());
  handler.SetResourceObject("coin");
  EXPECT_TRUE(image.isEnabled()) << "icons are always loaded";
  EXPECT_EQ(image.alpha, 1);

  handler.SetResourceObject("splash-that-never-was");
  EXPECT_FALSE(image.isEnabled());
  handler.SetResourceObject("Pictures/splash", 0.5f);
  EXPECT_FALSE(image.isEnabled());
  for (int i = 0; i < 5000 && !image.isEnabled(); ++i) {
    frame();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_TRUE(image.isEnabled());
  EXPECT_TRUE(SpriteResources::getSprite("Pictures/splash")->sheet->pixels(false))
      << "the loaded picture must stay in memory";
  EXPECT_LT(image.alpha, 0.2);
  wait(0.6);
  EXPECT_EQ(image.alpha, 1);
  handler.SetResourceObject({});
  EXPECT_FALSE(image.isEnabled());

  handler.m_fadeMode = ResourceImageHandler::FadeMode::Always;
  handler.SetResourceObject("coin");
  EXPECT_EQ(image.alpha, 0);
  image.sprite = {};
  handler.SetResourceObject("coin");
  EXPECT_EQ(image.alpha, 1) << "without an old picture there is no fade";
}

TEST_F(WidgetsTest, RowsExpandAndCollapse) {
  SceneObject& row = box(top, "Row");
  const auto& element = row.add<LayoutElement>();
  auto& unfolds = row.add<AnimatedLayoutElement>();
  std::string told;
  unfolds.expand(300, [&] { told += "opens "; });
  wait(0.3);
  EXPECT_EQ(element.minHeight, 300);
  unfolds.collapse([&] { told += "never told "; });
  unfolds.collapseAndExpand(200, [&] { told += "changes "; });
  wait(0.4);
  EXPECT_EQ(element.minHeight, 200);
  unfolds.collapse([&] { told += "closed"; }, true);
  EXPECT_TRUE(unfolds.isCollapsed());
  EXPECT_EQ(told, "opens changes closed");
}

TEST_F(WidgetsTest, APictureCanBeDraggedToItsTarget) {
  SceneObject& from = plate("From", {0, 0, 200, 200});
  from.findHere<Image>()->sprite = "coin";
  auto& source = from.add<DragDropSource>();
  SceneObject &slot = plate("Slot", {600, 0, 200, 200}), &inside = plate("Inside", {50, 50, 100, 100}, &slot);
  inside.setActive(false);
  slot.setActive(false);
  auto& target = slot.add<DragDropTarget>();
  target.ContainerImage = slot.findHere<Image>();
  target.ReceivingImage = inside.findHere<Image>();
  slot.setActive(true);
  frame();
  press(100, 100);
  move(300, 100);
  ASSERT_TRUE(source.DragObject);
  move(700, 100);
  frame();
  EXPECT_EQ(seen(*source.DragObject).centre(), (Vector2{700, 100}));
  EXPECT_EQ(target.ContainerImage->colour, target.HighlightColor);
  release(700, 100);
  frame();
  EXPECT_FALSE(source.DragObject);
  EXPECT_EQ(target.ReceivingImage->sprite, "coin");
  EXPECT_EQ(target.ContainerImage->colour, Colour());
}

TEST_F(WidgetsTest, LettersFadeInAndOutOneAfterTheOther) {
  SceneObject& object = box(top, "Title", {0, 0, 1200, 200});
  auto& text = object.add<SmartText>();
  text.text = "abcdefgh";
  auto& fade = object.add<SmartTextFadeFX>();
  EXPECT_FLOAT_EQ(fade.FullyVisibleOffset(8), 0.5f);
  const auto opacities = [&](float progress) {
    fade.FadeOffset = progress;
    frame();
    canvas.updatedDrawList();
    std::vector<int> seen;
    const Mesh& mesh = text.mesh();
    for (size_t quad = mesh.characters.size() - 8; quad < mesh.characters.size(); ++quad)
      seen.push_back(int(mesh.vertices[quad * 4].colour >> 24));
    return seen;
  };
  EXPECT_EQ(opacities(0), std::vector<int>(8, 0));
  EXPECT_EQ(opacities(0.5f), std::vector<int>(8, 255));
  EXPECT_EQ(opacities(1), std::vector<int>(8, 0));
  const auto coming = opacities(0.25f), going = opacities(0.75f);
  EXPECT_GT(coming.front(), coming.back());
  EXPECT_LT(going.front(), going.back());
}

// A button that counts what it sells: `bought` by repeated clicks, and `clicked` by the player's own clicks.
struct HeldButton : WidgetsTest {
  Button& button = plate("Buy", {0, 0, 300, 300}).add<Button>();
  TurboClick& turbo = button.object().add<TurboClick>();
  int bought = 0, clicked = 0;
  const Subscription hears = turbo.OnClick.connect([&] { ++bought; });
  const Subscription click = button.onClick.connect([&] { ++clicked; });

  HeldButton() {
    App::Binder::Touch = touch;
    frame();
  }
  ~HeldButton() override { App::Binder::Touch = {}; }
  int boughtWithin(double seconds) {
    const int before = bought;
    wait(seconds);
    return bought - before;
  }
};

TEST_F(HeldButton, BuysFasterAndFaster) {
  tap(100, 100);
  EXPECT_EQ(bought, 0) << "a tap must not buy repeatedly";
  EXPECT_EQ(clicked, 1);
  press(100, 100);
  const int first = boughtWithin(0.5);
  EXPECT_GE(first, 2);
  EXPECT_GT(boughtWithin(0.5), 2 * first) << "the rate of buying must increase";
  release(100, 100);
  EXPECT_EQ(clicked, 2) << "lifting the finger is a click, too";
  EXPECT_EQ(boughtWithin(0.5), 0);
}

TEST_F(HeldButton, StopsWithItsOwnFinger) {
  const FingerAt thumb{at(390, 390), 1}, finger{at(100, 100), 2};
  input().pressed(thumb);  // the hand that holds the phone
  input().pressed(finger);
  EXPECT_GT(boughtWithin(0.5), 0);
  input().released(finger);
  frame();
  EXPECT_EQ(boughtWithin(1), 0);
  input().released(thumb);
}

TEST_F(HeldButton, RestsWhileThePlayerCannotPayOrIsElsewhere) {
  int refused = 0;
  const Subscription refusals = clickRefused().connect([&] { ++refused; });
  press(100, 100);
  EXPECT_GT(boughtWithin(0.5), 0);
  button.interactable = false;
  EXPECT_EQ(boughtWithin(0.5), 0);
  button.interactable = true;
  EXPECT_GT(boughtWithin(0.5), 0);

  move(100, 500);
  EXPECT_EQ(boughtWithin(0.5), 0);
  move(100, 110);
  EXPECT_EQ(boughtWithin(0.1), 0) << "the button starts slowly again";
  EXPECT_GT(boughtWithin(0.5), 0);

  const Token purchase = GameLogic::gameplayHolds().deal.hold();
  EXPECT_EQ(boughtWithin(5), 0) << "the server has not answered";
  button.interactable = false;
  wait(0.1);
  release(100, 110);
  EXPECT_EQ(refused, 0) << "a long press that has used up the money ends without a refusal";
  EXPECT_EQ(clicked, 0);
}

// A purchase for gems changes the button's action, too: a long press must not pay gems twice.
TEST_F(HeldButton, BuysNothingMoreOnceItsActionHasChanged) {
  const auto changes = {+[](Button& one) { one.markActionChanged(); },
                        +[](Button& one) {
                          one.object().setActive(false);
                          one.object().setActive(true);
                        }};
  for (const auto change : changes) {
    press(100, 100);
    EXPECT_GT(boughtWithin(0.5), 0);
    change(button);
    EXPECT_EQ(boughtWithin(1), 0);
    release(100, 100);
    EXPECT_EQ(std::exchange(clicked, 0), 0) << "lifting the finger buys nothing either";
    wait(2);
    press(100, 100);
    EXPECT_GT(boughtWithin(0.5), 0) << "a new press buys again";
    release(100, 100);
    clicked = 0;
  }
}

TEST_F(WidgetsTest, TheLayersOfAnImageScrollAtTheirOwnSpeeds) {
  SceneObject& bubbles = top.addChild("Bubbles", false);
  fillParent(bubbles);
  Image& image = bubbles.add<Image>();
  auto& scrolling = bubbles.add<ScrollingBubbles>();
  scrolling.m_image = image;
  scrolling.m_scroll1.speed = {0, 0.5f};
  bubbles.setActive(true);
  wait(2);
  const auto layers = bubbles.findAllWithin<Image>();
  ASSERT_EQ(layers.size(), 4u);
  EXPECT_EQ(layers[0]->shift, Vector2());
  EXPECT_NEAR(layers[1]->shift.y, clock.time / 2, 0.05);

  bubbles.add<ScrollUV>().uvAnimationRate = {0.25f, 0};
  scrolling.setEnabled(false);
  wait(4);
  EXPECT_NEAR(image.shift.x, 1, 0.05);
}
