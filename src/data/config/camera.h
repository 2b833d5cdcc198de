#pragma once

// Values for shaking the camera, and for camera modes that only content/Gallery/Cameras shows yet.
//
// The higher a SPEED or SENSITIVITY, the faster the camera reacts.
namespace App::ConfigCamera {
// Meant to shake the camera when a monster leaps among enemies, although the names say CRIT. No effect yet.
constexpr float CRIT_SHAKE_INTENSITY = 5, CRIT_SHAKE_DECAY = 0.5f;

// ---- The camera that follows the monster, and zooms out while it runs
constexpr float CAMERA_FOLLOW_SPEED = 11;
// How fast the camera moves away from a running monster, and how fast it comes back when the monster stands.
constexpr float CAMERA_ZOOM_OUT_SENSITIVITY = 10, CAMERA_ZOOM_IN_SENSITIVITY = 0.3f;
constexpr float CAMERA_ZOOM_MAX_DIST = 130;

// ---- The camera that looks at the monster's target
constexpr float CAMERA_TARGET_ENEMY_FOLLOW_SPEED = 2;

// ---- The camera behind the monster
constexpr float CAMERA_BEHIND_FOLLOW_SPEED = 5, CAMERA_BEHIND_SENSITIVITY = 0.02f;
constexpr float CAMERA_BEHIND_OFFSET_Y = 15, CAMERA_BEHIND_OFFSET_Z = 15;

// ---- The camera that looks at a place in front of the monster
// Despite the name SMOOTHING, the camera follows faster if these numbers are higher.
constexpr float CAMERA_PREDICTIVE_STATIONARY_SMOOTHING = 2, CAMERA_PREDICTIVE_RUN_SMOOTHING = 4;
constexpr float CAMERA_PREDICTIVE_DISTANCE_FACTOR = 1.3f, CAMERA_PREDICTIVE_SENSITIVITY = 0.05f;

// ---- Camera mode Ultimate1: looks at a place in front of the monster, and does not rise when it jumps
constexpr float CAMERA_ULTIMATE1_FOLLOW_SPEED = 15, CAMERA_ULTIMATE1_DISTANCE_FACTOR = 1;
constexpr float CAMERA_ULTIMATE1_STATIONARY_SENSITIVITY = 0.005f,
                CAMERA_ULTIMATE1_RUNNING_SENSITIVITY = 0.015f;
}  // namespace App::ConfigCamera
