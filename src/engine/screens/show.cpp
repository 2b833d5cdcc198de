#include "engine/screens/show.h"

#include <algorithm>
#include <map>

#include "engine/content/check.h"
#include "engine/content/notation.h"
#include "engine/content/pattern.h"
#include "engine/content/resources.h"
#include "engine/screens/canvas.h"
#include "engine/screens/image.h"
#include "engine/screens/rect.h"
#include "engine/screens/smart_text.h"
#include "engine/screens/style.h"
#include "engine/screens/touch_input.h"
#include "engine/system/log.h"

namespace {
struct SampleText {
  FreeText text, German, Russian, Vietnamese, Thai, Chinese_Simplified;
  WORDS(text)
  FIELDS(text, German, Russian, Vietnamese, Thai, Chinese_Simplified)
};
constexpr std::string_view sampleTexts = "Gallery/Texts";

// What a preview shows around certain resources, for example an empty popup around a popup's content.
struct Surround {
  // Pattern for paths of resources, such as "Prefabs/UI/MenuContents/*". If several rows match a path, the
  // first one counts.
  FreeText resources;
  // Path of the resource that surrounds the previewed one, for example an empty popup.
  FreeText frame;
  WORDS(resources, frame)
  FIELDS(resources, frame)
};
constexpr std::string_view surrounds = "Gallery/Surrounds";
const bool registeredAtStart =
    registerTableToCheck<SampleText>(sampleTexts) && registerTableToCheck<Surround>(surrounds);

// Previews show sample texts in place of those that code writes. Returns their translations into this
// language; the keys are the English samples.
std::map<std::string, std::string> samplesIn(const std::string& language) {
  std::map<std::string, std::string> samples;
  for (auto& row : resources().table<SampleText>(sampleTexts)) {
    eachField(typeOf<SampleText>(), &row, [&](const Field& field) {
      if (field.name == language) samples[row.text] = *static_cast<const FreeText*>(field.at);
    });
  }
  return samples;
}

class Gallery : public Component {
 public:
  Gallery(std::string resource, std::string language)
      : m_resource(std::move(resource)), m_language(std::move(language)) {}
  void firstFrame() override { make(); }
  void update() override {
    m_wait -= clock().unscaledDelta;
    if (m_wait > 0) return;
    m_wait = 0.3;
    if (resources().clearCacheIfFilesChanged()) make();
  }

 private:
  void make() {
    if (m_shown) m_shown->destroyNow();
    try {
      loadStyle();
      SceneObject& stage = object().addChild("Gallery");
      m_shown = &stage;
      const Node* lines = resources().lines(m_resource);
      if (!lines) throw std::runtime_error("there is no " + m_resource + " below content/");
      resources().instantiate(m_resource, createSurroundings(*lines, stage));
      const auto samples = samplesIn(m_language);
      for (auto& label : stage.findAllWithin<SmartText>(true)) {
        const auto sample = samples.find(label->label.text);
        if (sample != samples.end()) label->text = label->label.text = sample->second;
      }
    } catch (const std::exception& e) {
      logError(e.what());
      showProblem(e.what());
    }
  }

  // Creates the surroundings that the table Gallery/Surrounds has for the previewed object. Returns the
  // parent for the previewed object.
  SceneObject& createSurroundings(const Node& lines, SceneObject& stage) {
    SceneObject* frame = nullptr;
    if (resources().has(surrounds)) {
      const auto rows = resources().table<Surround>(surrounds);
      const auto around = std::ranges::find_if(
          rows, [&](auto& row) { return matchPattern(m_resource, row.resources).has_value(); });
      if (around != rows.end()) frame = resources().instantiate(around->frame, stage);
    }
    // The previewed object has its own canvas, so its parent needs none.
    if (lines.find(Node::Part, "Canvas")) return stage;
    SceneObject* body = frame ? frame->findDescendant("Body") : nullptr;
    if (body) return *body;
    fillParent(stage);
    stage.add<Canvas>();
    return stage;
  }

  void showProblem(const std::string& problem) {
    if (m_shown) m_shown->destroyNow();
    SceneObject& stage = object().addChild("Problem");
    m_shown = &stage;
    stage.add<Canvas>();
    SceneObject& label = stage.addChild("Text", false);
    fillParent(label);
    label.rect->offsetMin = {60, 60};
    label.rect->offsetMax = {-60, -60};
    auto& text = label.add<SmartText>();
    text.label = {problem, false};
    text.style = "note";
    text.colour = Colour{1, 1, 1, 1};
    text.wrap = true;
    label.setActive(true);
  }

  std::string m_resource, m_language;
  Ref<SceneObject> m_shown;
  double m_wait = 0;
};
}  // namespace

void previewResource(Scene& scene, const std::string& resource, const std::string& language) {
  SmartText::showsSamples = true;
  scene.root().addChild("Touch").add<TouchInput>();
  scene.root().addChild("Show").add<Gallery>(resource, language);
}
