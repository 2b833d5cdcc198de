#include "engine/picture/sprites.h"

#include <filament/IndexBuffer.h>
#include <filament/MaterialInstance.h>
#include <filament/RenderableManager.h>
#include <filament/TextureSampler.h>
#include <filament/VertexBuffer.h>
#include <utils/EntityManager.h>

#include "engine/picture/cameras/camera.h"
#include "engine/picture/convert.h"
#include "engine/picture/keep.h"
#include "engine/picture/quality.h"

using filament::Engine;
using filament::IndexBuffer;
using filament::RenderableManager;
using filament::TextureSampler;
using filament::VertexAttribute;
using filament::VertexBuffer;

namespace {
const uint8_t spritePackage[] = {
#include "materials/sprite.inc"
};
constexpr size_t mostQuads = 8192;
constexpr Rect spot{0, 0, 1, 1}, ribbon{0, 2, 1, 1};

// With its opacity multiplied in; what adds its light covers nothing.
std::array<float, 4> paint(Colour colour, float opacity, bool adds) {
  const auto c = linear(colour);
  return {c.r * opacity, c.g * opacity, c.b * opacity, adds ? 0 : opacity};
}
}  // namespace

Sprites::Sprites(Drawing& drawing) : m_drawing(drawing), m_material(drawing.material(spritePackage)) {
  std::vector<uint16_t> corners;
  for (uint16_t quad = 0; quad < mostQuads; ++quad) {
    for (int corner : {0, 1, 2, 0, 2, 3}) corners.push_back(uint16_t(quad * 4 + corner));
  }
  m_quads = IndexBuffer::Builder()
                .indexCount(uint32_t(corners.size()))
                .bufferType(IndexBuffer::IndexType::USHORT)
                .build(drawing.engine);
  m_quads->setBuffer(drawing.engine, keep(std::move(corners)));
  Pixels white(1, 1);
  white.rgba = {255, 255, 255, 255};
  m_white = drawing.texture(white);
}

Sprites::~Sprites() {
  for (auto& [id, batch] : m_batches) free(batch);
  m_drawing.engine.destroy(m_quads);
  m_drawing.engine.destroy(m_white);
  m_drawing.engine.destroy(m_material);
}

void Sprites::free(Batch& batch) {
  Engine& engine = m_drawing.engine;
  m_drawing.worldScene.remove(batch.entity);
  engine.destroy(batch.entity);
  utils::EntityManager::get().destroy(batch.entity);
  for (VertexBuffer* buffer : batch.buffers) {
    if (buffer) engine.destroy(buffer);
  }
  engine.destroy(batch.paint);
  if (batch.texture) engine.destroy(batch.texture);
}

Sprites::Batch& Sprites::batch(const std::shared_ptr<const Sheet>& sheet) {
  Batch& batch = m_batches[sheet ? sheet->id : 0];
  if (batch.paint) return batch;
  batch.sheet = sheet;
  batch.paint = m_material->createInstance();
  batch.entity = utils::EntityManager::get().create();
  if (sheet) batch.texture = m_drawing.texture(*sheet->pixels(true), true);
  batch.paint->setParameter(
      "picture", batch.texture ? batch.texture : m_white,
      TextureSampler(TextureSampler::MinFilter::LINEAR_MIPMAP_LINEAR, TextureSampler::MagFilter::LINEAR));
  return batch;
}

void Sprites::add(Batch& batch, Vector3 middle, Frame frame, std::array<float, 4> colour, Rect uv) {
  if (batch.corners.size() >= mostQuads * 4) return;
  const float right = uv.x + uv.width, low = uv.y + uv.height;
  batch.corners.push_back({middle - frame.right - frame.up, uv.x, low, colour});
  batch.corners.push_back({middle + frame.right - frame.up, right, low, colour});
  batch.corners.push_back({middle + frame.right + frame.up, right, uv.y, colour});
  batch.corners.push_back({middle - frame.right + frame.up, uv.x, uv.y, colour});
}

void Sprites::add(const WorldSprite& sprite, const Camera& camera) {
  const auto cut = findSprite(sprite.sprite);
  const Placement& place = sprite.object().world();
  Frame frame{place.rotation * Vector3{-1, 0, 0}, place.rotation * Vector3{0, 1, 0}};
  if (sprite.faces) frame = {camera.right(), camera.up()};
  if (sprite.lies) frame = {{-1, 0, 0}, {0, 0, 1}};
  Rect uv = cut ? cut->shares() : spot;
  if (cut) uv.y += 4;
  add(batch(cut ? cut->sheet : nullptr), place.position,
      {frame.right * (sprite.size.x * place.scale.x / 2), frame.up * (sprite.size.y * place.scale.y / 2)},
      paint(sprite.colour, sprite.colour.a, sprite.adds), uv);
}

void Sprites::add(const Trail& trail, const Camera& camera) {
  const auto& points = trail.points;
  if (points.size() < 2) return;
  Batch& ribbons = batch(nullptr);
  const double now = trail.clock().time;
  const auto edge = [&](size_t i) {
    const Vector3 along = points[i > 0 ? i - 1 : i].place - points[std::min(i + 1, points.size() - 1)].place;
    const float left = std::max(1 - float((now - points[i].time) / trail.seconds), 0.0f);
    return normalised(cross(along, points[i].place - camera.object().position())) * (trail.width / 2 * left);
  };
  Vector3 before = edge(0);
  for (size_t i = 1; i < points.size() && ribbons.corners.size() < mostQuads * 4; ++i) {
    const Vector3 after = edge(i);
    const auto colour = [&](size_t at) {
      return paint(trail.colour,
                   trail.colour.a * std::max(1 - float((now - points[at].time) / trail.seconds), 0.0f),
                   trail.adds);
    };
    const Vector3 from = points[i - 1].place, to = points[i].place;
    ribbons.corners.push_back({from - before, 0, ribbon.y, colour(i - 1)});
    ribbons.corners.push_back({from + before, 0, ribbon.y + 1, colour(i - 1)});
    ribbons.corners.push_back({to + after, 1, ribbon.y + 1, colour(i)});
    ribbons.corners.push_back({to - after, 1, ribbon.y, colour(i)});
    before = after;
  }
}

void Sprites::grow(Batch& batch) {
  batch.room = std::min(std::max(batch.corners.size() * 2, size_t(256)), mostQuads * 4);
  for (VertexBuffer*& buffer : batch.buffers) {
    if (buffer) m_drawing.engine.destroy(buffer);
    buffer = VertexBuffer::Builder()
                 .vertexCount(uint32_t(batch.room))
                 .bufferCount(1)
                 .attribute(VertexAttribute::POSITION, 0, VertexBuffer::AttributeType::FLOAT3,
                            offsetof(Corner, place), sizeof(Corner))
                 .attribute(VertexAttribute::UV0, 0, VertexBuffer::AttributeType::FLOAT2, offsetof(Corner, u),
                            sizeof(Corner))
                 .attribute(VertexAttribute::COLOR, 0, VertexBuffer::AttributeType::FLOAT4,
                            offsetof(Corner, colour), sizeof(Corner))
                 .build(m_drawing.engine);
  }
  auto& renderables = m_drawing.engine.getRenderableManager();
  renderables.destroy(batch.entity);
  RenderableManager::Builder(1)
      .geometry(0, RenderableManager::PrimitiveType::TRIANGLES, batch.buffers[0], m_quads, 0, 0)
      .material(0, batch.paint)
      .boundingBox({{0, 0, 0}, {1, 1, 1}})
      .culling(false)
      .castShadows(false)
      .receiveShadows(false)
      .build(m_drawing.engine, batch.entity);
  m_drawing.worldScene.addEntity(batch.entity);
}

void Sprites::submit(Batch& batch, uint8_t seenBy) {
  auto& renderables = m_drawing.engine.getRenderableManager();
  const size_t count = batch.corners.size();
  if (count > batch.room) grow(batch);
  const auto instance = renderables.getInstance(batch.entity);
  if (!instance) return;
  renderables.setLayerMask(instance, 0xff, count ? seenBy : 0);
  if (!count) return;
  batch.turn = (batch.turn + 1) % int(std::size(batch.buffers));
  VertexBuffer* buffer = batch.buffers[batch.turn];
  buffer->setBufferAt(m_drawing.engine, 0, keep(std::exchange(batch.corners, {})));
  renderables.setGeometryAt(instance, 0, RenderableManager::PrimitiveType::TRIANGLES, buffer, m_quads, 0,
                            count / 4 * 6);
}

void Sprites::show(const Camera& camera, uint8_t seenBy) {
  const auto seen = [&](const Component& c) { return contains(camera.layers, c.object().layer); };
  std::vector<const WorldSprite*> sprites;
  for (const WorldSprite* sprite : WorldSprite::all()) {
    if (seen(*sprite)) sprites.push_back(sprite);
  }
  const auto depth = [&](const WorldSprite* s) {
    return std::pair(s->order, -camera.toViewport(s->object().position()).z);
  };
  std::ranges::stable_sort(sprites, {}, depth);
  for (const WorldSprite* sprite : sprites) add(*sprite, camera);
  for (const Trail* trail : Trail::all()) {
    if (quality().trails && seen(*trail)) add(*trail, camera);
  }
  for (auto& [id, batch] : m_batches) submit(batch, seenBy);
}
