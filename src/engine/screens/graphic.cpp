#include "engine/screens/graphic.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

#include "engine/screens/sprite_resources.h"

namespace {
// A plain rectangle with more pixels than this is drawn without a texture. That is much faster on computers
// without a graphics card.
constexpr float largePlainArea = 100 * 100;

void fade(std::span<ScreenVertex> corners, float alpha) {
  for (ScreenVertex& corner : corners) {
    // Outlines and shadows, which are flat, fade faster than what covers them: otherwise they would show
    // through it.
    const float share = corner.look.flat ? alpha * alpha * alpha : alpha;
    const auto opacity = static_cast<uint32_t>(static_cast<float>(corner.colour >> 24) * share + 0.5);
    corner.colour = (corner.colour & 0xffffff) | opacity << 24;
  }
}

void updateBoundsAndVisibility(Mesh& mesh) {
  const ScreenVertex* from = mesh.vertices.data();
  for (Mesh::Piece& piece : mesh.pieces) {
    const std::span corners(from, piece.quads * 4);
    from += corners.size();
    Vector2 low = corners[0].at, high = low;
    piece.visible = false;
    for (const ScreenVertex& corner : corners) {
      low = {std::min(low.x, corner.at.x), std::min(low.y, corner.at.y)};
      high = {std::max(high.x, corner.at.x), std::max(high.y, corner.at.y)};
      piece.visible |= corner.colour >> 24 != 0;
    }
    piece.bounds = {low.x, low.y, high.x - low.x, high.y - low.y};
  }
}
}  // namespace

void Mesh::clear() {
  vertices.clear();
  pieces.clear();
  characters.clear();
  characterCount = 0;
  unit = 1;
  sharp = false;
}

const std::shared_ptr<const Sheet>& Mesh::Piece::sheet() const {
  static const std::shared_ptr<const Sheet> none;
  return picture ? picture->sheet : none;
}

ScreenVertex* Mesh::add(const std::shared_ptr<const SheetRegion>& picture, size_t quads) {
  const Piece next{.picture = picture, .quads = 0};
  if (pieces.empty() || pieces.back().sheet() != next.sheet()) pieces.push_back(next);
  pieces.back().quads += quads;
  vertices.resize(vertices.size() + 4 * quads);
  return &vertices[vertices.size() - 4 * quads];
}

bool Graphic::updateMesh(const ScreenNode& node) {
  bool changed = std::exchange(m_hasLetGo, false);
  changed |= hasLookChanged(node);
  for (MeshEffect* effect : node.effects) changed |= effect->hasLookChanged();
  if (!changed) return false;
  m_mesh.clear();
  build(node, m_mesh);
  for (MeshEffect* effect : node.effects) {
    if (effect->isEnabled()) effect->change(m_mesh);
  }
  updateBoundsAndVisibility(m_mesh);
  return true;
}

void Graphic::freeMesh() {
  m_mesh = {};  // replaces the whole Mesh, because Mesh::clear() would keep its memory
  m_hasLetGo = true;
}

// Returns the matrix from positions in the mesh to pixels of the screen.
ScreenMatrix Graphic::meshToPixels(const ScreenNode& node) const {
  ScreenMatrix m = node.matrix;
  m.a *= m_mesh.unit;
  m.b *= m_mesh.unit;
  m.c *= m_mesh.unit;
  m.d *= m_mesh.unit;
  const auto near = [](float x, float y) { return std::abs(x - y) < 1e-3f; };
  if (m_mesh.sharp && near(m.a, 1) && near(m.b, 0) && near(m.c, 0) && near(m.d, 1))
    return {1, 0, 0, 1, {std::round(m.origin.x), std::round(m.origin.y)}};
  return m;
}

void Graphic::addTo(DrawListWriter& writer, const ScreenNode& node) const {
  const ScreenMatrix matrix = meshToPixels(node);
  for (const Mesh::Piece& piece : m_mesh.pieces) {
    if (!piece.visible) continue;  // it is only there to be touched
    const auto isLarge = [&] {
      const Rect seen = node.matrix.bounds(node.rect());
      return seen.width * seen.height > largePlainArea;
    };
    writer.add({.sheet = piece.sheet(),
                .clip = node.clip,
                .plain = piece.plain && isLarge(),
                .masked = piece.masked,
                .count = piece.quads,
                .bounds = matrix.bounds(piece.bounds)});
  }
}

void Graphic::writeVertices(DrawListWriter& writer, const ScreenNode& node) const {
  const ScreenMatrix matrix = meshToPixels(node);
  const ScreenVertex* from = m_mesh.vertices.data();
  for (const Mesh::Piece& piece : m_mesh.pieces) {
    const std::span corners(from, piece.quads * 4);
    from += corners.size();
    if (!piece.visible) continue;
    const std::span written(writer.nextVertices(piece.quads), corners.size());
    for (size_t i = 0; i < corners.size(); ++i) {
      written[i] = corners[i];
      written[i].at = matrix * corners[i].at;
    }
    if (node.isGrey) {
      for (ScreenVertex& corner : written) corner.look.grey = 255;
    }
    if (node.alpha < 1) fade(written, node.alpha);
  }
}
