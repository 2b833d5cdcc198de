#pragma once

// Hides what is printed as long as it lives: when a device is missing, the libraries below fill the terminal
// with their complaints. One line of ours is enough.
class Quiet {
 public:
  Quiet();
  ~Quiet();
  Quiet(const Quiet&) = delete;

 private:
  int m_output, m_errors;
};
