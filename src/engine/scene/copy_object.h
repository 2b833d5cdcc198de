#pragma once

class SceneObject;

// Another object like this one, with all below it, as the last child of a parent: names, places, switches,
// what content can write into its components, and what these take over besides. References within the
// original lead to the copy's own parts, others where they led before. It is complete before its first
// `created` runs.
SceneObject& copyObject(const SceneObject& original, SceneObject& parent);
SceneObject& copyObject(const SceneObject& original, SceneObject& parent, bool active);
