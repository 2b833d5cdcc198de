#pragma once

// Hides what is printed as long as it lives: when a device is missing, the libraries below fill the terminal
// with their complaints. One line of ours is enough.
class SilencedTerminal {
 public:
  SilencedTerminal();
  ~SilencedTerminal();
  SilencedTerminal(const SilencedTerminal&) = delete;

 private:
  int m_output, m_errors;
};
