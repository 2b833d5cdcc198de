#pragma once
#include <chrono>
#include <cstdint>
#include <functional>
#include <future>
#include <memory>
#include <vector>

#include "engine/scene/vector.h"
#include "engine/sound/clip.h"

// How one source is to be heard during this frame.
struct Heard {
  uint64_t start = 0;  // the same number as long as it plays on
  const Clip* clip = nullptr;
  double time = 0;  // seconds into the clip
  bool loop = false;
  float pitch = 1, gain = 1;
  Vector3 direction{0, 0, 1};  // right, up, ahead
  int priority = 0;
};

// The sound device, which may go and come back. What starts in the middle or ends early is faded, so that
// nothing clicks. Whoever opens, wakes or closes it may wait for the system's sound for half a minute:
// another thread does, and no frame.
class Speakers {
 public:
  Speakers();                                   // silent as long as this machine has no sound
  static std::unique_ptr<Speakers> inMemory();  // for record()
  ~Speakers();

  void play(const std::vector<Heard>&);       // all that sounds now; the rest falls silent
  void rest();                                // after some seconds of silence, until something sounds
  std::vector<float> record(double seconds);  // left and right in turns
  static constexpr int recordRate = 48000;

 private:
  struct Device;
  struct Voice;
  explicit Speakers(std::unique_ptr<Device>);
  bool isHere();
  bool hasDevice();
  void lend(std::function<void(std::unique_ptr<Device>&)> change);
  void close();

  std::unique_ptr<Device> m_device;
  std::future<std::unique_ptr<Device>> m_lent;  // to the thread that changes it
  std::vector<std::unique_ptr<Voice>> m_voices;
  std::chrono::steady_clock::time_point m_nextSearch, m_lastSound;
  const bool m_isInMemory = false;
  bool m_rests = false;
};
