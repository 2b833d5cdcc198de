#pragma once

class SceneObject;

// Adds a copy of an object and its children to `parent`. Copies only components that content/ can use.
SceneObject& copyObject(const SceneObject& original, SceneObject& parent);
SceneObject& copyObject(const SceneObject& original, SceneObject& parent, bool active);
