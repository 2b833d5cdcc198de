#pragma once
#include "engine/system/token.h"
