// Commands that check texts on the screen: what an object shows, and whether texts are cut or too small.
#include <algorithm>
#include <cmath>
#include <regex>
#include <set>
#include <sstream>
#include <stdexcept>

#include "data/localisation/localisation.h"
#include "data/localisation/localisation_utility.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/screens/canvas.h"
#include "engine/screens/touch_input.h"

namespace DebugView {
namespace {
constexpr float readable = 28;  // design pixels: smaller letters cannot be read on a phone

// How a label's text fits into its rectangle.
struct Fit {
  // How much of the label's space the text needs. Above 1: the text does not fit.
  float need = 0;
  float size = 0;  // letter size in design pixels, after any shrinking
  bool breaksWords = false;
};

// Whether a word goes on in the next line.
bool breaksWords(const SmartTextGenerator& words, const std::vector<TextLine>& lines) {
  return std::ranges::any_of(lines, [&words](const TextLine& line) {
    return line.first < line.end && line.end < words.letters.size() &&
           !words.letters[line.end - 1].isBlank() && !words.letters[line.end].isBlank() &&
           words.letters[line.end].character <
               0xe00;  // Thai, Chinese and Japanese have no blanks between words
  });
}

Fit fitOf(SmartText& label) {
  SmartTextGenerator words;
  words.shape(label.text, textStyle(label.style), label.richText);
  const float scale = label.canvas()->scale();
  const Vector2 room = label.ScreenPart::size() * scale;
  const int size = label.shownLetterSize(room);
  Fit fit{.size = float(size) / scale};
  const auto lines = words.lines(size, label.wrap ? std::optional(room.x + 0.5f) : std::nullopt);
  float height = 0;
  for (const TextLine& line : lines) {
    fit.need = std::max(fit.need, (line.width - 0.5f) / std::max(room.x, 1.f));
    height += words.distanceFromLineAbove(line, height == 0, label.lineSpacing);
  }
  if (label.wrap) {
    fit.need = std::max(fit.need, (height - 0.5f) / std::max(room.y, 1.f));
    fit.breaksWords = breaksWords(words, lines);
  }
  return fit;
}

std::string pathOfText(const SmartText& label) {
  std::string place = label.object().name;
  for (const SceneObject* o = label.object().parent(); o && o != &label.canvas()->object(); o = o->parent())
    place = o->name + "/" + place;
  return place;
}

const char* faultOf(const Fit& fit) {
  if (fit.need > 1.02f) return "is too long";
  if (fit.breaksWords) return "is cut within a word";
  return fit.size < readable ? "is too small to read" : nullptr;
}

// Labels whose text is cut or too small. Each is its path below the canvas and its text, such as "Popup/Title
// Hello".
using TextFaults = std::set<std::string>;

// Returns the texts on the screen that are cut or too small. Writes each to the trace at most once: `told`
// lists those already written.
TextFaults findAndTraceTextFaults(Scene& scene, const TextFaults* before, TextFaults& told) {
  const std::string language = data::localisation().SelectedLanguage().Identifier;
  TextFaults faults;
  for (const auto& label : scene.root().findAllWithin<SmartText>()) {
    if (label->text.empty() || !label->canvas() || !label->canvas()->shown()) continue;
    const Fit fit = fitOf(*label);
    const char* fault = faultOf(fit);
    if (!fault) continue;
    const std::string place = pathOfText(*label), what = place + " " + label->text;
    faults.insert(what);
    // `before` has the faults of the last check. Skip faults that are not in it: they may last only a moment.
    if ((before && !before->contains(what)) || !told.insert(what).second) continue;
    trace("NoRoom", {{"language", language},
                     {"fault", fault},
                     {"percent", int(std::lround(fit.need * 100))},
                     {"text", label->text},
                     {"key", label->label.isKey ? label->label.text : ""},
                     {"place", place}});
  }
  return faults;
}

// The command "fits" writes to the trace which texts on the screen are cut or too small to read.
Routine<> traceTextFaults(Ref<Script> script, ScriptLine line) {
  TextFaults told;
  if (line.words.size() < 2) {
    findAndTraceTextFaults(script->scene(), nullptr, told);
    co_return;
  }
  const Clock& clock = script->clock();
  const double end = clock.unscaledTime + line.numberAt(1, "seconds");
  for (TextFaults faults; clock.unscaledTime < end; co_await unscaledSeconds(0.7))
    faults = findAndTraceTextFaults(script->scene(), &faults, told);
}

std::string withoutTags(const std::string& text) {
  static const std::regex tags("<[^<>]*>");
  return std::regex_replace(text, tags, "");
}

// Returns the words of the text with one space between them.
std::string onOneLine(const std::string& text) {
  std::istringstream words(text);
  std::string line;
  for (std::string word; words >> word;) line += (line.empty() ? "" : " ") + word;
  return line;
}

// Returns all texts that the object and the objects below it show, as one line without tags.
std::string textOn(const SceneObject& object) {
  std::string shown;
  for (const auto& label : object.findAllWithin<SmartText>())
    shown += " " + (label->richText ? withoutTags(label->text) : label->text);
  return onOneLine(shown);
}

// Returns the text that a script line expects, with text keys replaced by texts in the player's language.
std::string expectedText(const ScriptLine& line) {
  std::string expected;
  for (size_t i = 2; i == 2 || i < line.words.size(); ++i) {
    const std::string& word = line.word(i, "a text");
    const std::string* english = data::builtInTexts().find(data::Languages().front(), word);
    if (i > 2) expected += ' ';
    if (!english)
      expected += word;
    else if (english->find("{0}") == english->npos)
      expected += withoutTags(data::L(word));
    else
      expected += withoutTags(data::L(word, line.word(++i, "the value for {0}")));
  }
  return onOneLine(expected);
}

Routine<> expectShownText(Ref<Script>, ScriptLine line) {
  const std::string& name = line.word(1, "the name of an object");
  const std::string wanted = expectedText(line);
  const SceneObject* object = visibleObject(name);
  if (!object) throw std::runtime_error("there is no '" + name + "' on the screen");
  if (const std::string shown = textOn(*object); shown != wanted)
    throw std::runtime_error("'" + name + "' reads '" + shown + "', not '" + wanted + "'");
  co_return;
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"reads", "NAME TEXT|KEY…",
      "fails unless the visible object NAME, with all below it, shows exactly this text, or the texts with "
      "these keys: reads Name Zoe; reads Level MONSTER_LVL 2",
      expectShownText},
     {"fits", "[SECONDS]", "writes to the trace each text that is cut, broken or too small to read",
      traceTextFaults}});
}  // namespace
}  // namespace DebugView
