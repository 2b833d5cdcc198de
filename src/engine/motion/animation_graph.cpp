#include "engine/motion/animation_graph.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <stdexcept>

#include "engine/content/check.h"
#include "engine/content/guess.h"
#include "engine/content/notation.h"
#include "engine/content/resources.h"

[[maybe_unused]] const bool known =
    describeRecord<AnimationGraph>("animation graph") && describeRecord<AnimationGraph>("Animations/");

bool ParameterValue::parse(std::string_view text) {
  const size_t equals = std::min(text.find('='), text.size());
  name = text.substr(0, equals);
  if (name.empty()) return false;
  if (equals == text.size()) return true;
  text.remove_prefix(equals + 1);
  if (text == "yes" || text == "no") {
    value = text == "yes";
    return true;
  }
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  return error == std::errc() && end == text.data() + text.size();
}

std::string ParameterValue::print() const {
  char digits[32];
  return name + "=" + std::string(digits, std::to_chars(digits, std::end(digits), value).ptr);
}

const AnimationState* AnimationLayer::find(std::string_view state) const {
  const auto found = std::ranges::find_if(states, [&](auto& one) { return one.name == state; });
  return found == states.end() ? nullptr : &*found;
}

namespace {
void need(const AnimationLayer& layer, const std::string& place, std::string_view field,
          const StateName& state) {
  if (layer.find(state)) return;
  std::vector<std::string_view> known;
  for (auto& one : layer.states) known.push_back(one.name);
  throw ContentError(
      {}, place + ": " + std::string(field) + "=" + state + ": there is no such state" + guess(state, known));
}

}  // namespace

void AnimationGraph::complete() {
  layers.insert(layers.begin(), {{}, start, std::move(states)});
  for (auto& layer : layers) {
    if (layer.states.empty()) throw std::runtime_error("a layer without states");
    if (!layer.start.empty()) need(layer, layer.states[0].place, "start", layer.start);
    for (auto& state : layer.states) {
      for (auto& name : state.only) need(layer, state.place, "only", name);
      for (auto& name : state.pick) need(layer, state.place, "pick", name);
      for (auto& name : state.next) {
        if (name != "exit") need(layer, state.place, "next", name);
      }
      std::ranges::stable_sort(state.timed, {}, &TimedLine::time);
      hasClips |= !state.clip.empty();
    }
  }
}

std::shared_ptr<const AnimationGraph> animationGraph(const std::string& resource) {
  static std::map<std::string, std::weak_ptr<const AnimationGraph>> graphs;
  auto& known = graphs[resource];
  if (auto graph = known.lock()) return graph;
  auto graph = std::make_shared<AnimationGraph>(resources().load<AnimationGraph>(resource));
  graph->complete();
  known = graph;
  return graph;
}
