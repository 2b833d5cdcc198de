#include "engine/scene/event.h"

#include <algorithm>

#include "engine/system/log.h"

unsigned EventCore::add(Call call) {
  auto listener = std::make_shared<Listener>(Listener{++m_lastId, std::move(call), m_raises});
  (m_raising && removesBySwapping() ? m_added : m_listeners).push_back(std::move(listener));
  return m_lastId;
}

std::shared_ptr<EventCore::Listener> EventCore::find(unsigned id) const {
  for (auto* list : {&m_listeners, &m_added}) {
    const auto found = std::ranges::find(*list, id, [](auto& listener) { return listener->id; });
    if (found != list->end()) return *found;
  }
  return nullptr;
}

// Removes the listener from the lists, and returns it. Finish all changes to the lists before you free the
// listener: its destructor can change them, too.
std::shared_ptr<EventCore::Listener> EventCore::removeFromLists(unsigned id) {
  const auto listener = find(id);
  if (const auto at = std::ranges::find(m_listeners, listener); at == m_listeners.end()) {
    std::erase(m_added, listener);
  } else if (removesBySwapping()) {
    *at = m_listeners.back();
    m_listeners.pop_back();
  } else {
    m_listeners.erase(at);
  }
  return listener;
}

void EventCore::remove(unsigned id, bool atOnce) {
  if (!m_raising) {
    const auto freed = removeFromLists(id);
  } else if (const auto listener = find(id)) {
    listener->gone |= atOnce || m_delivery == Delivery::Live;
    if (listener->until >= 0) return;
    listener->until = m_raises;
    m_removed.push_back(id);
  }
}

// Removes and adds the listeners that could not be removed or added during a raise.
void EventCore::applyListenerChanges() {
  std::vector<std::shared_ptr<Listener>> freed;
  for (unsigned id : std::exchange(m_removed, {})) freed.push_back(removeFromLists(id));
  for (auto& listener : std::exchange(m_added, {})) m_listeners.push_back(std::move(listener));
}

bool EventCore::mustCall(const Listener& listener, long raise) const {
  if (listener.gone) return false;
  if (m_delivery != Delivery::Plain) return true;
  return listener.since < raise && (listener.until < 0 || listener.until >= raise);
}

void EventCore::raise(void* arguments) {
  const long raise = ++m_raises;
  ++m_raising;
  for (size_t i = 0; i < m_listeners.size(); ++i) {
    const auto listener = m_listeners[i];  // a copy: the call may add listeners or remove this one
    if (mustCall(*listener, raise)) callAndLogErrors([&] { listener->call(arguments); });
  }
  if (--m_raising == 0) applyListenerChanges();
}

void EventCore::runQueued() {
  while (!m_raising && !queue.empty()) {
    const auto next = std::move(queue.front());
    queue.pop_front();
    next();
  }
}

size_t EventCore::size() const { return m_listeners.size() + m_added.size(); }

Subscription& Subscription::operator=(Subscription&& other) noexcept {
  if (this == &other) return *this;
  drop();
  m_event = std::move(other.m_event);
  m_id = std::exchange(other.m_id, 0);
  return *this;
}

void Subscription::drop() {
  if (const auto event = m_event.lock(); event && m_id) event->remove(m_id, true);
  m_event.reset();
  m_id = 0;
}

void Subscription::unsubscribe() {
  const auto event = m_event.lock();
  if (event && m_id) event->remove(m_id, false);
  if (!event || !event->raising()) m_id = 0;
}
