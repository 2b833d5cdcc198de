#include "core/numbers/lang_util.h"
#include "core/numbers/list_utils.h"
#include "core/numbers/math_util.h"

namespace {
std::string chosen(const LangUtil::Weights<char>& weights) {
  std::string keys;
  for (uint32_t value = 0; value < 7; ++value)
    keys += LangUtil::GetKeyFromDictionaryWithWeights(weights, value);
  return keys;
}
}  // namespace

TEST(Choice, PicksKeysByTheirWeights) {
  EXPECT_EQ(chosen({{'a', 0}, {'b', 5}}), "abbbbba");
  EXPECT_EQ(chosen({{'a', 2}, {'b', 3}}), "aaabbba");
  EXPECT_EQ(chosen({{'a', 3}, {'b', 0}, {'c', 2}}), "aaaacca");
  EXPECT_EQ(chosen({{'a', 0}, {'b', 0}}), "aaaaaaa");
  EXPECT_EQ(LangUtil::GetKeyFromDictionaryWithWeights<std::string>({}), "");
  gameRandom() = Random(1);
  std::map<char, int> counts;
  for (int i = 0; i < 6000; ++i)
    ++counts[LangUtil::GetKeyFromDictionaryWithWeights<char>({{'a', 0}, {'b', 5}})];
  EXPECT_NEAR(counts['a'], 1000, 100);
}

TEST(Choice, ShuffleKeepsAllElements) {
  std::vector<int> list(50);
  std::iota(list.begin(), list.end(), 0);
  const auto before = list;
  ExtensionMethods::Shuffle(list);
  EXPECT_NE(list, before);
  EXPECT_TRUE(std::ranges::count(list, LangUtil::GetRandomValueFromList(list)));
  std::ranges::sort(list);
  EXPECT_EQ(list, before);
  EXPECT_EQ(LangUtil::GetRandomValueFromList(std::vector<int>{}), 0);
}

TEST(Maths, RoundsHalvesToTheEvenNeighbour) {
  struct Case {
    float value;
    int decimals;
    float rounded;
  };
  for (const Case& c : std::vector<Case>{
           {2.5f, 0, 2}, {3.5f, 0, 4}, {-2.5f, 0, -2}, {0.375f, 2, 0.38f}, {0.625f, 2, 0.62f}}) {
    EXPECT_FLOAT_EQ(MathUtil::RoundToNumDecimals(c.value, c.decimals), c.rounded) << c.value;
  }
  for (auto& [value, rounded] : std::vector<std::pair<double, double>>{
           {1234.5, 1200}, {-1234.5, -1200}, {0, 0}, {125, 120}, {0.0178, 0.018}}) {
    EXPECT_DOUBLE_EQ(MathUtil::RoundToSignificantDigits(value, 2), rounded) << value;
  }
}

TEST(Maths, SplitIntoWholeNumbersGivesTheRestToTheLastChunk) {
  using List = std::vector<double>;
  EXPECT_EQ(MathUtil::DistributeValuesIntoChunksDouble(10, 3), (List{3, 3, 4}));
  EXPECT_EQ(MathUtil::DistributeValuesIntoChunksDouble(10.5, 2), (List{5, 5.5}));
  EXPECT_EQ(MathUtil::DistributeValuesIntoChunksDouble(-10, 3), (List{-4, -4, -2}));
  EXPECT_EQ(MathUtil::DistributeValuesIntoChunksDouble(10, 0), List{});
}

TEST(Maths, QuadraticBezierBeginsAndEndsAtItsPoints) {
  const Vector3 from{0, 0, 0}, over{2, 8, 0}, to{4, 0, 4};
  EXPECT_EQ(MathUtil::QuadraticBezier(0, from, over, to), from);
  EXPECT_EQ(MathUtil::QuadraticBezier(1, from, over, to), to);
  EXPECT_EQ(MathUtil::QuadraticBezier(0.5f, from, over, to), (from + over * 2 + to) / 4);
}
