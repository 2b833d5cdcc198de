#include "devtools/city_stage.h"

#include <stdexcept>

#include "data/world/maps.h"
#include "engine/content/resources.h"
#include "engine/loop/script.h"
#include "fight/dungeon/street.h"
#include "player/binder.h"
#include "player/profile/district_utils.h"
#include "player/tables/database.h"
#include "view/city/building_plots.h"

namespace DebugView {
DEFINE_COMPONENT(CityStage)

namespace {
Ref<CityStage> stage;

Routine<> waitForCityStage() {
  for (int frames = 0; !stage && frames < 100; ++frames) co_await nextFrame();
  if (!stage) throw std::runtime_error("no city is open: start with --show Gallery/City");
}

Routine<> city(Ref<Script>, ScriptLine line) {
  co_await waitForCityStage();
  const bool above = line.words.size() > 2 && line.words[2] == "above";
  stage->show(int(line.numberAt(1, "a district, from 1")) - 1,
              above || line.words.size() < 3 ? 40 : float(line.numberAt(2, "a place in the street")), above);
}

Routine<> destroyHouse(Ref<Script>, ScriptLine) {
  co_await waitForCityStage();
  stage->destroyNearestHouse();
}

[[maybe_unused]] const bool registeredAtStart =
    addCommands({{"city", "DISTRICT [METRES|above]", "shows this district; with --show Gallery/City", city},
                 {"strike", "", "destroys a house of the district that 'city' shows", destroyHouse}});
}  // namespace

void CityStage::created() {
  stage = *this;
  Sky->setEnabled(false);
  GameLogic::LoadRemoteData(resources());
  m_district = object().addChild("District").add<PlayerView::District>();
}

void CityStage::firstFrame() {
  if (Block) {
    buildHouses();
  } else {
    show(0, 40, false);
  }
  if (!Crowd) return;
  Crowd->OnReveal();
  Crowd->runAwayFrom(Focus);
}

void CityStage::buildHouses() {
  std::vector<const data::BuildingData*> houses;
  for (auto& house : GameLogic::database<data::BuildingDatabase>()) {
    if (IsUsable(house.m_districtAvailability, "Residential")) houses.push_back(&house);
  }
  const Vector3 at = Block->position();
  const CityGeneration::MaxRectsPackAllotmentsExtractor extractor;
  for (auto& plot : extractor.Execute({{at.x, at.z}, 20, 8}, false, 0.4f, houses, gameRandom())) {
    SceneObject& house = Block->addChild(plot.building->m_id);
    house.setPosition({float(plot.x) + float(plot.width) / 2, 0, float(plot.y) + float(plot.depth) / 2});
    house.add<Model>().file = plot.building->m_prefab;
  }
}

void CityStage::show(int district, float place, bool fromAbove) {
  if (district < 0) throw std::runtime_error("there is no district " + std::to_string(district + 1));
  const data::MapData& map =
      *GameLogic::Binder::Databases->GetMapDatabase(data::Campaign::Story).GetNextMap(district);
  Focus->setPosition({0, 0, place});
  Eye->setEnabled(!fromAbove);
  Sky->setEnabled(fromAbove);
  Light->fogged = !fromAbove;
  Light->evolution = 5;  // otherwise, the haze would begin before the nearest house
  m_district->Initialise(map.m_districtType, GameLogic::layoutOfDistricts(false), district,
                         Focus->position());
  const auto* mood = GameLogic::tableRow<data::MoodDatabase>(map.m_districtMoodId);
  if (mood) Light->now = GetMood(mood->m_moodDefinition.substr(mood->m_moodDefinition.rfind('/') + 1));
}

void CityStage::update() {
  for (auto* culling : {&m_district->buildingCulling(), &m_district->propCulling()}) {
    culling->camera = Eye;
    culling->reference = Focus;
  }
}

void CityStage::destroyNearestHouse() {
  Ref<PlayerView::Building> nearest;
  const Vector3 best = Focus->position() + Vector3{-6, 0, -7};
  const auto way = [&](auto& house) { return distance(house->object().position(), best); };
  for (auto& house : m_district->object().findAllWithin<PlayerView::Building>()) {
    if (!house->IsCulled() && house->health().isAlive && (!nearest || way(house) < way(nearest)))
      nearest = house;
  }
  if (nearest)
    nearest->ObjectHit({.damage = 1e9, .damageType = data::DamageType::Cleave, .from = Focus->position()});
}
}  // namespace DebugView
