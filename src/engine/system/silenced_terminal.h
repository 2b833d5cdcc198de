#pragma once

// Hides everything that the program prints, while this object lives. If a device is missing, libraries print
// many complaints; one line from the game is enough.
class SilencedTerminal {
 public:
  SilencedTerminal();
  ~SilencedTerminal();
  SilencedTerminal(const SilencedTerminal&) = delete;

 private:
  int m_output, m_errors;
};
