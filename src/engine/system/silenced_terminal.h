#pragma once

// Hides everything that the program prints, while this object lives. Use it where libraries look for a
// device: if that is missing, they print many complaints, and one line from the game is enough.
class SilencedTerminal {
 public:
  SilencedTerminal();
  ~SilencedTerminal();
  SilencedTerminal(const SilencedTerminal&) = delete;

 private:
  int m_output, m_errors;
};
