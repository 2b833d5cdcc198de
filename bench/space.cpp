#include "engine/space/space.h"

#include <random>

#include "bench.h"
#include "engine/scene/scene.h"
#include "engine/space/navigation.h"

namespace {
// A city larger than any district: 36 tiles, each 25 m wide and with four houses.
struct City {
  static constexpr int tiles = 6;
  Clock clock;
  Scene scene{clock};
  Space& space = spaceOf(scene);
  Navigation& navigation = navigationOf(scene);
  std::mt19937 random{7};

  template <class T>
  T& addCollider(Layer layer, Vector3 at, Vector3 size) {
    auto& object = scene.root().addChild("thing", false);
    object.layer = layer;
    object.setPosition(at);
    T& collider = object.add<T>();
    collider.size = size;
    object.setActive(true);
    return collider;
  }
  City() {
    const float middle = 25 * (tiles - 1) / 2.0f;
    addCollider<Collider>(Layer::Ground, {middle, -0.5f, middle}, {25 * tiles, 1, 25 * tiles});
    for (int i = 0; i < tiles * tiles * 4; ++i) {
      const Vector3 at{i % (2 * tiles) * 12.5f - 6.25f, 0, i / (2 * tiles) * 12.5f - 6.25f};
      addCollider<Collider>(Layer::DestructibleStatics, at + Vector3{0, 4, 0}, {7, 8, 7});
      auto& slot = scene.root().addChild("slot");
      slot.setPosition(at);
      slot.add<NotWalkable>().size = {7, 5, 7};
    }
    navigation.rebuildWalkGrid();
  }
  Vector3 somewhere() {
    std::uniform_real_distribution<float> anywhere(-12, 25 * tiles - 13);
    return *navigation.nearest({anywhere(random), 0, anywhere(random)}, 20);
  }
};
}  // namespace

BENCH(Navigation) {
  City city;
  measure("the ground of 36 tiles, rebuilt", 8ms, [&] { city.navigation.rebuildWalkGrid(); });
  std::vector<std::pair<Vector3, Vector3>> ways;
  for (int i = 0; i < 200; ++i) ways.emplace_back(city.somewhere(), city.somewhere());
  measure("200 ways across the city", 30ms, [&] {
    for (auto& [from, to] : ways) city.navigation.path(from, to);
  });
  measure("200 ways to places within 5", 400us, [&] {
    for (auto& [from, to] : ways) city.navigation.path(from, from + normalised(to - from) * 5);
  });
}

BENCH(Space) {
  City city;
  std::vector<FreeBody*> things;
  for (int i = 0; i < 600; ++i) {
    things.push_back(&city.addCollider<FreeBody>(Layer::Props, city.somewhere() + Vector3{0, 0.3f, 0},
                                                 {0.6f, 0.6f, 0.6f}));
  }
  city.scene.frame(0.02);
  measure("a step with 600 things asleep", 30us, [&] { city.scene.frame(0.02); });
  measure("a step with 600 things flying about", 2ms, [&] {
    for (auto* thing : things) {
      if (thing->asleep() || thing->velocity.y == 0) thing->velocity = {2, 5, 1};
    }
    city.scene.frame(0.02);
  });
  std::vector<Walker*> crowd;
  for (int i = 0; i < 200; ++i) {
    auto& capsule = city.addCollider<CharacterCapsule>(Layer::Characters, city.somewhere(), {});
    crowd.push_back(&capsule.object().add<Walker>());
  }
  for (auto* thing : things) thing->sleep();
  measure("a step with 200 walkers as well", 1.5ms, [&] {
    for (auto* walker : crowd) {
      if (!walker->destination || walker->remainingDistance() < 1) walker->destination = city.somewhere();
    }
    city.scene.frame(0.02);
  });
  const Vector3 square = city.somewhere();
  for (auto* walker : crowd) walker->destination = square;
  measure("a step with all of them crowding into one place", 1.5ms, [&] { city.scene.frame(0.02); });
  measure("1000 rays", 8ms, [&] {
    for (int i = 0; i < 1000; ++i) {
      const auto& from = crowd[i % 200]->object().position();
      city.space.ray(from + Vector3{0, 1, 0}, {std::sin(float(i)), 0, std::cos(float(i))}, 20,
                     ObstacleLayerMask | DestructibleLayerMask);
    }
  });
  measure("1000 spheres", 3ms, [&] {
    for (int i = 0; i < 1000; ++i)
      city.space.inSphere(crowd[i % 200]->object().position(), 3, DestructibleLayerMask);
  });
}
