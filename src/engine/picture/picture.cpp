#include "engine/picture/picture.h"

#include "engine/device/screen.h"
#include "engine/picture/camera_views.h"
#include "engine/picture/daylight.h"
#include "engine/picture/dynamic_resolution.h"
#include "engine/picture/flat_view.h"
#include "engine/picture/ground_fog.h"
#include "engine/picture/model_renderer.h"
#include "engine/picture/quality.h"
#include "engine/picture/solid_particles.h"
#include "engine/picture/sprites.h"
#include "engine/picture/window.h"
#include "engine/screens/sprites.h"

namespace {
constexpr double secondsBetweenSweeps = 15;
}

// In the order in which they are made; the library's engine goes last.
struct Picture::Parts {
  Window window;
  Drawing drawing{window.handle()};
  MeshCache meshes{drawing};
  ModelMaterials paints{drawing};
  Daylight daylight{drawing};
  GroundFog groundFog{drawing};
  ModelRenderer figures{drawing, meshes, paints};
  ParticleRenderer solidParticles{drawing, paints};
  TextureCache textures{drawing};
  Sprites sprites{drawing, textures};
  CameraViews eyes{drawing};
  ScreenRenderer screens{drawing, textures};
  DynamicResolution resolution;
  double nextSweep = secondsBetweenSweeps;
  bool showsWorld = false;
  bool outdated = true;  // the window does not show yet what is to be seen
  // This frame has been drawn for somebody who keeps it, and is not drawn again for the window. What he
  // changes then is left to the next one: a screen that opens has enough to do in this one.
  bool isKept = false, changesLater = false;

  Parts(int width, int height, const std::string& title) : window(width, height, title) {}

  // The world as its cameras see it now. A picture to save is as fine as can be, all others are as fine as
  // the graphics card can keep up with.
  std::vector<filament::View*> world(const Clock& clock, bool isFine) {
    static const Lighting plain;
    const Lighting& light = Lighting::all().empty() ? plain : *Lighting::all().back();
    const auto& cameras = Camera::inOrder();
    const float share = isFine ? 1 : resolution.scale();
    const bool shadows = quality().shadows;
    const SeenBy seenBy = eyes.seenBy();
    paints.refresh(light.now);
    daylight.show(light.now, light.sunShines, shadows ? int(float(quality().shadowMap) * share) : 0,
                  cameras.empty() ? 100 : cameras[0]->far);
    figures.show(seenBy, shadows, normalised(light.now.sunWay));

    const float scale = quality().renderScale * share;
    const int samples = isFine ? std::max(quality().samples, 4) : resolution.smooth() ? quality().samples : 1;
    std::vector<filament::View*> views;
    for (size_t i = 0; i < std::min(cameras.size(), CameraViews::most); ++i) {
      if (cameras[i]->covered.on()) continue;
      views.push_back(&eyes.open(i, *cameras[i], screen().width, screen().height, samples, scale));
      views.back()->setBlendMode(views.size() == 1 ? filament::View::BlendMode::OPAQUE
                                                   : filament::View::BlendMode::TRANSLUCENT);
      daylight.fill(*views.back(), light);
    }
    if (!views.empty()) {
      solidParticles.show(seenBy);
      sprites.show(seenBy);
      groundFog.show(light.now, cameras[0]->object().position(), clock.time);
    }
    return views;
  }

  void draw(const Clock& clock, Pixels* into = nullptr, bool isFine = false) {
    if (!into && drawing.skipsFrame()) {
      outdated = changesLater = true;
      if (showsWorld) resolution.count(false);
      return;
    }
    const auto views = world(clock, isFine);
    // Where only screens are seen and nothing on them moves, the last picture stays.
    outdated |= screens.show(clock.unscaledTime, into) || !views.empty() || showsWorld;
    outdated |= std::exchange(window.needsRedraw, false);
    showsWorld = !views.empty();
    if (outdated || into) {
      outdated = !drawing.draw(screen().width, screen().height, views, into);
    } else {
      drawing.engine.flushAndWait();  // what was made meanwhile must not pile up
    }
    if (!into && showsWorld) resolution.count(!outdated);  // screens alone say nothing of it
  }

  std::shared_ptr<const Sheet> still(const Clock& clock) {
    const auto views = world(clock, false);
    screens.show(clock.unscaledTime, true);
    outdated = isKept = changesLater = true;
    auto sheet = std::make_shared<Sheet>(screen().width, screen().height);
    textures.add(*sheet, drawing.still(sheet->width, sheet->height, views));
    return sheet;
  }
};

Picture::Picture(int width, int height, const std::string& title)
    : m_parts(std::make_unique<Parts>(width, height, title)) {}

Picture::~Picture() = default;

void Picture::setIcon(std::string_view sprite) {
  constexpr float width = 128;
  const auto cut = findSprite(sprite);
  if (cut) m_parts->window.setIcon(smaller(*cut->sheet->pixels(true), width / cut->place.width));
}

void Picture::poll() { m_parts->window.poll(); }

void Picture::present() {
  if (std::exchange(m_parts->isKept, false)) return m_parts->figures.readAhead();
  m_parts->changesLater = false;
  m_parts->draw(clock());
  if (const double now = clock().unscaledTime; now >= m_parts->nextSweep) {
    m_parts->nextSweep = now + secondsBetweenSweeps;
    m_parts->meshes.sweep();
  }
}

std::shared_ptr<const Sheet> Picture::still() { return m_parts->still(clock()); }

Pixels Picture::pixels() {
  Pixels pixels;
  m_parts->draw(clock(), &pixels);
  m_parts->isKept = m_parts->changesLater = true;
  return pixels;
}

bool Picture::isComplete() const {
  if (Sheet::loadsSynchronously) return true;  // no run that can be repeated waits for other threads
  return !m_parts->changesLater && m_parts->screens.isComplete();
}

void Picture::save(const std::filesystem::path& png) {
  Pixels pixels;
  m_parts->draw(clock(), &pixels, true);
  writePng(png, pixels);
}
