#pragma once

// Whether this program is the first one in the home folder that asks for this lock. It is held until the
// program ends, however that happens.
bool lockHome(const char* name);
