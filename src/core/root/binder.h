#pragma once
#include "core/root/back_key.h"
#include "core/root/event_bus.h"
#include "engine/scene/ref.h"
#include "engine/system/token.h"

class SceneObject;
class TouchInput;

namespace App {
class Context;
class ISplash;
class OfferSystem;
class SocialSystem;

// The state of a video ad. `Triggered`: it has started. `Resumed`, despite its name: the app is paused while
// the ad plays.
ENUM(VideoAdTransitionState, None, Triggered, Resumed)

// Objects of the program that all modules can use. Most of them stay when a hard reset restarts the game.
struct Binder {
  static inline App::EventBus EventBus;
  static inline App::BackKey BackKey;
  static inline Ref<Context> AppContext;
  static inline Ref<SceneObject> PersistentObjectRootTm;  // parent of the objects in pools
  // The parent of objects that a hard reset destroys. Nothing in the game adds any to it yet.
  static inline Ref<SceneObject> DynamicObjectRootTm;
  static inline Ref<TouchInput> Touch;  // reports touches and the back key
  static inline Ref<App::SocialSystem> SocialSystem;
  static inline Ref<App::OfferSystem> OfferSystem;

  static inline bool LoadTestScene = false;  // true: every district is fought in the same test scene
  static inline Ref<ISplash> Splash;  // covers the screen while the game loads; empty once it has faded out
  static inline Switch HardResetRunning;  // on while a hard reset destroys the game's systems and creates new
                                          // ones; the player cannot be saved then
  // Whether a video ad has started, and whether the app is paused for it.
  static inline VideoAdTransitionState VideoAd{};
};
}  // namespace App
