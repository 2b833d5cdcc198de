#include "engine/content/damage.h"

#include <mutex>
#include <set>

#include "engine/system/log.h"

void logCaughtFileError(const std::filesystem::path& file) {
  static std::mutex mutex;
  static std::set<std::filesystem::path> told;
  {
    const std::lock_guard lock(mutex);
    if (!told.insert(file).second) return;
  }
  logFailure(std::current_exception());
}
