#include "content_world.h"
#include "engine/content/check.h"
#include "engine/screens/controls.h"
#include "engine/system/log.h"

namespace {
struct Sound {
  static constexpr std::string_view table = "Sounds";
  FreeText name;
  float volume = 1;
  WORDS(name)
  FIELDS(name, volume)
};
struct Hit {
  FreeText m_id;
  RowOf<Sound> m_sound;
  ResourcePath m_effect;
  Name<"weather"> m_weather;
  void checkContent() const {
    if (m_id == "miss") throw std::runtime_error("it hits nothing");
  }
  WORDS(m_id)
  FIELDS(m_id, m_sound, m_effect, m_weather)
};
// The content of a test file in which each line names a move.
struct Moves {
  std::vector<Name<"test move">> m_moves;
  LINES(m_moves)
  FIELDS(m_moves)
  void checkContent() const {
    if (m_moves.empty()) throw std::runtime_error("nothing moves");
  }
};
struct Leg {
  int length = 1;
  FIELDS(length)
  void checkContent() const {
    if (!length) throw std::runtime_error("a leg has no length");
  }
};
struct TestMover : Component {
  Name<"test moves"> moves;
  int speed = 1;
  std::vector<Leg> legs;
  void checkContent() const {
    if (!speed) throw std::runtime_error("it stands still");
  }
  WORDS(moves)
  FIELDS(moves, speed, legs)
  COMPONENT(TestMover)
};
DEFINE_COMPONENT(TestMover)
struct TestShop : Component {
  void sell() { checkClickedButtonSpends("takes his gems"); }
  void show() {}
  FIELDS()
  CALLS(sell, show)
  COMPONENT(TestShop)
};
DEFINE_COMPONENT(TestShop)
SPENDING_CALLS(TestShop, sell)
const bool described = registerRecordToCheck<Moves>("test moves") &&
                       registerTableToCheck<Hit>("Test/Hits/") && registerTableToCheck<Sound>("Sounds") &&
                       registerTableToCheck<Sound>("Test/Noises/Loud");
const bool known = registerNameCheck("test move", [](std::string_view) { return true; }) &&
                   registerNameCheck("test sprite", [](std::string_view name) { return name == "coin"; }) &&
                   registerNameCheck("test style", [](std::string_view name) { return name == "title"; });

struct ResourcesTest : testing::Test, ContentWorld {};

// Whether a component can have a field of the type `T`. Texts need a type that says what they are, such as
// `Sprite`.
template <class T>
concept CanBeField = requires { typeOf<T>(); };
static_assert(CanBeField<FreeText> && CanBeField<Sprite>);
static_assert(!CanBeField<std::string>);
}  // namespace

TEST_F(ResourcesTest, FindsFilesAndRowsInsideFiles) {
  write("Sounds", "Step volume=0.5\nRoar like=Step");
  write("Sounds/Click", "Click volume=0.25");
  write("Sounds/Deep/Hum", "Hum");
  std::ofstream(folder / "Sounds/click.ogg") << "x";
  EXPECT_EQ(resources.all("Sounds"),
            (std::vector<std::string>{"Sounds/Click", "Sounds/Roar", "Sounds/Step", "Sounds/click"}));
  EXPECT_TRUE(resources.has("Sounds/Roar") && resources.has("Sounds/click") &&
              resources.has("Sounds/Deep/Hum"));
  EXPECT_FALSE(resources.has("Sounds/Hum") || resources.has("Elsewhere/Hum") || resources.has("Hum"));
  EXPECT_EQ(resources.load<Sound>("Sounds/Roar").name, "Roar");
  EXPECT_EQ(resources.load<Sound>("Sounds/Roar").volume, 0.5f);
  EXPECT_EQ(resources.file("Sounds/click", ".ogg"), folder / "Sounds/click.ogg");
  EXPECT_EQ(resources.file("Sounds/clack", ".ogg"), "");
}

TEST_F(ResourcesTest, DownloadedRowsReplaceBuiltInOnes) {
  write("Sounds", "Step volume=0.5\nRoar volume=0.5");
  write("download/Sounds", "Step volume=1");
  resources.addFolder(folder / "download");
  EXPECT_EQ(resources.load<Sound>("Sounds/Step").volume, 1);
  EXPECT_EQ(resources.load<Sound>("Sounds/Roar").volume, 0.5f);
}

TEST_F(ResourcesTest, ReloadsChangedFiles) {
  write("Sounds", "Step volume=0.5");
  EXPECT_TRUE(resources.clearCacheIfFilesChanged());
  EXPECT_FALSE(resources.clearCacheIfFilesChanged());
  EXPECT_EQ(resources.load<Sound>("Sounds/Step").volume, 0.5f);
  write("Sounds", "Step volume=0.75");
  write("style", "colours\n  test-moss 00ff00");
  EXPECT_TRUE(resources.clearCacheIfFilesChanged());
  EXPECT_EQ(resources.load<Sound>("Sounds/Step").volume, 0.75f);
  EXPECT_EQ(Colour::named("test-moss"), (Colour{0, 1, 0, 1}));
  // Some editors create such a link while Sounds.txt is open. It is no content file and must be ignored.
  std::filesystem::create_symlink("joe@desk.4711", folder / ".#Sounds.txt");
  EXPECT_FALSE(resources.clearCacheIfFilesChanged());
  EXPECT_EQ(resources.textPaths(), (std::vector<std::string>{"Sounds", "style"}));
}

TEST_F(ResourcesTest, CheckCallsCheckContentOfRecordsAndComponents) {
  write("Test/Walks", "Leap\nRoll");
  write("Test/Rests", "# nothing");
  write("Test/Walker",
        ":TestMover Test/Walks\nBelow :TestMover Test/Rests speed=0\nOther :TestMover Test/Flies\nLame\n  "
        ":TestMover Test/Walks\n    legs\n      - length=1\n      - length=0");
  write("Test/Hits/Far", "bite\nmiss");
  write("Test/Noises/Quiet", "# nothing");
  std::string all;
  for (auto& problem : checkContent(resources))
    all += failure([&] { throw std::runtime_error(problem); }) + "\n";
  EXPECT_EQ(all, R"(Test/Hits/Far.txt:2: miss: it hits nothing
Test/Rests.txt:1: nothing moves
Test/Walker.txt:3: Other :TestMover: there is no test moves 'Test/Flies'
Test/Walker.txt:2: Below :TestMover: it stands still
Test/Walker.txt:5: Lame :TestMover: a leg has no length
Test/Noises/Loud: there is no such table
)");
}

// `spends=yes` makes a button ignore taps that are probably accidental. Buttons that cost the player
// something need it.
TEST_F(ResourcesTest, ButtonsThatSpendMustSaySo) {
  write("Test/Shop", ":TestShop\nSell :Button sell\nSure :Button sell spends=yes\nShow :Button show");
  std::string all;
  for (auto& problem : checkContent(resources))
    all += failure([&] { throw std::runtime_error(problem); }) + "\n";
  EXPECT_EQ(all, "Test/Shop.txt:2: Sell :Button: sell pays, gives up or throws away: write spends=yes\n");

  SceneObject& shop = make("Test/Shop");
  for (const char* name : {"Sure", "Show", "Sell"}) shop.child(name)->findHere<Button>()->handleClick();
  EXPECT_EQ(loggedErrors("takes his gems: write spends=yes there"), 1);
}

TEST_F(ResourcesTest, CheckFindsMisspeltNames) {
  write("Sounds", "Step\nRoar");
  write("Test/Hits/Small", "bite m_sound=Roar m_effect=Test/Dust");
  write("Test/Dust",
        "Cloud :TestPlate coin\nName :TestWords \"a title\" style=title\nFree :TestWords \"any words\"\n  "
        ":TestKnob close,1");
  EXPECT_EQ(checkContent(resources), std::vector<std::string>());

  write("Test/Hits/Small", "bite m_sound=Raor m_effect=Test/Dost\nkick m_weather=rain");
  write("Test/Dust", "Cloud :TestPlate cion\nName :TestWords \"\" style=titel\nFree :TestKnob clse,1");
  write("Test/Broken", "Cloud :TestPlate coin size=big");
  resources.clearCacheIfFilesChanged();
  std::string all;
  for (auto& problem : checkContent(resources))
    all += failure([&] { throw std::runtime_error(problem); }) + "\n";
  EXPECT_EQ(all, R"(Test/Broken.txt:1: Cloud :TestPlate: there is no field 'size'
Test/Dust.txt:1: Cloud :TestPlate: there is no test sprite 'cion'
Test/Dust.txt:2: Name :TestWords: there is no test style 'titel'
Test/Dust.txt:3: Free :TestKnob: no component here or above has a call 'clse'
Test/Hits/Small.txt:1: bite: there is no Sounds 'Raor'; did you mean 'Roar'?
Test/Hits/Small.txt:1: bite: there is no resource 'Test/Dost'; did you mean 'Test/Dust'?
Test/Hits/Small.txt:2: kick: no registerNames() lists the names of the kind 'weather'
)");
}
