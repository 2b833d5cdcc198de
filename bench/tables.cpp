#include "bench.h"
#include "data/looks/art_resource_system.h"
#include "data/skills/skill_tables.h"
#include "data/tables/database_system.h"
#include "data/world/maps.h"
#include "engine/content/resources.h"

BENCH(Tables) {
  measure("read all tables and what things look like", 15ms, [] {
    Resources content;
    content.addFolder("content");
    data::DatabaseSystem tables(content);
    data::ArtResourceSystem art(content);
  });
  static Resources content({"content"});
  static const data::DatabaseSystem tables(content);
  measure("find a table and one of its rows, a thousand times", 20us, [] {
    for (int i = 0; i < 1000; ++i) {
      tables.GetDatabase<data::EnemyDatabase>().GetDefinitionByStringId("tank_v2_s3_03");
    }
  });
}
