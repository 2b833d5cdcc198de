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

using WarningListener = std::function<void(std::string)>;
// Reads every text file below content/ and looks up every name, path, reference and call in it. Returns a
// line for each problem. Warnings (ContentWarning) are among them, unless `doubts` is given: that is then
// called with each. `folder` limits the check to a folder, such as "Data/".
std::vector<std::string> checkContent(Resources&, std::string_view folder = {},
                                      const WarningListener& doubts = {});
// Returns all names of a kind, such as "sprite", that content in this folder uses.
std::set<std::string, std::less<>> namesUsedIn(Resources&, std::string_view kind, std::string_view folder);

// Return the names of a table's rows, or of a record's lines. Empty if there is no such file.
std::vector<std::string> rowsIn(const Resources&, std::string_view resource);  // in the order of the file
std::set<std::string, std::less<>> namesIn(const Resources&, std::string_view resource);

using AllNames = std::function<std::vector<std::string>()>;
using NameExists = std::function<bool(std::string_view)>;
// Tell the content check which names of a kind exist: with a list, or with a function that checks one name.
// With both, the list only serves to suggest the name that was meant. Rows of tables and resources need not
// be registered. Any other kind must be.
//   const bool known = registerNameCheck("sprite", [](auto name) { return bool(findSprite(name)); });
bool registerNames(std::string_view kind, AllNames);
bool registerNameCheck(std::string_view kind, NameExists);
// Registers a short kind for the names of this table's rows: "text" for "Localisation/strings_English".
bool registerRowNames(std::string_view kind, std::string_view table);

struct KindAndName {
  std::string_view kind;
  std::string name;
};
// Throws if one of the names does not exist. For checkContent() of a record whose id other files must know,
// too:
//   expectNames({{MonsterSkillData::table, m_id}, {"resource", "Prefabs/Monsters/Dino"}});
void expectNames(const std::vector<KindAndName>&);
// Like expectNames(), but does nothing while the game runs: for a text that is stored first and read later.
void expectNameIfChecked(std::string_view kind, std::string_view name);
// Whether there is such a name. Only while content is checked, for registerNameCheck().
bool isName(std::string_view kind, std::string_view name);

using RuleOfTables = void (*)(Resources&);
// Registers a rule for the rows of one or several tables together. The function throws if they break it. It
// is called if the content has `table`.
//   const bool asked = registerTableRule(MonsterData::table, everybodyCanBeWon);
bool registerTableRule(std::string_view table, RuleOfTables);

// Registers a name that code uses, so that the content check reports it if it does not exist:
//   const Needed<CostId> respecPrice("cost_skill_tree_respec");
void registerNeededName(KindAndName, std::source_location askedBy);
template <class N>
struct Needed : N {
  explicit Needed(const char* name, std::source_location askedBy = std::source_location::current())
      : N(name) {
    registerNeededName({N::nameKind(), name}, askedBy);
  }
};

// Describes a file that holds a table or a record, and no object. A path that ends with a slash means all
// files in that folder.
//   const bool known = describeTable<MonsterData>("Data/DatabaseObjects/MonsterDatabase");
struct Description {
  std::string_view path;
  bool isTable;
  const Type& type;
  std::shared_ptr<void> (*make)();
  // Called with all rows of the table: throws if they are wrong together.
  void (*use)(void* rows) = nullptr;
  // Called with every field of every record in the file: throws if the field is wrong.
  void (*expect)(const Field&) = nullptr;
};
bool describe(Description);

template <class Row>
bool describeTable(std::string_view path) {
  using Rows = std::vector<Row>;
  return describe(
      {path, true, typeOf<Rows>(), []() -> std::shared_ptr<void> { return std::make_shared<Rows>(); }});
}
// In place of a path, it also takes a kind of name: each Name<"animation graph"> in content then names a file
// with such a record.
template <class Record>
bool describeRecord(std::string_view pathOrKind) {
  return describe({pathOrKind, false, typeOf<Record>(),
                   []() -> std::shared_ptr<void> { return std::make_shared<Record>(); }});
}
