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
}  // namespace

void Mesh::clear() {
  vertices.clear();
  pieces.clear();
  characters.clear();
  characterCount = 0;
  unit = 1;
  sharp = false;
}

std::shared_ptr<const Sheet> Mesh::Piece::sheet() const { return picture ? picture->sheet : nullptr; }

ScreenVertex* Mesh::add(const std::shared_ptr<const SheetRegion>& picture, size_t quads) {
  const Piece next{picture, 0};
  if (pieces.empty() || pieces.back().sheet() != next.sheet()) pieces.push_back(next);
  pieces.back().quads += quads;
  vertices.resize(vertices.size() + 4 * quads);
  return &vertices[vertices.size() - 4 * quads];
}

bool Graphic::updateMesh(const ScreenNode& node) {
  bool changed = std::exchange(m_hasLetGo, false);
  changed |= hasLookChanged(node);
  for (ScreenPart* part : node.parts) {
    if (auto* effect = dynamic_cast<MeshEffect*>(part)) changed |= effect->hasLookChanged();
  }
  if (!changed) return false;
  m_mesh.clear();
  build(node, m_mesh);
  for (ScreenPart* part : node.parts) {
    auto* effect = dynamic_cast<MeshEffect*>(part);
    if (effect && effect->isEnabled()) effect->change(m_mesh);
  }
  return true;
}

void Graphic::freeMesh() {
  m_mesh = {};  // replaces the whole Mesh, because Mesh::clear() would keep its memory
  m_hasLetGo = true;
}

void Graphic::append(DrawList& list, const ScreenNode& node) const {
  ScreenMatrix m = node.matrix;
  m.a *= m_mesh.unit;
  m.b *= m_mesh.unit;
  m.c *= m_mesh.unit;
  m.d *= m_mesh.unit;
  const auto near = [](float x, float y) { return std::abs(x - y) < 1e-3f; };
  if (m_mesh.sharp && near(m.a, 1) && near(m.b, 0) && near(m.c, 0) && near(m.d, 1)) {
    m = {1, 0, 0, 1, {std::round(m.origin.x), std::round(m.origin.y)}};
  }
  const Rect seen = node.matrix.bounds(node.rect());
  const bool isLarge = seen.width * seen.height > largePlainArea;
  const ScreenVertex* from = m_mesh.vertices.data();
  // Outlines and shadows, which are flat, fade faster than what covers them: otherwise they would show
  // through it.
  for (const Mesh::Piece& piece : m_mesh.pieces) {
    const std::span corners(from, piece.quads * 4);
    from += corners.size();
    // Skip what is fully transparent: it is only there to be touched.
    if (std::ranges::none_of(corners, [](const ScreenVertex& v) { return v.colour >> 24; })) continue;
    ScreenVertex* to = list.add(piece.sheet(), node.clip, piece.quads, piece.plain && isLarge);
    list.parts.back().masked |= piece.masked;
    for (const ScreenVertex& corner : corners) {
      *to = corner;
      to->at = m * corner.at;
      if (node.isGrey) to->look.grey = 255;
      if (node.alpha < 1) {
        const float share = corner.look.flat ? node.alpha * node.alpha * node.alpha : node.alpha;
        const auto alpha =
            static_cast<uint32_t>(std::lround(static_cast<float>(corner.colour >> 24) * share));
        to->colour = (corner.colour & 0xffffff) | alpha << 24;
      }
      ++to;
    }
  }
}
