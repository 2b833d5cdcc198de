#pragma once

// Values for cameras. Except for the shaking, only the cameras in view/extras/camera_modes.h use them, and
// only content/Gallery/Cameras shows these so far.
//
// The higher a SPEED or SMOOTHING, the faster the camera follows: with 5, it covers 63 % of the distance in a
// fifth of a second. A SENSITIVITY is the weight of the newest frame in a moving average, except for the
// zoom.
namespace App::ConfigCamera {
// ---- Shaking of the camera after the skill Leap. Not seen yet: nothing sets SkillUse::EnemiesAround
constexpr float CRIT_SHAKE_INTENSITY = 5, CRIT_SHAKE_DECAY = 0.5f;

// ---- The camera that moves away from the monster while it runs (ZoomInOut)
constexpr float CAMERA_FOLLOW_SPEED = 11;
constexpr float CAMERA_ZOOM_OUT_SENSITIVITY = 10, CAMERA_ZOOM_IN_SENSITIVITY = 0.3f;
constexpr float CAMERA_ZOOM_MAX_DIST = 130;

// ---- The camera that looks at the monster's target
constexpr float CAMERA_TARGET_ENEMY_FOLLOW_SPEED = 2;

// ---- The camera behind the monster
constexpr float CAMERA_BEHIND_FOLLOW_SPEED = 5, CAMERA_BEHIND_SENSITIVITY = 0.02f;
constexpr float CAMERA_BEHIND_OFFSET_Y = 15, CAMERA_BEHIND_OFFSET_Z = 15;

// ---- The camera that looks at a place in front of the monster
constexpr float CAMERA_PREDICTIVE_STATIONARY_SMOOTHING = 2, CAMERA_PREDICTIVE_RUN_SMOOTHING = 4;
constexpr float CAMERA_PREDICTIVE_DISTANCE_FACTOR = 1.3f, CAMERA_PREDICTIVE_SENSITIVITY = 0.05f;

// ---- The camera for the monster's strongest skill
constexpr float CAMERA_ULTIMATE1_FOLLOW_SPEED = 15, CAMERA_ULTIMATE1_DISTANCE_FACTOR = 1;
constexpr float CAMERA_ULTIMATE1_STATIONARY_SENSITIVITY = 0.005f,
                CAMERA_ULTIMATE1_RUNNING_SENSITIVITY = 0.015f;
}  // namespace App::ConfigCamera
