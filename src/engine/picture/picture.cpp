#include "engine/picture/picture.h"

#include "engine/device/screen.h"
#include "engine/picture/drawing.h"
#include "engine/picture/window.h"

Picture::Picture(int width, int height, const std::string& title)
    : m_window(std::make_unique<Window>(width, height, title)),
      m_drawing(std::make_unique<Drawing>(m_window->handle())) {}

Picture::~Picture() = default;

void Picture::poll() { m_window->poll(); }

void Picture::present() { m_drawing->draw(screen().width, screen().height); }

void Picture::save(const std::filesystem::path& png) {
  Pixels pixels;
  m_drawing->draw(screen().width, screen().height, &pixels);
  writePng(png, pixels);
}
