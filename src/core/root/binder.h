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

ENUM(VideoAdTransitionState, None, Triggered, Resumed)

// What the root offers to all rooms. It lives as long as the program: a hard reset clears none of it.
struct Binder {
  static inline App::EventBus EventBus;
  static inline App::BackKey BackKey;
  static inline Ref<Context> AppContext;
  static inline Ref<SceneObject> PersistentObjectRootTm;  // what lies in pools
  static inline Ref<SceneObject> DynamicObjectRootTm;  // what the running game makes; a hard reset empties it
  static inline Ref<TouchInput> Touch;                 // also while the game comes up
  static inline Ref<App::SocialSystem> SocialSystem;
  static inline Ref<App::OfferSystem> OfferSystem;

  static inline bool LoadTestScene = false;        // makers fight there in place of the district
  static inline Ref<ISplash> Splash;               // none once it has faded away
  static inline Switch HardResetRunning;           // nobody saves the player meanwhile
  static inline VideoAdTransitionState VideoAd{};  // whoever shows a video ad says Triggered
};
}  // namespace App
