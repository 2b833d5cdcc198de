#pragma once
#include <string>
#include <vector>

#include "engine/motion/runs_on.h"
#include "engine/picture/particles/shower.h"
#include "engine/scene/listed.h"

struct Particle {
  // Position in the world, and velocity in metres per second. With Shower::follow, both are relative to the
  // system's object.
  Vector3 position, velocity;
  // Rotation of the particle system's object when the particle was made. No rotation if Shower::follow is
  // set.
  Quaternion rotation;
  Vector3 axis{0, 1, 0};    // the axis around which the particle tumbles
  float age = 0, life = 1;  // seconds since the particle was made, and seconds that it lives in all
  // Scale of the particle's model. sizeOf() also takes the particle's age and opacity into account.
  float size = 1;
  // Degrees by which the particle is turned now, and degrees that it turns per second.
  float turn = 0, spin = 0;
  // A lower opacity makes the particle smaller, not transparent, so that it always looks like a solid toy.
  Colour colour;
};

// Emits small, short-lived models. Runs even if nothing is drawn, because other code waits until an effect
// has ended.
class ParticleSystem : public Listed<ParticleSystem> {
 public:
  Shower shower;       // how particles are emitted and fly; can be changed at any time
  bool loops = false;  // whether it starts again at its end, until stop() is called
  bool emits = true;   // false: it plays, but emits no particles; only tests set this
  bool begins = true;  // whether play() is called each time that the particle system is enabled
  RunsOn runsOn = RunsOn::GameTime;
  int most = 400;  // the most particles at the same time

  void play();
  void stop();   // emits no more particles; existing ones live on
  void clear();  // removes all particles
  // Advances the particles by this time, even after stop(). `restart`: first starts from the beginning.
  void advance(double seconds, bool restart = false);
  bool playing() const { return m_playing; }
  bool alive() const { return m_playing || !particles.empty(); }

  std::vector<Particle> particles;    // the particles that live now; other code may change them
  std::string particleModel() const;  // the resource name of the model that each particle shows
  float sizeOf(const Particle&) const;
  Colour colourOf(const Particle&) const;
  // Returns the opacity of a particle without a model, from 0 to 1. Particles that are models do not fade.
  float opacityOf(const Particle&) const;

  void enabled() override;
  void update() override;

  FIELDS(shower, loops, begins, runsOn, most)
  CALLS(play, stop, clear)
  COMPONENT(ParticleSystem)

 private:
  void step(double seconds);
  void advanceEmission(double seconds);
  void bounceOffGround(Particle&) const;
  void emitParticle(double age);
  float randomShare();
  Vector3 randomDirection(Vector3 way, float spread);

  bool m_playing = false;
  // Seconds since emission began or was repeated. Below 0: the first particle is still delayed.
  double m_time = 0;
  double m_owed = 0;  // fraction of a particle that is due, but not emitted yet
  uint32_t m_random = 1;
};
