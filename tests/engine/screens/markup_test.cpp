#include <gtest/gtest.h>

#include "engine/screens/smart_text_parser.h"

TEST(Markup, OneWrongTagMakesAllTagsPlainText) {
  struct Case {
    const char* text;
    size_t tags;
  };
  for (const Case& c : {
           Case{"plain", 0},
           {"<b>x</b>", 2},
           {"<B>x</b>", 2},
           {"<b><i>x</i></b><s=1.2>y</s>", 6},
           {"<img=clock/>{0} <lt/><gt/>", 3},
           {"<b>x", 0},
           {"x</b>", 0},
           {"<b><i>x</b></i>", 0},
           {"<img=clock/> <c=gold>x</color>", 0},
           {"<img=clock>", 0},
           {"<lt>", 0},
           {"</gt/>", 0},
           {"<b/>", 1},
           {"a < b <i>x</i>", 2},
           {"<> <i>x</i> <b", 2},
           {"<hp>x</hp>", 0},
       }) {
    EXPECT_EQ(SmartTextParser::Parse(c.text).size(), c.tags) << c.text;
  }
}

TEST(Markup, FindsTheValueOfEachTag) {
  const auto tags = SmartTextParser::Parse("<img=timer_icon/>{0}<c =red>x</c><color=#ff0000>y</color>");
  ASSERT_EQ(tags.size(), 5);
  EXPECT_EQ(tags[0].value, "timer_icon");
  EXPECT_EQ(tags[0].end, 17);
  EXPECT_EQ(tags[1].value, "");
  EXPECT_EQ(tags[3].value, "#ff0000");
}
