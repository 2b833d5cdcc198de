#pragma once
#include <string>
#include <vector>

#include "engine/motion/timeline.h"
#include "engine/scene/routine.h"
#include "engine/scene/vector.h"
#include "engine/system/token.h"
#include "player/characters/fighter.h"

namespace PlayerView {
// A short scene from a template in Prefabs/VFX/Timelines.
class BasicTimelineController {
 public:
  // `size` scales the whole scene, so that it also fits large characters.
  BasicTimelineController(std::string_view name, Vector3 at, Quaternion facing = {}, float size = 1);
  ~BasicTimelineController();
  BasicTimelineController(const BasicTimelineController&) = delete;

  // Hides all characters and damage numbers of the fight. Call it before SetCharacter(), which shows its
  // character again.
  void hideAllCharacters();
  // Shows the character in this role. Until the cutscene is destroyed, nothing else moves the character.
  void SetCharacter(const std::string& role, GameLogic::Fighter);
  // Returns the object of the cutscene's template that has this name; null if there is none.
  const SceneObject* place(std::string_view name) const;
  LineEvent& timedLineEvents() const { return m_timeline->timedLineEvents; }
  void Prepare() const { m_timeline->showFirstFrame(); }  // shows the first frame, without playing
  Wait play() const;  // plays the cutscene; the returned Wait lasts until its end

 private:
  Ref<SceneObject> m_stage;
  Ref<Timeline> m_timeline;
  std::vector<Token> m_holds;
};
}  // namespace PlayerView
