#include "logic/dungeon/markers.h"
