// The command "thumbs" simulates a player who taps with two thumbs, and fails if he buys something by
// accident. The command "closed" writes to the trace which buttons with a price ignore taps for more than a
// second.
#include <cctype>
#include <map>
#include <stdexcept>

#include "core/root/binder.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "devtools/screen_walk.h"
#include "devtools/tap_bot.h"
#include "engine/device/input.h"
#include "engine/loop/script.h"
#include "engine/loop/trace.h"
#include "engine/scene/scene.h"
#include "engine/screens/controls.h"
#include "engine/screens/node.h"
#include "engine/screens/touch_input.h"
#include "player/events/collection_events.h"
#include "player/events/player_events.h"
#include "player/gameplay_holds.h"
#include "player/rewards/price.h"

namespace DebugView {
namespace {
// Returns the controls that a tap on their middle would press.
std::vector<Ref<Selectable>> openControls() {
  std::vector<Ref<Selectable>> open;
  for (const auto& object : tappableControls()) {
    const auto control = controlAt(pixelsOf(*object).centre());
    if (control && &control->object() == object.get()) open.push_back(control);
  }
  return open;
}

// Returns a text that describes the control at this position; empty if there is no control.
std::string describeControlAt(Vector2 place) {
  const auto control = controlAt(place);
  if (!control) return {};
  SceneObject& object = control->object();
  const std::string row = object.parent()->rect ? wordsOn(*object.parent()) : "";
  const size_t name = std::min(row.find_first_not_of(" |0123456789"), row.size());
  std::string text = pathBelowCanvas(object) + ": " + row.substr(name, row.find(" | ", name) - name) + ", " +
                     wordsOn(object);
  // Leave out digits: a new price after a purchase does not count as a change.
  std::erase_if(text, [](char c) { return std::isdigit(static_cast<unsigned char>(c)) || c == '.'; });
  return text;
}

struct Thumb {
  Vector2 place;
  std::string meant;  // what the player saw under this thumb when he decided to tap
  std::string seen;   // describes the control under this thumb at the last call of updateTimeSinceChange()
};

// Simulates a player's two thumbs. Counts how often a tap has paid for something other than what he meant to
// tap.
class Thumbs : public Referable {
 public:
  Thumbs() {
    using namespace GameLogic;
    m_hold.push_back(playerEvents().ResourcesGained.connect([this](const ResourceGain& gain) {
      // The game itself removes experience, when the player reaches the next rank.
      if (gain.amount < 0 && isPrecious(gain.type) && gain.type != data::ResourceType::Xp)
        countPaymentIfAccidental(nameOf(gain.type));
    }));
    m_hold.push_back(playerEvents().PotionsGained.connect([this](data::PotionType type, int amount) {
      if (amount < 0 && isPrecious(type)) countPaymentIfAccidental(nameOf(type));
    }));
    m_hold.push_back(collectionEvents().MonsterSkillUpgrade.connect(
        [this](Ref<MonsterInstanceData>, const data::SkillTreeNodeData&) {
          countPaymentIfAccidental("skill point");
        }));
  }

  void deselectThumb() { m_acts = nullptr; }
  void aim(Vector2 first, Vector2 second) {
    both[0] = {first, describeControlAt(first), {}};
    both[1] = {second, describeControlAt(second), {}};
    m_changedFor = 0;
  }
  // Returns how many seconds ago the control under one of the thumbs first changed; 0 if neither has changed
  // since aim().
  double updateTimeSinceChange(double sinceLastCall) {
    bool isSame = true;
    for (Thumb& thumb : both) isSame &= (thumb.seen = describeControlAt(thumb.place)) == thumb.meant;
    return m_changedFor = isSame && m_changedFor == 0 ? 0 : m_changedFor + sinceLastCall;
  }
  FingerAt selectThumb(int index) {
    m_acts = &both[index];
    return {m_acts->place, index + 1};
  }

  Thumb both[2];
  int accidents = 0;

 private:
  void countPaymentIfAccidental(std::string_view what) {
    if (!m_acts || m_acts->seen == m_acts->meant) return;
    ++accidents;
    trace("Accident", {{"what", what}, {"meant", m_acts->meant}, {"pressed", m_acts->seen}});
  }
  Thumb* m_acts = nullptr;  // which of the two thumbs has pressed or released last; null: none
  double m_changedFor = 0;
  std::vector<Subscription> m_hold;
};

// Watches the controls under the thumbs for `seconds`. Returns how many seconds ago one of them first
// changed; 0 if none has.
Routine<double> watchControlsFor(Ref<Thumbs> thumbs, double seconds) {
  double changedFor = 0;
  for (double passed = 0; passed < seconds;) {
    co_await nextFrame();
    const double frame = App::Binder::Touch->clock().unscaledDelta;
    passed += frame;
    changedFor = thumbs->updateTimeSinceChange(frame);
  }
  co_return changedFor;
}

Routine<> tapOnceWithThumb(Ref<Thumbs> thumbs, int index) {
  input().pressed(thumbs->selectThumb(index));
  co_await watchControlsFor(thumbs, 0.03);
  input().released(thumbs->selectThumb(index));
  co_await nextFrame();
}

// The two thumbs tap, one shortly after the other. The first tap can change what the second one hits.
Routine<> tapWithBothThumbs(Ref<Thumbs> thumbs) {
  co_await tapOnceWithThumb(thumbs, 1);
  co_await watchControlsFor(thumbs, 0.1);
  co_await tapOnceWithThumb(thumbs, 0);
}
// The first thumb holds a control while the second one taps.
Routine<> tapWhileHolding(Ref<Thumbs> thumbs) {
  input().pressed(thumbs->selectThumb(0));
  co_await watchControlsFor(thumbs, 0.1);
  co_await tapOnceWithThumb(thumbs, 1);
  co_await watchControlsFor(thumbs, 0.3);
  input().released(thumbs->selectThumb(0));
  co_await nextFrame();
}
// The two simulated thumbs tap in turn, up to 12 times in all. They stop soon after a control under them has
// changed: a player would notice.
Routine<> tapAlternately(Ref<Thumbs> thumbs) {
  constexpr double notices = 0.7;
  for (int taps = 0; taps < 12; ++taps) {
    co_await tapOnceWithThumb(thumbs, taps % 2);
    if (co_await watchControlsFor(thumbs, 0.13) > notices) co_return;
  }
}

Routine<> tapAllPairsOfControls(Ref<Script> script, ScriptLine line) {
  const std::vector<std::string> way(line.words.begin() + 1, line.words.end());
  // Let no boss fight begin: it hides most of the buttons that lead to the menus.
  const Token bossWaits = way.empty() ? Token() : GameLogic::gameplayHolds().bossMustWait.hold();
  co_await goToScreen(script, way);
  std::vector<Vector2> places;
  for (const auto& control : openControls()) places.push_back(pixelsOf(control->object()).centre());
  trace("Thumbs", {{"controls", places.size()}});
  Thumbs thumbs;
  for (const auto play : {tapWithBothThumbs, tapWhileHolding, tapAlternately}) {
    for (const Vector2 first : places) {
      for (const Vector2 second : places) {
        if (first == second) continue;
        co_await goToScreen(script, way);
        thumbs.aim(first, second);
        co_await play(thumbs);
        thumbs.deselectThumb();
        co_await unscaledSeconds(1);
      }
    }
  }
  co_await goToScreen(script, {});
  if (thumbs.accidents > 0)
    throw std::runtime_error("the thumbs have paid " + std::to_string(thumbs.accidents) +
                             " times by accident, because another control had appeared under them: see "
                             "Accident in the trace");
}

// Writes to the trace when a button with a price reacts again after ignoring taps for over a second.
Routine<> traceUnresponsiveButtons(Ref<Script> script, ScriptLine) {
  constexpr double patience = 1;
  // The time when each button with a price began to ignore taps. The key is the number of the button's node.
  std::map<unsigned, double> since;
  for (;; co_await frameEnd()) {
    const double now = script->clock().unscaledTime;
    std::map<unsigned, double> still;
    for (const auto& control : App::Binder::Touch ? openControls() : std::vector<Ref<Selectable>>()) {
      if (!control->spends || !control->canReact()) continue;
      const unsigned number = nodeOf(control->object()).number;
      const auto before = since.find(number);
      const double from = before == since.end() ? now : before->second;
      if (!App::Binder::Touch->reacts || control->ignoresFingers())
        still[number] = from;
      else if (now - from > patience)
        trace("Closed", {{"button", pathBelowCanvas(control->object())}, {"seconds", now - from}});
    }
    since = std::move(still);
  }
}

[[maybe_unused]] const bool registeredAtStart = addCommands(
    {{"thumbs", "[WAY]",
      "goes this way from the fight; two thumbs use each pair of controls there, and must buy nothing unseen",
      tapAllPairsOfControls},
     {"closed", "",
      "writes to the trace which buttons with a price ignore taps for over 1 s: meanwhile closed",
      traceUnresponsiveButtons}});
}  // namespace
}  // namespace DebugView
