#include "engine/picture/flat_view.h"

#include <algorithm>
#include <cmath>
#include <filament/IndexBuffer.h>
#include <filament/MaterialInstance.h>
#include <filament/RenderableManager.h>
#include <filament/TextureSampler.h>
#include <filament/TransformManager.h>
#include <filament/VertexBuffer.h>
#include <math/mat4.h>
#include <utility>
#include <utils/EntityManager.h>

#include "engine/picture/buffers.h"
#include "engine/screens/canvas.h"
#include "engine/screens/letter_sheet.h"
#include "engine/screens/sprite_resources.h"

using namespace filament;

namespace {
constexpr uint8_t flat[] = {
#include "materials/flat.inc"
};
constexpr uint8_t masked[] = {
#include "materials/masked.inc"
};
constexpr uint8_t plain[] = {
#include "materials/plain.inc"
};

bool repeats(const ScreenVertex* from, size_t count) {
  return std::any_of(from, from + count, [](const ScreenVertex& v) {
    return std::abs(v.uv.x - 0.5f) > 0.501f || std::abs(v.uv.y - 0.5f) > 0.501f;
  });
}

// Whether an opaque image from Picture::capture() covers the screens, so that nobody sees them.
bool areScreensCovered(const std::vector<const DrawList*>& lists) {
  return std::ranges::any_of(lists, [](const DrawList* list) {
    const ScreenVertex* from = list->vertices.data();
    return std::ranges::any_of(list->parts, [&](const DrawList::Part& part) {
      const uint32_t opacity = std::exchange(from, from + part.quads * 4)->colour >> 24;
      return part.sheet && !part.sheet->hasFile() && opacity == 255;
    });
  });
}
}  // namespace

ScreenRenderer::ScreenRenderer(Drawing& drawing, TextureCache& textures)
    : m_drawing(drawing),
      m_textures(textures),
      m_flat{drawing.makeMaterial(flat), {}},
      m_masked{drawing.makeMaterial(masked), {}},
      m_plain{drawing.makeMaterial(plain), {}},
      m_nothing(drawing.makeTexture(Pixels(1, 1))),
      m_entity(utils::EntityManager::get().create()) {
  TransformManager& places = m_drawing.engine.getTransformManager();
  places.create(m_entity, {}, math::mat4f::translation(math::float3{0, 0, -0.5f}));
}

ScreenRenderer::~ScreenRenderer() {
  Engine& engine = m_drawing.engine;
  m_drawing.flatScene.remove(m_entity);
  engine.destroy(m_entity);
  for (const Paint* paint : {&m_flat, &m_masked, &m_plain}) {
    for (MaterialInstance* instance : paint->instances) engine.destroy(instance);
    engine.destroy(paint->material);
  }
  for (Corners& corners : m_corners) engine.destroy(corners.buffer);
  if (m_letters) engine.destroy(m_letters);
  engine.destroy(m_nothing);
  if (m_indices) engine.destroy(m_indices);
  utils::EntityManager::get().destroy(m_entity);
}

MaterialInstance& ScreenRenderer::Paint::nextInstance() {
  if (used == instances.size()) instances.push_back(material->createInstance());
  return *instances[used++];
}

bool ScreenRenderer::show(double time, bool waitForPictures) {
  constexpr double longFrame = 0.1;
  m_isSlow = time - std::exchange(m_time, time) > longFrame;
  // Update twice: texts become sharp only when their scale is the same in two updates.
  if (waitForPictures) updateVisibleCanvases();
  const auto shown = updateVisibleCanvases();
  std::vector<const DrawList*> lists;
  // Do not call updatedDrawList(): it could clear the letter sheet, and the other canvases would show wrong
  // letters.
  for (const Canvas* canvas : shown) lists.push_back(&canvas->lastDrawList());
  if (mustWaitForNewImages(shown, areScreensCovered(lists), time) && !waitForPictures && !m_isSlow) {
    m_incomplete = true;
    return false;
  }
  bool changed = m_incomplete || shown.size() != m_corners.size();
  for (size_t i = shown.size(); i < m_corners.size(); ++i) m_drawing.engine.destroy(m_corners[i].buffer);
  m_corners.resize(shown.size());
  for (size_t i = 0; i < shown.size(); ++i) {
    const DrawList& list = *lists[i];
    Corners& corners = m_corners[i];
    if (corners.canvas == shown[i] && corners.version == list.version) continue;
    corners.canvas = shown[i];
    corners.version = list.version;
    upload(corners, list);
    changed = true;
  }
  changed |= uploadGlyphsAndDetectReset();
  if (changed || waitForPictures) build(lists, time, waitForPictures);
  return changed;
}

// Starts to load missing images. Returns whether to keep the old look of the screens for a moment, until the
// images are there.
bool ScreenRenderer::mustWaitForNewImages(const std::vector<Canvas*>& shown, bool isHidden, double time) {
  constexpr double longest = 0.2;  // maximum seconds that the screens wait for one new image
  const auto before = std::exchange(m_awaited, {});
  for (const Canvas* canvas : shown) {
    for (const DrawList::Part& part : canvas->lastDrawList().parts) {
      if (!part.sheet || m_textures.markUsedIfLoaded(*part.sheet) || part.sheet->pixels(false)) continue;
      if (part.sheet->canLoadWithinFrame() || canvas->isScrolling()) continue;
      const auto known = before.find(part.sheet->id);
      m_awaited[part.sheet->id] = known == before.end() ? time : known->second;
    }
  }
  return !isHidden &&
         std::ranges::any_of(m_awaited, [&](const auto& one) { return time - one.second < longest; });
}

void ScreenRenderer::upload(Corners& corners, const DrawList& list) {
  Engine& engine = m_drawing.engine;
  const size_t count = list.vertices.size();
  if (count == 0) return;
  if (corners.room < count) {
    // Filament keeps a destroyed buffer until it has drawn the last frame that uses the buffer.
    if (corners.buffer) engine.destroy(corners.buffer);
    corners.room = count + count / 2;
    using Number = VertexBuffer::AttributeType;
    constexpr uint8_t stride = sizeof(ScreenVertex);
    corners.buffer =
        VertexBuffer::Builder()
            .vertexCount(static_cast<uint32_t>(corners.room))
            .bufferCount(1)
            .attribute(VertexAttribute::POSITION, 0, Number::FLOAT2, offsetof(ScreenVertex, at), stride)
            .attribute(VertexAttribute::UV0, 0, Number::FLOAT2, offsetof(ScreenVertex, uv), stride)
            .attribute(VertexAttribute::UV1, 0, Number::FLOAT2, offsetof(ScreenVertex, mask), stride)
            .attribute(VertexAttribute::COLOR, 0, Number::UBYTE4, offsetof(ScreenVertex, colour), stride)
            .normalized(VertexAttribute::COLOR)
            .attribute(VertexAttribute::CUSTOM0, 0, Number::UBYTE4, offsetof(ScreenVertex, look), stride)
            .normalized(VertexAttribute::CUSTOM0)
            .build(engine);
  }
  corners.buffer->setBufferAt(engine, 0, ownedBuffer(list.vertices));
  makeIndices(count / 4);
}

void ScreenRenderer::makeIndices(size_t quads) {
  if (quads <= m_quads) return;
  if (m_indices) m_drawing.engine.destroy(m_indices);
  m_quads = std::max(quads * 2, size_t(1024));
  std::vector<uint32_t> indices;
  indices.reserve(m_quads * 6);
  for (uint32_t first = 0; first < m_quads * 4; first += 4) {
    for (const uint32_t corner : {0, 1, 2, 2, 3, 0}) indices.push_back(first + corner);
  }
  m_indices = IndexBuffer::Builder()
                  .indexCount(static_cast<uint32_t>(indices.size()))
                  .bufferType(IndexBuffer::IndexType::UINT)
                  .build(m_drawing.engine);
  m_indices->setBuffer(m_drawing.engine, ownedBuffer(std::move(indices)));
}

// Returns the material for a part of a draw list, with the part's image and clipping. `vertices`: those of
// the part.
MaterialInstance& ScreenRenderer::materialFor(const DrawList::Part& part, const ScreenVertex* vertices,
                                              bool isHidden, bool waitForPictures) {
  using Smaller = TextureSampler::MinFilter;
  using Larger = TextureSampler::MagFilter;
  const TextureSampler smooth(Smaller::LINEAR_MIPMAP_NEAREST, Larger::LINEAR);
  const TextureSampler tiled(Smaller::LINEAR_MIPMAP_NEAREST, Larger::LINEAR,
                             TextureSampler::WrapMode::REPEAT);
  const TextureSampler plain(Larger::LINEAR);
  const bool isPlain = part.plain && !part.masked;
  MaterialInstance& look = (part.masked ? m_masked : isPlain ? m_plain : m_flat).nextInstance();
  if (isPlain) {  // an area without an image needs no texture, because its vertices have the colours
  } else if (!part.sheet) {
    look.setParameter("picture", m_letters, plain);
  } else {
    const bool again = part.sheet != SpriteResources::iconSheet() && repeats(vertices, part.quads * 4);
    const bool waits = waitForPictures || (!isHidden && (m_isSlow || part.sheet->canLoadWithinFrame()));
    look.setParameter("picture", textureOrTransparent(*part.sheet, waits), again ? tiled : smooth);
  }
  if (part.masked)
    look.setParameter("icons", textureOrTransparent(*SpriteResources::iconSheet(), true), smooth);
  if (part.clip) {
    const auto low = [](float f) { return static_cast<uint32_t>(std::max(0.0f, std::round(f))); };
    const uint32_t x = low(part.clip->x), y = low(part.clip->y);
    look.setScissor(x, y, low(part.clip->x + part.clip->width) - x,
                    low(part.clip->y + part.clip->height) - y);
  } else {
    look.unsetScissor();
  }
  return look;
}

// Makes one Filament object from all draw lists: Filament keeps the order of drawing only within one object.
void ScreenRenderer::build(const std::vector<const DrawList*>& lists, double time, bool waitForPictures) {
  Engine& engine = m_drawing.engine;
  m_incomplete = false;
  m_drawing.flatScene.remove(m_entity);
  engine.getRenderableManager().destroy(m_entity);
  // Seconds for which images of a closed screen stay in memory, because it may open again.
  constexpr double soon = 2;
  // While an image of the old screen covers everything, free unused images at once, to make room for new
  // ones.
  const bool isHidden = areScreensCovered(lists);
  m_textures.freeUnused(time, isHidden || waitForPictures ? time : time - soon);
  size_t parts = 0;
  for (const DrawList* list : lists) parts += list->parts.size();
  if (parts == 0) return;

  m_flat.used = m_masked.used = m_plain.used = 0;
  RenderableManager::Builder builder(parts);
  size_t at = 0;
  for (size_t i = 0; i < lists.size(); ++i) {
    size_t quad = 0;
    for (const DrawList::Part& part : lists[i]->parts) {
      builder.geometry(at, RenderableManager::PrimitiveType::TRIANGLES, m_corners[i].buffer, m_indices,
                       quad * 6, quad * 4, (quad + part.quads) * 4 - 1, part.quads * 6);
      builder.material(at, &materialFor(part, &lists[i]->vertices[quad * 4], isHidden, waitForPictures));
      builder.blendOrder(at, static_cast<uint16_t>(at));
      quad += part.quads;
      ++at;
    }
  }
  builder.culling(false).castShadows(false).receiveShadows(false).build(engine, m_entity);
  m_drawing.flatScene.addEntity(m_entity);
}

Texture* ScreenRenderer::textureOrTransparent(const Sheet& sheet, bool waitUntilLoaded) {
  Texture* texture = m_textures.find(sheet, waitUntilLoaded);
  m_incomplete |= !m_textures.hasCurrentQuality(sheet);
  return texture ? texture : m_nothing;
}

// Copies new glyphs to the graphics card. Returns whether the letter sheet was cleared since the last call.
bool ScreenRenderer::uploadGlyphsAndDetectReset() {
  const int width = letterSheet().width(), height = letterSheet().height();
  if (!m_letters || int(m_letters->getWidth()) != width || int(m_letters->getHeight()) != height) {
    if (m_letters) m_drawing.engine.destroy(m_letters);
    m_letters = m_drawing.makeOpacityTexture(width, height);
  }
  // Copy only what is new in the letter sheet. Glyphs that were removed from the sheet can stay in the
  // texture: no text uses them.
  for (LetterSheet::Painted& part : letterSheet().takeChanges())
    m_drawing.update(*m_letters, std::move(part.opacity), part.x, part.y, part.width);
  const unsigned before = std::exchange(m_lettersGeneration, letterSheet().generation());
  return before != m_lettersGeneration;
}
