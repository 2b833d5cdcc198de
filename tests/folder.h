#pragma once
#include "engine/system/files.h"

// A new temporary folder, which is deleted together with this object.
class TestFolder : public std::filesystem::path {
 public:
  TestFolder() : path(make()) {}
  ~TestFolder() {
    waitForWrites();
    remove_all(*this);
  }
  TestFolder(const TestFolder&) = delete;

 private:
  static std::filesystem::path make() {
    std::string name = "/dev/shm/ironpace-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("cannot make a folder in /dev/shm");
    return name;
  }
};

// Makes a temporary folder the game's home folder while it lives, so that no test writes to the real one.
class TestHome : public TestFolder {
 public:
  TestHome() { setHomeFolder(*this); }
  ~TestHome() { setHomeFolder(m_before); }

 private:
  const std::filesystem::path m_before = homeFolder();
};
