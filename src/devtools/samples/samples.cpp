#include "devtools/samples/samples.h"

#include <map>
#include <stdexcept>

#include "engine/content/did_you_mean.h"
#include "engine/loop/commands.h"

namespace DebugView {
namespace {
std::map<std::string_view, void (*)()>& samples() {
  static std::map<std::string_view, void (*)()> all;
  return all;
}

Routine<> popup(Ref<Script>, ScriptLine line) {
  const std::string& name = line.word(1, "which one");
  const auto found = samples().find(name);
  if (found == samples().end()) {
    throw std::runtime_error("there is no sample '" + name + "'" +
                             didYouMean(name, std::views::keys(samples())));
  }
  found->second();
  co_return;
}
[[maybe_unused]] const bool registeredAtStart =
    addCommands({{"popup", "SAMPLE", "opens a screen with sample values: popup question", popup}});
}  // namespace

bool addSamples(std::initializer_list<Sample> added) {
  for (const Sample& sample : added) {
    if (!samples().emplace(sample.name, sample.open).second)
      throw std::logic_error("two samples are named '" + std::string(sample.name) + "'");
  }
  return true;
}
}  // namespace DebugView
