#pragma once
#include <functional>
#include <string>

#include "engine/fields/fields.h"

// Reports errors in the files of the key-value store: to the log, and to a function that tests can set.
namespace platform {
ENUM(CustomExceptionType, LoadCompactedFailed = 0, CompactionMovedBackupFailed = 2, CompactionFailed,
     RestoredFromPrevious = 5, ReadCommandsEndStateFailure)

namespace DebugJournal {
using CustomExceptionLogging =
    std::function<void(CustomExceptionType, const std::string& info, const std::string& trace)>;
void SetCustomExceptionLogging(CustomExceptionLogging);
void LogCustomException(CustomExceptionType, const std::string& info);
}  // namespace DebugJournal
}  // namespace platform
