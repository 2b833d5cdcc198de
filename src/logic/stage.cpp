#include "logic/stage.h"

namespace GameLogic {
Stage& stage() {
  static Stage stage;
  return stage;
}
}  // namespace GameLogic
