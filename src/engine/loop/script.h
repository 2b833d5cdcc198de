#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/loop/commands.h"
#include "engine/scene/component.h"
#include "engine/scene/vector.h"
#include "engine/system/unread_errors.h"

// Plays a script file, or typed lines if the file is "-", and then ends the program. If a line of a file
// fails, the program ends at once.
class Script : public Component {
 public:
  // Creates a Script without a file: it only plays the lines that are passed to playLineOrQuit().
  Script() = default;
  explicit Script(std::string file);
  void firstFrame() override;
  Routine<> playLineOrQuit(ScriptLine);  // plays the line; if it fails, the program ends

 private:
  bool readsTerminal() const { return m_file == "-"; }
  Routine<> play();
  Routine<> playTypedLinesAndQuit();
  // Plays the line and returns its error; empty if there was none.
  Routine<std::string> playLineAndReturnError(ScriptLine);

  std::string m_file;
  std::vector<ScriptLine> m_lines;
};

// The errors that the game has logged while it plays a script, except those that the script has read with its
// command `logged`. Null if the game plays without a script.
inline UnreadErrors* unreadScriptErrors = nullptr;
// Returns whether the game has logged errors that the script has not read, and prints the first one. The
// script has then failed.
bool hasUnreadScriptErrors();
// Kills the program, as a phone closes an app by force. If the script has unread errors, ends the program
// with exit code 1 instead.
[[noreturn]] void killProgram();

// Splits a line into words at blanks, and leaves out the comment at its end. Words in quotes stay together.
std::vector<std::string> wordsOf(const std::string& line);

// Returns an object's position on the screen in pixels; none if the object is not visible. Set at the
// program's start.
extern std::function<std::optional<Vector2>(Scene&, const std::string& name)> findOnScreen;
// Saves an image of the screen to a file. Set only if there is a window; otherwise scripts save no images.
extern std::function<void(const std::string& file)> takePicture;
