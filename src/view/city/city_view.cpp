#include "view/city/city_view.h"

#include <algorithm>

#include "data/world/maps.h"
#include "engine/scene/scene.h"
#include "engine/space/space.h"
#include "fight/characters/character_instance.h"
#include "fight/characters/physics_body.h"
#include "fight/dungeon/active_dungeon.h"
#include "fight/dungeon/boss_fight.h"
#include "fight/dungeon/queries.h"
#include "fight/dungeon/street.h"
#include "fight/events/flow_events.h"
#include "player/game_state.h"
#include "player/tables/database.h"
#include "view/binder.h"
#include "view/room/room_view.h"

namespace PlayerView {
namespace {
constexpr float armsReach = 3.2f;  // metres added to the radius of splash damage against houses and props
}  // namespace

void CityView::created() {
  m_district = object().addChild("District").add<District>();
  m_bossMark = object().addChild("BossMark", false).add<Model>();
  m_bossMark->shadow = false;
}

void CityView::enabled() {
  on(GameLogic::gameplayEvents().GameplayStarted, &CityView::onGameplayStarted);
  on(GameLogic::gameplayEvents().GameplayStateChanged, &CityView::onGameplayStateChanged);
  on(GameLogic::flowEvents().FloorProgression, &CityView::onFloorProgression);
  on(GameLogic::flowEvents().ShowBossArena, &CityView::moveBossMark);
  on(GameLogic::combatEvents().GroundStruck, &CityView::damageHousesAndProps);
}

// Builds the street for a new run. If the current run goes on in the same street, only the houses are
// replaced.
void CityView::onGameplayStarted(Ref<GameLogic::ActiveDungeon> run) {
  if (!run->DistrictData) return;
  const std::string& kind = run->DistrictType;
  auto layout = run->ActiveRoom ? run->ActiveRoom->District : nullptr;
  if (!layout) layout = GameLogic::layoutOfDistricts(false);
  if (run->SeamlessTransition && kind == m_district->districtType() && layout == m_layout)
    return m_district->replaceBlocksWhenUnseen(run->Floor);
  m_layout = layout;
  const auto monster = GameLogic::activeMonster();
  m_district->Initialise(kind, layout, run->Floor, monster ? monster->position() : Vector3{});
}

// Replaces houses only while the camera does not see them. Otherwise they would change before the player's
// eyes.
void CityView::onFloorProgression() { m_district->replaceBlocksWhenUnseen(GameLogic::activeRun()->Floor); }

void CityView::onGameplayStateChanged(GameLogic::GameplayState, GameLogic::GameplayState to) {
  using enum GameLogic::GameplayState;
  // Not before the boss has arrived: its entrance would show only a piece of the mark, close to the camera.
  showBossMark(GameLogic::isBossFight() && to != BOSS_START);
}

void CityView::showBossMark(bool shown) {
  const auto run = GameLogic::activeRun();
  const auto* mood =
      shown && run ? GameLogic::tableRow<data::MoodDatabase>(RoomCamera::moodOfBoss(run->BossId)) : nullptr;
  const bool hasMark = mood && !mood->m_groundMark.empty();
  if (hasMark) m_bossMark->file = mood->m_groundMark;
  m_bossMark->object().setActive(hasMark);
}

int CityView::visibleStandingHouses() const {
  int standing = 0;
  for (auto& locator : m_district->CityBlockLocators()) {
    if (!locator->block()) continue;
    for (auto& building : locator->block()->buildings())
      standing += !building->IsCulled() && building->health().isAlive;
  }
  return standing;
}

void CityView::lateUpdate() {
  const auto monster = GameLogic::activeMonster();
  if (!monster || !monster->PhysicsBody) return;
  const auto camera = Binder::RoomView ? Binder::RoomView->RoomCamera->MainCamera : nullptr;
  for (auto* culling : {&m_district->buildingCulling(), &m_district->propCulling()}) {
    culling->camera = camera;
    culling->reference = monster->PhysicsBody->object();
  }
}

// Damages the houses and things that a blow hits. Defenders can damage them only with shots.
void CityView::damageHousesAndProps(const GameLogic::GroundStruck& blow) {
  const bool isShot = blow.damageType == data::DamageType::Ranged;
  if (!blow.source || (!blow.source->IsPlayerCharacter && !isShot)) return;
  const float reach = blow.radius + (blow.damageType == data::DamageType::Cleave ? armsReach : 0.1f);
  const bool isOfSkill = blow.area.reach() > 0;
  const GameLogic::GroundArea circle{.centre = blow.centre, .radius = reach};
  for (auto& thing : GameLogic::GetDestructableObjects(scene(), isOfSkill ? blow.area : circle)) {
    if (!thing) continue;  // destroyed since the list was made
    const Vector3 place = thing->object().position();
    CityHit hit{
        .damage = blow.damage, .damageType = blow.damageType, .source = blow.source, .from = blow.centre};
    if (blow.fallOff) hit.damage *= std::max(0.f, 1 - GameLogic::groundDistance(place, blow.centre) / reach);
    if (const auto building = thing->object().findHere<Building>()) building->ObjectHit(hit);
    if (const auto prop = thing->object().findHere<Prop>()) prop->ObjectHit(hit);
  }
}
}  // namespace PlayerView
