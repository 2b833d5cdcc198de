#pragma once

class SceneObject;

// Another object like this one, with all below it, as the last child of a parent: names, places, switches,
// and what content can write into its components. References within the original lead to the copy's own
// parts, others where they led before. It is complete before its first `created` runs.
SceneObject& copyObject(const SceneObject& original, SceneObject& parent);
