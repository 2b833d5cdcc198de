#include "platform/device/performance.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <fstream>
#include <regex>
#include <thread>
#include <unistd.h>
#include <vector>

#include "engine/content/check.h"
#include "engine/content/resources.h"
#include "engine/device/screen.h"
#include "engine/picture/quality.h"
#include "engine/system/log.h"
#include "engine/system/preferences.h"

namespace platform {
namespace {
constexpr auto QUALITY_OVERRIDE_PREFKEY = "UserQualityLevel";
constexpr auto DEVICE_TIER_DATA_PATH = "Data/ConfigObjects/GraphicsDeviceTiers",
               RENDER_PIPELINE_SETTINGS_PATH = "Data/ConfigObjects/ZQTRenderPipelineSettings";

struct GraphicsDevice {
  FreeText m_gpuMake, m_gpuModel, m_gpuModelRegex;
  WORDS(m_gpuMake, m_gpuModel)
  FIELDS(m_gpuMake, m_gpuModel, m_gpuModelRegex)
};
struct GraphicsDeviceTier {
  int m_score = 0;
  std::vector<GraphicsDevice> m_graphicsDevices;
  WORDS(m_score)
  LINES(m_graphicsDevices)
  FIELDS(m_score, m_graphicsDevices)
};
struct PipelineAsset : Quality {
  PerformanceLevel level{};
  WORDS(level)
  FIELDS_OF(Quality, level)
};
const bool registeredAtStart = registerTableToCheck<GraphicsDeviceTier>(DEVICE_TIER_DATA_PATH) &&
                               registerTableToCheck<PipelineAsset>(RENDER_PIPELINE_SETTINGS_PATH);

std::string lower(std::string text) {
  std::ranges::transform(text, text.begin(), [](unsigned char c) { return char(std::tolower(c)); });
  return text;
}

// Whether `device` describes the graphics chip with the name `chip`.
bool describesChip(const GraphicsDevice& device, const std::string& chip) {
  std::string rest = lower(chip);
  const size_t make = rest.find(lower(device.m_gpuMake));
  if (device.m_gpuMake.empty() || make == std::string::npos) return false;
  rest.erase(make, device.m_gpuMake.size());
  if (!device.m_gpuModelRegex.empty())
    return std::regex_search(rest, std::regex(std::string(device.m_gpuModelRegex), std::regex::icase));
  return !device.m_gpuModel.empty() && rest.find(lower(device.m_gpuModel)) != std::string::npos;
}

template <class T>
T readFrom(const char* file, T missing) {
  T value = missing;
  std::ifstream(file) >> value;
  return value;
}

struct ResolutionScaleConfig {
  float MaxDPI, MinDPI, MaxScaleFactor, MaxScaleFactorLowMemory;
};
constexpr ResolutionScaleConfig SCALE_CONFIGS[] = {
    {260, 140, 0.5f, 0.5f}, {330, 200, 0.75f, 0.75f}, {400, 200, 1, 0.75f}};
}  // namespace

DeviceHardware readDeviceHardware() {
  constexpr int kilohertz = 1000, average = 2000;
  return {
      .cores = int(std::thread::hardware_concurrency()),
      .megahertz =
          readFrom("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq", average * kilohertz) / kilohertz,
      .megabytes = int(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGESIZE) / 1024),
      .graphics = ""};
}

Slowness DeviceHardware::GraphicsPerformanceScore() const {
  int score = 0;
  for (auto& tier : resources().table<GraphicsDeviceTier>(DEVICE_TIER_DATA_PATH)) {
    if (std::ranges::any_of(tier.m_graphicsDevices,
                            [this](auto& device) { return describesChip(device, graphics); }))
      score = tier.m_score;
  }
  return score;
}

Slowness DeviceHardware::DevicePerformanceScore() const {
  const int processors = cores >= 4 ? 1 : cores == 2 ? 2 : 4;
  const float slowness = std::clamp(1 - float(megahertz - 1000) / 600, 0.f, 1.f);
  const int pace = megahertz >= 2000 ? 0 : megahertz >= 1600 ? 1 : int(2 + 2 * slowness);
  const int memory = megabytes < 1536 ? 3 : megabytes < 2560 ? 1 : 0;
  return processors + pace + memory + GraphicsPerformanceScore();
}

PerformanceLevel DeviceHardware::AssessPerformanceLevel() const {
  using enum PerformanceLevel;
  const int score = DevicePerformanceScore();
  return score == 1 || score == 2 ? High : score >= 3 && score <= 5 ? Medium : Low;
}

void PerformanceManager::Init() {
  const int chosen = preferences().get(QUALITY_OVERRIDE_PREFKEY, -1);
  // Another version of the game may have stored a level that this version does not know.
  const bool isKnown = chosen >= int(PerformanceLevel::Low) && chosen <= int(PerformanceLevel::High);
  m_level = isKnown ? PerformanceLevel(chosen) : device.AssessPerformanceLevel();
  if (LowMemoryMode()) logInfo("the game runs in low memory mode");
  applyQuality();
}

void PerformanceManager::OverridePerformanceLevel(PerformanceLevel level) {
  m_level = level;
  applyQuality();
  preferences().set(QUALITY_OVERRIDE_PREFKEY, int(level));
}

void PerformanceManager::applyQuality() const {
  for (auto& asset : resources().table<PipelineAsset>(RENDER_PIPELINE_SETTINGS_PATH)) {
    if (asset.level == m_level) quality() = asset;
  }
  quality().renderScale = renderScale(m_level, LowMemoryMode(), screen().dpi);
}

float renderScale(PerformanceLevel level, bool isLowMemory, float dpi) {
  const ResolutionScaleConfig& row = SCALE_CONFIGS[size_t(level)];
  const float wanted = isLowMemory ? row.MaxScaleFactorLowMemory : row.MaxScaleFactor;
  return std::clamp(std::clamp(wanted, row.MinDPI / dpi, row.MaxDPI / dpi), 0.f, 1.f);
}

PerformanceManager& performance() {
  static PerformanceManager manager;
  return manager;
}

namespace {
const auto startUp = std::chrono::steady_clock::now();
}

void PerformanceTimer::LogProgress(std::string_view tag) {
  const auto now = Clock::now();
  const auto since = [now](auto then) {
    return "," + std::to_string(std::chrono::duration<double>(now - then).count());
  };
  m_steps += m_name + "," + std::string(tag) + since(m_begun) + since(m_last) + since(startUp) + "\n";
  m_last = now;
}
void PerformanceTimer::End() const {
  logInfo("*******END TIMER " + m_name + "*******\nNAME,TAG,TIME SO FAR,TIME SINCE LAST,REALTIME\n" +
          m_steps);
}

PerformanceTimer& PerformanceManager::GetPerformanceTimer(const std::string& timerName) {
  return m_timers.try_emplace(timerName, timerName).first->second;
}
void PerformanceManager::ClearTimer(const std::string& timerName) { m_timers.erase(timerName); }
}  // namespace platform
