#include "engine/screens/font.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <ft2build.h>
#include <hb-ft.h>
#include <hb.h>
#include <mutex>
#include <stdexcept>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include "engine/system/token.h"

namespace {
template <auto Free>
struct Freed {
  template <class T>
  void operator()(T* thing) const {
    Free(thing);
  }
};
template <class T, auto Free>
using Handle = std::unique_ptr<T, Freed<Free>>;
}  // namespace

std::string Font::language = "en";

struct Font::Shapes {
  // What a thread needs to draw glyphs. Two threads never use the same Pen at once.
  struct Pen {
    Handle<FT_LibraryRec_, FT_Done_FreeType> library;
    // Only the needed parts of the font's file are read: a font for all of East Asia is large.
    std::unique_ptr<std::ifstream> file;
    std::unique_ptr<FT_StreamRec> source;
    Handle<FT_FaceRec_, FT_Done_Face> face;  // null if the font cannot be read
    Handle<FT_StrokerRec_, FT_Stroker_Done> stroker;
  };
  static unsigned long read(FT_Stream source, unsigned long at, unsigned char* to, unsigned long count) {
    auto& file = *static_cast<std::ifstream*>(source->descriptor.pointer);
    // Seek only if necessary: after each seek, the stream reads a block of 8 KB again.
    if (at != source->pos || !file) {
      file.clear();
      file.seekg(std::streamoff(at));
    }
    file.read(reinterpret_cast<char*>(to), std::streamsize(count));
    // FreeType also calls this with a `count` of 0, to ask whether it can seek to `at`. The answer 0 means
    // yes.
    return count ? static_cast<unsigned long>(file.gcount()) : !file;
  }
  static Pen newPen(const std::string& path) {
    Pen pen;
    FT_Library library = nullptr;
    if (FT_Init_FreeType(&library))
      throw std::runtime_error("FreeType, which draws all fonts, cannot be started");
    pen.library.reset(library);
    pen.file = std::make_unique<std::ifstream>(path, std::ios::binary | std::ios::ate);
    if (!*pen.file) return pen;
    pen.source = std::make_unique<FT_StreamRec>();
    pen.source->size = static_cast<unsigned long>(pen.file->tellg());
    pen.file->seekg(0);
    pen.source->descriptor.pointer = pen.file.get();
    pen.source->read = read;
    FT_Open_Args how{};
    how.flags = FT_OPEN_STREAM;
    how.stream = pen.source.get();
    FT_Face face = nullptr;
    if (FT_Open_Face(library, &how, 0, &face)) return pen;
    pen.face.reset(face);
    FT_Stroker stroker = nullptr;
    FT_Stroker_New(library, &stroker);
    pen.stroker.reset(stroker);
    return pen;
  }

  std::mutex mutex;
  std::vector<Pen> idlePens;  // tools for drawing glyphs; no thread uses them at the moment
  Pen takeIdleOrNewPen(const std::string& path) {
    std::unique_lock lock(mutex);
    if (idlePens.empty()) {
      lock.unlock();
      return newPen(path);
    }
    Pen pen = std::move(idlePens.back());
    idlePens.pop_back();
    return pen;
  }
  void giveBack(Pen pen) {
    const std::lock_guard lock(mutex);
    idlePens.push_back(std::move(pen));
  }

  Pen reader;  // used to measure and place glyphs, not to draw them
  Handle<hb_face_t, hb_face_destroy> face;
  Handle<hb_font_t, hb_font_destroy> font;
  Handle<hb_buffer_t, hb_buffer_destroy> buffer{hb_buffer_create()};
  float units = 1000;
};

Font::Font(const std::filesystem::path& path) : m_file(path.string()), m_shapes(std::make_unique<Shapes>()) {
  Shapes& s = *m_shapes;
  s.reader = Shapes::newPen(m_file);
  FT_Face file = s.reader.face.get();
  if (!file) throw std::runtime_error(m_file + ": not a font");
  s.face.reset(hb_ft_face_create(file, nullptr));
  s.font.reset(hb_font_create(s.face.get()));
  s.units = static_cast<float>(hb_face_get_upem(s.face.get()));
  if (FT_Load_Char(file, 'H', FT_LOAD_NO_SCALE) == 0 && file->glyph->glyph_index > 0)
    m_capitals = static_cast<float>(file->glyph->metrics.horiBearingY) / s.units;
}
Font::~Font() = default;

bool Font::has(uint32_t character) const {
  hb_codepoint_t glyph = 0;
  return hb_font_get_nominal_glyph(m_shapes->font.get(), character, &glyph);
}

void Font::shape(std::span<const uint32_t> characters, std::vector<Glyph>& to) const {
  hb_buffer_t* buffer = m_shapes->buffer.get();
  hb_buffer_clear_contents(buffer);
  const auto length = static_cast<int>(characters.size());
  hb_buffer_add_codepoints(buffer, characters.data(), length, 0, length);
  hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
  hb_buffer_guess_segment_properties(buffer);
  hb_buffer_set_language(buffer, hb_language_from_string(language.data(), static_cast<int>(language.size())));
  hb_shape(m_shapes->font.get(), buffer, nullptr, 0);
  unsigned count = 0;
  const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  const auto share = [this](hb_position_t units) { return static_cast<float>(units) / m_shapes->units; };
  for (unsigned i = 0; i < count; ++i) {
    to.push_back({glyphs[i].codepoint, glyphs[i].cluster, share(places[i].x_offset),
                  share(places[i].y_offset), share(places[i].x_advance)});
  }
}

Font::Drawn Font::draw(uint32_t glyph, const Look& look) const {
  Shapes::Pen pen = m_shapes->takeIdleOrNewPen(m_file);
  const Token back([&] { m_shapes->giveBack(std::move(pen)); });
  FT_Face face = pen.face.get();
  if (!face) return {};
  FT_Set_Pixel_Sizes(face, 0, std::max(1, look.size));
  if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP)) return {};
  FT_Outline& shape = face->glyph->outline;
  if (look.italic) {
    const FT_Matrix slanted{0x10000, 0x10000 / 5, 0, 0x10000};
    FT_Outline_Transform(&shape, &slanted);
  }
  if (look.bold) FT_Outline_Embolden(&shape, look.size * 64 / 24);
  FT_Outline_Translate(&shape, look.aside, 0);

  FT_Glyph made = nullptr;
  if (FT_Get_Glyph(face->glyph, &made)) return {};
  if (look.outline > 0) {
    FT_Stroker_Set(pen.stroker.get(), look.outline, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_Stroke(&made, pen.stroker.get(), true);
  }
  // This fails if the glyph is too large, for example.
  if (FT_Glyph_To_Bitmap(&made, FT_RENDER_MODE_NORMAL, nullptr, true)) {
    FT_Done_Glyph(made);
    return {};
  }
  const auto* picture = reinterpret_cast<FT_BitmapGlyph>(made);
  const FT_Bitmap& bits = picture->bitmap;
  Drawn drawn{picture->left, picture->top, static_cast<int>(bits.width), static_cast<int>(bits.rows), {}};
  drawn.opacity.resize(static_cast<size_t>(drawn.width) * drawn.height);
  for (int y = 0; y < drawn.height; ++y) {
    std::copy_n(bits.buffer + y * bits.pitch, drawn.width,
                &drawn.opacity[static_cast<size_t>(y) * drawn.width]);
  }
  FT_Done_Glyph(made);
  return drawn;
}
