#include "view/city/district.h"

#include <algorithm>

#include "core/pools/game_object_provider.h"
#include "engine/scene/scene.h"
#include "platform/device/performance.h"
#include "view/city/crowd_cluster.h"

namespace PlayerView {
namespace {
constexpr auto MAP_BORDER_TILE_CONTAINER_NAME = "border_tiles";
constexpr float half = data::tileSize / 2;
constexpr int plotsAFrame = 2;
// Seconds between two checks of which blocks to replace, and which details to show.
constexpr double betweenChecks = 0.2;
constexpr double maxDelay = 0.15;  // longest random delay, in seconds, until a house or prop reacts to a hit
// How much lower, in metres, the ground around the district lies than its streets.
constexpr float besideTheRoads = 0.2f;
// A block is replaced only while the area within this many metres of its middle is out of view.
constexpr float blockRadius = 13;

template <class T>
void destroyAll(std::vector<Ref<T>>& parts) {
  for (auto& part : parts) {
    if (part) part->object().destroyNow();
  }
  parts.clear();
}
}  // namespace

void District::created() {
  SceneObject& pool = object().addChild("pool", false);
  m_models = makeModelPool(pool);
  m_templates = std::make_unique<TypedObjectPool<SceneObject, std::string>>(
      [pool = Ref(pool)](auto& resource) { return std::make_unique<GameObjectProvider>(resource, *pool); });
  m_templates->keepsReturned = !platform::performance().LowMemoryMode();
  m_buildingCulling = object().add<CityCullingManager>();
  m_propCulling = object().add<CityCullingManager>();
}

void District::destroyed() { CleanUp(); }

void District::Initialise(const std::string& districtType,
                          std::shared_ptr<const data::DistrictDefinition> data, int district,
                          Vector3 buildOutwardsFrom) {
  CleanUp();
  if (districtType != m_districtType) m_templates->destroy();
  m_districtType = districtType;
  m_data = std::move(data);
  m_number = district;
  const Vector2 start{-half, -half}, size = BoundsSize();
  m_propCulling->Init(start, size, 5, 20, 1);
  m_buildingCulling->Init(start, size, 10, 28, 1.5f);
  // Objects that were thrown land on this floor. Characters do not need it.
  m_floor = object().addChild("floor");
  m_floor->setPosition({size.x / 2 - half, -0.52f, size.y / 2 - half});
  m_floor->add<Collider>().size = {size.x + 60, 1, size.y + 60};
  queueTiles();
  queueBlocks();
  std::ranges::stable_sort(m_toBuild, std::greater(),
                           [&](auto& part) { return distance(part.place, buildOutwardsFrom); });
}

void District::queueTiles() {
  const int columns = m_data->m_dimensions.x, rows = m_data->m_dimensions.y;
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      const Vector3 place{float(column) * data::tileSize, 0, float(row) * data::tileSize};
      SceneObject& tile = object().addChild("[" + std::to_string(row) + "][" + std::to_string(column) + "]");
      tile.setPosition(place);
      m_tiles.push_back(tile.add<DistrictTile>());
      const auto& data = m_data->m_tiles[m_tiles.size() - 1];
      m_toBuild.push_back({place, [this, tile = m_tiles.back(), data] {
                             Random chance = randomAt(tile->object().position());
                             tile->Initialise(*this, data, chance);
                           }});
    }
  }
  addBorder(columns, rows);
}

void District::addBorder(int columns, int rows) {
  const auto* ground = DistrictTile::groundOf(data::TileType::NoRoads, m_districtType);
  if (!ground) return;
  SceneObject& border = object().addChild(MAP_BORDER_TILE_CONTAINER_NAME);
  // Adds a strip of ground. All lengths are in tiles. The tile without roads is plain, so a single one can be
  // stretched: that saves draw calls.
  const auto add = [&](float column, float row, int width, int length) {
    SceneObject& strip = border.addChild("[border]");
    strip.setPosition({column * data::tileSize, -besideTheRoads, row * data::tileSize});
    strip.setLocalScale({float(width), 1, float(length)});
    Model& model = strip.add<Model>();
    model.file = ground->m_tileModel;
    model.shadow = false;
  };
  const float middle = float(columns - 1) / 2;
  for (const int row : {-1, rows}) add(middle, float(row), columns + 2, 1);
  for (const int column : {-1, columns}) add(float(column), float(rows - 1) / 2, 1, rows);
}

void District::queueBlocks() {
  for (auto& data : m_data->m_blockSpawnData) {
    CityBlockLocator& locator = object().addChild("CityBlockLocator").add<CityBlockLocator>();
    locator.Initialize(data);
    m_cityBlockLocators.push_back(locator);
    m_toBuild.push_back({data.m_position, [this, locator = Ref(locator)] {
                           Random chance = randomAt(locator->object().position());
                           locator->SpawnCityBlock(*this, chance);
                         }});
  }
}

// Returns random numbers that depend only on the district and the place, not on the order of building.
Random District::randomAt(Vector3 place) const {
  return Random(uint64_t(m_number) * 7919 + uint64_t(int64_t(place.x) * 131 + int64_t(place.z)));
}

Vector2 District::BoundsSize() const {
  if (!m_data) return {};
  return {float(m_data->m_dimensions.x) * data::tileSize, float(m_data->m_dimensions.y) * data::tileSize};
}

void District::CleanUp() {
  m_toBuild.clear();
  m_toRenew.clear();
  m_pendingProcessHealthState.clear();
  for (auto& locator : m_cityBlockLocators) {
    if (locator) locator->CleanUp();
  }
  for (auto& tile : m_tiles) {
    if (tile) tile->CleanUp();
  }
  destroyAll(m_cityBlockLocators);
  destroyAll(m_tiles);
  for (auto name : {MAP_BORDER_TILE_CONTAINER_NAME, "floor"}) {
    if (SceneObject* part = object().child(name)) part->destroyNow();
  }
  if (m_buildingCulling) m_buildingCulling->CleanUp();
  if (m_propCulling) m_propCulling->CleanUp();
  m_data = {};
}

std::vector<Ref<ICullable>> District::registerThings(SceneObject& place, Random& chance) {
  std::vector<Ref<ICullable>> things;
  for (auto& prop : place.findAllWithin<Prop>(true)) {
    setDistrictOf(*prop);
    if (prop->Initialise(chance)) things.push_back(prop);
  }
  for (auto& crowd : place.findAllWithin<CrowdCluster>()) things.push_back(crowd);
  for (auto& thing : things) m_propCulling->AddCullableListener(*thing, thing->object().position());
  return things;
}

void District::unregisterThings(std::vector<Ref<ICullable>>& things) {
  for (auto& thing : things) {
    if (!thing) continue;
    thing->OnCull();
    m_propCulling->removeListener(*thing);
  }
  things.clear();
}

void District::replaceBlocksWhenUnseen(int district) {
  m_number = district;
  m_toRenew = m_cityBlockLocators;
}

void District::AddPendingProcessHealthState(Building& building, const CityHit& hit) {
  const double delay = cosmeticRandom().fraction() * maxDelay;
  m_pendingProcessHealthState.push_back({building, {}, hit, clock().time + delay});
}
void District::AddPendingProcessHealthState(Prop& prop, const CityHit& hit) {
  const double delay = cosmeticRandom().fraction() * maxDelay;
  m_pendingProcessHealthState.push_back({{}, prop, hit, clock().time + delay});
}

void District::buildNextPart() {
  const UnbuiltPart part = std::move(m_toBuild.back());
  m_toBuild.pop_back();
  part.build();
}

void District::lateUpdate() {
  for (int i = 0; i < plotsAFrame && !isBuilt(); ++i) buildNextPart();
  applyDueHits();
  if (!m_data || clock().time < m_nextLook) return;
  m_nextLook = clock().time + betweenChecks;
  replaceUnseenBlock();
  updateDetailByDistance();
}

void District::applyDueHits() {
  for (size_t i = m_pendingProcessHealthState.size(); i-- > 0;) {
    if (m_pendingProcessHealthState[i].processTime > clock().time) continue;
    const PendingObjectHealthState due = m_pendingProcessHealthState[i];
    m_pendingProcessHealthState[i] = m_pendingProcessHealthState.back();
    m_pendingProcessHealthState.pop_back();
    if (due.building) due.building->_ProcessHealthStates(due.hit);
    if (due.prop) due.prop->_ProcessHealthStates(due.hit);
  }
}

void District::replaceUnseenBlock() {
  const auto camera = m_buildingCulling->camera;
  if (!camera || m_toRenew.empty()) return;
  const auto unseen = std::ranges::find_if(
      m_toRenew, [&](auto& locator) { return !camera->sees(locator->object().position(), blockRadius); });
  if (unseen == m_toRenew.end()) return;
  Random chance = randomAt((*unseen)->object().position());
  (*unseen)->SpawnCityBlock(*this, chance);
  m_toRenew.erase(unseen);
}

Vector3 District::fightPosition() const {
  const auto reference = m_buildingCulling->reference;
  return reference ? reference->position() : Vector3{};
}

void District::updateDetailByDistance() {
  for (auto& locator : m_cityBlockLocators) {
    const auto& block = locator->block();
    if (block && block->hasVisibleHouses()) block->updateHouseDetail(fightPosition());
  }
  for (auto& tile : m_tiles) {
    for (auto& thing : tile->cullables())
      thing->updateDetail(distance(thing->object().position(), fightPosition()));
  }
}
}  // namespace PlayerView
