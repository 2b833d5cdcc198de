#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <vector>

// Arranges and draws the glyphs of a font file. Where no other unit is named, lengths are shares of the
// letter size. y points up.
class Font {
 public:
  explicit Font(const std::filesystem::path&);
  Font(const Font&) = delete;
  ~Font();

  bool has(uint32_t character) const;
  float capitalHeight() const { return m_capitals; }  // height of an H, as a share of the letter size

  struct Glyph {
    uint32_t id;
    // Index of the glyph's first character among the `characters` of shape(). A glyph can stand for several.
    uint32_t characterIndex;
    float x, y, advance;
  };
  // Appends the glyphs for these characters. There can be more or fewer glyphs than characters.
  void shape(std::span<const uint32_t> characters, std::vector<Glyph>& to) const;

  // The pixels of a glyph. Their upper left corner is `left` right of the letter's start and `top` above the
  // baseline.
  struct Drawn {
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<uint8_t> opacity;
  };
  struct Look {
    int size = 0;                       // size of the letters, in pixels
    int outline = 0;                    // width of an outline in 64ths of a pixel; 0: draws the glyph itself
    bool bold = false, italic = false;  // whether the glyph is thicker, or slanted
    int aside = 0;                      // how far right of a whole pixel the glyph is, in 64ths of a pixel
    auto operator<=>(const Look&) const = default;
  };
  Drawn draw(uint32_t glyph, const Look&) const;

  // The language of the game, such as "ja" or "zh-TW". Chinese, Japanese and Korean draw some characters
  // differently.
  static std::string language;

 private:
  struct Shapes;
  std::string m_file;
  std::unique_ptr<Shapes> m_shapes;
  float m_capitals = 0.7f;
};
