#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <vector>

// A font file: which letters it has, how they stand beside each other, and their shapes. Lengths are shares
// of the size, y up.
class Font {
 public:
  explicit Font(const std::filesystem::path&);
  Font(const Font&) = delete;
  ~Font();

  bool has(uint32_t character) const;
  float capitals() const { return m_capitals; }  // how high an H is

  struct Glyph {
    uint32_t id;
    uint32_t character;  // the index of the first one that it stands for
    float x, y, advance;
  };
  // Letters join, move and change as their language wants it. Several glyphs may stand for one character, or
  // one for several.
  void shape(std::span<const uint32_t> characters, std::vector<Glyph>& to) const;

  // A glyph in pixels, opacity only. `left` and `top` lead from the pen to its upper left corner.
  struct Drawn {
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<uint8_t> opacity;
  };
  struct Look {
    int size = 0;                       // in pixels
    int outline = 0;                    // 64ths of a pixel; 0: the letter itself
    bool bold = false, italic = false;  // for fonts that have no such cut
    auto operator<=>(const Look&) const = default;
  };
  Drawn draw(uint32_t glyph, const Look&) const;

  // Chinese, Japanese and Korean draw some letters differently: "ja", "zh-TW".
  static std::string language;

 private:
  struct Shapes;
  std::string m_file;
  std::unique_ptr<Shapes> m_shapes;
  float m_capitals = 0.7f;
};
