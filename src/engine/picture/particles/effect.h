#pragma once
#include "engine/picture/particles/particle_system.h"

// An effect of content/Effects/effects.txt: `:Effect explosion`. It has a ParticleSystem below its object for
// each shower.
class Effect : public Component {
 public:
  Name<"effect"> name;
  bool begins = true;  // as soon as its object is there
  RunsOn runsOn = RunsOn::GameTime;

  void play();         // from the start
  void stop();         // throws no more; what lives lives on
  bool alive() const;  // shows anything, or will

  void created() override;
  static bool exists(std::string_view name);

  WORDS(name)
  FIELDS(name, begins, runsOn)
  CALLS(play, stop)
  COMPONENT(Effect)

 private:
  std::vector<Ref<ParticleSystem>> m_systems;
};
