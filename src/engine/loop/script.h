#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/loop/commands.h"
#include "engine/scene/component.h"
#include "engine/scene/vector.h"

// Plays the lines of a script, or those that somebody types if the file is "-", one after the other and ends
// the program: with 0, or with 1 and the line that failed. Touches are raw ones, as a finger makes them.
class Script : public Component {
 public:
  Script() = default;  // has no lines of its own: it is the hand for what somebody types while the game runs
  explicit Script(std::string file);
  void firstFrame() override;
  Routine<> playLine(ScriptLine);  // what it throws ends the program

 private:
  bool isTyped() const { return m_file == "-"; }
  Routine<> play();
  Routine<> playTyped();
  Routine<std::string> tryLine(ScriptLine);  // plays it; nothing if it has worked

  std::string m_file;
  std::vector<ScriptLine> m_lines;
};

// The words of a line, without its comment. Quotes hold words together.
std::vector<std::string> wordsOf(const std::string& line);

// Where an object of that name is on the screen, in pixels. The screens answer this, so that scripts can tap
// by name.
extern std::function<std::optional<Vector2>(Scene&, const std::string& name)> findOnScreen;
// Saves what is on the screen. The picture answers this; without one, scripts skip their pictures.
extern std::function<void(const std::string& file)> takePicture;
