#include "engine/scene/scene.h"

int main() {
  Clock clock;
  Scene scene(clock);
  scene.frame(1.0 / 30);
}
