#include "engine/screens/show.h"

#include "engine/content/notation.h"
#include "engine/content/resources.h"
#include "engine/screens/canvas.h"
#include "engine/screens/image.h"
#include "engine/screens/rect.h"
#include "engine/screens/style.h"
#include "engine/screens/text.h"
#include "engine/system/log.h"

namespace {
class Gallery : public Component {
 public:
  explicit Gallery(std::string resource) : m_resource(std::move(resource)) {}
  void firstFrame() override { make(); }
  void update() override {
    m_wait -= clock().unscaledDelta;
    if (m_wait > 0) return;
    m_wait = 0.3;
    if (resources().haveChanged()) make();
  }

 private:
  void make() {
    if (m_shown) m_shown->destroyNow();
    try {
      loadStyle();
      // What is no screen itself is shown on one.
      SceneObject& stage = object().addChild("Gallery");
      m_shown = &stage;
      const Node* lines = resources().lines(m_resource);
      if (!lines) throw std::runtime_error("there is no resource " + m_resource);
      if (!lines->find(Node::Part, "Canvas")) {
        fillParent(stage);
        stage.add<Canvas>();
      }
      resources().instantiate(m_resource, stage);
    } catch (const std::exception& e) {
      logError(e.what());
      tell(e.what());
    }
  }

  void tell(const std::string& problem) {
    if (m_shown) m_shown->destroyNow();
    SceneObject& stage = object().addChild("Problem");
    m_shown = &stage;
    stage.add<Canvas>();
    SceneObject& label = stage.addChild("Text", false);
    fillParent(label);
    label.rect->offsetMin = {60, 60};
    label.rect->offsetMax = {-60, -60};
    auto& text = label.add<Text>();
    text.label = {problem, false};
    text.style = "note";
    text.colour = Colour{1, 1, 1, 1};
    text.wrap = true;
    label.setActive(true);
  }

  std::string m_resource;
  Ref<SceneObject> m_shown;
  double m_wait = 0;
};
}  // namespace

void showResource(Scene& scene, const std::string& resource) {
  Text::showsSamples = true;
  scene.root().addChild("Show").add<Gallery>(resource);
}
