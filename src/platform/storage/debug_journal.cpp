#include "platform/storage/debug_journal.h"

#include "engine/system/log.h"

namespace platform::DebugJournal {
namespace {
CustomExceptionLogging& listener() {
  static CustomExceptionLogging listener;
  return listener;
}
}  // namespace

void SetCustomExceptionLogging(CustomExceptionLogging logging) { listener() = std::move(logging); }

void LogCustomException(CustomExceptionType kind, const std::string& info) {
  const bool savingFailed = kind == CustomExceptionType::CompactionFailed ||
                            kind == CustomExceptionType::CompactionMovedBackupFailed;
  if (savingFailed)
    logError(info);
  else
    logWarning(info);
  if (listener()) listener()(kind, info, stackTrace());
}
}  // namespace platform::DebugJournal
