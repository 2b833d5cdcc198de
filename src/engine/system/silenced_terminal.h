#pragma once

// Hides everything that the program prints, while this object lives. Use it for libraries that print many
// complaints if a device is missing.
class SilencedTerminal {
 public:
  SilencedTerminal();
  ~SilencedTerminal();
  SilencedTerminal(const SilencedTerminal&) = delete;

 private:
  int m_output, m_errors;
};
