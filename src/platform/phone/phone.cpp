#include "platform/phone/phone.h"

#include <fstream>

#include "engine/loop/trace.h"
#include "engine/system/files.h"
#include "engine/system/log.h"

namespace platform {
std::filesystem::path simulatedPhoneFolder() { return homeFolder() / "phone"; }

namespace {
// When a .jsonl file in the phone's folder is longer than this many bytes, a new file begins.
constexpr std::uintmax_t largestRecord = 2 << 20;

// Adds ".old" to the name of a file that has become too large, so that a new file begins.
void renameIfTooLarge(const std::filesystem::path& path) {
  std::error_code error;  // file_size() sets it if the file does not exist yet
  const auto size = std::filesystem::file_size(path, error);
  if (!error && size > largestRecord) std::filesystem::rename(path, path.string() + ".old", error);
}
}  // namespace

void appendPhoneRecord(std::string_view file, Json::Object line) {
  trace("Phone", {{"file", file}, {"told", Json(line).text()}});
  std::filesystem::create_directories(simulatedPhoneFolder());
  const auto path = simulatedPhoneFolder() / (std::string(file) + ".jsonl");
  renameIfTooLarge(path);
  std::ofstream lines(path, std::ios::app);
  if (!(lines << Json(std::move(line)).text() << '\n')) logWarning("cannot write " + path.string());
}
}  // namespace platform
