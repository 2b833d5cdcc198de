#pragma once

class SceneObject;

// Adds a copy of an object and its children to `parent`. Components without DEFINE_COMPONENT are left out.
SceneObject& copyObject(const SceneObject& original, SceneObject& parent);
SceneObject& copyObject(const SceneObject& original, SceneObject& parent, bool active);
