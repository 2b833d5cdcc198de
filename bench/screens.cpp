#include "bench.h"
#include "engine/content/resources.h"
#include "engine/device/screen.h"
#include "engine/formats/utf8.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/letter_sheet.h"
#include "engine/screens/rect.h"
#include "engine/screens/scroll.h"
#include "engine/screens/smart_text.h"
#include "engine/screens/style.h"

namespace {
struct Stage {
  Clock clock;
  Scene scene{clock};
  SceneObject& top;

  explicit Stage(const char* resource) : top(make(resource)) {
    for (int i = 0; i < 3; ++i) scene.frame(1.0 / 30);
    updateCanvases();
  }
  SceneObject& make(const char* resource) {
    static const bool ready = (loadStyle(), true);
    (void)ready;
    return *resources().instantiate(resource, scene.root());
  }
  void updateCanvases() { updateVisibleCanvases(); }
};
}  // namespace

BENCH(Screens) {
  {
    Stage stage("Gallery/Fight");
    Canvas& canvas = *stage.top.findHere<Canvas>();
    const auto label = stage.top.findDescendant("TimerButtonText")->findHere<SmartText>();
    measure("layout of the fight's screen, nothing changed", 20us, [&] { canvas.layOut(); });
    measure("its drawing list, nothing changed", 20us, [&] { canvas.updatedDrawList(); });
    int n = 0;
    measure("layout and drawing list, one label changed", 80us, [&] {
      label->text = std::to_string(++n % 100) + " defenders left";
      canvas.layOut();
      canvas.updatedDrawList();
    });
    measure("layout and drawing list, everything anew", 200us, [&] {
      // Change the screen's height a little: the canvas gets another scale, and all texts must be laid out
      // again.
      screen().height = screen().height == 1920 ? 1900 : 1920;
      canvas.layOut();
      canvas.updatedDrawList();
    });
    screen().height = 1920;
  }
  measure("making the fight's screen from its template", 2ms, [] { Stage stage("Gallery/Fight"); });
  measure("the heaviest popup, from nothing to its drawing list", 3ms,
          [] { Stage stage("Gallery/PopupStack"); });
  {
    Stage stage("Gallery/Collection");
    const auto scroll = stage.top.findWithin<ScrollRect>();
    float to = 0;
    measure("a frame of scrolling through 200 cells", 400us, [&] {
      to = to > scroll->maxOffset().y ? 0 : to + 40;
      scroll->setOffset({0, to});
      stage.scene.frame(1.0 / 30);
      stage.updateCanvases();
    });
  }
  {
    Stage stage("UI/Counter");
    SceneObject& object = stage.scene.root().addChild("Page");
    object.add<Canvas>();
    SceneObject& page = object.addChild("Text");
    fillParent(page);
    auto& text = page.add<SmartText>();
    text.wrap = true;
    uint32_t next = 0x4e00;
    measure("2,000 letters never seen before", 300ms, [&] {
      text.text.clear();
      for (int i = 0; i < 2000; ++i) {
        if (++next > 0x9fa0) next = 0x4e00;
        appendUtf8(text.text, next);
      }
      text.size.pixels = text.size.pixels == 20 ? 21 : 20;
      stage.scene.frame(1.0 / 30);
      stage.updateCanvases();
    });
  }
}
