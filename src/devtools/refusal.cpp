#include "devtools/refusal.h"

#include <stdexcept>

#include "data/enums/potion_type.h"
#include "data/enums/resource_type.h"
#include "devtools/menu_bot.h"
#include "engine/device/screen.h"
#include "engine/loop/trace.h"
#include "engine/screens/controls.h"
#include "engine/screens/touch_input.h"
#include "engine/system/random.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "tutorial/finger.h"
#include "tutorial/tutorial_manager.h"
#include "tutorial/tutorial_system.h"
#include "ui/menus/menu_system.h"
#include "view/binder.h"

namespace DebugView {
using data::PotionType, data::ResourceType;
using View = PlayerView::Binder;
using PlayerView::InputSystem;

namespace {
constexpr std::array currencyNames = {"gems",           "energy", "tokens", "frenzy potions",
                                      "smelling salts", "snacks", "parts"};
}

// Returns how much the player has of each currency in `currencyNames`. Coins are not among them: lessons make
// him raise a squad stat.
Refusal::Possessions Refusal::currentPossessions() {
  const auto& player = GameLogic::player();
  const auto& wallet = player.wallet;
  double parts = 0;
  for (auto& [monster, all] : wallet.MonsterEvoMaterials) {
    for (int tier = 1; tier < int(data::EvoMaterialType::Max); ++tier)
      parts += all[data::EvoMaterialType(tier)];
  }
  return {wallet.getResourceAmount(ResourceType::Diamond),
          wallet.getResourceAmount(ResourceType::Energy),
          wallet.getResourceAmount(ResourceType::PrestigeCurrency),
          double(wallet.getPotionAmount(PotionType::Frenzy)),
          double(wallet.getPotionAmount(PotionType::Revive)),
          double(wallet.getPotionAmount(PotionType::Xp)),
          parts};
}

bool Refusal::isLessonWaitingForTap() {
  const auto lessons = Tutorial::tutorials();
  const auto finger = View::System<PlayerView::TutorialFingerCanvas>;
  const auto menus = View::System<PlayerView::MenuSystem>;
  return lessons && lessons->IsTutorialActive() &&
         ((finger && finger->Target()) || (menus && menus->IsInMenu()));
}

std::optional<Vector2> Refusal::nextTap() {
  ++m_taps;
  // While a lesson forces a tap, nothing else reacts. So give in after some time.
  const auto forced =
      View::System<PlayerView::TutorialSystem>->getInputCaptureState(InputSystem::Layer::FtueTutorial).RectTm;
  if (forced && m_taps % 5 == 0) return pixelsOf(*forced).centre();
  if (m_taps % 3 == 0) {
    if (const auto no =
            findFirstVisible({"PositiveState/No", "No", "m_closeButton", "CloseButton", "Close", "Back"}))
      return no;
  }
  const Vector2 size{float(screen().width), float(screen().height)};
  for (int i = 0; i < 20; ++i) {
    const Vector2 place = Vector2{gameRandom().between(0.f, 1.f), gameRandom().between(0.f, 1.f)} * size;
    const auto* what = objectAt(place);
    if (!what || !what->findHereOrAbove<Button>()) return place;
  }
  return {};
}

void Refusal::check() {
  const auto lesson = Tutorial::tutorials() ? Tutorial::tutorials()->ActiveTutorial() : nullptr;
  const std::string id = lesson ? lesson->TutorialId() : "";
  const Possessions now = currentPossessions();
  // Report `m_lesson`, the lesson at the previous check: the tap that spent something may also have ended
  // that lesson.
  for (size_t i = 0; i < now.size() && !m_lesson.empty(); ++i)
    if (now[i] < m_before[i])
      throw std::runtime_error("the player ignored the lesson \"" + m_lesson + "\", but has spent " +
                               currencyNames[i]);
  if (id != m_lesson) {
    if (!m_lesson.empty()) trace("Refused", {{"id", m_lesson}, {"taps", m_taps}});
    m_taps = 0;
  }
  m_lesson = id;
  m_before = now;
}
}  // namespace DebugView
