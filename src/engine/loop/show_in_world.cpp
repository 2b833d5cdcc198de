#include "engine/loop/show_in_world.h"

#include <algorithm>
#include <set>

#include "engine/content/notation.h"
#include "engine/content/resources.h"
#include "engine/loop/trace.h"
#include "engine/motion/model.h"
#include "engine/motion/timed_line.h"
#include "engine/picture/cameras/camera.h"
#include "engine/picture/light/mood_lighting_handler.h"
#include "engine/picture/particles/effect.h"
#include "engine/screens/smart_text.h"
#include "engine/sound/audio_source.h"
#include "engine/space/navigation.h"
#include "engine/system/log.h"

namespace {
constexpr float turnsPerSecond = 0.1f;
constexpr double cueSeconds = 10;

bool hasWorldParts(const Node& lines) {
  static const std::set<std::string_view> parts{"Model", "Effect", "Camera", "WorldSprite"};
  return std::ranges::any_of(lines.items, [](const Node& item) {
    return (item.kind == Node::Part && parts.contains(item.name)) ||
           (item.kind == Node::Line && hasWorldParts(item));
  });
}

class WorldGallery : public Component {
 public:
  explicit WorldGallery(std::string resource) : m_resource(std::move(resource)) {}

  void enabled() override {
    on(cueEvents().sound, &WorldGallery::playCueSound);
    on(cueEvents().effect, &WorldGallery::showCueEffect);
    on(cueEvents().camera, &WorldGallery::traceCameraCue);
  }
  void firstFrame() override { showObject(); }
  void update() override {
    if (m_turns) m_shown->setRotation(Quaternion::euler({0, float(clock().time) * turnsPerSecond * 360, 0}));
    m_wait -= clock().unscaledDelta;
    if (m_wait > 0) return;
    m_wait = 0.3;
    if (resources().clearCacheIfFilesChanged()) showObject();
  }

 private:
  // Creates an object for an animation's sound or effect, because no game system plays these in this preview.
  SceneObject& addCueObject(const Cue& cue, const char* what) {
    trace("Cue", {{"what", what}, {"name", cue.name}, {"who", cue.object ? cue.object->name : ""}});
    SceneObject& place = m_shown->addChild(cue.name, false);
    if (cue.object) place.setWorld(cue.object->world());
    place.destroyAfter(cueSeconds);
    return place;
  }
  void playCueSound(const Cue& cue) {
    SceneObject& place = addCueObject(cue, "sound");
    auto& source = place.add<AudioSource>();
    source.clip = cue.name;
    source.spatialBlend = 1;
    source.minDistance = 12;
    place.setActive(true);
    source.play();
  }
  void showCueEffect(const Cue& cue) {
    SceneObject& place = addCueObject(cue, "effect");
    place.add<Effect>().name = cue.name;
    place.setActive(true);
  }
  void traceCameraCue(const Cue& cue) { trace("Cue", {{"what", "camera"}, {"name", cue.name}}); }

  void showObject() {
    if (m_shown) m_shown->destroyNow();
    if (m_eye) m_eye->destroyNow();
    SceneObject& stage = object().addChild("Gallery");
    m_shown = &stage;
    m_turns = false;
    try {
      resources().instantiate(m_resource, stage);
    } catch (const std::exception& e) {
      return logError(e.what());
    }
    if (stage.findWithin<Walker>()) navigationOf(scene()).rebuildWalkGrid();
    if (!stage.findWithin<MoodLightingHandler>()) stage.add<MoodLightingHandler>().now = GetMood("studio");
    if (!stage.findWithin<Camera>()) addCamera(stage);
  }

  void addCamera(SceneObject& stage) {
    Bounds all;
    for (auto& model : stage.findAllWithin<Model>()) all.include(model->worldBoundsAtRest());
    if (all.empty()) {
      all.include(Vector3{-2, 0, -2});
      all.include(Vector3{2, 4, 2});
    }
    const Vector3 size = all.size();
    SceneObject& eye = object().addChild("Eye");
    m_eye = &eye;
    auto& camera = eye.add<Camera>();
    camera.fieldOfView = 30;
    camera.moveToFill({0.1f, 0.1f, 0.8f, 0.8f}, all.centre(), {std::max(size.x, size.z), size.y},
                      Quaternion::euler({15, 180, 0}));
    m_turns = true;
  }

  std::string m_resource;
  Ref<SceneObject> m_shown, m_eye;
  bool m_turns = false;
  double m_wait = 0;
};
}  // namespace

bool previewInWorld(Scene& scene, const std::string& resource) {
  const Node* lines = resources().lines(resource);
  if (!lines || !hasWorldParts(*lines)) return false;
  SmartText::showsSamples = true;
  scene.root().addChild("Show").add<WorldGallery>(resource);
  return true;
}
