#include "engine/system/files.h"

#include <algorithm>
#include <cerrno>
#include <condition_variable>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <map>
#include <mutex>
#include <stdexcept>
#include <unistd.h>
#include <utility>

#include "engine/system/log.h"
#include "engine/system/other_threads.h"

namespace {
[[noreturn]] void fail(std::string_view what, const std::filesystem::path& path) {
  throw std::runtime_error("cannot " + std::string(what) + " " + path.string() + ": " + std::strerror(errno));
}

class OpenFile {
 public:
  OpenFile(const std::filesystem::path& path, int how, mode_t rights = 0666)
      : m_number(::open(path.c_str(), how | O_CLOEXEC, rights)) {}
  ~OpenFile() {
    if (m_number >= 0) ::close(m_number);
  }
  OpenFile(const OpenFile&) = delete;
  OpenFile& operator=(const OpenFile&) = delete;
  operator int() const { return m_number; }

 private:
  int m_number;
};
}  // namespace

std::optional<std::string> readFileIfAny(const std::filesystem::path& path) {
  const OpenFile file(path, O_RDONLY);
  if (file < 0 && errno == ENOENT) return std::nullopt;
  if (file < 0) fail("read", path);
  std::string bytes;
  std::error_code unknown;  // set if the size is unknown, because `path` is no regular file
  const auto size = std::filesystem::file_size(path, unknown);
  // Reserve exactly the size: append() would reserve more, and the texts of content/ stay in memory.
  if (!unknown) bytes.reserve(size);
  char part[1 << 16];
  while (const ssize_t got = ::read(file, part, sizeof part)) {
    if (got > 0)
      bytes.append(part, got);
    else if (errno != EINTR)
      fail("read", path);
  }
  return bytes;
}

std::string readFile(const std::filesystem::path& path) {
  auto bytes = readFileIfAny(path);
  if (!bytes) fail("read", path);
  return std::move(*bytes);
}

std::vector<std::filesystem::path> filesIn(const std::filesystem::path& folder) {
  std::vector<std::filesystem::path> files;
  std::error_code none;
  for (auto& entry : std::filesystem::directory_iterator(folder, none)) {
    if (entry.is_regular_file(none)) files.push_back(entry.path());
  }
  std::ranges::sort(files);
  return files;
}

namespace {
// What a power cut can cost: nothing, or the content of a file that has just been written.
enum class PowerCut { CostsNothing, CostsTheNewest };

// Sends a file's bytes to the disk. Call this before renaming the file: otherwise, a power cut could leave
// the renamed file empty.
bool sendToDisk(int file, PowerCut powerCut) {
  if (powerCut == PowerCut::CostsNothing) return ::fsync(file) == 0;
  // Start writing, but do not wait for the disk: a power cut may cost the newest bytes.
  ::sync_file_range(file, 0, 0, SYNC_FILE_RANGE_WRITE);
  return true;
}

void write(const std::filesystem::path& path, std::string_view bytes, mode_t rights,
           PowerCut powerCut = PowerCut::CostsNothing) {
  const auto folder = std::filesystem::absolute(path).parent_path();
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  if (error) {
    errno = error.value();
    fail("write", path);
  }

  const auto beside = std::filesystem::path(path) += ".tmp";
  {
    ::unlink(beside.c_str());  // delete a file that a crash has left: it may have other permissions
    const OpenFile file(beside, O_WRONLY | O_CREAT | O_EXCL, rights);
    if (file < 0) fail("write", path);
    while (!bytes.empty()) {
      const ssize_t written = ::write(file, bytes.data(), bytes.size());
      if (written >= 0)
        bytes.remove_prefix(written);
      else if (errno != EINTR)
        fail("write", path);
    }
    if (!sendToDisk(file, powerCut)) fail("write", path);
  }
  // For `CostsTheNewest`, swap the new file with the old one, and then delete the old one: rename() might
  // have to wait for the disk.
  if (powerCut == PowerCut::CostsTheNewest &&
      ::renameat2(AT_FDCWD, beside.c_str(), AT_FDCWD, path.c_str(), RENAME_EXCHANGE) == 0) {
    ::unlink(beside.c_str());
    return;
  }
  if (std::rename(beside.c_str(), path.c_str()) != 0) fail("write", path);
  // Makes sure that the file's new name is on the disk, too.
  if (powerCut == PowerCut::CostsNothing) ::fsync(OpenFile(folder, O_RDONLY));
}
}  // namespace

void writeFile(const std::filesystem::path& path, std::string_view bytes) { write(path, bytes, 0666); }
void writeSecretFile(const std::filesystem::path& path, std::string_view bytes) { write(path, bytes, 0600); }
void writeSecretUnsynced(const std::filesystem::path& path, std::string_view bytes) {
  write(path, bytes, 0600, PowerCut::CostsTheNewest);
}

namespace {
struct BackgroundWrites {
  struct File {
    std::optional<std::string> next;
    bool isBusy = false, hasFailed = false;
  };
  std::mutex mutex;
  std::condition_variable done;
  std::map<std::filesystem::path, File> files;
};
BackgroundWrites& backgroundWrites() {
  // Never freed, because the last files are written while the program ends.
  static auto* all = new BackgroundWrites;
  return *all;
}

void writePendingBytes(const std::filesystem::path& path) {
  std::unique_lock lock(backgroundWrites().mutex);
  BackgroundWrites::File& file = backgroundWrites().files[path];
  while (const auto bytes = std::exchange(file.next, {})) {
    lock.unlock();
    bool hasFailed = false;
    try {
      writeSecretUnsynced(path, *bytes);
    } catch (const std::exception& e) {
      logWarning(e.what());
      hasFailed = true;
    }
    lock.lock();
    file.hasFailed = hasFailed;
  }
  file.isBusy = false;
  backgroundWrites().done.notify_all();
}
}  // namespace

void writeInBackground(const std::filesystem::path& path, std::string bytes) {
  const std::lock_guard lock(backgroundWrites().mutex);
  BackgroundWrites::File& file = backgroundWrites().files[path];
  file.next = std::move(bytes);
  if (!std::exchange(file.isBusy, true)) runOnWorker([path] { writePendingBytes(path); });
}
bool hasLastBackgroundWriteFailed(const std::filesystem::path& path) {
  const std::lock_guard lock(backgroundWrites().mutex);
  const auto file = backgroundWrites().files.find(path);
  return file != backgroundWrites().files.end() && file->second.hasFailed;
}
void waitForWrites() {
  std::unique_lock lock(backgroundWrites().mutex);
  backgroundWrites().done.wait(lock, [] {
    return std::ranges::none_of(backgroundWrites().files, [](auto& file) { return file.second.isBusy; });
  });
}

std::filesystem::path renameDamaged(const std::filesystem::path& path) {
  auto aside = std::filesystem::path(path) += ".damaged";
  for (int i = 2; std::filesystem::exists(aside); ++i) aside = path.string() + ".damaged" + std::to_string(i);
  if (std::rename(path.c_str(), aside.c_str()) != 0) fail("rename", path);
  return aside;
}

namespace {
std::filesystem::path& home() {
  static std::filesystem::path folder;
  return folder;
}

std::filesystem::path userData() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data == '/') return data;
  if (const char* user = std::getenv("HOME"); user && *user)
    return std::filesystem::path(user) / ".local/share";
  throw std::runtime_error("there is no home folder for the profile: set HOME, or name one with --home");
}
}  // namespace

const std::filesystem::path& homeFolder() {
  if (home().empty()) setHomeFolder(userData() / "ironpace");
  return home();
}

void setHomeFolder(const std::filesystem::path& folder) {
  // Only the owner may read a new home folder. Ignore errors here: the first write into the folder reports
  // them.
  std::error_code error;
  if (std::filesystem::create_directories(folder, error)) {
    std::filesystem::permissions(folder, std::filesystem::perms::owner_all);
  }
  home() = std::filesystem::absolute(folder);
}

bool isHomeWritable() {
  // Bytes that must be free on the disk. A saved profile is much smaller.
  constexpr std::uintmax_t minRoom = 1 << 20;
  std::error_code error;
  const auto room = std::filesystem::space(homeFolder(), error);
  return !error && room.available >= minRoom && access(homeFolder().c_str(), W_OK) == 0;
}
