#include "platform/device/browser.h"

#include <spawn.h>
#include <string_view>
#include <sys/wait.h>
#include <thread>
#include <vector>

#include "engine/loop/trace.h"
#include "engine/screens/controls.h"
#include "engine/system/log.h"

namespace platform {
std::function<void(const std::string&)> browser;

void openUrl(const std::string& address) {
  checkClickedButtonSpends("opens the browser");
  trace("OpenAddress", {{"address", address}});
  if (browser) browser(address);
}

bool isWebUrl(const std::string& address) {
  return address.starts_with("https://") || address.starts_with("http://");
}

void openInDesktopBrowser(const std::string& address) {
  if (!isWebUrl(address)) return logError("Not opened, because it is no web address: " + address);
  // Starting the browser takes time: do not let the game wait for that.
  std::thread([address] {
    std::string program = "xdg-open", argument = address;
    char* const words[] = {program.data(), argument.data(), nullptr};
    std::vector<char*> variables;
    for (char** one = environ; *one; ++one) {
      // ./play sets this variable for the game only: it would slow down the browser.
      if (!std::string_view(*one).starts_with("GALLIUM_THREAD=")) variables.push_back(*one);
    }
    variables.push_back(nullptr);
    pid_t process = 0;
    posix_spawnattr_t apart;
    posix_spawnattr_init(&apart);
    // A session of its own, so that Ctrl-C in the game's terminal does not close the browser.
    posix_spawnattr_setflags(&apart, POSIX_SPAWN_SETSID);
    const int problem = posix_spawnp(&process, words[0], nullptr, &apart, words, variables.data());
    posix_spawnattr_destroy(&apart);
    if (problem) return logWarning("Cannot start xdg-open, which would open " + address);
    waitpid(process, nullptr, 0);
  }).detach();
}
}  // namespace platform
