// The folders of src/ are layers with an order. A file may include only its own layer and earlier ones.
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <set>

namespace {
using Order = std::vector<std::string>;
const Order rooms{"engine", "core", "platform", "data",    "online",   "player",   "fight",  "ai", "services",
                  "view",   "ui",   "flow",     "screens", "tutorial", "devtools", "server", "app"};

// A file must not include one from a folder that comes later in the same list. In player/, fight/ and ui/,
// only headers are checked.
const Order engineFolders{"fields", "formats", "system", "scene",   "device",  "content",
                          "motion", "space",   "sound",  "screens", "picture", "loop"};
const Order playerFolders{"tables",   "time",    "characters", "items",    "rewards", "events",
                          "missions", "profile", "monsters",   "prestige", "commands"};
const Order fightFolders{"characters", "skills", "events", "buffs",  "squad", "dungeon", "commands",
                         "phases",     "boot",   "rooms",  "combat", "loot",  "perks",   "statistics"};
const Order uiFolders{"widgets", "openings", "menus", "ceremonies", "news", "hud", "stage", "system"};

size_t placeOf(const Order& order, const std::string& name) {
  return std::ranges::find(order, name) - order.begin();
}

// Returns the paths in all lines such as #include "engine/scene/ref.h".
std::vector<std::string> includes(const std::filesystem::path& file) {
  std::vector<std::string> found;
  std::ifstream in(file);
  for (std::string line; std::getline(in, line);) {
    if (line.starts_with("#include \"")) found.push_back(line.substr(10, line.rfind('"') - 10));
  }
  return found;
}

std::string firstFolder(const std::string& path) { return path.substr(0, path.find('/')); }

void expectOrder(const std::string& room, const Order& folders, bool onlyHeaders) {
  const std::filesystem::path top = "src/" + room;
  // Returns the file's folder inside its module: "scene" for engine/scene/ref.h, "" for a file directly in
  // engine/.
  const auto folderOf = [&](const std::string& file) {
    const std::string inside = file.substr(room.size() + 1);
    return inside.find('/') == std::string::npos ? "" : firstFolder(inside);
  };
  for (auto& entry : std::filesystem::recursive_directory_iterator(top)) {
    if (!entry.is_regular_file() || (onlyHeaders && entry.path().extension() != ".h")) continue;
    const std::string file = std::filesystem::relative(entry.path(), "src");
    const std::string folder = folderOf(file);
    if (folder.empty()) continue;
    ASSERT_LT(placeOf(folders, folder), folders.size()) << file << ": its folder needs a place in the order";
    for (const std::string& included : includes(entry.path())) {
      if (!included.starts_with(room + "/") || folderOf(included).empty()) continue;
      EXPECT_LE(placeOf(folders, folderOf(included)), placeOf(folders, folder))
          << file << " includes " << included;
    }
  }
}
}  // namespace

TEST(Architecture, EachLayerIncludesOnlyEarlierOnes) {
  ASSERT_TRUE(std::filesystem::exists("src/engine")) << "run the tests from the project's folder";
  for (auto& entry : std::filesystem::recursive_directory_iterator("src")) {
    if (!entry.is_regular_file()) continue;
    const std::string file = std::filesystem::relative(entry.path(), "src");
    const std::string room = firstFolder(file);
    if (room == file) continue;
    ASSERT_LT(placeOf(rooms, room), rooms.size()) << file << " lies in no known room";
    for (const std::string& included : includes(entry.path())) {
      const std::string from = firstFolder(included);
      // Skip headers outside the layers: those that the build generates, and those directly in src/.
      if (from == "materials" || from == included) continue;
      EXPECT_LE(placeOf(rooms, from), placeOf(rooms, room)) << file << " includes " << included;
      const bool gameInServer =
          room == "server" && placeOf(rooms, from) >= placeOf(rooms, "player") && from != "server";
      EXPECT_FALSE(gameInServer) << file << " includes " << included;
    }
  }
}

TEST(Architecture, EachFolderOfALayerIncludesOnlyEarlierOnes) {
  expectOrder("engine", engineFolders, false);
  expectOrder("player", playerFolders, true);
  expectOrder("fight", fightFolders, true);
  expectOrder("ui", uiFolders, true);
}

TEST(Architecture, EachExternalLibraryIsIncludedByOneFolder) {
  const std::map<std::string, std::string> homes{
      {"filament/", "engine/picture"}, {"gltfio/", "engine/picture"},
      {"SDL", "engine/picture"},       {"btBullet", "engine/space"},
      {"AL/", "engine/sound"},         {"sndfile", "engine/sound"},
      {"ft2build", "engine/screens"},  {"hb.h", "engine/screens"},
      {"openssl/", "engine/formats"},  {"sqlite3", "server"}};
  for (auto& entry : std::filesystem::recursive_directory_iterator("src")) {
    if (!entry.is_regular_file()) continue;
    const std::string file = std::filesystem::relative(entry.path(), "src");
    std::ifstream in(entry.path());
    for (std::string line; std::getline(in, line);) {
      if (!line.starts_with("#include <")) continue;
      for (auto& [library, home] : homes) {
        if (line.substr(10).starts_with(library)) EXPECT_TRUE(file.starts_with(home)) << file << ": " << line;
      }
    }
  }
}
