#include "engine/system/silenced_terminal.h"

#include <cstdio>
#include <fcntl.h>
#include <unistd.h>

SilencedTerminal::SilencedTerminal() {
  std::fflush(stdout);
  m_output = dup(STDOUT_FILENO);
  m_errors = dup(STDERR_FILENO);
  const int nowhere = open("/dev/null", O_WRONLY);
  dup2(nowhere, STDOUT_FILENO);
  dup2(nowhere, STDERR_FILENO);
  close(nowhere);
}

SilencedTerminal::~SilencedTerminal() {
  std::fflush(stdout);
  dup2(m_output, STDOUT_FILENO);
  dup2(m_errors, STDERR_FILENO);
  close(m_output);
  close(m_errors);
}
