#include "engine/picture/drawing.h"

#include <backend/PixelBufferDescriptor.h>
#include <filament/Camera.h>
#include <filament/IndexBuffer.h>
#include <filament/RenderTarget.h>
#include <filament/Renderer.h>
#include <filament/SwapChain.h>
#include <filament/VertexBuffer.h>
#include <filament/Viewport.h>
#include <memory>
#include <stdexcept>
#include <utility>
#include <utils/EntityManager.h>

#include "engine/picture/filament_jobs.h"
#include "engine/system/silenced_terminal.h"

using namespace filament;
using backend::PixelBufferDescriptor;
using backend::PixelDataFormat;
using backend::PixelDataType;

namespace {
// When the graphics card lags behind, frames are skipped. But at least one in this many frames is drawn.
constexpr int framesUntilForcedDraw = 20;
// The colour where no camera draws.
const Renderer::ClearOptions background{.clearColor = {0, 0, 0, 1}, .clear = true};

// Returns a buffer with these pixels for Filament, which reads them later, on its own thread, and then frees
// them.
PixelBufferDescriptor pixelBuffer(Pixels pixels) {
  auto* given = new Pixels(std::move(pixels));
  return {given->rgba.data(),
          given->rgba.size(),
          PixelDataFormat::RGBA,
          PixelDataType::UBYTE,
          [](void*, size_t, void* read) { delete static_cast<Pixels*>(read); },
          given};
}

Engine& createEngine() {
  Engine* engine = nullptr;
  {
    // Filament prints a greeting to standard output, where it could get between the lines of the game's
    // trace.
    const SilencedTerminal quiet;
    engine = Engine::create(Engine::Backend::OPENGL);
  }
  if (!engine) throw std::runtime_error("The game needs a graphics driver with OpenGL 4.1 or newer");
  skipWakingThreadsOf(&engine->getJobSystem());
  return *engine;
}
}  // namespace

Drawing::Drawing(void* window)
    : engine(createEngine()),
      flat(*engine.createView()),
      worldScene(*engine.createScene()),
      flatScene(*engine.createScene()),
      m_renderer(engine.createRenderer()),
      m_surface(engine.createSwapChain(window, SwapChain::CONFIG_READABLE)) {
  m_renderer->setClearOptions(background);
  flat.setScene(&flatScene);
  flat.setCamera(engine.createCamera(m_flatEye = utils::EntityManager::get().create()));
  flat.setBlendMode(View::BlendMode::TRANSLUCENT);
  flat.setPostProcessingEnabled(false);
  flat.setShadowingEnabled(false);
}

Drawing::~Drawing() {
  if (m_unread) engine.destroy(m_unread);
  engine.destroy(m_surface);
  Engine* all = &engine;
  Engine::destroy(&all);
  skipWakingThreadsOf(nullptr);
}

bool Drawing::skipFrameIfBusy() {
  if (!m_unread) return false;
  const bool isRead = m_unread->wait(Fence::Mode::FLUSH, 0) == Fence::FenceStatus::CONDITION_SATISFIED;
  // Skip the frame: more data that Filament has not read yet would fill the memory.
  if (!isRead && m_skippedFrames + 1 < framesUntilForcedDraw) return ++m_skippedFrames;
  engine.destroy(std::exchange(m_unread, nullptr));
  return false;
}

void Drawing::setScreenViewSize(int width, int height) {
  flat.setViewport({0, 0, uint32_t(width), uint32_t(height)});
  flat.getCamera().setProjection(Camera::Projection::ORTHO, 0, width, 0, height, 0, 1);
}

Texture* Drawing::drawFrameToTexture(int width, int height, std::span<View* const> world) {
  using enum Texture::Swizzle;
  Texture* still = Texture::Builder()
                       .width(uint32_t(width))
                       .height(uint32_t(height))
                       .levels(1)
                       .format(Texture::InternalFormat::RGBA8)
                       .usage(Texture::Usage::COLOR_ATTACHMENT | Texture::Usage::SAMPLEABLE)
                       .swizzle(CHANNEL_0, CHANNEL_1, CHANNEL_2, SUBSTITUTE_ONE)  // makes every pixel opaque
                       .build(engine);
  RenderTarget* target =
      RenderTarget::Builder().texture(RenderTarget::AttachmentPoint::COLOR, still).build(engine);
  setScreenViewSize(width, height);
  Renderer::ClearOptions clear = background;
  std::vector<View*> views(world.begin(), world.end());
  views.push_back(&flat);
  for (View* view : views) {
    m_renderer->setClearOptions(clear);
    view->setRenderTarget(target);
    m_renderer->renderStandaloneView(view);
    view->setRenderTarget(nullptr);
    clear.clear = clear.discard = false;  // draws the next view over this one, without erasing it
  }
  m_renderer->setClearOptions(background);
  engine.destroy(target);
  engine.flushAndWait();
  return still;
}

bool Drawing::draw(int width, int height, std::span<View* const> world, Pixels* into) {
  setScreenViewSize(width, height);
  // Skip frames while the graphics card lags behind, but not too many in a row: their data would fill the
  // memory.
  while (!m_renderer->beginFrame(m_surface)) {
    if (!into && ++m_skippedFrames < framesUntilForcedDraw) {
      if (!m_unread) m_unread = engine.createFence();
      return false;
    }
    engine.flushAndWait();
  }
  m_skippedFrames = 0;
  for (View* view : world) m_renderer->render(view);
  m_renderer->render(&flat);
  if (into) {
    *into = Pixels(width, height);
    m_renderer->readPixels(
        0, 0, uint32_t(width), uint32_t(height),
        {into->rgba.data(), into->rgba.size(), PixelDataFormat::RGBA, PixelDataType::UBYTE});
  }
  m_renderer->endFrame();
  if (!into) return true;
  engine.flushAndWait();
  const size_t size = into->rgba.size();
  for (size_t i = 3; i < size; i += 4) into->rgba[i] = 255;  // makes every pixel opaque, as on the screen
  return true;
}

Material* Drawing::makeMaterial(std::span<const uint8_t> package) {
  return Material::Builder().package(package.data(), package.size()).build(engine);
}

VertexBuffer* Drawing::makeVertexBuffer(std::span<const math::float3> constantPositions) {
  auto* buffer = VertexBuffer::Builder()
                     .vertexCount(constantPositions.size())
                     .bufferCount(1)
                     .attribute(VertexAttribute::POSITION, 0, VertexBuffer::AttributeType::FLOAT3)
                     .build(engine);
  buffer->setBufferAt(engine, 0, {constantPositions.data(), constantPositions.size_bytes()});
  return buffer;
}

IndexBuffer* Drawing::makeIndexBuffer(std::span<const uint16_t> constantIndices) {
  auto* buffer = IndexBuffer::Builder()
                     .indexCount(constantIndices.size())
                     .bufferType(IndexBuffer::IndexType::USHORT)
                     .build(engine);
  buffer->setBuffer(engine, {constantIndices.data(), constantIndices.size_bytes()});
  return buffer;
}

Texture* Drawing::makeTexture(Pixels pixels, bool mipmaps) {
  Texture* made = Texture::Builder()
                      .width(uint32_t(pixels.width))
                      .height(uint32_t(pixels.height))
                      .levels(mipmaps ? 0xff : 1)
                      .format(Texture::InternalFormat::RGBA8)
                      .sampler(Texture::Sampler::SAMPLER_2D)
                      .build(engine);
  made->setImage(engine, 0, pixelBuffer(std::move(pixels)));
  if (mipmaps) made->generateMipmaps(engine);
  return made;
}

void Drawing::update(Texture& texture, Pixels pixels, int x, int y) {
  const auto width = uint32_t(pixels.width), height = uint32_t(pixels.height);
  texture.setImage(engine, 0, uint32_t(x), uint32_t(y), width, height, pixelBuffer(std::move(pixels)));
}

Texture* Drawing::makeOpacityTexture(int width, int height) {
  using enum Texture::Swizzle;
  return Texture::Builder()
      .width(uint32_t(width))
      .height(uint32_t(height))
      .levels(1)
      .format(Texture::InternalFormat::R8)
      .swizzle(CHANNEL_0, CHANNEL_0, CHANNEL_0, CHANNEL_0)
      .sampler(Texture::Sampler::SAMPLER_2D)
      .build(engine);
}

void Drawing::update(Texture& texture, std::vector<uint8_t> opacity, int x, int y, int width) {
  auto* kept = new std::vector<uint8_t>(std::move(opacity));
  const auto height = uint32_t(kept->size()) / uint32_t(width);
  texture.setImage(engine, 0, uint32_t(x), uint32_t(y), uint32_t(width), height,
                   {kept->data(), kept->size(), PixelDataFormat::R, PixelDataType::UBYTE,
                    [](void*, size_t, void* all) { delete static_cast<std::vector<uint8_t>*>(all); }, kept});
}
