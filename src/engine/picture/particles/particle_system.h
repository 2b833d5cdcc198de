#pragma once
#include <string>
#include <vector>

#include "engine/motion/runs_on.h"
#include "engine/picture/particles/shower.h"
#include "engine/scene/listed.h"

struct Particle {
  Vector3 position, velocity;  // in the world; of those that follow, in the object's space
  Quaternion rotation;         // the object's at its birth; of those that follow, none
  Vector3 axis{0, 1, 0};       // tumbles round it
  float age = 0, life = 1;     // seconds
  float size = 1;              // when it was born; it grows and shrinks from there
  float turn = 0, spin = 0;    // degrees, and degrees a second
  Colour colour;               // its opacity is a size too: toys are solid
};

// Throws toy shapes that live for a moment. They live and die the same when nobody draws them, because an
// effect goes back to its pool only when its last particle has died.
class ParticleSystem : public Listed<ParticleSystem> {
 public:
  Shower shower;       // free to change while it plays
  bool loops = false;  // throws until it is stopped
  bool emits = true;   // off, it plays without throwing anything
  bool begins = true;  // as soon as its object is there
  RunsOn runsOn = RunsOn::GameTime;
  int most = 400;  // alive at the same time

  void play();
  void stop();                                         // throws no more; what lives lives on
  void clear();                                        // nothing lives
  void advance(double seconds, bool restart = false);  // by hand, also while it is stopped
  bool playing() const { return m_playing; }
  bool alive() const { return m_playing || !particles.empty(); }

  std::vector<Particle> particles;  // free to change
  std::string shape() const;        // the model that it throws
  float sizeOf(const Particle&) const;
  Colour colourOf(const Particle&) const;

  void enabled() override;
  void update() override;

  FIELDS(shower, loops, begins, runsOn, most)
  CALLS(play, stop, clear)
  COMPONENT(ParticleSystem)

 private:
  void step(double seconds);
  void emit(double seconds);
  void land(Particle&) const;
  void addOne(double age);
  float chance();
  Vector3 direction(Vector3 way, float spread);

  bool m_playing = false;
  double m_time = 0;  // since it began or began again
  double m_owed = 0;  // particles, not yet whole
  uint32_t m_random = 1;
};
