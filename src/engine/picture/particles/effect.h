#pragma once
#include "engine/picture/particles/particle_system.h"

// Shows one of the effects in content/Effects/effects.txt, such as an explosion. Child objects emit the
// particles.
class Effect : public Component {
 public:
  Name<"effect"> name;
  bool begins = true;  // whether the effect starts whenever its object becomes active
  RunsOn runsOn = RunsOn::GameTime;

  void play();         // starts from the beginning
  void stop();         // emits no more particles; existing ones live on
  bool alive() const;  // whether there are particles, or more will come

  void created() override;
  static bool exists(std::string_view name);

  WORDS(name)
  FIELDS(name, begins, runsOn)
  CALLS(play, stop)
  COMPONENT(Effect)

 private:
  std::vector<Ref<ParticleSystem>> m_systems;
};
