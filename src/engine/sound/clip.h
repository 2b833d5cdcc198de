#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <string_view>
#include <vector>

struct sf_private_tag;

// A recording below content/Sounds. What it is like is known before anybody hears it.
struct Clip {
  std::filesystem::path file;
  int rate = 0, channels = 0;
  int64_t frames = 0;

  double length() const { return double(frames) / rate; }
};

// By name: "tap_1". None, and a line in the log, if there is no such recording or it cannot be read.
const Clip* findClip(std::string_view name);

// Decodes a recording piece by piece; a damaged one is empty.
class ClipReader {
 public:
  explicit ClipReader(const Clip&);
  void seek(double seconds);
  std::vector<int16_t> read(int64_t frames);  // fewer at the end; channels in turns

 private:
  const Clip& m_clip;
  std::unique_ptr<sf_private_tag, int (*)(sf_private_tag*)> m_file;
};
