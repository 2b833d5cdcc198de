#include "ui/hud/resource_counter.h"

#include <cmath>

#include "data/config/ui.h"
#include "data/enums/audio_group_type.h"
#include "data/enums/feature_type.h"
#include "data/enums/menu_type.h"
#include "data/enums/resource_type.h"
#include "data/looks/art_resource_system.h"
#include "engine/motion/tween.h"
#include "engine/screens/rect.h"
#include "engine/system/random.h"
#include "fight/dungeon/active_dungeon.h"
#include "player/game_state.h"
#include "player/profile/player.h"
#include "ui/menus/menu_system.h"
#include "ui/openings/store.h"
#include "ui/widgets/feature_lock.h"
#include "ui/widgets/pulse_effects.h"
#include "view/audio/audio_system.h"
#include "view/binder.h"
#include "view/events.h"

namespace PlayerView {
DEFINE_COMPONENT(ResourceCounter)

using data::ResourceType;

int flyingSpriteCount(double amount, App::DeviceQualityType quality, int randomVariation) {
  using namespace App::ConfigUi;
  const int wanted = amount > MAX_RESOURCE_FLY_TO_HUD_COUNT ? MAX_RESOURCE_FLY_TO_HUD_COUNT + randomVariation
                                                            : static_cast<int>(amount);
  const double share = quality == App::DeviceQualityType::Low   ? 0.5
                       : quality == App::DeviceQualityType::Med ? 0.75
                                                                : 1;
  return share == 1 ? wanted : std::max(1, static_cast<int>(std::nearbyint(wanted * share)));
}

void ResourceCounter::hideUntilArrived(double amount) {
  if (object().active()) m_hidden += amount;
}
void ResourceCounter::showHiddenAmount() { m_hidden = 0; }

void ResourceCounter::flyToCounter(double amount, Vector2 from, ResourceGainVisualizer& flights,
                                   bool fromMenu, float delay) {
  const double counts = std::min(amount, m_hidden);
  m_hidden -= counts;
  const auto* art = Binder::ArtResources->RewardItems.GetResourceForCurrency(Resource);
  if (amount <= 0 || !art || !object().active()) return;
  const int variation = App::ConfigUi::RESOURCE_FLY_TO_HUD_COUNT_RANDOM_VARIATION;
  const int count = flyingSpriteCount(amount, App::ConfigDevice::DeviceQuality(),
                                      cosmeticRandom().whole(-variation, variation));
  if (count < 1) return;
  const bool isCoin = Resource == ResourceType::Coin;
  const float seconds = isCoin ? 0.6f : 0.8f;
  // Flying coins would cover the invitation to a hunt, so they are invisible while it is open.
  const auto menus = Binder::System<MenuSystem>;
  const bool isHidden = isCoin && menus && menus->topmostActiveMenuType() == data::MenuType::JoinBossHuntMenu;
  const Ref<ResourceCounter> self = this;
  m_inFlight += counts;
  flights.animate(
      {.sprites = art->Floaters,
       .colour = Colour().faded(isHidden ? 0 : 1),
       .count = count,
       .from = from,
       .to = rectInViewport(*Icon).centre(),
       .durationMin = seconds * (count > 1 ? 0.8f : 1),
       .durationMax = seconds * (count > 1 ? 1.4f : 1),
       .amount = amount,
       .delay = delay,
       .whenLanded = [self, share = counts / amount, fromMenu](const ResourceFlight::Landing& landing) {
         if (self) self->onLanded(landing.amount * share, fromMenu);
       }});
}

void ResourceCounter::onLanded(double amount, bool fromMenu) {
  using enum data::AudioGroupType;
  m_inFlight = std::max(0.0, m_inFlight - amount);
  pulse();
  if (!Binder::AudioSystem) return;
  AudioSystem& audio = *Binder::AudioSystem;
  if (Resource == ResourceType::Coin)
    audio.playSfxGrpLimitPolyphony(fromMenu ? SfxGrpUi_ResourceCoin : SfxGrpGameplay_ResourceCoin, 2,
                                   {.PitchMin = 0.95f, .PitchMax = 1.05f});
  else
    audio.playSfxGrpLimitPolyphony(fromMenu ? SfxGrpUi_ResourceDiamond : SfxGrpGameplay_ResourceDiamond, 3);
}

void ResourceCounter::_OpenStore() {
  if (isUnlocked(data::FeatureType::StoreIVI))
    openAbove(menus::Store{.tab = menus::Store::CONTENT_TAB_VENDOR_INDEX});
  else
    openTooltip(object(), menus::ResourceHint{.resource = Resource});
}

void ResourceCounter::pulse() {
  if (m_pulse.running()) return;
  if (const auto rings = Icon->findHere<PulsatingGraphic>()) rings->play();
  m_pulse = Sequence()
                .then(scaleTo(*Icon, 1.25f, 0.06, Easing::Function::OUT_QUAD))
                .with(scaleTo(Amount->object(), 1.1f, 0.06, Easing::Function::OUT_QUAD))
                .then(scaleTo(*Icon, 1, 0.12, Easing::Function::SMOOTHSTEP))
                .with(scaleTo(Amount->object(), 1, 0.12, Easing::Function::SMOOTHSTEP))
                .start(object());
}

void ResourceCounter::reset() {
  m_hidden = m_inFlight = 0;
  m_isShown = false;
}

void ResourceCounter::update() {
  if (!GameLogic::activeRun()) return;
  const double owned = GameLogic::player().wallet.getResourceAmount(Resource);
  const double due = std::max(0.0, owned - m_hidden - m_inFlight);
  if (!std::exchange(m_isShown, true)) return Amount->set(due);
  const double change = due - Amount->target();
  if (std::abs(change) < 1) return;
  Amount->queue(change);
  if (change > 0) pulse();
}
}  // namespace PlayerView
