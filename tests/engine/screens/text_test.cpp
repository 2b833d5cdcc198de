#include "../../folder.h"
#include "engine/formats/utf8.h"
#include "engine/scene/copy_object.h"
#include "engine/screens/letter_sheet.h"
#include "engine/screens/mesh_effects.h"
#include "engine/screens/smart_text.h"
#include "screen_fixture.h"

namespace {
class Texts : public ScreenTest {
 protected:
  SmartText& text(const std::string& words, Rect r, const std::string& style = "note") {
    auto& text = box(top, "Text", r).add<SmartText>();
    text.text = words;
    text.style = style;
    return text;
  }
  std::vector<std::string> lines(const std::string& words, int size, std::optional<float> width) {
    SmartTextGenerator shaped;
    shaped.shape(words, textStyle("note"), true);
    std::vector<std::string> found;
    for (const TextLine& line : shaped.lines(size, width)) {
      std::string& one = found.emplace_back();
      for (size_t i = line.first; i < line.end; ++i) {
        if (shaped.letters[i].image)
          one += "*";
        else
          appendUtf8(one, shaped.letters[i].character);
      }
    }
    return found;
  }
  float width(const std::string& words, int size) {
    SmartTextGenerator shaped;
    shaped.shape(words, textStyle("note"), true);
    return shaped.lines(size, {})[0].width;
  }
  using Lines = std::vector<std::string>;
};
}  // namespace

TEST_F(Texts, BreakLinesAtBlanksAndWithinWordsThatAreTooLong) {
  const float room = width("Stampfer und", 40);
  EXPECT_EQ(lines("Stampfer und Feueratem", 40, room), (Lines{"Stampfer und", "Feueratem"}));
  EXPECT_EQ(lines("Stampfer und Feueratem", 40, room - 1), (Lines{"Stampfer", "und", "Feueratem"}));
  EXPECT_EQ(lines("a\nb\n", 40, room), (Lines{"a", "b", ""}));
  EXPECT_EQ(lines("", 40, room), (Lines{""}));
  EXPECT_EQ(lines("<img=Clock/>12 x", 40, width("<img=clock/>12", 40)), (Lines{"*12", "x"}));
  // A word that is longer than the line goes on in the next line.
  EXPECT_EQ(lines("Stampfer", 40, width("Stam", 40)), (Lines{"Stam", "pfer"}));
  EXPECT_EQ(lines("a Stampfer", 40, width("Stampf", 40)), (Lines{"a", "Stamp", "fer"}));
  // Texts without blanks, such as Japanese ones, break only where a line is full.
  EXPECT_EQ(lines("怪獣が街を", 40, width("怪獣が", 40)), (Lines{"怪獣が", "街を"}));
  // Thai marks belong to the letter before them. lines() returns only the letters.
  EXPECT_EQ(lines("กำลังเก็บ", 40, width("กำลัง", 40))[0], "กลง");
}

TEST_F(Texts, ThaiLinesLeaveRoomForTheirMarks) {
  const auto height = [this](const char* words) { return text(words, {}).sizeWithoutWrapping().y; };
  EXPECT_EQ(height("ทั้ง"), height("Alle")) << "a single Thai line must be as high as a German one";
  EXPECT_GT(height("อยู่\nทั้ง") - height("อยู่"), 1.15f * (height("hier\nAlle") - height("hier")));
}

TEST_F(Texts, FontsHaveTheLettersOfEveryLanguage) {
  for (const char* words : {"Beschwöre", "Fjärran", "Zażółć", "Şimdi", "Сейчас", "Đánh bại trùm", "เอาชนะบอส",
                            "打败首领", "打敗首領", "ボスを倒す", "보스 처치"}) {
    for (const char* style : {"body", "note"}) {
      SmartTextGenerator shaped;
      shaped.shape(words, textStyle(style), true);
      size_t glyphs = 0;
      for (const Letter& letter : shaped.letters) glyphs += letter.glyphs;
      EXPECT_EQ(glyphs, shaped.glyphs.size());
      for (const auto& glyph : shaped.glyphs) EXPECT_NE(glyph.id, 0) << words;
    }
  }
}

TEST_F(Texts, TagsChangeSizeAndColour) {
  const int n = 40;
  EXPECT_EQ(width("<s=2>Mi</s>", n), width("Mi", 2 * n));
  // If one size tag stands inside another, only the inner one counts.
  EXPECT_EQ(width("<s=3><s=2>Mi</s></s>", n), width("Mi", 2 * n));
  EXPECT_EQ(width("<s=x>Mi</s>", n), width("Mi", n));
  EXPECT_EQ(width("<s=nan>Mi</s>", n), width("Mi", n));
  EXPECT_EQ(width("<s=1700>Mi</s>", n), width("Mi", 5 * n));  // letters grow to 5 times their size at most
  EXPECT_GT(width("<s=-3>Mi</s>", n), 0);
  SmartText& label = text("a<c=gold>b</c><c=nothing>c</c>", {0, 0, 400, 100});
  frame();
  const auto& v = canvas.updatedDrawList().vertices;
  ASSERT_EQ(v.size(), 12);
  EXPECT_EQ(v[0].colour, Colour::named("ink").bytes());
  EXPECT_EQ(v[4].colour, Colour::named("gold").bytes());
  EXPECT_EQ(v[8].colour, Colour::named("ink").bytes());
  label.visible = 2;
  frame();
  EXPECT_EQ(canvas.updatedDrawList().vertices.size(), 8);
  EXPECT_EQ(label.characters(), 3);
}

TEST_F(Texts, LettersAreSpacedInProportionAtEverySize) {
  for (const char letter : std::string("aeinrst")) {
    const std::string word(8, letter);
    constexpr float rounding = 8 * 0.5f;  // the largest rounding error of 8 letters, in pixels
    EXPECT_NEAR(width(word, 11) * 8, width(word, 88), rounding + 0.01f) << letter;
  }
}

TEST_F(Texts, ACopyOfATranslatedTextIsUpdatedLikeTheOriginal) {
  int enemies = 3;
  SmartText& label = text("", {0, 0, 300, 50});
  label.setTranslatedText([&] { return std::to_string(enemies); });
  const auto copy = copyObject(label.object(), top).findHere<SmartText>();
  EXPECT_EQ(copy->text, "3");
  enemies = 4;
  translation().changed();
  EXPECT_EQ(copy->text, "4");
}

TEST_F(Texts, ShrinkToFitTheirRectangle) {
  const float wide = width("Stufe steigern", 42);
  SmartText& label = text("Stufe steigern", {0, 0, wide, 60});
  const auto ink = [&](auto along) {
    frame();
    float low = 1e9f, high = 0;
    for (auto& v : canvas.updatedDrawList().vertices)
      low = std::min(low, v.at.*along), high = std::max(high, v.at.*along);
    return high - low;
  };
  const float whole = ink(&Vector2::x);
  setSize(label.object(), {wide * 0.9f, 60});
  EXPECT_NEAR(ink(&Vector2::x), whole * 0.9f, whole * 0.04f);
  setSize(label.object(), {wide * 0.5f, 60});
  EXPECT_NEAR(ink(&Vector2::x), whole * 0.5f, whole * 0.04f);
  setSize(label.object(), {wide, 20});
  EXPECT_LE(ink(&Vector2::y), 20);

  label.wrap = true;
  setSize(label.object(), {200, 20});
  EXPECT_LE(ink(&Vector2::y), 20);
  setSize(label.object(), {wide * 2, 200});
  EXPECT_NEAR(ink(&Vector2::x), whole, whole * 0.04f) << "a text that fits keeps its size";

  label.wrap = false;
  label.resizeTextForBestFit = false;
  setSize(label.object(), {wide * 0.5f, 60});
  EXPECT_NEAR(ink(&Vector2::x), whole, whole * 0.04f);
}

TEST_F(Texts, AreSharpAtEverySize) {
  SceneObject& hud = box(top, "Hud", {0, 0, 1242, 2208});
  SceneObject& object = box(hud, "Text", {100, 100, 400, 100});
  auto& label = object.add<SmartText>();
  label.text = "H";
  label.style = "note";
  // Returns how many pixels of the letter sheet one pixel of the screen shows. At 1 the text is sharp.
  const auto stretch = [&] {
    for (int i = 0; i < 3; ++i) frame(), canvas.updatedDrawList();
    const auto& v = canvas.updatedDrawList().vertices;
    return (v[1].uv.x - v[0].uv.x) * float(letterSheet().width()) / (v[1].at.x - v[0].at.x);
  };
  EXPECT_FLOAT_EQ(stretch(), 1);
  hud.setLocalScale({0.85f, 0.85f, 1});
  EXPECT_NEAR(stretch(), 1, 0.001f);
  const float usual = stretch();
  // While the scale changes, the glyphs are only stretched. They are drawn anew when the scale is steady.
  for (const float scale : {0.9f, 1.0f, 1.1f, 1.2f}) {
    hud.setLocalScale({scale, scale, 1});
    frame();
    const auto& v = canvas.updatedDrawList().vertices;
    const float now = (v[1].uv.x - v[0].uv.x) * float(letterSheet().width()) / (v[1].at.x - v[0].at.x);
    EXPECT_NEAR(now, usual * 0.85f / scale, 0.001f);
  }
}

TEST_F(Texts, TruncatedOnesEndBeforeTheFirstLineThatDoesNotFit) {
  SmartText& label = text("one\ntwo\nthree", {0, 0, 400, 110});
  label.truncate = true;
  label.resizeTextForBestFit = false;
  frame();
  EXPECT_EQ(canvas.updatedDrawList().vertices.size(), 6 * 4);
  setSize(label.object(), {400, 10});
  frame();
  EXPECT_EQ(canvas.updatedDrawList().vertices.size(), 0u);
}

TEST_F(Texts, TheSizeOfAGiantGlyphMatchesItsPixels) {
  const Font& font = *textStyle("note").font->font;
  const auto drawn = font.draw('W', {.size = 60'000, .outline = 0, .bold = false, .italic = false});
  EXPECT_EQ(drawn.opacity.size(), static_cast<size_t>(drawn.width) * drawn.height);
}

// An update can write over a font's file while the game runs. The font must then draw nothing, not crash.
TEST_F(Texts, AFontFileCutOffWhileInUseDrawsNothing) {
  const TestFolder folder;
  const auto file = folder / "east.otf";
  std::filesystem::copy_file(resources().file("Fonts/east", ".otf"), file);
  const Font font(file);
  std::vector<Font::Glyph> glyphs;
  font.shape(std::array<uint32_t, 2>{0x65e5, 0x672c}, glyphs);
  ASSERT_EQ(glyphs.size(), 2u);
  const Font::Look look{.size = 40};
  EXPECT_GT(font.draw(glyphs[0].id, look).width, 0);
  std::filesystem::resize_file(file, 1000);
  EXPECT_EQ(font.draw(glyphs[1].id, look).width, 0);
  EXPECT_THROW(Font{file}, std::runtime_error);
}

TEST_F(Texts, GlyphsLookTheSameFromOneOrSeveralThreads) {
  const Font& font = *textStyle("note").font->font;
  LetterSheet alone, together;
  for (const int outline : {0, 200}) {
    const Font::Look look{.size = 40, .outline = outline, .bold = outline > 0, .italic = outline > 0};
    for (uint32_t glyph = 1; glyph < 90; ++glyph) together.drawInBackground(font, glyph, look);
    for (uint32_t glyph = 1; glyph < 100; ++glyph) {
      together.findOrDraw(font, glyph, look);
      alone.findOrDraw(font, glyph, look);
    }
  }
  EXPECT_EQ(together.takeChanges(), alone.takeChanges());
}

TEST_F(Texts, AFullLetterSheetIsClearedAndFilledAgain) {
  SmartText& first = text("Aa", {0, 0, 400, 100}, "giant");
  frame();
  canvas.updatedDrawList();
  const unsigned generation = letterSheet().generation();
  SmartText& many = text("", {0, 200, 1200, 1000}, "giant");
  many.wrap = true;
  for (uint32_t c = 0x4e00; c < 0x4e00 + 300; ++c) appendUtf8(many.text, c);
  frame();
  updateVisibleCanvases();
  EXPECT_GT(letterSheet().generation(), generation);
  const unsigned version = canvas.updatedDrawList().version;
  frame();
  // All glyphs are on the letter sheet now, so the canvas must not draw its texts again.
  EXPECT_EQ(canvas.updatedDrawList().version, version);
  const int width = letterSheet().width(), height = letterSheet().height();
  // The letter sheet on the graphics card: full of old pixels (77), because only new glyphs are copied to it.
  std::vector<uint8_t> card(size_t(width) * height, 77);
  const auto at = [&](int x, int y) -> uint8_t& { return card.at(size_t(y) * width + x); };
  for (const LetterSheet::Painted& part : letterSheet().takeChanges()) {
    for (size_t i = 0; i < part.opacity.size(); ++i)
      at(part.x + int(i) % part.width, part.y + int(i) / part.width) = part.opacity[i];
  }
  EXPECT_EQ(at(0, 0), 255);
  const auto pixel = [](float share, int length) { return int(std::lround(share * float(length))); };
  for (const SmartText* text : {&first, &many}) {
    const auto& v = text->mesh().vertices;
    for (size_t i = 0; i < v.size(); i += 4) {
      const auto [low, high] = std::minmax({pixel(v[i].uv.y, height), pixel(v[i + 2].uv.y, height)});
      const int left = pixel(v[i].uv.x, width), right = pixel(v[i + 1].uv.x, width);
      int ink = 0;
      for (int y = low - 1; y <= high; ++y) {
        for (int x = left - 1; x <= right; ++x) {
          const bool isInside = y > low && y < high - 1 && x > left && x < right - 1;
          // The empty border of a glyph must be copied, too: old pixels there would be visible at the glyph's
          // edges.
          if (!isInside) ASSERT_EQ(at(x, y), 0) << i << " " << x << " " << y;
          ink += at(x, y);
        }
      }
      EXPECT_GT(ink, 255);
    }
  }
}

TEST_F(Texts, GlyphsWiderThanTheSheetMakeItGrow) {
  SmartText& wide = text("W", {0, 0, 1200, 1200});
  wide.size = {1500};
  wide.resizeTextForBestFit = false;
  frame();
  updateVisibleCanvases();
  EXPECT_FALSE(wide.mesh().vertices.empty());
  for (const ScreenVertex& corner : wide.mesh().vertices) EXPECT_LE(corner.uv.x, 1);
}

TEST_F(Texts, KeysAreTranslatedEachTimeTheyAppear) {
  std::string word = "Collect";
  translation().find = [&word](std::string_view key) { return std::string(key) + ":" + word; };
  SceneObject& object = top.addChild("Label", false);
  auto& label = object.add<SmartText>();
  label.label = {"UI_COLLECT", true};
  fillParent(object);
  object.setActive(true);
  EXPECT_EQ(label.text, "UI_COLLECT:Collect");
  word = "Abholen";
  translation().changed();
  EXPECT_EQ(label.text, "UI_COLLECT:Abholen");
  object.setActive(false);
  word = "Собрать";
  translation().changed();
  object.setActive(true);
  EXPECT_EQ(label.text, "UI_COLLECT:Собрать");
  label.text = "12";  // a text that code has set stays when the language changes
  translation().changed();
  EXPECT_EQ(label.text, "12");
  translation().find = {};
}

TEST_F(Texts, MeshesKnowTheCharacterOfEachGlyph) {
  SmartText& label = text("ab <img=gem/>", {0, 0, 400, 100}, "title");
  label.object().add<GradientColor>().second = {1, 0, 0, 1};
  frame();
  canvas.updatedDrawList();
  const Mesh& mesh = label.mesh();
  EXPECT_EQ(mesh.characterCount, 4);
  // Letters (0, 1) are drawn as shadow, outline and letter, the space (2) not at all, and the gem (3) once.
  EXPECT_EQ(mesh.characters, (std::vector<int>{0, 1, 0, 1, 0, 1, 3}));
  EXPECT_EQ(mesh.vertices.size(), 7 * 4);
}

TEST_F(Texts, JumbleRotatesLettersTogetherWithTheirOutlines) {
  SmartText& label = text("Mo", {0, 0, 900, 200}, "name");
  frame();
  const auto plain = canvas.updatedDrawList().vertices;
  label.object().add<Jumble>();
  frame();
  const auto& askew = canvas.updatedDrawList().vertices;
  // Each of the 2 letters is drawn 4 times, as shadow, thick outline, outline and letter. Each drawing has 4
  // corners.
  ASSERT_EQ(askew.size(), 2 * 4 * 4);
  ASSERT_EQ(plain.size(), askew.size());
  // Returns how far the middle of a glyph has moved, and by how many radians the glyph is turned.
  const auto moved = [&](size_t quad) {
    const auto middle = [quad](auto& v) { return (v[quad * 4].at + v[quad * 4 + 2].at) / 2; };
    const Vector2 edge = askew[quad * 4 + 1].at - askew[quad * 4].at;
    return std::pair(middle(askew) - middle(plain), std::atan2(edge.y, edge.x));
  };
  for (const size_t letter : {0, 1}) {
    const auto [way, turn] = moved(letter);
    EXPECT_GT(std::abs(turn), 0.05f);
    EXPECT_LT(way.y, 0);
    for (size_t layer = 1; layer < 4; ++layer) {
      EXPECT_LT(distance(moved(2 * layer + letter).first, way), 0.1f);
      EXPECT_NEAR(moved(2 * layer + letter).second, turn, 1e-3f);
    }
  }
  EXPECT_LT(moved(0).second * moved(1).second, 0);
}
