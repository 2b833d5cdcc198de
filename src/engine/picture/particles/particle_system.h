#pragma once
#include <vector>

#include "engine/picture/particles/range.h"
#include "engine/scene/colour.h"
#include "engine/scene/listed.h"

struct Particle {
  Vector3 position, velocity;  // in the world, or for `attached` ones in the object's space
  float age = 0, life = 1;     // seconds
  float size = 1;              // when it was born; `grow` changes it with age
  float turn = 0, spin = 0;    // degrees, and degrees a second
  Colour colour;
};

// Throws up things that live for a moment: smoke, sparks, confetti. They live and die the same when nobody
// draws them, because an effect goes back to its pool only when its last particle has died.
class ParticleSystem : public Listed<ParticleSystem> {
 public:
  // ---- what it throws
  ResourcePath shape;  // a model; none: soft round spots
  bool glows = false;  // spots that add their light to what is behind them
  Range life = 1, size = 1, speed = 1, turn = Range{0, 360}, spin;
  Colour colour;
  std::vector<float> grow{1};   // size over a life, from birth to death
  std::vector<float> fade{1};   // opacity over a life; shapes are solid and shrink instead
  float gravity = 0, drag = 0;  // units a second squared; the share of speed lost in a second
  // ---- where and when
  float rate = 10;                // a second
  int burst = 0;                  // at once when it starts, and each time it loops
  int most = 100;                 // alive at the same time
  float duration = 1, delay = 0;  // seconds in which it throws
  bool loops = false;
  bool begins = true;     // as soon as its object is there
  Vector3 area;           // born within this much of its middle, in its own space
  float spread = 20;      // degrees from its forward direction; 180: all around
  bool attached = false;  // particles move with the object
  bool realTime = false;  // goes on while the game is paused

  void play();
  void stop();                                         // throws no more; what lives lives on
  void clear();                                        // nothing lives
  void advance(double seconds, bool restart = false);  // by hand, also while it is stopped
  bool playing() const { return m_playing; }
  bool alive() const { return m_playing || !particles.empty(); }
  bool emits = true;  // off, it plays without throwing anything

  std::vector<Particle> particles;  // free to change
  float sizeOf(const Particle&) const;
  float opacityOf(const Particle&) const;

  void enabled() override;
  void update() override;

  WORDS(shape)
  FIELDS(shape, glows, life, size, speed, turn, spin, colour, grow, fade, gravity, drag, rate, burst, most,
         duration, delay, loops, begins, area, spread, attached, realTime)
  CALLS(play, stop, clear)
  COMPONENT(ParticleSystem)

 private:
  void step(double seconds);
  void emit(double seconds);
  void addOne(double age);
  float chance();

  bool m_playing = false;
  double m_time = 0;  // since it began or last looped
  double m_owed = 0;  // particles, not yet whole
  uint32_t m_random = 1;
};
