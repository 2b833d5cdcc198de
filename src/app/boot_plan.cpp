#include "app/boot_plan.h"

#include "ai/ai_context.h"
#include "core/root/binder.h"
#include "devtools/cheat_console.h"
#include "engine/content/resources.h"
#include "fight/boot/game_logic_context.h"
#include "fight/boot/server_steps.h"
#include "flow/transition_system.h"
#include "player/binder.h"
#include "screens/offers/offer_display.h"
#include "services/accounts/social_system.h"
#include "services/boot/service_context.h"
#include "tutorial/finger.h"
#include "tutorial/tutorial_manager.h"
#include "tutorial/tutorial_system.h"
#include "ui/hud/dungeon_hud.h"
#include "ui/menus/input_system.h"
#include "ui/menus/menu_contents.h"
#include "ui/menus/menu_system.h"
#include "ui/news/announcement_system.h"
#include "ui/news/badge_rules.h"
#include "ui/news/deep_links.h"
#include "ui/stage/district_transition_effect.h"
#include "ui/stage/screen_transition_effect.h"
#include "ui/stage/stage_screen.h"
#include "ui/system/tap_mark.h"
#include "view/binder.h"
#include "view/boot/player_view_context.h"

namespace App {
namespace {
// Creates a screen from its template. Other code finds the screen through `PlayerView::Binder::System<T>`.
template <class T, NameKind Template>
void addScreen(Context& context) {
  SceneObject* made = resources().instantiate(Template.text, context.object());
  if (!made) throw std::runtime_error("there is no template " + std::string(Template.text));
  PlayerView::Binder::System<T> = made->findHere<T>();
}

void addBadgeRules(Context& context) { PlayerView::makeBadgeRules(context.object().addChild("Badges")); }

// Creates the PlayerViewContext, with systems from modules that view/ itself must not include.
Context& createPlayerViewLayer(SceneObject& root) {
  auto plan = PlayerView::PlayerViewContext::plan();
  plan.pools.push_back(PlayerView::makeHudPools);
  plan.systems.push_back(createSystem<&PlayerView::Binder::System<PlayerView::BadgeSystem>>);
  plan.systems.push_back(addBadgeRules);
  plan.systems.push_back(createSystem<&PlayerView::Binder::System<PlayerView::AnnouncementSystem>>);
  plan.systems.push_back(createSystem<&PlayerView::Binder::System<PlayerView::DeepLinkNotificationsManager>>);
  plan.systems.push_back(PlayerView::makeDungeonHud);
  plan.systems.push_back(createSystem<&PlayerView::Binder::System<PlayerView::InputSystem>>);
  plan.systems.push_back(createSystem<&PlayerView::Binder::System<PlayerView::MenuContentResources>>);
  plan.systems.push_back(createSystem<&PlayerView::Binder::System<PlayerView::MenuSystem>>);
  plan.systems.push_back(createSystem<&PlayerView::Binder::System<PlayerView::OfferDisplay>>);
  plan.systems.push_back(addScreen<PlayerView::StageScreen, "Prefabs/UI/Hud/StageScreen">);
  plan.systems.push_back(
      addScreen<PlayerView::ScreenTransitionEffect, "Prefabs/UI/ScreenTransitions/ScreenTransitionEffect">);
  plan.systems.push_back(addScreen<PlayerView::DistrictTransitionEffect,
                                   "Prefabs/UI/ScreenTransitions/DistrictTransitionEffect">);
  plan.systems.push_back(addScreen<PlayerView::BerserkDistrictTransitionEffect,
                                   "Prefabs/UI/ScreenTransitions/BerserkBossTransitionEffect">);
  plan.systems.push_back(createSystem<&PlayerView::Binder::System<PlayerView::TransitionSystem>>);
  plan.systems.push_back(addScreen<PlayerView::TutorialFingerCanvas, "Prefabs/UI/TutorialFingerCanvas">);
  plan.systems.push_back(addScreen<PlayerView::TapMark, "Prefabs/UI/TapMark">);
  plan.systems.push_back(createSystem<&PlayerView::Binder::System<PlayerView::TutorialSystem>>);
  plan.systems.push_back(createSystem<&PlayerView::Binder::System<Tutorial::TutorialManager>>);
  plan.systems.push_back(DebugView::makeCheatConsoleIfEnabled);
  return root.addChild("PlayerViewContext").add<PlayerView::PlayerViewContext>(std::move(plan));
}
}  // namespace

BootPlan gameBootPlan() {
  BootPlan plan;
  plan.layers = {
      {LoadStep::InitialiseGameLogicContext, createLayer<GameLogic::GameLogicContext>},
      {LoadStep::InitialiseDebugViewContext},
      {LoadStep::InitialiseServiceContext, createLayer<Service::ServiceContext>},
      {LoadStep::InitialisePlayerViewContext, createPlayerViewLayer},
      {LoadStep::InitialiseAiViewContext, createLayer<AiView::AiViewContext>},
  };
  plan.systems = {createSystem<&Binder::SocialSystem>};
  if (GameLogic::Binder::OnlineServiceManager) {
    plan.createPlayer = GameLogic::createPlayerFromLogin;
    plan.startUpServices = Service::startUpServices;
    plan.initialiseGameState = GameLogic::createSquadAndGrantEarnings;
  }
  return plan;
}
}  // namespace App
