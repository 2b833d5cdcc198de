#pragma once
#include <string>
#include <vector>

#include "engine/motion/timeline.h"
#include "engine/scene/routine.h"
#include "engine/scene/vector.h"
#include "engine/system/token.h"
#include "logic/characters/fighter.h"

namespace PlayerView {
// A short scene with cameras of its own, from a template in Prefabs/VFX/Timelines. The game's characters play
// in it, and as long as it lasts only the scene moves them. With it go its objects, and everybody is free.
class Cutscene {
 public:
  // The larger whom it is about, the larger is all of it.
  Cutscene(std::string_view name, Vector3 at, Quaternion facing = {}, float size = 1);
  ~Cutscene();
  Cutscene(const Cutscene&) = delete;

  void hideOthers();  // nobody else of the fight is seen: before anybody is cast
  void cast(const std::string& role, GameLogic::Fighter);
  const SceneObject* place(std::string_view name) const;  // where the template has one; else none
  LineEvent& news() const { return m_timeline->news; }
  void Prepare() const { m_timeline->showFirstFrame(); }  // its first frame, without playing
  Wait play() const;                                      // to its end

 private:
  Ref<SceneObject> m_stage;
  Ref<Timeline> m_timeline;
  std::vector<Token> m_holds;
};
}  // namespace PlayerView
