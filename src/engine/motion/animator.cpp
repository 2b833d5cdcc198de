#include "engine/motion/animator.h"

#include <algorithm>
#include <stdexcept>

#include "engine/scene/scene.h"
#include "engine/system/log.h"

DEFINE_COMPONENT(Animator)

bool Animator::loadGraph() {
  if (m_loaded == graph) return bool(m_graph);
  m_loaded = graph;
  try {
    const auto read = animationGraph(graph);
    m_parameters = AnimationParameters(*read);
    m_layers.clear();
    for (auto& layer : read->layers) m_layers.emplace_back(*this, layer, static_cast<int>(m_layers.size()));
    m_graph = read;
  } catch (...) {
    logFailure(std::current_exception());
  }
  return bool(m_graph);
}

AnimationParameters& Animator::parameters() {
  loadGraph();
  return m_parameters;
}

LayerPlayer* Animator::layer(int number) {
  return loadGraph() && number >= 0 && size_t(number) < m_layers.size() ? &m_layers[size_t(number)] : nullptr;
}

void Animator::setTrigger(std::string_view name) {
  if (object().active()) parameters().setTrigger(name);
}

Animator::State Animator::state(int number) {
  const LayerPlayer* layer = this->layer(number);
  if (!layer || !layer->state()) return {};
  return {layer->state()->name, layer->length(), layer->progress(), layer->isBlending()};
}

bool Animator::hasState(std::string_view state, int number) {
  const LayerPlayer* layer = this->layer(number);
  return layer && layer->layer().find(state);
}

void Animator::play(std::string_view name, int number, double progress) {
  if (!object().active()) return;
  LayerPlayer* layer = this->layer(number);
  const AnimationState* state = layer ? layer->layer().find(name) : nullptr;
  if (!state) return logWarning(object().name + ": " + graph + " has no state '" + std::string(name) + "'");
  layer->play(*state, progress);
  passClipsToModel();
}

void Animator::blendTo(std::string_view name, double from) {
  LayerPlayer* layer = object().active() ? this->layer(0) : nullptr;
  if (const AnimationState* state = layer ? layer->layer().find(name) : nullptr) layer->blendTo(*state, from);
}

void Animator::copyStatesFrom(Animator& other) {
  speed = other.speed;
  runsOn = other.runsOn;
  parameters().copyFrom(other.parameters());
  if (!object().active() || !loadGraph()) return;
  for (size_t i = 0; i < std::min(m_layers.size(), other.m_layers.size()); ++i)
    m_layers[i].playSameStateAs(other.m_layers[i]);
  passClipsToModel();
}

float Animator::speedForDuration(double seconds, int layer) {
  const double length = state(layer).length;
  return static_cast<float>(seconds < 1e-6 ? 1 : std::clamp(length / seconds, 0.01, 10.0));
}

void Animator::enabled() {
  if (!loadGraph()) return;
  if (std::exchange(m_startsAnew, false)) {
    m_parameters.resetAllTriggers();
    for (auto& layer : m_layers) layer.beginStartState();
  }
  passClipsToModel();
}

void Animator::disabled() { m_startsAnew |= !keepsState && !object().active(); }

void Animator::animate() {
  if (!loadGraph()) return;
  for (auto& layer : m_layers) {
    layer.step(deltaOf(clock(), runsOn) * speed);
    if (!isEnabled()) return;
  }
  m_parameters.resetUsedTriggers();
  passClipsToModel();
}

// Throws if the states use an object, value or clip that does not exist.
void Animator::checkContent() {
  // Errors in the graph's own file are reported when that file is checked.
  if (graph.empty() || !loadGraph()) return;
  for (auto& layer : m_graph->layers) {
    for (auto& state : layer.states) {
      MovingValues(state.timed, object());
      for (auto& line : state.timed) checkActors(line, object());
      if (!state.clip.empty() && clipLength(state.clip) == 0)
        throw std::runtime_error(state.place + ": the model has no clip '" + state.clip + "'");
    }
  }
}

Ref<Model> Animator::model() {
  if (!m_model) m_model = object().findWithin<Model>(true);
  return m_model;
}

double Animator::clipLength(std::string_view name) {
  const ModelFile* file = model() ? model()->data() : nullptr;
  const auto* clip = file ? file->clip(name) : nullptr;
  return clip ? clip->length : 0;
}

void Animator::passClipsToModel() {
  if (!m_graph->hasClips || !model()) return;
  m_model->playing.clear();
  for (auto& layer : m_layers) layer.addClips(m_model->playing);
}
