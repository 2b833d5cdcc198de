#include "engine/sound/speakers.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <dlfcn.h>
#include <map>
#include <thread>

#include "engine/content/resources.h"
#include "engine/system/log.h"

namespace {
constexpr double streamedFrom = 8;  // seconds; clips from this length on are decoded while they play
constexpr double piece = 0.25;      // seconds of a long clip that are decoded at a time
// How many pieces of a long clip are decoded in advance. They last 3 seconds, so only a frame that takes
// longer interrupts the music.
constexpr size_t pieces = 12;
// Seconds. A sound that starts late by more than this skips the part that it has missed.
constexpr double toleratedDelay = 0.05;
// Seconds. When a sound has ended in the game, the speakers may still have to play up to this much of it.
constexpr double lastRest = 0.3;
// Gain of all sounds together. Recordings are quiet, so that several can play at once. With more gain, the
// device would often have to limit the peaks of blows.
constexpr float loudness = 1.7f;
constexpr std::chrono::seconds betweenSearches(3);
constexpr std::chrono::seconds longestSilence(10);  // time without sounds after which the device is paused
constexpr std::chrono::seconds longestFarewell(1);

// Ignores messages of the sound libraries: without a device there are many, and the game logs one itself.
void ignoreMessage(const char*, int, const char*, int, const char*, ...) {}
void silenceLibraries() {
  setenv("ALSOFT_LOGLEVEL", "0", 0);
  using SetHandler = int (*)(decltype(&ignoreMessage));
  if (void* set = dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"))
    reinterpret_cast<SetHandler>(set)(ignoreMessage);
}
}  // namespace

struct Speakers::Device {
  ALCdevice* device;
  ALCcontext* context;
  std::map<const Clip*, ALuint> buffers;  // the samples of clips that are kept in memory as a whole

  Device(ALCdevice* d, ALCcontext* c) : device(d), context(c) {
    alcMakeContextCurrent(context);
    alDistanceModel(AL_NONE);
    alListenerf(AL_GAIN, loudness);
  }
  ~Device() {
    alcMakeContextCurrent(context);
    for (auto& [clip, buffer] : buffers) alDeleteBuffers(1, &buffer);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
  }

  // Makes a sound device ready for use, and returns it. Returns null if there is no device, or it cannot be
  // used.
  static std::unique_ptr<Device> open(ALCdevice* device, const ALCint* attributes) {
    if (ALCcontext* context = device ? alcCreateContext(device, attributes) : nullptr)
      return std::make_unique<Device>(device, context);
    if (device) alcCloseDevice(device);
    return {};
  }
  static std::unique_ptr<Device> open() {
    constexpr ALCint attributes[] = {ALC_HRTF_SOFT, ALC_FALSE, ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
    return open(alcOpenDevice(nullptr), attributes);
  }
  // Returns false once the device has been unplugged, or the computer's sound service has stopped.
  bool isThere() const {
    ALCint isConnected = ALC_TRUE;
    alcGetIntegerv(device, ALC_CONNECTED, 1, &isConnected);
    return isConnected;
  }

  static void fill(ALuint buffer, const Clip& clip, const std::vector<int16_t>& samples) {
    alBufferData(buffer, clip.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 static_cast<ALsizei>(samples.size() * sizeof(int16_t)), clip.rate);
  }
  ALuint bufferOf(const Clip& clip) {
    ALuint& buffer = buffers[&clip];
    if (!buffer) {
      alGenBuffers(1, &buffer);
      fill(buffer, clip, ClipReader(clip).read(clip.frames));
    }
    return buffer;
  }
};

// One clip that plays on the device.
struct Speakers::Voice {
  ALuint source = 0;
  Heard heard;
  // Whether the volume is 0 until the next frame, so that a clip that starts in the middle does not click.
  bool silent;
  bool leaving = false;  // true: this sound was silenced in this frame, and is removed in the next one
  std::unique_ptr<ClipReader> stream;
  // Buffers for pieces of the stream: all of them, and those that can be filled now.
  std::vector<ALuint> all, empty;
  bool hasReadAll = false;  // whether the whole stream has been read

  Voice(Device& device, const Heard& first) : heard(first), silent(first.time > toleratedDelay) {
    alGenSources(1, &source);
    alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
    const double start = silent ? first.time : 0;
    if (first.clip->length() >= streamedFrom) {
      stream = std::make_unique<ClipReader>(*first.clip);
      stream->seek(start);
      all.resize(pieces);
      alGenBuffers(pieces, all.data());
      empty = all;
      decodePieces(2);
    } else {
      alSourcei(source, AL_BUFFER, static_cast<ALint>(device.bufferOf(*first.clip)));
      alSourcei(source, AL_LOOPING, first.loop);
      alSourcef(source, AL_SEC_OFFSET, static_cast<float>(start));
    }
    applyToSource();
    alSourcePlay(source);
  }
  ~Voice() {
    alSourceStop(source);
    alSourcei(source, AL_BUFFER, 0);
    alDeleteSources(1, &source);
    if (!all.empty()) alDeleteBuffers(static_cast<ALsizei>(all.size()), all.data());
  }
  Voice(const Voice&) = delete;

  ALint get(ALenum what) const {
    ALint value = 0;
    alGetSourcei(source, what, &value);
    return value;
  }

  void applyToSource() {
    alSourcef(source, AL_GAIN, silent || leaving ? 0 : std::min(heard.gain, 1.0f));
    alSourcef(source, AL_PITCH, std::max(heard.pitch, 0.001f));
    alSource3f(source, AL_POSITION, heard.direction.x, heard.direction.y, -heard.direction.z);
  }

  void continueAs(const Heard& now) {
    heard = now;
    silent = false;
    applyToSource();
    if (stream) decodePieces(1);
  }

  // Ends the voice's sound. Returns true once the voice can be removed without a click in the speakers.
  bool endWithoutClick() {
    if (leaving || get(AL_SOURCE_STATE) == AL_STOPPED) return true;
    if (!heard.loop && heard.clip->length() - heard.time < lastRest) return false;
    leaving = true;
    applyToSource();
    return false;
  }

  // Decodes at most this many pieces of the clip, and adds them to the source's queue.
  void decodePieces(int most) {
    for (ALint done = get(AL_BUFFERS_PROCESSED); done > 0; --done) {
      alSourceUnqueueBuffers(source, 1, &empty.emplace_back());
    }
    for (; most > 0 && !empty.empty() && !hasReadAll; --most) {
      auto samples = stream->read(std::llround(piece * heard.clip->rate));
      if (samples.empty()) {
        if (!heard.loop) hasReadAll = true;
        stream->seek(0);
        continue;
      }
      Device::fill(empty.back(), *heard.clip, samples);
      alSourceQueueBuffers(source, 1, &empty.back());
      empty.pop_back();
    }
    // OpenAL stops a source that runs out of buffers. Start the source again now that it has new buffers.
    if (get(AL_SOURCE_STATE) == AL_STOPPED && get(AL_BUFFERS_QUEUED) > 0) alSourcePlay(source);
  }
};

Speakers::Speakers(std::unique_ptr<Device> device) : m_device(std::move(device)), m_isInMemory(true) {}
Speakers::Speakers() {
  // With these settings, the sound moves to the headphones when the player plugs them in.
  const auto settings = resources().file("alsoft", ".conf");
  if (!settings.empty()) setenv("ALSOFT_CONF", settings.c_str(), 0);
  silenceLibraries();
  changeDeviceInBackground([](auto& device) {
    device = Device::open();
    if (!device) logInfo("no sound device: the game is silent");
  });
}
Speakers::~Speakers() {
  if (retrieveDeviceIfReady()) close();
  if (m_lent.valid()) m_lent.wait_for(longestFarewell);
}

void Speakers::changeDeviceInBackground(std::function<void(std::unique_ptr<Device>&)> change) {
  std::packaged_task<std::unique_ptr<Device>()> task([change, device = std::move(m_device)]() mutable {
    change(device);
    return std::move(device);
  });
  m_lent = task.get_future();
  std::thread(std::move(task)).detach();
}

bool Speakers::retrieveDeviceIfReady() {
  if (m_lent.valid() && m_lent.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
    m_device = m_lent.get();
  return bool(m_device);
}

void Speakers::close() {
  alcMakeContextCurrent(m_device->context);
  m_voices.clear();
  changeDeviceInBackground([](auto& device) { device.reset(); });
}

// Returns whether a sound device can be used. If not, starts a search for one, at most every 3 seconds.
bool Speakers::hasDeviceOrStartSearch() {
  if (retrieveDeviceIfReady() && m_device->isThere()) return true;
  const auto now = std::chrono::steady_clock::now();
  if (m_device) {
    close();
  } else if (!m_lent.valid() && now >= m_nextSearch) {
    m_nextSearch = now + betweenSearches;
    m_rests = false;
    changeDeviceInBackground([](auto& device) { device = Device::open(); });
  }
  return false;
}

// Pauses the device after 10 seconds of silence, so that it uses no power.
void Speakers::pauseIfSilent() {
  const bool isSilent = std::chrono::steady_clock::now() - m_lastSound >= longestSilence;
  if (m_isInMemory || m_rests || !isSilent || !retrieveDeviceIfReady()) return;
  m_rests = true;
  changeDeviceInBackground([](auto& device) { alcDevicePauseSOFT(device->device); });
}

std::unique_ptr<Speakers> Speakers::inMemory() {
  const ALCint attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                               ALC_STEREO_SOFT,
                               ALC_FORMAT_TYPE_SOFT,
                               ALC_FLOAT_SOFT,
                               ALC_FREQUENCY,
                               recordRate,
                               ALC_HRTF_SOFT,
                               ALC_FALSE,
                               ALC_OUTPUT_LIMITER_SOFT,
                               ALC_TRUE,
                               0};
  return std::unique_ptr<Speakers>(
      new Speakers(Device::open(alcLoopbackOpenDeviceSOFT(nullptr), attributes)));
}

void Speakers::play(const std::vector<Heard>& all) {
  if (!all.empty()) m_lastSound = std::chrono::steady_clock::now();
  if (!hasDeviceOrStartSearch()) return;
  if (m_rests && !all.empty()) {
    m_rests = false;
    return changeDeviceInBackground([](auto& device) { alcDeviceResumeSOFT(device->device); });
  }
  alcMakeContextCurrent(m_device->context);
  std::vector<bool> known(all.size());
  std::erase_if(m_voices, [&](auto& voice) {
    const auto now = std::ranges::find_if(
        all, [&](const Heard& h) { return h.start == voice->heard.start && h.clip == voice->heard.clip; });
    if (now == all.end() || voice->leaving) return voice->endWithoutClick();
    known[now - all.begin()] = true;
    voice->continueAs(*now);
    return false;
  });
  for (size_t i = 0; i < all.size(); ++i) {
    if (!known[i]) m_voices.push_back(std::make_unique<Voice>(*m_device, all[i]));
  }
}

std::vector<float> Speakers::record(double seconds) {
  std::vector<float> samples(std::llround(seconds * recordRate) * 2);
  alcRenderSamplesSOFT(m_device->device, samples.data(), static_cast<ALCsizei>(samples.size() / 2));
  return samples;
}
