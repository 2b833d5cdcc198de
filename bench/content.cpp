#include <fstream>

#include "bench.h"
#include "engine/content/resources.h"
#include "engine/scene/scene.h"

namespace {
struct BenchPlate : Component {
  Sprite sprite;
  float alpha = 1;
  WORDS(sprite)
  FIELDS(sprite, alpha)
  COMPONENT(BenchPlate)
};
DEFINE_COMPONENT(BenchPlate)
struct BenchPanel : Component {
  Ref<BenchPlate> Icon, Trough;
  FIELDS(Icon, Trough)
  COMPONENT(BenchPanel)
};
DEFINE_COMPONENT(BenchPanel)
struct BenchRow {
  FreeText m_id, m_category;
  float m_attackDamage = 0, m_attackSpeed = 0, m_maxHealth = 0, m_critChance = 0, m_critDamage = 0;
  int m_price = 0, m_rank = 0;
  bool m_isUsed = true;
  WORDS(m_id)
  FIELDS(m_id, m_category, m_attackDamage, m_attackSpeed, m_maxHealth, m_critChance, m_critDamage, m_price,
         m_rank, m_isUsed)
};

// A temporary folder for content files, which is deleted at the end of the measurement.
struct Folder {
  std::filesystem::path path = std::filesystem::temp_directory_path() / "ironpace-bench";
  Folder() { std::filesystem::create_directories(path); }
  ~Folder() { std::filesystem::remove_all(path); }
  void write(const std::string& name, const std::string& text) const { std::ofstream(path / name) << text; }
};

std::string panelTemplate(int number) {
  return "Panel" + std::to_string(number) + "  at=top,0," + std::to_string(number) +
         " size=*-40,110  :BenchPanel\n"
         "  Trough       size=*-12,*-12          :BenchPlate trough alpha=0.5\n"
         "  Row          at=left,30,0\n"
         "    Icon       size=90,90              :BenchPlate coin\n";
}
}  // namespace

BENCH(Content) {
  const Folder folder;
  std::string objects;
  for (int i = 0; i < 25; ++i) objects += panelTemplate(i);
  folder.write("Hundred.txt", objects);
  std::string rows = "defaults  m_critChance=0.05\ncolumns  m_id  m_category  m_attackDamage  m_maxHealth\n";
  for (int i = 0; i < 1000; ++i) rows += "  monster" + std::to_string(i) + "  heavy  12.5  300  m_price=20\n";
  folder.write("Thousand.txt", rows);
  for (int i = 0; i < 500; ++i)
    folder.write("Small" + std::to_string(i) + ".txt",
                 panelTemplate(1) + panelTemplate(2) + panelTemplate(3));

  Clock clock;
  Scene scene(clock);
  Resources kept({folder.path});
  measure("an object of 100 from its template", 150us, [&] {
    kept.instantiate("Hundred", scene.root())->destroyNow();
    scene.clear();
  });
  measure("a table of 1,000 rows, parsed before", 2ms, [&] { kept.table<BenchRow>("Thousand"); });
  measure("the same from its file", 3ms, [&] { Resources({folder.path}).table<BenchRow>("Thousand"); });
  measure("500 small files", 15ms, [&] {
    const Resources fresh({folder.path});
    for (int i = 0; i < 500; ++i) fresh.lines("Small" + std::to_string(i));
  });
}
