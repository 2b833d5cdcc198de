#pragma once
#include <string>
#include <string_view>
#include <vector>

class SceneObject;

// Returns the object at a path such as "CoinRoot/Icon"; null if there is none. CoinRoot can be at any depth
// below `from`.
SceneObject* findByPath(SceneObject& from, std::string_view path);

std::vector<std::string_view> namesBelow(const SceneObject&);

// Returns the path from `top` down to the object, such as "CoinRoot/Icon"; for `top` itself, its name.
std::string pathFrom(const SceneObject* top, const SceneObject&);
