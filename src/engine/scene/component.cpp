#include "engine/scene/component.h"

#include <charconv>
#include <map>
#include <stdexcept>

#include "engine/scene/scene.h"
#include "engine/system/log.h"
#include "engine/system/type_name.h"

namespace {
std::map<std::string_view, AddComponent>& kinds() {
  static std::map<std::string_view, AddComponent> kinds;
  return kinds;
}
}  // namespace

void registerComponent(std::string_view kind, AddComponent add) {
  if (!kinds().emplace(kind, add).second) logError("two kinds of component are called " + std::string(kind));
}

AddComponent findComponentKind(std::string_view kind) {
  const auto found = kinds().find(kind);
  return found == kinds().end() ? nullptr : found->second;
}

std::vector<std::string_view> componentKinds() {
  std::vector<std::string_view> names;
  for (auto& [name, add] : kinds()) names.push_back(name);
  return names;
}

double numberOrZero(std::string_view argument) {
  double number = 0;
  std::from_chars(argument.data(), argument.data() + argument.size(), number);
  return number;
}

Scene& Component::scene() const { return m_object->scene(); }
const Clock& Component::clock() const { return scene().clock; }

void Component::setEnabled(bool on) {
  m_on = on;
  if (m_created) callEnabledOrDisabled();
}

void Component::failNotEnabled() const {
  throw std::logic_error(typeName(typeid(*this)) +
                         " calls on() while it is not enabled; call it in enabled()");
}

RoutineHandle Component::start(RoutineBody body) {
  RoutineHandle handle;
  start(handle, std::move(body));
  return handle;
}

void Component::start(RoutineHandle& slot, RoutineBody body) {
  if (!m_object->active() || m_gone) {
    slot.stop();
    slot = {};
    return;
  }
  std::erase_if(m_routines, [](auto& handle) { return !handle.running(); });
  scene().routines.start(slot, std::move(body),
                         [this](RoutineHandle handle) { m_routines.push_back(handle); });
}

void Component::stopRoutines() {
  for (auto& handle : std::exchange(m_routines, {})) handle.stop();
}

// Calls those of created(), enabled() and disabled() that are due, for example after setEnabled().
void Component::callEnabledOrDisabled() {
  // If created() switches the component on or off, that takes effect when created() is over.
  if (m_inCreated) return;
  if (m_object->active() && !m_created && !m_gone) {
    m_created = m_inCreated = true;
    callAndLogErrors([this] { created(); });
    m_inCreated = false;
  }
  // Check this after created(), which may have deactivated or destroyed the object.
  const bool here = m_object->active() && !m_gone;
  if (!here) stopRoutines();
  const bool enable = here && m_on && m_created;
  if (enable == m_enabled) return;
  m_enabled = enable;
  if (enable) {
    scene().startUpdating(*this);
    callAndLogErrors([this] { enabled(); });
  } else {
    scene().stopUpdating(*this);
    for (auto& subscription : m_subscriptions) subscription.unsubscribe();
    std::erase_if(m_subscriptions, [](auto& subscription) { return !subscription; });
    callAndLogErrors([this] { disabled(); });
  }
}

void Component::callDestroyedAndEmptyRefs() {
  if (std::exchange(m_gone, true)) return;
  callEnabledOrDisabled();
  if (m_created) callAndLogErrors([this] { destroyed(); });
  m_subscriptions.clear();
  emptyRefsForGood();
}

void Component::destroyNow() {
  if (m_gone) return;
  callDestroyedAndEmptyRefs();
  m_object->remove(*this);
}
