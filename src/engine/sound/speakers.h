#pragma once
#include <chrono>
#include <cstdint>
#include <functional>
#include <future>
#include <memory>
#include <vector>

#include "engine/scene/vector.h"
#include "engine/sound/clip.h"

// How one source sounds in this frame.
struct Heard {
  uint64_t start = 0;  // a different number each time a source begins to play
  const Clip* clip = nullptr;
  double time = 0;  // seconds into the clip
  bool loop = false;
  float pitch = 1, gain = 1;
  Vector3 direction{0, 0, 1};  // from the listener to the sound: x is to the right, y up and z ahead
  int priority = 0;
};

// Plays sounds on the sound device, which can be unplugged and come back.
class Speakers {
 public:
  Speakers();                                   // opens the sound device; without one, nothing is heard
  static std::unique_ptr<Speakers> inMemory();  // plays without a sound device; record() returns the samples
  ~Speakers();

  void play(const std::vector<Heard>&);  // call this in each frame, with all sounds that are to be heard
  void pauseIfSilent();  // pauses the device after some seconds of silence, until something plays
  // Returns the next samples, by turns for left and right. Works only for speakers from inMemory().
  std::vector<float> record(double seconds);
  static constexpr int recordRate = 48000;

 private:
  struct Device;
  struct Voice;
  explicit Speakers(std::unique_ptr<Device>);
  bool retrieveDeviceIfReady();
  bool hasDeviceOrStartSearch();
  // Calls `change` on another thread: if the system's sound service does not answer, it can take half a
  // minute.
  void changeDeviceInBackground(std::function<void(std::unique_ptr<Device>&)> change);
  void close();

  std::unique_ptr<Device> m_device;
  std::future<std::unique_ptr<Device>> m_lent;  // the device, while another thread opens, pauses or closes it
  std::vector<std::unique_ptr<Voice>> m_voices;
  std::chrono::steady_clock::time_point m_nextSearch, m_lastSound;
  const bool m_isInMemory = false;
  bool m_rests = false;
};
