#pragma once
#include <string>
#include <string_view>
#include <vector>

class SceneObject;

// Returns the object to which a path leads; null if there is none. The first name can be at any depth below
// `from`, each further one is a direct child.
SceneObject* findByPath(SceneObject& from, std::string_view path);

std::vector<std::string_view> namesBelow(const SceneObject&);

// Returns the path that leads from `top` down to the object, such as "CoinRoot/Icon". For `top` itself,
// returns its name.
std::string pathFrom(const SceneObject* top, const SceneObject&);
