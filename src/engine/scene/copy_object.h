#pragma once

class SceneObject;

// Adds a copy of the object to `parent`, without components that only C++ can add.
SceneObject& copyObject(const SceneObject& original, SceneObject& parent);
SceneObject& copyObject(const SceneObject& original, SceneObject& parent, bool active);
