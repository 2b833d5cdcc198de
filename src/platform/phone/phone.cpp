#include "platform/phone/phone.h"

#include <fstream>

#include "engine/loop/trace.h"
#include "engine/system/files.h"
#include "engine/system/log.h"

namespace platform {
std::filesystem::path phoneFolder() { return homeFolder() / "phone"; }

void tellPhone(std::string_view file, Json::Object line) {
  trace("Phone", {{"file", file}, {"told", Json(line).text()}});
  std::filesystem::create_directories(phoneFolder());
  const auto path = phoneFolder() / (std::string(file) + ".jsonl");
  std::ofstream lines(path, std::ios::app);
  if (!(lines << Json(std::move(line)).text() << '\n')) logWarning("cannot write " + path.string());
}
}  // namespace platform
