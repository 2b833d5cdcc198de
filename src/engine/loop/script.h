#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/vector.h"

// One line of a script: "tap PlayButton", "wait 2", "expect BossKilled".
struct ScriptLine {
  int number;
  std::vector<std::string> words;  // the first is the command

  const std::string& word(size_t index, const char* what) const;  // fails with what is missing
  double numberAt(size_t index, const char* what) const;
};

// Plays a script's lines one after the other and ends the program: with 0, or with 1 and the line that
// failed. Touches are raw ones, as a finger makes them.
class Script : public Component {
 public:
  explicit Script(std::string file);
  void firstFrame() override;
  Routine<> playLine(ScriptLine);  // what it throws ends the program

 private:
  Routine<> play();

  std::string m_file;
  std::vector<ScriptLine> m_lines;
};

// Other rooms add commands of their own: registerScriptWord("network", …). The routine's end is the line's
// end; what it throws fails the line.
using ScriptWord = Routine<> (*)(Ref<Script>, ScriptLine);
bool registerScriptWord(std::string word, ScriptWord);

// Where an object of that name is on the screen, in pixels. The screens answer this, so that scripts can tap
// by name.
extern std::function<std::optional<Vector2>(Scene&, const std::string& name)> findOnScreen;
// Saves what is on the screen. The picture answers this; without one, scripts skip their pictures.
extern std::function<void(const std::string& file)> takePicture;
