#pragma once

// How the cameras of the fight follow. Speeds are shares of the way per second, weights those of the newest
// frame in an average.
namespace App::ConfigCamera {
// When a leap lands among defenders
constexpr float CRIT_SHAKE_INTENSITY = 5, CRIT_SHAKE_DECAY = 0.5f;

// Backing off from whoever runs
constexpr float CAMERA_FOLLOW_SPEED = 11;
constexpr float CAMERA_ZOOM_OUT_SENSITIVITY = 10, CAMERA_ZOOM_IN_SENSITIVITY = 0.3f;
constexpr float CAMERA_ZOOM_MAX_DIST = 130;

// Turned to the target
constexpr float CAMERA_TARGET_ENEMY_FOLLOW_SPEED = 2;

// Behind the monster
constexpr float CAMERA_BEHIND_FOLLOW_SPEED = 5, CAMERA_BEHIND_SENSITIVITY = 0.02f;
constexpr float CAMERA_BEHIND_OFFSET_Y = 15, CAMERA_BEHIND_OFFSET_Z = 15;

// Ahead of where it looks
constexpr float CAMERA_PREDICTIVE_STATIONARY_SMOOTHING = 2, CAMERA_PREDICTIVE_RUN_SMOOTHING = 4;
constexpr float CAMERA_PREDICTIVE_DISTANCE_FACTOR = 1.3f, CAMERA_PREDICTIVE_SENSITIVITY = 0.05f;

// During its strongest skill
constexpr float CAMERA_ULTIMATE1_FOLLOW_SPEED = 15, CAMERA_ULTIMATE1_DISTANCE_FACTOR = 1;
constexpr float CAMERA_ULTIMATE1_STATIONARY_SENSITIVITY = 0.005f,
                CAMERA_ULTIMATE1_RUNNING_SENSITIVITY = 0.015f;
}  // namespace App::ConfigCamera
