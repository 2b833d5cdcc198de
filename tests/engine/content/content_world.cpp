#include "content_world.h"

DEFINE_COMPONENT(TestPlate)
DEFINE_COMPONENT(TestWords)
DEFINE_COMPONENT(TestKnob)
DEFINE_COMPONENT(TestPopup)
