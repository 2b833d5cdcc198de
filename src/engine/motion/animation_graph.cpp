#include "engine/motion/animation_graph.h"

#include <algorithm>
#include <map>
#include <set>
#include <stdexcept>

#include "engine/content/check.h"
#include "engine/content/did_you_mean.h"
#include "engine/content/notation.h"
#include "engine/content/resources.h"
#include "engine/fields/numbers.h"

bool ParameterValue::parse(std::string_view text) {
  const size_t equals = std::min(text.find('='), text.size());
  name = text.substr(0, equals);
  if (name.empty()) return false;
  if (equals == text.size()) return true;
  text.remove_prefix(equals + 1);
  isWritten = true;
  if (text == "yes" || text == "no") {
    value = text == "yes";
    return true;
  }
  return parseNumber(text, value);
}

std::string ParameterValue::print() const { return isWritten ? name + "=" + numberText(value) : name; }

const AnimationState* AnimationLayer::find(std::string_view state) const {
  const auto found = std::ranges::find_if(states, [&](auto& one) { return one.name == state; });
  return found == states.end() ? nullptr : &*found;
}

namespace {
[[maybe_unused]] const bool registeredAtStart = registerRecordToCheck<AnimationGraph>("animation graph") &&
                                                registerRecordToCheck<AnimationGraph>("Animations/");

std::set<std::string_view>& triggersOfCode() {
  static std::set<std::string_view> triggers;
  return triggers;
}

// Throws if a graph names a state or parameter that does not exist. LayerPlayer relies on this check.
class GraphCheck {
 public:
  explicit GraphCheck(const AnimationGraph& graph) : m_graph(graph) {
    for (auto& layer : graph.layers) {
      for (auto& state : layer.states) check(state, layer);
      if (!layer.start.empty()) needState(layer, layer.states[0], "start", layer.start);
    }
  }

  // Throws if a state waits for a trigger that no code sets. Only for the content check: tests use triggers
  // of their own.
  void checkCodeSetsTriggers() const {
    for (auto& layer : m_graph.layers) {
      for (auto& state : layer.states) {
        for (auto& condition : state.when) needTrigger(layer, state, condition.name);
      }
    }
  }

 private:
  void check(const AnimationState& state, const AnimationLayer& layer) const {
    for (auto& name : state.only) needState(layer, state, "only", name);
    for (auto& name : state.pick) needState(layer, state, "pick", name);
    for (auto& name : state.givesWay) needState(layer, state, "givesWay", name);
    for (auto& name : state.next) {
      if (name != "exit") needState(layer, state, "next", name);
    }
    for (auto& condition : state.when) {
      if (condition.isWritten) needParameter(state, "when", condition.name);
    }
    const bool isNumber = state.speed.find_first_not_of("0123456789.") == state.speed.npos;
    if (!isNumber) needParameter(state, "speed", state.speed);
  }

  static void needState(const AnimationLayer& layer, const AnimationState& at, const char* field,
                        const std::string& name) {
    if (layer.find(name)) return;
    fail(at, field,
         name + ": there is no such state" +
             didYouMean(name, std::views::transform(layer.states, &AnimationState::name)));
  }
  void needParameter(const AnimationState& at, const char* field, const std::string& name) const {
    std::vector<std::string_view> known(m_graph.numbers.begin(), m_graph.numbers.end());
    known.insert(known.end(), m_graph.switches.begin(), m_graph.switches.end());
    if (std::ranges::count(known, name)) return;
    fail(at, field,
         name + ": neither `numbers` nor `switches` of the graph list it" + didYouMean(name, known));
  }

  void needTrigger(const AnimationLayer& layer, const AnimationState& at, const std::string& name) const {
    const auto& triggers = triggersOfCode();
    if (triggers.contains(name) || layer.find(name) || std::ranges::count(m_graph.numbers, name) ||
        std::ranges::count(m_graph.switches, name))
      return;
    fail(at, "when",
         name + ": no code sets this trigger" + didYouMean(name, {triggers.begin(), triggers.end()}));
  }
  [[noreturn]] static void fail(const AnimationState& at, const std::string& field, const std::string& what) {
    throw ContentError({}, at.place + ": " + field + "=" + what);
  }

  const AnimationGraph& m_graph;
};
}  // namespace

void AnimationGraph::completeAfterReading() {
  layers.insert(layers.begin(), {{}, start, std::move(states)});
  for (auto& layer : layers) {
    if (layer.states.empty()) {
      throw std::runtime_error(layer.name.empty() ? "the animation graph has no states"
                                                  : "the layer '" + layer.name + "' has no states");
    }
    for (auto& state : layer.states) {
      std::ranges::stable_sort(state.timed, {}, &TimedLine::time);
      hasClips |= !state.clip.empty();
    }
  }
  GraphCheck(*this);
}

void AnimationGraph::checkContent() {
  completeAfterReading();
  GraphCheck(*this).checkCodeSetsTriggers();
}

bool registerTriggersSetByCode(std::initializer_list<std::string_view> names) {
  triggersOfCode().insert(names);
  return true;
}
bool registerTriggersSetByCode(const EnumNames& names) {
  for (auto& [name, value] : names) triggersOfCode().insert(name);
  return true;
}

std::shared_ptr<const AnimationGraph> animationGraph(const std::string& resource) {
  static std::map<std::string, std::weak_ptr<const AnimationGraph>> graphs;
  auto& known = graphs[resource];
  if (auto graph = known.lock()) return graph;
  auto graph = std::make_shared<AnimationGraph>(resources().load<AnimationGraph>(resource));
  graph->completeAfterReading();
  known = graph;
  return graph;
}
