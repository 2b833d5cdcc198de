#pragma once
#include <filesystem>
#include <memory>

#include "engine/scene/component.h"

struct sf_private_tag;

// Writes all sounds of the game to a .wav file, frame by frame, in place of playing them. It needs no sound
// device.
class SoundRecorder : public Component {
 public:
  static constexpr UpdateOrder updateOrder = UpdateOrder::Culling;

  explicit SoundRecorder(const std::filesystem::path&);

 private:
  void created() override;
  void present() override;

  std::unique_ptr<sf_private_tag, int (*)(sf_private_tag*)> m_file;
  double m_owed = 0;  // seconds of sound that still have to be written to the file
};
