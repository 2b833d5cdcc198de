#include "engine/sound/sound_recorder.h"

#include <cmath>
#include <sndfile.h>
#include <stdexcept>

#include "engine/scene/scene.h"
#include "engine/sound/sound_player.h"

SoundRecorder::SoundRecorder(const std::filesystem::path& path) : m_file(nullptr, sf_close) {
  SF_INFO info{};
  info.samplerate = Speakers::recordRate;
  info.channels = 2;
  info.format = SF_FORMAT_WAV | SF_FORMAT_PCM_16;
  m_file.reset(sf_open(path.c_str(), SFM_WRITE, &info));
  if (!m_file) throw std::runtime_error(path.string() + ": " + sf_strerror(nullptr));
  sf_command(m_file.get(), SFC_SET_CLIPPING, nullptr, SF_TRUE);
}

void SoundRecorder::created() { soundPlayerOf(scene()).speakers = Speakers::inMemory(); }

void SoundRecorder::present() {
  m_owed += clock().unscaledDelta;
  const auto samples = soundPlayerOf(scene()).speakers->record(m_owed);
  m_owed -= double(samples.size() / 2) / Speakers::recordRate;
  sf_writef_float(m_file.get(), samples.data(), sf_count_t(samples.size() / 2));
}
