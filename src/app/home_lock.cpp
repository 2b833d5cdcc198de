#include "app/home_lock.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>

#include "engine/system/files.h"

bool takeHomeLock(const char* name) {
  const int lock = open((homeFolder() / name).c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
  return lock < 0 || flock(lock, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}
