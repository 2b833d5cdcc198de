#include "ui/ceremonies/buff_cards.h"

#include "engine/screens/rect.h"
#include "engine/system/random.h"

namespace PlayerView {
DEFINE_COMPONENT(BuffCardController)
DEFINE_COMPONENT(BuffRewardController)

void BuffCardController::enabled() { on(object().findHere<Button>()->onClick, &BuffCardController::Open); }

Tween BuffCardController::flipCard(Ref<SceneObject> from, Ref<SceneObject> to) {
  const auto narrow = [](SceneObject& side, float width, Easing::Function ease) {
    return tweenPropertyTo(
        side, width, 0.15, [](SceneObject& o) { return o.local().scale.x; },
        [](SceneObject& o, float x) {
          o.setLocalScale({x, 1, 1});
        },
        ease);
  };
  to->setLocalScale({0, 1, 1});
  return Sequence()
      .then(narrow(*from, 0, Easing::Function::IN_QUAD))
      .call([from, to] {
        from->setActive(false);
        to->setActive(true);
      })
      .then(narrow(*to, 1, Easing::Function::OUT_BACK))
      .start(object());
}

void BuffCardController::Open() {
  if (m_cardFront->isSwitchedOn()) return;
  flipCard(m_cardBack, m_cardFront);
  OnOpen(this);
}
void BuffCardController::Close() {
  if (m_cardFront->isSwitchedOn()) flipCard(m_cardFront, m_cardBack);
}

// Turns all cards face down. Then swaps two neighbouring cards several times, and chooses them at random each
// time.
Routine<> BuffRewardController::ShuffleCards() {
  constexpr double seconds = 0.5;
  static Random chance(3);
  const auto& cards = object().children();
  co_await unscaledSeconds(1);
  for (auto& card : cards) card->findHere<BuffCardController>()->Close();
  co_await unscaledSeconds(0.5);
  for (int i = 0; i < turns; ++i) {
    const size_t left = size_t(chance.whole(0, int(cards.size()) - 1));
    const Ref<SceneObject> a = cards[left].get(), b = cards[left + 1].get();
    const float way = anchoredPosition(*b).x - anchoredPosition(*a).x;
    co_await Sequence()
        .then(progress(
            seconds,
            [a, b, way](float share) {
              const float high = 160 * std::sin(3.1416f * share);
              a->rect->aside = {way * share, high};
              b->rect->aside = {-way * share, -high};
            },
            Easing::Function::SMOOTHSTEP))
        .start(object());
    a->rect->aside = b->rect->aside = {};
    // Exchange the two cards in the list of children as well: the row places its cards in that order.
    a->setSiblingIndex(left + 1);
  }
}
}  // namespace PlayerView
