#include "engine/motion/animator.h"

#include "../content/content_world.h"
#include "../world.h"
#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/motion/on_bone.h"
#include "engine/scene/colour.h"
#include "engine/scene/rect_transform.h"

namespace {
struct TestReceiver : Component {
  void step(int foot) { say("step" + std::to_string(foot)); }
  void hit() { say("hit"); }
  void shown() { say("shown"); }
  CALLS(step, hit, shown)
};
struct TestBehaviour : StateBehaviour {
  FreeText name;
  void entered(Animator&, int) override { say(name + "+"); }
  void left(Animator& animator, int) override { say(name + "-" + std::string(animator.state().name)); }
  FIELDS(name)
  STATE_BEHAVIOUR(TestBehaviour)
};
struct TestBar : Component {
  int value = 0;
  Colour tint{0, 0, 0, 1};
  FIELDS(value, tint)
  COMPONENT(TestBar)
};
DEFINE_COMPONENT(TestBar)

struct AnimatorTest : testing::Test, World {
  Animator& monster() {
    SceneObject& object = this->object();
    object.add<Model>().file = "Models/Monsters/dino";
    object.add<TestReceiver>();
    return animator(object, "Animations/Moves");
  }
  static Animator& animator(SceneObject& object, const std::string& graph) {
    object.setActive(false);
    auto& animator = object.add<Animator>();
    animator.graph = graph;
    object.setActive(true);
    return animator;
  }
  static std::string at(Animator& animator, int layer = 0) { return std::string(animator.state(layer).name); }
};
}  // namespace

TEST_F(AnimatorTest, TriggersBeginStatesThatLastAsLongAsTheirClip) {
  auto& moves = monster();
  EXPECT_EQ(at(moves), "Idle");
  EXPECT_EQ(moves.model()->playing.size(), 1u) << "the model must have its pose before the first frame";
  frames(1, 0.1);
  moves.setTrigger("Attack");
  moves.set("AttackIndex", 0);
  frames(1, 0.1);
  EXPECT_EQ(at(moves), "Attack0");
  EXPECT_DOUBLE_EQ(moves.state().progress, 0);
  frames(3, 0.1);
  EXPECT_EQ(heard(), "bite+ hit");
  EXPECT_NEAR(moves.state().progress, 0.375, 1e-6);
  frames(4, 0.1);
  EXPECT_EQ(at(moves), "Attack0");
  frames(1, 0.1);
  EXPECT_EQ(at(moves), "Idle");
  EXPECT_EQ(heard(), "bite-Attack0");
  frames(30, 0.1);
  EXPECT_NEAR(moves.state().progress, 1.5, 1e-6) << "progress must go on beyond 1";
  EXPECT_NEAR(moves.model()->playing[0].time, 1, 1e-5) << "the clip must start again after its end";
}

TEST_F(AnimatorTest, AStateCanSkipItsFirstSecondsButNotTheirCalls) {
  auto& moves = monster();
  frames(1, 0.1);
  moves.setTrigger("Arrives");
  frames(1, 0.1);
  EXPECT_NEAR(moves.state().progress, 0.5 / 0.8, 1e-6);
  EXPECT_EQ(heard(), "step1");
  frames(2, 0.1);
  EXPECT_EQ(heard(), "step2");
  frames(2, 0.1);
  EXPECT_EQ(at(moves), "Idle");
}

TEST_F(AnimatorTest, AChangedNumberParameterInterruptsOnlyLoopingStates) {
  auto& moves = monster();
  moves.set("State", 1);
  moves.set("RunSpeed", 2);
  frames(1, 0.1);
  EXPECT_EQ(at(moves), "Run");
  frames(6, 0.1);
  EXPECT_EQ(heard(), "step1 step2 step1") << "calls must also run where a frame passes the end of the loop";

  moves.setTrigger("Attack");
  moves.set("AttackIndex", 1);
  frames(1, 0.1);
  EXPECT_EQ(at(moves), "Attack1");
  EXPECT_TRUE(moves.state().blends);
  ASSERT_EQ(moves.model()->playing.size(), 2u);
  frames(1, 0.1);
  EXPECT_FLOAT_EQ(moves.model()->playing[1].weight, 0.5f);
  frames(1, 0.1);
  EXPECT_FALSE(moves.state().blends);
  frames(6, 0.1);
  EXPECT_EQ(at(moves), "Run") << "the animator must pass Idle within one frame";

  moves.set("State", 0);
  moves.set("Angry", 1);
  frames(1);
  EXPECT_EQ(at(moves), "Idle") << "of several states that fit, the first must play";
  moves.set("State", 1);
  frames(1);
  EXPECT_EQ(at(moves), "Run");
  moves.set("State", 2);
  frames(1);
  EXPECT_EQ(at(moves), "Idle") << "if no state fits, the first of the graph must play";
  heard();
}

TEST_F(AnimatorTest, InterruptedBlendsGoOnWithoutAJump) {
  auto& moves = monster();
  const auto hand = [&] { return moves.model()->worldPlacementOfBone("handR").position; };
  moves.set("AttackIndex", 1);
  frames(2, 0.05);
  for (int blows = 0; blows < 8; ++blows) {
    const Vector3 before = hand();
    moves.setTrigger("Attack");
    frames(1, 0.05);
    EXPECT_LT(distance(hand(), before), 0.01f);
    frames(2, 0.05);
    EXPECT_TRUE(moves.state().blends);
  }
  frames(3, 0.05);
  EXPECT_EQ(moves.model()->playing.size(), 1u);
  heard();
}

TEST_F(AnimatorTest, SwitchesBeginTheirStateWhenTheyAreTurnedOn) {
  auto& button = animator(object(), "Animations/Button");
  const std::tuple<const char*, int, const char*> steps[] = {
      {"Down", 1, "Down"},
      {"Released", 1, "Released"},
      {"Down", 1, "Released"},  // `Down` was 1 already: only a change from 0 to 1 begins the state `Down`
      {"Released", 0, "Released"},
      {"Down", 0, "Released"},
      {"Down", 1, "Down"},
      {"Glows", 1, "Down"},  // setting `Glows` to 1 does not interrupt the state `Down`
  };
  for (auto& [name, value, state] : steps) {
    button.set(name, value);
    frames(1);
    EXPECT_EQ(at(button), state) << name << "=" << value;
  }
  button.set("Released", 1);
  frames(12);
  EXPECT_EQ(at(button), "Glow") << "the glow must begin as soon as the button is at rest";
  EXPECT_FLOAT_EQ(button.object().local().scale.x, 1);
  button.set("Glows", 0);
  frames(1);
  EXPECT_EQ(at(button), "Default");
}

TEST_F(AnimatorTest, AStateIsFollowedOnlyByStatesThatItAllows) {
  auto& moves = monster();
  moves.setTrigger("DEATH");
  frames(20, 0.1);
  EXPECT_EQ(at(moves), "DEATH");
  moves.setTrigger("Attack");
  moves.set("State", 1);
  frames(2, 0.1);
  EXPECT_EQ(at(moves), "DEATH");
  moves.setTrigger("REVIVE");
  frames(1, 0.1);
  EXPECT_EQ(at(moves), "REVIVE");
  frames(1, 0.1);
  EXPECT_EQ(at(moves), "Run") << "a trigger that the state does not allow must be dropped";
}

TEST_F(AnimatorTest, GroupsPickTheSameStatesInEveryRun) {
  const auto picks = [this] {
    auto& moves = monster();
    std::string picks;
    for (int i = 0; i < 40; ++i) {
      moves.setTrigger("Dance");
      frames(1);
      picks += at(moves).back();
      frames(4);
    }
    return picks;
  };
  const auto first = picks();
  EXPECT_EQ(first, picks());
  EXPECT_EQ(first.substr(0, 8), first.substr(32)) << "the choices must repeat after 32";
  for (const char one : {'A', 'B', 'C'}) EXPECT_GT(std::ranges::count(first, one), 4);
}

TEST_F(AnimatorTest, LayersPlayIndependently) {
  auto& moves = monster();
  moves.setTrigger("Wink");
  moves.setTrigger("Attack");
  frames(1);
  EXPECT_EQ(at(moves) + " " + at(moves, 1), "Attack0 Wink") << "one trigger may begin a state in every layer";
  EXPECT_EQ(at(moves, 2), "");
  EXPECT_FALSE(moves.hasState("Wink"));
  EXPECT_TRUE(moves.hasState("Wink", 1));
  frames(3, 0.1);
  EXPECT_EQ(at(moves) + " " + at(moves, 1), "Attack0 Awake");

  moves.setTrigger("REVIVE");
  moves.setTrigger("DEATH");
  frames(1);
  EXPECT_EQ(at(moves), "DEATH") << "of two triggers, the one whose state comes first in the file must count";
  frames(1);
  EXPECT_EQ(at(moves), "REVIVE") << "the other trigger must count in the next frame";
  heard();
}

TEST_F(AnimatorTest, PlayShowsTheStateAtOnceAndSkipsCallsBeforeItsProgress) {
  SceneObject& object = this->object();
  object.rect = std::make_unique<RectTransform>();
  object.add<TestReceiver>();
  auto& floors = object.addChild("Floors");
  floors.rect = std::make_unique<RectTransform>();
  auto& mark = object.addChild("Mark");
  auto& bar = object.addChild("Bar").add<TestBar>();
  floors.rect->aside.x = -50;
  auto& ribbon = animator(object, "Animations/Ribbon");
  std::string changes;
  const auto entered =
      ribbon.entered.connect([&](const StateChange& change) { changes += "+" + change.state; });
  const auto left = ribbon.left.connect([&](const StateChange& change) { changes += "-" + change.state; });

  EXPECT_EQ(floors.rect->aside.x, 0) << "the first state must show before the first frame";
  EXPECT_EQ(floors.rect->alpha, 0);
  frames(1, 0.1);
  EXPECT_FLOAT_EQ(floors.rect->aside.x, -100);
  EXPECT_FLOAT_EQ(floors.rect->alpha, 0.0625f);
  EXPECT_EQ(bar.value, 1);
  EXPECT_TRUE(mark.isSwitchedOn());
  ribbon.play("Intro", 0, 1);
  EXPECT_FLOAT_EQ(floors.rect->aside.x, -200);
  EXPECT_EQ(bar.value, 10);
  EXPECT_FLOAT_EQ(bar.tint.r, 1);
  EXPECT_FALSE(mark.isSwitchedOn());
  frames(2, 0.1);
  EXPECT_EQ(heard(), "") << "play() must skip the calls before its progress";
  EXPECT_EQ(changes, "+Intro-Intro+Intro-Intro+Loop");

  floors.rect->alpha = 0.3f;
  frames(2, 0.1);
  EXPECT_FLOAT_EQ(floors.rect->alpha, 0.3f) << "a value that has reached its end must not be written again";
}

TEST_F(AnimatorTest, GraphRestartsAfterItsExitAndAfterItsObjectWasSwitchedOff) {
  SceneObject& object = this->object();
  auto& cover = animator(object, "Animations/Cover");
  int exits = 0;
  auto listener = cover.graphExited.connect([&] { ++exits, object.setActive(false); });
  frames(3, 0.1);
  EXPECT_EQ(at(cover), "Loop");
  cover.setTrigger("Outro");
  frames(4, 0.1);
  EXPECT_EQ(exits, 1);
  EXPECT_EQ(at(cover), "");
  cover.setTrigger("Outro");
  object.setActive(true);
  frames(1);
  EXPECT_EQ(at(cover), "Intro") << "a trigger on an inactive object must be ignored";

  cover.setTrigger("Outro");
  listener.drop();
  frames(4, 0.1);
  EXPECT_EQ(at(cover), "Intro") << "an object that stays on after the exit must start the graph again";

  frames(3, 0.1);
  cover.keepsState = true;
  object.setActive(false);
  object.setActive(true);
  EXPECT_EQ(at(cover), "Loop");
  cover.keepsState = false;
  cover.setEnabled(false);
  frames(3);
  cover.setEnabled(true);
  EXPECT_EQ(at(cover), "Loop") << "disabling the component must not restart the graph";
  object.setActive(false);
  object.setActive(true);
  EXPECT_EQ(at(cover), "Intro");
}

TEST_F(AnimatorTest, PlaysAStateInAGivenDurationOfRealTime) {
  auto& moves = monster();
  clock.scale = 0.001;
  moves.runsOn = RunsOn::RealTime;
  moves.play("Attack0");
  EXPECT_FLOAT_EQ(moves.speedForDuration(0.4), 2);
  EXPECT_FLOAT_EQ(moves.speedForDuration(0.001), 10);
  EXPECT_FLOAT_EQ(moves.speedForDuration(1000), 0.01f);
  EXPECT_FLOAT_EQ(moves.speedForDuration(0), 1);
  moves.speed = moves.speedForDuration(0.4);
  frames(3, 0.1);
  EXPECT_EQ(at(moves), "Attack0");
  frames(1, 0.1);
  EXPECT_EQ(at(moves), "Idle");
  heard();
}

TEST_F(AnimatorTest, CopiesTheStatesOfAnotherAnimator) {
  auto &first = monster(), &second = monster();
  first.set("State", 1);
  first.set("RunSpeed", 1);
  first.speed = 1.5f;
  first.setTrigger("REVIVE");
  frames(5, 0.1);
  first.setTrigger("Attack");
  second.copyStatesFrom(first);
  EXPECT_EQ(at(second), "Run");
  EXPECT_FLOAT_EQ(second.speed, 1.5f);
  EXPECT_DOUBLE_EQ(second.state().progress, first.state().progress);
  frames(1, 0.1);
  EXPECT_EQ(at(first) + " " + at(second), "Attack0 Run") << "triggers must not be copied";
  heard();
}

TEST_F(AnimatorTest, KnowsWhereTheBonesAre) {
  auto& moves = monster();
  EXPECT_GT(moves.model()->worldPlacementOfBone("head").position.y, 1.5f);
  EXPECT_LT(moves.model()->worldPlacementOfBone("footL").position.y, 0.5f);
  moves.play("DEATH", 0, 1);
  EXPECT_GT(moves.model()->worldPlacementOfBone("footL").position.y, 1)
      << "the monster sits there with its legs stretched out";
  EXPECT_EQ(moves.model()->worldPlacementOfBone("third hand"), Placement{});
  EXPECT_NEAR(moves.clipLength("attack"), 1.2, 1e-6);
  EXPECT_EQ(moves.clipLength("yawn"), 0);
}

TEST_F(AnimatorTest, MovesObjectsThatHangOnABone) {
  auto& moves = monster();
  moves.object().setWorld({{10, 0, 5}, Quaternion::around({0, 1, 0}, 90), {2, 2, 2}});
  SceneObject& muzzle = moves.object().addChild("muzzle", false);
  muzzle.setLocalPosition({0, 2.1f, 1.4f});
  muzzle.add<OnBone>().bone = "jaw";
  muzzle.setActive(true);
  moves.play("Idle");
  frames(2);
  EXPECT_LT(distance(muzzle.position(), {12.8f, 4.2f, 5}), 0.5f)
      << "the muzzle must be near its place at rest";
  moves.play("DEATH", 0, 0.6f);
  frames(1);
  EXPECT_GT(muzzle.position().y, 4.5f) << "the monster is in the air at this moment, and the muzzle with it";
}

// An animation state can make a hidden object visible. The object must not appear at its old position first.
TEST_F(AnimatorTest, PlacesAnObjectThatAStateShowsOnItsBoneAtOnce) {
  SceneObject& admiral = object();
  Model& model = admiral.add<Model>();
  model.file = "Models/Defenders/admiral";
  SceneObject& boat = admiral.addChild("Boat", false);
  boat.setLocalPosition(
      model.data()->placementOfPart(model.data()->restPose(), model.data()->part("root")).position);
  boat.add<OnBone>().bone = "root";
  auto& moves = animator(admiral, "Animations/Admiral");
  frames(2);
  moves.setTrigger("COMES");
  frames(1);
  ASSERT_TRUE(boat.active());
  EXPECT_LT(distance(boat.position(), model.worldPlacementOfBone("root").position), 0.01f);
  EXPECT_GT(distance(boat.position(), {}), 3) << "the clip does not begin far away any more: choose another";
}

TEST_F(AnimatorTest, EveryMonsterHasTheClipsOfItsMoves) {
  const auto models = resources().all("Models/Monsters");
  EXPECT_GE(models.size(), 12u);
  for (auto& model : models) {
    SceneObject& object = this->object();
    for (auto* foot : {"FootL", "FootR"}) object.addChild(foot);
    object.add<Model>().file = model;
    auto& moves = animator(object, "Animations/Dino");
    EXPECT_NO_THROW(moves.checkContent()) << model;
    moves.setTrigger("SKILL0");
    frames(1);
    EXPECT_EQ(at(moves), "Skill 0");
  }
}

TEST_F(AnimatorTest, LogsFileAndLineOfMistakesInAGraph) {
  animator(object(), "Animations/Ribbon");
  EXPECT_EQ(loggedErrors("tests/content/Animations/Ribbon.txt:3: there is no object 'Floors' below object"),
            1);
  auto& none = animator(object(), "Animations/Broken");
  frames(2);
  none.play("Idle");
  none.setTrigger("Attack");
  EXPECT_EQ(
      loggedErrors(
          "tests/content/Animations/Broken.txt:2: next=Idel: there is no such state; did you mean 'Idle'?"),
      1);
}

struct AnimationContentTest : testing::Test, ContentWorld {
  AnimationContentTest() {
    std::filesystem::create_directory(folder / "Models");
    std::filesystem::create_directory_symlink(std::filesystem::absolute("content/Models/Monsters"),
                                              folder / "Models/Monsters");
    ::resources().addFolder(folder);
  }
  // Returns what the content check says about the monster "dino" with this animation graph.
  std::string problemsWith(const std::string& graph) {
    write("Test/Moves", graph);
    write("Test/Dino", ":Model Models/Monsters/dino\n:Animator Test/Moves\nHead at=0,1,0 :TestBar");
    ::resources().clearCacheIfFilesChanged();
    resources.clearCacheIfFilesChanged();
    std::string all;
    for (auto& problem : checkContent(resources)) all += problem + "\n";
    return all;
  }
};

TEST_F(AnimationContentTest, CheckFindsMistakesInStates) {
  EXPECT_EQ(problemsWith("Idle clip=idle loop=yes :TestBehaviour name=x\n  0.5 Head.y=2 Head.value=3"), "");
  const std::pair<const char*, const char*> slips[] = {
      {"Idle clip=idel", "the model has no clip 'idel'"},
      {"numbers=Speed Idle speed=Sped",
       "speed=Sped: neither `numbers` nor `switches` of the graph list it; did you mean 'Speed'?"},
      {"numbers=Mode Idle when=Moed=2",
       "when=Moed: neither `numbers` nor `switches` of the graph list it; did you mean 'Mode'?"},
      {"Idle next=Idel", "next=Idel: there is no such state; did you mean 'Idle'?"},
      {"Idle :TestBehavior", "there is no state behaviour 'TestBehavior'; did you mean 'TestBehaviour'?"},
      {"Idle 0.5 Head.vlaue=3", "Head has no 'vlaue'; did you mean 'value'?"},
      {"Idle 0.5 Haed.value=3", "there is no object 'Haed' below Dino; did you mean 'Head'?"},
      {"Idle 0.5 who=Haed event=Nod", "there is no object 'Haed' below Dino; did you mean 'Head'?"},
      {"Idle 0.5 Head.value=much", "value=much: a whole number expected"}};
  for (auto& [slip, problem] : slips) {
    std::string graph = slip;
    if (const size_t line = graph.find(" 0.5"); line != graph.npos) graph.replace(line, 1, "\n  ");
    if (const size_t line = graph.find(" Idle "); line != graph.npos) graph.replace(line, 1, "\n");
    const auto said = problemsWith(graph);
    EXPECT_TRUE(said.ends_with(problem + std::string("\n"))) << said;
    EXPECT_EQ(std::ranges::count(said, '\n'), 1) << said;
  }
  EXPECT_EQ(loggedErrors("did you mean"), 4) << "animators log mistakes in their states, too";
}
