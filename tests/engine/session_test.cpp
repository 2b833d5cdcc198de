#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/scene/scene_singleton.h"
#include "world.h"

// A small fight with events and routines, as in the game. Whenever it ends, it must leave nothing behind.
namespace {
struct TestFighter;
struct Blow {
  Ref<TestFighter> target;
  int damage = 0;
};

// Objects that exist longer than a fight. When the fight ends, it must not leave listeners or locks in them.
struct Lasting {
  Event<const Blow&> hurt;
  LiveEvent<Ref<TestFighter>> killed;
  QueuedEvent<const std::string&> stateChanged;
  Switch inputLocked;
  size_t listeners() const { return hurt.listeners() + killed.listeners() + stateChanged.listeners(); }
};
Lasting* lasting = nullptr;

struct TestFighter : Component {
  int m_health = 1, m_damage = 1;
  FIELDS(m_health, m_damage)
  COMPONENT(TestFighter)

 public:
  void enabled() override { on(lasting->hurt, &TestFighter::hear); }
  void hear(const Blow& blow) {
    if (blow.target != Ref(this)) return;
    m_health -= blow.damage;
    if (m_health <= 0) lasting->killed(this);  // raises `killed` while `hurt` is still being raised
  }
  // Raises the event `hurt`, whose listener lowers the target's health. Returns whether the target is dead
  // then.
  bool strike(Ref<TestFighter> target) {
    lasting->hurt({target, m_damage});
    return target->m_health <= 0;
  }
};
DEFINE_COMPONENT(TestFighter)

struct TestFight : Component {
  Ref<TestFighter> m_hero;
  FIELDS(m_hero)
  COMPONENT(TestFight)

 public:
  RoutineHandle round;
  bool over = false;

  void firstFrame() override { start(run()); }
  void enabled() override {
    on(lasting->killed, &TestFight::heroMayHaveFallen);
    on(lasting->stateChanged, &TestFight::tell);
  }
  // Listeners must not break when an event is raised while the session is destroyed.
  void disabled() override { lasting->stateChanged("gone"); }
  void tell(const std::string& state) { say(state); }
  void heroMayHaveFallen(Ref<TestFighter> who) { over |= who == m_hero; }

  Routine<> run() {
    Token locked = lasting->inputLocked.hold();
    lasting->stateChanged("start");
    co_await seconds(0.1);
    co_await unscaledSeconds(0.1);
    locked.release();

    auto firstBlood = next(lasting->killed);
    start(round, hitBack());
    const int blows = co_await fightAll(object().child("Enemies")->findAllWithin<TestFighter>());
    co_await firstBlood;
    say(std::to_string(blows) + " blows");
    co_await round;
    co_await until([this] { return m_hero->m_health > 0; });
    co_await frameEnd();
    lasting->stateChanged("won");
    const Token celebrating = lasting->inputLocked.hold();
    co_await until([] { return false; });  // waits for ever, so the routine ends only with the session
  }
  Routine<int> fightAll(std::vector<Ref<TestFighter>> enemies) {
    int blows = 0;
    for (auto enemy : enemies) {
      while (!over) {
        ++blows;
        if (m_hero->strike(enemy)) break;
        co_await fixedSeconds(0.04);
      }
      enemy->object().destroy();
      co_await nextFrame();
    }
    co_return blows;
  }
  Routine<> hitBack() {
    while (auto enemy = object().child("Enemies")->findWithin<TestFighter>()) {
      enemy->strike(m_hero);
      co_await nextFixedStep();
      co_await seconds(0.2);
    }
  }
};
DEFINE_COMPONENT(TestFight)

// Imitates restarts of the game: reset() loads and unloads the scenes of a session several times.
struct Boot : Component {
  Routine<> reset(int times, double sessionLasts) {
    for (int i = 0; i < times; ++i) {
      co_await scenesIn(scene()).load("Arena");
      co_await scenesIn(scene()).load("Menu");
      scenesIn(scene()).setActive("Menu");
      co_await seconds(sessionLasts);
      scenesIn(scene()).findLoaded("Arena")->addChild("late").destroyAfter(60);
      co_await scenesIn(scene()).unload("Arena");
      co_await scenesIn(scene()).unload("Menu");
      say("|");
    }
  }
};

struct SessionTest : testing::Test, Lasting, World {
  SessionTest() { lasting = this; }
};
}  // namespace

TEST_F(SessionTest, LeavesNoObjectsRoutinesOrListenersBehind) {
  auto& boot = make<Boot>();
  scenesIn(scene);
  const int objects = SceneObject::countAll();
  // Seconds until the session ends: 3 is after the fight, 0.05 before the first blow, and 0.4 during the
  // fight.
  for (double lasts : {3.0, 0.05, 0.4}) {
    RoutineHandle run;
    boot.start(run, boot.reset(10, lasts));
    while (run.running()) frames(1, 1.0 / 30);
    EXPECT_EQ(SceneObject::countAll(), objects);
    EXPECT_EQ(scene.routines.size(), 0u);
    EXPECT_EQ(listeners(), 0u);
    EXPECT_FALSE(inputLocked.on());
    std::string expected;
    for (int i = 0; i < 10; ++i) expected += lasts == 3.0 ? "start 8 blows won | " : "start | ";
    EXPECT_EQ(heard() + " ", expected);
  }

  // Start one more session, and end the test in the middle of it, as when the player quits the game.
  boot.start(boot.reset(1, 1));
  frames(5);
}

TEST_F(SessionTest, SeveralScenesCanBeLoadedAndOneIsActive) {
  auto& survivor = object();
  auto& scenes = scenesIn(scene);
  EXPECT_EQ(&scenes.active(), &scene.root());
  scenes.start(scenes.load("Menu"));
  scenes.start(scenes.load("Arena"));
  EXPECT_EQ(scenes.active().name, "Menu");
  scenes.setActive("Arena");
  EXPECT_EQ(scene.root().findDescendant("Brute")->parent()->parent(), &scenes.active());
  scenes.start(scenes.unload("Arena"));
  EXPECT_EQ(scenes.active().name, "Menu");
  EXPECT_THROW(scenes.setActive("Arena"), std::runtime_error);

  const auto failed = scenes.start(scenes.loadAsOnlyScene("Nowhere"));
  EXPECT_EQ(loggedErrors("there is no scene 'Nowhere'"), 1);
  EXPECT_TRUE(scenes.isLoaded("Menu"));
  scenes.start(scenes.loadAsOnlyScene("Arena"));
  EXPECT_FALSE(scenes.isLoaded("Menu"));
  EXPECT_EQ(survivor.parent(), &scene.root());
}

namespace {
struct Stage : SceneSingleton<Stage> {};
struct ShyStage : SceneSingleton<ShyStage> {
  void created() override {
    SceneSingleton::created();
    setEnabled(false);
  }
};
}  // namespace

TEST_F(SessionTest, SingletonIsCreatedOnceAndASecondOneDestroysItself) {
  EXPECT_FALSE(Stage::Exists());
  const auto stage = Stage::Instance(scene);
  EXPECT_EQ(stage->object().name, "Stage");
  EXPECT_EQ(Stage::Instance(scene), stage);
  auto& other = object();
  other.add<Stage>();
  EXPECT_TRUE(other.components().empty());
  EXPECT_EQ(Stage::Instance(scene), stage);
  stage->object().destroyNow();
  EXPECT_FALSE(Stage::Exists());

  auto& shy = make<ShyStage>();
  EXPECT_EQ(ShyStage::Instance(scene).get(), &shy);
}
