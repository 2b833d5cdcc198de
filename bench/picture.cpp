#include "engine/picture/picture.h"

#include <cstdio>
#include <cstdlib>

#include "bench.h"
#include "engine/content/resources.h"
#include "engine/motion/animator.h"
#include "engine/picture/cameras/camera.h"
#include "engine/picture/cameras/camera_rig.h"
#include "engine/picture/cameras/seen_spheres.h"
#include "engine/picture/draw_counter.h"
#include "engine/picture/light/mood_lighting_handler.h"
#include "engine/picture/particles/effect.h"
#include "engine/picture/quality.h"
#include "engine/scene/scene.h"
#include "engine/screens/style.h"
#include "engine/space/collider.h"

namespace {
// A very busy fight: 12 monsters, 60 soldiers, 600 houses and props, and flames.
struct Fight {
  Clock clock;
  Scene scene{clock};
  SeenSpheres cells;
  SceneObject* eye = nullptr;

  Fight() {
    const char* monsters[] = {"Prefabs/Monsters/Dino", "Prefabs/Monsters/Gorilla", "Prefabs/Monsters/Moth",
                              "Prefabs/Monsters/Dragon"};
    const char* props[] = {"flats-far", "hotel-far", "lamp", "tree", "car", "bench", "hydrant", "mailbox"};
    for (int i = 0; i < 12; ++i) addFighter(monsters[i % 4], {float(i % 4) * 6 - 9, 0, float(i / 4) * 7});
    for (int i = 0; i < 60; ++i)
      addFighter("Prefabs/Enemies/soldier_s1_01", {float(i % 10) * 2 - 9, 0, float(i / 10) * 2 - 14});
    for (int i = 0; i < 600; ++i)
      add("City/", props[i % 8], {float(i % 30) * 4 - 58, 0, float(i / 30) * 5 + 8}).add<FreeBody>();
    for (int i = 0; i < 20; ++i) {
      auto& fire = scene.root().addChild("fire", false);
      fire.setPosition({float(i) - 10, 0, 0});
      fire.add<Effect>().name = "frenzy";
      fire.setActive(true);
    }
    scene.root().addChild("light").add<MoodLightingHandler>().now = GetMood("evening");
    eye = &scene.root().addChild("eye");
    auto& camera = eye->add<Camera>();
    eye->add<CameraRig>();
    auto& follow = scene.root().addChild("follow").add<VirtualCamera>();
    follow.follow = follow.lookAt = scene.root().children().front().get();
    follow.offset = {9, 9.6f, -14};
    cells.camera = camera;
    for (int i = 0; i < 3125; ++i)
      cells.spheres.push_back({{float(i % 50) * 5, 2.5f, float(i / 50) * 5}, 3.5f});
  }
  SceneObject& add(const std::string& folder, const char* name, Vector3 at) {
    auto& object = scene.root().addChild(name);
    object.setPosition(at);
    object.add<Model>().file = "Models/" + folder + name;
    return object;
  }
  void addFighter(const char* prefab, Vector3 at) {
    auto& object = *resources().instantiate(prefab, scene.root());
    object.setPosition(at);
    object.layer = Layer::Characters;
    object.add<CharacterCapsule>();
    const auto animator = object.findWithin<Animator>();
    animator->set("CharacterAnimationState", 1);
    animator->set("RunSpeed", 1);
  }
  void frame() {
    scene.frame(1 / 30.0);
    cells.look();
  }
};
}  // namespace

BENCH(Picture) {
  Fight fight;
  measure("a frame without drawing: 12 monsters, 60 soldiers, 600 props", 200us, [&] { fight.frame(); });
  if (!std::getenv("DISPLAY")) return;
  auto& picture = fight.scene.root().add<Picture>(720, 1280, "Bench");
  measure("the same, drawn at 720 x 1280 and read back", 800ms, [&] { picture.drawToPixels(); });
  const DrawStatistics before = drawnSinceFirstCall();
  picture.drawToPixels();
  const DrawStatistics after = drawnSinceFirstCall();
  std::printf("  it takes %d draw calls and %ld triangles, shadows included\n", after.calls - before.calls,
              after.triangles - before.triangles);
  quality().renderScale = 0.5f;
  measure("the same with half the render scale", 500ms, [&] { picture.drawToPixels(); });
  quality().renderScale = 1;
  fight.scene.clear();
  measure("an empty screen", 10ms, [&] { picture.drawToPixels(); });
  loadStyle();
  for (const char* screen : {"Gallery/Fight", "Gallery/Collection"}) {
    SceneObject& shown = *resources().instantiate(screen, fight.scene.root());
    for (int i = 0; i < 3; ++i) fight.scene.frame(1 / 30.0);
    measure(std::string(screen) + " drawn", 150ms, [&] { picture.drawToPixels(); });
    shown.destroyNow();
  }
}
