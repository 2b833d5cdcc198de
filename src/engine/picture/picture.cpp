#include "engine/picture/picture.h"

#include "engine/device/screen.h"
#include "engine/picture/camera_views.h"
#include "engine/picture/dynamic_resolution.h"
#include "engine/picture/flat_view.h"
#include "engine/picture/ground_fog_effects.h"
#include "engine/picture/main_lighting_settings.h"
#include "engine/picture/model_renderer.h"
#include "engine/picture/quality.h"
#include "engine/picture/seen_particles.h"
#include "engine/picture/solid_particles.h"
#include "engine/picture/sprites.h"
#include "engine/picture/window.h"
#include "engine/screens/sprite_resources.h"

namespace {
constexpr double secondsBetweenSweeps = 15;
}

// Keep the order of the members: most use members above them, which must be made first and destroyed last.
struct Picture::Parts {
  Window window;
  Drawing drawing{window.handle()};
  MeshCache meshes{drawing};
  ModelMaterials paints{drawing};
  MainLightingSettings daylight{drawing};
  GroundFogEffects groundFog{drawing};
  ModelRenderer figures{drawing, meshes, paints};
  ParticleRenderer solidParticles{drawing, paints};
  TextureCache textures{drawing};
  Sprites sprites{drawing, textures};
  CameraViews eyes{drawing};
  ScreenRenderer screens{drawing, textures};
  DynamicResolution resolution;
  double nextSweep = secondsBetweenSweeps;
  bool showsWorld = false;
  bool outdated = true;  // whether the window must be drawn again
  bool isAlreadyDrawn = false;
  bool mayLackChanges = false;

  Parts(int width, int height, const std::string& title) : window(width, height, title) {}

  // Updates the world in the graphics card, and returns the views of all cameras that draw.
  std::vector<filament::View*> prepareViews(const Clock& clock, bool bestQuality) {
    static const MoodLightingHandler plain;
    const MoodLightingHandler& light =
        MoodLightingHandler::all().empty() ? plain : *MoodLightingHandler::all().back();
    const auto& cameras = Camera::enabledInOrder();
    const float share = bestQuality ? 1 : resolution.scale();
    const bool shadows = quality().shadows;
    const SeenBy seenBy = eyes.camerasByLayer();
    // Without shadows, everything must be as fast as possible: effects then light up only the street.
    paints.refresh(light.now, shadows && !cameras.empty() ? strongestShine(*cameras[0]) : Shine{});
    figures.updateModels(seenBy, shadows, normalised(light.now.sunWay));
    daylight.show(light.now, light.sunShines, shadows ? int(float(quality().shadowMap) * share) : 0,
                  figures.depthOfNearestShadow(), cameras.empty() ? 100 : cameras[0]->far);

    const float scale = quality().renderScale * share;
    const int samples = bestQuality                   ? std::max(quality().samples, 4)
                        : resolution.hasSmoothEdges() ? quality().samples
                                                      : 1;
    std::vector<filament::View*> views;
    for (size_t i = 0; i < std::min(cameras.size(), CameraViews::most); ++i) {
      if (cameras[i]->covered.on()) continue;
      views.push_back(&eyes.prepareView(i, *cameras[i], screen().width, screen().height, samples, scale));
      views.back()->setBlendMode(views.size() == 1 ? filament::View::BlendMode::OPAQUE
                                                   : filament::View::BlendMode::TRANSLUCENT);
      daylight.setFog(*views.back(), light);
    }
    if (!views.empty()) {
      solidParticles.updateMeshes(seenBy);
      sprites.updateMeshes(seenBy);
      groundFog.show(light.now, cameras[0]->object().position(), clock.time);
    }
    return views;
  }

  void draw(const Clock& clock, Pixels* into = nullptr, bool bestQuality = false) {
    if (!into && drawing.skipFrameIfBusy()) {
      outdated = mayLackChanges = true;
      if (showsWorld) resolution.adaptToFrame(false);
      return;
    }
    const auto views = prepareViews(clock, bestQuality);
    // Draw the window again if the screens have changed, or if the world is visible or was visible in the
    // last frame.
    outdated |= screens.show(clock.unscaledTime, into) || !views.empty() || showsWorld;
    outdated |= std::exchange(window.needsRedraw, false);
    showsWorld = !views.empty();
    if (outdated || into) {
      outdated = !drawing.draw(screen().width, screen().height, views, into);
    } else {
      // Nothing is drawn, but let Filament process its commands: otherwise they would fill the memory.
      drawing.engine.flushAndWait();
    }
    // Only frames that show the world decide about its resolution.
    if (!into && showsWorld) resolution.adaptToFrame(!outdated);
  }

  std::shared_ptr<const Sheet> capture(const Clock& clock) {
    const auto views = prepareViews(clock, false);
    screens.show(clock.unscaledTime, true);
    outdated = isAlreadyDrawn = mayLackChanges = true;
    auto sheet = std::make_shared<Sheet>(screen().width, screen().height);
    textures.add(*sheet, drawing.drawFrameToTexture(sheet->width, sheet->height, views));
    return sheet;
  }
};

Picture::Picture(int width, int height, const std::string& title)
    : m_parts(std::make_unique<Parts>(width, height, title)) {}

Picture::~Picture() = default;

void Picture::setWindowIcon(std::string_view sprite) {
  constexpr float width = 128;
  const auto cut = SpriteResources::getSprite(sprite);
  if (cut) m_parts->window.setIcon(scaledDown(*cut->sheet->pixels(true), width / cut->place.width));
}

void Picture::pollWindowEvents() { m_parts->window.poll(); }

void Picture::present() {
  if (std::exchange(m_parts->isAlreadyDrawn, false)) return m_parts->figures.preloadNewModels();
  m_parts->mayLackChanges = false;
  m_parts->draw(clock());
  if (const double now = clock().unscaledTime; now >= m_parts->nextSweep) {
    m_parts->nextSweep = now + secondsBetweenSweeps;
    m_parts->meshes.freeUnusedMeshes();
  }
}

std::shared_ptr<const Sheet> Picture::capture() { return m_parts->capture(clock()); }

Pixels Picture::drawToPixels(bool bestQuality) {
  Pixels pixels;
  m_parts->draw(clock(), &pixels, bestQuality);
  m_parts->isAlreadyDrawn = m_parts->mayLackChanges = true;
  return pixels;
}

bool Picture::isFrameComplete() const {
  // Runs that must be the same each time do not wait for images: the wait would take a different time in each
  // run.
  if (Sheet::neverWaitsForImages) return true;
  return !m_parts->mayLackChanges && m_parts->screens.isComplete();
}

void Picture::save(const std::filesystem::path& png) {
  Pixels pixels;
  m_parts->draw(clock(), &pixels, true);
  writePng(png, pixels);
}
