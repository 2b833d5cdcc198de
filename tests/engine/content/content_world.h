#pragma once
#include <filesystem>
#include <fstream>
#include <random>
#include <unistd.h>

#include "../world.h"
#include "engine/content/call.h"
#include "engine/content/label.h"
#include "engine/content/notation.h"
#include "engine/content/resources.h"
#include "engine/scene/colour.h"
#include "engine/scene/rect_transform.h"

// Base of tests for content: a temporary folder, into which the test writes files.
struct ContentWorld : World {
  std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("ironpace-content-" + std::to_string(getpid()));
  Resources resources;

  ContentWorld() {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    resources.addFolder(folder);
  }
  ~ContentWorld() { std::filesystem::remove_all(folder); }

  void write(const std::string& resource, const std::string& text) {
    const auto path = folder / (resource + ".txt");
    std::filesystem::create_directories(path.parent_path());
    std::ofstream(path) << text;
  }
  SceneObject& make(const std::string& resource) {
    SceneObject* made = resources.instantiate(resource, scene.root());
    if (!made) throw std::runtime_error("no template " + resource);
    return *made;
  }

  // Damages a text at random places and passes it to `read`, 1500 times. Returns how often `read` has
  // rejected it.
  template <class F>
  int readDamagedTexts(const std::string& text, F read) const {
    static const std::string slips[] = {" ", "\n", "\n  ", "\n    ", "\"",    "\\",   "=",  ":", ",",
                                        "+", "-",  "*",    "#",      "like=", "none", "..", "/", "1"};
    std::mt19937 chance(1);
    int refused = 0;
    for (int i = 0; i < 1500; ++i) {
      std::string mangled = text;
      for (int changes = 1 + i % 4; changes-- > 0;) {
        mangled.replace(chance() % mangled.size(), chance() % 4, slips[chance() % std::size(slips)]);
      }
      try {
        read(mangled);
      } catch (const ContentError&) {
        ++refused;
      }
    }
    return refused;
  }

  // Returns the error that `attempt` throws, without the path of the temporary folder; empty if it throws
  // nothing.
  template <class F>
  std::string failure(F attempt) const {
    try {
      attempt();
    } catch (const std::exception& error) {
      const std::string what = error.what(), path = folder.string() + "/";
      return what.starts_with(path) ? what.substr(path.size()) : what;
    }
    return "";
  }
};

// A component that the tests use in their templates.
struct TestPlate : Component {
  Name<"test sprite"> sprite;
  Colour tint;
  WORDS(sprite)
  FIELDS(sprite, tint)
  COMPONENT(TestPlate)
};
struct TestWords : Component {
  Label text;
  Name<"test style"> style;
  WORDS(text)
  FIELDS(text, style)
  COMPONENT(TestWords)
};
struct TestKnob : Component {
  Call click;
  WORDS(click)
  FIELDS(click)
  COMPONENT(TestKnob)
};
struct TestPopup : Component {
  Ref<TestWords> m_title, m_amount;
  Ref<SceneObject> m_close, m_nothing;
  std::vector<Ref<TestPlate>> m_tabs;
  int closedBy = 0;
  void created() override {
    say("title " + m_title->text.text);
    if (m_amount) say("amount " + m_amount->text.text + " in " + m_amount->style);
  }
  void close(int by) { closedBy = by; }
  FIELDS(m_title, m_amount, m_close, m_nothing, m_tabs)
  CALLS(close)
  COMPONENT(TestPopup)
};
