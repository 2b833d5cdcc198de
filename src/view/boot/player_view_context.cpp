#include "view/boot/player_view_context.h"

#include "data/looks/art_resource_system.h"
#include "data/looks/assets.h"
#include "engine/content/resources.h"
#include "fight/characters/character_resources.h"
#include "online/game/online_service_manager.h"
#include "player/binder.h"
#include "player/characters/character.h"
#include "services/binder.h"
#include "services/refresh_controller.h"
#include "view/audio/audio_system.h"
#include "view/audio/collection_sounds.h"
#include "view/audio/fight_sounds.h"
#include "view/audio/run_sounds.h"
#include "view/audio/sound_settings.h"
#include "view/audio/soundtrack.h"
#include "view/audio/street_sounds.h"
#include "view/binder.h"
#include "view/characters/character_view_pool.h"
#include "view/city/city_view.h"
#include "view/effects/effect_system.h"
#include "view/effects/fight_effects.h"
#include "view/effects/new_effect_system.h"
#include "view/events.h"
#include "view/room/room_view.h"

namespace PlayerView {
PlayerViewContext::Plan PlayerViewContext::plan() {
  return {.pools = {makeCharacterViewPool, makeParticleEffectPool, makeAudioSourcePool},
          .systems = {App::createSystem<&Binder::RoomView>, App::createSystem<&Binder::System<CityView>>,
                      App::createSystem<&Binder::EffectSystem>, App::createSystem<&Binder::AudioSystem>,
                      App::createSystem<&Binder::System<SoundSettings>>,
                      App::createSystem<&Binder::System<Soundtrack>>, [](Context& context) {
                        context.createPersistentGameObject<FightSounds>();
                        context.createPersistentGameObject<RunSounds>();
                        context.createPersistentGameObject<CollectionSounds>();
                        context.createPersistentGameObject<StreetSounds>();
                        context.createPersistentGameObject<NewEffectSystem>();
                        context.createPersistentGameObject<FightEffects>();
                      }}};
}

// From now on, whenever the open menu or tab changes, the game soon replaces outdated data by new data from
// the server.
void PlayerViewContext::enabled() {
  const auto refreshSoon = [](const auto&...) {
    if (const auto refreshers = Service::Binder::OnlineServiceRefreshController) refreshers->ResetAll();
  };
  m_onMenuChanged = viewEvents().MenuChanged.connect(refreshSoon);
  m_onMenuContentTabOpened = viewEvents().MenuContentTabOpened.connect(refreshSoon);
}

namespace {
// Starts to load the models of the squad early, on another thread, so that the first fight can begin sooner.
void preloadSquadModels() {
  const auto servers = GameLogic::Binder::OnlineServiceManager;
  if (!servers) return;
  for (auto& id : servers->LoginAnswer().PlayerData.Progress.MonsterSquadData.SquadIDs) {
    const auto* monster = GameLogic::Binder::CharacterResources->getResource(id);
    if (monster) data::preloadBody(monster->Prefab);
  }
}
}  // namespace

Routine<> PlayerViewContext::MapBindings(bool allocatePersistentObjectPools) {
  preloadSquadModels();
  if (allocatePersistentObjectPools) {
    for (auto make : m_plan.pools) make(*this);
  }
  Binder::ArtResources = std::make_shared<data::ArtResourceSystem>(resources());
  for (auto make : m_plan.systems) {
    make(*this);
    co_await nextFrame();
  }
}
}  // namespace PlayerView
