#include "engine/motion/model.h"

#include <future>
#include <map>
#include <stdexcept>
#include <utility>

#include "engine/content/damage.h"
#include "engine/content/resources.h"
#include "engine/system/other_threads.h"

DEFINE_COMPONENT(Model)

namespace {
using SharedFile = std::shared_ptr<const ModelFile>;

struct KnownFile {
  std::weak_ptr<const ModelFile> file;
  std::future<SharedFile> coming;  // the model that preloadModel() loads, until sharedModel() takes it
};
KnownFile& known(const std::string& resource) {
  static std::map<std::string, KnownFile> files;
  static unsigned changes = 0;
  if (std::exchange(changes, resources().changeCount()) != resources().changeCount())
    files.clear();  // content files have changed while the game runs: load all models again
  return files[resource];
}
}  // namespace

SharedFile loadUnsharedModel(const std::string& resource) {
  try {
    const auto path = resources().file(resource, ".glb");
    if (path.empty()) throw std::runtime_error("there is no model " + resource);
    return std::make_shared<const ModelFile>(path);
  } catch (...) {
    logCaughtFileError(resource);
    // Return an empty model: a missing or damaged file must not stop the fight.
    return std::make_shared<const ModelFile>();
  }
}

SharedFile sharedModel(const std::string& resource) {
  auto& [known, coming] = ::known(resource);
  if (auto file = known.lock()) return file;
  const SharedFile file = coming.valid() ? coming.get() : loadUnsharedModel(resource);
  known = file;
  return file;
}

void preloadModel(const std::string& resource) {
  auto& [known, coming] = ::known(resource);
  if (known.expired() && !coming.valid())
    coming = onAnotherThread([resource] { return loadUnsharedModel(resource); });
}

void Model::created() {
  if (!wears.empty()) material = sharedMaterial(wears);
}

const ModelFile* Model::data() {
  if (m_loaded == file) return m_data.get();
  m_loaded = file;
  m_data = sharedModel(file);
  if (m_data->parts.empty()) m_data = nullptr;
  return m_data.get();
}

Bounds Model::worldBoundsAtRest() {
  const ModelFile* model = data();
  return model ? model->bounds.placed(object().world()) : Bounds{};
}

const Pose& Model::pose() {
  const ModelFile* model = data();
  if (model != m_posedModel || playing != m_posed) {
    m_posedModel = model;
    m_posed = playing;
    m_pose = model ? model->restPose() : Pose{};
    for (auto& [clip, time, weight] : playing) {
      if (model && size_t(clip) < model->clips.size())
        model->blendInClip(m_pose, model->clips[size_t(clip)], time, weight);
    }
    if (model && model->head >= 0) m_headInClips = m_pose[size_t(model->head)].rotation;
  }
  if (model) {
    if (model->head >= 0) m_pose[size_t(model->head)].rotation = headTurn * m_headInClips;
    for (int eye : model->eyes) m_pose[size_t(eye)].rotation = gaze;
  }
  return m_pose;
}

Placement Model::worldPlacementOfBone(std::string_view name) {
  const int part = data() ? data()->part(name) : -1;
  return part < 0 ? object().world() : data()->placementOfPart(pose(), part).combinedWith(object().world());
}
