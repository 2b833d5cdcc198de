#pragma once

class SceneObject;

// Copies an object with its children and all components that content can name, and adds the copy as the last
// child of `parent`. References inside the original lead to the matching parts of the copy; all others keep
// their targets. created() runs only when the whole copy is complete.
SceneObject& copyObject(const SceneObject& original, SceneObject& parent);
SceneObject& copyObject(const SceneObject& original, SceneObject& parent, bool active);
