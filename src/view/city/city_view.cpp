#include "view/city/city_view.h"

#include <algorithm>

#include "data/world/maps.h"
#include "engine/content/resources.h"
#include "engine/motion/timed_line.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "logic/characters/character_instance.h"
#include "logic/characters/physics_body.h"
#include "logic/dungeon/active_dungeon.h"
#include "logic/events/flow_events.h"
#include "logic/game_state.h"
#include "view/binder.h"
#include "view/effects/effect_system.h"

namespace PlayerView {
namespace {
constexpr float whole = 11, singly = 27, furnished = 26, shaded = 15;  // units from the fight
constexpr double betweenLooks = 0.2;                                   // seconds
constexpr float armsReach = 3.4;  // beyond a blow's own radius: it goes for the walls
constexpr float scratch = 0.09f, heaviest = 0.5f;

void playAt(const char* effect, Vector3 place, float size) {
  if (Binder::EffectSystem) Binder::EffectSystem->playNamed(effect, {place, {}, {size, size, size}});
}
}  // namespace

void CityView::enabled() {
  on(GameLogic::gameplayEvents().GameplayStarted, &CityView::onGameplayStarted);
  on(GameLogic::flowEvents().FloorProgression, &CityView::onFloorProgression);
  on(GameLogic::combatEvents().GroundStruck, &CityView::onGroundStruck);
}

// A city keeps its streets, and what the monster has left of them, until the monster leaves it.
void CityView::onGameplayStarted(Ref<GameLogic::ActiveDungeon> run) {
  if (!run->DistrictData) return;
  const std::string kind = run->DistrictData->m_districtType;
  if (m_district && kind == m_kind && run->SeamlessTransition) return;
  build(kind, run->Floor);
}

void CityView::onFloorProgression() {
  const auto run = GameLogic::activeRun();
  if (run && run->DistrictData->m_districtType != m_kind)
    build(run->DistrictData->m_districtType, run->Floor);
}

void CityView::build(const std::string& kind, int number) {
  if (m_district) m_district->destroy();
  m_squares.clear();
  m_things.clear();
  m_kind = kind;
  m_number = number;
  m_district = object().addChild("District " + kind);
  const DistrictPlan plan = planDistrict(number);
  for (auto& part : plan.ground) addModel("Models/" + kind + "/" + part.part, part);
  for (auto& part : plan.squares) {
    Square& square = m_squares.emplace_back();
    square.part = part;
    if (part.part.starts_with("square")) {
      square.far = m_district->addChild(part.part);
      square.far->setPosition(part.place);
      square.far->setRotation(Quaternion::around({0, 1, 0}, part.turn));
      square.far->add<Model>().file = "Models/" + kind + "/" + part.part + "-far";
    } else {
      openSquare(square);
    }
  }
  for (auto& part : plan.streets) {
    SceneObject* street = resources().instantiate("Districts/" + kind + "/" + part.part, *m_district);
    street->setPosition(part.place);
    street->setRotation(Quaternion::around({0, 1, 0}, part.turn));
    for (auto& thing : street->children())
      m_things.push_back({*thing, thing->find<Model>(), thing->name.starts_with("car")});
  }
  if (SceneObject* vista = resources().instantiate("Districts/" + kind + "/vista", *m_district))
    vista->setPosition(plan.vista.place);
  m_nextLook = 0;
}

void CityView::addModel(const std::string& resource, const CityPart& part) {
  SceneObject& made = m_district->addChild(part.part);
  made.setPosition(part.place - Vector3{0, part.part == "border" ? 0.02f : 0, 0});
  made.setRotation(Quaternion::around({0, 1, 0}, part.turn));
  Model& model = made.add<Model>();
  model.file = resource;
  model.shadow = false;
}

void CityView::openSquare(Square& square) {
  square.near = resources().instantiate("Districts/" + m_kind + "/" + square.part.part, *m_district);
  square.near->setPosition(square.part.place);
  square.near->setRotation(Quaternion::around({0, 1, 0}, square.part.turn));
  for (auto& child : square.near->children()) {
    const auto model = child->find<Model>();
    if (child->name.starts_with("house"))
      square.houses.push_back({*child, model, std::string(model->file)});
    else if (model)
      model->shadow = false;
  }
}

int CityView::housesStanding() const {
  int standing = 0;
  for (auto& square : m_squares)
    standing += int(std::ranges::count_if(square.houses, [](auto& h) { return h.health > 0; }));
  return standing;
}

// ---- near and far

void CityView::lateUpdate() {
  const auto monster = GameLogic::activeMonster();
  if (!m_district || !monster || !monster->PhysicsBody) return;
  if (monster->Velocity != Vector3{})
    kickThings(monster->position(), monster->Radius() + 0.5f, monster->Velocity);
  if (clock().time < m_nextLook) return;
  m_nextLook = clock().time + betweenLooks;
  showDistances(monster->position());
}

void CityView::showDistances(Vector3 fight) {
  for (auto& square : m_squares) {
    const bool isNear = distance(square.part.place, fight) < singly || !square.far;
    if (isNear && !square.near) openSquare(square);
    if (square.near) square.near->setActive(isNear);
    if (square.far) square.far->setActive(!isNear);
    if (!isNear) continue;
    for (auto& house : square.houses) {
      const float way = distance(house.object->position(), fight);
      house.model->shadow = way < shaded;
      if (house.health == 1) house.model->file = way < whole ? house.name : house.name + "-far";
    }
  }
  for (auto& thing : m_things) {
    if (!thing.object || thing.isGone) continue;
    const float way = distance(thing.object->position(), fight);
    thing.object->setActive(way < furnished);
    if (thing.model) thing.model->shadow = way < shaded / 2;
  }
}

// ---- what breaks

void CityView::onGroundStruck(const GameLogic::GroundStruck& blow) {
  if (!m_district || !blow.source || !blow.source->IsPlayerCharacter) return;
  const double usual = std::max(blow.source->DamagePerHit(), 1.0);
  const float share = std::clamp(float(blow.damage / usual) * scratch, scratch, heaviest);
  const float reach = blow.radius + armsReach;
  for (auto& square : m_squares) {
    if (!square.near || !square.near->isActive()) continue;
    for (auto& house : square.houses) {
      if (house.health > 0 && distance(house.object->position(), blow.centre) < reach)
        hurt(house, share, blow.centre);
    }
  }
  kickThings(blow.centre, blow.radius, {});
}

// It cracks, opens, and falls away from the blow.
void CityView::hurt(House& house, float share, Vector3 from) {
  const float before = house.health;
  house.health = std::max(0.f, house.health - share);
  const Vector3 place = house.object->position();
  house.model->looks.displayCracks = 1;
  if (before > 0.5f && house.health <= 0.5f) {
    house.model->file = house.name + "-damaged";
    playAt("house_hit", place + Vector3{0, 1.5f, 0}, 1.2f);
    cues().sound({.name = "house_splits_medium_" + std::to_string(1 + int(place.z) % 3 * (place.z > 0))});
  }
  if (house.health > 0) return;
  GameLogic::combatEvents().BuildingDestroyed(house.object);
  start(fall(house.object, house.model, house.name + "-destroyed", from));
}

Routine<> CityView::fall(Ref<SceneObject> house, Ref<Model> model, std::string ruin, Vector3 from) {
  const Vector3 place = house->position();
  const Quaternion upright = house->rotation();
  const Vector3 away = normalised(Vector3{place.x - from.x, 0, place.z - from.z});
  const Vector3 axis{away.z, 0, -away.x};
  playAt("house_falls", place, 1.3f);
  cues().sound({.name = "house_collapses_medium_1"});
  for (float share = 0; share < 1; share += float(clock().delta) / 0.45f) {
    if (!house) co_return;
    house->setPosition(place - Vector3{0, 2.5f * share * share, 0});
    house->setRotation(Quaternion::around(axis, 22 * share) * upright);
    co_await nextFrame();
  }
  if (!house || !model) co_return;
  house->setPosition(place);
  house->setRotation(upright);
  model->file = ruin;
  model->looks.displayCracks = 0;
}

// Whoever is that large does not walk round a car.
void CityView::kickThings(Vector3 foot, float reach, Vector3 way) {
  for (auto& thing : m_things) {
    if (thing.isGone || !thing.object || !thing.object->isActive()) continue;
    const Vector3 place = thing.object->position();
    if (GameLogic::groundDistance(place, foot) > reach) continue;
    thing.isGone = true;
    const Vector3 aside = normalised(Vector3{place.x - foot.x, 0, place.z - foot.z}) + normalised(way);
    playAt(thing.isLarge ? "house_hit" : "puff_burst", place + Vector3{0, 0.5f, 0},
           thing.isLarge ? 0.8f : 0.5f);
    cues().sound({.name = thing.isLarge ? "car_crushed_1" : "metal_hit_1"});
    GameLogic::combatEvents().PropDestroyed(thing.object);
    start(fly(thing.object, normalised(aside)));
  }
}

Routine<> CityView::fly(Ref<SceneObject> thing, Vector3 way) {
  const Vector3 from = thing->position();
  const Quaternion turned = thing->rotation();
  constexpr float seconds = 0.9f, far = 6, high = 4;
  for (float share = 0; share < 1; share += float(clock().delta) / seconds) {
    if (!thing) co_return;
    thing->setPosition(from + way * (far * share) + Vector3{0, 4 * high * share * (1 - share), 0});
    thing->setRotation(Quaternion::around({way.z, 0.3f, -way.x}, 540 * share) * turned);
    co_await nextFrame();
  }
  if (!thing) co_return;
  playAt("puff_burst", thing->position(), 0.6f);
  thing->setActive(false);
}
}  // namespace PlayerView
