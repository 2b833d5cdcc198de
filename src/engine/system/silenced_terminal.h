#pragma once

// Hides what the program prints while this object lives. For libraries that complain if a device is missing.
class SilencedTerminal {
 public:
  SilencedTerminal();
  ~SilencedTerminal();
  SilencedTerminal(const SilencedTerminal&) = delete;

 private:
  int m_output, m_errors;
};
