#pragma once
#include <string>
#include <string_view>
#include <vector>

class SceneObject;

// The object that a path names: its first name at any depth below, the nearest first, the others child by
// child. '.' is the object itself, '..' its parent. None if there is no such object.
SceneObject* findByPath(SceneObject& from, std::string_view path);

std::vector<std::string_view> namesBelow(const SceneObject&);

// "CoinRoot/Icon": the names that lead down to an object; its own name if it is the top.
std::string pathFrom(const SceneObject* top, const SceneObject&);
