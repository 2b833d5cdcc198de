#include "view/city/city_block.h"

#include "engine/system/random.h"
#include "player/profile/player.h"
#include "player/tables/database.h"
#include "view/city/district.h"

namespace PlayerView {
DEFINE_COMPONENT(CityBlock)

void CityBlock::registerInDistrict(District& district, Random& chance) {
  m_district = district;
  if (!m_far && !far.empty()) {
    m_grounds = object().findAllWithin<Model>(true);
    m_far = object().addChild("far").add<Model>();
    m_far->file = far;
    m_far->shadow = false;
  }
  m_buildings = object().findAllWithin<Building>();
  show(false);
  for (auto& building : m_buildings) district.setDistrictOf(*building);
  for (auto& building : m_buildings) {
    district.buildingCulling().AddCullableListener(*this, building->object().position());
  }
  m_things = district.registerThings(object(), chance);
}

void CityBlock::unregisterFromDistrict() {
  if (hasVisibleHouses()) show(false);
  m_seenHouses = 0;
  if (!m_district) return;
  m_district->unregisterThings(m_things);
  m_district->buildingCulling().removeListener(*this);
}

void CityBlock::OnReveal() {
  if (m_seenHouses++ == 0) show(true);
}
void CityBlock::OnCull() {
  if (--m_seenHouses == 0) show(false);
}

void CityBlock::show(bool near) {
  for (auto& building : m_buildings) {
    if (building) near ? building->OnReveal() : building->OnCull();
  }
  for (auto& ground : m_grounds) ground->object().setActive(near);
  if (m_far) m_far->object().setActive(!near);
  if (near && m_district) updateHouseDetail(m_district->fightPosition());
}

void CityBlock::updateHouseDetail(Vector3 fight) {
  for (auto& building : m_buildings) {
    if (building) building->updateDetail(distance(building->object().position(), fight));
  }
}

void CityBlockLocator::Initialize(const data::DistrictDefinition::CityBlockSpawnData& data) {
  m_data = data;
  object().setPosition(data.m_position);
  object().setRotation(data.m_rotation);
}

std::vector<const data::CityBlockData*> CityBlockLocator::GetCityblockCandidates(
    std::string_view districtType, bool requireDistrictTypeMatch) const {
  const auto player = GameLogic::Binder::GameState.Player;
  std::vector<const data::CityBlockData*> found;
  for (auto& row : GameLogic::database<data::CityBlockDatabase>()) {
    if (player && player->IsInBossHunt() && !row.m_bossHunt) continue;
    if (row.m_isBossArena != m_data.m_isBossArena || row.m_template != m_data.m_template) continue;
    if (requireDistrictTypeMatch && row.m_districtType != districtType) continue;
    found.push_back(&row);
  }
  return found;
}

Ref<SceneObject> CityBlockLocator::SpawnCityBlock(District& district, Random& chance) {
  using enum data::CityBlockTemplate;
  CleanUp();
  auto candidates = GetCityblockCandidates(district.districtType(), true);
  if (candidates.empty()) candidates = GetCityblockCandidates(district.districtType(), false);
  if (candidates.empty()) return {};
  m_template = candidates[size_t(chance.whole(0, int(candidates.size())))]->m_prefab;
  m_district = district;
  m_instance = district.templates().getObject(m_template);
  m_instance->setParent(object(), SceneObject::Keep::Local);
  m_instance->setLocal({});
  int turns = 0;
  if (m_data.m_randomRotation && m_data.m_template == Square2X2) turns = chance.whole(0, 4);
  if (m_data.m_randomRotation && (m_data.m_template == Rectangle1x2 || m_data.m_template == Rectangle5X2))
    turns = 2 * chance.whole(0, 2);
  m_instance->setLocalRotation(Quaternion::euler({0, float(turns) * 90, 0}));
  m_instance->setActive(true);
  for (auto& ground : m_instance->findAllWithin<Model>(true)) ground->shadow = false;
  m_block = m_instance->findHere<CityBlock>();
  if (m_block) m_block->registerInDistrict(district, chance);
  return m_instance;
}

void CityBlockLocator::CleanUp() {
  if (m_block) m_block->unregisterFromDistrict();
  if (m_instance && m_district) m_district->templates().returnObject(*m_instance, m_template);
  m_block = {};
  m_instance = {};
}

void CityBlockLocator::ClearOutArea(Vector3 centre, float radius) {
  if (!m_block) return;
  for (auto& building : m_block->buildings()) building->ClearOutArea(centre, radius);
}
}  // namespace PlayerView
