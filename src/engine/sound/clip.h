#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string_view>
#include <vector>

struct sf_private_tag;

// A recording in content/Sounds. Its format and length are known before it is decoded.
struct Clip {
  std::filesystem::path file;
  int rate = 0, channels = 0;
  int64_t frames = 0;

  double length() const { return double(frames) / rate; }
};

// Returns the recording with this name, such as "tap_1"; null if there is none, or it cannot be read.
const Clip* findClip(std::string_view name);

// Decodes a recording piece by piece. If the file cannot be opened, read() returns no samples.
class ClipReader {
 public:
  explicit ClipReader(const Clip&);
  void seek(double seconds);
  // Returns the next `frames` frames; fewer at the end. A stereo frame has two samples: left, then right.
  std::vector<int16_t> read(int64_t frames);

 private:
  const Clip& m_clip;
  std::unique_ptr<sf_private_tag, int (*)(sf_private_tag*)> m_file;
};
