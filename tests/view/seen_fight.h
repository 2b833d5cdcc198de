#pragma once
#include "../fight/fight.h"
#include "engine/screens/style.h"
#include "ui/hud/dungeon_hud.h"
#include "view/binder.h"
#include "view/boot/player_view_context.h"
#include "view/room/room_view.h"

// A fight with its 3D models, sounds and HUD, but without menus. No picture is drawn.
struct SeenFight : Fight {
  using View = PlayerView::Binder;
  Ref<PlayerView::PlayerViewContext> context;

  SeenFight() {
    loadStyle();
    auto plan = PlayerView::PlayerViewContext::plan();
    plan.pools.push_back(PlayerView::makeHudPools);
    plan.systems.push_back(PlayerView::makeDungeonHud);
    context = make<PlayerView::PlayerViewContext>(std::move(plan));
    scene.routines.start(context->initialize());
    frames(20);
  }
  ~SeenFight() {
    context->cleanup();
    View::CharacterViewPool = nullptr;
    View::ParticleEffectPool = nullptr;
    View::PersistentAudioSourcePool = nullptr;
    View::HpIndicatorPool = nullptr;
    View::CombatTextPoolIngame = nullptr;
    View::ArtResources = nullptr;
  }

  Ref<PlayerView::CharacterView> viewOf(GameLogic::CharacterInstance& character) {
    return View::RoomView->getCharacterViewForCharacter(character);
  }
  std::string_view stateOf(GameLogic::CharacterInstance& character) {
    return viewOf(character)->Animation->animator()->state().name;
  }
};
