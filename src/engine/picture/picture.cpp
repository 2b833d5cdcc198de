#include "engine/picture/picture.h"

#include "engine/device/screen.h"
#include "engine/picture/daylight.h"
#include "engine/picture/eyes.h"
#include "engine/picture/figures.h"
#include "engine/picture/quality.h"
#include "engine/picture/window.h"

// In the order in which they are made; the library's engine goes last.
struct Picture::Parts {
  Window window;
  Drawing drawing{window.handle()};
  Daylight daylight{drawing};
  Figures figures{drawing};
  Eyes eyes{drawing};

  Parts(int width, int height, const std::string& title) : window(width, height, title) {}

  void draw(Pixels* into) {
    static const Surroundings plain;
    const Surroundings& light = Surroundings::all().empty() ? plain : *Surroundings::all().back();
    daylight.show(light.now, light.sunShines, quality().shadows);
    figures.show(light.now, eyes.seenBy(), quality().shadows);

    std::vector<filament::View*> views;
    const auto& cameras = Camera::inOrder();
    for (size_t i = 0; i < std::min(cameras.size(), Eyes::most); ++i) {
      views.push_back(&eyes.open(i, *cameras[i], screen().width, screen().height));
      daylight.fill(*views.back(), light.now, light.fogged);
    }
    drawing.draw(screen().width, screen().height, views, into);
  }
};

Picture::Picture(int width, int height, const std::string& title)
    : m_parts(std::make_unique<Parts>(width, height, title)) {}

Picture::~Picture() = default;

void Picture::poll() { m_parts->window.poll(); }

void Picture::present() { m_parts->draw(nullptr); }

void Picture::save(const std::filesystem::path& png) {
  Pixels pixels;
  m_parts->draw(&pixels);
  writePng(png, pixels);
}
