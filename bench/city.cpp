#include <algorithm>
#include <chrono>
#include <cstdio>

#include "bench.h"
#include "data/tables/database_system.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"
#include "fight/dungeon/street.h"
#include "player/binder.h"
#include "view/city/district.h"

namespace {
// A district, and a camera above its first tile
struct City {
  static constexpr int number = 3;
  Clock clock;
  Scene scene{clock};
  SceneObject& focus = scene.root().addChild("focus");
  Camera& eye = scene.root().addChild("eye").add<Camera>();
  PlayerView::District& district = scene.root().addChild("district").add<PlayerView::District>();

  City() {
    eye.object().setPosition({0, 6, 9});
    eye.object().setRotation(Quaternion::looking({0, -0.4f, -1}));
    for (auto* culling : {&district.buildingCulling(), &district.propCulling()}) {
      culling->camera = eye;
      culling->reference = focus;
    }
  }
  // Builds the district, and returns the time of its slowest frame in milliseconds.
  double buildAndMeasureSlowestFrame() {
    using Watch = std::chrono::steady_clock;
    double slowest = 0;
    auto start = Watch::now();
    district.Initialise("Downtown", GameLogic::layoutOfDistricts(false), number, {});
    do {
      scene.frame(1 / 30.0);
      const auto now = Watch::now();
      slowest = std::max(slowest, std::chrono::duration<double, std::milli>(now - start).count());
      start = now;
    } while (!district.isBuilt());
    return slowest;
  }
};
}  // namespace

BENCH(City) {
  GameLogic::Binder::Databases = std::make_shared<const data::DatabaseSystem>(resources());
  City city;
  const double first = city.buildAndMeasureSlowestFrame();
  std::printf("  the slowest frame while the largest district is built: %.1f ms at first, %.1f ms again\n",
              first, city.buildAndMeasureSlowestFrame());
  measure("building all of it", 4ms, [&] { city.buildAndMeasureSlowestFrame(); });
  measure("a frame in it", 30us, [&] { city.scene.frame(1 / 30.0); });
}
