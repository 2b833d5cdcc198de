#include "engine/device/application.h"
#include "engine/device/input.h"
#include "engine/device/screen.h"

Screen& screen() {
  static Screen screen;
  return screen;
}

Input& input() {
  static Input input;
  return input;
}

Application& application() {
  static Application application;
  return application;
}

void Application::quit(int code) {
  ends = true;
  exitCode = code;
}
