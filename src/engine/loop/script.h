#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/loop/commands.h"
#include "engine/scene/component.h"
#include "engine/scene/vector.h"

// Plays the commands of a script file, and then ends the program.
class Script : public Component {
 public:
  // Creates a script without a file, for single commands.
  Script() = default;
  explicit Script(std::string file);  // "-": the commands are typed in the terminal
  void firstFrame() override;
  Routine<> playLine(ScriptLine);  // plays the line; if it fails, the program ends

 private:
  bool readsTerminal() const { return m_file == "-"; }
  Routine<> play();
  Routine<> playTypedLines();
  // Plays the line and returns its error; empty if there was none.
  Routine<std::string> playLineAndReturnError(ScriptLine);

  std::string m_file;
  std::vector<ScriptLine> m_lines;
};

// Splits a line into words, without the comment at its end.
std::vector<std::string> wordsOf(const std::string& line);

// Returns an object's position on the screen in pixels; none if it is not there.
extern std::function<std::optional<Vector2>(Scene&, const std::string& name)> findOnScreen;
// Saves an image of the screen to a file; null if there is no window.
extern std::function<void(const std::string& file)> takePicture;
