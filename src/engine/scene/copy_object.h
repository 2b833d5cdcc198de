#pragma once

class SceneObject;

// Adds a copy of an object and its children to `parent`, with all components that content can name.
// References between them lead to the copied ones.
SceneObject& copyObject(const SceneObject& original, SceneObject& parent);
SceneObject& copyObject(const SceneObject& original, SceneObject& parent, bool active);
