#include "engine/screens/image.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <numbers>

#include "engine/screens/letter_sheet.h"
#include "engine/screens/rect.h"
#include "engine/screens/set_if_different.h"

DEFINE_COMPONENT(Image)

namespace {
struct Palette {
  Colour above, below;
};
std::map<std::string, Palette, std::less<>>& palettes() {
  static std::map<std::string, Palette, std::less<>> palettes;
  return palettes;
}

// Sets the four corners of a quad, in the order in which the renderer expects them.
void setQuad(ScreenVertex* v, Rect at, Rect uv) {
  const Vector2 share[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
  for (const Vector2 s : share) {
    v->at = {at.x + at.width * s.x, at.y + at.height * s.y};
    v->uv = {uv.x + uv.width * s.x, uv.y + uv.height * (1 - s.y)};
    ++v;
  }
}
}  // namespace

void setPalette(std::string_view name, Colour above, Colour below) {
  palettes().insert_or_assign(std::string(name), Palette{above, below});
}

const SheetRegion* Image::region() const {
  if (m_found != sprite) {
    m_found = sprite;
    m_cut = SpriteResources::getSprite(sprite);
  }
  return m_cut.get();
}

void Image::freeMesh() {
  Graphic::freeMesh();
  m_found = {};
  m_cut = m_mask = {};
}

void Image::show(const std::shared_ptr<const Sheet>& drawn) {
  freeMesh();
  sprite = {};
  if (!drawn) return;
  const Vector2 size{float(drawn->width), float(drawn->height)};
  m_cut = std::make_shared<SheetRegion>(SheetRegion{drawn, {0, size.y, size.x, -size.y}, size, {}, {}});
  m_found = sprite = "picture " + std::to_string(drawn->id);
}

SizeRequest Image::sizeRequest(Axis axis) {
  const SheetRegion* c = region();
  if (!c) return {};
  const float length = along(c->size, axis);
  const Edges& e = c->edges;
  const float edges = axis == Axis::Across ? e.left + e.right : e.top + e.bottom;
  return {.minimum = 0, .preferred = edges > 0 ? edges : length};
}

void Image::resizeToSprite() {
  if (const SheetRegion* c = region()) setSize(object(), c->size);
}

bool Image::hasLookChanged(const ScreenNode& node) {
  const SheetRegion* c = region();
  Colour above = colour.faded(alpha) * (c ? c->tint : Colour{}), below = above;
  const auto shared = palette.empty() ? palettes().end() : palettes().find(palette);
  if (shared != palettes().end()) {
    above = above * shared->second.above;
    below = below * shared->second.below;
  }
  const Look look{colour, above,  below, fit,   way,       fill,
                  grey,   centre, tiles, shift, node.size, node.object.rect->pivot,
                  hollow};
  const bool isOtherSprite = setIfDifferent(m_shownSprite, sprite),
             isOtherMask = setIfDifferent(m_shownMask, mask);
  return setIfDifferent(m_shown, look) || isOtherSprite || isOtherMask;
}

void Image::build(const ScreenNode& node, Mesh& mesh) {
  m_mask = SpriteResources::getSprite(mask);
  if (fill <= 0 || node.size.x <= 0 || node.size.y <= 0) return;
  const SheetRegion* c = region();
  const Rect whole = node.rect();
  if (c && c->edges != Edges{})
    buildNineSlice(mesh, whole);
  else if (c)
    buildUnsliced(mesh, whole);
  else if (sprite.empty())
    buildWithoutImage(mesh, whole);
  setVertexColours(mesh, whole);
}

void Image::buildWithoutImage(Mesh& mesh, Rect r) {
  ScreenVertex* v = mesh.add(nullptr);
  mesh.pieces.back().plain = true;
  setQuad(v, r, {});
  for (size_t i = 0; i < 4; ++i) v[i].uv = LetterSheet::white;
}

// Draws the image as up to nine quads: four corners, four borders and the middle.
void Image::buildNineSlice(Mesh& mesh, Rect r) const {
  const SheetRegion& c = *m_cut;
  const Rect uv = c.uvRect();
  const Edges& e = c.edges;
  const auto room = [](float length, float edges, float keep) {
    return keep < 0 && edges > length ? length / edges : 1;
  };
  const float squeeze =
      std::min(room(r.width, e.left + e.right, centre.x), room(r.height, e.top + e.bottom, centre.y));
  // Shorten a partly filled progress bar instead of cutting it off, so that its end stays round.
  if (way != FillWay::clock) {
    const bool across = way == FillWay::right || way == FillWay::left;
    float& length = across ? r.width : r.height;
    const float gone = length * (1 - std::min(fill, 1.0f));
    if (way == FillWay::left) r.x += gone;
    if (way == FillWay::down) r.y += gone;
    length -= gone;
  }
  // Returns where the borders and the middle begin and end along one axis: in the object's units, and as
  // shares of the sprite's size.
  const auto lines = [squeeze](float length, float own, float low, float high, float keep) {
    const std::array<float, 4> shares{0, low / own, 1 - high / own, 1};
    const float rest = length - (own - low - high),
                shrink = std::min(squeeze, length / std::max(low + high, 1e-3f));
    low = keep < 0 ? low * shrink : rest * keep;
    high = keep < 0 ? high * shrink : rest * (1 - keep);
    return std::pair(std::array<float, 4>{0, low, length - high, length}, shares);
  };
  const auto [x, u] = lines(r.width, c.size.x, e.left, e.right, centre.x);
  const auto [y, v] = lines(r.height, c.size.y, e.bottom, e.top, centre.y);
  for (size_t i = 0; i < 3; ++i) {
    for (size_t j = 0; j < 3; ++j) {
      if (x[i + 1] - x[i] < 1e-3f || y[j + 1] - y[j] < 1e-3f || (hollow && i == 1 && j == 1)) continue;
      setQuad(mesh.add(m_cut), {r.x + x[i], r.y + y[j], x[i + 1] - x[i], y[j + 1] - y[j]},
              {uv.x + uv.width * u[i], uv.y + uv.height * (1 - v[j + 1]), uv.width * (u[i + 1] - u[i]),
               uv.height * (v[j + 1] - v[j])});
    }
  }
}

// Draws each repetition of an image as its own quad. One quad for all repetitions would also show other
// images of the sheet.
void Image::buildTiles(Mesh& mesh, Rect r) const {
  // One repetition of the sprite along one axis. The first and the last one can be cut off.
  struct Piece {
    float at, length,  // start and length of one repetition of the image, as shares of the object's size
        from, size;    // which part of the sprite this repetition shows: start and length, as shares
  };
  const auto pieces = [](float begin, float count) {
    std::vector<Piece> found;
    for (float at = begin, end = begin + count; end - at > 1e-3f;) {
      const float sprite = std::floor(at + 1e-3f), next = std::min(sprite + 1, end);
      found.push_back({(at - begin) / count, (next - at) / count, at - sprite, next - at});
      at = next;
    }
    return found;
  };
  const Rect uv = m_cut->uvRect();
  for (const Piece& x : pieces(shift.x, tiles.x)) {
    for (const Piece& y : pieces(-shift.y, tiles.y))
      setQuad(mesh.add(m_cut),
              {r.x + r.width * x.at, r.y + r.height * (1 - y.at - y.length), r.width * x.length,
               r.height * y.length},
              {uv.x + uv.width * x.from, uv.y + uv.height * y.from, uv.width * x.size, uv.height * y.size});
  }
}

void Image::buildUnsliced(Mesh& mesh, Rect r) const {
  const SheetRegion& c = *m_cut;
  Rect uv = c.uvRect();
  const bool isTiled = tiles != Vector2{1, 1} || shift != Vector2{};
  if (isTiled && (uv.width < 1 || uv.height < 1)) return buildTiles(mesh, r);
  if (isTiled) {
    uv = {shift.x, -shift.y, tiles.x, tiles.y};
  } else if (fit != Fit::stretch) {
    const Vector2 scale{r.width / c.size.x, r.height / c.size.y};
    if (fit == Fit::contain) {
      const float s = std::min(scale.x, scale.y);
      r = {r.x + (r.width - c.size.x * s) / 2, r.y + (r.height - c.size.y * s) / 2, c.size.x * s,
           c.size.y * s};
    } else {
      const float s = std::max(scale.x, scale.y);
      const Vector2 seen{scale.x / s, scale.y / s};
      uv = {uv.x + uv.width * (1 - seen.x) / 2, uv.y + uv.height * (1 - seen.y) / 2, uv.width * seen.x,
            uv.height * seen.y};
    }
  }
  if (fill < 1 && way == FillWay::clock) return buildRadialFill(mesh, r, uv);
  const float cutOff = 1 - std::min(fill, 1.0f);
  const bool across = way == FillWay::right || way == FillWay::left;
  if (way == FillWay::left) {
    r.x += r.width * cutOff;
    uv.x += uv.width * cutOff;
  }
  if (way == FillWay::down) r.y += r.height * cutOff;
  if (way == FillWay::up) uv.y += uv.height * cutOff;
  (across ? r.width : r.height) *= 1 - cutOff;
  (across ? uv.width : uv.height) *= 1 - cutOff;
  setQuad(mesh.add(m_cut), r, uv);
}

// Draws a slice of the image, like a piece of a pie, that ends at twelve o'clock.
void Image::buildRadialFill(Mesh& mesh, Rect r, Rect uv) const {
  // Sets a vertex to a point of the image: (-1, -1) is the lower left corner, (1, 1) the upper right one.
  const auto set = [&](ScreenVertex& v, Vector2 p) {
    v.at = {r.x + r.width * (p.x + 1) / 2, r.y + r.height * (p.y + 1) / 2};
    v.uv = {uv.x + uv.width * (p.x + 1) / 2, uv.y + uv.height * (1 - p.y) / 2};
  };
  const auto rim = [](float turn) {
    const float angle = turn * 2 * std::numbers::pi_v<float>;
    const Vector2 p{std::sin(angle), std::cos(angle)};
    return p / std::max(std::abs(p.x), std::abs(p.y));
  };
  for (float from = 1 - fill; from < 1;) {
    float to = 1;
    // The slice consists of triangles. None may reach past a corner of the image, or the corner would be
    // missing. The corners are at 1/8, 3/8, 5/8 and 7/8 of a full turn, clockwise from the top.
    for (const float corner : {0.125f, 0.375f, 0.625f, 0.875f}) {
      if (corner > from + 1e-5f) to = std::min(to, corner);
    }
    ScreenVertex* v = mesh.add(m_cut);
    set(v[0], {0, 0});
    set(v[1], rim(from));
    set(v[2], rim(to));
    set(v[3], rim(to));
    from = to;
  }
}

// Sets the greyness of all vertices, and their colour and mask according to their position in the rectangle.
void Image::setVertexColours(Mesh& mesh, Rect r) const {
  const Rect shape = m_mask ? m_mask->uvRect() : Rect{};
  for (Mesh::Piece& piece : mesh.pieces) piece.masked = bool(m_mask);
  const bool isGradient = m_shown.above != m_shown.below;
  const uint32_t below = m_shown.below.bytes();
  const auto greyness = static_cast<uint8_t>(std::lround(std::clamp(grey, 0.0f, 1.0f) * 255));
  for (ScreenVertex& v : mesh.vertices) {
    const Vector2 share{(v.at.x - r.x) / r.width, (v.at.y - r.y) / r.height};
    v.colour = isGradient ? (m_shown.below + (m_shown.above - m_shown.below) * share.y).bytes() : below;
    v.look.grey = greyness;
    if (m_mask) v.mask = {shape.x + shape.width * share.x, shape.y + shape.height * (1 - share.y)};
  }
}

bool Image::catchesTouchAt(Vector2 fromPivot) const {
  if (!touchable || solid > 1) return false;
  const SheetRegion* c = region();
  if (solid <= 0 || !c) return true;
  // Transparent pixels cannot be touched: find the pixel of the sheet that is shown at this point.
  for (size_t i = 0; i + 3 < mesh().vertices.size(); i += 4) {
    const ScreenVertex &low = mesh().vertices[i], &high = mesh().vertices[i + 2];
    if (fromPivot.x < low.at.x || fromPivot.y < low.at.y || fromPivot.x > high.at.x ||
        fromPivot.y > high.at.y)
      continue;
    const Vector2 share{(fromPivot.x - low.at.x) / (high.at.x - low.at.x),
                        (fromPivot.y - low.at.y) / (high.at.y - low.at.y)};
    const Vector2 uv = low.uv + (high.uv - low.uv) * share;
    return static_cast<float>(c->sheet->opacity(uv)) >= solid * 255;
  }
  return false;
}
