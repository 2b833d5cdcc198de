#include "devtools/accidents.h"

#include "core/root/binder.h"
#include "data/enums/menu_content_type.h"
#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "engine/loop/trace.h"
#include "engine/screens/touch_input.h"
#include "fight/dungeon/room.h"
#include "player/events/gameplay_events.h"
#include "player/events/player_events.h"
#include "player/rewards/price.h"
#include "view/events.h"

namespace DebugView {
using data::PotionType, data::ResourceType;

BotAccidentCounter::BotAccidentCounter() {
  m_subscriptions.push_back(
      App::Binder::Touch->touched.connect([this](Ref<SceneObject>) { recordWhetherTouchWasPlanned(); }));
  m_subscriptions.push_back(
      GameLogic::playerEvents().ResourcesGained.connect([this](const GameLogic::ResourceGain& gain) {
        const bool isDear = gain.type == ResourceType::Diamond || gain.type == ResourceType::PrestigeCurrency;
        // Lost experience never counts as an accident: the game itself removes it at each new rank.
        const bool isWatched = GameLogic::isPrecious(gain.type) && gain.type != ResourceType::Xp;
        if (gain.amount < 0 && isWatched) countIfUnplanned(std::string(nameOf(gain.type)), isDear);
      }));
  m_subscriptions.push_back(
      GameLogic::playerEvents().PotionsGained.connect([this](PotionType type, int amount) {
        if (amount < 0 && GameLogic::isPrecious(type))
          countIfUnplanned(std::string(nameOf(type)) + "Potion", true);
      }));
  m_subscriptions.push_back(
      GameLogic::gameplayEvents().RoomCompleted.connect([this](Ref<GameLogic::Room> room) {
        if (room->EndCondition == GameLogic::RoomEndCondition::BOSS_FORFEIT &&
            (m_does == PressesBack || m_planOfLastPress == 0))
          countAccident("a boss is given up");
      }));
  m_subscriptions.push_back(PlayerView::viewEvents().MenuChanged.connect(
      [this](const PlayerView::MenuPlace&, const PlayerView::MenuPlace& now) {
        if (m_does == PressesBack && now.content == data::MenuContentType::ConfirmationPopupContent)
          countAccident("he is asked whether to quit");
      }));
}

void BotAccidentCounter::announcePlannedTap(Vector2 place) {
  m_does = Plans;
  const Ref<Selectable> control = controlAt(place);
  if (!control || !control->spends) return;
  m_planned = control;
  ++m_plans;
}

void BotAccidentCounter::recordWhetherTouchWasPlanned() {
  const Ref<Selectable> control = controlAt(App::Binder::Touch->at());
  if (!control || !control->spends) return;
  m_planOfLastPress = control == m_planned ? m_plans : 0;
  ++m_presses;
  m_where = control->object().name;
}

void BotAccidentCounter::countIfUnplanned(const std::string& spent, bool isDear) {
  // Spending is intended only if the bot had planned to tap the button. Each planned tap may spend something
  // dear, such as gems, only once.
  const bool isMeant = m_planOfLastPress > 0 &&
                       (!isDear || m_planOfLastPress != m_lastPaidTap || m_presses == m_lastPaidPress);
  if (isDear) m_lastPaidTap = m_planOfLastPress, m_lastPaidPress = m_presses;
  if (!isMeant) countAccident(spent);
}

void BotAccidentCounter::countAccident(const std::string& description) {
  ++count;
  trace("Accident", {{"what", description}, {"at", m_where}});
}
}  // namespace DebugView
