#pragma once
#include "data/enums/growing.h"
#include "data/looks/sounds.h"
#include "data/tables/typed_database.h"
#include "engine/fields/fields.h"
#include "engine/scene/colour.h"
#include "engine/scene/vector.h"

// Tables that describe the streets and houses of a district, and its light and weather.
namespace data {
// A type of district, such as Residential. It decides which ground, houses and street furniture a district
// has.
struct DistrictTypeDefinitionData {
  static constexpr std::string_view table = "Data/DatabaseObjects/City/DistrictTypeDefinitionDatabase";
  FreeText m_id;
  bool m_bossHuntMode = false, m_campaignMode = false;  // nothing reads these two yet
  WORDS(m_id)
  FIELDS(m_id, m_bossHuntMode, m_campaignMode)
};
using DistrictTypeDefinitionDatabase = TypedDatabase<DistrictTypeDefinitionData>;
using DistrictTypeId = RowOf<DistrictTypeDefinitionData>;

ENUM(TileType, None, TwoWay, TwoWayP, ThreeWay, FourWay, TwoWayBoss, TwoWayPBoss, ThreeWayBoss, FourWayBoss,
     NoRoads)

struct GroundTileData {
  static constexpr std::string_view table = "Data/DatabaseObjects/City/GroundTileDatabase";
  FreeText m_id;
  TileType m_tileType{};
  // The type of district for which this ground is made. Other types of district can get this ground only if
  // they have no suitable one of their own.
  DistrictTypeId m_districtType;
  ResourcePath m_tileModel;
  bool m_isBossEventTile = false;
  WORDS(m_id)
  FIELDS(m_id, m_tileType, m_districtType, m_tileModel, m_isBossEventTile)
};
using GroundTileDatabase = TypedDatabase<GroundTileData>;

struct StreetPropData {
  static constexpr std::string_view table = "Data/DatabaseObjects/City/StreetPropDatabase";
  FreeText m_id;
  TileType m_tileType{};
  DistrictTypeId m_districtType;
  ResourcePath m_prefab;
  WORDS(m_id)
  FIELDS(m_id, m_tileType, m_districtType, m_prefab)
};
using StreetPropDatabase = TypedDatabase<StreetPropData>;

ENUM(CityBlockTemplate, Square2X2, Rectangle5X2, LShape2x5, Rectangle1x2, Headphones2x5, RectangleCenter2x2,
     Boss3Way2x2, Boss4Way2x2, Berserk2x2)

struct CityBlockData {
  static constexpr std::string_view table = "Data/DatabaseObjects/City/CityBlockDatabase";
  FreeText m_id;
  CityBlockTemplate m_template{};
  DistrictTypeId m_districtType;
  ResourcePath m_prefab;
  bool m_isBossArena = false;
  bool m_bossHunt = false;
  WORDS(m_id)
  FIELDS(m_id, m_template, m_districtType, m_prefab, m_isBossArena, m_bossHunt)
};
using CityBlockDatabase = TypedDatabase<CityBlockData>;

ENUM(TileBuildingHeightType, None, One, Two, Three, Four, Five)
ENUM(BuildingPropType, Roof, Facade, GroundLevel, Street, Door, Window, Other)

// The types of district in which a house can stand. Their numbers can be added: 3 is Residential and
// Industrial.
ENUM(DistrictAvailability, None, Residential = 1, Industrial = 2, City = 4)
// Whether the house can stand in a district of this type. All types but Residential and Industrial count as
// City.
bool IsUsable(DistrictAvailability, std::string_view districtType);

struct BuildingData {
  static constexpr std::string_view table = "Data/DatabaseObjects/City/BuildingDatabase";
  // A place on a house for a decoration.
  struct PropLocator {
    FreeText m_id;
    std::vector<FreeText> m_collectionFilter;
    std::vector<BuildingPropType> m_propTypeFilter;
    // If set, decorations of this type of district are used, wherever the house stands.
    DistrictTypeId m_districtTypeOverride;
    FreeText m_propOverride;  // id of the decoration to use; empty: one that fits
    Vector2 m_area{1, 1};
    Vector3 m_position, m_rotation;  // m_rotation in degrees
    // If set, this place gets the same decoration as the PropLocator with this id on the same house.
    FreeText m_replicatorTarget;
    WORDS(m_id)
    FIELDS(m_id, m_collectionFilter, m_propTypeFilter, m_districtTypeOverride, m_propOverride, m_area,
           m_position, m_rotation, m_replicatorTarget)
  };
  FreeText m_id;
  ResourcePath m_prefab;
  TileBuildingHeightType m_heightType{};
  Vector2 m_dimensions{1, 1};
  bool m_isCorner = false;
  Colour m_wallColour;  // also of the pieces that break off
  DistrictAvailability m_districtAvailability{};
  std::vector<PropLocator> m_propLocators;
  WORDS(m_id)
  LINES(m_propLocators)
  FIELDS(m_id, m_prefab, m_heightType, m_dimensions, m_isCorner, m_wallColour, m_districtAvailability,
         m_propLocators)
};
using BuildingDatabase = TypedDatabase<BuildingData>;

struct BuildingPropData {
  static constexpr std::string_view table = "Data/DatabaseObjects/City/BuildingPropDatabase";
  FreeText m_id;
  ResourcePath m_prefabReference;
  BuildingPropType m_propType{};
  std::vector<DistrictTypeId> m_districtType;
  std::vector<FreeText> m_collections;
  WORDS(m_id)
  FIELDS(m_id, m_prefabReference, m_propType, m_districtType, m_collections)
};
using BuildingPropDatabase = TypedDatabase<BuildingPropData>;

// The health of a building. The id is its height class, "1" to "5".
struct BuildingHealthData {
  static constexpr std::string_view table = "Data/DatabaseObjects/BuildingHealthDatabase";
  FreeText m_id;
  int m_buildingHealth = 0;
  WORDS(m_id, m_buildingHealth)
  FIELDS(m_id, m_buildingHealth)
};
using BuildingHealthDatabase = TypedDatabase<BuildingHealthData>;

struct DistrictData {
  static constexpr std::string_view table = "Data/DatabaseObjects/City/DistrictDatabase";
  FreeText m_id;
  ResourcePath m_districtDefinition;  // the district's streets and blocks
  void checkContent() const;
  WORDS(m_id)
  FIELDS(m_id, m_districtDefinition)
};
using DistrictDatabase = TypedDatabase<DistrictData>;

struct MoodData {
  static constexpr std::string_view table = "Data/DatabaseObjects/City/MoodDatabase";
  FreeText m_id;
  ResourcePath m_moodDefinition;
  EffectType WeatherEffect{};
  ResourcePath m_groundMark;  // the model that lies round the fighters of a boss fight; empty: none
  WORDS(m_id)
  FIELDS(m_id, m_moodDefinition, WeatherEffect, m_groundMark)
};
using MoodDatabase = TypedDatabase<MoodData>;
}  // namespace data
