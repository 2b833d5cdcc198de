#pragma once
#include <functional>
#include <memory>
#include <set>
#include <source_location>
#include <string>
#include <string_view>
#include <vector>

#include "engine/fields/fields.h"

class Resources;

// Reads every text below content/ and resolves every name, path, reference and call in it. A line for each
// problem, none if all is well. Doubts (engine/fields/demands.h) are problems, too, unless somebody hears
// them.
using Hears = std::function<void(std::string)>;
std::vector<std::string> checkContent(Resources&, std::string_view folder = {},  // "Data/": only there
                                      const Hears& doubts = {});
// All names of a kind that content there asks for.
std::set<std::string, std::less<>> namesAskedFor(Resources&, std::string_view kind, std::string_view folder);

// The rows of a table, or the lines of a record, by their names; none if there is no such file.
std::vector<std::string> rowsIn(const Resources&, std::string_view resource);  // in their order
std::set<std::string, std::less<>> namesIn(const Resources&, std::string_view resource);

// Rooms say, once and for all, which names of a kind there are: as a list, or by answering for one. With
// both, the list is for whoever has misspelt one. Rows of tables and resources the check finds by itself; a
// kind that nobody knows is a problem.
//   const bool known = registerNameCheck("sprite", [](std::string_view name) { return bool(findSprite(name));
//   });
using AllNames = std::function<std::vector<std::string>()>;
using NameExists = std::function<bool(std::string_view)>;
bool registerNames(std::string_view kind, AllNames);
bool registerNameCheck(std::string_view kind, NameExists);
// The rows of this table have another name, too: "text" in place of "Localisation/strings_English".
bool registerRowNames(std::string_view kind, std::string_view table);

// For the checkContent() of a record whose id must be known elsewhere, too: throws whatever is missing.
//   expectNames({{MonsterSkillData::table, m_id}, {"resource", "Prefabs/Monsters/Dino"}});
struct KindAndName {
  std::string_view kind;
  std::string name;
};
void expectNames(const std::vector<KindAndName>&);
// For what is kept as written and read later: as above, and nothing at all while the game runs.
void expectNameIfChecked(std::string_view kind, std::string_view name);
bool isName(std::string_view kind,
            std::string_view name);  // for registerNameCheck(), while content is checked

// What the rows of one or several tables must hold together. The rule throws what is wrong, and is asked
// where there is this table.
//   const bool asked = registerTableRule(MonsterData::table, everybodyCanBeWon);
using RuleOfTables = void (*)(Resources&);
bool registerTableRule(std::string_view table, RuleOfTables);

// A name that the code itself asks for, so that the check misses it like one that content writes.
//   const Needed<CostId> respecPrice("cost_skill_tree_respec");
void registerNeededName(KindAndName, std::source_location askedBy);
template <class N>
struct Needed : N {
  explicit Needed(const char* name, std::source_location askedBy = std::source_location::current())
      : N(name) {
    registerNeededName({N::nameKind(), name}, askedBy);
  }
};

// What stands in a file that holds no object. A path that ends with a slash means everything in that folder.
//   const bool known = describeTable<MonsterData>("Data/DatabaseObjects/MonsterDatabase");
struct Description {
  std::string_view path;
  bool isTable;
  const Type& type;
  std::shared_ptr<void> (*make)();
  // What the game makes of the rows: it throws what is wrong with all of them together.
  void (*use)(void* rows) = nullptr;
  // What holds for every field of every record in it.
  void (*expect)(const Field&) = nullptr;
};
bool describe(Description);

template <class Row>
bool describeTable(std::string_view path) {
  using Rows = std::vector<Row>;
  return describe(
      {path, true, typeOf<Rows>(), []() -> std::shared_ptr<void> { return std::make_shared<Rows>(); }});
}
// In place of a path it takes a kind of name: each Name<"animation graph"> leads to a file with such a
// record.
template <class Record>
bool describeRecord(std::string_view pathOrKind) {
  return describe({pathOrKind, false, typeOf<Record>(),
                   []() -> std::shared_ptr<void> { return std::make_shared<Record>(); }});
}
