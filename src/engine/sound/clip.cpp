#include "engine/sound/clip.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <fstream>
#include <map>
#include <optional>
#include <sndfile.h>
#include <stdexcept>
#include <string>

#include "engine/content/check.h"
#include "engine/content/damage.h"
#include "engine/content/resources.h"
#include "engine/system/log.h"

namespace {
using File = std::unique_ptr<SNDFILE, int (*)(SNDFILE*)>;

File openSoundFile(const std::filesystem::path& path, SF_INFO& info) {
  File file(sf_open(path.c_str(), SFM_READ, &info), sf_close);
  if (!file) throw std::runtime_error(path.string() + ": " + sf_strerror(nullptr));
  if (info.frames <= 0 || info.channels > 2)
    throw std::runtime_error(path.string() + " is no mono or stereo recording");
  return file;
}

std::filesystem::path fileOf(std::string_view name) {
  return resources().file("Sounds/" + std::string(name), ".ogg");
}
const bool registeredAtStart =
    registerNameCheck("sound", [](std::string_view name) { return !fileOf(name).empty(); });

template <class T>
T numberAt(const std::string& bytes, size_t at) {
  T number{};
  if (at + sizeof(T) <= bytes.size()) std::memcpy(&number, bytes.data() + at, sizeof(T));
  return number;
}

// Reads the format and length of an Ogg Vorbis file faster than the sound library. Returns none for other
// files.
std::optional<Clip> readOggFormatAndLength(const std::filesystem::path& path) {
  constexpr std::streamoff longestPage = 65307;
  std::ifstream in(path, std::ios::binary);
  std::string first(64, 0), last(size_t(longestPage), 0);
  in.read(first.data(), std::streamsize(first.size()));
  const size_t head = 27 + numberAt<uint8_t>(first, 26);
  if (!first.starts_with("OggS") || first.compare(head, 7, "\1vorbis") != 0) return {};
  in.clear();
  in.seekg(std::max<std::streamoff>(0, std::streamoff(std::filesystem::file_size(path)) - longestPage));
  in.read(last.data(), longestPage);
  last.resize(size_t(in.gcount()));
  const size_t page = last.rfind("OggS");
  const auto frames = page == std::string::npos ? 0 : numberAt<int64_t>(last, page + 6);
  const int channels = numberAt<uint8_t>(first, head + 11);
  if (frames <= 0 || channels < 1 || channels > 2) return {};
  return Clip{path, numberAt<int32_t>(first, head + 12), channels, frames};
}

std::optional<Clip> readClipFormat(std::string_view name) {
  const auto path = fileOf(name);
  if (path.empty()) {
    logWarning("there is no such recording in content/Sounds: " + std::string(name));
    return {};
  }
  try {
    if (const auto clip = readOggFormatAndLength(path)) return clip;
    SF_INFO info{};
    openSoundFile(path, info);
    return Clip{path, info.samplerate, info.channels, info.frames};
  } catch (...) {
    logFailure(std::current_exception());
    return {};
  }
}
}  // namespace

const Clip* findClip(std::string_view name) {
  static std::map<std::string, std::optional<Clip>, std::less<>> clips;
  auto known = clips.find(name);
  if (known == clips.end()) known = clips.emplace(name, readClipFormat(name)).first;
  return known->second ? &*known->second : nullptr;
}

ClipReader::ClipReader(const Clip& clip) : m_clip(clip), m_file(nullptr, sf_close) {
  try {
    SF_INFO info{};
    m_file = openSoundFile(clip.file, info);
  } catch (...) {
    logCaughtFileError(clip.file);
  }
}

void ClipReader::seek(double seconds) {
  sf_seek(m_file.get(), std::clamp<int64_t>(std::llround(seconds * m_clip.rate), 0, m_clip.frames), SEEK_SET);
}

std::vector<int16_t> ClipReader::read(int64_t frames) {
  std::vector<int16_t> samples(frames * m_clip.channels);
  samples.resize(sf_readf_short(m_file.get(), samples.data(), frames) * m_clip.channels);
  return samples;
}
