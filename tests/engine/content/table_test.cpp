#include "content_world.h"
#include "engine/scene/curve.h"

namespace {
ENUM(Who, Self = 2, Allies = 4, Enemies = 8, Buildings = 64)
ENUM(Move, Jump, Stomp, Spin)

struct Action {
  Move kind{};
  FreeText m_id;
  Who who{};
  std::vector<FreeText> m_values;
  WORDS(kind, m_id)
  LINES(m_values)
  FIELDS(kind, m_id, who, m_values)
  bool addExtraValue(std::string_view name, std::string_view value) {
    m_values.emplace_back(std::string(name) + ":" + std::string(value));
    return name != "typo";
  }
};
struct Skill {
  FreeText m_id;
  float m_cooldown = 0;
  std::vector<Action> m_actions;
  WORDS(m_id)
  LINES(m_actions)
  FIELDS(m_id, m_cooldown, m_actions)
};
struct Monster {
  FreeText m_id;
  int m_health = 1;
  int64_t m_price = 0;
  double m_speed = 0;
  bool m_flies = false;
  uint8_t m_stars = 0;
  std::optional<float> m_charge;
  std::map<FreeText, double> m_bundles;
  std::map<int, Skill> m_byRank;
  std::vector<int> m_levels;
  std::vector<Skill> m_skills;
  Vector3 m_place;
  Curve m_growth;
  Reserved m_old;
  WORDS(m_id)
  LINES(m_skills)
  FIELDS(m_id, m_health, m_price, m_speed, m_flies, m_stars, m_charge, m_bundles, m_byRank, m_levels,
         m_skills, m_place, m_growth, m_old)
};

const char* const nested = R"(dino  m_place=1,2,-3.5 m_growth=0:0,1:2
  leap  m_cooldown=9
    Jump near   who=Enemies,Buildings height=3
    Stomp hit
      "a blow, and dust"
  m_bundles gold=5 "two words"=2.5
  m_byRank
    1 rookie m_cooldown=2
    5 master
      Spin
  slam  like=leap m_cooldown=14
    Jump near   who=Self
    -Stomp hit
    +Spin
)";

struct TableTest : testing::Test, ContentWorld {
  std::vector<Monster> monsters(const std::string& text) {
    write("Data/Monsters", text);
    resources.clearCacheIfFilesChanged();
    return resources.table<Monster>("Data/Monsters");
  }
};
}  // namespace

TEST_F(TableTest, RowsUseDefaultsAndColumns) {
  const auto rows = monsters(R"(defaults  m_speed=4 m_levels=1,2
  m_bundles gold=5
  leap
columns  m_id   m_health  m_price
  dino   300    9000000000
  moth   220    5           m_speed=5.2 m_levels=7 m_flies=yes m_charge=0.5
    flap
    m_bundles gems=1
  tiger  like=moth m_charge=none m_stars=255
)");
  ASSERT_EQ(rows.size(), 3u);
  EXPECT_EQ(rows[0].m_price, 9'000'000'000);
  EXPECT_EQ(rows[0].m_speed, 4);
  EXPECT_EQ(rows[0].m_levels, (std::vector{1, 2}));
  EXPECT_EQ(rows[1].m_levels, std::vector{7});
  EXPECT_EQ(rows[0].m_skills.at(0).m_id, "leap");
  EXPECT_EQ(rows[1].m_skills.size(), 1u);
  EXPECT_EQ(rows[1].m_skills[0].m_id, "flap");
  EXPECT_FALSE(rows[1].m_bundles.contains("gold"));
  EXPECT_EQ(rows[1].m_charge, 0.5f);
  EXPECT_EQ(rows[2].m_id, "tiger");
  EXPECT_EQ(rows[2].m_health, 220);
  EXPECT_EQ(rows[2].m_speed, 5.2);
  EXPECT_FALSE(rows[2].m_charge);
  EXPECT_EQ(rows[2].m_stars, 255);
}

TEST_F(TableTest, RowsCanBeNestedAndCopied) {
  const auto rows = monsters(nested);
  const Monster& dino = rows.at(0);
  EXPECT_EQ(dino.m_place, (Vector3{1, 2, -3.5f}));
  EXPECT_EQ(dino.m_growth.at(0.5f), 1);
  EXPECT_EQ(dino.m_bundles.at("two words"), 2.5);
  EXPECT_EQ(dino.m_byRank.at(5).m_actions.at(0).kind, Move::Spin);
  ASSERT_EQ(dino.m_skills.size(), 2u);
  const auto& leap = dino.m_skills[0].m_actions;
  EXPECT_EQ(static_cast<int>(leap[0].who), 8 + 64);
  EXPECT_EQ(leap[0].m_values[0], "height:3");
  EXPECT_EQ(leap[1].m_values[0], "a blow, and dust");
  const auto& slam = dino.m_skills[1];
  EXPECT_EQ(slam.m_cooldown, 14);
  ASSERT_EQ(slam.m_actions.size(), 2u);
  EXPECT_EQ(slam.m_actions[0].who, Who::Self);
  EXPECT_EQ(slam.m_actions[0].m_values, leap[0].m_values);
  EXPECT_EQ(slam.m_actions[1].kind, Move::Spin);
}

TEST_F(TableTest, SurvivesDamagedText) {
  const int refused = readDamagedTexts(nested, [&](const std::string& text) {
    Resources(resources, {{"Any", text}}).table<Monster>("Any");
  });
  EXPECT_GT(refused, 500);
}

TEST_F(TableTest, ReportsMistakesWithTheirLine) {
  const struct {
    std::string text, problem;
  } slips[] = {
      {"dino m_helth=1", "dino: there is no field 'm_helth'; did you mean 'm_health'?"},
      {"dino m_health=1.5", "dino: m_health=1.5: a whole number expected"},
      {"dino m_health=3000000000", "dino: m_health=3000000000: a whole number expected"},
      {"dino m_stars=256", "dino: m_stars=256: a whole number from 0 to 255 expected"},
      {"dino m_speed=nan", "dino: m_speed=nan: a number expected"},
      {"dino m_flies=true", "dino: m_flies=true: yes or no expected"},
      {"dino m_place=1,2,3,4", "dino: '4': no value expected here"},
      {"dino m_growth=1:0,0:1",
       "dino: m_growth=1:0,0:1: time:value,time:value in the order of time expected"},
      {"dino m_old=1", "dino: m_old is reserved and cannot have a value"},
      {"dino m_bundles=a:1,a:2", "dino: a second 'a'"},
      {"dino 5", "dino: '5': no value expected here"},
      {"dino m_health", "dino: 'm_health': no value expected here"},
      {"dino m_health=1\ndino m_health=2", "a second 'dino'"},
      {"columns m_id m_helth\n  dino 5", "dino: there is no field 'm_helth'; did you mean 'm_health'?"},
      {"columns m_id m_health m_price\n  dino 5", "dino: 3 columns and only 2 values"},
      {"dino m_place=0,5", "dino: m_place=0,5: 3 numbers expected"},
      {"dino\n  leap\n    Jmp", "dino/leap/Jmp: kind=Jmp: there is no 'Jmp'; did you mean 'Jump'?"},
      {"dino\n  leap\n    Jump who=Self,Enmies",
       "dino/leap/Jump: who=Self,Enmies: there is no 'Enmies'; did you mean 'Enemies'?"},
      {"dino\n  leap\n    Jump typo=1", "dino/leap/Jump: there is no field 'typo'"},
      {"dino\n  leap\n    Jump :Plate", "dino/leap/Jump: ':Plate' is a component; only objects can have one"},
      {"dino m_health= 5", "a value is missing after 'm_health=' (an empty text is \"\")"},
      {"dino =5", "a name is missing before '=5'"},
      {"dino m_id=a b", "'b': a word after name=value pairs; is '=' or a quote missing?"},
      {"dino m_id=\"a b", "a quote is not closed"},
      {"dino\n\tleap", "the line has a tab; write blanks"},
      {"dino\n leap", "indent by two blanks a level"},
      {"dino\n    leap", "indented more than one level below the line above"},
  };
  for (auto& slip : slips) {
    const auto line = std::to_string(1 + std::ranges::count(slip.text, '\n'));
    EXPECT_EQ(failure([&] { monsters(slip.text); }), "Data/Monsters.txt:" + line + ": " + slip.problem)
        << slip.text;
  }
  EXPECT_EQ(failure([&] { resources.table<Monster>("Data/Nothing"); }),
            "there is no Data/Nothing below content/");
}
